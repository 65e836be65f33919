#!/usr/bin/env python3
"""Counts the balls that the gun can hit from each of its places, while the chain covers 20 % to 90 % of its path. `sight.py 56` shows
this for level 56, and `sight.py 56 0,-3 1.8,-3` for two other places of the gun. Without a number the script lists the levels in which the gun
can hit few balls. It doesn't know gates, bosses and moving things, which may stand in front of balls."""
import math, sys

sys.dont_write_bytecode = True
from level_tools import SCALE, evenly, line
from make_levels import files_made, read

BALL, HEAD = .45, .6  # sizes
PARTS = [.2, .3, .4, .5, .6, .7, .8, .9]
FEW = 7               # the player should be able to choose between at least so many balls


def ways(level):
    """For each path, the places of all balls that fit on it."""
    return [[at for group in path['nodeGroups'] for at in evenly(line([(node['x'] / SCALE, node['y'] / SCALE) for node in group['nodeInfos']]), BALL)]
            for path in level['pathInfos']]


def first_hit(gun, angle, things):
    """The index of the first of `things` (place and size) that a ball meets."""
    hits = []
    for index, ((x, y), size) in enumerate(things):
        x, y, reach = x - gun[0], y - gun[1], (BALL + size) / 2
        along, aside = x * math.cos(angle) + y * math.sin(angle), x * math.sin(angle) - y * math.cos(angle)
        if along > 0 and abs(aside) < reach:
            hits.append((along - math.sqrt(reach**2 - aside**2), index))
    return min(hits)[1] if hits else None


def in_sight(gun, level_ways, part):
    """How many balls can be hit, and how many there are."""
    covered = [way[:max(1, int(len(way) * part))] for way in level_ways]
    balls = [(at, BALL) for way in covered for at in way[:-1]]
    things = balls + [(way[-1], HEAD) for way in covered]
    hits = {first_hit(gun, math.radians(step), things) for step in range(360)}
    return len([hit for hit in hits if hit is not None and hit < len(balls)]), len(balls)


def places(level):
    return [(tower['x'] / SCALE, tower['y'] / SCALE) for tower in level['towerInfos']]


if __name__ == '__main__':
    if len(sys.argv) > 1:
        level = read(int(sys.argv[1]))
        for gun in [tuple(map(float, word.split(','))) for word in sys.argv[2:]] or places(level):
            seen = (in_sight(gun, ways(level), part) for part in PARTS)
            print(f'gun at {gun[0]:5.2f}, {gun[1]:5.2f}: ', '  '.join(f'{part:.0%} {hit} of {balls}' for part, (hit, balls) in zip(PARTS, seen)))
    else:
        for number in files_made():
            level = read(number)
            most = max(in_sight(gun, ways(level), .5)[0] for gun in places(level))
            if most < FEW:
                print(f'level {number}: {most} balls in sight when half of the way is covered')
