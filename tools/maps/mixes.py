"""Who waits together in a fight: the mixes of each chapter."""
from itertools import pairwise

from arrivals import ARRIVALS
from bold import boldest
from flocks import COMPANIES, FLOCKS
from pits import CHASES, QUIET
from stands import THINGS, TURNS, kinds

# What a fight is like is said by its letter, the same in each place, so that the lamps of a road differ: A and J show the folk
# of the place, B and L are guests of theirs, C and M all of them, D and K two strong ones. E and G are a flock, F and H
# somebody strong whom small ones follow, S is the long fight of the road and T the short one (see stands.py). W and V are a
# homecoming, and in O and Q comes a boss whom one has beaten.
TWINS = dict(A="J", B="L", C="M", D="K", E="G", F="H", N="P", W="V", O="Q")
# A flock such as "8~Puddle" are small ones of a kind that everybody knows. They only touch, and whoever has grown for the
# place fells each in one blow. Five others at a time are enough to keep apart, of more than two or three kinds nobody sees who
# does what. Together they have no more than 5.5 times the health of their stage: nobody wants to fight the same ones for a
# minute.
# The third road and the fourth begin with a crowd of somebody who took two or three blows on the road before, as large and as
# wild as he was there, and who now falls in one. Behind them stand the first folk of the place, who don't. How later ones begin
# says arrivals.py.
# Who strikes a dozing Bollardling first hurts it double; a DimKettlecrab hides in the dark, and a BeaconSpawn is the lamp
# that shows it.
MIXES = {
    "0A": "Puddle Puddle Puddle Puddle",
    "0B": "Puddle Puddle FirstKettlecrab",
    "1A": "Puddle Puddle Kettlecrab Puddle Spitreed",
    "1J": "Kettlecrab Kettlecrab Puddle Puddle Spitreed",
    "1E": "Spitreed 8~Puddle",
    "1B": "Mudskip Mudskip Kettlecrab Spitreed Mudskip",
    "1L": "Mudskip Kettlecrab Mudskip Kettlecrab Mudskip",
    "1D": "Netling Netling Kettlecrab Kettlecrab",
    "1K": "Netling Netling Spitreed Kettlecrab",
    "1C": "Bollardling Bollardling Netling Spitreed",
    "1M": "Bollardling Bollardling Mudskip Mudskip",
    "1F": "BigKettlecrab 6~Kettlecrab",
    "2A": "Mudskip Mudskip Kegling Netling Mudskip",
    "2J": "Mudskip Mudskip Kegling Kegling Netling",
    "2E": "Kegling Buoy 9~Mudskip",
    "2C": "Lampwisp Buoy Kegling Lampwisp Netling",
    "2M": "Buoy Buoy Lampwisp Lampwisp Netling",
    "2D": "DozingBollardling DozingBollardling Spitreed",
    "2K": "DozingBollardling DozingBollardling Netling",
    "2B": "Drumtoad Drumtoad Buoy Mudskip",
    "2L": "Drumtoad Buoy Drumtoad Buoy",
    "2N": "Mudskip Mudskip Kegling Lampwisp Buoy",
    "2F": "BigKegling 8~Kettlecrab",
    "3A": "Honeyjar Honeyjar Lampwisp Mudskip Buoy",
    "3W": "Honeyjar Honeyjar Kegling 8~Buoy",
    "3J": "Honeyjar Honeyjar Buoy Buoy Lampwisp",
    "3C": "GaslightMoth GaslightMoth Honeyjar Buoy Buoy",
    "3M": "Honeyjar Honeyjar GaslightMoth GaslightMoth Drumtoad",
    "3E": "Saltsnail Lampwisp 11~Buoy",
    "3D": "BigDrumtoad BigDrumtoad",
    "3B": "Mudeel Mudeel GaslightMoth Mudeel",
    "3L": "Mudeel Saltsnail Mudeel Lampwisp",
    "3F": "BigHoneyjar 8~Puddle",
    "3O": "BeatenScoop GaslightMoth GaslightMoth Kegling",
    "4A": "Boater Boater Mudeel Boater GaslightMoth",
    "4W": "Boater Boater GaslightMoth 8~Honeyjar",
    "4J": "Boater Boater Drumtoad Boater GaslightMoth",
    "4D": "Hatstand Hatstand BigDrumtoad",
    "4K": "Hatstand Hatstand BigDrumtoad Mudeel",
    "4B": "Foghorn Honeyjar Mudeel Foghorn Honeyjar",
    "4L": "Mudeel Foghorn Drumtoad Foghorn",
    "4E": "GaslightMoth GaslightMoth 12~Boater",
    "4G": "Foghorn GaslightMoth 12~Boater",
    "4F": "BigFoghorn 8~Honeyjar",
    "4C": "Lidcrab Boater Boater GaslightMoth Foghorn",
    "4M": "Lidcrab Boater Boater Mudeel Foghorn",
    "5A": "Wickling Wickling Lidcrab Wickling Lidcrab",
    "5J": "Wickling Wickling Lidcrab Wickling Wickling",
    "5D": "Turnlight Turnlight Lidcrab Lidcrab",
    "5K": "Turnlight Turnlight Boater Boater",
    "5B": "Pearlsnail Pearlsnail Foghorn Pearlsnail",
    "5E": "Lensgull Lensgull 12~Wickling",
    "5F": "BigLidcrab 8~Puddle",
    "5O": "BeatenBellDiver Pearlsnail Wickling Foghorn",
    "5C": "Pearlsnail Pearlsnail Lensgull Wickling Lensgull",
    "5M": "Wickling Wickling Pearlsnail Lensgull Wickling",
    "7L": "Cinderskip Cinderskip Nursemoth Cinderskip Scalepan",
    "7C": "DimKettlecrab DimKettlecrab BeaconSpawn Basketling Scalepan",
    "7M": "DimKettlecrab DimKettlecrab BeaconSpawn Basketling Nursemoth",
    "17B": "Starfoot Starfoot Forkling",
    "17C": "Pipeling Pipeling Bellowsling Forkling",
    "17M": "Pipeling Bellowsling Starfoot Forkling",
    "8G": "Blockeye Seamine 12~Knotling",
    "13G": "Jawharp Bonelight 12~Ribling",
    "8M": "Knotling Seamine Squallhorn Knotling Blockeye",
    # Whoever the tide has brought, from everywhere. They help each other: one holds shots off those behind, one mends or
    # hurries the rest, one draws the hero to who waits for him.
    "18A": "Brolly Brolly Basketling Scalepan Nursemoth",
    "18J": "Flickshrimp Flickshrimp Cuckoo Cogling Gunling",
    "18B": "Frostmitt Frostmitt Podhorse Hangfrost Kelpreed",
    "18L": "Shardling Pipeling Shardling Pipeling Moonsnail",
    "18C": "Bonelight Ribling Ribling Jawharp Squallhorn",
    "18M": "Staghorn Starfoot Starfoot Tailstar Nursemoth",
    "18N": "Cangoose Cangoose Podhorse Blockeye Cangoose",
    "18P": "Bilgemop Clockcrab Cuckoo Bilgemop Corkpop",
}
# From the sixth chapter on three kinds live in a place: who comes close, who has a trick, who strikes from afar. Then one who
# is met strong, and a guest from the place before.
FOLK = {
    6: "Cinderskip Saltcube Emberreed Ladler Lidcrab",
    7: "Basketling Brolly Scalepan Scalepan Cinderskip",
    8: "Knotling Seamine Blockeye Blockeye Basketling",
    9: "Frostmitt Rimekettle Hangfrost Hangfrost Knotling",
    10: "Cangoose Podhorse Kelpreed Kelpreed Frostmitt",
    11: "Clockcrab Cogling Cuckoo Cuckoo Cangoose",
    12: "Flickshrimp Staghorn Urchin Urchin Clockcrab",
    13: "Ribling Bonelight Jawharp Jawharp Flickshrimp",
    14: "Shardling Inkpot Corkpop Corkpop Ribling",
    15: "Bilgemop Tarling Gunling Gunling Shardling",
    16: "Starfoot Moonsnail Tailstar Moonsnail Bilgemop",
    17: "Pipeling Bellowsling Forkling Bellowsling Starfoot",
}
# Whoever held one up on one of the two roads before comes along with the folk of the place, smaller, and falls in a few blows.
BEATEN = {3: "Scoop", 5: "BellDiver", 7: "Strongbox", 9: "LongFuse", 12: "KelpBull", 15: "LastLetter"}
FIGHTS = {
    "A": "{near} {near} {trick} {near} {trick}",
    "B": "{guest} {guest} {far} {guest} {far}",
    "C": "{near} {near} {trick} {far} {far}", "M": "{near} {trick} {near} {guest} {far}",
    "D": "Big{strong} Big{strong}",
    "E": "{far} {far} 12~{known}", "G": "{trick} {trick} 12~{known}",
    "F": "Big{strong} 9~{old}",
    "O": "Beaten{boss} {near} {guest} {far}",
}
# Who is known best of each chapter, and comes back as a flock in the next ones.
KNOWN = ("Puddle Kettlecrab Mudskip Buoy Honeyjar Boater Wickling Saltcube Basketling Knotling Frostmitt Cangoose Cogling"
         " Flickshrimp Ribling Shardling Bilgemop Starfoot").split()
for chapter, folk in FOLK.items():
    cast = dict(zip(("near", "trick", "far", "strong", "guest"), folk.split()),
                known=KNOWN[chapter], old=KNOWN[chapter - 4], boss=BEATEN.get(chapter))
    MIXES = {f"{chapter}{letter}": fight.format(**cast) for letter, fight in FIGHTS.items()
             if letter != "O" or chapter in BEATEN} | MIXES
for name, fight in list(MIXES.items()):  # the same ones may stand in another way
    if name[-1] in TWINS:
        MIXES.setdefault(name[:-1] + TWINS[name[-1]], fight)
MIXES |= {name: " ".join(kinds(name)) for name in TURNS}
# Who comes out of the pit of a chapter.
PIT_FOLK = (None, "Mudskip", "Kettlecrab", *KNOWN[1:16])
LAMP = "BeaconSpawn"
HARMLESS = {LAMP}
HOMECOMINGS = "WV"


def foes(chapter, stage):
    """The kinds that somebody meets there."""
    if "-" in stage:
        return {foe.split("~")[-1].removeprefix("Big").removeprefix("First")
                for foe in MIXES[f"{chapter}{stage[-1]}"].split() if not foe.startswith("Beaten")} - HARMLESS
    return {PIT_FOLK[chapter]} if stage == "BellPit" and chapter not in QUIET else set()


def flock_size(name):
    return int(MIXES[name].split()[-1].split("~")[0])


def small_ones_come(name):
    """The way in which they do."""
    ways = FLOCKS if name[-1] in "EG" else COMPANIES
    return ways[(int(name[:-1]) - 1) % len(ways)]


def group(chapter, mix):
    """What a fight looks like from afar. Nobody should meet the same twice in a walk, neither those who stand elsewhere now nor
    other small ones who come in the same way."""
    name = f"{mix[1:] or chapter}{mix[0]}"
    if mix[0] in "EGFH":
        return small_ones_come(name).__name__
    return next((other for letter, twin in TWINS.items()
                 if twin == mix[0] and MIXES.get(other := name[:-1] + letter) == MIXES[name]), name)


def usual_folk(chapter, mix):
    """Who stands there from the start or soon comes, neither stronger nor weaker than his kind: all of them, or none is named.
    "D16" is a mix of chapter 16."""
    name = f"{mix[1:] or chapter}{mix[0]}"
    if name in TURNS:
        folk = {turn.who for turn in TURNS[name] if turn.who in (turn.kind, f"Known{turn.kind}")} if mix[0] in HOMECOMINGS else set()
        return folk - {boldest(name, [turn.who for turn in TURNS[name]])} if name in ARRIVALS else folk
    folk = alone = MIXES[name].split()
    if mix[0] in HOMECOMINGS:
        *alone, known = alone
        alone = *alone, f"Known{known.split('~')[-1]}"
    return {foe for foe in alone if "~" not in foe and not foe.startswith(("Big", "First", "Beaten"))} - HARMLESS - {boldest(name, folk)}


def check_newcomers(roads):
    """On the first roads everybody learns one foe at a time, whatever a lamp turns out to be."""
    known = set()
    for chapter, lamps in enumerate(roads):
        for lamp in lamps.split():
            new = [foes(chapter, stage) - known for stage in lamp.split("|")]
            if len(new[0]) > 1 or any(kinds != new[0] for kinds in new):
                raise SystemExit(f"chapter {chapter}, {lamp}: one new foe at a time, the same one in each map: {new}")
            known |= new[0]


def asks_for_light(name):
    """Whether a lamp has to be lit in that fight."""
    return LAMP in MIXES.get(name, "").split() or "@DarkLamp" in str(THINGS.get(name))


def lights_lamps(chapter, stage):
    return chapter in CHASES if stage == "BellPit" else "-" in stage and asks_for_light(f"{chapter}{stage[-1]}")


def check_lamps(roads):
    """To light lamps is something special."""
    counts = [sum(any(lights_lamps(chapter, stage) for stage in lamp.split("|")) for lamp in lamps.split())
              for chapter, lamps in enumerate(roads)]
    if max(counts) > 1 or any(map(all, pairwise(counts))):
        raise SystemExit(f"at most one fight of a road, and none of the next, is about lamps: {counts}")
