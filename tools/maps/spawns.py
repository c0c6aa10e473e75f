"""What waits on each map, and where the player, the post and the well stand."""
from template import node

# In the order of a mix; every layout for fights keeps them free.
SLOTS = ((-3.5, 2), (3.5, 2), (0, 3), (-2, 6), (2, 6))
# A to C mix what a chapter has, the others are about one thing each, and most of them stand in their own way: on all sides,
# behind a pack that hunts, as one crowd, as two camps with a lane between them, as a wall before somebody who shoots, one
# behind the other, in a half ring. From the sixth chapter on, G, H and M bring somebody of the place before.
OWN_SLOTS = {
    "D": ((-1.4, 3.2), (1.4, 3.2), (-5.3, -2.7), (5.3, -2.7), (0, 7.6)),
    "E": ((-2, 7), (2, 7)),
    "FR": ((-4.4, 1.8), (4.4, 1.8), (-4.6, 3.6), (4.6, 3.6), (0, 8)),
    "G": ((-1.4, 2.6), (1.4, 2.6), (-4.2, 2.8), (4.2, 2.8), (0, 7)),
    "HQ": ((0, 2), (1.3, 3.5), (-1.3, 4.8), (1.3, 6.1), (0, 8.4)),
    "K": ((-4.5, 1.8), (4.5, 1.8), (-2.9, 3.9), (2.9, 3.9), (0, 6.6)),
    "L": ((-1.3, 3), (1.3, 3), (0, 4.4), (-2.4, 5), (2.4, 5)),
}
# Of a pack such as "5*Puddle" so many are about at a time, and the next ones come from another side.
PACK, PACK_SIDES = 3, ((-4.6, 7.6), (5.3, -2.7), (4.6, 7.6), (-5.3, -2.7))
# Five at a time are enough to keep apart, of more than two or three kinds nobody sees who does what. Together they have no
# more than 6.5 times the health of their stage: nobody wants to fight the same ones for a minute. A place has foes of its own,
# and at most one kind of its neighbours.
# Who strikes a dozing Bollardling first hurts it double; a DimKettlecrab hides in the dark, and a BeaconSpawn is the lamp
# that shows it.
MIXES = {
    "0A": "Puddle Puddle Puddle Puddle",
    "0B": "Kettlecrab Puddle Puddle Kettlecrab",
    "1A": "Puddle Puddle Kettlecrab Puddle Spitreed",
    "1B": "Kettlecrab Puddle Mudskip Puddle Spitreed",
    "1C": "Bollardling Kettlecrab Netling Puddle Spitreed",
    "1D": "Puddle Puddle Spitreed Spitreed Spitreed",
    "1E": "Kettlecrab Netling 5*Puddle",
    "1F": "Bollardling Bollardling Spitreed Mudskip Puddle",
    "1G": "Kettlecrab Kettlecrab Puddle Puddle Spitreed",
    "1H": "Puddle Kettlecrab Mudskip Kettlecrab Puddle",
    "1J": "Kettlecrab Kettlecrab Bollardling Puddle Puddle",
    "1K": "Kettlecrab Kettlecrab Puddle Spitreed Puddle",
    "1L": "Netling Puddle Mudskip Puddle Kettlecrab",
    "1M": "Mudskip Mudskip Bollardling Netling Puddle",
    "2A": "Kettlecrab Mudskip Kegling Netling Mudskip",
    "2B": "Drumtoad Mudskip Lampwisp Kegling Mudskip",
    "2C": "Buoy Mudskip Kegling Lampwisp Netling",
    "2D": "Mudskip Kegling Buoy Buoy Netling",
    "2E": "Drumtoad Kegling 5*Buoy",
    "2F": "DozingBollardling DozingBollardling Netling Kegling Lampwisp",
    "2G": "Mudskip Mudskip Kegling Bollardling Netling",
    "2H": "Drumtoad Kegling Mudskip Buoy Netling",
    "2J": "Mudskip Buoy Kegling Buoy Lampwisp",
    "2K": "Mudskip Mudskip Kegling Buoy Spitreed",
    "2L": "Drumtoad Buoy Kegling Buoy Lampwisp",
    "2M": "Mudskip Buoy DozingBollardling DozingBollardling Kegling",
    "2N": "Lampwisp Kegling 4*Mudskip",
    "2P": "Kegling Buoy Kegling Netling Lampwisp",
    "3A": "Honeyjar Honeyjar Lampwisp Mudskip Buoy",
    "3B": "Saltsnail Honeyjar GaslightMoth Honeyjar Lampwisp",
    "3C": "Drumtoad Saltsnail GaslightMoth Honeyjar Mudeel",
    "3D": "Honeyjar Honeyjar Lampwisp GaslightMoth Buoy",
    "3E": "Drumtoad GaslightMoth 5*Honeyjar",
    "3F": "Saltsnail Mudeel Honeyjar Buoy Lampwisp",
    "3G": "Honeyjar Honeyjar Buoy Buoy Lampwisp",
    "3H": "Honeyjar Saltsnail Honeyjar Saltsnail GaslightMoth",
    "3J": "Mudeel Mudeel Saltsnail Honeyjar GaslightMoth",
    "3K": "Drumtoad Honeyjar Honeyjar Lampwisp GaslightMoth",
    "3L": "Drumtoad Drumtoad Honeyjar Honeyjar Lampwisp",
    "3M": "Mudeel Honeyjar GaslightMoth Mudeel Honeyjar",
    "3N": "GaslightMoth Saltsnail 4*Buoy",
    "3P": "Honeyjar Mudeel Honeyjar Buoy Drumtoad",
    "4A": "Boater Boater GaslightMoth Mudeel Honeyjar",
    "4B": "Boater GaslightMoth Mudeel Boater Foghorn",
    "4C": "Lidcrab Lidcrab GaslightMoth Boater Foghorn",
    "4D": "Boater Boater GaslightMoth GaslightMoth Hatstand",
    "4E": "Foghorn GaslightMoth 4*Boater",
    "4F": "Boater Boater Drumtoad Mudeel Hatstand",
    "4G": "Boater Boater Drumtoad Drumtoad GaslightMoth",
    "4H": "Boater Mudeel Boater Mudeel Foghorn",
    "4J": "Lidcrab Boater Lidcrab Boater Hatstand",
    "4K": "Boater Boater Mudeel Mudeel Hatstand",
    "4L": "Boater Mudeel Boater GaslightMoth Hatstand",
    "4M": "Drumtoad Boater GaslightMoth Boater Foghorn",
    "4Q": "Lidcrab Boater Mudeel Boater Hatstand",
    "4R": "Lidcrab Lidcrab Boater GaslightMoth Foghorn",
    "5A": "Lidcrab Lidcrab Wickling Wickling Wickling",
    "5B": "Lidcrab Wickling Pearlsnail Wickling Turnlight",
    "5C": "DimKettlecrab DimKettlecrab BeaconSpawn Pearlsnail Wickling",
    "5D": "Wickling Wickling Lidcrab Wickling Turnlight",
    "5E": "Lensgull Lidcrab 5*Wickling",
    "5F": "Lidcrab Pearlsnail Wickling Wickling Lensgull",
    "5G": "Boater Boater Wickling Wickling Lidcrab",
    "5H": "Wickling Pearlsnail Wickling Pearlsnail Turnlight",
    "5J": "Wickling DimKettlecrab BeaconSpawn DimKettlecrab Lensgull",
    "5K": "Lidcrab Lidcrab Wickling Wickling Turnlight",
    "5L": "Pearlsnail Wickling Lidcrab Wickling Lensgull",
    "5M": "Pearlsnail Wickling Turnlight Wickling Lensgull",
    "5Q": "Lidcrab Wickling Pearlsnail Wickling Lensgull",
    "5R": "Lidcrab Pearlsnail Wickling Wickling Turnlight",
    # Each chapter beyond has a theme: what breaks and burns, wares, ropes, ice, and so on.
    "6A": "Saltcube Saltcube Ladler Cinderskip Emberreed",
    "6B": "Cinderskip Lidcrab Ladler Cinderskip Emberreed",
    "6C": "Cinderskip Cinderskip Saltcube Ladler Emberreed",
    "6D": "Saltcube Saltcube Emberreed Emberreed Ladler",
    "6E": "Ladler Emberreed 5*Saltcube",
    "6F": "Saltcube Cinderskip Emberreed Ladler Cinderskip",
    "6G": "Saltcube Saltcube Lidcrab Lidcrab Ladler",
    "6H": "Saltcube Cinderskip Turnlight Saltcube Ladler",
    "6J": "Ladler Emberreed 4*Cinderskip",
    "6K": "Saltcube Saltcube Cinderskip Cinderskip Ladler",
    "6L": "Cinderskip Saltcube Emberreed Saltcube Emberreed",
    "6M": "Pearlsnail Cinderskip Emberreed Pearlsnail Ladler",
    # What a market leaves behind, and moths above it.
    "7A": "Brolly Basketling Scalepan Basketling Nursemoth",
    "7B": "Basketling Basketling Brolly Scalepan GaslightMoth",
    "7C": "Scalepan Scalepan Brolly Basketling Nursemoth",
    "7D": "Basketling Basketling Scalepan Scalepan Brolly",
    "7E": "Brolly Nursemoth 4*Basketling",
    "7F": "Brolly Brolly Scalepan Basketling Nursemoth",
    "7G": "Brolly Brolly Saltcube Saltcube Scalepan",
    "7H": "Brolly Basketling Saltcube Basketling Scalepan",
    "7J": "Scalepan Scalepan 3*Brolly",
    "7K": "Basketling Basketling Brolly Brolly GaslightMoth",
    "7L": "Scalepan Basketling Nursemoth Basketling Scalepan",
    "7M": "Brolly Scalepan Saltcube Saltcube Nursemoth",
    # Ropes: lanes from near and far, and mines between them.
    "8A": "Knotling Blockeye Seamine Knotling Squallhorn",
    "8B": "Knotling Knotling Seamine Blockeye Scalepan",
    "8C": "Blockeye Blockeye Seamine Knotling Squallhorn",
    "8D": "Knotling Knotling Blockeye Blockeye Seamine",
    "8E": "Squallhorn Seamine 4*Knotling",
    "8F": "Seamine Seamine Knotling Knotling Squallhorn",
    "8G": "Brolly Brolly Knotling Knotling Blockeye",
    "8H": "Brolly Knotling Seamine Knotling Squallhorn",
    "8J": "Squallhorn Blockeye 4*Seamine",
    "8K": "Knotling Knotling Seamine Seamine Blockeye",
    "8L": "Blockeye Knotling Squallhorn Knotling Knotling",
    "8M": "Scalepan Blockeye Knotling Seamine Squallhorn",
    "9A": "Frostmitt Frostmitt Rimekettle Hangfrost Frostmitt",
    "9B": "Knotling Knotling Rimekettle Frostmitt Hangfrost",
    "9C": "Rimekettle Frostmitt Seamine Rimekettle Hangfrost",
    "9D": "Frostmitt Frostmitt Hangfrost Hangfrost Rimekettle",
    "9E": "Hangfrost 5*Frostmitt",
    "9F": "Rimekettle Rimekettle Frostmitt Frostmitt Hangfrost",
    "9G": "Rimekettle Rimekettle Frostmitt Frostmitt Blockeye",
    "9H": "Frostmitt Rimekettle Frostmitt Knotling Hangfrost",
    "9J": "Hangfrost 3*Rimekettle",
    "9K": "Frostmitt Frostmitt Seamine Seamine Hangfrost",
    "9L": "Hangfrost Frostmitt Rimekettle Frostmitt Frostmitt",
    "9M": "Hangfrost Blockeye Frostmitt Rimekettle Frostmitt",
    # What grows, and what lives on it.
    "10A": "Cangoose Cangoose Podhorse Cangoose Kelpreed",
    "10B": "Frostmitt Cangoose Podhorse Frostmitt Kelpreed",
    "10C": "Cangoose Cangoose Hangfrost Kelpreed Podhorse",
    "10D": "Cangoose Cangoose Kelpreed Kelpreed Podhorse",
    "10E": "Podhorse Kelpreed 4*Cangoose",
    "10F": "Kelpreed Kelpreed Cangoose Cangoose Podhorse",
    "10G": "Cangoose Cangoose Rimekettle Rimekettle Kelpreed",
    "10H": "Cangoose Podhorse Cangoose Rimekettle Kelpreed",
    "10J": "Cangoose Cangoose 4*Podhorse",
    "10K": "Cangoose Cangoose Podhorse Podhorse Kelpreed",
    "10L": "Podhorse Cangoose Kelpreed Cangoose Cangoose",
    "10M": "Frostmitt Cangoose Kelpreed Podhorse Cangoose",
    # Clockwork: it runs, and it runs down.
    "11A": "Clockcrab Cogling Cuckoo Cogling Clockcrab",
    "11B": "Clockcrab Cogling Podhorse Cogling Cuckoo",
    "11C": "Clockcrab Clockcrab Cogling Cuckoo Kelpreed",
    "11D": "Cogling Cogling Cuckoo Cuckoo Clockcrab",
    "11E": "Clockcrab Cuckoo 4*Cogling",
    "11F": "Cuckoo Cuckoo Clockcrab Clockcrab Cogling",
    "11G": "Clockcrab Clockcrab Cogling Cogling Cuckoo",
    "11H": "Cogling Clockcrab Podhorse Cogling Cuckoo",
    "11J": "Cuckoo Cuckoo 3*Clockcrab",
    "11K": "Cogling Cogling Clockcrab Clockcrab Cuckoo",
    "11L": "Cogling Clockcrab Cuckoo Cogling Cogling",
    "11M": "Podhorse Clockcrab Cogling Cuckoo Cogling",
    "12A": "Flickshrimp Flickshrimp Staghorn Urchin Flickshrimp",
    "12B": "Staghorn Staghorn Flickshrimp Cogling Urchin",
    "12C": "Staghorn Flickshrimp Urchin Flickshrimp Urchin",
    "12D": "Staghorn Staghorn Urchin Urchin Flickshrimp",
    "12E": "Staghorn Urchin 4*Flickshrimp",
    "12F": "Urchin Urchin Staghorn Flickshrimp Flickshrimp",
    "12G": "Staghorn Staghorn Clockcrab Flickshrimp Urchin",
    "12H": "Flickshrimp Staghorn Flickshrimp Clockcrab Urchin",
    "12J": "Urchin Flickshrimp 3*Staghorn",
    "12K": "Flickshrimp Flickshrimp Staghorn Staghorn Urchin",
    "12L": "Flickshrimp Staghorn Urchin Flickshrimp Flickshrimp",
    "12M": "Clockcrab Staghorn Urchin Flickshrimp Clockcrab",
    "13A": "Ribling Ribling Bonelight Ribling Jawharp",
    "13B": "Ribling Flickshrimp Bonelight Ribling Jawharp",
    "13C": "DimKettlecrab DimKettlecrab BeaconSpawn Bonelight Ribling",
    "13D": "Ribling Ribling Bonelight Bonelight Jawharp",
    "13E": "Jawharp Bonelight 4*Ribling",
    "13F": "Jawharp Jawharp Ribling Ribling Bonelight",
    "13G": "Staghorn Staghorn Ribling Ribling Jawharp",
    "13H": "Ribling Staghorn Bonelight Ribling Jawharp",
    "13J": "Jawharp Ribling 3*Bonelight",
    "13K": "Ribling Ribling Staghorn Bonelight Jawharp",
    "13L": "Ribling Bonelight Jawharp Ribling Ribling",
    "13M": "Flickshrimp Flickshrimp Bonelight Ribling Jawharp",
    # Corks come back off the walls while ink holds one back.
    "14A": "Shardling Shardling Inkpot Shardling Corkpop",
    "14B": "Shardling Ribling Inkpot Ribling Corkpop",
    "14C": "Shardling Shardling Inkpot Corkpop Corkpop",
    "14D": "Shardling Shardling Corkpop Corkpop Inkpot",
    "14E": "Corkpop Inkpot 4*Shardling",
    "14F": "Corkpop Corkpop Shardling Shardling Inkpot",
    "14G": "Shardling Shardling Bonelight Bonelight Corkpop",
    "14H": "Shardling Ribling Inkpot Shardling Corkpop",
    "14J": "Inkpot Shardling 4*Corkpop",
    "14K": "Shardling Shardling Inkpot Inkpot Corkpop",
    "14L": "Corkpop Shardling Inkpot Shardling Shardling",
    "14M": "Ribling Corkpop Shardling Ribling Inkpot",
    # Where a Tarling falls the deck burns, also below the others.
    "15A": "Bilgemop Bilgemop Tarling Tarling Gunling",
    "15B": "Bilgemop Tarling Corkpop Bilgemop Gunling",
    "15C": "Tarling Tarling Corkpop Gunling Gunling",
    "15D": "Bilgemop Bilgemop Gunling Gunling Tarling",
    "15E": "Gunling Tarling 4*Bilgemop",
    "15F": "Gunling Gunling Tarling Tarling Bilgemop",
    "15G": "Bilgemop Bilgemop Tarling Tarling Corkpop",
    "15H": "Tarling Shardling Bilgemop Tarling Gunling",
    "15J": "Gunling Gunling 4*Tarling",
    "15K": "Bilgemop Bilgemop Tarling Bilgemop Gunling",
    "15L": "Tarling Bilgemop Gunling Bilgemop Tarling",
    "15M": "Corkpop Bilgemop Tarling Bilgemop Gunling",
    # What draws one in, and what one should not be drawn into.
    "16A": "Starfoot Starfoot Moonsnail Starfoot Tailstar",
    "16B": "Starfoot Starfoot Moonsnail Tailstar Gunling",
    "16C": "DimKettlecrab DimKettlecrab BeaconSpawn Moonsnail Tailstar",
    "16D": "Starfoot Starfoot Tailstar Tailstar Moonsnail",
    "16E": "Moonsnail 4*Starfoot",
    "16F": "Moonsnail Moonsnail Starfoot Starfoot Tailstar",
    "16G": "Starfoot Starfoot Tarling Tarling Gunling",
    "16H": "Starfoot Tarling Moonsnail Starfoot Tailstar",
    "16J": "Moonsnail Starfoot 3*Tailstar",
    "16K": "Starfoot Starfoot Bilgemop Bilgemop Tailstar",
    "16L": "Tailstar Starfoot Moonsnail Starfoot Starfoot",
    "16M": "Tarling Starfoot Tailstar Moonsnail Tarling",
    # An orchestra: pipes near, forks in straight rows, and somebody has to work the bellows.
    "17A": "Pipeling Pipeling Bellowsling Pipeling Forkling",
    "17B": "Pipeling Pipeling Bellowsling Tailstar Forkling",
    "17C": "Pipeling Starfoot Bellowsling Forkling Forkling",
    "17D": "Pipeling Pipeling Forkling Forkling Bellowsling",
    "17E": "Forkling Bellowsling 4*Pipeling",
    "17F": "Forkling Forkling Pipeling Pipeling Bellowsling",
    "17G": "Pipeling Pipeling Starfoot Starfoot Forkling",
    "17H": "Pipeling Moonsnail Pipeling Forkling Bellowsling",
    "17J": "Forkling Pipeling 3*Bellowsling",
    "17K": "Pipeling Pipeling Bellowsling Bellowsling Forkling",
    "17L": "Forkling Pipeling Bellowsling Pipeling Pipeling",
    "17M": "Tailstar Pipeling Forkling Bellowsling Pipeling",
    # Whoever the tide has brought, from everywhere.
    "18A": "Pipeling Saltcube Nursemoth Cogling Tailstar",
    "18B": "Frostmitt Rimekettle Podhorse Moonsnail Hangfrost",
    "18C": "Starfoot Pipeling Nursemoth Cuckoo Squallhorn",
}
# How many come out of the pits of a chapter, how many of them are about at a time, and of what kinds.
PITS = {
    "1": (8, 4, "Puddle Spitreed"),
    "2": (8, 4, "Mudskip"),
    "3": (8, 4, "Buoy"),
    "4": (8, 4, "Boater"),
    "5": (8, 4, "Wickling"),
    "6": (7, 4, "Saltcube"),
    "7": (8, 4, "Basketling"),
    "8": (7, 4, "Knotling"),
    "9": (8, 4, "Frostmitt"),
    "10": (8, 4, "Cangoose"),
    "11": (8, 4, "Cogling"),
    "12": (8, 4, "Flickshrimp"),
    "13": (8, 4, "Ribling"),
    "14": (8, 4, "Shardling"),
    "15": (8, 4, "Bilgemop"),
    "16": (8, 4, "Starfoot"),
    "17": (8, 4, "Pipeling"),
}
HARMLESS = {"BeaconSpawn"}  # a lamp
FIRST_FIGHT, FIRST_CHASE = "0A", "1A"
HARDEST_MIX = "C"  # what the sea has washed up there helps: a crate breaks open when the player comes
BOSSES = {"BossBasin": (0, 4), "Causeway": (0, 6)}
PAIRS = {"SaltAndPepper": "Salt Pepper", "FlotsamAndJetsam": "Flotsam Jetsam", "MothAndKite": "PairedMoth PairedKite"}  # two at once


def placed(template, x, z):
    return {"prefab": f"@{template}", "localPosition": [x, 0, z], "localRotation": [0, 180, 0]}


def mix(name):
    slots = next((slots for mixes, slots in OWN_SLOTS.items() if name[-1] in mixes), SLOTS)
    *alone, last = MIXES[name].split()
    if "*" in last:
        return [placed(monster, *slot) for monster, slot in zip(alone, slots)] + [{"prefab": f"@{pack_name(last)}"}]
    return [placed(monster, *slot) for monster, slot in zip([*alone, last], slots)]


def pack_name(pack):
    return "Pack" + "".join(reversed(pack.split("*")))


def foes(chapter, stage):
    """The kinds that somebody meets there."""
    if "-" in stage:
        return {monster.split("*")[-1] for monster in MIXES[f"{chapter}{stage[-1]}"].split()} - HARMLESS
    return set(PITS[str(chapter)][2].split()) if stage == "BellPit" else set()


def check_newcomers(roads):
    """On the first roads everybody learns one foe at a time, whatever a lamp turns out to be."""
    known = set()
    for chapter, lamps in enumerate(roads):
        for lamp in lamps.split():
            new = [foes(chapter, stage) - known for stage in lamp.split("|")]
            if len(new[0]) > 1 or any(kinds != new[0] for kinds in new):
                raise SystemExit(f"chapter {chapter}, {lamp}: one new foe at a time, the same one in each map: {new}")
            known |= new[0]


def released(monster, total, alive, places, delay=0):
    """They come one after the other, in turns over these places."""
    return node(None, None, [
        {"type": "SequentialMonster", "spawnPrefab": f"@{monster}", "spawnEffectPrefab": "@Landing", "totalCount": total,
         "startDelay": delay, "defaultSpawnInterval": 0.5, "defaultSpawnLoopInterval": 0.5, "maxAliveMonsterCount": alive,
         "listSpawnPositionInfo": [f"Place{n}" for n in range(len(places))]}],
        [node(f"Place{n}", [x, 0, z], rotation=[0, 180, 0]) for n, (x, z) in enumerate(places)])


def crowds():
    """What releases the monsters of a pit, one for each kind, and those of a pack."""
    around = [SLOTS[slot] for slot in (0, 1, 3, 4)]
    for chapter, (total, alive, names) in PITS.items():
        kinds = names.split()
        for i, kind in enumerate(kinds):
            yield f"Pit{chapter}{kind}", released(
                f"Small{kind}", total // len(kinds), alive // len(kinds), [(x + 0.6 * i, z) for x, z in around],
                0.6 + 0.5 * i)
    for pack in {foe for foes in MIXES.values() for foe in foes.split() if "*" in foe}:
        total, kind = pack.split("*")
        yield pack_name(pack), released(kind, int(total), PACK, PACK_SIDES)


def sign(name, place, text):
    return node(name, place, include="@RoadSign", components=[{"type": "RoadSign", "uiStringKey": text}])


def footprints(x, z, count):
    """Of whoever took the light, northwards."""
    return node("Prints", None, children=[
        node(None, [x + 0.45 * (-1) ** i, 0.04, z + 1.3 * i], include="@WetPrint") for i in range(count)])


def thief(x, z, prints, view=(), **more):
    """Runs off from there."""
    return node("Thief", [x, 0, z], [{"type": "LightThief", "light": "Thief/Light", "prints": "Prints"} | more], [
        node("Light", [0, 0, 0], view, [node("Glow", [0, 2, 0], include="@StolenLight")]), prints])


def flag(name, layout, what):
    """`what` is a mix, the chapter of a pit, or a boss."""
    end = layout.length / 2 - 2
    places = {"Start": layout.player or (0, -end), "Clear": layout.clear, "Gate": layout.post or (0, end)}
    component = {"type": "SpawnFlag", "playerStartSpawnTransform": "Start", "playerClearSpawnTransform": "Clear",
                 "gatePillarSpawnTransform": "Gate"}
    things = []
    if name == "WellHouse":
        places |= {"Well": (-0.7, 1), "TowLine": (-3, -3)}
        component |= {"powerSourceSpawnTransform": "Well", "returnScrollSpawnTransform": "TowLine"}
    elif name == "Boardwalk":
        # Somebody runs off with the light. Each pair of lamps that the player lights again sounds higher than the last.
        lamps = [f"Lamps{i}" for i in range(4)]
        things = [*[node(f"Way{z}", [0, 0, z], include="@WayMark") for z in (-6, -2, 2, 6)],
            *[node(name, [0, 0, -7.4 + 3.6 * i], children=[
                node("Catches", components=[{"type": "SoundSource", "pitch": pitch}])], include="@WaysideLamps")
              for i, (name, pitch) in enumerate(zip(lamps, (1, 1.125, 1.26, 1.5)))],
            thief(1.3, -15, footprints(0, 4.5, 14), lamps=lamps, view=[
                {"type": "Moment", "closer": [[0, 0.26, 0, 0], [0.5, 0.26, 0, 0], [2.2, 0, 0, 0]]}]),
            node("Guide", [0, 0, 0], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                       {"type": "ClearStageSubTrigger"}]),
            node("End", [0, 0, 4.8], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                    {"type": "ClearStageTrigger"}])]
    elif what == "First":  # no sign hangs over the post before chapter 2
        appears = {"type": "TweenAnimation", "property": "Scale", "from": [0, 0, 1], "to": [1, 1, 1], "delay": 0.8,
                   "duration": 0.35, "ease": "outBack", "restartWhenShown": True}
        words = node("Name", components=[{"type": "LocalizedText", "uiStringKey": "GameUI_TouchToMove"}])
        makes_room = {"type": "MakesRoom", "forChapterName": True, "forBeginners": True}
        things = [footprints(1.2, 8, 10), node("Sign", [0, 4.15, 7], [{"type": "LobbyOnly"}, makes_room], [
            node("Plate", None, [appears], [words])], include="@parts/WalkSign")]
    elif name == "BellPit":
        component["_listSpawnInfo"] = [{"prefab": f"@Pit{what}{kind}"} for kind in PITS[what][2].split()]
    elif what in MIXES:
        component["_listSpawnInfo"] = mix(what)
        if what == FIRST_FIGHT:
            things = [footprints(1.5, -9, 15), sign("Sign", [-4, 0, -7.5], "Tutorial_Strike")]
        elif what == FIRST_CHASE and name == "ReedCourt":
            things = [thief(1.5, -4, footprints(0, -5, 15), patience=1.2)]
        elif what[-1] == HARDEST_MIX:
            things = [node("Crate", [2.4, 0, 3 - end], include="@props/WashedCrate")]
    elif what in PAIRS:
        x, z = BOSSES[name]
        component["_listSpawnInfo"] = [placed(one, x + side, z) for one, side in zip(PAIRS[what].split(), (-2.5, 2.5))]
    elif what:
        component["_listSpawnInfo"] = [placed(what, *BOSSES[name])]
    return node(None, None, [component], [node(key, [x, 0, z]) for key, (x, z) in places.items()] + things)
