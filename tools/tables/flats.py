"""The Far Flats: one more square each day of a month."""
from growth import CHAPTER_LEVELS, armed, worth
from walks import LIMIT
from world import CHAPTERS, FOG_EASE

SQUARES = 30
# What is found out there from which square on, and in which light.
PLANES = {1: "FlatsPlane", 2: "FlatsBones", 4: "FlatsStars"}
LIGHTS = {1: "EnvironmentFlats", 2: "EnvironmentFlatsDawn", 4: "EnvironmentFlatsMoon"}


def squares():
    """They keep up with where somebody is by then. So does their gold, by the newest chapter."""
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
                   environmentSetting=[light for first, light in LIGHTS.items() if first <= square],
                   addPlane=PLANES.get(square, ""))


# Who comes on a square, by the last digit of its level: many at first, hard ones at the end.
FOLK = ("Bollardling Mudeel Foghorn", "Puddle Mudskip Buoy", "Puddle Kettlecrab Spitreed", "Bollardling Puddle Lampwisp",
        "Puddle Buoy Kettlecrab", "Puddle Drumtoad Buoy", "Saltsnail Puddle Netling", "Puddle GaslightMoth Buoy",
        "Kettlecrab Mudskip Lampwisp", "Puddle Kettlecrab Foghorn")
# From the eleventh on, and again from the twenty-first, those of later chapters come in the place of their elders.
HEIRS = dict(Kettlecrab="Lidcrab", Mudskip="Cinderskip", Buoy="Seamine", Foghorn="Squallhorn")
LATE_HEIRS = HEIRS | dict(Puddle="Starfoot", Kettlecrab="Clockcrab", Mudskip="Cangoose", Buoy="Urchin")


def monsters():
    crowds = [(dict(fixedLevel=0, oneLevel=digit), kinds.split()) for digit, kinds in enumerate(FOLK)]
    for level in range(11, SQUARES + 1):
        heirs = HEIRS if level <= 20 else LATE_HEIRS
        crowds.append((dict(fixedLevel=level, oneLevel=0), [heirs.get(kind, kind) for kind in FOLK[level % 10].split()]))
    for square, kinds in crowds:
        for phase, monster in enumerate(kinds, 1):
            yield square | dict(monsterId=monster, minStep=phase, firstWaiting=1, spawnChance=0.8, spawnPeriod=0.4 * phase,
                                lastSpawnPeriod=0.25 * phase, maxCount=20, lastMaxCount=25, totalMax=True)
        for phase, monster in enumerate(kinds[1:], 1):  # a few come early
            yield square | dict(monsterId=monster, minStep=phase, firstWaiting=6, spawnChance=0.8, spawnPeriod=3,
                                lastSpawnPeriod=3, maxCount=20, lastMaxCount=25, totalMax=True)


def traps():
    for digit in range(10):
        yield dict(trapId="SteamVent", fixedLevel=0, oneLevel=digit, firstWaiting=8, minPeriodStepOne=4,
                   maxPeriodStepOne=7, minPeriodStepTwo=3, maxPeriodStepTwo=5, trapNoSpawnRange=12)


def make(write):
    write("NodeWarTable", list(squares()))
    write("NodeWarSpawnTable", list(monsters()))
    write("NodeWarTrapTable", list(traps()))
