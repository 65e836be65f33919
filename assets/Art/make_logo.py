#!/usr/bin/env python3
"""Draws the title and the program's icon: python3 assets/Art/make_logo.py"""
import math

from make_ui_kit import *

INK = "#2a1058"
FACE = "0 #fffac0, .3 #ffe030, .62 #ffb01c, 1 #f8700c"
YELLOW = ("#fffbc0", "#ffdc28", "#f0a010", "#8a5200")


def drop(r):
    return f"M0 {-r}C{r * .25:g} {-r * .5:g} {r * .75:g} {-r * .1:g} {r * .75:g} {r * .3:g}A{r * .75:g} {r * .7:g} 0 0 1 {-r * .75:g} {r * .3:g}C{-r * .75:g} {-r * .1:g} {-r * .25:g} {-r * .5:g} 0 {-r}Z"


def heart(r):
    return f"M0 {r * .9:g}C{-r} {r * .2:g} {-r * 1.1:g} {-r * .3:g} {-r * .85:g} {-r * .65:g}C{-r * .5:g} {-r} {-r * .1:g} {-r * .8:g} 0 {-r * .4:g}C{r * .1:g} {-r * .8:g} {r * .5:g} {-r} {r * .85:g} {-r * .65:g}C{r * 1.1:g} {-r * .3:g} {r} {r * .2:g} 0 {r * .9:g}Z"


def marked(x, y, r, colours, mark, turn=0, edge=8):
    """A ball of the game, with its mark."""
    s = ball(x, y, r, colours, edge)
    return s + group(path(mark, "#fff", f'fill-opacity=".92" stroke="{colours[3]}" stroke-opacity=".6" stroke-width="{r * .1:g}"'), f"translate({x} {y + r * .06:g}) rotate({turn})")


def letters():
    """Each letter as the line of a fat pen, with its place, tilt, width and gloss."""
    r = "M0 196V34H44A44 44 0 0 1 44 122H6M52 124L88 196"
    ell = "M0 196V14"
    return [(r, 86, 78, -5, 52, "M-11 92V36Q-11 23 2 23H30"), (ell, 404, 64, -2, 50, "M-10 104V12"), (ell, 488, 62, 3, 50, "M-10 104V12"),
            ("M0 196V96", 572, 70, 3, 50, "M-10 146V94"), ("M0 92L84 196M84 92L0 196", 653, 78, 6, 50, "M-6 86L20 118M73 89L62 103")]


def logo():
    pen = lambda colour, more, dy=0, dx=0: "".join(group(line(d, colour, width + more), f"translate({x + dx} {y + dy}) rotate({turn} 30 110)") for d, x, y, turn, width, _ in letters())
    o, dot = (274, 212, 66), (582, 86, 28)
    gap = (618, 214, 4)  # closes the hole between i and x
    back = lambda colour, more, dy=0: pen(colour, more, dy) + "".join(circle(x, y + dy, r + more / 2, colour) for x, y, r in (o, dot, gap))
    s = group(back("#1a0a24", 44, 20), more=f'opacity=".4" {soft(7)}') + back("#fff", 48) + back("#fff", 48, 16) + back(INK, 34, 16) + back(INK, 34, 8) + back(INK, 34)
    s += pen("#c23a08", 0, 8) + "".join(group(line(d, paint(lin(0, 0, 0, 210, FACE)), width), f"translate({x} {y}) rotate({turn} 30 110)") for d, x, y, turn, width, _ in letters())
    s += "".join(group(line(gloss, "#fff", 9, 'stroke-opacity=".85"'), f"translate({x} {y}) rotate({turn} 30 110)") for _, x, y, turn, _, gloss in letters())
    s += marked(*o, RED, star(0, 0, 36, .52, 5, 7), -8) + marked(*dot, BLUE, drop(14), 10, 5)
    sheet("UI").part("Logo", 0, 0, 800, 352, group(s, "translate(-10 -16)"))


def program(name="Program", sky="0 #6ff0e0, .5 #1fa0c8, 1 #123a8c", rim="#0c2c70"):
    square = rect(0, 0, 512, 512, 112)
    inside = paint(clip(square))
    rays = "".join(f"M256 270L{256 + 500 * math.cos(a - .13):.0f} {270 + 500 * math.sin(a - .13):.0f}L{256 + 500 * math.cos(a + .13):.0f} {270 + 500 * math.sin(a + .13):.0f}Z" for a in (i * math.pi / 6 for i in range(12)))
    s = rect(0, 0, 512, 512, 112, paint(rad(256, 200, 380, sky))) + path(rays, "#fff", 'fill-opacity=".16"')
    clover = "".join(disc(x, y, 10) for x, y in ((-9, -9), (9, -9), (-9, 9), (9, 9)))
    red, yellow, green, blue, purple = (RED, heart(20)), (YELLOW, star(0, 0, 24, .52, 5, 4)), (GREEN, clover), (BLUE, drop(22)), (PURPLE, poly([(0, -24), (20, 0), (0, 24), (-20, 0)], 5))
    for i, (colours, mark) in enumerate((red, red, yellow, yellow, green, green, green, purple, purple, blue, blue)):
        a = math.radians(150 + i * 24)
        s += marked(256 + 192 * math.cos(a), 270 + 192 * math.sin(a), 38, colours, mark, 0, 7)
    r = "M212 348V192H262A46 46 0 0 1 262 284H216M268 286L306 348"
    s += line(r, "#1a0a24", 100, f'stroke-opacity=".4" transform="translate(0 18)" {soft(8)}') + line(r, INK, 96, 'transform="translate(0 12)"') + line(r, INK, 96) + line(r, "#c23a08", 58, 'transform="translate(0 7)"') + line(r, paint(lin(0, 160, 0, 380, FACE)), 58)
    s += line("M199 262V192Q199 179 212 179H248", "#fff", 11, 'stroke-opacity=".85"')
    s = group(s, more=f'clip-path="{inside}"') + rect(4, 4, 504, 504, 108, "none", f'stroke="{rim}" stroke-width="8"') + rect(12, 12, 488, 488, 100, "none", f'stroke="{slant("0 #fff .7, .45 #fff .2, .8 #fff 0")}" stroke-width="8"')
    sheet("Icons").part(name, 0, 0, 512, 512, s, 'data-own="1"')


logo()
program()
program("ProgramBerry", "0 #ffb4e4, .5 #c23ac0, 1 #4c1488", "#3a0c68")
program("ProgramJungle", "0 #e4ff8c, .5 #3cae3c, 1 #0c5440", "#0a4030")
program("ProgramSun", "0 #fff4a0, .5 #ff9a2c, 1 #c83414", "#8c2010")
