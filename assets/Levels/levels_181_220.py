"""Levels 181 to 220: snow, the seabed, the desert and fire. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand

HALF_A_HEART = [(-.64, 1.75), *half_circle((-.64, 2.35), (-2.22, 2.35)), (-2.12, 1.6), (-1.7, .8), (-1.2, 0), (-.7, -.8), (-.3, -1.45), (-.12, -1.95)]


# From one side of the heel around the toes to the other side; the left foot is the right one in a mirror.
def foot(x, y, way=1):
    return [(x + way * dx, y + dy) for dx, dy in ((-.6, -1.5), (-.56, -.8), (-.7, -.1), (-.95, .6), (-.8, 1.25), (-.1, 1.55), (.65, 1.35), (.98, .7), (.9, 0), (.72, -.75), (.62, -1.5))]


FOOTPRINTS = [foot(-1.5, -2.62, -1), foot(1.5, .0), foot(-1.5, 2.45, -1)]

FOX = rounded([(-.75, -3.2), (-2.25, -1.2, .7), (-2.0, .6, .6), (-2.05, 3.9, .46), (-.6, 1.45, .5), (.6, 1.45, .5), (2.05, 3.9, .46), (2.0, .6, .6), (2.25, -1.2, .7), (.85, -3.0)], .42)
# He doubles back: up one cheek, over the ear across, over the other one, and down the cheek across.
FOX_TRAIL = [evenly(line(nodes_of(FOX)), .1)[piece] for piece in (slice(0, 39, 2), slice(100, 133, 2), slice(82, 49, -2), slice(143, None, 2))]
# A lid with a gap below it; the gun is the lock.
TREASURE_CHEST = rounded([(1.3, .97), (-2.15, .97, .36), (-2.15, 3.3, 1.5), (2.15, 3.3, 1.5), (2.15, -3.1, .4), (-2.15, -3.1, .4), (-2.15, -.2, .4), (-.1, -.2)], .4)
# Its dot is what waits at the end.
QUESTION_MARK = [(-1.9, 1.4), (-1.85, 2.4), (-1.1, 3.2), (0, 3.42), (1.2, 3.2), (2.0, 2.4), (2.1, 1.4), (1.5, .5), (.6, -.1), (.1, -.8), (.1, -1.5)]
# The upper one is filled from the left, the lower one from the right.
SHELVES = rows([3.25, 2.3], side=[2.0, 2.2, 1.3]), flip(rows([.1, -.85], side=[2.0, 2.2, 1.3]))

# Down, up, and back on the inside.
HALF_PIPE = [(-2.25, 2.95), (-2.25, 2.2), (-2.25, 1.4), (-2.25, .4), *half_circle((-2.25, -.6), (2.25, -.6)), (2.25, .4), (2.25, 1.4), (2.25, 2.0), *half_circle((2.25, 2.6), (1.57, 2.6)), (1.57, 2.0), (1.57, 1.4),
             (1.57, .4), *half_circle((1.57, -.6), (-1.57, -.6), -1), (-1.53, .1), (-1.46, .6), (-1.38, 1.1)]
# A dome and its door.
IGLOO = [(-2.25, -1.6), *((-2.25 * math.cos(a), -.8 + 3.1 * math.sin(a)) for a in (math.pi * part / 14 for part in range(15))), *half_circle((2.2, -1.6), (1.35, -1.6), -1), (1.3, -1.0), (.95, -.1), (.3, .3), (-.35, .2)]
# A cable car hangs between them.
TWO_SLOPES = [rounded([(1.7, 3.2), (-2.15, 3.2, .6), (-2.15, -.9, .4), (.35, 2.25)], .4), rounded([(2.15, -.3), (2.15, -3.5, .6), (-.1, -3.5, .4), (.95, -2.0)], .4)]
# Up its stem, over the top and down around its belly.
TREBLE_CLEF = [(-1.15, -2.95), (-.95, -3.55), (-.4, -3.75), (0, -3.3), (0, -2.5), (0, -1.5), (0, -.5), (-.03, .5), (-.06, 1.5), (-.05, 2.4), (.15, 3.1), (.62, 3.4), (1.05, 3.0), (.85, 2.2), (.15, 1.58), (-.85, .95), (-1.75, .1), (-2.1, -.9),
               (-1.6, -1.85), (-.6, -2.3), (.45, -2.25), (1.4, -1.75), (1.8, -.9), (1.5, -.05), (.7, .35), (-.2, .2), (-.85, -.25), (-.95, -.75)]
# From the tip of its tail around both wings.
MANTA = rounded([(1.15, -3.3), (.6, -2.4, .9), (-.3, -1.2, .5), (-1.35, -.75, 1.5), (-2.95, -.2, .4), (-1.75, 1.7, 1.6), (-.6, 2.45, .6), (.6, 2.45, .6), (1.75, 1.7, 1.6), (2.95, -.2, .4), (1.2, -.8)], .5)
# Over hill and dale around the gun, and in to its X.
TRAIL = [((2.3 + .2 * math.cos(6 * a)) * math.cos(a), .4 + (2.85 + .2 * math.cos(6 * a)) * math.sin(a)) for a in (math.radians(205 - 10 * i) for i in range(29))] + [(-.35, -2.5), (-.85, -2.05), (-.75, -1.4), (-.2, -1.25)]
# What a whale sings, and riddles: the first colour of each is the one that brings down the others.
MELODY = 'RBG BYR YGB BRY RYG GBR YRB GYR RBG BYR YGB BRY'.split()
RIDDLES = 'GYBR BRGY YGRB RBYG GRBY BYRG'.split()
# A jester's cap in two halves: over a horn, around its tip, and down to a band of two rows. Each half ends at the other's side.
HORN = [(-.66, 3.2), (-1.15, 3.68), (-1.85, 3.95), (-2.5, 3.7), (-2.9, 3.0), (-2.95, 2.3), *half_circle((-2.95, 1.85), (-2.2, 1.85)), (-2.2, 2.1), *half_circle((-2.2, 2.35), (-1.35, 2.35), -1)]
JESTERS_CAP = [HORN + rounded([(-1.35, 1.8), (-1.35, .38), (2.5, .38), (2.5, -.5)], .5), flip(HORN) + rounded([(1.35, 1.8), (1.35, -.3), (-2.5, -.3), (-2.5, -1.0)], .5)]
JUGGLING = [' rainbow '.join(mixed('PGBW', 10, 2, part + 9 * side) for part in range(3)) for side in (0, 1)]
FIREWORKS = [' '.join(f'{mixed("RYGPB", 11, 1.6, i + 9 * side)} {w}' for i, w in enumerate('rocket thunder colours bomb rocket thunder'.split())) for side in (0, 1)]


def friends(side):
    """What Inky sends, and what four others send for him."""
    return [mixed('RBGY', 32, 2.7, side)] + [f' {thing} '.join(mixed('RBGY', 9, 2.3, part + 9 * side) for part in range(4)) for thing in ('grass', 'sand', 'B2+ice', 'lava')]


TOP_HAT = rounded([(-2.15, -1.0), (-1.45, -1.0, .36), (-1.45, 3.35, .5), (1.45, 3.35, .5), (1.45, -.6, .36), (2.2, -.6, .36), (2.2, -1.65, .45), (-.5, -1.65)], .4)
SWAN = [(-2.15, 2.0), (-1.9, 2.8), (-1.3, 3.1), (-.75, 2.6), (-.9, 1.8), (-1.5, 1.0), (-2.1, .1), (-2.1, -1.0), (-1.4, -1.75), (-.2, -1.9), (1.1, -1.6), (1.95, -.9), (2.25, 0), (1.95, .7), (1.3,
        .85), (.7, .5), (0, .1), (-.8, -.4)]
# A cone, row by row, with one big scoop.
CORNET = [(-1.95, 1.75), (-2.0, 2.45), (-1.45, 3.1), (-.6, 3.38), (.6, 3.38), (1.45, 3.1), (2.0, 2.45)] + rounded([(1.95, 2.0), (1.9, .72), (-1.7, .72), (-1.7, .02), (1.35, .02), (1.35, -.68), (-1, -.68), (-1, -1.38), (.12, -1.38), (.12, -2.1)], .35)


ANGLER = rounded([(-2.0, 2.35), (-1.9, 3.35, .6), (-.7, 3.35, .8), (-.4, 1.9, .5), (.35, 1.75, .7), (1.2, .5, .45), (1.75, 1.37, .45), (2.28, 1.0, .45), (2.28, -1.1, .45),
    (1.75, -1.47, .45), (1.2, -.6, .45), (.35, -1.9, .8), (-2.15, -1.9, .8), (-2.15, -.3, .34), (-1.45, -.3, .34), (-1.4, -1.15, .4), (-.2, -.8, .4), (-.3, .1, .4), (-1.0, .6)], .4)
# Over its head into one eye, and from the other one along its hem into the mouth.
GHOST = [[(-1.95, -1.2), (-1.95, -.3), (-1.95, .7), *around((0, 1.5), 1.95, 1.95, 170, 10, 8), *rounded([(1.95, 1.5), (1.95, .4, .5), (.78, .4, .5), (.78, 1.5)])],
         rounded([(-.75, 1.5), (-.75, -1.9, .34), (-.05, -1.9, .34), (-.05, -1.2, .34), (.65, -1.2, .34), (.65, -1.9, .34), (1.95, -1.9, .5), (1.95, -.28, .45), (.7, -.28)])]
# One fluke: from the notch out to its tip, and in again to where the tail begins.
FLUKE = rounded([(-.62, 2.15), (-1.5, 2.9, .5), (-2.95, 3.55, .45), (-2.75, 1.7, .7), (-.5, .5, 1.0), (-.62, -1.2, .6), (-1.15, -2.2)], .45)
INKYS_ARM = rounded([(-1.95, 1.45), (-.9, 1.1, .5), (.9, .35, .5), (2.2, -.3, .7), (2.2, -2.6, .9), (.14, -3.7)], .5)
# Half of it is still over the horizon.
SUNSET = rounded([(-2.15, -.55), (-1.45, .3), (-2.25, 1.5), (-1.1, 1.75), (-1.15, 3.25), (0, 2.3), (1.15, 3.25), (1.1, 1.75), (2.25, 1.5), (1.45, .3), (2.25, -.55), (2.1, -1.55),
    (-1.1, -1.55)], .36)
PYRAMIDS = rounded([(-2.1, 1.4), (-1.2, 3.3), (-.1, 1.75), (1.0, 3.3), (2.25, .75, .45), (-.65, .75)], .36)
CRESCENT = [(1.3, 3.3), (.2, 3.3), (-1.1, 2.8), (-2.0, 1.7), (-2.2, .5), (-1.8, -.8), (-.8, -1.6), (.4, -1.85), (1.5, -1.6), *half_circle((1.74, -1.53), (1.42, -.81)), (.5, -.75), (-.4, -.2),
    (-.75, .8),
            (-.4, 1.7), (.5, 2.2)]
CACTUS = rounded([(-2.0, -1.75), (-.4, -1.75, .4), (-.4, -.75, .36), (-2.15, -.75, .5), (-2.15, 1.5), (-1.35, 1.5), (-1.35, .1), (-.45, .1), (-.45, 3.35), (.45, 3.35), (.45, .9),
    (1.35, .9), (1.35, 2.3), (2.15, 2.3), (2.15, .0, .5), (.45, .0, .36), (.45, -1.75, .4), (1.75, -1.75)], .36)


# A circle of day and night, each with half of it and half of the other's.
def half_a_day(way):
    outer = [(-2.25 * math.sin(a), 2.95 * math.cos(a)) for a in map(math.radians, range(64, 181, 13))]
    inner = [(1.12 * math.sin(a), -1.47 - 1.47 * math.cos(a)) for a in map(math.radians, range(18, 165, 24))]
    return [(way * x, way * y - .3) for x, y in outer + inner + [(.2, 0)]]


# It has two thumbs, and brings luck.
HAND = rounded([(1.0, -2.3), (2.0, -1.7, .8), (3.03, -.4, .8), (3.03, 1.3, .33), (2.37, 1.3, .33), (2.37, .2, .33), (1.7, .2, .33), (1.7, 3.4, .35), (1.02, 3.4, .35), (1.02, 1.7, .33),
    (.36, 1.7, .33), (.36, 4.0, .36), (-.36, 4.0, .36), (-.36, 1.7, .33), (-1.02, 1.7, .33), (-1.02, 3.4, .35), (-1.7, 3.4, .35), (-1.7, .2, .33), (-2.37, .2, .33), (-2.37, 1.3, .33),
    (-3.03, 1.3, .33), (-3.03, -.4, .8), (-2.0, -2.3, .8), (-.4, -2.3)], .4)
# In at the slot, round behind its tail, and along its feet to an ear.
PIGGY_BANK = rounded([(.6, 2.45), (2.0, 2.2, 1.2), (1.95, -1.75, .36), (1.2, -1.75, .36), (1.15, -.9, .36), (-.5, -.9, .36), (-.55, -1.75, .36), (-1.35, -1.75, .36), (-1.4, -.35, .4), (-2.22, -.2, .4), (-2.22, 1.0, .42), (-1.5, 1.15, .42), (-1.35, 2.3)], .4)
# A ribbon around it: from one side to the other, over its tip, and back.
OBELISK = rounded([(-1.1, -3.5), (-1.1, -1.2, .8), (1.05, .75, .8), (1.05, 2.2, .5), (0, 3.6, .6), (-1.05, 2.2, .5), (-1.05, .75, .8), (1.1, -1.2, .8), (1.1, -3.3)], .5)
# It narrows towards the ground.
TORNADO = rows([3.1, 2.2, 1.35, .5, -.35, -1.2], side=[2.0, 2.2, 1.95, 1.6, 1.25, .9, .7], tilt=.12)
# Around the gun, with its gate and its end on the left.
PRISON = [(2.2 * math.sin(a), .55 + 2.5 * math.cos(a)) for a in map(math.radians, range(-74, 250, 12))]
# An egg breaks in two: the edges of its halves, and the halves.
EDGE = [(x / 10, 1.4 - .25 * math.cos(math.pi * (x - .5) / 9)) for x in range(15, -9, -3)]
EGGSHELLS = [[*((2.15 * math.cos(a), 1.5 + 1.9 * math.sin(a)) for a in map(math.radians, range(165, 9, -15))), (2.16, 1.55), (2.08, 1.28), (1.83, 1.15), *EDGE],
             [(-2.1, -1.1), (-2.15, -1.9), (-1.75, -3.0), (-.9, -3.75), (0, -3.95), (.9, -3.75), (1.75, -3.0), (2.15, -1.9), (2.16, -1.55), (2.08, -1.28), (1.83, -1.15),
             *((x, -y) for x, y in EDGE)]]
# Over its face, down its waist and around its foot.
ANVIL = rounded([(-2.0, 2.6), (2.15, 2.6, .5), (2.15, 1.0, .45), (.6, .55, .5), (.6, -.4, .5), (1.5, -.9, .36), (1.75, -1.75, .36), (-1.75, -1.75, .36), (-1.5, -.9, .36),
    (-.6, -.4, .5), (-.6, .55)], .4)
# From inside its curl to the forehead.
RAM_HORN = [(-1.25, 1.6), (-1.32, 1.0), (-1.77, .8), (-2.17, 1.3), (-2.2, 2.1), (-1.9, 2.95), (-1.25, 3.35), (-.65, 3.05), (-.38, 2.3), (-.34, 1.4), (-.36, .4), (-.36, -.5), (-.3, -1.3),
    (-.12, -1.75)]
CANDLE = rounded([(-2.1, -3.4), (2.1, -3.4, .4), (2.1, -2.65, .4), (-1.05, -2.65, .4), (-1.05, -1.9, .37), (1.05, -1.9, .37), (1.05, -1.15, .37), (-1.05, -1.15, .37), (-1.05, -.4, .37),
    (1.05, -.4, .37), (1.05, .45, .42), (-.75, .45)], .37)
ROLLER_COASTER = [(-2.1, .9), (-2.0, 2.0), (-1.45, 3.05), (-.8, 2.75), (-.35, 1.8), (.1, 1.05), (.75, .78), (1.5, .95), (2.0, 1.6), (1.95, 2.45), (1.4, 2.95), (.75, 2.75), (.5, 2.05),
    (.75, 1.3), (1.35, .75), (1.95, .25), (2.1, -.4), (1.7, -.95), (1.0, -.75), (.35, -.3), (-.35, -.75), (-1.05, -1.2), (-1.7, -.75)]
# Four skewers: the outer ones come first.
SKEWERS = [[(x * way, y) for x in (-2.05, -1.0, 0, 1.0, end)] for y, way, end in ((3.2, 1, 2.05), (-2.3, -1, 2.05), (2.1, 1, 2.05), (-1.2, -1, 1.6))]
# So wide that the gun finds room in each of its bends.
LONG_DRAGON = rows([3.3, 1.15, -1.0, -3.15], side=[2.0, 2.2, 2.2, 2.2, 1.4], ripple=.12)
# Around it, and through its hose.
EXTINGUISHER = rounded([(-.15, -1.75), (2.05, -1.75, .5), (2.05, 1.9, .8), (.95, 2.2, .4), (.95, 3.35, .45), (-2.05, 3.35, 1.3), (-2.05, -.75)], .4)
# Its left half: around a handle, over the rim and down the cup to one end of the foot.
TROPHY = rounded([(-2.15, .85), (-3.1, 1.1, .5), (-3.1, 3.1, .5), (-1.5, 3.1, .42), (-1.5, 1.0, .6), (-.36, .2, .4), (-.36, -.95, .45), (-1.75, -1.45)], .45)

# ---- Levels

LEVELS = {
    # Snow. Somebody has drawn a heart on a frosted pane. Between its stripes is what lets ten fall at once, and there aren't shots for more than that.
    181: anew(91, *(path(half, ' '.join(f'W2 {stripe}2 {c}2 {stripe}2 W2' for c in colors), start=10, rush=10)
                    for half, stripe, colors in ((HALF_A_HEART, 'R', 'GBGGBGBGGBGB'), (flip(HALF_A_HEART), 'G', 'RBRRBRBRRBRB'))), gun=(0, .2), towerBallInfos=given('GRBBGRGR' * 3), shots=66, speed=23,
              mapItems=shape('Window')),
    # Four snowmen under one hat. It hides half of the chain, on whichever side one stands.
    182: anew(92, path(TOP_HAT, ' '.join(f'{c}2+snow {mixed("RBGY", 10, 2.1, i)}' for i, c in enumerate('RBYGRBYGRBYG')), start=15, rush=25),
              snowmen=[(-.6, .1), (.6, .1), (-.6, 1.7), (.6, 1.7)], gun=[(2.65, 1.6), (-2.65, 1.6)], gunStartAngle=180, target=collect(snowman=4), shots=48, speed=64, cameraScale=1.22,
              mapItems=shape('Hat') + pictures('Snow_Ribbon', (0, -.45, 1.18))),
    # Somebody big has been here, and the chain follows his footprints: each step leads to where the gun isn't.
    183: anew(93, path(FOOTPRINTS, ' '.join(f'{mixed("RBGY" if i < 4 else "RBGYP", 10, 2.1, i)} {c}2+ice' for i, c in enumerate('RBYGRB')) + f' {mixed("RBY", 15, 4)}', start=24, rush=36), gun=[(1.2, -3.0), (-1.0, -.07), (1.25, 3.3)], speed=64, cameraScale=1.2,
              mapItems=shape('Footprints')),
    # The gun rides up and down in a half-pipe.
    184: anew(94, path(HALF_PIPE, mixed('RBGY', 70, 2.5) + ' ' + mixed('RBGYP', 190, 1.8), start=32, rush=43), gun=[(0, -.5), (0, 2.4)], slides=True, target=collect(R=34, B=34), speed=64, mapItems=shape('HalfPipe')),
    # A fox shakes off who follows him: he dives into the snow, and comes up at the other side of his head. The gun is his nose, and sniffs to and fro.
    185: anew(95, path(FOX_TRAIL, f'{mixed("RBG", 14, 2.4)} B2+ice {mixed("RBGY", 14, 2)} G2+ice {mixed("RBGYO", 18, 1.9)} {mixed("RBG", 14, 4)}', start=12, rush=18), gun=[(-.75, -.95), (.75, -.95)], slides=True, speed=35, mapItems=shape('Fox') + eyes((-1.0, .6, 1.1), (1.0, .6, 1.1))),
    # An ugly duckling: first it wears what nobody wants, then it changes, and at last it is a white swan.
    186: anew(96, path(SWAN, acts=(' W3 '.join(mixed('BGP', 8, 2.2, i) for i in range(3)), ' rainbow '.join(mixed('BGPW', 8, 2.1, i) for i in range(4)), ' '.join(f'{domino(c)} W3' for c in ('WBW', 'WPW', 'WGW'))), start=22, rush=27), gun=(.8, 2.2), target=collect(W=60), speed=48,
              mapItems=shape('Swan') + eyes((-1.4, 2.35, .75))),
    # A snowstorm: hold out in an igloo, and look out of its door. Snow falls, it freezes, and then it clears up.
    187: anew(97, path(IGLOO, acts=(mixed('RBGY', 36, 2.4), ' '.join(f'{c}2+ice {mixed("RBGY", 5, 2, i)}' for i, c in enumerate('RBGYRB')), f'{mixed("RBGY", 14, 2.4)} colours {mixed("RBGY", 14, 2.4, 2)} rocket'), start=15, rush=23), gun=(0, -2.4), target=survive(45), extraPropInfos=tokens('stop', 'thunder'), speed=64,
               mapItems=shape('Igloo') + pictures('Snow_Block', *((x, y, 1) for y, row in ((1.78, (-.33, .33)), (1.38, (-.66, 0, .66)), (.98, (-1.0, -.33, .33, 1.0)), (.55, (-1.5,)), (.15, (-1.5,))) for x in row))),
    # A stall on the Christmas market: toys on the upper shelf, sweets on the lower one. Who sells stands before the counter, or between the shelves.
    188: anew(98, *(path(shelf, ' '.join(f'{mixed(colors, 9, 2.2, i)} {w}' for i, w in enumerate(words)) + ' ' + mixed(colors, 14, 4), start=7) for shelf, colors, words in
                    ((SHELVES[0], 'RBY', ['rainbow', 'thunder', 'rocket', 'colours', 'rainbow']), (SHELVES[1], 'RBW', ['thunder', 'rainbow', 'thunder', 'rocket', 'colours']))), gun=[(0, -3.0), (0, 1.2)], speed=20,
              mapItems=shape('Stall')),
    # A cable car rides between two slopes.
    189: anew(100, path(TWO_SLOPES, ' '.join(f'{mixed("RBGY", 9, 2, i)} {c}2+ice' for i, c in enumerate('RBYGR')) + f' {mixed("RBY", 14, 4)}', start=20), gun=[(-1.3, -2.4), (1.3, .95)], slides=True, speed=60,
               mapItems=shape('Slopes') + pictures('Snow_Mast', (-1.3, -2.9, .9), (1.3, .45, .9))),
    # Whisk is the scoop of a cornet. The gun nibbles at it from both sides.
    190: anew(99, path(CORNET, acts=rising('BRWPG'), start=20, rush=22), gun=[(-1.75, -2.5), (1.75, -2.5)], bosses=[boss('chef', (0, 1.95), 12)], seconds=145, extraPropInfos=tokens('thunder', 'bomb'),
              speed=27, mapItems=pictures('Snow_Cornet', (0, -1, 2))),

    # A whale sings, and the gun knows the tune. Who plays along brings down ten with each note.
    191: anew(101, path(TREBLE_CLEF, ' '.join(map(domino, MELODY)), start=24, rush=34), towerBallInfos=given(''.join(note[0] for note in MELODY)), gun=[(1.75, -3.1), (2.0, 1.7)], speed=60,
              mapItems=shape('Staff') + pictures('Seabed_Whale', (-1.6, 2.6, .8))),
    # A manta ray has taken the gun out of its submarine for a ride: hold out, and glide from wing to wing. It swims calmly, then it races, and at last it leaps for joy.
    192: anew(102, path(MANTA, acts=(mixed('RBGY', 40, 2.5), mixed('RBGYP', 54, 1.9), ' '.join(f'{mixed("RBGY", 8, 2.3, i)} {w}' for i, w in enumerate(['boomerang', 'thunder', 'boomerang', 'bomb']))), start=16, rush=21), gun=[(-.95, .45), (.95, .45)], slides=True, target=survive(75),
              extraPropInfos=tokens('back', 'thunder'), speed=35, creeps=.4, cameraScale=1.15, mapItems=shape('Manta') + eyes((-.55, 1.8, .8), (.55, 1.8, .8)) + pictures('Seabed_Submarine', (-1.2, -2.6, 1))),
    # Casks roll through a wreck, and show themselves at its portholes.
    193: anew(103, path(rows([2.9, 1.7, .5, -.7], side=[2.1, 1.8, 1.8, 1.8, 1.5]), ' '.join(f'{mixed("RBGYP", 6, 2.1, i)} {w}' for i, w in enumerate(['cask', 'barrel', 'barrel'] * 5)), start=14),
               tunnels=(.179, .342, .603, .7), target=collect(barrel=6), speed=38,
               mapItems=pictures('Seabed_Wreck', (0, .95, 1))),
    # A treasure map: its trail winds around the gun to the X. The gold grows with each bend, and there are 45 shots.
    194: anew(104, path(TRAIL, ' '.join(f'{mixed("RBYG", 7, 2.4, i)} coin{1 + i * 2 // 3}' for i in range(15)), start=26), gun=(0, .35), target=treasure(), shots=45, endless=True, speed=64, cameraScale=1.2,
              mapItems=shape('Map')),
    # Octopuses keep watch over pearls. The chain feels its way around the lid, then around the chest, and the gun hops from one into the other.
    195: anew(105, path(TREASURE_CHEST, ' '.join(f'W2 octopus W {mixed("RBGY" if i < 4 else "RBGYP", 9, 1.9, i)}' for i in range(11)), start=30, rush=46), gun=[(0, 2.13), (-.3, -1.65)], target=collect(W=22), speed=43,
              mapItems=shape('Chest') + pictures('Seabed_Gold', (-1.15, -2.35, .75), (.9, -2.4, .8))),
    # Six riddles: one ball brings all of it down. Which one, and where?
    196: anew(106, path(QUESTION_MARK, ' '.join(map(domino, RIDDLES)), start=12, rush=14), gun=(-1.1, -2.6), towerBallInfos=given('R' + ''.join(riddle[0] for riddle in RIDDLES)), shots=53, speed=19, mapItems=shape('Riddle')),
    # In the dark of the deep there are two lights: the gun's, and that of a lantern fish. What rolls around its tail one has to remember.
    197: anew(107, path(ANGLER, ' '.join(f'{mixed("RBGY" if i < 2 else "RBGYP", 20, 2.1, i)} {w}' for i, w in enumerate(['colours', 'thunder'] * 2)) + f' {mixed("RBG", 16, 4)}', start=24, rush=30), speed=60, mapItems=shape('LanternFish') + eyes((.15, 1.0, 1))
              + pictures('Desert_Lantern', (-1.95, 1.3, 1.2)) + [pictures('Seabed_Darkness', (0, 0, 1))[0] | {'l': 25}]),
    # Ghosts go through walls: in at one eye, out at the other, and there is the mouth.
    198: anew(108, path(GHOST, ' '.join(f'{mixed("RBGY", 8, 2.2, i)} {w}' for i, w in enumerate('ghost wisp ghost ghost wisp ghost ghost wisp ghost'.split())), start=23, rush=31), gun=(.4, -3.2),
              target=collect(ghost=6), speed=64, mapItems=shape('Ghost')),
    # A whale dives, and lifebelts lie on its flukes. The gun sees only the one that it swims beside, and nobody waits on the other side.
    199: anew(109, *(path(fluke, ' ring '.join(mixed('RBGYP', 9, 2.4, part + first) for part in range(8)), start=10) for first, fluke in ((0, FLUKE), (8, flip(FLUKE)))), gun=[(-2.0, -.9), (2.0, -.9)],
              target=collect(ring=11), speed=16, mapItems=shape('WhaleTail')),
    # Inky folds his arms, and the gun is in them. When he is hurt he calls for his friends: Thornback sends grass, the Dune King sand, Frostpaw ice, and Cinder lava.
    200: anew(110, *(path(arm, acts=friends(side), start=8, rush=12) for side, arm in enumerate((INKYS_ARM, flip(INKYS_ARM)))), gun=(0, -1.8), bosses=[boss('inky', (0, 2.5), 5, (1.7, 2.65), (-1.7, 2.65))], seconds=140, speed=14,
              mapItems=shape('Arms')),

    # Desert. The last sunny day, and the gun is the sun's face: white and yellow at noon, red in the evening, and fireworks in the night. Each rushes in when the one before it is gone.
    201: anew(21, path(SUNSET, ' rainbow '.join([mixed('YWO', 22, 2.7), mixed('ORY', 22, 2.3), *(f'{mixed("BPR", 6, 2.3, i)} {w}' for i, w in enumerate('rocket thunder colours bomb rocket'.split()))]), start=16, rush=19), gun=[(0, -2.95), (0, .4)], extraPropInfos=tokens('color'), speed=42, mapItems=shape('Sun')),
    # A mirage: what stands on the horizon stands in the lake below it, too. Who is thirsty wants blue drops, and there everything looks blue.
    202: anew(22, *(path(pyramids, mixed('OBWP', 80, 2), start=9, rush=12) for pyramids in (PYRAMIDS, [(x, -.7 - y) for x, y in PYRAMIDS])), gun=(0, -.35), target=collect(B=45), speed=23,
              mapItems=shape('Pyramids') + shape('Mirage')),
    # Under the moon crystals shine, each to both sides, and fairies dance between them: who wakes one is rid of a crystal. What has come
    # round its tip is seen from below.
    203: anew(23, path(CRESCENT[::-1], ' '.join(f'crystal:{c} {mixed("RBWP", 6, 2.1, i)} {f} fairy:{f} {mixed("RBWP", 4, 2.1, i + 20)}' for i, (c, f) in enumerate(zip(['RB', 'WP', 'BR', 'PW', 'RB', 'PR', 'BW', 'WR', 'PB', 'RP'], 'WRPBWBRPWB'))), start=21, rush=27), gun=[(1.05, .8), (.2, -3.1)],
              target=collect(crystal=8), extraPropInfos=tokens('thunder', 'slow'), speed=48, mapItems=shape('Moon')),
    # A piggy bank: 45 shots. Small change lies about everywhere, and now and then a bomb beside all that somebody has saved.
    204: anew(24, path(PIGGY_BANK, ' '.join(f'{mixed("RBYO", 6, 2.2, i)} coin {domino(colors)} coin3 bomb coin3' for i, colors in enumerate(['RBY', 'OYR', 'BOY', 'YRO', 'ROB', 'OBR'])), start=18, rush=24), target=treasure(), shots=45, endless=True, speed=64, mapItems=shape('PiggyBank') + eyes((-.75, 1.2, .85))),
    # Day and night take turns in one circle, and the gun hops between their eyes.
    205: anew(25, *(path(half_a_day(way), mixed(colors, 46, 1.7), start=11) for way, colors in ((1, 'OYW'), (-1, 'BPR'))), gun=[(.4, 1.35), (-.4, -1.95)], extraPropInfos=tokens('stop'), speed=13,
              mapItems=shape('DayAndNight')),
    # The gun is the eye in a hand that brings luck. Two colours are in its fingers, and shots are counted.
    206: anew(26, path(HAND, mixed('RBGYO', 120, 1.8), start=43), gun=(0, -.4), target=collect(R=26, O=26), shots=72, speed=64, mapItems=shape('Hand')),
    # Hold out beside a cactus: first its thorns are of stone, then it is in blossom, and at last it bears fruit that bursts.
    207: anew(27, path(CACTUS, acts=(' S '.join(mixed('RBGP', 8, 2.4, i) for i in range(4)), ' colours '.join(mixed('RBGP', 11, 2.3, i) for i in range(2)), ' bomb '.join(mixed('RBGPYO', 14, 1.3, i) for i in range(5))),
                       start=22, rush=41), gun=[(0, -3), (-1.5, 2.75)], target=survive(60), extraPropInfos=tokens('stop', 'bomb'), speed=80, creeps=.35, mapItems=shape('Cactus')),
    # A ribbon around an obelisk: what one sees coming on one side comes back on the other one. Stones part it, and what is behind them waits.
    208: anew(28, path(OBELISK, ' S '.join([*(mixed('RBGY', 11, 2.1, part) for part in range(4)), mixed('RBY', 14, 4)]), start=12, rush=20), gun=[(-2.15, -1.2), (2.15, -1.2)], extraPropInfos=tokens('arrows'), gunStartAngle=15, speed=30, cameraScale=1.1, mapItems=shape('Obelisk')),
    # A sandstorm blows the gun to and fro, and shots are counted. Its tokens blow the chain back.
    209: anew(29, path(TORNADO, ' '.join(f'sand2 {mixed("RBGPO"[:3 + i // 3], 9, 2, i)}' for i in range(9)), start=20), gun=LEFT_AND_RIGHT, slides=True, target=collect(sand=10),
              extraPropInfos=tokens('back'), shots=60, speed=44, mapItems=shape('Tornado')),
    # A duel: the Dune King has walled himself in with the gun. Nothing stands between them, but each shot at him lets the wall grow.
    210: anew(30, path(PRISON, acts=rising('YRBGP'), start=12, rush=22), gun=(0, -.9), bosses=[boss('duneking', (0, 1.2), 13, (0, -3.05))], seconds=120, speed=27,
              mapItems=shape('Wall')),

    # Lava. A dragon hatches between the shells of its egg, and all whom one has met on the way have come to see it.
    211: anew(111, path(EGGSHELLS, ' '.join(f'{mixed("RBGY", 5, 2.2, i) if i < 12 else mixed("RBY", 7, 4, i)} {w}' for i, w in enumerate('cloud rocket bubble2 shell thunder ghost crystal:RB grass2 octopus barrel crust diamond:G bomb colours boomerang'.split())), start=18, rush=35), gun=(0, 0),
              speed=48, mapItems=shape('Eggshells')),
    # Casks on an anvil: hit them twice. The gun is the hammer that comes down from above, or the bellows below.
    212: anew(112, path(ANVIL, ' '.join(f'{w} {mixed("RBGY", 9, 2, i)}' for i, w in enumerate('cask thunder barrel cask bomb barrel barrel thunder cask barrel'.split())), start=14, rush=21),
              gun=[(0, 3.95), (0, -3.2)], target=collect(barrel=6), extraPropInfos=tokens('bomb'), speed=52, cameraScale=1.15, mapItems=shape('Anvil')),
    # A ram is chained by its horns of fire: the gun hops around its head.
    213: anew(113, *(path(horn, ' '.join(f'{c}2+chain {mixed("RBGY", 8, 2.1, part)}' for part, c in enumerate(colors)) + f' {mixed("RBG", 8, 4)}', start=10)
                     for horn, colors in zip([RAM_HORN, flip(RAM_HORN)], ['RBY', 'GYR'])),
              gun=[(-1.7, -.9), (1.7, -.9)], extraPropInfos=tokens('bomb'), speed=13, mapItems=shape('Ram') + eyes((-.87, .02, .8), (.87, .02, .8))),
    # The gun is the flame of a candle, and the wax climbs. What is wanted lies at the bottom.
    214: anew(114, path(CANDLE, ' '.join(f'{mixed("RBY", 12, 2.3, i)} {mixed("PGR", 13, 2.1, i)}' for i in range(8)), start=24, rush=29), gun=(0, 2.0), target=collect(P=18, G=18), extraPropInfos=tokens('arrows', 'stop'), speed=48, mapItems=shape('Candle')),
    # The miner rides a roller coaster. Each hook fetches one coin, or lights the dynamite between them and brings all that lies around it.
    215: anew(115, path(ROLLER_COASTER, ' '.join(f'R2 {c}2 coin S2 P2 coin bomb coin {c}2 R3 coin S' for c in 'BP') + ' coin3 bomb coin4 B2' * 12, start=16), tunnels=(.22, .82), mines=60, speed=130, mapItems=shape('Coaster')),
    # Skewers on a grill, and the gun turns between them: what leaves the upper ones comes back on the lower ones. Tomatoes and peppers are wanted.
    216: anew(117, path(SKEWERS, mixed('RGYW', 60, 2.4) + ' ' + mixed('RRGGYWP', 150, 2.2), start=18), gun=(0, .45), target=collect(R=26, G=26), extraPropInfos=tokens('arrows'), speed=40, mapItems=shape('Grill')),
    # One long dragon winds through all that there is. The gun hides in his bends, and hops on before he comes.
    217: anew(118, path(LONG_DRAGON, tightening('RBGYP', 88), start=30), gun=[(.6, -1.95), (-.6, -.05), (.6, 2.35)], extraPropInfos=tokens('back'), speed=60, mapItems=shape('Dragon')),
    # Put out a fire: what is red and orange burns, and foam gets in the way. Each load has more pressure than the one before it.
    218: anew(119, path(EXTINGUISHER, mixed('RRO', 20, 2.5) + ' ' + ' '.join(f'{mixed("RROOWB", 11, 2.1, i)} {w}' for i, w in enumerate(['wisp', 'bomb', 'wisp', 'rocket'] * 4)), start=20, rush=24), gun=(-.75, .5), target=collect(R=40, O=40), extraPropInfos=tokens('back'), speed=64, mapItems=shape('Extinguisher')),
    # Hold the cup for a minute, against all that you have met: both chains want in by its handles. One place sees the cup, the other one its foot.
    219: anew(116, *(path(half, '', {5: 90, 8: 50, 9: 40, 10: 40, 11: 50}, start=9) for half in (TROPHY, flip(TROPHY))), gun=[(0, 2.0), (0, -2.9)], target=survive(60),
              extraPropInfos=tokens('stop', 'arrows', 'thunder'), speed=21, creeps=.45, mapItems=shape('Trophy')),
    # The finale, in three acts: embers; then colours that change; at last fireworks in a storm. Cinder bars the way to Jinx nearly as long as that, and the ring laughs when he has gone.
    220: anew(120, *(path(half, acts=(mixed('ROY', 24, 2.2, i), JUGGLING[i], FIREWORKS[i]), start=13, rush=21) for i, half in enumerate(JESTERS_CAP)), gun=[(-1.6, -3.6), (1.6, -3.6)], slides=True,
              bosses=[boss('joker', (0, 1.6), 13), boss('cinder', (0, -1.75), 9, (-.8, -1.75), (.8, -1.75))], seconds=160, extraPropInfos=tokens('bomb', 'thunder'), speed=10, mapItems=shape('CircusRing') + pictures('Lava_Cap', (0, 1.5, 2)) + pictures('Lava_Bell', (-2.57, 1.05, .6), (2.57, 1.05, .6))),
}
