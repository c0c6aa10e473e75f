"""What lies in the ground where bosses wait, and around pits and wells: all around its middle. It can be walked over, so
it is built as deep and as high as it should look, and then pressed flat."""
import random
from math import cos, pi, sin

from shapes import around, ball, box, circle, form, moulding, patch, pressed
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


def reed_arena(radius):
    """Where the Scoop has dug: a wall of clay, tracks around it, and water that has come up, no deeper than a shoe."""
    r = radius
    lily = {"outline": [[0, 0], [0.06, 0.26], [0.2, 0.2], [0.27, 0.03], [0.2, -0.18], [0, -0.26], [-0.2, -0.18],
        [-0.27, 0.03], [-0.2, 0.2], [-0.08, 0.25]], "thickness": 0.02, "bevel": 0.005, "turnX": 90}
    def shore(points, color, y):
        return form(points, color, y, 56, lobes=[3, 0.06], scale=[1.1, 1, 0.96], turnY=25)
    return [patch(r * 1.12, "3E5A40", 0.02, 3, 0.03), patch(r * 1.05, "6E6248", 0.03, 4, 0.03),
            form([[r * 1.04, 0], [r * 0.99, 0.2], [r * 0.94, 0.34], [r * 0.89, 0.24], [r * 0.84, 0]], [["6E5C42", 0],
                ["94805C", 1]], 0.035, 72, lobes=[13, 0.016]),
            form([[r * 0.86, 0], [r * 0.52, -0.02]], "6E5E4A", 0.04, 72, lobes=[13, 0.016]),
            *[around(box([0.42, 0.02, 0.13], [0, 0.05, r * k], "54463C", 0.005), count, [0, 0, 0])
              for k, count in ((0.7, 44), (0.79, 50))],
            shore([[r * 0.62, 0.1], [r * 0.57, 0.14], [r * 0.5, -0.4]], [["443E38", 0], ["94805C", 1]], 0.065),
            shore([[r * 0.54, 0], [r * 0.515, 0.04]], "C0D8C4", 0.056),
            shore([[r * 0.52, 0], [r * 0.42, 0.1], [r * 0.28, 0.2], [0, 0.3]], ["8E9070", "7C8A70", "6C8272"], 0.06),
            *[{"group": [lily | {"scale": k, "move": [x * r, 0.085, z * r], "turnY": 70 * i}], "color": c}
              for i, (x, z, k, c) in enumerate(((-0.34, 0.24, 1.2, "5E9A52"), (-0.22, 0.32, 0.9, "7AB05E"),
                (0.36, -0.16, 1, "5E9A52"), (0.28, 0.28, 0.8, "7AB05E"), (-0.38, -0.1, 0.8, "6EA658")))],
            {"rock": 0.22, "seed": 6, "scale": [1, 0.6, 1], "color": ["54463C", "A08E6C"],
                "scatter": [12, r * 2, r * 1.8, 8]},
            ripples(r * 0.48, 0.1, "D0F0E0A0")]


def wharf_arena(radius):
    """The turntable on which nets are wound up: a rail, heavy planks, and the capstan's plate."""
    r = radius
    return [form([[r + 0.5, 0], [r - 0.1, 0]], "4A4448", 0.02), moulding(r + 0.02, r + 0.4, ["5E6870", "B0B8BC"],
        0.03),
            around(pressed([ball(0.09, [0, 0.3, r + 0.21], ["4A6A80", "B8D0D4"], 6)], 0.04), 28, [0, 0, 0]),
            stones(r * 0.64, r - 0.02, 32, ["4E6874", "64808A"], 0.02),
                stones(r * 0.3, r * 0.58, 20, ["7C7070", "94867E"],
                0.02, 5),
            moulding(r * 0.57, r * 0.65, ["5A5A44", "B0A070"], 0.035),
            form([[r * 0.32, 0], [r * 0.3, 0.2], [r * 0.24, 0.24], [r * 0.2, 0.1], [0, 0.2]], [["4A5A54", 0],
                ["98A080", 1]],
                0.05, 40),
            around(box([0.2, 0.02, 0.34], [0, 0.075, r * 0.25], "2A2024", 0.005), 8, [0, 0, 0])]


def bell_arena(radius):
    """A great bell, cast into the floor of the chapel's court."""
    r = radius
    return [patch(r * 1.1, "1C4E5A", 0.02, 5, 0.02), stones(r * 0.8, r, 26, ["728890", "98AAAC"],
        0.03, 3, moss=["3A7A7A"]),
            moulding(r * 0.74, r * 0.81, ["7A5A34", "F0C878"], 0.04),
            stones(r * 0.44, r * 0.75, 16, ["2A6670", "3A7C82"], 0.03, 8),
                moulding(r * 0.4, r * 0.46, ["7A5A34", "F0C878"],
                0.04),
            form([[r * 0.41, 0], [r * 0.36, 0.3], [r * 0.28, 0.2], [r * 0.24, 0.4], [r * 0.1, 0.5], [0, 0.5]],
                [["5E4A38", 0], ["C89A58", 0.7], ["E8BE78", 1]], 0.045, 44),
            around(box([0.1, 0.02, r * 0.16], [0, 0.055, r * 0.6], "C8A468", 0.005), 16, [0, 0, 0]),
            ripples(r * 0.75, 0.1, "8EE0E870")]


def row_arena(radius):
    """The square around the great burner: gas runs in the stones, and burns below its grate."""
    r = radius
    return raised(0.045, [form([[r + 0.4, 0], [r - 0.1, 0]], "1C2648", 0.02),
        moulding(r + 0.02, r + 0.34, ["6A7498", "A8B4D0"], 0.025),
            stones(r * 0.74, r, 30, ["3C4E74", "4E648C"], 0.02), stones(r * 0.4, r * 0.68, 18, ["5A6286", "727A9C"],
                0.02, 4),
            form([[r * 0.75, 0], [r * 0.67, 0]], "1C2648", 0.032),
            form([[r * 0.725, 0], [r * 0.695, 0]], "C8C878", 0.045, glow=0.5),
            around(box([0.1, 0.02, r * 0.26], [0, 0.07, r * 0.54], "C8C878", 0.005, glow=0.4), 6, [0, 0, 0]),
            form([[r * 0.36, 0], [0, 0.1]], [["A86C28", 0], ["D8B468", 1]], 0.03, 32, glow=0.3),
            moulding(r * 0.33, r * 0.41, ["6A4A2E", "E8B860"], 0.05),
            *[moulding(r * k, r * k + 0.13, ["1C2648", "48588A"], 0.055, segments=36) for k in (0.1, 0.22)],
            around(box([0.12, 0.03, r * 0.32], [0, 0.07, r * 0.18], ["1C2648", "48588A"], 0.01), 10, [0, 0, 0])])


def light_arena(radius):
    """The tower's socket: a ring of white stones around a stair that went down."""
    r = radius
    return raised(0.02, [form([[r * 1.06, 0], [r, 0]], "3E3C3A", 0.045),
        stones(r * 0.82, r * 1.02, 14, ["9A9484", "BCB6A4"], 0.05),
            form([[r * 0.83, 0.1], [r * 0.8, 0], [r * 0.78, -0.4], [r * 0.6, -0.42]], [["3E4C54", 0], ["7E8C90", 1]],
                0.075),
            form([[r * 0.6, -0.4], [r * 0.58, -0.8], [r * 0.4, -0.82], [r * 0.38, -1.2], [0, -1.2]],
                [["22333E", 0], ["566A74", 1]], 0.12),
            around(box([0.34, 0.02, 0.34], [0, 0.085, r * 0.7], ["7A5428", "F0BE62"], 0.01), 8, [0, 0, 0]),
            *star(8, r * 0.34, r * 0.14, "A8B0AC", "6E7C80", 0.075)])


def salt_arena(radius):
    """The greatest pan, boiled dry: hammered copper, a crust of salt, and embers below."""
    r = radius
    return raised(0.03, [patch(r * 1.14, "8A8CA8", 0.015, 7, 0.025), form([[r * 1.08, 0], [r, 0.4], [r * 0.94, 0.34],
        [r * 0.88, 0]],
        [["A0A0B8", 0], ["F0EEF4", 1]], 0.03, 66, lobes=[11, 0.02]),
            form([[r * 0.92, 0.1], [r * 0.88, -0.3], [r * 0.6, -0.5], [r * 0.3, -0.56], [0, -0.56]],
                [["4A5E66", 0], ["5E7C7E", 0.6], ["C88A62", 1]], 0.06),
            *[moulding(r * k, r * k + 0.1, ["7A5248", "C8845C"], 0.04) for k in (0.46, 0.68)],
            around(box([0.1, 0.02, r * 0.36], [0, 0.055, r * 0.57], "FF9A3C", 0.004, glow=0.7), 8, [0, 0, 0]),
            form([[r * 0.3, 0], [r * 0.26, 0.2], [r * 0.2, 0.1], [0, 0.3]], [["7A3E30", 0], ["E8985A", 1]],
                0.045, 32)])


def market_arena(radius):
    """The fish market's floor: a great star, worn by many boots."""
    r = radius
    return [form([[r + 0.42, 0], [r - 0.1, 0]], "1E3A40", 0.02), moulding(r, r + 0.32, ["6A5434", "A88A54"], 0.03),
            stones(r * 0.84, r, 36, ["466E70", "587E7E"], 0.02), stones(r * 0.34, r * 0.83, 12, ["2E5C60", "3A6E70"],
                0.02, 3),
            *star(8, r * 0.8, r * 0.3, "4E7E80", "3E6C70", 0.075, 22.5),
                *star(8, r * 0.6, r * 0.3, "6E9490", "56807E", 0.085),
            moulding(r * 0.2, r * 0.27, ["6A5434", "A88A54"], 0.095, segments=36),
            form([[r * 0.21, 0], [0, 0.3]], ["2E6A74", "4E98A0"], 0.095, 24)]


def walk_arena(radius):
    """One rope, laid down in rings as wide as the house."""
    r = radius
    rings = 6
    step = r * 0.8 / rings
    return [form([[r + 0.36, 0], [r - 0.1, 0]], "2A2A40", 0.02), moulding(r + 0.04, r + 0.3, ["34344A", "A89CA8"],
        0.03)] + [
        {"ringStones": [r * 0.2 + step * i, r * 0.2 + step * (i + 0.94), 14 + 9 * i], "height": 0.06, "seed": i,
            "tint": ["8A6E48", "B8965E"], "move": [0, 0.02, 0]} for i in range(rings)] + [
        form([[r * 0.19, 0], [r * 0.17, 0.2], [r * 0.1, 0.2], [r * 0.08, 0]], ["5A5668", "C8BCC8"], 0.05, 24),
        form([[r * 0.09, 0], [0, 0.1]], "5A5668", 0.05, 16)]


def mole_arena(radius):
    """The basin is frozen over. Something lies below the ice, and has already broken it once."""
    r, dice, cracks = radius, random.Random(4), []
    beast = [(0, 0.66), (0.1, 0.6), (0.17, 0.42), (0.19, 0.26), (0.42, 0.04), (0.4, -0.02), (0.18, 0.06), (0.11, -0.24),
        (0.05, -0.46), (0.26, -0.68), (0.24, -0.72), (0, -0.6)]
    for i in range(9):
        turn, a = 40 * i + dice.uniform(-12, 12), dice.uniform(0.3, 0.6)
        cracks.append({"group": [{"strokes": [[0, 0.5, a, r * 0.45], [a, r * 0.45, -a * 0.5, r * 0.86], [a, r * 0.45,
            a * 2.4, r * 0.62]], "width": 0.05, "depth": 0.02, "turnX": 90}], "turnY": turn, "move": [0, 0.1, 0],
            "color": "DCECF8"})
    return [patch(r * 1.16, "8498C0", 0.02, 2, 0.02), form([[r * 1.1, 0], [r * 1.02, 0.4], [r * 0.96, 0.36],
        [r * 0.9, 0]], [["98AACC", 0], ["E8F0FA", 1]], 0.03, 72, lobes=[9, 0.02]),
            form([[r * 0.93, 0], [r * 0.86, 0.1], [r * 0.6, 0.3], [0, 0.5]], [["9AD0E4", 0], ["5E9CC4", 0.3],
                ["3A6E9E", 0.8], ["2E5C8C", 1]], 0.045),
            {"outline": [[x * r, z * r] for x, z in beast + [(-x, z) for x, z in beast[-2:0:-1]]], "thickness": 0.004,
                "bevel": 0.001, "turnX": 90, "turnY": 38, "move": [0, 0.084, 0], "color": "2F5C8A"}, *cracks]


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


def burrow(radius, outside, inside, band):
    """Something has dug itself in, and somebody has nailed boards over it."""
    r = radius
    boards = ((-0.32, 4, 0.6), (-0.2, -5, 0.84), (-0.07, 3, 0.96), (0.06, -3, 0.98), (0.19, 5, 0.86), (0.32, -4, 0.6),
        (0, 68, 0.9))
    return [patch(r * 1.04, shade(inside, 0.8), 0.02, 3, 0.04), patch(r * 0.94, shade(inside, 0.95), 0.03, 7, 0.04),
        form([[r * 0.72, 0], [r * 0.64, 0.3], [r * 0.54, 0.36], [r * 0.4, 0]],
            [shade(inside, 0.85), shade(outside, 1.1)], 0.04, 56, lobes=[11, 0.03]), patch(r * 0.42, shade(inside, 0.5), 0.06, 5, 0.05),
        *[box([r * size, 0.04, 0.5], [0, 0.08 + 0.004 * i, r * z], [shade(band, 0.7), shade(band, 0.95)], 0.01,
            turnY=turn) for i, (z, turn, size) in enumerate(boards)],
        {"rock": 0.16, "seed": 6, "scale": [1, 0.5, 1], "color": [shade(outside, 0.7), shade(outside, 1.2)],
            "scatter": [26, r * 1.7, r * 1.7, 8]}]


def lid(radius, outside, inside, band):
    """As large as a mill wheel, with rivets; nobody lifts it from above."""
    r = radius
    return raised(0.05, [form([[r + 0.3, 0], [r - 0.1, 0]], shade(inside, 0.4), 0.02),
        stones(r * 0.78, r, 26, [shade(outside, 0.84), outside], 0.02, 3),
        moulding(r * 0.7, r * 0.77, [shade(band, 0.6), shade(band, 1.15)], 0.03),
        form([[r * 0.7, 0], [0, 0.06]], shade(inside, 0.9), 0.03, 48),
        *[around(box([r * 0.07, 0.02, r * 0.46], [0, 0.06, r * 0.44], shade(band, 0.8), 0.005), 6, [0, 0, 0])],
        around(pressed([ball(0.13, [0, 0.3, r * 0.6], shade(band, 1.2), 6)], 0.04), 18, [0, 0, 0]),
        moulding(r * 0.14, r * 0.22, [shade(band, 0.6), shade(band, 1.15)], 0.06, segments=32)])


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
