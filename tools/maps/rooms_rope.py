"""8 The Ropewalk, with rooms of its own: a knot that one walks, a sail, reels, piers that cross."""
from land import bond, bow, deep, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import round_collider, box_collider, mesh, pillars_beside
from places_late import BOARD, ROPE
from shapes import box, disc, rod, turned
from template import node

TARRED, PALE, UNDER = ["46322E", "624A40"], ["76614A", "947C5C"], "24243A"
LAID_ROPE = ["5A5044", "857758"]


# ---- A figure of eight: rope as wide as a street, and water in its two eyes

EYES = ((0, -4.8), (0, 5))
EIGHT = [bow(x, z, 5.8, count=34, depth=5.7) for x, z in EYES] + [oblong(-2.4, -11, 2.4, 11)]


def figure_eight():
    parts = []
    for i, (x, z) in enumerate(EYES):
        ring = bow(x, z, 5.8, count=34, depth=5.7)
        strands = [tile for tile in rows_around(x, z, 0.95, 1.25)
                   if sum((a - x) ** 2 + (b - z) ** 2 for a, b in tile) / len(tile) > 1.9 ** 2]
        parts += [foot(ring, UNDER), plain(ring, (BOARD, LAID_ROPE)[i][0], -0.075),
                  *laid(ring, strands, LAID_ROPE if i else BOARD, i + 2, 0.01 * i),
                  plain(bow(x, z, 2, count=22), "1E2A3C", -0.06), plain(bow(x, z, 1.75, count=22), "2E4058", -0.05),
                  turned([[1.92, -0.05], [1.92, 0.2], [1.78, 0.28], [1.62, 0.2], [1.62, -0.05]], [x, 0, z],
                         ["4A4440", "A08E6A"], 26, 50)]
    return [*parts, *[stone for near, far in ((-11, -9), (9, 11))
                      for stone in laid(oblong(-2.4, near, 2.4, far), bond(0.6, 6, 3), PALE, 3, 0.02)],
            kerb(EIGHT, gates(22), 0.24, 0.22, ["6E5A42", "B49E72"], -0.05, step=1),
            *lamps(EIGHT, (-1, -5), (1, -5), (-1, 5), (1, 5))]


# ---- Two piers that cross

CROSS = [[(-5.9, -11), (-1.1, -11), (5.9, 7), (5.9, 11), (1.1, 11), (-5.9, -7)],
         [(5.9, -11), (1.1, -11), (-5.9, 7), (-5.9, 11), (-1.1, 11), (5.9, -7)]]


def crossing():
    return [*[foot(pier, UNDER) for pier in CROSS], *laid(CROSS[0], bond(0.66, 5, 4, 21), BOARD, 2),
            *laid(CROSS[1], bond(0.66, 5, 5, -21), TARRED, 3, 0.04),
            kerb(CROSS, gates(22, -3.5, 3.5) + gates(0), 0.24, 0.26, ["4A3A3A", "A88A68"], -0.05),
            *lamps(CROSS, (-1, -8.6), (1, -8.6), (-1, 8.6), (1, 8.6))]


# ---- The shed: what is spun runs over trestles from one end to the other

SHED = [oblong(-4.6, -13, 4.6, 13)]


def trestles(z):
    """Three, and the strands that they carry."""
    return node("Trestles", [0, 0, z],
                [box_collider(0.9, 4.6),
                 mesh([*[shape for k in (-2, 0, 2) for shape in (box([0.86, 0.14, 0.18], [0, 0.86, k], "6E8CAC", 0.03),
                                                                 rod([0.06, 0.06, 0.86], [0.3, 0, k],
                                                                     ["2A3C5E", "6482A4"], 5, mirror=True))],
                       *[{"tube": [[x, 1, -2.5, 0.1], [x, 0.94, 0, 0.1], [x, 1, 2.5, 0.1]], "segments": 6, "steps": 2,
                          "color": ROPE} for x in (-0.28, 0, 0.28)]], True, None)])


def shed():
    posts = [shape for z in range(-11, 13, 4)
             for shape in (box([0.34, 1.7, 0.34], [4.9, 0.7, z], ["2A3C5E", "5E7C9E"], 0.04, mirror=True),
                           box([9.2, 0.03, 0.34], [0, 0.015, z], ["4A3830", "6A5244"], 0.01))]
    return [foot(SHED[0], UNDER), *laid(SHED[0], bond(0.62, 8, 4, 90), BOARD, 2), *posts,
            *[plain(oblong(x - 0.7, -13, x + 0.7, 13), "4A3630", 0.022) for x in (-2.6, 2.6)],
            kerb(SHED, gates(26), 0.2, 0.5, ["2E3A58", "7090B0"], 0.2),
            *lamps(SHED, (-1, -7), (1, -3), (-1, 1), (1, 5), (-1, 9))]


# ---- The Long Fuse: a powder store, and the trail that leads about in it

MAGAZINE = [(-4.9, -13), (4.9, -13), (4.9, -9.4), (4.1, -8.6), (4.1, -7), (4.9, -6.2), (4.9, 10), (2.6, 13), (-2.6, 13),
            (-4.9, 10), (-4.9, -6.2), (-4.1, -7), (-4.1, -8.6), (-4.9, -9.4)]


def magazine():
    trail = [(-0.6, -12), (-3, -9), (3, -6), (-3.4, -3), (3.4, 0), (-3.6, 3), (3.6, 6), (-2.6, 9), (0, 10.4)]
    lines = [[*a, *b] for a, b in zip(trail, trail[1:])]
    return [foot(MAGAZINE, UNDER), *laid(MAGAZINE, bond(1.5, 1, 4), ["5C4A42", "786254"], 2),
            *[{"strokes": lines, "width": width, "depth": 0.012, "turnX": 90, "move": [0, y, 0], "color": color}
              for width, y, color in ((0.7, 0.03, "2E343E"), (0.26, 0.04, "7E7468"))],
            *[turned([[0.36, 0], [0.46, 0.4], [0.36, 0.84], [0, 0.8]], [x, 0, z], ["4A3A38", "9A7458"], 11, 40)
              for x, z in ((-4.5, 12), (4.5, 12), (-5.4, 4), (5.4, -1), (-5.4, -2), (5.4, 7))],
            kerb([MAGAZINE], gates(26), 0.6, 0.6, ["2E3A58", "6E8AA8"], 0.3),
            *lamps([MAGAZINE], (-1, -11), (1, -11), (1, 2), (-1, 6))]


# ---- The Deep King: a dry dock, and his trident as its keel

DOCK = [(-5.6, -11), (5.6, -11), (6.7, -6), (6.7, 2), (5.8, 6), (3.6, 9.4), (1.6, 11), (-1.6, 11), (-3.6, 9.4),
        (-5.8, 6), (-6.7, 2), (-6.7, -6)]


def dock():
    def inner(k):
        return [(x * k, z * (k + 0.05)) for x, z in DOCK]
    half = [(0.42, -10), (0.42, -1), (3.6, -1), (4.3, -0.2), (4.3, 4.6), (5, 4.6), (3.8, 7.6), (2.6, 4.6), (3.3, 4.6),
            (3.3, 0.4), (0.42, 0.4), (0.42, 6.4), (1.2, 6.4), (0, 10)]
    trident = half + [(-x, z) for x, z in half[-2::-1]]
    return [foot(DOCK, UNDER), *laid(DOCK, bond(1.1, 2, 4), PALE, 2), plain(inner(0.9), "48363A", 0.022),
            *laid(inner(0.86), bond(0.7, 5, 5, 90), TARRED, 3, 0.03),
            plain([(x * 1.05, z * 1.02) for x, z in trident], "2A343E", 0.05),
            *laid(trident, bond(0.8, 1.6, 4), ["4E6E6C", "64847C"], 4, 0.06),
            kerb([DOCK], gates(22), 0.5, 0.5, ["34506E", "7E9CB4"], 0.2),
            *lamps([DOCK], (-1, -8), (1, -8), (-1, 3), (1, 3))]


# ---- A sail, spread out to be sewn

LOFT = [(-5.9, -11), (-0.9, -11), (5.9, -1.6), (5.9, 8), (3, 11), (-5.9, 11)]


def sail():
    cloth = [(-5.2, -9.6), (-4.6, -9.8), (5.3, 0), (5.3, 7.6), (-5.2, 9.4)]
    seams = {"strokes": [[-5.1, z, x, z] for z, x in ((-6.8, -2.4), (-3.8, 0.8), (-0.8, 3.8), (5, 5.2))], "width": 0.09,
             "depth": 0.01, "turnX": 90, "move": [0, 0.065, 0], "color": "8A8C86"}
    reefs = [box([0.07, 0.02, 0.6], [round(1.5 * i - 4.4, 2), 0.07, 5], "9A9680", 0.005) for i in range(7)]
    return [foot(LOFT, UNDER), *laid(LOFT, bond(0.64, 6, 4), BOARD, 2), plain(cloth, "4E565C", 0.04),
            *laid([(x * 0.95, z * 0.96 + 0.1) for x, z in cloth], bond(1.7, 9, 2, 28), ["626A6E", "727A7A"], 2, 0.05),
            seams, *reefs, kerb([LOFT], gates(22, -3.4), 0.24, 0.5, ["2E3A58", "7090B0"], 0.05),
            *lamps([LOFT], (-1, -6), (1, -4), (-1, 3), (1, 4))]


# ---- Two reels, and one rope that both of them want

REEL_YARD = [(-2.5, -11), (2.5, -11), (5.9, -8.4), (5.9, -1), (3.9, 0.6), (5.9, 3), (5.9, 8), (2.5, 11), (-2.5, 11),
             (-5.9, 8), (-5.9, 3), (-3.9, 0.6), (-5.9, -1), (-5.9, -8.4)]


def reel(x, z):
    """It lies on its side, as high as a table."""
    return node("Reel", [x, 0, z],
                [round_collider(2.7), mesh([disc(1.4, [0, 0, 0], ["2A3C5E", "6482A4"], 20, 0.16),
                                            *[turned([[0.8, 0], [1.14, 0.06], [1.14, 0.24], [0.8, 0.3]],
                                                     [0, 0.16 + 0.27 * i, 0], ROPE, 18, 50) for i in range(3)],
                                            disc(1.4, [0, 0.98, 0], ["3E5478", "8CA8C0"], 20, 0.14),
                                            disc(0.34, [0, 1.12, 0], "3A4A68", 10, 0.06)], True, None)])


def reels():
    line = {"tube": [[-2.6, 0.06, -3.2, 0.12], [-2, 0.06, 2, 0.12], [0, 0.06, 7.6, 0.12], [2, 0.06, 2, 0.12],
                     [2.6, 0.06, -3.2, 0.12]], "segments": 6, "steps": 6, "color": LAID_ROPE}
    return [foot(REEL_YARD, UNDER), *laid(REEL_YARD, bond(0.64, 6, 4, 90), BOARD, 2),
            *laid(oblong(-5.9, 3.4, 5.9, 7.4), bond(0.66, 5, 3), TARRED, 3, 0.02), line,
            kerb([REEL_YARD], gates(22), 0.24, 0.4, ["2E3A58", "7090B0"], 0.05),
            *lamps([REEL_YARD], (-1, -6), (1, -6), (-1, 6), (1, 6))]


# ---- The saw pit: planks are cut over it, and it is never empty

SAWYARD = [(-2.4, -11), (2.4, -11), (4.6, -7.6), (5.9, -2), (5.9, 5), (4.4, 9), (2.4, 11), (-2.4, 11), (-4.4, 9),
           (-5.9, 5), (-5.9, -2), (-4.6, -7.6)]


def saw_pit():
    hollow = [plain(oblong(-k, 4.2 - 4.4 * j, k, 4.2 + 4.4 * j), color, y)
              for k, j, color, y in ((1.5, 1, "5A5044", 0.03), (1.2, 0.94, "20283A", 0.04),
                                     (0.8, 0.86, "161C2C", 0.05))]
    logs = [{"group": [rod([0.3, 0.3, 5.4], [0, -2.7, 0], ["4E4238", "8A7458"], 10)], "turnZ": 90, "move": [0, 0.02, z],
             "press": 0.14} for z in (1.6, 4.6, 7.2)]
    dust = [plain(bow(x, z, r, count=14, depth=r * 0.7), "6A665C", 0.02)
            for x, z, r in ((-2.8, 3, 1), (2.8, 5.6, 1.2), (-2.6, 7, 0.8), (2.4, 0.6, 0.7))]
    return [foot(SAWYARD, UNDER), *laid(SAWYARD, bond(0.64, 5, 4, 0), BOARD, 3), *dust, *hollow, *logs,
            kerb([SAWYARD], gates(22), 0.24, 0.4, ["2E3A58", "7090B0"], 0.05),
            *lamps([SAWYARD], (-1, -5), (1, -5), (-1, 6), (1, 6))]


# ---- A bench at the end of the rope

SPIT = [(-2.4, -9), (2.4, -9), (4.8, 2.4), (2.4, 9), (-2.4, 9), (-4.8, 2.4), (-4.2, -4)]


def spit():
    return [foot(SPIT, UNDER), *laid(SPIT, bond(0.7, 4, 5, 12), PALE, 2),
            plain(bow(-0.7, 1, 2.3, count=20), LAID_ROPE[0], 0.02),
            *laid(bow(-0.7, 1, 2.3, count=20), rows_around(-0.7, 1, 0.46, 1), LAID_ROPE, 3, 0.03),
            kerb([SPIT], gates(18), 0.24, 0.3, ["6E5A42", "B49E72"], -0.05), *lamps([SPIT], (-1, -3), (1, 3.4))]


ROOMS = {
    "FigureEight": room(EIGHT, figure_eight, [deep(x, z, w, d) for x, z in EYES for w, d in ((3.6, 2), (2, 3.6))],
                        post=(0, 0.1), clear=(3.6, -1.8)),
    "Sail": room([LOFT], sail, entry=-3.4, post=(-0.6, 1.6)),
    "Reels": room([REEL_YARD], reels, [reel(x, -4) for x in (-3.7, 3.7)], post=(0, 3)),
    "Piers": room(CROSS, crossing, entry=-3.5, way_on=3.5, post=(0, 0.8), portals=((2.7, -7.6), (-2.7, 7.6))),
    "Shed": room(SHED, shed, [trestles(z) for z in (-4.6, 3.4)], width=10, length=26, post=(2.4, 1)),
}
GROUNDS = {"BellPit": ([SAWYARD], saw_pit, []), "WellHouse": ([SPIT], spit, []),
           "Causeway": ([MAGAZINE], magazine, pillars_beside()),
           "BossBasin": ([DOCK], dock, [])}
