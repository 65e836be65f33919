#!/usr/bin/env python3
"""Finds the speed at which a level is as hard as it should be, and writes it into the level's description. Levels should be
exciting before they are hard: the chain runs as fast as a slow hand can just bear, for it creeps where the danger begins.

    cmake --build --preset check --target balance
    assets/Levels/tune_levels.py [--slow .85] [--jobs 8] NUMBER...

--slow is the part of its games that a slow hand should win; without it a level stays as hard as it is called. Fights and
miners' minutes have speeds of their own. measure_levels.py has to follow."""
import argparse, re
from concurrent.futures import ThreadPoolExecutor

from level_tools import CREEPS, DANGER, danger_from
from make_levels import HERE, is_edited, read, write
from measure_levels import SLOW, play

ORDINARY = ['--pause', '1', '--error', '2.5']
WANTED = .85, .7, .56   # what a slow hand wins of levels that are called nothing, hard, super hard
FASTEST = 66, 44, 33    # units in a hundred seconds, with one chain, two, and more: who sees a pair has to hit it
BEGINNERS = 40          # up to this level it begins to be as hard and as fast as that
STEPS = 3, 2.5, 2.1, 1.8, 1.5, 1.25, 1, .85, .7


def with_speed(record, speed):
    near = max(1, int(speed * CREEPS))
    for info in record['pathInfos']:
        info['dangerLength'] = danger_from(info, near, DANGER[0])
    return record | {'ballSpeed': speed, 'nearSpeed': near}


def wins(number, seeds, hand):
    games = play(number, seeds, *hand)
    return sum(game[0] for game in games) / max(1, len(games))


def tuned(number, slow):
    """The best speed, and what slow, ordinary and good hands win with it."""
    file = HERE / 'Normal' / f'{number}.txt'
    record = read(number)
    if record.get('bossInfos') or record.get('endless') and record['levelTargetInfos'][0].get('value') or is_edited(file):
        return None
    new = max(0, 1 - number / BEGINNERS)
    aim = slow or WANTED[min(record.get('difficulty', 0), 2)] + .08 * new
    most = FASTEST[min(len(record['pathInfos']), 3) - 1] * (1 - .4 * new)
    tried = []
    for step in STEPS:
        speed = round(record['ballSpeed'] * step)
        if speed > max(most, record['ballSpeed'] * .7):
            continue
        file.write_text(write(with_speed(record, speed)) + '\n')
        if wins(number, 8, SLOW) < aim - .3:  # far too fast
            continue
        shares = [wins(number, 24, SLOW), wins(number, 16, ORDINARY), wins(number, 12, [])]
        tried.append((min(shares[0] - aim, shares[1] - max(aim + .1, .8), shares[2] - .84), speed, shares))
        if tried[-1][0] >= -.03:
            break
    _, speed, shares = max(tried) if tried else (0, record['ballSpeed'], [])
    file.write_text(write(with_speed(record, speed)) + '\n')
    return speed, shares


def describe(number, speed):
    """Writes the speed into the level's description."""
    for file in HERE.glob('levels_*.py'):
        text = file.read_text()
        if found := re.search(rf'^    {number}: .*?\bspeed=(\d+)', text, re.M | re.S):
            return file.write_text(text[:found.start(1)] + str(speed) + text[found.end(1):])


if __name__ == '__main__':
    options = argparse.ArgumentParser()
    options.add_argument('--slow', type=float)
    options.add_argument('--jobs', type=int, default=8)
    options.add_argument('levels', type=int, nargs='+')
    asked = options.parse_args()
    print('level speed   slow  ordinary  good')
    with ThreadPoolExecutor(asked.jobs) as pool:
        for number, found in zip(asked.levels, pool.map(lambda number: tuned(number, asked.slow), asked.levels)):
            if found:
                speed, shares = found
                print(f'{number:5} {speed:5} ' + ' '.join(f'{share:7.0%}' for share in shares), flush=True)
                describe(number, speed)
