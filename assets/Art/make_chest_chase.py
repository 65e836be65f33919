#!/usr/bin/env python3
"""Draws the running chest of the chest chase while it opens: python3 assets/Art/make_chest_chase.py"""
from make_event_scenes import *
from make_event_emblems import eyes, lock

CHEST = sheet("ChestChase")
legs = line("M52 96L44 112L30 112M86 94L94 110L108 108", RED[3], 14) + line("M52 96L44 112L30 112M86 94L94 110L108 108", ORANGE[1], 6)
lid = group(solid("M34 46C34 22 96 14 100 40Z", RED, 5) + line("M36 48L100 42", GOLD[3], 11) + line("M36 48L100 42", GOLD[1], 5) + eyes(72, 33, 10, 7, (0, -2)), "translate(-10 -18) rotate(-24 36 46)")
inside = path("M36 50L100 43L101 56L38 62Z", RED[3]) + "".join(coin(x, y, r, t) for x, y, r, t in ((50, 50, 11, 10), (68, 44, 13, -8), (86, 46, 11, 14), (60, 56, 9, 0), (78, 55, 10, 20)))
body = solid("M34 56L101 50L104 84Q104 90 98 91L44 96Q38 96 37 90Z", RED, 5) + lock(70, 66, 8)
CHEST.part("Open", -4, -14, 136, 136, glow(68, 40, 62, "#fff6b0", .9) + legs + lid + inside + body, 'data-own="1" data-scale="3.4"')
CHEST.part("Chest", 0, 0, 128, 128, figure("Emblems/ChestChase", 64, 64, 128), 'data-own="1" data-scale="3.6"')

# The hunt's other two moments: it is caught, but Inky has its key; it got away.
beach = lambda: hills_wide(("#7cd0a4", "#58b48c"), 300) + path("M0 420Q200 330 380 390T740 300V470H0Z", "#f0d89a") + line("M40 430Q210 354 380 412T730 330", "#b08848", 7, 'stroke-dasharray="2 24"')
rope = "M31 60L106 52M34 80L106 72M44 24L50 90M94 19L97 84"
caught = legs + solid("M34 46C34 22 96 14 100 40Z", RED, 5) + solid("M34 46L100 40L104 78Q104 84 98 85L44 90Q38 90 37 84Z", RED, 5) + eyes(70, 33, 10, 7, (3, 2)) + line(rope, WOOD[3], 8) + line(rope, "#f0cc8c", 4) + lock(72, 62, 9)
frame("ChestChaseKey", DAY, None, beach() + palm(60, 330, 150, 18, 1.0) + bush(330, 330, 1.0, PINK) + shade(214, 414, 100, 12) + at(caught, 214 - 64 * 2.05, 296 - 64 * 2.05, 2.05)
      + dashes("M352 250H416M336 296H404M356 342H412", width=10) + shade(540, 430, 110, 14) + figure("Icons/Boss/Inky", 540, 300, 260, 8) + figure("Icons/Key", 632, 306, 130, -40))
dust = lambda x, y, k: cloud(x, y, k, "#fff0cc", .95)
frame("ChestChaseLost", DAY, None, beach() + palm(664, 330, 170, -18, 1.0) + figure("Emblems/ChestChase", 566, 304, 150, -8) + dust(474, 366, .8) + dust(398, 384, 1.1) + dust(300, 386, 1.5)
      + "".join(coin(x, y, r, t) for x, y, r, t in ((316, 336, 15, 20), (420, 322, 13, -10), (478, 334, 10, 10))) + pip(150, 330, 210, 8))
