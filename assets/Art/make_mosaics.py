#!/usr/bin/env python3
"""Draws pictures on the ground below the paths of levels. make_shapes.py does the same by filling outlines; here each picture is a function
that returns the colour at each place. The edges between colours become smooth, and the pattern of the world lies over all of them.
`make_mosaics.py 65` draws the picture of level 65 again.

The colours are quieter than those of balls, so that players see the balls well. Levels 61 to 120 are played in evening light, so their
pictures need stronger colours to look the same."""
import collections, functools, math, pathlib, sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / 'Levels'))
from make_levels import LEVELS
from level_tools import around, curves_of, evenly, line, nodes_of, points_of, rounded
from grains import grain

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
    crossed = functools.cache(lambda y: [((bx - ax) * (y - ay) / (by - ay) + ax, 1 if by > ay else -1) for (ax, ay), (bx, by) in sides if (ay > y) != (by > y)])
    return lambda x, y: sum(turn for at, turn in crossed(y) if x < at) != 0


def oval(x, y, width, height=None):
    return lambda at_x, at_y: math.hypot((at_x - x) / width, (at_y - y) / (height or width)) < 1


def shade(color, light):
    """Lighter above 0, darker below."""
    parts = [int(color[i:i + 2], 16) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(part + (255 - part) * light if light > 0 else part * (1 + light)):02x}' for part in parts)


def box(outlines):
    xs, ys = zip(*(point for points in outlines for point in points))
    return min(xs), min(ys), max(xs), max(ys)


STEP = .05


def traced(is_in, left, low, columns, rows):
    """The edge of an area, found in a net and then measured to a hair."""
    ins = [[0 < i < columns and 0 < j < rows and is_in(left + i * STEP, low + j * STEP) for i in range(columns + 1)] for j in range(rows + 1)]

    def crossing(i, j, upright):
        near, far = 0., 1.
        inside = ins[j][i]
        for _ in range(4):
            middle = (near + far) / 2
            at = left + (i + middle * (not upright)) * STEP, low + (j + middle * upright) * STEP
            near, far = (middle, far) if bool(is_in(*at)) == inside else (near, middle)
        middle = (near + far) / 2
        return left + (i + middle * (not upright)) * STEP, low + (j + middle * upright) * STEP

    following = {}
    for j in range(rows):
        for i in range(columns):
            corners = ins[j][i], ins[j][i + 1], ins[j + 1][i + 1], ins[j + 1][i]
            if len(set(corners)) > 1:
                sides = (i, j, False), (i + 1, j, True), (i, j + 1, False), (i, j, True)
                leaving = [side for k, side in enumerate(sides) if corners[k] and not corners[(k + 1) % 4]]
                entering = [side for k, side in enumerate(sides) if not corners[k] and corners[(k + 1) % 4]]
                following |= dict(zip(leaving, entering))
    loops = []
    while following:
        side, loop = next(iter(following)), []
        while side in following:
            loop.append(crossing(*side))
            side = following.pop(side)
        loops.append(loop)
    return loops


def plain(points, slack=.012):
    """Without the points that a straight line doesn't need."""
    if len(points) < 3:
        return points
    (ax, ay), (bx, by) = points[0], points[-1]
    span = math.hypot(bx - ax, by - ay)
    off = [abs((bx - ax) * (y - ay) - (by - ay) * (x - ax)) / span if span > 1e-9 else math.hypot(x - ax, y - ay) for x, y in points]
    far = max(range(len(points)), key=off.__getitem__)
    return plain(points[:far + 1], slack)[:-1] + plain(points[far:], slack) if off[far] > slack else [points[0], points[-1]]


def holds(is_in, outline):
    """Does a corner of an outline lie in an area?"""
    return any(is_in(x, y) for x, y in outline)


def painted(outlines, color_at):
    """The whole, and upon it each colour in one piece with a clean edge. The smaller ones lie upon the larger ones, so no gap is
    between them."""
    left, low, right, high = box(outlines)
    left, low = left - 2 * STEP, low - 2 * STEP
    columns, rows = int((right - left) / STEP) + 3, int((high - low) / STEP) + 3
    inside = [within(points) for points in outlines]
    shown = functools.cache(lambda x, y: color_at(x, y) if any(is_in(x, y) for is_in in inside) else None)
    counted = collections.Counter(shown(left + i * STEP, low + j * STEP) for i in range(1, columns) for j in range(1, rows))
    colors = [color for color, _ in counted.most_common() if color]
    edges = []
    for i in range(len(colors)):
        upper = set(colors[i:])
        loops = traced(lambda x, y: (shown if i == 0 else color_at)(x, y) in upper, left, low, columns, rows)
        # What lies beside the picture is cut off anyway.
        seen = [loop for loop in loops if any(holds(is_in, loop) for is_in in inside) or any(holds(within(loop), outline) for outline in outlines)]
        edges.append(''.join(way(plain(loop + loop[:1])[:-1]) for loop in seen))
    return edges[0], ''.join(f'<path d="{edge}" fill="{color}" stroke="{shade(color, -.3)}" stroke-width="5" stroke-linejoin="round"/>' for color, edge in zip(colors, edges))


LIGHT = '<linearGradient id="light" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".2"/><stop offset=".45" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#201838" stop-opacity=".25"/></linearGradient>'


def lay(name, outlines, color_at, edge='#302848', opacity=.85, more='', free='', room=0):
    """`more` lies upon it, and `free` beside it, where there is `room`."""
    left, low, right, high = (side + room * way for side, way in zip(box(outlines), (-1, -1, 1, 1)))
    width, height = (int((b - a + .1) * UNIT) for a, b in ((left, right), (low, high)))
    x, y = int((left - .05) * UNIT), int((-high - .05) * UNIT)
    whole, colors = painted(outlines, color_at)
    (HERE / f'Shape_{name}.svg').write_text(
        f'<svg data-ppu="{UNIT}" data-scale=".64" data-own="1" xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{x} {y} {width} {height}" '
        f'data-pivot="{-x / width:.4f},{(height + y) / height:.4f}">\n'
        f'<defs>{LIGHT}<clipPath id="edge"><path d="{whole}"/></clipPath></defs>\n'
        f'<g opacity="{opacity}"><g clip-path="url(#edge)">{colors}{more}<path d="{whole}" fill="url(#light)"/>{grain(name, whole, UNIT / 64)}</g>'
        f'<path d="{whole}" fill="none" stroke="{edge}" stroke-width="8" stroke-linejoin="round"/></g>{free}\n</svg>\n')


def parts(*colored, rest):
    """The first part that a place lies in gives its colour."""
    return lambda x, y: next((color for color, is_in in colored if is_in(x, y)), rest)


def soft(*corners):
    """A closed outline that bends through all of its corners."""
    result = []
    for i in range(len(corners)):
        a, b, c, d = (corners[(i + k) % len(corners)] for k in (-1, 0, 1, 2))
        for t in (0, .2, .4, .6, .8):
            result.append(tuple(b[k] + t / 2 * (c[k] - a[k] + t * (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k] + t * (3 * b[k] - a[k] - 3 * c[k] + d[k]))) for k in (0, 1)))
    return result


def mirrored(*corners):
    """From its uppermost corner down on the right side, and up again on the left."""
    return [*corners, *((-x, y) for x, y in corners[::-1] if x)]


def ring(x, y, width, height=None):
    """An oval as an outline."""
    return around((x, y), width, height or width, 0, 354, 59)


def ink(color, width, *lines):
    """For `more` and `free`: clean strokes."""
    ways = ''.join('M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in points) for points in lines)
    return f'<path d="{ways}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>'


def bow_of(x, y, width, height, start, end):
    """A piece of an oval between two angles, in degrees: a smile, a closed eye."""
    return around((x, y), width, height, start, end, 12)


def spots(gap, size, flat=1):
    """Round ones, in rows that are shifted by half a gap."""
    def is_in(x, y):
        row = round(y / gap / flat * 2)
        return math.hypot((x + row % 2 * gap / 2 + gap / 2) % gap - gap / 2, (y - row * gap * flat / 2) / flat) < size
    return is_in


def star(x, y, size, corners=5, inner=.5):
    return [(x + r * math.sin(a), y + r * math.cos(a)) for a, r in ((math.pi * i / corners, size if i % 2 == 0 else size * inner) for i in range(2 * corners))]


def flag(x, y, color='#f05050', side=1):
    """Small, on a pole."""
    cloth = way([(x, y + 1.1), (x + side * .75, y + .85), (x, y + .6)])
    return ink('#684038', 8, [(x, y), (x, y + 1.1)]) + f'<path d="{cloth}" fill="{color}" stroke="{shade(color, -.45)}" stroke-width="5" stroke-linejoin="round"/>'


def hexagons(x, y, size):
    """Which cell of a comb is it, and how far is its edge, in sizes of a cell?"""
    rows = [(round((x / size - row % 2 * .5)) + row % 2 * .5, row) for row in (math.floor(y / size / .866), math.floor(y / size / .866) + 1)]
    (column, row), far = min(((cell, math.hypot(x / size - cell[0], y / size - cell[1] * .866)) for cell in rows), key=lambda found: found[1])
    dx, dy = abs(x / size - column), abs(y / size - row * .866)
    return round(column * 2), row, .5 - max(dx, dx / 2 + dy * .866)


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


def cloud(x, y, size):
    """For `free`: above the clouds much is carried by one."""
    puffs = [(x + dx * size, y + dy * size, r * size) for dx, dy, r in ((-.95, 0, .38), (-.45, .2, .5), (.2, .28, .55), (.8, .05, .45), (0, -.08, .5))]
    return ''.join(f'<circle cx="{a * UNIT:.0f}" cy="{-b * UNIT:.0f}" r="{r * UNIT + more:.0f}" fill="{color}"/>' for more, color in ((5, '#74b4e4'), (0, '#ffffff')) for a, b, r in puffs)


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


def dressed(name, number, *colors, step=6, half=.5, edge='', rim='', opacity=.88, things=()):
    """What is no more than a line: it lies under the road and is a little broader, in `colors` that take turns. `things` lie
    upon it, each with its colour. A `rim` parts stretches that lie side by side."""
    outlines, places = [outline for _, outline in things], []
    for curve in range(len(curves_of(LEVELS[number]))):
        at = road(number, curve=curve)
        places += at
        outlines.append(strip(at, half))

    things = [(color, within(outline)) for color, outline in things]
    near = functools.cache(lambda column, row: [(x, y, i) for i, (x, y) in enumerate(places) if math.dist((x, y), (column / 2, row / 2)) < half + .4])

    def color_at(x, y):
        for color, is_in in things:
            if is_in(x, y):
                return color
        far, i = min(((x - a) ** 2 + (y - b) ** 2, i) for a, b, i in [*near(round(x * 2), round(y * 2)), (99, 99, 0)])
        return None if far > half * half else rim if rim and far > (half - .07) ** 2 else colors[i // step % len(colors)]
    lay(name, outlines, color_at, edge or shade(colors[0], -.4), opacity)


PICTURES = {}


def below(number):
    """What follows draws the picture of this level."""
    return lambda picture: PICTURES.setdefault(number, picture)


@below(2)
def horseshoe():
    iron = soft((0, 3.95), (1.6, 3.6), (2.65, 2.4), (2.85, .3), (2.65, -1.4), (1.65, -2.0), (.7, -1.5), (.5, 0), (.45, 1.1), (0, 1.6), (-.45, 1.1), (-.55, 0), (-.6, -1.1), (-1.2, -1.5), (-1.55, -2.0), (-1.65, -2.95), (-2.6, -3.05), (-2.75, -1.5), (-2.75, .8), (-2.55, 2.3), (-1.6, 3.6))
    nails = [oval(x, y, .13) for x, y in ((-1.6, -.6), (-1.62, .35), (-1.5, 1.35), (-.95, 2.3), (0, 2.75), (1.0, 2.35), (1.6, 1.35), (1.68, .35), (1.68, -.6))]
    lay('Horseshoe', [iron], parts(*(('#505468', nail) for nail in nails), rest='#b4bacc'), '#505468', .92)


@below(3)
def turtle():
    """From above: its shell, and what looks out of it."""
    shell = ring(0, -.5, 2.6, 3.25)
    head = soft((0, 3.85), (.62, 3.6), (.75, 3.1), (.5, 2.3), (-.5, 2.3), (-.75, 3.1), (-.62, 3.6))
    feet = [soft(*((side * x, y) for x, y in corners)) for side in (1, -1) for corners in (((1.5, 1.9), (2.3, 2.6), (2.75, 2.3), (2.65, 1.5), (2.2, .9)), ((1.5, -2.9), (2.2, -3.7), (2.65, -3.4), (2.6, -2.6), (2.2, -2.0)))]
    lay('Turtle', [head, *feet, shell], parts(
        ('#5c7c38', both(within(shell), lambda x, y: hexagons(x, y + .5, 1.15)[2] < .05)), ('#c8a850', lambda x, y: within(shell)(x, y) and math.hypot(x / 2.6, (y + .5) / 3.25) > .93), ('#8cb848', within(shell)),
        ('#406c3c', band(bow_of(0, 2.95, .3, .16, 200, 340), .07)), rest='#a8dc78'), '#38582c', .9)


@below(4)
def flower():
    petals = road(4, 38) + soft((.45, .8), (.35, .3), (-.1, -.1), (-.6, .1))[:16]
    lay('Flower', [petals], parts(('#e8a838', lambda x, y: math.hypot(x, y - 1.35) < .75 and math.hypot(x + .1, y - 1.45) > .62), ('#ffe070', oval(0, 1.35, .75)), ('#ffd8e8', oval(0, 1.35, 1.1)), rest='#ff80b4'), '#a03c68', .9)


@below(5)
def monkey():
    """The gun is its nose."""
    lay('Monkey', [road(5)], parts(
        ('#70382c', band(bow_of(0, -1.7, .85, .65, 200, 340), .13)), ('#ffd8a8', beside(oval(.62, 1.05, .82, .95))), ('#ffd8a8', oval(0, -1.5, 1.25, 1.5)), ('#ffb890', beside(oval(1.85, .15, .3, .42))), rest='#b87848'), '#5c3c30', .9)


@below(6)
def apple():
    whole = road(6, 12) + [(2.0, 1.6), (1.95, 2.1), (1.6, 2.55), (1.1, 2.72), (.6, 2.65), (.1, 2.5)]
    lay('Apple', [whole], parts(('#ffd8c8', band(bow_of(-.1, .6, 1.35, 1.45, 120, 172), .3)), ('#f05850', oval(-.35, .75, 2.0, 2.4)), rest='#c83444'), '#782434', .9)


@below(7)
def heart():
    lay('Heart', [road(7, 8, 165)], parts(('#ffe0e8', band(bow_of(-1.15, 1.75, .62, .85, 95, 165), .2)), rest='#ff7090'), '#a03054', .88)


@below(8)
def pond():
    """With water lilies."""
    water = soft((.1, .45), (-.9, .35), (-1.9, -.1), (-2.3, -1.1), (-2.0, -1.95), (-1.3, -2.1), (-.6, -1.7), (-.2, -.6))
    pads = [both(oval(x, y, size, size * .8), lambda at_x, at_y, x=x, y=y: abs(math.atan2(at_y - y, at_x - x) - 1) > .3) for x, y, size in ((-1.45, -.75, .27), (-.85, -.25, .22), (-1.15, -1.35, .2))]
    lay('Pond', [water], parts(('#ff90c0', within(star(-1.5, -.75, .15, 6))), *(('#68b858', pad) for pad in pads), ('#a0e4f0', lambda x, y: round((y + .05 * math.sin(x * 5)) / .13) % 5 == 0), rest='#58b8d8'), '#38786c', .92)


@below(9)
def cherries():
    pair = [[(side * (1.27 + math.cos(a)), -.15 + math.sin(a)) for a in (math.radians(15 * i) for i in range(24))] for side in (1, -1)]
    lay('Cherries', pair, parts(('#ffc8c0', beside(oval(1.65, .35, .2, .28))), rest='#e0384c'), '#602438', .88)


@below(10)
def elephant():
    lay('Elephant', [both_sides(10)], parts(
        ('#ffb8c8', beside(oval(1.55, 1.65, .5, .85))), ('#8c98c0', lambda x, y: abs(x) < .5 and y < -.2 and round(y / .19) % 2 == 0), ('#ffffff', beside(within([(.5, -.1), (.85, .1), (.75, -.55)]))), rest='#a8b4d8'), '#505878', .88)


@below(11)
def sea():
    shore = lagoon(-1.8, 3.7)
    lay('Sea', [shore], parts(('#a0e0f8', lambda x, y: round((y + .1 * math.sin(x * 4)) / .11) % 6 == 0), rest='#58b8ec'), '#ffffff', more=foam(shore))


@below(12)
def straw_hat():
    crown, brim = road(12, 0, 92) + [(-1.9, -.3)], ring(0, -.55, 2.62, 1.15)
    weave = lambda x, y: (x + y) % .42 < .07 or (x - y) % .42 < .07
    lay('StrawHat', [brim, crown], parts(('#f06458', both(within(crown), lambda x, y: .75 < y + .12 * x * x < 1.35)), ('#f0c468', weave), rest='#ffe090'), '#a87030', .9)


@below(13)
def bucket():
    """For sand, with a star on it."""
    whole = [(-2.6, 1.95), (2.6, 1.95), (2.6, 1.45), (2.45, 1.4), (2.1, -1.3), (1.75, -2.1), (-1.75, -2.1), (-2.1, -1.3), (-2.45, 1.4), (-2.6, 1.45)]
    handle = [strip(stretch(13, (side * .7, 3.35), (side * 2.15, 2.0), curve), .5) for curve, side in enumerate((-1, 1))]
    star = within([(r * math.sin(a), -.1 + r * math.cos(a)) for a, r in ((math.pi * i / 5, .75 if i % 2 else 1.45) for i in range(10))])
    lay('Bucket', [whole, *handle], parts(('#ffd860', above(1.45)), ('#fff0c8', star), ('#4898dc', lambda x, y: y < -1.5), rest='#58b0f0'), opacity=.9)


@below(14)
def sail_boat():
    lay('SailBoat', [road(14, 0, 58), road(14, 62)], parts(('#f06458', lambda x, y: y > .4 and round((y - .4) / .55) % 2 == 1), ('#ffffff', above(.45)), ('#ffe4b0', lambda x, y: -.75 < y < -.5), rest='#b87048'), opacity=.85)


@below(16)
def water_slide():
    pool = ring(.05, -1.45, 2.55, 2.5)
    tube = strip(road(16), .52)
    splash = lambda x, y: math.hypot((x - .05) / 2.55, (y + 1.45) / 2.5) > .9 or round((y + .12 * math.sin(x * 5)) / .12) % 6 == 0
    lay('WaterSlide', [pool, tube], parts(('#f05c58', both(within(tube), lambda x, y: round(x / .3) % 3 == 0)), ('#ffd050', within(tube)), ('#d8f4ff', splash), rest='#58b8ec'), opacity=.88)


@below(17)
def kite():
    lay('Kite', [stretch(17, (.25, -1.5), (-2.1, 1.35))], parts(('#f06458', lambda x, y: x > .05 and y > 1.4), ('#50a8e8', lambda x, y: x < .05 and y < 1.4), rest='#ffd860'), opacity=.85)


@below(18)
def islands():
    """Two of them, and the road runs through the water around both."""
    water = soft((0, 3.85), (1.6, 3.6), (2.3, 2.6), (1.9, 1.4), (1.5, .75), (2.3, .1), (2.75, -1.6), (2.6, -3.7), (1.2, -4.0), (-.8, -4.15), (-2.3, -3.6), (-2.75, -1.6), (-2.2, .1), (-1.7, .9), (-2.3, 2.3), (-1.7, 3.6))
    land = [soft((-.1, 2.95), (.75, 2.55), (.7, 1.9), (.1, 1.4), (-.7, 1.75), (-1.15, 2.4), (-.7, 2.85)), soft((.0, .0), (.8, -.75), (.95, -1.6), (.3, -2.6), (-.6, -3.0), (-1.35, -2.5), (-1.65, -1.5), (-1.1, -.5))]
    lay('Islands', [water], parts(*(('#ffe0a0', within(shore)) for shore in land), ('#a0e0f8', lambda x, y: round((y + .1 * math.sin(x * 4)) / .11) % 6 == 0), rest='#58b8ec'), '#ffffff', .9, more=foam(*land).replace('32', '14'))


@below(19)
def donut():
    far = lambda x, y: math.hypot(x, (y - .35) * .84) + .05 * math.sin(7 * math.atan2(y - .35, x))
    sprinkles = [(1.8 * math.cos(i * 2.4) * (1 + i % 3 * .12), .35 + 2.15 * math.sin(i * 2.4) * (1 + i % 3 * .12), i * 1.7) for i in range(26)]
    lay('Donut', [ring(0, .35, 2.65, 3.15)], parts((None, oval(0, .35, .98, 1.1)), ('#e8a860', lambda x, y: not 1.2 < far(x, y) < 2.42), rest='#ff90b8'), '#a05040', .92,
        more=''.join(ink(('#fff4b0', '#68c8f0', '#ffffff', '#a0e070')[i % 4], 10, [(x, y), (x + .2 * math.cos(turn), y + .2 * math.sin(turn))]) for i, (x, y, turn) in enumerate(sprinkles)))


@below(20)
def currents():
    dressed('Currents', 20, '#58b8ec', edge='#f4fcff', half=.52)


@below(21)
def ostrich():
    body = soft((-.9, 2.1), (.3, 2.45), (1.4, 2.35), (2.15, 1.6), (2.2, .5), (1.6, -.45), (.5, -.75), (-.5, -.3), (-1.1, .5), (-1.25, 1.4))
    mound = soft((-3.0, -2.1), (-2.7, -1.4), (-2.0, -1.0), (-1.3, -1.4), (-1.0, -2.1), (-2.0, -2.4))
    tail = [soft((1.7, y - .35), (2.5, y + lean - .1), (2.95, y + 1.5 * lean + .15), (2.6, y + 1.2 * lean + .45), (1.7, y + .4)) for y, lean in ((.7, .0), (1.3, .25), (1.9, .5))]
    neck, legs = strip(stretch(21, (-.55, 2.05), (-2.1, -1.3)), .48), [strip([(.3, -.4), (.5, -1.5), (.42, -3.4)], .15), [(.45, -3.2), (.0, -3.6), (.95, -3.6)], strip([(1.65, -.4), (1.7, -1.4), (1.75, -3.0)], .48)]
    feathers = [band(bow_of(.55, .4 + i * .5, 1.0 - .12 * abs(i), .5, 200, 340), .12) for i in (-1, 0, 1, 2)]
    wing = soft((-.55, 1.35), (.4, 1.75), (1.35, 1.6), (1.75, .9), (1.5, .1), (.9, -.4), (.2, -.3), (-.45, .4))
    egg = [(-.3 + (.92 - .12 * math.sin(a)) * math.cos(a), -2.85 + 1.1 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))]
    lay('Ostrich', [*legs, *tail, body, mound, neck, egg], parts(
        *(('#d8b088', oval(*spot)) for spot in ((-.9, -2.4, .14), (-.55, -3.6, .16), (.3, -2.3, .13), (.35, -3.3, .15), (-1.0, -3.0, .12))), ('#fff8e8', within(egg)),
        ('#ffe0a0', within(mound)), *(('#e0d4ec', feather) for feather in feathers), ('#ffffff', both(within(wing), lambda x, y: y < .12 + .12 * math.cos(x * 9))), ('#8474a0', within(wing)), ('#4c3c5c', within(body)), *(('#ffffff', within(plume)) for plume in tail), rest='#ff98a8'), opacity=.95)


@below(22)
def cake():
    """Three tiers with icing that runs down, and three candles."""
    tiers = [rounded([(0, top), (half, top, .2), (half, low, .12), (-half, low, .12), (-half, top, .2), (0, top)]) for half, top, low in ((1.5, 3.2, 1.65), (2.1, 1.7, .25), (2.65, .3, -1.45))]
    icing = lambda x, y: any(top - .28 - .16 * math.sin(x * 6) < y for top, low in ((3.2, 1.7), (1.7, .3), (.3, -1.45)) if low < y <= top)
    candles = ''.join(ink(color, 20, [(x, 3.28), (x, 3.68)]) + ink('#ffb030', 17, [(x, 3.84), (x, 3.88)]) + ink('#fff0a0', 8, [(x, 3.84), (x, 3.87)]) for x, color in ((.1, '#60c8e8'), (.6, '#f07090'), (1.1, '#80d070')))
    lay('Cake', tiers, parts(('#fff8f0', icing), ('#ff9cb8', lambda x, y: (y + .1) % .75 < .3), rest='#ffd8a0'), '#a05068', .97, free=candles, room=.8)


@below(23)
def tower():
    wall, top = [(-.85, 1.6), (.85, 1.6), (1.0, -3.9), (-1.0, -3.9)], [(-1.15, 3.4), (-1.15, 1.6), (1.15, 1.6), (1.15, 3.4), (.7, 3.4), (.7, 3.0), (.3, 3.0), (.3, 3.4), (-.3, 3.4), (-.3, 3.0), (-.7, 3.0), (-.7, 3.4)]
    windows = [both(oval(0, y, .24, .42), lambda x, at: True) for y in (.9, -.5, -1.9)]
    bricks = lambda x, y: round(y / .11) % 4 == 0 or (round(x / .08) + round(y / .44) % 2 * 4) % 8 == 0
    lay('Tower', [wall, top], parts(*(('#ffe088', window) for window in windows), ('#b87850', bricks), ('#f0b878', above(1.6)), rest='#e0a068'), opacity=.9)


@below(24)
def star_tails():
    tails = [strip([start, end], .46) for start, end in (((-.1, 3.2), (-2.1, .3)), ((1.7, 3.2), (-1.4, -1.2)), ((2.2, 1.9), (.55, -.55)))]
    heads = [star(x, y, 1.05) for x, y in ((-2.1, .3), (-1.4, -1.2), (.55, -.55))]
    lay('StarTails', [*tails, *heads], parts(*(('#ffd860', within(head)) for head in heads), rest='#fff0b8'), '#a08860', .75)


@below(25)
def dunes():
    """One behind the other, the nearest one the brightest, and the moon above them. Beyond a phone's edges each has a second crest, with
    its shadow, and runs out by itself."""
    def height(t):
        """Along a flank, from a phone's edge on: gentle towards the second crest, steep behind it."""
        return (1 - t) ** .9 + .62 * math.exp(-((t - .47) / (.13 if t < .47 else .1)) ** 2)

    def dune(y, middle, left, right, deep=.45):
        flank = lambda side, long: [(side * (3.1 + long * i / 50), y - 1.6 + 1.05 * height(i / 50)) for i in range(51)]
        crest = [*flank(-1, left)[::-1], (-1.72, y - .55), ((middle - 1.72) / 2 - .2, y - .2), (middle - .4, y + .32), (middle + .05, y + .4), (middle + .55, y), (middle + 1.05, y - .45), (1.72, y - .55), *flank(1, right)]
        foot = [(x / 5, y - 1.6 - (deep + .1 * math.sin(x / 5 * 1.5)) * (1 - (x / 5 / (3.1 + (right if x > 0 else left))) ** 4)) for x in range(int(right * 5) + 9, -int(left * 5) - 10, -1)]
        shadow = lambda x, at: abs(x) > 3.1 + .49 * (right if x > 0 else left) + .12 * math.sin(at * 5)
        return crest, foot, shadow
    dunes = [dune(*each) for each in ((2.75, -.55, 3.0, 5.6), (1.6, -.3, 6.2, 3.8), (.45, -.05, 4.0, 7.0), (-.7, .2, 7.4, 5.0, .14))]
    outlines = [crest + foot for crest, foot, _ in dunes]
    colors = '#9070b0', '#c47898', '#e89878', '#ffc880'
    layers = [layer for (_, _, shadow), outline, color in reversed(list(zip(dunes, outlines, colors))) for layer in ((shade(color, -.2), both(within(outline), shadow)), (color, within(outline)))]
    moon = f'<circle cx="170" cy="-345" r="45" fill="#fff0c0" stroke="#302848" stroke-width="8"/>' + ink('#e8d090', 16, [(1.55, 3.55), (1.56, 3.55)], [(1.84, 3.3), (1.85, 3.3)])
    lay('Dunes', [*outlines, ring(1.7, 3.45, .45)], parts(*layers, rest='#fff0c0'), opacity=.95, more=ink('#302848', 8, *(crest for crest, _, _ in dunes[1:])), free=moon)
    hills = [[(x + side * dx, y + dy) for dx, dy in soft((-1.15, -.62), (-.75, -.35), (-.3, .35), (0, .72), (.35, .5), (1.1, -.1), (1.15, -.62), (0, -.72))] for x, y, side in ((2.05, 1.65, 1), (-2.05, .5, -1), (2.05, -.65, 1))]
    lay('Hills', hills, parts(*((color, both(within(hill), lambda at_x, at_y, x=x, side=side: (at_x - x) * side < -.02 - .12 * math.sin(at_y * 5))) for hill, x, side, color in zip(hills, (2.05, -2.05, 2.05), (1, -1, 1), ('#f0b8a0', '#f8c898', '#ffe0a0'))), rest='#b87888'), opacity=1)


@below(26)
def smiley():
    face = ring(0, .3, 2.5, 3.35)
    lay('Smiley', [face], parts(('#ff9878', beside(oval(1.75, 1.6, .4, .3))), rest='#ffd050'), opacity=.8)


@below(27)
def umbrella():
    """In the rain, with six stripes."""
    canopy = stretch(27, (-2.12, .9), (2.12, .9)) + [point for i in range(6) for point in bow_of(1.77 - i * .707, .72, .353, .3, 0, 180)]
    stick, tip = strip(stretch(27, (.3, -.2), (-.95, -1.1)), .44), [(-.12, 3.2), (0, 3.85), (.12, 3.2)]
    drops = ''.join(f'M{x * UNIT:.0f} {-y * UNIT:.0f}l-12 38' for x, y in ((-2.4, 3.7), (-1.6, 3.9), (-.9, 3.65), (.8, 3.85), (1.6, 3.6), (2.4, 3.8), (-2.6, 2.7), (2.55, 2.6), (-2.65, 1.6), (2.65, 1.5), (-2.5, .2), (2.55, .1), (-1.9, -1.1), (2.6, -1.2), (-2.5, -2.2), (-.4, -3.0), (2.5, -3.3), (-1.4, -3.6)))
    lay('Umbrella', [canopy, stick, tip], parts(
        ('#c88450', within(stick)), ('#fff0d8', lambda x, y: round(math.asin(max(-1, min(1, x / 2.12 / max(.05, 1 - (max(0, y - .9) / 2.4) ** 2) ** .5))) / math.pi * 6) % 2 == 0), rest='#f0606c'), opacity=.88,
        free=f'<path d="{drops}" stroke="#b8dcff" stroke-opacity=".75" stroke-width="8" stroke-linecap="round"/>')


@below(28)
def camp():
    """A fire around the gun, its light on the ground, and two tents."""
    ground = [(x, y + .12 * math.sin(x * 3)) for x, y in ring(0, 0, 2.0, 2.1)]
    flame, glow = (soft(*((x * size, y * size - .1) for x, y in ((-.9, -.85), (-1.3, .1), (-1.0, 1.15), (-.7, .7), (-.2, 2.0), (.25, 1.05), (.7, 1.55), (.8, .8), (1.25, .2), (.9, -.85)))) for size in (.88, .66))
    logs = [band([(-.95, -.95 + way * .17), (.95, -.95 - way * .17)], .3) for way in (-1, 1)]
    tents = [(color, beside(within(points))) for color, points in (('#5c4868', [(.62, -1.95), (.82, -1.35), (1.02, -1.95)]), ('#f0d8a0', [(.3, -1.95), (.82, -1.05), (1.34, -1.95)]))]
    lay('Camp', [ground], parts(*tents, ('#ffd850', within(glow)), ('#ff8830', within(flame)), *(('#8c5438', log) for log in logs), ('#d09870', oval(0, 0, 1.5, 1.6)), rest='#a07888'), opacity=.9)


@below(29)
def padlock():
    """Iron above, brass below."""
    shackle = strip(stretch(29, (-1.3, .7), (1.3, .7)), .52)
    body = rounded([(0, .95), (-2.4, .95), (-2.4, -2.1), (2.4, -2.1), (2.4, .95), (0, .95)], .3)
    lay('Padlock', [shackle, body], parts(('#ffe090', both(within(body), lambda x, y: y > .7 or y < -1.9)), ('#f0b040', within(body)), rest='#b0bcd8'), opacity=.9)


@below(31)
def ice_rink():
    """With the traces of skates."""
    ice = ring(0, .75, 2.6, 3.1)
    traces = [bow_of(x, y, width, height, start, end) for x, y, width, height, start, end in (
        (-1.2, 2.2, 1.6, 1.9, -60, 40), (1.3, .2, 1.3, 1.5, 120, 230), (-.9, -.6, 1.9, 1.2, 20, 110), (.4, 1.2, 2.0, .5, 190, 330), (-1.5, .9, .8, 1.1, 200, 330), (1.1, -1.0, .9, .8, -30, 100))]
    lay('IceRink', [ice], parts(('#f4faff', lambda x, y: math.hypot(x / 2.6, (y - .75) / 3.1) > .93), rest='#98d0f8'), '#70a8dc', .85, more=ink('#ffffff', 5, *traces))


@below(32)
def icicles():
    """They hang from a roof full of snow."""
    tips = [[(x - .5, y + .5), (x - .12, y - .45), (x, y - .62), (x + .12, y - .45), (x + .5, y + .5)] for x, y in ((.28, -.65), (-1.2, -1.5), (1.77, -1.75))]
    snow = soft((-2.6, 3.3), (-2.5, 3.95), (-1.3, 4.1), (0, 3.95), (1.2, 4.12), (2.4, 3.95), (2.75, 3.3), (2.2, 2.75), (1.6, 2.95), (1.0, 2.65), (.3, 2.9), (-.5, 2.62), (-1.2, 2.9), (-1.9, 2.65))
    dressed('Icicles', 32, '#b0dcff', half=.52, edge='#6c94c8', things=[('#ffffff', snow), *(('#d4eeff', tip) for tip in tips)])


@below(33)
def present():
    loops = [stretch(33, (-.34, 1.56), (0, 1.95)), stretch(33, (0, 1.95), (.34, 1.56))]
    lay('Present', [*loops, [(-1.95, .78), (1.95, .78), (1.95, -1.65), (-1.95, -1.65)]], parts(('#ffd870', above(.9)), ('#ffd870', lambda x, y: abs(x) < .34 or abs(y + .4) < .3), rest='#e4646c'), '#b85460', .9)


@below(34)
def stocking():
    red = road(34) + [(-1.45, 3.2)]
    green = [(-x, y) for x, y in red]
    lay('Stocking', [red, green, strip(red, .5), strip(green, .5)], parts(
        ('#fffaf0', above(2.1)), ('#fffaf0', beside(oval(2.35, -1.6, .85))), ('#fffaf0', beside(oval(.45, -2.05, .75))),
        ('#fffaf0', lambda x, y: y > -.6 and y % .7 < .14), ('#e4646c', lambda x, y: x < 0), rest='#48a078'), '#785868', .92)


@below(35)
def snow_fort():
    """From above: its wall, and trampled snow around it."""
    ground = [(x + .07 * math.sin(y * 9), y + .07 * math.sin(x * 8)) for x, y in ring(0, -.1, 1.85, 2.35)]
    far = lambda x, y: math.hypot(x, (y + .1) * .86)
    joint = lambda x, y: (math.degrees(math.atan2(y + .1, x)) + (18 if far(x, y) > .8 else 0)) % 36 < 5
    wall = lambda x, y: .6 < far(x, y) < 1.0
    lay('SnowFort', [ground], parts(('#6c94d0', both(wall, lambda x, y: joint(x, y) or abs(far(x, y) - .8) < .025)), ('#ffffff', wall), ('#a0c0ec', lambda x, y: far(x, y) < 1.0), rest='#d0e2fa'), '#a8c4ec', .95)


@below(136)
def slalom():
    gates = [(.95, 1.75, '#f05050', 1), (2.1, -.35, '#f05050', 1), (-2.35, 1.6, '#4888f0', 1), (-1.35, -.45, '#4888f0', 1)]
    track = strip(road(136), .55)
    lay('Slalom', [track], parts(rest='#b4daff'), '#84a8d8', .9, free=''.join(flag(*gate) for gate in gates))


@below(37)
def candy_cane():
    cane = soft((0, 3.9), (1.5, 3.45), (2.25, 2.1), (2.3, .8))[:-5] + [(2.3, .5), (2.3, -2.1), (.05, -2.1), (.05, 1.2)] + soft((0, 1.7), (-.25, 1.85), (-.5, 1.3), (-.7, .2), (-1.5, -.15), (-2.25, .4), (-2.45, 1.6), (-1.8, 3.1), (-.9, 3.75))[:-5]
    lay('CandyCane', [cane], parts(('#f06068', lambda x, y: (x + y) % 1.1 < .55), rest='#ffffff'), '#a84858', .9)


@below(39)
def bell():
    lay('Bell', [both_sides(39)], parts(('#fff0b0', oval(-.85, 1.9, .25, .8)), ('#e09c40', lambda x, y: -1.75 < y < -1.4), ('#b87838', band([(0, 3.0), (0, -.6)], .16)), rest='#ffc850'), '#b87838', .9)


@below(40)
def calendar():
    doors = [(-1.3, 2.5), (1.3, -.35), (1.3, 2.5), (-1.3, -.35)]
    board = rounded([(0, 3.7), (-2.65, 3.7), (-2.65, -1.55), (2.65, -1.55), (2.65, 3.7), (0, 3.7)], .3)
    digits = 'M-8-14L6-28V28', 'M-16-16Q-10-30 4-28Q20-22 12-4L-16 28H18', 'M-14-26H16L0-6Q20-4 16 14Q8 32-16 22', 'M8 28V-28L-18 10H20'
    numbers = ''.join(f'<path d="{way}" transform="translate({(x - .35 * (1 if x < 0 and y > 0 else -1)) * UNIT:.0f} {-y * UNIT:.0f})" fill="none" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>' for way, (x, y) in zip(digits, doors))
    lay('Calendar', [board], parts(
        *(('#3c9080' if i % 2 else '#5c8cd0', within([(x - 1.12, y - 1.12), (x + 1.12, y - 1.12), (x + 1.12, y + 1.12), (x - 1.12, y + 1.12)])) for i, (x, y) in enumerate(doors)),
        ('#fff0c0', lambda x, y: (round(x / .16) * 7 + round(y / .135) * 11) % 23 == 0), rest='#d85060'), '#a83c50', .9, free=numbers)


@below(41)
def bubbles():
    """Three that stick together, each with its light."""
    places = (0, 1.9, 1.5), (-1.02, -.95, 1.42), (1.02, -.95, 1.42)
    rounds = [[(x + size * math.cos(a), y + size * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))] for x, y, size in places]
    rim = lambda x, y: any(abs(math.hypot(x - a, y - b) - size) < .13 for a, b, size in places)
    glint = lambda x, y: any(abs(math.hypot(x - a, y - b) - size * .74) < .09 and 95 < math.degrees(math.atan2(y - b, x - a)) < 165 for a, b, size in places)
    lay('Bubbles', rounds, parts(('#ffffff', glint), ('#f0fcff', rim), rest='#a0e4f8'), opacity=.75)


@below(42)
def whale():
    """It blows, and one half of its fountain is a road."""
    fluke = soft((1.9, .5), (1.2, .95), (.95, 1.45), (.2, 1.45), (-.25, 1.95), (.3, 2.15), (.9, 1.95), (1.3, 2.4), (1.7, 2.2), (1.75, 1.6), (1.6, 1.3), (2.1, .9))
    jet = evenly(line(nodes_of([(-1.05, 1.0), (-1.1, 2.2), (-1.45, 3.0), (-2.0, 2.95), (-2.25, 2.3), (-2.25, 1.6)])), .1)
    belly = both(lambda x, y: y < -1.35 - .1 * x + .18 * x * x, lambda x, y: y < -.3)
    back = stretch(42, (2.1, .1), (-2.15, -1.1)) + [(-2.35, -.4), (-2.05, .5), (-1.5, .95), (-.7, 1.0), (.2, .6), (1.0, .35), (1.7, .6)]
    body = within(back)
    lay('BlueWhale', [back, fluke, strip(jet, .28), strip(stretch(42, (-1.05, 1.0), (1.6, 1.5)), .5)], parts(
        ('#a8cce0', both(body, belly, lambda x, y: (x + .1 * y) % .42 < .07)), ('#d8ecf4', both(body, belly)), ('#5080d0', body), ('#5080d0', within(fluke)), rest='#f0fcff'), '#283c80', .9)


@below(43)
def flag_of_pirates():
    """Frayed at its end, on a mast."""
    cloth = [(-2.55, 3.7), (2.6, 3.7), (2.45, 2.9), (2.7, 2.1), (2.5, 1.2), (2.7, .3), (2.45, -.6), (2.65, -1.4), (2.5, -2.2), (-2.55, -2.2)]
    mast = [(-2.75, 4.1), (-2.5, 4.1), (-2.5, -4.2), (-2.75, -4.2)]
    lay('Flag', [cloth, mast], parts(('#b87838', within(mast)), rest='#304078'), '#182048', .92)


@below(44)
def moray():
    """Its spots run on in the other cave."""
    dressed('Moray', 44, '#78d058', '#78d058', '#78d058', '#f0e868', step=1, half=.42, edge='#285848', opacity=.95)


@below(46)
def shoal():
    """Little fish, all on the same way round."""
    places = [(width * math.cos(turn), -.2 + height * math.sin(turn), turn) for width, height, count in ((1.12, 1.4, 11), (1.98, 2.54, 20), (2.92, 3.78, 30), (3.72, 4.86, 38)) for turn in (2 * math.pi * i / count for i in range(count))]
    fish = ''.join(f'<path transform="translate({x * UNIT:.0f} {-y * UNIT:.0f}) rotate({math.degrees(math.atan2(math.sin(turn), math.cos(turn) * 1.28)) * -1 + 90:.0f})" d="M-20 0Q0-16 14-2L24-11V11L14 2Q0 16-20 0Z"/>' for x, y, turn in places)
    lay('Shoal', [ring(0, -.2, 3.98, 5.12)], parts(('#58b4dc', lambda x, y: math.hypot(x, (y + .2) * .78) > 2.4), rest='#78ccec'), '#58b4dc', .75, more=f'<g fill="#f4fcff" stroke="#2c6ca0" stroke-width="3">{fish}</g>')


@below(47)
def crab():
    arm = [(1.0, 1.4), (1.3, .7), (1.25, .1), (.9, -.4), (1.2, -1.2)]
    claws = [[(x * side, y) for x, y in road(47, 8) + arm] for side in (1, -1)]
    legs = [strip([(side * 1.9, y), (side * 2.5, y + .2), (side * 2.85, y - .35)], .13) for side in (1, -1) for y in (-.1, -.65, -1.2)]
    body = soft((0, 1.0), (.85, .75), (1.4, -.1), (1.15, -1.1), (0, -1.55), (-1.15, -1.1), (-1.4, -.1), (-.85, .75))
    lay('RedCrab', [*legs, *claws, body], parts(
        ('#802c2c', band(bow_of(0, -.55, .5, .38, 200, 340), .12)), ('#ffb090', beside(oval(.95, -.45, .2, .14))), ('#ffd0a0', beside(oval(1.3, 2.3, .3))), rest='#f46850'), '#903434', .92)


@below(48)
def fish():
    """A clownfish in the deep, and the waves above it."""
    tail = [(x, .25 - y) for x, y in soft((1.0, 1.85), (1.6, 2.6), (2.2, 3.3), (2.55, 3.0), (2.2, 1.9), (2.6, .7), (2.3, .2), (1.7, .9))]
    body, wave = road(48, 21, 101), road(48, 102, 215)
    stripe = lambda x, y: abs(x + .55 + .12 * (y + 1.65) ** 2) < .2 or abs(x - .45 + .12 * (y + 1.65) ** 2) < .16
    lay('Fish', [tail, body, wave[wave.index(min(wave, key=lambda at: math.dist(at, (2.1, -.15)))):]], parts(
        ('#ffffff', both(within(body), stripe)), ('#ff9848', within(body)), ('#ffffff', both(within(tail), lambda x, y: x > 2.1)), ('#ff9848', within(tail)), ('#c8ecff', lambda x, y: (y + .1 * math.sin(x * 4)) % .4 < .1), rest='#58a8e8'), '#784030', .9)


@below(49)
def eels():
    green, orange = (strip(road(49, curve=i), .52) for i in (0, 1))
    lay('Eels', [green, orange], parts(('#ffe080', both(within(green), spots(.55, .11))), ('#48b888', within(green)), ('#fff0d0', both(within(orange), spots(.55, .11))), rest='#f08850'), '#304858', .9)


@below(50)
def organ():
    """Its pipes stand upon its keys."""
    pipes = [(0, 3.75), (.75, 3.45), (1.5, 3.6), (2.25, 3.75)]
    outlines = [[(side * x - .3, -1.4), (side * x - .3, top - .3), (side * x, top), (side * x + .3, top - .3), (side * x + .3, -1.4)] for x, top in pipes for side in (1, -1)]
    keys, case = [(-2.4, -1.68), (2.4, -1.68), (2.4, -2.28), (-2.4, -2.28)], [(-2.6, -1.3), (2.6, -1.3), (2.6, -2.4), (-2.6, -2.4)]
    lay('Organ', [*outlines, case], parts(
        ('#303050', both(within(keys), lambda x, y: y > -2.0 and round(x / .165) % 2 == 1 and round(x / .33) % 4 != 0)), ('#ffffff', within(keys)), ('#a86038', within(case)),
        ('#6c4428', lambda x, y: -.95 < y < -.7), ('#fff0b0', lambda x, y: (x + 9.15) % .75 < .17), rest='#f0b840'), opacity=.9)


@below(51)
def lava_stairs():
    """Stone steps, and lava runs down over them and climbs back."""
    corners = [(1.3 * x, 1.3 * y - .5) for x, y in ((-2.5, 3.65), (-.5, 3.65), (-.5, 2.65), (.55, 2.65), (.55, 1.65), (1.55, 1.65), (1.55, .65), (2.55, .65), (2.55, -1.25), (-.25, -1.25), (-.25, -.2), (-1.25, -.2), (-1.25, .8), (-2.5, .8))]
    lava = band(road(51), 1.15)
    lay('LavaStairs', [corners], parts(('#ff9030', lava), rest='#b8a0a8'), '#402838', .9)


@below(52)
def crown():
    """It lies on a cushion with four tassels."""
    gold = stretch(52, (-2.15, .35), (2.1, .6))
    cushion = [(-2.65, .15), (-1.3, -.05), (0, 0), (1.3, -.05), (2.65, .15), (2.45, -.7), (2.65, -2.1), (1.3, -1.9), (0, -1.95), (-1.3, -1.9), (-2.65, -2.1), (-2.45, -.7)]
    tassels = [ring(x, y, .22) for x, y in ((-2.6, .15), (2.6, .15), (2.6, -2.1), (-2.6, -2.1))]
    lay('Crown', [gold, line(nodes_of(cushion + cushion[:1]))[::8], *tassels], parts(
        *(('#ffd860', within(tassel)) for tassel in tassels), ('#f05060', both(within(gold), oval(0, 1.25, .25))), ('#4090f0', both(within(gold), beside(oval(1.05, 1.05, .22)))),
        ('#ffe890', both(within(gold), lambda x, y: y < .75)), ('#ffb838', within(gold)), ('#d84870', lambda x, y: abs(y + .95) < .75 and abs(x) < 2.2), rest='#b83058'), '#782c3c', .9)


@below(53)
def dinosaur():
    """It stands on the road, and its mouth is wide open."""
    body = soft((.55, 2.3), (1.05, 2.55), (1.75, 2.35), (1.85, 2.1), (1.35, 1.95), (1.8, 1.65), (1.7, 1.45), (1.05, 1.45), (.8, .9), (.95, .1), (.7, -.35), (-.3, -.45), (-.9, -.2), (-1.5, .45), (-2.1, 1.1), (-2.35, 1.2), (-2.2, .75), (-1.7, 0), (-1.3, .95), (-.6, 1.3), (.1, 1.45))
    legs = [strip([(x, -.1), (x - .1, -.75), (x + .22, -.78)], .2) for x in (-.55, .35)]
    arm = strip([(.75, .75), (1.2, .6), (1.25, .8)], .1)
    back = [(-1.85, .85, -.6), (-1.45, 1.0, -.4), (-.95, 1.3, -.3), (-.4, 1.55, -.2), (.1, 1.75, -.2), (.45, 2.2, -.5)]
    spikes = [[(x - .26, y - .32), (x + lean * .5, y + .34), (x + .26, y - .22)] for x, y, lean in back]
    skin = within(body)
    lay('Dinosaur', [*spikes, *legs, body, arm], parts(
        ('#ffe0a0', both(skin, oval(.3, .2, .5, .6))), *(('#3c9484', both(skin, oval(*spot))) for spot in ((-.9, .6, .16), (-.4, .95, .2), (-.55, .35, .13), (.3, 1.2, .17), (.75, 1.75, .12))),
        ('#60c8b0', skin), *(('#60c8b0', within(leg)) for leg in legs), ('#60c8b0', within(arm)), rest='#ffa050'), '#205450', .95)


@below(54)
def frying_pan():
    """Two eggs, and bacon between them."""
    eggs = [(-.15, 2.2), (.45, -.4)]
    pan, handle = ring(0, .9, 2.6, 3.0), strip(stretch(54, (.9, -1.75), (2.1, -3.3)), .5)
    white = lambda x, y: any(math.hypot(x - a, y - b) < 1.12 + .1 * math.sin(3 * math.atan2(y - b, x - a) + a * 5) for a, b in eggs)
    slice = stretch(54, (-.95, .65), (1.7, 1.45))
    lay('FryingPan', [pan, handle], parts(
        ('#fff0d8', both(band(slice, 1.0), lambda x, y: not band(slice, .8)(x, y))), ('#e0584c', band(slice, 1.24)),
        *(('#ffac20', oval(x, y, .86)) for x, y in eggs), ('#fffaf0', white), ('#c87848', lambda x, y: y < -2.15), rest='#585468'), '#302c40', .9)


@below(55)
def rainbow():
    """It stands around the gun."""
    colors = ['#b070e0', '#50a0f0', '#60c858', '#ffe060', '#ffa040', '#f05858']
    out = lambda x, y: math.hypot(x / 2.2, max(0, y - .75) / 2.65)
    arc = lambda part, low: [(-2.2 * part, low), *((2.2 * part * math.cos(a), .75 + 2.65 * part * math.sin(a)) for a in (math.radians(180 - 6 * i) for i in range(31))), (2.2 * part, low)]
    lay('Rainbow', [arc(1.2, -2.1) + arc(.44, -2.1)[::-1]], lambda x, y: colors[max(0, min(5, int((out(x, y) - .44) / .127)))], '#785868', .75)


@below(56)
def diamond():
    """Its facets, light and dark in turns."""
    gem = stretch(56, (-1.5, 3.3), (-2.05, 1.75)) + [(-2.1, 1.95)]
    facets = [(0, -2.95), (-1.1, 1.85), (0, 3.3), (1.1, 1.85), (0, -2.95)], [(-2.25, 1.85), (2.25, 1.85)], [(-1.1, 1.85), (-1.5, 3.3)], [(1.1, 1.85), (1.5, 3.3)]
    sparks = [star(x, y, size, 4, .3) for x, y, size in ((2.45, 3.4, .5), (-2.5, .2, .4), (2.1, -.9, .35))]
    lay('Diamond', [gem, *sparks], parts(
        *(('#ffffff', within(spark)) for spark in sparks), ('#b0ecff', lambda x, y: y > 1.85 and abs(x) > (3.3 - y) * .76), ('#d8f8ff', above(1.85)), ('#90dcf8', lambda x, y: abs(x) < (y + 2.95) * .23), rest='#50b0e8'), '#28609c', .92, more=ink('#ffffff', 9, *facets))


@below(57)
def lizard():
    feet = [strip([(side * 2.4, y), (side * 3.05, y + lean)], .13) for side in (1, -1) for y in (1.52, -.87) for lean in (-.5, 0, .5)]
    tail = strip(stretch(57, (.3, -1.3), (1.9, -2.4)), .46)
    lay('Lizard', [road(57, 0, 205), *feet, tail], parts(*(('#ffd860', oval(0, y, .3, .2)) for y in (1.55, .95, .35, -.25, -.85, -1.45, -2.05)), *(('#78a440', beside(oval(x, y, .16, .1))) for x, y in ((.6, .7), (.75, .15), (.65, -.5), (1.3, .5))), rest='#98cc58'), '#48602c', .9)


@below(58)
def chilies():
    """A green one and a red one."""
    pods = [road(58, curve=i) + [(side * .5, 2.3), (side * .45, 2.9)] for i, side in enumerate((-1, 1))]
    caps = [soft(*((side * x, y) for x, y in ((.1, 3.5), (.1, 2.6), (.55, 2.2), (1.0, 2.5), (1.35, 2.95), (.8, 3.5)))) for side in (-1, 1)]
    stalk = strip(line(nodes_of([(0, 2.9), (.05, 3.6), (.45, 4.2)]), 6), .17)
    shine = [band([(side * 1.78, 1.6), (side * 1.85, .6), (side * 1.8, -.3)], .16) for side in (-1, 1)]
    lay('Chilies', [*pods, *caps, stalk], parts(
        ('#3c8c38', within(stalk)), *(('#3c8c38', within(cap)) for cap in caps), ('#d8ffb0', shine[0]), ('#ffb098', shine[1]), ('#78d048', lambda x, y: x < 0), rest='#f03828'), '#5c1c20', .95)


@below(59)
def pretzel():
    """With salt upon it."""
    at = road(59)
    salt = [ring(x + side * .42 * (by - y) / .1, y - side * .42 * (bx - x) / .1, .06, .08) for i, ((x, y), (bx, by)) in enumerate(zip(at, at[1:])) if i % 4 == 0 for side in [1 if i % 8 else -1]]
    dressed('Pretzel', 59, '#d88840', half=.56, edge='#784420', opacity=.92, things=[('#fff8e8', grain) for grain in salt])


@below(62)
def mushroom():
    spots = (-1.3, 2.0, .36), (-.2, 2.65, .34), (1.0, 2.3, .38), (-.35, 1.5, .26), (1.25, 1.4, .3), (-1.5, 1.25, .2)
    hat = soft((2.35, .7), (2.4, 1.6), (1.9, 2.7), (.9, 3.35), (-.2, 3.5), (-1.4, 3.15), (-2.25, 2.3), (-2.4, 1.3), (-2.3, .65), (0, .5))
    lay('Mushroom', [road(62, 62), hat], parts(*(('#ffe8d8', both(within(hat), oval(*spot))) for spot in spots), ('#ff4030', within(hat)), rest='#ffe0b8'), '#6c4040', .98)


@below(63)
def crocodile():
    head = soft((0, 2.3), (.9, 2.6), (1.7, 3.5), (2.2, 4.05), (2.7, 3.5), (2.75, 1.5), (2.85, -1), (2.7, -2.5), (1.7, -3.45), (0, -3.65), (-1.7, -3.45), (-2.7, -2.5), (-2.85, -1), (-2.75, 1.5), (-2.7, 3.5), (-2.2, 4.05), (-1.7, 3.5), (-.9, 2.6))
    teeth = [beside(within([(1.5, y + .36), (.68, y + .05), (1.5, y - .36)])) for y in (2.15, .95, -.25, -1.3)]
    lay('Crocodile', [head], parts(*(('#ffffff', tooth) for tooth in teeth), ('#ffa0b4', oval(0, -.7, .6, 1.3)), ('#e04c64', within(road(63))), ('#2c7c40', beside(oval(.45, -3.1, .16, .12))), ('#48a850', spots(.8, .2, .8)), rest='#70d068'), '#284c34', .98)


@below(64)
def bow():
    arrow = [(0, -2.5), (0, 3.4)], [(-.35, 3.3), (0, 4.1), (.35, 3.3)]
    string = ''.join(f'<path d="M{x} {y}L{end}" stroke="#fff8e0" stroke-width="{width}" stroke-linecap="round"/>' for x, y, end, width in ((-225, 70, '0 260', 10), (215, 70, '0 260', 10), (0, 260, '0 -340', 16)))
    lay('Bow', [road(64), strip(arrow[0], .1), arrow[1]], parts((None, within(strip(arrow[0], .2))), ('#ffffff', above(3.3)), ('#ffe080', lambda x, y: abs(abs(x) - 1.75) < .2), rest='#f09850'), '#804c28', .95, free=string)


@below(65)
def butterfly():
    """Its cocoon still hangs on the twig."""
    twig, cocoon = strip(road(65), .16), ring(2.1, 3.05, .5, .62)
    lay('Butterfly', [road(65, curve=1) + [(0, -.9)], twig, cocoon], parts(
        ('#e8d8a0', within(cocoon)), ('#845838', above(2.62)), ('#ffcc80', beside(oval(1.5, 1.5, .32))), ('#ff4880', beside(oval(1.5, 1.5, .6))),
        ('#ffcc80', beside(oval(1.2, -1.18, .24))), ('#5068d8', beside(oval(1.2, -1.18, .44))),
        ('#704858', lambda x, y: abs(x) < .3), ('#ff8c20', above(-.06)), rest='#90d0f8'), '#38504c', .98)


@below(67)
def stag_beetle():
    legs = [soft(*((side * x, y + dy) for x, dy in ((start, -.2), (start, .2), (2.3, up + .2), (2.95, up - .3), (2.3, up - .2))[::-side])) for side in (1, -1) for y, up, start in ((-.6, .35, 1.3), (-1.4, .1, 1.8), (-2.6, -.25, 1.6))]
    lay('StagBeetle', [both_sides(67), *legs], parts(
        *(('#6c3838', within(leg)) for leg in legs), ('#ffc060', above(1.6)), ('#8c4438', above(-.1)), ('#6c3838', lambda x, y: abs(x) < .1 or abs(x) > 2.3), ('#ffc060', beside(oval(1.1, -1.0, .3, .4))), ('#ffc060', beside(oval(1.0, -2.4, .3, .35))), rest='#f86830'), '#402428', .98)


@below(68)
def parrot():
    wing = soft((-1.3, 1.0), (-.3, 1.05), (.55, .5), (.65, -.3), (.2, -1.0), (-.5, -1.3), (-1.3, -1.2))
    lay('Parrot', [road(68) + [(1.2, 2.2)]], parts(
        ('#ffffff', oval(.25, 2.15, .62)), ('#ffd850', both(within(wing), above(.45))), ('#50b858', both(within(wing), lambda x, y: y > .15 - .1 * math.cos(x * 9))), ('#2c68c0', both(within(wing), lambda x, y: x % .5 < .08)), ('#4890f0', within(wing)),
        ('#ffd850', lambda x, y: y < -1.15 + .1 * math.cos(x * 7)), rest='#ff4830'), '#602838', .98)


@below(69)
def leaf():
    dots = [oval(x, y, .09) for x, y in ((.92, .3), (1.48, .3), (.92, -.15), (1.48, -.15))]
    veins = [band([(x, x * 1.15 + .6), (x + side * .75, x * 1.15 + .6 + rise)], .07) for x in (-.9, -.1, .7) for side, rise in ((1, .2), (-.7, 1.0))]
    lay('BigLeaf', [stretch(69, (-.6, -1.5), (-1.9, -.4), more=[(-1.75, -.75), (-1.4, -1.2)])], parts(
        *(('#302030', dot) for dot in dots), ('#302030', lambda x, y: oval(1.2, .1, .55, .62)(x, y) and abs(x - 1.2) < .05), ('#ff4838', oval(1.2, .1, .55, .62)), ('#403040', oval(1.2, .75, .3, .24)),
        (None, oval(-1.2, 1.25, .3)), (None, oval(-.75, 1.6, .24)), ('#d0f090', band([(-1.6, -.9), (0, .6), (2.0, 2.9)], .17)), *(('#90d070', vein) for vein in veins), rest='#58b048'), '#305838', .98)


@below(71)
def wave():
    """Two crests one behind the other, white where they break, and it is dark in their tubes."""
    sea = rounded([(0, -3.0), (-2.75, -3.0), (-2.75, 2.4), (-1.9, 3.0), (-.3, 3.55), (1.0, 2.6), (2.75, 2.1), (2.75, -3.0), (0, -3.0)], .4)
    slopes = [within(road(71, curve=i) + [(.1, low + .35), (.5, low), (2.75, low), (2.75, high)]) for i, (high, low) in enumerate(((1.9, 1.15), (.3, -2.0)))]
    tubes = oval(-1.25, 2.3, .95, .85), oval(-1.15, -.6, 1.2, 1.1)
    foams = [band(road(71, 24, 62), 1.0), band(road(71, 28, 75, curve=1), 1.0)]
    swell = lambda x, y: (y + .12 * math.sin(x * 2.3)) % .55 < .07
    lay('Wave', [sea], parts(*(('#ffffff', foam) for foam in foams), *(('#145c9c', tube) for tube in tubes), *(('#2090e0', slope) for slope in slopes), ('#e4f8ff', swell), rest='#60c0f0'), '#ffffff', .92)


@below(72)
def ice_cream():
    """Three scoops, a cherry and a waffle."""
    cone = [(-1.8, -.2), (1.8, -.2), (1.5, -1.3), (.35, -3.5), (0, -3.75), (-.35, -3.5), (-1.5, -1.3)]
    scoops = ('#ff90b0', oval(0, 2.2, 1.5)), ('#a8e078', both(oval(-1.15, .55, 1.35), lambda x, y: x < 0)), ('#ffe88c', oval(1.15, .55, 1.35))
    cherry = ring(.1, 3.85, .33)
    lay('IceCream', [cherry, ring(0, 2.2, 1.5), ring(-1.15, .55, 1.35), ring(1.15, .55, 1.35), cone], parts(
        ('#e83048', within(cherry)), *scoops, ('#b87030', lambda x, y: (x * 1.7 + y) % .6 < .08 or (x * 1.7 - y) % .6 < .08), rest='#f0b060'), '#7c4428', .95)


@below(73)
def sandcastle():
    windows = [both(oval(x, .55, .2, .42), lambda x, y: True) for x in (-1.42, .95)]
    courses = lambda x, y: abs(y - 1.2) < .05 or abs(y + .35) < .05 or abs(y + 1.1) < .05
    lay('Sandcastle', [stretch(73, (-2.1, -1.6), (1.5, -1.6))], parts(
        *(('#985c38', window) for window in windows), ('#985c38', both(lambda x, y: y < .3, oval(-.3, -.6, .7, 1.2))), ('#dca860', courses), ('#ffe8b0', above(1.2)), rest='#f8d088'), '#905830', .92,
        free=flag(-1.75, 3.1) + flag(1.1, 3.1), room=1.2)


@below(74)
def flip_flops():
    """Each has a strap with a flower upon it."""
    turned = lambda points: [(-x, -.5 - y) for x, y in points]
    sole = soft((-2.4, 1.9), (-2.2, 2.85), (-1.3, 3.25), (-.2, 3.1), (.9, 3.4), (2.0, 3.3), (2.65, 2.45), (2.5, 1.25), (1.6, .65), (.5, .65), (-.4, .85), (-1.4, .75), (-2.2, 1.1))
    strap = [strip(evenly(line(nodes_of([(1.45, 2.0), (.7, 2.0 + side * .2), (-.2, 2.0 + side * .85)])), .1), .21) for side in (1, -1)]
    knot = star(1.45, 2.0, .42, 5, .6)
    petals, straps = [within(points) for points in (knot, turned(knot))], [within(points) for part in strap for points in (part, turned(part))]
    lay('FlipFlops', [sole, turned(sole)], parts(
        *(('#ffe860', petal) for petal in petals), *(('#ffffff', part) for part in straps), ('#ffb0c8', lambda x, y: x % .5 < .09), rest='#ff5c8c'), '#8c2048', .95)


@below(75)
def lighthouse():
    """The gun is its lamp, and three waves roll in from the sea."""
    tower = [(-2.0, -1.7), (-1.0, -1.7), (-.85, -4.0), (-2.15, -4.0)]
    sea = rounded([(0, 3.6), (-2.6, 3.6), (-2.6, -.2), (-1.0, -.4), (0, -1.2), (.2, -2.75), (2.7, -2.75), (2.7, 3.6), (0, 3.6)], .5)
    lay('Lighthouse', [sea, tower], parts(
        ('#ffffff', both(within(tower), lambda x, y: round((y + 2.9) / .6) % 2 == 1)), ('#f05850', within(tower)),
        ('#a0e0f8', lambda x, y: math.hypot((x + 1.5) / 3.7, (y + 1.7) / 4.8) % .11 < .02), rest='#58b8ec'), '#ffffff')


@below(76)
def cocktail():
    straw, slice = [(.7, 1.2), (1.5, 4.7), (1.85, 4.65), (1.05, 1.2)], ring(2.75, 4.0, .75)
    cubes = [within([(x - .33, y - .25), (x - .25, y + .33), (x + .33, y + .25), (x + .25, y - .33)]) for x, y in ((-1.1, 2.95), (-.2, 2.75), (-.4, 1.9))]
    lay('Cocktail', [both_sides(76), straw, slice], parts(
        ('#f03860', both(within(straw), lambda x, y: round(y / .22) % 3 == 0)), ('#ffffff', within(straw)), ('#fff4a0', oval(2.75, 4.0, .5)), ('#ffc820', within(slice)), *(('#ffffff', cube) for cube in cubes),
        ('#e8f4fc', above(3.4)), ('#ffb030', above(2.1)), ('#ff6860', above(.5)), rest='#d0e8f4'), opacity=.92)


@below(78)
def snail():
    shell, eyes = ring(-.3, 1.2, 1.95, 2.0), [strip([(1.85, 1.7), (x, 2.45)], .14) for x in (1.6, 2.2)]
    body = soft((1.3, 1.6), (1.6, 2.05), (2.1, 2.1), (2.6, 1.8), (2.72, .8), (2.65, -.6), (2.2, -1.7), (1.2, -2.1), (-1, -2.15), (-2.2, -2.15), (-2.95, -2.35), (-2.65, -1.3), (-2.2, -.3), (0, -.9), (1.2, -.7), (1.6, .3))
    at = [(-.3 + r * math.cos(a), 1.2 + r * math.sin(a)) for a, r in ((i / 8, .35 + i * .0265) for i in range(60))]
    lay('Snail', [*eyes, body, shell], parts(('#ffe0a8', both(within(shell), band(at, .22))), ('#d8705c', within(shell)), rest='#b8d878'), '#683840', .92)


@below(80)
def steel_anchor():
    """Ring, stock, shank, and two flukes with their points."""
    ring_at, hole = ring(0, 2.75, 1.35, 1.1), ring(0, 2.72, .3)
    stock = [(-2.3, .62), (2.3, .62), (2.3, 1.18), (-2.3, 1.18)]
    knobs = [ring(side * 2.3, .9, .42) for side in (1, -1)]
    arms = soft((-2.55, .1), (-1.5, -.75), (-.75, -.85), (-.7, .6), (-.7, 2.0), (.7, 2.0), (.7, .6), (.75, -.85), (1.5, -.75), (2.55, .1), (2.5, -1.5), (1.2, -2.5), (0, -2.75), (-1.2, -2.5), (-2.5, -1.5))
    lay('SteelAnchor', [ring_at, stock, *knobs, arms], parts(('#40507c', within(hole)), *(('#ffd060', within(knob)) for knob in knobs), ('#b87838', within(stock)), ('#b8c8f0', lambda x, y: abs(x) < .12), rest='#8098d0'), '#303c64', .92)


@below(81)
def palm():
    """Leaves with deep notches, along the road and beside it."""
    def leaf(points, half=.85):
        sides = [strip(points, half * (.45 + .55 * notch / 4)) for notch in range(5)]
        count = len(points)
        return [sides[(i if i < count else 2 * count - 1 - i) % 5][i] for i in range(2 * count)]
    droop = [(0, 1.0), (.25, 1.7), (.7, 1.9), (1.05, 1.5), (1.2, .8), (1.15, .2)]
    small = [evenly(line(nodes_of([(side * x, y) for x, y in droop])), .1) for side in (1, -1)]
    up = evenly(line(nodes_of([(0, 1.0), (.05, 2.2), (-.1, 3.4)])), .1)
    trunk = strip(road(81) + [(0, .9), (0, 1.3)], .42)
    nuts = [oval(x, y, .24) for x, y in ((-.3, .95), (.3, .95), (0, 1.3))]
    lay('Palm', [trunk, leaf(up, .55), *(leaf(each, .5) for each in small), *(leaf(road(81, curve=side)) for side in (1, 2))], parts(
        *(('#f08030', nut) for nut in nuts), ('#c88450', both(within(trunk), lambda x, y: round(y / .22) % 3 != 0)), ('#985838', within(trunk)), rest='#50b858'), '#284c38', .9)


@below(82)
def cobra():
    hood = soft((.3, 3.25), (1.1, 3.0), (1.75, 2.2), (1.7, 1.2), (1.0, .6), (.2, .8), (-.3, 1.6), (-.25, 2.6))
    marks = [('#f0e080', ring(.15, 2.0, .24, .34)), ('#f0e080', ring(1.45, 1.75, .16, .3))]
    dressed('Cobra', 82, '#60c090', rim='#2c7058', edge='#204c44', half=.52, opacity=.92, things=[*marks, ('#88e0a8', hood)])


@below(168)
def pinball():
    """Two bumpers, a star, slings above the flippers, and their lamps."""
    table = [*around((1.55, 2.8), 1.5, 1.5, 90, 0, 12), (3.05, -4.1), (-3.05, -4.1), *around((-1.55, 2.8), 1.5, 1.5, 180, 90, 12)]
    bumpers = [(-1.25, 2.25), (.8, 1.2)]
    rings = [(color, oval(x, y, size)) for size, color in ((.16, '#ffffff'), (.34, '#ff5868'), (.44, '#ffffff'), (.56, '#ffc840')) for x, y in bumpers]
    slings = [('#ff5868', within([(side, y), (side, y - .95), (side + way * .85, y - .75)])) for side, y, way in ((-2.75, -1.55, 1), (2.05, -1.35, -1))]
    lamps = [('#ffe478', oval(x, y, .12)) for x, y in ((-2.1, .2), (-1.5, .3), (-.9, .35), (-.3, .5), (.5, -.95), (1.0, -.95), (1.5, -.85), (2.0, -.6))]
    lay('Pinball', [table], parts(
        *rings, *slings, *lamps, ('#ffc840', within(star(-.1, 2.95, .5))), ('#3c3c84', lambda x, y: x > 2.12 and y < 2.0), ('#e04c78', lambda x, y: y < -2.9 - .12 * abs(x)), ('#38a0c8', lambda x, y: math.sin(math.atan2(y + 4, x) * 18) > 0), rest='#3088b4'), '#ffc840', .95)


@below(84)
def mummy():
    head, body = ring(0, 2.65, 1.25, 1.15), rounded([(0, 1.65), (-2.35, 1.65), (-2.45, -.3), (-1.9, -2.4), (1.9, -2.4), (2.45, -.3), (2.35, 1.65), (0, 1.65)], .5)
    lay('Mummy', [head, body], parts(('#685070', both(oval(0, 2.62, .95, .4), lambda x, y: True)), ('#b89c78', lambda x, y: round((y + .12 * x) / .11) % 4 == 0), rest='#fff8e4'), opacity=.95)


@below(85)
def carpet():
    far = lambda x, y: abs(x) / 1.95 + abs(y) / 3.0
    corner = lambda x, y: math.hypot(abs(x) - 1.5, abs(y) - 2.45)
    fringe = ink('#ffe0a0', 9, *([(i * .3, side * 3.5), (i * .3 + .04 * (-1) ** i, side * 3.95)] for side in (1, -1) for i in range(-7, 8)))
    lay('Carpet', [rounded([(0, 3.2), (2.15, 3.2), (2.15, -3.2), (-2.15, -3.2), (-2.15, 3.2), (0, 3.2)], .5)], parts(
        ('#b03850', lambda x, y: abs(x) > 1.6 or abs(y) > 2.65), ('#38a0a8', lambda x, y: far(x, y) < .36), ('#ffd068', lambda x, y: far(x, y) < .42), ('#ffd068', lambda x, y: corner(x, y) < .18), ('#38a0a8', lambda x, y: corner(x, y) < .5),
        rest='#e05868'), '#702840', .85, free=fringe, room=.8)


@below(86)
def camel():
    neck, feet = strip(stretch(86, (1.0, .9), (1.5, 3.0)), .5), [ring(x, -2.15, .62, .32) for x in (-1.5, 1.2)]
    body = road(86, 0, 122) + [(1.4, .9), (1.75, .2), (1.75, -1.0), (1.6, -2.1), (.8, -2.1)]
    rug = lambda x, y: -1.1 < x < .95 and .3 < y < 1.9
    tail = strip(line(nodes_of([(-2.0, .9), (-2.6, .6), (-2.75, -.2)]), 6), .1)
    lay('Camel', [tail, *feet, neck, body], parts(
        ('#ffd860', both(rug, lambda x, y: y < .45 or abs(x + .1) < .1)), ('#f06858', rug), ('#8c5838', lambda x, y: y < -1.95), rest='#f0b870'), '#684030', .92)


@below(87)
def hourglass():
    lay('Hourglass', [road(87, 18) + [(-1.9, 2.4), (-1.9, 3.1)]], parts(
        ('#ffc850', lambda x, y: y > .7 and y < 2.15 - .3 * math.cos(x * 1.5)), ('#ffc850', lambda x, y: abs(x) < .09 and -.9 < y < .8),
        ('#ffc850', lambda x, y: y < -.35 - abs(x) * .55), rest='#c0dcf8'), opacity=.8)


@below(88)
def scorpion():
    """Its sting hangs over its own face."""
    tail, claws = strip(stretch(88, (1.0, 1.1), (-.9, 2.25)), .5), [strip(stretch(88, (-1.35, -3.2), (-1.1, .55)), .48), strip(road(88, curve=1), .48)]
    legs = [strip([(side * .9, y), (side * 1.9, y + .35), (side * 2.45, y - .3)], .13) for side in (1, -1) for y in (1.0, .45)]
    body, sting = ring(0, .35, 1.45, 1.2), soft((-1.3, 2.7), (-.7, 2.85), (-.1, 2.5), (.35, 1.6), (-.35, 1.95), (-1.0, 1.85))
    pincers = [soft((side * 1.0, -2.75), (side * 1.9, -2.45), (side * 3.1, -1.9), (side * 3.2, -3.0), (side * 2.4, -3.85), (side * .95, -3.85), (side * 1.9, -3.3)) for side in (1, -1)]
    at = road(88)
    joint = lambda x, y: min((math.dist((x, y), place), i) for i, place in enumerate(at))[1] % 7 == 0
    lay('Scorpion', [tail, *claws, *pincers, *legs, body, sting], parts(('#ffd860', within(sting)), ('#ffb068', both(within(tail), joint)), rest='#e4583c'), '#682430', .92)


@below(89)
def pyramid():
    lay('Pyramid', [stretch(89, (-2.2, -1.6), (2.2, -1.6))], parts(('#603848', lambda x, y: abs(x) < .75 and y < .5), ('#c08850', lambda x, y: round(y / .11) % 4 == 0 or (round(x / .08) + round(y / .44) % 2 * 4) % 8 == 0), rest='#f0c080'), opacity=.85)


@below(90)
def magic_lamp():
    genie = [(x, y) for x, y in ((-2.75, 2.0), (-3.0, 2.9), (-2.2, 3.6), (-1.2, 3.3), (-1.0, 4.2), (0, 4.6), (1.0, 4.2), (1.0, 3.3), (0, 2.95), (-1.3, 2.75), (-2.1, 3.0), (-2.4, 2.6), (-2.4, 2.0))]
    lay('MagicLamp', [line(nodes_of(genie))[::8], road(90)], parts(
        (None, oval(2.35, .75, .4, .45)), ('#c878f0', above(2.75)), ('#c878f0', both(above(1.95), lambda x, y: x < -1.2)), ('#f05868', oval(0, .1, .45)), ('#fff4b0', oval(-1.3, .1, .25, .5)),
        ('#e08828', lambda x, y: abs(y - 1.0) < .1 or abs(y + 1.1) < .1), rest='#ffc840'), opacity=.92)


@below(92)
def sledge_race():
    """Four white lanes between flags, and the finishing line."""
    lanes = [strip(road(92, curve=curve), .62) for curve in range(4)]
    line = [(-3.15, -2.85), (3.15, -2.85), (3.15, -3.25), (-3.15, -3.25)]
    flags = [[(x, y), (x, y + .62), (x + .34, y + .45), (x + .06, y + .3), (x + .06, y)] for x in (-1.65, -.03, 1.59) for y in (2.6, 1.2, -.2, -1.6)]
    checked = lambda x, y: (round(x / .32) + round(y / .27)) % 2 == 0
    lay('SledgeRace', [*lanes, line], parts(('#303858', both(within(line), checked)), rest='#ffffff'), '#d898a8', .9,
        free=''.join(f'<path d="{"".join(map(way, flags[i::2]))}" fill="{color}" stroke="#304070" stroke-width="3" stroke-linejoin="round"/>' for i, color in enumerate(('#f05060', '#3c78e0'))))


@below(93)
def jacket():
    left, right = road(93), road(93, curve=1)
    seam = line(nodes_of([(0, -4.15), (1.6, -4.15), (2.6, -4.12), (3.05, -3.75), (3.0, -1.5), (2.95, .5), (3.1, 2.6), (3.0, 3.3), (2.7, 3.7), (2.25, 3.8)]), 6)
    fronts = [left + [(-x, y) for x, y in seam], right + seam]
    fur = soft((0, 4.0), (1.6, 4.05), (2.75, 4.25), (3.1, 3.8), (2.7, 3.4), (1.4, 3.35), (0, 3.25), (-1.4, 3.35), (-2.7, 3.4), (-3.1, 3.8), (-2.75, 4.25), (-1.6, 4.05))
    flake = [band([(1.85 - .42 * math.cos(a), -3.5 - .42 * math.sin(a)), (1.85 + .42 * math.cos(a), -3.5 + .42 * math.sin(a))], .1) for a in (0, math.pi / 3, 2 * math.pi / 3)]
    lay('Jacket', [*fronts, left + right[::-1], fur], parts(
        ('#fff4e4', within(fur)), *(('#ffffff', ray) for ray in flake), ('#ffd860', lambda x, y: abs(x) > 1.2 and abs(y + 2.6) < .1 and abs(x) < 2.4), ('#c83848', lambda x, y: abs(x) < .07 and y < -2.8), ('#ff5848', within(fronts[0])), ('#ff5848', within(fronts[1])), ('#ffffff', rows_of_wool('x', 'x', ' ', ' ', ' ', ' ')), rest='#6ca4dc'), '#604060', .9)


@below(135)
def gingerbread_man():
    icing = lambda x, y: abs(y + 2.0 + .08 * math.cos(x * 16)) < .09 or abs(abs(x) - 2.2 + .08 * math.cos(y * 16)) < .09
    smile = band([(.5 * math.sin(a), 2.08 - .28 * math.cos(a)) for a in (i / 4 for i in range(-5, 6))], .13)
    lay('GingerbreadMan', [both_sides(135)], parts(('#ffffff', smile), ('#f05058', oval(0, .9, .24)), ('#58b860', oval(0, .1, .24)), ('#50a0e8', oval(0, -.7, .24)), ('#ffffff', icing), rest='#d89050'), '#a06838', .92)


@below(95)
def snowman():
    """Two balls of snow under what rolls, and his hat."""
    hat, brim = [(-1.5, 1.9), (-1.5, 3.75), (1.5, 3.75), (1.5, 1.9)], ring(0, 1.85, 2.15, .42)
    lay('Snowman', [ring(0, -3.1, 2.65, 1.6), ring(0, .2, 2.75, 2.2), hat, brim], parts(('#5c4088', within(hat)), ('#5c4088', within(brim)), rest='#ffffff'), '#88a4d0', .95)


@below(96)
def skate():
    blade = strip(stretch(96, (-2.0, -1.5), (2.1, -1.3)), .48)
    boot = stretch(96, (2.0, .2), (.6, -.2), more=[(1.95, -.3)])
    posts = [[(x - .25, -.2), (x - .12, -1.6), (x + .12, -1.6), (x + .25, -.2)] for x in (-1.1, 1.3)]
    lay('Skate', [*posts, boot, blade], parts(('#d8e4f0', within(blade)), ('#d8e4f0', lambda x, y: y < -.32), ('#ffffff', above(2.45)), rest='#ff6450'), '#584060', .92,
        more=ink('#ffffff', 9, *([(.45, y), (1.15, y + .3)] for y in (.95, 1.3, 1.65)), *([(.45, y + .3), (1.15, y)] for y in (.95, 1.3, 1.65))))


@below(97)
def ski_jump():
    """A ramp on its trestle, the slope on which one lands, and somebody who flies between them."""
    ramp, slope = stretch(97, (-1.4, 2.75), (.95, .72)), road(97, curve=1)
    trestle = ramp + [(1.25, .72), (1.1, -.1), (.2, -.35), (-1.1, -.35), (-1.75, -.8), (-1.75, 2.75)]
    hill = strip(slope, .55)
    tower = rounded([(-2.0, 3.5), (-2.6, 3.5), (-2.6, -.8), (-1.75, -.8), (-1.0, 3.5), (-2.0, 3.5)], .3)
    beams = lambda x, y: abs((x + y) % .7 - .35) < .05 or abs((x - y) % .7 - .35) < .05
    x, y = 1.55, 1.55
    skier = ink('#ffd040', 9, [(x - .55, y - .42), (x + .5, y - .12), (x + .62, y + .02)]) + ink('#e84050', 21, [(x - .25, y - .22), (x + .15, y + .12)]) + ink('#3858b0', 15, [(x - .28, y - .22), (x - .12, y - .28)]) \
        + f'<circle cx="{(x + .32) * UNIT:.0f}" cy="{-(y + .27) * UNIT:.0f}" r="15" fill="#ffe0c0" stroke="#804030" stroke-width="4"/>' + ink('#ffffff', 7, [(x - .95, y - .3), (x - .7, y - .22)], [(x - .9, y - .05), (x - .6, y + .03)])
    lay('SkiJump', [tower, trestle, hill], parts(('#ffffff', within(hill)), ('#b4643c', beams), rest='#f0c494'), '#7c3428', .92, free=skier, room=.3)


@below(98)
def fir():
    """Its lights hang where no garland covers them."""
    lights = [(0, 2.35), (-.55, 1.52), (.5, 1.52), (-1.6, 1.68), (1.6, 1.68), (0, .65), (-1.1, .65), (1.1, .65), (-.6, -.27), (.6, -.27), (-2.15, -.2), (2.15, -.2), (1.65, -.27), (0, -1.25), (-1.15, -1.25), (1.15, -1.25), (-2.15, -1.3), (2.2, -1.3), (2.6, -2.2)]
    half = [(0, 3.95), (1.75, 1.5), (1.1, 1.5), (2.35, -.4), (1.7, -.4), (2.85, -2.4), (.5, -2.4), (.5, -2.9)]
    glow = ''.join(f'<circle cx="{x * UNIT:.0f}" cy="{-y * UNIT:.0f}" r="{size}" fill="{color}" fill-opacity="{part}"/>'
                   for (x, y), color in zip(lights, ['#ff7878', '#ffe060', '#88d8ff', '#ffb0f0'] * 5) for size, part in ((30, .25), (21, .35), (12, 1), (5, 1)))
    lay('Fir', [rounded(half + [(-x, y) for x, y in half[:0:-1]] + half[:1], .15)], parts(('#d08858', lambda x, y: y < -2.05), rest='#48d890'), '#1c7858', .95,
        free=glow + f'<path d="{way(star(0, 3.75, .5))}" fill="#fff080" stroke="#e89828" stroke-width="6" stroke-linejoin="round"/>')


@below(99)
def antlers():
    """Whoever stands below carries the whole level. Snow lies on their tips, baubles hang from them, and the gun is the star."""
    limbs = [([(.25, -2.1), (1.1, -2.35), (1.9, -2.2), (2.4, -1.4), (2.55, -.1), (2.48, 1.2), (2.2, 2.2), (1.45, 3.15)], .25, .33, .13)]
    limbs += [([start, bend, tip], .26, .25, .12) for start, bend, tip in (
        ((2.2, -1.85), (2.75, -1.8), (3.05, -1.1)), ((2.55, -.5), (2.95, 0), (3.05, .8)), ((2.5, 1.2), (2.85, 1.8), (2.85, 2.65)), ((2.15, 2.4), (2.2, 3.0), (2.0, 3.85)))]
    places = []
    for points, *widths in limbs:
        at = evenly(line(nodes_of(points)), .05)
        for i, (x, y) in enumerate(at):
            part = 2 * i / len(at)
            places.append((x, y, widths[int(part)] + (widths[int(part) + 1] - widths[int(part)]) * (part % 1), len(at) - i < 13))
    near = functools.cache(lambda column, row: [place for place in places if math.dist(place[:2], (column / 2, row / 2)) < place[2] + .4])

    def color_at(x, y):
        there = [is_tip for *at, r, is_tip in near(round(abs(x) * 2), round(y * 2)) if math.dist((abs(x), y), at) < r]
        return None if not there else '#ffffff' if all(there) else '#ffc04c'
    hanging = [(1.25, -2.7, '#f04850', '#88182c'), (2.0, -2.5, '#ffd040', '#a05810'), (2.65, -2.25, '#48a8f0', '#184c98')]
    baubles = ''.join(ink('#8c6030', 5, [(x, y), (x, y - .3)]) + f'<circle cx="{x * UNIT:.0f}" cy="{(.52 - y) * UNIT:.0f}" r="24" fill="{color}" stroke="{edge}" stroke-width="7"/><circle cx="{x * UNIT - 8:.0f}" cy="{(.44 - y) * UNIT:.0f}" r="6" fill="#fff"/>'
                      for side, y, color, edge in hanging for x in (side, -side))
    lay('Antlers', [[(-3.7, -3.5), (-3.7, 4.1), (3.7, 4.1), (3.7, -3.5)]], color_at, '#a0480c', 1,
        free=baubles + f'<path d="{way(star(0, 2.92, 1.12, inner=.58))}" fill="#ffe060" stroke="#d08820" stroke-width="9" stroke-linejoin="round"/>')


@below(101)
def maelstrom():
    """The sea runs out, and a duck goes round with it. The plug lies beside the drain."""
    def color(x, y):
        far, turn = math.hypot(x / 2.75, (y + .3) / 3.75), math.atan2(y + .3, x)
        return ('#e4fbff', '#58c0f0', '#3c98e0', '#3c98e0', '#2c70c0')[int((far * 9 + turn * 5 / math.tau) % 5)]
    x, y = -1.8, -3.75
    duck = soft((x - .35, y), (x - .6, y - .3), (x - .45, y - .7), (x + .2, y - .8), (x + .65, y - .55), (x + .7, y - .15), (x + .25, y - .25), (x + .25, y + .05), (x + .05, y + .4), (x - .35, y + .4))
    bill = soft((x - .4, y + .2), (x - .75, y + .15), (x - .7, y - .05), (x - .38, y - .05))
    plug, chain = [(1.5, 3.2), (1.65, 3.65), (2.25, 3.65), (2.4, 3.2)], [(1.95 - .1 * i, 3.8 + .1 * math.sin(i * .9)) for i in range(13)]
    lay('Maelstrom', [ring(0, -.3, 2.75, 3.75)], color, '#1c4888', .8, room=.7, free=ink('#f0f4ff', 9, chain)
        + f'<path d="{way(plug)}" fill="#ff6878" stroke="#80203c" stroke-width="7" stroke-linejoin="round"/>' + f'<path d="{way(bill)}" fill="#ff8c30" stroke="#a04c10" stroke-width="6"/><path d="{way(duck)}" fill="#ffdc40" stroke="#a07018" stroke-width="7"/>'
        '<circle cx="-198" cy="358" r="8" fill="#302030"/>')


@below(152)
def jellyfish():
    arms = [[(x + .17 * math.sin(y * 3 + x), y) for y in (.3 - i * .16 for i in range(20))] for x in (-1.1, -.55, .0, .5, 1.05)]
    lay('Jellyfish', [both_sides(152)], parts(
        ('#a03c90', band(bow_of(0, 1.85, .3, .25, 200, 340), .1)), ('#ffb0d8', beside(oval(1.35, 1.6, .25, .16))),
        ('#ffd8f8', beside(oval(1.3, 2.5, .3))), ('#ffd8f8', oval(0, 2.85, .28)), ('#ff98d8', lambda x, y: y > -.1 + .15 * math.cos(x * 7)),
        *(('#d8a0ff', band(arm, .27)) for arm in arms), rest=None), '#703c90', .85)


@below(103)
def shark():
    body = stretch(103, (-.95, -2.85), (.95, -2.85), more=[(1.5, -3.1), (2.75, -4.1), (1.2, -4.0), (0, -3.5), (-1.2, -4.0), (-2.75, -4.1), (-1.5, -3.1)])
    back = stretch(103, (-1.45, -.6), (-1.55, 1.2), more=[(-2.0, .9), (-2.55, .1), (-2.8, -.95), (-2.1, -.95)])
    fin = stretch(103, (1.75, .4), (1.5, -1.0), more=[(2.1, -1.3), (2.75, -1.4), (2.2, -.3)])
    mouth = [(1.6, 1.3), (.8, 1.45), (.15, 1.8), (.7, 2.2), (1.4, 2.5)]
    teeth = [[(x, y), (x + .17, y - .3), (x + .27, y + .13)] for x, y in ((.35, 1.95), (.62, 2.14), (.9, 2.28))] + [[(x, y), (x + .16, y + .24), (x + .27, y - .07)] for x, y in ((.45, 1.62), (.72, 1.49), (.99, 1.42))]
    gills = [[(-1.05, y), (-.75, y - .12)] for y in (1.5, 1.25, 1.0)]
    belly = soft((.35, 3.6), (.2, 2.4), (.05, 1.4), (.15, 0), (.3, -1.5), (.35, -3.0), (2, -3.2), (2.6, 0), (2.4, 3))
    lay('Shark', [back, fin, body], parts(('#f4fcff', both(within(body), within(belly))), ('#7890b0', within(back)), rest='#90a8c8'), '#344468', .95,
        more=f'<path d="{way(mouth)}" fill="#b02840"/><path d="{"".join(map(way, teeth))}" fill="#fff"/>' + ink('#405070', 9, *gills))


@below(104)
def claw_machine():
    """A glass case with an awning, a slot for coins, and a stick."""
    case, awning = [(-2.62, -3.95), (-2.62, 3.4), (2.62, 3.4), (2.62, -3.95)], [(-2.75, 4.15), (2.75, 4.15), (2.75, 3.3), (-2.75, 3.3)]
    frame = lambda x, y: abs(x) > 2.45 or y < -3.45
    shine = lambda x, y: .1 < (x + y * .6) % 3.4 < .55 or .75 < (x + y * .6) % 3.4 < .9
    lay('ClawMachine', [case, awning], parts(
        ('#fff4e4', both(within(awning), lambda x, y: (x + 9) % 1.1 < .55)), ('#ff5868', within(awning)), ('#302040', lambda x, y: .9 < x < 1.5 and -3.75 < y < -3.65), ('#ffd848', oval(-1.2, -3.68, .17)), ('#ffd848', oval(-.7, -3.68, .17)), ('#f04c88', frame), ('#a8dcf4', shine), rest='#78b8e4'), '#702058', .92)


@below(159)
def air_hose():
    """And the diver, in whose helmet the beast waits."""
    x, y = road(159)[-1][0] + .2, road(159)[-1][1]
    suit = soft((x - .5, y - .75), (x - 1.0, y - 1.15), (x - 1.12, y - 1.85), (x - .8, y - 1.95), (x - .58, y - 1.5), (x - .6, y - 2.45), (x, y - 2.5), (x + .6, y - 2.45), (x + .58, y - 1.5), (x + .8, y - 1.95), (x + 1.12, y - 1.85), (x + 1.0, y - 1.15), (x + .5, y - .75))
    bolts = [('#a05c18', ring(x + .83 * math.cos(i * math.pi / 4), y + .83 * math.sin(i * math.pi / 4), .07)) for i in range(8)]
    dressed('AirHose', 159, '#ffd850', '#ffd850', '#ff9c38', step=3, half=.42, edge='#7c4820', opacity=1, things=[
        *bolts, ('#183c78', ring(x, y, .7)), ('#ffd850', ring(x, y, .98)), ('#e09830', ring(x, y - 1.0, .75, .2)), ('#fff0c0', ring(x, y - 1.72, .16)), ('#704038', [(x - .58, y - 1.62), (x + .58, y - 1.62), (x + .58, y - 1.82), (x - .58, y - 1.82)]),
        ('#802c28', [(x - .03, y - 2.05), (x + .03, y - 2.05), (x + .03, y - 2.6), (x - .03, y - 2.6)]), *(('#704038', ring(x + side * .36, y - 2.6, .4, .22)) for side in (-1, 1)), ('#ff7848', suit)])


@below(106)
def necklace():
    half = rounded([(0, 3.8), (.95, 3.8, .15), (.8, 3.1, .5), (2.2, 2.95, .5), (2.8, 2.2, .8), (2.6, .2, 2), (1.45, -1.9, 1), (1.6, -2.95, .2), (0, -2.95)])
    bust, foot = half + [(-x, y) for x, y in half[::-1]], rounded([(0, -2.9), (1.3, -2.9, .1), (1.5, -3.3, .15), (-1.5, -3.3, .15), (-1.3, -2.9, .1), (0, -2.9)])
    chain = 'M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in road(106))
    gem = [(.35, -.85), (.6, -1.15), (0, -1.98), (-.6, -1.15), (-.35, -.85)]
    facets = ''.join(f'<path d="{way(points)}" fill="{color}"/>' for color, points in (
        ('#ff9cd0', [gem[4], gem[0], (.25, -1.15), (-.25, -1.15)]), ('#f0489c', [gem[0], gem[1], (.25, -1.15)]), ('#ffc8e8', [gem[4], gem[3], (-.25, -1.15)]),
        ('#f868b0', [gem[3], (-.25, -1.15), gem[2]]), ('#e83890', [(-.25, -1.15), (.25, -1.15), gem[2]]), ('#b81c70', [(.25, -1.15), gem[1], gem[2]])))
    lay('Necklace', [foot, bust], parts(('#a0603c', within(foot)), rest='#f4e4f4'), '#705878', .95,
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
    lay('SeaSerpent', [body, head, fin, *spikes], parts(
        (None, lambda x, y: y < -1.1), ('#58d888', within(head)), ('#30a060', lambda x, y: round(y / .26) % 3 == 0), rest='#58d888'), opacity=.95,
        more=f'<path d="{"".join(map(way, (fin, *spikes)))}" fill="#ffb840" stroke="#b07020" stroke-width="5" stroke-linejoin="round"/>'
        f'<path d="M{"L".join(f"{x * UNIT:.0f} {-y * UNIT:.0f}" for x, y in smile)}" fill="none" stroke="#105840" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>'
        '<ellipse cx="185" cy="-245" rx="9" ry="7" fill="#105840"/>')
    waves = [(x / 10, -.95 + .08 * math.sin(x * .9)) for x in range(-30, 31)]
    sea = waves + [(side * x, y) for side, half in ((1, 1), (-1, -1)) for x, y in [(3.0, -1.5), (2.85, -1.9), (2.5, -2.15), (1.9, -2.27)][::half]]
    crest = 'M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in waves)
    lay('SerpentsSea', [sea], parts(rest='#50b8f0'), opacity=.6, free=f'<path d="{crest}" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/>')


@below(154)
def bottle():
    glass = stretch(154, (-1.6, -1.9), (1.9, -1.2), more=[(1.95, -1.75), (1.75, -2.0)])
    letter, seal = [(-1.35, -1.35), (-1.15, -.05), (.35, -.3), (.15, -1.6)], oval(-.1, -1.15, .19)
    lay('Bottle', [glass], parts(('#f05058', seal), ('#fff4d0', within(letter)), ('#d89858', above(2.65)), ('#d8fff0', band([(-1.35, .25), (-1.25, .9), (-.7, 1.45)], .17)), rest='#58c8a8'), '#205c60', .9,
        more=ink('#a88458', 6, *([(-.98, y), (.05, y - .17)] for y in (-.35, -.6)), [(-1.05, -.85), (-.5, -.94)]))


@below(109)
def bermuda():
    """A triangle as it stands on charts, and a whirl in it."""
    whole = rounded([(0, -1.45), (2.2, -1.45, .2), (0, 2.55, .25), (-2.2, -1.45, .2), (0, -1.45)])
    whirl = lambda x, y: (math.hypot(x, y - .3) * 1.3 - math.atan2(y - .3, x) * 3 / math.tau) % 1 < .4
    inner = rounded([(0, -1.22), (1.82, -1.22, .15), (0, 2.1, .2), (-1.82, -1.22, .15), (0, -1.22)])
    lay('Bermuda', [whole], parts(('#a078ff', both(within(inner), whirl)), ('#5c38b8', within(inner)), rest='#ffd860'), '#2c1860', .95)


@below(111)
def bat():
    """Drawn upright, and hung up head down."""
    bones = [strip([(side * .8, 2.0), (side * x, y)], .045) for side in (1, -1) for x, y in ((2.3, 2.6), (2.9, .6), (2.1, -.3), (1.35, -.7))]
    body = soft((0, 2.75), (.55, 3.2), (.9, 2.9), (.95, 1.8), (.85, .3), (.45, -.9), (0, -1.4), (-.45, -.9), (-.85, .3), (-.95, 1.8), (-.9, 2.9), (-.55, 3.2))
    fangs = [[(side * .12, .98), (side * .22, .72), (side * .32, .98)] for side in (1, -1)]
    upright = parts(
        *(('#ffffff', within(fang)) for fang in fangs), ('#2c1448', band([(-.45, 1.05), (0, .98), (.45, 1.05)], .09)), ('#8c64c0', oval(0, -.05, .5, .6)), ('#58348c', within(body)), *(('#7040b0', within(bone)) for bone in bones), rest='#b88cf4')
    lay('Bat', [road(111)], lambda x, y: upright(x, -.1 - y), '#341c50', .95)


@below(112)
def hammer():
    lay('Hammer', [road(112) + [(.5, -3.7)]], parts(
        ('#eef4ff', band([(-1.6, 2.7), (.6, 2.7)], .13)), ('#8490b0', both(above(1.0), lambda x, y: abs(x) > 1.55)), ('#b8c4dc', above(1.0)), ('#a06838', lambda x, y: abs(x + .12 * math.sin(y * 2)) < .05 or abs(y + 3.2) < .12), rest='#d89858'), '#403048', .92)


@below(171)
def cauldron():
    def fire(half, low, valley, tips):
        """Tongues with hollow sides: a point every quarter of the way up, and down again."""
        width = 2 * half / len(tips)
        tongues = [(-half + width * (i + .5 + side * (1 - t) / 2), valley + (tip - valley) * t ** 2) for i, tip in enumerate(tips) for side, ts in ((-1, (0, .25, .5, .75, 1)), (1, (.75, .5, .25))) for t in ts]
        return tongues + [(half, valley), (half * .95, (low + valley) / 2), (half * .7, low), (-half * .7, low), (-half * .95, (low + valley) / 2)]
    flames, core = fire(2.6, -3.85, -2.9, (-1.3, -2, -2, -2, -2, -1.3)), fire(2.2, -3.75, -3.4, (-2.3, -2.8, -2.6, -2.9, -2.6, -2.8, -2.3))
    pot, rim = stretch(171, (-2.05, 1.1), (2.15, .1), more=[(2.25, .7), (2.1, 1.1)]), rounded([(0, 1.55), (2.55, 1.55), (2.55, 1.05), (-2.55, 1.05), (-2.55, 1.55), (0, 1.55)], .2)
    bubbles = [ring(*bubble) for bubble in ((-1.55, 1.8, .3), (-.95, 2.2, .2), (1.4, 1.85, .34), (1.0, 2.5, .2), (-1.4, 2.75, .16))]
    brew = lambda x, y: y > -.9 + .12 * math.sin(x * 4)
    lay('Cauldron', [flames, *bubbles, pot, rim], parts(
        ('#8088b0', within(rim)), *(('#d8ff98', oval(*bubble)) for bubble in ((-1.3, .55, .2), (-.3, .45, .28), (.35, -.3, .2), (-.2, -.5, .16), (1.5, -.5, .2), (-1.65, -.3, .16))), ('#78e858', both(within(pot), brew)), ('#585878', within(pot)),
        *(('#a8f478', within(bubble)) for bubble in bubbles), ('#ffc030', within(core)), rest='#ff6a20'), '#2c2438', .92)


@below(114)
def hydra():
    """One body, three heads, and a crest on each neck."""
    body, belly = ring(0, -1.75, 1.45, 1.05), ring(0, -1.95, .8, .7)
    feet = [[(side * .55, -2.3), (side * 1.2, -2.1), (side * 1.6, -3.0), (side * .6, -3.0)] for side in (1, -1)]
    heads = [ring(x, y, 1.0, 1.05) for x, y in ((-2.6, 3.05), (.2, 3.8), (2.6, 3.05))]
    dressed('Hydra', 114, '#68f080', '#68f080', '#ffe048', step=3, half=.52, edge='#0c5038', opacity=1, things=[
        ('#ffe048', belly), *(('#68f080', part) for part in (body, *heads, *feet))])


@below(115)
def bomb():
    """A chain comes out of its fuse."""
    ball, spark = ring(0, -.3, 2.15), star(1.95, 3.3, 1.15, 9, .6)
    socket = [(-.45, 1.75), (-.4, 2.35), (.6, 2.25), (.55, 1.65)]
    lay('RoundBomb', [spark, socket, ball], parts(
        ('#ffffff', band(bow_of(0, -.3, 1.5, 1.5, 118, 160), .24)), ('#ffffff', oval(-1.5, -.2, .13)), ('#5c587c', both(within(ball), oval(-.3, .05, 1.75))), ('#444060', within(ball)), ('#8c88a8', within(socket)), ('#fff4a0', oval(1.95, 3.3, .6)), rest='#ff9c30'), '#1c1830', .92)


@below(117)
def alarm_clock():
    """The gun is its hand."""
    rim, face = ring(0, -.5, 2.45), oval(0, -.5, 1.4)
    bells = [[(side * x, y) for x, y in soft((.35, 3.55), (1.1, 3.85), (2.1, 3.6), (2.6, 2.8), (2.3, 1.95), (1.2, 1.75), (.4, 2.5))] for side in (-1, 1)]
    feet = [[(side * x, y) for x, y in ((1.2, -2.3), (1.75, -3.2), (2.25, -2.95), (1.75, -1.9))] for side in (-1, 1)]
    hours = [[(r * math.sin(a), -.5 + r * math.cos(a)) for r in (1.12, 1.3)] for a in (math.tau * i / 12 for i in range(12))]
    lay('AlarmClock', [rim, *bells, *feet], parts(
        *(('#503048', band(hour, .12)) for hour in hours), ('#fff4d0', face), ('#ff5060', within(rim)), *(('#fff0b0', band(bow_of(side * 1.35, 2.75, .5, .5, 60, 120), .14)) for side in (-1, 1)), ('#ffc838', above(1.5)), rest='#d8a040'), '#482838', .95)


@below(176)
def lava_lamp():
    glass = mirrored((0, 3.65), (1.45, 3.65), (2.7, -3.15), (0, -3.15))
    cap, foot = [(-1.45, 3.65), (-1.15, 4.15), (1.15, 4.15), (1.45, 3.65)], mirrored((0, -3.15), (2.7, -3.15), (1.7, -3.6), (2.3, -4.2), (0, -4.2))
    blobs = [oval(x, y, *size) for x, y, size in ((0, 2.2, (.85, .95)), (0, -1.15, (1.55, 1.15)), (-1.5, .75, (.3, .35)), (1.45, .85, (.25, .3)))]
    lay('LavaLamp', [glass, cap, foot], parts(
        *(('#ffd830', both(within(glass), blob)) for blob in blobs), ('#ff2070', within(glass)), ('#ffffff', lambda x, y: abs(y + 3.6) < .1 or abs(y - 3.7) < .08), rest='#ffb000'), '#382040', 1)


@below(120)
def mixer_tap():
    """Hot on the left, cold on the right, and a handle behind each of the two."""
    handles = [[(side * 1.25 + 1.15 * math.cos(a), 2.25 + 1.15 * math.sin(a)) for a in (math.radians(10 * i) for i in range(36))] for side in (-1, 1)]
    rims = ''.join(f'<circle cx="{x}" cy="-225" r="98" fill="none" stroke="#fff4e4" stroke-width="20"/>' for x in (-125, 125))
    lay('MixerTap', [strip(road(120, curve=curve), .52) for curve in (0, 1)] + handles,
        parts(('#f05860', lambda x, y: x < 0), rest='#58a0f0'), '#402840', .9, rims)


@below(121)
def car():
    """It has wings, and clouds for a road."""
    wheels = [(-1.6, -3.1), (1.58, -3.1)]
    wing = [(.45, -1.35), (1.0, -1.1), (1.9, -1.15), (1.65, -1.4), (1.75, -1.5), (1.4, -1.62), (1.45, -1.75), (1.05, -1.78), (.65, -1.65)]
    panes = [(-1.55, -.85), (-1.2, .1), (-.15, .1), (-.15, -.85)], [(.1, -.85), (.1, .1), (1.2, .1), (1.5, -.85)]
    lay('Car', [road(121) + [(-1.1, -2.8), (-2.7, -2.8)], *(ring(x, y, .72) for x, y in wheels)], parts(
        *(('#e0e0ec', oval(x, y, .27)) for x, y in wheels), *(('#484860', oval(x, y, .72)) for x, y in wheels), ('#fff0a0', oval(2.4, -1.6, .24)), *(('#c4ecf4', within(pane)) for pane in panes),
        ('#7c4c2c', lambda x, y: .35 < y < 2.05 and abs(abs(x) - .85) < .11), ('#206c78', lambda x, y: y > 2.05 and abs(abs(x) - .35) < .08), ('#48b0a8', above(2.05)), ('#e0a050', above(.35)),
        ('#a83c38', lambda x, y: abs(x + .02) < .04 and y < -.85), ('#ffffff', band([(-.6, -1.2), (-.35, -1.2)], .1)), ('#ffffff', within(wing)), ('#ffd878', lambda x, y: -2.05 < y < -1.85), rest='#f4705c'), '#702c38', .92, free=cloud(-1.75, -3.85, .8) + cloud(1.6, -4.0, .85), room=.8)


@below(123)
def bulb():
    """What carries it is a balloon, and who wants to come along has a basket."""
    thread = [(-.45, -2.2), (-.8, .1), (-.55, 1.0), (-.27, .2), (0, 1.0), (.27, .2), (.55, 1.0), (.8, .1), (.45, -2.2)]
    glass = [(-.85, -1.6), *((2.5 * math.cos(a), 1.1 + 2.5 * math.sin(a)) for a in (math.radians(225 - 10 * i) for i in range(28))), (.85, -1.6)]
    gores = lambda x, y: int(abs(x) / max(.2, math.sqrt(max(0, 1 - ((y - 1.1) / 2.6) ** 2))) / .62 + .5) % 2 == 1
    lay('Bulb', [glass + [(.72, -2.05), (-.72, -2.05)], [(-.8, -2.35), (.8, -2.35), (.68, -3.2), (-.68, -3.2)]], parts(
        ('#a86c40', lambda x, y: y < -2.2 and (round(y / .17) + round(x / .25)) % 2 == 0), ('#d8985c', lambda x, y: y < -2.2), ('#ff8430', band(thread, .17)), ('#fff4b0', oval(0, .9, 1.3)), ('#ffb4b0', gores), rest='#fff4e8'), '#a85060', .88, free=ink('#7c4c34', 7, [(-.7, -2.05), (-.76, -2.35)], [(.7, -2.05), (.76, -2.35)]))


@below(122)
def chameleon():
    """Its tongue is where the gun glides. It has looked at the rainbow for too long."""
    at = road(122)
    out = next(i for i, (x, y) in enumerate(at) if x > 2 and y > -1.8)
    tail, tongue = ring(1.0, -2.35, 1.1), strip([(-1.55, 1.5), (-1.35, .6), (-1.3, -3.0)], .26)
    belly = [(-1.5, 1.75), (-.8, 1.7), (-.1, 1.45), (.3, .9), (.45, .1), (.6, -.7), (1.0, -1.4)]
    feet = [ring(x, y, .48, .24) for x, y in ((.05, .75), (.25, -.45))]
    spots = [(color, oval(x, y, size)) for color, x, y, size in (('#ffb878', 1.25, .9, .27), ('#f098b8', 1.5, .2, .24), ('#88c8f0', .65, 1.75, .24), ('#ffe080', .95, -.3, .2), ('#ffb878', 1.6, -.75, .19), ('#f098b8', .75, .6, .17))]
    lay('Chameleon', [tongue, ring(-1.3, -3.0, .8), *feet, at[out:] + belly, tail], parts(
        ('#a8dc80', oval(-.75, 2.45, .42)), ('#50a070', oval(-.75, 2.45, .56)), *spots, ('#50a070', both(oval(1.0, -2.35, 1.1), lambda x, y: math.hypot(x - 1.0, y + 2.35) < .75)), ('#e0f0a0', band(belly, .5)), ('#f07898', lambda x, y: x < -.45 and y < 1.5),
        *((color, oval(-.6, -.5, far)) for color, far in (('#b8a4f4', 1.85), ('#84c4f8', 2.3), ('#84d88c', 2.75), ('#fce078', 3.2), ('#ffb070', 3.65))), rest='#ff8c90'), '#34604c', .9)


@below(125)
def honeycomb():
    """Some of its cells are full."""
    cells = [ring(x, y, 1.62) for x, y in ((-1.4, 1.5), (1.4, 1.5), (0, -.85))]

    def color(x, y):
        column, row, edge = hexagons(x, y, .7)
        return '#fff0b8' if edge < .07 else '#ff9c20' if (column * 3 + row * 5) % 7 == 0 else '#ffc848'
    lay('Honeycomb', cells, color, '#a86018', .9)


@below(126)
def pineapple():
    fruit = ring(0, .05, 2.35, 2.6)
    leaves = [[(x - .3, 2.2), (x * 2.3 - .12, y), (x + .3, 2.2)] for x, y in ((-.75, 3.3), (-.4, 3.75), (0, 4.0), (.4, 3.75), (.75, 3.3))]
    basket = [(-.95, -3.0), (.95, -3.0), (.78, -3.95), (-.78, -3.95)]  # the gun travels in it
    ropes = ink('#7c4c34', 8, *([(x * 1.6, -2.25 - .25 * (abs(x) < .5)), (x, -3.0)] for x in (-.9, -.4, .4, .9)))
    lay('Pineapple', [fruit, *leaves, basket], parts(('#a86c40', lambda x, y: y < -2.8 and (round(y / .2) + round(x / .3)) % 2 == 0), ('#d8985c', lambda x, y: y < -2.8), ('#48b060', lambda x, y: not within(fruit)(x, y)), ('#d88028', lambda x, y: min((x + y) % .8, (x - y) % .8) < .17), rest='#ffc840'), '#a86020', .92, free=ropes)


@below(129)
def key():
    wing = soft((-1.8, 3.0), (-1.9, 3.65), (-2.25, 4.05), (-2.58, 4.15), (-2.45, 3.8), (-2.6, 3.55), (-2.38, 3.35), (-2.45, 3.1), (-2.1, 2.75))
    wings = [wing, [(-2.4 - x, y) for x, y in wing[::-1]]]
    lay('Key', [road(129), *wings], parts(('#ffffff', lambda x, y: any(within(wing)(x, y) for wing in wings) and math.hypot(x + 1.2, y - 2.15) > 1.1), (None, oval(-1.2, 2.1, .45)), ('#ffd050', lambda x, y: y > 2.2 and x > -.3), ('#ffd050', oval(-1.2, 2.1, .68)), rest='#e08c24'), '#7c4820', .9)


@below(133)
def sleigh():
    at = road(133)
    end = next(i for i, (x, y) in enumerate(at) if x > 1.45 and y < -.2)
    runner = strip(at[end:], .46)
    posts = [[(x - .1, -.2), (x - .1, -1.2), (x + .1, -1.2), (x + .1, -.2)] for x in (-1.0, .6)]
    presents = ''.join(f'<path d="{way([(x, y), (x, y + high), (x + wide, y + high), (x + wide, y)])}" fill="{color}" stroke="{shade(color, -.45)}" stroke-width="6" stroke-linejoin="round"/>'
                       + ink(ribbon, 11, [(x + wide / 2, y + .03), (x + wide / 2, y + high - .03)], [(x + .04, y + high / 2), (x + wide - .04, y + high / 2)])
                       + ink(ribbon, 9, [(x + wide / 2 + side * .22, y + high + .16) if k else (x + wide / 2, y + high) for k, side in ((0, 1), (1, -1), (1, -.4), (0, 1), (1, .4), (1, 1), (0, 1))])
                       for x, y, wide, high, color, ribbon in ((-.55, 1.5, .75, .75, '#5c98e8', '#ffe070'), (.22, 1.45, .8, .62, '#f05868', '#fff4e0'), (.02, 2.36, .62, .5, '#58b878', '#ffe070')))
    lay('Sleigh', [*posts, runner, at[:end] + [(2.2, .6), (2.3, 2.0)]], parts(
        ('#ffc850', within(runner)), *(('#c88838', within(post)) for post in posts), ('#fffaf0', band(at[:60], .62)), ('#ffe080', lambda x, y: abs(y - .12 - .05 * math.cos(x * 8)) < .08), ('#ffe080', within(star(-1.35, 1.35, .32))), rest='#e8606c'), '#80384c', .92, free=presents)


@below(134)
def medal():
    rim, ribbon = ring(0, -1.0, 2.2, 2.05), [(-1.3, 1.9), (0, 1.5), (1.3, 1.9), (.5, .8), (-.5, .8)]
    lay('Medal', [rim, strip(road(134), .55), ribbon], parts(
        ('#fff4c0', within(star(0, -1.0, 1.4))), ('#e0a038', lambda x, y: .8 < math.hypot(x / 2.2, (y + 1.0) / 2.05) < 1), ('#ffcc58', within(rim)), ('#ffffff', band(road(134), .3)), rest='#6c98dc'), '#705028', .92)


@below(36)
def hare():
    """What goes in at one ear comes out of the other."""
    ear = soft((1.2, 3.85), (1.75, 3.3), (1.75, 2.0), (1.45, .7), (.6, .5), (.55, 2.0), (.65, 3.3))
    head = mirrored((0, 1.0), (1.0, .95), (1.75, .6), (2.3, -.4), (2.25, -1.6), (1.85, -2.75), (1.0, -3.45), (0, -3.65))
    lay('Hare', [head, ear, [(-x, y) for x, y in ear]], parts(
        ('#f8b4c0', beside(oval(1.15, 2.1, .3, 1.3))), ('#f4c0c8', beside(oval(1.6, -1.0, .4, .3))), ('#ffffff', oval(0, -2.2, 1.1, .95)), rest='#c8b4a8'), '#907c80', .9)


@below(94)
def hockey_stick():
    """On its rink."""
    stick, puck = within(road(94)), oval(-2.2, -2.45, .3, .2)
    bent = lambda part: math.copysign(abs(part) ** .3, part)
    rink = [(2.6 * bent(math.cos(a)), -.15 + 4.1 * bent(math.sin(a))) for a in (math.radians(3 * i) for i in range(120))]
    lay('HockeyStick', [rink], parts(
        ('#5080c8', lambda x, y: stick(x, y) and x < -.5 and round((x + 9) / .3) % 2 == 0), ('#6c98dc', lambda x, y: stick(x, y) and x < -.5), ('#e0606c', lambda x, y: stick(x, y) and 1.0 < y < 1.4), ('#e0b080', stick),
        ('#383850', puck), ('#e8707c', lambda x, y: abs(y + 3.1) < .07), ('#78a8e8', lambda x, y: abs(y - 1.3) < .09), ('#e8707c', lambda x, y: 1.1 < math.hypot(x, y + 3.1) < 1.2), rest='#c0e4fc'), '#6088c0', .9)


@below(138)
def mug():
    handle = strip(stretch(138, (.6, 1.1), (1.5, -.95), more=[(.4, -.95)]), .42)
    steam = [[(x + .16 * math.sin(y * 4), y) for y in (2.0 + i * .1 for i in range(11))] for x in (-1.65, .15)]
    lay('Mug', [handle, road(138, 0, 92) + [(.45, 1.75), (-2, 1.75)]], parts(
        ('#ffffff', oval(-1.25, 1.35, .32, .24)), ('#ffe0e4', oval(-.3, 1.25, .32, .24)), ('#a8684c', both(above(.95), lambda x, y: x < .5)),
        ('#ffffff', lambda x, y: x < .5 and (abs(y - .8) < .1 or abs(y + 1.9) < .1)), ('#f05868', within(star(-.78, -.55, .85, 6, .45))), rest='#68b8d8'), '#30688c', .92, free=ink('#ffffff', 12, *steam), room=1.4)


@below(141)
def melon():
    seeds = ''.join(f'<path d="M{x * UNIT:.0f} {-y * UNIT - 15:.0f}q18 30 0 34q-18-4 0-34" fill="#683848"/>'
                    for x, y in ((-.7, .95), (.65, 1.0), (-.1, .75), (-.5, .2), (.45, .2), (-1.8, .4), (1.8, .3), (-1.4, -.9), (1.4, -.9), (0, -1.2)))
    lay('Melon', [stretch(141, (-3.0, 1.3), (3.0, 1.3))], parts(('#ff7478', oval(0, 1.3, 2.42, 3.0)), ('#fffae0', oval(0, 1.3, 2.7, 3.4)), rest='#7cd07c'), more=seeds)


@below(150)
def beach_bag():
    """Woven of straw, with a strap that runs up both sides."""
    strap, bag = strip(stretch(150, (-2.15, -.1), (2.15, .5)), .4), soft((-1.9, .15), (0, .05), (1.9, .15), (2.0, -1.8), (1.75, -3.8), (0, -3.95), (-1.75, -3.8), (-2.0, -1.8))
    weave = lambda x, y: (round((x + 9) / .22) + round((y + 9) / .16)) % 2 == 0
    lay('BeachBag', [strap, bag], parts(
        ('#f06458', within(strap)), ('#ffffff', lambda x, y: abs(y + .15) < .12 or abs(y + 2.35) < .1), ('#30b0a8', lambda x, y: -2.25 < y < -1.65), ('#f0c878', weave), rest='#ffe0a0'), '#8c5030', .92)


@below(148)
def snorkel():
    """Blue glass in a red frame, and a striped tube at its side."""
    frame, tube, lips = stretch(148, (2.02, -.5), (.95, -.5)), strip(stretch(148, (2.78, 3.7), (2.02, -.6)), .5), strip(stretch(148, (.95, -.9), (-.6, -1.85)), .5)
    glass = [(-.2 + (x + .2) * .8, 1.3 + (y - 1.3) * .74) for x, y in frame]
    lay('Snorkel', [tube, lips, frame], parts(
        ('#ffffff', both(within(glass), lambda x, y: .25 < (x + y * .5) % 2.6 < .5)), ('#78d0f0', within(glass)), ('#f0605c', within(frame)), ('#ffffff', lambda x, y: y % 1.1 < .3), rest='#ffb838'), '#80384c', .92)


@below(149)
def steamer():
    """Deck upon deck, and a funnel."""
    hull, funnel = [(-2.95, .35), (3.2, .35), (2.45, -1.7), (-2.3, -1.7), (-2.85, -.8)], [(-.8, 4.0), (.2, 4.0), (.2, 2.9), (-.8, 2.9)]
    decks = [(-1.85, 3.4), (.3, 3.4), (.3, 2.4), (2.25, 2.4), (2.25, 1.4), (2.9, 1.4), (2.9, .3), (-2.85, .3), (-2.85, 1.4), (-1.85, 1.4)]
    panes = [oval(x, y, .17) for y, places in ((1.55, (-1.2, -.4, .4, 1.2)), (.55, (-2, -1.2, -.4, .4, 1.2, 2))) for x in places]
    sea = lagoon(-4.1, -1.1)
    lay('Steamer', [sea, funnel, decks, hull], parts(
        ('#ffd050', both(within(funnel), lambda x, y: 3.45 < y < 3.7)), ('#f05c50', within(funnel)), ('#f05c50', both(within(hull), lambda x, y: y < -.95)), ('#ffffff', both(within(hull), lambda x, y: y > .2)), ('#3c5088', within(hull)),
        *(('#58b8f0', pane) for pane in panes), ('#ffffff', within(funnel)), ('#ffffff', within(decks)), ('#a0e0f8', lambda x, y: round((y + .1 * math.sin(x * 4)) / .11) % 6 == 0), rest='#58b8ec'), '#34406c', .92)


@below(151)
def dolphin():
    body = stretch(151, (2.1, -1.1), (1.05, -.3))
    dorsal, flipper = soft((-.3, 2.8), (.35, 3.35), (1.1, 3.9), (1.25, 3.1), (1.7, 2.2), (.5, 2.2)), soft((-.7, 1.3), (0, 1.3), (.6, .5), (.7, -.5), (.15, .1), (-.45, .7))
    snout = soft((-2.3, .2), (-2.35, -.9), (-2.15, -1.75), (-1.75, -1.9), (-1.4, -1.45), (-1.3, -.5), (-1.4, .3))
    fluke = soft((1.75, -.6), (1.6, -1.4), (.95, -2.2), (1.65, -2.2), (2.1, -1.85), (2.7, -2.45), (3.0, -2.2), (2.65, -1.3), (2.45, -.5))
    belly = lambda x, y: math.hypot((x - .05) / 1.62, (y + .85) / 2.25) < 1 and y > -.9
    lay('Dolphin', [dorsal, flipper, fluke, snout, body], parts(
        ('#ffffff', both(within(body), belly)), ('#58a8ff', within(body)), ('#58a8ff', within(snout)), rest='#3078e0'), '#183c84', .95, more=ink('#183c84', 9, [(-2.25, -1.0), (-1.85, -1.05), (-1.5, -.75)]))


@below(157)
def fish_bowl():
    bowl, fish = road(157), road(157, curve=1)
    tail = soft((.75, -1.2), (1.3, -.75), (1.95, -.2), (2.05, -.6), (1.75, -1.2), (2.05, -1.85), (1.9, -2.25), (1.3, -1.7))
    rim = rounded([(0, 1.75), (1.6, 1.75), (1.6, 1.3), (-1.6, 1.3), (-1.6, 1.75), (0, 1.75)], .2)
    weed = [band([(x + .12 * math.sin(y * 5 + x), y) for y in (-3.1 + i * .15 for i in range(count))], .13) for x, count in ((-1.05, 9), (-.75, 6), (1.0, 6))]
    lay('FishBowl', [bowl, rim], parts(
        *(('#e0fcff', oval(*bubble)) for bubble in ((-1.5, .1, .13), (-1.3, .55, .09), (1.4, -.1, .1))), ('#ffd060', both(within(fish), lambda x, y: abs(x - .25 + .3 * (y + 1.2) ** 2) < .12)), ('#ff9438', within(fish)), ('#ff7838', within(tail)),
        *(('#30a868', leaf) for leaf in weed), ('#e8fcff', within(rim)), ('#f0d490', lambda x, y: y < -2.75 + .1 * math.sin(x * 4)), ('#d0f4ff', above(.75)), rest='#68bcf0'), '#2c5c8c', .85)


@below(155)
def pelican():
    body = soft((.3, -1.0), (1.2, -1.2), (2.0, -.9), (2.6, -2.0), (2.75, -3.3), (1.7, -3.85), (.2, -3.95), (-.9, -3.5), (-.6, -2.2))
    neck, head = strip(stretch(155, (2.05, -1.5), (1.95, 2.5)), .5), ring(1.3, 2.6, .95)
    beak = [(1.0, 3.4), (-2.0, 2.95), (-2.5, 2.6), (-2.3, 2.2), (-1.4, 2.1), (1.0, 2.2)]
    pouch = soft((1.0, 2.3), (-1.2, 2.2), (-2.25, 2.2), (-2.3, .9), (-2.0, -.3), (-1.1, -1.1), (-.2, -1.15), (.7, -.7), (1.2, .2), (1.3, 1.4))
    feather = band(bow_of(1.1, -2.2, 1.0, .5, 190, 350), .1)
    lay('Pelican', [pouch, beak, neck, head, body], parts(
        ('#ffffff', within(head)), ('#f08830', within(beak)), ('#ffc058', within(pouch)), ('#a8b8d8', feather), ('#ffffff', within(neck)), rest='#ffffff'), '#586890', .92)


@below(83)
def eyeball():
    eye = soft((-2.3, .45), (-1.4, 1.5), (-.2, 2.0), (1.0, 1.75), (2.2, .75), (1.6, -.2), (.6, -.85), (-.6, -.85), (-1.7, -.2))
    lashes = [strip([(x, y), (x * 1.25, y + .95 - abs(x) * .15)], .11) for x, y in ((-1.75, 2.8), (-1.1, 3.2), (-.4, 3.4), (.4, 3.4), (1.1, 3.25), (1.75, 3.0))]
    lay('Eyeball', [*lashes, eye], parts(
        ('#ffffff', oval(-.15, 1.0, .26)), ('#183850', oval(.3, .5, .55)), *(('#68e8d8', band([(.3 + .65 * math.cos(a), .5 + .65 * math.sin(a)), (.3 + .9 * math.cos(a), .5 + .9 * math.sin(a))], .07)) for a in (math.radians(30 * i) for i in range(12))),
        ('#28b8ac', oval(.3, .5, 1.02)), ('#1c6c8c', oval(.3, .5, 1.15)), ('#ffffff', within(eye)), rest='#ffc850'), '#343468', .92)


@below(169)
def parachute():
    """It hangs on its two roads."""
    hem = [point for i in range(5) for point in bow_of(2.2 - i * 1.1, .72, .55, .35, 0, 180)]
    canopy = [*bow_of(-.05, .72, 2.75, 3.05, 180, 90), *bow_of(-.05, .72, 2.8, 3.05, 90, 0), *hem]
    side = lambda x, y: (x + .05) / 2.8 / max(.05, 1 - (max(0, y - .72) / 3.1) ** 2) ** .5
    lay('Parachute', [canopy], lambda x, y: '#fff4e4' if round(math.asin(max(-1, min(1, side(x, y)))) / math.pi * 7) % 2 else '#ff8448', '#803c30', .92)


@below(180)
def factory():
    house = road(180) + [(-2.2, -1.55)]
    panes = [within([(x - .27, -.95), (x - .27, -.3), (x + .27, -.3), (x + .27, -.95)]) for x in (-1.45, -.5, .45, 1.4)]
    frames = [within([(x - .35, -1.03), (x - .35, -.22), (x + .35, -.22), (x + .35, -1.03)]) for x in (-1.45, -.5, .45, 1.4)]
    smoke = [ring(*puff) for puff in ((-1.7, 3.75, .3), (-1.35, 4.05, .38), (-.85, 4.2, .3))]
    lay('Factory', [*smoke, house], parts(
        *(('#ffd860', pane) for pane in panes), *(('#4c1c0c', frame) for frame in frames), *(('#e8e0ec', within(puff)) for puff in smoke), ('#f0b84c', both(above(1.0), lambda x, y: y % .7 < .3)), rest='#b8643c'), '#4c1c0c', .95)


@below(186)
def swan():
    body, neck = road(186, 52), strip(stretch(186, (-2.1, 2.0), (-2.0, -.4)), .5)
    wing = soft((-.9, -.5), (.3, .35), (1.4, .95), (2.3, 1.0), (2.15, 0), (1.3, -1.0), (0, -1.25))
    plumes = [band(line(nodes_of([(1.9 - i * .45, .75 - i * .3), (1.5 - i * .45, -.1 - i * .22), (.8 - i * .4, -.5 - i * .2)]), 6), .08) for i in range(3)]
    lake = ring(0, -1.8, 2.65, .85)
    lay('Swan', [lake, body, neck, ring(-1.4, 2.45, .7), wing], parts(
        *(('#a8c4ec', plume) for plume in plumes), ('#f0f6ff', within(wing)), *(('#ffffff', within(part)) for part in (body, neck)), ('#ffffff', above(1)), ('#d0f0ff', lambda x, y: math.hypot(x / 2.65, (y + 1.8) / .85) > .88), rest='#70c0f0'), '#4878b8', .95)


@below(189)
def slopes():
    peaks = [road(189) + [(1.2, 2.85)], road(189, curve=1) + [(1.7, -1.1)]]
    snow = lambda x, y: y > (2.15 if y > 0 else -1.5) + .22 * abs((x * 1.6) % 2 - 1)
    lay('Slopes', peaks, parts(('#ffffff', snow), ('#7c9cd0', lambda x, y: (x + y * .5) % 1.3 < .5), rest='#98b4e0'), '#4c6ca8', .9)


if __name__ == '__main__':
    for number in [int(word) for word in sys.argv[1:]] or PICTURES:
        if number in PICTURES:
            PICTURES[number]()
