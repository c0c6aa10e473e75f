"""Reed Dike: what people build in a wet country. Hay, ditches, folds, and small islands that lie about in the reeds."""
from dressing import piece, put
from land import bow, deep, foot, gates, kerb, lamps, oblong, plain, room
from pieces import planks, solid
from places_early import STRAW, TRACK, TURF
from rooms import grown, obstacle, path, sown, spots, turned_by
from shapes import ball, box, patch, rod, turned

EARTH, SHORE, GRASS, CLAY = "2E4A3A", "4E7044", "486649", "6E6248"
WOOD, WATER = ["6A4A34", "B08A5C"], "3A6A5E"


def meadow(outline, seed=1, tufts=26):
    """Grass with a bank towards the water, and what grows on it."""
    blade = {"blades": [6, 0.2, 0.18], "width": 0.05, "color": ["3A5E40", "8AA45C"]}
    flower = {"lathe": [[0.075, 0], [0, 0.012]], "segments": 5, "lobes": [5, 0.02], "color": "94ACE0"}
    return [foot(grown(outline, 0.55), [EARTH, SHORE], 1.4, -0.2), foot(outline, [SHORE, GRASS], 1.5, 0),
            plain(grown(outline, -0.5), TURF[0], 0.012),
            *[patch(r, color, 0.018 + 0.004 * i, seed + i, 0.12) | {"move": [x, 0.018 + 0.004 * i, z]}
              for i, ((x, z), r, color) in enumerate(zip(spots(outline, 7, seed, 1.6),
                                                         (1.5, 1.1, 1.3, 0.9, 1.2, 0.8, 1), ("3F5C46", "56744E") * 4))],
            *sown(blade, spots(outline, tufts, seed + 1, 0.3)),
            *sown(flower, spots(outline, tufts, seed + 2, 0.4), 0.03)]


def reeds(places):
    bed = piece("ReedIsle", [{"blades": [22, 1.25, 0.5], "width": 0.055, "color": ["35513E", "B8B866"]}],
                shader="Plants")
    return [put(bed, x, z, 50 * i, -0.75) for i, (x, z) in enumerate(places)]


def boards(x, z, length, width=2.6, turn=0):
    """Over water."""
    rail = box([0.2, 0.2, length + 0.3], [width / 2, 0.08, 0], WOOD, mirror=True)
    return {"group": [planks(width, length, 3, 0, ["7E6A4E", "9A8460"], 0.075), rail,
                      box([width - 0.2, 0.5, length], [0, -0.23, 0], "33443A")], "turnY": turn, "move": [x, 0, z]}


# ---- The mill's yard: a pond at its edge, and stones that have ground enough

MILL_YARD = [[(-6.4, -11), (2.6, -11), *bow(7, -8.6, 4.6, 262, 372, 9), (6.9, -3.6), (6.6, 4), (4.2, 8.6), (2.8, 11),
              (-6.4, 11), (-6.8, 2)]]


def millstone(x, z, size=1.9):
    r = size / 2
    return obstacle("Millstone", x, z, size, [
        turned([[r, 0], [r, 0.44], [r - 0.1, 0.52], [0.26, 0.52], [0.24, 0.2], [0, 0.2]], [0, 0, 0],
               ["6A6E66", "B0B0A0"], 22, 30),
        *[{"group": [box([0.07, 0.03, r * 0.62], [0, 0.53, r * 0.58], "7A7C70", 0.005)], "turnY": 45 * i}
          for i in range(8)]])


def mill_yard():
    cart = [(0, -11), (0.4, -6), (-0.6, -1), (0.2, 4), (0, 11)]
    flour = [patch(r, "7E8A68", 0.03, 5 + i, 0.2) | {"move": [x, 0.03, z]}
             for i, (x, z, r) in enumerate(((-4, -4.6, 1), (3.6, 1.6, 1.1), (-3.6, 4.8, 0.8)))]
    return [*meadow(MILL_YARD[0], 15), *[path([(x + way, z) for x, z in cart], 0.6, TRACK, 0.034, 3)
                                         for way in (-0.95, 0.95)], *flour,
            path([(-0.6, -1), (-3, -0.4), (-6.6, -0.6)], 1.5, TRACK, 0.03, 5),
            *lamps(MILL_YARD, (-1, -7), (1, 2), (-1, 5)),
            *reeds([(5.4, -6.6), (7, -5.4), (4.6, -9.6), (6.6, -9)])]


# ---- A wood of pollard willows

WILLOWS = [[(-3, -11), (5.8, -11), (6.4, -4), (5.6, 3), (6.2, 8), (3.4, 11), (-5, 11), (-6.4, 6), (-5.4, 0),
            (-6.4, -6)]]
TRUNKS = ((-3.8, -6.2), (2.6, -6.6), (-0.9, -3.6), (4.2, -2.4), (-3.9, -1.2), (1.4, 0.2), (-1.6, 8.4), (4.4, 4.4),
          (-4.4, 4), (2, 9))


def willow(x, z, number):
    """Cut back so often that it has a fist for a head, with this year's twigs."""
    return obstacle("Willow", x, z, 1, [
        turned([[0.62, -0.04], [0.4, 0.1], [0.32, 0.4], [0.36, 0.66], [0.54, 0.8], [0.5, 1], [0.26, 1.12], [0, 1.14]],
               [0, 0, 0], ["4A3A38", "8E7258", "A88C68"], 11, 45,
               lobes=[5, 0.05]),
        *[ball(r, [x, y, z], ["4A6E3C", "8FB45C"], 7, scale=[1, 0.7, 1])
          for x, y, z, r in ((0, 1.5, 0, 0.52), (0.42, 1.2, 0.2, 0.4), (-0.4, 1.22, 0.14, 0.42),
                             (0.04, 1.16, -0.44, 0.4))],
        {"blades": [26, 0.5, 0.7], "width": 0.06, "move": [0, 0.95, 0], "color": ["5E8444", "C0D478"]}], 50 * number)


def willows():
    shadow = [patch(1.5, "35503E", 0.034, i, 0.16) | {"move": [x + 0.3, 0.034 + 0.001 * i, z - 0.2]}
              for i, (x, z) in enumerate(TRUNKS)]
    leaf = {"outline": [[0, 0.2], [0.05, 0], [0, -0.2], [-0.05, 0]], "thickness": 0.012, "bevel": 0.002, "turnX": 90,
            "color": "A8B060"}
    return [*meadow(WILLOWS[0], 17), *shadow, path([(0.6, -11), (0.8, -6), (-2.4, -2.6), (-0.8, 2), (0.8, 6), (0, 11)],
                                                   1.3, TRACK, 0.05, 3),
            *sown(leaf, spots(WILLOWS[0], 70, 9), 0.06), *lamps(WILLOWS, (-1, -8), (1, -5), (1, 6))]


# ---- Hay field: mown in slanting swathes, and set up in cocks

HAY_FIELD = ((-2.6, -11), (2.6, -11), (6.4, -7), (6.6, 6), (3, 11), (-3, 11), (-6.6, 7), (-6.2, -6))


def haycock(x, z, size=1.0):
    r = 1.05 * size
    return obstacle("Haycock", x, z, 2 * r, [
        turned([[r, 0], [r * 1.06, 0.2], [r * 0.86, 0.62], [r * 0.4, 1.06], [0, 1.2]], [0, 0, 0], STRAW, 14, 40,
               lobes=[7, 0.04]),
        rod([0.05, 0.04, 1.5], [0, 0, 0], "6A4A34", 5)])


def hay_field():
    swathe = [(-0.42, -5.2), (0.42, -5.2), (0.42, 5.2), (-0.42, 5.2)]
    return [*meadow(HAY_FIELD, 3, 14),
            *[plain(turned_by(swathe, 52, 0.2 * (-1) ** i, -6.6 + 1.9 * i), ("7E8A52", "6C7E4C")[i % 2], 0.035)
              for i in range(8)],
            *sown({"strokes": [[0, 0, 0.5, 0.14]], "width": 0.05, "depth": 0.012, "turnX": 90, "color": "B8A468"},
                  spots(HAY_FIELD, 60, 5), 0.05),
            *lamps([HAY_FIELD], (1, -3), (-1, 2.4)),
            *reeds(((-7.8, -4), (-7.6, 4.6), (7.6, 1.4), (7.4, -8), (-5.6, -9.8)))]


# ---- The dike bends around two bays

BEND = ((-5.6, -11), (-0.9, -11), (-0.7, -6.4), (0.4, -5), (5, -4.8), (6.2, -3.6), (6, 11), (1.2, 11), (1, 3.2),
        (-0.2, 1.6),
        (-4.8, 1.4), (-6.2, 0.2))


def bend():
    track = [(-3.2, -11), (-3.2, -6), (-2.6, -3), (0, -1.7), (2.6, -0.4), (3.5, 3), (3.6, 11)]
    return [*meadow(BEND, 5), *[path([(x + way, z + 0.55 * way) for x, z in track], 0.6, TRACK, 0.034, 3)
                                for way in (-0.8, 0.8)],
            *lamps([BEND], (-1, -5), (1, 4)),
            *reeds([(x, z) for x, z in ((1, -7), (2.6, -6.4), (4.6, -6.6), (1.4, -9), (3.4, -8.6), (-1.4, 3.4),
                                        (-3.4, 3),
                                        (-5.2, 3.4), (-0.6, 6), (-2.6, 5.4), (-4.6, 6))])]


# ---- A ditch runs slanting through the field, with two bridges

DITCH_TURN, DITCH = 62, 1.9
FIELD = oblong(-6.2, -11, 6.2, 11)


def on_ditch(way):
    """A place, so far along its middle."""
    return turned_by([(0, way)], DITCH_TURN, 0, -1)[0]


def ditch():
    bank = [(-DITCH / 2, -8), (DITCH / 2, -8), (DITCH / 2, 8), (-DITCH / 2, 8)]
    furrow = [(-0.2, -4.6), (0.2, -4.6), (0.2, 4.6), (-0.2, 4.6)]
    field = [(-2.9, -4.4), (2.9, -4.4), (2.9, 4.4), (-2.9, 4.4)]
    crops = sown({"blades": [7, 0.34, 0.3], "width": 0.07, "color": ["2F5A3E", "7CA860"]},
                 [turned_by([(0.8 * row - 1.9, 0.9 * i - 3.6)], DITCH_TURN, 1.3, 5.4)[0] for row in range(5)
                  for i in range(9)
                  if row % 2 == 0])
    return [*meadow(FIELD, 7, 12),
            plain(turned_by(grown(bank, 0.3), DITCH_TURN, 0, -1), CLAY, 0.04),
            plain(turned_by(bank, DITCH_TURN, 0, -1), WATER, 0.055),
            *[plain(turned_by(oblong(x - 0.05, at, x + 0.05, at + reach), DITCH_TURN, 0, -1), "7FB8A2", 0.063)
              for x, at, reach in ((0.3, -6.4, 1.4), (-0.4, -1.6, 1.1), (0.2, -0.4, 1.5), (-0.3, 5, 1.2),
                                   (0.4, 6.2, 0.8))],
            *[plain(turned_by(field, DITCH_TURN, x, z), "5A5040", 0.028) for x, z in ((1.3, 5.4), (-1.6, -7))],
            *[plain(turned_by(furrow, DITCH_TURN, *turned_by([(0.8 * i - 2.3, 0)], DITCH_TURN, x, z)[0]), "6E6049",
                    0.04)
              for x, z in ((1.3, 5.4), (-1.6, -7)) for i in range(7)], *crops,
            *[boards(*on_ditch(way), DITCH + 1, 2.7, DITCH_TURN - 90) for way in (-3.6, 3.2)],
            *lamps([FIELD], (-1, -4), (1, 3)),
            kerb([FIELD], gates(22), 0.3, 0.34, WOOD)]


# ---- Islets, and boards from one to the next

ISLETS = [bow(0, -9, 3.6, count=13, depth=2.7), bow(-4, -1.7, 2.4, count=12, depth=3.3),
          bow(4, -1, 2.4, count=13, depth=3.5),
          bow(0, 7, 5.4, count=15, depth=3.4)]
LANDINGS = ((-2.7, -5.9, -30), (2.7, -5.6, 32), (-3.3, 2.8, 12), (3.4, 3.5, -12))
BOARDS = [turned_by(oblong(-1.35, -1.5, 1.35, 1.5), turn, x, z) for x, z, turn in LANDINGS]


def islets():
    tracks = [path([(0, -11), (0, -8.6), (way * 2.6, -6.2)], 1, TRACK, 0.03, 3) for way in (-1, 1)] + [
        path([(way * 3, -5.2), (way * 4, -1.6), (way * 3.5, 2)], 1, TRACK, 0.03, 5) for way in (-1, 1)] + [
        path([(way * 3.2, 4.6), (way * 1.4, 7), (0, 11)], 1, TRACK, 0.03, 7) for way in (-1, 1)]
    return [*[shape for i, area in enumerate(ISLETS) for shape in meadow(area, 9 + i, 10)], *tracks,
            *[boards(x, z, 3, 2.7, turn) for x, z, turn in LANDINGS],
            *lamps(ISLETS, (-1, -1.6), (1, -1), (-1, 7), (1, 7)),
            *reeds(((0, -3.4), (0.5, -1.2), (-0.4, 0.8), (0.3, 2.4), (6.6, 3), (6, -5.4), (-6, -5.8), (-6.2, 3.2),
                    (-0.6, -4.9)))]


# ---- A fold for sheep: hurdles lead everybody into its middle

FOLD = oblong(-6.4, -11, 6.4, 11)


def hurdle(x, z, length, turn):
    bars = [box([length, 0.09, 0.08], [0, y, 0], ["8A6A48", "C8A46C"], 0.02) for y in (0.25, 0.52, 0.8)]
    stakes = [box([0.13, 1.05, 0.13], [length * (i / 3 - 0.5) * 0.96, 0.5, 0], WOOD, 0.03) for i in range(4)]
    return obstacle("Hurdle", x, z, (length, 0.4), [*bars, *stakes], turn)


def fold():
    pen = ((-1.4, -4.4), (1.4, -4.4), (5, -0.4), (5, 8.4), (-5, 8.4), (-5, -0.4))
    wool = {"ball": 0.12, "segments": 6, "scale": [1.3, 0.35, 1], "color": "B8BCB0"}
    return [*meadow(FOLD, 11, 16), plain(pen, CLAY, 0.034), plain(grown(pen, -0.5), "7A6C4E", 0.046),
            *sown({"strokes": [[0, 0, 0.5, 0.14]], "width": 0.05, "depth": 0.012, "turnX": 90, "color": "B8A468"},
                  spots(pen, 70, 3), 0.055), *sown(wool, spots(pen, 9, 4), 0.06),
            path([(0, -11), (0.2, -8), (0, -4.2)], 2.6, CLAY, 0.036),
            kerb([FOLD], gates(22), 0.3, 0.34, WOOD), *lamps([FOLD], (-1, -6), (1, -6))]


# ---- Where the Scoop digs: it has bitten pieces off the land, and raked the clay

DIGGINGS = [[(-2.6, -11), (2.6, -11), (6.8, -8.6), (6.9, -5.4), *bow(8.2, -2.4, 2.6, 200, 340, 7), (6.9, 0.8),
             (6.9, 5.4), *bow(7.6, 8, 2.3, 208, 330, 6),
             (5.4, 11), (-2.8, 11), *bow(-4.6, 11.6, 2.2, 108, 238, 6), (-6.9, 9.6), (-6.9, 2),
             *bow(-8, -1, 2.4, 24, 152, 7), (-6.9, -4.2), (-6.6, -8.8)]]


def diggings():
    """Terraces go down to where he stands, all of them flat enough to run over."""
    pit = [(-5, -1), (-1.6, -2.4), (2.4, -1.9), (5.2, -0.4), (5.4, 4.8), (4.6, 8.6), (0.6, 9.6), (-4.4, 8.8), (-5.3, 4)]
    terraces = [plain(grown(pit, by), color, y) for by, color, y in (
        (0.5, "4E5A40", 0.03), (0.1, "6E6248", 0.04), (-0.8, "645840", 0.05), (-1, "7E6E50", 0.055), (-2, "5E523E", 0.062),
        (-2.2, "746448", 0.068))]
    claws = [path([(x + 0.55 * i, z), (x + 0.55 * i + bow_in, z + 1.7), (x + 0.55 * i, z + 3.4)], 0.22, "4E4436", 0.08,
                  i, 0.04)
             for x, z, bow_in in ((-3.9, 0.6, 0.7), (1.6, 4.2, -0.7), (-1.4, -7.6, 0.5), (2.2, -1, -0.5),
                                  (-2.8, 5, 0.6)) for i in range(4)]
    clods = {"rock": 0.2, "seed": 4, "scale": [1, 0.45, 1], "color": ["54463C", "A08E6C"]}
    return [*meadow(DIGGINGS[0], 13, 12), *terraces, *claws,
            *sown(clods, [(6.3, -7), (-6.3, -6), (6.2, 3.4), (-6.2, 3.6), (3.4, 10.3), (-6.2, 8), (6.4, 1.6)], 0.02),
            path([(0, -11), (0.3, -7), (-0.2, -2)], 2.4, "6E6248", 0.034),
            *lamps(DIGGINGS, (-1, -7), (1, -7), (-1, 5), (1, 4)),
            *reeds([(7.6, -2.4), (-7.6, -1), (7.4, 8.2), (-4.8, 11)])]


# ---- Burrows: four holes in a slope, and boards that hold nobody back

BURROWS = [[(-2.8, -11), (2.8, -11), (5.9, -7), (5.9, 4), (3.6, 8.8), (2.8, 11), (-2.8, 11), (-3.6, 8.8), (-5.9, 4),
            (-5.9, -7)]]


def burrow(x, z, seed):
    boards = [box([1.7, 0.04, 0.3], [x, 0.09 + 0.004 * i, z + 0.42 * (i - 1)], ["4A4238", "6E604C"], 0.01,
                  turnY=24 * i - 10 * seed) for i in range(3)]
    return [patch(1.5, "3E4A36", 0.036, seed, 0.14) | {"move": [x, 0.036, z]},
            patch(1.1, "4A4E3C", 0.046, seed + 4, 0.14) | {"move": [x, 0.046, z]},
            patch(0.85, "33291F", 0.056, seed, 0.08) | {"move": [x, 0.056, z]}, *boards]


def burrows():
    holes = ((-3.5, 2), (3.5, 2), (-2, 6), (2, 6))
    return [*meadow(BURROWS[0], 19), *[shape for i, (x, z) in enumerate(holes) for shape in burrow(x, z, i)],
            *[path([(0, -11), (0.4 * x, -4), (x, z)], 0.8, CLAY, 0.03, 5) for x, z in holes],
            *lamps(BURROWS, (-1, -5), (1, -5))]


# ---- A spring, and the rill that leaves it

SPRING = [bow(0, 0.4, 4.8, count=17, depth=6.4), oblong(-2.3, -9, 2.3, -4), oblong(-2.3, 4, 2.3, 9)]


def spring():
    rill = [(-0.7, 1), (-2, 0.2), (-2.6, -1.2), (-4, -1.6), (-5, -2.4)]
    pebbles = {"rock": 0.16, "seed": 2, "scale": [1, 0.5, 1], "color": ["6E7268", "B0B4A4"]}
    return [*[shape for i, area in enumerate(SPRING) for shape in meadow(area, 21 + i, 12)],
            path(rill, 1, "7A7660", 0.04, 3), path(rill, 0.6, "6FA8A0", 0.05, 4),
            patch(2, "7A7660", 0.042, 4, 0.12) | {"move": [-0.7, 0.042, 1]},
            patch(1.6, "6FA8A0", 0.052, 5, 0.12) | {"move": [-0.7, 0.052, 1]},
            *sown(pebbles, [(x + 0.75 * (-1) ** i, z + 0.3) for i, (x, z) in enumerate(rill * 2)], 0.04),
            path([(0, -9), (0.9, -3), (1.5, 1), (1.4, 4), (0, 9)], 1.2, TRACK, 0.034, 3),
            *lamps(SPRING, (1, -1), (-1, 3)), *reeds([(-5.6, -2), (-5.4, -3.2), (5.4, 3), (4.8, -4.4)])]


GROUNDS = {"BossBasin": (DIGGINGS, diggings, []), "BellPit": (BURROWS, burrows, []), "WellHouse": (SPRING, spring, [])}
ROOMS = {
    "MillYard": room(MILL_YARD, mill_yard, [millstone(-4.2, -4.8), millstone(4.6, 0.6, 1.7), millstone(-4.9, 2.4, 1.5)],
                     13.8, post=(1.2, 4)),
    "Willows": room(WILLOWS, willows, [willow(x, z, i) for i, (x, z) in enumerate(TRUNKS)], 12.8, post=(-0.6, 4.2)),
    "HayField": room([HAY_FIELD], hay_field, width=13.4, post=(1.2, 3.6), solids=[
        haycock(-2.6, -4.2), haycock(2.9, -1.6, 1.15), haycock(-2.2, 3.6, 0.9), haycock(4.6, 8.2), haycock(-3.8, 8)]),
    "Bend": room([BEND], bend, width=12.6, entry=-3.2, way_on=3.6, post=(3.4, 4.4), solids=[
        solid("BushYellow", 5.3, 9.8), solid("BushPink", -5.3, -0.2)]),
    "Ditch": room([FIELD], ditch, width=12.4, post=(1.6, 4), solids=[
        deep(*on_ditch(way), DITCH, length, DITCH_TURN) for way, length in ((-6.6, 3.3), (-0.2, 4.1), (6.3, 3.5))]),
    "Islets": room([*ISLETS, *BOARDS], islets, width=13, post=(0, 6), solids=[
        solid("BushYellow", -4.4, 7.4), solid("BushPink", 4.4, 7.6)]),
    "Fold": room([FOLD], fold, width=12.8, post=(0, 3.4), solids=[
        hurdle(-3.2, -2.4, 5.2, 48), hurdle(3.2, -2.4, 5.2, -48), hurdle(-5, 4, 6, 90), hurdle(5, 4, 6, 90),
        solid("BushPink", -5.7, 10.2), solid("BushYellow", 5.7, 10.2)]),
}
