"""Levels 181 to 220: snow, the seabed, the desert and the fair. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.

HALF_A_HEART = [(-.64, 1.75), *half_circle((-.64, 2.35), (-2.22, 2.35)), (-2.12, 1.6), (-1.7, .8), (-1.2, 0), (-.7, -.8), (-.3, -1.45), (-.09, -1.95)]


# Around a left foot, and on to the right one.
FOOTPRINTS = [(-.5, -.5), (-.42, .3), (-.25, 1.2), (-.05, 2.1), (-.2, 3.0), (-.95, 3.55), (-1.95, 3.4), (-2.65, 2.7), (-2.75, 1.8), (-2.5, .9), (-2.35, 0), (-2.45, -.9), (-2.6, -1.8), (-2.4, -2.7), (-1.75, -3.35), (-.85, -3.5), (0, -3.2),
              (.42, -2.5), (.45, -1.7), (.35, -.8), (.2, .1), (.5, .95), (1.3, 1.35), (2.2, 1.15), (2.75, .4), (2.75, -.5), (2.5, -1.4), (2.4, -2.2), (2.1, -2.85), (1.55, -3.0)]

FOX = rounded([(-.75, -3.2), (-2.25, -1.2, .7), (-2.0, .6, .6), (-2.05, 3.9, .46), (-.6, 1.45, .5), (.6, 1.45, .5), (2.05, 3.9, .46), (2.0, .6, .6), (2.25, -1.2, .7), (.85, -3.0)], .42)
# Up one cheek and over its ear; then from the chin up the other one.
FOX_TRAIL = [evenly(line(nodes_of(FOX)), .1)[piece] for piece in (slice(0, 80, 2), slice(None, 107, -2))]
# A lid with a gap below it; the gun is the lock.
TREASURE_CHEST = rounded([(1.3, .97), (-2.15, .97, .36), (-2.15, 3.3, 1.5), (2.15, 3.3, 1.5), (2.15, -3.1, .4), (-2.15, -3.1, .4), (-2.15, -.2, .4), (-.1, -.2)], .4)
# Down, up and down again, with room for the gun between.
SEA_SNAKE = columns([-2.08, 0, 2.08], 3.2, -3.3)
# Two swim to the right, and the one between them to the left.
GALLERY = [[(way * x, y) for x in (-2.15, -1.1, 0, 1.0, 1.85)] for y, way in ((3.1, 1), (.95, -1), (-1.2, 1))]

# Down, up, and back on the inside.
MAGNET = [(-2.25, 2.95), (-2.25, 2.2), (-2.25, 1.4), (-2.25, .4), *half_circle((-2.25, -.6), (2.25, -.6)), (2.25, .4), (2.25, 1.4), (2.25, 2.0), *half_circle((2.25, 2.6), (1.57, 2.6)), (1.57, 2.0), (1.57, 1.4),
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
# What a whale sings: the first colour of each note is the one that brings down the others.
MELODY = 'RBG BYR YGBR GRYBG BRGYBRG RYBGRYBGRY'.split()
# A jester's cap in two halves: over a horn, around its tip, and down to a band of two rows. Each half ends at the other's side.
HORN = [(-.66, 3.2), (-1.15, 3.68), (-1.85, 3.95), (-2.5, 3.7), (-2.9, 3.0), (-2.95, 2.3), *half_circle((-2.95, 1.85), (-2.2, 1.85)), (-2.2, 2.1), *half_circle((-2.2, 2.35), (-1.35, 2.35), -1)]
JESTERS_CAP = [HORN + rounded([(-1.35, 1.8), (-1.35, .38), (2.5, .38), (2.5, -.5)], .5), flip(HORN) + rounded([(1.35, 1.8), (1.35, -.3), (-2.5, -.3), (-2.5, -1.0)], .5)]
JUGGLING = [' '.join(f'{mixed("PGW", 7, 3.3, part + 9 * side)} {w}' for part, w in enumerate('rainbow bomb rainbow bomb'.split())) for side in (0, 1)]
EMBERS = [' bomb '.join(mixed('ROY', 10, 3.3, part + 9 * side) for part in range(4)) for side in (0, 1)]
# When only one boss is left, three storms of balls come, and the last two have all colours.
FIREWORKS = [[' '.join(f'{mixed(colors, count, run, i + seed + 9 * side)} {w}' for i, w in enumerate(things.split())) for colors, count, run, seed, things in (
    ('RYGP', 7, 2.6, 40, 'bomb rocket thunder bomb rocket thunder'), ('RYGPBO', 7, 1.8, 70, 'bomb bomb thunder bomb rocket bomb'), ('RYGPBO', 8, 1.6, 90, 'bomb bomb thunder bomb rocket bomb'))] for side in (0, 1)]

# One pack runs before the sledge; the other one comes out of the wood behind it.
PACKS = rounded([(2.1, 3.2), (-2.15, 3.2), (-2.15, 2.05), (1.75, 2.05)], .5), rounded([(-2.1, -3.45), (2.15, -3.45), (2.15, -2.2), (-1.75, -2.2)], .5)
SWAN = [(-2.15, 2.0), (-1.9, 2.8), (-1.3, 3.1), (-.75, 2.6), (-.9, 1.8), (-1.5, 1.0), (-2.1, .1), (-2.1, -1.0), (-1.4, -1.75), (-.2, -1.9), (1.1, -1.6), (1.95, -.9), (2.25, 0), (1.95, .7), (1.3,
        .85), (.7, .5), (0, .1), (-.8, -.4)]
# A cone, row by row, with one big scoop.
CORNET = [(-1.95, 1.75), (-2.0, 2.45), (-1.45, 3.1), (-.6, 3.38), (.6, 3.38), (1.45, 3.1), (2.0, 2.45)] + rounded([(1.95, 2.0), (1.9, .72), (-1.7, .72), (-1.7, .02), (.4, .02), (.4, -.68), (-1, -.68), (-1, -1.38), (.12, -1.38), (.12, -2.1)], .35)


ANGLER = rounded([(-2.0, 2.35), (-1.9, 3.35, .6), (-.7, 3.35, .8), (-.4, 1.9, .5), (.35, 1.75, .7), (1.2, .5, .45), (1.75, 1.37, .45), (2.28, 1.0, .45), (2.28, -1.1, .45),
    (1.75, -1.47, .45), (1.2, -.6, .45), (.35, -1.9, .8), (-2.15, -1.9, .8), (-2.15, -.3, .34), (-1.45, -.3, .34), (-1.45, .45)], .4)
# Over its head into one eye, and from the other one along its hem into the mouth.
GHOST = [[(-1.95, -1.2), (-1.95, -.3), (-1.95, .7), *around((0, 1.5), 1.95, 1.95, 170, 10, 8), *rounded([(1.95, 1.5), (1.95, .4, .5), (.78, .4, .5), (.78, 1.5)])],
         rounded([(-.75, 1.5), (-.75, -1.9, .34), (-.05, -1.9, .34), (-.05, -1.2, .34), (.65, -1.2, .34), (.65, -1.9, .34), (1.95, -1.9, .5), (1.95, -.28, .45), (.7, -.28)])]
# One fluke: from the notch out to its tip, and in again to where the tail begins.
FLUKE = rounded([(-.62, 2.15), (-1.5, 2.9, .5), (-2.95, 3.55, .45), (-2.75, 1.7, .7), (-.5, .5, 1.0), (-.62, -1.2, .6), (-1.15, -2.2)], .45)
# Around one plate, around the other one, and off the table between the two guns, so that one row at most lies before each plate.
TWO_PLATES = [*around((-1.62, 1.95), 1.4, 1.45, 80, 305, 9), *around((1.62, 1.95), 1.4, 1.45, 145, -90, 9),
              *rounded([(.9, .4), (.2, -.1, .7), (.2, -3.3)], .6)]
# Half of it is still over the horizon.
SUNSET = rounded([(-2.15, -.55), (-1.45, .3), (-2.25, 1.5), (-1.1, 1.75), (-1.15, 3.25), (0, 2.3), (1.15, 3.25), (1.1, 1.75), (2.25, 1.5), (1.45, .3), (2.25, -.55), (2.1, -1.55),
    (-1.1, -1.55)], .36)
PYRAMIDS = rounded([(-2.1, 1.4), (-1.2, 3.3), (-.1, 1.75), (1.0, 3.3), (2.25, .75, .45), (-.65, .75)], .36)
# It unrolls from its middle, and each turn is longer than the one before.
SCARABS_BALL = [*spiral((.25, .8), (2.03, 2.03), (.3, .3), 2.4, start=175, square=1)[::-1], (-1.85, .2), (-1.9, -.5), (-1.9, -1.2)]
# Both of its arms are up.
CACTUS = rounded([(-2.2, -1.85), (-1.03, -1.85, .4), (-1.03, -.8, .36), (-2.62, -.8, .5), (-2.62, 2.1, .36), (-1.88, 2.1, .36), (-1.88, .05, .36), (-1.03, .05, .36), (-1.03, 3.65, .95), (1.03, 3.65, .95),
    (1.03, .05, .36), (1.88, .05, .36), (1.88, 2.1, .36), (2.62, 2.1, .36), (2.62, -.8, .5), (1.03, -.8, .36), (1.03, -1.85, .4), (1.95, -1.85)], .36)


# A circle of day and night, each with half of it and half of the other's, and a mouth on each side of the middle.
def half_a_day(way):
    outer = [(-2.25 * math.sin(a), 3.1 * math.cos(a)) for a in map(math.radians, range(64, 181, 13))]
    inner = [(1.15 * math.sin(a), -1.55 - 1.55 * math.cos(a)) for a in map(math.radians, range(18, 141, 24))]
    return [(way * x, way * y - .3) for x, y in outer + inner]


# It has two thumbs, and brings luck.
HAND = rounded([(1.0, -2.3), (2.0, -1.7, .8), (3.03, -.4, .8), (3.03, 1.3, .33), (2.37, 1.3, .33), (2.37, .2, .33), (1.7, .2, .33), (1.7, 3.4, .35), (1.02, 3.4, .35), (1.02, 1.7, .33),
    (.36, 1.7, .33), (.36, 4.0, .36), (-.36, 4.0, .36), (-.36, 1.7, .33), (-1.02, 1.7, .33), (-1.02, 3.4, .35), (-1.7, 3.4, .35), (-1.7, .2, .33), (-2.37, .2, .33), (-2.37, 1.3, .33),
    (-3.03, 1.3, .33), (-3.03, -.4, .8), (-2.0, -2.3, .8), (-.4, -2.3)], .4)
# Two reels run down, the one between them up.
REELS = [[(x, y + way * i) for i in range(count)] for x, y, way, count in ((-.9, 3.2, -1, 7), (0, -3.75, .87, 8), (.9, 3.2, -1, 7))]
# From one side to the other, over its tip, and back.
OBELISK = rounded([(-1.1, -3.5), (-1.1, -1.2, .8), (1.05, .75, .8), (1.05, 2.2, .5), (0, 3.6, .6), (-1.05, 2.2, .5), (-1.05, .75, .8), (1.1, -1.2, .8), (1.1, -3.3)], .5)
# So near that there is hardly room for it.
MELONS = rows([1.88, 1.15, .42, -.45], side=[1.2, 1.15, 1.15, 1.1, .75])
# One above, two below.
MUMMIES = (0, 2.1), (-1.15, -.55), (1.15, -.55)
TOMB = rounded([(-.95, -1.95), (-2.5, -1.95), (-2.5, .78), (-1.4, .78), (-1.4, 3.45), (1.4, 3.45), (1.4, .78), (2.5, .78), (2.5, -1.95), (1.15, -1.95)], .4)
# The lamps of a big wheel run once around its rim and in to the hub. The gun rides around it in a gondola, from below on.
def lamps_of_wheel():
    def gently(part):
        part = min(1, max(0, part))
        return part * part * (3 - 2 * part)
    result = []
    for turn in range(0, 501, 20):
        a, inwards, curl = math.radians(150 + turn), .67 * gently((turn - 215) / 110), gently((turn - 405) / 95)
        result.append(((1.77 - inwards) * (1 - .62 * curl) * math.cos(a), .15 + (2.34 - inwards) * (1 - .68 * curl) * math.sin(a)))
    return result


GONDOLA = around((0, .15), 2.88, 3.58, -105, 225, 11)
# Three storeys, each one card wider.
CARDS = rounded([(-.8, 1.95), (0, 3.3), (.8, 1.95), (2.2, 1.75), (1.55, -.1), (.78, 1.25), (0, -.1), (-.78, 1.25), (-1.55, -.1), (-2.46, -.2), (-2.46, -2.25, .33), (-1.81, -2.25, .33), (-1.4, -.75), (-.6, -2.15), (.05, -.75), (.78, -2.15), (1.5, -.75), (2.2, -2.1)], .35)
# From inside its curl to the forehead.
RAM_HORN = [(-1.25, 1.6), (-1.32, 1.0), (-1.77, .8), (-2.17, 1.3), (-2.2, 2.1), (-1.9, 2.95), (-1.25, 3.35), (-.65, 3.05), (-.38, 2.3), (-.34, 1.4), (-.36, .4), (-.36, -.5), (-.3, -1.3),
    (-.09, -1.75)]
SLANT = 35  # of a candle that turns in the air, in degrees


def slanted(points):
    """Turned with the clock around the middle of the screen."""
    a = math.radians(SLANT)
    return [(x * math.cos(a) + y * math.sin(a), y * math.cos(a) - x * math.sin(a)) for x, y in points]


CANDLE = slanted(rounded([(-1.75, -1.8), (1.65, -1.8), (1.65, -1.03), (-1.65, -1.03), (-1.65, -.26), (1.65, -.26), (1.65, .51), (-1.65, .51), (-1.65, 1.36), (.72, 1.36)], .38))
ROLLER_COASTER = [(-2.1, .9), (-2.0, 2.0), (-1.45, 3.05), (-.8, 2.75), (-.35, 1.8), (.1, 1.05), (.75, .78), (1.5, .95), (2.0, 1.6), (1.95, 2.45), (1.4, 2.95), (.75, 2.75), (.5, 2.05),
    (.75, 1.3), (1.35, .75), (1.95, .25), (2.1, -.4), (1.7, -.95), (1.0, -.75), (.35, -.3), (-.35, -.75), (-1.05, -1.2), (-1.7, -.75)]
# Two above and two below: the outer ones come first.
SPOTLIGHTS = [[(x * way, y) for x in (-2.05, -1.0, 0, 1.0, end)] for y, way, end in ((3.2, 1, 2.05), (-2.3, -1, 2.05), (2.1, 1, 2.05), (-1.2, -1, 1.6))]
# It leaps: down, up, down and up again, so wide that the gun finds room in each of its bends, and so long that one sees it from afar.
LONG_DRAGON = columns([-3.06, -1.02, 1.02, 3.06], 3.3, -3.0)[:-2] + [(3.0, 1.9), (2.6, 2.7)]
# Around it, and through its hose.
EXTINGUISHER = rounded([(-.15, -1.75), (2.05, -1.75, .5), (2.05, 1.9, .8), (.95, 2.2, .4), (.95, 3.35, .45), (-2.05, 3.35, 1.3), (-2.05, -.75)], .4)
# Its left half: around a handle, over the rim and down the cup to one end of the foot.
TROPHY = rounded([(-2.15, .85), (-3.1, 1.1, .5), (-3.1, 3.1, .5), (-1.5, 3.1, .42), (-1.5, 1.0, .6), (-.36, .2, .4), (-.36, -.95, .45), (-1.75, -1.45)], .45)

# ---- Levels

LEVELS = {
    # Snow. Somebody has drawn a heart on a frosted pane. Between its stripes is what lets ten fall at once.
    181: anew(91, *(path(half, ' '.join(f'W2 {stripe}2 {c}2 {stripe}2 W2{" barrel" * (i in (1, 3, 5, 7))}' for i, c in enumerate(colors)), start=10, rush=10)
                    for half, stripe, colors in ((HALF_A_HEART, 'R', 'GBGGBGBGGBGB'), (flip(HALF_A_HEART), 'G', 'RBRRBRBRRBRB'))), gun=(0, .2), gunStartAngle=126, towerBallInfos=given('GR'), speed=21,
              mapItems=shape('Window')),
    # Wolves run before the sledge: hold out until it is home. Eyes shine in the wood behind it, and then they come from there, too, with snow on their fur.
    182: anew(92, path(PACKS[0], f'{mixed("RBG", 24, 2.6)} {mixed("RBGY", 20, 2)} {mixed("RBGYP", 100, 1.35)}', start=8, rush=11), path(PACKS[1], f'{mixed("RBG", 18, 2.6)} ' + ' '.join(f'{c}2+snow {mixed("RBGY", 10, 1.35, part)}' for part, c in enumerate('RBGYRBGYRB')), start=4, rush=10), gun=(0, -.1), towerBallInfos=given('RB'), target=survive(66), extraPropInfos=tokens('back', 'arrows'), speed=37, creeps=.4,
              mapItems=[pictures(name, (x, y, size))[0] | {'l': 25 + i} for i, (name, x, y, size) in enumerate([('Snow_Pine', -2.45, -3.4, 1.0), ('Snow_Pine', -1.0, -2.78, .6), ('Snow_Pine', .4, -2.78, .6),
                  ('Eye', -1.09, -2.85, .28), ('Eye', -.91, -2.85, .28), ('Eye', .31, -2.85, .28), ('Eye', .49, -2.85, .28)])]),
    # Somebody big has been here, and the chain follows his steps: around the left foot, and on around the right one. In either of them the gun sees only that one. There he stands, and is quite small. His first step falls with one shot. Bombs lie in his last two, and one shot is enough there, too.
    183: anew(93, path(FOOTPRINTS, f'R2 {domino("YBRG")} ' + guarded(' '.join(f'{mixed("RBGY" if i < 2 else "RBGYP" if i < 5 else "RBG", 10, 2.1 if i < 2 else 2, i)} {c}2+ice' for i, c in enumerate('BYGRBRG')), 'chains', 5, spare=12) + f' {mixed("RB", 8, 2)} ' + (domino('BRG') + ' ' + domino('RGB')).replace(' ', ' bomb '), start=36, rush=46), gun=[(-1.45, 1.5), (1.5, -.8)], gunStartAngle=-94, towerBallInfos=given('YR'), speed=72, creeps=.5, cameraScale=1.2,
              mapItems=shape('Footprints') + pictures('Snow_Yeti', (1.5, 2.75, .85))),
    # The North Pole is a magnet: one shot takes its red arm, the next one its blue arm. Then it pulls at all that there is, at iron chains, too, and the gun between them is of iron itself.
    184: anew(94, path(MAGNET, painted(MAGNET, 33, ['RRBB']) + ' ' + mixed('RBG', 40, 2.4) + ' ' + mixed('RBGYP', 50, 1.7) + ' ' + guarded(mixed('RBRBGYP', 170, 1.7), 'chains', 5), start=33, rush=45), gun=[(0, -.5), (0, 2.2)], slides=True, gunStartAngle=185, towerBallInfos=given('RBRB'), target=collect(R=80, B=80), speed=90, shots=98, creeps=.5,
              bare=[(0, 3.6, 1.3), (-2, 3.6, 1), (2, 3.6, 1)], mapItems=shape('Magnet')),
    # A fox shakes off who follows him: he dives into the snow behind one ear, and comes up below his chin, behind who still looks up. The gun is his nose, and sniffs to and fro. At the end of his trail a hunter has laid powder.
    185: anew(95, path(FOX_TRAIL, f'{mixed("RBG", 15, 2.4)} G2 crystal:GR R2 B2+ice R2 crystal:RB B2 {mixed("RBGY", 15, 2)} G2+ice Y2 crystal:YG G2 {guarded(mixed("RBGYO", 15, 1.8), "chains", 5)} R2+ice {guarded(mixed("RBGY", 20, 1.7), "chains", 5)}' + ' ' + ' bomb '.join(['R2', 'B2'] * 4) + ' R3', start=14, rush=23), gun=[(-.75, -.95), (.75, -.95)], slides=True, gunStartAngle=195, speed=48, mapItems=shape('Fox') + eyes((-1.0, .6, 1.1), (1.0, .6, 1.1))),
    # An ugly duckling: first it wears what nobody wants, then it changes, and at last it is a white swan.
    186: anew(96, path(SWAN, acts=(' W3 '.join(f'{mixed("BGP", 6, 2.2, i)} {c}2+chain' for i, c in enumerate('GPB')), guarded(in_turns('BGPW', 4, 8, (2, 2, 2), 'rainbow'), 'chains', 4), ' '.join(f'{domino(c)} W2 {guarded(mixed("BGP", 12, 1.15), "chains", 4)}' for c in ('WBW', 'WPW', 'WGW'))), start=20, rush=16), gun=(.8, 2.2), target=collect(W=68), speed=84,
              mapItems=shape('Swan') + eyes((-1.4, 2.35, .75))),
    # A snowstorm blows around an igloo, and the gun looks out of its door: it is calm, then it freezes, and then the blizzard comes, with ice in it. A player who has swept all balls away has won.
    187: anew(97, path(IGLOO, f'{mixed("RBGY", 22, 2.6)} ' + ' '.join(f'{c}3+ice {mixed("RBGY", 6, 2.2, i)}' for i, c in enumerate('BRGY')) + f' {guarded(mixed("RBGYP", 56, 2), "ice", 3)}' + ' R3 B3+ice R3 B3 R3', start=18, rush=22), gun=(0, -2.4), gunStartAngle=70, towerBallInfos=given('R'), extraPropInfos=tokens('thunder'), speed=78, shots=90,
               mapItems=shape('Igloo') + pictures('Snow_Block', *((x, y, 1) for y, row in ((1.78, (-.33, .33)), (1.38, (-.66, 0, .66)), (.98, (-1.0, -.33, .33, 1.0)), (.55, (-1.5,)), (.15, (-1.5,))) for x in row))),
    # A shooting gallery at the Christmas market: stars swim past faster than anywhere else, and who misses them loses nothing but a shot. Some have a fairy on top: she flies off and fetches another one. Shells swim among them, too.
    188: anew(98, *(path(row, ' '.join(f'{mixed(colors, 5, 1.8, i)} {"Y fairy:Y" if i % 4 == 2 else "shell Y2" if i in (4, 8) else "Y2"}' for i in range(40)), start=6) for row, colors in zip(GALLERY, ('RB', 'BG', 'GR'))), gun=[(0, -.13), (0, 2.02)], target=collect(Y=46), shots=64, endless=True, speed=80,
              mapItems=shape('Stall')),
    # A cable car rides between two slopes, and there is a sign: don't shoot! A player who has cleared the upper slope sets off an avalanche, and what it has swept along sticks in its snow, stones, sand and bushes, too.
    189: anew(100, path(TWO_SLOPES, f'{mixed("RBG", 15, 2.8)} ' + ' '.join(f'W{3 + i % 4} {c}2{(" sand", " grass", " sand", " S", " grass")[i % 5]}' for i, c in enumerate('RBGRBRGBRGBRBG')) + ' W4', start=15, rush=24), gun=[(-1.3, -2.4), (1.3, .95)], slides=True, speed=66, creeps=.5,
               mapItems=shape('Slopes') + pictures('Snow_Mast', (-1.3, -2.9, .9), (1.3, .45, .9))),

    # Whisk is the scoop of a cornet. The gun nibbles at it from both sides. Below the first layer it is filled with bombs, and below the second one with rockets.
    190: anew(99, path(CORNET, acts=rising('BRWPG', between=['', 'bomb', 'rocket', 'rocket'], seed=5, runs=(3, 3, 2.6, 1.9)), start=10, rush=28), gun=[(-1.95, -1.6), (1.95, -1.6)], bosses=[boss('chef', (-.65, 2.05), 17, (.7, 2.05))], seconds=180, extraPropInfos=tokens('thunder', 'bomb'),
              speed=57, bare=[(1.15, 0, .8)], mapItems=pictures('Snow_Cornet', (0, -1, 2))),

    # A whale sings, ever louder, and the gun knows the tune: the first note brings down ten, and the last one all that there is.
    191: anew(101, path(TREBLE_CLEF, ' '.join((dripping if i == 2 else domino)(note) for i, note in enumerate(MELODY)), start=29, rush=42), towerBallInfos=given(''.join(note[0] for note in MELODY)), gun=[(2.0, -2.75), (2.0, 1.7)], gunStartAngle=112, speed=66,
              mapItems=shape('Staff') + pictures('Seabed_Whale', (-1.6, 2.6, .8))),
    # A manta ray has taken the gun out of its submarine for a ride: hold out, and glide from wing to wing. It swims calmly, then it races, and at last it leaps for joy, among octopuses that the player had better not hit.
    192: anew(102, path(MANTA, acts=(mixed('RBGY', 24, 2.5), mixed('RBGY', 66, 2.2), ' '.join(f'{mixed("RBGYPO", 13, 1.4, i)} {w}' for i, w in enumerate(['boomerang', 'octopus', 'thunder', 'octopus', 'bomb']))), start=7, rush=22), gun=[(-.95, .45), (.95, .45)], slides=True, target=survive(90),
              extraPropInfos=tokens('back', 'thunder'), speed=77, creeps=.75, cameraScale=1.15, mapItems=shape('Manta') + eyes((-.55, 1.8, .8), (.55, 1.8, .8)) + pictures('Seabed_Submarine', (-1.2, -2.6, 1))),
    # The gun has few balls left, and powder kegs roll through the dark hold of a wreck, and show themselves at its portholes: wait for one, hit it, and all that lies around it in the dark blows up, too.
    193: anew(103, path(rows([3.2, 1.6, .45, -1.2], side=[2.1, 1.8, 1.75, 1.8, 1.4]), ' '.join(f'{mixed("RBGY", 7, 2.4, i)} bomb' for i in range(28)), start=24, rush=32), gun=(0, -3.1),
              target=collect(bomb=23), shots=64, speed=62, mapItems=[pictures('Seabed_Hold', (0, .95, 1))[0] | {'l': -13}, pictures('Seabed_Wreck', (0, .95, 1))[0] | {'l': 25}]),
    # A treasure map: its trail winds around the gun to the X. The gold grows with each bend, and at last there is powder to blow up the chest. 45 shots.
    194: anew(104, path(TRAIL, ' '.join(f'{mixed("RBYG", 10, 2.4, i)} coin{1 + i // 10}{" bomb coin" if i > 8 else ""}' for i in range(15)), start=26), gun=(0, .35), target=treasure(), shots=45, endless=True, speed=64, cameraScale=1.2,
              mapItems=shape('Map')),
    # A chest of jewels, and no two of one colour lie side by side at its top. But the great ones take away all that have the colour of the ball that hits them: two good shots, and only one colour is left. Farther down there are more pairs, fewer great ones, and crystals of two colours, and the chain hardly slows down before its mouth: a summit. At the bottom of the chest the pairs become rare again. The last two great jewels are worth all that is left.
    195: anew(105, path(TREASURE_CHEST, ' '.join(f'{" ".join(("RBG" * 4 if i < 1 else "RBYG" * 4)[i % 3:][:10]) if i < 4 else mixed("RBYG" if i < 8 else "RBYGPO", 10, 2.1 - .03 * i - .3 * (i > 8), i)} {w}' for i, w in enumerate(['colours', 'colours', 'colours2', '', 'colours2', '', 'R2 crystal:RB B2', '', 'colours2', '', 'Y2 crystal:YG G2', '', 'colours2'])) + ' R B R B colours R B R B colours R B R B', start=31, rush=37), gun=[(0, 2.13), (-.3, -1.65)], gunStartAngle=164, towerBallInfos=given('RBGY'), speed=83, creeps=.55,
              mapItems=shape('Chest') + pictures('Seabed_Gold', (-1.15, -2.35, .75), (.9, -2.4, .8))),
    # A banded sea snake has two colours, and they lie in pairs. A hit on its neck takes off its head, and one far behind the neck takes off half of the snake. Towards its tail blue bands hold it together, and every third of them wears chains.
    196: anew(106, path(SEA_SNAKE, 'P2 W2 ' * 16 + 'P2 W2 B2 P2 W2 B2 P2 W2 B2+chains ' * 7 + 'P2 W2 B2 ' + 'P2 W2 ' * 4, start=26, rush=38), gun=[(-1.04, .6), (1.04, -.6)], gunStartAngle=-100, towerBallInfos=given('WP'), speed=90, creeps=.4, mapItems=shape('SeaSnake')),
    # In the dark of the deep there are two lights: that of a lantern fish, and the gun's, which it has swallowed. What rolls around its tail one has to remember, and seaweed hangs on some of that.
    197: anew(107, path(ANGLER, guarded(' '.join(f'{mixed("RBGY" if i < 2 else "RBGYP", 20, 2.1, i)} {w}' for i, w in enumerate(['colours', 'thunder'] * 2)), 'vines', 5, spare=24) + ' G2 B2 R2 thunder R2 B2 G2', start=20, rush=25), gun=(-.35, -.3), speed=80, mapItems=shape('LanternFish') + eyes((.15, 1.0, 1))
              + pictures('Desert_Lantern', (-1.95, 1.3, 1.2)) + [pictures('Seabed_Darkness', (0, 0, 1))[0] | {'l': 25}]),
    # Ghosts go through walls: in at one eye, out at the other, and there is the mouth. The gun sits on its forehead, from where it sees all that comes over its head. Seaweed hangs on the balls of the later storms, and at last they have all colours.
    198: anew(108, path(GHOST, guarded(' '.join(f'{mixed("RBGY" if i < 5 else "RBGYP", 8, 2.2 if i < 5 else 1.9, i)} {w}' for i, w in enumerate('ghost wisp ghost ghost wisp ghost ghost ghost wisp'.split())) + f' {in_turns("RBGYPO", 8, 8, (2, 1, 2), "ghost")} ghost', 'vines', 3, spare=50), start=31, rush=31), gun=(0, 2.35), gunStartAngle=-12, towerBallInfos=given('G'),
              target=collect(ghost=13), speed=61, mapItems=shape('Ghost')),
    # A whale dives, and lifebelts lie on its flukes. The gun sees only the one that it swims beside, and nobody waits on the other side.
    199: anew(109, *(path(fluke, ' ring '.join(mixed('RBGY', 6, 2.8 if part < 5 else 2.6, part + first) + ' crust' * (part in (2, 8)) for part in range(13)), start=11) for first, fluke in ((0, FLUKE), (8, flip(FLUKE)))), gun=[(-1.7, -1.1), (1.7, -1.1)], gunStartAngle=106,
              target=collect(ring=10), speed=24, creeps=.35, mapItems=shape('WhaleTail')),
    # Tea at the bottom of the sea: Inky and Earl sit at their plates, and the chain runs around both. Inky blots it, and what Earl pinches turns red, which no other ball there is: collect them, and there is a gap to shoot through. When one boss is beaten, the other hops from plate to plate: the chain storms in around both, twice as fast, with bombs and rockets against the wall that it is.
    200: anew(110, path(TWO_PLATES, acts=(*rising('BYGPO', 40, runs=(3, 2.7, 2))[:2], ' '.join(f'{mixed("BYGPO"[:3 + i // 2], 9, 2.6 - .22 * i, i)} {w}' for i, w in enumerate('bomb rocket octopus bomb rocket octopus'.split()))), start=18, rush=22), gun=[(-1.6, -1.9), (2.0, -1.9)], gunStartAngle=50,
              bosses=[boss('inky', (-1.62, 1.95), 16, (1.62, 1.95)), boss('earl', (1.62, 1.95), 6, (-1.62, 1.95))], seconds=200, difficulty=1, speed=57, cameraScale=1.25, mapItems=shape('TwoPlates')),

    # Desert. The last sunny day, and the gun is the sun's face: white and yellow at noon, red in the evening, and fireworks in the night. Each rushes in when the one before it is gone.
    201: anew(21, path(SUNSET, ' rainbow '.join([*(' cloud '.join(mixed(colors, 7, 2.7, i) for i in range(3)) for colors in ('YWO', 'ORY')), *(f'{mixed("BPR", 6, 2.7, i)} {w}' for i, w in enumerate('rocket thunder colours bomb rocket'.split()))]), start=15, rush=23), gun=(0, -2.95), extraPropInfos=tokens('color'), speed=75, mapItems=shape('Sun')),
    # A mirage: what stands on the horizon stands in the lake below it, too, and the first shot brings down either. The thirsty player wants blue drops, and there everything looks blue. Later the green of the oasis climbs over them.
    202: anew(22, *(path(pyramids, f'{domino("PBO")} {mixed("OBP", 8, 2.2)} ' + ' '.join(f'{c}2+vine{"s" * (i == 3)} {mixed("OBPW", 9, 2, i)}' for i, c in enumerate('PBOBPB')), start=9, rush=13) for pyramids in (PYRAMIDS, [(x, -.7 - y) for x, y in PYRAMIDS])), gun=(0, -.35), gunStartAngle=108, towerBallInfos=given('PPBB'), target=collect(B=45), speed=36,
              mapItems=shape('Pyramids') + shape('Mirage')),
    # A scarab rolls its ball home, and it grows with each turn. Crystals are in it, and fairies: a player who wakes a fairy is rid of a crystal.
    203: anew(23, path(SCARABS_BALL, ' '.join(f'{mixed("RBWP"[:3 + (i > 1)], 7, 2.5, i)} {f} fairy:{f} {c[0]}2 crystal:{c} {c[1]}2' for i, (c, f) in enumerate(zip(['RB', 'WP', 'BR', 'PW', 'RB', 'PR', 'BW', 'WR', 'PB', 'RP'], 'WRPBWBRPWB'))), start=25, rush=28), gun=[(1.1, -2.7), (-1.8, 3.1)], towerBallInfos=given('RW'),
              target=collect(crystal=8), extraPropInfos=tokens('thunder', 'slow'), speed=72, shots=50, creeps=.35, mapItems=shape('Scarab')),
    # A slot machine: the jackpot runs up between two reels, where no shot gets. But their bombs do, as the first shot shows: wait until one is beside the gold.
    204: anew(24, *(path(reel, f'{lead} bomb {lead}2 ' + ' bomb '.join(mixed('RBYO', 7, 2.4, i) for i in range(first, first + 14)) if lead else 'coin R3 coin Y4 ' * 22, start=8 if lead else 9) for reel, lead, first in zip(REELS, ('B', '', 'Y'), (1, 0, 20))),
              gun=[(-2.2, .3), (2.2, .3)], gunStartAngle=10, towerBallInfos=given('BY'), target=treasure(), shots=58, endless=True, speed=36, cameraScale=1.16, mapItems=shape('SlotMachine')),
    # A stepped pyramid, cut open: three mummies stand in it, and one of them is the Dune King. After a hit the player has to find out where he plays dead now, and wakes the ghosts of the others.
    205: anew(25, path(TOMB, acts=rising('YRBGPO', between=['', '', 'ghost', 'ghost'], seed=5, runs=(3, 3, 2.4, 2)), start=18, rush=30), gun=[(-1.35, -3.3), (1.35, -3.3)], slides=True, bosses=[boss('duneking', MUMMIES[0], 18, *MUMMIES[1:])], seconds=130, speed=46, cameraScale=1.1,
              mapItems=shape('Tomb') + pictures('Desert_Mummy', *((x, y, .9) for x, y in MUMMIES))),
    # The gun is the eye in a hand that brings luck: at first all that is wanted lies in its palm. A player who has cleared the palm gets a high five, with every finger full, and chains on some.
    206: anew(26, path(HAND, mixed('RROOY', 26, 2.4) + ' ' + ' '.join(f'{guarded(mixed("RRBGYOOP", 9, 1.9, part), "chains", 4)} {c}2 diamond:{c}{" cask" * (part in (0, 2, 4, 6, 7))}' for part, c in enumerate('RO' * 9)), start=38, rush=58), gun=(0, -.4), target=collect(R=56, O=56), shots=96, speed=95, creeps=.5, mapItems=shape('Hand')),
    # "Hands up!" Somebody has been caught, and hold him for a minute: he is calm at first, then he draws his bombs. The gun stands before him, or takes him by the collar.
    207: anew(27, path(CACTUS, acts=(mixed('RBGP', 40, 2.5), in_turns('RBGP', 3, 11, (2, 3, 2), 'colours'), in_turns('RBGPYO', 5, 12, (2, 2, 3), 'bomb')),
                       start=20, rush=46), gun=(0, -3.2), gunStartAngle=110, towerBallInfos=given('R'), target=survive(60), extraPropInfos=tokens('stop', 'bomb'), speed=90, creeps=.87, cameraScale=1.12, mapItems=shape('Cactus') + eyes((-.33, 2.7, .85), (.33, 2.7, .85))),
    # Seven guards stand before a tomb, and one shot is enough for them. Then the army comes: what one sees on one side of the obelisk comes back on the other one. Seven guards have stayed until the end, behind a row of powder kegs.
    208: anew(28, path(OBELISK, f'R7 {mixed("RBGY", 40, 2.2)} bomb {mixed("RBGYO", 52, 1.5)} {" bomb ".join(["R2", "B2"] * 4)} bomb R7', start=7, rush=18), gun=[(-2.15, -1.2), (2.15, -1.2)], towerBallInfos=given('RBY'), extraPropInfos=tokens('arrows'), gunStartAngle=15, speed=90, creeps=.3, cameraScale=1.1, mapItems=shape('Obelisk')),
    # Somebody holds a magnifying glass over the desert: all is as big as melons, and nobody misses. But the way is short.
    209: anew(29, path(MELONS, ' '.join(f'sand {mixed("RBGY"[:3 + i // 4], 5 if i < 4 else 6, 2.8 if i < 4 else 3, i)}' for i in range(26)), start=13), gun=(0, -1.75), gunStartAngle=70, towerBallInfos=given('GB'), target=collect(sand=18), extraPropInfos=tokens('back'), speed=48, cameraScale=.62, bare=[(0, 0, 9)], mapItems=shape('Lens')),
    # Day and night take turns in one circle, and the gun hops between their eyes. White belongs to both, and so does the red between them: what the gun holds fits here or there, up to the end.
    210: anew(30, *(path(half_a_day(way), f'{mixed(colors, 25, 2)} {in_turns(colors + "R", 1, 40, [2], "")} colours R3 W3 R3', start=8, rush=11) for way, colors in ((1, 'OYW'), (-1, 'BPW'))), gun=[(.4, 1.35), (-.4, -1.95)], gunStartAngle=-40, towerBallInfos=given('WB'), extraPropInfos=tokens('stop'), speed=54,
              mapItems=shape('DayAndNight')),

    # The fair by night, and the gun rides on the big wheel, all the way around: it sees each side of the chain in turn, and what it has let pass comes by again. Here and there hangs a lamp that puts out a whole colour, and the last one clears the wheel.
    211: at_the_fair(111, path(lamps_of_wheel(), f'Y3 {domino("RYB")} {domino("BGR")} ' + ' '.join(f'{mixed("RBGY" if i < 5 else "RBGYP", 10, 2.6 if i < 4 else 1.9, i)} colours' for i in range(9)) + ' R B R B R B colours B R B R B', start=16, rush=18), gun=GONDOLA, slides=True, gunStartAngle=90, towerBallInfos=given('RB'), speed=30, cameraScale=1.3,
              mapItems=shape('BigWheel')),
    # On his conjurer's table Jinx has built a house of cards, and each storey leans on one ball: hit that, and all of it comes down. The last storey stands on powder.
    212: at_the_fair(112, path(CARDS, f'{" ".join(map(domino, ("RBYG", "BRGYRB", "GYBRGBYR")))} {mixed("RBGYP", 36, 2)} {domino("RBYGRB").replace(" ", " bomb ")}', start=22, rush=35), gun=(0, -3.3), gunStartAngle=93, towerBallInfos=given('RBGYR'), speed=87, cameraScale=1.1, mapItems=shape('Cards')),
    # A ram from the merry-go-round looks quite peaceful, with a few balls on its horns. A player who takes them away is butted: it lowers both horns at once, and the gun hops out of its way. In the end it is as peaceful as before.
    213: at_the_fair(113, *(path(horn, f'{balls} ' + ' '.join(f'{mixed("RBGY", 9, 2.6, part + 9 * side)} {c}2+chain{"s" * (part > 1)}' for part, c in enumerate(colors)) + f' {balls} {balls} {balls}', start=7, rush=11)
                     for side, (horn, balls, colors) in enumerate([(RAM_HORN, 'Y4 B3', 'RBYG'), (flip(RAM_HORN), 'B4 Y3', 'GYRB')])),
              gun=[(-1.8, -1.5), (1.8, -1.5)], gunStartAngle=34, towerBallInfos=given('YBBY'), extraPropInfos=tokens('bomb'), speed=29, mapItems=shape('Ram') + eyes((-.87, .02, .8), (.87, .02, .8))),
    # A juggler throws a candle as striped as a sugar stick. It burns at both ends, and the gun is the flame: one sees the wax rise, the other one where it runs over.
    214: at_the_fair(114, path(CANDLE, ' '.join(f'{mixed("RBYPG", 12, 2.5 - .15 * i, i)} {mixed("PGR", 9, 2.2 - .1 * i, i)}' for i in range(10)), start=21, rush=24), gun=slanted([(0, -3.05), (0, 2.7)]), gunStartAngle=90 - SLANT, target=collect(P=42, G=42), extraPropInfos=tokens('arrows', 'stop'), speed=72, bare=[(2.1, -.2, 1.2), (-2.1, .9, .9)], mapItems=[shape('Candle')[0] | {'a': {'x': 0, 'y': 0, 'z': -SLANT}}]),
    # The miner's roller coaster: trains of gold race by, and he who throws where one is hits where it was. Each wagon load has its dynamite, and a stone.
    215: at_the_fair(115, path(ROLLER_COASTER, 'P2 coin2 bomb coin P2 R3 S B3 ' * 7, start=12), tunnels=(.22, .82), mines=35, speed=180, mapItems=shape('Coaster')),
    # The dance floor of the fair, and the gun is its mirror ball. They dance from the upper lights to the lower ones, and up again. Then the light show begins, and three dancers here and there change their colours: shoot while they match. The last dance is in pairs, and one good shot ends it.
    216: at_the_fair(117, path(SPOTLIGHTS, f'{mixed("RBY", 19, 2.7)} ' + ' '.join(f'rainbow3 {mixed("RBYG", 5, 2.2, i)}{f" {c}+snow {c}" * (i < 5)}' for i, c in enumerate('RBYGRBYGR')) + ' ' + domino('YRBG'), start=22, rush=24), gun=(0, .45), gunStartAngle=-111, towerBallInfos=given('B'), speed=80, mapItems=shape('Disco')),
    # The longest dragon of all leads the parade: one has to stand far back to see him whole, and firecrackers hang on him. The gun hides in his bends, and hops on before he comes. Most of the firecrackers hang on his tail.
    217: at_the_fair(118, path(LONG_DRAGON, 'G2 R2 B2 Y5 B2 R2 G2 bomb ' + ' '.join(f'{mixed("RBGYP"[:(4, 5, 5)[i // 3]], 13, (2.4, 1.9, 1.6)[i // 3], i)} {w}' for i, w in enumerate('rocket thunder bomb rocket bomb thunder'.split(), 1)) + f' {mixed("RBGYPO", 50, 1.6)} {mixed("RBG", 15, 2.5)} {domino("RBGRBG").replace(" ", " bomb ")}', start=30, rush=42),
              gun=[(0, -.6), (2.04, .5), (-2.04, .5)], gunStartAngle=117, towerBallInfos=given('YR'), extraPropInfos=tokens('back'), speed=114, creeps=.4, cameraScale=1.3, mapItems=[pictures('Shape_Dragon', (0, 0, 1.5))[0] | {'l': -13}]),
    # The player leaps through burning hoops, with an extinguisher beside them. But there is fire in its hose, and it is soon empty: what pops beside a flame puts it out, and one good shot between two of them is worth two. Farther in, some have to go out twice.
    218: at_the_fair(119, path(EXTINGUISHER, ' '.join(f'{mixed("RYB" if i < 5 else "ROYB", 5, 2.4, i)} {"crust" if i > 9 and i % 3 == 0 else "lava"}' for i in range(24)), start=20, rush=23), gun=(-.75, .5), target=collect(lava=16), shots=46, extraPropInfos=tokens('stop', 'bomb'), speed=66, mapItems=shape('Extinguisher')),
    # The first prize of the fair: hold the cup for a minute, against all that you have met: both chains want in by its handles, and the nearer the end, the more they are. One place sees the cup, the other one its foot.
    219: at_the_fair(116, *(path(half, acts=(mixed('RBGY', 20, 2.5, i), f'{mixed("RBGY", 8, 2.1, i)} {a} {mixed("RBGY", 8, 2.1, i + 2)} {b}', mixed('RBGY', 60, 1.6, i)), start=12, rush=10) for i, (half, a, b) in enumerate([(TROPHY, 'rocket', 'ghost'), (flip(TROPHY), 'octopus', 'bomb')])), gun=[(0, 2.0), (0, -2.9)], gunStartAngle=10, target=survive(60),
              extraPropInfos=tokens('stop', 'arrows', 'thunder'), speed=24, creeps=.6, mapItems=shape('Trophy')),
    # The finale: embers; then colours that change. One chain comes out of the cap, the other one goes in, and passes before the stage at once: nobody hits him there for nothing. When Cinder has fallen, who barred the way, Jinx puts out the lights, jumps into the ring himself, and sends fireworks, in three storms.
    220: at_the_fair(120, *(path(half[::-1 if i else 1], acts=(EMBERS[i], JUGGLING[i], *FIREWORKS[i]), start=8, rush=22) for i, half in enumerate(JESTERS_CAP)), gun=[(-1.6, -3.6), (1.6, -3.6)], slides=True,
              bosses=[boss('joker', (0, 1.6), 21, (-.6, -1.75), (.6, -1.75)), boss('cinder', (0, -1.75), 5, (-.8, -1.75), (.8, -1.75))], seconds=210, difficulty=2, extraPropInfos=tokens('bomb', 'thunder'), speed=18, mapItems=shape('CircusRing') + pictures('Joker_Cap', (0, 1.5, 2)) + pictures('Joker_Bell', (-2.57, 1.05, .6), (2.57, 1.05, .6))),
}
