#!/usr/bin/env python3
"""Draws the backgrounds of the main menu's areas: python3 assets/Art/make_areas.py

Each is 1440 x 2560, and a phone shows all of it. The middle stays calm for what stands there; the counters lie over the upper 200,
the tabs over the lower 270.
"""
import random

from make_ui_kit import *

W, H = 1440, 2560
HOME = sheet("Home")


def write(name, shapes):
    HOME.part(name, 0, 0, W, H, shapes, 'data-own="1" data-scale="0.5"')


def wash(colours):
    return rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, colours)))


def rays(x, y, colour, opacity, count=18):
    s = ""
    for i in range(count):
        a, b = 2 * math.pi * i / count, 2 * math.pi * (i + .5) / count
        s += path(f"M{x} {y}L{x + 2600 * math.cos(a):.0f} {y + 2600 * math.sin(a):.0f}L{x + 2600 * math.cos(b):.0f} {y + 2600 * math.sin(b):.0f}Z", colour, f'fill-opacity="{opacity}"')
    return s


def sparks(rng, colour, count, low=0, high=H, size=(6, 16)):
    s = ""
    for _ in range(count):
        x, y, r = rng.uniform(0, W), rng.uniform(low, high), rng.uniform(*size)
        s += path(f"M{x:.0f} {y - r:.0f}Q{x:.0f} {y:.0f} {x + r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y + r:.0f}Q{x:.0f} {y:.0f} {x - r:.0f} {y:.0f}Q{x:.0f} {y:.0f} {x:.0f} {y - r:.0f}Z", colour, f'fill-opacity="{rng.uniform(.3, .9):.2f}"')
    return s


def bunting(y, sag, colours, count=12, size=96):
    """Little flags on a line."""
    at = lambda t: (t * W, y + sag * 4 * t * (1 - t))
    s = ""
    for i in range(count):
        t = (i + .5) / count
        x, top = at(t)
        light, body, deep, edge = colours[i % len(colours)]
        flag = f"M{x - size * .42:.0f} {top - 6:.0f}L{x + size * .42:.0f} {top - 6:.0f}L{x:.0f} {top + size:.0f}Z"
        s += path(flag, "#1a0a24", 'fill-opacity=".22" transform="translate(6 14)"') + path(flag, down(f"0 {light}, .35 {body}, 1 {deep}"), f'stroke="{edge}" stroke-width="7" stroke-linejoin="round"')
    return line(f"M-10 {y}Q{W / 2} {y + sag * 2} {W + 10} {y}", "#5c2a16", 9) + s


def shop():
    """Under the awning of a stall."""
    s = wash("0 #ffe9b8, .35 #ffdc96, .75 #f8bf6c, 1 #e8994a") + rays(W / 2, 900, "#fff", .16)
    s += path(f"M0 2120H{W}V{H}H0Z", paint(lin(0, 2120, 0, H, "0 #c9793c, .1 #b06430, 1 #7a3e20"))) + line(f"M0 2120H{W}", "#5c2a16", 12) + line(f"M0 2136H{W}", "#f0b070", 8)
    for x in range(120, W, 240):
        s += line(f"M{x} 2140L{x + (x - W / 2) * .35:.0f} {H}", "#5c2a16", 7, 'stroke-opacity=".4"')
    for side, x in ((1, 70), (-1, W - 70)):                   # its posts
        s += rect(x - 34, 250, 68, 1900, 14, "#5c2a16") + rect(x - 26, 250, 52, 1892, 10, paint(lin(x - 26, 0, x + 26, 0, "0 #ffc877, .4 #d8843c, 1 #94491f")))
    shadow = "".join(f"M{i * 180} 0H{(i + 1) * 180}V330a90 90 0 0 1 -180 0Z" for i in range(8))
    s += path(shadow, "#5c2a16", f'fill-opacity=".3" transform="translate(0 46)" {soft(12)}')
    for i in range(8):
        light, body, deep, edge = (RED, ("#ffffff", "#fff6e4", "#eccfa2", "#8a5c34"))[i % 2]
        d = f"M{i * 180} -20H{(i + 1) * 180}V330a90 90 0 0 1 -180 0Z"
        s += path(d, paint(lin(0, 0, 0, 420, f"0 {deep}, .3 {body}, .8 {body}, 1 {deep}")), 'stroke="#700e26" stroke-width="8" stroke-linejoin="round"')
        s += line(f"M{i * 180 + 26} 60V340", "#fff", 14, 'stroke-opacity=".4"')
    write("Area_Shop", s)


def collection():
    """A quiet room with a lamp, and cards on its wall."""
    rng = random.Random(3)
    s = wash("0 #3a1c74, .3 #5a30a4, .7 #7a4ac4, 1 #4a2690") + circle(W / 2, 950, 900, paint(rad(W / 2, 950, 900, "0 #e0b0ff .5, 1 #e0b0ff 0")))
    for row in range(7):
        for col in range(5):
            x, y = 130 + col * 295 + (row % 2) * 70 - 60, 300 + row * 310
            s += group(rect(-84, -116, 168, 232, 26, "#fff", 'fill-opacity=".07"') + rect(-68, -100, 136, 150, 16, "#fff", 'fill-opacity=".06"') + circle(0, -26, 40, "#fff", 'fill-opacity=".07"'),
                       f"translate({x} {y}) rotate({rng.uniform(-9, 9):.0f})")
    s += sparks(rng, "#ffe6a0", 60)
    lights = [RED, GOLD, GREEN, BLUE, PINK, ORANGE]
    s += line(f"M-10 190Q{W / 2} 420 {W + 10} 190", "#2a1050", 10)
    for i in range(11):
        t = (i + .5) / 11
        x, y = t * W, 190 + 230 * 2 * t * (1 - t)
        light, body, deep, edge = lights[i % 6]
        s += circle(x, y + 44, 78, paint(rad(x, y + 44, 78, f"0 {light} .75, 1 {light} 0"))) + rect(x - 12, y - 4, 24, 22, 6, "#2a1050") + circle(x, y + 44, 32, paint(rad(x - 10, y + 32, 44, f"0 #fff, .3 {light}, 1 {body}")), f'stroke="{edge}" stroke-width="6"')
    write("Area_Collection", s)


def hill(y, rise, colours, edge):
    d = f"M-20 {y}C260 {y - rise} 520 {y - rise} 760 {y - rise * .3:.0f}S1240 {y - rise * .9:.0f} {W + 20} {y - rise * .4:.0f}V{H + 20}H-20Z"
    return path(d, paint(lin(0, y - rise, 0, y + 500, colours)), f'stroke="{edge}" stroke-width="10"') + line(d.split("V")[0], "#fff", 9, 'stroke-opacity=".35" transform="translate(0 14)"')


def cloud(x, y, k):
    puffs = ((-110, 14, 60), (-46, -22, 82), (44, -12, 74), (112, 18, 52))
    return group("".join(circle(a, b + 12, r, "#9fd0f4") for a, b, r in puffs) + "".join(circle(a, b, r, "#fff") for a, b, r in puffs) + rect(-150, 10, 300, 62, 31, "#fff"), f"translate({x} {y}) scale({k})", 'opacity=".92"')


def team():
    """A camp on a meadow."""
    s = wash("0 #3aa4f0, .4 #8fdcff, .75 #dff8ff, 1 #dff8ff") + cloud(250, 560, 1.15) + cloud(1180, 760, 1.3) + cloud(720, 430, .8)
    s += hill(1700, 190, "0 #a8e070, 1 #5cb85a", "#2f8a4a") + hill(1960, 160, "0 #c2f07a, .5 #7acc4e, 1 #4aa048", "#2a7a3c")
    for x, y, k, (light, body, deep, edge) in ((250, 1870, 1.0, ORANGE), (1190, 1840, 1.15, BLUE)):
        tent = path("M0 -210L190 120H-190Z", down(f"0 {light}, .5 {body}, 1 {deep}"), f'stroke="{edge}" stroke-width="10" stroke-linejoin="round"') + path("M0 -120L62 120H-62Z", edge) + path("M0 -120L-62 120L-96 112Z", light) + line("M0 -210V-270", edge, 9) + path("M0 -270L66 -248L0 -226Z", RED[1], f'stroke="{RED[3]}" stroke-width="6" stroke-linejoin="round"')
        s += group(ellipse(0, 124, 220, 30, "#1c4a2a", 'fill-opacity=".35"') + tent, f"translate({x} {y}) scale({k})")
    logs = "".join(line(f"M{-70 * d} 30L{70 * d} -6", "#5c2a16", 34) + line(f"M{-70 * d} 30L{70 * d} -6", "#b0703c", 22) for d in (1, -1))
    fire = path("M0 -150C30 -100 74 -90 62 -30C54 6 24 16 0 16C-24 16 -54 6 -62 -30C-68 -66 -30 -76 -34 -116C-14 -104 -8 -124 0 -150Z", "#ff8a1f", 'stroke="#b8340e" stroke-width="8" stroke-linejoin="round"') + path("M0 -80C14 -56 34 -48 28 -18C24 2 10 8 0 8C-10 8 -24 2 -28 -18C-30 -40 -8 -48 0 -80Z", "#ffe25a")
    s += group(circle(0, -40, 230, paint(rad(0, -40, 230, "0 #ffd88a .7, 1 #ff9a2a 0"))) + logs + fire, "translate(720 2090)")
    s += bunting(210, 90, (RED, GOLD, GREEN, BLUE, PURPLE))
    write("Area_Team", s)


def ranking():
    """A stage for the best."""
    rng = random.Random(9)
    s = wash("0 #0c2a6a, .4 #1a52b4, .8 #2c7ee0, 1 #14489c") + rays(W / 2, 1900, "#8fd8ff", .13, 22) + circle(W / 2, 1900, 1100, paint(rad(W / 2, 1900, 1100, "0 #b8f0ff .6, 1 #b8f0ff 0")))
    s += sparks(rng, "#fff6b0", 110, 200, 1700, (8, 22))
    for x, w, h, (light, body, deep, edge), place in ((380, 330, 240, SILVER, 2), (1060, 330, 170, BRONZE, 3), (720, 380, 340, GOLD, 1)):
        top = 2250 - h
        s += rect(x - w / 2, top, w, 400, 30, edge) + rect(x - w / 2 + 10, top + 10, w - 20, 400, 22, paint(lin(0, top, 0, top + 380, f"0 {light}, .2 {body}, 1 {deep}"))) + rect(x - w / 2 + 18, top + 18, w - 36, 34, 17, "#fff", 'fill-opacity=".55"')
    for side in (-1, 1):                                      # curtains
        x = 0 if side < 0 else W
        for i in range(5):
            d = f"M{x - side * -i * 44} -10C{x - side * -(i * 44 + 60)} 700 {x - side * -(i * 30 + 10)} 1200 {x - side * -(i * 16)} 1750L{x - side * -(i * 16 + 60)} 1750C{x - side * -(i * 30 + 70)} 1200 {x - side * -(i * 44 + 130)} 700 {x - side * -((i + 1) * 44 + 40)} -10Z"
            s += path(d.replace("- -", "+ "), (RED[1], RED[2])[i % 2], 'stroke="#700e26" stroke-width="6"')
    s += bunting(150, 110, (GOLD, BLUE, GOLD, RED), 14, 84)
    write("Area_Ranking", s)


for draw in (shop, collection, team, ranking):
    draw()
