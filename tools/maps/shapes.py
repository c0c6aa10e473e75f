"""Shapes of meshes. A dictionary keeps the order in which things happen to them."""
import random
from math import cos, pi, sin

FLAT = 0.05


def made(shape, at, color, more):
    last = {name: more.pop(name) for name in ("mirror", "ring") if name in more}
    return shape | more | {"move": at, "color": color} | last


def box(size, at, color, bevel=0.05, **more):
    return made({"box": size, "bevel": bevel}, at, color, more)


def turned(points, at, color, segments=10, crease=35, **more):
    return made({"lathe": points, "segments": segments, "crease": crease}, at, color, more)


def rod(size, at, color, segments=6, **more):
    return made({"cylinder": size, "bevel": 0.02, "segments": segments}, at, color, more)


def ball(radius, at, color, segments=8, **more):
    return made({"ball": radius, "segments": segments}, at, color, more)


def disc(radius, at, color, segments=14, height=0.05, **more):
    """Flat on the ground, with a lit edge."""
    return turned([[radius, 0], [radius - 0.05, height], [0, height]], at, color, segments, 20, **more)


def circle(radius, width, at, color, segments=32, **more):
    return turned([[radius + width, 0], [radius + width / 2, 0.014], [radius, 0]], at, color, segments, 80, **more)


def around(shape, count, at):
    return {"group": [shape | {"ring": count}], "move": at}


# ---- Pressed flat: light falls on them as on the real thing, and one walks over them

def pressed(shapes, y=0.0):
    return {"group": shapes, "press": FLAT, "move": [0, y, 0]}


def form(points, color, y=0.0, segments=60, crease=60, **more):
    """From outside to the middle: (radius, height) each."""
    return pressed([turned(points, [0, 0, 0], color, segments, crease, **more)], y)


def moulding(inner, outer, color, y=0.0, height=None, **more):
    """A round bar."""
    width = outer - inner
    return form([[outer - width * a, b * (height or width * 0.6)]
                 for a, b in ((0, 0), (0.14, 0.7), (0.36, 1), (0.64, 1), (0.86, 0.7), (1, 0))],
                color, y, **more)


def patch(radius, color, y, seed, wobble=0.06, count=40, thickness=0.012):
    """A puddle, a stain, a floe: its edge is never round."""
    dice = random.Random(seed)
    waves = [(n, dice.uniform(0.5, 1) * wobble / (1 + 0.3 * i), dice.uniform(0, 6.3))
             for i, n in enumerate((2, 3, 5, 8))]
    edge = []
    for i in range(count):
        turn = 2 * pi * i / count
        reach = radius * (1 + sum(size * cos(n * turn + shift) for n, size, shift in waves))
        edge.append([round(reach * sin(turn), 2), round(reach * cos(turn), 2)])
    return {"outline": edge, "thickness": thickness, "bevel": 0.004, "turnX": 90, "move": [0, y, 0], "color": color}
