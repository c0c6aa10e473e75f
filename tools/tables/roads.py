"""The roads, chapter by chapter: in what light they lie, what stands on them and who waits there.

A stage is a layout with a mix of monsters, or a layout with a boss. Where several are named, each walk leads over another of
them: all ask for the same, and whoever is new there is new in each. A boss that is not the last is the middle one. From
chapter 4 on nobody meets one hurt: a well comes first. Another follows the middle one from the start, where a lifeline is tied
again: nobody has to beat him twice in a walk. The meshes of the Great Net are made for the causeway; her smaller self
needs more room, or she drives people into a corner."""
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
    Road("Noon", "ReedCourt-A|TwoWalls-G|Hulk-A NetYard-D|Market-K|Lanes-D TwoWalls-B|Hulk-H|SaltPans-B BellPit WellHouse"
         " Sluice-E|Lanes-L|NetYard-L ReedCourt-C|SaltPans-J|TwoWalls-J Market-F|NetYard-M|Hulk-F WellHouse"
         " BossBasin:Scoop",
         "Rain Late"),
    # 2 Net Wharf
    Road("Dusk", "Lanes-A|ReedCourt-G|NetYard-A TwoWalls-D|SaltPans-K|Hulk-D BellPit NetYard-C|Market-J|Sluice-C"
         " Hulk-F|ReedCourt-M|Lanes-M WellHouse SaltPans-B|TwoWalls-H|Market-B BellPitLate Sluice-E|NetYard-L|ReedCourt-E"
         " Causeway:TollKeeper WellHouse BossBasin:MotherNet",
         "Afterglow Late"),
    # 3 Bell Shallows
    Road("Night", "TwoWalls-A|Market-G|Lanes-A BellPit ReedCourt-D|Hulk-K|SaltPans-D WellHouse NetYard-B|Lanes-H|Sluice-H"
         " Market-E|TwoWalls-L|ReedCourt-L Hulk-F|SaltPans-M|NetYard-M BellPitLate WellHouse"
         " BossBasin:DrumMajor WellHouse Causeway:BellDiver",
         "Blue Late"),
    # 4 Gas Row
    Road("Gaslight", "NetYard-A|ReedCourt-G|SaltPans-A Sluice-D|Hulk-K|TwoWalls-D BellPit Market-B|Lanes-H|NetYard-H"
         " WellHouse ReedCourt-E|SaltPans-L|Hulk-L NetYard-F|TwoWalls-M|Lanes-F BellPitLate WellHouse"
         " BossBasin:Undertow WellHouse Lanes-C|Sluice-J|Market-J Hulk-Q|ReedCourt-R|Sluice-Q"
         " WellHouse BossBasin:WalkingLight",
         "Haze Late", "ThickAir"),
    # 5 The Outer Light
    Road("Daybreak", "ReedCourt-A|Hulk-G|Market-A TwoWalls-D|Lanes-K|NetYard-D BellPit SaltPans-B|Sluice-H|ReedCourt-H"
         " WellHouse Hulk-E|TwoWalls-L|Market-L Sluice-F|NetYard-M|Lanes-F BellPitLate WellHouse"
         " BossBasin:Strongbox WellHouse ReedCourt-C|Market-J|TwoWalls-J NetYard-Q|Sluice-R|ReedCourt-R"
         " WellHouse Causeway:GreatBollard",
         "Clear Late", "ThickAir"),
    # 6 The Saltworks
    Road("Embers", "SaltPans-A|Market-J BellPit ReedCourt-D|NetYard-K WellHouse SaltPans-B|Market-L"
         " TwoWalls-E|Sluice-G BellPit Sluice-F|ReedCourt-H WellHouse Causeway:Wildfire WellHouse SaltPans-M"
         " TwoWalls-C WellHouse BossBasin:GreatScoop",
         "Clear Late", "Glare"),
    # 7 Low Market
    Road("Lamplight", "Market-A|SaltPans-J NetYard-D|TwoWalls-K Sluice-E|ReedCourt-L BellPit WellHouse"
         " Market-B|SaltPans-G BellPit NetYard-F|TwoWalls-H WellHouse BossBasin:MothQueen WellHouse Market-M"
         " ReedCourt-C WellHouse Causeway:GreatNet",
         "Moon Late", "DryRot"),
    # 8 The Ropewalk
    Road("Storm", "NetYard-A|TwoWalls-J BellPit Market-D|SaltPans-K Sluice-B|ReedCourt-L WellHouse"
         " SaltPans-E|Market-G NetYard-F|TwoWalls-H BellPit WellHouse Causeway:LongFuse WellHouse TwoWalls-M"
         " SaltPans-C WellHouse BossBasin:GreatDiver",
         "Break Late", "Glare"),
    # 9 Winter Mole
    Road("Frost", "SaltPans-A|Market-J BellPit TwoWalls-D|Sluice-K Market-B|SaltPans-L WellHouse"
         " ReedCourt-E|NetYard-G BellPit Sluice-F|ReedCourt-H WellHouse BossBasin:SaltAndPepper WellHouse Market-M"
         " Sluice-C WellHouse Causeway:GreatLight",
         "Blue Late", "ThickAir"),
    # 10 Kelp Garden
    Road("Kelp", "ReedCourt-A|NetYard-J NetYard-D|TwoWalls-K BellPit Sluice-E|ReedCourt-L WellHouse"
         " ReedCourt-B|NetYard-G SaltPans-F|Market-H BellPit WellHouse Causeway:KelpBull WellHouse TwoWalls-M"
         " Sluice-C WellHouse BossBasin:Gardener",
         "Green Late", "Rust"),
    # 11 The Tide Clock
    Road("Tide", "SaltPans-A|Market-J TwoWalls-F|Sluice-K BellPit Market-B|SaltPans-L WellHouse SaltPans-D|Market-G"
         " Sluice-E|ReedCourt-H BellPit WellHouse BossBasin:ClockBoiler WellHouse Market-M ReedCourt-C WellHouse"
         " BossBasin:QuarterChime",
         "High Late", "DryRot"),
    # 12 Coral Stairs
    Road("Reef", "Market-A|SaltPans-J ReedCourt-E|NetYard-K BellPit NetYard-B|TwoWalls-L WellHouse"
         " Market-F|SaltPans-G TwoWalls-D|Sluice-H BellPit WellHouse Causeway:MadamCoral WellHouse SaltPans-M"
         " NetYard-C WellHouse BossBasin:AnemoneChoir",
         "Rose Late", "ThickAir"),
    # 13 Whalefall
    Road("Deep", "TwoWalls-A|Sluice-J Sluice-D|ReedCourt-K BellPit ReedCourt-F|NetYard-L WellHouse"
         " TwoWalls-B|Sluice-G NetYard-E|TwoWalls-H BellPit WellHouse BossBasin:BoneKing WellHouse ReedCourt-M"
         " TwoWalls-C WellHouse BossBasin:OldSong",
         "Glow Late", "Glare"),
    # 14 Bottle Reef
    Road("Bottles", "Sluice-A|ReedCourt-J Market-E|SaltPans-K BellPit SaltPans-B|Market-L WellHouse"
         " Sluice-F|ReedCourt-G ReedCourt-D|NetYard-H BellPit WellHouse Causeway:BottleCrown WellHouse NetYard-M"
         " Sluice-C WellHouse BossBasin:LastLetter",
         "Blue Late", "Rust"),
    # 15 The Tar Fleet
    Road("Pitch", "NetYard-A|TwoWalls-J SaltPans-F|Market-K BellPit TwoWalls-B|Sluice-L WellHouse"
         " NetYard-D|TwoWalls-G Market-E|SaltPans-H BellPit WellHouse Causeway:MastheadFire WellHouse Sluice-M"
         " NetYard-C WellHouse BossBasin:CaptainPitch",
         "Moon Late", "DryRot"),
    # 16 Star Shoal
    Road("Starlight", "ReedCourt-A|NetYard-J TwoWalls-E|Sluice-K BellPit Market-D|SaltPans-L WellHouse"
         " ReedCourt-B|NetYard-G Sluice-F|ReedCourt-H BellPit WellHouse BossBasin:StarMoth WellHouse NetYard-M"
         " ReedCourt-C WellHouse BossBasin:WrongMoon",
         "Aurora Late", "Glare"),
    # 17 The Thunder Organ
    Road("Thunder", "SaltPans-A|Market-J ReedCourt-D|NetYard-K BellPit NetYard-F|TwoWalls-L WellHouse"
         " SaltPans-B|Market-G Market-E|SaltPans-H BellPit WellHouse BossBasin:ThunderDrum WellHouse Sluice-M"
         " Market-C WellHouse BossBasin:Organist",
         "Green Late", "ThickAir"),
    # 18 Open Water: always fog, drifting past the others
    Road("Swell", ""),
)

# Who waits in fog alone, from which chapter on. The first evening ends there: most of them come early.
FOG_FOLK = {"BossBasin:FogWarden": 4, "Causeway:LaneKeeper": 4, "Causeway:MarshLight": 4, "BossBasin:Dredger": 4,
            "BossBasin:HungryChest": 5, "BossBasin:GaleMoth": 5}
