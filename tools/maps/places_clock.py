"""11 The Tide Clock: a sandbank that is the face of a clock, as far as one can see of it. The sea winds it up twice a day."""
import random
from functools import partial
from math import acos, asin, cos, degrees, hypot, radians, sin

from arenas import raised
from dressing import LANE, bank, fence, piece, thing
from pieces import mesh
from shapes import around, ball, box, circle, disc, form, moulding, patch, pressed, rod, turned
from template import node

SAND, BRASS, DULL = ["847C6C", "968C78"], ["7A5A2C", "EFC66A"], ["5C5040", "8A7A56"]
WORN = ["4C4434", "94805A"]  # among those who fight
DIAL, STEEL = "38707C", ["3E4E66", "9AB0C4"]
AXIS, NUMBERS, MINUTES = 10.5, 10.5, 13.5  # metres: from the way to the middle of the face, and from there to what is on it
NUMERALS = ("XII", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X", "XI")
SIGNS = dict(I=(0.34, [[0, -1, 0, 1]]), V=(0.95, [[-0.4, 1, 0, -1], [0.4, 1, 0, -1]]), X=(0.95, [[-0.4, 1, 0.4, -1], [0.4, 1, -0.4, -1]]))


def numeral(hour, size, color, thick=0.17):
    """Flat, its foot towards oneself."""
    text = NUMERALS[hour % 12]
    width = sum(SIGNS[sign][0] for sign in text)
    x, lines = -width / 2, [[-width / 2, end, width / 2, end] for end in (-1, 1)]
    for sign in text:
        wide, strokes = SIGNS[sign]
        lines += [[a + x + wide / 2, b, c + x + wide / 2, d] for a, b, c, d in strokes]
        x += wide
    return {"strokes": [[round(size * value, 2) for value in line] for line in lines], "width": thick * size, "depth": 0.02,
            "turnX": 90, "color": color}


def around_dial(shape, radius, turn, y=0.0):
    """`turn` in degrees: where the hand of a clock would point."""
    return {"group": [shape], "turnY": round(turn, 1), "move": [round(radius * sin(radians(turn)), 2), y,
        round(radius * cos(radians(turn)), 2)]}


def arc(inner, outer, middle, room, color, y):
    """As much of a ring as has room, to both sides of where a hand would point: how near to its middle, how far ahead."""
    near, ahead = room
    reaches = [(asin(min(1, ahead / radius)), acos(near / radius)) for radius in (outer, inner)]
    corner = degrees(acos(near / hypot(near, ahead)))
    edge = []
    for (along, across), radius, way in zip(reaches, (outer, inner), (1, -1)):
        reach = degrees(min(along, across))
        count = max(2, round(reach / 3))
        edge += [(radius, way * reach * (2 * i / count - 1)) for i in range(count + 1)]
        if reaches[0][0] < reaches[0][1] and reaches[1][1] < reaches[1][0]:  # it fills the floor's corner
            edge.append((hypot(near, ahead), way * corner))
    return {"outline": [around_dial({}, radius, middle + turn)["move"][::2] for radius, turn in edge], "thickness": 0.02,
            "bevel": 0.004, "turnX": 90, "move": [0, y, 0], "color": color}


def face(width, length, z, side):
    """As much of it as lies on a floor: three o'clock is there, or nine."""
    half, end, middle, shapes = width / 2, length / 2, 90 * side, []
    for inner, outer, color, y in ((8.6, 12.4, DIAL, 0.004), (8.44, 8.6, DULL, 0.012), (12.4, 12.56, DULL, 0.012),
                                   (14.5, 14.66, DULL, 0.012), (5.5, 5.66, DULL, 0.012)):
        if inner > AXIS - half:
            shapes.append(arc(inner, outer, middle, (AXIS - half, end), color, y))
    for minute in range(-10, 11):
        turn = middle + 6 * minute
        for radius, shape, room in ((MINUTES, box([0.3 if minute % 5 == 0 else 0.12, 0.02, 1], [0, 0, 0], DULL, 0.004), 0.4),
                                    (NUMBERS, numeral(round(turn / 30), 1.2, DULL), 1.1))[:1 if minute % 5 else 2]:
            put = around_dial(shape, radius, turn, 0.018)
            x, _, at = put["move"]
            if abs(x - side * AXIS) < half - room and abs(at) < end - room:
                shapes.append(put)
    return {"group": shapes, "move": [-side * AXIS, 0, z]}


def ripples(width, length, seed):
    """What the last wave has drawn."""
    dice, shapes = random.Random(seed), []
    for i in range(round(width * length / 5)):
        x, z, reach = dice.uniform(-0.5, 0.5) * (width - 2.4), dice.uniform(-0.5, 0.5) * (length - 0.6), dice.uniform(0.4, 1.3)
        bend = dice.uniform(0.05, 0.12) * reach
        edge = [(-reach, -bend), (-reach * 0.4, bend * 0.5), (reach * 0.4, bend * 0.5), (reach, -bend), (reach * 0.4, bend * 0.5 + 0.09),
                (-reach * 0.4, bend * 0.5 + 0.09)]
        shapes.append({"outline": [[round(x + a, 2), round(z + b, 2)] for a, b in edge], "thickness": 0.012, "bevel": 0.003, "turnX": 90,
                       "color": ("A49A84", "7C7464")[i % 2]})
    return shapes


def clock_ground(width, length, z, seed):
    shapes = [bank(width, length, ["4A5A66", "A08E6E"], z, 1.12),
              {"sand": [width, length], "tile": 0.8, "tint": SAND, "move": [0, 0, z]},
              {"group": ripples(width, length, seed), "move": [0, 0, z]}]
    if width <= LANE:
        return shapes + [box([0.14, 0.03, length], [1.9, 0.01, z], DULL, 0.01, mirror=True),
                         *[box([0.5, 0.03, 0.1 if i % 5 else 0.26], [1.62, 0.01, z + i - length / 2 + 0.5], DULL, 0.01, mirror=True)
                           for i in range(int(length))]]
    return shapes + [face(width, length, z, 1 if width % 4 else -1)]


def cog(teeth, radius, thickness, color, **more):
    return {"gear": [teeth, round(radius * 0.84, 2), radius], "thickness": thickness, "bevel": 0.03, "color": color, **more}


def wheels():
    return [piece(f"ClockCog{i}", [{"group": [cog(teeth, r, 0.16, color), ball(r * 0.26, [0, 0, 0], BRASS, 8, scale=[1, 1, 0.6])],
        "turnY": 90, "turnX": lean, "move": [0, r * up, 0]}]) for i, (teeth, r, up, lean, color) in enumerate((
            (12, 0.75, 0.3, 0, BRASS), (9, 0.5, 0.5, 14, STEEL), (14, 0.9, 0.1, -8, ["4E6A62", "9AC0A8"]), (10, 0.55, 0.35, 0, BRASS)))]


def clock_edge(width, length):
    """Wheels that have come up out of the sand, and the chain that they wind."""
    return fence(width, length, 1.7, wheels(), [(0.3, 0.06, "B89A5A")], 0.16, out=0.5)


def hourglass(radius, height, metal):
    """Sand on both ends, and more of it below."""
    r, h = radius, height
    half = [[r * 0.78, h * 0.1], [r * 0.8, h * 0.26], [r * 0.5, h * 0.42], [r * 0.1, h * 0.5]]
    glass = half + [[x, h - y] for x, y in half[::-1]]
    lid = turned([[r, 0], [r + 0.04, h * 0.02], [r + 0.04, h * 0.04], [r * 0.93, h * 0.05], [r * 0.93, h * 0.08], [r, h * 0.1],
        [r * 0.82, h * 0.1], [r * 0.78, h * 0.085], [r * 0.3, h * 0.085], [r * 0.26, h * 0.11], [0, h * 0.12]], [0, 0, 0], metal, 22, 35, gloss=1)
    column = turned([[0.07, 0], [0.035, h * 0.12], [0.06, h * 0.4], [0.035, h * 0.68], [0.07, h * 0.8]], [0, h * 0.1, r * 0.88], metal, 7, 50, gloss=1)
    return [lid, lid | {"turnX": 180, "move": [0, h * 0.1, 0]}, lid | {"move": [0, h * 0.9, 0]}, column | {"ring": 5},
            *[around(ball(r * 0.07, [0, h * y, r * 0.66], metal[1], 6), 10, [0, 0, 0]) for y in (0.985,)],
            turned([[r * 0.72, h * 0.1], [r * 0.72, h * 0.24], [0, h * 0.4]], [0, 0, 0], ["846E4A", "B8A078"], 12, 40),
            turned([[0, h * 0.53], [r * 0.5, h * 0.62], [0, h * 0.62]], [0, 0, 0], ["846E4A", "B8A078"], 12, 40),
            node("Glass", None, [{"type": "MeshRenderer", "castShadow": False, "materials": [{"shader": "Shield",
                "_TintColor": "7EA8B8"}], "mesh": [{"lathe": [[round(x, 3), round(y, 3)] for x, y in glass], "segments": 16, "crease": 80}]}])]


def clock_pillar(diameter, metal=WORN):
    return hourglass(diameter / 2, 1.1 + diameter * 0.5, metal)


def clock_block(width, depth, metal=WORN):
    """A drawer of the works: what turns in it still turns."""
    count = max(2, round(width / depth))
    step = width / count
    return [box([width, 0.8, depth], [0, 0.4, 0], ["2E4450", "5E8490"], 0.07), box([width + 0.04, 0.1, depth + 0.04], [0, 0.76, 0], metal, 0.03),
            box([width - 0.2, 0.04, depth - 0.2], [0, 0.81, 0], "22343E", 0.01)] + [
        {"group": [cog(10 + 2 * (i % 2), min(step * 0.56, depth * 0.46), 0.1, (metal, ["3A4654", "68788A"])[i % 2], turnX=90),
                   ball(0.1, [0, 0.05, 0], metal[1], 7)], "move": [round(step * (i - (count - 1) / 2), 2), 0.92 + 0.09 * (i % 2), 0]} for i in range(count)]


def alarm_clock():
    """Nobody has turned it off."""
    return [{"group": [turned([[0.3, -0.1], [0.33, 0], [0.3, 0.1], [0, 0.12]], [0, 0, 0], WORN, 16, 35, turnX=-90),
                       turned([[0.25, 0], [0, 0.02]], [0, 0, -0.11], "A09A88", 14, 30, turnX=-90)], "turnX": 24, "move": [0, 0.34, 0]},
            ball(0.11, [0.15, 0.68, 0.1], ["3A5660", "64868E"], 8, mirror=True), rod([0.04, 0.03, 0.3], [0.16, 0, 0], "7A5A2C", 5, mirror=True)]


def clock_arena(radius):
    """The small face, for those who want to know it exactly."""
    r = radius
    return raised(0.045, [form([[r + 0.46, 0], [r - 0.1, 0]], "4A4638", 0.015), moulding(r - 0.02, r + 0.36, ["7A5A2C", "D8B060"], 0.025),
        form([[r, 0], [0, 0.02]], DIAL, 0.02), form([[r * 0.93, 0], [r * 0.62, 0.01]], "8E9488", 0.028),
        *[around_dial(box([0.26 if i % 5 == 0 else 0.09, 0.02, r * 0.06], [0, 0, 0], "4A5658", 0.004), r * 0.89, 6 * i, 0.05) for i in range(60)],
        *[around_dial(numeral(hour, r * 0.085, "3E4C52", 0.2), r * 0.745, 30 * hour, 0.05) for hour in range(12)],
        moulding(r * 0.57, r * 0.62, ["7A5A2C", "D8B060"], 0.035, segments=48),
        around({"outline": [[0, r * 0.54], [r * 0.05, r * 0.3], [0, r * 0.2], [-r * 0.05, r * 0.3]], "thickness": 0.02, "bevel": 0.005,
            "turnX": 90, "move": [0, 0.04, 0], "color": "6E8890"}, 12, [0, 0, 0]),
        moulding(r * 0.13, r * 0.19, ["7A5A2C", "D8B060"], 0.05, segments=32), form([[r * 0.14, 0], [0, 0.04]], "5E4A2C", 0.045, 24)])


def clock_pit(radius, outside, inside, band):
    """Where the key goes in. Something else came out."""
    r = radius
    return raised(0.04, [patch(r * 1.02, "5E5442", 0, 5, 0.05), {"gear": [28, round(r * 0.78, 2), round(r * 0.88, 2)], "thickness": 0.03,
        "bevel": 0.01, "turnX": 90, "move": [0, 0.03, 0], "color": "8E7440"}, form([[r * 0.72, 0], [0, 0.04]], DIAL, 0.045, 44),
        moulding(r * 0.62, r * 0.68, ["7A5A2C", "D8B060"], 0.05, segments=44), moulding(r * 0.24, r * 0.33, ["7A5A2C", "D8B060"], 0.06, segments=32),
        form([[r * 0.25, 0], [0, 0]], "1E2A32", 0.055, 24), box([r * 0.12, 0.02, r * 0.5], [0, 0.065, -r * 0.34], "1E2A32", 0.005),
        around(pressed([ball(0.16, [0, 0.3, r * 0.5], "D8B060", 7)], 0.05), 8, [0, 0, 0])])


def pendulum():
    """It still counts the tides."""
    bob = [rod([0.07, 0.07, 3.3], [0, -3.3, 0], BRASS, 7), {"group": [turned([[0, -0.14], [0.8, -0.08], [0.86, 0], [0.8, 0.08], [0, 0.14]],
        [0, 0, 0], ["B07A2E", "FFDC80"], 22, 30, gloss=1), turned([[0.42, -0.2], [0.5, -0.18], [0.42, 0.2]], [0, 0, 0], STEEL, 18, 30)],
        "turnX": 90, "move": [0, -3.5, 0]}]
    return [thing("Pendulum", [-4.1, -1.2, 14.8], [
        box([0.34, 5.2, 0.5], [1.55, 2.6, 0], ["2E4450", "6E98A4"], 0.07, mirror=True), box([3.9, 0.5, 0.8], [0, 5.2, 0], ["2E4450", "6E98A4"], 0.08),
        {"outline": [[-1.9, 0], [1.9, 0], [0, 1.2]], "thickness": 0.6, "bevel": 0.06, "move": [0, 5.4, 0], "color": ["2E4450", "6E98A4"]},
        {"group": [disc(0.62, [0, 0, 0], "F4EEDC", 20, 0.08), circle(0.62, 0.1, [0, 0.04, 0], "EFC66A", 24)], "turnX": -90, "move": [0, 5.85, -0.3]},
        box([0.06, 0.42, 0.05], [0, 6.03, -0.42], "2A3440", 0.01), box([0.3, 0.06, 0.05], [0.13, 5.85, -0.42], "2A3440", 0.01),
        box([4.2, 0.5, 1.4], [0, 0.2, 0], ["4A5A66", "A08E6E"], 0.1)], [
        node("Swing", [0, 5, -0.2], [mesh(bob, True), {"type": "TweenAnimation", "property": "Rotation", "from": [0, 0, -17], "to": [0, 0, 17],
            "duration": 1.6, "ease": "inOutSine", "loops": -1, "pingPong": True}])], scale=0.82)]


def great_wheel():
    """Half of it looks out of the sea."""
    spokes = [cog(22, 2.6, 0.4, BRASS), turned([[0.5, -0.3], [0.5, 0.3], [0, 0.36]], [0, 0, 0], STEEL, 12, 30, turnX=-90)]
    return [thing("Wheel", [4.7, -1.3, 16.4], [], [node("Turning", None, [mesh(spokes, True), {"type": "Rotation", "speed": 9}],
        rotation=[0, 0, 0])], rotation=[0, 24, 0])]


# ---- What lies on the ground

def works():
    """Laid out in order. Nobody came to put them together again."""
    return [shape for x, z, teeth, r, color in ((-4.1, -6.2, 18, 1.7, "746646"), (-2.3, -4, 10, 0.9, "5E7480"), (4.2, -3.4, 20, 1.9, "6E8078"),
        (-4, 1.6, 14, 1.3, "5E7480"), (2.2, -1.4, 9, 0.8, "746646"), (4.2, 3.4, 16, 1.5, "746646"), (-4.1, 6.2, 19, 1.8, "6E8078")) for shape in (
        cog(teeth, r, 0.05, color, turnX=90) | {"move": [x, 0.05, z]}, circle(r * 0.55, 0.09, [x, 0.075, z], "8A7A56", 28),
        disc(r * 0.16, [x, 0.07, z], "3E4440", 12, 0.02))]


def pools():
    """The tide has only just left."""
    return [shape for i, (x, z, r) in enumerate(((-3.9, -6, 1.6), (3.9, -3.4, 1.9), (-3.8, 0.6, 1.5), (4, 3.8, 1.4), (-4, 6.8, 1.7))) for shape in (
        patch(r + 0.22, "A09274", 0.05, i, 0.12), patch(r, "3E6678", 0.062, i, 0.12), patch(r * 0.62, "5A8898", 0.072, i + 4, 0.2))] + [
        {"lathe": [[0.16, 0], [0.12, 0.05], [0, 0.1]], "segments": 8, "lobes": [8, 0.02], "scatter": [34, 10.4, 19, 4], "move": [0, 0.04, 0],
         "color": ["8A7A78", "CFC0AC"]}]


def hands():
    """The old pair. They were too slow."""
    def hand(length, x, z, turn, color):
        tip = [[0, length], [0.34, length * 0.74], [0.12, length * 0.62], [0.16, 0], [0.34, -0.5], [0, -1]]
        return {"group": [{"outline": tip + [[-a, b] for a, b in tip[-2:0:-1]], "thickness": 0.03, "bevel": 0.008, "turnX": 90, "color": color},
                          circle(0.34, 0.12, [0, 0.02, 0], "A89258", 20)], "turnY": turn, "move": [x, 0.06, z]}
    return [hand(8.4, -4, -7, 34, "42545E"), hand(5.6, 4, 6.4, 222, "5E4E36"), *[around_dial(numeral(hour, 0.7, "8E7E58"), r, turn, 0.05)
        for hour, r, turn in ((4, 4.4, 70), (8, 4.6, 255), (11, 5.6, 318))]]


CLOCK_FAR = partial(clock_pillar, metal=BRASS), partial(clock_block, metal=BRASS)  # beyond the gate they shine
CLOCK_SIGHTS = (works, pools, hands)
