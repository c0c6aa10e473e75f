"""What the places have in common: strips, puddles, fences, boats, and pieces that are there many times."""
import random

from pieces import mesh
from template import node

LANE = 4.6


# ---- Templates of their own, for what is there many times: one mesh in memory, one draw

PIECES = {}


def piece(name, shapes, shadow=False, shader="Scenery"):
    PIECES[name] = node(None, None, [mesh(shapes, shadow, shader)])
    return name


def put(name, x, z, turn=0, y=0):
    return node(None, [round(x, 2), y, round(z, 2)], include=f"@{name}", **({"rotation": [0, turn, 0]} if turn else {}))


def strip(width, length, seed, color, x=0, z=0, y=0.012, wobble=0.08, step=1.0):
    """Trodden, wet or frozen: its edges are not straight, but at both ends they meet the next piece."""
    dice, count = random.Random(seed), round(length / step)
    along = [(length * (i / count - 0.5), wobble if 0 < i < count else 0) for i in range(count + 1)]
    sides = [[[round(x + way * width / 2 + dice.uniform(-play, play), 2), round(at, 2)] for at, play in along]
             for way in (1, -1)]
    return {"outline": sides[0] + sides[1][::-1], "thickness": 0.01, "bevel": 0.002, "turnX": 90, "move": [0, y, z],
            "color": color}


def bank(width, length, color, z=0, out=1.1, drop=1.6):
    """A slope into the water below a floor."""
    return {"box": [width + 1.1, drop, length + 1.1], "bevel": 0.1, "taper": [out, 1], "move": [0, -drop / 2 - 0.04, z],
            "color": color}


def blot(color, y, lobes=3, size=1.0):
    """A patch on the ground, with an edge."""
    return {"lathe": [[size, 0], [0, 0.002]], "segments": 20, "lobes": [lobes, 0.14], "scale": [1.2, 1, 0.8],
            "move": [0, y, 0], "color": color}


def puddles(count, width, length, z, seed, dark, light, y=0.03):
    """The sky lies in them, and a little of it shines."""
    glint = blot(light, y + 0.022, 2, 0.13) | {"move": [0.16, y + 0.022, 0.1], "glow": 0.25}
    return [{"group": [glint, blot(light, y + 0.012, 3, 0.5), blot(dark, y, 3, 0.56)],
             "scatter": [count, width, length, seed], "move": [0, 0, z]}]


def fence(width, length, step, posts=(), lines=(), sag=0.0, gate=2.7, out=0.4, turns=False):
    """Posts on the right side of a floor, and on both what hangs between them: (height, radius, colour) each. Open where
    the road is."""
    x, z = width / 2 + out, length / 2 + out
    side, end = max(1, round(2 * z / step)), max(1, round((x - gate) / step))
    way = [(gate + (x - gate) * i / end, -z) for i in range(end)] + [(x, z * (2 * i / side - 1)) for i in range(side)] + [
        (x - (x - gate) * i / end, z) for i in range(end + 1)]
    result = [put(posts[i % len(posts)], a, b, i * 75 % 360 if turns else 0)
              for i, (a, b) in enumerate(way)] if posts else []
    for height, radius, color in lines:
        points = []
        for i, (a, b) in enumerate(way):
            points.append([round(a, 2), height, round(b, 2), radius])
            if sag and i + 1 < len(way):
                c, d = way[i + 1]
                points.append([round((a + c) / 2, 2), round(height - sag, 2), round((b + d) / 2, 2), radius])
        result.append({"tube": points, "segments": 5, "steps": 1, "color": color, "mirror": True})
    return result


def roll(length, radius, at, color, turn=0, segments=9):
    """A log, a bundle, a rope: lying along x."""
    return {"group": [{"cylinder": [radius, radius, length], "bevel": 0.04, "segments": segments,
                       "move": [0, -length / 2, 0]}], "turnZ": 90, "turnY": turn, "move": at, "color": color}


def hull(length, width, height, at, color, turn=0, deck="8A6A50"):
    """A boat, its bow ahead."""
    a, b = length / 2, width / 2
    form = [[0, a], [b * 0.62, a * 0.62], [b, a * 0.1], [b * 0.92, -a * 0.7], [b * 0.7, -a]]
    form += [[-x, z] for x, z in form[:0:-1]]
    inner = [[x * 0.82, z * 0.86] for x, z in form]
    return [{"outline": form, "thickness": height, "bevel": 0.06, "turnX": 90, "taper": [0.72, 1], "turnY": turn,
             "move": at, "color": color},
            {"outline": inner, "thickness": 0.04, "bevel": 0.01, "turnX": 90, "turnY": turn,
             "move": [at[0], at[1] + height / 2 + 0.01, at[2]], "color": deck}]


def glow(color, size, at, strength="8C", faces=True):
    return node(None, at, [{"type": "SoftShape", "shape": "Glow", "color": color + strength, "size": [size, size]} |
                           ({"facesCamera": True} if faces else {})])


def shapes_of(thing):
    return thing["components"][1]["mesh"]


def thing(name, at, parts, children=(), shadow=True, shader="Scenery", **more):
    """One mesh, and beside it what needs a material of its own, such as glass."""
    return node(name, at, [mesh([part for part in parts if "components" not in part], shadow, shader)],
                [part for part in parts if "components" in part] + list(children), **more)
