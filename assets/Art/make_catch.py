#!/usr/bin/env python3
"""Draws the fish of the big catch: python3 assets/Art/make_catch.py"""
from make_event_scenes import *

CATCH = sheet("Emblems")
tail = solid("M34 64L8 34C2 48 2 80 8 94Z", ORANGE, 6)
body = solid("M28 64C40 34 92 28 118 64C92 100 40 94 28 64Z", GOLD, 6)
CATCH.part("Fish", 0, 0, 128, 128, tail + body + circle(92, 56, 9, "#fff", 'stroke="#3a1c24" stroke-width="3"') + circle(94, 57, 4.5, "#3a1c24") + line("M66 44C58 56 58 72 66 84", GOLD[3], 6), 'data-own="1"')
