#!/usr/bin/env python3
"""Draws Earl Grab, the hermit crab in a teapot: python3 assets/Art/make_boss_earl.py

Earl's eyes stand on stalks, which turn about the top of his head. When he ducks, everything above the pot disappears in it.
"""
from make_world_bosses import *

SHELL_LINE, POT_LINE, GOLD_LINE = "#5a0a1c", "#16245c", "#7a3e08"
NECK = (0, 62)

DEFS |= {
    "shell": rad(-36, -70, 190, "0 #ffb08a, .3 #ff6a48, .68 #e2283a, 1 #8a0c30"), "belly": rad(-10, 20, 90, "0 #fff0d0, .6 #ffd2a0, 1 #f0946a"),
    "claw": rad(-16, -34, 120, "0 #ffb896, .3 #ff6e4a, .7 #e42a3a, 1 #8e0c30"), "claw2": rad(6, -40, 90, "0 #ffc4a0, .4 #ff7a52, 1 #c01c34"),
    "porcelain": rad(-44, 66, 190, "0 #ffffff, .5 #f8fbff, .78 #cfdcf6, 1 #8ea2d8"), "cobalt": lin(0, 60, 0, 160, "0 #4a86f4, .5 #2450c8, 1 #162c8a"),
    "cap": rad(-20, -140, 90, "0 #ffffff, .5 #f4f8ff, .8 #c4d4f4, 1 #8094d0"), "rim": box_lin(0, 0, 0, 1, "0 #fff6b0, .45 #ffd23a, 1 #e8860e"),
    "knob": box_rad(.35, .3, .8, "0 #fffbd0, .4 #ffd23a, 1 #d8780c"), "bow": box_lin(0, 0, 0, 1, "0 #6aa0ff, .5 #2a54d0, 1 #162c8a"),
    "lidded": box_rad(.38, .3, .8, "0 #ff9a78, .5 #f2553f, 1 #c01c34"), "dark": lin(0, 20, 0, 70, "0 #16102e, 1 #3a2a5c"), "glass": rad(-10, -12, 60, "0 #ffffff .55, .6 #d0f0ff .12, 1 #a0d8ff .3"),
}


def flower(x, y, r):
    """Painted on his porcelain."""
    petals = "".join(ellipse(0, -r * .62, r * .34, r * .46, "url(#cobalt)", f'transform="translate({x} {y}) rotate({a})"') for a in range(0, 360, 60))
    return petals + circle(x, y, r * .32, "#ffd23a", f'stroke="{POT_LINE}" stroke-width="3"')


def stalked(kind, line):
    """Eyes that see over everybody. He reads the enemy through a monocle, as long as it stays on."""
    apart, y = {"Hurt": (74, -84), "Dizzy": (80, -98)}.get(kind, (70, -104))
    out = "".join(path(f"M{s * 44} -46Q{s * 64} -60 {s * apart} {y + 16}", "none", f'stroke="{line}" stroke-width="34"') + stroke(f"M{s * 41} -43Q{s * 64} -60 {s * apart} {y + 16}", "#f04c3c", 20) for s in (-1, 1))
    if kind in ("Closed", "Hurt"):
        out += "".join(ellipse(s * apart, y, 30, 32, line) + ellipse(s * apart, y, 23.5, 25.5, "url(#lidded)") for s in (-1, 1))
    out += eyes(kind, line, apart, y, .98 if kind != "Hurt" else .8, "#f2553f")
    if kind in ("Hurt", "Dizzy"):  # it has fallen off
        return out + stroke(f"M{apart + 22} {y + 26}Q108 -40 100 -22", GOLD_LINE, 6) + circle(98, 2, 24, "url(#glass)", f'stroke="{GOLD_LINE}" stroke-width="13"') + circle(98, 2, 24, "none", 'stroke="#ffd23a" stroke-width="6"')
    ring = f'<g transform="translate({apart} {y + (6 if kind == "Closed" else 0)})">' + circle(0, 0, 39, "none", f'stroke="{GOLD_LINE}" stroke-width="14"') + circle(0, 0, 39, "none", 'stroke="#ffd23a" stroke-width="7"') + stroke("M-28 -27Q-18 -37 -4 -39", "#fff8c8", 4) + stroke("M8 22Q18 16 22 6", "#fff", 6, 'stroke-opacity=".8"') + "</g>"
    return out + stroke(f"M{apart + 28} {y + 30}Q122 -44 96 -6", GOLD_LINE, 9) + stroke(f"M{apart + 28} {y + 30}Q122 -44 96 -6", "#ffd23a", 4, 'stroke-dasharray="5 6"') + ring


def lips(kind, line):
    """He never laughs: he smirks."""
    if kind == "Grin":
        return stroke("M-40 -8Q-14 20 22 6Q40 -2 46 -16", line, 9) + stroke("M38 -22Q48 -20 54 -10", line, 7) + edged("M-22 7L-13 -11L-4 10Z", "url(#tooth)", line, 4.5)
    if kind == "Open":
        return edged("M-40 -18Q0 -30 40 -18Q42 32 0 32Q-42 32 -40 -18Z", "url(#mouth)", line) + path("M-22 20Q0 -2 22 20Q12 28 0 28Q-12 28 -22 20Z", "#ff7a8c") + "".join(edged(f"M{x - 9} -21H{x + 9}L{x} -1Z", "url(#tooth)", line, 4) for x in (-21, 21))
    return edged("M-27 14Q-14 -14 0 -2Q14 -14 27 14Q0 4 -27 14Z", "url(#mouth)", line)


def pincer(shut, line):
    """A claw on its arm, which comes over the rim. The upper jaw is the larger one."""
    arm = stroke("M-30 52Q-12 44 0 22", line, 44) + stroke("M-30 52Q-12 44 0 22", "#d8283a", 29) + stroke("M-32 44Q-18 40 -8 26", "#ff9a7a", 6, 'stroke-opacity=".8"')
    turn = 20 if shut else 0
    small = edged("M14 8C34 6 62 -8 70 -42C72 -56 66 -62 58 -54C48 -42 36 -34 20 -28Z", "url(#claw2)", line, 7.5)
    large = edged("M22 -4C10 22 -26 24 -40 2C-54 -24 -42 -64 -10 -84C8 -94 34 -96 46 -84C52 -76 46 -70 38 -70C18 -68 8 -52 14 -32C18 -20 26 -14 22 -4Z", "url(#claw)", line, 7.5)
    large += stroke("M-32 -18C-34 -44 -20 -64 0 -74", "#fff", 8, 'stroke-opacity=".75"')
    return arm + f'<g transform="rotate({-turn} 16 -2)">{small}</g>' + f'<g transform="rotate({turn} -4 0)">{large}</g>'


def teapot():
    """His house, with everything an earl needs."""
    line = POT_LINE
    handle = "M86 66C152 44 178 84 156 116C142 138 112 146 84 140"
    spout = "M-76 132C-130 136 -126 88 -148 62"
    out = stroke(handle, line, 35) + stroke(handle, "#eef3ff", 20) + stroke("M100 64C140 54 156 76 150 96", "#ffffff", 6)
    out += stroke(spout, line, 47) + stroke(spout, "#f3f7ff", 31) + stroke("M-90 124C-118 122 -116 94 -132 68", "#c6d4f2", 7, 'stroke-opacity=".9"')
    out += f'<g transform="translate(-150 58) rotate(-36)">{edged("M-25 -9H25Q33 -9 33 0Q33 9 25 9H-25Q-33 9 -33 0Q-33 -9 -25 -9Z", "url(#rim)", GOLD_LINE, 6.5)}{stroke("M-20 -2H4", "#fff", 4.5)}</g>'
    out += edged("M-54 152H54Q64 168 50 170H-50Q-64 168 -54 152Z", "url(#rim)", GOLD_LINE, 6)
    out += edged("M-78 50H78C112 66 118 104 100 132C84 156 44 160 0 160C-44 160 -84 156 -100 132C-118 104 -112 66 -78 50Z", "url(#porcelain)", line, 8)
    wave = "M-101 78" + "".join(f"q12.6 {14 if i % 2 else -14} 25.2 0" for i in range(8))
    out += stroke(wave, "url(#cobalt)", 8) + flower(0, 116, 25) + flower(-52, 118, 16) + flower(52, 118, 16) + stroke("M-27 132Q-36 140 -46 140M27 132Q36 140 46 140", "#2450c8", 5)
    out += edged("M-88 40H88Q98 42 97 50L95 58Q93 64 86 64H-86Q-93 64 -95 58L-97 50Q-98 42 -88 40Z", "url(#rim)", GOLD_LINE, 6.5) + stroke("M-80 48H-14", "#fff", 5, 'stroke-opacity=".85"')
    return out + stroke("M-92 84C-100 102 -96 118 -86 130", "#fff", 8)


def earl(sheet):
    line = SHELL_LINE
    boss = Boss(sheet, "Earl", line, "#f2553f")
    legs = ("M{}44 140Q{}86 112 {}112 170", "M{}40 146Q{}64 126 {}84 174")
    legs = [d.format(*[s] * 3) for d in legs for s in ("-", "")]
    boss.part("Legs", (-132, 106, 132, 190), "".join(stroke(d, line, 25) + stroke(d, "#e8383c", 12) for d in legs), (0, 150))
    boss.part("Back", (-96, 22, 96, 78), edged("M-84 34Q0 18 84 34L80 70H-80Z", "url(#dark)", POT_LINE, 7), (0, 62))
    outline = "M0 -74C34 -76 66 -64 80 -38C96 -30 98 -14 90 -4C98 8 94 22 84 28C76 54 46 82 0 82C-46 82 -76 54 -84 28C-94 22 -98 8 -90 -4C-98 -14 -96 -30 -80 -38C-66 -64 -34 -76 0 -74Z"
    body = edged(outline, "url(#shell)", line, 8) + stroke("M-68 -30C-60 -50 -42 -60 -22 -63", "#fff", 8, 'stroke-opacity=".7"') + "".join(ellipse(s * 66, 2, 14, 10, "#ffb06a", 'fill-opacity=".75"') for s in (-1, 1)) \
        + "".join(ellipse(x, y, r, r * .8, "#a01030", 'fill-opacity=".45"') for x, y, r in ((-22, -50, 5), (34, -54, 6), (8, -42, 4), (58, -34, 5), (-50, -28, 4)))
    collar = edged("M-50 34L0 50L50 34L42 64H-42Z", "#ffffff", line, 6) + edged("M0 44C-14 26 -34 24 -40 32V60C-34 68 -14 64 0 48C14 64 34 68 40 60V32C34 24 14 26 0 44Z", "url(#bow)", POT_LINE, 6) + edged("M-9 36H9V56H-9Z", "url(#bow)", POT_LINE, 5)
    boss.part("Body", (-106, -84, 106, 92), body + f'<g transform="translate(0 -16)">{collar}</g>', NECK)
    for kind in ("Grin", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-62, -36, 66, 42), lips(kind, line), (0, 0))
    lid = edged("M-58 -72C-54 -116 -30 -132 0 -132C30 -132 54 -116 58 -72Q0 -56 -58 -72Z", "url(#cap)", POT_LINE, 8) + flower(0, -98, 19) + stroke("M-42 -86C-38 -106 -28 -116 -14 -120", "#fff", 7) \
        + edged("M-66 -80Q0 -62 66 -80Q76 -74 70 -64Q0 -44 -70 -64Q-76 -74 -66 -80Z", "url(#rim)", GOLD_LINE, 6.5) + stroke("M-58 -71Q-36 -63 -12 -62", "#fff", 4.5, 'stroke-opacity=".85"') + circle(0, -148, 22, GOLD_LINE) + circle(0, -148, 16, "url(#knob)") + ellipse(-5, -154, 5, 4, "#fff")
    boss.part("Lid", (-84, -176, 84, -44), lid, (0, -66))
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-124, -158, 130, 38), stalked(kind, line), (0, -50))
    boss.part("Pot", (-188, 24, 182, 180), teapot(), FEET)
    boss.part("Arm", (-60, -108, 88, 84), pincer(False, line), (-24, 44))
    boss.part("Arm_Shut", (-60, -108, 88, 84), pincer(True, line), (-24, 44))
    return boss


def jaw(sheet):
    """Half of what snaps at the balls; its mirror image comes from the other side."""
    line = SHELL_LINE
    shape = edged("M-30 -84C24 -88 66 -52 66 0C66 50 28 84 -24 86C-34 84 -34 74 -26 70L-12 52L2 54L4 36L20 32L12 14L24 0L12 -14L20 -32L4 -36L2 -54L-14 -54L-30 -68C-38 -74 -38 -82 -30 -84Z", "url(#claw)", line, 9)
    sheet.part("Pincer", -44, -94, 120, 190, shape + stroke("M6 -72C36 -62 52 -36 52 -8", "#fff", 9, 'stroke-opacity=".75"'), at=(14, 0))


def main():
    sheet, icons = Sheet("Bosses", DEFS), Sheet("Icons/Boss", DEFS)
    icons.unit = None
    earl(sheet).icon(icons, 104, 52)
    jaw(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
