"""Ordinary fights in which nobody simply stands ahead: who comes, from where, and in what order."""
from turns import Turn, around, both

# ---- What a road begins with. On the third and the fourth a parade of those whom one knows shows how much one has grown (see
# mixes.py). From then on each begins in a way of its own, and who is known comes along on every other one.

NECK = tuple((x, 5) for x in (0, -2, 2))  # of the bottle
OPENINGS = {
    # One behind the other, each with its light: nobody has to be fought with another one.
    "5W": [Turn("Wickling", ((2, 6),), 5, 0.5, wait=0), Turn("Lidcrab", ((0.5, -1),), few=3)],
    # Cartons slide up from the side, and a large one after them.
    "6W": [Turn("SmallSaltcube", ((-3.4, 2.4), (-2, 2.4), (-0.6, 2.4)), 9, 0.2, wait=0), Turn("Cinderskip", ((2.5, 5),), beside=True),
        Turn("Saltcube", ((3, 4),), few=6)],
    # Parasols first: one walks round them to whom they hide.
    "7W": [Turn("Brolly", ((-1.2, 2), (0.4, 2)), 2, 0.05, wait=0), Turn("Basketling", ((1, 7), (2.5, 7), (4, 7)), 3, 0.05, wait=0, beside=True)],
    # All around from the start.
    "8W": [Turn("KnownBasketling", both((3.3, -7.8), (3.2, -5.8), (2.3, -9), (1, -10)), 8, 0.05, wait=0),
        Turn("Knotling", ((3.5, 2),), few=5), Turn("Seamine", ((-3.5, 2),), wait=0, beside=True)],
    # From the left, from the right, from the left.
    "9W": [Turn("Frostmitt", ((-3.6, 0), (3.4, 2)), 6, 0.4, wait=0), Turn("Rimekettle", ((0, 3),), beside=True)],
    # Somebody far off holds hits off those who are near.
    "10W": [Turn("Podhorse", ((1, 7.6),), wait=0), Turn("Cangoose", ((-4, -2), (2.8, -2)), 4, 0.8, wait=0, beside=True, at_once=2)],
    # Round the dial, as the hand goes.
    "11W": [Turn("KnownCangoose", around(0, 0.6, 2.4, 3.2, 10), 8, 0.2, wait=0), Turn("Clockcrab", ((2, 2),), wait=0, beside=True),
         Turn("Cogling", ((0, -3),), wait=0, beside=True)],
    # Who stands ahead only holds one up, while others come from behind.
    "12W": [Turn("Staghorn", ((0, 2),), wait=0), Turn("Flickshrimp", both((1.1, -9.6)), 2, 1.5, wait=1.2, beside=True),
         Turn("Flickshrimp", both((2, 4)), 2, few=1)],
    # One, then two, then many.
    "13W": [Turn("Ribling", ((0.5, 1),), wait=0), Turn("Ribling", ((-1, 3), (2.5, 3)), 2, few=0),
         Turn("KnownFlickshrimp", around(0.7, 3, 1.7, 1.7, 8), 8, 0.05, few=1)],
    # Down three lanes of the neck.
    "14W": [Turn("SmallShardling", NECK, 9, 0.2, wait=0), Turn("Inkpot", ((3.5, 5),), beside=True), Turn("Shardling", ((0, 5),), few=7)],
    # The deck burns where the one in the middle falls, below all others too.
    "15W": [Turn("Tarling", ((0.5, 0),), wait=0), Turn("KnownShardling", around(0.5, 0, 1.8, 1.5, 8), 8, 0.05, wait=0, beside=True),
         Turn("Bilgemop", ((-2.8, -2), (4, -2)), 2, few=3)],
    # One draws the hero in, and those on both sides wait for that.
    "16W": [Turn("Moonsnail", ((-2, 0),), wait=0), Turn("Starfoot", ((3, 4), (2.5, -4)), 4, 1.4, beside=True, at_once=2)],
    # Against the wind, and from both sides.
    "17W": [Turn("Bellowsling", ((0, 6),), wait=0), Turn("KnownStarfoot", both((4.4, 2), (4, -1.5)), 8, 0.5, wait=0, beside=True),
         Turn("Pipeling", both((2.4, 2)), 2)],
}


# ---- Two short fights in one: who comes later comes from elsewhere

def from_behind(first, second, beside, behind=both((1.5, -6))):
    """Whoever has dealt with those ahead has others at his back. Only those who come close do: he sees them in time."""
    ahead = (-2, 4), (2, 4), (0, 5)
    return [Turn(first, ahead, 3, wait=0), Turn(second, behind, 2, few=1), Turn(beside, ahead[2:], beside=True)]


def from_two_sides(near, other, far, ahead=both((2, 3)), behind=(-1.5, -6)):
    """While he strikes at those ahead, others come up behind him: he has to see them land, and get out from between."""
    return [Turn(near, ahead, 2, wait=0), Turn(far, ((2, 6),), wait=0, beside=True), Turn(other, (behind,), 2, 0.8, wait=3, beside=True)]


def one_by_one(side):
    """Two strong ones. The second brings small ones along."""
    return [Turn("BigScalepan", ((3 * side, 1),), wait=0), Turn("BigScalepan", ((-3 * side, -3),), few=0),
            Turn("SmallBasketling", ((-2, 1), (0, 1), (1, 1)), 8, 0.3, beside=True)]


ON_THE_DIAL = (0, -6), (0, -7)
ARRIVALS = OPENINGS | {
    "3B": from_two_sides("Mudeel", "Mudeel", "GaslightMoth"), "3L": from_two_sides("Mudeel", "Buoy", "Lampwisp"),
    "4B": from_behind("Honeyjar", "Honeyjar", "Foghorn"), "4L": from_behind("Foghorn", "Mudeel", "Foghorn"),
    "5B": from_two_sides("Pearlsnail", "Wickling", "Foghorn", behind=(-1, -5)),
    "6B": from_behind("Ladler", "Lidcrab", "Ladler"), "6L": from_behind("Lidcrab", "Lidcrab", "Ladler"),
    "7D": one_by_one(1), "7K": one_by_one(-1),
    "8B": from_behind("Blockeye", "Basketling", "Blockeye"), "8L": from_behind("Basketling", "Basketling", "Blockeye"),
    "9B": from_two_sides("Knotling", "Frostmitt", "Hangfrost"), "9L": from_two_sides("Frostmitt", "Knotling", "Hangfrost"),
    "10B": from_two_sides("Frostmitt", "Cangoose", "Kelpreed"), "10L": from_two_sides("Cangoose", "Frostmitt", "Kelpreed"),
    "11B": from_behind("Cangoose", "Cangoose", "Cuckoo", ON_THE_DIAL),
    "11L": from_behind("Cuckoo", "Cangoose", "Cangoose", ON_THE_DIAL),
    "12B": from_two_sides("Clockcrab", "Flickshrimp", "Urchin", both((3.5, 2))), "12L": from_two_sides("Flickshrimp", "Clockcrab", "Urchin", both((3.5, 2))),
    "13B": from_two_sides("Flickshrimp", "Ribling", "Jawharp"), "13L": from_two_sides("Ribling", "Flickshrimp", "Jawharp"),
    "2B": [Turn("Drumtoad", ((3.8, 3), (5, 6)), 2, wait=0), Turn("Mudskip", ((3, 6), (5, 2)), 4, few=1),
           Turn("Drumtoad", ((-0.5, -6), (0.5, -7.6)), 2, few=1), Turn("Buoy", ((4, 4.6),), 2, beside=True)],
}
