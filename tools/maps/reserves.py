"""Who comes when a fight seems won, from two sides: a road has no room in which one may stop watching."""
from flocks import FLOCKS, released, waves

# Of the first chapters: who comes close, and who strikes from afar. Later ones have `FOLK` in mixes.py.
EARLY_FOLK = {3: ("Buoy", "GaslightMoth"), 4: ("Boater", "GaslightMoth"), 5: ("Wickling", "Lensgull")}
# So many are left of each fight when they come: beside two strong ones nearly at once. The hardest mixes of late roads are enough
# by themselves.
FEW = {"D": 2, "E": 4, "F": 3, "O": 1, "C": 2}
LAST_HELPED = {"C": 7}
BESIDE = (-3.6, -4.4), (3.6, -3.4), (-1, -6)  # of a hero who strikes at those ahead
AFAR = (3.8, 4.6), (-3.8, 4.6)
LASTING, HARDEST = 12, 17  # from these chapters on each of them lasts longer, and fewer come or none


def reserves(letter, chapter, near, far, place):
    """`place` finds room for somebody."""
    if letter == "E" and FLOCKS[(chapter - 1) % len(FLOCKS)] is waves:  # they come from all sides as it is
        return []
    if letter not in FEW or chapter > LAST_HELPED.get(letter, HARDEST - 1):
        return []
    more = dict(isReserve=True, mostLeft=FEW[letter])
    wait = 2 if letter == "D" else 0
    beside, afar = (3, 2) if chapter < LASTING else (letter != "F", letter != "E")
    comers = (near, BESIDE, int(beside), wait, "Beside"), (far, AFAR, int(afar), wait + 0.4, "Afar")
    return [released(who, [place(*at) for at in places], count, count, delay, name, **more)
            for who, places, count, delay, name in comers if count]
