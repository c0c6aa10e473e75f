"""Gas Row: streets, and what runs beneath them and through them."""
from math import cos, pi, sin

from dressing import hull, piece, puddles
from land import bond, bow, foot, gates, herringbone, holds, kerb, laid, lamps, oblong, plain, room, rows_around, set_along, tracks
from places_early import BRICK, BRONZE, FLAGS, SETTS, house
from rooms import obstacle, path
from pieces import solid
from shapes import ball, box, rod, turned

UNDER, IRON, ROAD = ["20182E", "8A5444"], ["2A3048", "5E6A8A"], ["48423F", "605854"]
RAIL = (["222C4A", "3A4A6E"], ["566080", "7E8AAC"])


def bars():
    return [piece("StreetBar", [rod([0.06, 0.05, 0.95], [0, 0, 0], ["2A3048", "5E6A8A", "D8A84A"], 5),
                                box([1.5, 0.06, 0.06], [0, 0.66, 0], IRON, 0.01),
                                box([1.5, 0.06, 0.06], [0, 0.34, 0], IRON, 0.01)])]


def street(areas, doors, setts=(), turn=0):
    """Flags, and setts where the carts go."""
    return [shape for i, area in enumerate(areas)
            for shape in (foot(area, UNDER), *laid(area, bond(1.5, 1.2, i + 3, turn), FLAGS, i + 2))] + [
                shape for i, area in enumerate(setts)
                for shape in laid(area, herringbone(0.5, turn + 45), SETTS, i + 6, 0.03)] + [
                    kerb(areas, doors, 0.4, 0.2, BRICK, 0.12), *set_along(areas, doors, 1.5, bars(), 0.16)]


# ---- A crossing of two streets, with a house at each corner

CROSSING = [oblong(-2.7, -11, 2.7, 11), oblong(-6.6, -4.6, -2.7, 2.6), oblong(2.7, -4.6, 6.6, 2.6)]


def crossing():
    ways = [oblong(-1.7, -11, 1.7, 11), oblong(-6.6, -2.8, -1.7, 0.8), oblong(1.7, -2.8, 6.6, 0.8)]
    stripes = [plain(oblong(x, z, x + w, z + d), "9AA4BC", 0.045) for x, z, w, d in (
        *[(0.55 * i - 1.6, z, 0.32, 1.1) for i in range(6) for z in (-4.4, 1.4)],
        *[(x, 0.6 * i - 2.7, 1.1, 0.34) for i in range(6) for x in (-3.7, 2.6)])]
    roofs = [{"group": [house([0, 0, 0], size, wall, i)], "turnY": turn, "move": [x, -1.2, z]}
             for i, (x, z, size, wall, turn) in enumerate((
                 (-4.9, 5.2, (2.8, 1.9, 2.8), ["4A3E58", "8A7088"], 0),
                 (4.9, 5.2, (2.8, 2.3, 2.8), ["3E4A62", "6E8296"], 0),
                 (-4.9, 8.8, (2.8, 2.6, 2.8), ["5A4048", "9A7268"], 0),
                 (4.9, 8.8, (2.8, 2, 2.8), ["4A3E58", "8A7088"], 0)))]
    sheds = [shape for x in (-4.8, 4.8)
             for shape in (box([3, 1, 3.6], [x, -0.7, -7.6], BRICK, 0.05),
                           box([3.2, 0.12, 3.8], [x, -0.14, -7.6], ["3A2E44", "74566A"], 0.04),
                           box([0.4, 0.7, 0.4], [x + 0.8, 0.1, -8.4], BRICK, 0.03))]
    return [*street(CROSSING, gates(22), ways), *stripes, *roofs, *sheds,
            *lamps(CROSSING, (-1, -4), (1, -4), (-1, 2), (1, 2))]


# ---- A canal, with the gas barge, and a bridge at either end

CANAL = [oblong(-6.4, -11, -1.4, 11), oblong(1.4, -11, 6.4, 11), oblong(-1.4, -7.4, 1.4, -4.4),
         oblong(-1.4, 3.4, 1.4, 6.4)]


def canal():
    return [*street(CANAL, gates(22, -3.8, 3.8), [oblong(-5, -11, -2.6, 11), oblong(2.6, -11, 5, 11),
                                                  oblong(-1.4, -6.9, 1.4, -4.9), oblong(-1.4, 3.9, 1.4, 5.9)]),
            *hull(5.6, 1.8, 0.7, [0, -0.95, -0.5], ["2A3450", "6A7A9A"]),
            *[turned([[0.5, 0], [0.5, 0.7], [0.3, 0.86], [0, 0.9]], [0, -0.7, z], ["2E5A5A", "AA8E85"], 14)
                for z in (-1.9, -0.5, 0.9)], *lamps(CANAL, (-1, -7), (1, -2), (-1, 2), (1, 8))]


# ---- Backyards: walls with doors in them, and somebody's washing

YARDS = [oblong(-6.4, -11, 6.4, 11)]


def wall(x, z, length, turn=0):
    return obstacle("YardWall", x, z, (length, 0.5), [
        {"wall": [length, 0.9, 0.42], "tile": 0.3, "seed": 3, "tint": BRICK},
        box([length + 0.08, 0.12, 0.54], [0, 0.95, 0], FLAGS, 0.04)], turn)


def yards():
    parts = [oblong(-6.4, -11, 0, -5), oblong(0, -11, 6.4, -3), oblong(-6.4, -5, 0, 1.4), oblong(0, -3, 6.4, 11),
             oblong(-6.4, 1.4, 0, 11)]
    tints = (FLAGS, SETTS, ["514A48", "726866"], FLAGS, SETTS)
    cloths = [box([0.7, 0.03, 1.0], [x, 0.03, z], color, 0.01, turnY=turn)
              for x, z, color, turn in ((4.6, 8, "7E8CA8", 14), (-4.8, -3, "A8A08A", -20))]
    return [foot(YARDS[0], UNDER),
            *[shape for i, (area, tint) in enumerate(zip(parts, tints))
              for shape in laid(area, bond((1.4, 0.6, 0.8, 1.2, 0.6)[i], 1.2, i, (0, 0, 90, 90, 0)[i]), tint, i)],
            kerb(YARDS, gates(22), 0.4, 0.5, BRICK, 0.12), *cloths, *puddles(5, 9, 16, 0, 4, "263654", "4E6894"),
            *lamps(YARDS, (-1, -7), (1, -1), (-1, 5))]


# ---- The tram depot: one track in, three on

DEPOT = [oblong(-6.6, -11, 6.6, 8), oblong(-2.8, 8, 2.8, 11)]


def tram(x, z, color, turn=0):
    windows = [box([1.74, 0.34, 0.66], [0, 0.82, 0.95 * i - 1.9], ["E0B860", "FFE49A"], 0.03, glow=0.35)
               for i in range(5)]
    return obstacle("Tram", x, z, (1.8, 5.4),
                    [box([1.7, 0.9, 5.3], [0, 0.62, 0], color, 0.12),
                     box([1.86, 0.16, 5.5], [0, 1.14, 0], ["4E5A82", "98A4C4"], 0.07), *windows,
                     *[box([0.8, 0.1, 0.7], [0, 1.26, at], ["2E3A54", "6A7CA4"], 0.03) for at in (-1.5, 1.5)],
                     box([0.34, 0.14, 4.4], [0, 1.27, 0], color, 0.03),
                     rod([0.05, 0.04, 1.5], [0, 1.3, 0], IRON, 5, lean=[0, -0.8]),
                     box([1.5, 0.24, 4.6], [0, 0.14, 0], "1C2444", 0.04)],
                    turn)


def depot():
    lines = [[(0, -11), (0, -8), (0, 11)], [(0, -9), (-2.4, -6), (-4.7, -2.4), (-4.7, 7.6)],
             [(0, -9), (2.4, -6), (4.7, -2.4), (4.7, 7.6)]]
    return [foot(DEPOT[0], UNDER), foot(DEPOT[1], UNDER), *[shape for area in DEPOT
                                                            for shape in laid(area, bond(0.75, 1.5, 3), ROAD, 4)],
            kerb(DEPOT, gates(22), 0.4, 0.4, BRICK, 0.12), *[shape for line in lines for shape in tracks(line, *RAIL)],
            *[box([0.9, 0.1, 0.2], [x, 0.3, 7.5], ["A87838", "E8C070"], 0.03) for x in (-4.7, 4.7)],
            *lamps(DEPOT, (-1, -6), (1, -6), (-1, 4), (1, 4))]


# ---- On top of a gasholder that has gone down: a lid of iron between its columns

HOLDER = [bow(0, 0.6, 6.5, 11.25, 371.25, 16, 8), oblong(-2.4, -11, 2.4, -6), oblong(-2.4, 7, 2.4, 11)]


def holder():
    columns = [shape for i in range(8) for x, z in bow(0, 0.6, 7.2, 45 * i + 22.5, 45 * i + 23, 2, 8.7)[:1] if z > -9
               for shape in (rod([0.16, 0.13, 2.2 if z > 2 else 1.3], [x, -1.2, z], ["3A4460", "8E9AB8"], 8),
                             ball(0.2, [x, 1.1 if z > 2 else 0.2, z], "D8A84A", 8))]
    ribs = [{"group": [box([0.16, 0.03, 5.4], [0, 0.03, 3.6], ["6E6264", "A9928B"], 0.008)], "turnY": 45 * i + 22.5,
             "move": [0, 0, 0.6]} for i in range(8)]
    rivets = [{"ball": 0.07, "segments": 5, "scale": [1, 0.5, 1],
               "move": [round(r * sin(i * pi / n), 2), 0.03, round(0.6 + r * cos(i * pi / n), 2)], "color": "B6A49F"}
              for r, n in ((2.2, 8), (4.3, 16)) for i in range(2 * n)]
    return [*[foot(area, ["2E262C", "5E5054"]) for area in HOLDER],
            *laid(HOLDER[0], rows_around(0, 0.6, 2.15, 2.6, 9), ["4E4A50", "625C60"], 4),
            *[shape for area in HOLDER[1:] for shape in laid(area, bond(1.2, 1.4, 5), FLAGS, 5, 0.02)], *ribs, *rivets,
            *columns, kerb(HOLDER, gates(22), 0.3, 0.3, ["3A4460", "8E9AB8"], 0.05),
            *lamps(HOLDER, (-1, -8), (1, -8), (-1, 9), (1, 9))]


# ---- Mains: pipes as thick as barrels, laid through the street

MAINS = [oblong(-6.4, -11, 6.4, 11)]


def main_pipe(x, z, length, turn=0):
    r = 0.46
    tube = {"tube": [[-length / 2, 0.5, 0, r], [length / 2, 0.5, 0, r]], "segments": 12, "steps": 1,
            "color": ["2E4A54", "7EA8A4"], "gloss": 0.6}
    rings = [{"tube": [[at - 0.1, 0.5, 0, r + 0.1], [at + 0.1, 0.5, 0, r + 0.1]], "segments": 12, "steps": 1,
              "color": BRONZE, "gloss": 1}
             for at in (-length / 2 + 0.1, 0, length / 2 - 0.1)]
    return obstacle("Main", x, z, (length, 1), [tube, *rings], turn)


def mains():
    trench = [oblong(-6.4, -4.6, 0.4, -2.4), oblong(-0.2, 0.2, 6.4, 2.2)]
    return [*street(MAINS, gates(22), [oblong(-2.3, -11, 2.3, 11)]), *[plain(area, "403938", 0.04) for area in trench],
            *lamps(MAINS, (-1, -7), (1, -4), (-1, 4), (1, 6))]


# ---- A lock that has run dry: all gutters lead to the drain in which the Undertow lives

LOCK = [oblong(-6.9, -8.4, 6.9, 11), oblong(-3, -11, 3, -8.4)]


def dry_lock():
    gutters = []
    for arm in range(4):
        spiral = [(round((0.9 + 0.62 * i) * sin(arm * pi / 2 + 0.3 * i), 2),
                   round(4 + (0.9 + 0.62 * i) * cos(arm * pi / 2 + 0.3 * i), 2)) for i in range(18)]
        inside = [point for point in spiral if holds(oblong(-6.6, -8, 6.6, 10.7), *point)]
        gutters += [path(inside, 0.62, "28365A", 0.03, 1, 0), path(inside, 0.34, "48689A", 0.04, 1, 0.04)]
    grate = [box([2, 0.05, 2], [0, 0.05, 4], "1C2444", 0.02),
             *[box([0.16, 0.05, 1.8], [0.36 * i, 0.075, 4], ["6A749A", "98A4C4"], 0.01) for i in range(-2, 3)]]
    doors = [box([6.4, 1.1, 0.4], [way * 6.2, -0.3, 11.6], ["3E3A4A", "7E6E78"], 0.05, turnY=way * 14)
             for way in (-1, 1)]
    marks = [box([0.5, 0.02, 0.08], [way * 6.5, 0.03, -7 + 1.2 * i], "A8B4D0", 0.004) for way in (-1, 1)
             for i in range(14)]
    return [*[foot(area, UNDER) for area in LOCK],
            *[shape for i, area in enumerate(LOCK) for shape in laid(area, bond(1.9, 1.6, 5 + i), ROAD, 4)], *gutters,
            *grate, *doors, *marks, kerb(LOCK, gates(22), 0.5, 0.4, ["3A466A", "7C8AB0"], 0.16),
            *lamps(LOCK, (-1, -5), (1, -5), (-1, 7), (1, 7))]


# ---- The light of a great window lies over the square, and nobody knows where the window is

WINDOW = [[(-2.8, -11), (2.8, -11), (2.8, -8.6), (6.9, -6), (6.9, 8), (4.6, 11), (-4.6, 11), (-6.9, 8), (-6.9, -6),
           (-2.8, -8.6)]]


def window_light():
    def pane(left, near, right, far):
        """It falls aslant."""
        return [(round(x + 0.22 * (z - 2), 2), z) for x, z in oblong(left, near, right, far)]
    glass = [plain(pane(x, z, x + 2.1, z + 2.9), color, 0.034) for row, z in enumerate((-3.4, -0.2, 3))
             for x, color in zip(
        (-3.6, -1.2, 1.2), (("6A5A3A", "705E3C", "6A5A3A"), ("6C5C3C", "786440", "705E3C"),
                            ("705E3C", "806A44", "74603E"))[row])]
    arch = [plain([(x + 0.22 * (z - 2), z) for x, z in bow(-0.15, 6.2, 3.45, -90, 90, 15)], "74603E", 0.034)]
    shade_of_frame = [plain(pane(x, 5.9, x + 0.3, 9.4), "494240", 0.042) for x in (-1.5, 0.9)]
    feet = [box([0.5, 0.02, 0.9], [x, 0.04, z], "463E3C", 0.006, turnY=turn)
            for x, z, turn in ((-5.4, -4.6, 30), (-4.2, -3, 30), (4.8, 5.8, 200), (5.6, 4, 200))]
    return [*street(WINDOW, gates(22), (), 45), *glass, *arch, *shade_of_frame, *feet,
            *lamps(WINDOW, (-1, -4), (1, -4), (-1, 6), (1, 6))]


# ---- Four manholes, and the sewer that joins them

SEWER = [oblong(-5.9, -11, 5.9, 11)]
HOLES = ((-3.5, 2), (3.5, 2), (-2, 6), (2, 6))


def manholes():
    arches = [shape for (a, b), (c, d) in ((HOLES[0], HOLES[2]), (HOLES[2], HOLES[3]), (HOLES[3], HOLES[1]),
                                           ((0, -11), (-3.5, 2)), ((0, -11), (3.5, 2))) for shape in (
        path([(a, b), (c, d)], 1, "2E3A5E", 0.04, 1, 0), path([(a, b), (c, d)], 0.66, "465480", 0.046, 1, 0))]
    lids = [shape for x, z in HOLES for shape in (
        turned([[1.05, 0], [0.98, 0.07], [0, 0.07]], [x, 0.03, z], ["4E5A82", "7C8AB0"], 20, 30),
        turned([[0.8, 0], [0, 0.01]], [x, 0.1, z], "141A34", 20),
        *[box([1.5, 0.03, 0.12], [x, 0.115, z + at], "6A749A", 0.01) for at in (-0.36, 0, 0.36)])]
    return [*street(SEWER, gates(22)), *arches, *lids, *lamps(SEWER, (-1, -6), (1, -6), (-1, 8), (1, 8))]


# ---- A courtyard with a pump, laid in two colours by somebody patient

COURT = [oblong(-4.8, -5.6, 4.8, 6.6), oblong(-2.3, -9, 2.3, -5.6), oblong(-2.3, 6.6, 2.3, 9)]


def courtyard():
    tiles = [plain(oblong(x, z, x + 1.14, z + 1.14), "8C9A86" if (i + k) % 2 else "534A48", 0.03)
             for i, x in enumerate(-4.2 + 1.2 * n for n in range(7))
             for k, z in enumerate(-4 + 1.2 * n for n in range(8))]
    pots = [shape for x, z in ((-5.5, 5.8), (5.5, 5.8), (5.5, -4.8), (-5.5, -4.8)) for shape in (
        turned([[0.3, -0.5], [0.46, 0.3], [0.5, 0.36], [0, 0.34]], [x, 0, z], BRICK, 10, 30),
        {"blades": [18, 0.9, 0.6], "width": 0.1, "color": ["2E4A4A", "9D8783"], "move": [x, 0.3, z]})]
    return [*street(COURT, gates(18)), *tiles, *pots, *lamps(COURT, (1, -1), (-1, 3))]


# ---- The viaduct: three tracks, and no tram for years

VIADUCT = [oblong(-4.9, -13, 4.9, 13)]


def viaduct():
    piers = [box([11.4, 1.2, 1.6], [0, -0.9, z], BRICK, 0.06) for z in (-9, -3, 3, 9)]
    switches = [box([0.9, 0.06, 0.5], [x, 0.04, z], ["3A466A", "7C8AB0"], 0.02)
                for x, z in ((-1.6, -8), (1.6, -2), (-1.6, 9))]
    return [foot(VIADUCT[0], UNDER, 0.5), *piers, *laid(VIADUCT[0], bond(0.9, 1.6, 5), ROAD, 4), *switches,
            *[shape for x in (-3.2, 0, 3.2) for shape in tracks([(x, -13), (x, 13)], *RAIL)],
            kerb(VIADUCT, gates(26), 0.4, 0.4, BRICK, 0.12), *lamps(VIADUCT, (-1, -6), (1, -1), (-1, 4), (1, 9))]


GROUNDS = {"Causeway": (VIADUCT, viaduct, []), "BossBasin": (WINDOW, window_light, []),
           "BossBasinUndertow": (LOCK, dry_lock, []),
           "BellPit": (SEWER, manholes, []), "WellHouse": (COURT, courtyard, [])}
ROOMS = {
    "Holder": room(HOLDER, holder, [], 13.4, post=(0, 3.4)),
    "Crossing": room(CROSSING, crossing, [], 13.4, post=(0, 3.4)),
    "Canal": room(CANAL, canal, [solid("Crate", 5.8, -9.8, 20), solid("Urn", -5.8, 9.8)], 12.8, entry=-3.8, way_on=3.8,
                  post=(3.8, 4.6), portals=((-5, -1), (5, 0.4))),
    "Yards": room(YARDS, yards, [wall(0, -7.8, 3.4, 90), wall(-4.6, -5, 3.6), wall(-0.9, -5, 1.8), wall(4, -3, 4.8),
                                 wall(0, -0.6, 4.2, 90),
                                 wall(-4, 1.5, 4.8), wall(0, 7.4, 4, 90)], 12.8, entry=-3, way_on=3, post=(2.6, 4)),
    "Depot": room(DEPOT, depot, [tram(-4.7, 1.6, ["5A3A44", "B0685E"]), tram(4.7, -0.4, ["2E4A5A", "6E9AA6"])], 13.4,
                  post=(0, 3.2)),
    "Mains": room(MAINS, mains, [main_pipe(-3.4, -3.5, 6), main_pipe(3.5, 1.2, 5.8), main_pipe(-5, 7.6, 2.6, 60)], 12.8,
                  post=(-2, 1.4)),
}
