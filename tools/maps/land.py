"""Ground of any outline: stones and boards that are cut at its edge, what stands along it, and the water around it.

An area is a list of corners (x, z). Areas that touch are one land: only where it ends there is a shore."""
import random
from math import atan2, ceil, cos, degrees, dist, pi, radians, sin

from arenas import shade
from dressing import LANE, put
from layout import Layout
from pieces import brink, prop
from shapes import box
from template import node

JOINT = 0.035  # beside each stone


def sides(area):
    return zip(area, [*area[1:], area[0]])


def oblong(left, near, right, far):
    return [(left, near), (right, near), (right, far), (left, far)]


def bow(x, z, radius, start=0, end=360, count=24, depth=None):
    """Corners on a round, from one direction to another: 0 is ahead, 90 to the right."""
    whole = (end - start) % 360 == 0
    return [(round(x + radius * sin(radians(turn)), 2), round(z + (depth or radius) * cos(radians(turn)), 2))
            for turn in (start + (end - start) * i / (count if whole else count - 1) for i in range(count))]


def against_the_clock(area):
    return area if sum(a[0] * b[1] - b[0] * a[1] for a, b in sides(area)) > 0 else area[::-1]


def holds(area, x, z):
    inside = False
    for (a, b), (c, d) in sides(area):
        if (b > z) != (d > z) and x < a + (z - b) * (c - a) / (d - b):
            inside = not inside
    return inside


# ---- Tiles: each without dents, against the clock; they cover more than any room

REACH = 16


def bond(depth, stretch=1.4, seed=1, turn=0):
    """Rows of stones, or of boards if they are long."""
    dice, tiles = random.Random(seed), []
    for row in range(-ceil(REACH / depth), ceil(REACH / depth)):
        left = -REACH - dice.random() * depth * stretch
        while left < REACH:
            right = left + depth * stretch * dice.uniform(0.75, 1.25)
            tiles.append(oblong(left, row * depth, right, (row + 1) * depth))
            left = right
    return slanted(tiles, turn)


def slanted(tiles, turn):
    a, b = cos(radians(turn)), sin(radians(turn))
    return [[(x * a + z * b, z * a - x * b) for x, z in tile] for tile in tiles] if turn else tiles


def herringbone(depth, turn=45):
    """Bricks, each across the end of the next."""
    count, tiles = ceil(1.5 * REACH / depth), []
    for column in range(-count, count):
        for row in range(-count, count):
            x, z = column * depth, row * depth
            if (column - row) % 4 == 0:
                tiles.append(oblong(x, z, x + 2 * depth, z + depth))
            elif (column - row) % 4 == 3:
                tiles.append(oblong(x, z, x + depth, z + 2 * depth))
    return slanted(tiles, turn)


def crazed(size, seed=1, gap=0.0):
    """As mud, salt and ice crack: each piece ends halfway to its neighbours."""
    dice, count = random.Random(seed), ceil(REACH / size)
    hearts = {(i, k): (size * (i + dice.uniform(-0.36, 0.36)), size * (k + dice.uniform(-0.36, 0.36)))
              for i in range(-count, count + 1) for k in range(-count, count + 1)}
    tiles = []
    for (i, k), (x, z) in hearts.items():
        tile = oblong(x - 2 * size, z - 2 * size, x + 2 * size, z + 2 * size)
        for near in ((i + a, k + b) for a in range(-2, 3) for b in range(-2, 3) if a or b):
            if near in hearts:
                p, q = hearts[near]
                far = dist((x, z), (p, q))
                tile = on_side(tile, lambda at: far / 2 - gap - ((at[0] - x) * (p - x) + (at[1] - z) * (q - z)) / far)
        tiles.append(tile)
    return tiles


def combs(side):
    """Six-sided stones."""
    across, along = side * 1.5, side * 3 ** 0.5
    return [[(column * across + side * cos(pi * i / 3), (row + column % 2 / 2) * along + side * sin(pi * i / 3))
             for i in range(6)] for column in range(-ceil(REACH / across), ceil(REACH / across) + 1)
            for row in range(-ceil(REACH / along), ceil(REACH / along) + 1)]


def rows_around(x, z, depth, width=1.2, most=REACH):
    """In rounds about a place."""
    tiles = []
    for row in range(int(most / depth)):
        near, far = row * depth, (row + 1) * depth
        count = max(5, round(2 * pi * (near + far) / 2 / width))
        for i in range(count):
            a, b = (2 * pi * (i + k + row % 2 / 2) / count for k in (0, 1))
            corners = [(x + r * sin(t), z + r * cos(t)) for r, t in ((near, b), (far, b), (far, a), (near, a))]
            tiles.append(corners if row else corners[1:])
    return [against_the_clock(tile) for tile in tiles]


def on_side(area, beyond):
    """What of it lies on one side of a line, where `beyond` is above 0."""
    kept = []
    for start, end in sides(area):
        first, last = beyond(start), beyond(end)
        if first >= 0:
            kept.append(start)
        if first * last < 0:
            part = first / (first - last)
            kept.append((start[0] + (end[0] - start[0]) * part, start[1] + (end[1] - start[1]) * part))
    return kept


def cut(area, tile):
    """What of an area lies on a tile."""
    for (a, b), (c, d) in sides(tile):
        area = on_side(area, lambda at: (c - a) * (at[1] - b) - (d - b) * (at[0] - a))
        if len(area) < 3:
            return []
    return area


def tidied(corners):
    """Without corners that say nothing, and none at all for a splinter."""
    kept = []
    for corner in corners:
        if not kept or dist(corner, kept[-1]) > 0.09:
            kept.append(corner)
    while len(kept) > 2 and dist(kept[0], kept[-1]) < 0.09:
        kept.pop()
    size = abs(sum(a[0] * b[1] - b[0] * a[1] for a, b in sides(kept))) / 2 if len(kept) > 2 else 0
    around = sum(dist(a, b) for a, b in sides(kept)) if size else 1
    return [[round(x, 2), round(z, 2)] for x, z in kept] if size > 0.06 and size / around > 0.06 else []


def laid(area, tiles, tint, seed=1, y=0.0):
    """A floor of such tiles, in a few shades between two colours."""
    dice, shades = random.Random(seed), [[] for _ in range(4)]
    low, high = ((min(way), max(way)) for way in zip(*area))
    for tile in tiles:
        if all(min(way) < most and max(way) > least for way, (least, most) in
               zip(zip(*tile), zip((low[0], high[0]), (low[1], high[1])))):
            stone = tidied(cut(area, tile))
            if stone:
                dice.choice(shades).append(stone)
    return [{"tiles": stones, "bevel": JOINT, "move": [0, round(y + 0.004 * i, 3), 0],
             "color": [shade(between(tint, i / 3), 0.7), between(tint, i / 3)]}
            for i, stones in enumerate(shades) if stones]


def cracked(area, tint, veins, size, seed, gap=0.05):
    """One piece once, and what has grown in its cracks."""
    return [plain(area, veins, -0.012), *laid(area, crazed(size, seed, gap), tint, seed)]


def between(tint, part):
    pairs = [(int(tint[0][i:i + 2], 16), int(tint[1][i:i + 2], 16)) for i in (0, 2, 4)]
    return "".join(f"{round(a + (b - a) * part):02X}" for a, b in pairs)


def plain(area, color, y=0.0, thickness=0.02, bevel=0.005):
    """One flat piece."""
    return {"outline": [[round(x, 2), round(z, 2)] for x, z in area], "thickness": thickness, "bevel": bevel,
            "turnX": 90, "move": [0, round(y - thickness / 2, 3), 0], "color": color}


def foot(area, color, depth=1.5, top=-0.1):
    """What it stands on, down to the sea."""
    return plain(area, color, top, depth, 0.06)


# ---- Where land ends

def shores(areas, step=0.25):
    """Straight pieces of it, the water to the right: from, to."""
    areas = [against_the_clock(area) for area in areas]
    result = []
    for area in areas:
        for (a, b), (c, d) in sides(area):
            length = dist((a, b), (c, d))
            count = max(1, round(length / step))
            out = (d - b) / length, (a - c) / length
            free = []
            for i in range(count):
                x, z = (p + (q - p) * (i + 0.5) / count + 0.12 * way for p, q, way in ((a, c, out[0]), (b, d, out[1])))
                free.append(not any(holds(other, x, z) for other in areas if other is not area))
            start = None
            for i, open_there in enumerate([*free, False]):
                if open_there and start is None:
                    start = i
                elif not open_there and start is not None:
                    result.append(tuple((a + (c - a) * k / count, b + (d - b) * k / count) for k in (start, i)))
                    start = None
    return result


def is_open(point, gates):
    return any(abs(point[0] - x) < reach and abs(point[1] - z) < 1.2 for x, z, reach in gates)


def kerb(areas, gates, width, height, color, out=0.0, bevel=0.04, y=0.0, step=1.6):
    """Along the shore, but not where one comes in or goes on: (x, z, half its width) each."""
    result = []
    for start, end in shores(areas):
        length = dist(start, end)
        count = max(1, round(length / step))
        way = (end[0] - start[0]) / length, (end[1] - start[1]) / length
        for i in range(count):
            x, z = (a + (b - a) * (i + 0.5) / count for a, b in zip(start, end))
            if not is_open((x, z), gates):
                result.append({"box": [round(length / count + 0.02, 2), height, width], "bevel": bevel,
                               "turnY": round(degrees(atan2(-way[1], way[0])), 1),
                               "move": [round(x + way[1] * out, 2), round(y + height / 2, 3),
                                        round(z - way[0] * out, 2)]})
    return {"group": result, "color": color}


def along(areas, gates, step, out=0.3):
    """Places along the shore, and how one turns there to look at the water."""
    result, rest = [], step / 2
    for start, end in shores(areas):
        length = dist(start, end)
        way = (end[0] - start[0]) / length, (end[1] - start[1]) / length
        while rest < length:
            x, z = (a + b * rest for a, b in zip(start, way))
            if not is_open((x, z), gates):
                result.append((round(x + way[1] * out, 2), round(z - way[0] * out, 2),
                               round(degrees(atan2(way[1], -way[0])))))
            rest += step
        rest -= length
    return result


def set_along(areas, gates, step, pieces, out=0.3, turns=None):
    return [put(pieces[i % len(pieces)], x, z, turn if turns is None else turns * i % 360)
            for i, (x, z, turn) in enumerate(along(areas, gates, step, out))]


def rope(points, height, radius, color, sag=0.2, most=4.5):
    """From one place to the next, as long as they are neighbours."""
    result = []
    for (a, b, _), (c, d, _) in zip(points, points[1:]):
        if dist((a, b), (c, d)) < most:
            result.append({"tube": [[a, height, b, radius], [(a + c) / 2, height - sag, (b + d) / 2, radius],
                                    [c, height, d, radius]], "segments": 5, "steps": 2})
    return {"group": result, "color": color}


# ---- Water, to be walked into by nobody

BANK = 0.9
# Beside a boss nobody stands on what runs along the shore, nor seems to stand in the water.
STANDS_BACK = 0.25


def deep(x, z, width, depth, turn=0):
    return brink(*(round(size, 2) for size in (x, z, width, depth)), round(turn, 1))


def water(areas, width, length, back=0.0):
    """Along every shore, and over all that lies beyond. It begins so far before it."""
    result = []
    for start, end in shores(areas):
        long = dist(start, end)
        way = (end[0] - start[0]) / long, (end[1] - start[1]) / long
        middle, out = [(a + b) / 2 for a, b in zip(start, end)], (way[1], -way[0])
        if abs(middle[0]) > width / 2 + 0.01 or abs(middle[1]) > length / 2 - 0.01:
            continue
        x, z = (a + b * (BANK - back) / 2 for a, b in zip(middle, out))
        result.append(deep(x, z, long, BANK + back, degrees(atan2(-way[1], way[0]))))
    near = [(a * 0.75, b * 0.75) for a in (-1, 0, 1) for b in (-1, 0, 1)]
    rows = []
    for row in range(int(length)):
        z = row + 0.5 - length / 2
        columns = [column + 0.5 - width / 2 for column in range(int(width))]
        wet = [not any(holds(area, x + a, z + b) for area in areas for a, b in near) for x in columns]
        runs, start = [], None
        for column, there in enumerate([*wet, False]):
            if there and start is None:
                start = column
            elif not there and start is not None:
                runs.append((start, column))
                start = None
        rows.append(runs)
    open_runs = {}
    for row, runs in enumerate([*rows, []]):
        for run in [run for run in open_runs if run not in runs]:
            first = open_runs.pop(run)
            result.append(deep((run[0] + run[1] - width) / 2, (first + row - length) / 2, run[1] - run[0], row - first))
        for run in runs:
            open_runs.setdefault(run, row)
    return result


# ---- Rooms

def ways(place, length, entry=0, way_on=0):
    """Where one has come from, and where the road goes on."""
    return [node("Behind", [entry, 0, -length / 2], include=f"@Behind{place.name}"),
            node("Ahead", [way_on, 0, length / 2], include=f"@Ahead{place.name}{place.view}")]


def gates(length, entry=0, way_on=0):
    return [(entry, -length / 2, 2.5), (way_on, length / 2, 2.5)]


def lamps(areas, *places):
    """At the shore: to the left (-1) or to the right (1), and how far ahead."""
    def shore(side, z):
        return max(0.1 * i for i in range(80) if any(holds(area, side * 0.1 * i, z) for area in areas))
    return [prop("Lantern", round(side * (shore(side, z) + 0.35), 2), z) for side, z in places]


def room(areas, scene, solids=(), width=12, length=22, entry=0, way_on=0, post=None, **more):
    """`scene` gives what lies there, for a place. Whoever comes in has made his first steps in the dark."""
    layout = Layout(width, length, solids=[*water(areas, width, length), *solids], player=(entry, 2 - length / 2),
                    post=post or (way_on, 3.4),
                    scene=lambda place: [*scene(), *ways(place, length, entry, way_on)], lands=areas, **more)
    for step in [(entry, 2.5 + 0.5 * i - length / 2) for i in range(4)]:
        if not layout.is_free(*step):
            break
        layout.player = step
    return layout


SIZES = {"BossBasin": (14, 22), "Causeway": (10, 26), "BellPit": (12, 22), "WellHouse": (10, 18)}


def open_part(areas, length, passes=5.4):
    """From where to where a ground is so wide that one gets past a boss, who fills a mere way."""
    def width(z):
        return 0.2 * sum(any(holds(area, 0.2 * x + 0.01, z) for area in areas) for x in range(-40, 41))
    wide = [z for z in (0.25 * i for i in range(round(1 - 2 * length), round(2 * length))) if width(z) >= passes]
    return wide[0], wide[-1]


def closed_ahead(areas, length):
    """The way on: nobody is to be held there by a boss. Where one comes in there has to be room for both."""
    near, far = open_part(areas, length)
    if near + length / 2 > 2.5:
        raise ValueError(f"a boss would hold whoever flees to where he came in: {near - 0.25} is the first open place")
    return [deep(0, (far + length / 2) / 2, LANE + 1, length / 2 - far)] if length / 2 - far > 0.5 else []


def own_ground(name, areas, scene, solids):
    """How a place draws a room that many have: what happens there stays the same."""
    width, length = SIZES[name]
    closed = closed_ahead(areas, length) if name in ("BossBasin", "Causeway") else []
    return dict(solids=[*water(areas, width, length, STANDS_BACK if name != "WellHouse" else 0), *closed, *solids],
                scene=lambda place: [*scene(), *ways(place, length)], lands=areas)


def tracks(points, sleeper, rail, gauge=0.62):
    """Rails for carts, flush with the ground."""
    sleepers, rails = [], []
    for (a, b), (c, d) in zip(points, points[1:]):
        length = dist((a, b), (c, d))
        turn, count = round(degrees(atan2(c - a, d - b)), 1), max(1, round(length / 0.9))
        sleepers += [box([2.1, 0.03, 0.3],
                         [round(a + (c - a) * (i + 0.5) / count, 2), 0.025, round(b + (d - b) * (i + 0.5) / count, 2)],
                         sleeper, 0.008, turnY=turn) for i in range(count)]
        rails += [{"group": [box([0.1, 0.05, length + 0.06], [gauge, 0, 0], rail, 0.01, mirror=True)], "turnY": turn,
                   "move": [(a + c) / 2, 0.05, (b + d) / 2]}]
    return sleepers + rails
