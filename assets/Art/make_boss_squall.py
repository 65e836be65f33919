#!/usr/bin/env python3
"""Draws Squall, the boss made of storm: python3 assets/Art/make_boss_squall.py

Squall has a beak in place of a mouth. The part "Cheeks" swells when he draws breath.
"""
from make_world_bosses import *

LINE_OF_STORM, GOLD_LINE = "#1a2158", "#8a3a06"
MORE = {
    "storm": rad(-54, -70, 262, "0 #d6deff, .28 #94a2e6, .62 #5360b0, 1 #262a6a"), "belly": rad(-20, 70, 90, "0 #ffffff, .55 #ecf0ff, 1 #aab6e8"),
    "wing": lin(-20, -50, 60, 60, "0 #a6b4f4, .45 #5c6abc, 1 #2a2f74"), "plume": lin(0, -90, 20, 10, "0 #b4c2ff, .5 #6f80d4, 1 #39428e"),
    "bolt": lin(0, -108, 0, 6, "0 #fffbc0, .45 #ffe03a, 1 #f79a12"), "beak": lin(-20, -4, 16, 66, "0 #fff08a, .4 #ffb928, 1 #e8650c"),
    "under": lin(0, 30, 0, 80, "0 #f79a1c, 1 #c84c0a"), "cheek": box_rad(.36, .3, .75, "0 #ffd0dc, .5 #ff8fac, 1 #d8537e"), "brow": lin(0, -14, 0, 14, "0 #ffffff, .5 #f4f6ff, 1 #b4c0ee"),
}


def cloud(cx, cy, rx, ry, bumps, seed=1, round=.56):
    """The outline of a cloud."""
    by = random.Random(seed)
    turns = [2 * math.pi * (i + by.uniform(-.16, .16)) / bumps - math.pi / 2 for i in range(bumps)]
    points = [(cx + rx * math.cos(a), cy + ry * math.sin(a)) for a in turns]
    d = f"M{points[0][0]:.1f} {points[0][1]:.1f}"
    for a, b in zip(points, points[1:] + points[:1]):
        r = math.dist(a, b) * round
        d += f"A{r:.1f} {r:.1f} 0 0 1 {b[0]:.1f} {b[1]:.1f}"
    return d + "Z"


def beak(kind, line=GOLD_LINE):
    upper = "M-50 22C-40 -4 -20 -16 0 -16C20 -16 40 -4 50 22C36 34 22 30 14 34C10 44 6 52 0 58C-6 52 -10 44 -14 34C-22 30 -36 34 -50 22Z"
    shine = stroke("M-30 10Q-20 -3 -4 -6", "#fff", 6, 'stroke-opacity=".85"') + "".join(ellipse(s * 11, 8, 3.5, 5, line, f'transform="rotate({s * 18} {s * 11} 8)"') for s in (-1, 1))
    if kind in ("Grin", "Cheeks"):
        low = edged("M-34 28Q0 44 34 28Q28 60 0 62Q-28 60 -34 28Z", "url(#under)", line, 6)
        puffed = "".join(edged(f"M{s * 38} 26C{s * 40} -6 {s * 92} -10 {s * 98} 26C{s * 100} 62 {s * 48} 66 {s * 38} 26Z", "url(#cheek)", "#7a1c48", 6) + ellipse(s * 70 - 10, 10, 9, 6, "#fff", 'fill-opacity=".8"') for s in (-1, 1))
        return (puffed if kind == "Cheeks" else "") + low + edged(upper, "url(#beak)", line) + shine
    if kind == "Open":
        low = edged("M-40 26C-40 74 -22 98 0 98C22 98 40 74 40 26Z", "url(#under)", line) + path("M-29 28C-28 66 -14 84 0 84C14 84 28 66 29 28Z", "url(#mouth)") + path("M-18 66Q0 44 18 66Q10 82 0 82Q-10 82 -18 66Z", "#ff7a8c")
        return low + edged(upper, "url(#beak)", line) + shine
    return edged("M-30 30Q4 40 38 24Q36 62 8 66Q-22 62 -30 30Z", "url(#under)", line, 6) + f'<g transform="rotate(-9 0 10)">{edged(upper, "url(#beak)", line)}{shine}</g>'


def brows(kind):
    """Two little clouds over his eyes."""
    raised, fall = {"Open": (-3, 21), "Angry": (4, 30), "Closed": (2, 20), "Hurt": (-8, -16), "Dizzy": (-14, 8)}[kind]
    return "".join(f'<g transform="translate({s * 46} {-56 + raised}) rotate({s * -fall}) scale({s} 1)">{edged(cloud(0, 0, 37, 8, 6, 4, .6), "url(#brow)", LINE_OF_STORM, 6)}</g>' for s in (-1, 1))


def squall(sheet):
    """A bird with a thundercloud for plumage, and always in a huff. His crest stands in a wind of its own."""
    line = LINE_OF_STORM
    boss = Boss(sheet, "Squall", line, "#5a74d2")
    toe = "M-12 0C-14 -16 14 -16 12 0L8 20Q0 30 -8 20Z"
    feet = "".join(stroke(f"M{s * 44} 126V150", GOLD_LINE, 26) + stroke(f"M{s * 44} 126V150", "#f79a1c", 13)
                   + "".join(f'<g transform="translate({s * 44 + x} 148) rotate({a})">{edged(toe, "url(#under)", GOLD_LINE, 6)}</g>' for x, a in ((-20, 38), (20, -38), (0, 0))) for s in (-1, 1))
    body = feet + edged(cloud(0, 12, 116, 112, 10, 7, .58), "url(#storm)", line, 8) \
        + edged(cloud(0, 92, 56, 30, 8, 3), "url(#belly)", line, 5.5) \
        + stroke("M-97 -22C-98 -44 -84 -58 -66 -61", "#fff", 8, 'stroke-opacity=".7"') + "".join(stroke(d, "#2c3684", 6, 'stroke-opacity=".55"') for d in ("M-100 62q12 14 26 4", "M100 62q-12 14 -26 4"))
    boss.part("Body", (-160, -146, 160, 180), body, FEET)
    for kind in ("Open", "Closed", "Angry", "Hurt", "Dizzy"):
        boss.part("Eyes_" + kind, (-104, -108, 104, 10), eyes(kind, line, 44, -32, 1.04, boss.brow) + brows(kind), (0, -32))
    for kind in ("Grin", "Cheeks", "Open", "Hurt"):
        boss.part("Mouth_" + kind, (-110, -20, 110, 114), f'<g transform="translate(0 6)">{beak(kind)}</g>', (0, 16))
    plume = edged("M-14 6C-22 -30 -4 -74 52 -92C46 -74 50 -66 40 -52C38 -26 24 -2 16 8Z", "url(#plume)", line, 6.5) + stroke("M4 -8C4 -34 16 -56 32 -70", "#fff", 4.5, 'stroke-opacity=".6"')
    bolt = edged("M-18 6L-6 -36L-28 -36L30 -108L16 -60L40 -60L14 6Z", "url(#bolt)", GOLD_LINE, 6.5) + stroke("M-12 -44L12 -74", "#fff", 5, 'stroke-opacity=".9"')
    crest = "".join(f'<g transform="translate({x} {y}) rotate({a}) scale({k})">{shape}</g>' for x, y, a, k, shape in ((28, -100, 38, .8, plume), (-30, -104, -12, .9, plume), (4, -106, 10, .96, bolt))) \
        + edged(cloud(0, -98, 44, 14, 6, 2), "url(#storm)", line, 6.5)
    boss.part("Crest", (-90, -216, 140, -62), crest, (0, -98))
    wing = edged("M-20 -16C-14 -48 24 -62 56 -52C82 -46 100 -30 102 -8C103 8 94 16 82 12C86 30 74 40 60 34C60 52 44 60 32 50C24 62 4 60 -6 48C-22 36 -28 8 -20 -16Z", "url(#wing)", line) \
        + stroke("M82 12C74 10 68 4 64 -4M60 34C52 30 44 22 42 12M32 50C24 44 18 36 16 26", line, 5.5) + stroke("M-2 -30C10 -42 30 -46 48 -42", "#fff", 7, 'stroke-opacity=".7"')
    boss.part("Arm", (-34, -70, 118, 74), wing, (-4, -6))
    return boss


def wind(sheet):
    """What he blows over the field, toward +x."""
    curl = "M-116 14C-70 -4 -20 22 44 14C92 8 104 -34 70 -42C44 -46 36 -14 60 -12M-60 34C-30 28 0 38 24 34"
    sheet.part("Gust", -128, -56, 256, 112, stroke(curl, "#5c6abc", 17, 'stroke-opacity=".45"') + stroke(curl, "#fff", 10))
    leaf = edged("M-34 22C-40 -12 -6 -34 36 -28C34 10 4 36 -34 22Z", "url(#leafA)", "#0b3c34", 6) + stroke("M-42 32C-22 14 -4 0 16 -14", "#0b3c34", 5, 'stroke-opacity=".7"')
    sheet.part("Leaf", -50, -42, 96, 84, leaf)


def main():
    defs = DEFS | MORE
    sheet, icons = Sheet("Bosses", defs), Sheet("Icons/Boss", defs)
    icons.unit = None
    squall(sheet).icon(icons, 100, 22)
    wind(sheet)
    sheet.show()


if __name__ == "__main__":
    main()
