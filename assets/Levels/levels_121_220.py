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
    123: again(63, colors=NOON, tokens=tokens('bomb', 'slow')),
    124: again(64, target=collect(R=22, B=22), tokens=tokens('slow', 'bomb')),
    125: again(65, colors=DUSK, target=collect(bomb=4)),
    126: again(66, colors=DAWN),
    127: again(67, **BACK, colors=NOON, target=clear()),
    128: again(69, **BACK, colors=DUSK, shots=0, tokens=tokens('color', 'back')),
    129: again(68, colors=DAWN),
    130: again(70),

    # Snow. The skater comes from the other side.
    131: again(31, back=True, colors=DAWN, tokens=tokens('stop', 'bomb')),
    132: again(32, colors=NOON, gun=LEFT_AND_RIGHT),
    133: again(33, colors=DUSK),
    134: again(34, **BACK, colors=DAWN),
    135: again(35, **BACK, colors=NOON),
    136: again(36, colors=DUSK, shots=60),
    137: again(37, **BACK, colors=DAWN),
    138: again(39, colors=NOON, shots=0, tokens=tokens('arrows')),
    139: again(40, **BACK, colors=DUSK),
    140: again(38),

    # Beach. The wave runs back into the sea.
    141: again(71, **BACK, colors=DUSK),
    142: again(72, colors=DAWN, tokens=tokens('color', 'back')),
    143: again(73, colors=NOON, target=collect(cloud=6)),
    144: again(74, target=collect(R=24, Y=24)),
    145: again(75, colors=DUSK, tokens=tokens('thunder')),
    146: again(76, **BACK, colors=DAWN),
    147: again(77, colors=NOON),
    148: again(78, target=survive(60)),
    149: again(80, colors=DUSK),
    150: again(79),

    # Seabed. Three places, and the chain comes up from below.
    151: again(41, **BACK, colors=DAWN),
    152: again(42, **BACK, colors=DUSK),
    153: again(43, target=survive(60)),
    154: again(44, colors=NOON, tokens=tokens('arrows', 'stop')),
    155: again(46, colors=DUSK, target=clear()),
    156: again(47, colors=DAWN),
    157: again(48, **BACK, colors=NOON),
    158: again(49, colors=DUSK, tokens=tokens('bomb', 'back')),
    159: again(50, target=collect(R=30, G=30), gun=LEFT_AND_RIGHT, slides=True),
    160: again(45),

    # Desert. Down what went up.
    161: again(81, **BACK, colors=DAWN),
    162: again(82, colors=NOON),
    163: again(83, colors=DUSK),
    164: again(84, **BACK, colors=DAWN, target=clear()),
    165: again(85, colors=NOON),
    166: again(86, colors=DUSK, target=collect(wisp=8)),
    167: again(87, target=collect(B=24, P=12)),
    168: again(88, colors=DAWN),
    169: again(90, **BACK, colors=NOON),
    170: again(89),

    # Lava. It flows up what it fell down.
    171: again(51, **BACK, colors=DUSK),
    172: again(52, colors=DAWN, gun=LEFT_AND_RIGHT, slides=True),
    173: again(53, colors=NOON),
    174: again(54, **BACK, colors=DUSK, target=collect(sand=5)),
    175: again(55, colors=DAWN, shots=90),
    176: again(56, **BACK, colors=NOON),
    177: again(57, colors=DUSK),
    178: again(58, colors=NOON, tokens=tokens('bomb', 'stop')),
    179: again(59, colors=DAWN),
    180: again(60),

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
    190: again(99),

    # Seabed. Bubbles sink.
    191: again(101, **BACK, colors=NOON),
    192: again(102, colors=DUSK),
    193: again(103, **BACK, colors=DAWN),
    194: again(104, target=collect(B=20, Y=20)),
    195: again(105, colors=NOON),
    196: again(106, colors='OYBRGPW', target=clear()),
    197: again(107, colors=DUSK),
    198: again(108, colors=DAWN, target=collect(ghost=4)),
    199: again(109, **BACK, colors=NOON, target=clear()),
    200: again(110),

    # Desert. The pyramid is built from below.
    201: again(21, **BACK, colors=DUSK, speed=1.2),
    202: again(22, **BACK, colors=DAWN, speed=1.2),
    203: again(23, colors=NOON, target=collect(G=16, O=16)),
    204: again(24, target=collect(R=24, G=24)),
    205: again(25, **BACK, colors=DUSK, speed=1.2),
    206: again(26, colors=DAWN),
    207: again(27, colors=NOON, target=collect(thunder=4)),
    208: again(28, **BACK, colors=DUSK, speed=1.2),
    209: again(29, colors=DAWN, speed=1.2, tokens=tokens('thunder')),
    210: again(30),

    # Lava. Everything is hotter now.
    211: again(111, colors=DUSK),
    212: again(112, colors=DAWN),
    213: again(113, colors=NOON, tokens=tokens('bomb')),
    214: again(114, target=collect(P=12, G=16)),
    215: again(115, colors=DUSK),
    216: again(117, colors=DAWN),
    217: again(118, colors=NOON, shots=0),
    218: again(119, colors=DUSK, target=collect(boomerang=4)),
    219: again(116),
    220: again(120),
}
