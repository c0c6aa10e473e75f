"""Somebody in each room of a road whom one has to answer: he strikes first, bears more, and shows what he can do before he tires."""
import json
from dataclasses import replace
from functools import cache
from pathlib import Path

from template import node

ACTORS = Path(__file__).resolve().parents[2] / "content" / "actors"
FIRST_ROAD, LAST_ROAD = 2, 17
# Of those who stand in a fight the first one named here: each has a strike of his own with red ground, and is open or out of reach
# for a while after it. Those of a place go before its guests.
BOLDEST = ("Forkling Bellowsling Pipeling Moonsnail Tailstar Starfoot Gunling Bilgemop Corkpop Shardling Jawharp Ribling"
           " Urchin Flickshrimp Cuckoo Clockcrab Kelpreed Cangoose Hangfrost Frostmitt Blockeye Knotling Scalepan Basketling"
           " Ladler Emberreed Saltcube Cinderskip Lensgull Turnlight Lidcrab Wickling Hatstand Foghorn Boater Mudeel Kegling"
           " GaslightMoth Honeyjar Saltsnail Drumtoad Netling Inkpot Tarling Podhorse Cogling Brolly Rimekettle Staghorn"
           " Kettlecrab Spitreed").split()
LARGER = 1.22
ABOVE = 0.25  # metres: his gauge, over his head
CHOSEN = set()  # of all fights written so far: nobody else needs a template


def is_strong(who):
    return who.startswith("Big")


def boldest(name, folk):
    """Who that is in a fight; nobody on the first roads, where one learns, and on Open Water."""
    if not FIRST_ROAD <= int(name[:-1]) <= LAST_ROAD:
        return None
    strong = [who for who in folk if is_strong(who)]
    able = strong or [who for who in BOLDEST if who in folk]
    if not able:
        raise SystemExit(f"{name}: nobody there has to be answered")
    return able[0]


def with_bold(name, folk):
    """The first of his kind there."""
    who = boldest(name, folk)
    if not who:
        return folk
    CHOSEN.add(who)
    at = folk.index(who)
    return [*folk[:at], f"Bold{who}", *folk[at + 1:]]


def with_bold_turn(name, turns):
    """The same where they come by turns."""
    who = boldest(name, [turn.who for turn in turns])
    at = next((i for i, turn in enumerate(turns) if turn.who == who), None)
    if at is None:
        return turns
    CHOSEN.add(who)
    first, *others = (turn := turns[at]).places
    bold = replace(turn, who=f"Bold{who}", places=(first,), count=1)
    rest = [replace(turn, places=(*others, first), count=turn.count - 1), replace(bold, beside=True)]
    return [*turns[:at], *(rest if turn.count > 1 else [bold]), *turns[at + 1:]]


@cache
def looks(who):
    """The size of his figure, and how high his gauge hangs."""
    size = height = None
    while size is None or height is None:
        template = json.loads((ACTORS / f"{who}.json").read_text())
        figure = next((child for child in template.get("children", ()) if child["name"] == "Model"), {})
        actor = next((part for part in template["components"] if part["type"] == "MonsterActor"), {})
        size = size or figure.get("scale")
        height = actor.get("gaugeOffsetY") if height is None else height
        above = template.get("include", "@parts/MonsterActor").removeprefix("@")
        if above.startswith("parts/"):
            break
        who = above
    return size or 1, 0.2 if height is None else height


def templates():
    """To be asked for once all fights are written."""
    for who in sorted(CHOSEN):
        if is_strong(who):
            yield f"Bold{who}", node(None, None, [{"type": "MonsterActor", "bold": True}], include=f"@{who}")
            continue
        size, height = looks(who)
        actor = {"type": "MonsterActor", "bold": True, "monsterHpGaugeWidth": 1.3, "gaugeOffsetY": round(height + ABOVE, 2)}
        yield f"Bold{who}", node(None, None, [actor], [node("Model", None, scale=round(size * LARGER, 2))], include=f"@{who}")
