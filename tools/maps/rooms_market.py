"""7 Low Market: rooms of its own, as it lies on canals: moored barges, two bridges, a lane of stalls that leans."""
from dressing import hull, put, piece
from land import (bond, bow, combs, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around)
from pieces import block, box_collider, mesh, pillar
from places_late import CANVAS, CLOTH, TILE, market_block
from shapes import ball, box, circle, disc, rod, turned
from template import node

QUAY, SETTS, UNDER = ["3E6468", "4C7476"], ["345A60", "40686C"], "1E3440"
WOODS = (["4E5A58", "687470"], ["5E5248", "786A5C"], ["44546A", "5A6C82"])


# ---- Three barges, side by side

BARGES = ([(-5.8, -11), (-2, -11), (-2, 3.4), (-3, 6), (-3.9, 7), (-4.8, 6), (-5.8, 3.4)],
          [(-2, -5), (-1, -7.4), (0, -8.4), (1, -7.4), (2, -5), (2, 6), (1, 8.4), (0, 9.4), (-1, 8.4), (-2, 6)],
          [(2, -3), (3, -5.4), (3.9, -6.4), (4.8, -5.4), (5.8, -3), (5.8, 11), (2, 11)])


def barges():
    parts = []
    for i, deck in enumerate(BARGES):
        parts += [foot(deck, ["2A2A38", ("7A4A42", "3E6A70", "6A5A44")[i]]),
            *laid(deck, bond(0.62, 6, i, 90), WOODS[i], i + 2)]
    hatches = [shape for x, z in ((-3.9, -3), (0, 2.4), (3.9, 6.4)) for shape in (
        box([2.2, 0.05, 3], [x, 0.02, z], ["3A4450", "56626C"], 0.02),
            *[box([2.3, 0.05, 0.16], [x, 0.035, z + k], "6E7A7C", 0.01) for k in (-0.9, 0, 0.9)])]
    planks = [box([1.5, 0.05, 0.9], [x, 0.06, z], ["6A6050", "8A7E6A"], 0.02) for x,
        z in ((-2, -3.4), (-2, 0.6), (2, -0.6), (2, 4))]
    return [*parts, *hatches, *planks, kerb(BARGES, gates(22, -3.9, 3.9), 0.22, 0.3, ["5E4A44", "B09070"], -0.05),
            *lamps([BARGES[0]], (-1, -8), (-1, 1)), *lamps([BARGES[2]], (1, 0), (1, 8.4))]


# ---- A canal across, and a bridge at either side

QUAYS = [oblong(-5.9, -11, 5.9, -3.6), oblong(-5.9, 0.8, 5.9, 11)]
BRIDGES = [oblong(x - 1.45, -3.6, x + 1.45, 0.8) for x in (-3.9, 3.9)]


def canal():
    boat = [shape | {"move": [shape["move"][0], shape["move"][1], shape["move"][2]]}
        for shape in hull(3.6, 1.4, 0.8, [0, -1.1, -1.4], ["5A3A3A", "A8604E"], 90)]
    cargo = [ball(0.2, [0.4 * i - 0.8, -0.52, -1.4 + 0.2 * (i % 2)], ("C88A4E", "A8603E")[i % 2], 6) for i in range(5)]
    arches = [shape for x in (-3.9, 3.9) for shape in (
        *[box([0.3, 0.7, 4.9], [x + way * 1.6, 0.2, -1.4], ["4A5E62", "8AA09E"], 0.08) for way in (-1, 1)],)]
    return [*[foot(part, UNDER) for part in QUAYS], *[foot(part, "3E5256", 0.4) for part in BRIDGES], *boat, *cargo,
        *arches,
            *laid(QUAYS[0], bond(1.4, 1.4, 3), TILE, 2), *laid(QUAYS[1], bond(1.4, 1.4, 4), TILE, 3),
            *[stone for part in BRIDGES for stone in laid(part, bond(0.55, 6, 2), ["566A6A", "6C807E"], 4)],
            *laid([(-1.3, -11), (1.3, -11), (3.6, -5), (5.2, -3.6), (2.6, -3.6), (0, -6.2), (-2.6, -3.6), (-5.2, -3.6),
                (-3.6, -5)], bond(0.8, 1.3, 5), QUAY, 5, 0.03),
            *laid([(-5.2, 0.8), (-2.6, 0.8), (0, 4.2), (2.6, 0.8), (5.2, 0.8), (1.3, 7), (1.3, 11), (-1.3, 11),
                (-1.3, 7)], bond(0.8, 1.3, 6), QUAY, 6, 0.03),
            kerb([*QUAYS, *BRIDGES], gates(22), 0.4, 0.24, ["4A5A60", "8A9A98"], -0.1),
                *lamps([QUAYS[0]], (-1, -8), (1, -8)), *lamps([QUAYS[1]], (-1, 4), (1, 4), (-1, 9), (1, 9))]


# ---- Stalls that stand aslant, with a gutter between them

LANE_OF_STALLS = [(-3.4, -11), (3.4, -11), (5.9, -8), (5.9, 8), (3.4, 11), (-3.4, 11), (-5.9, 8), (-5.9, -8)]


def stall(x, z, turn, cloth):
    """A counter with a roof of stripes, so low that one looks over it."""
    roof = [{"group": [box([0.5, 0.05, 1.5], [0.5 * (k - 2.5), 0, 0], CANVAS if k % 2 else ["5E7478", "8A9C9C"], 0.02)
        for k in range(6)], "turnX": 14, "move": [0, 1.36, 0.1]}]
    return node("Stall", [x, 0, z], [box_collider(3, 1.2), mesh([*market_block(3, 1.2), *roof,
        rod([0.05, 0.05, 1.3], [1.35, 0, 0.5], "6A5A4A", 5, mirror=True),
        *[ball(0.16, [round(0.4 * i - 1, 2), 1.06, -0.2], cloth, 6) for i in range(5)]], True, None)],
            rotation=[0, turn, 0])


def lane_of_stalls():
    gutter = [(-0.5, -11), (0.5, -11), (1.4, -5), (-0.8, 0), (1.2, 5), (0.5, 11), (-0.5, 11), (0, 5), (-2, 0), (0.2, -5)]
    mats = [plain(oblong(-1.7, -1, 1.7, 1), ["2E4A58", "3E5E6C"], 0.035, 0.02) | {"turnY": turn, "move": [x, 0.025, z]}
        for x, z, turn in ((-2.6, -6.2, -32), (2.6, -2.2, 32), (-2.6, 2.4, -32), (3.2, 6.2, 32))]
    return [foot(LANE_OF_STALLS, UNDER), *laid(LANE_OF_STALLS, bond(1, 1.5, 4, 45), SETTS, 3), *mats,
        plain(gutter, "274A54", 0.03), plain([(x * 0.6 + 0.1, z) for x, z in gutter], "35606C", 0.036),
            kerb([LANE_OF_STALLS], gates(22), 0.46, 0.34, ["3A3A50", "8A8094"], 0.15),
                *lamps([LANE_OF_STALLS], (-1, -6), (1, -6), (-1, 5), (1, 5))]


# ---- The Moth Queen: her dancing floor has her wings

SCALES = ["38506A", "4C6480"]
UPPER, LOWER = (3.1, 4.2, 3.7, 6.4), (2.6, -6.4, 3.4, 4.6)


def wing(side, x, z, wide, long, lean, size=1.0):
    edge = bow(0, 0, wide * size, count=26, depth=long * size)
    return [(round(side * (x + a + lean * b), 2), round(z + b, 2)) for a, b in edge]


WINGS = [wing(side, *shape, lean) for shape, lean in ((UPPER, 0.12), (LOWER, -0.08))
    for side in (-1, 1)] + [oblong(-2.6, -11, 2.6, 11)]


def wings():
    veins = []
    for side in (-1, 1):
        for shape, lean, x, z, eye in ((UPPER, 0.12, 3.7, 5.2, 1.3), (LOWER, -0.08, 2.9, -6.6, 0.9)):
            scales = rows_around(side * x, z, 1.15, 1.5)
            veins += [*laid(wing(side, *shape, lean, 0.86), scales, SCALES, 3, 0.03),
                plain(bow(side * x, z, eye, count=22), "78848C", 0.05),
                      plain(bow(side * x, z, eye * 0.72, count=20), "22384A", 0.055),
                          plain(bow(side * (x + 0.2), z + 0.2, eye * 0.25, count=12), "8E9AA0", 0.06)]
    return [*[foot(part, UNDER) for part in WINGS], *[stone for i, part in enumerate(WINGS)
        for stone in laid(part, bond(1.2, 1.3, i), SETTS, i + 2, 0.002 * i)], *veins,
            *laid(oblong(-0.9, -11, 0.9, 11), bond(0.9, 1, 4), QUAY, 4, 0.05),
                kerb(WINGS, gates(22), 0.3, 0.26, ["4A4458", "A89078"], -0.05, step=1),
            *lamps(WINGS, (-1, -7), (1, -7), (-1, 2), (1, 2), (-1, 7.4), (1, 7.4))]


# ---- Madam Parasol: a promenade under canopies

PROMENADE = [oblong(-4.9, -13, 4.9, 13)]


def promenade():
    shades = []
    for i, (x, z) in enumerate(((-4.9, -8), (4.9, -4), (-4.9, 0), (4.9, 4), (-4.9, 8), (4.9, 12))):
        for k in range(12):  # what its cloth lets through falls on the ground
            a, b = bow(x, z, 3, 30 * k, 30 * k + 30, 2)
            ribs = [(x, z), a, ((a[0] + b[0]) / 2 * 0.97 + x * 0.03, (a[1] + b[1]) / 2 * 0.97 + z * 0.03), b]
            if all(abs(corner[0]) <= 4.95 for corner in ribs):
                shades.append(plain(ribs, ("35505E", "4A6670")[k % 2], 0.03))
    return [foot(PROMENADE[0], UNDER), *laid(PROMENADE[0], bond(1.7, 1, 4), TILE, 3), *shades,
        *laid(oblong(-1.2, -13, 1.2, 13), bond(0.8, 1.5, 4), QUAY, 4, 0.035),
            kerb(PROMENADE, gates(26), 0.4, 0.5, ["3A3A50", "8A8094"], 0.2),
                *lamps(PROMENADE, (-1, -5), (1, -7), (-1, 4), (1, 1), (1, 8))]


def parasol(z):
    """Closed, in its stand."""
    return node("Parasol", [0, 0, z], [{"type": "CapsuleCollider", "radius": 0.6, "height": 3, "center": [0, 1, 0]},
        mesh([
        turned([[0.6, 0], [0.6, 0.14], [0.34, 0.3], [0.1, 0.34]], [0, 0, 0], ["3A4450", "6E7C84"], 14, 35),
            rod([0.06, 0.06, 0.5], [0, 0.3, 0], "6A5A4A", 6),
        turned([[0.1, 0.7], [0.34, 0.66], [0.3, 1], [0.1, 1.6], [0, 1.7]], [0, 0, 0], CANVAS, 12, 30, lobes=[6, 0.05])],
            True, None)])


ROOMS = {
    "Barges": room(list(BARGES), barges, entry=-3.9, way_on=3.9, post=(2.6, 3)),
    "Canal": room([*QUAYS, *BRIDGES], canal, [pillar(0, 6.8, 1.1)], post=(0, 3)),
    "Stalls": room([LANE_OF_STALLS], lane_of_stalls, [stall(-3, -4.6, -32, "B07A4E"), stall(3, -0.6, 32, "5E8A70"),
        stall(-3, 4, -32, "9A6A7A")], post=(1.6, 3.6)),
}
GROUNDS = {"BossBasin": (WINGS, wings, []), "Causeway": (PROMENADE, promenade, [parasol(z) for z in (-4.5, 0.5)])}
