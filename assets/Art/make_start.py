#!/usr/bin/env python3
"""Draws the picture behind the loading bar: python3 assets/Art/make_start.py"""
from make_world_places import *
import make_world_titles as titles

W, H = 1440, 2560
K, X, Y = 2.05, -387, 560  # where the jungle's view lies in it


def ball(defs, colour, frame, x, y, size):
    """A ball of the game, by its own drawing. Its definitions get a prefix, so that many fit into one picture."""
    text = open(os.path.join(ART, "Balls", f"{colour}_{frame:02}.svg")).read()
    mark = f"{colour}{frame}"
    text = re.sub(r'(id="|url\(#|href="#)', rf"\g<1>{mark}", text)
    for name, rest, tag in re.findall(r'<\w+ id="(\w+)"(.*?</(\w+Gradient|clipPath|filter)>)', text, re.S):
        defs[name] = f'<{tag} id="ID"{rest}'
    width = float(re.search(r'viewBox="0 0 ([\d.]+)', text)[1])
    shapes = text[text.index("</defs>") + 7:text.rindex("</svg>")]
    return f'<g transform="translate({x - size / 2:.0f} {y - size / 2:.0f}) scale({size / width:.3f})">{shapes}</g>'


def drawn(defs, names, x, y, size, turn=0):
    """Finished pictures on one another, their middle at x, y."""
    s = ""
    for name in names:
        text = open(os.path.join(ART, f"{name}.svg")).read()
        mark = re.sub(r"\W", "", name)
        text = re.sub(r'(id="|url\(#|href="#)', rf"\g<1>{mark}", text)
        for key, rest, tag in re.findall(r'<\w+ id="(\w+)"(.*?</(\w+Gradient|clipPath|filter)>)', text, re.S):
            defs[key] = f'<{tag} id="ID"{rest}'
        vx, vy, w, h = map(float, re.search(r'viewBox="([^"]*)"', text)[1].split())
        middle = "" if vx < 0 else f' translate({-w / 2:g} {-h / 2:g})'
        s += f'<g transform="scale(1){middle}">{text[text.index("</defs>") + 7:text.rindex("</svg>")]}</g>'
    return f'<g transform="translate({x:.0f} {y:.0f}) rotate({turn}) scale({size})">{s}</g>'


def chain(defs):
    """From the temple's door to the viewer, in bends, larger as it comes nearer; its head is at the left."""
    colours = ("Red", "Red", "Yellow", "Yellow", "Blue", "Green", "Green", "Purple", "Orange", "Orange", "Blue", "Blue", "Yellow", "Red", "Purple", "Green")
    balls, shadows, t, i = [], [], 0.0, 0
    place = lambda n, t: (720 - math.sin(t * 8) * (14 + n * 270), 1690 + n * 345)
    while t < .93:
        near = t ** 1.55
        x, y = place(near, t)
        size = 48 + near * 150
        shadows.append(ellipse(round(x + size * .08), round(y + size * .42), round(size * .5), round(size * .17), "#5a3a1a", 'fill-opacity=".38"'))
        balls.append(ball(defs, colours[i % len(colours)], (i * 5) % 12, x, y, size))
        step = 0.0
        while step < size * .93:  # to where the next one touches this one
            t += .0015
            nx, ny = place(t ** 1.55, t)
            step = math.hypot(nx - x, ny - y)
        i += 1
    hx, hy = place(t ** 1.55 + .06, t)
    shadows.append(ellipse(round(hx + 10), round(hy + 96), 120, 34, "#5a3a1a", 'fill-opacity=".4"'))
    balls.append(drawn(defs, ("Path/Head", "Path/Head_Eyes_Open"), hx, hy + 8, 1.75, 52))
    return f'<g filter="url(#soft)">{"".join(shadows)}</g>' + "".join(balls)


def start():
    rng = random.Random(11)
    d, view = titles.jungle_view(random.Random(6))
    d["high"] = lin(0, 0, 0, Y, "0 #0f7f98, 1 #2fb8b0")
    d["low"] = lin(0, 2000, 0, H, "0 #3f8a44, 1 #1a5a3c")
    d["way"] = lin(0, 1700, 0, H, "0 #f0dc9a, .7 #e8cc84, 1 #b89858")
    s = f'<rect width="{W}" height="{Y + 2}" fill="url(#high)"/>' + f'<g transform="translate({X} {Y}) scale({K})">{view}</g>'
    s += f'<rect y="{Y + 720 * K - 2:.0f}" width="{W}" height="{H}" fill="url(#low)"/>'
    s += path(f"M630 1664H810C900 1840 1400 2000 1560 {H}H-120C40 2000 540 1840 630 1664Z", "url(#way)")
    for _ in range(26):
        k = rng.uniform(.12, 1)
        x, y = 720 + rng.uniform(-1, 1) * (60 + k * 560), 1740 + k * 780
        s += ellipse(round(x), round(y), round(20 + 60 * k), round(5 + 14 * k), "#c8a860", 'fill-opacity=".5"')
    s += chain(d)
    leaves = ""
    for shade, n, reach in (("0", 20, 1.85), ("1", 20, 1.5), ("2", 17, 1.2), ("3", 13, .9)):
        for i in range(n):
            for side in (0, 1):
                y = H + 60 - i * (H + 120) / n
                leaves += use(rng.choice(("broad", "fern", "split")) + shade, side * W + (30 if side else -30), y, (-62 if side else 62) + rng.uniform(-36, 30) * (1 if side else -1), reach * rng.uniform(.85, 1.15))
    s += f'<g transform="translate(8 22)" opacity=".35" filter="url(#soft)"><g filter="url(#black)">{leaves}</g></g>{leaves}'
    for x, y, k in ((150, 2080, 1.8), (60, 1700, 1.4), (1330, 2010, 1.8), (1390, 1600, 1.5), (90, 900, 1.5), (1360, 760, 1.4), (210, 2440, 2), (1250, 2450, 2)):
        s += use(rng.choice(("flowerA", "flowerB")), x, y, rng.uniform(0, 70), k)
    s += ellipse(946, 2196, 190, 40, "#5a3a1a", 'fill-opacity=".4" filter="url(#soft)"') + drawn(d, ("Icons/Gun/Pip",), 946, 2026, 1.5, -9)
    sheet = Sheet("Worlds", d)
    sheet.part("Start", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')
    d["wood"] = lin(0, 0, 0, H, "0 #1a6652, 1 #14584c")
    sheet.side("Start", f'<rect width="{W}" height="{H}" fill="url(#wood)"/>', thicket(random.Random(5), H)[1])


if __name__ == "__main__":
    start()
