"""Kelp Garden: a leaf as large as a field, beds in waves, a glass house. Whoever gardens here has time."""
from math import cos, pi, sin

from land import bond, bow, combs, deep, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import pillar, pillars_beside
from places_kelp import GRAVEL, RIM, YOUNG, curb, tall_kelp
from rooms import fringe, grown, mirrored, obstacle, path, sown, spots, turned_by
from shapes import ball, box, turned

SOIL, SLATE, BOARDS = ["424936", "535A45"], ["637050", "717D60"], ["544E48", "6A6256"]
UNDER, POND = ["1E403C", "4E6A4A"], "2A5C5E"
TUFT = {"blades": [7, 0.26, 0.2], "width": 0.05, "color": YOUNG}


def beds(areas, doors, tiles=None, tint=GRAVEL, step=1.9):
    """Ground of gravel or slate, and what has grown around it."""
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER), *laid(area, tiles or bond(1.3, 1.3, 3), tint, i + 4, 0.008 * (i % 3)))] + [
        kerb(areas, doors, 0.32, 0.16, RIM, 0.08), *fringe(areas, doors, step, tall_kelp(), [curb()], 0.75)]


# ---- One leaf, and the notch in it

PAD = [(1.1, 0.6), *bow(0, 0.4, 6.1, 102, 438, 44, 9.4)]
STALKS = [oblong(-2.4, -11, 2.4, -8), oblong(-2.4, 8.6, 2.4, 11)]


def lily_pad():
    """Its veins run to the notch."""
    edge = bow(0, 0.4, 6.1, 102, 438, 44, 9.4)
    fields = [plain([(1.1, 0.6), *edge[4 * i:4 * i + 5]], ("3A5C54", "426458")[i % 2], 0.01) for i in range(11)]
    veins = [path([(1.1, 0.6), *edge[4 * i:4 * i + 1]], 0.1, "5E8070", 0.03, 1, 0) for i in range(1, 11)]
    rim = {"tube": [[x, 0.06, z, 0.17] for x, z in [(1.1, 0.6), *edge, (1.1, 0.6)] if abs(x) > 2.5 or abs(z) < 7],
           "segments": 6, "steps": 1, "color": ["3A6248", "8CB070"]}
    drops = [plain(bow(x, z, r, count=16, depth=r * 0.8), color, y) for x, z, size in (
        (-3.6, -3.6, 0.9), (-3, 3.4, 0.6), (2.6, 5.4, 0.8), (3.4, -4.8, 0.5), (-1, 7, 0.4)) for r, color, y in (
            (size, "4E7C7E", 0.04), (size * 0.6, "6A9696", 0.046))]
    return [foot(PAD, ["1E4A3C", "3E7A5C"], 0.5), *fields, *veins, *drops, rim,
            *[shape for i, stalk in enumerate(STALKS)
              for shape in (foot(stalk, UNDER), *laid(stalk, bond(0.7, 4, 3), BOARDS, i, 0.04))],
            *lamps([PAD], (-1, -5), (1, -5), (-1, 5), (1, 5))]


# ---- Beds that run like waves, and glass over what is tender

def wave(z):
    return 1.3 * sin(0.52 * z + 0.4)


ROWS = [*[(round(wave(z) + 4.5, 2), z) for z in range(-11, 12)],
        *[(round(wave(z) - 4.5, 2), z) for z in range(11, -12, -1)]]


def furrows():
    rows = [path([(wave(z) + x, z) for z in range(-10, 11)], 1, color, 0.02, 1, 0)
            for x, color in ((-3.5, "3A5450"), (-2.1, "42605A"), (2.1, "42605A"), (3.5, "3A5450"))]
    young = [(round(wave(z) + x, 2), z) for x in (-3.5, -2.1, 2.1, 3.5) for z in (-9.2 + 1.15 * i for i in range(17))]
    return [*beds([ROWS], gates(22), bond(0.9, 1.2, 4)), *rows, *sown(TUFT, young, 0.02),
            *lamps([ROWS], (-1, -6), (1, -4), (-1, 3), (1, 6))]


# ---- The runnel comes from the sea and parts there

PLOT = mirrored([(2.6, -11), (5.9, -8.4), (5.9, 5), (3.6, 8.8), (2.6, 11)])
ARMS = ((0, 5.2, 1.5, 5.6, 0), (-2.75, -2.1, 1.5, 5, 42), (2.75, -2.1, 1.5, 5, -42))


def runnels():
    """Boards lie where he crosses them."""
    shapes = []
    for x, z, width, length, turn in ARMS:
        outline = oblong(-width / 2, -length / 2, width / 2, length / 2)
        shapes += [plain(turned_by(grown(outline, 0.02), turn, x, z), POND, 0.05),
                   plain(turned_by(oblong(-0.2, 0.4 - length / 2, 0.1, length / 2 - 0.8), turn, x, z), "3E7878", 0.055),
                   {"group": [box([0.24, 0.24, length + 0.2], [width / 2, 0.1, 0], RIM, 0.05, mirror=True),
                              box([width + 0.2, 0.24, 0.24], [0, 0.1, length / 2], RIM, 0.05),
                              box([width + 0.2, 0.24, 0.24], [0, 0.1, -length / 2], RIM, 0.05)],
                    "turnY": turn, "move": [x, 0, z]}]
    plots = [oblong(-5.2, 2.4, -1.9, 4.8), oblong(1.9, 2.4, 5.2, 4.8), [(0, -2.6), (2.6, -6.6), (0, -8), (-2.6, -6.6)]]
    earth = [shape for i, plot in enumerate(plots) for shape in laid(plot, bond(0.6, 7, 2), SOIL, i, 0.03)]
    return [*beds([PLOT], gates(22), combs(0.8)), *earth, *shapes,
            *sown(TUFT, [place for i, plot in enumerate(plots) for place in spots(plot, 9, i, 0.3)], 0.03),
            *lamps([PLOT], (-1, -6), (1, -6), (-1, 6), (1, 6))]


# ---- The glass house: a cross, and the sun that falls through its roof

HOUSE = mirrored([(4.1, -11), (4.1, -3.4), (6.3, -3.4), (6.3, 4.8), (4.1, 4.8), *bow(0, 6.4, 4.1, 90, 38, 5, 4.6),
                  (2.5, 11)])


def potting_table(x, z, turn=0):
    return obstacle("Table", x, z, (2.6, 0.9), [
        box([2.6, 0.12, 0.9], [0, 0.66, 0], ["544E48", "8E8676"], 0.03),
        box([0.12, 0.64, 0.8], [1.1, 0.32, 0], ["3E3A36", "6A6256"], 0.03, mirror=True),
        *[shape for i in (-1, 0, 1) for shape in (
            turned([[0.18, 0], [0.25, 0.3], [0.28, 0.36], [0, 0.32]], [0.75 * i, 0.72, 0], ["6A4A40", "A87A64"], 10,
                   40),
            {"blades": [8, 0.5, 0.3], "width": 0.07, "move": [0.75 * i, 1, 0], "color": YOUNG})]], turn)


def glass_house():
    panes = [plain([(a, b), (a + 1, b + 0.35), (a + 1, b + 1.75), (a, b + 1.4)], "6C858A", 0.03)
             for a in (-3.4, -2.2, 1.2, 2.4) for b in (-9.4, -7.6, 5.4)] + [
        plain([(a, b), (a + 1.2, b + 0.4), (a + 1.2, b + 1.8), (a, b + 1.4)], "6C858A", 0.03)
        for a in (-5.6, -4.2, 3, 4.4) for b in (-2.6, -0.8, 1)]
    frame = kerb([HOUSE], gates(22), 0.14, 0.66, ["4E6A66", "A4BCB0"], 0.05, 0.03, 0, 4)
    return [foot(HOUSE, UNDER), *laid(HOUSE, bond(1.05, 1, 4), SLATE, 5),
            *laid(oblong(-1, -11, 1, 10.6), bond(0.6, 1, 3), ["48605C", "54706A"], 4, 0.025), *panes, frame,
            kerb([HOUSE], gates(22), 0.34, 0.22, RIM, 0.05), *fringe([HOUSE], gates(22), 2.3, tall_kelp(), [curb()],
                                                                     0.9),
            *lamps([HOUSE], (-1, -7), (1, -7), (-1, 4), (1, 4))]


# ---- A lawn, mown from outside to the middle, and gulls that have been cut out of hedges

DIAMOND = mirrored([(2.5, -11), (6.4, -1.6), (6.4, 2), (2.5, 11)])


def green_gull(x, z, turn):
    leaf = ["2E4A34", "7C9458"]
    return obstacle("Gull", x, z, 1.3,
                    [turned([[0.62, 0], [0.66, 0.34], [0.5, 0.44], [0, 0.46]], [0, 0, 0], RIM, 12, 40),
                     {"ball": 0.5, "segments": 9, "scale": [0.8, 0.8, 1.25], "move": [0, 0.82, 0], "color": leaf},
                     ball(0.28, [0, 1.34, 0.42], leaf, 8),
                     {"cylinder": [0.09, 0.01, 0.34], "segments": 5, "turnX": 90, "move": [0, 1.32, 0.64],
                      "color": leaf},
                     {"capsule": [0.16, 0.08, 0.8], "segments": 6, "turnX": 80, "move": [0.4, 0.9, -0.1], "color": leaf,
                      "mirror": True}],
                    turn)


def lawn():
    mown = [plain(grown(DIAMOND, -0.75 * i - 0.5), ("3A5A4A", "446652")[i % 2], 0.01 + 0.004 * i) for i in range(6)]
    return [*beds([DIAMOND], gates(22), bond(0.8, 1.2, 4), SLATE), *mown,
            *laid(oblong(-0.75, -11, 0.75, -4.4), bond(0.75, 1.3, 2), SLATE, 3, 0.05),
            *laid(oblong(-0.75, 5.6, 0.75, 11), bond(0.75, 1.3, 2), SLATE, 4, 0.05),
            *lamps([DIAMOND], (-1, -5), (1, -5), (-1, 5), (1, 5))]


# ---- A comb of beds: each has its own neighbours, and two have bees

CELL = 2.6  # its side


def cells(side):
    """Three of them beside each other, five deep."""
    return [[(round(x + side * sin(pi * (i + 0.5) / 3), 2), round(z + side * cos(pi * (i + 0.5) / 3),
                                                                  2)) for i in range(6)]
            for x, count in ((-1.5 * CELL, 4), (0, 5), (1.5 * CELL, 4)) for z in (
                CELL * 3 ** 0.5 * (k - (count - 1) / 2) for k in range(count))]


def hive(x, z):
    straw = [[round(0.62 * (1 - (i / 9) ** 2.4) + 0.05 * (-1) ** i, 2), round(0.34 + 0.12 * i, 2)] for i in range(10)]
    return obstacle("Hive", x, z, 1.3, [turned([[0.6, 0], [0.64, 0.3], [0, 0.32]], [0, 0, 0], RIM, 12, 40),
                                        turned([*straw, [0, 1.46]], [0, 0, 0], ["6A5836", "B89C60"], 14, 50),
                                        ball(0.15, [0, 0.5, -0.62], "3A3228", 8, scale=[1, 0.8, 0.4])])


def comb():
    colors = ("3C5A58", "38624E", "4A6C68")
    return [*beds(cells(CELL), gates(22), combs(0.75), SLATE, 2.6),
            *[plain(cell, colors[(i * 2 + i // 4) % 3], 0.03) for i, cell in enumerate(cells(CELL - 0.35))],
            *sown(TUFT, [place for i, cell in enumerate(cells(CELL - 0.35)) if i % 3 == 1 for place in spots(cell, 7,
                                                                                                             i)], 0.03),
            *lamps(cells(CELL), (-1, -6.8), (1, -2.2), (-1, 2.2), (1, 6.8))]


# ---- The Kelp Bull: a ring, and how he has gone through it

RING = mirrored([(2.5, -13), (4.2, -10.8), (4.9, -8), (4.9, 8), (4.2, 10.8), (2.5, 13)])


def bullring():
    """Two furrows for each time that he has missed somebody."""
    charges = [((-3.6, -9.4), (1.6, 3)), ((3.7, -7), (-2.6, 4.2)), ((3.9, 10), (0.4, 4.6)), ((-4, 9.6), (-1.2, 4.4))]
    ruts = [path([(a + side + (c - a) * k + 0.7 * sin(pi * k), b + (d - b) * k) for k in (0, 0.2, 0.4, 0.6, 0.8, 1)],
                 0.32,
                 "3C5456", 0.035, i, 0.08)
            for i, ((a, b), (c, d)) in enumerate(charges) for side in (-0.36, 0.36)]
    boards = kerb([RING], gates(26), 0.16, 0.75, BOARDS, 0.1, 0.04, 0, 1.3)
    return [*beds([RING], gates(26), bond(1.2, 1.5, 3), ["46605E", "547270"]), plain(grown(RING, -0.9), "4C6A6E", 0.02),
            *ruts, boards, plain(bow(0, 6, 2.6, count=22), "385058", 0.03),
            plain(bow(0, 6, 2.1, count=22), "5A7C80", 0.034),
            *lamps([RING], (-1, -6), (1, -1.6), (-1, 3), (1, 8))]


# ---- The Gardener: his finest flower. He stands in its heart

def petals(reach, depth, x=0.0, z=1.0):
    return [(round(x + reach * (0.87 + 0.13 * abs(cos(4 * way))) * sin(way), 2),
             round(z + depth * (0.87 + 0.13 * abs(cos(4 * way))) * cos(way),
                   2)) for way in (pi * i / 32 for i in range(64))]


FLOWER = [petals(6.95, 9.6), oblong(-3.9, -11, 3.9, -6.4), oblong(-2.5, 9, 2.5, 11)]


def parterre():
    leaf = [(0, 1.6), (0.9, 2.4), (1.5, 3.6), (1.6, 4.8), (1.1, 6), (0, 6.8)]
    both = leaf + [(-x, z) for x, z in leaf[-2:0:-1]]
    leaves = [shape
              for way, size, colors in (*((45 * i, 1, ("46624E", "354F44")) for i in range(8)),
                                        *((45 * i + 22, 0.62, ("5A7054", "466050")) for i in range(8)))
              for shape in (plain(turned_by([(x * size, z * size) for x, z in both], way, 0, 4), colors[0],
                                  0.05 - 0.02 * size),
                            plain(turned_by([(x * size * 0.55, 0.5 + z * size * 0.86) for x, z in both], way, 0, 4),
                                  colors[1], 0.056 - 0.02 * size))]
    return [*beds(FLOWER, gates(22), rows_around(0, 4, 0.8, 1.1), SLATE), *leaves,
            plain(bow(0, 4, 1.9, count=30), "7C744A", 0.06),
            *laid(bow(0, 4, 1.65, count=26), rows_around(0, 4, 0.55, 0.6, 4), ["5E5A40", "6E6848"], 3, 0.075),
            *lamps(FLOWER, (-1, -6), (1, -6), (-1, 7), (1, 7))]


# ---- A pot that nobody could carry, and what has dug itself in below it

POT = mirrored([(3.4, -11), (5, 5.2), (5.9, 5.2), (5.9, 9), (2.5, 9), (2.5, 11)])


def flower_pot():
    clay = ["644C4A", "745A54"]
    roots = [path([(0, 3.4), (x * 0.35 + 0.3, 3.4 + (z - 3.4) * 0.3), (x * 0.7, 3.4 + (z - 3.4) * 0.6 + 0.5),
                   (x * 0.8, 3.4 + (z - 3.4) * 0.85), (x, z)], 0.24, "46483E", 0.05, i, 0.07)
             for i, (x, z) in enumerate(((-3.6, 1), (3.5, 0.6), (-3, -3), (2.6, -3.6), (-4.4, 4), (4.3, 4.2),
                                         (0.4, -5)))]
    return [*beds([POT], gates(22), rows_around(0, 3.2, 1.5, 1.5), clay),
            *laid(oblong(-5.6, 5.5, 5.6, 8.7), bond(1.6, 2, 3), ["705A50", "806858"], 2, 0.03),
            plain(bow(0, 3.2, 2.7, count=9), "38423A", 0.04), plain(bow(0, 3.2, 2, count=11), "26302C", 0.045),
            plain(bow(0.1, 3.3, 1.2, count=9), "161E1C", 0.05), *roots,
            *lamps([POT], (-1, -6), (1, -6), (-1, 3), (1, 3))]


# ---- A well in a drop

DROP = mirrored([(2.4, -9), (2.9, -5.6), *bow(0, -0.6, 4.8, 138, 62, 9), (2.4, 6.4), (2.4, 9)])


def drop():
    rings = [plain(grown(DROP, -by), color, 0.012 + 0.005 * i) for i, (by, color) in enumerate((
        (0.7, "34586A"), (1.2, "40687A"), (1.7, "4C7888")))]
    return [*beds([DROP], gates(18), combs(0.6), SLATE), *rings, *sown(TUFT, spots(DROP, 16, 3, 0.4), 0.02),
            *lamps([DROP], (1, -3), (-1, 3))]


GROUNDS = {"BellPit": ([POT], flower_pot, []), "WellHouse": ([DROP], drop, []), "BossBasin": (FLOWER, parterre, []),
           "Causeway": ([RING], bullring, pillars_beside())}
ROOMS = {
    "LilyPad": room([PAD, *STALKS], lily_pad, width=12.6, post=(-1, 4.4)),
    "Furrows": room([ROWS], furrows, [pillar(-1.6, -4.4, 1.2), pillar(3.4, 0.2, 1.2), pillar(-2.9, 5.2, 1.2)],
                    entry=-0.6,
                    post=(0, 3)),
    "Runnels": room([PLOT], runnels, [deep(*arm) for arm in ARMS], post=(2.8, 5.6)),
    "GlassHouse": room([HOUSE], glass_house, [potting_table(x, z, turn) for x, z, turn in (
        (-2.9, -6.6, 90), (2.9, -6.6, 90), (-5.2, 1.6, 90), (5.2, 0.4, 90))], width=13, post=(0, 4)),
    "Comb": room(cells(CELL), comb, [hive(-1.5 * CELL, -2.3), hive(1.5 * CELL, -6.8)], width=13.2, post=(0, 4.5)),
    "Lawn": room([DIAMOND], lawn, [green_gull(x, z, turn) for x, z, turn in (
        (-2.6, -4.6, 160), (2.6, -4.6, 200), (-5.9, -0.2, 90), (5.9, -0.2, 270))], width=13, post=(0, 3.6)),
}
