"""The Tide Clock: rooms of its own. Each is a part of the works, as large as a yard."""
from math import cos, pi, sin

from land import bond, bow, deep, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around
from pieces import pillar, pillars_beside
from places_clock import SAND, WORN, around_dial, numeral, wheels
from rooms import fringe, grown, mirrored, obstacle, path, turned_by
from shapes import box, turned

BRASS, STEEL, FACE, WOOD = ["6E6048", "7E7054"], ["52626E", "62727E"], ["6C7A7A", "7C8886"], ["5C5048", "706256"]
UNDER, DARK = ["4A5A66", "A08E6E"], "2C3C46"


def part(areas, doors, tiles, tint, step=2.6):
    """Of metal or enamel, on sand; smaller wheels stand around."""
    small = wheels()
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER), *laid(area, tiles, tint, i + 4, 0.008 * i))] + [
        kerb(areas, doors, 0.3, 0.2, WORN, 0.06), *fringe(areas, doors, step, small, small[1::2], 0.62)]


def sands(*lanes):
    return [shape for i, lane in enumerate(lanes) for shape in (foot(lane, UNDER),
                                                                *laid(lane, bond(1.6, 1.4, 4), SAND, i))]


def dial(x, z, radius, size, color="44545A", hours=12):
    return [around_dial(numeral(hour, size, color, 0.2), radius, 360 * hour / hours, 0) |
            {"move": [round(x + radius * sin(2 * pi * hour / hours), 2), 0.05,
                      round(z + radius * cos(2 * pi * hour / hours), 2)]} for hour in range(hours)]


# ---- One wheel: its teeth reach into the sea

def gear(teeth, outer, inner, x=0.0, z=0.0):
    step = 2 * pi / teeth
    return [(round(x + r * sin(step * (i + at)), 2), round(z + r * cos(step * (i + at)), 2))
            for i in range(teeth) for r, at in ((inner, -0.3), (outer, -0.18), (outer, 0.18), (inner, 0.3))]


COG = gear(20, 6.9, 6.1)
COG_LANES = oblong(-2.4, -11, 2.4, -6.3), oblong(-2.4, 6.3, 2.4, 11)


def cogwheel():
    """Five spokes; between them one looks into the works."""
    between = [[*bow(0, 0, 4.9, 72 * i + 9, 72 * i + 63, 8), *bow(0, 0, 2.3, 72 * i + 56, 72 * i + 16,
                                                                  4)] for i in range(5)]
    return [*part([COG], [(0, -6.5, 2.4), (0, 6.5, 2.4)], rows_around(0, 0, 1.22, 1.9), BRASS, 3), *sands(*COG_LANES),
            *[plain(grown(window, 0.14), "544A3A", 0.02) for window in between],
            *[shape for i, window in enumerate(between) for shape in laid(window, bond(0.8, 3, 2, 72 * i), STEEL, i,
                                                                          0.03)],
            plain(bow(0, 0, 1.5, count=24), "544A3A", 0.03), plain(bow(0, 0, 1.2, count=6), "8A7A56", 0.04),
            *lamps(COG_LANES, (-1, -8.6), (1, -8.6), (-1, 8.6), (1, 8.6))]


# ---- An hourglass: what has run through lies before one

GLASS = mirrored([(2.6, -11), (5.6, -11), (6.1, -9.4), (5.9, -6.4), (4.9, -3.8), (2.7, -1.9), (2.7, -0.9), (4.9, 1),
                  (5.9, 3.6),
                  (6.1, 7), (5.6, 9.4), (2.6, 9.4), (2.6, 11)])


def hourglass():
    heap = [plain(bow(0, -6.6, r, count=26, depth=r * 0.72), color, 0.02 + 0.006 * i)
            for i, (r, color) in enumerate(((4.9, "746C5E"), (3.7, "7E7666"), (2.4, "887E6C"), (1.2, "928876")))]
    left = [plain([(-4.6, 4.4), (-3.6, 2.6), (-0.3, 0), (-0.3, -4), (0.3, -4), (0.3, 0), (3.6, 2.6), (4.6, 4.4),
                   (2.4, 5),
                   (0, 3.4), (-2.4, 5)], "7E7666", 0.018)]
    return [*part([GLASS], gates(22), bond(1.5, 1.3, 4), ["46686E", "52767A"]), *heap, *left,
            *[box([11, 0.1, 0.4], [0, 0.02, z], WORN, 0.03) for z in (-10.6, 9.1)],
            *lamps([GLASS], (-1, -5), (1, -5), (-1, 4), (1, 4))]


# ---- The hand that was too slow

HAND = mirrored([(2.4, -11), (2.4, -9), (4.6, -7.8), (5.6, -5.2), (4.9, -2.4), (2.6, -0.8), (2.7, 0.4), (5.4, 1.4),
                 (6.5, 3.4),
                 (6.1, 5.6), (4.4, 8), (2.4, 10), (2.4, 11)])


def clock_hand():
    """Its eye is open: there one sees the sea."""
    eye = bow(0, -4.8, 1.9, count=26)
    leaf = [(0, 9.4), (-3.9, 5.8), (-4.6, 3.6), (-3.4, 2.4), (0, 2.2)]
    whole = mirrored(leaf[::-1])
    return [*part([HAND], gates(22), rows_around(0, -4.8, 1.05, 1.7), STEEL), plain(grown(whole, 0.3), "6E6048", 0.024),
            plain(leaf, "728490", 0.03), plain([(-x, z) for x, z in leaf], "4E5E6C", 0.03),
            plain(grown(eye, 0.3), "6E6048", 0.03), plain(eye, "1E4A5C", 0.04),
            plain(bow(0.2, -4.5, 1.1, count=18), "2E6074", 0.046), *lamps([HAND], (-1, -7), (1, -7), (-1, 5), (1, 5))]


# ---- The house of the cuckoo: its roof, its door, and two cones that pull

CUCKOO = mirrored([(2.4, -11), (2.4, -9.4), (5, -9.4), (5, 1.2), (6.6, 1.2), (6.4, 2.8), (2.5, 10), (2.5, 11)])


def cone(x, z):
    scales = [[round(0.62 * sin(pi * (0.12 + 0.8 * i / 9)) + 0.05 * (-1) ** i, 2),
               round(0.15 * i, 2)] for i in range(10)]
    return obstacle("Cone", x, z, 1.3, [turned([*scales, [0, 1.42]], [0, 0, 0], ["4A3C34", "8C7458"], 9, 60,
                                               lobes=[9, 0.07])])


def cuckoo():
    roof = [(-6.2, 1.6), (6.2, 1.6), (6, 2.9), (2.2, 9.8), (-2.2, 9.8), (-6, 2.9)]
    door = [(-1.2, 3.4), (1.2, 3.4), *bow(0, 5.4, 1.2, 90, -90, 11)]
    return [*part([CUCKOO], gates(22), bond(0.8, 6, 4, 90), WOOD),
            *laid(roof, bond(0.75, 1, 5), ["4E5460", "5C626C"], 3, 0.03),
            plain(grown(door, 0.22), "74664E", 0.045), plain(door, DARK, 0.05),
            plain(bow(0, -4, 2.7, count=30), "54483E", 0.03), plain(bow(0, -4, 2.5, count=30), "7C8682", 0.036),
            *dial(0, -4, 1.95, 0.32), path([(0, -4), (1.1, -3)], 0.14, "3E4C52", 0.055, 1, 0),
            path([(0, -4), (-0.4, -2.4)], 0.1, "3E4C52", 0.055, 1, 0),
            *lamps([CUCKOO], (-1, -7), (1, -7), (-1, 0), (1, 0))]


# ---- The key: somebody has wound up the sea with it, and put it down

KEY = mirrored([(2.5, -11), (2.5, -7), (3.6, -6.8), (3.6, -5.6), (2.7, -5.4), (2.7, -3.4), (4.6, -3.2), (6.2, -1.6),
                (6.7, 1),
                (6.5, 4.2), (5.2, 6.6), (3.4, 7.4), (2.5, 7), (2.5, 11)])
KEY_HOLES = ((-4.1, 1.6), (4.1, 1.6))


def winding_key():
    holes = [shape for x, z in KEY_HOLES for shape in (
        plain(bow(x, z, 1.55, count=22, depth=2.3), "544A3A", 0.03),
        plain(bow(x, z, 1.3, count=22, depth=2), "1E4A5C", 0.04),
        plain(bow(x + 0.1, z + 0.3, 0.7, count=16, depth=1.2), "2E6074", 0.046))]
    return [*part([KEY], gates(22), bond(1.3, 1.6, 4, 45), BRASS),
            *laid(oblong(-1.1, -11, 1.1, 11), bond(1.1, 1.6, 3), STEEL, 3, 0.02),
            *holes, *lamps([KEY], (-1, -9), (1, -9), (-1, 6), (1, 6))]


# ---- Who pulls at the sea: all her faces, and the one of today in the middle

MOON = mirrored([(2.5, -11), (3.8, -9.2), (5.7, -7), (6.6, -4), (6.8, -1), (6.3, 2), (5.4, 4.4), (5.2, 6.4), (5.9, 8.4),
                 (4.8, 9.8), (2.5, 9.8), (2.5, 11)])


def phase(x, z, r, age):
    """Of eight: the lit part grows from the right."""
    lit = cos(pi * age / 4)
    side = [(round(r * sin(pi * i / 12), 2), round(r * cos(pi * i / 12), 2)) for i in range(13)]
    edge = [(round(a * lit, 2), b) for a, b in side[11:0:-1]]
    way = 1 if age <= 4 else -1
    crescent = [(x + way * a, z + b) for a, b in (*side, *edge)]
    return [plain(bow(x, z, r + 0.16, count=26), "54483A", 0.03), plain(bow(x, z, r, count=26), "3E505C", 0.04)] + (
        [plain(crescent, "8A9490", 0.048)] if age else [])


def moons():
    ring = [shape for age in range(8) for shape in phase(round(4.3 * sin(pi * age / 4), 2),
                                                         round(5.4 * cos(pi * age / 4) - 0.6, 2),
                                                         1, age)]
    return [*part([MOON], gates(22), bond(1.6, 1.2, 5, 20), ["4E6270", "5A6E7A"]), *ring, *phase(0, -0.6, 2.1, 3),
            *lamps([MOON], (-1, -7.4), (1, -7.4), (-1, 5.6), (1, 5.6))]


# ---- The Sandman: where somebody had hoped to sleep

BED = mirrored([(2.5, -11), (2.5, -9.8), (6, -9.8), (6.6, -9.2), (6.6, 7.6), (6.9, 7.6), (6.9, 9.8), (2.5, 9.8),
                (2.5, 11)])


def cushion(x, z, width, depth, color, y):
    """Its corners are drawn out."""
    a, b = width / 2, depth / 2
    edge = [(a, b), (a * 0.92, 0), (a, -b), (0, -b * 0.9), (-a, -b), (-a * 0.92, 0), (-a, b), (0, b * 0.9)]
    return plain([(round(x + p, 2), round(z + q, 2)) for p, q in edge], color, y)


def bed():
    """Its quilt is of everything that he has worn."""
    cloth = "4A606C", "56686C", "68675E", "5B5566", "4C5A6C"
    patches = [shape for x in range(6) for z in range(6)
               for corner in (oblong(2.1 * x - 6.3, 2.1 * z - 9.4, 2.1 * x - 4.2, 2.1 * z - 7.3),)
               for shape in (plain(grown(corner, -0.05), cloth[(2 * x + 3 * z + x * z) % 5], 0.03), *(
                   [plain(turned_by(oblong(-0.55, -0.55, 0.55, 0.55), 45, 2.1 * x - 5.25, 2.1 * z - 8.35),
                          cloth[(x + 2 * z + 1) % 5], 0.036)]
                   if (x + z) % 2 else [plain(grown(corner, -0.4), cloth[(x + z * 2 + 3) % 5], 0.036),
                                        plain(grown(corner, -0.7), cloth[(2 * x + 3 * z + x * z) % 5], 0.042)]
                   if x % 2 else []))]
    return [*part([BED], gates(22), bond(0.8, 6, 4, 90), WOOD, 3), plain(oblong(-6.4, -9.5, 6.4, 5), "36444E", 0.02),
            *patches,
            plain(oblong(-6.5, 3.2, 6.5, 5.1), "74807F", 0.044), plain(oblong(-6.5, 4.5, 6.5, 5.1), "8A938F", 0.05),
            plain(oblong(-6.4, 5.1, 6.4, 9.4), "50626A", 0.02),
            *[cushion(x, 7.3, size, size * 0.6, color, y) for x in (-3.3, 3.3) for size, color, y in (
                (5.2, "3E4E58", 0.03), (4.8, "868F8B", 0.036), (3.6, "909892", 0.042))],
            *lamps([BED], (-1, -7), (1, -7), (-1, 6), (1, 6))]


# ---- The Quarter Chime: a tall case with a round head. He stands where its hands begin

CASE = mirrored([(2.5, -11), (6.5, -11), (6.5, -8), (5.6, -7.2), (5.6, -4.4), (6.9, -3.2), (6.9, 6), (6.2, 8.4),
                 (4.6, 10.2),
                 (2.5, 11)])


def quarters():
    """Each quarter has a tone of its own."""
    parts = [(plain([(0, 4), *bow(0, 4, r, 90 * i, 90 * i + 90, 14)], colors[i % 2], y)) for i in range(4)
             for r, colors, y in ((6.2, ("64787C", "76847F"), 0.03), (4.4, ("566C74", "6A7A78"), 0.036))]
    bob = [plain(bow(0, -8, 1.5, count=24), "544A3A", 0.03), plain(bow(0, -8, 1.3, count=24), "86764E", 0.04),
           path([(0, -6.6), (0, -2.4)], 0.2, "86764E", 0.036, 1, 0)]
    return [*part([CASE], gates(22), bond(0.9, 5, 4, 90), WOOD, 3), plain(bow(0, 4, 6.5, count=48), "6E6048", 0.02),
            *parts, *dial(0, 4, 5.3, 0.55), *bob,
            *[path([(0, 4), (round(6.1 * sin(pi * i / 2), 2), round(4 + 6.1 * cos(pi * i / 2), 2))], 0.14, "544A3A",
                   0.05, 1, 0)
              for i in range(4)], *lamps([CASE], (-1, -5.6), (1, -5.6), (-1, 7), (1, 7))]


# ---- How high the water stands, hour by hour. Bosses who drift in with fog wait at its upper end

GAUGE = mirrored([(2.5, -13), (2.5, -12), *[(x, z) for i in range(6) for x, z in (
    (4.9, 3.9 * i - 12), (4.9, 3.9 * i - 9), (4.3, 3.9 * i - 8.7), (4.3, 3.9 * i - 8.4))], (4.9, 11.4), (2.5, 12),
    (2.5, 13)])


def tide_gauge():
    """Below its last mark it is still wet."""
    marks = [box([1.5 if i % 4 == 0 else 0.8, 0.02, 0.14], [side * (3.9 if i % 4 else 3.5), 0.045, 0.975 * i - 11.6],
                 "3E4C52", 0.004)
             for i in range(24) for side in (-1, 1)]
    hours = [numeral(i + 1, 0.5, "3E4C52", 0.2) | {"move": [0, 0.045, round(3.9 * i - 10.4, 2)]} for i in range(6)]
    return [*part([GAUGE], gates(26), bond(1.3, 1.4, 4), STEEL, 2.8),
            *laid(oblong(-2.4, -13, 2.4, 13), bond(3.9, 2, 3), FACE, 3, 0.02),
            plain(oblong(-4.2, -12, 4.2, -1.6), "50666E", 0.03), plain(oblong(-4.2, -1.9, 4.2, -1.6), "8A9A98", 0.034),
            *marks, *hours,
            *lamps([GAUGE], (-1, -7), (1, -3), (-1, 5), (1, 9))]


# ---- The window for the day: somebody small turns it, from below

WINDOW = mirrored([(2.5, -11), (2.5, -8), (5.9, -5.4), (5.9, 8.2), (4.6, 9.6), (2.5, 9.6), (2.5, 11)])


def date_window():
    slot = [(-3.9, 1.6), (3.9, 1.6), (3.3, 6), (-3.3, 6)]
    days = [plain([(-3.9 + 0.14 * a, 1.6 + a), (3.9 - 0.14 * a, 1.6 + a), (3.9 - 0.14 * b, 1.6 + b),
                   (-3.9 + 0.14 * b, 1.6 + b)],
                  color, 0.05) for a, b, color in ((0.3, 1.2, "5E6E70"), (1.3, 3.1, "808A84"), (3.2, 4.1, "5E6E70"))]
    return [*part([WINDOW], gates(22), bond(1.4, 1.3, 5, 30), FACE), plain(grown(slot, 0.7), "5E503A", 0.02),
            plain(grown(slot, 0.45), "86764E", 0.03), plain(slot, DARK, 0.045), *days,
            numeral(12, 0.62, "38464C", 0.22) | {"move": [0, 0.06, 3.8]},
            *lamps([WINDOW], (-1, -3), (1, -3), (-1, 7), (1, 7))]


# ---- A pocket watch, with its chain

WATCH = [bow(0, -0.6, 4.8, count=40, depth=5.4), oblong(-2.3, -9, 2.3, -5),
         mirrored([(2.3, 4), (3, 5.4), (3, 6.8), (2.4, 7.4), (2.4, 9)])]


def pocket_watch():
    return [*part(WATCH, [(0, -5.6, 2.2), (0, 4.6, 2.2), *gates(18)], rows_around(0, -0.6, 1.2, 1.4), BRASS, 2.4),
            plain(bow(0, -0.6, 3.9, count=36, depth=4.4), "6E7C7C", 0.03),
            *[path([(round(a * sin(pi * i / 6), 2), round(-0.6 + b * cos(pi * i / 6), 2)) for a,
                    b in ((2.9, 3.3), (3.6, 4.1))],
                   0.26 if i % 3 else 0.5, "44545A", 0.045, 1, 0) for i in range(12)],
            *[plain(bow(0, z, r, count=14, depth=r * 1.5), color, y) for z in (-8.4, -7.1)  # of its chain
              for r, color, y in ((0.5, "86764E", 0.04), (0.3, "5C5040", 0.045))],
            *lamps(WATCH, (1, -3), (-1, 2))]


GROUNDS = {"BellPit": ([WINDOW], date_window, []), "WellHouse": (WATCH, pocket_watch, []),
           "BossBasinClockBoiler": ([BED], bed, []), "BossBasin": ([CASE], quarters, []),
           "Causeway": ([GAUGE], tide_gauge, pillars_beside())}
ROOMS = {
    "Cogwheel": room([COG, *COG_LANES], cogwheel, width=14, post=(0, 3.4)),
    "Hourglass": room([GLASS], hourglass, width=12.4, post=(0, 4.4)),
    "ClockHand": room([HAND], clock_hand, [pillar(0, -4.8, 3.8) | {"name": "Brink", "layer": "Brink"}], width=13,
                      entry=0,
                      post=(0, 4)),
    "Cuckoo": room([CUCKOO], cuckoo, [cone(-3.9, -7.4), cone(3.8, -0.6)], width=13.2, post=(0, 3.4)),
    "Moons": room([MOON], moons, width=13.8, post=(0, 3.4)),
    "WindingKey": room([KEY], winding_key, [deep(x, z, 2, 3.2) for x, z in KEY_HOLES], width=13.6, post=(0, 3.4)),
}
