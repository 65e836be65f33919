"""Levels 121 to 150: the jungle, snow and the beach. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.


def beside(points, far):
    """A path to the left of another one, or to its right if `far` is below 0."""
    at = evenly(line(nodes_of(points)), .45)
    spans = [(b[0] - a[0], b[1] - a[1], math.dist(a, b)) for a, b in zip(at, at[1:])]
    return [(x - dy / span * far, y + dx / span * far) for (x, y), (dx, dy, span) in zip(at, spans)]


def both_sides(half):
    """A path that goes up, and comes down as its own mirror image. The last point of `half` is its top."""
    return half + [(-x, *more) for x, *more in half[-2::-1]]


def fireworks(*colors):
    """Runs of two around three in the middle: a hit on the three sets off all of them, and the last one sends up a rocket."""
    return ' rocket '.join(' '.join(f'{c}{2 + (i == len(each) - 1)}' for i, c in enumerate(each + each[-2::-1])) for each in colors)


# A string of them: each sets off the next one.
CRACKERS = 'Y bomb G bomb B bomb Y bomb {} bomb Y bomb B bomb G bomb Y'
# Its mouth is its rear wheel, and its roof is full of luggage.
CAR = [(-2.75, -2.35), (-2.78, -1.65), *rounded([(-2.75, -1.5), (-2.6, -1.05), (-1.75, -.9), (-1.6, .3), (-1.6, 2.1), (-.75, 2.1), (-.75, 3.65), (.75, 3.65), (.75, 2.1), (1.6, 2.1), (1.6, .0), (1.75, -1.0), (2.75, -1.2, .5), (2.75, -2.25)], .42)[1:],
       (2.6, -2.65), (2.25, -2.95), *half_circle((2.05, -3.25), (1.1, -3.25), -1)[1:-1], (.85, -2.95), (.2, -2.85), (-.5, -2.9), (-1.15, -3.15)]
# They cross three times.
SNAKES = [[(way * 1.3 * math.cos(math.tau * i / 20), 3.2 - .192 * i) for i in range(31)] for way in (-1, 1)]
# Three cells and the wall between two of them, in steps of half a cell.
COMB_CELLS = [(0, -.85), (-1.39, 1.55), (1.39, 1.55)]
HONEYCOMB = rounded([(1.386 * x, .8 * y - .85) for x, y in ((0, 2), (0, 4), (1, 5), (2, 4), (2, 2), (1, 1), (1, -1), (0, -2), (-1, -1), (-1, 1), (-2, 2), (-2, 4), (-1.15, 4.85))], .34)
RAILWAY = rounded([(-.9, -1.2), (-2.2, -1.2, .8), (-2.2, 3.3, 1.1), (2.2, 3.3, 1.1), (2.2, .45, 1.0), (-1.25, .45, .8), (-1.25, 2.48, .8), (.9, 2.48, .8), (.9, -1.3, .6), (1.7, -1.4)], .6)
# Out of its rolled-up tail, up its back and over its crest into its mouth.
CHAMELEON = [(1.02 + (.34 + .087 * i) * math.cos(a), -2.35 + (.34 + .087 * i) * math.sin(a)) for i, a in enumerate(math.radians(41.4 * i - 54) for i in range(11))] + [
    (2.28, -1.3), (2.28, -.3), (2.2, .7), (1.9, 1.6), (1.35, 2.25), (.85, 2.8), (.15, 3.25), (-.7, 3.3), (-1.5, 3.05), (-2.0, 2.5), (-1.9, 1.85)]
# Along the lowest row of a board, up its ladder, and down a snake into its mouth.
SNAKE_AND_LADDER = [(-2.05, -3.35), (-1.2, -3.35), (0, -3.35), (1.2, -3.35), (2.1, -3.35)], [(2.1, 3.35), (1.5, 3.3), (.7, 3.1), (-.1, 3.2), (-1.0, 3.35), (-1.75, 3.2), (-2.15, 2.7), (-1.75, 2.2), (-1.0, 2.25), (-.1, 2.1), (.8, 1.95), (1.65, 2.1), (2.1, 1.65), (1.7, 1.15), (.9, 1.2), (.1, 1.0), (-.8, .9), (-1.5, .95)]
KEY = [(2.0, 2.6), (1.3, 2.6), (.6, 2.6), (0, 2.62), *[(-1.2 + 1.03 * math.cos(a), 2.15 + 1.03 * math.sin(a)) for a in (math.radians(d) for d in range(60, 271, 30))], (-.6, 1.35),
       (-.05, 1.62), (.35, 1.3), (.42, .7), *half_circle((.42, .3), (1.14, .3))[1:-1], (1.14, .8), *half_circle((1.14, 1.35), (1.86, 1.35), -1)[1:-1], (1.86, .7), (1.86, -.25)]
# One of its two wires: up in the glass, and over the other one to its other side.
WIRE = [(-.85, -3.1), (-.85, -2.3), (-.95, -1.5), (-1.6, -.6), (-2.15, .4), (-2.22, 1.5), (-1.8, 2.5), (-1.0, 3.05), (0, 2.85), (.7, 2.4), (1.08, 1.8)]
# A thundercloud, and its lightning.
THUNDERCLOUD = rounded([(-.35, .5), (-2.25, .5, .7), (-2.25, 2.0, .6), (-1.5, 2.0), (-1.5, 3.42, .85), (1.4, 3.42, .85), (1.4, 2.55), (2.28, 2.55, .7), (2.28, .75, .6), (-.95, -.4), (.55, -1.05), (-.35, -1.72)], .34)

# Over the tip of an iceberg, and then all around what lies under water.
ICEBERG = rounded([(-2.2, 1.75), (-1.35, 1.75, .6), (-.35, 3.4, .4), (1.1, 1.95, .6), (2.25, 1.4, .5), (2.2, -.8, .7), (1.0, -2.4, .7), (-1.0, -2.4, .7), (-2.2, -.8, .7), (-2.2, .55, .45), (-1.15, .55)], .4)
MUG = rounded([(-2.0, 1.7), (-2.0, -2.6, .7), (.45, -2.6, .7), (.45, 1.2, .4), (2.2, 1.2, .6), (2.2, -.95, .5), (1.5, -.95)], .4)
# One row above the boss, and then two below.
BUNKS = [[(-1.95, 1.9), (0, 1.9), (1.65, 1.9)], rounded([(1.1, -1.3), (-2.2, -1.3), (-2.2, -.4), (1.65, -.4)], .42)]

# Down a water slide with two loops, and into its pool.
WATER_SLIDE = [(-2.1, 3.25), (-1.3, 2.6), (-.5, 1.7), (.2, 1.2), (1.05, 1.05), (1.75, 1.35), (2.0, 2.0), (1.75, 2.7), (1.05, 2.95), (.35, 2.7), (.08, 2.0), (.05, 1.2), (.04, .2), (0, -1.0), (-.25, -1.75), (-.95, -2.05), (-1.65, -1.75), (-1.9, -1.1),
               (-1.65, -.45), (-.95, -.17), (0, -.15), (1.0, -.15), (1.8, -.4), (2.15, -1.0), (2.05, -1.65), (1.5, -2.1)]
# Volleyball: down one's own side and along the net, under it, and round the other half of the other side.
SERVICE = rounded([(-.8, 3.3), (-2.1, 3.3), (-2.1, .45), (-.95, .45), (.95, -.65), (2.1, -.65), (2.1, -3.5), (.8, -3.5)], .5)
GUITAR = [(-.36, 3.4), (-.36, 2.4), (-.4, 1.5), (-1.05, 1.25), (-1.5, .65), (-1.35, 0), (-1.05, -.55), (-1.4, -1.1), (-2.05, -1.7), (-2.2, -2.6), (-1.5, -3.4), (0, -3.6), (1.5, -3.4), (2.2, -2.6), (2.05, -1.7),
          (1.4, -1.1), (1.05, -.55), (1.35, 0), (1.5, .65), (1.15, 1.2)]
# What is packed into it, layer upon layer, and then its strap.
BEACH_BAG = rounded([(1.35, -3.5), (-1.75, -3.5), (-1.75, -2.75), (1.75, -2.75), (1.75, -2.0), (-1.75, -2.0), (-1.75, -1.25), (1.75, -1.25), (1.75, -.5), (-2.15, -.5), (-2.15, .9, 1.0), (-1.5, 3.35, 1.2), (1.5, 3.35, 1.2), (2.15, .9, 1.0), (2.15, .5)], .36)
# Down its funnel and from deck to deck.
STEAMER = rounded([(-.3, 3.95), (-.3, 3.05), (-1.4, 3.05), (-1.4, 2.05), (1.8, 2.05), (1.8, 1.05), (-2.4, 1.05), (-2.4, .05), (2.75, .05, .45), (2.1, -1.25, .5), (-1.6, -1.25)], .45)
# A worm in the sand: a long hump, and two short ones.
WORM = [rounded([(-2.1, .05), (-2.1, 1.28), (2.1, 1.28), (2.1, .05)], .8)] \
    + [[(x - .7, -1.75), (x - .7, -1.5), *half_circle((x - .7, -1.2), (x + .7, -1.2), -1), (x + .7, -1.5), (x + .7, -1.75)] for x in (-1.38, 1.38)]

# Straight at the gun, under it, and on behind it.
UNDER_THE_PIER = [(2.02, 1.1), (2.02, 2.1), (1.3, 3.05), (0, 3.35), (-1.3, 3.05), (-2.05, 2.2), (-2.15, 1.25), (-1.8, .4), (-1.12, .0)]
# Air comes down a snorkel, goes all around the mask, and ends in a mouth.
SNORKEL = rounded([(2.78, 3.7), (2.78, -.95, .38), (2.02, -.95, .38), (2.02, 2.95, .9), (-2.45, 2.95, .9), (-2.45, -.35, .9), (-.85, -.35, .4), (-.5, .5, .35), (.5, .5, .35), (.95, -.5, .4), (.95, -1.85, .5), (-.6, -1.85)], .4)
# Two skiers' tracks, in one run.
SKI_RUN = [(1.6, 2.75), (.6, 2.75), (-.4, 2.75), *half_circle((-1.0, 2.75), (-1.0, 1.0))[1:-1], (-.2, 1.0), (.4, 1.0), *half_circle((1.0, 1.0), (1.0, -.75), -1)[1:-1], (.5, -.75)]
SKI_TRACKS = [beside(SKI_RUN, far)[first:-1] + more for far, first, more in ((.42, 4, [(.1, -1.25), (-.5, -1.5), (-.8, -1.9)]), (-.42, 1, [(.1, -.33), (-.8, -.35), (-1.5, -.45), (-1.9, -.85)]))]
SUNGLASSES = rounded([(-.95, 2.3), (-2.95, 2.3, .9), (-2.95, -.8, 1.2), (-.5, -.8, 1.2), (-.45, 1.5, .42), (.45, 1.5, .42), (.5, -.8, 1.2), (2.95, -.8, 1.2), (2.95, 2.3, .9), (1.1, 2.3)], .5)
# Its ribbon, and its rim, which is open above.
MEDAL = [(-2.1, 3.35), (-1.8, 2.5), (-1.0, 1.95), (0, 1.8), (1.0, 1.95), (1.8, 2.5), (1.95, 3.0)], around((0, -1.0), 2.15, 2.0, 132, 405, 14)
SLINGSHOT = [(-1.85, 3.1), (-2.05, 2.3), (-1.95, 1.4), (-1.45, .6), (-.85, 0), (-.65, -.8), (-.65, -1.8), (-.65, -2.6), *half_circle((-.65, -2.8), (.65, -2.8))[1:-1],
             (.65, -2.6), (.65, -1.8), (.65, -.8), (.85, 0), (1.45, .6), (1.95, 1.4), (2.05, 2.2), (1.9, 2.8)]
SLEIGH = [(2.1, 3.2), (1.5, 2.8), (1.35, 1.9), (1.1, 1.1), (.3, .75), (-.5, 1.0), (-.95, 1.8), (-1.5, 2.35), (-2.1, 2.0), (-2.1, 1.1), (-1.7, .2), (-.9, -.3), (.4, -.35), (1.5, -.35),
          *half_circle((1.7, -.4), (1.7, -1.35), -1)[1:-1], (1.4, -1.4), (.2, -1.4), (-.8, -1.38), (-1.45, -1.25)]

# Backs of seals around a hole in the ice, and each dives to the one that lies across.
SEAL_HOLES = (-1.4, 1.35), (1.4, -3.45), (1.4, 1.35), (-1.4, -3.45)
SEALS = [[(x - .76, y), (x - .76, y + .75), (x - .76, y + 1.4), (x - .46, y + 1.9), (x, y + 2.02), (x + .46, y + 1.9), (x + .76, y + 1.4), (x + .76, y + .75), (x + .76, y)] for x, y in SEAL_HOLES]
# A slice: its rind, and what one eats.
MELON = [(-3.05, 3.3), (-3.0, 2.3), *around((0, .95), 2.93, 3.35, 180, 360, 12), (2.92, 1.8), (2.9, 2.5)], \
    [(2.12, 1.15), *around((0, .75), 2.12, 2.45, 0, -180, 12), *half_circle((-2.1, 1.15), (-1.32, 1.15), -1)[1:], *around((0, .75), 1.28, 1.4, 190, 325, 7)]
# Round and round, from its leaves down.
PINEAPPLE = rows([2.1, 1.3, .5, -.3, -1.1, -1.95], side=[.95, 1.45, 1.85, 2.0, 1.9, 1.55, .75])
# Around three snowmen.
SLALOM = [(-.9, 3.3), (.4, 3.25), (1.6, 2.9), (2.1, 2.1), (1.5, 1.35), (.2, 1.05), (-1.2, .75), (-2.1, 0), (-1.9, -.85), (-1.0, -1.3), (.2, -1.35), (1.5, -1.55)]
# Foot, arm, head, arm, foot.
GINGERBREAD_MAN = [(-.95, -2.45), (-1.65, -2.4), (-1.8, -1.7), (-1.3, -.75), (-1.15, 0), (-1.6, .35), (-2.3, .15), (-2.65, .7), (-2.3, 1.25), (-1.4, 1.3), (-.95, 1.6), (-1.2, 2.2), (-1.2, 2.95), (-.95, 3.55), (-.4, 3.7), (-.05, 3.25)]

# ---- Levels

LEVELS = {
    # Above the clouds. A new journey begins, and somebody has packed his car with fireworks, up to the sky. It flies: one shot, and the whole string of crackers goes off. There are more of them in the boot.
    121: anew(61, path(CAR, f'B bomb G bomb {CRACKERS.format("R3")} bomb G bomb B ' + ' '.join(f'{mixed("RBGYP"[:3 + i // 2], 16, 2.8 - .1 * i, i)} {w} {mixed("RBG", 6, 3, i)} {CRACKERS.format(c + "2")}' for i, (w, c) in enumerate(zip(['rocket', 'thunder', 'colours', 'boomerang'], 'BRGB'))), start=26, rush=32), gun=(-.1, -1.5), towerBallInfos=given('R'), speed=80, cameraScale=1.26, mapItems=shape('Car'), world='Sky'),
    # A chameleon has looked at the rainbow. The gun sticks to its tongue, which pulls it up to its mouth and lets it out again. Its spots change their colours, so a player who waits gets one that fits. At last comes a string of crackers, which it has swallowed in the car.
    122: anew(62, path(CHAMELEON, ' '.join(f'{mixed("RBGY", 5, 2.7 - .09 * i, i)} rainbow2' for i in range(16)) + ' ' + ' bomb '.join(['R2', 'B2'] * 4) + ' R3', start=18, rush=25), gun=[(-1.3, -3.0), (-1.3, .1)], gunStartAngle=14, slides=True, speed=50, mapItems=shape('Chameleon') + eyes((-.75, 2.45, .8)), world='Sky'),
    # A bulb that floats like a balloon, and what makes it glow: two charged wires, and somebody has crossed them. One spark, and it jumps from wire to wire until every charge in sight has gone.
    123: anew(63, *(path(wire, ' thunder '.join(mixed(colors + 'GP'[:(i > 3) + (i > 9)], 5, 2.5, i) for i in range(34)), start=7, rush=10) for wire, colors in ((WIRE, 'RBY'), (flip(WIRE), 'YRB'))), gun=(0, .1), gunStartAngle=-72, towerBallInfos=given('Y'), target=collect(thunder=56), speed=72, creeps=.14, mapItems=shape('Bulb'), world='Sky'),
    # A beanstalk has grown up here, with two snakes around it, each with colours of its own. Its tendrils hold on to some of them, with two layers, and small clouds drift along.
    124: anew(64, *(path(snake, f'{mixed(colors, 16, 3.2)} wisp {strewn(mixed(colors, 100, 3.2), "+vines", 8, 13, 18, 23, 28)}', start=6, rush=11) for snake, colors in zip(SNAKES, ('RBY', 'GP'))), gun=[(0, -.58), (0, -3.5)], towerBallInfos=given('P'), target=survive(50), extraPropInfos=tokens('back'), speed=27, creeps=.55, mapItems=shape('Tree'), world='Sky'),
    # Three cells of a honeycomb, and the gun hops between them. Each has a heart: after a hit on it all honey drips out of the comb. A player who shoots at the honey itself is stung, so three balls lie between one and the next: there is room to aim.
    125: anew(65, path(HONEYCOMB, ' '.join(f'{dripping(comb).replace("2", "3")} honey {mixed("RBGYP"[:4 + (i > 1)], 6 + 3 * (i > 3), 2.2 - .6 * (i > 3), i)}' for i, comb in enumerate(['RBG', 'YGR', 'BYRG', 'GRYB', 'RYGB', 'YBRG', 'BGYR', 'PRYG', 'GBPR', 'RPBY', 'YGPB', 'BRGP'])), start=28, rush=29), gun=COMB_CELLS, gunStartAngle=-8, target=collect(honey=50), towerBallInfos=given('RY'), speed=84, creeps=.3, cameraScale=1.18, mapItems=shape('Honeycomb'), world='Sky'),
    # A pineapple takes off, with the gun in its basket. Where to begin? Each ball of the gun sets off a firework in it, if it finds the middle, and each firework sends up a rocket. Deeper down a hard pip keeps each pair of them from the next.
    126: anew(66, path(PINEAPPLE, fireworks('RBY', 'BYG', 'YGR') + ' rocket ' + ' S rocket '.join(fireworks(*pair) for pair in (('BRYG', 'RGBY'), ('YBRG', 'GRYB'), ('PYGRB', 'RGPYB'))), start=32, rush=33), towerBallInfos=given('YG'), speed=80, creeps=.4, bare=[(0, 3.2, 1.4)], mapItems=shape('Pineapple'), world='Sky'),
    # Snakes and ladders: what has rolled past below comes down from above, into the snake's mouth. The bananas are wanted, and some of what is yellow and bent comes back when it is thrown. What has been squeezed already stands in casks.
    127: anew(67, path(SNAKE_AND_LADDER, f'{mixed("RBY", 22, 2.6, 275)} boomerang ' + ' '.join(f'{mixed("YRBG", 16, 2.1, part)} {"cask" if part in (0, 2, 4) else "boomerang"}' for part in range(8)), start=12, rush=32), gun=(0, -1.2), target=collect(Y=48), speed=80, creeps=.5, mapItems=shape('Board'), world='Sky'),
    # A toy train on clouds, with rings for couplings: any ball takes one, and what it held apart runs together. So no shot is lost. One ball into the middle unloads a wagon. When the player has emptied a train the next one comes, and each goes farther round, with more on each wagon, then with sand, and at last one finds more rings than wagons.
    128: anew(69, path(RAILWAY, ' ring '.join(map(domino, ['BR', 'RY', 'YB', 'BRY', 'YBR', 'RYB', 'GYR', 'BRYG', 'PGRB'])) + ' ring ' + in_turns('RBYGP', 6, 14, (2, 2, 1, 2), 'ring sand') + ' ring sand ' + in_turns('RBY', 1, 14, (2, 3, 2), '') + ' ring R3 ring B3' * 3, start=18, rush=38), gun=(-.17, 1.465), gunStartAngle=156, towerBallInfos=given('R'), shots=116, speed=95, creeps=.7, bare=[(-.3, -2.2, .9)], mapItems=shape('Rails'), world='Sky'),
    # The key to a treasure has wings. First its lock has to be opened, and then the gold pours out of it, as long as the shots last. Soon some balls hang on chains of two layers, too.
    129: anew(68, path(KEY, 'R2 B2+chain Y3 B2+chain R2 ' + 'coin R2 coin B2 O2 coin Y2 B2 coin R2 O2 ' * 2 + 'coin R2 coin B2+chains O2 coin Y2 B2 coin R2 O2 ' * 6, start=11, rush=26), target=treasure(), shots=40, endless=True, gunStartAngle=101, towerBallInfos=given('Y'), speed=64, mapItems=shape('Key'), world='Sky'),
    # Squall sits in a thundercloud, and his wind drives the gun to and fro. From the right he is free until the cloud has closed. In the end it thunders.
    130: anew(70, path(THUNDERCLOUD, acts=rising('BYGRP', between=['', '', 'thunder', 'thunder'], runs=(2.8, 2.4, 2.1, 1.7)), start=11, rush=25), gun=[(-1.6, -3.2), (1.6, -3.2)], slides=True, bosses=[boss('stormbird', (-.3, 2.0), 17, (.95, 1.55), (1.5, -1.1))], seconds=125, speed=47, mapItems=shape('Thundercloud'), world='Sky'),

    # Snow. Two race down side by side, and a player who has swept one track clean sets off an avalanche there. One white ball, and all of it is gone but the barrels that it has carried along.
    131: anew(31, path(SKI_TRACKS[0], f'{mixed("RBY", 20, 3)} barrel {in_turns("RBYG", 1, 20, (2, 3, 2), "")} barrel {domino("BRY")}', start=7, rush=12), path(SKI_TRACKS[1], f'{mixed("RBY", 7, 2.7)} W17 barrel {mixed("RBY", 6, 2.7, 2)} W17 barrel {mixed("RBYG", 6, 2.4)} W17', start=6, rush=19), gun=(.4, -3.1), extraPropInfos=tokens('stop', 'arrows'), gunStartAngle=108, towerBallInfos=given('R'), speed=32, mapItems=shape('Piste')),
    # What one sees of an iceberg is its tip. Under water it goes on and on around the gun, where only its lamp shows the colours, something glitters in the ice, and somebody with eight arms lives there, whose family sits at its foot.
    132: anew(32, path(ICEBERG, ' '.join(f'{mixed("RBY" if i < 2 else "RBGY", 14, 2.7 - .12 * i, i) if i else domino("YBR") + " Y2 B2"} {c}2{"+ice" if i % 2 == 0 else f" diamond:{c}"}{" octopus" * (i < 3)}' for i, c in enumerate('RBYGRBYG')) + ' octopus R5 octopus B5 octopus R5', start=18, rush=25), gun=(0, -.9), gunStartAngle=34, towerBallInfos=given('Y'), speed=50, creeps=.35, bare=[(x, y, 1.0) for x in (-2, -1, 0, 1, 2) for y in (-3.8, -2.6, -1.4, -.2)], mapItems=shape('ArcticSea', -14) + shape('Iceberg') + shape('Deep', 25)),
    # A sleigh with a knot around its load. One yellow ball in the middle of it, and all the presents tumble down: red ones and blue ones are wanted, and rings jingle between them.
    133: anew(33, path(SLEIGH, domino('YBR') + ' ' + ' '.join(f'{mixed("RBOYG"[:4 + (i > 2)], 14, max(2, 3.1 - .25 * i), i)} {a}2+vine {b}3 {a}2+vine{" ring" * (i % 2)}' for i, (a, b) in enumerate(['RB', 'BR'] * 5)), start=8, rush=26), gunStartAngle=72, towerBallInfos=given('Y'), target=collect(R=45, B=45), shots=41, speed=105, creeps=.4, mapItems=shape('Sleigh')),
    # A medal: gold hangs on its ribbon, and rolls past the miner between poor ore. A fairy sits beside each cracker: let it off, and she fetches a coin from the ribbon. Five such things are in sight all the time, and only one rope.
    134: anew(34, path(MEDAL[0], 'coin R4 coin B4 ' * 6, start=9), path(MEDAL[1], 'R coin B2 fairy:B bomb coin G2 coin Y2 fairy:Y bomb coin R ' * 8, start=14), gun=(0, -1.0), mines=75, speed=50, mapItems=shape('Medal')),
    # A gingerbread man filled with honey, eaten from both sides up to his head. One ball into the middle of his icing, and all of it drips out; a player who shoots at the honey itself meets the bee in it.
    135: anew(35, *(path(side, ' '.join(f'{dripping(some)} {mixed("RGBY", 4 + i, 2.2, i)}' for i, some in enumerate(hearts)) + ' R3 B3', start=12, rush=14)
                for side, hearts in ((softened(GINGERBREAD_MAN), ('RGB', 'YRG', 'BYR', 'GBY', 'RYB', 'YGR')), (flip(softened(GINGERBREAD_MAN)), ('BRG', 'GYB', 'RBY', 'YGR', 'BYG', 'RGY')))),
              gun=(0, .3), target=collect(honey=30), gunStartAngle=-40, towerBallInfos=given('BG'), speed=36, cameraScale=1.15, mapItems=shape('GingerbreadMan') + eyes((-.42, 2.43, .75), (.42, 2.43, .75))),
    # A slalom: snowmen stand in its bends and are waiting for their snow. A player who pops a token in time holds the skiers up. The level is a summit, the hardest of its ten.
    136: anew(36, path(SLALOM, ' '.join(f'{c}1+snow {c}1 {mixed("RBGYP"[:4 + (i > 2)], 10, 2.4 if i < 7 else 1.9, i)}' for i, c in enumerate('RBYG' * 5)), start=14, rush=22),
              snowmen=[(-1.45, 1.6), (.5, 1.78), (-.7, -.7), (1.5, -.3)], target=collect(snowman=4), extraPropInfos=tokens('slow', 'stop'), speed=117, creeps=.15, shots=76, gunStartAngle=72, towerBallInfos=given('B'), mapItems=shape('Slalom')),
    # Frostpaw has taken the lower bunk. What rolls past above him turns up below him at once, and the gun has to hop after it. Then come pillows.
    137: anew(38, path(BUNKS, acts=rising('BWPRGO', between=['', 'cloud', 'cloud'], runs=(2.8, 2.3, 1.9)), start=12, rush=15), gun=[(0, -3), (0, 2.95)], bosses=[boss('frostpaw', (0, .75), 13, (1.15, .75), (-1.15, .75))], seconds=120, speed=21, mapItems=shape('BunkBed')),
    # Milk on the stove: nothing happens for a while, and nobody looks. Then it boils over. Hold out until the chocolate is ready.
    138: anew(39, path(MUG, acts=(mixed('ORW', 26, 3.2), in_turns('ORWYB', 5, 16, (2, 3, 2), 'bubble2'), f'{domino("RWO")} {mixed("ORWYBG", 24, 1.8)}'), start=6, rush=21), gun=(-.75, 2.5), target=survive(60), extraPropInfos=tokens('stop', 'slow'), gunStartAngle=-112, towerBallInfos=given('R'), speed=88, creeps=.45, mapItems=shape('Mug')),
    # The gun swims in a hole in the ice, and four seals dive around it: what has gone down before it comes up behind it. An octopus dives along, and at the end four of them.
    139: anew(40, path(SEALS, f'{mixed("RBGY", 20, 2.6)} octopus {in_turns("RBGY", 2, 34, (2, 3, 2), "octopus")}' + ' R3 octopus B3 octopus' * 2 + ' R3', start=20, rush=34), gun=(0, -.1), gunStartAngle=108, towerBallInfos=given('R'), speed=66, creeps=.7, mapItems=shape('Seals') + eyes(*((x + side * .24, y + 1.3, .5) for x, y in SEAL_HOLES for side in (-1, 1)))),
    # A snowball fight, and the gun lies in a slingshot: its first shot fells a whole troop, and at once the next one storms in. That isn't fair: there are stones in some of their snowballs. The last ones come in ranks, each longer than the one before it.
    140: anew(37, path(SLINGSHOT, f'{domino("YBR")} {mixed("RBG", 18, 3)} S {mixed("RBG", 16, 2.3)} S {mixed("RBGY", 20, 1.8)} S2 {domino("BGR")} S {mixed("RBGY", 20, 1.7, 1)} R4 B5 R6 B7', start=13, rush=20), gun=(0, 1.0), gunStartAngle=-104, towerBallInfos=given('Y'), speed=80, mapItems=shape('Slingshot')),

    # Beach. A slice of melon: only what is red is eaten. But behind it the green rind rolls on, and one has to bite a gap to see it. Its pips are crystals, red before and white behind. An arrow now and then pierces all of it.
    141: anew(71, path(MELON[0], mixed('GGWR', 120, 2.6), start=15, rush=17), path(MELON[1], ' '.join(f'{mixed("RRWG", 14, 2.3, part)} R2 crystal:RW W2' for part in range(6)) + f' {mixed("RRWG", 30, 2.3)}', start=17, rush=19), gun=(0, 2.6), target=collect(R=85), extraPropInfos=tokens('arrows'), speed=28, cameraScale=1.4, mapItems=shape('Melon')),
    # A water slide: what shoots into a tube is gone, and comes out of it one loop farther down. Bathers have carried grass into it from the lawn, and at the end it foams.
    142: anew(72, path(WATER_SLIDE, f'{mixed("RBG", 20, 2.8)} grass2 {mixed("RBG", 18, 2.3)} bubble2 {mixed("RBGY", 20, 2.1)} grass2 {mixed("RBGY", 34, 1.7)} bubble2 {"R3 bubble G3 bubble " * 3}R3', start=26, rush=34), gun=[(-.1, -3.3), (1.06, 2.0)], speed=112, mapItems=shape('Slide') + shape('Tubes', 25)),
    # A starfish on holiday. One of its lenses has fallen out, and through the other one all colours look alike: take what one can see, or hop over and look closely. Shots are counted, and a guess costs one. At last only two colours are left, in long runs, and a guess may pay.
    143: anew(73, path(SUNGLASSES, ' shell '.join(mixed('RBGOPY'[:3 + (part + 1) // 2], 21, 2.7 - .22 * part, part) for part in range(6)) + ' shell' + ' R5 B5' * 3, start=25, rush=26), gun=[(-1.72, .85), (1.72, .85)], speed=95, shots=70, bare=[(-1, -1.8, .9), (0, -2, 1), (1, -1.8, .9)], mapItems=shape('Sunglasses') + shape('DarkLens', 25)),
    # A guitar at the fire, and everybody knows the refrain: one yellow ball in its middle brings down all of it. It is longer each time, and there is sand between the verses. Ghosts have come to listen.
    144: anew(74, path(GUITAR, ' '.join(f'{domino(refrain)} {"ghost " * (verse < 4)}{mixed("RBGPY"[:3 + verse // 2], 11, 2.5 - .15 * verse, verse)} sand' for verse, refrain in enumerate(['YBRBR', 'YBRB', 'YRBRB', 'YBRBRB', 'YRBRBR', 'YBRBRBR', 'YRBRBRB'])), start=24, rush=30), gun=[(0, -2.3), (0, .2)], slides=True, gunStartAngle=182, towerBallInfos=given('Y'), target=collect(R=80, B=80), extraPropInfos=tokens('stop'), speed=100, mapItems=shape('Guitar')),
    # Volleyball, seen from above, and the gun plays for both teams. Each has one ball for an ace, which fells the whole row; what isn't stopped at the net crosses it, and goes on in the other court. The match ends with an ace, too.
    145: anew(75, *(path(service, f'{domino(ace)} {tightening(colors, 80, i)} {domino(ace)}', start=9, rush=14) for i, (service, colors, ace) in enumerate(((SERVICE, 'RBGY', 'RBG'), ([(x, -.2 - y) for x, y in SERVICE], 'YGBR', 'YGB')))), gun=[(0, 1.85), (0, -2.05)], gunStartAngle=177, towerBallInfos=given('RY'), extraPropInfos=tokens('back'), speed=50, creeps=.4, difficulty=2, mapItems=shape('Court')),
    # The gun fishes from a pier. All that swims makes straight for it, dives under it at the last moment, and comes up behind its back. The orange ones are fish, and octopuses are after them: better hit the fish. Now and then a ball carries paint: an orange one makes fish of its neighbours.
    146: anew(76, path([UNDER_THE_PIER, [(-x, -y) for x, y in UNDER_THE_PIER[::-1]]], f'{mixed("ORB", 20, 2.6)} {mixed("RBW", 8, 2.2, 4)} ' + ' '.join(f'O2 octopus O2 {mixed("RBW" if part < 3 else "RBWP", 10, 1.9, part)}' for part in range(10)), start=19, rush=31), gun=(0, 0), target=collect(O=42), extraPropInfos=tokens('color'), gunStartAngle=120, towerBallInfos=given('O'), speed=80, mapItems=shape('Pier') + shape('Planks', 25)),
    # Muddy has dug burrows, and the chain dives through them. His castles hide what has come up, and sand is left of them.
    147: anew(79, path(WORM, acts=rising('YRBGP', seed=9, between=['bomb', 'shell bomb', 'shell bomb', 'bomb'], runs=(3.1, 2.9, 2.7, 1.5)), start=14, rush=19), gun=[(-1.5, -3.3), (1.5, -3.3)], gunStartAngle=84, towerBallInfos=given('YBR'), bosses=[boss('mole', (0, 2.45), 14, (1.2, 2.45), (0, .1))], seconds=190, speed=28, mapItems=shape('Molehills')),
    # Hold your breath for a minute: what comes down the snorkel goes round the mask, and each breath is a long gust of it. Between them it is calm, with a bomb in each. One looks through the glass, or after one's mouth.
    148: anew(78, path(SNORKEL, acts=(mixed('RBY', 34, 2.8), mixed('RBYGP', 44, 1.4), 'R3 B3 bomb Y3 G3 R3 B3 thunder Y3 '), start=23, rush=35), gun=[(-.2, 1.7), (.2, -3.3)], target=survive(60), gunStartAngle=-50, towerBallInfos=given('B'), speed=100, creeps=.5, cameraScale=1.2, mapItems=shape('Snorkel')),
    # Full steam ahead, and the gun is in a lifeboat: what goes from deck to deck shows only between the cabins, shots are few, and lifebelts take any ball.
    149: anew(80, path(STEAMER, f'{mixed("RBGY", 14, 2.4)} ring ' + ' ring '.join(in_turns('RBGY' if i < 2 else 'RBGYP', 1, 12, (2, 1, 2, 2), '') for i in range(5)) + f' {domino("YBRGB")}', start=24, rush=32), tunnels=(.226, .442, .702), gun=[(-1.8, -3.2), (1.8, -3.2)], shots=64, gunStartAngle=50, towerBallInfos=given('G'), speed=94, creeps=.45, cameraScale=1.18, mapItems=shape('Steamer')),
    # A beach bag, packed to the brim. Pull out the right thing, and a whole layer comes along; what is left climbs out of it, and its strap closes over the gun. And there is sand in nearly all of it, most at the bottom, but honey in the picnic.
    150: anew(77, path(BEACH_BAG, ' '.join(f'{dripping(heart, "honey" if i == 1 else "sand") if i else domino(heart)} {mixed("RBYG" if i < 3 else "RB", 11, 2.3 - .1 * i, i)}' for i, heart in enumerate(['YRB', 'BGYR', 'RYGB', 'GBRY'])) + ' R4 sand B4 sand R5 sand B5', start=42, rush=54), gun=(0, 1.2), gunStartAngle=-104, towerBallInfos=given('YB'), speed=82, cameraScale=1.06, mapItems=shape('BeachBag')),
}
