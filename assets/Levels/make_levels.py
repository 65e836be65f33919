#!/usr/bin/env python3
"""Makes the game's levels from their descriptions in levels_*.py. It writes Normal/*.txt, LevelPatterns/*.txt, the order of levels
with their worlds, and the sheet of difficulties.

Run it after changing a description: `assets/Levels/make_levels.py 7` writes level 7. You can give several numbers; match3 is the
third match. Without a number it writes all levels, matches and patterns, which takes half a minute. The program `levels` draws
pictures of the levels.

The path of a chain is a smooth line through the points that you give, in units of the world. A phone shows x from -2.7 to 2.7 and y
from -4.8 to 4.8; bars cover the top 1 and the bottom .7 of that. Balls are .45 wide. Where a path crosses another one, or itself, it
gets a bridge, and its later part leads over the bridge. The script complains about paths that are too close to each other, bend too
sharply, or leave the screen.

A chain is written from its head to its tail: O orange, Y yellow, B blue, R red, G green, P purple, W white, S stone, ? a random
colour. "R3" is three red balls, "?3" three balls of one random colour. Words are special balls, as in "R2 cloud grass2 B3"; STYLES in
level_tools.py lists them. "fairy:R" and "diamond:B" say the colour of such a ball, which is random otherwise. "crystal:RB" is red
towards the head of the chain, and blue towards its tail. "R3+ice" is covered with ice; the other covers are vine, chain and snow, and
vines and chains for two layers.
`extraPropInfos=tokens('bomb', 'slow')` puts tokens onto the balls while the level runs.
`mapItems=pictures('Beach_Palm', (1, .5, .4))` puts a palm onto the ground.
`mapItems=eyes((-.6, 1.2, 1.3), (.6, 1.2, 1.3))` draws two eyes, so that the path around them looks like a face.

`bosses=[boss('inky', (0, 2.3))]` sets a boss into the level; BOSS_STYLES lists them all. `gun=[(-1.5, -3), (1.5, -3)]` gives the player
two places for the gun to choose from. With `slides=True` the gun glides between them by itself. With `mines=60` a miner fetches coins for
60 seconds. See `level` in level_tools.py.

The automatic player finds out how fast chains can be, and how many shots a level needs: see tune_levels.py. It also finds the scores for
stars and the difficulties, which measure_levels.py writes into measured.json.

This script never overwrites a level that was saved in the level editor. Such a level is changed only there, and its description here no
longer counts. Only its scores for stars and its difficulty are still written by measure_levels.py. If you have changed a
level's file in a text editor, save the level once in the level editor to protect it, too."""
import ast, csv, importlib, io, json, pathlib, subprocess, sys

from level_tools import *

HERE = pathlib.Path(__file__).parent
MEASURED = HERE / 'measured.json'
LEVELS = {}


def look_for_twins(files):
    """Stops if two levels have the same number. Otherwise Python would keep only the second description, without a warning."""
    places = {}
    for file in files:
        lists = [node.value for node in ast.parse(file.read_text()).body if isinstance(node, ast.Assign) and ast.unparse(node.targets) == 'LEVELS']
        for key in [key for found in lists for key in found.keys]:
            number, place = ast.unparse(key), f'{file.name}, line {key.lineno}'
            if number in places:
                sys.exit(f'There are two levels {number}: {places[number]}, and {place}')
            places[number] = place


described = sorted(HERE.glob('levels_*.py'))
look_for_twins(described)
for file in described:
    LEVELS |= importlib.import_module(file.stem).LEVELS

NEWCOMERS = 10  # up to this level, the balls that rush in after "Ace!" fill only a third of the path

# Pieces of chains, from easy to hard. A level names some of them, and the game picks one of these at random again and again.
PATTERNS = {
    1: 'R3 B3 Y3 R3 B3 Y3',
    2: 'G2 R2 B2 Y2 G2 R2 B2 Y2',
    3: 'R2 Y B2 R Y2 B R2 Y B2 R Y2 B',
    4: 'P2 G R2 P B2 G2 R P2 B G R2 B2',
    5: 'O P Y2 G O2 R P Y B2 O G2 R Y P2 B',
    6: 'R2 W B2 W Y2 W R3 W Y2 W B2 W',
    7: '?3 ?2 ? ?2 ?3 ? ?2 ?3',
    8: 'R2 B3 rocket Y2 R3 G2 B2 Y3',
    9: 'R2 B3 octopus Y2 R3 G2 B2 Y3',
    10: 'R2 B2 Y3 S G2 R3 Y2 B2 S2 G3',
    11: 'R2 B3 Y2+ice R3 G2 B2+ice Y3 G2+ice',
    # For the computed opponents of matches.
    101: 'R4 B4 Y R4 B4 G',
    102: 'G3 R2 G3 B2 G2 Y2',
    103: 'P3 G2 R2 P2 G3 B3',
    104: 'Y3 B2 R2 Y3 B3 G3',
    105: 'B3 R3 Y2 B2 R2 Y2',
    106: 'G3 R2 B2 G3 Y2',
}

# ---- Matches against another player

def dipping(way):
    """Lets a path end a little lower, so that the beast at its end doesn't cover the part of the path above."""
    x, y = way[-1]
    return way[:-2] + [(x, y - .3)]


# These matches take turns, each time in another world. Only the lower half is described; the upper half is its mirror image.
DUELS = [
    lambda: match(dipping(rows([-.75, -1.45, -2.15], side=[2.0, 2.2, 2.2, 1.3], bend=.08)), mixed('RBGY', 12, 2), {4: 100}, (0, -3.3), {101: 100}, target=collect(R=16, B=16), speed=38),
    lambda: match(dipping(rows([-.8, -1.5, -2.2], side=[2.0, 2.2, 2.2, 1.4], tilt=.12)), mixed('RBGY', 12, 2), {2: 100}, (0, -3.3), {106: 50, 2: 50}, target=collect(G=31), speed=44),
    lambda: match(dipping(rows([-.8, -1.5, -2.2], side=[2.0, 2.2, 2.2, 1.3], ripple=.12)), mixed('RBGP', 12, 2), {4: 100}, (0, -3.35), {103: 60, 4: 40}, target=collect(P=25, G=25), speed=38),
    lambda: match(flip(dipping(rows([-.75, -1.45, -2.15], side=[2.0, 2.2, 2.2, 1.3], bend=.1))), mixed('RBGY', 12, 3), {2: 60, 3: 100}, (0, -3.3), {104: 50, 3: 50}, target=collect(Y=25, B=25), speed=38),
    lambda: match(flip(dipping(rows([-.8, -1.5, -2.2], side=[1.9, 2.1, 2.2, 1.2], ripple=.1))), mixed('RBGY', 12, 2), {3: 100}, (0, -3.35), {105: 100}, target=collect(B=30), speed=38),
]
MATCHES = {number: DUELS[(number - 1) % len(DUELS)]() | {'world': list(JOURNEY)[number % len(JOURNEY)]} for number in range(1, 32)}

# ---- The order of the levels

PARTNERS = {number: record['partner'] for number, record in LEVELS.items() if 'partner' in record}
LAST = min(PARTNERS) - 1  # the levels above this one take turns with an earlier level, which each names as its partner
ROUNDS = 19            # how many times a hundred levels follow for players who have won all levels
SHEET = HERE.parents[1] / 'server/content/sheets/Rollix-levels-difficulties-for-all-designers/1713954286.csv'


def files_in_order():
    """The number of the file for each level that the player reaches. The levels that have a partner come once. From then on tens of them
    take turns with the partners of the next ten, which are easier: in each hundred one half is from either. The next hundred has the other
    halves."""
    result = list(range(1, LAST + 1)) + list(PARTNERS)
    for turn in range(1, ROUNDS):
        for place, (number, partner) in enumerate(PARTNERS.items()):
            result.append(partner if (place // 10 + turn) % 2 else number)
    return result


def read(number):
    file = HERE / 'Normal' / f'{number}.txt'
    try:
        return json.loads(file.read_text())
    except ValueError as error:
        sys.exit(f"{file} can't be read: {error}")


def files_made():
    """The numbers of all levels that have a file, also of levels without a description, which were made in the level editor."""
    return sorted(int(file.stem) for file in (HERE / 'Normal').glob('*.txt') if file.stem.isdigit())


def write_difficulties(numbers):
    """Writes the difficulties of these levels into the sheet from which the level editor reads them. Designers write all other cells of
    the sheet, so these stay as they are. The editor finds a level by counting rows, so each level has a row."""
    rows, files, levels = list(csv.reader(io.StringIO(SHEET.read_text()))), files_made(), []
    known = {row[0]: row for row in rows[2:] if row and row[0]}
    for number in range(1, max(files) + 1):
        row = known.get(str(number), [str(number)])
        row += [''] * (3 - len(row))
        if number in numbers or not row[1]:
            row[1] = read(number).get('difficulty', 0) if number in files else 0
        levels.append(row)
    text = io.StringIO()
    csv.writer(text, lineterminator='\n').writerows(rows[:2] + levels + [row for row in rows[2:] if row not in levels])
    put(SHEET, text.getvalue())


def write_order():
    """Writes the files that tell the game the order of the levels, and the world of each."""
    configs = HERE.parent / 'Configs'
    order = dict(enumerate(files_in_order(), 1)) | {number: number for number in files_made()}
    entries = [f'{{"levelIndex": {i}, "levelConfigIndex": {file}}}' for i, file in order.items()]
    lines = ',\n'.join('    ' + ', '.join(entries[i:i + 2]) for i in range(0, len(entries), 2))
    put(configs / 'LevelConfigList.json', '{\n  "levelSortingData": [\n' + lines + '\n  ]\n}\n')

    world_of = {number: read(number)['customBg'] for number in files_made()}
    worlds = [world_of[file] for file in order.values()]
    starts = [i for i, world in enumerate(worlds) if i == 0 or world != worlds[i - 1]]
    ranges = [(f'{{"LevelRange": "{start + 1},{end}"', worlds[start]) for start, end in zip(starts, starts[1:] + [len(worlds)])]
    lists = {'listMainUI': [f'{span}, "Sprite": "Home/Island/{world}"}}' for span, world in ranges],
             'listIngame': [f'{span}, "MapStyle": "{world if world in ("Machine", "Joker") else world + "1"}"}}' for span, world in ranges]}
    put(configs / 'GameBackgroundConfig.json', '{\n' + ',\n'.join(
        f'  "{name}": [\n    ' + ',\n    '.join(rows) + '\n  ]' for name, rows in lists.items()) + '\n}\n')


def wanted(words):
    """The numbers of the levels and of the matches that the command line names, or all of them if it names none."""
    levels, matches = [], []
    for word in words:
        digits = word.removeprefix('match')
        if not digits.isdigit():
            sys.exit('make_levels.py [NUMBER...] [matchNUMBER...]')
        number = int(digits)
        if digits != word:
            if number not in MATCHES:
                sys.exit(f'There is no match {number}: they are numbered from 1 to {max(MATCHES)}')
            matches.append(number)
        elif number in LEVELS:
            levels.append(number)
        elif number in files_made():
            print(f'Level {word} was made in the level editor and stays as it is: it has no description here.')
        else:
            sys.exit(f'There is no level {word}. Describe it in one of the files levels_*.py, or save it in the level editor.')
    return (levels, matches) if words else (list(LEVELS), list(MATCHES))


def save(folder, number, record):
    file = HERE / folder / f'{number}.txt'
    file.parent.mkdir(exist_ok=True)
    if is_edited(file):
        print(f'{folder}/{file.name} was made in the level editor and stays: delete the file to write it from its description')
        return
    put(file, write(record) + '\n')
    for fault in faults(record) if folder == 'Normal' else []:
        print(f'level {number} {fault}')


def made(number):
    """The content of a level's file, from its description and from measured.json."""
    record = dict(LEVELS[number])
    record.pop('partner', None)
    for info in record['pathInfos'] if number <= NEWCOMERS else ():
        info['aceCount'] = round(way_of(info) / 3 / .45)
    return finish(number, record, PATTERNS) | json.loads(MEASURED.read_text()).get(str(number), {})


def redraw(numbers):
    """Draws the pictures of these levels again that fill the outline of a path, because the path may have moved."""
    painted = [str(number) for number in numbers if any(item['spriteName'].startswith('Shape_') for item in LEVELS[number]['mapItems'])]
    for script in ('make_shapes.py', 'make_mosaics.py') if painted else ():
        subprocess.run([sys.executable, HERE.parent / 'Art' / script, *painted], check=True)


if __name__ == '__main__':
    only, matches = wanted(sys.argv[1:])
    if not sys.argv[1:]:
        print(f'Writing {len(only)} levels and {len(matches)} matches …', flush=True)
    for number in matches:
        save('Pvp', number, finish(number, MATCHES[number], PATTERNS))
    for number, text in PATTERNS.items():
        if sys.argv[1:] and (HERE / 'LevelPatterns' / f'{number}.txt').exists():
            continue  # only some levels were asked for, and this pattern has its file already
        save('LevelPatterns', number, {'id': number, 'ballList': chain(text)})
    for number in only:
        save('Normal', number, made(number))
    write_order()
    write_difficulties(only)
    redraw(only)
