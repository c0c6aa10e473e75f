"""16 Star Shoal: rooms of its own. The sea has looked at the sky for long, and has built what it saw from sand."""
from math import cos, dist, pi, sin

from arenas import star
from dressing import piece
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along
from places_star import FAINT, WORN, star_stone, twinkle
from rooms import mirrored, obstacle, path, spots, turned_by
from rooms_open import THE_SEA
from shapes import ball, circle, disc, turned

SAND, WET, SLATE, UNDER = ["4A5262", "565E6E"], ["3E4660", "465070"], ["3C4066", "484C74"], ["1A2040", "5A6274"]
LINE, MOON, GILT = "6E78A4", ["6A7086", "767C90"], "8A7E64"


def rocks():
    return [piece(f"ShoalTooth{i}", [star_stone(r, high, ["2C344E", "74809A"], turnY=30 * i)])
            for i, (r, high) in enumerate(((0.46, 0.4), (0.36, 0.56), (0.5, 0.3)))]


def shoal(areas, doors, tint=SAND, tiles=None, step=2.3, sky=12):
    """Wet sand, and a few of the stars that it has kept."""
    kept = [twinkle(0.13 + 0.03 * (i % 3), FAINT[i % 3], x, z, 0.03, 20 * i) for i, (x, z) in
            enumerate(spots(areas[0], sky, 3, 0.7))]
    return [shape for i, area in enumerate(areas)
            for shape in (foot(area, UNDER, top=-0.08 + 0.012 * i),
                          *laid(area, tiles or bond(2.9, 1.6, 3 + i, 14), tint, i + 2, 0.012 * i))] + [*kept,
                                                                                                       kerb(areas,
                                                                                                            doors, 0.4,
                                                                                                            0.14,
                                                                                                            ["323A54",
                                                                                                             "6C7690"],
                                                                                                            0.06),
                                                                                                       *set_along(areas,
                                                                                                                  doors,
                                                                                                                  step,
                                                                                                                  rocks(),
                                                                                                                  0.25,
                                                                                                                  70)]


def line(a, b, width=0.09, y=0.035):
    return path([a, b], width, LINE, y, 1, 0)


# ---- A constellation: the Plough, as nobody has ever walked it

PLOUGH = ((-2.6, -8.4, 2.7), (2.6, -5.2, 2.9), (-2.6, -1, 3.1), (2.6, 2.6, 3.1), (-1.6, 7.2, 3.2))


def ray(x, z, r, rays=7):
    """A star, and room on it."""
    return [(round(x + (r if i % 2 == 0 else 0.76 * r) * sin(pi * i / rays), 2),
             round(z + (r if i % 2 == 0 else 0.76 * r) * cos(pi * i / rays), 2)) for i in range(2 * rays)]


def lane(a, b, width=2.4):
    (x, z), (u, v) = a, b
    out = [width * way / 2 / dist(a, b) for way in (v - z, x - u)]
    return [(round(p + k * out[0], 2), round(q + k * out[1], 2)) for (p, q), k in ((a, 1), (b, 1), (b, -1), (a, -1))]


STARS = [ray(x, z, r) for x, z, r in PLOUGH]
CHARTED = STARS + [lane(a[:2], b[:2], 3) for a, b in zip(PLOUGH, PLOUGH[1:])] + [oblong(-4.9, -11, -0.3, -8),
                                                                                 oblong(-3.9, 8, 0.7, 11)]


def plough():
    suns = [shape for x, z, r in PLOUGH for shape in (*[{"group": star(7, 0.62 * r, 0.3 * r, "6A7096", "545A80", 0.05),
            "move": [x, 0, z]}], circle(0.72 * r, 0.07, [x, 0.045, z], LINE, 28))]
    return [*shoal(CHARTED, gates(22, -2.6, -1.6), SLATE, bond(1.9, 1.6, 3, 20), sky=0, step=3), *suns,
            *[line(a[:2], b[:2], 0.14, 0.042) for a, b in zip(PLOUGH, PLOUGH[1:])],
            *lamps(CHARTED, (-1, -8.4), (1, -5.2), (-1, -1), (1, 2.6))]


# ---- An orrery. The orbits are right; who goes round whom is still being discussed

def orbit(turn, reach=7.4, narrow=4):
    return turned_by(bow(0, 0, narrow, count=30, depth=reach), turn)


ORBITS = [orbit(52), orbit(-52), orbit(0, 9.6, 4.2), oblong(-2.3, -11, 2.3, -6), oblong(-2.3, 6, 2.3, 11)]


def planet(x, z, size, colors, ring=False):
    return obstacle("Planet", x, z, size, [
        turned([[size * 0.5, 0], [size * 0.42, 0.16], [0.12, 0.24], [0.1, 0.5], [0, 0.5]], [0, 0, 0], WORN, 14, 35),
        ball(size * 0.46, [0, 0.36 + size * 0.4, 0], colors, 14, gloss=0.4),
        *([{"group": [turned([[size * 0.58, -0.02], [size * 0.74, 0], [size * 0.58, 0.02]], [0, 0, 0], WORN, 22, 40)],
            "turnX": 18, "move": [0, 0.36 + size * 0.4, 0]}] if ring else [])])


def orrery():
    rails = [path(points + points[:1], 0.13, "7C7468", 0.05, 1, 0)
             for points in ([*turned_by(bow(0, 0, 3.1, count=34, depth=6.5), 52)],
                            [*turned_by(bow(0, 0, 3.1, count=34, depth=6.5), -52)],
                            [*bow(0, 0, 3.2, count=34, depth=8.6)])]
    sun = [plain(bow(0, 0, r, count=20), color, 0.055 + 0.005 * i) for i,
           (r, color) in enumerate(((1.3, "7C7468"), (1.1, "5A5468")))]
    return [*shoal(ORBITS, gates(22), WET, sky=10, step=3), *rails, *sun, *star(12, 1, 0.6, "8A8070", "6A6468", 0.07),
            *lamps(ORBITS, (-1, -4), (1, -4), (-1, 5), (1, 5))]


# ---- A comet has come down here. It was in no hurry, and still has its tail

COMET = [bow(0, 3.8, 6.3, count=32, depth=5.9), mirrored([(2.3, -11), (4.4, -6), (6.7, -8.2), (5.9, 3.4)]),
         oblong(-2.3, 8, 2.3, 11)]


def comet():
    tails = [plain([(x - 0.8, -10 + 0.4 * abs(x)), (x + 0.8, -10 + 0.4 * abs(x)), (0.5 * x + 1.3, 2),
                    (0.5 * x - 1.3, 2)],
                   color, 0.03) for x, color in ((0, "6E6A78"), (-5.6, "46588C"), (5.6, "46588C"))]
    head = [plain(bow(0, 3.8, r, count=36), color, 0.036 + 0.006 * i) for i, (r, color) in enumerate((
        (4.9, "46588C"), (3.9, "5C6690"), (2.7, "7C7680")))]
    sparks = [{"group": star(5, size, 0.45 * size, "8E8474", "6E6870", 0.06), "turnY": 40 * x, "move": [x, 0, z]}
              for x, z, size in ((-0.5, -7.6, 0.4), (0.6, -4.4, 0.5), (-3.4, -5, 0.4), (3.6, -3, 0.4))]
    return [*shoal(COMET, gates(22), ["343C5E", "3E486C"], sky=9), *tails, *head, *sparks,
            {"group": star(7, 2.3, 1.1, "968A76", "78706E", 0.056), "move": [0, 0, 3.8]}, *lamps(COMET, (-1, -4), (1, -4), (-1, 3.8), (1, 3.8))]


# ---- The Eel: the sea's own constellation. It has drawn it across three others

BEND = [(-6.2, -11), (-1.4, -11), (0.2, -8.2), (3.4, -6.9), (6.4, -3.6), (6.8, 0.8), (4, 2), (0, -3), (-3, -4.4),
        (-5.4, -7.2)]
EEL = [bow(0, 0, 4.9, count=30, depth=5.6), BEND, [(-x, -z) for x, z in BEND]]
SPINE = [(-4, -9.4), (-1.4, -7), (2.6, -5.4), (4.8, -2.6), (3.2, -0.2), (0, 0.2), (-3.4, 0.8), (-4.8, 3.4), (-2, 5.8),
         (1.6, 7)]


def eel():
    body = [path(SPINE, width, color, 0.036 + 0.006 * i, 1, 0) for i, (width, color) in enumerate(((2, "444C76"),
            (0.13, LINE)))]
    return [*shoal(EEL, gates(22, -3.8, 3.8), SLATE, bond(2.4, 1.6, 3, -30), sky=0), *body,
            *[{"group": star(5, size, 0.45 * size, "7A82AA", "5E668E", 0.05), "move": [x, 0, z]}
              for (x, z), size in zip(SPINE, (0.4, 0.5, 0.4, 0.6, 0.4, 0.5, 0.4, 0.6, 0.5, 0.9))],
            *lamps(EEL, (-1, -8.6), (1, -3), (-1, 3), (1, 8.6))]


# ---- A spyglass, pulled out to its full length. At the wide end everything is nearer

SPYGLASS = [oblong(-3, -11, 3, -5.4), oblong(-4.5, -5.4, 4.5, 1.6), oblong(-6, 1.6, 6, 9.6), oblong(-2.3, 9.6, 2.3, 11)]


def spyglass():
    rims = [shape for z, half in ((-10.6, 2.7), (-5.9, 2.7), (-4.9, 4.2), (1.1, 4.2), (2.1, 5.7), (9.1, 5.7))
            for shape in (plain(oblong(-half, z - 0.3, half, z + 0.3), "6E6460", 0.03),
                          plain(oblong(-half, z - 0.06, half, z + 0.1), "8C7E70", 0.036))]
    lens = [plain(bow(0, 5.7, r, count=28, depth=0.62 * r), color, 0.03 + 0.006 * i) for i, (r, color) in enumerate((
        (4.4, "6E6460"), (4.1, "3E5478"), (3, "4A6488")))]
    return [*shoal(SPYGLASS, gates(22), ["3E4262", "4A4E6E"], bond(1.4, 4, 4, 90), 2.8, 0), *rims, *lens,
            twinkle(0.5, FAINT[0], -1.4, 6.4, 0.055),
            *lamps(SPYGLASS, (-1, -8), (1, -2), (-1, -1), (1, 5))]


# ---- A star has come down flat, and has skipped over the sand like a stone

SKIPS = [(0, -8.6, 2.9), (0.5, -4.4, 4), (-0.4, 1, 5.2), (0, 5.6, 6)]
SPLASHES = [bow(x, z, r, count=28, depth=0.9 * r) for x, z, r in SKIPS] + [oblong(-2.3, -11, 2.3, -8),
                                                                           oblong(-2.3, 9, 2.3, 11)]


def splashes():
    prints = [shape for i, (x, z, r) in enumerate(SKIPS) for shape in (
        *[plain(bow(x, z, part * r, count=30, depth=0.9 * part * r), color, 0.05 + 0.02 * i + 0.004 * k)
          for k, (part, color) in enumerate(((0.86, "5A628A"), (0.82, "404872"), (0.5, "5A628A"), (0.46, "383F66")))],)]
    return [*shoal(SPLASHES, gates(22), SLATE, bond(2.2, 1.5, 3), sky=0), *prints,
            {"group": star(5, 1.5, 0.6, "8A8CA8", "62668C", 0.14), "turnY": 20, "move": [0, 0, 5.6]},
            *lamps(SPLASHES, (-1, -8), (1, -5), (-1, 1), (1, 6))]


# ---- The Star Moth: a star has fallen, and she has come to look whether it is a lamp

FALLEN = [[(round(r * sin(pi * i / 5), 2), round(1.2 + 1.24 * r * cos(pi * i / 5), 2)) for i,
           r in enumerate((7.2, 4.6) * 5)],
          bow(0, 1.2, 5.9, count=30), oblong(-3.9, -11, 3.9, -3), oblong(-2.3, 6, 2.3, 11)]


def fallen():
    rays = [{"group": [{"group": star(5, 6.2, 2.5, "5E668E", "464E76", 0.05), "scale": [1, 1, 1.2]}],
             "move": [0, 0, 1.2]}]
    dents = [circle(r, 0.1, [0, 0.045, 1.2], "6C7698", 44) for r in (5.4, 3.9)]
    return [*shoal(FALLEN, gates(22), WET, rows_around(0, 1.2, 2, 2.6), sky=0, step=2.7), *rays, *dents,
            plain(bow(0, 1.2, 1, count=20), "767E9C", 0.075),
            *lamps(FALLEN, (-1, -7), (1, -7), (-1, 3.4), (1, 3.4))]


# ---- The Wrong Moon: round on one side, and then it was late. The face came last

WRONG = [[*bow(0, 1, 6.8, 0, 180, 16, 8.4), (-4.4, -7), (-6.7, -5), (-6.2, -0.6), (-6.8, 3), (-5.2, 7.8), (-2.4, 8.4)],
         oblong(-3.9, -11, 3.9, -6), oblong(-2.3, 8, 2.3, 11)]


def wrong_moon():
    craters = [shape for x, z, r in ((4.4, -2.8, 1.1), (-4.6, 6, 0.9), (2.2, 7, 0.8), (-4.8, -4.6, 0.8)) for shape in (
        plain(bow(x, z, r, count=18), "56608E", 0.03), plain(bow(x + 0.1, z - 0.1, r * 0.76, count=18), "363E68",
                                                             0.036))]
    face = [plain(bow(-2.4, 3.7, 0.7, count=18, depth=1), GILT, 0.04),
            plain(bow(2.6, 4.3, 0.9, count=18, depth=0.7), GILT, 0.04),
            path([(0.2 + 3.5 * sin(t), 0.6 + 3.1 * cos(t)) for t in (2 + 0.19 * i for i in range(13))], 0.5, GILT,
                 0.04, 1, 0), path([(0.2, 2.6), (0.9, 0.4), (0, 0.2)], 0.24, GILT, 0.04, 1, 0)]
    halo = [circle(r, 0.12, [0, 0.04, 1], GILT, 44) for r in (5.7, 6.1)]
    patches = [shape for x, z, turn in ((-5.2, 1.4, 8), (4.9, 1.6, -20)) for shape in (
        plain(turned_by(oblong(-0.9, -0.8, 0.9, 0.8), turn, x, z), "626070", 0.045),
        *[disc(0.1, [a, 0.05, b], "8C8474", 6, 0.02) for a, b in turned_by(oblong(-0.7, -0.6, 0.7, 0.6), turn, x, z)])]
    return [*shoal(WRONG, gates(22), ["3C4674", "465284"], rows_around(0, 1, 2.4, 3.4), sky=0, step=2.7), *craters, *face, *halo,
            *patches,
            *lamps(WRONG, (-1, -8.6), (1, -8.6), (-1, 5), (1, 5))]


# ---- What waits in fog alone: a jetty for whoever comes down from there

SKY_PIER = [oblong(-3.6, -13, 3.6, 13), *[ray(side * 2.6, z, 2.3, 5) for z in (-7, 0, 7) for side in (-1, 1)]]


def sky_pier():
    return [*shoal(SKY_PIER, gates(26), SLATE, bond(1.3, 3, 3), sky=0, step=3),
            *[{"group": star(5, 1.3, 0.55, "6A7096", "50567C", 0.09), "move": [side * 2.6, 0, z]} for z in (-7, 0, 7)
              for side in (-1, 1)], *lamps(SKY_PIER, (-1, -3.5), (1, -3.5), (-1, 3.5), (1, 3.5))]


# ---- The pit: where the sand runs through

DIAL = [oblong(-5.6, -9.4, 5.6, -5.6), [(-2.4, -6), (2.4, -6), (5.9, 1), (5.9, 7.6), (3, 9.8), (-3, 9.8), (-5.9, 7.6),
                                        (-5.9, 1)],
        oblong(-2.3, -11, 2.3, -9), oblong(-2.3, 9.6, 2.3, 11)]


def quicksand():
    rings = [plain([(0.1 * i + a, 4.2 - 0.06 * i + b) for a, b in bow(0, 0, 4.4 - 0.62 * i, count=34)],
                   ("525A6C", "485068", "3E4660", "363E58", "2C3450", "222A46",
                    "1A2040")[i], 0.03 + 0.005 * i) for i in range(7)]
    return [*shoal(DIAL, gates(22), sky=6), *rings, *lamps(DIAL, (-1, -7.5), (1, -7.5), (-1, 4), (1, 4))]


# ---- The well: half a moon, for whoever needs a rest from the other half

HALF = [bow(2.6, 0, 7, 180, 360, 18, 6.9), oblong(-2.3, -9, 2.3, 9)]


def half_moon():
    return [*shoal(HALF, gates(18), MOON, bond(2, 1.6, 3, 12), sky=0),
            *[plain(bow(x, z, r, count=16), "585E76", 0.03)
              for x, z, r in ((-2.8, 3.6, 0.8), (-3, -2.6, 0.6), (1, -5.4, 0.7))],
            *[plain(bow(-0.7, 1, r, count=24), color, 0.03 + 0.005 * i)
              for i, (r, color) in enumerate(((2.1, LINE), (1.95, "444C70")))],
            *lamps(HALF, (-1, -2), (1, 3))]


ROOMS = {"Plough": room(CHARTED, plough, entry=-2.6, way_on=-1.6, post=(-1.2, 6.4)),
         "Orrery": room(ORBITS, orrery,
                        [planet(-5, 3.9, 1.3, ["4A4A74", "8A88B0"], True), planet(4.6, -3.5, 1, ["5A4A54", "A08A84"])],
                        width=14, post=(0, 3.4)),
         "Comet": room(COMET, comet, width=14, post=(0, 3.6)),
         "StarEel": room(EEL, eel, width=14, entry=-3.8, way_on=3.8, post=(1.6, 4)),
         "Spyglass": room(SPYGLASS, spyglass, post=(0, 3.4)), "Splashes": room(SPLASHES, splashes, post=(0, 3.6)),}
GROUNDS = THE_SEA | {"BossBasin": (WRONG, wrong_moon, []), "BossBasinStarMoth": (FALLEN, fallen, []),
                     "Causeway": (SKY_PIER, sky_pier, []), "BellPit": (DIAL, quicksand, []),
                     "WellHouse": (HALF, half_moon, [])}
