#!/usr/bin/env python3
"""Writes the maps: a ground and walls for each layout in each place, and for each map what waits on it.

    tools/maps/make.py

Run it after a change in this folder, or of the roads and walks in tools/tables/, and commit both.
"""
import re
import sys
from dataclasses import replace
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
FIRST_ROADS = 6  # on which nobody should meet two new foes at once
sys.path.insert(0, str(ROOT / "tools" / "tables"))

import bold  # noqa: E402
import dressing  # noqa: E402
import drill_yard  # noqa: E402
import layouts  # noqa: E402
import mixes  # noqa: E402
import pits  # noqa: E402
import places  # noqa: E402
import seascapes  # noqa: E402
import short_dike  # noqa: E402
import sights  # noqa: E402
import spawns  # noqa: E402
import stands  # noqa: E402
import walks  # noqa: E402
from template import node, write  # noqa: E402


def rooms_of(chapter, rows):
    """What each ground there is called, and what one sees from it: a landmark stands in the first view."""
    result = {}
    for row in rows:
        if match := re.fullmatch(rf"Plane{chapter}([A-Z]\w*)", row["plane"]):
            result[row["ground"].removeprefix("Ground").removesuffix(str(chapter))] = match[1][0].replace("L", "A")
    return result


def write_places(folder, rows):
    """Ground, walls and sea of each chapter, as its place draws them."""
    for name, shapes in places.SMALL.items():
        write(folder.parent / "props" / f"{name}.json", node(None, None, [layouts.mesh(shapes, True, None)]))
    pieces = set()
    for chapter, place in places.PLACES.items():
        own = folder / place.name
        write(own / f"Plane{chapter}.json", layouts.plane(place))
        write(own / f"Plane{chapter}Landmark.json", node(None, None, (), place.landmark, include=f"@Plane{chapter}"))
        planes = {row["plane"] for row in rows}
        for view in (view for view in seascapes.VIEWS if f"Plane{chapter}{view}" in planes):
            things = layouts.sea_in(place, view) + sights.sights(chapter, view)
            write(own / f"Plane{chapter}{view}.json", node(None, None, (), things, include=f"@Plane{chapter}"))
        for name, view in rooms_of(chapter, rows).items():
            layout = layouts.in_place(name, chapter)
            if layout.boss and not layout.is_straight_way(layout.player, layout.boss):
                raise SystemExit(f"{name}{chapter}: something stands between the boss and whoever comes in")
            for (start, end, width), (_, size) in zip(layout.banks, layouts.sizes(layout)) if not layout.scene else ():
                floor = layouts.floor_in(place, f"{chapter}{size}", width, end - start)
                write(own / f"Floor{chapter}{size}.json", floor)
            write(own / f"Ground{name}{chapter}.json",
                layouts.ground_in(replace(place, view=view), chapter, name, layout))
            write(own / f"Wall{name}{chapter}.json", layouts.walls_in(place, layout))
        for name, piece in (layouts.roads_in(place) | dressing.PIECES).items():
            if name not in pieces:  # what two places share lies with the first
                write(own / f"{name}.json", piece)
        pieces |= dressing.PIECES.keys()
        dressing.PIECES.clear()


def check_light(ground, name, what):
    """Where a dark lamp is to be lit no other one burns in the way: it would seem to be meant."""
    chapter = re.search(r"\d*$", ground)[0]
    asks = int(what) in pits.CHASES if name == "BellPit" and what else mixes.asks_for_light(what)
    if asks and "@props/Lantern" in str(layouts.in_place(name, int(chapter)).solids):
        raise SystemExit(f"{ground}, {what}: a lantern burns beside the lamp that is to be lit")


if __name__ == "__main__":
    content = ROOT / "content"
    rows = list(walks.maps())
    mixes.check_newcomers([road.lamps for road in walks.ROADS[:FIRST_ROADS]])
    mixes.check_lamps([road.lamps for road in walks.ROADS])
    for old in (*(content / "maps").glob("layouts/*.json"), *(content / "maps").glob("places/*/*.json"),
                *(content / "spawn_flags").glob("*.json")):
        old.unlink()  # also those of maps that are no more
    for name, layout in layouts.LAYOUTS.items():
        if any(row["ground"] == f"Ground{name}" for row in rows):
            write(content / "maps" / "layouts" / f"Ground{name}.json", layouts.ground(layout))
            write(content / "maps" / "layouts" / f"Wall{name}.json", layouts.walls(layout))
        if layout.portals:
            write(content / "maps" / "layouts" / f"Portals{name}.json", layouts.portals(layout))
    for name, way in short_dike.templates().items():
        write(content / "maps" / "layouts" / f"{name}.json", way)
    write(content / "maps" / "stages" / "DrillYard.json", drill_yard.yard())
    write_places(content / "maps" / "places", rows)
    for row in rows:
        name = row["spawnFlag"].removeprefix("Spawn")
        layout = next(layout for layout in layouts.LAYOUTS if name.startswith(layout))
        check_light(row["ground"].removeprefix("Ground"), layout, name.removeprefix(layout))
        write(content / "spawn_flags" / f"{row['spawnFlag']}.json",
              spawns.flag(layout, layouts.LAYOUTS[layout], name.removeprefix(layout)))
    for name, crowd in (*spawns.crowds_of_pits(), *spawns.sequels(), *spawns.bound(), *spawns.moving_flocks(), *stands.templates(),
                        *bold.templates()):
        write(content / "spawn_flags" / f"{name}.json", crowd)
    print(f"{len(places.PLACES)} places, {len(layouts.LAYOUTS)} layouts, {len(rows)} maps")
