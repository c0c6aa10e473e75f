"""What stands in the sea around the roads: shapes on the surface of the water, which lies at a height of 0."""
import random
from math import cos, pi, sin

from dressing import blot, hull, roll
from shapes import around, ball, box, rod, turned


def rocks(color, count=4, size=0.6, seed=1):
    """Together, the largest in their middle."""
    dice = random.Random(seed)
    return [{"rock": round(size * (1 - 0.16 * i), 2), "seed": seed + i, "roughness": 0.4, "scale": [1, 0.8, 1],
             "move": [round(dice.uniform(0.5, 0.9) * i * size * cos(2.4 * i), 2), 0.02,
                      round(dice.uniform(0.5, 0.9) * i * size * sin(2.4 * i), 2)], "color": color} for i in range(count)]


def bank(length, width, wet, dry, lobes=3):
    """Sand or mud that the tide has left, hardly higher than the water."""
    return [{"lathe": [[1.16, 0.025], [0, 0.03]], "segments": 26, "lobes": [lobes, 0.12], "color": wet,
             "scale": [width, 1, length]},
            {"lathe": [[1, 0.03], [0.86, 0.12], [0, 0.2]], "segments": 26, "crease": 70, "lobes": [lobes, 0.12],
             "color": dry, "scale": [width, 1, length]}]


def pools(places, dark, light):
    """Of water, on such a bank."""
    return [{"group": [blot(light, 0.235, 3, 0.5), blot(dark, 0.22, 3, 0.6)], "scale": size, "turnY": 50 * i,
             "move": [x, 0, z]} for i, (x, z, size) in enumerate(places)]


def reeds(places, color=("35513E", "B8B866"), height=1.25):
    return [{"blades": [16, height, 0.45], "width": 0.06, "seed": i + 1, "move": [x, -0.1, z], "color": list(color)}
            for i, (x, z) in enumerate(places)]


def stakes(places, color, height=1.1, thick=0.1):
    """Of something that stood here, each as long as it has lasted."""
    return [
        {"group": [rod([thick, thick * 0.8, height * (0.55 + 0.45 * ((5 * i) % 4) / 3)], [0, 0, 0], color)],
            "turnX": 7 * (i % 3 - 1), "turnZ": 6 * ((i + 1) % 3 - 1), "move": [x, -0.1, z]} for i,
        (x, z) in enumerate(places)]


def row(count, step, x=0.0, z=0.0, way=(0, 1)):
    return [(round(x + way[0] * step * i, 2), round(z + way[1] * step * i, 2)) for i in range(count)]


def roof(width, depth, tiles, wall, lit="FFD878", turn=0, lean=0, up=0.35):
    """A house that stands in the sea up to its eaves. Somebody is still at home."""
    high = 0.62 * width
    return [
        {
            "group": [box([width - 0.3, 1, depth - 0.3], [0, up - 0.5, 0], wall, 0.04),
                {"outline": [[width / 2 + 0.14, 0], [0, high], [-width / 2 - 0.14, 0]], "thickness": depth,
                    "bevel": 0.05, "move": [0, up, 0], "color": tiles},
                {"outline": [[width / 2 - 0.22, 0.04], [0, high - 0.26], [0.22 - width / 2, 0.04]], "thickness": 0.06,
                    "bevel": 0.01, "move": [0, up, -depth / 2 - 0.01], "color": wall},
                *[
                    box([0.1, 0.05, depth + 0.04], [way * width * at, up + high * (1 - 2 * at) + 0.07, 0], tiles[-1],
                        0.02) for at in (0.13, 0.27, 0.4) for way in (-1, 1)],
                box([0.4, 0.42, 0.08], [0, up + high * 0.32, -depth / 2 - 0.03], lit, 0.02, glow=0.9),
                box([0.06, 0.44, 0.1], [0, up + high * 0.32, -depth / 2 - 0.04], wall[-1], 0.01),
                box([0.36, 0.9, 0.36], [width * 0.24, up + high * 0.8, depth * 0.2], wall, 0.04),
                box([0.46, 0.1, 0.46], [width * 0.24, up + high * 0.8 + 0.46, depth * 0.2], tiles[-1], 0.03)],
            "turnZ": lean, "turnY": turn}]


def wreck(length, wood, turn=0):
    """Ribs and a keel; her mast lies in the water."""
    ribs = [
        {
            "tube": [[0, -0.2, z, 0.1], [0.75 * wide, 0.12, z, 0.1], [1.05 * wide, 0.75, z, 0.08],
                [0.95 * wide, 1.25 * high, z, 0.05]], "segments": 5, "steps": 2, "mirror": True} for z, wide,
        high in (
            (length * (i / 5 - 0.5), sin(pi * (i + 0.7) / 6.4), (1, 0.7, 1.1, 0.9, 0.6, 1)[i]) for i in range(6))]
    return [{"group": [*ribs, box([0.2, 0.3, length + 0.6], [0, 0.02, 0], wood, 0.05),
                       rod([0.12, 0.08, 1.5], [0, 0, length / 2 + 0.2], wood, turnX=24)], "turnY": turn, "color": wood},
            {"group": [roll(3.4, 0.1, [0, 0.08, 0], wood)], "turnY": turn + 38, "move": [1.5, 0, -0.4]}]


def beacon(color, light="FFD070", height=2.0):
    """Three legs and a lamp, for whoever comes by water."""
    leg = {"tube": [[0.7, -0.2, 0, 0.08], [0.16, height, 0, 0.05]], "segments": 5, "steps": 1, "color": color}
    return [around(leg, 3, [0, 0, 0]), turned([[0.5, 0], [0.5, 0.08], [0, 0.1]], [0, height * 0.55, 0], color, 9),
            turned([[0.26, 0], [0.3, 0.05], [0.24, 0.1], [0, 0.1]], [0, height - 0.04, 0], color, 9),
            ball(0.2, [0, height + 0.22, 0], light, 8, glow=1),
            turned([[0.32, 0], [0, 0.3]], [0, height + 0.36, 0], color, 9)]


def buoy(color, band):
    return [
        {
            "group": [turned([[0.3, -0.2], [0.42, 0.1], [0.3, 0.3], [0.1, 0.95], [0, 1]], [0, 0, 0], color, 10),
                turned([[0.3, 0.34], [0.31, 0.36], [0.22, 0.58], [0.2, 0.58]], [0, 0, 0], band, 10),
                ball(0.12, [0, 1.06, 0], band)], "turnZ": 9, "turnX": -6}]


def boat(length, width, color, turn=0, mast=None):
    return [*hull(length, width, 0.62, [0, 0.18, 0], color, turn),
        *(
            [rod([0.07, 0.05, 2.6], [0, 0.4, 0], mast),
                {"group": [roll(length * 0.5, 0.12, [0, 1.0, 0], "F0DCB8", 90)], "turnY": turn}] if mast else [])]
