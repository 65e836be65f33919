"""The tools of make_levels.py: curves, shapes, records, what to watch, and the picture of all levels."""
import json, math, random, re

SCALE = 8533  # level units
COLORS = 'OYBRGPW'
STYLES = {**{c: i for i, c in enumerate(COLORS)}, 'S': 101, '?': 2000}
DANGER = .8        # part of the path where it begins
LANE = .62         # least distance between two parts of a path
GUN_ROOM = 1
LINE, HOLE = .3, .62  # half widths
OVER = 10          # drawing order of what rolls over a bridge
BRIDGE_HALF = .7
SHARPEST = .28     # least radius of a bend


# ---- Curves

def mix(a, b, t):
    return tuple(x + (y - x) * t for x, y in zip(a, b))


def nodes_of(points):
    """The smoothest line through points (its bend has no jumps), each point with the handles before and behind it."""
    n = len(points)
    spans = [math.dist(a, b) for a, b in zip(points, points[1:])]
    slopes = []
    for k in (0, 1):
        rise = [(b[k] - a[k]) / h for a, b, h in zip(points, points[1:], spans)]
        # Equations of the slopes, one for each point: before, own, behind, sum.
        rows = [(0, 2, 1, 3 * rise[0])]
        rows += [(spans[i], 2 * (spans[i - 1] + spans[i]), spans[i - 1], 3 * (spans[i] * rise[i - 1] + spans[i - 1] * rise[i]))
                 for i in range(1, n - 1)]
        rows += [(1, 2, 0, 3 * rise[-1])]
        behind, total = [0], [0]
        for a, b, c, d in rows:
            whole = b - a * behind[-1]
            behind.append(c / whole)
            total.append((d - a * total[-1]) / whole)
        slope = [0] * (n + 1)
        for i in range(n - 1, -1, -1):
            slope[i] = total[i + 1] - behind[i + 1] * slope[i + 1]
        slopes.append(slope)
    nodes = [points[0]]
    for i, (a, b, h) in enumerate(zip(points, points[1:], spans)):
        nodes += [tuple(a[k] + slopes[k][i] * h / 3 for k in (0, 1)), tuple(b[k] - slopes[k][i + 1] * h / 3 for k in (0, 1)), b]
    return nodes


def place(nodes, section, t):
    a, b, c, d = nodes[section * 3:section * 3 + 4]
    return tuple((1 - t)**3 * a[k] + 3 * (1 - t)**2 * t * b[k] + 3 * (1 - t) * t * t * c[k] + t**3 * d[k] for k in (0, 1))


def line(nodes, steps=40):
    return [place(nodes, s, t / steps) for s in range((len(nodes) - 1) // 3) for t in range(steps)] + [nodes[-1]]


def length(at):
    return sum(math.dist(a, b) for a, b in zip(at, at[1:]))


def evenly(at, step=.1):
    """Points of a line at even distances."""
    result, rest = [at[0]], step
    for a, b in zip(at, at[1:]):
        span = math.dist(a, b)
        while span > 0 and rest <= span:
            a = mix(a, b, rest / span)
            result.append(a)
            span, rest = math.dist(a, b), step
        rest -= span
    return result


# ---- Shapes, as points for paths

def flip(points):
    """Seen in a mirror that stands upright."""
    return [(-x, y) for x, y in points]


def half_circle(a, b, way=1):
    """From a to b, with the clock around their middle for way -1."""
    middle, start = mix(a, b, .5), math.atan2(a[1] - b[1], a[0] - b[0])
    radius = math.dist(a, b) / 2
    turns = [start + way * math.pi * part / 4 for part in range(5)]
    return [(middle[0] + radius * math.cos(turn), middle[1] + radius * math.sin(turn)) for turn in turns]


def rows(tops, side=2.2, bend=0, ripple=0, tilt=0):
    """To and fro, row by row, from the upper left. Rows hang through by `bend`, roll in waves or slope down to the right.
    `side` is the half width, or a list: of the start, of each turn and of the end."""
    sides = side if isinstance(side, list) else [side * .92] + [side] * (len(tops) - 1) + [side * .78]
    flat = []
    for i, y in enumerate(tops):
        way = -1 if i % 2 == 0 else 1
        start, end = way * sides[i], -way * sides[i + 1]
        if i > 0:
            start -= way * abs(tops[i - 1] - y) / 2
        if i + 1 < len(tops):
            end += way * abs(y - tops[i + 1]) / 2
        count = round(abs(end - start) / .6)
        flat += [(start + (end - start) * step / count, y) for step in range(count + (i + 1 == len(tops)))]
        if i + 1 < len(tops):
            flat += half_circle((end, y), (end, tops[i + 1]), way if tops[i + 1] < y else -way)[:-1]
    width = max(sides)

    def shaped(x, y):
        part = x / width
        wave = max(-1, min(1, part / .8)) * math.pi * 1.5
        return x, y - bend * (1 - part * part) + ripple * math.sin(wave) - tilt * part
    return [shaped(*point) for point in flat]


def columns(lefts, top, bottom):
    """The same from the upper left, column by column."""
    return [(y, (top + bottom) / 2 - x) for x, y in rows(lefts, (top - bottom) / 2)]


def spiral(middle, outer, inner, turns, start=90, square=1.15, way=-1):
    """Winds from `outer` to `inner`, which are half widths and heights; against the clock with way 1."""
    count = round(turns * 10)
    points = []
    for i in range(count + 1):
        t = i / count
        angle = math.radians(start + way * 360 * turns * t)
        width, height = mix(outer, inner, t)

        def corner(v):  # fuller than an ellipse
            return math.copysign(abs(v)**(1 / square), v)
        points.append((middle[0] + width * corner(math.cos(angle)), middle[1] + height * corner(math.sin(angle))))
    return points


# ---- Chains

def chain(text):
    """The file lists balls from the tail: the last one enters first."""
    balls = [STYLES[c] for c, n in re.findall(r'([A-Z?])(\d*)', text) for _ in range(int(n or 1))]
    return balls[::-1]


def mixed(colors, count, run, seed=1):
    """A chain of `count` balls with runs of `run` balls on average."""
    by = random.Random(f'{colors}{count}{run}{seed}')
    runs, left, last = [], count, ''
    while left > 0:
        last = by.choice([c for c in colors if c != last])
        size = min(left, int(run) + (by.random() < run % 1) + by.choice((-1, 0, 0, 1)) or 1)
        runs.append(f'{last}{size}')
        left -= size
    return ' '.join(runs)


def balls_of(styles):
    return [{'style': s, 'clearStyle': s if s != STYLES['?'] else 0} for s in styles]


def path(curves, balls='', patterns=None, most=0, start=12):
    """`curves`: points, or several lists of points that portals join. After `balls` come `patterns` (number: weight),
    `most` balls of them at most."""
    if isinstance(curves[0], tuple):
        curves = [curves]
    groups = [nodes_of(points) for points in curves]
    styles = chain(balls)
    result = {
        'fixedBalls': balls_of(styles),
        'nodeGroups': [{'nodeInfos': [{'x': int(x * SCALE), 'y': int(y * SCALE)} for x, y in nodes]} for nodes in groups],
        'startCount': start,
        'dangerLength': round(DANGER * sum(length(line(nodes)) for nodes in groups), 1),
    }
    if patterns:
        result['patternInfo'] = {'maxBall': most, 'patternIds': [{'patternId': n, 'weight': w} for n, w in patterns.items()]}
    return result


# ---- Levels

WORLDS = {'Jungle': 36, 'Beach': 35, 'Desert': 3}
THINGS = {
    'Jungle': ['Jungle_Bush', 'Jungle_Mushrooms', 'Jungle_Ruins', 'Jungle_Torch', 'Jungle_Totem'],
    'Beach': ['Beach_Ball', 'Beach_Crab', 'Beach_Parasol', 'Beach_Shell', 'Beach_Star'],
    'Desert': ['Desert_Cactus', 'Desert_Column', 'Desert_Crystal', 'Desert_Jar', 'Desert_Lantern'],
}
BRIDGE, TUNNEL = 1, 2


def collect(**amounts):
    return [{'type': 3, 'subType': STYLES[color], 'value': value} for color, value in amounts.items()]


def survive(seconds):
    return [{'type': 1, 'value': seconds}]


def adornment(style, at, angle, layer):
    return {'x': int(at[0] * SCALE), 'y': int(at[1] * SCALE), 'style': style, 'r': round(math.degrees(angle)), 'layer': layer}


def level(paths, stars, target=None, gun=(0, -3), speed=40, shots=0, tunnels=(), **more):
    """`tunnels` hide the first path at these parts of its length."""
    at = [point for group in paths[0]['nodeGroups'] for point in evenly(line(points_of(group)))]
    covers = [(at[int(part * len(at))], at[int(part * len(at)) + 1]) for part in tunnels]
    return {
        'stepCount': shots, 'stepLimit': shots > 0, 'ballSpeed': speed, 'nearSpeed': int(speed * .75), 'starScore': stars,
        'levelTargetInfos': target or [{'type': 0}], 'pathInfos': paths,
        'adornmentInfos': [adornment(TUNNEL, a, math.atan2(b[1] - a[1], b[0] - a[0]), OVER + 5) for a, b in covers],
        'towerInfos': [{'x': int(gun[0] * SCALE), 'y': int(gun[1] * SCALE)}], 'gunStartAngle': 90,
        'mapItems': [],
        **more}


def finish(number, record, patterns):
    """Adds the world that the level lies in, the colours of its paths, and bridges."""
    world = list(WORLDS)[(number - 1) // 10 % 3]
    record = {'mapStyle': WORLDS[world], 'customBg': world, 'customLine': world, **record}
    for info in record['pathInfos']:
        used = {ball['style'] for ball in info['fixedBalls']}
        used.update(*(chain(patterns[item['patternId']]) for item in info.get('patternInfo', {}).get('patternIds', [])))
        info['ballInfos'] = [{'style': s} for s in sorted(used) if s < len(COLORS)]
    for over, sections, at, angle in crossings(record):
        for section in sections:
            over['nodeInfos'][section * 3]['layer'] = OVER
        record['adornmentInfos'].append(adornment(BRIDGE, at, angle, OVER // 2))
    decorate(number, record)
    return record


def decorate(number, record):
    """Things of its world where a level has the most room."""
    by = random.Random(number)
    names = by.sample(THINGS[record['customBg']], 3)
    taken = [(x, y, LINE) for group in curves_of(record) for x, y in evenly(line(points_of(group)), .2)]
    taken += [(*hole_of(info), HOLE + .1) for info in record['pathInfos']]
    taken += [(*points_of(info['nodeGroups'][0])[0], .7) for info in record['pathInfos']]
    taken += [(g['x'] / SCALE, g['y'] / SCALE, 1.1) for g in record['towerInfos']]
    for name in names:
        places = [(x / 10, y / 10) for x in range(-17, 18) for y in range(-36, 32)]
        room, at = max((min(math.dist(place, (x, y)) - size for x, y, size in taken), place) for place in places)
        if room < .38:
            break
        size = round(min(1, room / .58), 2)
        record['mapItems'].append({'spriteName': name, 'p': {'x': at[0], 'y': at[1], 'z': 0}, 's': {'x': size, 'y': size, 'z': 1}})
        taken.append((*at, 1.2))


def curves_of(record):
    return [group for info in record['pathInfos'] for group in info['nodeGroups']]


def points_of(group):
    return [(node['x'] / SCALE, node['y'] / SCALE) for node in group['nodeInfos']]


def meet(a, b, c, d):
    """Where two pieces of lines cross, as parts of both, or none."""
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = a, b, c, d
    cross = (bx - ax) * (dy - cy) - (by - ay) * (dx - cx)
    if cross == 0:
        return None
    t = ((cx - ax) * (dy - cy) - (cy - ay) * (dx - cx)) / cross
    u = ((cx - ax) * (by - ay) - (cy - ay) * (bx - ax)) / cross
    return (t, u) if 0 <= t < 1 and 0 <= u < 1 else None


def crossings(record):
    """(upper curve, its sections near the bridge, place, angle) of each."""
    steps, lines = 40, [(group, line(points_of(group))) for group in curves_of(record)]
    for i, (_, low) in enumerate(lines):
        for group, high in lines[i:]:
            for k in range(len(high) - 1):
                for j in range(k - 2 if high is low else len(low) - 1):
                    if math.dist(high[k], low[j]) > .3 or not meet(high[k], high[k + 1], low[j], low[j + 1]):
                        continue
                    near = {n // steps for n in range(max(0, k - 60), min(len(high) - 1, k + 60)) if math.dist(high[n], high[k]) < BRIDGE_HALF}
                    angle = math.atan2(high[k + 1][1] - high[k][1], high[k + 1][0] - high[k][0])
                    yield group, near, high[k], angle


def faults(record):
    """What keeps a level from looking or playing well."""
    lines = [evenly(line(points_of(group))) for group in curves_of(record)]
    bridges = [(a['x'] / SCALE, a['y'] / SCALE) for a in record['adornmentInfos'] if a['style'] == BRIDGE]
    guns = [(g['x'] / SCALE, g['y'] / SCALE) for g in record['towerInfos']]
    holes = [hole_of(info) for info in record['pathInfos']]

    def first(text, places):
        place = next(iter(places), None)
        return [f'{text} at {place[0]:.1f},{place[1]:.1f}'] if place else []
    found = first('leaves the screen', (hole for hole in holes if abs(hole[0]) > 2.1))
    found += first('has no room for the gun', (hole for hole in holes for gun in guns if math.dist(hole, gun) < GUN_ROOM + HOLE - LINE))
    for i, a in enumerate(lines):
        found += first('leaves the screen', ((x, y) for x, y in a if abs(x) > 2.3 or y > 3.45 or y < -4))
        found += first('has no room for the gun', (p for p in a for gun in guns if math.dist(p, gun) < GUN_ROOM))
        found += first('bends too sharply', (at for before, at, behind in zip(a, a[1:], a[2:]) if turn(before, at, behind) > .1 / SHARPEST))
        found += first('has no room for the hole', (p for hole in holes for p in a if math.dist(p, hole) < HOLE + LINE
                                                    and all(math.dist(p, end[-1]) > HOLE + LINE + .4 for end in lines)))
        for other in lines[i:]:
            share = other is not a and math.dist(a[-1], other[-1]) < .2
            found += first('has lanes too close', (
                p for j, p in enumerate(a) for k, q in enumerate(other) if math.dist(p, q) < LANE and (other is not a or k - j > 13)
                and not any(math.dist(p, b) < 1.1 for b in bridges) and not (share and math.dist(p, a[-1]) < 1.3)))
    return found


def hole_of(info):
    """The middle of the beast at the end of a path."""
    at = line(points_of(info['nodeGroups'][-1]))
    (ax, ay), (bx, by) = at[-2:]
    span = math.dist(at[-2], at[-1])
    return bx + (bx - ax) / span * .22, by + (by - ay) / span * .22


def turn(a, b, c):
    before, after = math.atan2(b[1] - a[1], b[0] - a[0]), math.atan2(c[1] - b[1], c[0] - b[0])
    return abs((after - before + math.pi) % (2 * math.pi) - math.pi)


# ---- Files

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


# ---- The picture

FILL = dict(zip(COLORS, ('#ff8b17', '#ffd91f', '#1f8cf8', '#ec2338', '#3ec832', '#a03cec', '#f2f4fc')))
GROUND = {'Jungle': '#b8c878', 'Beach': '#fff2cc', 'Desert': '#5a5290'}


def draw(levels):
    """All levels beside each other, with their opening chains."""
    parts = []
    for number, record in levels.items():
        x, y = (number - 1) % 10 * 5.6 + 2.8, (number - 1) // 10 * 10 + 5
        parts.append(f'<g transform="translate({x} {y}) scale(1 -1)"><rect x="-2.7" y="-4.8" width="5.4" height="9.6" fill="{GROUND[record["customBg"]]}"/>'
                     '<rect x="-2.7" y="3.85" width="5.4" height=".95" fill="#24123c" opacity=".7"/>')
        for info in record['pathInfos']:
            lines = [line(points_of(group)) for group in info['nodeGroups']]
            for at in lines:
                track = ' '.join(f'{px:.3f},{py:.3f}' for px, py in at)
                parts.append(f'<polyline points="{track}" fill="none" stroke-linejoin="round" stroke="#8a5a30" stroke-width=".6"/>'
                             f'<polyline points="{track}" fill="none" stroke-linejoin="round" stroke="#e8c890" stroke-width=".48"/>')
            for at in lines[:-1]:
                parts.append(f'<circle cx="{at[-1][0]}" cy="{at[-1][1]}" r=".4" fill="#2aa8ff"/>')
            for at in lines[1:]:
                parts.append(f'<circle cx="{at[0][0]}" cy="{at[0][1]}" r=".4" fill="#8ae0ff"/>')
            balls = [b['style'] for b in info['fixedBalls']]
            for i, (px, py) in enumerate(evenly(lines[0], .45)[:len(balls)]):
                color = COLORS[balls[i]] if balls[i] < len(COLORS) else 'S'
                parts.append(f'<circle cx="{px:.2f}" cy="{py:.2f}" r=".21" fill="{FILL.get(color, "#888")}"/>')
            parts.append(f'<circle cx="{lines[-1][-1][0]}" cy="{lines[-1][-1][1]}" r=".5" fill="#1d0a35"/>')
        for deco in record['adornmentInfos']:
            parts.append(f'<rect x="-.55" y="-.3" width="1.1" height=".6" fill="#94502e" opacity=".8" '
                         f'transform="translate({deco["x"] / SCALE} {deco["y"] / SCALE}) rotate({deco["r"]})"/>')
        for gun in record['towerInfos']:
            parts.append(f'<circle cx="{gun["x"] / SCALE}" cy="{gun["y"] / SCALE}" r=".55" fill="#2c9ef5"/>')
        parts.append(f'<text transform="scale(1 -1)" x="-2.5" y="-4.1" font-size=".7" fill="#fff">{number}</text></g>')
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="1680" height="900" viewBox="0 0 56 30">{"".join(parts)}</svg>'
