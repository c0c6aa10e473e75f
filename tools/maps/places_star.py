"""16 Star Shoal: at low water the wet sand shows the whole night, and some of its stars are still there in the
morning."""
import random
from math import cos, pi, sin

from dressing import LANE, bank, glow, piece, put, thing
from shapes import ball, box, circle, disc, patch, turned

SAND, BRASS, NIGHT = ["4A5262", "565E6E"], ["7A5630", "F2CC7E"], ["181C38", "1C2242", "22294E", "2A325C"]
# Where one fights all is fainter: light belongs to blows there, white and gold to those who strike them.
FAINT, WORN = ("7C8ABC", "9A8A78", "5E96A0"), ["40384A", "84745E"]


def twinkle(size, color, x=0.0, z=0.0, y=0.05, turn=0, rays=4, strength=0.12):
    """A pebble that kept its light: long rays and short ones."""
    edge = [[(1 if i % 2 == 0 else 0.26) * size * f(pi * i / rays) for f in (sin, cos)] for i in range(2 * rays)]
    return {"outline": [[round(a, 3), round(b, 3)] for a, b in edge], "thickness": 0.016, "bevel": 0.002, "turnX": 90,
            "turnY": turn, "move": [round(x, 2), y, round(z, 2)], "color": color, "glow": strength}


def spark(size, color, x=0.0, z=0.0, y=0.05, strength=0.12):
    return {"lathe": [[size, 0], [0, size * 0.5]], "segments": 5, "move": [round(x, 2), y, round(z, 2)], "color": color,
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
    films = [brook(width, length, seed + (i > 1), color, z, 0.01 + 0.009 * i, wobble)
             for i, (width, color, wobble) in enumerate(((4.9, "485062", 0.5), (4.2, NIGHT[0], 0.5),
                                                         (3, NIGHT[1], 0.46), (1.9, NIGHT[2], 0.42),
                                                         (0.9, NIGHT[3], 0.34)))]
    count = max(1, round(length / 5))
    return films + [put(f"ShoalDust{i % 2}", 0, z + length * ((i + 0.5) / count - 0.5), 180 * (i // 2 % 2))
                    for i in range(count)]


def dust(number):
    """Five metres of it: close together in the middle, fewer towards the sand."""
    dice, shapes = random.Random(number + 2), []
    for i in range(30):
        x = dice.gauss(0, 0.75)
        shapes.append(spark(dice.choice((0.03, 0.035, 0.05)), dice.choice(FAINT), x, dice.uniform(-2.4, 2.4), 0.045))
    for i in range(3):
        shapes.append(twinkle(dice.uniform(0.12, 0.18), FAINT[i], dice.uniform(-1.6, 1.6), 1.6 * (i - 1)))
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
              {"sand": [width, length], "tile": 1.1, "tint": SAND, "move": [0, 0, z]}, *milky_way(length, z, seed % 7)]
    if side > 1:
        name, at = shore_sand(side), LANE / 2 + side / 2
        shapes += [put(name, way * at, z + 4 * i, 90 * (1 - way)) for way in (-1, 1) for i in range(-2, 3)]
        shapes += [shape
                   for i, (way, at, radius) in enumerate(((-1, -6.4, 0.9), (1, -2.4, 1.1), (-1, 1.8, 1.15),
                                                          (1, 6, 0.9)))
                   for shape in pool(way * (width / 2 - 1.5), z + at, radius, i + 3)]
    return shapes


def star_stone(size, height, color, rays=5, **more):
    """It has lain here for so long that it has the shape of what it came from."""
    return turned([[size, 0], [size * 0.86, height * 0.6], [size * 0.3, height], [0, height]], [0, 0, 0], color,
                  4 * rays, 30, lobes=[rays, 0.3], **more)


def shoal_block(width, depth):
    """A telescope, as it fell."""
    r = min(depth * 0.5, 0.62)
    parts, start = [], -width / 2
    for i, (share, thick) in enumerate(((0.44, 1), (0.32, 0.82), (0.24, 0.66))):
        reach = width * share
        parts += [turned([[r * thick, 0], [r * thick, reach]], [0, start, 0], ["2A3250", "4E5E84"], 12, 30, gloss=1),
                  turned([[r * thick, 0], [r * thick + 0.07, 0.03], [r * thick + 0.07, 0.2], [r * thick, 0.23]],
                         [0, start, 0], WORN, 12, 40, gloss=1)]
        start += reach
    parts += [turned([[r * 0.92, 0], [0, -0.1]], [0, -width / 2 + 0.02, 0], "6A94B8", 12, 40, glow=0.2)]
    return [{"group": parts, "turnZ": -90, "move": [0, r * 0.92, 0]},
            *[box([0.24, r * 1.1, depth], [x * width, r * 0.5, 0], ["4A3C50", "A08A98"], 0.06) for x in (-0.3, 0.2)]]


def shoal_pillar(diameter):
    """A globe of the sky in its rings."""
    r = diameter / 2
    ring = [[r * 0.9, -0.05], [r * 1.02, -0.05], [r * 1.02, 0.05], [r * 0.9, 0.05]]
    return [turned([[r, 0], [r * 0.9, 0.12], [r * 0.3, 0.2], [r * 0.22, 0.5], [0, 0.5]], [0, 0, 0], WORN, 12, 35,
                   gloss=1),
            ball(r * 0.76, [0, 0.42 + r, 0], ["1E2448", "3A4478"], 12, gloss=1),
            *[{"group": [turned(ring, [0, 0, 0], WORN, 20, 30, gloss=1)], "turnX": x, "turnZ": z,
               "move": [0, 0.42 + r, 0]} for x, z in ((90, 20), (18, 0))],
            *[ball(0.05, [r * 0.72 * a, 0.42 + r + r * 0.72 * b, -r * 0.72 * c], FAINT[0], 4)
              for a, b, c in ((0.3, 0.5, 0.82), (-0.45, 0.3, 0.84), (0.1, -0.1, 1), (0.6, 0.1, 0.8),
                              (-0.2, 0.75, 0.63))]]


def observatory():
    """Half sunk and leaning, and still awake."""
    def over(angle, reach, shapes):  # on the dome, towards those who come
        return {"group": [{"group": shapes, "move": [0, 0, -reach]}], "turnX": angle, "move": [0, 1.15, 0]}
    house = [turned([[2.1, -1], [2.1, 0.9], [2.24, 0.95], [2.24, 1.15], [2, 1.2]], [0, 0, 0], ["4A4464", "B0A8C4"], 20,
                    30),
             turned([[2.02, 1.1], [1.95, 1.72], [1.65, 2.35], [1.1, 2.86], [0.4, 3.12], [0, 3.16]], [0, 0, 0],
                    ["2A5E66", "6EB4AA"], 20, 50, gloss=1),
             *[{"group": [turned([[2.06, -0.06], [2.12, 0], [2.06, 0.06]], [0, 0, 0], BRASS, 24, 40)], "turnX": 90,
                "turnY": turn, "move": [0, 1.15, 0]} for turn in (40, 90, 140)],
             *[over(angle, 2.0,
                    [box([0.86, 0.5, 0.12], [0, 0, 0], "1E1C3C", 0.02),
                     box([0.14, 0.5, 0.24], [0.48, 0, 0], BRASS, 0.03, mirror=True)])
               for angle in (14, 28, 42, 56, 70)],
             over(40, 1.4,
                  [{"group": [turned([[0.3, 0], [0.3, 1.1], [0.38, 1.14], [0.38, 1.3], [0, 1.24]], [0, 0, 0],
                                     ["C88A4A", "F8DC96"], 12, 30, gloss=1),
                              disc(0.3, [0, 1.24, 0], "B8F0FF", 12, 0.06, glow=1)],
                    "turnX": -90}]),
             *[box([0.34, 0.5, 0.1], [2.1 * sin(k), 0.4, -2.1 * cos(k)], "FFD890", 0.02, glow=1)
               for k in (-0.75, 0, 0.75)]]
    return [thing("Observatory", [-4.2, -0.9, 15.4],
                  [{"group": house, "turnZ": 11, "turnX": -7, "turnY": -14},
                   *[circle(r, 0.07, [0, -0.5, 0], "8E96D0", 28) for r in (2.5, 3.1)]],
                  [glow("A8E8FF", 2.6, [0.3, 3.1, -2.4], "60")], scale=0.92),
            thing("Stars", [4.5, -1.2, 15],
                  [star_stone(size, 1.4 * size, ["2E2C4A", "8A80A8"], turnY=20 * i, move=[x, 0, z])
                   for i, (x, z, size) in enumerate(((0, 0, 1.6), (0.9, 3.4, 1.2), (-0.4, 6.4, 1.5)))],
                  shadow=False)]
