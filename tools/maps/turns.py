"""Who comes in a fight after whom, and from where."""
from dataclasses import dataclass
from math import cos, sin, tau

from template import node

FEW = 2  # of those before are left when the next ones come
SMALL_AT_ONCE = 5  # more of them are one heap: the next ones wait until some have fallen
WAYS = ("Riding", "Turning", "Marching", "Rolling", "Joined", "Fleeing", "Leading", "Following", "Bursting", "Tied",
        "Marked", "Lit", "Known", "Small", "Big")


@dataclass
class Turn:
    """Who comes, and where by turns."""
    who: str
    places: tuple
    count: int = 1
    every: float = 0.4  # seconds
    wait: float = 0.2  # seconds after their turn has come
    few: int = FEW
    beside: bool = False  # they come with the ones before
    rows: float = 0  # seconds from one row to the next: who comes to the last place ends one
    led: bool = False  # they come until the one beside whom they do has fallen, and then fall too
    until: str = ""  # … or until this is gone
    then: str = ""  # appears when all of them have fallen
    says: str = ""  # a sign that is read when the first of them is there
    at_once: int = 0  # as many as may be there
    effect: str = "Landing"

    def __post_init__(self):
        self.at_once = self.at_once or (SMALL_AT_ONCE if self.who.startswith("Small") else 14)

    @property
    def kind(self):
        kind = self.who.rstrip("12345")
        for way in WAYS:
            kind = kind.removeprefix(way)
        return kind


def both(*places):
    """To the left and to the right."""
    return tuple((side * x, z) for x, z in places for side in (-1, 1))


def around(x, z, wide, deep, count, start=0):
    """Clockwise, from ahead."""
    angles = [tau * (i + start) / count for i in range(count)]
    return tuple((round(x + wide * sin(angle), 2), round(z + deep * cos(angle), 2)) for angle in angles)


def on_rails(who, way, speed, *carries):
    (x, z), *_ = way
    return node(None, None, [{"type": "RailMonster", "speed": speed,
                              "railNodePositionList": [[round(a - x, 2), 0, round(b - z, 2)] for a, b in way]}],
                [node("One", None, [{"type": "MonsterAI", "useStateList": []}], carries, include=f"@{who}")])
