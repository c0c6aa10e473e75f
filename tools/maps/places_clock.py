"""11 The Tide Clock: a sandbank that is the face of a clock, as far as one can see of it. The sea winds it up twice a day."""
import random
from math import cos, radians, sin

from dressing import bank, piece, thing
from pieces import mesh
from shapes import around, ball, box, circle, disc, rod, turned
from template import node

SAND, BRASS, DULL = ["847C6C", "968C78"], ["7A5A2C", "EFC66A"], ["5C5040", "8A7A56"]
WORN = ["4C4434", "94805A"]  # among those who fight
STEEL = ["3E4E66", "9AB0C4"]
NUMERALS = ("XII", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X", "XI")
SIGNS = dict(I=(0.34, [[0, -1, 0, 1]]), V=(0.95, [[-0.4, 1, 0, -1], [0.4, 1, 0, -1]]),
             X=(0.95, [[-0.4, 1, 0.4, -1], [0.4, 1, -0.4, -1]]))


def numeral(hour, size, color, thick=0.17):
    """Flat, its foot towards oneself."""
    text = NUMERALS[hour % 12]
    width = sum(SIGNS[sign][0] for sign in text)
    x, lines = -width / 2, [[-width / 2, end, width / 2, end] for end in (-1, 1)]
    for sign in text:
        wide, strokes = SIGNS[sign]
        lines += [[a + x + wide / 2, b, c + x + wide / 2, d] for a, b, c, d in strokes]
        x += wide
    return {"strokes": [[round(size * value, 2) for value in line] for line in lines], "width": thick * size, "depth": 0.02,
            "turnX": 90, "color": color}


def around_dial(shape, radius, turn, y=0.0):
    """`turn` in degrees: where the hand of a clock would point."""
    return {"group": [shape], "turnY": round(turn, 1),
            "move": [round(radius * sin(radians(turn)), 2), y, round(radius * cos(radians(turn)), 2)]}


def ripples(width, length, seed):
    """What the last wave has drawn."""
    dice, shapes = random.Random(seed), []
    for i in range(round(width * length / 5)):
        x, z, reach = dice.uniform(-0.5, 0.5) * (width - 2.4), dice.uniform(-0.5, 0.5) * (length - 0.6), dice.uniform(0.4, 1.3)
        bend = dice.uniform(0.05, 0.12) * reach
        edge = [(-reach, -bend), (-reach * 0.4, bend * 0.5), (reach * 0.4, bend * 0.5), (reach, -bend),
                (reach * 0.4, bend * 0.5 + 0.09), (-reach * 0.4, bend * 0.5 + 0.09)]
        shapes.append({"outline": [[round(x + a, 2), round(z + b, 2)] for a, b in edge], "thickness": 0.012,
                       "bevel": 0.003, "turnX": 90, "color": ("A49A84", "7C7464")[i % 2]})
    return shapes


def clock_ground(width, length, z, seed):
    return [bank(width, length, ["4A5A66", "A08E6E"], z, 1.12),
            {"sand": [width, length], "tile": 0.8, "tint": SAND, "move": [0, 0, z]},
            {"group": ripples(width, length, seed), "move": [0, 0, z]},
            box([0.14, 0.03, length], [1.9, 0.01, z], DULL, 0.01, mirror=True),
            *[box([0.5, 0.03, 0.1 if i % 5 else 0.26], [1.62, 0.01, z + i - length / 2 + 0.5], DULL, 0.01, mirror=True)
              for i in range(int(length))]]


def cog(teeth, radius, thickness, color, **more):
    return {"gear": [teeth, round(radius * 0.84, 2), radius], "thickness": thickness, "bevel": 0.03, "color": color, **more}


def wheels():
    return [piece(f"ClockCog{i}",
                  [{"group": [cog(teeth, r, 0.16, color), ball(r * 0.26, [0, 0, 0], BRASS, 8, scale=[1, 1, 0.6])],
                    "turnY": 90, "turnX": lean, "move": [0, r * up, 0]}])
            for i, (teeth, r, up, lean, color) in enumerate((
                (12, 0.75, 0.3, 0, BRASS), (9, 0.5, 0.5, 14, STEEL), (14, 0.9, 0.1, -8, ["4E6A62", "9AC0A8"]),
                (10, 0.55, 0.35, 0, BRASS)))]


def hourglass(radius, height, metal):
    """Sand on both ends, and more of it below."""
    r, h = radius, height
    half = [[r * 0.78, h * 0.1], [r * 0.8, h * 0.26], [r * 0.5, h * 0.42], [r * 0.1, h * 0.5]]
    glass = half + [[x, h - y] for x, y in half[::-1]]
    lid = turned([[r, 0], [r + 0.04, h * 0.02], [r + 0.04, h * 0.04], [r * 0.93, h * 0.05], [r * 0.93, h * 0.08],
                  [r, h * 0.1], [r * 0.82, h * 0.1], [r * 0.78, h * 0.085], [r * 0.3, h * 0.085], [r * 0.26, h * 0.11],
                  [0, h * 0.12]],
                 [0, 0, 0], metal, 22, 35, gloss=1)
    column = turned([[0.07, 0], [0.035, h * 0.12], [0.06, h * 0.4], [0.035, h * 0.68], [0.07, h * 0.8]],
                    [0, h * 0.1, r * 0.88], metal, 7, 50, gloss=1)
    return [lid, lid | {"turnX": 180, "move": [0, h * 0.1, 0]}, lid | {"move": [0, h * 0.9, 0]}, column | {"ring": 5},
            *[around(ball(r * 0.07, [0, h * y, r * 0.66], metal[1], 6), 10, [0, 0, 0]) for y in (0.985,)],
            turned([[r * 0.72, h * 0.1], [r * 0.72, h * 0.24], [0, h * 0.4]], [0, 0, 0], ["846E4A", "B8A078"], 12, 40),
            turned([[0, h * 0.53], [r * 0.5, h * 0.62], [0, h * 0.62]], [0, 0, 0], ["846E4A", "B8A078"], 12, 40),
            node("Glass", None,
                 [{"type": "MeshRenderer", "castShadow": False,
                   "materials": [{"shader": "Shield", "_TintColor": "7EA8B8"}],
                   "mesh": [{"lathe": [[round(x, 3), round(y, 3)] for x, y in glass], "segments": 16, "crease": 80}]}])]


def clock_pillar(diameter):
    return hourglass(diameter / 2, 1.1 + diameter * 0.5, WORN)


def clock_block(width, depth):
    """A drawer of the works: what turns in it still turns."""
    count = max(2, round(width / depth))
    step = width / count
    return [box([width, 0.8, depth], [0, 0.4, 0], ["2E4450", "5E8490"], 0.07),
            box([width + 0.04, 0.1, depth + 0.04], [0, 0.76, 0], WORN, 0.03),
            box([width - 0.2, 0.04, depth - 0.2], [0, 0.81, 0], "22343E", 0.01)] + [
                {"group": [cog(10 + 2 * (i % 2), min(step * 0.56, depth * 0.46), 0.1,
                               (WORN, ["3A4654", "68788A"])[i % 2], turnX=90),
                           ball(0.1, [0, 0.05, 0], WORN[1], 7)],
                 "move": [round(step * (i - (count - 1) / 2), 2), 0.92 + 0.09 * (i % 2), 0]} for i in range(count)]


def pendulum():
    """It still counts the tides."""
    bob = [rod([0.07, 0.07, 3.3], [0, -3.3, 0], BRASS, 7),
           {"group": [turned([[0, -0.14], [0.8, -0.08], [0.86, 0], [0.8, 0.08], [0, 0.14]], [0, 0, 0],
                             ["B07A2E", "FFDC80"], 22, 30, gloss=1),
                      turned([[0.42, -0.2], [0.5, -0.18], [0.42, 0.2]], [0, 0, 0], STEEL, 18, 30)],
            "turnX": 90, "move": [0, -3.5, 0]}]
    return [thing("Pendulum", [-4.1, -1.2, 14.8],
                  [box([0.34, 5.2, 0.5], [1.55, 2.6, 0], ["2E4450", "6E98A4"], 0.07, mirror=True),
                   box([3.9, 0.5, 0.8], [0, 5.2, 0], ["2E4450", "6E98A4"], 0.08),
                   {"outline": [[-1.9, 0], [1.9, 0], [0, 1.2]], "thickness": 0.6, "bevel": 0.06, "move": [0, 5.4, 0],
                    "color": ["2E4450", "6E98A4"]},
                   {"group": [disc(0.62, [0, 0, 0], "F4EEDC", 20, 0.08), circle(0.62, 0.1, [0, 0.04, 0], "EFC66A", 24)],
                    "turnX": -90, "move": [0, 5.85, -0.3]},
                   box([0.06, 0.42, 0.05], [0, 6.03, -0.42], "2A3440", 0.01),
                   box([0.3, 0.06, 0.05], [0.13, 5.85, -0.42], "2A3440", 0.01),
                   box([4.2, 0.5, 1.4], [0, 0.2, 0], ["4A5A66", "A08E6E"], 0.1)],
                  [node("Swing", [0, 5, -0.2],
                        [mesh(bob, True),
                         {"type": "TweenAnimation", "property": "Rotation", "from": [0, 0, -17], "to": [0, 0, 17],
                          "duration": 1.6, "ease": "inOutSine", "loops": -1, "pingPong": True}])],
                  scale=0.82)]


def great_wheel():
    """Half of it looks out of the sea."""
    spokes = [cog(22, 2.6, 0.4, BRASS), turned([[0.5, -0.3], [0.5, 0.3], [0, 0.36]], [0, 0, 0], STEEL, 12, 30, turnX=-90)]
    return [thing("Wheel", [4.7, -1.3, 16.4], [],
                  [node("Turning", None, [mesh(spokes, True), {"type": "Rotation", "speed": 9}], rotation=[0, 0, 0])],
                  rotation=[0, 24, 0])]
