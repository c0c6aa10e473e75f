"""14 Bottle Reef: whatever was ever thrown overboard in a bottle has drifted here, and some of it still burns."""

from dressing import bank, glow, hull, piece, put, thing
from shapes import around, ball, box, circle, disc, patch, rod, turned
from template import node

SAND, CORK, PAPER = ["305650", "3E6C62"], ["7A5638", "C89A68"], ["A89C88", "E8DCC0"]
# Lit from inside: (what is dark of it, what shines).
GREEN, AMBER, BLUE = ("12402E", "5CC88A"), ("5A2E14", "F0A83E"), ("16305E", "5C9CF0")
GLASS = (GREEN, AMBER, BLUE)
# Empty and blind, where one fights: those that shine and wear a cork there are alive.
BLIND = ("1C3836", "3C665A"), ("3A322C", "6A5840"), ("24384E", "446080")
DULL = (["386454", "447664"], ["505A48", "5E6850"], ["38606C", "446C7C"],
        ["42625E", "4C706A"])  # the same, worn by the sea and trodden on


def bottle(radius, height, color, at=(0, 0, 0), kind=0, corked=True, segments=10, shine=0.9, **more):
    """A light stands on its bottom. Kinds: for wine, for rum, for medicine."""
    r, h, (dark, light) = radius, height, color
    shoulder, neck = ((0.6, 0.34), (0.5, 0.36), (0.68, 0.44))[kind]
    body = [[0, 0], [r * 0.92, 0], [r, h * 0.05], [r * (1, 1.12, 1)[kind], h * shoulder * 0.6],
            [r * 0.97, h * shoulder], [r * neck, h * (shoulder + 0.16)], [r * neck * 0.92, h * 0.9],
            [r * neck * 1.3, h * 0.91], [r * neck * 1.3, h * 0.97], [0, h * 0.97]]
    parts = [{"lathe": body, "segments": 4 if kind == 2 else segments, "crease": 40,
              "color": [[light, 0], [light, 0.3], [dark, 0.7], [light, 1]],
              "glow": [[shine, 0], [shine * 0.55, 0.3], [0, 0.62]], "gloss": 1}]
    if corked:
        parts.append(turned([[r * neck * 0.85, h * 0.94], [r * neck, h * 1.07], [0, h * 1.07]], [0, 0, 0], CORK, 7, 40))
    return {"group": parts, **more, "move": list(at)}


def bottoms(length, z=0, step=3.6):
    """The way is paved with bottoms of bottles, pressed into the sand."""
    rows = []
    for k in range(2):
        shapes = []
        for i in range(6):
            x, at = (i % 3 - 1) * 1.52 + (0.38 if i > 2 else -0.38), (i // 3 - 0.5) * 1.7
            r, color = (0.66, 0.72, 0.6)[(i + k) % 3], DULL[(2, 3, 1, 3, 2, 3)[(i + 3 * k) % 6]]
            shapes += [disc(r, [x, 0, at], color[0], 20, 0.045, glow=0.05),
                       circle(r * 0.56, 0.07, [x, 0.045, at], color[1], 20, glow=0.05)]
        rows.append(piece(f"ReefBottoms{k}", shapes))
    count = max(1, round(length / step))
    return [put(rows[i % 2], 0, z + length * ((i + 0.5) / count - 0.5), 180 * (i // 2 % 2)) for i in range(count)]


def pebbles(width, length, z, seed):
    """Glass that the sea has ground round."""
    return [{"ball": 0.09, "segments": 5, "scale": [1.3, 0.5, 1], "color": color,
             "scatter": [round(width * 1.6), width - 1, length - 1, seed + i], "move": [0, 0.02, z]}
            for i, color in enumerate(("3E5E54", "565044", "40566A"))]


def left_by_the_tide(width, length, z, seed, way):
    """Ripples, and bottles that have sunk in up to their bellies."""
    ripple = {"lathe": [[1, 0], [0.94, 0.012], [0.88, 0]], "segments": 24, "scale": [1.5, 1, 0.5], "color": "4E626A"}
    x = way * (2.7 + width / 2)
    sunk = [[0, -0.95], [0.3, -0.95], [0.34, -0.88], [0.34, 0.1], [0.13, 0.44], [0.12, 0.8], [0.17, 0.82], [0.17, 0.94]]
    return [ripple |
            {"scale": [1.5 * k, 1, 0.5 * k],
             "scatter": [max(1, round(length / 9)), width - 1.4, length - 3, seed + way], "move": [x, 0.012, z]}
            for k in (1, 0.72, 0.44)] + [
                {"outline": sunk + [[-a, b] for a, b in sunk[:0:-1]], "thickness": 0.03, "bevel": 0.03, "turnX": 90,
                 "turnY": way * turn, "move": [round(x + way * off, 2), 0.012, round(z + length * at, 2)],
                 "color": DULL[c][1], "gloss": 1}
                for at, off, turn, c in ((-0.36, 0.2, 50, 0), (-0.1, -0.5, 130, 1), (0.14, 0.4, 20, 0),
                                         (0.38, -0.3, 80, 2))]


def reef_ground(width, length, z, seed):
    side = width / 2 - 2.6
    return [bank(width, length, ["1A262E", "4A5C62"], z, 1.15),
            {"sand": [width, length], "tile": 0.9, "tint": SAND, "move": [0, 0, z]}, *bottoms(length, z),
            *[shape for way in (-1, 1) for shape in left_by_the_tide(side, length, z, seed, way) if side > 1],
            *pebbles(width, length, z, seed)]


def reef_block(width, depth):
    """As many as fit stand side by side; a wide one lies alone, with a letter in it."""
    if depth > 1.5:
        r = depth / 2
        label = turned([[r * 1.005, width * 0.1], [r * 1.02, width * 0.11], [r * 1.02, width * 0.36],
                        [r * 1.005, width * 0.37]],
                       [0, -width / 2, 0], PAPER, 16)
        return [{"group": [bottle(r, width, ("12402E", "3E9A6C"), [0, -width / 2, 0], 0, True, 16, 0.3), label],
                 "turnZ": 90, "move": [0, r * 0.92, 0]},
                patch(1, "465860", 0.02, 3, 0.1, 24) | {"scale": [width * 0.52, 1, depth * 0.6]}]
    count = max(1, round(width / (depth * 0.82)))
    step = width / count
    colors = (0, 0, 1, 0, 2, 1, 0, 2)
    return [bottle(min(step, depth) * 0.48, 1.5 + 0.24 * ((i * 5) % 3 - 1), BLIND[colors[i % 8]],
                   [step * (i - (count - 1) / 2), -0.05, 0], (0, 1, 0, 2)[i % 4], False, 10, 0.1)
            for i in range(count)] + [
                box([width, 0.2, depth], [0, 0.06, 0], ["2E3C44", "56686E"], 0.08)]


def reef_pillar(diameter):
    """A demijohn in its basket."""
    r = diameter / 2
    return [turned([[r * 0.74, 0], [r, r * 0.5], [r * 1.02, r * 0.9], [r * 0.96, r * 0.94], [0, r * 0.9]], [0, 0, 0],
                   ["42382E", "7A6850"], 14, 40, lobes=[14, 0.03]),
            {"lathe": [[r * 0.95, r * 0.8], [r * 0.94, r * 1.3], [r * 0.7, r * 1.85], [r * 0.26, r * 2.15], [r * 0.22,
                                                                                                             r * 2.5],
                       [r * 0.32, r * 2.52], [r * 0.32, r * 2.66], [0, r * 2.66]], "segments": 18, "crease": 40,
             "color": [["1E3E4A", 0], ["2E5A66", 0.6], ["5A8E98", 1]], "gloss": 1},
            # Its basket goes up to the neck, or it would look like somebody.
            around({"tube": [[0, r * 0.9, r * 0.98, 0.05 * r], [0, r * 1.35, r * 0.95, 0.05 * r], [0, r * 1.88, r * 0.7,
                                                                                                   0.05 * r], [0, r * 2.1, r * 0.34, 0.05 * r]], "segments": 5, "steps": 2, "color": CORK}, 10, [0, 0, 0]),
            *[turned([[r * a, r * y], [r * (a + 0.06), r * (y + 0.05)], [r * a, r * (y + 0.1)]], [0, 0, 0], CORK, 18)
              for a, y in ((0.95, 1.3), (0.34, 2.06))],
            turned([[r * 0.2, r * 2.6], [r * 0.25, r * 2.94], [0, r * 2.94]], [0, 0, 0], CORK, 8)]


def paper_boat(size=1.0, color=PAPER, **more):
    """Folded from a letter that nobody has sent."""
    rim, keel, deck = [[-0.5, 0.34, 0], [0, 0.24, 0.2], [0.5, 0.34, 0]], [[-0.22, 0, 0], [0, 0, 0.03],
                                                                          [0.22, 0, 0]], 0.16
    sides = [{"sheet": [[[x, y, way * z] for x, y, z in row] for row in (keel, rim)], "grid": [2, 1], "thickness": 0.03,
              "crease": 20, "color": color} for way in (-1, 1)]
    return {"group": [*sides,
                      {"lathe": [[0.2, 0], [0, 0.42]], "segments": 4, "crease": 20, "scale": [1, 1, 0.5],
                       "move": [0, deck, 0], "color": color}],
            "scale": size, **more}


def ship_in_a_bottle():
    """Whoever built her had a steady hand. Her crew has lit the lamps."""
    sail = [[[x * k, 0.9 * h, 0.16 - 0.5 * (h - 0.5) ** 2] for x in (-1, 0, 1)]
            for h, k in ((0, 0.62), (0.5, 0.56), (1, 0.46))]
    ship = [*hull(3.2, 1.0, 0.7, [0, 0.2, 0], ["5A2E2A", "B0603E"], 90),
            *[rod([0.05, 0.03, 2], [x, 0.4, 0], "D8A868", 5) for x in (-0.7, 0.3)],
            *[{"sheet": sail, "grid": [3, 4], "thickness": 0.03, "turnY": 90, "scale": [1, k, 1], "move": [x, y, 0],
                "color": "F4E8CC"}
              for x, y, k in ((-0.62, 0.72, 0.8), (0.38, 0.72, 0.8), (-0.62, 1.5, 0.5), (0.38, 1.5, 0.5))],
            *[ball(0.08, [x, 0.62, -0.4], "FFC860", 5, glow=1) for x in (-1, -0.4, 0.2, 0.8)]]
    glass = [{"group": [{"lathe": [[0, 0], [0.44, 0], [0.5, 0.06], [0.5, 1.2], [0.4, 1.42], [0.16, 1.6], [0.15, 1.9],
                                   [0.2, 1.91], [0.2, 1.99], [0.15, 2]],
                         "segments": 24, "crease": 50, "move": [0, -0.85, 0]}],
              "turnZ": -90, "move": [0, 0.5, 0]}]
    return [thing("ShipInABottle", [-3.6, -0.7, 14.6],
                  [*[{"group": ship, "move": [-0.5, 0.5, 0]}],
                   *[box([0.3, 0.7, 2.2], [x, 0, 0], ["4A3430", "A07850"], 0.06) for x in (-1.3, 0.7)],
                   {"group": [turned([[0.42, 0], [0.5, 0.8], [0, 0.8]], [0, 0, 0], CORK, 12)], "turnZ": -90,
                    "move": [3.5, 1.62, 0]}],
                  [node("Glass", [-0.2, 0, 0],
                        [{"type": "MeshRenderer", "materials": [{"shader": "Shield", "_TintColor": "A8F0D0"}],
                          "castShadow": False, "mesh": glass}],
                        scale=3.2),
                   glow("FFB860", 3.4, [-0.4, 1, -1.2], "50")],
                  rotation=[0, 24, 0], scale=0.8),
            thing("Bank", [4.4, -1.2, 14.6],
                  [bottle(r, h, GLASS[c], [x, 0, z], k, True, 12, turnZ=lean)
                   for r, h, c, x, z, k, lean in ((0.8, 4.2, 1, 0, 0, 0, -6), (0.9, 3, 0, 0.4, 2.6, 1, 8),
                                                  (0.6, 2.8, 2, -0.9, 1.6, 2, 10))],
                  shadow=False)]
