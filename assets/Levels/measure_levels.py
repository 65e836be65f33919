#!/usr/bin/env python3
"""Lets the automatic player play levels as two kinds of people do, and writes down what comes of it: the scores for stars and
the difficulty that a level is called by. Run this after the chain or many levels have changed:

    cmake --build --preset check --target balance
    assets/Levels/measure_levels.py [--seeds 32] [--slow 32] [--jobs 8] [NUMBER...]      all levels without a number

--slow are the games of a slow hand: with 0 the difficulties stay as they are.

Stars: of the wins of an ordinary hand, half bring three. Who was faster has at least as many as who was slower.
Difficulty: by what a slow, clumsy hand wins of its first tries; see HARDER. A win by a hair counts as half of one. Hands that had to
look say more than the automatic player: `difficulty=2` in a description calls a level super hard at least.
docs/levels.md says how hard levels should be."""
import argparse, json, subprocess
from concurrent.futures import ThreadPoolExecutor

from make_levels import HERE, LEVELS, MEASURED, files_made, is_edited, put, read, write, write_difficulties

ORDINARY = ['--pause', '1', '--error', '2.5']
SLOW = ['--pause', '1.5', '--error', '4']
HARDER = .75, .6, .45  # who wins less than these parts plays a hard, a super hard, an extremely hard level
FELT = .9, .76, .62     # an ordinary hand wins less than that of levels that may be called so
NARROW = .8, 1          # of its path that a chain has come in the last third: from here on a win counts less, down to half
THREE_STARS = .5       # of all wins
LOWER = .35, .7        # the scores for one star and for two, as parts of that for three
CALM = .2, .45         # the same where one holds out or fights a boss: there who shoots less does as well
GIVEN = 1, 4           # the goals of levels that end by the clock, or with the last shot


def player():
    return max((HERE.parents[1] / 'build').glob('*/balance'), key=lambda file: file.stat().st_mtime)


def play(level, seeds, *hand):
    """The games of a level, as (won, score, seconds, shots, how far the chain came in its last third)."""
    result = subprocess.run([player(), '--games', '--jobs', '1', '--seeds', str(seeds), *hand, str(level)], capture_output=True, text=True, check=True)
    rows = [line.split() for line in result.stdout.splitlines()]
    return [(row[1] == '1', int(row[3]), float(row[5]), int(row[4]), float(row[8])) for row in rows if len(row) == 15 and 'seed' not in row]


def felt(games, record):
    """The part that was won, as people feel it. Where chains run through their holes nobody minds."""
    def hair(late):
        return 0 if record.get('endless') else max(0, late - NARROW[0]) / (NARROW[1] - NARROW[0])
    return sum(won * (1 - hair(late) / 2) for won, *_, late in games) / len(games)


def stars(score, limits):
    return sum(score >= limit for limit in limits)


def lead(wins, limits):
    """How many stars the faster half has more than the slower one, for each win."""
    half = len(wins) // 2
    count = [stars(score, limits) for _, score, *_ in sorted(wins, key=lambda win: win[2])]
    return (sum(count[:half]) - sum(count[-half:])) / half if half else 0


def limits_for(wins, goal):
    """The scores for one, two and three stars. Where the time or the shots are given nobody can hurry."""
    scores = sorted(score for _, score, *_ in wins)

    def limits(top):
        return [round(part * top / 10) * 10 for part in (*(CALM if goal in (1, 2) else LOWER), 1)]

    def fault(top):  # the order of fast and slow comes first, then how many get three stars
        share = sum(score >= top for score in scores) / len(scores)
        return goal not in GIVEN and max(0, -lead(wins, limits(top))), abs(share - THREE_STARS)
    return limits(min((score // 10 * 10 for score in scores), key=fault))


def measure(level, seeds, slow_seeds):
    usual = play(level, seeds, *ORDINARY)
    wins = [game for game in usual if game[0]]
    if len(wins) < 2:
        return print(f'{level:5} is won too rarely to be measured', flush=True)
    record = read(level)
    found = {'starScore': limits_for(wins, record['levelTargetInfos'][0]['type'])}
    three = sum(stars(score, found['starScore']) == 3 for _, score, *_ in wins) / len(wins)
    line = f'{level:5} {len(wins) / len(usual):6.0%} {three:8.0%} {lead(wins, found["starScore"]):7.1f}'
    if slow := slow_seeds and play(level, slow_seeds, *SLOW):
        part = sum(game[0] for game in slow) / len(slow)
        usually = felt(usual, record)
        most = sum(usually < limit for limit in FELT)  # nobody cries wolf
        found['difficulty'] = max(min(sum(felt(slow, record) < limit for limit in HARDER), most), int(usually < FELT[1]), LEVELS.get(level, {}).get('difficulty', 0))
        line += f' {part:6.0%}'
    print(line, found, flush=True)
    return found


def keep(level, found):
    """In the list, in the level's file and in the sheet."""
    known = json.loads(MEASURED.read_text())
    known[str(level)] = known.get(str(level), {'difficulty': 0}) | found
    rows = [f'  "{level}": {json.dumps(known[level])}' for level in sorted(known, key=int)]
    put(MEASURED, '{\n' + ',\n'.join(rows) + '\n}\n')
    file = HERE / 'Normal' / f'{level}.txt'
    record = read(level) | found
    put(file, (json.dumps(record, separators=(',', ':')) if is_edited(file) else write(record)) + '\n')
    if 'difficulty' in found:
        write_difficulties([level])


if __name__ == '__main__':
    options = argparse.ArgumentParser()
    options.add_argument('--seeds', type=int, default=32)
    options.add_argument('--slow', type=int, default=32)
    options.add_argument('--jobs', type=int, default=8)
    options.add_argument('levels', type=int, nargs='*')
    asked = options.parse_args()
    print('level  wins  3 stars  faster  slow hand')
    with ThreadPoolExecutor(asked.jobs) as pool:
        levels = asked.levels or files_made()
        results = zip(levels, pool.map(lambda level: measure(level, asked.seeds, asked.slow), levels))
        for level, found in results:
            if found:
                keep(level, found)
