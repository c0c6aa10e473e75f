#!/usr/bin/env python3
"""Writes the tables that follow formulas: curves of growth, tools, perks, stages with their maps and drops.

    tools/tables/make.py

Run it after a change in this folder and commit both. All other rows are written by hand, straight into
content/tables/; content/README.md lists who writes what.
"""
import csv
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
FOLDER = ROOT / "content" / "tables"
sys.path.append(str(ROOT / "tools" / "maps"))

import equipment  # noqa: E402
import flats  # noqa: E402
import growth  # noqa: E402
import joining  # noqa: E402
import perks  # noqa: E402
import world  # noqa: E402


def cell(value):
    if isinstance(value, (list, tuple)):
        return ";".join(map(cell, value))
    if isinstance(value, bool):
        return str(int(value))
    return f"{value:.7g}" if isinstance(value, float) else str(value)


def write(table, rows, mine=lambda row: True):
    """Replaces the rows that are `mine`. Those of others stay in front; columns come from the file."""
    path = FOLDER / f"{table}.csv"
    with path.open(newline="") as file:
        reader = csv.DictReader(file)
        kept = [row for row in reader if not mine(row)]
    with path.open("w", newline="") as file:
        writer = csv.DictWriter(file, reader.fieldnames, restval="", lineterminator="\n")
        writer.writeheader()
        writer.writerows(kept)
        writer.writerows({column: cell(value) for column, value in row.items()} for row in rows)
    print(f"{table}: {len(rows)} rows")


def read(table):
    with (FOLDER / f"{table}.csv").open(newline="") as file:
        return list(csv.DictReader(file))


if __name__ == "__main__":
    growth.make(write)
    equipment.make(write)
    perks.make(write, read("LevelPackTable"))
    joining.make(write)
    world.make(write)
    flats.make(write)
