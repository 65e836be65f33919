#!/usr/bin/env python3
"""Checks the first shot of levels that choose the gun's first balls (`towerBallInfos`). The player should score with it without aiming,
right after the start or a little later. `first_shots.py` lists the levels in which this shot misses. `first_shots.py 171` tries
all directions in level 171, and prints the scores of the best ones: use one of them as `gunStartAngle`.

    cmake --build --preset release --target drive

Levels whose gun glides by itself are left out."""
import math, subprocess, sys, tempfile

sys.dont_write_bytecode = True
from level_tools import SCALE
from make_levels import HERE, files_made, read

WAITS = .15, .5, 1.5  # seconds before the shot. A tap within the first tenth comes before the gun can shoot
FALLS = 1.8      # seconds after the shot until all balls that it hits have fallen
STEP = 4         # degrees between two directions that are tried
UNIT = 200       # units of the canvas in one unit of the world


def ahead(level, angle):
    """A point of the canvas that lies in this direction from the gun. A tap there shoots at this angle."""
    gun, zoom = level['towerInfos'][0], UNIT / level.get('cameraScale', 1)
    x, y = gun['x'] / SCALE + 2 * math.cos(math.radians(angle)), gun['y'] / SCALE + 2 * math.sin(math.radians(angle))
    return f'{540 + x * zoom:.0f},{960 + y * zoom:.0f}'


def points(number, angles):
    """For each angle, the scores of a shot after each of the times in WAITS."""
    level = read(number)
    shots = [f'seed 1\nlevel {number}\nwait play\nwait {wait}\ntap {ahead(level, angle)}\nwait {FALLS}\nprint RollixController.Score'
             for angle in angles for wait in WAITS]
    player = max((HERE.parents[1] / 'build').glob('*/drive'), key=lambda file: file.stat().st_mtime)
    with tempfile.TemporaryDirectory() as data:
        result = subprocess.run([player, '--blind', '--data', f'{data}/player', '-'], input='\n'.join(['greetings off', *shots]), capture_output=True, text=True)
    scores = [int(line) for line in result.stdout.split() if line.isdigit()]
    return list(zip(*(scores[i::len(WAITS)] for i in range(len(WAITS)))))


if __name__ == '__main__':
    asked = [int(word) for word in sys.argv[1:]]
    for number in asked or files_made():
        level = read(number)
        if not level.get('towerBallInfos') or level.get('towerMoveType') == 1:
            continue
        now = level.get('gunStartAngle', 90)
        if not asked:
            if not all(points(number, [now])[0]):
                print(f'level {number}: the first shot misses', flush=True)
            continue
        angles = [now, *range(-180, 180, STEP)]
        (_, today), *others = zip(angles, points(number, angles))
        best = sorted(others, key=lambda found: (min(found[1]), sum(found[1])), reverse=True)[:5]
        print(f'level {number}: {now}° brings {today}; the best are', ', '.join(f'{angle}° {found}' for angle, found in best), flush=True)
