#!/usr/bin/env python3
"""Writes the maps: a ground and walls for each layout, and for each map what waits on it.

    tools/maps/make.py

Run it after a change in this folder or in tools/tables/world.py, and commit both.
"""
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / "tools" / "tables"))

import layouts  # noqa: E402
import spawns  # noqa: E402
import world  # noqa: E402
from template import write  # noqa: E402

if __name__ == "__main__":
    content = ROOT / "content"
    for name, layout in layouts.LAYOUTS.items():
        write(content / "maps" / "layouts" / f"Ground{name}.json", layouts.ground(layout))
        write(content / "maps" / "layouts" / f"Wall{name}.json", layouts.walls(layout))
    rows = list(world.maps())
    for old in (content / "spawn_flags").glob("*.json"):
        old.unlink()  # also those of maps that are no more
    for row in rows:
        layout = row["ground"].removeprefix("Ground")
        write(content / "spawn_flags" / f"{row['spawnFlag']}.json",
              spawns.flag(layout, layouts.LAYOUTS[layout], row["mapId"].removeprefix(layout)))
    for name, pit in spawns.pits():
        write(content / "spawn_flags" / f"{name}.json", pit)
    print(f"{len(layouts.LAYOUTS)} layouts, {len(rows)} maps")
