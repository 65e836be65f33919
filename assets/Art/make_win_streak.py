#!/usr/bin/env python3
"""Draws the giant tree of the win streak ladder: python3 assets/Art/make_win_streak.py

The view is 870 wide; the trunk's middle is 300 from its left edge. Trunk and sky repeat, so their ends meet.
"""
from make_event_scenes import *

TREE = sheet("WinStreak")
OWN = 'data-own="1"'
LIGHT, BODY, DEEP, EDGE = WOOD

# One turn of the bark: what leaves it at the lower end comes in at the upper one
side = lambda x: f"M{x - 3} -12L{x} 0C{x + 10} 40 {x + 10} 40 {x} 80C{x - 10} 120 {x - 10} 120 {x} 160L{x + 3} 172"
bark = path("M14 0C24 40 24 40 14 80C4 120 4 120 14 160H114C104 120 104 120 114 80C124 40 124 40 114 0Z", paint(lin(10, 0, 118, 0, f"0 {LIGHT}, .4 {BODY}, 1 {DEEP}")))
bark += line(side(14), EDGE, 9) + line(side(114), EDGE, 9)
bark += line("M50 18C56 40 54 54 48 72M84 44C88 62 84 76 80 96M42 104C38 118 40 130 46 144M72 120C70 130 72 140 76 150", EDGE, 5, 'stroke-opacity=".3"')
TREE.part("Trunk", 0, 0, 128, 160, bark, OWN)

leaf = "M6 60C70 10 220 4 360 22C440 32 500 44 534 52C480 84 330 108 190 104C100 100 40 88 6 60Z"
TREE.part("Leaf", 0, 0, 540, 120, solid(leaf, LEAF, 6) + line("M24 60Q250 44 500 54M130 56L170 30M230 52L272 26M330 50L372 32M150 58L200 88M260 56L310 84M360 54L404 74", LEAF[3], 4, 'stroke-opacity=".35"'))

meadow = path("M-10 130Q200 70 440 104T890 90V270H-10Z", paint(lin(0, 90, 0, 250, "0 #a8e46c, 1 #4ca84c"))) + line("M-10 130Q200 70 440 104T890 90", "#fff", 5, 'stroke-opacity=".4"')
roots = solid("M244 -6C244 60 236 96 176 128C220 128 236 122 252 116C262 128 268 140 272 152C284 136 290 126 300 120C312 130 318 142 330 156C334 138 338 126 350 116C372 124 392 128 424 130C368 100 356 60 356 -6Z", WOOD, 7)
flowers = "".join(circle(x + dx, y + dy, 7, c) for x, y, c in ((520, 150, "#ff7fb8"), (640, 180, "#fff6b0"), (780, 140, "#ff7fb8"), (96, 190, "#fff6b0")) for dx, dy in ((-8, 0), (8, 0), (0, -8), (0, 8))) + "".join(circle(x, y, 5, GOLD[2]) for x, y in ((520, 150), (640, 180), (780, 140), (96, 190)))
TREE.part("Ground", 0, 0, 870, 240, meadow + roots + flowers, OWN)

crown = "".join(big_leaf(x, y, t, k) for x, y, t, k in ((300, 250, -78, 1.9), (300, 250, 78, 1.9), (300, 262, -112, 1.5), (300, 262, 112, 1.5), (300, 240, -48, 2), (300, 240, 48, 2), (300, 236, -18, 2.05), (300, 236, 18, 2.05)))
TREE.part("Crown", 20, -30, 560, 330, crown, OWN)

heaven = rect(0, 0, 32, 1024, 0, paint(lin(0, 0, 0, 1024, "0 #1c1660, .18 #3a3ca8, .42 #3a8ce8, .8 #8cd4ff, 1 #d4f4ff")))
TREE.part("Sky", 0, 0, 32, 1024, heaven, OWN)
TREE.part("Stars", 0, 0, 870, 420, sparkles(7, 26, box=(20, 10, 830, 380), lo=4, hi=15), OWN)

TREE.part("Balloon", 0, 0, 230, 240, figure("Emblems/WinStreak", 115, 116, 230) + figure("Icons/Gun/Pip", 115, 204, 58), OWN)

# ---- What lies behind the tree: the lower edge is the ground's
far = lambda d, top, colours: path(d, paint(lin(0, top, 0, top + 300, colours)))
land = glow(690, 190, 260, "#fff6c0", 1) + circle(690, 190, 50, "#fffbe0")
land += far("M-10 380L90 230L150 290L250 170L350 300L430 240L520 330L620 250L740 350L880 260V640H-10Z", 170, "0 #a4b8f0, 1 #c8ecf4") + path("M250 170L292 224L262 214L240 232L214 214Z M90 230L118 258L92 254L66 266Z M620 250L652 276L622 272L596 284Z", "#fff", 'fill-opacity=".8"')
land += far("M-10 430Q120 340 260 410Q400 320 560 400Q720 320 880 400V640H-10Z", 330, "0 #8cd4b4, 1 #5cb08c")
land += path("M420 470Q560 440 880 462V520H400Z", "#7cd8f0") + line("M500 478H590M650 492H760M560 500H620", "#fff", 5, 'stroke-opacity=".7"')
land += far("M-10 500Q100 430 240 480Q330 510 430 500Q600 470 880 520V640H-10Z", 440, "0 #a0e078, 1 #5cb858")
hut = lambda x, y, k, c: at(solid(box(-26, -34, 52, 36, 4), CREAM, 4, shade=False) + solid("M0 -74L40 -30H-40Z", c, 4) + rect(-7, -20, 14, 22, 3, WOOD[2]), x, y, k)
land += hut(560, 530, 1.1, RED) + hut(640, 546, 1.25, ORANGE) + hut(730, 536, 1.1, BLUE) + "".join(pine(x, y, k, False) for x, y, k in ((40, 520, 1.2), (100, 540, 1.4), (170, 524, 1.0), (480, 530, 1.0), (810, 548, 1.4), (850, 530, 1.1)))
land += "".join(line(f"M{x - 18 * k:g} {y - 8 * k:g}Q{x - 8 * k:g} {y - 14 * k:g} {x} {y}Q{x + 8 * k:g} {y - 14 * k:g} {x + 18 * k:g} {y - 8 * k:g}", "#3c4c8c", 5) for x, y, k in ((480, 110, 1), (540, 140, .8), (430, 150, .7), (120, 130, .9)))
TREE.part("Land", 0, 0, 870, 640, land, OWN)
