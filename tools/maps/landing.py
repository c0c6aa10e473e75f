"""What the Landing keeps of each chapter that has been won, in their order, and at last of the sea. It lies flat, floats
beside the dike or stands at its very edge: nobody has to walk round it. After chapters II, IV and VI the ground itself is
another one, which is seen at a glance."""
from math import cos, pi, sin

from arenas import star, stones
from dressing import hull, thing
from pieces import mesh, planks, round_collider, slabs
from places_early import PAINTED, house
from places_late import CLOTH
from places_organ import pipe
from places_star import twinkle
from places_whale import PALE, barnacles
from shapes import ball, box, form, moulding, pressed, rod, turned
from template import node

SEA, WOOD, BRASS, FLAME = -1.45, ["4A3038", "A87A5A"], ["7A5A2C", "EFC66A"], "FFD07A"
OLD_BRASS = ["5A4A3C", "8E7C62"]  # on the ground: golden rings say where to go


def shine(size, at, color="FFA040", strength="80", faces=True):
    """Of a lamp: it burns when it is dark."""
    return node(None, at, [{"type": "SoftShape", "lamp": True, "shape": "Glow", "color": color + strength,
                            "size": [size, size]} | ({"facesCamera": True} if faces else {})])


def sways(axis, reach, seconds):
    way = [reach if i == axis else 0 for i in range(3)]
    return {"type": "TweenAnimation", "property": "Rotation", "from": [-a for a in way], "to": way, "duration": seconds,
            "ease": "inOutSine", "loops": -1, "pingPong": True}


def hung(start, end, sag, count):
    """Places along a slack line, without its ends."""
    return [[round(a + (b - a) * i / (count + 1), 2) for a, b in zip(start, end)] for i in range(1, count + 1)], [
        round(4 * sag * (i / (count + 1)) * (1 - i / (count + 1)), 2) for i in range(1, count + 1)]


def line(start, end, sag, radius=0.022, color="3A3050"):
    places, depths = hung(start, end, sag, 5)
    points = [start, *[[x, round(y - depth, 2), z] for (x, y, z), depth in zip(places, depths)], end]
    return {"tube": [[*point, radius] for point in points], "segments": 4, "steps": 1, "color": color}


def raft(width, length, *things):
    """On barrels. Whoever comes to stay brings his own ground."""
    return [box([width, 0.2, length], [0, 0.42, 0], ["4A3A48", "A8826A"], 0.04),
            *[box([0.05, 0.02, length - 0.1], [round(width * (i / 5 - 0.5), 2), 0.525, 0], "6A5054", 0.005)
              for i in range(1, 5)],
            *[{"group": [turned([[0.22, -0.4], [0.3, 0], [0.22, 0.4], [0, 0.4]], [0, 0, 0], ["5A3A34", "B07048"], 9,
                                40)],
               "turnX": 90, "move": [x * (width / 2 - 0.3), 0.14, z * (length / 2 - 0.45)]} for x in (-1, 1)
              for z in (-1, 1)],
            *things]


# ---- One for each chapter

def reed_lanterns():
    """1 The dike's first light of its own: reeds, bound to poles, and paper round the flames."""
    shapes, shines = [], []
    for way in (-1, 1):
        start, end = [way * 4.75, 2.1, 0], [way * 2.55, 2.1, 0]
        for x, y, z in (start, end):
            shapes += [rod([0.07, 0.05, 2.2], [x, 0, z], WOOD, 7),
                       {"blades": [9, 0.6, 0.35], "width": 0.05, "color": ["6A7A34", "E8C860"],
                        "move": [x, 0, z - 0.12]},
                       turned([[0.2, 0], [0.26, 0.32], [0, 0.28]], [x, 0, z - 0.12], ["7A3E34", "D0885A"], 9, 40)]
        shapes.append(line(start, end, 0.35))
        for (x, y, z), depth in zip(*hung(start, end, 0.35, 3)):
            shapes += [turned([[0.06, 0], [0.17, 0.1], [0.17, 0.24], [0.06, 0.34], [0, 0.34]], [x, y - depth - 0.36, z],
                              ["FF9A4A", "FFE0A0"], 8, 60, glow=0.9)]
            shines.append(shine(0.9, [x, round(y - depth - 0.2, 2), z - 0.1]))
    return thing("ReedLanterns", [0, 0, 8.62], shapes, shines)


def laid(shapes, y):
    """A new floor over an old one: feet stand on both."""
    return node("Floor", None, [mesh([pressed(shapes, y)])])


def mended_nets():
    """2 Whoever mends nets mends planks too: a new deck, with a painted rim."""
    fish = [{"capsule": [0.07, 0.03, 0.34], "segments": 6, "turnZ": 90, "turnY": 20 * i,
             "move": [0.1, 0.42, -0.7 + 0.12 * i], "color": ["5E8A9A", "C8E0E4"], "gloss": 1} for i in (-1, 0, 1)]
    deck = [planks(7.6, 12.9, 31, 0.1, ["746A62", "90847A"]),
            box([0.2, 0.03, 12.9], [3.9, 0, 0.1], PAINTED, 0.005, mirror=True),
            box([8, 0.03, 0.2], [0, 0, 6.5], PAINTED, 0.005)]
    return node("MendedNets", [0, 0, 2], children=[laid(deck, 0.022), node("Nets", [-3.75, 0, 5.95], children=[
        node(None, None, [round_collider(1)], include="@props/NetRack", rotation=[0, 8, 0], scale=0.95),
        node(None, None, [mesh([box([0.7, 0.34, 0.5], [0.1, 0.17, -0.7], ["38405E", "8490AC"], 0.03), *fish], True)])])])


def ships_bell():
    """3 It rang under water for years. Now it hangs, and says the hour to gulls."""
    bronze = ["6A4A2A", "E8B45A"]
    frame = [rod([0.08, 0.07, 1.9], [0.62, 0, 0], WOOD, 7, mirror=True),
             box([1.6, 0.14, 0.16], [0, 1.9, 0], ["4A3038", "B88A62"], 0.04),
             {"outline": [[-0.95, 0], [0.95, 0], [0, 0.42]], "thickness": 0.5, "bevel": 0.03, "move": [0, 1.96, 0],
              "color": ["2F5A6C", "7AC0B8"]}]
    bell = [turned([[0.42, -0.72], [0.36, -0.66], [0.27, -0.36], [0.2, -0.14], [0, -0.06]], [0, 0, 0], bronze, 16, 40,
                   gloss=1),
            turned([[0, -0.6], [0.42, -0.72]], [0, 0, 0], "4A3220", 16), ball(0.09, [0, -0.74, 0], bronze, 7)]
    return thing("ShipsBell", [-1.15, 0, 9.95], frame, [
        node("Swing", [0, 1.86, 0], [mesh(bell, True), sways(2, 11, 1.1)])], rotation=[0, 10, 0], scale=0.8)


def gas_lamps():
    """4 A piece of Gas Row: setts down to the water, two lamps whose light is friendly here, and a neighbour."""
    iron = ["1E2A3A", "4A6078"]
    lamp = [turned([[0.22, 0], [0.16, 0.16], [0.07, 0.24], [0.06, 2.5], [0.14, 2.56], [0, 2.6]], [2.05, 0, 7.5], iron,
                   8, 35),
            box([0.7, 0.05, 0.05], [2.05, 2.2, 7.5], iron, 0.01),
            turned([[0.11, 0], [0.19, 0.42], [0, 0.42]], [2.05, 2.6, 7.5], ["FFE8A8", "FFC860"], 6, 20, glow=1),
            turned([[0.26, 0], [0.1, 0.2], [0.04, 0.34], [0, 0.36]], [2.05, 3.02, 7.5], iron, 6, 30)]
    street = [slabs(2.6, 13.2, ["4E5A7A", "66749A"], z=0.2, seed=5, tile=0.66),
              box([0.2, 0.05, 13.2], [1.4, 0, 0.2], ["6E7898", "A0A8C0"], 0.02, mirror=True)]
    return thing("GasLamps", [0, 0, 2], [part | {"mirror": True} for part in lamp], [
        laid(street, 0.03), thing("House", [-4.7, -0.6, 11.6], [house([0, 0, 0], (2.4, 2.8, 2), ["5A4048", "B07868"], 1)]),
        *[light for way in (-1, 1) for light in (shine(1.7, [way * 2.05, 2.8, 7.4], "FFC060"),
                                                 shine(3, [way * 2.05, 0.05, 7.5], "FFB050", "40", False))]])


def harbour_light():
    """5 Small, and in no hurry to walk off."""
    tower = [{"rock": 1.1, "seed": 5, "crease": 30, "scale": [1, 0.55, 0.9], "move": [0, 0.1, 0],
              "color": ["2E3654", "7A86A8"]},
             turned([[0.62, 0.4], [0.58, 0.8]], [0, 0, 0], "F4ECE0", 12),
             turned([[0.58, 0.8], [0.52, 1.3]], [0, 0, 0], "D8503E", 12),
             turned([[0.52, 1.3], [0.46, 1.8]], [0, 0, 0], "F4ECE0", 12),
             turned([[0.46, 1.8], [0.41, 2.3]], [0, 0, 0], "D8503E", 12),
             turned([[0.41, 2.3], [0.56, 2.34], [0.56, 2.42], [0, 2.44]], [0, 0, 0], "F4ECE0", 12, 30),
             turned([[0.27, 2.42], [0.27, 2.82], [0, 2.82]], [0, 0, 0], ["FFE8A8", "FFD070"], 8, 20, glow=1),
             turned([[0.42, 2.82], [0.16, 3.08], [0.04, 3.3], [0, 3.32]], [0, 0, 0], ["8A2E30", "E86A4E"], 10, 30),
             box([0.22, 0.42, 0.06], [0, 0.62, -0.6], "4A3038", 0.02)]
    beam = {"type": "SoftShape", "lamp": True, "shape": "Glow", "color": "FFE0A050", "size": [0.9, 6.5]}
    return thing("HarbourLight", [4.7, SEA, 11], tower,
                 [shine(2, [0, 2.62, -0.3], "FFD080"),
                  node("Beam", [0, 2.62, 0], [{"type": "Rotation", "speed": 26}],
                       [node(None, None, [beam], rotation=[90, 0, 0])])])


def soup_kitchen():
    """6 A salt pan that boils something better, and a square for those who eat there: salt and copper."""
    pot = [box([0.9, 0.4, 0.8], [0, 0.2, 0], ["4A3A4A", "9A7A70"], 0.08),
           box([0.5, 0.22, 0.1], [0, 0.2, -0.38], "FF9A3C", 0.03, glow=1),
           turned([[0.36, 0], [0.5, 0.16], [0.48, 0.46], [0.54, 0.52], [0.46, 0.52], [0.44, 0.42]], [0, 0.4, 0],
                  ["7A3E2E", "F2A05A"], 14, 35, gloss=0.8),
           turned([[0.45, 0.84], [0, 0.85]], [0, 0, 0], "F0C070", 14),
           rod([0.03, 0.03, 0.9], [0.12, 0.8, 0], "E8C89A", 5, turnZ=-24), ball(0.06, [-0.16, 0.86, 0.1], "E86A4E", 6),
           ball(0.05, [-0.05, 0.86, -0.18], "7AC870", 6)]
    steam = {"type": "ParticleSystem", "rate": 1.6, "mostParticles": 7,
             "particles": {"from": "Circle", "radius": 0.2, "speed": [0.1, 0.2], "size": [0.35, 0.6],
                           "lifetime": [2, 3], "gravity": -0.2, "wind": [0.12, 0, 0.1], "turn": [0, 360],
                           "look": "Smoke", "cover": 0.8, "brightness": 1, "sizeOverLife": [[0, 0.5], [1, 1.7]],
                           "colors": ["F4ECE800", "F4ECE870", "F4ECE800"]}}
    r = 1.75
    square = [form([[r + 0.14, 0], [r, 0]], "3E4A68", 0, 44), stones(r * 0.62, r, 18, ["8A7068", "A88A78"], 0.01, 3),
              moulding(r, r + 0.16, ["7A4A34", "E0945A"], 0.01, segments=44), form([[r * 0.64, 0], [0, 0]], "46587A", 0.02, 32),
              *star(8, r * 0.6, r * 0.24, "E8DCD0", "A8A0B0", 0.03, 22.5), *star(4, r * 0.84, r * 0.2, "E89A5E", "A85E3E", 0.06)]
    return node("SoupKitchen", None, children=[laid(square, 0.036), thing("Kitchen", [4.15, 0, 6.95], pot, [
        node("Steam", [0, 1, 0], [steam]), shine(1.4, [0, 0.3, -0.6], "FF8A30"),
        node(None, None, [round_collider(1)])], rotation=[0, -16, 0])])


def market_stall():
    """7 It has come up for air, and stays open."""
    cloth = [box([0.36, 0.05, 1.5], [round(0.36 * (i - 2.5), 2), 0, 0], CLOTH[0] if i % 2 else "F4E6CC", 0.01)
             for i in range(6)]
    fruit = [ball(0.13, [round(-0.8 + 0.32 * i, 2), 1.32, -0.42 + 0.2 * (i % 2)], ("F2B544", "E86A4E", "7AC8B0")[i % 3],
                  6) for i in range(6)]
    return thing("MarketStall", [-4.5, SEA, 11.2],
                 raft(2.7, 2,
                      *[rod([0.05, 0.05, 1.9], [x * 1.02, 0.5, z], WOOD, 6) for x in (-1, 1) for z in (-0.62, 0.62)] +
                      [{"group": cloth, "turnX": -20, "move": [0, 2.5, -0.05]},
                       box([2, 0.72, 0.7], [0, 0.88, -0.36], ["3A2A38", "9A6A50"], 0.04), *fruit,
                       turned([[0.06, 0], [0.15, 0.1], [0.06, 0.3], [0, 0.3]], [0.7, 1.9, -0.7], FLAME, 7, 60,
                              glow=1)]),
                 [shine(1.3, [0.7, 2, -0.8])], shadow=False, rotation=[0, 20, 0])


def signal_flags():
    """8 A mile of rope, put to better use. They say: soup is ready."""
    colors, shapes = ("D8503E", "F4E6CC", "3E7AB8", "F2B544", "5AA88A"), []
    for k, z in enumerate((0, 3.2, 6.4)):
        start, end = [-2.15, 3, z], [2.15, 3, z + 1.2]
        shapes += [rod([0.06, 0.04, 3.1], [x, 0, at], WOOD, 6) for x, _, at in (start, end)] + [line(start, end, 0.5)]
        for i, ((x, y, at), depth) in enumerate(zip(*hung(start, end, 0.5, 8))):
            shapes.append({"outline": [[-0.18, 0], [0.18, 0], [0, -0.42]], "thickness": 0.02, "bevel": 0.004,
                           "turnX": 10 * (i % 3 - 1), "move": [x, round(y - depth, 2), at],
                           "color": colors[(i + k) % 5]})
    return thing("SignalFlags", [0, 0, 11.4], shapes)


def snowman():
    """9 He came with the winter, and missed the boat home."""
    white = ["9AB0D8", "F6FAFF"]
    return thing("Snowman", [4.2, SEA, 13.3],
                 [{"rock": 1.3, "seed": 2, "crease": 30, "scale": [1.1, 0.35, 1], "move": [0, 0.1, 0],
                   "color": ["6A9AC8", "E8F4FF"]},
                  ball(0.56, [0, 0.85, 0], white, 14), ball(0.42, [0, 1.55, 0], white, 14),
                  ball(0.31, [0, 2.1, 0], white, 14),
                  {"lathe": [[0.07, 0], [0, 0.36]], "segments": 6, "turnX": -90, "move": [0, 2.1, -0.28],
                   "color": "F2883E"},
                  ball(0.05, [0.11, 2.2, -0.27], "241C3C", 6, mirror=True),
                  *[ball(0.05, [0, y, z], "241C3C", 6) for y, z in ((1.7, -0.4), (1.5, -0.42))],
                  turned([[0.24, 0], [0.33, 0.04], [0.3, 0.13], [0, 0.13]], [0, 1.78, 0], "D8503E", 12, 40),
                  turned([[0.3, 0], [0.22, 0.34], [0, 0.34]], [0.02, 2.32, 0], ["5A6A88", "A8B8D0"], 10, 30, turnZ=-8),
                  {"tube": [[0.38, 1.6, 0, 0.035], [0.9, 2, -0.1, 0.025]], "segments": 5, "steps": 1, "mirror": True,
                   "color": "5A3E38"}],
                 shadow=False, rotation=[0, 14, 0])


def kelp_boxes():
    """10 Along the edge, watered from below."""
    leaves, shapes = ("2E7A5A", "5AA860", "8AC860"), []
    for k, x in enumerate((-0.9, 0.5, 1.9)):
        shapes += [box([1.3, 0.3, 0.34], [x, 0.27, 0], ["5A3A34", "C08058"], 0.04)]
        for i in range(7):
            a, turn = round(x - 0.54 + 0.18 * i, 2), 2.4 * i + k
            shapes.append({"tube": [[a, 0.35, 0, 0.06],
                                    [round(a + 0.1 * cos(turn), 2), 0.75, round(0.1 * sin(turn), 2), 0.07],
                                    [round(a + 0.3 * cos(turn), 2), 0.84 + 0.1 * (i % 3), round(0.24 * sin(turn), 2),
                                     0.02]],
                           "segments": 4, "steps": 2, "flat": 0.3, "color": leaves[(i + k) % 3]})
            if i % 3 == k % 3:
                shapes.append(ball(0.08, [a, 0.8, -0.06], "FFE08A", 6, glow=0.7))
    return thing("KelpBoxes", [0, 0, -4.56], shapes)


def tide_dial():
    """11 Round the lamp post: it is always high water, or nearly."""
    r = 1.72
    return thing("TideDial", [0, 0.03, 7],
                 [{"group": [form([[r, 0], [r * 0.56, 0.01]], "33586A", 0.03, 44),
                             moulding(r, r + 0.12, OLD_BRASS, 0.032, segments=44),
                             moulding(r * 0.52, r * 0.58, OLD_BRASS, 0.036, segments=32),
                             *[{"group": [box([0.15 if i % 3 == 0 else 0.06, 0.03, 0.36 if i % 3 == 0 else 0.22],
                                              [0, 0, 0], "F4DC9A", 0.006)],
                                "turnY": 30 * i,
                                "move": [round(r * 0.8 * sin(i * pi / 6), 3), 0.05,
                                         round(r * 0.8 * cos(i * pi / 6), 3)]} for i in range(12)]]}],
                 shadow=False)


def coral_walk():
    """12 As many steps as one needs to get to the lamp, over the square."""
    shapes = []
    for i, z in enumerate((-4, -3.1, -2.2, 2.2, 3.1, 4, 4.9)):
        for k, x in enumerate((-0.52, 0.04, 0.56)):
            shapes.append(turned([[0.34, 0], [0.3, 0.03], [0, 0.035]],
                                 [round(x + 0.06 * (-1) ** (i + k), 2), 0.036, round(z + 0.16 * (k % 2), 2)],
                                 ("A8686E", "B88A7C", "8E5C72", "B09A90")[(i + 2 * k) % 4], 9, 30, lobes=[5, 0.07],
                                 turnY=40 * (i + k)))
    return thing("CoralWalk", None, shapes, shadow=False)


def whale_gate():
    """13 He holds the way open. On still nights he hums."""
    jaw = {"tube": [[2.3, -0.1, 0, 0.24], [2.75, 1.8, 0, 0.23], [2.05, 3.7, 0, 0.18], [0.55, 4.9, 0, 0.11]],
           "segments": 8, "steps": 4, "mirror": True, "color": PALE}
    return thing("WhaleGate", [0, 0, 10.5],
                 [jaw, *barnacles([2.5, 0, -0.3]), *barnacles([-2.5, 0, -0.3], 1.2),
                  {"tube": [[0, 4.95, 0, 0.02], [0, 4.3, 0, 0.02]], "segments": 4, "steps": 1, "color": "4A3A48"},
                  turned([[0.08, 0], [0.2, 0.14], [0.08, 0.4], [0, 0.4]], [0, 3.9, 0], FLAME, 8, 60, glow=1)],
                 [shine(1.8, [0, 4.1, -0.1])])


def bottle_lights():
    """14 Letters that have arrived. The bottles were too pretty to throw back."""
    colors, shapes, shines = ("5CC88A", "F0A83E", "5C9CF0", "E87AA8"), [], []
    for i, (x, z) in enumerate([(side * x, z) for side in (-1, 1) for x, z in (
            (4.2, 5.6), (4.2, 8.3), (4.2, -4.2), (1.7, 10.4), (1.7, 13.6), (1.7, 16.8), (1.7, 20))]):
        light = colors[i % 4]
        shapes.append({"lathe": [[0.13, 0], [0.15, 0.2], [0.05, 0.34], [0.05, 0.48], [0, 0.48]], "segments": 8,
                       "crease": 40, "move": [x, 0.03, z], "color": light, "glow": [[0.9, 0], [0.2, 1]], "gloss": 1})
        shines.append(shine(0.9, [x, 0.2, z - 0.1], light))
    return thing("BottleLights", None, shapes, shines)


def tar_ship():
    """15 Scrubbed for a week. She is nearly brown."""
    def mast(z, height):
        sail = [[[x * k, round(1.5 * h, 2), round(0.3 - 0.9 * (h - 0.5) ** 2, 2)] for x in (-1, 0, 1)]
                for h, k in ((0, 1.1), (0.5, 1), (1, 0.85))]
        return [rod([0.09, 0.05, height], [0, 0.9, z], ["3A2A34", "8A6058"], 6), *[
            {"sheet": sail, "grid": [3, 4], "thickness": 0.03, "scale": [k, 1, 1], "move": [0, y, round(z - 0.1, 2)],
                "color": ["D8A088", "F8ECD8"]}
            for y, k in ((1.7, 1), (3.3, 0.75))[:2 if height > 4 else 1]]]
    return thing("TarShip", [-5.6, SEA, 20.6],
                 [*hull(6, 2.1, 1.5, [0, 0.5, 0], ["16141C", "3A3038", "7A5040"], 0, "7A5A50"), *mast(0.6, 4.6),
                  *mast(-1.6, 3.6),
                  *[ball(0.12, [x, 1.45, z], FLAME, 6, glow=1) for x in (-0.95, 0.95) for z in (-1.8, -0.4, 1)]],
                 [shine(1.8, [0, 1.6, z], strength="70") for z in (-2, 0.6)], shadow=False, rotation=[0, 158, 0])


def fallen_stars():
    """16 Whoever walks here looks down. They have been laid into the ground, and call nobody."""
    spots = ((-1.9, -2.9, 0.3), (1.7, -3.3, 0.24), (-3.7, 0.3, 0.26), (1.5, 1.6, 0.34), (-4.3, 3.4, 0.26), (-2.6, 5.8, 0.3),
             (2.7, 6.2, 0.26), (4.4, 0.9, 0.2))
    colors = "A89A80", "8C96A4", "A48E90"
    return thing("FallenStars", [0, 0.03, 0], [
        twinkle(size * 1.25, colors[i % 3], x, z, 0.03, 25 * i, 4 + i % 2) for i, (x, z, size) in enumerate(spots)],
        shadow=False)


def small_organ():
    """17 It plays when the weather does."""
    pipes = [part for i, height in enumerate((1.7, 2.3, 2.9, 2.3, 1.7))
             for part in pipe(0.19, height, [round(0.44 * (i - 2), 2), 0.9, 0.1], None, 9)]
    return thing("SmallOrgan", [5.1, SEA, 16.2],
                 raft(3, 2, *pipes, box([2.3, 0.6, 0.9], [0, 0.8, 0.1], ["2A2028", "7A4A3A"], 0.06),
                      box([1.7, 0.1, 0.4], [0, 0.98, -0.5], "F4ECE0", 0.02),
                      *[box([0.07, 0.05, 0.24], [round(0.17 * (i - 4), 2), 1.05, -0.42], "241C3C", 0.01)
                        for i in range(9)]),
                 [shine(2.4, [0, 2.6, -0.4], "A080FF", "60")], shadow=False, rotation=[0, -16, 0])


def smile_of_the_sea():
    """After the last lamp of all, in the middle of the square."""
    foam, r = "B8D0D4", 1.6
    face = [form([[r + 0.16, 0], [r * 0.9, 0]], "1A5E9A", 0.05, 44), moulding(r, r + 0.16, OLD_BRASS, 0.06, segments=44),
            form([[r, 0.01], [0, 0.01]], "2C6E8E", 0.055, 40), form([[r * 0.74, 0], [0, 0]], "3C8698", 0.07, 32),
            *[pressed([turned([[size, 0], [size - 0.06, 0.05], [0, 0.06]], [x, 0, z], foam, 10, 30)], 0.075)
              for x, z, size in ((-0.98, 0.82, 0.3), (-0.52, 1.14, 0.34), (0, 1.24, 0.38), (0.52, 1.14, 0.34),
                                 (0.98, 0.82, 0.3))]]
    for x in (-0.46, 0.46):
        face += [pressed([turned([[0.26, 0], [0, 0.01]], [0, 0, 0], "DCE0DC", 16)], 0.085) |
                 {"scale": [1, 1, 1.3], "move": [x, 0.085, 0.38]},
                 pressed([turned([[0.13, 0], [0, 0.01]], [0, 0, 0], "0A1E4A", 12)], 0.1) | {"move": [x * 0.86, 0.1, 0.42]}]
    smile = {"tube": [[round(0.62 * sin(a), 2), 0.08, round(-0.2 - 0.5 * cos(a), 2), 0.055] for a in
                      (-1.2, -0.8, -0.4, 0, 0.4, 0.8, 1.2)], "segments": 5, "steps": 2, "color": "0E4A7A"}
    return thing("SmileOfTheSea", [0, 0.03, 0], [*face, smile], shadow=False)


KEEPSAKES = (reed_lanterns, mended_nets, ships_bell, gas_lamps, harbour_light, soup_kitchen, market_stall, signal_flags,
             snowman, kelp_boxes, tide_dial, coral_walk, whale_gate, bottle_lights, tar_ship, fallen_stars, small_organ,
             smile_of_the_sea)


# The lanterns on both sides of the harbour, in the order in which their light is brought back: one pair with each chapter.
HARBOUR_LAMPS = ((2.1, 10.4), (4.6, 5.6), (2.1, 13.6), (4.6, 8.3), (5.2, 4), (5.2, 1.6), (5.2, -1.6), (4.6, -4.2), (2.1, 16.8))
ON_POST = 0.92


def dark_lanterns():
    return node("Lanterns", None,
                [mesh([part for x, z in HARBOUR_LAMPS for part in (
                    turned([[0.2, 0], [0.2, 0.05], [0, 0.06]], [x, ON_POST, z], ["4A3440", "8A7050"], 6, 30,
                           mirror=True),
                    turned([[0.12, 0], [0.17, 0.18], [0.12, 0.36], [0, 0.37]], [x, ON_POST + 0.05, z],
                           ["2C3056", "5A6490"], 6, 20, mirror=True),
                    turned([[0.23, 0], [0.08, 0.14], [0.03, 0.26], [0, 0.27]], [x, ON_POST + 0.4, z],
                           ["4A3440", "8A6A4A"], 6, 30, mirror=True))])])


def with_its_light(keepsake, lamp):
    """What a chapter leaves comes together with the light that was taken from there."""
    at, (x, z) = keepsake.pop("position", [0, 0, 0]), lamp
    spots = [[round(side * x - at[0], 2), round(ON_POST + 0.24 - at[1], 2), round(z - at[2], 2)] for side in (-1, 1)]
    flames = [turned([[0.15, -0.18], [0.2, 0], [0.15, 0.18], [0, 0.19]], spot, ["FFB54A", "FFF0C0"], 6, 20, glow=1)
              for spot in spots]
    glows = [node(None, spot,
                  [{"type": "SoftShape", "shape": "Glow", "color": "FFA848A0", "size": [1.8, 1.8],
                    "facesCamera": True}]) for spot in spots]
    pools = [node(None, [spot[0], round(0.07 - at[1], 2), spot[2]], [{"type": "SoftShape", "shape": "Glow", "color": "FFA04038",
                                                                     "size": [3.6, 3.6]}]) for spot in spots]
    return node(keepsake["name"], at, children=[keepsake | {"name": "Thing"}, node("Light", None, [mesh(flames)], glows + pools)])


def keepsakes():
    lit = [with_its_light(make(), lamp) for make, lamp in zip(KEEPSAKES, HARBOUR_LAMPS)]
    return node("Keepsakes", None, [{"type": "Keepsakes", "arrivalPrefab": "@KeepsakeComes"}], lit +
                [make() for make in KEEPSAKES[len(lit):]])


# ---- Who doesn't lead

def held(*shapes):
    return node("Held", None, [mesh(shapes)], active=False)


def company():
    """A place for each of them, named after what he does there. The first ones are taken first. Signs
    come between the chest and the stair and above the post, cards along the lower edge: there nobody stands."""
    rod_and_line = held({"tube": [[0, -0.1, -0.2, 0.03], [0, 0.5, 0.7, 0.022], [0, 0.9, 1.5, 0.012]], "segments": 5,
                         "steps": 2, "color": ["7A4A3A", "E0B070"]},
                        {"tube": [[0, 0.9, 1.5, 0.008], [0, -2.6, 1.6, 0.008]], "segments": 3, "steps": 1,
                         "color": "F4F0E8"},
                        ball(0.06, [0, -2.6, 1.6], "E8503E", 6))
    broom = held(rod([0.025, 0.025, 1.2], [0, -0.55, 0], "C89A68", 5),
                 turned([[0.16, -0.78], [0.05, -0.5], [0, -0.5]], [0, 0, 0], ["8A6A34", "E8C870"], 8, 40,
                        lobes=[8, 0.1]))
    needle = held(box([0.03, 0.22, 0.03], [0, 0.08, 0], "F2E6CC", 0.008))
    net = mesh([{"rock": 0.34, "seed": 3, "crease": 40, "roughness": 0.3, "scale": [1.3, 0.4, 0.8],
                 "move": [0, 0.08, 0.55], "color": ["6A7A6A", "C8D0A8"]},
                *[ball(0.08, [x, 0.2, z], "F2704A", 6) for x, z in ((-0.3, 0.5), (0.1, 0.7), (0.36, 0.46))]])
    around = round_collider(2.1)  # whoever walks up to the widest of them stands beside him
    crates = mesh([box([1.2, 0.6, 0.9], [0, 0.3, 0], ["4A3A48", "B08A66"], 0.04),
                   box([1, 0.4, 0.8], [0.04, 0.8, 0.02], ["5A4048", "C89A6A"], 0.04, turnY=9)])
    crate = mesh([box([0.9, 0.5, 0.8], [0, 0.25, 0], ["5A4048", "C89A6A"], 0.04)])
    return node("Company", None, [{"type": "LandingCompany"}, {"type": "LobbyOnly"}], [
        node("Mend", [-2.7, 0, 8], [around, crates],
             [needle, node("Seat", [0, 1, 0], [net])], active=False, rotation=[0, 166, 0]),
        node("Sweep", [-4.05, 0, 5.25], [around], [broom], active=False, rotation=[0, 150, 0]),
        node("Fish", [3.55, 0, 6.4], [around, crate],
             [rod_and_line, node("Seat", [0, 0.5, 0])], active=False, rotation=[0, 155, 0])])


# ---- Open Water

def lights_of_open_water():
    """Beside the way that leads there: a lamp for each that burns out there, and further out a boat for each hero."""
    lamps = [node(f"Lamp{i + 1}", [(-1.95, 1.95)[i % 2], 0, round(11.2 + 0.8 * (i // 2 + i // 6), 2)],
                  include="@WayLamp", active=False) for i in range(36)]
    boats = [node(f"Boat{i + 1}", [(-1, 1)[i % 2] * (3.1 + 0.55 * (i // 2 % 3)), SEA, round(14.3 + 1.1 * (i // 2), 2)],
                  include="@SeaLight", active=False, rotation=[0, 67 * (i + 1) % 360, 0]) for i in range(20)]
    return [node("Lamps", None, [{"type": "SeaLights", "forLamps": True}], lamps),
            node("Boats", None, [{"type": "SeaLights"}], boats)]
