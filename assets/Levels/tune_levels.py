#!/usr/bin/env python3
"""Makes levels as hard as they should be. For each level it finds the speed of the chains, and the number of balls that have rolled in
when play begins, and writes both into the level's description. The player must see a chain coming. So it runs as fast as a slow player can
just manage, and slows down where the danger begins. If a level is too hard, its chain begins with fewer balls before it becomes very slow.

    cmake --build --preset check --target balance
    assets/Levels/tune_levels.py [--jobs 8] [NUMBER...]

The trials use copies, so a level changes only once good values are found. Levels that were saved in the level editor never change. The
lists below say how hard each level should be. Without numbers the script takes all levels from 10 on. With --shots it only finds the number
of shots for levels that count them, and leaves the speeds as they are. It leaves out levels with a boss or a miner, and those of PACED, whose
idea depends on their speed. No level becomes much faster in one run: play it yourself before you run the script again. Run measure_levels.py
afterwards."""
import argparse, pathlib, re, shutil, subprocess, tempfile
from concurrent.futures import ThreadPoolExecutor

from level_tools import CREEPS, DANGER, danger_from, way_of
from make_levels import HERE, LEVELS, files_made, is_edited, put, read, write
from measure_levels import ORDINARY, SLOW, play, player

# Each ten levels become harder towards their end: first comes a hard level, from level 71 on also a very hard one, and then the hardest,
# the summit. In level 99 the summit is a fight against a boss.
SUMMITS = {29, 36, 47, 58, 67, 77, 88, 99, 108, 118, 128, 136, 149, 154, 167, 178, 187, 195, 198, 208, 217}
VERY_HARD = {84, 96, 106, 114, 123, 133, 145, 158, 163, 175, 184, 192, 210, 214}
HARD = {24, 39, 44, 52, 63, 74, 85, 93, 104, 112, 125, 138, 143, 152, 156, 170, 173, 182, 203, 212}
# The part of their games that a slow player and an ordinary player should win: first at level 20, then in the last levels.
SHARES = {'summit': ((.36, .6), (.22, .45)), 'very hard': ((.46, .68), (.4, .6)), 'hard': ((.62, .79), (.52, .7)),
          'light': ((.94, .99), (.88, .95)), 'plain': ((.86, .95), (.7, .85))}
FASTEST = 80, 36, 30    # the highest speed in units per hundred seconds, with one chain, two, and more: the player must have time to see a pair and hit it
PACED = {43, 46, 95}  # pictures roll in slowly, a shoal darts about
RISE = 1.4              # a chain becomes at most so many times as fast in one run
BEGINNERS = 40          # up to this level, levels are easier and slower than SHARES and FASTEST say, and the first ones most of all
TRIALS = ((1, 1.2), (1, 1), (.75, 1), (1, .8), (.55, 1), (.75, .8), (.55, .8), (.75, .65), (.55, .65), (.4, .8), (.4, .65), (.3, .65))  # speed, start
STEEPER = (2.4, 1.1), (2, 1), (1.6, 1.1), (1.6, 1), (1.3, 1.15), (1.3, 1)  # tried first if the level should be hard
SPARE = 1.08            # the level gives so many times the shots with which an ordinary player wins nine of ten wins, or a slow one two of three
LOOK = 20               # so many seconds must pass before the level is lost without a shot
FEWEST = 12             # a chain never begins with fewer balls than this because of a trial
ASIDE = tempfile.TemporaryDirectory(prefix='levels-')  # a copy of the game's assets, in which the levels are changed for trials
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
    """Whether the chains may begin with this part of their balls: they must not begin in danger. If the description lays out the first
    shot, the chain has to begin where it did."""
    if LEVELS[number].get('towerBallInfos') and part != 1:
        return False
    return part <= 1 or all(begins(info['startCount'], part) * .45 < .66 * way_of(info) for info in record['pathInfos'])


def wins(number, seeds, hand):
    games = play(number, seeds, *TRIED, *hand)
    return sum(game[0] for game in games) / max(1, len(games))


def time_to_look(number):
    """How many seconds pass until the level is lost if the player never shoots."""
    result = subprocess.run([player(), *TRIED, '--jobs', '1', '--seeds', '1', str(number), str(number)], capture_output=True, text=True, check=True)
    row = next(line.split() for line in result.stdout.splitlines() if line.split()[:1] == [str(number)])
    return int(row[-2] if row[-1] == '!' else row[-1])


def wanted(number):
    kinds = {'summit': SUMMITS, 'very hard': VERY_HARD, 'hard': HARD, 'light': {1, *(summit + 1 for summit in SUMMITS)}}
    kind = next((kind for kind, levels in kinds.items() if number in levels), 'light' if number % 10 == 1 else 'plain')
    return [first + (last - first) * max(0, number - 20) / 200 for first, last in zip(*SHARES[kind])]


def tuned(number):
    """The best speed, the part of the balls to begin with, the shots to give, and the part of the games that slow, ordinary and good
    players win then. None if the level has to stay as it is."""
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
        # Trials go from fast to slow, so the first one that is easy enough is the fastest.
        best = max(best, (min(shares[0] - slow, shares[1] - ordinary, shares[2] - ordinary), trial, shares))
        if best[0] >= -.05:
            break
    if len(best) == 1:
        return None
    _, (speed, part), shares = best
    return speed, part, shots_for(number, changed(record, speed, part)), shares


def shots_for(number, record):
    """How many shots the level should give: few enough to make the player think before each. Returns 0 if the number has to stay as it is.
    That goes for levels with coins as their goal, too, since their shots decide how many coins there are to get."""
    if not record['stepLimit'] or record['levelTargetInfos'][0]['type'] == 4:
        return 0
    try_out(number, record | {'stepCount': 400})
    needed = []
    for hand, part in (ORDINARY, .9), (SLOW, .67):
        shots = sorted(game[3] for game in play(number, 20, *TRIED, *hand) if game[0])
        needed.append(shots[int(part * len(shots))] if shots else 0)
    return round(max(needed) * SPARE) or record['stepCount']


def settle(number, shots, speed=None, part=1):
    """Writes the new values into the level's file and description, unless a designer has saved the level in the editor meanwhile."""
    file = HERE / 'Normal' / f'{number}.txt'
    if is_edited(file):
        return print(f'{number:5} was saved in the level editor meanwhile and stays', flush=True)
    record = changed(read(number), speed, part) if speed else read(number)
    describe(number, shots, speed, part)
    put(file, write(record | ({'stepCount': shots} if shots else {})) + '\n')


def describe(number, shots, speed=None, part=1):
    """Writes the new values into the level's description. `start` of a spiral is an angle, and no number of balls, so it stays."""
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
