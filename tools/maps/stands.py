"""Two fights of a road are unlike all others, made for the room in which they take place. The long one comes in turns, builds
up to a peak and lets go; the short one, in the other half of the road, asks for something else than to strike whoever is
nearest: its foes come until that is done, and then fall together."""
from math import cos, sin, tau

from arrivals import ARRIVALS
from bold import with_bold_turn
from flocks import released
from stand_things import MARK, carried_light, dark_lamps, sand, stall, weight
from template import node
from turns import Turn, around, both, on_rails

# As much as a flock brings, two strong ones, or the parade where a road begins, however many come.
EXPERIENCE = dict(S=36, T=24, W=29)


# ---- Those who keep to a way of their own, and those who share their health

SPOKES = [around(0, -0.9, 4.7 * part, 7 * part, 24) for part in (0.4, 0.6, 0.8, 1)]  # of the merry-go-round

STRIPES = [(round(5.2 * sin(tau * i / 5), 2), round(0.4 + 6.2 * cos(tau * i / 5), 2)) for i in range(5)]  # of the urchin

PARADE = (1, 7), (1, 4), (1, -3), (0.6, -3.9), (-0.3, -3.9), (-0.7, -3), (-0.7, 6.4), (0.2, 7.4)  # between the haycocks
FLAG = {"type": "MeshRenderer", "mesh": [
    {"cylinder": [0.035, 0.03, 1.5], "segments": 6, "color": "F0D0A0"},
    {"outline": [[0, 1.5], [0.75, 1.25], [0, 1]], "thickness": 0.04, "bevel": 0.01, "color": ["E8483A", "FF8A5A"]}]}

OWN_WAYS = {
    "LeadingKettlecrab": on_rails("BigKettlecrab", PARADE, 1.6, node("Flag", [0, 0.9, 0], [FLAG]), MARK),
    "FollowingPuddle": on_rails("SmallPuddle", PARADE, 1.6),
    "TiedKnotling": on_rails("Knotling", [(0, 0)], 0, MARK),
    **{f"{way}Basketling{i}": on_rails("SmallRushingBasketling", ring, 0.75 * (i + 1))
       for i, spoke in enumerate(SPOKES, 1) for way, ring in (("Riding", spoke), ("Turning", spoke[:1] + spoke[:0:-1]))},
    "MarchingWickling": on_rails("SmallRushingWickling", [(0, 0), (0, -17)], 1.7),
    "RollingKnotling": on_rails("SmallRushingKnotling", [(0, 0), (0, -21)], 3.4),
    **{f"RollingFlickshrimp{i}": on_rails("SmallRushingFlickshrimp", [end, (0.25 * end[0], 0.25 * end[1])], 3)
       for i, end in enumerate(STRIPES, 1)},
    "RollingShardling": on_rails("SmallShardling", [(0, 0), (8.4, 0)], 2.6),
    "MarchingStarfoot": on_rails("SmallStarfoot", [(0, 0), (0, -6.6)], 1.5),
    "RidingStarfoot": on_rails("SmallStarfoot", around(0, 0, 3.3, 5, 20), 2.2),
    "RidingBilgemop": on_rails("SmallBilgemop", around(0, 0, 1.9, 2.8, 14)[::-1], 1.7),
    "FleeingBigKegling": on_rails("BigKegling", around(0, 2.4, 4.2, 3.8, 24), 1.9, MARK),
    "LitHoneyjar": on_rails("Honeyjar", around(0, 3.4, 3, 1.8, 16), 1.5, node("Light", [0, 1.5, 0], include="@StolenLight", scale=0.7), MARK),
    "MarkedFlickshrimp": node(None, None, (), [MARK], include="@Flickshrimp"),
    "JoinedFlickshrimp": node(None, None, [{"type": "GroupMonster", "shareCurrentHp": True, "shareCurrentHpInterval": 0.3}],
                              [node(f"One{i}", [x, 0, z], include="@MarkedFlickshrimp")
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


def merry_go_round(way):
    """All that start together stay in one line, like the hand of a clock."""
    return [Turn(f"{way}Basketling{i}", ring[:1], 40, 3, beside=True, led=True, at_once=6) for i, ring in enumerate(SPOKES, 1)]


def guests():
    """They leap at whoever only watches the ride."""
    return Turn("Cinderskip", both((2.6, -6.4)), 8, 1.6, wait=1, beside=True, led=True, at_once=3)


# Small ones only touch: in each turn somebody comes along who strikes.
STANDS = {
    # They come over her rails: from one side, from the other, from both.
    2: [Turn("SmallMudskip", LEFT, 5), Turn("Mudskip", RIGHT[:1], beside=True), Turn("SmallMudskip", RIGHT, 6), Turn("Buoy", ((0, 6),), 2, beside=True),
        Turn("BigKettlecrab", ((0.5, 5),), few=3), Turn("SmallMudskip", LEFT + RIGHT, 14, 0.3, 0.8, beside=True),
        Turn("Netling", (LEFT[0], RIGHT[0]), 2, 0.8, 2, beside=True)],
    # He gets up again, the last time larger, and each time others come along.
    3: [Turn("MarkedHoneyjar", ((0, 4),)), Turn("SmallKettlecrab", GRAVES, 4, beside=True),
        Turn("MarkedHoneyjar", ((-3, 3),), few=0, says="More2"), Turn("Kettlecrab", GRAVES[2:4], 2, beside=True),
        Turn("MarkedBigHoneyjar", ((0, -2.6),), few=0, says="More1"), Turn("SmallKettlecrab", GRAVES, 6, 0.3, beside=True)],
    # The lamps fail, and what glows comes.
    4: [Turn("SmallBoater", HOLDER, 10), Turn("Boater", ((0, 5),), 2, beside=True),
        Turn("MarkedGaslightMoth", HOLDER[::3], 3, effect="LampsFail", says="4"), Turn("SmallHoneyjar", HOLDER, 10, wait=1.5, beside=True),
        Turn("BigFoghorn", ((0, 5),), few=1), Turn("SmallBoater", HOLDER, 16, 0.25, beside=True),
        Turn("Boater", HOLDER[2:6:3], 4, 0.8, wait=1, beside=True, at_once=2), Turn("MarkedGaslightMoth", HOLDER[::3], 2, wait=2, beside=True)],
    # Row behind row, in step, down to the one who stands below.
    5: [Turn("MarchingWickling", STEPS, 25, 0.05, rows=1.9, at_once=30), Turn("Lensgull", both((3.2, 6))[:1], beside=True),
        Turn("MarkedBigLidcrab", ((0, 5),), few=6, says="5"), Turn("MarchingWickling", STEPS, 60, 0.05, rows=1.9, beside=True, led=True, at_once=20),
        Turn("Lensgull", both((3.2, 6)), 4, 3, wait=1.5, beside=True, led=True, at_once=2),
        Turn("Wickling", both((2, 5)), 4, few=0, at_once=2), Turn("Lensgull", both((3.2, 7)), 2, wait=0.8, beside=True)],
    # Out of the fire doors, behind whoever has gone past them.
    6: [Turn("Cinderskip", both((2.6, 4)), 2), Turn("SmallSaltcube", DOORS, 8, beside=True),
        Turn("Ladler", ((0, 6),)), Turn("SmallSaltcube", DOORS, 8, wait=1, beside=True),
        Turn("Cinderskip", DOORS, 3, few=1, at_once=2), Turn("SmallSaltcube", both((3, 6)), 8, 0.3, beside=True)],
    # The merry-go-round stops for nobody but the one in its middle, and then turns the other way. He lets it fill first: whoever
    # fells him in one blow still gets his ride.
    7: [Turn("MarkedScalepan", ((0, -0.9),), wait=5, says="7"), *merry_go_round("Riding"), guests(),
        Turn("MarkedBigScalepan", ((0, -0.9),), wait=3, few=0, says="More1"), *merry_go_round("Turning"), guests()],
    # Somebody at the far end sends them rolling down all lanes. He has no more than that: whoever stays where he is soon has
    # nobody but him left.
    8: [Turn("MarkedBlockeye", ((0, 9),)), Turn("RollingKnotling", LANES, 28, 0.5, beside=True, led=True),
        Turn("Knotling", both((2.4, 0)), 3, 3, beside=True, led=True, at_once=1),
        Turn("MarkedBigBlockeye", ((0, -9),), few=0, says="More1"), Turn("RollingKnotling", LANES, 32, 0.4, beside=True, led=True),
        Turn("Seamine", both((2.4, 2)), 3, 3, wait=2, beside=True, led=True, at_once=1)],
    # Before the walls of the fort, then behind them, then both.
    9: [Turn("SmallFrostmitt", both((2, 6), (4, 3)), 8), Turn("Frostmitt", ((3, 5),), beside=True),
        Turn("SmallFrostmitt", BEHIND_THE_WALL, 6), Turn("Frostmitt", ((3, 5),), beside=True),
        Turn("SmallFrostmitt", BEHIND_THE_WALL, 8), Turn("Hangfrost", ((-3, 5),), beside=True),
        Turn("BigHangfrost", ((0, 6),), few=1),
        Turn("SmallFrostmitt", both((4, 3)) + BEHIND_THE_WALL, 12, 0.3, beside=True)],
    # In the hothouse each crop is larger than the one before.
    10: [Turn("SmallCangoose", both((2.4, 5), (2.4, 0), (2.4, -3.6)), 8, 0.3), Turn("Cangoose", ((2.4, 5),), beside=True),
         Turn("Cangoose", both((2.4, 5), (2.4, 0)), 3), Turn("Kelpreed", both((2.4, -3.6)), 2, wait=1, beside=True),
         Turn("BigKelpreed", ((-2.4, 4),), few=2), Turn("Cangoose", both((2.4, -3.6)), 5, 0.6, wait=1, beside=True, at_once=3),
         Turn("BigKelpreed", both((2.4, -3.6)), 2, few=1, at_once=1), Turn("Kelpreed", both((2.4, 5)), 2, wait=1, beside=True),
         Turn("Frostmitt", both((2.4, 0)), 3, 0.8, wait=1.5, beside=True, at_once=2)],
    # Each hour one more comes, and the clock runs ever faster.
    11: [Turn("SmallCogling", HOURS, 10, 0.5), Turn("Cogling", HOURS[2:3], beside=True),
         Turn("SmallCogling", HOURS, 12, 0.3), Turn("Cuckoo", HOURS[5::6], 2, beside=True),
         Turn("BigCuckoo", HOURS[5:6]), Turn("SmallCogling", HOURS, 12, 0.2, beside=True),
         Turn("Cogling", HOURS[2::6], 2, 1, wait=1, beside=True)],
    # They share one life, and fall together.
    12: [Turn("SmallFlickshrimp", both((3.4, 3), (3.4, -3)), 8), Turn("JoinedFlickshrimp", ((0, 0),), says="12"),
         Turn("SmallFlickshrimp", both((3.4, 3), (3.4, -3)), 12, 0.2, few=1), Turn("Urchin", both((3.4, 3)), 2, wait=1, beside=True)],
    # Whoever was swallowed since the first chapters comes back up.
    13: [Turn("SmallPuddle", STOMACH, 8, 0.15, few=4), Turn("SmallBuoy", STOMACH, 8, 0.15), Turn("Buoy", STOMACH[::3], beside=True),
         Turn("SmallBoater", STOMACH, 8, 0.15), Turn("Boater", STOMACH[::2], 2, beside=True),
         Turn("BigJawharp", STOMACH[:1]), Turn("SmallRibling", STOMACH, 10, 0.3, 1, beside=True),
         Turn("Ribling", STOMACH[1::3], 3, 0.8, wait=1, beside=True, at_once=2)],
    # They roll from edge to edge, and whoever sends them shoots in between.
    14: [Turn("Corkpop", both((2.4, 5)), 2), Turn("RollingShardling", ACROSS, 15, 0.6, beside=True),
         Turn("BigCorkpop", ((0, 5),), few=0), Turn("RollingShardling", ACROSS, 9, 0.4, beside=True),
         Turn("Inkpot", both((2.4, 1)), 2, wait=1, beside=True, at_once=1)],
    # One broadside from the left, one from the right, then the largest gun.
    15: [Turn("Gunling", ((-4, 4), (-4, -3)), 2), Turn("SmallBilgemop", both((2, 6)), 8, beside=True),
         Turn("Gunling", ((4, 4), (4, -3)), 2), Turn("Tarling", ((0, 6),), beside=True),
         Turn("BigGunling", ((0, 6),)), Turn("SmallBilgemop", both((2, 6), (4, -3)), 12, 0.3, beside=True),
         Turn("Tarling", ((4, -3),), wait=1, beside=True)],
    # Two orbits turn against each other around somebody strong.
    16: [Turn("Moonsnail", ((0, 0),)), Turn("RidingBilgemop", ((0, 2.8),), 9, 0.8, beside=True),
         Turn("RidingStarfoot", ((0, 5),), 12, 0.8, beside=True),
         Turn("BigMoonsnail", ((0, 0),), few=2), Turn("Tailstar", ((3, 2),), wait=2, beside=True)],
    # A scale up, a scale down, then chords.
    17: [Turn("MarchingStarfoot", KEYS, 7, 0.3), Turn("MarchingStarfoot", KEYS[::-1], 7, 0.3, few=4),
         Turn("Forkling", ((3, 2),), few=4), Turn("MarchingStarfoot", KEYS, 7, 0.02, beside=True),
         Turn("BigBellowsling", ((0, 3),), few=4), Turn("MarchingStarfoot", KEYS, 14, 0.02, rows=2, beside=True)],
}


LAMPS = (-3.1, -1.4), (3.6, 2), (-2.4, 6)  # of the daymark
HOLDERS = (-4.6, 5.4), (4.6, 5.4), (0, 8.6)  # of their ropes
HANGING = (-1.5, 1.6), (1.6, 2.6), (0, 4.4)


def dark_place(i):
    """They come out of the dark around a lamp until it burns."""
    x, z = LAMPS[i]
    return Turn("SmallWickling", around(x, z, 1.7, 1.7, 5, 0.5), 40, 2, beside=True, until=f"Lamp{i}/Dark", at_once=2)


def under_a_weight(i, count):
    return [Turn("TiedKnotling", HOLDERS[i:i + 1], few=0, then=f"Weight{i}"),
            Turn("SmallKnotling", around(*HANGING[i], 2.2, 1.8, 7), count, 0.8, beside=True, led=True, at_once=4)]


SHORT = {
    # Whoever walks in front has all others behind him.
    1: [Turn("LeadingKettlecrab", PARADE[:1]), Turn("FollowingPuddle", PARADE[:1], 11, 0.5, wait=0.9, beside=True, led=True)],
    # He runs round and round with what he has taken.
    2: [Turn("FleeingBigKegling", ((0, 6.6),)), Turn("SmallMudskip", both((5.6, 1)), 24, 1.2, beside=True, led=True, at_once=4)],
    # One like all others has the light.
    3: [Turn("LitHoneyjar", ((0, 5),)), Turn("Saltsnail", ((0, 2.6),), beside=True, led=True),
        Turn("SmallHoneyjar", both((1.2, 2.4), (2.6, 3.6), (3.8, 1.6)), 20, 0.6, beside=True, led=True, at_once=4)],
    # What is full of gas bursts, and takes along whoever stands by.
    4: [Turn("BurstingLampwisp", ((0, 1), (-1.2, 4), (1.2, 2.6), (0, 5)), 7, 1, at_once=1),
        Turn("SmallBoater", around(0, 3, 2, 3, 10), 18, 0.7, wait=0, beside=True, led=True, at_once=4),
        Turn("Boater", ((-1.6, 5.6), (1.6, 5.6)), 2, 2.5, beside=True, led=True)],
    # They come out of the dark until the lamps burn.
    5: [*[dark_place(i) for i in range(len(LAMPS))],
        Turn("Lensgull", ((1.6, 7),), 2, 4, beside=True, until="Lamp2/Dark", at_once=1)],
    # More than anybody can fell one by one.
    6: [Turn("SmallSaltcube", both((2, 4)), 6, 0.3), Turn("SmallSaltcube", around(0, -1, 4, 6, 12), 18, 0.05, few=0, at_once=18)],
    # He sits in a yard of stalls that no shot passes, and a portal leads into it, past all who hold the bridges. They are not
    # endless: who stays with them has soon nobody left but him.
    7: [Turn("MarkedBigScalepan", ((-1.9, 8.9),)),
        Turn("SmallBasketling", both((3, 0.6), (1.4, 1.6)), 14, 0.9, beside=True, led=True, at_once=4)],
    # Weights hang over them, on ropes that others hold.
    8: [*under_a_weight(0, 5), *under_a_weight(1, 7), *under_a_weight(2, 8)],
    # Outside of the light it is cold.
    9: [Turn("SmallFrostmitt", both((2.6, -1.6), (4, 3)), 60, 0.6, beside=True, until="Carried", at_once=5),
        Turn("Frostmitt", both((2.4, 4)), 6, 4, wait=2, beside=True, until="Carried", at_once=1)],
    # Nobody falls while she mends them.
    10: [Turn("MarkedNursemoth", ((0, 7),)), Turn("Cangoose", both((2.2, 3)), 8, 1.5, beside=True, led=True, at_once=4)],
    # Until the sand has run.
    11: [Turn("SmallCogling", around(0, -6.6, 4, 3, 8), 60, 0.4, beside=True, until="Sand", at_once=4),
         Turn("Cogling", around(0, -6.6, 4, 3, 8)[2::4], 12, 1, beside=True, until="Sand", at_once=1)],
    # They dart along its stripes, to the one in the middle and back.
    12: [Turn("MarkedBigUrchin", ((0, 0.4),)), *[Turn(f"RollingFlickshrimp{i}", (end,), 20, 1.8, beside=True, led=True, at_once=4)
                                          for i, end in enumerate(STRIPES, 1)]],
}
THINGS = {
    "5T": dark_lamps(*LAMPS),
    "7T": [stall(-2.75, 6, 6.3), stall(0, 7.45, 2, 90)],
    "8T": [part for i in range(3) for part in weight(f"Weight{i}", *HANGING[i], HOLDERS[i])],
    "9T": carried_light((0, -4.4), (-0.6, 0.4), (0.8, 5)),
    "11T": [sand(15)],
}
BOTTLES = {"6T": (1.4, 0.6, -6)}  # fills the ultimate of who needs it there
TURNS = ARRIVALS | {f"{chapter}{letter}": turns for letter, fights in (("S", STANDS), ("T", SHORT)) for chapter, turns in fights.items()}


def kinds(name):
    return sorted({turn.kind for turn in TURNS[name]})


def experience(name):
    """What the map adds to that of those who fall there; none where it is as usual."""
    if name not in TURNS or name[-1] not in EXPERIENCE:
        return None
    return max(0, EXPERIENCE[name[-1]] - 2 * sum(turn.at_once if turn.led or turn.until else turn.count for turn in TURNS[name]))


def sign(name, text, **more):
    return node(name, None, [{"type": "RoadSign", "uiStringKey": text}], **more)


# One sees what to do there: whoever comes is to be beaten.
PLAIN = "2S", "9S", "10S", "11S", "13S", "14S", "15S"


def rule(name, turns):
    """What is said as soon as the hero comes; nothing where that is to be said of somebody who comes later."""
    number = name.removesuffix("S")
    return "" if name in ARRIVALS or name in PLAIN or any(turn.says == number for turn in turns) else f"Stand_{number}"


def fight(turns, things, text):
    """Each turn waits for the one before it, but not for those who come beside that one. The text says what to do."""
    parts, before, last = list(things), None, None
    for i, turn in enumerate(turns):
        if not turn.beside:
            before, last = last, f"Turn{i}"
        more = {"follows": before, "mostLeft": turn.few} if before else {}
        if turn.led or turn.until:
            more["endsWith"] = turn.until or last
        if turn.then:
            more["leadsTo"] = turn.then
        if turn.says:
            more["brings"] = f"Says{i}"
            parts.append(sign(f"Says{i}", f"Stand_{turn.says}", active=False))
        parts.append(released(turn.who, turn.places, turn.count, turn.at_once, turn.wait, f"Turn{i}",
                              defaultSpawnInterval=turn.every, defaultSpawnLoopInterval=turn.rows or turn.every,
                              spawnEffectPrefab=f"@{turn.effect}", **more))
    return node(None, None, (), [*parts, sign("Sign", text)] if text else parts)


def templates():
    """Of each such fight, of those who keep to a way of their own there, and of those on whom everything depends."""
    yield from OWN_WAYS.items()
    for who in sorted({turn.who for turns in TURNS.values() for turn in turns if turn.who.startswith("Marked")}):
        yield who, node(None, None, (), [MARK], include=f"@{who.removeprefix('Marked')}")
    for name, turns in TURNS.items():
        if name in ARRIVALS:
            turns = with_bold_turn(name, turns)
        yield f"Stand{name}", fight(turns, THINGS.get(name, ()), rule(name, turns))
