#!/usr/bin/env python3
"""Finds the scores for stars and the difficulty of levels, and writes them into the levels. For that the automatic player plays each
level many times: as an ordinary player, and as a slow one who aims badly. Run this after many levels, or the rules for chains, have
changed:

    cmake --build --preset check --target balance
    assets/Levels/measure_levels.py [--seeds 32] [--slow 32] [--jobs 8] [NUMBER...]      these levels, or all of them

--seeds is the number of games of the ordinary player, and --slow that of the slow one. With --slow 0 the difficulties stay as they are.

Stars: half the wins of the ordinary player bring three stars. Fast wins bring at least as many stars as slow ones.
Difficulty: it depends on how many games the slow player wins; see HARDER. A win in which the chain almost reached the hole counts less.
People notice difficulties that the automatic player doesn't. So a designer who has tried a level can write `difficulty=2` into its
description: then the level is called super hard at least.
docs/levels.md says how hard levels should be."""
import argparse, json, subprocess
from concurrent.futures import ThreadPoolExecutor

from make_levels import HERE, LEVELS, MEASURED, files_made, is_edited, put, read, write, write_difficulties

ORDINARY = ['--pause', '1', '--error', '2.5']
SLOW = ['--pause', '1.5', '--error', '4']
HARDER = .55, .42, .3  # a level is hard, super hard or extremely hard if the slow player wins less than this part of the games
FELT = .75, .68, .56    # and only if the ordinary player also wins less than this part
NARROW = .8, 1          # how far the chain came in the last third of a game, as a part of its path: between these two a win counts less and less, down to half
THREE_STARS = .5       # the part of all wins that brings three stars
LOWER = .35, .7        # the scores for one star and for two, as parts of the score for three
CALM = .2, .45         # the same for levels in which the player has to hold out, or fights a boss: there a good player may shoot less, and score less
GIVEN = 1, 4           # types of goals (see levelTargetInfos) of levels that end when the time or the shots are used up


def player():
    return max((HERE.parents[1] / 'build').glob('*/balance'), key=lambda file: file.stat().st_mtime)


def play(level, seeds, *hand):
    """The games of a level, as (won, score, seconds, shots, how far the chain came in its last third)."""
    result = subprocess.run([player(), '--games', '--jobs', '1', '--seeds', str(seeds), *hand, str(level)], capture_output=True, text=True, check=True)
    rows = [line.split() for line in result.stdout.splitlines()]
    return [(row[1] == '1', int(row[3]), float(row[5]), int(row[4]), float(row[8])) for row in rows if len(row) == 15 and 'seed' not in row]


def felt(games, record):
    """The part of the games that was won. Wins with the chain close to the hole count less, as they feel less like a win. In endless
    levels chains run through the hole all the time, so there each win counts fully."""
    def hair(late):
        return 0 if record.get('endless') else max(0, late - NARROW[0]) / (NARROW[1] - NARROW[0])
    return sum(won * (1 - hair(late) / 2) for won, *_, late in games) / len(games)


def stars(score, limits):
    return sum(score >= limit for limit in limits)


def lead(wins, limits):
    """How many stars more a fast win brings than a slow one, on average. Fast wins are the faster half."""
    half = len(wins) // 2
    count = [stars(score, limits) for _, score, *_ in sorted(wins, key=lambda win: win[2])]
    return (sum(count[:half]) - sum(count[-half:])) / half if half else 0


def limits_for(wins, goal):
    """The scores for one, two and three stars. If the level gives the time or the shots, it doesn't matter how fast the player was."""
    scores = sorted(score for _, score, *_ in wins)

    def limits(top):
        return [round(part * top / 10) * 10 for part in (*(CALM if goal in (1, 2) else LOWER), 1)]

    def fault(top):  # first of all, slow wins must not bring more stars than fast ones; then the part with three stars counts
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
        most = sum(usually < limit for limit in FELT)  # no level is called hard if ordinary players win it easily
        found['difficulty'] = max(min(sum(felt(slow, record) < limit for limit in HARDER), most), int(usually < FELT[1]), LEVELS.get(level, {}).get('difficulty', 0))
        line += f' {part:6.0%}'
    print(line, found, flush=True)
    return found


def keep(level, found):
    """Writes what was found into measured.json, into the level's file, and into the sheet of difficulties."""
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
    print('level  wins  3 stars  faster  slow player')
    with ThreadPoolExecutor(asked.jobs) as pool:
        levels = asked.levels or files_made()
        results = zip(levels, pool.map(lambda level: measure(level, asked.seeds, asked.slow), levels))
        for level, found in results:
            if found:
                keep(level, found)
