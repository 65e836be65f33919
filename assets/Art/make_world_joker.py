#!/usr/bin/env python3
"""Draws Jinx's fair by night, where the journey ends: python3 assets/Art/make_world_joker.py

The level's background, its path, the things beside it, the way on the map, the island and the view for the title.
"""
import make_map as world
from make_map import endless, place, stroke, wave, way
from make_world_places import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
EDGE = "#2c0c34"
CLOTHS = {"Red": ("#f04868", "#fff0d8", "#5c0a2c"), "Teal": ("#22b4ac", "#fff0d8", "#083c50"), "Violet": ("#8c50d8", "#ffd86a", "#2c0c5c")}
BULBS = ("#ff6a84", "#ffd84a", "#4ce8d0", "#c49cff", "#ffa048")
DEFS = {
    "soft": blur(9), "soft20": blur(20), "soft3": blur(4), "black": BLACK,
    "lamp": box_rad(.5, .5, .5, "0 #ffe8a0 .85, .35 #ffb84a .4, 1 #ff8a2a 0"), "halo": box_rad(.5, .5, .5, "0 #fff4c8 .6, .4 #ffd070 .22, 1 #ffb040 0"),
    "gold": lin(-40, -40, 40, 40, "0 #fff6b0, .45 #ffcb2e, 1 #c46a0c"), "pole": lin(-8, 0, 8, 0, "0 #fff6b0, .45 #ffcb2e, 1 #b4600c"),
    "cream": lin(-50, -60, 50, 60, "0 #ffffff, .5 #fff0d8, 1 #dcb4a8"), "red": lin(-50, -60, 50, 60, "0 #ff8a94, .45 #ec3c5c, 1 #9c1040"), "teal": lin(-50, -60, 50, 60, "0 #8cf4e0, .45 #22b8b0, 1 #0c6478"),
    "pink": rad(-10, -14, 52, "0 #ffe0f0, .35 #ff8ac4, 1 #c83a88"), "mint": rad(-10, -14, 52, "0 #e0fff4, .35 #5ce0c8, 1 #14889c"), "sun": rad(-10, -14, 52, "0 #fffce0, .35 #ffd65c, 1 #e08a1c"),
    "within": lin(0, -20, 0, 70, "0 #2c0c34, 1 #ffa83c"), "dusk": lin(-110, 0, 110, 0, "0 #fff .22, .35 #fff 0, .6 #2c0c48 0, 1 #2c0c48 .45")}


def shade(rx, ry=14, y=60):
    return ellipse(6, y, rx, ry, "#180828", 'fill-opacity=".5" filter="url(#soft)"')


def tent(colours, top=-150, eaves=-50, ground=62, half=92, n=7):
    """Striped, with a pennant: its cloth hangs from the top in even lengths."""
    body, other, line = CLOTHS[colours]
    out, cloth, fringe = "", "", ""
    edge = [-1 + 2 * i / n for i in range(n + 1)]

    def low(u, y, sag):
        return f"{u * half:.0f} {y + (1 - u * u) * sag:.0f}"
    for i, (a, b) in enumerate(zip(edge, edge[1:])):
        fill = (body, other)[i % 2]
        out += path(f"M{low(a * .88, eaves, 12)}L{low(b * .88, eaves, 12)}L{low(b * .92, ground, 8)}L{low(a * .92, ground, 8)}Z", fill)
        cloth += path(f"M0 {top}Q{a * half * .22:.0f} {top * .45 + eaves * .55:.0f} {low(a, eaves, 16)}L{low(b, eaves, 16)}Q{b * half * .22:.0f} {top * .45 + eaves * .55:.0f} 0 {top}Z", fill)
        middle = (a + b) / 2
        fringe += path(f"M{low(a, eaves, 16)}Q{low(middle, eaves + 36, 16)} {low(b, eaves, 16)}Z", (other, body)[i % 2], f'stroke="{line}" stroke-width="4" {LINE}')
    wall = f"M{low(-.88, eaves, 12)}L{low(-.92, ground, 8)}Q0 {ground + 16} {low(.92, ground, 8)}L{low(.88, eaves, 12)}Z"
    roof = f"M0 {top}Q{-half * .22:.0f} {top * .45 + eaves * .55:.0f} {-half} {eaves}Q0 {eaves + 32} {half} {eaves}Q{half * .22:.0f} {top * .45 + eaves * .55:.0f} 0 {top}Z"
    return shade(half + 12, 18, ground + 4) + out + path(wall, "url(#dusk)", f'stroke="{line}" stroke-width="7" {LINE}') + path(f"M-20 {ground + 7}Q-22 {ground - 52} 0 {ground - 74}Q22 {ground - 52} 20 {ground + 7}Z", "url(#within)", f'stroke="{line}" stroke-width="6" {LINE}') \
        + fringe + cloth + path(roof, "url(#dusk)", f'stroke="{line}" stroke-width="7" {LINE}') \
        + stroke(f"M0 {top}V{top - 34}", line, 7) + path(f"M3 {top - 36}L38 {top - 25}L3 {top - 12}Z", "#ffcb2e", f'stroke="{line}" stroke-width="5" {LINE}')


def booth(colours="Teal"):
    """Three throws, and a bear is yours."""
    body, other, line = CLOTHS[colours]
    edge = f'stroke="{line}" stroke-width="6" {LINE}'
    out = shade(98, 15, 62) + f'<rect x="-80" y="-80" width="160" height="96" fill="url(#within)" {edge}/>' + stroke("M-76 -32H76", line, 6)
    for i, x in enumerate((-48, 0, 48)):
        fur = ("#ff9ac8", "#ffd470", "#8ce8d8")[i]
        out += "".join(circle(x + s * 13, -20, 8, fur, 'stroke="#4c1c50" stroke-width="5"') for s in (-1, 1)) + circle(x, -6, 18, fur, 'stroke="#4c1c50" stroke-width="5"') + circle(x - 6, -9, 3, "#4c1c50") + circle(x + 6, -9, 3, "#4c1c50") + ellipse(x, -1, 6, 4.5, "#fff4e4")
        out += path(f"M{x - 14} -36L{x - 8} -58H{x + 8}L{x + 14} -36Z", ("#f04868", "#22b4ac", "#8c50d8")[i], 'stroke="#2c0c34" stroke-width="4"')
    out += "".join(path(f"M{-88 + i * 25.2:.0f} 10H{-88 + (i + 1) * 25.2:.0f}V64H{-88 + i * 25.2:.0f}Z", (body, other)[i % 2]) for i in range(7)) + path("M-88 10H88V64H-88Z", "url(#dusk)", edge) + f'<rect x="-96" y="4" width="192" height="15" rx="7" fill="url(#gold)" stroke="#7a3408" stroke-width="5"/>'
    for i in range(7):
        a, b = -1 + 2 * i / 7, -1 + 2 * (i + 1) / 7
        out += path(f"M{a * 72:.0f} -122L{b * 72:.0f} -122L{b * 104:.0f} -74Q{(a + b) * 52:.0f} -46 {a * 104:.0f} -74Z", (body, other)[i % 2], f'stroke="{line}" stroke-width="4" {LINE}')
    return out + path("M-72 -122H72L104 -74H-104Z", "url(#dusk)", edge) + "".join(circle(x, -124, 8, c, 'stroke="#3c1440" stroke-width="5"') for x, c in zip((-60, -30, 0, 30, 60), BULBS))


def balloon(x, y, fill, k=1.0, turn=0):
    line = "#4c1450"
    return f'<g transform="translate({x} {y}) scale({k}) rotate({turn})">' + path("M-6 44L0 34L6 44Z", f"url(#{fill})", f'stroke="{line}" stroke-width="5" {LINE}') \
        + path("M0 -36C24 -36 33 -16 31 0C28 22 12 36 0 38C-12 36 -28 22 -31 0C-33 -16 -24 -36 0 -36Z", f"url(#{fill})", f'stroke="{line}" stroke-width="6" {LINE}') + stroke("M-17 -6Q-16 -20 -6 -25", "#fff", 6, 'stroke-opacity=".85"') + "</g>"


def balloons():
    """Tied to a weight, or they would be gone."""
    strings = "".join(stroke(f"M0 74Q{x * .1:.0f} 30 {x} {y + 38}", "#fff0d8", 4) for x, y in ((-34, -36), (36, -30), (0, -64)))
    return shade(34, 10, 84) + strings + balloon(-34, -36, "pink", 1, -12) + balloon(36, -30, "mint", 1, 13) + balloon(0, -64, "sun", 1.08) + path("M-16 66H16L22 86Q0 92 -22 86Z", "url(#red)", f'stroke="#4c1450" stroke-width="6" {LINE}')


def popcorn():
    """Fresh, and somebody has already spilled some."""
    line = "#5c0a2c"
    box = "M-46 -24H46L34 66Q0 74 -34 66Z"
    out = shade(50, 13, 68) + path(box, "url(#cream)")
    out += "".join(path(f"M{x} -24H{x + 18}L{x * .74 + 14:.0f} 69H{x * .74:.0f}Z", "url(#red)") for x in (-46, -10, 27))
    out += path(box, "url(#dusk)", f'stroke="{line}" stroke-width="7" {LINE}')
    heap = ((-34, -32, 17), (34, -32, 17), (-14, -38, 19), (14, -38, 19), (-24, -54, 17), (24, -54, 17), (0, -62, 19), (0, -40, 16), (-52, 62, 10), (50, 66, 11))
    return out + "".join(path(f"M{x - r} {y}C{x - r} {y - r * 1.1:.0f} {x} {y - r * 1.2:.0f} {x} {y - r * .6:.0f}C{x + r * .5:.0f} {y - r * 1.3:.0f} {x + r * 1.2:.0f} {y - r * .3:.0f} {x + r * .8:.0f} {y + r * .2:.0f}C{x + r * .8:.0f} {y + r} {x - r * .3:.0f} {y + r} {x - r * .3:.0f} {y + r * .6:.0f}Q{x - r} {y + r * .8:.0f} {x - r} {y}Z", "#fff4c8", f'stroke="#8c5420" stroke-width="5" {LINE}')
                         + circle(x + r * .25, y + r * .1, r * .22, "#ffc04a") for x, y, r in heap)


def horse():
    """Has left the merry-go-round with its pole."""
    line = "#4c1c50"
    edge = f'stroke="{line}" stroke-width="6" {LINE}'
    pole = f'<rect x="-8" y="-118" width="16" height="206" rx="8" fill="url(#pole)" stroke="#7a3408" stroke-width="5"/>' + stroke("M-6 -92L6 -102M-6 -74L6 -84M-6 -56L6 -66M-6 48L6 38M-6 66L6 56", "#a8580c", 4) + circle(0, -118, 12, "url(#gold)", 'stroke="#7a3408" stroke-width="5"')
    legs = "".join(stroke(d, line, 25) + stroke(d, "#f4d8cc", 14) for d in ("M-36 16L-62 34L-52 56", "M34 14L64 26L64 50")) + "".join(stroke(d, line, 25) + stroke(d, "#fff4e4", 14) for d in ("M-28 18L-36 48L-60 58", "M28 18L42 46L26 62"))
    body = "M-52 -22C-30 -36 10 -28 22 -24C26 -52 38 -78 56 -86L62 -102L72 -86C90 -72 102 -54 98 -44C92 -32 78 -40 70 -42C62 -20 56 14 36 24C10 32 -30 34 -48 20C-64 8 -66 -12 -52 -22Z"
    return shade(60, 13, 88) + ellipse(0, 88, 36, 11, "url(#gold)", 'stroke="#7a3408" stroke-width="5"') + pole + path("M-52 -16C-76 -30 -100 -12 -98 26C-88 18 -84 22 -78 28C-74 8 -66 2 -54 4Z", "url(#pink)", edge) + legs + path(body, "url(#cream)", edge) \
        + path("M54 -88C34 -96 18 -76 22 -66C8 -60 6 -42 14 -36C8 -28 12 -18 22 -20C34 -34 36 -66 60 -82Z", "url(#pink)", edge) + path("M-36 -30Q-10 -16 14 -28L16 8Q-10 20 -34 8Z", "url(#teal)", edge) + stroke("M-33 0Q-10 12 14 0", "#ffd84a", 6) \
        + stroke("M74 -80L70 -46M70 -46L34 -14", "#e0385c", 6) + circle(78, -66, 5.5, line) + circle(94, -48, 3, line)


def lamp():
    """A post with coloured bulbs."""
    out = circle(0, -56, 130, "url(#lamp)") + shade(26, 9, 84) + path("M-7 -40L-9 84H9L7 -40Z", "url(#pole)", f'stroke="#5c2a10" stroke-width="6" {LINE}') + path("M-20 74H20L24 90H-24Z", "url(#red)", f'stroke="#5c0a2c" stroke-width="6" {LINE}')
    out += stroke("M-34 -34Q0 -12 34 -34M0 -26V-60", "#5c2a10", 13) + stroke("M-34 -34Q0 -12 34 -34M0 -26V-60", "#ffcb2e", 5)
    return out + "".join(circle(x, y, r, c, f'stroke="{line}" stroke-width="6"') + ellipse(x - r * .3, y - r * .35, r * .3, r * .25, "#fff") for x, y, r, c, line in ((-36, -48, 17, "#ff8aa0", "#8c1840"), (36, -48, 17, "#6cf0dc", "#0c6070"), (0, -78, 23, "#ffe87a", "#9a5a10")))


def drum():
    """Somebody stood on it with one leg."""
    line = "#2c0c5c"
    side = "M-56 -14Q0 10 56 -14L64 44Q0 72 -64 44Z"
    return shade(66, 15, 50) + path(side, "#8c50d8") + "".join(path(f"M{a} {b}L{c} {d}L{e} {f}Z", "#ffcb2e") for a, b, c, d, e, f in ((-56, -12, -26, -2, -45, 50), (-12, 0, 12, 0, 0, 58), (26, -2, 56, -12, 45, 50))) + path(side, "url(#dusk)", f'stroke="{line}" stroke-width="7" {LINE}') \
        + ellipse(0, -16, 58, 20, "url(#red)", 'stroke="#5c0a2c" stroke-width="7"') + ellipse(0, -18, 40, 12, "none", 'stroke="#ffd8a0" stroke-width="4"')


def wheel(r=210):
    """The big wheel, far off: it is seen from all over the fair."""
    line = "#3c1460"
    out = stroke(f"M0 0L{-r * .55:.0f} {r * 1.2:.0f}M0 0L{r * .55:.0f} {r * 1.2:.0f}", line, 24) + stroke(f"M0 0L{-r * .55:.0f} {r * 1.2:.0f}M0 0L{r * .55:.0f} {r * 1.2:.0f}", "#a878e8", 12)
    spokes = [(math.cos(math.pi * i / 6 + .1), math.sin(math.pi * i / 6 + .1)) for i in range(12)]
    d = "".join(f"M0 0L{x * r:.0f} {y * r:.0f}" for x, y in spokes)
    out += stroke(d, line, 11) + stroke(d, "#c8a0ff", 4) + "".join(circle(0, 0, q, "none", f'stroke="{c}" stroke-width="{w}"') for q, c, w in ((r, line, 20), (r, "#e8a0ff", 8), (r * .72, line, 10), (r * .72, "#c8a0ff", 4)))
    for i, (x, y) in enumerate(spokes):
        out += f'<g transform="translate({x * r:.0f} {y * r:.0f})">' + path("M-26 2H26Q26 36 0 36T-26 2Z", ("#f04868", "#ffcb2e", "#22b4ac")[i % 3], f'stroke="{line}" stroke-width="6" {LINE}') + path("M-28 -4Q0 -36 28 -4Z", "#fff0d8", f'stroke="{line}" stroke-width="6" {LINE}') + "</g>"
        out += "".join(circle(x * r * q, y * r * q, 6, BULBS[(i + k) % 5]) for k, q in enumerate((.3, .52, .86)))
    return out + circle(0, 0, 30, "url(#gold)", f'stroke="{line}" stroke-width="7"')


def garland(x1, y1, x2, y2, sag, count, first=0):
    """Coloured bulbs on a line."""
    out = stroke(f"M{x1} {y1}Q{(x1 + x2) / 2:.0f} {(y1 + y2) / 2 + sag * 2:.0f} {x2} {y2}", "#180828", 6)
    for i in range(count):
        t = (i + .5) / count
        x, y = x1 + (x2 - x1) * t, y1 + (y2 - y1) * t + 4 * sag * t * (1 - t)
        c = BULBS[(i + first) % 5]
        out += circle(round(x), round(y + 9), 30, "url(#halo)") + ellipse(round(x), round(y + 9), 9, 11, c, 'stroke="#3c1440" stroke-width="4"') + circle(round(x - 2), round(y + 6), 3, "#fff")
    return out


THINGS = {"b": balloons, "p": popcorn, "h": horse, "l": lamp, "d": drum, "R": lambda: tent("Red"), "T": lambda: tent("Teal"), "V": lambda: tent("Violet")}


def ring(grow, step=46):
    """The curb round the sawdust: its points, evenly."""
    r = max(50, 260 + grow)
    corners = ((1, 1, 0), (-1, 1, 90), (-1, -1, 180), (1, -1, 270))
    turns = [(W / 2 + sx * (540 + grow - r), H / 2 + sy * (960 + grow - r), math.radians(start + i * 3)) for sx, sy, start in corners for i in range(31)]
    line = [(x + r * math.cos(a), y + r * math.sin(a)) for x, y, a in turns]
    pieces = [(p, q, math.dist(p, q)) for p, q in zip(line, line[1:] + line[:1])]
    whole = sum(piece[2] for piece in pieces)
    count, out, gone = 4 * round(whole / step / 4), [], 0.0
    for (px, py), (qx, qy), far in pieces:
        while len(out) < count and len(out) * whole / count <= gone + far:
            t = (len(out) * whole / count - gone) / far if far else 0
            out.append((px + (qx - px) * t, py + (qy - py) * t))
        gone += far
    return out


def closed(points):
    return "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in points) + "Z"


def shavings(rng, x0, x1, height, count):
    """Sawdust, and what people dropped on it."""
    s = ""
    for _ in range(count):
        x, y, l = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(10, 26)
        dark = rng.random() < .5
        s += stroke(f"M{x:.0f} {y:.0f}q{l * .5:.0f} {rng.uniform(-9, 9):.0f} {l:.0f} {rng.uniform(-5, 5):.0f}", "#6c4460" if dark else "#ffe4c0", 4, f'stroke-opacity="{rng.uniform(.16, .34):.2f}"')
    for _ in range(count // 9):
        x, y, t = rng.uniform(x0, x1), rng.uniform(0, height), rng.uniform(0, 180)
        s += f'<rect x="-8" y="-4" width="16" height="9" rx="2" transform="translate({x:.0f} {y:.0f}) rotate({t:.0f})" fill="{rng.choice(("#ff9aac", "#ffe08a", "#8ce8d8", "#d0b4ff"))}" fill-opacity=".5"/>'
    return s


def fairground(rng, h):
    """Beside it the fair goes on."""
    names, blades = list(CLOTHS), ""
    for _ in range(round(h / 17)):
        x, y = rng.uniform(110, W - 110), rng.uniform(0, h)
        blades += stroke(f"M{x:.0f} {y:.0f}q-6 -10 -8 -20M{x:.0f} {y:.0f}q4 -10 9 -18", "#5c3c8c", 5, 'stroke-opacity=".6"')
    return blades, "".join(use("tent" + names[i % 3], x, y, 0, 1.14) for i, (x, y) in enumerate(scattered(rng, 130, MIRROR - 120, h, 240, .8, along(rng, h, 150, 130, 240) + along(rng, h, 290, MIRROR, MIRROR))))


def background():
    rng = random.Random(28)
    defs = DEFS | {"night": lin(0, 0, 0, H, "0 #2a1458, .5 #38205c, 1 #241048"), "dust": rad(W / 2, 1180, 1180, "0 #c8a088, .45 #b48a80, .8 #946880, 1 #7c5478"),
                   "light": rad(560, 860, 900, "0 #fff0d0 .4, .6 #ffe0c0 .1, 1 #ffe0c0 0"), "dark": rad(W / 2, H / 2, 1500, "0 #140830 0, .7 #140830 0, .95 #140830 .5, 1 #140830 .62")}
    for name in CLOTHS:
        defs["tent" + name] = group(tent(name))
    s = f'<rect width="{W}" height="{H}" fill="url(#night)"/>'
    for _ in range(150):                                    # trodden grass between the tents
        x, y = rng.uniform(0, W), rng.uniform(0, H)
        s += stroke(f"M{x:.0f} {y:.0f}q-6 -10 -8 -20M{x:.0f} {y:.0f}q4 -10 9 -18", "#5c3c8c", 5, 'stroke-opacity=".6"')
    s += f'<g transform="translate(1000 148) scale(.86)">{wheel()}</g>'
    names = list(CLOTHS)
    defs |= {"booth" + name: group(booth(name)) for name in CLOTHS}
    row = [(x, y, k) for y, k, xs in ((214, 1.12, (60, 300, 500, 700, 1190, 1390)), (330, 1.0, (170, 410))) for x in xs]
    sides = [(x, y, 1.16) for y in range(480, 2260, 200) for x in ((86, W - 86) if y // 200 % 2 else (30, W - 30))]
    feet = [(x, 2490 + (i % 2) * 40, 1.1) for i, x in enumerate(range(60, W, 220))]
    for i, (x, y, k) in enumerate(sorted(row + sides, key=lambda at: at[1])):
        s += use(("booth" if i > 8 and i % 5 < 2 else "tent") + names[(i * 2 + i // 3) % 3], x, y, 0, k)
    s += "".join(garland(*at) for at in ((-20, 60, 360, 100, 30, 8), (360, 100, 760, 70, 34, 9, 3), (760, 70, 1460, 90, 44, 14, 1)))
    curb = ring(-46)
    s += path(closed(curb), "#140820", 'fill-opacity=".55" filter="url(#soft20)" stroke="#140820" stroke-width="70" transform="translate(0 14)"')
    s += path(closed(curb), "url(#dust)", f'stroke="{EDGE}" stroke-width="66" {LINE}')
    panels = "".join("M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in (curb + curb[:1])[k:k + 3]) for k in range(0, len(curb), 4))
    s += stroke(closed(curb), "#f0d4b8", 50) + stroke(panels, "#c82c50", 50).replace('linecap="round"', 'linecap="butt"')
    s += stroke(closed(ring(-58)), "#2c0c34", 20, 'stroke-opacity=".3"') + stroke(closed(ring(-30)), "#fff", 6, 'stroke-opacity=".4"')
    inner = closed(ring(-78))
    defs["coast"] = f'<clipPath id="ID">{path(inner, "#000")}</clipPath>'
    rakes = "".join(ellipse(W / 2, H / 2, r, r * 1.75, "none", 'stroke="#6c4460" stroke-width="5" stroke-opacity=".15"') + ellipse(W / 2, H / 2 + 6, r, r * 1.75, "none", 'stroke="#ffe8cc" stroke-width="4" stroke-opacity=".14"') for r in range(60, 860, 66))
    s += f'<g clip-path="url(#coast)">{rakes}{shavings(rng, 200, 1240, H, 420)}<rect width="{W}" height="{H}" fill="url(#light)"/></g>' + stroke(inner, EDGE, 8)
    lights = ring(-46, 184)
    s += "".join(circle(round(x), round(y), 62, "url(#halo)") + circle(round(x), round(y), 11, "#ffe488", 'stroke="#5c2418" stroke-width="6"') + circle(round(x - 3), round(y - 3), 3.5, "#fff") for x, y in lights)
    for i, (x, y, k) in enumerate(feet):
        s += use("tent" + names[i % 3], x, y, 0, k)
    for kind, x, y, k in (("b", 1186, 880, 1), ("p", 240, 1010, .9), ("h", 1160, 1310, .95), ("l", 236, 1460, .95), ("d", 1180, 1760, 1), ("b", 244, 1850, .95), ("p", 1186, 2110, .95), ("l", 262, 2130, .9)):
        s += f'<g transform="translate({x} {y}) scale({k})">{THINGS[kind]()}</g>'
    Sheet("MapBgs", defs).part("Joker", 0, 0, W, H, s + f'<rect width="{W}" height="{H}" fill="url(#dark)"/>', 'data-own="1" data-scale="0.75"')
    lying, standing = fairground(random.Random(5), H)
    Sheet("MapBgs", defs).side("Joker", beside(defs, "night") + lying, standing, beside(defs, "dark"))
    sheet = Sheet("MapBgItems", defs, at=(0, 0))
    sheet.part("Joker_Balloons", -76, -112, 152, 212, balloons())
    sheet.part("Joker_Popcorn", -70, -94, 140, 184, popcorn())
    sheet.part("Joker_Horse", -108, -138, 216, 248, horse())
    sheet.part("Joker_Lamp", -132, -188, 264, 294, lamp())
    sheet.part("Joker_Drum", -84, -44, 174, 120, drum())
    sheet.part("Joker_Tent", -116, -194, 232, 282, tent("Red"))
    sheet.part("Joker_Booth", -114, -138, 228, 218, booth())
    for i, fill in enumerate(("pink", "mint", "sun")):
        sheet.part(f"Joker_Loose{i}", -40, -44, 80, 150, stroke("M0 42Q-10 62 0 78T-2 100", "#fff0d8", 4) + balloon(0, 0, fill))
    shine = "".join(circle(r * math.cos(a), r * math.sin(a), 26, "url(#halo)") + circle(r * math.cos(a), r * math.sin(a), 6, "#fff8d8") for r, count in ((180, 12), (130, 6)) for a in (2 * math.pi * i / count for i in range(count)))
    sheet.part("Joker_WheelLights", -208, -208, 416, 416, shine, 'data-pages="MapBgItems/Joker" data-scale="0.5"')


def boards():
    """Dark boards between golden rails with bulbs in them."""
    defs = {"bed": lin(0, 8, 0, 136, "0 #180828 0, .06 #180828 .55, .13 #280f26, .25 #3a1b34, .5 #472742, .75 #3a1b34, .87 #280f26, .94 #180828 .55, 1 #180828 0"), "bar": lin(0, 0, 0, 18, "0 #ffd0c0, .45 #d83c60, 1 #7c1040")}
    s = '<rect y="8" width="256" height="128" fill="url(#bed)"/>' + "".join(stroke(f"M{x} 34V110", "#1c0c30", 5, 'stroke-opacity=".6"') for x in range(0, 257, 32))
    for y in (9, 117):
        s += f'<rect y="{y - 2}" width="256" height="22" fill="#3c0828"/><g transform="translate(0 {y})"><rect width="256" height="18" fill="url(#bar)"/></g>'
        s += "".join(path(f"M{x} {y}h18l-8 18h-18Z", "#ffe4c4", 'fill-opacity=".55"') for x in range(27, 256, 64)) + "".join(circle(x, y + 9, 7.5, "#4c1030") + circle(x, y + 9, 5, "#ffe070") for x in (0, 64, 128, 192, 256))
    strip("Joker", 144, defs, s)


def map_way():
    rng = random.Random(29)
    P = world.P
    world.DEFS = DEFS | {"night": lin(0, 0, W, 0, "0 #241048, .3 #38205c, .7 #38205c, 1 #241048"), "dust": lin(300, 0, 1140, 0, "0 #8c6078, .3 #bc9484, .6 #c8a088, 1 #8c6078"), "dark": lin(0, 0, W, 0, "0 #140830 .55, .14 #140830 .1, .22 #140830 0, .78 #140830 0, .86 #140830 .1, 1 #140830 .55")}
    for name in CLOTHS:
        world.DEFS["tent" + name] = group(tent(name))
    left, right = wave(rng, 318, 50), wave(rng, 1122, 50)
    coast = world.edges(left, right)
    world.DEFS["coast"] = f'<clipPath id="ID">{path(coast, "#000")}</clipPath>'
    s = f'<rect width="{W}" height="{P}" fill="url(#night)"/>' + stroke(coast, "#140820", 60, 'stroke-opacity=".6"') + stroke(coast, "#c82c50", 40) + path(coast, "url(#dust)", 'stroke="#f0d4b8" stroke-width="14"')
    s += f'<g clip-path="url(#coast)">{endless(shavings(rng, 300, 1140, P, 340), "dust1")}</g>'
    # the way: a red carpet with golden seams
    s += stroke(way(10), "#240814", 112, 'stroke-opacity=".4"') + stroke(way(), "#4c0828", 104) + stroke(way(), "#ffcb2e", 90) + stroke(way(), "#8c1440", 78) + stroke(way(), "#b82850", 66)
    tents, names = [], list(CLOTHS)
    for i, y in enumerate(range(0, P, 140)):
        tents += [(rng.uniform(120, 212) if i % 2 else 0, y + 30, 1.15), (W - (0 if i % 2 else rng.uniform(120, 212)), y + 90, 1.15)]  # wide windows see the edge in a mirror
    s += endless("".join(use("tent" + names[(i // 2 + i % 2) % 3], x, y, 0, k) for i, (x, y, k) in enumerate(tents)), "tents")
    things = ""
    for kind, x, y, k in (("h", 890, 240, .85), ("l", 740, 230, .72), ("p", 850, 350, .65), ("b", 790, 740, .85), ("d", 560, 880, .75), ("l", 712, 870, .66), ("R", 900, 1220, .72), ("b", 770, 1240, .75), ("p", 850, 1330, .65), ("h", 785, 1700, .8), ("l", 712, 1850, .72), ("d", 540, 1866, .65)):  # where none stand is life: UI/MainMenu/Life
        things += place(THINGS[kind](), x, y, k)
    lines = "".join(garland(left(y) - 10, y, left(y + 245) - 10, y + 245, 0, 5, i) + garland(right(y) + 10, y, right(y + 245) + 10, y + 245, 0, 5, i + 2) for i, y in enumerate(range(0, P, 245)))
    world.write("Joker", s + endless(things, "things") + endless(lines, "lines") + f'<rect width="{W}" height="{P}" fill="url(#dark)"/>', "night", fairground(random.Random(6), P))


def jester():
    """Jinx, painted on a board: it is his fair."""
    line = "#4a0a34"
    edge = f'stroke="{line}" stroke-width="7" {LINE}'
    out = circle(0, 4, 62, "#7a3408") + circle(0, 4, 55, "url(#gold)") + circle(0, 4, 45, "#4c1870")
    for s, fill in ((-1, "url(#red)"), (1, "url(#teal)")):
        out += path(f"M0 -18C{s * 6} -62 {s * 44} -70 {s * 66} -34C{s * 52} -40 {s * 40} -30 {s * 38} -2Q{s * 18} -14 0 -12Z", fill, edge) + circle(s * 68, -28, 11, "url(#gold)", f'stroke="#7a3408" stroke-width="5"')
    out += path("M-36 -6Q0 -18 36 -6C42 26 22 46 0 46S-42 26 -36 -6Z", "url(#cream)", edge)
    out += "".join(path(f"M{s * 8} 6Q{s * 17} -4 {s * 26} 4Q{s * 20} 14 {s * 8} 6Z", line) + circle(s * 17, 5, 2.6, "#fff") for s in (-1, 1))
    return out + path("M-22 22Q0 32 22 22Q16 38 0 38T-22 22Z", "#fff", f'stroke="{line}" stroke-width="5" {LINE}') + circle(0, 15, 7, "#f53a3a", f'stroke="{line}" stroke-width="4"')


def rocket(x, y, r, outer, inner):
    """Bursts far above the tents."""
    out = circle(x, y, r * 1.5, "url(#halo)")
    for n, far, size, colour, turn in ((14, r, .075, outer, 0), (14, r * .62, .055, inner, 180 / 14)):
        out += "".join(f'<g transform="translate({x} {y}) rotate({360 * i / n + turn:.1f})">' + path(f"M{far * .35:.0f} 0L{far - r * size:.1f} {-r * size:.1f}A{r * size:.1f} {r * size:.1f} 0 1 1 {far - r * size:.1f} {r * size:.1f}Z", colour) + "</g>" for i in range(n))
    return out


def far_island():
    world.DEFS = dict(DEFS)
    world.island("Joker", "#c8a090", "#7c5480", "#2c0c34", ("#8c60a0", "#543078", "#241048"), (
        (wheel, 560, 90, .74), (THINGS["V"], 200, 200, .95), (THINGS["T"], 720, 210, .95), (THINGS["R"], 390, 200, 1.3), (horse, 580, 290, .85), (lamp, 270, 300, .7), (balloons, 690, 310, .75), (popcorn, 460, 350, .55), (drum, 200, 320, .65),
        (lambda: garland(200, 38, 390, -16, 22, 6) + garland(390, -16, 720, 44, 34, 9, 2), 0, 0, 1), (jester, 390, 118, .5)), 9)


def title():
    w, h = 1080, 720
    rng = random.Random(30)
    d = DEFS | {"sky": lin(0, 0, 0, 560, "0 #180c48, .5 #4a2080, 1 #c85890"), "ground": lin(0, 540, 0, 720, "0 #c8a088, 1 #6c4470"), "moon": rad(880, 130, 200, "0 #fff6d0 .6, .3 #fff0c0 .2, 1 #fff0c0 0")}
    s = f'<rect width="{w}" height="{h}" fill="url(#sky)"/>' + "".join(circle(round(rng.uniform(0, w)), round(rng.uniform(0, 400)), round(rng.uniform(1.5, 4), 1), "#fff4d8", f'fill-opacity="{rng.uniform(.4, 1):.2f}"') for _ in range(70)) + circle(880, 130, 200, "url(#moon)") + circle(880, 130, 46, "#fff6d8")
    s += rocket(566, 150, 84, "#ffd84a", "#ff8a4a") + rocket(1000, 268, 54, "#6cf0dc", "#c49cff") + place(wheel(), 330, 270, 1.15)
    s += "".join(place(THINGS[kind](), x, y, k) for kind, x, y, k in (("V", 90, 500, 1.5), ("T", 500, 500, 1.3), ("V", 960, 500, 1.6)))
    s += path("M0 574C240 548 840 548 1080 574V720H0Z", "url(#ground)") + "".join(garland(*at) for at in ((-20, 60, 420, 90, 40, 9), (420, 90, 1100, 40, 60, 14, 4)))
    s += place(THINGS["R"](), 720, 500, 2.1) + path("M680 646H760L836 720H604Z", "#b82850", f'stroke="#ffcb2e" stroke-width="9" {LINE}') + ellipse(720, 672, 190, 54, "url(#halo)") + place(jester(), 720, 352, .92)
    s += "".join(place(THINGS[kind](), x, y, k) for kind, x, y, k in (("l", 470, 590, 1), ("h", 300, 580, 1.25), ("p", 940, 620, 1), ("b", 130, 590, 1.2), ("d", 540, 650, .9)))
    Sheet("Worlds", d).part("Joker_Title", 0, 0, w, h, s, 'data-own="1"')


if __name__ == "__main__":
    for draw in (background, boards, map_way, far_island, title):
        draw()
