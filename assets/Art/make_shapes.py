#!/usr/bin/env python3
"""Fills the outlines that the paths of some levels draw: a fox becomes red, and a hut gets wooden walls. A level shows its picture with
`mapItems=shape('Fox')`; make_levels.py runs this script when such a level changes.

The pictures have few pixels, since the path covers their edges. Each is on a page of its own, so that a level loads only its own picture."""
import math, pathlib, sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / 'Levels'))
from make_levels import LEVELS
import level_tools
from level_tools import curves_of, evenly, line, nodes_of, points_of
from grains import grain

UNIT = 64  # pixels for one unit of the world
HERE = pathlib.Path(__file__).parent / 'MapBgItems'


def outline(number, curve=0, first=0, last=None):
    """The road as it lies, closed from its last point to its first; `first` and `last` leave out what leads inwards."""
    points = evenly(line(points_of(curves_of(LEVELS[number])[curve])), .2)[first:last]
    return [(x * UNIT, -y * UNIT) for x, y in points]


def path(points):
    return 'M' + 'L'.join(f'{x:.0f} {y:.0f}' for x, y in points) + 'Z'


def fade(name, top, bottom):
    return f'<linearGradient id="{name}" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'


def rect(x, y, width, height, color, more=''):
    """From its upper left corner, in units of the world."""
    return f'<rect x="{x * UNIT:.0f}" y="{-y * UNIT:.0f}" width="{width * UNIT:.0f}" height="{height * UNIT:.0f}" fill="{color}" {more}/>'


def ellipse(x, y, width, height, color, more=''):
    return f'<ellipse cx="{x * UNIT:.0f}" cy="{-y * UNIT:.0f}" rx="{width * UNIT:.0f}" ry="{height * UNIT:.0f}" fill="{color}" {more}/>'


def strokes(color, width, *lines):
    way = ''.join('M' + 'L'.join(f'{x * UNIT:.0f} {-y * UNIT:.0f}' for x, y in points) for points in lines)
    return f'<path d="{way}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>'


def area(color, *points):
    return f'<path d="{path([(x * UNIT, -y * UNIT) for x, y in points])}" fill="{color}"/>'


def draw(name, outlines, top, bottom, inside='', opacity=.9, edge='', under='', room=0, smooth=False, scale=1):
    """`inside` shows only within the outlines, `under` around them, too, as far as there is room. `smooth` is what has no grain."""
    xs, ys = ([point[k] for points in outlines for point in points] for k in (0, 1))
    left, up, right, down = int(min(*xs, 0)) - 2 - room, int(min(*ys, 0)) - 2 - room, int(max(*xs, 0)) + 3 + room, int(max(*ys, 0)) + 3 + room
    width, height = right - left, down - up
    whole = ' '.join(path(points) for points in outlines)
    border = f'<path d="{whole}" fill="none" stroke="{edge}" stroke-width="12"/>' if edge else ''
    upon = '' if smooth else grain(name, whole)
    page = f'data-pages="MapBgItems/Shape_{name}"' if outlines == [ALL] else 'data-own="1"'  # the first one loses its empty margin
    page += f' data-scale="{scale}"' * (scale != 1)
    (HERE / f'Shape_{name}.svg').write_text(
        f'<svg data-ppu="{UNIT}" {page} xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="{left} {up} {width} {height}" '
        f'data-pivot="{-left / width:.4f},{down / height:.4f}">\n'
        f'<defs>{fade("body", top, bottom)}<clipPath id="edge"><path d="{whole}"/></clipPath></defs>\n'
        f'<g opacity="{opacity}">{under}<path d="{whole}" fill="url(#body)"/><g clip-path="url(#edge)">{inside}{border}{upon}</g></g>\n</svg>\n')


def planks(color, left, right, *heights):
    return strokes(color, 3, *([(left, y), (right, y)] for y in heights))


def part(number, start, end, curve=0, more=()):
    """The road from the point nearest to `start` to the one nearest to `end`, and `more` points, in units of the world."""
    points = evenly(line(points_of(curves_of(LEVELS[number])[curve])), .2)
    a, b = (min(range(len(points)), key=lambda i: math.dist(points[i], at)) for at in (start, end))
    return [(x * UNIT, -y * UNIT) for x, y in points[a:b + 1] + list(more)]


def fill(color, points):
    return f'<path d="{path(points)}" fill="{color}"/>'


def around(*corners):
    return [(x * UNIT, -y * UNIT) for x, y in corners]


ALL = around((-3.4, 4.2), (3.4, 4.2), (3.4, -4.2), (-3.4, -4.2))


EDGE = 'stroke="#5c3018" stroke-width="5"'


def band(number, color, width, start, end, curve=0):
    """A broad stroke under the road, which shows on both sides of it."""
    way = 'M' + 'L'.join(f'{x:.0f} {y:.0f}' for x, y in part(number, start, end, curve))
    return f'<path d="{way}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"/>'


def lay(name, inside, opacity=.9):
    """Things on the ground, without an outline that holds them."""
    draw(name, [ALL], '#fff0', '#fff0', inside, opacity, smooth=True)


def arc(x, y, width, height, start, end):
    """A piece of an ellipse between two angles, in degrees: a closed eye, a mouth."""
    return level_tools.around((x, y), width, height, start, end, 8)


# ---- Beach
lens = part(143, (-.95, 2.3), (-.45, 1.2)), part(143, (.45, 1.2), (1.1, 2.3))
star = around(*((r * math.sin(a), -.1 + r * math.cos(a)) for a, r in ((math.pi * i / 5, 1.95 if i % 2 else 3.55) for i in range(10))))
draw('Sunglasses', lens, '#50407c', '#8c5ca8', strokes('#ffffff90', 12, [(-2.4, .9), (-2.1, 1.6)], [(1.1, .9), (1.4, 1.6)]),
     under=''.join(f'<path d="{path(star)}" fill="{color}" stroke="{color}" stroke-width="{width}" stroke-linejoin="round"/>' for color, width in (('#c04c30', 96), ('#ff9048', 82)))
     + ''.join(ellipse(x, y, .13, .13, '#ffd090') for x, y in ((0, 3.3), (-.25, 2.8), (.3, 2.7), (-1.9, -2.5), (-1.5, -2.0), (1.9, -2.6), (1.45, -2.1), (-2.2, -3.0), (2.1, -3.1))) + strokes('#8c2c28', 12, arc(0, -1.5, .7, .55, 195, 345)), room=190)
draw('DarkLens', [[(x + .3 * (x - 1.75 * UNIT) / 1.2, y + .3 * (y + .75 * UNIT) / 1.5) for x, y in lens[1]]], '#4a2c8050', '#38205c90', strokes('#ffffff50', 14, [(1.0, 1.2), (1.4, 2.0)], [(1.5, 1.0), (1.8, 1.6)]), 1, smooth=True)
draw('Guitar', [part(144, (-.36, 3.4), (1.15, 1.2), more=[(.36, 1.35), (.36, 3.4)])], '#f0b060', '#b0602c',
     ellipse(0, -2.25, 1.0, 1.0, '#5c2c1c') + rect(-.36, 3.6, .72, 3.4, '#7c4424') + rect(-.75, -3.0, 1.5, .25, '#5c2c1c') + strokes('#fff4d8', 2, *([(x, 3.5), (x, -3.1)] for x in (-.2, -.07, .07, .2))))
lay('Court', rect(-2.2, 3.3, 4.4, 6.8, '#f0985c') + strokes('#ffffff', 7, [(-1.9, 1.25), (1.9, 1.25)], [(-1.9, -1.45), (1.9, -1.45)])
    + rect(-2.5, .15, 5.0, .5, '#40507c') + strokes('#ffffff', 2.5, *([(x / 5, .15), (x / 5, -.35)] for x in range(-12, 13)), [(-2.5, -.1), (2.5, -.1)]) + strokes('#ffffff', 6, [(-2.5, .15), (2.5, .15)]))

# ---- Seabed
manta, horn = part(192, (-.3, -1.2), (1.2, -.8)), nodes_of([(.3, 2.3), (.42, 2.85), (.22, 3.4), (.72, 3.15), (.95, 2.7), (.9, 2.2)])
draw('Manta', [manta], '#5878d8', '#34489c', ''.join(fill('#dce8ff', around(*((way * x, y) for x, y in line(nodes_of([(.45, 1.2), (1.05, 1.45), (1.75, .95), (2.15, .3), (1.5, .6), (.9, .85), (.45, 1.2)]), 6)))) for way in (-1, 1))
     + strokes('#243880', 7, *([(way * x, .1 - x / 2), (way * (x + .15), -.3 - x / 2)] for x in (.3, .55, .8) for way in (-1, 1))),
     .9, under=''.join(fill('#5878d8', around(*((way * x, y) for x, y in line(horn, 6)))) for way in (-1, 1)), room=70)
hooks = [[at for at in part(156, (-2.8, 2.7), (-1.25, -1.6)) if at[1] > .6 * UNIT], [at for at in part(156, (2.8, 2.7), (1.25, -1.6), 1) if at[1] > .6 * UNIT]]
draw('Boat', [around((-3.7, 5), (3.7, 5), (3.7, -4.6), (-3.7, -4.6))], '#fff0', '#fff0', ''.join(strokes(color, width, *([(x / UNIT, -y / UNIT) for x, y in hook] for hook in hooks)) for color, width in (('#34506c', 70), ('#e0ecf8', 60)))
    + rect(.55, 5.0, .62, .8, '#f0505c', EDGE) + rect(.55, 4.82, .62, .2, '#ffffff') + rect(-1.5, 4.62, 2.0, .6, '#fff4e0', EDGE) + ''.join(ellipse(x, 4.33, .15, .15, '#5cc8f8', EDGE) for x in (-1.1, -.5, .1))
    + f'<path d="{path(around((-3.45, 4.2), (3.75, 4.4), (3.2, 3.3), (2.5, 2.75), (-2.4, 2.75), (-3.1, 3.2)))}" fill="#f0f4ff" {EDGE}/>' + area('#e04050', (-3.1, 3.2), (3.15, 3.25), (2.5, 2.78), (-2.4, 2.78))
    + area('#8c2c3c', (-1.3, 2.76), (1.6, 2.76), (1.2, 2.5), (-1.0, 2.5)) + strokes('#3c5ca0', 10, [(-3.3, 3.98), (3.5, 4.14)]) + ''.join(ellipse(x, 3.6, .21, .21, '#5cc8f8', EDGE) for x in (-2.2, 2.2)) + strokes('#7c2c28', 7, arc(0, 3.45, .4, .25, 200, 340)), 1, smooth=True)
lay('Cat', ''.join(area(color, *((way * x, y) for x, y in ear)) for color, ear in (('#5c3018', ((.35, 3.45), (1.42, 4.25), (1.6, 2.75))), ('#ff9c68', ((.5, 3.45), (1.36, 4.1), (1.5, 2.85))), ('#ffb8b8', ((.85, 3.4), (1.28, 3.82), (1.32, 3.15)))) for way in (-1, 1))
    + ellipse(0, 2.6, 1.55, 1.12, '#ff9c68', EDGE) + strokes('#c85030', 11, [(0, 3.66), (0, 3.3)], [(-.35, 3.6), (-.3, 3.3)], [(.35, 3.6), (.3, 3.3)])
    + strokes('#fff4e0', 5, *([(way * 1.0, 2.45 + .12 * i), (way * 2.2, 2.35 + .3 * i)] for way in (-1, 1) for i in (-1, 0, 1)))
    + ''.join(ellipse(x, 1.42, .3, .36, '#ff9c68', EDGE) + strokes('#5c3018', 4, *([(x + i, 1.3), (x + i, 1.12)] for i in (-.1, .1))) for x in (-.42, .42)), 1)
lay('Waves', ''.join(strokes(f'#ffffff{light}', 9, [(r * math.cos(a), -2.3 + r * math.sin(a)) for a in (math.radians(55 + 5 * i) for i in range(15))]) for r, light in ((5.55, 'b0'), (6.1, '70')))
    + strokes('#5c3018', 12, [(-1.6, -1.8), (-1.6, -1.45), (1.6, -1.45), (1.6, -1.8)]) + rect(-2.25, -1.75, 4.5, 2.35, '#f0505c', EDGE + ' rx="22"') + ''.join(ellipse(x, -2.62, .68, .68, '#40406c', EDGE) + ellipse(x, -2.62, .5, .5, '#6c70a8') for x in (-1.3, 1.3))
    + ''.join(rect(x - .42, -3.45, .84, .48, color, EDGE + ' rx="6"') for x, color in ((-1.35, '#a05cf0'), (-.45, '#40b0f0'), (.45, '#ffd040'), (1.35, '#ffffff')))
    + ''.join(area('#ffffff', (x, -3.69), (x + .2, -3.55), (x + .2, -3.83)) for x in (-1.57, -1.37)) + rect(-.58, -3.56, .09, .26, '#ffffff') + rect(-.41, -3.56, .09, .26, '#ffffff') + area('#8c5c18', (.36, -3.55), (.36, -3.83), (.6, -3.69)) + rect(1.23, -3.57, .24, .24, '#e0485c')
    + ''.join(ellipse(x, y, .17, .13, '#fff0a0') + strokes('#fff0a0', 6, [(x + .15, y), (x + .15, y + .6), (x + .4, y + .45)]) for x, y in ((-2.2, -1.05), (2.0, -.9))))

# ---- Desert
lay('StoryBook', rect(-2.65, 3.6, 5.3, 5.1, '#8c3450', EDGE + ' rx="16"') + ''.join(f'<path d="{path(around(*((way * x, y) for x, y in ((0, 3.3), (.9, 3.5), (2.5, 3.45), (2.5, -1.25), (.9, -1.2), (0, -1.4)))))}" fill="{color}" {EDGE}/>' for way, color in ((-1, '#ffe8e0'), (1, '#fff2ec')))
    + strokes('#c8a880', 9, [(0, 3.25), (0, -1.3)]) + strokes('#c09870', 4, *([(x, y), (x + length, y)] for x, length in ((-1.25, .95), (1.3, .95)) for y in (-.65, -.82, -.99)))
    + area('#f0b830', (-2.2, -1.05), (-2.25, -.4), (-2.0, -.68), (-1.82, -.32), (-1.64, -.68), (-1.4, -.4), (-1.45, -1.05)) + ''.join(ellipse(x, -.9, .06, .06, '#e0485c') for x in (-2.02, -1.82, -1.62))
    + area('#7c68c8', (.4, -1.1), (.4, -.6), (.5, -.38), (.74, -.26), (.98, -.38), (1.08, -.6), (1.08, -1.1), (.97, -.97), (.85, -1.1), (.74, -.97), (.63, -1.1), (.51, -.97)) + ''.join(ellipse(x, -.6, .07, .1, '#ffffff') for x in (.62, .86)), 1)
lay('Rug', rect(-2.5, 3.75, 5, 6.2, '#8c2c50', 'rx="14"') + rect(-2.3, 3.55, 4.6, 5.8, '#c84860', 'rx="8"') + strokes('#ffc860', 7, [(-2.1, 3.35), (2.1, 3.35), (2.1, -2.05), (-2.1, -2.05), (-2.1, 3.35)])
    + ''.join(area('#ffc860', (x, y + .32), (x + .24, y), (x, y - .32), (x - .24, y)) for x, y in ((-.8, 2.35), (.8, 2.35), (0, 2.35), (.8, -.9))) + strokes('#ffe0a0', 6, *([(x / 4, y), (x / 4, y + side * .22)] for x in range(-9, 10) for y, side in ((3.78, 1), (-2.48, -1)))))
crosses = [[(x + way * .33, y + .33), (x - way * .33, y - .33)] for x, y in ((-1.8, 2.4), (1.8, 2.4), (1.8, -1.6)) for way in (-1, 1)]
lay('Noughts', rect(-2.55, 3.25, 5.1, 5.6, '#ffb488', 'rx="24" stroke="#b07058" stroke-width="6"') + strokes('#a06838', 22, [(-2.3, 1.62), (-1.2, 1.55), (1.1, 1.65), (2.3, 1.58)])
    + ''.join(strokes(color, width, *crosses) + ''.join(ellipse(x, .5, .36, .36, 'none', f'stroke="{ring}" stroke-width="{width}"') for x in (-1.8, 1.8)) for color, ring, width in (('#7c2c34', '#1c5c70', 19), ('#f0605c', '#38b8d0', 11))), 1)
lay('Scales', rect(-.2, 3.0, .4, 4.6, '#f0a050', EDGE) + rect(-.9, -1.5, 1.8, .35, '#f0a050', EDGE + ' rx="8"')
    + fill('#ffb460', part(162, (-2.9, 0), (-.55, 0))) + fill('#ffb460', part(162, (2.9, 0), (.55, 0), 1))
    + f'<path d="M-109 -2 C-150 -34 -125 -62 -109 -40 C-93 -62 -68 -34 -109 -2Z" fill="#f04c5c" {EDGE}/>'
    + f'<path d="M86 2 Q84 -46 130 -52 Q136 -10 86 2Z" fill="#ffffff" {EDGE}/>' + strokes('#5c3018', 3, [(1.35, 0), (1.85, .65)]))
blades = [[(x, y) for x, y in evenly(line(points_of(curve)), .2)] for curve in curves_of(LEVELS[164])]
draw('Pinwheel', [around((-3.4, 4.4), (3.4, 4.4), (3.4, -5.2), (-3.4, -5.2))], '#fff0', '#fff0', rect(-.2, -.2, .4, 5.0, '#c08850', EDGE)
     + ''.join(fill(color, around(*blade, (0, -.2))) for blade, color in zip(blades, ('#f0505c', '#ffc83c', '#3cb878', '#4884f0'))), .9, smooth=True)
feathers = [(math.radians(a), i) for i, a in enumerate(range(0, 181, 15))]
# ---- The works
BRASS = 'stroke="#b4701c" stroke-width="9"'


def bolts(color, *places):
    return ''.join(ellipse(x, y, .05, .05, color) for x, y in places)


lay('Thermometer', rect(-1.65, 2.6, 3.3, 5.0, '#e8f0f6', BRASS + ' rx="100"') + ellipse(0, -2.5, 2.1, 1.75, '#f0483c', BRASS) + rect(-1.6, -.25, 3.2, 2.0, '#f0483c') + strokes('#ffd8c8', 12, arc(0, -2.5, 1.6, 1.3, 160, 215))
    + strokes('#f4c050', 7, *([(1.9, y), (2.15 if i % 2 else 2.4, y)] for i, y in enumerate((-.6, -.1, .4, .9, 1.4, 1.9)))))
arches = [around((x - 1, -2), *arc(x, .7, 1, 1.0, 180, 0), (x + 1, -2)) for x in (-1.475, 1.475)]
lay('Viaduct', rect(-3.6, 3.1, 7.2, 5.1, '#6c8cac') + strokes('#44648a', 9, *([(x, 2.45), (x + .72, 1.75)] for x in (-3.6, -2.16, -.72, .72, 2.16)), *([(x, 1.75), (x + .72, 2.45)] for x in (-2.88, -1.44, 0, 1.44, 2.88)))
    + strokes('#3c5878', 4, *([(x, 1.7), (x, -2)] for x in (-3.1, -2.75, 0, 2.75, 3.1))) + bolts('#dcecf8', *((x * .36, y) for x in range(-9, 10) for y in (2.56, 1.64)), *((x, y * .36) for x in (-2.9, -.12, .12, 2.9) for y in range(-4, 4)))
    + ''.join(f'<path d="{path(arch)}" fill="#14263e" {BRASS}/>' for arch in arches)
    + rect(-3.6, -1.62, 7.2, 1.35, '#2c4866') + rect(-3.6, -1.75, 7.2, 1.08, '#ff8a24') + strokes('#ffe070', 7, *([(x, y), (x + .3, y + .1), (x + .6, y)] for x, y in ((-3.1, -2.0), (-1.9, -2.4), (-.6, -2.05), (.6, -2.45), (1.5, -2.0), (2.6, -2.4)))), 1)

# ---- Fire and snow
draw('Fox', [[*outline(185), *outline(185, 1)[::-1]]], '#ffa04c', '#e8682c',
     area('#7c3428', (-1.85, 2.7), (-1.6, 1.3), (-.9, 1.5)) + area('#7c3428', (1.85, 2.7), (1.6, 1.3), (.9, 1.5))
     + ellipse(-1.5, -1.9, 1.15, 1.35, '#fff4e4') + ellipse(1.5, -1.9, 1.15, 1.35, '#fff4e4') + ellipse(0, -2.8, 1.1, .9, '#fff4e4'))
lay('Stall', rect(-2.5, 3.9, 5.0, 6.0, '#7c4838') + planks('#643428', -2.5, 2.5, *(3.3 - .6 * i for i in range(10))) + rect(-2.65, 3.9, .25, 7.0, '#b87848') + rect(2.4, 3.9, .25, 7.0, '#b87848')
    + ''.join(area(color, (-2.7 + .6 * i, 3.7), (-2.55 + .55 * i, 4.15), (-2.0 + .55 * i, 4.15), (-2.1 + .6 * i, 3.7)) + ellipse(-2.4 + .6 * i, 3.7, .3, .28, color) for i in range(9) for color in [('#f04850', '#fff4ec')[i % 2]])
    + rect(-2.7, -1.55, 5.4, .25, '#e0a468') + rect(-2.55, -1.8, 5.1, 1.1, '#c07c4c') + planks('#94582f', -2.5, 2.5, -2.15, -2.5))
draw('Chest', [outline(195, first=19, last=-13)], '#c47a40', '#7c4424',
     planks('#5c3018', -2.3, 2.3, 2.8, 2.2, -.6, -1.2, -1.8, -2.4) + rect(-2.4, 1.0, 4.8, .95, '#3c1c28')
     + rect(-1.75, 3.6, .3, 2.6, '#ffc83a') + rect(1.45, 3.6, .3, 2.6, '#ffc83a') + rect(-1.75, .05, .3, 3.4, '#ffc83a') + rect(1.45, .05, .3, 3.4, '#ffc83a'), smooth=True)
draw('Igloo', [outline(187, last=-20)], '#f4faff', '#a8ccf0', ellipse(0, -1.7, 1.25, 1.9, '#3c5c94'))
envelope = line(nodes_of([(-.7, -1.75), (-1.5, -.95), (-2.3, .1), (-2.68, 1.4), (-2.3, 2.85), (-1.3, 3.8), (0, 4.1), (1.3, 3.8), (2.3, 2.85), (2.68, 1.4), (2.3, .1), (1.5, -.95), (.7, -1.75)]), 6)
draw('Balloon', [around(*envelope)], '#f05c64', '#c8384c', fill('#ffd060', around(*((x * .72, y) for x, y in envelope))) + fill('#e84c58', around(*((x * .38, y) for x, y in envelope))) + rect(-1, -1.55, 2, .3, '#8c2c40'),
     edge='#7c2838', under=strokes('#5c3018', 7, *([(x, -1.5), (.8 * x, -3.1)] for x in (-.85, -.45, .45, .85))), room=110, smooth=True)
flanks = [(-3.3, -2.35), (-2.6, -1.3), (-1.85, .3), (-1.25, 1.9), (-.95, 2.95), (1.35, 2.95), (1.75, 1.9), (2.45, .3), (3.0, -1.3), (3.3, -2.35)]
lay('BlastFurnace', area('#a8583c', *flanks) + area('#cc8458', (-3.15, -2.35), (-2.45, -1.2), (-1.75, .3), (-1.17, 1.9), (-.9, 2.85), (-.6, 2.85), (-.85, .3), (-1.6, -2.35)) + strokes('#3c140c', 9, flanks)
    + ''.join(strokes(color, width, *([(-half - .1, y), (half + .45, y)] for y, half in ((1.9, 1.2), (.3, 1.82), (-1.3, 2.56)))) for color, width in (('#5c2c08', 26), ('#e8a838', 16))) + bolts('#5c2c08', *((x * .4 + .2, y) for y, n in ((1.9, 3), (.3, 5), (-1.3, 7)) for x in range(-n, n + 1)))
    + strokes('#14263e', 84, [(0, -1.9), (0, 2.5)]) + strokes('#ff8c24', 70, [(0, -1.9), (0, 2.5)]) + strokes('#ffd03a', 54, [(0, -1.9), (0, 2.6)])
    + ellipse(.2, 2.95, 1.15, .26, '#ff8c24', 'stroke="#14263e" stroke-width="9"') + ellipse(.2, 2.95, .8, .15, '#ffe060') + ''.join(ellipse(x, y, .1, .1, '#ffb030') for x, y in ((-.9, 3.5), (-.3, 3.75), (.7, 3.8), (1.3, 3.5))), 1)



def sheet(left, top, right, bottom, *waves):
    """A piece of something with round corners. `waves` tell how far its edge is off."""
    corners = [(math.pi / 2, right, top), (0, right, bottom), (-math.pi / 2, left, bottom), (-math.pi, left, top)]
    points = []
    for angle, x, y in corners:
        inwards = (.35 if x == left else -.35), (-.35 if y == top else .35)
        points += [(x + inwards[0] + .35 * math.cos(angle - turn * math.pi / 8), y + inwards[1] + .35 * math.sin(angle - turn * math.pi / 8)) for turn in range(5)]
    points = evenly(points + points[:1], .4 if any(waves) else .1)
    return [((x + waves[i % len(waves)]) * UNIT, -(y + waves[(i + 2) % len(waves)]) * UNIT) for i, (x, y) in enumerate(points)]


# What lies under lines that surround nothing.
draw('Monitor', [sheet(-2.5, 3.62, 2.5, -2.1, 0)], '#205058', '#0c2434',
     strokes('#4cb4a0', 1.5, *([(x * .6, 4), (x * .6, -3)] for x in range(-4, 5)), *([(-3, y * .6), (3, y * .6)] for y in range(-3, 7))), .96, '#c88c34', smooth=True)
draw('Staff', [sheet(-2.9, 3.75, 2.9, -2.6, 0)], '#ffffff00', '#ffffff00', strokes('#ffffff90', 3.5, *([(-3, y), (3, y)] for y in (2.5, 1.5, .5, -.5, -1.5))), .85, smooth=True)
draw('Map', [sheet(-3.1, 4.1, 3.1, -3.4, 0, .05, -.04, .06, .02, -.05, .04)], '#f8e2ac', '#d8ac6c',
     area('#b8c88c', (-2.9, 3.8), (-1.5, 3.9), (-1.6, 3.5), (-2.2, 3.2), (-2.4, 2.6), (-2.9, 2.3)) + area('#b8c88c', (2.9, -3.1), (1.3, -3.2), (1.7, -2.7), (2.3, -2.5), (2.5, -1.9), (2.9, -1.6)) + strokes('#7c5438', 7, [(-2.45, 2.9), (-2.35, 3.4)]) + ''.join(strokes('#4c8c50', 8, [(-2.35, 3.4), (-2.35 + x, 3.4 + y)]) for x, y in ((-.35, -.05), (.35, -.05), (-.25, .22), (.25, .22)))
     + strokes('#c85038', 10, [(-.5, -.65), (.6, -1.85)], [(-.5, -1.85), (.6, -.65)])
     + area('#a8673c', *((2.35 + r * math.sin(a), 3.25 + r * math.cos(a)) for a, r in ((math.pi * i / 4, .12 if i % 2 else .5) for i in range(8)))) + strokes('#a8673c', 5, arc(-2.3, -2.7, .45, .1, 0, 360), arc(-2.3, -2.55, .28, .5, 0, 180)), .95, '#a06c3c', smooth=True)
frost = ''.join(strokes('#ffffffb0', 4, *([(x, y), (x + way * r * math.cos(a), y - up * r * math.sin(a))] for a, r in ((.15, .9), (.5, 1.3), (.8, 1.0), (1.1, 1.4), (1.45, .8))))
                for x, y, way, up in ((-2.45, 3.6, 1, 1), (2.45, 3.6, -1, 1), (-2.45, -2.6, 1, -1), (2.45, -2.6, -1, -1)))
draw('Window', [sheet(-2.6, 3.45, 2.6, -2.75, 0)], '#5c90d8', '#90bcec', frost + strokes('#8c5c44', 13, [(0, 4), (0, -3)], [(-3, .65), (3, .65)])
     + ''.join(strokes('#d8ecff', width, road_at) for width in (62,) for road_at in ([(x / UNIT, -y / UNIT) for x, y in outline(181, i)] for i in (0, 1))), .9, '#a8704c', smooth=True)


def glow(number, color, width):
    """Along all roads of a level."""
    return ''.join(strokes(color, width * UNIT, evenly(line(points_of(curve)), .3)) for curve in curves_of(LEVELS[number]))


def road(number, curve=0):
    return [(x / UNIT, -y / UNIT) for x, y in outline(number, curve)]


def ties(number, gap=.42, half=.42, curve=0):
    """Across a road, as under rails."""
    at = evenly([(x, y) for x, y in road(number, curve)], gap)
    return [[(x - dy / span * half, y + dx / span * half), (x + dy / span * half, y - dx / span * half)]
            for (x, y), (bx, by) in zip(at, at[1:]) for dx, dy, span in [(bx - x, by - y, math.dist((x, y), (bx, by)))]]


lay('Press', ''.join(rect(x, 3.65, 2.3, 6.9, '#1c3450', 'stroke="#14263e" stroke-width="7"') + ''.join(rect(x + .12, 3.45 - row * 1.35, 2.06, 1.2, '#3c5c80', 'rx="8"') + bolts('#d8e8f4', *((x + dx, 3.3 - row * 1.35 - dy) for dx in (.28, 2.02) for dy in (0, .9))) for row in range(5)) for x in (-3.25, .95))
    + ''.join(rect(x, 3.65, .3, 6.9, '#ffc83c') + ''.join(area('#283044', (x, y), (x + .3, y + .3), (x + .3, y + .02), (x, y - .28)) for y in (3.2 - .56 * i for i in range(12))) for x in (-1.25, .95))
    + ''.join(area('#14263e', (way * 1.0, y + .3), (way * .5, y), (way * 1.0, y - .3)) + area('#e8f4ff', (way * 1.0, y + .21), (way * .6, y), (way * 1.0, y - .21)) for way in (-1, 1) for y in (3.2, 2.6, 2.0, -.9)), .95)
draw('Letters', [sheet(-3.6, 3.9, 3.6, -2.3, 0)], '#ffffff00', '#ffffff00', glow(105, '#c02840', 1.0) + glow(105, '#ffffff', .82), .95, smooth=True)
draw('Fuses', [sheet(-2.7, 3.9, 2.7, -1.9, 0)], '#ffffff00', '#ffffff00', glow(178, '#4c1c0c', 1.1) + glow(178, '#d07844', .96) + glow(178, '#8c3c1c', .8), .95, smooth=True)

# ---- The last levels before the finale


def dots(color, size, *places):
    return ''.join(ellipse(x, y, size, size, color) for x, y in places)


spines = [(math.sin(a), math.cos(a)) for a in (math.radians(22.5 * i) for i in range(16))]
fins = [[(side * x, y) for x, y in ((1.4, -.65), (2.3, -.55), (2.68, -.8), (2.5, -1.1), (2.62, -1.4), (2.35, -1.6), (2.35, -1.95), (1.4, -1.5))] for side in (-1, 1)]
draw('PufferFish', [outline(77, 1)], '#10a8d0', '#28c0d8', ellipse(0, -.7, 1.4, 1.3, '#ffffff') + dots('#0c6c88', .1, (-.25, 2.7), (.25, 2.8), (0, 2.35), (-1.35, 1.4), (1.35, 1.4), (-1.6, .95), (1.6, .95))
     + ellipse(0, .75, .75, .85, '#40d8e8') + ellipse(0, .4, .24, .2, '#f0708c') + ellipse(0, .4, .13, .11, '#581838'),
     under=''.join(area('#20b4d4', *fin) + strokes('#0c6084', 6, [*fin, fin[0]], *([(fin[0][0], -1.05), fin[i]] for i in (2, 4, 6))) for fin in fins)
     + ''.join(area('#0c7098', (1.85 * x - .16 * y, .6 + 2.45 * y + .16 * x), (2.3 * x, .6 + 3.1 * y), (1.85 * x + .16 * y, .6 + 2.45 * y - .16 * x)) for x, y in spines), room=60, opacity=.95)
draw('LanternFish', [part(197, (-.45, 1.9), (-1.0, .6))], '#b490ff', '#5c3cb0',
     ellipse(.2, -2.0, 2.2, .85, '#d0b8ff') + strokes('#4c3490', 9, arc(.45, .1, .5, .75, -75, 75)) + ''.join(area('#ffffff', (x, -.65), (x + .17, -.65), (x + .08, -.3)) for x in (-1.45, -1.2))
     + strokes('#4c4490', 7, [(1.6, .55), (2.2, .75)], [(1.6, -.05), (2.2, -.05)], [(1.6, -.65), (2.2, -.85)])
     + dots('#e0c8ff', .11, (1.05, .9), (1.25, .45), (-.05, -.95), (.35, -1.25), (.85, -1.1), (1.2, -.25)),
     under=ellipse(-1.95, 1.3, .95, .95, '#ffe87050') + ellipse(-1.95, 1.3, .6, .6, '#ffe87070'), room=60)
hem = [(-1.95, -1.9), (-1.6, -1.5), (-1.25, -1.9), (-.75, -1.9), (-.4, -1.5), (-.05, -1.2), (.3, -1.2), (.65, -1.9), (1.95, -1.9)]
draw('Ghost', [around(*arc(0, 1.5, 1.95, 1.95, 180, 0), *hem[::-1])], '#ffffff', '#b4c8f4',
     ellipse(-.75, 1.65, .58, .74, '#34407c') + ellipse(.75, 1.65, .58, .74, '#34407c') + ellipse(.3, -.3, .72, .72, '#34407c') + ellipse(-1.4, .75, .26, .16, '#ffb4cc') + ellipse(1.4, .75, .26, .16, '#ffb4cc'), .85)
lay('SeaSnake', strokes('#38285c', 74, road(196)) + strokes('#f0ecff', 64, road(196)) + strokes('#7048b0', 20, *ties(196, .8, .4)), .95)
tail = road(199) + road(199, 1)[::-1]
draw('WhaleTail', [around(*tail)], '#74a8f0', '#2c4c94', area('#3c64b4', (0, 2.3), (3.4, 3.8), (3.4, 1.4), (.5, .5), (1.4, -3), (0, -3))
     + strokes('#a8ccff', 6, arc(-1.75, 1.3, .9, 1.3, 60, 130)) + strokes('#2c4c94', 6, arc(1.75, 1.3, .9, 1.3, 50, 120)),
     under=ellipse(0, -2.3, 2.9, .7, '#9ce4f4') + ellipse(0, -2.3, 2.5, .5, '#5cbce0'), room=60)
lay('TwoPlates', ''.join(ellipse(x * .6, -.55, .3, .3, '#e8b4c4') for x in range(-6, 7)) + rect(-3.9, 3.95, 7.8, 4.5, '#f4ccd4')
    + strokes('#e8b4c4', 14, *([(x * .6, 3.95), (x * .6, -.45)] for x in range(-6, 7)), *([(-3.9, 3.6 - .6 * i), (3.9, 3.6 - .6 * i)] for i in range(7)))
    + ''.join(ellipse(x, 1.9, 1.98, 2.0, '#c48ca4', 'opacity=".5"') + ellipse(x, 1.95, 1.9, 1.93, '#4c7cc4') + ellipse(x, 1.95, 1.82, 1.85, '#f4fcff') + ellipse(x, 1.95, 1.06, 1.1, '#a4c8ec') + ellipse(x, 1.95, 1.0, 1.04, '#dcf0fc') for x in (-1.62, 1.62)), .95)
draw('Sun', [outline(201)], '#ffe468', '#ff7c34', ellipse(0, .35, 1.35, 1.35, '#fff0a0') + ellipse(0, .35, 1.15, 1.15, '#ffdc60') + ellipse(-.9, .3, .24, .16, '#ff9c5c') + ellipse(.9, .3, .24, .16, '#ff9c5c'))
BRICKS = [[(x - .2, y), (x + .2, y)] for x, y in ((-1.5, 1.35), (-.95, 1.7), (-1.35, 2.2), (-.75, 1.2), (.7, 1.7), (.45, 1.25), (.95, 2.3), (1.2, 1.3))]
draw('Pyramids', [outline(202, 0), outline(202, 1)], '#f8d084', '#e0a060',
     area('#c08048', (-1.2, 3.6), (0, 1.6), (-.35, .5), (-.9, .5)) + area('#c08048', (1.0, 3.6), (2.7, .5), (1.35, .5)) + strokes('#a8703c90', 4, *BRICKS) + rect(-3, -.7, 6, 4, '#4c84c8')
     + area('#6ca4dc', (-1.2, -4.3), (0, -2.3), (-.35, -1.2), (-.9, -1.2)) + area('#6ca4dc', (1.0, -4.3), (2.7, -1.2), (1.35, -1.2))
     + strokes('#d8f0ff', 5, [(-1.7, -2.1), (-1.0, -2.1)], [(.4, -1.9), (1.3, -1.9)], [(.75, -2.6), (1.3, -2.6)], [(-1.3, -2.8), (-.9, -2.8)]))
# Water that isn't there: it lies over the balls, too.
draw('Mirage', [sheet(-17.5, -1.0, 17.5, -4.3, 0, .07, -.05, .05, -.07)], '#48a0ff50', '#2868e064', strokes('#ffffff90', 5, *([(x + dx + .5 * i, y + .07 * (i % 2)) for i in range(4)] for dx in range(-18, 19, 9) for x, y in ((-2.4, -1.5), (.6, -1.35), (-1.0, -2.3), (1.0, -2.8), (-2.2, -3.2), (-.6, -3.9), (.9, -3.7), (-4.2, -2.1), (2.7, -2.0), (-4.0, -3.8)))), 1, smooth=True, scale=.85)
BEETLE = -1.9, -2.35
lay('Scarab', ellipse(.25, .8, 2.42, 2.42, '#70482c') + ellipse(.25, .8, 2.32, 2.32, '#b07c48') + strokes('#905c34', 6, *(arc(.25, .8, r, r, a, a + 70) for r, a in ((2.2, 20), (2.2, 130), (2.2, 250), (1.0, 60), (1.0, 200))))
    + strokes('#182c4c', 13, *([(BEETLE[0], BEETLE[1] + y), (BEETLE[0] + side * 1.0, BEETLE[1] + y + .15), (BEETLE[0] + side * 1.15, BEETLE[1] + y + dy)] for side in (-1, 1) for y, dy in ((.45, .6), (-.1, -.3), (-.5, -.6))))
    + ellipse(*BEETLE, .88, 1.08, '#182c4c') + ellipse(*BEETLE, .78, .98, '#20a0a8') + ellipse(BEETLE[0] - .3, BEETLE[1] + .1, .16, .5, '#70e0d8') + strokes('#182c4c', 6, [(BEETLE[0], BEETLE[1] + .5), (BEETLE[0], BEETLE[1] - 1.0)]), .95)
draw('Cactus', [part(207, (-1.03, -1.75), (1.03, -1.75))], '#6cc468', '#2c7c4c', strokes('#d8f4a0', 4,
     *([(x, y), (x, y + .14)] for x, y in ((-.5, -.3), (.5, -.3), (-.45, -1.0), (.45, -1.0), (0, -1.4), (-2.25, 1.5), (-2.25, .8), (-2.25, .1), (2.25, 1.5), (2.25, .8), (2.25, .1))))
     + strokes('#1c4c34', 7, [(-.55, 3.02), (-.2, 3.16)], [(.55, 3.02), (.2, 3.16)]) + ellipse(0, 2.2, .15, .18, '#1c4c34'))

DAY = [(-2.25 * math.sin(a), 3.1 * math.cos(a) - .3) for a in (math.pi * part / 24 for part in range(25))]
DAY += [(1.15 * math.sin(a), -1.55 - 1.55 * math.cos(a) - .3) for a in (math.pi * part / 12 for part in range(13))]
DAY += [(-1.15 * math.sin(a), 1.55 - 1.55 * math.cos(a) - .3) for a in (math.pi * part / 12 for part in range(13))]
draw('DayAndNight', [around(*((2.25 * math.cos(a), 3.1 * math.sin(a) - .3) for a in (math.pi * part / 24 for part in range(48))))], '#34307c', '#1c1c50',
     area('#ffd878', *DAY) + dots('#ffffff', .05, (1.5, .8), (1.2, 1.6), (1.7, -.2), (.7, .2), (-.6, 1.9), (.8, 2.1), (1.5, -.9), (.3, .35))
     + dots('#ffffff90', .2, (-1.6, .1), (-1.35, .2), (-1.1, .1), (-1.5, -1.1), (-1.25, -1.0)))
draw('Hand', [outline(206)], '#4cc4cc', '#2474a4',
     ellipse(0, -.4, 1.65, 1.0, '#ffffff') + ellipse(0, -.4, .95, .95, '#ffc83a') + strokes('#ffd870', 5, [(-1.3, -1.75), (-.6, -2.0), (.6, -2.0), (1.3, -1.75)],
     [(-1.6, .95), (-.7, 1.25), (.7, 1.25), (1.6, .95)]))
lay('SlotMachine', strokes('#503050', 22, [(1.7, -1.3), (2.2, -1.2), (2.2, .5)]) + strokes('#c8d0e4', 13, [(1.7, -1.3), (2.2, -1.2), (2.2, .5)]) + rect(-1.9, 4.55, 3.8, 9.1, '#782038', 'rx="44"') + rect(-1.8, 4.45, 3.6, 8.9, '#e83c58', 'rx="40"') + rect(-1.62, 3.7, 3.24, 7.3, '#ffc83c', 'rx="14"')
    + ''.join(rect(x - .41, 3.6, .82, 7.1, '#fff8e8', 'rx="8"') for x in (-.9, 0, .9)) + dots('#fff4b0', .1, *((x, y) for x in (-1.72, 1.72) for y in (i * .65 - 3.6 for i in range(12))))
    + rect(-1.3, -3.75, 2.6, .3, '#782038', 'rx="8"') + rect(-1.45, 4.2, 2.9, .45, '#ffc83c', 'rx="12"') + dots('#782038', .09, *((x * .36, 3.97) for x in range(-3, 4))), .95)
draw('Obelisk', [around((-.95, -3.9), (-.58, 2.2), (0, 3.15), (.58, 2.2), (.95, -3.9))], '#e8c488', '#a87850', area('#ffd850', (-1.2, 2.1), (0, 3.7), (1.2, 2.1))
     + strokes('#7c5038', 5, arc(0, 1.4, .2, .2, 0, 360), [(-.25, .6), (0, .8), (.25, .6), (0, .45), (-.25, .6)], [(-.25, -.1), (-.1, .05), (.1, -.1), (.25, .05)],
     [(-.2, -.7), (.2, -.7), (.2, -1.1), (-.2, -1.1), (-.2, -.7)], [(-.3, -1.7), (0, -1.5), (.3, -1.7)], [(0, -1.5), (0, -2.1)], [(-.3, -2.6), (-.1, -2.45), (.1, -2.6), (.3, -2.45)]))
lay('Lens', rect(-.32, -.7, .64, 3.2, '#5c3420', 'rx="16"') + rect(-.24, -.7, .48, 3.1, '#a8683c', 'rx="12"') + ellipse(0, .7, 1.68, 1.68, '#6c4818') + ellipse(0, .7, 1.62, 1.62, '#f0b840') + ellipse(0, .7, 1.47, 1.47, '#6c4818') + ellipse(0, .7, 1.43, 1.43, '#f0d8a8')
    + dots('#d8b47c', .09, (-.9, 1.5), (.3, .75), (.9, .8), (-.4, .05), (.1, 1.5), (-1.0, .8)) + strokes('#ffffff', 7, arc(0, .7, 1.3, 1.3, 100, 150)), .95)
draw('Tomb', [outline(205)], '#f0c888', '#a8683c', strokes('#8c5c38a0', 4, *([(-2.6, y), (2.6, y)] for y in (2.9, 2.2, 1.5, .75, .05, -.65, -1.35)), *([(x + (.45 if i % 2 else 0), y), (x + (.45 if i % 2 else 0), y - .7)]
     for i, y in enumerate((3.6, 2.9, 2.2, 1.5, .75, .05, -.65, -1.35)) for x in (-2.3, -1.4, -.5, .4, 1.3, 2.2))) + ''.join(rect(x - .85, y + 1.15, 1.7, 2.3, '#4c2840', 'rx="40" opacity=".55"') for x, y in ((0, 2.1), (-1.15, -.55), (1.15, -.55))), .9, '#7c4428')

# ---- The fair by night

def bulbs(*places, size=.1):
    """They shine in the colours of the fair."""
    return ''.join(ellipse(x, y, size * 2.4, size * 2.4, '#ffd87038') + ellipse(x, y, size, size, '#4c1438') + ellipse(x, y, size * .68, size * .68, ('#ffe478', '#ff9cac', '#8cf4e0')[i % 3]) for i, (x, y) in enumerate(places))


def rays(x, y, far, color, count=12):
    """Behind what everybody has come to see."""
    light = f'<radialGradient id="rays" gradientUnits="userSpaceOnUse" cx="{x * UNIT:g}" cy="{-y * UNIT:g}" r="{far * UNIT:g}"><stop offset=".5" stop-color="{color}" stop-opacity=".4"/><stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>'
    return light + ''.join(area('url(#rays)', (x, y), *((x + far * math.cos(a + more), y + far * math.sin(a + more)) for more in (0, math.pi / count))) for a in (2 * math.pi * i / count for i in range(count)))


def oval(x, y, width, height, count, start=0, end=360):
    return [(x + width * math.cos(a), y + height * math.sin(a)) for a in (math.radians(start + (end - start) * i / count) for i in range(count))]


seats = LEVELS[211]['towerInfos']
seats = [(seat['x'] / level_tools.SCALE, seat['y'] / level_tools.SCALE) for seat in seats]
lay('BigWheel', rays(0, .15, 4.2, '#ffe08c') + ''.join(strokes(color, width, [(-.2, .15), (-1.9, -4.1)], [(.2, .15), (1.9, -4.1)], [(-2.3, -4.1), (2.3, -4.1)]) for color, width in (('#4c1c50', 24), ('#f0587c', 15)))
    + ''.join(strokes(color, width, *([(0, .15), seat] for seat in seats)) for color, width in (('#4c1c50', 9), ('#b080dc', 5))) + ''.join(strokes(color, width, [*seats, *seats[:2]]) for color, width in (('#8c4418', 14), ('#f8b830', 9)))
    + bulbs(*((x / 2 + a / 2, y / 2 + b / 2) for (x, y), (a, b) in zip(seats, seats[1:] + seats[:1]))), .95)
house = [(-.8, 1.95), (0, 3.3), (.8, 1.95), (-1.55, -.1), (-.78, 1.25), (0, -.1), (.78, 1.25), (1.55, -.1), (-1.95, -2.15), (-1.4, -.75), (-.66, -2.15), (.05, -.75), (.78, -2.15), (1.5, -.75), (2.25, -2.15)]
cards = [(a, b) for a, b in zip(house, house[1:]) if abs(a[1] - b[1]) > 1 and abs(a[0] - b[0]) < 1]


def card(a, b, wide=.46, more=.12):
    """A playing card that leans from one point to another one."""
    far = math.dist(a, b)
    x, y = (b[0] - a[0]) / far, (b[1] - a[1]) / far
    return [(px + x * along - y * side, py + y * along + x * side) for (px, py), along, side in ((a, -more, -wide), (a, -more, wide), (b, more, wide), (b, more, -wide))]


# On a conjurer's table.
lay('Cards', ellipse(0, -2.2, 2.92, 1.0, '#2c0c50') + ellipse(0, -2.12, 2.85, .95, '#ffc840') + ellipse(0, -2.1, 2.72, .86, '#6c34a8')
    + ''.join(area('#fffaf0', *card(a, b)) + strokes('#8c4c58', 4, [*card(a, b), card(a, b)[0]])
                     + ''.join(area(color, *card((x - .001, y), (x, y + .001), .06, .09)) for x, y in (card(a, b, .37, -.05)[corner] for corner in (0, 2)))
                     for (a, b), color in zip(cards, ('#e03048', '#383048') * 8)), 1)
# From a merry-go-round: its horns are as striped as the pole that it left there.
lay('Ram', ellipse(0, -2.35, 1.75, .62, '#3c1058') + ellipse(0, -2.25, 1.7, .58, '#ffc840') + ellipse(0, -2.22, 1.52, .46, '#d83c5c') + bulbs(*oval(0, -2.25, 1.61, .52, 18))
    + ''.join(strokes('#7c2c50', 72, road(213, i)) + strokes('#fff0d8', 61, road(213, i)) for i in (0, 1)) + strokes('#f0587c', 15, *ties(213, .62, .37), *ties(213, .62, .37, 1))
    + area('#7c2c50', (-.6, .55), (-1.3, .32), (-1.36, -.4), (-.92, -1.4), (0, -2.1), (.92, -1.4), (1.36, -.4), (1.3, .32), (.6, .55)) + area('#fff0dc', (-.6, .45), (-1.2, .25), (-1.25, -.35), (-.85, -1.3), (0, -2.0), (.85, -1.3), (1.25, -.35), (1.2, .25), (.6, .45))
    + ''.join(ellipse(way * .98, -.52, .2, .15, '#ff9cac') for way in (-1, 1)) + strokes('#22b4ac', 9, [(-1.0, -.98), (0, -1.25), (1.0, -.98)]) + bulbs((-.75, -1.05), (.75, -1.05), size=.09))
FLAME = ('<path d="M0 -262 C66 -200 80 -150 70 -116 C54 -70 -54 -70 -70 -116 C-80 -150 -50 -180 0 -262Z" fill="#ff8a1c"/>'
         '<path d="M0 -216 C44 -170 56 -140 48 -114 C36 -84 -36 -84 -48 -114 C-56 -140 -34 -160 0 -216Z" fill="#ffe070"/>')
# As striped as what one licks there.
lay('Candle', f'<g transform="translate(0 -88) scale(1.05 .68)">{FLAME}</g><g transform="translate(0 123) scale(1.05 -.55)">{FLAME}</g>' + strokes('#5c4040', 8, [(0, 1.5), (0, 2.1)], [(0, -2.1), (0, -2.6)])
    + rect(-2.1, 1.75, 4.2, 4.0, '#8c2c54', 'rx="22"') + rect(-2.02, 1.68, 4.04, 3.86, '#fff0dc', 'rx="20"')
    + ''.join(area('#f88ca0', *((max(-2.02, min(2.02, x)), y) for x, y in ((left, -2.1), (left + .55, -2.1), (left + 1.75, 1.6), (left + 1.2, 1.6)))) for left in (-1.9, -.8, .3))
    + ''.join(rect(-2.2, y, 4.4, .3, '#ffc840', 'rx="9" stroke="#8c4c18" stroke-width="4"') for y in (1.83, -2.03)))
posts = [[(x, y), (x, -2.0)] for x, y in ((-1.95, 2.0), (-1.3, 3.0), (-.65, 2.4), (0, 1.1), (.65, 2.6), (1.3, 2.9), (1.95, 2.1))] + [[(-1.95, y), (1.95, y)] for y in (.55, -.4, -1.35)]
braces = [[(x, y), (x + .65, y - .95)] for x in (-1.95, -1.3, -.65, 0, .65, 1.3) for y in (.55, -.4)]
lay('Coaster', strokes('#5c1c4c', 10, *braces) + strokes('#5c1c4c', 16, *posts) + strokes('#ffe0c0', 5, *braces) + strokes('#f0587c', 10, *posts) + bulbs(*((x, y) for x in (-1.95, -1.3, -.65, 0, .65, 1.3, 1.95) for y in (.55, -.4, -1.35))))
tiles = [(i * .9 - 2.7, 4.0 - .9 * j, ('#e8408c', '#3c78e8', '#f0b030', '#8c48d8', '#30b0a0')[(i * 2 + j * 3 + i * j) % 5]) for i in range(6) for j in range(8)]
beams = [(math.cos(a), math.sin(a)) for a in (math.pi * i / 6 + .1 for i in range(12))]
draw('Disco', [sheet(-2.7, 4.0, 2.7, -3.2, 0)], '#2c1c50', '#1c1440', ''.join(rect(x + .05, y - .05, .8, .8, color, 'rx="7" opacity=".62"') for x, y, color in tiles)
     + ''.join(area('#ffffff38', (0, .45), (x * 5 - y * .5, .45 + y * 5 + x * .5), (x * 5 + y * .5, .45 + y * 5 - x * .5)) for x, y in beams)
     + bulbs(*((x, y) for x in (-2.55, 2.55) for y in (3.1 - .9 * i for i in range(7))), *((x, -3.05) for x in (-1.8, -.9, 0, .9, 1.8))), .95, '#1c1440', smooth=True)
# The parade's: he is shown half as large again, and those who carry him have put on their best trousers.
at = [(x / 1.5, y / 1.5) for x, y in road(217)]
low, high = min(y for x, y in at), max(y for x, y in at)
spikes = [(x, y + .3) for x, y in at[4::2] if y > high - .3 and abs(x) < .6]
legs = [(x + step, y, color) for x, y, color in ((-1.75, low - .06, '#f0587c'), (-1.36, low - .2, '#8c50d8'), (-.97, low - .06, '#22b4ac'), (.97, low - .06, '#8c50d8'), (1.36, low - .2, '#22b4ac'), (1.75, low - .06, '#f0587c')) for step in (-.1, .1)]
head = at[-1][0] + .1, at[-1][1]


def on_head(*lines):
    return [[(head[0] + x, head[1] + y) for x, y in points] for points in lines]


lay('Dragon', ''.join(area('#ffb030', (x - .17, y), (x + .04, y + .3), (x + .17, y)) for x, y in spikes)
    + ''.join(strokes('#2c0c34', 11, [(x, y - .2), (x, y - .64)]) + strokes(color, 7, [(x, y - .2), (x, y - .6)]) + ellipse(x + .03, y - .68, .09, .055, '#2c0c34') for x, y, color in legs)
    + strokes('#1c5c40', 50, at) + strokes('#48b464', 42, at) + strokes('#ffb030', 11, *on_head([(-.4, .5), (-.7, .85), (-.6, 1.2)], [(.2, .55), (.3, .9), (.5, 1.1)]))
    + strokes('#ffb030', 5, *on_head([(.3, -.4), (.5, -.7), (.3, -1.0)], [(-.4, -.5), (-.7, -.8), (-1.1, -.7)]))
    + ''.join(ellipse(*head, .66 + more, .62 + more, color) for more, color in ((.06, '#1c5c40'), (0, '#48b464'))), .95)
# It stands beside the burning hoop, and the gun is about to leap.
def flames(color, low, high, count=15):
    """Around the gun of level 218."""
    return ''.join(area(color, *((-.75 + r * math.cos(a + turn), .5 + r * math.sin(a + turn)) for r, turn in ((low, -.2), (low + (high - low) * .5, -.17), (high, .06), (low + (high - low) * .45, .12), (low, .2)))) for a in (2 * math.pi * i / count for i in range(count)))


lay('Extinguisher', flames('#f0501c', .8, 1.24) + flames('#ffb02a', .78, 1.06) + strokes('#6c1438', 17, oval(-.75, .5, .8, .8, 40)) + strokes('#ffd060', 8, oval(-.75, .5, .8, .8, 40)) + strokes('#28243c', 58, part(218, (.95, 3.0), (-2.05, -.75)) and road(218)[33:]) + rect(.35, 3.0, 1.2, 1.3, '#3c3858', 'rx="8"') + rect(-.15, 2.2, 2.5, 4.2, '#a02030', 'rx="44"') + rect(-.05, 2.1, 2.3, 4.0, '#f04850', 'rx="40"')
    + rect(0, 1.3, 1.75, 1.9, '#ffc840', 'rx="12"') + rect(.1, 1.2, 1.55, 1.7, '#fff6e4', 'rx="8"') + '<path d="M56 -14 C28 -14 26 -46 44 -58 C44 -48 52 -48 52 -56 C52 -66 62 -72 62 -72 C62 -60 86 -48 82 -28 C80 -18 70 -14 56 -14Z" fill="#ff8c24"/>'
    + strokes('#f04850', 7, [(.35, .1), (1.45, 1.15)]) + bulbs(*((x, y) for y in (1.25, -.55) for x in (0, .58, 1.17, 1.75)), (0, .65), (0, .05), (1.75, .65), (1.75, .05), size=.07)
    + strokes('#ffb0a8', 10, [(.2, 1.7), (.2, 1.4)]) + ''.join(ellipse(x, y, size, size, '#ffffffd0') for x, y, size in ((-2.1, -1.7, .42), (-2.5, -2.1, .36), (-1.8, -2.2, .4), (-2.2, -2.55, .42))), .95)
cup = [(x / UNIT, -y / UNIT) for x, y in part(219, (-1.5, 2.75), (-1.7, -1.4))]
# The first prize of the fair.
lay('Trophy', rays(0, .9, 3.3, '#ffe08c') + ''.join(strokes(color, width, [(x * way, y) for x, y in road(219)[:26]]) for color, width in (('#a86018', 52), ('#f8b830', 44)) for way in (1, -1))
    + ''.join(area(('#d83c5c', '#fff0d8')[i % 2], *((1.3 * u, -.6) for u in (a, b)), *((2.2 * u, -1.9) for u in (b, a))) for i, (a, b) in enumerate((k / 3.5 - 1, (k + 1) / 3.5 - 1) for k in range(7)))
    + strokes('#6c1c40', 6, [(-1.3, -.6), (-2.2, -1.9), (2.2, -1.9), (1.3, -.6)]) + area('#f8bc34', *cup, *((-x, y) for x, y in reversed(cup))) + rect(-1.75, 3.4, 3.5, .5, '#ffe070', 'rx="10"')
    + area('#fff4b8', (-1.1, 2.8), (-.8, 2.8), (-.65, 1.1), (-.9, 1.1))
    + area('#e08c20', *((r * math.sin(a), .45 + r * math.cos(a)) for a, r in ((math.pi * i / 5, .36 if i % 2 == 0 else .16) for i in range(10)))))

# ---- In the snow again

toes = [(x + way * dx, y + dy, width, height) for x, y, way in ((-1.35, 2.6, -1), (1.5, .4, 1)) for dx, dy, width, height in ((-1.15, 1.45, .3, .36), (-.5, 1.75, .23, .28), (.05, 1.78, .2, .25), (.55, 1.6, .19, .23), (.98, 1.3, .17, .2))]
draw('Footprints', [part(183, (-.5, -.5), (-2.4, -.6)), part(183, (.42, -2.5), (2.1, -2.85))], '#5c88c8', '#88b0e4', under=''.join(ellipse(*toe, '#4470b4') for toe in toes), room=90)
def arm(way, outer, inner, top, low=-.6):
    """One half of a horseshoe."""
    return [(way * inner, top), (way * outer, top)] + [(way * r * math.cos(a), low - r * math.sin(a)) for r, turns in ((outer, range(0, 10)), (inner, range(9, -1, -1))) for a in (math.radians(10 * i) for i in turns)]


lay('Magnet', ''.join(area('#34406c', *arm(way, 2.72, 1.08, 3.95)) + area(color, *arm(way, 2.64, 1.16, 3.87)) + area('#f4f8ff', *((way * x, y) for x, y in ((2.64, 3.87), (1.16, 3.87), (1.16, 3.2), (2.64, 3.2)))) for way, color in ((-1, '#f0484c'), (1, '#3c78e8')))
    + strokes('#f0484c', 7, [(-2.05, 3.36), (-2.05, 3.74), (-1.8, 3.36), (-1.8, 3.74)]) + strokes('#3c78e8', 7, [(2.05, 3.7), (1.9, 3.76), (1.78, 3.65), (1.92, 3.55), (2.05, 3.44), (1.92, 3.34), (1.76, 3.4)])
    + ''.join(strokes('#7c9cd8', 5, [(1.0 * math.cos(a) * size, 3.55 + .45 * size * math.sin(a)) for a in (math.pi * i / 10 for i in turns)]) for size in (.55, .95) for turns in (range(0, 4), range(7, 11))), 1)

# ---- Where bosses are fought

# Who stood on the ring has hidden the laugh on it.
lay('CircusRing', ellipse(0, -2.0, 2.15, 1.3, '#7c0c30') + ellipse(0, -1.95, 2.15, 1.3, '#d8345a') + ellipse(0, -1.95, 1.85, 1.08, '#ffd878') + ellipse(0, -1.95, 1.72, .98, '#e8a050')
    + dots('#fff4d8', .09, *((2.0 * math.cos(a), -1.95 + 1.19 * math.sin(a)) for a in (math.pi * i / 9 for i in range(18))))
    + strokes('#8c2c3c', 12, arc(-.62, -1.75, .3, .24, 10, 170), arc(.62, -1.75, .3, .24, 10, 170)) + area('#8c2c3c', *arc(0, -2.05, 1.0, .65, 180, 360)) + area('#fff4d8', *arc(0, -2.05, .9, .24, 180, 360)))

PICKETS = [[(x - .66, -1.95), (x - .66, 1.1), (x, 1.72), (x + .66, 1.1), (x + .66, -1.95), (x - .66, -1.95)] for x in (-1.8, -.4, 1.1)]
lay('Fence', strokes('#6c4428', 24, [(-2.7, .3), (2.7, .3)], [(-2.7, -.9), (2.7, -.9)]) + strokes('#c89060', 15, [(-2.7, .3), (2.7, .3)], [(-2.7, -.9), (2.7, -.9)])
    + ''.join(area('#fff0d4', *picket) + strokes('#6c4428', 6, picket) for picket in PICKETS), 1)
# As his pot: white, with flowers and a golden rim.
cup = [*((side * x + .12, y) for side, edge in ((-1, (0, 1, 2, 3, 4, 5)), (1, (5, 4, 3, 2, 1, 0))) for x, y in [((2.42, .3), (2.4, -.6), (2.25, -1.5), (1.9, -2.4), (1.35, -3.2), (.75, -3.72))[i] for i in edge])]
handle = [(-2.0, -.55), (-2.55, -.6), (-2.62, -1.2), (-2.3, -1.75), (-1.75, -1.95)]
petals = [(math.cos(a), math.sin(a)) for a in (math.radians(60 * i) for i in range(6))]
lay('Teacup', ellipse(.1, -3.78, 2.6, .5, '#2c4088') + ellipse(.1, -3.74, 2.5, .42, '#ffd23a') + ellipse(.1, -3.72, 2.4, .36, '#e6f6ff') + ellipse(.1, -3.72, 1.5, .2, '#b8cef4')
    + strokes('#2c4088', 34, handle) + strokes('#e6f6ff', 22, handle) + strokes('#2c4088', 12, [*cup, cup[0]]) + area('#dcf0ff', *cup) + area('#b4ccf4', *((x, y) for x, y in cup if x > 0), (1.9, .3), (1.85, -1.2), (1.0, -3.0))
    + ''.join(ellipse(x + size * a, y + size * b, size * .56, size * .56, '#4a7cf0') for x, y, size in ((-1.55, -.55, .17), (1.55, -1.35, .2), (-1.0, -2.2, .2), (1.62, -.1, .14), (.1, -2.1, .13)) for a, b in petals) + dots('#ffd23a', .08, (-1.55, -.55), (1.55, -1.35), (-1.0, -2.2), (1.62, -.1), (.1, -2.1))
    + ellipse(.12, .3, 2.5, .42, '#8c5010') + ellipse(.12, .31, 2.44, .37, '#ffd23a') + ellipse(.12, .3, 2.3, .28, '#a8581c') + ellipse(.12, .24, 2.15, .2, '#c87830'), 1)


def suckers(number, curve, aside=.44, gap=.5):
    """Along both sides of a road."""
    at = evenly(road(number, curve), gap)
    return [(x + side * (by - y) / gap * aside, y - side * (bx - x) / gap * aside) for (x, y), (bx, by) in zip(at, at[1:]) for side in (-1, 1)]


lay('FourArms', ''.join(strokes(color, width, *([*road(110, arm)] for arm in range(4)), *([(0, .85), (x * 1.5, .75 + y * .8)] for x in (-1, 1) for y in (-1, 1))) for color, width in (('#54207c', 78), ('#b468dc', 64)))
    + ellipse(0, .85, 1.6, 1.3, '#54207c') + ellipse(0, .85, 1.49, 1.19, '#b468dc') + ''.join(dots('#ecc4f8', .08, *suckers(110, arm)) for arm in range(4)))
TUB = [(-2.6, 1.6), (-2.55, .4), (-2.2, -.8), (-1.4, -1.55), (-.4, -1.8)]
FIRE = [(-1.5, 1.25), (-1.45, .6), (-1.1, -.1), (-.4, -.5)]
TUB, FIRE = (half + [(-x, y) for x, y in half[::-1]] for half in (TUB, FIRE))
lay('Bathtub', ''.join(strokes(color, width, *([(side * 1.5, -1.5), (side * 1.9, -2.1)] for side in (-1, 1))) for color, width in (('#6c3c14', 30), ('#ffc83a', 18)))
    + area('#ffffff', *TUB) + grain('Bathtub', path(around(*TUB))) + strokes('#343c6c', 9, [*TUB, TUB[0]]) + area('#ff6a18', *FIRE) + area('#ffc83a', (-1.5, 1.3), (1.5, 1.3), (1.47, .75), (1.0, .95), (.5, .7), (0, .95), (-.5, .7), (-1.0, .95), (-1.47, .75))
    + strokes('#343c6c', 36, [(-2.62, 1.6), (2.62, 1.6)]) + strokes('#f4f6ff', 22, [(-2.62, 1.6), (2.62, 1.6)]), 1)
lay('InkysCave', ellipse(0, -3.0, 2.6, 1.25, '#102048') + ellipse(0, -3.05, 2.4, 1.1, '#0c1434'))

# Rays that rise from their hem and fade to all sides, above snowy roofs.
glows = ''.join(f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{top}" stop-opacity="0"/><stop offset=".45" stop-color="{top}" stop-opacity=".8"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'
                for name, top, bottom in (('high', '#e070ff', '#c060ff'), ('low', '#50f0ff', '#40ff90')))
hem = [(i / 7, -.5 + .3 * math.sin(i / 3.5) + .12 * math.sin(i * .9)) for i in range(-15, 16)]
rays = ''.join(f'<path d="{path(around(a, b, (b[0], b[1] + high), (a[0], a[1] + high)))}" fill="url(#{name})" opacity="{math.cos(a[0] / 2.2 * math.pi / 2) * (.8 + .2 * math.sin(a[0] * pace)):.2f}"/>'
               for name, high, pace in (('high', 4.1, 5), ('low', 2.8, 7)) for a, b in zip(hem, hem[1:]))
lay('NorthernLights', f'{glows}<filter id="soft" x="-.2" width="1.4"><feGaussianBlur stdDeviation="9 5"/></filter><g filter="url(#soft)">{rays}</g>'
    + ''.join(area(wall, *house) + strokes('#5c1c34', 5, [*house, house[0]]) + strokes('#5c1c34', 17, [(x - .42, top - .44), (x, top), (x + .42, top - .44)]) + strokes('#fff4f0', 11, [(x - .42, top - .44), (x, top), (x + .42, top - .44)]) + dots('#ffdc50', .075, (x - .15, top - .52), (x + .15, top - .52))
              for i in range(6) for x, top, wall in [(-1.8 + .72 * i, -.2 + .12 * (i * 3 % 4), ('#b84048', '#a8643c', '#2c8068')[i % 3])] for house in [[(x - .33, -1.3), (x - .33, top - .4), (x, top), (x + .33, top - .4), (x + .33, -1.3)]])
    + ''.join(ellipse(x / 4, -1.36 + .05 * (x * 7 % 3), .3, .17, '#fff8f4') for x in range(-8, 9)))
# Threads from the middle to the edge, and the beast is the spider.
knots = [(math.sin(a), math.cos(a)) for a in (math.radians(22.5 + 45 * i) for i in range(9))]
lay('Web', strokes('#ffffff90', 5, *([(x, -.2 + y * 1.1), (x * 4, -.2 + y * 4.4)] for x, y in knots)) + strokes('#ffffff70', 4, *([(x * r, -.2 + y * r * 1.1) for x, y in knots] for r in (1.1, 3.7)))
    + strokes('#3c2440', 10, *([(X, Y), (X + .75 * math.cos(a), Y + .75 * math.sin(a) + .2), (X + 1.15 * math.cos(a), Y + 1.15 * math.sin(a) - .1)] for X, Y in [road(66)[-1]] for a in (math.radians(angle) for angle in (-35, -10, 15, 40, 140, 165, 190, 215)))), 1)

# ---- From the jungle's tree to the seals' ice


# Clouds carry it.
lay('Rails', ''.join(strokes(color, width, road(128)) for color, width in (('#74b4e4', 86), ('#ffffff', 78))) + strokes('#5c3c2c', 15, *ties(128, .42, .5)) + strokes('#a8744c', 10, *ties(128, .42, .5))
    + ''.join(ellipse(x, y, size, size, '#ffffffd8') for x, y, size in ((.15, -1.6, .12), (-.05, -1.48, .15), (-.32, -1.5, .17))) + rect(-1.05, -1.7, .62, .95, '#3868b8', EDGE + ' rx="4"') + rect(-.9, -1.85, .32, .3, '#ffe8a0') + rect(-.45, -2.05, .85, .6, '#e84c48', EDGE + ' rx="8"')
    + rect(.05, -1.75, .2, .35, '#40405c', EDGE) + ''.join(ellipse(x, -2.68, size, size, '#ffc83c', EDGE) for x, size in ((-.78, .2), (-.25, .16), (.18, .16))))
# A beanstalk that has grown up here and on into the next cloud. Two snakes wind around it, in the colours that they have.
puffs = (-2.35, 3.1, .55), (-1.6, 3.3, .7), (-.65, 3.4, .7), (.4, 3.42, .72), (1.45, 3.32, .7), (2.3, 3.08, .56), (0, 3.0, .6), (-1.05, 3.0, .55), (1.0, 3.0, .55)
lay('Tree', area('#3c8444', (-.5, 3.2), (.5, 3.2), (.4, 1.0), (.46, -1.7), (.85, -2.85), (-.85, -2.85), (-.46, -1.7), (-.4, 1.0)) + area('#6cbc50', (-.42, 3.2), (.42, 3.2), (.32, 1.0), (.38, -1.7), (.7, -2.75), (-.7, -2.75), (-.38, -1.7), (-.32, 1.0))
    + strokes('#a8e070', 5, [(-.15, 2.6), (-.1, .6)], [(.2, 1.6), (.15, -.8)], [(-.2, 0), (-.25, -1.5)]) + ''.join(ellipse(x, y, r + more, r + more, color) for more, color in ((.07, '#74b4e4'), (0, '#ffffff')) for x, y, r in puffs)
    + ''.join(strokes('#304838', 82, road(124, i)) + strokes(skin, 72, road(124, i)) + strokes(stripe, 16, *ties(124, .7, .46, i)) for i, (skin, stripe) in enumerate((('#f08058', '#ffe070'), ('#50b480', '#a068d0')))))
lay('Slingshot', band(140, '#6c4030', 76, (-1.85, 3.1), (1.9, 2.8)) + band(140, '#c08454', 66, (-1.85, 3.1), (1.9, 2.8)) + strokes('#e0606c', 10, [(-1.95, 2.6), (-.4, .85)], [(1.95, 2.6), (.4, .85)]))
SEALS = (-1.4, 1.35), (1.4, -3.45), (1.4, 1.35), (-1.4, -3.45)
draw('Seals', [outline(139, i) for i in range(4)], '#c4ccec', '#7484b0',
     ''.join(ellipse(x + side * .15, y + .95, .2, .15, '#f0f4ff') + strokes('#5c6890', 2.5, [(x + side * .2, y + .97), (x + side * .5, y + 1.05)], [(x + side * .2, y + .9), (x + side * .5, y + .87)]) for x, y in SEALS for side in (-1, 1))
     + ''.join(ellipse(x, y + 1.05, .11, .08, '#343c5c') for x, y in SEALS), under=''.join(ellipse(x, y - .1, 1.2, .42, '#4c8cc4') for x, y in SEALS) + ellipse(0, -.15, 1.25, .95, '#4c8cc4') + ellipse(0, -.2, 1.1, .8, '#3470ac'), room=40)
squares = [(x, y) for x in range(5) for y in range(8)]
# It leads through the sky: suns, clouds and meadows.
lay('Board', rect(-2.75, 3.95, 5.5, 7.9, '#7c4830', 'rx="14"') + ''.join(rect(x * 1.05 - 2.62, 3.82 - y * .955, 1.05, .955, ('#fce49c', '#f8c0a0', '#b8e090', '#a8d8f8')[(x + y * 3) % 4]) for x, y in squares)
    + ''.join(ellipse(X, Y, .27, .27, '#fff8d8') if (x + y * 3) % 4 == 0 else ''.join(ellipse(X + dx, Y + dy, r, r, '#ffffff') for dx, dy, r in ((-.2, -.05, .14), (.02, .05, .2), (.22, -.04, .15))) for x, y in squares for X, Y in [(x * 1.05 - 2.1, 3.34 - y * .955)] if (x + y * 3) % 4 in (0, 3))
    + strokes('#5c3420', 11, *([(x, -3.4), (x, 3.4)] for x in (1.8, 2.4))) + strokes('#8c5434', 9, *([(1.8, y / 2), (2.4, y / 2)] for y in range(-6, 7)))
    + ''.join(strokes(color, width, road(127, 1)) for color, width in (('#28643c', 62), ('#50b858', 52))) + strokes('#e04848', 7, [(-1.9, .95), (-2.35, .95), (-2.6, 1.15)], [(-2.35, .95), (-2.6, .75)]), .97)
FLAGS = (1.95, 2.1, '#f0505c'), (1.75, -1.95, '#4c84e8'), (-.35, -1.95, '#f0505c'), (-1.75, 3.35, '#4c84e8')
lay('Piste', ''.join(strokes(color, width, road(131, track)) for color, width in (('#a8bce8', 88), ('#ffffff', 76)) for track in (0, 1))
    + ''.join(strokes('#5c4860', 5, [(x, y), (x, y + .75)]) + area(color, (x, y + .78), (x + .5, y + .6), (x, y + .4)) for x, y, color in FLAGS), .85)
lay('BunkBed', rect(-2.35, 1.6, 4.6, 1.9, '#a8785c', 'opacity=".55"') + strokes('#7c5444', 4, *([(x, 1.55), (x, -.1)] for x in (-1.75, -1.15, -.55, .05, .65, 1.25, 1.85)))
    + ''.join(rect(-2.45, top, 4.9, .95, color, EDGE + ' rx="14"') for top, color in ((2.38, '#e0707c'), (.08, '#7ca4e4'))) + rect(-2.35, .5, 1.0, .45, '#ffffff', EDGE + ' rx="12"')
    + ''.join(rect(x, 2.75, .3, 4.75, '#c08c64', EDGE + ' rx="8"') for x in (-2.6, 2.32)))

# ---- Where bosses are met for the first time

lay('Towel', rect(-1.45, 3.3, 2.9, 2.0, '#ffffff', EDGE + ' rx="14"') + ''.join(rect(-1.45 + x, 3.27, .36, 1.94, '#50b8a0') for x in (.36, 1.08, 1.8, 2.52)) + strokes('#5c3018', 3, *([(x, y), (x, y + .16)] for x in (i * .2 - 1.35 for i in range(14)) for y in (3.3, 1.14))))
draw('ThroneRoom', [around(*road(30), (-1.75, 2.7), (-1.95, 1.6), (-2.0, .2))], '#e85c78', '#a83058', strokes('#ffc850', 6, *([(x - 3, -1), (x + 3, 5)] for x in range(-5, 6)), *([(x - 3, 5), (x + 3, -1)] for x in range(-5, 6))), .75, '#ffc850')
lay('Countdown', ''.join(strokes(color, width, *(road(118, digit) for digit in range(3))) for color, width in (('#7c2c20', 72), ('#ffb030', 62)))
    + area('#ff9030', (.75, -3.2), (.7, -3.9), (1.05, -3.75), (1.35, -4.2), (1.65, -3.75), (2.0, -3.9), (1.95, -3.2)) + area('#ffe870', (1.05, -3.2), (1.15, -3.6), (1.35, -3.95), (1.55, -3.6), (1.65, -3.2))
    + ''.join(f'<path d="{path(around(*((1.35 + side * x, y) for x, y in ((.7, -2.2), (1.5, -3.0), (1.45, -3.7), (.6, -3.2)))))}" fill="#f05850" {EDGE}/>' for side in (-1, 1))
    + f'<path d="{path(around(*arc(1.35, -1.9, 1.08, 1.9, 0, 180), (.65, -3.3), (2.05, -3.3)))}" fill="#f4f4ff" {EDGE}/>' + area('#f05850', *arc(1.35, -1.9, 1.08, 1.9, 52, 128)))
lay('Pier', fill('#ffffffb0', sheet(-2.8, 4.0, 2.8, -3.9, 0)) + fill('#48b4e8', sheet(-2.65, 3.85, 2.65, -3.75, 0))
    + strokes('#a8e0f8', 6, *([(x + .2 * i, y + .06 * (i % 2)) for i in range(4)] for x, y in ((-1.2, 2.3), (.3, 2.6), (.8, 1.7), (-.9, 1.5), (-1.6, -1.2), (.9, -1.6), (-1.3, -2.2), (.8, -2.5))))
    + rect(-.95, .95, 1.9, 1.9, '#c88c54', EDGE + ' rx="6"') + strokes('#8c5838', 4, *([(-.92, y), (.92, y)] for y in (.57, .19, -.19, -.57))))
lay('Planks', rect(-.5, -.95, 1.0, 3.2, '#c88c54', EDGE) + strokes('#8c5838', 4, *([(-.47, -1.2 - i * .3), (.47, -1.2 - i * .3)] for i in range(10))), 1)
sea = sheet(-17.5, 1.4, 17.5, -7.5, 0, .07, -.05, .05, -.07)  # as wide as any window
draw('ArcticSea', [sea], '#68b8f0', '#2850a0', smooth=True, scale=.85)
draw('Iceberg', [sheet(-3, 1.4, 3, -3.2, 0, .07, -.05, .05, -.07)], '#fff0', '#fff0', area('#c0e8ff', (-2.65, 1.5), (2.65, 1.5), (2.8, -.5), (2.35, -1.9), (1.1, -2.95), (-.9, -2.9), (-2.1, -2.0), (-2.8, -.6)) + area('#98ccf4', (-.4, 1.5), (.5, -2.92), (-.9, -2.9), (-2.1, -2.0), (-2.8, -.6), (-2.65, 1.5))
     + area('#80b8ec', (.5, -2.92), (1.1, -2.95), (2.35, -1.9), (1.1, .1)), .9, under=area('#ffffff', (-2.1, 1.2), (-1.3, 2.3), (-.75, 3.5), (-.3, 3.9), (.4, 3.3), (1.2, 2.5), (2.2, 1.2)) + area('#cce8fc', (-.3, 3.9), (.0, 2.5), (-.5, 1.2), (-2.1, 1.2), (-1.3, 2.3), (-.75, 3.5)), room=170, smooth=True)
lamp = '<defs><radialGradient id="lamp" gradientUnits="userSpaceOnUse" cx="0" cy="58" r="200"><stop offset=".3" stop-color="#0c2868" stop-opacity="0"/><stop offset=".62" stop-color="#0c2868" stop-opacity=".4"/><stop offset="1" stop-color="#0c2868" stop-opacity=".78"/></radialGradient></defs>'
draw('Deep', [sea], '#fff0', '#fff0', lamp + rect(-18, 1.6, 36, 10, 'url(#lamp)'), 1, smooth=True, scale=.85)
lay('Slide', ellipse(1.2, -2.4, 1.25, .7, '#ffffff') + ellipse(1.2, -2.4, 1.1, .58, '#40b8f0') + ''.join(strokes('#5c78a8', 9, [(x, y), (x, -3.3)]) for x, y in ((-2.35, 3.1), (-1.8, 2.7))) + strokes('#5c78a8', 6, *([(-2.35, y / 2), (-1.8, y / 2)] for y in range(-6, 6)))
    + ''.join(strokes(color, width, road(142)) for color, width in (('#d07818', 58), ('#ffc840', 50))))
TUBES = ((1.85, 1.5), (1.05, 2.95)), ((-1.65, -1.75), (-1.65, -.45))
lay('Tubes', ''.join(band(142, color, width, *ends) for ends in TUBES for color, width in (('#a83068', 50), ('#f868a8', 42))) + ''.join(strokes('#ffb0d4', 7, *[line for line in ties(142, .42, .28) if any(math.dist((line[0][0] + line[1][0], line[0][1] + line[1][1]), (x / UNIT * 2, -y / UNIT * 2)) < .3 for ends in TUBES for x, y in part(142, *ends)[1:-1])])), 1)
lay('BobRun', strokes('#5c84c8', 76, road(38)) + strokes('#c4e0ff', 64, road(38)))
lay('Moat', glow(60, '#8c2c18', 1.16) + glow(60, '#ff8a24', .98))
bolt = [(.35, .5), (-.75, -.75), (-.2, -.75), (-.75, -2.2), (.95, -.35), (.3, -.35), (1.1, .5), (.35, .5)]
puffs = [(x, y, .42 + .16 * (i % 3 == 0)) for i, (x, y) in enumerate(road(130)[:57:3])]
draw('Thundercloud', [around(*road(130)[:57])], '#a8b8d8', '#4c5c8c', strokes('#d8e4f8', 8, arc(-1.0, 2.3, .6, .6, 60, 170), arc(.9, 2.5, .6, .6, 20, 110)), under=strokes('#8c5c18', 10, bolt) + area('#ffe050', *bolt)
     + ''.join(ellipse(x, y, r + more, r + more, color) for more, color in ((.07, '#3c4c80'), (0, '#8c9cc8')) for x, y, r in puffs), room=150, smooth=True)
draw('Molehills', [outline(147, hill) for hill in range(3)], '#f0c088', '#a0643c', dots('#7c4828', .07, (-1.2, .8), (.2, .9), (1.1, .5), (-.3, .3), (-1.6, -.9), (-.9, -1.2), (1.0, -1.0), (1.6, -1.3), (-1.2, -1.5), (1.3, -.7)))
lay('Lasso', strokes('#7c4c24', 70, road(165)) + strokes('#e8b878', 58, road(165)) + strokes('#a87440', 4, *ties(165, .26, .44)))
# A hundred levels: the noughts are full of gold, and fireworks rise beside the gun.
GARLAND = [(i * .26 - 2.6, -1.72 - .32 * abs(math.sin(i * math.pi / 10))) for i in range(21)]
RAYS = [(math.cos(math.pi * i / 8), math.sin(math.pi * i / 8)) for i in range(16)]
lay('Hundred', ''.join(strokes(color, width, *(road(100, digit) for digit in range(3))) for color, width in (('#a8600c', 54), ('#ffd23c', 46)))
    + ''.join(fill('#e83c50', outline(100, nought)) for nought in (1, 2))
    + ''.join(ellipse(x, y - .04, .25, .17, '#a8600c') + ellipse(x, y, .23, .14, '#ffe860') + ellipse(x, y, .14, .07, '#ffb820') for middle in (-.65, 1.4) for i in range(13) for x, y in [(middle + (.1 if i % 2 else -.1), 2.75 - i * .28)])
    + strokes('#5c3c6c', 5, GARLAND) + ''.join(area(('#f0505c', '#4c84e8', '#ffc830', '#50b870')[i % 4], (x - .12, y), (x + .12, y), (x, y - .32)) for i, (x, y) in enumerate(GARLAND))
    + ''.join(strokes(color, 6, *([(x + a * near, y + b * near), (x + a * far, y + b * far)] for a, b in RAYS[first::2])) + dots(color, .06, *((x + a * (far + .14), y + b * (far + .14)) for a, b in RAYS[first::2]))
              for x, y, colors in ((-1.85, -3.05, ('#f0408c', '#ffb020')), (1.85, -3.05, ('#7c50e8', '#20b0c8'))) for color, first, near, far in ((colors[0], 0, .2, .62), (colors[1], 1, .12, .4))), 1)
