"""The views of each place. The first leaves room for its landmark to the left of the gate; the other rooms take turns
with the rest, so that from lamp to lamp one seems to have come further."""
from places_early import house
from seascapes_far import CORAL_STAIRS, KELP_GARDEN, ROPEWALK, TIDE_CLOCK, WINTER_MOLE
from seascapes_last import BOTTLE_REEF, STAR_SHOAL, TAR_FLEET, THUNDER_ORGAN, WHALEFALL
from seascapes_late import LOW_MARKET, OUTER_LIGHT, SALTWORKS
from sea_things import bank, beacon, boat, buoy, pools, reeds, rocks, roof, row, stakes, wreck
from shapes import ball, box, rod, turned
from views import View, at

# ---- 1 Reed Dike: mud, reeds and what the last flood has left

MUD, WET, RUSH = ["4E5A44", "7A7A58"], "3E5E4E", ["4A3A38", "9A7C5E"]
THATCH, CLAY_WALL = ["6E5636", "B89458"], ["7A6A58", "C8B89A"]


def willow(x, z, size=1.0):
    return at(x, z, [turned([[0.4, -0.2], [0.28, 0.5], [0.44, 0.9], [0, 1]], [0, 0, 0], RUSH, 8),
                     *[ball(r, [a, y, b], ["4A6E3C", "8FB45C"], 7, scale=[1, 0.7, 1])
                       for a, y, b, r in ((0, 1.5, 0, 0.7), (0.5, 1.2, 0.2, 0.5), (-0.5, 1.25, 0.1, 0.55))]], size=size)


REED_DIKE = (
    View(((3, 9, 42),),
        (at(5.4, 1.9, [*bank(2.1, 1.5, WET, MUD), *pools(((0.2, 0.4, 1), (-0.3, -0.9, 0.7)), "4E7A78", "9CC4B4")]),
            at(5.2, 4.2, reeds(row(5, 0.5, 0, 0, (0.7, 0.4)))),
            at(-5.4, 9.4, [*bank(2.6, 2.2, WET, MUD), *reeds(row(4, 0.8, -1, -1, (0.6, 0.7)))])),
        ((5.4, 1.9, 2), (-5.4, 9.4, 2.5))),
    View(((1.5, 8, -50),),
        (
            at(4.7, 3.4,
                [*bank(3.6, 2.2, WET, MUD, 4),
                    *pools(((0.6, -1.4, 1.3), (-0.5, 0.6, 0.9), (0.9, 1.4, 0.8)), "4E7A78", "9CC4B4"),
                    *stakes(row(6, 0.62, -1.5, -1.8, (0.1, 1)), RUSH)]),
            at(5.0, 3.6, boat(2.6, 1.1, ["5A3A34", "A8704E"], 60)),
            at(3.6, 8.6, reeds(row(7, 0.7, 0, 0, (0.9, 0.3)))), willow(7.6, 6.5, 1.2),
            at(-5.4, 2, reeds(row(4, 0.6, 0, 0, (0.4, 0.9))))), ((4.7, 3.4, 2.9),)),
    View(((6, 8, 36),),
        (at(-5.2, 3.6, roof(3, 3.6, THATCH, CLAY_WALL, turn=24, lean=4)),
            at(-4.1, 8.2, roof(2.3, 2.6, THATCH, CLAY_WALL, turn=-30, up=0.1)),
            at(4.4, 2.2, stakes(row(5, 0.8, 0, 0, (0.3, 1)), RUSH, 1.4)), at(4.9, 3.8, reeds(row(5, 0.6)))),
        ((-5.2, 3.6, 2.1), (-4.1, 8.2, 1.6)), gap=(1.6, 4.6)),
    View(((1, 5, 44), (7, 7, -80)),
        (at(-4.4, 3.2, bank(2.2, 1.9, WET, ["3E5A40", "5E7A4E"])), willow(-4.9, 3.6), willow(-3.7, 2.4, 0.8),
            at(-2.6, 8, bank(3, 2.4, WET, ["3E5A40", "5E7A4E"])), willow(-3.2, 8.6, 1.3), willow(-1.6, 7.4),
            at(-3.1, 6.2, boat(2.6, 1, ["3E4A44", "7E8E78"], 100)), at(5.6, 1.8, reeds(row(4, 0.5, 0, 0, (1, 0.3))))),
        ((-4.4, 3.2, 2.1), (-2.6, 8, 2.8))),
)

# ---- 2 Net Wharf: a harbour in the evening

TARRED, PLANKED, TILES = ["2E2438", "9A6E56"], ["5A4658", "B08A70"], ["6A3A3A", "B8644E"]


def warehouse(x, z, turn, wall, size=1.0):
    """On piles, with its doors towards the boats."""
    return at(x, z,
        [*[rod([0.14, 0.14, 1.4], [way * 1.1, -0.2, b], TARRED, 6) for way in (-1, 1) for b in (-1.3, 0, 1.3)],
            *roof(3.2, 3.4, TILES, wall, up=2.4), box([2.9, 1.5, 3.1], [0, 1.7, 0], wall, 0.05),
            box([1.1, 1.1, 0.1], [0, 1.6, -1.57], "3E2A34", 0.03)], turn, size)


def crane(x, z, turn):
    return at(x, z,
        [turned([[1, -0.2], [1, 0.9], [0.9, 1], [0, 1]], [0, 0, 0], PLANKED, 12),
            box([0.9, 1, 1], [0, 1.5, 0], ["3A5A66", "6E9AA6"], 0.06),
            {"tube": [[0, 1.8, 0.3, 0.12], [0, 3.1, 2.6, 0.07]], "segments": 6, "steps": 1, "color": TARRED},
            rod([0.03, 0.03, 1.6], [0, 1.5, 2.6], "E0C088", 5),
            box([0.7, 0.6, 0.7], [0, 1.2, 2.6], ["7A5A3A", "C89A62"], 0.05)], turn)


RED, BLUE, GOLD = ["7A3A3A", "C8684A"], ["2E5A6A", "6AA8A8"], ["6A5A3A", "C0A468"]
NET_WHARF = (
    View(((4, 9, 40),),
        (at(4.9, 1.8, boat(3.6, 1.5, RED, 8, TARRED)), at(-4.6, 8.6, boat(3.8, 1.5, BLUE, 30)),
            at(6.4, 4.6, buoy(RED, "F0D08A")))),
    View(((1.5, 8, -50),),
        (at(4.9, 3.6, wreck(4.6, PLANKED, 28)), at(3.9, 8.4, boat(4, 1.6, GOLD, 70, TARRED)),
            warehouse(7.4, 9.4, 40, ["4A5668", "8A98A4"]),
            at(-4.6, 1.5, stakes(row(5, 0.9, 0, 0, (0.1, 1)), TARRED, 1.9, 0.16)))),
    View(((2, 8, 46),),
        (warehouse(-4.9, 3.4, -12, ["6A4A48", "B08A78"]), warehouse(-3.6, 8.4, -30, ["4A5668", "8A98A4"], 1.1),
            at(5.2, 1.6, buoy(BLUE, "F0D08A")), at(-2.4, 5.7, boat(2.8, 1.2, RED, 60)))),
    View(((7, 8, -40),),
        (crane(4.9, 3.2, -40), at(-4.9, 2.4, boat(4.4, 1.8, BLUE, 14, TARRED)),
            at(-5, 6.4, boat(3.6, 1.5, RED, -12, TARRED)), at(4.9, 8, buoy(RED, "F0D08A"))), gap=(2, 5.4)),
)

# ---- 3 Bell Shallows: a town below the tide

SLATE, ASHLAR, FALLEN = ["2E4A62", "5E8A9A"], ["4E6078", "A8B8C4"], ["4A5A6E", "98A8B4"]


def arches(x, z, turn, count=3):
    """Of an aqueduct or a cloister: nobody knows any more."""
    pier = [box([0.6, 2.2, 0.8], [2 * i - count, 0.7, 0], ASHLAR, 0.06) for i in range(count + 1)]
    bow = [
        {
            "tube": [[2 * i - count + 0.2, 1.6, 0, 0.26], [2 * i - count + 1, 2.3, 0, 0.24],
                [2 * i - count + 1.8, 1.6, 0, 0.26]], "segments": 6, "steps": 3,
            "color": ASHLAR} for i in range(count) if i != 1]
    return at(x, z, [*pier, *bow], turn)


BELL_SHALLOWS = (
    View(((4, 9, 44),),
        (at(5.2, 2, rocks(FALLEN, 4, 0.7, 3)), at(6.4, 5, roof(2.4, 2.6, SLATE, ASHLAR, turn=30, up=0)),
            at(-3.6, 10, roof(2.8, 3, SLATE, ASHLAR, turn=-20, up=0.1))),
        ((5.2, 2, 1.1), (6.4, 5, 1.6), (-3.6, 10, 1.8))),
    View(((1.5, 8, -52),),
        (at(4.8, 3, roof(3.2, 4.2, SLATE, ASHLAR, turn=-18, lean=-5)),
            at(3.4, 8, roof(2.4, 2.8, SLATE, ASHLAR, turn=40, up=0)),
            at(7.2, 8.2, roof(2.8, 3, SLATE, ASHLAR, turn=8, up=0.2)), at(-5, 1.8, rocks(FALLEN, 3, 0.6, 5))),
        ((4.8, 3, 2.2), (3.4, 8, 1.6), (7.2, 8.2, 1.8), (-5, 1.8, 0.9))),
    View(((1.5, 8, 50),), (arches(-4.6, 3.4, 62), arches(-2.4, 9.4, 30, 4), at(5.2, 1.4, rocks(FALLEN, 4, 0.55, 8))),
        ((-4.6, 3.4, 1.6), (5.2, 1.4, 0.9))),
    View(((7, 7, -36),),
        (at(4.9, 2.6, [*rocks(FALLEN, 5, 0.8, 2), *beacon(ASHLAR, "9CF0E0", 2.2)]),
            at(-4.9, 3.4, roof(2.6, 3, SLATE, ASHLAR, turn=14, lean=7)),
            at(4.8, 8.6, roof(2.8, 3.4, SLATE, ASHLAR, turn=-34, up=0))),
        ((4.9, 2.6, 1.3), (-4.9, 3.4, 1.7), (4.8, 8.6, 1.8)), gap=(3.8, 6.8)),
)

# ---- 4 Gas Row: streets, a canal, chimneys

WALLS = (["4A3E58", "8A7088"], ["3E4A62", "6E8296"], ["5A4048", "9A7268"])


def street(side, first, count, bends_out=0.0, step=3.2, x=5.6):
    """House beside house."""
    return tuple(house([side * x + bends_out * i * i, -0.1, first + step * i], (2.4, 2.4 + 0.5 * (i % 2), 3),
                       WALLS[i % 3], i) for i in range(count))


def chimney(x, z, height=5.0):
    return at(x, z,
        [box([2, 1.6, 2], [0, 0.6, 0], WALLS[2], 0.06), rod([0.5, 0.34, height], [0, 1, 0], ["5A3238", "A8644E"], 10),
            *[
                turned([[0.52 - 0.03 * i, 0], [0.54 - 0.03 * i, 0.08], [0.4, 0.16]], [0, 1.6 + 1.3 * i, 0], "C8A890",
                    10) for i in range(3)], ball(0.26, [0, height + 1, 0], "FFE27A", 7, glow=0.8)])


GAS_ROW = (
    View((), (*street(-1, 7.4, 4), *street(1, 4.4, 5))),
    View(((2, 7, -46),),
        (*street(1, 2.4, 2, -0.8), house([3.4, -0.1, 9.2], (2.6, 3, 3), WALLS[1], 4),
            house([0.4, -0.1, 11.6], (2.4, 2.6, 3), WALLS[0], 2), chimney(7.2, 8.6))),
    View(((2, 7, 46),),
        (*street(-1, 2.4, 2, 0.8), house([-3.4, -0.1, 9.2], (2.6, 3, 3), WALLS[2], 5),
            house([-0.4, -0.1, 11.6], (2.4, 2.6, 3), WALLS[1], 1), chimney(-7.2, 8.6))),
    View((),
        (at(4.6, 3.2, boat(4, 1.5, ["2E4A52", "5E8A8A"], 80)),
            at(-4.4, 3.4, boat(3.4, 1.4, ["5A3A3A", "A8684E"], 96)), *street(-1, 9, 3), *street(1, 9, 3)),
        gap=(1.4, 5.4)),
)


# ---- 18 Open Water: nothing that was built here, only what has come by

SWELL, ICE, HIDE = ["2E4260", "6E86A4"], ["6E9AB8", "D4E8F4"], ["2A3650", "5E7290"]


def back_of_a_whale(x, z, turn, size=1.0):
    """It has been asleep for so long that gulls have moved in."""
    return at(x, z, [
        {"ball": 1, "segments": 16, "scale": [1.5, 0.8, 3.4], "move": [0, -0.2, 0], "color": HIDE},
        {"outline": [[-0.6, 0], [0.5, 0], [0.2, 0.5], [-0.5, 0.9]], "thickness": 0.16, "bevel": 0.05, "turnY": 90,
         "move": [0, 0.4, 1.3], "color": HIDE},
        {"outline": [[0, 0], [1.3, 0.9], [1.5, 0.3], [0.3, -0.5]], "thickness": 0.2, "bevel": 0.06, "turnX": 70,
         "move": [0, 0.05, 3.6], "color": HIDE, "mirror": True},
        turned([[0.18, 0], [0.1, 0.06], [0, 0.02]], [0, 0.58, -1.6], SWELL[0], 9)], turn, size)


def floe(x, z, size, seed):
    return at(x, z, [
        {"rock": 1.2, "seed": seed, "roughness": 0.5, "scale": [1, 1.1, 0.9], "color": ICE},
        {"rock": 0.6, "seed": seed + 1, "roughness": 0.5, "move": [1.2, 0, 0.4], "color": ICE}], 40 * seed, size)


OPEN_WATER = (
    View(((4, 9, 34),), (at(5.4, 3, buoy(["7A3A3A", "E0704E"], "F4E0B0")), floe(6.2, 7, 0.8, 3))),
    View(((1.5, 8, -46),),
        (back_of_a_whale(5.4, 4.6, 24), at(-5, 2, buoy(["2E5A6A", "6AB0B8"], "F4E0B0")),
            at(3.4, 10, boat(3, 1.2, ["3A3450", "8A7A9C"], 70))), ((5.4, 4.6, 2.4),)),
    View(((1.5, 8, 46),), (floe(-4.9, 3.2, 1.3, 2), floe(-3.2, 8.4, 1.6, 5), floe(5.3, 1.4, 0.6, 7)),
        ((-4.9, 3.2, 1.8), (-3.2, 8.4, 2.2), (5.3, 1.4, 0.9))),
    View(((7, 7, -36),),
        (at(4.8, 3.4, wreck(4.4, ["3E3444", "9A7C72"], 20)),
            at(-4.9, 4, [*rocks(SWELL, 4, 0.9, 4), *beacon(SWELL, "FFB060", 2.4)]),
            at(5, 9, boat(3.6, 1.4, ["5A3A44", "B07A6E"], -50, SWELL))), ((-4.9, 4, 1.4),)),
)


# ---- 0 The Short Dike: within sight of home

TURF, GREY = ["3A5A44", "6E8C5A"], ["56626E", "98A2A6"]
SHORT_DIKE = (
    View((), (at(-4.9, 4.2, rocks(GREY, 5, 0.8, 3)), at(5, 3.4, rocks(GREY, 4, 0.6, 6))),
        ((-4.9, 4.2, 1.3), (5, 3.4, 1))),
    View(((2, 8, 44),),
        (at(-4.9, 3.4, roof(3, 3.4, TILES, ["5A6470", "A8ACA8"], turn=22, lean=4)),
            at(-3, 9, [*bank(2.6, 2.2, WET, TURF), *reeds(row(5, 0.6, -1, -1, (0.5, 0.6)))]),
            at(5.2, 1.2, reeds(row(4, 0.5, 0, 0, (0.5, 0.4)))), at(7.4, 3, rocks(GREY, 3, 0.5, 2))),
        ((-4.9, 3.4, 1.9), (-3, 9, 2.5))),
    View(((2, 8, -44),),
        (at(5, 3.6, wreck(4.4, PLANKED, 24)), at(3.4, 9.2, [*rocks(GREY, 4, 0.9, 5), *beacon(GREY, "FFD070", 2.3)]),
            at(-5, 1.4, stakes(row(5, 0.7, 0, 0, (0.3, 1)), TARRED, 1.3))), ((3.4, 9.2, 1.5),)),
    View(((5, 9, -38),),
        (at(5.6, 3.4, [*rocks(GREY, 5, 0.9, 2), *beacon(GREY, "FFD070", 2.6)]),
            at(-6, 2.4, reeds(row(6, 0.6, 0, 0, (0.3, 0.9)))),
            at(3.6, 11, roof(3, 3.4, TILES, ["5A6470", "A8ACA8"], turn=-24))), ((5.6, 3.4, 1.6), (3.6, 11, 1.9))),
)

OWN = {"ReedDike": REED_DIKE, "NetWharf": NET_WHARF, "BellShallows": BELL_SHALLOWS, "GasRow": GAS_ROW,
    "OuterLight": OUTER_LIGHT, "Saltworks": SALTWORKS, "LowMarket": LOW_MARKET, "Ropewalk": ROPEWALK,
    "WinterMole": WINTER_MOLE, "KelpGarden": KELP_GARDEN, "TideClock": TIDE_CLOCK, "CoralStairs": CORAL_STAIRS,
    "Whalefall": WHALEFALL, "BottleReef": BOTTLE_REEF, "TarFleet": TAR_FLEET, "StarShoal": STAR_SHOAL,
    "ThunderOrgan": THUNDER_ORGAN, "OpenWater": OPEN_WATER, "ShortDike": SHORT_DIKE}


VIEWS = "ABCD"


def views_of(place):
    return dict(zip(VIEWS, OWN[place.name]))


def turns(rooms):
    """Which view each of them has: the first, where a landmark stands, or one of the others."""
    result = {room: VIEWS[0] for room, has_landmark in rooms.items() if has_landmark}
    others = [room for room in rooms if room not in result]
    return result | {room: VIEWS[1 + i % (len(VIEWS) - 1)] for i, room in enumerate(others)}
