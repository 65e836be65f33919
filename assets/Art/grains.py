"""What shows that a picture on the ground is knitted, raked or laid of stones: a small pattern upon all its colours, as its world
has it. For make_shapes.py and make_mosaics.py."""
import pathlib, sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1] / 'Levels'))
from make_levels import LEVELS
from level_tools import world_of


def thin(way, color, opacity, width=2):
    return f'<path d="{way}" fill="none" stroke="{color}" stroke-opacity="{opacity}" stroke-width="{width}"/>'


def rake(dark):
    return 40, 8, thin('M-20 3q10-4 20 0t20 0t20 0', dark, .18, 1.6) + thin('M-20 5q10-4 20 0t20 0t20 0', '#fff', .2)


JOINTS = 'M0 11L13 13L24 10L37 12L48 11M0 24L11 22L25 25L36 23L48 24M0 37L12 35L23 37L38 36L48 37M0 47L48 47M11 0L13 13L11 22L12 35L11 48M25 0L24 10L25 25L23 37L25 48M36 0L37 12L36 23L38 36L36 48M47 0V48'
GRAINS = {  # width, height and lines of the piece that comes again and again
    'Jungle': (48, 48, thin(JOINTS, '#183828', .35)),
    'Beach': rake('#401828'),
    'Desert': rake('#201848'),
    'Snow': (10, 9, thin('M0-1L5 5L10-1M0 8L5 14L10 8', '#102048', .22) + thin('M0 3.5L5 9.5L10 3.5M0-5.5L5 .5L10-5.5', '#fff', .22, 3)),
    'Seabed': (18, 18, ''.join(thin(f'M{x - 9} {y}a9 9 0 0 0 18 0', '#082850', .24, 1.8) + thin(f'M{x - 9} {y - 2.5}a9 9 0 0 0 18 0', '#fff', .18) for x, y in ((9, 0), (0, 9), (18, 9), (9, 18)))),
    'Lava': (36, 62, thin('M18 0V10.4L0 20.8V41.6L18 52V62M18 10.4L36 20.8V41.6L18 52', '#ff9030', .55, 2.4)),
}


def world_around(name):
    """The world of the level that shows this picture."""
    number = next(number for number, level in LEVELS.items() if any(item['spriteName'] == f'Shape_{name}' for item in level['mapItems']))
    return world_of(LEVELS[number].get('partner', number))


def grain(name, whole, zoom=1):
    width, height, lines = GRAINS[world_around(name)]
    zoomed = f' patternTransform="scale({zoom:g})"' if zoom != 1 else ''
    return f'<pattern id="grain" width="{width}" height="{height}" patternUnits="userSpaceOnUse"{zoomed}>{lines}</pattern><path d="{whole}" fill="url(#grain)"/>'
