"""10 Kelp Garden: round beds in a flooded garden, glass bells over what is tender, and kelp as high as a house."""
from functools import partial
from math import cos, pi, sin

from arenas import raised, ripples, stones
from dressing import LANE, PIECES, bank, fence, piece, puddles, put, thing
from shapes import around, ball, box, disc, form, moulding, patch, pressed, rod, turned
from template import node

EARTH, GRAVEL, RIM = ["3C4A42", "465448"], ["445E70", "506C7A"], ["4E645E", "667C70"]
KELP, LEAF, BRASS = ["4E4E1E", "DCB648"], ("6E6A28", "A8963A", "D0B044"), ["6A5428", "E0B860"]
# Beds are green, so that what is yellow among them is somebody.
YOUNG, WORN = ["34482E", "66764A"], ["4A4634", "8E8256"]
BED, STEP = 2.55, 5.9  # of a round bed: its radius, and how far the next one is


def sprouts(radius, count, height=0.17):
    return {"group": [{"blades": [4, height, height], "width": 0.05, "move": [0, 0.03, radius], "ring": count}],
            "color": YOUNG}


def bed(x, z, seed):
    """Raked in rings, within stones."""
    return {"group": [stones(BED - 0.04, BED + 0.24, 20, RIM, 0.012, seed), form([[BED, 0], [0, 0.04]], EARTH[0], 0.012, 30),
        *[form([[BED * k + 0.3, 0], [BED * k + 0.14, 0.16], [BED * k, 0]], EARTH[1], 0.02, 26) for k in (0.2, 0.47, 0.74)],
        sprouts(BED * 0.67, 11 + seed % 3), sprouts(BED * 0.4, 6)], "move": [round(x, 2), 0, round(z, 2)]}


def flood(width, length, z):
    """Water that is not as deep as a shoe drifts between the beds."""
    x, end, name = width / 2, length / 2, f"KelpFlood{width:.0f}x{length:.0f}"
    PIECES[name] = node(None, None, [{"type": "MeshRenderer", "castShadow": False, "materials": [{"shader": "Foam",
        "_TintColor": "B8E0E058"}], "mesh": [{"sheet": [[[side * x, 0.016, way * end] for side in (-1, 1)] for way in (-1, 1)],
            "grid": [1, 1]}]}, {"type": "UVCurve", "propertyName": "_Foam", "useSharedMaterials": True,
        "curveU": [[0, 0, 0.03, 0.03], [36000, 1080, 0.03, 0.03]], "curveV": [[0, 0, 0.03, 0.03], [36000, 1080, 0.03, 0.03]]}])
    return node(None, [0, 0, z], include=f"@{name}")


def kelp_ground(width, length, z, seed):
    shapes = [flood(width, length, z), bank(width, length, ["1E403C", "4E6A4A"], z, 1.15),
              {"sand": [width, length], "tile": 0.6, "tint": GRAVEL, "move": [0, 0, z]}]
    if width <= LANE:
        return shapes + [box([0.26, 0.05, length], [2.1, 0.01, z], RIM, 0.02, mirror=True),
                         *puddles(5, 3, length - 2, z, seed, "3C5C70", "7098A4")]
    x = width / 2 - 2.1
    return shapes + puddles(9, 4, length - 2, z, seed, "3C5C70", "7098A4") + [
        bed(side * x, z + at, i + 3 + side) for side in (-1, 1) for i in range(-2, 3)
        for at in (STEP * (i + side / 4),) if abs(at) < length / 2 - 1]


def frond(points, radius, color):
    return {"tube": [[*point, r] for point, r in zip(points, (radius, radius * 0.8, radius * 0.3))], "segments": 4, "steps": 2,
            "flat": 0.2, "color": color}


def kelp(height, seed, size=1.0):
    """A stalk, its leaves to all sides, and the bladders that hold it up."""
    shapes = [{"tube": [[0, -0.3, 0, 0.07], [0.12, height * 0.5, 0.05, 0.055], [0, height, 0, 0.03]], "segments": 5, "steps": 3,
               "color": KELP}]
    count = round(height * 2.4)
    for i in range(count):
        turn, y = 2.4 * i + seed, height * (0.16 + 0.8 * i / count)
        a, b, reach = cos(turn), sin(turn), size * (0.95 - 0.35 * i / count)
        shapes.append(frond([[0, y, 0], [a * reach * 0.6, y + 0.24, b * reach * 0.6], [a * reach * 1.1, y - 0.3, b * reach * 1.1]],
            0.17 * size, LEAF[(i + seed) % 3]))
        if i % 3 == 0:
            shapes.append(ball(0.1, [a * 0.13, y + 0.05, b * 0.13], "E8C860", 6, gloss=1))
    return shapes


def tall_kelp():
    return [piece(f"KelpTall{i}", [{"group": kelp(height, i + 1), "lean": [lean, 0]}, {"group": kelp(height * 0.7, i + 4),
        "move": [0.5, 0, 0.55]}], shader="Plants") for i, (height, lean) in enumerate(((3.4, 0.06), (2.5, -0.05), (3, 0.1)))]


def curb():
    return piece("KelpCurb", [{"rock": 0.34, "seed": 4, "crease": 40, "scale": [0.9, 0.75, 1.25], "color": RIM}, {
        "blades": [7, 0.3, 0.4], "width": 0.06, "move": [0.2, 0.1, 0], "color": ["5A642C", "B8A848"]}])


def kelp_edge(width, length):
    """A low wall, and behind it what nobody has cut for years."""
    tall = tall_kelp()
    x = width / 2 + 1.15
    count = int(length / 2.1)
    return [put(tall[i % 3], x + 0.35 * (i % 2), length * ((i + 0.5) / count - 0.5), 80 * i, -0.5) for i in range(count)] + fence(
        width, length, 0.8, [curb()], out=0.45, turns=True)


def cloche(radius, y=0.0, metal=BRASS):
    """Glass in brass: whoever grows below it has it warm."""
    r = radius
    profile = [[r, 0], [r, r * 0.9], [r * 0.86, r * 1.4], [r * 0.5, r * 1.75], [0.06, r * 1.88]]
    ribs = {"tube": [[x, h + y, 0, 0.03] for x, h in profile], "segments": 4, "steps": 1, "ring": 6, "color": metal}
    return [turned([[r - 0.05, 0], [r + 0.05, 0.02], [r + 0.05, 0.12], [r - 0.05, 0.14]], [0, y, 0], metal, 18, 40, gloss=1), ribs,
            ball(0.11, [0, y + r * 1.98, 0], metal[1], 8, gloss=1),
            node("Glass", [0, y, 0], [{"type": "MeshRenderer", "castShadow": False, "materials": [{"shader": "Shield",
                "_TintColor": "7EB8AC"}], "mesh": [{"lathe": [[a * 0.98, b] for a, b in profile], "segments": 18, "crease": 80}]}])]


def kelp_pillar(diameter, metal=WORN):
    """The glass stands on a round stone; below it something is about to open."""
    r = diameter / 2
    return [turned([[r + 0.04, 0], [r, 0.3], [r - 0.06, 0.36], [0, 0.36]], [0, 0, 0], RIM, 14, 30),
            disc(r * 0.8, [0, 0.35, 0], "4A4428", 12, 0.04),
            {"group": [{"blades": [9, r * 1.3, r * 0.9], "width": 0.09, "move": [0, 0.38, 0]}], "color": YOUNG},
            turned([[0, 0], [0.14, 0.1], [0.1, 0.26], [0, 0.34]], [0, 0.38 + r * 0.9, 0], "A89C60", 7), *cloche(r - 0.04, 0.36, metal)]


def kelp_block(width, depth):
    """A raised bed of slate, clipped square."""
    return [box([width, 0.62, depth], [0, 0.3, 0], RIM, 0.06), box([width - 0.24, 0.1, depth - 0.24], [0, 0.62, 0], "3E3C26", 0.02),
            {"blades": [9, 0.75, 0.34], "width": 0.09, "color": YOUNG, "scatter": [round(width * depth * 5), width - 0.5,
                depth - 0.5, 3], "move": [0, 0.62, 0]},
            *[box([0.1, 0.66, depth + 0.04], [x * width, 0.32, 0], WORN, 0.03) for x in (-0.4, 0.4)]]


def seedlings():
    return [turned([[0.22, 0], [0.31, 0.36], [0.34, 0.42], [0, 0.38]], [0, 0, 0], ["40403C", "70705E"], 11, 40),
            {"blades": [10, 0.62, 0.5], "width": 0.07, "move": [0, 0.36, 0], "color": YOUNG}]


def kelp_arena(radius):
    """A parterre: hedges cut into a rose, around the well that feeds all beds."""
    r = radius
    half = [[0, r * 0.86], [r * 0.11, r * 0.79], [r * 0.19, r * 0.67], [r * 0.2, r * 0.55], [r * 0.12, r * 0.42], [0, r * 0.34]]

    def hedge(size, color, y, way):
        """Each leaf has a lit and a dark side."""
        return {"group": [{"outline": [[way * x * size, r * 0.6 + (z - r * 0.6) * size] for x, z in half], "thickness": 0.02,
            "bevel": 0.005, "turnX": 90, "color": color, "ring": 8}], "move": [0, y, 0]}
    return raised(0.055, [form([[r + 0.5, 0], [r - 0.1, 0]], "24443E", 0.015), stones(r, r + 0.38, 44, RIM, 0.02, 2),
        form([[r, 0], [0, 0.02]], "4E6E68", 0.02), moulding(r * 0.9, r * 0.97, ["4E5A28", "9A9440"], 0.03, 0.5, lobes=[40, 0.01]),
        hedge(1, "76803A", 0.05, 1), hedge(1, "4E5C2C", 0.05, -1), hedge(0.66, "3E4026", 0.065, 1), hedge(0.66, "504E2E", 0.065, -1),
        around(ball(0.16, [0, 0.09, r * 0.6], "C8AE4A", 7, scale=[1, 0.3, 1]), 8, [0, 0, 0]),
        moulding(r * 0.26, r * 0.33, ["6E806E", "B0BA9C"], 0.05, segments=40), form([[r * 0.27, 0], [0, 0.02]], "3E7A78", 0.045, 32)]) + [
        ripples(r * 0.26, 0.14, "D8F4D8A0")]


def kelp_house():
    """The greatest bell of all. What was sown below it has reached the top."""
    bud = [turned([[0, 0], [0.5, 0.34], [0.36, 0.9], [0, 1.2]], [0, 0, 0], ["E8B040", "FFE890"], 9, 30, lobes=[5, 0.06], glow=0.7),
           *[frond([[0, 0, 0], [0.7 * cos(a), 0.4, 0.7 * sin(a)], [1.2 * cos(a), -0.3, 1.2 * sin(a)]], 0.3, LEAF[round(a) % 3])
             for a in (0, 1.26, 2.5, 3.8, 5)]]
    return [thing("GreatBell", [-3.9, -0.9, 14.6], [
        turned([[2.2, -0.6], [2.1, 0.9], [1.9, 1.1], [0, 1.1]], [0, 0, 0], RIM, 18, 30), disc(1.7, [0, 1.08, 0], "4A4428", 16, 0.06),
        rod([0.16, 0.1, 1.9], [0, 1.1, 0], KELP, 7), {"group": bud, "move": [0, 2.6, 0]},
        *[{"group": kelp(1.5 + 0.3 * (i % 2), i, 0.9), "move": [1.2 * cos(1.5 * i), 1.1, 1.2 * sin(1.5 * i)]} for i in range(4)],
        *cloche(1.85, 1.1)], scale=0.95)]


def wild_kelp():
    return [thing("Wild", [4.1, -1.4, 14.4], [{"group": kelp(h, i, 1.4), "move": [x, 0, z]} for i, (h, x, z) in enumerate((
        (5, 0, 0), (4, 1, 1.5), (6, 0.3, 3), (4.4, 1.6, 4.4), (5.6, 0, 6.4)))], shadow=False)]


# ---- What lies on the ground

def frames():
    """Cold frames: panes over seedlings."""
    pane = [box([1.5, 0.03, 1.9], [0, 0, 0], ["5A6A5A", "8E9A80"], 0.01), box([1.28, 0.035, 1.68], [0, 0.002, 0], "46685E", 0.004),
            *[box([0.4, 0.036, 0.12], [x, 0.003, z], "6E9A8A", 0.003, turnY=35) for x, z in ((-0.3, 0.4), (0.25, -0.3))],
            box([0.07, 0.05, 1.8], [0, 0, 0], "8E9A80", 0.01), box([1.4, 0.05, 0.07], [0, 0, 0], "8E9A80", 0.01)]
    return [{"group": pane, "turnY": turn, "move": [x, 0.06, z]} for x, z, turn in ((-4.4, -6, 4), (-2.7, -5.9, -3), (4.2, -3.2, 5),
        (-4.3, 0.4, -4), (4.3, 2.9, -2), (2.6, 3, 4), (-4.2, 6.6, 3))]


def hose():
    """He waters from below, and has left it where it was."""
    way = []
    for i in range(81):
        t = 2 * pi * i / 80
        way.append([round(3 * sin(1.5 * t) + 1.4 * cos(5 * t), 2), 0, round(3 * t - 9.4 + 1.5 * sin(5 * t), 2), 0.11])
    return [pressed([{"tube": way, "segments": 7, "steps": 1, "color": ["3A463A", "5C6C50"]}, *[
        {"tube": [[x, 0, z, 0.17], [u, 0, v, 0.17]], "segments": 7, "steps": 1, "color": WORN} for (x, _, z, _), (u, _, v, _) in (
            way[i:i + 2] for i in (9, 37, 64))]], 0.06),
        *[patch(r, "35505C", 0.05, i, 0.2) | {"move": [x, 0.05, z]} for i, (x, z, r) in enumerate(((4.4, -8, 1.3), (-4.3, -3.4, 1.5),
            (4, 1.8, 1.4), (-4.2, 6.4, 1.3)))]]


def ponds():
    """Where a bed has sunk, the sea looks in."""
    leaf = {"outline": [[0, 0], [0.06, 0.36], [0.3, 0.3], [0.4, 0.03], [0.3, -0.26], [0, -0.38], [-0.3, -0.26], [-0.4, 0.03],
        [-0.3, 0.3], [-0.12, 0.36]], "thickness": 0.02, "bevel": 0.005, "turnX": 90}
    return [shape for i, (x, z, r) in enumerate(((-3.9, -4.4, 1.7), (3.9, -1.5, 1.9), (-3.9, 1.5, 1.5), (3.9, 4.4, 1.6))) for shape in (
        patch(r + 0.16, "8A967C", 0.05, i, 0.08), patch(r, "2E5E5E", 0.062, i, 0.08), patch(r * 0.6, "3E7472", 0.07, i + 3, 0.16),
        *[leaf | {"scale": 0.8 + 0.2 * k, "turnY": 80 * k + 30 * i, "move": [x0, 0.08, z0], "color": ("7A8238", "948E40", "687234")[k]}
          for k, (x0, z0) in enumerate(((-0.5, 0.5), (0.55, 0.1), (-0.1, -0.6)))]) for shape in (shape | {
              "move": [x + shape["move"][0], shape["move"][1], z + shape["move"][2]]},)]


KELP_FAR = partial(kelp_pillar, metal=BRASS), kelp_block  # beyond the gate they shine
KELP_SIGHTS = (frames, hose, ponds)
