"""Levels 151 to 180: the seabed, the desert and the works. make_levels.py explains how to describe a level. The remark above a level tells its idea."""
from level_tools import *

# ---- Paths. Each draws the thing that it is named after, and "it" in a remark means that thing.


def sonar(middle, radii, half):
    """Sound waves: arcs, one inside the other, in one line."""
    result, way = [], 1
    for radius in radii:
        angles = [math.radians(90 + way * (half - half * i / 4)) for i in range(9)]
        arc = [(middle[0] + radius * math.cos(a), middle[1] + radius * math.sin(a)) for a in angles]
        result += half_circle(result[-1], arc[0], way)[1:-1] if result else []
        result += arc
        way = -way
    return result


def glowing(colors):
    """Around its heart, the first colour, there are embers, and each next colour has more balls."""
    half = [f'{color}{2 + i}' for i, color in enumerate(colors)]
    return ' '.join(half[::-1] + half[1:]).replace(f'{colors[0]}2', f'lava {colors[0]}2 lava')


SONAR = sonar((0, -2.3), [4.75, 4.0, 3.25, 2.5, 1.65], 35)[:-2]
# It hangs from a boat.
HOOK = [(2.8, 2.7), (2.9, 1.8), (2.75, .8), (2.87, -.2), (2.8, -1.3), (2.82, -2.2), *half_circle((2.8, -2.8), (1.25, -2.8), -1)[1:-1], (1.2, -2.3), (1.25, -1.6)]
# Out of a wooden horse, and all around the place before it.
HORSE = rounded([(.75, 1.95), (0, 1.95, .36), (0, -.1, .5), (-2.1, -.1, .5), (-2.1, -2.95, .5), (2.1, -2.95, .5), (2.1, -.1, .5), (1.1, -.1)], .5)
# Over its back, up its neck, along its beak and round its pouch.
PELICAN = [(-.6, -3.5), (.5, -3.6), (1.6, -3.3), (2.2, -2.5), (2.05, -1.5), (1.75, -.6), (1.85, .4), (2.1, 1.4), (1.95, 2.5), (1.2, 3.2), (.3, 3.0), (-.6, 2.75), (-1.5, 2.55), *half_circle((-1.8, 2.45), (-1.9, 1.75))[1:-1],
           (-1.85, 1.0), (-1.75, .2), (-1.2, -.55), (-.4, -.75), (.35, -.4), (.75, .25), (.9, .95)]
# The Z of a snoring boss.
ZED = rounded([(-2.1, 3.3), (2.13, 3.3, .45), (-2.13, -1.85, .45), (1.8, -1.85)], .45)


# It leaps out of the water: over its back to its nose, and along its belly.
DOLPHIN = [(2.1, -1.1), (2.22, 0), (2.1, 1.1), (1.55, 2.1), (.6, 2.75), (-.5, 2.75), (-1.5, 2.15), (-2.1, 1.15), (-2.2, 0), *half_circle((-2.2, -.55), (-1.42, -.55))[1:-1], (-1.3, .1), (-.9, .75), (-.25, 1.1), (.45, 1.0), (.9, .45), (1.05, -.3)]
# A bowl, and the fish in it.
FISH_BOWL = [[(-1.2, 1.5)] + [(2.2 * math.sin(a), -.9 + 2.3 * math.cos(a)) for a in (math.radians(-40 - 28 * i) for i in range(11))] + [(1.2, 1.5)],
             [(1.15, -1.9), (.6, -1.58), (0, -1.85), (-.8, -1.85), (-1.45, -1.22), (-.8, -.55), (0, -.62), (.55, -.78), (1.0, -.45)]]

# Noughts and crosses: three strokes, and the fourth is drawn in the sand.
GRID = [[(-1.06, 3.35), (-1.06, 2), (-1.06, .5), (-1.06, -1), (-1.06, -2.3)], [(1.06, 3.35), (1.06, 2), (1.06, .5), (1.06, -1), (1.06, -2.3)],
        [(2.15, -.76), (1, -.76), (0, -.76), (-1, -.76), (-1.84, -.76)]]
# One arm of the scales, and what hangs from it.
SCALE = rounded([(0, 3.1), (-1.75, 3.0, .4), (-3.0, -.1, .5), (-1.7, -.9, .9), (-.45, -.1, .5), (-1.15, 1.55)], .5)
# Four ways to one hub.
PINWHEEL = [[((3 - 1.6 * (i / 12)**1.15) * math.cos(a), -.2 + (4.1 - 2.5 * (i / 12)**1.15) * math.sin(a)) for i, a in enumerate(math.radians(start + 15 * i) for i in range(13))] for start in (45, 135, 225, 315)]
# Into the right cup, out of the left one; into the middle one, and out of the right one again.
CUPS = [(-1.6, .95), (0, .95), (1.6, .95)]
SHELL_GAME = [rounded([(-2.0, 3.2), (1.6, 3.2, .6), (1.6, 1.35)]), rounded([(-1.6, .7), (-1.6, -.95, .8), (0, -.95, .8), (0, .75)], .8), rounded([(1.6, .45), (1.6, -1.85, .6), (-1.7, -1.85)], .6)]
# The lines of a left page; those of the right one are the same in a mirror.
LEFT_PAGE = rounded([(-2.1, 2.95), (-.5, 2.95), (-.5, 2.0), (-2.1, 2.0), (-2.1, 1.05), (-.5, 1.05), (-.5, .1), (-1.8, .1)], .47)
# A left line and its canopy, a right line and the canopy's hem.
PARACHUTE = [[(2.1, 2.8), (1.3, 3.45), (0, 3.75), (-1.5, 3.35), (-2.6, 2.2), (-2.8, .8), (-2.35, -.3), (-1.85, -1.5), (-1.45, -2.35)],
             [(-1.6, .85), (-1.15, .95), (-.45, .7), (.25, .95), (.95, .7), (1.6, 1.0), (2.3, 1.15), (2.7, .5), (2.3, -.3), (1.85, -1.5), (1.45, -2.35)]]

# Twice behind a door, and along above it.
CORRIDOR = rounded([(2.1, -3.2), (-2.1, -3.2), (-2.1, -2.1), (2.1, -2.1), (2.1, -1.0), (-2.1, -1.0), (-2.1, .85), (1.7, .85)], .5)
# High through the air, and on along the ground.
SPIT = [(-1.25, 2.08), (-.75, 2.1), (-.2, 2.28), (.55, 2.75), (1.35, 2.75), (2.0, 2.1), (2.15, 1.2), (1.75, .4), (.9, .05), (0, -.02), (-.9, -.05), *half_circle((-1.6, -.1), (-1.6, -1.3))[:-1], (-1.5, -1.3), (-.6, -1.35), (.4, -1.35), (1.4, -1.3)]
# A balloon, row by row, and its burner is the mouth.
BALLOON = rows([3.2, 2.3, 1.4, .5, -.5], side=[.9, 1.8, 2.1, 2.0, 1.6, 0])
# A loop around the boss, and its rope.
LASSO = [(2.15 * math.cos(math.radians(a)), 1.6 + 1.8 * math.sin(math.radians(a))) for a in range(205, -71, -25)] + \
        [(-.3, -.25), (-1.3, -.45), *half_circle((-1.75, -.6), (-1.75, -1.3), 1)[1:-1], (-1.2, -1.4), (-.3, -1.25), (.6, -1.35), (1.5, -1.3)]

# Out of its bulb, and up in the glass, row upon row.
THERMOMETER = rounded([(0, -3.2), (0, -2.15), (1.1, -2.15), (1.1, -1.4), (-1.1, -1.4), (-1.1, -.65), (1.1, -.65), (1.1, .1), (-1.1, .1), (-1.1, .85), (1.1, .85), (1.1, 1.8), (.25, 1.8)], .37)

# Colours, and how many stand together.
HOT, COLD = ('RYO', 2.3), ('BP', 1.6)
# A stream with a bend; there is another one below.
STREAM = rows([3.1, 2.1], side=[2.05, 2.1, .9], ripple=.2)
# From the wall inwards, column by column.
LEFT_WALL = rounded([(-2.8, 3.1), (-2.8, -2.6), (-2.03, -2.6), (-2.03, 3.1), (-1.26, 3.1), (-1.26, -1.5, .5), (-.86, -2.5)], .385)
# The path passes twice below the boss, who sleeps in the middle.
HOARD = rounded([(-.6, 2.35), (2.15, 2.35), (2.15, .95), (-2.15, .95), (-2.15, 0), (2.15, 0), (2.15, -.95), (-1.6, -.95)], .46)
# A chimney, and a roof like a saw.
FACTORY = rounded([(-2.2, .0), (-2.2, 3.3, .42), (-1.35, 3.3, .42), (-1.35, -.35, .4), (.42, 1.25, .4), (.42, -.35, .4), (2.15, 1.25, .4), (2.05, -1.3)], .4)
# Up its vent, over the edge, down one flank and along its foot.
BLAST_FURNACE = rounded([(0, -1.8), (0, 3.0, .5), (1.1, 3.0, .5), (2.85, -1.3, .6), (2.6, -2.75, .5), (-1.9, -2.75)], .5)
# One fuse takes its time, the other one doesn't.
LONG_FUSE = [(x - 1.05, y) for x, y in rows([3.4 - .67 * i for i in range(7)], side=[1.0, *[1.12] * 6, .9])] + [(.45, -.85), (.95, -1.25)]
SHORT_FUSE = [(1.45 - x, y) for x, y in rows([3.3, 2.35, 1.4, .45], side=[.6, .74, .74, .74, .4])] + [(2.2, .05), (2.1, -.5), (1.65, -.95), (.95, -1.25)]
# Up the lane on the right, around two bumpers, and between both flippers.
PINBALL = [(2.62, -3.5), (2.62, -2.0), (2.62, -.3), (2.62, 1.4), (2.45, 2.8), (1.5, 3.65), (0, 3.8), (-1.5, 3.65), (-2.45, 2.8), (-2.5, 1.7), (-1.75, .95), (-.7, 1.1), (-.1, 1.9), (.75, 2.4), (1.6, 1.9), (1.75, .9), (1.3, .05), (.2, -.25),
           (-1.0, -.3), (-1.9, -.7), (-1.85, -1.5), (-.9, -1.75), (-.1, -2.1), (0, -2.9)]
# Half a bell, and one of its arms.
JELLYFISH = [(0, 3.3), (-.9, 3.15), (-1.75, 2.5), (-2.2, 1.5), (-2.15, .4), (-1.5, -.2), (-1.35, -1.0), (-1.75, -1.8), (-1.4, -2.6), (-1.55, -3.2)]
# It leads down to a diver, in two loops.
AIR_HOSE = [(-2.2, 3.25), (-1.85, 2.35), (-1.0, 1.7), (.1, 1.45), (1.3, 1.45), (2.1, 1.85), (2.22, 2.7), (1.65, 3.32), (.8, 3.2), (.25, 2.4), (.15, 1.45), (.15, .5), (-.15, -.4), (-.85, -1.1), (-1.7, -1.1), (-2.2, -.4), (-1.9, .4), (-1.1, .5), (-.15, -.4), (.6, -1.05), (1.3, -1.25)]
# Its neck above, and a letter in it.
BOTTLE = rounded([(-1.6, -1.9), (-1.9, -1.2, .5), (-1.9, 1.2, .9), (-.7, 1.9, .5), (-.7, 3.3, .4), (.7, 3.3, .4), (.7, 1.9, .5), (1.9, 1.2, .9), (1.9, -1.3, .4), (1.1, -1.3, .4), (1.1, .5, .5), (.1, .5)], .4)
# Along its belly, and into the soup.
CAULDRON = [(-2.05, 1.1), (-2.25, .2), (-2.1, -1.1), (-1.3, -2.3), (0, -2.75), (1.3, -2.3), (2.1, -1.1), (2.15, .1), (1.6, .7), (.95, .25), (.85, -.7), (.2, -1.45), (-.7, -1.3), (-1.15, -.5)]
# From the foot, where it is heated, around the upper half of its glass, and down across its own way: so there are two blobs.
LAVA_LAMP = rounded([(-.35, -3), (2.3, -3, .5), (1.95, -.9, 1), (-1.1, 1.1, .9), (-1.1, 3.3, .8), (1.1, 3.3, .8), (1.1, 1.1, .9), (-1.95, -.9, 1), (-2.1, -1.85, .5), (-1.2, -1.95)], .5)

# ---- Levels

LEVELS = {
    # A dolphin leaps through rings, and the gun rocks on the swell. A player who waits until the gun is below the middle of a leap brings down all of it.
    151: anew(41, path(DOLPHIN, ' ring '.join(domino(colors) for colors in ['RBY', 'GYR', 'BRG', 'YGB', 'RYG', 'BGR', 'GRY', 'YBR', 'RGB', 'BYG', 'GBY', 'YRG']), start=23), gun=[(-1.5, -2.9), (1.0, -2.9)], slides=True, towerBallInfos=given('GRBY'), target=collect(ring=9), speed=60,
              mapItems=shape('Dolphin') + eyes((-1.6, 1.0, .7)) + [pictures(f'Seabed_Hoop{half}', (0, 2.82, .85))[0] | {'l': layer} for half, layer in (('Back', -5), ('Front', 25))]),
    # Ghosts ride a jellyfish in pairs, and between each pair lie two bombs: one shot at these drives off both ghosts at once. Its bell parts the chain: a player who looks only at one arm is stung by the other.
    152: anew(42, *(path(arm, ' '.join(f'{mixed(colors + "Y" * (i > 2), 8 if i else 3, 2.8 if i < 3 else 1.9, i)} {c}2 ghost bomb2 ghost {c}2' for i, c in enumerate(colors * 5)), start=9) for arm, colors in ((JELLYFISH, 'RBG'), (flip(JELLYFISH), 'BGR'))),
               gun=(0, .6), target=collect(ghost=24), gunStartAngle=165, towerBallInfos=given('R'), speed=42, shots=50, mapItems=shape('Jellyfish') + eyes((-.7, 2.1, 1.2), (.7, 2.1, 1.2))),
    # Somebody plays music down here: hold out until the song is over. Casks beat time, and some notes are tied, twice around. Its last chorus is the loudest, and full of bubbles, but the recorder has two keys that help: one stops the chain, the other one winds it back.
    153: anew(43, path(SONAR, f'{mixed("RBY", 30, 3)} cask {guarded(mixed("RBGYP", 15, 2), "chains", 4)} cask {guarded(mixed("RBGYP", 15, 2, 2), "chains", 4)} cask ' + ' '.join(f'{guarded(mixed("RBGYPO", 15, 1.8, part), "chains", 4)} {"cask" if part in (1, 3) else "bubble"}' for part in range(11)), start=24, rush=38), gun=(0, -2.3), target=survive(60), extraPropInfos=tokens('stop', 'back'), speed=84, creeps=.7, bare=[(0, -3.2, 1.6), (-1.8, -3.2, 1), (1.8, -3.2, 1)], mapItems=shape('Waves') + eyes((-1.3, -2.6, 1.1), (1.3, -2.6, 1.1))),
    # Message in a bottle: don't open it! A player who has cleared the balls before the cork lets the ghosts out, all at once. The last ones sit between bombs. Shots are counted.
    154: anew(44, path(BOTTLE, f'G3 B3 G3 {in_turns("RBG", 1, 15, (3, 2, 3), "")} {" ghost ".join("R2 B2 G2 Y2" if part < 3 else "R2 P2 B2 G2 Y2" if part < 6 else "R2 Y2 B2 G2 Y2 R2" for part in range(9))} ghost' + ' ' + ' bomb ghost bomb '.join(['G2', 'B2'] * 2) + ' G3', start=12, rush=21), gunStartAngle=100, towerBallInfos=given('B'), speed=78, shots=78, creeps=.28, mapItems=shape('Bottle')),
    # A pelican has dived for the miner, and at the end of its pouch is its throat. A hook on the head holds it up, but brings no gold; one among its gold brings a whole mouthful, if it meets the bomb there. Then the chain closes at once, because both of its ends have one colour.
    155: anew(46, path(PELICAN, 'R2 coin2 bomb coin2 R2 coin2 B2 coin2 bomb coin2 B2 coin2 Y2 coin2 bomb coin2 Y2 coin2 ' * 4, start=32), gun=(-.55, 1.0), mines=42, endless=False, speed=28, mapItems=shape('Pelican') + eyes((1.25, 2.35, .8))),
    # Two hooks hang from a boat, each with a fat worm, and the gun is the fish that they want. One bite is enough for a worm; then the line comes after it, and fairies of the sea hang on it.
    156: anew(47, path(HOOK, f'R8 {mixed("YBRR", 11, 2.2)} Y fairy:Y {mixed("YBRR", 9, 3, 2)} B fairy:B {mixed("RYBG", 8, 2.8)} R fairy:R {mixed("RYBG", 14, 1.9, 2)} R3 Y3', start=8, rush=8), path(flip(HOOK), f'B8 {mixed("RYBB", 11, 2.2)} Y fairy:Y {mixed("RYBB", 9, 3, 2)} R fairy:R {mixed("BYRG", 8, 2.8)} B fairy:B {mixed("BYRG", 14, 1.9, 2)} B3 Y3', start=8, rush=8), gun=(0, .7),
              gunStartAngle=10, towerBallInfos=given('RB'), speed=41, cameraScale=1.27, mapItems=shape('Boat') + eyes((-1.0, 3.5, .9), (1.0, 3.5, .9))),
    # A cat is after the goldfish in a bowl, and the gun is its face. What has rolled round the bowl swims into the fish, and that is the last place to catch it. Somebody has cooled the water: there is ice on some. A token bursts what swims around it.
    157: anew(48, path(FISH_BOWL, ' '.join(f'{mixed("OBYRG" if part < 3 else "OOBYRG" if part < 5 else "OOBYRGP", 11, 2.4 if part < 5 else 2.1, part + 28)} O2{"+ice" * (part in (1, 3, 5, 7))}{" rocket" * (part in (0, 1, 3, 4, 8))}' for part in range(12)), start=28, rush=36), gun=(0, 2.6), target=collect(O=66), extraPropInfos=tokens('bomb'), speed=87, bare=[(-1.7, 3, 1.2), (1.7, 3, 1.2)],
              mapItems=shape('FishBowl') + shape('Cat') + eyes((-1.0, -1.05, .6))),
    # A wooden horse stands before the sunken town, and who has welcomed its first guests meets the whole army. That hides in wood, too: burst something beside a barrel, and somebody climbs out.
    158: anew(49, path(HORSE, f'{mixed("RBYG", 20, 2.8)} thunder {mixed("RBYG", 8, 2.5)} barrel {mixed("RBYG", 8, 2.5, 2)} rocket ' + in_turns('RBYGP', 4, 15, (2, 2, 3, 1), 'barrel') + ' thunder R4 B4 G4', start=8, rush=19), gun=(0, -1.55), gunStartAngle=118, towerBallInfos=given('Y'), extraPropInfos=tokens('slow'), speed=94, shots=68,
              mapItems=[pictures('Seabed_Horse', (.05, 2.05, .85))[0] | {'l': 25}]),
    # Octopuses sit on a diver's air hose, one on each curl at first. They let go when something bursts beside them; a player who hits an octopus itself sees nothing but ink. And there are more of them, closer together, the deeper they come from. It is cold down there, too: some balls are frozen.
    159: anew(50, path(softened(AIR_HOSE), ' '.join(f'{strewn(mixed("RBG" if part < 2 else "RBGY" if part < 5 else "RBGYP", 7 - part // 5, 3.4 - part * .07, part), "+ice", *[0] * (part in (2, 5, 8, 11)))} octopus' for part in range(18)) + ' R3 B3', start=12, rush=34), target=collect(octopus=17), gun=(-.7, -3.1), gunStartAngle=94, towerBallInfos=given('R'), speed=94, creeps=.5, bare=[(1.5, -2.7, 1.6)], mapItems=shape('AirHose')),
    # Hush sleeps behind a large Z, and a ball that meets one of his dreams forgets its colour. Then they are nightmares.
    160: anew(45, path(ZED, acts=rising('BPYRG', between=['', *['bomb ghost bomb'] * 3], seed=2, runs=(3, 3, 2.3, 1.5)), start=10, rush=21), gun=(1.3, -.45), gunStartAngle=139, bosses=[boss('hush', (-1.25, 1.8), 19, (-1.55, -3.15), (.15, -3.15))], seconds=150, speed=48),

    # Noughts and crosses in the sand: there are two noughts in the middle row, and the gun is the third. Vines have grown over some, right behind the rings. In the end each nought closes its row: one shot at it, and four balls are gone.
    161: anew(81, path(GRID, ' '.join(f'{mixed("RBGY", 12, 2.3, part)} ring {c}2+vine{"s" * (part == 3)}' for part, c in enumerate('RBGYR')) + f' {mixed("RBY", 12, 1.7, 4)}' + ' R2 ring R2 B2 ring B2 R2 ring R2 B2 ring B2', start=20, rush=22), gun=[(0, .6), (0, -3)], gunStartAngle=56, towerBallInfos=given('GR'), extraPropInfos=tokens('bomb'), speed=69, mapItems=shape('Noughts')),
    # The pharaoh weighs hearts against feathers: as many of one as of the other are wanted. Later some hearts are heavy with chains, and feathers drift among clouds.
    162: anew(82, path(SCALE, mixed('RRYB', 14, 2.2) + ' ' + ' '.join(f'R2+chain{"s" * (part == 5)} {mixed("RYB", 7, 2, part)}' for part in range(10)), start=10), path(flip(SCALE), mixed('WWYB', 14, 2.2) + ' ' + ' '.join(f'W2 wisp W {mixed("WYB", 6, 2, part)}' for part in range(10)), start=10), gunStartAngle=108, towerBallInfos=given('RW'), target=collect(R=48, W=48), speed=44, shots=41, mapItems=shape('Scales')),
    # The pharaoh's treasure is behind a door, and the gun looks through its keyhole: when crystals pass, fire! The first one lies before the door, and two shots show that it has two colours. The others follow quickly.
    163: anew(83, path(CORRIDOR, ' '.join(f'{p[0]}2 crystal:{p} {p[1]}2 {mixed("RBGY" if i < 1 else "RBGYP", 7, 2, i + 40)}' for i, p in enumerate(['RB', 'GY', 'BR', 'YG'] * 4)), start=26, rush=34), gun=(0, 2.6), gunStartAngle=-96, towerBallInfos=given('RB'), target=collect(crystal=8), speed=95, shots=57,
              mapItems=[pictures('Desert_Keyhole', (0, -2.65, .8))[0] | {'l': 25}]),
    # A pinwheel, and the gun is its hub: each sail has its colour, and one shot takes it off. Then the wind comes, from all four sides, and it brings the desert along. When it drops, each sail has its colour again.
    164: anew(84, *(path(blade, f'{sail}9 ' + ' sand '.join(mixed('RBGY', 9, 2.8, part + 7 * i) for part in range(6)) + f' {sail}7', start=8, rush=8) for i, (blade, sail) in enumerate(zip(PINWHEEL, 'RYGB'))), gun=(0, -.2), towerBallInfos=given('RYGB'), speed=25, cameraScale=1.25, mapItems=shape('Pinwheel')),
    # Tom whirls his lasso: the way to him is open until the chain has run all around him. Then he throws dynamite, and at last rockets.
    165: anew(85, path(LASSO, acts=rising('BYRGP', between=['', 'bomb', 'rocket', 'rocket'], seed=3, runs=(3, 3, 2.6, 1.9)), start=10, rush=27), gun=[(-1.4, -3), (1.4, -3)], bosses=[boss('cowboy', (-.6, 1.2), 19, (.8, 1.9))], seconds=150, difficulty=1, speed=66, mapItems=shape('Lasso')),
    # A llama: first it grazes and chews, then it spits. Now and then a green lump is among it, with grass at both ends, and soon it spits out what it should have left alone: pieces of its chain. The last lump is the largest, and one shot at it clears all.
    166: anew(86, path(SPIT, f'{mixed("RBO", 9, 2.8)} ' + guarded(' '.join(f'{in_turns("RBO" if i < 3 else "RBOY", 1, 8, (3, 2, 3) if i < 3 else [2], "")} grass G4 grass {w}' for i, w in enumerate(['bomb', 'rocket', 'thunder', 'bomb', 'rocket', 'thunder'])), 'chains', 4, spare=11) + ' O3 grass G7 grass O3', start=6, rush=20), gun=(0, -3.0), gunStartAngle=73, towerBallInfos=given('OR'), speed=76, creeps=.3,
              mapItems=[pictures('Desert_Llama', (-1.55, 2.0, .8))[0] | {'l': 25}]),
    # A bedtime story, and the gun reads it line by line: it begins harmlessly, then the ghosts come, and in the end all is well. Or is it?
    167: anew(87, path([LEFT_PAGE, flip(LEFT_PAGE)], acts=(mixed('RBY', 18, 3) + ' ' + mixed('RBYP', 18, 2.3), in_turns('RBYPG', 4, 8, (2, 2, 3), 'ghost'), f'{mixed("RBY", 6, 3)} thunder {"R2 B2 Y2 P2 G2 O2 W2 " * 5}'), start=8, rush=23), gun=[(-1.2, -2.4), (1.2, -2.4)], slides=True, target=survive(75), extraPropInfos=tokens('slow'), speed=86, creeps=.55, bare=[(-1.3, -.5, 1), (1.3, -.5, 1), (0, -.9, 1)], mapItems=shape('StoryBook')),
    # Somebody has left a pinball table in the desert, and the gun is both flippers. Its bumpers are rings, and any ball will do for them: what stands around a bumper closes. Some balls are locked, and between them stand crystals, which want their colour on both sides. A player who sweeps the table clean has won a multiball.
    168: anew(88, path(PINBALL, guarded(' '.join(f'{c}2 ring {c}2 {mixed("RBY" if i < 3 else "RBGY" if i < 6 else "RBGYP", 5, 2.2 - .06 * i, i)}' for i, c in enumerate('RBYRBYGRBYGRBYG')), 'chains', 5, crystals=7, spare=20) + ' R3 B3' * 2, start=37, rush=46), gun=[(-1.45, -3.3), (1.45, -3.3)], target=collect(ring=15), gunStartAngle=15, towerBallInfos=given('B'), speed=80, creeps=.6, cameraScale=1.15, bare=[(0, 0, 9)], mapItems=shape('Pinball')),
    # A parachute brings gold, and the gun hangs on it. What it doesn't catch comes down the lines to it.
    169: anew(90, *(path(line, 'coin R3 B2 Y3 R2 coin B3 Y2 cloud Y2 R2 B2 Y3 ' * 2 + 'coin R2 B2 G2 R2 coin P2 Y2 G2 B Y2 ' * 9, start=start, rush=rush)
                for line, start, rush in zip(PARACHUTE, (9, 7), (11, 8))), target=collect(coin=18), speed=31, mapItems=shape('Parachute')),
    # A shell game on the market: what rolls under one cup comes out of another. Where are the peas? Somebody has put honey on some, and a player who shoots at that is stung.
    170: anew(89, path(SHELL_GAME, ' '.join(f'{mixed("RBO" if i < 3 else "RBOPY", 8, 2.4 - .8 * (i > 8), i)} G2{" honey" * (i % 3 == 2)}' for i in range(17)) + ' R3 B3', start=14, rush=17), target=collect(G=36), speed=75,
              mapItems=shape('Rug') + [pictures('Desert_Cup', (x, y, 1))[0] | {'l': 25 + i} for i, (x, y) in enumerate(CUPS)]),

    # The works, and in their kitchen soup is about to boil over, on a fire of glowing coals: what bursts beside a coal puts it out. The first two balls go right into the middle of it, and where the fire lies deeper some coals lie in pairs.
    171: anew(51, path(CAULDRON, ' '.join(f'{dripping(heap, coal)} {mixed("RGBP" if i < 1 else "RGBPY", 8 + i // 2, 1.85 - .05 * i, i)}' for i, (heap, coal) in enumerate(zip(['RGB', 'GPR', 'BRG', 'PGBR', 'RBP', 'GRPB', 'BPG', 'PRGB'], ['lava'] * 3 + ['lava2', 'lava'] * 3))) + ' R3 B3', start=17, rush=20),
               gun=(0, 2.4), gunStartAngle=-88, target=collect(lava=30), towerBallInfos=given('RG'), speed=60, shots=69, bare=[(x, y, .7) for x in (-2, -1, 0, 1, 2) for y in (-3.2, 1.5)], mapItems=shape('Cauldron'), world='Machine'),
    # A boiler heats up, and its thermometer climbs towards the gun: it is cool at first, then warm, and at last glowing hot.
    172: anew(52, path(THERMOMETER, acts=(mixed('BGP', 30, 2.7), in_turns('GYOP', 1, 40, (2, 3, 2), ''), in_turns('ORYPB', 7, 9, (2, 1, 2), 'lava')), start=8, rush=17), gun=[(-1.0, 3.15), (1.0, 3.15)], slides=True, target=survive(68),
              extraPropInfos=tokens('back', 'bomb'), speed=74, creeps=.55, bare=[(0, y, 1.9 if y > -1 else 2.5) for y in (2, 1, 0, -1, -2.4)] + [(2, .6, .8)], mapItems=shape('Thermometer'), world='Machine'),
    # Melted brass above and water below, and the gun glides between both vats: what is hot belongs up, what is cold down. Then they change places.
    173: anew(53, *(path(way, ' '.join(mixed(colors + 'G' * (i > 0), 16, run - .3 * (i > 1), i) for i in range(3) for colors, run in both), start=7, rush=9)
                    for way, both in ((STREAM, (HOT, COLD)), ([(-x, .2 - y) for x, y in STREAM], (COLD, HOT)))), gun=[(-1.1, .1), (1.1, .1)], slides=True,
              target=collect(R=36, B=36), speed=46, shots=51, bare=[(x, y, 1.3) for x in (-1.4, 0, 1.4) for y in (2.6, -2.4)], mapItems=pictures('Machine_VatHot', (0, 2.6, 1)) + pictures('Machine_VatCold', (0, -2.4, 1)), world='Machine'),
    # Clank tests his airship, and it bursts at its seams: hit the edge, and stripe after stripe falls. At once the next one is blown up, in more colours and with soap bubbles at its seams. From the third one on, chains hold some stripes together. A pot of paint helps. The last one is small, and as simple as the first.
    174: anew(54, path(BALLOON, ' bubble2 '.join([painted(BALLOON, balls, [stripes]) for balls, stripes in ((26, 'YYRRYYRRYY'), (30, 'RRBBYYRRBB'))]
                                                + [guarded(in_turns('RBGY' if part < 2 else 'RBGYP', 1, 14, (3, 2, 2), ''), 'chains', 5) for part in range(6)]) + ' bubble2' + ' R2 Y2' * 6, start=26, rush=29), gun=(0, -3.0), gunStartAngle=108,
              towerBallInfos=given('YRYR'), extraPropInfos=tokens('color'), speed=90, creeps=.28, mapItems=shape('Balloon') + pictures('Machine_Gondola', (0, -3.45, 1.25)), world='Machine'),
    # Brass rises in a blast furnace, breaks out at its top and flows down to the foot. With the gun on its flank the player meets the brass early, and with the gun below just in time. The last brass is full of sparks, which blow it up bit by bit.
    175: anew(55, path(BLAST_FURNACE, f'Y2 crust {mixed("RBY", 18, 2.8)} crust ' + ' '.join(f'{mixed("RBYO" if i < 2 else "RBYOP", 13, 2.2 if i < 2 else 1.9, i)} {w}' for i, w in enumerate(['rocket', 'crust', 'lava', 'bomb', 'crust'])) + ' ' + ' bomb '.join(['R2', 'B2'] * 4) + ' R3', start=17, rush=26),
              gun=[(-1.5, -.3), (.2, -3.95)], gunStartAngle=15, towerBallInfos=given('RY'), speed=79, cameraScale=1.15, mapItems=shape('BlastFurnace') + pictures('Machine_Smoke', (-.35, 3.85, 1.3)), world='Machine'),
    # A lava lamp with two blobs, and the gun sees only the one that it sits in: what has left the upper one comes back into the lower one. Where balls glow, there is their heart: one ball into that, and all around it flows together and bursts with a bang, bigger each time. What has cooled down between them has a crust, or lies in chains. The last heart holds all that is left.
    176: anew(56, path(LAVA_LAMP, ' '.join(f'{glowing(colors)} bomb {strewn(guarded(mixed("RYPBG"[:4 + (i > 2)], 6 + i, 2, i), "chains", 4, spare=6), " crust", *(0, 1) * (i < 4))}' for i, colors in enumerate(['PY', 'BPR', 'YRP', 'RBY', 'PRBY', 'YPBR'])) + ' ' + glowing('PRYB'), start=25, rush=29),
              gun=[(0, 2.2), (0, -1.05)], gunStartAngle=160, towerBallInfos=given('PB'), speed=78, bare=[(x, 3.5, 1) for x in (-1, 0, 1)] + [(x, -3.6, 1) for x in (-1, 0, 1)], mapItems=shape('LavaLamp'), world='Machine'),
    # Somebody has touched the diamonds, and now the press closes from both sides. Farther in, the diamonds are chained to their neighbours.
    177: anew(57, *(path(wall, ' '.join(f'{mixed("RBOYG"[:4 + (i > 2)], 7, 2.2 if i < 5 else 1.6, i + first)} {c}2{"+chains" * (i in (3, 5, 7, 9, 11))} diamond:{c}{" cask" * (i in (1, 3, 4, 6, 7, 9, 10))}' for i, c in enumerate('RBOY' * 3)), start=12, rush=32) for first, wall in ((0, LEFT_WALL), (9, flip(LEFT_WALL)))), gun=(0, .4), gunStartAngle=180, target=collect(diamond=19), speed=70, shots=104,
              mapItems=shape('Press'), world='Machine'),
    # Two fuses burn towards one keg, and one of them is short. The long one ends in sparks of its own.
    178: anew(58, path(LONG_FUSE, f'{mixed("RGB", 27, 2.7)} {in_turns("RGBY", 1, 42, (2, 2, 1, 2), "")} R2 bomb G2 bomb R3', start=18, rush=27), path(SHORT_FUSE, f'R3 B3 G3 {mixed("RBGY", 24, 2.3, 2)}', start=3, rush=8), gun=[(-.9, -3), (1.85, -3.1)], gunStartAngle=72, towerBallInfos=given('RB'), extraPropInfos=tokens('slow'), shots=63, speed=54,
              mapItems=shape('Fuses') + pictures('Machine_Keg', (1.15, -1.65, 2.0)), world='Machine'),
    # A clockwork dragon sleeps on his gold, and it rolls out from under him: 50 shots, and nobody winds him up.
    179: anew(59, path(HOARD, ' '.join(f'{mixed("RBGY", 7, 2.8, i)} coin{1 + i % 2}' for i in range(40)), start=30), target=treasure(), shots=50, endless=True, speed=64, mapItems=pictures('Seabed_Gold', (-1.85, 1.95, .6), (1.9, 3.35, .6)) + [pictures('Machine_Dragon', (-.15, 2.55, .9))[0] | {'l': 25}], world='Machine'),
    # Clank's factory makes boomerangs. They fly over the roof, and he stands on it. When they don't help, he sends rockets, and bombs among them.
    180: anew(60, path(FACTORY, acts=rising('RBGY', 40, between=['', 'boomerang', 'bomb rocket', 'rocket'], runs=(3.5, 3.3, 3, 2.3)), start=14, rush=17), gun=[(-1.4, -3), (1.4, -3)], gunStartAngle=77, bosses=[boss('machine', (-.1, 2.45), 20, (1.75, 2.5), (.3, -1.15))], seconds=150, speed=25, bare=[(1.75, 2.5, 1.1), (.3, -1.15, 1)], mapItems=shape('Factory'), world='Machine'),
}
