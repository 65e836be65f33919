#!/usr/bin/env python3
"""Draws the home screen: python3 assets/Art/make_home.py

The bar of its tabs, the areas' backgrounds, and the way through the levels.
"""
import random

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


def clouds():
    """A bank of clouds that lies where one world ends and the next begins."""
    rng = random.Random(6)
    w, h = 1700, 380
    puffs = [(x + rng.uniform(-30, 30), h / 2 + rng.uniform(-34, 34), rng.uniform(86, 128)) for x in range(-40, w + 60, 74)]
    far = "".join(circle(x, y - 20, r * 1.12, "#8fc4ea") for x, y, r in puffs[::2])
    deep = "".join(circle(x, y + 12, r, "#b4dcf6") for x, y, r in puffs)
    body = "".join(circle(x, y - 4, r * .94, "#e6f5ff") for x, y, r in puffs)
    top = "".join(circle(x - r * .12, y - r * .2, r * .74, "#ffffff") for x, y, r in puffs)
    shadow = group("".join(circle(x, y + 34, r, "#1c2a58") for x, y, r in puffs), more=f'opacity=".28" {soft(14)}')
    HOME.part("Clouds", 0, 0, w, h, shadow + group(far, more='opacity=".7"') + deep + body + top, 'data-scale="0.6"')


clouds()


def ring():
    """White, for tinting: how full a chest is."""
    HOME.part("Ring", 0, 0, 160, 160, '<circle cx="80" cy="80" r="68" fill="none" stroke="#fff" stroke-width="16"/>')


ring()
