"""17 The Thunder Organ: rooms of its own. Everything here makes a sound when it is struck, and it is struck often."""

from dressing import piece
from land import bond, bow, combs, foot, gates, kerb, laid, lamps, oblong, plain, room, set_along
from places_organ import BASALT, column, scar
from rooms import mirrored, path, turned_by
from rooms_open import THE_SEA
from shapes import box, disc

UNDER, IVORY, EBONY = ["121117", "3A3844"], ["8494A0", "94A4AE"], "20303A"
COPPER, LINE, LEATHER = ["5E4A44", "6E564C"], "5E8A86", ["4A4550", "585260"]


def ranks():
    return [piece(f"OrganStump{i}", [part for k, high in enumerate(heights) for part in column(
        0.26, high, [0.1 * (k % 2), 0, 0.46 * (k - 0.5)], BASALT[(i + k) % 3], k == 1)])
            for i, heights in enumerate(((0.3, 0.6), (0.8, 0.5), (0.45, 0.95)))]


def sounding(areas, doors, tiles=None, tints=BASALT, step=2.4, bare=()):
    """Stone that has been struck so often that it rings. Where it is `bare` one looks over the water."""
    return [shape for i, area in enumerate(areas)
            for shape in (foot(area, UNDER, top=-0.08 + 0.01 * i),
                          *laid(area, tiles or combs(1.25), tints[i % len(tints)], i + 2, 0.01 * i))] + [kerb(areas,
                                                                                                              doors,
                                                                                                              0.24,
                                                                                                              0.16,
                                                                                                              ["3A2A28",
                                                                                                               "A8705A"],
                                                                                                              0.02),
                                                                                                         *set_along(areas,
                                                                                                                    [*doors,
                                                                                                                     *bare],
                                                                                                                    step,
                                                                                                                    ranks(),
                                                                                                                    0.4,
                                                                                                                    0)]


def scars(*places):
    return [{"group": scar(reach, i + 3), "move": [x, 0.045, z]} for i, (x, z, reach) in enumerate(places)]


# ---- Pipes, laid down beside each other by length. The longest has been heard once

PIPES = [oblong(-2.3, -11, 2.3, 11)] + [oblong(min(a, b), near, max(a, b), far)
                                        for x, near, far in ((2.3, -9.8, 9.4), (3.5, -8.4, 7.6), (4.7, -6.8, 5.6))
                                        for a, b in ((x, x + 1.2), (-x, -x - 1.2))]


def pipes():
    mouths = [shape for x, z, wide in ((0, -9, 2.9), *((side * (x + 0.6), z, 0.8) for side in (-1, 1) for x, z in (
        (2.3, -8), (3.5, -6.6), (4.7, -5)))) for shape in (
            plain(oblong(x - wide / 2, z - 0.35, x + wide / 2, z + 0.3), EBONY, 0.08),
            plain([(x - wide / 2, z + 0.4), (x + wide / 2, z + 0.4), (x, z + 0.4 + 0.7 * wide)], "50646E", 0.08))]
    tints = [["3C5460", "466070"], *[tint for tint in (["5E4A44", "6E564C"], ["34505A", "3E5C66"], ["54443E", "644E46"])
                                     for _ in range(2)]]
    bands = [plain(oblong(x - half, z - 0.16, x + half, z + 0.16), color, 0.075)
             for x, half, ends, color in ((0, 2.2, (-10.4, -6, -1, 4, 9), "7A5E4E"), *(
                 (side * (x + 0.6), 0.55, ends, color) for side in (-1, 1) for x, ends, color in (
                     (2.3, (-9.2, 0, 8.8), "5E8A86"), (3.5, (-7.8, 0, 7), "7A5E4E"), (4.7, (-6.2, 0, 5), "5E8A86"))))
             for z in ends]
    return [*sounding(PIPES, gates(22), bond(2.3, 6, 3, 90), tints), *mouths, *bands,
            *lamps(PIPES, (-1, -8), (1, -5), (-1, 4), (1, 7))]


# ---- Bellows, breathing out

PLEATS = [mirrored([(2.3, -11), (3.6, -10.4), *[(5.9 if i % 2 else 4.7, -9.2 + 1.55 * i) for i in range(13)],
                    (2.3, 11)])]


def pleats():
    folds = [plain(oblong(-w, z - 0.5, w, z + 0.5), color, 0.02) for w, z, color in (
        (5.1 if i % 2 else 4.6, -9.2 + 1.55 * i, "5E5866" if i % 2 else "3E3A46") for i in range(13))]
    studs = [disc(0.11, [side * 4.3, 0.03, -7.65 + 3.1 * i], "9A7050", 6, 0.03) for i in range(6) for side in (-1, 1)]
    return [*sounding(PLEATS, gates(22), bond(3, 4, 2), [LEATHER], 3.1), *folds, *studs,
            plain(oblong(-0.5, -10.8, 0.5, 10.8), "6E564C", 0.03), *lamps(PLEATS, (-1, -6), (1, -3), (-1, 3), (1, 6))]


# ---- A tuning fork. The sea comes up between its prongs to hear what is meant

FORK = [oblong(-2.3, -11, 2.3, -6), [(2.3, -8.4), (5.4, -7.2), (6.8, -4.6), (6.8, 11), (1.8, 11), (1.8, -0.6),
                                     (0, -1.4), (-1.8, -0.6), (-1.8, 9.6), (-6.8, 9.6), (-6.8, -4.6), (-5.4, -7.2),
                                     (-2.3, -8.4)]]


def fork():
    rings = [path([(side * (1.8 + 0.9 * i), 9.2), (side * (1.8 + 0.9 * i), -1 - 0.5 * i),
                   (side * (1 + 0.5 * i), -2.1 - 0.9 * i), (0, -2.4 - 1.1 * i)],
                  0.1, LINE, 0.04, 1, 0) for i in range(1, 5) for side in (-1, 1)]
    return [*sounding(FORK, gates(22, 0, 4.3), bond(1.9, 2, 3), [["3C5460", "466070"], ["46545E", "52626C"]],
                      bare=[(0, 2 * i, 2.2) for i in range(-1, 6)]), *rings,
            *lamps(FORK, (-1, -6), (1, -6), (-1, 3), (1, 3))]


# ---- Lightning, where it has gone into the ground and stayed

BOLT = [[(-5.8, -11), (-1, -11), (6.6, 1.2), (2.6, 1.7), (6, 11), (1.2, 11), (-6.6, -1.2), (-2.6, -1.7)]]


def bolt():
    core = [plain([(x * k + 0.03 * z * (1 - k), z * k2) for x, z in BOLT[0]], color, 0.02 + 0.006 * i) for i,
            (k, k2, color) in enumerate(((0.74, 0.9, "4E6C7E"), (0.5, 0.78, "5E7E90")))]
    return [*sounding(BOLT, gates(22, -3.4, 3.6), tints=[["2A4652", "345260"]]), *core,
            *lamps(BOLT, (-1, -8), (1, -5), (-1, 4), (1, 8))]


# ---- Columns: the heads of eight that are as thick as towers

HEADS = [bow(x, z, 2.56, 30, 390, 6)
         for x, z in ((0, 0), (0, 4.43), (0, -4.43), (3.84, 2.22), (3.84, -2.22), (-3.84, 2.22), (-3.84, -2.22),
                      (0, 8.86), (0, -8.86))]


def heads():
    tints = (["2E505E", "38606E"], ["3A5A62", "446870"], ["2A4A5A", "345666"])
    worn = [shape for i, area in enumerate(HEADS)
            for shape in (*laid([(a * 0.86 + b * 0.14, c * 0.86 + d * 0.14) for (a, c),
                                 (b, d) in zip(area, [(sum(x for x, _ in area) / 6, sum(z for _, z in area) / 6)] * 6)],
                                combs(0.9), tints[(i + 1) % 3], i, 0.06),)]
    return [*sounding(HEADS, gates(22), bond(6, 1), tints, 2.2), *worn,
            *scars((0, 0, 2), (3.8, 2.2, 1.6), (-3.8, -2.2, 1.6)), *lamps(HEADS, (-1, -3), (1, -1), (-1, 3), (1, 3))]


# ---- A triangle, such as is struck once in an evening by somebody who has counted to ninety

BEATEN = [[(-6.8, -9), (6.8, -9), (2, -4), (-2, -4)],
          *[[(side * x, z) for x, z in ((6.8, -9), (2.3, 11), (0, 11), (0, 1.4), (2, -4))] for side in (1, -1)],
          oblong(-2.3, -11, 2.3, -8)]


def beaten():
    bars = [path([(-5.9, -7.9), (5.9, -7.9), (1.2, 10.6)], 0.4, "7C929A", 0.05, 1, 0),
            path([(-5.9, -7.9), (-1.2, 10.6)], 0.4, "7C929A", 0.05, 1, 0)]
    inner = [path([(-3.1, -5), (3.1, -5), (0, 3.2), (-3.1, -5)], 0.12, LINE, 0.045, 1, 0)]
    return [*sounding(BEATEN, gates(22), tints=[["34525E", "3E5E6A"]],
                      bare=[(0, z, 2.4) for z in (-4, -2, 0, 2)]), *bars, *inner,
            *lamps(BEATEN, (-1, -6.6), (1, -6.6), (-1, 2), (1, 2))]


# ---- The Thunder Drum: itself on its side, laced so tightly that it hums

DRUM = [mirrored([(2.3, -11), (2.3, -10.2), (6.9, -10.2), (6.9, -8.2), (6.2, -7.6), (5, -2), (5, 0), (6.2, 7),
                  (6.9, 7.6), (6.9, 9.6), (2.3, 9.6), (2.3, 11)])]


def drum():
    laces = [path([(x, -8), (0.74 * (x + step), -1), (x + 2 * step, 7.4)], 0.17, "8A7C70", 0.05, 1, 0) for x,
             step in ((-5.4, 1.1), (-3.2, 1.1), (-1, 1.1), (1.2, 1.1), (5.4, -1.1), (3.2, -1.1), (1, -1.1),
                      (-1.2, -1.1))]
    hoops = [plain(oblong(-6.7, z - 0.85, 6.7, z + 0.85), color, 0.03)
             for z, color in ((-9.2, "705A50"), (8.6, "705A50"))]
    waist = plain(oblong(-4.8, -1.5, 4.8, -0.5), "5A4A4A", 0.06)
    return [*sounding(DRUM, gates(22), bond(2.4, 6, 3, 90), [["3C4654", "465262"]], 3), *laces, *hoops, waist,
            *[disc(0.3, [x, 0.04, z], "94785E", 10, 0.03) for z in (-9.2, 8.6)
              for x in (-5.4, -3.2, -1, 1.2, 3.4, 5.6)],
            *lamps(DRUM, (-1, -5), (1, -5), (-1, 4), (1, 4))]


# ---- The Organist: one stands on his keys, and he would like to use them

KEYS = [oblong(-6.9 + 1.725 * i, (-9.6, -8.9)[i % 2], -6.9 + 1.725 * (i + 1), 5.2) for i in range(8)] + [
    [(-6.9, 5.2), (6.9, 5.2), (5.6, 9), (2.3, 11), (-2.3, 11), (-5.6, 9)], oblong(-2.3, -11, 2.3, -8.8)]


def keys():
    black = [box([0.95, 0.04, 7.2], [-6.9 + 1.725 * i, 0.09, 1.5], "3A4C5A", 0.015) for i in (1, 2, 4, 5, 6)]
    stops = [disc(0.34, [x, 0.12, z], "7E8C90", 14, 0.03) for x, z in ((-4.6, 7), (-3.6, 7.8), (4.6, 7), (3.6, 7.8))]
    return [*sounding(KEYS, gates(22), bond(16, 4), [IVORY] * 8 + [["4E4446", "5C504E"], IVORY], 3), *black, *stops,
            plain(oblong(-6.7, 4.9, 6.7, 5.4), "705A50", 0.13), *lamps(KEYS, (-1, -7), (1, -7), (-1, 3), (1, 3))]


# ---- What waits in fog alone: the rod to which all of it comes in the end

ROD = [oblong(-3.3, -13, 3.3, 13), *[bow(0, z, 4.9, count=22, depth=1.7) for z in (-9, -4.5, 0, 4.5, 9)]]


def lightning_rod():
    return [*sounding(ROD, gates(26), bond(1.5, 3), [COPPER, *[["38585A", "446662"]] * 5], 3), *[
        path([(-4.2, z), (0, z - 0.5), (4.2, z)], 0.16, "8A6C5A", 0.08, 1, 0) for z in (-9, -4.5, 0, 4.5, 9)],
            *lamps(ROD, (-1, -6.7), (1, -6.7), (-1, 2.2), (1, 2.2))]


# ---- The pit: a metronome without its weight. Something below keeps time

METRONOME = [mirrored([(2.3, -11), (2.3, -10.4), (5.9, -10.4), (5.9, -8.8), (5.5, -8), (4.5, 9), (3.6, 10.4),
                       (2.3, 11)])]


def metronome():
    hole = [plain(bow(0, 4.2, r, 30, 390, 6), color, 0.03 + 0.006 * i) for i, (r, color) in enumerate((
        (3.5, "6E8A8C"), (3.1, "1C3038"), (2.3, "14242C"), (1.4, "4A3A5E")))]
    marks = [path([(side * 3.9, z), (side * 4.6, z)], 0.14, "8A9CA0", 0.035, 1, 0) for side in (-1, 1)
             for z in (-6, -4.6, -3.2, -1.8)]
    return [*sounding(METRONOME, gates(22), bond(1.6, 4, 3), [["4E4446", "5C504E"]]),
            plain(mirrored([(1.1, -9.6), (0.5, 0.6)]), "70625C", 0.03),
            path([(-2.4, -9), (0, 0.4)], 0.26, "98A6A8", 0.045, 1, 0), *marks, *hole,
            *lamps(METRONOME, (-1, -6), (1, -6), (-1, 4), (1, 4))]


# ---- The well: one note, held for as long as somebody needs

NOTE = [turned_by(bow(0, 0, 4.1, count=26, depth=5.9), 32, -0.2, 0.2), oblong(-2.3, -9, 2.3, -3),
        oblong(-2.3, 3, 2.3, 9)]


def held_note():
    return [*sounding(NOTE, gates(18), tints=[["34525E", "3E5E6A"]], step=2),
            *[plain(turned_by(bow(0, 0, w, count=26, depth=d), 32, -0.5, 0.8), color, 0.03 + 0.006 * i)
              for i, (w, d, color) in enumerate(((2.7, 4.1, LINE), (2.5, 3.9, "2E4A56")))],
            *[path([(-2.2, z), (2.2, z)], 0.07, LINE, 0.03, 1, 0) for z in (-8, -7, 7, 8)],
            *lamps(NOTE, (-1, 0), (1, 2))]


ROOMS = {
    "Pipework": room(PIPES, pipes, post=(0, 3.4)),
    "Pleats": room(PLEATS, pleats, post=(0, 3.4)),
    "TuningFork": room(FORK, fork, width=14, way_on=4.3, post=(3.3, 2.6),
                       portals=((-5.5, -4), (5.5, 4.5))),
    "Bolt": room(BOLT, bolt, width=14, entry=-3.4, way_on=3.6, post=(1.4, 4)),
    "Colonnade": room(HEADS, heads, width=13, post=(0, 3.6)),
    "Triangle": room(BEATEN, beaten, width=14, post=(0, 4.6)),
}
GROUNDS = THE_SEA | {"BossBasin": (KEYS, keys, []), "BossBasinThunderDrum": (DRUM, drum, []),
                     "Causeway": (ROD, lightning_rod, []), "BellPit": (METRONOME, metronome, []),
                     "WellHouse": (NOTE, held_note, [])}
