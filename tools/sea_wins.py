#!/usr/bin/python3
"""Counts with which level half of all walks over Open Water pass the last boss of each of its waters: `SEA_WINS` in
tools/tables/world.py, and what open_water_test.cpp knows of it. Once somebody has lit the last lamp the sea is as strong as he is: his
later walks don't count.

    for seed in 1 2 3 4 5 6; do build/release/journey typical new 50 $seed evenings stages > walks/$seed.txt; done
    tools/sea_wins.py walks/*.txt
"""
import fileinput
import re
from collections import defaultdict

WATER, WATERS = 6, 6
STAGE = re.compile(r"\s+stage (\d+)/(\d+) .* at least\s+(\d+) % left")
RUN = re.compile(r"run .* fog .* level\s+(\d+)")

won = set()  # files
walks = defaultdict(list)  # of each last lamp: the level of whoever came to its water, and whether it burnt
last = None
chapters = set()
for line in fileinput.input():
    if stage := STAGE.match(line):
        last = [int(number) for number in stage.groups()]
        chapters.add(last[0])
    elif (run := RUN.match(line)) and last and last[0] == max(chapters) and fileinput.filename() not in won:
        _, reached, left = last
        if reached == WATER * WATERS and left > 0:
            won.add(fileinput.filename())
        for lamp in range(WATER, WATER * WATERS + 1, WATER):
            if reached > lamp - WATER:
                walks[lamp].append((int(run[1]), reached > lamp or (reached == lamp and left > 0)))

for lamp, some in sorted(walks.items()):
    def slips(level):
        return sum(passed != (own >= level) for own, passed in some)

    enough = min(range(1, 100), key=slips)
    below, above = [[passed for own, passed in some if (own >= enough) == side] for side in (False, True)]
    print(f"lamp {lamp}: level {enough}, below it {sum(below)} of {len(below)} pass, from it on {sum(above)} of {len(above)}")
