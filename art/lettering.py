"""Words as geometry. They lie flat and are centred. To stand them up, use upright()."""

from functools import lru_cache
from math import radians
from pathlib import Path

import bmesh
import bpy

from shapes import Matrix, Shape

FONT = Path(__file__).parents[1] / "node_modules/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf"
CAPITAL = 1.45      # scales this font so that a capital letter is one metre high


def text(words, height, colour, depth=0, fine=2, side=None, spacing=1):
    """height: of a capital letter. fine: from 1 (coarse letters for small products) to 3 (big signs)."""
    points, faces = _letters(words, fine, spacing, depth / height if depth else 0)
    word = Shape(points, [(corners, colour if up else side or colour) for corners, up in faces])
    return Shape(words=[(word, Matrix.Scale(height, 4))])


@lru_cache(None)
def _letters(words, fine, spacing, depth):
    """Returns points and faces for letters of one metre. A face is (corners, whether it faces up)."""
    curve = bpy.data.curves.new("word", "FONT")
    curve.font = _font()
    curve.body, curve.resolution_u, curve.space_character = words, fine, spacing
    curve.align_x, curve.align_y = "CENTER", "CENTER"
    curve.extrude = depth / 2 / CAPITAL
    holder = bpy.data.objects.new("word", curve)
    mesh = bmesh.new()
    mesh.from_mesh(holder.to_mesh())
    holder.to_mesh_clear()
    bpy.data.objects.remove(holder)
    bmesh.ops.remove_doubles(mesh, verts=mesh.verts, dist=1e-4)
    if not depth:
        bmesh.ops.dissolve_limit(mesh, angle_limit=radians(1), verts=mesh.verts, edges=mesh.edges)
        soft = radians((0, 24, 12, 6)[fine])
        gentle = [v for v in mesh.verts if len(v.link_edges) == 2 and v.calc_edge_angle(9) < soft]
        bmesh.ops.dissolve_verts(mesh, verts=gentle[::2])
        bmesh.ops.triangulate(mesh, faces=mesh.faces)
        if mesh.faces[:][0].normal.z < 0:
            bmesh.ops.reverse_faces(mesh, faces=mesh.faces)
    xs, ys = ([v.co[axis] for v in mesh.verts] for axis in (0, 1))
    middle_x, middle_y = ((min(v) + max(v)) / 2 for v in (xs, ys))
    points = [((v.co.x - middle_x) * CAPITAL, (v.co.y - middle_y) * CAPITAL, v.co.z * CAPITAL + depth / 2)
              for v in mesh.verts]
    faces = [(tuple(v.index for v in f.verts), f.normal.z > 0.5) for f in mesh.faces]
    mesh.free()
    return points, faces


def _font():
    return next((f for f in bpy.data.fonts if f.filepath == str(FONT)), None) or bpy.data.fonts.load(str(FONT))
