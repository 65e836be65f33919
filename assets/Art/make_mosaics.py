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


def road(number, first=0, last=None, curve=0):
    """The road as it lies, a point each .1."""
    return evenly(line(points_of(curves_of(LEVELS[number])[curve])), .1)[first:last]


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
        f'<svg data-ppu="{UNIT}" data-scale=".5" data-own="1" xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{x} {y} {width} {height}" '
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


def lagoon(low, high):
    """Water that leaves a rim of the beach on both sides."""
    angles = [math.radians(4 * i) for i in range(90)]
    bent = lambda part: math.copysign(abs(part) ** .45, part)
    return [((2.52 + .04 * math.sin(a * 7)) * bent(math.cos(a)), (low + high) / 2 + ((high - low) / 2 + .06 * math.sin(a * 9)) * bent(math.sin(a))) for a in angles]


def foam(*shores):
    return f'<path d="{"".join(map(way, shores))}" fill="none" stroke="#fff" stroke-width="32"/>'


def beside(is_in):
    """The same on both sides of the middle."""
    return lambda x, y: is_in(abs(x), y)


def band(points, width):
    """Along a line."""
    at = evenly(points, .06)
    return lambda x, y: any(math.dist((x, y), point) < width / 2 for point in at)


CHIN = [(.75, -1.65), (.45, -1.9), (0, -2.02), (-.5, -1.98)]  # of faces whose road ends at their nose


def rows_of_wool(*rows):
    """Rows that come again and again, `' x  '` for stitches that come again in them."""
    return lambda x, y: (row := rows[round((y + 9) / .135) % len(rows)])[round((x + 9) / .16) % len(row)] == 'x'


def both_sides(number):
    """Two roads that mirror each other, as one outline."""
    return road(number) + road(number, curve=1)[::-1]


def stretch(number, start, end, curve=0, more=()):
    """The road from the point nearest to `start` to the one nearest to `end`."""
    points = road(number, curve=curve)
    a, b = (min(range(len(points)), key=lambda i: math.dist(points[i], at)) for at in (start, end))
    return points[a:b + 1] + list(more)


def strip(points, half):
    """The outline of a broad line."""
    aside = [(-(b[1] - a[1]) / math.dist(a, b) * half, (b[0] - a[0]) / math.dist(a, b) * half) for a, b in zip(points, points[1:])]
    left, right = ([(x + side * dx, y + side * dy) for (x, y), (dx, dy) in zip(points, aside + aside[-1:])] for side in (1, -1))
    return left + right[::-1]


def dressed(name, number, material, *colors, step=6, half=.5, ground='none', opacity=.88, things=()):
    """What is no more than a line: it lies under the road and is a little broader, in `colors` that take turns. `things` lie
    upon it, each with its colour."""
    outlines, places = [outline for _, outline in things], []
    for curve in range(len(curves_of(LEVELS[number]))):
        at = road(number, curve=curve)
        places += at
        outlines.append(strip(at, half))

    def color_at(x, y):
        for color, outline in things:
            if within(outline)(x, y):
                return color
        far, i = min((math.dist((x, y), place), i) for i, place in enumerate(places))
        return colors[i // step % len(colors)] if far < half + .3 else None
    lay(name, outlines, material, color_at, ground, opacity)


PICTURES = {}


def below(number):
    """What follows draws the picture of this level."""
    return lambda picture: PICTURES.setdefault(number, picture)


@below(2)
def horseshoe():
    dressed('Horseshoe', 2, stones, '#b0b4c4')


@below(4)
def flower():
    lay('Flower', [road(4, 38)], stones, parts(('#ffe070', oval(0, 1.35, .75)), ('#ffd0e4', oval(0, 1.35, 1.15)), rest='#ff80b4'), '#6c4058', .88)


@below(5)
def monkey():
    lay('Monkey', [road(5)], stones, parts(
        ('#ffd8a8', beside(oval(.62, 1.05, .82, .95))), ('#ffd8a8', oval(0, -1.5, 1.25, 1.5)), ('#ffb890', beside(oval(1.85, .15, .3, .42))), ('#8c5038', both(above(2.35), lambda x, y: abs(x) < .35)), rest='#b87848'), '#5c3c30', .88)


@below(6)
def apple():
    lay('Apple', [road(6, 12)], stones, parts(('#ffd0b8', oval(-1.25, 1.7, .3, .5)), ('#ffb890', oval(-1.4, .9, .14, .2)), rest='#f05048'), '#6c3038', .88)


@below(7)
def heart():
    lay('Heart', [road(7, 8, 165)], stones, parts(('#ffd0dc', oval(-1.15, 2.35, .35, .3)), rest='#ff7090'), '#703048', .85)


@below(9)
def cherries():
    pair = [[(side * (1.27 + math.cos(a)), -.15 + math.sin(a)) for a in (math.radians(15 * i) for i in range(24))] for side in (1, -1)]
    lay('Cherries', pair, stones, parts(('#ffc8c0', beside(oval(1.65, .35, .2, .28))), rest='#e0384c'), '#602438', .88)


@below(10)
def elephant():
    lay('Elephant', [road(10)], stones, parts(
        ('#ffb8c8', beside(oval(1.55, 1.65, .5, .85))), ('#8c98c0', lambda x, y: abs(x) < .5 and y < -.2 and round(y / .19) % 2 == 0), ('#ffffff', beside(within([(.5, -.1), (.85, .1), (.75, -.55)]))), rest='#a8b4d8'), '#505878', .88)


@below(11)
def sea():
    shore = lagoon(-1.8, 3.7)
    lay('Sea', [shore], sand, parts(('#a0e0f8', lambda x, y: round((y + .1 * math.sin(x * 4)) / .11) % 6 == 0), rest='#58b8ec'), opacity=.85, more=foam(shore))


@below(12)
def straw_hat():
    lay('StrawHat', [road(12, 0, 92) + [(-1.9, -.3)]], sand, parts(('#f06458', lambda x, y: .75 < y < 1.3), ('#e8b850', lambda x, y: (round(x / .2) + round(y / .11)) % 2 == 0), rest='#ffe090'), opacity=.85)


@below(14)
def sail_boat():
    lay('SailBoat', [road(14, 0, 58), road(14, 62)], sand, parts(('#f06458', lambda x, y: y > .4 and round((y - .4) / .55) % 2 == 1), ('#ffffff', above(.45)), ('#ffe4b0', lambda x, y: -.75 < y < -.5), rest='#b87048'), opacity=.85)


@below(16)
def water_slide():
    pool = [(.05 + 2.55 * math.cos(a), -1.45 + 2.5 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    tube = strip(road(16), .52)
    splash = lambda x, y: math.hypot((x - .05) / 2.55, (y + 1.45) / 2.5) > .9 or round((y + .12 * math.sin(x * 5)) / .12) % 6 == 0
    lay('WaterSlide', [pool, tube], sand, parts(('#f05c58', both(within(tube), lambda x, y: round(x / .3) % 3 == 0)), ('#ffd050', within(tube)), ('#d8f4ff', splash), rest='#58b8ec'), opacity=.88)


@below(17)
def kite():
    lay('Kite', [stretch(17, (.25, -1.5), (-2.1, 1.35))], sand, parts(('#f06458', lambda x, y: x > .05 and y > 1.4), ('#50a8e8', lambda x, y: x < .05 and y < 1.4), rest='#ffd860'), opacity=.85)


@below(18)
def bucket():
    """For sand, with a star on it."""
    whole = [(-2.6, 1.95), (2.6, 1.95), (2.6, 1.45), (2.45, 1.4), (2.1, -1.3), (1.75, -2.1), (-1.75, -2.1), (-2.1, -1.3), (-2.45, 1.4), (-2.6, 1.45)]
    handle = [strip(stretch(18, (side * .7, 3.35), (side * 2.15, 2.0), curve), .5) for curve, side in enumerate((-1, 1))]
    star = within([(r * math.sin(a), -.1 + r * math.cos(a)) for a, r in ((math.pi * i / 5, .75 if i % 2 else 1.45) for i in range(10))])
    lay('Bucket', [whole, *handle], sand, parts(('#ffd860', above(1.45)), ('#fff0c8', star), ('#4898dc', lambda x, y: y < -1.5), rest='#58b0f0'), opacity=.9)


@below(19)
def ice_cream():
    lay('IceCream', [road(19)], sand, parts(
        ('#f0ffd8', lambda x, y: y > .95 and (round(x / .3) * 5 + round(y / .22) * 3) % 11 == 0), ('#ff98b8', lambda x, y: y > .8 + .12 * math.cos(x * 6)), ('#c88448', lambda x, y: round((x + y) / .2) % 3 == 0 or round((x - y) / .2) % 3 == 0),
        rest='#f0b870'), opacity=.85)


@below(20)
def currents():
    dressed('Currents', 20, sand, '#58b8ec', '#90d8f8', step=5)


@below(21)
def ostrich():
    body, mound = stretch(21, (1.9, -.2), (-.6, 2.1), more=[(-1.05, 1.5), (-1.1, .7), (-.7, -.1), (0, -.6), (1.0, -.75), (1.7, -.65)]), [(-2.0 + 1.0 * math.cos(a), -1.65 + .75 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    tail = [(2.1, .5), (3.0, .3), (2.75, .9), (3.1, 1.4), (2.7, 1.6), (2.85, 2.2), (2.3, 2.2), (2.1, 2.7), (1.3, 2.2)]
    neck, legs = strip(stretch(21, (-.55, 2.05), (-2.1, -1.3)), .5), [strip([(.3, -.4), (.55, -1.5), (.45, -3.5)], .17), [(.45, -3.3), (.0, -3.6), (.9, -3.6)], strip([(1.65, -.4), (1.7, -1.4), (1.75, -3.2)], .5)]
    feathers = lambda x, y: math.hypot((x - .7) / 1.3, (y - .55) / .95) < 1 and round((y + .25 * x) / .14) % 3
    egg = [(-.3 + (.92 - .12 * math.sin(a)) * math.cos(a), -2.85 + 1.1 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    lay('Ostrich', [body, mound, tail, neck, *legs, egg], sand, parts(
        ('#d8b088', both(within(egg), lambda x, y: (round(x / .2) * 3 + round(y / .2) * 5) % 8 == 0)), ('#fff8e8', within(egg)),
        ('#ffe0a0', within(mound)), ('#a898b8', both(within(body), feathers)), ('#40304c', within(body)), ('#ffffff', within(tail)), rest='#ff98a8'), opacity=.95)


@below(22)
def turban():
    """On the gun's head, with a jewel and a feather."""
    edge = [(.9, 3.6), (1.75, 3.1), (2.25, 2.3), (2.55, 1.4), (2.65, .5), (2.5, -.4), (1.8, -1.05), (.9, -1.25)]
    whole = line(nodes_of([(0, 3.75), *edge, (0, -1.3), *((-x, y) for x, y in reversed(edge)), (0, 3.75)]), 8)
    fold = lambda x, y: round((y - .2 * (1 - (x / 2.2) ** 2) + .35 - .35 * x / 2.2) / .425) % 4
    feather = line(nodes_of([(1.1, 3.0), (1.15, 3.6), (1.5, 4.05), (2.05, 4.2), (2.2, 3.75), (1.95, 3.2), (1.4, 2.7)]), 6)
    lay('Turban', [whole, feather], sand, parts(('#58c0b0', both(within(feather), lambda x, y: not within(whole)(x, y))), ('#c8a8a8', lambda x, y: fold(x, y) == 1), ('#fffaf0', lambda x, y: fold(x, y) == 3), rest='#f0dcc8'), opacity=.95,
        free=f'<ellipse cx="0" cy="{.98 * UNIT:.0f}" rx="30" ry="24" fill="#ffd058"/><ellipse cx="0" cy="{.98 * UNIT:.0f}" rx="19" ry="15" fill="#e83858"/>')


@below(23)
def tower():
    wall, top = [(-.85, 1.6), (.85, 1.6), (1.0, -3.9), (-1.0, -3.9)], [(-1.15, 3.4), (-1.15, 1.6), (1.15, 1.6), (1.15, 3.4), (.7, 3.4), (.7, 3.0), (.3, 3.0), (.3, 3.4), (-.3, 3.4), (-.3, 3.0), (-.7, 3.0), (-.7, 3.4)]
    windows = [both(oval(0, y, .24, .42), lambda x, at: True) for y in (.9, -.5, -1.9)]
    bricks = lambda x, y: round(y / .11) % 4 == 0 or (round(x / .08) + round(y / .44) % 2 * 4) % 8 == 0
    lay('Tower', [wall, top], sand, parts(*(('#ffe088', window) for window in windows), ('#b87850', bricks), ('#f0b878', above(1.6)), rest='#e0a068'), opacity=.9)


@below(24)
def star_tails():
    dressed('StarTails', 24, sand, '#ffe080', '#fff4c0', step=7, half=.46, opacity=.6)


@below(25)
def dunes():
    """One behind the other, the nearest one the brightest, and the moon above them."""
    ridges = [[(-3.8, y - .3), (-3.3, y - .35), (-2.75, y - .6), (-1.72, y - .55), ((middle - 1.72) / 2 - .2, y - .2), (middle - .4, y + .32), (middle + .05, y + .4), (middle + .55, y), (middle + 1.05, y - .45),
               (1.72, y - .55), (2.6, y - .6), (3.3, y - .25), (3.8, y - .3)]
              for y, middle in ((2.75, -.55), (1.6, -.3), (.45, -.05), (-.7, .2))]
    colors = '#9070b0', '#c47898', '#e89878', '#ffc880'
    foot = [(x / 5, -2.1 + .14 * math.sin(x / 5 * 1.7)) for x in range(19, -20, -1)]
    layers = [within(ridge + foot) for ridge in ridges]
    moon = [(1.7 + .45 * math.cos(a), 3.45 + .45 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    lay('Dunes', [ridges[0] + foot, moon], sand, parts(*((color, layer) for color, layer in reversed(list(zip(colors, layers)))), rest='#fff0c0'), opacity=.95)


@below(26)
def smiley():
    face = [(2.5 * math.cos(a), .3 + 3.35 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    lay('Smiley', [face], sand, parts(('#ff9878', beside(oval(1.75, 1.6, .4, .3))), rest='#ffd050'), opacity=.8)


@below(27)
def umbrella():
    """In the rain, with six stripes."""
    canopy = stretch(27, (-2.12, .9), (2.12, .9)) + [(1.5, .75), (1.1, .95), (.7, .75), (.3, .5), (0, .7), (-.35, .95), (-.7, .7), (-1.05, .95), (-1.4, .7), (-1.75, .95)]
    stick, tip = strip(stretch(27, (.3, -.2), (-.95, -1.1)), .44), [(-.12, 3.2), (0, 3.85), (.12, 3.2)]
    drops = ''.join(f'M{x * UNIT:.0f} {-y * UNIT:.0f}l-12 38' for x, y in ((-2.4, 3.7), (-1.6, 3.9), (-.9, 3.65), (.8, 3.85), (1.6, 3.6), (2.4, 3.8), (-2.6, 2.7), (2.55, 2.6), (-2.65, 1.6), (2.65, 1.5), (-2.5, .2), (2.55, .1), (-1.9, -1.1), (2.6, -1.2), (-2.5, -2.2), (-.4, -3.0), (2.5, -3.3), (-1.4, -3.6)))
    lay('Umbrella', [canopy, stick, tip], sand, parts(
        ('#c88450', within(stick)), ('#fff0d8', lambda x, y: round(math.asin(max(-1, min(1, x / 2.12 / max(.05, 1 - (max(0, y - .9) / 2.4) ** 2) ** .5))) / math.pi * 6) % 2 == 0), rest='#f0606c'), opacity=.88,
        free=f'<path d="{drops}" stroke="#b8dcff" stroke-opacity=".75" stroke-width="8" stroke-linecap="round"/>')


@below(28)
def camp():
    """A fire at each place of the gun, and their light on the ground."""
    ground = rounded([(0, 3.6), (-2.65, 3.6, .8), (-2.65, -3.0, .9), (2.65, -3.0, .9), (2.65, 3.6, .8), (0, 3.6)])
    flame, glow = ([(x * size, y * size) for x, y in ((-1.2, -.75), (-1.3, .2), (-.9, .95), (-.7, .6), (-.25, 1.9), (.25, 1.1), (.65, 1.5), (1.2, .4), (1.15, -.75))] for size in (1, .82))
    fires = [(color, within([(side * (1.45 + x), -1.9 + y) for x, y in points])) for color, points in (('#ffd850', glow), ('#ff8830', flame)) for side in (-1, 1)]
    logs = [('#8c5438', beside(band([(.6, -2.85 + way * .2), (2.3, -2.85 - way * .2)], .34))) for way in (-1, 1)]
    lay('Camp', [ground], sand, parts(*logs, *fires, ('#b08098', beside(oval(1.45, -1.8, 1.75, 2.0))), rest='#88688c'), opacity=.85)


@below(29)
def padlock():
    """Iron above, brass below."""
    shackle = strip(stretch(29, (-1.3, .7), (1.3, .7)), .52)
    body = rounded([(0, .95), (-2.4, .95), (-2.4, -2.1), (2.4, -2.1), (2.4, .95), (0, .95)], .3)
    lay('Padlock', [shackle, body], sand, parts(('#ffe090', both(within(body), lambda x, y: y > .7 or y < -1.9)), ('#f0b040', within(body)), rest='#b0bcd8'), opacity=.9)


@below(31)
def ice_rink():
    ice = [(2.6 * math.cos(a), .75 + 3.1 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    lay('IceRink', [ice], wool, parts(('#f0f8ff', lambda x, y: math.hypot(x / 2.6, (y - .75) / 3.1) > .92), ('#c8e8ff', lambda x, y: round((y + .5 * x) / .13) % 7 == 0), rest='#90c8f4'), '#70a8dc', .8)


@below(32)
def icicles():
    dressed('Icicles', 32, wool, '#b8e0ff')


@below(33)
def present():
    loops = [stretch(33, (-.34, 1.56), (0, 1.95)), stretch(33, (0, 1.95), (.34, 1.56))]
    lay('Present', [*loops, [(-1.95, .78), (1.95, .78), (1.95, -1.65), (-1.95, -1.65)]], wool, parts(('#ffd870', above(.9)), ('#ffd870', lambda x, y: abs(x) < .34 or abs(y + .4) < .3), rest='#e4646c'), '#b85460', .9)


@below(34)
def stocking():
    red = road(34) + [(-1.45, 3.2)]
    green = [(-x, y) for x, y in red]
    socks = [red, green, strip(red, .5), strip(green, .5)]
    lay('Stocking', socks, wool, parts(
        ('#fffaf0', above(2.1)), ('#fffaf0', beside(oval(2.25, -1.5, .7))), ('#fffaf0', beside(oval(.5, -1.95, .75))),
        ('#fffaf0', rows_of_wool('x', ' ', ' x  ', 'xxx ', ' x  ', ' ', 'x', ' ', ' ', ' ')), ('#e4646c', lambda x, y: x < 0), rest='#48a078'), '#785868', .92)


@below(35)
def curling():
    """The house, on its ice."""
    ice = rounded([(0, 3.85), (-2.7, 3.85, 1.2), (-2.7, -2.9, .6), (2.7, -2.9, .6), (2.7, 3.85, 1.2), (0, 3.85)])
    lay('Curling', [ice], wool, parts(('#f07078', oval(-.1, .2, .5)), ('#ffffff', oval(-.1, .2, .95)), ('#e4646c', oval(-.1, .2, 1.0)), ('#ffffff', oval(-.1, .2, 1.35)), ('#5c94e0', oval(-.1, .2, 1.85)),
        ('#e4646c', lambda x, y: -2.4 < y < -2.2), ('#c8e4ff', lambda x, y: round((y + .5 * x) / .13) % 9 == 0), rest='#e4f2ff'), '#b8d8f4', .9)


@below(36)
def slalom():
    dressed('Slalom', 36, wool, '#a8d4ff', half=.55)


@below(37)
def candy_cane():
    dressed('CandyCane', 37, wool, '#f06068', '#ffffff', step=5)


@below(39)
def bell():
    lay('Bell', [stretch(39, (-1.9, -1.4), (1.8, -1.4))], wool, parts(('#fff0b0', oval(-.6, 2.2, .25, .7)), ('#e09c40', lambda x, y: -.15 < y < .25), rest='#ffc850'), '#b87838', .9)


@below(40)
def calendar():
    doors = [(-1.3, 2.5), (1.3, -.35), (1.3, 2.5), (-1.3, -.35)]
    board = rounded([(0, 3.7), (-2.65, 3.7), (-2.65, -1.55), (2.65, -1.55), (2.65, 3.7), (0, 3.7)], .3)
    digits = 'M-8-14L6-28V28', 'M-16-16Q-10-30 4-28Q20-22 12-4L-16 28H18', 'M-14-26H16L0-6Q20-4 16 14Q8 32-16 22', 'M8 28V-28L-18 10H20'
    numbers = ''.join(f'<path d="{way}" transform="translate({(x - .35 * (1 if x < 0 and y > 0 else -1)) * UNIT:.0f} {-y * UNIT:.0f})" fill="none" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>' for way, (x, y) in zip(digits, doors))
    lay('Calendar', [board], wool, parts(
        *(('#3c9080' if i % 2 else '#5c8cd0', within([(x - 1.12, y - 1.12), (x + 1.12, y - 1.12), (x + 1.12, y + 1.12), (x - 1.12, y + 1.12)])) for i, (x, y) in enumerate(doors)),
        ('#fff0c0', lambda x, y: (round(x / .16) * 7 + round(y / .135) * 11) % 23 == 0), rest='#d85060'), '#a83c50', .9, free=numbers)


@below(41)
def bubbles():
    """Three that stick together, each with its light."""
    places = (0, 1.9, 1.5), (-1.02, -.95, 1.42), (1.02, -.95, 1.42)
    rounds = [[(x + size * math.cos(a), y + size * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))] for x, y, size in places]
    rim = lambda x, y: any(abs(math.hypot(x - a, y - b) - size) < .13 for a, b, size in places)
    glint = lambda x, y: any(abs(math.hypot(x - a, y - b) - size * .74) < .09 and 95 < math.degrees(math.atan2(y - b, x - a)) < 165 for a, b, size in places)
    lay('Bubbles', rounds, scales, parts(('#ffffff', glint), ('#f0fcff', rim), rest='#a0e4f8'), opacity=.75)


@below(42)
def whale():
    fluke = rounded([(1.9, 2.9), (1.75, 3.5), (.95, 3.55), (1.0, 4.15), (1.9, 4.0), (2.15, 3.75), (2.5, 4.0), (3.2, 4.0), (3.2, 3.4), (2.5, 2.9), (1.9, 2.9)], .3)
    spout = '<path d="M-105 -215C-105 -290 -130 -330 -175 -325M-95 -215C-95 -290 -70 -330 -25 -325M-100 -225V-350M-200 -300V-285M0 -300V-285" ' \
        'fill="none" stroke="#f0fcff" stroke-opacity=".75" stroke-width="17" stroke-linecap="round"/>'
    lay('BlueWhale', [road(42) + [(.6, 1.4), (.9, 1.35), (1.2, 1.5), (1.45, 1.9), (1.6, 2.5)], fluke], scales,
        parts(('#d8ecf4', lambda x, y: y < -.75 - .15 * x), rest='#5080d0'), free=spout)


@below(43)
def oyster():
    lay('Oyster', [road(43, 0, 135)], scales, parts(('#ffffff', oval(.3, .6, .95)), ('#ffe0e8', oval(.1, .7, 1.5)), rest='#e890b0'), opacity=.8)


@below(44)
def trident():
    """Its shaft goes on below the gun, and its three points have barbs."""
    prongs = stretch(44, (-2.15, -.5), (1.0, -.5))
    points = [[(x - .88, y - .3), (x, y + 1.05), (x + .88, y - .3), (x, y)] for x, y in ((-1.78, 2.65), (0, 2.95), (1.78, 2.65))]
    shaft = [(-.42, -.3), (-.42, -4.4), (.42, -4.4), (.42, -.3)]
    lay('Trident', [prongs, *points, shaft], scales, parts(('#e09838', lambda x, y: y < -1.5 and round(y / .3) % 2 == 0), rest='#ffc850'), opacity=.9)


@below(46)
def rope():
    dressed('Rope', 46, scales, '#f4d8a0', '#c89458', step=2, opacity=.9)


@below(47)
def crab():
    claws = [[(x * side, y) for x, y in road(47, 8)] for side in (1, -1)]
    body = [(1.0 * math.cos(a), -.35 + .95 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    lay('RedCrab', [*claws, body], scales, parts(('#ffd0a0', beside(oval(1.3, 2.3, .3))), rest='#f06048'), opacity=.85)


@below(48)
def fish():
    lay('Fish', [road(48, 21, 101), road(48, 102, 215)], scales, parts(
        ('#58a0e0', lambda x, y: y < .35), ('#fff0c8', lambda x, y: x < -1.0), rest='#ffa860'), opacity=.85)


@below(49)
def eels():
    green, orange = (strip(road(49, curve=i), .52) for i in (0, 1))
    spots = lambda x, y: (round(x / .26) * 3 + round(y / .26) * 5) % 7 == 0
    lay('Eels', [green, orange], scales, parts(('#ffe080', both(within(green), spots)), ('#48b888', within(green)), ('#fff0d0', both(within(orange), spots)), rest='#f08850'), opacity=.9)


@below(50)
def organ():
    """Its pipes stand upon its keys."""
    pipes = [(0, 3.75), (.75, 3.45), (1.5, 3.6), (2.25, 3.75)]
    outlines = [[(side * x - .3, -1.4), (side * x - .3, top - .3), (side * x, top), (side * x + .3, top - .3), (side * x + .3, -1.4)] for x, top in pipes for side in (1, -1)]
    keys, case = [(-2.4, -1.68), (2.4, -1.68), (2.4, -2.28), (-2.4, -2.28)], [(-2.6, -1.3), (2.6, -1.3), (2.6, -2.4), (-2.6, -2.4)]
    lay('Organ', [*outlines, case], scales, parts(
        ('#303050', both(within(keys), lambda x, y: y > -2.0 and round(x / .165) % 2 == 1 and round(x / .33) % 4 != 0)), ('#ffffff', within(keys)), ('#a86038', within(case)),
        ('#6c4428', lambda x, y: -.95 < y < -.7), ('#fff0b0', lambda x, y: (x + 9.15) % .75 < .17), rest='#f0b840'), opacity=.9)


@below(51)
def lava_flow():
    """It runs around a hill, which gets greener towards its top."""
    streams = [strip(road(51, curve=i), .55) for i in (0, 1)]
    hill = [(1.85 * math.cos(a), .1 + 2.85 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    greens = '#a8d860', '#88c050', '#68a048', '#a08858'
    height = lambda x, y: int(math.hypot(x / 1.85, (y - .1) / 2.85) * 4)
    lay('LavaFlow', [*streams, hill], lambda *more: slabs(*more, .14), lambda x, y: greens[height(x, y)] if height(x, y) < 4 else '#ff9838' if round((x + y) / .4) % 2 else '#ff7428', '#6c3028', .88)


@below(52)
def crown():
    """It lies on a cushion with four tassels."""
    plates = lambda *more: slabs(*more, .17)
    gold = stretch(52, (-2.15, .35), (2.1, .6))
    cushion = [(-2.65, .15), (-1.3, -.05), (0, 0), (1.3, -.05), (2.65, .15), (2.45, -.7), (2.65, -2.1), (1.3, -1.9), (0, -1.95), (-1.3, -1.9), (-2.65, -2.1), (-2.45, -.7)]
    tassels = [[(x + .22 * math.cos(a), y + .22 * math.sin(a)) for a in (math.radians(30 * i) for i in range(12))] for x, y in ((-2.6, .15), (2.6, .15), (2.6, -2.1), (-2.6, -2.1))]
    lay('Crown', [gold, line(nodes_of(cushion + cushion[:1]))[::8], *tassels], plates, parts(
        *(('#ffd860', within(tassel)) for tassel in tassels), ('#f05060', both(within(gold), oval(0, 1.25, .25))), ('#4090f0', both(within(gold), beside(oval(1.05, 1.05, .22)))),
        ('#ffe890', both(within(gold), lambda x, y: y < .75)), ('#ffb838', within(gold)), ('#d84870', lambda x, y: abs(y + .95) < .75 and abs(x) < 2.2), rest='#b83058'), '#782c3c', .9)


@below(53)
def dinosaur():
    chest = evenly(line(nodes_of([(-.5, 3.65), (-1.3, 3.6), (-1.9, 3.05), (-2.1, 2.2), (-2.05, 1.3), (-1.75, .5), (-1.5, -.4), (-1.5, -1.9)])))
    lay('Dinosaur', [road(53) + chest], slabs, parts(
        *(('#ffd870', oval(*spot)) for spot in ((-.9, .25, .24), (.1, .8, .3), (1.0, .5, .26), (.35, .05, .2), (1.5, 0, .2), (-1.5, -.4, .2), (-1.95, 1.6, .2))), rest='#60b8a8'), '#3c7470', .88)


@below(54)
def frying_pan():
    eggs = [(-.7, 1.65), (.65, .15)]
    pan, handle = [(2.6 * math.cos(a), .95 + 2.75 * math.sin(a)) for a in (math.radians(6 * i) for i in range(60))], strip(stretch(54, (1.9, -3.3), (1.3, -1.4)), .5)
    white = lambda x, y: any(math.hypot(x - a, y - b) < 1.3 + .12 * math.sin(3 * math.atan2(y - b, x - a) + a * 5) for a, b in eggs)
    lay('FryingPan', [pan, handle], lambda *more: slabs(*more, .12), parts(
        *(('#ffac20', oval(x, y, .9)) for x, y in eggs), ('#fffaf0', white), ('#c87848', lambda x, y: y < -2.0), rest='#585468'), '#302c40', .9)


@below(55)
def rainbow():
    colors = ['#b070e0', '#50a0f0', '#60c858', '#ffe060', '#ffa040', '#f05858']
    arch = lambda x, y: math.hypot(x / 2.25, max(0, y + .9) / 4.3)
    lay('Rainbow', [stretch(55, (-2.2, -1.8), (2.15, -1.2), more=[(1.7, -1.8)])], lambda *more: slabs(*more, .13), lambda x, y: colors[min(5, int((arch(x, y) - .16) / .14))] if arch(x, y) > .16 else None, opacity=.6)


@below(56)
def diamond():
    """Its facets, light and dark in turns."""
    gem = stretch(56, (-1.5, 3.3), (-2.05, 1.75)) + [(-2.1, 1.95)]
    facets = [(0, -1.95), (-1.1, 1.85), (0, 3.3), (1.1, 1.85), (0, -1.95)], [(-2.25, 1.85), (2.25, 1.85)], [(-1.1, 1.85), (-1.5, 3.3)], [(1.1, 1.85), (1.5, 3.3)]
    lay('Diamond', [gem], lambda *more: slabs(*more, .12), parts(
        *(('#ffffff', band(facet, .14)) for facet in facets), ('#b0ecff', lambda x, y: y > 1.85 and abs(x) > (3.3 - y) * .76), ('#d8f8ff', above(1.85)), ('#90dcf8', lambda x, y: abs(x) < (y + 1.95) * .29), rest='#50b0e8'), '#3c7cb0', .9)


@below(57)
def lizard():
    skin = lambda *more: slabs(*more, .17)
    lay('Lizard', [road(57, 0, 188)], skin, parts(('#ffd860', lambda x, y: abs(x) < .3 and round(y / .255) % 3 == 0), rest='#90bc54'), '#50682c', .88)


@below(58)
def pretzel():
    dressed('Pretzel', 58, lambda *more: slabs(*more, .14), '#d89048', '#d89048', '#e8a860', step=4)


@below(59)
def chili():
    stalk = [(.55, 3.85), (.3, 2.75), (.5, 1.6), (1.7, 1.5), (2.0, 2.2), (2.6, 2.6), (2.85, 3.7), (2.3, 3.8), (2.1, 3.3), (1.8, 3.9)]
    pod = road(59, 0) + [(1.2, 2.2), (1.4, 3.2)]
    lay('Chili', [pod, stalk], lambda *more: slabs(*more, .17), parts(('#58b848', within(stalk)), ('#ffb098', band([(-1.0, 2.1), (-1.6, 1.2), (-1.65, .2)], .2)), rest='#e83830'), '#7c1c20', .9)


@below(61)
def caterpillar():
    at = road(61)
    x, y = at[-1]
    feelers = [strip([(x + lean * .5, y), (x + lean, y + 1.0), (x + lean * 1.7, y + 1.15)], .09) for lean in (-.1, .5)]
    rings = [[(x + .52 * math.sin(a), y + .52 * math.cos(a)) for a in (math.radians(20 * i) for i in range(18))] for x, y in at[::6]]
    nearest = lambda x, y: min(range(0, len(at), 6), key=lambda i: math.dist(at[i], (x, y))) // 6
    lay('Caterpillar', rings + feelers, stones, lambda x, y: '#ffe880' if any(within(feeler)(x, y) for feeler in feelers) else ('#ffc040', '#ff7858')[nearest(x, y) % 2], '#803830', .95)


@below(62)
def mushroom():
    spots = (-1.15, 2.2, .38), (.25, 2.85, .32), (1.25, 2.1, .38), (-1.5, 1.1, .3), (1.5, 1.0, .3), (-.75, .75, .2), (.8, .75, .2)
    lay('Mushroom', [road(62)], stones, parts(
        ('#ffbc98', lambda x, y: abs(x) < .85 and y < .45), *(('#ffbc98', oval(*spot)) for spot in spots), rest='#ff5048'), '#6c4040', .88)


@below(63)
def crocodile():
    head = rounded([(0, -3.5), (-1.5, -3.5), (-2.75, -2.2), (-2.75, 3.4), (-2.2, 4.1), (-1.5, 3.3), (0, 2.2), (1.5, 3.3), (2.2, 4.1), (2.75, 3.4), (2.75, -2.2), (1.5, -3.5), (0, -3.5)], .5)
    teeth = [beside(within([(1.4, y + .32), (.72, y + .08), (1.4, y - .32)])) for y in (2.15, .95, -.25, -1.35)]
    lay('Crocodile', [head], stones, parts(*(('#ffffff', tooth) for tooth in teeth), ('#ffa0b4', oval(0, -.7, .6, 1.3)), ('#e04c64', within(road(63))), ('#3c9048', lambda x, y: (round(x / .4) + round(y / .4)) % 3 == 0), rest='#68c860'), '#284c34', .92)


@below(64)
def bow():
    arrow = [(0, -2.5), (0, 3.4)], [(-.35, 3.3), (0, 4.1), (.35, 3.3)]
    string = ''.join(f'<path d="M{x} {y}L{end}" stroke="#fff8e0" stroke-width="{width}" stroke-linecap="round"/>' for x, y, end, width in ((-225, 70, '0 260', 10), (215, 70, '0 260', 10), (0, 260, '0 -340', 16)))
    lay('Bow', [road(64), strip(arrow[0], .1), arrow[1]], stones, parts((None, within(strip(arrow[0], .2))), ('#ffffff', above(3.3)), ('#ffe080', lambda x, y: abs(abs(x) - 1.75) < .2), rest='#f09850'), '#804c28', .95, free=string)


@below(65)
def butterfly():
    lay('Butterfly', [road(65) + [(0, -.6)]], stones, parts(
        ('#ffcc80', beside(oval(1.5, 2.35, .36))), ('#ff4880', beside(oval(1.5, 2.35, .66))),
        ('#ffcc80', beside(oval(1.2, -1.0, .28))), ('#5068d8', beside(oval(1.2, -1.0, .52))),
        ('#704858', lambda x, y: abs(x) < .3), ('#ff8438', above(.4)), rest='#90d0f8'), '#38504c', .88)


@below(67)
def leaf():
    spots = [oval(x, y, .09) for x, y in ((.92, .3), (1.48, .3), (.92, -.15), (1.48, -.15))]
    small = lambda *more: stones(*more, .09)
    lay('BigLeaf', [stretch(67, (-.6, -1.5), (-1.9, -.4))], small, parts(
        *(('#302030', spot) for spot in spots), ('#302030', lambda x, y: oval(1.2, .1, .55, .62)(x, y) and abs(x - 1.2) < .05), ('#ff4838', oval(1.2, .1, .55, .62)), ('#403040', oval(1.2, .75, .3, .24)),
        (None, oval(-1.2, 1.25, .3)), (None, oval(-.75, 1.6, .24)), ('#d0f090', band([(-1.6, -.9), (0, .6), (2.0, 2.9)], .25)), rest='#58b048'), '#305838', .88)


@below(68)
def parrot():
    lay('Parrot', [road(68) + [(1.2, 2.2)]], stones, parts(
        ('#ffffff', oval(.25, 2.15, .62)), ('#ffd850', within([(-2.4, -1.0), (-2.4, -2.2), (-.9, -2.2), (-.9, -1.0)])), ('#4088e0', within([(-1.4, .9), (.3, .6), (.1, -.9), (-1.2, -1.3)])), ('#ffd850', lambda x, y: y < -.9), rest='#e84c44'), '#503040', .88)


@below(69)
def stag_beetle():
    legs = [[(side * 1.9, y), (side * 2.75, y + up), (side * 2.75, y + up - .3), (side * 1.9, y - .4)] for side in (1, -1) for y, up in ((-.3, .5), (-1.3, .1), (-2.3, -.4))]
    lay('StagBeetle', [both_sides(69), *legs], stones, parts(
        ('#ffc060', above(1.6)), ('#8c4438', above(-.1)), ('#6c3838', lambda x, y: abs(x) < .1 or abs(x) > 2.3), ('#ffc060', beside(oval(1.1, -1.0, .3, .4))), ('#ffc060', beside(oval(1.0, -2.4, .3, .35))), rest='#d8603c'), '#402428', .9)


@below(71)
def wave():
    foam = band(road(71, 60, 185), 1.0)
    lay('Wave', [road(71, 12, 135) + [(2.2, .2), (2.4, -.8), (2.2, -1.6)]], sand, parts(('#ffffff', foam), rest='#60c0f0'), opacity=.85)


@below(72)
def surfboards():
    boards = [[(x + 1.02 * math.sin(a), .65 + 3.05 * math.cos(a)) for a in (math.radians(10 * i) for i in range(36))] for x in (-2.4, 0, 2.4)]
    colors = {-1: ('#ff7468', '#ffffff'), 0: ('#ffd050', '#f07848'), 1: ('#48b8d8', '#ffffff')}
    lay('Surfboards', boards, sand, lambda x, y: colors[round(x / 2.4)][abs(x - round(x / 2.4) * 2.4) < .1 or abs(y - 1.2) < .25], opacity=.9)


@below(73)
def sandcastle():
    lay('Sandcastle', [stretch(73, (-2.1, -1.6), (1.5, -1.6))], sand, parts(('#e8b870', lambda x, y: round(y / .3) % 4 == 0), rest='#f8dc98'), opacity=.9)


@below(74)
def tides():
    shores = lagoon(1.6, 3.8), lagoon(-3.9, -1.7)
    lay('Tides', shores, sand, parts(('#a0e0f8', lambda x, y: round((y + .1 * math.sin(x * 4)) / .11) % 6 == 0), rest='#58b8ec'), opacity=.85, more=foam(*shores))


@below(75)
def lighthouse():
    tower, lamp = [(-1.2, 3.1), (1.2, 3.1), (2.15, -2.4), (-2.15, -2.4)], [(-.7, 3.1), (-.7, 3.5), (0, 3.9), (.7, 3.5), (.7, 3.1)]
    beams = [[(side * .8, 3.35), (side * 2.9, 3.9), (side * 2.9, 2.6)] for side in (1, -1)]
    lay('Lighthouse', [tower, lamp, *beams], sand, parts(
        ('#e84c48', both(within(lamp), above(3.5))), ('#fff080', above(3.1)), ('#ffffff', both(within(tower), lambda x, y: round((y - 2.75) / .75) % 2 == 1)), ('#f05850', within(tower)), rest='#fff080'), opacity=.85)


@below(76)
def cocktail():
    straw, slice = [(.7, 1.2), (1.5, 4.7), (1.85, 4.65), (1.05, 1.2)], [(2.75 + .75 * math.cos(a), 4.0 + .75 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    cubes = [within([(x - .33, y - .25), (x - .25, y + .33), (x + .33, y + .25), (x + .25, y - .33)]) for x, y in ((-1.1, 2.95), (-.2, 2.75), (-.4, 1.9))]
    lay('Cocktail', [both_sides(76), straw, slice], sand, parts(
        ('#f03860', both(within(straw), lambda x, y: round(y / .22) % 3 == 0)), ('#ffffff', within(straw)), ('#fff4a0', oval(2.75, 4.0, .5)), ('#ffc820', within(slice)), *(('#ffffff', cube) for cube in cubes),
        ('#e8f4fc', above(3.4)), ('#ffb030', above(2.1)), ('#ff6860', above(.5)), rest='#d0e8f4'), opacity=.92)


@below(77)
def snail():
    shell = [(-.3 + 1.9 * math.cos(a), 1.2 + 1.95 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    lay('Snail', [shell], sand, parts(('#ffe0a8', lambda x, y: .95 < math.hypot(x + .3, y - 1.2) < 1.4), rest='#c8705c'), opacity=.85)


@below(80)
def steel_anchor():
    dressed('SteelAnchor', 80, sand, '#90a4c8')


@below(81)
def palm():
    lay('Palm', [road(81)], sand, parts(
        ('#c88450', lambda x, y: abs(x) < .55 and y < .9 and round(y / .22) % 3 != 0), ('#985838', lambda x, y: abs(x) < .55 and y < .9), *(('#f08030', beside(oval(*date, .17))) for date in ((.3, 1.35), (.75, 1.15), (.7, 1.6))), rest='#50b858'), opacity=.88)


@below(82)
def cobra():
    hood = [(.75 + 1.05 * math.sin(a) - .25 * math.cos(a), 1.85 + 1.15 * math.cos(a)) for a in (math.radians(15 * i) for i in range(24))]
    dressed('Cobra', 82, sand, '#58b088', '#e8d070', step=5, things=[('#70d0a0', hood)])


@below(83)
def wagon():
    lay('Wagon', [stretch(83, (-1.95, -.1), (2.0, -.6), more=[(1.9, -1.4), (-1.9, -1.4)])], sand, parts(('#b06c3c', lambda x, y: y < -.1), ('#d8b890', lambda x, y: round((x + 5.05) / .1) % 9 == 0), rest='#fff4dc'), opacity=.92)


@below(84)
def mummy():
    head, body = [(1.25 * math.sin(a), 2.65 + 1.15 * math.cos(a)) for a in (math.radians(15 * i) for i in range(24))], rounded([(0, 1.65), (-2.35, 1.65), (-2.45, -.3), (-1.9, -2.4), (1.9, -2.4), (2.45, -.3), (2.35, 1.65), (0, 1.65)], .5)
    lay('Mummy', [head, body], sand, parts(('#685070', both(oval(0, 2.62, .95, .4), lambda x, y: True)), ('#b89c78', lambda x, y: round((y + .12 * x) / .11) % 4 == 0), rest='#fff8e4'), opacity=.95)


@below(85)
def carpet():
    def pattern(x, y):
        far = abs(x) / 1.9 + abs(y) / 2.95
        return '#f0c060' if abs(x) > 1.6 or abs(y) > 2.65 or .8 < far < .9 or .45 < far < .52 else '#50a0a8' if far < .45 else '#d05868'
    lay('Carpet', [road(85) + [(-1.2, -3.2)]], sand, pattern, opacity=.65)


@below(86)
def camel():
    neck, legs = strip(stretch(86, (1.4, .75), (1.5, 3.0)), .52), [strip([(x, -.9), (x, -2.2)], .42) for x in (-1.5, 1.22)]
    lay('Camel', [road(86, 0, 122), neck, *legs], sand, parts(('#f06858', lambda x, y: .35 < y < 1.9 and x < 1.2 and round(x / .2) % 4 == 0), ('#a87048', lambda x, y: y < -1.95), rest='#e8b068'), opacity=.88)


@below(87)
def hourglass():
    lay('Hourglass', [road(87, 18) + [(-1.9, 2.4), (-1.9, 3.1)]], sand, parts(
        ('#ffc850', lambda x, y: y > .7 and y < 2.15 - .3 * math.cos(x * 1.5)), ('#ffc850', lambda x, y: abs(x) < .09 and -.9 < y < .8),
        ('#ffc850', lambda x, y: y < -.35 - abs(x) * .55), rest='#c0dcf8'), opacity=.8)


@below(88)
def scorpion():
    at, mouth = road(88), road(88)[-1]
    tail, back = stretch(88, (1.0, .15), (-.2, 3.2)), stretch(88, (-.2, 3.2), mouth)
    claw = [(.2, -.2), (.75, -.55), (.95, -1.1), (.6, -1.75)], [(.8, -.75), (1.3, -1.1), (1.15, -1.6)]
    claws = [strip([(mouth[0] + side * x, mouth[1] + y) for x, y in part], half) for side in (1, -1) for part, half in zip(claw, (.2, .15))]
    legs = [strip([(-1.4 + side * .4, y), (-1.4 + side * 1.0, y + .3), (-1.4 + side * 1.45, y - .15)], .1) for side in (1, -1) for y in (2.0, 1.4, .8, .2)]
    middle = lambda x, y: min((math.dist((x, y), place), i) for i, place in enumerate(at))
    lay('Scorpion', [strip(tail, .46), strip(back, .64), *claws, *legs], sand, lambda x, y: '#ffb068' if middle(x, y)[0] > .68 or middle(x, y)[1] % 7 == 0 else '#e4583c', opacity=.92)


@below(89)
def pyramid():
    lay('Pyramid', [stretch(89, (-2.2, -1.6), (2.2, -1.6))], sand, parts(('#603848', lambda x, y: abs(x) < .75 and y < .5), ('#c08850', lambda x, y: round(y / .11) % 4 == 0 or (round(x / .08) + round(y / .44) % 2 * 4) % 8 == 0), rest='#f0c080'), opacity=.85)


@below(90)
def magic_lamp():
    genie = [(x, y) for x, y in ((-2.75, 2.0), (-3.0, 2.9), (-2.2, 3.6), (-1.2, 3.3), (-1.0, 4.2), (0, 4.6), (1.0, 4.2), (1.0, 3.3), (0, 2.95), (-1.3, 2.75), (-2.1, 3.0), (-2.4, 2.6), (-2.4, 2.0))]
    lay('MagicLamp', [line(nodes_of(genie))[::8], road(90)], sand, parts(
        (None, oval(2.35, .75, .4, .45)), ('#c878f0', above(2.75)), ('#c878f0', both(above(1.95), lambda x, y: x < -1.2)), ('#f05868', oval(0, .1, .45)), ('#fff4b0', oval(-1.3, .1, .25, .5)),
        ('#e08828', lambda x, y: abs(y - 1.0) < .1 or abs(y + 1.1) < .1), rest='#ffc840'), opacity=.92)


@below(92)
def snowman():
    lay('SnowMan', [road(92)], wool, parts(
        ('#303858', beside(oval(.36, 2.85, .12, .16))), ('#ff9440', within([(.0, 2.68), (.62, 2.5), (.0, 2.36)])),
        ('#f06468', lambda x, y: 1.75 < y < 2.16), ('#f06468', within([(.3, 1.9), (.7, 1.9), (.95, .95), (.5, .95)])), rest='#ffffff'), '#d0d8f0', .9)


@below(93)
def jacket():
    left, right = road(93), road(93, curve=1)
    seam = line(nodes_of([(1.6, -4.15), (2.6, -4.12), (3.1, -3.75), (3.05, -1.5), (3.0, .5), (3.15, 2.6), (3.0, 3.3), (2.6, 3.7), (2.1, 3.8)]), 6)
    fronts = [left + [(-x, y) for x, y in seam], right + seam[::-1]]
    lay('Jacket', [*fronts, left + right], wool, parts(
        ('#ffd860', lambda x, y: abs(x) > 1.0 and abs(y + 2.1) < .12 and abs(x) > 2.2), ('#e8505c', within(fronts[0])), ('#e8505c', within(fronts[1])), ('#ffffff', rows_of_wool('x', 'x', ' ', ' ', ' ', ' ')), rest='#6ca4dc'), '#604060', .9)


@below(94)
def gingerbread_man():
    icing = lambda x, y: abs(y + 2.0 + .08 * math.cos(x * 16)) < .09 or abs(abs(x) - 2.2 + .08 * math.cos(y * 16)) < .09
    smile = band([(.5 * math.sin(a), 2.2 - .28 * math.cos(a)) for a in (i / 4 for i in range(-5, 6))], .13)
    lay('GingerbreadMan', [road(94)], wool, parts(('#ffffff', smile), ('#f05058', oval(0, .9, .24)), ('#58b860', oval(0, .1, .24)), ('#50a0e8', oval(0, -.7, .24)), ('#ffffff', icing), rest='#d89050'), '#a06838', .92)


@below(95)
def scarf():
    ball = [(-1.95 + .55 * math.sin(a), -3.35 + .55 * math.cos(a)) for a in (math.radians(15 * i) for i in range(24))]
    needles = [strip([(-2.6, -1.0), (-1.0, -3.0)], .07), strip([(-1.1, -1.0), (-2.7, -3.0)], .07)]
    dressed('Scarf', 95, wool, '#f06068', '#ffffff', '#f06068', '#60a8e8', step=7, half=.46, things=[('#ffe0a0', needle) for needle in needles] + [('#60a8e8', ball)])


@below(96)
def skate():
    blade = strip(stretch(96, (-2.0, -1.5), (2.1, -1.3)), .5)
    lay('Skate', [stretch(96, (2.15, -.9), (.2, -.25), more=[(1.9, -.3)]), blade], wool, parts(('#d8e4f0', within(blade)), ('#ffffff', lambda x, y: y > 2.5), ('#ffffff', lambda x, y: x < .9 and y > 1 and round(y / .3) % 2 == 0), rest='#e8505c'), '#604860', .9)


@below(97)
def mitten():
    thumb = lambda x, y: x > 1.0 and y > -.3
    lay('Mitten', [road(97)], wool, parts(('#fffaf0', lambda x, y: y < -1.05), ('#ffffff', both(rows_of_wool('x   ', ' x x', '  x ', ' x x', 'x   ', ' ', ' '), lambda x, y: .3 < y < 2.2 and x < .6)), rest='#e0505c'), '#a84450', .92)


@below(98)
def fir():
    garland = lambda x, y: abs((y + .25 * math.cos(x * 1.6)) % 1.15 - .5) < .075
    balls = [(.35, 2.3), (-.45, 1.2), (.6, 1.0), (-.9, .15), (.95, -.2), (-.85, -1.1), (.85, -1.45), (0, -1.75), (-1.35, -1.6)]
    lay('Fir', [road(98)], wool, parts(
        ('#c08058', lambda x, y: y < -2.05), *((color, oval(x, y, .21)) for (x, y), color in zip(balls, ['#ff8080', '#ffd860', '#a0c8ff'] * 3)),
        ('#fff0b0', garland), rest='#58b088'), '#348070', .9)


@below(99)
def wreath():
    """Fir and berries around whoever stands in it, with a bow below."""
    disc = [(2.62 * math.cos(a), 1.2 + 2.62 * math.sin(a)) for a in (math.radians(6 * i) for i in range(60))]
    loop, tail = [(0, -1.5), (1.0, -.65), (1.9, -.55), (2.25, -1.0), (2.2, -1.7), (1.7, -2.1), (.9, -2.0)], [(0, -1.5), (1.0, -1.9), (1.5, -3.0), (.95, -2.8), (.55, -3.1)]
    loops, tails = ([points, [(-x, y) for x, y in points]] for points in (loop, tail))
    in_loop, in_tail = ([within(points) for points in pair] for pair in (loops, tails))

    def color(x, y):
        far, turn = math.hypot(x, y - 1.2), math.atan2(y - 1.2, x)
        if any(inside(x, y) for inside in in_loop):
            return '#f04c60'
        if any(inside(x, y) for inside in in_tail):
            return '#c83048'
        if far < 1.28:
            return None
        return '#f05868' if (round(x / .3) * 7 + round(y / .3) * 5) % 13 == 0 else '#58a868' if round(far * 6 + turn * 9) % 2 else '#3c8858'
    lay('Wreath', [disc, *tails, *loops], wool, color, opacity=.9)


@below(101)
def kelp():
    leaves = [[(x + side * .2, y - .1), (x + side * .4, y + .3), (x + side * .72, y + .5), (x + side * .6, y + .1)] for stalk in range(4) for i, (x, y) in enumerate(road(101, curve=stalk)[2:-5:4]) for side in [1 if i % 2 else -1]]
    dressed('Kelp', 101, lambda *more: stones(*more, .1), '#50c070', half=.36, opacity=.95, things=[('#a0f078', leaf) for leaf in leaves])


@below(102)
def jellyfish():
    arms = [[(x + .16 * math.sin(y * 3 + x), y) for y in (.2, -.4, -1, -1.6, -2.2, -2.8)] for x in (-1.1, -.55, .0, .5, 1.05)]
    lay('Jellyfish', [road(102, 38) + [(0, -3), (-1.3, -3)]], scales, parts(
        ('#ffd8f8', beside(oval(1.3, 2.2, .3))), ('#ffd8f8', oval(0, 2.75, .32)), ('#ff98d0', lambda x, y: y > .15 + .15 * math.cos(x * 7)),
        *(('#d8a0ff', band(arm, .26)) for arm in arms), rest=None), opacity=.7)


@below(103)
def shark():
    body = stretch(103, (-.95, -2.85), (.95, -2.85), more=[(1.5, -3.1), (2.75, -4.1), (1.2, -4.0), (0, -3.5), (-1.2, -4.0), (-2.75, -4.1), (-1.5, -3.1)])
    back = stretch(103, (-1.45, -.6), (-1.55, 1.2), more=[(-2.0, .9), (-2.55, .1), (-2.8, -.95), (-2.1, -.95)])
    fin = stretch(103, (1.75, .4), (1.5, -1.0), more=[(2.1, -1.3), (2.75, -1.4), (2.2, -.3)])
    mouth = [(1.6, 1.3), (.8, 1.45), (.15, 1.8), (.7, 2.2), (1.4, 2.5)]
    teeth = [[(x, y), (x + .17, y - .3), (x + .27, y + .13)] for x, y in ((.35, 1.95), (.62, 2.14), (.9, 2.28))] + [[(x, y), (x + .16, y + .24), (x + .27, y - .07)] for x, y in ((.45, 1.62), (.72, 1.49), (.99, 1.42))]
    gills = [[(-1.05, y), (-.75, y - .12)] for y in (1.5, 1.25, 1.0)]
    lay('Shark', [body, back, fin], scales, parts(('#fcffe4', both(within(body), lambda x, y: x > .2 and y > -2.9)), ('#8098a0', within(back)), rest='#a0b4b0'), '#a0b4b0', .95,
        more=f'<path d="{way(mouth)}" fill="#b02840"/><path d="{"".join(map(way, teeth))}" fill="#fff"/>'
        + f'<path d="{"".join(map(way, gills))}" fill="none" stroke="#405060" stroke-width="9" stroke-linecap="round"/>')


@below(104)
def links():
    dressed('Links', 104, scales, '#a0b0d0', '#7888b0', step=12)


@below(105)
def snorkel():
    tube, glass = strip(stretch(105, (2.2, 3.3), (-.5, -1.7)), .48), stretch(105, (-2.15, -.3), (.2, -.55))
    lay('Snorkel', [tube, strip(stretch(105, (-.6, -1.7), (.2, -.55)), .5), glass], scales, parts(
        ('#ffd850', both(within(tube), lambda x, y: round(y / .3) % 4 != 0)), ('#ff8848', within(tube)), ('#d0f4ff', lambda x, y: within(glass)(x, y) and math.hypot((x + .4) / 1.5, (y - 1.1) / 1.5) < 1), rest='#ff6078'), opacity=.88)


@below(106)
def necklace():
    half = rounded([(0, 3.8), (.95, 3.8, .15), (.8, 3.1, .5), (2.2, 2.95, .5), (2.8, 2.2, .8), (2.6, .2, 2), (1.45, -1.9, 1), (1.6, -2.95, .2), (0, -2.95)])
    bust, foot = half + [(-x, y) for x, y in half[::-1]], rounded([(0, -2.9), (1.3, -2.9, .1), (1.5, -3.3, .15), (-1.5, -3.3, .15), (-1.3, -2.9, .1), (0, -2.9)])
    chain = 'M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in road(106))
    gem = [(.35, -.85), (.6, -1.15), (0, -1.98), (-.6, -1.15), (-.35, -.85)]
    facets = ''.join(f'<path d="{way(points)}" fill="{color}"/>' for color, points in (
        ('#ff9cd0', [gem[4], gem[0], (.25, -1.15), (-.25, -1.15)]), ('#f0489c', [gem[0], gem[1], (.25, -1.15)]), ('#ffc8e8', [gem[4], gem[3], (-.25, -1.15)]),
        ('#f868b0', [gem[3], (-.25, -1.15), gem[2]]), ('#e83890', [(-.25, -1.15), (.25, -1.15), gem[2]]), ('#b81c70', [(.25, -1.15), gem[1], gem[2]])))
    lay('Necklace', [foot, bust], lambda *more: f'<path d="{way(foot)}" fill="#a0603c"/>', None, '#f4e4f4', .95,
        free=''.join(f'<path d="{chain}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>' for color, width in (('#a86820', 88), ('#ffd458', 78)))
        + f'{facets}<path d="{way(gem)}" fill="none" stroke="#7c1450" stroke-width="6" stroke-linejoin="round"/>')


@below(107)
def sea_serpent():
    """The water lies over its road and cuts the humps."""
    head = line(nodes_of([(-1.5, 3.2), (-1.0, 3.6), (-.1, 3.75), (.8, 3.65), (1.3, 3.05), (2.0, 2.75), (2.35, 2.3), (2.15, 1.8), (1.3, 1.55), (.3, 1.3), (-.6, 1.4), (-1.0, 2.0), (-1.5, 3.2)]), 6)
    fin = [(2.0, .2), (1.75, .75), (1.3, 1.3), (1.9, 1.2), (2.2, 1.0), (2.5, 1.2), (3.1, 1.3), (2.65, .75), (2.4, .2)]
    spikes = [[(x - .25, y), (x + .05, y + .45), (x + .25, y)] for x, y in ((.55, .3), (.965, .38), (1.38, .3), (-1.27, .95), (-.855, 1.03), (-.44, .95))]
    body = strip(road(107), .47)
    smile = [(.95, 1.95), (1.4, 1.85), (1.8, 1.92), (2.1, 2.15)]
    lay('SeaSerpent', [body, head, fin, *spikes], scales, parts(
        (None, lambda x, y: y < -1.1), ('#58d888', within(head)), ('#30a060', lambda x, y: round(y / .26) % 3 == 0), rest='#58d888'), opacity=.95,
        more=f'<path d="{"".join(map(way, (fin, *spikes)))}" fill="#ffb840" stroke="#b07020" stroke-width="5" stroke-linejoin="round"/>'
        f'<path d="M{"L".join(f"{x * UNIT:.0f} {-y * UNIT:.0f}" for x, y in smile)}" fill="none" stroke="#105840" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>'
        '<ellipse cx="185" cy="-245" rx="9" ry="7" fill="#105840"/>')
    waves = [(x / 10, -.95 + .08 * math.sin(x * .9)) for x in range(-30, 31)]
    sea = waves + [(side * x, y) for side, half in ((1, 1), (-1, -1)) for x, y in [(3.0, -1.5), (2.85, -1.9), (2.5, -2.15), (1.9, -2.27)][::half]]
    crest = 'M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in waves)
    lay('SerpentsSea', [sea], lambda *_: '', None, '#50b8f0', .6, free=f'<path d="{crest}" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/>')


@below(108)
def bottle():
    glass = stretch(108, (-1.6, -1.9), (1.9, -1.2), more=[(1.6, -1.9)])
    letter, seal = [(-1.35, -1.35), (-1.15, -.15), (.35, -.4), (.15, -1.6)], oval(-.5, -.9, .2)
    lay('Bottle', [glass], scales, parts(('#f05058', seal), ('#fff4d0', within(letter)), ('#c88850', above(2.7)), ('#d8fff0', lambda x, y: -1.5 < x < -1.25 and y > -.1), rest='#58c0a0'), opacity=.8)


@below(109)
def lifebelts():
    dressed('Lifebelts', 109, scales, '#f06058', '#ffffff', step=7)


@below(111)
def bat():
    skin = lambda *more: slabs(*more, .2)
    lay('Bat', [road(111)], skin, parts(('#503078', lambda x, y: abs(x) < 1.0), ('#7c50b8', lambda x, y: abs(abs(x) - 1.4) < .08 or abs(abs(x) - 2.15) < .08), rest='#b084e8'), '#382050', .92)


@below(112)
def hammer():
    plates = lambda *more: slabs(*more, .2)
    lay('Hammer', [road(112)], plates, parts(('#a8b4cc', above(1.0)), rest='#c08850'), '#483850', .85)


@below(113)
def bomb():
    iron = lambda *more: slabs(*more, .3)
    lay('RoundBomb', [road(113, 28)], iron, parts(('#c8c8e8', oval(-1.05, .85, .35, .45)), rest='#484460'), '#201c30', .88)


@below(114)
def hydra():
    body = [(1.35 * math.sin(a), -1.75 + .95 * math.cos(a)) for a in (math.radians(15 * i) for i in range(24))]
    feet = [[(side * .55, -2.3), (side * 1.2, -2.1), (side * 1.5, -3.0), (side * .6, -3.0)] for side in (1, -1)]
    dressed('Hydra', 114, lambda *more: slabs(*more, .16), '#60c878', '#60c878', '#f0d060', step=3, half=.5, opacity=.92, things=[('#50b068', part) for part in (body, *feet)])


@below(115)
def cauldron():
    flames = [[(x - .4, -3.7), (x - .47, -3.1), (x + lean, top), (x + .47, -3.1), (x + .4, -3.7)] for x, top, lean in ((-1.95, -1.6, -.15), (-1.2, -2.3, 0), (-.4, -2.6, .1), (.4, -2.6, -.1), (1.2, -2.3, 0), (1.95, -1.6, .15))]
    feet = [[(side * 1.2, -2.3), (side * 1.8, -1.8), (side * 2.0, -3.1), (side * 1.7, -3.1)] for side in (1, -1)]
    pot = stretch(115, (-2.05, 1.1), (2.15, .1), more=[(2.1, 1.1)])
    lay('Cauldron', [*flames, *feet, pot], lambda *more: slabs(*more, .17), parts(
        *(('#d8ff98', oval(*bubble)) for bubble in ((-1.3, .75, .2), (-.3, .55, .28), (.35, -.3, .22), (-.2, -.5, .18), (1.5, -.6, .2), (-1.6, -.6, .16))), ('#98a0c0', both(within(pot), above(.85))), ('#78e858', both(within(pot), above(-1.2))), ('#505068', within(pot)),
        ('#505068', lambda x, y: any(within(foot)(x, y) for foot in feet)), ('#ffe060', lambda x, y: y < -2.9 and any(math.dist((x, y), (core, -3.4)) < .27 for core in (-1.95, -1.2, -.4, .4, 1.2, 1.95))), rest='#ff8428'), '#302838', .9)


@below(117)
def diamond_ring():
    gem, ring = road(117, 52, 102), [strip(half, .52) for half in (road(117, 0, 50), road(117, 104))]
    lay('DiamondRing', [*ring, gem], lambda *more: slabs(*more, .16), parts(('#ffffff', both(within(gem), lambda x, y: round((x + y) / .35) % 3 == 0)), ('#80d8ff', within(gem)), rest='#ffc840'), '#806038', .9)


@below(118)
def rocket():
    plates = lambda *more: slabs(*more, .16)
    lay('Rocket', [road(118) + [(-.2, -1.9)]], plates, parts(
        ('#ffb838', oval(0, 1.75, .82)), ('#ff7060', above(2.3)), ('#ff7060', lambda x, y: abs(x) > 1.0 - y * .3 and y < .5), rest='#ffffff'), '#a898a8', .88)


@below(119)
def helmet():
    iron = stretch(119, (-.1, 3.3), (1.25, 1.3), more=[(1.2, 2.4), (.6, 3.1)])
    plume = strip(stretch(119, (2.1, -1.1), (-.1, 3.3)), .55)
    lay('Helmet', [plume, iron], lambda *more: slabs(*more, .17), parts(
        ('#302c48', within([(-1.9, 1.25), (.3, 1.0), (.3, .65), (-2.1, .75)])), *(('#302c48', oval(x, y, .11)) for x in (-1.3, -.85, -.4) for y in (-.1, -.55, -1.0)), ('#ffc850', lambda x, y: within(iron)(x, y) and abs(x - .65 - .1 * y) < .12),
        ('#b8c4dc', within(iron)), rest='#f04848'), '#483850', .92)


@below(120)
def mixer_tap():
    """Hot on the left, cold on the right, and a handle behind each of the two."""
    handles = [[(side * 1.25 + 1.15 * math.cos(a), 2.25 + 1.15 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))] for side in (-1, 1)]
    rims = ''.join(f'<circle cx="{x}" cy="-225" r="98" fill="none" stroke="#fff4e4" stroke-width="20"/>' for x in (-125, 125))
    lay('MixerTap', [strip(road(120, curve=curve), .52) for curve in (0, 1)] + handles, lambda *more: slabs(*more, .13),
        parts(('#f05860', lambda x, y: x < 0), rest='#58a0f0'), '#402840', .9, rims)


@below(121)
def car():
    lay('Car', [road(121)], stones, parts(
        ('#d8d8e0', oval(1.58, -1.75, .22)), ('#484860', oval(1.58, -1.8, .62)), ('#fff0a0', oval(2.5, -.25, .24)), ('#c4ecf4', within([(-1.75, .4), (-1.1, 1.5), (.7, 1.5), (1.35, .4)])),
        ('#ffd878', lambda x, y: -.35 < y < -.1), rest='#f07458'), '#6c4040', .88)


@below(122)
def bulb():
    thread = [(-.45, -2.2), (-.8, .1), (-.55, 1.0), (-.27, .2), (0, 1.0), (.27, .2), (.55, 1.0), (.8, .1), (.45, -2.2)]
    small = lambda *more: stones(*more, .15)
    lay('Bulb', [road(122)], small, parts(('#8c94a8', lambda x, y: y < -1.9), ('#ff8430', band(thread, .17)), ('#fffad0', oval(0, .9, 1.3)), rest='#e0f0f4'), '#a8a890', .85)


@below(123)
def chameleon():
    at = road(123)
    out = next(i for i, (x, y) in enumerate(at) if x > 2 and y > 0)
    tail = [(1.0 + 1.1 * math.cos(a), -.95 + 1.1 * math.sin(a)) for a in (math.radians(15 * i) for i in range(24))]
    spots = [(color, oval(x, y, size)) for color, x, y, size in (('#ffb878', .6, 1.6, .26), ('#f098b8', 1.35, 1.15, .24), ('#88c8f0', -.1, 1.3, .22), ('#ffe080', .75, .85, .2), ('#ffb878', 1.75, .5, .17), ('#f098b8', -.35, .5, .17))]
    lay('Chameleon', [at[out:] + [(-.3, -.1), (.3, .35), (1.1, .45), (1.8, .3)], tail], stones, parts(
        *spots, ('#50a070', both(oval(1.0, -.95, 1.1), lambda x, y: math.hypot(x - 1.0, y + .95) < .75)), ('#e0f0a0', lambda x, y: y < .6 and x < .9 and y > 0), rest='#78cc80'), '#34604c', .88)


@below(125)
def honeycomb():
    comb = lambda *more: slabs(*more, .2)
    lay('Honeycomb', [road(125)], comb, parts(('#ffe498', lambda x, y: (round(x / .5) * 3 + round(y / .4) * 5) % 7 == 0), rest='#ffc048'), '#c07820', .85)


@below(126)
def pineapple():
    fruit = [(2.35 * math.sin(a), .05 + 2.6 * math.cos(a)) for a in (math.radians(10 * i) for i in range(36))]
    leaves = [[(x - .3, 2.2), (x * 2.3 - .12, y), (x + .3, 2.2)] for x, y in ((-.75, 3.3), (-.4, 3.75), (0, 4.0), (.4, 3.75), (.75, 3.3))]
    lay('Pineapple', [fruit, *leaves], stones, parts(('#48b060', lambda x, y: not within(fruit)(x, y)), ('#d88028', lambda x, y: min((x + y) % .8, (x - y) % .8) < .17), rest='#ffc840'), '#a86020', .92)


@below(127)
def giraffe():
    lay('Giraffe', [road(127) + [(-.85, -1.5), (-.95, -.4), (-1.15, .9), (-1.35, 1.75), (-2.0, 1.85)]], stones, parts(
        ('#a86030', lambda x, y: math.hypot((x + 9 + (round((y + 9) / .55) % 2) * .3) % .6 - .3, (y + 9 + .275) % .55 - .275) < .2 and x > -1.35 and y > -1.0), ('#fff0d0', lambda x, y: x < -1.7), rest='#ffe48c'), '#6c4828', .93)


@below(129)
def key():
    lay('Key', [road(129)], stones, parts((None, oval(-1.2, 2.1, .45)), ('#ffd050', lambda x, y: y > 2.2 and x > -.3), ('#ffd050', oval(-1.2, 2.1, .68)), rest='#e08c24'), '#7c4820', .9)


@below(132)
def sleigh():
    at = road(132)
    end = next(i for i, (x, y) in enumerate(at) if x > 1.45 and y < -.2)
    lay('Sleigh', [at[:end]], wool, parts(
        ('#ffe080', lambda x, y: abs(y - .1) < .11), ('#fffaf0', band(at[:60], .62)), ('#fffaf0', rows_of_wool(' ', ' ', ' ', 'x     ', ' ', ' ', ' ', '   x  ', ' ')), rest='#e0606c'), '#a84c5c', .9)


@below(133)
def penguin():
    lay('Penguin', [road(133)], wool, parts(
        ('#ffac40', within([(1.05, 2.95), (2.6, 2.6), (1.0, 1.85)])), ('#ffffff', oval(.5, 2.55, .5)), ('#ffffff', oval(.2, -1.2, 1.35, 2.35)), rest='#4c6098'), '#384c80', .88)


@below(134)
def medal():
    star = [(r * math.sin(a), -.35 + r * math.cos(a)) for a, r in ((math.pi * i / 5, 1.05 if i % 2 == 0 else .45) for i in range(10))]
    lay('Medal', [road(134)], wool, parts(('#fff4c0', within(star)), ('#ffffff', lambda x, y: y > 1.3 and abs(abs(x) - (y - 1.3) * .5) < .16), ('#6c98dc', above(1.3)), ('#e0a038', lambda x, y: math.hypot(x / 1.7, (y + .4) / 1.55) > .8), rest='#ffcc58'), '#b07c34', .9)


@below(135)
def hare():
    lay('Hare', [road(135)], wool, parts(
        ('#f8b4c0', beside(band([(1.05, .9), (1.05, 2.7)], .42))), ('#ffffff', oval(0, -2.9, 1.0, .75)), ('#ffffff', beside(oval(.55, -1.75, .62, .5))), ('#f4c0c8', beside(oval(1.35, -1.5, .3, .22))), rest='#c8b4a8'), '#907c80', .9)


@below(136)
def hockey_stick():
    lay('HockeyStick', [road(136)], wool, parts(('#5080c8', lambda x, y: x < -.5 and round((x + 9) / .3) % 2 == 0), ('#6c98dc', lambda x, y: x < -.5), ('#e0606c', lambda x, y: 1.0 < y < 1.4), rest='#e0b080'), '#987058', .9)


@below(138)
def mug():
    lay('Mug', [road(138, 0, 92) + [(.45, 1.75), (-2, 1.75)]], wool, parts(
        ('#ffffff', oval(-1.25, 1.35, .32, .24)), ('#ffe0e4', oval(-.3, 1.25, .32, .24)), ('#a8684c', above(.9)),
        ('#ffffff', rows_of_wool('x', ' ', 'x  ', ' ', 'x', ' ', ' ', ' ', ' ')), rest='#68b4d0'), '#4c8cac', .9)


@below(141)
def melon():
    seeds = ''.join(f'<path d="M{x * UNIT:.0f} {-y * UNIT - 15:.0f}q18 30 0 34q-18-4 0-34" fill="#683848"/>'
                    for x, y in ((.4, .95), (1.15, .95), (.8, .35), (.15, .1), (1.4, .2), (.65, -.4), (-.35, 1.05), (-.15, -.5)))
    lay('Melon', [road(141, 6, 98) + [(2.2, 1.45), (-2.6, 1.45)]], sand,
        parts(('#ff7478', oval(.1, 1.6, 2.1, 2.6)), ('#fffae0', oval(0, 1.5, 2.35, 3.0)), rest='#7cd07c'), more=seeds)


@below(142)
def turtle():
    shell = within([(-2.5, -1.9), *road(142, 4, 66), (1.2, -.6), (.6, -1.3), (-1, -1.4)])
    plates = lambda x, y: (round((x + 9) / .62) + round((y + 9) / .55)) % 2 == 0
    lay('Turtle', [road(142)], sand, parts(('#d8a868', lambda x, y: shell(x, y) and y < -.95), ('#2c8458', both(shell, plates)), ('#48a870', shell), rest='#98d460'), opacity=.95)


if __name__ == '__main__':
    for number in [int(word) for word in sys.argv[1:]] or PICTURES:
        if number in PICTURES:
            PICTURES[number]()
