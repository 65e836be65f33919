#!/usr/bin/env python3
"""Draws the home screen: python3 assets/Art/make_home.py

These are the bar with the tabs, the backgrounds of the areas, and the way through the levels.
"""
import random

from make_ui_kit import *

HOME = sheet("Home")


def bar():
    """The tabs' bar, which stretches, and the marker of the open one."""
    s = rect(0, 0, 100, 198, 0, "#0c2a66") + rect(0, 16, 100, 182, 0, paint(lin(0, 16, 0, 198, "0 #2f8ae4, .12 #2a80dc, .5 #1f66c4, 1 #143f8c")))
    s += rect(0, 3, 100, 11, 0, paint(lin(0, 3, 0, 14, f"0 {GOLD[0]}, .5 {GOLD[1]}, 1 {GOLD[2]}"))) + rect(0, 14, 100, 5, 0, GOLD[3]) + rect(0, 19, 100, 9, 0, "#0c2a66", 'fill-opacity=".35"')
    HOME.part("TabBar", 0, 0, 100, 198, s, 'data-border="20,60,20,60"')
    s = rect(4, 0, 192, 210, 40, GOLD[3]) + rect(9, 5, 182, 205, 35, paint(lin(0, 5, 0, 198, f"0 {GOLD[0]}, .3 {GOLD[1]}, 1 {GOLD[2]}"))) + rect(17, 13, 166, 197, 28, "#0c3580")
    s += rect(21, 17, 158, 193, 24, paint(lin(0, 17, 0, 198, "0 #a8e6ff, .14 #62c0ff, .6 #3a98ee, 1 #2a7cd8"))) + rect(25, 21, 150, 187, 21, "none", 'stroke="#fff" stroke-opacity=".5" stroke-width="4"')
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


def cloud():
    """A single one, for a wide sky."""
    puffs = ((62, 98, 42), (136, 74, 64), (216, 84, 56), (284, 102, 38))
    s = "".join(circle(x, y + 6, r, "#b4dcf6") for x, y, r in puffs) + "".join(circle(x, y - 3, r * .9, "#e6f5ff") for x, y, r in puffs) + "".join(circle(x - r * .1, y - r * .2, r * .68, "#ffffff") for x, y, r in puffs)
    HOME.part("Cloud", 0, 0, 340, 150, s)


cloud()


def ring():
    """White, for tinting: how full a chest is."""
    HOME.part("Ring", 0, 0, 160, 160, '<circle cx="80" cy="80" r="68" fill="none" stroke="#fff" stroke-width="16"/>')


ring()


def balloon():
    """A balloon, light from the upper left; the chest hangs below it by itself."""
    top, low = -178, 62
    dome = f"M0 {top}C92 {top} 148 -122 148 -46C148 18 84 40 46 {low}H-46C-84 40 -148 18 -148 -46C-148 -122 -92 {top} 0 {top}Z"
    inside = paint(clip(path(dome, "#000")))
    gores = ""
    for x0, x1, colour in ((-148, -96, RED[1]), (-96, -36, GOLD[1]), (-36, 36, BLUE[1]), (36, 96, GOLD[1]), (96, 148, RED[1])):
        a, b = x0 * .3, x1 * .3
        gores += path(f"M0 {top}C{x0 * .95:.0f} {top + 20} {x0:.0f} -90 {x0:.0f} -46C{x0:.0f} 10 {a * 1.4:.0f} 40 {a:.0f} {low}H{b:.0f}C{b * 1.4:.0f} 40 {x1:.0f} 10 {x1:.0f} -46C{x1:.0f} -90 {x1 * .95:.0f} {top + 20} 0 {top}Z", colour)
    shade = paint(rad(-50, -120, 270, "0 #fff .55, .3 #fff .1, .6 #40103a 0, 1 #40103a .5"))
    ropes = "".join(line(f"M{x} {low}L{x * .78:.0f} 112", "#7a4a2c", 7) for x in (-44, -16, 16, 44))
    band = path("M-148 -46C-100 -10 100 -10 148 -46C148 -34 146 -24 140 -14C96 18 -96 18 -140 -14C-146 -24 -148 -34 -148 -46Z", "#fff6e4", 'fill-opacity=".95"')
    stars = "".join(f'<use href="#{STAR}" x="{x}" y="{y}"/>' for x, y in ((-84, -10), (0, 4), (84, -10)))
    s = line(dome, "#5a1c34", 12) + group(gores + band + stars + path(dome, shade), more=f'clip-path="{inside}"')
    s += line("M-92 -128Q-70 -156 -36 -162", "#fff", 13, 'stroke-opacity=".9"')
    s += rect(-52, low - 8, 104, 24, 10, "#5a1c34") + rect(-46, low - 3, 92, 14, 7, GOLD[1])
    HOME.part("Balloon", -164, -196, 328, 316, ropes + s)


STAR = paint('<path id="ID" d="M0 -13L3.8 -4.6L13 -3.6L6.2 2.6L8 12L0 7.4L-8 12L-6.2 2.6L-13 -3.6L-3.8 -4.6Z" fill="#ff7a2a"/>')[5:-1]
balloon()


def world():
    """The sign of the journey: a globe."""
    inside = paint(clip(circle(64, 64, 50, "#000")))
    land = "M20 44Q34 18 62 22Q74 30 60 40Q66 52 50 56Q46 70 34 66Q20 60 20 44ZM78 50Q100 40 116 58Q118 84 100 98Q84 104 82 88Q68 78 78 50ZM40 88Q56 80 64 92Q62 110 50 112Q38 104 40 88Z"
    s = solid(disc(64, 64, 52), ("#c8f4ff", "#4fc0f8", "#1a7ad8", "#0c3580"), 6)
    s += group(path(land, GREEN[1], f'stroke="{GREEN[3]}" stroke-width="5" stroke-linejoin="round"'), more=f'clip-path="{inside}"')
    HOME.part("World", 0, 0, 128, 128, s + line("M30 40Q38 26 54 20", "#fff", 7, 'stroke-opacity=".8"'))


world()
