"""Who comes when a fight seems won, from two sides: a road has no room in which one may stop watching."""
from flocks import FLOCKS, released, waves

# Of the first chapters: who comes close, and who strikes from afar. Later ones have `FOLK` in mixes.py.
EARLY_FOLK = {3: ("Buoy", "GaslightMoth"), 4: ("Boater", "GaslightMoth"), 5: ("Wickling", "Lensgull")}
# So many are left of each fight when they come, of two strong ones one.
FEW = {"D": 1, "E": 4, "F": 3, "O": 1, "C": 2}
# The hardest mixes are enough by themselves, but on these roads.
HELPED = {"C": (4, 12)}
BESIDE = (-3.6, -4.4), (3.6, -3.4), (-1, -6)  # of a hero who strikes at those ahead
AFAR = (3.8, 4.6), (-3.8, 4.6)
# So many come beside him, and afar. From the twelfth road on each of them lasts longer, and on the last one nobody is needed.
USUAL, LATE = (2, 2), (1, 1)
LASTING, LAST = 12, 17
LATE_OWN = {"D": (0, 0), "E": (1, 0), "F": (0, 1)}
# Fights in which as many as usual would be a second peak of their road.
EASED = {"3D": (1, 2), "7F": (0, 1), "8E": (1, 0), "10E": (1, 1), "11D": (0, 1)}


def reserves(letter, chapter, near, far, place):
    """`place` finds room for somebody."""
    if letter == "E" and FLOCKS[(chapter - 1) % len(FLOCKS)] is waves:  # they come from all sides as it is
        return []
    if letter not in FEW or chapter not in HELPED.get(letter, range(LAST)):
        return []
    more = dict(isReserve=True, mostLeft=FEW[letter])
    usual = LATE_OWN.get(letter, LATE) if chapter >= LASTING else USUAL
    beside, afar = EASED.get(f"{chapter}{letter}", usual)
    comers = (near, BESIDE, beside, 0, "Beside"), (far, AFAR, afar, 0.4, "Afar")
    return [released(who, [place(*at) for at in places], count, count, delay, name, **more)
            for who, places, count, delay, name in comers if count]
