#!/usr/bin/env python3
"""Writes Normal/*.txt and LevelPatterns/*.txt from short descriptions. Run it after changing one: assets/Levels/make_levels.py

A path is drawn through its points, in hundreds of pixels: the screen shows x from -5.4 to 5.4 and y from -9.6 to 9.6, of
which the bars need the top 2 and the bottom 1.5. Balls are 0.9 wide, so leave 1.6 between two parts of a path.
A chain is written from its head: O orange, Y yellow, B blue, R red, G green, P purple, W white; "R3" is three reds."""
import json, math, pathlib, re

UNIT = .5           # of the world, for a hundred pixels
SCALE = 8533 * UNIT  # level units
COLORS = 'OYBRGPW'
DANGER = .8  # part of the path where it begins


def nodes_of(points):
    """A smooth line through points: each point with the handles before and behind it."""
    nodes = [points[0]]
    for i in range(len(points) - 1):
        a, b = points[i], points[i + 1]
        before = points[i - 1] if i > 0 else a
        after = points[i + 2] if i + 2 < len(points) else b
        length = math.dist(a, b)

        def handle(at, back, front, sign):
            span = math.dist(back, front) or 1
            return tuple(at[k] + sign * (front[k] - back[k]) / span * length / 3 for k in (0, 1))
        nodes += [handle(a, before, b, 1), handle(b, a, after, -1), b]
    return nodes


def place(nodes, section, t):
    a, b, c, d = nodes[section * 3:section * 3 + 4]
    return tuple((1 - t)**3 * a[k] + 3 * (1 - t)**2 * t * b[k] + 3 * (1 - t) * t * t * c[k] + t**3 * d[k] for k in (0, 1))


def line(nodes, steps=40):
    return [place(nodes, s, t / steps) for s in range((len(nodes) - 1) // 3) for t in range(steps)] + [nodes[-1]]


def length(nodes):
    at = line(nodes)
    return sum(math.dist(a, b) for a, b in zip(at, at[1:]))


def chain(text):
    """The file lists balls from the tail: the last one enters first."""
    balls = [COLORS.index(c) for c, n in re.findall(r'([OYBRGPW])(\d*)', text) for _ in range(int(n or 1))]
    return balls[::-1]


def balls_of(styles):
    return [{'style': s, 'clearStyle': s} for s in styles]


def path(points, balls, start=12):
    nodes = nodes_of(points)
    styles = chain(balls)
    return {
        'fixedBalls': balls_of(styles),
        'nodeGroups': [{'nodeInfos': [{'x': int(x * SCALE), 'y': int(y * SCALE)} for x, y in nodes]}],
        'ballInfos': [{'style': s} for s in sorted(set(styles))],
        'startCount': start,
        'dangerLength': round(DANGER * length(nodes) * UNIT, 1),
    }


def level(paths, stars, target=None, gun=(0, -6), speed=40, shots=0, **more):
    return {
        'mapStyle': 35, 'stepCount': shots, 'stepLimit': shots > 0, 'ballSpeed': speed, 'nearSpeed': int(speed * .75),
        'starScore': stars, 'levelTargetInfos': target or [{'type': 0}], 'pathInfos': paths,
        'towerInfos': [{'x': int(gun[0] * SCALE), 'y': int(gun[1] * SCALE)}], 'gunStartAngle': 90, **more}


LEVELS = {
    # Three colours in long runs, on one big S.
    1: level([path([(-3.7, 6.5), (0, 6.9), (3.2, 6.4), (4.1, 5.1), (3.0, 3.9), (0, 3.9), (-3.1, 3.6), (-4.1, 2.3), (-3.0, 1.1),
                    (0, 1.1), (3.0, .8), (4.1, -.5), (3.0, -1.7), (0, -1.9), (-2.8, -2.4)],
                   'R3 B2 Y3 R2 B3 Y2 R3 Y2 B2 R2 Y3 B3 R2 Y2 B2')],
             stars=[60, 140, 220], speed=36),
    # Shots are counted: look twice before you fire.
    2: level([path([(3.8, 6.6), (1.0, 6.7), (-1.9, 6.5), (-3.9, 5.5), (-3.9, 3.9), (-2.0, 3.3), (.3, 4.0), (2.6, 4.0), (3.9, 2.7),
                    (3.1, 1.3), (.6, 1.0), (-2.0, 1.4), (-3.9, .5), (-3.8, -1.3), (-1.8, -2.3), (.6, -1.9), (3.0, -2.4)],
                   'B2 R2 G3 B2 Y2 R3 G2 Y2 B2 R2 Y3 G2 B2 R2 G2 Y2 R2 B3 G2 Y2')],
             stars=[80, 180, 300], shots=35),
}

# Runs of balls that levels draw from by chance, from easy to hard.
PATTERNS = {
    1: 'R3 B3 Y3 R3 B3 Y3',
    2: 'G2 R2 B2 Y2 G2 R2 B2 Y2',
    3: 'R2 Y B2 R Y2 B R2 Y B2 R Y2 B',
    4: 'P2 G R2 P B2 G2 R P2 B G R2 B2',
    5: 'O P Y2 G O2 R P Y B2 O G2 R Y P2 B',
}


def write(value, indent=''):
    """JSON with one line for each thing that is short enough."""
    flat = json.dumps(value)
    if len(indent) + len(flat) <= 126 or not isinstance(value, (dict, list)):
        return flat
    inner = indent + '  '
    if isinstance(value, dict):
        return '{\n' + ',\n'.join(f'{inner}{json.dumps(k)}: {write(v, inner)}' for k, v in value.items()) + f'\n{indent}}}'
    rows, row = [], ''
    for item in value:
        text = write(item, inner)
        if row and ('\n' in text or len(inner) + len(row) + len(text) > 124):
            rows.append(row)
            row = ''
        row += (', ' if row else '') + text
    return '[\n' + ',\n'.join(inner + r for r in rows + [row]) + f'\n{indent}]'


if __name__ == '__main__':
    patterns = {n: {'id': n, 'ballList': balls_of(chain(text))} for n, text in PATTERNS.items()}
    for folder, records in ('Normal', LEVELS), ('LevelPatterns', patterns):
        for number, record in records.items():
            (pathlib.Path(__file__).parent / folder / f'{number}.txt').write_text(write(record) + '\n')
