"""The places: what the ground, its edge, the shore and whatever stands in the way look like in a chapter. Where things
stand and how large they are is said by the layouts, so that every place is equally fair."""
from dataclasses import dataclass, field
from typing import Callable

from places_bottle import paper_boat, reef_block, reef_ground, reef_pillar, ship_in_a_bottle
from places_clock import clock_block, clock_ground, clock_pillar, great_wheel, pendulum
from places_coral import coral_block, coral_ground, coral_pillar, stair
from places_early import (bell_block, bell_ground, bell_pillar, gasometer, light_block, light_ground,
                          light_pillar, mill, net_mast, reed_block, reed_ground, reed_pillar, row_block, row_ground,
                          row_pillar, stump, sunk_tower, wharf_block, wharf_edge, wharf_ground, wharf_pillar)
from places_kelp import kelp_block, kelp_ground, kelp_house, kelp_pillar, wild_kelp
from places_late import (SEA, boiling_house, coil, frozen_ship, lightship, market_block, market_edge,
                         market_ground, market_pillar, mole_block, mole_edge, mole_ground, mole_pillar, raft_block,
                         raft_ground, raft_pillar, salt_block, salt_edge, salt_ground, salt_pillar, scales,
                         walk_block, walk_edge, walk_ground, walk_pillar, wheel)
from places_whale import ribcage, whale_block, whale_ground, whale_pillar
from places_organ import SOOTY, great_organ, organ_block, organ_ground, organ_pillar, pipe
from places_star import observatory, shoal_block, shoal_ground, shoal_pillar, star_stone
from places_tar import black_ship, fleet_block, fleet_ground, fleet_pillar
from shapes import ball, box, turned


@dataclass
class Place:
    name: str
    ground: Callable  # width, length, z, seed: of a floor, and of the way that leads on
    edge: Callable  # width, length: around the rooms that it shares with others
    block: Callable  # width, depth: what is in the way like a wall
    pillar: Callable  # diameter: what one walks around
    rings: tuple  # stones of a pit or a well: inner, outer, band
    small: str  # what lies about in the rooms that it shares with others
    kept: tuple  # things of other places that are here too
    water: str
    foam: str
    shore: list = field(default_factory=list)  # beyond the gate, on every stage
    landmark: list = field(default_factory=list)  # there on the first one
    waves: float = 0.8  # 0 where the sea lies still
    shoulder: float = 3.0  # from the middle of the road to the water
    foot: float = 0.1  # so far the land stands out below, in its own rooms
    view: str = ""  # which of those beyond the gate


OWN = None  # all its rooms say themselves what stands and lies around in them

PLACES = {
    1: Place("ReedDike", reed_ground, OWN, reed_block, reed_pillar, ("6A6A52", "56603E", "A8925A"), OWN,
             ("BushYellow", "BushPink"), "3A6A5E", "9AC89880", landmark=mill(),
             waves=0.25, shoulder=3.2, foot=0.5),
    2: Place("NetWharf", wharf_ground, wharf_edge, wharf_block, wharf_pillar, ("8A8684", "6A6060", "C8A060"),
             "FishCrate", ("NetRack", "Crate", "Urn"), "1E6478", "F4C89890", landmark=net_mast()),
    3: Place("BellShallows", bell_ground, OWN, bell_block, bell_pillar, ("5A7478", "2E5E66", "8E9070"), "Shells",
             ("Column", "CrystalBlue", "CrystalViolet"), "0E4A58", "7ED8D8A0", landmark=sunk_tower()),
    4: Place("GasRow", row_ground, OWN, row_block, row_pillar, ("66786A", "33443A", "9C9272"), OWN, ("Crate", "Urn"),
             "1A2C5C", "A8C4F078", landmark=gasometer(), shoulder=4.9),
    5: Place("OuterLight", light_ground, OWN, light_block, light_pillar, ("8A826E", "6A6456", "B8B4A8"), "Driftwood",
             (), "0C2A3E", "D8E8F0C0", landmark=stump()),
    6: Place("Saltworks", salt_ground, salt_edge, salt_block, salt_pillar, ("A09684", "6A5C46", "A86E56"), "SaltSack",
             ("Urn",), "2C6E88", "F8D8C890", landmark=boiling_house()),
    7: Place("LowMarket", market_ground, market_edge, market_block, market_pillar, ("5E7876", "3A6A6C", "8E9070"),
             "Basket", ("Crate", "Urn"), "123E40", "F0C87880", landmark=scales()),
    8: Place("Ropewalk", walk_ground, walk_edge, walk_block, walk_pillar, ("7A6656", "4A3E44", "B89A68"), "Coil", (),
             "1E4268", "C0D8ECD0", landmark=wheel()),
    9: Place("WinterMole", mole_ground, mole_edge, mole_block, mole_pillar, ("8EA2B4", "4A7288", "B4C4D2"), "SnowHeap",
             ("Crate", "CrystalBlue"), "2E5E86", "E8F4FFA0", landmark=frozen_ship()),
    10: Place("KelpGarden", kelp_ground, OWN, kelp_block, kelp_pillar, ("7E8E7C", "5A5A34", "C8A850"), OWN, (),
              "1E4E4C", "C8E8B090", wild_kelp(), kelp_house()),
    11: Place("TideClock", clock_ground, OWN, clock_block, clock_pillar, ("8E8468", "4E6A72", "C8A050"), OWN, (),
              "2E5A74", "F4E4C0A0", great_wheel(), pendulum()),
    12: Place("CoralStairs", coral_ground, OWN, coral_block, coral_pillar, ("5A7282", "34505E", "6C8696"), "Shells",
              ("Urn",), "1E5A68", "F8D8C890", landmark=stair()),
    13: Place("Whalefall", whale_ground, OWN, whale_block, whale_pillar, ("4A5470", "2C3456", "68708A"), "Barnacles",
              ("Urn",), "1C1638", "B8B0F080", landmark=ribcage()),
    14: Place("BottleReef", reef_ground, OWN, reef_block, reef_pillar, ("54606A", "2E5E4C", "B08A5A"), "PaperBoat",
              ("Urn",), "0C3630", "C8E0A890", landmark=ship_in_a_bottle()),
    15: Place("TarFleet", fleet_ground, OWN, fleet_block, fleet_pillar, ("4A4854", "24222A", "8A5A3A"), OWN, ("Crate",),
              "14161E", "B8A09870", landmark=black_ship()),
    16: Place("StarShoal", shoal_ground, OWN, shoal_block, shoal_pillar, ("5A587E", "2E3160", "E0B060"), "Starfish",
              ("CrystalBlue",), "14163A", "B8C4F090", landmark=observatory()),
    17: Place("ThunderOrgan", organ_ground, OWN, organ_block, organ_pillar, ("4A4854", "2A2830", "C8784A"), "Pipes", (),
              "17131F", "B8A0D890", landmark=great_organ()),
    18: Place("OpenWater", raft_ground, OWN, raft_block, raft_pillar, ("4A5E7E", "2C4664", "8A94A8"), "Keg", ("Crate",),
              SEA, "8EB4D0B0", lightship()),
}


def sack(color, inside):
    return [turned([[0.26, 0], [0.36, 0.2], [0.32, 0.5], [0.2, 0.62], [0.27, 0.72], [0, 0.66]], [0, 0, 0], color, 10,
                   50, lobes=[5, 0.04]),
            ball(0.19, [0, 0.63, 0], inside)]


# Small things, each as wide as what it takes the place of: two or three kinds for a place.
SMALL = dict(
    FishCrate=[box([0.72, 0.36, 0.56], [0, 0.18, 0], ["38405E", "8490AC"], 0.03),
               *[{"capsule": [0.07, 0.03, 0.34], "segments": 6, "turnZ": 90, "turnY": 20 * i,
                  "move": [0.2, 0.4, 0.12 * i], "color": ["5E8A9A", "C8E0E4"], "gloss": 1} for i in (-1, 0, 1)]],
    Shells=[turned([[0.3, 0], [0.26, 0.12], [0.06, 0.34], [0, 0.36]], [x, 0, z], ["8A7A8A", "F0DCD0"], 12, 30,
                   lobes=[6, 0.1], turnX=20, scale=k)
            for x, z, k in ((0, 0, 1.2), (0.35, 0.1, 0.7), (-0.2, -0.26, 0.8))],
    Driftwood=[{"tube": [[-0.5, 0.1, 0.1, 0.1], [0, 0.2, 0, 0.12], [0.4, 0.5, 0.1, 0.06]], "segments": 6, "steps": 2,
                "color": ["54483E", "948068"]},
               {"tube": [[0, 0.16, 0, 0.08], [0.1, 0.5, -0.2, 0.05], [0, 0.8, -0.25, 0.02]], "segments": 5, "steps": 2,
                "color": ["54483E", "948068"]}],
    SaltSack=sack(["8A6A58", "E0C8A8"], "F4F4FA"),
    Basket=[turned([[0.24, 0], [0.36, 0.34], [0.33, 0.36], [0, 0.3]], [0, 0, 0], ["6A4A3A", "D0A068"], 11, 30),
            ball(0.13, [0.17, 0.4, 0], "E0823E", ring=5), ball(0.14, [0, 0.47, 0], "F2B544")],
    Barnacles=[turned([[0.2, 0], [0.1, 0.3], [0.06, 0.26], [0, 0.16]], [x, 0, z], ["4E4468", "D0C8D4"], 7, 20, scale=k)
               for x, z, k in ((0, 0, 1.5), (0.32, 0.12, 1.1), (-0.26, 0.2, 1.2), (0.1, -0.3, 0.9),
                               (-0.22, -0.2, 0.8))],
    Coil=coil(0.42, [0, 0, 0], 3),
    SnowHeap=[{"rock": 0.42, "seed": 8, "roughness": 0.2, "crease": 60, "scale": [1, 0.8, 1], "move": [0, 0.1, 0],
               "color": ["8EA2C8", "DCE6F4"]}],
    Starfish=[star_stone(0.42, 0.4, ["4E4864", "94889C"]),
              star_stone(0.24, 0.3, ["40406A", "7C84B0"], move=[0.3, 0, 0.3])],
    Pipes=[shape for x, z, height in ((-0.16, 0, 0.9), (0.16, 0.06, 0.66), (0.02, -0.24, 0.44))
           for shape in pipe(0.15, height, [x, 0, z], SOOTY)],
    PaperBoat=[paper_boat(1.1)],
    Keg=[turned([[0.26, 0], [0.34, 0.3], [0.26, 0.62], [0, 0.58]], [0, 0, 0], ["6A3A34", "F08A4E"])])
