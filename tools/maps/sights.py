"""What lies on the ground of a stage, so that no two fights of a road look the same. All of it can be walked over, fits the
narrowest floor, and stays darker than those who fight on it."""

from arenas import star
from dressing import thing
from pieces import mesh
from places import PLACES
from places_bottle import REEF_SIGHTS
from places_organ import ORGAN_SIGHTS
from places_star import SHOAL_SIGHTS
from places_tar import FLEET_SIGHTS
from shapes import ball, box, form, moulding, patch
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
    return [shape for side in (-1, 1) for shape in (
        box([0.5, 0.02, 70], [side * 0.85, 0.03, 8], "283656", 0.005), box([0.1, 0.05, 70], [side * 0.74, 0.035, 8],
            ["6E7890", "B4C0D8"], 0.01, gloss=1))] + [strewn({"rock": 0.14, "seed": i, "scale": [1, 0.5, 1], "move": [x, 0.03, 0],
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


# Of places whose fights share rooms with others: elsewhere each room has a ground of its own.
LAID = {5: (chart_rose, driftwood, weed), 6: (beds, raked, cart_rails), 7: (carpets, trampled, chequers), 14: REEF_SIGHTS,
        15: FLEET_SIGHTS, 16: SHOAL_SIGHTS, 17: ORGAN_SIGHTS, 18: (whales, mussels, hammocks)}


def sights(chapter):
    """Something large of the place stands in the water beyond the gate, left or right of the way: alone, and with what
    lies on the ground."""
    place = PLACES[chapter]
    pillar, block = place.far or (place.pillar, place.block)
    large = ([thing("Large", [-4.3, SEA_BED, 14.6], pillar(1.2), scale=3.2)],
             [thing("Large", [4.6, SEA_BED, 15], block(2.6, 1.2), scale=2.3, rotation=[0, 60, 0])],
             [thing(f"Large{i}", [x, SEA_BED, z], pillar(1.1), scale=size)
              for i, (x, z, size) in enumerate(((4.2, 14.4, 2.4), (-4.4, 17, 3), (5.4, 18.5, 2.8)))])
    result = {f"Far{name}": things for name, things in zip("ABC", large)}
    for name, laid, things in zip("ABC", LAID.get(chapter, ()), large):
        result[name] = [node("Laid", None, [mesh(laid())]), *things]
    return result
