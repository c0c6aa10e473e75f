"""15 The Tar Fleet: rooms of its own, all of them ships or parts of ships. They have lain beside each other for so long
that nobody knows any more where one ends."""
from math import cos, pi, sin

from dressing import piece
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along
from places_tar import DECK, IRON, TARRED
from rooms import mirrored, grown, obstacle, path, turned_by
from rooms_open import THE_SEA
from shapes import box, circle, disc, rod, turned

UNDER, PALE, WOOD = ["131218", "2E2A30"], ["5E5C66", "6C6870"], ["565254", "645E5E"]
RAIL, TAR, EMBER = ["2A2830", "6E5E58"], "1C1A22", "8A4A28"


def ship(x, stern, bow, half):
    """Its stern is cut off straight, its bow is not. Where the bow is nearer than the stern it sails the other way."""
    long = bow - stern
    right = [(0.8, 0), (1, 0.16), (1, 0.6), (0.72, 0.84), (0.3, 0.97), (0, 1)]
    return [(round(x + half * a, 2), round(stern + long * b, 2)) for a, b in mirrored(right)]


def bulwark():
    return [piece(f"FleetKnee{i}", [box([0.3, high, 0.3], [0, high / 2, 0], TARRED, 0.05),
                                    box([0.4, 0.1, 0.4], [0, high, 0], IRON, 0.03)]) for i,
            high in enumerate((0.7, 0.9))]


def decks(areas, doors, tiles=None, tints=DECK, step=2.4):
    """Each with boards of its own."""
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER, top=-0.08 + 0.012 * i), *laid(area, tiles or bond(0.78, 6, 3 + i, 90), tints[i % len(tints)],
                                                        i + 2, 0.012 * i))] + [
        kerb(areas, doors, 0.26, 0.3, RAIL, 0.02), *set_along(areas, doors, step, bulwark(), 0.1, 0)]


def gangway(x, z, long=2.6, turn=90):
    return {"group": [box([1.3, 0.06, long], [0, 0, 0], WOOD, 0.02),
                      *[box([1.2, 0.04, 0.08], [0, 0.04, long * (i / 5 - 0.4)], "6C6664", 0.01) for i in range(5)]],
            "turnY": turn, "move": [x, 0.06, z]}


# ---- Three ships abreast. The one in the middle sails home, the others have heard that it is the other way

ABREAST = [oblong(-2.2, -11, 2.2, 11), ship(-4.3, -9.4, 8.8, 2.25), ship(4.3, 9.4, -8.8, 2.25)]


def abreast():
    seams = [path([(x, -7.4), (x + 0.06, 0), (x, 7.4)], 0.2, "38373F", 0.05, 1, 0.03) for x in (-2.12, 2.12)]
    cabins = [box([2.1, 0.05, 1.6], [x, 0.05, z], ["3A343A", "5A504E"], 0.02) for x, z in ((-4.3, -8), (4.3, 8))]
    return [*decks(ABREAST, gates(22)), *seams, *cabins, *[gangway(x, z) for x, z in ((-2.1, -4), (2.1, -1), (-2.1, 3),
            (2.1, 5))], *lamps(ABREAST, (-1, -6), (1, -3), (-1, 3), (1, 6))]


# ---- One lies across two others, and thinks that nobody has noticed

ACROSS = [ship(-3.9, -11.4, 9.6, 2.7), ship(3.9, 11.4, -9.6, 2.7), [(z, -x) for x, z in ship(0, -6.8, 6.8, 3.1)]]


def across():
    return [*decks(ACROSS, gates(22, -3.9, 3.9)), path([(-5.6, 0), (5.8, 0)], 0.24, "6A6064", 0.05, 1, 0),
            *[gangway(x, z, 2, 0) for x, z in ((-3.9, -3.2), (3.9, 3.2))],
            *lamps(ACROSS, (-1, -7), (1, -5), (-1, 5), (1, 7))]


# ---- Bow to stern to bow: a street that was a convoy. Each still shows its flag, so that nobody takes it for another

CONVOY = [ship(-2.5, -11, 1.6, 3.3), ship(2.5, -6.6, 8, 3.3), ship(-2.5, 11, -0.6, 3.3)]


PAINTED = ["4A3434", "5A4240"], ["2C4258", "385068"], ["3E4838", "4A5642"]


def signal(x, z, kind, color):
    """A flag as large as a deck: a cross, a square or bars."""
    cloth = plain(oblong(x - 1.9, z - 1.5, x + 1.9, z + 1.5), color, 0.034)
    marks = ([(-1.9, -0.3, 1.9, 0.3), (-0.3, -1.5, 0.3, 1.5)], [(-0.95, -0.75, 0.95, 0.75)],
             [(-1.9, -1.5, -0.7, 1.5), (0.7, -1.5, 1.9, 1.5)])
    return [cloth, *[plain(oblong(x + a, z + b, x + c, z + d), "565A62", 0.04) for a, b, c, d in marks[kind]]]


def convoy():
    flags = [shape for i, (x, z, color) in enumerate(((-2.5, -8, "5A3A38"), (2.5, -2.4, "344E6A"), (-2.5, 8.6, "485642")))
             for shape in signal(x, z, i, color)]
    return [*decks(CONVOY, gates(22, -2.5, -2.5), tints=PAINTED), *flags, *[gangway(0, z) for z in (-4.6, 3)],
            *[shape for x, z in ((-2.5, -5), (2.5, 1), (-2.5, 6)) for shape in (
                plain(bow(x, z, 1, count=6), "2A2830", 0.05), circle(0.8, 0.09, [x, 0.06, z], "5E5A66", 6))],
            *lamps(CONVOY, (-1, -7), (1, -3), (1, 3), (-1, 8))]


# ---- One has broken in two. Her halves have made up since, but not quite

HALVES = [[(-3, -11), (3, -11), (4.6, -9), (4.9, -3), (5.5, -0.4), (4.2, 0.8), (3.6, -0.4), (2.2, 1.6), (0.6, 0.4),
           (-1, 1.8), (-2.4, 0.4), (-4, 1.4), (-5.9, -0.8), (-5.9, -8)],
          [(-5, 3.6), (-3.2, 0.8), (-1.6, 0), (0.4, -0.6), (2.4, 0), (4.2, 2), (5.9, 2.8), (5.9, 6), (4.2, 9.4),
           (2.3, 11), (-2.3, 11), (-3.8, 9.4), (-4.8, 6.4)]]


def halves():
    splinters = [plain([(x - 0.24, z), (x + 0.24, z + 0.1), (x + lean, z + 1.5)], "6A605C", 0.06) for x, z,
                 lean in ((-3.6, 0, -0.3), (-2, -0.6, 0.2), (-0.5, 0.6, -0.2), (1, -0.4, 0.3), (2.7, 0.2, 0),
                          (4, -0.9, 0.4))]
    keel = [path(points, 0.5, "5A5254", 0.05, 1, 0)
            for points in ([(-0.6, -10.6), (-0.7, -1.4)], [(0.9, 2.2), (0.3, 10.6)])]
    ribs = [path([(x - 3.7, z + 0.5), (x, z), (x + 3.7, z + 0.5)], 0.2, "5A5254", 0.045, 1, 0)
            for x, z in ((-0.6, -8), (-0.6, -5.6), (-0.7, -3.2), (0.8, 4.2), (0.6, 6.6))]
    return [*decks(HALVES, gates(22)), *keel, *ribs, *splinters, *lamps(HALVES, (-1, -7), (1, -5), (-1, 5), (1, 6))]


# ---- A barrel that has burst, staves and hoops and all

BARREL = [mirrored([(3.9, -11), (5.1, -8), (5.8, -3), (5.9, 0), (5.8, 3), (5.1, 8), (3.9, 11)])]


def kettle(x, z):
    """Of pitch. Somebody keeps it hot."""
    return obstacle("Kettle", x, z, 1.9, [
        turned([[0.6, 0], [0.95, 0.3], [1, 0.8], [0.92, 0.84], [0.84, 0.7]], [0, 0, 0], IRON, 18, 40),
        disc(0.86, [0, 0.66, 0], TAR, 18, 0.04), disc(0.4, [0.1, 0.7, 0.1], EMBER, 10, 0.02, glow=0.3),
        *[box([0.24, 0.3, 0.5], [0.96 * way, 0.62, 0], IRON, 0.06) for way in (-1, 1)]])


def barrel():
    hoops = [path([(-w, z), (-w / 2, z - 0.3), (0, z - 0.4), (w / 2, z - 0.3), (w, z)], 0.5, "5E6070", 0.04, 1, 0)
             for w, z in ((4.6, -8.4), (5.3, -5), (5.3, 5.4), (4.6, 8.8))]
    spill = plain([(1.2 + a, 0.6 + b) for a, b in bow(0, 0, 2, count=18, depth=1.3)], "4A474C", 0.03)
    return [*decks(BARREL, gates(22), bond(1.3, 12, 3, 90), [["565254", "625C5C"]]), spill, *hoops,
            *lamps(BARREL, (-1, -6), (1, -3), (-1, 3), (1, 7))]


# ---- Shrouds: they run together at the top, and the top is where one is going

SHROUDS = [mirrored([(2.3, -11), (2.3, -9.8), (6.9, -9.8), (6.7, -7.6), (2.5, 11)])]


def shrouds():
    def half(z):
        return 6.7 + (2.5 - 6.7) * (z + 7.6) / 18.6
    rungs = [path([(-half(z) + 0.3, z), (0, z - 0.22), (half(z) - 0.3, z)], 0.17, "746A5E", 0.05, 1, 0)
             for z in (-6.6 + 2.1 * i for i in range(9))]
    ropes = [path([(part * 6.3, -8.8), (part * 2.2, 10.8)], 0.24, "7E7264", 0.04, 1, 0)
             for part in (-0.96, -0.48, 0, 0.48, 0.96)]
    blocks = [disc(0.42, [part * 6.3, 0.05, -8.8], "8A7C6A", 14, 0.04) for part in (-0.96, -0.48, 0, 0.48, 0.96)]
    return [*decks(SHROUDS, gates(22), bond(1.5, 3, 3), [["52505A", "5E5B66"]]), *ropes, *rungs, *blocks,
            *lamps(SHROUDS, (-1, -6), (1, -6), (-1, 3), (1, 3))]


# ---- The Masthead Fire: the mast on which it sat, with three yards and the crow's nest

MAST = [bow(0, 6, 4.9, count=26), oblong(-3.5, -13, 3.5, 13), oblong(-4.9, -10.4, 4.9, -7.6),
        oblong(-4.9, -4.4, 4.9, -1.6)]


def masthead():
    nest = [*laid(bow(0, 6, 4.5, count=26), rows_around(0, 6, 0.9, 1.6, 5), PALE, 3, 0.06),
            *[plain(bow(0, 6, r, count=30), color, 0.075 + 0.004 * i) for i,
              (r, color) in enumerate(((1.5, "3A3640"), (1.2, "5A3C30")))]]
    bands = [box([7, 0.04, 0.4], [0, 0.06, z], ["4A4C5A", "74767E"], 0.01) for z in (-12, -6, 0.4)]
    return [*decks(MAST, gates(26), tints=[DECK[0], ["4E4848", "5E5652"], DECK[1], DECK[1]], step=3), *nest, *bands,
            *lamps(MAST, (-1, -9), (1, -9), (-1, 3), (1, 9))]


# ---- Captain Pitch: his deck, and his chart. The course on it is drawn with great care, and goes round

FLAGSHIP = [mirrored([(2.3, -11), (5, -10.8), (5.7, -10), (6.8, -4.6), (6.9, 0), (6.3, 4.6), (4.9, 8.2), (2.3, 11)])]


def flagship():
    chart = [(-4.9, -5.4), (4.7, -5.2), (4.9, 5.6), (-4.7, 5.8)]
    course = [(round(2.9 * sin(t) + 0.7 * sin(3 * t), 2), round(0.6 + 3.3 * cos(t) + 0.7 * cos(2 * t), 2))
              for t in (2 * pi * i / 26 for i in range(26))]
    dashes = [path([a, b], 0.16, "7E94A6", 0.06, 1, 0) for a, b in zip(course[::2], course[1::2])]
    islands = [plain([(x + a, z + b) for a, b in bow(0, 0, r, count=9, depth=0.7 * r)], "52685A", 0.055)
               for x, z, r in ((0.4, 0.8, 0.9), (-3.7, -4, 0.7), (3.6, 4.4, 0.7))]
    cross = [path([(x - 0.4, z - 0.4), (x + 0.4, z + 0.4)][::way]
                  if way > 0 else [(x - 0.4, z + 0.4), (x + 0.4, z - 0.4)], 0.16, "7E94A6", 0.06, 1, 0)
             for x, z in ((3.8, -4.2),) for way in (1, -1)]
    return [*decks(FLAGSHIP, gates(22), bond(0.9, 6, 4, 90), [DECK[1]]), plain(grown(chart, 0.16), "3A3438", 0.03),
            plain(chart, "2E4A66", 0.036),
            *[path([(x, -5.2), (x, 5.6)], 0.06, "3E5E7C", 0.046, 1, 0) for x in (-2.4, 0, 2.4)],
            *[path([(-4.7, z), (4.7, z)], 0.06, "3E5E7C", 0.046, 1, 0) for z in (-2.6, 0.2, 3)], *islands, *dashes,
            *cross, *lamps(FLAGSHIP, (-1, -8), (1, -8), (-1, 3), (1, 3))]


# ---- The pit: a galley's hold, and somebody still rows

GALLEY = [mirrored([(2.3, -11), (4.2, -10.4), (4.9, -6), (4.9, 7), (3.8, 9.8), (2.3, 11)])]


def galley():
    oars = [{"group": [rod([0.09, 0.07, 2.6], [0, 0, 0], ["4A4040", "8A7868"], 6, turnZ=-90),
                       box([1, 0.07, 0.42], [2.9, 0, 0], ["4A4040", "8A7868"],
                           0.02)], "turnZ": -9, "turnY": 0 if side > 0 else 180,
             "move": [side * 4.8, 0.3, -7.4 + 2.7 * i]} for i in range(6) for side in (-1, 1)]
    hold = [plain(oblong(-3.3, 0.9, 3.3, 7.5), "6A605A", 0.03), plain(oblong(-3, 1.2, 3, 7.2), "2E2024", 0.036),
            plain(oblong(-1.6, 2.6, 1.6, 5.8), "54301F", 0.042),
            *[box([0.2, 0.05, 6], [0.75 * i, 0.06, 4.2], ["3A363E", "625A5A"], 0.01) for i in range(-3, 4)],
            *[box([6, 0.05, 0.2], [0, 0.08, z], ["3A363E", "625A5A"], 0.01) for z in (2.7, 4.2, 5.7)]]
    benches = [box([2.6, 0.04, 0.5], [side * 3, 0.04, z], WOOD, 0.01) for side in (-1, 1) for z in (-7.4, -4.7, -2)]
    return [*decks(GALLEY, gates(22), step=2.7), *hold, *benches, *oars,
            *lamps(GALLEY, (-1, -6), (1, -6), (-1, 6.2), (1, 6.2))]


# ---- The well: a lookout. Its ladder has gone, so it lies on the ground

LOOKOUT = [bow(-0.2, 0.6, 4.6, count=9), oblong(-2.3, -9, 2.3, -3), oblong(-2.3, 4, 2.3, 9)]


def lookout():
    ladder = [*[path([(x, -8.8), (x, -3)], 0.16, "7A6E62", 0.04, 1, 0) for x in (-1.1, 1.1)],
              *[path([(-1.1, z), (1.1, z)], 0.16, "7A6E62", 0.045, 1, 0) for z in (-8.2, -7.2, -6.2, -5.2, -4.2)]]
    return [*decks(LOOKOUT, gates(18), rows_around(-0.2, 0.6, 1.15, 1.8), [["4A4448", "5E5652"], DECK[0]], 2), *ladder,
            *[plain([(a - 0.5, b + 0.4) for a, b in bow(0, 0, r, count=9)], c, 0.02 + 0.004 * i) for i,
              (r, c) in enumerate(((2.6, "6E645E"), (2.4, "3E3C48")))],
            *lamps(LOOKOUT, (-1, 0), (1, 2))]


ROOMS = {
    "Abreast": room(ABREAST, abreast, width=13.6, post=(0, 3.4)),
    "Across": room(ACROSS, across, width=14, entry=-3.9, way_on=3.9, post=(3.9, 4.6)),
    "Convoy": room(CONVOY, convoy, entry=-2.5, way_on=-2.5, post=(-2.4, 5)),
    "Broken": room(HALVES, halves, post=(0, 3.6)),
    "Barrel": room(BARREL, barrel, [kettle(*turned_by([(0, r)], t, 0, -0.4)[0]) for t, r in ((-64, 3.8), (70, 3.6))],
                   post=(0, 3.8)),
    "Shrouds": room(SHROUDS, shrouds, width=14, post=(0, 4)),
}
GROUNDS = THE_SEA | {"Causeway": (MAST, masthead, []), "BossBasin": (FLAGSHIP, flagship, []),
                     "BellPit": (GALLEY, galley, []), "WellHouse": (LOOKOUT, lookout, [])}
