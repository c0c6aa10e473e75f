"""The views of the fifth road and the next two, each with a silhouette of its own: basalt and lamps, mills and salt, a fair."""
from math import cos, sin, tau

from places_late import CLOTH, awning
from sea_things import bank, beacon, boat, buoy, pools, rocks, row, stakes
from shapes import ball, box, rod, turned
from views import View, at

# ---- 5 The Outer Light: columns of basalt, and what is left of other lights

BASALT, CHALK, BRASS = ["4A5668", "9AA4AE"], ["7E8A94", "D8DCDC"], ["5A4A38", "C8A060"]


def columns(count, height, seed=0):
    """As they have cooled: each with six sides, the highest in their middle."""
    places = [(0, 0), *[(round(0.92 * cos(tau * i / 6), 2), round(0.92 * sin(tau * i / 6), 2)) for i in range(6)],
              *[(round(1.6 * cos(tau * (i + 0.5) / 6), 2), round(1.6 * sin(tau * (i + 0.5) / 6), 2)) for i in range(6)]]
    return [rod([0.54, 0.52, round(height * (1 - 0.045 * i - 0.12 * ((3 * i + seed) % 4)), 2)], [x, -0.3, z], BASALT, 6)
            for i, (x, z) in enumerate(places[:count])]


def lantern_room():
    """It came down in one piece, and still burns."""
    bars = [rod([0.05, 0.05, 1.1], [round(0.92 * cos(tau * i / 8), 2), 0.5, round(0.92 * sin(tau * i / 8), 2)], BRASS, 5) for i in range(8)]
    return [{"group": [turned([[1.3, -0.5], [1.3, 0.3], [1.1, 0.5], [0, 0.5]], [0, 0, 0], CHALK, 16), *bars,
                       ball(0.56, [0, 1, 0], "FFE08A", 10, glow=0.9),
                       turned([[1.2, 1.55], [1.1, 1.75], [0.5, 2.2], [0.1, 2.4], [0.1, 2.7], [0, 2.7]], [0, 0, 0], ["2E5A72", "68A4B4"], 16)],
             "turnZ": -17, "turnX": 8}]


OUTER_LIGHT = (
    View(((4, 9, 40),), (at(5.2, 2.2, columns(10, 1.9)), at(6.8, 6, columns(7, 2.6, 1))), ((5.2, 2.2, 1.9), (6.8, 6, 1.6))),
    View(((1.5, 8, -50),),
        (at(5, 3.6, lantern_room(), size=1.2), at(3.6, 9, columns(13, 3.2, 2)), at(-5, 1.8, columns(5, 1.2))),
        ((5, 3.6, 1.8), (3.6, 9, 2.1), (-5, 1.8, 1.3))),
    View(((1.5, 8, 50),),
        (*(at(x, z, [*rocks(BASALT, 4, 0.7, i + 2), *beacon(BRASS, "FFE08A", height)])
           for i, (x, z, height) in enumerate(((-4.7, 2.4, 1.8), (-4.2, 6.2, 2.3), (-2.4, 10, 2.8)))),
            at(5.2, 1.6, columns(7, 1.4, 3))), ((-4.7, 2.4, 1.2), (-4.2, 6.2, 1.2), (-2.4, 10, 1.2), (5.2, 1.6, 1.6))),
    View(((7, 7, -40),),
        (at(4.9, 3.4, columns(13, 2.8, 1)), at(-4.8, 4.6, columns(10, 3.4, 3)), at(-4.6, 1.2, boat(2.8, 1.1, ["2E4A62", "7EA0B4"], 24)),
            at(5, 8.6, lantern_room())), ((4.9, 3.4, 2.1), (-4.8, 4.6, 1.9), (5, 8.6, 1.5)), gap=(4, 7)),
)

# ---- 6 The Saltworks: mills that lift the brine, pans in the sea, and white hills

SALT, MUD, SAILS, HULL = ["9EA6B4", "E8ECEE"], ["3E4A60", "70809A"], "E8DCC8", ["4A3A44", "9A6E5A"]


def hill(x, z, size):
    return turned([[1.1, -0.1], [0.66, 0.6], [0.2, 1.2], [0, 1.26]], [x, 0.1, z], SALT, 10, 30, lobes=[4, 0.07], scale=size)


def mill(turn=20):
    """Its sails turn a screw, and that lifts the sea."""
    sails = [{"group": [box([0.08, 2, 0.08], [0, 1, 0], HULL, 0.02), box([0.5, 1.5, 0.04], [0.26, 1.2, 0], SAILS, 0.01)],
              "turnZ": turn + 90 * i, "move": [0, 3, -0.95]} for i in range(4)]
    return [turned([[1.2, -0.3], [1.1, 0.3], [0.72, 2.6], [0, 2.6]], [0, 0, 0], ["5A6880", "B8C0CC"], 10, 30),
            turned([[0.9, 2.55], [0.6, 3.2], [0, 3.7]], [0, 0, 0], ["6A3E38", "B8705A"], 10, 30),
            rod([0.1, 0.1, 0.7], [0, 3, -0.4], HULL, 6, turnX=-90), *sails, box([0.4, 0.5, 0.1], [0, 1.4, -0.92], "FFC870", 0.02, glow=0.8)]


def pans(length=3.0, width=2.0):
    return [*bank(length, width, MUD, SALT, 4), *pools(((0.5, -1.1, 1.3), (-0.5, 0.5, 1.2), (0.7, 1.3, 0.9)), "4E8C9C", "A8D0D4")]


def barge(turn):
    return [{"group": [*boat(4, 1.7, HULL), hill(0, -0.7, 0.62), hill(0, 0.6, 0.74)], "turnY": turn}]


SALTWORKS = (
    View(((4, 9, 40),), (at(5.2, 2.2, barge(14)), at(6.8, 6.4, [*bank(1.9, 1.7, MUD, SALT), hill(0, 0, 1.2)])), ((6.8, 6.4, 1.9),)),
    View(((1.5, 8, -50),),
        (at(5, 3.4, mill()), at(3.6, 8.8, mill(52), size=1.15), at(7.4, 6.6, pans()), at(-5, 1.8, [hill(0, 0, 0.9), hill(0.8, 0.9, 0.6)])),
        ((5, 3.4, 1.4), (3.6, 8.8, 1.6), (7.4, 6.6, 2.8))),
    View(((1.5, 8, 50),),
        (at(-5, 3.4, pans(3.4, 2.2)), at(-3.2, 9, [*bank(2.4, 2.4, MUD, SALT), hill(0, 0, 1.7), hill(1.5, -0.7, 1)]),
            at(5.2, 1.8, stakes(row(5, 0.8, 0, 0, (0.3, 1)), HULL, 1.4))), ((-5, 3.4, 3), (-3.2, 9, 2.5))),
    View(((7, 7, -40),),
        (at(4.9, 3, mill(70)), at(-4.9, 3.6, barge(-12)), at(5, 8.6, [*bank(2, 2, MUD, SALT), hill(0, 0, 1.5)]),
            at(-5.2, 8, mill(8))), ((4.9, 3, 1.4), (5, 8.6, 2.1), (-5.2, 8, 1.4)), gap=(4, 7)),
)

# ---- 7 Low Market: who has no stall sells from a boat, and the fair has come by sea

RAFT, POLE, LIT = ["3A3440", "8A7460"], ["5A4438", "C09060"], ("FFC85A", "FF9A6A", "8AE0D0")


def stand(color, turn=0):
    """A raft with a roof of cloth and a lamp."""
    return [{"group": [turned([[1.7, -0.3], [1.7, 0.2], [0, 0.24]], [0, 0, 0], RAFT, 12, 30),
                       {"group": awning(2.3, 1.4, CLOTH[color]), "move": [0, 0.2, 0]}, ball(0.17, [0, 1.7, -0.9], LIT[0], 7, glow=0.9)],
             "turnY": turn}]


def big_wheel(radius=2.3):
    """Nobody rides, but its lamps burn."""
    rim = [[round(radius * cos(tau * i / 16), 2), round(radius * sin(tau * i / 16), 2), 0, 0.07] for i in range(17)]
    spokes = [{"group": [box([0.06, 2 * radius, 0.06], [0, 0, 0], POLE, 0.01)], "turnZ": 45 * i} for i in range(4)]
    cabins = [shape for i in range(8) for x, y in [(radius * cos(tau * i / 8), radius * sin(tau * i / 8))] for shape in (
        box([0.5, 0.42, 0.5], [round(x, 2), round(y - 0.3, 2), 0], CLOTH[i % 4], 0.08),
        ball(0.11, [round(x, 2), round(y + 0.04, 2), -0.12], LIT[i % 3], 6, glow=1))]
    legs = [{"tube": [[way * 1.3, -0.4, 0.4, 0.1], [0, radius + 0.9, 0.2, 0.08]], "segments": 5, "steps": 1, "color": POLE} for way in (-1, 1)]
    return [turned([[2, -0.3], [2, 0.2], [0, 0.24]], [0, 0, 0], RAFT, 14, 30), *legs, {
        "group": [{"tube": rim, "segments": 5, "steps": 1, "color": POLE}, *spokes, *cabins], "move": [0, radius + 0.9, 0]}]


LOW_MARKET = (
    View(((4, 9, 40),), (at(5.2, 2.2, stand(0, 12)), at(6.8, 6, stand(2, -20))), ((5.2, 2.2, 1.7), (6.8, 6, 1.7))),
    View(((1.5, 8, -50),),
        (at(5, 4.4, big_wheel(), -14), at(3.8, 9.6, stand(1, 30)), at(-5, 1.8, boat(3, 1.2, ["5A3A3A", "B8684E"], 10))),
        ((5, 4.4, 2), (3.8, 9.6, 1.7))),
    View(((1.5, 8, 50),),
        (at(-4.9, 2.6, stand(3, -16)), at(-4.4, 6.8, stand(0, 20)), at(-2.2, 10.4, stand(1, 40)),
            at(5.2, 1.6, buoy(["3A5A5E", "7AB0A8"], "F0D08A"))), ((-4.9, 2.6, 1.7), (-4.4, 6.8, 1.7), (-2.2, 10.4, 1.7))),
    View(((7, 7, -40),),
        (at(4.9, 3, stand(2, 24)), at(-5, 5, big_wheel(2), 18), at(5, 8.4, boat(4, 1.6, ["2E4A5A", "6AA0A4"], 60, POLE))),
        ((4.9, 3, 1.7), (-5, 5, 2)), gap=(4, 7)),
)
