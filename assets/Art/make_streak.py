#!/usr/bin/env python3
"""Draws the dial of the streak that brings more shots: python3 assets/Art/make_streak.py"""
from make_event_scenes import *

DIAL = sheet("Streak")
X, Y, R = 330, 318, 250
part = lambda a, b, c: path(f"M{X} {Y}L{X - R * math.cos(a):.1f} {Y - R * math.sin(a):.1f}A{R} {R} 0 0 1 {X - R * math.cos(b):.1f} {Y - R * math.sin(b):.1f}Z", c)
fields = "".join(part(math.pi * i / 5 + .012, math.pi * (i + 1) / 5 - .012, c) for i, c in enumerate((RED[1], ORANGE[1], "#ffdc34", "#a8dc3c", GREEN[1])))
DIAL.part("Dial", 0, 0, 660, 360, solid(f"M24 344V{Y}A306 306 0 0 1 636 {Y}V344Z", CREAM, 12) + fields + path(f"M{X - 84} {Y}A84 84 0 0 1 {X + 84} {Y}Z", CREAM[1]), 'data-own="1"')
DIAL.part("Needle", 0, 0, 60, 250, solid("M30 10L46 222H14Z", DARK, 6) + solid(disc(30, 214, 24), RED, 6), 'data-own="1"')
