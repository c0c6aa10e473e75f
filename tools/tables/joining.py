"""What the tool that a hero carries does in a fight: each kind has two things, so that two of a kind are a choice."""
from perks import Kind, comes, from_struck, in_hits, levels

REST = 3  # seconds from one blow of it to the next
BLOW = 0.6  # hits: also a boss, whom nothing holds, feels that they join in
OWN = {
    "ToolBlow": in_hits(BLOW), "ToolSplinters": from_struck("UrchinCoat", 1), "ToolSparks": from_struck("BowWave", 1),
    "ToolMoths": comes("NightMoths", 1), "ToolBang": comes("ShortFuse", 1),
    "ToolBottles": comes("BottlesRain", 1),
}
# By slot: its name, what whom he has struck suffers, what he himself gets, and the templates that this needs.
JOINS = (
    (("Splinters", "ToolSplinters", "", "UrchinCoat"), ("Bursts", "PerkBoilsOver", "", "BoilingPoint")),
    (("Freezes", "PerkFreezes", "", "FrostCreeps,IceBlock,IceBursts"), ("Fish", "", "PerkFishJump", "FishJump")),
    (("Star", "", "PerkWishingStarComes", "WishingStar"), ("Letters", "PerkPostsLetters", "", "DeadLetters")),
    (("Lightning", "PerkFlashesOver", "", "FlashOver"), ("Dozes", "PerkFallsAsleep", "", "Lullaby")),
    (("Pipes", "PerkPipesRise", "", "PipesRise"), ("Shakes", "PerkDoorPushes", "", "")),
    (("Sparks", "ToolSparks", "", "BowWave"), ("Bottles", "", "ToolBottles", "BottlesRain")),
    (("Burns", "PerkSetsAlight", "", "Alight"), ("Moths", "", "ToolMoths", "NightMoths")),
    (("Bang", "", "ToolBang", "ShortFuse"), ("Clears", "", "PerkClearAir", "HushRing")),
    (("Gathers", "PerkGathers", "", ""), ("Net", "", "PerkCastNetComes", "CastNet")),
)
ICONS = dict(
    Splinters="Urchin", Bursts="HalfBurst", Freezes="Frost", Fish="Fish", Star="FallingStar", Letters="Mail", Lightning="Speed",
    Dozes="Sleep", Pipes="Pipes", Shakes="Push", Sparks="Burst", Bottles="Bottles", Burns="Flames", Moths="Moth", Bang="Bomb",
    Clears="ClearAir", Gathers="Gather", Net="Net")  # those of the skills that do the same
HOLDS = "Freezes", "Dozes", "Shakes", "Gathers"  # no boss is held or pushed that often: he feels the blow alone
FROM_GRADE = 3
MINE = "Tool", "Joins"


def is_second(grade, turn):
    """Of the two things that each kind does, one and the other by turns, from set to set."""
    return grade >= FROM_GRADE and turn % 2 == 0


def join(slot, grade, turn):
    """The effect of a tool, and its icon."""
    if grade < FROM_GRADE:
        return {}
    name = JOINS[slot][is_second(grade, turn)][0]
    return dict(joinsInWith=f"Joins{name}", joinsIcon=f"Icon{ICONS[name]}")


def make(write):
    effects = [dict(id=name, affectorId=kind) for name, (kind, _, _) in OWN.items()]
    values = [row for name, (_, count, slots) in OWN.items() for row in levels(name, count, slots)]
    for name, struck, own, templates in (way for ways in JOINS for way in ways):
        effects.append(dict(id=f"Joins{name}", affectorId=Kind.ToolStrike))
        values += levels(f"Joins{name}", 1, lambda n: dict(
            fValue2=REST, iValue1=int(name in HOLDS), sValue1=",".join(filter(None, ("ToolJoinsIn", templates))),
            sValue2=",".join(filter(None, ("ToolBlow", struck))), sValue3=own))
    write("AffectorValueTable", effects, lambda row: row["id"].startswith(MINE))
    write("AffectorValueLevelTable", values, lambda row: row["affectorValueId"].startswith(MINE))
