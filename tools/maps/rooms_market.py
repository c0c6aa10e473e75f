"""7 Low Market, with rooms of its own: round rafts, two canals, a lane of stalls, a fair."""
from arenas import shade
from dressing import hull
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import BESIDE_THE_WAY, box_collider, mesh, pillar
from places_late import CANVAS, TILE, market_block
from shapes import ball, box, rod, turned
from template import node

QUAY, SETTS, UNDER = ["316E50", "407E5F"], ["296346", "357152"], "1F3A2D"
WOODS = (["35634D", "497962"], ["3A604D", "4C725F"], ["3A5849", "4D6D5D"])


# ---- Round rafts, one beside the other: whoever sells from them comes with the tide

RAFTS = ((0, -8.8, 3), (-2.4, -4.6, 3.5), (2.4, -0.8, 3.5), (-2.4, 3, 3.5), (2.4, 6.8, 3.5), (0, 9.6, 3))
FLOATS = [bow(x, z, r, count=26) for x, z, r in RAFTS]


def floats():
    parts = []
    for i, (x, z, r) in enumerate(RAFTS):
        y, deck = 0.012 * i, WOODS[i % 3]
        parts += [foot(FLOATS[i], ["2A2A38", ("7A4A42", "3E6752", "6A5A44")[i % 3]], 0.9),
                  plain(FLOATS[i], deck[0], y - 0.07),
                  *laid(FLOATS[i], rows_around(x, z, r / 3, 1), deck, i + 2, y),
                  *laid(bow(x, z, r * 0.64, count=20), rows_around(x, z, r / 3, 1),
                        [shade(tone, 0.86) for tone in deck], i + 3, y + 0.006)]
    return [*parts, kerb(FLOATS, gates(22), 0.26, 0.26, ["5E4A44", "B09070"], -0.05, step=0.9),
            *lamps(FLOATS, (-1, -4.6), (1, -0.8), (-1, 3), (1, 6.8))]


# ---- Two canals, and a bridge over each: one has to go from side to side

QUAYS = [oblong(-5.9, -11, 5.9, -5.2), oblong(-5.9, -2.8, 5.9, 2.8), oblong(-5.9, 5.2, 5.9, 11)]
BRIDGES = [oblong(-4.9, -5.2, -1.7, -2.8), oblong(1.7, 2.8, 4.9, 5.2)]


def canals():
    boats = [shape for x, z, color in ((2.4, -4, "A8604E"), (-2.6, 4, "4E7A63"))
             for shape in hull(3.4, 1.3, 0.8, [x, -1.1, z], ["4A3438", color], 90)]
    cargo = [ball(0.2, [2.2 + 0.4 * i, -0.52, -4 + 0.2 * (i % 2)], ("C88A4E", "A8603E")[i % 2], 6) for i in range(4)]
    rails = [box([0.28, 0.6, 2.9], [x + way * 1.6, 0.2, z], ["485B51", "8AA09E"], 0.08)
             for x, z in ((-3.3, -4), (3.3, 4)) for way in (-1, 1)]
    worn = [(-1.2, -11), (1.2, -11), (0.4, -7.4), (-1.7, -5.2), (-1.7, -2.8), (2.6, 0), (4.9, 2.8), (4.9, 5.2),
            (3.4, 7.6), (1.2, 9), (1.2, 11), (-1.2, 11), (-1.2, 8), (1.2, 6.6), (1.7, 5.2), (1.7, 2.8), (-2.6, 0),
            (-4.9, -2.8), (-4.9, -5.2), (-2.6, -7.6), (-1.2, -9)]
    floors = [stone for i, part in enumerate(QUAYS) for stone in laid(part, bond(1.4, 1.4, i + 3), TILE, i + 2)]
    planks = [stone for part in BRIDGES for stone in laid(part, bond(0.55, 6, 2), ["53635B", "6C807E"], 4)]
    return [*[foot(part, UNDER) for part in QUAYS], *[foot(part, "3D5046", 0.4) for part in BRIDGES], *boats, *cargo,
            *rails, *floors, *planks, *laid(worn, bond(0.8, 1.3, 5), QUAY, 5, 0.03),
            kerb([*QUAYS, *BRIDGES], gates(22), 0.4, 0.24, ["485A51", "8A9A98"], -0.1),
            *lamps([QUAYS[0]], (-1, -8), (1, -8)), *lamps([QUAYS[1]], (-1, 1), (1, -1)),
            *lamps([QUAYS[2]], (-1, 8), (1, 8))]


# ---- Stalls that stand aslant, with a gutter between them

LANE_OF_STALLS = [(-3.4, -11), (3.4, -11), (5.9, -8), (5.9, 8), (3.4, 11), (-3.4, 11), (-5.9, 8), (-5.9, -8)]


def stall(x, z, turn, cloth):
    """A counter with a roof of stripes, so low that one looks over it."""
    roof = [{"group": [box([0.5, 0.05, 1.5], [0.5 * (k - 2.5), 0, 0], CANVAS if k % 2 else ["5B7065", "83948B"], 0.02)
                       for k in range(6)], "turnX": 14, "move": [0, 1.36, 0.1]}]
    return node("Stall", [x, 0, z],
                [box_collider(3, 1.2), mesh([*market_block(3, 1.2), *roof,
                                             rod([0.05, 0.05, 1.3], [1.35, 0, 0.5], "6A5A4A", 5, mirror=True),
                                             *[ball(0.16, [round(0.4 * i - 1, 2), 1.06, -0.2], cloth, 6)
                                               for i in range(5)]], True, None)], rotation=[0, turn, 0])


def lane_of_stalls():
    gutter = [(-0.5, -11), (0.5, -11), (1.4, -5), (-0.8, 0), (1.2, 5), (0.5, 11), (-0.5, 11), (0, 5), (-2, 0),
              (0.2, -5)]
    mats = [{"group": [plain(oblong(-1.7, -1, 1.7, 1), ["2F5140", "3E6351"], 0.035)], "turnY": turn, "move": [x, 0, z]}
            for x, z, turn in ((-2.6, -6.2, -32), (2.6, -2.2, 32), (-2.6, 2.4, -32), (3.2, 6.2, 32))]
    return [foot(LANE_OF_STALLS, UNDER), *laid(LANE_OF_STALLS, bond(1, 1.5, 4, 45), SETTS, 3), *mats,
            plain(gutter, "284D3A", 0.03), plain([(x * 0.6 + 0.1, z) for x, z in gutter], "36634C", 0.036),
            kerb([LANE_OF_STALLS], gates(22), 0.46, 0.34, ["3A3A50", "8A8094"], 0.15),
            *lamps([LANE_OF_STALLS], (-1, -6), (1, -6), (-1, 5), (1, 5))]


# ---- The fair's ring: sawdust, and whoever wants to be looked at

RING = [(-2.4, -11), (2.4, -11), (2.4, -9.2), *bow(0, -0.9, 5.95, 156, -156, 30, 9.6), (-2.4, -9.2)]


def fair():
    """The colours of its barrier are as old as the fair."""
    dust = [plain(bow(0, -0.6, 5.1 * k, count=34, depth=8.4 * k), color, 0.03 + 0.004 * i)
            for i, (k, color) in enumerate(((1, "305D48"), (0.86, "3B6A54"), (0.62, "305D48"), (0.56, "376650")))]
    hoops = [{"tube": [[round(a, 2), 0.045, round(b, 2), 0.05] for a, b in [*bow(x, z, 0.9, count=14), (x, z + 0.9)]],
              "segments": 4, "steps": 1, "color": "679680"} for x, z in ((-2.6, 5.4), (2.8, -2.6))]
    return [foot(RING, UNDER), *laid(RING, bond(1.2, 1.4, 4), TILE, 3), *dust, *hoops,
            kerb([RING], gates(22), 0.34, 0.42, ["6A4A4E", "8A6462"], -0.05, step=1.2),
            *lamps([RING], (-1, -4), (1, -4), (-1, 5), (1, 5))]


# ---- A quay that the tide has bitten into: steps all around, for whoever comes by boat

CRESCENT = [(-5.9, -11), (2.6, -11), *bow(6.8, -3.2, 4.8, 214, 326, 12), (5.9, 3), (5.9, 11), (-5.9, 11)]


def crescent():
    steps = [plain([*bow(6.8, -3.2, 4.8 + 0.62 * i, 200, 340, 16), *bow(6.8, -3.2, 5.3 + 0.62 * i, 340, 200, 16)],
                   color, 0.035) for i, color in enumerate(("5E8482", "456654", "537161"))]
    steps = [step | {"outline": [[min(x, 5.85), max(z, -10.9)] for x, z in step["outline"]]} for step in steps]
    boat = hull(3.4, 1.3, 0.8, [5.3, -1.1, -3.4], ["4A3438", "4E7A63"], 30)
    return [foot(CRESCENT, UNDER), *boat, *laid(CRESCENT, bond(1.3, 1.4, 4, 30), TILE, 3), *steps,
            *laid([(-1.2, -11), (1.2, -11), (-0.6, -4), (-0.4, 2), (1.2, 8), (1.2, 11), (-1.2, 11), (-1.2, 8),
                   (-2.8, 2), (-3, -4)], bond(0.8, 1.3, 5), QUAY, 5, 0.03),
            kerb([CRESCENT], gates(22), 0.4, 0.24, ["485A51", "8A9A98"], -0.1, step=1),
            *lamps([CRESCENT], (-1, -6), (-1, 2), (1, 5), (-1, 9))]


# ---- The Moth Queen: her dancing floor has her wings

SCALES = ["39614E", "4C6480"]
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
                      plain(bow(side * x, z, eye, count=22), "73847C", 0.05),
                      plain(bow(side * x, z, eye * 0.72, count=20), "234334", 0.055),
                      plain(bow(side * (x + 0.2), z + 0.2, eye * 0.25, count=12), "879890", 0.06)]
    floors = [stone for i, part in enumerate(WINGS)
              for stone in laid(part, bond(1.2, 1.3, i), SETTS, i + 2, 0.002 * i)]
    return [*[foot(part, UNDER) for part in WINGS], *floors, *veins,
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
                shades.append(plain(ribs, ("355646", "496858")[k % 2], 0.03))
    return [foot(PROMENADE[0], UNDER), *laid(PROMENADE[0], bond(1.7, 1, 4), TILE, 3), *shades,
            *laid(oblong(-1.2, -13, 1.2, 13), bond(0.8, 1.5, 4), QUAY, 4, 0.035),
            kerb(PROMENADE, gates(26), 0.4, 0.5, ["3A3A50", "8A8094"], 0.2),
            *lamps(PROMENADE, (-1, -5), (1, -7), (-1, 4), (1, 1), (1, 8))]


def parasol(x, z):
    """Closed, in its stand."""
    return node("Parasol", [x, 0, z], [{"type": "CapsuleCollider", "radius": 0.6, "height": 3, "center": [0, 1, 0]},
                                       mesh([turned([[0.6, 0], [0.6, 0.14], [0.34, 0.3], [0.1, 0.34]], [0, 0, 0],
                                                    ["3A4450", "6A7C73"], 14, 35),
                                             rod([0.06, 0.06, 0.5], [0, 0.3, 0], "6A5A4A", 6),
                                             turned([[0.1, 0.7], [0.34, 0.66], [0.3, 1], [0.1, 1.6], [0, 1.7]],
                                                    [0, 0, 0], CANVAS, 12, 30, lobes=[6, 0.05])], True, None)])


# ---- A cellar below the quay: its doors never stay shut for long

FISH_QUAY = [(-2.4, -11), (2.4, -11), (2.4, -8), (5.9, -3.4), (5.9, 11), (-5.9, 11), (-5.9, -3.4), (-2.4, -8)]


def cellar():
    stairs = [box([2.5, 0.03, 0.56], [0, 0.05 - 0.003 * i, 2.6 + 0.58 * i], shade("6A8482", 1 - 0.13 * i), 0.006)
              for i in range(7)]
    doors = [{"group": [*[box([0.5, 0.08, 4.1], [side * (1.75 + 0.54 * i), 0.07, 4.4], (WOODS[1], WOODS[2])[i % 2],
                              0.02) for i in range(4)],
                        *[box([2.1, 0.06, 0.24], [side * 2.55, 0.12, z], ["3A4450", "6A7C73"], 0.02)
                          for z in (3, 5.8)]]} for side in (-1, 1)]
    return [foot(FISH_QUAY, UNDER), *laid(FISH_QUAY, bond(1.2, 1.7, 4, 45), TILE, 3),
            plain(oblong(-1.45, 2.2, 1.45, 6.6), "152A1F", 0.03), *stairs, *doors,
            *laid(oblong(-1.2, -11, 1.2, 1.8), bond(0.8, 1.5, 4), QUAY, 4, 0.03),
            kerb([FISH_QUAY], gates(22), 0.4, 0.34, ["3A3A50", "8A8094"], 0.1),
            *lamps([FISH_QUAY], (-1, -1.6), (1, -1.6), (-1, 8), (1, 8))]


# ---- A pontoon, for whoever waits for the ferry

PONTOON = [oblong(-4.6, -5, 4.6, 5.4), oblong(-2.3, -9, 2.3, -5), oblong(-2.3, 5.4, 2.3, 9)]


def pontoon():
    floats = [turned([[0.5, -1.1], [0.56, -0.6], [0.5, -0.1], [0, -0.1]], [side * 4.7, 0, z], ["3D594B", "7A9A98"], 12,
                     40) for side in (-1, 1) for z in (-4, -0.6, 2.8)]
    return [*[foot(part, ["3A3438", "6A5A50"], 0.5) for part in PONTOON], *floats,
            *[stone for i, part in enumerate(PONTOON) for stone in laid(part, bond(0.6, 5, i, 0 if i else 90), WOODS[i],
                                                                        i + 2)], *laid(oblong(-2.6, -0.9, 1.2, 2.9),
                                                                                       bond(0.95, 1, 2), QUAY, 3, 0.04),
            kerb(PONTOON, gates(18), 0.2, 0.3, ["5E4A44", "B09070"], -0.05), *lamps(PONTOON, (-1, -3), (1, 4))]


ROOMS = {
    "Floats": room(FLOATS, floats, [pillar(-4.2, 3.8, 1), pillar(4.2, -1.6, 1)], post=(-1.4, 4)),
    "TwoBridges": room([*QUAYS, *BRIDGES], canals, [pillar(0, 9, 1)], post=(3.3, 6.8), clear=(3.3, 4),
                       portals=((4.2, -7.4), (-4.2, 7.4))),
    "Fair": room([RING], fair, post=(0, 3.4)),
    "Crescent": room([CRESCENT], crescent, post=(-1.6, 1.4)),
    "Stalls": room([LANE_OF_STALLS], lane_of_stalls,
                   [stall(-3, -4.6, -32, "B07A4E"), stall(3, -0.6, 32, "5E8A70"), stall(-3, 4, -32, "9A6A7A")],
                   post=(1.6, 3.6)),
}
GROUNDS = {"BellPit": ([FISH_QUAY], cellar, []), "WellHouse": (PONTOON, pontoon, []), "BossBasin": (WINGS, wings, []),
           "Causeway": (PROMENADE, promenade, [parasol(*place) for place in BESIDE_THE_WAY])}
