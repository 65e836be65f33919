#!/usr/bin/env python3
"""Draws the Christmas town: python3 assets/Art/make_world_christmas.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, wave, way
from make_world_joker import closed, ring
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
INK, PINE = "#4a1420", "#06302c"
HOUSES = {"Ginger": ("url(#ginger)", "#fff8ec", "#5c2410", "#8c4420"), "Red": ("url(#brick)", "#fff0d0", "#5c0c20", "#a01c34"), "Cream": ("url(#plaster)", "#94502c", "#4c1c18", "#c0582c"), "Green": ("url(#teal)", "#ffecc0", "#08342c", "#0c5c4c")}
BULBS = ("#ffd84a", "#ff5a5a", "#ffd84a", "#6cec80")
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
    "lamp": box_rad(.5, .5, .5, "0 #ffe8a0 .85, .35 #ffb84a .4, 1 #ff8a2a 0"), "halo": box_rad(.5, .5, .5, "0 #fff4c8 .65, .4 #ffd070 .25, 1 #ffb040 0"),
    "ginger": lin(-80, -90, 80, 70, "0 #f0a860, .5 #c87838, 1 #8c4820"), "brick": lin(-80, -90, 80, 70, "0 #f86c5c, .5 #d03c3c, 1 #8c1c34"), "plaster": lin(-80, -90, 80, 70, "0 #fff4d8, .5 #f8dca8, 1 #d09c70"), "teal": lin(-80, -90, 80, 70, "0 #5cc89c, .5 #2c9470, 1 #0c5850"),
    "snow": box_lin(0, 0, 0, 1, "0 #ffffff, .6 #fff4ec, 1 #ecc0c0"), "window": box_lin(0, 0, 0, 1, "0 #fffbd0, .5 #ffdc60, 1 #ff9c2c"), "needles": lin(-80, -200, 80, 0, "0 #8ce070, .4 #2ca050, 1 #0c5440"), "gold": lin(-30, -30, 30, 30, "0 #fff6b0, .45 #ffcb2e, 1 #c8700c"),
    "red": lin(-40, -50, 40, 50, "0 #ff8a80, .45 #ec2c3c, 1 #98102c"), "green": lin(-40, -50, 40, 50, "0 #a8f088, .45 #3cb850, 1 #0c6840"), "pole": lin(-8, 0, 8, 0, "0 #5ca08c, .4 #1c6450, 1 #0a342c"), "face": rad(-6, -8, 34, "0 #ffe8d0, .6 #ffc8a0, 1 #e08c68")}


def shade(rx, ry=14, y=60):
    return ellipse(6, y, rx, ry, "#5c1c38", 'fill-opacity=".4" filter="url(#soft)"')


def bow(x, y, k=1.0, fill="url(#red)", line="#6c0820"):
    edge = f'stroke="{line}" stroke-width="{5 / k:.1f}" {LINE}'
    return place(path("M-6 4L-20 38L-4 30L0 8L4 30L20 38L6 4Z", fill, edge) + path("M0 0C-12 -22 -40 -24 -40 0S-12 20 0 0C12 -22 40 -24 40 0S12 20 0 0Z", fill, edge) + circle(0, 0, 10, fill, edge), x, y, k)


def bauble(x, y, r, c, line):
    return circle(x, y, r, c, f'stroke="{line}" stroke-width="4"') + circle(x - r * .3, y - r * .35, r * .26, "#fff")


def fir(dressed=True):
    """Stands at 0,0 and is 230 high."""
    s = path("M-13 -30H13L16 8Q0 14 -16 8Z", "#8c4c2c", f'stroke="#3c1410" stroke-width="6" {LINE}')
    for w, a, b in ((88, -16, -112), (70, -74, -166), (48, -128, -220)):
        hem = "".join(f"Q{w - w * (i + .5) / 3:.0f} {a + 22} {w - w * (i + 1) / 3:.0f} {a + (2 if i < 5 else 0)}" for i in range(6))
        s += path(f"M{-w} {a}Q{-w * .35:.0f} {(a + b) / 2:.0f} 0 {b}Q{w * .35:.0f} {(a + b) / 2:.0f} {w} {a}{hem}Z", "url(#needles)", f'stroke="{PINE}" stroke-width="7" {LINE}')
        s += path(f"M{-w * .5:.0f} {a + (b - a) * .42:.0f}Q{-w * .2:.0f} {(a + b) / 2 - 12:.0f} 0 {b + 5}Q{w * .2:.0f} {(a + b) / 2 - 12:.0f} {w * .5:.0f} {a + (b - a) * .42:.0f}q{-w * .16:.0f} 14 {-w * .32:.0f} 0q{-w * .18:.0f} 18 {-w * .36:.0f} 0q{-w * .16:.0f} 12 {-w * .32:.0f} 0Z", "#fffaf4")
    if not dressed:
        return s
    for d in ("M-58 -26Q0 22 62 -34", "M-44 -82Q0 -42 48 -88", "M-28 -136Q0 -108 32 -142"):
        s += stroke(d, "#8c4808", 9) + stroke(d, "#ffd84a", 5)
    s += "".join(bauble(x, y, 11, c, line) for x, y, c, line in ((-50, -18, "#ff4c50", "#7c0820"), (-14, -4, "#ffd040", "#8c4808"), (26, -6, "#ff4c50", "#7c0820"), (58, -24, "#ffd040", "#8c4808"), (-36, -74, "#ffd040", "#8c4808"), (2, -58, "#ff4c50", "#7c0820"), (38, -76, "#ff90c0", "#8c2058"), (-14, -122, "#ff4c50", "#7c0820"), (20, -124, "#ffd040", "#8c4808")))
    return s + circle(0, -222, 60, "url(#halo)") + path("M0 -252L9 -232L30 -230L14 -216L19 -194L0 -206L-19 -194L-14 -216L-30 -230L-9 -232Z", "url(#gold)", f'stroke="#8c4808" stroke-width="6" {LINE}')


def pane(x, y, w, h, line, round_=8):
    return f'<rect x="{x - w / 2}" y="{y - h / 2}" width="{w}" height="{h}" rx="{round_}" fill="url(#window)" stroke="{line}" stroke-width="6"/>' + stroke(f"M{x} {y - h / 2}V{y + h / 2}M{x - w / 2} {y}H{x + w / 2}", line, 4)


def house(kind="Ginger", top=-136, eaves=-16, half=108):
    """Seen from the square; somebody is at home. Its roof is of snow, or of icing."""
    wall, beam, line, door = HOUSES[kind]
    edge = f'stroke="{line}" stroke-width="7" {LINE}'
    out = ellipse(0, 30, 150, 110, "url(#lamp)", 'opacity=".7"') + path("M44 -84V-150H74V-60Z", door, edge) + path("M38 -150Q58 -174 80 -150L76 -140H42Z", "#fff", f'stroke="{line}" stroke-width="5"')
    out += path(f"M-82 72V-30L0 {top + 22}L82 -30V72Q0 82 -82 72Z", wall, edge)
    if kind == "Ginger":                                    # icing, and what stuck to it
        out += stroke("M-72 62q12 -14 24 0t24 0M24 62q12 -14 24 0t24 0M-72 -24V50M72 -24V50", beam, 7) + "".join(bauble(x, y, 8, c, line) for x, y, c in ((-72, 6, "#ff5a5a"), (72, 6, "#ff5a5a"), (-72, 40, "#6cec80"), (72, 40, "#6cec80")))
    else:
        out += stroke("M-76 -22H76M-76 66V-20M76 66V-20M-76 30L-58 66M76 30L58 66M-26 66V-20M26 66V-20M-50 -24L0 -90L50 -24", beam, 9)
    out += path("M-20 72V34Q0 10 20 34V72Z", door, f'stroke="{line}" stroke-width="6" {LINE}') + circle(0, 42, 11, "none", 'stroke="#2c9850" stroke-width="7"') + circle(0, 53, 4, "#ff4c50") + pane(-50, 18, 30, 36, line) + pane(50, 18, 30, 36, line) + circle(0, -54, 17, "url(#window)", f'stroke="{line}" stroke-width="6"') + stroke("M0 -70V-38M-16 -54H16", line, 4)
    n, drops = 5, ""
    inner = [(half - 10 - (half - 10) * i / n, eaves + 26 + (top + 40 - eaves - 26) * i / n) for i in range(n + 1)]
    inner += [(-x, y) for x, y in inner[-2::-1]]
    for (ax, ay), (bx, by) in zip(inner, inner[1:]):
        drops += f"Q{(ax + bx) / 2:.0f} {(ay + by) / 2 + 20:.0f} {bx:.0f} {by:.0f}"
    out += path(f"M{half} {eaves}Q{half + 10} {eaves + 22} {half - 10} {eaves + 26}{drops}Q{-half - 10} {eaves + 22} {-half} {eaves}L-12 {top}Q0 {top - 12} 12 {top}Z", "url(#snow)", edge) + stroke(f"M{-half + 12} {eaves + 2}L-8 {top + 12}", "#fff", 7)
    if kind == "Ginger":
        out += "".join(bauble(s * half * t, top + (eaves - top) * t + 14, 9, c, line) for t, c in ((.3, "#ff5a5a"), (.58, "#6cec80"), (.85, "#ffd040")) for s in (-1, 1))
    return out


def cane(turn, x, flip=1):
    d = "M0 70V-34C0 -78 -52 -78 -52 -34"
    return f'<g transform="translate({x} 0) rotate({turn}) scale({flip} 1)">' + stroke(d, "#7c0c24", 33) + stroke(d, "#fffaf0", 21) + path(d, "none", 'stroke="#ec2c3c" stroke-width="21" stroke-dasharray="13 15"') + stroke("M-5 64V-34C-5 -70 -44 -74 -48 -38", "#fff", 4, 'stroke-opacity=".7"') + "</g>"


def canes():
    return shade(48, 12, 74) + cane(28, -14, -1) + cane(-28, 14, 1) + bow(0, 26, 1.05, "url(#green)", PINE)


def gifts():
    """For whom?"""
    out = shade(74, 14, 56)
    for x, y, w, h, fill, ribbon, line in ((30, -10, 78, 70, "url(#green)", "#ffd84a", PINE), (-34, 8, 70, 52, "url(#red)", "#fff4dc", "#6c0820")):
        edge = f'stroke="{line}" stroke-width="6" {LINE}'
        out += f'<rect x="{x - w / 2}" y="{y}" width="{w}" height="{h}" rx="6" fill="{fill}" {edge}/><rect x="{x - 8}" y="{y}" width="16" height="{h}" fill="{ribbon}"/><rect x="{x - w / 2 - 6}" y="{y - 14}" width="{w + 12}" height="22" rx="7" fill="{fill}" {edge}/><rect x="{x - 8}" y="{y - 11}" width="16" height="16" fill="{ribbon}"/>' \
            + path(f"M{x} {y - 14}C{x - 12} {y - 42} {x - 42} {y - 36} {x - 30} {y - 18}Q{x - 20} {y - 10} {x} {y - 14}C{x + 12} {y - 42} {x + 42} {y - 36} {x + 30} {y - 18}Q{x + 20} {y - 10} {x} {y - 14}Z", ribbon, edge)
    return out + stroke("M-62 18V44M2 -4V36", "#fff", 5, 'stroke-opacity=".6"')


def lamp():
    """A street lamp in its Sunday best."""
    edge = f'stroke="#052420" stroke-width="6" {LINE}'
    return circle(0, -92, 130, "url(#lamp)") + shade(34, 11, 70) + path("M-22 72Q-20 52 -8 50V-50H8V50Q20 52 22 72Z", "url(#pole)", edge) + path("M-26 -56H26L19 -116H-19Z", "url(#window)", edge) + ellipse(0, -82, 10, 17, "#fffdf0") + stroke("M0 -56V-114", "#0c5044", 4) \
        + path("M-34 -112Q-20 -146 0 -150T34 -112q-8 12 -17 1q-8 13 -17 1q-9 12 -17 -1q-9 11 -17 -1Z", "url(#snow)", edge) + path("M-30 -56H30V-46H-30Z", "#1c6450", edge) + bow(0, -28, .8)


def nutcracker():
    """Strict, but fond of nuts."""
    edge = f'stroke="{INK}" stroke-width="6" {LINE}'
    return shade(46, 12, 82) + '<g transform="translate(0 8)">' + path("M-40 78V62H40V78Z", "url(#green)", edge) + path("M-24 62V18H24V62Z", "#fff4dc", edge) + stroke("M0 24V60", INK, 5) + path("M-26 62V46H-3V62ZM3 62V46H26V62Z", "#2c2038", edge) \
        + path("M-50 -22Q-52 16 -40 22L-30 -8ZM50 -22Q52 16 40 22L30 -8Z", "url(#red)", edge) + path("M-32 -30H32V26H-32Z", "url(#red)", edge) + path("M-32 10H32V20H-32Z", "#2c2038") + "".join(circle(s * 12, y, 4.5, "#ffd84a") for s in (-1, 1) for y in (-18, -3)) + circle(0, 15, 6, "url(#gold)") \
        + path("M-26 -82H26V-38Q0 -22 -26 -38Z", "url(#face)", edge) + path("M-26 -48Q-20 -18 0 -14T26 -48Q0 -38 -26 -48Z", "#fffaf4", edge) + f'<rect x="-11" y="-50" width="22" height="11" rx="2" fill="#fff" stroke="{INK}" stroke-width="4"/>' + stroke("M0 -49V-40", INK, 3) + circle(-11, -66, 4.5, INK) + circle(11, -66, 4.5, INK) + stroke("M-16 -56Q-6 -62 0 -56Q6 -62 16 -56", INK, 6) \
        + path("M-30 -80L-25 -124Q0 -134 25 -124L30 -80Q0 -72 -30 -80Z", "#2c2038", edge) + path("M-30 -82Q0 -74 30 -82L29 -92Q0 -84 -29 -92Z", "url(#gold)", f'stroke="#8c4808" stroke-width="4"') + path("M0 -104L4 -115L0 -126L-4 -115Z", "url(#gold)", 'stroke="#8c4808" stroke-width="3"') + stroke("M-22 -24V4", "#fff", 5, 'stroke-opacity=".55"') + "</g>"


THINGS = {"t": fir, "c": canes, "g": gifts, "l": lamp, "n": nutcracker}


def twigs(points, depth=30, closed_=True):
    """A garland of fir through these points: its needles stand off to both sides."""
    needles = light = ""
    near = list(zip(points, points[1:] + (points[:1] if closed_ else [])))
    for i, ((ax, ay), (bx, by)) in enumerate(near):
        length = math.dist((ax, ay), (bx, by)) or 1
        ux, uy = (bx - ax) / length, (by - ay) / length
        for s in (-1, 1):
            far = depth * (.8 + .2 * (i * 7 % 5) / 4)
            d = f"M{ax:.0f} {ay:.0f}l{ux * far * .7 - uy * s * far:.0f} {uy * far * .7 + ux * s * far:.0f}"
            needles += d
            if i % 2 == (s > 0):
                light += f"M{ax:.0f} {ay:.0f}l{(ux * far * .7 - uy * s * far) * .7:.0f} {(uy * far * .7 + ux * s * far) * .7:.0f}"
    line = closed(points) if closed_ else closed(points)[:-1]
    return stroke(needles, PINE, 17) + stroke(line, PINE, depth) + stroke(needles, "#1c7c48", 9) + stroke(line, "#1c7c48", depth * .6) + stroke(light, "#6cc858", 6)


def lights(points, first=0):
    return "".join(circle(round(x), round(y), 44, "url(#halo)") + circle(round(x), round(y), 11, BULBS[(i + first) % 4], 'stroke="#5c2410" stroke-width="4"') + circle(round(x - 3), round(y - 4), 3.2, "#fff") for i, (x, y) in enumerate(points))


def trodden(rng, x0, x1, height):
    """Snow that a whole town has walked on: paving shows through, runners and boots have passed."""
    s = ""
    for _ in range(int(height / 26)):
        x, y = rng.uniform(x0, x1), rng.uniform(0, height)
        for i in range(rng.choice((2, 3, 3))):
            s += f'<rect x="{x + i % 2 * 44 - (i // 2) * 22:.0f}" y="{y + i // 2 * 32:.0f}" width="38" height="26" rx="9" fill="#b0706c" fill-opacity="{rng.uniform(.1, .22):.2f}"/>'
    for _ in range(int(height / 420)):                      # a sledge
        x, y, a = rng.uniform(x0 + 60, x1 - 260), rng.uniform(100, height - 100), rng.uniform(-60, 60)
        for dy in (0, 34):
            s += stroke(f"M{x:.0f} {y + dy:.0f}q150 {a:.0f} 330 {a * .3:.0f}", "#a85c68", 6, 'stroke-opacity=".24"') + stroke(f"M{x:.0f} {y + dy + 5:.0f}q150 {a:.0f} 330 {a * .3:.0f}", "#fff", 4, 'stroke-opacity=".4"')
    for _ in range(int(height / 240)):                      # boots
        x, y, a = rng.uniform(x0 + 40, x1 - 160), rng.uniform(80, height - 80), rng.uniform(-1.4, 1.4)
        for i in range(6):
            px, py = x + i * 36 * math.cos(a) - (i % 2) * 24 * math.sin(a), y + i * 36 * math.sin(a) + (i % 2) * 24 * math.cos(a)
            s += f'<g transform="translate({px:.0f} {py:.0f}) rotate({math.degrees(a):.0f})">' + ellipse(0, 0, 11, 6.5, "#a05464", 'fill-opacity=".3"') + ellipse(-15, 0, 5, 5, "#a05464", 'fill-opacity=".3"') + "</g>"
    for _ in range(int(height / 24)):
        x, y, r = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(4, 9)
        s += path(f"M{x:.0f} {y - r:.0f}Q{x:.0f} {y:.0f} {x + r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y + r:.0f}Q{x:.0f} {y:.0f} {x - r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y - r:.0f}Z", "#fffdf4", 'fill-opacity=".8"')
    return s


def heaps(rng, points):
    """Snow that somebody has shovelled aside."""
    spots = [(x + rng.uniform(-14, 14), y + rng.uniform(-10, 10), rng.uniform(30, 64)) for x, y in points]
    return "".join(ellipse(round(x), round(y + 11), round(r + 3), round(r * .85), "#d89ca0") for x, y, r in spots) + "".join(ellipse(round(x), round(y), round(r), round(r * .8), "#fff2ea") for x, y, r in spots) \
        + "".join(ellipse(round(x - r * .1), round(y - r * .16), round(r * .7), round(r * .5), "#ffffff") for x, y, r in spots)


GROUND = "#fff4e6", "#fde0c8", "#ecb8a8", "#c47c88"


def village(rng, h):
    """Beside it the town goes on."""
    kinds, snow = list(HOUSES), ""
    for _ in range(round(h / 18)):
        x, y, r = rng.uniform(190, 1080), rng.uniform(0, h), rng.uniform(40, 100)
        snow += ellipse(round(x), round(y), round(r), round(r * .4), "#d8a8a8", f'fill-opacity="{rng.uniform(.2, .5):.2f}"')
    spots = scattered(rng, 170, MIRROR - 120, h, 236, .72, along(rng, h, 150, 170, 270) + along(rng, h, 260, MIRROR, MIRROR))
    return snow, "".join(use("fir", x, y + 76, 0, 1.12) if i % 3 == 2 else use("house" + kinds[i * 5 % 4], x, y, 0, 1.15) for i, (x, y) in enumerate(spots))


def background():
    rng = random.Random(24)
    defs = DEFS | {"night": lin(0, 0, 0, H, "0 #1c4c4c, .5 #144038, 1 #0c302c"), "square": rad(W / 2, 1160, 1180, f"0 {GROUND[0]}, .42 {GROUND[1]}, .78 {GROUND[2]}, 1 {GROUND[3]}"), "dark": rad(W / 2, H / 2, 1500, "0 #2c0820 0, .7 #2c0820 0, .95 #2c0820 .42, 1 #2c0820 .55"), "fir": group(fir(False)), "tree": group(fir())}
    for kind in HOUSES:
        defs["house" + kind] = group(house(kind))
    s = f'<rect width="{W}" height="{H}" fill="url(#night)"/>'
    for _ in range(130):                                    # snow lies between the houses
        x, y, r = rng.uniform(0, W), rng.uniform(0, H), rng.uniform(40, 110)
        s += ellipse(round(x), round(y), round(r), round(r * .4), "#d8a8a8", f'fill-opacity="{rng.uniform(.2, .5):.2f}"')
    kinds = list(HOUSES)
    row = [(x, 150 + i % 2 * 30, 1.12, "house" + kinds[i % 4]) for i, x in enumerate((40, 250, 460, 960, 1170, 1390))] + [(150, 310, 1.05, "house" + kinds[2]), (380, 330, .9, "fir"), (1070, 330, .9, "fir"), (1290, 310, 1.05, "house" + kinds[0]), (710, 330, 1.35, "tree")]
    sides = [(x, y, 1.18, "fir" if j % 3 == 2 else "house" + kinds[(j * (1 if x < 700 else 3) + (x > 700) * 2) % 4]) for j, y in enumerate(range(500, 2280, 210)) for x in ((78, W - 78) if j % 2 else (36, W - 36))]
    for x, y, k, name in sorted(row + sides, key=lambda at: at[1]):
        s += use(name, x, y + (70 if name in ("fir", "tree") else 0), 0, k)
    curb = ring(-46, 15)
    s += path(closed(curb), "#240818", 'fill-opacity=".55" filter="url(#soft20)" stroke="#240818" stroke-width="60" transform="translate(0 14)"') + path(closed(curb), "url(#square)", f'stroke="{INK}" stroke-width="10"')
    inner = closed(ring(-58))
    defs["coast"] = f'<clipPath id="ID">{path(inner, "#000")}</clipPath>'
    pools = "".join(ellipse(x, y, 250, 230, "url(#halo)", 'opacity=".75"') for x, y in ((240, 1400), (1200, 840), (1190, 1980), (250, 2060), (260, 620)))
    s += f'<g clip-path="url(#coast)">{trodden(rng, 200, 1240, H)}{heaps(rng, ring(-72, 48))}{pools}</g>'
    s += twigs(curb) + lights(ring(-46, 118))
    for x, y in ring(-46, 590):
        s += bow(round(x), round(y), 1.25)
    for i, x in enumerate(range(60, W, 230)):
        s += use("house" + kinds[i * 3 % 4], x, 2480 + i % 2 * 34, 0, 1.12) + use("fir", x + 115, 2560, 0, .8)
    for kind, x, y, k in (("l", 1184, 890, .9), ("g", 244, 1010, .9), ("n", 1180, 1190, .9), ("l", 240, 1460, .9), ("g", 1180, 1740, .9), ("c", 250, 1770, .85), ("c", 1180, 2090, .85), ("l", 256, 2120, .85)):
        s += place(THINGS[kind](), x, y, k)
    Sheet("MapBgs", defs).part("Christmas", 0, 0, W, H, s + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>', 'data-own="1" data-scale="0.75"')
    lying, standing = village(random.Random(5), H)
    Sheet("MapBgs", defs).side("Christmas", beside(defs, "night") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Christmas_Fir", -98, -262, 196, 290, fir())
    sheet.part("Christmas_Canes", -104, -84, 208, 176, canes())
    sheet.part("Christmas_Gifts", -92, -66, 184, 142, gifts())
    sheet.part("Christmas_Lamp", -132, -224, 264, 312, lamp())
    sheet.part("Christmas_Nutcracker", -62, -126, 124, 228, nutcracker())
    sheet.part("Christmas_House", -122, -180, 244, 270, house())


def gingerbread():
    """A lane of gingerbread between edges of icing."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #240c10 0, .06 #240c10 .55, .13 #34181a, .25 #462422, .5 #562e28, .75 #462422, .87 #34181a, .94 #240c10 .55, 1 #240c10 0"), "icing": lin(0, 0, 0, 24, "0 #ffffff, .6 #fff4ec, 1 #e0b0a8")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + "".join(circle(x, y, 3.4, "#2c1014", 'fill-opacity=".6"') + circle(x + 1, y + 2, 2, "#b07858", 'fill-opacity=".4"') for x in range(16, 256, 32) for y in ((48, 96) if x % 64 == 16 else (72,)))
    for y, sign in ((12, 1), (132, -1)):
        edge = f"M-8 {y}H264V{y + sign * 10}" + "".join(f"q-16 {sign * 20} -32 0" for _ in range(9)) + "Z"
        s += path(edge, "#5c2c28", 'stroke="#4c2020" stroke-width="9" stroke-linejoin="round"') + path(edge, "#fff2e8") + stroke(f"M-8 {y + sign}H264", "#fff", 5) \
            + "".join(circle(x, y + sign * 8, 5.6, c, 'stroke="#7c2428" stroke-width="2.5"') for x, c in ((8, "#f03c44"), (72, "#2cac58"), (136, "#f03c44"), (200, "#2cac58")))
    strip("Christmas", 144, defs, s)


def map_way():
    rng = random.Random(25)
    P = world.P
    world.DEFS = DEFS | {"night": lin(0, 0, W, 0, "0 #0c302c, .3 #1c4c44, .7 #1c4c44, 1 #0c302c"), "square": lin(300, 0, 1140, 0, f"0 {GROUND[2]}, .26 {GROUND[1]}, .5 {GROUND[0]}, .74 {GROUND[1]}, 1 {GROUND[2]}"), "dark": lin(0, 0, W, 0, "0 #2c0820 .45, .14 #2c0820 .08, .22 #2c0820 0, .78 #2c0820 0, .86 #2c0820 .08, 1 #2c0820 .45"),
                         "fir": group(fir(False))} | {"house" + kind: group(house(kind)) for kind in HOUSES}
    left, right = wave(rng, 318, 40), wave(rng, 1122, 40)
    coast = world.edges(left, right)
    world.DEFS["coast"] = f'<clipPath id="ID">{path(coast, "#000")}</clipPath>'
    s = f'<rect width="{W}" height="{P}" fill="url(#night)"/>' + stroke(coast, "#240818", 60, 'stroke-opacity=".5"') + path(coast, "url(#square)") + f'<g clip-path="url(#coast)">{endless(trodden(rng, 300, 1140, P) + heaps(rng, [(edge(y) + dx, y) for y in range(20, P, 46) for edge, dx in ((left, 14), (right, -14))]), "snow1")}</g>'
    # the way: slabs of gingerbread between edges of icing
    s += stroke(way(10), "#8c4450", 122, 'stroke-opacity=".35"') + stroke(way(), "#c88c84", 118) + stroke(way(), "#fffaf4", 110) + stroke(way(), "#7c3c1c", 84)
    slabs, y, i = "", 0.0, 0
    while y < P - 1:
        lean = world.SWING * 2 * math.pi / world.TURN * math.cos(2 * math.pi * (P - y) / world.TURN)
        x, turn = W / 2 + world.SWING * math.sin(2 * math.pi * (P - y) / world.TURN), math.degrees(math.atan(lean))
        slabs += place(f'<rect x="-36" y="-19" width="72" height="38" rx="11" fill="{("#d88c4c", "#cc8044", "#e09858")[i % 3]}"/>' + (stroke("M-20 2q6 -9 13 0t13 0t13 0", "#fff4e4", 5, 'stroke-opacity=".85"') if i % 2 else "".join(circle(dx, 0, 4, "#fff4e4", 'fill-opacity=".85"') for dx in (-18, 0, 18))), x, y, 1, turn)
        step = 43 / math.hypot(1, lean)
        y, i = y + step if y + step < P - 16 else P, i + 1
    s += endless(slabs, "slabs")
    kinds, town = list(HOUSES), []
    for i, y in enumerate(range(0, P, 140)):
        town += [(rng.uniform(120, 205) if i % 2 else 0, y + 30, 1.15, i), (W - (0 if i % 2 else rng.uniform(120, 205)), y + 90, 1.15, i + 2)]  # wide windows see the edge in a mirror
    s += endless("".join(use("fir", x, y + 80, 0, 1.1) if i % 5 == 3 and 50 < x < W - 50 else use("house" + kinds[(i // 2 * 3 + i) % 4], x, y, 0, k) for x, y, k, i in town), "town")
    things = ""
    for kind, x, y, k in (("t", 900, 270, .8), ("l", 740, 230, .72), ("g", 850, 350, .65), ("t", 775, 785, .6), ("c", 560, 880, .75), ("l", 712, 870, .66), ("t", 900, 1250, .85), ("c", 770, 1240, .7), ("g", 850, 1330, .65), ("t", 770, 1765, .6), ("l", 712, 1850, .72), ("g", 540, 1866, .7)):  # where none stand is life: UI/MainMenu/Life
        things += place(THINGS[kind](), x, y, k)
    rope = [[(edge(y) + dx, y) for y in range(-40, P + 41, 20)] for edge, dx in ((left, -8), (right, 8))]
    s += endless(things, "things") + "".join(twigs(points, 22, False) for points in rope)
    s += endless("".join(lights([(edge(y) + dx, y) for y in range(40, P, 98)], i) for i, (edge, dx) in enumerate(((left, -8), (right, 8)))), "lights")
    world.write("Christmas", s + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>', "night", village(random.Random(6), P))


def moose(body="#a8683c", line="#4c1c18"):
    """Draws the sledge through the air, and looks as if he had thought of it himself."""
    edge = f'stroke="{line}" stroke-width="6" {LINE}'
    antler = "M0 0C-8 -18 -28 -14 -40 -28C-30 -30 -26 -34 -34 -46C-22 -42 -18 -46 -20 -60C-8 -52 -2 -54 4 -64C12 -44 14 -18 8 0Z"
    legs = stroke("M-52 22L-76 50L-96 44M-36 26L-48 58L-70 62M36 24L62 44L84 34M46 16L78 26L96 12", line, 18) + stroke("M-52 22L-76 50L-96 44M-36 26L-48 58L-70 62M36 24L62 44L84 34M46 16L78 26L96 12", "#8c5030", 8)
    trunk = path("M-66 4C-70 -30 -30 -36 4 -36C24 -38 40 -56 58 -62L84 -40C74 -20 70 14 48 28C16 40 -58 40 -66 4Z", body, edge) + path("M-64 -6Q-82 -14 -78 2Q-70 8 -62 4Z", body, edge)
    head = place(path(antler, "#ffdca0", edge), 60, -70, 1, -16) + place(path(antler, "#fff0c4", edge), 78, -72, 1, 14) + path("M54 -60C50 -84 78 -90 94 -76C112 -72 132 -66 134 -48C134 -32 112 -30 96 -36C78 -34 60 -40 54 -60Z", body, edge) + circle(128, -56, 11, "#ff4c50", 'stroke="#7c0820" stroke-width="4"') + circle(124, -60, 3, "#fff") + circle(90, -64, 6, "#fff") + circle(92, -64, 3.4, line) + stroke("M106 -42Q114 -38 122 -42", line, 4)
    return legs + trunk + stroke("M40 -44Q46 -8 62 14", "#7c0820", 17) + stroke("M40 -44Q46 -8 62 14", "#f03c44", 8) + circle(54, 4, 8, "#ffd040", 'stroke="#8c4808" stroke-width="4"') + head


def sleigh():
    edge = f'stroke="#6c0820" stroke-width="7" {LINE}'
    sack = path("M-46 -18C-66 -74 -30 -96 -10 -88C18 -98 44 -66 30 -18Z", "url(#green)", f'stroke="{PINE}" stroke-width="6" {LINE}') + place(gifts(), 4, -66, .5)
    return stroke("M-84 46H52Q86 44 88 16", "#8c4808", 15) + stroke("M-84 46H52Q86 44 88 16", "#ffd040", 7) + stroke("M-48 20V42M32 20V42", "#8c4808", 10) + sack + path("M-92 -44C-70 -44 -72 -16 -50 -14H34C54 -16 60 -34 78 -34C90 -4 76 24 48 24H-56C-84 24 -98 -8 -92 -44Z", "url(#red)", edge) + stroke("M-80 -30C-74 -8 -64 -2 -48 -2H36Q54 -4 68 -20", "#ffd040", 6)


def team():
    """A moose, and a sledge full of gifts."""
    return stroke("M-52 6Q10 -12 60 -2M-50 18Q20 14 66 10", "#5c2410", 6) + place(sleigh(), -128, 14, .95) + place(moose(), 100, 0, .95)


def far_island():
    world.DEFS = dict(DEFS)
    world.island("Christmas", "#fff0dc", "#eca894", "#5c1c34", ("#d88c5c", "#a05834", "#5c2418"), (
        (lambda: fir(False), 160, 250, .8), (lambda: fir(False), 750, 250, .85), (lambda: house("Red"), 260, 180, .95), (lambda: house("Green"), 660, 180, .95), (fir, 460, 240, 1.25), (house, 350, 240, .82), (lambda: house("Cream"), 580, 250, .82), (lamp, 470, 300, .55), (gifts, 400, 350, .6), (canes, 700, 320, .7), (nutcracker, 220, 320, .65), (team, 300, 0, .62)), 13)


def life():
    """See UI/MainMenu/Life and Prefabs/Scenery."""
    sheet = Sheet("Home", DEFS | {"flake": rad(0, 0, 15, "0 #fff, .5 #fff .9, 1 #fff 0")})
    sheet.unit = 0
    sheet.part("Life_Sledge", -232, -146, 480, 226, team(), 'data-pages="Life"')
    sheet.part("Life_Guard", -62, -126, 124, 228, nutcracker(), 'data-pages="Life"')
    sheet.part("Life_Flake", -16, -16, 32, 32, circle(0, 0, 15, "url(#flake)"), 'data-pages="Life"')


def title():
    w, h = 1080, 720
    rng = random.Random(26)
    d = DEFS | {"sky": lin(0, 0, 0, 560, "0 #3c1850, .45 #a03c60, .8 #f88c58, 1 #ffd088"), "ground": lin(0, 540, 0, 720, "0 #fff0dc, 1 #e0988c"), "moon": rad(560, 235, 280, "0 #fff8d8 .8, .3 #ffe8a8 .35, 1 #ffd890 0")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + "".join(circle(round(rng.uniform(0, w)), round(rng.uniform(0, 300)), round(rng.uniform(1.5, 4), 1), "#fff4d8", f'fill-opacity="{rng.uniform(.4, 1):.2f}"') for _ in range(50)) + circle(560, 235, 280, "url(#moon)") + circle(560, 235, 92, "#fff6d8")
    s += place(team(), 545, 262, .74, -6)
    s += "".join(place(fir(False), x, 560, k) for x, k in ((20, 1.2), (300, .9), (760, .95), (1060, 1.2))) + "".join(place(house(kind), x, y, k) for kind, x, y, k in (("Green", 400, 490, 1), ("Red", 690, 490, 1), ("Cream", 130, 490, 1.45), ("Ginger", 930, 490, 1.5)))
    s += path("M-20 592C240 560 840 560 1100 592V740H-20Z", "url(#ground)", f'stroke="#fff" stroke-width="8"') + ellipse(540, 650, 420, 70, "url(#halo)") + place(fir(), 545, 640, 1.3)
    s += "".join(place(THINGS[kind](), x, y, k) for kind, x, y, k in (("l", 320, 610, 1), ("n", 760, 610, 1.05), ("g", 430, 650, 1), ("c", 200, 640, .95), ("l", 1020, 620, 1), ("g", 660, 660, .8)))
    s += "".join(circle(round(rng.uniform(0, w)), round(rng.uniform(0, h)), round(rng.uniform(2.5, 7), 1), "#fff", f'fill-opacity="{rng.uniform(.6, 1):.2f}"') for _ in range(70))
    Sheet("Worlds", d).part("Christmas_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, gingerbread, map_way, far_island, life, title):
        draw()
