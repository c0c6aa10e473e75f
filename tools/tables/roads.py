"""The roads, chapter by chapter: in what light they lie, what stands on them and who waits there.

A stage is a layout with a mix of monsters, or a layout with a boss. Where several are named, each walk leads over another of
them: all ask for the same, and whoever is new there is new in each. A boss that is not the last is the middle one. From
chapter 4 on nobody meets one hurt: a well comes first. Another follows the middle one from the start, where a lifeline is tied
again: nobody has to beat him twice in a walk. A walk takes about three minutes, so that a second try is soon over, and leads
through each room once: whatever the lamps before have turned out to be, one is left that is new.
The meshes of the Great Net are made for the causeway; her smaller self needs more room, or she drives people into a corner."""
from dataclasses import dataclass


@dataclass
class Road:
    light: str
    stages: str
    turns: str = ""  # of the light: after the first stages, and before the last boss. Bosses wait in that of the place.
    # The element that is weaker there, by its penalty. The first roads spare those of Pell, Marrit and Osk, whom everybody
    # has raised by then.
    weakens: str = ""


ROADS = (
    # 0 The Short Dike
    Road("Dawn", "Boardwalk ReedCourt-A ReedCourt-B BossBasin:OldBollard"),
    # 1 Reed Dike
    Road("Noon", "ReedCourt-A|TwoWalls-G|Hulk-A NetYard-D|Market-K|Lanes-D TwoWalls-B|Hulk-H|SaltPans-B BellPit"
         " WellHouse Sluice-E|Lanes-L|NetYard-L ReedCourt-C|SaltPans-J|TwoWalls-J Market-F|NetYard-M|Sluice-F"
         " WellHouse BossBasin:Scoop",
         "Rain Late"),
    # 2 Net Wharf
    Road("Dusk", "Lanes-A|ReedCourt-G|NetYard-A TwoWalls-D|SaltPans-K|Lanes-D BellPit NetYard-C|Market-J|Sluice-C"
         " Hulk-F|ReedCourt-M|Lanes-M WellHouse SaltPans-B|TwoWalls-H|Market-B Sluice-N|NetYard-P Hulk-E|ReedCourt-L"
         " Causeway:TollKeeper WellHouse BossBasin:MotherNet",
         "Afterglow Late"),
    # 3 Bell Shallows
    Road("Night", "TwoWalls-A|Market-G|Lanes-A BellPit ReedCourt-D|Hulk-K|SaltPans-D WellHouse"
         " NetYard-B|Lanes-H|Sluice-H Market-E|TwoWalls-L|ReedCourt-L Hulk-F|SaltPans-M Sluice-N|NetYard-P WellHouse"
         " BossBasin:DrumMajor WellHouse Causeway:BellDiver",
         "Blue Late"),
    # 4 Gas Row
    Road("Gaslight", "NetYard-A|ReedCourt-G|SaltPans-A Sluice-D|Hulk-K|TwoWalls-D BellPit Market-B|Lanes-H|NetYard-H"
         " WellHouse ReedCourt-E|SaltPans-L Sluice-F|TwoWalls-M Lanes-C|Market-J|Hulk-Q|ReedCourt-R WellHouse"
         " BossBasin:Undertow WellHouse BossBasin:WalkingLight",
         "Haze Late", "ThickAir"),
    # 5 The Outer Light
    Road("Daybreak", "ReedCourt-A|Hulk-G|Market-A TwoWalls-D|Lanes-K|NetYard-D BellPit SaltPans-B|Sluice-H|ReedCourt-H"
         " WellHouse Hulk-E|TwoWalls-L Sluice-F|NetYard-M|Lanes-Q|SaltPans-R ReedCourt-C|Market-J WellHouse"
         " BossBasin:Strongbox WellHouse Causeway:GreatBollard",
         "Clear Late", "ThickAir"),
    # 6 The Saltworks
    Road("Embers", "SaltPans-A|Market-J BellPit Lanes-D|NetYard-K WellHouse Hulk-B|Market-L Lanes-E|Sluice-G"
         " TwoWalls-C|SaltPans-M Sluice-F|ReedCourt-H WellHouse Causeway:Wildfire WellHouse BossBasin:GreatScoop",
         "Clear Late", "Glare"),
    # 7 Low Market
    Road("Lamplight", "Market-A|SaltPans-J NetYard-D|TwoWalls-K Sluice-E|ReedCourt-L BellPit WellHouse"
         " Market-B|SaltPans-G Lanes-C|Hulk-M NetYard-F|TwoWalls-H WellHouse BossBasin:MothQueen WellHouse"
         " Causeway:GreatNet",
         "Moon Late", "DryRot"),
    # 8 The Ropewalk
    Road("Storm", "NetYard-A|TwoWalls-J BellPit Market-D|SaltPans-K Sluice-B|ReedCourt-L WellHouse SaltPans-E|Market-G"
         " NetYard-F|TwoWalls-H Hulk-C|Lanes-M WellHouse Causeway:LongFuse WellHouse BossBasin:GreatDiver",
         "Break Late", "Glare"),
    # 9 Winter Mole
    Road("Frost", "SaltPans-A|Market-J BellPit TwoWalls-D|Sluice-K Hulk-B|SaltPans-L WellHouse ReedCourt-E|NetYard-G"
         " Sluice-C|Market-M Lanes-F|ReedCourt-H WellHouse BossBasin:SaltAndPepper WellHouse Causeway:GreatLight",
         "Blue Late", "ThickAir"),
    # 10 Kelp Garden
    Road("Kelp", "ReedCourt-A|NetYard-J Lanes-D|TwoWalls-K BellPit Sluice-E|Market-L WellHouse ReedCourt-B|NetYard-G"
         " SaltPans-F|Market-H Hulk-C|TwoWalls-M WellHouse Causeway:KelpBull WellHouse BossBasin:Gardener",
         "Green Late", "Rust"),
    # 11 The Tide Clock
    Road("Tide", "SaltPans-A|Market-J TwoWalls-F|Sluice-K BellPit Market-B|NetYard-L WellHouse SaltPans-D|ReedCourt-G"
         " Sluice-E|Hulk-H ReedCourt-C|Lanes-M WellHouse BossBasin:ClockBoiler WellHouse BossBasin:QuarterChime",
         "High Late", "DryRot"),
    # 12 Coral Stairs
    Road("Reef", "Market-A|SaltPans-J ReedCourt-E|NetYard-K BellPit Hulk-B|TwoWalls-L WellHouse Market-F|Lanes-G"
         " TwoWalls-D|Sluice-H NetYard-C|SaltPans-M WellHouse Causeway:MadamCoral WellHouse BossBasin:AnemoneChoir",
         "Rose Late", "ThickAir"),
    # 13 Whalefall
    Road("Deep", "TwoWalls-A|Sluice-J Hulk-D|Lanes-K BellPit ReedCourt-F|NetYard-L WellHouse TwoWalls-B|Sluice-G"
         " NetYard-E|Market-H SaltPans-C|ReedCourt-M WellHouse BossBasin:BoneKing WellHouse BossBasin:OldSong",
         "Glow Late", "Glare"),
    # 14 Bottle Reef
    Road("Bottles", "Sluice-A|ReedCourt-J Hulk-E|TwoWalls-K BellPit SaltPans-B|Market-L WellHouse Sluice-F|ReedCourt-G"
         " Lanes-D|TwoWalls-H Market-C|NetYard-M WellHouse Causeway:BottleCrown WellHouse BossBasin:LastLetter",
         "Blue Late", "Rust"),
    # 15 The Tar Fleet
    Road("Pitch", "NetYard-A|TwoWalls-J SaltPans-F|Market-K BellPit TwoWalls-B|Hulk-L WellHouse Lanes-D|ReedCourt-G"
         " Market-E|SaltPans-H NetYard-C|Sluice-M WellHouse Causeway:MastheadFire WellHouse BossBasin:CaptainPitch",
         "Moon Late", "DryRot"),
    # 16 Star Shoal
    Road("Starlight", "ReedCourt-A|NetYard-J TwoWalls-E|Sluice-K BellPit Market-D|SaltPans-L WellHouse Hulk-B|Lanes-G"
         " Sluice-F|TwoWalls-H ReedCourt-C|NetYard-M WellHouse BossBasin:StarMoth WellHouse BossBasin:WrongMoon",
         "Aurora Late", "Glare"),
    # 17 The Thunder Organ
    Road("Thunder", "SaltPans-A|Lanes-J ReedCourt-D|NetYard-K BellPit NetYard-F|TwoWalls-L WellHouse"
         " SaltPans-B|Market-G Hulk-E|Lanes-H Market-C|Sluice-M WellHouse BossBasin:ThunderDrum WellHouse"
         " BossBasin:Organist",
         "Green Late", "ThickAir"),
    # 18 Open Water: always fog, drifting past the others
    Road("Swell", ""),
)

# Who waits in fog alone, from which chapter on. The first evening ends there: most of them come early.
FOG_FOLK = {"BossBasin:FogWarden": 4, "Causeway:LaneKeeper": 4, "Causeway:MarshLight": 4, "BossBasin:Dredger": 4,
            "BossBasin:HungryChest": 5, "BossBasin:GaleMoth": 5}
