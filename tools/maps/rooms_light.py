"""5 The Outer Light, with rooms of its own. The tower has gone, and has left a lens, footprints, a house and a safe."""
from math import cos, radians, sin

from arenas import shade
from land import (bond, bow, combs, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along, deep)
from pieces import block, box_collider, mesh, pillar, pillars_beside, round_collider
from places_early import light_rocks
from shapes import box, turned
from template import node

STONE, WORN, UNDER = ["344C66", "44607A"], ["3E5874", "4E6A88"], ["3A3A3C", "6E6A60"]
IRON = ["3C4650", "586670"]


def rocks(areas, doors, out=0.42):
    return set_along(areas, doors, 0.84, light_rocks(), out, 0)


# ---- A breakwater that turns twice

TURNS = [(-5.6, -11), (0.4, -11), (0.4, -5.6), (5.6, -1.6), (5.6, 11), (-2.4, 11), (-2.4, 5), (-5.6, 1.6)]
LANE_THERE = [(-4, -11), (-1.2, -11), (-1.2, -4.8), (3.2, -0.8), (3.2, 4), (1.2, 8), (1.2, 11), (-1.2, 11), (-1.2, 7),
              (0.6, 3.6), (0.6, 1.4), (-4, -1.6)]


def breakwater():
    return [foot(TURNS, UNDER), *laid(TURNS, combs(0.86), STONE, 2), *laid(LANE_THERE, bond(1.3, 1.3, 4, 0), WORN, 3, 0.03),
            *rocks([TURNS], gates(22, -2.6)), *lamps([TURNS], (-1, -6), (1, -8.2), (1, 2.2), (1, 8.4))]


# ---- Its lens was too heavy to be taken along: what is left of it stands about in a ring

SHELF = [(-5, -11), (4.2, -11), (5.8, -7), (5.2, -2), (5.9, 3), (4.6, 8), (3, 11), (-3.2, 11), (-5.4, 7.4), (-4.9, 2),
         (-5.9, -3), (-5.6, -8)]
GLASS, BRASS = ["2E6670", "8CC4C4"], ["7A5428", "D8AC5E"]


def prisms(turn):
    """Five, one above the other, in a frame."""
    x, z, width = 4 * sin(radians(turn)), 0.4 + 4 * cos(radians(turn)), 2.3
    rows = [box([width - 0.16, 0.2, 0.34 + 0.1 * (2 - abs(i - 2))], [0, 0.2 + 0.25 * i, 0], GLASS, 0.09, gloss=1)
            for i in range(5)]
    return node("Prisms", [round(x, 2), 0, round(z, 2)],
                [box_collider(width, 0.7),
                 mesh([*rows, box([width, 0.1, 0.6], [0, 0.05, 0], BRASS, 0.03),
                       box([width, 0.1, 0.44], [0, 1.38, 0], BRASS, 0.03),
                       box([0.1, 1.4, 0.5], [width / 2, 0.7, 0], BRASS, 0.03, mirror=True)], True, None)],
                rotation=[0, turn, 0])


def lens():
    """What shines on the ground are its splinters."""
    shards = {"outline": [[0, 0.2], [0.12, -0.06], [-0.1, -0.14]], "thickness": 0.02, "bevel": 0.005, "turnX": 90}
    return [foot(SHELF, UNDER), *laid(SHELF, combs(0.86), STONE, 5),
            *laid(bow(0, 0.4, 3.4, count=30), rows_around(0, 0.4, 0.85, 1.3), WORN, 3, 0.03),
            *[shards | {"turnY": 50 * i, "color": ("6FA4A8", "5A8C96")[i % 2], "scatter": [9, 10, 17, i + 2],
                        "move": [0, 0.06, 0]} for i in range(4)], *rocks([SHELF], gates(22)),
            *lamps([SHELF], (-1, -5.4), (1, -4.4), (1, 5.4), (-1, 5.4))]


# ---- The daymark, by which ships knew the coast when the sun shone

HEADLAND = [(-2.6, -11), (2.6, -11), (3.2, -6.6), (5.9, -1.4), (5.9, 8), (3.4, 11), (-3.4, 11), (-5.9, 8), (-5.9, -1.4),
            (-3.2, -6.6)]


def daymark():
    """Painted on the rock, so large that it can be read from the sea."""
    bars = [shape for i, color in enumerate((["5E7C86", "6E8C94"], ["8C9498", "9CA4A6"], ["5E7C86", "6E8C94"]))
            for shape in laid([(-5.2, 1.4 + 2.6 * i), (0, -2.4 + 2.6 * i), (5.2, 1.4 + 2.6 * i), (5.2, 2.8 + 2.6 * i),
                               (0, -1 + 2.6 * i), (-5.2, 2.8 + 2.6 * i)], combs(0.86), color, i + 2, 0.03)]
    return [foot(HEADLAND, UNDER), *laid(HEADLAND, combs(0.86), STONE, 6), *bars,
            *laid(oblong(-1.1, -11, 1.1, -4), bond(1.1, 1.2, 4), WORN, 3, 0.03), *rocks([HEADLAND], gates(22)),
            *lamps([HEADLAND], (-1, -3), (1, -3), (-1, 6), (1, 6))]


# ---- Steps at which the keeper's boat lay: each is narrower than the one before

STEPS = [oblong(-5.9, -11, 5.9, -5), oblong(-5.2, -5, 5.2, 0.4), oblong(-4.4, 0.4, 4.4, 11)]


def davit(side):
    """It has nothing to lift any more."""
    return node("Davit", [side * 4.4, 0, -2.6],
                [round_collider(0.9), mesh([turned([[0.45, 0], [0.45, 0.2], [0.2, 0.34], [0.16, 1]], [0, 0, 0], IRON,
                                                   12, 30), {"tube": [[0, 0.9, 0, 0.09], [0, 1.6, 0, 0.09],
                                                                      [side * 0.5, 1.9, 0, 0.08],
                                                                      [side * 1.2, 1.8, 0, 0.06]], "segments": 7,
                                                             "steps": 4, "color": IRON}], True, None)])


def boat_steps():
    edges = [box([width, 0.05, 0.34], [0, 0.03, z], ["8A8E8C", "A4A8A4"], 0.02)
             for width, z in ((10.4, -4.8), (8.8, 0.6), (8.8, 5.8))]
    floors = [stone for i, step in enumerate(STEPS) for stone in laid(step, bond(1.3, 1.8, i + 2),
                                                                      (STONE, WORN, STONE)[i], i + 3)]
    return [foot(step, UNDER) for step in STEPS] + [*floors, *edges, *rocks(STEPS, gates(22)),
                                                                 *lamps(STEPS, (-1, -8), (1, -8), (-1, 3), (1, 7))]


# ---- Where it has stepped

PRINTS = ((-2.9, -4.2, 12), (2.9, 0.4, -10), (-2.7, 5.6, 8))
FLAT = [(-5.9, -11), (5.9, -11), (5.5, -4), (5.9, 2), (5.4, 11), (-5.6, 11), (-5.9, 5), (-5.4, -2)]


def sole(x, z, size=1.0):
    return bow(x, z, 1.15 * size, count=14, depth=1.75 * size)


def footprints():
    """Broken through the stones, and full of sea."""
    stones = [tile for tile in combs(0.86)
              if not any(abs(sum(x for x, _ in tile) / 6 - a) < 1.25 and abs(sum(z for _, z in tile) / 6 - b) < 1.7
                         for a, b, _ in PRINTS)]
    water = [shape for x, z, _ in PRINTS for shape in (plain(oblong(x - 2, z - 2.5, x + 2, z + 2.5), "16394C", -0.07),
                                                       plain(sole(x, z, 0.92), "24566A", -0.055),
                                                       plain(sole(x - 0.2, z + 0.3, 0.5), "3C7486", -0.045))]
    return [foot(FLAT, UNDER), *laid(FLAT, stones, STONE, 7), *water, *rocks([FLAT], gates(22)),
            *lamps([FLAT], (-1, -7.4), (1, -5), (1, 6), (-1, 1.2))]


# ---- The keeper's house: its floor, two walls and his cabbages are left

YARD = [(-5.9, -11), (5.9, -11), (5.9, 7.6), (3.6, 11), (-5.9, 11)]


def keepers_house():
    beds = [shape for i in range(3) for shape in (box([2.6, 0.05, 1.9], [4.1, 0.02, 2.5 * i - 6.6],
                                                      ["4A3E38", "5E5046"], 0.02),
                                                  {"lathe": [[0.26, 0], [0.2, 0.14], [0, 0.2]], "segments": 7,
                                                   "lobes": [5, 0.12], "color": ["3E5E56", "64867A"],
                                                   "scatter": [7, 2.2, 1.5, i + 2],
                                                   "move": [4.1, 0.04, 2.5 * i - 6.6]})]
    house = oblong(-5.6, -0.2, 1.4, 7.4)
    return [foot(YARD, UNDER), *laid(YARD, bond(1.5, 1.2, 3), ["3E5468", "50687E"], 4),
            *laid(house, bond(0.55, 6, 2, 90), ["3A4856", "4C5C6C"], 3, 0.05),
            *laid([(-1.3, -11), (1.3, -11), (1, -5), (-0.6, -0.2), (-2.8, -0.2), (-1.4, -5)], combs(0.62), WORN, 3,
                  0.03), *beds, kerb([YARD], gates(22), 0.55, 0.7, ["5E5C58", "AAA698"], 0.25),
            *lamps([YARD], (-1, -8.6), (1, -1), (1, 6.6), (-1, 8.6))]


# ---- The Strongbox: the tower's strongroom, and its keyhole

VAULT = [(-6.6, -11), (6.6, -11), (6.6, 9.4), (5, 11), (-5, 11), (-6.6, 9.4)]


def strongroom():
    plates = laid(VAULT, bond(2.6, 1, 2), IRON, 4)
    seams = [box([13, 0.03, 0.2], [0, 0.01, 2.6 * i], ["4A5660", "74828C"], 0.01) for i in range(-4, 5)]
    keyhole = [plain(bow(0, 5.2, 2.3, count=22), "1E2A32", 0.04),
               plain([(-1, 4), (1, 4), (1.9, -1.2), (-1.9, -1.2)], "1E2A32", 0.038),
               *[plain(bow(0, 5.2, 2.6, count=26), ["7A5A34", "B89458"], 0.03),
                 plain([(-1.4, 4), (1.4, 4), (2.4, -1.5), (-2.4, -1.5)], ["7A5A34", "B89458"], 0.028)]]
    return [foot(VAULT, UNDER), *plates, *seams, *keyhole,
            kerb([VAULT], gates(22), 0.8, 1.1, ["2E3840", "7C8A92"], 0.4, 0.1),
            *lamps([VAULT], (-1, -6), (1, -6), (1, 3), (-1, 3))]


# ---- The Anchor Bull: his mooring, and the chain that he has torn off it

MOORING = [(-4.9, -13), (4.9, -13), (4.9, 3), (5.6, 7), (4.2, 10.6), (1.8, 13), (-1.8, 13), (-4.2, 10.6), (-5.6, 7),
           (-4.9, 3)]


def links(places, length=1.25):
    """A chain on the ground: every other link stands on edge."""
    ring = [{"tube": [[0.3, 0, -0.34, 0.11], [0.3, 0, 0.34, 0.11], [0, 0, 0.6, 0.11], [-0.3, 0, 0.34, 0.11],
                      [-0.3, 0, -0.34, 0.11], [0, 0, -0.6, 0.11], [0.3, 0, -0.34, 0.11]], "segments": 5, "steps": 1}]
    return {"group": [{"group": ring, "scale": [length * (0.9 if i % 2 else 0.35), 0.4, length], "move": [x, 0.05, z]}
                      for i, (x, z) in enumerate(places)], "color": ["3E464C", "7E8A90"]}


def mooring():
    """His anchor lies where he likes to stand."""
    half = [(0.36, 3.4), (0.36, 2.6), (1.8, 2.6), (1.8, 1.9), (0.36, 1.9), (0.36, -1.8), (1.4, -1.5), (2.1, -0.7),
            (1.6, -0.5), (2.7, 1), (3.5, -0.8), (3, -0.8), (2.1, -2.3), (0.7, -3.1), (0, -3.5)]
    anchor = [(x * 1.3, 4.6 + z * 1.3) for x, z in half + [(-x, z) for x, z in half[-2::-1]]]
    rim = [(x * 1.06, 4.6 + (z - 4.6) * 1.05) for x, z in anchor]
    chain = [(side * 4.1, round(0.92 * i - 11.6, 2)) for side in (-1, 1) for i in range(23)]
    return [foot(MOORING, UNDER), *laid(MOORING, bond(1.5, 1.5, 6), ["344C66", "44607A"], 4),
            *laid(oblong(-2.6, -13, 2.6, -0.4), bond(0.7, 5, 3, 90), ["3A4856", "4C5C6C"], 3, 0.03), links(chain),
            plain(rim, "4A4844", 0.04), *laid(anchor, bond(1.1, 2, 4, 12), ["4C5A62", "62727A"], 3, 0.055),
            kerb([MOORING], gates(26), 0.5, 0.34, ["6A6860", "A8A494"], -0.1),
            *lamps([MOORING], (-1, -8), (1, -8), (1, 4), (-1, 4))]


# ---- Where the stairs were: they still lead down

STAIRWELL = [(-2.5, -11), (2.5, -11), (2.5, -6.4), (5.9, -3), (5.9, 7), (3, 11), (-3, 11), (-5.9, 7), (-5.9, -3),
             (-2.5, -6.4)]


def stairwell():
    """Each step is darker than the one before."""
    steps = [plain([*bow(0, 4.2, 3, 24 * i, 24 * i + 24, 2), *bow(0, 4.2, 0.7, 24 * i + 24, 24 * i, 2)],
                   shade("8A8E8C", 1 - 0.06 * i), 0.072 - 0.002 * i) for i in range(15)]
    return [foot(STAIRWELL, UNDER), *laid(STAIRWELL, rows_around(0, 4.2, 1.15, 1.7), STONE, 3),
            plain(bow(0, 4.2, 3.3, count=6), "4A5056", 0.03), *steps,
            plain(bow(0, 4.2, 0.7, count=12), "22282E", 0.074), *rocks([STAIRWELL], gates(22)),
            *lamps([STAIRWELL], (-1, -1), (1, -1), (-1, 8), (1, 8))]


# ---- A ledge with a well

LEDGE = [(-2.6, -9), (2.6, -9), (4, -5), (4.8, 0), (3.4, 4), (2.8, 9), (-2.8, 9), (-3.6, 5), (-4.9, 1), (-4.2, -5)]


def ledge():
    return [foot(LEDGE, UNDER), *laid(LEDGE, combs(0.7), STONE, 6),
            *laid(bow(-0.7, 1, 2.2, count=6), rows_around(-0.7, 1, 0.75, 1.1), WORN, 2, 0.03),
            *rocks([LEDGE], gates(18)), *lamps([LEDGE], (-1, -4), (1, 3))]


ROOMS = {
    "Breakwater": room([TURNS], breakwater, [pillar(-3.9, -3, 1.1), pillar(4.4, 5.6, 1.1)], entry=-2.6,
                       post=(1.6, 3.4)),
    "Lens": room([SHELF], lens, [prisms(turn) for turn in (68, 140, 212, 292)], post=(0, 0.4), clear=(0, -1.8)),
    "Daymark": room([HEADLAND], daymark, post=(0, 3.4)),
    "BoatSteps": room(STEPS, boat_steps, [davit(side) for side in (-1, 1)], post=(0, 3.4)),
    "Footprints": room([FLAT], footprints, [deep(x, z, 2.3, 3.5) for x, z, _ in PRINTS], post=(0, 3.4)),
    "KeepersHouse": room([YARD], keepers_house, [block(-3.4, 7.6, 5, 0.7), block(1.5, 5, 4.6, 0.7, 90)], way_on=-1,
                         post=(-2, 3)),
}
GROUNDS = {"BellPit": ([STAIRWELL], stairwell, []), "WellHouse": ([LEDGE], ledge, []),
           "BossBasin": ([VAULT], strongroom, []),
           "Causeway": ([MOORING], mooring, pillars_beside())}
