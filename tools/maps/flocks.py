"""How small ones come: where they stand, in front of the player who comes from below. Some go on from there."""
from math import cos, dist, pi, sin, tau

from template import node

RAIL_SPEED, WAVE = 1.6, 2.6  # metres a second; seconds from one to the next


def wedges(count):
    """As geese fly, one wedge behind the other."""
    wings = [0, -1, 1, -2, 2, -3, 3]
    return [(1.05 * wings[i % 7], 2 + 2.2 * (i // 7) + 1.1 * abs(wings[i % 7])) for i in range(count)]


def pincers(count):
    """Two bands, one at each side of the way."""
    return [((-1) ** i * (3 + 1.4 * (i // 2 % 2)), (1.8, 3.2, 6.5, 8)[i // 4]) for i in range(count)]


def wall(count, z=1.8):
    """Two rows before somebody strong."""
    return [(1.35 * (i // 2 - (count // 2 - 1) / 2), z + 1.2 * (i % 2)) for i in range(count)]


def horns(count):
    """Half a ring around somebody strong, open towards the player."""
    angles = [pi * (i / (count - 1) - 0.5) for i in range(count)]
    return [(4.2 * sin(angle), 2.6 + 5.4 * cos(angle)) for angle in angles]


# ---- Round and round: each goes on to the place of the next

def along(corners, count):
    """As many places, equally far apart, on a closed way."""
    sides = list(zip(corners, [*corners[1:], corners[0]]))
    step = sum(dist(*side) for side in sides) / count
    places, at = [], 0
    for start, end in sides:
        length = dist(start, end)
        while at < length and len(places) < count:
            places.append(tuple(a + (b - a) * at / length for a, b in zip(start, end)))
            at += step
        at -= length
    return places


def belt(count):
    """Two files that pass each other, across the way."""
    return [along([(-4.6, 2.2), (4.6, 2.2), (4.6, 3.6), (-4.6, 3.6)], count)]


def wheels(count):
    """They roll towards the player and back, left and right of the way."""
    right = along([(0.8, 1.6), (0.8, 5.4), (2.9, 5.4), (2.9, 1.6)], count // 2)
    return [right, [(-x, z) for x, z in right]]


def carousel(count):
    """Around somebody strong."""
    return [[(2.9 * sin(tau * i / count), 4.8 + 2.9 * cos(tau * i / count)) for i in range(count)]]


def rails(way, count, small):
    return node(None, None, (), [
        node(None, None, [{"type": "RailMonster", "speed": RAIL_SPEED, "railNodePositionList": [
            [round(x, 2), 0, round(z, 2)] for x, z in places[i:] + places[:i]]}],
             [node("One", None, [{"type": "MonsterAI", "useStateList": []}], include=f"@Small{small}")])
        for places in way(count) for i in range(len(places))])


# ---- One after the other

def released(who, places, count, at_once, delay, name=None, **more):
    """In these places by turns."""
    above = f"{name}/" if name else ""
    return node(name, None, [
        {"type": "SequentialMonster", "spawnPrefab": f"@{who}", "spawnEffectPrefab": "@Landing",
         "totalCount": count, "startDelay": delay, "defaultSpawnInterval": 0.3, "defaultSpawnLoopInterval": 0.5,
         "maxAliveMonsterCount": at_once, "listSpawnPositionInfo": [f"{above}Place{n}" for n in range(len(places))]} | more],
        [node(f"Place{n}", [x, 0, z], rotation=[0, 180, 0]) for n, (x, z) in enumerate(places)])


WAVE_SIDES = [(0, 6.6), (2, 6), (-2, 6)], [(-5.3, -2.7), (-4.5, 1.8)], [(5.3, -2.7), (4.5, 1.8)]


def waves(_, count, small):
    """From ahead, from the left, from the right."""
    return node(None, None, (), [
        released(f"Small{small}", places, (count + 2 - i) // 3, count, WAVE * i, f"Wave{i}")
        for i, places in enumerate(WAVE_SIDES)])


# From chapter to chapter another one, for a flock and for those who follow somebody strong: what one does against them is
# never the same in two chapters in a row.
FLOCKS, COMPANIES = (waves, wedges, belt, wheels, pincers), (wall, carousel, horns)
MOVING = {waves: waves, belt: rails, wheels: rails, carousel: rails}


def template_of(way, count, small):
    return f"{way.__name__.title()}{count}{small}"
