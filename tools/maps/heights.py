"""Where two floors lie at one height both are seen, in stripes that flicker as soon as the camera moves."""
from math import ceil, floor

CELL = 0.1937  # metres: no joint runs through the middle of a row
FEW = 2  # cells: they only touch
APART, LIFT = 0.0008, 0.002


def cells(area):
    """Those whose middle lies in it."""
    heights = [z for _, z in area]
    for row in range(ceil(min(heights) / CELL - 0.5), floor(max(heights) / CELL - 0.5) + 1):
        z = (row + 0.5) * CELL
        ends = sorted(a + (z - b) * (c - a) / (d - b) for (a, b), (c, d) in zip(area, [*area[1:], area[0]]) if (b > z) != (d > z))
        for left, right in zip(ends[::2], ends[1::2]):
            for column in range(ceil(left / CELL - 0.5), floor(right / CELL - 0.5) + 1):
                yield column, row


def is_flat(shape):
    return shape.get("turnX") == 90 and "outline" in shape and "turnY" not in shape


def parted(shapes):
    """What is laid later lies a little higher there."""
    taken, result = {}, []
    for shape in shapes:
        if "tiles" in shape or is_flat(shape):
            places = {cell for area in shape.get("tiles") or [shape["outline"]] for cell in cells(area)}
            x, y, z = shape["move"]
            top = y + shape.get("thickness", 0) / 2
            while sum(any(abs(top - other) < APART for other in taken.get(cell, ())) for cell in places) > FEW:
                top += LIFT
            for cell in places:
                taken.setdefault(cell, []).append(top)
            shape = shape | {"move": [x, round(top - shape.get("thickness", 0) / 2, 4), z]}
        result.append(shape)
    return result
