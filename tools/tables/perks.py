"""The perks of a run: what each does when it was taken n times. How often it can be taken stands in LevelPackTable.

A new pick replaces the effect of the one before, so every level holds the whole effect.
"""
LASTING = dict(fValue1=-1)


def status(kind, step):
    """Adds `step` to a status value for each pick."""
    return rising(kind, [step * n for n in range(1, 16)])


def rising(kind, shares):
    """Adds one of these to a status value, level by level."""
    return stated(7, shares, lambda share: LASTING | dict(iValue1=kind, fValue2=share))


def shots(effect, first=1, says=None, **more):
    """Adds projectiles, or targets that they reach. The card counts so that there are always several."""
    return effect, lambda n: dict(iValue1=n + first - 1) | more, lambda n: [says(n) if says else n + first - 1]


def one_more(n):
    return n + 1


def on_both_sides(n):
    return 2 * n


def share(effect, slot, step, **more):
    """An effect whose one number rises by `step`."""
    return effect, lambda n: LASTING | {slot: step * n} | more, lambda n: [percent(step * n)]


def chain(event, effect, says):
    """Applies the effect at the event. A card that names the effect of a strike says how many plain hits it is worth."""
    return 13, lambda n: LASTING | dict(iValue3=event, sValue2=effect), lambda n: [says(n) if callable(says) else says]


def mark(name):
    """Tells a hero's own things that he has it."""
    return 10, lambda n: LASTING | dict(sValue1=name), lambda n: []


def every(seconds, attack, strike, close=0):
    """Comes by itself, or as soon as a foe is so many metres close. The first time counts, too: more than four seconds is never
    seen."""
    return 92, lambda n: dict(fValue2=seconds, fValue3=close, sValue1=attack), lambda n: [strike] if close else [seconds, strike]


def steps(metres, attack, strike):
    """Comes on the way, each time after so many metres."""
    return 61, lambda n: LASTING | dict(fValue2=metres, sValue1=attack), lambda n: [metres, strike]


def stop(attack, strike):
    """Comes when he stops to strike, so that it is worth walking first."""
    return 61, lambda n: LASTING | dict(fValue2=A_FEW_STEPS, iValue1=1, sValue1=attack), lambda n: [strike]


def sets_off(event, name, strike, each=0):
    """Comes each so-manieth time that it happens."""
    return 13, lambda n: LASTING | dict(fValue2=each, iValue3=event, sValue2=f"Perk{name}Comes"), lambda n: [each, strike][not each:]


def haste(event):
    """Faster for some seconds after the event."""
    return chain(event, "PerkHaste", lambda n: percent(HASTE[n - 1]))


def stated(effect, shares, slots):
    """An effect that comes to one of these shares, level by level: the round number that the card states."""
    return effect, lambda n: slots(shares[n - 1]), lambda n: [percent(shares[n - 1])]


def unsaturated(share):
    """The value that comes to such a share in a fight, where v counts as v / (1 + v)."""
    return share / (1 - share)


def percent(value):
    return f"{100 * value:.3g}%"


ATTACK, HP, ATTACK_SPEED, CRITICAL, ULTIMATE_GAIN, MOVE_SPEED, CRITICAL_RATE = 20, 19, 3, 21, 7, 11, 9
ON_START, ON_DAMAGE, ON_HIT, ON_KILL, ON_STRIKE, ON_CRITICAL, ON_ULTIMATE = 1, 4, 5, 6, 7, 8, 9
A_FEW_STEPS = 3  # metres
HASTE = 0.5, 0.75
BURN, SPARK, LIGHT, EMBER, BOIL, SPINE, POST, FUSE, PASSED = 0.1, 0.4, 0.25, 0.2, 0.8, 0.6, 0.5, 1.5, 1  # of the attack
LETTER, FLASH, PARCEL, DUCK, FISH = 0.4, 0.4, 0.8, 0.15, 0.6
STAR_EYE = 0.2  # who waits for critical hits gets them
CLEAN, RUN = 0.6, 0.5
FINISHING_EYE = 0.1  # hurt foes alone would hardly be felt: a twentieth of all hits is critical

PERKS = {
    # They are rare, so the first time counts most.
    "AtkBest": rising(ATTACK, (0.6, 0.9, 1.2)), "MaxHpBest": rising(HP, (0.7, 1, 1.2)), "MaxHpPowerSource": status(HP, 0.05),
    "AtkSpeedBest": rising(ATTACK_SPEED, (0.45, 0.7, 0.9)),
    "CritBetter": status(CRITICAL, 0.3)[:2] + (lambda n: [percent(0.5 * n)],),  # what it adds to their damage
    "SpGain": rising(ULTIMATE_GAIN, (0.5, 0.75, 1)),
    "Pierce": shots(31, says=one_more), "Parallel": shots(35, first=2, fValue2=0.5),
    "Repeat": shots(39, says=one_more, fValue2=0.12),
    "Diagonal": shots(36, says=on_both_sides), "SideShot": shots(37, says=on_both_sides),
    "BackShot": shots(38, first=2),
    "JumpOn": shots(33), "OffTheWall": shots(34),
    "MoveSpeedUpOnKill": haste(ON_KILL), "MoveSpeedUpOnAttacked": haste(ON_DAMAGE),
    "AtkUpOnLowerHpBetter": share(17, "fValue2", 0.35),
    "ThickCoat": stated(14, (0.3, 0.4, 0.5),
                        lambda share: {f"fValue{slot}": unsaturated(share) for slot in (1, 2, 3, 4)} | dict(sValue4="CoatHolds")),
    "SlowShots": stated(58, (0.5, 0.7), lambda share: LASTING | dict(fValue2=share, sValue4="Headwind")),
    "LastLight": stated(20, (0.6, 0.75), lambda share: LASTING | dict(fValue2=unsaturated(share) / 4.5)),
    "Leech": stated(68, (0.01, 0.015, 0.02),
                    lambda share: LASTING | dict(fValue3=unsaturated(35 * share), fValue4=0.7)),
    "Gleaner": (57, lambda n: {f"fValue{slot}": 0.5 * n for slot in (2, 3, 4)}, lambda n: [percent(0.5 * n)]),
    "Snuffer": stated(19, (0.06, 0.12, 0.18), lambda share: LASTING | dict(fValue2=unsaturated(0.9 * share))),
    "Shutters": (62, lambda n: LASTING | dict(fValue2=1.4, fValue3=1.5 * one_more(n), sValue1="Shutter"),
                 lambda n: [one_more(n)]),  # a wall stands about as long as so many intervals
    "ReturnValve": (66, lambda n: LASTING | dict(fValue2=1.43, fValue3=12.2), lambda n: []),  # for sure, every 7 s
    # Each of these comes with a chapter.
    "BrightSteps": (61, lambda n: LASTING | dict(fValue2=1.3, sValue1="BrightStep"), lambda n: [percent(BURN * n)]),
    "BowWave": chain(ON_KILL, "PerkSparksFly", "PerkSpark"),
    "BoilingPoint": (41, lambda n: dict(fValue2=1, sValue2="PerkBoilsOver", sValue3="0.5", sValue4="0.75,0.5,0.25"),
                     lambda n: ["PerkBoil"]),
    "ThatWillDo": chain(ON_KILL, "PerkClearAir", lambda n: f"{1.5 + 1.5 * n:g}"),
    "PilotLights": chain(ON_START, "PerkLightsCircle", lambda n: percent(LIGHT * n)),
    # What sets them off is something that a player can do on purpose; five keep time.
    "SpareLid": sets_off(ON_STRIKE, "SpareLid", "PerkLidStrikes", 5), "CastNet": sets_off(ON_STRIKE, "CastNet", "PerkNetStrikes", 5),
    "LastChord": sets_off(ON_STRIKE, "LastChord", "PerkChord", 6), "PassingShip": sets_off(ON_STRIKE, "ShipSails", "PerkShipStrikes", 10),
    "WishingStar": sets_off(ON_CRITICAL, "WishingStar", "PerkStarFalls"),
    "Whirlpool": sets_off(ON_KILL, "Whirlpool", "PerkPoolStrikes", 3),
    "RollingWave": sets_off(ON_ULTIMATE, "WaveRolls", "PerkWaveStrikes"),
    "FallingWhale": sets_off(ON_ULTIMATE, "WhaleFalls", "PerkWhaleFalls"),
    "SkippingStone": steps(7, "SkippingStone", "PerkStoneStrikes"), "BottleRain": steps(8, "BottlesRain", "PerkBottleStrikes"),
    "FlyingAnchor": stop("AnchorFlies", "PerkAnchorStrikes"), "LooseCannon": stop("LooseCannon", "PerkCannonball"),
    "SlammedDoor": every(3, "DoorSlams", "PerkDoorStrikes", close=2.5),
    "OrganPipes": (41, lambda n: dict(fValue2=1, iValue1=1, sValue2="PerkPipesRise", sValue3="0.999", sValue4="0.999"), lambda n: ["PerkPipes"]),
    "ShipsBell": every(4, "ShipsBell", "PerkBellStrikes"), "NightMoths": every(4, "NightMoths", "PerkMothBite"),
    "BouncingBall": every(3.5, "BouncingBall", "PerkBallStrikes"), "WindUpCrab": every(3.5, "CrabIsWound", "PerkCrabShoots"),
    "CirclingMoon": every(4, "MoonRolls", "PerkMoonStrikes"),
    "ParcelTrail": (61, lambda n: LASTING | dict(fValue2=4, sValue1="ParcelDrop"), lambda n: ["PerkParcelStrikes"]),
    "WindUpDuck": chain(ON_KILL, "PerkWindsDuck", lambda n: percent(DUCK * n)),
    "JumpingFish": chain(ON_DAMAGE, "PerkFishJump", "PerkFishStrikes"),
    "ShortFuse": chain(ON_DAMAGE, "PerkBangs", "PerkFuseStrikes"),
    "PassItOn": chain(ON_KILL, "PerkPassesOn", "PerkPassed"),
    "FirstPearl": (13, lambda n: LASTING | dict(iValue3=ON_START, sValue2="PerkPearl"), lambda n: []),
    "LastEmbers": (41, lambda n: dict(fValue2=1, sValue2="PerkEmbersLeft", sValue3="0", sValue4="0"),
                   lambda n: [percent(EMBER * n)]),
    "ColdHands": (40, lambda n: dict(fValue2=0.6, fValue3=0.3, sValue2="PerkChill"), lambda n: []),
    "WetFeet": (61, lambda n: LASTING | dict(fValue2=2.6, sValue1="WetFeet"), lambda n: []),
    "StolenSecond": chain(ON_START, "PerkSecond", lambda n: f"{1 + 2 * n}"),
    "UrchinCoat": (61, lambda n: LASTING | dict(fValue2=6, sValue1="UrchinCoat"), lambda n: ["PerkSpine"]),
    "Lullaby": (41, lambda n: dict(fValue2=1, sValue2="PerkFallsAsleep", sValue3="0.5", sValue4="0.5"), lambda n: []),
    "SlowPost": (40, lambda n: dict(fValue2=0.6, fValue3=0.6, sValue2="PerkPost"), lambda n: [percent(POST * n)]),
    "DeadLetters": chain(ON_KILL, "PerkPostsLetters", "PerkLetterStrikes"),
    "CleanShirt": chain(ON_START, "PerkClean", lambda n: percent(CLEAN * n)),
    "FirmHandshake": (40, lambda n: dict(fValue2=0.5, iValue2=1, sValue2="PerkShakes"), lambda n: []),
    "GoodRun": chain(ON_KILL, "PerkRuns", lambda n: percent(RUN * n)),
    # One of two that each character has for itself.
    "SkippingSparks": shots(34), "ChangeInTheTin": share(67, "fValue2", 0.25, fValue3=0.4),
    "WarmGlass": share(10, "fValue2", 0.66, sValue1="KeepsHeat"),
    "WhiteHeat": (10, lambda n: LASTING | dict(sValue1="SpreadsHeat"), lambda n: []),
    "PartingLight": mark("EchoBursts"), "OneMoreEcho": mark("OneMoreEcho"),
    "LooseRivets": shots(33), "WarmBoiler": share(84, "fValue2", 0.03),
    "SpareKey": mark("SpareKey"), "LastSpring": mark("LastSpring"),
    "DikeBlood": share(65, "fValue2", 0.25), "ThickStubble": share(16, "fValue2", 0.6),
    "ClingingWeed": (40, lambda n: LASTING | dict(fValue2=0.25, fValue3=0.1, iValue2=1, sValue2="CormCling"), lambda n: []),
    "SteadyStrokes": (13, lambda n: LASTING | dict(iValue1=1, iValue3=ON_HIT, sValue2="PerkRhythm"), lambda n: []),
    "NextDoor": mark("NextDoor"), "ParcelPost": mark("ParcelPost"),
    "NeverStandStill": share(87, "fValue4", 0.2, sValue4="WalkingMist"), "SecondWind": share(78, "fValue2", 0.08),
    "IceSplinters": (10, lambda n: LASTING | dict(sValue1="IceSplinters"), lambda n: []),
    "IcyTrack": (61, lambda n: LASTING | dict(fValue2=1.2, sValue1="IcyTrack"), lambda n: []),
    "FinishTheJob": share(18, "fValue2", 2), "SureHands": share(17, "fValue2", 0.3, iValue1=2, fValue3=0.5),
    "LongChain": (88, lambda n: LASTING | dict(fValue2=2, sValue1="ChainEnd"), lambda n: [2]),
    "HaulIn": (40, lambda n: dict(fValue2=9, iValue2=1, sValue2="HolmHaul"), lambda n: []),
    "FeatherLight": (83, lambda n: LASTING | dict(fValue2=0.7), lambda n: [percent(0.3)]),
    "WalkingShot": (74, lambda n: LASTING | dict(fValue3=1.5, sValue1="WalkingShot"), lambda n: []),
    "FullLadle": (26, lambda n: LASTING | dict(fValue2=1, sValue1="GreatPot"), lambda n: []),
    "StickyBottom": (40, lambda n: LASTING | dict(fValue2=0.75, iValue2=1, sValue2="PerkTarred"), lambda n: []),
    "WideCircle": (46, lambda n: dict(fValue2=6), lambda n: [6]), "OneMoreFriend": shots(33),
    "Overture": (10, lambda n: LASTING | dict(sValue1="Overture"), lambda n: []),
    "Encore": chain(ON_KILL, "PerkEncoreBolt", lambda n: n),
    "DeepToll": share(82, "fValue2", 0.6), "FirstTollFree": (95, lambda n: LASTING, lambda n: []),
}


def strikes(*weights):
    """Of the attack, level by level."""
    return 2, len(weights), lambda n: dict(fValue1=weights[n - 1])


def in_hits(*hits):
    """What hits set off counts in hits, too: else it would be worth little to who strikes seldom and hard."""
    return 2, len(hits), lambda n: dict(fValue1=hits[n - 1], iValue1=2)


def comes(attack):
    return 21, 2, lambda n: dict(sValue1=attack)


# What perks apply at an event, or besides their own effect: kind, number of levels, values.
CHAINED = {
    **{f"Perk{attack}Comes": comes(attack) for attack in ("SpareLid", "CastNet", "LastChord", "ShipSails", "WishingStar", "Whirlpool",
                                                          "WaveRolls", "WhaleFalls")},
    "PerkPipesRise": (21, 2, lambda n: dict(iValue1=1, iValue2=1, sValue1="PipesRise")),
    "PerkStarEye": (7, 2, lambda n: LASTING | dict(iValue1=CRITICAL_RATE, fValue2=STAR_EYE)),
    "PerkHaste": (7, 2, lambda n: dict(fValue1=3, iValue1=MOVE_SPEED, fValue2=HASTE[n - 1], iValue3=1, sValue4="HastePuff")),
    "PerkRhythm": (7, 1, lambda n: dict(fValue1=2, iValue1=ATTACK_SPEED, fValue2=0.3)),  # of the hero who keeps his distance
    "PerkFinishingEye": (7, 1, status(CRITICAL, FINISHING_EYE)[1]),
    "PerkWhiteFlash": (21, 1, lambda n: dict(iValue1=1, iValue2=1, sValue1="WhiteFlash")),
    "PerkFlash": (2, 1, lambda n: dict(fValue1=0.25)),
    "PerkBrightStep": (2, 2, lambda n: dict(fValue1=BURN * n)),
    "PerkSparksFly": (21, 2, lambda n: dict(sValue1="BowWave")), "PerkSpark": (2, 2, lambda n: dict(fValue1=SPARK * n)),
    "PerkChainEnd": (2, 1, lambda n: dict(fValue1=0.6)),
    "PerkEncoreBolt": (21, 1, lambda n: dict(sValue1="EncoreBolt")),
    "PerkTarred": (9, 1, lambda n: dict(fValue1=1.5, sValue3="TarFeet")),
    "PerkLightsCircle": (21, 2, lambda n: dict(iValue3=1, sValue1="PilotLights")),
    "PerkPilotBurn": (2, 2, lambda n: dict(fValue1=LIGHT * n)),
    "PerkPearl": (53, 1, lambda n: LASTING | dict(iValue2=1, sValue3="PearlWrap", sValue4="PearlChip")),
    "PerkEmbersLeft": (21, 2, lambda n: dict(iValue1=1, iValue2=1, sValue1="EmbersLeft")),
    "PerkEmberBurn": (2, 2, lambda n: dict(fValue1=EMBER * n)),
    "PerkBoilsOver": (21, 2, lambda n: dict(iValue1=1, iValue2=1, sValue1="BoilingPoint")),
    "PerkBoil": (2, 2, lambda n: dict(fValue1=BOIL * n)),
    "PerkLidStrikes": in_hits(1, 2),
    "PerkNetStrikes": in_hits(0.5, 1), "PerkNetHolds": (9, 1, lambda n: dict(fValue1=1.1, sValue3="NetSnare")),
    "PerkBellStrikes": strikes(0.4, 0.8), "PerkStoneStrikes": strikes(0.8, 1.6),
    "PerkCrabShoots": strikes(0.25, 0.4),
    "PerkBallStrikes": strikes(0.4, 0.8), "PerkAnchorStrikes": strikes(0.7, 1.5),
    "PerkWaveStrikes": strikes(2.4, 4), "PerkWavePushes": (4, 1, lambda n: dict(fValue1=9, iValue1=1, iValue2=1)),
    "PerkWhaleFalls": strikes(4, 6.5), "PerkBottleStrikes": strikes(0.4, 0.8),
    "PerkShipStrikes": in_hits(3, 5), "PerkMoonStrikes": strikes(0.4, 0.8),
    "PerkPipes": strikes(0.8, 1.6),
    "PerkParcelStrikes": (2, 2, lambda n: dict(fValue1=PARCEL * n)),
    "PerkWindsDuck": (21, 2, lambda n: dict(sValue1="DuckIsWound")), "PerkDuckShoots": (2, 2, lambda n: dict(fValue1=DUCK * n)),
    "PerkFishJump": (21, 2, lambda n: dict(sValue1="FishJump")), "PerkFishStrikes": (2, 2, lambda n: dict(fValue1=FISH * n)),
    "PerkPoolStrikes": strikes(0.6, 1.2),
    "PerkPoolDraws": (4, 1, lambda n: dict(fValue1=9, fValue2=5, fValue4=0.3, iValue1=3, iValue2=1, iValue3=1)),
    "PerkBangs": (21, 2, lambda n: dict(sValue1="ShortFuse")), "PerkFuseStrikes": (2, 2, lambda n: dict(fValue1=FUSE * n)),
    "PerkPassesOn": (21, 2, lambda n: dict(sValue1="PassItOn")), "PerkPassed": (2, 2, lambda n: dict(fValue1=PASSED * n)),
    "PerkMothBite": strikes(0.4, 0.8),
    "PerkDoorStrikes": strikes(0.8, 1.6),
    "PerkDoorPushes": (4, 1, lambda n: dict(fValue1=14, iValue1=1, iValue2=1)),
    "PerkChill": (49, 1, lambda n: dict(fValue1=3, fValue2=0.15, fValue3=1.6, iValue1=1, sValue1="IceBursts", sValue3="FrostCreeps",
                                        sValue4="IceBlock")),
    "PerkFreezes": (49, 1, lambda n: dict(fValue1=3, fValue2=0.15, fValue3=1.6, iValue1=3, sValue1="IceBursts", sValue3="FrostCreeps",
                                          sValue4="IceBlock")),
    "PerkWeedStings": (2, 1, lambda n: dict(fValue1=0.3)), "PerkWeedHolds": (9, 1, lambda n: dict(fValue1=1.3, sValue3="KelpTangle")),
    "PerkSecond": (27, 2, lambda n: dict(fValue1=1 + 2 * n, fValue2=0.35, sValue3="StolenSecond")),
    "PerkSpine": (2, 2, lambda n: dict(fValue1=SPINE * n)),
    "PerkFallsAsleep": (21, 1, lambda n: dict(iValue2=1, sValue1="Lullaby")), "PerkDozes": (8, 1, lambda n: dict(fValue1=1.6)),
    "PerkPost": (73, 2, lambda n: dict(fValue1=POST * n, fValue2=1.2, sValue4="BottleOpens")),
    "PerkCannonball": strikes(1.2, 2.4), "PerkStarFalls": in_hits(1.5, 3),
    "PerkChord": in_hits(1, 2),
    # What fire, frost and lightning add to others.
    "PerkFireLeft": (21, 2, lambda n: dict(iValue1=1, iValue2=1, sValue1="FireLeft")),
    "PerkFlashesOver": (21, 1, lambda n: dict(iValue1=1, iValue2=1, sValue1="FlashOver")),
    "PerkFlashStrikes": (2, 1, lambda n: dict(fValue1=FLASH)),
    "PerkPostsLetters": (21, 2, lambda n: dict(sValue1="DeadLetters")),
    "PerkLetterStrikes": (2, 2, lambda n: dict(fValue1=LETTER * n)),
    "PerkClean": (7, 2, lambda n: LASTING | dict(iValue1=ATTACK, fValue2=CLEAN * n, iValue2=1, iValue3=1, sValue4="CheerGlow")),
    "PerkShakes": (4, 1, lambda n: dict(fValue1=8, iValue1=1, iValue2=1)),
    "PerkRuns": (7, 2, lambda n: dict(fValue1=3, iValue1=ATTACK_SPEED, fValue2=RUN * n, iValue3=1, sValue4="HastePuff")),
    "PerkClearAir": (23, 2, lambda n: dict(fValue1=0.3, fValue2=1.5 + 1.5 * n, iValue3=1, sValue4="HushRing")),
}


def levels(effect, count, values):
    for n in range(1, count + 1):
        yield dict(idForVlookup=f"{effect}_{n}", affectorValueId=effect, level=n) | values(n)


def make(write, packs):
    # An attack passes on how often its skill was taken, also to what is always the same.
    always = "1:1,2:1,3:1"
    effects = [dict(id=name, affectorId=kind, skillLevel2AffectorLevel=always if count == 1 else "")
               for name, (kind, count, _) in CHAINED.items()]
    values, texts = [], []
    for name, (_, count, slots) in CHAINED.items():
        values += levels(name, count, slots)
    for pack in packs:
        name, count = pack["levelPackId"], int(pack["max"])
        effect, slots, parameters = PERKS[name]
        effects.append(dict(id=f"Perk{name}", affectorId=effect))
        values += levels(f"Perk{name}", count, slots)
        own = pack["exclusive"] == "1"  # described without numbers, since a character's page shows the text alone
        texts += [dict(levelPackId=name, level=n, parameter=[] if own else parameters(n)) for n in range(1, count + 1)]
    write("AffectorValueTable", effects, lambda row: row["id"].startswith("Perk"))
    write("AffectorValueLevelTable", values, lambda row: row["affectorValueId"].startswith("Perk"))
    write("LevelPackLevelTable", texts)
