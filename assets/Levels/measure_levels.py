#!/usr/bin/env python3
"""Lets the automatic player play levels as two kinds of people do, and writes down what comes of it: the scores for stars and
the difficulty that a level is called by. Run this after the chain or many levels have changed:

    cmake --build --preset check --target balance
    assets/Levels/measure_levels.py [--seeds 16] [--jobs 8] [NUMBER...]      all levels without a number

Stars: of the wins of a usual hand, half bring three. Who was faster has at least as many as who was slower.
Difficulty: by what a slow, clumsy hand wins of its first tries; see HARDER. docs/levels.md says how hard levels should be."""
import argparse, json, subprocess
from concurrent.futures import ThreadPoolExecutor

from make_levels import HERE, files_made, is_edited, read, write, write_difficulties

SLOW = ['--pause', '1.5', '--error', '4']
HARDER = .75, .6, .45  # who wins less than these parts plays a hard, a super hard, an extremely hard level
THREE_STARS = .5       # of all wins
LOWER = .35, .7        # the scores for one star and for two, as parts of that for three

MEASURED = HERE / 'measured.json'


def play(level, seeds, *hand):
    """The games of a level, as (won, score, seconds)."""
    player = max((HERE.parents[1] / 'build').glob('*/balance'), key=lambda file: file.stat().st_mtime)
    result = subprocess.run([player, '--games', '--jobs', '1', '--seeds', str(seeds), *hand, str(level)], capture_output=True, text=True)
    rows = [line.split() for line in result.stdout.splitlines()]
    return [(row[1] == '1', int(row[3]), float(row[5])) for row in rows if len(row) == 8 and 'seed' not in row]


def stars(score, limits):
    return sum(score >= limit for limit in limits)


def lead(wins, limits):
    """How many stars the faster half has more than the slower one, for each win."""
    half = len(wins) // 2
    count = [stars(score, limits) for _, score, _ in sorted(wins, key=lambda win: win[2])]
    return (sum(count[:half]) - sum(count[-half:])) / half if half else 0


def limits_for(wins):
    """The scores for one, two and three stars."""
    scores = sorted(score for _, score, _ in wins)

    def limits(top):
        return [round(part * top / 10) * 10 for part in (*LOWER, 1)]

    def fault(top):  # the order of fast and slow comes first, then how many get three stars
        share = sum(score >= top for score in scores) / len(scores)
        return max(0, -lead(wins, limits(top))), abs(share - THREE_STARS)
    return limits(min((score // 10 * 10 for score in scores), key=fault))


def measure(level, seeds):
    usual, slow = play(level, seeds), play(level, seeds, *SLOW)
    wins = [game for game in usual if game[0]]
    if len(wins) < 2 or not slow:
        return print(f'{level:5} is won too rarely to be measured', flush=True)
    part = sum(game[0] for game in slow) / len(slow)
    found = {'starScore': limits_for(wins), 'difficulty': sum(part < limit for limit in HARDER)}
    three = sum(stars(score, found['starScore']) == 3 for _, score, _ in wins) / len(wins)
    print(f'{level:5} {len(wins) / len(usual):6.0%} {part:5.0%} {three:7.0%} {lead(wins, found["starScore"]):7.1f}   {found}', flush=True)
    return found


def keep(found):
    """In the list, and in the levels' files."""
    known = json.loads(MEASURED.read_text()) | {str(level): values for level, values in found.items()}
    rows = [f'  "{level}": {json.dumps(known[level])}' for level in sorted(known, key=int)]
    MEASURED.write_text('{\n' + ',\n'.join(rows) + '\n}\n')
    for level, values in found.items():
        file = HERE / 'Normal' / f'{level}.txt'
        record = read(level) | values
        file.write_text((json.dumps(record, separators=(',', ':')) if is_edited(file) else write(record)) + '\n')
    write_difficulties()


if __name__ == '__main__':
    options = argparse.ArgumentParser()
    options.add_argument('--seeds', type=int, default=16)
    options.add_argument('--jobs', type=int, default=8)
    options.add_argument('levels', type=int, nargs='*')
    asked = options.parse_args()
    print('level  usual  slow  3 stars  faster')
    with ThreadPoolExecutor(asked.jobs) as pool:
        levels = asked.levels or files_made()
        results = zip(levels, pool.map(lambda level: measure(level, asked.seeds), levels))
        for level, found in results:
            if found:
                keep({level: found})
