#!/usr/bin/env python3
"""Draws Whisk, the cook from the ice, and his sugar: python3 assets/Art/make_boss_whisk.py

make_world_bosses.py explains the parts of a boss. Whisk's arms are two different pictures: one holds a bowl of cream, the other a whisk."""
from make_world_bosses import *

LINE_OF_HIS, LINEN, STEEL = "#5a1a30", "#4c5688", "#2c3a6a"

DEFS |= {
    "hide": rad(-46, -50, 260, "0 #ffc8ae, .35 #ee9276, .7 #bc5450, 1 #6e2440"), "muzzle": rad(-14, 4, 90, "0 #fffaf0, .6 #ffe6cc, 1 #e0a488"),
    "linen": lin(-90, -190, 90, 0, "0 #ffffff, .5 #f6f8ff, 1 #b4c2ea"), "apron": lin(-60, 60, 60, 160, "0 #ffffff, .55 #f2f5ff, 1 #bac6ea"),
    "scarf": lin(-70, 50, 70, 90, "0 #ff8a80, .4 #f0343e, 1 #a80e30"), "tusk": box_lin(0, 0, .3, 1, "0 #ffffff, .6 #fff6e0, 1 #e2c4a0"),
    "steel": box_lin(0, 0, 1, .6, "0 #ffffff, .35 #c2d2f0, .75 #7e94c8, 1 #4e62a0"), "whip": box_lin(0, 0, .4, 1, "0 #ffffff, .6 #fffaf2, 1 #f2d6d2"),
    "shaft": box_lin(0, 0, 1, 0, "0 #ffd07a, .5 #e88a2c, 1 #a04c14"), "sugar": box_lin(0, 0, 1, 1, "0 #ffffff, 1 #c8dcfa"),
    "waffle": lin(-160, 0, 160, 200, "0 #ffdc96, .5 #f0b45e, 1 #d08838"), "scoop": rad(-60, -150, 330, "0 #fff4f8, .55 #ffd8e6, 1 #f6aecb"),
    "cone": clip('<path d="M-212 -2H212L20 406Q0 436 -20 406Z"/>'),
}


def beater(turn=""):
    """A whisk that stands on 0, 0. Cream hangs in its wires."""
    wires = "M0 -44C-34 -66 -34 -122 0 -126C34 -122 34 -66 0 -44M0 -44C-13 -70 -13 -118 0 -126C13 -118 13 -70 0 -44"
    cream = edged("M-22 -100C-30 -116 -14 -134 0 -140C6 -148 16 -142 12 -134C26 -126 30 -108 20 -98C8 -90 -12 -90 -22 -100Z", "url(#whip)", "#a8688a", 6)
    return f'<g transform="{turn}">' + stroke(wires, STEEL, 13) + stroke(wires, "#d4e0fa", 5) + cream + edged("M-9 14L-8 -46Q0 -54 8 -46L9 14Z", "url(#shaft)", "#5a2408", 6) + "</g>"


def mouth_of_his(kind, line):
    if kind == "Grin":
        return stroke("M-20 56Q0 70 20 56", line, 9)
    if kind == "Open":
        return edged("M-24 50Q0 42 24 50Q26 88 0 88Q-26 88 -24 50Z", "url(#mouth)", line) + path("M-14 80Q0 62 14 80Q8 85 0 85Q-8 85 -14 80Z", "#ff7a8c")
    return stroke("M-20 68Q-10 54 0 62Q10 70 20 58", line, 9)


def whisk(sheet):
    """A walrus with a curled moustache. What he whips ends up on your balls."""
    line = LINE_OF_HIS
    boss = Boss(sheet, "Whisk", line, "#e08468")
    feet = "".join(edged(f"M{s * 20} 150C{s * 30} 124 {s * 96} 124 {s * 126} 150C{s * 132} 166 {s * 112} 170 {s * 72} 169C{s * 34} 170 {s * 16} 166 {s * 20} 150Z", "url(#hide)", line) + stroke(f"M{s * 78} 150L{s * 84} 164M{s * 100} 148L{s * 107} 161", line, 5) for s in (-1, 1))
    outline = "M0 -96C60 -96 92 -60 98 -16C104 22 132 56 132 100C132 138 96 152 0 152C-96 152 -132 138 -132 100C-132 56 -104 22 -98 -16C-92 -60 -60 -96 0 -96Z"
    apron = edged("M-62 66C-30 84 30 84 62 66C74 96 84 124 82 146C40 158 -40 158 -82 146C-84 124 -74 96 -62 66Z", "url(#apron)", LINEN, 6) \
        + stroke("M-66 138C-30 148 30 148 66 138", "#e8404a", 7)
    body = feet + edged(outline, "url(#hide)", line, 8) + stroke("M-86 -28C-82 -58 -62 -76 -36 -82", "#fff", 8, 'stroke-opacity=".6"') + apron \
        + edged("M-84 46C-40 78 40 78 84 46L92 62C50 96 -50 96 -92 62Z", "url(#scarf)", "#6a0424", 6) + edged("M-4 78L-34 108L-6 104L0 84L6 104L34 108L4 78Z", "url(#scarf)", "#6a0424", 5) \
        + "".join(ellipse(x, y, r, r * .8, "#8a2c40", 'fill-opacity=".4"') for x, y, r in ((-112, 84, 7), (-116, 108, 5), (112, 80, 6), (118, 104, 7)))
    boss.part("Body", (-146, -108, 146, 178), body, FEET)
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-40, 34, 40, 96), mouth_of_his(kind, line), (0, 54))
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-96, -86, 96, 4), eyes(kind, line, 42, -36, .95, "#e08468"), (0, -36))
    tusks = "".join(edged(f"M{s * 22} 34L{s * 48} 34C{s * 50} 66 {s * 44} 88 {s * 32} 102C{s * 24} 84 {s * 20} 62 {s * 22} 34Z", "url(#tusk)", line, 6) for s in (-1, 1))
    pads = edged("M0 4C16 -12 70 -8 76 20C78 46 40 56 0 40C-40 56 -78 46 -76 20C-70 -8 -16 -12 0 4Z", "url(#muzzle)", line)
    curls = "".join(edged(f"M0 14C{s * 20} 4 {s * 44} 12 {s * 62} 26C{s * 80} 36 {s * 98} 26 {s * 98} 10C{s * 98} -4 {s * 82} -8 {s * 78} 4C{s * 88} 2 {s * 88} 14 {s * 78} 14C{s * 66} 12 {s * 62} -6 {s * 78} -16C{s * 98} -26 {s * 118} -8 {s * 114} 14C{s * 110} 42 {s * 84} 54 {s * 56} 46C{s * 34} 42 {s * 14} 38 0 30Z", "#7a3422", "#3a1014", 6)
                    + stroke(f"M{s * 14} 20C{s * 32} 18 {s * 46} 28 {s * 62} 35", "#d8845a", 5) for s in (-1, 1))
    nose = edged("M-20 -8Q0 -20 20 -8Q18 14 0 16Q-18 14 -20 -8Z", "#4a1a34", "#2a0818", 6) + ellipse(-7, -6, 6, 4, "#fff", 'fill-opacity=".85"')
    boss.part("Moustache", (-128, -32, 128, 112), tusks + pads + curls + nose, (0, 14))
    puff = "M-58 -96C-104 -98 -114 -146 -76 -160C-76 -196 -28 -208 -8 -186C18 -212 70 -202 74 -164C112 -156 108 -100 58 -96Z"
    hat = edged(puff, "url(#linen)", LINEN, 8) + stroke("M-34 -104Q-40 -130 -28 -150M0 -102V-142M34 -104Q42 -128 32 -150", "#98a8dc", 6) + stroke("M-86 -126C-88 -142 -76 -150 -62 -152M-58 -172C-52 -184 -38 -188 -26 -186", "#fff", 7) \
        + edged("M-64 -112C-30 -124 30 -124 64 -112L68 -70C34 -84 -34 -84 -68 -70Z", "url(#linen)", LINEN, 7) + stroke("M-54 -94C-24 -104 24 -104 54 -94", "#e8404a", 8)
    boss.part("Hat", (-120, -214, 120, -60), hat, (0, -80))
    flipper = "M84 24C106 18 134 40 142 62C150 82 136 98 118 92C98 86 74 64 72 44C72 32 76 26 84 24Z"
    boss.part("ArmR", (58, -96, 196, 108), beater("translate(134 66) rotate(12)") + edged(flipper, "url(#hide)", line) + stroke("M120 66L136 60M124 80L140 74", line, 5), (88, 40))
    cream = edged("M-176 50C-182 34 -162 24 -150 30C-150 8 -126 2 -118 18C-104 12 -88 24 -92 38C-80 40 -80 50 -86 52Z", "url(#whip)", "#a8688a", 6)
    bowl = edged("M-186 48H-76Q-70 48 -71 56C-76 90 -102 108 -131 108C-160 108 -186 90 -191 56Q-192 48 -186 48Z", "url(#steel)", STEEL) + stroke("M-172 66C-168 82 -156 92 -144 96", "#fff", 7, 'stroke-opacity=".9"')
    boss.part("ArmL", (-204, -2, -58, 120), cream + bowl + edged(mirror_d("M84 24C104 16 116 34 114 54C118 68 126 80 116 90C102 96 78 76 72 50C70 36 76 26 84 24Z"), "url(#hide)", line) + stroke("M-104 76L-114 70M-98 84L-104 90", line, 5), (-88, 40))
    return boss


def cornet():
    """For the ground, at half its size: a cone of waffle under a scoop as wide as a road. 0, 0 is where they meet."""
    cone = "M-216 -6H216L22 408Q0 440 -22 408Z"
    waffle = "".join(stroke(f"M{x} -20L{x + s * 230} 420", "#c07830", 9, 'stroke-opacity=".75"') for s in (-1, 1) for x in range(-430, 431, 62))
    scoop = "M-206 16C-246 -4 -238 -60 -212 -78C-212 -196 -112 -262 0 -262C112 -262 212 -196 212 -78C238 -60 246 -4 206 16C186 34 164 30 150 12C132 40 96 40 78 14C56 44 18 44 0 16C-18 44 -56 44 -78 14C-96 40 -132 40 -150 12C-164 30 -186 34 -206 16Z"
    return edged(cone, "url(#waffle)", "#8a4a1c", 10) + f'<g clip-path="url(#cone)">{waffle}</g>' + edged(scoop, "url(#scoop)", "#d88ab0", 10) \
        + "".join(f'<rect x="-11" y="-4" width="22" height="8" rx="4" fill="{c}" transform="translate({x} {y}) rotate({a})"/>' for x, y, a, c in (
            (-150, -120, 30, "#fff"), (-120, -40, -40, "#ffe06a"), (140, -130, -20, "#7ad8ff"), (160, -50, 50, "#fff"), (0, -215, 10, "#ffe06a"), (90, -190, 60, "#fff"), (-90, -195, -30, "#7ad8ff")))


def icon(sheet, boss):
    parts = [shapes for name, (shapes, _) in boss.shapes.items() if "_" not in name or name in ("Eyes_Open", "Mouth_Grin")]
    sheet.part("Whisk", -210, -220, 420, 400, "".join(parts), 'data-scale="0.6"')


def main():
    sheet = Sheet("Bosses", DEFS)
    icons = Sheet("Icons/Boss", DEFS)
    icons.unit = None
    icon(icons, whisk(sheet))
    cube = path("M-22 -12L0 -24L22 -12V12L0 24L-22 12Z", "url(#sugar)", f'stroke="#7a94cc" stroke-width="6" {LINE}') + stroke("M-20 -11L0 0L20 -11M0 0V22", "#9ab2e0", 4.5)
    sheet.part("Sugar", -30, -30, 60, 60, cube)
    Sheet("MapBgItems", DEFS).part("Snow_Cornet", -250, -274, 500, 710, cornet(), 'data-own="1"', at=(0, 200))
    sheet.show()


if __name__ == "__main__":
    main()
