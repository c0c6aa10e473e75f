"""The views of the roads from Whalefall to the Thunder Organ, each with one thing in its sea that is known from afar."""
from math import cos, pi, sin

from places_bottle import AMBER, BLUE, GREEN, bottle, paper_boat
from places_organ import COPPER, GREEN_COPPER
from places_whale import PALE
from sea_things import boat, rocks
from shapes import ball, box, circle, rod, turned
from views import View, at

# ---- 13 Whalefall: he was longer than the road, and has guests

GLOW = (["2A8A84", "7AF0D0"], ["8A3AA0", "F09AE0"], ["2A5AB0", "8AC8FF"])


def spine(arches, step=3.4, height=1.5):
    """His back, in and out of the water."""
    bone = {
        "group": [
            turned([[0.46, -0.2], [0.36, 0], [0.46, 0.2], [0, 0.22]], [0, 0, 0], PALE, 9, 30, turnX=90), {
                "outline": [[-0.14, 0.3], [0.14, 0.3], [0.06, 0.95], [-0.06, 0.95]], "thickness": 0.16, "bevel": 0.03,
                "color": PALE[1]
            }
        ]
    }
    return [
        bone | {
            "turnX": 22.5 * k - 90, "scale": 1 - 0.1 * i, "move":
                [0,
                 round(height * (1 - 0.14 * i) * sin(pi * k / 8) - 0.2, 2),
                 round(step * (i + 0.5 - 0.42 * cos(pi * k / 8)), 2)]
        } for i in range(arches) for k in range(1, 8)
    ]


def jelly(color, high=1.0, size=1.0):
    """Come for supper, three hundred years late."""
    return [{
        "group": [
            turned([[0.72, 0], [0.98, 0.1], [0.92, 0.5], [0.55, 0.9], [0, 1.04]], [0, 0, 0],
                   color,
                   14,
                   60,
                   glow=0.35,
                   lobes=[7, 0.04]),
            ball(0.3, [0, 0.72, 0], "FFF4D0", 8, glow=0.8), {
                "tube": [[0.56, 0.1, 0, 0.07], [0.7, -0.5, 0.1, 0.05], [0.5, -1.2, 0, 0.02]], "segments": 4, "steps": 2,
                "color": color[1], "glow": 0.2, "ring": 7
            }
        ], "scale": size, "move": [0, high, 0]
    }]


WHALEFALL = (
    View(((4, 9, 40),), (at(5, 2.4, jelly(GLOW[0], 1, 0.8)), at(6.4, 5, jelly(GLOW[1], 1.4)), at(-4, 10, jelly(GLOW[2], 1.2)))),
    View(((1.5, 8, -50),), (at(2.9, 3.6, spine(3), 52), at(3.6, 8.6, jelly(GLOW[0], 1.2)), at(-4.7, 2, jelly(GLOW[1], 0.9, 0.7)))),
    View(((1.5, 8, 50),), (at(-4.2, 3, jelly(GLOW[0], 1.2, 1.1)), at(-5, 6.4, jelly(
        GLOW[2], 1.6, 0.9)), at(-2.6, 8.8, jelly(GLOW[1], 1.2, 1.2)), at(3.6, 1.2, spine(2, 2.4, 1), 60))),
    View(((7, 7, -40),), (at(-3.4, 3.2, spine(3), -46), at(4.6, 3, jelly(GLOW[2], 1.2)), at(5, 7.6, jelly(GLOW[0], 1.5, 1.1))),
         gap=(4, 7)),
)

# ---- 14 The Bottle Reef: a fleet of letters, under way to whom it may concern


def sailing(size, turn, pennant="E0584A"):
    return [
        paper_boat(size, ["C8C0AC", "FFF8E8"], turnY=turn),
        rod([0.03 * size, 0.02 * size, 0.5 * size], [0, 0.5 * size, 0], "8A6A4A", 5), {
            "outline": [[0, 0], [0.26 * size, 0.09 * size], [0, 0.18 * size]], "thickness": 0.04, "bevel": 0.01,
            "move": [0, 0.8 * size, 0], "color": pennant
        }
    ]


def message(color, kind, height=4.2, lean=16):
    """Corked, and still lit."""
    return [{"group": [bottle(1.05, height, color, (0, -0.7, 0), kind, True, 14, 1.0)], "turnZ": lean}]


BOTTLE_REEF = (
    View(((4, 9, 40),),
         (at(-3.6, 9, sailing(2.6, 30)), at(-4.4, 11.8, sailing(2.4, 14, "5AA0E0")), at(4.4, 1.4, sailing(1.5, -20, "F0B83E")))),
    View(((1.5, 8, -50),), (at(3.9, 3.2, sailing(3, 20)), at(4.9, 6.6, message(
        AMBER, 0, lean=-14)), at(2.6, 9.6, sailing(2.4, -30, "F0B83E")), at(-4.7, 1.9, sailing(1.8, 60)))),
    View(((1.5, 8, 50),), (at(-4.2, 3, message(BLUE, 0)), at(-4.8, 6.8, message(AMBER, 1, 3.6, -12)), at(-2.4, 9, sailing(
        3, -24)), at(4.7, 1.9, sailing(2, 10, "F0B83E")))),
    View(((7, 7, -40),), (at(-4.4, 3, sailing(2.8, -20)), at(-4.8, 6.6, sailing(
        2.8, -34, "5AA0E0")), at(4.6, 3.4, message(GREEN, 0, lean=-12)), at(4.8, 8, message(AMBER, 1, 3.8, 10))),
         gap=(4, 7)),
)

# ---- 15 The Tar Fleet: what its captains no longer need

IRON, RUST, BLAZE = ["1C1A22", "6A6672"], ["4A2A24", "B0603E"], ["FF6A1A", "FFE080"]


def anchor():
    """She will not be leaving."""
    arm = {
        "tube": [[0, -1.5, 0, 0.24], [0.95, -1.2, 0, 0.21], [1.6, -0.3, 0, 0.14]], "segments": 7, "steps": 3, "mirror": True,
        "color": RUST
    }
    fluke = {
        "outline": [[0, 0.62], [0.42, -0.3], [-0.42, -0.3]], "thickness": 0.16, "bevel": 0.04, "turnZ": -24,
        "move": [1.62, -0.3, 0], "mirror": True, "color": RUST
    }
    ring = {"group": [turned([[0.34, -0.09], [0.5, 0], [0.34, 0.09]], [0, 0, 0], IRON, 14, 60)], "turnX": 90, "move": [0, 2.4, 0]}
    return [
        *rocks(["1A1820", "4A4450"], 4, 1, 3), {
            "group": [
                rod([0.24, 0.18, 3.6], [0, -1.6, 0], RUST, 8), arm, fluke, ring,
                box([2.3, 0.22, 0.22], [0, 1.6, 0], ["4A3A34", "A88058"], 0.05)
            ], "turnX": 34, "turnZ": 12, "scale": 1.15, "move": [0, 2, 0]
        }
    ]


def pitch_kettle():
    """It boils over, and nobody comes."""
    return [
        turned([[1.5, -0.3], [1.5, 0.16], [0, 0.2]], [0, 0, 0], IRON, 9, 30),
        turned([[0.4, 0.1], [0.75, 0.5], [0, 0.6]], [0, 0, 0], BLAZE[0], 8, 20, glow=0.9),
        turned([[0.5, 0.5], [1.06, 0.9], [1.1, 1.5], [0.9, 1.9], [1.02, 2.02], [0.84, 2.02], [0.8, 1.86]], [0, 0, 0], IRON, 14, 35),
        turned([[0.86, 1.9], [0, 1.94]], [0, 0, 0], BLAZE[0], 14, 30, glow=1),
        turned([[0.42, 0], [0.5, 0.3], [0.2, 0.9], [0, 1.3]], [0, 1.9, 0], BLAZE, 7, 20, glow=1, lobes=[3, 0.2])
    ]


TAR_FLEET = (
    View(((4, 9, 40),), (at(-4.2, 10.4, anchor(), 10),), ((-4.2, 10.4, 1.6),)),
    View(((1.5, 8, -50),), (at(3.9, 4.6, anchor()), at(6, 8, pitch_kettle()), at(-4.7, 2, pitch_kettle(), size=0.7)),
         ((3.9, 4.6, 1.6), (6, 8, 1.7), (-4.7, 2, 1.2))),
    View(((1.5, 8, 50),), (at(-4.2, 3, pitch_kettle()), at(-4.8, 6.8, pitch_kettle(), size=1.1), at(-2.2, 9.6, anchor(), 10)),
         ((-4.2, 3, 1.7), (-4.8, 6.8, 1.8), (-2.2, 9.6, 1.6))),
    View(((7, 7, -40),), (at(-4.5, 4.2, anchor(), 16), at(4.6, 3, pitch_kettle()), at(4.9, 7.8, pitch_kettle(), size=1.1)),
         ((-4.5, 4.2, 1.6), (4.6, 3, 1.7), (4.9, 7.8, 1.8)),
         gap=(4, 7)),
)

# ---- 16 The Star Shoal: they bite best after midnight

GOLD, WOOD = ["E8902C", "FFD45A"], ["3A3460", "8A7AA8"]


def star(radius, place, turn=0, lean=46):
    """Its face towards those who come."""
    points = [[round(r * sin(pi * i / 5), 2), round(r * cos(pi * i / 5), 2)] for i in range(10) for r in [radius * (1, 0.5)[i % 2]]]
    return {
        "outline": points, "thickness": 0.36 * radius, "bevel": 0.16 * radius, "turnZ": turn, "turnX": lean, "move": place,
        "color": GOLD, "glow": 0.2
    }


def fallen_star(size=1.0):
    """It is still warm."""
    return [{
        "group": [star(1.9, [0, 0.75, 0], 14), *[circle(r, 0.06, [0, 0.05, 0], "A89060", 26) for r in (2.1, 2.7)]], "scale": size
    }]


def star_fisher():
    """A patient man. He has gone home for a bigger box."""
    return [
        *boat(3.4, 1.4, WOOD, 70), {
            "tube": [[0.2, 0.5, 0, 0.07], [0.7, 2.2, 0, 0.06], [1.7, 3.2, -0.2, 0.04], [2.6, 3.1, -0.4, 0.025]], "segments": 5,
            "steps": 3, "color": ["6A4A3A", "D8A868"]
        },
        rod([0.018, 0.018, 1.5], [2.6, 1.6, -0.4], "E8E8FF", 4),
        star(0.75, [2.6, 1.2, -0.4], 8, 30),
        star(0.42, [-0.9, 0.75, 0.2], 20, 60),
        star(0.34, [-0.4, 0.75, -0.2], 50, 70)
    ]


STAR_SHOAL = (
    View(((4, 9, 40),), (at(-3.2, 12, fallen_star(0.9), -6),)),
    View(((1.5, 8, -50),), (at(4.1, 4.8, fallen_star(1.05), 8), at(5.2, 9, fallen_star(0.6)), at(-4.7, 2, fallen_star(0.5)))),
    View(((1.5, 8, 50),), (at(-4.8, 4.2, star_fisher()), at(-2.8, 9, fallen_star(0.9), -10), at(4.7, 1.9, fallen_star(0.5)))),
    View(((7, 7, -40),), (at(-4.5, 4.2, fallen_star(0.95), -12), at(4.4, 3, star_fisher(), -20), at(4.9, 8.2, fallen_star(0.7))),
         gap=(4, 7)),
)

# ---- 17 The Thunder Organ: somebody has to listen

DARK, SPARK = "241C30", "8A5AE0"


def horn(height, size=1.0, color=COPPER):
    """It answers the thunder, a little flat."""
    bell = [
        turned([[0.2, 0], [0.28, 0.5], [0.5, 0.95], [0.95, 1.3], [1.3, 1.42], [1.3, 1.5], [1.18, 1.5]], [0, 0, 0],
               color,
               24,
               50,
               gloss=1),
        turned([[1.2, 1.42], [0.8, 1.24], [0.4, 0.9], [0, 0.5]], [0, 0, 0], [[SPARK, 0], [DARK, 0.35], [color[0], 1]], 24, 50)
    ]
    return [{
        "group": [{
            "tube": [[0, -0.4, 0, 0.3], [0, 0.5 * height, 0.3, 0.24], [0, 0.9 * height, 0.35, 0.21], [0, height, 0, 0.2]],
            "segments": 8, "steps": 3, "color": color, "gloss": 1
        }, *[turned([[0.25, 0], [0.4, 0.08], [0.25, 0.16]], [0, y * height, 0.25], color[-1], 9, 50, gloss=1) for y in (0.3, 0.6)],
                  {"group": bell, "turnX": -52, "move": [0, height, 0.1]}], "scale": size
    }]


def lightning_rod(height):
    """It has caught one, and keeps it."""
    return [
        turned([[0.9, -0.3], [0.8, 0.3], [0.3, 0.5], [0, 0.5]], [0, 0, 0], ["2A2834", "5A5468"], 6, 20),
        rod([0.12, 0.07, height], [0, 0.3, 0], COPPER, 7),
        *[turned([[0.1, 0], [0.34, 0.07], [0.1, 0.14]], [0, 0.7 + 0.3 * i, 0], COPPER, 9, 50) for i in range(4)],
        ball(0.46, [0, height + 0.5, 0], SPARK, 10, glow=0.6)
    ]


THUNDER_ORGAN = (
    View(((4, 9, 40),), (at(-3.8, 11.4, horn(2.2), -50),)),
    View(((1.5, 8, -50),), (at(3.7, 4.4, horn(2), 50), at(5.4, 7.6, horn(2.8, 1.1, GREEN_COPPER), 62), at(
        2.4, 9.6, horn(2.2), 30), at(-4.7, 2, lightning_rod(1.8)))),
    View(((1.5, 8, 50),), (at(-4.2, 3.2, lightning_rod(3)), at(-4.6, 6.6, horn(
        2.6, 1.1), -56), at(-2.2, 9.6, horn(2, 1, GREEN_COPPER), -34), at(4.7, 1.9, horn(1, 0.7), 50)), ((-4.2, 3.2, 1),)),
    View(((7, 7, -40),), (at(-4.5, 3.4, horn(2.2, 1, GREEN_COPPER), -54), at(-4.7, 7, horn(
        3, 1.1), -40), at(4.6, 3, horn(1.6, 0.9), 50), at(4.9, 7.6, lightning_rod(3.2))),
         gap=(4, 7)),
)
