"""What waits on each map, and where the player, the post and the well stand."""
from template import node

# In the order of the letters of a mix; every layout for fights keeps them free.
SLOTS = ((-3.5, 2), (3.5, 2), (0, 3), (-2, 6), (2, 6), (-4.5, 8), (4.5, 8), (0, 8.5))
MONSTERS = dict(P="Puddle", K="Kettlecrab", S="Spitreed", B="Bollardling", N="Netling", M="Mudskip", U="Buoy",
                W="Lampwisp", D="Drumtoad", A="Saltsnail", G="GaslightMoth", E="Mudeel", F="Foghorn",
                # Each of the chapters 5 to 9 has its own; the last has all of them.
                O="Pearlsnail", C="Lidcrab", J="Emberreed", V="Cinderskip", T="Nursemoth", X="Seamine", Z="Squallhorn",
                R="Rimekettle",
                I="DozingBollardling",  # strike it first, and it hurts double
                H="DimKettlecrab", L="BeaconSpawn")  # who hides in the dark, and the lamp that shows him
# A to C mix what a chapter has, D to F are about one thing each: a bed of reeds, a pack, a rush.
MIXES = {"0A": "PPPP", "0B": "KPPK",
         "1A": "PPKPPS", "1B": "KKPPSS", "1C": "BPPKKS", "1D": "PPSSSS", "1E": "KKKPPPP", "1F": "BBPSSP",
         "2A": "PPNKPSS", "2B": "MMPKNSB", "2C": "UUKMMNS", "2D": "MMMPPMM", "2E": "UUUPPUUP", "2F": "IIKNNP",
         "3A": "DPPWSSM", "3B": "APWUPNS", "3C": "DDMMWBS", "3D": "MMPWMPM", "3E": "DDPPPDP", "3F": "UUBPWUP",
         "4A": "EEDWGGSK", "4B": "BBDUUGNF", "4C": "AAEMMGGF", "4D": "GGPPGGP", "4E": "KKPPPKFF", "4F": "UUEBBUU",
         # Each chapter beyond has a theme: hard shells, what leaps, what flies, what booms, and all of it.
         "5A": "OPCSSUBP", "5B": "OPNCWSOP", "5C": "HHLSNOUF", "6A": "MVEJSPDJ", "6B": "EVUMVAJJ", "6C": "EVEJUVFJ",
         "7A": "NNWTGSWK", "7B": "GGBWWSTF", "7C": "NDTGWWFT", "8A": "DPXKKPMX", "8B": "ZFMNXXDS", "8C": "DZBXGXEZ",
         "9A": "RPWSGPMB", "9B": "RPEGTSNO", "9C": "RZEOTWJX", "10A": "REGJWCMO", "10B": "ZOETVXNR", "10C": "RDFJTXOG"}
# How many come out of the pits of a chapter, how many of them are about at a time, and of what kinds.
PITS = {"1": (12, 6, "PS"), "2": (12, 6, "PM"), "3": (11, 5, "MU"), "4": (12, 6, "UE"),
        "5": (17, 8, "SU"), "6": (14, 6, "ME"), "7": (15, 6, "UM"), "8": (16, 8, "SE"), "9": (15, 7, "ES")}
FIRST_FIGHT = "0A"
LAST_OF_THE_FIRST_ROAD = "0B"  # before the first boss, who is hard without the ultimate
HARDEST_MIX = "C"  # what the sea has washed up there helps: a crate breaks open when the player comes
BOSSES = {"BossBasin": (0, 4), "Causeway": (0, 6)}


def placed(template, x, z):
    return {"prefab": f"@{template}", "localPosition": [x, 0, z], "localRotation": [0, 180, 0]}


def mix(letters):
    return [placed(MONSTERS[letter], *slot) for letter, slot in zip(letters, SLOTS)]


def pits():
    """What releases the monsters of a pit, one for each kind, in turns over four places."""
    for chapter, (total, alive, kinds) in PITS.items():
        for i, kind in enumerate(kinds):
            places = [(SLOTS[slot][0] + 0.6 * i, 0, SLOTS[slot][1]) for slot in (0, 1, 3, 4)]
            yield f"Pit{chapter}{MONSTERS[kind]}", node(None, None, [
                {"type": "SequentialMonster", "spawnPrefab": f"@Small{MONSTERS[kind]}", "spawnEffectPrefab": "@Landing",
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
        things = [*[node(f"Way{z}", [0, 0, z], include="@WayMark") for z in (-6, -2, 2)],
            node("Guide", [0, 0, -4], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                       {"type": "ClearStageSubTrigger"}]),
            node("End", [0, 0, 6], [{"type": "BoxCollider", "size": [10, 4, 1], "center": [0, 1, 0], "isTrigger": True},
                                    {"type": "ClearStageTrigger"}])]
    elif what == "First":  # no sign hangs over the post before chapter 2
        appears = {"type": "TweenAnimation", "property": "Scale", "from": [0, 0, 1], "to": [1, 1, 1], "delay": 3.4,
                   "duration": 0.35, "ease": "outBack", "restartWhenShown": True}  # after the name of the chapter
        words = node("Name", components=[{"type": "LocalizedText", "uiStringKey": "GameUI_TouchToMove"}])
        things = [node("Sign", [0, 3.9, 7], [{"type": "LobbyOnly"}, {"type": "MakesRoom"}], [
            node("Plate", None, [appears], [words])], include="@parts/Sign")]
    elif name == "BellPit":
        component["_listSpawnInfo"] = [{"prefab": f"@Pit{what}{MONSTERS[kind]}"} for kind in PITS[what][2]]
    elif what in MIXES:
        component["_listSpawnInfo"] = mix(MIXES[what])
        if what == FIRST_FIGHT:
            things = [sign("Sign", [-4, 0, -7.5], "Tutorial_Strike")]
        elif what == LAST_OF_THE_FIRST_ROAD:
            things = [sign("Sign", [-4, 0, -9.3], "Tutorial_Red")]
        elif what[-1] == HARDEST_MIX:
            things = [node("Crate", [2.4, 0, 3 - end], include="@props/WashedCrate")]
    elif what:
        component["_listSpawnInfo"] = [placed(what, *BOSSES[name])]
    return node(None, None, [component], [node(key, [x, 0, z]) for key, (x, z) in places.items()] + things)
