"""The pit of each road: no lesson and nobody new waits there, so the road changes its pace. What comes after short fights is
a long one, after a long one somebody runs, has a quiet moment or a short fight. Lamps are lit in one fight of a road, and never
on two roads in a row."""
import stands
from bold import with_bold_turn
from stand_things import dark_lamps, moves
from template import node
from turns import Turn, around, both

HOLES = (-3.5, 2), (3.5, 2), (-2, 6), (2, 6)  # out of which they come, as the ground of each pit shows them
AMOUNT, AT_ONCE = 8, 4

# ---- Fog comes up the road behind the player, and he lights lamps on the run

LAMPS = (-3.4, -3.4), (3.2, 0.8), (-2.2, 5)
POST = (0.9, 6.8)
END_OF_CHASE = {"Clear": (0.9, 4.3), "Gate": POST}
FOG_PACE, FOG_START = 1.9, -14.5  # metres a second; where its front begins
LAMP_SECONDS = 0.5
FOG = "D2DCECD8"


def bank(x, z, size, i):
    """A heap of fog that rolls."""
    cloud = {"type": "SoftShape", "shape": "Glow", "color": FOG, "size": [size, 0.75 * size], "cover": 1, "facesCamera": True}
    return node(None, [x, 0.5, z], [cloud, moves("Scale", [1, 1, 1], [1.2, 1.25, 1], 0.7 + 0.13 * (i % 4), ease="inOutSine",
                                                 loops=-1, pingPong=True)])


def fog():
    """It hurts whoever stays in it, and is gone with the last lamp."""
    heaps = [(-6.5 + 2.6 * i + 1.3 * (row % 2), -1.5 * row, 2.4 + 0.3 * row) for row in range(4) for i in range(6)]
    heaps += [(x, -7 - 4.5 * row, 5) for row in range(3) for x in (-6, 0, 6)]  # it stays where it has been
    harms = [{"type": "BoxCollider", "isTrigger": True, "center": [0, 1, -8], "size": [20, 3, 16]},
             {"type": "Trap", "multiAtk": 0.15, "hitStayInterval": 1, "answerId": "GameUI_FelledFog"}]
    far = POST[1] - FOG_START
    return node("Fog", [0, 0, FOG_START], [moves("Position", [0, 0, 0], [0, 0, far], far / FOG_PACE)], [
        node("Rolls", None, harms, [bank(*heap, i) for i, heap in enumerate(heaps)])])


def chase(small):
    lamps = dark_lamps(*LAMPS)
    for lamp in lamps:
        lamp["components"] = [{"type": "WaysideLamps", "seconds": LAMP_SECONDS}]
    lamps[-1]["children"] = [node("Catches", None, [moves("Scale", [1, 1, 1], [1, 1, 1], 0.3, complete=[["Fog.SetActive", False]])])]
    last = f"Lamp{len(LAMPS) - 1}/Dark"
    return [fog(), *lamps], [
        Turn(f"Small{small}", both((1.5, -8), (4, -6)), 40, 0.5, wait=0, until=last, at_once=4),
        Turn(f"Small{small}", [(x - 2 * x / abs(x), z + 1.5) for x, z in LAMPS[1:]], 20, 0.8, beside=True, until=last, at_once=3)]


# ---- Nobody strikes: something to see, and something to find

LIGHT = [{"type": "SoftShape", "shape": "Glow", "color": "FFB45040", "size": [5, 5]},
         {"type": "Light", "color": "FFE0B0", "intensity": 1.2, "range": 8}]
LAMP_AT, CRATE_AT = (1.2, 0.8), (-2.9, -3.2)
OTHER_LAMPS = (-5, 5.4), (4.6, 6), (-4.9, -4.2)


def quiet(text, dark, *things, lit=(), after=3.5):
    """It is dark until Stilts has lit the lamps: he takes so many seconds."""
    x, z = LAMP_AT
    lamps = ((x, z, 2), *((a, b, 1.7) for a, b in OTHER_LAMPS))
    catches = {"type": "SoundSource", "clip": "@places/LampCatches"}
    return [*things, node("Crate", [CRATE_AT[0], 0, CRATE_AT[1]], include="@props/WashedCrate"),
            node("Sign", [-4.6, 0, -1], [{"type": "RoadSign", "uiStringKey": text, "isStory": True}], include="@RoadSign"),
            node("Post", [x, 0, z], [{"type": "CapsuleCollider", "radius": 0.25, "height": 2, "center": [0, 0.8, 0]}]),
            node("Dark", None, [{"type": "Moment", "holds": True, "light": 0.42}, moves(
                "Scale", [1, 1, 1], [1, 1, 1], after, complete=[["Lit.SetActive", True], ["Dark.SetActive", False]])], [
                    *dark, *[node(f"Lamp{i}", [a, 0, b], include="@props/StandLamp", scale=size,
                                  children=[node("Warm", active=False)]) for i, (a, b, size) in enumerate(lamps)]]),
            node("Lit", None, [catches, {"type": "EffectSoundController"}], [*lit, *(part for i, (a, b, size) in enumerate(lamps) for part in (
                node(f"Lamp{i}", [a, 0, b], include="@props/StandLamp", scale=size), node(None, [a, 0.06, b], LIGHT),
                node(None, [a, 1.7, b], include="@LampCatches")))], active=False),
            node("Visit", [x, 0, z], [{"type": "SphereCollider", "radius": 3.4, "isTrigger": True}, {"type": "ClearStageTrigger"}])]


def humming():
    """He wades past with the light of the place."""
    return quiet("Quiet_Humming", [], node("Stilts", [3.4, 0, 3], [moves("Position", [0, 0, 0], [-15, 0, 4], 6.5, 1)], [
        node("Body", include="@TallThief", scale=1.3, rotation=[0, -75, 0]),
        node("Light", [-1.2, 1.1, -0.8], include="@StolenLight")]))


def shining():
    """He has nearly forgotten how."""
    x, z = 3.1, 3.4
    light = [x - 0.5, 2.1, z - 0.9]
    tries = moves("Scale", [0, 0, 0], [0.6, 0.6, 0.6], 0.35, 0.4, ease="outBack", loops=-1, pingPong=True)
    return quiet("Quiet_Shining", [node(None, light, (), [node("Tries", None, [tries], include="@StolenLight")])],
                 node("Stilts", [x, 0, z], include="@TallThief", scale=1.3, rotation=[0, 205, 0]),
                 lit=[node(None, light, include="@StolenLight", scale=1.4)])


def sorry():
    """He brings the light back, lamp by lamp."""
    return quiet("Quiet_Sorry", [node("Light", [LAMP_AT[0] - 0.9, 1.5, LAMP_AT[1] + 0.5], include="@StolenLight")],
                 node("Stilts", [-1.6, 0, 2.4], include="@TallThief", scale=1.2, rotation=[0, 140, 0]))


# ---- Which road has what

def overflow(small, elder):
    """Out of one hole, out of the others, and in the end out of all."""
    return [Turn(f"Small{small}", HOLES[:1], 4, wait=0), Turn(f"Small{small}", HOLES[2:], 6), Turn(elder, HOLES[:2], 2, beside=True),
            Turn(f"Small{small}", HOLES, 14, 0.25)]


HATCHES = (-3.9, -3.4), (4.5, -1), (-3.2, 8.9), (3.2, 8.9)


def hatches(small, elder):
    """They come out of each until somebody has shut it, and who came out of it falls with its lid."""
    things = [node(f"Hatch{i}", [x, 0, z], include="@OpenHatch") for i, (x, z) in enumerate(HATCHES)]
    return things, [Turn(elder if i == len(HATCHES) - 1 else f"Small{small}", around(x, z, 1.1, 1.1, 5, 0.5), 30, 1.1, wait=0.4 * i,
                         beside=True, until=f"Hatch{i}/Open", at_once=1 if i == len(HATCHES) - 1 else 3)
                    for i, (x, z) in enumerate(HATCHES)]


def big_one_last(small):
    """From the one end, from the other, and then whoever has waited below."""
    return [Turn(f"Small{small}", ((-1.9, 0.4), (1.9, 0.4)), 6, 0.25, wait=0),
            Turn(f"Small{small}", ((-2.2, 8), (2.2, 8)), 8, 0.25),
            Turn("MarkedBigLidcrab", ((0, 4.2),), few=3), Turn(f"Small{small}", HOLES, 20, 0.7, beside=True, led=True, at_once=4)]


def plain(small, near, far):
    """They press from all holes, and the folk of the place comes up among them: first who strikes close by, then who does from afar."""
    return [Turn(near, HOLES[2:], 2, wait=0), Turn(f"Small{small}", HOLES, AMOUNT, 0.3, wait=0, beside=True, at_once=AT_ONCE),
            Turn(far, HOLES[:1], few=1), Turn(f"Small{small}", HOLES, 4, 0.25, wait=0.6, beside=True)]


QUIET = {3: humming, 5: shining, 7: sorry}
CHASES = 2, 9
LONG, SHUT, RISES = 1, 6, 8


def pit(chapter, small, near="", far=""):
    """What comes out of it, and who lives there."""
    if chapter in CHASES:
        things, turns = chase(small)
        return stands.fight(turns, things, "Pit_Chase")
    if chapter == LONG:
        return stands.fight(overflow(small, "Kettlecrab"), (), "Pit_Long")
    if chapter == SHUT:
        things, turns = hatches(small, "Lidcrab")
        return stands.fight(turns, things, "Pit_Shut")
    if chapter == RISES:
        return stands.fight(big_one_last(small), (), "Pit_Rises")
    return stands.fight(with_bold_turn(f"{chapter}N", plain(small, near, far)), (), "")
