"""One fight of each road is unlike all others, made for the room in which it takes place: it comes in turns, builds up to
a peak and lets go."""
from dataclasses import dataclass
from math import cos, sin, tau

from flocks import released
from template import node

FEW = 2  # of those before are left when the next ones come
WAYS = "Small", "Big", "Riding", "Marching", "Rolling", "Joined"
EXPERIENCE = 36  # as much as a flock brings, however many come


@dataclass
class Turn:
    """Who comes, and where by turns."""
    who: str
    places: tuple
    count: int = 1
    every: float = 0.4  # seconds
    wait: float = 0.2  # seconds after their turn has come
    few: int = FEW
    beside: bool = False  # they come with the ones before
    rows: float = 0  # seconds from one row to the next: who comes to the last place ends one
    at_once: int = 14
    effect: str = "Landing"

    @property
    def kind(self):
        return next((self.who.removeprefix(way) for way in WAYS if self.who.startswith(way)), self.who)


def both(*places):
    """To the left and to the right."""
    return tuple((side * x, z) for x, z in places for side in (-1, 1))


def around(x, z, wide, deep, count, start=0):
    """Clockwise, from ahead."""
    angles = [tau * (i + start) / count for i in range(count)]
    return tuple((round(x + wide * sin(angle), 2), round(z + deep * cos(angle), 2)) for angle in angles)


# ---- Those who keep to a way of their own, and those who share their health

RING = around(0, -0.9, 4.7, 7, 24)  # of the fair


def on_rails(small, way, speed):
    (x, z), *_ = way
    return node(None, None, [{"type": "RailMonster", "speed": speed,
                              "railNodePositionList": [[round(a - x, 2), 0, round(b - z, 2)] for a, b in way]}],
                [node("One", None, [{"type": "MonsterAI", "useStateList": []}], include=f"@Small{small}")])


OWN_WAYS = {
    "RidingBasketling": on_rails("Basketling", RING, 1.7),
    "MarchingWickling": on_rails("Wickling", [(0, 0), (0, -17)], 1.1),
    "RollingKnotling": on_rails("Knotling", [(0, 0), (0, -21)], 3.4),
    "RollingShardling": on_rails("Shardling", [(0, 0), (8.4, 0)], 2.6),
    "MarchingStarfoot": on_rails("Starfoot", [(0, 0), (0, -6.6)], 1.5),
    "RidingStarfoot": on_rails("Starfoot", around(0, 0, 3.3, 5, 20), 2.2),
    "RidingBilgemop": on_rails("Bilgemop", around(0, 0, 1.9, 2.8, 14)[::-1], 1.7),
    "JoinedFlickshrimp": node(None, None, [{"type": "GroupMonster", "shareCurrentHp": True, "shareCurrentHpInterval": 0.3}],
                              [node(f"One{i}", [x, 0, z], include="@Flickshrimp")
                               for i, (x, z) in enumerate(around(0, 0, 3, 3, 6))]),
}

LEFT, RIGHT = ((-4.4, -1), (-3.4, 3)), ((4.2, 2.4), (3.2, -2.4))  # of the cutter, over her rails
GRAVES = both((4.3, -3.6), (1.9, -1.2), (4.3, -1.2), (1.9, -3.6))
HOLDER = around(0, 0.6, 5, 6, 8, 0.5)
STEPS = tuple((x, 8) for x in (-3.2, -1.6, 0, 1.6, 3.2))
DOORS = both((1.5, -4.6))
LANES = tuple((x, 10.4) for x in (-3.4, 1.9, -1.9, 3.4))  # of the ropewalk
BEHIND_THE_WALL = both((1.6, -6.4))
STOMACH = around(0, 3.4, 3.6, 2.4, 6)
ACROSS = (-4.2, 4.4), (-4.2, 0.4), (-4.2, -3.4)  # the pane
KEYS = tuple((1.5 * i - 4.5, 3.2) for i in range(7))  # of the organ
HOURS = around(0, 4.2, 4.2, 3, 12, 1)
STANDS = {
    # They come over her rails: from one side, from the other, from both.
    2: [Turn("SmallMudskip", LEFT, 6), Turn("SmallMudskip", RIGHT, 6), Turn("Mudskip", RIGHT, 2, beside=True),
        Turn("SmallMudskip", LEFT + RIGHT, 10), Turn("Buoy", ((0, 6),), 2, beside=True),
        Turn("Kettlecrab", LEFT[:1] + RIGHT[:1], 2, few=3),
        Turn("BigKettlecrab", ((0.5, 5),), few=1), Turn("SmallMudskip", LEFT + RIGHT, 12, 0.3, 1.5, beside=True)],
    # He gets up again, larger, and each time more of the others do.
    3: [Turn("Honeyjar", ((0, 4),)), Turn("SmallKettlecrab", GRAVES, 4, beside=True),
        Turn("BigHoneyjar", ((-3, 3),), few=0), Turn("SmallKettlecrab", GRAVES, 6, beside=True),
        Turn("BigHoneyjar", ((3, 3),), few=0), Turn("Kettlecrab", GRAVES[2:4], 2, beside=True),
        Turn("BigHoneyjar", ((0, -2.6),), few=0), Turn("SmallKettlecrab", GRAVES, 12, 0.3, beside=True)],
    # The lamps fail, and what glows comes.
    4: [Turn("SmallBoater", HOLDER, 10), Turn("Boater", ((0, 5),), 2, beside=True),
        Turn("GaslightMoth", HOLDER[::3], 3, effect="LampsFail"), Turn("SmallHoneyjar", HOLDER, 10, wait=1.5, beside=True),
        Turn("Lampwisp", HOLDER[::2], 4, effect="LampsFail"), Turn("SmallHoneyjar", HOLDER, 10, wait=1.5, beside=True),
        Turn("BigFoghorn", ((0, 5),), few=1), Turn("SmallBoater", HOLDER, 16, 0.25, beside=True)],
    # Row behind row, in step, down to the one who stands below.
    5: [Turn("MarchingWickling", STEPS, 45, 0.05, rows=1.9, at_once=30),
        Turn("Wickling", both((2, 5)), 4, 4, 5, beside=True),
        Turn("BigLidcrab", ((0, 5),), few=6), Turn("MarchingWickling", STEPS, 15, 0.05, rows=1.5, beside=True),
        Turn("Wickling", both((2, 5)), 2, wait=2, beside=True)],
    # Out of the fire doors, behind whoever has gone past them.
    6: [Turn("Cinderskip", both((2.6, 4)), 2),
        Turn("SmallSaltcube", DOORS, 12),
        Turn("BigLadler", ((0, 6),)), Turn("SmallSaltcube", DOORS, 12, wait=2, beside=True),
        Turn("Cinderskip", DOORS, 2, few=0), Turn("SmallSaltcube", both((3, 6)), 10, 0.3, beside=True)],
    # The merry-go-round stops for nobody.
    7: [Turn("Brolly", both((2, 2)), 2), Turn("RidingBasketling", RING[:1], 20, 1.3, at_once=10, beside=True),
        Turn("Scalepan", both((2, 2)), 2, few=0), Turn("Basketling", both((2, -3)), 2, beside=True),
        Turn("BigScalepan", ((0, 3),), few=0)],
    # Somebody at the far end sends them rolling down all lanes.
    8: [Turn("BigBlockeye", ((0, 9),)), Turn("RollingKnotling", LANES, 24, 0.6, beside=True),
        Turn("BigBlockeye", ((0, -9),), few=0), Turn("RollingKnotling", LANES, 8, 0.4, beside=True),
        Turn("Knotling", both((2.4, 0)), 2, wait=1.5, beside=True)],
    # Before the walls of the fort, then behind them, then both.
    9: [Turn("SmallFrostmitt", both((2, 6), (4, 3)), 10),
        Turn("SmallFrostmitt", BEHIND_THE_WALL, 6), Turn("Frostmitt", ((3, 5),), beside=True),
        Turn("SmallFrostmitt", BEHIND_THE_WALL, 8), Turn("Hangfrost", ((-3, 5),), beside=True),
        Turn("BigHangfrost", ((0, 6),), few=1),
        Turn("SmallFrostmitt", both((4, 3)) + BEHIND_THE_WALL, 12, 0.3, beside=True)],
    # In the hothouse each crop is larger than the one before.
    10: [Turn("SmallCangoose", both((2.4, 5), (2.4, 0), (2.4, -3.6)), 10, 0.3),
         Turn("Cangoose", both((2.4, 5), (2.4, 0)), 4), Turn("BigKelpreed", both((2.4, 4)), 2, few=1)],
    # Each hour one more comes, and the clock runs ever faster.
    11: [Turn("SmallCogling", HOURS, 12, 0.8),
         Turn("SmallCogling", HOURS, 12, 0.35), Turn("Cuckoo", HOURS[5::6], 2, beside=True),
         Turn("BigCuckoo", HOURS[-1:]), Turn("SmallCogling", HOURS, 12, 0.2, beside=True)],
    # They share one life, and fall together.
    12: [Turn("SmallFlickshrimp", both((3.4, 3), (3.4, -3)), 8), Turn("JoinedFlickshrimp", ((0, 0),)),
         Turn("SmallFlickshrimp", both((3.4, 3), (3.4, -3)), 12, 0.2, few=0)],
    # Whoever was swallowed since the first chapters comes back up.
    13: [Turn("SmallPuddle", STOMACH, 8, 0.3), Turn("SmallBuoy", STOMACH, 8, 0.3), Turn("Buoy", STOMACH[::3], 2, beside=True),
         Turn("SmallBoater", STOMACH, 8, 0.3), Turn("Boater", STOMACH[::2], 3, beside=True),
         Turn("BigJawharp", STOMACH[:1]), Turn("SmallRibling", STOMACH, 14, 0.3, 1.5, beside=True)],
    # They roll from edge to edge, and whoever sends them shoots in between.
    14: [Turn("Corkpop", both((2.4, 5)), 2), Turn("RollingShardling", ACROSS, 21, 0.6, beside=True),
         Turn("BigCorkpop", ((0, 5),), few=0), Turn("RollingShardling", ACROSS, 12, 0.4, beside=True)],
    # One broadside from the left, one from the right, then the largest gun.
    15: [Turn("Gunling", ((-4, 4), (-4, -3)), 2), Turn("SmallBilgemop", both((2, 6)), 8, beside=True),
         Turn("Gunling", ((4, 4), (4, -3)), 2), Turn("Tarling", ((0, 6),), beside=True),
         Turn("BigGunling", ((0, 6),)), Turn("SmallBilgemop", both((2, 6), (4, -3)), 12, 0.3, beside=True)],
    # Two orbits turn against each other around somebody strong.
    16: [Turn("Moonsnail", ((0, 0),)), Turn("RidingBilgemop", ((0, 2.8),), 12, 0.8, beside=True),
         Turn("RidingStarfoot", ((0, 5),), 16, 0.8, beside=True),
         Turn("BigMoonsnail", ((0, 0),), few=0), Turn("Tailstar", both((3, 2)), 2, wait=2, beside=True)],
    # A scale up, a scale down, then chords.
    17: [Turn("MarchingStarfoot", KEYS, 7, 0.3), Turn("MarchingStarfoot", KEYS[::-1], 7, 0.3, few=4),
         Turn("Forkling", both((3, 2)), 2, few=4), Turn("MarchingStarfoot", KEYS, 14, 0.02, rows=2, beside=True),
         Turn("BigBellowsling", ((0, 3),)), Turn("MarchingStarfoot", KEYS, 21, 0.02, rows=2, beside=True)],
}


def kinds(chapter):
    return sorted({turn.kind for turn in STANDS[chapter]})


def experience(chapter):
    """What the map adds to that of those who fall there."""
    return EXPERIENCE - 2 * sum(turn.count for turn in STANDS[chapter])


def template(chapter, turns):
    """Each turn waits for the one before it, but not for those who come beside that one."""
    parts, before, last = [], None, None
    for i, turn in enumerate(turns):
        if not turn.beside:
            before, last = last, f"Turn{i}"
        more = {"follows": before, "mostLeft": turn.few} if before else {}
        parts.append(released(turn.who, turn.places, turn.count, turn.at_once, turn.wait, f"Turn{i}",
                              defaultSpawnInterval=turn.every, defaultSpawnLoopInterval=turn.rows or turn.every,
                              spawnEffectPrefab=f"@{turn.effect}", **more))
    says = [{"type": "RoadSign", "uiStringKey": f"Stand_{chapter}"},
            {"type": "TweenAnimation", "property": "Scale", "from": [1, 1, 1], "to": [1, 1, 1], "duration": 4,
             "complete": [["Sign.SetActive", False]]}]
    return node(None, None, (), [*parts, node("Sign", None, says)])


def templates():
    """Of each stand, and of those who keep to a way of their own there."""
    yield from OWN_WAYS.items()
    for chapter, turns in STANDS.items():
        yield f"Stand{chapter}", template(chapter, turns)
