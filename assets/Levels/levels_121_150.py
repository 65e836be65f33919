"""Levels 121 to 150: the jungle, snow and the beach. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand


def beside(points, far):
    """A way to the left of another one, or to its right with `far` below 0."""
    at = evenly(line(nodes_of(points)), .45)
    spans = [(b[0] - a[0], b[1] - a[1], math.dist(a, b)) for a, b in zip(at, at[1:])]
    return [(x - dy / span * far, y + dx / span * far) for (x, y), (dx, dy, span) in zip(at, spans)]


# Three leaves of clover, in one line.
CLOVER = [(.81 * (math.sin(t) + 2 * math.sin(2 * t)), 1.2 + .86 * (math.cos(t) - 2 * math.cos(2 * t)))
          for t in (math.radians(200 + 320 * i / 30) for i in range(31))]
PINEAPPLE = rounded([(-.5, 1.75), (-1.8, 1.75, .5), (-1.4, 2.75, .45), (0, 3.5, .6), (1.0, 2.8), (1.8, 2.35), (1.0, 1.6, .5), (2.1, .9, .9), (1.9, -1.9, 1.4), (-1.9, -1.9, 1.4), (-2.1, 1.0, .7),
                     (.6, .9, .5),
                     (.3, -.3)], .4)
KEY = rounded([(-.36, -1.75), (-.36, .35), (-1.6, .9, .8), (-1.6, 3.2, 1.2), (1.6, 3.2, 1.2), (1.6, .9, .8), (.36, .35, .4), (.36, -.45), (2.1, -.45), (2.1, -1.5), (.9, -1.5)], .34)
FROG = [(-.75, -1.85), (-1.6, -1.5), (-2.15, -.6), (-2.2, .5), (-1.95, 1.4), (-2.05, 2.3), (-1.6, 3.0), (-.95, 2.9), (-.5, 2.35), (.5, 2.35), (.95, 2.9), (1.6, 3.0), (2.05, 2.3), (1.95, 1.4), (2.2,
        .5),
        (2.15, -.6), (1.6, -1.5), (.75, -1.9)]
# A thundercloud, and its lightning.
THUNDERCLOUD = rounded([(-.35, .5), (-2.25, .5, .7), (-2.25, 2.0, .6), (-1.5, 2.0), (-1.5, 3.42, .85), (1.4, 3.42, .85), (1.4, 2.55), (2.28, 2.55, .7), (2.28, .75, .6), (-.95, -.4), (.55, -1.05), (-.35, -1.72)], .34)

PENGUIN = rounded([(-.8, -1.75), (-1.9, -1.5, .6), (-1.6, .1, .5), (-2.25, 1.0), (-1.1, 1.6, .5), (-1.3, 3.4, 1.0), (.9, 3.4, .6), (1.15, 2.85, .5), (2.2, 2.7), (2.0, 1.85), (1.25, 1.55, .4), (1.85,
                   .6, .5),
                   (2.0, 0, .8), (1.9, -1.75, .7), (.1, -1.6, .5), (-.1, .3)], .36)
HARE = [(-.8, -3.4), (-1.8, -2.9), (-2.2, -1.8), (-1.9, -.6), (-1.35, .2), (-1.6, 1.4), (-1.6, 2.6), *half_circle((-1.45, 2.95), (-.65, 2.95), -1)[1:], (-.45, 1.9), *half_circle((-.36, 1.2), (.36,
        1.2))[1:-1],
        (.45, 1.9), *half_circle((.65, 2.95), (1.45, 2.95), -1)[:-1], (1.6, 2.6), (1.6, 1.4), (1.35, .2), (1.9, -.6), (2.2, -1.8), (1.8, -2.9), (1.0, -3.4)]
# Hot chocolate, and it steams.
MUG = rounded([(-.9, 3.3), (.3, 3.25, .45), (.1, 2.2, .45), (-1.2, 2.0), (-2.0, 1.6), (-2.0, -1.75, .6), (.9, -1.75, .6), (.9, -1.0), (2.2, -1.0, .6), (2.2, 1.1, .6), (.9, 1.1), (.9, .1), (-.5,
               .1)], .4)
# A row above him, and two below.
DECKS = rounded([(-2.1, 1.9), (2.2, 1.9, .5), (2.2, -.4, .5), (-2.2, -.4), (-2.2, -1.3), (.6, -1.3)], .42)

TURTLE = rounded([(2.0, 2.95), (.7, 2.95, .5), (.75, 1.9, .5), (-.9, 2.1, .8), (-2.2, 1.9), (-1.65, .9), (-1.7, -.5, .5), (-2.1, -1.6), (-.9, -1.4, .6), (.9, -1.4, .6), (2.1, -1.6), (1.7, -.5, .5),
                  (1.6, 1.1, .7), (-.5, 1.1, .6), (-.5, -.1, .5), (.3, -.1)], .4)
PARASOL = [(1.35, -1.0), *half_circle((1.3, -1.3), (.5, -1.3), -1), (.45, -.5), (.3, .4), (-.1, 1.1), (-.8, 1.3), (-1.5, 1.05), (-2.15, 1.3), (-2.0, 2.2), (-1.2, 3.05), (0, 3.35), (1.2, 3.05), (2.0,
           2.2),
           (2.15, 1.3), (1.6, .9), (1.2, 1.0)]
GUITAR = rounded([(-.36, 3.3), (-.36, 1.5), (-1.7, 1.5, .6), (-1.4, .2, .6), (-2.2, -.5, .6), (-2.2, -3.4, 1.2), (2.2, -3.4, 1.2), (2.2, -.5, .6), (1.4, .2, .6), (1.7, 1.5, .6), (.9, 1.55)], .36)
CRAB = [(-.95, 2.0), (-1.15, 2.8), (-1.8, 3.0), (-2.2, 2.3), (-1.95, 1.6), (-1.5, 1.0), (-1.6, .3), (-1.9, -.6), (-1.3, -1.4), (0, -1.7), (1.3, -1.4), (1.9, -.6), (1.6, .3), (1.5, 1.0), (1.95, 1.6),
        (2.2, 2.3), (1.8, 3.0), (1.15, 2.8), (.85, 1.9), (.5, 1.1), (0, .4), (-.1, -.2)]
LIGHTHOUSE = rounded([(-1.7, -1.75), (-1.0, 1.4), (-1.75, 1.5), (-1.75, 2.3), (-.85, 2.3), (-.85, 3.4), (.85, 3.4), (.85, 2.3), (1.75, 2.3), (1.75, 1.5), (1.0, 1.4), (1.7, -1.75), (0, -1.75), (0,
                      .3)], .34)
# A worm in the sand: a long hump, and two short ones.
WORM = [rounded([(-2.1, .05), (-2.1, 1.28), (2.1, 1.28), (2.1, .05)], .8)] \
    + [[(x - .76, -1.75), (x - .76, -1.5), *half_circle((x - .76, -1.2), (x + .76, -1.2), -1), (x + .76, -1.5), (x + .76, -1.75)] for x in (-1.27, 1.27)]

# On one leg.
FLAMINGO = [(.3, -3.7), (.3, -2.7), (.3, -1.7), (.4, -.85), (1.0, -.45), (1.8, -.25), (2.2, .4), (1.7, 1.0), (.7, 1.05), (-.2, .6), (-.9, .15), (-1.7, .2), (-2.1, .9), (-1.7, 1.55), (-1.1, 2.1),
            (-1.0, 2.8), (-1.45, 3.3), (-2.0, 3.05), (-2.05, 2.6)]
# S, O and S.
S = [(-1.8, 2.55), (-2.1, 2.92), (-2.55, 2.9), (-2.95, 2.3), (-2.8, 1.6), (-2.2, 1.1), (-1.75, .6), (-1.7, -.1), (-2.1, -.7), (-2.7, -.7)]
SOS = [S, [(-.43, 2.98), (-.85, 2.45), (-1.02, 1.6), (-1.02, .6), (-.7, -.35), (0, -.75), (.7, -.35), (1.02, .6), (1.02, 1.6), (.85, 2.45), (.43, 2.98)], [(x + 4.65, y) for x, y in S]]

# Two skiers' tracks, in one run.
SKI_RUN = rounded([(1.3, 3.0), (-1.65, 2.85, 1.05), (-1.65, .95, 1.05), (1.65, .65, 1.05), (1.65, -1.35, 1.05), (-1.3, -1.3)], .8)
SKI_TRACKS = [beside(SKI_RUN, .45)[2:], beside(SKI_RUN, -.45)[:-3]]
SLEDGE = rounded([(2.1, .9), (-.9, .9, .4), (-.9, 3.3), (-2.2, 3.3), (-2.2, -1.6, .9), (1.6, -1.6)], .6)
BUCKET = [*half_circle((-1.9, 1.5), (1.9, 1.5), -1), *rounded([(1.95, .9), (1.5, -1.85, .5), (-1.5, -1.85, .5), (-1.95, .7, .4), (.6, .7)], .4)]
HOCKEY_STICK = rounded([(.95, 3.3), (-.75, -.45, .6), (-2.15, -.6, .45), (-2.15, -1.75, .45), (.15, -1.75, .7), (2.0, 2.0)], .5)

# ---- Levels

LEVELS = {
    # Jungle. From the star's lowest point to the first one.
    121: again(61, **BACK, colors=DUSK),
    # A frog has swallowed thunder.
    122: anew(62, path(FROG, ' '.join(f'{mixed("RBGYP", 11, 2, i)} thunder' for i in range(6)), start=20), gun=(0, .5), target=collect(thunder=5), speed=38),
    # A leaf of clover brings luck, and its bridges hide fairies.
    123: anew(63, path(CLOVER, ' fairy '.join(mixed('RBGYP', 13, 1.9, part) for part in range(5)), start=22), speed=30),
    124: again(64, target=collect(R=22, B=22), tokens=tokens('slow', 'bomb')),
    125: again(65, colors=DUSK, target=collect(bomb=4)),
    126: again(66, colors=DAWN, speed=1.01),
    # Bees live in a pineapple, and grass grows on it.
    127: anew(67, path(PINEAPPLE, ' '.join(f'{w} {mixed("RBGY", 8, 2.1, i)}' for i, w in enumerate(['grass2', 'honey2', 'grass2', 'grass3'] * 2)), start=22), target=collect(grass=12),
              speed=39),
    128: again(69, **BACK, colors=DUSK, target=collect(P=12, Y=12), shots=0, tokens=tokens('color', 'back'), speed=1),
    # The key to the treasure, and few shots to turn it.
    129: anew(68, path(KEY, 'coin R2 B2 coin2 Y2 O2 coin R2 S B2 coin O2 Y2 ' * 6, start=26), target=treasure(), shots=30, endless=True, speed=36),
    # Squall sits in a thundercloud, and his wind drives the gun to and fro. From the right he is free until the cloud has closed.
    130: anew(70, path(THUNDERCLOUD, '', {4: 100, 8: 60}, 160, start=21), gun=[(-1.6, -3.2), (1.6, -3.2)], slides=True, bosses=[boss('stormbird', (0, 1.85), 9)], seconds=100, speed=34),

    # Snow. Two have come down side by side.
    131: anew(31, *(path(track, mixed('RBGY', 34, 2.2, i), start=12) for i, track in enumerate(SKI_TRACKS)), extraPropInfos=tokens('stop', 'bomb'), speed=11),
    # A sledge, and ice on its runners.
    132: anew(32, path(SLEDGE, ' '.join(f'{c}2+ice {mixed("RBOY", 8, 2.2, i)}' for i, c in enumerate('RBYORBY')), start=20), speed=22),
    # A penguin sits on ice, and rockets help it to hatch.
    133: anew(33, path(PENGUIN, ' '.join(f'{c}2+ice {mixed("RBGYP", 8, 2, i)} {w}' for i, (c, w) in enumerate(zip('RBYGPRB', ['', 'rocket'] * 4))), start=24), speed=30),
    134: again(34, **BACK, colors=DAWN),
    # Stones lie in the hare's burrow.
    135: anew(35, path(HARE, ' S '.join(mixed('RBGY', 13, 2, part) for part in range(5)), start=26), gun=(0, -1.3), speed=36),
    # Hockey, and three snowmen keep the goal.
    136: anew(36, path(HOCKEY_STICK, ' '.join(f'{c}2+snow {mixed("RBGY", 8, 2.2, i)}' for i, c in enumerate('RBYGRBYG')), start=16),
              snowmen=[(-1.55, 2.1), (-1.5, .7), (1.75, -1.3)], target=collect(snowman=3), shots=60, speed=20),
    137: again(37, **BACK, colors=DAWN, speed=0.9),
    # Hot chocolate: bubbles rise from it, and each shot counts.
    138: anew(39, path(MUG, ' bubble2 '.join(mixed('ORWY', 12, 2.2, part) for part in range(5)), start=23), shots=72, speed=32),
    139: again(40, **BACK, colors=DUSK, speed=0.66),
    # Frostpaw sits between two decks. The gun has a place above and one below.
    140: anew(38, path(DECKS, '', {4: 100, 3: 60}, 130, start=22), gun=[(0, -3), (0, 2.95)], bosses=[boss('frostpaw', (0, .75), 9)], seconds=62, speed=21),

    # Beach. The wave runs back into the sea.
    141: again(71, **BACK, colors=DUSK),
    # What hides under a turtle's armour is chained, and bombs crack it.
    142: anew(72, path(TURTLE, ' '.join(f'{c}2+chain {mixed("RBGY", 9, 2.1, i)} {w}' for i, (c, w) in enumerate(zip('RBYGRB', ['bomb', ''] * 3))), start=24), speed=34),
    # A bucket for the next castle. Sand trickles from it.
    143: anew(73, path(BUCKET, ' sand2 '.join(mixed('RBGO', 10, 2.1, part) for part in range(7)), start=24), gun=(0, -.55), speed=37),
    # A guitar at the fire: two strings are wanted, and the tide comes.
    144: anew(74, path(GUITAR, '', {4: 100, 5: 60}, start=18), gun=(0, -1.7), target=collect(R=18, B=18), extraPropInfos=tokens('stop', 'color'), speed=45),
    # Under the parasol: shells, and thunder over the sea.
    145: anew(75, path(PARASOL, ' shell '.join(mixed('RBGY', 13, 2.1, part) for part in range(5)), start=20), gun=[(-1.4, -3), (1.4, -3)], slides=True, extraPropInfos=tokens('thunder'), speed=30),
    # A flamingo stands on one leg, between the gun's two places. It eats what is red.
    146: anew(76, path(FLAMINGO, ' fairy '.join(mixed('RPWO', 14, 2.1, part) for part in range(8)), start=20), gun=[(-1.4, -2.6), (1.5, -2.6)], target=collect(R=28), speed=28),
    # The miner has caught a crab, and it has its claws full.
    147: anew(77, path(CRAB, 'coin3 R2 O B2 coin2 O3 S coin2 W2 coin R2 B2 coin3 ' * 6, start=30), mines=60, speed=55),
    # Somebody has written SOS into the sand: hold out until the ship comes.
    148: anew(78, path(SOS, '', {4: 100, 2: 50}, start=16), target=survive(60), extraPropInfos=tokens('back', 'stop'), speed=52),
    # The lighthouse keeper has saved, and clouds lie before his light.
    149: anew(80, path(LIGHTHOUSE, 'coin2 P2 B2 cloud Y2 coin G2 P2 coin2 B2 cloud Y2 G2 ' * 8, start=26), target=treasure(), shots=40, endless=True, speed=38),
    # Muddy has dug burrows, and the chain dives through them. His castles hide what has come up.
    150: anew(79, path(WORM, '', {2: 100, 3: 60}, 130, start=18), gun=(0, -3.2), bosses=[boss('mole', (0, 2.45), 7)], seconds=100, speed=15),
}
