"""16 Star Shoal: at low water the wet sand shows the whole night, and some of its stars are still there in the
morning."""
import random
from functools import partial
from math import cos, pi, sin

from arenas import raised, shade, stones
from dressing import LANE, bank, fence, glow, piece, put, thing
from shapes import ball, box, circle, disc, form, moulding, patch, rod, turned

SAND, BRASS, NIGHT = ["4A5262", "565E6E"], ["7A5630", "F2CC7E"], ["181C38", "1C2242", "22294E", "2A325C"]
WHITE, GOLD, GREEN = "E4ECFF", "FFD890", "90E8D8"
# Where one fights all is fainter: light belongs to blows there, white and gold to those who strike them.
FAINT, WORN = ("7C8ABC", "9A8A78", "5E96A0"), ["40384A", "84745E"]


def twinkle(size, color, x=0.0, z=0.0, y=0.05, turn=0, rays=4, strength=0.12):
    """A pebble that kept its light: long rays and short ones."""
    edge = [[(1 if i % 2 == 0 else 0.26) * size * f(pi * i / rays) for f in (sin, cos)] for i in range(2 * rays)]
    return {"outline": [[round(a, 3), round(b, 3)] for a, b in edge], "thickness": 0.016, "bevel": 0.002, "turnX": 90,
            "turnY": turn, "move": [round(x, 2), y, round(z, 2)], "color": color, "glow": strength}


def spark(size, color, x=0.0, z=0.0, y=0.05, strength=0.12):
    return {"lathe": [[size, 0], [0, size * 0.5]], "segments": 5, "move": [round(x, 2), y, round(z, 2)],
        "color": color,
            "glow": strength}


def brook(width, length, seed, color, z, y, wobble):
    """Still water along the way, with soft bends. At both ends it meets the next piece."""
    dice, sides = random.Random(seed), []
    count = max(4, round(length / 0.55))
    for way in (1, -1):
        waves = [(max(1, round(length / reach)), wobble * share * dice.choice((-1, 1)))
                 for reach, share in ((9, 0.55), (5.2, 0.45), (2.9, 0.2))]
        sides.append([[round(way * width / 2 + sum(size * sin(2 * pi * n * i / count) for n, size in waves), 2),
            round(length * (i / count - 0.5), 2)] for i in range(count + 1)])
    return {"outline": sides[0] + sides[1][::-1], "thickness": 0.01, "bevel": 0.002, "turnX": 90, "move": [0, y, z],
            "color": color}


def milky_way(length, z, seed):
    """The way that one takes. It is as wide as a street, and dust lies along its middle."""
    films = [brook(width, length, seed + (i > 1), color, z, 0.01 + 0.009 * i, wobble) for i, (width, color, wobble) in
             enumerate(((4.9, "485062", 0.5), (4.2, NIGHT[0], 0.5), (3, NIGHT[1], 0.46), (1.9, NIGHT[2], 0.42),
                 (0.9, NIGHT[3], 0.34)))]
    count = max(1, round(length / 5))
    return films + [put(f"ShoalDust{i % 2}", 0, z + length * ((i + 0.5) / count - 0.5), 180 * (i // 2 % 2))
        for i in range(count)]


def dust(number):
    """Five metres of it: close together in the middle, fewer towards the sand."""
    dice, shapes = random.Random(number + 2), []
    for i in range(30):
        x = dice.gauss(0, 0.75)
        shapes.append(spark(dice.choice((0.03, 0.035, 0.05)), dice.choice(FAINT), x,
            dice.uniform(-2.4, 2.4), 0.045))
    for i in range(3):
        shapes.append(twinkle(dice.uniform(0.12, 0.18), FAINT[i], dice.uniform(-1.6, 1.6),
            1.6 * (i - 1)))
    return piece(f"ShoalDust{number}", shapes)


def ripple(width, seed):
    """What the last wave has drawn: it never comes twice."""
    dice = random.Random(seed)
    shift, bend = dice.uniform(0, 6.3), dice.uniform(0.07, 0.13)
    def at(x):
        return bend * sin(2.1 * x + shift) + 0.05 * sin(4.7 * x + 2 * shift)
    count = max(4, round(width / 0.45))
    xs = [width * (i / count - 0.5) for i in range(count + 1)]
    thick = [0.05 * sin(pi * i / count) ** 0.6 for i in range(count + 1)]
    edge = [[round(x, 2), round(at(x) + t, 3)] for x, t in zip(xs, thick)]
    edge += [[round(x, 2), round(at(x) - t, 3)] for x, t in zip(xs[-2:0:-1], thick[-2:0:-1])]
    return {"outline": edge, "thickness": 0.012, "bevel": 0.002, "turnX": 90}


def shore_sand(width):
    """Four metres of one side."""
    dice = random.Random(round(width * 10))
    shapes = []
    for i in range(9):
        reach = dice.uniform(0.45, 0.95) * width
        x = dice.uniform(-1, 1) * (width - reach) / 2
        shapes.append(ripple(reach, i) | {"move": [round(x, 2), 0.03, round(0.44 * (i - 4), 2)], "color": "626A78"})
    return piece(f"ShoalRipples{width * 10:.0f}", shapes)


def pool(x, z, radius, seed):
    """The tide has left a piece of sky."""
    dice = random.Random(seed)
    stars = [twinkle(0.17, dice.choice(FAINT), x + 0.2 * radius, z - 0.3 * radius, 0.075)] + [
        spark(0.045, FAINT[0], x + 0.6 * radius * dice.uniform(-1, 1), z + 0.6 * radius * dice.uniform(-1, 1), 0.075)
        for i in range(5)]
    return [patch(radius + 0.1, "626A7C", 0.035, seed, 0.1) | {"move": [x, 0.035, z]},
            patch(radius, NIGHT[0], 0.05, seed, 0.1) | {"move": [x, 0.05, z]},
            patch(radius * 0.6, NIGHT[1], 0.06, seed + 1, 0.14) | {"move": [x + 0.1, 0.06, z + 0.1]}, *stars]


def shoal_ground(width, length, z, seed):
    for i in range(2):
        dust(i)
    side = round((width - LANE) / 2, 2)
    shapes = [bank(width, length, ["1A2040", "5A6274"], z, 1.25),
              {"sand": [width, length], "tile": 1.1, "tint": SAND, "move": [0, 0, z]}, *milky_way(length, z,
                  seed % 7)]
    if side > 1:
        name, at = shore_sand(side), LANE / 2 + side / 2
        shapes += [put(name, way * at, z + 4 * i, 90 * (1 - way)) for way in (-1, 1) for i in range(-2, 3)]
        shapes += [shape for i, (way, at, radius) in enumerate(((-1, -6.4, 0.9), (1, -2.4, 1.1), (-1, 1.8, 1.15), (1,
            6, 0.9)))
                   for shape in pool(way * (width / 2 - 1.5), z + at, radius, i + 3)]
    return shapes


def star_stone(size, height, color, rays=5, **more):
    """It has lain here for so long that it has the shape of what it came from."""
    return turned([[size, 0], [size * 0.86, height * 0.6], [size * 0.3, height], [0, height]], [0, 0, 0], color,
        4 * rays,
        30, lobes=[rays, 0.3], **more)


def shoal_edge(width, length):
    rocks = [piece(f"ShoalRock{i}", [star_stone(r, h, ["2C344E", "74809A"], turnY=30 * i),
        *([ball(0.07, [0.2, h * 0.8, 0.2], GREEN, 5, glow=1)] if i % 2 else [])])
             for i, (r, h) in enumerate(((0.66, 0.42), (0.5, 0.7), (0.72, 0.34), (0.46, 0.55)))]
    post = piece("ShoalSight", [rod([0.05, 0.04, 1.5], [0, 0, 0], BRASS, 5, gloss=1),
        {"group": [twinkle(0.3, GOLD, rays=5, strength=0.9)], "turnX": -90, "move": [0, 1.66, 0]}])
    return fence(width, length, 1.25, rocks, out=0.55, turns=True) + fence(width, length, 5.6, [post], out=0.5)


def shoal_block(width, depth, metal=WORN):
    """A telescope, as it fell."""
    r = min(depth * 0.5, 0.62)
    parts, start = [], -width / 2
    for i, (share, thick) in enumerate(((0.44, 1), (0.32, 0.82), (0.24, 0.66))):
        reach = width * share
        parts += [turned([[r * thick, 0], [r * thick, reach]], [0, start, 0], ["2A3250", "4E5E84"], 12, 30, gloss=1),
                  turned([[r * thick, 0], [r * thick + 0.07, 0.03], [r * thick + 0.07, 0.2], [r * thick, 0.23]],
                      [0, start, 0], metal, 12, 40, gloss=1)]
        start += reach
    parts += [turned([[r * 0.92, 0], [0, -0.1]], [0, -width / 2 + 0.02, 0], "6A94B8", 12, 40, glow=0.2)]
    return [{"group": parts, "turnZ": -90, "move": [0, r * 0.92, 0]},
            *[box([0.24, r * 1.1, depth], [x * width, r * 0.5, 0], ["4A3C50", "A08A98"], 0.06) for x in (-0.3, 0.2)]]


def shoal_pillar(diameter, metal=WORN):
    """A globe of the sky in its rings."""
    r = diameter / 2
    ring = [[r * 0.9, -0.05], [r * 1.02, -0.05], [r * 1.02, 0.05], [r * 0.9, 0.05]]
    return [turned([[r, 0], [r * 0.9, 0.12], [r * 0.3, 0.2], [r * 0.22, 0.5], [0, 0.5]], [0, 0, 0], metal, 12, 35,
        gloss=1),
            ball(r * 0.76, [0, 0.42 + r, 0], ["1E2448", "3A4478"], 12, gloss=1),
            *[{"group": [turned(ring, [0, 0, 0], metal, 20, 30, gloss=1)], "turnX": x, "turnZ": z,
                "move": [0, 0.42 + r, 0]} for x, z in ((90, 20), (18, 0))],
            *[ball(0.05, [r * 0.72 * a, 0.42 + r + r * 0.72 * b, -r * 0.72 * c], FAINT[0], 4)
              for a, b, c in ((0.3, 0.5, 0.82), (-0.45, 0.3, 0.84), (0.1, -0.1, 1), (0.6, 0.1, 0.8), (-0.2, 0.75,
                  0.63))]]


def shoal_arena(radius):
    """A dial of the moon: all its faces around a black pool."""
    r, faces = radius, []
    for i in range(8):
        x, z = r * 0.82 * sin(pi * i / 4), r * 0.82 * cos(pi * i / 4)
        size = r * 0.12
        lit = abs(i - 4) / 4  # full at the far end
        faces += [disc(size * 1.16, [round(x, 2), 0.055, round(z, 2)], "8A6A44", 20, 0.02),
                  disc(size, [round(x, 2), 0.07, round(z, 2)], "B8BCD8", 20, 0.02),
                  *([disc(size * (0.5 + 0.5 * lit if i % 4 else 1),
                      [round(x + (0 if i == 4 else size * (1 if i > 4 else -1)
                      * (1 - lit) * 0.9), 2), 0.085, round(z, 2)], "20244C", 20, 0.012)] if i != 0 else [])]
    return [patch(r * 1.12, "687084", 0.02, 5, 0.03), form([[r * 1.03, 0], [r * 0.98, 0]], "20244C", 0.03),
            stones(r * 0.66, r, 32, ["3A3A62", "46466E"], 0.03, 2), moulding(r * 0.98, r * 1.05, BRASS, 0.035),
            moulding(r * 0.6, r * 0.66, BRASS, 0.045), form([[r * 0.61, 0], [r * 0.3, 0.06], [0, 0.1]],
                [[NIGHT[0], 0], [NIGHT[2], 0.6], [NIGHT[3], 1]], 0.05, 48),
            *faces, *[twinkle(0.2, FAINT[0], r * a, r * b, 0.09, 20) for a, b in ((0.2, 0.3), (-0.36, 0.1), (0.1,
                -0.4))]]


def crater(radius, outside, inside, band):
    """Something large has fallen here, and it was not alone."""
    r, dice = radius, random.Random(5)
    return raised(0.045, [patch(r * 1.06, "444C5C", 0.02, 4, 0.05), form([[r * 0.98, 0], [r * 0.86, 0.5], [r * 0.78,
        0.56], [r * 0.66, 0]],
        ["4A5264", "707A8C"], 0.035, 64, lobes=[13, 0.02]), form([[r * 0.7, 0.1], [r * 0.6, -0.3], [r * 0.3, -0.6],
            [0, -0.6]],
        [[NIGHT[0], 0], [NIGHT[2], 0.5], [NIGHT[3], 1]], 0.06, 44), *[{"outline": [[-0.14, 0], [0.14, 0], [0.03,
            r * 0.5]],
            "thickness": 0.012, "bevel": 0.002, "turnX": 90, "turnY": 36 * i + 9, "color": shade(outside, 0.8),
            "move": [round(r * 0.96 * sin(pi * (36 * i + 9) / 180), 2), 0.05,
                round(r * 0.96 * cos(pi * (36 * i + 9) / 180), 2)]}
            for i in range(10)],
        twinkle(r * 0.3, FAINT[1], 0, 0, 0.08, 10, 5), *[twinkle(0.2, FAINT[i % 3], r * 0.5 * dice.uniform(-1,
            1),
            r * 0.5 * dice.uniform(-1, 1), 0.085, 20 * i) for i in range(7)]])


def observatory():
    """Half sunk and leaning, and still awake."""
    def over(angle, reach, shapes):  # on the dome, towards those who come
        return {"group": [{"group": shapes, "move": [0, 0, -reach]}], "turnX": angle, "move": [0, 1.15, 0]}
    house = [turned([[2.1, -1], [2.1, 0.9], [2.24, 0.95], [2.24, 1.15], [2, 1.2]], [0, 0, 0], ["4A4464", "B0A8C4"],
        20, 30),
             turned([[2.02, 1.1], [1.95, 1.72], [1.65, 2.35], [1.1, 2.86], [0.4, 3.12], [0, 3.16]], [0, 0, 0],
                 ["2A5E66", "6EB4AA"], 20, 50, gloss=1),
             *[{"group": [turned([[2.06, -0.06], [2.12, 0], [2.06, 0.06]], [0, 0, 0], BRASS, 24, 40)], "turnX": 90,
                 "turnY": turn, "move": [0, 1.15, 0]} for turn in (40, 90, 140)],
             *[over(angle, 2.0, [box([0.86, 0.5, 0.12], [0, 0, 0], "1E1C3C", 0.02),
                 box([0.14, 0.5, 0.24], [0.48, 0, 0], BRASS, 0.03, mirror=True)]) for angle in (14, 28, 42, 56, 70)],
             over(40, 1.4, [{"group": [turned([[0.3, 0], [0.3, 1.1], [0.38, 1.14], [0.38, 1.3], [0, 1.24]], [0, 0, 0],
                 ["C88A4A", "F8DC96"], 12, 30, gloss=1), disc(0.3, [0, 1.24, 0], "B8F0FF", 12, 0.06, glow=1)],
                     "turnX": -90}]),
             *[box([0.34, 0.5, 0.1], [2.1 * sin(k), 0.4, -2.1 * cos(k)], "FFD890", 0.02, glow=1) for k in (-0.75, 0,
                 0.75)]]
    return [thing("Observatory", [-4.2, -0.9, 15.4], [{"group": house, "turnZ": 11, "turnX": -7, "turnY": -14},
        *[circle(r, 0.07, [0, -0.5, 0], "8E96D0", 28) for r in (2.5, 3.1)]], [glow("A8E8FF", 2.6, [0.3, 3.1, -2.4],
            "60")],
        scale=0.92),
        thing("Stars", [4.5, -1.2, 15], [star_stone(size, 1.4 * size, ["2E2C4A", "8A80A8"], turnY=20 * i, move=[x, 0,
            z])
            for i, (x, z, size) in enumerate(((0, 0, 1.6), (0.9, 3.4, 1.2), (-0.4, 6.4, 1.5)))], shadow=False)]


# ---- What lies on the ground of a stage

def figure(points, lines, x, z, turn, size=1.0):
    """Stars with lines between them, as charts have them."""
    strokes = [[*points[a], *points[b]] for a, b in lines]
    return {"group": [{"strokes": strokes, "width": 0.045, "depth": 0.008, "turnX": 90, "color": "5E5E88"}] + [
        twinkle((0.2, 0.15, 0.26)[i % 3], FAINT[i % 3], a, b, 0.012, 20 * i) for i, (a, b) in
        enumerate(points)], "scale": [size, 1, size], "turnY": turn, "move": [x, 0.075, z]}


def constellations():
    """The Ship, the Crab and the Lantern."""
    ship = (((-1.6, 0), (-0.9, -0.8), (0.9, -0.8), (1.7, 0.1), (0, 0), (0, 2.1), (1.2, 0.5)),
            ((0, 1), (1, 2), (2, 3), (3, 4), (4, 0), (4, 5), (5, 6), (6, 4)))
    crab = (((-0.7, 0), (0.7, 0), (0.9, -0.8), (-0.9, -0.8), (-1.5, 0.9), (-0.8, 1.5), (1.5, 0.9), (0.8, 1.5), (-1.8,
        -1.3), (1.8, -1.3)),
            ((0, 1), (1, 2), (2, 3), (3, 0), (0, 4), (4, 5), (1, 6), (6, 7), (3, 8), (2, 9)))
    lantern = (((-0.6, -1), (0.6, -1), (0.8, 0.5), (-0.8, 0.5), (0, 1.2), (0, 2), (0, -0.2)),
               ((0, 1), (1, 2), (2, 3), (3, 0), (3, 4), (4, 2), (4, 5)))
    return [figure(*ship, -3.5, -4.6, 14, 1.15), figure(*crab, 3.5, 0.6, -18, 1.1), figure(*lantern, -3.3, 5.4, 20,
        1.2),
            figure(*ship, 3.6, 8.4, -12, 0.9)]


def galaxy():
    """Each tide turns it a little further."""
    dice, shapes = random.Random(6), [patch(4.3, NIGHT[0], 0.05, 3, 0.05)]
    for layer, (color, thick, y) in enumerate(((NIGHT[1], 0.95, 0.062), (NIGHT[2], 0.6, 0.07), ("343C70", 0.26,
        0.078))):
        for arm in range(3):
            line = [(0.5 + 3.5 * t, 2 * pi * (arm / 3 + 0.62 * t), thick * (1 - t) ** 0.6 + 0.02) for t in [i / 14
                for i in range(15)]]
            edge = [[(r + way * w / 2) * f(a) for f in (sin, cos)] for way, part in ((1, line), (-1, line[::-1]))
                for r, a, w in part]
            shapes.append({"outline": [[round(a, 2), round(b, 2)] for a, b in edge], "thickness": 0.01,
                "bevel": 0.002,
                "turnX": 90, "move": [0, y, 0], "color": color})
    for i in range(50):
        t = dice.random() ** 0.8
        angle, reach = 2 * pi * (i % 3 / 3 + 0.62 * t) + dice.gauss(0, 0.1), 0.4 + 3.6 * t + dice.gauss(0, 0.16)
        shapes.append(spark(dice.choice((0.04, 0.05, 0.07)), dice.choice(FAINT),
            reach * sin(angle),
            reach * cos(angle), 0.09))
    return shapes + [form([[0.7, 0], [0, 0.04]], ["343C70", "4A5490"], 0.085, 24)]


def fallen_stars():
    """Each has ploughed its own furrow."""
    shapes = []
    for i, (x, z, size, turn) in enumerate(((-3.7, -5.6, 0.9, 20), (3.6, -2.2, 1.1, -30), (-3.4, 1.6, 1, 40), (3.9,
        4.6, 0.8, -16),
                                            (-3.6, 7.6, 1.1, 24))):
        tail = {"outline": [[-0.5, 0], [0.5, 0], [0.16, 3], [-0.1, 3.2]], "thickness": 0.012, "bevel": 0.003,
            "turnX": 90}
        shapes.append({"group": [tail | {"color": "3E4656"}, tail | {"scale": [0.4, 1, 0.9], "move": [0, 0.012, 0],
            "color": "2A3046"},
            form([[1, 0], [0.8, 0.3], [0.62, 0.3], [0.5, 0]], ["444C5E", "5E6678"], 0.01, 28, lobes=[7, 0.04]),
            form([[0.62, 0], [0, -0.1]], "24223C", 0.02, 20), twinkle(0.36, FAINT[i % 3], 0, 0, 0.05,
                10 * i, 5, 0)],
            "scale": size, "turnY": turn, "move": [x, 0.05, z]})
    return shapes


SHOAL_FAR = partial(shoal_pillar, metal=BRASS), partial(shoal_block, metal=BRASS)  # beyond the gate they shine
SHOAL_SIGHTS = constellations, galaxy, fallen_stars
