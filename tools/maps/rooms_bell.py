"""Bell Shallows: what is left of a sunken chapel, and of those who rang its bells."""
from math import cos, pi, sin

from arenas import star
from dressing import piece
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along
from places_early import BRONZE, bell
from rooms import grown, obstacle, path, sown, spots, turned_by
from shapes import ball, box, rod, circle, turned

STONE, TILE, LAPIS = ["2E6C6C", "4A8C86"], ["24606C", "34787E"], ["2A4878", "3E6290"]
UNDER, MARBLE = ["123E4A", "3A7680"], ["5E7688", "B4C4CC"]


def stumps():
    return [piece(f"ChapelStump{i}",
                  [turned([[0.3, -1], [0.28, high], [0.36, high + 0.05], [0.36, high + 0.16], [0, high + 0.2]],
                          [0, 0, 0], ["3E5468", "A4B4C0"], 8, 30)]) for i, high in enumerate((0.5, 0.2, 0.75, 0.34))]


def paved(areas, doors, step=2.4, tiles=None, tint=STONE):
    """Old stone, awash at its edges."""
    return [shape for i, area in enumerate(areas)
            for shape in (foot(area, UNDER), *laid(area, tiles or rows_around(0, 3, 1.1, 1.5, 22), tint, i + 4))] + [
                kerb(areas, doors, 0.34, 0.14, MARBLE, 0.05), *set_along(areas, doors, step, stumps(), 0.2, 50)]


# ---- The nave: pews, still in rows, and an apse

NAVE = [oblong(-5.4, -11, 5.4, 4.6), bow(0, 4.6, 5.4, -90, 90, 15)]


def pew(x, z, length=3.1):
    return obstacle("Pew", x, z, (length, 0.7), [
        box([length, 0.14, 0.62], [0, 0.46, 0.02], ["5A4038", "A87C5C"], 0.04),
        box([length, 0.62, 0.12], [0, 0.7, -0.3], ["5A4038", "B88C68"], 0.04),
        box([0.14, 0.98, 0.72], [length / 2 - 0.05, 0.48, 0], ["4A3430", "9A7050"], 0.04, mirror=True)])


def nave():
    aisle = oblong(-1.3, -11, 1.3, 4.2)
    return [*paved(NAVE, [*gates(22), (0, 10, 2.6)]), *laid(aisle, bond(0.65, 1, 5), TILE, 6, 0.025),
            *[plain(oblong(x - 0.08, -11, x + 0.08, 4.2), "A08450", 0.04) for x in (-1.38, 1.38)],
            *laid(bow(0, 4.8, 3.9, -90, 90, 15), rows_around(0, 4.8, 0.8, 0.9, 5), LAPIS, 3, 0.03),
            *star(8, 1.5, 0.6, "6E9094", "4A7078", 0.05),
            *lamps(NAVE, (-1, -7.6), (1, -7.6), (-1, 2.6), (1, 2.6))]


# ---- The cloister: a walk around a garden that the sea has taken

CLOISTER = [oblong(-6.4, -11, 6.4, -6.2), oblong(-6.4, -6.2, -2.7, 2.4), oblong(2.7, -6.2, 6.4, 2.4),
            oblong(-6.4, 2.4, 6.4, 9), oblong(-2.6, 9, 2.6, 11)]


def column(x, z, high=1.0):
    return obstacle("Column", x, z, 0.8, [box([0.86, 0.22, 0.86], [0, 0.11, 0], MARBLE, 0.04), turned(
        [[0.3, 0.2], [0.27, high], [0.36, high + 0.08], [0.4, high + 0.24], [0, high + 0.26]], [0, 0, 0], MARBLE, 10,
        30)])


def cloister():
    leaf = {"outline": [[0, 0], [0.1, 0.6], [0.5, 0.5], [0.66, 0.05], [0.5, -0.43], [0, -0.63], [-0.5, -0.43],
                        [-0.66, 0.05], [-0.5, 0.5], [-0.2, 0.6]],
            "thickness": 0.02, "bevel": 0.005, "turnX": 90}
    walk = [oblong(-5.2, -9.6, 5.2, -7.6), oblong(-5.2, -7.6, -3.9, 4), oblong(3.9, -7.6, 5.2, 4),
            oblong(-5.2, 4, 5.2, 6)]
    return [*paved(CLOISTER, gates(22)),
            *[shape for i, area in enumerate(walk)
              for shape in laid(area, bond(0.65, 1, 5), LAPIS if i % 3 else TILE, i, 0.025)],
            *[leaf | {"turnY": 70 * i, "move": [x, -0.62, z], "color": c}
              for i, (x, z, c) in enumerate((
                  (-1.3, -4, "3E8A6A"), (0.6, -3, "58A878"), (1.4, -0.6, "3E8A6A"), (-1, 0.8, "4A9A70"),
                  (-0.3, -1.6, "58A878")))],
            ball(0.3, [0.7, -0.5, -3], ["B890C8", "F0D8F0"], 7), *lamps(CLOISTER, (-1, -8), (1, -3), (-1, 2), (1, 7))]


# ---- The steps on which everybody sat to hear the bells: they widen towards the sea

FAN = [[(-2.6, -11), (2.6, -11), (6.6, 2), *bow(0, -4, 12, 33, -33, 13), (-6.6, 2)], oblong(-2.6, 7.6, 2.6, 11)]


def steps():
    tiles = rows_around(0, -12.5, 1.45, 1.9, 24)
    edges = [[(r * x, r * z - 12.5) for x, z in bow(0, 0, 1, -27, 27, 19)] for r in (5.8, 8.7, 11.6, 14.5, 17.4)]
    lips = [{"tube": [[round(x, 2), 0, round(z, 2), 0.09] for x, z in edge], "segments": 5, "steps": 1,
             "color": ["7A9298", "A8BCBC"]} for edge in edges]
    return [*paved(FAN, [*gates(22), (0, 8, 2.6)], tiles=tiles), *lips, *lamps(FAN, (-1, -5), (1, -5), (-1, 1), (1, 1))]


# ---- The belfry's beams have come down crosswise, with the bell between them

BELFRY = [bow(0, -0.6, 7.1, 22.5, 382.5, 8, 8.4), oblong(-2.6, -11, 2.6, -6), oblong(-2.6, 6, 2.6, 11)]


def beam(way):
    x, z = turned_by([(0, 2.9)], way, 0, -1)[0]
    return obstacle("Beam", x, z, (0.66, 3), [box([0.62, 0.62, 3.1], [0, 0.34, 0], ["4A3A38", "A07E60"], 0.07),
                                              *[box([0.7, 0.7, 0.14], [0, 0.34, at], BRONZE, 0.03)
                                                for at in (-1.1, 1.1)]], way)


def belfry():
    return [*paved(BELFRY, gates(22), 3, bond(1.25, 1, 4, 45)),
            *[circle(r, 0.06, [0, 0.02, -1], "8AA4A8", 40) for r in (2, 4.6, 5.2)],
            *lamps(BELFRY, (-1, -4), (1, 2.6), (-1, 4), (1, -4.6))]


def fallen_bell():
    return obstacle("Bell", 0, -1, 2,
                    [bell([0, 0, 0], 2.7),
                     {"group": [box([2.2, 0.2, 0.3], [0, 1.6, 0], ["4A3A38", "A07E60"], 0.04)], "turnY": 30}])


# ---- Three chapels around a crossing, each with somebody of stone

TREFOIL = [bow(-3.6, -2.4, 3.1, count=14), bow(3.6, -2.4, 3.1, count=14), bow(0, 5, 4.4, count=16),
           oblong(-2.3, -11, 2.3, 2), oblong(-2.3, 8, 2.3, 11)]


def tomb(x, z, turn=0):
    """Who lies there has kept his hat on."""
    return obstacle("Tomb", x, z, (1.2, 2.3), [
        box([1.2, 0.5, 2.3], [0, 0.25, 0], ["3E5468", "7E94A2"], 0.06),
        box([1.34, 0.14, 2.44], [0, 0.56, 0], MARBLE, 0.04),
        {"capsule": [0.26, 0.2, 1.1], "segments": 8, "turnX": 90, "scale": [1, 0.6, 1], "move": [0, 0.66, -0.7],
         "color": MARBLE},
        ball(0.2, [0, 0.74, 0.62], MARBLE), turned([[0.34, 0], [0.32, 0.05], [0.17, 0.07], [0.14, 0.24], [0, 0.26]],
                                                   [0, 0.86, 0.66], MARBLE, 10)], turn)


def trefoil():
    suns = [shape for x, z, r in ((-3.6, -2.4, 2.5), (3.6, -2.4, 2.5), (0, 5, 3.6)) for shape in laid(
        bow(x, z, r, count=18), rows_around(x, z, 0.62, 0.8, 5), TILE if x else LAPIS, 7, 0.03)]
    return [*paved(TREFOIL, gates(22), 2), *laid(oblong(-0.7, -11, 0.7, 1.2), bond(0.7, 1, 5), LAPIS, 6, 0.025), *suns,
            *lamps(TREFOIL, (-1, -7), (1, -7), (-1, 6), (1, 6))]


# ---- The churchyard: its stones have begun to lean

YARD = [[(-2.4, -11), (2.4, -11), (5.9, -9), (6.3, -2), (5.7, 5), (4, 9.4), (2.4, 11), (-2.4, 11), (-4, 9.4), (-5.7, 5),
         (-6.3, -2), (-5.9, -9)]]
GRAVES = [(x + 0.3 * (-1) ** row, z) for row, z in enumerate((-7.6, -5, -2.4, 0.2)) for x in (-4.2, -1.9, 1.9, 4.2)]


def gravestone(x, z, number):
    head = {"outline": [[-0.42, 0], [0.42, 0], [0.42, 0.62], [0.26, 0.84], [0, 0.92], [-0.26, 0.84], [-0.42, 0.62]],
            "thickness": 0.2, "bevel": 0.04,
            "turnX": -8 + 7 * (number % 3), "turnZ": (-9, 5, 0, 11)[number % 4], "color": MARBLE}
    return obstacle("Grave", x, z, (0.9, 0.4), [head, box([0.4, 0.06, 0.24], [0, 0.48, 0], "5E7688", 0.01)],
                    (8, -12, 4)[number % 3])


def churchyard():
    beds = [box([0.9, 0.04, 1.5], [x, 0.03, z - 1], ["2E6068", "3E7C7C"], 0.015) for x, z in GRAVES]
    grass = {"blades": [7, 0.3, 0.2], "width": 0.05, "color": ["2A6A62", "6CB49A"]}
    ring = [plain(grown(YARD[0], -by), color, 0.012 + 0.004 * i)
            for i, (by, color) in enumerate(((0.6, "2C6A70"), (1, "347478")))]
    way = laid(oblong(-0.8, -11, 0.8, 11), bond(0.8, 1.1, 6), STONE, 3, 0.03)
    return [*paved(YARD, gates(22), 1.7), *ring, *way, *beds, *sown(grass, spots(YARD[0], 60, 3, 1), 0.02),
            *lamps(YARD, (-1, -4), (1, -4), (-1, 6), (1, 6))]


# ---- The tower itself lies across the square, and has broken in two

SQUARE = [[(-6.4, -11), (6.2, -11), (6.6, -3), (5.4, -0.6), (6.6, 2), (6, 11), (-3, 11), (-6.6, 8), (-5.8, 4),
           (-6.6, 0)]]
LIE = 68


def storey(x, z, length):
    """Its corners are pale, its windows look up."""
    return obstacle("Tower", x, z, (2, length), [
        {"wall": [length, 1.04, 1.84], "tile": 0.5, "seed": 5, "tint": ["4E6480", "8EA0B4"], "turnY": 90},
        *[box([0.34, 1.12, length + 0.06], [way * 0.86, 0.52, 0], ["5E7088", "B4C0D0"], 0.05) for way in (-1, 1)],
        *[box([0.7, 0.06, 0.5], [0, 1.04, length * at], "1E3448", 0.02) for at in (-0.28, 0.22)],
        box([2.1, 1.16, 0.24], [0, 0.54, length / 2 - 0.1], "C4D0DC", 0.05)], LIE)


def fallen_tower():
    rubble = {"rock": 0.24, "scale": [1, 0.6, 1], "color": ["4E6078", "A8B8C4"]}
    return [*paved(SQUARE, gates(22), 2.8, bond(1.5, 1, 4, -20)),
            *[rubble | {"seed": i, "move": [x, 0.02, z]}
              for i, (x, z) in enumerate(((6.2, -0.5), (-6.2, 5.6), (5.9, 4.2), (-6.1, 2.4)))],
            *lamps(SQUARE, (-1, -6), (1, -6.4), (1, 7))]


# ---- The bandstand: five lines run over it, and what the Drum Major plays

STAND = [oblong(-6.9, -5, 6.9, 9), oblong(-3.4, -11, 3.4, -5), oblong(-3.4, 9, 3.4, 11)]


def bandstand():
    def line(shift):
        return [(x, round(1.9 + shift + 1.1 * sin(x / 2.6), 2)) for x in (-6.5 + 0.5 * i for i in range(27))]
    staff = [path(line(0.95 * (i - 2)), 0.09, "8E9C90", 0.035, 1, 0) for i in range(5)]
    notes = [{"group": [{"lathe": [[0.46, 0], [0.4, 0.02], [0, 0.03]], "segments": 18, "scale": [1.25, 1, 0.9],
                         "turnY": -24},
                        box([0.11, 0.02, 2.1], [0.5, 0.01, 1], "000000", 0.003),
                        box([0.8, 0.02, 0.3], [0.86, 0.01, 1.9], "000000", 0.003, turnY=34)][:2 + i % 2],
              "move": [x, 0.045, round(1.9 + at + 1.1 * sin(x / 2.6), 2)], "color": "1E4C5A"}
             for i, (x, at) in enumerate(((-5, -0.5), (-3, 0.45), (-1.2, -1.4), (1, -0.5), (3, 0.9), (5, -0.9)))]
    treads = [box([6.8 - 0.1 * i, 0.05, 0.4], [0, 0.03 + 0.01 * i, -5.2 - 0.62 * i], ["5E7688", "9AB0B8"], 0.02)
              for i in range(4)]
    drums = [shape for x, z in ((-7.7, 8.2), (7.7, 8.2), (-7.7, -4.2), (7.7, -4.2)) for shape in (
        turned([[0.62, -1.2], [0.62, 0.3], [0.7, 0.32], [0.7, 0.44], [0.6, 0.46], [0, 0.44]], [x, 0, z],
               ["7A3E4A", "C07868", "F0E0C8"], 16, 30),)]
    return [*paved(STAND, gates(22), 2.6, bond(0.95, 3, 4, 90), ["2E6466", "447E7C"]), *staff, *notes, *treads, *drums,
            *lamps(STAND, (-1, -8), (1, -8), (-1, 2), (1, 2))]


# ---- A bell as large as a ship lies here on its side: one comes in through its crown

GREAT_BELL = [[(-2.5, -13), (2.5, -13), (2.7, -11.2), (3.8, -10), (4.3, -7), (4.4, 0), (4.6, 6), (4.9, 9.6), (4.9, 11),
               (2.6, 13), (-2.6, 13), (-4.9, 11), (-4.9, 9.6),
               (-4.6, 6), (-4.4, 0), (-4.3, -7), (-3.8, -10), (-2.7, -11.2)]]


def great_bell():
    def band(z, width, depth, color, y):
        return box([2 * width, 0.02, depth], [0, y, z], color, 0.006)
    rims = [band(z, w, d, c, 0.03) for z, w, d, c in ((-9.6, 3.8, 0.24, "C8A058"), (-8.9, 3.9, 0.14, "C8A058"),
                                                      (-3.4, 4.2, 0.16, "B08C50"), (9.2, 4.7, 0.5, "C8A058"),
                                                      (8.3, 4.6, 0.16, "C8A058"))]
    lozenges = [{"strokes": [[-0.3, 0, 0, 0.4], [0, 0.4, 0.3, 0], [0.3, 0, 0, -0.4], [0, -0.4, -0.3, 0]], "width": 0.07,
                 "depth": 0.02, "turnX": 90, "move": [0.98 * i - 3.43, 0.03, -4.4], "color": "C8A058"} for i in range(8)]
    crack = path([(4.5, 1.6), (3.4, 1.9), (2.9, 1.3), (1.7, 1.8), (1.2, 1.2)], 0.12, "2E2A26", 0.03, 4, 0.04)
    clapper = [rod([0.3, 0.24, 5], [5.9, -0.8, 8], BRONZE, 9, turnX=14), ball(0.9, [6, -0.5, 8], BRONZE, 12)]
    return [foot(GREAT_BELL[0], ["24403E", "5A8A7C"]), *laid(GREAT_BELL[0], bond(3.1, 1.2, 5), ["2E5E5C", "40766E"], 4),
            kerb(GREAT_BELL, gates(26), 0.3, 0.2, BRONZE, 0.02),
            *rims, *lozenges, crack, *clapper, *lamps(GREAT_BELL, (-1, -6), (1, -1.6), (-1, 2.6), (1, 6.6))]


# ---- The cistern below the chapel, under one great grating

CISTERN = [oblong(-5.9, -3.4, 5.9, 9), oblong(-2.6, -11, 2.6, -3.4), oblong(-2.6, 9, 2.6, 11)]


def cistern():
    deep_down = [plain(oblong(-4.9, 0, 4.9, 7.6), "8EA4A8", 0.03), plain(oblong(-4.6, 0.3, 4.6, 7.3), "0E3440", 0.04),
                 plain(oblong(-4.3, 0.6, 4.3, 3), "174A56", 0.045)]
    bars = [box([0.14, 0.04, 7], [0.62 * i, 0.06, 3.8], ["6A5430", "B89454"], 0.01) for i in range(-7, 8)] + [
        box([9.2, 0.04, 0.18], [0, 0.075, z], ["6A5430", "C8A058"], 0.01) for z in (2, 3.8, 5.6)]
    return [*paved(CISTERN, gates(22), 2.2), *deep_down, *bars, *lamps(CISTERN, (-1, -2), (1, -2), (-1, 8), (1, 8))]


# ---- Where bells were christened: a star with a basin at its heart

FONT = [[(round(r * sin(i * pi / 8), 2), round(0.6 + 1.25 * r * cos(i * pi / 8), 2))
         for i, r in enumerate((4.9, 3.9) * 8)], oblong(-2.3, -9, 2.3, -3.6),
        oblong(-2.3, 4.6, 2.3, 9)]


def font():
    rays = [{"group": star(8, 3.5, 1.5, "7E9CA0", "3E6A74", 0.03), "move": [-0.7, 0, 1]}]
    return [*paved(FONT, gates(18), 1.9, rows_around(-0.7, 1, 1.1, 1.3, 12)), *rays, *lamps(FONT, (1, 0), (-1, 2))]


GROUNDS = {"BossBasin": (STAND, bandstand, []), "Causeway": (GREAT_BELL, great_bell, []),
           "BellPit": (CISTERN, cistern, []), "WellHouse": (FONT, font, [])}
ROOMS = {
    "Churchyard": room(YARD, churchyard, [gravestone(x, z, i) for i, (x, z) in enumerate(GRAVES)], 13, post=(1.4, 1.8)),
    "Trefoil": room(TREFOIL, trefoil, [tomb(-4.9, -2.4, 12), tomb(4.9, -2.4, -12), tomb(-2.6, 6.4, 40)], 13.6,
                    post=(1, 4.8)),
    "Nave": room(NAVE, nave, [pew(side * 3.3, z) for side in (-1, 1) for z in (-6.6, -4.3, -2)], 11.4, post=(0, 3.6)),
    "Cloister": room(CLOISTER, cloister, [column(x, z, high) for x, z, high in (
        (-2.3, -6.6, 1), (2.3, -6.6, 0.7), (-2.3, 2.8, 0.6), (2.3, 2.8, 1.1))], 13, post=(0, 5.2),
                     portals=((-4.5, -2.4), (4.5, 0.2))),
    "BellSteps": room(FAN, steps, [], 14, post=(0, 2.6)),
    "Belfry": room(BELFRY, belfry, [fallen_bell(), *[beam(way) for way in (50, 130, 230, 310)]], 14, post=(0, 4.6)),
    "Tower": room(SQUARE, fallen_tower, [storey(*turned_by([(0, at)], LIE, 0, -1.6)[0], length)
                                         for at, length in ((-3.4, 3.6), (2.4, 4.2))],
                  13.4, post=(1, 4)),
}
