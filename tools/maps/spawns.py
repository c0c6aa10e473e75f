"""What waits on each map, and where the player, the post and the well stand."""
from template import node

# In the order of a mix; every layout for fights keeps them free.
SLOTS = ((-3.5, 2), (3.5, 2), (0, 3), (-2, 6), (2, 6), (-4.5, 8), (4.5, 8), (0, 8.5))
# A to C mix what a chapter has, D to F are about one thing each. The first five chapters have more of both, since their roads
# are walked again and again; from the sixth on, G and H bring somebody of the place before to whoever tries again. Most stand
# in their own way: on all sides, as one crowd, as two camps with a lane between them, in a row across the way, one behind the
# other, in a half ring.
OWN_SLOTS = {
    "D": ((-1.4, 3.2), (1.4, 3.2), (-5.3, -2.7), (5.3, -2.7), (-4.6, 7.6), (4.6, 7.6), (0, 8.5)),
    "EL": ((-1.3, 3), (1.3, 3), (0, 4.2), (-2.4, 4.6), (2.4, 4.6), (-1.1, 6), (1.1, 6), (0, 7.4)),
    "FR": ((-4.4, 1.8), (4.4, 1.8), (-4.6, 3.3), (4.6, 3.3), (-4.5, 7), (4.5, 7), (-4.4, 8.4)),
    "GN": ((-1.4, 2.6), (1.4, 2.6), (-4.2, 2.8), (4.2, 2.8), (-2.8, 6.4), (2.8, 6.4), (0, 7.6)),
    "HQ": ((0, 2), (1.3, 3.5), (-1.3, 4.8), (1.3, 6.1), (-1.3, 7.4), (0, 8.8), (3.6, 8.2)),
    "KP": ((-4.5, 1.8), (4.5, 1.8), (-2.9, 3.9), (2.9, 3.9), (-2, 6.6), (2, 6.6), (0, 7.8)),
}
# Nobody wants to fight the same ones for a minute: together they have no more than 7.4 times the health of their stage.
# From chapter 5 on a place has foes of its own, and at most one kind of its neighbours: everybody knows the first ones by then.
# Who strikes a dozing Bollardling first hurts it double; a DimKettlecrab hides in the dark, and a BeaconSpawn is the lamp
# that shows it.
MIXES = {
    "0A": "Puddle Puddle Puddle Puddle",
    "0B": "Kettlecrab Puddle Puddle Kettlecrab",
    "1A": "Puddle Puddle Kettlecrab Puddle Puddle Spitreed",
    "1B": "Kettlecrab Kettlecrab Puddle Puddle Mudskip Spitreed",
    "1C": "Bollardling Puddle Puddle Netling Puddle Spitreed",
    "1D": "Puddle Puddle Spitreed Spitreed Spitreed Spitreed",
    "1E": "Kettlecrab Kettlecrab Netling Puddle Puddle Puddle Puddle",
    "1F": "Bollardling Bollardling Puddle Spitreed Mudskip Puddle",
    "1G": "Puddle Puddle Kettlecrab Kettlecrab Puddle Spitreed",
    "1H": "Puddle Kettlecrab Mudskip Puddle Kettlecrab Puddle",
    "1J": "Puddle Puddle Bollardling Kettlecrab Kettlecrab Puddle",
    "1K": "Kettlecrab Kettlecrab Puddle Puddle Spitreed Spitreed",
    "1L": "Puddle Puddle Netling Mudskip Puddle Puddle Kettlecrab",
    "1M": "Mudskip Mudskip Puddle Netling Bollardling Puddle",
    "2A": "Kettlecrab Kettlecrab Kegling Mudskip Spitreed Netling",
    "2B": "Drumtoad Puddle Puddle Lampwisp Kegling Mudskip",
    "2C": "Buoy Lampwisp Kegling Mudskip Puddle Spitreed",
    "2D": "Puddle Puddle Kegling Mudskip Buoy Buoy",
    "2E": "Buoy Buoy Buoy Puddle Puddle Buoy Buoy Puddle",
    "2F": "DozingBollardling DozingBollardling Kegling Netling Lampwisp Puddle",
    "2G": "Kettlecrab Kettlecrab Bollardling Spitreed Kegling",
    "2H": "Puddle Drumtoad Kettlecrab Kegling Netling Puddle",
    "2J": "Puddle Puddle Lampwisp Kegling Buoy Kettlecrab Buoy",
    "2K": "Kettlecrab Kettlecrab Mudskip Kegling Buoy Spitreed",
    "2L": "Drumtoad Puddle Puddle Lampwisp Buoy Buoy Kegling",
    "2M": "Puddle Puddle DozingBollardling Spitreed Kegling DozingBollardling",
    "3A": "Honeyjar Mudskip Honeyjar Lampwisp Puddle",
    "3B": "Honeyjar Honeyjar Saltsnail Lampwisp Buoy",
    "3C": "Drumtoad GaslightMoth Mudskip Mudskip Lampwisp Honeyjar",
    "3D": "Honeyjar Honeyjar GaslightMoth Mudskip Lampwisp Mudskip",
    "3E": "Drumtoad Drumtoad Honeyjar Honeyjar Honeyjar Honeyjar",
    "3F": "Buoy Buoy Honeyjar Honeyjar Mudeel Lampwisp Buoy",
    "3G": "Honeyjar Honeyjar Mudskip Mudskip Lampwisp",
    "3H": "Honeyjar Mudskip Saltsnail Honeyjar Spitreed Honeyjar",
    "3J": "Saltsnail Mudeel Honeyjar Buoy Honeyjar GaslightMoth",
    "3K": "Kettlecrab Kettlecrab Honeyjar Buoy GaslightMoth GaslightMoth",
    "3L": "Drumtoad Kettlecrab Kettlecrab Honeyjar Honeyjar GaslightMoth",
    "3M": "Honeyjar Honeyjar Mudeel Kettlecrab Mudskip Honeyjar",
    "4A": "Boater Boater Honeyjar Lampwisp Honeyjar Mudskip",
    "4B": "Bollardling Boater Honeyjar Buoy Buoy GaslightMoth Foghorn",
    "4C": "Lidcrab Honeyjar GaslightMoth Boater Lidcrab Foghorn",
    "4D": "Boater Boater GaslightMoth GaslightMoth Hatstand",
    "4E": "Boater Boater Drumtoad Boater Hatstand",
    "4F": "Boater Buoy Buoy Boater Bollardling Bollardling GaslightMoth",
    "4G": "Boater Boater Kettlecrab Kettlecrab Honeyjar GaslightMoth",
    "4H": "Honeyjar Boater Boater Lampwisp Mudeel Foghorn",
    "4J": "Lidcrab Lidcrab Hatstand Boater Honeyjar Buoy",
    "4K": "Boater Boater Buoy Buoy Hatstand",
    "4L": "Boater Boater Mudeel Lampwisp Hatstand",
    "4M": "Boater Boater Drumtoad Mudskip Mudskip Foghorn GaslightMoth",
    "4N": "Boater Boater Drumtoad Lampwisp GaslightMoth Boater",
    "4P": "Lidcrab Lidcrab Boater Mudeel Mudeel GaslightMoth",
    "4Q": "Lidcrab Boater Boater Bollardling GaslightMoth Foghorn",
    "4R": "Drumtoad Boater Lidcrab Boater Lampwisp Hatstand",
    # Each chapter beyond has a theme: hard shells, what leaps, wares, ropes, and all of it.
    "5A": "Lidcrab Lidcrab Wickling Wickling Wickling Wickling",
    "5B": "Wickling Wickling Pearlsnail Wickling GaslightMoth Turnlight",
    "5C": "DimKettlecrab DimKettlecrab BeaconSpawn Pearlsnail Lidcrab Lensgull Wickling",
    "5D": "Wickling Wickling Turnlight Lidcrab Wickling Wickling",
    "5E": "Wickling Wickling Lensgull Lidcrab Wickling",
    "5F": "Lidcrab Wickling Wickling Lidcrab Lensgull",
    "5G": "Wickling Boater Boater Wickling Wickling",
    "5H": "Wickling Boater Boater Wickling Pearlsnail Turnlight",
    "5J": "DimKettlecrab DimKettlecrab BeaconSpawn Wickling Wickling Wickling Wickling Lensgull",
    "5K": "Lidcrab Lidcrab Turnlight Wickling Wickling",
    "5L": "Wickling Wickling Pearlsnail Wickling Wickling Lensgull",
    "5M": "Lidcrab Wickling Wickling Wickling Lensgull Lensgull",
    "5N": "Wickling Wickling Lidcrab Lensgull Pearlsnail",
    "5P": "Lidcrab Wickling Wickling Pearlsnail Lensgull",
    "5Q": "Lidcrab Wickling Wickling Wickling Wickling Pearlsnail Lensgull",
    "5R": "Lidcrab Lidcrab Turnlight Wickling Lensgull Pearlsnail",
    "6A": "Saltcube Saltcube Cinderskip Ladler Emberreed Saltcube Emberreed",
    "6B": "Cinderskip Cinderskip Ladler Lidcrab Lidcrab Emberreed",
    "6C": "Saltcube Saltcube Mudeel Cinderskip Cinderskip Ladler Emberreed",
    "6D": "Saltcube Saltcube Emberreed Emberreed Ladler Ladler Cinderskip",
    "6E": "Saltcube Saltcube Cinderskip Saltcube Cinderskip Cinderskip Ladler",
    "6F": "Saltcube Cinderskip Saltcube Cinderskip Ladler Emberreed Emberreed",
    "6G": "Cinderskip Saltcube Turnlight Emberreed Ladler Cinderskip Emberreed",
    "6H": "Saltcube Turnlight Cinderskip Ladler Emberreed Saltcube",
    # What a market leaves behind, and moths above it.
    "7A": "Basketling Basketling Brolly Scalepan Nursemoth GaslightMoth",
    "7B": "Scalepan Basketling Brolly Basketling Nursemoth Saltcube",
    "7C": "Basketling Lampwisp Brolly Seamine Scalepan Nursemoth",
    "7D": "Brolly Basketling GaslightMoth Scalepan Scalepan Nursemoth",
    "7E": "Brolly Brolly Basketling Basketling GaslightMoth Nursemoth",
    "7F": "Saltcube Basketling Scalepan Scalepan Brolly Nursemoth",
    "7G": "Basketling Brolly Saltcube Nursemoth Scalepan GaslightMoth",
    "7H": "Brolly Basketling Saltcube Basketling Scalepan Nursemoth",
    # Ropes: lanes from near and far, and mines between them.
    "8A": "Knotling Blockeye Knotling Seamine Knotling Squallhorn",
    "8B": "Blockeye Knotling Scalepan Squallhorn Knotling Seamine",
    "8C": "Knotling Blockeye Knotling Seamine Frostmitt Squallhorn",
    "8D": "Knotling Knotling Blockeye Blockeye Blockeye Blockeye",
    "8E": "Knotling Knotling Knotling Seamine Knotling Knotling Squallhorn",
    "8F": "Seamine Seamine Knotling Knotling Blockeye Squallhorn",
    "8G": "Knotling Knotling Brolly Blockeye Seamine Squallhorn Seamine",
    "8H": "Brolly Knotling Seamine Knotling Blockeye Squallhorn",
    "9A": "Frostmitt Frostmitt Rimekettle Hangfrost Frostmitt Frostmitt Hangfrost",
    "9B": "Knotling Frostmitt Rimekettle Knotling Frostmitt Hangfrost Hangfrost",
    "9C": "Rimekettle Seamine Frostmitt Hangfrost Mudeel Seamine Frostmitt",
    "9D": "Frostmitt Frostmitt Hangfrost Hangfrost Frostmitt Rimekettle Hangfrost",
    "9E": "Frostmitt Frostmitt Rimekettle Frostmitt Frostmitt Frostmitt Hangfrost",
    "9F": "Rimekettle Rimekettle Frostmitt Frostmitt Hangfrost Hangfrost",
    "9G": "Frostmitt Frostmitt Rimekettle Hangfrost Knotling Blockeye",
    "9H": "Rimekettle Frostmitt Knotling Frostmitt Hangfrost Hangfrost",
    # What grows, and what lives on it.
    "10A": "Cangoose Cangoose Kelpreed Cangoose Podhorse Podhorse",
    "10B": "Cangoose Frostmitt Podhorse Cangoose Frostmitt Kelpreed Podhorse",
    "10C": "Cangoose Cogling Kelpreed Cogling Cangoose Podhorse",
    "10D": "Cangoose Cangoose Kelpreed Kelpreed Podhorse Podhorse",
    "10E": "Cangoose Cangoose Cangoose Cangoose Podhorse Cangoose Kelpreed",
    "10F": "Kelpreed Kelpreed Cangoose Cangoose Podhorse Podhorse Cangoose",
    "10G": "Cangoose Cangoose Rimekettle Kelpreed Podhorse Cangoose",
    "10H": "Rimekettle Cangoose Podhorse Cangoose Kelpreed Podhorse",
    # Clockwork: it runs, and it runs down.
    "11A": "Cogling Cogling Clockcrab Cuckoo Cogling Clockcrab Cuckoo",
    "11B": "Clockcrab Cuckoo Cogling Podhorse Clockcrab Cogling Cuckoo",
    "11C": "Clockcrab Urchin Cogling Cuckoo Cogling Clockcrab",
    "11D": "Cuckoo Cuckoo Clockcrab Clockcrab Cogling Cuckoo",
    "11E": "Cogling Cogling Clockcrab Cogling Cogling Cuckoo Cogling",
    "11F": "Cuckoo Cuckoo Clockcrab Clockcrab Cogling Cogling Cuckoo",
    "11G": "Clockcrab Cogling Cuckoo Kelpreed Cogling Clockcrab",
    "11H": "Cogling Clockcrab Podhorse Cogling Cuckoo Clockcrab",
    "12A": "Staghorn Flickshrimp Urchin Flickshrimp Flickshrimp Staghorn",
    "12B": "Staghorn Staghorn Urchin Flickshrimp Flickshrimp Cogling",
    "12C": "Staghorn Drumtoad Urchin Flickshrimp Flickshrimp Staghorn",
    "12D": "Staghorn Staghorn Urchin Urchin Urchin Urchin",
    "12E": "Flickshrimp Flickshrimp Flickshrimp Flickshrimp Flickshrimp Staghorn Flickshrimp",
    "12F": "Urchin Urchin Staghorn Staghorn Flickshrimp Flickshrimp Flickshrimp",
    "12G": "Flickshrimp Flickshrimp Staghorn Urchin Clockcrab Flickshrimp",
    "12H": "Staghorn Clockcrab Flickshrimp Urchin Flickshrimp Flickshrimp",
    "13A": "Ribling Ribling Jawharp Ribling Ribling Bonelight",
    "13B": "Ribling Flickshrimp Bonelight Flickshrimp Ribling Jawharp",
    "13C": "DimKettlecrab DimKettlecrab BeaconSpawn Bonelight Ribling Jawharp Bonelight Ribling",
    "13D": "Ribling Ribling Bonelight Bonelight Jawharp Jawharp",
    "13E": "Ribling Ribling Ribling Ribling Ribling Bonelight Bonelight",
    "13F": "Jawharp Jawharp Ribling Ribling Bonelight Ribling",
    "13G": "Ribling Ribling Staghorn Jawharp Bonelight Ribling",
    "13H": "Staghorn Ribling Bonelight Ribling Jawharp Ribling",
    # Corks come back off the walls while ink holds one back.
    "14A": "Shardling Shardling Inkpot Shardling Shardling Corkpop Corkpop",
    "14B": "Ribling Corkpop Inkpot Shardling Shardling Corkpop Ribling",
    "14C": "Shardling Shardling Inkpot Netling Shardling Corkpop Corkpop",
    "14D": "Shardling Shardling Corkpop Corkpop Inkpot Corkpop",
    "14E": "Shardling Shardling Shardling Shardling Shardling Corkpop Inkpot",
    "14F": "Corkpop Corkpop Shardling Shardling Inkpot Shardling",
    "14G": "Shardling Shardling Bonelight Corkpop Inkpot Shardling",
    "14H": "Ribling Shardling Corkpop Shardling Jawharp Corkpop",
    # Where a Tarling falls the deck burns, also below the others.
    "15A": "Bilgemop Bilgemop Tarling Gunling Gunling Bilgemop Tarling",
    "15B": "Corkpop Bilgemop Gunling Tarling Corkpop Bilgemop Bilgemop",
    "15C": "Tarling Tarling Drumtoad Gunling Bilgemop Gunling Corkpop",
    "15D": "Bilgemop Bilgemop Gunling Gunling Corkpop Gunling Tarling",
    "15E": "Bilgemop Tarling Bilgemop Tarling Bilgemop Tarling Bilgemop",
    "15F": "Gunling Gunling Tarling Tarling Bilgemop Bilgemop Gunling",
    "15G": "Bilgemop Bilgemop Tarling Gunling Corkpop Shardling Tarling",
    "15H": "Tarling Bilgemop Gunling Tarling Corkpop Shardling Bilgemop",
    # What draws one in, and what one should not be drawn into.
    "16A": "Starfoot Starfoot Moonsnail Tailstar Starfoot Tailstar",
    "16B": "Starfoot Starfoot Gunling Starfoot Moonsnail Tailstar",
    "16C": "DimKettlecrab DimKettlecrab BeaconSpawn Moonsnail Tailstar Gunling Tailstar",
    "16D": "Starfoot Starfoot Tailstar Tailstar Tailstar Moonsnail",
    "16E": "Starfoot Starfoot Starfoot Starfoot Starfoot Moonsnail",
    "16F": "Moonsnail Moonsnail Starfoot Starfoot Tailstar Starfoot",
    "16G": "Starfoot Starfoot Moonsnail Tailstar Tarling Gunling",
    "16H": "Moonsnail Starfoot Tarling Starfoot Tailstar Gunling",
    # An orchestra: pipes near, forks in straight rows, and somebody has to work the bellows.
    "17A": "Pipeling Pipeling Bellowsling Forkling Pipeling Pipeling Forkling",
    "17B": "Pipeling Tailstar Pipeling Bellowsling Forkling Pipeling",
    "17C": "Drumtoad Bellowsling Pipeling Pipeling Forkling Tailstar",
    "17D": "Pipeling Pipeling Forkling Forkling Bellowsling Forkling",
    "17E": "Pipeling Pipeling Bellowsling Pipeling Pipeling Pipeling Pipeling",
    "17F": "Forkling Forkling Pipeling Pipeling Bellowsling Bellowsling",
    "17G": "Pipeling Pipeling Forkling Bellowsling Moonsnail Pipeling",
    "17H": "Pipeling Pipeling Starfoot Bellowsling Forkling Pipeling Pipeling",
    # Whoever the tide has brought, from everywhere.
    "18A": "Pipeling Tailstar Nursemoth Pipeling Forkling Saltcube Tailstar Cogling",
    "18B": "Frostmitt Cogling Rimekettle Tailstar Podhorse Moonsnail Bellowsling Hangfrost",
    "18C": "Rimekettle Starfoot Pipeling Nursemoth Cuckoo Hangfrost Squallhorn Starfoot",
}
# How many come out of the pits of a chapter, how many of them are about at a time, and of what kinds. Late ones are the
# second of their road: there they come from all sides.
PITS = {
    "1": (12, 6, "Puddle Spitreed"),
    "2": (10, 5, "Puddle Mudskip"),
    "3": (11, 5, "Mudskip Buoy"),
    "4": (12, 6, "Boater Buoy"),
    "5": (11, 5, "Wickling"),
    "Late2": (8, 4, "Spitreed Mudskip"),
    "Late3": (9, 3, "Puddle Spitreed Mudskip"),
    "Late4": (8, 4, "Boater Mudeel"),
    "Late5": (12, 7, "Wickling Mudeel"),
    "6": (12, 6, "Saltcube Mudeel"),
    "7": (12, 6, "Basketling"),
    "8": (12, 7, "Knotling"),
    "9": (12, 6, "Frostmitt"),
    "10": (12, 7, "Cangoose"),
    "11": (12, 6, "Cogling"),
    "12": (12, 7, "Flickshrimp"),
    "13": (12, 7, "Ribling"),
    "14": (12, 7, "Shardling"),
    "15": (12, 7, "Bilgemop"),
    "16": (12, 7, "Starfoot"),
    "17": (12, 7, "Pipeling"),
}
HARMLESS = {"BeaconSpawn"}  # a lamp
PIT_SIDES = ((-5.2, -3.6), (4, -3.6), (-4.8, 7.2), (3.8, 7.2))
FIRST_FIGHT = "0A"
HARDEST_MIX = "C"  # what the sea has washed up there helps: a crate breaks open when the player comes
BOSSES = {"BossBasin": (0, 4), "Causeway": (0, 6)}
PAIRS = {"SaltAndPepper": "Salt Pepper"}  # two at once


def placed(template, x, z):
    return {"prefab": f"@{template}", "localPosition": [x, 0, z], "localRotation": [0, 180, 0]}


def mix(name):
    slots = next((slots for mixes, slots in OWN_SLOTS.items() if name[-1] in mixes), SLOTS)
    return [placed(monster, *slot) for monster, slot in zip(MIXES[name].split(), slots)]


def foes(chapter, stage):
    """The kinds that somebody meets there."""
    if "-" in stage:
        return set(MIXES[f"{chapter}{stage[-1]}"].split()) - HARMLESS
    pit = {"BellPit": str(chapter), "BellPitLate": f"Late{chapter}"}.get(stage)
    return set(PITS[pit][2].split()) if pit else set()


def check_newcomers(roads):
    """On the first roads everybody learns one foe at a time, whatever a lamp turns out to be."""
    known = set()
    for chapter, lamps in enumerate(roads):
        for lamp in lamps.split():
            new = [foes(chapter, stage) - known for stage in lamp.split("|")]
            if len(new[0]) > 1 or any(kinds != new[0] for kinds in new):
                raise SystemExit(f"chapter {chapter}, {lamp}: one new foe at a time, the same one in each map: {new}")
            known |= new[0]


def pits():
    """What releases the monsters of a pit, one for each kind, in turns over four places."""
    for chapter, (total, alive, names) in PITS.items():
        kinds = names.split()
        for i, kind in enumerate(kinds):
            around = PIT_SIDES if chapter.startswith("Late") else [SLOTS[slot] for slot in (0, 1, 3, 4)]
            places = [(x + 0.6 * i, 0, z) for x, z in around]
            yield f"Pit{chapter}{kind}", node(None, None, [
                {"type": "SequentialMonster", "spawnPrefab": f"@Small{kind}", "spawnEffectPrefab": "@Landing",
                 "totalCount": total // len(kinds) + (i < total % len(kinds)), "startDelay": 0.6 + 0.5 * i,
                 "defaultSpawnInterval": 0.5, "defaultSpawnLoopInterval": 1,
                 "maxAliveMonsterCount": alive // len(kinds) + (i < alive % len(kinds)),
                 "listSpawnPositionInfo": [f"Place{n}" for n in range(len(places))]}],
                [node(f"Place{n}", place, rotation=[0, 180, 0]) for n, place in enumerate(places)])


def sign(name, place, text):
    return node(name, place, include="@RoadSign", components=[{"type": "RoadSign", "uiStringKey": text}])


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
        # Where no lamp burns yet; each pair sounds higher than the one before.
        things = [*[node(f"Way{z}", [0, 0, z], include="@WayMark") for z in (-6, -2, 2, 6)],
            *[node(f"Lamps{i}", [0, 0, -7.4 + 3.6 * i], children=[
                node("Lit", components=[{"type": "SoundSource", "pitch": pitch}])], include="@WaysideLamps")
              for i, pitch in enumerate((1, 1.125, 1.26, 1.5))],
            node("Guide", [0, 0, 0], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                       {"type": "ClearStageSubTrigger"}]),
            node("End", [0, 0, 4.8], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                    {"type": "ClearStageTrigger"}])]
    elif what == "First":  # no sign hangs over the post before chapter 2
        appears = {"type": "TweenAnimation", "property": "Scale", "from": [0, 0, 1], "to": [1, 1, 1], "delay": 0.8,
                   "duration": 0.35, "ease": "outBack", "restartWhenShown": True}
        words = node("Name", components=[{"type": "LocalizedText", "uiStringKey": "GameUI_TouchToMove"}])
        makes_room = {"type": "MakesRoom", "forChapterName": True, "forBeginners": True}
        things = [node("Sign", [0, 4.15, 7], [{"type": "LobbyOnly"}, makes_room], [
            node("Plate", None, [appears], [words])], include="@parts/WalkSign")]
    elif name == "BellPit":
        component["_listSpawnInfo"] = [{"prefab": f"@Pit{what}{kind}"} for kind in PITS[what][2].split()]
    elif what in MIXES:
        component["_listSpawnInfo"] = mix(what)
        if what == FIRST_FIGHT:
            things = [sign("Sign", [-4, 0, -7.5], "Tutorial_Strike")]
        elif what[-1] == HARDEST_MIX:
            things = [node("Crate", [2.4, 0, 3 - end], include="@props/WashedCrate")]
    elif what in PAIRS:
        x, z = BOSSES[name]
        component["_listSpawnInfo"] = [placed(one, x + side, z) for one, side in zip(PAIRS[what].split(), (-2.5, 2.5))]
    elif what:
        component["_listSpawnInfo"] = [placed(what, *BOSSES[name])]
    return node(None, None, [component], [node(key, [x, 0, z]) for key, (x, z) in places.items()] + things)
