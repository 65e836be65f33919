#!/usr/bin/env python3
"""Draws Chris Moose and his baubles: python3 assets/Art/make_boss_moose.py

The moose has the parts that all bosses have (see make_world_bosses.py), and a muzzle that hangs over his mouth. The baubles on his antlers
swing, each about its hook.
"""
from make_world_bosses import *

LINE, HORN, GOLD_LINE, WIRE = "#43180f", "#6e3a12", "#7a3408", "#0f5a3c"

DEFS = DEFS | {
    "hide": rad(-40, -60, 250, "0 #e8a468, .35 #b8683a, .7 #8a4426, 1 #552216"), "chest": rad(-14, 80, 84, "0 #fff0d4, .6 #f2cf9c, 1 #cc9058"),
    "muzzle": rad(-26, 4, 120, "0 #fff2da, .45 #f0c894, .8 #d69a62, 1 #a8663a"), "horn": lin(60, -200, 110, -60, "0 #fffae2, .4 #f8dc9c, .8 #dca458, 1 #b0743a"),
    "hoof": box_lin(0, 0, 0, 1, "0 #a08088, .5 #6e4e58, 1 #432c38"),
    "band": lin(-70, 90, 70, 120, "0 #ff8a7c, .4 #e8303c, 1 #9c0c28"), "bell": rad(-7, 112, 34, "0 #fffbd0, .4 #ffd23a, .8 #ee8e14, 1 #a8500a"),
    "star": box_lin(.2, 0, .8, 1, "0 #fffbd0, .45 #ffd93a, 1 #f0900f"), "cap": box_lin(0, 0, 1, 0, "0 #fff6b0, .5 #ffcb2e, 1 #d87c10"),
    "red": rad(-9, 20, 44, "0 #ffb0a0, .35 #f5343c, .8 #b80c30, 1 #74041e"), "blue": rad(-9, 20, 44, "0 #c4f4ff, .35 #38b0f4, .8 #1460c4, 1 #0a2a78"),
    "gold2": rad(-9, 20, 44, "0 #fffad0, .35 #ffd02e, .8 #ec8c12, 1 #a04c08"), "violet": rad(-9, 20, 44, "0 #f4c8ff, .35 #b04cec, .8 #6a18b4, 1 #360660"),
}
BAUBLES = {"Red": ("red", "#66041c"), "Blue": ("blue", "#062a78"), "Gold": ("gold2", GOLD_LINE), "Violet": ("violet", "#28044e")}


def bauble(kind, r=25):
    """It hangs from 0, 0."""
    fill, line = BAUBLES[kind]
    y = 14 + r
    return stroke("M0 -2V8", GOLD_LINE, 6) + circle(0, y, r, line) + circle(0, y, r - 5.5, f"url(#{fill})") \
        + stroke(f"M{-r + 7} {y + 3}Q0 {y + 12} {r - 7} {y + 3}", "#fff", 4.5, 'stroke-opacity=".75"') + ellipse(-8, y - 9, 6, 4.5, "#fff", 'fill-opacity=".95"') \
        + edged("M-9 6H9V17H-9Z", "url(#cap)", GOLD_LINE, 4.5)


def bulb(x, y, colour, glow):
    return circle(x, y, 15, glow, 'fill-opacity=".45"') + circle(x, y, 9.5, WIRE) + circle(x, y, 6.8, colour) + circle(x - 2, y - 2.5, 2.2, "#fff")


ANTLER = "M22 -84C44 -72 88 -66 122 -74C148 -80 176 -92 190 -116C194 -126 184 -130 174 -126L166 -122C180 -134 196 -152 198 -170C198 -180 186 -180 178 -174L156 -152C164 -168 168 -186 162 -202" \
    "C158 -210 146 -208 142 -200L126 -164C126 -180 122 -196 112 -204C104 -208 96 -202 96 -194L94 -158C84 -160 78 -168 72 -176C64 -182 56 -176 58 -166C60 -150 66 -138 62 -124C54 -112 40 -108 28 -110Z"
LIGHTS = ((70, -98), (104, -118), (140, -112))


def moose(sheet):
    """He stood still for a moment, and somebody took him for a Christmas tree."""
    boss = Boss(sheet, "Moose", LINE, "#a05a32")
    antlers = "".join(f'<g transform="scale({s} 1)">' + edged(ANTLER, "url(#horn)", HORN, 7.5)
                      + stroke("M60 -92C84 -92 112 -96 134 -108M104 -190V-160M150 -192L136 -158M184 -166L160 -142", HORN, 5, 'stroke-opacity=".28"')
                      + stroke("M46 -84C60 -116 84 -76 104 -118C116 -140 130 -88 166 -124", WIRE, 5)
                      + "".join(bulb(x, y, *c) for (x, y), c in zip(LIGHTS, (("#ff5a4a", "#ff8a6a"), ("#5ff2ff", "#8af6ff"), ("#ffe04a", "#fff08a")))) + "</g>" for s in (-1, 1))
    tree_star = f'<g transform="rotate(-14 0 -120)">{star(0, -146, 38, "url(#star)", GOLD_LINE, 7)}{stroke("M-13 -150L-4 -166", "#fff", 5)}</g>'
    boss.part("Antlers", (-208, -216, 208, -58), antlers, (0, -88))
    boss.part("Star", (-58, -196, 46, -84), tree_star, (0, -100))
    feet = "".join(edged(f"M{s * 22} 132H{s * 84}L{s * 94} 160Q{s * 94} 168 {s * 86} 168H{s * 24}Q{s * 16} 168 {s * 16} 160Z", "url(#hoof)", "#21121c", 7) + stroke(f"M{s * 56} 146V166", "#21121c", 6) for s in (-1, 1))
    outline = "M0 -106C44 -106 72 -86 76 -50C80 -16 88 4 102 38C122 92 98 148 0 148C-98 148 -122 92 -102 38C-88 4 -80 -16 -76 -50C-72 -86 -44 -106 0 -106Z"
    mane = "M-58 96C-40 108 40 108 58 96C62 112 50 122 46 118C44 134 30 138 24 130C18 146 -14 146 -18 130C-26 140 -42 134 -44 118C-52 122 -62 112 -58 96Z"
    body = feet + edged(outline, "url(#hide)", LINE, 8) + stroke("M-64 -54C-60 -76 -44 -90 -22 -94", "#fff", 7, 'stroke-opacity=".55"') \
        + "".join(stroke(d, LINE, 5.5, 'stroke-opacity=".35"') for d in ("M-98 100q10 12 22 2", "M98 100q-10 12 -22 2", "M-84 122q10 10 20 0", "M84 122q-10 10 -20 0")) \
        + edged(mane, "url(#chest)", LINE, 5)
    band = edged("M-86 70C-50 96 50 96 86 70C92 80 92 88 88 94C50 116 -50 116 -88 94C-92 88 -92 80 -86 70Z", "url(#band)", "#66041c", 6)
    ring = circle(0, 118, 23, GOLD_LINE) + circle(0, 118, 17, "url(#bell)") + stroke("M-14 114Q0 120 14 114", GOLD_LINE, 4) + circle(0, 126, 4.5, GOLD_LINE) + ellipse(-6, 108, 5, 3.5, "#fff", 'fill-opacity=".9"')
    boss.part("Body", (-124, -118, 124, 176), body + band + ring, FEET)
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-84, -84, 84, 0), eyes(kind, LINE, 35, -44, .84, boss.brow), (0, -44))
    # Free of all that: wide open, then in bliss. Nothing is left of his frown.
    wide = "".join(f'<g transform="translate({s * 35} -44)">{ellipse(0, 0, 27, 30, LINE)}{ellipse(0, 0, 21.5, 24.5, "url(#eye)")}{ellipse(0, -6, 11, 13, "url(#iris)")}{circle(-4, -12, 4.5, "#fff")}</g>' for s in (-1, 1))
    bliss = "".join(stroke(f"M{s * 35 - 21} -36Q{s * 35} -66 {s * 35 + 21} -36", LINE, 9) + ellipse(s * 58, -22, 12, 7, "#ff7a6a", 'fill-opacity=".5"') for s in (-1, 1))
    boss.part("Eyes_Free", (-84, -84, 84, 0), wide, (0, -44))
    boss.part("Eyes_Happy", (-84, -84, 84, 0), bliss, (0, -44))
    lips = {"Grin": edged("M-40 58C-34 88 34 88 40 58Z", "url(#muzzle)", LINE, 7) + stroke("M-14 78Q0 72 14 78", LINE, 5, 'stroke-opacity=".5"'),
            "Open": edged("M-48 52C-50 96 -30 116 0 116C30 116 50 96 48 52Z", "url(#mouth)", LINE, 7) + path("M-28 96Q0 70 28 96Q16 111 0 111Q-16 111 -28 96Z", "#ff7a8c") + edged("M-44 86C-40 112 -24 122 0 122C24 122 40 112 44 86C34 104 18 109 0 109C-18 109 -34 104 -44 86Z", "url(#muzzle)", LINE, 5.5),
            "Hurt": edged("M-30 58C-34 80 -18 92 -8 82C2 72 14 94 26 80Q34 68 30 58Z", "url(#mouth)", LINE, 6.5)}
    for kind, shape in lips.items():
        boss.part("Mouth_" + kind, (-60, 44, 60, 130), shape, (0, 60))
    nose = edged("M0 -16C30 -22 62 -10 76 12C92 38 78 68 48 70C28 72 14 66 0 58C-14 66 -28 72 -48 70C-78 68 -92 38 -76 12C-62 -10 -30 -22 0 -16Z", "url(#muzzle)", LINE, 7.5) \
        + "".join(f'<g transform="rotate({s * 24} {s * 36} 16)">{ellipse(s * 36, 16, 12, 16, LINE)}{ellipse(s * 36 - 2, 20, 6, 8, "#7a3a28")}</g>' for s in (-1, 1)) \
        + stroke("M0 34V56", LINE, 6, 'stroke-opacity=".7"') + stroke("M-68 22C-64 6 -50 -6 -34 -9", "#fff", 7, 'stroke-opacity=".85"')
    boss.part("Muzzle", (-96, -30, 96, 80), nose, (0, 0))
    arm = edged("M-20 -44C6 -58 34 -42 40 -12C46 12 46 34 40 50H-30C-38 26 -42 -30 -20 -44Z", "url(#hide)", LINE) + edged("M-34 44H44L50 72Q50 82 40 82H-30Q-40 82 -40 72Z", "url(#hoof)", "#21121c", 7) \
        + stroke("M6 58V80", "#21121c", 6) + stroke("M-18 -16Q-14 -32 4 -36", "#fff", 6.5, 'stroke-opacity=".55"') + stroke("M-30 52H10", "#fff", 4.5, 'stroke-opacity=".3"')
    boss.part("Arm", (-52, -62, 62, 94), arm, (0, -30))
    for kind in BAUBLES:
        boss.part("Bauble_" + kind, (-32, -8, 32, 72), bauble(kind), (0, 0))
    return boss


# Where they hang: at these points of the figure.
HANGING = (("Red", -166, -98), ("Gold", -116, -74), ("Violet", 116, -74), ("Blue", 166, -98))


def icon(boss, sheet):
    part = lambda name: boss.shapes[name][0]
    put = lambda name, x, y, s=1: f'<g transform="translate({x} {y}) scale({s} 1)">{part(name)}</g>'
    arms = "".join(f'<g transform="translate({s * 100} 38) scale({s * .86:g} .86) translate(0 30)">{part("Arm")}</g>' for s in (-1, 1))
    whole = part("Star") + "".join(put("Bauble_" + kind, x, y) for kind, x, y in HANGING) + part("Antlers") \
        + "".join(part(name) for name in ("Body", "Mouth_Grin", "Muzzle", "Eyes_Open"))
    sheet.part("Moose", -212, -218, 424, 404, whole + arms, 'data-scale="0.6"')


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    icon(moose(sheet), icons)
    sheet.part("Bauble", -46, -56, 92, 102, f'<g transform="translate(0 -46) scale(1.3)">{bauble("Red")}</g>', at=(0, 0))
    sheet.show()


if __name__ == "__main__":
    main()
