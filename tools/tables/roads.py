"""The roads, chapter by chapter: in what light they lie, what stands on them and who waits there.

A stage is a room with a mix of monsters, or with a boss. "Nave/Tower-AJ" are both rooms, and in each of them the mix A or
J. Where several are named, each walk leads over another of them: all ask for the same, and whoever is new there is new in
each. A boss that is not the last is the middle one. From chapter 3 on there are wells before bosses alone: nobody meets one
hurt, and no lifeline is spent on a small foe. Whoever falls to the last one tries again at once, and has not got to beat
the middle one twice. A walk takes about three minutes, so that a second try is soon over, and leads through each room once:
whatever the lamps before have turned out to be, one is left that is new. Where its first boss waits differs from road to
road; where rooms follow him, the well stands behind him, so that nobody meets him twice.
The meshes of the Great Net are made for the causeway; her smaller self needs more room, or she drives people into a corner."""
from dataclasses import dataclass


def every_way(stage):
    rooms, mark, mixes = stage.partition("-")
    return "|".join(f"{room}-{mix}" for mix in mixes for room in rooms.split("/")) if mark else stage


@dataclass
class Road:
    light: str
    stages: str
    # Of the light, every three stages. Bosses wait in that of the place, and on the last ones before them it is back.
    turns: str = ""
    # The element that is weaker there, by its penalty. The first ten roads spare everybody: whoever has taken to somebody
    # can stay with him, and changes because he wants to.
    weakens: str = ""
    # The rooms of its long fight and of its short one that are unlike all others (see stands.py). In fog ordinary ones take
    # place there.
    stand: str = ""
    short: str = ""
    # The lamp where a boss of an earlier road comes along, who falls in a few blows now (`BEATEN` in mixes.py).
    beaten: int = 0

    def __post_init__(self):
        self.stages = " ".join("|".join(map(every_way, lamp.split("|"))) for lamp in self.stages.split())

    @property
    def lamps(self):
        own = {self.stand: "S", self.short: "T"}
        rooms = [(lamp, lamp.partition("-")[0]) for lamp in self.stages.split()]
        lamps = [f"{room}-{own[room]}" if room in own else lamp for lamp, room in rooms]
        if self.beaten:
            choices = dict.fromkeys(way.partition("-")[0] for way in lamps[self.beaten - 1].split("|"))
            lamps[self.beaten - 1] = "|".join(f"{room}-{mix}" for mix in "OQ" for room in choices)
        return " ".join(lamps)


ROADS = (
    # 0 The Short Dike
    Road("Dawn", "Boardwalk ReedCourt-A Narrows-B BossBasin:OldBollard"),
    # 1 Reed Dike
    Road("Noon", "MillYard/Bend/Islets-AJ Bend/Islets/MillYard-BL HayField-E Ditch/Willows-D WellHouse"
         " BellPit Willows/Ditch-CM Fold-F WellHouse BossBasin:Scoop",
         "Rain Late", short="HayField"),
    # 2 Net Wharf
    Road("Dusk", "Berths/Nets/Slip-AJ Cutter-E Nets/Slip/Berths-CM Jetty/Barges/Basin-N Basin/Barges/Jetty-D WellHouse"
         " Barges/Basin/Jetty-B BellPit PierHead-F Causeway:TollKeeper WellHouse BossBasin:MotherNet",
         "Afterglow Late", stand="Cutter", short="PierHead"),
    # 3 Bell Shallows
    Road("Night", "Nave/Cloister/Trefoil-WV Cloister/Trefoil/Nave-CM BellPit BellSteps-E Belfry/Tower-D Tower/Belfry-BL Churchyard-F"
         " WellHouse BossBasin:DrumMajor WellHouse Causeway:BellDiver",
         "Blue Late", stand="Churchyard", short="BellSteps", beaten=2),
    # 4 Gas Row
    Road("Gaslight", "Crossing/Canal/Yards-WV Canal/Crossing/Yards-D Yards/Canal/Crossing-BL BossBasin:Undertow WellHouse"
         " Depot-E Mains-CM Holder-F BellPit WellHouse BossBasin:WalkingLight",
         "Haze Late", stand="Holder", short="Depot"),
    # 5 The Outer Light
    Road("Daybreak", "Breakwater/Footprints-WJ Footprints/Breakwater-BL Daymark-EG Lens-DK BellPit BoatSteps-FH"
         " KeepersHouse-CM WellHouse BossBasin:Strongbox WellHouse Causeway:GreatBollard",
         "Clear Late", stand="BoatSteps", short="Daymark", beaten=2),
    # 6 The Saltworks
    Road("Embers", "Dikes/SaltPans-WJ BellPit SaltPans/Dikes-DK Thorns-BL DryingFloor-EG Causeway:Wildfire WellHouse"
         " SaltHill-CM Kilns-FH WellHouse BossBasin:GreatScoop",
         "Clear Late", stand="Kilns", short="DryingFloor"),
    # 7 Low Market
    Road("Lamplight", "Floats/Stalls-WJ Stalls/Floats-DK Fair-EG BellPit TwoBridges-BL Market-CM Crescent-FH WellHouse"
         " BossBasin:MothQueen WellHouse Causeway:GreatNet",
         "Moon Late", stand="Fair", short="TwoBridges", beaten=2),
    # 8 The Ropewalk
    Road("Storm", "FigureEight-WJ BellPit Causeway:LongFuse WellHouse Shed-DK Piers-BL Sail-EG Reels-FH Jetty-MC WellHouse"
         " BossBasin:GreatDiver",
         "Break Late", stand="Shed", short="Reels"),
    # 9 Winter Mole
    Road("Frost", "Floes/FishingHoles-WJ IceBay-BL Breakers-EG FishingHoles/Floes-DK BellPit Narrows-CM SnowFort-FH"
         " WellHouse BossBasin:SaltAndPepper WellHouse Causeway:GreatLight",
         "Blue Late", stand="SnowFort", short="Breakers", beaten=4),
    # 10 Kelp Garden
    Road("Kelp", "Furrows/LilyPad-WJ GlassHouse-DK BellPit Lawn-EG LilyPad/Furrows-BL Causeway:KelpBull"
         " WellHouse Comb-FH Runnels-CM WellHouse BossBasin:Gardener",
         "Green Late", stand="GlassHouse", short="Comb"),
    # 11 The Tide Clock
    Road("Tide", "Cogwheel/Cuckoo-WJ Hourglass-FH BellPit BossBasin:ClockBoiler WellHouse Cuckoo/Cogwheel-BL"
         " WindingKey-DK Moons-EG ClockHand-CM WellHouse BossBasin:QuarterChime",
         "High Late", "DryRot", stand="ClockHand", short="Hourglass"),
    # 12 Coral Stairs
    Road("Reef", "Scallop/Nautilus-WJ Urchin-EG BellPit Nautilus/Scallop-BL Furrowed-FH Turtle-DK Branches-CM WellHouse"
         " Causeway:MadamCoral WellHouse BossBasin:AnemoneChoir",
         "Rose Late", "ThickAir", stand="Turtle", short="Urchin", beaten=4),
    # 13 Whalefall
    Road("Deep", "Spine/Skull-WJ Jaw-DK BellPit Stomach-FH Skull/Spine-BL BossBasin:BoneKing WellHouse Fluke-EG Flipper-CM"
         " WellHouse BossBasin:OldSong",
         "Glow Late", "Glare", stand="Stomach"),
    # 14 Bottle Reef
    Road("Bottles", "Flask/Envelope-WJ Pane-EG Causeway:BottleCrown WellHouse BellPit Envelope/Flask-BL"
         " Blot-FH PaperShip-DK Rack-CM WellHouse BossBasin:LastLetter",
         "Blue Late", "Rust", stand="Pane"),
    # 15 The Tar Fleet
    Road("Pitch", "Abreast/Convoy-WJ Barrel-FH BellPit Convoy/Abreast-BL Across-DK Broken-EG Shrouds-CM"
         " WellHouse Causeway:MastheadFire WellHouse BossBasin:CaptainPitch",
         "Moon Late", "DryRot", stand="Barrel", beaten=4),
    # 16 Star Shoal
    Road("Starlight", "Plough/Spyglass-WJ Comet-EG BellPit Spyglass/Plough-DK BossBasin:StarMoth WellHouse"
         " StarEel-BL Splashes-FH Orrery-CM WellHouse BossBasin:WrongMoon",
         "Aurora Late", "Glare", stand="Orrery"),
    # 17 The Thunder Organ
    Road("Thunder", "Pipework/Pleats-WJ TuningFork-DK BellPit Pleats/Pipework-FH Bolt-BL Colonnade-EG Triangle-CM"
         " WellHouse BossBasin:ThunderDrum WellHouse BossBasin:Organist",
         "Green Late", "ThickAir", stand="Colonnade"),
    # 18 Open Water: always fog, drifting past the others
    Road("Swell", ""),
)

# Who waits in fog alone, from which chapter on. The first evening ends there: most of them come early.
FOG_FOLK = {"BossBasin:FogWarden": 4, "Causeway:LaneKeeper": 4, "Causeway:MarshLight": 4, "BossBasin:Dredger": 4,
            "BossBasin:HungryChest": 5, "BossBasin:GaleMoth": 5}
