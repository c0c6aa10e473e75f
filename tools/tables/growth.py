"""Levels, points, research, wings: what makes a character stronger between runs."""
from math import log, prod, sqrt

# Strength grows by steps. The first levels are one each; from `LATE` on a step is worth more, so that it is strength that wins a
# chapter, and luck delays nobody by more than a few walks. Later levels are ever more steps: somebody who has gained fifty
# of them still sees the next one, and there are fewer in each chapter.
STEP, LATE_STEP, LATE, WIDER = 1.2, 1.3, 12, 0.0055
LEVELS = 99
CHAPTER_STEPS, CHAPTER_GOLD = 4, 1.3  # from one chapter to the next: steps, and times as much as a walk brings
FIRST_EVENING, FIRST_FOG = 8, 12  # the levels of who ends the one, and of who has found his way through the other
LONG_EVENING = 20  # the level of who plays the first one until his eyes close
ROAD_ENDS = 69  # steps of who has seen the last road
FIRST_BREAK = 36
RUN_LEVELS = 15
GRADES = 7  # inner grades of tools
PAGES = 17  # of the Almanac: on Open Water whoever leads soon outgrows what is good for all
ATTACK_SCORE, HP_SCORE = 123.3, 197.3
TOOLS = ((5, 7.4, 1.23), (7.4, 24.6, 1.035), (24.6, 999, 1.12))  # from step to step: how much stronger they make an attack


def climb(stretches, step):
    """What has become of 1, if it grows from step to step as the stretches say."""
    return prod(rise ** (min(max(step, first), last) - first) for first, last, rise in stretches)


def steps(level):
    return level + WIDER * max(0, level - LATE) ** 2


def level_at(step):
    """The level, with a fraction, that is so many steps."""
    return step if step <= LATE else LATE + (sqrt(1 + 4 * WIDER * (step - LATE)) - 1) / (2 * WIDER)


def worth(step):
    """Times as strong as the first level, in health and in attack."""
    return STEP ** (min(step, LATE) - 1) * LATE_STEP ** max(0, step - LATE)


def armed(step):
    """Times as strong as bare hands, with the tools that one has by then: the hooks fill, then whole sets are replaced."""
    return climb(TOOLS, step)


def hale(step):
    """Health keeps up with late tools, and so do blows of foes: else who heals by his hits would never fall, and who has his
    own blows thrown back would fall at once."""
    return climb(TOOLS[-1:], step)


def score(scale, more):
    """The points that players read for so much more."""
    return round(scale * log(1 + more))


def attack(level):
    return 60 * worth(steps(level))


def health(level):
    return 10 * attack(level) * hale(steps(level))


def points(level):
    """Needed from the level before. The first day brings enough for most of a long evening. Later there are more heroes to
    share it: gold decides when a level comes, and whoever has just come aboard soon knows as much as the others."""
    if level <= 1:
        return 0
    return max(min(level + 4, 24 - 2 * level), 1 if level <= LONG_EVENING else 4)


def breaks(level):
    """Limit breaks that a character needs for the level; each opens two."""
    return max(0, (level + 1 - FIRST_BREAK) // 2)


PRICES = ((3, FIRST_EVENING, 1.3), (FIRST_EVENING, FIRST_FOG, 1.1), (FIRST_FOG, ROAD_ENDS, CHAPTER_GOLD ** (1 / CHAPTER_STEPS)),
          (ROAD_ENDS, ROAD_ENDS + 6, 1.3), (ROAD_ENDS + 6, steps(LEVELS), 1.01))  # from step to step: times as much as before


def price(level):
    """The first walk pays for two levels, each of the first evening for one. Then prices rise as what a walk brings does, and
    one or two walks pay for a level: those that are worth more cost a little more. Whoever is two chapters behind catches up in
    an evening. On Open Water a level takes four walks."""
    if level <= 2:
        return 50 if level == 2 else 0
    size = steps(level) - steps(level - 1)
    return round(140 * sqrt(size) * climb(PRICES, steps(level)), -1)


def power_levels():
    for level in range(1, LEVELS + 1):
        row = dict(powerLevel=level, hp=health(level), atk=attack(level), requiredLimitBreak=breaks(level),
                   requiredPowerPoint=points(level),
                   requiredAccumulatedPowerPoint=sum(points(k) for k in range(1, level + 1)),
                   requiredGold=price(level),
                   equipEfficiency=[0.4 * worth(steps(level))] * GRADES)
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
    """Each page makes whoever leads by then almost half as strong again, more than a level does, for less than its price.
    They count for every hero alike: whoever has just come aboard has a third of the best one's strength before his first
    lesson. Who reads a page an evening late still feels it."""
    more_attack = more_health = 0
    for page in range(1, PAGES + 1):
        levels = 5 * round(3 * page ** 1.4)  # of all heroes together
        best = min(3.5 + 0.31 * levels, 5.9 * levels ** 0.35)  # the level of who leads them by then
        share = min(0.12 + 0.05 * page, 0.45)
        more_attack += share * (armed(steps(best)) * attack(best) + more_attack)
        more_health += share * (health(best) + more_health)
        gold = min(2 * share, 0.75) * price(round(best))
        yield dict(level=page, requiredType=0, requiredAccumulatedPowerLevel=levels,
                   requiredCharacterCount=0, requiredCharacterLevel=0, requiredGold=round(gold, -1),
                   rewardDiamond=30, displayHp=score(HP_SCORE, share), displayAtk=score(ATTACK_SCORE, share),
                   accumulatedHp=more_health, accumulatedAtk=more_attack)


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
