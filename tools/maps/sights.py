"""What lies on the ground of a stage, so that no two fights of a road look the same. All of it can be walked over, fits the
narrowest floor, and stays darker than those who fight on it."""
from math import cos, pi, sin

from arenas import star, stones
from dressing import strip, thing
from pieces import mesh
from places import PLACES
from places_bottle import REEF_SIGHTS
from places_clock import CLOCK_SIGHTS
from places_coral import gardens, nautilus, sea_fans
from places_kelp import KELP_SIGHTS
from places_late import CLOTH, ROPE
from places_whale import baleen, harpoons, plumes
from places_organ import ORGAN_SIGHTS
from places_star import SHOAL_SIGHTS
from places_tar import FLEET_SIGHTS
from shapes import ball, box, circle, form, moulding, patch
from template import node

Y, SEA_BED = 0.045, -1.5  # over slabs and planks; below the waves


def strewn(shape, count, width=10.5, length=20, seed=1):
    """Around where the shape says that it is."""
    rest = {name: value for name, value in shape.items() if name != "move"}
    return rest | {"scatter": [count, width, length, seed], "move": shape.get("move", [0, 0, 0])}


def flat(points, color, y=Y, turn=0, x=0, z=0, size=1.0):
    return {"outline": points, "thickness": 0.012, "bevel": 0.003, "turnX": 90, "scale": size, "turnY": turn,
            "move": [x, y, z], "color": color}


def cloth(width, length, colors, x, z, turn, y=Y):
    """A carpet or a sail: a border and stripes."""
    border, inside, stripe = colors
    return {"group": [box([width, 0.012, length], [0, 0, 0], border, 0.003),
                      box([width - 0.3, 0.014, length - 0.3], [0, 0.002, 0], inside, 0.003),
                      *[box([width - 0.3, 0.016, 0.14], [0, 0.003, length * k], stripe, 0.003) for k in (-0.3, 0, 0.3)]],
            "turnY": turn, "move": [x, y, z]}


def heaps(color, places, y=0.03, wobble=0.1):
    return [patch(radius, color, y + 0.002 * i, i + 3, wobble) | {"move": [x, y + 0.002 * i, z]}
            for i, (x, z, radius) in enumerate(places)]


SIDES = ((-4, -6, 1.5), (3.8, -2.6, 1.8), (-3.9, 1.6, 1.6), (4.1, 5.8, 1.4), (-3.6, 8, 1.3))


# ---- 1 Reed Dike

def meadow():
    flower = {"lathe": [[0.1, 0], [0.04, 0.02], [0, 0.03]], "segments": 5, "lobes": [5, 0.05]}
    return [*heaps("5E7E4C", SIDES), *[
        strewn(flower | {"move": [x, 0.05, 0], "color": color}, 60, 3.6, 20, seed)
        for seed, (x, color) in enumerate(((-3.9, "94ACE0"), (3.9, "84A8DC"), (3.9, "A8C0DC"), (-3.9, "7490D0")))]]


def furrows():
    """Ploughed on both sides of the track."""
    return [shape for side in (-1, 1) for shape in (
        strip(3.6, 18, 5, "5A5040", side * 3.95, 0, 0.03, 0.14),
        *[strip(0.3, 17.4, i, "6E6049", side * (2.55 + 0.7 * i), 0, 0.04, 0.05) for i in range(5)])]


def threshing_floor():
    straw = {"strokes": [[0, 0, 0.5, 0.14]], "width": 0.05, "depth": 0.012, "turnX": 90}
    return [form([[3.7, 0], [3.5, 0]], "4E5A40", 0.03), stones(2.5, 3.5, 24, ["6E705E", "84846C"], 0.03, 2),
            stones(1.3, 2.45, 15, ["626654", "787A64"], 0.03, 3), stones(0.1, 1.25, 7, ["6E705E", "84846C"], 0.03, 4),
            *[strewn(straw | {"turnY": 60 * i, "move": [0, 0.09, 0], "color": "A89864"}, 26, 6, 6, i) for i in range(3)]]


# ---- 2 Net Wharf

def mended():
    """New boards among the bleached ones, as the others lie."""
    return [box([width, 0.012, 0.46], [x + 0.4 * sin(5 * i), Y, z + 0.5 * i], ["A88E68", "B89E78"][(i + k) % 2], 0.003)
            for k, (x, z, width, count) in enumerate(((-3.6, -6.5, 2.6, 5), (3.7, -2, 3, 6), (-3.5, 2.5, 2.8, 4),
                (3.4, 6.5, 2.4, 5))) for i in range(count)]


def catch():
    """Fish on ice."""
    fish = {"capsule": [0.16, 0.05, 0.62], "segments": 6, "turnX": 90, "scale": [1, 0.4, 1]}
    return [*heaps("8CA8B8", SIDES, 0.04, 0.16), *[
        strewn(fish | {"turnY": 70 * i, "move": [x, 0.07, 0], "color": ["4E6E88", "88A8BC"], "gloss": 1}, 12, 3, 17, i)
        for i, x in enumerate((-3.9, 3.9, -3.9, 3.9))]]


def berth():
    """Its number is painted on the planks."""
    white = "CCC0B0"
    return [box([width, 0.012, length], [x, Y, z], white, 0.003) for x, z, width, length in (
        (-1.6, 1, 0.3, 4.6), (0.4, 3.15, 1.6, 0.3), (0.4, 1, 1.6, 0.3), (0.4, -1.15, 1.6, 0.3), (1.35, 2.08, 0.3, 2.45),
        (-0.4, -0.08, 0.3, 2.45), *[(side * 4, -8 + 2.6 * i, 0.24, 1.5) for side in (-1, 1) for i in range(7)])]


# ---- 3 Bell Shallows

def mosaic():
    """Somebody had a hall here."""
    return [form([[3.9, 0], [3.7, 0]], "24606A", 0.02), stones(3.1, 3.7, 30, ["587880", "68888C"], 0.02, 2),
            stones(2.1, 3, 20, ["24626E", "2E7078"], 0.02, 3), stones(1.2, 2, 14, ["6E6248", "7E7052"], 0.02, 4),
            *star(8, 1.15, 0.5, "6E9094", "4A7078", 0.07)]


def lilies():
    leaf = {"outline": [[0, 0], [0.06, 0.36], [0.3, 0.3], [0.4, 0.03], [0.3, -0.26], [0, -0.38], [-0.3, -0.26],
        [-0.4, 0.03], [-0.3, 0.3], [-0.12, 0.36]], "thickness": 0.02, "bevel": 0.005, "turnX": 90}
    bloom = {"lathe": [[0.17, 0], [0.1, 0.06], [0, 0.04]], "segments": 6, "lobes": [6, 0.05]}
    return [strewn(leaf | {"scale": size, "turnY": 70 * i, "move": [side * 4, 0.03, 0], "color": color}, 17, 3.4, 19, i)
            for i, (side, size, color) in enumerate(((-1, 1.3, "3E8A6A"), (1, 1.2, "4A9A70"), (-1, 0.8, "58A878"),
                (1, 0.9, "3E8A6A")))] + [strewn(bloom | {"move": [side * 4, 0.06, 0], "color": "D8B8E0"}, 9, 3.2, 18, 7)
                                         for side in (-1, 1)]


def sandbank():
    """Dry for an hour, with what the tide has left."""
    five = [[(0.3 if i % 2 else 0.11) * f(pi * i / 5) for f in (sin, cos)] for i in range(10)]
    return [*heaps("5E7E8A", SIDES, 0.02, 0.2), *heaps("7A929A", [(x, z, r * 0.8) for x, z, r in SIDES], 0.034, 0.2), *[
        strewn(flat(five, color, 0.06, 50 * i, x), 7, 2.6, 17, i + 2)
        for i, (x, color) in enumerate(((-3.9, "C8A070"), (3.9, "B898C8")))]]


# ---- 4 Gas Row

def leaves():
    leaf = {"outline": [[0, 0.17], [0.09, 0.03], [0, -0.14], [-0.09, 0.03]], "thickness": 0.01, "bevel": 0.002, "turnX": 90}
    return [strewn(leaf | {"turnY": 50 * i, "move": [x, 0.07, 0], "color": color}, 30, 3, 20, i) for i, (x, color) in
            enumerate(((-4.4, "64567A"), (4.4, "5C5274"), (-4.4, "6E6078"), (4.4, "64567A")))]


def chalk():
    """Children were here before it got dark."""
    def line(strokes, x, z, turn, color):
        return {"group": [{"strokes": strokes, "width": 0.07, "depth": 0.008, "turnX": 90}], "turnY": turn,
                "move": [x, 0.07, z], "color": color}
    boxes = [[a, b, c, d] for i in range(5) for a, b, c, d in ((-0.5, i, 0.5, i), (-0.5, i, -0.5, i + 1), (0.5, i, 0.5, i + 1))]
    rays = [[0.8 * sin(k), 0.8 * cos(k), 1.2 * sin(k), 1.2 * cos(k)] for k in [pi * i / 5 for i in range(10)]]
    boat = [[-1.1, 0, 1.1, 0], [-1.1, 0, -0.7, -0.6], [1.1, 0, 0.7, -0.6], [-0.7, -0.6, 0.7, -0.6], [0, 0, 0, 1.5],
            [0, 1.5, 0.9, 0.3], [0.9, 0.3, 0, 0.3]]
    return [line(boxes + [[-0.5, 5, 0.5, 5]], 0, -5.4, 8, "7E8AA4"), line(rays, -3.9, -1.4, 0, "8E8890"),
            circle(0.6, 0.07, [-3.9, 0.07, -1.4], "8E8890", 20), line(boat, 3.7, 2.6, -16, "6E8CA0"),
            line([[x * 1.3, z * 1.3, u * 1.3, v * 1.3] for x, z, u, v in boat], -0.4, 5.6, 20, "7E8AA4")]


def tramway():
    """It runs no more."""
    return [shape for side in (-1, 1) for shape in (
        box([0.5, 0.02, 70], [side * 0.85, 0.03, 8], "283656", 0.005), box([0.1, 0.05, 70], [side * 0.74, 0.035, 8],
            ["6E7890", "B4C0D8"], 0.01, gloss=1))] + [
        box([2.6, 0.03, 0.28], [0, 0.02, -20 + 1.1 * i], ["222C4A", "40507A"], 0.008) for i in range(50)]


# ---- 5 The Outer Light

def chart_rose():
    """Ships saw it from the tower."""
    return [form([[3.8, 0], [3.6, 0]], "5E6262", 0.05), moulding(3.3, 3.55, ["5E6C72", "8C989A"], 0.05),
            *star(8, 2.7, 0.8, "70848C", "586C76", 0.07, 22.5), *star(4, 3.2, 0.8, "5A727E", "46606C", 0.08)]


def driftwood():
    board = box([0.3, 0.05, 1.7], [0, 0, 0], ["686054", "867C6C"], 0.01)
    return [strewn(board | {"turnY": 47 * i, "move": [x, 0.08, 0]}, 6, 2.6, 18, i)
            for i, x in enumerate((-4.3, 4.3, -4.3, 4.3))]


def weed():
    """The spring tide came up to here."""
    return [*heaps("6A7868", SIDES, 0.065, 0.24), *heaps("5E6E60", [(x, z, r * 0.6) for x, z, r in SIDES], 0.08, 0.24),
            *[strewn(ball(0.09, [x, 0.09, 0], "50625A", 6), 26, 3.2, 18, i) for i, x in enumerate((-3.9, 3.9))]]


# ---- 6 Saltworks

def beds():
    """Each is a day older than the one before."""
    return [shape for i in range(4) for side in (-1, 1) for shape in (
        box([3.2, 0.04, 4.2], [side * 3.9, 0.03, 4.7 * i - 7], ["4A3C44", "7A6058"], 0.01),
        box([2.9, 0.05, 3.9], [side * 3.9, 0.03, 4.7 * i - 7],
            ("6C6484", "76607A", "5E6A92", "746C80")[(i + (side > 0)) % 4], 0.01))]


def raked():
    """Salt, drawn into rings around nothing."""
    return [form([[4.1, 0], [3.9, 0]], "485872", 0.035)] + [
        moulding(0.5 + 0.42 * i, 0.68 + 0.42 * i, "5A6C88", 0.045, 0.06, segments=40) for i in range(8)]


def cart_rails():
    return tramway()[:4] + [strewn({"rock": 0.14, "seed": i, "scale": [1, 0.5, 1], "move": [x, 0.03, 0],
        "color": ["5E6A84", "76829A"]}, 14, 2.4, 19, i) for i, x in enumerate((-3.9, 3.9))]


# ---- 7 Low Market

def carpets():
    return [cloth(w, l, colors, x, z, turn, 0.05 + 0.004 * i) for i, (w, l, colors, x, z, turn) in enumerate((
        (2.6, 3.8, ("244E5E", "36687A", "4E7E8C"), -3.9, -5, 8), (2.4, 3.4, ("26584C", "387462", "4E8A78"), 4, -2, -12),
        (2.8, 4, ("26584C", "387462", "4E8A78"), -3.9, 2.4, -6), (2.4, 3.6, ("244E5E", "36687A", "4E7E8C"), 4, 5.2, 10)))]


def trampled():
    """Cabbage, where the carts stood."""
    leaf = {"outline": [[0, 0.3], [0.2, 0.12], [0.16, -0.2], [0, -0.28], [-0.18, -0.16], [-0.2, 0.14]], "thickness": 0.01,
            "bevel": 0.002, "turnX": 90}
    return [strewn(leaf | {"turnY": 70 * i, "move": [x, 0.07, 0], "color": color}, 22, 1.5, 20, i)
            for i, (x, color) in enumerate(((-5, "34685A"), (5, "34685A"), (-5, "3A7262"), (5, "3A7262")))]


def chequers():
    """The board on which prices were played for."""
    return [box([1.56, 0.02, 1.56], [1.6 * (i - 1.5), 0.05, 1.6 * (k - 1.5)], "3E6C74" if (i + k) % 2 else "2A4E56", 0.004)
            for i in range(4) for k in range(4)]


# ---- 8 The Ropewalk

def great_coil():
    return [moulding(0.3 + 0.36 * i, 0.64 + 0.36 * i, ["50483E", "7C7058"], 0.04, 0.3, segments=44) for i in range(9)]


def canvas():
    grey = ("4A4A50", "5C5C60", "707070")
    return [cloth(w, l, grey, x, z, turn, 0.08 + 0.004 * i) for i, (w, l, x, z, turn) in enumerate((
        (3.4, 5.4, -3, -4, 12), (3, 4.6, 3, 0, -9), (3.2, 5, -2.8, 5.4, -14)))]


def pennants():
    """For a regatta that never was."""
    flags = [flat([[-0.34, 0], [0.34, 0], [0, -0.8]], ("486A84", "7A7456", "565A7E", "4E7470")[i % 4], 0.09, 12 * sin(i),
        round(-4.6 + 0.92 * i, 2), round(z + 0.5 * sin(1.2 * i), 2)) for z in (-5, 0.6, 6) for i in range(11)]
    return flags + [strip(0.07, 10.4, 3, "7C7A70", 0, 0, 0.09, 0.02) | {"turnY": 90, "move": [0, 0.09, z]}
                    for z in (-5, 0.6, 6)]


# ---- 9 Winter Mole

def sledges():
    """Somebody has left in a hurry."""
    tracks = []
    for x, turn in ((-3.6, 7), (3.4, -6), (0.6, 13)):
        tracks.append({"group": [strip(0.16, 19, 3, "5C6684", way * 0.36, 0, 0, 0.03) for way in (-1, 1)], "turnY": turn,
                       "move": [x, 0.06, 0]})
    return tracks + [strewn({"outline": [[0.08, 0.16], [-0.08, 0.16], [-0.07, -0.16], [0.07, -0.16]], "thickness": 0.012,
        "bevel": 0.002, "turnX": 90, "turnY": 15 * i, "move": [x, 0.06, 0], "color": "5C6684"}, 40, 3, 19, i)
        for i, x in enumerate((-3.8, 3.8))]


def swept():
    """A round for skaters, with its border of lamps' oil cans."""
    return [form([[4.1, 0], [3.8, 0.1], [3.5, 0]], ["7A849E", "A4ACC0"], 0.04, 60, lobes=[11, 0.02]),
            form([[3.6, 0], [0, 0.02]], "4E6684", 0.05, 48), *[circle(r, 0.05, [x, 0.075, z], "64809E", 36)
                for r, x, z in ((2.6, 0.4, 0.2), (1.7, -0.9, 0.6), (1.2, 1.2, -1.2), (0.8, -0.6, -1.7))]]


def stacked_blocks():
    return [box([2.1, 0.05, 1.5], [side * 3.9 + 0.2 * (i % 2), 0.04, 1.9 * i - 8.4], ["4C5268", "6A7088"], 0.02)
            for side in (-1, 1) for i in range(9)]


# ---- 18 Open Water

def whales():
    """Whoever built this raft had time, and tar. Lines of paint say that they are drawn, also where only a tail is seen."""
    half = [(0, 3.4), (0.7, 3.2), (1.15, 2.2), (1.2, 0.9), (2.2, 0), (2.1, -0.4), (1, -0.1), (0.55, -1.6), (0.3, -2.8),
            (1.5, -3.8), (1.3, -4.1), (0, -3.5)]
    rim = half + [(-x, z) for x, z in half[-2:0:-1]]
    lines = [[*a, *b] for a, b in zip(rim, rim[1:] + rim[:1])]
    lines += [[x, 3 - abs(x), x, 1.2 + abs(x)] for x in (-0.6, -0.3, 0, 0.3, 0.6)]  # his throat
    drawn = {"strokes": lines, "width": 0.13, "depth": 0.012, "turnX": 90, "color": "6E7E9E"}
    return [shape for x, z, turn, size in ((-2.3, 4.6, 24, 0.52), (2.2, 0.2, -16, 0.62), (-2, -5, 12, 0.44))
            for shape in (flat(rim, "2C3A58", 0.07, turn, x, z, size),
                          drawn | {"turnY": turn, "scale": size, "move": [x, 0.078, z]})]


def mussels():
    return [*heaps("1E5046", SIDES, 0.06, 0.26), *[strewn({"ball": 0.13, "segments": 6, "scale": [0.7, 0.4, 1.2],
        "turnY": 40 * i, "move": [x, 0.08, 0], "color": ["3A3A66", "8088B8"], "gloss": 1}, 34, 3.2, 18, i)
        for i, x in enumerate((-3.9, 3.9))]]


def hammocks():
    return [cloth(w, 4.4, colors, x, z, turn, 0.07 + 0.004 * i) for i, (w, colors, x, z, turn) in enumerate((
        (1.8, ("3E5478", "5A7498", "A8B4C4"), -3.8, -5, 18), (1.8, ("5E4A34", "8A7450", "C0AE8A"), 3.6, -1.6, -8),
        (1.8, ("4A3A66", "6E5A8A", "B0A4C0"), -3.6, 3.6, -16), (1.8, ("2E5E5A", "4A827A", "A0C0B4"), 3.7, 7, 12)))]


LAID = {1: (meadow, furrows, threshing_floor), 2: (mended, catch, berth), 3: (mosaic, lilies, sandbank),
        4: (leaves, chalk, tramway), 5: (chart_rose, driftwood, weed), 6: (beds, raked, cart_rails),
        7: (carpets, trampled, chequers), 8: (great_coil, canvas, pennants), 9: (sledges, swept, stacked_blocks),
        10: KELP_SIGHTS, 11: CLOCK_SIGHTS,
        12: (gardens, nautilus, sea_fans), 13: (plumes, baleen, harpoons),
        14: REEF_SIGHTS, 15: FLEET_SIGHTS,
        16: SHOAL_SIGHTS, 17: ORGAN_SIGHTS,
        18: (whales, mussels, hammocks)}


def sights(chapter):
    """With each of them something large of the place stands in the water beyond the gate, left or right of the way."""
    place = PLACES[chapter]
    pillar, block = place.far or (place.pillar, place.block)
    large = ([thing("Large", [-4.3, SEA_BED, 14.6], pillar(1.2), scale=3.2)],
             [thing("Large", [4.6, SEA_BED, 15], block(2.6, 1.2), scale=2.3, rotation=[0, 60, 0])],
             [thing(f"Large{i}", [x, SEA_BED, z], pillar(1.1), scale=size)
              for i, (x, z, size) in enumerate(((4.2, 14.4, 2.4), (-4.4, 17, 3), (5.4, 18.5, 2.8)))])
    return {name: [node("Laid", None, [mesh(laid())]), *things] for name, laid, things in zip("ABC", LAID[chapter], large)}
