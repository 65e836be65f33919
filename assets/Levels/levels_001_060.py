"""Levels 1 to 60. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.

BIG_S = [(-1.95, 3.2), (0, 3.4), (1.6, 3.2), (2.2, 2.5), (1.6, 1.8), (0, 1.85), (-1.6, 1.8), (-2.2, 1.1), (-1.6, .4), (0, .45),
         (1.6, .35), (2.15, -.4), (1.5, -1.1), (0, -1.1), (-1.7, -1.3)]
HORSESHOE = [(-2.1, -2.6), (-2.25, -1), (-2.2, 1), (-1.9, 2.5), (-1, 3.25), (0, 3.4), (1, 3.25), (1.9, 2.5), (2.2, 1),
             *half_circle((2.2, -.9), (1.05, -.9), -1), (1.05, .7), (.7, 1.7), (0, 2.1), (-.7, 1.7), (-1.05, .75)]
# Its stalk, four petals, and its face.
def petal(turned):
    return [(out * math.sin(math.radians(turned + aside)), 1.4 + out * math.cos(math.radians(turned + aside)))
            for aside, out in ((-26, 1.46), (-17, 1.92), (0, 2.08), (17, 1.92), (26, 1.46))]


FLOWER = [(2.0, -1.9), (1.1, -1.8), (.4, -1.4), (-.05, -.8), (-.5, -.1), *petal(252)[1:], *petal(324), *petal(36), *petal(108)[:-1], (.85, .25), (.45, .8)]
# Half of its head, from the chin over the ear.
MONKEY = [(-.75, -3.3), (-1.5, -2.8), (-1.75, -1.9), (-1.6, -1.0), (-1.72, -.45), (-2.12, -.15), (-2.18, .5), (-1.75, .85), (-1.45, 1.3), (-1.4, 2.1), (-.9, 2.85), (0, 3.1)]
HEART = [(.35, -3.4), (.9, -2.4), (1.7, -.9), (2.2, .7), (2.15, 2.2), (1.4, 3.15), (.55, 2.95), (0, 2.65), (-.55, 2.95),
         (-1.4, 3.15), (-2.15, 2.2), (-2.2, .7), (-1.65, -.7), (-.95, -1.9), (-.2, -2.4), (.45, -1.9), (1.0, -.7), (1.4, .5),
         (1.4, 1.6), (.9, 2.1), (.4, 2.0), (0, 1.8), (-.45, 1.95), (-.95, 1.95), (-1.2, 1.25)]
LOOP = [(-2.1, 3.2), (-.7, 3.3), (.9, 3.2), (2.1, 2.6), (2.1, 1.4), (1.0, .65), (-.6, .35), (-1.9, -.3), (-2.15, -1.3),
        (-1.4, -1.9), (-.5, -1.3), (-.1, 0), (.12, 1.25), (-.35, 2.15), (-1.35, 2.3), (-2.05, 1.65), (-2.1, .95)]
# One of a pair of cherries, on their stalks.
CHERRY = [(-.42, 3.35), (-.5, 2.6), (-.62, 1.8), (-.95, 1.12), (-1.45, .88), *around((-1.27, -.15), .98, .98, 135, 340, 7), (-.5, .1), (-.82, .24), (-1.12, .08)]
WHIRLPOOL = [[(-2.1, 3.2), (0, 3.4), (1.7, 3.15), (2.2, 2.4), (1.5, 1.75), (0, 1.8), (-1.7, 1.6)],
             [(1.9, .4), (.4, .65), (-1.2, .3), (-2.1, -.8), (-2.0, -2.4), (-1.0, -3.5), (.5, -3.6), (1.7, -2.8), (2.0, -1.4)]]
EIGHT = [(2.15, -3.5), (2.25, -1.9), (1.6, -.3), (.1, .8), (-1.35, 1.6), (-1.8, 2.5), (-1.1, 3.2), (.4, 3.25), (1.5, 2.7),
         (1.2, 1.7), (0, .8), (-1.5, -.2), (-2.15, -1.6), (-1.7, -3.0), (-.4, -3.65), (.75, -3.2), (1.15, -2.0)]
# One of a pair: half its handle, and down its side.
BUCKET = [(-.7, 3.35), (-1.4, 3.1), (-1.95, 2.5), (-2.2, 1.7), (-2.15, .8), (-2.0, -.1), (-1.85, -1.0), (-1.45, -1.65), (-.85, -1.75), (-.35, -1.75)]
# Past the fire on one side, into the dark, and back on the other side, where it ends in the light.
CAMP = softened([(1.15, 3.3), (.3, 3.35), (-.6, 3.35), (-1.5, 3.1), (-2.1, 2.4), (-2.0, 1.5), (-1.5, .8), (-1.4, .05), (-1.7, -.75), (-2.15, -1.6), (-1.6, -2.4), (0, -2.55),
                 (1.6, -2.4), (2.15, -1.6), (1.7, -.75), (1.42, .05), (1.55, .85), (1.6, 1.6), (1.15, 2.15), (.4, 2.25), (-.3, 2.05)])
EAST_CURRENT = [(-1.9, 3.1), (-.9, 2.6), (0, 1.7), (.9, .8), (1.9, .2), (2.2, -.7), (1.7, -1.45), (1.1, -1.35)]
# One of a pair.
CLAW = [(-1.05, -1.85), (-1.75, -1.5), (-2.15, -.6), (-2.0, .4), (-2.2, 1.4), (-1.95, 2.5), (-1.2, 3.1), (-.55, 2.7), (-.65, 1.9), (-1.0, 1.4)]
PIPES = columns([-2.25, -1.5, -.66], 2.9, -1.35)
COURT = [(-2.0, -.85), (-1.1, -.8), (0, -.75), (1.5, -.7), (2.2, .4), (2.2, 1.9), (1.5, 3.1), (0, 3.4), (-1.3, 3.2)]
# Down the mountain, up and down again.
SLOPE = rounded([(-2.1, -.9), (1.7, 2.9), (2.2, 2.2), (-1.35, -1.35), (-.7, -1.9), (1.35, .15)], .4)
CAVE = [(2.15, 1.9), (2.2, .8), (2.0, -.9), (1.2, -1.52), (0, -1.52), *half_circle((-1.4, -1.52), (-1.4, -.5), -1), (0, -.5), (.9, -.5)]
WALL = [(-2.1, 2.95), (-2.2, 2.1), (-1.8, 1.25), (-.9, 1.0), (0, 1.0), *half_circle((.6, 1.0), (.6, .05), -1), (0, .05), (-.7, .1)]
MOAT = [(2.1, 2.95), (2.25, 2.1), (2.25, .5), (2.05, -.5), (1.2, -1.0), (0, -1.0), (-1.2, -1.0), (-1.75, -1.15), (-1.95, -1.5)]
# Warm colours outside, cold ones inside.
RAINBOW = [[(-2.15, -2.5), (-2.2, -1), *around((0, .75), 2.2, 2.65, 180, 0, 12), (2.2, -.6), (2.03, -1.7)],
           [(-1.3, -1.1), (-1.4, -.1), *around((0, .75), 1.4, 1.75, 180, 10, 9), (1.3, .55), (1.1, .1)]]
# Once around the gun.
DIAMOND = rounded([(-1.5, 3.3), (1.2, 3.3, .5), (2.25, 1.9, .5), (0, -2.95, .4), (-2.25, 1.75, .45), (-1.35, 2.45, .45), (.5, 2.35)], .4)
# Its tail crosses, and it swims below two waves.
FISH = [(x, .25 - y) for x, y in ((2.1, 3.15), (1.75, 2.5), (1.15, 1.85), (.3, 1.05), (-.7, .75), (-1.65, 1.05), (-2.2, 1.85), (-1.65, 2.7), (-.7, 3.05), (.3, 2.75),
                                  (1.15, 1.85), (1.9, 1.05), (2.15, .3), (1.5, -.25), (.6, -.1), (-.4, -.4), (-1.4, -.2), (-2.15, -.75), (-1.5, -1.35), (-.5, -1.2),
                                  (.5, -1.5), (1.7, -1.35))]
CROWN = [(-2.15, .35), (-2.25, 1.4), *half_circle((-2.25, 2.45), (-1.45, 2.45), -1), *half_circle((-1.45, 1.7), (-.65, 1.7)),
         *half_circle((-.65, 2.7), (.65, 2.7), -1), *half_circle((.65, 1.7), (1.45, 1.7)), *half_circle((1.45, 2.45), (2.25, 2.45), -1),
         (2.25, 1.4), (2.1, .6), (1.5, .3), (0, .45), *half_circle((-1.1, .35), (-1.1, -.6)), (0, -.45),
         *half_circle((1.4, -.6), (1.4, -1.55), -1), (0, -1.4), (-1.7, -1.55)]
# Down one ear and the trunk, and out above its head for the other one.
ELEPHANT = [[(-.5, 3.3), (-1.3, 3.2), (-2.05, 2.6), (-2.25, 1.5), (-1.9, .5), (-1.2, .2), (-.75, 0), (-.55, -.6), (-.5, -1.2), (-.3, -1.75)], [(.6, 2.95), (1.3, 3.1), (2.1, 2.6), (2.25, 1.5), (1.9, .5), (1.25, .2), (.8, -.05), (.62, -.6), (.62, -1.0)]]
# An apple. Somebody has bitten off the rest.
APPLE = [(.6, 3.4), (.3, 2.9), (-.25, 2.6), (-.95, 2.75), (-1.65, 2.5), (-2.15, 1.8), (-2.2, .7), (-1.8, -.6), (-1.15, -1.5), (-.5, -1.8), (0, -1.62), (.5, -1.8), (1.15, -1.5), (1.8, -.7), (2.2, .4), (1.95, 1.2),
         (1.3, 1.35)]
# Its crown, its ribbon and its brim.
STRAW_HAT = [(-1.85, .4), (-1.25, .8), (-1.2, 1.8), (-.8, 2.9), (0, 3.3), (.8, 2.9), (1.2, 1.8), (1.25, .8), *half_circle((1.85, .35), (1.75, -.55), -1), (.8, -.3), (0, -.2), (-.8, -.3), *half_circle((-1.75, -.6), (-1.65, -1.45)),
             (-.6, -1.2), (.4, -1.2), (1.3, -1.45)]
# Where one goes out, the next one flashes up.
SHOOTING_STARS = [[(-.1, 3.2), (-.8, 2.2), (-1.5, 1.2), (-2.1, .3)], [(1.7, 3.2), (.7, 1.75), (-.4, .2), (-1.4, -1.2)], [(2.2, 1.9), (1.6, 1.0), (1.0, .1), (.55, -.55)]]
# Three tiers, from the top one down.
CAKE = rows([2.8, 2.1, 1.36, .66, -.07, -.93], side=[.85, .95, 1.25, 1.6, 1.9, 2.2, 1.55])
CRESTS = crests([2.75, 1.6, .45, -.7], [-.55, -.3, -.05, .2])
# The gun is its nose.
SMILE = [*around((0, .7), 2.2, 3.3, 184, 352, 14), *half_circle((2.17, .6), (1.42, .6))[1:], *around((0, .6), 1.4, 2.4, 350, 230, 8), (-1.02, -.75)]
# A box, the bow upon it and its ribbon.
GIFT = rounded([(-1.95, -1.5), (-1.95, .78), (-.34, .78), (-.34, 1.56), (-2.1, 1.62, .4), (-1.5, 3.3, .4), (0, 1.95, .4), (1.5, 3.3, .4), (2.1, 1.62, .4), (.34, 1.56), (.34, .78), (1.95, .78), (1.95, -1.7), (0, -1.7), (0, -.35)], .36)
# Icicles hang from a roof, the shortest one before the gun.
ICICLES = [*rounded([(-2.0, 3.2), (2.15, 3.2), (2.15, .5)], .45), (2.14, -.4), *half_circle((2.12, -1.0), (1.42, -1.0), -1), (1.4, -.2), (1.4, .8), *half_circle((1.38, 1.75), (.7, 1.75)), (.68, .8),
           *half_circle((.63, .1), (-.06, .1), -1), (-.1, .8), *half_circle((-.12, 1.75), (-.8, 1.75)), (-.82, .8), (-.83, -.1), *half_circle((-.84, -.75), (-1.55, -.75), -1), (-1.65, .1), (-1.8, 1.3)]
CANDY_CANE = [(.65, -1.6), (.65, -.6), (.65, .3), (.65, 1.2), *half_circle((.6, 1.6), (-.8, 1.6)), (-.85, 1.2), *half_circle((-.9, .9), (-1.8, .9), -1), (-1.8, 1.6),
              (-1.4, 2.6), (-.4, 3.25), (.75, 3.1), (1.5, 2.3), (1.65, 1.2), (1.65, .2), (1.65, -.4)]
# One of a pair: down its side and along its rim.
BELL = rounded([(-.6, 3.3), (-1.2, 3.0, .5), (-1.62, 1.2, 2), (-1.62, -.6, 1.5), (-2.2, -1.75, .5), (-2.05, -2.6, .4), (-.9, -2.6)], .4)
LIZARD = rounded([(-1.2, -1.3), (-2.65, -1.3), (-2.65, -.45), (-1.1, -.2), (-1.1, .9), (-2.65, 1.1), (-2.65, 1.95), (-1.1, 2.05), (-1.0, 2.9, .5), (0, 3.7, .6), (1.0, 2.9, .5), (1.1, 2.05), (2.65, 1.95), (2.65, 1.1),
                  (1.1, .9), (1.1, -.2), (2.65, -.45), (2.65, -1.3), (.3, -1.3, .45), (0, -2.4, .5), (1.9, -2.4)], .36)
# Where a flag is hoisted.
FLAG = rows([3.35 - .7 * i for i in range(8)], side=[2.05] + [2.2] * 7 + [1.0]) + [(-1.65, -1.75), (-1.95, -2.3)]
JOLLY_ROGER = ['BBBWWWWBBB', 'BBWWWWWWBB', 'BWRRWWRRWB', 'BWRRWWRRWB', 'BBWWRRWWBB', 'BBWWWWWSBB']
PADLOCK = rounded([(-1.95, -1.6), (-1.95, .55), (-1.2, .55), (-1.2, 3.3, 1.15), (1.2, 3.3, 1.15), (1.2, .55), (1.95, .55), (1.95, -1.65), (-1.15, -1.65), (-1.15, .05), (1.15, .05), (1.15, -.8),
                   (.32, -.8)], .36)
# Down, and up again below.
STAIRS = rounded([(1.3 * x, 1.3 * y - .5) for x, y in ((-2.1, 3.2), (-.95, 3.2), (-.95, 2.2), (.1, 2.2), (.1, 1.2), (1.1, 1.2), (1.1, .2), (2.1, .2), (2.1, -.8), (.2, -.8), (.2, .25), (-.8, .25), (-.8, 1.25), (-1.7, 1.25))], .5)
# What a skater has left on the ice: two rounds.
ROUNDS_ON_ICE = [(-2.05, 2.1), (-1.2, 1.95), (-.2, 1.95), (.6, 2.3), (.75, 2.95), (.1, 3.35), (-.55, 2.95), (-.4, 2.3), (.4, 1.95), (1.4, 1.9), (2.15, 1.4), (2.05, .55), (1.2, .25), (.2, .25),
                 (-.6, -.05), (-.75, -.7), (-.1, -1.1), (.55, -.7), (.4, -.05), (-.4, .25), (-1.4, .3), (-2.15, -.2), (-2.1, -1.1), (-1.5, -1.7), (-.4, -1.8), (.9, -1.75)]
# Out of its blowhole, in an arc over its back, and round below its belly into its mouth.
WHALE = [(-1.05, 1.0), (-1.05, 1.8), (-.95, 2.7), (-.2, 3.35), (.75, 3.1), (1.35, 2.2), (1.75, 1.1), (2.1, .1), (2.1, -1.0), (1.5, -1.95), (.4, -2.4), (-.8, -2.4), (-1.65, -2.0), (-1.98, -1.2)]
PRETZEL = [(.8, 1.95), (.6, 1.1), (0, .05), (-.65, -.85), (-1.45, -1.2), (-2.1, -.5), (-2.2, .9), (-1.6, 2.5), (-.7, 3.25), (.7, 3.25), (1.6, 2.5), (2.2, .9), (2.1, -.5), (1.45, -1.2),
           (.65, -.85), (0, .05), (-.55, 1.0), (-.75, 1.5)]
# Its sail, and its hull.
BOAT = rounded([(-1.45, 1.15), (.3, 3.5, .34), (2.1, .8, .4), (-.9, .3, .4), (-2.15, -.35, .45), (-1.4, -1.7, .6), (1.3, -1.7, .6), (1.8, -.75)], .4)
# It has a tail.
KITE = rounded([(-2.05, -1.1), (-1.4, -1.8), (-.7, -1.1), (0, -1.8), (.75, -.8, .5), (2.2, 1.5, .5), (.1, 3.5), (-2.2, 1.5, .5), (-1.0, .45)], .4)
# More than once around its hole.
DONUT = spiral((0, .35), (2.25, 2.85), (1.2, 1.5), 1.2, start=120, square=1)
# One of a pair.
STOCKING = rounded([(-.62, 3.2), (-.62, -1.95, .7), (-2.2, -1.95, .4), (-2.2, -1.0, .4), (-1.45, -.7, .5), (-1.45, 1.5)], .4)
# Nearly once around the gun.
SNOWBALL_FIGHT = around((0, -.1), 1.38, 1.88, 124, 412, 14)
SHOAL = spiral((0, -.2), (3.45, 4.5), (1.5, 1.9), 2.1, start=60, square=1)
# Into one cave, and out of the other.
MORAY = [rows([3.05, 2.15], side=[2.0, 2.15, 1.7], ripple=.13), flip(rows([-3.0, -2.1], side=[1.9, 2.15, 1.5], ripple=.13))]
# Into its mouth, and out again under its tail.
DINOSAUR = [[(-2.0, 3.0), (-1.0, 3.25), (0, 3.1), (1.0, 3.25), (1.85, 3.05), (2.2, 2.4), (1.75, 1.9)],
            [(-2.1, .45), (-2.15, -.3), (-1.6, -.95), (-.5, -1.0), (.6, -.95), (1.7, -1.0), *half_circle((1.85, -1.0), (1.85, -1.75), -1)[1:], (.7, -1.8), (-.4, -1.75), (-1.55, -1.8)]]
# Each has a place for a gun.
THREE_BAYS = [(.45, 3.25), (1.1, 2.8), (1.4, 1.9), (1.2, .95), (1.65, .2), (2.2, -.6), (2.2, -1.7), (1.6, -2.45), (.7, -2.45), (0, -2.15), (-.7, -2.45), (-1.6, -2.45), (-2.2, -1.7), (-2.2, -.6), (-1.65, .2),
              (-1.25, .95), (-1.5, 1.9), (-1.45, 2.6)]

# From its foot over its back, and down its neck into the sand.
OSTRICH = softened([(1.75, -2.5), (1.7, -1.4), (1.85, -.3), (2.2, .7), (2.0, 1.8), (1.2, 2.4), (.2, 2.25), (-.55, 2.05), (-.95, 2.6), (-1.3, 3.2), (-1.85, 3.2), (-2.15, 2.5), (-2.15, 1.2), (-2.05, 0), (-1.95, -1.2)])
# One of two climbers on a tower.
CLIMBER = [(x - 1.6, y) for x, y in flip(rows([-3.2, -2.35, -1.5, -.65, .2, 1.05], side=.68))]
UMBRELLA = softened([*around((0, .9), 2.12, 2.4, 180, 0, 10), *half_circle((2.12, .85), (1.5, .55), -1)[1:-1], (1.4, .75), (1.05, .85), (.65, .5), (.35, .0), (.3, -.7), (.3, -1.3), *half_circle((.3, -1.5), (-.95, -1.5), -1), (-.95, -1.1)])
# Four doors; behind each of them the way goes on somewhere else.
def door(x, y, way=1):
    return [(x + way * dx, y + dy) for dx, dy in [(-.8, .6), (0, .62), *half_circle((.3, .6), (.3, -.6), -1), (0, -.62), (-.8, -.6)]]


ADVENT = [door(-1.3, 2.5), door(1.3, -.35, -1), door(1.3, 2.5, -1), door(-1.3, -.35)[:-1] + [(-1.85, -.97)]]
# A slice of bacon, nearly once around the edge, and its handle.
FRYING_PAN = softened([(1.92, -3.2), (1.5, -2.4), (.85, -1.75), *around((0, .9), 2.15, 2.55, 270, 32, 14), (1.5, 1.35), (.6, 1.05), (-.3, .95), (-1.0, 1.05)])[::-1]
CHILIES = [(-.52, 3.28), (-1.2, 3.05), (-1.9, 2.3), (-2.2, 1.2), (-2.2, -.1), (-2.05, -1.4), (-1.9, -2.2), *half_circle((-1.85, -2.45), (-1.1, -2.45))[1:-1], (-1.12, -2.0), (-1.3, -.9), (-1.3, .2), (-1.1, 1.2)]
# Round its head and in at one ear, out of the other one and into its mouth.
HARE = [[(2.05, .6), (2.25, -.4), (2.2, -1.6), (1.8, -2.7), (1.0, -3.4), (0, -3.6), (-1.0, -3.4), (-1.8, -2.7), (-2.2, -1.6), (-2.2, -.4), (-1.75, .6), (-1.3, 1.5), (-1.2, 2.4), (-1.15, 3.2)],
        [(1.15, 3.2), (1.15, 2.4), (1.0, 1.5), (1.0, .6), (1.3, -.3), (1.35, -1.2), (1.0, -2.1), (.3, -2.6), (-.4, -2.55)]]

# ---- Levels: each has one idea

LEVELS = {
    # Jungle. Three colours, on one big S. The very first shot takes two blues, and reds and yellows follow: nine balls fall in three claps.
    # The lesson points at balls 3 and 4, so they must be in sight. All that comes behind them falls like that, too.
    1: level(path(BIG_S, 'Y R2 B2 R2 Y2 ' + ' '.join(map(domino, ['YBR', 'RBY', 'YRB', 'RYB', 'BYR'])), start=18), towerBallInfos=given('BYR'), speed=36),
    # Clear the middle, and the same colours on both sides pull the chain shut: the first ball lies ready for it.
    2: level(path(HORSESHOE, 'B3 Y3 ' + ' '.join(map(domino, ['BYR', 'RYB', 'BRY', 'YBR', 'RBY'])) + ' R3 B3 Y3 R3 B3 Y3', start=26), towerBallInfos=given('BR'), speed=36, mapItems=shape('Horseshoe')),
    # A turtle, and the gun sits on its back: everything is near. The ball that waits behind is the better one: swap, and half the ring falls.
    3: level(path(spiral((0, -.5), (2.2, 2.95), (1.15, 1.6), 1.36, start=270), 'R3 G2 R2 ' + ' '.join(map(domino, ['BYGR', 'GRY', 'RBG', 'YGB', 'BRY', 'GYR', 'RBY'])) + ' R3', start=28), towerBallInfos=given('RB'), gun=(0, -.5), gunStartAngle=90, speed=33, mapItems=shape('Turtle') + eyes((-.3, 3.25, .7), (.3, 3.25, .7))),
    # Shots are counted: look twice before you fire. The first one meets the heart of a bud, and all of it opens. Its pollen is gold.
    4: level(path(FLOWER, 'G3 B2 G2 R2 B2 G2 Y4 G2 coin2 B2 R2 G4 B3 coin2 G4 R3 G4 B3 G4 Y3 G3 R3 G4 B3 G4 Y3 R3 G4', start=18), gun=(-1, -3.1), target=collect(G=34), speed=34, shots=42, gunStartAngle=55, towerBallInfos=given('Y'),
             mapItems=shape('Flower') + pictures('Leaf', (.75, -.8, .8), (-.75, -.95, -.8))),
    # A monkey, and the gun is its nose: balls are all around, so look behind you. He has tangled up what lay in order: a bomb into
    # the tangle, and both sides close. The chain lies around his chin already.
    5: level(path(softened([(.65, 3.0), *MONKEY[::-1], *flip(MONKEY)[:-3]]), ' '.join(f'{a}5 {b} {c} {d} {b} {a}5 {mixed("RBGY", 9, 2.6, i)}' for i, (a, b, c, d) in enumerate(('RGYB', 'GBRY', 'YRBG', 'BYGR'))) + ' R3 B3', start=22), gun=(0, -.5), gunStartAngle=225, speed=36,
             mapItems=shape('Monkey') + eyes((-.6, 1.2, 1.3), (.6, 1.2, 1.3))),
    # A red apple, and the gun has eaten its way in: reds are wanted, and they lie in halves around their pips. A hit on a pip takes both halves.
    6: level(path(APPLE, 'R2 Y2 R2 B3 G3 R2 B2 R2 Y3 coin2 R2 G2 R2 B3 coin2 Y3 R2 G2 R2 Y2 B3 R2 Y2 R2 G3 R2 B2 R2 Y3 G3 R2 Y2 R2 B3 R2 G2 R2 Y3', start=14), gun=(.1, .2), gunStartAngle=184, towerBallInfos=given('Y'), target=collect(R=32), speed=30,
             mapItems=shape('Apple') + pictures('Leaf', (1.5, 3.0, 1))),
    # A heart beats in the middle of each long row: hit its purple, and love does the rest.
    7: level(path(HEART, 'R3 B3 ' + ' G3 Y3 B3 '.join(map(domino, ['PRBGRB', 'PGRBGR', 'PBGRBG', 'PRGB'])), start=38), gun=(.05, -.2), gunStartAngle=111, towerBallInfos=given('P'), speed=42, mapItems=shape('Heart')),
    # The first bridge, beside a pond, and yellows cross it as soon as the level begins. One ball keeps them apart: that is what the hammer is for, and its blow sets off a drill.
    8: level(path(LOOP, 'Y2 B Y2 R2 Y2 G Y2 R2 B3 G2 Y3 R Y2 coin2 B3 G2 R3 Y2 G Y3 coin2 B3 R2 Y2 B Y2 G3 R3 Y3 R Y2 B3 G3 Y2 B Y3 R3 B2 Y2 G Y2 R3', start=32), target=collect(Y=36), drills=[((2.15, 3.25), 90)], speed=34, mapItems=shape('Pond')),
    # Two chains, on two cherries that are twins: what fits here fits there, too.
    9: level(path(CHERRY, mixed('RBGY', 29, 3) + ' R3 B3 R3 B3', start=10), path(flip(CHERRY), mixed('RBGY', 29, 3) + ' R3 B3 R3 B3', start=10), gun=(0, -1.8), speed=15, gunStartAngle=62, towerBallInfos=given('R'),
             mapItems=shape('Cherries') + pictures('Leaf', (1.3, 2.6, 1), (-1.3, 2.6, -1))),
    # An elephant takes a shower: what its trunk has sucked in comes down over its other ear. Hold out on its forehead, from which one sees all of it: the chain has just been through the trunk.
    10: level(path(ELEPHANT, ' coin2 '.join([f'Y3 R3 {domino("BYG")}', *(mixed('RBGY', 14, 2.6, part) for part in (1, 2)), mixed('RBGY', 160, 1.6)]), start=17, rush=20), gun=(0, 1.9), gunStartAngle=205, towerBallInfos=given('B'), target=survive(45), speed=40, creeps=.7, mapItems=shape('Elephant') + eyes((-.55, .7, 1.2), (.55, .7, 1.2))),

    # The sea is calm at first, each of its long waves has one colour, and one ball sweeps all of it away. Then it gets choppy.
    11: level(path(rows([3.0, 1.95, .9, -.15, -1.2], ripple=.2), 'G10 B10 R10 Y8 B8 G7 R7 B6 Y6 R5 G5 B4 R4 Y3 G3 B3 R3 G2 Y2 R3 B3', start=31, rush=30), gunStartAngle=90, towerBallInfos=given('GBR'), speed=45, mapItems=shape('Sea')),
    # A straw hat has been lying in the meadow, and grass has grown through it. Pop what grows beside it, and the ends meet: a good shot mows all of it.
    12: level(path(STRAW_HAT, ' '.join(f'{a}2 grass {b}2 grass {c}2 grass {b}2 grass {a}2 {mixed("RBGY", 5, 2.5, i)}' for i, (a, b, c) in enumerate(('RBG', 'YGB', 'BRY', 'GYR', 'RGB', 'YBR', 'BGY', 'GRB'))), start=17, rush=26), target=collect(grass=20), gunStartAngle=84, towerBallInfos=given('G'), speed=46, mapItems=shape('StrawHat')),
    # Two chains come for the one in the bucket, and each has colours of its own: what fits on the left is wasted on the right.
    13: level(path(BUCKET, mixed('RYP', 60, 2.2), start=6), path(flip(BUCKET), mixed('BGP', 60, 2.2, 2), start=6), gun=(0, .45), gunStartAngle=120, towerBallInfos=given('Y'), speed=23, mapItems=shape('Bucket')),
    # A treat: a boat comes home laden with gold. Any ball takes all coins that lie together, and what stood around them closes: 25 shots, and each is a good one.
    14: level(path(BOAT, ' '.join(f'{a}2 {b}2 {c}2 coin2 {c}2 {b}2 {a}2' for a, b, c in zip('RYBG' * 4, 'BGYR' * 4, 'YRGB' * 4)), start=24, rush=26), target=treasure(), shots=30, endless=True, gunStartAngle=99, towerBallInfos=given('Y'), speed=47, mapItems=shape('SailBoat')),
    # Thornback: cut a window into the rows, and shoot through it.
    15: level(path(rows([.85, -.9], side=2.2), acts=rising('RYB', runs=(3, 2.4, 1.8)), start=9, rush=11), bosses=[boss('thornback', (-.6, 2.4), 6, (.7, 2.4))],
              seconds=180, speed=21, mapItems=shape('Towel')),
    # A water slide ends in the pool in which the gun swims. One shot sweeps the slide clean, and then the whole class comes down it: all around you.
    16: level(path(WHIRLPOOL, domino('YBRG') + ' ' + mixed('RBGY', 80, 2.1), start=12, rush=36), gun=(0, -1.5), gunStartAngle=84, towerBallInfos=given('Y'), speed=49, mapItems=shape('WaterSlide')),
    # Clouds drift between two of one colour, and need a pop from each side: catch them, beside a kite.
    17: level(path(KITE, ' '.join(f'{a}3 cloud {a}3 {b}2' for a, b in ('RB', 'GY', 'BR', 'YG', 'RY', 'BG') * 3), start=18), gun=(0, 1.55), target=collect(cloud=12), gunStartAngle=63, towerBallInfos=given('R'), speed=49, mapItems=shape('Kite')),
    # An eight around two islands, and the gun swims across: from the small one it sees what comes, from the large one what has got through.
    # Both are overgrown. Threes stand in the grass: pop them, and it is mown on both sides, so that what stood around it closes.
    18: level(path(EIGHT, ' '.join(f'{mixed("RBGY" if i < 3 else "RBG", 7, 2.4, i)} {a}2 grass {b}3 grass {a}2' for i, (a, b) in enumerate(('RB', 'GY', 'YR', 'BG', 'RB'))) + ' R3 B3' * 3, start=31, rush=36), gun=[(-.35, -1.7), (-.1, 2.15)], gunStartAngle=18, towerBallInfos=given('Y'), speed=50, mapItems=shape('Islands') + pictures('Beach_Palm', (-1.15, -.75, .5))),
    # A donut with sprinkles, one between each two halves of a colour. Fairies love them: one shot sends four, and all that they have eaten from closes.
    19: level(path(DONUT, ' '.join(f'{a}2 {b} {a}2 {c}2 {b} {c}2 fairy:{b}4 {d}2 {b} {d}2 {mixed("RBGY", 10, 2.4, i)}' for i, (a, b, c, d) in enumerate(('RYBG', 'GBYR', 'BRGY', 'YGRB', 'RYGB'))), start=20), gun=(0, .35), gunStartAngle=13, towerBallInfos=given('Y'),
              speed=51, mapItems=shape('Donut')),
    # Currents that cross, and mines drift on both: one that goes off on the crossing tears two chains. Fish two colours out of what is left.
    20: level(*(path(current, ('B2', 'R2')[way] + ' bomb ' + ' bomb '.join(mixed('RBYRB', 9, 3, 12 * way + part) for part in range(9)), start=7, rush=7) for way, current in enumerate((EAST_CURRENT, flip(EAST_CURRENT)))), target=collect(R=44, B=44),
              gunStartAngle=81, towerBallInfos=given('B'), speed=15, mapItems=shape('Currents')),


    # Desert. Clouds are coming up, and an ostrich has put its head into the sand. One egg is laid, the other isn't yet, and the gun is in either: one sees the
    # neck, the other one the back. Its last eggs lie in nests: take one, and the nest falls with it.
    21: level(path(OSTRICH, ' '.join(f'{mixed("RBGY", 9, 2.4, i)} {a}2 cloud {b}3 {a}2' for i, (a, b) in enumerate(('RB', 'GY', 'BR', 'YG', 'RY', 'BG'))) + ' R2 cloud B3 R2 B2 cloud R3 B2 R2 cloud B3 R2', start=16, rush=18), gun=[(-.3, -2.9), (.55, .75)], gunStartAngle=28, towerBallInfos=given('R'), speed=46, mapItems=shape('Ostrich')),
    # Somebody has baked bombs into the birthday cake, and they lie so close that one sets off the next.
    22: level(path(CAKE, ' bomb '.join(mixed('RBGY', 5, 2, part) for part in range(44)), start=27, rush=31), target=collect(bomb=30), gunStartAngle=83, towerBallInfos=given('Y'), speed=66, mapItems=shape('Cake'), bare=[(.6, 3.5, 1.2)]),
    # The gun keeps watch on a tower, and two climb up to it. One of them has a start.
    23: level(path(CLIMBER, f'{domino("YBR")} G3 {mixed("RBGY", 42, 3)} {domino("BRY")}', start=12, rush=13), path(flip(CLIMBER), mixed('RBGY', 55, 3, 2) + ' ' + domino('RBY'), start=8, rush=13), gun=(0, 2.5), gunStartAngle=-102, towerBallInfos=given('Y'), speed=22, mapItems=shape('Tower')),
    # Shooting stars: the chain flies across the sky three times, and the gun sees the last flight from its right place only. Fairies ride on them: make a wish,
    # and each fetches what is most in the way. Hold out until morning.
    24: level(path(SHOOTING_STARS, acts=(mixed('RBG', 56, 2.8), *(' '.join(f'{mixed("RBGYP", 9, 1.5, i)} {c}2 fairy:{c}' for i, c in enumerate(colors)) for colors in ('GRBYP', 'BPYRG'))), start=9, rush=17), gun=[(-1.1, -3.05), (1.4, -3)], target=survive(60), speed=56, creeps=.85, mapItems=shape('StarTails')),
    # A caravan crosses four dunes in the moonlight, and the gun goes along below. At each turn it vanishes behind a hill. The last camels carry loads:
    # take one, and both humps fall.
    25: level(path(CRESTS, mixed('RBG', 56, 2.3) + ' ' + mixed('RBGY', 56, 2.3) + ' R2 Y3 R2 B2 R3 B2 Y2 B3 Y2', start=28, rush=34), gun=[(-1.6, -2.9), (1.6, -2.9)], slides=True, speed=68, mapItems=shape('Dunes') + shape('Hills', 25)),
    # Dominoes: hit the right two, and all that lies around them falls, pair after pair.
    26: level(path(SMILE, ' '.join(map(domino, ['RBY', 'GRB', 'YGR', 'BYG', 'RGYB', 'GBRY', 'BYGR', 'YRBG', 'RYGB', 'GRYB', 'BGRY'])), start=17, rush=19), towerBallInfos=given('RG'), gun=(0, .85), gunStartAngle=296, speed=41,
              mapItems=shape('Smiley') + eyes((-1.0, 2.6, 1.8), (1.0, 2.6, 1.8))),
    # A thunderstorm, and the gun has found an umbrella: two flashes lie side by side, and a hit on one sets off both. A player who has swept the sky clear hears
    # the next shower rush in.
    27: level(path(UMBRELLA, ' thunder2 '.join(mixed('RBGY', 11, 2, part) for part in range(22)), start=11, rush=21), gun=(1.6, -2.2), target=collect(thunder=20), gunStartAngle=108, towerBallInfos=given('R'), speed=70, mapItems=shape('Umbrella')),
    # A fire in the night, and somebody creeps around the camp. Only its light shows the colours: what has passed it vanishes in the dark, and comes back on the other side. The first shot clears the firelight.
    # In the end three more such groups come into it.
    28: level(path(CAMP, f'{mixed("RBGY", 10, 2.7)} {domino("BRG")} {tightening("RBGY", 86)} {domino("BRG")} {domino("RGB")} {domino("GBR")}', start=26, rush=26), gun=(0, .05), speed=85, gunStartAngle=168, towerBallInfos=given('B'), mapItems=shape('Camp') + [item | {'l': 25 + (item['spriteName'] == 'Eye')} for item in pictures('Desert_Night', (0, 0, 1)) + eyes(*((x + side * .15, y, .42) for x, y in ((2.3, 2.75), (.9, 3.95), (-1.4, -3.3), (1.2, -3.6)) for side in (-1, 1)))],
              bare=[(0, 0, 1.8)]),
    # A padlock, and its keys: a bomb opens all chains around it, so let them come close. From inside the shackle the gun sees what it can't from below. Shots are counted, and the last balls come thick and fast: the summit.
    29: level(path(PADLOCK, ' '.join(f'{mixed("RBGY", 6 + i, 2.6 - .2 * i, i)} {a}2+chain {b}2+chain bomb {a}2+chain' for i, (a, b) in enumerate(('RB', 'YG', 'BR', 'GY', 'RY'))) + f' {mixed("RBGYP", 14, 2.1)} {mixed("RBG", 6, 3)} R3 B2+chain bomb R2+chain B3 R3', start=31), gun=[(0, -3), (0, 1.4)], shots=56, speed=90, mapItems=shape('Padlock')),
    # The Dune King has his guard march around his court, and runs from one side of it to the other: make a gap in the row before him, from the left place or from the right one.
    30: level(path(COURT, acts=rising('RYBG', between=['sand', 'bomb', 'bomb'], runs=(2.8, 2.4, 2)), start=9, rush=10), gun=[(1.4, -3), (-1.4, -3)], bosses=[boss('duneking', (-1.2, 1.3), 7, (.95, 1.5))], seconds=180, speed=28, mapItems=shape('ThroneRoom')),

    # They skate hand in hand, two and two: one stumbles, and all before him fall. What has slowed them down on the way is a token.
    31: level(path(ROUNDS_ON_ICE, ' '.join(f'{a}2 {b}2 ' * n for (a, b), n in zip(('RB', 'GY', 'BR', 'YG', 'RB', 'GY'), (7, 5, 4, 4, 3, 3))), start=29, rush=34), extraPropInfos=tokens('slow'), gunStartAngle=62, towerBallInfos=given('R'), speed=73, mapItems=shape('IceRink')),
    # Icicles: each hangs by its tip. The first shot meets one, and the whole icicle breaks off. Blue ones are wanted, and some are frozen: these break at the first match, and free their ball at the next.
    32: level(path(ICICLES, ' '.join(f'{domino(d)} {c}2+ice {mixed("RBGY", 5, 2.2, i)}' for i, (d, c) in enumerate(zip(('RBYG', 'GBRY', 'YGBR', 'RYBG', 'GRBY', 'YRBG', 'RGBY'), 'BYBGBBB'))), start=25, rush=36), towerBallInfos=given('RGYR'), gunStartAngle=41, target=collect(B=35), speed=74, mapItems=shape('Icicles')),
    # A present: somebody has chained it up. Break its ribbon, and all toys below go off together.
    33: level(path(GIFT, ' '.join(f'{mixed("RBGY", 6, 2.4, i)} {c}2+chain {toys} {c}2+chain' for i, (c, toys) in enumerate(zip('RBYGRBYG', ['thunder bomb thunder', 'bomb fairy:B2 bomb', 'bomb thunder bomb'] * 4))) + ' B3 R2+chain bomb thunder bomb R2+chain B3 R2+chain bomb fairy:B2 bomb R2+chain B3', start=27, rush=31), gunStartAngle=130, towerBallInfos=given('B'), speed=74, mapItems=shape('Present')),
    # The miner's treat. Two stockings are full of gold, now the left one, now the right one, until the time is up. Behind each cracker the next piece hangs free.
    34: level(*(path(side, first + ' '.join(f'coin bomb {c}3' if i % 4 == way else f'coin {c}4' for i, c in enumerate(colors * 8)), start=14) for way, side, colors, first in ((1, STOCKING, 'BYR', 'R2 '), (3, flip(STOCKING), 'GRB', 'R5 '))),
              mines=95, speed=62, mapItems=shape('Stocking')),
    # A snowball fight, and they have rolled them as big as heads. Some of theirs are frozen hard. Hold out in the fort until the bell rings: a token slows them down.
    35: level(path(SNOWBALL_FIGHT, ' '.join(strewn(mixed('RBYG'[:3 + (i > 1)], 13, 2.3, i), '+ice', 2) for i in range(12)), start=6, rush=11), gun=(0, -.1), target=survive(45), extraPropInfos=tokens('slow'), gunStartAngle=138, towerBallInfos=given('Y'), speed=32, creeps=1, cameraScale=.62, bare=[(0, 0, 9)], mapItems=shape('SnowFort')),
    # In at one ear, out of the other, and the hare wants carrots: the orange balls. The first shot can clear the way. Then a great wave comes, and what has run all
    # around his head comes back before his nose. There he can be held up. Shots are counted: the summit.
    36: level(path(HARE, f'{mixed("OBG", 36, 3)} {mixed("OBGP", 36, 2.2)} {in_turns("OBGOPW", 1, 150, (2, 2, 1), "")}', start=17, rush=35), gun=(0, -.95), gunStartAngle=-80, towerBallInfos=given('OB'), target=collect(O=74), extraPropInfos=tokens('slow'), shots=60, speed=114, creeps=.4, mapItems=shape('Hare') + eyes((-.5, .75, .8), (.5, .75, .8))),
    # Rockets turn, and fly where they point: hit one while it looks along the cane, and half of that is gone. Some sweets are
    # locked away, but not from a rocket.
    37: level(path(CANDY_CANE, ' '.join(f'{mixed("RBGP", 8, 3, i)} {c}2{"+chain" * (i % 3 == 1)} rocket' for i, c in enumerate('RGBPRGBPRGB')) + ' ' + ' rocket '.join(['R3 B3'] * 4), start=16, rush=26), towerBallInfos=given('R'), speed=50, mapItems=shape('CandyCane')),
    # A surprise: Frostpaw stands on top of the slope and buries everything in snow. Somebody has gritted the run for him, and left his blasting charges there. Once these are used up, Frostpaw fights on over bare grit.
    38: level(path(SLOPE, acts=rising('BRGP', between=['sand', 'bomb', 'sand'], seed=5, runs=(3.7, 3.4, 2.3)), start=10, rush=20), gun=[(1.5, -3), (-1.6, -2.9)], bosses=[boss('frostpaw', (.2, 3.05), 13, (-1.65, 1.2))], seconds=230, speed=55, mapItems=shape('BobRun')),
    # The gun is the clapper and swings between two chains that answer each other: what rings on one side rings on the other one, too.
    # Shots are counted, and in the end the bell is tolling: the summit.
    39: level(*(path(side, ' '.join(f'{a}2 {b}2 {a}2' for a, b in ('RB', 'YG', 'BR', 'GY', 'RG')[way:]) + f' {mixed("RBGY", 48, 1.8, way)} {domino("RBY" if way else "BRY")}', start=5, rush=6) for way, side in enumerate((BELL, flip(BELL)))), gun=[(-.45, -.5), (.45, -.5)], slides=True, shots=82, speed=14,
              mapItems=shape('Bell')),
    # A calendar for December: a ball that goes in at one door comes out of the next, and red and purple sweets lie behind them. One door keeps them
    # frozen, the next one locked up.
    40: level(path(ADVENT, f'{mixed("RBGYP", 14, 2.2, 2)} ' + ' '.join(f'{a}2+{cover} {mixed("BGY", 5, 2.4, i)} {b}3 {a}1+{cover} {mixed("BGYRP", 5, 2.2, i)}' for i, (cover, a, b) in enumerate(zip(('ice', 'chain') * 4, 'RPRPPRPR', 'PRPRRPRP'))), start=24, rush=24), gunStartAngle=70, towerBallInfos=given('R'), target=collect(R=25, P=25), speed=34, mapItems=shape('Calendar')),

    # Three bubbles stick together: prick the lower ones where they meet, and half of the chain bursts. Then the gun has a place in each, and one always sees more.
    # Rockets turn in the foam: each bay looks at them from another side.
    41: level(path(THREE_BAYS, f'{domino("RBG")} {" rocket ".join(mixed("RBGY", 15, 2.1, i) for i in range(4))} {mixed("RBGY", 18, 2.1, 4)} R3 B3 rocket R3 B3', start=23, rush=20), gun=[(0, 1.9), (-1, -1), (1, -1)], towerBallInfos=given('R'), speed=50, mapItems=shape('Bubbles')),
    # Thar she blows: what a whale has in its belly flies out of its blowhole, and it wants to swallow it again. Crystals have one colour for the head and one for the tail.
    42: level(path(WHALE, ' '.join(f'crystal:{c} {mixed("RBY", 13, 2.2, i)}' for i, c in enumerate(['RB', 'YR', 'BY', 'RY', 'YB', 'BR', 'YR', 'BY', 'RB'])), start=18, rush=20), gun=(.1, -.75),
              target=collect(crystal=6), gunStartAngle=51, towerBallInfos=given('R'), speed=70, mapItems=shape('BlueWhale') + eyes((-1.2, -.2, 1.2))),
    # A chain rolls in, and hoists the pirates' flag: the skull grins at the player, who is about to shoot it to pieces. Its white balls are wanted. One cannonball lies under its chin, and the first shot lets it roll off; more come behind.
    43: level(path(FLAG, painted(FLAG, 60, JOLLY_ROGER) + ' S ' + ' S '.join(mixed('WRWB', 10, 2.4, i) for i in range(8)), start=60), gun=(0, -3.15), target=collect(W=60), speed=10, mapItems=shape('Flag')),
    # A moray slips into one cave, and comes out of the one behind your back. Boomerangs go after it: hit one of those first, or the head?
    44: level(path(MORAY, strewn(tightening('RBGYP', 88), ' boomerang', 4, 12, 20, 28) + ' ' + mixed('RBGYP', 44, 1.3) + ' ' + mixed('RBG', 12, 2) + ' ' + ' boomerang '.join(['R3', 'B3'] * 3), start=24, rush=30), gun=(0, -.35), gunStartAngle=-63, towerBallInfos=given('R'), speed=104, shots=80, mapItems=shape('Moray')),
    # Inky lies in a cave and guards his gold, and the gun stands on top. Boomerangs fly around the corner.
    45: level(path(CAVE, acts=rising('BRGYP', between=['', 'boomerang', 'bomb'], runs=(3, 2.8, 2.5)), start=8, rush=15), gun=[(.8, 2.1), (-1.2, 2.1)], bosses=[boss('inky', (1.35, -3.1), 11, (-.3, -3))], seconds=200, speed=50,
              mapItems=shape('InkysCave') + pictures('Seabed_Gold', (-1.75, -3.3, .8), (1.75, -3.3, .8))),
    # A shoal of sardines: hundreds of them, small and quick, and each shot takes a handful. They swim around the gun.
    46: level(path(SHOAL, f'{mixed("RBGY", 130, 7)} {mixed("RBGY", 90, 4)} {mixed("RBGY", 80, 2.8)}' + ' R9 B9', start=46, rush=50), gun=(0, -.2), gunStartAngle=-102, towerBallInfos=given('Y'), speed=240, creeps=.18, cameraScale=1.4, bare=[(0, -.2, 1.5)], mapItems=shape('Shoal')),
    # A crab has caught purple in one claw and green in the other: both are wanted, and both claws close.
    47: level(path(CLAW, 'P3 ' + mixed('PPRB', 26, 3.2) + ' ' + mixed('PPRB', 80, 1.9), start=7, rush=5), path(flip(CLAW), mixed('GGRB', 26, 3.2, 2) + ' ' + mixed('GGRB', 80, 1.9, 2), start=7, rush=5), gun=(0, -1.1), gunStartAngle=28, towerBallInfos=given('B'), target=collect(P=40, G=40), speed=30,
              mapItems=shape('RedCrab') + eyes((-.38, .1, 1.1), (.38, .1, 1.1))),
    # Somebody fishes from a boat that drifts to and fro. It is dark in the deep: what comes up shows its colour late, and what bites is soon at the boat.
    # A token shines down there like a lantern, and paints all around it. Of the fish its bones are left: hit them in the middle, and all fall.
    48: level(path(FISH, mixed('RBG', 34, 2.7) + ' ' + mixed('RBGY', 36, 1.9) + f' {domino("RBYG")} {domino("GRB")}', start=31, rush=33), gun=[(-1.5, 3.0), (1.2, 3.0)], slides=True,
              extraPropInfos=tokens('color'), speed=80, mapItems=shape('Fish') + eyes((-1.2, -1.75, 1.1)) + [pictures('Seabed_Deep', (0, 0, 1))[0] | {'l': 25}]),
    # Two eels wind around the gun, and each has bitten off colours that the other one needs. A player who follows only one eel is caught by the other's tail.
    # They have swallowed crystals, too, and each of these lies between the two colours that break it. Their tails are twined: two colours take turns, and the tips are charged.
    49: level(*(path(spiral((0, -.25), (2.25, 3.6), (1.05, 1.75), .77, start=side), f'{mixed(colors[:3], 20, 2.6, side)} ' + ' '.join(f'{a}2 crystal:{a}{b} {b}2 {mixed(colors, 6, 1.8, side + i)}' for i, (a, b) in enumerate(zip(colors[:2], colors[1:]))) + f' {colors[0]}2 {colors[1]}2' * 2 + f' {colors[0]}2 bomb {colors[1]}2 bomb' * 2 + f' {colors[0]}3', start=start, rush=13)
                for side, colors, start in ((0, 'RBGY', 11), (180, 'GYPB', 8))), gun=(0, -.25), gunStartAngle=-58, towerBallInfos=given('R'), speed=21, mapItems=shape('Eels')),
    # The organ plays in three movements: two notes, then three, then a storm, and its left hand begins. Hold out until the last one. A token tunes what stands around it.
    50: level(*(path(side, acts=(mixed('RB', 26, 3.4, i), mixed('RBY', 28, 2.3, i), mixed('RBYG', 70, 1.3, i)), start=14 - 6 * i, rush=17) for i, side in enumerate((PIPES, flip(PIPES)))), target=survive(60), extraPropInfos=tokens('color'), gunStartAngle=62, towerBallInfos=given('B'), speed=22,
              creeps=1, mapItems=shape('Organ') + pictures('Seabed_Clam', (-1.7, -2.95, .9), (1.7, -2.95, .9))),

    # Knock the right stone out of a staircase of lava, and it comes down step by step. The first two balls fit; then it is built up again, and nearer, with stones that roll down its steps. What holds up the last ones is full of bombs.
    51: level(path(STAIRS, ' '.join(domino(step) + ' S' * (i % 2) for i, step in enumerate(['RYB', 'YBR', 'BRY', 'GYR', 'RBG', 'YGB', 'BRG', 'GBY'])) + ' ' + ' bomb S bomb '.join(['R3', 'Y3', 'R3', 'Y3']), start=17, rush=24), towerBallInfos=given('RY'), gun=(-1.5, -2.9), gunStartAngle=51, speed=60, cameraScale=1.22, mapItems=shape('LavaStairs')),
    # A crown, and its rubies and sapphires are wanted. They take turns, so that neither is missing at the end. The coloured jewel takes all balls of the colour that hits it: keep a red or a blue one for it.
    52: level(path(CROWN, ' '.join(in_turns(colors, 1, 13, (2, 2, 3), '') + ' colours' * (i == 1) for i, colors in enumerate('RGBY BYRG RGBY BPRY RGBP BYRP ROBP BYRO RPBO'.split())), start=41), target=collect(R=38, B=38), speed=126, creeps=.3, shots=49, mapItems=shape('Crown')),
    # A dinosaur eats whatever comes along, and lays it again, in a nest of clay: what is baked in there shows its colour when it is knocked at. The gun was eaten, too.
    53: level(path(DINOSAUR, ' '.join(f'{mixed("RGYB", 11, 2.3, i)} {w}' for i, w in enumerate(['barrel'] * 9)) + ' R3 G2 barrel G2 R3 G3', start=12, rush=20), gun=(.55, .2), gunStartAngle=104, towerBallInfos=given('R'), speed=60, mapItems=shape('Dinosaur') + eyes((1.0, 2.05, .7))),
    # Two eggs in a pan, and the chain comes in on the bacon between them: each yolk sees only its half of it, and the gun hops over.
    # Then breakfast is served, with the white on both sides of each yolk.
    54: level(path(FRYING_PAN, f'B3 Y3 R2 {domino("RBG")} ' + ' '.join(f'{w} {mixed("RBGY", 10, 2.2, i)}' for i, w in enumerate(['sand2', 'cloud', 'sand2', 'cloud', 'sand2'], 1)) + ' sand' + ' W2 Y3 W2 R3' * 3, start=23, rush=22),
              gun=[(-.15, 2.2), (.45, -.4)], gunStartAngle=58, towerBallInfos=given('R'), speed=50, mapItems=shape('FryingPan')),
    # A rainbow: its warm colours run outside, behind the cold ones. Shoot a gap into these, and fetch the red through it.
    55: level(path(RAINBOW[0], ' cloud '.join(mixed('RY', 16, 2.1, i) for i in range(8)), start=12, rush=14), path(RAINBOW[1], mixed('BP', 110, 2.3), start=7, rush=8), gun=(0, -1.9), target=collect(R=60), gunStartAngle=126, towerBallInfos=given('B'), speed=21, mapItems=shape('Rainbow')),
    # The gun sits in the heart of a diamond, and all around it there are more. Take out what parts the balls of its colour, and they meet and break it out. The first shot shows how, and later ones sit deeper.
    56: level(path(DIAMOND, ' '.join([f'{c}2 {d}2 {c} diamond:{c} {e}3' for c, d, e in zip('RBYGR', 'BYGRY', 'GRBYB')] + [f'{c}2 {d}2 {e}2 {d} {c} diamond:{c} {e}3' for c, d, e in zip('BYGRBYG', 'YGRBGRB', 'GRBYRBY')]), start=23, rush=28), gun=(0, .65), gunStartAngle=-96, towerBallInfos=given('B'), target=collect(diamond=10), speed=44, mapItems=shape('Diamond')),
    # A lizard drops its tail at the first shot: players think that they have caught it, and then the rest rushes in. It has hidden in the vines, and in the end its tail has grown again: that one burns like a fuse.
    57: level(path(LIZARD, domino('RYBG') + ' ' + ' '.join(f'{w} {mixed("RBGY", 10 - 4 * (i == 0), 2.2, i)}' for i, w in enumerate(['bomb', 'R2+vine', 'bomb', 'G2+vine', 'bomb', 'B2+vine', 'bomb'])) + ' ' + ' bomb '.join(['R2', 'B2'] * 4) + ' R3', start=28, rush=37),
              gun=(0, .95), gunStartAngle=92, towerBallInfos=given('R'), speed=80, cameraScale=1.12, mapItems=shape('Lizard') + eyes((-.35, 2.75, .9), (.35, 2.75, .9))),
    # Two chilies on one stalk. The green one is mild, the red one is tied up, and what frees it lies between: a player who nibbles at the green one too long gets burnt.
    58: level(path(CHILIES, f'{mixed("GBY", 30, 2.5)} {mixed("GBYR", 52, 1.7)} R3 B3', start=9, rush=14), path(flip(CHILIES), ' '.join(f'{a}2+chain {b}2+vine {p} {c}2+ice {a}2 {mixed("RBGY", 6, 1.7, i)}' for i, (a, b, c, p) in enumerate(zip('RBYGR', 'BYGRB', 'YGRBY', ['thunder', 'rocket', 'bomb'] * 3))) + ' R3 B3', start=10, rush=14),
              gun=(0, -.6), gunStartAngle=62, towerBallInfos=given('R'), speed=64, creeps=.4, mapItems=shape('Chilies')),
    # A pretzel, hot from the oven. After twenty seconds the greatest wave comes, and the way is full. The gun hops between its holes, and each of them sees one half: hold out until it has cooled.
    # Some of its dough is baked hard, and has to be cracked first.
    59: level(path([(1.25 * x, 1.25 * y - .8) for x, y in PRETZEL], acts=(' '.join(f'{mixed("RBY", 11, 2.7, i)} {w}' for i, w in enumerate(['barrel', 'barrel', 'barrel', 'barrel'])), ' '.join(f'{mixed("RBYG", 13, 1.8, i)} {w}' for i, w in enumerate(['barrel', 'barrel', 'barrel'])), mixed('RBYGP', 60, 1.5)), start=33, rush=40), gun=[(-1.62, -.05), (1.62, -.05)], target=survive(45), gunStartAngle=-10, towerBallInfos=given('B'), speed=80, creeps=.5, cameraScale=1.2, mapItems=shape('Pretzel')),
    # Cinder has two chains, one behind the other: cut through both, or let the bombs in them do it. The outer one has jewels, each of which takes a whole colour out of both.
    60: level(path(WALL, acts=rising('YRBG', between='bomb', runs=(3.6, 3.3, 1.5)), start=7, rush=7), path(MOAT, acts=rising('YRBG', between=['bomb', 'colours', 'bomb'], seed=9, runs=(3.6, 3.3, 1.5)), start=9, rush=9), gun=[(0, -3), (1.8, -3)],
              bosses=[boss('cinder', (-.75, 2.6), 10, (.92, 2.6))], seconds=230, speed=14, mapItems=shape('Moat')),
}
