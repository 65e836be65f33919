#!/usr/bin/env python3
"""Finds out how fast a level's chains can run, and how far along they can begin, for it to be as hard as it should be, and writes
both into its description. A chain has to be seen coming: it runs as fast as a slow hand can just bear, creeps where the danger
begins, and begins closer to its gate rather than crawl all the way.

    cmake --build --preset check --target balance
    assets/Levels/tune_levels.py [--jobs 8] [NUMBER...]

It tries that on copies: the levels change only once it has found something, and those that were saved in the level editor never do.
How hard they should be stands in the lists below. Without numbers it takes all levels. With --shots only counted shots are found anew, and
speeds stay. Fights, miners' minutes and levels whose idea hangs on their pace have speeds of their own, and no level becomes much
faster at one go: play it by hand before the next. measure_levels.py has to follow."""
import argparse, pathlib, re, shutil, subprocess, tempfile
from concurrent.futures import ThreadPoolExecutor

from level_tools import CREEPS, DANGER, danger_from, way_of
from make_levels import HERE, LEVELS, files_made, is_edited, put, read, write
from measure_levels import ORDINARY, SLOW, play, player

# The climb of each ten: a hard level, from 71 on a very hard one, and a summit, which is a fight in 99.
SUMMITS = {29, 36, 47, 59, 69, 78, 88, 99, 108, 118, 128, 136, 149, 154, 167, 178, 187, 195, 198, 208, 217}
VERY_HARD = {84, 96, 106, 114, 123, 133, 145, 158, 163, 175, 184, 192, 210, 214}
HARD = {24, 39, 44, 52, 63, 74, 85, 93, 104, 112, 125, 138, 143, 152, 156, 170, 173, 182, 203, 212}
# What a slow hand wins, and an ordinary one: at level 20 and in the last levels.
SHARES = {'summit': ((.36, .6), (.22, .45)), 'very hard': ((.46, .68), (.4, .6)), 'hard': ((.62, .79), (.52, .7)),
          'light': ((.94, .99), (.88, .95)), 'plain': ((.86, .95), (.7, .85))}
FASTEST = 80, 36, 30    # units in a hundred seconds, with one chain, two, and more: who sees a pair has to hit it
PACED = {43, 46, 95}  # pictures roll in slowly, a shoal darts about
RISE = 1.4              # so many times as fast as before, at most
BEGINNERS = 40          # up to this level it begins to be as hard and as fast as that
TRIALS = ((1, 1.2), (1, 1), (.75, 1), (1, .8), (.55, 1), (.75, .8), (.55, .8), (.75, .65), (.55, .65), (.4, .8), (.4, .65), (.3, .65))  # speed, start
STEEPER = (2.4, 1.1), (2, 1), (1.6, 1.1), (1.6, 1), (1.3, 1.15), (1.3, 1)  # tried before those where it should be hard
SPARE = 1.08            # shots given for each that an ordinary hand needs in nine of ten games, or a slow one in two of three
LOOK = 20               # seconds that everybody has to look around
FEWEST = 12             # balls at the start, of which no part is taken
ASIDE = tempfile.TemporaryDirectory(prefix='levels-')  # assets as the game has them, with levels to try
TRIED = '--assets', ASIDE.name


def copy_levels():
    for entry in (player().parent / 'assets').iterdir():
        if entry.name != 'Levels':
            pathlib.Path(ASIDE.name, entry.name).symlink_to(entry.resolve())
    shutil.copytree(HERE, pathlib.Path(ASIDE.name, 'Levels'), ignore=shutil.ignore_patterns('*.py', '__pycache__'))


def try_out(number, record):
    put(pathlib.Path(ASIDE.name, 'Levels', 'Normal', f'{number}.txt'), write(record) + '\n')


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
    return part <= 1 or all(begins(info['startCount'], part) * .45 < .66 * way_of(info) for info in record['pathInfos'])


def wins(number, seeds, hand):
    games = play(number, seeds, *TRIED, *hand)
    return sum(game[0] for game in games) / max(1, len(games))


def time_to_look(number):
    """Seconds before it is lost without a shot."""
    result = subprocess.run([player(), *TRIED, '--jobs', '1', '--seeds', '1', str(number), str(number)], capture_output=True, text=True, check=True)
    row = next(line.split() for line in result.stdout.splitlines() if line.split()[:1] == [str(number)])
    return int(row[-2] if row[-1] == '!' else row[-1])


def wanted(number):
    kinds = {'summit': SUMMITS, 'very hard': VERY_HARD, 'hard': HARD, 'light': {1, *(summit + 1 for summit in SUMMITS)}}
    kind = next((kind for kind, levels in kinds.items() if number in levels), 'light' if number % 10 == 1 else 'plain')
    return [first + (last - first) * max(0, number - 20) / 200 for first, last in zip(*SHARES[kind])]


def tuned(number):
    """The best speed and part of the start, the shots to give, and what slow, ordinary and good hands win with them."""
    record = read(number)
    if record.get('bossInfos') or record.get('towerMoveType') == 2 or number in PACED:
        return None
    new = max(0, 1 - number / BEGINNERS)
    slow, ordinary = wanted(number)
    slow, ordinary = slow + (1 - slow) * new / 2, ordinary + (1 - ordinary) * new / 2
    fastest = FASTEST[min(len(record['pathInfos']), 3) - 1] * (1 - .4 * new)
    best = (-9,)
    for share, part in (*(STEEPER if ordinary < .8 else ()), *TRIALS):
        trial = min(round(fastest * share), round(record['ballSpeed'] * RISE)), part
        if not has_room(number, record, part):
            continue
        try_out(number, changed(record, *trial))
        if wins(number, 8, ORDINARY) < ordinary - .3 or time_to_look(number) < LOOK:  # far too hard
            continue
        shares = [wins(number, 24, SLOW), wins(number, 32, ORDINARY), wins(number, 12, [])]
        # The first that is easy enough is the fastest one.
        best = max(best, (min(shares[0] - slow, shares[1] - ordinary, shares[2] - ordinary), trial, shares))
        if best[0] >= -.05:
            break
    if len(best) == 1:
        return None
    _, (speed, part), shares = best
    return speed, part, shots_for(number, changed(record, speed, part)), shares


def shots_for(number, record):
    """As many as make one think before he fires. Treasures are told by their shots, and keep them."""
    if not record['stepLimit'] or record['levelTargetInfos'][0]['type'] == 4:
        return 0
    try_out(number, record | {'stepCount': 400})
    needed = []
    for hand, part in (ORDINARY, .9), (SLOW, .67):
        shots = sorted(game[3] for game in play(number, 20, *TRIED, *hand) if game[0])
        needed.append(shots[int(part * len(shots))] if shots else 0)
    return round(max(needed) * SPARE) or record['stepCount']


def settle(number, shots, speed=None, part=1):
    """Writes them into the level, unless somebody has saved it meanwhile."""
    file = HERE / 'Normal' / f'{number}.txt'
    if is_edited(file):
        return print(f'{number:5} was saved in the level editor meanwhile and stays', flush=True)
    record = changed(read(number), speed, part) if speed else read(number)
    describe(number, shots, speed, part)
    put(file, write(record | ({'stepCount': shots} if shots else {})) + '\n')


def describe(number, shots, speed=None, part=1):
    """Writes them into the level's description. Spirals have a start of their own."""
    for file in HERE.glob('levels_*.py'):
        text = file.read_text()
        if found := re.search(rf'^    {number}: .*?(?=^    (\d+:|#)|^\}})', text, re.M | re.S):
            level = re.sub(r'\bspeed=\d+', f'speed={speed}', found[0], count=1) if speed else found[0]
            if shots:
                level = re.sub(r'\bshots=\d+', f'shots={shots}', level, count=1)
            level = re.sub(r'(spiral\(.*?)?\bstart=(\d+)', lambda m: m[0] if m[1] else f'start={begins(int(m[2]), part)}', level)
            return put(file, text[:found.start()] + level + text[found.end():])


if __name__ == '__main__':
    options = argparse.ArgumentParser()
    options.add_argument('--shots', action='store_true')
    options.add_argument('--jobs', type=int, default=8)
    options.add_argument('levels', type=int, nargs='*', default=[number for number in files_made() if number >= 10])
    asked = options.parse_args()
    levels = [number for number in asked.levels if not is_edited(HERE / 'Normal' / f'{number}.txt')]
    copy_levels()
    if asked.shots:
        with ThreadPoolExecutor(asked.jobs) as pool:
            for number, shots in zip(levels, pool.map(lambda number: shots_for(number, read(number)), levels)):
                if shots:
                    print(f'{number:5} {shots:5}', flush=True)
                    settle(number, shots)
        raise SystemExit
    print('level speed start shots   slow  ordinary  good')
    with ThreadPoolExecutor(asked.jobs) as pool:
        for number, found in zip(levels, pool.map(tuned, levels)):
            if found:
                speed, part, shots, shares = found
                print(f'{number:5} {speed:5} {part:5.0%} {shots or "":5} ' + ' '.join(f'{share:7.0%}' for share in shares), flush=True)
                settle(number, shots, speed, part)
