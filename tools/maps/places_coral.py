"""12 Coral Stairs: terraces that have grown like the waves of a print, pools between them, and whatever holds on to them."""
import random
from math import cos, pi, sin

from dressing import bank, piece, thing
from shapes import pressed, turned
from template import node

IVORY, ROSE, ANEMONE = ["6A5870", "BCAAB0"], ["5C3E56", "BE929A"], ("6A5494", "4A7E90", "A88460")
# What stands among those who fight: paler than the ground, without the pink and teal of those who live here.
OLD = ["3A3658", "8A88A8"], ["3C3452", "84789A"], ["343A5C", "7682A0"]

STEPS = ("32686F", "457B82"), ("3A7077", "4F7E84")
DRY, POOL = (("22656D", "377A82"), ("257580", "388993"), ("205F67", "35767E"), ("34646A", "4D7A80")), ("12636D", "30707A")


def fan(x, z, radius, tint, rim):
    """One terrace. Its far edge stands over the next, and its near one below the last, so that they go on for ever."""
    deep, light = tint
    r = radius
    return {"lathe": [[r, 0.02], [r - 0.07, 0.14], [r - 0.17, 0.03], [r * 0.61, 0.05], [r * 0.56, 0.01], [0, 0]],
            "segments": 22, "crease": 60,
            "color": [[deep, 0], [light, 0.6], [rim, 1]], "turnX": -16, "move": [x, 0.1, z]}


def terraces(width, number):
    """Four rows, four metres: the next ones join them without a seam."""
    dice = random.Random(number + 5)
    columns, fans = round(width / 2.9), []
    apart = width / columns
    radius = apart * 0.51
    for row in range(4):
        count = columns + row % 2
        for i in range(count):
            x = apart * (i - (count - 1) / 2)
            if abs(x) < 1.6:
                look = STEPS[row % 2], "626A84"
            else:
                look = (POOL, "587086") if dice.random() < 0.28 else (dice.choice(DRY), "545C7A")
            fans.append(fan(round(x, 2), 2 - row - radius, round(radius, 2), *look))
    return piece(f"CoralTerraces{width * 10:.0f}{'AB'[number]}", [pressed(fans)])


def coral_ground(width, length, z, seed):
    """The far ends of two floors meet like two terraces."""
    bands, count = [terraces(width, number) for number in (0, 1)], round(length / 4)
    part = length / count
    return [bank(width, length, ["22284A", "48506C"], z, 1.08)] + [
        node(None, [0, 0, round(z + part * (i - (count - 1) / 2), 2)], include=f"@{bands[i % 2]}", scale=[1, 1, part / 4])
        for i in range(count)]


def branches(seed, color, height=1.0, count=5):
    """A bush of coral: each arm forks once."""
    dice, arms = random.Random(seed), []
    for i in range(count):
        turn = 2 * pi * i / count + dice.uniform(-0.4, 0.4)
        a, b, up = sin(turn), cos(turn), height * dice.uniform(0.8, 1.1)
        arms.append([[0, 0, 0, 0.13], [0.2 * a, 0.4 * up, 0.2 * b, 0.1], [0.42 * a, 0.72 * up, 0.42 * b, 0.08],
                     [0.46 * a + 0.1 * b, up, 0.46 * b - 0.1 * a, 0.05]])
        arms.append([[0.2 * a, 0.4 * up, 0.2 * b, 0.08], [0.24 * a - 0.2 * b, 0.7 * up, 0.24 * b + 0.2 * a, 0.07],
                     [0.2 * a - 0.24 * b, 0.95 * up, 0.2 * b + 0.24 * a, 0.045]])
    return [{"tube": arm, "segments": 5, "steps": 1, "color": color} for arm in arms]


def brain(radius, at, color=IVORY, **more):
    """Round, with furrows."""
    return turned([[radius, -0.1], [radius * 1.02, radius * 0.3], [radius * 0.8, radius * 0.72],
                   [radius * 0.4, radius * 0.94], [0, radius]],
                  at, color, 14, 40, lobes=[7, 0.07], **more)


def anemone(color, at, size=1.0):
    return {"group": [turned([[0.24, -0.1], [0.2, 0.2], [0.26, 0.34], [0, 0.3]], [0, 0, 0], ["5A3A5A", color], 9, 50),
                      {"tube": [[0.16, 0.3, 0, 0.06], [0.3, 0.5, 0, 0.055], [0.36, 0.68, 0.05, 0.03]], "segments": 4,
                          "steps": 1,
                       "color": [color, "F8E8D0"], "ring": 7},
                      {"tube": [[0.06, 0.3, 0, 0.05], [0.12, 0.6, 0.02, 0.03]], "segments": 4, "steps": 1,
                       "color": [color, "F8E8D0"], "ring": 3}], "scale": size, "move": at}


def reef():
    return [piece("CoralBush", [*branches(3, ROSE), brain(0.34, [0.5, 0, 0.3])]),
            piece("CoralBrain", [brain(0.56, [0, 0, 0]), anemone(ANEMONE[0], [0.62, 0, -0.2], 0.8)]),
            piece("CoralStag", [*branches(8, IVORY, 1.15, 4), anemone(ANEMONE[1], [-0.4, 0, 0.46], 0.9)]),
            piece("CoralDome", [brain(0.46, [0, 0, 0], ["644258", "BC94A2"]), brain(0.3, [0.5, 0, -0.3]),
                                anemone(ANEMONE[2], [0.1, 0, 0.66], 0.7)])]


def coral_block(width, depth):
    """A rampart of what grew on itself."""
    count = max(2, round(width / (depth * 1.05)))
    part, heads = width / count, []
    for i in range(count):
        x, high = round(part * (i - (count - 1) / 2), 2), (1.05, 0.82, 0.95)[i % 3]
        heads.append(turned([[0.5, -0.1], [0.56, 0.3], [0.52, 0.62], [0.36, 0.88], [0.16, 0.98], [0, 1]], [x, 0, 0],
                            OLD[i % 3], 28, 50, lobes=[14, 0.045], turnY=40 * i,
                            scale=[part * 1.16, high, depth * 1.04]))
        heads.append(brain(0.24, [x, high * 0.9, -0.1], OLD[(i + 1) % 3]))
    return heads


def coral_pillar(diameter):
    """A table on one leg."""
    r = diameter / 2
    return [turned([[r * 0.8, 0], [r * 0.5, 0.35], [r * 0.55, 0.8], [r * 1.05, 1.02], [r * 1.08, 1.12], [0, 1.06]],
                   [0, 0, 0], OLD[0], 16, 40, lobes=[7, 0.05]),
            brain(r * 0.5, [0.2 * r, 1.06, 0], OLD[1])]


def stair():
    """Broad steps, round like all that grows here. They go on below the waves."""
    steps = []
    for i in range(7):
        steps += [[3.7 - 0.5 * i, 0.27 * i], [3.64 - 0.5 * i, 0.27 * (i + 1) - 0.03], [3.56 - 0.5 * i, 0.27 * (i + 1)]]
    return [thing("Stair", [-4.4, -2, 14.6],
                  [turned([*steps, [0, 1.89]], [0, 0, 0],
                          [["1E5A68", 0], ["3C7A82", 0.3], ["9A5A6A", 0.42], ["D89890", 0.7], ["F0DCCC", 1]], 40, 40,
                          lobes=[9, 0.04]),
                   *[{"group": branches(i, ROSE), "scale": 1.5, "move": [x, 1.8, z]}
                     for i, (x, z) in enumerate(((-0.4, 0.3),))]]),
            thing("Tree", [4.3, -0.6, 14.2],
                  [shape | {"scale": 3.6} for shape in branches(5, ["6A2E4A", "F09888"], 1.15, 6)])]


# ---- What lies on the ground

def nautilus():
    """It was here first. The stairs go round it."""
    points, walls = [], []
    for i in range(45):
        turn, reach = 0.36 * i, 0.16 * 1.082 ** i
        size = 0.4 * max(0.02, 1 - max(0, i - 40) ** 2 / 16) ** 0.5  # its mouth is round
        points.append([round(reach * sin(turn), 3), 0, round(reach * cos(turn), 3), round(reach * size, 3)])
        if 14 < i < 42:
            walls.append([*(round(f(turn) * reach * (1 + k * size), 3) for k in (-0.9, 0.9) for f in (sin, cos))])
    return [{"group": [pressed([{"tube": points, "segments": 10, "steps": 2, "color": [["30485A", 0.4], ["647E8E", 1]]}])],
             "move": [0.4, 0.02, 0.6]},
            {"strokes": walls, "width": 0.05, "depth": 0.01, "turnX": 90, "move": [0.4, 0.13, 0.6], "color": "42586A"}]
