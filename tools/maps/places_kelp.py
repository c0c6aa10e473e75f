"""10 Kelp Garden: round beds in a flooded garden, glass bells over what is tender, and kelp as high as a house."""
from math import cos, sin

from dressing import PIECES, bank, piece, puddles, thing
from shapes import ball, box, disc, rod, turned
from template import node

GRAVEL, RIM = ["56693D", "607248"], ["565D47", "6D735D"]
KELP, LEAF, BRASS = ["1E4A44", "6EA872"], ("2C6450", "4C8E62", "84B878"), ["6A5428", "E0B860"]
# Kelp and beds are green, so that what is yellow among them is somebody.
YOUNG, WORN = ["34482E", "66764A"], ["4A4634", "8E8256"]


def flood(width, length, z):
    """Water that is not as deep as a shoe drifts between the beds."""
    x, end, name = width / 2, length / 2, f"KelpFlood{width:.0f}x{length:.0f}"
    PIECES[name] = node(None, None,
                        [{"type": "MeshRenderer", "castShadow": False,
                          "materials": [{"shader": "Foam", "_TintColor": "B8E0E058"}],
                          "mesh": [{"sheet": [[[side * x, 0.016, way * end] for side in (-1, 1)] for way in (-1, 1)],
                                    "grid": [1, 1]}]},
                         {"type": "UVCurve", "propertyName": "_Foam", "useSharedMaterials": True,
                          "curveU": [[0, 0, 0.03, 0.03], [36000, 1080, 0.03, 0.03]],
                          "curveV": [[0, 0, 0.03, 0.03], [36000, 1080, 0.03, 0.03]]}])
    return node(None, [0, 0, z], include=f"@{name}")


def kelp_ground(width, length, z, seed):
    return [flood(width, length, z), bank(width, length, ["1E403C", "4E6A4A"], z, 1.15),
            {"sand": [width, length], "tile": 0.6, "tint": GRAVEL, "move": [0, 0, z]},
            box([0.26, 0.05, length], [2.1, 0.01, z], RIM, 0.02, mirror=True),
            *puddles(5, 3, length - 2, z, seed, "3C5C70", "7098A4")]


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
        shapes.append(frond([[0, y, 0], [a * reach * 0.6, y + 0.24, b * reach * 0.6],
                             [a * reach * 1.1, y - 0.3, b * reach * 1.1]],
                            0.17 * size, LEAF[(i + seed) % 3]))
        if i % 3 == 0:
            shapes.append(ball(0.1, [a * 0.13, y + 0.05, b * 0.13], "E8C860", 6, gloss=1))
    return shapes


def tall_kelp():
    return [piece(f"KelpTall{i}",
                  [{"group": kelp(height, i + 1), "lean": [lean, 0]},
                   {"group": kelp(height * 0.7, i + 4), "move": [0.5, 0, 0.55]}],
                  shader="Plants") for i, (height, lean) in enumerate(((3.4, 0.06), (2.5, -0.05), (3, 0.1)))]


def curb():
    return piece("KelpCurb", [{"rock": 0.34, "seed": 4, "crease": 40, "scale": [0.9, 0.75, 1.25], "color": RIM}, {
        "blades": [7, 0.3, 0.4], "width": 0.06, "move": [0.2, 0.1, 0], "color": ["5A642C", "B8A848"]}])


def cloche(radius, y=0.0, metal=BRASS):
    """Glass in brass: whoever grows below it has it warm."""
    r = radius
    profile = [[r, 0], [r, r * 0.9], [r * 0.86, r * 1.4], [r * 0.5, r * 1.75], [0.06, r * 1.88]]
    ribs = {"tube": [[x, h + y, 0, 0.03] for x, h in profile], "segments": 4, "steps": 1, "ring": 6, "color": metal}
    return [turned([[r - 0.05, 0], [r + 0.05, 0.02], [r + 0.05, 0.12], [r - 0.05, 0.14]], [0, y, 0], metal, 18, 40,
                   gloss=1),
            ribs, ball(0.11, [0, y + r * 1.98, 0], metal[1], 8, gloss=1),
            node("Glass", [0, y, 0],
                 [{"type": "MeshRenderer", "castShadow": False,
                   "materials": [{"shader": "Shield", "_TintColor": "7EB8AC"}],
                   "mesh": [{"lathe": [[a * 0.98, b] for a, b in profile], "segments": 18, "crease": 80}]}])]


def kelp_pillar(diameter):
    """The glass stands on a round stone; below it something is about to open."""
    r = diameter / 2
    return [turned([[r + 0.04, 0], [r, 0.3], [r - 0.06, 0.36], [0, 0.36]], [0, 0, 0], RIM, 14, 30),
            disc(r * 0.8, [0, 0.35, 0], "4A4428", 12, 0.04),
            {"group": [{"blades": [9, r * 1.3, r * 0.9], "width": 0.09, "move": [0, 0.38, 0]}], "color": YOUNG},
            turned([[0, 0], [0.14, 0.1], [0.1, 0.26], [0, 0.34]], [0, 0.38 + r * 0.9, 0], "A89C60", 7),
            *cloche(r - 0.04, 0.36, WORN)]


def kelp_block(width, depth):
    """A raised bed of slate, clipped square."""
    return [box([width, 0.62, depth], [0, 0.3, 0], RIM, 0.06),
            box([width - 0.24, 0.1, depth - 0.24], [0, 0.62, 0], "3E3C26", 0.02),
            {"blades": [9, 0.75, 0.34], "width": 0.09, "color": YOUNG,
             "scatter": [round(width * depth * 5), width - 0.5, depth - 0.5, 3], "move": [0, 0.62, 0]},
            *[box([0.1, 0.66, depth + 0.04], [x * width, 0.32, 0], WORN, 0.03) for x in (-0.4, 0.4)]]


def kelp_house():
    """The greatest bell of all. What was sown below it has reached the top."""
    bud = [turned([[0, 0], [0.5, 0.34], [0.36, 0.9], [0, 1.2]], [0, 0, 0], ["E8B040", "FFE890"], 9, 30, lobes=[5, 0.06],
                  glow=0.7),
           *[frond([[0, 0, 0], [0.7 * cos(a), 0.4, 0.7 * sin(a)], [1.2 * cos(a), -0.3, 1.2 * sin(a)]], 0.3,
                   LEAF[round(a) % 3]) for a in (0, 1.26, 2.5, 3.8, 5)]]
    return [thing("GreatBell", [-3.9, -0.9, 14.6],
                  [turned([[2.2, -0.6], [2.1, 0.9], [1.9, 1.1], [0, 1.1]], [0, 0, 0], RIM, 18, 30),
                   disc(1.7, [0, 1.08, 0], "4A4428", 16, 0.06), rod([0.16, 0.1, 1.9], [0, 1.1, 0], KELP, 7),
                   {"group": bud, "move": [0, 2.6, 0]},
                   *[{"group": kelp(1.5 + 0.3 * (i % 2), i, 0.9), "move": [1.2 * cos(1.5 * i), 1.1, 1.2 * sin(1.5 * i)]}
                     for i in range(4)],
                   *cloche(1.85, 1.1)],
                  scale=0.95)]


def wild_kelp():
    return [thing("Wild", [4.1, -1.4, 14.4], [{"group": kelp(h, i, 1.4), "move": [x, 0, z]} for i, (h, x, z) in enumerate((
        (5, 0, 0), (4, 1, 1.5), (6, 0.3, 3), (4.4, 1.6, 4.4), (5.6, 0, 6.4)))], shadow=False)]
