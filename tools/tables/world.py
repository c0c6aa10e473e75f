"""Chapters stage by stage: the strength of monsters, and what they drop."""
from math import prod

from growth import CHAPTER_GOLD, armed, health, in_round_sums, worth
from pits import QUIET
from roads import ROADS
from walks import (EARLY_LAMPS, FOG_CHAPTERS, FOG_LEG, LIMIT, WATER, WATERS, first_map, fog_kinds, fog_maps, folk, map_of, maps,
                   other_rooms, walks_from)

FOG_GOLD = 1.25
SEA_GOLD, DEEP_GOLD = 0.8, 1.01  # on Open Water, whose near lamps pay for a level as well; behind each of its bosses all pays a little more
BOSS_GOLD = 5.5, 7.5  # in the first chapter
GOLD_STEPS = (1.25,) * 3 + (1.5, *(1.56,) * 4) + (CHAPTER_GOLD,) * 8  # from one chapter to the next, as the prices of their levels
# With these levels one is a match for the beginning of Open Water and for the boss of each of its waters. It rises as evenly as levels
# come: a walk pays for one, which leads past the next boss.
SEA_LEVELS = 40, 43, 46.8, 50.6, 54.4, 58.2, 62
SEA_BLOW = 0.5  # against HP without what tools and the Almanac add
SEA_ATTACK = 1.5  # what he strikes with, in shares of his HP
SEA_EXP = 1.2  # times as much experience as on a road: new skills come up to the last lamp
# How long rooms last, in attacks of who is a match: skills multiply each other, so each lamp takes as many times more.
SEA_CROWD_HP, SEA_CROWD_HP_GROWS = 9, 1.08
# Times as much HP, so that each of them costs about as much as the others of his water: `bouts typical 3 18/9/BossBasin13BoneKing ...`
# lets equal heroes fight them.
SEA_BOSSES = dict(LongFuse=0.55, MothQueen=0.6, FogWarden=0.65, Strongbox=0.6, GaleMoth=1.3, HungryChest=1.4, Wildfire=1.4, MarshLight=1.8,
                  BottleCrown=0.65, BoneKing=0.6, ClockBoiler=0.45, MastheadFire=0.85, MadamCoral=0.6, ThunderDrum=0.95, KelpBull=0.9,
                  GreatScoop=1.1, GreatDiver=1.3, GreatLight=0.7, GreatNet=0.9, QuarterChime=0.7, Organist=0.35, OldSong=0.7, LastLetter=0.85, WrongMoon=0.6)
# With these levels half of all walks get past the last boss of each water: `tools/sea_wins.py` counts them. The first one asks for
# no less than the last road.
SEA_WINS = 42, 43, 46, 48, 52, 55
# How many attacks of who is a match each of them lasts, without the skills that one has found by then.
SEA_BOSS_HP = 3.5, 3.5, 12, 10, 13, 18, 40, 45, 75, 100, 140, 220
# What each of them leaves: times as much gold, and Epic tools.
HOARDS, FINDS = (1.5, 1.7, 1.9, 2.2, 2.5, 2.8, 3.1, 3.4, 3.7, 4, 4.3, 24), (0,) * 7 + (1, 0, 1, 0, 2)
# Times as much gold from the boss there: whoever wins has more than who fell twice before him. Late roads ask for more levels
# each, and pay for most of them.
END_OF_ROAD, ENDS_OF_LATE_ROADS = 5, {12: 7, 13: 8, 14: 9, 15: 9, 16: 13, 17: 8}
# One walk through fog brings what was missing on the road. Most of it waits with its last boss, and an Epic tool: it is worth
# keeping health for him.
END_OF_FOG = 5
# No two roads in a row end alike: somebody joins (`joinsAtChapter`), the last boss leaves an Epic tool, or a chest that one opens by
# hand. That holds so much of his gold, the tool, and these Pearls, which the letter from there leaves out (offers.json).
CHESTS, IN_CHEST = {2: 10, 7: 20, 10: 20, 13: 20, 16: 30}, 0.6
FIRST_PAGES = 4  # from this chapter on the Almanac helps
# Where fog begins: a little below the level of those who fall on that road for the first time, and of who has come there early.
# It ends above them: a fight among equals, whatever the road asks for.
FOG_LEVELS = dict(zip(FOG_CHAPTERS, (5, 6.5, 8.5, 10.5, 12.5, 14.5, 16.5, 18.5, 21, 23, 25, 26, 30, 35)))
FOG_RISE, FAR_FOG = 0.45, 11  # levels from lamp to lamp; where bosses strike so often that each blow is weaker
# From chapter 6 on heroes are strong. How strong bosses are at least follows from who comes (`BossHpForAttack`).
FOG_BOSS_HP, LATE_FOG_BOSS_HP = 1.15, 1.6
# From the fourth chapter on the last boss is as much harder than the middle one as if another lamp lay between them.
LATE_ROADS, LAST_STEP = 4, 1
# The first one leaves time to learn from him. Whoever gets to the others with a hero of that chapter strikes harder than its
# road asks.
LAST_BOSS_HP = {0: 0.65, 12: 1.5, 13: 1.4, 16: 1.2}
# With the skills of who comes there for the first time, the fight takes 30 to 40 seconds, and from the second road on 20 to 30
# with the boss in the middle.
FIRST_MEETING_HP = {(1, 10): 5, (2, 10): 2.5, (2, 12): 17.5, (3, 9): 1.5, (3, 11): 5, (4, 4): 2, (4, 11): 11,
                    (5, 9): 4.8, (5, 11): 5, (6, 6): 8, (6, 11): 6.5, (7, 9): 4.5, (7, 11): 6, (8, 3): 1.5,
                    (8, 11): 7.6, (9, 9): 1, (9, 11): 1.35, (10, 6): 4.5, (10, 11): 13, (11, 4): 4, (11, 11): 12,
                    (12, 9): 0.5, (12, 11): 0.8, (13, 6): 1.5, (13, 11): 0.45, (14, 3): 1.1, (14, 11): 0.36, (15, 9): 0.2,
                    (15, 11): 0.1, (16, 4): 0.3, (16, 5): 0.12, (16, 11): 0.022, (17, 9): 0.04, (17, 11): 0.042}
# Levels from the first stage of a chapter to its tenth: the first ones pay everybody who comes.
RISE = (0, 0, 0, 0.7) + (3,) * 4 + (4,) * 4 + (5.5, 8, 8.5, 9.5, 8, 10, 0)
# Whoever has not bought a level yet comes further than the door of chapter 2, and is paid for it. The first walk through
# chapter 5 leads to its middle boss. Some bosses felled most of those who came; chapter 17 cost
# whole evenings.
EASED_ROADS = {15: 1.3, 16: 1.9, 17: 5.9}
EASED = {(2, 1): 3.6, (2, 2): 2.2, **{(2, stage): 1.6 for stage in range(3, 11)}, (2, 12): 0.8,
         **{(3, stage): 0.8 for stage in range(1, 13)}, **{(5, stage): 0.9 for stage in range(6, 12)},
         (5, 9): 1.3, (5, 11): 1.7, (6, 6): 1.2, (6, 11): 1.3, (7, 9): 1.4, (7, 11): 1.9, (8, 3): 0.9, (8, 11): 0.8,
         (9, 9): 1.2, (9, 11): 0.9, (10, 11): 1, (11, 4): 1.1, (11, 11): 1.1,
         (13, 3): 0.5, (13, 6): 1, (13, 11): 0.4, (14, 2): 0.8, (14, 9): 1.8, (14, 11): 1.2,
         (15, 2): 1, **{(15, stage): -0.8 for stage in range(4, 9)}, (15, 9): 1.2,
         (16, 1): 5.5, (16, 2): 5.5, (16, 3): 4, (16, 4): 1.5, (16, 5): 2.9, (16, 7): 4.3, (16, 9): 3.3, (16, 11): 0.6,
         (17, 1): 4, (17, 2): 3.4, (17, 3): 2.6, (17, 4): 1.4, (17, 5): 3.8, (17, 6): 3.2, (17, 7): 5.2, (17, 9): 0.9, (17, 11): 1.9}
STEP_HP, STEP_ATTACK = 1.1, 1.03  # from lamp to lamp
# The level that a chapter is made for. From one to the next the way gets a little longer each time, so that no chapter is a
# wall: the first evening flows up to the ninth or tenth, and whoever falls there is as strong as they ask some walks later.
CHAPTERS = (1, 1.8, 5.1, 7.1, 8.9, 10.9, 13.1, 15.5, 17.8, 19.9, 22.5, 25.9, 29.8, 33.2, 38.6, 44, 49.6, 57, 57)
# What the post says of a chapter: levels that it is made for, above them it pays nothing; below the third, blows are weaker.
ADVISED = ((1, 99, 1), (1, 12, 1), (1, 16, 3.7), (4, 19, 4.9), (6, 22, 5))
FAR = len(ADVISED)  # beyond them it follows from that level
# Levels below that one with which most succeed on a road that they see for the first or second time.
LEAD = 3.5
# With so many levels fewer than the post names most fall: then it asks once more before the walk, and offers a way to grow.
FALLS = 3
# From the fifth on: what `journey` says of those who have won.
WON_WITH = {5: 9, 6: 11, 7: 12, 8: 14, 9: 16, 10: 17, 11: 20, 12: 23, 13: 25, 14: 29, 15: 31, 16: 36, 17: 43, 18: 49}
# So many levels fewer still win two of three first tries, says `journey`; whoever has less is warned. Who hears it and then wins
# easily believes no other warning.
TO_SPARE = {6: 2, 8: 2, 9: 2, 10: 2, 11: 0, 12: 3}
# Levels of who typically comes to a road for the first time, as `journey` says: blows there are measured by their HP.
ARRIVES_WITH = {2: 4, 3: 5, 4: 7, 5: 8, 6: 10, 7: 11, 8: 13, 9: 15, 10: 17, 11: 19, 12: 21, 13: 23, 14: 26, 15: 29, 16: 32, 17: 36}
# From the second road on whoever has grown sees its first room burst: everybody there falls in one blow of who usually arrives, those who come
# back from the road before with half of it to spare (`Known…` in MonsterTable). `journey` with "growth" counts both.
WELCOME_HP = {2: 0.5, 3: 0.6, 4: 0.7, 5: 0.45, 6: 0.55, 7: 0.45, 8: 0.5, 9: 0.5,
              10: 0.42, 11: 0.28, 12: 0.24, 13: 0.65, 14: 0.08, 15: 0.055, 16: 0.055, 17: 0.14}
# Few of a crowd come at a time: they don't last, and hurt more from the third chapter on. From the fifth lamp on
# they grow less than bosses: nobody wants to fight small ones for half a minute.
CROWD_HP, CROWD_STEP, FULL_CROWDS = 0.9, 0.97, 4
# What a plain blow of small foes takes from who typically comes to a road, in percent of his HP: at its first lamp, and at its last.
BLOWS = {2: (8, 18), 3: (11, 21), 4: (11, 21), 5: (11, 21), 6: (11, 21), 7: (11, 21), 8: (9, 18), 9: (9, 18), 10: (10, 20),
         11: (10, 20), 12: (10, 20), 13: (8, 17), 14: (8, 17), 15: (8, 17), 16: (8, 17), 17: (8, 17)}
HP_PER_LAMP = 0.06  # that he finds on the way, in shares of what he came with
# Skills fell a crowd before it has struck, on each road sooner. So behind its first lamp it has so many times as much HP;
# `LongestRoom` ends the fight in time.
HALF_WAY = 0.5  # the second lamp lies between the first one and all others
CROWDS = {2: 1.8, 3: 1.7, 4: 4, 5: 2, 6: 1.9, 7: 2.1, 8: 2.6, 9: 1.1, 10: 12, 11: 6.5, 12: 7, 13: 5, 14: 5, 15: 8, 16: 8, 17: 6}
# The second road brings the first scare: typical players are down to a quarter of their HP once. From the fifth on the hardest blow of
# each boss takes a quarter from who typically comes there, and more from who lacks levels. The last one is where a road is lost.
BOSS_BLOWS = {(1, 10): 0.62, (2, 10): 0.7, (2, 12): 1.1, (3, 9): 1.25, (3, 11): 1.4, (4, 4): 1.6, (4, 11): 4,
              (5, 9): 1.2, (5, 11): 1.6, (6, 6): 0.5, (6, 11): 1.6, (7, 11): 0.9, (8, 3): 0.4, (8, 11): 0.5,
              (9, 9): 0.2, (9, 11): 0.08, (10, 6): 2, (10, 11): 1.2, (11, 4): 1.6, (11, 11): 2.9, (12, 11): 2.3,
              (13, 6): 0.9, (13, 11): 0.9, (14, 3): 0.2, (14, 11): 0.2, (15, 9): 0.4, (15, 11): 0.8, (16, 5): 0.4,
              (16, 11): 0.2, (17, 9): 0.1, (17, 11): 0.1}
ROAD_BLOWS = {5: 0.24, 6: 0.42, 7: 0.95, 8: 0.32, 9: 0.8, 10: 0.31, 11: 0.17, 12: 0.08, 13: 0.3, 14: 0.11, 15: 0.11, 16: 0.05, 17: 0.017}
FAR_FOG_BLOWS = 0.6
# A blow of the first chapters is felt, so that one learns to step aside while nothing is at stake.
FIRST_BLOWS = 1.4
# The game begins in the dark, its first boss falls at dawn, and the Landing has only one lamp then. On the way to the Outer
# Light it is dark until the lamps of its third stage burn.
FIRST_NIGHT = {(0, 1): "Night", (0, 2): "Moonrise", (1, 0): "Moonrise", (5, 1): "Night", (5, 2): "Night", (5, 3): "Night"}
FIRST_FOG_WEAKENS_ANY = 11  # before, it spares the same heroes as the road
HEARTS, SEA_HEARTS = 4, 6  # a third of all HP together; out there the next boss is near, and nobody goes on to him half fallen
# From here on some monsters are of a stronger kind, more in each chapter up to a fifth.
FIRST_ELITES, ELITE_STEP, MOST_ELITES = 6, 0.04, 0.2
# Later visits draw among the maps of a kind; the first fights and pits are one, the others another.
LOBBY, FIGHT, LATE_FIGHT, WELL, MIDDLE, BOSS, WALK = range(7)
EXP, GOLD, PERK, HEART, TOOL, SEAL, PEARLS = 1, 2, 3, 4, 5, 7, 8

MUSIC = ("", "", "Evening", "Fog", "Evening", "", "Fog", "Evening", "Fog", "Evening")  # of the Landing, then again
# From this chapter on each lamp from the sixth on has foes who last so many times as long: by then he has several skills.
LATE_ROADS, LATE_LAMPS_HP = 5, 1.05


def kinds_of(chapter, lamps):
    quiet = {"BellPit": WALK} if chapter in QUIET else {}
    for number, lamp in enumerate(lamps, 1):
        fight = FIGHT if number <= EARLY_LAMPS else LATE_FIGHT
        yield (dict(WellHouse=WELL, Boardwalk=WALK) | quiet).get(lamp, MIDDLE if ":" in lamp else fight)


def sea_level(stage):
    """The level of who is a match for that lamp of Open Water. Every walk begins at the first one: what somebody has left far
    behind falls in passing (`OpenWater::LampsInPassing`)."""
    water, lamp = divmod(stage, WATER)
    return SEA_LEVELS[water] + (lamp and (SEA_LEVELS[water + 1] - SEA_LEVELS[water]) * lamp / WATER)


def sea_strength(stage, boss):
    level = sea_level(stage)
    blows = SEA_BOSS_HP[(stage - 1) // FOG_LEG] if boss else SEA_CROWD_HP * SEA_CROWD_HP_GROWS ** stage
    return dict(standardHp=blows * SEA_ATTACK * health(level), standardAtk=SEA_BLOW * health(level))


def read_pages(chapter):
    """Levels that the Almanac is worth to who comes there: it has more pages later."""
    return min(0.5 + 0.1 * (chapter - FIRST_PAGES), 1.1) if chapter >= FIRST_PAGES else 0


def strength(chapter, stage, fog):
    road = CHAPTERS[min(chapter, LIMIT - 1)] - EASED_ROADS.get(chapter, 0)
    level = road - EASED.get((chapter, stage), 0)
    start = max(0, stage - 1)
    early = max(0, 1 - start / 9)
    level += read_pages(chapter) * (1 - early) - RISE[chapter] * early
    if fog:
        level = FOG_LEVELS[chapter] + FOG_RISE * start
    hp = 125 * worth(level) * armed(road) * STEP_HP ** start
    harder = FIRST_BLOWS if chapter < 6 else 1 + 0.025 * min(chapter, 9)
    attack = 66 * worth(level) * armed(min(level, road)) * harder * 0.88 * STEP_ATTACK ** start
    if chapter >= LATE_ROADS and not fog:
        hp *= LATE_LAMPS_HP ** max(0, start - 4)
    if stage == 1 and not fog:
        hp *= WELCOME_HP.get(chapter, 1)
    return dict(standardHp=hp, standardAtk=attack) if chapter else dict(standardHp=0.7 * hp, standardAtk=0.8 * attack)


def blow_at(chapter, way):
    """In shares of the HP of who typically comes, after so much of the road."""
    first, last = BLOWS[chapter]
    return (first + (last - first) * way) / 100


def hp_at(chapter, stage):
    return health(ARRIVES_WITH[chapter]) * (1 + HP_PER_LAMP * (stage - 1))


ONE_BAR = 17  # two lines hold all that he has: beginners see one red bar, and so does everybody on Open Water, where bosses have most


def elite_rate(chapter, stage, boss, fog):
    """Whoever has doubled his attack is promised a quicker boss: no luck makes one on a road last a quarter longer."""
    if not stage or boss and (not fog or chapter == LIMIT):
        return 0
    return min(MOST_ELITES, ELITE_STEP * max(0, chapter - FIRST_ELITES + 1))


def stage_row(chapter, stage, kind, fog=False):
    boss = kind in (MIDDLE, BOSS)
    road = ROADS[chapter]
    light = "Fog" if fog else FIRST_NIGHT.get((chapter, stage), road.light)
    if chapter == LIMIT and fog:
        light = WATERS[(stage - 1) // WATER].light
    if road.turns and not fog and 3 < stage <= 9 and not boss:
        light += road.turns.split()[stage > 6]
    row = dict(chapter=chapter, stage=stage, chaos=fog, environmentSetting=f"Environment{light}", grouping=kind,
               swap=False, bossHpRatioPer1Line=(8 if 0 < chapter < LIMIT else ONE_BAR) if boss else 0, spDecreasePeriod=5, initialDropSpAdjustment=1,
               dropHeartAdjustment=1,
               dropExpAdjustment=SEA_EXP if fog and chapter == LIMIT else 1, fastClearLimit=30,
               createEliteRate=elite_rate(chapter, stage, boss, fog))
    return row | (sea_strength(stage, boss) if chapter == LIMIT and fog else strength(chapter, stage, fog))


def penalties(chapter, stage, count, fog):
    if fog and chapter >= FIRST_FOG_WEAKENS_ANY:
        return ["Glare", "DryRot"] if 2 * stage <= count else ["Rust", "ThickAir"]
    return [ROADS[chapter].weakens] if ROADS[chapter].weakens else []


def stages():
    for chapter in range(len(CHAPTERS)):
        yield stage_row(chapter, 0, LOBBY) | dict(overridingMap="LandingFirst" if chapter == 1 else "Landing")
    for chapter, road in enumerate(ROADS[:LIMIT]):
        names = road.lamps.split()
        kinds, again = [*kinds_of(chapter, names[:-1]), BOSS], other_rooms(chapter)
        for stage, (name, kind) in enumerate(zip(names, kinds), 1):
            fixed, *others = [map_of(chapter, choice) for choice in name.split("|")]
            if stage == 1 and chapter:  # everybody sees the landmark once
                fixed = first_map(chapter)
            elif others:  # whoever tries again meets somebody else
                fixed, others = "", [fixed, *others]
            others = others + [map_of(chapter, room) for room in again.get(stage, ())]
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
                if stage > 1:
                    row["standardHp"] *= CROWDS.get(chapter, 1) ** (HALF_WAY if stage == 2 else 1)
            if kind in (MIDDLE, BOSS):
                if chapter in ROAD_BLOWS:
                    row["standardAtk"] = ROAD_BLOWS[chapter] * health(WON_WITH[chapter])
                row["standardAtk"] *= BOSS_BLOWS.get((chapter, stage), 1)
            elif chapter in BLOWS:
                row["standardAtk"] = blow_at(chapter, (stage - 1) / (len(names) - 1)) * hp_at(chapter, stage)
            row["standardHp"] *= FIRST_MEETING_HP.get((chapter, stage), 1)
            yield finale(row) if stage == len(names) else row
    for chapter in FOG_CHAPTERS:
        kinds = fog_kinds(chapter)
        for stage, kind in enumerate(kinds, 1):
            row = stage_row(chapter, stage, (FIGHT, WELL, FIGHT, WELL, BOSS)[kind], True)
            row |= drop_ids(chapter, True, True, stage) | dict(
                stageType=kind, swap=4 in kinds[stage:stage + 1], stagePenaltyId=penalties(chapter, stage, len(kinds), True))
            if kind == 4 and chapter < LIMIT:
                row["standardHp"] *= LATE_FOG_BOSS_HP if chapter >= 6 else FOG_BOSS_HP
                row["standardAtk"] *= FAR_FOG_BLOWS if chapter >= FAR_FOG else 1
            if (stage - 1) % FOG_LEG == 0:
                row |= dict(mapSetId=[f"Fog{chapter}Walk{walk}" for walk in walks_from(chapter, stage)],
                            stageCount=FOG_LEG)
            yield finale(row) if stage == len(kinds) else row


def finale(row):
    """Behind the last boss there is nobody left to use a level or a skill on."""
    return row | dict(dropExpAdjustment=0, defaultBossDropId=f"{row['defaultBossDropId']}End")


def drop_ids(chapter, last, fog, stage=0):
    """Tools fall from the last stage of chapter 2 on, when there is a room to keep them."""
    place = f"{chapter}{'Fog' if fog else 'Last' if chapter == 2 and last else ''}"
    if chapter == LIMIT and stage > FOG_LEG:
        place += str((stage - 1) // FOG_LEG)
    return dict(defaultNormalDropId=f"Monster{place}", defaultBossDropId=f"Boss{place}")


def gold_of(chapter):
    """Times as much as the first one pays. Open Water pays as the last road, but has hoards."""
    return prod(GOLD_STEPS[:chapter - 1]) if chapter else 2.3


def fog_pay(chapter):
    """What the lamp post gives to who has walked the fog often enough."""
    return in_round_sums(35 * gold_of(chapter))


def chest_gold(chapter):
    """A part of what the last boss would leave."""
    hoard = ENDS_OF_LATE_ROADS.get(chapter, END_OF_ROAD if chapter > 2 else 1)
    return round(sum(BOSS_GOLD) / 2 * gold_of(chapter) * hoard * IN_CHEST) if chapter in CHESTS else 0


def chapters():
    for chapter, level in enumerate(CHAPTERS):
        least, most, full = ADVISED[chapter] if chapter < FAR else (level + more for more in (-3, 10, -8.5))
        most = 99 if chapter == LIMIT else most
        fog = chapter in FOG_CHAPTERS
        won = WON_WITH.get(chapter) or max(round(level - LEAD), 1)
        fair = max(won - TO_SPARE.get(chapter, 1), 1)
        yield dict(chapter=chapter, maxStage=len(ROADS[chapter].stages.split()) or 12,
                   maxChaosStage=len(fog_kinds(chapter)) if fog else 0,
                   suggestedPowerLevel=max(min(round(least), fair - FALLS), 1), suggestedMaxPowerLevel=round(most), standardPowerLevel=full,
                   winningPowerLevel=won, fairPowerLevel=fair, arrivalPowerLevel=ARRIVES_WITH.get(chapter, 1),
                   nameId=f"ChapterName_{chapter}", descriptionId=f"ChapterDesc_{chapter}",
                   revertDropId=f"FogPay{chapter}" if fog else "", noneRevertDropId=f"FogPayGold{chapter}" if fog else "",
                   purifyGold=0,  # whoever has just lost to a boss may try him again
                   chestGold=round(chest_gold(chapter)), chestDiamond=CHESTS.get(chapter, 0),
                   chapterMusic=f"BGM_Landing{MUSIC[chapter % len(MUSIC)]}",
                   normalEliteAtkRate=1.25, bossEliteHpRate=1.25)


def drops():
    def row(name, chapter, boss, tools, rate, perk=True, draw="e"):
        gold = gold_of(chapter) * rate
        # Where no well follows a boss in the middle of a walk, nobody falls with the win in his hand.
        middle = boss and perk and (chapter in (3, LIMIT) or rate == FOG_GOLD)
        hearts = [(HEART, "", 1, 1, 1)] * (SEA_HEARTS if chapter == LIMIT else HEARTS) if middle else [(HEART, "", 0.035, 1, 1)]
        entries = [(EXP, "", 1, 12, 12) if boss else (EXP, "", 1, 2, 2), *hearts]
        low, high = BOSS_GOLD if boss else (0.8, 1.2)
        often, part = (1, 1) if boss else (0.28, 1) if chapter else (1, 0.28)  # nobody leaves the first road with nothing
        entries.append((GOLD, "", often, low * gold * part, high * gold * part))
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
    kinds += [(f"{LIMIT}Fog{part or ''}", LIMIT, FINDS[part], SEA_GOLD * DEEP_GOLD ** part, hoard)
              for part, hoard in enumerate(HOARDS)]
    for place, chapter, tools, rate, hoard in kinds:
        yield row(f"Monster{place}", chapter, False, 1 if chapter == LIMIT else tools, rate)
        draw = "f" if chapter == LIMIT else "e"
        yield row(f"Boss{place}", chapter, True, tools, rate * hoard, draw=draw)
        # Whoever walks in fog again and again has something to look forward to at its end, as on a road.
        last_draw = draw if chapter == LIMIT or chapter < 3 else "p" if rate == 1 else "f"
        if chapter in range(3, LIMIT):
            hoard = ENDS_OF_LATE_ROADS.get(chapter, END_OF_ROAD) if rate == 1 else END_OF_FOG
        left = 1 - IN_CHEST if rate == 1 and chapter in CHESTS else 1
        yield row(f"Boss{place}End", chapter, True, tools, rate * hoard * left, perk=False, draw=last_draw)


def fog_pays():
    for chapter in FOG_CHAPTERS:
        gold, pearls = fog_pay(chapter), 10 if chapter == LIMIT else 5
        yield dict(dropId=f"FogPay{chapter}", dropEnum=[GOLD, PEARLS, TOOL], subValue=["", "", "w"], probability=[1, 1, 0.3],
                   minValue=[gold, pearls, 1], maxValue=[round(1.2 * gold), 2 * pearls, 1])
        yield dict(dropId=f"FogPayGold{chapter}", dropEnum=[GOLD], subValue="-", probability=[1], minValue=[gold],
                   maxValue=[gold])


def make(write):
    write("ChapterTable", list(chapters()))
    floats = dict(OpenWaterReadyAttack=SEA_ATTACK / SEA_BLOW,  # of who is a match for a lamp, in blows there
                  HeroHpPerLamp=HP_PER_LAMP)
    write("GlobalConstantFloatTable", [dict(id=name, value=value) for name, value in floats.items()], lambda row: row["id"] in floats)
    constants = dict(Folk=" ".join(folk()), LevelsOfWaters=" ".join(map(str, SEA_WINS)),
                     BossesOfWaters=" ".join(f"{boss} {times}" for boss, times in SEA_BOSSES.items()))
    write("GlobalConstantStringTable", [dict(id=name, value=value) for name, value in constants.items()],
          lambda row: row["id"] in constants)
    write("MapTable", list(maps()))
    write("MapSetTable", list(fog_maps()))
    write("StageTable", list(stages()))
    write("DropTable", [*fog_pays(), *drops()], lambda row: row["dropId"].startswith(("Monster", "Boss", "FogPay")))
