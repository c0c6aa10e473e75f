"""17 The Thunder Organ: black columns that the sky plays on, and copper to lead it there."""
import random
from math import cos, pi, sin

from dressing import LANE, bank, glow, piece, put, puddles, thing
from shapes import ball, box, disc, turned
from template import node

BASALT = (["1C4250", "2C5C6C"], ["204A5A", "326476"], ["265264", "3C7082"], ["1E4A4E", "30686C"])
COPPER, GREEN_COPPER = ["6A3020", "D8804C"], ["2E5A54", "78B09C"]
SOOTY, SOOTY_GREEN = ["3E5066", "8CA0B4"], ["5C4C34", "A89058"]  # among those who fight


def hexagons(width, length, z, side=0.68):
    """The heads of columns, no two of them equally worn."""
    across, along = side * 1.5, side * 3 ** 0.5
    half, rows = int((width / 2 + side * 0.3) // across), []
    for kind in range(4):
        dice = random.Random(kind + 3)
        rows.append(piece(f"OrganStones{half}{'ABCD'[kind]}",
                          [disc(side - 0.015, [round(across * i, 2), 0, round(along * (i % 2) / 2, 2)],
                                dice.choice(BASALT), 6, round(0.03 + 0.04 * dice.random(), 3), turnY=30)
                           for i in range(-half, half + 1)]))
    return [put(rows[row * 7 % 4], 0, z - length / 2 + along * (row + 0.25)) for row in range(round(length / along))]


def note(x, z, size=1.0, color="648874", turn=0, tail=False):
    """Its head lies on a line or between two."""
    head = {"lathe": [[0.17, 0], [0.1, 0.02], [0, 0.02]], "segments": 12, "scale": [1.25, 1, 0.95], "turnY": 24}
    flag = [{"outline": [[0.18, 0.8], [0.44, 0.62], [0.42, 0.34], [0.34, 0.56], [0.18, 0.62]], "thickness": 0.014,
             "bevel": 0.002, "turnX": 90, "move": [0, 0.004, 0]}] if tail else []
    return {"group": [head, box([0.045, 0.014, 0.84], [0.19, 0.008, 0.4], color, 0.002), *flag],
            "scale": [size, 1, size], "turnY": turn, "move": [round(x, 2), 0.085, round(z, 2)], "color": color}


def staves(length, z, step=4.6):
    """Five lines on each side of the way, and the tune that has been played last."""
    bars = []
    for k in range(2):
        dice = random.Random(k + 5)
        notes = [note(way * 2.28 + 0.2 * dice.randint(-2, 2), 0.9 * i - 2.1 + 0.3 * (way > 0), 0.78,
                      tail=dice.random() < 0.4) for way in (-1, 1) for i in range(5) if dice.random() < 0.62]
        bars.append(piece(f"OrganBar{k}",
                          [*notes, box([0.86, 0.014, 0.06], [2.28, 0.078, 2.28], "52766A", 0.002, mirror=True)]))
    count = max(1, round(length / step))
    return [box([0.04, 0.02, length], [round(2.28 + 0.2 * i, 2), 0.07, z], "52766A", 0.004, mirror=True)
            for i in range(-2, 3) if 2.28 + 0.2 * i < LANE / 2 + 0.5] + [
        put(bars[i % 2], 0, z + length * ((i + 0.5) / count - 0.5)) for i in range(count)]


def scar(reach, seed, color=("3A3254", "584A78"), arms=5):
    """Where lightning went into the stone: it has run apart like a river."""
    dice, strokes, tips = random.Random(seed), ([], []), []
    for arm in range(arms):
        tips.append((0.0, 0.0, 2 * pi * (arm + dice.uniform(-0.25, 0.25)) / arms, reach * dice.uniform(0.7, 1), 0))
    while tips:
        x, z, way, left, depth = tips.pop()
        step = min(left, reach * dice.uniform(0.14, 0.24))
        u, v = x + step * sin(way), z + step * cos(way)
        strokes[depth > 0].append([round(x, 2), round(z, 2), round(u, 2), round(v, 2)])
        if left - step > reach * 0.08:
            tips.append((u, v, way + dice.uniform(-0.5, 0.5), left - step, depth))
            if dice.random() < 0.5 and depth < 2:
                tips.append((u, v, way + dice.choice((-1, 1)) * dice.uniform(0.5, 0.9), (left - step) * 0.6, depth + 1))
    return [{"strokes": lines, "width": width, "depth": 0.01, "turnX": 90, "color": color[i == 0], "glow": 0.05}
            for i, (lines, width) in enumerate(zip(strokes, (0.085, 0.05))) if lines]


def organ_ground(width, length, z, seed):
    shapes = [bank(width, length, ["121117", "3A3844"], z, 1.12), *hexagons(max(width, LANE), length, z),
              *staves(length, z)]
    if width > LANE:
        shapes += puddles(7, width - 2, length - 2, z, 7, "16343E", "5C7C9C", 0.085)
        for i, (way, at, reach) in enumerate(((-1, -5.8, 1.5), (1, -1.6, 1.7), (-1, 2.8, 1.8), (1, 7, 1.5))):
            shapes.append({"group": scar(reach, i + 2), "move": [way * (width / 2 - 1.9), 0.085, z + at]})
    return shapes


def pipe(radius, height, at=(0, 0, 0), color=None, segments=8, mouth=True):
    """Of an organ: a foot, a mouth, and a body that says how deep it sounds."""
    r, (x, y, z) = radius, at
    color = color or COPPER
    return [turned([[r * 0.3, 0], [r, r * 1.6], [r, height], [r * 0.82, height], [r * 0.82, height - 0.06],
                    [0, height - 0.1]],
                   [x, y, z], color, segments, 40, gloss=1),
            *([box([r * 1.1, r * 0.9, r * 0.3], [x, y + r * 2.6, z - r * 0.86], "18141C", 0.01)] if mouth else [])]


def column(radius, height, at, color, cap=True):
    x, y, z = at
    return [turned([[radius, -1], [radius, height], [radius * 0.84, height + 0.07], [0, height + 0.08]], [x, y, z],
                   color, 6, 20),
            *([turned([[radius * 1.06, height - 0.3], [radius * 1.06, height - 0.16], [radius, height - 0.14]],
                      [x, y, z], "C8784A", 6, 30, gloss=1)] if cap else [])]


def organ_block(width, depth):
    """A rank of pipes on its wind chest."""
    count = max(3, round(width / 0.46))
    step = width / count
    pipes = [shape for i in range(count)
             for shape in pipe(min(step * 0.44, depth * 0.36),
                               round(1.0 + 0.75 * abs(2 * i / (count - 1) - 1) ** 1.4, 2),
                               [round(step * (i - (count - 1) / 2), 2), 0.38, 0], (SOOTY, SOOTY_GREEN)[i % 4 == 0])]
    return [box([width, 0.44, depth], [0, 0.22, 0], ["1E2C3A", "54687A"], 0.06),
            box([width + 0.04, 0.1, depth + 0.04], [0, 0.44, 0], ["5E4A2C", "B08C4C"], 0.03), *pipes]


def organ_pillar(diameter):
    """A column with a coil around it: it hums."""
    r = diameter / 2
    return [turned([[r, 0], [r, 0.5], [r * 0.72, 0.62], [r * 0.66, 1.3], [0, 1.34]], [0, 0, 0], ["22303E", "5C7084"], 6,
                   20),
            *[turned([[r * 0.68, 0], [r * 0.86, 0.05], [r * 0.68, 0.1]], [0, 0.68 + 0.15 * i, 0], SOOTY, 10, 50,
                     gloss=1) for i in range(4)],
            ball(r * 0.4, [0, 1.34 + r * 0.3, 0], "8A6450", 9, gloss=1),
            ball(r * 0.17, [0, 1.34 + r * 0.78, 0], "8A7CA8", 6, glow=0.2)]


def great_organ():
    """Nobody has built it."""
    shapes = []
    for side in (-1, 1):
        for i in range(6):
            for k in range(3):
                height = 2.2 + 0.85 * i - 0.5 * k + 0.3 * (i * k % 2)
                shapes += column(0.5, height,
                                 [side * (3.5 + 0.92 * k + 0.12 * i), 0, round(14 + 1.0 * i + 0.5 * (k % 2), 2)],
                                 BASALT[(i + k) % 3], k == 0)
    pipes = [shape for side in (-1, 1) for i in range(5)
             for shape in pipe(0.3, 1.7 + 0.55 * i, [side * (3 + 0.03 * i), -0.6, round(13.6 + 1.15 * i, 2)], COPPER
                               if i % 2 else GREEN_COPPER, 9)]

    def arc(near, far, interval):
        """Now and then it leaps from one side to the other."""
        return node("Arc",
                    components=[{"type": "BoltRenderer", "source": f"From{interval}", "destination": f"To{interval}",
                                 "interval": interval, "lifetime": 0.3, "width": 0.2, "jitter": 0.08,
                                 "color": "C8A8FF"}],
                    children=[node(f"From{interval}", near), node(f"To{interval}", far)])
    return [thing("Organ", [0, -0.9, 0], shapes + pipes,
                  [*[glow("B088FF", 4, [side * 3.6, 3.2, 15], "48") for side in (-1, 1)],
                   arc([-3, 2.4, 14.8], [3, 3, 16], 2), arc([3.2, 3.6, 17.1], [-3.1, 4.2, 18.2], 3)])]
