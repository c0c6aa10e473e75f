"""The ten layouts: x to the right, z towards the post, both counted from the middle."""
from dataclasses import dataclass, field

from pieces import (LANE, MOSS, PLANKS, bollard, column, dam, mesh, parapet, paved, planks, plants, plaza, post, prop,
                    road_on, sea, slabs, wall)
from template import node


@dataclass
class Layout:
    width: float
    length: float
    floor: list  # shapes
    things: list = field(default_factory=list)  # on the ground, to be looked at
    solids: list = field(default_factory=list)  # in the way
    player: tuple = None
    post: tuple = None
    clear: tuple = (0, 3)


def court(width, length, seed, **more):
    """Paved, between low walls, on a dam in the sea."""
    floor = [sea(), dam(width + 2, length + 2), *paved(width, length, seed, **more), *road_on(length, seed + 10),
             *parapet(width, length, seed + 20)]
    return floor


def lanterns(width, length, near=0.5):
    """At the corners, and where the road leads on."""
    x = width / 2 + 0.4
    return [prop("Lantern", side * x, z) for side in (-1, 1) for z in (-length * 0.28, length * 0.2)] + [
        prop("Lantern", side * 2.9, length / 2 + near) for side in (-1, 1)]


def moorings(width, length, step=3.2):
    """Posts with a rope along the water."""
    x, count = width / 2 + 0.3, int(length // step)
    start = -step * (count - 1) / 2
    posts = [prop("Mooring", side * x, start + step * i) for side in (-1, 1) for i in range(count)]
    rope = []
    for side in (-1, 1):
        for i in range(count - 1):
            z = start + step * i
            rope.append({"tube": [[side * x, 0.52, z, 0.04], [side * x, 0.3, z + step / 2, 0.04],
                                  [side * x, 0.52, z + step, 0.04]], "segments": 5, "steps": 4, "color": "D8B870"})
    return posts + [node("Rope", None, [mesh(rope)])]


def pier(width, length, seed):
    """Planks over the water."""
    return [sea(), {"box": [width - 0.3, 0.3, length + 31], "bevel": 0.04, "move": [0, -0.26, 0], "color": "1F2748"},
            planks(width, length, seed)] + [planks(width, 15, seed + way, way * (length + 15) / 2) for way in (-1, 1)]


LAYOUTS = {
    "Landing": Layout(
        14, 22, pier(14, 22, 1), moorings(14, 34) + [
            prop("Lantern", -5.6, 2.4), prop("Lantern", 5.6, -2.6), prop("Lantern", 5.4, 7.6), prop("Lantern", -5.4, 8.4),
            prop("Crate", -5.9, -5.2, 12), prop("Crate", -6, -6.1, -16, 0.9), prop("Urn", 6, 2.2), prop("Urn", 6.2, 1.5, 40)],
        player=(0, -2), post=(0, 7)),
    "Boardwalk": Layout(
        10, 24, pier(10, 24, 11), moorings(10, 30) + [
            prop("Lantern", side * 4.6, z) for side, z in ((-1, -2), (1, 5), (-1, 9.5))] + [
            prop("Reeds", side * x, z, 40 * z) for side, x, z in ((-1, 6.2, -9), (1, 6, -5.5), (-1, 5.9, 1), (1, 6.4, 8))],
        clear=(0, 6)),
    "ReedCourt": Layout(
        12, 22, court(12, 22, 21), lanterns(12, 22) + [
            prop("Reeds", side * x, z, 50 * z, 1.1)
            for side, x, z in ((-1, 5.5, 3.4), (1, 5.6, 6.2), (-1, 5.6, -7), (1, 5.5, -8), (-1, 5.7, 9.6), (1, 5.4, 0.8))] + [
            node("Plants", None, [mesh(plants(12, 22, 25), scenery=False)])],
        [post(-4.5, -2), post(4.5, -2)]),
    "TwoWalls": Layout(
        12, 24, court(12, 24, 41, side=["4A4E74", "5E6088"]), lanterns(12, 24) + [
            prop("Crate", 5.5, 5.4, 20), prop("Crate", 5.6, 4.6, -12, 0.85), prop("Column", -5.5, 6.4),
            node("Plants", None, [mesh(plants(12, 24, 45), scenery=False)])],
        [wall(-3.25, -4, 5.5, 0.8, 5), wall(3.25, -1, 5.5, 0.8, 6)]),
    "NetYard": Layout(
        12, 22, [sea(), dam(14, 24), planks(12, 22, 61, tint=["4A4868", "6A6486"]), *road_on(22, 71), *parapet(12, 22, 81)],
        lanterns(12, 22) + [prop("NetRack", -5.3, -1.2, 90), prop("NetRack", 5.3, 1.6, -90), prop("Crate", 5.4, -8.2, 14),
                            prop("Urn", -5.5, 8.6), prop("Urn", -5.1, 9.1, 60)],
        [bollard(x, z) for x, z in ((-3, -3), (3, -3), (0, -0.5), (-4, 5), (4, 5))]),
    "Sluice": Layout(
        14, 24, court(14, 24, 91, side=["3E5070", "4E6688"], moss="2F7A6E"), lanterns(14, 24) + [
            node("Plants", None, [mesh(plants(14, 24, 95), scenery=False)]), prop("SluiceWheel", -6.4, 3, 90),
            prop("SluiceWheel", 6.4, -6, -90)],
        [wall(-4.5, -1, 5, 1, 7), wall(4.5, -1, 5, 1, 8)]),
    "BellPit": Layout(
        12, 22, court(12, 22, 111) + plaza(4.6, 4.2, 115, "8A6BD8"), lanterns(12, 22) + [
            prop("CrystalViolet", -5.5, 0.6), prop("CrystalViolet", 5.5, 8.2, 70), prop("CrystalBlue", 5.5, -7.4),
            node("Plants", None, [mesh(plants(12, 22, 119), scenery=False)])],
        [post(-4, -1), post(4, -1)]),
    "WellHouse": Layout(
        10, 18, court(10, 18, 131, side=["4A5A72", "5E7088"]) + plaza(2.6, 1, 135), lanterns(10, 18) + [
            prop("BushYellow", -4.4, 5.6), prop("BushPink", 4.4, 6.4, 50), prop("BushPink", -4.5, -6, 90),
            prop("BushYellow", 4.5, -1.4, 20), node("Plants", None, [mesh(plants(10, 18, 139), scenery=False)])]),
    "BossBasin": Layout(
        14, 22, court(14, 22, 151) + plaza(5.2, 4, 155), lanterns(14, 22) + [
            prop("OldGate", 0, 12.2), prop("LampPillar", -6.2, 0), prop("LampPillar", 6.2, 0),
            node("Plants", None, [mesh(plants(14, 22, 159), scenery=False)])]),
    "Causeway": Layout(
        10, 26, court(10, 26, 171, side=["46507A", "566090"]) + plaza(3.6, 6, 175, "B8873E"), lanterns(10, 26) + [
            prop("OldGate", 0, 14.2), prop("CrystalBlue", -4.5, -8), prop("CrystalBlue", 4.5, 10, 60)],
        [column(x, z) for x in (-2.8, 2.8) for z in (-4, 1.5)]),
}


def edges(layout):
    """The floor's ends: walls that are not seen and that nobody passes."""
    x, z = layout.width / 2, layout.length / 2
    sides = (("QuadLeft", (-x, 0, 0), (1, 0, 0)), ("QuadRight", (x, 0, 0), (-1, 0, 0)),
             ("QuadUp", (0, 0, z), (0, 0, -1)), ("QuadDown", (0, 0, -z), (0, 0, 1)))
    return node("Edges", None, (), [
        node(name, place, [{"type": "BoxCollider", "size": [2, 6, 2 * z + 4] if face[0] else [2 * x + 4, 6, 2],
                            "center": [-face[0], 2, -face[2]], "face": list(face)}]) for name, place, face in sides])


def ground(layout):
    return node(None, None, [{"type": "Ground", "quadRootObject": "Edges"}], [
        edges(layout), node("Floor", None, [mesh(layout.floor)]), *layout.things])


def walls(layout):
    return node(None, None, (), layout.solids) or {"children": []}
