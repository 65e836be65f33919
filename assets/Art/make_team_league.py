#!/usr/bin/env python3
"""Draws the field where crests race up their masts: python3 assets/Art/make_team_league.py"""
from make_event_scenes import *

LEAGUE = sheet("TeamLeague")
s = rect(0, 0, 860, 300, 0, paint(lin(0, 0, 0, 280, GLOW))) + rays(430, 120, 22, "#fff", .35, 700) + cloud(190, 66, 1.0) + cloud(680, 90, .9)
s += ellipse(180, 350, 460, 110, MEADOW[0]) + ellipse(700, 356, 440, 110, MEADOW[1])
for x in range(110, 860, 160):
    s += solid(box(x - 7, 32, 14, 250, 6), WOOD, 4) + ball(x, 30, 13, GOLD, 4)
s += bush(30, 284, 1.1, PINK) + bush(836, 286, 1.2, GOLD)
LEAGUE.part("Field", 0, 0, 860, 300, group(s, more=f'clip-path="{paint(clip(rect(3, 3, 854, 294, 36)))}"') + rect(3, 3, 854, 294, 36, "none", 'stroke="#a95528" stroke-width="7"'))
