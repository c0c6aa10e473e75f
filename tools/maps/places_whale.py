"""13 Whalefall: one walks on the back of somebody very large. His ribs stand in the silt, and lamps hang in them."""
from math import cos, sin

from dressing import bank, blot, glow, piece, thing
from shapes import ball, pressed, turned
from template import node

SILT, BONE, PALE, GREEN = ["26314A", "2E3954"], ["2C374E", "4E5968"], ["566174", "F0E6D4"], "8AF0C8"
WORN = ["384358", "8A8090"]  # among those who fight


def vertebra(z, size=1.0):
    """Seen from above: a body, and a wing on each side."""
    return [{"group": [turned([[0.62, -0.2], [0.66, 0.2], [0.5, 0.42], [0.34, 0.3], [0, 0.34]], [0, 0, 0], BONE, 18, 60,
                              lobes=[4, 0.05]),
                       {"tube": [[0.5, 0, 0, 0.2], [1.05, 0.05, -0.16, 0.15], [1.5, -0.1, -0.42, 0.09]], "segments": 6,
                           "steps": 2,
                        "mirror": True, "color": BONE}], "scale": size, "move": [0, 0, z]}]


def back(width):
    """Two metres and a half of him."""
    return piece(f"WhaleBack{width * 10:.0f}", [pressed([*vertebra(-0.62), *vertebra(0.63, 0.94)])])


def whale_ground(width, length, z, seed):
    part, count = back(width), round(length / 2.5)
    step = length / count
    return [bank(width, length, ["101B30", "364160"], z, 1.1),
            {"sand": [width, length], "tile": 0.9, "tint": SILT, "move": [0, 0, z]},
            *[blot(color, y, lobes, 1.1) |
              {"scatter": [round(width * length / 20), width - 2.4, length - 2.4, seed + lobes], "move": [0, y, z]}
              for lobes, color, y in ((3, "25304C", 0.006), (4, "404B6C", 0.01))],
            {"ball": 0.05, "segments": 5, "color": GREEN, "glow": 0.7,
             "scatter": [round(width * 0.8), width - 1, length - 1, seed], "move": [0, 0.02, z]},
            *[node(None, [0, 0.012, round(z + step * (i - (count - 1) / 2), 2)], include=f"@{part}")
              for i in range(count)]]


def barnacles(at, size=1.0, count=4):
    return [turned([[0.15, 0], [0.07, 0.16], [0.045, 0.13], [0, 0.08]],
                   [at[0] + 0.17 * sin(2.4 * i) * size, at[1], at[2] + 0.17 * cos(2.4 * i) * size],
                   ["404B68", "C8C0D0"], 6, 20, scale=size * (1 - 0.14 * i)) for i in range(count)]


def rib(height, thick=0.2):
    """It leans in over the way."""
    h = height
    return {"tube": [[0, -0.4, 0, thick], [0.26 * h, 0.34 * h, 0, thick * 0.95], [0.2 * h, 0.74 * h, 0, thick * 0.75],
                     [-0.12 * h, h, 0, thick * 0.3]],
            "segments": 7, "steps": 3, "color": PALE}


def lamp(at, size=1.0):
    return [{"tube": [[at[0], at[1] + 0.5, at[2], 0.02], [at[0], at[1] + 0.1, at[2], 0.02]], "segments": 4, "steps": 1,
             "color": "4A3A48"},
            ball(0.13 * size, at, "FFC870", 7, glow=1)]


def bones():
    return [piece("WhaleRib", [rib(1.9), *barnacles([0.1, 0, 0.36])]),
            piece("WhaleStump", [rib(1.05, 0.18), *barnacles([-0.1, 0, -0.3], 1.2, 5)]),
            piece("WhaleRibLamp", [rib(2.2), *lamp([-0.2, 1.55, 0])]),
            piece("WhaleStub",
                  [rib(0.8, 0.2),
                   {"blades": [7, 0.7, 0.3], "width": 0.05, "color": ["2A6A68", GREEN], "move": [0.3, 0, 0.3]}])]


def whale_block(width, depth):
    """Some of his back, that has rolled aside."""
    count = max(2, round(width / 0.85))
    part, r = width / count, depth / 2
    return [{"group": [turned([[r * 0.94, 0], [r * 1.04, 0.08], [r * 0.82, part * 0.34], [r * 0.82, part * 0.66],
                               [r * 1.04, part - 0.1], [r * 0.94, part - 0.02], [0, part - 0.02]],
                              [0, 0, 0], WORN[1], 14, 40),
                       turned([[0, 0.02], [r * 0.94, 0]], [0, 0, 0], WORN[0], 14, 40)],
             "turnZ": -90, "turnX": 25 * i, "move": [part * (i - count / 2), r + 0.12, 0]} for i in range(count)] + [
                 *barnacles([-width * 0.2, 2 * r + 0.08, 0]), *barnacles([width * 0.28, 2 * r + 0.06, 0.1], 1.2),
                 {"tube": [[0, r * 1.6, 0, 0.17], [0, r * 2 + 0.5, -0.2, 0.12], [0, r * 2 + 0.76, -0.5, 0.05]],
                  "segments": 6, "steps": 2, "color": WORN}]


def whale_pillar(diameter):
    """Three of his tail, one on the other, and a light in the hole where his nerves went."""
    r = diameter / 2

    def bone(y, size, turn):
        return turned([[r * 0.98, 0], [r * 1.02, 0.08], [r * 0.76, 0.2], [r * 0.76, 0.3], [r * 1, 0.42],
                       [r * 0.94, 0.5], [0, 0.5]],
                      [0, y, 0], WORN, 14, 40, lobes=[3, 0.07], turnY=turn, scale=[size, 1, size])
    return [bone(0, 1, 0), bone(0.5, 0.92, 40), bone(1, 0.8, 75), ball(r * 0.34, [0, 1.5, 0], "FFC870", 8, glow=1),
            *barnacles([r * 0.72, 0, -r * 0.7], 1.1)]


def ribcage():
    """What still stands of him, over the way."""
    arch = {"tube": [[3.1, -1.6, 0, 0.34], [3.9, 1.2, 0, 0.33], [3, 3.6, 0.2, 0.25], [0.9, 4.9, 0.4, 0.14]],
            "segments": 8, "steps": 4, "mirror": True, "color": PALE}
    return [thing("Ribs", [0, 0, 14],
                  [{"group": [arch], "scale": 1 - 0.07 * i, "move": [0, 0, 2.7 * i]} for i in range(5)] +
                  [shape for i, x in enumerate((-1.6, 1.5, -1.3))
                   for shape in lamp([x, 3 - 0.2 * i, 0.4 + 2.7 * i], 1.7)],
                  [glow("FFC060", 2.2, [-1.6, 3, 0.2], "60"), glow("FFC060", 2, [1.5, 2.8, 2.9], "60")], shadow=False),
            thing("Skull", [-5.6, -1.3, 15.6],
                  [turned([[0, -2.6], [0.9, -2.2], [1.5, -0.9], [1.3, 0.6], [0.75, 2], [0.3, 3.4], [0, 3.7]],
                          [0, 0.9, 0], PALE, 16, 60, turnX=-90, scale=[1, 0.8, 1]),
                   *[ball(0.34, [x, 1.4, 0.6], "1C2744", 9) for x in (-1.2, 1.2)]],
                  rotation=[0, 205, 0])]
