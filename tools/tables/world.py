"""Chapters stage by stage: maps, the strength of monsters, what they drop. And the Far Flats."""
from dataclasses import dataclass, field
from math import prod

from growth import CHAPTER_GOLD, CHAPTER_LEVELS, armed, worth
from layouts import LAYOUTS, OWN
from roads import FOG_FOLK, ROADS
from spawns import foes
from stands import experience

FOG_GOLD, DEEP_GOLD = 1.25, 1.15
GOLD_STEPS = (1.25,) * 3 + (1.5, *(1.56,) * 4) + (CHAPTER_GOLD,) * 8  # from one chapter to the next, as the prices of their levels
FIRST_FINDS = 18  # lamps of Open Water, where its own tools begin (see equipment.py)
FINDS_EXPECTED = 0.2  # of what they would add by level: the rest is a lead over the foes there
HOARDS, FINDS = (2, 2.5, 3, 4, 5, 7), (0, 0, 0, 1, 1, 2)  # of the six bosses of Open Water: times as much gold, and Epic tools
END_OF_ROAD = 5  # times as much gold from the boss there: whoever wins has more than who fell twice before him
FIRST_LIFELINE = 4  # from this chapter on letters bring them
FOG_EASE, FAR_FOG_EASE, FAR_FOG = 4.4, 7.6, 11  # levels: who has lost on the road wins there, and earns what is missing
FAR_FOG_STEP, LAST_NEAR_FOG = 1, 13  # more is missing from chapter to chapter
# From chapter 6 on heroes are strong. Far out on Open Water the last bosses of the roads wait, who hurt more: less health makes
# them no harder than the crowds. How strong they are at least follows from who comes (`BossHpForAttack`).
FOG_BOSS_HP, LATE_FOG_BOSS_HP, DEEP_BOSS_HP = 1.15, 1.6, 0.85
# From the fourth chapter on the last boss is as much harder than the middle one as if another lamp lay between them.
LATE_ROADS, LAST_STEP = 4, 1
# The first one leaves time to learn from him. Whoever gets to the others with a hero of that chapter strikes harder than its
# road asks.
LAST_BOSS_HP = {0: 1.55, 12: 1.5, 13: 1.4, 16: 1.2}
# With the skills of who comes there for the first time, the fight takes about half a minute. `bouts` can't show that: its heroes
# are as strong as the row says.
FIRST_MEETING_HP = {(1, 10): 1.4, (2, 12): 1.1, (3, 9): 1.5, (3, 11): 1.2, (4, 4): 1.6, (5, 9): 1.4, (5, 11): 0.85, (6, 6): 1.6,
                    (6, 11): 0.8, (7, 9): 1.3, (7, 11): 0.8, (8, 3): 1.9, (8, 11): 0.42,
                    (9, 11): 0.65, (10, 6): 0.6, (10, 11): 0.27, (11, 11): 0.5, (12, 9): 0.6, (12, 11): 0.5,
                    (13, 6): 1.2, (13, 11): 0.65, (14, 3): 2, (14, 11): 0.65, (15, 11): 0.4, (16, 5): 1.1, (16, 11): 0.4, (17, 9): 0.6,
                    (17, 11): 0.8}
# Levels from the first stage of a chapter to its tenth: the first ones pay everybody who comes.
RISE = (0, 0, 0, 0.7) + (3,) * 4 + (4,) * 4 + (5.5,) * 4 + (7, 7, 0)
# Whoever has not bought a level yet comes further than the door of chapter 2, and is paid for it. The first walk through
# chapter 5 leads to its middle boss. Some bosses felled most of those who came; chapter 17 cost
# whole evenings.
EASED_ROADS = {17: 0.5}
EASED = {(2, 1): 3.6, (2, 2): 2.2, **{(2, stage): 1.6 for stage in range(3, 11)}, (2, 12): 0.8,
         **{(3, stage): 0.8 for stage in range(1, 13)}, **{(5, stage): 0.9 for stage in range(6, 12)},
         (5, 9): 1.3, (5, 11): 1.7, (6, 6): 1.2, (6, 11): 1.3, (7, 9): 1.4, (7, 11): 1.9, (8, 3): 0.9, (8, 11): 0.8,
         (9, 9): 1.2, (9, 11): 0.9, (11, 4): 1.1, (11, 11): 1.1,
         (13, 11): 0.4, (14, 9): 1, (14, 11): 1.2, (15, 9): 1.2, (16, 2): 1.5, (16, 5): 1.2,
         **{(17, stage): 0.4 for stage in range(1, 6)}, (17, 6): 1, (17, 7): 1, (17, 9): 0.7, (17, 11): 0.7}
STEP_HP, STEP_ATTACK = 1.1, 1.03  # from lamp to lamp
# The level that a chapter is made for. From one to the next the way gets a little longer each time, so that no chapter is a
# wall: the first evening flows up to the ninth or tenth, and whoever falls there is as strong as they ask some walks later.
CHAPTERS = (1, 1.8, 5.1, 7.1, 8.9, 10.9, 13.1, 15.5, 17.8, 19.9, 22.5, 25.4, 28.8, 33.2, 38.6, 44.6, 50.8, 57, 60)
# What the post says of a chapter: levels that it is made for, above them it pays nothing; below the third, blows are weaker.
ADVISED = ((1, 99, 1), (1, 12, 1), (1, 16, 3.7), (4, 19, 4.9), (6, 22, 8))
FAR = len(ADVISED)  # beyond them it follows from that level
# Levels below that one with which four of five walks succeed (`journey`): tools of later roads help more.
LEAD, LEAD_GROWS, MOST_LEAD = 3.5, 0.7, 5.5
FIRST_LEAD = 9  # up to this chapter
WELCOME_HP = 0.7  # at the first lamp of a road: whoever has grown for it fells in one blow what used to take two
# Few of a crowd come at a time: they don't last, and hurt more from the third chapter on. From the fifth lamp on
# they grow less than bosses: nobody wants to fight small ones for half a minute.
CROWD_HP, CROWD_STEP, FULL_CROWDS = 0.9, 0.97, 4
CROWD_ATTACK = {3: 1.2, 4: 1.5, 5: 1.9, 6: 1.6, 7: 1.5, 8: 1.1}
# A blow of a boss takes no more than a quarter of who comes there for the first time, and less on the first roads.
BOSS_BLOWS = {(3, 9): 0.85, (4, 11): 0.85, (5, 9): 0.9, (5, 11): 0.55, (6, 11): 1.4, (7, 11): 0.65, (8, 11): 0.55, (9, 11): 0.62,
              (10, 6): 0.45, (10, 11): 0.35, (11, 11): 0.45, (12, 9): 0.33, (12, 11): 0.55, (13, 6): 0.7, (13, 11): 0.5,
              (14, 3): 0.45, (14, 11): 0.4, (15, 9): 0.35, (15, 11): 0.4, (16, 5): 0.65, (16, 11): 0.4, (17, 9): 0.4, (17, 11): 0.45}
FAR_FOG_BLOWS = 0.6
# A blow of the first chapters is felt, so that one learns to step aside while nothing is at stake.
FIRST_BLOWS = 1.4
# The game begins in the dark, its first boss falls at dawn, and the Landing has only one lamp then.
FIRST_NIGHT = {(0, 1): "Night", (0, 2): "Moonrise", (1, 0): "Moonrise"}
FIRST_FOG_WEAKENS_ANY = 6  # before, it spares the same heroes as the road
LIMIT = len(CHAPTERS) - 1  # the last chapter is always fog
HEARTS = 4  # a third of all HP together
FOG_CHAPTERS, FOG_KINDS = range(4, LIMIT + 1), (0, 0, 1, 2, 3, 4, 0, 0, 1, 2, 3, 4)
# Walks through fog: so many chapters back lies the place, and what its fights of the first and the second half are like.
FOG_WALKS = ((0, "AFB", "ED"), (2, "BEC", "DF"), (0, "CDA", "BF"))


@dataclass
class Water:
    """Six lamps of Open Water: their light, the places that they drift past and who may wait there."""
    light: str
    places: dict
    guests: dict = field(default_factory=dict)  # whose folk has come to that place, where it is not its own


# Captain Pitch is not among them: whoever is too weak for him there neither wins nor falls for eight minutes.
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
    # Whoever gets here has met everybody but one.
    Water("SwellNight", dict.fromkeys((15, 16, 17), "BossBasin:TheSea"), {15: 7, 16: 10, 17: 13}))
WATER = 6  # lamps
OWN_FIGHTS = "Lifebuoy-A Cello-B Doors-B HungryFish-C Pennant-A LeftBoot-C"  # where no road lies
LATE_FIGHTS = 3  # of a place, the last ones of its road
# From here on some monsters are of a stronger kind, more in each chapter up to a fifth.
FIRST_ELITES, ELITE_STEP, MOST_ELITES = 6, 0.04, 0.2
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
# Later visits draw among the maps of a kind; the first fights and pits are one, the others another.
LOBBY, FIGHT, LATE_FIGHT, WELL, MIDDLE, BOSS, WALK = range(7)
EARLY_LAMPS = 4
EXP, GOLD, PERK, HEART, TOOL, SEAL, PEARLS = 1, 2, 3, 4, 5, 7, 8

MUSIC = ("", "", "Evening", "Fog", "Evening", "", "Fog", "Evening", "Fog", "Evening")  # of the Landing, then again
# From this chapter on each lamp brings so much more experience than the one before, so that skills come two at a time before the
# last boss: there a walk is to get wild. From the sixth lamp on foes last as much longer.
WILD_ROADS, WILDER, WILD_HP = 5, 0.25, 1.05
# Experience that a fight brings besides that of its foes: two strong ones bring little, a flock enough.
ROOM_EXP = dict(D=11, K=11, BellPit=0) | dict.fromkeys("EFGH", 0)
SIGHTS = "ABC"  # what lies on the ground of a place


def map_of(chapter, stage):
    """Id of a stage such as "ReedCourt-A", or "ReedCourt-A12" where those of chapter 12 are guests."""
    mark = next((mark for mark in ":-" if mark in stage), "")
    return stage.replace(mark, str(chapter)) if mark else f"{stage}{chapter}"


def kinds_of(lamps):
    for number, lamp in enumerate(lamps, 1):
        fight = FIGHT if number <= EARLY_LAMPS else LATE_FIGHT
        yield dict(WellHouse=WELL, Boardwalk=WALK).get(lamp, MIDDLE if ":" in lamp else fight)


def first_map(chapter):
    """Where everybody sees the place for the first time, so that a landmark says where he is."""
    return map_of(chapter, ROADS[chapter].stages.split()[0].split("|")[0]) + "First"


def fog_kinds(chapter):
    """Open Water is three times as long as other fog: whoever has done the road gets a lamp or so further each day."""
    return FOG_KINDS * (3 if chapter == LIMIT else 1)


def fog_bosses(chapter):
    """Two wait in a walk, and nobody should meet one of them again within four: those of the fog, and some of earlier
    roads, in each chapter others."""
    known = [lamp for road in ROADS[1:chapter] for lamp in road.stages.split() if ":" in lamp]
    step = max(1, len(known) // 7)
    return [boss for boss, first in FOG_FOLK.items() if first <= chapter] + known[chapter % step::step]


def fog_walks(chapter):
    """The maps of each walk: early and late fights, the well, and who may wait at the end."""
    if chapter == LIMIT:
        for water, place in ((water, place) for water in WATERS for place in water.places):
            fights = [[f"{fight}{water.guests.get(place, '')}" for fight in stage.split("|")]
                      for stage in (ROADS[place].stages or OWN_FIGHTS).split() if "-" in stage]
            yield place, [sum(fights[:-LATE_FIGHTS], []), sum(fights[-LATE_FIGHTS:], []), ["WellHouse"],
                         water.places[place].split()]
        return
    bosses = fog_bosses(chapter)
    for way, (back, *halves) in enumerate(FOG_WALKS):
        place = chapter - back
        early, late = [[fight_of(place, mix, way) for mix in half] for half in halves]
        yield place, [early, late, ["WellHouse"], bosses[way::len(FOG_WALKS)]]


def fight_of(place, mix, way):
    """In one of the rooms where the road of that place has it."""
    fights = [stage for lamp in ROADS[place].stages.split() for stage in lamp.split("|") if stage.endswith(f"-{mix}")]
    return fights[way % len(fights)]


def walks_from(chapter, stage):
    """The numbers of those that may begin at that lamp."""
    if chapter < LIMIT:
        return range(len(FOG_WALKS))
    before, here = WATERS[:stage // WATER], WATERS[stage // WATER]
    first = sum(len(water.places) for water in before)
    return range(first, first + len(here.places))


def maps():
    """Every map that a stage or a walk through the fog names, once."""
    known = {"Landing": (0, "Landing", 0), "LandingFirst": (0, "Landing", 0)}
    for chapter, road in enumerate(ROADS[:LIMIT]):
        for number, lamp in enumerate(road.lamps.split()):
            for stage in lamp.split("|"):
                known[map_of(chapter, stage)] = chapter, stage, number
        if chapter:
            known[first_map(chapter)] = chapter, road.stages.split()[0].split("|")[0], 0
    for chapter in FOG_CHAPTERS:
        for place, parts in fog_walks(chapter):
            for number, stage in enumerate(sum(parts, [])):
                known.setdefault(map_of(place, stage), (place, stage, number))
    for name, (chapter, stage, number) in known.items():
        layout, _, monster = stage.replace("-", ":").partition(":")
        # The first dike and the Landing are drawn as their layouts say, all others as the place of their chapter.
        place = str(chapter or "")
        sight = "Landmark" if ":" in stage or name.endswith("First") else ""
        room = LAYOUTS[layout]
        # Each fight has something else on its ground than the one before, where that would not hang over the sea.
        # Rooms with a ground of their own have only what stands beyond.
        if "-" in stage and not sight and len(room.banks) == 1 and (room.far or not room.scene):
            sight = ("Far" if room.scene else "") + SIGHTS[number % len(SIGHTS)]
        spawns = layout + monster
        if "-" in stage or layout in ("BellPit", "Landing"):
            spawns = name.removesuffix("First") if place else name
        if "-" in stage and monster[1:]:
            spawns = layout + monster[1:] + monster[0]
        form = layout + monster if (layout + monster, chapter) in OWN else layout
        brings = experience(chapter) if monster == "S" else ROOM_EXP.get(monster[:1] if "-" in stage else layout, 7)
        row = dict(mapId=name, plane=f"Plane{place}{sight}" if place else "MapPlane", ground=f"Ground{form}{place}",
                   wall=f"Wall{form}{place}", spawnFlag=f"Spawn{spawns}", dropExpAdd=brings,
                   portalFlag=f"Portals{layout if room.portals else 'None'}")
        if ":" in stage:
            row |= dict(bossName=monster, nameId=f"MonsterName_{monster}", descriptionId=f"MonsterDesc_{monster}",
                        suggestedActorId=[f"Actor{actor}" for actor in SUGGESTED[monster].split()])
        yield row


def depth(stage):
    """Levels that Open Water asks for beyond those of who has just come. Every walk begins at its first lamp: whoever
    has got far still has to look out there."""
    return 1.05 * (stage - 7) + 0.052 * max(0, stage - FIRST_FINDS) ** 2


def second_try(chapter):
    """Levels that a lifeline is worth to who falls behind a well, and the Almanac, which has more pages later."""
    return min(0.5 + 0.1 * (chapter - FIRST_LIFELINE), 1.1) if chapter >= FIRST_LIFELINE else 0


def strength(chapter, stage, fog):
    far_out = depth(stage) if chapter == LIMIT else 0
    level = CHAPTERS[chapter] + far_out
    road, beyond = CHAPTERS[min(chapter, LIMIT - 1)], max(0, far_out - depth(FIRST_FINDS))
    known = road + beyond  # whose health one has by then
    if fog:
        is_far = FAR_FOG <= chapter < LIMIT
        level -= FAR_FOG_EASE + FAR_FOG_STEP * max(0, chapter - LAST_NEAR_FOG) if is_far else FOG_EASE
    level -= EASED.get((chapter, stage), 0) + EASED_ROADS.get(chapter, 0)
    start = max(0, stage - 1)
    early = max(0, 1 - start / 9)
    level += second_try(chapter) * (1 - early) - RISE[chapter] * early
    hp = 125 * worth(level) * armed(road + FINDS_EXPECTED * beyond) * STEP_HP ** start
    harder = FIRST_BLOWS if chapter < 6 else 1 + 0.025 * min(chapter, 9)
    attack = 66 * worth(level) * armed(min(level, known)) * harder * 0.88 * STEP_ATTACK ** start
    if chapter >= WILD_ROADS and not fog:
        hp *= WILD_HP ** max(0, start - 4)
    if stage == 1 and chapter > 1 and not fog:
        hp *= WELCOME_HP
    return dict(standardHp=hp, standardAtk=attack) if chapter else dict(standardHp=0.7 * hp, standardAtk=0.8 * attack)


def stage_row(chapter, stage, kind, fog=False):
    boss = kind in (MIDDLE, BOSS)
    road = ROADS[chapter]
    light = "Fog" if fog else FIRST_NIGHT.get((chapter, stage), road.light)
    if chapter == LIMIT and fog:
        light = WATERS[(stage - 1) // WATER].light
    if road.turns and not fog and stage > 3 and not boss:
        light += road.turns.split()[stage > 6]
    row = dict(chapter=chapter, stage=stage, chaos=fog, environmentSetting=f"Environment{light}", grouping=kind,
               swap=False, bossHpRatioPer1Line=8 if boss else 0, spDecreasePeriod=5, initialDropSpAdjustment=1,
               dropHeartAdjustment=1,
               dropExpAdjustment=1 if fog or chapter < WILD_ROADS else 1 + WILDER * max(0, stage - 1), fastClearLimit=30,
               createEliteRate=min(MOST_ELITES, ELITE_STEP * max(0, chapter - FIRST_ELITES + 1)) if stage else 0)
    return row | strength(chapter, stage, fog)


def penalties(chapter, stage, count, fog):
    if fog and chapter >= FIRST_FOG_WEAKENS_ANY:
        return ["Glare", "DryRot"] if 2 * stage <= count else ["Rust", "ThickAir"]
    return [ROADS[chapter].weakens] if ROADS[chapter].weakens else []


def stages():
    for chapter in range(len(CHAPTERS)):
        yield stage_row(chapter, 0, LOBBY) | dict(overridingMap="LandingFirst" if chapter == 1 else "Landing")
    for chapter, road in enumerate(ROADS[:LIMIT]):
        names = road.lamps.split()
        kinds = [*kinds_of(names[:-1]), BOSS]
        for stage, (name, kind) in enumerate(zip(names, kinds), 1):
            fixed, *others = [map_of(chapter, choice) for choice in name.split("|")]
            if stage == 1 and chapter:  # everybody sees the landmark once
                fixed = first_map(chapter)
            elif others:  # whoever tries again meets somebody else
                fixed, others = "", [fixed, *others]
            row = stage_row(chapter, stage, kind) | drop_ids(chapter, stage == len(names), False) | dict(
                firstFixedMap=fixed, addRandomMap=others, swap=stage < len(names) and ":" in names[stage],
                stagePenaltyId=penalties(chapter, stage, len(names), False))
            if kind == BOSS:
                row["standardHp"] *= LAST_BOSS_HP.get(chapter, 1)
                if chapter >= LATE_ROADS:
                    row["standardHp"] *= STEP_HP ** LAST_STEP
                    row["standardAtk"] *= STEP_ATTACK ** LAST_STEP
            elif kind in (FIGHT, LATE_FIGHT):
                row["standardHp"] *= CROWD_HP * CROWD_STEP ** max(0, stage - FULL_CROWDS)
                row["standardAtk"] *= CROWD_ATTACK.get(chapter, 1)
            if kind in (MIDDLE, BOSS):
                row["standardAtk"] *= BOSS_BLOWS.get((chapter, stage), 1)
            row["standardHp"] *= FIRST_MEETING_HP.get((chapter, stage), 1)
            yield finale(row) if stage == len(names) else row
    for chapter in FOG_CHAPTERS:
        kinds = fog_kinds(chapter)
        for stage, kind in enumerate(kinds, 1):
            row = stage_row(chapter, stage, (FIGHT, WELL, FIGHT, WELL, BOSS)[kind], True)
            row |= drop_ids(chapter, True, True, stage) | dict(
                stageType=kind, swap=kind == 3, stagePenaltyId=penalties(chapter, stage, len(kinds), True))
            if kind == 4:
                row["standardHp"] *= DEEP_BOSS_HP if chapter == LIMIT else LATE_FOG_BOSS_HP if chapter >= 6 else FOG_BOSS_HP
                row["standardAtk"] *= FAR_FOG_BLOWS if chapter >= FAR_FOG else 1
            if stage % WATER == 1:
                row |= dict(mapSetId=[f"Fog{chapter}Walk{walk}" for walk in walks_from(chapter, stage)], stageCount=WATER)
            yield finale(row) if stage == len(kinds) else row


def finale(row):
    """Behind the last boss there is nobody left to use a level or a skill on."""
    return row | dict(dropExpAdjustment=0, defaultBossDropId=f"{row['defaultBossDropId']}End")


def fog_maps():
    for chapter in FOG_CHAPTERS:
        for walk, (place, parts) in enumerate(fog_walks(chapter)):
            early, late, well, boss = [[map_of(place, stage) for stage in part] for part in parts]
            yield dict(mapSetId=f"Fog{chapter}Walk{walk}", normalMonsterMapEarly=early, angelMap=well,
                       normalMonsterMapLate=late, rightBeforeBossMap=well, bossMap=boss)


def drop_ids(chapter, last, fog, stage=0):
    """Tools fall from the last stage of chapter 2 on, when there is a room to keep them."""
    place = f"{chapter}{'Fog' if fog else 'Last' if chapter == 2 and last else ''}"
    if chapter == LIMIT and stage > WATER:
        place += str((stage - 1) // WATER)
    return dict(defaultNormalDropId=f"Monster{place}", defaultBossDropId=f"Boss{place}")


def gold_of(chapter):
    """Times as much as the first one pays. Open Water pays as the last road, but has hoards."""
    return prod(GOLD_STEPS[:chapter - 1]) if chapter else 0.8


def fog_pay(chapter):
    """What the lamp post gives to who has walked the fog often enough."""
    return round(350 * gold_of(chapter), -1)


def chapters():
    for chapter, level in enumerate(CHAPTERS):
        least, most, full = ADVISED[chapter] if chapter < FAR else (level + more for more in (-3, 10, -8.5))
        most = 99 if chapter == LIMIT else most
        fog = chapter in FOG_CHAPTERS
        yield dict(chapter=chapter, maxStage=len(ROADS[chapter].stages.split()) or 12,
                   maxChaosStage=len(fog_kinds(chapter)) if fog else 0,
                   suggestedPowerLevel=round(least), suggestedMaxPowerLevel=round(most), standardPowerLevel=full,
                   winningPowerLevel=max(round(level - min(LEAD + LEAD_GROWS * max(0, chapter - FIRST_LEAD), MOST_LEAD)), 1),
                   nameId=f"ChapterName_{chapter}", descriptionId=f"ChapterDesc_{chapter}",
                   revertDropId=f"FogPay{chapter}" if fog else "", noneRevertDropId=f"FogPayGold{chapter}" if fog else "",
                   purifyGold=0,  # whoever has just lost to a boss may try him again
                   chapterMusic=f"BGM_Landing{MUSIC[chapter % len(MUSIC)]}",
                   normalEliteAtkRate=1.25, bossEliteHpRate=1.25)


NAMELESS = {"DimKettlecrab", "DozingBollardling"}  # others in the dark, or asleep


def folk():
    """Who waits on the roads: the chapter, the first lamp where he does, and his name."""
    for chapter in range(LIMIT + 1):
        out_there = chapter == LIMIT
        ways = [(water.places, 1 + WATER * number) for number, water in enumerate(WATERS)] if out_there else [((chapter,), 1)]
        first = {}
        for places, start in ways:
            for place in places:
                for lamp, stages in enumerate(ROADS[place].lamps.split()):
                    for foe in sorted(foes(place, stages.split("|")[0]) - NAMELESS) if "-" in stages else ():
                        first.setdefault(foe, start + (0 if out_there else lamp))
        yield from (f"{chapter} {lamp} {foe}" for foe, lamp in first.items())


def drops():
    def row(name, chapter, boss, tools, rate, perk=True, draw="e"):
        gold = gold_of(chapter) * rate
        # Where no well follows a boss in the middle of a walk, nobody falls with the win in his hand.
        middle = boss and perk and (chapter == 3 or rate == FOG_GOLD) and chapter < LIMIT
        hearts = [(HEART, "", 1, 1, 1)] * HEARTS if middle else [(HEART, "", 0.035, 1, 1)]
        entries = [(EXP, "", 1, 12, 12) if boss else (EXP, "", 1, 2, 2), *hearts]
        low, high = (55, 75) if boss else (8, 12)
        entries.append((GOLD, "", 1 if boss else 0.28, low * gold, high * gold))
        if chapter:
            entries.append((SEAL, "", 1 if boss else 0.032, 1, 1))
        sure = chapter == LIMIT or not perk  # few, so that each is looked at; the last boss always leaves one
        entries += [(TOOL, draw, 1 if boss and sure else 0.3 if boss else 0.002, 1, 1)] * tools
        if boss and chapter == LIMIT:  # and the first time one more
            entries.append((TOOL, "v", 1, 1, 1))
        if boss and perk:
            entries.append((PERK, "", 1, 1, 1))
        return dict(zip(("dropEnum", "subValue", "probability", "minValue", "maxValue"), zip(*entries)), dropId=name)

    kinds = [(str(c), c, int(c > 2), 1, 1) for c in range(LIMIT)] + [("2Last", 2, 1, 1, 1)]
    kinds += [(f"{c}Fog", c, 1, FOG_GOLD, 1) for c in FOG_CHAPTERS[:-1]]
    kinds += [(f"{LIMIT}Fog{part or ''}", LIMIT, FINDS[part], FOG_GOLD * DEEP_GOLD ** part, hoard)
              for part, hoard in enumerate(HOARDS)]
    for place, chapter, tools, rate, hoard in kinds:
        yield row(f"Monster{place}", chapter, False, 1 if chapter == LIMIT else tools, rate)
        draw = "f" if chapter == LIMIT else "e"
        yield row(f"Boss{place}", chapter, True, tools, rate * hoard, draw=draw)
        # Whoever walks in fog again and again has something to look forward to at its end, as on a road.
        last_draw = draw if chapter == LIMIT or chapter < 3 else "p"
        if rate == 1 and chapter > 2:
            hoard = END_OF_ROAD
        yield row(f"Boss{place}End", chapter, True, tools, rate * hoard, perk=False, draw=last_draw)


SQUARES = 30  # of the Far Flats: one more each day of a month
# What is found out there from which square on, and in which light.
FLATS_PLANES = {1: "FlatsPlane", 2: "FlatsBones", 4: "FlatsStars"}
FLATS_LIGHTS = {1: "EnvironmentFlats", 2: "EnvironmentFlatsDawn", 4: "EnvironmentFlatsMoon"}


def flats():
    """One more can be won each day: they keep up with where somebody is by then. So does their gold, by the newest chapter."""
    for square in range(1, SQUARES + 1):
        chapter = min(4.4 + square, LIMIT)
        level = CHAPTERS[int(chapter)] + CHAPTER_LEVELS * (chapter % 1)
        level += 1.2 * max(0, 4.4 + square - LIMIT)  # on Open Water levels take longer
        strength_there = worth(level - FOG_EASE)  # of who has just come
        far = 1 + 0.4 * max(0, square - 14)  # as Open Water pays ever more
        pearls = 300 if square == SQUARES else 100 if square % 10 == 0 else 50 if square % 5 == 0 else 20
        yield dict(level=square, firstRewardDiamond=pearls, firstRewardGold=round(far * (260 + 6 * square)),
                   repeatRewardGold=round(far * (420 + 8 * square)),
                   standardHp=50 * strength_there * armed(level), standardAtk=29 * strength_there * armed(level - FOG_EASE),
                   environmentSetting=[light for first, light in FLATS_LIGHTS.items() if first <= square],
                   addPlane=FLATS_PLANES.get(square, ""))


# Who comes on a square of the Far Flats, by the last digit of its level: many at first, hard ones at the end.
FLATS = ("Bollardling Mudeel Foghorn", "Puddle Mudskip Buoy", "Puddle Kettlecrab Spitreed", "Bollardling Puddle Lampwisp",
         "Puddle Buoy Kettlecrab", "Puddle Drumtoad Buoy", "Saltsnail Puddle Netling", "Puddle GaslightMoth Buoy",
         "Kettlecrab Mudskip Lampwisp", "Puddle Kettlecrab Foghorn")
# From the eleventh on, and again from the twenty-first, those of later chapters come in the place of their elders.
HEIRS = dict(Kettlecrab="Lidcrab", Mudskip="Cinderskip", Buoy="Seamine", Foghorn="Squallhorn")
LATE_HEIRS = HEIRS | dict(Puddle="Starfoot", Kettlecrab="Clockcrab", Mudskip="Cangoose", Buoy="Urchin")


def flats_monsters():
    squares = [(dict(fixedLevel=0, oneLevel=digit), kinds.split()) for digit, kinds in enumerate(FLATS)]
    for level in range(11, SQUARES + 1):
        heirs = HEIRS if level <= 20 else LATE_HEIRS
        squares.append((dict(fixedLevel=level, oneLevel=0), [heirs.get(kind, kind) for kind in FLATS[level % 10].split()]))
    for square, kinds in squares:
        for phase, monster in enumerate(kinds, 1):
            yield square | dict(monsterId=monster, minStep=phase, firstWaiting=1, spawnChance=0.8, spawnPeriod=0.4 * phase,
                                lastSpawnPeriod=0.25 * phase, maxCount=20, lastMaxCount=25, totalMax=True)
        for phase, monster in enumerate(kinds[1:], 1):  # a few come early
            yield square | dict(monsterId=monster, minStep=phase, firstWaiting=6, spawnChance=0.8, spawnPeriod=3,
                                lastSpawnPeriod=3, maxCount=20, lastMaxCount=25, totalMax=True)


def flats_traps():
    for digit in range(10):
        yield dict(trapId="SteamVent", fixedLevel=0, oneLevel=digit, firstWaiting=8, minPeriodStepOne=4,
                   maxPeriodStepOne=7, minPeriodStepTwo=3, maxPeriodStepTwo=5, trapNoSpawnRange=12)


def fog_pays():
    for chapter in FOG_CHAPTERS:
        gold, pearls = fog_pay(chapter), 10 if chapter == LIMIT else 5
        yield dict(dropId=f"FogPay{chapter}", dropEnum=[GOLD, PEARLS, TOOL], subValue=["", "", "w"], probability=[1, 1, 0.3],
                   minValue=[gold, pearls, 1], maxValue=[round(1.2 * gold, -1), 2 * pearls, 1])
        yield dict(dropId=f"FogPayGold{chapter}", dropEnum=[GOLD], subValue="-", probability=[1], minValue=[gold],
                   maxValue=[gold])


def make(write):
    write("ChapterTable", list(chapters()))
    write("GlobalConstantStringTable", [dict(id="Folk", value=" ".join(folk()))], lambda row: row["id"] == "Folk")
    write("MapTable", list(maps()))
    write("MapSetTable", list(fog_maps()))
    write("StageTable", list(stages()))
    write("DropTable", [*fog_pays(), *drops()], lambda row: row["dropId"].startswith(("Monster", "Boss", "FogPay")))
    write("NodeWarTable", list(flats()))
    write("NodeWarSpawnTable", list(flats_monsters()))
    write("NodeWarTrapTable", list(flats_traps()))
