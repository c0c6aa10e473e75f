"""What stands in the rooms of special fights besides foes, and says before all words what is to be done there."""
from math import cos, sin, tau

from pieces import box_collider, mesh
from places_late import market_block
from template import node


def ring(radius):
    return node("Mark", [0, 0.05, 0], [{"type": "SoftShape", "shape": "Marker", "color": "FFD15E", "size": [radius, radius],
                                        "brightness": 1.6, "order": 1}, {"type": "Sought"}])


MARK = node("Wanted", None, [{"type": "WantedMark", "ring": "Mark"}], [ring(1.1)])  # under whoever has to fall


def moves(what, start, end, seconds, delay=0.0, **more):
    return {"type": "TweenAnimation", "property": what, "from": start, "to": end, "duration": seconds, "delay": delay,
            "unscaled": False} | more


def ends(name, seconds):
    """After so long it is gone."""
    return moves("Scale", [1, 1, 1], [1, 1, 1], seconds, complete=[[f"{name}.SetActive", False]])


def sand(seconds):
    """It runs out before everybody's eyes."""
    heap = {"lathe": [[1.7, 0], [1.2, 0.5], [0.4, 1.25], [0, 1.4]], "segments": 14, "color": ["B98A4A", "FFD98A"], "glow": 0.3}
    return node("Sand", [0, 0, 3.4], [{"type": "MeshRenderer", "mesh": [heap]}, moves(
        "Scale", [1, 1, 1], [0.1, 0.05, 0.1], seconds, complete=[["Sand.SetActive", False]])])


def dark_lamps(*places):
    """Whoever comes by lights them."""
    return [node(f"Lamp{i}", [x, 0, z], include="@DarkLamp") for i, (x, z) in enumerate(places)]


def stall(x, z, width, turn=0):
    """A counter of the market: one looks over it, and shots end there."""
    return node("Stall", [x, 0, z], [box_collider(width, 0.9), mesh(market_block(width, 0.9), True, None)], rotation=[0, turn, 0])


# ---- Weights that hang over the crowd, each on a rope that somebody holds

PULLEY, HANGS = 8.5, 4.4  # above the heads of those who fight under them, and small enough to see them
IRON = {"type": "MeshRenderer", "outline": True, "mesh": [
    {"lathe": [[0, 0], [0.86, 0], [0.9, 0.1], [0.56, 1.2], [0.44, 1.32], [0, 1.32]], "segments": 4, "crease": 20, "turnY": 45,
     "color": ["1C2034", "5E6688"], "gloss": 0.5},
    {"tube": [[-0.1, 1.28, 0, 0.07], [-0.24, 1.56, 0, 0.07], [0, 1.8, 0, 0.07], [0.24, 1.56, 0, 0.07], [0.1, 1.28, 0, 0.07]],
     "segments": 7, "steps": 3, "color": ["2A3048", "7C86A8"]}]}


def weight(name, x, z, holder):
    """It comes down when who holds its rope is gone. Like all that strikes for the player it is seen behind the foes."""
    a, b = holder
    rope = {"tube": [[a - x, 0.9, b - z, 0.05], [0, PULLEY, 0, 0.05], [0, HANGS + 1.8, 0, 0.05]], "segments": 5, "steps": 1,
            "color": ["8A6A42", "E0C088"]}
    shade = {"type": "SoftShape", "shape": "Dot", "color": "10142A90", "size": [1.5, 1.5], "cover": 1, "brightness": 0}
    sways = moves("Rotation", [-4, 0, 0], [4, 0, 0], 0.9, ease="inOutSine", loops=-1, pingPong=True)
    falls = moves("Position", [0, HANGS, 0], [0, 0, 0], 0.18, ease="inQuad", complete=[[f"{name}Strikes.SetActive", True]])
    return [node(f"{name}Hangs", [x, 0, z], children=[
                node("Shade", [0, 0.05, 0], [shade]), node("Rope", None, [{"type": "MeshRenderer", "mesh": [rope]}]),
                node("Iron", [0, HANGS, 0], [IRON, sways], layer="Team0HitObject")]),
            node(name, [x, 0, z], [moves("Scale", [1, 1, 1], [1, 1, 1], 0.01, complete=[[f"{name}Hangs.SetActive", False]])],
                 [node("Iron", None, [IRON, falls], rotation=[0, 20, 0], layer="Team0HitObject"),
                  node(f"{name}Strikes", [0, 0.1, 0], [{"type": "ParticleSystem", "endsObject": False}],
                       include="@AnchorDropped", active=False)], active=False)]


# ---- Somebody carries a light through the cold

WARM = 3.6  # metres around it
STOP, STEP = 3.2, 2.0  # seconds
COLD = 0.1  # of the attack there, each second: who learns it too late can still win


def frost():
    """The ground outside of his light, so that one sees where it is cold."""
    rows = ((WARM + 1.2, 10, 2.2), (WARM + 3.6, 14, 3), (WARM + 6.6, 18, 3.6))
    places = [(r * sin(tau * i / n), r * cos(tau * i / n), size) for r, n, size in rows for i in range(n)]
    return [part for i, (x, z, size) in enumerate(places) for part in (
        node(None, [round(x, 2), 0.03, round(z, 2)], [
            {"type": "SoftShape", "shape": "Glow", "color": "9CD8FFA0", "size": [size, size], "cover": 0.7}]),
        node(None, [round(x, 2), 0.05, round(z, 2)], [
            {"type": "SoftShape", "shape": "Snowflake", "color": "E8F8FFA0", "size": [0.7, 0.7], "order": 1}], rotation=[0, 37 * i, 0]))]


def carried_light(*places):
    """From place to place, and the cold hurts whoever is left behind. Gone when it has been everywhere."""
    far = 30
    cold = [node(f"Cold{i}", [x * (far / 2 + 0.85 * WARM), 0, z * (far / 2 + 0.85 * WARM)], [
        {"type": "BoxCollider", "isTrigger": True, "center": [0, 1, 0],
         "size": [far if x else 2 * far, 3, far if z else 1.7 * WARM]},
        {"type": "Trap", "multiAtk": COLD, "hitStayInterval": 1, "answerId": "GameUI_FelledCold"}]) for i, (x, z) in enumerate(((-1, 0), (1, 0), (0, -1), (0, 1)))]
    aside = -WARM  # he walks beside his light: who fights there would be hidden by him
    carries = [node("Body", [aside, 0, 0.6], include="@TallThief", rotation=[0, 60, 0]),
               node("Glow", [aside + 0.8, 1.9, 0.6], include="@StolenLight"),
               ring(WARM),
               node("Light", [0, 3, 0], [{"type": "Light", "color": "FFD9A0", "intensity": 1.8, "range": 7}]), *cold, *frost()]
    for i, ((a, b), (x, z)) in reversed(list(enumerate(zip(places, places[1:])))):
        carries = [node(f"Way{i}", None, [moves("Position", [0, 0, 0], [x - a, 0, z - b], STEP, STOP + (STOP + STEP) * i,
                                                ease="inOutSine")], carries)]
    x, z = places[0]
    seconds = len(places) * (STOP + STEP) - STEP
    return [node("Carried", [x, 0, z], [ends("Carried", seconds), {"type": "Moment", "light": 0.6, "lightSeconds": seconds}],
                 carries)]
