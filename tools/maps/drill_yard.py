"""Where heroes are tried out: a deck by the sea on a bright morning. Its middle is free, and what stands at its edge has been
struck before."""
from itertools import pairwise
from math import atan2, degrees

from layouts import sea
from pieces import mesh
from shapes import ball, box, circle, rod, turned
from template import node

WOOD, ROPE, BRASS, STEEL, CHALK = ["5A4238", "A87C5A"], "E8D0A0", "F2B544", ["4A5A6E", "9AACBC"], "E8DCC8"
STRAW, WHITE, RED = ["9A7A3E", "F0D07E"], "F6EAD4", "D8503E"
FLAGS = ("E0604A", BRASS, "4AA0B0", "8A6AB8")
SIDE, FAR, SEA = 5.7, 7.6, -0.42
POSTS = [(-SIDE, -8.4), (-SIDE, -4.4), (-SIDE, -0.4), (-SIDE, 3.6), (-SIDE, FAR), (-1.9, FAR), (1.9, FAR), (SIDE, FAR),
         (SIDE, 3.6), (SIDE, -0.4), (SIDE, -4.4), (SIDE, -8.4)]


def flags(start, end, first, count=9, height=1.85, sag=0.34):
    """On a slack line from post to post."""
    (a, b), (c, d) = start, end
    line = [[round(a + (c - a) * t, 2), round(height - 4 * sag * t * (1 - t), 2), round(b + (d - b) * t, 2)]
            for t in (i / count for i in range(count + 1))]
    flag = {"outline": [[-0.17, 0], [0.17, 0], [0, -0.42]], "thickness": 0.03, "bevel": 0.005,
            "turnY": round(degrees(atan2(b - d, c - a)), 1)}
    return [{"tube": [[*place, 0.022] for place in line], "segments": 4, "steps": 1, "color": ROPE},
            *[flag | {"move": place, "color": FLAGS[(first + i) % 4]} for i, place in enumerate(line[1:-1])]]


def target(x, z, turn):
    rings = [turned([[radius, 0], [radius, 0.12 + 0.02 * i], [0, 0.12 + 0.02 * i]], [0, 0, 0], color, 20, 30)
             for i, (radius, color) in enumerate(((0.86, WHITE), (0.62, RED), (0.38, WHITE), (0.16, BRASS)))]
    leg = {"segments": 5, "steps": 1, "color": WOOD}
    return {"group": [{"group": rings, "turnX": -78, "move": [0, 1.25, -0.1]},
                      {"tube": [[0.75, 0, 0.1, 0.07], [0.1, 2.2, 0.2, 0.06]], **leg, "mirror": True},
                      {"tube": [[0, 0, 1.1, 0.06], [0, 2, 0.25, 0.05]], **leg}], "turnY": turn, "move": [x, 0, z]}


def straw_man(x, z, turn):
    """He has never complained."""
    return {"group": [rod([0.08, 0.07, 1], [0, 0, 0], WOOD),
                      turned([[0.3, 0], [0.42, 0.35], [0.3, 0.9], [0.2, 1]], [0, 0.55, 0], STRAW, 10, 40),
                      ball(0.27, [0, 1.78, 0], STRAW, 9),
                      {"cylinder": [0.1, 0.08, 1.5], "segments": 6, "turnZ": 90, "move": [0.75, 1.32, 0], "color": STRAW},
                      turned([[0.33, 0], [0.35, 0.09], [0.32, 0.1]], [0, 1, 0], RED, 10, 40),
                      turned([[0.3, 0], [0.24, 0.2], [0, 0.26]], [0, 1.9, 0], STEEL, 9, 30)], "turnY": turn, "move": [x, 0, z]}


def rack(x, z, turn):
    """Tools to borrow."""
    spear = turned([[0.12, 0], [0, 0.36]], [0, 1.7, 0], "C8D4DC", 4)
    heads = (spear, box([0.44, 0.24, 0.2], [0, 1.65, 0], STEEL, 0.03), spear, ball(0.2, [0, 1.75, 0], RED, 7))
    return {"group": [box([2.3, 0.12, 0.14], [0, 1.05, 0], WOOD, 0.03), box([0.14, 1.2, 0.14], [1.05, 0.6, 0], WOOD, 0.03, mirror=True),
                      *[{"group": [rod([0.04, 0.04, 1.7], [0, 0, 0], WOOD, 5), head], "turnX": 10,
                         "move": [round(0.5 * i - 0.75, 2), 0.1, -0.14]} for i, head in enumerate(heads)]],
            "turnY": turn, "move": [x, 0, z]}


def deck():
    """What lies above comes first."""
    mark = {"group": [box([0.12, 0.012, 0.9], [0, 0.012, 2.75], CHALK, 0.003)], "ring": 8, "move": [0, 0, -1.2]}
    return [*[circle(radius, width, [0, 0.012, -1.2], CHALK, 48) for radius, width in ((3.4, 0.16), (1.1, 0.1))], mark,
            {"slabs": [11, 17.6], "tint": ["8C7666", "A68E78"], "seed": 5, "tile": 0.62, "stretch": 5, "move": [0, 0, -1]},
            {"slabs": [15.2, 25.8], "tint": ["6E5A54", "847062"], "seed": 8, "tile": 0.7, "stretch": 5, "move": [0, -0.045, -3.1]},
            box([15.4, 0.9, 26], [0, -0.5, -3.1], ["3E3444", "7A6258"], 0.1)]


def yard():
    fence = [shape for x, z in POSTS for shape in (rod([0.11, 0.09, 1.9], [x, 0, z], WOOD, 7), ball(0.15, [x, 1.96, z], BRASS, 7))]
    lines = [shape for i, (start, end) in enumerate(pairwise(POSTS)) for shape in flags(start, end, i)]
    around = [target(-3.7, 8.5, -10), straw_man(0, 8.4, 180), target(3.7, 8.5, 10), rack(-6.9, 1.4, -70), straw_man(6.7, 1.6, -100),
              target(6.9, -2.4, 80), straw_man(-6.7, -2.6, 100)]
    return node(None, None, (), [
        node("Sea", [0, SEA + 1.45, 0], [mesh([sea("2E7E96")])], include="@props/Water"),
        node("Deck", None, [mesh(deck())]), node("Edge", None, [mesh([*fence, *lines, *around], True)]),
        *[node(f"Lamp{i}", [x, 0, 6.9], include="@props/Lantern", scale=1.2) for i, x in enumerate((-5.2, 5.2))],
        *[node(f"Boat{i}", [x, SEA, z], include="@props/Sailboat", rotation=[0, turn, 3], scale=0.8)
          for i, (x, z, turn) in enumerate(((-7.5, 14, 52), (6.5, 17, -60)))]])
