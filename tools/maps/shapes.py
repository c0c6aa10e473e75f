"""Shapes of meshes. A dictionary keeps the order in which things happen to them."""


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
