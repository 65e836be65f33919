"""Levels 91 to 120: the Christmas town, then the seabed and the lava once more. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.

# Four lanes with one finishing line.
SLEDGE_RACE = [[(x, 3.8), (x + .22, 2.8), (x - .22, 1.5), (x + .22, .2), (x - .22, -1.1), (x, -2.0)] for x in (-2.43, -.81, .81, 2.43)]
# The snowman's hat, face and scarf, and the snow before them.
SNOWMAN = rows([3.35 - .7 * i for i in range(8)], side=[.75, 1.1, 1.1, 2.0, 2.2, 2.2, 2.2, 2.0, 1.0]) + [(-1.65, -1.75), (-1.95, -2.3)]
HAT_AND_CARROT = ['PPPPPPPPPP', 'RRRRRRRRRR', 'PPPPPPPPPP', 'WWBBWWBBWW', 'WWWOOOOWWW', 'WBWWWWWWBW', 'WWBBBBBBWW']
HAPPY = ['PPPPPPPPPP', 'RRRRRRRRRR', 'PPPPPPPPPP', 'WWBBWWBBWW', 'WWWOOOOWWW', 'WBWWWWWWBW', 'WWBBBBBBWW']
CROSS = ['RRRRRRRRRR', 'PPPPPPPPPP', 'RRRRRRRRRR', 'WRRWWWWRRW', 'WWWOOOOWWW', 'WWBBBBBBWW', 'WBWWWWWWBW']
HAT_AND_CARROT = ['PPPPPPPPPP', 'RRRRRRRRRR', 'PPPPPPPPPP', 'WWBBWWBBWW', 'WWWWOOOOWW', 'WBWWWWWWBW', 'WWBBBBBBWW']
# The blade, the boot, the sole.
SKATE = [(-2.2, -.75), (-2.0, -1.5), (-1.2, -1.8), (0, -1.8), (1.3, -1.8), (2.1, -1.3), (2.2, -.3), (1.95, .9), (2.05, 2.2), (1.8, 3.1), (1.0, 3.35),
         (.3, 2.9), (.1, 1.9),
         (-.5, 1.25), (-1.5, 1.05), (-2.15, .5), (-1.8, -.15), (-.9, -.3), (0, -.3), (.8, -.2)]
# A garland, which hangs through from branch to branch, and around the hollow in which the gun sits.
GARLAND = rows([2.85, 2.1, 1.35], side=[.4, .65, 1.0, 1.35], bend=.1)[:-1] + [(1.6, .9), (1.75, .2), (2.0, -.6), (2.25, -1.5), (1.75, -2.15), (.6, -2.3), (-.6, -2.3), (-1.75, -2.15), (-2.25, -1.5), (-2.0, -.6), (-1.75, .1)]
# One of two strings of lights, from an antler to the middle and back, twice. The other one is its mirror image.
LIGHTS = rounded([(-1.95, -1.75), (-.48, -1.38, .36), (-.48, -.55, .36), (-2.3, -.08, .38), (-2.3, .68, .38), (-.48, .95, .36), (-.48, 1.7, .36), (-1.6, 2.25)], .34)

# Somebody has pulled the plug out of the sea.
MAELSTROM = spiral((0, -.3), (2.3, 3.3), (1.34, 1.5), 1.45, start=78)
# Its prizes pile up, layer upon layer.
CLAW_MACHINE = rows([-3.0, -2.22, -1.44, -.66, .12, 1.0], side=[1.9, 2.05, 2.05, 2.05, 2.05, 2.05, 1.1])
# It leaps: its back is on the left, its belly on the right.
SHARK = [(-1.5, -3.55), (-.95, -2.85), (-1.15, -2.0), (-1.35, -1.1), (-1.45, -.5), (-2.1, -.55), (-2.2, 0), (-1.6, .8), (-1.45, 1.7), (-1.1, 2.6), (-.5, 3.2), (0, 3.35),
         (.6, 3.15), (1.2, 2.6), (1.6, 1.8), (1.75, .8), (1.7, -.2), (1.5, -1.1), (1.2, -2.0), (.95, -2.85), (1.4, -3.4)]
NECKLACE = [(2.1, 3.2), (2.25, 2.0), (2.1, .6), (1.55, -.3), (1.0, -.75), (.9, -1.35), (.7, -2.0), (0, -2.35), (-.7, -2.0), (-.9, -1.35), (-1.0, -.75), (-1.55, -.3), (-2.1, .6),
            (-2.25, 2.0),
            *half_circle((-2.2, 2.9), (-1.45, 2.8), -1), (-1.35, 1.6), (-.9, .6), (0, .2), (.9, .6), (1.25, 1.5)]
# Its tail rises from the water, two humps, and its neck, from which it looks back.
SEA_SERPENT = rounded([(2.2, -.1), (2.2, -1.75), (1.55, -1.75), (1.55, -.1, .58), (.38, -.1, .58), (.38, -1.75), (-.27, -1.75), (-.27, .55, .58), (-1.44, .55, .58), (-1.44, -1.75), (-2.09, -1.75), (-2.09, 3.1, .7), (-.9, 3.1, .8), (-.2, 2.4)], .32)
# Two loops, and Inky sits in one. The mouth of the path lies apart from the place where the head of the chain comes out.
INKYS_ARMS = [[(-.75, 2.6), (-1.0, 3.2), (-1.7, 3.3), (-2.2, 2.75), (-2.0, 2.0), (-1.45, 1.5)], [(1.45, 1.5), (2.0, 2.0), (2.2, 2.75), (1.7, 3.3), (1.0, 3.2), (.75, 2.6)],
              around((1.03, -1.22), 1.25, 1.15, 192, 428, 8), [(-.9, -1.35), (-1.1, -1.95), (-1.65, -2.05), (-2.2, -1.5), (-2.1, -.7), (-1.45, 0)]]
# Three pieces around a triangle, each of which ends at one of its sides.
BERMUDA = [[(-.8, 3.3), (-1.6, 3.0), (-2.2, 2.2), (-2.25, 1.2), (-1.95, .45), (-1.3, .3)], [(1.3, .3), (1.95, .45), (2.25, 1.2), (2.2, 2.2), (1.6, 3.0), (.75, 3.15), (.15, 2.7), (0, 2.0)],
           [(0, -1.2), (-.35, -1.8), (-1.2, -1.9), (-2.0, -2.15), (-2.1, -2.9), (-1.3, -3.3), (0, -3.3), (1.2, -3.2), (1.95, -2.6), (2.0, -1.9)]]

HAMMER = rounded([(-.5, -3.7), (-.5, 1.1), (-2.15, 1.1), (-2.15, 3.2), (2.15, 3.2), (2.15, 1.1), (.5, 1.1), (.5, -2.6)], .4)


# Its fuse, and the gun in it.
BOMB = [(1.95, 3.3), (1.2, 3.35), (.7, 2.95), (.75, 2.35), (.35, 1.85), (-.4, 1.85), *around((0, -.25), 2.15, 2.2, 118, 385, 13)]
BATH = [(1.5, 1.75), (1.45, .7), (1.1, -.1), (.4, -.45), (-.4, -.45), (-1.1, -.1), (-1.45, .7), *half_circle((-1.5, 1.5), (-2.2, 1.5)), (-2.2, .5), (-1.85, -.5), (-1.2, -1.15), (-.3, -1.35),
        (.5, -1.35), (1.2, -1.15), (1.7, -.7)]
# Its left half, up and around the bell, and onto the hammer.
ALARM_CLOCK = [*around((0, -.5), 1.9, 1.9, 244, 122, 6), (-.72, 1.6), (-1.15, 1.95), (-1.8, 2.2), (-2.0, 2.8), (-1.6, 3.3), (-.8, 3.35), (-.15, 3.15), (0, 2.5)]
# Three, two, one.
COUNTDOWN = [[(-2.75, 3.9), (-2.1, 3.9), *half_circle((-1.6, 3.9), (-1.6, 2.5), -1), (-1.8, 2.5), *half_circle((-1.95, 2.5), (-1.95, 1.85))[1:-1], (-1.8, 1.85), *half_circle((-1.6, 1.85), (-1.6, .45), -1), (-2.1, .45), (-2.75, .45)],
             rounded([(.75, 2.7), (.8, 3.9, .7), (2.6, 3.9, .75), (2.6, 2.4, .7), (.75, .45, .4), (2.85, .45)], .5), rounded([(-2.3, -1.75), (-1.2, -1.05, .33), (-1.2, -4.2)], .3)]
# Two pipes with one mouth, and a gap between them.
HOT_PIPE = rounded([(-2.6, 1.0), (-.75, 1.0), (-.75, .2), (-2.6, .2), (-2.6, -.6), (-.95, -.6), (-.1, -1.6)], .39)
# Up with the lift, down the ramp, and through the air.
SKI_JUMP = [[(-2.2, -.45), (-2.2, .6), (-2.2, 1.7), *half_circle((-2.2, 2.75), (-1.4, 2.75), -1), (-1.3, 1.9), (-.95, 1.05), (-.35, .5), (.35, .42), (.95, .72)], [(2.2, .0), (2.15, -.8), (1.6, -1.4), (.6, -1.6), (-.6, -1.6), (-1.6, -1.75), (-2.05, -2.3), (-2.0, -3.0)]]
# One side of it, tooth by tooth. The other one is its mirror image, and they meet in the slide.
ZIP = softened(rounded([(-2.25, 3.3), (-2.25, 1.95), (-1.5, 1.95), (-1.5, 1.2), (-2.2, 1.2), (-2.2, .45), (-1.2, .45), (-1.2, -.3), (-1.95, -.3), (-1.95, -1.05), (-.85, -1.05), (-.85, -1.75), (-.2, -2.2, .3), (0, -2.95)], .34))
# It hangs head down: wing, ears, wing, and back along its other edge.
BAT = rounded([(-3.0, -1.8), (-2.4, -3.0, .5), (-1.25, -2.0), (-.95, -3.7), (0, -2.6), (.95, -3.7), (1.25, -2.0), (2.4, -3.0, .5), (3.05, -1.5, .5), (2.95, .6, .42), (2.1, -.45), (1.4, 1.0), (.75, -.1), (0, 1.9), (-.75, -.1), (-1.4, 1.0), (-2.0, -.25), (-2.45, .15)], .32)
# A curtain with deep folds, and its hem.
NORTHERN_LIGHTS = [(-2.15, 3.2), (-2.2, 2.0), (-2.15, .8), *half_circle((-2.15, .4), (-1.1, .4)), (-1.05, 1.4), *half_circle((-1.1, 2.5), (-.05, 2.6), -1), (0, 1.6), *half_circle((-.05, .5), (1.0, .5)), (1.05, 1.6), *half_circle((1.0, 2.7), (2.05, 2.7), -1),
                   (2.15, 1.6), (2.2, .4), (2.1, -.65), (1.4, -1.15), (.4, -1.1), (-.5, -1.35), (-1.2, -1.3)]
# Three necks grow out of one body, and wind.
def neck(middle, low, high, turns, wide):
    return [(middle + wide * math.sin(math.tau * turns * part / 16), low + (high - low) * part / 16) for part in range(17)]


HYDRA = [[(-.95, -2.12), (-1.5, -2.15), *neck(-2.3, -1.75, 3.5, 2, -.55)], [(.12, -1.6), *neck(0, -1.1, 3.65, 1.5, .85)[1:]], [(.95, -2.12), (1.5, -2.15), *neck(2.3, -1.75, 3.5, 2, .55)]]
NOUGHT = [(.03, 1.6), (.03, 2.1), (.03, 2.6), (-.17, 3.14), (-.67, 3.35), (-1.16, 3.14), (-1.33, 2.65), (-1.33, 1.6), (-1.33, .5), (-1.33, -.5), (-1.17, -.98), (-.68, -1.18), (-.2, -.98), (0, -.5), (.03, .5)]
HUNDRED = [[(-2.05, 3.0), (-2.05, 1.7), (-2.05, .4), (-2.05, -1.0)], NOUGHT, [(x + 2.05, y) for x, y in NOUGHT]]




HOCKEY_STICK = rounded([(.95, 3.3), (-.75, -.45, .6), (-2.15, -.6, .45), (-2.15, -1.75, .45), (.15, -1.75, .7), (2.0, 2.0)], .5)
# Through one fish after the other.
FOOD_CHAIN = [[(-2.15, 3.05), (-1.3, 3.05), (-.55, 3.05)], rounded([(.05, 3.05), (2.1, 3.05), (2.1, 1.65), (.45, 1.65)], .5), rounded([(-.55, 1.65), (-2.1, 1.65), (-2.1, -.15), (-1.1, -.15)], .5),
              rounded([(1.0, -.15), (2.1, -.15), (2.1, -1.65), (-1.7, -1.65)], .5)]
# S, O and S.
SOS = [rounded([(-1.75, 3.0), (-2.95, 3.0, .6), (-2.95, .8, .6), (-1.6, .8, .6), (-1.6, -1.4, .6), (-2.95, -1.4)], .6), [*around((0, 2.05), .93, 1.0, 111, 180, 3), (-.93, 1.4), (-.93, .7), (-.93, 0), *around((0, -.5), .93, .95, 180, 360, 6), (.93, 0), (.93, .7), (.93, 1.4), *around((0, 2.05), .93, 1.0, 0, 69, 3)],
       rounded([(2.95, 3.0), (1.6, 3.0, .6), (1.6, .8, .6), (2.95, .8, .6), (2.95, -1.4, .6), (2.3, -1.4)], .6)]
# One arm is there at once. All three begin at the edge of the kraken's body, since balls below it can't be hit.
KRAKENS_ARMS = [[(-2.6, -3.2), (-2.65, -2.2), (-2.75, -1.0), (-2.8, .2), (-2.65, 1.5), (-2.2, 2.7), (-1.3, 3.5), (-.2, 3.65), (.55, 3.2), (.35, 2.6)],
                rounded([(-1.5, -3.2), (-1.5, -1.0, .8), (1.65, -.9, .6), (1.65, 1.3)], .5),
                [(2.6, -3.2), (2.65, -2.0), (2.75, -.9), (2.78, .2), (2.75, 1.5), (2.5, 2.6), (1.75, 3.2)]]
# The road, and two arches below it.
VIADUCT = rounded([(-3.2, 2.9), (3.25, 2.9, .5), (3.25, -1.9), (2.6, -1.9), (2.6, 1.8, 1.12), (.35, 1.8, 1.12), (.35, -1.9), (-.35, -1.9), (-.35, 1.8, 1.12), (-2.6, 1.8, 1.12), (-2.6, -1.6)], .33)
# A mountain's heart beats: its line runs out on the right and comes back on the left.
HEARTBEAT = [[(-2.0, y), (-1.5, y + .03), (-1.12, y + .45), *half_circle((-.98, y + 1.05), (-.26, y + 1.05), -1), (-.2, y + .4), (-.1, y - .3), *half_circle((-.04, y - .8), (.68, y - .8)), (.85, y - .25),
              (1.25, y), (end, y)] for y, end in ((2.03, 2.15), (-.77, 1.6))]

# ---- Levels: each has one idea

LEVELS = {
    # Christmas town. Northern lights dance over its roofs: some of them change their colours while one looks, so wait until they fit. Its folds are open while the hem is empty, which then covers them. The last light comes in wide bands.
    91: level(path(NORTHERN_LIGHTS, ' '.join(f'{mixed("GBP" if i < 4 else "BPRG", 14, 3.6, i)} rainbow2' for i in range(8)) + ' P4 B4 G4 P5 B5 G5', start=36, rush=37), speed=72, mapItems=shape('NorthernLights')),
    # A sledge race: four run downhill at once, and the gun below meets their first balls only. Which one gets the next shot? Where a lane is free, the next sledge shoots down. Some are frozen.
    92: level(*(path(lane, strewn(f'{mixed("RBW", 24, 2.8, i)} {mixed("RBW", 60, 2.6, i)}', '+ice', 5, 11, 17), start=start, rush=6) for lane, start, i in zip(SLEDGE_RACE, (4, 2, 5, 3), (10, 37, 153, 254))), gun=[(-2.0, -4.0), (2.0, -4.0)], slides=True, towerBallInfos=given('R'), target=collect(B=45, W=45), speed=9, cameraScale=1.22, mapItems=shape('SledgeRace')),
    # A jacket, and its zip is closing: two chains run together in the slide. It opens again when one takes the token. The last teeth of each side hang on one ball in their middle.
    93: level(*(path(flip(ZIP) if i else ZIP, f'{mixed("RBY", 26, 2.7, i)} {mixed("RBYG", 36, 1.5, i)} {mixed("RBGY", 16, 1.8, i)} {domino("RYG"[::1 - 2 * i])} R3', start=6) for i in (0, 1)), gun=(0, 1.1), extraPropInfos=tokens('back'), gunStartAngle=34, towerBallInfos=given('R'), speed=54, creeps=.3, cameraScale=1.15, bare=[(0, -2.5, 3), (0, 3.8, 1.3)], mapItems=shape('Jacket')),
    # Hockey: the gun glides along the red line, and three snowmen want to keep the goal. The puck comes faster each time.
    94: level(path(HOCKEY_STICK, ' '.join(f'{mixed("RBGY"[:3 + (i > 0)], 12 - 4 * (i == 0), 2.4 - .15 * i, i)} {c}2+snow' for i, c in enumerate('RBYGRBYG')), start=12, rush=17), gun=[(-1.5, -3.1), (1.5, -3.1)], slides=True,
              snowmen=[(-1.55, 2.1), (-1.5, .7), (1.75, -1.3)], target=collect(snowman=3), speed=60, creeps=.4, mapItems=shape('HockeyStick')),
    # It has snowed, and what rolls in is a snowman, hat and carrot and all. A player who shoots him to pieces sets off an avalanche, with diamonds of ice in it: a match in their colour beside them takes them along. Arrows from a token go right through it.
    95: level(path(SNOWMAN, f'{painted(SNOWMAN, 61, HAT_AND_CARROT)} {strewn(mixed("WRWB", 40, 2.6), " diamond:{c}", 2, 5, 8, 11)} {mixed("WRBP", 34, 2)} {mixed("WRBP", 20, 1.8, 2)}' + ' W3 B3' * 3, start=61, rush=56), gun=(0, -3.3), towerBallInfos=given('WB'), extraPropInfos=tokens('arrows'), speed=10, mapItems=shape('Snowman')),
    # A skate, and the gun glides along. It pushes snow together: each heap is bigger than the one before it, and at last one shot sweeps away twenty.
    96: level(path(SKATE, ' '.join(f'{mixed("RBG" if i < 2 else "RBGY" if i < 3 else "RBGYP", 8 + 4 * (i > 6), 2.3 - .3 * (i > 2) - .5 * (i > 6), i)} W{size}' for i, size in enumerate((3, 4, 5, 7, 9, 12, 16, 2, 20, 2, 22, 24))), start=15, rush=30), gun=[(1.3, -3.1), (-1.3, -3.1)], slides=True, target=collect(W=94), speed=88, creeps=.55, shots=116, mapItems=shape('Skate')),
    # A ski jump: up with the lift, down the ramp, and the whole chain flies. In the air nobody can hit it, and where it lands it is near. Skis are waxed here with
    # whole honeycombs: pop a three, and those at both ends of it drop off. In the first ones a boomerang flies along, and in the last one, the longest of all.
    97: level(path(SKI_JUMP, f'{strewn(mixed("RBY", 24, 2.7), " boomerang", 4)} ' + ' '.join(f'{a}3 {b}3{"+snow" * (i % 2)}{" boomerang" * (i < 4)} {a}3' for i, (a, b) in enumerate(('RB', 'YG', 'BR', 'GY', 'RG', 'BY', 'GR'))) + ' G3 Y3 R3 B3 boomerang B3 R3 Y3 G3', start=22, rush=22), speed=64, bare=[(1.6, 1.5, .9)], mapItems=shape('SkiJump')),
    # Baubles of all colours hang close together on a fir, with candles between them: whatever colour lights one falls from the whole tree at once. A player who has cleared the fir sees it decorated anew, for the lower branches and in more colours, and at last candles stand close together. Shots are counted.
    98: level(path(GARLAND, ' colours '.join((mixed('RBGY', 22, 2.2), 'R2 B2 G2 Y2 P2 ' * 4, 'R2 B2 G2 Y2 P2 ' * 3, 'R2 B2 G2 Y2 P2 W2 ' * 2)) + ' colours R3 B3' * 3, start=20, rush=22), gun=(0, -.6), gunStartAngle=-12, towerBallInfos=given('B'), speed=66, shots=80, mapItems=shape('Fir')),

    # Somebody took a moose for a Christmas tree. Lights hang between his antlers like two curtains, the gun is the star on top, and through the slit it sees him. He butts, and both curtains jump up towards it; but his own baubles fall onto them, and are bombs.
    99: level(*(path(way, acts=rising('RGBWP', seed=i, runs=(3, 3.3, 2.8, 2.8), between='bomb'), start=8, rush=9) for i, way in enumerate((LIGHTS, flip(LIGHTS)), 61)), gun=(0, 2.95), bosses=[boss('moose', (0, -2.85), 13, (1.03, -3.0), (-.9, -3.0))], seconds=200, speed=12, difficulty=1, cameraScale=1.16, mapItems=shape('Antlers')),
    # The hundredth is a feast: gold, gifts and fireworks, and everybody wins.
    100: level(path(HUNDRED, 'B3 coin Y3 rocket R3 coin G3 rainbow B3 bomb R3 coin B3 colours R3 Y3 thunder ' * 10, start=42), target=treasure(), shots=50, endless=True, gunStartAngle=132, towerBallInfos=given('B'), speed=100,
               bare=[(-1.75, -2.75, 1.2), (1.75, -2.75, 1.2)], mapItems=shape('Hundred')),

    # Seabed. Somebody has pulled the plug out of the sea, and all whirls towards the drain, and the gun with it. One good shot, and the whirl turns back. It foams, too, and has torn off the chain of the plug, whose heavier links come last. A token paints what whirls around it. At last the drain itself hangs on one ball.
    101: level(path(MAELSTROM, ' '.join(f'{strewn(mixed("RBGY", 8 if i else 16, 2.2, i), "+chain" + "s" * (i > 1), *[1] * (i < 5))} {domino(colors)}' + ' bubble3' * (i > 0) for i, colors in enumerate(['GBRY', 'YRG', 'BGY', 'RYBG', 'GYR', 'BRG', 'YGB', 'RBYG'])) + f' {domino("RYRYRY")}', start=28, rush=32), gun=(0, -.3), gunStartAngle=18, towerBallInfos=given('GY'), extraPropInfos=tokens('color'), speed=80, bare=[(-2, -3.9, 1), (1.9, 3.5, 1)], mapItems=shape('Maelstrom')),
    # The small one is eaten by the middle one, and that by the big one. What they have swallowed comes out again, shells and all.
    102: level(path(FOOD_CHAIN, ' shell '.join(mixed('RBG' if i < 2 else 'RBGY' if i < 3 else 'RBGYP', 8, 2.5 if i < 2 else 1.9, i) for i in range(14)), start=22, rush=25), gun=(0, -3.1), gunStartAngle=122, towerBallInfos=given('RB'), target=collect(shell=8), shots=55, speed=44,
              mapItems=[pictures(name, (x, y, size))[0] | {'l': 25} for name, x, y, size in (('Seabed_FishSmall', -.15, 3.05, 1.4), ('Seabed_FishMiddle', 0, 1.65, 1.08), ('Seabed_FishBig', -.1, -.15, 1))]),
    # Hold out in the belly of a shark that leaps, through a calm, a storm and its thunder. The gun has two places there.
    103: level(path(softened(SHARK), acts=(f'G2 B2 R4 B2 G2 {mixed("RBG", 32, 2.8)}', mixed('RBGYP', 46, 1.7), ' thunder '.join(mixed('RBGYP', 16, 1.4, i) for i in range(4))), start=9, rush=24), gun=[(0, .5), (0, -1.5)], target=survive(45), extraPropInfos=tokens('arrows', 'back'), gunStartAngle=-122, towerBallInfos=given('R'), speed=68, creeps=.9,
               mapItems=shape('Shark') + eyes((-.45, 2.35, .9))),
    # A claw machine from a sunken fair, and the gun is the claw: it glides to and fro above the prizes. They lie in casks, two hits each, and when the player has fetched all of them the machine is filled up again, nearly to the claw. The last prizes are the biggest. Each grab costs a coin, and they are counted.
    104: level(path(CLAW_MACHINE, ' cask '.join(mixed('RBGYP' if part < 5 else 'RBY', 14, 2.2, part) for part in range(6)) + ' cask Y3 R4 B5 Y6 R7', start=28, rush=50), gun=[(-1.5, 2.45), (1.5, 2.45)], slides=True, shots=90, speed=90, creeps=.6, difficulty=1, bare=[(0, 0, 9)], mapItems=shape('ClawMachine')),
    # A ship is in distress, and sends up rockets: one that flies along a letter clears it. Two more go up at the end.
    105: level(path(SOS, f'{in_turns("RBGY", 5, 16, (3, 2, 3), "rocket")}' + ' rocket R3 B3 R3 B3 rocket R3 B3', start=32, rush=45), gun=[(-1.6, -3), (1.6, -3)], speed=80, cameraScale=1.27, mapItems=shape('Letters')),
    # Pearls lie beside their shells, on a necklace whose gem hangs in front of a bust. From below the gun sees its outer strand, from the neck its inner one. Shots are counted.
    106: level(path(NECKLACE, ' '.join(f'W2 shell W {mixed("RBGY" if i < 2 else "RBGYP", 10, 2 if i < 3 else 1.7, i)}' for i in range(16)), start=26, rush=34), gun=[(0, -3.35), (-.3, 2.0)], target=collect(W=26), shots=34, speed=72, bare=[(1.6, -3.1, .9), (-1.7, -3.1, .9), (0, 3.9, .9)], mapItems=shape('Necklace')),
    # The sea serpent has a fuse along its back, with gold in between. One throw lights all of it that is out of the sea: a player who waits gets more, until it dives.
    107: level(path(SEA_SERPENT, ' '.join(f'{a} bomb coin bomb2 {b} bomb2 {a} bomb2 {b} bomb2' for a, b in zip('RYRY' * 9, 'GBGB' * 9)), start=27, rush=30), mines=45, speed=110, mapItems=shape('SeaSerpent') + shape('SerpentsSea', -7) + eyes((.7, 3.05, 1.1))),
    # Something reaches out of the deep for the gun: first with one arm, and when the player has shot that clean the others shoot up. Each has grabbed a bomb, and holds it to the end.
    108: level(*(path(arm, f'{mixed("RBY", start + rush, 2.8, i)} {mixed("RBY" if i == 1 else "RBGY", rush * (waves - 2), 2.8 if i == 1 else 1.8, i)} {mixed("RBGY", rush, 3 if i == 1 else 1.5, i)} R2 bomb B3', start=start, rush=rush) for i, (arm, start, rush, waves) in enumerate(zip(KRAKENS_ARMS, (11, 1, 1), (11, 8, 6), (6, 4, 9)))), gun=(0, .9), gunStartAngle=195, towerBallInfos=given('BR'), extraPropInfos=tokens('back', 'slow'), speed=39, cameraScale=1.15,
              mapItems=[pictures('Seabed_Kraken', (0, -3.35, 1))[0] | {'l': 25}]),
    # The gun is lost in the Bermuda triangle: what sails in on one side comes out on another, and bubbles are all that is left of some. Others come back with seaweed around them, first and later in two layers, or with a whole meadow of it between them.
    109: level(path(BERMUDA, ' bubble '.join(strewn(mixed('RBGY' if part < 9 else 'RBGYP', 7, 2.1 - .03 * part, part), ' grass2' if part % 3 == 2 else '+vine' + 's' * (part == 1 or part > 5), *[1] * (part in (1, 2, 4, 5, 7, 8, 10, 11, 13))) for part in range(20)), start=18, rush=28), target=collect(bubble=14), gun=(0, .3), gunStartAngle=42, towerBallInfos=given('R'), speed=64, mapItems=shape('Bermuda')),
    # Each of Inky's arms is a piece of the way: what goes in at one tip comes out of another. In the crook of one he sits behind balls, and whenever he leaves it he comes up between both guns.
    110: level(path(INKYS_ARMS, acts=rising('BRYGP', between='bubble', seed=21, runs=(3, 2.8, 2.5)), start=15, rush=24), gun=[(1.5, -3.4), (-1.5, -3.4)], bosses=[boss('inky', (0, 1.5), 15, (1.03, -1.2), (0, -3.35))], seconds=140, gunStartAngle=108, towerBallInfos=given('Y'), speed=40, mapItems=shape('FourArms')),

    # Lava. A bat sleeps head down, and so does the gun. Hold out until the night is over: it hangs there alone, then its swarm comes home, with fairies in it who would rather help, and rockets drive that off.
    111: level(path(softened(BAT), acts=(mixed('RBG', 36, 2.6), strewn(mixed('RPGB', 44, 1.6), ' fairy:{c}', 3, 8, 13, 18), ' rocket '.join(mixed('RBGY', 9, 2.1, i) for i in range(4))), start=14, rush=29), gun=(0, 3.2), target=survive(70), extraPropInfos=tokens('back'), gunStartAngle=-114, towerBallInfos=given('B'), speed=60, creeps=1, mapItems=shape('Bat') + eyes((-.42, -1.7, 1), (.42, -1.7, 1))),
    # The gun hops between a hammer's head and its handle, and is the blow itself: casks stand in rows with powder between them, and one hit bursts a whole row.
    112: level(path(HAMMER, ' '.join(f'{mixed("RBGYP"[:4 + i // 5], 4, 2.2, i)} barrel {mixed("RBGYP"[:4 + i // 5], 4, 2.2, i + 20)} {c}2 bomb barrel bomb barrel bomb barrel bomb {c}2' for i, c in enumerate('RBGYRGBYRBGYRGB')), start=18, rush=24), gun=[(-1.75, -1.6), (0, 2.15)],
               target=collect(barrel=40), gunStartAngle=63, towerBallInfos=given('R'), speed=90, mapItems=shape('Hammer')),
    # Trains cross an iron viaduct, and the gun waits under one arch or the other. The slow goods train is coupled so that one shot derails it; then comes the express, with casks, bombs and rockets, and at its end a fuse of bombs.
    113: level(path(VIADUCT, 'R2 B2 P2 Y2 P4 B5 R6 Y4 P5 Y4 ' + ' '.join(f'{mixed("RBYP" if i < 3 else "RBYPG", 9, 2.2 if i < 3 else 1.5, i)} {w}' for i, w in enumerate(['bomb', 'rocket', 'cask', 'boomerang', 'bomb', 'rocket', 'boomerang', 'bomb'])) + ' ' + ' bomb '.join(['R2', 'B2'] * 7) + ' R3', start=35, rush=52), gun=[(1.47, -.2), (-1.47, -.2)],
              gunStartAngle=8, towerBallInfos=given('YP'), speed=74, creeps=.4, bare=[(x, -2.2, .8) for x in range(-3, 4)], mapItems=shape('Viaduct')),
    # A hydra, and the gun hops between its three necks: when the player has cut one of them it grows again, and longer. Vines have got hold of them. Each ends in its head: nine balls, which one shot cuts off.
    114: level(*(path(neck, f'{strewn(mixed("RBY", 50, 2.6, i), "+vines", 13)} {tail}', start=6, rush=6) for i, (neck, tail) in enumerate(zip(HYDRA, ('B3 R9', 'Y3 B9', 'R3 Y9')))), gun=[(-.78, -.35), (1.0, 1.27)], extraPropInfos=tokens('back', 'arrows', 'slow'), gunStartAngle=-111, towerBallInfos=given('Y'), speed=30, cameraScale=1.25, bare=[(0, -3, .9)], mapItems=shape('Hydra') + eyes(*((x + side * .5, y, .75) for x, y in ((-2.55, 4.1), (-.15, 4.3), (2.55, 4.1)) for side in (-1, 1)))),
    # The gun sits in a bomb, and there are more of them around it. Each sets off the next one, two balls farther: one good shot, and half the ring goes up. Between the charges roll ordinary balls, which keep the fire away, and some sand.
    115: level(path(BOMB, ' '.join(f'{" bomb ".join(f"{c}2" for c in colors)}{" sand" * (i % 2)} {mixed("RBGYP"[:4 + (i > 1)], 10, max(1.3, 1.9 - .1 * i), i)}' for i, colors in enumerate(['RBGYBR', 'GYRBG', 'YBRGYRB', 'BGYRBG', 'RYGBRYG', 'GBYRGB', 'YRBGYBRG'] * 3)), start=20, rush=25), gun=(0, -.35), target=collect(bomb=40), speed=77, mapItems=shape('RoundBomb')),
    # Cinder takes a bath in his fire. It runs over the rim, and around the tub.
    116: level(path(BATH, acts=rising('ROYP', between=['bomb', *['bomb bomb'] * 3], seed=10, runs=(3.2, 2.8, 2.2, 1.7)), start=11, rush=21), gun=LEFT_AND_RIGHT, bosses=[boss('cinder', (.1, 1.75), 13, (-.9, 2.9), (.9, 2.9))], seconds=220, gunStartAngle=69, towerBallInfos=given('Y'), speed=46, mapItems=shape('Bathtub')),
    # The gun is the hand of an alarm clock, and both bells are waiting. The night is over when its last moon has gone, and later clouds drift between them, white ones and black ones. When the player has cleared one side, its bell rings.
    117: level(*(path(softened(half), f'{mixed(colors, 14, 2.6, i)} ' + ' '.join(f'{mixed(colors[1:] + "R", 7, 2.1, i + part)} W2 {"cloud" if part % 3 == 1 else "wisp"} W2' for part in range(8)), start=9, rush=12) for half, colors, i in ((ALARM_CLOCK, 'WBY', 253), (flip(ALARM_CLOCK), 'WYB', 8))),
               gun=(0, -.5), target=collect(W=60), gunStartAngle=-33, towerBallInfos=given('W'), speed=38, mapItems=shape('AlarmClock')),
    # Three, two, one: the countdown runs, and at its end stands the gun's own rocket. Each wave gets a number farther: a player who has stopped the first at the three meets the next one at the two, and the last one at the one. One more rocket goes up at zero.
    118: level(path(COUNTDOWN, f'{mixed("RBY", 20, 2.8)} rocket {mixed("RBGY", 17, 2.4)} rocket {"R2 B2 G2 Y2 P2 " * 2} rocket {"R2 B2 G2 Y2 P2 W2 " * 4} R3 B3 R3 rocket B3 R3 B3', start=17, rush=24), gun=[(1.35, -1.95), (-.2, .05)], speed=90, creeps=.4, cameraScale=1.25, mapItems=shape('Countdown')),
    # A mountain's heart has stopped. Thunder sets it going again, and each beat is stronger.
    119: level(path(HEARTBEAT, ' thunder '.join(mixed('RBGY' if part < 5 else 'RBGYP', 11, 1.8, part) for part in range(15)), start=18, rush=23), target=collect(thunder=12), speed=80,
              gun=[(1.95, -2.9), (-1.9, -2.9)], mapItems=shape('Monitor') + pictures('Machine_Heart', (1.3, 3.05, .9))),
    # Fire and ice at one tap: Cinder sends what is hot, Frostpaw what is cold, and the gun doesn't stand still. When one boss is beaten, the other hops from tap to tap.
    120: level(path(HOT_PIPE, acts=(mixed('RY', 40, 2.8), mixed('RY', 40, 2.1), mixed('ROY', 60, 1.4)), start=8, rush=10), path(flip(HOT_PIPE), acts=(mixed('BW', 40, 2.8), mixed('BW', 40, 2.1), mixed('BWG', 60, 1.4)), start=8, rush=10), gun=[(-1.6, -3.1), (1.6, -3.1)],
              slides=True, towerBallInfos=given('R'), bosses=[boss('cinder', (-1.25, 2.4), 6, (1.25, 2.4)), boss('frostpaw', (1.25, 2.4), 12, (-1.25, 2.4))], seconds=125, speed=7, mapItems=shape('MixerTap')),
}
for number in range(91, 101):
    LEVELS[number]['world'] = 'Christmas'
