#!/usr/bin/env python3
"""Draws a view of each world for its title: python3 assets/Art/make_world_titles.py"""
from make_world_places import *

W, H = 1080, 720


def clouds(rng, n, y0, y1, colour, o):
    out = ""
    for _ in range(n):
        x, y, k = rng.uniform(0, W), rng.uniform(y0, y1), rng.uniform(.5, 1.2)
        out += f'<g transform="translate({x:.0f} {y:.0f}) scale({k:.2f})" fill="{colour}" fill-opacity="{o}">' + '<path d="M-90 20C-110 20 -110 -8 -84 -8C-80 -40 -36 -44 -24 -22C-10 -58 44 -50 44 -16C70 -26 96 -8 86 8C84 18 76 20 66 20Z"/></g>'
    return out


def jungle_view(rng):
    """Without the leaves in front."""
    d = {"sky": lin(0, 0, 0, 520, "0 #2fb8b0, .45 #8fe0b4, .85 #fff2b8, 1 #ffe08a"), "sun": rad(700, 250, 330, "0 #fffbe0, .2 #fff3b0 .8, 1 #fff3b0 0"),
         "far": lin(0, 200, 0, 520, "0 #5fc0a0, 1 #a8dca0"), "mid": lin(0, 300, 0, 560, "0 #2f9a78, 1 #6ac070"), "wall": lin(330, 0, 760, 0, "0 #f8e2ae, .55 #d8b878, 1 #9a7248"),
         "wallD": lin(330, 0, 760, 0, "0 #c89a60, 1 #7a5236"), "door": rad(540, 470, 90, "0 #fff6b0, .5 #ffb03a, 1 #8a3a10"), "ground": lin(0, 540, 0, 720, "0 #a8cc5a, 1 #3f8a44"), "soft": blur(8), "black": BLACK,
         "flowerA": group(flower("#ff7fb0", "#c93a78", "#ffe06a")), "flowerB": group(flower("#fff6e4", "#e0a060", "#ffb02a", 6))}
    for k, c in {"0": ("#0f4b44", "#0b3c3c", "#1b6a58"), "1": ("#2f8f5b", "#1f7050", "#8fdc8c"), "2": ("#58b94c", "#35923f", "#c8f08a"), "3": ("#86d44f", "#55ad3c", "#e4fba0")}.items():
        d["broad" + k], d["fern" + k], d["split" + k] = group(broad_leaf(*c)), group(fern_leaf(*c)), group(split_leaf(*c))
    s = f'<rect width="{W}" height="{H}" fill="url(#sky)"/>' + circle(700, 250, 330, "url(#sun)") + circle(700, 250, 58, "#fffdf0") + clouds(rng, 6, 60, 240, "#ffffff", .55)
    s += path("M0 420C60 330 130 300 210 350C270 250 350 270 400 360L700 360C760 270 860 240 920 330C980 290 1040 320 1080 370V720H0Z", "url(#far)") + path("M0 490C90 400 200 410 280 470L800 470C880 390 1000 400 1080 460V720H0Z", "url(#mid)")
    for i, (half, top) in enumerate(((250, 500), (200, 438), (150, 376), (104, 314))):
        s += path(f"M{540 - half} {top + 62}L{540 - half + 12} {top}H{540 + half - 12}L{540 + half} {top + 62}Z", "url(#wall)", 'stroke="#5a3a22" stroke-width="5" stroke-linejoin="round"') + path(f"M{540 - half + 12} {top}H{540 + half - 12}V{top + 13}H{540 - half + 10}Z", "#fff2cc", 'fill-opacity=".75"')
        s += path("".join(f"M{x} {top + 18}v40" for x in range(540 - half + 36, 540 + half - 20, 46)), "none", 'stroke="#8a6038" stroke-opacity=".4" stroke-width="4"')
    s += path("M458 314L470 240H610L622 314Z", "url(#wall)", 'stroke="#5a3a22" stroke-width="5" stroke-linejoin="round"') + path("M440 244L540 196L640 244Z", "url(#wallD)", 'stroke="#5a3a22" stroke-width="5" stroke-linejoin="round"') + circle(540, 278, 24, "#5a3a22") + circle(540, 278, 18, "#3ff0c0") + circle(534, 271, 6, "#fff")
    s += path("M480 562L496 314H584L600 562Z", "url(#wallD)", 'stroke="#5a3a22" stroke-width="5" stroke-linejoin="round"') + path("".join(f"M{496 - i} {330 + i * 16}H{584 + i}" for i in range(15)), "none", 'stroke="#f0d090" stroke-width="5"') + path("M496 562V486A44 44 0 0 1 584 486V562Z", "url(#door)", 'stroke="#5a3a22" stroke-width="6"')
    s += path("M0 566C200 530 880 530 1080 566V720H0Z", "url(#ground)") + path("M496 560H584C600 610 700 660 760 720H320C380 660 480 610 496 560Z", "#f0dc9a") + path("M514 580h52M484 620h112M440 664h200", "none", 'stroke="#c8a860" stroke-width="6" stroke-linecap="round"')
    return d, s


def jungle_title():
    rng = random.Random(6)
    d, s = jungle_view(rng)
    leaves = ""
    for shade, n, reach in (("1", 15, 1.25), ("2", 13, 1.0), ("3", 9, .75)):
        for i in range(n):
            for side in (0, 1):
                y = H + 30 - i * (H + 40) / n
                leaves += use(rng.choice(("broad", "fern", "split")) + shade, side * W + (20 if side else -20), y, (-62 if side else 62) + rng.uniform(-36, 30) * (1 if side else -1), reach * rng.uniform(.85, 1.15))
    s += f'<g transform="translate(6 16)" opacity=".35" filter="url(#soft)"><g filter="url(#black)">{leaves}</g></g>{leaves}'
    for x, y, k in ((110, 600, 1.1), (190, 680, .9), (960, 590, 1), (890, 680, 1.1), (70, 360, .8), (1010, 330, .8)):
        s += use(rng.choice(("flowerA", "flowerB")), x, y, rng.uniform(0, 70), k)
    Sheet("Worlds", d).part("Jungle_Title", 0, 0, W, H, s, 'data-own="1"')


def beach_title():
    rng = random.Random(9)
    d = {"sky": lin(0, 0, 0, 400, "0 #2f9cf0, .55 #7ad8ff, 1 #fff0c8"), "sun": rad(300, 170, 300, "0 #fffbe0, .22 #fff3b0 .85, 1 #fff3b0 0"), "sea": lin(0, 380, 0, 580, "0 #1f9ad0, .5 #2fc8d8, 1 #8af0e0"),
         "sand": lin(0, 540, 0, 720, "0 #fff2cc, 1 #eec488"), "hill": lin(0, 280, 0, 400, "0 #7ad070, 1 #2f9a6a"), "trunk": lin(0, 0, 60, 0, "0 #d8a468, 1 #8a5430"), "soft": blur(8), "black": BLACK,
         "dome": rad(-40, -46, 160, "0 #ffffff .5, .4 #ffffff .08, .7 #40103a .08, 1 #40103a .4"), "palm1": group(palm_leaf("#3fae5a", "#238a50", "#b8ee80")), "palm2": group(palm_leaf("#7fd04a", "#49a83e", "#e6fba0"))}
    s = f'<rect width="{W}" height="{H}" fill="url(#sky)"/>' + circle(300, 170, 300, "url(#sun)") + circle(300, 170, 54, "#fffdf0") + clouds(rng, 9, 70, 300, "#ffffff", .85)
    s += path("M640 400C680 330 730 320 770 350C800 280 880 270 920 340C970 320 1020 350 1080 400Z", "url(#hill)") + f'<rect y="390" width="{W}" height="330" fill="url(#sea)"/>'
    for _ in range(60):
        x, y = rng.uniform(0, W), rng.uniform(400, 560)
        s += path(f"M{x:.0f} {y:.0f}h{rng.uniform(20, 30 + (y - 390) * .5):.0f}", "none", 'stroke="#fff" stroke-opacity=".5" stroke-width="4" stroke-linecap="round"')
    s += path("M470 396L500 396L590 396L570 424H490Z", "#fff6e8", 'stroke="#7a3a4a" stroke-width="5" stroke-linejoin="round"') + path("M528 388V270C590 300 600 350 594 388Z", "#ff6a5a", 'stroke="#7a3a4a" stroke-width="5" stroke-linejoin="round"') + path("M518 388V300C480 330 474 360 476 388Z", "#fff6e8", 'stroke="#7a3a4a" stroke-width="5" stroke-linejoin="round"')
    shore_line = "M0 590C180 540 320 590 520 572C740 552 880 600 1080 560"
    s += path(shore_line, "none", 'stroke="#fff" stroke-width="34" stroke-opacity=".9"') + path(shore_line + "V720H0Z", "url(#sand)")
    for x, k, flip in ((120, 1.2, 1), (970, 1.38, -1)):
        crown = "".join(use("palm" + "12"[i % 2], 0, 0, a, .56) for i, a in enumerate((-118, 118, -88, 88, -58, 60, -28, 30, 0)))
        s += f'<g transform="translate({x} 640) scale({k * flip} {k})">' + ellipse(20, 6, 90, 14, "#b07a3a", 'fill-opacity=".45" filter="url(#soft)"') + path("M-16 6C-6 -90 10 -190 58 -276L84 -268C46 -180 30 -90 30 6Z", "url(#trunk)", 'stroke="#5a3420" stroke-width="5" stroke-linejoin="round"') \
            + path("".join(f"M{-8 + i * i * .9:.0f} {-24 - i * 31}l32 5" for i in range(8)), "none", 'stroke="#7a4a2a" stroke-opacity=".7" stroke-width="5"') + f'<g transform="translate(72 -272)">{crown}{circle(-8, 14, 15, "#9a6034", """stroke="#4f2a18" stroke-width="4" """)}{circle(16, 16, 15, "#b87a44", """stroke="#4f2a18" stroke-width="4" """)}</g></g>'
    s += f'<g transform="translate(610 640) scale(1.02 .62)">{parasol("#ff5f6a", "#fff4e0", "#a02a48")}</g><g transform="translate(390 660) scale(.8)">{starfish("#ffe3b8", "#ff8a4a", "#b8402a")}</g><g transform="translate(790 668) scale(.8)">{crab()}</g><g transform="translate(270 676) scale(.6)">{scallop("#fff", "#ffd2c2", "#b06a6a")}</g>'
    Sheet("Worlds", d).part("Beach_Title", 0, 0, W, H, s, 'data-own="1"')


def desert_title():
    rng = random.Random(14)
    d = {"sky": lin(0, 0, 0, 480, "0 #141044, .5 #3c2f86, .85 #a05aa8, 1 #ff9a8a"), "moon": rad(770, 170, 300, "0 #fff 1, .2 #cfe4ff .5, 1 #cfe4ff 0"), "far": lin(0, 380, 0, 520, "0 #6a4a9a, 1 #8a5aa0"), "soft": blur(8), "soft3": blur(3), "black": BLACK,
         "pL": lin(0, 220, 0, 520, "0 #ffd0a0, 1 #c07a90"), "pR": lin(0, 220, 0, 520, "0 #7a4a8a, 1 #4a3478"), "sand": lin(0, 500, 0, 720, "0 #c894b0, .5 #8a6aa6, 1 #4a3f86"), "lamp": box_rad(.5, .5, .5, "0 #ffd88a .85, .35 #ffb04a .4, 1 #ff9a2a 0"),
         "cool": box_rad(.5, .5, .5, "0 #8afcff .6, .4 #3ad0ff .28, 1 #2aa0ff 0"), "clay": lin(-50, -50, 50, 60, "0 #ffb48a, .5 #d06a5a, 1 #7a2f5a"), "rock": lin(-50, -70, 50, 90, "0 #d8d2f4, .5 #8a84c0, 1 #46427e")}
    s = f'<rect width="{W}" height="{H}" fill="url(#sky)"/>'
    for _ in range(120):
        x, y, r = rng.uniform(0, W), rng.uniform(0, 380), rng.uniform(1, 3.4)
        s += circle(round(x), round(y), round(r, 1), "#fff", f'fill-opacity="{rng.uniform(.4, 1):.2f}"')
    for x, y, k in ((140, 90, 1), (420, 150, .7), (980, 320, .8), (300, 260, .6)):
        s += path("M0 -16Q1.5 -1.5 16 0Q1.5 1.5 0 16Q-1.5 1.5 -16 0Q-1.5 -1.5 0 -16Z", "#fff", f'transform="translate({x} {y}) scale({k})"')
    s += circle(770, 170, 300, "url(#moon)") + circle(770, 170, 82, "#f4f8ff") + circle(744, 150, 15, "#cfdcf4") + circle(794, 196, 20, "#cfdcf4") + circle(790, 132, 9, "#cfdcf4")
    s += path("M0 480C200 420 400 470 620 440C820 420 960 460 1080 430V720H0Z", "url(#far)")
    for x, top, w in ((210, 320, 180), (860, 340, 170), (520, 210, 290)):
        base = 530
        s += path(f"M{x - w} {base}L{x} {top}L{x + w * .28:.0f} {base}Z", "url(#pL)") + path(f"M{x} {top}L{x + w} {base}H{x + w * .28:.0f}Z", "url(#pR)") + path(f"M{x - w * .17:.0f} {top + (base - top) * .17:.0f}L{x} {top}L{x + w * .17:.0f} {top + (base - top) * .17:.0f}L{x + w * .05:.0f} {top + (base - top) * .19:.0f}Z", "#ffd24a")
        s += "".join(path(f"M{x - w * t:.0f} {top + (base - top) * t:.0f}L{x + w * .28 * t:.0f} {top + (base - top) * t:.0f}", "none", 'stroke="#8a4a70" stroke-opacity=".35" stroke-width="4"') for t in (.34, .5, .66, .82))
    s += path("M0 560C160 500 330 520 500 540C700 566 900 500 1080 540V720H0Z", "url(#sand)") + path("M0 560C160 500 330 520 500 540C700 566 900 500 1080 540", "none", 'stroke="#ffe0d8" stroke-opacity=".8" stroke-width="6"') + path("M0 650C240 600 420 660 640 630C820 606 960 640 1080 620V720H0Z", "#3c3478", 'fill-opacity=".55"')
    for draw, x, y, k in ((cactus, 110, 560, 1.5), (lantern, 280, 620, 1), (crystal, 960, 590, 1.3), (jar, 820, 640, .95), (column, 1040, 500, .8), (cactus, 700, 580, .7)):
        s += f'<g transform="translate({x} {y}) scale({k})">{draw()}</g>'
    Sheet("Worlds", d).part("Desert_Title", 0, 0, W, H, s, 'data-own="1"')


if __name__ == "__main__":
    jungle_title()
    beach_title()
    desert_title()
