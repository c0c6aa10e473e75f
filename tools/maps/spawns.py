"""What waits on each map, and where the player, the post and the well stand."""
import pits
import stands
from bold import with_bold
from flocks import MOVING, WAVE_SIDES, belt, carousel, horns, released, template_of, wall, waves, wheels
from mixes import FOLK, HOMECOMINGS, LAMP, MIXES, PIT_FOLK, TWINS, small_ones_come
from reserves import EARLY_FOLK, reserves
from template import node

# In the order of a mix; every layout for fights keeps them free.
SLOTS = ((-3.5, 2), (3.5, 2), (0, 3), (-2, 6), (2, 6))
# Some mixes stand in their own way: in a half ring, one behind the other, on all sides.
OWN_SLOTS = {
    "DK": ((-2.6, 3.4), (2.6, 3.4), (0, 6), (0, 8)),
    "EG": ((-2, 8.6), (2, 8.6)),
    "FH": ((0, 4.8),),
    "JP": ((-4.5, 1.8), (4.5, 1.8), (-2.9, 3.9), (2.9, 3.9), (0, 6.6)),
    "L": ((0, 2), (1.3, 3.5), (-1.3, 4.8), (1.3, 6.1), (0, 8.4)),
    "VW": ((-1.6, 7), (1.6, 7), (0, 8.4)),
    "O": ((0, 4.4), (-3, 2.6), (3, 2.6), (0, 8)),
    "Q": ((0, 6.6), (-1.5, 2.6), (1.5, 2.6), (-3, 5)),
    "M": ((-1.4, 3.2), (1.4, 3.2), (-5.3, -2.7), (5.3, -2.7), (0, 7.6)),
}
# Whom the tide brings together on Open Water is met in many rooms, and stands elsewhere in each.
TIDE = "18"
TIDE_SLOTS = SLOTS, OWN_SLOTS["JP"], OWN_SLOTS["L"]
FIRST_FIGHT, BEFORE_FIRST_BOSS, FIRST_CHASE = "0A", "0B", "1A"
HARDEST_MIX = "C"  # what the sea has washed up there helps: a crate breaks open when the player comes
PAIRS = {"SaltAndPepper": "Salt Pepper", "FlotsamAndJetsam": "Flotsam Jetsam", "MothAndKite": "PairedMoth PairedKite"}  # two at once
BOUND = (12, 14, 16)  # there the two strong ones share their health: whoever strikes one wears both down
SEQUELS = {"MarshLight": 2}  # as many, one after the other: they have one bar together


LAMP_AHEAD = 6  # metres: whoever is to light it sees it as he comes in


def placed(template, x, z):
    return {"prefab": f"@{template}", "localPosition": [x, 0, z], "localRotation": [0, 180, 0]}


def of_letter(ways, name):
    return next((way for letters, way in ways.items() if name[-1] in letters), None)


def flock(name):
    """The ways in which small ones come there, and how many in each."""
    count, small = MIXES[name].split()[-1].split("~")
    way, count = small_ones_come(name), int(count)
    # Whoever goes round hurts nobody who waits: others come out from behind.
    going = {carousel: count // 2, belt: 3 * count // 8, wheels: 3 * count // 8}.get(way, count)
    return way, going, small, wall(count - going, 8.4 if way is carousel else 6.2)


def moving_flocks():
    """Each with its template."""
    for name, fight in MIXES.items():
        if "~" in fight and (one := flock(name))[0] in MOVING:
            way, count, small, _ = one
            yield template_of(way, count, small), MOVING[way](way, count, small)


def drifted(name, room):
    """Who stands there, and where, as that room turns them."""
    folk, turn = MIXES[name].split(), sum(map(ord, room))
    at = turn % len(folk)
    return folk[at:] + folk[:at], TIDE_SLOTS[(turn + ord(name[-1])) % len(TIDE_SLOTS)]


def mix(name, layout, room):
    """What stands where. Whoever would stand in a wall or in the water of that room waits beside it."""
    if name in stands.TURNS:
        check_stand(name, layout)
        return [{"prefab": f"@Stand{name}"}]
    *alone, last = with_bold(name, MIXES[name].split())
    slots = of_letter(OWN_SLOTS, name) or SLOTS
    if name[:-1] == TIDE:
        (*alone, last), slots = drifted(name, room)
    taken = []

    def stand(monster, x, z):
        taken.append(layout.free_place(x, z, taken) if layout.scene else (x, z))
        return placed(monster, *[round(way, 2) for way in taken[-1]])

    if name[-1] == "D" and int(name[:-1]) in BOUND and all(layout.is_free(*slot) for slot in slots[:2]):
        return [{"prefab": f"@Bound{last}"}]
    if name[-1] in HOMECOMINGS:
        count, known = last.split("~")
        places = (wall if name[-1] == HOMECOMINGS[0] else horns)(int(count))
        return [stand(f"Known{known}", *place) for place in places] + [
            stand(monster, *slot) for monster, slot in zip(alone, slots)]
    if LAMP in alone:
        x, z = layout.player
        slots = [layout.free_place(x - 2.4, z + LAMP_AHEAD) if who == LAMP else slot for who, slot in zip([*alone, last], slots)]
    if "~" not in last:
        return [stand(monster, *slot) for monster, slot in zip([*alone, last], slots)]
    way, count, small, others = flock(name)
    moving = [{"prefab": f"@{template_of(way, count, small)}"}] if way in MOVING else []
    if moving and layout.scene:
        check_ways(name, layout, way, count)
    return [stand(monster, *slot) for monster, slot in zip(alone, slots)] + moving + [
        stand(f"Small{small}", x, z) for x, z in (others if moving else way(count))]


def near_and_far(chapter):
    """Who comes close there, and who strikes from afar; nobody where one still learns."""
    return EARLY_FOLK.get(chapter) or FOLK.get(chapter, "").split()[:3:2]


def come_later(name, layout):
    """Those who wait for the end of that fight."""
    chapter, letter = int(name[:-1]), name[-1]
    if name in stands.TURNS or not near_and_far(chapter):
        return []
    return reserves({twin: one for one, twin in TWINS.items()}.get(letter, letter), chapter, *near_and_far(chapter),
                    layout.free_place if layout.scene else lambda x, z: (x, z))


def check_ways(name, layout, way, count):
    """Those who go round keep to their way, whatever stands there."""
    places = sum(WAVE_SIDES, []) if way is waves else sum(way(count), [])
    in_the_way = [place for place in places if not layout.is_free(*place, 0.4)]
    if in_the_way:
        raise SystemExit(f"{name}: somebody goes through what stands there: {in_the_way}")


def check_stand(name, layout):
    """Who comes out of a door or over a wall needs room there."""
    turns = stands.TURNS[name]
    in_the_way = [place for turn in turns for place in turn.places if not layout.is_free(*place, 0.4)]
    if in_the_way:
        raise SystemExit(f"{name}: somebody comes where nobody can stand: {in_the_way}")


def crowds_of_pits():
    """With their templates."""
    for chapter, small in enumerate(PIT_FOLK[1:], 1):
        if chapter not in pits.QUIET:
            yield f"Pit{chapter}", pits.pit(chapter, small, *near_and_far(chapter))


def bound():
    """Two who come, share what hurts them, and go together."""
    for chapter in BOUND:
        pair = MIXES[f"{chapter}D"].split()
        slots = of_letter(OWN_SLOTS, f"{chapter}D")[:2]
        yield f"Bound{pair[-1]}", node(None, None, [
            {"type": "GroupMonster", "shareCurrentHp": True, "shareCurrentHpInterval": 0.5}], [
                node(f"One{i}", [x, 0, z], include=f"@{who}", rotation=[0, 180, 0])
                for i, (who, (x, z)) in enumerate(zip(with_bold(f"{chapter}D", pair), slots))])


def sequels():
    """Bosses who are not beaten with the first of them. The next one appears elsewhere."""
    for boss, count in SEQUELS.items():
        places = [(0, 2.5), (-2.5, 1), (2.5, 1)][:count]
        yield f"{boss}s", released(boss, places, count, 1, 0, spawnEffectPrefab="@WispLightsUp", applyBossMonsterGauge=True,
                                   defaultSpawnInterval=2)


def sign(name, place, text, **more):
    return node(name, place, include="@RoadSign", components=[{"type": "RoadSign", "uiStringKey": text} | more])


def footprints(x, z, count):
    """Of whoever took the light, northwards."""
    return node("Prints", None, children=[
        node(None, [x + 0.45 * (-1) ** i, 0.04, z + 1.3 * i], include="@WetPrint") for i in range(count)])


def thief(x, z, prints, view=(), **more):
    """Somebody tall picks up the light there, looks round, and wades off. Then it is dark for a while."""
    def moves(what, start, end, delay, seconds, **then):
        return {"type": "TweenAnimation", "property": what, "from": start, "to": end, "delay": delay, "duration": seconds,
                "ease": "inOutSine", "unscaled": False} | then
    taken = moves("Position", [0, 0, 0], [0, 3.1, 1.5], 0.35, 0.45)
    turns = moves("Turn", [0, 0, 0], [180, 0, 0], 0.95, 0.4, complete=[["Thief/Light/Dark.SetActive", True]])
    return node("Thief", [x, 0, z], [{"type": "LightThief", "light": "Thief/Light", "prints": "Prints"} | more], [
        node("Light", [0, 0, 0], view, [
            node("Body", None, [turns], include="@TallThief", rotation=[0, 180, 0], scale=1.5),
            node("Glow", [0, 0.8, -2.4], [taken], include="@StolenLight", scale=1.4),
            node("Dark", None, [{"type": "Moment", "light": 0.42, "lightSeconds": 3}], active=False)]), prints])


def flag(name, layout, what):
    """`what` is a mix, the chapter of a pit, or a boss."""
    places = {"Start": layout.player, "Clear": layout.clear, "Gate": layout.post}
    component = {"type": "SpawnFlag", "playerStartSpawnTransform": "Start", "playerClearSpawnTransform": "Clear",
                 "gatePillarSpawnTransform": "Gate"}
    things = []
    if name == "WellHouse":
        places |= {"Well": (-0.7, 1), "TowLine": (-3, -3)}
        component |= {"powerSourceSpawnTransform": "Well", "returnScrollSpawnTransform": "TowLine"}
    elif name == "Boardwalk":
        # Somebody runs off with the light. Each pair of lamps that the player lights again sounds higher than the last.
        lamps = [f"Lamps{i}" for i in range(4)]
        things = [*[node(f"Way{z}", [0, 0, z], include="@WayMark") for z in (-6, -2, 2, 6)],
                  *[node(name, [0, 0, -7.4 + 3.6 * i], children=[
                      node("Catches", components=[{"type": "SoundSource", "pitch": pitch}])], include="@WaysideLamps")
                    for i, (name, pitch) in enumerate(zip(lamps, (1, 1.125, 1.26, 1.5)))],
                  thief(0, -4, footprints(0, 0, 14), lamps=lamps, patience=1.3, view=[
                      {"type": "Moment", "closer": [[0, 0.1, 0, 0], [0.5, 0.1, 0, 0], [2.2, 0, 0, 0]]}]),
                  node("Guide", [0, 0, 0], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                            {"type": "ClearStageSubTrigger"}]),
                  node("End", [0, 0, 4.8], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                            {"type": "ClearStageTrigger"}])]
    elif what == "First":  # no sign hangs over the post before chapter 2
        appears = {"type": "TweenAnimation", "property": "Scale", "from": [0, 0, 1], "to": [1, 1, 1], "delay": 0.8,
                   "duration": 0.35, "ease": "outBack", "restartWhenShown": True}
        words = node("Name", components=[{"type": "LocalizedText", "uiStringKey": "GameUI_TouchToMove"}])
        makes_room = {"type": "MakesRoom", "forNotices": True, "forBeginners": True}
        touched = {"type": "BoxCollider", "isTrigger": True, "size": [390, 76, 20]}
        things = [footprints(1.2, 8, 10), node("Sign", [0, 4.15, 7], [{"type": "LobbyOnly"}, makes_room, touched], [
            node("Plate", None, [appears], [words])], include="@parts/WalkSign")]
    elif name == "BellPit" and int(what) in pits.QUIET:
        things = pits.QUIET[int(what)]()
    elif name == "BellPit":
        component["_listSpawnInfo"] = [{"prefab": f"@Pit{what}"}]
        if int(what) in pits.CHASES:
            places |= pits.END_OF_CHASE
    elif what in MIXES:
        component["_listSpawnInfo"] = mix(what, layout, name)
        things = come_later(what, layout)
        if what == FIRST_FIGHT:
            things = [footprints(1.5, -9, 15), sign("Sign", [-4, 0, -7.5], "Tutorial_Strike", untilHeStrikes=True)]
        elif what == BEFORE_FIRST_BOSS:
            things = [node("Lesson", include="@StepOutLesson")]
        elif what == FIRST_CHASE and name == "MillYard":
            things = [thief(1.5, -4, footprints(0, -5, 15), patience=1.2)]
        elif what in stands.BOTTLES:
            x, y, z = stands.BOTTLES[what]
            x, z = layout.free_place(x, z) if layout.scene else (x, z)
            things += [node("Bottle", [x, y, z], include="@StormBottle")]
        elif what[-1] == HARDEST_MIX:
            x, z = layout.player
            x, z = layout.free_place(x + 2.4, z + 1) if layout.scene else (2.4, z + 1)
            things += [node("Crate", [x, 0, z], include="@props/WashedCrate")]
    elif what in SEQUELS:
        component["_listSpawnInfo"] = [{"prefab": f"@{what}s"}]
    elif what in PAIRS:
        x, z = layout.boss
        component["_listSpawnInfo"] = [placed(one, x + side, z) for one, side in zip(PAIRS[what].split(), (-2.5, 2.5))]
    elif what:
        component["_listSpawnInfo"] = [placed(what, *layout.boss)]
    return node(None, None, [component], [node(key, [x, 0, z]) for key, (x, z) in places.items()] + things)
