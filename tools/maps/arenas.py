"""What lies in the ground where bosses wait, and around pits and wells: all around its middle. It can be walked over, so
it is built as deep and as high as it should look, and then pressed flat."""
from math import cos, pi, sin

from shapes import box, circle, form, moulding
from template import node


def raised(y, shapes):
    """Over what lies in the ground of the place."""
    return [{"group": [shape], "move": [0, y, 0]} for shape in shapes]


def shade(color, by):
    return "".join(f"{min(255, round(int(color[i:i + 2], 16) * by)):02X}" for i in (0, 2, 4))


def stones(inner, outer, count, tint, y=0.0, seed=1, **more):
    return {"ringStones": [inner, outer, count],
        "height": 0.045, "seed": seed, "tint": tint, **more, "move": [0, y, 0]}


def star(rays, outer, inner, light, dark, y, turn=0):
    """Each ray has a lit and a dark side."""
    x, z = inner * sin(pi / rays), inner * cos(pi / rays)
    return [{"group": [{"outline": [[0, outer], [side * x, z], [0, 0]],
        "thickness": 0.02, "bevel": 0.003, "turnX": 90,
        "color": color, "ring": rays}], "turnY": turn, "move": [0, y, 0]} for side, color in ((1, light), (-1, dark))]


def ripples(radius, y, color):
    return node("Ripples", [0, y, 0], [{"type": "MeshRenderer", "materials": [{"shader": "Foam",
        "_TintColor": color}]}],
        include="@Ripples", scale=[radius, 1, radius])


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


def raft_arena(radius):
    """A round deck whose lamp was taken out: a compass without a needle."""
    r = radius
    return [form([[r + 0.42, 0], [r - 0.1, 0]], "141E34", 0.02), moulding(r, r + 0.3, ["5A6478", "C0CCDC"], 0.03),
            stones(r * 0.76, r, 32, ["3A4A68", "4E6080"], 0.02), stones(r * 0.2, r * 0.74, 16, ["22385A", "2E4868"],
                0.02, 3),
            *star(8, r * 0.62, r * 0.2, "7E8CA4", "4A5A78", 0.075, 22.5),
                *star(4, r * 0.74, r * 0.2, "C8D0DC", "7E8CA4", 0.085),
            moulding(r * 0.13, r * 0.2, ["7A5428", "F0BE62"], 0.095, segments=32)]


def pit(radius, outside, inside, band):
    """Two rings of stones around a grating over something deep."""
    r = radius
    return raised(0.03, [*paved_round(r, outside, inside, band),
        form([[r * 0.32, 0], [0, 0.02]], shade(inside, 0.34), 0.03, 32),
        {"strokes": [[x * r, -(0.0961 - x * x) ** 0.5 * r, x * r, (0.0961 - x * x) ** 0.5 * r] for x in
            [0.062 * i for i in range(-4, 5)]], "width": r * 0.026, "depth": 0.02, "turnX": 90, "move": [0, 0.05, 0],
            "color": shade(outside, 0.9)},
        *[box([r * 0.62, 0.02, r * 0.05], [0, 0.065, r * z], shade(outside, 1.15), 0.005) for z in (-0.11, 0.11)],
        moulding(r * 0.31, r * 0.39, [shade(outside, 0.6), shade(outside, 1.15)], 0.05, segments=36)])


def hatch(radius, outside, inside, band):
    """Of a hold: two doors of heavy planks in a frame."""
    a = radius * 0.82
    def bar(width, length, x, z, y, color):
        return box([width, 0.03, length], [x, y, z], color, 0.01)
    planks = [bar(a / 4 - 0.05, 2 * a - 0.1, (i - 3.5) * a / 4, 0, 0.06, shade(inside, (0.95, 1.08, 1)[i % 3]))
              for i in range(8)]
    return [bar(2 * a + 1.2, 2 * a + 1.2, 0, 0, 0.025, shade(inside, 0.45)),
        bar(2 * a, 2 * a, 0, 0, 0.03, shade(inside, 0.3)),
        *planks, *[bar(2 * a, 0.34, 0, z * a, 0.08, shade(outside, 0.8)) for z in (-0.7, 0.7)],
        bar(0.12, 2 * a, 0, 0, 0.07, shade(inside, 0.3)), *[shape for way in (-1, 1) for shape in (
            bar(0.42, 2 * a + 0.84, way * (a + 0.21), 0, 0.07, shade(outside, 1.1)),
            bar(2 * a + 0.84, 0.42, 0, way * (a + 0.21), 0.07, shade(outside, 1.1)),
            circle(0.36, 0.12, [way * 0.9, 0.1, 0], shade(band, 1.1), 20))]]


def well_round(radius, outside, inside, band):
    """What a well stands on."""
    r = radius
    return raised(0.03, [*paved_round(r, outside, inside, band), stones(0, r * 0.36, 7, [inside, outside], 0.02, 7)])


def paved_round(r, outside, inside, band):
    return [form([[r + 0.36, 0], [r - 0.1, 0]], shade(inside, 0.4), 0.02),
        moulding(r, r + 0.28, [shade(outside, 0.6), shade(outside, 1.25)], 0.025),
        stones(r * 0.68, r, 22, [shade(outside, 0.84), outside], 0.02, 3),
        stones(r * 0.36, r * 0.62, 12, [shade(inside, 0.9), shade(inside, 1.1)], 0.02, 5),
        moulding(r * 0.61, r * 0.69, [shade(band, 0.6), shade(band, 1.15)], 0.03)]
