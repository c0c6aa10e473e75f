"""What lies in the ground where the first boss waits, and what other grounds take from it. One walks over it, so it is
built as deep and as high as it should look, and then pressed flat."""
from math import cos, pi, sin

from shapes import form, moulding
from template import node


def shade(color, by):
    return "".join(f"{min(255, round(int(color[i:i + 2], 16) * by)):02X}" for i in (0, 2, 4))


def stones(inner, outer, count, tint, y=0.0, seed=1, **more):
    return {"ringStones": [inner, outer, count], "height": 0.045, "seed": seed, "tint": tint, **more, "move": [0, y, 0]}


def star(rays, outer, inner, light, dark, y, turn=0):
    """Each ray has a lit and a dark side."""
    x, z = inner * sin(pi / rays), inner * cos(pi / rays)
    return [{"group": [{"outline": [[0, outer], [side * x, z], [0, 0]], "thickness": 0.02, "bevel": 0.003, "turnX": 90,
                        "color": color, "ring": rays}],
             "turnY": turn, "move": [0, y, 0]} for side, color in ((1, light), (-1, dark))]


def ripples(radius, y, color):
    return node("Ripples", [0, y, 0],
                [{"type": "MeshRenderer", "materials": [{"shader": "Foam", "_TintColor": color}]}], include="@Ripples",
                scale=[radius, 1, radius])


def dike_arena(radius):
    """The first one: a paved round with a lamp laid into its middle."""
    r = radius
    return [form([[r + 0.46, 0], [r - 0.1, 0]], "2A3A42", 0.03), moulding(r, r + 0.36, ["64747A", "C8CCC0"], 0.035),
            stones(r * 0.7, r, 26, ["6C7C84", "889696"], 0.03, 3, moss=["3F6F62"]),
            stones(r * 0.3, r * 0.64, 14, ["46606C", "587480"], 0.03, 5),
            moulding(r * 0.63, r * 0.71, ["8A5A2E", "F2BE62"], 0.045),
            moulding(r * 0.25, r * 0.31, ["8A5A2E", "F2BE62"], 0.045, segments=36),
            form([[r * 0.26, 0], [r * 0.2, -0.2], [0, -0.2]], ["34505C", "547078"], 0.055, 32),
            *star(6, r * 0.22, r * 0.09, "FFD98A", "B8823E", 0.065)]
