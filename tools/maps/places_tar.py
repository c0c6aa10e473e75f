"""15 The Tar Fleet: black ships side by side, so close that one walks from deck to deck. Somebody keeps the pitch hot."""
from math import sin

from dressing import LANE, glow, hull, roll, strip, thing
from shapes import around, box, rod, turned

DECK = (["545058", "605B62"], ["585256", "645D60"], ["50505A", "5C5B64"])  # its teal and brass folk have other colours
TARRED, IRON, CHAIN = ["1E1C24", "4A4650"], ["3A3A46", "8A8A98"], ["4A4C5A", "9A9CAC"]


def link(at, turn, size=1.0, color=CHAIN, flat=True):
    """Of an anchor chain: every other one stands on its edge."""
    if not flat:
        return box([0.1 * size, 0.1 * size, 0.42 * size], at, color, 0.04, turnY=turn)
    return {"lathe": [[0.2, -0.05], [0.25, 0], [0.2, 0.05], [0.15, 0]], "segments": 10, "crease": 60,
            "scale": [0.8 * size, size, 1.25 * size], "turnY": turn, "move": at, "color": color}


def fleet_ground(width, length, z, seed):
    """Three decks, their boards along the ships, with pitch in the gaps; a road is one alone."""
    ships = 3 if width > LANE else 1
    part = width / ships
    shapes = [box([width + 0.8, 0.5, length + 0.8], [0, -0.33, z], ["131218", "2E2A30"], 0.1)]
    for i in range(ships):
        x = part * (i - (ships - 1) / 2)
        shapes.append({"slabs": [length, part - 0.3], "tint": DECK[(i + seed) % 3], "seed": seed + i, "tile": 0.46,
                       "stretch": 9, "turnY": 90, "move": [x, 0, z]})
        shapes += [box([0.12, 0.05, length], [x + way * (part / 2 - 0.2), 0.01, z], ["3A343A", "6A5C58"], 0.02)
                   for way in (-1, 1)]
    for k in range(ships - 1):  # what glows below deck shows between them
        x = part * (k + 1 - ships / 2)
        shapes += [strip(0.3, length, seed + k, "141218", x, z, 0.03, 0.04),
                   strip(0.07, length, seed + k, "8A4A28", x, z, 0.036, 0.05) | {"glow": 0.12}]
    if ships > 1:
        for i, (at, k) in enumerate(((-0.4, 0), (-0.16, 1), (0.1, 0), (0.34, 1))):  # one steps over on a gangway
            x, place = part * (k - 0.5), z + length * at
            shapes += [box([1.5, 0.05, 1.1], [x, 0.03, place], ["565254", "625E5E"], 0.02),
                       *[box([0.08, 0.03, 1.1], [x + 0.36 * j, 0.06, place], "6A6664", 0.01) for j in (-1, 0, 1)]]
    return shapes


def fleet_block(width, depth):
    """A hatch with its grating on. It is hot below."""
    bars = round(width / 0.45)
    return [box([width, 0.8, depth], [0, 0.4, 0], TARRED, 0.06),
            box([width - 0.24, 0.06, depth - 0.24], [0, 0.8, 0], "7A3A20", 0.02, glow=0.3),
            *[box([0.16, 0.14, depth - 0.1], [(width - 0.3) * (i / bars - 0.5), 0.86, 0], ["2A2830", "5A5662"], 0.03)
              for i in range(bars + 1)],
            *[box([width, 0.16, 0.14], [0, 0.86, way * (depth / 2 - 0.07)], ["3A363E", "74646A"], 0.03)
              for way in (-1, 1)]]


def fleet_pillar(diameter):
    """What is left of a mast, with a chain around it."""
    r = diameter / 2
    return [turned([[r * 0.8, 0], [r * 0.72, 1.5], [r * 0.66, 1.6], [r * 0.5, 1.56]], [0, 0, 0], [["1E1C24", 0], ["3E3A44",
                                                                                                                  0.8],
                                                                                                  ["8A6A4E", 1]], 18, 35, lobes=[9, 0.03]),
            # Where it broke: splinters around a bright heart.
            *[around({"cylinder": [r * 0.11, 0.01, height], "segments": 4, "move": [0, 1.5, r * at], "turnX": lean,
                      "color": ["4A3A34", "86685A"]}, count, [0, 0, 0]) for at, height, lean, count in ((0.56, 0.34, 8, 9),
                                                                                                        (0.34, 0.5, -6, 5))],
            *[{"group": [link([0, 0, r * 0.86], 90, 0.9, CHAIN, k % 2 == 0) | {"ring": 9}],
               "turnY": 20 * k,
               "move": [0, 0.3 + 0.2 * k, 0]} for k in range(3)],
            *[turned([[r * 0.78, y], [r * 0.88, y + 0.02], [r * 0.88, y + 0.14], [r * 0.76, y + 0.16]], [0, 0, 0], IRON, 18,
                     40) for y in (0.06, 1.12)],
            around({"ball": 0.035, "segments": 5, "move": [0, 1.21, r * 0.88], "color": IRON}, 9, [0, 0, 0])]


def black_ship():
    """Her sails burned long ago. She still leans into the wind."""
    def rag(width, height, seed):
        steps = 7
        low = [[width * (0.5 - i / steps), -height * (0.55 + 0.45 * abs(sin(2.1 * i + seed)))]
               for i in range(steps + 1)]
        return {"outline": [[-width / 2, 0]] + [[width / 2, 0]] + low, "thickness": 0.05, "bevel": 0.01,
                "color": [["FF7A20", 0], ["1E1A24", 0.2], ["34303C", 1]], "glow": [[0.8, 0], [0, 0.2]]}

    def mast(x, z):
        return [rod([0.14, 0.08, 6], [x, -0.4, z], TARRED, 7), *[shape for y, w in ((5, 2.6), (3.2, 3.4)) for shape in (
            roll(w + 0.3, 0.08, [x, y, z], "5A4A44"), rag(w, 1.6, x + y) | {"turnX": 35, "move": [x, y, z - 0.06]})]]
    return [thing("BlackShip", [-4.1, -0.9, 15.2],
                  [*hull(7.4, 2.6, 2.2, [0, 0.6, 0], ["121118", "2A2830", "5A4038"], 190, "3A343A"), *mast(0, 1),
                   *mast(0.1, -1.6), turned([[0.3, 0], [0.5, 0.5], [0.36, 0.5], [0, 0.4]], [0, 1.8, -0.3], IRON, 9, 20),
                   turned([[0.36, 0.4], [0.24, 0.8], [0, 1.2]], [0, 1.8, -0.3], ["FF7A1E", "FFD878"], 7, 20, glow=1)],
                  [glow("FF8A30", 3.4, [0, 2.8, -0.6], "70")], scale=0.84),
            thing("Fleet", [4.4, -1.1, 15],
                  [shape for i in range(2)
                   for shape in (*hull(6, 2.2, 1.8, [0.5 * i, 0.4, 7 * i], ["121118", "2A2830", "5A4038"], 176,
                                       "3A343A"),
                                 *[part | {"scale": 0.8} for part in mast(0.3 + 0.5 * i, 8 * i)])],
                  shadow=False)]
