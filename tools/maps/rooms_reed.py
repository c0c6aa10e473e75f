"""Reed Dike: what a wet country builds. Hay, ditches, and small islands that lie about in the reeds."""
from layout import Layout
from pieces import planks, solid
from rooms import floor, layer, posts, rim, way_in, way_on

EARTH, TURF, MOWN, TRODDEN = "2E4A3A", "4A684A", "5E7A4E", "7E7A5C"


def turf(outline, y=0.0):
    return floor(outline, [EARTH, TURF], y)


# ---- Islets: four of them, and boards from one to the next

ISLETS = ((-3.2, -11), (2.6, -11), (4.2, -8.4), (2.4, -5.8), (1.2, -5.8), (1.2, -4.2), (4.6, -4), (6, -1), (5, 1.6),
    (5, 3.2),
          (6, 5), (5, 9.6), (0, 11), (-5, 9.8), (-6, 5.4), (-4.2, 3.4), (-4.2, 1.8), (-6, 0), (-5.4, -3.4), (-1.2, -4.2),
          (-1.2, -5.8), (-3.8, -6.4), (-5, -8.8))


def islets(place):
    return [turf(ISLETS), way_in(place, 0, -11), way_on(place, 0, 11)]


ROOMS = {"Islets": Layout(12, 22, outline=ISLETS, scene=islets, post=(0, 5))}
