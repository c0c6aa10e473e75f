"""The views of the roads from the Ropewalk to the Coral Stairs: in each sea stands one thing that no other has, and it is
known from afar."""
from math import cos, sin, tau

from places_clock import BRASS, STEEL, cog, numeral
from places_coral import IVORY, ROSE, anemone, brain, branches
from sea_things import bank, roof
from shapes import ball, box, circle, disc, rod, turned
from views import View, at

# ---- 8 The Ropewalk: whatever the storm would like to have has been tied up

ROPE, POST, TURF, ROOF = ["8A6A3E", "F0CE84"], ["2A3C5E", "7C9CBC"], ["4A5A4E", "8EA872"], ["7A3430", "D0644A"]


def cable(*points, thick=0.09):
    return {"tube": [[*point, thick] for point in points], "segments": 5, "steps": 2, "color": ROPE}


def tied_isle():
    """One house, one tree, and a rope twice around them."""
    ends = [(round(2.5 * cos(turn), 2), round(2.5 * sin(turn), 2)) for turn in (0.5, 2.6, 3.9, 5.5)]
    return [
        turned([[1.75, -0.4], [1.7, 0.35], [1.45, 0.62], [0, 0.74]], [0, 0, 0], [["5A5664", 0], ["8A8490", 0.6], [TURF[1], 0.7]],
               14,
               30,
               lobes=[5, 0.05]), *[turned([[1.72, 0], [1.86, 0.09], [1.72, 0.18]], [0, y, 0], ROPE, 14, 60) for y in (0.02, 0.22)],
        {"group": roof(1.7, 1.7, ROOF, ["8A7A78", "E4D4BC"], turn=24), "move": [-0.4, 0.86, 0.1]},
        rod([0.1, 0.07, 1], [0.9, 0.6, 0.2], ["4A3A38", "7A5E4C"]),
        ball(0.52, [0.9, 1.7, 0.2], TURF, 7, scale=[1, 1.1, 1]), *[
            shape for x, z in ends
            for shape in (rod([0.17, 0.15, 1.2], [x, -0.3, z], POST, 8),
                          cable([x, 0.7, z], [round(0.85 * x, 2), 0.42, round(0.85 * z, 2)],
                                [round(0.66 * x, 2), 0.24, round(0.66 * z, 2)]))
        ]
    ]


def floating_reel(turn):
    """On its edge, half unwound."""
    disc_of_wood = turned([[1.25, 0], [1.25, 0.16], [0, 0.16]], [0, 0, 0], POST, 18, 30)
    return [{
        "group": [
            disc_of_wood, disc_of_wood | {"move": [0, 1.2, 0]},
            turned([[0.95, 0.16], [1.02, 0.4], [1.02, 0.96], [0.95, 1.2]], [0, 0, 0], ROPE, 16, 60, lobes=[16, 0.02])
        ], "turnX": 90, "turnY": turn, "move": [0, 0.7, 0]
    }]


def mooring(count, step, turn):
    """From post to post, and down at the end."""
    posts = [rod([0.2, 0.17, 1.5], [0, -0.4, step * i], POST, 8) for i in range(count)]
    line = [point for i in range(count) for point in ([0, 0.9, step * i], [0, 0.45, step * (i + 0.5)])]
    return [{"group": [*posts, cable(*line, [0, -0.4, step * count], thick=0.1)], "turnY": turn}]


ROPEWALK = (
    View(((4, 9, 40),), (at(-3.4, 12.2, tied_isle()),), ((-3.4, 12.2, 1.9),)),
    View(((1.5, 8, -50),), (at(4.1, 5.2, tied_isle()), at(-5, 1.2, mooring(3, 2, 0))), ((4.1, 5.2, 1.9),)),
    View(((1.5, 8, 50),), (at(-4.3, 3, floating_reel(-24)), at(-3.4, 7.4, tied_isle(), 200), at(4.6, 1, mooring(3, 1.9, 20))),
         ((-3.4, 7.4, 1.9),)),
    View(((7, 7, -40),), (at(4.4, 1.6, mooring(5, 1.9, 0)), at(-4.6, 4.6, tied_isle(), 90), at(5.4, 8.4, floating_reel(10))),
         ((-4.6, 4.6, 1.9),),
         gap=(4, 7)),
)

# ---- 9 The Winter Mole: ice drifts by, and not all of it is alone

ICE, SNOW, SCARF = [["4E94B4", 0], ["A8DCEC", 0.45], ["F4FAFF", 0.8]], ["A8BCD4", "F4F8FF"], "D8443E"


def berg(height, seed, wide=1.0):
    """Edges and a steep top."""
    return [
        turned([[1.5 * wide, -0.4], [1.3 * wide, 0.5], [0.9 * wide, 0.55 * height], [0.22, height], [0, 0.96 * height]],
               [0.1 * seed, 0, 0],
               ICE,
               6,
               12,
               turnY=31 * seed,
               turnZ=4 * (seed % 3 - 1)),
        turned([[0.8 * wide, -0.4], [0.62 * wide, 0.34 * height], [0, 0.52 * height]], [1.2 * wide, 0, -0.5],
               ICE,
               5,
               12,
               turnY=20 * seed)
    ]


def snowman():
    """Somebody built him on the mole. Then that piece broke off."""
    return [
        turned([[1.7, -0.2], [1.6, 0.2], [1.45, 0.28], [0, 0.3]], [0, 0, 0], ["5CA0BC", "F0F8FF"], 9, 25, lobes=[4, 0.08]),
        ball(0.82, [0, 0.9, 0], SNOW, 12),
        ball(0.6, [0, 1.94, 0], SNOW, 12),
        ball(0.44, [0, 2.72, 0], SNOW, 11),
        turned([[0.42, 0], [0.56, 0.09], [0.42, 0.2]], [0, 2.24, 0], SCARF, 12, 60),
        box([0.22, 0.8, 0.12], [0.36, 1.95, -0.5], SCARF, 0.03, turnZ=10),
        turned([[0.52, 0], [0.52, 0.07], [0.33, 0.08], [0.3, 0.55], [0, 0.56]], [0, 3.02, 0], ["2A3450", "4A5A80"], 12, 30),
        turned([[0.09, 0], [0, 0.46]], [0, 2.72, -0.4], "F08A3A", 6, turnX=-90), *[
            ball(0.06, [x, y, -z], "28304A", 5)
            for x, y, z in ((-0.15, 2.86, 0.4), (0.15, 2.86, 0.4), (0, 2.08, 0.6), (0, 1.8, 0.6))
        ], {"tube": [[0.5, 2, 0, 0.06], [1.2, 2.3, -0.1, 0.04]], "segments": 5, "steps": 1, "mirror": True, "color": "5A463E"},
        ball(0.17, [1.2, 2, -0.1], "FFD070", 7, glow=1)
    ]


WINTER_MOLE = (
    View(((4, 9, 40),), (at(5, 2.6, berg(2, 1)), at(-3.2, 12, snowman(), -14)), ((5, 2.6, 1.7), (-3.2, 12, 1.7))),
    View(((1.5, 8, -50),), (at(3.9, 4.6, snowman(), 10), at(5.8, 8.6, berg(4, 3, 1.2)), at(-5, 1.8, berg(1.2, 4, 0.7))),
         ((3.9, 4.6, 1.7), (5.8, 8.6, 2), (-5, 1.8, 1.2))),
    View(((1.5, 8, 50),), (at(-4.5, 3.4, berg(3.4, 5, 1.1)), at(-3, 8.6, berg(4.6, 2, 1.3)), at(5, 1.8, berg(1.4, 3, 0.7))),
         ((-4.5, 3.4, 1.9), (-3, 8.6, 2.2), (5, 1.8, 1.2))),
    View(((7, 7, -40),), (at(-4.5, 4.4, snowman(), -16), at(4.7, 3, berg(2.4, 6)), at(5, 8.4, berg(3.8, 1, 1.2))),
         ((-4.5, 4.4, 1.7), (4.7, 3, 1.7), (5, 8.4, 2)),
         gap=(4, 7)),
)

# ---- 10 The Kelp Garden: beds go on in the water, and somebody keeps the gulls away

PETAL, HEART, LEAF = [["E86A9A", 0], ["FFC8D8", 0.7], ["FFF0F0", 1]], "FFD458", ["2E6A4A", "7EB860"]


def lotus(size=1.0):
    """A flower that one could sleep in, on its leaf."""

    def petals(count, reach, lean, high):
        return {
            "ball": 0.62, "segments": 7, "scale": [0.6, 0.16, 1.1], "turnX": -lean, "move": [0, high, reach], "color": PETAL,
            "ring": count
        }

    return [{
        "group": [leaf(1.9),
                  petals(9, 1.05, 28, 0.4),
                  petals(7, 0.66, 56, 0.72),
                  ball(0.34, [0, 0.6, 0], HEART, 8, glow=0.3)], "scale": size
    }]


def leaf(radius, turn=0):
    """With its cut."""
    edge = [[round(radius * cos(0.2 + 5.9 * i / 18), 2), round(radius * sin(0.2 + 5.9 * i / 18), 2)] for i in range(19)]
    return {
        "outline": [[0, 0], *edge], "thickness": 0.14, "bevel": 0.05, "turnX": 90, "turnY": turn, "move": [0, 0.06, 0],
        "color": LEAF
    }


def scarecrow():
    """In somebody's best coat. The gull has got used to him."""
    return [
        *bank(1.5, 1.3, "2A5A48", ["4E5A3A", "8A8A54"]),
        rod([0.1, 0.08, 3.4], [0, 0, 0], ["5A4632", "9A7A52"]),
        box([2.9, 0.13, 0.13], [0, 2.3, 0], ["5A4632", "9A7A52"], 0.03),
        turned([[0.85, 0], [0.5, 1.2], [0.24, 1.5], [0, 1.5]], [0, 0.95, 0], ["8A3A34", "E07A4A"], 9, 25, lobes=[5, 0.07]), {
            "group": [turned([[0.26, 0], [0.19, 0.95]], [0, 0, 0], ["B85A40", "E07A4A"], 7, 30)], "turnZ": -90,
            "move": [0.3, 2.3, 0], "mirror": True
        },
        ball(0.42, [0, 2.9, 0], ["C87A2E", "FFC85A"], 10, scale=[1, 0.9, 1]),
        turned([[0.86, 0], [0.8, 0.07], [0.36, 0.14], [0.28, 0.5], [0, 0.56]], [0, 3.16, 0], ["8A6E34", "E8CC7A"], 12, 30, turnZ=6),
        *[ball(0.07, [x, 2.95, -0.38], "3A2A28", 5) for x in (-0.15, 0.15)],
        ball(0.2, [1.25, 2.56, 0], "F8F8F0", 7, scale=[1.5, 1, 1]),
        ball(0.13, [1.5, 2.76, 0], "F8F8F0", 6),
        turned([[0.05, 0], [0, 0.2]], [1.6, 2.76, 0], "F0A03A", 5, turnZ=-90)
    ]


KELP_GARDEN = (
    View(((4, 9, 40),), (at(-3.6, 10, lotus()), at(-5.4, 8, [leaf(1.2, 40)]))),
    View(((1.5, 8, -50),),
         (at(4, 4.8, lotus(1.15)), at(6.4, 7.8, lotus(0.8)), at(3.4, 9.2, [leaf(1.5, 200)]), at(-4.6, 2, [leaf(1.2, 80)]))),
    View(((1.5, 8, 50),), (at(-4.2, 4, scarecrow(), -12), at(-2.6, 9.4, lotus()), at(4.7, 1.8, lotus(0.6))), ((-4.2, 4, 1.6),)),
    View(((7, 7, -40),),
         (at(4.5, 2.6, lotus(0.9)), at(-4.5, 4.4, scarecrow(), 14), at(-4.5, 1.2, [leaf(1.1, 130)]), at(4.8, 8, scarecrow(), -20)),
         ((-4.5, 4.4, 1.6), (4.8, 8, 1.6)),
         gap=(4, 7)),
)

# ---- 11 The Tide Clock: what told the time before it

DIAL, HAND = ["D8CCB4", "FFF8E6"], "2A3440"


def pocket_watch(hour=40, minute=200):
    """Somebody very large was late, and threw it away. It is still right twice a day."""

    def hand(length, wide, turn):
        return {"group": [box([wide, 0.05, length], [0, 0, length / 2 - 0.15], HAND, 0.01)], "turnY": turn, "move": [0, 0.4, 0]}

    signs = [{
        "group": [numeral(i, 0.24, HAND)], "turnY": 30 * i,
        "move": [round(1.42 * sin(tau * i / 12), 2), 0.36,
                 round(1.42 * cos(tau * i / 12), 2)]
    } for i in (0, 3, 9)]
    return [{
        "group": [
            turned([[1.7, -0.2], [2.05, 0], [2.05, 0.26], [1.84, 0.44], [1.78, 0.34]], [0, 0, 0], BRASS, 28, 40, gloss=1),
            turned([[1.8, 0.33], [0, 0.34]], [0, 0, 0], DIAL[1], 28, 30, glow=0.12), *signs,
            hand(1, 0.16, hour),
            hand(1.5, 0.1, minute),
            box([0.5, 0.34, 0.5], [0, 0.12, 2.2], BRASS, 0.08),
            ball(0.1, [0, 0.42, 0], BRASS[1], 7),
            {"group": [circle(0.42, 0.13, [0, 0, 0], BRASS, 14)], "scale": [1, 8, 1], "move": [0, 0.08, 2.8]}
        ], "turnX": -48, "turnZ": 9, "move": [0, 0.9, 0]
    }]


def clock_tower(lean):
    """The tide has come up to its dial, as it had announced."""
    return [{
        "group": [
            box([2, 3.6, 2], [0, 1.3, 0], ["6A6458", "D8C8A0"], 0.08),
            box([2.3, 0.24, 2.3], [0, 3.1, 0], BRASS, 0.05),
            turned([[1.66, 0], [0.2, 1.9], [0, 2]], [0, 3.2, 0], ["2E5A6A", "6AB0B4"], 4, 20, turnY=45), {
                "group": [disc(0.8, [0, 0, 0], "FFF0C0", 18, 0.07, glow=0.5),
                          circle(0.78, 0.12, [0, 0.05, 0], BRASS, 18)], "turnX": -90, "move": [0, 2.1, -1]
            },
            box([0.1, 0.6, 0.06], [0, 2.34, -1.1], HAND, 0.01),
            box([0.42, 0.1, 0.06], [0.18, 2.1, -1.1], HAND, 0.01)
        ], "turnZ": lean
    }]


TIDE_CLOCK = (
    View(((4, 9, 40),), (at(-3, 12.4, pocket_watch(), -8),)),
    View(((1.5, 8, -50),), (at(3.9, 5, pocket_watch(), 6), at(
        6.6, 8.8, clock_tower(8), -20), at(-4.8, 2, [cog(10, 1, 0.26, STEEL, turnX=-50, move=[0, 0.2, 0])]))),
    View(((1.5, 8, 50),), (at(-4.2, 4.2, clock_tower(9), 20), at(-2.6, 9.4, pocket_watch(
        120, 300), -8), at(4.8, 1.9, [cog(10, 0.9, 0.24, BRASS, turnX=-56, move=[0, 0.3, 0])])), ((-4.2, 4.2, 1.6),)),
    View(((7, 7, -40),),
         (at(-4.6, 4.4, pocket_watch(300, 60), 10, 0.95), at(4.6, 3, clock_tower(-6), -18, 0.86), at(5, 8.6, pocket_watch(), -10)),
         ((4.6, 3, 1.4),),
         gap=(4, 7)),
)

# ---- 12 The Coral Stairs: doors stand open there

SHELL, INSIDE = [["C85A78", 0], ["FFB0A4", 0.6], ["FFE8D8", 1]], ["F0C8C4", "FFF4EC"]


def clam(size=1.0, pearl="FFF8F0"):
    """It says good evening to everybody, and shows what it has."""

    def half(color):
        return turned([[0, 0], [0.9, 0.1], [1.6, 0.42], [1.78, 0.72], [1.66, 0.74], [0.9, 0.3], [0, 0.2]], [0, 0, 0],
                      color,
                      36,
                      50,
                      lobes=[9, 0.07])

    return [{
        "group": [
            half(SHELL), {"group": [half(SHELL)], "turnX": -78, "move": [0, 1.5, 1.5]},
            turned([[1.3, 0], [0.8, 0.2], [0, 0.24]], [0, 0.36, 0], INSIDE, 18, 50, lobes=[9, 0.05]),
            ball(0.56, [0, 1.02, -0.1], pearl, 14, glow=0.55, gloss=1)
        ], "scale": size
    }]


def thicket(seed, color=ROSE, size=2.4):
    return [shape | {"scale": size} for shape in branches(seed, color, 1.1, 5)]


CORAL_STAIRS = (
    View(((4, 9, 40),), (at(-3.8, 10, clam(), -10),)),
    View(((1.5, 8, -50),), (at(3.9, 4.9, clam(1.05), 8), at(6.4, 8.6, thicket(4)), at(-4.8, 2, [brain(0.8, [0, 0, 0], ROSE)]))),
    View(((1.5, 8, 50),),
         (at(-4.3, 3.2, thicket(7, ["6A3450", "F09888"])), at(-3, 8.2, clam(1.1), -10), at(4.8, 1.9, clam(0.5, "FFD8E4")))),
    View(((7, 7, -40),),
         (at(-4.5, 4.4, clam(0.95), -12), at(
             4.6, 2.8, [brain(1, [0, 0, 0], IVORY), anemone("B088D8", [-1, 0, -0.6], 1.7)]), at(4.8, 7.6, thicket(5, IVORY, 2.8))),
         gap=(4, 7)),
)
