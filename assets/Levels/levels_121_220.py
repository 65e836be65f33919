"""Levels 121 to 220: a hundred finished ones, each so much changed that it's another. They take turns with those that they are
made from for who goes on and on, whole tens with their worlds, the boss last. How they are written stands in make_levels.py."""
from level_tools import *

# In place of OYBRGPW
DUSK, DAWN, NOON = 'OPRGYBW', 'RBGPOYW', 'GOWBPRY'
LEFT_AND_RIGHT = [(-1.5, -3), (1.5, -3)]  # places for a gun below
BACK = dict(back=True, mirror=False)

LEVELS = {
    # Jungle. From the star's lowest point to the first one.
    121: again(61, **BACK, colors=DUSK),
    122: again(62, colors=DAWN, gun=[(-1.4, -3.3), (1.4, -3.3)], slides=True),
    123: again(63, colors=NOON, tokens=tokens('bomb', 'slow'), speed=0.92),
    124: again(64, target=collect(R=22, B=22), tokens=tokens('slow', 'bomb')),
    125: again(65, colors=DUSK, target=collect(bomb=4)),
    126: again(66, colors=DAWN, speed=1.01),
    127: again(67, **BACK, colors=NOON, target=clear(), speed=0.92),
    128: again(69, **BACK, colors=DUSK, shots=0, tokens=tokens('color', 'back'), speed=0.66),
    129: again(68, colors=DAWN),
    130: again(70, speed=0.93),

    # Snow. The skater comes from the other side.
    131: again(31, colors=DAWN, tokens=tokens('stop', 'bomb')),
    132: again(32, colors=NOON, gun=LEFT_AND_RIGHT),
    133: again(33, colors=DUSK),
    134: again(34, **BACK, colors=DAWN),
    135: again(35, **BACK, colors=NOON, speed=0.92),
    136: again(36, colors=DUSK, shots=60),
    137: again(37, **BACK, colors=DAWN, speed=1.01),
    138: again(39, colors=NOON, shots=0, tokens=tokens('arrows')),
    139: again(40, **BACK, colors=DUSK, speed=0.92),
    140: again(38, levelBossTime=150, speed=0.79),

    # Beach. The wave runs back into the sea.
    141: again(71, **BACK, colors=DUSK),
    142: again(72, colors=DAWN, tokens=tokens('color', 'back'), speed=1.01),
    143: again(73, colors=NOON, target=collect(cloud=6)),
    144: again(74, target=collect(R=15, B=15), speed=0.8),
    145: again(75, colors=DUSK, tokens=tokens('thunder')),
    146: again(76, **BACK, colors=DAWN, speed=0.79),
    147: again(77, colors=NOON),
    148: again(78, target=survive(60)),
    149: again(80, colors=DUSK),
    150: again(79),

    # Seabed. Three places, and the chain comes up from below.
    151: again(41, **BACK, colors=DAWN),
    152: again(42, **BACK, colors=DUSK),
    153: again(43, target=survive(60)),
    154: again(44, colors=NOON, tokens=tokens('arrows', 'stop'), speed=1.01),
    155: again(46, colors=DUSK, target=clear()),
    156: again(47, colors=DAWN, speed=1.01),
    157: again(48, colors=NOON, speed=0.92),
    158: again(49, colors=DUSK, tokens=tokens('bomb', 'back')),
    159: again(50, target=collect(R=20, G=20), gun=LEFT_AND_RIGHT, slides=True, speed=0.92),
    160: again(45, speed=0.9),

    # Desert. Down what went up.
    161: again(81, **BACK, colors=DAWN, speed=1.01),
    162: again(82, colors=NOON, speed=0.92),
    163: again(83, colors=DUSK, speed=0.86),
    164: again(84, **BACK, colors=DAWN, target=clear()),
    165: again(85, colors=NOON),
    166: again(86, colors=DUSK, target=collect(cloud=8), speed=1),
    167: again(87, target=collect(B=16, P=8), speed=0.95),
    168: again(88, colors=DAWN, speed=1.01),
    169: again(90, **BACK, colors=NOON, speed=1.01),
    170: again(89, speed=1.01),

    # Lava. The gun has to keep moving between the falls.
    171: again(51, colors=DUSK, gun=LEFT_AND_RIGHT, slides=True, speed=0.9),
    172: again(52, colors=DAWN, gun=LEFT_AND_RIGHT, slides=True, speed=0.82),
    173: again(53, colors=NOON),
    174: again(54, colors=DUSK, target=collect(sand=5)),
    175: again(55, colors=DAWN, shots=90),
    176: again(56, **BACK, colors=NOON, speed=1.01),
    177: again(57, colors=DUSK, speed=0.82),
    178: again(58, colors=NOON, tokens=tokens('bomb', 'stop'), speed=0.92),
    179: again(59, colors=DAWN, speed=0.86),
    180: again(60, speed=0.86),

    # Snow. The flake melts from its other side.
    181: again(91, **BACK, colors=DUSK),
    182: again(92, colors=DAWN),
    183: again(93, colors=NOON),
    184: again(94, target=collect(R=20, B=20)),
    185: again(95, colors=DUSK, target=collect(R=16, G=16)),
    186: again(96, colors=DAWN),
    187: again(97, **BACK, colors=NOON),
    188: again(98, **BACK, colors=DUSK),
    189: again(100, colors=DAWN),
    190: again(99, speed=0.92),

    # Seabed. Bubbles sink.
    191: again(101, **BACK, colors=NOON),
    192: again(102, colors=DUSK),
    193: again(103, **BACK, colors=DAWN),
    194: again(104, target=collect(B=14, Y=14), speed=1.01),
    195: again(105, colors=NOON, speed=0.92),
    196: again(106, colors=DUSK, target=collect(shell=4), speed=0.8),
    197: again(107, colors=DUSK),
    198: again(108, colors=DAWN, target=collect(ghost=4)),
    199: again(109, **BACK, colors=NOON, target=clear()),
    200: again(110, speed=0.88),

    # Desert. The pyramid is built from below.
    201: again(21, **BACK, colors=DUSK, speed=1.1),
    202: again(22, **BACK, colors=DAWN, speed=1.2),
    203: again(23, colors=NOON, target=collect(B=16, O=16)),
    204: again(24, target=collect(R=24, G=24)),
    205: again(25, **BACK, colors=DUSK, speed=1.2),
    206: again(26, colors=DAWN, speed=0.9),
    207: again(27, colors=NOON, target=collect(thunder=4)),
    208: again(28, **BACK, colors=DUSK, speed=1.2),
    209: again(29, colors=DAWN, speed=1.2, tokens=tokens('thunder')),
    210: again(30, speed=1.01),

    # Lava. Everything is hotter now.
    211: again(111, colors=DUSK),
    212: again(112, colors=DAWN),
    213: again(113, colors=NOON, tokens=tokens('bomb'), speed=0.8),
    214: again(114, target=collect(P=12, G=16), speed=1.01),
    215: again(115, colors=DUSK),
    216: again(117, colors=DAWN),
    217: again(118, colors=NOON, shots=0, speed=1.01),
    218: again(119, colors=DUSK, target=collect(boomerang=4)),
    219: again(116),
    220: again(120),
}
