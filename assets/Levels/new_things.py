#!/usr/bin/env python3
"""Lists in which level players meet each thing for the first time: special balls, covers, tokens, and things on the path of a chain, such as
tunnels. It also complains if too many new things come at once, if a new thing comes back too late, or if nothing new comes for a long
time; docs/levels.md has the rule. `new_things.py ghost` lists all levels with ghosts."""
import sys

sys.dont_write_bytecode = True
from level_tools import BRIDGE, COVERS, DRILL, SNOWMAN, STYLES, TOKENS, TUNNEL
from make_levels import PATTERNS, chain, files_made, read

AT_ONCE, IN_TEN = 2, 4
BACK, APART = 10, 15   # a new thing comes back within so many levels, and the next new thing comes within so many
UNTIL = 190            # from this level on, nothing new has to come
WAYS = {BRIDGE: 'bridge', TUNNEL: 'tunnel', SNOWMAN: 'snowman', DRILL: 'drill'}
SINGLE = {'drill', 'snowman'}  # these two may come back later than other things
BALLS = {style: {'S': 'stone'}.get(word, word) for word, style in STYLES.items() if (len(word) > 1 or word == 'S') and word != 'coin'}
COVER = {number: f'+{word}' for word, number in COVERS.items()}


def things_in(level):
    found = {WAYS[a['style']] for a in level['adornmentInfos'] if a['style'] in WAYS}
    found |= {f'{TOKENS[token["type"]]} token' for token in level.get('extraPropInfos', [])}
    for path in level['pathInfos']:
        balls = path['fixedBalls'] + path.get('fixedBallInfos', []) + path.get('fixedBallInfos_2', [])
        balls += [ball for act in path.get('centerFixedBallInfos', []) for ball in act['fixedBallInfos']]
        balls += [ball for item in path.get('patternInfo', {}).get('patternIds', []) for ball in chain(PATTERNS[item['patternId']])]
        found |= {BALLS[ball['style']] for ball in balls if ball['style'] in BALLS} | {COVER[ball['obstacle']] for ball in balls if 'obstacle' in ball}
        found |= {'portal'} if len(path['nodeGroups']) > 1 else set()
    return found | ({'two chains'} if len(level['pathInfos']) > 1 else set())


def levels_of_things():
    places = {}
    for number in files_made():
        for thing in sorted(things_in(read(number))):
            places.setdefault(thing, []).append(number)
    return places


def faults(places):
    first = {}
    for thing, (number, *more) in places.items():
        first.setdefault(number, []).append(thing)
        if thing not in SINGLE and (not more or more[0] > number + BACK):
            yield f'{thing} comes with level {number}, and is back only with {more[0] if more else "none"}'
    for number, things in first.items():
        if len(things) > AT_ONCE:
            yield f'level {number} brings {len(things)} new things: {", ".join(things)}'
    for start in range(1, UNTIL, 10):
        count = sum(len(first.get(number, [])) for number in range(start, start + 10))
        if count > IN_TEN:
            yield f'{start} to {start + 9} bring {count} new things'
    news = sorted(first)
    for before, after in zip(news, news[1:] + [UNTIL]):
        if after > before + APART:
            yield f'nothing new comes between {before} and {after}'


if __name__ == '__main__':
    places = levels_of_things()
    if words := ' '.join(sys.argv[1:]):
        print(*places.get(words, [f'No level has "{words}". There are:', ', '.join(places)]))
        raise SystemExit
    for start in range(1, UNTIL + 10, 10):
        news = sorted((levels[0], thing) for thing, levels in places.items() if start <= levels[0] < start + 10)
        print(f'{start:3} to {start + 9}:', ', '.join(f'{thing} {number}' for number, thing in news) or 'nothing')
    for fault in faults(places):
        print(fault)
