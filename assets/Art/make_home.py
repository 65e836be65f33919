#!/usr/bin/env python3
"""Draws the home screen: python3 assets/Art/make_home.py

The bar of its tabs, the areas' backgrounds, and the way through the levels.
"""
from make_ui_kit import *

HOME = sheet("Home")


def bar():
    """The tabs' bar, which stretches, and the marker of the open one."""
    s = rect(0, 0, 100, 198, 0, "#0c3580") + rect(0, 6, 100, 192, 0, paint(lin(0, 6, 0, 198, "0 #3a9cf0, .08 #2a80dc, .5 #1f66c4, 1 #184fa2")))
    s += rect(0, 9, 100, 5, 0, "#9fdcff", 'fill-opacity=".8"')
    HOME.part("TabBar", 0, 0, 100, 198, s, 'data-border="20,60,20,60"')
    s = rect(4, 0, 192, 210, 40, "#0c3580") + rect(10, 6, 180, 204, 34, paint(lin(0, 6, 0, 198, "0 #8fdcff, .12 #54b6fa, .6 #3a98ee, 1 #2a7cd8")))
    s += rect(14, 10, 172, 196, 30, "none", 'stroke="#fff" stroke-opacity=".55" stroke-width="5"')
    HOME.part("TabSlip", 0, 0, 200, 198, s, 'data-border="60,10,60,60"')


bar()
