"""9 Winter Mole, with rooms of its own: floes, holes to fish through, a ship in the ice, and a table that is laid."""
from math import cos, radians, sin

from dressing import hull, roll
from land import bond, bow, cut, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, tidied
from pieces import block, box_collider, mesh, pillar, pillars_beside
from places_late import ICE, SNOW, frozen
from shapes import box, disc, rod, turned
from template import node

STONE, UNDER = ["62788C", "7E94A6"], ["3A4A6A", "A8B8D4"]
DRIFT, POWDER = ["8EA2C8", "D4E0F0"], "A8BCCC"


def snowbank(areas, doors, height=0.36):
    return kerb(areas, doors, 0.6, height, DRIFT, 0.1, 0.16, -0.06, 1.1)


def cracks(*lines):
    return [{"strokes": [[*a, *b] for line in lines for a, b in zip(line, line[1:])], "width": 0.06, "depth": 0.01,
             "turnX": 90, "move": [0, 0.03, 0], "color": "8CA4BC"}]


def sheet(area, seed, color=ICE):
    return [foot(area, ["2E5E86", "A0C4D8"], 1.2), *frozen(area, seed, color)]


# ---- Floes that have drifted together

FLOES = ([(-5.6, -11), (1.4, -11), (2.4, -8), (1.2, -5.4), (-2, -4.6), (-5, -5.6)],
         [(1.2, -5.4), (2.4, -8), (5.4, -7), (5.9, -2.4), (3.6, 0.4), (0.6, -1)],
         [(-2, -4.6), (1.2, -5.4), (0.6, -1), (-0.4, 2.4), (-4.4, 2.8), (-5.9, -0.8), (-4, -3.4)],
         [(0.6, -1), (3.6, 0.4), (5.6, 2), (5.2, 6), (1.8, 6.6), (-0.4, 2.4)],
         [(-4.4, 2.8), (-0.4, 2.4), (1.8, 6.6), (3.8, 8), (3.4, 11), (-4, 11), (-5.8, 7)])


def floes():
    return [*[shape for i, floe in enumerate(FLOES) for shape in sheet(floe, i + 1,
                                                                       (ICE, ["6CA0AC", "88BAC4"])[i % 2])],
            *[plain(bow(x, z, r, count=16, depth=r * 0.7), POWDER, 0.02)
              for x, z, r in ((-3.4, -8.6, 1.2), (4, -4, 1.1), (-3.4, 0.4, 1.3), (3.6, 3.6, 1), (-2.6, 8, 1.5))],
            snowbank(FLOES, gates(22, -1.8)), *lamps(FLOES, (-1, -8), (1, -4), (-1, 6.6), (1, 4))]


# ---- Somebody comes here to fish

POND = [(-5, -11), (5, -11), (5.9, -6), (5.6, 0), (5.9, 6), (4.6, 11), (-4.6, 11), (-5.9, 7), (-5.5, 1), (-5.9, -5)]
HOLES = ((-3, -4.8), (2.8, -3), (-0.4, 0.2), (-3.6, 4.2), (3.4, 4.8))


def hole(x, z):
    return [turned([[0.98, -0.02], [0.92, 0.16], [0.78, 0.2], [0.7, 0.02]], [x, 0, z], ["8EA2C8", "C4D4E8"], 18, 50),
            disc(0.76, [x, 0.01, z], "1C4668", 18, 0.02), disc(0.46, [x + 0.1, 0.03, z + 0.1], "2E6488", 14, 0.01)]


def fishing_holes():
    rods = [shape for x, z in HOLES for shape in (rod([0.04, 0.02, 1.5], [x + 1.05, 0.1, z - 0.2], "A8845E", 5,
                                                      turnZ=48), box([0.5, 0.3, 0.4], [x + 1.25, 0.15, z - 0.5],
                                                                     ["4E4450", "8E7468"], 0.04))]
    paths = [plain([(-0.5, -11), (0.5, -11), (0.9, -4), (1.6, 1), (0.6, 6), (0.5, 11), (-0.5, 11), (-0.5, 6), (0.7, 1),
                    (0, -4)], POWDER, 0.02)]
    return [*sheet(POND, 3), *[shape for place in HOLES for shape in hole(*place)], *rods, *paths,
            *cracks([(-5, -2), (-3, -1.4), (-2, 1.6), (0.4, 3)], [(5, 1), (3, 0.6), (2.4, -1)],
                    [(-4, 8), (-1, 7), (2, 8.4)]), snowbank([POND], gates(22)),
            *lamps([POND], (-1, -7), (1, -5), (-1, 2), (1, 7))]


# ---- A ship that has waited too long

BAY = [(-3, -11), (3, -11), (5.4, -8), (5.9, -2), (5.9, 5), (3.8, 9), (2.6, 11), (-2.6, 11), (-5.2, 8), (-5.9, 2),
       (-5.9, -5), (-5, -9)]


def cutter():
    """It lies on its side, so that one looks over it."""
    return node("Cutter", [0.3, 0, -0.2],
                [box_collider(2.6, 6.8), mesh([*hull(7, 2.2, 0.9, [0, 0.42, 0], ["2E3A5A", "5E4A5E", "A8686A"], 0,
                                                   "B8C6DC"), box([1.1, 0.5, 1.3], [0, 1.1, -1.4], ["6E86A8", "C4D2E6"],
                                                                  0.08), roll(4.6, 0.09, [-0.6, 1, 0.8], "8A6A5E", 68)],
                                            True, None)], rotation=[0, -38, 0])


def ice_bay():
    return [*sheet(BAY, 2), *cracks([(-1.6, 2.4), (-3.4, 3.6), (-5, 3.2)], [(2.6, -2.4), (4, -4), (5.2, -3.8)],
                                    [(-0.6, -3.6), (-1.4, -6), (-0.6, -8.6)], [(1.4, 3.6), (1.6, 6), (3, 7.6)],
                                    [(-2, -1), (-4.6, -2)]),
            *[plain(bow(x, z, r, count=18, depth=r * 0.62), POWDER, 0.02)
              for x, z, r in ((-3.6, -6.6, 1.7), (3.8, 2.2, 1.6), (-3, 6.4, 1.8), (3.2, -7.4, 1.3))],
            snowbank([BAY], gates(22)), *lamps([BAY], (-1, -7), (1, -6), (-1, 5), (1, 6))]


# ---- Blocks against the waves: each lies a little askew

BREAKERS = [(-2.5, -11), (2.5, -11),
            *[(x, z) for i in range(5) for x, z in ((4.3, -9.6 + 4 * i), (5.9, -9.2 + 4 * i), (5.9, -6.4 + 4 * i),
                                                    (4.3, -6 + 4 * i))], (2.5, 11), (-2.5, 11),
            *[(-x, z) for i in range(4, -1, -1)
              for x, z in ((4.3, -8 + 4 * i), (5.9, -8.4 + 4 * i), (5.9, -10.4 + 4 * i), (4.3, -10.4 + 4 * i))]]


def breakers():
    drift = [plain(bow(x, z, r, count=18, depth=r * 0.6), POWDER, 0.03)
             for x, z, r in ((-3.4, -5, 1.5), (3.6, -0.6, 1.6), (-3.2, 4.2, 1.3), (2.8, 7.8, 1.5))]
    return [*sheet(BREAKERS, 3), *drift,
            kerb([BREAKERS], gates(22), 0.5, 0.5, [STONE[0], "A4B0C8"], 0, step=3),
            *lamps([BREAKERS], (-1, -5), (1, -7), (-1, 3), (1, 5))]


# ---- A fort of snow: whoever built it has gone home for dinner

FORT = [(-2.5, -11), (2.5, -11), (2.9, -8), *bow(0, 1.6, 5.9, 140, 20, 14, 8), (2.5, 11), (-2.5, 11),
        *bow(0, 1.6, 5.9, -20, -140, 14, 8), (-2.9, -8)]


def rampart(turn):
    """With battlements, as high as a child."""
    x, z = 4.6 * sin(radians(turn)), 1.4 + 4.6 * cos(radians(turn))
    return node("Rampart", [round(x, 2), 0, round(z, 2)],
                [box_collider(2.5, 0.9),
                 mesh([box([2.6, 0.8, 0.9], [0, 0.36, 0], DRIFT, 0.16),
                       *[box([0.5, 0.36, 0.8], [k, 0.9, 0], DRIFT, 0.1) for k in (-0.9, 0, 0.9)]], True, None)],
                rotation=[0, turn, 0])


def fort():
    balls = [{"ball": 0.17, "segments": 8, "color": DRIFT,
              "move": [round(x + 0.3 * (i % 3), 2), 0.14 + 0.24 * (i // 3), round(z + 0.1 * (i // 3), 2)]}
             for x, z in ((-4.9, 4.6), (4.3, 5)) for i in range(5)]
    return [foot(FORT, UNDER), plain(FORT, SNOW[1], 0),
            *laid([(x * 0.84, z * 0.86 + 0.2) for x, z in FORT], bond(1.7, 1.2, 4, 20), ICE, 3, 0.02),
            *balls, *laid(oblong(-1, -11, 1, 0), bond(0.9, 1.4, 4), STONE, 4, 0.035), snowbank([FORT], gates(22), 0.5),
            *lamps([FORT], (-1, -3), (1, -3), (-1, 7), (1, 7))]


# ---- Salt and Pepper: a table, laid for somebody who is as large as they are

TABLE = [(-6.6, -10), (-5.8, -11), (5.8, -11), (6.6, -10), (6.6, 10), (5.8, 11), (-5.8, 11), (-6.6, 10)]


def table():
    cloth = [(0, -8.4), (6, 2), (0, 11), (-6, 2)]
    squares = laid(cloth, bond(1.5, 1, 2, 45), ["6C94A4", "86AEBA"], 3, 0.04)
    fork = [plain(oblong(-0.16, -3.4, 0.16, 1), "9AA6B8", 0.03),
            plain([(-0.5, 1), (0.5, 1), (0.62, 1.8), (-0.62, 1.8)], "9AA6B8", 0.03),
            *[plain(oblong(x - 0.09, 1.8, x + 0.09, 3.4), "9AA6B8", 0.03) for x in (-0.52, -0.18, 0.18, 0.52)]]
    spoon = [plain(oblong(-0.16, -3.4, 0.16, 1.4), "9AA6B8", 0.03),
             plain(bow(0, 2.4, 0.72, count=18, depth=1.15), "9AA6B8", 0.03),
             plain(bow(0, 2.4, 0.52, count=18, depth=0.9), "7C8AA0", 0.036)]
    return [foot(TABLE, ["3A3444", "6A5A5E"]), *laid(TABLE, bond(1.3, 8, 4, 90), ["564E58", "6A606A"], 2),
            plain([(x * 1.06, z * 1.04 - 0.1) for x, z in cloth], "A8C0CC", 0.03), *squares,
            {"group": fork, "move": [-5, 0.01, -5.4], "turnY": 8},
            {"group": spoon, "move": [5, 0.01, -5.4], "turnY": -8},
            kerb([TABLE], gates(22), 0.4, 0.3, ["4A4048", "8E7C78"], -0.05),
            *lamps([TABLE], (-1, -8), (1, -8), (-1, 5), (1, 5))]


# ---- The Great Light: the head of the mole, and the rays that it was built for

HEAD = [(-3.4, -13), (3.4, -13), (3.4, -10.4), (4.9, -9), (4.9, 7.6), (0, 13), (-4.9, 7.6), (-4.9, -9), (-3.4, -10.4)]


def rays():
    """They end where the stone does."""
    beams = [tidied(cut(HEAD, [(0, 6), *bow(0, 6, 26, turn + 6.5, turn - 6.5, 2)])) for turn in range(90, 271, 30)]
    return [*sheet(HEAD, 2),
            *[plain(beam, "9CC4CC", 0.03) for beam in beams if beam],
            plain(bow(0, 6, 1.5, count=8), "9CC4CC", 0.04), plain(bow(0, 6, 1.1, count=8), "4A5872", 0.05),
            snowbank([HEAD], gates(26), 0.5), *lamps([HEAD], (-1, -7), (1, -7), (-1, 4), (1, 4))]


# ---- Something has come up through the ice

BROKEN = [(-3, -11), (2.6, -11), (5.4, -8.4), (4.8, -4), (5.9, 1), (5.4, 7), (3, 11), (-2.6, 11), (-5.4, 8.6),
          (-5.9, 3), (-4.9, -1), (-5.7, -6)]


def broken_ice():
    def burst(reach, dent, turn):
        return [(round((reach if i % 2 else dent) * sin(radians(turn + 24 * i)), 2),
                 round(4.2 + (reach if i % 2 else dent) * cos(radians(turn + 24 * i)), 2)) for i in range(15)]
    shards = [{"outline": [[0, 0.7], [0.5, -0.1], [-0.1, -0.6], [-0.5, 0]], "thickness": 0.16, "bevel": 0.04,
               "turnX": 78, "turnY": 40 * i + 15,
               "move": [round(2.9 * sin(radians(40 * i)), 2), 0.04, round(4.2 + 2.9 * cos(radians(40 * i)), 2)],
               "color": ["7C9AB8", "B4CCE0"]} for i in range(9)]
    return [*sheet(BROKEN, 4), plain(burst(3.4, 2.3, 0), "8EA8C2", 0.03), plain(burst(3, 2, 2), "1C4468", 0.04),
            plain(burst(2.2, 1.4, 6), "153654", 0.05), *shards,
            *cracks(*[[(3 * sin(radians(t)), 4.2 + 3 * cos(radians(t))),
                       (4.4 * sin(radians(t + 9)), 4.2 + 4.4 * cos(radians(t + 9))),
                       (5.6 * sin(radians(t + 3)), 4.2 + 5.6 * cos(radians(t + 3)))]
                      for t in (75, 120, 165, 200, 250, 290)]), snowbank([BROKEN], gates(22)),
            *lamps([BROKEN], (-1, -7), (1, -6), (-1, 4), (1, 8))]


# ---- In the lee of a wall of snow

LEE = [(-2.5, -9), (2.5, -9), (3.4, -5.6), (4.8, -2), (4.4, 4), (2.5, 7), (2.5, 9), (-2.5, 9), (-2.5, 7.4), (-4.6, 5.6),
       (-4.8, -3), (-3.4, -6)]


def lee():
    return [foot(LEE, UNDER), plain(LEE, SNOW[1], 0),
            *laid(bow(-0.7, 1, 2.4, count=18), rows_around(-0.7, 1, 0.8, 1.2), STONE, 3, 0.03),
            *laid([(-1.2, -9), (1.2, -9), (0.8, -4), (-0.2, -1.2), (-1.6, -1.2), (-1, -5)], bond(0.9, 1.4, 4), STONE, 4,
                  0.025), snowbank([LEE], gates(18), 0.8), *lamps([LEE], (-1, -3), (1, 3))]


ROOMS = {
    "Floes": room(list(FLOES), floes, entry=-1.8, post=(-1.8, 4.6)),
    "FishingHoles": room([POND], fishing_holes,
                         [pillar(x, z, 1.9) | {"name": "Brink", "layer": "Brink"} for x, z in HOLES], post=(0.6, 3.4)),
    "Breakers": room([BREAKERS], breakers, [block(-4, -4.6, 2, 1.3, 18), block(4, -2.4, 2, 1.3, -24)], post=(0, 3.4)),
    "SnowFort": room([FORT], fort, [rampart(turn) for turn in (143, 217)], post=(0, 3.4)),
    "IceBay": room([BAY], ice_bay, [cutter()], post=(-2.2, 3.6)),
}
GROUNDS = {"BellPit": ([BROKEN], broken_ice, []), "WellHouse": ([LEE], lee, []), "BossBasin": ([TABLE], table, []),
           "Causeway": ([HEAD], rays, pillars_beside())}
