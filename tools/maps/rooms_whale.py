"""Whalefall: rooms of its own. One after the other one gets to know him: his jaw, his back, his tail."""
from math import hypot, sin

from dressing import hull
from land import bond, bow, deep, foot, gates, holds, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import pillars_beside
from places_whale import GREEN, bones, vertebra
from rooms import fringe, grown, mirrored, obstacle, path, spots, sown
from shapes import ball, box, pressed, turned

SILT, BONE, HIDE, PLANK = ["2E3954", "384360"], ["4C5770", "5C677E"], ["3A4466", "465074"], ["424D5C", "505B6A"]
UNDER, PALE, DEEP = ["101B30", "364160"], ["525D72", "B4ACB8"], "141F36"
SPARK = {"ball": 0.05, "segments": 5, "color": GREEN, "glow": 0.7}


def silt(areas, doors, tiles=None, tint=SILT, step=2.2, rim=None):
    """`rim` is all of it in one, if something else stands at an inner shore."""
    high, rim = bones(), rim or areas
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER), *laid(area, tiles or bond(1.9, 1.3, i + 3), tint, i + 4, 0.008 * i))] + [
        kerb(areas, doors, 0.3, 0.16, PALE, 0.06, 0.07), *fringe(rim, doors, step, high, high[3:], 0.5, True),
        *sown(SPARK, [place for i, area in enumerate(areas) for place in spots(area, 8, i + 2, 0.4)], 0.03)]


# ---- His back: it bends, and each of its bones has wings

def bend(z):
    return 1.3 * sin(0.33 * z)


def wings(side):
    """Swept back, as on everybody who swims."""
    return [(round(bend(z + at) + side * reach, 2), round(z + at, 2)) for z in (-8.6, -5, -1.4, 2.2, 5.8)
            for at, reach in ((-1.1, 3.3), (0.2, 3.4), (-0.5, 5.3), (0.7, 5.1), (1.7, 3.4))]


SPINE = [(2.5, -11), *wings(1), (2.5, 11), (-2.5, 11), *wings(-1)[::-1], (-2.5, -11)]


def spine():
    bodies = [{"group": [pressed(vertebra(0, 2.3))], "move": [round(bend(z), 2), 0.03, z]}
              for z in (-8, -4.4, -0.8, 2.8, 6.4)]
    return [*silt([SPINE], gates(22), bond(1.5, 1.4, 3), HIDE), *bodies,
            *lamps([SPINE], (-1, -8), (1, -5), (-1, 2.6), (1, 6))]


# ---- His jaw: between its arms one sees how deep it is

JAW = [[(-2.6, -11), (2.6, -11), (4.6, -9), (5.5, -6), (0, -6), (-5.5, -6), (-4.6, -9)],
       [(0.4, -6), (5.5, -6), (6.2, -1), (6.4, 4), (2.1, 4)],
       [(-0.4, -6), (-2.1, 4), (-6.4, 4), (-6.2, -1), (-5.5, -6)],
       [(-6.4, 4), (6.4, 4), (5.8, 8.4), (2.5, 9.6), (2.5, 11), (-2.5, 11), (-2.5, 9.6), (-5.8, 8.4)]]
CHIN = mirrored([(2.6, -11), (4.6, -9), (5.5, -6), (6.2, -1), (6.4, 4), (5.8, 8.4), (2.5, 9.6), (2.5, 11)])
THROAT = [(-0.3, -5.2), (0.3, -5.2), (1.9, 3.9), (-1.9, 3.9)]


def jaw():
    teeth = [turned([[0.2, -0.1], [0.17, 0.2], [0.05, 0.5], [0, 0.52]], [side * (0.7 + 0.16 * (z + 5)), 0, z], PALE, 7,
                    40)
             for side in (-1, 1) for z in (-4.4, -3.2, -2, -0.8, 0.4, 1.6, 2.8)]
    ridge = [path([(side * x, z) for x, z in ((1.6, -8.8), (3.4, -6.4), (4.4, -2), (4.9, 3), (4.4, 6.4))], 1.1,
                  "505B74", 0.035, 2, 0.06)
             for side in (-1, 1)]
    return [*silt(JAW, [(0, -5, 1.4), (0, 4, 2.2), *gates(22)], bond(1.3, 1.4, 3), BONE, rim=[CHIN]),
            plain(THROAT, "16213C", 0.04), *teeth, *ridge,
            *lamps(JAW, (-1, -8), (1, -8), (-1, 6.4), (1, 6.4))]


# ---- His tail, spread out

FLUKE = mirrored([(2.4, -11), (2.4, -7.4), (3, -4.4), (4.2, -2.6), (6, -1), (6.9, 1.4), (6.8, 4.6), (6, 7), (4.6, 6.4),
                  (2.6, 6.6), (2.4, 11)])


def fluke():
    folds = [path([(0, -8 + 0.6 * i), (side * (1 + 0.5 * i), -3.4 + 0.9 * i), (side * (2.2 + 0.8 * i), 0.4 + 1.1 * i)],
                  0.16,
                  "5E6A8E", 0.04, 1, 0) for side in (-1, 1) for i in range(5)]
    return [*silt([FLUKE], gates(22), bond(1.7, 1.4, 3, 12), HIDE), plain(grown(FLUKE, -0.8), "424C70", 0.02), *folds,
            path([(0, -11), (0, -4), (0, 2), (0, 6.6)], 1.3, "525C82", 0.036, 2, 0.05),
            *lamps([FLUKE], (-1, -8), (1, -8), (-1, 0.6), (1, 0.6))]


# ---- His head. Where his eyes were, one may not step

SKULL = mirrored([(2.5, -11), (4.6, -10.2), (5.9, -7.6), (6.7, -4.6), (6.6, -1.6), (5.9, -0.2), (6, 1.4), (5.4, 4),
                  (4.6, 7), (3.4, 9.6),
                  (2.5, 11)])
SOCKETS = ((-3.5, -2.8), (3.5, -2.8))


def skull():
    eyes = [shape for x, z in SOCKETS for shape in (plain(bow(x, z, 1.8, count=20, depth=1.5), "3C4760", 0.035),
                                                    plain(bow(x, z, 1.4, count=20, depth=1.15), DEEP, 0.045),
                                                    ball(0.16, [x, 0.08, z], GREEN, 7, glow=0.8))]
    seams = [path(way, 0.12, "38435A", 0.04, 3, 0.03) for way in (
        [(0, -11), (0.3, -8), (-0.2, -5), (0, -2.4)], [(-5.8, 0.4), (-3, -0.4), (0, -2.4), (3, -0.4), (5.8, 0.4)],
        [(-1.6, -1), (-1.4, 4), (-0.9, 10)], [(1.6, -1), (1.4, 4), (0.9, 10)])]
    return [*silt([SKULL], gates(22), bond(2.1, 1.3, 3, 8), BONE), *seams, *eyes,
            *lamps([SKULL], (-1, -8), (1, -8), (-1, 5), (1, 5))]


# ---- His right hand: he had five fingers, and waved

HAND = [(-4.6, -11), (0.8, -11), (2.6, -7), (5.6, -4), (6.3, -1), (5.6, 1.2), (6.4, 4), (5.6, 6.6), (4.6, 7.6),
        (4.4, 11), (-0.2, 11), (-1.8, 8.4),
        (-3.4, 8.6), (-4.4, 5.6), (-5.8, 4.2), (-5.9, 0.4), (-5, -4)]


def hand():
    wrist, result = (-1.6, -7), []
    for tip, joints in (((-4.8, 2.4), 4), ((-2.9, 6.8), 5), ((1.6, 8.8), 6), ((4.8, 5.2), 5), ((5.2, -1), 3)):
        a, b = tip[0] - wrist[0], tip[1] - wrist[1]
        for i in range(joints):
            start, end = ((i + 0.9) / (joints + 0.9), (i + 1.74) / (joints + 0.9))
            (x, z), (u, v) = ((wrist[0] + a * k, wrist[1] + b * k) for k in (start, end))
            far, w = hypot(u - x, v - z), 0.42 - 0.03 * i
            p, q = (v - z) / far, (x - u) / far
            result.append(plain([(x + p * w, z + q * w), ((x + u) / 2 + p * w * 0.6, (z + v) / 2 + q * w * 0.6),
                                 (u + p * w, v + q * w),
                                 (u - p * w, v - q * w), ((x + u) / 2 - p * w * 0.6, (z + v) / 2 - q * w * 0.6),
                                 (x - p * w, z - q * w)],
                                "5E6980", 0.04))
    return [*silt([HAND], gates(22, -1.9, 2.1), bond(1.8, 1.3, 4, 25)), *result,
            plain(bow(*wrist, 1.5, count=9), "545F76", 0.035),
            *lamps([HAND], (-1, -7), (1, -5), (-1, 2), (1, 4))]


# ---- His stomach, and what he has swallowed: a boat, a door, and whoever has lived on fish since

STOMACH = [(-5.6, -11), (-0.6, -11), (0.2, -8.4), (2.6, -6.6), (5.2, -4.8), (6.5, -1.6), (6.6, 2.6), (5.6, 6),
           (5.4, 11), (0.4, 11), (0.2, 8.4),
           (-2.6, 8), (-5.2, 6.4), (-6.5, 3), (-6.4, -1), (-5.8, -4), (-6.2, -7.6)]


def swallowed():
    boat = obstacle("Boat", -3.4, -3, (1.6, 3.4),
                    [*hull(3.6, 1.6, 0.7, [0, 0.34, 0], ["4A3C50", "94687A"], 0, "6E6070"),
                     *[box([1.2, 0.08, 0.3], [0, 0.76, z], ["5E5060", "9C8A90"], 0.02) for z in (-0.6, 0.5)]],
                    24)
    door = obstacle("Door", 4.9, 1.4, (0.5, 1.5), [box([0.14, 1.5, 1.2], [0, 0.75, 0], ["3E5A66", "6E94A0"], 0.03),
                                                   box([0.24, 1.64, 0.14], [0, 0.82, 0.66], PALE, 0.03),
                                                   box([0.24, 1.64, 0.14], [0, 0.82, -0.66], PALE, 0.03),
                                                   box([0.24, 0.14, 1.46], [0, 1.6, 0], PALE, 0.03),
                                                   ball(0.07, [-0.12, 0.75, 0.4], "E0B060", 7)], 20)
    return [boat, door]


def stomach():
    folds = [path([(x + 0.6 * sin(0.7 * z + x), z) for z in range(-6, 8) if holds(grown(STOMACH, -1.3), x, z)], 0.5,
                  "424D66",
                  0.03, i, 0.06) for i, x in enumerate((-4.4, -2.6, -0.8, 1, 2.8, 4.6))]
    inside = grown(STOMACH, -0.7)
    return [*silt([STOMACH], gates(22, -3.1, 2.9), bond(1.6, 1.3, 3, 15), ["4A3450", "563E5C"]),
            plain(inside, "3C475E", 0.02), *folds,
            *lamps([STOMACH], (-1, -6), (1, -3), (-1, 5), (1, 4))]


# ---- The Bone King bowls here

ALLEY = mirrored([(5.6, -11), (5.6, -9.6), (6.9, -9.6), (6.9, 9.6), (4.4, 9.6), (4.4, 11)])


def alley():
    arrows = [plain([(x, -3.2 + 0.5 * (2 - abs(x) / 1.5)), (x + 0.24, -4 + 0.5 * (2 - abs(x) / 1.5)),
                     (x - 0.24, -4 + 0.5 * (2 - abs(x) / 1.5))],
                    "808BA0", 0.05) for x in (-3, -1.5, 0, 1.5, 3)]
    pins = [shape for row in range(4) for i in range(row + 1) for x,
            z in ((1.3 * (i - row / 2), 4.6 + 1.1 * row),) for shape in (
        plain(bow(x, z, 0.36, count=14), "808BA0", 0.05), plain(bow(x, z, 0.24, count=12), "3E4960", 0.055))]
    gutters = [shape for x in (-5.6, 5.6)
               for shape in (plain(oblong(x - 0.6, -9.4, x + 0.6, 9.4), "1E2940", 0.03),
                             plain(oblong(x - 0.3, -9.4, x + 0.3, 9.4), "27324E", 0.035))]
    return [*silt([ALLEY], gates(22), bond(1.6, 1.4, 3), BONE, 2.8),
            *laid(oblong(-4.9, -11, 4.9, 9.4), bond(0.7, 7, 4, 90), PLANK, 3, 0.025),
            *gutters, *arrows, *pins, box([9.8, 0.02, 0.16], [0, 0.04, -6.4], "808BA0", 0.004),
            *lamps([ALLEY], (-1, -7), (1, -7), (-1, 7), (1, 7))]


# ---- The Old Song: all of him, as he lay

WHALE = mirrored([(2.5, -11), (5.4, -10.4), (4.4, -8.6), (4.6, -6), (5.6, -3.4), (6.9, -2.6), (6.6, -0.2), (6.4, 2),
                  (6.7, 5), (5.9, 8), (4.4, 10),
                  (2.5, 11)])


def song():
    throat = [path([(x, 10.2 - 0.1 * abs(x)), (x * 1.1, 6)], 0.12, "525C82", 0.036, 1, 0)
              for x in (-3.6, -2.6, -1.6, -0.6, 0.6, 1.6, 2.6, 3.6)]
    return [*silt([WHALE], gates(22), bond(1.8, 1.4, 3), HIDE, 2.8), *throat,
            plain(bow(0, 4, 2, count=26), "525C82", 0.042),
            *[ball(0.2, [side * 5.6, 0.05, 3.4], GREEN, 8, glow=0.5, scale=[1, 0.4, 1]) for side in (-1, 1)],
            *lamps([WHALE], (-1, -7), (1, -7), (-1, 6), (1, 6))]


# ---- Between his combs: with them he strained the sea, and whoever drifts in with fog gets caught

COMBS = mirrored([(2.5, -13),
                  *[(x, z) for i in range(8) for x, z in ((3.9, 3 * i - 12), (4.9, 3 * i - 10.4), (4.9, 3 * i - 9.9))],
                  (2.5, 13)])


def baleen():
    hairs = [path([(side * 1.9, 0.75 * i - 12.4), (side * 3, 0.75 * i - 11.8), (side * 4, 0.75 * i - 10.9)], 0.3,
                  ("465168", "56617A")[i % 2],
                  0.035, i, 0.03) for side in (-1, 1) for i in range(31)]
    return [*silt([COMBS], gates(26), bond(1.5, 1.4, 3), SILT), *hairs,
            *laid(oblong(-1.6, -13, 1.6, 13), bond(1.1, 1.6, 3), BONE, 4, 0.025),
            *lamps([COMBS], (-1, -7), (1, -3), (-1, 3), (1, 8))]


# ---- Where he breathed. Somebody has moved in

BACK = mirrored([(2.5, -11), (4, -9.4), (5.4, -5), (5.9, 0), (5.8, 5), (4.6, 8.6), (2.5, 11)])


def blowhole():
    def slit(side, grow):
        return [(side * x, z) for x, z in ((0.5 - grow, 6.6 + grow), (1.9 + grow, 5.4 + grow * 0.4), (3 + grow, 2.8),
                                           (2.6 + grow * 0.6, 1.2 - grow),
                                           (1.5 - grow, 2.6 - grow * 0.4), (0.5 - grow, 4.4))]
    scars = [path(way, 0.12, "5E6A8E", 0.03, 2, 0.03)
             for way in ([(-4.6, -3), (-3, -1.4), (-1.4, -0.8)], [(4.8, -5), (3.4, -3.2), (3.2, -1.4)],
                         [(-3.4, -7), (-1.8, -5.4)])]
    return [*silt([BACK], gates(22), bond(2.2, 1.3, 3), HIDE), *scars,
            *[plain(slit(side, grow), color, y) for side in (-1, 1)
            for grow, color, y in ((0.4, "5A648A", 0.03), (0, "141028", 0.045))],
            *lamps([BACK], (-1, -4), (1, -4), (-1, 6), (1, 6))]


# ---- One bone of his neck, with room for a well

NECK = mirrored([(2.4, -9), (2.5, -6.4), (3.4, -4.4), (4.9, -4.2), (4.7, -1.6), (3.9, 0.2), (3.9, 2.4), (4.8, 4.4),
                 (3.6, 5.6), (2.4, 6.4), (2.4, 9)])


def neck():
    return [*silt([NECK], gates(18), bond(1.4, 1.3, 3), BONE), plain(bow(-0.7, 1, 2.6, count=24), "38435A", 0.03),
            *laid(bow(-0.7, 1, 2.3, count=24), rows_around(-0.7, 1, 0.76, 1, 4), HIDE, 3, 0.04),
            *lamps([NECK], (1, -3), (-1, 4))]


GROUNDS = {"BellPit": ([BACK], blowhole, []), "WellHouse": ([NECK], neck, []),
           "BossBasinBoneKing": ([ALLEY], alley, []),
           "BossBasin": ([WHALE], song, []),
           "Causeway": ([COMBS], baleen, pillars_beside())}
ROOMS = {
    "Spine": room([SPINE], spine, width=13.4, post=(0.6, 4)),
    "Jaw": room(JAW, jaw, [deep(0, 1.6, 2.9, 3.6), deep(0, -1.8, 1.8, 3.4)], width=13, post=(0, 6.6),
                portals=((-4.2, -1.6), (4.2, 1))),
    "Fluke": room([FLUKE], fluke, width=14, post=(0, 3)),
    "Skull": room([SKULL], skull, [deep(x, z, 2.3, 1.9) for x, z in SOCKETS], width=13.6, post=(0, 3.4)),
    "Stomach": room([STOMACH], stomach, swallowed(), entry=-3.1, way_on=2.9, width=13.4, post=(1.4, 4.4)),
    "Flipper": room([HAND], hand, entry=-1.9, way_on=2.1, width=13, post=(1.4, 4.4)),
}
