"""The edge of the fuel dock where boats tie up, with a board and bollards instead of a railing. Positions are relative to the world."""

from model import Model
from props import *

DECK = .14


def bollard():
    return lathe([(.2, 0), (.13, .08), (.12, .3), (.2, .36), (.18, .44), (0, .47)], ["ink", "ink", "gold", "gold", "gold"], 8)


def coil():
    return (hoop(.3, .06, ("sand",), 10, 4).at(z=.06) + hoop(.18, .06, ("sand",), 8, 4).at(z=.06)
            + hoop(.24, .06, ("sand",), 10, 4).at(z=.15))


def edge():
    m = Model("dock_edge", stands=False, reach=.4)
    m.add(together(box(.85, .3, .16, ("white", "green")[i % 2], 0).at(18.625 + .85 * i, 59.9, DECK - .125) for i in range(20)),
          together(bollard().at(x, 59.6, DECK) for x in (26.4, 30, 34.5)), coil().at(27.2, 59.35, DECK), gull().turn(z=140).at(30, 59.6, DECK + .47))
    return m


MODELS = {"dock_edge": edge}
