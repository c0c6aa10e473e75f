"""What one sees beyond the gate of a room: how the road goes on, and what stands in the sea there. The rooms of a place
take turns with these. x to the right and z away from the gate."""
from dataclasses import dataclass

from bends import way_on
from arenas import shade
from dressing import LANE, thing
from land import bow
from pieces import AHEAD, mesh, planks
from shapes import box, rod
from surf import surf, surf_along, surf_around
from template import node

SEA = -1.45


@dataclass
class View:
    bends: tuple = ()
    things: tuple = ()  # shapes, from `at`
    isles: tuple = ()  # where waves break: x, z, radius
    gap: tuple = ()  # from, to: the road is gone there, and planks lead over


def at(x, z, shapes, turn=0, size=1.0):
    if any("components" in shape for shape in shapes):  # glass
        return thing(None, [x, SEA, z], shapes, scale=size, rotation=[0, turn, 0])
    return {"group": shapes, "scale": size, "turnY": turn, "move": [x, SEA, z]}


def planked(near, far, wood):
    """Over posts that look as if they had been there before."""
    middle, length, dark = (near + far) / 2, far - near + 0.7, [shade(wood, 0.5), shade(wood, 0.95)]
    return [box([0.26, 0.26, length], [LANE / 2 - 0.1, 0.05, middle], dark, 0.05, mirror=True),
            planks(LANE, length - 0.2, 9, middle, [shade(wood, 0.55), shade(wood, 0.72)], 0.03),
            *[rod([0.17, 0.15, 1.9], [LANE / 2 - 0.25, -1.7, z], dark, 7, mirror=True) for z in (near + 0.4, far - 0.4)]]


def road(place, view):
    """Ground and planks."""
    if not view.gap:
        return place.ground(LANE, AHEAD, AHEAD / 2, 7)
    near, far = view.gap
    return [*place.ground(LANE, near, near / 2, 7), *planked(near, far, place.rings[-1]),
            *place.ground(LANE, AHEAD - far, (AHEAD + far) / 2, 8)]


def ahead(place, view):
    shapes, things = way_on(road(place, view), view.bends)
    far = [part for part in view.things if "components" in part]
    waves = [*surf_along(view.bends, AHEAD, place.shoulder),
             *(surf_around(bow(x, z, radius, count=14), reach=1.4) for x, z, radius in view.isles)]
    return node(None, None, [mesh([*[part for part in view.things if part not in far], *shapes])],
                [*things, *far, *surf(place, waves)])
