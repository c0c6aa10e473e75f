"""6 The Saltworks, with rooms of their own. Brine dries between dikes, drips through thorns, and ends up as a hill."""
from dressing import glow
from land import bond, bow, foot, gates, kerb, laid, lamps, oblong, plain, room, tracks
from pieces import box_collider, mesh, pillar, pillars_beside, round_collider
from places_late import COPPER, EMBER, SLATE, dried
from shapes import box, rod, turned
from template import node

BRICK, BOARDS, UNDER = ["564E42", "6E6552"], ["605644", "786E58"], ["403A34", "786E5C"]
CRUST, ASHES = ["8E8A90", "D0CAC4"], ("33363F", "40444F", "4E535F")


def slate(area, seed):
    return [foot(area, UNDER), *dried(area, seed)]


def brine(left, near, right, far, color):
    """It has dried at the edge."""
    return [plain(oblong(left, near, right, far), "8E9AA6", -0.2, 0.1),
            plain(oblong(left + 0.3, near + 0.25, right - 0.25, far - 0.3), color, -0.17, 0.1),
            plain(bow((left + right) / 2 + 0.5, (near + far) / 2 + 0.3, 1.1, count=14, depth=0.6), "9CA8B2", -0.16,
                  0.02)]


# ---- Dikes like the teeth of a comb

COMB = [(5.8, -11), (0.6, -11), (0.6, -8), (-5.8, -8), (-5.8, -4.6), (0.6, -4.6), (0.6, -0.6), (-5.8, -0.6),
        (-5.8, 3.4), (0.6, 3.4), (0.6, 7.2), (-5.8, 7.2), (-5.8, 11), (5.8, 11)]


def dikes():
    pans = [shape for near, far, color in ((-4.6, -0.6, "3E7C92"), (3.4, 7.2, "2E6478"))
            for shape in brine(-6.4, near, 0.6, far, color)]
    return [*slate(COMB, 2), *pans,
            *laid(oblong(2, -11, 4.4, 11), bond(0.6, 4, 2, 90), BOARDS, 4, 0.03),
            kerb([COMB], gates(22, 3.2, 3.2), 0.4, 0.18, CRUST, -0.1),
            *lamps([COMB], (1, -7), (-1, -6.3), (1, 1.6), (-1, 1.4), (-1, 9))]


# ---- Brine runs down walls of thorns, and loses its water there

FUNNEL = [(-5.9, -11), (5.9, -11), (5.9, 5), (3, 11), (-3, 11), (-5.9, 5)]


def thorns(x, z, turn, length=6.4):
    """In a frame of beams, with a gutter on top."""
    twigs = [{"strokes": [[-0.3, 0.1, 0.3, 0.34], [-0.3, 0.5, 0.3, 0.3], [-0.3, 0.7, 0.3, 0.94]], "width": 0.07,
              "depth": 0.9, "turnY": 90, "move": [0, 0, round(0.62 * i - length / 2 + 0.4, 2)]}
             for i in range(int((length - 0.2) / 0.62))]
    frames = [box([1.06, 1.16, 0.16], [0, 0.58, round(length * (k / 3 - 0.5) * 0.97, 2)], ["5E4A44", "94786A"], 0.03)
              for k in range(4)]
    return node("Thorns", [x, 0, z],
                [box_collider(1.1, length),
                 mesh([{"group": twigs, "color": ["3E3644", "6E6270"]},
                       box([0.74, 0.86, length - 0.16], [0, 0.5, 0], ["38323E", "5A5060"], 0.06), *frames,
                       box([0.7, 0.14, length + 0.1], [0, 1.2, 0], ["6A4A40", "A87A60"], 0.04),
                       box([0.44, 0.03, length - 0.1], [0, 1.27, 0], "7CA4B4", 0.01)], True, None)],
                rotation=[0, turn, 0])


def funnel():
    """Two of them lean towards each other, and what they leave runs off between them."""
    wet = [(-5.4, -6.6), (-1.4, 2), (-0.5, 2), (-0.5, 11), (0.5, 11), (0.5, 2), (1.4, 2), (5.4, -6.6), (3.4, -6.6),
           (0, -0.6), (-3.4, -6.6)]
    return [*slate(FUNNEL, 5),
            plain(wet, ["33425A", "42546C"], 0.035), *laid(oblong(-1, -11, 1, -3), bond(0.8, 1.6, 3), BRICK, 3, 0.03),
            kerb([FUNNEL], gates(22), 0.5, 0.6, ["463E4C", "86706C"], 0.2),
            *lamps([FUNNEL], (-1, -8), (1, -3), (-1, 3), (1, 8.4))]


# ---- The drying floor: salt is raked, one bed along and the next across

NOTCHES = [(-2.5, -11), (2.5, -11), (2.5, -9), (5.9, -9), (5.9, 9), (2.5, 9), (2.5, 11), (-2.5, 11), (-2.5, 9),
           (-5.9, 9), (-5.9, -9), (-2.5, -9)]


def drying_floor():
    beds = []
    for i, x in enumerate((-4, 0, 4)):
        for k, z in enumerate((-6.8, -2.3, 2.2, 6.7)):
            across = (i + k) % 2
            beds += [box([3.3, 0.03, 3.8], [x, 0.02, z], "66748A", 0.01),
                     *[box([2.9, 0.03, 0.2] if across else [0.2, 0.03, 3.4], [x, 0.032, round(z + 0.62 * j, 2)]
                           if across else [round(x + 0.56 * j, 2), 0.032, z], "8494A6", 0.008)
                       for j in (-2, -1, 0, 1, 2)]]
    rakes = [{"group": [box([0.1, 0.06, 2], [0, 0.07, 0], "8A6A58", 0.02),
                        box([0.9, 0.08, 0.14], [0, 0.07, 1], "8A6A58", 0.02)], "turnY": turn, "move": [x, 0, z]}
             for x, z, turn in ((-5, -0.2, 24), (5.1, 4.4, -12))]
    return [foot(NOTCHES, UNDER), *laid(NOTCHES, bond(0.62, 5, 4), BOARDS, 3), *beds, *rakes,
            kerb([NOTCHES], gates(22), 0.4, 0.4, ["463E4C", "86706C"], 0.1),
            *lamps([NOTCHES], (-1, -6), (1, -6), (-1, 5), (1, 5))]


# ---- Two kilns, and a yard of bricks between them

KILN_YARD = [(-2.4, -11), (2.4, -11), (2.4, -9), *bow(3.6, -4.6, 3.4, 160, 10, 9), (4.6, 0), (5.9, 2), (5.9, 8),
             (3, 11), (-3, 11), (-5.9, 8), (-5.9, 2), (-4.6, 0), *bow(-3.6, -4.6, 3.4, -10, -160, 9), (-2.4, -9)]


def kiln(side):
    """Its mouth looks to the middle."""
    return node("Kiln", [side * 3.7, 0, -4.6],
                [round_collider(2.9), mesh([turned([[1.5, -0.05], [1.5, 0.34], [1.38, 0.4], [1.2, 0.86], [0.7, 1.24],
                                                    [0.34, 1.34], [0.34, 1.66], [0.2, 1.66]], [0, 0, 0],
                                                   ["463E4C", "8C6C64"], 18, 30),
                                            box([0.3, 0.56, 0.8], [-side * 1.3, 0.36, 0], "3A2A30", 0.06),
                                            box([0.1, 0.4, 0.56], [-side * 1.44, 0.32, 0], EMBER, 0.04, glow=1)], True,
                                           None)], [glow("FF8A30", 2.4, [-side * 1.9, 0.3, 0], "50")])


def kilns():
    worn = [(-1, -11), (1, -11), (0.8, -6), (2, -4.6), (0.9, -3), (2.6, 3), (1, 8), (1, 11), (-1, 11), (-1, 8),
            (-2.6, 3), (-0.9, -3), (-2, -4.6), (-0.8, -6)]
    return [foot(KILN_YARD, UNDER), *laid(KILN_YARD, bond(0.9, 2, 4), BRICK, 3),
            *laid(worn, bond(1.2, 1.2, 5), SLATE, 4, 0.03),
            kerb([KILN_YARD], gates(22), 0.4, 0.5, ["40384A", "806864"], 0.1),
            *lamps([KILN_YARD], (-1, 3), (1, 3), (-1, 8), (1, 8))]


# ---- A hill of salt, and the carts that feed it

HILLSIDE = [(-5.9, -11), (3.4, -11), (5.6, -7), (5.9, 0), (5.2, 7), (3.2, 11), (-5.9, 11)]


def hill():
    r = 3.1
    spade = [rod([0.05, 0.05, 1.3], [1.1, 0.7, -1.3], ["6A4A40", "C89870"], 6, turnX=-20),
             box([0.34, 0.4, 0.06], [1.1, 0.62, -1.26], ["5A6478", "A8B4C4"], 0.02)]
    return node("Hill", [-4.6, 0, 0.6],
                [round_collider(2 * r), mesh([turned([[r + 0.2, -0.05], [r * 0.9, 0.3], [r * 0.56, 1], [r * 0.2, 1.5],
                                                      [0, 1.6]], [0, 0, 0], CRUST, 11, 15),
                                              turned([[r * 0.5, -0.05], [r * 0.3, 0.5], [0, 0.8]], [1.9, 0, -2.1],
                                                     CRUST, 8, 15), *spade], True, None)])


def hillside():
    rails = [(2.2, -11), (2.6, -6), (1.6, -2), (0.9, 1), (1.6, 5), (0.4, 8.4), (0, 11)]
    spilt = [plain(bow(-3.6, 0.6, 4.5, 20, 160, 16) + [(-3.6, 0.6)], "8E9AA6", 0.02)]
    return [*slate(HILLSIDE, 3), *spilt,
            *tracks(rails, "565E6E", ["626A7E", "868EA2"]),
            kerb([HILLSIDE], gates(22, 1), 0.5, 0.5, ["463E4C", "86706C"], 0.2),
            *lamps([HILLSIDE], (1, -8), (1, -1), (1, 6), (-1, -6), (-1, 8))]


# ---- The Fire Rooster: a bed of cold ashes, scratched like a tail. All that is red or orange there is he, or hurts

TAIL = [(-3.4, -13), (3.4, -13), (4.9, -8), (4.9, 8), *bow(0, 7.4, 4.9, 78, -78, 9, 5.4), (-4.9, 8), (-4.9, -8)]


def ashes():
    feathers = []
    for turn, reach, wide in ((-62, 6.4, 1.5), (-31, 9, 1.7), (0, 10.4, 1.8), (31, 9, 1.7), (62, 6.4, 1.5)):
        def quill(k):
            return [(0, 0), (wide * k, reach * 0.62), (wide * 0.8 * k, reach * 0.86 * (0.5 + k / 2)),
                    (0, reach * (0.7 + 0.3 * k)), (-wide * 0.8 * k, reach * 0.86 * (0.5 + k / 2)),
                    (-wide * k, reach * 0.62)]
        feathers += [plain(quill(k), color, y) | {"turnY": turn, "move": [0, y, -0.4]}
                     for k, color, y in ((1, ASHES[0], 0.03), (0.84, ASHES[1], 0.04), (0.42, ASHES[2], 0.05))]
    return [*slate(TAIL, 2), *feathers,
            *[shape for z in (-9.4, -7.4)
              for shape in (box([5.4, 0.04, 0.26], [0, 0.03, z], ["3A343E", "5E5660"], 0.01),)],
            kerb([TAIL], gates(26), 0.5, 0.5, ["40384A", "806864"], 0.1),
            *lamps([TAIL], (-1, -6), (1, -6), (-1, 4), (1, 4))]


# ---- The Big Stoker: plates before a row of fire doors

STOKEHOLD = [(-6.6, -11), (6.6, -11), (6.6, -5.4), (5.6, -5.4), (5.6, -1), (6.6, -1), (6.6, 11), (-6.6, 11), (-6.6, -1),
             (-5.6, -1), (-5.6, -5.4), (-6.6, -5.4)]


def stokehold():
    coal = [{"rock": 0.4, "seed": i, "roughness": 0.5, "color": ["20222E", "4A4C5A"], "scatter": [9, 0.9, 3.6, i + 2],
             "move": [way * 6.1, 0.1, -3.2]} for i, way in enumerate((-1, 1))]
    doors = [shape for x in (-4.4, 4.4) for shape in (box([2.6, 2, 0.9], [x, 0.9, 11.6], ["3A2E38", "7A5A54"], 0.1),
                                                      box([1.3, 0.9, 0.2], [x, 0.7, 11.1], EMBER, 0.1, glow=1),
                                                      *[box([0.08, 0.94, 0.24], [x + 0.3 * k, 0.7, 11.08], "3A2A38",
                                                            0.02) for k in (-1, 0, 1)])]
    return [foot(STOKEHOLD, UNDER), *coal, *doors, *[glow("FF8A30", 3, [x, 0.8, 10.6], "60") for x in (-4.4, 4.4)],
            *laid(STOKEHOLD, bond(2.2, 1, 2), ["3C4252", "545C6E"], 3),
            *[plain([(x - 1.1, 11), (x + 1.1, 11), (x * 0.5 + 0.7, 5.6), (x * 0.5 - 0.7, 5.6)], "4A465A", 0.02)
              for x in (-4.4, 4.4)], *laid(oblong(-6.6, -0.2, 6.6, 1.2), bond(0.7, 2.2, 3), BRICK, 4, 0.03),
            *laid(oblong(-6.6, 7, 6.6, 8.4), bond(0.7, 2.2, 3), BRICK, 5, 0.03),
            *tracks([(0, -11), (0, 11)], "424A5C", ["6E7280", "A0A4B4"]),
            kerb([STOKEHOLD], gates(22), 0.6, 0.9, ["3A384A", "7A6A6C"], 0.3),
            *lamps([STOKEHOLD], (-1, -8), (1, -8), (-1, 4), (1, 4))]


# ---- The shaft from which the brine is drawn

SHAFT = [(-2.6, -11), (2.6, -11), (2.6, -7.4), (5.9, -7.4), (5.9, 1), (4.4, 1), (4.4, 7.4), (5.9, 7.4), (5.9, 11),
         (-5.9, 11), (-5.9, 7.4), (-4.4, 7.4), (-4.4, 1), (-5.9, 1), (-5.9, -7.4), (-2.6, -7.4)]


def shaft():
    """Square, and lined with beams; a row of buckets comes up from it."""
    frames = [plain(oblong(-k, 4.2 - k, k, 4.2 + k), color, y)
              for k, color, y in ((3, "5A5C6C", 0.03), (2.6, "2C3448", 0.04), (2.3, "4A5062", 0.05),
                                  (1.9, "222A3C", 0.06), (1.6, "3E4456", 0.07), (1.3, "1A2234", 0.08))]
    beams = [box([0.3, 0.06, 6.2], [x, 0.1, 4.2], ["5E4A44", "94786A"], 0.02) for x in (-0.8, 0.8)]
    buckets = [turned([[0.24, 0], [0.32, 0.16], [0.26, 0.18], [0, 0.1]], [0, 0.1, 1.6 + 1.3 * i], COPPER, 12, 30)
               for i in range(5)]
    return [*slate(SHAFT, 4), *frames, *beams, *buckets,
            *tracks([(0, -11), (0, 0.8)], "485060", ["6E7280", "A0A4B4"]),
            kerb([SHAFT], gates(22), 0.5, 0.5, ["463E4C", "86706C"], 0.1),
            *lamps([SHAFT], (-1, -4), (1, -4), (-1, 9), (1, 9))]


# ---- The boilers' place to rest

CORNER = [(-2.5, -9), (2.5, -9), (2.5, -6), (4.8, -3.6), (4.8, 5), (2.5, 7.2), (2.5, 9), (-2.5, 9), (-2.5, 7.2),
          (-4.8, 5), (-4.8, -3.6), (-2.5, -6)]


def resting_place():
    return [foot(CORNER, UNDER), *laid(CORNER, bond(0.9, 2, 4), BRICK, 3),
            *laid(oblong(-3.2, -1.5, 1.8, 3.5), bond(0.83, 1, 4), ["565C76", "687090"], 2, 0.03),
            kerb([CORNER], gates(18), 0.4, 0.5, ["463E4C", "86706C"], 0.1), *lamps([CORNER], (-1, -2.4), (1, 4))]


ROOMS = {
    "Dikes": room([COMB], dikes, entry=3.2, way_on=3.2, post=(2.8, 5.4)),
    "Thorns": room([FUNNEL], funnel, [thorns(way * 3.2, -2.2, -way * 26) for way in (-1, 1)], post=(0, 4.4)),
    "DryingFloor": room([NOTCHES], drying_floor, post=(0, 3.4)),
    "Kilns": room([KILN_YARD], kilns, [kiln(side) for side in (-1, 1)], post=(0, 3.4)),
    "SaltHill": room([HILLSIDE], hillside, [hill(), pillar(4.2, 4.4, 1.1)], entry=1, post=(1.2, 2)),
}
GROUNDS = {"BellPit": ([SHAFT], shaft, []), "WellHouse": ([CORNER], resting_place, []),
           "Causeway": ([TAIL], ashes, pillars_beside()),
           "BossBasin": ([STOKEHOLD], stokehold, [])}
