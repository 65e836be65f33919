#!/usr/bin/env python3
"""Draws the interface kit: python3 assets/Art/make_ui.py

Pieces that stretch change colour only inside their borders; what lies between is even.
"""
import math

from make_ui_kit import *

UI, COMMON = sheet("UI"), sheet("Common")
SHADOW = "#1a0a24"


def borders(left, bottom, right=None, top=None):
    return f'data-border="{left},{bottom},{left if right is None else right},{bottom if top is None else top}"'


def tall(y0, y1, colours):
    """Colours at heights in units, for pieces that stretch."""
    return paint(lin(0, y0, 0, y1, colours))


def slab(x, y, w, h, r, colours, pressed=False):
    """A thick button: outline, deep lip below, bright face with a light edge and a gloss in its corner."""
    light, body, deep, edge = colours
    lip = 4 if pressed else 13
    top = y + (10 if pressed else 5)
    face = h - (top - y) - 5 - lip
    s = rect(x, y, w, h, r, edge) + rect(x + 5, y + 5, w - 10, h - 10, r - 5, deep)
    if pressed:
        return s + rect(x + 5, top, w - 10, face, r - 5, tall(top, top + face, f"0 {deep}, .22 {body}, 1 {body}"))
    s += rect(x + 5, top, w - 10, face, r - 5, tall(top, top + face, f"0 {light}, .5 {body}, 1 {body}"))
    s += rect(x + 8, top + 3, w - 16, face - 6, r - 8, "none", f'stroke="{tall(top, top + face, "0 #fff .95, .45 #fff .25, 1 #fff .12")}" stroke-width="5"')
    a = min(r, face / 2)
    return s + line(f"M{x + a * .46:g} {top + a * .74:g}A{a * .72:g} {a * .72:g} 0 0 1 {x + a * .9:g} {top + a * .36:g}", "#fff", 8, 'stroke-opacity=".85"')


def buttons():
    for name, colours in {"Green": GREEN, "Blue": BLUE, "Orange": ORANGE, "Red": RED, "Grey": GREY}.items():
        shadow = rect(8, 14, 184, 112, 40, SHADOW, f'fill-opacity=".4" {soft(3)}')
        UI.part("Button" + name, 0, 0, 200, 130, shadow + slab(4, 2, 192, 118, 42, colours), borders(62, 62))
        UI.part(f"Button{name}Pressed", 0, 0, 200, 130, slab(4, 6, 192, 114, 42, colours, True), borders(62, 62))
        shadow = circle(64, 72, 54, SHADOW, f'fill-opacity=".4" {soft(3)}')
        UI.part("Round" + name, 0, 0, 128, 132, shadow + slab(4, 2, 120, 122, 61, colours))
    locked = ("#a89cb4", "#867a96", "#5f5474", "#3a3050")
    s = rect(4, 6, 192, 114, 42, locked[3]) + rect(9, 11, 182, 104, 37, tall(11, 115, f"0 {locked[2]}, .2 {locked[1]}, 1 {locked[1]}"))
    UI.part("ButtonLocked", 0, 0, 200, 130, s, borders(62, 62))
    s = circle(56, 63, 47, SHADOW, f'fill-opacity=".4" {soft(3)}') + slab(4, 2, 104, 106, 53, RED)
    cross = "M39 36L73 70M73 36L39 70"
    UI.part("Close", 0, 0, 112, 116, s + line(cross, "#700e26", 24) + line(cross, "#fff", 14))


def panels():
    light, body, deep, edge = WOOD
    # A frame of wood round paper.
    s = rect(14, 22, 228, 228, 62, SHADOW, f'fill-opacity=".45" {soft(5)}') + rect(8, 6, 240, 236, 64, edge)
    s += rect(14, 12, 228, 224, 58, tall(12, 236, f"0 {light}, .3 {body}, .7 {body}, 1 {deep}"))
    s += rect(17, 15, 222, 218, 55, "none", f'stroke="{tall(12, 236, "0 #fff3c8, .28 #ffe2a0 .35, .7 #ffe2a0 .35, 1 #fff 0")}" stroke-width="5"')
    s += rect(32, 30, 192, 186, 42, edge) + rect(37, 35, 182, 176, 37, tall(35, 211, f"0 {PAPER[2]}, .1 {PAPER[1]}, .3 {PAPER[1]}, .7 {PAPER[1]}, 1 #ffe6ba"))
    s += rect(40, 39, 176, 169, 34, "none", f'stroke="{tall(35, 211, "0 #fff 0, .7 #fff .7, 1 #fff")}" stroke-width="5"')
    UI.part("Panel", 0, 0, 256, 256, s, borders(80, 82, 80, 80))
    # A card of paper alone.
    s = rect(8, 12, 144, 140, 34, SHADOW, f'fill-opacity=".38" {soft(3.5)}') + rect(6, 4, 148, 144, 36, "#b07a48") + rect(10, 8, 140, 136, 32, PAPER[2])
    s += rect(10, 8, 140, 129, 32, tall(8, 137, "0 #fffaf0, .35 #fff3dc, 1 #fff3dc")) + rect(13, 11, 134, 123, 29, "none", 'stroke="#fff" stroke-width="5"')
    UI.part("Card", 0, 0, 160, 160, s, borders(48, 52, 48, 48))
    s = rect(2, 2, 116, 116, 30, "#fff", 'fill-opacity=".8"') + rect(2, 2, 116, 112, 30, "#c39158") + rect(6, 6, 108, 105, 26, tall(6, 111, "0 #dcb47c, .16 #eccb98, .35 #efd2a2, 1 #efd2a2"))
    UI.part("Well", 0, 0, 120, 120, s, borders(40, 40))
    s = rect(2, 2, 116, 116, 34, "#24123c", 'fill-opacity=".72"') + rect(5, 5, 110, 110, 31, "none", f'stroke="{tall(2, 118, "0 #fff .3, .35 #fff .1, 1 #fff .1")}" stroke-width="4"')
    UI.part("Dark", 0, 0, 120, 120, s, borders(42, 42))


def ribbon(name, w, h, colours, stars=0):
    """A band whose ends fold behind it. Its middle stretches."""
    light, body, deep, edge = colours
    k = h / 150
    band, tail, drop = 104 * k, 74 * k, 22 * k
    front = f"M{tail} 8H{w - tail}V{8 + band}H{tail}Z"
    end = f"M8 {8 + drop}H{tail + 34 * k}V{8 + drop + band}H8L{36 * k} {8 + drop + band / 2}Z"
    fold = f"M{tail} {8 + band}H{tail + 34 * k}V{8 + band + drop}Z"
    line_ = f'stroke="{edge}" stroke-width="8" stroke-linejoin="round"'
    ends = path(end, paint(lin(0, 0, tail + 34 * k, 0, f"0 {body}, .5 {deep}, 1 {edge}")), line_) + path(fold, edge, line_)
    s = path(f"M{tail} {22 * k}H{w - tail}V{22 * k + band}H{tail}Z", SHADOW, f'fill-opacity=".45" {soft(5)}')
    s = ends + mirror(ends, w / 2) + s + path(front, tall(8, 8 + band, f"0 {light}, .3 {body}, .72 {body}, 1 {deep}"), line_)
    s += rect(tail + 4, 12, w - 2 * tail - 8, 6, 3, "#fff", 'fill-opacity=".7"') + rect(tail + 4, band - 2, w - 2 * tail - 8, 5, 2, edge, 'fill-opacity=".3"')
    UI.part(name, 0, 0, w, h, s, borders(round(tail + 38 * k), 0))


def ribbons():
    ribbon("Ribbon", 360, 150, BLUE)
    ribbon("RibbonWin", 440, 190, ORANGE)
    ribbon("RibbonLose", 440, 190, ("#b9a4e0", "#7c62b4", "#513c8a", "#2a1a58"))


def switches():
    for name, colours in {"ToggleOn": GREEN, "ToggleOff": ("#8a7ea0", "#a296b4", "#b4a8c4", "#4c4060")}.items():
        light, body, deep, edge = colours
        s = rect(2, 2, 156, 80, 40, "#fff", 'fill-opacity=".7"') + rect(2, 2, 156, 77, 38.5, edge) + rect(7, 7, 146, 67, 33, tall(7, 74, f"0 {deep}, .3 {body}, 1 {light if name == 'ToggleOn' else deep}"))
        UI.part(name, 0, 0, 160, 84, s)
    s = circle(46, 50, 36, SHADOW, f'fill-opacity=".5" {soft(3)}') + solid(disc(46, 44, 35), ("#ffffff", "#fff6e6", "#e6cda6", "#6a3c22"), 5)
    UI.part("ToggleKnob", 0, 0, 92, 96, s)
    s = rect(2, 2, 84, 84, 24, "#fff", 'fill-opacity=".8"') + rect(2, 2, 84, 81, 24, "#a87444") + rect(7, 7, 74, 71, 19, tall(7, 78, "0 #dcb47c, .3 #f6dfb4, 1 #fae8c4"))
    UI.part("CheckOff", 0, 0, 88, 88, s)
    tick = "M24 42L39 58L68 20"
    UI.part("CheckOn", 0, 0, 88, 88, s + line(tick, GREEN[3], 25) + line(tick, down(f"0 {GREEN[0]}, .5 {GREEN[1]}, 1 #3fb428"), 14))


def bars():
    s = rect(2, 2, 156, 64, 32, "#fff", 'fill-opacity=".55"') + rect(2, 2, 156, 61, 31, "#4a2340") + rect(7, 7, 146, 51, 26, tall(7, 58, "0 #2a1230, .3 #432748, 1 #4d2f52"))
    UI.part("Bar", 0, 0, 160, 68, s, borders(34, 0))
    for name, colours in {"Green": GREEN, "Blue": BLUE, "Orange": ORANGE}.items():
        light, body, deep, edge = colours
        s = rect(0, 0, 120, 48, 24, deep) + rect(0, 0, 120, 43, 22, tall(0, 43, f"0 {light}, .55 {body}, 1 {body}")) + rect(12, 7, 96, 9, 4.5, "#fff", 'fill-opacity=".6"')
        UI.part("Bar" + name, 0, 0, 120, 48, s, borders(26, 0))
    s = rect(2, 2, 24, 76, 12, "#b98850") + rect(5, 5, 18, 70, 9, "#dcb680")
    UI.part("ScrollTrack", 0, 0, 28, 80, s, borders(0, 18))
    s = rect(2, 2, 24, 76, 12, WOOD[3]) + rect(6, 6, 16, 68, 8, paint(lin(6, 0, 22, 0, f"0 {WOOD[0]}, .6 {WOOD[1]}, 1 {WOOD[2]}")))
    UI.part("ScrollThumb", 0, 0, 28, 80, s, borders(0, 18))


def main():
    buttons()
    panels()
    ribbons()
    switches()
    bars()


main()
