"""What lies on the ground of a stage, so that no two fights of a road look the same. All of it can be walked over, fits the
narrowest floor, and stays darker than those who fight on it."""

from pieces import mesh
from shapes import box, form, moulding
from template import node

Y = 0.045  # over slabs and planks


def strewn(shape, count, width=10.5, length=20, seed=1):
    """Around where the shape says that it is."""
    rest = {name: value for name, value in shape.items() if name != "move"}
    return rest | {"scatter": [count, width, length, seed], "move": shape.get("move", [0, 0, 0])}


def cloth(width, length, colors, x, z, turn, y=Y):
    """A carpet or a sail: a border and stripes."""
    border, inside, stripe = colors
    return {"group": [box([width, 0.012, length], [0, 0, 0], border, 0.003),
                      box([width - 0.3, 0.014, length - 0.3], [0, 0.002, 0], inside, 0.003),
                      *[box([width - 0.3, 0.016, 0.14], [0, 0.003, length * k], stripe, 0.003) for k in (-0.3, 0, 0.3)]],
            "turnY": turn, "move": [x, y, z]}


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
        box([0.5, 0.02, 70], [side * 0.85, 0.03, 8], "283656", 0.005),
        box([0.1, 0.05, 70], [side * 0.74, 0.035, 8], ["6E7890", "B4C0D8"], 0.01, gloss=1))] + [strewn({"rock": 0.14,
                                                                                                        "seed": i,
                                                                                                        "scale": [1,
                                                                                                                  0.5,
                                                                                                                  1],
                                                                                                        "move": [x,
                                                                                                                 0.03,
                                                                                                                 0],
                                                                                                        "color": ["5E6A84",
                                                                                                                  "76829A"]},
                                                                                                       14, 2.4, 19, i)
                                                                                                for i, x in enumerate((-3.9,
                                                                                                                       3.9))]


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


# Of places whose fights share rooms with others: elsewhere each room has a ground of its own.
LAID = {6: dict(B=beds, C=raked, D=cart_rails), 7: dict(B=carpets, C=trampled, D=chequers)}


def sights(chapter, view):
    laid = LAID.get(chapter, {}).get(view)
    return [node("Laid", None, [mesh(laid())])] if laid else []
