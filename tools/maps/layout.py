"""What a room is: where one comes in, what stands in the way, and where the post rises. x to the right, z towards the post,
both counted from the middle."""
from dataclasses import dataclass, field
from itertools import pairwise
from math import cos, dist, pi, radians, sin
from typing import Callable

from dressing import LANE
from pieces import brink


@dataclass
class Layout:
    width: float
    length: float
    # Shapes of the ground and things on it, to be looked at: only of those that the first dike has.
    floor: list = ()
    things: list = ()
    solids: list = field(default_factory=list)  # in the way
    player: tuple = None
    post: tuple = None
    clear: tuple = None
    banks: tuple = ()  # from, to, width: what the floor is made of if the sea parts it. Bridges lead over
    boss: tuple = None
    portals: tuple = ()  # two places, each of which leads to the other
    # A room of one place alone: its own ground, all that lies on it, and the ways in and on. Obstacles that bring a mesh
    # keep it, the others look as they do everywhere in that place.
    scene: Callable = None  # place: shapes and nodes
    lands: list = ()  # the areas that it is made of: around them lies the sea

    def __post_init__(self):
        """Whoever comes back after the fight stands before the post."""
        end = self.length / 2 - 2
        self.player = self.player or (0, -end)
        self.post = self.post or (0, end)
        self.clear = self.clear or (self.post[0], self.post[1] - 2.5)
        self.banks = self.banks or ((-self.length // 2, self.length // 2, self.width),)
        bridges = [(end, start, LANE) for (_, end, _), (start, *_) in pairwise(self.banks)]
        self.solids = self.solids + [
            # Into the walls beside it: nobody slips in between.
            brink(way * ((self.width + width) / 4 + 0.5), (start + end) / 2, (self.width - width) / 2 + 1, end - start)
            for start, end, width in (*self.banks, *bridges) if width < self.width for way in (-1, 1)]

    def is_free(self, x, z, room=0.7):
        """Whether somebody can stand there."""
        if abs(x) > self.width / 2 - room or abs(z) > self.length / 2 - room:
            return False
        for obstacle in self.solids:
            if "position" not in obstacle:
                continue
            a, _, b = obstacle["position"]
            turn = radians(obstacle.get("rotation", (0, 0, 0))[1])
            across, along = (x - a) * cos(turn) - (z - b) * sin(turn), (x - a) * sin(turn) + (z - b) * cos(turn)
            collider = next(part for part in obstacle["components"] if "Collider" in part["type"])
            if "radius" in collider:
                if dist((x, z), (a, b)) < collider["radius"] + room:
                    return False
            elif all(abs(way) < size / 2 + room for way, size in ((across, collider["size"][0]), (along, collider["size"][2]))):
                return False
        return True

    def is_straight_way(self, start, end, room=1.0):
        """Whether nothing stands between the two, nor close beside that way."""
        steps = 40
        return all(self.is_free(*(a + (b - a) * i / steps for a, b in zip(start, end)), room) for i in range(steps + 1))

    def free_place(self, x, z, taken=()):
        """The nearest one to there where somebody can stand, beside those who stand already."""
        rings = [(x, z)] + [(x + reach * sin(turn * pi / 12), z + reach * cos(turn * pi / 12))
                            for reach in (0.4 * i for i in range(1, 30)) for turn in range(24)]
        return next(place for place in rings if self.is_free(*place) and all(dist(place, other) > 0.9 for other in taken))
