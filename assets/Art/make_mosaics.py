#!/usr/bin/env python3
"""As make_shapes.py, but piece by piece, from what their world is made of: stones in the jungle, wool in the snow, scales on the
seabed, sand in the desert and on the beach, slabs with a glow between them in the land of fire. make_mosaics.py 65 lays the
picture of level 65 anew.

A picture is a road, a material, and a function that tells the colour of a place. It is calmer than balls, and in the evening
(levels 61 to 120) it needs stronger colours to look the same."""
import itertools, math, pathlib, random, sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / 'Levels'))
from make_levels import LEVELS
from level_tools import curves_of, evenly, line, nodes_of, points_of, rounded

UNIT = 100  # of the drawing for one unit of the world; a picture has fewer pixels, for it lies below everything
HERE = pathlib.Path(__file__).parent / 'MapBgItems'


def road(number, first=0, last=None):
    """The road as it lies, a point each .1."""
    return evenly(line(points_of(curves_of(LEVELS[number])[0])), .1)[first:last]


def way(points):
    return 'M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in points) + 'Z'


def within(points):
    """A part of a picture: is a place inside?"""
    sides = list(zip(points, points[1:] + points[:1]))
    return lambda x, y: sum((ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax for (ax, ay), (bx, by) in sides) % 2 == 1


def oval(x, y, width, height=None):
    return lambda at_x, at_y: math.hypot((at_x - x) / width, (at_y - y) / (height or width)) < 1


def shade(color, light):
    """Lighter above 0, darker below."""
    parts = [int(color[i:i + 2], 16) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(part + (255 - part) * light if light > 0 else part * (1 + light)):02x}' for part in parts)


def box(outlines):
    xs, ys = zip(*(point for points in outlines for point in points))
    return min(xs), min(ys), max(xs), max(ys)


def gathered(pieces):
    """One path for each colour."""
    colors = {}
    for color, piece in pieces:
        colors.setdefault(color, []).append(piece)
    return colors.items()


def cells(outlines, width, height):
    """The corners of a net that lies over a picture."""
    left, low, right, high = box(outlines)
    return [(left + i * width, low + j * height) for j in range(int((high - low) / height) + 2) for i in range(int((right - left) / width) + 2)]


def stones(outlines, color_at, by, size=.19):
    """Small stones, none quite straight."""
    moved = lambda x, y: (x + math.sin(x * 91 + y * 57) * size * .17, y + math.sin(x * 73 - y * 88) * size * .17)
    pieces = []
    for x, y in cells(outlines, size, size):
        four = [moved(x + i * size, y + j * size) for i, j in ((0, 0), (1, 0), (1, 1), (0, 1))]
        x, y = x + size / 2, y + size / 2
        if color := color_at(x, y):
            pieces.append((shade(color, by.choice([-.1, 0, 0, .14])), way([(x + (a - x) * .84, y + (b - y) * .84) for a, b in four])))
    return ''.join(f'<path d="{"".join(ways)}" fill="{color}" stroke="{color}" stroke-width="2" stroke-linejoin="round"/>' for color, ways in gathered(pieces))


def slabs(outlines, color_at, by, size=.25):
    """Six-sided ones, as the ground there has, for what glows below them to be seen."""
    moved = lambda x, y: (x + math.sin(x * 51 + y * 37) * size * .16, y + math.sin(x * 43 - y * 68) * size * .16)
    pieces = []
    for i, (x, y) in enumerate(cells(outlines, size * math.sqrt(3), size * 1.5)):
        x += size * math.sqrt(3) / 2 * (round((y - box(outlines)[1]) / size / 1.5) % 2)
        if color := color_at(x, y):
            corners = [moved(round(x + size * math.sin(turn * math.pi / 3), 2), round(y + size * math.cos(turn * math.pi / 3), 2)) for turn in range(6)]
            pieces.append((shade(color, by.choice([-.12, 0, 0, .1])), way([(x + (a - x) * .86, y + (b - y) * .86) for a, b in corners])))
    return ''.join(f'<path d="{"".join(ways)}" fill="{color}" stroke="{color}" stroke-width="4" stroke-linejoin="round"/>' for color, ways in gathered(pieces))


def wool(outlines, color_at, by):
    """Row upon row of stitches."""
    width, height = .16, .135
    pieces = []
    for _, row in itertools.groupby(cells(outlines, width, height), lambda at: at[1]):
        for color, run in itertools.groupby(row, lambda at: color_at(at[0] + width / 2, at[1] + height / 2)):
            if color:
                (x, y), *more = run
                pieces.append((color, f'M{x * UNIT:.0f} {-(y + .12) * UNIT:.0f}l8 10 8-10' + 'l8 10 8-10' * len(more)))
    return ''.join(f'<path d="{"".join(ways)}" fill="none" stroke="{color}" stroke-width="7.5" stroke-linecap="round" stroke-linejoin="round"/>'
                   for color, ways in gathered(pieces))


def scales(outlines, color_at, by):
    """They overlap from left to right, as on a fish that swims to the left."""
    size, result = .26, ''
    left, low, right, high = box(outlines)
    for column in range(int((right - left) / size * 2) + 2, -1, -1):
        pieces = []
        for row in range(int((high - low) / size) + 2):
            x, y = left + column * size / 2, low + (row + column % 2 / 2) * size
            if color := color_at(x, y):
                pieces.append((shade(color, by.choice([-.06, 0, .1])), f'M{x * UNIT - 13:.0f} {-y * UNIT - 13:.0f}h13a13 13 0 0 1 0 26h-13Z'))
        result += ''.join(f'<path d="{"".join(ways)}" fill="{color}" stroke="{shade(color, -.22)}" stroke-width="2.5"/>' for color, ways in gathered(pieces))
    return result


def sand(outlines, color_at, by):
    """Coloured sand, with the lines of a rake in it."""
    step, gap = .04, .11
    left, low, right, high = box(outlines)
    pieces = []
    for row in range(int((high - low) / gap) + 2):
        y = low + row * gap
        at = lambda column: f'{(left + column * step) * UNIT:.0f} {-(y + .05 * math.sin((left + column * step) * 2.2 + y * .7)) * UNIT:.0f}'
        columns = range(int((right - left) / step) + 2)
        for color, run in itertools.groupby(columns, lambda column: color_at(left + column * step, y)):
            run = list(run)
            if color:
                pieces.append((color, 'M' + 'L'.join(at(column) for column in (*run[::6], run[-1] + 1))))
    return ''.join(f'<path d="{"".join(ways)}" fill="none" stroke="{color}" stroke-width="12"/><path d="{"".join(ways)}" transform="translate(0 5)" fill="none" stroke="{shade(color, -.14)}" stroke-width="2.5"/>'
                   for color, ways in gathered(pieces))


def lay(name, outlines, material, color_at, ground='none', opacity=.85, more='', free=''):
    """`more` lies upon it, and `free` beside it."""
    by = random.Random(name)
    left, low, right, high = box(outlines)
    width, height = (int((b - a + .1) * UNIT) for a, b in ((left, right), (low, high)))
    x, y = int((left - .05) * UNIT), int((-high - .05) * UNIT)
    whole = ''.join(way(points) for points in outlines)
    (HERE / f'Shape_{name}.svg').write_text(
        f'<svg data-ppu="{UNIT}" data-scale=".8" data-own="1" xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{x} {y} {width} {height}" '
        f'data-pivot="{-x / width:.4f},{(height + y) / height:.4f}">\n'
        f'<clipPath id="edge"><path d="{whole}"/></clipPath>\n'
        f'<g opacity="{opacity}" clip-path="url(#edge)"><path d="{whole}" fill="{ground}"/>{material(outlines, color_at, by)}{more}<path d="{whole}" fill="none" stroke="#201838" stroke-opacity=".3" stroke-width="14"/></g>{free}\n</svg>\n')


def parts(*colored, rest):
    """The first part that a place lies in gives its colour."""
    return lambda x, y: next((color for color, is_in in colored if is_in(x, y)), rest)


def above(height):
    return lambda x, y: y > height


def both(*conditions):
    return lambda x, y: all(is_in(x, y) for is_in in conditions)


def beside(is_in):
    """The same on both sides of the middle."""
    return lambda x, y: is_in(abs(x), y)


def band(points, width):
    """Along a line."""
    at = evenly(points, .06)
    return lambda x, y: any(math.dist((x, y), point) < width / 2 for point in at)


# ---- Desert, in coloured sand

def cat():
    lay('Cat', [road(22) + [(.2, -1.9)]], sand, parts(
        ('#f0a0a8', beside(within([(1.12, 2.0), (1.62, 2.95), (2.0, 1.8)]))),
        ('#b8683c', band([(0, 2.4), (0, 1.55)], .24)), ('#b8683c', beside(band([(.42, 2.4), (.36, 1.7)], .2))),
        ('#b8683c', beside(band([(2.3, .45), (1.55, .3)], .2))), ('#b8683c', beside(band([(2.3, -.1), (1.6, -.1)], .2))),
        ('#ffe8cc', beside(oval(.6, -.75, .95, .8))), rest='#f0a45c'), opacity=.85)


def hourglass():
    lay('Hourglass', [road(87, 18) + [(-1.9, 2.4), (-1.9, 3.1)]], sand, parts(
        ('#ffc850', lambda x, y: y > .7 and y < 2.15 - .3 * math.cos(x * 1.5)), ('#ffc850', lambda x, y: abs(x) < .09 and -.9 < y < .8),
        ('#ffc850', lambda x, y: y < -.35 - abs(x) * .55), rest='#c0dcf8'), opacity=.8)


def owl():
    feathers = lambda x, y: (round((y + 5) / .36) + round((x + 5) / .4)) % 2 == 0
    belly = beside(oval(0, -1, 1.25, 1.6))
    lay('Owl', [road(88) + [(.2, -2.0)]], sand, parts(
        ('#ffe8c0', beside(oval(.95, 1.2, .98, .95))), ('#ffa838', within([(-.3, .95), (.3, .95), (0, .2)])),
        ('#7c4c60', beside(within([(.6, 2.4), (1.7, 3.4), (2.1, 2.0)]))),
        ('#ffd8a0', both(belly, feathers)), ('#d89c70', belly), rest='#b07c88'), opacity=.85)


# ---- Snow, in wool

def rows_of_wool(*rows):
    """Rows that come again and again, `' x  '` for stitches that come again in them."""
    return lambda x, y: (row := rows[round((y + 9) / .135) % len(rows)])[round((x + 9) / .16) % len(row)] == 'x'


def stocking():
    lay('Stocking', [road(34, 0, 146)], wool, parts(
        ('#fffaf0', above(2.15)), ('#fffaf0', oval(-2.1, -1.5, .95)), ('#fffaf0', oval(1.9, -1.9, 1.2)),
        ('#fffaf0', rows_of_wool('x', ' ', ' x  ', 'xxx ', ' x  ', ' ', 'x', ' ', ' ', ' ')), rest='#e4646c'), '#b85460', .9)


def snow_globe():
    bank = lambda x, y: y < -1.35 + .2 * math.cos(x * 1.3)
    lay('SnowGlobe', [road(35) + [(-1.3, -2.65), (-1.7, -3.7)]], wool, parts(
        ('#b87c54', lambda x, y: y < -2.65), ('#ffffff', bank),
        ('#ffe080', oval(.95, -.75, .24)), ('#ffffff', both(within([(.1, -.35), (.95, .85), (1.8, -.35)]), lambda x, y: y > .45 - abs(x - .95) * .9)),
        ('#d86c60', within([(.1, -.35), (.95, .85), (1.8, -.35)])), ('#d89c74', lambda x, y: .35 < x < 1.55 and y < -.35),
        *(('#3c9080', within([(-1.15 - half, low), (-1.15, low + .85), (-1.15 + half, low)])) for half, low in ((.68, -1.3), (.56, -.75), (.4, -.2))),
        ('#ffffff', lambda x, y: (round(x / .16) * 7 + round(y / .135) * 11) % 37 == 0), rest='#78a8dc'), '#6490c8', .9)


def snowman():
    lay('SnowMan', [road(92)], wool, parts(
        ('#303858', beside(oval(.36, 2.85, .12, .16))), ('#ff9440', within([(.0, 2.68), (.62, 2.5), (.0, 2.36)])),
        ('#f06468', lambda x, y: 1.75 < y < 2.16), ('#f06468', within([(.3, 1.9), (.7, 1.9), (.95, .95), (.5, .95)])), rest='#ffffff'), '#d0d8f0', .9)


def fir():
    garland = lambda x, y: abs((y + .25 * math.cos(x * 1.6)) % 1.15 - .5) < .075
    balls = [(.35, 2.3), (-.45, 1.2), (.6, 1.0), (-.9, .15), (.95, -.2), (-.85, -1.1), (.85, -1.45), (0, -1.75), (-1.35, -1.6)]
    lay('Fir', [road(98)], wool, parts(
        ('#c08058', lambda x, y: y < -2.05), *((color, oval(x, y, .21)) for (x, y), color in zip(balls, ['#ff8080', '#ffd860', '#a0c8ff'] * 3)),
        ('#fff0b0', garland), rest='#58b088'), '#348070', .9)


def penguin():
    lay('Penguin', [road(133)], wool, parts(
        ('#ffac40', within([(1.05, 2.95), (2.6, 2.6), (1.0, 1.85)])), ('#ffffff', oval(.5, 2.55, .5)), ('#ffffff', oval(.2, -1.2, 1.35, 2.35)), rest='#4c6098'), '#384c80', .88)


def mug():
    lay('Mug', [road(138, 0, 92) + [(.45, 1.75), (-2, 1.75)]], wool, parts(
        ('#ffffff', oval(-1.25, 1.35, .32, .24)), ('#ffe0e4', oval(-.3, 1.25, .32, .24)), ('#a8684c', above(.9)),
        ('#ffffff', rows_of_wool('x', ' ', 'x  ', ' ', 'x', ' ', ' ', ' ', ' ')), rest='#68b4d0'), '#4c8cac', .9)


def sleigh():
    at = road(132)
    end = next(i for i, (x, y) in enumerate(at) if x > 1.45 and y < -.2)
    lay('Sleigh', [at[:end]], wool, parts(
        ('#ffe080', lambda x, y: abs(y - .1) < .11), ('#fffaf0', band(at[:60], .62)), ('#fffaf0', rows_of_wool(' ', ' ', ' ', 'x     ', ' ', ' ', ' ', '   x  ', ' ')), rest='#e0606c'), '#a84c5c', .9)


def medal():
    star = [(r * math.sin(a), -.35 + r * math.cos(a)) for a, r in ((math.pi * i / 5, 1.05 if i % 2 == 0 else .45) for i in range(10))]
    lay('Medal', [road(134)], wool, parts(('#fff4c0', within(star)), ('#ffffff', lambda x, y: y > 1.3 and abs(abs(x) - (y - 1.3) * .5) < .16), ('#6c98dc', above(1.3)), ('#e0a038', lambda x, y: math.hypot(x / 1.7, (y + .4) / 1.55) > .8), rest='#ffcc58'), '#b07c34', .9)


def hare():
    lay('Hare', [road(135)], wool, parts(
        ('#f8b4c0', beside(band([(1.05, .9), (1.05, 2.7)], .42))), ('#ffffff', oval(0, -2.9, 1.0, .75)), ('#ffffff', beside(oval(.55, -1.75, .62, .5))), ('#f4c0c8', beside(oval(1.35, -1.5, .3, .22))), rest='#c8b4a8'), '#907c80', .9)


def hockey_stick():
    lay('HockeyStick', [road(136)], wool, parts(('#5080c8', lambda x, y: x < -.5 and round((x + 9) / .3) % 2 == 0), ('#6c98dc', lambda x, y: x < -.5), ('#e0606c', lambda x, y: 1.0 < y < 1.4), rest='#e0b080'), '#987058', .9)


# ---- Seabed, in scales

def whale():
    fluke = rounded([(1.9, 2.9), (1.75, 3.5), (.95, 3.55), (1.0, 4.15), (1.9, 4.0), (2.15, 3.75), (2.5, 4.0), (3.2, 4.0), (3.2, 3.4), (2.5, 2.9), (1.9, 2.9)], .3)
    spout = '<path d="M-105 -215C-105 -290 -130 -330 -175 -325M-95 -215C-95 -290 -70 -330 -25 -325M-100 -225V-350M-200 -300V-285M0 -300V-285" ' \
        'fill="none" stroke="#f0fcff" stroke-opacity=".75" stroke-width="17" stroke-linecap="round"/>'
    lay('BlueWhale', [road(42) + [(.6, 1.4), (.9, 1.35), (1.2, 1.5), (1.45, 1.9), (1.6, 2.5)], fluke], scales,
        parts(('#d8ecf4', lambda x, y: y < -.75 - .15 * x), rest='#5080d0'), free=spout)


def fish():
    lay('Fish', [road(48, 21, 101), road(48, 102, 215)], scales, parts(
        ('#58a0e0', lambda x, y: y < .35), ('#fff0c8', lambda x, y: x < -1.0), rest='#ffa860'), opacity=.85)


def jellyfish():
    arms = [[(x + .16 * math.sin(y * 3 + x), y) for y in (.2, -.4, -1, -1.6, -2.2, -2.8)] for x in (-1.1, -.55, .0, .5, 1.05)]
    lay('Jellyfish', [road(102, 38) + [(0, -3), (-1.3, -3)]], scales, parts(
        ('#ffd8f8', beside(oval(1.3, 2.2, .3))), ('#ffd8f8', oval(0, 2.75, .32)), ('#ff98d0', lambda x, y: y > .15 + .15 * math.cos(x * 7)),
        *(('#d8a0ff', band(arm, .26)) for arm in arms), rest=None), opacity=.7)


def shark():
    gills = [beside(band([(.55 + i * .2, .95 - i * .05), (.75 + i * .2, .35 - i * .05)], .1)) for i in range(3)]
    lay('Shark', [road(104)], scales, parts(
        *(('#4c5c98', gill) for gill in gills), ('#5c74b0', lambda x, y: abs(x) < .3), ('#d8e8ff', lambda x, y: abs(x) > 1.05 and y < 1), rest='#90b0dc'), opacity=.8)


# ---- Fire, in slabs with a glow between them

def dinosaur():
    chest = evenly(line(nodes_of([(-.5, 3.65), (-1.3, 3.6), (-1.9, 3.05), (-2.1, 2.2), (-2.05, 1.3), (-1.75, .5), (-1.5, -.4), (-1.5, -1.9)])))
    lay('Dinosaur', [road(53) + chest], slabs, parts(
        *(('#ffd870', oval(*spot)) for spot in ((-.9, .25, .24), (.1, .8, .3), (1.0, .5, .26), (.35, .05, .2), (1.5, 0, .2), (-1.5, -.4, .2), (-1.95, 1.6, .2))), rest='#60b8a8'), '#3c7470', .88)


def lizard():
    skin = lambda *more: slabs(*more, .17)
    lay('Lizard', [road(57, 0, 188)], skin, parts(('#ffd860', lambda x, y: abs(x) < .3 and round(y / .255) % 3 == 0), rest='#90bc54'), '#50682c', .88)


def rocket():
    plates = lambda *more: slabs(*more, .16)
    lay('Rocket', [road(118) + [(-.2, -1.9)]], plates, parts(
        ('#ffb838', oval(0, 1.75, .82)), ('#ff7060', above(2.3)), ('#ff7060', lambda x, y: abs(x) > 1.0 - y * .3 and y < .5), rest='#ffffff'), '#a898a8', .88)


# ---- Jungle, in stones

def mushroom():
    spots = (-1.15, 2.2, .38), (.25, 2.85, .32), (1.25, 2.1, .38), (-1.5, 1.1, .3), (1.5, 1.0, .3), (-.75, .75, .2), (.8, .75, .2)
    lay('Mushroom', [road(62)], stones, parts(
        ('#ffbc98', lambda x, y: abs(x) < .85 and y < .45), *(('#ffbc98', oval(*spot)) for spot in spots), rest='#ff5048'), '#6c4040', .88)


def butterfly():
    lay('Butterfly', [road(65) + [(0, -.6)]], stones, parts(
        ('#ffcc80', beside(oval(1.5, 2.35, .36))), ('#ff4880', beside(oval(1.5, 2.35, .66))),
        ('#ffcc80', beside(oval(1.2, -1.0, .28))), ('#5068d8', beside(oval(1.2, -1.0, .52))),
        ('#704858', lambda x, y: abs(x) < .3), ('#ff8438', above(.4)), rest='#90d0f8'), '#38504c', .88)


def bulb():
    thread = [(-.45, -2.2), (-.8, .1), (-.55, 1.0), (-.27, .2), (0, 1.0), (.27, .2), (.55, 1.0), (.8, .1), (.45, -2.2)]
    small = lambda *more: stones(*more, .15)
    lay('Bulb', [road(122)], small, parts(('#8c94a8', lambda x, y: y < -1.9), ('#ff8430', band(thread, .17)), ('#fffad0', oval(0, .9, 1.3)), rest='#e0f0f4'), '#a8a890', .85)


def car():
    lay('Car', [road(121)], stones, parts(
        ('#d8d8e0', oval(1.58, -1.75, .22)), ('#484860', oval(1.58, -1.8, .62)), ('#fff0a0', oval(2.5, -.25, .24)), ('#c4ecf4', within([(-1.75, .4), (-1.1, 1.5), (.7, 1.5), (1.35, .4)])),
        ('#ffd878', lambda x, y: -.35 < y < -.1), rest='#f07458'), '#6c4040', .88)


def chameleon():
    at = road(123)
    out = next(i for i, (x, y) in enumerate(at) if x > 2 and y > 0)
    tail = [(1.0 + 1.1 * math.cos(a), -.95 + 1.1 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    spots = [(color, oval(x, y, size)) for color, x, y, size in (('#ffb878', .6, 1.6, .26), ('#f098b8', 1.35, 1.15, .24), ('#88c8f0', -.1, 1.3, .22), ('#ffe080', .75, .85, .2), ('#ffb878', 1.75, .5, .17), ('#f098b8', -.35, .5, .17))]
    lay('Chameleon', [at[out:] + [(-.3, -.1), (.3, .35), (1.1, .45), (1.8, .3)], tail], stones, parts(
        *spots, ('#50a070', both(oval(1.0, -.95, 1.1), lambda x, y: math.hypot(x - 1.0, y + .95) < .75)), ('#e0f0a0', lambda x, y: y < .6 and x < .9 and y > 0), rest='#78cc80'), '#34604c', .88)


def giraffe():
    lay('Giraffe', [road(127) + [(-.85, -1.5), (-.95, -.4), (-1.15, .9), (-1.35, 1.75), (-2.0, 1.85)]], stones, parts(
        ('#a86030', lambda x, y: math.hypot((x + 9 + (round((y + 9) / .55) % 2) * .3) % .6 - .3, (y + 9 + .275) % .55 - .275) < .2 and x > -1.35 and y > -1.0), ('#fff0d0', lambda x, y: x < -1.7), rest='#ffe48c'), '#6c4828', .93)


def honeycomb():
    comb = lambda *more: slabs(*more, .2)
    lay('Honeycomb', [road(125)], comb, parts(('#ffe498', lambda x, y: (round(x / .5) * 3 + round(y / .4) * 5) % 7 == 0), rest='#ffc048'), '#c07820', .85)


def key():
    lay('Key', [road(129)], stones, parts((None, oval(-1.2, 2.1, .45)), ('#ffd050', lambda x, y: y > 2.2 and x > -.3), ('#ffd050', oval(-1.2, 2.1, .68)), rest='#e08c24'), '#7c4820', .9)


# ---- Beach, in sand again

def wave():
    foam = band(road(71, 60, 185), 1.0)
    lay('Wave', [road(71, 12, 135) + [(2.2, .2), (2.4, -.8), (2.2, -1.6)]], sand, parts(('#ffffff', foam), rest='#60c0f0'), opacity=.85)


def melon():
    seeds = ''.join(f'<path d="M{x * UNIT:.0f} {-y * UNIT - 15:.0f}q18 30 0 34q-18-4 0-34" fill="#683848"/>'
                    for x, y in ((.4, .95), (1.15, .95), (.8, .35), (.15, .1), (1.4, .2), (.65, -.4), (-.35, 1.05), (-.15, -.5)))
    lay('Melon', [road(141, 6, 98) + [(2.2, 1.45), (-2.6, 1.45)]], sand,
        parts(('#ff7478', oval(.1, 1.6, 2.1, 2.6)), ('#fffae0', oval(0, 1.5, 2.35, 3.0)), rest='#7cd07c'), more=seeds)


def turtle():
    shell = within([(-2.5, -1.9), *road(142, 4, 66), (1.2, -.6), (.6, -1.3), (-1, -1.4)])
    plates = lambda x, y: (round((x + 9) / .62) + round((y + 9) / .55)) % 2 == 0
    lay('Turtle', [road(142)], sand, parts(('#d8a868', lambda x, y: shell(x, y) and y < -.95), ('#2c8458', both(shell, plates)), ('#48a870', shell), rest='#98d460'), opacity=.95)


PICTURES = {cat: 22, stocking: 34, snow_globe: 35, whale: 42, fish: 48, dinosaur: 53, lizard: 57, mushroom: 62, butterfly: 65, wave: 71, hourglass: 87, owl: 88,
            snowman: 92, fir: 98, jellyfish: 102, shark: 104, rocket: 118, bulb: 122, penguin: 133, mug: 138, melon: 141}
PICTURES |= {car: 121, chameleon: 123, honeycomb: 125, giraffe: 127, key: 129, sleigh: 132, medal: 134, hare: 135, hockey_stick: 136, turtle: 142}

if __name__ == '__main__':
    asked = {int(number) for number in sys.argv[1:]}
    for picture, number in PICTURES.items():
        if not asked or number in asked:
            picture()
