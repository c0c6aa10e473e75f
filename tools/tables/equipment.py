"""The tools: nine slots in five grades, and what is paid and won when they grow."""
import joining
from growth import GRADES

NUMBERS = ("Zero", "One", "Two", "Three", "Four", "Five", "Six", "Seven")
METALS = ("Rough", "Sound", "Fine", "Proud", "Storied")
SLOTS = ("Hatchet", "GuttingKnife", "Bow", "LampStaff", "CaulkingMallet", "Sabre", "FlareGun", "HatchCover", "Boathook")
# Epic ones are named for what they do in a fight (see joining.py): each kind has two.
FIRST_NAMES = ("SpineHatchet", "FrostKnife", "StarBow", "StormStaff", "PipeMallet", "SparkSabre", "FireGun", "BangCover", "HerdingHook")
SECOND_NAMES = ("SteamHatchet", "FishKnife", "PostBow", "NightStaff", "ShoveMallet", "BottleSabre", "MothGun", "CalmCover", "NetHook")
COVER = 7  # the one slot that protects
ENHANCE_LEVELS = 5
# Weight in stages and the stage that it drops from, weight in boxes, weights of 0 to 3 random options.
BY_GRADE = ((100, 2, 10, 0, (70, 30, 0, 0)), (45, 2, 11, 160, (45, 45, 10, 0)), (16, 3, 1, 30, (20, 50, 28, 2)),
            (5, 4, 1, 10, (5, 40, 45, 10)), (1.5, 4, 1, 2, (0, 20, 55, 25)))
# A tool is an event: few fall, and the best of them is what the last boss of a road gives for the first time, an Epic one for the
# weakest hook (`GetPrizeEquipId`). It is worth as much as a level, and a little more from chapter to chapter. Others find its
# like on the next road. The bosses of Open Water have slightly better ones each: out there no Epic tool, however sharp, beats a
# Legendary one, so whoever finds one or builds it keeps it.
FIRST_WORTH, WORTH = (2.4, 2.8, 3.4, 4.2, 16), (0, 1.5, 2.4, 3.9, 16)  # of a grade
PRIZES = (14, 15, 7, 8, 16, 3, 9, 17, 4, 18, 19, 5, 20, 21)  # numbers of their sets, from chapter 3 on
PRIZE, STEP, STEP_GROWS = 1.62, 1.42, 0.04  # times as good as the first set; then as the one before, and ever more
SEA = {12: 6, 16: 10, 22: 11, 28: 12, 34: 13}  # by the lamp from which on they fall
SEA_PRIZE, SEA_STEP = 3300, 1.25
LATER_GRADES = (0, 60, 26, 12, 2)  # weights
TAKE_OVER = 4  # as much weight as all that fell before, and more
ABOVE = ((13, 2), (9, 1))  # from these chapters on powers count as of a higher grade
OPTIONS = (  # rates at grade 0, for weapons and for the cover
    dict(AttackAddRate=(0.01, 0.03), AttackSpeedAddRate=(0.01, 0.025), CriticalRate=(0.01, 0.02),
         CriticalDamageAddRate=(0.03, 0.08), NormalMonsterDamageIncreaseAddRate=(0.02, 0.05),
         BossMonsterDamageIncreaseAddRate=(0.02, 0.05)),
    dict(MaxHpAddRate=(0.015, 0.04), NormalMonsterDamageDecreaseAddRate=(0.02, 0.04),
         BossMonsterDamageDecreaseAddRate=(0.02, 0.04), MoveSpeedAddRate=(0.01, 0.03), SpGainAddRate=(0.03, 0.06),
         PowerSourceHealAddRate=(0.05, 0.12)))


def later(grade):
    """From where on they fall, their number, and how good they are."""
    worth, last = PRIZE, len(PRIZES) + 3
    is_legendary = grade == len(METALS) - 1  # on Open Water those of the sea alone: none is outdone there
    for road, number in enumerate(PRIZES):
        if road + 4 < last or not is_legendary:
            yield road + 4, 1, number, worth
        worth *= STEP + STEP_GROWS * road
    for boss, (lamp, number) in enumerate(SEA.items()):
        yield last, 1 if is_legendary and boss == 0 else lamp, number, SEA_PRIZE * SEA_STEP ** boss


def tools():
    def row(slot, grade, variant, stage_weight, chapter, stage, box_weight, worth, turn=0):
        middle = 14 * worth
        is_second = joining.is_second(grade, turn)
        model = (SECOND_NAMES if is_second else SLOTS)[slot] + METALS[grade]
        name = (SLOTS if grade < joining.FROM_GRADE else SECOND_NAMES if is_second else FIRST_NAMES)[slot]
        above = next((more for first, more in ABOVE if chapter >= first), 0)
        return dict(equipId=f"Equip{slot}{grade}{variant:02}", equipType=slot, grade=grade, innerGrade=grade + above,
                    optionType=int(slot == COVER), optionCount=min(grade + 1, 3), min=round(middle * 0.96, 4),
                    max=round(middle * 1.04, 4), randType=0, f1=0, leftRight=0, prefabAddress=f"Equip{model}",
                    shotAddress=f"Icon{model}", nameId=f"EquipName_{name}", stageDropWeight=stage_weight,
                    startingDropChapter=chapter, startingDropStage=stage, equipGachaWeight=box_weight,
                    **joining.join(slot, grade, turn))

    for slot in range(len(SLOTS)):
        for grade, (stage_weight, chapter, stage, box_weight, _) in enumerate(BY_GRADE):
            yield row(slot, grade, 1, stage_weight, chapter, stage, box_weight, FIRST_WORTH[grade])
            for step, (chapter, stage, number, worth) in enumerate(later(grade) if grade else (), 1):
                yield row(slot, grade, number, LATER_GRADES[grade] * TAKE_OVER ** step, chapter, stage, 0, WORTH[grade] * worth, step)
    yield row(3, 3, 2, 0, 2, 10, 0, FIRST_WORTH[3], 1)  # the first tool of every account, never drawn


def inner_grades():
    for grade in range(GRADES):
        options = BY_GRADE[min(grade, len(BY_GRADE) - 1)][-1]
        row = dict(innerGrade=grade, amplifyMainMin=0.95, amplifyMainMax=1.15, amplifyMainRandType=0, amplifyMainF1=0,
                   amplifyMainLeftRight=0, reconstructPoint=round(350 * 1.27 ** grade),
                   sellGold=round(1.5 * 1.25 ** grade))
        for column, price in dict(amplifyMainGold=6, amplifyRandomGold=4.5, transmuteRandomGold=8,
                                  transferGold=3).items():
            row[column] = round(price * 1.2 ** grade)
        for number in NUMBERS[:GRADES]:
            row[f"innerGrade{number}EnhanceGold"] = round(1.5 * 1.2 ** grade)
        for number, weight in zip(NUMBERS, options):
            row[f"{number.lower()}OptionWeight"] = weight
        for count, number in enumerate(NUMBERS):
            row[f"{number.lower()}TransmuteWeight"] = 25 if grade <= 2 * count <= grade + 4 else 0
        yield row


def options():
    for kind, ranges in enumerate(OPTIONS):
        for name, (low, high) in ranges.items():
            for grade in range(GRADES):
                low_here, high_here = (round(value * (1 + 0.35 * grade), 4) for value in (low, high))
                middle = (low_here + high_here) / 2
                yield dict(optionType=kind, option=name, innerGrade=grade, createWeight=10, min=low_here, max=high_here,
                           randType=0, f1=0, leftRight=0, amplifyMin=round(-0.05 * middle, 4),
                           amplifyMax=round(0.15 * middle, 4), amplifyRandType=0, amplifyF1=0, amplifyLeftRight=0)


def enhance():
    for grade in range(GRADES):
        for level in range(ENHANCE_LEVELS + 1):
            row = dict(innerGrade=grade, enhance=level, multi=1 + 0.1 * level)
            for material, number in enumerate(NUMBERS[:GRADES]):
                chance = min(1, max(0.15, 0.75 - 0.12 * (level - 1)) + 0.1 * material)
                row[f"innerGrade{number}Prob"] = float(chance) if level else 0
            yield row


def transfer():
    """A tool hands on four fifths of its levels; levels of higher grades are worth more."""
    for grade in range(GRADES):
        step = 10 + 5 * grade
        for level in range(ENHANCE_LEVELS + 1):
            row = dict(innerGrade=grade, enhance=level, transferRate=0.8, sameSum=level * step)
            for number in NUMBERS[:GRADES]:
                row[f"innerGrade{number}Amount"] = step if level else 0
            yield row


def make(write):
    write("EquipTable", list(tools()))
    write("InnerGradeTable", list(inner_grades()))
    write("OptionTable", list(options()))
    write("EnhanceTable", list(enhance()))
    write("TransferTable", list(transfer()))
