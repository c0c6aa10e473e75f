"""Where one walks: the maps of each road, of the fog and of Open Water, and who waits there."""
from dataclasses import dataclass, field
from itertools import cycle

from layouts import LAYOUTS, OWN
from mixes import HOMECOMINGS, flock_size, foes, group, lights_lamps, usual_folk
from pits import QUIET
from roads import FOG_FOLK, ROADS
from seascapes import turns
from stands import experience

LIMIT = len(ROADS) - 1  # the last chapter is always fog
FOG_CHAPTERS = range(4, LIMIT + 1)
# Of each lamp: an early fight, the well, a late one, the well before a boss, a boss. Fog drifts on to another place after each
# leg and has one well, long before the last boss: what the first one leaves is all that one has for him.
FOG_LEGS = ((0, 0, 2), (1, 2, 4), (0, 2, 4))
FOG_LEG = len(FOG_LEGS[0])
# On Open Water a boss waits at the end of each, so that most walks end at another one, and a well at every second.
WATER_KINDS = (0, 2, 4, 2, 3, 4)
# Whoever has fallen has seen enough of his road and of the one before. The folk of these places comes back as strong as he is,
# to older ones that of later roads has moved.
HOME_FOLK, MOVED_ON = 5, 5
STRANGE_WATERS, STRANGE_FOLK = 7, (5, 9, 13)  # from that chapter on fog drifts out to where no road lies, and who has come along


@dataclass
class Water:
    """Six lamps of Open Water: their light, the places that one drifts past and who may wait there."""
    light: str
    places: dict
    guests: dict = field(default_factory=dict)  # whose folk has come to that place, where it is not its own


# Captain Pitch is not among them: whoever is too weak for him there fights longer than anybody likes.
WATERS = (
    Water("SwellEvening", {
        4: "BossBasin:Undertow Causeway:LaneKeeper", 5: "BossBasin:Strongbox BossBasin:FogWarden",
        6: "Causeway:Wildfire BossBasin:HungryChest", 7: "BossBasin:MothQueen BossBasin:GaleMoth",
        8: "Causeway:LongFuse Causeway:MarshLight", 9: "BossBasin:SaltAndPepper"}),
    Water("SwellMoon", {
        10: "Causeway:KelpBull", 11: "BossBasin:ClockBoiler", 12: "Causeway:MadamCoral", 13: "BossBasin:BoneKing",
        14: "Causeway:BottleCrown", 15: "Causeway:MastheadFire", LIMIT: "BossBasin:StarMoth BossBasin:ThunderDrum"}),
    Water("SwellFog", {
        6: "BossBasin:GreatScoop", 7: "Causeway:GreatNet", 8: "BossBasin:GreatDiver", 9: "Causeway:GreatLight"}),
    Water("SwellGlow", {
        10: "BossBasin:Gardener", 11: "BossBasin:QuarterChime", 12: "BossBasin:AnemoneChoir", LIMIT: "Causeway:GreatBollard"}),
    Water("SwellAurora", {
        7: "BossBasin:FlotsamAndJetsam BossBasin:WrongMoon", 9: "Causeway:MothAndKite BossBasin:LastLetter",
        10: "BossBasin:Organist", 12: "BossBasin:OldSong"}, {7: 16, 9: 12, 10: 14, 12: 11}),
    # Whoever gets here has met everybody but one. Once he has won, the others take turns with her.
    Water("SwellNight", {
        15: "BossBasin:TheSea Causeway:MastheadFire", 16: "BossBasin:TheSea BossBasin:WrongMoon",
        17: "BossBasin:TheSea BossBasin:Organist"}, {15: 7, 16: 10, 17: 13}))
WATER = 6  # lamps
OWN_FIGHTS = "Lifebuoy-A Cello-B Doors-B HungryFish-C Pennant-A LeftBoot-C"  # where no road lies
NEAR_WATERS = 2
# Everybody passes the near waters on each walk: who waits there stands together, and falls soon.
NEAR_FIGHTS = "ACEFGH"
# In the last rooms of each far water, whoever the tide has brought: they help each other. As many as there are such rooms in a walk.
TIDE_FIGHTS = "AJBLCMNP"
LATE_FIGHTS = 3  # of a place, the last ones of its road
# Who loses least against whom, by `bouts`.
SUGGESTED = dict(
    OldBollard="0201 1005 1039", TollKeeper="1108 0104 1039", GreatBollard="1108 0030", Scoop="1039 0030 1005",
    GreatScoop="1005 1108 0030", MotherNet="0030 1005 1039", GreatNet="1108 1005", BellDiver="1039 0104",
    GreatDiver="0104 1108", WalkingLight="1005 1039", GreatLight="1039 1108", DrumMajor="0104 1108",
    Undertow="1005 1002 1039", Strongbox="0030 0201 1005", Wildfire="1039 0201 1002", MothQueen="0104 2103 1005",
    LaneKeeper="1108 0104 1039", HungryChest="0030 0201 1005", Dredger="1039 0030 1005", MarshLight="1039 0201 1002",
    GaleMoth="0104 2103 1005", FlotsamAndJetsam="0030 0201 1005", MothAndKite="0104 2103 1005", LongFuse="1108 0104 1039", SaltAndPepper="0104 1108", FogWarden="1005 0104",
    Gardener="0211 1108 1005 1039", QuarterChime="1005 1108", AnemoneChoir="2116 0114 0104 1039 1005",
    OldSong="2116 0211 0030 1005 0201", WrongMoon="2103 0031 1108", Organist="1017 1039 0104",
    LastLetter="1017 2103 1005 0030", CaptainPitch="1005 0104 0030", KelpBull="2103 0104 1005",
    ClockBoiler="0104 0211 2116 1005", MadamCoral="0104 2103 0211 1005", BoneKing="1108 1039 0114 0211",
    BottleCrown="0104 1012 1002 1039", MastheadFire="0114 0201 0030 1039", StarMoth="0104 2103", TheSea="1108 0104 1039",
    ThunderDrum="1108 0201 2103")
OTHER_ROOMS = "Baths Posts Market Jetty SaltPans ReedCourt Narrows".split()
COMMON_FIGHTS = dict(zip("AJWVBLCMDKEGFH", "AAAABBCCDDEEFF"))
FLOCKS = "EFGH"
EARLY_LAMPS = 4
FIRST_FOLK = 6  # roads on which foes are met one at a time
# Experience that a fight brings besides that of its foes: two strong ones bring little, a flock as much as a third more of
# them would.
ROOM_EXP = dict(D=11, K=11, O=9, Q=9, BellPit=0)


def map_of(chapter, stage):
    """Id of a stage such as "ReedCourt-A", or "ReedCourt-A12" where those of chapter 12 are guests."""
    mark = next((mark for mark in ":-" if mark in stage), "")
    return stage.replace(mark, str(chapter)) if mark else f"{stage}{chapter}"


def other_rooms(chapter):
    """For whoever tries again: rooms that the place builds as its neighbours do, and that nobody sees on his first walk.
    Who waits there is as at other lamps, on the first roads of the same half. They join the rooms of the lamp of that
    number."""
    lamps = dict(enumerate(ROADS[chapter].lamps.split(), 1))
    known = {stage.partition("-")[0] for lamp in lamps.values() for stage in lamp.split("|")}
    rooms, result = [room for room in OTHER_ROOMS if room not in known], {}
    fights = {number: lamp for number, lamp in lamps.items()
              if "-" in lamp or lamp == "BellPit" and chapter not in QUIET}
    early = round(len(rooms) * sum(number <= EARLY_LAMPS for number in fights) / len(fights))
    for part, others in enumerate((rooms[:early], rooms[early:]) if chapter else ()):
        here = {number: lamp for number, lamp in fights.items() if (number > EARLY_LAMPS) == part}
        shown = [lamp for number, lamp in enumerate(ROADS[chapter].stages.split(), 1) if number in here or chapter > FIRST_FOLK]
        mixes = dict.fromkeys(COMMON_FIGHTS[stage[-1]] for lamp in shown for stage in lamp.split("|")
                              if "-" in stage and stage[-1] in COMMON_FIGHTS and not lights_lamps(chapter, stage))
        joins = next((number for number, lamp in here.items() if number == 1 or "|" not in lamp), min(here))
        result[joins] = [f"{room}-{mix}" for room, mix in zip(others, cycle(mixes))]
    return result


def first_map(chapter):
    """Where everybody sees the place for the first time, so that a landmark says where he is."""
    return map_of(chapter, ROADS[chapter].stages.split()[0].split("|")[0]) + "First"


def fog_kinds(chapter):
    """Open Water is three times as long as other fog: whoever has done the road gets a lamp or so further each day."""
    if chapter < LIMIT:
        return sum(FOG_LEGS, ())
    return WATER_KINDS * len(WATERS)


def fog_bosses(chapter):
    """Two wait in a walk, and nobody should meet one of them again within four: those of the fog, and some of earlier
    roads, in each chapter others."""
    known = [lamp for road in ROADS[1:chapter] for lamp in road.stages.split() if ":" in lamp]
    step = max(1, len(known) // 7)
    return [boss for boss, first in FOG_FOLK.items() if first <= chapter] + known[chapter % step::step]


def fog_places(chapter):
    """Where fog may drift, and whose folk has come there."""
    for place in range(1, max(chapter - 1, 4)):
        yield place, "" if place + HOME_FOLK + 1 >= chapter else place + MOVED_ON
    if chapter >= STRANGE_WATERS:
        yield LIMIT, max(folk for folk in STRANGE_FOLK if folk < chapter - 1)


def usual_stages(place):
    """Nobody comes home to fog: where a road begins it has ordinary fights."""
    first, second = HOMECOMINGS
    return ROADS[place].stages.replace(f"-{first}", "-A").replace(f"-{second}", "-J")


def fights_of(place, folk=""):
    """Early and late ones, lamp by lamp, in all the rooms of that place."""
    fights = [[f"{fight}{folk}" for fight in stage.split("|")]
              for stage in (usual_stages(place) or OWN_FIGHTS).split() if "-" in stage]
    return [sum(fights[:-LATE_FIGHTS], []), sum(fights[-LATE_FIGHTS:], [])]


def sea_fights(water, place):
    """As above, but nobody walks round by a portal or a bridge to get at his foes."""
    def is_at_hand(fight):
        room, _, mix = fight.partition("-")
        return not LAYOUTS[room].portals and len(LAYOUTS[room].banks) == 1 and (
            WATERS.index(water) >= NEAR_WATERS or place == LIMIT or mix[0] in NEAR_FIGHTS)

    early, late = [list(filter(is_at_hand, part)) for part in fights_of(place, water.guests.get(place, ""))]
    if WATERS.index(water) >= NEAR_WATERS:
        rooms = list(dict.fromkeys(fight.partition("-")[0] for fight in late))
        late = [f"{room}-{mix}{LIMIT}" for number, room in enumerate(rooms, place) for mix in TIDE_FIGHTS[number % 2::2]]
    return [early, late]


def fog_fights(place, folk):
    """As above, but each room has one fight, and late ones lie nowhere else."""
    early, late = fights_of(place)
    rooms = {fight.partition("-")[0]: fight.replace("-N", "-C") for fight in reversed(early + late)}
    known = [f"{fight}{folk}" for fight in reversed(rooms.values())]
    half = (len(known) + 1) // 2
    return [known[:half], known[half:]]


def fog_walks(chapter):
    """The maps of each place that a walk may lead over: early and late fights, the well, and who may wait at the end."""
    if chapter == LIMIT:
        for water, place in ((water, place) for water in WATERS for place in water.places):
            yield place, [*sea_fights(water, place), ["WellHouse"], water.places[place].split()]
        return
    places, bosses = list(fog_places(chapter)), fog_bosses(chapter)
    parts = 2 if len(places) > 2 * len(FOG_LEGS) else 1  # enough of them for each boss
    for number, (place, folk) in enumerate(places):
        here = [boss for boss in bosses if place > 1 or boss.startswith("BossBasin")]  # the Reed Dike has no causeway
        yield place, [*fog_fights(place, folk), ["WellHouse"], here[number % parts::parts]]


def water_of_places(stage):
    """In the last water, too, somebody else waits before the sea itself, where one has drifted on from the water before."""
    water = (stage - 1) // WATER
    return water - (water == len(WATERS) - 1 and stage <= len(WATERS) * WATER - FOG_LEG)


def walks_from(chapter, stage):
    """The numbers of those that may begin at that lamp."""
    if chapter < LIMIT:
        return range(len(list(fog_places(chapter))))
    here = WATERS[water_of_places(stage)]
    before = WATERS[:WATERS.index(here)]
    first = sum(len(water.places) for water in before)
    return range(first, first + len(here.places))


def form_of(chapter, stage):
    """What the ground is called there."""
    layout, _, monster = stage.replace("-", ":").partition(":")
    return layout + monster if (layout + monster, chapter) in OWN else layout


def has_landmark(name, stage):
    return ":" in stage or name.endswith("First")


def views_beyond(known):
    """What one sees beyond the gate of each room of a place, in the order in which one meets them."""
    rooms = {}
    for name, (chapter, stage, _) in known.items():
        here = rooms.setdefault(chapter, {})
        here[form_of(chapter, stage)] = here.get(form_of(chapter, stage)) or has_landmark(name, stage)
    return {chapter: turns(here) for chapter, here in rooms.items()}


def maps():
    """Every map that a stage or a walk through the fog names, once."""
    known = {"Landing": (0, "Landing", 0), "LandingFirst": (0, "Landing", 0)}
    for chapter, road in enumerate(ROADS[:LIMIT]):
        for number, lamp in enumerate(road.lamps.split()):
            for stage in lamp.split("|"):
                known[map_of(chapter, stage)] = chapter, stage, number
        if chapter:
            known[first_map(chapter)] = chapter, road.stages.split()[0].split("|")[0], 0
    for chapter in range(1, LIMIT):
        for lamp, stages in other_rooms(chapter).items():
            for stage in stages:
                known.setdefault(map_of(chapter, stage), (chapter, stage, lamp - 1))
    for chapter in FOG_CHAPTERS:
        for place, parts in fog_walks(chapter):
            for number, stage in enumerate(sum(parts, [])):
                known.setdefault(map_of(place, stage), (place, stage, number))
    views = views_beyond(known)
    for name, (chapter, stage, _) in known.items():
        layout, _, monster = stage.replace("-", ":").partition(":")
        # The first dike and the Landing are drawn as their layouts say, all others as the place of their chapter.
        place = str(chapter or "")
        room, form = LAYOUTS[layout], form_of(chapter, stage)
        view = "Landmark" if has_landmark(name, stage) else views[chapter][form]
        spawns = layout + monster
        if "-" in stage or layout in ("BellPit", "Landing"):
            spawns = name.removesuffix("First") if place else name
        if "-" in stage and monster[1:]:
            spawns = layout + monster[1:] + monster[0]
        brings = experience(f"{chapter}{monster}")
        if "-" in stage and monster[:1] in FLOCKS:
            brings = 2 * (flock_size(f"{monster[1:] or chapter}{monster[0]}") // 3)
        if brings is None:
            brings = ROOM_EXP.get(monster[:1] if "-" in stage else layout, 7)
        row = dict(mapId=name, plane=f"Plane{place}{view}" if place else "MapPlane", ground=f"Ground{form}{place}",
                   wall=f"Wall{form}{place}", spawnFlag=f"Spawn{spawns}", dropExpAdd=brings,
                   portalFlag=f"Portals{layout if room.portals else 'None'}")
        if ":" in stage:
            row |= dict(bossName=monster, nameId=f"MonsterName_{monster}", descriptionId=f"MonsterDesc_{monster}",
                        suggestedActorId=[f"Actor{actor}" for actor in SUGGESTED[monster].split()])
        elif "-" in stage:
            row |= dict(folk=sorted(usual_folk(chapter, monster) - NAMELESS), group=group(chapter, monster))
        yield row


def fog_maps():
    for chapter in FOG_CHAPTERS:
        for walk, (place, parts) in enumerate(fog_walks(chapter)):
            early, late, well, boss = [[map_of(place, stage) for stage in part] for part in parts]
            yield dict(mapSetId=f"Fog{chapter}Walk{walk}", normalMonsterMapEarly=early, angelMap=well,
                       normalMonsterMapLate=late, rightBeforeBossMap=well, bossMap=boss)


NAMELESS = {"DimKettlecrab", "DozingBollardling"}  # others in the dark, or asleep


def first_fights(chapter):
    """Each fight there: the first lamp at which it may come, whose folk it is, and the stage."""
    if chapter < LIMIT:
        yield from ((lamp, chapter, stages.split("|")[0]) for lamp, stages in enumerate(ROADS[chapter].lamps.split(), 1)
                    if "-" in stages)
        return
    for number, water in enumerate(WATERS):
        first = next(lamp for lamp in range(1, len(WATERS) * WATER) if water_of_places(lamp) == number)
        for place in water.places:
            for fight in sum(sea_fights(water, place), []):
                room, _, mix = fight.partition("-")
                yield first, mix[1:] or place, f"{room}-{mix[0]}"


def folk():
    """Who waits on the roads: the chapter, the first lamp where he does, and his name."""
    for chapter in range(LIMIT + 1):
        first = {}
        for lamp, whose, fight in first_fights(chapter):
            for foe in sorted(foes(whose, fight) - NAMELESS):
                first.setdefault(foe, lamp)
        yield from (f"{chapter} {lamp} {foe}" for foe, lamp in first.items())
