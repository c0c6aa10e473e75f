"""What light, water and years have made of a ground. It is brighter on the way to the post, its boards have nails and gaps,
its stones cracks and moss, and each place leaves something of its own on it.

All of it lies flat and stays close to the colour of its floor: whoever fights there, a warning or a coin is seen first."""
import random
from dataclasses import dataclass
from math import cos, dist, exp, pi, sin

from arenas import shade
from heights import is_flat, parted
from land import between, cut, holds, sides

LEVELS = 0.055  # from one tone to the next
LIFT = 0.004  # of what lies on a stone
OVER = 0.018  # of what lies on several: their tops are not quite level


# ---- Marks: outlines around a place, one metre being one metre

def turned(points, size, dice):
    turn = dice.uniform(0, 2 * pi)
    return [(size * (x * cos(turn) - z * sin(turn)), size * (x * sin(turn) + z * cos(turn))) for x, z in points]


def blob(size, dice, corners=14):
    """A puddle, a stain, a drift."""
    bends = [(n, dice.uniform(0.05, 0.15), dice.uniform(0, 2 * pi)) for n in (2, 3)]
    ways = [2 * pi * i / corners for i in range(corners)]
    reach = [0.85 + sum(deep * sin(n * way + shift) for n, deep, shift in bends) for way in ways]
    return turned([(r * cos(way), 0.66 * r * sin(way)) for way, r in zip(ways, reach)], size, dice)


def crack(size, dice):
    """It begins wide and gets lost."""
    middle = [(-1, 0), (-0.3, dice.uniform(-0.2, 0.2)), (0.3, dice.uniform(-0.3, 0.3)), (1, 0)]
    wide = [half / size for half in (0.035, 0.03, 0.02)]
    return turned([(x, z + w) for (x, z), w in zip(middle, wide)] + [middle[3]] + [
        (x, z - w) for (x, z), w in zip(middle[2::-1], wide[::-1])], size, dice)


def star(size, dice, points=5, inner=0.42):
    return turned([((1 if i % 2 else inner) * sin(pi * i / points), (1 if i % 2 else inner) * cos(pi * i / points))
                   for i in range(2 * points)], size, dice)


def chip(size, dice):
    """A splinter of glass, ice or bone."""
    return turned([(-1, dice.uniform(-0.2, 0.2)), (dice.uniform(-0.4, 0.2), 0.5), (1, 0.1), (0.2, -0.4)], size, dice)


def leaf(size, dice):
    return turned([(-1, 0), (-0.3, 0.26), (0.4, 0.2), (1, 0), (0.4, -0.2), (-0.3, -0.26)], size, dice)


def dot(size, dice):
    return turned([(cos(pi * i / 3), sin(pi * i / 3)) for i in range(6)], size, dice)


def shell(size, dice):
    """A fan."""
    return turned([(0, 0), *[(sin(way), cos(way)) for way in (-0.9, -0.45, 0, 0.45, 0.9)]], size, dice)


def cog(size, dice):
    return star(size, dice, 9, 0.76)


def lozenge(size, dice):
    return [(size, 0), (0, size), (-size, 0), (0, -size)]


# ---- What each place has: on single stones or boards (how many of a hundred, mark, size, colour), and strewn over
# several (how many in a room, mark, size, colours from outside to the middle). A number as colour is a shade of the ground.

@dataclass
class Wear:
    joints: str = ""  # what grows or lies in them
    stones: tuple = ()
    strewn: tuple = ()
    grown: float = 0.2  # so many stones have some of it


CRACKS = (9, crack, 0.42, 0.74)

PLACES = {
    1: Wear("5E8A4E", (CRACKS,),
            ((5, blob, 1.1, (0.94,)), (5, blob, 0.9, (1.07,)), (12, leaf, 0.13, ("9AB070",)),
             (10, dot, 0.06, ("B8C4D8",)))),
    2: Wear(strewn=((5, blob, 0.8, ("54788E", "7098B0", "A4C8D8")), (7, leaf, 0.16, ("A8B4BC",)))),
    3: Wear("3E7E72", (CRACKS, (4, lozenge, 0.2, "8A8060")),
            ((4, blob, 0.9, ("42747E", "54909A", "74B0B4")), (9, shell, 0.13, ("B4C4C4",))), 0.34),
    4: Wear("2C3A32", (CRACKS,),
            ((6, blob, 0.9, ("2E4064", "46628C", "7494B8")), (5, chip, 0.12, ("9AA4BC",)))),
    5: Wear("7C8462", (CRACKS, (7, blob, 0.24, "8E9070")),
            ((5, blob, 0.9, ("54707A", "6E8E96", "90ACB0")), (8, leaf, 0.18, ("C8CCCC",)))),
    6: Wear("98A8B8", (), ((5, blob, 0.9, ("7488A0", "90A0B4")), (9, chip, 0.12, ("C0CAD4",))), 0.2),
    7: Wear("6E8A5E", (CRACKS, (5, lozenge, 0.22, "5E9088")),
            ((5, blob, 0.9, ("2C5A58", "3C7470", "6AA89C")), (12, leaf, 0.14, ("A4B898",)))),
    8: Wear(strewn=((6, blob, 0.9, ("3E5666", "527486", "7A9EAE")),)),
    9: Wear("C4D2E6", (),
            ((7, blob, 1.1, ("98B0C0", "B8CAD6")), (4, crack, 1.4, ("A8C0DC",)), (8, chip, 0.14, ("B4D0E8",))), 0.4),
    10: Wear("5C9A6A", (CRACKS, (5, dot, 0.1, "A0C4B4")),
             ((4, blob, 0.8, ("3C7C7C", "5CA09C", "84C0B8")), (14, leaf, 0.2, ("7CB07C",)),
              (8, star, 0.12, ("D4B8D4",))),
             0.36),
    11: Wear("6A6450", (CRACKS, (8, dot, 0.08, "A08C64"), (4, lozenge, 0.2, "8A7C5C")),
             ((6, cog, 0.3, (0.78,)),), 0.14),
    12: Wear("4E8A92", (CRACKS, (6, dot, 0.09, "B4A0B8")),
             ((9, shell, 0.17, ("C0A8B4",)), (4, blob, 0.9, ("466E88", "5E8CA0", "84B0BC")),
              (6, star, 0.16, ("A88CA8",))),
             0.3),
    13: Wear("4C6A8C", (CRACKS, (6, dot, 0.08, "7CB0B8")), ((9, chip, 0.24, ("8E88A0",)), (10, dot, 0.06, ("84C4C8",))),
             0.24),
    14: Wear("54826A", (CRACKS,),
             ((8, chip, 0.16, ("6EB0A0",)), (7, chip, 0.15, ("7498BC",)), (4, blob, 0.6, ("2E4660", "38557A"))), 0.28),
    15: Wear(strewn=((4, blob, 0.9, (0.88,)),)),
    16: Wear("4C5A94", (CRACKS, (14, star, 0.3, "7C7CA8")),
             ((18, star, 0.17, ("9CA4CC",)), (10, dot, 0.05, ("B0BCE0",)))),
    17: Wear("3E7066", (CRACKS, (9, dot, 0.07, "A47A5C")), ((4, chip, 0.15, ("94A49C",)),),
             0.28),
    18: Wear(strewn=((6, blob, 0.9, ("425874", "587494", "7E9CB8")), (5, chip, 0.14, ("A8A4A8",)))),
}


# ---- A room

def tone(layout, seed):
    """How bright it is: large areas, and the way that one takes."""
    dice = random.Random(seed)
    waves = [(dice.uniform(0.5, 0.95), dice.uniform(0.4, 0.8), dice.uniform(0, 6)) for _ in range(2)]
    post = layout.boss or layout.post

    def at(x, z):
        areas = sum(sin(a * x + b * z + shift) for a, b, shift in waves) / 2
        on_way = exp(-((x - post[0] * (z / 12 + 0.5)) / 2.8) ** 2)
        return 0.11 * areas + 0.1 * on_way + 0.13 * exp(-(dist((x, z), post) / 3.4) ** 2) - 0.1
    return at


def lit(color, by):
    """Bright ground is a little warmer, dark ground bluer."""
    red, green, blue = (int(color[i:i + 2], 16) for i in (0, 2, 4))
    return "".join(f"{max(0, min(255, round(part))):02X}" for part in (
        red * (1 + by * 1.15), green * (1 + by), blue * (1 + by * 0.7)))


def middle(tile):
    return sum(x for x, _ in tile) / len(tile), sum(z for _, z in tile) / len(tile)


def put_at(mark, x, z):
    return [[round(x + a, 2), round(z + b, 2)] for a, b in mark]


def lies_in(mark, tile):
    return all(holds(tile, x, z) for x, z in mark)


def moss(tile, dice):
    """Out of the joint, over one edge."""
    (a, b), (c, d) = dice.choice(list(sides(tile)))
    length = dist((a, b), (c, d))
    x, z = middle(tile)
    if length < 0.5:
        return []
    inwards = [((x - (a + c) / 2) / length, (z - (b + d) / 2) / length)] * 5
    start = dice.uniform(0.04, 0.4)
    along = [start + (min(start + 0.7 / length, 0.96) - start) * i / 4 for i in range(5)]
    depth = [0, dice.uniform(0.05, 0.14), dice.uniform(0.08, 0.2), dice.uniform(0.04, 0.14), 0]
    outer = [(a + (c - a) * k, b + (d - b) * k) for k in (along[4], along[0])]
    return [[round(p, 2), round(q, 2)] for p, q in [
        *[(a + (c - a) * k + i * deep, b + (d - b) * k + j * deep) for k, deep, (i, j) in zip(along, depth, inwards)][1:4],
        *outer]]


def is_board(tile):
    lengths = sorted(dist(a, b) for a, b in sides(tile))
    return len(tile) == 4 and lengths[-1] > 2.6 * lengths[0] and lengths[0] > 0.3


def nails(tile):
    """Two at each end."""
    sizes = [dist(a, b) for a, b in sides(tile)]
    first = sizes.index(max(sizes))
    a, b, c, d = (tile[(first + i) % 4] for i in range(4))  # a to b is long
    inset = 0.13 / max(sizes)
    result = []
    for along in (inset, 1 - inset):
        for across in (0.26, 0.74):
            near, far = ([p + (q - p) * along for p, q in zip(*ends)] for ends in ((a, b), (d, c)))
            x, z = (p + (q - p) * across for p, q in zip(near, far))
            result.append([[round(x + i, 3), round(z + j, 3)] for i, j in ((-0.03, 0), (0, 0.03), (0.03, 0), (0, -0.03))])
    return result


def tiles(stones, color, y, bevel=0.0):
    return {"tiles": stones, **({"bevel": bevel} if bevel else {}), "move": [0, round(y, 3), 0], "color": color}


class Marks:
    """Those of one colour and height are one shape."""

    def __init__(self):
        self.found = {}

    def add(self, mark, color, y):
        if mark:
            self.found.setdefault((color, round(y, 3)), []).append(mark)

    def shapes(self):
        return [tiles(marks, color, y) for (color, y), marks in self.found.items()]


def worn_floor(floor, wear, bright, dice):
    """One shade of a floor, parted by how bright it is."""
    edge, top = floor["color"]
    y, marks, levels = floor["move"][1], Marks(), {}
    for tile in floor["tiles"]:
        level = round(bright(*middle(tile)) / LEVELS)
        color, board = lit(top, level * LEVELS), is_board(tile)
        if board and dice.random() < 0.035:  # long gone, or replaced last week
            color = shade(color, dice.choice((0.84, 1.08)))
        levels.setdefault(color, []).append(tile)
        if board:
            for nail in nails(tile) if dice.random() < 0.5 else ():
                marks.add(nail, shade(top, 0.76), y + LIFT)
        elif dice.random() < wear.grown and wear.joints:
            marks.add(moss(tile, dice), between((lit(top, level * LEVELS), wear.joints), 0.5), y + LIFT)
        for chance, mark, size, tint in wear.stones:
            if dice.random() < chance / 100:
                x, z = middle(tile)
                shape = put_at(mark(size, dice), x, z)
                if lies_in(shape, tile):
                    marks.add(shape, shade(color, tint) if isinstance(tint, float) else between((color, tint), 0.6), y + LIFT)
    return [*[tiles(stones, [shade(color, 0.7), color], y, floor["bevel"]) for color, stones in levels.items()],
            *marks.shapes()]


def is_plain(shape):
    return is_flat(shape) and isinstance(shape["color"], str)


def pool_of_light(floor, post):
    """On ground without stones, such as a lawn or a sail: two steps up to the post."""
    (left, right), (near, far) = ((min(way), max(way)) for way in zip(*floor["outline"]))
    if (right - left) * (far - near) < 16:
        return []
    top = floor["move"][1] + floor["thickness"] / 2
    rounds = [cut(floor["outline"], [(post[0] + reach * sin(way), post[1] + reach * 1.3 * cos(way))
                                     for way in (-2 * pi * i / 20 for i in range(20))]) for reach in (4.4, 2.5)]
    return [tiles([put_at(part, 0, 0)], lit(floor["color"], 0.05 * (i + 1)), top + 0.0015 * (i + 1))
            for i, part in enumerate(rounds) if len(part) > 2]


def surfaces(shapes):
    """What one stands on: outline, height, colour."""
    for shape in shapes:
        if "tiles" in shape:
            for tile in shape["tiles"]:
                yield tile, shape["move"][1], shape["color"][1]
        elif is_plain(shape):
            yield shape["outline"], shape["move"][1] + shape["thickness"] / 2, shape["color"]


def strewn(shapes, wear, layout, dice):
    """Nothing lies in a hole, under what stands there, or half over an edge."""
    grounds, marks = [(area, y, color) for area, y, color in surfaces(shapes) if y > -0.05], Marks()

    def below(x, z):
        found = [(y, color) for area, y, color in grounds if holds(area, x, z)]
        return max(found) if found else None

    for count, mark, size, tints in wear.strewn:
        for _ in range(count):
            x, z = dice.uniform(-0.5, 0.5) * layout.width, dice.uniform(-0.5, 0.5) * layout.length
            reach = size * dice.uniform(0.7, 1.3)
            outline = mark(reach, dice)
            around = [below(x, z), *[below(x + a, z + b) for a, b in outline[::2]]]
            if not layout.is_free(x, z, 0.2 + reach) or not all(around):
                continue
            heights = [y for y, _ in around]
            color = around[0][1]
            if max(heights) - min(heights) > 0.014 or sum(int(color[i:i + 2], 16) for i in (0, 2, 4)) < 150:
                continue
            for i, tint in enumerate(tints):
                small = 1 - 0.32 * i
                marks.add(put_at([(a * small + 0.05 * i * reach, b * small + 0.08 * i * reach) for a, b in outline], x, z),
                          shade(color, tint) if isinstance(tint, float) else between((color, tint), 0.74),
                          max(heights) + OVER + LIFT * i)
    return marks.shapes()


# ---- Lines on a ground: light ones, arcs most of all, would look like what strikes or reaches

LINE = 0.6  # metres wide at most
PAINT = 0.3  # of its colour is left


def on_line(shape):
    """A few places on it, if it is one."""
    x, y, z = shape.get("move", (0, 1, 0))
    if "glow" in shape or y > 0.12 or "ring" in shape:
        return []
    if is_flat(shape):
        edge = list(sides(shape["outline"]))
        area = abs(sum(a * d - b * c for (a, b), (c, d) in edge)) / 2
        return shape["outline"] if 2 * area / sum(dist(*side) for side in edge) < LINE else []
    if "box" in shape and shape["box"][1] <= 0.05 and min(shape["box"]) < LINE:
        return [(x, z)]
    if "lathe" in shape and shape["lathe"][-1][0] > 0 and max(height for _, height in shape["lathe"]) < 0.05:
        reach = shape["lathe"][-1][0]
        return [(x + reach * sin(way), z + reach * cos(way)) for way in range(6)]
    return []


def luminance(color):
    return sum(int(color[i:i + 2], 16) * part for i, part in ((0, 0.3), (2, 0.59), (4, 0.11)))


def faded(shapes):
    """Lines that are lighter than the floor on which they lie have nearly gone."""
    floors = [(tile, shape["color"][1]) for shape in shapes if "tiles" in shape for tile in shape["tiles"]]

    def fade(color, floor):
        return between((floor, color), PAINT) if luminance(color) > luminance(floor) else color

    for shape in shapes:
        floor = next((color for x, z in on_line(shape) for tile, color in reversed(floors) if holds(tile, x, z)), None)
        colors = shape.get("color")
        if floor and isinstance(colors, str):
            shape = shape | {"color": fade(colors, floor)}
        elif floor and all(isinstance(color, str) for color in colors):
            shape = shape | {"color": [fade(color, floor) for color in colors]}
        yield shape


# ---- All of it

def worn(shapes, chapter, layout, seed):
    """A room's ground as it is after all these years."""
    wear, dice, bright, result = PLACES[chapter], random.Random(seed), tone(layout, seed), []
    shapes = list(faded(parted(shapes)))
    for shape in shapes:
        if "tiles" in shape:
            result += worn_floor(shape, wear, bright, dice)
        else:
            result += [shape, *(pool_of_light(shape, layout.boss or layout.post) if is_plain(shape) else ())]
    return parted(result) + strewn(shapes, wear, layout, dice)
