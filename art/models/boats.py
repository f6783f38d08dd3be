"""Three kinds of motor boats with the same hull of six metres, and the ferry. The bow is at +y and the water line at z = 0.

The game tints the paint per boat, and shows one of the "Names" and one of the "Registrations".
The crew is on "Seat 0" (with the hands on both grips) and "Seat 1", or on "Stand 0" and "Stand 1".
"""

from lettering import text
from model import Model
from props import *

STATIONS = (-3, .88), (-2, .97), (-.8, 1), (.4, 1), (1.3, .9), (2, .68), (2.55, .38), (2.9, .12), (3, .02)       # (y, share of the width)


def rim(half, side, bow):
    """The upper edge of the right side, from stern to bow."""
    return [Vector((half * wide, y, side + (bow - side) * (max(0, y - .4) / 2.6) ** 1.7)) for y, wide in STATIONS]


def hull(half, side, bow, bands, deck, floor, open_to):
    """bands: colours from the water up. open_to: y up to which the cockpit is open, from the stern."""
    edge = rim(half, side, bow)

    def strake(wide, high, rake):
        right = [Vector((p.x * wide, p.y - rake * max(0, p.y) / 3, p.z * high)) for p in edge]
        return right + [Vector((-p.x, p.y, p.z)) for p in right[::-1]]
    skin = loft([strake(.72, -.25, .9), strake(.84, .16, .55), strake(.88, .28, .44), strake(.98, .78, .1), strake(1, 1, 0)], bands,
                (False, False))
    well = [Vector((p.x - .24, max(p.y, -2.7), p.z)) for p in edge if p.y < open_to + .01]
    fore = [p for p in edge if p.y >= well[-1].y]
    top = loft([edge[:len(well)], well], deck, (False, False), closed=False)
    low = [Vector((p.x * .9, p.y, floor)) for p in well]
    top += loft([well, low, [(0, p.y, floor) for p in well]], ["cream", "wood_light"], (False, False), closed=False)
    top += loft([fore, [(p.x * .5, p.y, p.z + .06 * p.x) for p in fore], [(0, p.y, p.z + .08 * p.x) for p in fore]], deck, (False, False),
                closed=False)
    stern = box(well[0].x * 2, .28, side - floor, deck, 0).at(y=-2.83, z=floor)
    return skin + top.both_sides() + stern + box(well[-1].x * 2, .1, well[-1].z - floor + .06, "cream", 0).at(y=well[-1].y, z=floor)


def outboard(colour):
    return (box(.5, .66, .52, colour, .14, top=.85, segments=2).at(z=.72) + box(.52, .68, .08, "white", .02).at(z=.74)
            + box(.18, .3, 1, "charcoal", .04).at(z=-.25)).at(y=-3.25)


def wheel():
    return (hoop(.19, .028, ("wood_shade",), 8, 3) + box(.36, .04, .03, "chrome", 0).ring(2)).turn(x=62)


def seat(colour):
    return box(.66, .6, .2, colour, .07).at(y=.05, z=-.2) + box(.66, .18, .66, colour, .07).turn(x=10).at(y=-.3, z=-.06)


def flag(colour):
    cloth = Shape([(0, 0, .95), (0, 0, .55), (.08, -.65, .7)], [((0, 1, 2), colour)]).two_sided()
    return rod((0, 0, 0), (0, 0, 1), .022, "white") + cloth + ball(.045, "gold", 0).at(z=1)


def fender():
    return lathe([(0, 0), (.11, .08), (.11, .4), (.03, .5), (.015, .72)], ["blue", "white", "blue", "sand"], 6)


def letter(m, group, choices, height, at, lean=0, turn=0):
    """Adds a group of texts, each on both sides of the hull. The game shows one of them."""
    holder = m.node(group)
    for words in choices:
        word = text(words, height, "paint", fine=1).upright().turn(x=-lean).turn(z=turn - 90).at(*at)
        holder.node(words, word.both_sides()).shades = False


def filler(m, at):
    """A fuel inlet in the deck. Its cap opens around its front edge."""
    flange = lathe([(.092, -.03), (.092, .004), (.078, .013), (.052, .013), (.05, .006), (0, .006)], ["steel"] * 3 + ["rubber"] * 2, 16)
    cap = lathe([(.068, .013), (.068, .027), (.058, .032), (.03, .032), (0, .032)], ["chrome", "chrome", "green", "chrome"], 16)
    cap += box(.05, .012, .008, "chrome", 0).at(z=.032)
    m.node("Fuel fill", flange, at=at).node("Cap hinge", cap.at(y=-.068, z=-.013), at=(0, .068, .013)).shades = False


def finish(m, cap, places, kind="Seat", helm=None):
    filler(m, cap)
    for i, place in enumerate(places):
        m.mark(f"{kind} {i}", at=place)
    if helm:
        m.add(wheel().at(*helm))
        for side, x in (("Left", -.19), ("Right", .19)):
            m.mark(f"{side} grip", at=Vector(helm) + Vector((x, -.12, -.02)))
    return m


def speed():
    m = Model("Boat_Speed", hull(1.28, .83, 1.1, ["ink", "white", "paint", "white"], "wood", .28, .4), stands=False, reach=.6)
    edge = rim(1.28, .83, 1.1)
    foot = [(1.0, .05, .84), (.92, .7, .86), (.45, 1.08, .95), (0, 1.16, .98)]
    head = [(.98, .0, 1.1), (.84, .45, 1.42), (.42, .8, 1.48), (0, .86, 1.5)]
    screen = (loft([foot, head], "glass", (False, False), closed=False).two_sided() + tube([foot[0], *head], .03, "chrome", 4)
              + rod(foot[2], head[2], .025, "chrome"))
    stripe = loft([[(x, p.y, p.z + .08 * p.x + .012) for p in edge[4:8]] for x in (.09, -.09)], "white", (False, False), closed=False)
    m.add((tube(edge, .05, "white", 4) + screen + seat("white").at(.48, -.55, .54) + fender().at(1.33, -1.7, .1)).both_sides(), stripe,
          seat("white").size(2.9, 1, 1).at(y=-2.25, z=.54), outboard("ink"), flag("gold").at(-.9, -2.85, .8),
          rod((.48, .06, 1.1), (.48, .4, .86), .03, "chrome"))
    letter(m, "Names", ("ZIPPY", "DART", "BREEZE", "MANGO"), .2, (1.222, -.2, .46), 17)
    letter(m, "Registrations", ("TV 214", "TV 580", "TV 937"), .12, (1.185, -2.3, .46), 17, -6)
    return finish(m, (1.13, -.2, .835), ((.48, -.55, .54), (-.48, -.55, .54)), helm=(.48, .06, 1.1))


def fishing():
    m = Model("Boat_Fishing", hull(1.32, 1.185, 1.75, ["ink", "white", "paint", "white"], "wood_light", .4, 1.3), stands=False, reach=.7)
    glint = flat([(-.18, -.2), (-.1, -.2), (.18, .24), (.1, .24)], "sky").upright().at(y=.035)
    pane = lambda wide: slab(rect(wide, .72, .14, 2), .03, "ink_soft", 0).upright() + glint
    house = (box(1.6, 1.4, 2.35, "white", .08, top=.96) + box(1.95, 1.9, .16, "paint", .06).at(y=-.05, z=2.33)
             + box(1.64, 1.44, .12, "gold", .02).at(z=1.2))
    house += (pane(.56).at(.35, .675, 1.8) + pane(.95).turn(z=-90).at(.775, 0, 1.8)).both_sides()
    house += (slab(arch(.8, 2), .05, "wood", 0).upright().turn(z=180).at(y=-.69)
              + (disc(.2, .04, "gold") + flat(circle(.15, 10), "gloss_ink").at(z=.045)).upright().turn(z=180).at(y=-.73, z=1.55))
    house += (lathe([(.2, 0), (.18, .35), (.175, .5), (.17, .62)], ["gold", "white", "ink"], 8).at(.35, -.3, 2.45)
              + flag("red").size(1.4).at(-.3, .2, 2.45))
    house += ball(.12, "lamp").at(0, .75, 2.56) + life_ring(.24).turn(y=90).at(.84, -.1, .98).both_sides()
    angle = tube([(1.1, -2.5, 1), (1.2, -2.9, 2.3), (1.35, -3.5, 3.1)], [.03, .022, .012], "wood_shade", 4)
    m.add((tube(rim(1.32, 1.185, 1.75), .07, "wood", 4) + tyre().size(.85).turn(y=78).at(1.33, -1.9, .72)).both_sides(),
          house.at(y=.75, z=.4), angle,
          box(.16, .16, .5, "wood", .03).at(y=2.85, z=1.6))
    letter(m, "Names", ("PUFFIN", "OLD SALT", "SPRAT", "MARTHA"), .2, (1.26, -.2, .66), 13)
    letter(m, "Registrations", ("TV 12", "TV 46", "TV 73"), .12, (1.19, -2.6, .66), 13, -6)
    return finish(m, (1.15, -.4, 1.19), ((0, -1.6, .4), (0, 2, 1.5)), "Stand")


def rib():
    edge = [(p.x, p.y * .93, p.z) for p in rim(1.0, .5, .82)[:-2]]
    path = [(.88, -3.15, .5), *edge, (0, 2.68, .82)]
    float_ = tube(path + [(-x, y, z) for x, y, z in path[-2::-1]], [.1] + [.32] * 15 + [.1],
                  ["ink", *["paint"] * 6] + ["ink", "ink"] + [*["paint"] * 6, "ink"], 8)
    strip = tube([(x + .3 * x / max(x, .9), y + .1 * max(0, y - .4), z) for x, y, z in edge], .05, "ink", 4)
    console = (box(.66, .6, .95, "white", .07).at(y=.2, z=.15)
               + slab(rect(.62, .4, .12), .03, "gloss_ink", 0).upright().turn(x=18).at(y=.4, z=1.26))
    bar = tube([(.85, -2.45, .7), (.7, -2.6, 1.9), (.45, -2.62, 2.1), (0, -2.62, 2.1)], .045, "chrome", 5)
    m = Model("Boat_RIB", hull(1.0, .45, .6, ["ink"] * 4, "silver", .28, 1.3) + float_ + (strip + bar).both_sides() + console, stands=False,
              reach=.6)
    m.add(seat("ink_soft").at(0, -.7, .62), box(.5, .5, .3, "white", 0).at(0, -.7, .15), seat("ink_soft").size(1.8, 1, 1).at(0, -1.95, .62),
          outboard("white"),
          ball(.1, "lamp_red", 0).at(0, -2.62, 2.2), life_ring(.28).at(0, 1.75, .68))
    letter(m, "Names", ("SKIP", "OTTER", "BOUNCE"), .14, (1.27, -.2, .68), -42)
    return finish(m, (1, -.2, .82), ((0, -.7, .62), (0, -1.95, .62)), helm=(0, -.14, 1.16))


def ferry():
    """Twenty-six metres long. It has few details, because players only see it from far away."""
    m = Model("Ferry", hull(1.3, .95, 1.25, ["ink", "white", "paint", "white"], "wood_light", .9, -2).size(2.9, 4.33, 2.6), stands=False, reach=1.5)
    panes = lambda count, colour: flat(rect(1.1, 1, .25, 1), colour).row(count, x=1.7).at(x=-.85 * (count - 1)).upright()

    def deck(width, length, y, z, count):
        house = box(width, length, 2.3, "white", .25) + box(width + .9, length + 1.2, .25, "paint", .08).at(z=2.3)
        house += panes(count, "lamp").turn(z=-90).at(width / 2 + .02, 0, 1.35).both_sides() + panes(2, "gloss_ink").at(0, length / 2 + .02, 1.35)
        return house.at(y=y, z=z)
    funnel = lathe([(1.1, 0), (1, 1.2), (.97, 1.8), (.92, 2.5)], ["gold", "white", "ink"], 10).size(1, 1.4, 1).turn(x=8)
    m.add(deck(5.8, 15, -2.4, 2.4, 8), deck(4.4, 8.4, -.4, 4.9, 4), funnel.at(y=-2, z=7.3), flag("red").size(3).at(y=2.4, z=7.4),
          life_ring(.5).turn(y=90).at(3.3, -6, 5.6).row(2, y=-2.4).both_sides(),
          tube([(3.2, -4.6, 6), (3.2, -10.2, 6), (0, -10.2, 6)], .06, "white", 3).both_sides(),
          rod((3.2, -10.2, 4.9), (3.2, -10.2, 6), .06, "white", 3).row(3, y=2.8).both_sides())
    letter(m, "Names", ("TOLLAVEN",), .7, (3.6, -.8, 1.3), 16)
    return m


MODELS = {"boat_speed": speed, "boat_fishing": fishing, "boat_rib": rib, "boat_ferry": ferry}
