#!/usr/bin/env python3
"""Draws what moves in the archery arena: python3 assets/Art/make_arena.py"""
from make_event_scenes import *

ARENA = sheet("Emblems")
rings = circle(210, 210, 200, RED[3]) + "".join(circle(210, 210, r, c) for r, c in ((188, RED[1]), (150, "#fffaf0"), (112, RED[1]), (74, "#fffaf0"), (38, GOLD[1])))
ARENA.part("Target", 0, 0, 420, 420, rings + path("M60 130C90 74 142 44 196 40", "none", 'stroke="#fff" stroke-width="16" stroke-linecap="round" stroke-opacity=".5"'), 'data-own="1"')
shaft = line("M70 60H470", WOOD[3], 26) + line("M70 60H470", WOOD[0], 14)
feathers = solid("M132 60L84 16H20L60 60L20 104H84Z", GREEN, 7)
ARENA.part("Arrow", 0, 0, 500, 120, shaft + feathers, 'data-own="1"')
