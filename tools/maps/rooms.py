"""What rooms of one place alone have on their ground and in the way."""
import random
from math import cos, dist, hypot, radians, sin

from dressing import put
from land import against_the_clock, along, holds, plain
from pieces import box_collider, mesh, round_collider
from template import node


def grown(area, by):
    """The same form, larger by that all around; smaller if it is less than nothing."""
    area, result = against_the_clock(list(area)), []
    for before, corner, after in zip([area[-1], *area[:-1]], area, [*area[1:], area[0]]):
        x, z = (sum(way) for way in zip(*[((d - b) / dist((a, b), (c, d)), (a - c) / dist((a, b), (c, d)))
                                          for (a, b), (c, d) in ((before, corner), (corner, after))]))
        reach = 2 * by / max(x * x + z * z, 0.8)
        result.append((round(corner[0] + x * reach, 2), round(corner[1] + z * reach, 2)))
    return result


def turned_by(area, turn, x=0.0, z=0.0):
    """Degrees, as those of a node; then moved."""
    a, b = cos(radians(turn)), sin(radians(turn))
    return [(round(x + p * a + q * b, 2), round(z - p * b + q * a, 2)) for p, q in area]


def path(points, width, color, y=0.02, seed=1, wobble=0.12):
    """Trodden from place to place."""
    dice, right, left = random.Random(seed), [], []
    for i, (x, z) in enumerate(points):
        (a, b), (c, d) = points[max(i - 1, 0)], points[min(i + 1, len(points) - 1)]
        for side, way in ((right, 1), (left, -1)):
            reach = way * (width / 2 + dice.uniform(-wobble, wobble)) / hypot(c - a, d - b)
            side.append((x + (d - b) * reach, z - (c - a) * reach))
    return plain(right + left[::-1], color, y)


def spots(area, count, seed=1, margin=0.5):
    """Somewhere on it."""
    dice, inner, found = random.Random(seed), grown(area, -margin), []
    (left, right), (near, far) = ((min(way), max(way)) for way in zip(*area))
    while len(found) < count:
        x, z = dice.uniform(left, right), dice.uniform(near, far)
        if holds(inner, x, z):
            found.append((round(x, 2), round(z, 2)))
    return found


def sown(shape, places, y=0.0):
    """The same thing there, turned in all ways."""
    return [{"group": [shape], "turnY": 67 * i % 360, "move": [x, y, z]} for i, (x, z) in enumerate(places)]


def mirrored(right):
    """Both sides are alike: said from here to there for the right one."""
    return [*right, *[(-x, z) for x, z in right[::-1] if x]]


def fringe(areas, doors, step, high, low, out=0.4, leans=False):
    """What grows along the shore: high only where it stands before nobody. What leans does so over the way."""
    result = []
    for i, (x, z, turn) in enumerate(along(areas, doors, step, out)):
        pieces = high if cos(radians(turn)) > -0.2 else low
        result.append(put(pieces[i % len(pieces)], x, z, (turn - 90 if leans else 75 * i) % 360))
    return result


def obstacle(name, x, z, size, shapes, turn=0):
    """What stands in the way of this room alone: (width, depth), or a diameter."""
    collider = box_collider(*size) if isinstance(size, tuple) else round_collider(size)
    return node(name, [x, 0, z], [collider, mesh(shapes, True)], **({"rotation": [0, turn, 0]} if turn else {}))
