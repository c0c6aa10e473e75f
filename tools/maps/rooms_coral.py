"""Coral Stairs: rooms of its own. Nobody has built them: shells, branches, and an urchin that has moved out."""
from math import cos, hypot, pi, sin

from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import pillars_beside
from places_coral import brain, nautilus, reef
from rooms import fringe, grown, mirrored, obstacle, path
from shapes import ball, patch

BLUE, TEAL, MAUVE, SHELL = ["2E656D", "3B757D"], ["1F656E", "2A727B"], ["3D6165", "4A6E72"], ["50757A", "5D8287"]
UNDER, LIP = ["22284A", "445C66"], ["567176", "9FB1B3"]


def grown_here(areas, doors, tiles, tint=BLUE, step=1.7):
    bushes = reef()
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER), *laid(area, tiles, tint, i + 4, 0.01 * i))] + [
        kerb(areas, doors, 0.34, 0.16, LIP, 0.06, 0.07), *fringe(areas, doors, step, bushes, bushes[1::2], 0.6)]


def lips(*edges, color="71989D", thick=0.08):
    """Where one terrace ends and the next begins."""
    return [{"tube": [[round(x, 2), 0.01, round(z, 2), thick] for x, z in edge], "segments": 5, "steps": 1,
             "color": color}
            for edge in edges]


# ---- Half a scallop: one walks from its rim to its hinge

RIM = [(round((6.7 + 0.22 * cos(7 * way)) * sin(way), 2), round(-0.4 - (8.4 + 0.3 * cos(7 * way * 2)) * cos(way), 2))
       for way in (pi * i / 40 for i in range(24))]
SCALLOP = [mirrored([*RIM[1:], (5.4, 5.2), (3.2, 8), (4.6, 8.8), (4.6, 11)]), oblong(-2.4, -11, 2.4, -8)]


def scallop():
    edge = [*[(-x, z) for x, z in RIM[:0:-1]], *RIM]
    ribs = [plain([(0, 8.8), *edge[3 * i:3 * i + 4]], ("377E87", "458A93", "49868D", "40848C")[i % 4], 0.03)
            for i in range(len(edge) // 3)]
    rounds = [[(x * k, 8.8 + (z - 8.8) * k) for x, z in edge] for k in (0.5, 0.76)]
    return [*grown_here(SCALLOP, [(0, -8.4, 2.4), *gates(22)], bond(1.4, 1.2, 3), SHELL), *ribs,
            *[path(way, 0.14, "62A4AC", 0.05, 1, 0) for way in rounds],
            *lamps(SCALLOP, (-1, -4), (1, -4), (-1, 4), (1, 4))]


# ---- One walks on its arms

def arm(points, width):
    """As wide at its end as at its beginning, and round there."""
    right, left = [], []
    for i, (x, z) in enumerate(points):
        (a, b), (c, d) = points[max(i - 1, 0)], points[min(i + 1, len(points) - 1)]
        far = hypot(c - a, d - b)
        for side, way in ((right, 1), (left, -1)):
            side.append((round(x + way * (d - b) * width / far, 2), round(z - way * (c - a) * width / far, 2)))
    return right + left[::-1]


ARMS = [arm([(0, -11), (-0.6, -7), (-1, -3.4), (0, 1), (0.6, 5), (0, 8), (0, 11)], 2.7),
        [*arm([(-0.4, -4.4), (2.6, -2.6)], 2.2)[:2], *bow(3.9, -1.6, 2.3, 130, -30, 10),
         *arm([(-0.4, -4.4), (2.6, -2.6)], 2.2)[2:]],
        [(-1, -1.8), (1, 1.6), *bow(-3.7, 3.4, 2.4, 10, -160, 12)],
        [(0.6, 2.6), *bow(3.8, 5.8, 2.4, 150, -30, 12), (0, 7.4)]]


def branches():
    knots = [shape for x, z, r in ((3.9, -1.6, 1.4), (-3.7, 3.4, 1.5), (3.8, 5.8, 1.5)) for shape in (
        patch(r, "4D7579", 0.05, round(x), 0.1) | {"move": [x, 0.05, z]},
        patch(r * 0.6, "5D8589", 0.056, round(z), 0.1) | {
            "move": [x, 0.056, z]})]
    middle = path([(0, -11), (-0.6, -7), (-1, -3.4), (0, 1), (0.6, 5), (0, 8), (0, 11)], 1.7, "467378", 0.05, 2, 0.08)
    return [*grown_here(ARMS, gates(22), bond(1.1, 1.3, 3, 20), MAUVE), middle, *knots,
            *lamps(ARMS, (-1, -8), (1, -8), (1, 1.4), (-1, 8.4))]


# ---- A shell with chambers; its mouth is where one comes in

def whorl(i, k=1.0):
    way, reach = pi * (1 + i / 16), (4.3 + 0.082 * i) * k
    return round(reach * sin(way), 2), round(0.8 + 1.16 * reach * cos(way), 2)


NAUTILUS = [[whorl(i) for i in range(33)], oblong(-2.4, -11, 2.4, -4), oblong(-2.4, 4.6, 2.4, 11)]


def nautilus_shell():
    return [*grown_here(NAUTILUS, [(0, -5, 2.4), (0, 6.6, 2.4), *gates(22)], bond(1.2, 1.3, 3), MAUVE), *nautilus(),
            *lamps(NAUTILUS, (-1, -8), (1, -8), (-1, 8.4), (1, 8.4))]


# ---- Furrows as on a brain, and three that still grow

CLOUD = mirrored([(2.5, -11), (3.4, -9.4), (5.4, -9), (6.4, -7), (5.6, -4.6), (5, -3.2), (6.2, -1.8), (6.5, 0.6),
                  (5.4, 2.4),
                  (5.2, 3.6), (6.2, 5.2), (5.6, 7.8), (3.6, 8.8), (2.5, 11)])
HEADS = ((-5.1, -5, 2), (5.6, -0.4, 2.3), (-5.2, 4.8, 1.8))


def furrowed():
    """Each furrow keeps its distance to the last."""
    rings = [plain(grown(CLOUD, -0.55 * i - 0.4), ("32747C", "3E757C")[i % 2], 0.012 + 0.004 * i) for i in range(6)]
    return [*grown_here([CLOUD], gates(22), bond(1.2, 1.3, 3), MAUVE), *rings,
            *lamps([CLOUD], (-1, -8), (1, -8), (-1, 1), (1, 6))]


def head(x, z, size):
    return obstacle("Head", x, z, size, [brain(size / 2, [0, 0, 0], ["2F5559", "85A9AD"]),
                                         brain(size / 4, [size * 0.42, 0, size * 0.2], ["343A5C", "6CA3AA"])])


# ---- An urchin's house: its spines lie where they fell

TEST = [bow(0, 0.4, 6.4, count=40, depth=7.6), oblong(-2.4, -11, 2.4, -6.4), oblong(-2.4, 7.2, 2.4, 11)]


def urchin():
    seams = [[(0, 0.4), *bow(0, 0.4, 5.9, 72 * i - 13, 72 * i + 13, 5, 7.1)] for i in range(5)]
    pores = [ball(0.13, [round(r * sin(way), 2), 0.05, round(0.4 + 1.19 * r * cos(way), 2)], "74A2A8", 6,
                  scale=[1, 0.3, 1])
             for i in range(5) for r in (2.2, 3.2, 4.2, 5.2) for side in (-1, 1)
             for way in (2 * pi * i / 5 + side * 0.15,)]
    spines = [{"tube": [[x, 0.1, z, 0.13], [x + 2 * sin(turn), 0.1, z + 2 * cos(turn), 0.03]], "segments": 5,
               "steps": 1,
               "color": ["2D5155", "6B9195"]} for x, z, turn in ((-4.6, -3, 0.5), (4.7, 1.6, -0.3), (-4.9, 3, 0.1),
                                                                 (3.6, -4.4, 0.9))]
    return [*grown_here(TEST, [(0, -7.2, 2.4), (0, 8, 2.4), *gates(22)], rows_around(0, 0.4, 1, 1.1), BLUE),
            *[plain(seam, "406B70", 0.03) for seam in seams], *pores, *spines,
            plain(bow(0, 0.4, 1.2, count=10), "1F5A61", 0.045), *lamps(TEST, (-1, -8.6), (1, -8.6), (-1, 9), (1, 9))]


# ---- It has been asleep for so long that a reef has grown on its back

TURTLE = mirrored([(2.4, -11), (2.4, -9.4), (3.6, -8.6), (5.4, -9.2), (5.9, -7.8), (4.9, -6), (5.9, -2.6), (5.9, 1),
                   (6.9, 1.4), (6.9, 4),
                   (5.8, 6), (4.4, 5.6), (3, 7.6), (2.7, 9.6), (2.4, 11)])


def turtle():
    """Small plates along its back, long ones down to its sides, and a hem of many."""
    shell = bow(0, -1, 5.5, count=40, depth=7.2)
    hem = [plain([*bow(0, -1, 5.3, 15 * i + 1, 15 * i + 14, 4, 7), *bow(0, -1, 4.7, 15 * i + 14, 15 * i + 1, 4, 6.3)],
                 ("467378", "507D82")[i % 2], 0.04) for i in range(24)]
    seams = -6.6, -4.4, -2.1, 0.2, 2.5, 4.6
    back = [plain([(-0.9, a + 0.1), (0.9, a + 0.1), (1.2, (a + b) / 2), (0.9, b - 0.1), (-0.9, b - 0.1),
                   (-1.2, (a + b) / 2)],
                  "568186", 0.045) for a, b in zip(seams, seams[1:])]

    def reach(z):
        return 4.5 * max(0, 1 - ((z + 1) / 6.1) ** 2) ** 0.5
    flanks = [plain([(side * x, z)
                     for x, z in ((1.35, (a + b) / 2), (1.05, b), (1.35, (b + c) / 2),
                                  (reach((b + c) / 2 + 0.2), (b + c) / 2 + 0.2),
                                  (reach((a + b) / 2 + 0.3), (a + b) / 2 + 0.3))],
                    ("3E747A", "487E84")[i % 2], 0.04) for side in (-1, 1)
              for i, (a, b, c) in enumerate(zip(seams, seams[1:], seams[2:]))]
    return [*grown_here([TURTLE], gates(22), bond(0.9, 1.2, 3, 30), ["3E5E62", "496D71"]), plain(shell, "2A5E64", 0.03),
            *hem,
            *back, *flanks, *lamps([TURTLE], (-1, -4), (1, -4), (-1, 3), (1, 3))]


# ---- Madam Coral receives: a hall with lace at its sides, and the steps of her dance

def hem(z):
    return round(4.05 + 0.85 * abs(sin(pi * (z + 10.4) / 4.2)), 2)


HALL = mirrored([(2.5, -13), (2.5, -11), *[(hem(z), z) for z in (-10.4 + 0.525 * i for i in range(41))], (2.5, 11.2),
                 (2.5, 13)])


def ballroom():
    """A lady's and a gentleman's. He seems to have had eight."""
    shoe = {"outline": [[0, 0.56], [0.2, 0.34], [0.15, -0.02], [0.13, -0.3], [-0.13, -0.3], [-0.15, -0.02],
                        [-0.2, 0.34]],
            "thickness": 0.02, "bevel": 0.005, "turnX": 90, "color": "7E9CA0"}
    steps = [{"group": [shoe | {"move": [side * 0.28, 0, 0.36 * (i % 2)]} for side in (-1, 1)],
              "turnY": round(40 * i, 1),
              "move": [round(2.6 * sin(0.75 * i), 2), 0.05, round(1.15 * i - 9, 2)]} for i in range(17)]
    floor = oblong(-3.5, -10.4, 3.5, 10.4)
    return [*grown_here([HALL], gates(26), bond(1.2, 1.3, 3), SHELL),
            *laid(floor, bond(0.7, 3, 4, 45), MAUVE, 3, 0.025),
            *steps, *lamps([HALL], (-1, -8), (1, -4), (-1, 4), (1, 8))]


# ---- The choir: rows, each wider than the last

ROWS = [(4, -11), (4, -8.4), (5, -8.4), (5, -5.4), (6, -5.4), (6, -2.4), (6.9, -2.4), (6.9, 8), (5.4, 8), (5.4, 9.6),
        (2.5, 9.6),
        (2.5, 11)]
STALLS = mirrored(ROWS)


def choir():
    bands = [oblong(-w + 0.3, a, w - 0.3, a + 1.5) for a, w in (
        (-10.4, 4), (-8.4, 5), (-5.4, 6), (-2.4, 6.9), (0.6, 6.9), (3.6, 6.9), (6.4, 6.9))]
    seats = [shape for i, band in enumerate(bands) for shape in laid(band, bond(1.5, 1, i + 2),
                                                                     TEAL if i % 2 else MAUVE, i, 0.03)]
    edges = [[(band[0][0], band[0][1]), (band[1][0], band[1][1])] for band in bands]
    return [*grown_here([STALLS], gates(22), bond(1.5, 1.3, 3), BLUE), *seats, *lips(*edges, thick=0.07),
            *lamps([STALLS], (-1, -9.6), (1, -9.6), (-1, 5), (1, 5))]


# ---- A clam as wide as the way. It isn't quite shut

CLAM = mirrored([(2.5, -11), (2.5, -8.6), (4.4, -7.4), (5.7, -4.4), (5.4, -1.6), (5.9, 1.4), (5.9, 5.4), (5.2, 7.8),
                 (3.4, 9.4),
                 (2.5, 9.6), (2.5, 11)])


def clam():
    def mouth(width, high):
        top = [(round(width * (i / 6 - 1), 2),
                round(3.6 + high * (0.9 if i % 2 else 0.25) + high * 0.4 * cos(pi * (i / 12 - 0.5)), 2))
               for i in range(13)]
        low = [(x, round(z - high * 1.35 - 0.35, 2)) for x, z in top[::-1]]
        return top + low
    return [*grown_here([CLAM], gates(22), bond(1.3, 1.3, 3), SHELL), plain(mouth(5, 2.3), "5E8D92", 0.03),
            plain(mouth(4.6, 1.8), "3B8E97", 0.04), plain(mouth(4.2, 1.1), "0C3F46", 0.05),
            *lamps([CLAM], (-1, -5), (1, -5), (-1, 7), (1, 7))]


# ---- An oyster. What shines in it is the well

OYSTER = [(-2.4, -9), (2.4, -9), (3.4, -6), (4.6, -3.4), (4.2, -1), (4.9, 1.6), (4.2, 4.2), (2.9, 6.2), (2.4, 9),
          (-2.4, 9), (-3.2, 6.4),
          (-4.6, 4.4), (-4.9, 0.8), (-4.3, -1.4), (-4.8, -4), (-3.6, -6.4)]


def oyster():
    layers = [plain([(x * k - 0.7 * (1 - k), 1 + (z - 1) * k * 0.9) for x, z in OYSTER], color, 0.012 + 0.006 * i)
              for i, (k, color) in enumerate(((0.84, "40838A"), (0.7, "52969E"), (0.54, "5B989F"), (0.36, "71ACB3")))]
    return [*grown_here([OYSTER], gates(18), bond(1.1, 1.3, 3), MAUVE), *layers, *lamps([OYSTER], (1, -3), (-1, 3))]


GROUNDS = {"BellPit": ([CLAM], clam, []), "WellHouse": ([OYSTER], oyster, []), "BossBasin": ([STALLS], choir, []),
           "Causeway": ([HALL], ballroom, pillars_beside())}
ROOMS = {
    "Scallop": room(SCALLOP, scallop, width=13.8, post=(0, 3.4)),
    "Branches": room(ARMS, branches, width=12.8, post=(0, 4)),
    "Nautilus": room(NAUTILUS, nautilus_shell, width=13.8, post=(0, 4)),
    "Furrowed": room([CLOUD], furrowed, [head(*place) for place in HEADS], width=13.2, post=(0, 3.4)),
    "Turtle": room([TURTLE], turtle, width=13.8, post=(0, 3.4)),
    "Urchin": room(TEST, urchin, width=13, post=(0, 3.4)),
}
