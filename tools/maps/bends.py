"""A way with turns, as mesh_bend.h bends meshes along it: (where it begins, its length, degrees to the right)."""
from math import cos, radians, sin

STEP = 0.05


def beside(bends, along, out=0.0):
    """So far along the way and to the right of its middle: x, z, and where it leads there."""
    x = z = heading = 0.0
    for i in range(round(along / STEP)):
        heading = sum(turn * min(max((i + 0.5) * STEP - begin, 0) / length, 1) for begin, length, turn in bends)
        x, z = x + STEP * sin(radians(heading)), z + STEP * cos(radians(heading))
    return round(x + out * cos(radians(heading)), 2), round(z - out * sin(radians(heading)), 2), round(heading, 1)


def laid_along(bends, things):
    """What stood on a straight way."""
    result = []
    for thing in things:
        x, y, along = thing.get("position", (0, 0, 0))
        a, b, heading = beside(bends, along, x)
        turn = thing.get("rotation", (0, 0, 0))[1] + heading
        result.append(thing | {"position": [a, y, b], "rotation": [0, turn, 0]})
    return result


def way_on(shapes, bends):
    """Shapes of a straight way, and what stands on it."""
    things = [part for part in shapes if "include" in part]
    flat = [part for part in shapes if "include" not in part][::-1]
    return ([{"group": flat, "bend": [list(bend) for bend in bends]}] if bends else flat,
            laid_along(bends, things) if bends else things)
