"""Levels, points, research, wings: what makes a character stronger between runs."""
from math import exp

# Each level says more than the one before, in the points of attack that players read: the first `FIRST_GAIN`, and after some
# evenings nearly `FULL_GAIN`. So somebody who has gained fifty of them still looks forward to the next.
FIRST_GAIN, FULL_GAIN, SOON = 18, 48, 9
LEVELS = 99
CHAPTER_GOLD = 1.18  # times as much as a walk brings, from one late chapter to the next
# Times as much as the level before costs, up to these levels: prices rise as walks pay, and most while there are new heroes on
# every evening. The last roads take an evening or two each. On Open Water prices hardly rise until its last lamp burns, so that
# most walks pay for a level, or for a page and a part of one.
FIRST_PRICE, PRICE_STEPS = 35, {8: 1.122, 16: 1.24, 28: 1.09, 39: 1.039, 48: 1.08, 63: 1.028, LEVELS: 1.06}
PRACTISED = 54  # the level up to which everybody has practised enough, whoever he walks with: about five evenings
FIRST_BREAK = 80  # the last levels alone: a limit is for who has seen everything else
FIRST_SKILL = 12  # after the first fight of the game; each later one asks for so much more than the one before
NEXT_SKILLS, SKILL_STEP = 34, 15
STEADY_LEVEL = 8  # from here on each asks for as much: about five lamps of Open Water
RUN_LEVELS = 10  # the last one lies beyond the last lamp of Open Water, so that no walk runs out of new skills
GRADES = 7  # inner grades of tools
# The level of whoever leads with which each page of the Almanac opens: one every second walk on the first roads, so that there is
# something else than the next level to pay for, later every third. On Open Water each level opens one; these are shorter.
LONG_PAGES = (6, 8, 11, 14, 17, 20, 24, 29, 33, 37, 41)
PAGES = (*LONG_PAGES, *range(43, LEVELS))
ATTACK_SCORE, HP_SCORE = 123.3, 197.3
TOOLS, FIRST_TOOL = 1.15, 4.8  # how much stronger they make an attack from level to level, and from which on


def worth(level):
    """Times as strong as the first level, in health and in attack."""
    gained = level - 1
    return exp((FULL_GAIN * gained - (FULL_GAIN - FIRST_GAIN) * SOON * (1 - exp(-gained / SOON))) / ATTACK_SCORE)


def armed(level):
    """Times as strong as bare hands, with the tools that one has by then. Health keeps up with them, and so do blows of foes:
    else who heals by his hits would never fall, and who has his own blows thrown back would fall at once."""
    return TOOLS ** max(0, level - FIRST_TOOL)


def attack(level):
    return 60 * worth(level)


def health(level):
    return 10 * attack(level) * armed(level)


def points(level):
    """Needed from the level before: most of it at first, when each chest is opened with care. What the first day gives to
    everybody is enough for the first evenings: gold alone decides when a level comes. From then on whoever leads needs a little
    more than his part of each chest, and finds it on the Scales."""
    if level <= 1:
        return 0
    return max(min(level + 4, 17 - 2 * level), 1 if level <= PRACTISED else 5)


def breaks(level):
    """Limit breaks that a character needs for the level; each opens two."""
    return max(0, (level + 1 - FIRST_BREAK) // 2)


def in_round_sums(gold):
    """Nobody reads the third digit of a price."""
    return 50 * round(gold / 50) if gold >= 1000 else 5 * round(gold / 5) if gold >= 100 else round(gold)


def price(level):
    """One walk pays for a level, the first for two. From then on prices rise faster than what walks bring, later as they do, so
    that an evening always brings one or two. The levels that the best have left behind cost little, and a walk brings somebody
    near them."""
    gold = FIRST_PRICE * (1 - exp((1 - level) / 2.8)) ** 2
    done = 0
    for last, step in PRICE_STEPS.items():
        gold *= step ** (min(level, last) - done)
        done = min(level, last)
    return in_round_sums(gold)


def power_levels():
    for level in range(1, LEVELS + 1):
        row = dict(powerLevel=level, hp=health(level), atk=attack(level), requiredLimitBreak=breaks(level),
                   requiredPowerPoint=points(level),
                   requiredAccumulatedPowerPoint=sum(points(k) for k in range(1, level + 1)),
                   requiredGold=price(level),
                   equipEfficiency=[0.4 * worth(level)] * GRADES)
        for grade, pearls in enumerate((4, 5, 6)):  # little, as each hero needs many
            row[f"requiredLimitBreakDiamond{grade}"] = pearls if breaks(level) else 0
        yield row


def run_levels():
    """Each brings a choice of two steps: one in about forty seconds, between two fights that he wants to win."""
    total = 0
    for level in range(1, RUN_LEVELS + 1):
        later = NEXT_SKILLS + SKILL_STEP * (min(level, STEADY_LEVEL) - 3)
        need = (0, FIRST_SKILL)[level - 1] if level < 3 else later
        total += need
        yield dict(level=level, requiredExp=need, requiredAccumulatedExp=total)


def stat_points():
    """Strength: attack. Dexterity: speed and attack speed. Intellect: a cheaper ultimate. Vitality: HP. What tools and
    training add counts beside the first and the last: their points grow, so that each one is felt as much. One more than
    anybody has tells what the next would bring."""
    def grown(step, level):
        return 1.3 * ((1 + step) ** level - 1)

    for stat in range(4):
        for level in range(1, 17):
            cheaper = 1 / (1 + 0.06 * level) - 1
            yield dict(extraStatId=stat, level=level, value1=(grown(0.04, level), 0.03 * level, cheaper, grown(0.05, level))[stat],
                       value2=grown(0.04, level) if stat == 1 else 0)


def research():
    """Pages give health to every hero alike, so whoever has just come aboard lives long enough to be played. Blows grow by
    levels alone: what all had in common would soon hide what a level adds to somebody who is behind. A page opens when
    whoever leads feels it most, and costs half of his next level or a little less: he chooses between hitting harder and
    lasting longer. It promises him the same while he saves for it, even if he grows meanwhile."""
    late = 1.25  # levels
    more = 0
    for page, opens in enumerate(PAGES, 1):
        promise, part, pearls = (60, 0.5, 5) if page <= len(LONG_PAGES) else (40, 0.45, 2)  # points of HP, of his next level
        share = exp(promise / HP_SCORE) - 1
        more += share * (health(opens + late) + more)
        yield dict(level=page, requiredType=1, requiredAccumulatedPowerLevel=0, requiredCharacterCount=1,
                   requiredCharacterLevel=opens, requiredGold=in_round_sums(part * price(opens + 1)), rewardDiamond=pearls,
                   displayHp=promise, displayAtk=0, accumulatedHp=more, accumulatedAtk=0)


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
    most = "MaxResearchLevel"
    write("GlobalConstantIntTable", [dict(id=most, value=len(PAGES))], lambda row: row["id"] == most)
    write("WingPowerTable", list(wing_powers()))
