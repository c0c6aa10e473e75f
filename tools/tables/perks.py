"""The perks of a run: what each does when it was taken n times. How often it can be taken stands in LevelPackTable.

A new pick replaces the effect of the one before, so every level holds the whole effect.
"""
import re
from pathlib import Path
from types import SimpleNamespace

SOURCE = Path(__file__).resolve().parents[2] / "src"


def numbers(enum, header):
    """The names of an enumeration with their numbers, so that both sides always mean the same."""
    body = re.search(rf"enum (?:class )?{enum} {{(.*?)}}", (SOURCE / header).read_text(), re.S)[1]
    found, following = {}, 0
    for name, value in re.findall(r"(\w+)(?: = (\w+))?,?", re.sub(r"//.*", "", body)):
        found[name] = following if not value else int(value) if value.isdigit() else found[value]
        following = found[name] + 1
    return SimpleNamespace(**found)


Kind = numbers("eAffectorType", "game/battle/affector/affector_type.h")
Status = numbers("eActorStatus", "data/actor_status.h")
On = numbers("eEventType", "game/battle/affector/chaining_affectors.h")
Which = numbers("eWhich", "game/battle/affector/shot_affectors.h")

LASTING = dict(fValue1=-1)


def status(kind, step):
    """Adds `step` to a status value for each pick."""
    return rising(kind, [step * n for n in range(1, 16)])


def rising(kind, shares):
    """Adds one of these to a status value, level by level."""
    return stated(Kind.ChangeActorStatus, shares, lambda share: LASTING | dict(iValue1=kind, fValue2=share))


def shots(effect, first=1, says=None, **more):
    """Adds projectiles, or targets that they reach. The card counts so that there are always several."""
    return effect, lambda n: dict(iValue1=n + first - 1) | more, lambda n: [says(n) if says else n + first - 1]


def one_more(n):
    return n + 1


def on_both_sides(n):
    return MORE_STRIKES * n


def clear_metres(n):
    return 1 + 2 * n


def share(effect, slot, step, **more):
    """An effect whose one number rises by `step`."""
    return effect, lambda n: LASTING | {slot: step * n} | more, lambda n: [percent(step * n)]


def chain(event, effect, says=None):
    """Applies the effect at the event."""
    return Kind.CallAffectorValue, lambda n: LASTING | dict(iValue3=event, sValue2=effect), lambda n: [says(n)] if says else []


def mark(name):
    """Tells a hero's own things that he has it."""
    return Kind.DefaultContainer, lambda n: LASTING | dict(sValue1=name), lambda n: []


def every(seconds, attack, close=0):
    """Comes by itself, or as soon as a foe is so many metres close. The first time counts, too: more than four seconds is never
    seen."""
    return (Kind.AutoSideAttack, lambda n: dict(fValue2=seconds, fValue3=close, sValue1=attack),
            lambda n: [] if close else [seconds])


def steps(metres, attack):
    """Comes on the way, each time after so many metres."""
    return Kind.CreateHitObjectMoving, lambda n: LASTING | dict(fValue2=metres, sValue1=attack), lambda n: [metres]


def trail(metres, attack):
    """Lies behind him, something after each so many metres."""
    return Kind.CreateHitObjectMoving, lambda n: LASTING | dict(fValue2=metres, sValue1=attack), lambda n: []


def stop(attack):
    """Comes when he stops to strike, so that it is worth walking first."""
    return Kind.CreateHitObjectMoving, lambda n: LASTING | dict(fValue2=A_FEW_STEPS, iValue1=1, sValue1=attack), lambda n: []


def sets_off(event, name, each=0):
    """Comes each so-manieth time that it happens."""
    return (Kind.CallAffectorValue, lambda n: LASTING | dict(fValue2=each, iValue3=event, sValue2=f"Perk{name}Comes"),
            lambda n: [each] if each else [])


def some_hits(effect, often=0.5, on_bosses=0, **more):
    """So many of all hits apply the effect to whom they strike."""
    return (Kind.AttackWeightHitObject, lambda n: dict(fValue2=often, fValue3=on_bosses, sValue2=effect) | more,
            lambda n: [])


def first_hits(effect, shares="0.5", of_bosses=None, **more):
    """Applies the effect to whom a hit takes below such a share of his HP."""
    return (Kind.CertainHpHitObject, lambda n: dict(fValue2=1, sValue2=effect, sValue3=shares, sValue4=of_bosses or shares) | more,
            lambda n: [])


def form(which, slots, says, *more):
    """His own strikes look and strike differently."""
    return Kind.StrikeForm, lambda n: dict(iValue1=which) | slots(n), lambda n: [says(n), *more] if says else []


def haste(event):
    """Faster for some seconds after the event."""
    return for_seconds(chain(event, "PerkHaste", lambda n: percent(HASTE[n - 1])), A_SPURT)


def for_seconds(perk, seconds):
    """Says that as well."""
    effect, slots, says = perk
    return effect, slots, lambda n: says(n) + [seconds]


def stated(effect, shares, slots):
    """An effect that comes to one of these shares, level by level: the round number that the card states."""
    return effect, lambda n: slots(shares[n - 1]), lambda n: [percent(shares[n - 1])]


def unsaturated(share):
    """The value that comes to such a share in a fight, where v counts as v / (1 + v)."""
    return share / (1 - share)


def percent(value):
    return f"{100 * value:.3g}%"


def earned(shares):
    """What holds only at times gives half as much again as what always does: else its card is simply the worse one."""
    return [round(1.5 * share, 1) for share in shares[:2]]


MORE_DAMAGE, FASTER, MORE_STRIKES = (0.6, 1.2, 1.5), (0.45, 0.8, 1), 2
A_FEW_STEPS = 3  # metres
SOONER = 0.5
A_SPURT = 3  # seconds
A_JUMP = 4  # metres, of shots that look for another one
HASTE = 0.5, 0.75
BURN, SPARK, LIGHT, MOON, EMBER, BOIL, SPINE, POST, FUSE, PASSED = 0.4, 0.9, 0.5, 0.15, 0.14, 0.5, 0.5, 0.75, 1.5, 3.5  # of the attack
LETTER, FLASH, PARCEL, DUCK, FISH = 0.2, 0.4, 1.1, 0.15, 2
STAR_EYE = 0.2  # who waits for critical hits gets them
CLEAN, RUN = earned(MORE_DAMAGE), earned(FASTER)
RHYTHM, A_BEAT = 0.3, 2  # seconds
FINISHING_EYE = 0.1  # hurt foes alone would hardly be felt: a twentieth of all hits is critical
# His own strikes in another form.
BACK = 0.8  # of its strength: it strikes twice
GROWTH = 0.1, 0.15  # with each metre
RUN_UP = 2  # metres, and what comes after them
HUGE, HARDER = (3, 4), earned(MORE_DAMAGE)
BROAD, HEAVY = (1.25, 1.4, 1.55), 0.25
STOUT = 1.1  # of who has more of them: in an empty room those beside the first meet nobody
BESIDE = [int(strikes) for strikes in earned((MORE_STRIKES, 2 * MORE_STRIKES))]  # more from one spot
CLOSE, NEAR = 4, earned(MORE_DAMAGE)  # metres, and what it adds there
ALL_AROUND, ALL_AROUND_SIZE = (4, 2), 1.35  # one strike in so many
SHADOW = 1.6, 2.8
# Of who would fall: what he has left, and the seconds in which nothing hurts him.
RESCUED, RESPITE = 0.3, 3

PERKS = {
    # Numbers. They are rare, so the first choice, of two steps, counts most.
    "AtkBest": rising(Status.AttackAddRate, MORE_DAMAGE), "AtkSpeedBest": rising(Status.AttackSpeedAddRate, FASTER),
    "CritBetter": status(Status.CriticalPower, 0.3)[:2] + (lambda n: [percent(0.5 * n)],),  # what it adds to their damage
    "SpGain": rising(Status.SpGainAddRate, (0.5, 0.75, 1)),
    "Snuffer": stated(Kind.InstantDeath, (0.1, 0.15, 0.2), lambda share: LASTING | dict(fValue2=unsaturated(0.9 * share))),
    "Gleaner": (Kind.DropAdjust, lambda n: {f"fValue{slot}": 0.5 * n for slot in (2, 3, 4)}, lambda n: [percent(0.5 * n)]),
    "ReturnValve": (Kind.HealSpOnHit, lambda n: LASTING | dict(fValue2=1.43, fValue3=12.2), lambda n: ["8%", 7]),  # for sure, every 7 s
    "CleanShirt": chain(On.OnStartStage, "PerkClean", lambda n: percent(CLEAN[n - 1])),
    "GoodRun": for_seconds(chain(On.OnKill, "PerkRuns", lambda n: percent(RUN[n - 1])), A_SPURT),
    "MaxHpPowerSource": status(Status.MaxHpAddRate, 0.05),
    "MoveSpeedUpOnKill": haste(On.OnKill), "MoveSpeedUpOnAttacked": haste(On.OnDamage),
    "AtkUpOnLowerHpBetter": share(Kind.AddAttackByHp, "fValue2", 0.35),
    # How he strikes.
    "Pierce": shots(Kind.MonsterThroughHitObject, says=one_more), "Parallel": shots(Kind.ParallelHitObject, first=2, fValue2=0.5),
    "Repeat": shots(Kind.RepeatHitObject, says=one_more, fValue2=0.12),
    "Diagonal": shots(Kind.DiagonalNwayGenerator, says=on_both_sides), "SideShot": shots(Kind.LeftRightNwayGenerator, says=on_both_sides),
    "BackShot": shots(Kind.BackNwayGenerator, first=2),
    "JumpOn": shots(Kind.RicochetHitObject), "OffTheWall": shots(Kind.BounceWallQuadHitObject, first=2),
    "SpareLid": form(Which.All, lambda n: dict(fValue1=BACK / BROAD[0], fValue3=BROAD[0], iValue3=1), None),
    "BouncingBall": form(Which.All, lambda n: dict(fValue4=GROWTH[n - 1]), lambda n: f"{GROWTH[n - 1]:g}"),
    "SkippingStone": form(Which.AfterMetres, lambda n: dict(fValue1=(1 + HARDER[n - 1]) / HUGE[n - 1], fValue2=RUN_UP, fValue3=HUGE[n - 1],
                                                             iValue3=2, sValue4="RunUp"),
                          lambda n: percent(HARDER[n - 1]), RUN_UP),
    "DigIn": form(Which.FromOneSpot, lambda n: dict(iValue2=BESIDE[n - 1]), lambda n: BESIDE[n - 1]),
    "CloseQuarters": form(Which.Close, lambda n: dict(fValue1=(1 + NEAR[n - 1]) / 1.3, fValue2=CLOSE, fValue3=1.3, sValue4="CloseLight"),
                          lambda n: percent(NEAR[n - 1]), CLOSE),
    "ShipsBell": form(Which.EachNth, lambda n: dict(fValue2=ALL_AROUND[n - 1], fValue3=ALL_AROUND_SIZE, iValue2=8), lambda n: percent(1 / ALL_AROUND[n - 1])),
    "LastEmbers": (Kind.AddAttackOnSameTarget,
                   lambda n: LASTING | dict(fValue3=4, iValue1=1, iValue2=1, sValue2="PerkSetsAlight"),
                   lambda n: []),
    "DeadLetters": some_hits("PerkPostsLetters", 1, 1, iValue3=1),
    "ColdHands": some_hits("PerkFrost", 0.8, 0.2), "FirmHandshake": some_hits("PerkShakes", iValue2=1),
    "FlyingAnchor": some_hits("PerkGathers", iValue2=1), "SlowPost": some_hits("PerkPost", 0.6, 0.6),
    "BoilingPoint": first_hits("PerkBoilsOver", of_bosses="0.75,0.5,0.25"),
    "OrganPipes": first_hits("PerkPipesRise", "0.999", iValue1=1),
    # Where he walks and stands.
    "OnTheMove": (Kind.AttackOnMoving, lambda n: LASTING, lambda n: []),
    "BrightSteps": trail(1.3, "BrightStep"), "WetFeet": trail(2.6, "WetFeet"),
    "ParcelTrail": trail(4, "ParcelDrop"),
    "PilotLights": chain(On.OnStartStage, "PerkLightsCircle"),
    "CirclingMoon": chain(On.OnStartStage, "PerkMoonCircles"),
    "UrchinCoat": stop("UrchinCoat"),
    # Who fights beside him.
    "LongShadow": (Kind.Echo, lambda n: dict(fValue1=SHADOW[n - 1], fValue3=1.5, fValue4=7, iValue1=1, sValue1="StayingShadow"),
                   lambda n: [f"{SHADOW[n - 1]:g}"]),  # no text names it: it is seen
    "WindUpCrab": every(4, "CrabIsWound"),
    "WindUpDuck": chain(On.OnKill, "PerkWindsDuck"),
    # What keeps him alive.
    "MaxHpBest": rising(Status.MaxHpAddRate, (0.7, 1.2, 1.5)),
    "ThickCoat": stated(Kind.ReduceDamage, (0.3, 0.5, 0.6),
                        lambda share: {f"fValue{slot}": unsaturated(share) for slot in (1, 2, 3, 4)} | dict(sValue4="CoatHolds")),
    "SlowShots": stated(Kind.SlowHitObjectSpeed, (0.5, 0.7), lambda share: LASTING | dict(fValue2=share, sValue4="Headwind")),
    "LastLight": chain(On.OnStartStage, "PerkWill,PerkRescue", lambda n: percent(RESCUED)),
    # A hundredth for each foe: the card counts in tens, which is a number that tempts.
    "Leech": (Kind.Vampire, lambda n: LASTING | dict(fValue3=unsaturated(0.35 * n)), lambda n: [percent(0.1 * n)]),
    "Shutters": (Kind.CreateWall, lambda n: LASTING | dict(fValue2=1.4, fValue3=1.5 * one_more(n), sValue1="Shutter"),
                 lambda n: [one_more(n)]),  # a wall stands about as long as so many intervals
    "FirstPearl": (Kind.CallAffectorValue, lambda n: LASTING | dict(iValue3=On.OnStartStage, sValue2="PerkPearl"), lambda n: []),
    "ThatWillDo": chain(On.OnKill, "PerkClearAir", clear_metres),
    "StolenSecond": chain(On.OnStartStage, "PerkSecond", lambda n: f"{1 + 2 * n}"),
    "Lullaby": first_hits("PerkFallsAsleep"),
    "SlammedDoor": every(3, "DoorSlams", close=2.5),
    "ShortFuse": chain(On.OnDamage, "PerkBangs"),
    # What flies by itself. Something sets it off that a player can do on purpose; one keeps time.
    "BowWave": chain(On.OnKill, "PerkSparksFly"), "PassItOn": chain(On.OnKill, "PerkPassesOn"),
    "CastNet": sets_off(On.OnStrike, "CastNet", 5), "LastChord": sets_off(On.OnStrike, "LastChord", 6),
    "PassingShip": sets_off(On.OnStrike, "ShipSails", 6),
    "WishingStar": sets_off(On.OnCritical, "WishingStar"),
    "Whirlpool": sets_off(On.OnKill, "Whirlpool", 3),
    "RollingWave": sets_off(On.OnUltimate, "WaveRolls"),
    "FallingWhale": sets_off(On.OnUltimate, "WhaleFalls"),
    "BottleRain": steps(5, "BottlesRain"), "LooseCannon": stop("LooseCannon"),
    "NightMoths": every(4, "NightMoths"), "JumpingFish": sets_off(On.OnKill, "FishJump", 2),
    # One of two that each character has for itself.
    "SkippingSparks": shots(Kind.BounceWallQuadHitObject), "ChangeInTheTin": (Kind.PaybackSp, lambda n: LASTING | dict(fValue2=0.33, fValue3=0.33), lambda n: []),
    "WarmGlass": share(Kind.DefaultContainer, "fValue2", 0.66, sValue1="KeepsHeat"),
    "WhiteHeat": mark("SpreadsHeat"),
    "PartingLight": mark("EchoBursts"), "OneMoreEcho": mark("OneMoreEcho"),
    "LooseRivets": shots(Kind.RicochetHitObject), "WarmBoiler": share(Kind.AddAttackByContinuousKill, "fValue2", 0.03),
    "SpareKey": mark("SpareKey"), "LastSpring": mark("LastSpring"),
    "DikeBlood": share(Kind.DefenseStrongDamage, "fValue2", 0.15), "ThickStubble": share(Kind.ReflectDamage, "fValue2", 0.6),
    "ClingingWeed": some_hits("CormCling", 0.25, 0.1, fValue1=-1, iValue2=1),
    "SteadyStrokes": (Kind.CallAffectorValue, lambda n: LASTING | dict(iValue1=1, iValue3=On.OnHit, sValue2="PerkRhythm"),
                      lambda n: [percent(RHYTHM), A_BEAT]),
    "NextDoor": mark("NextDoor"), "ParcelPost": mark("ParcelPost"),
    "NeverStandStill": share(Kind.OnMoveBuff, "fValue4", 0.2, sValue4="WalkingMist"), "SecondWind": share(Kind.HealSpOnDamage, "fValue2", 0.08),
    "IceSplinters": mark("IceSplinters"), "IcyTrack": trail(1.2, "IcyTrack"),
    "FinishTheJob": share(Kind.AddCriticalDamageByTargetHp, "fValue2", 2),
    "SureHands": share(Kind.AddAttackByHp, "fValue2", 0.3, iValue1=2, fValue3=0.5),
    "LongChain": (Kind.AddAttackRange, lambda n: LASTING | dict(fValue2=2, sValue1="ChainEnd"), lambda n: [2]),
    "HaulIn": some_hits("HolmHaul", 9, iValue2=1),
    "FeatherLight": (Kind.ChangeHitColliderSize, lambda n: LASTING | dict(fValue2=0.7), lambda n: [percent(0.3)]),
    "WalkingShot": (Kind.AttackOnMoving, lambda n: LASTING | dict(fValue3=1.5, sValue1="WalkingShot"), lambda n: []),
    "FullLadle": (Kind.ChangeAttackStateByTime, lambda n: LASTING | dict(fValue2=1, sValue1="GreatPot"), lambda n: [1]),
    "StickyBottom": some_hits("PerkTarred", 0.75, iValue2=1),
    "WideCircle": (Kind.RicochetDistanceHitObject, lambda n: dict(fValue2=A_JUMP + 2), lambda n: [2]),
    "OneMoreFriend": shots(Kind.RicochetHitObject),
    "Overture": mark("Overture"), "Encore": chain(On.OnKill, "PerkEncoreBolt", lambda n: n),
    "DeepToll": share(Kind.AddSpGainByHp, "fValue2", 0.6), "FirstTollFree": (Kind.PaybackSpFull, lambda n: LASTING, lambda n: []),
}


def strikes(*weights):
    """Of the attack, level by level: about what a second of his own strikes does, whoever he is."""
    return Kind.BaseDamage, len(weights), lambda n: dict(fValue1=weights[n - 1])


def step_strikes(weight):
    """The second time brings as much as the first: the card says "twice as strong"."""
    return strikes(weight, 2 * weight)


def in_hits(*hits):
    """What hits set off counts in hits, too: else it would be worth little to who strikes seldom and hard."""
    return Kind.BaseDamage, len(hits), lambda n: dict(fValue1=hits[n - 1], iValue1=2)


def step_hits(hits):
    return in_hits(hits, 2 * hits)


def comes(attack, count=2, **more):
    return Kind.CreateHitObject, count, lambda n: more | dict(sValue1=attack)


def from_struck(attack, count=2):
    """Begins at whom he has struck, who may be dead by then."""
    return comes(attack, count, iValue1=1, iValue2=1)


def pushes(**slots):
    return Kind.AddForce, 1, lambda n: slots


def for_a_while(kind, seconds, shares, **more):
    return Kind.ChangeActorStatus, len(shares), lambda n: dict(fValue1=seconds, iValue1=kind, fValue2=shares[n - 1]) | more


def chills(times):
    return Kind.Cold, 1, lambda n: dict(fValue1=3, fValue2=0.15, fValue3=1.6, iValue1=times, sValue1="IceBursts", sValue3="FrostCreeps",
                                        sValue4="IceBlock")


def holds(seconds, look):
    return Kind.CannotMove, 1, lambda n: dict(fValue1=seconds, sValue3=look)


# What perks apply at an event, or besides their own effect: kind, number of levels, values.
CHAINED = {
    **{f"Perk{attack}Comes": comes(attack) for attack in ("CastNet", "LastChord", "ShipSails", "WishingStar", "Whirlpool", "FishJump",
                                                          "WaveRolls", "WhaleFalls")},
    "PerkPipesRise": from_struck("PipesRise"),
    "PerkStarEye": for_a_while(Status.CriticalRate, -1, (STAR_EYE, STAR_EYE)),
    "PerkHaste": for_a_while(Status.MoveSpeedAddRate, A_SPURT, HASTE, iValue3=1, sValue4="HastePuff"),
    "PerkBroad": (Kind.StrikeForm, len(BROAD), lambda n: dict(iValue1=Which.All, fValue3=BROAD[n - 1])),
    "PerkStout": (Kind.StrikeForm, 3, lambda n: dict(iValue1=Which.All, fValue3=STOUT)),
    "PerkHeavy": for_a_while(Status.AttackAddRate, -1, [HEAVY, HEAVY]),
    "PerkRhythm": for_a_while(Status.AttackSpeedAddRate, A_BEAT, [RHYTHM]),  # of the hero who keeps his distance
    "PerkFinishingEye": for_a_while(Status.CriticalPower, -1, [FINISHING_EYE]),
    "PerkWhiteFlash": from_struck("WhiteFlash", 1), "PerkFlash": strikes(0.25),
    "PerkBrightStep": step_strikes(BURN),
    "PerkSparksFly": comes("BowWave"), "PerkSpark": step_strikes(SPARK),
    "PerkChainEnd": strikes(0.6),
    "PerkEncoreBolt": comes("EncoreBolt", 1),
    "PerkTarred": holds(1.5, "TarFeet"),
    "PerkLightsCircle": comes("PilotLights", iValue3=1), "PerkPilotBurn": step_strikes(LIGHT),
    "PerkMoonCircles": comes("MoonRolls", iValue3=1), "PerkMoonStrikes": step_strikes(MOON),
    "PerkPearl": (Kind.CountBarrier, 1, lambda n: LASTING | dict(iValue2=1, sValue3="PearlWrap", sValue4="PearlChip")),
    # The will waits for a deadly hit. What that sets off calls it at its second level: it ends with the respite.
    "PerkWill": (Kind.ImmortalWill, 2, lambda n: dict(fValue1=RESPITE if n == 2 else -1, iValue1=1)),
    "PerkRescue": (Kind.CallAffectorValue, 2,
                   lambda n: dict(fValue1=0.005, iValue2=1, iValue3=On.HpRate, sValue2="PerkWill,PerkUnhurt,PerkBubble,PerkRecovers")),
    "PerkUnhurt": (Kind.Invincible, 2, lambda n: dict(fValue1=RESPITE, iValue3=1)),
    "PerkBubble": (Kind.CountBarrier, 2, lambda n: dict(fValue1=RESPITE, sValue3="SafeMoment", sValue4="PearlChip")),
    "PerkRecovers": (Kind.Heal, 2, lambda n: dict(fValue3=RESCUED)),
    "PerkSetsAlight": comes("Alight", iValue1=1, iValue2=1, iValue3=1), "PerkEmberBurn": step_strikes(EMBER),
    "PerkBoilsOver": from_struck("BoilingPoint"), "PerkBoil": step_strikes(BOIL),
    "PerkNetStrikes": step_hits(1.4), "PerkNetHolds": holds(1.1, "NetSnare"),
    "PerkCrabShoots": step_strikes(0.27),
    # Whoever waits for his ultimate to bring something waits less.
    "PerkUltimateSooner": for_a_while(Status.SpGainAddRate, -1, (SOONER, 2 * SOONER)),
    "PerkWaveStrikes": step_strikes(6), "PerkWavePushes": pushes(fValue1=9, iValue1=1, iValue2=1),
    "PerkWhaleFalls": step_strikes(14), "PerkBottleStrikes": step_strikes(0.4),
    "PerkShipStrikes": step_hits(4.5),
    "PerkPipes": step_strikes(0.5),
    "PerkParcelStrikes": step_strikes(PARCEL),
    "PerkWindsDuck": comes("DuckIsWound"), "PerkDuckShoots": step_strikes(DUCK),
    "PerkFishStrikes": step_strikes(FISH),
    "PerkPoolStrikes": step_strikes(2.2),
    "PerkPoolDraws": pushes(fValue1=9, fValue2=5, fValue4=0.3, iValue1=3, iValue2=1, iValue3=1),
    "PerkBangs": comes("ShortFuse"), "PerkFuseStrikes": step_strikes(FUSE),
    "PerkPassesOn": comes("PassItOn"), "PerkPassed": step_strikes(PASSED),
    "PerkMothBite": step_strikes(0.7),
    "PerkDoorStrikes": step_strikes(0.8), "PerkDoorPushes": pushes(fValue1=14, iValue1=1, iValue2=1),
    "PerkChill": chills(1), "PerkFrost": chills(2), "PerkFreezes": chills(3),
    "PerkWeedStings": strikes(1.2), "PerkWeedHolds": holds(1.3, "KelpTangle"),
    "PerkSecond": (Kind.TimeSlow, 2, lambda n: dict(fValue1=1 + 2 * n, fValue2=0.35, sValue3="StolenSecond")),
    "PerkSpine": step_strikes(SPINE),
    "PerkFallsAsleep": comes("Lullaby", 1, iValue2=1), "PerkDozes": (Kind.CannotAction, 1, lambda n: dict(fValue1=1.6)),
    "PerkPost": (Kind.DelayedBaseDamage, 2, lambda n: dict(fValue1=POST * n, fValue2=1.2, sValue4="BottleOpens")),
    "PerkCannonball": step_strikes(1.2), "PerkStarFalls": step_hits(2),
    "PerkChord": step_hits(4),
    # What fire, frost and lightning add to others.
    "PerkFireLeft": from_struck("FireLeft"), "PerkFlashesOver": from_struck("FlashOver", 1), "PerkFlashStrikes": strikes(FLASH),
    "PerkPostsLetters": from_struck("DeadLetters"), "PerkLetterStrikes": step_hits(LETTER),
    "PerkClean": for_a_while(Status.AttackAddRate, -1, CLEAN, iValue2=1, iValue3=1, sValue4="CheerGlow"),
    "PerkShakes": pushes(fValue1=8, iValue1=1, iValue2=1),
    "PerkGathers": pushes(fValue1=9, fValue2=5, fValue4=0.2, iValue1=3, iValue2=1, iValue3=1),
    "PerkRuns": for_a_while(Status.AttackSpeedAddRate, A_SPURT, RUN, iValue3=1, sValue4="HastePuff"),
    "PerkClearAir": (Kind.RemoveColliderHitObject, 2, lambda n: dict(fValue1=0.3, fValue2=clear_metres(n), iValue3=1, sValue4="HushRing")),
}


def levels(effect, count, values):
    for n in range(1, count + 1):
        yield dict(idForVlookup=f"{effect}_{n}", affectorValueId=effect, level=n) | values(n)


def make(write, packs):
    # An attack passes on how often its skill was taken, also to what is always the same.
    always = "1:1,2:1,3:1"
    other_levels = {"PerkRescue": "1:2,2:2"}
    effects = [dict(id=name, affectorId=kind, skillLevel2AffectorLevel=other_levels.get(name, always if count == 1 else ""))
               for name, (kind, count, _) in CHAINED.items()]
    values, texts = [], []
    for name, (_, count, slots) in CHAINED.items():
        values += levels(name, count, slots)
    for pack in packs:
        name, count = pack["levelPackId"], int(pack["max"])
        effect, slots, parameters = PERKS[name]
        effects.append(dict(id=f"Perk{name}", affectorId=effect))
        values += levels(f"Perk{name}", count, slots)
        texts += [dict(levelPackId=name, level=n, parameter=parameters(n)) for n in range(1, count + 1)]
    write("AffectorValueTable", effects, lambda row: row["id"].startswith("Perk"))
    write("AffectorValueLevelTable", values, lambda row: row["affectorValueId"].startswith("Perk"))
    write("LevelPackLevelTable", texts)
