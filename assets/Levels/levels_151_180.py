"""Levels 151 to 180: the seabed, the desert and fire. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand

# Two notes under one beam.
NOTES = [(-2.15, -.75), (-2.7, -1.2), (-2.65, -2.0), (-1.95, -2.4), (-1.3, -2.0), (-1.1, -1.2), *rounded([(-1.1, -.2), (-1.1, 2.5, .5), (2.6, 3.1, .5), (2.6, .1)], .5), (2.55, -.8), (2.2, -1.6), (1.5, -1.85), (.95, -1.35), (1.05, -.6)]
# It blows, and has swallowed somebody.
WHALE_AHEAD = [(-1.75, 2.75), (-1.45, 3.25), (-.9, 3.1), (-.75, 2.4), (-.95, 1.75), (-1.75, 1.3), (-2.2, .3), (-2.1, -.9), (-1.3, -1.8), (0, -2.05), (1.2, -1.7), (1.9, -.8), (2.2, .4), *half_circle((2.2, 1.1), (1.5, 1.1)), *half_circle((1.45, .3), (.65, .45), -1), (.35, 1.2), (0, 1.9), (.15, 2.7), (.65, 3.15)]
# Its captain stays inside.
SUBMARINE = rounded([(1.4, 3.2), (.45, 3.2), (.45, 2.2), (-.95, 2.2), (-.95, 1.35), (-2.22, 1.3, .7), (-2.22, -1.3, 1.0), (2.22, -1.3, 1.0), (2.22, 1.35, .7), (1.3, 1.35)], .34)
# Somebody snores.
ZED = rounded([(-2.1, 3.3), (2.13, 3.3, .45), (-2.13, -2.75, .45), (1.8, -2.75)], .45)

# Three caves, open towards the diver.
REEF = rounded([(-.35, 3.3), (2.2, 3.3, .75), (2.2, 1.75, .7), (-.4, 1.75), (-.4, 1.0), (2.2, 1.0, .8), (2.2, -.75, .7), (-.4, -.75), (-.4, -1.5), (2.2, -1.5, .8), (2.2, -3.4, .8), (.1, -3.4)], .37)


def koi():
    """One of two that chase each other: half of an outline, and a curve to its middle."""
    half = [(2.24 * math.sin(a), .1 - 3.15 * math.cos(a)) for a in (math.radians(52 + 12 * i) for i in range(10))]
    return half + [(-1.06 * math.sin(a), 1.75 + 1.5 * math.cos(a)) for a in (math.radians(15 + 15 * i) for i in range(11))]


KOI = koi()

# It balances the mouth on its nose.
SEA_LION = [(-.95, 1.55), (-.95, .8), (-1.2, 0), (-1.4, -.7), (-2.1, -1.5), (-1.6, -2.05), (-.7, -1.85), (.3, -1.85), (1.2, -1.6), (1.9, -.85), (2.2, -.1), *half_circle((2.2, .35), (1.45, .35)), (1.1, -.35), (.45, -.4), (.1, .3), (.05, 1.2),
            (.05, 2.1), (-.4, 2.65), (-1.0, 2.6), (-1.35, 2.85)]
# A bowl, and the fish in it.
FISH_BOWL = [[(-1.2, 1.5)] + [(2.2 * math.sin(a), -.9 + 2.3 * math.cos(a)) for a in (math.radians(-40 - 28 * i) for i in range(11))] + [(1.2, 1.5)],
             [(1.15, -1.9), (.6, -1.58), (0, -1.85), (-.8, -1.85), (-1.45, -1.22), (-.8, -.55), (0, -.62), (.55, -.78), (1.0, -.45)]]

# Noughts and crosses, four strokes.
GRID = [[(-1.06, 3.35), (-1.06, 2), (-1.06, .5), (-1.06, -1), (-1.06, -2.3)], [(1.06, 3.35), (1.06, 2), (1.06, .5), (1.06, -1), (1.06, -2.3)],
        [(-2.15, 1.36), (-1, 1.36), (0, 1.36), (1, 1.36), (2.15, 1.36)], [(2.15, -.76), (1, -.76), (0, -.76), (-1, -.76), (-1.84, -.76)]]
# One arm of the scales, and what hangs from it.
SCALE = rounded([(0, 3.1), (-1.75, 3.0, .4), (-3.0, -.1, .5), (-1.7, -.9, .9), (-.45, -.1, .5), (-1.15, 1.55)], .5)
# It twists, and grows thin below.
TORNADO = rows([3.35, 2.52, 1.69, .86, .03, -.8, -1.74], side=[2.1, 2.2, 2.0, 1.7, 1.4, 1.1, .9, .2], tilt=.1)
CAT = [(2.1, -3.6), (1.75, -2.9), (2.15, -2.1), (2.0, -1.1), (1.9, -.2), (1.5, .7), (1.0, 1.3), (1.3, 2.0), (1.5, 2.6), (1.65, 2.95), (1.35, 3.35), (.9, 3.2), (.45, 2.9), (0, 2.8), (-.45, 2.9), (-.9, 3.2), (-1.35, 3.35), (-1.65, 2.95), (-1.5, 2.6), (-1.3, 2.0),
       (-1.0, 1.3), (-1.5, .7), (-1.9, -.2), (-2.0, -1.1), (-1.6, -1.75), (-.9, -1.5)]

ANKH = rounded([(-.36, -1.8), (-.36, .1), (-2.1, .1), (-2.1, .95), (-.7, .95, .4), (-1.5, 2.2, .8), (-1.2, 3.4, .9), (1.2, 3.4, .9), (1.5, 2.2, .8), (.7, .95, .4), (2.1, .95), (2.1, .1), (.36, .1),
                (.36, -1.75), (1.6, -1.75)], .34)
# It has wept.
PHARAOHS_EYE = [(-2.1, 2.3), (-1.2, 3.0), (0, 3.25), (1.2, 3.1), (1.9, 2.75), *half_circle((2.05, 2.4), (1.75, 1.65), -1)[1:], (.9, 1.9), (0, 2.05), (-.9, 1.85), (-1.7, 1.2), (-2.15, .4), (-1.6, -.3), (-.8, -.8), (.1, -.95), (1.0, -.7), (1.5, -.1), (1.2, .6), (.6, .6)]
# Its poles cross.
TENT = rounded([(.8, 3.4), (-2.2, -1.8, .45), (2.2, -1.8, .45), (-.8, 3.4)], .4)
# Open below, where its basket hangs.
BALLOON = [(-.95, -1.75), (-1.15, -1.0), (-1.75, -.2), (-2.2, .8), (-2.15, 1.9), (-1.6, 2.8), (-.8, 3.3), (0, 3.42), (.8, 3.3), (1.6, 2.8), (2.15, 1.9), (2.2, .8), (1.75, -.2), (1.15, -1.0), (1.0, -1.5)]
# Three fingers, and a thumb on each side.
HAND = [(-.75, -3.5), (-1.3, -2.6), (-2.3, -1.65), (-3.0, -.8), *half_circle((-3.1, -.1), (-2.38, 0), -1), *half_circle((-2.4, -.4), (-1.7, -.4)), (-1.72, 1.2), *half_circle((-1.72, 2.2), (-1.03, 2.2), -1), (-1.03, 1.4),
        *half_circle((-1.03, .7), (-.35, .7)), (-.35, 1.7), *half_circle((-.35, 2.9), (.35, 2.9), -1), (.35, 1.7), *half_circle((.35, .7), (1.03, .7)), (1.03, 1.4), *half_circle((1.03, 2.2), (1.72, 2.2), -1), (1.72, 1.2),
        *half_circle((1.7, -.4), (2.4, -.4)), *half_circle((2.38, 0), (3.1, -.1), -1), (3.0, -.8), (2.3, -1.65), (1.35, -2.5)]
# A loop around him, and its rope.
LASSO = [(2.15 * math.cos(math.radians(a)), 1.6 + 1.8 * math.sin(math.radians(a))) for a in range(205, -71, -25)] + \
        [(-.3, -.25), (-1.3, -.45), *half_circle((-1.75, -.6), (-1.75, -1.3), 1)[1:-1], (-1.2, -1.4), (-.3, -1.25), (.6, -1.35), (1.5, -1.3)]

# It stands on its fins, fire below it.
ROCKET = rounded([(-2.15, -2.7), (-2.15, -1.85, .4), (-1.35, -.95, .5), (-1.35, 1.7, 1.2), (-.5, 3.5, .4), (.35, 1.7, 1.2), (.35, -.95, .5), (1.15, -1.85, .45), (1.15, -2.8, .45), (-.45, -2.6)], .4)
# A long fuse, and the mouth is in the bomb.
BOMB = rounded([(2.1, 3.35), (-2.0, 3.35, .42), (-2.0, 2.5, .42), (.75, 2.5, .55), (.75, 1.36, .55), (-.5, 1.36)], .4)[:-2] + [
    (-1.8 * math.sin(a), -.3 + 1.65 * math.cos(a)) for a in (math.radians(10 + 15 * i) for i in range(21))] + [(.6, .6), (.3, .15)]

# A stream with a bend; there is another one below.
STREAM = rows([3.1, 2.1], side=[2.05, 2.1, .9], ripple=.2)
FLAME = [(-.9, -1.75), (-1.8, -1.1), (-2.2, 0), (-2.0, 1.1), (-1.3, 1.75), (-.65, 2.35), (-.4, 2.95), (.1, 3.25), (.6, 2.95), (1.1, 2.2), (1.7, 1.3), (2.1, .3), (2.1, -.8), (1.4, -1.7), (.4, -1.75),
         (-.5, -1.1), (-.7, -.1), (-.1, .8),
         (.5, .4)]
# It is full of hot air.
BALLOON = [(-1.1, -1.15), (-1.35, -.5), (-1.9, .3), (-2.2, 1.3), (-2.0, 2.35), (-1.2, 3.15), (0, 3.4), (1.2, 3.15), (2.0, 2.35), (2.2, 1.3), (1.9, .3), (1.4, -.45), (1.2, -.85)]
# Three slashes.
CLAW_MARKS = [[(left + x, y + down) for x, y in ((0, 3.2), (-.1, 2.2), (-.35, 1.1), (-.7, .1), (-1.2, -.85))] for left, down in ((-.7, .15), (.72, -.25), (2.12, .15))]
# Ten arms, more or less.
SQUID = rounded([(-2.2, -1.5), (-2.2, 3.4, 1.9), (2.2, 3.4, 1.9), (2.2, -1.8), (1.48, -1.8), (1.48, .6), (.76, .6), (.76, -1.8), (.04, -1.8), (.04, .6), (-.8, .6), (-.8, -1.1)], .36)
# A chimney, and a roof like a saw.
FACTORY = rounded([(-2.2, .0), (-2.2, 3.3, .42), (-1.35, 3.3, .42), (-1.35, -.35, .4), (.42, 1.25, .4), (.42, -.35, .4), (2.15, 1.25, .4), (2.15, -1.55), (-.8, -1.55)], .4)
VOLCANO = rounded([(-2.2, -1.1), (-1.5, .9, .8), (-1.0, 3.1, .45), (0, 1.5, .5), (1.0, 3.1, .45), (1.5, .9, .8), (2.25, -1.75, .5), (-.7, -1.75)], .4)
# A shark's teeth.
TEETH = rounded([(-2.1, 2.9), (-1.05, .8, .36), (0, 3.4), (1.05, .8, .36), (1.95, 2.7)], .34)
# A mountain's heart beats: its line runs out on the right and comes back on the left.
HEARTBEAT = [[(-2.0, y), (-1.5, y + .03), (-1.12, y + .45), *half_circle((-.98, y + 1.05), (-.26, y + 1.05), -1), (-.2, y + .4), (-.1, y - .3), *half_circle((-.04, y - .8), (.68, y - .8)), (.85, y - .25),
              (1.25, y), (end, y)] for y, end in ((2.03, 2.15), (-.77, 1.6))]
# One fuse takes its time, the other one doesn't.
LONG_FUSE = [(x - .6, y) for x, y in rows([3.05, 2.15, 1.25, .35, -.55], side=[1.5, 1.6, 1.6, 1.6, 1.6, .6])] + [(.55, -.75), (.95, -1.35)]
SHORT_FUSE = [(2.1, 3.1), (2.0, 2.1), (2.15, 1.1), (2.0, .1), (1.95, -.55), (1.5, -.95), (.95, -1.35)]

# ---- Levels

LEVELS = {
    # A sea lion balances the mouth on its nose. The gun watches from above.
    151: anew(41, path(SEA_LION, ' ring '.join(mixed('RBGY', 10, 2.2, part) for part in range(8)), start=24), gun=(1.5, 2.0), target=collect(ring=6), speed=26),
    # Somebody keeps a goldfish in a bowl down here, and the gun looks in from above.
    152: anew(42, path(FISH_BOWL, ' rocket '.join(mixed('OBYR', 13, 2.1, part) for part in range(7)), start=20), gun=(0, 2.6), target=collect(O=34), speed=34),
    # They make music down here: hold out until the song is over.
    153: anew(43, path(NOTES, '', {4: 100, 6: 50}, start=20), gun=(.75, .9), target=survive(60), extraPropInfos=tokens('slow', 'back'), speed=40),
    # A diver before a reef: he sees into a cave only from its own depth, and each shot costs him air.
    154: anew(44, path(REEF, mixed('RBGYP', 84, 2.2), start=24), gun=[(-1.6, 2.5), (-1.6, .1), (-1.6, -2.5)], shots=66, speed=34),
    # A whale has swallowed the miner, and all his gold.
    155: anew(46, path(WHALE_AHEAD, 'coin2 R2 B2 coin3 Y3 coin2 G2 S coin R2 coin3 ' * 6, start=34), gun=(-.75, -.35), mines=60, speed=55),
    # Two koi chase each other, a warm one and a cold one. The gun is the eye of either.
    156: anew(47, path(KOI, mixed('RYO', 50, 2.2), start=11), path([(-x, .2 - y) for x, y in KOI], mixed('BGP', 50, 2.2), start=11), gun=[(0, 1.75), (0, -1.55)], speed=17),
    # A submarine's gun fires from its belly, past shells and bubbles.
    157: anew(48, path(SUBMARINE, ' '.join(f'{mixed("RBGYO", 10, 2.3, i)} {w}' for i, w in enumerate(['shell', 'rocket', 'bubble2'] * 3)), start=18), gun=(-.1, 0), speed=20),
    # A squid glows in changing colours.
    158: anew(49, path(SQUID, ' rainbow '.join(mixed('RBGYP', 14, 2, part) for part in range(5)), start=28), extraPropInfos=tokens('thunder', 'back'), speed=56,
              mapItems=pictures('Seabed_Clam', (-.75, 1.75, .85), (.75, 1.75, .85))),
    # The gun is in a shark's mouth. Pull its white teeth.
    159: anew(50, path(TEETH, mixed('WRB', 60, 2.5), start=9), path([(-x, .8 - y) for x, y in TEETH], mixed('WRB', 60, 2.5, 2), start=9), gun=(0, .4), target=collect(W=32), speed=7),
    # Hush sleeps behind a large Z, and whoever meets one of his dreams forgets what he was.
    160: anew(45, path(ZED, '', {4: 100, 3: 40}, 130, start=20), gun=(1.25, -.9), bosses=[boss('hush', (-1.2, 1.75), 9)], seconds=120, speed=28),

    # Noughts and crosses in the sand: the gun takes a field, too.
    161: anew(81, path(GRID, ' ring '.join(mixed('RBGY', 12, 2.3, part) for part in range(6)), start=20), gun=[(0, .3), (0, -3)], speed=34),
    # The pharaoh weighs hearts against feathers: as many of one as of the other are wanted.
    162: anew(82, path(SCALE, mixed('RRYB', 64, 2.2), start=10), path(flip(SCALE), mixed('WWYB', 64, 2.2), start=10), target=collect(R=24, W=24), speed=16),
    # The ankh holds life fast: vines, chains, and crystals between them.
    163: anew(83, path(ANKH, ' '.join(f'{c}2+{w} {mixed("RBGY", 7, 2.2, i)} crystal:{p}' for i, (c, w, p) in enumerate(zip('RBYGR', ['vine', 'chain'] * 3, ['RB', 'GY', 'BR', 'YG', 'RG']))),
                       start=22), gun=[(0, -3), (0, 2.1)], target=collect(crystal=4), speed=33),
    # A whirlwind carries all sorts of things along.
    164: anew(84, path(TORNADO, ' '.join(f'{mixed("RBGY", 9, 2.1, i)} {w}' for i, w in enumerate(['sand2', 'boomerang', 'sand2', 'colours'] * 2)), start=26), gun=[(-1.5, -3.15), (1.5, -3.15)], slides=True, speed=44),
    # A striped balloon, and the gun in its basket. What takes a colour out lets the white beside it meet.
    165: anew(85, path(BALLOON, 'R3 W2 B3 W2 O3 W2 R3 W2 O3 W2 B3 W2 ' * 3, start=20), towerBallInfos=given('OBRORB RBORBO'), shots=130, speed=23),
    # Camp for the night: wisps dance around the tent.
    166: anew(86, path(TENT, ' wisp2 '.join(mixed('RBGY', 11, 2, part) for part in range(7)), start=20), gun=(0, -.4), target=collect(cloud=11), speed=30),
    # The temple's cat sits with its back to the gun. In a minute it wakes.
    167: anew(87, path(CAT, '', {4: 100, 7: 30}, start=20), target=survive(60), extraPropInfos=tokens('slow', 'thunder'), speed=37),
    # The pharaoh's eye weeps diamonds, and the mouth is its pupil.
    168: anew(88, path(PHARAOHS_EYE, ' '.join(f'diamond:{c} {mixed("OWBP", 7, 2.1, i)}' for i, c in enumerate('OWBPOWB')), start=22), target=collect(diamond=7), speed=40),
    # A hand that keeps its gold: the gun lies in it, and looks into each finger.
    169: anew(90, path(HAND, 'coin R3 B2 sand coin Y3 G2 coin R3 sand Y2 coin B3 G3 ' * 6, start=40), gun=(0, -1.1), target=collect(coin=14), speed=30),
    # Tom whirls his lasso: the way to him is open until the chain has run all around him.
    170: anew(89, path(LASSO, '', {4: 100, 3: 40}, 130, start=24), bosses=[boss('cowboy', (0, 1.75), 9)], seconds=120, speed=20),

    # Lava. The gun has to keep moving between the falls.
    # A rocket takes off in a minute, and the gun rides up and down beside it.
    171: anew(51, path(ROCKET, '', {4: 100}, start=17), gun=[(1.7, -.5), (1.7, 2.6)], slides=True, target=survive(60), extraPropInfos=tokens('back', 'bomb'), speed=36,
              mapItems=pictures('Lava_Egg', (-.5, 1.3, .85))),
    # The fuse burns. In the right middle one ball blows up all around it.
    172: anew(52, path(BOMB, 'R2 B2 G2 Y2 G2 B2 R2 Y2 R2 G2 B2 G2 R2 Y2 B2 Y2 R2 G2 R2 Y2 B2 G2 B2 Y2 R2 Y2 B2 G2 R2 G2 Y2 B2 Y2 G2 R2', start=23),
              towerBallInfos=given('YBGRB YBGRB YBGRB YBGRB'), shots=40, speed=18),
    # Fire flows above and water below: what is hot belongs up, what is cold down, and the gun glides between them.
    173: anew(53, path(STREAM, mixed('RYO', 90, 2.3), start=9), path([(-x, .2 - y) for x, y in STREAM], mixed('BP', 90, 1.5), start=9), gun=[(-1.1, .1), (1.1, .1)], slides=True,
              target=collect(R=28, B=28), speed=14),
    # The gun has fled into a balloon. Clouds drift by.
    174: anew(54, path(BALLOON, ' '.join(f'{mixed("RBGY", 7, 2.3, i)} cloud' for i in range(12)), start=14), gun=(0, -2.3), target=collect(cloud=6), speed=17),
    # The gun sits in a volcano, and the lava glows.
    175: anew(55, path(VOLCANO, ' '.join(f'{mixed("RBYO", 10, 2.1, i)} {w}' for i, w in enumerate(['lava', 'rocket', 'lava2', 'rocket'] * 2)), start=14),
              gun=(0, -.35), shots=95, speed=22),
    # The mountain's heart beats: hold out until it calms down.
    176: anew(56, path(HEARTBEAT, '', {2: 100, 4: 50}, start=16), target=survive(60), extraPropInfos=tokens('stop', 'bomb'), speed=29),
    # Ice in a flame.
    177: anew(57, path(FLAME, ' '.join(f'{c}2+ice {mixed("RBOY", 7, 2, i)} {w}' for i, (c, w) in enumerate(zip('RBYORBYO', ['lava', '', 'thunder', ''] * 2))), start=23), speed=30),
    # Two fuses burn towards one keg, and one of them is short.
    178: anew(58, path(LONG_FUSE, mixed('RBGY', 76, 2.1), start=30), path(SHORT_FUSE, mixed('RBG', 15, 2.7, 2), start=5), gun=LEFT_AND_RIGHT, extraPropInfos=tokens('slow'), speed=8),
    # A dragon's claw has struck gold: 45 shots for what runs out of it.
    179: anew(59, *(path(mark, balls * 14, start=7) for mark, balls in zip(CLAW_MARKS, ['coin R2 B2 coin2 G2 Y2 ', 'Y2 coin2 R2 coin B2 G2 ', 'G2 B2 coin Y2 R2 coin2 '])), target=treasure(), shots=45,
              endless=True, speed=34),
    # Clank's factory makes boomerangs. They fly over the roof, and he stands on it.
    180: anew(60, path(FACTORY, ' boomerang '.join(mixed('RBGYP', 9, 2, part) for part in range(13)), start=24), bosses=[boss('machine', (.45, 2.4), 9)], seconds=110, speed=33),
}
