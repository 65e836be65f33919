"""The functions with which levels_*.py describe levels: curves, shapes, chains, and the level itself. make_levels.py writes the files, and
`faults` finds what keeps a level from looking or playing well."""
import difflib, json, math, os, pathlib, random, re, sys

SCALE = 8533  # units of a level's file in one unit of the world
COLORS = 'OYBRGPW'


def numbers_of_balls():
    """The numbers of the game's styles of balls, by their names in BallStyle.h."""
    header = pathlib.Path(__file__).parents[2] / 'src/level/balls/BallStyle.h'
    numbers, last = {}, -1
    names = re.search(r'ENUM\(BallStyle,(.*?)\)', re.sub('//.*', '', header.read_text()), re.S)[1]
    for name, number in re.findall(r'(\w+)(?: *= *(-?\d+))?', names):
        numbers[name] = last = int(number) if number else last + 1
    return numbers


# The words that stand for balls in descriptions of levels, and the game's names for these balls.
WORDS = {**dict(zip(COLORS, ['Orange', 'Yellow', 'Blue', 'Red', 'Green', 'Purple', 'White'])), 'S': 'Stone', '?': 'Random',
         'fairy': 'Sprite', 'cloud': 'Cloud', 'sand': 'Sand', 'lava': 'Lava', 'crust': 'Lava2', 'rainbow': 'Discolour',
         'diamond': 'Diamonds', 'bubble': 'Bubble', 'shell': 'Shell', 'crystal': 'Crystall', 'ghost': 'Ghost', 'barrel': 'Barrel',
         'cask': 'Barrel2', 'wisp': 'WhiteCloud', 'thunder': 'Thunder', 'bomb': 'GainBomb', 'rocket': 'GainRocket',
         'grass': 'Grass', 'honey': 'Honeycomb', 'colours': 'ColoursBall', 'ring': 'CircleBall', 'octopus': 'OctopusBall',
         'coin': 'Coin', 'boomerang': 'Bommerang', 'snowman': 'SceneSnow'}
BALLS = numbers_of_balls()
for name in WORDS.values():
    if name not in BALLS:
        sys.exit(f'WORDS in level_tools.py names a ball that BallStyle.h does not have: {name}')
STYLES = {word: BALLS[name] for word, name in WORDS.items()}
TOKENS = ['slow', 'stop', 'back', 'bomb', 'arrows', 'color', 'thunder']
BOSS_STYLES = {'thornback': 0, 'duneking': 1, 'frostpaw': 2, 'cinder': 3, 'inky': 4, 'mole': 5, 'hush': 6, 'stormbird': 7, 'machine': 8, 'cowboy': 9, 'chef': 10,
               'joker': 11, 'earl': 12, 'moose': 13}
COVERS = {'vine': 0, 'vines': 1, 'snow': 2, 'chain': 3, 'chains': 4, 'ice': 5}
DANGER = .72, 8       # where the danger begins: so many seconds before the level is lost, but no later than at this part of the path
CREEPS = .25          # a chain in danger slows down to this part of its speed. In fights it stays faster, because the boss throws things
IN_FIGHTS = .8, .75   # the part of the path, and the part of the speed, in fights against a boss and in matches
MOUTH = .9            # the beast at the end of a path eats a chain that is this close
HEAD = 1               # at first a chain rolls in so many balls farther than `start` says
LANE = .62            # least distance between two parts of a path
SHARPEST = .28        # least radius of a bend
GUN_ROOM = 1
BOSS_ROOM = 1.2, 1.1  # half the width and half the height of a boss, with room for half a lane around it
LINE, HOLE, BRIDGE_HALF, BALL = .3, .62, .7, .2  # half widths
GATE = .52            # half the width of a gate: this much has to be on the screen
DRILL_HALF = .42
WHOLE_BOMB = 24       # if so many balls rush in after "Ace!", that alone fills the player's bomb
NARROWEST = 2.7       # half the width that phones show; the camera moves back for wider levels
LEFT_AND_RIGHT = [(-1.5, -3), (1.5, -3)]  # places for a gun below
OVER = 10             # the layer of balls that roll over a bridge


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


def around(middle, width, height, start, end, count):
    """Points of an ellipse from one angle to another, in degrees."""
    angles = [math.radians(start + (end - start) * i / count) for i in range(count + 1)]
    return [(middle[0] + width * math.cos(a), middle[1] + height * math.sin(a)) for a in angles]


def crests(tops, middles, half=1.72):
    """To and fro like `rows`, but each row is a crest, gentle towards the wind and steep behind."""
    ways = []
    for y, middle in zip(tops, middles):
        way = [(-half, y - .55), ((middle - half) / 2 - .2, y - .2), (middle - .4, y + .32), (middle + .05, y + .4),
               (middle + .55, y), (middle + 1.05, y - .45), (half, y - .55)]
        ways.append(way[::1 if len(ways) % 2 == 0 else -1])
    result = ways[0]
    for way in ways[1:]:
        result = result[:-1] + half_circle(result[-1], way[0], -1 if result[-1][0] > 0 else 1) + way[1:]
    return result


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


def rounded(corners, radius=.4):
    """Straight from corner to corner, each of them rounded: for roofs, stars and stairs. A corner may bring its own radius."""
    places, result = [corner[:2] for corner in corners], [corners[0][:2]]

    def straight_to(end):
        start, count = result[-1], max(1, round(math.dist(result[-1], end) / .6))
        if math.dist(start, end) > .05:
            result.extend(mix(start, end, step / count) for step in range(1, count + 1))
    for corner, before, at, behind in zip(corners[1:], places, places[1:], places[2:]):
        a, b = (math.atan2(other[1] - at[1], other[0] - at[0]) for other in (before, behind))
        between = (b - a + math.pi) % (2 * math.pi) - math.pi
        half = abs(between) / 2
        if half > 1.5:  # no corner
            straight_to(at)
            continue
        least = min(math.dist(at, before), math.dist(at, behind))
        size = min(corner[2] if len(corner) > 2 else radius, .49 * least * math.tan(half))
        far = size / math.sin(half)
        middle = at[0] + far * math.cos(a + between / 2), at[1] + far * math.sin(a + between / 2)
        way = math.copysign(1, between)
        first, sweep = a - way * math.pi / 2, math.pi - 2 * half
        steps = max(2, round(sweep / .6))
        arc = [first - way * sweep * step / steps for step in range(steps + 1)]
        arc = [(middle[0] + size * math.cos(angle), middle[1] + size * math.sin(angle)) for angle in arc]
        straight_to(arc[0])
        result += arc[1:]
    straight_to(places[-1])
    return result


def softened(points):
    """The same line without a bend that is too sharp for balls: for drawings with many corners."""
    at = evenly(line(nodes_of(points)), .1)
    while sharp := [i for i in range(1, len(at) - 1) if turn(at[i - 1], at[i], at[i + 1]) > .07 / SHARPEST]:
        for i in sharp:
            at[i] = mix(at[i], mix(at[i - 1], at[i + 1], .5), .2)
    return at[:-1:2 if len(at) < 250 else 3] + at[-1:]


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
    """The balls of a chain for a level's file, from its description. The file lists them from the tail to the head. Neighbouring balls of
    a random colour get the same colour if they have the same `clearStyle`."""
    balls = []
    for i, word in enumerate(text.split()):
        parts = re.fullmatch(r'([A-Z?]|[a-z]+)(?::([A-Z]+))?(\d*)(?:\+([a-z]+))?', word)
        if not parts or parts[1] not in STYLES or parts[4] and parts[4] not in COVERS:
            sys.exit(f'{described_at()}: "{word}" is no ball, behind "{" ".join(text.split()[max(0, i - 3):i])}"')
        name, colors, count, cover = parts.groups()
        ball = {'style': STYLES[name], 'clearStyle': i % 2 if name == '?' else STYLES[name]}
        if name == 'crystal' and colors:
            ball['extraParams'] = [STYLES[color] for color in colors] + [0, 0]
        elif colors:
            ball['clearStyle'] = STYLES[colors]
        if cover:
            ball['obstacle'] = COVERS[cover]
        balls += [ball] * int(count or 1)
    return balls[::-1]


def described_at():
    """The line and the level in levels_*.py that call these functions right now, for messages about mistakes."""
    frame = sys._getframe()
    while frame.f_code.co_filename == __file__:
        frame = frame.f_back
    lines = open(frame.f_code.co_filename).read().split('\n')[:frame.f_lineno]
    number = next((m[1] for m in map(re.compile(r'    (\d+): ').match, reversed(lines)) if m), '?')
    return f'line {frame.f_lineno}, level {number}'


def known(name, names, kind):
    """Returns `name` if it is one of `names`. Otherwise the script stops, and says which name was probably meant."""
    if name in names:
        return name
    near = difflib.get_close_matches(str(name), names, 1)
    sys.exit(f'{described_at()}: no {kind} is called "{name}": ' + (f'{near[0]}?' if near else ', '.join(names)))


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


def tightening(colors, count, seed=1):
    """A chain that becomes harder: it begins with long runs, then brings one more colour, and has short runs in its last third. Its last
    balls are runs of three, so that the player can finish quickly."""
    calm, tight, end = round(count * .35), round(count * .3), 9
    return ' '.join((mixed(colors[:-1], calm, 2.7, seed), mixed(colors, count - calm - tight - end, 2.1, seed), mixed(colors, tight, 1.6, seed), *(f'{color}3' for color in colors[:3])))


def rising(colors, calm=30, between='', seed=1, runs=(2.8, 2.1, 1.5)):
    """Three parts of a chain for a fight against a boss. The first has long runs of three colours, the second brings a fourth colour, and
    the third has short runs of all colours. With a fourth number in `runs` there is a fourth part, for the boss's last hearts.
    `between` are special balls between the runs: the same in each part, or a list with those of each part. `runs` is the average length of
    a run in each part. With longer runs, players who aim can shoot a way through to the boss, and players who only tap at the boss can't."""
    things = between if isinstance(between, list) else [between] * len(runs)
    acts = zip((colors[:3], colors[:4], colors, colors), (calm, calm, 60, 60), runs, things)
    return [f' {thing} '.join(mixed(some, 10, run, seed + part) for part in range(count // 10)) for some, count, run, thing in acts]


def in_turns(colors, parts, count, sizes, between):
    """A chain of so many parts, each with `count` balls, and with `between` after each but the last. Colours take turns in runs of these
    `sizes`. So each colour comes again soon, and the player has a use for each ball in the gun."""
    result, run = [], 0
    for _ in range(parts):
        left, part = count, []
        while left > 0:
            size = min(left, sizes[run % len(sizes)])
            part.append(f'{colors[run % len(colors)]}{size}')
            left, run = left - size, run + 1
        result.append(' '.join(part))
    return f' {between} '.join(result)


def domino(colors):
    """A piece of a chain that one shot clears: a pair in the middle with the other colours in pairs around it. When the middle is gone, the
    next pairs meet, and so on."""
    half = [f'{color}2' for color in colors]
    return ' '.join(half[::-1] + half[1:])


def dripping(colors, filling='honey'):
    """The same as `domino`, with honey, or another ball, between the pairs. It falls with them."""
    return domino(colors).replace(' ', f' {filling} ')


def strewn(chain, word, *places):
    """Adds `word` to the runs of a chain at these places. "+snow" covers a run with snow, " diamond:{c}" puts a diamond of the run's colour
    behind it."""
    runs = chain.split()
    for place in places:
        runs[place] += word.format(c=runs[place][0])
    return ' '.join(runs)


def guarded(balls, cover, every, crystals=0, spare=0):
    """The same chain, but harder: each run of plain balls whose turn it is (`every` fourth, for example) wears this cover, such as "chains".
    With `crystals=7` a crystal in the colours of its neighbours lies behind each seventh run. The first `spare` balls stay as they are."""
    words, seen, runs = balls.split(), 0, 0
    for i, word in enumerate(words):
        run = re.fullmatch(r'([A-Z])(\d*)', word)
        seen += int(run[2] or 1) if run else 1
        if not run or run[1] == 'S' or seen <= spare:
            continue
        runs += 1
        if runs % every == 0:
            words[i] += f'+{cover}'
        if crystals and runs % crystals == 0 and words[i + 1:] and words[i + 1][0] in COLORS:
            words[i] += f' crystal:{word[0]}{words[i + 1][0]}'
    return ' '.join(words)

def painted(points, start, picture):
    """A chain whose balls form a picture when `start` of them have rolled in. `picture` is a list of rows of colours, from the upper left to
    the lower right of the part of the path that is filled then. Make the chain slow, so that players have time to see the picture."""
    at = evenly(line(nodes_of(points)), .453)[:start + HEAD]
    (left, right), (low, high) = ((min(values), max(values)) for values in zip(*at))
    colors = [picture[round((high - y) / (high - low) * (len(picture) - 1))] for x, y in at]
    return ' '.join(row[min(len(row) - 1, int((x - left) / (right - left) * len(row)))] for row, (x, y) in zip(colors, at))[::-1]


def path(curves, balls='', patterns=None, most=0, start=12, rush=0, acts=()):
    """A path with its chain. `curves` are the points of the path, or several lists of points, which portals join. `balls` is the beginning of
    the chain. After it come random `patterns` (number: weight) with `most` balls at most. `start` balls roll in at first.
    `rush`: a player who clears all balls in sight gets a bomb, or a part of one if the chain is short. Then so many new balls rush in.
    `acts` are three parts of a chain. The second and the third take turns until the level ends. In a fight against a boss there may be more
    parts, and each belongs to an equal share of the boss's hearts: when the player has taken these, the next part rushes in."""
    if isinstance(curves[0], tuple):
        curves = [curves]
    groups = [nodes_of(points) for points in curves]
    result = {
        'fixedBalls': chain(balls),
        'nodeGroups': [{'nodeInfos': [{'x': int(x * SCALE), 'y': int(y * SCALE)} for x, y in nodes]} for nodes in groups],
        'startCount': start,
        'dangerLength': 0,  # `level` fills this in, since it depends on the level's speed
    }
    if rush:
        result |= {'aceCount': rush, 'acePoint': min(1, round((rush / WHOLE_BOMB)**2, 2))}
    if acts:
        first, *more, last = map(chain, acts)
        result |= {'fixedBallInfos': first, 'centerFixedBallInfos': [{'fixedBallInfos': act} for act in more], 'fixedBallInfos_2': last, 'fixedBallsIsLoop': True}
    if patterns:
        result['patternInfo'] = {'maxBall': most, 'patternIds': [{'patternId': n, 'weight': w} for n, w in patterns.items()]}
    return result


# ---- Levels

JOURNEY = {'Jungle': 36, 'Beach': 35, 'Desert': 3, 'Snow': 6, 'Seabed': 12, 'Lava': 9}  # ten levels each, again and again
WORLDS = JOURNEY | {'Christmas': 32, 'Sky': 20, 'Machine': 23, 'Joker': 28}  # four are seen only once, and the fair by night comes last of all
THINGS = {  # half sizes
    'Jungle': {'Jungle_Bush': .68, 'Jungle_Mushrooms': .38, 'Jungle_Ruins': .45, 'Jungle_Torch': .45, 'Jungle_Totem': .5},
    'Beach': {'Beach_Ball': .3, 'Beach_Crab': .42, 'Beach_Parasol': .72, 'Beach_Shell': .28, 'Beach_Star': .3},
    'Desert': {'Desert_Cactus': .5, 'Desert_Column': .45, 'Desert_Crystal': .42, 'Desert_Jar': .38, 'Desert_Lantern': .36},
    'Snow': {'Snow_Crystal': .42, 'Snow_Lantern': .42, 'Snow_Pine': .58, 'Snow_Rocks': .44, 'Snow_Sledge': .48},
    'Seabed': {'Seabed_Anchor': .46, 'Seabed_Clam': .4, 'Seabed_Corals': .48, 'Seabed_Jar': .42, 'Seabed_Puffer': .36},
    'Lava': {'Lava_Bones': .5, 'Lava_Brazier': .44, 'Lava_Egg': .4, 'Lava_Spikes': .5, 'Lava_Vent': .5},
    'Christmas': {'Christmas_Canes': .42, 'Christmas_Fir': .72, 'Christmas_Gifts': .4, 'Christmas_Lamp': .44, 'Christmas_Nutcracker': .55},
    'Sky': {'Sky_Balloon': .52, 'Sky_Kite': .42, 'Sky_Pinwheel': .42, 'Sky_Sheep': .4, 'Sky_Tree': .56},
    'Joker': {'Joker_Balloons': .45, 'Joker_Booth': .54, 'Joker_Drum': .38, 'Joker_Horse': .5, 'Joker_Lamp': .44, 'Joker_Popcorn': .4},
    'Machine': {'Machine_Barrel': .36, 'Machine_Furnace': .44, 'Machine_Gauge': .4, 'Machine_Gears': .44, 'Machine_Lamp': .44, 'Machine_Valve': .42},
}
GROWN = {  # places of the background's own things
    'Jungle': [(2.5, 1.4), (-2.5, -.1), (-2.5, -3.6), (2.5, -3.9), (-2.3, 2)],
    'Beach': [(-2.1, .5), (2.3, 2.9), (2.2, -1.1), (-2.1, -2.2), (2.3, -3.6), (-2.2, 3.3)],
    'Desert': [(2.6, 2.6), (-2.5, 1.5), (-2.7, -.7), (2.6, .5), (-2.6, -2.8), (2.7, -1.8), (2.5, -3.4), (2.4, -4.2), (-2.3, -4.6)],
    'Snow': [(2.4, 2.8), (-2.4, 1.1), (2, 1.3), (2.3, -.5), (-2.3, -1), (-1.9, -2.9), (2.4, -2.2), (2.3, -4), (-2.3, -4)],
    'Seabed': [(2.4, 1.2), (-2.4, .5), (2.3, -1.1), (-2.4, -2.2), (2.4, -4), (-2.4, -4.2), (-2.4, 2.2)],
    'Lava': [(2.4, 1.9), (-2.4, 1.3), (2.3, -.2), (-2.4, -1), (2.4, -2.5), (-2.3, -3), (2.3, -4.1), (-2.2, -4.3)],
    'Christmas': [(2.3, 1.95), (-2.35, 1.35), (2.3, .45), (-2.4, -.9), (2.3, -2.3), (-2.35, -2.2), (2.3, -4.05), (-2.3, -4.2)],
    'Sky': [(2.3, 2.1), (-2.3, 1.3), (2.3, -.1), (-2.3, -1), (2.3, -2.5), (-2.3, -2.8), (2.2, -4.1), (-2.2, -4.1)],
    'Joker': [(2.3, 2), (-2.4, 1.3), (2.2, -.1), (-2.4, -.9), (2.3, -2.4), (-2.4, -2.8), (2.3, -4.1), (-2.3, -4.2)],
    'Machine': [(2.3, 2), (-2.5, 1.9), (-2.5, 1), (2.3, .25), (-2.4, -.9), (2.5, -1.3), (2.5, -2.2), (-2.4, -2.8), (2.3, -4.0), (-2.3, -4.1)],
}
TALL = {world: ([4, 4.2, 4.4], [-4, -4.2, -4.4]) for world in WORLDS} | {  # where the ground goes on above and below a level
    'Beach': ([3.9, 4], [-4, -4.2]), 'Lava': ([3.9, 4.1], [-3.9, -4]), 'Christmas': ([3.9, 4], [-3.9, -4]), 'Sky': ([3.9, 4.1], [-3.9, -4.1]), 'Joker': ([3.9, 4], [-3.9, -4]), 'Machine': ([3.9, 4], [-3.9, -4])}
BRIDGE, TUNNEL, SNOWMAN, DRILL = 1, 2, 1012, 99


def world_of(number):
    return list(JOURNEY)[(number - 1) // 10 % len(JOURNEY)]


def pictures(name, *places):
    """For `mapItems`: this picture at each of these places (x, y, size)."""
    return [{'spriteName': name, 'p': {'x': x, 'y': y, 'z': 0}, 's': {'x': size, 'y': size, 'z': 1}} for x, y, size in places]


def eyes(*places):
    """For `mapItems`, too: eyes at these places (x, y, size). They make a face or an animal of the path's outline."""
    return pictures('Eye', *places)


def shape(name, layer=-13):
    """For `mapItems`, too: a picture that fills the outline of the level's path. assets/Art/make_shapes.py draws it. From layer -7 on the
    picture lies over the path, as water does."""
    return [pictures(f'Shape_{name}', (0, 0, 1))[0] | {'l': layer}]


def collect(**amounts):
    return [{'type': 3, 'subType': STYLES[known(color, STYLES, 'ball')], 'value': value} for color, value in amounts.items()]


def clear():
    return [{'type': 0}]


def survive(seconds):
    return [{'type': 1, 'value': seconds}]


def treasure():
    """The goal of a level in which the player only collects coins. Such a level also needs `shots` and `endless=True`."""
    return [{'type': 4}]


def given(balls):
    """For `towerBallInfos`: the gun's first balls, in the order in which they come."""
    return [{'style': STYLES[known(ball, STYLES, 'ball')]} for ball in reversed(balls.replace(' ', ''))]


def tokens(*names):
    """For `extraPropInfos`: tokens that appear on balls while the level runs."""
    return [{'type': TOKENS.index(known(name, TOKENS, 'token')), 'count': 1} for name in names]


def boss(name, at, hearts=0, *places):
    """For `bosses`: a boss at this place. With `hearts=0` the boss has the hearts of its own configuration. If there are more `places`, the
    boss moves to the next one after each hit."""
    at, *places = ({'x': int(x * SCALE), 'y': int(y * SCALE)} for x, y in (at, *places))
    style = BOSS_STYLES[known(name, BOSS_STYLES, 'boss')]
    return at | {'style': style, 'id': style + 1, 'hp': hearts} | ({'places': places} if places else {})


def stands_of(record):
    """All places at which the level's bosses can stand."""
    return [(at['x'] / SCALE, at['y'] / SCALE) for boss in record.get('bossInfos', []) for at in (boss, *boss.get('places', ()))]


def adornment(style, at, angle, layer):
    return {'x': int(at[0] * SCALE), 'y': int(at[1] * SCALE), 'style': style, 'r': round(math.degrees(angle)), 'layer': layer}


def way_of(info):
    """The length of a path, with all its pieces between portals."""
    return sum(length(line(points_of(group))) for group in info['nodeGroups'])


def danger_from(info, speed, latest):
    """Where the danger begins on a path, in units from its start. It never begins within the part that the chain fills at first. `speed` is
    that of the chain in danger, and `latest` the part of the path at which the danger begins at the latest."""
    way, seconds = way_of(info), DANGER[1]
    return round(max(min(latest * way, way - MOUTH - seconds * speed / 100), (info['startCount'] + 3) * .45), 1)


def level(*paths, speed, target=None, gun=(0, -3), shots=0, tunnels=(), snowmen=(), drills=(), bosses=(), seconds=90,
          slides=False, mines=0, creeps=CREEPS, **more):
    """A level with these paths.

    `speed` is that of the chains, and `creeps` the part of it that is left to a chain in danger. In a level in which the player has to hold
    out, a chain must still be fast enough to reach the hole if the player never shoots.
    `gun` is the place of the gun, or a list of places that the player chooses from. With `slides` the gun glides between them by itself.
    `shots` is the number of shots that the player has; 0 doesn't limit them.
    `bosses` have to be beaten within `seconds`. Then shots have no limit.
    `mines`: a miner fetches coins for so many seconds, and chains may run through the hole. With `endless=False` they may not.
    `tunnels` hide the first path at these parts of its length. `snowmen` stand at these points, for collect(snowman=…) and balls with snow.
    `drills` are pairs of a place and an angle; with an angle of 0 the drill points to the left.
    `bare` places (x, y, radius) stay free of plants and other things on the ground."""
    if 'world' in more:
        known(more['world'], WORLDS, 'world')
    at = [point for group in paths[0]['nodeGroups'] for point in evenly(line(points_of(group)))]
    guns = gun if isinstance(gun, list) else [gun]
    latest, slower = IN_FIGHTS if bosses or mines or more.get('towerMoveType') == 3 else (DANGER[0], creeps)
    if mines and more.get('endless', True):
        slower = 1  # chains don't slow down, since coins that the miner misses may go into the hole
    near = max(1, int(speed * slower))
    for info in paths:
        info['dangerLength'] = danger_from(info, near, latest)
    covers = [(at[int(part * len(at))], at[int(part * len(at)) + 1]) for part in tunnels]
    if bosses:
        target = [{'type': 2, 'subType': bosses[0]['style']}]
        more |= {'bossInfos': list(bosses), 'levelBossTime': seconds}
        if any('centerFixedBallInfos' in info for info in paths):
            more.setdefault('actsFollowHearts', True)
    if mines:
        target = [{'type': 4, 'value': mines}]
        more.setdefault('endless', True)
    if slides or mines:
        more['towerMoveType'] = 1 if slides else 2
    return {
        'stepCount': shots, 'stepLimit': shots > 0, 'ballSpeed': speed, 'nearSpeed': near,
        'starScore': [350, 700, 1000],
        'levelTargetInfos': target or clear(), 'pathInfos': list(paths),
        'adornmentInfos': [adornment(TUNNEL, a, math.atan2(b[1] - a[1], b[0] - a[0]), OVER + 5) for a, b in covers]
                          + [adornment(SNOWMAN, at, 0, 3) for at in snowmen]
                          + [adornment(DRILL, at, math.radians(angle), 0) for at, angle in drills],
        'towerInfos': [{'x': int(x * SCALE), 'y': int(y * SCALE)} for x, y in guns],
        'gunStartAngle': 90 if guns[0][1] < sum(y for x, y in at) / len(at) + 1 else -90,  # towards the chain
        'mapItems': [],
        **more}


def match(points, balls, patterns, gun, rival=None, **more):
    """A match of two players. The lower half is described here; the upper half, its mirror image, belongs to the opponent. `rival` are
    patterns for the opponent's chain. They have longer runs, because the computed opponent is slow to find a ball that fits."""
    middle = -.3

    def up(x, y):
        return -x, 2 * middle - y
    return level(path([up(*point) for point in points], balls, rival or patterns, 400, start=6), path(points, balls, patterns, 400, start=6),
                 gun=[gun, up(*gun)], towerMoveType=3, **more)


def anew(number, *paths, **more):
    """A level that takes turns with level `number` once the player has won all levels: see files_in_order in make_levels.py. It lies in the
    same world, unless it names another `world`."""
    return {'partner': number, 'world': world_of(number)} | level(*paths, **more)


def at_the_fair(number, *paths, **more):
    """The same as `anew`, in the fair by night, the world in which the journey ends."""
    return anew(number, *paths, **more) | {'world': 'Joker'}


def finish(number, record, patterns):
    """Adds the world that the level lies in (unless it names one), the colours of its paths, and bridges."""
    world = record.pop('world', world_of(number))
    record = {'mapStyle': WORLDS[world], 'customBg': world, 'customLine': world, **record}
    for info in record['pathInfos']:
        balls = info['fixedBalls'] + [ball for item in info.get('patternInfo', {}).get('patternIds', [])
                                      for ball in chain(patterns[item['patternId']])]
        balls += info.get('fixedBallInfos', []) + info.get('fixedBallInfos_2', []) + [ball for part in info.get('centerFixedBallInfos', []) for ball in part['fixedBallInfos']]
        info['ballInfos'] = [{'style': style} for style in sorted({ball['style'] for ball in balls}) if style < len(COLORS)]
    for over, sections, at, angle in crossings(record):
        for section in sections:
            over['nodeInfos'][section * 3]['layer'] = OVER
        record['adornmentInfos'].append(adornment(BRIDGE, at, angle, OVER // 2))
    if record.get('towerMoveType') == 2:  # a miner's scenery has neither
        for field, style in (('customBridge', BRIDGE), ('customTreeHole', TUNNEL)):
            if any(adornment['style'] == style for adornment in record['adornmentInfos']):
                record[field] = world
    decorate(number, record)
    wide = max(abs(x) for group in curves_of(record) for x, y in evenly(line(points_of(group)), .2)) + .23
    gates = [points_of(info['nodeGroups'][0])[0] for info in record['pathInfos']] + [hole_of(info) for info in record['pathInfos']]
    drills = [a['x'] / SCALE for a in record['adornmentInfos'] if a['style'] == DRILL]
    wide = max(wide, *(abs(x) + GATE for x, y in gates), *(abs(x) + DRILL_HALF for x in drills))
    if wide > NARROWEST:
        record['cameraScale'] = max(record.get('cameraScale', 1), math.ceil(wide / NARROWEST * 100) / 100)
    return record


def decorate(number, record):
    """Things of its world where a level has the most room."""
    by = random.Random(number)
    things = THINGS[record['customBg']]
    road = [(x, y, LINE) for group in curves_of(record) for x, y in evenly(line(points_of(group)), .2)]
    taken = road[:]
    taken += [(*hole_of(info), HOLE + .1) for info in record['pathInfos']]
    taken += [(*points_of(info['nodeGroups'][0])[0], .7) for info in record['pathInfos']]
    taken += [(*at, 1.1) for at in guns_of(record)]
    taken += [(*at, 1.4) for at in stands_of(record)]
    taken += [(a['x'] / SCALE, a['y'] / SCALE + .5, .6) for a in record['adornmentInfos'] if a['style'] == SNOWMAN]
    taken += [(x, y, .6) for x, y in GROWN[record['customBg']]]
    taken += [(item['p']['x'], item['p']['y'], 1.5 if item['spriteName'] == 'Eye' else .7) for item in record['mapItems']]  # a face stays bare
    taken += record.pop('bare', [])
    ground = [(x / 10, y / 10) for x in range(-17, 18) for y in range(-36, 32)]
    if any(item['spriteName'].startswith('Shape_') for item in record['mapItems']):  # nothing grows in a hut
        (left, right), (low, high) = ((min(values) - .8, max(values) + .3) for values in zip(*((x, y) for x, y, _ in road)))
        ground = [(x, y) for x, y in ground if not (left < x < right and low < y < high)]
    # Only tall phones show these, between the path and the bars: see RollixController::AddMapItem.
    names = by.sample(list(things), 3)
    more = sorted(by.sample(list(things), 5), key=lambda name: name in names)
    strips = [[(x / 10, y) for x in range(-21, 22)] for i in range(6) for y in [by.choice(TALL[record['customBg']][i % 2])]]
    for name, places in [(name, ground) for name in names if ground] + list(zip(more + more, strips)):
        room, at = max((min(math.dist(place, (x, y)) - size for x, y, size in taken), place) for place in places)
        size = round(min(1, room / (things[name] + .05)), 2)
        if size < .7:
            continue
        record['mapItems'] = record['mapItems'] + pictures(name, (*at, size))
        taken.append((*at, 1.2))


def curves_of(record):
    return [group for info in record['pathInfos'] for group in info['nodeGroups']]


def guns_of(record):
    """Where guns stand, also on their way."""
    places = [(g['x'] / SCALE, g['y'] / SCALE) for g in record['towerInfos']]
    if record.get('towerMoveType') != 1:
        return places
    return [mix(a, b, part / 10) for a, b in zip(places, places[1:] + places[:1]) for part in range(11)]


def points_of(group):
    return [(node['x'] / SCALE, node['y'] / SCALE) for node in group['nodeInfos']]


def meet(a, b, c, d):
    """Whether the pieces a-b and c-d of lines cross."""
    (ax, ay), (bx, by), (cx, cy), (dx, dy) = a, b, c, d
    cross = (bx - ax) * (dy - cy) - (by - ay) * (dx - cx)
    if cross == 0:
        return False
    t = ((cx - ax) * (dy - cy) - (cy - ay) * (dx - cx)) / cross
    u = ((cx - ax) * (by - ay) - (cy - ay) * (bx - ax)) / cross
    return 0 <= t < 1 and 0 <= u < 1


def points_near(place, at, most, gap):
    """The indices of the points of a line that are within the distance `most`. Neighbouring points are at most `gap` apart: after a point
    that is far away, the search can skip those that can't be close yet."""
    i = 0
    while i < len(at):
        far = math.dist(place, at[i])
        if far <= most:
            yield i
        i += max(1, int((far - most) / gap))


def crossings(record):
    """All places where one path crosses another, or itself: (upper curve, its sections near the bridge, place, angle) of each."""
    steps, lines = 40, [(group, line(points_of(group))) for group in curves_of(record)]
    for i, (_, low) in enumerate(lines):
        gap = max(math.dist(a, b) for a, b in zip(low, low[1:]))
        for group, high in lines[i:]:
            for k in range(len(high) - 1):
                for j in points_near(high[k], low[:max(0, k - 2) if high is low else -1], .3, gap):
                    if not meet(high[k], high[k + 1], low[j], low[j + 1]):
                        continue
                    if math.dist(high[0], low[0]) < .1 > math.dist(high[k], high[0]):  # they begin at one gate
                        continue
                    around = range(max(0, k - 60), min(len(high) - 1, k + 60))
                    near = {n // steps for n in around if math.dist(high[n], high[k]) < BRIDGE_HALF}
                    angle = math.atan2(high[k + 1][1] - high[k][1], high[k + 1][0] - high[k][0])
                    yield group, near, high[k], angle


def faults(record):
    """What keeps a level from looking or playing well, such as "bends too sharply at 1.2,0.5"."""
    lines = [evenly(line(points_of(group))) for group in curves_of(record)]
    far_off = record.get('cameraScale', 1)
    side = 2.3 if far_off < 1.1 else NARROWEST * far_off
    bridges = [(a['x'] / SCALE, a['y'] / SCALE) for a in record['adornmentInfos'] if a['style'] == BRIDGE]
    guns = guns_of(record)
    holes = [hole_of(info) for info in record['pathInfos']]

    def first(text, places):
        place = next(iter(places), None)
        return [f'{text} at {place[0]:.1f},{place[1]:.1f}'] if place else []

    def near(place, others, distance):
        return any(math.dist(place, other) < distance for other in others)
    found = first('leaves the screen', (hole for hole in holes if abs(hole[0]) > 2.1 * far_off))
    found += first('has no room for the gun', (hole for hole in holes if near(hole, guns, GUN_ROOM + HOLE - LINE)))
    for i, a in enumerate(lines):
        far = a[:-13]  # without its end, which has to lead into the hole
        found += first('leaves the screen', ((x, y) for x, y in a if abs(x) > side or y > 3.45 * far_off or y < -4 * far_off))
        found += first('has no room for the gun', (p for p in a if near(p, guns, GUN_ROOM)))
        for at in stands_of(record):
            found += first('has no room for the boss', (p for p in a if math.hypot(*((p[k] - at[k]) / BOSS_ROOM[k] for k in (0, 1))) < 1))
        found += first('has no room for the hole', (p for p in far if near(p, holes, HOLE + BALL)))
        found += first('bends too sharply', (b for a, b, c in zip(a, a[1:], a[2:]) if turn(a, b, c) > .1 / SHARPEST))
        for other in lines[i:]:
            share = other is not a and math.dist(a[-1], other[-1]) < .55
            begin = other is not a and math.dist(a[0], other[0]) < .1
            found += first('has lanes too close', (
                p for j, p in enumerate(a) for k, q in enumerate(other)
                if math.dist(p, q) < LANE and (other is not a or k - j > 13)
                and not near(p, bridges, 1.1) and not (share and math.dist(p, a[-1]) < 2.2)
                and not (begin and math.dist(p, a[0]) < 1.3)))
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

def is_edited(file):
    """Whether the level editor has saved this file. The editor writes a level as a single line, and `write` as many."""
    return file.exists() and file.read_text().startswith('{"')


def put(file, text):
    """Writes the text into a new file, which the game ignores, and then puts it in the place of the old one. So there is always a complete
    file, even if the script is interrupted."""
    new = file.with_name(f'{file.name}.new-{os.getpid()}-0')
    try:
        new.write_text(text)
        new.replace(file)
    finally:
        new.unlink(missing_ok=True)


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
