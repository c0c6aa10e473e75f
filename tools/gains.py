#!/usr/bin/python3
"""Draws what runs bring, from the ledgers of tools/journey.cpp. Needs python3-matplotlib.

    for person in beginner typical skilled; do for seed in 1 2 3; do
        build/release/journey $person new 100 $seed ledger flats > after/$person-$seed.csv; done; done
    tools/gains.py before after pictures
"""
import csv
import statistics
import sys
from pathlib import Path

import matplotlib
matplotlib.use("Agg")
import matplotlib.pyplot as plt
from matplotlib.patches import Patch, Rectangle

PEOPLE = dict(beginner="#c8553d", typical="#2b6f8f", skilled="#5b8c3a")
KINDS = (("new chapter or hero", "#e0a020", ("highest", "heroes")), ("level of the best hero", "#2b6f8f", ("best",)),
         ("another's level, better tool, page, chest, box, Flats", "#8fbccb",
          ("levels", "almanac", "chests", "boxes", "doubles", "wings", "flats")),
         ("sharpened, errand, got farther", "#d9dfdc", ("sharp", "errands", "cleared")), ("nothing", "#b5322b", ()))
SMALL = 3  # from this kind on a run counts as dry
PLAN = {2: 2.5, 3: 4.5, 4: 6.8, 5: 17, 6: 29, 7: 39}


def load(folder, person):
    """The journeys of one kind of player. A journey that got stuck ends with the run before."""
    journeys = []
    for path in sorted(Path(folder).glob(f"{person}-*.csv")):
        rows = []
        for row in csv.DictReader(path.open()):
            try:
                rows.append({name: value if name == "leader" else float(value) for name, value in row.items()})
            except (TypeError, ValueError):
                break
        journeys.append(rows)
    return journeys


def kind(rows, i):
    if i == 0:
        return 0
    before, now = rows[i - 1], rows[i]
    for number, (_, _, columns) in enumerate(KINDS):
        better_tool = number == 2 and now["tools"] > 1.04 * before["tools"]
        if better_tool or any(now[column] > before[column] for column in columns):
            return number
    return len(KINDS) - 1


def longest_dry_spell(rows, last=60):
    worst = now = 0
    for i in range(min(last, len(rows))):
        now = now + 1 if kind(rows, i) >= SMALL else 0
        worst = max(worst, now)
    return worst


def opening(rows, chapter):
    return next((row["run"] for row in rows if row["highest"] >= chapter), None)


def each_run(before, after):
    figure, axes = plt.subplots(2, 1, figsize=(12, 8.2), sharex=True)
    for axis, folder, title in zip(axes, (before, after), ("Before", "After")):
        y, names = 0, []
        for person in PEOPLE:
            journeys = load(folder, person)[:3]
            for rows in journeys:
                for i in range(min(60, len(rows))):
                    axis.add_patch(Rectangle((i + 0.55, y + 0.08), 0.9, 0.84, color=KINDS[kind(rows, i)][1]))
                y += 1
            names.append((y - len(journeys) / 2, person))
            y += 0.5
        axis.set(xlim=(0.3, 61), ylim=(y, -0.3))
        axis.set_yticks([place for place, _ in names], [name for _, name in names])
        axis.tick_params(length=0)
        axis.spines["left"].set_visible(False)
        axis.set_title(title, loc="left", fontweight="bold")
    axes[1].set_xlabel("run")
    figure.legend(handles=[Patch(color=colour, label=name) for name, colour, _ in KINDS], loc="lower center", ncol=3,
                  frameon=False, bbox_to_anchor=(0.5, -0.03))
    figure.suptitle("What each of the first 60 runs brought (three players of each kind)", x=0.07, ha="left")
    return figure


def growth(before, after):
    figure, axes = plt.subplots(2, 3, figsize=(13, 8))
    panels = dict(best="level of the best hero", levels="levels of all heroes", heroes="heroes", gold="gold left over",
                  pearls="Pearls left over", oil="Oil left over")
    for axis, (column, title) in zip(axes.flat, panels.items()):
        for person, colour in PEOPLE.items():
            for folder, look in ((before, dict(ls="--", alpha=0.5)), (after, dict(label=person))):
                journeys = load(folder, person)
                values = [[rows[i][column] for rows in journeys if len(rows) > i] for i in range(100)]
                means = [statistics.mean(value) for value in values if len(value) > 1]
                axis.plot(range(1, len(means) + 1), means, color=colour, lw=1.8, **look)
        axis.set_title(title, loc="left", fontweight="bold")
        axis.grid(alpha=0.25)
    axes[0, 0].legend(frameon=False)
    figure.supxlabel("run   (dashed: before, solid: after)")
    figure.tight_layout()
    return figure


def chapters(before, after):
    figure, (left, right) = plt.subplots(1, 2, figsize=(13, 5.4), gridspec_kw=dict(width_ratios=(1.5, 1)))
    for x, (person, colour) in enumerate(PEOPLE.items()):
        for folder, shift, look in ((before, -0.2, dict(alpha=0.45)), (after, 0.2, {})):
            journeys = load(folder, person)
            openings = {c: statistics.median(opening(rows, c) or 999 for rows in journeys) for c in range(2, 11)}
            shown = {c: run for c, run in openings.items() if run <= 100}
            left.plot(list(shown), list(shown.values()), "--o" if look else "-o", color=colour,
                      label=None if look else person, **look)
            spells = [longest_dry_spell(rows) for rows in journeys]
            right.bar(x + shift, statistics.mean(spells), 0.36, color=colour, **look)
            right.plot([x + shift] * len(spells), spells, "o", color="black", ms=4)
            right.text(x + shift, max(spells) + 0.3, max(spells), ha="center")
    left.plot(list(PLAN), list(PLAN.values()), "x", color="black", ms=10, mew=2.5, label="plan")
    left.set_title("Run after which a chapter opens", loc="left", fontweight="bold")
    left.set_xlabel("chapter   (dashed: before, solid: after)")
    left.grid(alpha=0.25)
    left.legend(frameon=False)
    right.axhline(3, color="black", lw=1, ls=":")
    right.set_xticks(range(len(PEOPLE)), list(PEOPLE))
    right.set_title("Longest dry spell in 60 runs", loc="left", fontweight="bold")
    right.set_xlabel("pale: before, full: after; a dot is a player")
    figure.tight_layout()
    return figure


def pay(before, after):
    ways = (("road, lost", "#b9b2a0", (0, 0)), ("road, won", "#e0a020", (0, 1)), ("fog, lost", "#9fb4bd", (1, 0)),
            ("fog, won", "#2b6f8f", (1, 1)))
    figure, axes = plt.subplots(1, 2, figsize=(13, 4.8), sharey=True)
    for axis, folder, title in zip(axes, (before, after), ("Before", "After")):
        runs = [row for person in PEOPLE for rows in load(folder, person) for row in rows]
        for place, (name, colour, key) in enumerate(ways):
            for chapter in range(1, 10):
                mine = [row for row in runs if (row["chapter"], row["fog"], row["won"]) == (chapter, *key)]
                if len(mine) > 2:
                    axis.bar(chapter + 0.2 * place - 0.3, statistics.mean(row["paid"] for row in mine), 0.19, color=colour)
        axis.set_title(f"{title}: gold of a run", loc="left", fontweight="bold")
        axis.set_xticks(range(1, 10))
        axis.set_xlabel("chapter")
        axis.grid(alpha=0.25, axis="y")
    axes[0].legend(handles=[Patch(color=colour, label=name) for name, colour, _ in ways], frameon=False)
    figure.tight_layout()
    return figure


if __name__ == "__main__":
    old, new, pictures = sys.argv[1:]
    plt.rcParams.update({"font.size": 11, "axes.spines.top": False, "axes.spines.right": False,
                         "figure.facecolor": "#f7f3ea", "axes.facecolor": "#f7f3ea"})
    for number, draw in enumerate((each_run, growth, chapters, pay), 1):
        name = f"{number}-{draw.__name__.replace('_', '-')}.jpg"
        draw(old, new).savefig(Path(pictures) / name, dpi=100, bbox_inches="tight", pil_kwargs=dict(quality=85))
