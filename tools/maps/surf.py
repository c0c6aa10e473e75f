"""Where water meets land: it is shallow there, and waves come in."""
from bends import beside
from land import against_the_clock
from rooms import grown
from template import node

LEVEL, REACH = -1.41, 2.2  # over the sea; how far out it is seen
STEP = 1.2

CLOCK = {"type": "UVCurve", "propertyName": "_Foam", "useSharedMaterials": True,
         "curveU": [[0, 0, 0.05, 0.05], [36000, 1800, 0.05, 0.05]]}


def strip(inner, outer):
    """From land to open water: its height says how far out a point lies."""
    return {"sheet": [[[x, height, z] for x, z in line] for height, line in ((0, inner), (1, outer))],
            "grid": [len(inner) - 1, 1], "thickness": 0}


def surf_around(area, stands_out=0.0, reach=REACH):
    inner, outer = (grown(against_the_clock(area), stands_out + out) for out in (0, reach))
    return strip([*inner, inner[0]], [*outer, outer[0]])


def surf_along(bends, length, half):
    """On both sides of a way."""
    steps = [length * i / round(length / STEP) for i in range(round(length / STEP) + 1)]
    return [strip(*[[beside(bends, along, side * (half + out))[:2] for along in steps[::side]] for out in (0, REACH)])
            for side in (1, -1)]


def surf(place, strips):
    return [node("Surf", [0, LEVEL, 0], [
        {"type": "MeshRenderer", "castShadow": False, "materials": [
            {"shader": "Surf", "_TintColor": place.foam, "_Waves": place.waves}], "mesh": strips}, CLOCK])]
