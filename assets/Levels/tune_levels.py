#!/usr/bin/env python3
"""Finds out how fast a level's chains can run, and how far along they can begin, for it to be as hard as it should be, and writes
both into its description. A chain has to be seen coming: it runs as fast as a slow hand can just bear, creeps where the danger
begins, and begins closer to its gate rather than crawl all the way.

    cmake --build --preset check --target balance
    assets/Levels/tune_levels.py [--jobs 8] [NUMBER...]

How hard that is stands in the lists below. Without numbers it takes all levels. With --shots only counted shots are found anew, and
speeds stay. Fights and miners' minutes have speeds of their own. measure_levels.py has to follow."""
import argparse, re
from concurrent.futures import ThreadPoolExecutor

from level_tools import CREEPS, DANGER, danger_from, length, line, points_of
from make_levels import HERE, LEVELS, is_edited, read, write
from measure_levels import ORDINARY, SLOW, play

# The climb of each ten: one summit, which is often the fight at its end, and one hard level before it.
SUMMITS = {29, 39, 49, 59, 69, 78, 88, 98, 108, 128, 139, 149, 158, 167, 178, 187, 208}
HARD = {18, 23, 36, 47, 52, 63, 74, 85, 93, 96, 106, 114, 118, 125, 135, 147, 154, 163, 175, 184, 195, 199, 205, 206, 212, 214, 219}
# What a slow hand wins, and an ordinary one.
SUMMIT, STEEP, LIGHT = (.36, .62), (.62, .79), (.94, .99)
PLAIN = (.85, .95), (.72, .87)  # of the first levels, and of the last ones
FASTEST = 64, 42, 32    # units in a hundred seconds, with one chain, two, and more: who sees a pair has to hit it
BEGINNERS = 40          # up to this level it begins to be as hard and as fast as that
TRIALS = ((1, 1.2), (1, 1), (.75, 1), (1, .8), (.55, 1), (.75, .8), (.55, .8), (.75, .65), (.55, .65), (.4, .8), (.4, .65), (.3, .65))  # speed, start
STEEPER = (2, 1), (1.6, 1.1), (1.6, 1), (1.3, 1.15), (1.3, 1)  # tried before those, for a summit
SPARE = 1.08            # shots given for each that an ordinary hand needs in nine of ten games, or a slow one in two of three
FEWEST = 12             # balls at the start, of which no part is taken


def changed(record, speed, part):
    near = max(1, int(speed * max(CREEPS, record['nearSpeed'] / record['ballSpeed'])))
    paths = []
    for info in record['pathInfos']:
        info = info | {'startCount': begins(info['startCount'], part)}
        paths.append(info | {'dangerLength': danger_from(info, near, DANGER[0])})
    return record | {'ballSpeed': speed, 'nearSpeed': near, 'pathInfos': paths}


def begins(start, part):
    return max(FEWEST, round(start * part)) if start > FEWEST else start


def has_room(number, record, part):
    """Whether a chain that begins farther along stays out of danger. Where the first shot is laid it begins where it did."""
    if LEVELS[number].get('towerBallInfos') and part != 1:
        return False
    ways = [sum(length(line(points_of(group))) for group in info['nodeGroups']) for info in record['pathInfos']]
    return part <= 1 or all(begins(info['startCount'], part) * .45 < .66 * way for info, way in zip(record['pathInfos'], ways))


def wins(number, seeds, hand):
    games = play(number, seeds, *hand)
    return sum(game[0] for game in games) / max(1, len(games))


def wanted(number):
    if number in SUMMITS or number in HARD:
        return SUMMIT if number in SUMMITS else STEEP
    if number % 10 == 1 or number - 1 in SUMMITS:
        return LIGHT
    return [first + (last - first) * number / 220 for first, last in zip(*PLAIN)]


def tuned(number):
    """The best speed and part of the start, the shots to give, and what slow, ordinary and good hands win with them."""
    file, record = HERE / 'Normal' / f'{number}.txt', read(number)
    if record.get('bossInfos') or record.get('towerMoveType') == 2 or is_edited(file):
        return None
    new = max(0, 1 - number / BEGINNERS)
    slow, ordinary = wanted(number)
    slow, ordinary = slow + (1 - slow) * new / 2, ordinary + (1 - ordinary) * new / 2
    fastest = FASTEST[min(len(record['pathInfos']), 3) - 1] * (1 - .4 * new)
    best = (-9,)
    for share, part in (*(STEEPER if ordinary < .85 else ()), *TRIALS):
        trial = round(fastest * share), part
        if not has_room(number, record, part):
            continue
        file.write_text(write(changed(record, *trial)) + '\n')
        if wins(number, 8, ORDINARY) < ordinary - .3:  # far too hard
            continue
        shares = [wins(number, 24, SLOW), wins(number, 32, ORDINARY), wins(number, 12, [])]
        # The first that is easy enough is the fastest one.
        best = max(best, (min(shares[0] - slow, shares[1] - ordinary, shares[2] - ordinary), trial, shares))
        if best[0] >= -.05:
            break
    if len(best) == 1:
        file.write_text(write(record) + '\n')
        return None
    _, (speed, part), shares = best
    record = changed(record, speed, part)
    file.write_text(write(record) + '\n')
    return speed, part, shots_for(number, record), shares


def shots_for(number, record):
    """As many as make one think before he fires. Treasures are told by their shots, and keep them."""
    if not record['stepLimit'] or record['levelTargetInfos'][0]['type'] == 4:
        return 0
    file = HERE / 'Normal' / f'{number}.txt'
    file.write_text(write(record | {'stepCount': 400}) + '\n')
    needed = []
    for hand, part in (ORDINARY, .9), (SLOW, .67):
        shots = sorted(game[3] for game in play(number, 20, *hand) if game[0])
        needed.append(shots[int(part * len(shots))] if shots else 0)
    result = round(max(needed) * SPARE) or record['stepCount']
    file.write_text(write(record | {'stepCount': result}) + '\n')
    return result


def describe(number, shots, speed=None, part=1):
    """Writes them into the level's description. Spirals have a start of their own."""
    for file in HERE.glob('levels_*.py'):
        text = file.read_text()
        if found := re.search(rf'^    {number}: .*?(?=^    (\d+:|#)|^\}})', text, re.M | re.S):
            level = re.sub(r'\bspeed=\d+', f'speed={speed}', found[0], count=1) if speed else found[0]
            if shots:
                level = re.sub(r'\bshots=\d+', f'shots={shots}', level, count=1)
            level = re.sub(r'(spiral\(.*?)?\bstart=(\d+)', lambda m: m[0] if m[1] else f'start={begins(int(m[2]), part)}', level)
            return file.write_text(text[:found.start()] + level + text[found.end():])


if __name__ == '__main__':
    options = argparse.ArgumentParser()
    options.add_argument('--shots', action='store_true')
    options.add_argument('--jobs', type=int, default=8)
    options.add_argument('levels', type=int, nargs='*', default=range(10, len(list((HERE / 'Normal').iterdir())) + 1))
    asked = options.parse_args()
    if asked.shots:
        with ThreadPoolExecutor(asked.jobs) as pool:
            for number, shots in zip(asked.levels, pool.map(lambda number: shots_for(number, read(number)), asked.levels)):
                if shots:
                    print(f'{number:5} {shots:5}', flush=True)
                    describe(number, shots)
        raise SystemExit
    print('level speed start shots   slow  ordinary  good')
    with ThreadPoolExecutor(asked.jobs) as pool:
        for number, found in zip(asked.levels, pool.map(tuned, asked.levels)):
            if found:
                speed, part, shots, shares = found
                print(f'{number:5} {speed:5} {part:5.0%} {shots or "":5} ' + ' '.join(f'{share:7.0%}' for share in shares), flush=True)
                describe(number, shots, speed, part)
