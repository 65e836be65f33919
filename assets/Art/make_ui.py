#!/usr/bin/env python3
"""Draws the interface kit: python3 assets/Art/make_ui.py

The game stretches some pieces. These have an even colour between their borders, so that they look right at each size.
"""
import math

from make_ui_kit import *

UI, COMMON = sheet("UI"), sheet("Common")
SHADOW = "#1a0a24"
HARD = {"Yellow": ORANGE, "Red": RED, "Purple": PURPLE}  # by how hard a level is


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
    UI.part("RoundPurple", 0, 0, 128, 132, shadow + slab(4, 2, 120, 122, 61, PURPLE))  # on the hardest levels' cards
    # The way into a level: green in a rim of gold.
    for name, pressed in (("ButtonPlay", False), ("ButtonPlayPressed", True)):
        s = rect(10, 20, 240, 142, 54, SHADOW, f'fill-opacity=".45" {soft(4)}') + rect(4, 2, 252, 156, 56, GOLD[3]) + rect(9, 7, 242, 146, 51, tall(7, 153, f"0 {GOLD[0]}, .35 {GOLD[1]}, .7 {GOLD[1]}, 1 {GOLD[2]}"))
        s += rect(12, 10, 236, 140, 48, "none", f'stroke="{tall(10, 150, "0 #fff, .35 #fff .2, 1 #fff 0")}" stroke-width="4"')
        s += slab(20, 17, 220, 126, 41, GREEN, pressed)
        if not pressed:
            s += path("M25 60Q25 22 62 22H198Q235 22 235 60Q130 74 25 60Z", "#fff", 'fill-opacity=".16"')
        UI.part(name, 0, 0, 260, 166, s, borders(84, 76))
    locked = ("#a89cb4", "#867a96", "#5f5474", "#3a3050")
    s = rect(4, 6, 192, 114, 42, locked[3]) + rect(9, 11, 182, 104, 37, tall(11, 115, f"0 {locked[2]}, .2 {locked[1]}, 1 {locked[1]}"))
    UI.part("ButtonLocked", 0, 0, 200, 130, s, borders(62, 62))
    s = circle(56, 63, 47, SHADOW, f'fill-opacity=".4" {soft(3)}') + slab(4, 2, 104, 106, 53, RED)
    cross = "M39 36L73 70M73 36L39 70"
    UI.part("Close", 0, 0, 112, 116, s + line(cross, "#700e26", 24) + line(cross, "#fff", 14))


def panel(name, frame):
    """A frame round paper, with fittings at its corners and a trim inside."""
    light, body, deep, edge = frame
    metal = SILVER if frame is ORANGE else GOLD
    s = rect(14, 22, 228, 228, 62, SHADOW, f'fill-opacity=".45" {soft(5)}') + rect(8, 6, 240, 236, 64, edge)
    s += rect(14, 12, 228, 224, 58, tall(12, 236, f"0 {light}, .3 {body}, .7 {body}, 1 {deep}"))
    s += rect(17, 15, 222, 218, 55, "none", f'stroke="{tall(12, 236, "0 #fff3c8, .28 #ffe2a0 .35, .7 #ffe2a0 .35, 1 #fff 0")}" stroke-width="5"')
    for x, y, turn in ((71, 69, 0), (185, 69, 90), (185, 179, 180), (71, 179, 270)):
        low = turn > 90
        bend = lambda r, end: f"M{-r} {end}V0A{r} {r} 0 0 1 0 {-r}H{end}"
        plate = path(bend(48.5, 5), "none", f'stroke="{metal[3]}" stroke-width="29"') + path(bend(49, 0), "none", f'stroke="{metal[2] if low else metal[1]}" stroke-width="18"')
        plate += path(bend(43 if low else 55, 0), "none", f'stroke="{metal[1] if low else metal[0]}" stroke-width="5"') + circle(-34.5, -34.5, 7, metal[3]) + circle(-34.5, -34.5, 3.5, metal[0])
        s += group(plate, f"translate({x} {y}) rotate({turn})")
    s += rect(31, 29, 194, 188, 43, edge) + rect(35, 33, 186, 180, 39, tall(33, 213, f"0 {metal[2]}, .3 {metal[1]}, .7 {metal[1]}, 1 {metal[0]}"))
    s += rect(40, 38, 176, 170, 34, tall(38, 208, f"0 {PAPER[2]}, .1 {PAPER[1]}, .3 {PAPER[1]}, .7 {PAPER[1]}, 1 #ffe6ba"))
    UI.part(name, 0, 0, 256, 256, s, borders(80, 82, 80, 80))


def panels():
    panel("Panel", WOOD)
    # Those of hard levels.
    for name, colours in HARD.items():
        panel("Panel" + name, colours)
    # A card of paper alone.
    s = rect(8, 12, 144, 140, 34, SHADOW, f'fill-opacity=".38" {soft(3.5)}') + rect(6, 4, 148, 144, 36, "#b07a48") + rect(10, 8, 140, 136, 32, PAPER[2])
    s += rect(10, 8, 140, 129, 32, tall(8, 137, "0 #fffaf0, .35 #fff3dc, 1 #fff3dc")) + rect(13, 11, 134, 123, 29, "none", 'stroke="#fff" stroke-width="5"')
    UI.part("Card", 0, 0, 160, 160, s, borders(48, 52, 48, 48))
    # Sunk into paper; the others on the cards of hard levels.
    for name, (ground, top, high, body) in {"": ("#c39158", "#e2bc86", "#f2d6a6", "#f5dcb0"), "Yellow": ("#c8801c", "#f0b040", "#ffd272", "#ffdc8c"),
                                            "Red": ("#b4483c", "#e08a70", "#f6b49c", "#fac4ae"), "Purple": ("#8450ac", "#b68ad2", "#d8b6ea", "#e2c6f0")}.items():
        s = rect(2, 2, 116, 116, 30, "#fff", 'fill-opacity=".8"') + rect(2, 2, 116, 112, 30, ground) + rect(6, 6, 108, 105, 26, tall(6, 111, f"0 {top}, .16 {high}, .35 {body}, 1 {body}"))
        UI.part("Well" + name, 0, 0, 120, 120, s, borders(40, 40))
    # A board of an event or offer below a level's popup.
    s = rect(6, 12, 128, 124, 36, SHADOW, f'fill-opacity=".4" {soft(3)}') + rect(4, 4, 132, 126, 36, GOLD[3]) + rect(8, 8, 124, 118, 32, tall(8, 126, f"0 {GOLD[0]}, .3 {GOLD[1]}, .7 {GOLD[1]}, 1 {GOLD[2]}"))
    s += rect(14, 14, 112, 106, 26, "#24104c") + rect(18, 18, 104, 98, 22, tall(18, 116, "0 #5a34ac, .3 #40248c, .7 #40248c, 1 #341c78")) + rect(20.5, 20.5, 99, 93, 20, "none", f'stroke="{tall(18, 116, "0 #e0c8ff .6, .3 #e0c8ff .2, .7 #e0c8ff .2, 1 #e0c8ff .1")}" stroke-width="4"')
    UI.part("Board", 0, 0, 140, 140, s, borders(46, 50, 46, 46))
    # Velvet, on which goods are shown; blue for what is paid for, the others for offers with a ribbon of that colour.
    for name, (ground, top, high, body, low) in {"": ("#34186c", "#3a2088", "#5632ac", "#6a40c4", "#8c5ce4"), "Blue": ("#0f2f66", "#124a90", "#1a62b4", "#2478cc", "#46a2ee"),
                                                 "Green": ("#0e4a24", "#14622c", "#1c8038", "#249a40", "#5cc850"), "Teal": ("#08424c", "#0a5c68", "#0e7a84", "#14929a", "#3cc8c0"),
                                                 "Red": ("#5c0c24", "#7c1430", "#a41e3a", "#c02c40", "#ee6450"), "Orange": ("#6a2c08", "#8c400c", "#b85c10", "#d8741a", "#ffa63c"),
                                                 "Pink": ("#66123c", "#8a1c54", "#b02c70", "#cc4088", "#f47cb4"), "Dark": ("#1a0e34", "#221442", "#33205c", "#402a70", "#6a4c9c")}.items():
        s = rect(2, 2, 116, 116, 30, "#fff", 'fill-opacity=".9"') + rect(2, 2, 116, 112, 30, ground) + rect(7, 7, 106, 102, 25, tall(7, 109, f"0 {top}, .14 {high}, .36 {body}, .64 {body}, 1 {low}"))
        s += rect(10, 11, 100, 95, 22, "none", f'stroke="{tall(11, 106, "0 #fff .08, .36 #fff .22, .64 #fff .22, 1 #fff .6")}" stroke-width="3.500"')
        UI.part("Velvet" + name, 0, 0, 120, 120, s, borders(43, 43))
    UI.part("Frame", 0, 0, 120, 120, rect(5, 5, 110, 110, 38, "none", 'stroke="#a95528" stroke-width="9"'), borders(46, 46))   # of pictures
    s = rect(2, 2, 116, 116, 34, "#24123c", 'fill-opacity=".72"') + rect(5, 5, 110, 110, 31, "none", f'stroke="{tall(2, 118, "0 #fff .3, .35 #fff .1, 1 #fff .1")}" stroke-width="4"')
    UI.part("Dark", 0, 0, 120, 120, s, borders(42, 42))


def ribbon(name, w, h, colours, stars=0):
    """A band whose ends fold behind it. Its middle stretches."""
    light, body, deep, edge = colours
    k = h / 150
    band, tail, drop = 104 * k, 74 * k, 22 * k
    front = box(tail, 8, w - 2 * tail, band, 12)
    end = f"M8 {8 + drop}H{tail + 34 * k}V{8 + drop + band}H8L{36 * k} {8 + drop + band / 2}Z"
    fold = f"M{tail} {8 + band}H{tail + 34 * k}V{8 + band + drop}Z"
    line_ = f'stroke="{edge}" stroke-width="8" stroke-linejoin="round"'
    ends = path(end, paint(lin(0, 0, tail + 34 * k, 0, f"0 {body}, .5 {deep}, 1 {edge}")), line_) + path(fold, edge, line_)
    s = path(f"M{tail} {22 * k}H{w - tail}V{22 * k + band}H{tail}Z", SHADOW, f'fill-opacity=".45" {soft(5)}')
    s = ends + mirror(ends, w / 2) + s + path(front, tall(8, 8 + band, f"0 {light}, .3 {body}, .72 {body}, 1 {deep}"), line_)
    s += rect(tail + 5, 12, w - 2 * tail - 10, 6, 3, "#fff", 'fill-opacity=".75"')
    s += "".join(rect(tail, y, w - 2 * tail, 4, 0, light, 'fill-opacity=".55"') for y in (25 * k, band - 14 * k))
    UI.part(name, 0, 0, w, h, s, borders(round(tail + 38 * k), 0))


def bowed_ribbon(name, w, h, colours, bow):
    """A ribbon in one piece whose ends hang lower by `bow`, as those of its title do: see BentLabel.h."""
    light, body, deep, edge = colours
    band, tail, drop = 118, 92, 24
    radius = (w / 2 - tail) ** 2 / (2 * bow)
    fold, end = tail + 44, 8 + bow                  # where the ribbon turns back behind itself, and the band's ends
    line_ = f'stroke="{edge}" stroke-width="8" stroke-linejoin="round"'

    def strip(y, thick, inset=0):                   # from y downwards, measured in the middle
        side = bow * (1 - inset / (w / 2 - tail)) ** 2
        arc = lambda x, sweep: f"A{radius:g} {radius:g} 0 0 {sweep} {x:g} "
        return f"M{tail + inset} {y + side:g}{arc(w - tail - inset, 1)}{y + side:g}v{thick}{arc(tail + inset, 0)}{y + side + thick:g}Z"

    shades = lambda colours: paint(rad(w / 2, 8 + radius, radius, ", ".join(f"{1 - float(at) * band / radius:.4f} {colour}" for at, colour in reversed(colours))))
    tails = path(f"M8 {end + drop + 16}L{fold} {end + drop - 6}v{band}L8 {end + drop + 16 + band}L46 {end + drop + band / 2 + 8}Z",
                 paint(lin(0, 0, fold, 0, f"0 {body}, .5 {deep}, 1 {edge}")), line_)
    tails += path(f"M{tail} {end + band}L{fold} {end + band - 6}V{end + band + drop - 6}Z", edge, line_)
    s = tails + mirror(tails, w / 2) + path(strip(20, band), SHADOW, f'fill-opacity=".45" {soft(5)}')
    s += path(strip(8, band), shades([(0, light), (.3, body), (.72, body), (1, deep)]), line_)
    s += path(strip(12, 6, 5), "#fff", 'fill-opacity=".75"') + "".join(path(strip(y, 4), light, 'fill-opacity=".55"') for y in (27, band - 11))
    UI.part(name, 0, 0, w, h, s)


def ribbons():
    ribbon("Ribbon", 360, 150, BLUE)
    for name, colours in HARD.items():
        ribbon("Ribbon" + name, 360, 150, colours)
    for name, colours in {"Green": GREEN, "Pink": PINK, "Gold": GOLD, "Teal": TEAL, "Wood": WOOD, "Dark": DARK}.items():   # of events and offers
        ribbon("Ribbon" + name, 360, 150, colours)
    bowed_ribbon("RibbonWin", 860, 206, ORANGE, 26)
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


def lists():
    # Tabs stand on the upper edge of a panel; the active one is open below.
    light, body, deep, edge = WOOD
    s = path("M4 110V42A36 36 0 0 1 40 6H160A36 36 0 0 1 196 42V110Z", edge) + path("M9 110V44A32 32 0 0 1 41 12H159A32 32 0 0 1 191 44V110Z", tall(12, 110, f"0 {body}, .5 {deep}, 1 {deep}"))
    UI.part("TabOff", 0, 0, 200, 110, s + line("M20 40A24 24 0 0 1 42 20H158A24 24 0 0 1 180 40", "#ffe2a0", 4, 'stroke-opacity=".45"'), borders(56, 20, 56, 56))
    s = path("M4 118V42A36 36 0 0 1 40 6H160A36 36 0 0 1 196 42V118Z", edge) + path("M9 118V44A32 32 0 0 1 41 11H159A32 32 0 0 1 191 44V118Z", PAPER[1])
    UI.part("TabOn", 0, 0, 200, 118, s + line("M13 116V44A28 28 0 0 1 41 16H159A28 28 0 0 1 187 44V116", "#fff", 5), borders(56, 20, 56, 56))
    for name, face, deep, edge in (("Row", "#fff8ea", "#eccf9e", "#c99a62"), ("RowOwn", "#d9f7a8", "#9cd65c", "#4f9a2c"), ("RowBlue", "#d8f1ff", "#98cff2", "#3f88c4"),
                                   ("RowGold", "#fff0b0", "#f2cf62", "#c8901c"), ("RowSilver", "#eaeff9", "#bcc8e0", "#7888ac"), ("RowBronze", "#ffe0c2", "#eab486", "#a9683a")):
        k = 10 if name == "RowOwn" else 4          # a frame finds one's own row without its colour
        s = rect(2, 2, 136, 116, 28, edge) + rect(2 + k, 2 + k, 136 - 2 * k, 116 - 2 * k, 28 - k, deep) + rect(2 + k, 2 + k, 136 - 2 * k, 108 - 2 * k, 28 - k, face) \
            + rect(4.5 + k, 4.5 + k, 131 - 2 * k, 103 - 2 * k, 25.5 - k, "none", 'stroke="#fff" stroke-width="5"')
        UI.part(name, 0, 0, 140, 120, s, borders(36, 38, 36, 36))
    s = rect(2, 2, 136, 100, 30, "#fff", 'fill-opacity=".8"') + rect(2, 2, 136, 97, 30, "#b07c48") + rect(7, 7, 126, 87, 25, tall(7, 94, "0 #e6cfa6, .16 #fffaf0, 1 #fffaf0"))
    UI.part("Input", 0, 0, 140, 104, s, borders(40, 42, 40, 42))
    s = "".join(path(f"M0 {y}Q160 {y - 5} 320 {y}Q160 {y + 5} 0 {y}Z", c) for y, c in ((7, "#c99a62"), (11, "#fff")))
    UI.part("Divider", 0, 0, 320, 18, s)


def marks():
    red = lambda x, y, w, h, c=RED: rect(x, y + 4, w, h, h / 2, SHADOW, f'fill-opacity=".4" {soft(2)}') + rect(x, y, w, h, h / 2, "#fff") + rect(x + 4, y + 4, w - 8, h - 8, h / 2 - 4, tall(y + 4, y + h - 4, f"0 {c[0]}, .4 {c[1]}, 1 {c[2]}"))
    UI.part("BadgeDot", 0, 0, 44, 46, red(3, 1, 38, 38))
    UI.part("BadgeNew", 0, 0, 44, 46, red(3, 1, 38, 38, GOLD))
    UI.part("Badge", 0, 0, 64, 66, red(4, 2, 56, 56), borders(31, 0))
    UI.part("BadgeAlert", 0, 0, 64, 66, red(4, 2, 56, 56) + line("M32 17V30", "#fff", 9) + circle(32, 43, 5.5, "#fff"))
    s = rect(8, 12, 144, 124, 44, SHADOW, f'fill-opacity=".35" {soft(3.5)}') + rect(5, 4, 150, 128, 46, "#5c3a6c") + rect(10, 9, 140, 118, 41, "#fff") + rect(10, 9, 140, 118, 41, tall(9, 127, "0 #fff, .7 #fff, 1 #e6e2f6"))
    UI.part("Bubble", 0, 0, 160, 144, s, borders(56, 64, 56, 56))
    # Tails cover the outline that they hang on: see "How pieces fit" in the README.
    UI.part("BubbleTail", 0, 0, 60, 52, path("M6 5H54Q46 34 22 47Q26 26 6 5Z", "#5c3a6c", 'stroke="#5c3a6c" stroke-width="4" stroke-linejoin="round"') + path("M9 0H51Q42 30 28 39Q28 20 9 0Z", "#e6e2f6"), 'data-pivot="0.5,1"')
    UI.part("BubbleTailSide", 0, 0, 60, 52, path("M6 5H54Q46 34 22 47Q26 26 6 5Z", "#5c3a6c", 'stroke="#5c3a6c" stroke-width="4" stroke-linejoin="round"') + path("M9 0H51Q42 30 28 39Q28 20 9 0Z", "#fff"))
    s = rect(4, 4, 112, 92, 28, "#1a0c30") + rect(8, 8, 104, 84, 24, "#3d2a5e") + rect(10, 10, 100, 80, 22, "none", f'stroke="{tall(8, 92, "0 #b9a4e8 .8, .4 #b9a4e8 .2, 1 #b9a4e8 .2")}" stroke-width="4"')
    UI.part("Tooltip", 0, 0, 120, 100, s, borders(40, 40))
    UI.part("TooltipTail", 0, 0, 48, 34, path("M4 4H44L24 28Z", "#1a0c30", 'stroke="#1a0c30" stroke-width="6" stroke-linejoin="round"') + path("M7 0H41L24 21Z", "#3d2a5e"), 'data-pivot="0.5,1"')
    s = rect(2, 2, 136, 68, 34, "#fff", 'fill-opacity=".3"') + rect(2, 2, 136, 65, 32.5, "#1a0c30", 'fill-opacity=".9"') + rect(6, 6, 128, 57, 28.5, tall(6, 63, "0 #24143e, .3 #3b2760, 1 #463070"))
    UI.part("Plate", 0, 0, 140, 72, s, borders(36, 0))
    s = rect(2, 5, 136, 68, 34, SHADOW, f'fill-opacity=".3" {soft(2)}') + rect(3, 2, 134, 66, 33, WOOD[3]) + rect(8, 7, 124, 56, 28, PAPER[2]) + rect(8, 7, 124, 51, 25.5, "#fff6e2") + rect(10.500, 9.500, 119, 46, 23, "none", 'stroke="#fff" stroke-width="5"')
    UI.part("PlateLight", 0, 0, 140, 76, s, borders(36, 0))


def stars():
    for name, size in (("Star", 120), ("StarBig", 240)):
        r = size * .45
        shape = star(size / 2, size * .52, r, .54, soften=r * .26)
        glint = line(f"M{size * .41:g} {size * .33:g}L{size * .46:g} {size * .245:g}", "#fff", size * .06, 'stroke-opacity=".85"')
        heart = path(star(size / 2, size * .53, r * .62, .54, soften=r * .16), "#fff3a0", 'fill-opacity=".55"')
        drop = path(shape, SHADOW, f'transform="translate(0 {size * .035:g})" fill-opacity=".45" stroke="{SHADOW}" stroke-width="{size * .08:g}" stroke-opacity=".45" stroke-linejoin="round" {soft(size / 50)}')
        UI.part(name, 0, 0, size, size, drop + solid(shape, GOLD, size * .045) + heart + glint)
        hole = path(shape, "#fff", f'fill-opacity=".5" transform="translate(0 {size * .02:g})" stroke="#fff" stroke-opacity=".5" stroke-width="{size * .07:g}" stroke-linejoin="round"')
        # Still to be earned: on the map, and on a dark bar or before a scene.
        slot = drop + line(shape, "#3a1a5c", size * .2) + line(shape, "#ffd78a", size * .11) + path(shape, down("0 #4c2c80, 1 #7a4cb8"))
        if name == "Star":
            UI.part("StarEmpty", 0, 0, size, size, hole + line(shape, "#7d5a4c", size * .075) + path(shape, down("0 #6d4c48, .5 #94705c, 1 #a98468")))
            UI.part("StarSlot", 0, 0, size, size, slot)
        else:
            UI.part("StarBigEmpty", 0, 0, size, size, group(slot, f"translate({size * .05:g} {size * .05:g}) scale(.9)"))
    # Marks on the way of a bar: reached, and still to come.
    for name, inside in (("Mark", "0 #fff3a0, .5 #ffcb2e, 1 #f08a12"), ("MarkSlot", "0 #4c2c80, 1 #7a4cb8")):
        UI.part(name, 0, 0, 120, 120, ellipse(60, 60, 46, 46, "#3a1a5c") + ellipse(60, 60, 37, 37, "#ffd78a") + ellipse(60, 60, 27, 27, down(inside)))


def levels():
    """Stones on the map; a number or a lock stands on them."""
    def stone(name, colours, ring, glow=""):
        s = ellipse(80, 96, 66, 50, SHADOW, f'fill-opacity=".42" {soft(4)}') + glow
        s += path("M12 74v16a68 58 0 0 0 136 0v-16Z", colours[3]) + ellipse(80, 74, 68, 60, colours[3]) + path("M18 76v12a62 53 0 0 0 124 0v-12Z", colours[2])
        s += ellipse(80, 73, 62, 54, paint(box_lin(.2, 0, .7, 1, f"0 {ring[0]}, .5 {ring[1]}, 1 {ring[2]}"))) + ellipse(80, 74, 48, 41, ring[3], 'fill-opacity=".55"')
        s += ellipse(80, 76, 46, 38, paint(box_lin(.2, 0, .7, 1, f"0 {colours[0]}, .45 {colours[1]}, 1 {colours[1]}"))) + line("M42 64Q50 46 70 42", "#fff", 6, 'stroke-opacity=".75"')
        UI.part(name, 0, 0, 160, 160, s)
    stone("LevelLocked", ("#a79cb2", "#8c8098", "#655a74", "#3e344e"), ("#cfc6d6", "#aaa0b4", "#8a8096", "#5a4f68"))
    stone("LevelOpen", BLUE, SILVER)
    for name, colours in {"Teal": TEAL, "Purple": PURPLE, "Pink": PINK, "Red": RED, "Orange": ORANGE}.items():
        stone("Level" + name, colours, SILVER)
    stone("LevelDone", GREEN, GOLD)
    halo = ellipse(80, 80, 74, 66, "#fff6a0", f'fill-opacity=".95" {soft(5)}')
    stone("LevelCurrent", ORANGE, ("#ffffff", "#fff3c0", "#ffd76a", "#8a3a06"), halo)


def common():
    COMMON.part("White", 0, 0, 16, 16, rect(0, 0, 16, 16, 0, "#fff"))
    COMMON.part("Circle", 0, 0, 128, 128, circle(64, 64, 63, "#fff"))
    COMMON.part("Ring", 0, 0, 160, 160, circle(80, 80, 70, "none", 'stroke="#fff" stroke-width="16"'))
    COMMON.part("Round", 0, 0, 64, 64, rect(0, 0, 64, 64, 24, "#fff"), borders(26, 26))
    COMMON.part("Glow", 0, 0, 256, 256, circle(128, 128, 128, paint(rad(128, 128, 128, "0 #fff 1, .18 #fff .78, .42 #fff .36, .7 #fff .1, 1 #fff 0"))))
    COMMON.part("Shadow", 0, 0, 128, 128, rect(24, 24, 80, 80, 22, SHADOW, soft(8)), borders(56, 56))
    COMMON.part("ShadowOval", 0, 0, 200, 80, ellipse(100, 40, 100, 40, paint(rad(100, 40, 100, f"0 {SHADOW} .6, .55 {SHADOW} .36, 1 {SHADOW} 0", "translate(0 24) scale(1 .4)"))))
    fade = paint(rad(320, 320, 320, "0 #fff .95, .3 #fff .62, .6 #fff .26, .82 #fff .07, .96 #fff 0"))
    rays = ""
    for i in range(12):
        a, half = 2 * math.pi * i / 12, .13 if i % 2 == 0 else .075
        rays += "M320 320" + "".join(f"L{320 + 330 * math.cos(a + h):.1f} {320 + 330 * math.sin(a + h):.1f}" for h in (-half, half)) + "Z"
    COMMON.part("Rays", 0, 0, 640, 640, path(rays, fade, soft(2)) + circle(320, 320, 200, paint(rad(320, 320, 200, "0 #fff .8, .5 #fff .22, 1 #fff 0"))), 'data-scale="0.5"')
    s = path("M64 0Q68 60 128 64Q68 68 64 128Q60 68 0 64Q60 60 64 0Z", "#fff") + circle(64, 64, 40, paint(rad(64, 64, 40, "0 #fff .9, 1 #fff 0")))
    COMMON.part("Sparkle", 0, 0, 128, 128, s)
    COMMON.part("Gradient", 0, 0, 16, 128, rect(0, 0, 16, 128, 0, tall(0, 128, "0 #fff 0, 1 #fff 1")))


def main():
    for family in (buttons, panels, ribbons, switches, bars, lists, marks, stars, levels, common):
        family()


main()
