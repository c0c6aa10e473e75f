"""Grounds, edges, obstacles and landmarks of the first five chapters."""
import random

from dressing import LANE, bank, blot, fence, glow, piece, puddles, put, roll, shapes_of, strip, thing
from pieces import bollard, mesh, planks, slabs
from shapes import around, ball, box, circle, disc, rod, turned

# ---- 1 Reed Dike: a green dike with a cart track between hurdles, and a mill

TURF, TRACK, STRAW = ["42604A", "4C6A4C"], "7E7A5C", ["7A5E3A", "D0B070"]


def reed_ground(width, length, z, seed):
    return [bank(width, length, ["2E4A3A", "4E7044"], z),
            {"sand": [width, length], "tile": 0.8, "tint": TURF, "move": [0, 0, z]},
            *[blot(color, y, lobes) |
              {"scatter": [round(width * length / 24), width - 2.4, length - 2.4, seed + lobes], "move": [0, y, z]}
              for lobes, color, y in ((3, "3A5846", 0.006), (4, "587650", 0.01))],
            *[strip(0.62, length, seed + i, TRACK, x, z, 0.02) for i, x in enumerate((-0.95, 0.95))],
            *[{"lathe": [[0.075, 0], [0, 0.012]], "segments": 4, "lobes": [2, 0.01], "color": color,
               "scatter": [round(length), 1.8, length - 1, seed + i], "move": [way * (width / 2 - 1.5), 0.036, z]}
              for i, (way, color) in enumerate(((1, "94ACE0"), (-1, "7C98D8")))],
            {"blades": [6, 0.15, 0.16], "width": 0.05, "color": ["3A5E40", "86A05A"],
             "scatter": [round(1.8 * length), 1.7, length - 1, seed], "move": [width / 2 - 1.2, 0, z], "mirror": True}]


def reed_block(width, depth):
    """Bundles of cut reed, greener than any crab."""
    r, green = depth / 3.4, ["465640", "9CA878"]
    return [roll(width, r, [0, r, side * depth * 0.26], green) for side in (-1, 1)] + [
        roll(width - 0.3, r, [0, r * 2.6, 0], green)] + [
        box([0.09, r * 3.5, depth], [x * width, r * 1.8, 0], "7A3E34", 0.03) for x in (-0.32, 0, 0.32)]


def reed_pillar(diameter):
    """A pollard willow, low enough to look over it."""
    r = diameter / 2
    return [turned([[r * 0.9, 0], [r * 0.66, 0.16], [r * 0.68, 0.42], [r * 0.9, 0.56], [0, 0.62]], [0, 0, 0],
                   ["4A3A38", "9A7C5E"], 9, lobes=[4, 0.06]),
            {"blades": [26, 0.5, 0.75], "width": 0.1, "move": [0, 0.54, 0], "color": ["3E6A3A", "B4D268"]}]


def mill():
    """Its sails turn, and their shadows run over the dike."""
    sail = {"group": [box([0.12, 2.7, 0.1], [0, 1.45, 0], "6A4A38", 0.02),
                      box([0.62, 2.1, 0.05], [0.33, 1.65, 0], "F0E4C4", 0.02),
                      *[box([0.66, 0.05, 0.08], [0.33, 0.8 + 0.42 * i, 0], "8A6A4A", 0.01) for i in range(5)]]}
    cross = [sail | {"turnZ": turn} for turn in (0, 90, 180, 270)] + [
        ball(0.2, [0, 0, 0], "F2B544")]
    return [thing("Mill", [-3.8, 0, 14.9],
                  [turned([[1.75, -1.4], [1.6, 0.3], [1.1, 3], [1.2, 3.1], [0, 3.1]], [0, 0, 0], ["5A4A40", "C8A878"],
                          8, 20),
                   turned([[1.3, 0], [1.1, 0.5], [0.5, 1.1], [0, 1.2]], [0, 3.05, 0], ["5A3A38", "A86A4E"], 8, 20),
                   box([0.62, 1.1, 0.1], [0, 0.55, -1.55], "3E5A52"),
                   box([0.4, 0.4, 0.1], [0, 2.1, -1.25], "FFC870", glow=1)],
                  [thing("Sails", [0, 3.5, -1.4], cross, rotation=[12, 0, 20]) |
                   {"components": [mesh(cross, True), {"type": "Rotation", "speed": 24}]}],
                  scale=0.8)]


# ---- 2 Net Wharf: planks that sun and salt have bleached, rails for the fish carts, boats, nets hung up

PLANK, PAINTED, IRON = ["4A6488", "5C7A9E"], ["2E6E78", "4E949A"], "9A98A0"


def rails(length, z=0):
    return [box([0.1, 0.06, length], [x, 0.02, z], ["4A4450", IRON], 0.02, gloss=1) for x in (-0.8, 0.8)]


def anchor(x, z, color, turn=0, size=1.0):
    """Painted on the planks, half worn off."""
    return {"group": [box([0.16, 0.012, 1.5], [0, 0, 0], color, 0.003),
                      box([0.8, 0.012, 0.15], [0, 0, 0.44], color, 0.003), circle(0.12, 0.12, [0, 0, 0.9], color, 16),
                      {"outline": [[-0.95, -0.1], [-0.78, -0.5], [-0.4, -0.8], [0, -0.92], [0.4, -0.8], [0.78, -0.5],
                                   [0.95, -0.1], [0.66, -0.3], [0.36, -0.56], [0, -0.66], [-0.36, -0.56],
                                   [-0.66, -0.3]],
                       "thickness": 0.012, "bevel": 0.003, "turnX": 90, "color": color}],
            "scale": size, "turnY": turn, "move": [x, 0.022, z]}


def wharf_ground(width, length, z, seed):
    side = (width / 2 + 1.2) / 2
    beside = [*[anchor(way * side, z + at, "C8B8A4", -24 * way, 1.15) for way, at in ((1, -6.4), (-1, 5))],
              *puddles(6, width - 2, length - 2, z, seed, "54728C", "94B8CC")] if width > LANE else []
    return [*beside, box([width + 1, 0.3, length + 1], [0, -0.24, z], "2A1C22", 0.04), planks(width, length, seed, z, PLANK),
            *rails(length, z), box([0.16, 0.02, length], [width / 2 - 0.1 - (width > LANE), 0.01, z], PAINTED, 0.01,
            mirror=True)]


def wharf_edge(width, length):
    pile = piece("WharfPile",
                 [turned([[0.24, -1.5], [0.22, 0.62], [0.28, 0.66], [0.28, 0.8], [0, 0.9]], [0, 0, 0],
                         ["2E2438", "9A6E56"], 8),
                  turned([[0.22, 0.3], [0.29, 0.33], [0.29, 0.5], [0.22, 0.53]], [0, 0, 0], "F0D08A", 8, 60)])
    return fence(width, length, 2.7, [pile], [(0.42, 0.055, "D8B078")], 0.24)


def wharf_block(width, depth):
    """A skiff that lies on its face."""
    a, b = width / 2, depth / 2
    form = [[a, 0], [a * 0.7, b * 0.75], [a * 0.3, b], [-a * 0.8, b], [-a, b * 0.7]]
    form += [[x, -z] for x, z in form[:0:-1]]

    def layer(height, y, taper, color):
        return {"outline": form, "thickness": height, "bevel": 0.04, "turnX": 90, "taper": taper, "move": [0, y, 0],
                "color": color}
    return [layer(0.26, 0.2, [1, 1], ["8A6A50", "E8D2A8"]), layer(0.7, 0.66, [0.98, 0.72], ["2E5266", "6E9AA6"]),
            box([width * 0.74, 0.12, 0.1], [-width * 0.03, 1.04, 0], "E8D2A8", 0.03)]


def wharf_pillar(diameter):
    """A mooring post of cold iron: in this light everything of wood looks like somebody."""
    post, rope = shapes_of(bollard(0, 0, diameter))
    return [post | {"color": ["3A4A66", "8EA4BC"]}, rope | {"color": ["9A8A78", "F0E0C0"]}]


def net_mast():
    """Two masts and the great net between them, with its glass floats."""
    lines = [[-1.7 + 0.42 * i, 0.7 + 0.1 * (i % 2), -1.7 + 0.42 * i + 0.5 * (-1) ** i, 3.9] for i in range(9)]
    lines += [[-1.8, 0.9 + 0.52 * i, 1.8, 1.05 + 0.52 * i] for i in range(6)]
    return [thing("Nets", [-3.86, 0, 13.9],
                  [rod([0.16, 0.1, 6.2], [1.95, -1.4, 0], ["3A2A3A", "A87256"], 8, mirror=True),
                   roll(4.4, 0.09, [0, 4.1, 0], "B07A56"),
                   {"strokes": lines, "width": 0.045, "depth": 0.04, "color": ["9A7A5A", "F0DCB0"]},
                   *[ball(0.2, [-1.6 + 0.8 * i, 0.72, -0.05], ["2E7A6A", "A8F0C8"], gloss=1, glow=0.3)
                     for i in range(5)]],
                  scale=0.74)]


# ---- 3 Bell Shallows: stepping stones in water that is ankle-deep, and bells on poles

SHALLOW, PALE, BRONZE = ["1C5460", "2C7478"], ["6A7E84", "8A9A9A"], ["7A5428", "F0BE62"]


def bell(at, size=1.0):
    return turned([[0.04, 0.62], [0.14, 0.58], [0.2, 0.42], [0.24, 0.16], [0.34, 0], [0.28, 0], [0, 0.3]], at, BRONZE,
                  10, 40, gloss=1, scale=size)


def stones(length, z=0, step=3.8):
    """A bond of round stones, on the way that one takes."""
    rows = [piece(f"BellStones{i}",
                  [disc(r, [x, 0, at], ["44727A", "5A8A90"], 18, 0.05, lobes=[5, 0.03]) for x, at, r in spots])
            for i, spots in enumerate((
                ((-1.9, -0.9, 0.8), (0.05, -1, 0.9), (1.9, -0.85, 0.76), (-1, 0.95, 0.86), (0.95, 0.9, 0.78)),
                ((-1.85, -1, 0.72), (-0.05, -0.9, 0.82), (1.85, -1, 0.88), (-0.9, 0.9, 0.78), (1.05, 1, 0.9))))]
    count = round(length / step)
    return [put(rows[i % 2], 0, z + length * ((i + 0.5) / count - 0.5)) for i in range(count)]


def bell_ground(width, length, z, seed):
    side = width / 2 - 2
    echoes = ((-side, -5, 0.7), (-side, -5, 1.2), (side, 1.5, 0.6), (side, 1.5, 1.1), (side, 1.5, 1.6), (-side, 7, 0.8))
    return [bank(width, length, ["10444E", "388084"], z, 1.2),
            {"sand": [width, length], "tile": 0.9, "tint": SHALLOW, "move": [0, 0, z]},
            *stones(length, z), *[circle(r, 0.05, [x, 0.01, z + at], "3A8A92", 20) for x, at,
            r in echoes if side > 1],
            {"rock": 0.12, "seed": seed, "scale": [1, 0.5, 1], "color": ["4A5A72", "A8B4C4"],
             "scatter": [round(width), width - 1, length - 1, seed], "move": [0, 0, z]}]


def bell_block(width, depth):
    """What is left of a chapel's wall."""
    return [{"wall": [width, 1.15, depth * 0.9], "tile": 0.58, "seed": 5, "tint": ["4E6078", "A8B8C4"]},
            box([width * 0.45, 0.3, depth * 0.86], [-width * 0.26, 1.28, 0], PALE, 0.08),
            box([width * 0.16, 0.36, depth * 0.8], [width * 0.4, 1.3, 0], PALE, 0.1)]


def bell_pillar(diameter):
    """A bell in its frame."""
    r = diameter / 2
    return [disc(r + 0.06, [0, 0, 0], PALE, 8, 0.16),
            rod([0.09, 0.07, 1.5], [r * 0.8, 0, 0], ["3A4A62", "B8C0C8"], mirror=True),
            box([diameter * 0.98, 0.14, 0.18], [0, 1.48, 0], "C8D0D8"), bell([0, 0.6, 0], 1.15)]


def sunk_tower():
    return [thing("Tower", [-3.9, -0.6, 14.8], [
        {"group": [box([2.3, 3.6, 2.3], [0, 1.2, 0], ["3E5068", "A4B2C4"], 0.1),
                   box([0.55, 2, 0.55], [-0.86, 3.9, 0.86], ["8494A8", "B4C0D0"], 0.06, ring=4),
                   box([2.5, 0.22, 2.5], [0, 3, 0], "C4D0DC", 0.06), box([2.5, 0.22, 2.5], [0, 4.95, 0], "C4D0DC",
                   0.06),
                   turned([[1.75, 0], [0.12, 2], [0, 2]], [0, 5, 0], ["2E4A62", "5E8A9A"], 4, 20, turnY=45),
                   bell([0, 3.25, 0], 2.3)], "turnZ": 9, "turnX": -6},
        *[circle(r, 0.08, [0, -0.78, 0], "9CC8D4", 28) for r in (2.1, 2.8, 3.6)]], scale=0.92)]


# ---- 4 Gas Row: streets of grey stone with brick along them, between house fronts, and the green-gold light of its gas.
# Nothing small on its ground is yellow, so that coins are seen, nothing there is violet, as its walker is, and no street
# is red, as warnings are.

SETTS, FLAGS, BRICK, GAS = ["4A4444", "645C5A"], ["524B4A", "706663"], ["6A3A34", "B46E54"], "FFE27A"


def grates(length, z, step=6.5):
    """A little of the pipes' glimmer comes up through them."""
    count = int(length // step)
    return [{"group": [box([0.9, 0.03, 0.9], [0, 0.015, 0], "1C2444", 0.01), *[
        box([0.16, 0.02, 0.66], [0.26 * i, 0.032, 0], "8C90A8", 0.004) for i in (-1, 0, 1)]],
        "move": [0, 0, z + step * (i - (count - 1) / 2)]} for i in range(count)]


def row_ground(width, length, z, seed):
    rest = max(1.6, (width - LANE) / 2 - 0.24)
    return [box([LANE + 2 * rest + 2, 1.6, length + 1], [0, -0.87, z], "20182E", 0.1),
            slabs(LANE, length, SETTS, z=z, seed=seed, tile=1.05),
            *[slabs(rest, length, FLAGS, x=way * (LANE / 2 + 0.24 + rest / 2), y=0.03, z=z, seed=seed + way, tile=2.2)
              for way in (-1, 1)],
            box([0.24, 0.1, length], [LANE / 2 + 0.12, 0.01, z], ["6A4236", "8A5C4C"], 0.03, mirror=True),
            *puddles(round(length / 4), LANE - 1.4, length - 2, z, seed, "263654", "4E6894"),
            *grates(length, z)]


def row_block(width, depth):
    """A brick wall with a gas pipe along it."""
    return [{"wall": [width, 1.3, depth * 0.86], "tile": 0.32, "seed": 3, "tint": BRICK},
            box([width + 0.06, 0.16, depth], [0, 1.38, 0], FLAGS, 0.05),
            roll(width - 0.2, 0.08, [0, 0.7, -depth * 0.46], BRONZE),
            *[box([0.1, 0.3, 0.12], [x * width, 0.7, -depth * 0.46], "D8A84A", 0.03) for x in (-0.35, 0.35)]]


def row_pillar(diameter):
    """A gas main's valve."""
    r = diameter / 2
    return [turned([[r, 0], [r, 0.14], [r * 0.72, 0.24], [r * 0.66, 1], [r * 0.86, 1.08], [r * 0.8, 1.24], [0, 1.42]],
                   [0, 0, 0], ["2C3450", "6A769A"], 10, 30, gloss=0.5),
            turned([[r * 0.7, 0], [r * 0.78, 0.04], [r * 0.7, 0.08]], [0, 0.55, 0], "D8A84A", 10, 60, gloss=1),
            {"gear": [6, r * 0.42, r * 0.5], "thickness": 0.07, "bevel": 0.02, "turnX": 90, "move": [0, 1.52, 0],
             "color": "7E86A6"}]


def house(at, size, wall, seed):
    """Narrow, with a steep roof and somebody at home."""
    width, height, depth = size
    lit = lambda x, y, on: box([0.42, 0.62, 0.08], [x, y, -depth / 2], "FFD878" if on else "2E3450", 0.02,
                               **({"glow": 1} if on else {}))
    return {"group": [box([width, height, depth], [0, height / 2, 0], wall, 0.05),
                      {"outline": [[width / 2 + 0.15, 0], [0, 1.3], [-width / 2 - 0.15, 0]], "thickness": depth + 0.2,
                       "bevel": 0.04, "move": [0, height, 0], "color": ["3A2E44", "74566A"]},
                      *[lit(x * width * 0.27, y * height, (seed + i) % 3 != 1)
                        for i, (x, y) in enumerate(((-1, 0.68), (1, 0.68), (-1, 0.3)))],
                      box([0.5, 1, 0.08], [width * 0.27, 0.5, -depth / 2], "6A3A3E", 0.02),
                      box([0.34, 1, 0.34], [width * 0.3, height + 1, 0.3], BRICK, 0.03)],
            "move": at}


def gasometer():
    """The town's gas, as high as it has some left."""
    frame = rod([0.11, 0.11, 4.6], [0, 0, 2.05], ["3A4460", "8E9AB8"], ring=8)
    return [thing("Gasometer", [-4.25, -0.1, 14.2],
                  [turned([[1.85, 0], [1.85, 2.5], [1.7, 2.62], [0, 3]], [0, 0, 0], ["2E5A5A", "7EB8A0"], 20, 30),
                   frame,
                   *[turned([[2.0, 0], [2.14, 0], [2.14, 0.14], [2.0, 0.14]], [0, y, 0], "8E9AB8", 16, 30)
                     for y in (2.2, 4.4)],
                   around({"box": [0.4, 0.1, 0.06], "bevel": 0.01, "move": [0, 1.55, 1.86], "color": GAS, "glow": 1},
                          10, [0, 0, 0])],
                  [glow("E8F060", 3.4, [0, 1.6, -2], "50")], scale=0.82)]


# ---- 5 The Outer Light: pale six-sided stone in a dark sea, and the foot of a lighthouse that has walked off

CHALK = ["344C66", "44607A"], ["3E5874", "4E6A88"], ["3E5468", "50687E"]


def columns(width, length, z, side=0.86):
    """Six-sided stones, one row beside the other. A grey band across them is the old daymark."""
    across, along = side * 1.5, side * 3 ** 0.5
    half, rows = int((width / 2 - side * 0.5) // across), []
    for kind in range(4 if width > LANE else 3):
        dice, shapes = random.Random(kind), []
        for column in range(-half, half + 1):
            color = ["2E5058", "3E646C"] if kind == 3 else dice.choice(CHALK)
            shapes.append(disc(side, [round(column * across, 2), 0, round(along * (column % 2) / 2, 2)], color, 6,
                               round(0.04 + 0.02 * dice.random(), 3), turnY=30))
        rows.append(piece(f"LightStones{half}{'ABCW'[kind]}", shapes))
    return [put(rows[3 if width > LANE and row % 6 == 3 else row * 2 % 3], 0, z - length / 2 + along * (row + 0.25))
            for row in range(round(length / along))]


def light_ground(width, length, z, seed):
    return [bank(width, length, ["3A3A3C", "6E6A60"], z, 1.15), *columns(width, length, z),
            *(puddles(9, width - 2, length - 2, z, 4, "4E6A74", "7C9CA4", 0.07) if width > LANE else [])]


def light_rocks():
    return [piece(f"LightRock{i}",
                  [turned([[0.44, -0.9], [0.44, h], [0.36, h + 0.07], [0, h + 0.08]], [0, 0, 0], ["4E4A46", "B0A890"],
                          6, 20)]) for i, h in enumerate((0.4, 0.95, 0.6, 1.15, 0.5))]


def light_block(width, depth):
    """A piece of the tower's wall, with its old paint: not red, which is kept for what hurts."""
    part = width / 4
    return [
        box([part - 0.03, 1.35, depth], [part * (i - 1.5), 0.67, 0], ["2C5664", "4A7E88"]
            if i % 2 else ["7E8698", "B0B4BC"], 0.09) for i in range(4)] + [
                box([width * 0.96, 0.12, depth * 0.6], [0, 1.4, 0], "6E6A62", 0.04)]


def light_pillar(diameter):
    r = diameter / 2.9
    return [turned([[r, 0], [r, h], [r * 0.84, h + 0.08], [0, h + 0.09]], [x * r, 0, z * r], ["4E4A46", "B8B098"], 6,
                   20) for x, z, h in ((0.85, 0.5, 1.1), (-0.85, 0.5, 1.5), (0, -0.98, 0.75))]


def stump():
    """Three storeys are left, and a stair that ends in the air."""
    storeys = [turned([[1.75 - 0.13 * i, 0], [1.62 - 0.13 * i, 1.15], [1.4 - 0.13 * i, 1.15]], [0, 1.15 * i, 0],
                      ["3F93A0", "62B4BA"] if i % 2 else ["B8C4DC", "E4EAF4"], 14, 30) for i in range(3)]
    steps = [{"group": [box([0.9, 0.14, 0.4], [0.9, 0, 0], ["39415E", "8E9ABC"], 0.03)], "turnY": -28 * i,
              "move": [0, 2.3 + 0.3 * i, 0]} for i in range(9)]
    return [thing("Stump", [-3.95, -0.2, 14.6],
                  [*storeys, rod([0.13, 0.1, 5.2], [0, 0, 0], "66729C"), *steps,
                   {"rock": 0.4, "seed": 3, "scale": [1, 0.6, 1], "color": ["8E98B4", "E4EAF4"],
                    "scatter": [9, 5.4, 4.4, 5]},
                   box([0.5, 0.9, 0.14], [0, 0.5, -1.72], "1A2038", 0.03)],
                  scale=0.86)]
