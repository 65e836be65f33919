"""Small patterns that lie over all colours of a picture on the ground. They make it look knitted, raked or laid of stones. Each world
has its own pattern. For make_shapes.py and make_mosaics.py."""
import math, pathlib, sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / 'Levels'))
from make_levels import LEVELS
from level_tools import world_of


def thin(way, color, opacity, width=2):
    return f'<path d="{way}" fill="none" stroke="{color}" stroke-opacity="{opacity}" stroke-width="{width}"/>'


def rake(dark):
    return 40, 8, thin('M-20 3q10-4 20 0t20 0t20 0', dark, .18, 1.6) + thin('M-20 5q10-4 20 0t20 0t20 0', '#fff', .2)


def joints(columns=3, rows=4, width=26, height=19):
    """Between stones, none like the other, that lie as cells in a comb do."""
    def corner(k, row):
        turn = (k % (2 * columns)) * 2.4 + (row % rows) * 3.9
        return f'{(k + .32 * math.sin(turn * 1.7)) * width / 2:.1f} {(row + (k + row) % 2 / 3 + .13 * math.cos(turn)) * height:.1f}'
    along = ''.join('M' + 'L'.join(corner(k, row) for k in range(-1, 2 * columns + 2)) for row in range(-1, rows + 1))
    return columns * width, rows * height, along + ''.join(f'M{corner(k, row)}L{corner(k, row + 1)}' for row in range(-1, rows + 1) for k in range(-1, 2 * columns + 2) if (k + row) % 2)


def cobbles():
    width, height, way = joints()
    return width, height, f'<g transform="translate(1.6 1.8)">{thin(way, "#fff", .16, 1.8)}</g>' + thin(way, '#183020', .3, 2.2)


GRAINS = {  # width, height and lines of the piece that comes again and again
    'Jungle': cobbles(),
    'Beach': rake('#401828'),
    'Desert': rake('#201848'),
    'Snow': (10, 9, thin('M0-1L5 5L10-1M0 8L5 14L10 8', '#102048', .22) + thin('M0 3.5L5 9.5L10 3.5M0-5.5L5 .5L10-5.5', '#fff', .22, 3)),
    'Seabed': (18, 18, ''.join(thin(f'M{x - 9} {y}a9 9 0 0 0 18 0', '#082850', .24, 1.8) + thin(f'M{x - 9} {y - 2.5}a9 9 0 0 0 18 0', '#fff', .18) for x, y in ((9, 0), (0, 9), (18, 9), (9, 18)))),
    'Lava': (36, 62, thin('M18 0V10.4L0 20.8V41.6L18 52V62M18 10.4L36 20.8V41.6L18 52', '#ff9030', .42, 2.2)),
    'Christmas': (30, 30, thin('M15 3V27M4.6 9L25.4 21M4.6 21L25.4 9M15 8L11 4M15 8L19 4M15 22L11 26M15 22L19 26', '#fff', .34, 2) + thin('M0 0h.1M30 0h.1M0 30h.1M30 30h.1', '#5c0c24', .3, 5)),  # as a pullover
    'Sky': (24, 24, thin('M0 0H24V24', '#10304c', .2) + thin('M0 2H24M2 0V24', '#fff', .2) + f'<g stroke-dasharray="4 4">{thin("M6 0V24M0 6H24", "#fff", .2, 1.4)}</g>'),  # sewn as a kite is
    'Joker': (26, 34, thin('M0 17L13 0L26 17L13 34Z', '#2c0c48', .26, 2) + thin('M2 17L13 2.6L24 17', '#fff', .26)),  # a harlequin's coat
    'Machine': (34, 34, thin('M0 0H34M0 0V34', '#081c34', .28) + thin('M0 2.2H34M2.2 0V34', '#fff', .2) + ''.join(f'<circle cx="{x}" cy="{y}" r="2" fill="#081c34" fill-opacity=".3"/>' for x in (7, 29) for y in (7, 29))),  # riveted
}


def world_around(name):
    """The world of the level that shows this picture."""
    number = next(number for number, level in LEVELS.items() if any(item['spriteName'] == f'Shape_{name}' for item in level['mapItems']))
    return LEVELS[number].get('world', world_of(number))


def grain(name, whole, zoom=1):
    width, height, lines = GRAINS[world_around(name)]
    zoomed = f' patternTransform="scale({zoom:g})"' if zoom != 1 else ''
    return f'<pattern id="grain" width="{width}" height="{height}" patternUnits="userSpaceOnUse"{zoomed}>{lines}</pattern><path d="{whole}" fill="url(#grain)"/>'
