"""Grounds, edges, obstacles and landmarks of the chapters from the sixth on."""

from dressing import LANE, bank, fence, glow, hull, piece, puddles, roll, shapes_of, strip, thing
from land import cracked, oblong
from pieces import mesh, salt_heap, salt_pan, slabs
from places_early import BRONZE
from shapes import ball, box, disc, pressed, rod, turned
from template import node

def floor(kind, width, length, z, seed):
    return {"group": kind(oblong(-width / 2, -length / 2, width / 2, length / 2), seed), "move": [0, 0, z]}


# ---- 6 The Saltworks: old pale salt, brine in dull pans, copper

# Salt as grey as sand, and paler in its cracks: its folk are white and blue, and what is red there is a warning.
SLATE, SALT, COPPER, EMBER = ["5C5442", "746A52"], "A69C84", ["7A3E30", "E8985A"], "FF9A3C"
GUTTER = ["504A3E", "6A6250"]


def dried(area, seed, size=1.7):
    return cracked(area, SLATE, SALT, size, seed)


def gutters(length, z=0, at=2.5):
    return [shape for way in (-1, 1) for shape in (
        box([0.5, 0.05, length], [way * at, 0.005, z], GUTTER, 0.02),
        {"box": [0.12, 0.03, length], "bevel": 0.005, "move": [way * at, 0.025, z], "color": "9E8E90"})]


def brine(x, z, width, length, color):
    """A shallow pan in the floor: a rim of salt, and water that the salt has coloured."""
    def plate(grow, y, thickness, color):
        return {"roundBox": [width + grow, thickness, length + grow], "radius": 0.14, "move": [x, y, z], "color": color}
    return [plate(0.3, 0.0, 0.1, "A69E90"), plate(0, 0.03, 0.06, color)]


def salt_ground(width, length, z, seed):
    side = width / 2 - 2.9
    return [box([width + 2, 1.6, length + 1], [0, -0.87, z], ["2E384C", "5A6A80"], 0.1),
            floor(dried, max(width, 5.6), length, z, seed), *gutters(length, z),
            *[box([side, 0.04, 0.3], [way * (side / 2 + 2.85), 0.01, z + at], GUTTER, 0.02)
              for way, at in ((-1, -5.6), (1, -0.2), (-1, 5.2)) if side > 0],
            *[shape
              for way, at, color in ((-1, -2.7, "3E7C88"), (-1, 2.4, "2E6478"), (1, -3, "356C72"), (1, 2.5, "3E7C88"),
                                     (-1, 8, "3E7C88"), (1, 7.8, "2E6478"), (-1, -8.4, "356C72"), (1, -8, "3E7C88"))
              for shape in brine(way * (side / 2 + 2.95), z + at, side - 0.5, 4, color) if side > 1.5],
            {"rock": 0.13, "seed": seed, "roughness": 0.5, "scale": [1, 0.7, 1], "color": ["8E8678", "AAA294"],
             "scatter": [round(width * 0.7), width - 1, length - 1, seed], "move": [0, 0, z]}]


def salt_edge(width, length):
    heaps = [piece(f"SaltHeap{i}",
                   [turned([[r, -0.1], [r * 0.62, r * 0.6], [r * 0.18, r * 1.15], [0, r * 1.2]], [0, 0, 0],
                           ["8E8A90", "D0CAC4"], 9, 35, lobes=[4, 0.07])]) for i, r in enumerate((0.8, 0.55, 0.68))]
    stand = piece("SaltStand", [box([0.3, 1, 0.3], [0, 0.5, 0], COPPER, 0.04)])
    return fence(width, length, 1.6, heaps, out=0.55, turns=True) + fence(width, length, 4, [stand],
                                                                          [(0.95, 0.13, "C87A4A")], out=0.2)


def salt_block(width, depth):
    return shapes_of(salt_pan(0, 0, width, depth))


def salt_pillar(diameter):
    return shapes_of(salt_heap(0, 0, diameter))


def boiling_house():
    return [thing("BoilingHouse", [-3.85, -0.1, 14.6],
                  [box([3.4, 1.7, 3], [0, 0.85, 0], ["4A3A4A", "8A6A68"], 0.06),
                   turned([[1.5, 0], [1.6, 0.1], [1.5, 0.2], [1.45, 0.7], [0.7, 1.2], [0.3, 1.3], [0.34, 1.6],
                           [0, 1.66]],
                          [0.3, 1.7, 0], ["5E3430", "B87450"], 16, 25, gloss=0.9),
                   turned([[0.5, 0], [0.36, 4.6], [0.46, 4.7], [0.46, 4.95], [0.3, 4.95]], [-1.2, 0.2, 0.7],
                          ["5A3A40", "B0705A"], 10, 30),
                   box([1.5, 0.7, 0.1], [0.3, 0.6, -1.5], EMBER, 0.03, glow=1),
                   *[box([0.1, 0.74, 0.14], [0.3 + 0.37 * i, 0.6, -1.52], "3A2A38", 0.02) for i in (-2, -1, 0, 1, 2)]],
                  [glow("FF8A30", 3, [0.3, 0.6, -1.8], "70"),
                   node("Smoke", [-1.2, 5.2, 0.7],
                        [{"type": "ParticleSystem", "rate": 2, "mostParticles": 10, "particles": {
                            "from": "Circle", "radius": 0.2, "speed": [0.1, 0.3], "size": [0.6, 1],
                            "lifetime": [3, 4.5],
                            "gravity": -0.28, "wind": [0.5, 0, 0.3], "turn": [0, 360],
                            "look": "Smoke", "cover": 0.8, "brightness": 1, "sizeOverLife": [[0, 0.5], [1, 2]],
                            "colors": ["C8B8C000", "C8B8C090", "B8A8B800"]}}])],
                  scale=0.74)]


# ---- 7 Low Market: large dull tiles, and all colour at the edges: painted poles, strings of lamps over a canal

# Its folk are golden, red and white, so nothing that they stand among is.
TILE, CLOTH, CANVAS = ["1E6A48", "2C7C58"], ("C8583E", "E0A03E", "3F8E67", "8A5AA0"), ["2C4076", "3E5690"]


def market_ground(width, length, z, seed):
    hem, count = width / 2 - 0.5, round(length / 3.8)
    return [box([width + 2, 1.6, length + 1], [0, -0.87, z], "1E3440", 0.1),
            slabs(width, length, TILE, z=z, seed=seed, tile=1.9, columns=max(3, round(width / 1.9))),
            *[{"polygon": [4, 0.5], "thickness": 0.04, "bevel": 0.01, "turnX": 90, "color": "43715A",
               "move": [0, 0.01, round(z + 3.8 * (i - (count - 1) / 2), 2)]} for i in range(count)],
            *([box([0.16, 0.03, length], [hem, 0.005, z], "577465", 0.01, mirror=True)] if width > LANE else [])]


def market_edge(width, length):
    """Poles with spiral paint, and lamps on a string."""
    poles = []
    for i in range(4):
        poles += [piece(f"MarketPole{i}",
                        [turned([[0.1, 0.28 * k], [0.1, 0.28 * k + 0.28]], [0, 0, 0], "F0E4CC" if k % 2 else CLOTH[i],
                                7) for k in range(6)] + [ball(0.15, [0, 1.75, 0], "F2B544", 5, gloss=1)]),
                  piece("MarketLamp", [ball(0.15, [0, 1.28, 0], "FFC870", 5, glow=1)])]
    x = width / 2 + 0.4
    return [box([0.46, 0.34, length + 1.2], [x, 0.17, 0], ["3A3A50", "8A8094"], 0.06, mirror=True), *[
        box([x - 2.7, 0.34, 0.46], [2.7 + (x - 2.7) / 2, 0.17, way * (length / 2 + 0.4)], ["3A3A50", "8A8094"], 0.06,
            mirror=True) for way in (-1, 1)]] + fence(
                width, length, 2, poles, [(1.45, 0.022, "4A3A48")])


def market_block(width, depth):
    """A counter under a blue cloth with a cut hem. What was for sale on it has got up."""
    count = round(width / 0.42)
    step = width / count
    return [box([width - 0.1, 0.9, depth - 0.1], [0, 0.45, 0], ["3A2A38", "8A5A48"], 0.04),
            box([width, 0.12, depth + 0.06], [0, 0.94, 0], CANVAS, 0.03),
            box([width - 0.3, 0.03, depth - 0.24], [0, 1, 0], "44609A", 0.01),
            *[box([step - 0.05, 0.2 + 0.1 * (i % 2), depth + 0.04],
                  [round(step * (i - (count - 1) / 2), 3), 0.82 - 0.05 * (i % 2), 0], CANVAS, 0.02)
              for i in range(count)]]


def market_pillar(diameter):
    """Baskets, one on the other, and a lid."""
    r = diameter / 2
    return [turned([[r * 0.7, 0], [r, 0.46], [r * 0.94, 0.5], [0, 0.44]], [0, 0.46 * i, 0],
                   (["4A3A38", "8A7060"], ["54443E", "947A66"], ["443834", "80685A"])[i], 11, 30, scale=1 - 0.12 * i)
            for i in range(3)] + [turned([[r * 0.74, 0], [r * 0.4, 0.16], [0, 0.2]], [0, 1.36, 0], CANVAS, 11, 30)]


def awning(width, depth, color=CLOTH[0]):
    """Stripes over a counter, for where nobody fights."""
    return market_block(width, depth) + [
        {"group": [box([0.5, 0.06, 1.9], [0.5 * (k - 2), 0, 0], color if k % 2 else "F4E6CC", 0.02) for k in range(5)],
         "turnX": 16, "move": [0, 2.1, 0]}, rod([0.05, 0.05, 2.1], [1.15, 0, 0.6], "8A6A4A", 5, mirror=True)]


def scales():
    """The market's scales weigh nothing now; one pan hangs lower all the same."""
    def pan(x, y):
        return [turned([[0, 0], [0.85, 0.14], [0.95, 0.34], [0.88, 0.34], [0, 0.1]], [x, y, 0], BRONZE, 16, 35,
                       gloss=1),
                {"group": [{"tube": [[0.85, 0.3, 0, 0.025], [0, 1.75, 0, 0.025]], "segments": 4, "steps": 1,
                            "ring": 3}],
                 "move": [x, y, 0], "color": "D8A84A"}]
    return [thing("Scales", [-4.1, 0, 13.9],
                  [turned([[1.2, -1.4], [1.2, 0.2], [0.8, 0.36], [0.3, 0.6], [0.2, 4], [0.34, 4.1], [0, 4.4]],
                          [0, 0, 0], ["4A3A48", "8A6A4A", "E0A850"], 12, 30, gloss=0.8),
                   {"group": [box([3.6, 0.2, 0.2], [0, 0, 0], ["A8742E", "F2C868"], 0.06, gloss=1),
                              ball(0.32, [0, 0, 0], "F2B544", 9, gloss=1)],
                    "turnZ": 9, "move": [0, 3.9, 0]},
                   *pan(-1.72, 1.85), *pan(1.72, 2.4),
                   {"rock": 0.34, "seed": 4, "move": [-1.75, 2.2, 0], "color": ["4A5A6A", "A8B8C0"]}],
                  scale=0.86),
            thing("Awnings", [4.2, -0.2, 14.4],
                  [{"group": awning(2.5, 1.2, CLOTH[i]), "move": [0.3 * i, 0, 3 * i]} for i in range(3)], shadow=False)]


# ---- 8 The Ropewalk: long boards, ropes from one end to the other, reels

# Warm wood, and blue only around it: the mines are blue.
BOARD, ROPE = ["5E4838", "8C6E54"], ["6E5A42", "B49E72"]


def walk_ground(width, length, z, seed):
    return [box([width + 1.6, 1.6, length + 1], [0, -0.87, z], "24243A", 0.1),
            {"slabs": [length, width], "tint": BOARD, "seed": seed, "tile": 0.62, "stretch": 11, "turnY": 90,
             "move": [0, 0, z]},
            *puddles(round(width * length / 60), width - 2, length - 2, z, seed, "3C5260", "5E8090"),
            rod([0.09, 0.09, length], [width / 2 - 0.8, -0.025, z - length / 2], ["5A5044", "94805E"], turnX=90,
                mirror=True),
            *[box([width, 0.05, 0.3], [0, 0.012, z + 5.4 * i], ["4A3830", "6A5244"], 0.02)
              for i in (-1.5, -0.5, 0.5, 1.5)]]


def walk_edge(width, length):
    """Trestles, with the long ropes on them."""
    trestle = piece("WalkTrestle",
                    [box([0.14, 1.15, 0.14], [0, 0.55, 0], ["2A3C5E", "6482A4"], 0.03),
                     box([0.7, 0.12, 0.16], [0, 1.1, 0], "8CA8C0", 0.03),
                     box([0.6, 0.1, 0.12], [0, 0.6, 0], "6E8CAC", 0.03)])
    return fence(width, length, 2.7, [trestle], [(h, 0.085, "D0B078") for h in (0.72, 1.24)], 0.07) + fence(width,
                                                                                                            length, 9,
                                                                                                            (),
                                                                                                            [(1.24,
                                                                                                              0.085,
                                                                                                              "B8965E")],
                                                                                                            out=0.65)


def coil(radius, at, rounds=3):
    return [turned([[radius * 0.5, 0], [radius * 0.86, 0], [radius, 0.11], [radius * 0.86, 0.22], [radius * 0.5, 0.22]],
                   [at[0], at[1] + 0.22 * i, at[2]], ROPE, 12, 60, scale=1 - 0.05 * i) for i in range(rounds)]


def walk_block(width, depth):
    """Coils of new rope on a rack."""
    count = max(2, round(width / depth))
    step = width / count
    return [box([width, 0.2, depth], [0, 0.12, 0], ["2A3C5E", "6482A4"], 0.04)] + [shape for i in range(count)
                                                                                   for shape in coil(min(step,
                                                                                                         depth) * 0.52,
                                                                                                     [step * (i - (count - 1) / 2),
                                                                                                      0.22, 0],
                                                                                                     5 - i % 2)]


def walk_pillar(diameter):
    """A reel that stands on end."""
    r = diameter / 2
    return [disc(r + 0.04, [0, 0, 0], ["2A3C5E", "6482A4"], 14, 0.16),
            turned([[r * 0.8, 0.1], [r * 0.88, 0.3], [r * 0.88, 1], [r * 0.8, 1.2]], [0, 0, 0], ROPE, 12, 60,
                   lobes=[12, 0.03]),
            disc(r + 0.04, [0, 1.2, 0], ["3E5478", "8CA8C0"], 14, 0.16), disc(r * 0.3, [0, 1.34, 0], "4E6484", 8, 0.08)]


def wheel():
    """The wheel that twists the great rope. Nobody turns it."""
    spokes = [{"group": [turned([[1.95, -0.2], [2.2, -0.2], [2.2, 0.2], [1.95, 0.2]], [0, 0, 0], "A88A6A", 24, 30),
                         turned([[0, -0.34], [0.4, -0.3], [0.4, 0.3], [0, 0.34]], [0, 0, 0], "C89A4E", 10, 30, gloss=1),
                         {"box": [0.18, 0.16, 2], "bevel": 0.03, "move": [0, 0, 1], "ring": 8, "color": "7A5C48"}],
               "turnX": 90}]
    return [thing("Wheel", [-4.1, 0, 14.2],
                  [box([0.3, 3.4, 0.4], [0.3, 0.9, 0.75], ["2A3C5E", "6482A4"], 0.05, mirror=True),
                   box([3.4, 0.4, 1.7], [0, 0, 0.5], ["2A3C5E", "6482A4"], 0.05)],
                  [node("Turning", [0, 2.35, 0], [mesh(spokes, True), {"type": "Rotation", "speed": -14}])],
                  scale=0.86),
            thing("Hawser", [-2.95, -0.3, 14.2],
                  [{"tube": [[0, 2.4, 0, 0.16], [0.2, 1.3, 6, 0.16], [0.3, 1.3, 14, 0.16], [0.3, 1.9, 26, 0.16]],
                    "segments": 7, "steps": 3, "color": ROPE}],
                  shadow=False),
            thing("Reels", [4, -0.2, 14.2],
                  [{"group": [turned([[1.2, 0], [1.2, 0.16], [0.86, 0.16], [0.9, 1.3], [1.2, 1.3], [1.2, 1.46],
                                      [0, 1.46]],
                                     [0, 0, 0], ["3E5478", "C8AC78"], 14, 30)],
                    "turnX": 90 * (i % 2), "move": [0.3 * i, 1.2 * (i % 2), 3 * i]} for i in range(3)],
                  shadow=False)]


# ---- 9 Winter Mole: a ploughed way in the snow, blocks against the sea, floes

# Never quite white, or who is white or made of ice would be lost on it.
SNOW, ICE, RIME = ["8296AC", "A0B2C4"], ["5C96A8", "78B0BE"], "B8D4DC"


def frozen(area, seed, color=ICE):
    """Large pieces that have frozen together again."""
    return cracked(area, color, RIME, 2.4, seed, 0.03)


def mole_ground(width, length, z, seed):
    rest = width / 2 - LANE / 2
    return [bank(width, length, ["3A4A6A", "A8B8D4"], z, 1.1),
            floor(frozen, LANE + 0.6, length, z, seed),
            *[{"sand": [rest, length], "tile": 0.7, "tint": SNOW, "move": [way * (LANE + rest) / 2, 0.02, z]}
              for way in (-1, 1) if rest],
            *[pressed([turned([[1.3, 0], [1, 0.1], [0.5, 0.2], [0, 0.22]], [0, 0, 0], ["98AABC", "B4C4D2"], 22, 70,
                              lobes=[3, 0.12], scale=[1, 1, 0.62]) |
                       {"scatter": [round(rest * length / 13), rest - 1.6, length - 2, seed]}],
                      0.024) | {"move": [way * (LANE + rest) / 2, 0.024, z]} for way in (-1, 1) if rest > 1.5],
            *[strip(0.6, length, seed + way, "B4C4D2", way * (LANE / 2 - 0.05), z, 0.03, 0.2, 0.9) for way in (-1, 1)],
            {"outline": [[0.4, 0], [0.1, 0.3], [-0.36, 0.16], [-0.2, -0.28]], "thickness": 0.02, "bevel": 0.006,
             "turnX": 90, "color": "7E94B4", "gloss": 1, "scatter": [5, LANE - 1, length - 1, seed],
             "move": [0, 0.02, z]}]


def mole_edge(width, length):
    """Ploughed snow, and stakes that say where the way is."""
    heaps = [piece(f"MoleHeap{i}",
                   [{"rock": 0.62, "seed": i + 1, "roughness": 0.25, "crease": 60, "scale": [1, h, 1.2],
                     "color": ["8EA2C8", "D4E0F0"]}] +
                   ([
                       rod([0.05, 0.05, 1.6], [0, 0, 0],
                           [["2E3A5A", 0], ["2E3A5A", 0.6], ["F2A03E", 0.62], ["F2A03E", 1]], 5)] if i == 2 else []))
             for i, h in enumerate((0.8, 1.05, 0.75, 0.95))]
    return fence(width, length, 0.95, heaps, out=0.55, turns=True)


def snowed(width, depth, y):
    return turned([[1, 0], [0.98, 0.5], [0.7, 0.9], [0, 1]], [0, y, 0], ["A8B8D8", "DCE6F4"], 14, 60,
                  scale=[width / 2 + 0.05, 0.22, depth / 2 + 0.05])


def mole_block(width, depth):
    """Blocks of concrete under snow."""
    count = max(1, round(width / 1.7))
    part = width / count
    return [shape for i in range(count)
            for shape in ({"group": [box([part - 0.06, 1.3 - 0.16 * (i % 2), depth], [0, 0.62, 0], ["3E4C6E", "7E8EB0"],
                                         0.12),
                                     snowed(part - 0.1, depth - 0.06, 1.2 - 0.16 * (i % 2))],
                           "move": [part * (i - (count - 1) / 2), 0, 0]},)]


def mole_pillar(diameter):
    """Ice that the sea has put here."""
    r = diameter / 2
    return [turned([[r, -0.05], [r * 1.02, 0.5], [r * 0.6, 1.3], [0, 1.66]], [0, 0, 0], ["3E6C94", "A0C4D8"], 6, 15,
                   gloss=1, turnY=14),
            turned([[r * 0.5, -0.05], [r * 0.5, 0.4], [0, 0.86]], [r * 0.5, 0, -r * 0.5], ["3E6C94", "A0C4D8"], 5, 15,
                   gloss=1)]


def frozen_ship():
    """It came for shelter."""
    return [thing("Ship", [-3.95, -0.5, 15.8],
                  [*[shape | {"turnZ": 8}
                     for shape in hull(6.4, 2.7, 2.4, [0, 0.4, 0], ["2E3A5A", "5E4A5E", "A8686A"], 196, "D4E0F0")],
                   rod([0.13, 0.08, 5], [-0.2, 1.2, 0.4], ["4A4058", "A890A0"], 7, turnZ=10),
                   {"group": [roll(2.6, 0.09, [0, 0, 0], "D4E0F0")], "turnZ": 10, "turnY": 14,
                    "move": [-0.8, 4.4, 0.4]},
                   box([1.3, 1, 1.4], [-0.5, 2.1, 1.4], ["6E86A8", "DCE6F4"], 0.1),
                   *[turned([[0.1, 0], [0, -0.9]], [x, 3.95 + 0.18 * (x + 0.8), 0.4], ["D8F2FA", "8EC4E0"], 5, 15)
                     for x in (-1.7, -1.2, -0.5, 0.1)]],
                  scale=0.76)]


# ---- 18 Open Water: rafts of hatches, barrels and whatever else floats

DECKS, SEA = (["20406A", "3C6896"], ["4A3864", "74608E"], ["1C5058", "387A80"]), "0E2038"


def raft_ground(width, length, z, seed):
    """One raft after the other, with the sea between them."""
    wide = width > LANE
    count = round(length / (5.5 if wide else 3))
    part, shapes = length / count, []
    for i in range(count):
        x, at, turn = 0 if wide else 0.16 * (-1) ** i, z + part * (i - (count - 1) / 2), wide and i % 2
        size = [part - 0.26, width] if turn else [width, part - 0.26]
        shapes += [{"slabs": size, "tint": DECKS[(i + seed) % 3], "seed": seed + i, "tile": 0.62, "stretch": 6,
                    "turnY": 90 if turn else 0, "move": [x, 0, at]},
                   box([width, 0.4, part - 0.34], [x, -0.28, at], "161E34", 0.06),
                   *[box([0.16, 0.07, 0.9], [knot, 0.02, at + part / 2], ROPE, 0.03, mirror=True)
                     for knot in (0.9, 3.2, width / 2 - 0.5) if wide]]
    return shapes


def raft_block(width, depth):
    """A hatch cover on edge, held by barrels."""
    return [box([width, 1.2, depth * 0.5], [0, 0.66, 0], ["2A3858", "7A8EA8"], 0.06),
            *[box([0.12, 1.26, depth * 0.6], [x * width, 0.66, 0], ["4A3A44", "C8A068"], 0.03)
              for x in (-0.42, -0.14, 0.14, 0.42)],
            *[{"group": [{"capsule": [depth * 0.3, depth * 0.3, width * 0.4], "segments": 9,
                          "move": [0, -width * 0.2, 0]}],
               "turnZ": 90, "move": [x * width, depth * 0.3, -depth * 0.2], "color": ["6A3A34", "F08A4E"]}
              for x in (-0.26, 0.26)]]


def raft_pillar(diameter):
    """A barrel as high as one's chest."""
    r = diameter / 2
    return [turned([[r * 0.82, 0], [r, 0.6], [r * 0.82, 1.25], [r * 0.72, 1.25], [0, 1.18]], [0, 0, 0],
                   ["3A2A34", "A8704E"], 12, 40),
            *[turned([[r * k, y], [r * k + 0.04, y + 0.02], [r * k + 0.04, y + 0.1], [r * k, y + 0.12]], [0, 0, 0],
                     "8E9AB0", 12, 40, gloss=0.8) for k, y in ((0.9, 0.2), (0.9, 0.95))]]


def lightship():
    """The last light of the chart, dark."""
    return [thing("Lightship", [-4.2, -1.1, 15.2],
                  [*hull(7, 2.6, 2, [0, 0.6, 0], ["3A1E2A", "A84A3E", "C86A4E"], 184, "5A6478"),
                   box([1.5, 1, 2], [0, 2, -0.6], ["8E9AB0", "DCE4EC"], 0.1),
                   {"tube": [[0.7, 1.6, 0.7, 0.07], [0.2, 5.6, 0.2, 0.05]], "segments": 5, "steps": 1, "ring": 4,
                    "color": ["5A6478", "C0CCDC"]},
                   *[box([1.5 - 0.3 * i, 0.07, 1.5 - 0.3 * i], [0, 2.9 + 0.9 * i, 0], "8E9AB0", 0.02)
                     for i in range(3)],
                   turned([[0.5, 0], [0.62, 0.1], [0.5, 0.2], [0.44, 0.9], [0.6, 0.95], [0, 1.4]], [0, 5.5, 0],
                          ["5A6478", "2A3A52", "C86A4E"], 8, 25)],
                  scale=0.86)]
