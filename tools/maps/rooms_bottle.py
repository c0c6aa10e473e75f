"""14 Bottle Reef: rooms of its own, of glass and paper. Whatever the sea has ever written lies here, and much
that it has thrown away."""
from math import cos, pi, radians, sin

from dressing import piece
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along
from places_bottle import BLIND, DULL, bottle, paper_boat
from rooms import mirrored, grown, obstacle, path, spots, sown
from shapes import circle, disc, turned

SAND, UNDER, PAGE = ["3A5C58", "44685F"], ["1A262E", "4A5C62"], ["6C7A74", "78857C"]
GLASS, INK, WAX = ["34605A", "3E6E66"], "34506A", "685444"
LINE = "56666A"


def necks():
    return [piece(f"ReefNeck{i}", [bottle(r, h, BLIND[i % 3], [0, -0.3, 0], i % 3, i % 2 == 0, 8, 0.1, turnZ=lean)])
            for i, (r, h, lean) in enumerate(((0.24, 1, 8), (0.2, 0.8, -14), (0.27, 0.9, 5), (0.18, 1.1, -6)))]


def glass(areas, doors, tiles, tint=GLASS, step=2.6):
    return [shape for i, area in enumerate(areas) for shape in (foot(area, UNDER), *laid(area, tiles, tint, i + 2))] + [
        kerb(areas, doors, 0.3, 0.16, ["2E5E54", "7CB8A0"], 0.04), *set_along(areas, doors, step, necks(), 0.45, 70)]


def sheet(areas, doors, tint=PAGE, tiles=None):
    """Of paper, as thick as a plank: it has been wet and dry so often."""
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, ["3A4A50", "A8A694"]), *laid(area, tiles or bond(5.5, 3, 3), tint, i + 2))] + [
        kerb(areas, doors, 0.22, 0.12, ["7E887E", "C8C6B0"], 0)]


def writing(x, z, width, count, step=0.72, seed=1, color=LINE):
    """Nobody can read it: the sea writes in waves."""
    lines = []
    for i in range(count):
        long = width * (1 if i < count - 1 else 0.45)
        lines.append(path([(x - width / 2 + 0.35 * k, z - step * i + 0.09 * sin(2.4 * k + i * seed))
                           for k in range(int(long / 0.35) + 1)], 0.09, color, 0.03, 1, 0))
    return lines


def seal(x, z, size=1.0):
    return [plain([(x + a * size, z + b * size) for a, b in bow(0, 0, 0.95, count=17)], WAX, 0.035),
            circle(0.56 * size, 0.07, [x, 0.04, z], "80694F", 20)]


# ---- One walks into a bottle, and finds its label from inside

FLASK = [mirrored([(2.3, -11), (2.6, -10.6), (2.6, -8), (3.4, -6.8), (5.1, -5.6), (5.9, -3.8), (5.9, 9.4), (5.3, 10.6),
                   (3.9, 11)])]


def flask():
    label = [(-4.6, -1.6), (4.6, -1.6), (4.6, 5.8), (-4.6, 5.8)]
    rings = [path([(-w, z), (0, z - 0.3), (w, z)], 0.14, "5A8C80", 0.03, 1, 0)
             for w, z in ((2.4, -10), (2.4, -9.4), (5.5, -3.4), (5.6, 7.4), (5.6, 8))]
    return [*glass(FLASK, gates(22), bond(2.6, 1.6, 4)), *laid(label, bond(3.8, 3, 2), PAGE, 3, 0.02),
            plain(grown(label, -0.3), "829088", 0.026), plain(grown(label, -0.42), PAGE[0], 0.03), *[
                plain(bow(0, 2.4, r, count=18), color, 0.036 + 0.006 * i) for i, (r, color) in enumerate((
                    (1.7, LINE), (1.5, PAGE[1]), (0.5, LINE)))], *writing(0, 0.1, 6, 2, 0.6),
            *rings, *lamps(FLASK, (-1, -9), (1, -4), (-1, 2), (1, 7))]


# ---- An envelope, opened: its flap leads on

COVER = [oblong(-5.9, -7, 5.9, 5), [(-5.9, 5), (5.9, 5), (2.3, 11), (-2.3, 11)], oblong(-2.3, -11, 2.3, -7)]


def envelope():
    folds = [path([(way * 5.7, z), (0, -0.4)], 0.12, "929C90", 0.03, 1, 0) for way in (-1, 1) for z in (-6.8, 4.8)]
    side = [plain([(way * 5.7, -6.7), (way * 5.7, 4.7), (way * 0.4, -0.6)], "66746E", 0.012) for way in (-1, 1)]
    flap = [plain([(-5.4, 5.3), (5.4, 5.3), (2.1, 10.8), (-2.1, 10.8)], "5E7472", 0.014)]
    edge = [(x, -6.7, 0.5, 0.17) for x in (-5.2, -3.9, 3.9, 5.2)] + [
        (way * 5.6, round(-6 + 1.3 * i, 2), 0.17, 0.5) for i in range(9) for way in (-1, 1)]
    border = [plain(oblong(x - a, z - b, x + a, z + b), ("8A5A52", "4E6E88")[i // 2 % 2], 0.026)
              for i, (x, z, a, b) in enumerate(edge)]
    stamp = [plain(oblong(2.4, -5.9, 5, -2.7), "9AA294", 0.03), plain(oblong(2.6, -5.7, 4.8, -2.9), "58707E", 0.035),
             plain(bow(3.7, -4.3, 0.8, count=18), "8A7E64", 0.04),
             *[circle(r, 0.07, [2.2, 0.045, -3], "4E5A60", 26) for r in (1.3, 0.95)]]
    return [*sheet(COVER, gates(22)), *side, *flap, *folds, *border, *stamp, *seal(0, -0.4, 1.2),
            *writing(-3, -3.4, 3, 3, 0.6),
            *lamps(COVER, (-1, -4), (1, -2), (-1, 4), (1, 7))]


# ---- A pane that has broken where something fell on it

PANE = [[(2.3, -11), (3.4, -8.2), (6.5, -9), (4.9, -4.6), (6.8, -1.6), (5, 0.8), (6.4, 5.8), (3.8, 6.6), (2.3, 11),
         (-2.3, 11),
         (-3.7, 8), (-6.6, 8.8), (-5, 3.6), (-6.8, 0.8), (-4.8, -2.2), (-6.2, -6.8), (-3.2, -7.4), (-2.3, -11)]]


def pane():
    cracks = [path([(r * sin(t + 0.1 * (k % 2)), 0.6 + r * cos(t + 0.1 * (k % 2))) for k,
                    r in enumerate((0.5, 1.8, 3.2, 4.7))],
                   0.07, "7CA69A", 0.03, 1, 0) for t in (2 * pi * i / 9 for i in range(9))]
    return [*glass(PANE, gates(22), rows_around(0, 0.6, 2.5, 3.4), ["365E62", "467270"], 4), *cracks,
            plain(bow(0, 0.6, 0.7, count=7), "24424A", 0.035),
            *sown({"outline": [[0, 0.3], [0.16, -0.1], [-0.14, -0.2]], "thickness": 0.03, "bevel": 0.01, "turnX": 90,
                   "color": "6E9C92"},
                  spots(PANE[0], 16, 4, 0.8), 0.03),
            *lamps(PANE, (-1, -6.6), (1, -8.6), (-1, 0.8), (1, 5.6))]


# ---- A rack: in each of its bays lies a bottle, or did

BAYS = [(side * 4.2, -8.2 + 3.3 * i) for i in range(6) for side in (-1, 1)]
RACK = [oblong(-4.2, -11, 4.2, 11), *[bow(x, z, 1.62, count=16) for x, z in BAYS]]


def rack():
    bottoms = [shape for i, (x, z) in enumerate(BAYS)
               for shape in (disc(1.36, [x, 0.005, z], DULL[i * 2 % 4][0], 22, 0.025),
                             circle(0.7, 0.08, [x, 0.035, z], DULL[i * 2 % 4][1], 22))]
    boards = laid(oblong(-2.5, -11, 2.5, 11), bond(0.8, 4, 3, 90), ["5A564A", "686252"], 3, 0.025)
    return [*[foot(area, UNDER) for area in RACK], *laid(RACK[0], bond(1.65, 1.2, 2), SAND, 2), *bottoms, *boards,
            *[plain(area, SAND[0], -0.01) for area in RACK[1:]],
            kerb(RACK, gates(22), 0.26, 0.24, ["4A4236", "8E7A5C"], 0.02),
            *lamps(RACK, (-1, -6.6), (1, -3.2), (-1, 3.4), (1, 6.7))]


# ---- Somebody has knocked over the ink

BLOT = [(round(r * sin(t), 2), round(1.66 * r * cos(t), 2)) for t, r in (
    (radians(7.5 * i), 5.3 + 0.4 * sin(radians(45 * i)) + 0.2 * sin(radians(22.5 * i + 60))) for i in range(48))]
SPILT = [BLOT, oblong(-2.3, -11, 2.3, -4), oblong(-2.3, 4, 2.3, 11)]


def quill():
    """As long as an oar."""
    vane = {"outline": [[0, -2.3], [0.5, -1.4], [0.62, 0.6], [0.3, 2.4], [0, 2.9], [-0.4, 2], [-0.6, 0.4],
                        [-0.44, -1.4]],
            "thickness": 0.3, "bevel": 0.1, "turnX": 90, "move": [0, 0.42, 0.5], "color": ["6E7C86", "C4CCC8"]}
    return obstacle("Quill", 2.6, -1.6, (0.9, 5),
                    [vane,
                     {"tube": [[0, 0.1, -3, 0.05], [0, 0.5, -1.6, 0.12], [0, 0.66, 3, 0.05]], "segments": 6, "steps": 2,
                      "color": ["8A7A5E", "E0D2AC"]}],
                    28)


def spilt_ink():
    drops = [plain(bow(x, z, r, count=14), INK, 0.03)
             for x, z, r in ((-1, -8.6, 0.5), (0.8, -9.6, 0.3), (1, 8.8, 0.5), (-0.7, 9.8, 0.3), (1.5, -7.9, 0.3))]
    return [*sheet(SPILT, gates(22)), plain(grown(BLOT, -0.6), "3E5C72", 0.025), plain(grown(BLOT, -1.1), INK, 0.03),
            *drops, *lamps(SPILT, (-1, -6), (1, -3), (-1, 3), (1, 6))]


# ---- A boat, folded from a letter. It has run aground, and is still proud of itself

FOLDED = [mirrored([(2.3, -11), (3.6, -9.4), (6.8, -0.8), (4.9, 0.4), (2.3, 11)])]


def folded():
    sail = plain([(-4.6, 0.3), (4.6, 0.3), (2.1, 10.8), (-2.1, 10.8)], "7E8A80", 0.014)
    keel = plain([(-3, -9.4), (3, -9.4), (0, -1)], "62706C", 0.014)
    creases = [path(points, 0.12, "949E92", 0.03, 1, 0)
               for points in ([(-6.5, -0.8), (-3, -0.3), (0, -0.9), (3, -0.3), (6.5, -0.8)], [(0, -0.8), (0, 10.8)],
                              [(-3, -9.3), (0, -1)], [(3, -9.3), (0, -1)])]
    return [*sheet(FOLDED, gates(22)), sail, keel, *creases, *writing(-2, 4, 2.4, 4), *writing(2, 3, 2.4, 3, 0.72, 2),
            *lamps(FOLDED, (-1, -6), (1, -6), (-1, 2.4), (1, 2.4))]


# ---- The Bottle Crown: his own form, laid out in glass

CROWN = [mirrored([(2.3, -13), (2.3, -11), (4.7, -11), (4.7, -8.2), (4.1, -7.6), (4.9, 11), (3.6, 8.4), (2.3, 11.2),
                   (2.3, 13)])]


def crown():
    band = oblong(-4.5, -10.8, 4.5, -8.3)
    jewels = [shape for i in range(5) for shape in (
        disc(0.72, [1.76 * (i - 2), 0.03, -9.55], ("4E5A48", "3A6A62", "4A6684")[i % 3], 6 + 10 * (i % 2), 0.03),
        circle(0.72, 0.1, [1.76 * (i - 2), 0.03, -9.55], "8A8A62", 20))]
    return [*glass(CROWN, gates(26), bond(2.1, 1.5, 3), step=3),
            *laid(band, bond(1.25, 2, 2), ["6A6A4C", "787654"], 2, 0.02), *jewels,
            *[plain([(x + a, 6 + b)
                     for a, b in mirrored([(0.5, -r), (r * 0.7, -r * 0.7), (r, 0), (r * 0.7, r * 0.7), (0.5, r)])],
                    color, 0.02 + 0.005 * i) for i, (x, r, color) in enumerate(((0, 3.2, "5A8478"), (0, 3, "2E5654")))],
            *lamps(CROWN, (-1, -6), (1, -6), (-1, 3), (1, 3))]


# ---- The Last Letter: itself, unfolded. Below the greeting there is room for an answer

UNFOLDED = [mirrored([(2.3, -11), (2.3, -10), (6.8, -10), (6.1, -3.4), (6.8, 3.2), (6.1, 9.9), (2.3, 9.9), (2.3, 11)])]


def unfolded():
    folds = [path([(-w, z), (w, z)], 0.16, "909A8E", 0.03, 1, 0) for w, z in ((6, -3.4), (6.6, 3.2))]
    panels = [plain([(-6.5, -9.8), (6.5, -9.8), (5.9, -3.4), (-5.9, -3.4)], "64726E", 0.012),
              plain([(-6.5, 3.2), (6.5, 3.2), (5.9, 9.7), (-5.9, 9.7)], "64726E", 0.012)]
    return [*sheet(UNFOLDED, gates(22)), *panels, *folds, *writing(-3.4, 8.9, 3.4, 1), *writing(0, 7.7, 9.6, 5, 0.85),
            *writing(0, 2.2, 9.6, 6, 0.85, 2), *writing(3.3, -4.6, 3, 1, 0.8, 3), *seal(-4.2, -7.6, 1.1),
            plain(oblong(1, -9, 5, -8.86), "909A8E", 0.03), *lamps(UNFOLDED, (-1, -6), (1, -6), (-1, 6), (1, 6))]


# ---- The pit: whoever has lost the corkscrew knows why

SCREW = [oblong(-5.7, -10.4, 5.7, -6.6), oblong(-2.3, -11, 2.3, -10),
         [(round(way * 4.4 + 1.2 * sin(z * 0.75), 2), z)
          for way, zs in ((1, [-6.8 + 0.7 * i for i in range(25)]), (-1, [10 - 0.7 * i for i in range(25)]))
          for z in zs],
         oblong(-2.3, 9.6, 2.3, 11)]


def corkscrew():
    hole = [turned([[2.9, 0], [2.8, 0.16], [2.4, 0.16], [2.3, 0]], [0, 0, 4.2], ["2E5E54", "6EA690"], 36, 50),
            plain(bow(0, 4.2, 2.3, count=30), "14302E", 0.03), plain(bow(0, 4.2, 1.8, count=30), "1C403C", 0.036)]
    thread = [path([(-3.6 + 1.2 * sin(0.75 * z), z), (1.2 * sin(0.75 * z + 0.6), z + 0.9),
                    (3.6 + 1.2 * sin(0.75 * z + 1), z + 1.4)],
                   0.3, "6E8A8A", 0.02, 1, 0) for z in (-5.4, -2.6, 0.2, 7.2)]
    return [*glass(SCREW, gates(22), bond(1.7, 1.5, 3), ["3E5C62", "48686C"]),
            *laid(oblong(-5.4, -10.1, 5.4, -6.9), bond(0.8, 5, 2), ["64523E", "745F48"], 2, 0.02), *thread, *hole,
            *lamps(SCREW, (-1, -8.5), (1, -8.5), (-1, 4), (1, 6))]


# ---- The well: a stamp that has come off

def perforated(width, near, far, step=1.16):
    """Bites all around."""
    def bites(a, b, count):
        (x, z), (u, v) = a, b
        long = ((u - x) ** 2 + (v - z) ** 2) ** 0.5
        out = (z - v) / long * 0.34, (u - x) / long * 0.34
        return [(round(x + (u - x) * (i + part) / count + out[0] * deep, 2),
                 round(z + (v - z) * (i + part) / count + out[1] * deep, 2))
                for i in range(count) for part, deep in ((0, 0), (0.28, 0), (0.4, 1), (0.88, 1))]
    corners = [(-width, near), (width, near), (width, far), (-width, far)]
    return [point for a, b in zip(corners, corners[1:] + corners[:1])
            for point in bites(a, b, round((abs(a[0] - b[0]) + abs(a[1] - b[1])) / step))]


STAMP = [perforated(4.8, -6.8, 6.8), oblong(-2.3, -9, 2.3, -6), oblong(-2.3, 6, 2.3, 9)]


def stamp():
    """Two pence, and the sea on it."""
    inner = oblong(-3.9, -5.8, 3.9, 5.8)
    waves = [path([(-3.7 + 0.37 * k, z + 0.26 * sin(1.7 * k * 0.5 + z)) for k in range(21)], 0.2, "6C8E9A", 0.035, 1, 0)
             for z in (-4.6, -3.7, -2.8)]
    mark = [circle(r, 0.07, [1.9, 0.045, 4], "4A5260", 28) for r in (1, 1.3)]
    return [*sheet(STAMP, gates(18)), plain(inner, "46626E", 0.02),
            plain(oblong(-3.7, -2.2, 3.7, 5.6), "557684", 0.026), *waves, *mark, *lamps(STAMP, (-1, -3), (1, 3))]


ROOMS = {
    "Flask": room(FLASK, flask, [obstacle("Boat", x, z, (2.2, 1), [paper_boat(2.3, ["6E7C78", "B4B8A8"])], turn)
                                 for x, z, turn in ((-3.9, -2.6, 40), (4, 7.6, -30))], post=(0, 3.4)),
    "Envelope": room(COVER, envelope, post=(0, 3.4)),
    "Pane": room(PANE, pane, width=14, post=(0, 3.6)),
    "Rack": room(RACK, rack, post=(0, 3.4)),
    "Blot": room(SPILT, spilt_ink, [quill()], post=(-1.4, 3.6)),
    "PaperShip": room(FOLDED, folded, width=14, post=(0, 2.4)),
}
GROUNDS = {"Causeway": (CROWN, crown, []), "BossBasin": (UNFOLDED, unfolded, []), "BellPit": (SCREW, corkscrew, []),
           "WellHouse": (STAMP, stamp, [])}
