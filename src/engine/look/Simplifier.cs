using System.Numerics;

namespace Tollaven.Engine;

/// <summary>
/// Makes a mesh coarser step by step. In each step, a point moves onto one of its neighbours, if that hardly changes the shape or the
/// borders between colours. Points never move to new places. So round things shrink a little, and lettering on them doesn't sink in.
/// </summary>
sealed class Simplifier
{
    const float Stretch = 0.015f; // keeps some points on flat faces, because the light is calculated per point
    const float FaceWeight = 0.45f; // about five faces meet in a point, and each of them counts the same change
    const float CareForSigns = 2.5f; // how much less lettering may change, because it has to be readable from far away
    const float LeastWithSigns = 5; // metres; on anything larger, such as a building, the glowing parts are mostly lettering
    const float LargestLetter = 1.2f; // metres from corner to corner
    const float LeastLikeness = 0.5f, MostDarker = 0.2f;
    const float ThinLength = 10; // times the error; longer things, such as legs and wires, don't vanish for being thin
    const float SignLength = 5; // times the error; longer signs don't sink into the thing that they are fixed to
    const float ThickestSign = 0.08f, Touching = 0.001f; // metres

    /// <summary>A triangle with its original points, and the joints where its corners are now.</summary>
    record struct Triangle(int Part, Three Points, Three Joints);

    [System.Runtime.CompilerServices.InlineArray(3)]
    struct Three
    {
        int first;
    }

    /// <summary>All points at one place. Moving them costs the sum of the squared distances from the planes of their faces.</summary>
    sealed class Joint(Vector3 place)
    {
        public readonly List<int> Points = [], Triangles = new(8);
        /// <summary>The size of the connected piece that this joint belongs to, from corner to corner.</summary>
        public float PieceSize;
        /// <summary>True at the back of a sign or another thin part, where it touches a larger piece or is inside it.</summary>
        public bool IsCovered;
        /// <summary>The last round in which this joint was part of a move. It can only be part of one move per round.</summary>
        public int BusyIn;
        /// <summary>All moves of this joint cost at least this much. Back to 0 when something around it changes.</summary>
        public float Least;
        Matrix4x4 planes; // relative to the joint's own place; floats aren't exact enough for larger distances

        public Vector3 Place => place;

        public void AddPlane(Vector3 normal) => planes += new Matrix4x4(
            normal.X * normal.X, normal.X * normal.Y, normal.X * normal.Z, 0,
            normal.Y * normal.X, normal.Y * normal.Y, normal.Y * normal.Z, 0,
            normal.Z * normal.X, normal.Z * normal.Y, normal.Z * normal.Z, 0,
            0, 0, 0, 0);

        public float CostAt(Vector3 other)
        {
            var way = new Vector4(other - place, 1);
            return Vector4.Dot(Vector4.Transform(way, planes), way) + Vector3.DistanceSquared(other, place) * Stretch * Stretch;
        }

        public void AddPlanesOf(Joint other)
        {
            var shift = Matrix4x4.CreateTranslation(place - other.Place);
            planes += shift * other.planes * Matrix4x4.Transpose(shift);
        }
    }

    readonly Mesh mesh;
    readonly List<Joint> joints = [];
    readonly Triangle[] triangles;
    readonly bool[] gone, isLetter;
    int round;

    // Buffers that are reused for all versions. Allocating new ones each time would slow down the start of the game.
    readonly float[] costs;
    readonly (int From, int To)[] moves;
    readonly List<(int Like, int Joint)> points;
    readonly Dictionary<(int Joint, Vector3 Colour, Vector3 Normal), int> numbers;

    public Simplifier(Mesh mesh)
    {
        this.mesh = mesh;
        var (known, jointOf) = (new Dictionary<Vector3, int>(mesh.Points.Length / 2), new int[mesh.Points.Length]);
        for (var i = 0; i < jointOf.Length; i++)
        {
            if (known.TryAdd(mesh.Points[i], joints.Count))
                joints.Add(new(mesh.Points[i]));
            joints[jointOf[i] = known[mesh.Points[i]]].Points.Add(i);
        }
        triangles = new Triangle[mesh.Triangles];
        gone = new bool[mesh.Triangles];
        Triangles = mesh.Triangles;
        for (var part = 0; part < mesh.Parts.Length; part++)
        {
            for (var i = mesh.Parts[part].From / 3; i < (mesh.Parts[part].From + mesh.Parts[part].Count) / 3; i++)
            {
                Three own = default, at = default;
                for (var k = 0; k < 3; k++)
                    at[k] = jointOf[own[k] = mesh.Indices[i * 3 + k]];
                triangles[i] = new(part, own, at);
                // Skip triangles with two corners in one place. A joint could move onto itself there, and all its faces would vanish.
                if (gone[i] = at[0] == at[1] || at[1] == at[2] || at[2] == at[0])
                {
                    Triangles--;
                    continue;
                }
                foreach (var joint in at)
                    joints[joint].Triangles.Add(i);
            }
        }
        isLetter = new bool[triangles.Length];
        FindPieces();
        for (var i = 0; i < triangles.Length; i++)
            AddPlanes(i);
        costs = new float[joints.Count];
        moves = new (int, int)[joints.Count];
        points = new(mesh.Points.Length);
        numbers = new(mesh.Points.Length);
    }

    /// <summary>How many triangles are left.</summary>
    public int Triangles { get; private set; }

    /// <summary>
    /// Finds the connected pieces, measures them, and finds out where they touch larger ones. Small flat ones count as letters.
    /// </summary>
    void FindPieces()
    {
        var (seen, piece, pieces) = (new bool[triangles.Length], new List<int>(), new List<(Box Bounds, float Size)>());
        for (var first = 0; first < triangles.Length; first++)
        {
            if (seen[first] || gone[first])
                continue;
            piece.Clear();
            piece.Add(first);
            seen[first] = true;
            var (normal, isFlat, bounds) = (Vector3.Normalize(Normal(triangles[first].Joints)), true, Box.Empty);
            for (var i = 0; i < piece.Count; i++)
            {
                var at = triangles[piece[i]].Joints;
                isFlat &= Vector3.Dot(Vector3.Normalize(Normal(at)), normal) > 0.99f;
                foreach (var joint in at)
                {
                    bounds = bounds.With(joints[joint].Place);
                    foreach (var next in joints[joint].Triangles)
                    {
                        if (!seen[next])
                            piece.Add(next);
                        seen[next] = true;
                    }
                }
            }
            var size = bounds.Size.Length();
            var isThin = MathF.Min(bounds.Size.X, MathF.Min(bounds.Size.Y, bounds.Size.Z)) < ThickestSign;
            pieces.Add((bounds.Grown(Touching), size));
            foreach (var triangle in piece)
            {
                isLetter[triangle] = isFlat && size <= LargestLetter;
                foreach (var joint in triangles[triangle].Joints)
                    (joints[joint].PieceSize, joints[joint].IsCovered) = (size, isThin);
            }
        }
        foreach (var joint in joints)
            joint.IsCovered &= pieces.Exists(other => other.Size > joint.PieceSize && other.Bounds.Contains(joint.Place));
    }

    void AddPlanes(int triangle)
    {
        var at = triangles[triangle].Joints;
        var normal = Normal(at);
        if (normal.LengthSquared() < 1e-20f)
            return;
        normal = Vector3.Normalize(normal);
        var isOnSign = mesh.Parts[triangles[triangle].Part].Material == "Glow" && mesh.Bounds.Size.Length() > LeastWithSigns;
        var care = isOnSign || isLetter[triangle] ? CareForSigns : 1;
        for (var k = 0; k < 3; k++)
        {
            var (from, to) = (joints[at[k]], joints[at[(k + 1) % 3]]);
            from.AddPlane(normal * (FaceWeight * care));
            if (ContinuesAcross(triangle, from, at[(k + 1) % 3]))
                continue;
            var across = Vector3.Normalize(Vector3.Cross(to.Place - from.Place, normal)) * care;
            from.AddPlane(across);
            to.AddPlane(across);
        }
    }

    /// <summary>True if the face on the other side of this edge has the same colour.</summary>
    bool ContinuesAcross(int triangle, Joint from, int to)
    {
        foreach (var other in from.Triangles)
        {
            if (other != triangle && Has(other, to) && SameColour(triangles[other].Points[0], triangles[triangle].Points[0]))
                return true;
        }
        return false;
    }

    bool Has(int triangle, int joint)
    {
        var at = triangles[triangle].Joints;
        return at[0] == joint || at[1] == joint || at[2] == joint;
    }

    bool SameColour(int one, int other) => mesh.Colours[one].AsVector3() == mesh.Colours[other].AsVector3();
    Vector3 Normal(Three at) => Vector3.Cross(joints[at[1]].Place - joints[at[0]].Place, joints[at[2]].Place - joints[at[0]].Place);

    /// <summary>Simplifies until every further step would change the shape by more than this many metres.</summary>
    public void Reduce(float error)
    {
        for (var before = int.MaxValue; Triangles < before;)
        {
            before = Triangles;
            round++;
            var count = 0;
            for (var from = 0; from < joints.Count; from++)
            {
                if (joints[from].Least < error * error && Cheapest(from, error, out costs[count]) is { } to)
                    moves[count++] = (from, to);
            }
            Array.Sort(costs, moves, 0, count);
            foreach (var (from, to) in moves.AsSpan(0, count))
            {
                if (joints[from].BusyIn != round && joints[to].BusyIn != round && CanMove(from, to, error))
                    Collapse(from, to);
            }
        }
    }

    int? Cheapest(int from, float error, out float least)
    {
        int? best = null;
        var (joint, leastOfAll) = (joints[from], float.MaxValue);
        least = error * error;
        foreach (var triangle in joint.Triangles)
        {
            if (gone[triangle])
                continue;
            var at = triangles[triangle].Joints;
            var to = at[0] == from ? at[1] : at[1] == from ? at[2] : at[0];
            var cost = joint.CostAt(joints[to].Place);
            leastOfAll = MathF.Min(leastOfAll, cost);
            if (cost < least && CanMove(from, to, error))
                (best, least) = (to, cost);
        }
        joint.Least = best == null ? MathF.Max(leastOfAll, error * error) : 0;
        return best;
    }

    bool CanMove(int from, int to, float error) =>
        !Folds(from, to) && (joints[from].PieceSize < error * ThinLength || !Flattens(from, to))
        && (joints[from].PieceSize < error * SignLength || !Sinks(from, to));

    /// <summary>True if this move would hide a part of a sign in the thing that it is fixed to.</summary>
    bool Sinks(int from, int to) => joints[to].IsCovered && !joints[from].IsCovered;

    bool Folds(int from, int to)
    {
        foreach (var triangle in joints[from].Triangles)
        {
            var at = triangles[triangle].Joints;
            if (!gone[triangle] && !Has(triangle, to) && Vector3.Dot(Normal(at), Normal(With(at, from, to))) <= 0)
                return true;
        }
        return false;
    }

    /// <summary>
    /// True if this move would make a thin part, such as a leg or a wire, completely flat. After that, the part would soon vanish. Joints
    /// around such a part have a common neighbour, but no face connects the three.
    /// </summary>
    bool Flattens(int from, int to)
    {
        foreach (var triangle in joints[from].Triangles)
        {
            if (gone[triangle] || Has(triangle, to))
                continue;
            foreach (var joint in triangles[triangle].Joints)
            {
                if (joint != from && HaveFace(joint, to, to) && !HaveFace(joint, to, from))
                    return true;
            }
        }
        return false;
    }

    /// <summary>True if all of these joints are corners of the same face.</summary>
    bool HaveFace(int one, int two, int three)
    {
        foreach (var triangle in joints[one].Triangles)
        {
            if (!gone[triangle] && Has(triangle, two) && Has(triangle, three))
                return true;
        }
        return false;
    }

    static Three With(Three at, int from, int to)
    {
        for (var k = 0; k < 3; k++)
            at[k] = at[k] == from ? to : at[k];
        return at;
    }

    void Collapse(int from, int to)
    {
        joints[from].BusyIn = joints[to].BusyIn = round;
        joints[to].AddPlanesOf(joints[from]);
        foreach (var triangle in joints[from].Triangles)
        {
            if (gone[triangle])
                continue;
            if (gone[triangle] = Has(triangle, to))
                Triangles--;
            else
                joints[to].Triangles.Add(triangle);
            triangles[triangle].Joints = With(triangles[triangle].Joints, from, to);
            foreach (var neighbour in triangles[triangle].Joints)
                joints[neighbour].Least = 0;
        }
        joints[from].Triangles.Clear();
    }

    /// <summary>Returns the simplified mesh. It has the same parts in the same order.</summary>
    public Mesh ToMesh()
    {
        points.Clear();
        numbers.Clear();
        var (indices, next) = (new int[Triangles * 3], 0);
        var counts = new int[mesh.Parts.Length];
        for (var i = 0; i < triangles.Length; i++)
        {
            for (var k = 0; k < 3 && !gone[i]; k++)
            {
                var joint = triangles[i].Joints[k];
                var like = MostLike(triangles[i].Points[k], joints[joint]);
                var look = (joint, mesh.Colours[like].AsVector3(), mesh.Normals[like]);
                if (numbers.TryAdd(look, points.Count))
                    points.Add((like, joint));
                var number = indices[next++] = numbers[look];
                // The faces of a wall share the lightest shade. Otherwise, an edge of shadow could run across the wall.
                if (mesh.Colours[like].W > mesh.Colours[points[number].Like].W)
                    points[number] = (like, joint);
                counts[triangles[i].Part]++;
            }
        }
        T[] Looks<T>(T[] of) => of.Length == 0 ? [] : [.. points.Select(point => of[point.Like])];
        T[] Places<T>(T[] of) => of.Length == 0 ? [] : [.. points.Select(point => of[joints[point.Joint].Points[0]])];
        return new(mesh.Name, Places(mesh.Points), Looks(mesh.Normals), Looks(mesh.Colours), indices,
            [.. mesh.Parts.Select((part, i) => part with { From = counts[..i].Sum(), Count = counts[i] })])
        { UVs = Looks(mesh.UVs), BoneWeights = Places(mesh.BoneWeights), IsLasting = true };
    }

    /// <summary>The point of the joint that looks most like this one. Returns the point itself if none is similar enough.</summary>
    int MostLike(int point, Joint joint)
    {
        var (best, most) = (point, LeastLikeness);
        foreach (var other in joint.Points)
        {
            // Skip points in much deeper shade. They would darken the whole face, which has become larger.
            if (mesh.Colours[other].W < mesh.Colours[point].W - MostDarker)
                continue;
            if (SameColour(point, other) && Vector3.Dot(mesh.Normals[point], mesh.Normals[other]) is var likeness && likeness > most)
                (best, most) = (other, likeness);
        }
        return best;
    }
}
