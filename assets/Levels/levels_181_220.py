"""Levels 181 to 220: snow, the seabed, the desert and fire. How they are written stands in make_levels.py."""
from level_tools import *

# ---- Ways drawn by hand

ANTLERS = rounded([(-.45, -1.8), (-.45, .2, .5), (-2.2, .2, .7), (-2.2, 2.9), (-1.5, 2.9), (-1.5, 1.0), (-.75, 1.0), (-.75, 2.4), (.75, 2.4), (.75, 1.0), (1.5, 1.0), (1.5, 2.9), (2.2, 2.9), (2.2,
                   .2, .7),
                   (.45, .2, .5), (.45, -1.3), (1.6, -1.3)], .34)
FOX = rounded([(-.8, -2.6), (-2.2, -2.4, .9), (-2.2, .4, .6), (-1.95, 2.9), (-.7, 1.7, .5), (.7, 1.7, .5), (1.95, 2.9), (2.2, .4, .6), (2.2, -2.4, .9), (.9, -2.6)], .38)
# A lid with a gap below it; the gun is the lock.
TREASURE_CHEST = rounded([(1.3, .97), (-2.15, .97, .36), (-2.15, 3.3, 1.5), (2.15, 3.3, 1.5), (2.15, -3.1, .4), (-2.15, -3.1, .4), (-2.15, .05, .4), (.25, .05)], .4)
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

# It takes off, and lands again.
SLEDGE_JUMP = [[(1.7, 3.1), (.6, 3.35), (-.7, 3.3), (-1.7, 2.95), (-2.15, 2.1), (-1.9, 1.2), (-1.2, .7), (-.5, .8), (.05, 1.25)], [(1.6, 1.0), (2.1, .2), (2.1, -.8), (1.6, -1.55), (.75, -1.8), (-.1, -1.55), (-.45, -.9)]]
# Down the slope, and round.
SNOWBALL = [(-2.1, 3.2), (-1.2, 3.0), (0, 2.55), (1.2, 1.95), (2.0, 1.1), (2.2, 0), (1.8, -1.1), (.8, -1.75), (-.5, -1.7), (-1.4, -1.0), (-1.6, 0), (-1.0, .85), (-.1, .85), (.35, .3)]
# A dome and its door.
IGLOO = [(-2.25, -1.6), *((-2.25 * math.cos(a), -.8 + 3.1 * math.sin(a)) for a in (math.pi * part / 14 for part in range(15))), *half_circle((2.2, -1.6), (1.35, -1.6), -1), (1.3, -1.0), (.95, -.1), (.3, .3), (-.35, .2)]
# A cable car hangs between them.
TWO_SLOPES = [rounded([(1.7, 3.2), (-2.15, 3.2, .6), (-2.15, -.9, .4), (.35, 2.25)], .4), rounded([(2.15, -.3), (2.15, -3.5, .6), (-.1, -3.5, .4), (.95, -2.0)], .4)]
# A gate and a beast for its heads.
TWO_NOTES = rounded([(-2.0, -1.6), (-1.0, -1.6, .6), (-1.0, 2.4, .5), (1.75, 3.2, .5), (1.75, -1.5, .6), (.85, -1.5)], .5)
# Three letters; portals lead from one to the next.
SOS = [rounded([(-1.4, 3.1), (-2.25, 3.1, .44), (-2.25, 1.65, .44), (-1.4, 1.65, .44), (-1.4, .1, .44), (-2.05, .1)], .42),
       rounded([(-.45, 3.0), (-.7, 2.5, .4), (-.7, 0, .65), (.7, 0, .65), (.7, 2.5, .4), (.45, 3.0)], .5),
       rounded([(2.1, 3.1), (1.4, 3.1, .44), (1.4, 1.65, .44), (2.25, 1.65, .44), (2.25, .6, .4), (1.9, .15)], .42)]
X_MARK = [(-1.9, 3.2), (-1.0, 2.1), (0, .9), (1.0, -.3), (1.8, -1.25)]
ANVIL = rounded([(-.9, 3.2), (2.2, 3.2, .5), (2.2, 1.7, .7), (.9, 1.2, .5), (.9, -.3), (2.0, -.7), (2.0, -1.7), (-2.0, -1.7), (-2.0, -.7), (-.9, -.3), (-.9, 1.2, .5), (-.2, 2.0, .5), (.6, 2.1)], .4)
AXE = rounded([(1.5, -3.6), (.9, -1.0, .5), (.4, .6), (2.2, .2), (2.0, 3.3, .5), (-2.0, 3.3, .5), (-2.2, .2), (-.4, .6), (0, -1.9), (.0, -2.6)], .4)
LIGHTNING = rounded([(-1.9, -.1), (-.7, 3.35), (1.8, 3.35), (.8, 1.85), (2.2, 1.85), (.6, -1.8), (-.55, -1.8), (.1, .3, .5), (-.2, 1.0)], .38)
CHILI = [(1.9, 3.3), (1.2, 2.7), (1.3, 1.9), (2.0, 1.2), (2.15, .1), (1.7, -1.0), (.7, -1.7), (-.7, -1.85), (-1.5, -1.75), *half_circle((-1.8, -1.7), (-1.75, -.95), -1), (-.8, -.85), (.1, -.3), (.6,
         .5), (.6, 1.4),
         (.1, 2.3), (-.7, 2.5), (-1.5, 2.3)]
# Around the gun.
PRISON = [(2.1 * math.cos(a), -1.15 + 2.2 * math.sin(a)) for a in (math.radians(-112 - 316 * i / 18) for i in range(19))]
# A jester's cap in two halves: over a horn, around its tip, and down to a band of two rows. Each half ends at the other's side.
HORN = [(-.66, 3.2), (-1.15, 3.68), (-1.85, 3.95), (-2.5, 3.7), (-2.9, 3.0), (-2.95, 2.3), *half_circle((-2.95, 1.85), (-2.2, 1.85)), (-2.2, 2.1), *half_circle((-2.2, 2.35), (-1.35, 2.35), -1)]
JESTERS_CAP = [HORN + rounded([(-1.35, 1.8), (-1.35, .38), (2.5, .38), (2.5, -.5)], .5), flip(HORN) + rounded([(1.35, 1.8), (1.35, -.3), (-2.5, -.3), (-2.5, -1.0)], .5)]
TOP_HAT = rounded([(-2.15, -1.0), (-1.45, -1.0, .36), (-1.45, 3.35, .5), (1.45, 3.35, .5), (1.45, -.6, .36), (2.2, -.6, .36), (2.2, -1.65, .45), (-.5, -1.65)], .4)
SWAN = [(-2.15, 2.0), (-1.9, 2.8), (-1.3, 3.1), (-.75, 2.6), (-.9, 1.8), (-1.5, 1.0), (-2.1, .1), (-2.1, -1.0), (-1.4, -1.75), (-.2, -1.9), (1.1, -1.6), (1.95, -.9), (2.25, 0), (1.95, .7), (1.3,
        .85), (.7, .5), (0, .1), (-.8, -.4)]
# A cone, row by row, with one big scoop.
CORNET = [(-1.95, 1.75), (-2.0, 2.45), (-1.45, 3.1), (-.6, 3.38), (.6, 3.38), (1.45, 3.1), (2.0, 2.45)] + rounded([(1.95, 2.0), (1.9, .72), (-1.7, .72), (-1.7, .02), (1.35, .02), (1.35, -.68), (-1, -.68), (-1, -1.38), (.12, -1.38), (.12, -2.1)], .35)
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
SUNRISE = rounded([(-2.2, -.7), (-1.55, .1), (-2.25, 1.3), (-1.1, 1.6), (-1.15, 3.1), (0, 2.1), (1.15, 3.1), (1.1, 1.6), (2.25, 1.3), (1.55, .1), (2.2, -.6), (2.1, -1.7), (-1.2, -1.7)], .4)

# ---- Levels

LEVELS = {
    # Snow. A snowball rolls down the slope, and hangs by its white balls: hit them, and all around them goes.
    181: anew(91, path(SNOWBALL, ' '.join(f'{a}2 {b}2 {c}2 W2 {c}2 {b}2 {a}2' for a, b, c in ['RBY', 'GYR', 'BGY', 'RYB', 'GBR', 'YRG', 'BYG']), start=22), towerBallInfos=given('WRW'), speed=14),
    # Three snowmen under one hat.
    182: anew(92, path(TOP_HAT, ' '.join(f'{c}2+snow {mixed("RBGY", 9, 2.2, i)}' for i, c in enumerate('RBYGRBYG')), start=22),
              snowmen=[(-.55, .3), (.55, .3), (0, 1.9)], target=collect(snowman=3), shots=50, speed=34),
    # Hold out under a stag's antlers, while it snows and freezes.
    183: anew(93, path(ANTLERS, '', {11: 100, 4: 60}, start=28), target=survive(60), gun=LEFT_AND_RIGHT, slides=True, extraPropInfos=tokens('stop', 'thunder'), speed=38),
    # A sledge jumps, and who flies can't be hit.
    184: anew(94, path(SLEDGE_JUMP, mixed('RBGY', 80, 2.1), start=18), gun=(-1.5, -2.9), target=collect(R=25, B=25), speed=33,
               mapItems=pictures('Snow_Sledge', (.85, 2.05, .95))),
    # A white fox, and a snowstorm that covers him.
    185: anew(95, path(FOX, ' '.join(f'{c}2+{w} {mixed("RBGYO", 8, 2, i)}' for i, (c, w) in enumerate(zip('RBYGORB', ['ice', 'vines'] * 4))), start=20), gun=(0, -.5), speed=34),
    # On a swan's back.
    186: anew(96, path(SWAN, ' '.join(f'{w} {mixed("RBGYO", 9, 2.1, i)}' for i, w in enumerate(['bomb', 'thunder'] * 6)), start=24), gun=(.8, 2.2), target=collect(bomb=5, thunder=5), speed=32),
    # The miner stands at an igloo's door, and somebody has hidden his savings in the snow.
    187: anew(97, path(IGLOO, 'coin2 R2 B2 coin3 Y2 S coin2 G2 coin R2 coin3 ' * 6, start=28), gun=(0, -2.4), mines=60, speed=55),
    # A hut with a fire in it: rainbows and thunder come out of its chimney.
    188: anew(98, path(HUT, ' '.join(f'{mixed("RBGYP", 12, 2, i)} {w}' for i, w in enumerate(['rainbow', 'thunder', 'colours', 'thunder', 'rainbow'])), start=20), gun=(0, .3), speed=45),
    # A cable car rides between two slopes.
    189: anew(100, path(TWO_SLOPES, ' '.join(f'{mixed("RBGY", 9, 2, i)} {c}2+ice' for i, c in enumerate('RBYGRBYG')), start=24), gun=[(-1.3, -2.4), (1.3, .95)], slides=True, speed=22),
    # Whisk is the scoop of a cornet. The gun nibbles at it from both sides.
    190: anew(99, path(CORNET, '', {2: 100, 3: 60}, 130, start=27), gun=[(-1.75, -2.5), (1.75, -2.5)], bosses=[boss('chef', (0, 1.95), 9)], seconds=130, extraPropInfos=tokens('thunder', 'bomb'), speed=32),

    # Seabed. A whale sings, and the gun knows the tune: play along.
    191: anew(101, path(TWO_NOTES, ' '.join(f'{note}2' for note in 'RBYBRGYG' * 4), start=14), towerBallInfos=given('RBYBRGYG' * 5), speed=16),
    # SOS: hold out until the ship comes.
    192: anew(102, path(SOS, '', {2: 100, 4: 60}, start=20), target=survive(60), extraPropInfos=tokens('back', 'thunder'), speed=31),
    # Casks roll through a wreck, and show themselves at its portholes.
    193: anew(103, path(rows([2.9, 1.7, .5, -.7], side=[2.1, 1.8, 1.8, 1.8, 1.5]), ' '.join(f'{mixed("RBGYP", 9, 2.1, i)} {w}' for i, w in enumerate(['cask', 'barrel', 'barrel'] * 4)), start=22),
               tunnels=(.082, .179, .342, .439, .603, .7), target=collect(barrel=9), speed=23),
    # X marks the spot: dig with 45 shots.
    194: anew(104, *(path(way, balls * 12, start=8) for way, balls in ((X_MARK, 'coin R2 B2 Y2 coin2 R2 G2 '), (flip(X_MARK), 'Y2 coin B2 G2 coin2 Y2 R2 '))), target=treasure(), shots=45, endless=True, speed=36),
    # A chest of pearls, and octopuses keep watch.
    195: anew(105, path(TREASURE_CHEST, ' '.join(f'W2 octopus W {mixed("RBGY", 9, 2.1, i)}' for i in range(11)), start=32), gun=(-.5, -1.55), target=collect(W=28), speed=36),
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
    # The finale: Cinder has to wear Jinx's cap, and Jinx sits in it. Open its band, and what flies past Cinder hits him.
    220: anew(120, *(path(half, '', {2: 100, 3: 60}, 60, start=21) for half in JESTERS_CAP), gun=[(-1.6, -3.6), (1.6, -3.6)], slides=True,
              bosses=[boss('joker', (0, 1.6), 13), boss('cinder', (0, -1.75), 5)], seconds=130, extraPropInfos=tokens('bomb', 'thunder'), speed=11, mapItems=pictures('Lava_Bell', (-2.57, 1.05, .6), (2.57, 1.05, .6))),
}
