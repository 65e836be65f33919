#!/usr/bin/env python3
"""Draws the place to which a team carries its chest: python3 assets/Art/make_team_chest.py"""
from make_event_scenes import *

CHEST = sheet("TeamChest")
s = rect(0, 0, 860, 220, 0, paint(lin(0, 0, 0, 200, GLOW))) + rays(430, 90, 22, "#fff", .35, 620) + cloud(120, 60, 1.0) + cloud(740, 50, .9)
s += ellipse(180, 270, 460, 110, MEADOW[0]) + ellipse(700, 276, 440, 110, MEADOW[1]) + bush(30, 200, 1.1, PINK) + bush(836, 202, 1.2, GOLD)
CHEST.part("Meadow", 0, 0, 860, 220, group(s, more=f'clip-path="{paint(clip(rect(3, 3, 854, 214, 36)))}"') + rect(3, 3, 854, 214, 36, "none", 'stroke="#a95528" stroke-width="7"'))
CHEST.part("Pole", 0, 0, 760, 30, solid(box(4, 4, 752, 21, 10), WOOD, 5))
