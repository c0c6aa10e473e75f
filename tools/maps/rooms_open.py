"""18 Open Water: whatever has ever gone overboard, tied together and walked on. It was all lost by somebody."""
from math import sin

from arenas import star
from dressing import piece
from land import bond, bow, combs, foot, gates, kerb, laid, lamps, oblong, plain, room, rows_around, set_along
from places_late import DECKS, ROPE
from rooms import mirrored, path, turned_by
from shapes import ball, box, circle, disc, turned

UNDER, CORK, CLOTH = ["101830", "3A4A66"], ["5E6C7C", "6C7A88"], ["3E5272", "485E7E"]
WOOD, VARNISH = ["4A4E66", "585C74"], ["5C4A4C", "6A5654"]
LINE = "8A8474"


def floats():
    return [piece(f"RaftFloat{i}", [{"group": [{"capsule": [0.26, 0.26, 0.7], "segments": 8, "move": [0, -0.35, 0]}],
                                     "turnX": 90, "move": [0, -0.06, 0], "color": color}])
            for i, color in enumerate((["3A4E62", "A8B4BC"], ["5A3A3A", "C8805A"], ["3A4E62", "A8B4BC"]))]


def raft(areas, doors, tints=DECKS, tiles=None, step=1.9, rise=0.012, bare=()):
    """Corks all around it, but none where it is `bare`."""
    return [shape for i, area in enumerate(areas) for shape in (
        foot(area, UNDER, 0.8, -0.08 + rise * i),
        *laid(area, tiles or bond(0.8, 5, 3 + i, 90 * (i % 2)), tints[i % len(tints)], i + 2, rise * i))] + [
        kerb(areas, doors, 0.16, 0.16, ROPE, 0.02), *set_along(areas, [*doors, *bare], step, floats(), 0.34)]


# ---- A lifebuoy. Whoever needed it was larger than most

HOLE = 1.9


def quarter(turn):
    def arc(r, depth, start, end):
        return bow(0, 0, r, start, end, 9, depth)
    return arc(6.7, 9, turn, turn + 90) + arc(HOLE, 2.7, turn + 90, turn)


BUOY = [quarter(turn) for turn in (0, 90, 180, 270)] + [oblong(-2.3, -11, 2.3, -8.4), oblong(-2.3, 8.4, 2.3, 11)]


def lifebuoy():
    bands = [plain([*bow(0, 0, 6.5, turn - 12, turn + 12, 5, 8.8),
                    *bow(0, 0, HOLE + 0.2, turn + 12, turn - 12, 5, 2.9)],
                   "6E5650", 0.03) for turn in (45, 135, 225, 315)]
    rope = [path(bow(0, 0, 6.1, turn + 14, turn + 76, 9, 8.3), 0.16, LINE, 0.05, 1, 0) for turn in (45, 135, 225, 315)]
    return [*raft(BUOY, gates(22), [CORK], rows_around(0, 0, 1.5, 2.2), bare=[(0, z, 2.4) for z in (-2, 0, 2)]), *bands,
            *rope, *lamps(BUOY, (-1, -5), (1, -5), (-1, 5), (1, 5))]


# ---- Doors. Each of them was shut behind somebody, and then it came after him

HUNG = ((-2.6, -6.4, 12), (3, -3.6, -24), (-3, 1.2, -12), (2.9, 4, 16), (-1, 7.4, 84))
DOORS = [oblong(-4.6, -11, 0, -8), oblong(-2.3, 8, 2.3, 11),
         *[turned_by(oblong(-2.7, -4.4, 2.7, 4.4), turn, x, z) for x, z, turn in HUNG]]


def doors():
    parts = []
    for i, (x, z, turn) in enumerate(HUNG, 2):
        parts += [plain(turned_by(oblong(a - 0.9, b - 1.5, a + 0.9, b + 1.5), turn, x, z), "3C4862", 0.035 * i + 0.02,
                        0.01) for a in (-1.2, 1.2) for b in (-2.1, 2)]
        (a, b), = turned_by([(2.3, 0)], turn, x, z)
        parts.append(ball(0.17, [a, 0.035 * i + 0.1, b], ["5E5444", "A89060"], 8))
    colors = [WOOD, WOOD, ["42506E", "4A5878"], ["54506A", "5C5872"], ["3E5A68", "466270"], ["4A4E6E", "525678"],
              ["42506E", "4A5878"]]
    return [*raft(DOORS, gates(22, -2.3), colors, bond(9, 2, 3), rise=0.035), *parts,
            *lamps(DOORS, (-1, -6), (1, -3), (-1, 1), (1, 4))]


# ---- A cello. It floats better than it was ever played

CELLO = [mirrored([(2.3, -11), (4.6, -9.8), (5.9, -7), (5.7, -4.2), (4.7, -2.2), (4.2, -0.2), (4.5, 1.6), (5.4, 3.4),
                   (5.4, 5.6), (4.4, 7.8), (2.3, 9), (2.3, 11)])]


def cello():
    holes = [path([(side * x, z) for x, z in ((3.1, 1.8), (2.7, 1.3), (3, 0.2), (3.3, -1.2), (2.9, -2.1))], 0.3,
                  "2A2A3C", 0.04, 1, 0) for side in (-1, 1)]
    strings = [path([(x, -6.6), (0.7 * x, 10.8)], 0.06, "9A9488", 0.07, 1, 0) for x in (-0.75, -0.25, 0.25, 0.75)]
    board = [plain([(-0.9, 2.6), (0.9, 2.6), (0.7, 10.9), (-0.7, 10.9)], "2E3044", 0.05),
             plain([(-0.9, -9.4), (0.9, -9.4), (1.2, -6.4), (-1.2, -6.4)], "2E3044", 0.05),
             plain(oblong(-1.7, -1.7, 1.7, -1.3), "7E7064", 0.055)]
    edge = path([(x * 0.91, z * 0.95 - 0.1) for x, z in CELLO[0][1:-1]], 0.1, "4A3C42", 0.035, 1, 0)
    return [*raft(CELLO, gates(22), [VARNISH], bond(1.4, 8, 3, 90), 2.4), edge, *holes, *board, *strings,
            *lamps(CELLO, (-1, -6), (1, -6), (-1, 4.6), (1, 4.6))]


# ---- A pennant. It means "I have a question"

PENNANT = [[(-6.4, -9), (6.4, -9), (6.6, 11), (1.6, 11), (0, 5.4), (-2.4, 9.6), (-6.4, 9.6)],
           oblong(-2.3, -11, 2.3, -8.6)]


def pennant():
    ground = PENNANT[0]
    stripes = [plain([(-6.2, -5), (6.2, -5), (6.3, -0.6), (-6.2, -0.6)], "5E6672", 0.03),
               plain(bow(0, -2.8, 1.6, count=24), "3A4C70", 0.04),
               *[path([(a, -8.7), (a + 0.2, 4.8 + abs(a) * 0.5)], 0.07, "3A4A68", 0.035, 1, 0) for a in (-4.2, 4.2)]]
    rope = path([(-6.2, -8.7), (6.2, -8.7)], 0.3, LINE, 0.05, 1, 0)
    return [*raft(PENNANT, gates(22, 0, 4.2), [CLOTH, CLOTH], bond(3.2, 3, 3), 2.2), *stripes, rope,
            *lamps([ground], (-1, -6), (1, -6), (-1, 4), (1, 4))]


# ---- A boot, for the left foot. Nobody has ever found the other one

BOOT = [[(-5.4, -11), (1.6, -11), (1.9, -3), (3.4, -0.6), (6, 0.6), (6.8, 3), (6.6, 8.6), (2.4, 8.6), (2.3, 11),
         (-2.3, 11), (-2.4, 8.6), (-6, 8.6), (-6.2, 4), (-5.6, -2)]]


def boot():
    sole = plain([(-5.9, 7.2), (6.5, 7.2), (6.4, 8.4), (-5.9, 8.4)], "343A50", 0.04)
    laces = [shape for i in range(5)
             for shape in (path([(-1.6, -8.4 + 1.9 * i), (1.2 + 0.1 * i, -7 + 1.9 * i)], 0.17, LINE, 0.05, 1, 0),
                           path([(-1.6, -7 + 1.9 * i), (1.2 + 0.1 * i, -8.4 + 1.9 * i)], 0.17, LINE, 0.056, 1, 0))]
    cap = path([(3, 7.1), (2.7, 4.4), (3.4, 2), (5, 0.7)], 0.16, "747C90", 0.045, 1, 0)
    return [*raft(BOOT, gates(22, -2), [["444C68", "505874"]], bond(2.7, 2, 3, 12), 2.2), sole, *laces, cap,
            plain([(-5.1, -10.8), (1.4, -10.8), (1.5, -9.6), (-5.1, -9.6)], "5E5C70", 0.03),
            *lamps(BOOT, (-1, -6), (1, -6), (-1, 5), (1, 5))]


# ---- A fish, built by people who hadn't eaten for a week

FISH = [mirrored([(2.3, -11), (5.9, -10.6), (4.6, -8), (2.9, -6.2), (4.8, -3.6), (5.9, 0), (5.7, 3.6), (4.2, 7.4),
                  (2.3, 10), (2.3, 11)])]


def fish():
    scales = [path(bow(x, z, 0.95, 100, 260, 7), 0.09, "6A8094", 0.035, 1, 0)
              for row, z in enumerate((-2.4, -1, 0.4, 1.8))
              for x in ([-3.8, -1.9, 0, 1.9, 3.8] if row % 2 else [-2.85, -0.95, 0.95, 2.85])]
    eyes = [shape for side in (-1, 1)
            for shape in (disc(0.62, [side * 2.7, 0.04, 5.6], "7A8894", 18, 0.03),
                          disc(0.3, [side * 2.6, 0.07, 5.8], "26304A", 14, 0.02))]
    gills = [path(bow(0, 2.6, 4.7, side * 62, side * 20, 8, 2), 0.16, "6A8094", 0.04, 1, 0) for side in (-1, 1)]
    fins = [path([(a, -7), (1.9 * a, -10.4)], 0.12, "6A8094", 0.04, 1, 0) for a in (-1.8, -0.9, 0, 0.9, 1.8)]
    return [*raft(FISH, gates(22), [["2C4A66", "365672"]], bond(0.9, 4, 3), 2.2), *scales, *eyes, *gills, *fins,
            *lamps(FISH, (-1, -3), (1, -3), (-1, 3), (1, 3))]


# ---- Where bosses of elsewhere wait: a compass that has come loose, and points at them

COMPASS = [turned_by(oblong(-5, -5.8, 5, 5.8), turn, 0, 1) for turn in (0, 45)] + [oblong(-3.9, -11, 3.9, -4),
                                                                                   oblong(-2.3, 6, 2.3, 11)]


def compass():
    return [*raft(COMPASS, gates(22)),
            *[plain(bow(0, 1, r, count=40), color, 0.04 + 0.006 * i)
              for i, (r, color) in enumerate(((4.9, "6C6A6C"), (4.6, "2E4464")))],
            *[{"group": [*star(8, 3.4, 1.2, "5E7090", "46587A", 0.06, 22.5),
                         *star(4, 4.2, 1.1, "7C8AA0", "56688A", 0.075)],
               "move": [0, 0, 1]}],
            *lamps(COMPASS, (-1, -6), (1, -6), (-1, 4), (1, 4))]


# ---- The Great Bollard out here: he has found a rope as thick as himself

COIL = [bow(0, 6, 4.9, count=30), [(round(way * 3.5 + 1.2 * sin(z * 0.6), 2), z) for way, zs in (
    (1, [-13 + i for i in range(18)]), (-1, [4 - i for i in range(18)])) for z in zs], oblong(-2.3, 9, 2.3, 13)]


def coil():
    turns = [circle(r, 0.36, [0, 0.05, 6], ["5A5660", "8A8078"], 40) for r in (1.2, 2.3, 3.4)]
    lay = [path([(1.2 * sin(0.6 * z) - 3.1, z), (1.2 * sin(0.6 * z + 0.5) + 3.1, z + 1.3)], 0.13, "4A4858", 0.05, 1, 0)
           for z in (-12 + 1.7 * i for i in range(8))]
    return [*raft(COIL, gates(26), [["565660", "64626A"]], bond(1.7, 4, 3, 20), 2.6), *turns, *lay,
            *lamps(COIL, (-1, -8), (1, -4), (-1, 5), (1, 7))]


# ---- The well: a bathtub. Somebody has left the water in

TUB = [bow(0, 0, 4.7, count=26, depth=7.3), oblong(-2.3, -9, 2.3, -5), oblong(-2.3, 5, 2.3, 9)]


def tub():
    rim = [plain(bow(0, 0, w, count=34, depth=d), color, 0.03 + 0.006 * i) for i, (w, d, color) in enumerate((
        (4.4, 7, "7E8C9C"), (3.9, 6.4, "4E6478"), (3.7, 6.2, "5A7086")))]
    duck = [turned([[0.5, 0], [0.62, 0.2], [0.44, 0.5], [0, 0.56]], [3, 0.05, 4], ["8A7040", "E0C068"], 14, 50),
            ball(0.3, [3, 0.82, 3.8], ["B89850", "F0D080"], 10), box([0.2, 0.08, 0.24], [3, 0.8, 3.46], "D88A4A", 0.03)]
    return [*raft(TUB, gates(18), [CORK], bond(1.8, 2, 3), 2), *rim, *duck, *lamps(TUB, (-1, 1), (1, 0))]


# ---- The Sea, in person, wherever it comes up. It has laid out what it asks for: a lamp

LAMP = [mirrored([(2.3, -11), (5.6, -10.6), (5.6, -8.8), (4.9, -8.2), (6.6, -5.4), (6.8, 3.4), (5.4, 4.6), (6.4, 5.8),
                  (3.4, 9.4), (2.3, 9.8), (2.3, 11)])]


def lamp():
    """Of driftwood and shells, and with a light that it has drawn from memory."""
    frame = [plain(oblong(-5.3, -10.4, 5.3, -9), "5E5C60", 0.03),
             plain([(-5.9, 5.8), (5.9, 5.8), (3.2, 9.2), (-3.2, 9.2)], "5E5C60", 0.03),
             *[path([(x, -7.8), (x * 1.25, 4.4)], 0.22, "6E6C6E", 0.05, 1, 0) for x in (-4.2, 4.2)]]
    flame = [plain([(x * k, -1.4 + z * k)
                    for x, z in mirrored([(0.9, -3.8), (2.4, -2), (2.5, 0.2), (1.3, 2.4), (0.5, 4.6)])],
                   color, 0.03 + 0.006 * i)
             for i, (k, color) in enumerate(((1.2, "3E6070"), (0.8, "4E7280"), (0.42, "648894")))]
    return [*raft(LAMP, gates(22), [["2E4258", "384E64"]], combs(1.5), 2.3), *frame, *flame,
            *lamps(LAMP, (-1, -7), (1, -7), (-1, 3), (1, 3))]


THE_SEA = {"BossBasinTheSea": (LAMP, lamp, [])}
ROOMS = {
    "Lifebuoy": room(BUOY, lifebuoy, width=14, post=(0, 4.6)),
    "Doors": room(DOORS, doors, width=14, entry=-2.3, post=(-2.4, 3.4)),
    "Cello": room(CELLO, cello, post=(0, 3.4)),
    "Pennant": room(PENNANT, pennant, width=14, way_on=4.2, post=(3.4, 4)),
    "LeftBoot": room(BOOT, boot, width=14, entry=-2, post=(0, 4)),
    "HungryFish": room(FISH, fish, post=(0, 3.4)),
}
GROUNDS = {"BossBasin": (COMPASS, compass, []), "Causeway": (COIL, coil, []), "WellHouse": (TUB, tub, [])}
