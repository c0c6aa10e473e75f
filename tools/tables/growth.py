"""Levels, points, research, wings: what makes a character stronger between runs."""
# A power level is worth this much more than the one before. Later ones are worth more, so that it is strength that wins a
# chapter, and luck delays nobody by more than a few walks.
STEP, LATE_STEP, LATE = 1.2, 1.3, 12
LEVELS = 99
HARBOUR_ENDS = 33  # the level of who leaves it for the far chapters
ROAD_ENDS = 76  # and of who has seen the last of them
RUN_LEVELS = 15
GRADES = 7  # inner grades of tools
PAGES = 20  # of the Almanac


def worth(level):
    """Times as strong as the first level, in health and in attack."""
    return STEP ** (min(level, LATE) - 1) * LATE_STEP ** max(0, level - LATE)


def attack(level):
    return 60 * worth(level)


def points(level):
    """Needed from the level before. Far out there are more heroes to share what a day brings: gold decides when a level
    comes."""
    return min(level + 4, 11 if level <= HARBOUR_ENDS else 6) if level > 1 else 0


def breaks(level):
    """Limit breaks that a character needs for the level; each opens two."""
    return max(0, (level - 19) // 2)


def price(level):
    """The first walk pays for two levels, each of the first evening for one. From the tenth on, prices rise as slowly as
    what a walk brings: a level for about every second one. Far out both rise faster, so that another hero soon catches up.
    On Open Water, where pay grows no more, they rise slowly again."""
    if level <= 2:
        return 50 if level == 2 else 0
    return round(140 * 1.3 ** (min(level, 10) - 3) * 1.075 ** (min(max(level, 10), HARBOUR_ENDS) - 10)
                 * 1.1 ** (min(max(level, HARBOUR_ENDS), ROAD_ENDS) - HARBOUR_ENDS)
                 * 1.05 ** max(0, level - ROAD_ENDS), -1)


def power_levels():
    for level in range(1, LEVELS + 1):
        row = dict(powerLevel=level, hp=10 * attack(level), atk=attack(level), requiredLimitBreak=breaks(level),
                   requiredPowerPoint=points(level),
                   requiredAccumulatedPowerPoint=sum(points(k) for k in range(1, level + 1)),
                   requiredGold=price(level),
                   equipEfficiency=[0.1 * worth(level)] * GRADES)
        for grade, pearls in enumerate((4, 5, 6)):  # little, as each hero needs many
            row[f"requiredLimitBreakDiamond{grade}"] = pearls if breaks(level) else 0
        yield row


def run_levels():
    total = 0
    for level in range(1, RUN_LEVELS + 1):
        need = 12 + 4 * (level - 2) if level > 1 else 0
        total += need
        yield dict(level=level, requiredExp=need, requiredAccumulatedExp=total)


def stat_points():
    """Strength: attack. Dexterity: speed and attack speed. Intellect: a cheaper ultimate. Vitality: HP. What tools and
    training add counts beside the first and the last: their points grow, so that each one is felt as much."""
    def grown(step, level):
        return 1.3 * ((1 + step) ** level - 1)

    for stat in range(4):
        for level in range(1, 16):
            even = 0.03 * level
            yield dict(extraStatId=stat, level=level, value1=(grown(0.04, level), even, -even, grown(0.05, level))[stat],
                       value2=even if stat == 1 else 0)


def research():
    """Whoever can read a page strikes a twelfth harder, whichever page it is, and pays a third of a level."""
    total = 0
    for page in range(1, PAGES + 1):
        levels = 20 * page - 5  # of all heroes together
        best = min(2 + 0.31 * levels, 18 + 0.15 * levels, LEVELS)  # the level of who leads them by then
        total += 0.083 * (1.45 * attack(best) + total)  # with his tools
        yield dict(level=page, requiredType=0, requiredAccumulatedPowerLevel=levels,
                   requiredCharacterCount=0, requiredCharacterLevel=0, requiredGold=round(0.3 * price(best), -1),
                   rewardDiamond=30, displayHp=16, displayAtk=10, accumulatedHp=7 * total, accumulatedAtk=total)


def wing_powers():
    grades = ((40, "8E97B8"), (30, "D08A5A"), (18, "C9DCF8"), (9, "FFCB52"), (3, "FF8FA8"))
    for kind, step in enumerate((0.03, 0.02, 0.06, 1.0)):  # attack speed, critical rate and damage, ultimate on bosses
        for grade, (weight, colour) in enumerate(grades, 1):
            yield dict(wingType=kind, grade=grade, value1=step * grade, weight=weight, gradeName=f"WingGrade_{grade}",
                       colorDex=colour)


def make(write):
    write("PowerLevelTable", list(power_levels()))
    write("StageExpTable", list(run_levels()))
    write("ExtraStatTable", list(stat_points()))
    write("ResearchTable", list(research()))
    write("WingPowerTable", list(wing_powers()))
