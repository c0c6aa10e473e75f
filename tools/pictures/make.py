#!/usr/bin/env python3
"""Draws the pictures on skill cards: small things with some volume, each made for its card alone.

    tools/pictures/make.py

Run it after a change in this folder and commit both. `build/release/card_sheet FOLDER` shows them.
"""
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parents[2]
sys.path.append(str(ROOT / "tools" / "maps"))

import companions  # noqa: E402
import guards  # noqa: E402
import own_skills  # noqa: E402
import strikes  # noqa: E402
import template  # noqa: E402

if __name__ == "__main__":
    folder = ROOT / "content" / "sprites"
    for old in folder.glob("Skill*.json"):
        old.unlink()
    pictures = strikes.PICTURES | guards.PICTURES | companions.PICTURES | own_skills.PICTURES
    for skill, ((above, aside, tilt), mesh) in pictures.items():  # from where it is seen, and how it leans
        template.write(folder / f"Skill{skill}.json", {"mesh": mesh, "turn": [-above, aside, tilt], "height": 0})
    print(f"{len(pictures)} pictures")
