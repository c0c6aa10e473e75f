"""The Far Flats: one more square each day of a month."""
from growth import armed, worth
from walks import LIMIT
from world import CHAPTERS

SQUARES = 30
WHO_COMES = 4.4  # levels below those that the road asks for by then
# What is found out there from which square on, and in which light: something else every few evenings.
PLANES = {1: "FlatsPlane", 3: "FlatsBones", 8: "FlatsStars"}
LIGHTS = {1: "EnvironmentFlats", 5: "EnvironmentFlatsDawn", 12: "EnvironmentFlatsMoon"}


def squares():
    """They keep up with where somebody is by then. So does their gold, by the newest chapter."""
    for square in range(1, SQUARES + 1):
        chapter = min(4.4 + square, LIMIT)
        here, beyond = CHAPTERS[int(chapter)], CHAPTERS[min(int(chapter) + 1, LIMIT)]
        level = here + (beyond - here) * (chapter % 1)
        level += 1.2 * max(0, 4.4 + square - LIMIT)  # on Open Water levels take longer
        strength_there = worth(level - WHO_COMES)
        far = 1 + 0.4 * max(0, square - 14)  # as Open Water pays ever more
        pearls = 300 if square == SQUARES else 100 if square % 10 == 0 else 50 if square % 5 == 0 else 20
        yield dict(level=square, firstRewardDiamond=pearls, firstRewardGold=round(far * (26 + 0.6 * square)),
                   repeatRewardGold=round(far * (42 + 0.8 * square)),
                   standardHp=50 * strength_there * armed(level), standardAtk=29 * strength_there * armed(level - WHO_COMES),
                   environmentSetting=[LIGHTS.get(square)] if square in LIGHTS else
                   [light for first, light in LIGHTS.items() if first <= square],
                   addPlane=PLANES.get(square, ""))


# Who comes on a square, by the last digit of its level: many at first, hard ones at the end.
FOLK = ("Bollardling Mudeel Foghorn", "Puddle Mudskip Buoy", "Puddle Kettlecrab Spitreed", "Bollardling Puddle Lampwisp",
        "Puddle Buoy Kettlecrab", "Puddle Drumtoad Buoy", "Saltsnail Puddle Netling", "Puddle GaslightMoth Buoy",
        "Kettlecrab Mudskip Lampwisp", "Puddle Kettlecrab Foghorn")
# From that square on somebody of a later chapter comes in the place of his elder, so that hardly an evening is like another.
HEIRS = {11: ("Mudskip", "Cinderskip"), 12: ("Kettlecrab", "Lidcrab"), 14: ("Buoy", "Seamine"), 16: ("Saltsnail", "Pearlsnail"),
         19: ("Foghorn", "Squallhorn"), 21: ("Puddle", "Starfoot"), 22: ("Kettlecrab", "Clockcrab"), 23: ("Lampwisp", "Wickling"),
         24: ("Buoy", "Urchin"), 26: ("Netling", "Ribling"), 28: ("Mudskip", "Cangoose")}
# Each fifth square belongs to somebody huge, one at a time.
GIANTS = {5: "BigKettlecrab", 10: "BigDrumtoad", 15: "BigLidcrab", 20: "BigHangfrost", 25: "BigUrchin", 30: "BigBellowsling"}


def folk_of(square):
    heirs = dict(heir for first, heir in HEIRS.items() if first <= square)
    return [heirs.get(kind, kind) for kind in FOLK[square % 10].split()]


def monsters():
    for square in range(1, SQUARES + 1):
        place, kinds = dict(fixedLevel=square, oneLevel=0), folk_of(square)
        for phase, monster in enumerate(kinds, 1):
            yield place | dict(monsterId=monster, minStep=phase, firstWaiting=1, spawnChance=0.8, spawnPeriod=0.4 * phase,
                               lastSpawnPeriod=0.25 * phase, maxCount=20, lastMaxCount=25, totalMax=True)
        for phase, monster in enumerate(kinds[1:], 1):  # a few come early
            yield place | dict(monsterId=monster, minStep=phase, firstWaiting=6, spawnChance=0.8, spawnPeriod=3,
                               lastSpawnPeriod=3, maxCount=20, lastMaxCount=25, totalMax=True)
        if square in GIANTS:
            yield place | dict(monsterId=GIANTS[square], minStep=1, firstWaiting=10, spawnChance=1, spawnPeriod=15,
                               lastSpawnPeriod=15, maxCount=1, lastMaxCount=1, totalMax=False)


def traps():
    for digit in range(10):
        yield dict(trapId="SteamVent", fixedLevel=0, oneLevel=digit, firstWaiting=8, minPeriodStepOne=4,
                   maxPeriodStepOne=7, minPeriodStepTwo=3, maxPeriodStepTwo=5, trapNoSpawnRange=12)


def make(write):
    write("NodeWarTable", list(squares()))
    write("NodeWarSpawnTable", list(monsters()))
    write("NodeWarTrapTable", list(traps()))
