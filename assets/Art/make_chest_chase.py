#!/usr/bin/env python3
"""Draws the running chest as it opens: python3 assets/Art/make_chest_chase.py"""
from make_event_scenes import *
from make_event_emblems import eyes, lock

CHEST = sheet("ChestChase")
legs = line("M52 96L44 112L30 112M86 94L94 110L108 108", RED[3], 14) + line("M52 96L44 112L30 112M86 94L94 110L108 108", ORANGE[1], 6)
lid = group(solid("M34 46C34 22 96 14 100 40Z", RED, 5) + line("M36 48L100 42", GOLD[3], 11) + line("M36 48L100 42", GOLD[1], 5) + eyes(72, 33, 10, 7, (0, -2)), "translate(-10 -18) rotate(-24 36 46)")
inside = path("M36 50L100 43L101 56L38 62Z", RED[3]) + "".join(coin(x, y, r, t) for x, y, r, t in ((50, 50, 11, 10), (68, 44, 13, -8), (86, 46, 11, 14), (60, 56, 9, 0), (78, 55, 10, 20)))
body = solid("M34 56L101 50L104 84Q104 90 98 91L44 96Q38 96 37 90Z", RED, 5) + lock(70, 66, 8)
CHEST.part("Open", -4, -14, 136, 136, glow(68, 40, 62, "#fff6b0", .9) + legs + lid + inside + body, 'data-own="1" data-scale="3.4"')
CHEST.part("Chest", 0, 0, 128, 128, figure("Emblems/ChestChase", 64, 64, 128), 'data-own="1" data-scale="3.6"')
