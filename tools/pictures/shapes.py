"""What the pictures are put together from. x leads right, y up, and what has the lower z lies in front; a picture is about
two metres high. Colours run from the bottom to the top of a shape: darker below, since light comes from above.
"""
import math
from itertools import combinations

GOLD, AMBER, CREAM = ["D9791E", "FFE37A"], ["B8431C", "FFA94A"], ["A9B4DC", "FFFFFF"]
SKY, MINT, LIME = ["2472C8", "A6EEFF"], ["159A86", "A8FFDC"], ["4A9A24", "D8FF7A"]
PINK, VIOLET, CORAL = ["C8467E", "FFC2DC"], ["6A3CC4", "D8B4FF"], ["C0363E", "FF9A86"]
WOOD, IRON, NAVY = ["7A431F", "E0A060"], ["5A6488", "D2DCF4"], ["20244A", "6674B0"]
DARK = "1C1A38"


def widest_bevel(points, wanted):
    """As wide as the form bears it: where it is narrow, a wider rim would cross itself and leave a hole."""
    if sum(a[0] * b[1] - a[1] * b[0] for a, b in zip(points, points[1:] + points[:1])) < 0:
        points = points[::-1]

    def inwards(a, b):
        length = math.dist(a, b)
        return (a[1] - b[1]) / length, (b[0] - a[0]) / length

    def side(a, b, point):
        return (b[0] - a[0]) * (point[1] - a[1]) - (b[1] - a[1]) * (point[0] - a[0])

    def bears(bevel):
        inner = []
        for before, point, after in zip(points[-1:] + points, points, points[1:] + points[:1]):
            one, other = inwards(before, point), inwards(point, after)
            way = one[0] + other[0], one[1] + other[1]
            square = max(way[0] ** 2 + way[1] ** 2, 1e-6)
            size = min(2 / square, 2.2 / math.sqrt(square)) * bevel
            inner.append((point[0] + way[0] * size, point[1] + way[1] * size))
        edges = list(zip(inner, inner[1:] + inner[:1]))
        return all((b[0] - a[0]) * (d[0] - c[0]) + (b[1] - a[1]) * (d[1] - c[1]) > 0
                   for a, b, (c, d) in zip(points, points[1:] + points[:1], edges)) and not any(
            side(*one, other[0]) * side(*one, other[1]) < 0 > side(*other, one[0]) * side(*other, one[1])
            for one, other in combinations(edges, 2))
    while wanted > 0.01 and not bears(wanted):
        wanted *= 0.9
    return wanted


def flat(points, color, thickness=0.34, bevel=0.09, **more):
    """A plate with a round rim."""
    bevel = widest_bevel([tuple(point) for point in points], bevel)
    return dict(outline=[list(point) for point in points], thickness=thickness, bevel=bevel, crease=40) | more | dict(
        color=color, gloss=0.5)


def ball(radius, color, x=0, y=0, z=0, **more):
    return dict(ball=radius, segments=18) | more | dict(move=[x, y, z], color=color, gloss=0.6)


def rope(points, color, radius=0.1, steps=4, **more):
    """Through points (x, y), (x, y, z) or (x, y, z, radius)."""
    rows = [list(point) + [0, radius][len(point) - 2:] for point in points]
    return dict(tube=rows, segments=10, steps=steps) | more | dict(color=color, gloss=0.4)


def turned(profile, color, **more):
    """Round things: (radius, height) from the bottom up."""
    return dict(lathe=[list(point) for point in profile], segments=20, crease=40) | more | dict(color=color, gloss=0.5)


def block(size, color, **more):
    return dict(box=list(size), bevel=0.05) | more | dict(color=color, gloss=0.3)


def soft(points, rounds=2):
    """The same form without corners."""
    for _ in range(rounds):
        points = [(a[0] + (b[0] - a[0]) * share, a[1] + (b[1] - a[1]) * share)
                  for a, b in zip(points, points[1:] + points[:1]) for share in (0.25, 0.75)]
    return points


def circle(radius, x=0, y=0, corners=24, start=0, end=360):
    steps = corners if end - start == 360 else corners - 1
    return [(x + radius * math.cos(math.radians(start + (end - start) * i / steps)),
             y + radius * math.sin(math.radians(start + (end - start) * i / steps))) for i in range(corners)]


def star(tips, outer, inner, x=0, y=0, turn=90):
    return [(x + (inner if i % 2 else outer) * math.cos(math.radians(turn + 180 * i / tips)),
             y + (inner if i % 2 else outer) * math.sin(math.radians(turn + 180 * i / tips))) for i in range(2 * tips)]


def placed(points, x=0, y=0, turn=0, size=1):
    """Turned to the left by so many degrees, then moved."""
    c, s = math.cos(math.radians(turn)) * size, math.sin(math.radians(turn)) * size
    return [(x + c * px - s * py, y + s * px + c * py) for px, py in points]


def hoop(radius, thick, color, x=0, y=0, z=0, **more):
    """A ring that faces the viewer."""
    return turned([(radius - thick, 0), (radius, -thick), (radius + thick, 0), (radius, thick), (radius - thick, 0)], color,
                  turnX=90, **more, move=[x, y, z]) | dict(segments=28, crease=80)


def dart(tail, tip, head=GOLD, shaft=CREAM, width=0.3, z=0):
    """What a hero strikes with, whoever he is: a thick arrow."""
    length = math.hypot(tip[0] - tail[0], tip[1] - tail[1])
    turn = math.degrees(math.atan2(tip[1] - tail[1], tip[0] - tail[0])) - 90
    long = min(2.3 * width, 0.62 * length)
    half = width * 0.42
    stick = [(-half, 0), (half, 0), (half, length - long * 0.8), (-half, length - long * 0.8)]
    point = [(-3.5 * half, length - long), (0, length - long * 0.86), (3.5 * half, length - long), (0, length)]
    return [flat(placed(stick, *tail, turn), shaft, 0.26, 0.07, move=[0, 0, z]),
            flat(placed(point, *tail, turn), head, 0.4, 0.09, move=[0, 0, z])]


def flame(size, color, x=0, y=0, z=0, thickness=0.34):
    form = [(-0.1, -0.8), (0.45, -0.72), (0.72, -0.3), (0.62, 0.2), (0.42, 0.42), (0.36, 0.1), (0.22, 0.5), (0.02, 1.05),
            (-0.16, 0.5), (-0.32, 0.12), (-0.5, 0.36), (-0.7, -0.05), (-0.62, -0.55)]
    return flat(placed(soft(form, 1), x, y, 0, size), color, thickness, 0.1 * size, move=[0, 0, z])


def sword(x, y, turn, size=1, blade=("8FA6D8", "FFFFFF"), guard=("D9791E", "FFE37A"), z=0):
    """Points up before it is turned."""
    def part(points, color, thickness):
        return flat(placed(points, x, y, turn, size), list(color), thickness * size, 0.06 * size, move=[0, 0, z])
    return [part([(-0.2, -0.3), (0.2, -0.3), (0.2, 0.85), (0, 1.2), (-0.2, 0.85)], blade, 0.2),
            part([(-0.1, -0.95), (0.1, -0.95), (0.1, -0.35), (-0.1, -0.35)], WOOD, 0.26),
            part([(-0.48, -0.42), (0.48, -0.42), (0.52, -0.2), (-0.52, -0.2)], guard, 0.4),
            part(circle(0.17, 0, -1, 10), guard, 0.36)]


def heart(size, color, x=0, y=0, thickness=0.5):
    form = [(0, -0.95), (0.55, -0.42), (0.98, 0.1), (0.98, 0.62), (0.55, 0.88), (0.18, 0.8), (0, 0.5), (-0.18, 0.8),
            (-0.55, 0.88), (-0.98, 0.62), (-0.98, 0.1), (-0.55, -0.42)]
    return flat(placed(soft(form), x, y, 0, size), color, thickness, 0.16 * size)
