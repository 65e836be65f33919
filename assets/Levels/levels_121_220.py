"""Levels 121 to 220: finished ones, each so much changed that it's another, and between them some of their own. They take turns with
levels 21 to 120 for who goes on and on, whole tens with their worlds, the boss last. How they are written stands in make_levels.py."""
from level_tools import *

# In place of OYBRGPW
DUSK, DAWN, NOON = 'OPRGYBW', 'RBGPOYW', 'GOWBPRY'
LEFT_AND_RIGHT = [(-1.5, -3), (1.5, -3)]  # places for a gun below
BACK = dict(back=True, mirror=False)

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
# He has withdrawn into a corner.
CORNER = rounded([(.5, 3.3), (.5, .95, .6), (-2.15, .95), (-2.15, .15), (1.35, .15, .7), (1.35, 3.3), (2.15, 3.3), (2.15, -.9, .8), (-1.5, -.9)], .34)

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
HAMMOCK = [(-1.55, 3.1), (-1.6, 2.1), (-1.1, 1.25), (0, .95), (1.1, 1.25), (1.55, 2.1), *half_circle((1.5, 2.9), (2.2, 2.9), -1), (2.2, 1.9), (1.7, .95), (.8, .4), (0, .3), (-.8, .4),
           *half_circle((-1.5, .55), (-1.75, -.2)), (-.9, -.4), (0, -.5), (.9, -.4), (1.7, -.1)]

SEA_HORSE = [(-2.1, 1.6), (-1.3, 1.85), (-.95, 2.6), (-.2, 3.25), (.9, 3.2), (1.55, 2.4), (1.35, 1.6), (.75, 1.05), (.7, .4), (1.25, -.1), (1.8, -.7), (1.75, -1.45), (1.0, -1.85), (-.2, -1.9),
             (-1.4, -1.75), (-2.1, -1.0), (-1.7, -.2), (-.8, -.15), (-.3, -.7)]
DIVING_HELMET = rounded([(-1.9, -1.75), (-1.9, -1.1), (-1.4, -.4, .4), (-2.2, .4, .8), (-2.2, 3.4, 1.7), (2.2, 3.4, 1.7), (2.2, .4, .8), (1.4, -.4, .4), (1.9, -1.05), (1.9, -1.8), (-.2, -1.8, .5),
                         (-.2, -.3), (1.2, .4, .6), (1.2, 2.2, .7), (-1.0, 2.2, .7), (-1.0, 1.2)], .4)
# Its captain stays inside.
SUBMARINE = rounded([(1.4, 3.2), (.45, 3.2), (.45, 2.2), (-.95, 2.2), (-.95, 1.35), (-2.22, 1.3, .7), (-2.22, -1.3, 1.0), (2.22, -1.3, 1.0), (2.22, 1.35, .7), (1.3, 1.35)], .34)
# His arms reach up from below.
RAISED_ARMS = [(x, -.65 - y) for x, y in columns([-2.22, -1.49, -.76, -.03, .7, 1.56], 1.0, -1.5)]

ANKH = rounded([(-.36, -1.8), (-.36, .1), (-2.1, .1), (-2.1, .95), (-.7, .95, .4), (-1.5, 2.2, .8), (-1.2, 3.4, .9), (1.2, 3.4, .9), (1.5, 2.2, .8), (.7, .95, .4), (2.1, .95), (2.1, .1), (.36, .1),
                (.36, -1.75), (1.6, -1.75)], .34)
# It has wept.
PHARAOHS_EYE = [(-2.1, 1.2), (-1.5, 2.2), (-.5, 2.9), (.6, 2.9), (1.6, 2.3), (2.2, 1.4), (1.6, .5), (.6, -.1), (-.3, -.3), (-1.1, -.5), (-1.9, -.8), (-2.1, -1.4), (-1.5, -1.8), (-.4, -1.65),
                (.7, -1.3), (1.6, -1.1)]
TENT = rounded([(1.4, 3.2), (0, 3.5, .5), (-.3, 2.4), (-2.3, -1.8, .45), (2.3, -1.8, .45), (.75, 1.5)], .4)
AMPHORA = [(-.5, 2.7), (-.5, 2.1), (-1.3, 1.6), (-1.85, .5), (-1.6, -.7), (-.8, -1.6), (0, -1.85), (.8, -1.6), (1.6, -.7), (1.85, .4), (1.3, 1.3), (.5, 2.0), (.35, 2.8), (.9, 3.3), (1.5, 3.1),
           (1.75, 2.6)]
# Sand that blows always the same way.
SAND_DRIFT = [[(-2.0, y), (-1, y + .12), (0, y - .08), (1, y + .12), (2.0, y)] for y in (1.0, .25, -.5)] + [[(-2.0, -1.25), (-1, -1.15), (0, -1.35), (1.4, -1.2)]]

SKULL = rounded([(-.25, -1.75), (-1.1, -1.75, .36), (-1.0, -.6, .36), (-2.25, -.2, .6), (-2.25, 3.4, 1.6), (2.25, 3.4, 1.6), (2.25, -.2, .6), (1.25, -.6), (1.25, -1.8), (.45, -1.8), (.4, .2), (-.9,
                 .5),
                 (-.9, 1.5), (.1, 1.7)], .38)
FLAME = [(-.9, -1.75), (-1.8, -1.1), (-2.2, 0), (-2.0, 1.1), (-1.3, 1.75), (-.65, 2.35), (-.4, 2.95), (.1, 3.25), (.6, 2.95), (1.1, 2.2), (1.7, 1.3), (2.1, .3), (2.1, -.8), (1.4, -1.7), (.4, -1.75),
         (-.5, -1.1), (-.7, -.1), (-.1, .8),
         (.5, .4)]
SHIELD = rounded([(-1.2, 2.7), (-2.15, 3.2, .5), (-2.15, -.3, 1.6), (0, -2.0, .6), (2.15, -.3, 1.6), (2.15, 3.2, .5), (.4, 2.7)], .5)
# The gun sits in its belly.
BAT = [(-.5, -1.6), (-.6, -.8), (-1.0, -.25), (-1.55, .2), (-1.9, .9), (-2.2, 1.8), (-2.1, 2.45), (-1.65, 2.8), (-1.2, 2.6), (-.85, 2.5), (-.6, 2.9), (-.2, 3.1), (.2, 3.1), (.6, 2.9), (.85, 2.5),
       (1.2, 2.6), (1.65, 2.8), (2.1, 2.45),
       (2.2, 1.8), (1.9, .9), (1.55, .2), (1.0, -.25), (.85, -.5)]

ANTLERS = rounded([(-.45, -1.8), (-.45, .2, .5), (-2.2, .2, .7), (-2.2, 2.9), (-1.5, 2.9), (-1.5, 1.0), (-.75, 1.0), (-.75, 2.4), (.75, 2.4), (.75, 1.0), (1.5, 1.0), (1.5, 2.9), (2.2, 2.9), (2.2,
                   .2, .7),
                   (.45, .2, .5), (.45, -1.3), (1.6, -1.3)], .34)
FOX = rounded([(-.8, -2.6), (-2.2, -2.4, .9), (-2.2, .4, .6), (-1.95, 2.9), (-.7, 1.7, .5), (.7, 1.7, .5), (1.95, 2.9), (2.2, .4, .6), (2.2, -2.4, .9), (.9, -2.6)], .38)
# Its lid stands open.
TREASURE_CHEST = rounded([(-1.9, 3.0), (1.8, 2.4), (2.15, 1.2), (-2.0, .6, .5), (-2.0, -1.7, .5), (2.0, -1.7, .5), (2.0, .3, .45), (-.3, -.3)], .45)
GHOST = [(-1.05, -1.45), *half_circle((-1.25, -1.5), (-2.15, -1.4), -1), (-2.2, -.6), (-2.15, .6), (-1.8, 2.2), (-.9, 3.2), (0, 3.4), (.9, 3.2), (1.8, 2.2), (2.15, .6), (2.2, -.9), (1.9, -1.7),
         (1.3, -1.65), (.85, -1.25)]
BOTTLE = rounded([(-.45, 3.3), (-.45, 1.9, .4), (-1.8, .9, .6), (-1.8, -3.4, .7), (1.8, -3.4, .7), (1.8, .9, .6), (.65, 1.75)], .4)
HUT = rounded([(-.65, -1.9), (-2.1, -1.9), (-2.1, 1.3, .5), (0, 3.6, .5), (1.0, 2.35, .42), (1.0, 3.3, .42), (1.8, 3.25), (2.1, 1.3, .6), (2.1, -1.9), (.7, -1.9)], .36)
WHALE_TAIL = [(-.55, -1.8), (-.6, -.9), (-.75, .2), (-1.3, 1.2), (-2.0, 1.9), *half_circle((-2.1, 2.3), (-1.5, 2.9), -1)[1:], (-.75, 2.6), (0, 2.3), (.75, 2.6), *half_circle((1.5, 2.9), (2.1, 2.3),
              -1)[:-1], (2.0, 1.9),
              (1.3, 1.2), (.75, .2), (.6, -.9), (.65, -1.5)]
OBELISK = rounded([(-1.0, -3.5), (-.8, 2.0, .5), (0, 3.5), (.8, 2.0, .5), (1.0, -3.4)], .4)
CRESCENT = [(1.3, 3.3), (.2, 3.3), (-1.1, 2.8), (-2.0, 1.7), (-2.2, .5), (-1.8, -.8), (-.8, -1.6), (.4, -1.85), (1.5, -1.6), *half_circle((1.7, -1.5), (1.4, -.85)), (.5, -.75), (-.4, -.2), (-.75, .8),
            (-.4, 1.7), (.5, 2.2)]
CACTUS = rounded([(-.4, -1.8), (-.4, -.5), (-2.1, -.5), (-2.1, 1.6), (-1.3, 1.6), (-1.3, .35), (-.45, .35), (-.45, 3.35), (.45, 3.35), (.45, 1.1), (1.3, 1.1), (1.3, 2.4), (2.1, 2.4), (2.1, .2),
                  (.45, .2),
                  (.45, -1.2), (1.8, -1.2)], .34)
TEAPOT = rounded([(-2.1, 1.9), (-1.7, .4, .5), (-1.2, -1.8, .7), (1.3, -1.8, .7), (1.5, -.7), (2.25, -.7, .5), (2.25, 1.3, .5), (1.3, 1.3), (.9, 2.3, .5), (.2, 3.3, .5), (-.6, 2.3, .5), (-.9, 1.6)],
                  .4)

ANVIL = rounded([(-.9, 3.2), (2.2, 3.2, .5), (2.2, 1.7, .7), (.9, 1.2, .5), (.9, -.3), (2.0, -.7), (2.0, -1.7), (-2.0, -1.7), (-2.0, -.7), (-.9, -.3), (-.9, 1.2, .5), (-.2, 2.0, .5), (.6, 2.1)], .4)
AXE = rounded([(1.5, -3.6), (.9, -1.0, .5), (.4, .6), (2.2, .2), (2.0, 3.3, .5), (-2.0, 3.3, .5), (-2.2, .2), (-.4, .6), (0, -1.9), (.0, -2.6)], .4)
LIGHTNING = rounded([(-1.9, -.1), (-.7, 3.35), (1.8, 3.35), (.8, 1.85), (2.2, 1.85), (.6, -1.8), (-.55, -1.8), (.1, .3, .5), (-.2, 1.0)], .38)
CHILI = [(1.9, 3.3), (1.2, 2.7), (1.3, 1.9), (2.0, 1.2), (2.15, .1), (1.7, -1.0), (.7, -1.7), (-.7, -1.85), (-1.5, -1.75), *half_circle((-1.8, -1.7), (-1.75, -.95), -1), (-.8, -.85), (.1, -.3), (.6,
         .5), (.6, 1.4),
         (.1, 2.3), (-.7, 2.5), (-1.5, 2.3)]
# Around the gun.
PRISON = [(2.1 * math.cos(a), -1.15 + 2.2 * math.sin(a)) for a in (math.radians(-112 - 316 * i / 18) for i in range(19))]
PINCERS = [rounded([(-2.1, .95), (2.1, .95), (2.1, .1), (-1.0, .1)], .42), rounded([(2.1, -.75), (-2.1, -.75), (-2.1, -1.6), (1.0, -1.6)], .42)]

# Two skiers' tracks, in one run.
SKI_RUN = rounded([(1.3, 3.0), (-1.65, 2.85, 1.05), (-1.65, .95, 1.05), (1.65, .65, 1.05), (1.65, -1.35, 1.05), (-1.3, -1.3)], .8)
SKI_TRACKS = [beside(SKI_RUN, .45)[2:], beside(SKI_RUN, -.45)[:-3]]
SLEDGE = rounded([(2.1, .9), (-.9, .9, .4), (-.9, 3.3), (-2.2, 3.3), (-2.2, -1.6, .9), (1.6, -1.6)], .6)
BUCKET = [*half_circle((-1.9, 1.5), (1.9, 1.5), -1), *rounded([(1.95, .9), (1.5, -1.85, .5), (-1.5, -1.85, .5), (-1.95, .7, .4), (.6, .7)], .4)]
TOP_HAT = rounded([(-2.15, -1.0), (-1.45, -1.0, .36), (-1.45, 3.35, .5), (1.45, 3.35, .5), (1.45, -.6, .36), (2.2, -.6, .36), (2.2, -1.65, .45), (-.5, -1.65)], .4)
# Ten arms, more or less.
SQUID = rounded([(-2.15, .5), (-2.15, 3.4, 1.9), (2.15, 3.4, 1.9), (2.15, -1.7), (1.42, -1.7), (1.42, .6), (.69, .6), (.69, -1.7), (-.04, -1.7), (-.04, .6), (-.9, .6), (-.9, -1.1)], .36)
SWORD = rounded([(-2.1, 3.2), (-2.1, 1.9), (1.5, -1.35, .5), (2.05, -.6, .5), (2.05, .15)], .45)
SWAN = [(-2.15, 2.0), (-1.9, 2.8), (-1.3, 3.1), (-.75, 2.6), (-.9, 1.8), (-1.5, 1.0), (-2.1, .1), (-2.1, -1.0), (-1.4, -1.75), (-.2, -1.9), (1.1, -1.6), (1.95, -.9), (2.25, 0), (1.95, .7), (1.3,
        .85), (.7, .5), (0, .1), (-.8, -.4)]
SCARF = [(-2.0, -1.3), (-1.1, -.8), (0, -.1), (1.25, .65), (1.75, 1.8), (1.2, 3.0), (0, 3.42), (-1.2, 3.0), (-1.75, 1.8), (-1.25, .65), (0, -.1), (1.1, -.55), (1.85, -.85), *half_circle((1.85,
         -1.0), (1.8, -1.8), -1)[1:], (1.2, -1.85), (.4, -1.85), (-.4, -1.8)]
ANGLER = rounded([(-2.1, 1.6), (-2.1, 3.2, .7), (-.8, 3.2, .7), (-.8, 2.0, .4), (.5, 2.0, .8), (1.0, .75, .6), (2.2, 2.0, .45), (2.2, -1.5, .45), (1.0, -.4, .6), (.4, -1.75, .8), (-2.1, -1.75, 1.0),
                  (-2.1, .2, .6), (-.7, .2)], .4)
SEAWEED = [(-.15, 3.2), (-.05, 2.2), (-.2, 1.2), (-.05, .2), (-.2, -.8), (-.05, -1.8), (-.15, -2.8), *half_circle((-.1, -3.3), (.55, -3.3))[1:-1], (.6, -2.8), (.7, -1.8), (.55, -.8), (.7, .2), (.6,
           1.0), (.8, 1.7)]
# It cracks from the left.
EGG = [(-1.9, -.6), (-1.2, -1.6), (0, -1.95), (1.2, -1.6), (2.0, -.5), (2.15, .8), (1.7, 2.2), (.9, 3.1), (0, 3.4), (-.9, 3.1), (-1.6, 2.3), *half_circle((-1.95, 1.65), (-1.5, 1.0))[1:], (-.85,
       1.2), (-.15, .8), (.55, 1.15), (1.05, 1.05)]
# From the horn's tip to the forehead.
RAM_HORN = [(-1.35, 1.6), (-1.3, .6), *half_circle((-1.35, -.2), (-2.15, -.2), -1), (-2.25, .9), (-2.15, 2.0), (-1.8, 2.95), (-1.1, 3.3), (-.55, 2.7), (-.45, 1.6), (-.5, .5), (-.55, -.5), (-.75,
            -1.35)]
CUP = rounded([(-1.4, -1.9), (1.5, -1.9, .36), (1.4, -1.15, .36), (.45, -1.1, .4), (.5, -.3, .5), (2.05, .8, 1.0), (2.1, 3.35), (-2.1, 3.35), (-2.05, .8, 1.0), (-.7, -.25)], .4)
HOCKEY_STICK = rounded([(.95, 3.3), (-.75, -.45, .6), (-2.15, -.6, .45), (-2.15, -1.75, .45), (.15, -1.75, .7), (2.0, 2.0)], .5)
# It waves as it flies.
CARPET = [(-2.1, -1.0), (-2.15, 0), (-2.0, 1.2), (-2.15, 2.3), *half_circle((-2.1, 2.7), (-1.4, 3.2), -1)[1:-1], (-1.2, 3.2), (-.4, 2.85), (.4, 3.25),
          (1.2, 2.95), *half_circle((1.5, 3.0), (2.15, 2.4), -1)[1:-1],
          (2.15, 2.2), (2.0, 1.0), (2.15, -.2), (2.0, -1.2), *half_circle((1.95, -1.5), (1.4, -1.9), -1)[1:-1], (1.1, -1.8), (.3, -1.45), (-.5, -1.85), (-1.0, -1.65)]
SUNRISE = rounded([(-2.2, -.7), (-1.55, .1), (-2.25, 1.3), (-1.1, 1.6), (-1.15, 3.1), (0, 2.1), (1.15, 3.1), (1.1, 1.6), (2.25, 1.3), (1.55, .1), (2.2, -.6), (2.1, -1.7), (-1.2, -1.7)], .4)
VOLCANO = rounded([(-2.2, -1.1), (-1.5, .9, .8), (-1.0, 3.1, .45), (0, 1.5, .5), (1.0, 3.1, .45), (1.5, .9, .8), (2.25, -1.75, .5), (-.7, -1.75)], .4)
# Its upper shell, and its lower one.
CLAM = [[((1.98 + wave) * way * math.cos(a), .15 + way * (high + wave) * math.sin(a))
         for a, wave in ((math.radians(170 - 154 * i / 30), .1 * math.cos(i * math.pi / 3)) for i in range(31))] for way, high in ((1, 3.1), (-1, 3.3))]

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
    # Thornback has withdrawn into a corner.
    130: anew(70, path(CORNER, '', {8: 100, 3: 60}, 130, start=24), bosses=[boss('thornback', (-1.15, 2.35), 5)], seconds=100, speed=38),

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
    146: again(76, **BACK, colors=DAWN, speed=1.54),
    # The miner has caught a crab, and it has its claws full.
    147: anew(77, path(CRAB, 'coin3 R2 O B2 coin2 O3 S coin2 W2 coin R2 B2 coin3 ' * 6, start=30), mines=60, speed=55),
    148: again(78, target=survive(60)),
    # The lighthouse keeper has saved, and clouds lie before his light.
    149: anew(80, path(LIGHTHOUSE, 'coin2 P2 B2 cloud Y2 coin G2 P2 coin2 B2 cloud Y2 G2 ' * 8, start=26), target=treasure(), shots=40, endless=True, speed=38),
    # Inky rests in his hammock.
    150: anew(79, path(HAMMOCK, '', {9: 100, 4: 50}, 130, start=24), bosses=[boss('inky', (0, 2.45), 4)], seconds=100, speed=30),

    # Seabed. Three places, and the chain comes up from below.
    151: again(41, **BACK, colors=DAWN, speed=0.86),
    152: again(42, **BACK, colors=DUSK),
    # Ride the sea horse for a minute.
    153: anew(43, path(SEA_HORSE, '', {4: 100, 6: 50}, start=18), target=survive(60), extraPropInfos=tokens('slow', 'back'), speed=40),
    154: again(44, colors=NOON, tokens=tokens('arrows', 'stop'), speed=0.89),
    # Ghosts live in an old diving helmet, and thunder finds them.
    155: anew(46, path(DIVING_HELMET, ' '.join(f'{mixed("RBGYP", 11, 2, i)} {w}' for i, w in enumerate(['ghost', 'thunder', 'ghost', 'ghost', 'thunder', 'ghost'])), start=28),
              target=collect(ghost=4), speed=50),
    156: again(47, colors=DAWN, speed=1.01),
    # A submarine's gun fires from its belly, past shells and bubbles.
    157: anew(48, path(SUBMARINE, ' '.join(f'{mixed("RBGYO", 10, 1.9, i)} {w}' for i, w in enumerate(['shell', 'rocket', 'bubble2', 'shell', 'rocket', 'bubble2'])), start=22), gun=(-.1, 0), speed=18),
    # A squid glows in changing colours.
    158: anew(49, path(SQUID, ' rainbow '.join(mixed('RBGYP', 14, 2, part) for part in range(5)), start=26), extraPropInfos=tokens('thunder', 'back'), speed=34),
    # The gun is the pearl in a clam.
    159: anew(50, *(path(shell, mixed('RBG', 33, 3, i), start=6) for i, shell in enumerate(CLAM)), gun=(0, .1), extraPropInfos=tokens('slow', 'bomb'), speed=6),
    # Inky stretches his arms up to the gun.
    160: anew(45, path(RAISED_ARMS, '', {9: 100, 5: 50}, 130, start=24), gun=(0, 2.45), bosses=[boss('inky', (0, -2.9), 4)], seconds=120, speed=15),

    # Desert. Down what went up.
    161: again(81, **BACK, colors=DAWN, speed=0.92),
    162: again(82, colors=NOON, speed=0.64),
    # The ankh holds life fast: vines, chains, and crystals between them.
    163: anew(83, path(ANKH, ' '.join(f'{c}2+{w} {mixed("RBGY", 7, 2.2, i)} crystal:{p}' for i, (c, w, p) in enumerate(zip('RBYGR', ['vine', 'chain'] * 3, ['RB', 'GY', 'BR', 'YG', 'RG']))),
                       start=22), gun=[(0, -3), (0, 2.1)], target=collect(crystal=4), speed=33),
    164: again(84, **BACK, colors=DAWN, target=clear()),
    # A carpet flies, and the gun sits on it.
    165: anew(85, path(CARPET, 'R2 W2 B2 W2 O2 W2 G2 B2 R2 W2 O2 B2 G2 W2 ' * 2, start=24), gun=(0, .7), towerBallInfos=given('OWBGR WGOBRW'), shots=70, speed=22),
    # Camp for the night: wisps dance around the tent.
    166: anew(86, path(TENT, ' wisp2 '.join(mixed('RBGY', 11, 2, part) for part in range(7)), start=20), gun=(0, -.4), target=collect(cloud=11), speed=30),
    167: again(87, target=collect(B=16, P=8), speed=0.73),
    # The pharaoh's eye weeps diamonds.
    168: anew(88, path(PHARAOHS_EYE, ' '.join(f'diamond:{c} {mixed("OWBP", 7, 2.1, i)}' for i, c in enumerate('OWBPOWB')), start=20), target=collect(diamond=5), speed=27),
    # An amphora full of gold, and sand on top of it.
    169: anew(90, path(AMPHORA[::-1], 'coin R3 B2 sand coin Y3 G2 coin R3 sand Y2 coin B3 G3 ' * 5, start=22), gun=(0, -.15), target=collect(coin=12), speed=26),
    # The Dune King's sand drifts always the same way.
    170: anew(89, path(SAND_DRIFT, '', {10: 100, 4: 60}, 130, start=18), gun=[(-1.5, -3), (1.5, -3)], bosses=[boss('duneking', (0, 2.4), 5)], seconds=110, speed=14),

    # Lava. The gun has to keep moving between the falls.
    171: again(51, colors=DUSK, gun=LEFT_AND_RIGHT, slides=True, speed=0.64),
    172: again(52, colors=DAWN, gun=LEFT_AND_RIGHT, slides=True, speed=0.82),
    # Ghosts haunt a skull, and lava glows behind its eyes.
    173: anew(53, path(SKULL, ' '.join(f'{mixed("RBGYP", 10, 2, i)} {w}' for i, w in enumerate(['ghost', 'crust', 'ghost', 'lava', 'ghost', 'ghost'])), start=26), target=collect(ghost=3),
              speed=34),
    # A knight's shield: under its chains lies sand.
    174: anew(54, path(SHIELD, ' '.join(f'{c}2+chain {mixed("RBGYP", 9, 2, i)} sand2' for i, c in enumerate('RBYGPR')), start=20), gun=(0, .9), speed=34),
    # The gun sits in a volcano, and the lava glows.
    175: anew(55, path(VOLCANO, ' '.join(f'{mixed("RBYO", 10, 2.1, i)} {w}' for i, w in enumerate(['lava', 'rocket', 'lava2', 'rocket', 'lava', ''])), start=18),
              gun=(0, -.35), shots=80, speed=23),
    176: again(56, **BACK, colors=NOON, speed=1.01),
    # Ice in a flame.
    177: anew(57, path(FLAME, ' '.join(f'{c}2+ice {mixed("RBOY", 7, 2, i)} {w}' for i, (c, w) in enumerate(zip('RBYORBYO', ['lava', '', 'thunder', ''] * 2))), start=23), speed=30),
    178: again(58, colors=NOON, tokens=tokens('bomb', 'stop'), speed=0.84),
    # A bat in the dark: wisps lead it astray, and octopuses cling to it.
    179: anew(59, path(BAT, ' '.join(f'{mixed("RBGYP", 11, 2, i)} {w}' for i, w in enumerate(['wisp2', 'octopus', 'rainbow', 'wisp2', 'octopus'])), start=22), gun=(0, 1.3), speed=17),
    # Cinder crosses his swords.
    180: anew(60, *(path(sword, '', {1: 100, 2: 60}, 50, start=8) for sword in (SWORD, flip(SWORD))), bosses=[boss('cinder', (0, 2.3), 5)], seconds=130, speed=8),

    # Snow. The flake melts from its other side.
    181: again(91, **BACK, colors=DUSK),
    # Three snowmen under one hat.
    182: anew(92, path(TOP_HAT, ' '.join(f'{c}2+snow {mixed("RBGY", 9, 2.2, i)}' for i, c in enumerate('RBYGRBYG')), start=22),
              snowmen=[(-.55, .3), (.55, .3), (0, 1.9)], target=collect(snowman=3), shots=50, speed=34),
    # Hold out under a stag's antlers, while it snows and freezes.
    183: anew(93, path(ANTLERS, '', {11: 100, 4: 60}, start=28), target=survive(60), gun=LEFT_AND_RIGHT, slides=True, extraPropInfos=tokens('stop', 'thunder'), speed=38),
    184: again(94, target=collect(R=20, B=20), speed=0.67),
    # A white fox, and a snowstorm that covers him.
    185: anew(95, path(FOX, ' '.join(f'{c}2+{w} {mixed("RBGYO", 8, 2, i)}' for i, (c, w) in enumerate(zip('RBYGORB', ['ice', 'vines'] * 4))), start=20), gun=(0, -.5), speed=34),
    # On a swan's back.
    186: anew(96, path(SWAN, ' '.join(f'{w} {mixed("RBGYO", 9, 2.1, i)}' for i, w in enumerate(['bomb', 'thunder'] * 6)), start=24), gun=(.8, 2.2), target=collect(bomb=5, thunder=5), speed=32),
    187: again(97, **BACK, colors=NOON),
    # A hut with a fire in it: rainbows and thunder come out of its chimney.
    188: anew(98, path(HUT, ' '.join(f'{mixed("RBGYP", 12, 2, i)} {w}' for i, w in enumerate(['rainbow', 'thunder', 'colours', 'thunder', 'rainbow'])), start=20), gun=(0, .3), speed=45),
    189: again(100, colors=DAWN),
    # Frostpaw feels cold himself: he wears a scarf.
    190: anew(99, path(SCARF, '', {3: 100, 4: 50}, 130, start=18), bosses=[boss('frostpaw', (0, 1.75), 5)], seconds=110, speed=17),

    # Seabed. Bubbles sink.
    191: again(101, **BACK, colors=NOON),
    192: again(102, colors=DUSK, speed=1.03),
    193: again(103, **BACK, colors=DAWN),
    194: again(104, target=collect(B=14, Y=14), speed=1.01),
    # A chest of pearls, and octopuses keep watch.
    195: anew(105, path(TREASURE_CHEST, ' '.join(f'W2 octopus W {mixed("RBGY", 9, 2.1, i)}' for i in range(6)), start=24), target=collect(W=14), speed=34),
    # A message in a bottle, and shells on the glass.
    196: anew(106, path(BOTTLE, ' '.join(f'{mixed("RBGY", 10, 2.1, i)} {w}' for i, w in enumerate(['shell', 'bubble2', 'shell', 'shell', 'bubble2', 'shell'])), start=22), gun=(0, -1),
               target=collect(shell=4), speed=35),
    # A lantern fish lures the miner, with gold.
    197: anew(107, path(ANGLER, 'coin2 R2 B2 coin3 Y3 coin2 G2 S coin R2 coin3 ' * 6, start=30), mines=60, speed=55),
    # Is it one, or are they in it?
    198: anew(108, path(GHOST, ' '.join(f'{mixed("RBGYP", 10, 2, i)} {w}' for i, w in enumerate(['ghost', 'wisp', 'ghost', 'ghost', 'wisp', 'ghost', 'ghost'])), start=20), gun=(0, .9),
               target=collect(ghost=5), speed=35),
    # A whale dives, and lifebelts lie on its tail.
    199: anew(109, path(WHALE_TAIL, ' ring '.join(mixed('RBGY', 11, 2, part) for part in range(6)), start=20), gun=(0, 1.15), target=collect(ring=4), speed=31),
    # Inky lurks behind the seaweed, and the gun dives beside it.
    200: anew(110, path(SEAWEED, '', {9: 100, 4: 60}, 130, start=20), gun=[(1.85, -2.4), (1.85, .2)], slides=True, bosses=[boss('inky', (-1.45, 0), 5)], seconds=100, speed=20),

    # Desert. The sun rises.
    201: anew(21, path(SUNRISE, mixed('OYRW', 64, 2.1), start=19), gun=(0, .25), speed=26),
    202: again(22, **BACK, colors=DAWN, speed=1.2),
    # Under the moon crystals shine, each to both sides.
    203: anew(23, path(CRESCENT, ' '.join(f'crystal:{c} {mixed("RBWP", 13, 2.1, i)}' for i, c in enumerate(['RB', 'WP', 'BR', 'PW', 'RB'])), start=23), gun=(1.05, .8),
              extraPropInfos=tokens('thunder', 'slow'),
              speed=24),
    # Hold out beside a cactus: its thorns are of stone.
    204: anew(24, path(CACTUS, '', {4: 100, 10: 50}, start=26), target=survive(60), extraPropInfos=tokens('stop', 'bomb'), speed=48),
    205: again(25, **BACK, colors=DUSK, speed=1.2),
    # Tea for two colours, and few shots for them.
    206: anew(26, path(TEAPOT, mixed('RBGYO', 70, 2), start=18), gun=(0, .3), target=collect(R=16, O=16), shots=80, speed=34),
    207: again(27, colors=NOON, target=collect(thunder=4)),
    # An obelisk hides one half of the chain: hop to its other side.
    208: anew(28, path(OBELISK, ' S '.join(mixed('RBGY', 12, 2.1, part) for part in range(5)), start=17), gun=[(-2.05, -1), (2.05, -1)], speed=30),
    209: again(29, colors=DAWN, speed=1.2, tokens=tokens('thunder')),
    # The Dune King has walled the gun in, not himself.
    210: anew(30, path(PRISON, '', {3: 100, 10: 40}, 130, start=17), gun=(0, -1.15), bosses=[boss('duneking', (0, 2.55), 8)], seconds=70, speed=23),

    # Lava. A dragon's egg: its crust breaks.
    211: anew(111, path(EGG, ' '.join(f'{w} {mixed("RBGYO", 10, 2, i)}' for i, w in enumerate(['crust', 'rocket', 'crust', 'crust', 'rocket', 'crust'])), start=22), gun=(0, -.6), speed=30),
    # Casks on an anvil: hit them twice.
    212: anew(112, path(ANVIL, ' '.join(f'{w} {mixed("RBGY", 9, 2, i)}' for i, w in enumerate(['cask', 'thunder', 'barrel', 'cask', 'bomb', 'barrel', 'barrel'])), start=22),
               target=collect(barrel=4), speed=50),
    # A ram with horns of fire.
    213: anew(113, *(path(horn, mixed('RBGY', 36, 2.1, i), start=12) for i, horn in enumerate([RAM_HORN, flip(RAM_HORN)])), extraPropInfos=tokens('bomb'), speed=10),
    # An axe, with the gun in its blade.
    214: anew(114, path(AXE, '', {4: 100, 8: 60}, start=26), gun=(0, 2.0), target=collect(P=24, G=24), extraPropInfos=tokens('arrows', 'stop'), speed=49),
    215: again(115, colors=DUSK),
    # Lightning has struck here, and left diamonds.
    216: anew(117, path(LIGHTNING, ' '.join(f'diamond:{c} {mixed("RBGP", 7, 2.2, i)} {w}' for i, (c, w) in enumerate(zip('RBPGRBP', ['', 'thunder'] * 4))), start=20), target=collect(diamond=5),
               speed=26),
    # A hot one: six colours and counted shots.
    217: anew(118, path(CHILI, ' '.join(f'{mixed("RBGYPO", 12, 2, part)} {w}' for part, w in enumerate(['lava', 'rocket', 'rainbow', 'rocket', ''])), start=23), gun=(-1.1, .85), shots=80, speed=36),
    218: again(119, colors=DUSK, target=collect(boomerang=4)),
    # Hold the cup for a minute. It isn't won yet.
    219: anew(116, path(CUP, '', {4: 100, 5: 50}, start=20), gun=(0, 1.4), target=survive(60), extraPropInfos=tokens('stop', 'arrows'), speed=45),
    # Fire and water, behind two pincers.
    220: anew(120, *(path(pincer, '', {2: 60, 3: 100}, 45, start=9) for pincer in PINCERS), bosses=[boss('cinder', (-1.25, 2.45), 2), boss('inky', (1.25, 2.45), 2)], seconds=140,
              speed=8),
}
