"""The casino's bar with the large scallop shell behind it. Its back is at the wall, y = 0."""

from deco import *
from lettering import text


def great_shell(radius=3.8, ribs=11, spread=190):
    bulbs = together(bulb(.075, "lamp_white").at(y=radius * far * (1 - .16 * (i / (ribs // 2)) ** 2)).turn(z=spread / ribs * i)
                     for i in range(-(ribs // 2), ribs // 2 + 1) for far in (.72, .86))
    return layers(shell(radius * 1.07, ("lit_teal",), ribs, spread), shell(radius * 1.02, ("lit_gold",), ribs, spread),
                  shell(radius * .98, ("nacre_rose", "nacre"), ribs, spread, 1.3), shell(radius * .5, ("sign_gold",), ribs, spread),
                  shell(radius * .47, ("lit_teal", "sign_teal"), ribs, spread, 2), bulbs, lift=.02)


def bottle(i):
    return open_lathe([(.08, 0), (.085, .2), (.028, .27), (.028, .34 + .04 * (i % 3))], ("lit_teal", "lit_red", "lit_plum", "lit_gold", "lit_ink")[i * 2 % 5], 4)


def bar():
    m = Model("bar", reach=.6)
    front = lambda less, z, flute=0: [(x * (3.3 - less), y * (1 - less - flute * (i % 2)) + 1.6, z) for i, (x, y) in enumerate(arc(1, 0, 180, 24))]
    m.add(loft([front(.1, 0), front(.1, .14), front(.14, .14, .08), front(.14, .9, .08), front(.1, .9), front(.1, .98), front(0, .98), front(0, 1.08)],
               ["gold", "gold", "teal", "gold", "sign_teal", "pearl", "pearl"], (False, True)),
          great_shell().upright().at(y=.26, z=2.6),
          box(6.6, .45, 1.05, "night", 0).at(y=.23), flat(rect(6.4, 1.1), "amber").upright().at(y=.3, z=1.6),
          box(6.6, .3, .06, "gold", 0).row(2, z=.53).at(y=.4, z=1.05), box(.14, .34, 1.1, "gold", 0).row(4, x=2.16).at(-3.24, .4, 1.05),
          together(bottle(i + row).at(x, .45, 1.11 + .53 * row) for row in (0, 1) for i, x in enumerate(2.16 * k + .4 * j for k in (-1, 0, 1) for j in (-1.5, -.5, .5, 1.5))),
          layers(slab(rect(6.8, .78, .2), .1, "night_deep", 0, side="gold"), text("GRAND CASINO", .5, "sign_gold", spacing=1.15).at(z=.11)).upright().at(y=.5, z=2.5),
          pearl(.48, "lamp_white", 14).at(0, .6, 3.3))
    for x in (-2.5, 2.5):
        m.add((open_lathe([(.1, 0), (.02, .05), (.02, .25)], "gold", 5) + open_lathe([(.19, .22), (.15, .36), (0, .42)], "sign_coral", 8)).at(x, 1.95, 1.08))
    m.solid(6.6, 2.6, 1.1, at=(0, 1.3, 0))
    return m


MODELS = {}     # casino_room.py builds it into the room
PICTURED = {"bar": bar}
