#!/usr/bin/env python3
"""What the first ball brings down that a level lays into the gun (`towerBallInfos`), when it is shot as the gun points: at once,
and by those who look around first. first_shots.py lists the levels in which it misses, first_shots.py 171 tries every
direction and shows the points of the best ones, for `gunStartAngle`.

    cmake --build --preset release --target drive

Guns that glide by themselves are left out."""
import math, subprocess, sys, tempfile

sys.dont_write_bytecode = True
from level_tools import SCALE
from make_levels import HERE, files_made, read

WAITS = .15, .5, 1.5  # seconds before the shot. A tap within the first tenth comes before the gun can shoot
FALLS = 1.8      # seconds until all has come down
STEP = 4         # degrees
UNIT = 200       # of the canvas, for each of the world


def ahead(level, angle):
    """A point of the canvas that lies there, seen from the gun."""
    gun, zoom = level['towerInfos'][0], UNIT / level.get('cameraScale', 1)
    x, y = gun['x'] / SCALE + 2 * math.cos(math.radians(angle)), gun['y'] / SCALE + 2 * math.sin(math.radians(angle))
    return f'{540 + x * zoom:.0f},{960 + y * zoom:.0f}'


def points(number, angles):
    """For each angle what the shot brings after each of WAITS."""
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
