#!/usr/bin/env python3
"""Draws Clank's works: python3 assets/Art/make_world_machine.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, way
from make_world_joker import closed, ring, shade
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
INK, BRASS = "#0e1e34", "#5c2c08"
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
    "lamp": box_rad(.5, .5, .5, "0 #ffe8a0 .8, .35 #ffb84a .36, 1 #ff8a2a 0"), "halo": box_rad(.5, .5, .5, "0 #fff4c8 .6, .4 #ffd070 .22, 1 #ffb040 0"),
    "brass": lin(-70, -80, 70, 80, "0 #fff2b0, .4 #f4b840, 1 #9c5410"), "dull": lin(-170, -190, 170, 190, "0 #e8c078, .45 #b87c34, 1 #5c3414"), "steel": lin(-60, -70, 60, 80, "0 #dcecf8, .45 #7c9cb8, 1 #2c4866"),
    "slate": lin(-170, -190, 170, 190, "0 #7c9cbc, .45 #44648a, 1 #1c3452"), "copper": box_lin(0, 0, 1, 0, "0 #ffc8a0, .4 #d8703c, 1 #7c2c14"), "bar": lin(0, -14, 0, 14, "0 #fff2b0, .4 #f0b03c, 1 #8c480c"), "post": lin(-9, 0, 9, 0, "0 #fff2b0, .45 #e8a838, 1 #84440c"),
    "tube": lin(0, -16, 0, 16, "0 #ffd0a8, .45 #d8703c, 1 #7c2c14"), "red": lin(-30, -30, 30, 30, "0 #ff9a8a, .45 #ec3c44, 1 #98102c"), "coals": box_lin(0, 0, 0, 1, "0 #fff090, .4 #ffb02c, 1 #f0481a"), "dial": rad(-8, -10, 46, "0 #ffffff, .7 #fff8e4, 1 #e0c898"), "puff": rad(-8, -10, 40, "0 #ffffff .95, .6 #e4f0fa .8, 1 #b4cce0 .5")}


def gear(r, teeth=12, fill="brass", line=BRASS, arms=5, edge=7):
    """A wheel with teeth; between its arms one sees through."""
    def at(q, a):
        return f"{q * math.cos(a):.1f} {q * math.sin(a):.1f}"
    step, d = 2 * math.pi / teeth, ""
    deep = step * r * .36
    for i in range(teeth):
        a = i * step
        d += ("L" if i else "M") + "L".join((at(r - deep, a - step * .32), at(r, a - step * .19), at(r, a + step * .19), at(r - deep, a + step * .32)))
    holes, wide = "", 2 * math.pi / arms
    for i in range(arms):
        a, b = i * wide + .3, (i + 1) * wide - .3
        hi, lo = r * .66, r * .33
        holes += f"M{at(hi, a)}A{hi:.1f} {hi:.1f} 0 0 1 {at(hi, b)}L{at(lo, b - .12)}A{lo:.1f} {lo:.1f} 0 0 0 {at(lo, a + .12)}Z"
    return path(d + "Z" + holes, f"url(#{fill})", f'fill-rule="evenodd" stroke="{line}" stroke-width="{edge}" {LINE}') + circle(0, 0, r * .17, line) + circle(-r * .03, -r * .03, r * .08, "#fff", 'fill-opacity=".55"') \
        + path(f"M{at(r * .75, 3.5)}A{r * .75:.1f} {r * .75:.1f} 0 0 1 {at(r * .75, 4.5)}", "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="{max(4, r * .05):.0f}" {LINE}')


def gears():
    """Spare ones."""
    return shade(66, 15, 52) + f'<g transform="translate(34 10) scale(1 .94) rotate(12)">{gear(48, 10, "steel", INK, 4, 6)}</g><g transform="translate(-24 -8) rotate(5)">{gear(58, 11, edge=6)}</g>'


def rivets(*places, r=5, line=BRASS, shine="#fff2b0"):
    return "".join(circle(x, y, r, line) + circle(x - 1, y - 1, r * .55, shine) for x, y in places)


def furnace():
    """Hungry, and never cold."""
    edge = f'stroke="{INK}" stroke-width="6" {LINE}'
    return ellipse(0, 20, 120, 100, "url(#lamp)") + shade(62, 15, 66) + path("M-16 -60V-112H16V-60Z", "url(#steel)", edge) + path("M-24 -118H24V-100H-24Z", "url(#brass)", f'stroke="{BRASS}" stroke-width="5" {LINE}') \
        + path("M-58 62C-66 -20 -48 -68 0 -68S66 -20 58 62Q0 78 -58 62Z", "url(#steel)", edge) + path("M-61 36Q0 52 61 36L59 58Q0 74 -59 58Z", "url(#brass)", f'stroke="{BRASS}" stroke-width="5" {LINE}') \
        + path("M-34 26V0C-34 -44 34 -44 34 0V26Q0 34 -34 26Z", "url(#brass)", f'stroke="{BRASS}" stroke-width="5" {LINE}') + path("M-24 20V2C-24 -30 24 -30 24 2V20Q0 26 -24 20Z", "url(#coals)", 'stroke="#7c1c08" stroke-width="4"') \
        + stroke("M-9 -18V22M9 -18V22", "#4c1c1c", 6) + rivets((-46, 50), (0, 57), (46, 50)) + stroke("M-44 -18Q-38 -46 -18 -56", "#fff", 6, 'stroke-opacity=".75"')


def lamp():
    """It looks down."""
    edge = f'stroke="{BRASS}" stroke-width="6" {LINE}'
    return circle(22, -18, 120, "url(#lamp)") + shade(34, 10, 84) + path("M-30 88Q-30 70 -10 70H6Q26 70 26 88Z", "url(#brass)", edge) + stroke("M-2 74V-56Q-2 -90 26 -86", BRASS, 22) + stroke("M-2 74V-56Q-2 -90 26 -86", "#f0b03c", 10) \
        + path("M8 -48Q12 -84 34 -84T60 -48Z", "url(#steel)", f'stroke="{INK}" stroke-width="6" {LINE}') + circle(34, -42, 17, "#fff2a8", 'stroke="#b4600c" stroke-width="5"') + path("M2 -50H66", "none", f'stroke="{INK}" stroke-width="9" {LINE}') + stroke("M22 -66Q25 -74 32 -75", "#fff", 5, 'stroke-opacity=".8"')


def steam(x, y, k=1.0):
    return f'<g transform="translate({x} {y}) scale({k})">' + "".join(circle(a, b, r, "url(#puff)") for a, b, r in ((0, 0, 13), (14, -18, 18), (-4, -36, 22), (18, -52, 16))) + "</g>"


def valve():
    """Better not."""
    pipe = "M-60 40H-14Q8 40 8 18V-30"
    wheel = circle(0, 0, 25, "none", 'stroke="#5c0418" stroke-width="17"') + stroke("M-22 0H22M0 -22V22", "#5c0418", 13) + circle(0, 0, 25, "none", 'stroke="#ec3c44" stroke-width="8"') + stroke("M-22 0H22M0 -22V22", "#ec3c44", 5) + circle(0, 0, 9, "url(#brass)", f'stroke="{BRASS}" stroke-width="4"')
    return shade(62, 12, 64) + steam(10, -58, .9) + stroke(pipe, "#4c1408", 44) + stroke(pipe, "#d8703c", 31) + stroke("M-58 33H-16Q0 33 1 18V-26", "#ffd0a8", 6, 'stroke-opacity=".9"') \
        + "".join(f'<g transform="translate({x} {y}) rotate({a})"><rect x="-9" y="-29" width="18" height="58" rx="6" fill="url(#brass)" stroke="{BRASS}" stroke-width="5"/></g>' for x, y, a in ((-62, 40, 0), (8, -34, 90))) + place(wheel, -14, 32)


def gauge():
    """Near the red."""
    return shade(36, 11, 82) + path("M-9 10V78H9V10Z", "url(#post)", f'stroke="{BRASS}" stroke-width="6" {LINE}') + path("M-28 74H28V88H-28Z", "url(#steel)", f'stroke="{INK}" stroke-width="6" {LINE}') + circle(0, -22, 50, BRASS) + circle(0, -22, 45, "url(#brass)") + circle(0, -22, 34, BRASS) \
        + f'<g transform="translate(0 -22)">{circle(0, 0, 30, "url(#dial)")}</g>' + stroke("M-20 -16A21 21 0 0 1 -8 -41", "#3ec832", 7) + stroke("M-1 -43A21 21 0 0 1 12 -39", "#ffc62e", 7) + stroke("M17 -34A21 21 0 0 1 20 -16", "#ec2338", 7) + stroke("M0 -20L14 -34", INK, 6) + circle(0, -20, 6, INK)


def barrel():
    """Oil, for all that squeaks."""
    edge = f'stroke="{INK}" stroke-width="6" {LINE}'
    body = "M-42 -38V40Q0 62 42 40V-38Z"
    return shade(50, 13, 48) + path(body, "url(#slate)") + path("M-42 -14Q0 6 42 -14V10Q0 30 -42 10Z", "url(#brass)", f'stroke="{BRASS}" stroke-width="5"') + path(body, "none", edge) + ellipse(0, -38, 42, 15, "url(#steel)", edge) + ellipse(12, -38, 9, 4, INK) \
        + path("M0 4C8 -4 8 -10 0 -16C-8 -10 -8 -4 0 4Z", INK, 'transform="translate(0 14) scale(1.1)"') + stroke("M-31 -12V30", "#fff", 5, 'stroke-opacity=".5"')


def pipe(d, width=34, copper=True):
    line, body, shine = ("#4c1408", "#c8683a", "#ffc8a0") if copper else (INK, "#5c7c9c", "#c0d8ec")
    return stroke(d, line, width + 12) + stroke(d, body, width) + stroke(d, shine, width * .2, f'stroke-opacity=".7" transform="translate({-width * .18:.0f} {-width * .18:.0f})"')


def flange(x, y, turn=0, wide=56):
    return f'<g transform="translate({x} {y}) rotate({turn})"><rect x="{-wide / 2}" y="-11" width="{wide}" height="22" rx="7" fill="url(#brass)" stroke="{BRASS}" stroke-width="5"/></g>'


THINGS = {"g": gears, "f": furnace, "l": lamp, "v": valve, "d": gauge, "b": barrel}


def plates(rng, x0, x1, height, size=216):
    """Steel plates with rivets; many wheels have rolled over them."""
    s, rows, columns = "", round(height / size), round((x1 - x0) / size)
    h, w = height / rows, (x1 - x0) / columns
    for j in range(rows):
        for i in range(columns):
            x, y = x0 + i * w, j * h
            if rng.random() < .5:
                s += f'<rect x="{x:.0f}" y="{y:.0f}" width="{w:.0f}" height="{h:.0f}" fill="{rng.choice(("#ffffff", "#0e2440"))}" fill-opacity="{rng.uniform(.03, .08):.2f}"/>'
            s += "".join(circle(round(x + a), round(y + b), 6.5, "#1c3450", 'fill-opacity=".5"') + circle(round(x + a - 1), round(y + b - 2), 4, "#dcecf8", 'fill-opacity=".55"') for a in (24, w - 24) for b in (24, h - 24))
    lines = "".join(f"M{x0:.0f} {j * h:.0f}H{x1:.0f}" for j in range(rows)) + "".join(f"M{x0 + i * w:.0f} 0V{height}" for i in range(columns + 1))
    s += stroke(lines, "#142a44", 6, 'stroke-opacity=".42"') + stroke(lines, "#e4f2ff", 3, 'stroke-opacity=".22" transform="translate(4 4)"')
    for _ in range(height // 60):
        x, y, l, a = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(14, 46), rng.uniform(-.5, .5)
        s += stroke(f"M{x:.0f} {y:.0f}l{l:.0f} {l * a:.0f}", rng.choice(("#ffffff", "#142a44")), 3, 'stroke-opacity=".16"')
    return s


def wheelwork(rng, h):
    """Beside it: more wheels, behind pipes that hide where the scene's own are cut."""
    s = ""
    for x, y in scattered(rng, 350, 1000, h, 310, 1):
        r = rng.choice((104, 132, 150, 172))
        s += place(gear(r, round(r / 10.6), "dull" if r > 140 else "slate", "#2c1808" if r > 140 else "#0a1626", 5 + r % 2, 9), x, y, 1, (x * 7 + y) % 360)
    rows = [i * h / round(h / 280) + 140 for i in range(round(h / 280))]
    s += pipe(f"M214 -40V{h + 40}", 40, False) + "".join(flange(214, y - 90, 0, 70) for y in rows) + pipe(f"M146 -40V{h + 40}", 68) + "".join(flange(146, y, 0, 98) for y in rows)
    return "", s


def background():
    rng = random.Random(23)
    defs = DEFS | {"night": lin(0, 0, 0, H, "0 #14263e, .5 #1c3450, 1 #101e34"), "floor": rad(W / 2, 1180, 1180, "0 #86a4c0, .45 #7090b0, .8 #4c6c90, 1 #385678"),
                   "light": rad(600, 900, 860, "0 #ffe8b8 .34, .5 #ffd898 .08, 1 #ffd898 0"), "dark": rad(W / 2, H / 2, 1500, "0 #081428 0, .7 #081428 0, .95 #081428 .5, 1 #081428 .62"), "fire": lin(0, 0, 0, 150, "0 #fff090, .4 #ffa02c, 1 #e03c14")}
    s = f'<rect width="{W}" height="{H}" fill="url(#night)"/>'
    s += stroke("".join(f"M0 {y}H{W}" for y in range(80, H, 160)), "#0a1626", 7) + rivets(*((x, y + 26) for y in range(80, H, 160) for x in range(30, W, 120)), r=7, line="#0a1626", shine="#4c6c90")
    # beside the hall wheels turn, and the whole length of it pipes lead to the furnaces
    for x, y, r, n, fill, turn in ((66, 620, 170, 16, "dull", 4), (1386, 520, 150, 14, "slate", 0), (1372, 806, 158, 15, "dull", 10), (58, 926, 138, 13, "slate", 9), (70, 1290, 176, 16, "dull", 0), (1380, 1370, 180, 17, "slate", 5),
                                   (1376, 1716, 168, 16, "dull", 2), (60, 1616, 152, 14, "slate", 6), (72, 1930, 166, 16, "dull", 8), (1384, 2040, 156, 15, "slate", 3)):
        s += f'<g transform="translate({x} {y}) rotate({turn})">{gear(r, n, fill, "#0a1626" if fill == "slate" else "#2c1808", 5 + r % 2, 9)}</g>'
    for i in range(7):                                      # a row of furnaces at both ends
        for y, k in ((206, 1.5), (2466, 1.6)):
            s += place(furnace(), 60 + i * 220, y, k)
    s += pipe(f"M-40 70H{W + 40}", 44) + "".join(flange(x, 70, 90, 74) for x in range(60, W, 330)) + pipe(f"M-40 2330H{W + 40}", 38, False) + "".join(flange(x, 2330, 90, 66) for x in range(180, W, 330))
    curb = ring(-44)
    s += path(closed(curb), "#060e1c", 'fill-opacity=".6" filter="url(#soft20)" stroke="#060e1c" stroke-width="70" transform="translate(0 14)"')
    s += stroke(closed(curb), INK, 62) + path(closed(curb), "url(#floor)", 'stroke="#3c5878" stroke-width="50"') + stroke(closed(ring(-36)), "#a8c8e4", 6, 'stroke-opacity=".6"')
    inner = closed(ring(-72))
    defs["coast"] = f'<clipPath id="ID">{path(inner, "#000")}</clipPath>'
    s += f'<g clip-path="url(#coast)">{plates(rng, 252, 1188, H)}<rect width="{W}" height="{H}" fill="url(#light)"/></g>'
    s += stroke(inner, BRASS, 24) + stroke(inner, "#e8a838", 13) + stroke(closed(ring(-75)), "#fff2b0", 4, 'stroke-opacity=".8"')
    s += rivets(*((round(x), round(y)) for x, y in ring(-42, 92)), r=8, line=INK, shine="#c8e0f4")
    # round windows in the floor: below them wheels turn, see Prefabs/Scenery/Machine.xml
    wells = [(x + way * dx, y + dy, r) for x, way, y in ((164, 1, 1080), (1276, -1, 1720)) for dx, dy, r in ((0, 0, 136), (24, -180, 96))]
    for grow, fill in ((19, BRASS), (13, "#e8a838"), (5, BRASS), (0, "#0a1626")):
        s += "".join(circle(x, y, r + grow, fill) for x, y, r in wells)
    s += "".join(stroke(f"M{x - r} {y + d}H{x + r}", "#1c3450", 7) for x, y, r in wells for d in (-r * .45, 0, r * .45))
    for kind, x, y, k in (("f", 1184, 880, .95), ("v", 1176, 1230, .95), ("l", 236, 1460, .95), ("d", 244, 1850, .95), ("b", 1190, 2070, .9), ("l", 250, 2110, .9)):
        s += place(THINGS[kind](), x, y, k)
    Sheet("MapBgs", defs).part("Machine", 0, 0, W, H, s + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>', 'data-own="1" data-scale="0.75"')
    lying, standing = wheelwork(random.Random(5), H)
    Sheet("MapBgs", defs).side("Machine", beside(defs, "night") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Machine_Gears", -94, -74, 188, 148, gears())
    sheet.part("Machine_Furnace", -122, -126, 244, 214, furnace())
    sheet.part("Machine_Lamp", -100, -140, 244, 244, lamp())
    sheet.part("Machine_Valve", -90, -128, 168, 212, valve())
    sheet.part("Machine_Gauge", -60, -78, 120, 180, gauge())
    sheet.part("Machine_Barrel", -66, -62, 138, 132, barrel())
    sheet.part("Machine_Wheel", -126, -126, 252, 252, gear(120, 15, "dull", "#2c1808"))
    sheet.part("Machine_Wheel2", -86, -86, 172, 172, gear(80, 10, "slate", "#0a1626", 4))
    for_levels(sheet)


def vat(liquid, drops):
    """For roads through what is hot or cold."""
    s = f'<rect x="-224" y="-134" width="448" height="268" rx="74" fill="url(#slate)" stroke="{INK}" stroke-width="8"/><rect x="-196" y="-106" width="392" height="212" rx="50" fill="url(#{liquid})" stroke="{INK}" stroke-width="7"/>'
    s += rivets(*((x, y) for y in (-120, 120) for x in range(-140, 141, 40)), *((x, y) for x in (-210, 210) for y in (-50, 0, 50)), line=INK, shine="#dcecf8")
    return s + stroke("".join(f"M{x} {y}q12 -9 26 0" for x, y in ((-170, -40), (-120, 60), (-60, -72), (-30, 10), (40, 74), (70, -30), (130, 30), (140, -74))), drops, 6, 'stroke-opacity=".8"')


def dragon():
    """Wound up, and asleep on his gold."""
    s = f'<g transform="translate(44 -118) rotate(14)">{stroke("M0 30V-14", BRASS, 22)}{stroke("M0 30V-14", "#f0b03c", 10)}' + "".join(ellipse(x, -34, 24, 18, "none", f'stroke="{c}" stroke-width="{w}"') for c, w in ((BRASS, 21), ("#f0b03c", 9)) for x in (-22, 22)) + "</g>"
    s += f'<g stroke="{INK}" stroke-width="7" {LINE}>' + path("M-108 -70L-100 -112L-66 -92L-48 -136L-14 -104L10 -124L38 -104L70 -130L84 -88L122 -102L120 -58Z", "#f4b840") + path("M-150 30C-160 -60 -80 -108 10 -106C110 -104 176 -40 168 40C160 104 80 118 0 116C-90 116 -142 90 -150 30Z", "url(#hide)") \
        + path("M168 10C206 40 200 106 140 118C80 128 30 122 -20 112L-16 84C40 94 90 96 124 86C146 78 146 50 136 26Z", "url(#hide)") + path("M-18 82L-56 98L-22 120Z", "#f4b840") + path("M-20 -70C50 -92 120 -56 130 20C104 4 88 8 76 30C58 6 38 8 24 30C12 0 -8 -30 -20 -70Z", "url(#wing)") \
        + path("M-92 -46L-118 -88L-130 -36ZM-140 -36L-176 -70L-172 -18Z", "#f4b840") + path("M-96 -48C-50 -36 -44 34 -84 62C-110 82 -170 86 -190 56C-206 30 -184 12 -176 -12C-164 -46 -130 -58 -96 -48Z", "url(#hide)") \
        + path("M-170 6C-160 18 -146 18 -138 6M-116 6C-106 18 -92 18 -84 6") + path("M-176 56C-150 70 -118 68 -96 54", "none", 'stroke-width="5"') + "</g>"
    s += stroke("M-20 -66C40 -40 70 -10 76 24M-16 -66C10 -40 22 0 24 24", "#7c2c14", 4) + stroke("M-58 -76Q-30 -20 -40 100M150 -34Q120 30 136 60M40 120Q36 106 44 94M96 122Q90 106 100 92", INK, 4, 'stroke-opacity=".55"') + stroke("M-62 -20Q-84 10 -70 52", INK, 4, 'stroke-opacity=".45"')
    s += rivets((-38, -84), (-24, -40), (-24, 10), (-28, 54), (138, -40), (20, 104), (66, 108), (118, 104), (162, 70), line=INK, shine="#e8f4ff") + "".join(ellipse(x, y, 5, 4, INK) for x, y in ((-164, 38), (-144, 40)))
    return s + stroke("M-100 -22C-84 -16 -76 -4 -74 10M30 -96C90 -88 130 -60 146 -20", "#fff", 9, 'stroke-opacity=".45"')


def for_levels(sheet):
    """What single levels have on the ground."""
    sheet.defs |= {"melt": box_lin(0, 0, 0, 1, "0 #ffc848, .5 #fc8420, 1 #e0481a"), "water": box_lin(0, 0, 0, 1, "0 #84d4f4, .5 #3c98d8, 1 #2060b0"), "hide": box_lin(0, 0, .3, 1, "0 #c4dcec, .45 #6c94b4, 1 #2c5074"), "wing": box_lin(0, 0, 0, 1, "0 #ffb880, 1 #c05028"),
                   "heart": box_lin(0, 0, .5, 1, "0 #ff9a80, .5 #dc3844, 1 #841430"), "smoke": lin(0, -100, 0, 90, "0 #c4d0dc, .6 #7c90a8, 1 #f0883a")}
    sheet.unit = 100
    sheet.part("Machine_VatHot", -230, -140, 460, 280, vat("melt", "#fff0a0"), 'data-own="1"')
    sheet.part("Machine_VatCold", -230, -140, 460, 280, vat("water", "#e0f8ff"), 'data-own="1"')
    sheet.part("Machine_Dragon", -210, -182, 420, 322, dragon(), 'data-own="1"')
    sheet.unit = 200
    edge, brass = f'stroke="{INK}" stroke-width="8" {LINE}', f'stroke="{BRASS}" stroke-width="7" {LINE}'
    gondola = stroke("M-112 -44L-150 -150M112 -44L150 -150", INK, 10) + path("M-122 -34H122L104 78Q98 108 68 108H-68Q-98 108 -104 78Z", "url(#slate)", edge) + path("M-112 50H112L106 74H-106Z", "url(#brass)", brass) + f'<rect x="-134" y="-48" width="268" height="26" rx="12" fill="url(#brass)" {brass}/>'
    sheet.part("Machine_Gondola", -160, -160, 320, 290, shade(92, 12, 112) + gondola + "".join(circle(x, 14, 20, BRASS) + circle(x, 14, 15, "#ffd870") + circle(x - 4, 9, 4, "#fff") for x in (-62, 0, 62)) + rivets(*((x, -35) for x in range(-112, 120, 32))), 'data-own="1"')
    puffs = ((0, 64, 28), (-20, 22, 40), (26, 0, 44), (-30, -40, 48), (30, -58, 44))
    smoke = "".join(circle(x, y, r + 7, INK) for x, y, r in puffs) + "".join(circle(x, y, r, "url(#smoke)") for x, y, r in puffs)
    sheet.part("Machine_Smoke", -108, -116, 216, 222, smoke + "".join(circle(x, y, r, "#f0581a") + circle(x, y, r * .55, "#ffe070") for x, y, r in ((-72, 66, 13), (66, 72, 13), (94, 34, 9), (-94, 12, 9))), 'data-own="1"')
    heart = path("M0 84C-40 56 -94 18 -88 -30C-84 -70 -30 -84 0 -42C30 -84 84 -70 88 -30C94 18 40 56 0 84Z", "url(#heart)", f'stroke="#4a0a1c" stroke-width="10" {LINE}') + stroke("M4 -40L-14 -12L12 6L-10 32L4 58", "#4a0a1c", 19) + stroke("M4 -40L-14 -12L12 6L-10 32L4 58", "#ffc83c", 9) + stroke("M-66 -28C-64 -44 -52 -54 -38 -54", "#fff", 9, 'stroke-opacity=".75"') + rivets((-62, 0), (62, 0), (-40, 28), (40, 28), (60, -34))
    sheet.part("Machine_Heart", -104, -104, 208, 208, gear(98, 14, "dull", BRASS, 5) + place(heart, 0, -2, .74), 'data-own="1"')
    keg = path("M-52 -70H52Q82 0 52 78H-52Q-82 0 -52 -70Z", "url(#slate)", edge) + "".join(path(f"M{-a} {y}H{a}L{b} {y + 18}H{-b}Z", "url(#brass)", brass) for y, a, b in ((-52, 59, 64), (42, 65, 58))) + rivets(*((x, y) for y in (-43, 51) for x in (-40, -14, 14, 40)))
    sheet.part("Machine_Keg", -90, -148, 180, 250, shade(70, 12, 84) + keg + circle(0, 2, 29, INK) + path("M0 -22C14 -8 20 0 16 14C12 24 -12 24 -16 14C-20 4 -8 0 0 -22Z", "url(#coals)") + stroke("M0 -72Q0 -88 14 -96", INK, 15) + stroke("M0 -72Q0 -88 14 -96", "#fff0d0", 7)
               + f'<g transform="translate(26 -112) scale(1.5)">{path("M0 -16L4 -5L15 -5L7 3L10 14L0 8L-10 14L-7 3L-15 -5L-4 -5Z", "#fff6b0", """stroke="#f0481a" stroke-width="4" stroke-linejoin="round" """)}</g>', 'data-own="1"')


def belt():
    """A conveyor belt between brass rails."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #060e1c 0, .06 #060e1c .55, .13 #2a262c, .25 #3c363a, .5 #4c4446, .75 #3c363a, .87 #2a262c, .94 #060e1c .55, 1 #060e1c 0"), "bar": lin(0, 0, 0, 18, "0 #fff0b0, .45 #e0a038, 1 #84440c")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + "".join(stroke(f"M{x} 34V110", "#1c181c", 5, 'stroke-opacity=".65"') + stroke(f"M{x + 4} 34V110", "#8c8080", 2.5, 'stroke-opacity=".3"') for x in range(0, 257, 32))
    for y in (9, 117):
        s += f'<rect y="{y - 2}" width="256" height="22" fill="{BRASS}"/><g transform="translate(0 {y})"><rect width="256" height="18" fill="url(#bar)"/></g>'
        s += "".join(circle(x, y + 9, 7, "#3c1c08") + circle(x - 1, y + 8, 4.5, "#c8e0f4") for x in (0, 64, 128, 192, 256))
    strip("Machine", 144, defs, s)


def map_way():
    rng = random.Random(24)
    P = world.P
    world.DEFS = DEFS | {"night": lin(0, 0, W, 0, "0 #101e34, .3 #1c3450, .7 #1c3450, 1 #101e34"), "floor": lin(300, 0, 1140, 0, "0 #4c6c90, .3 #7090b0, .6 #86a4c0, 1 #4c6c90"), "dark": lin(0, 0, W, 0, "0 #081428 .55, .14 #081428 .1, .22 #081428 0, .78 #081428 0, .86 #081428 .1, 1 #081428 .55")}
    s = f'<rect width="{W}" height="{P}" fill="url(#night)"/>'
    wheels = ""
    for i, y in enumerate(range(60, P, 280)):               # their teeth meet
        for side, x in ((0, 150), (1, W - 150)):
            big = (i + side) % 2
            wheels += place(gear(172 if big else 132, 16 if big else 12, "dull" if big else "slate", "#2c1808" if big else "#0a1626", 6 if big else 5, 9), x + (0 if big else (1 - 2 * side) * 12), y + 40 * side, 1, i * 7)
    s += endless(wheels, "wheels")
    s += f'<g>{stroke(f"M316 -20V{P + 20}M1124 -20V{P + 20}", "#060e1c", 66, """stroke-opacity=".6" """)}</g><rect x="316" y="-4" width="808" height="{P + 8}" fill="url(#floor)"/>' + plates(rng, 316, 1124, P, 202)
    rails = pipe(f"M316 -40V{P + 40}", 30) + pipe(f"M1124 -40V{P + 40}", 30)
    s += rails + endless("".join(flange(x, y, 0, 60) for y in range(70, P, 280) for x in (316, 1124)), "flanges")
    # the way: a belt that runs uphill
    s += stroke(way(10), "#060e1c", 114, 'stroke-opacity=".4"') + stroke(way(), BRASS, 106) + stroke(way(), "#f0b03c", 94) + stroke(way(), BRASS, 78) + stroke(way(), "#4c4446", 70)
    arrows, y = "", 0.0
    while y < P - 1:
        a = 2 * math.pi * (P - y) / world.TURN
        lean = world.SWING * 2 * math.pi / world.TURN * math.cos(a)
        arrows += place(path("M-20 10L0 -8L20 10", "none", f'stroke="#ffcb5c" stroke-opacity=".55" stroke-width="9" {LINE}'), W / 2 + world.SWING * math.sin(a), y, 1, math.degrees(math.atan(lean)))
        step = 56 / math.hypot(1, lean)
        y += step if y + step < P - 20 else P - y
    s += endless(arrows, "arrows")
    things = ""
    for kind, x, y, k in (("f", 890, 240, .85), ("l", 740, 230, .72), ("b", 850, 350, .65), ("v", 790, 740, .85), ("g", 560, 880, .75), ("l", 712, 870, .66), ("f", 900, 1220, .85), ("d", 770, 1240, .75), ("b", 850, 1330, .65), ("v", 785, 1700, .8), ("l", 712, 1850, .72), ("g", 540, 1866, .7)):  # where none stand is life: UI/MainMenu/Life
        things += place(THINGS[kind](), x, y, k)
    world.write("Machine", s + endless(things, "things") + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>', "night", wheelwork(random.Random(6), P))


def hall():
    """The works themselves: saw roofs, chimneys, and a wheel that drives it all."""
    edge = f'stroke="{INK}" stroke-width="7" {LINE}'
    out = ""
    for x, top in ((-118, -214), (-66, -250), (128, -206)):
        out += path(f"M{x - 20} -60L{x - 14} {top}H{x + 14}L{x + 20} -60Z", "url(#copper)", f'stroke="#4c1408" stroke-width="7" {LINE}') + f'<rect x="{x - 22}" y="{top - 14}" width="44" height="22" rx="6" fill="url(#brass)" stroke="{BRASS}" stroke-width="6"/>' + steam(x, top - 28, 1.2)
    out += "".join(path(f"M{x} -50V-118L{x + 106} -50Z", "url(#slate)", edge) + path(f"M{x + 14} -62V-92L{x + 60} -62Z", "#ffd060", 'stroke="#7c3408" stroke-width="5" stroke-linejoin="round"') for x in (-160, -54, 52))
    out += path("M-164 -52H164V100Q0 116 -164 100Z", "url(#slate)", edge) + path("M-168 -58H168V-36H-168Z", "url(#brass)", f'stroke="{BRASS}" stroke-width="6" {LINE}') + rivets(*((x, -47) for x in range(-150, 160, 50)), r=6)
    out += "".join(f'<rect x="{x}" y="-18" width="44" height="52" rx="8" fill="url(#coals)" {edge}/>' + stroke(f"M{x + 22} -16V32M{x + 2} 8H{x + 42}", INK, 6) for x in (-146, 102))
    return out + path("M-44 108V44C-44 0 44 0 44 44V108Z", "url(#coals)", edge)


def face():
    """Clank, cast in brass: these are his works."""
    edge = f'stroke="{BRASS}" stroke-width="6" {LINE}'
    out = gear(76, 14, "brass", BRASS, 5, 6) + circle(0, 0, 56, "#0c2e40") + circle(0, 0, 50, "#3fa4b4") + path("M-44 -24A50 50 0 0 1 44 -24Q0 -36 -44 -24Z", "url(#brass)", edge)
    out += "".join(circle(x, -4, 17, BRASS) + circle(x, -4, 13, "#fff8e4") + circle(x + 2, -2, 6.5, "#0c2e40") + circle(x, -5, 2.4, "#fff") for x in (-19, 19))
    return out + path("M-28 18Q0 26 28 18Q26 40 0 41T-28 18Z", "url(#coals)", 'stroke="#0c2e40" stroke-width="5" stroke-linejoin="round"') + stroke("M-10 22V38M10 22V38", "#0c2e40", 5)


def far_island():
    world.DEFS = dict(DEFS)
    world.island("Machine", "#94acc0", "#4c6884", INK, ("#6c8cac", "#3c5878", "#142842"), (
        (lambda: gear(112, 15, "dull", "#2c1808", 6, 8), 680, 110, 1), (lambda: gear(78, 11, "slate", "#0a1626", 5, 8), 180, 170, 1), (hall, 420, 206, .98), (face, 420, 92, .72), (furnace, 690, 260, .95), (gears, 220, 320, .8), (lamp, 330, 330, .62), (valve, 590, 320, .72), (barrel, 510, 350, .6), (gauge, 760, 270, .7)), 12)


def title():
    w, h = 1080, 720
    d = DEFS | {"sky": lin(0, 0, 0, 560, "0 #0c1c36, .5 #24466c, 1 #e89040"), "ground": lin(0, 540, 0, 720, "0 #8ca4b4, 1 #3c5878")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + place(gear(250, 20, "slate", "#0a1626", 6, 10), 150, 250, 1, 4) + place(gear(180, 15, "dull", "#2c1808", 5, 10), 980, 190) + place(gear(120, 11, "slate", "#0a1626", 5, 9), 800, 60, 1, 8)
    s += ellipse(560, 520, 700, 190, "url(#lamp)") + path("M0 574C240 556 840 556 1080 574V720H0Z", "url(#ground)", f'stroke="{INK}" stroke-width="8"') + place(hall(), 560, 450, 1.55) + place(face(), 566, 226, 1.2)
    s += path("M500 606H620L740 720H380Z", "#4c4446", f'stroke="#f0b03c" stroke-width="12" {LINE}') + "".join(path(f"M{560 - a} {y + 12}L560 {y}L{560 + a} {y + 12}", "none", f'stroke="#ffcb5c" stroke-width="9" {LINE}') for y, a in ((628, 24), (656, 32), (688, 40)))
    s += "".join(place(THINGS[kind](), x, y, k) for kind, x, y, k in (("f", 130, 580, 1.5), ("l", 290, 600, 1.1), ("v", 950, 600, 1.4), ("g", 800, 630, 1.1), ("b", 250, 666, .9), ("d", 870, 650, .85)))
    Sheet("Worlds", d).part("Machine_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, belt, map_way, far_island, title):
        draw()
