"""Levels 61 to 90: the jungle, the beach and the desert once more. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.

# Over its hat, down its stalk and up on the other side.
MUSHROOM = softened([(2.05, .75), (2.2, 1.6), (1.75, 2.6), (.9, 3.2), (-.2, 3.35), (-1.3, 3.0), (-2.05, 2.2), (-2.15, 1.3), (-1.7, .75), (-1.0, .75), (-.55, .25), (-.5, -.7), (-.65, -1.8), (-.55, -2.6), (0, -2.95), (.55, -2.6), (.65, -1.8), (.5, -.7), (.45, .2), (.5, .9), (.3, 1.5)])
# Along a twig, and then around its wings.
BUTTERFLY = [rows([3.15], side=[2.05, 1.85], ripple=.16),
             [(x, .8 * y - .38) for x, y in ((-.55, -1.35), (-1.2, -1.95), (-1.9, -1.5), (-1.85, -.6), (-1.3, .1), (-1.3, .6), (-1.85, 1.2), (-2.25, 2.1), (-1.85, 3.2), (-.95, 3.15), *half_circle((-.46, 2.4), (.46, 2.4)), (.95, 3.15), (1.85, 3.2), (2.25, 2.1), (1.85, 1.2), (1.3, .6), (1.3, .1), (1.85, -.6), (1.9, -1.5), (1.2, -1.95),
                                              (.45, -1.5), (0, -.8), (0, -.2), (0, .3))]]
# A stalk, both edges, and the vein in the middle.
LEAF = [(-2.0, -2.7), (-1.6, -1.9), (-.6, -1.5), (.7, -1.2), (1.75, -.3), (2.2, 1.0), (2.2, 2.3), (2.05, 3.2), (1.0, 3.15), (-.3, 2.9), (-1.5, 2.2),
        (-2.15, 1.0), (-2.0, -.2), (-1.35, -.85), (-.75, -.45), (0, .45), (.75, 1.5)]
FENCE = [(x, -.4 - y) for x, y in columns([-2.15, -1.45, -.75, -.05, .65, 1.55], 1.05, -1.45)]

# It breaks twice, the second time right over the gun.
BREAKERS = [[(2.1, 2.2), (1.4, 2.38), (.6, 2.75), (-.3, 3.2), (-1.3, 3.2), (-2.0, 2.6), (-2.05, 1.85), (-1.4, 1.4), (-.7, 1.65)],
            [(2.1, .3), (1.3, .3), (.5, .5), (-.5, .6), (-1.5, .35), (-2.2, -.5), (-2.2, -1.6), (-1.5, -2.4), (-.5, -2.3), (-.1, -1.5), (-.5, -.85)]]
# There is room for a drill beside it.
SANDCASTLE = rounded([(x - .3, *more) for x, *more in ((-1.8, -1.6), (-1.8, 2.9), (-1.08, 2.9), (-1.08, 1.6), (-.36, 1.6), (-.36, 2.9), (.36, 2.9), (.36, 1.6), (1.08, 1.6), (1.08, 2.9),
                      (1.8, 2.9), (1.8, -1.6), (.6, -1.6), (.6, .5, .6), (-.6, .5, .6), (-.6, -.7))], .32)
# It has put out its horns.
SNAIL_AHEAD = [(2.05, 1.4), (2.2, .5), (2.1, -.5), (1.5, -1.4), (.3, -1.6), (-1.1, -1.5), (-2.0, -.8), *spiral((-.3, 1.2), (1.9, 1.95), (.5, .5), 1.52, start=190)]
# Small at first, then blown up.
PUFFER = [around((0, .75), .95, 1.05, 207, -27, 12), [((1.95 + .19 * math.cos(8 * a)) * math.sin(a), .6 + 1.28 * (1.95 + .19 * math.cos(8 * a)) * math.cos(a)) for a in (math.radians(angle) for angle in range(75, -244, -9))]]
ANCHOR = rounded([(-2.1, -.1), (-1.9, -1.4, .8), (-.9, -1.95, .5), (-.36, -1.4), (-.36, .55), (-1.35, .55), (-1.35, 1.25), (-.36, 1.25), (-.36, 1.7), (-.85, 2.3, .5), (-.6, 3.3, .5),
                  (.6, 3.3, .5), (.85, 2.3, .5), (.36, 1.7), (.36, 1.25), (1.35, 1.25), (1.35, .55), (.36, .55), (.36, -1.4), (.9, -1.95, .5), (1.9, -1.4, .8), (2.05, -.4)], .33)
# Down in a jet, along its right wall, and up from the bottom.
TEACUP = softened([(-.1, 3.4), (-.1, 1.6), (.45, .85), (1.4, .7), (2.05, .1), (2.05, -1.0), (1.8, -2.3), (1.15, -3.2), (.45, -3.42), (-.15, -3.3), (-.5, -2.9), (-.15, -2.52), (.6, -2.47), (1.0, -2.08), (.6, -1.74), (-.5, -1.74), (-1.35, -1.7), (-1.8, -1.31), (-1.35, -.92), (-.5, -.92), (.85, -.92), (1.3, -.52), (.85, -.13), (-1.2, -.13), (-1.75, .05), (-1.95, .5)])

# Coiled up, its head raised.
COBRA = [(2.05, -1.75), (.8, -1.75), (-.8, -1.7), *half_circle((-1.7, -1.6), (-1.7, -.85), -1), (0, -.85), *half_circle((1.4, -.8), (1.4, -.05)), (.4, 0),
         *half_circle((-1.0, .05), (-1.0, .8), -1), (-.2, .85), (.7, 1.05), (1.2, 1.7), (.9, 2.4), (.1, 2.75)]
# Along its border, then around the medallion in its middle.
CARPET = rounded([(-1.3, -3.2), (-2.15, -3.2), (-2.15, 3.2), (2.15, 3.2), (2.15, -3.2), (.25, -3.2), (-1.45, 0), (0, 2.35), (1.45, 0), (.8, -1.15)], .45)
# Two legs, two humps, and its head is the beast.
CAMEL = [(1.25, -1.85), (1.2, -1.0), (.8, -.5), (-.2, -.35), (-.95, -.6), (-1.05, -1.2), *half_circle((-1.1, -1.45), (-1.9, -1.45), -1)[1:-1], (-1.95, -1.0), (-2.0, 0), (-2.1, .7), (-1.6, 1.7), (-1.15, 1.75), (-.7, 1.0), (-.4, .9), (.05, 1.65), (.5, 1.7),
         (.9, .95), (1.4, .75), (1.85, 1.4), (1.9, 2.3), (1.5, 3.0)]
HOURGLASS = rounded([(-2.1, 3.2), (2.1, 3.2, .35), (1.9, 2.3), (-1.9, -.7), (-2.1, -1.6, .35), (2.1, -1.6, .35), (1.9, -.7), (-1.0, 1.6)], .5)
# Up the trunk, then down on the left, then on the right.
PALM = [[(.5, -3.0), (.1, -2.2), (-.25, -1.3), (-.2, -.4), (0, .5)], [(-.75, 1.4), (-.95, 2.3), (-1.7, 2.7), (-2.2, 2.0), (-2.1, 1.0), (-1.75, .1), (-1.95, -.8)], [(.75, 1.4), (.95, 2.3), (1.7, 2.7), (2.2, 2.0), (2.1, 1.0), (1.75, .1), (1.9, -.8)]]

# From its breast round its tail to its beak.
PARROT = [(1.0, 1.4), (1.55, .4), (1.45, -.7), (.7, -1.6), (-.5, -1.8), (-1.5, -1.9), *half_circle((-1.85, -1.9), (-1.85, -1.1), -1)[1:-1], (-1.7, -1.05), (-1.3, -.2), (-1.25, .9), (-1.2, 2.1), (-.6, 3.0), (.3, 3.2), (1.05, 2.8)]
# From the heel along its outer edge, and back on the inner one, which the gun looks at. The other one lies the other way round.
FLIP_FLOPS = [[(side * x, side * (y + .25) - .25) for x, y in ((-1.95, 1.85), (-2.0, 2.5), (-1.3, 2.85), (-.3, 2.75), (.8, 3.0), (1.7, 2.95), (2.15, 2.35), (2.1, 1.5), (1.5, 1.05), (.6, 1.05), (-.2, 1.2), (-.75, 1.2))] for side in (1, -1)]
# The boss stands on the upper step.
PYRAMID = [rounded([(-2.2, -1.75), (-2.2, -.75), (-1.5, -.75), (-1.5, .15), (-.8, .15), (-.8, 1.05), (.8, 1.05), (.8, .15), (1.5, .15), (1.5, -.75), (2.2, -.75), (2.2, -1.6)], .32),
           rounded([(-.75, -.45), (.8, -.45), (.8, -1.3), (-.45, -1.3)], .4)]
# One lane outside, one inside.
BOW = [(-2.25, -.5), (-2.2, .6), (-1.65, 1.9), (-.75, 2.8), (0, 3.0), (.75, 2.8), (1.6, 1.9), (2.1, .6), *half_circle((2.2, -.45), (1.48, -.4), -1), (1.35, .5), (.85, 1.5), (0, 2.05), (-.75, 1.55), (-1.12, .85)]
# Eight threads hold it, and the gun hangs in the middle.
WEB = rounded([((3.3 - .112 * i) * math.sin(a), -.2 + 1.1 * (3.3 - .112 * i) * math.cos(a)) for i in range(16) for a in [math.radians(202.5 + 45 * i)]] + [(-.85, -1.1)], .4)
# Its left side, and one of its horns.
STAG_BEETLE = [(.85, -3.65), (1.75, -3.05), (2.2, -2.1), (1.75, -1.1), (.9, -.55), (0, -.15), (-.9, .25), (-1.7, .75), (-2.15, 1.5), (-2.25, 2.4), *half_circle((-2.1, 2.85), (-1.2, 2.75), -1), (-1.2, 2.15), (-.85, 1.75), (-.35, 1.6), (0, 1.2)]
# Over three scoops, and down into the cone.
ICE_CREAM = [(-1.95, -.35), (-2.2, .45), (-1.95, 1.2), (-1.3, 1.6), (-1.2, 2.35), (-.75, 3.1), (0, 3.35), (.75, 3.1), (1.2, 2.35), (1.3, 1.6), (1.95, 1.2), (2.2, .45), (1.95, -.4), (1.5, -1.3), (.95, -2.3), (.35, -3.2), (-.3, -3.1), (-.65, -2.3), (-.95, -1.6)]
# Three waves around a lamp, each of them nearer.
LIGHTHOUSE = [*around((-1.5, -1.7), 3.7, 4.8, 95, 0, 9), *half_circle((2.2, -1.75), (1.4, -1.75), -1)[1:-1], *around((-1.5, -1.7), 2.9, 3.85, 0, 94, 7), *half_circle((-1.75, 2.12), (-1.7, 1.2))[1:-1], *around((-1.5, -1.7), 2.0, 2.9, 92, 24, 5)]
# Half a glass, from its rim to its foot.
COCKTAIL = rounded([(-.65, 3.9), (-2.9, 3.9, .4), (-.45, .6, .7), (-.45, -2.0, .6), (-2.3, -2.2)], .4)
# Its bandage comes off one foot, crosses its chest, goes around the head and back to the other foot.
MUMMY = [(-1.2, -3.3), (-1.55, -2.6), (-1.75, -1.8), (-1.4, -1.1), (-.7, -.45), (0, .15), (.8, .75), (1.65, 1.35), (1.9, 2.1), (1.6, 2.9), (.8, 3.35), (0, 3.45), (-.8, 3.35), (-1.6, 2.9), (-1.9, 2.1), (-1.65, 1.35), (-.8, .75), (0, .15), (.7, -.45), (1.4, -1.1), (1.75, -1.8), (1.55, -2.5)]
# From its sting over its back, and one of its claws: all end in its mouth.
SCORPION = [[(-1.35, -3.2), (-2.2, -3.25), (-2.8, -2.6), (-2.75, -1.6), (-2.25, -.7), (-1.6, -.1), (-1.1, .55), (-.4, 1.0), (.5, 1.1), (1.5, 1.15), (2.4, 1.5), (2.85, 2.3), (2.6, 3.4), (1.7, 4.05), (.4, 4.1), (-1.0, 3.95), (-1.85, 3.3), (-1.6, 2.55), (-.9, 2.25)],
            [(1.35, -3.2), (2.2, -3.25), (2.8, -2.6), (2.75, -1.6), (2.25, -.75), (1.5, -.35), (.6, -.3)]]
# Foot, spout, lid, handle, foot.
MAGIC_LAMP = [(-.8, -2.0), (-1.1, -1.2), (-2.1, -.6), (-2.8, .4), (-3.2, 1.4), *half_circle((-3.2, 1.9), (-2.38, 1.85), -1), (-2.1, 1.25), (-1.5, .95), (-1.0, 1.35), (-.7, 2.1), (0, 2.55), (.7, 2.1), (1.0, 1.35), (1.5, 1.1), (2.2, 1.75), (2.95, 1.6), (3.2, .7), (2.7, -.3), (1.9, -.7), (1.1, -1.2), (.85, -1.8)]
# Down one jaw, through the throat, and up the other one: each bend is a tooth.
CROCODILE = rounded([(-2.15, 3.3), (-2.15, 2.6, .4), (-1.3, 2.15), (-2.1, 1.35), (-1.3, .95), (-2.05, .15), (-1.2, -.25), (-1.85, -1.05), (-.85, -1.35), (-.8, -2.2), (.8, -2.2), (.85, -1.35), (1.85, -1.05), (1.2, -.25), (2.05, .15), (1.3, .95), (2.1, 1.35), (1.3, 2.15), (1.9, 2.85)], .35)
# Two ways cross in the thicket.
THICKET = softened([(-2.1, 2.9), (-1.4, 2.6), (-.75, 1.9), (0, .9), (.75, -.1), (1.45, -.75), (2.1, -.3), (2.25, .8), (2.2, 2.0), (1.75, 2.75), (1.05, 2.5), (.5, 1.7), (0, .9), (-.5, .1), (-1.2, -.5), (-2.0, -.5), (-2.25, -1.3), (-1.6, -1.95), (-.5, -1.85), (.6, -1.75), (1.7, -1.85)])
# It has wept.
PHARAOHS_EYE = [(-2.1, 2.3), (-1.2, 3.0), (0, 3.25), (1.2, 3.1), (1.9, 2.75), *half_circle((2.05, 2.4), (1.75, 1.65), -1)[1:], (.9, 1.9), (0, 2.05), (-.9, 1.85), (-1.7, 1.2), (-2.15, .4), (-1.6, -.3), (-.8, -.8), (.1, -.95), (1.0, -.7), (1.5, -.1), (1.2, .6), (.6, .6)]

# ---- Levels: each has one idea

LEVELS = {
    # Hide and seek: two ways cross in the thicket. A player who has seen which balls went in knows which come out, unless they are chameleons. And eyes look out of the thicket.
    61: level(path(THICKET, ' rainbow2 '.join(mixed('RBYG', 16, 3, i) for i in range(6)) + ' rainbow2 '.join([' R3 B3'] * 4), start=26, rush=31), gunStartAngle=50, towerBallInfos=given('G'), speed=80,
              mapItems=[pictures(name, (x, y, size))[0] | {'l': 25 + i, 'a': {'x': 0, 'y': 0, 'z': turn}} for i, (name, x, y, size, turn) in enumerate(
                  [('Leaf', -.55, 1.35, 2.1, 130), ('Leaf', .6, 1.4, 2.1, 40), ('Leaf', -.6, .45, 2.1, 210), ('Leaf', .6, .4, 2.1, -35), ('Eye', -.22, 1.6, .7, 0), ('Eye', .22, 1.6, .7, 0), ('Leaf', 0, .85, 1.8, 10)])]),
    # Grass is the harvest here, from the root to the hat and down again, and the gun sits under the hat. What has been mown grows again, and farther, and clouds of spores rise from the moss.
    62: level(path(MUSHROOM, ' '.join(f'grass2 {mixed("RBGY" if i > 1 else "RBG", 9, 2.2, i)}' + ' cloud' * (i % 2) for i in range(9)), start=21, rush=26), gun=[(-1.75, -1.1), (1.75, -1.1)], target=collect(grass=13), gunStartAngle=92, towerBallInfos=given('R'), speed=50, mapItems=shape('Mushroom')),
    # A crocodile at the dentist's: the gun stands between its jaws. Pull white teeth: the first ones sit in threes. Then its jaws fill nearly up to the end again and again, and shots are counted. Four colours take turns there: none stays away for long, and whatever the gun holds finds its like.
    63: level(path(softened(CROCODILE), ' '.join([f'{c}2 W3 {c}2 {d}3 W3' for c, d in zip('RBYG', 'BYGR')] + ['{}2 W {}2 {}2 W2 {}2 W {}2 W2'.format(*'RBYGRBYG'[i % 4:]) for i in range(16)]), start=11, rush=26), tunnels=(.5,), gun=(0, .9), gunStartAngle=210, towerBallInfos=given('WBW'), target=collect(W=104), shots=86, difficulty=1, speed=80, creeps=.38,
              mapItems=shape('Crocodile') + eyes((-1.75, -2.3, 1), (1.75, -2.3, 1))),
    # The gun is drawn like an arrow, and its first two balls are known: each frees all that lies around it, if it flies into the right middle. Later targets have a
    # diamond for a bullseye: only its own colour breaks it, and only then the rest falls.
    64: level(path(BOW, ' '.join(domino(some) if i < 3 else domino(some).replace(f' {some[0]}2 ', f' {some[0]}2 diamond:{some[0]} ') for i, some in enumerate(['YRB', 'GBY', 'BGR', 'GRY', 'RYB', 'YBG', 'RBG', 'BGY', 'YRG', 'GBR', 'RYG'])), start=20, rush=22), gun=(0, -2.4), gunStartAngle=63, towerBallInfos=given('YG'), speed=44, shots=66, mapItems=shape('Bow')),
    # A caterpillar crawls through the grass into its cocoon, and comes out as a butterfly, up among the clouds. Catch it while it is small? In the end fairies
    # flutter up beside it, and fetch what the player has left over.
    65: level(path(BUTTERFLY, ' grass '.join(mixed('GYR', 7, 2.6, i) for i in range(5)) + ' cloud ' + ' cloud '.join(mixed('GYRB', 13, 2.5, i) for i in range(4)) + ' R3 fairy:G G3 fairy:R' * 4 + ' R3', start=28, rush=35), gun=(.9, -3), gunStartAngle=123, towerBallInfos=given('R'), speed=80, creeps=.5, mapItems=shape('Butterfly')),
    # A clean web doesn't stay so: the spider spins on at once, at last in all colours, and ever closer around the gun. Hold out, and keep the tokens for then: one slows it down, the other paints what it has spun in one colour.
    66: level(path(WEB, acts=(mixed('RBG', 100, 2.6), mixed('RBGYP', 90, 1.2), mixed('RBGYP', 90, 1.2, 2)), start=40, rush=55), gun=(0, -.2), target=survive(60), extraPropInfos=tokens('slow', 'color'), gunStartAngle=102, towerBallInfos=given('R'), speed=115, creeps=.5, mapItems=shape('Web')),
    # Two chains cross on a stag beetle's back, which shimmers, and both of its horns lead into its mouth: from below the gun sees where they come, from above where they end. No shot too many.
    67: level(path(STAG_BEETLE, f'{mixed("RBG", 24, 2.6)} rainbow2 {mixed("RBGY", 46, 1.6)} R3 B4 G3', start=13, rush=20), path(flip(STAG_BEETLE), f'{mixed("YRB", 24, 2.6, 2)} rainbow2 {mixed("RBGY", 44, 1.7, 2)} Y3 R4 B3', start=10, rush=20), gun=[(0, -1.9), (0, 2.95)], shots=57, gunStartAngle=138, towerBallInfos=given('B'), speed=54,
              mapItems=shape('StagBeetle')),
    # A parrot says everything twice, and has stolen the treasure: take out what stands between, and its echo frees the gold. Some balls hang on chains of two layers. 35 shots.
    68: level(path(PARROT, ' '.join(f'{a}2 {b}2 {a}2 coin {c}3{"+chains" * (i % 4 == 1)}' for i, (a, b, c) in enumerate(zip('RBYGRBYGRBYG' * 2, 'BYGRYGRBGRBY' * 2, 'YGRBGRBYBYGR' * 2))), start=22), target=treasure(), shots=35, endless=True, gun=(.1, .45), gunStartAngle=0, towerBallInfos=given('Y'), speed=64, mapItems=shape('Parrot') + eyes((.2, 2.15, 1.2))),
    # Autumn comes to a leaf. It is green at first, then yellow and red: take the green while there is some. One place sees its lower edge, the other one its upper edge, where all of it ends.
    # What is late still green is held by a vine.
    69: level(path(LEAF, f'{mixed("GGBGY", 40, 2, 18)} {mixed("YYRB", 18, 2.2, 18)} G3+vine {mixed("YYRB", 18, 2.2, 19)} G3+vine {mixed("RBYR", 18, 2, 18)} G3+vine {mixed("RBYRG", 40, 1.8, 18)}', start=24, rush=26), gun=[(0, -3), (-2.05, 3.1)], target=collect(G=34, Y=30), gunStartAngle=74, towerBallInfos=given('G'), speed=64, mapItems=shape('BigLeaf') + eyes((1.05, .85, .35), (1.35, .85, .35))),
    # Thornback has a garden now. He throws his seeds over the fence, and the gun looks through between its boards. Somebody's boomerangs have flown over it, too.
    70: level(path(FENCE, acts=rising('RYGB', between=['', 'boomerang', 'bomb2'], runs=(3, 2.5, 1.8)), start=16, rush=27), gun=LEFT_AND_RIGHT, slides=True, bosses=[boss('thornback', (0, 2.4), 16, (1.4, 2.45))], seconds=170, speed=52, mapItems=shape('Fence')),

    # The big wave breaks, and at once a second one, right over the surfer: what the first has swallowed comes out of the second. Shells open at the first hit and go at the second.
    71: level(path(BREAKERS, ' '.join(f'shell {mixed("RBGY", 5, 2.4, i)}' for i in range(20)), start=16, rush=24),
              gun=(1.35, 1.34), target=collect(shell=10), gunStartAngle=144, towerBallInfos=given('Y'), speed=50, mapItems=shape('Wave')),
    # Three scoops, and the gun may lick: each is gone with one shot. Then it melts, runs down the cone, and all flavours mix. Some of it is still frozen. In the end somebody brings three more scoops.
    72: level(path(ICE_CREAM, 'Y6 R10 G6 ' + ' '.join(f'{mixed("RBY" if i < 3 else "RBYG", 9, 2.7 - .1 * i, i)} {c}2+ice' for i, c in enumerate('GRYBRG')) + f' {mixed("RBYG", 26, 1.6)} {mixed("RBY", 10, 2.2)} G5 R7 Y5', start=21, rush=21), gun=(0, .7), towerBallInfos=given('RYG'), speed=56, creeps=.4, mapItems=shape('IceCream')),
    # Towers of sand: hit one in its middle, and all of it comes down. The later ones are built with real sand, which trickles out between the colours. A mallet sets the drill off, and the chain rolls through a hut.
    73: level(path(SANDCASTLE, ' '.join(dripping(tower, 'sand') if i % 2 else domino(tower) for i, tower in enumerate(['RBYG', 'GYB', 'YRGB', 'BGR', 'RYGB', 'GBY', 'YGRB', 'BRG', 'RGYB', 'GRY'])) + f' {" sand ".join(["R2 G2 R2", "G2 R2 G2"] * 2)} R3', start=35), gunStartAngle=75, towerBallInfos=given('RG'), tunnels=(.3,), drills=[((2.2, 2.25), 0)], speed=65,
              mapItems=shape('Sandcastle') + pictures('Beach_Palm', (1.1, .5, .49)) + pictures('Drill_Sign', (2.25, 1.3, .7))),
    # Somebody has left two flip-flops on the beach, and a crab's way leads through between them: where the gun isn't, somebody slips in, and more and more of them come. A token holds them back.
    74: level(*(path(edge, acts=(mixed('RBGY', 20, 2, i), mixed('RBGYP', 40, 1.4, i), mixed('RBGYP', 60, 1.1, i)), start=9, rush=12) for i, edge in enumerate(FLIP_FLOPS)), gun=[(-1.6, -.25), (1.6, -.25)], slides=True, target=survive(60),
              extraPropInfos=tokens('stop'), speed=36, creeps=.55, mapItems=shape('FlipFlops')),
    # Night, and the gun is the lamp of a lighthouse: three waves roll in, and their colours show in its two beams only. The sea washes up shells, too, and pieces of an anchor's chain.
    75: level(path(LIGHTHOUSE, ' shell '.join(strewn(mixed('RBYG' if 2 < i < 5 else 'RBY', 14, 2.8 - .15 * i, i), '+chains', *[2] * (i in (1, 3, 5))) for i in range(7)) + ' R3 B3 shell Y3 R3 B3', start=26, rush=31), gun=(-1.5, -1.7), gunStartAngle=-8, towerBallInfos=given('B'), speed=66, creeps=.5, bare=[(-1.5, -3.4, 1.2)], mapItems=shape('Lighthouse') + [pictures('Beach_Night', (0, 0, 1))[0] | {'l': 25}]),
    # A fizzy drink with much ice in it, and the gun is the olive. What gets past it runs down the stem, and out of reach: ice first, or the head?
    76: level(*(path(side, ' '.join(f'{c}2+ice {strewn(mixed("RBGY", 12, 2.6, i), " bubble", 2)} {w}' for i, (c, w) in enumerate(zip(colors, ['fairy', 'bubble2'] * 2))) + ' R3 B2 bubble2 B2 R3', start=12, rush=12) for side, colors in ((COCKTAIL, 'BRYG'), (flip(COCKTAIL), 'GYRB'))),
              gun=(0, 2.5), gunStartAngle=153, towerBallInfos=given('R'), speed=28, cameraScale=1.25, mapItems=shape('Cocktail')),
    # A puffer fish: a small one at first. Then it blows itself up, and has spikes all around. Two colours are wanted out of it, each next to the other in every part, and shots are counted. Its last balls are locked away: the summit.
    77: level(path(PUFFER, acts=(in_turns('RBY', 1, 30, (3, 2, 3, 2), ''), in_turns('RBYRBG', 1, 42, (3, 2, 2, 2, 3), ''), guarded(in_turns('RBPGRBYPRBGY', 1, 60, (2, 3, 2, 2, 2), ''), 'chains', 4)), start=14, rush=32), gun=(0, -3.15), target=collect(B=48, R=48), shots=55, creeps=.35, speed=96, mapItems=shape('PufferFish') + eyes((-.32, .95, .75), (.32, .95, .75))),
    # The miner's snail is slow, but it gets home, and then all is lost. Each handful of gold lies around a bomb, and one throw at that brings home all of it. What stands around it closes, and pulls the next one near; a hook on the snail's head holds it up.
    78: level(path(SNAIL_AHEAD, 'R3 coin bomb coin R2 B3 coin bomb coin B2 ' * 10, start=26), mines=42, endless=False, speed=54,
              mapItems=shape('Snail') + eyes((1.7, 2.45, .9), (2.3, 2.45, .9))),
    # Earl Grab pours his tea, and it rises: when the cup runs over, all is lost. The gun sits on its rim, and hits him through the jet.
    79: level(path(TEACUP, acts=rising('YBGPW', runs=(3,)) + rising('YBGPW', between=['', 'bomb', ''], seed=6, runs=(3, 2.9, 1.6))[1:], start=26, rush=41), gun=(-1.5, 2.1), gunStartAngle=-48, towerBallInfos=given('GB'), bosses=[boss('earl', (1.2, 2.3), 15, (-1.75, -3.05))], seconds=210, speed=60, mapItems=shape('Teacup'), bare=[(.6, -3.8, 1.8)]),
    # An anchor has torn up a wreck: its powder lies among the gold, its chain has caught some of that, soon twice around, and 40 shots are left. Which barrel has most around it, and from which side?
    80: level(path(softened(ANCHOR), ' '.join(f'R2 B2 coin bomb coin Y2 G2{("" if i % 2 else "+chains" if i else "+chain")} coin R2 bomb B2 coin Y2 G2' for i in range(9)), start=30), target=treasure(), shots=40, endless=True, gun=[(-1, -3.2), (1, -3.2)], speed=64, mapItems=shape('SteelAnchor')),

    # Desert. What climbs this palm falls from its left frond, and then from its right one. Coconuts lie between: they crack at the first hit and show their colour.
    81: level(path(PALM, ' '.join(f'{mixed("RBY", 11, 2.1, part)} {"barrel2" if part % 2 else "barrel"}' for part in range(6)) + ' Y3 R3 B3 ' + domino('RBRBR'), start=18, rush=23), gun=[(-1.6, -3.3), (1.8, -3.3)], gunStartAngle=102, towerBallInfos=given('B'), speed=47, bare=[(0, 2.9, 1)], mapItems=shape('Palm')),
    # The cobra guards her stones, and arrows fly at her: two good shots, and the next one falls. She strikes when all in sight is gone, and holds the last ones the tightest.
    82: level(path(COBRA, ' S '.join(['B R3 B2', 'Y3 R3', 'B3 Y3'] + [mixed('RBY', 7, 2.8, i) for i in range(3)] + [mixed('RBYG', 10, 3.3, i) for i in range(6)]), start=11, rush=26), target=collect(S=9), gun=(0, -3.3), gunStartAngle=140, towerBallInfos=given('R'), tunnels=(.58,),
              extraPropInfos=tokens('arrows'), speed=32, mapItems=shape('Cobra')),
    # The pharaoh's eye weeps diamonds, and a bubble now and then. Each has three colours around it: one shot in the right place, and all of that falls. There aren't many more.
    83: level(path(PHARAOHS_EYE, ' '.join(f'{c}2 {b}2 {a}2 diamond:{a} {b}2 {c}2{" bubble" * (i % 3 == 2)}' for i, (a, b, c) in enumerate(['BWO', 'PBW', 'OPB', 'WOP'] * 3)), start=24), target=collect(diamond=10), gunStartAngle=105, towerBallInfos=given('BPOW'), shots=41, speed=60, mapItems=shape('Eyeball')),
    # A mummy unwraps itself, and sand falls out of its bandages: a little at first, then comes a sandstorm. A token holds it up, and shots are counted.
    84: level(path(MUMMY, acts=('R2 sand2 ' + in_turns('BYR', 4, 7, (2, 3), 'sand2'), in_turns('RBGY', 5, 7, (2, 2, 3), 'sand2'), 'sand2 ' + in_turns('RBGYP', 7, 8, (2, 2, 2, 3), 'sand2')), start=15, rush=26), target=collect(sand=20), shots=54, extraPropInfos=tokens('stop'), speed=70, creeps=.5, mapItems=shape('Mummy') + eyes((-.6, 2.62, .8), (.02, 2.62, .8))),
    # A carpet is one pattern, and the gun sits in its heart. The first two balls are the right ones: each brings down 22, if it finds the middle. Fairies are woven into its last rows: it can fly.
    85: level(path(CARPET, f'{domino("OPGYBR")} {domino("GBYROP")} {mixed("RGYB", 16, 2.2)} {domino("YBRG")} {" fairy ".join(mixed("RGYPB", 10, 1.6, i) for i in range(4))} fairy:R R3 Y3 fairy:Y R3 Y3 {domino("YRY")}', start=40, rush=54), gun=(0, 0), gunStartAngle=8, towerBallInfos=given('OG'), speed=90, shots=64, mapItems=shape('Carpet')),
    # A camel drinks for a long way: blue is wanted, and the first waterhole is large. Each next one is smaller and farther off, and sand has blown over its way. Where grass grows there is water.
    86: level(path(softened(CAMEL), mixed('RYG', 5, 2) + ' ' + ' sand2 '.join(f'{"grass " * (10 >= water > 6)}B{water}{" grass" * (10 >= water > 6)} {in_turns("RYG" if water > 7 else "GPRY", 1, way, (2, 3), "")}' for water, way in ((13, 6), (10, 8), (8, 8), (7, 7), *[(6, 6)] * 9)), start=23, rush=20), tunnels=(.585, .745), target=collect(B=56), towerBallInfos=given('B'), gunStartAngle=137, speed=92, creeps=.18, mapItems=shape('Camel')),
    # Sand runs, and dust clouds the view. A player who has cleared the glass turns it over: then all sand comes at once, at last with stones.
    87: level(path(HOURGLASS, acts=[in_turns(colors, n, 11, runs, between) for colors, runs, n, between in (('RBG', (3, 2, 3), 3, 'cloud'), ('RBGY', (2, 3, 2), 4, 'cloud'), ('RBGYP', (3, 2, 2), 6, 'S'))], start=22, rush=30), target=survive(60), extraPropInfos=tokens('back'), speed=58, creeps=.6, mapItems=shape('Hourglass')),
    # A scorpion: the gun is between its claws and looks at the left one, but what climbs up its tail stings, and comes out of the right one. The crystals are wanted, and the first two shots free one. Its first balls are easy. Then it strikes again and again, in more colours and with chains, and shots are counted: the summit.
    88: level(path(SCORPION, ' '.join(f'{c[0]}2 crystal:{c} {c[1]}2 {guarded(mixed("RBG" if i < 3 else "RBGYP", 7, 2.7 if i < 3 else 2.1 if i < 7 else 1.7, i), "chains", 3 if i > 1 else 99)}' for i, c in enumerate(['RB', 'GR', 'BR', 'BG', 'RG', 'GB'] * 3)), start=31, rush=44),
              target=collect(crystal=13), gun=(0, -2.3), gunStartAngle=57, towerBallInfos=given('GR'), speed=88, creeps=.35, shots=79, cameraScale=1.22, mapItems=shape('Scorpion') + eyes((-.45, .45, .7), (.45, .45, .7))),
    # The Dune King stands on his pyramid, and keeps away from the side where the chain comes. It has a secret passage: what goes in at its foot comes out of its door. His first guards are of sand.
    89: level(path(PYRAMID, acts=[*rising('YRBGP', between='sand', seed=7, runs=(3, 2.8)), *(' '.join(f'bomb {mixed("YRBGP", 6, 1.8, part)}' for part in range(first, first + 10)) for first in (20, 70))], start=10, rush=18),
              gun=[(-1.5, -3), (1.5, -3)], bosses=[boss('duneking', (0, 2.4), 13, (1.7, 2.3), (.85, 2.4))], seconds=145, gunStartAngle=94, towerBallInfos=given('B'), speed=36, mapItems=shape('Pyramid')),
    # A genie guards his gold, and grants three wishes: paint, arrows and a second chance. Make one while much gold lies together!
    90: level(path(MAGIC_LAMP, 'coin R3 B2 coin Y3 G2 coin R3 Y2 coin2 B3 coin G3 ' * 9, start=30), target=collect(coin=26), extraPropInfos=tokens('color', 'arrows', 'back'), gun=(0, 0), speed=75, cameraScale=1.3, mapItems=shape('MagicLamp') + eyes((-.35, 3.65, .9), (.35, 3.65, .9))),
}
