"""The layouts: x to the right, z towards the post, both counted from the middle. The dike on which the game begins looks as
it says here; everywhere else a place draws the same ground and the same obstacles in its own way."""
from dataclasses import replace

import rooms_bell
import rooms_bottle
import rooms_clock
import rooms_coral
import rooms_gas
import rooms_kelp
import rooms_light
import rooms_market
import rooms_mole
import rooms_open
import rooms_organ
import rooms_reed
import rooms_rope
import rooms_salt
import rooms_star
import rooms_tar
import rooms_whale
import rooms_wharf
from arenas import dike_arena, ripples, shade
from dressing import LANE, PIECES, hull, thing
from land import SIZES, gates, kerb, oblong, own_ground, ways
from landing import company, dark_lanterns, keepsakes, lights_of_open_water
from layout import Layout
from pieces import (AHEAD, BEHIND, basin, block, box_collider, corners, dam, mesh, parapet, paved, pillar,
                    pillars_beside, planks, plants, pond, pool, post, prop, road_behind, solid)
from seascapes import views_of
from short_dike import PIER, beyond
from surf import surf, surf_around
from template import node
from views import ahead
from wear import worn

DECK = ["5E565C", "7C7070"]  # pale enough to take on the light of each day
BRIDGE = 4
NARROWS = ((-11, -5, 12), (-5 + BRIDGE, 11, 12))
LAMPS = ("Lantern", "LampPillar", "Mooring")


def court(width, length, seed):
    """Paved, between low walls, on a dam in the sea."""
    return [dam(width + 2, length + 2), *paved(width, length, seed), *road_behind(length, seed + 10),
            *parapet(width, length, seed + 20)]


def quays(length, banks, seed):
    """The same court, parted by the sea."""
    return road_behind(length, seed + 10) + [
        {"group": [dam(width + 2, end - start + 2), *paved(width, end - start, seed + i),
                   *parapet(width, end - start, seed + 20 + i)], "move": [0, 0, (end + start) / 2]}
        for i, (start, end, width) in enumerate(banks)]


def bridge(wood):
    """Of planks, over the sea."""
    rail = {"box": [0.3, 0.3, BRIDGE + 0.7], "bevel": 0.06, "move": [LANE / 2 - 0.1, 0.06, 0],
            "color": [shade(wood, 0.5), shade(wood, 0.95)], "mirror": True}
    return node("Bridge", None, [mesh([rail, planks(LANE, BRIDGE + 0.5, 9, 0, [shade(wood, 0.55), shade(wood, 0.72)], 0.03)])])


def lanterns(banks):
    """Along the sides, and where the road leads on."""
    sides = [prop("Lantern", way * (width / 2 + 0.4), start + part * (end - start)) for start, end, width in banks
             for part in ((0.22, 0.7) if len(banks) == 1 else (0.5,)) for way in (-1, 1)]
    return sides + [prop("Lantern", way * 2.9, banks[-1][1] + 0.5) for way in (-1, 1)]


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
    return [{"box": [width - 0.3, 0.3, BEHIND + length], "bevel": 0.04, "move": [0, -0.26, -BEHIND / 2], "color": "1F2748"},
            planks(width, length, seed), planks(width, BEHIND, seed - 1, -(length + BEHIND) / 2)]


def quay(width, near, far, seed):
    """Where boats lie: a deck on piles in open water, and a narrow way that leaves it."""
    length, middle, lane = far - near, (near + far) / 2, 4.6
    piles = [{"lathe": [[0.17, -1.7], [0.15, 0.02], [0, 0.04]], "segments": 8, "move": [x, -0.1, near - 0.05],
              "color": ["1F2748", "6A5A6C"]} for x in (-5.2, -3.5, -1.8, 0, 1.8, 3.5, 5.2)]
    beam = {"box": [width + 0.3, 0.22, 0.34], "bevel": 0.05, "move": [0, 0.02, near - 0.02], "color": ["5A4658", "A8826A"]}
    return [{"box": [width - 0.2, 0.3, length], "bevel": 0.04, "move": [0, -0.26, middle], "color": "1F2748"},
            {"box": [lane - 0.2, 0.3, AHEAD], "bevel": 0.04, "move": [0, -0.26, far + AHEAD / 2], "color": "1F2748"},
            planks(width, length, seed, middle, DECK), planks(lane, AHEAD, seed + 1, far + AHEAD / 2, DECK), *piles, beam]


def afloat(x, z, turn, components=(), **more):
    """It rolls a little."""
    return node(None, [x, -1.45, z], [*components, {
        "type": "TweenAnimation", "property": "Rotation", "from": [-3, 0, 0], "to": [3, 0, 0], "duration": 2.2 + x / 10,
        "ease": "inOutSine", "loops": -1, "pingPong": True}], rotation=[0, turn, 0], **more)


def rowing_boat(x, z, turn):
    thwarts = [{"box": [1.1, 0.07, 0.26], "bevel": 0.02, "move": [0, 0.62, at], "color": ["8A5A44", "D8A878"]}
               for at in (-0.7, 0.35)]
    oars = [{"cylinder": [0.035, 0.035, 2], "segments": 6, "turnX": 90, "turnY": 5 * way, "move": [0.2 * way, 0.7, -1],
             "color": "F0D0A0"} for way in (-1, 1)]
    return afloat(x, z, turn, [mesh([*hull(3.4, 1.5, 0.7, [0, 0.25, 0], ["3A2A48", "B8605A"]), *thwarts, *oars])])


LAYOUTS = {
    "Landing": Layout(
        11, 18, quay(11, -4.6, 8.8, 1), [
            *[prop("Mooring", side * 2.1, 10.4 + 3.2 * i) for side in (-1, 1) for i in range(6)],
            *[prop("Mooring", side * 5.2, z) for side in (-1, 1) for z in (-1.6, 1.6, 4)],
            rowing_boat(-2.3, -5.75, 80), afloat(-6.2, 16.2, 24, include="@props/Sailboat"),
            afloat(5, 19.8, -50, include="@props/Sailboat", scale=0.9),
            dark_lanterns(), keepsakes(), company(), *lights_of_open_water()],
        [solid("Mooring", side * 4.6, z) for side in (-1, 1) for z in (5.6, 8.3, -4.2)] + [
            solid("Lantern", -3.9, 2.3), solid("Lantern", 4.2, 2.2), solid("Crate", 2.9, -3.75, -12),
            solid("Crate", 3.75, -3.6, 16, 0.9), node(None, [2.9, 0.64, -3.75], include="@props/Gull"),
            node("Brink", [0, 0, -5], [box_collider(12, 0.8)])],
        player=(0, -2), post=(0, 7)),
    "Boardwalk": Layout(
        7, 24, pier(7, 24, 11), moorings(7, 30) + beyond("D", 24, road=PIER) + [
            *[prop("Reeds", side * x, z, 40 * z) for side, x, z in ((-1, 4.6, -9), (1, 4.8, -5.5), (-1, 4.5, 1), (1, 4.7, 8))],
            afloat(5.4, -2.5, 62, include="@props/Sailboat", scale=0.9), afloat(-5.4, 4, -66, include="@props/Sailboat")],
        [solid("Crate", -2.9, -10.6, 15), solid("Urn", 2.9, 8.8), solid("Crate", -2.8, 9.4, 24)],
        clear=(0, 6)),
    "ReedCourt": Layout(
        12, 22, court(12, 22, 21), lanterns(((-11, 11, 12),)) + beyond("B", 22, [oblong(-6, -11, 6, 11)]) + [
            prop("Reeds", side * x, z, 50 * z, 1.1)
            for side, x, z in ((-1, 5.2, 4.4), (1, 5.3, 6.2), (-1, 4.7, -5), (1, 4.6, -0.4), (-1, 5.7, 9.6), (1, 5.4, 0.8))] + [
            plants(12, 22, 25)],
        [post(-4.5, -2), post(4.5, -2), *corners(12, 22, ("BushYellow", "BushPink", "Urn"), ("BushPink", "BushYellow"))],
        post=(1.2, 4)),
    "Narrows": Layout(
        12, 22, quays(22, NARROWS, 61), lanterns(NARROWS) + [
            *beyond("C", 22, [oblong(-6, near, 6, far) for near, far, _ in NARROWS]),
            plants(12, 12, 65) | {"position": [0, 0, 5]},
            bridge("C89A62") | {"position": [0, 0, BRIDGE / 2 - 5]}],
        corners(12, 22, ("Crate", "BushPink", "Urn"), ("Urn", "BushYellow")), post=(0, 2.2), banks=NARROWS),
    "Jetty": Layout(
        12, 22, solids=[solid("Crate", -4.2, 10.4, 30), solid("Urn", 4.2, 10.35, -40)], post=(1.4, 3),
        banks=((-11, -1 - BRIDGE, 8), (-1, 11, 12))),
    "SaltPans": Layout(
        14, 22, solids=[pool(-3, -3.4, 3.2, 2.6), pool(4.1, -0.6, 3.6, 2.6), pillar(0, 0.4, 1.1), pillar(6.4, 5, 1.3),
                        pillar(-6.5, 4.6, 1.1), *corners(14, 22, ("Urn", "Crate", "Urn"), ("CrystalBlue", "Crate"))],
        post=(-1.2, 3.6)),
    "Market": Layout(
        12, 24, solids=[block(-3.2, -3.4, 2.5, 1.1), block(3.2, -1.6, 2.5, 1.1), block(-5.65, 3.6, 2.5, 1.1, 90),
                        *corners(12, 24, ("Crate", "Urn", "Crate"), ("Urn", "NetRack"), light="Crate")], post=(1.4, 2.4)),
    "Baths": Layout(
        12, 22, solids=[pool(-3.3, -3.6, 3, 2.4), pool(3.4, -0.2, 2.8, 2.6), pool(-3.2, 4.4, 2.6, 2.2),
                        *corners(12, 22, ("Urn", "Crate", "Urn"), ("Crate", "Urn"))], post=(1.2, 4.2)),
    "Posts": Layout(
        12, 22, solids=[*[pillar(x, z, 1) for x, z in ((-2.6, -5), (3, -2.4), (-3.8, 0.6), (3.2, 2.4))],
                        *corners(12, 22, ("Crate", "Urn", "Crate"), ("Urn", "Crate"))], post=(-0.6, 4.4)),
    "BellPit": Layout(
        12, 22, solids=[block(-4, -1, 0.8, 0.8), block(4, -1, 0.8, 0.8), *corners(
            12, 22, ("CrystalViolet", "CrystalBlue", "CrystalViolet"), ("CrystalBlue", "CrystalViolet"))],
        post=(0, -1.2)),
    "WellHouse": Layout(
        10, 18, solids=[*corners(10.4, 18, ("BushPink", "BushYellow", "Urn"), ("BushYellow", "BushPink")),
                        solid("BushPink", 3.6, 0.6, 90)],
        post=(1.4, 4.4)),
    "BossBasin": Layout(
        14, 22, court(14, 22, 151) + [{"group": dike_arena(5.2)[::-1], "move": [0, 0, 4]}], lanterns(((-11, 11, 14),)) + [
            prop("OldGate", 0, 12.2), plants(14, 22, 159), *beyond("A", 22, [oblong(-7, -11, 7, 11)])],
        # All at the very edge: between a boss and a thing that stands free, the player would be caught.
        [solid("LampPillar", -6.5, -3.2), solid("Column", 6.5, -3.4),
         *corners(16.4, 22, ("Crate", "Crate", "Urn"), ("CrystalViolet", "CrystalViolet"))],
        post=(0, 2), boss=(0, 4)),
    "Causeway": Layout(
        10, 26, solids=[*pillars_beside(),
                        *corners(12.6, 26, ("CrystalBlue", "Urn", "CrystalBlue"), ("CrystalBlue", "CrystalBlue"))],
        player=(0, -7), post=(0, 4.6), boss=(0, 6)),  # not further back, or the boss arrives behind his gauge
}

# What only one place has.
BY_PLACE = {1: rooms_reed, 2: rooms_wharf, 3: rooms_bell, 4: rooms_gas, 5: rooms_light, 6: rooms_salt, 7: rooms_market,
            8: rooms_rope, 9: rooms_mole, 10: rooms_kelp, 11: rooms_clock, 12: rooms_coral, 13: rooms_whale,
            14: rooms_bottle, 15: rooms_tar, 16: rooms_star, 17: rooms_organ, 18: rooms_open}
for rooms in BY_PLACE.values():
    LAYOUTS |= rooms.ROOMS

# Where a place draws one of those that many have in its own way: what happens there stays the same. Some are for one boss.
OWN = {(name, chapter): own_ground(next(size for size in SIZES if name.startswith(size)), *ground)
       for chapter, rooms in BY_PLACE.items() for name, ground in rooms.GROUNDS.items()}


def in_place(name, chapter):
    shared = next(layout for layout in LAYOUTS if name.startswith(layout))
    own = OWN.get((name, chapter))
    return replace(LAYOUTS[shared], **own) if own else LAYOUTS[shared]


def edges(layout):
    """The floor's ends: walls that are not seen and that nobody passes."""
    x, z = layout.width / 2, layout.length / 2
    sides = (("QuadLeft", (-x, 0, 0), (1, 0, 0)), ("QuadRight", (x, 0, 0), (-1, 0, 0)),
             ("QuadUp", (0, 0, z), (0, 0, -1)), ("QuadDown", (0, 0, -z), (0, 0, 1)))
    return node("Edges", None, (), [
        node(name, place, [{"type": "BoxCollider", "size": [2, 6, 2 * z + 4] if face[0] else [2 * x + 4, 6, 2],
                            "center": [-face[0], 2, -face[2]], "face": list(face)}]) for name, place, face in sides])


def ground(layout):
    """The floor comes behind what may cover it, and is then not shaded there."""
    return node(None, None, [{"type": "Ground", "quadRootObject": "Edges"}], [
        edges(layout), *layout.things, node("Floor", None, [mesh(layout.floor)]), node(include="@props/Water")])


def portals(layout):
    """One comes out a step further from the middle, and not on the next portal."""
    near, far = layout.portals
    step = 1.6
    return node(None, None, (), [
        *[node(name, [x, 0, z], [{"type": "PortalSpawn", "targetTransform": f"Beside{other}"}])
          for name, other, (x, z) in (("Near", "Far", near), ("Far", "Near", far))],
        node("BesideNear", [near[0], 0, near[1] - step]), node("BesideFar", [far[0], 0, far[1] + step])])


def walls(layout):
    return node(None, None, (), layout.solids) or {"children": []}


# ---- The same layouts, as a place draws them

def built(parts):
    """Shapes become one mesh, templates are put beside it. What lies above comes first: what it hides is then never
    shaded."""
    things = [part for part in parts if "include" in part or "components" in part]
    return node(None, None, [mesh([part for part in parts if part not in things][::-1])], things)


def lies_on(part, length):
    """Places strew their ground as if it were long: on a short bank some of that would hang over the sea."""
    return abs(part.get("move", part.get("position", (0, 0, 0)))[2]) < length / 2


def usual_edge(place, width, length):
    """Of the stone that its wells are made of."""
    inner, outer, _ = place.rings
    return [kerb([oblong(-width / 2, -length / 2, width / 2, length / 2)], gates(length), 0.4, 0.3,
                 [shade(outer, 0.8), inner])]


def floor_in(place, size, width, length):
    """Shared by all banks of that size. Posts are said for one side; the other one is the same, turned."""
    edge = place.edge(width, length) if place.edge else usual_edge(place, width, length)
    PIECES[f"Edge{size}"] = node(None, None, (), [part for part in edge if "include" in part])
    ground = [part for part in place.ground(width, length, 0, width + length) if lies_on(part, length)]
    return built(ground + [part for part in edge if "include" not in part] + [
        node("Right", include=f"@Edge{size}"), node("Left", include=f"@Edge{size}", rotation=[0, 180, 0])])


def roads_in(place):
    """How the way goes on, both ways."""
    return {f"Behind{place.name}": built(place.ground(LANE, BEHIND, -BEHIND / 2, 5))} | {
        f"Ahead{place.name}{name}": ahead(place, view) for name, view in views_of(place).items()}


def sizes(layout):
    """Of each bank: its middle, and what its floor is called."""
    return [((start + end) / 2, f"Size{width}x{end - start}") for start, end, width in layout.banks]


def ground_in(place, chapter, name, layout):
    lands = layout.lands or [oblong(-width / 2, start, width / 2, till) for start, till, width in layout.banks]
    waves = surf(place, [surf_around(land, place.foot) for land in lands])
    if layout.scene:
        return node(None, None, [{"type": "Ground", "quadRootObject": "Edges"}], [
            edges(layout), built(worn(layout.scene(place), chapter, layout, f"{name}{chapter}")), *waves])
    if len(layout.banks) > 1:
        PIECES[f"Bridge{place.name}"] = bridge(place.rings[-1])
    return node(None, None, [{"type": "Ground", "quadRootObject": "Edges"}], [
        edges(layout), *[node("Floor", [0, 0, z], include=f"@Floor{chapter}{size}") for z, size in sizes(layout)],
        *[node("Bridge", [0, 0, start + BRIDGE / 2], include=f"@Bridge{place.name}") for _, start, _ in layout.banks[:-1]],
        *ways(place, layout.length), *lanterns(layout.banks), *waves])


def water_in(place, pool, collider):
    outside, *_ = place.rings
    stone = [shade(outside, 0.8), shade(outside, 1.3)]
    if "size" in collider:
        width, _, depth = collider["size"]
        name, shapes = f"{place.name}Basin{width * 10:.0f}x{depth * 10:.0f}", basin(width, depth, stone, place.water)
    else:
        width = depth = 2 * collider["radius"]
        name, shapes = f"{place.name}Pond{width * 10:.0f}", pond(width, stone, place.water)
    foam = ripples(1, 0.19, place.foam) | {"scale": [width / 2 - 0.4, 1, depth / 2 - 0.4]}
    PIECES[name] = thing(None, None, shapes, [foam], shader=None)
    return pool | {"include": f"@{name}"}


def dressed(place, obstacle):
    """What is in the way keeps its place and its size."""
    if "include" in obstacle:
        name = obstacle["include"].removeprefix("@props/")
        small = place.small or next(iter(place.kept), None)
        known = name if name in (*LAMPS, *place.kept) else small
        return known and obstacle | {"include": f"@props/{known}"}
    collider = obstacle["components"][0]
    if obstacle["name"] == "Brink":
        return obstacle
    if obstacle["name"] == "Pool":
        return water_in(place, obstacle, collider)
    if collider["type"] == "CapsuleCollider" or collider["size"][0] == collider["size"][2]:
        width = round(collider["size"][0] if "size" in collider else 2 * collider["radius"], 2)
        name, shapes = f"{place.name}Pillar{width * 10:.0f}", place.pillar(width)
    else:
        width, _, depth = collider["size"]
        name, shapes = f"{place.name}Block{width * 10:.0f}x{depth * 10:.0f}", place.block(width, depth)
    PIECES[name] = thing(None, None, shapes, shader=None)
    return obstacle | {"components": [collider], "include": f"@{name}"}


def walls_in(place, layout):
    own = [layout.scene and ("include" in obstacle or len(obstacle["components"]) > 1) for obstacle in layout.solids]
    return node(None, None, (), list(filter(None, (obstacle if keeps else dressed(place, obstacle) for obstacle, keeps in
                                                   zip(layout.solids, own)))))


def sea(color):
    return {"sheet": [[[x, -1.45, z] for x in (-52, 52)] for z in (-30, 42)], "grid": [12, 24], "color": color}


def sea_in(place, view):
    """It is as deep, as clear and as muddy as there is ground below: red, green and blue by so much."""
    tint = dict(B=(1.3, 1.12, 0.92), C=(0.75, 0.92, 1.18), D=(1.1, 1.22, 1.1)).get(view)
    if not tint:
        return []
    color = "".join(shade(place.water[2 * i:2 * i + 2] + "0000", by)[:2] for i, by in enumerate(tint))
    return [node("Water", None, [mesh([sea(color)])])]


def plane(place):
    """The sea around a place, as far as the widest window shows it, and what lies beyond the gate."""
    foam = {"type": "MeshRenderer", "materials": [{"shader": "Foam", "_TintColor": place.foam}]}
    return node(None, None, (), [
        node("Water", None, [mesh([sea(place.water)])], [node("Foam", None, [foam])], include="@props/Water"), *place.shore],
                include="@MapPlane")
