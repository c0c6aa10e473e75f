"""The places: what the ground, its edge, the shore and whatever stands in the way look like in a chapter. Where things
stand and how large they are is said by the layouts, so that every place is equally fair."""
import random
from dataclasses import dataclass, field
from typing import Callable

import arenas
from pieces import bollard, mesh, planks, salt_heap, salt_pan, slabs
from shapes import around, ball, box, circle, disc, pressed, rod, turned
from template import node

LANE = 4.6


@dataclass
class Place:
    name: str
    ground: Callable  # width, length, z, seed: of a floor, and of the way that leads on
    edge: Callable  # width, length
    block: Callable  # width, depth: what is in the way like a wall
    pillar: Callable  # diameter: what one walks around
    rings: tuple  # stones of a pit or a well: inner, outer, band
    arena: Callable  # radius: where a boss waits
    small: str  # what lies about
    kept: tuple  # things of other places that are here too
    water: str
    foam: str
    shore: list = field(default_factory=list)  # beyond the gate, on every stage
    landmark: list = field(default_factory=list)  # there on the first one
    pit: Callable = arenas.pit  # radius and rings: where many come out of the ground


# ---- Templates of their own, for what is there many times: one mesh in memory, one draw

PIECES = {}


def piece(name, shapes, shadow=False, shader="Scenery"):
    PIECES[name] = node(None, None, [mesh(shapes, shadow, shader)])
    return name


def put(name, x, z, turn=0, y=0):
    return node(None, [round(x, 2), y, round(z, 2)], include=f"@{name}", **({"rotation": [0, turn,
        0]} if turn else {}))


def strip(width, length, seed, color, x=0, z=0, y=0.012, wobble=0.08, step=1.0):
    """Trodden, wet or frozen: its edges are not straight, but at both ends they meet the next piece."""
    dice, count = random.Random(seed), round(length / step)
    along = [(length * (i / count - 0.5), wobble if 0 < i < count else 0) for i in range(count + 1)]
    sides = [[[round(x + way * width / 2 + dice.uniform(-play, play), 2), round(at, 2)] for at, play in along]
             for way in (1, -1)]
    return {"outline": sides[0] + sides[1][::-1], "thickness": 0.01, "bevel": 0.002, "turnX": 90, "move": [0, y, z],
            "color": color}


def bank(width, length, color, z=0, out=1.1, drop=1.6):
    """A slope into the water below a floor."""
    return {"box": [width + 1.1, drop, length + 1.1], "bevel": 0.1, "taper": [out, 1], "move": [0, -drop / 2 - 0.04,
        z],
            "color": color}


def blot(color, y, lobes=3, size=1.0):
    """A patch on the ground, with an edge."""
    return {"lathe": [[size, 0], [0, 0.002]], "segments": 20, "lobes": [lobes, 0.14], "scale": [1.2, 1, 0.8],
        "move": [0, y, 0], "color": color}


def puddles(count, width, length, z, seed, dark, light, y=0.03):
    """What the sky leaves in them is brighter in the middle."""
    return [{"group": [blot(light, y + 0.012, 3, 0.36), blot(dark, y, 3, 0.56)], "scatter": [count, width, length, seed],
        "move": [0, 0, z]}]


def fence(width, length, step, posts=(), lines=(), sag=0.0, gate=2.7, out=0.4, turns=False):
    """Posts on the right side of a floor, and on both what hangs between them: (height, radius, colour) each. Open where
    the road is."""
    x, z = width / 2 + out, length / 2 + out
    side, end = max(1, round(2 * z / step)), max(1, round((x - gate) / step))
    way = [(gate + (x - gate) * i / end, -z) for i in range(end)] + [(x,
        z * (2 * i / side - 1)) for i in range(side)] + [
        (x - (x - gate) * i / end, z) for i in range(end + 1)]
    result = [put(posts[i % len(posts)], a, b, i * 75 % 360 if turns else 0) for i,
        (a, b) in enumerate(way)] if posts else []
    for height, radius, color in lines:
        points = []
        for i, (a, b) in enumerate(way):
            points.append([round(a, 2), height, round(b, 2), radius])
            if sag and i + 1 < len(way):
                c, d = way[i + 1]
                points.append([round((a + c) / 2, 2), round(height - sag, 2), round((b + d) / 2, 2), radius])
        result.append({"tube": points, "segments": 5, "steps": 1, "color": color, "mirror": True})
    return result


def roll(length, radius, at, color, turn=0, segments=9):
    """A log, a bundle, a rope: lying along x."""
    return {"group": [{"cylinder": [radius, radius, length], "bevel": 0.04, "segments": segments,
                       "move": [0, -length / 2, 0]}], "turnZ": 90, "turnY": turn, "move": at, "color": color}


def hull(length, width, height, at, color, turn=0, deck="8A6A50"):
    """A boat, its bow ahead."""
    a, b = length / 2, width / 2
    form = [[0, a], [b * 0.62, a * 0.62], [b, a * 0.1], [b * 0.92, -a * 0.7], [b * 0.7, -a]]
    form += [[-x, z] for x, z in form[:0:-1]]
    inner = [[x * 0.82, z * 0.86] for x, z in form]
    return [{"outline": form, "thickness": height, "bevel": 0.06, "turnX": 90, "taper": [0.72, 1], "turnY": turn,
        "move": at,
             "color": color},
            {"outline": inner, "thickness": 0.04, "bevel": 0.01, "turnX": 90, "turnY": turn,
             "move": [at[0], at[1] + height / 2 + 0.01, at[2]], "color": deck}]


def glow(color, size, at, strength="8C", faces=True):
    return node(None, at, [{"type": "SoftShape", "shape": "Glow", "color": color + strength, "size": [size, size]} |
                           ({"facesCamera": True} if faces else {})])


def shapes_of(thing):
    return thing["components"][1]["mesh"]


def thing(name, at, shapes, children=(), shadow=True, **more):
    return node(name, at, [mesh(shapes, shadow)], children, **more)


# ---- 1 Reed Dike: a green dike with a cart track between hurdles, and a mill

TURF, TRACK, STRAW = ["42604A", "4C6A4C"], "7E7A5C", ["7A5E3A", "D0B070"]


def reed_ground(width, length, z, seed):
    return [bank(width, length, ["2E4A3A", "4E7044"], z),
            {"sand": [width, length], "tile": 0.8, "tint": TURF, "move": [0, 0, z]},
            *[blot(color, y, lobes) | {"scatter": [round(width * length / 24), width - 2.4, length - 2.4, seed + lobes],
                "move": [0, y, z]} for lobes, color, y in ((3, "3A5846", 0.006), (4, "587650", 0.01))],
            *[strip(0.62, length, seed + i, TRACK, x, z, 0.02) for i, x in enumerate((-0.95, 0.95))],
            *[{"lathe": [[0.075, 0], [0, 0.012]], "segments": 4, "lobes": [2, 0.01], "color": color,
               "scatter": [round(length), 1.8, length - 1, seed + i], "move": [way * (width / 2 - 1.5), 0.036, z]}
              for i, (way, color) in enumerate(((1, "E8D27A"), (-1, "E8B0B8")))],
            {"blades": [6, 0.15, 0.16], "width": 0.05, "color": ["3A5E40", "86A05A"],
             "scatter": [60, 1.7, length - 1, seed], "move": [width / 2 - 1.2, 0, z], "mirror": True}]


def reed_edge(width, length):
    stake = piece("ReedStake", [rod([0.07, 0.06, 0.95], [0, 0, 0], ["4A3830", "B08A5C"])])
    reeds = piece("ReedBed", [{"blades": [16, 1.7, 0.5], "width": 0.05, "color": ["3A5A3A", "C8C86A"],
        "scatter": [3, 0.9, 1.6, 2]}], shader="Plants")
    x = width / 2 + 1.5
    beds = [put(reeds, x, -length / 2 + 2.3 * i + 1, 40 * i, -0.6) for i in range(int(length / 2.3))]
    clump = piece("ReedClump", [{"blades": [15, 1.35, 0.45], "width": 0.045, "color": ["35513E", "B8B866"]}, *[
        rod([0.045, 0.04, 0.26], [a, h, b], ["4A2E28", "8A5636"]) for a, h, b in ((-0.2, 1.15, 0.1),
        (0.16, 1.3, 0.05), (0.02, 1.05, -0.2))]], shader="Plants")
    beds += [put(clump, width / 2 - a, length * z, 70 * i) for i, (a, z) in enumerate((
        (0.4, -0.4), (0.9, -0.36), (0.5, -0.2), (0.4, 0.02), (1, 0.06), (0.5, 0.3), (0.6, 0.42)))]
    return beds + fence(width, length, 1.6, [stake], [(h, 0.06, c) for h, c in ((0.25, "7A5C3E"), (0.45, "9A7A4E"),
        (0.65, "B8965E"))])


def reed_block(width, depth):
    """Bundles of cut reed, greener than any crab."""
    r, green = depth / 3.4, ["465640", "9CA878"]
    return [roll(width, r, [0, r, side * depth * 0.26], green) for side in (-1, 1)] + [
        roll(width - 0.3, r, [0, r * 2.6, 0], green)] + [
        box([0.09, r * 3.5, depth], [x * width, r * 1.8, 0], "7A3E34", 0.03) for x in (-0.32, 0, 0.32)]


def reed_pillar(diameter):
    """A pollard willow."""
    r = diameter / 2
    return [turned([[r * 0.9, 0], [r * 0.6, 0.25], [r * 0.62, 0.9], [r * 0.85, 1.1], [0, 1.2]], [0, 0, 0],
        ["4A3A38", "9A7C5E"], 9,
                   lobes=[4, 0.06]),
            {"blades": [26, 0.8, 0.75], "width": 0.1, "move": [0, 1.1, 0], "color": ["3E6A3A", "B4D268"]}]


def mill():
    """Its sails turn, and their shadows run over the dike."""
    sail = {"group": [box([0.12, 2.7, 0.1], [0, 1.45, 0], "6A4A38", 0.02), box([0.62, 2.1, 0.05], [0.33, 1.65, 0],
        "F0E4C4", 0.02),
                      *[box([0.66, 0.05, 0.08], [0.33, 0.8 + 0.42 * i, 0], "8A6A4A", 0.01) for i in range(5)]]}
    cross = [sail | {"turnZ": turn} for turn in (0, 90, 180, 270)] + [
        ball(0.2, [0, 0, 0], "F2B544")]
    return [thing("Mill", [-3.8, 0, 14.9], [
        turned([[1.75, -1.4], [1.6, 0.3], [1.1, 3], [1.2, 3.1], [0, 3.1]], [0, 0, 0], ["5A4A40", "C8A878"], 8, 20),
        turned([[1.3, 0], [1.1, 0.5], [0.5, 1.1], [0, 1.2]], [0, 3.05, 0], ["5A3A38", "A86A4E"], 8, 20),
        box([0.62, 1.1, 0.1], [0, 0.55, -1.55], "3E5A52"), box([0.4, 0.4, 0.1], [0, 2.1, -1.25], "FFC870", glow=1)], [
        thing("Sails", [0, 3.5, -1.4], cross, rotation=[12, 0, 20]) | {"components": [mesh(cross, True),
        {"type": "Rotation", "speed": 24}]}], scale=0.8)]


# ---- 2 Net Wharf: tarred planks with rails for the fish carts, boats, nets hung up

TAR, IRON = ["302E48", "56506C"], "9A94A8"


def rails(length, z=0):
    return [box([0.1, 0.06, length], [x, 0.02, z], ["4A4450", IRON], 0.02, gloss=1) for x in (-0.8, 0.8)]


def anchor(x, z, color, turn=0, size=1.0):
    """Painted on the planks, half worn off."""
    return {"group": [box([0.16, 0.012, 1.5], [0, 0, 0], color, 0.003), box([0.8, 0.012, 0.15], [0, 0, 0.44], color, 0.003),
        circle(0.12, 0.12, [0, 0, 0.9], color, 16), {"outline": [[-0.95, -0.1], [-0.78, -0.5], [-0.4, -0.8], [0, -0.92],
        [0.4, -0.8], [0.78, -0.5], [0.95, -0.1], [0.66, -0.3], [0.36, -0.56], [0, -0.66], [-0.36, -0.56], [-0.66, -0.3]],
        "thickness": 0.012, "bevel": 0.003, "turnX": 90, "color": color}], "scale": size, "turnY": turn, "move": [x, 0.022,
        z]}


def spread_net(x, z, turn):
    """Left to dry."""
    net = piece("WharfNet", [{"strokes": [[0.3 * i - 1.05, -1.4, 0.3 * i - 1.05, 1.4] for i in range(8)] + [
        [-1.1, 0.31 * i - 1.4, 1.1, 0.31 * i - 1.4] for i in range(10)], "width": 0.03, "depth": 0.016, "turnX": 90,
        "color": "A87E68"}, *[ball(0.1, [1.12 * way, 0.04, 0.56 * i - 1.4], ["B05A40", "F0B070"], 5) for i in range(6)
        for way in (-1, 1)]])
    return put(net, x, z, turn, 0.03)


def wharf_ground(width, length, z, seed):
    side = (width / 2 + 1.2) / 2
    beside = [*[anchor(way * side, z + at, "7E7690", -24 * way, 1.15) for way, at in ((1, -6.4), (-1, 5))],
        spread_net(-side - 0.3, z - 5, 14), spread_net(side + 0.3, z - 1.6, -20),
        *puddles(6, width - 2, length - 2, z, seed, "43406C", "706EA4")] if width > LANE else []
    return [*beside, box([width + 1, 0.3, length + 1], [0, -0.24, z], "2A2236", 0.04), planks(width, length, seed, z, TAR),
            *rails(length, z), box([0.16, 0.02, length], [width / 2 - 0.1 - (width > LANE), 0.01, z], "A89078", 0.01,
            mirror=True)]


def wharf_edge(width, length):
    pile = piece("WharfPile", [turned([[0.24, -1.5], [0.22, 0.62], [0.28, 0.66], [0.28, 0.8], [0, 0.9]], [0, 0, 0],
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
    return [post | {"color": ["2A2E4E", "6A7898"]}, rope | {"color": ["5E6884", "B4BECE"]}]


def net_mast():
    """Two masts and the great net between them, with its glass floats."""
    lines = [[-1.7 + 0.42 * i, 0.7 + 0.1 * (i % 2), -1.7 + 0.42 * i + 0.5 * (-1) ** i, 3.9] for i in range(9)]
    lines += [[-1.8, 0.9 + 0.52 * i, 1.8, 1.05 + 0.52 * i] for i in range(6)]
    return [thing("Nets", [-3.86, 0, 13.9], [
        rod([0.16, 0.1, 6.2], [1.95, -1.4, 0], ["3A2A3A", "A87256"], 8, mirror=True),
        roll(4.4, 0.09, [0, 4.1, 0], "B07A56"), {"strokes": lines, "width": 0.045, "depth": 0.04,
        "color": ["9A7A5A", "F0DCB0"]},
        *[ball(0.2, [-1.6 + 0.8 * i, 0.72, -0.05], ["2E7A6A", "A8F0C8"], gloss=1, glow=0.3) for i in range(5)]],
        scale=0.74)]


def boats():
    return [thing("Boats", [3.9, -0.9, 14.8], [
        *hull(4.6, 1.7, 0.9, [0, 0, 0], ["7A3A3A", "C8684A"], 186), rod([0.07, 0.05, 3.4], [0, 0, 0], "B07A56"),
        roll(1.9, 0.13, [0.1, 1.5, 0.5], "F0DCB8", 80), *hull(3.8, 1.4, 0.8, [-0.4, 0, 5.4], ["2E5A6A", "6AA8A8"],
        172)], shadow=False)]


# ---- 3 Bell Shallows: stepping stones in water that is ankle-deep, and bells on poles

SHALLOW, PALE, BRONZE = ["24506E", "38768A"], ["62728C", "98A6B8"], ["7A5428", "F0BE62"]


def bell(at, size=1.0):
    return turned([[0.04, 0.62], [0.14, 0.58], [0.2, 0.42], [0.24, 0.16], [0.34, 0], [0.28, 0], [0, 0.3]], at, BRONZE,
        10, 40, gloss=1, scale=size)


def stones(length, z=0, step=3.8):
    """A bond of round stones, on the way that one takes."""
    rows = [piece(f"BellStones{i}", [disc(r, [x, 0, at], PALE, 18, 0.05, lobes=[5, 0.03]) for x, at,
        r in spots]) for i, spots in enumerate((
        ((-1.9, -0.9, 0.8), (0.05, -1, 0.9), (1.9, -0.85, 0.76), (-1, 0.95, 0.86), (0.95, 0.9, 0.78)),
        ((-1.85, -1, 0.72), (-0.05, -0.9, 0.82), (1.85, -1, 0.88), (-0.9, 0.9, 0.78), (1.05, 1, 0.9))))]
    count = round(length / step)
    return [put(rows[i % 2], 0, z + length * ((i + 0.5) / count - 0.5)) for i in range(count)]


def bell_ground(width, length, z, seed):
    side = width / 2 - 2
    echoes = ((-side, -5, 0.7), (-side, -5, 1.2), (side, 1.5, 0.6), (side, 1.5, 1.1), (side, 1.5, 1.6),
        (-side, 7, 0.8))
    return [bank(width, length, ["123A5A", "3A7288"], z, 1.2),
            {"sand": [width, length], "tile": 0.9, "tint": SHALLOW, "move": [0, 0, z]},
            *stones(length, z), *[circle(r, 0.05, [x, 0.01, z + at], "9CC8D4", 20) for x, at,
            r in echoes if side > 1],
            {"rock": 0.12, "seed": seed, "scale": [1, 0.5, 1], "color": ["4A5A72", "A8B4C4"],
             "scatter": [round(width * 3), width - 1, length - 1, seed], "move": [0, 0, z]}]


def bell_edge(width, length):
    def pole(name, lean, high):
        wood = rod([0.12, 0.08, high], [0, -1.2, 0], ["2A3A52", "B8C0C8"], 7, lean=[lean, 0.05])
        return piece(name, [wood] + ([box([0.5, 0.07, 0.07], [0.12, 1.08, 0], "B8C0C8", 0.02),
            bell([0.3, 0.62, 0], 0.62)] if high > 2 else []))
    return fence(width, length, 1.9, [pole("BellPole", 0.1, 2.4), pole("BellStump", -0.12, 1.75)],
        [(0.4, 0.04, "7A8698")], 0.2)


def bell_block(width, depth):
    """What is left of a chapel's wall."""
    return [{"wall": [width, 1.15, depth * 0.9], "tile": 0.58, "seed": 5, "tint": ["4E6078", "A8B8C4"]},
            box([width * 0.45, 0.3, depth * 0.86], [-width * 0.26, 1.28, 0], PALE, 0.08), box([width * 0.16, 0.36,
            depth * 0.8], [width * 0.4, 1.3, 0], PALE, 0.1)]


def bell_pillar(diameter):
    """A bell in its frame."""
    r = diameter / 2
    return [disc(r + 0.06, [0, 0, 0], PALE, 8, 0.16), rod([0.09, 0.07, 1.5], [r * 0.8, 0, 0], ["3A4A62", "B8C0C8"],
        mirror=True),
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


# ---- 4 Gas Row: a street of dark setts between house fronts, lit from below and from the lamps

SETTS, FLAGS, BRICK, GAS = ["28304C", "425072"], ["58586E", "7C7688"], ["5E3440", "A8605A"], "FFE27A"


def grates(length, z, step=6.5):
    """Light comes up through them."""
    count = int(length // step)
    return [{"group": [box([0.9, 0.03, 0.9], [0, 0.015, 0], "2A3040", 0.01), *[
        box([0.16, 0.02, 0.66], [0.26 * i, 0.032, 0], GAS, 0.004, glow=0.9) for i in (-1, 0, 1)]],
        "move": [0, 0, z + step * (i - (count - 1) / 2)]} for i in range(count)]


def window_light(x, z):
    """Somebody is at home: it falls through four panes on the pavement."""
    return {"group": [{"outline": [[a, b], [a + 0.62, b], [a + 0.78, b + 0.8], [a + 0.16, b + 0.8]], "thickness": 0.02,
        "bevel": 0.004, "turnX": 90} for a, b in ((-0.7, -0.88), (0.02, -0.88), (-0.5, 0), (0.22, 0))],
        "move": [x, 0.062, z], "color": "C8A068", "glow": 0.2}


def row_ground(width, length, z, seed):
    rest = max(1.6, (width - LANE) / 2 - 0.24)
    return [box([LANE + 2 * rest + 2, 1.6, length + 1], [0, -0.87, z], "1E2438", 0.1),
            slabs(LANE, length, SETTS, z=z, seed=seed, tile=1.05),
            *[slabs(rest, length, FLAGS, x=way * (LANE / 2 + 0.24 + rest / 2), y=0.03, z=z, seed=seed + way, tile=2.2)
              for way in (-1, 1)],
            box([0.24, 0.1, length], [LANE / 2 + 0.12, 0.01, z], ["5A6278", "A8B0C0"], 0.03, mirror=True),
            *puddles(round(length / 4), LANE - 1.4, length - 2, z, seed, "34507A", "5E86B0"),
            *([window_light(way * (width / 2 - 1.5), z + at) for way, at in ((-1, -7), (1, -3.6), (-1, 0.4), (1, 4.4),
                (-1, 8))] if width > LANE else []), *grates(length, z)]


def row_edge(width, length):
    post = piece("RowRail", [rod([0.05, 0.05, 1.3], [0, 0, 0], ["2A3048", "5E6A8A", "D8A84A"], 5)])
    x, z = width / 2 + 0.4, length / 2 + 0.4
    reach = x - 2.7
    return [box([0.5, 0.5, length + 1.2], [x, 0.25, 0], BRICK, 0.05, mirror=True), *[
        box([reach, 0.5, 0.5], [2.7 + reach / 2, 0.25, way * z], BRICK, 0.05, mirror=True) for way in (-1,
        1)]] + fence(
        width, length, 2.2, [post], [(0.8, 0.03, "5E6A8A"), (1.12, 0.03, "5E6A8A")])


def row_block(width, depth):
    """A brick wall with a gas pipe along it."""
    return [{"wall": [width, 1.3, depth * 0.86], "tile": 0.32, "seed": 3, "tint": BRICK}, box([width + 0.06, 0.16,
        depth], [0, 1.38, 0], FLAGS, 0.05),
            roll(width - 0.2, 0.08, [0, 0.7, -depth * 0.46], BRONZE), *[box([0.1, 0.3, 0.12],
            [x * width, 0.7, -depth * 0.46], "D8A84A", 0.03) for x in (-0.35, 0.35)]]


def row_pillar(diameter):
    """A gas main's valve."""
    r = diameter / 2
    return [turned([[r, 0], [r, 0.14], [r * 0.72, 0.24], [r * 0.66, 1], [r * 0.86, 1.08], [r * 0.8, 1.24], [0, 1.42]],
        [0, 0, 0], ["2C3450", "6A769A"], 10, 30, gloss=0.5),
            turned([[r * 0.7, 0], [r * 0.78, 0.04], [r * 0.7, 0.08]], [0, 0.55, 0], "D8A84A", 10, 60, gloss=1),
            {"gear": [6, r * 0.42, r * 0.5], "thickness": 0.07, "bevel": 0.02, "turnX": 90, "move": [0, 1.52, 0],
            "color": "E06A4A"}]


def house(at, size, wall, seed):
    """Narrow, with a steep roof and somebody at home."""
    width, height, depth = size
    lit = lambda x, y, on: box([0.42, 0.62, 0.08], [x, y, -depth / 2], "FFD878" if on else "2E3450", 0.02,
        **({"glow": 1} if on else {}))
    return {"group": [box([width, height, depth], [0, height / 2, 0], wall, 0.05),
                      {"outline": [[width / 2 + 0.15, 0], [0, 1.3], [-width / 2 - 0.15, 0]], "thickness": depth + 0.2,
                      "bevel": 0.04, "move": [0, height, 0], "color": ["3A2E44", "74566A"]},
                      *[lit(x * width * 0.27, y * height, (seed + i) % 3 != 1) for i, (x, y) in enumerate(((-1, 0.68),
                      (1, 0.68), (-1, 0.3)))],
                      box([0.5, 1, 0.08], [width * 0.27, 0.5, -depth / 2], "6A3A3E", 0.02),
                      box([0.34, 1, 0.34], [width * 0.3, height + 1, 0.3], BRICK, 0.03)], "move": at}


def row_houses():
    return [thing("Houses", None, [house([x, -0.1, (17.6 if x < 0 else 13.6) + 3.2 * i], (2.4,
        2.4 + 0.5 * ((i + k) % 2), 3), wall, i + k)
                                   for k, x in enumerate((-5, 5)) for i, wall in enumerate((["4A3E58", "8A7088"],
                                       ["3E4A62", "6E8296"], ["5A4048", "9A7268"]))], shadow=False)]


def gasometer():
    """The town's gas, as high as it has some left."""
    frame = rod([0.11, 0.11, 4.6], [0, 0, 2.05], ["3A4460", "8E9AB8"], ring=8)
    return [thing("Gasometer", [-4.25, -0.1, 14.2], [
        turned([[1.85, 0], [1.85, 2.5], [1.7, 2.62], [0, 3]], [0, 0, 0], ["2E5A5A", "7EB8A0"], 20, 30), frame,
        *[turned([[2.0, 0], [2.14, 0], [2.14, 0.14], [2.0, 0.14]], [0, y, 0], "8E9AB8", 16, 30) for y in (2.2, 4.4)],
        around({"box": [0.4, 0.1, 0.06], "bevel": 0.01, "move": [0, 1.55, 1.86], "color": GAS, "glow": 1}, 10,
        [0, 0, 0])], [glow("E8F060", 3.4, [0, 1.6, -2], "50")], scale=0.82)]


# ---- 5 The Outer Light: black six-sided stone in the surf, and the foot of a lighthouse that has walked off

BASALT, SURF = (["1E2338", "353C58"], ["262C46", "414A68"], ["2C3452", "4C5678"]), "C8D8EC"


def columns(width, length, z, side=0.86):
    """Six-sided stones, one row beside the other. A white band across them is the old daymark."""
    across, along = side * 1.5, side * 3 ** 0.5
    half, rows = int((width / 2 - side * 0.5) // across), []
    for kind in range(4):
        dice, shapes = random.Random(kind), []
        for column in range(-half, half + 1):
            color = ["8E98B4", "BAC4DC"] if kind == 3 else dice.choice(BASALT)
            shapes.append(disc(side, [round(column * across, 2), 0, round(along * (column % 2) / 2, 2)], color, 6,
                round(0.04 + 0.02 * dice.random(), 3), turnY=30))
        rows.append(piece(f"LightStones{half}{'ABCW'[kind]}", shapes))
    return [put(rows[3 if width > LANE and row % 6 == 3 else row * 2 % 3], 0,
        z - length / 2 + along * (row + 0.25)) for row in range(round(length / along))]


def surf(width, length, z=0):
    """Foam where the stones go under."""
    return [strip(1.0, length + 2, 3 + i, SURF, way * (width / 2 + 1.5), z, -1.36, 0.4, 0.9) for i,
        way in enumerate((-1, 1))]


def light_ground(width, length, z, seed):
    return [bank(width, length, ["141830", "2C3350"], z, 1.15), *columns(width, length, z), *surf(width, length, z),
            *(puddles(9, width - 2, length - 2, z, 4, "283F68", "42688E", 0.07) if width > LANE else [])]


def light_edge(width, length):
    rocks = [piece(f"LightRock{i}", [turned([[0.44, -0.9], [0.44, h], [0.36, h + 0.07], [0, h + 0.08]], [0, 0, 0],
        ["161B30", "5A6690"], 6, 20)])
             for i, h in enumerate((0.4, 0.95, 0.6, 1.15, 0.5))]
    return fence(width, length, 0.84, rocks, out=0.5)


def light_block(width, depth):
    """A piece of the tower's wall, with its old paint: not red, which is kept for what hurts."""
    part = width / 4
    return [
        box([part - 0.03, 1.35, depth], [part * (i - 1.5), 0.67, 0], ["1F5566", "3F93A0"] if i % 2 else ["8E98B4",
        "DDE4F0"], 0.09) for i in range(4)] + [
        box([width * 0.96, 0.12, depth * 0.6], [0, 1.4, 0], "39415E", 0.04)]


def light_pillar(diameter):
    r = diameter / 2.9
    return [turned([[r, 0], [r, h], [r * 0.84, h + 0.08], [0, h + 0.09]], [x * r, 0, z * r], ["1A2038", "66729C"], 6,
        20)
            for x, z, h in ((0.85, 0.5, 1.1), (-0.85, 0.5, 1.5), (0, -0.98, 0.75))]


def stump():
    """Three storeys are left, and a stair that ends in the air."""
    storeys = [turned([[1.75 - 0.13 * i, 0], [1.62 - 0.13 * i, 1.15], [1.4 - 0.13 * i, 1.15]], [0, 1.15 * i, 0],
        ["3F93A0", "62B4BA"] if i % 2 else ["B8C4DC", "E4EAF4"], 14, 30) for i in range(3)]
    steps = [{"group": [box([0.9, 0.14, 0.4], [0.9, 0, 0], ["39415E", "8E9ABC"], 0.03)], "turnY": -28 * i,
        "move": [0, 2.3 + 0.3 * i, 0]} for i in range(9)]
    return [thing("Stump", [-3.95, -0.2, 14.6], [*storeys, rod([0.13, 0.1, 5.2], [0, 0, 0], "66729C"), *steps,
                                                {"rock": 0.4, "seed": 3, "scale": [1, 0.6, 1],
                                                "color": ["8E98B4", "E4EAF4"], "scatter": [9, 5.4, 4.4, 5]},
                                                box([0.5, 0.9, 0.14], [0, 0.5, -1.72], "1A2038", 0.03)], scale=0.86)]


# ---- 6 The Saltworks: a white crust, brine that glows in its gutters, copper

SALT, COPPER, EMBER = ["7886A6", "98A6C2"], ["7A3E30", "E8985A"], "FF9A3C"


def gutters(length, z=0, at=2.5):
    return [shape for way in (-1, 1) for shape in (
        box([0.5, 0.05, length], [way * at, 0.005, z], ["6A4A44", "B87A54"], 0.02, gloss=0.7),
        {"box": [0.24, 0.03, length], "bevel": 0.005, "move": [way * at, 0.025, z], "color": EMBER, "glow": 0.75})]


def brine(x, z, width, length, color):
    """A shallow pan in the floor: a rim of salt, and water that the salt has coloured."""
    def plate(grow, y, thickness, color):
        return {"roundBox": [width + grow, thickness, length + grow], "radius": 0.14, "move": [x, y, z], "color": color}
    return [plate(0.3, 0.0, 0.1, "D0D0E0"), plate(0, 0.03, 0.06, color)]


def salt_ground(width, length, z, seed):
    side = width / 2 - 2.9
    return [box([width + 2, 1.6, length + 1], [0, -0.87, z], ["5A4A5A", "8A8098"], 0.1),
            slabs(max(width, 5.6), length, SALT, z=z, seed=seed, tile=1.9, stretch=1.15), *gutters(length, z),
            *[box([side, 0.04, 0.3], [way * (side / 2 + 2.85), 0.01, z + at], ["6A4A44", "B87A54"], 0.02, gloss=0.7)
              for way, at in ((-1, -5.6), (1, -0.2), (-1, 5.2)) if side > 0],
            *[shape for way, at, color in ((-1, -2.7, "5EA0A8"), (-1, 2.4, "7FA4C8"), (1, -3, "7FA4C8"), (1, 2.5, "5EA0A8"),
                (-1, 8, "5EA0A8"), (1, 7.8, "7FA4C8"), (-1, -8.4, "7FA4C8"), (1, -8, "5EA0A8"))
              for shape in brine(way * (side / 2 + 2.95), z + at, side - 0.5, 4, color) if side > 1.5],
            {"rock": 0.13, "seed": seed, "roughness": 0.5, "scale": [1, 0.7, 1], "color": ["A8A8BC", "E0E0EC"],
             "scatter": [round(width * 2), width - 1, length - 1, seed], "move": [0, 0, z]}]


def salt_edge(width, length):
    heaps = [piece(f"SaltHeap{i}", [turned([[r, -0.1], [r * 0.62, r * 0.6], [r * 0.18, r * 1.15], [0, r * 1.2]],
        [0, 0, 0], ["9494AC", "DCDCEA"], 9, 35, lobes=[4, 0.07])])
             for i, r in enumerate((0.8, 0.55, 0.68))]
    stand = piece("SaltStand", [box([0.3, 1, 0.3], [0, 0.5, 0], COPPER, 0.04)])
    return fence(width, length, 1.6, heaps, out=0.55, turns=True) + fence(width, length, 4, [stand],
        [(0.95, 0.13, "C87A4A")], out=0.2)


def salt_block(width, depth):
    return shapes_of(salt_pan(0, 0, width, depth))


def salt_pillar(diameter):
    return shapes_of(salt_heap(0, 0, diameter))


def boiling_house():
    return [thing("BoilingHouse", [-3.85, -0.1, 14.6], [
        box([3.4, 1.7, 3], [0, 0.85, 0], ["4A3A4A", "8A6A68"], 0.06), turned([[1.5, 0], [1.6, 0.1], [1.5, 0.2],
        [1.45, 0.7], [0.7, 1.2], [0.3, 1.3], [0.34, 1.6], [0, 1.66]], [0.3, 1.7, 0], ["5E3430", "B87450"], 16, 25,
        gloss=0.9),
        turned([[0.5, 0], [0.36, 4.6], [0.46, 4.7], [0.46, 4.95], [0.3, 4.95]], [-1.2, 0.2, 0.7],
        ["5A3A40", "B0705A"], 10, 30),
        box([1.5, 0.7, 0.1], [0.3, 0.6, -1.5], EMBER, 0.03, glow=1), *[box([0.1, 0.74, 0.14],
        [0.3 + 0.37 * i, 0.6, -1.52], "3A2A38", 0.02) for i in (-2, -1, 0, 1, 2)]], [
        glow("FF8A30", 3, [0.3, 0.6, -1.8], "70"),
        node("Smoke", [-1.2, 5.2, 0.7], [{"type": "ParticleSystem", "rate": 2, "mostParticles": 10, "particles": {
            "from": "Circle", "radius": 0.2, "speed": [0.1, 0.3], "size": [0.6, 1], "lifetime": [3, 4.5],
                "gravity": -0.28, "wind": [0.5, 0, 0.3], "turn": [0, 360],
            "look": "Smoke", "cover": 0.8, "brightness": 1, "sizeOverLife": [[0, 0.5], [1, 2]],
            "colors": ["C8B8C000", "C8B8C090", "B8A8B800"]}}])], scale=0.74)]


# ---- 7 Low Market: tiles in two colours, striped cloth, strings of lamps over a canal

TILE, CREAM, CLOTH = ["2C5258", "3A666C"], ["8E8C84", "B4AE9E"], ("C8583E", "E0A03E", "3E8A9A", "8A5AA0")


def lozenges(length, z=0, x=0, size=0.62, step=1.75, color=CREAM):
    count = int(length // step)
    return [{"polygon": [4, size], "thickness": 0.05, "bevel": 0.02, "turnX": 90, "move": [x, 0.01,
        round(z + step * (i - (count - 1) / 2), 2)], "color": color,
             **({"mirror": True} if x else {})} for i in range(count)]


def market_ground(width, length, z, seed):
    side = round(width / 2 - 1.1, 2)
    return [box([width + 2, 1.6, length + 1], [0, -0.87, z], "1E3440", 0.1),
            slabs(width, length, TILE, z=z, seed=seed, tile=1.05, columns=round(width / 1.05)),
            *lozenges(length, z)] + ([
                *[blot(color, 0.05, 3, 0.13) | {"scatter": [round(length * 0.8), width - 1, length - 1, seed + i],
                    "move": [0, 0.05, z]} for i, color in enumerate(("7E9A52", "B8A888"))],
                *lozenges(length, z, side, 0.4, color=["4E7E80", "62908E"]),
                *[box([0.12, 0.03, length], [x, 0.005, z], "A88A54", 0.01, mirror=True) for x in (1.25,
                3.7)]] if side > 2 else [])


def market_edge(width, length):
    """Poles with spiral paint, and lamps on a string."""
    poles = []
    for i in range(4):
        poles += [piece(f"MarketPole{i}", [turned([[0.1, 0.28 * k], [0.1, 0.28 * k + 0.28]], [0, 0, 0],
            "F0E4CC" if k % 2 else CLOTH[i], 7) for k in range(6)] + [
            ball(0.15, [0, 1.75, 0], "F2B544", 5, gloss=1)]),
                  piece("MarketLamp", [ball(0.15, [0, 1.28, 0], "FFC870", 5, glow=1)])]
    x = width / 2 + 0.4
    return [box([0.46, 0.34, length + 1.2], [x, 0.17, 0], ["3A3A50", "8A8094"], 0.06, mirror=True), *[
        box([x - 2.7, 0.34, 0.46], [2.7 + (x - 2.7) / 2, 0.17, way * (length / 2 + 0.4)], ["3A3A50", "8A8094"], 0.06,
        mirror=True) for way in (-1, 1)]] + fence(
        width, length, 2, poles, [(1.45, 0.022, "4A3A48")])


def market_block(width, depth):
    """A counter under a striped cloth, with what is for sale on it."""
    count = round(width / 0.5)
    strip_width = width / count
    return [box([width - 0.1, 0.9, depth - 0.1], [0, 0.45, 0], ["3A2A38", "8A5A48"], 0.04)] + [
        box([strip_width, 0.42, depth + 0.06], [strip_width * (i - (count - 1) / 2), 0.8, 0],
        CLOTH[round(width * 3) % 4] if i % 2 else "F4E6CC", 0.03) for i in range(count)] + [
        ball(0.15 + 0.03 * (i % 3), [round((i - (count - 1) / 2) * strip_width, 2), 1.1, 0.2 * (-1) ** i],
        ("F2B544", "E86A4E", "7AC8B0", "D0D8F0")[i % 4]) for i in range(count)]


def market_pillar(diameter):
    """Baskets, one on the other."""
    r = diameter / 2
    return [turned([[r * 0.7, 0], [r, 0.46], [r * 0.94, 0.5], [0, 0.44]], [0, 0.46 * i, 0],
        (["6A4A3A", "D0A068"], ["7A5A3E", "E0B878"], ["5A4038", "B88858"])[i], 11, 30,
        scale=1 - 0.12 * i) for i in range(3)] + [
        ball(0.16, [0.24, 1.38, 0], CLOTH[1], 7, ring=4), ball(0.17, [0, 1.5, 0], CLOTH[0], 7)]


def scales():
    """The market's scales weigh nothing now; one pan hangs lower all the same."""
    def pan(x, y):
        return [turned([[0, 0], [0.85, 0.14], [0.95, 0.34], [0.88, 0.34], [0, 0.1]], [x, y, 0], BRONZE, 16, 35,
            gloss=1),
                {"group": [{"tube": [[0.85, 0.3, 0, 0.025], [0, 1.75, 0, 0.025]], "segments": 4, "steps": 1,
                "ring": 3}], "move": [x, y, 0], "color": "D8A84A"}]
    return [thing("Scales", [-4.1, 0, 13.9], [
        turned([[1.2, -1.4], [1.2, 0.2], [0.8, 0.36], [0.3, 0.6], [0.2, 4], [0.34, 4.1], [0, 4.4]], [0, 0, 0],
        ["4A3A48", "8A6A4A", "E0A850"], 12, 30, gloss=0.8),
        {"group": [box([3.6, 0.2, 0.2], [0, 0, 0], ["A8742E", "F2C868"], 0.06, gloss=1), ball(0.32, [0, 0, 0],
        "F2B544", 9, gloss=1)], "turnZ": 9, "move": [0, 3.9, 0]},
        *pan(-1.72, 1.85), *pan(1.72, 2.4), {"rock": 0.34, "seed": 4, "move": [-1.75, 2.2, 0],
        "color": ["4A5A6A", "A8B8C0"]}], scale=0.86),
        thing("Awnings", [4.2, -0.2, 14.4], [{"group": market_block(2.5, 1.2) + [
            {"group": [box([0.5, 0.06, 1.9], [0.5 * (k - 2), 0, 0], CLOTH[i] if k % 2 else "F4E6CC",
            0.02) for k in range(5)], "turnX": 16, "move": [0, 2.1, 0]},
            rod([0.05, 0.05, 2], [1.15, 0, 0.6], "8A6A4A", 5, mirror=True)], "move": [0.3 * i, 0,
            3 * i]} for i in range(3)], shadow=False)]


# ---- 8 The Ropewalk: long boards, ropes from one end to the other, reels

BOARD, ROPE = ["6C5C4C", "A68A66"], ["8A6A3E", "E8C47E"]


def walk_ground(width, length, z, seed):
    ropes = [x for x in (1.55, 1.78, 4.1) if x < width / 2]
    return [box([width + 1.6, 1.6, length + 1], [0, -0.87, z], "24243A", 0.1),
            {"slabs": [length, width], "tint": BOARD, "seed": seed, "tile": 0.62, "stretch": 11, "turnY": 90,
            "move": [0, 0, z]},
            *puddles(round(width * length / 30), width - 2, length - 2, z, seed, "5C5654", "74808C"),
            *[rod([0.075, 0.075, length], [x, -0.025, z - length / 2], ROPE, turnX=90, mirror=True) for x in ropes],
            *[box([width, 0.05, 0.3], [0, 0.012, z + 5.4 * i], ["34344A", "5A5668"], 0.02) for i in (-1.5, -0.5, 0.5,
            1.5)]]


def walk_edge(width, length):
    """Trestles, with the long ropes on them."""
    trestle = piece("WalkTrestle", [box([0.14, 1.15, 0.14], [0, 0.55, 0], ["34344A", "8E8496"], 0.03),
        box([0.7, 0.12, 0.16], [0, 1.1, 0], "A89CA8", 0.03), box([0.6, 0.1, 0.12], [0, 0.6, 0], "8E8496", 0.03)])
    return fence(width, length, 2.7, [trestle], [(h, 0.085, "D0B078") for h in (0.72, 1.24)], 0.07) + fence(width,
        length, 9, (), [(1.24, 0.085, "B8965E")], out=0.65)


def coil(radius, at, rounds=3):
    return [turned([[radius * 0.5, 0], [radius * 0.86, 0], [radius, 0.11], [radius * 0.86, 0.22],
        [radius * 0.5, 0.22]], [at[0], at[1] + 0.22 * i, at[2]], ROPE, 12, 60,
        scale=1 - 0.05 * i) for i in range(rounds)]


def walk_block(width, depth):
    """Coils of new rope on a rack."""
    count = max(2, round(width / depth))
    step = width / count
    return [box([width, 0.2, depth], [0, 0.12, 0], ["34344A", "8E8496"],
        0.04)] + [shape for i in range(count) for shape in coil(min(step, depth) * 0.52,
        [step * (i - (count - 1) / 2), 0.22, 0], 5 - i % 2)]


def walk_pillar(diameter):
    """A reel that stands on end."""
    r = diameter / 2
    return [disc(r + 0.04, [0, 0, 0], ["34344A", "8E8496"], 14, 0.16), turned([[r * 0.8, 0.1], [r * 0.88, 0.3],
        [r * 0.88, 1], [r * 0.8, 1.2]], [0, 0, 0], ROPE, 12, 60, lobes=[12, 0.03]),
            disc(r + 0.04, [0, 1.2, 0], ["5A5668", "A89CA8"], 14, 0.16), disc(r * 0.3, [0, 1.34, 0], "E06A4A", 8,
            0.08)]


def wheel():
    """The wheel that twists the great rope. Nobody turns it."""
    spokes = [{"group": [turned([[1.95, -0.2], [2.2, -0.2], [2.2, 0.2], [1.95, 0.2]], [0, 0, 0], "A88A6A", 24, 30),
        turned([[0, -0.34], [0.4, -0.3], [0.4, 0.3], [0, 0.34]], [0, 0, 0], "C89A4E", 10, 30, gloss=1),
                         {"box": [0.18, 0.16, 2], "bevel": 0.03, "move": [0, 0, 1], "ring": 8, "color": "7A6468"}],
                         "turnX": 90}]
    return [thing("Wheel", [-4.1, 0, 14.2], [box([0.3, 3.4, 0.4], [0.3, 0.9, 0.75], ["34344A", "8E8496"], 0.05,
        mirror=True), box([3.4, 0.4, 1.7], [0, 0, 0.5], ["34344A", "8E8496"], 0.05)], [
        node("Turning", [0, 2.35, 0], [mesh(spokes, True), {"type": "Rotation", "speed": -14}])], scale=0.86),
        thing("Hawser", [-2.95, -0.3, 14.2], [{"tube": [[0, 2.4, 0, 0.16], [0.2, 1.3, 6, 0.16], [0.3, 1.3, 14, 0.16],
        [0.3, 1.9, 26, 0.16]], "segments": 7, "steps": 3, "color": ROPE}], shadow=False),
        thing("Reels", [4, -0.2, 14.2], [{"group": [turned([[1.2, 0], [1.2, 0.16], [0.86, 0.16], [0.9, 1.3],
        [1.2, 1.3], [1.2, 1.46], [0, 1.46]], [0, 0, 0], ["5A5668", "C8AC78"], 14, 30)], "turnX": 90 * (i % 2),
        "move": [0.3 * i, 1.2 * (i % 2), 3 * i]} for i in range(3)], shadow=False)]


# ---- 9 Winter Mole: a ploughed way in the snow, blocks against the sea, floes

SNOW = ["7488B0", "A4B4D2"]


def mole_ground(width, length, z, seed):
    rest = width / 2 - LANE / 2
    return [bank(width, length, ["3A4A6A", "A8B8D4"], z, 1.1),
            slabs(LANE + 0.6, length, ["46557A", "61719A"], z=z, seed=seed, tile=2.2, columns=2),
            *[{"sand": [rest, length], "tile": 0.7, "tint": SNOW, "move": [way * (LANE + rest) / 2,
            0.02, z]}
              for way in (-1, 1) if rest],
            *[pressed([turned([[1.3, 0], [1, 0.1], [0.5, 0.2], [0, 0.22]], [0, 0, 0], ["98AACC", "AEBEDA"], 22, 70,
                lobes=[3, 0.12], scale=[1, 1, 0.62]) | {"scatter": [round(rest * length / 13), rest - 1.6, length - 2, seed]}],
                0.024) | {"move": [way * (LANE + rest) / 2, 0.024, z]} for way in (-1, 1) if rest > 1.5],
            *[strip(0.6, length, seed + way, "C0CEE6", way * (LANE / 2 - 0.05), z, 0.03, 0.2, 0.9) for way in (-1,
            1)],
            {"outline": [[0.4, 0], [0.1, 0.3], [-0.36, 0.16], [-0.2, -0.28]], "thickness": 0.02, "bevel": 0.006,
            "turnX": 90,
             "color": "9AB8D8", "gloss": 1, "scatter": [9, LANE - 1, length - 1, seed], "move": [0, 0.02, z]}]


def mole_edge(width, length):
    """Ploughed snow, and stakes that say where the way is."""
    heaps = [piece(f"MoleHeap{i}", [{"rock": 0.62, "seed": i + 1, "roughness": 0.25, "crease": 60,
        "scale": [1, h, 1.2], "color": ["8EA2C8", "D4E0F0"]}] + ([
        rod([0.05, 0.05, 1.6], [0, 0, 0], [["2E3A5A", 0], ["2E3A5A", 0.6], ["F2A03E", 0.62], ["F2A03E", 1]],
        5)] if i == 2 else []))
             for i, h in enumerate((0.8, 1.05, 0.75, 0.95))]
    return fence(width, length, 0.95, heaps, out=0.55, turns=True)


def snowed(width, depth, y):
    return turned([[1, 0], [0.98, 0.5], [0.7, 0.9], [0, 1]], [0, y, 0], ["A8B8D8", "DCE6F4"], 14, 60,
        scale=[width / 2 + 0.05, 0.22, depth / 2 + 0.05])


def mole_block(width, depth):
    """Blocks of concrete under snow."""
    count = max(1, round(width / 1.7))
    part = width / count
    return [shape for i in range(count) for shape in ({"group": [box([part - 0.06, 1.3 - 0.16 * (i % 2), depth],
        [0, 0.62, 0], ["3E4C6E", "7E8EB0"], 0.12), snowed(part - 0.1, depth - 0.06, 1.2 - 0.16 * (i % 2))],
        "move": [part * (i - (count - 1) / 2), 0, 0]},)]


def mole_pillar(diameter):
    """Ice that the sea has put here."""
    r = diameter / 2
    return [turned([[r, -0.05], [r * 1.02, 0.5], [r * 0.6, 1.3], [0, 1.66]], [0, 0, 0], ["4A86B0", "D8F2FA"], 6, 15,
        gloss=1, turnY=14),
            turned([[r * 0.5, -0.05], [r * 0.5, 0.4], [0, 0.86]], [r * 0.5, 0, -r * 0.5], ["4A86B0", "D8F2FA"], 5, 15,
            gloss=1)]


def frozen_ship():
    """It came for shelter."""
    return [thing("Ship", [-3.95, -0.5, 15.8], [
        *[shape | {"turnZ": 8} for shape in hull(6.4, 2.7, 2.4, [0, 0.4, 0], ["2E3A5A", "5E4A5E", "A8686A"], 196,
        "D4E0F0")],
        rod([0.13, 0.08, 5], [-0.2, 1.2, 0.4], ["4A4058", "A890A0"], 7, turnZ=10),
        {"group": [roll(2.6, 0.09, [0, 0, 0], "D4E0F0")], "turnZ": 10, "turnY": 14, "move": [-0.8, 4.4, 0.4]},
        box([1.3, 1, 1.4], [-0.5, 2.1, 1.4], ["6E86A8", "DCE6F4"], 0.1),
        *[turned([[0.1, 0], [0, -0.9]], [x, 3.95 + 0.18 * (x + 0.8), 0.4], ["D8F2FA", "8EC4E0"], 5,
        15) for x in (-1.7, -1.2, -0.5, 0.1)]], scale=0.76)]


# ---- 10 Open Water: rafts of hatches, barrels and whatever else floats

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
                    "turnY": 90 if turn else 0, "move": [x, 0, at]}, box([width, 0.4, part - 0.34], [x, -0.28, at],
                    "161E34", 0.06),
                   *[box([0.16, 0.07, 0.9], [knot, 0.02, at + part / 2], ROPE, 0.03, mirror=True)
                     for knot in (0.9, 3.2, width / 2 - 0.5) if wide]]
    return shapes


def raft_edge(width, length):
    """Barrels and cork: what carries one."""
    def cork(name, color):
        return piece(name, [{"group": [{"capsule": [0.34, 0.34, 0.9], "segments": 8, "move": [0, -0.45, 0]}],
            "turnX": 90, "move": [0, -0.12, 0], "color": color}])
    barrel = piece("RaftBarrel", [turned([[0.34, -0.5], [0.4, -0.1], [0.34, 0.3], [0, 0.3]], [0, 0, 0],
        ["3A2A34", "A8704E"], 9, 40)])
    return fence(width, length, 1.4, [cork("RaftCork", ["3A4E62", "C8D4DC"]), barrel, cork("RaftBuoy",
        ["6A3A34", "F08A4E"])], [(0.3, 0.05, "D8B878")], 0.1, out=0.45)


def raft_block(width, depth):
    """A hatch cover on edge, held by barrels."""
    return [box([width, 1.2, depth * 0.5], [0, 0.66, 0], ["2A3858", "7A8EA8"], 0.06), *[box([0.12, 1.26, depth * 0.6],
        [x * width, 0.66, 0], ["4A3A44", "C8A068"], 0.03) for x in (-0.42, -0.14, 0.14, 0.42)],
            *[{"group": [{"capsule": [depth * 0.3, depth * 0.3, width * 0.4], "segments": 9,
            "move": [0, -width * 0.2, 0]}], "turnZ": 90, "move": [x * width, depth * 0.3, -depth * 0.2],
            "color": ["6A3A34", "F08A4E"]} for x in (-0.26, 0.26)]]


def raft_pillar(diameter):
    """A barrel as high as one's chest."""
    r = diameter / 2
    return [turned([[r * 0.82, 0], [r, 0.6], [r * 0.82, 1.25], [r * 0.72, 1.25], [0, 1.18]], [0, 0, 0],
        ["3A2A34", "A8704E"], 12, 40),
            *[turned([[r * k, y], [r * k + 0.04, y + 0.02], [r * k + 0.04, y + 0.1], [r * k, y + 0.12]], [0, 0, 0],
            "8E9AB0", 12, 40, gloss=0.8) for k, y in ((0.9, 0.2), (0.9, 0.95))]]


def lightship():
    """The last light of the chart, dark."""
    return [thing("Lightship", [-4.2, -1.1, 15.2], [
        *hull(7, 2.6, 2, [0, 0.6, 0], ["3A1E2A", "A84A3E", "C86A4E"], 184, "5A6478"), box([1.5, 1, 2], [0, 2, -0.6],
        ["8E9AB0", "DCE4EC"], 0.1),
        {"tube": [[0.7, 1.6, 0.7, 0.07], [0.2, 5.6, 0.2, 0.05]], "segments": 5, "steps": 1, "ring": 4,
        "color": ["5A6478", "C0CCDC"]},
        *[box([1.5 - 0.3 * i, 0.07, 1.5 - 0.3 * i], [0, 2.9 + 0.9 * i, 0], "8E9AB0", 0.02) for i in range(3)],
        turned([[0.5, 0], [0.62, 0.1], [0.5, 0.2], [0.44, 0.9], [0.6, 0.95], [0, 1.4]], [0, 5.5, 0],
        ["5A6478", "2A3A52", "C86A4E"], 8, 25)], scale=0.86)]


PLACES = {
    1: Place("ReedDike", reed_ground, reed_edge, reed_block, reed_pillar, ("6A6A52", "56603E", "A8925A"), arenas.reed_arena,
        "Stook", ("BushYellow", "BushPink"), "3A6A5E", "9AC89880", landmark=mill(), pit=arenas.burrow),
    2: Place("NetWharf", wharf_ground, wharf_edge, wharf_block, wharf_pillar, ("6E5664", "4A3C4C", "C8944E"),
    arenas.wharf_arena, "FishCrate", ("NetRack", "Crate", "Urn"), "3C3A6E", "F0A87890", boats(), net_mast(), pit=arenas.hatch),
    3: Place("BellShallows", bell_ground, bell_edge, bell_block, bell_pillar, ("6E7E98", "3A5A74", "C89A52"),
    arenas.bell_arena, "Shells", ("Column", "CrystalBlue", "CrystalViolet"), "123E62", "7ED8E0A0", landmark=sunk_tower(), pit=arenas.lid),
    4: Place("GasRow", row_ground, row_edge, row_block, row_pillar, ("5A6278", "3A435A", "D8A84A"), arenas.row_arena,
    "CoalSack", ("Crate", "Urn"), "1E2E48", "8EA0A870", row_houses(), gasometer()),
    5: Place("OuterLight", light_ground, light_edge, light_block, light_pillar, ("39415E", "2A3250", "B8C4DC"),
    arenas.light_arena, "Driftwood", (), "161E48", "D8E4FFC0", landmark=stump(), pit=arenas.burrow),
    6: Place("Saltworks", salt_ground, salt_edge, salt_block, salt_pillar, ("9A9AB0", "74605E", "C87A4A"), arenas.salt_arena,
    "SaltSack", ("Urn",), "7A6A80", "F0D8D080", landmark=boiling_house(), pit=arenas.lid),
    7: Place("LowMarket", market_ground, market_edge, market_block, market_pillar, ("8A8278", "3E7476", "C89A4E"),
    arenas.market_arena, "Basket", ("Crate", "Urn"), "123E40", "F0C87880", landmark=scales(), pit=arenas.lid),
    8: Place("Ropewalk", walk_ground, walk_edge, walk_block, walk_pillar, ("6A6478", "4A485C", "B89A68"), arenas.walk_arena,
    "Coil", (), "28344A", "C0CCD8D0", landmark=wheel(), pit=arenas.hatch),
    9: Place("WinterMole", mole_ground, mole_edge, mole_block, mole_pillar, ("7E92B8", "4E86AE", "D0DCEE"),
    arenas.mole_arena, "SnowHeap", ("Crate", "CrystalBlue"), "2E5E86", "E8F4FFA0", landmark=frozen_ship()),
    10: Place("OpenWater", raft_ground, raft_edge, raft_block, raft_pillar, ("4A5E7E", "2C4664", "8A94A8"),
    arenas.raft_arena, "Keg", ("Crate",), SEA, "8EB4D0B0", lightship(), pit=arenas.hatch),
}


def sack(color, inside):
    return [turned([[0.26, 0], [0.36, 0.2], [0.32, 0.5], [0.2, 0.62], [0.27, 0.72], [0, 0.66]], [0, 0, 0], color, 10,
        50, lobes=[5, 0.04]),
            ball(0.19, [0, 0.63, 0], inside)]


# Small things, each as wide as what it takes the place of: two or three kinds for a place.
SMALL = dict(
    Stook=[turned([[0.3, 0], [0.17, 0.5], [0.34, 1.02], [0, 0.92]], [0, 0, 0], STRAW, 10, 40, lobes=[10, 0.05]),
    turned([[0.18, 0.44], [0.22, 0.5], [0.18, 0.56]], [0, 0, 0], "7A3E34", 9, 60)],
    FishCrate=[box([0.72, 0.36, 0.56], [0, 0.18, 0], ["5A4040", "B08A6A"], 0.03), *[{"capsule": [0.07, 0.03, 0.34],
    "segments": 6, "turnZ": 90, "turnY": 20 * i, "move": [0.2, 0.4, 0.12 * i], "color": ["5E8A9A", "C8E0E4"],
    "gloss": 1} for i in (-1, 0, 1)]],
    Shells=[turned([[0.3, 0], [0.26, 0.12], [0.06, 0.34], [0, 0.36]], [x, 0, z], ["8A7A8A", "F0DCD0"], 12, 30,
    lobes=[6, 0.1], turnX=20, scale=k) for x, z, k in ((0, 0, 1.2), (0.35, 0.1, 0.7), (-0.2, -0.26, 0.8))],
    CoalSack=sack(["3A3444", "8A7A70"], "20202E"),
    Driftwood=[{"tube": [[-0.5, 0.1, 0.1, 0.1], [0, 0.2, 0, 0.12], [0.4, 0.5, 0.1, 0.06]], "segments": 6, "steps": 2,
    "color": ["6A6C88", "C0C4D8"]}, {"tube": [[0, 0.16, 0, 0.08], [0.1, 0.5, -0.2, 0.05], [0, 0.8, -0.25, 0.02]],
    "segments": 5, "steps": 2, "color": ["6A6C88", "C0C4D8"]}],
    SaltSack=sack(["8A6A58", "E0C8A8"], "F4F4FA"),
    Basket=[turned([[0.24, 0], [0.36, 0.34], [0.33, 0.36], [0, 0.3]], [0, 0, 0], ["6A4A3A", "D0A068"], 11, 30),
            ball(0.13, [0.17, 0.4, 0], "E0823E", ring=5), ball(0.14, [0, 0.47, 0], "F2B544")],
    Coil=coil(0.42, [0, 0, 0], 3),
    SnowHeap=[{"rock": 0.42, "seed": 8, "roughness": 0.2, "crease": 60, "scale": [1, 0.8, 1], "move": [0, 0.1, 0],
    "color": ["8EA2C8", "DCE6F4"]}],
    Keg=[turned([[0.26, 0], [0.34, 0.3], [0.26, 0.62], [0, 0.58]], [0, 0, 0], ["6A3A34", "F08A4E"])])
