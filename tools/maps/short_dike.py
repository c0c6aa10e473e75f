"""The road on which the game begins, as it goes on beyond its rooms."""
from dataclasses import replace

from pieces import LANE, MOSS, dam, planks, prop, slabs
from places import Place
from seascapes import views_of
from surf import surf, surf_around
from template import node
from views import ahead

MOORINGS = 3.2  # metres from one to the next


def dike_road(width, length, z, seed):
    return [dam(width + 1, length, z), slabs(width, length, LANE, z=z, seed=seed, columns=3, moss=MOSS)]


def pier_road(_, length, z, seed):
    """As wide as the boardwalk, and between the same ropes."""
    posts = [round(MOORINGS * i + 0.8, 2) for i in range(6)]
    ropes = [{"tube": [[3.8, 0.52, a, 0.04], [3.8, 0.3, (a + b) / 2, 0.04], [3.8, 0.52, b, 0.04]], "segments": 5, "steps": 4,
              "color": "D8B870", "mirror": True} for a, b in zip([posts[0] - MOORINGS, *posts], posts)]
    return [{"box": [6.7, 0.3, length], "bevel": 0.04, "move": [0, -0.26, z], "color": "1F2748"},
            planks(7, length, seed, z), *ropes, *[prop("Mooring", side * 3.8, z) for side in (-1, 1) for z in posts]]


DIKE = Place("ShortDike", dike_road, None, None, None, ("6C7C80", "56626E", "C89A62"), None, (), "1E4C6C", "8FC0D0A0",
             shoulder=2.8, foot=0.9)
PIER = replace(DIKE, name="Boardwalk", ground=pier_road, shoulder=3.4)


def beyond(view, length, lands=(), road=DIKE):
    """How the road goes on, and the waves around a room."""
    return [node("Ahead", [0, 0, length / 2], include=f"@Ahead{road.name}{view}"),
            *(surf(DIKE, [surf_around(land, DIKE.foot) for land in lands]) if lands else ())]


def templates():
    views = views_of(DIKE)
    roads = {name: PIER if name == "D" else DIKE for name in views}
    return {f"Ahead{road.name}{name}": ahead(road, views[name]) for name, road in roads.items()}
