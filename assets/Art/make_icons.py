#!/usr/bin/env python3
"""Draws the icons: python3 assets/Art/make_icons.py

Two families share one square of 128 units. Signs are white, for coloured buttons; things have their
own colours and stand on anything.
"""
import math

from make_ui_kit import *

ICONS = sheet("Icons")
SIGN = paint(lin(0, 18, 0, 112, "0 #ffffff, .5 #ffffff, 1 #dfe4fb"))
DROP = paint('<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="128" height="128" color-interpolation-filters="sRGB">'
             '<feGaussianBlur in="SourceAlpha" stdDeviation="2.4"/><feOffset dy="5"/><feComponentTransfer><feFuncA type="linear" slope=".36"/></feComponentTransfer>'
             '<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>')


def gear(x, y, r, teeth=8, depth=13.0, hole=17.0):
    points = []
    for i in range(teeth):
        for turn, far in ((-.30, 0), (-.19, 1), (.19, 1), (.30, 0)):
            a = 2 * math.pi * (i + turn) / teeth - math.pi / 2
            points.append((x + (r - depth * (1 - far)) * math.cos(a), y + (r - depth * (1 - far)) * math.sin(a)))
    return poly(points, 4) + f"M{x + hole} {y}a{hole} {hole} 0 1 0 {-2 * hole} 0a{hole} {hole} 0 1 0 {2 * hole} 0Z"


def pen(parts, colour, more, sink=0):
    """Parts are outlines to fill, or lines with their width."""
    s = ""
    for part in parts:
        d, width = part if isinstance(part, tuple) else (part, 0)
        s += line(d, colour, width + more) if width else path(d, colour, f'stroke="{colour}" stroke-width="{more + 2}" stroke-linejoin="round" fill-rule="evenodd"')
    return group(s, f"translate(0 {sink})") if sink else s


def sign(name, *parts, over=""):
    dark = group(pen(parts, "#2c1440", 12) + pen(parts, "#2c1440", 12, 5), more='opacity=".62"')
    ICONS.part(name, 0, 0, 128, 128, dark + pen(parts, SIGN, 0) + over)


def thing(name, shapes, size=128):
    ICONS.part(name, 0, 0, size, size, group(shapes, more=f'filter="{DROP}"'))


def tube(d, width, colours, edge=5):
    light, body, deep, dark = colours
    return line(d, dark, width + 2 * edge) + line(d, body, width) + group(line(d, light, width * .32), f"translate({-width * .16:g} {-width * .18:g})", 'opacity=".9"')


def ball(x, y, r, colours, edge=5):
    light, body, deep, dark = colours
    fill = paint(box_rad(.36, .3, .75, f"0 {light}, .4 {body}, 1 {deep}"))
    return circle(x, y, r + edge, dark) + circle(x, y, r, fill) + ellipse(x - r * .34, y - r * .44, r * .3, r * .2, "#fff", f'fill-opacity=".9" transform="rotate(-32 {x - r * .34:g} {y - r * .44:g})"')


def spark(x, y, r, colour="#fff"):
    return path(star(x, y, r, .3, 4, 1.5), colour)


def gloss(d, width=6, alpha=.8):
    return line(d, "#fff", width, f'stroke-opacity="{alpha}"')


def signs():
    sign("Settings", gear(64, 60, 47))
    sign("Pause", box(32, 24, 24, 74, 9), box(72, 24, 24, 74, 9))
    sign("Play", poly([(38, 18), (104, 61), (38, 104)], 13))
    sign("Back", ("M58 28L26 60L58 92M30 60H102", 20))
    sign("Next", ("M70 28L102 60L70 92M98 60H26", 20))
    sign("Home", poly([(64, 14), (114, 62), (98, 62), (98, 106), (74, 106), (74, 78), (54, 78), (54, 106), (30, 106), (30, 62), (14, 62)], 7))
    sign("Retry", ("M92 40A36 36 0 1 0 99 70", 17), poly([(106, 14), (108, 54), (70, 46)], 5))
    sign("Close", ("M34 32L94 92M94 32L34 92", 23))
    sign("Check", ("M26 64L52 90L102 34", 23))
    sign("Plus", ("M64 24V100M26 62H102", 23))
    sign("Minus", ("M26 62H102", 23))
    sign("Info", disc(64, 28, 13), ("M64 60V98", 23))
    horn = poly([(16, 46), (34, 46), (60, 22), (60, 102), (34, 78), (16, 78)], 7)
    sign("SoundOn", horn, ("M78 46Q88 62 78 78", 12), ("M96 32Q116 62 96 92", 12))
    notes = (disc(36, 90, 16), disc(90, 80, 16), ("M46 88V34L100 24V78", 12), ("M46 42L100 32", 16))
    sign("MusicOn", *notes)
    phone = (box(42, 18, 44, 88, 11) + "M52 34h24v46h-24Z",)
    sign("VibrationOn", *phone, ("M26 42V82M9 52V72M102 42V82M119 52V72", 10))
    slash = line("M22 20L106 104", "#700e26", 26) + line("M22 20L106 104", down(f"0 {RED[0]}, .4 {RED[1]}, 1 {RED[1]}"), 14)
    sign("SoundOff", horn, ("M78 46Q88 62 78 78", 12), ("M96 32Q116 62 96 92", 12), over=slash)
    sign("MusicOff", *notes, over=slash)
    sign("VibrationOff", *phone, over=slash)
    sign("Night", "M74 16A48 48 0 1 0 112 78A40 40 0 0 1 74 16Z", star(98, 32, 14, .42, 4, 2))
    sign("ColourHelp", "M10 62Q64 -4 118 62Q64 128 10 62ZM64 34a28 28 0 1 0 .1 0Z", over=circle(64, 62, 19, BLUE[1]) + path("M64 43A19 19 0 0 1 80.500 71.500L64 62Z", RED[1]) + path("M80.500 71.500A19 19 0 0 1 47.500 71.500L64 62Z", "#ffd21f") + circle(57, 54, 6, "#fff"))
    sign("Language", (disc(64, 62, 43), 11), ("M64 19C40 40 40 84 64 105C88 84 88 40 64 19ZM24 48H104M24 77H104", 8))
    sign("Profile", disc(64, 38, 24), "M18 106C18 74 44 70 64 70S110 74 110 106Z")
    sign("Edit", poly([(82, 18), (106, 42), (46, 102), (22, 102), (22, 78)], 6), over=line("M72 30L94 52", "#2c1440", 6, 'stroke-opacity=".5"'))
    sign("Search", (disc(54, 50, 30), 15), ("M78 74L104 100", 21))
    sign("Bin", poly([(28, 44), (100, 44), (93, 110), (35, 110)], 8) + "M49 58h8v38h-8ZM71 58h8v38h-8Z", ("M22 32H106M52 28V20H76V28", 11))
    sign("Link", ("M56 74L74 52M50 50L36 64C16 86 44 112 64 92L68 88M60 38L66 32C88 12 114 40 94 62L80 76", 14))


def riches():
    coin = lambda x, y, r, letter=True: solid(disc(x, y, r), GOLD, r * .12) + circle(x, y, r * .74, "none", f'stroke="{GOLD[2]}" stroke-width="{r * .08:g}"') + circle(x + r * .02, y + r * .03, r * .74, "none", f'stroke="#fff3a0" stroke-width="{r * .05:g}" stroke-opacity=".7"') \
        + (group(path(star(x, y + r * .03, r * .56, .52, 5, r * .12), GOLD[2]) + path(star(x, y - r * .04, r * .54, .52, 5, r * .12), "#fff0a0")) if letter else "")
    thing("Coin", coin(64, 60, 48) + gloss("M30 44Q38 28 54 22", 7))
    flat = lambda x, y: path(f"M{x - 27} {y}v10a27 13 0 0 0 54 0v-10Z", GOLD[2], f'stroke="{GOLD[3]}" stroke-width="9" stroke-linejoin="round"') + path(f"M{x - 27} {y}v10a27 13 0 0 0 54 0v-10Z", GOLD[2]) \
        + line(f"M{x - 14} {y + 12}v8M{x} {y + 15}v8M{x + 14} {y + 12}v8", GOLD[3], 3, 'stroke-opacity=".5"') + ellipse(x, y, 27, 13, slant(f"0 {GOLD[0]}, 1 {GOLD[1]}")) + ellipse(x, y, 16, 7, GOLD[1], f'stroke="{GOLD[2]}" stroke-width="3"')
    thing("Coins", "".join(flat(38, y) for y in (92, 78, 64)) + "".join(flat(90, y) for y in (94, 80, 66, 52, 38)) + coin(56, 86, 26))
    thing("Star", solid(star(64, 66, 56, .54, 5, 15), GOLD, 6) + gloss("M52 40L58 30", 8))
    heart = "M64 108C20 78 10 58 12 42C15 14 50 10 64 34C78 10 113 14 116 42C118 58 108 78 64 108Z"
    thing("Heart", solid(heart, ("#ffa0a8", "#f83a54", "#c01440", "#66041c"), 6) + gloss("M27 46Q28 33 40 29", 8))
    gem = poly([(36, 20), (92, 20), (116, 50), (64, 110), (12, 50)], 5)
    thing("Gem", solid(gem, ("#b8fff6", "#2fdcd8", "#0c8cb4", "#06405c"), 6) + path("M36 24L46 50L64 106L14 50Z", "#0c8cb4", 'fill-opacity=".35"') + path("M92 24L82 50L64 106L114 50Z", "#067a9c", 'fill-opacity=".55"') + path("M38 24H90L82 50H46Z", "#d8fffa", 'fill-opacity=".85"') + line("M16 50H112M46 50L64 104L82 50", "#e8fffc", 3, 'stroke-opacity=".6"') + spark(34, 38, 13))
    thing("Key", tube("M62 66L100 104M86 90L99 77M96 100L109 87", 11, GOLD) + solid(disc(44, 46, 31) + "M44 32a14 14 0 1 0 .1 0Z", GOLD, 5, fill=slant(f"0 {GOLD[0]}, .5 {GOLD[1]}, 1 {GOLD[2]}")).replace('clip-path', 'clip-rule="evenodd" clip-path') + circle(44, 46, 14, GOLD[3]) + circle(44, 47, 8, "#4a1e06") + gloss("M22 40Q26 26 38 22", 6))
    crown = poly([(14, 34), (40, 58), (64, 18), (88, 58), (114, 34), (102, 98), (26, 98)], 6)
    thing("Crown", solid(crown, GOLD, 6) + path("M25 82H103L101 98H27Z", GOLD[2], 'fill-opacity=".75"') + ball(14, 32, 7, RED, 4) + ball(114, 32, 7, RED, 4) + ball(64, 17, 8, BLUE, 4) + ball(64, 76, 9, RED, 4) + ball(40, 80, 6, BLUE, 3) + ball(88, 80, 6, BLUE, 3))
    ticket = "M14 34H114V52A11 11 0 0 0 114 74V92H14V74A11 11 0 0 0 14 52Z"
    thing("Ticket", group(solid(ticket, ("#ffb4d8", "#f8559c", "#c42474", "#6c0c40"), 6) + line("M84 42V86", "#fff", 4, 'stroke-dasharray="1 10"') + path(star(48, 64, 20, .52, 5, 4), "#fff4c0"), "rotate(-14 64 62)"))
    thing("Medal", solid("M30 8H56L72 56H48Z", BLUE, 5) + solid("M98 8H72L56 56H80Z", RED, 5) + coin(64, 76, 34) + gloss("M42 66Q47 54 57 50", 5))
    thing("Lock", tube("M42 56V40A22 22 0 0 1 86 40V56", 12, SILVER) + solid(box(24, 52, 80, 60, 16), GOLD, 6) + circle(64, 76, 10, GOLD[3]) + line("M64 78V94", GOLD[3], 10))


def main():
    signs()
    riches()


main()
