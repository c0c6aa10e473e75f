"""Net Wharf: rooms of boats and nets. Everything here floats, or did."""
from math import cos, pi, sin

from dressing import hull, piece, roll
from land import along, bond, foot, gates, holds, kerb, laid, lamps, oblong, plain, room, rope, set_along, tracks
from pieces import solid
from places_early import PLANK, anchor
from rooms import grown, obstacle, turned_by
from shapes import ball, box, circle, rod, turned

FRESH, OLD, DARK, WOOD = ["587290", "6C88A4"], ["40587C", "506C90"], "2A1C22", ["5A4038", "A87C58"]
ROPE = "E0C088"


def piles():
    return [piece("QuayPile", [turned([[0.2, -1.5], [0.19, 0.5], [0.25, 0.54], [0.25, 0.66], [0, 0.76]], [0, 0, 0],
                                      ["2E2438", "9A6E56"], 8),
                               turned([[0.2, 0.22], [0.26, 0.25], [0.26, 0.4], [0.2, 0.43]], [0, 0, 0], "F0D08A", 8,
                                      60)])]


def quay(areas, doors, boards, step=2.6):
    """Boards on piles: (how they lie, in degrees, and their colours) for each part."""
    return [shape for i, (area, (turn, tint)) in enumerate(zip(areas, boards)) for shape in (
        foot(area, DARK, 0.4), *laid(area, bond(0.56, 6, i + 2, turn), tint, i + 3))] + [
        kerb(areas, doors, 0.22, 0.16, WOOD, -0.05), *set_along(areas, doors, step, piles(), 0.12),
        rope(along(areas, doors, step, 0.12), 0.5, 0.045, ROPE, 0.16)]


def boat(x, z, turn, color, size=1.0, sail=False):
    """At its moorings, low beside the boards."""
    thwarts = [{"group": [box([1.2 * size, 0.07, 0.26], [0, 0.42, at * size], ["8A5A44", "D8A878"], 0.02)],
                "turnY": turn, "move": [x, -0.75, z]}
               for at in (-0.8, 0.5)]
    more = [{"group": [roll(2.6 * size, 0.13, [0, 0.6, 0], "F0DCB8", 90)], "turnY": turn,
             "move": [x, -0.75, z]}] if sail else []
    return [*hull(3.7 * size, 1.6 * size, 0.8, [x, -0.75, z], color, turn), *thwarts, *more]


# ---- Berths: one pier, and a finger between any two boats

BERTHS = [oblong(-2.3, -11, 2.3, 11), oblong(-6.6, -7, -2.3, -4.2), oblong(-6.6, 0.6, -2.3, 3.4),
          oblong(2.3, -3.4, 6.6, -0.6),
          oblong(2.3, 4.2, 6.6, 7)]


def berths():
    return [*quay(BERTHS, gates(22), [(0, PLANK), *[(90, FRESH)] * 4]), *boat(-4.6, -1.8, 92, ["7A3A3A", "C8684A"]),
            *boat(-4.7, -8.9, 84, ["2E5A6A", "6AA8A8"], 1, True),
            *boat(-4.6, 5.6, 97, ["3E4A6A", "8898C0"], 0.95, True), *boat(4.7, 1.8, -88, ["2E5A6A", "6AA8A8"], 1.05),
            *boat(4.7, -6, -94, ["6A5A3A", "C0A468"], 1, True), *boat(4.5, 8.8, -85, ["7A3A3A", "C8684A"]),
            *[anchor(0, z, "C8B8A4", turn, 0.9) for z, turn in ((-6, 20), (2.4, -160))]]


# ---- A cutter has run onto the quay, and stays. One crosses her deck

HEEL = 14
CUTTER = turned_by([(0, 11.6), (-2.7, 9.4), (-4.5, 5.4), (-5.1, 0), (-4.9, -6), (-4, -10), (4, -10), (4.9, -6),
                    (5.1, 0), (4.5, 5.4), (2.7, 9.4)], HEEL)
GANGWAYS = [oblong(-4.4, -11, -0.2, -8.6), oblong(0.9, 8.8, 4.7, 11)]


def on_deck(x, z):
    return turned_by([(x, z)], HEEL)[0]


def deck():
    planks = bond(0.5, 9, 4, HEEL + 90)
    coaming = turned_by(oblong(-1.5, -2.4, 1.5, 1), HEEL)
    return [foot(CUTTER, ["1E3A4A", "3E7484"], 1.5, 0.02), *laid(CUTTER, planks, ["5C7894", "6C88A4"], 3, 0.03),
            plain(coaming, "4A3A34", 0.05),
            *laid([(x * 0.9, z * 0.9 - 0.05) for x, z in coaming], bond(0.4, 9, 2, HEEL), OLD, 5, 0.07),
            kerb([CUTTER], [(-2.4, -9.8, 2), (2.8, 10.6, 2)], 0.3, 0.62, ["2E5A68", "E8DCC0"], 0.02),
            *[shape for area in GANGWAYS for shape in (foot(area, DARK, 0.3),
                                                       *laid(area, bond(0.5, 5, 6), OLD, 7, 0.015))],
            *[roll(1.4, 0.06, [x, 0.08, z], ROPE, 30 * i)
              for i, (x, z) in enumerate(turned_by([(3, -6), (-3, 4), (2.6, 6)], HEEL))],
            *[circle(r, 0.11, [x, 0.05, z], ROPE, 20) for x, z in [on_deck(-3, -6)] for r in (0.25, 0.42, 0.59)]]


def mast():
    """It has come down across the deck."""
    return obstacle("Mast", *on_deck(-1.6, -4.6), (5.6, 0.5), [
        roll(5.6, 0.24, [0, 0.34, 0], ["7A5640", "C89868"]), roll(4.6, 0.3, [-0.3, 0.62, 0.1], "E8DCC0"),
        *[roll(0.12, 0.4, [x, 0.5, 0], "8A6A48") for x in (-1.8, 0, 1.6)]], 24)


# ---- Nets are hung up to dry, in lanes

NET_YARD = [oblong(-6.4, -11, 6.4, 11)]


def net(x, z, length, turn=90):
    half, lines = length / 2, []
    count = round(length / 0.45)
    for i in range(count):
        a, b = -half + length * i / count, -half + length * (i + 1) / count
        for low in (0.25, 0.6, 0.95):
            lines += [[a, low, b, low + 0.35], [a, low + 0.35, b, low]]
    return obstacle("Net", x, z, (length, 0.36), [
        *[rod([0.1, 0.08, 1.55], [at * half, 0, 0], WOOD, 7) for at in (-1, 0, 1)],
        roll(length + 0.3, 0.07, [0, 1.36, 0], "B08A5C"),
        {"strokes": lines, "width": 0.035, "depth": 0.035, "color": ["6E8A80", "D8E0C0"]},
        *[ball(0.13, [-half + length * (i + 0.5) / 5, 0.2, 0], ["C87848", "F0B070"]) for i in range(5)]], turn)


def nets():
    return [*quay(NET_YARD, gates(22), [(90, PLANK)]),
            *[plain(oblong(x - 0.5, z, x + 0.5, z + 1.1), "54728C", 0.02) for x, z in ((-4.4, -5), (4.2, 2), (0.2, 6))]]


# ---- Three barges, side by side

def barge(x, near, far, half=1.95):
    return [(x - half, near + 1), (x - half * 0.5, near), (x + half * 0.5, near), (x + half, near + 1),
            (x + half, far - 1.8), (x + half * 0.4, far), (x - half * 0.4, far),
            (x - half, far - 1.8)]


BARGES = [barge(-4.5, -7.6, 7), barge(0, -11, 11, 2.1), barge(4.5, -5.4, 9.4), oblong(-2.7, -3.6, -1.9, -1),
          oblong(-2.7, 2.6, -1.9, 5), oblong(1.9, -1.4, 2.7, 1.2),
          oblong(1.9, 5, 2.7, 7.4)]
HULLS = (["7A3A3A", "B05E48"], ["2E4A5A", "5E8C98"], ["5A5A3A", "A09A58"])


def barges():
    cargo = [shape for x, z, w, color in ((-4.5, -3, 2.2, "8A5A4C"), (0, -6.4, 2.4, "5E7076"),
                                          (4.5, 3.4, 2.2, "6E6A4A")) for shape in (
        plain(oblong(x - w / 2, z - 1.3, x + w / 2, z + 1.3), ["5A4038", "8E6A50"], 0.05),
        plain(oblong(x - w / 2 + 0.16, z - 1.14, x + w / 2 - 0.16, z + 1.14), color, 0.058))]
    return [*[shape for i, (area, color) in enumerate(zip(BARGES, HULLS)) for shape in (
        foot(area, color, 1.5, 0), *laid(area, bond(0.5, 7, i + 3, 90 * (i != 1)), (OLD, PLANK, FRESH)[i], i + 2, 0.02),
        kerb([area], [(x, z, 1.4) for x, z in ((-2.3, -2.3), (-2.3, 3.8), (2.3, -0.1), (2.3, 6.2), (0, -11), (0, 11))],
             0.2, 0.36, color, -0.1))],
            *[foot(grown(area, 0.25), WOOD, 0.12, 0.06) for area in BARGES[3:]], *cargo,
            *lamps(BARGES, (-1, -5), (1, -3), (-1, 5), (1, 8))]


# ---- The head of the pier: narrow, then as wide as a market

PIER_HEAD = [oblong(-2.2, -11, 2.2, -3.6), [(-6.6, -2.2), (-5.2, -3.6), (5.2, -3.6), (6.6, -2.2), (6.6, 7.2),
                                            (5.2, 8.6), (-5.2, 8.6), (-6.6, 7.2)], oblong(-2.2, 8.6, 2.2, 11)]


def scales(x, z):
    """For whole boatloads."""
    return [box([2.1, 0.03, 2.1], [x, 0.03, z], ["4A6A78", "7E9CA4"], 0.01),
            box([1.8, 0.03, 1.8], [x, 0.045, z], "64808A", 0.01),
            *[box([0.5, 0.02, 0.07], [x, 0.066, z + 0.3 * i], "C8B080", 0.003) for i in (-1, 0, 1)]]


def pier_head():
    wind = [{"outline": [[0, length], [0.34, 0.34], [0, 0.1], [-0.34, 0.34]], "thickness": 0.014, "bevel": 0.003,
             "turnX": 90, "turnY": turn, "move": [0, 0.036, 2.4], "color": color}
            for turn, length, color in (*[(90 * i, 2.9, "C8B8A4") for i in range(4)],
                                        *[(90 * i + 45, 1.8, "6E7E84") for i in range(4)])]
    return [*quay(PIER_HEAD, gates(22), [(0, OLD), (90, PLANK), (0, OLD)]), *wind, *scales(-4.9, 5.6),
            *scales(4.9, -0.8),
            *boat(-5, -6.6, 170, ["7A3A3A", "C8684A"], 1.1, True), *boat(4.8, -7, 10, ["2E5A6A", "6AA8A8"], 1.1),
            *lamps(PIER_HEAD, (-1, -6), (1, 0), (-1, 3), (1, 6))]


# ---- The slip: a hull of which only the ribs stand, on rails that go down into the water

SLIP = [oblong(-6.4, -11, 6.4, 7.6), oblong(-3, 7.6, 3, 11)]


def rib(x, z, turn):
    side = 1 if x > 0 else -1
    return obstacle("Rib", x, z, 0.6, [
        {"tube": [[-0.9 * side, 0.05, 0, 0.16], [-0.15 * side, 0.2, 0, 0.17], [0.2 * side, 0.8, 0, 0.14],
                  [0.16 * side, 1.55, 0, 0.1]],
         "segments": 6, "steps": 3, "color": ["8A6440", "D8B080"]}], turn)


def slip():
    return [*quay(SLIP, gates(22), [(0, OLD), (0, OLD)]),
            *tracks([(0, -9.6), (0, 11)], ["4A3A3A", "6E5A50"], ["4A4450", "9A98A0"], 1.5),
            box([0.5, 0.05, 12.4], [0, 0.045, -1], ["8A6440", "C89C6C"], 0.02),
            *[box([2.6 + 2.2 * (1 - ((i - 3) / 3.6) ** 2), 0.045, 0.24], [0, 0.04, 1.7 * i - 6], ["8A6440", "C09668"],
                  0.015) for i in range(7)],
            *[box([0.12, 0.03, 1], [x, 0.02, z], "E0C898", 0.006, turnY=turn)
              for x, z, turn in ((-4.6, -3, 20), (4.4, 1, 70), (-4.2, 4, 110), (4.8, -6, 40))]]


# ---- Two quays about a basin, where the crane stands

BASIN = [oblong(-6.6, -11, 6.6, -4.4), oblong(0.6, -4.4, 6.6, 11)]


def crane(x, z):
    """It can't reach anybody."""
    return [turned([[1.2, -1.5], [1.1, 0.1], [0.9, 0.2], [0, 0.2]], [x, 0, z], ["2E2438", "7A6A74"], 10),
            rod([0.3, 0.22, 2.3], [x, 0.1, z], ["3A5A64", "7AA0A4"], 8),
            box([1.2, 0.8, 1], [x - 0.5, 1.1, z], ["7A3E34", "C8745A"], 0.06),
            {"tube": [[x, 2, z, 0.13], [x + 2.2, 3.1, z - 0.6, 0.1], [x + 3, 3.3, z - 0.8, 0.07]], "segments": 6,
             "steps": 1, "color": ["5E7A80", "B0C8C4"]},
            {"tube": [[x + 3, 3.3, z - 0.8, 0.03], [x + 3, 0.6, z - 0.8, 0.03]], "segments": 4, "steps": 1,
             "color": ROPE},
            box([0.9, 0.6, 0.8], [x + 3, 0.2, z - 0.8], ["8A6440", "D0A870"], 0.04)]


def basin_quays():
    return [*quay(BASIN, gates(22, -3.4, 3.6), [(0, PLANK), (90, FRESH)]),
            *boat(-3.6, -2.4, 88, ["7A3A3A", "C8684A"], 1.3, True),
            *crane(-4.3, 3.6), *boat(-2.2, 7.4, 8, ["2E5A6A", "6AA8A8"]),
            *tracks([(-3.4, -11), (-3.4, -8), (-2.6, -7.2), (2.6, -7.2), (3.6, -6.4), (3.6, 11)], ["5A5054", "7A7074"],
                    ["4A4450", "9A98A0"])]


# ---- The toll bridge: three lanes, and his hut beside them

TOLL = [oblong(-4.9, -13, 4.9, 13)]


def toll_bridge():
    pier = [[(way * 4.9, z - 1.9), (way * 6.9, z), (way * 4.9, z + 1.9)] for way in (-1, 1) for z in (-8.4, -0.6, 7.2)]
    lanes = [box([0.14, 0.014, 1.3], [x, 0.025, -12 + 2.2 * i], "D0C0A0", 0.003) for x in (-1.65, 1.65)
             for i in range(12)]
    bars = [{"group": [box([0.5, 0.014, 0.34], [-4.3 + 0.96 * i, 0.028, z], "E0C070" if i % 2 else "4A6A78", 0.003)
                       for i in range(10)]} for z in (1.6, 10)]
    coins = [shape for x, z in ((-3.3, -5), (0, -2.4), (3.3, -5))
             for shape in (circle(0.62, 0.1, [x, 0.028, z], "C8B080"),
                           plain([(x + r * sin(k * pi / 4), z + r * cos(k * pi / 4))
                                  for k, r in enumerate((0.42, 0.13) * 4)], "C8B080", 0.036))]
    hut = [box([1.7, 1.7, 1.9], [6.2, 0.2, 10.2], ["2E5266", "6E9AA6"], 0.06),
           box([2.1, 0.2, 2.3], [6.2, 1.15, 10.2], ["7A3E34", "C8745A"], 0.06),
           box([0.1, 0.5, 0.8], [5.32, 0.5, 10.2], "FFD88A", 0.02, glow=0.7)]
    return [*[foot(area, ["4A4448", "9A9498"], 1.6, 0.14) for area in pier], *quay(TOLL, gates(26), [(0, OLD)], 2.6),
            *lanes, *bars, *coins, *hut,
            *lamps(TOLL, (-1, -6), (1, -3), (-1, 3.6), (1, 5))]


# ---- Her own net, spread over the whole quay, with floats all around and its knots in the boards

SPREAD = [[(-2.6, -11), (2.6, -11), (6.9, -4.6), (6.9, 6.4), (2.8, 11), (-2.8, 11), (-6.9, 6.4), (-6.9, -4.6)]]


def great_net():
    inner, cords = grown(SPREAD[0], -0.5), []
    for way in (-1, 1):
        for shift in range(-9, 10):
            cord = [(0.62 * way * z + 1.9 * shift, z) for z in (0.25 * i - 12 for i in range(97))]
            cord = [place for place in cord if holds(inner, *place)]
            if cord:
                cords.append([round(at, 2) for at in (*cord[0], *cord[-1])])
    floats = along(SPREAD, gates(22), 1.5, -0.45)
    rim = [[a, b, c, d] for (a, b, _), (c, d, _) in zip(floats, floats[1:]) if abs(a - c) + abs(b - d) < 3]
    return [*quay(SPREAD, gates(22), [(0, PLANK)]),
            *[{"strokes": lines, "width": width, "depth": 0.02, "turnX": 90, "move": [0, 0.035, 0], "color": color}
              for lines, width, color in ((cords, 0.07, "B0A488"), (rim, 0.12, "C8B080"))],
            *[turned([[0.2, 0], [0.16, 0.05], [0, 0.07]], [x, 0.03, z], ["2E7A6A", "8AD0B0"], 9) for x, z, _ in floats],
            *lamps(SPREAD, (-1, -4), (1, -4), (-1, 5), (1, 5))]


# ---- Tanks for live fish, let into the boards. What lives in them now is no fish

TANKS = [oblong(-5.9, -6.4, 5.9, 9), oblong(-2.6, -11, 2.6, -6.4), oblong(-2.6, 9, 2.6, 11)]


def tank(x, z):
    return [box([2.4, 0.1, 2.4], [x, 0.02, z], ["6A4A38", "B08A60"], 0.04),
            box([2, 0.03, 2], [x, 0.07, z], "1E5468", 0.005),
            *[box([reach, 0.02, 0.06], [x + shift, 0.09, z + at], "6FB0BC", 0.003)
              for reach, shift, at in ((0.9, -0.3, 0.4), (0.7, 0.3, -0.1), (0.8, -0.1, -0.6))]]


def tanks():
    pipes = [{"tube": [[x, 0.03, z, 0.07], [c, 0.03, d, 0.07]], "segments": 6, "steps": 1,
              "color": ["4E6A70", "90B0B0"]}
             for x, z, c, d in ((-3.5, 2, -2, 6), (3.5, 2, 2, 6), (-2, 6, 2, 6), (-5.8, 2, -3.5, 2), (3.5, 2, 5.8, 2))]
    return [*quay(TANKS, gates(22), [(90, OLD), (0, PLANK), (0, PLANK)]), *pipes,
            *[shape for x, z in ((-3.5, 2), (3.5, 2), (-2, 6), (2, 6)) for shape in tank(x, z)],
            *lamps(TANKS, (-1, -5), (1, -5), (-1, 7.6), (1, 7.6))]


# ---- A raft of barrels on which the water carrier lives

RAFT = [[(-2.4, -9), (2.4, -9), (2.4, -5.6), (4.8, -2.4), (4.8, 3.6), (2.4, 6.6), (2.4, 9), (-2.4, 9), (-2.4, 6.6),
         (-4.8, 3.6), (-4.8, -2.4), (-2.4, -5.6)]]


def raft():
    kegs = [{"group": [roll(1.3, 0.5, [0, 0, 0], ["6A3A34", "C8784E"], 0, 12),
                       roll(0.12, 0.53, [0.4, 0, 0], "D8B878", 0, 12), roll(0.12, 0.53, [-0.4, 0, 0], "D8B878", 0, 12)],
             "turnY": turn, "move": [x, -0.6, z]}
            for x, z, turn in ((5.2, -1.4, 90), (5.2, 0.4, 90), (5.2, 2.2, 90), (-5.2, -1.4, 90), (-5.2, 0.4, 90),
                               (-5.2, 2.2, 90), (4, 5.2, 130), (-4, 5.2, 50), (4, -4.2, 50), (-4, -4.2, 130))]
    mat = [plain(turned_by(oblong(-1.7, -1.7, 1.7, 1.7), 45, -0.7, 1), "2E6E78", 0.03),
           plain(turned_by(oblong(-1.5, -1.5, 1.5, 1.5), 45, -0.7, 1), "7A8C84", 0.036)]
    return [*quay(RAFT, gates(18), [(45, FRESH)], 2.2), *kegs, *mat, *lamps(RAFT, (1, -2), (-1, 3))]


GROUNDS = {"BossBasin": (SPREAD, great_net, []), "Causeway": (TOLL, toll_bridge, []), "BellPit": (TANKS, tanks, []),
           "WellHouse": (RAFT, raft, [])}
ROOMS = {
    "PierHead": room(PIER_HEAD, pier_head, [solid("Crate", 5.8, 7, 20), solid("Crate", -5.8, -2, 50)], 13.4,
                     post=(0, 3.4)),
    "Barges": room(BARGES, barges, [], 13.4, post=(0, 1.4)),
    "Berths": room(BERTHS, berths, [solid("Crate", -5.9, -5.6, 20), solid("Urn", 6, 5.6), solid("Crate", 5.9, -2, 40)],
                   13.4, post=(0, 3.6)),
    "Cutter": room([CUTTER, *GANGWAYS], deck, [mast()], 14, entry=-2.3, way_on=2.8, post=(0.8, 1)),
    "Nets": room(NET_YARD, nets, [net(-2.2, -4.6, 5.2), net(2.2, -1.4, 5.2), net(-2.2, 3.4, 5.2), net(2.2, 7, 4.4)],
                 12.8, post=(0, 3.2)),
    "Slip": room(SLIP, slip, [rib(side * x, z, 0) for side in (-1, 1)
                              for x, z in ((2.1, -5.6), (2.9, -3.2), (3.2, -0.8), (2.9, 1.6), (2.1, 4))],
                 12.8, post=(0, 3)),
    "Basin": room(BASIN, basin_quays, [solid("Crate", 5.9, -9.6, 20), solid("Crate", 5.8, 9.8, 50),
                                       solid("Urn", -5.9, -10.2)], 13.4, entry=-3.4,
                  way_on=3.6, post=(3.4, 3.6)),
}
