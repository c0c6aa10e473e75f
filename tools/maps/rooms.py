"""What rooms of one place alone are built of: floors of any outline, and what runs along their edge."""
from math import atan2, degrees, dist

from dressing import put
from template import node


def legs(outline):
    return zip(outline, [*outline[1:], outline[0]])


def floor(outline, color, y=0.0, thickness=1.6, bevel=0.08, **more):
    """Its upper side lies at that height. Two colours: of its foot, and of what one walks on."""
    return {"outline": [list(corner) for corner in outline], "thickness": thickness, "bevel": bevel, "turnX": 90,
            "move": [0, y - thickness / 2, 0], "color": color} | more


def layer(outline, color, y=0.02, **more):
    """Something flat on it, such as a worn path."""
    return floor(outline, color, y, 0.03, 0.008, **more)


def rim(outline, width, height, color, y=0.0, skip=()):
    """A kerb or a beam along each leg, but where the way goes on."""
    return [{"box": [width, height, dist(a, b) + width * 0.9], "bevel": min(width, height) * 0.2,
             "turnY": round(degrees(atan2(b[0] - a[0], b[1] - a[1])), 2),
             "move": [(a[0] + b[0]) / 2, y + height / 2, (a[1] + b[1]) / 2], "color": color}
            for i, (a, b) in enumerate(legs(outline)) if i not in skip]


def along(outline, step, skip=()):
    """Places on it, evenly on each leg."""
    for i, (a, b) in enumerate(legs(outline)):
        count = max(1, round(dist(a, b) / step))
        if i not in skip:
            yield from ((a[0] + (b[0] - a[0]) * k / count, a[1] + (b[1] - a[1]) * k / count) for k in range(count))


def posts(name, outline, step, skip=()):
    """A piece of the place, again and again."""
    return [put(name, x, z, 40 * i % 360) for i, (x, z) in enumerate(along(outline, step, skip))]


def rope(points, height, radius, color, sag=0.2):
    """From post to post."""
    line = []
    for a, b in zip(points, points[1:]):
        line += [[*a[:1], height, a[1], radius], [(a[0] + b[0]) / 2, height - sag, (a[1] + b[1]) / 2, radius]]
    return {"tube": [*line, [points[-1][0], height, points[-1][1], radius]], "segments": 5, "steps": 1, "color": color}


def way_in(place, x, z):
    """How the road comes there from behind, as everywhere in the place."""
    return node("Behind", [x, 0, z], include=f"@Behind{place.name}")


def way_on(place, x, z):
    return node("Ahead", [x, 0, z], include=f"@Ahead{place.name}")
