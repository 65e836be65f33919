#!/usr/bin/env python3
"""Draws the special balls, covers and prop tokens: python3 assets/Art/make_world_specials.py

Each picture is complete with its own light and stays unturned, except the rolling ones (Stone, Sand,
Barrel, Barrel2, Lava, Lava2), which are frames like the colour balls and need Balls/Gloss above.
"""
import make_world_balls as balls
from make_world_kit import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'
SHINE = balls.GLOSS[1]


def mark_of(name, x, y, r):
    """The mark of the ball with this colour: nobody has to know it by the colour alone."""
    d, c = balls.upright_mark(name, x, y, r), balls.COLOURS[name]
    fill, rim = (c[4], "#fff") if name == "White" else ("#fff", c[3])
    return path(d, rim, f'fill-rule="evenodd" stroke="{rim}" stroke-width="5" {LINE}') + path(d, fill, 'fill-rule="evenodd"')


def defs():
    d = {"soft": blur(4), "soft2": blur(2), "gs": "", "gh": "", "gk": ""}
    d |= {"disc": clip('<circle r="45"/>'), "comb": clip('<circle r="39"/>'), "t": lin(-20, -28, 20, 28, "0 #fff .55, .45 #fff 0, 1 #10042a .35")}
    for k in ("gs", "gh", "gk"):
        d[k] = re.search(rf'<(\w+) id="{k}".*?</\1>', balls.GLOSS[0]).group(0)
    d |= {
        "night": rad(-6, -8, 58, "0 #7a86d8, .45 #363c8c, .8 #171a4c, 1 #0a0a28"), "violet": rad(0, 0, 47, "0 #b08aff, .5 #5a2ad0, .85 #28107a, 1 #140840"),
        "clay": lin(-30, -40, 30, 40, "0 #ffc08a, .5 #d9703a, 1 #8a3418"), "pig": rad(-10, -14, 60, "0 #ffd8ea, .5 #ff8abc, 1 #c03a7a"), "clear": rad(0, 0, 47, "0 #fff 0, 1 #fff 0"), "tip": lin(-20, -40, 16, -8, "0 #fff, .5 #c8ecff, 1 #5c9ce0"), "gold": lin(-30, -40, 30, 40, "0 #fff6b0, .4 #ffce38, .75 #f0951a, 1 #a8520c"),
        "goldD": lin(-30, -40, 30, 40, "0 #c8720e, .5 #f2a823, 1 #ffe98a"), "flame": lin(0, -34, 0, 26, "0 #ffe860, .5 #ff9a24, 1 #ee3a1a"),
        "rim": rad(0, 0, 45, "0 #1a0830 0, .7 #1a0830 0, .94 #1a0830 .35, 1 #1a0830 .85"), "bolt": lin(0, -34, 0, 34, "0 #ffffff, .35 #fff07a, 1 #ffb41f"),
        "wood": lin(-40, -30, 40, 30, "0 #ffd08a, .5 #d98a3c, 1 #8a4a1e"), "steel": lin(-40, -40, 40, 40, "0 #ffffff, .4 #c8d4ea, 1 #6a7aa4"),
        "cloud": lin(0, -40, 0, 40, "0 #ffffff, .6 #e4f0ff, 1 #a8c0e8"), "storm": lin(0, -40, 0, 40, "0 #9aa2c8, .6 #5c6494, 1 #343a68"),
        "bubble": rad(0, 0, 45, "0 #c8fbff .05, .7 #a8eaff .18, .9 #8adcff .5, 1 #3a9ad8 .9"), "ghost": lin(0, -40, 0, 44, "0 #ffffff, .55 #e2dcff, 1 #a48ae8"),
        "shell": lin(-30, -40, 30, 40, "0 #fff0e4, .5 #ffb59a, 1 #c86a6a"), "pearl": rad(-4, -4, 18, "0 #fff, .6 #f4e8ff, 1 #b8a8d8"), "squid": rad(-10, -14, 60, "0 #ffc0f0, .5 #d05ac0, 1 #6a1a70"),
        "leaf": lin(-30, -40, 30, 40, "0 #c8f078, .5 #5cc03c, 1 #1f7a34"), "honey": lin(-30, -40, 30, 40, "0 #fff0a0, .5 #ffb92a, 1 #c8680a"),
        "ice": lin(-40, -40, 40, 40, "0 #ffffff .6, .35 #d8f8ff .22, .7 #a8e6ff .2, 1 #5ab4f0 .5"), "snow": lin(0, -44, 0, 44, "0 #ffffff, .6 #e8f4ff, 1 #b0ccec"),
        "iron": lin(-10, -10, 10, 10, "0 #f4f6ff, .45 #a4aecc, 1 #4e587e"), "glass": rad(-8, -10, 60, "0 #ffffff, .3 #d8e4ff, .75 #8a9cd8, 1 #4a5490")}
    return d


def ball(fill, inside=""):
    """A sphere with something on it and the common light."""
    return circle(0, 0, 45, f"url(#{fill})") + inside + circle(0, 0, 45, "url(#rim)") + f'<g transform="translate(-48 -48)">{SHINE}</g>'


BOLT = "M8 -36L-20 6H-4L-10 36L20 -8H4Z"


def star(r, inner, n=5):
    return "M" + "L".join(f"{math.sin(math.pi * i / n) * (r if i % 2 == 0 else inner):.1f} {-math.cos(math.pi * i / n) * (r if i % 2 == 0 else inner):.1f}" for i in range(2 * n)) + "Z"


def main():
    d = defs()
    for i, (name, c) in enumerate(balls.COLOURS.items()):
        d["c" + name] = lin(-36, -40, 36, 42, f"0 {c[0]}, .5 {c[1]}, 1 {c[2]}")
        d["e" + name] = lin(36, 40, -36, -42, f"0 {c[0]}, .5 {c[1]}, 1 {c[3]}")
    sheet = Sheet("Balls", d)
    p = lambda name, shapes, size=96: sheet.part(name, -size / 2, -size / 2, size, size, shapes)

    # powers
    fuse = path("M18 -30Q24 -46 38 -40", "none", f'stroke="#4a2410" stroke-width="8" {LINE}') + path("M18 -30Q24 -46 38 -40", "none", f'stroke="#f2c07a" stroke-width="4" {LINE}')
    spark = path(star(11, 4.5, 6), "#ffdf4a", f'stroke="#ff7a1a" stroke-width="3" {LINE} transform="translate(37 -38)"') + circle(37, -38, 3.5, "#fff")
    p("Bomb", fuse + '<g transform="translate(-2 4) scale(.92)">' + ball("night", path("M0 -30C10 -12 26 -8 24 10C22 24 12 30 0 30C-12 30 -23 24 -24 10C-25 -4 -12 -4 -13 -18C-6 -14 -1 -20 0 -30Z", "url(#flame)", f'stroke="#ffd9a0" stroke-width="3.5" {LINE}')
        + path("M0 -2C5 6 13 8 12 17C11 24 6 26 0 26C-6 26 -12 24 -12 17C-12 9 -2 8 0 -2Z", "#fff3a0")) + circle(0, 0, 43, "none", 'stroke="#aab4ff" stroke-opacity=".6" stroke-width="3"') + "</g>" + spark)  # its edge shows on a dark road
    p("Thunder", ball("violet", path(BOLT, "#ffe25a", f'stroke="#ffe25a" stroke-opacity=".45" stroke-width="14" {LINE} filter="url(#soft2)"') + path(BOLT, "url(#bolt)", f'stroke="#3a1080" stroke-width="4" {LINE}')))
    arms, colours = "", [balls.COLOURS[n][1] for n in ("Red", "Orange", "Yellow", "Green", "Blue", "Purple")]
    for i, c in enumerate(colours):
        arms += path("M0 0C8 -20 -4 -36 -24 -42L-27 -47H28L24 -38C32 -24 22 -8 0 0Z", c, f'transform="rotate({i * 60})"')
    wheel, wheel_star = f'<g clip-path="url(#disc)">{arms}</g>' + circle(0, 0, 20, "#fff", 'fill-opacity=".35"'), path(star(23, 11), "#fff", f'stroke="#5a3a9a" stroke-width="4" {LINE}')
    p("Colours", ball("glass", wheel + wheel_star))
    p("Colours_Wheel", circle(0, 0, 45, "url(#glass)") + wheel)
    p("Colours_Star", ball("clear", wheel_star))
    rocket = "M0 -46C18 -34 21 -16 18 0H-18C-21 -16 -18 -34 0 -46Z"
    half = path("M-16 -18L-40 2H40L16 -18Z", "#ffc83a", f'stroke="#5a1020" stroke-width="4" {LINE}') + path(rocket, "url(#steel)", f'stroke="#3a2a5a" stroke-width="4" {LINE}') + path("M0 -46C10 -39 15 -31 17.5 -22H-17.5C-15 -31 -10 -39 0 -46Z", "#ff4a3a", f'stroke="#3a2a5a" stroke-width="4" {LINE}')
    p("GainRocket", half + f'<g transform="rotate(180)">{half}</g>' + circle(0, 0, 17, "#3a2a5a") + circle(0, 0, 13, "url(#gold)") + path(star(9, 4.2), "#fff"))
    flame = path("M-10 0Q-15 18 0 40Q15 18 10 0Z", "url(#flame)", f'stroke="#b8301a" stroke-width="3.5" {LINE}') + path("M-4 0Q-6 12 0 24Q6 12 4 0Z", "#fff6b0")
    p("Rocket", f'<g transform="translate(0 6)">{flame}{half}</g>' + circle(0, -12, 7, "#3a2a5a") + circle(0, -12, 4.5, "#8ae0ff"))
    p("Bolt", circle(0, 0, 44, "#b08aff", 'fill-opacity=".35" filter="url(#soft)"') + path(BOLT, "#ffe25a", f'stroke="#fff6c0" stroke-opacity=".8" stroke-width="13" {LINE} filter="url(#soft2)"') + path(BOLT, "url(#bolt)", f'stroke="#5a2ad0" stroke-width="4" {LINE}'))
    boom = "M-36 26C-40 -14 -14 -40 26 -36C40 -34 40 -18 26 -16C2 -14 -14 2 -16 26C-18 40 -34 40 -36 26Z"
    p("Boomerang", path(boom, "#1c0a28", 'fill-opacity=".4" filter="url(#soft2)" transform="translate(3 6)"') + path(boom, "url(#wood)", f'stroke="#4a2210" stroke-width="5" {LINE}') + path("M-37 10L-17 14M10 -37L14 -17", "none", f'stroke="#e83a3a" stroke-width="9"')
        + path("M-28 4C-26 -14 -14 -26 2 -28", "none", f'stroke="#fff2cc" stroke-width="5" {LINE}'))
    p("Arrow", path("M-5 38V-14H5V38Z", "url(#wood)", f'stroke="#4a2210" stroke-width="4" {LINE}') + path("M0 44L-15 34V18L0 28L15 18V34Z", "#ff5a4a", f'stroke="#7a1020" stroke-width="4" {LINE}')
        + path("M0 -45L22 -7L0 -16L-22 -7Z", "url(#tip)", f'stroke="#1c2a66" stroke-width="5" {LINE}') + path("M-2 -36L-12 -17", "none", f'stroke="#fff" stroke-width="4" {LINE}'))

    # the coin's spin
    for i in range(8):
        w = math.cos(math.pi * i / 8)
        k, edge = max(abs(w), .1), 9 * math.sin(math.pi * i / 8)
        face = "url(#gold)" if w > 0 else "url(#goldD)"
        s = f'<ellipse cx="{edge / 2:.1f}" cy="0" rx="{42 * k + 2:.1f}" ry="43" fill="#7a3a08"/><ellipse cx="{edge / 3:.1f}" rx="{42 * k:.1f}" ry="41" fill="#c8740e"/>' \
            + f'<g transform="translate({-edge / 2:.1f} 0) scale({k:.3f} 1)">' + circle(0, 0, 42, "#8a460a") + circle(0, 0, 39, face) + circle(0, 0, 31, "#b8660c") + circle(0, 1.5, 29.5, "url(#goldD)" if w > 0 else "url(#gold)") \
            + path(star(21, 10), "#fff2a8", f'stroke="#a8560a" stroke-width="4" {LINE}') + path("M-27 -22Q-18 -34 0 -36", "none", f'stroke="#fff" stroke-width="5" {LINE}') + "</g>"
        p(f"Coin_{i}", s)

    # crystals: a half for each side, and what is left of it
    whole = ""  # as the goal shows it: two colours want two matches
    for name, c in balls.COLOURS.items():
        mark = lambda x, y, r: mark_of(name, x, y, r)
        halves = path("M3 -44L30 -34L45 -4L34 30L3 44Z", f"url(#c{name})", f'stroke="{c[3]}" stroke-width="4" {LINE}') + path("M3 -26L20 -16L26 2L18 20L3 26Z", c[0], 'fill-opacity=".75"') \
            + path("M20 -16L30 -34M26 2L45 -4M18 20L34 30", "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="2.5"') + path("M10 -36L27 -29", "none", f'stroke="#fff" stroke-width="4" {LINE}')
        broken = path("M3 -30L12 -22L9 -10L20 -4L13 8L22 18L10 22L3 34Z", f"url(#e{name})", f'stroke="{c[3]}" stroke-width="4" {LINE}')
        p(f"Crystal_Front_{name}", halves + mark(21, 0, 12.5))
        p(f"Crystal_Back_{name}", mirror(halves) + mark(-21, 0, 12.5))
        whole += {"Blue": halves + mark(21, 0, 12.5), "Red": mirror(halves) + mark(-21, 0, 12.5)}.get(name, "")
        p(f"Crystal_FrontBroken_{name}", broken)
        p(f"Crystal_BackBroken_{name}", mirror(broken))
        gem = "M-26 -32H26L44 -10L0 42L-44 -10Z"
        p(f"Diamond_{name}", path(gem, "#1c0a28", 'fill-opacity=".4" filter="url(#soft2)" transform="translate(2 5)"') + path(gem, f"url(#c{name})", f'stroke="{c[3]}" stroke-width="4.5" {LINE}') + path("M-26 -32L-17 -10L0 -32L17 -10L26 -32M-44 -10H44M-17 -10L0 42L17 -10", "none", f'stroke="{c[3]}" stroke-opacity=".5" stroke-width="3" {LINE}')
          + path("M-17 -10L0 -32L17 -10L0 42Z", "#fff", 'fill-opacity=".28"') + path("M-24 -27L-35 -13", "none", f'stroke="#fff" stroke-width="5" {LINE}') + circle(26, -24, 3.5, "#fff") + mark(0, -6, 15))
        wings = "".join(f'<g transform="scale({s} 1)">' + path("M8 -8C18 -34 44 -38 46 -22C47 -8 28 2 10 2Z", "#f4fcff", f'fill-opacity=".92" stroke="#5a7ab0" stroke-width="3.5" {LINE}') + path("M10 4C26 2 40 12 36 22C30 30 14 20 8 10Z", "#d0ecff", f'fill-opacity=".92" stroke="#5a7ab0" stroke-width="3.5" {LINE}') + "</g>" for s in (-1, 1))
        p(f"Fairy_{name}", circle(0, 8, 30, c[3]) + circle(0, 8, 26.5, f"url(#c{name})") + "".join(circle(x, 18, 6.5, "#fff") + circle(x + 1, 19, 4, "#2a1238") + circle(x - 1, 17, 1.6, "#fff") for x in (-11, 11)) + path("M-4 27Q0 30 4 27", "none", f'stroke="{c[3]}" stroke-width="3" {LINE}')
          + path("M-4 -20Q-10 -32 -17 -32M4 -20Q10 -32 17 -32", "none", f'stroke="{c[3]}" stroke-width="4" {LINE}') + circle(-17, -32, 4.5, c[0], f'stroke="{c[3]}" stroke-width="3"') + circle(17, -32, 4.5, c[0], f'stroke="{c[3]}" stroke-width="3"') + mark(0, -2, 10.5))
        if name == "Orange":
            for i, squeeze in enumerate((1, .62, .3)):
                p(f"Fairy_Wings_{i}", f'<g transform="scale({squeeze} 1)">{wings}</g>')
            p("Fairy_Wings_Blur", "".join(f'<g opacity="{o}" transform="scale({q} 1)">{wings}</g>' for q, o in ((.45, .35), (.75, .45), (1, .6))))

    p("Crystal", whole)

    # obstacles with a life of their own
    puff = "M-26 30C-44 30 -48 8 -34 0C-38 -22 -14 -32 -4 -22C6 -40 36 -30 32 -8C48 -4 46 28 26 30Z"
    eyes = lambda y, c="#2a1238": "".join(circle(x, y, 6, c) + circle(x - 2, y - 2, 2, "#fff") for x in (-12, 12))
    shut = lambda y, c="#2a1238": "".join(path(f"M{x - 7} {y}Q{x} {y + 7} {x + 7} {y}", "none", f'stroke="{c}" stroke-width="4" {LINE}') for x in (-12, 12))
    for name, fill, line, look in (("Cloud_White", "cloud", "#5a7ab8", eyes), ("Cloud_Black", "storm", "#1c2048", eyes), ("Cloud_White_Shut", "cloud", "#5a7ab8", shut), ("Cloud_Black_Shut", "storm", "#1c2048", shut)):
        s = path(puff, f"url(#{fill})", f'stroke="{line}" stroke-width="4.5" {LINE}') + look(6) + path("M-24 -8Q-18 -18 -8 -17", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="5" {LINE}')
        s += path("M-6 16Q0 21 6 16", "none", f'stroke="{line}" stroke-width="3.5" {LINE}') if "White" in name else path("M-20 -4L-8 2M20 -4L8 2M-6 19Q0 14 6 19", "none", f'stroke="{line}" stroke-width="4" {LINE}')
        p(name, s)
    p("Bubble", circle(0, 0, 44, "url(#bubble)") + circle(0, 0, 43, "none", 'stroke="#d8fbff" stroke-width="3"') + path("M-32 -12Q-26 -32 -6 -35", "none", f'stroke="#fff" stroke-width="7" {LINE}') + circle(-33, 2, 3.5, "#fff") + path("M30 18Q24 30 12 34", "none", f'stroke="#ffc8f4" stroke-width="5" {LINE}'))
    spook = "M-34 40V-6C-34 -32 -16 -44 0 -44C16 -44 34 -32 34 -6V40Q24 30 17 40Q8 30 0 40Q-8 30 -17 40Q-24 30 -34 40Z"
    smile = path("M-5 12Q0 17 5 12", "none", f'stroke="#5a3a9a" stroke-width="3.5" {LINE}')
    for name, mouth in (("Ghost", smile), ("Ghost_Shut", smile), ("Ghost_Hit", ellipse(0, 15, 6, 8, "#5a2a8a"))):
        p(name, path(spook, "url(#ghost)", f'stroke="#5a3a9a" stroke-width="4.5" {LINE}') + (eyes(-4) if name == "Ghost" else shut(-5) if name == "Ghost_Shut" else path("M-18 -10L-7 -3L-18 4M18 -10L7 -3L18 4", "none", f'stroke="#5a2a8a" stroke-width="4" {LINE}')) + mouth + circle(-20, 8, 5, "#ff8ac0", 'fill-opacity=".6"') + circle(20, 8, 5, "#ff8ac0", 'fill-opacity=".6"') + path("M-24 -14Q-20 -32 -6 -36", "none", f'stroke="#fff" stroke-width="5" {LINE}'))
    fan = "M-43 6C-44 -26 -22 -42 0 -42C22 -42 44 -26 43 6Q0 20 -43 6Z"
    ribs = path("M0 10V-38M-8 10L-20 -34M8 10L20 -34M-16 9L-35 -20M16 9L35 -20", "none", f'stroke="#a04a5a" stroke-opacity=".6" stroke-width="3.5" {LINE}')
    low = path("M-43 6C-40 30 -20 42 0 42C20 42 40 30 43 6Q0 20 -43 6Z", "url(#shell)", f'stroke="#7a2a40" stroke-width="4.5" {LINE}')
    p("Shell", low + shut(26, "#7a2a40") + path(fan, "url(#shell)", f'stroke="#7a2a40" stroke-width="4.5" {LINE}') + ribs + path("M-32 -12Q-24 -32 -8 -35", "none", f'stroke="#fff" stroke-opacity=".9" stroke-width="5" {LINE}'))
    p("Shell_Open", f'<g transform="translate(0 -12) scale(.94 .74)">{path(fan, "url(#shell)", f"""stroke="#7a2a40" stroke-width="5" {LINE}""")}{ribs}</g>' + ellipse(0, 7, 40, 14, "#6a1c3a") + circle(0, 1, 19, "url(#pearl)", 'stroke="#7a5a9a" stroke-width="3"') + "".join(circle(x, 2, 3.6, "#2a1238") + circle(x - 1, 1, 1.3, "#fff") for x in (-7, 7)) + circle(-6, -9, 3.5, "#fff") + low)
    legs = "".join(path(f"M{x} 16Q{x * 1.25:.0f} 34 {x * 1.5:.0f} 30", "none", f'stroke="#5a1060" stroke-width="15" {LINE}') + path(f"M{x} 16Q{x * 1.25:.0f} 34 {x * 1.5:.0f} 30", "none", f'stroke="#d05ac0" stroke-width="8" {LINE}') for x in (-22, 22, -9, 9))
    for name, look in (("Octopus", eyes), ("Octopus_Shut", shut)):
        p(name, legs + path("M-34 4C-36 -28 -20 -44 0 -44C20 -44 36 -28 34 4C32 20 18 24 0 24C-18 24 -32 20 -34 4Z", "url(#squid)", f'stroke="#5a1060" stroke-width="4.5" {LINE}') + look(-2) + ellipse(0, 11, 5, 4, "#4a0a50") + path("M-24 -18Q-18 -34 -4 -36", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="5" {LINE}'))
    blades = "".join(path("M-9 2C-12 -22 -4 -38 0 -46C4 -38 12 -22 9 2Z", "url(#leaf)", f'stroke="#14562a" stroke-width="3.5" {LINE} transform="rotate({a})"') for a in range(0, 360, 36))
    for name, look in (("Grass", eyes), ("Grass_Shut", shut)):
        p(name, blades + circle(0, 0, 24, "#14562a") + circle(0, 0, 20, "url(#leaf)") + look(-1) + path("M-5 9Q0 13 5 9", "none", f'stroke="#14562a" stroke-width="3" {LINE}'))
    comb = "".join(path("M0 -11L9.5 -5.5V5.5L0 11L-9.5 5.5V-5.5Z", "#8a440a" if (q + r) % 3 else "#ffe27a", f'stroke="#ffd35a" stroke-width="3" transform="translate({q * 21 + r * 10.5} {r * 18})"') for q in range(-2, 3) for r in range(-2, 3) if abs(q + r) < 3)
    p("Honeycomb", circle(0, 0, 45, "#7a3a08") + circle(0, 0, 41, "url(#honey)") + f'<g clip-path="url(#comb)">{comb}</g>' + circle(0, 0, 45, "url(#rim)") + f'<g transform="translate(-48 -48)">{SHINE}</g>')
    p("Question", ball("glass", path("M-13 -13C-13 -29 14 -30 14 -13C14 -1 0 -1 0 11", "none", f'stroke="#3a3a80" stroke-width="15" {LINE}') + path("M-13 -13C-13 -29 14 -30 14 -13C14 -1 0 -1 0 11", "none", f'stroke="#fff" stroke-width="8" {LINE}') + circle(0, 26, 7.5, "#3a3a80") + circle(0, 26, 4.5, "#fff")))

    ring = circle(0, 0, 34, "none", 'stroke="#7a1a2a" stroke-width="25"') + circle(0, 0, 34, "none", 'stroke="#ff5a5a" stroke-width="18"')
    ring += "".join(path("M-12 -43Q0 -46 12 -43L7 -25Q0 -27 -7 -25Z", "#fff4e0", f'transform="rotate({a})"') for a in range(0, 360, 90)) + path("M-30 -22Q-22 -34 -8 -38", "none", f'stroke="#fff" stroke-width="5" {LINE}')
    p("Circle", ring)
    # a ball whose colour changes: its rim, and a plate for the seconds
    p("Discolour", "".join(path("M0 -46A46 46 0 0 1 39.8 -23L33 -19A38 38 0 0 0 0 -38Z", c, f'transform="rotate({i * 60})"') for i, c in enumerate(colours)) + circle(0, 0, 46, "none", 'stroke="#fff" stroke-width="2.5"') + circle(0, 0, 37.5, "none", 'stroke="#fff" stroke-width="2.5"'))
    p("Discolour_Plate", circle(0, 0, 24, "#24123c", 'fill-opacity=".8"') + circle(0, 0, 24, "none", 'stroke="#fff" stroke-width="4"'), 56)

    p("Fins", "".join(path("M-10 -30Q-2 -52 24 -56Q14 -44 18 -30Z", "#ffe9a8", f'stroke="#b8780e" stroke-width="4" {LINE} transform="scale(1 {k})"') for k in (-1, 1)), 116)
    # a clay jar, whole and cracked, and a piggy bank
    pot = "M-20 -30C-44 -18 -46 18 -26 38Q0 46 26 38C46 18 44 -18 20 -30Z"
    crack = path("M-30 -8L-16 -2L-20 12L-4 18L-8 34M20 -28L12 -12L22 -2L14 8", "none", f'stroke="#5a1e10" stroke-width="4" {LINE}')
    for name, more in (("Jar", ""), ("Jar_Cracked", crack)):
        p(name, path(pot, "url(#clay)", f'stroke="#5a1e10" stroke-width="4.5" {LINE}') + path("M-40 4Q-20 14 0 4T40 4", "none", f'stroke="#ffd98a" stroke-width="6" {LINE}') + more + path("M-24 -30Q0 -24 24 -30Q26 -42 0 -43Q-26 -42 -24 -30Z", "url(#clay)", f'stroke="#5a1e10" stroke-width="4.5" {LINE}') + ellipse(0, -36, 16, 3.5, "#4a140a")
          + path("M-31 -6Q-26 -18 -17 -21", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="5" {LINE}'))
    for name, look in (("Pig", eyes(-4)), ("Pig_Scared", path("M-18 -10L-7 -3L-18 4M18 -10L7 -3L18 4", "none", f'stroke="#7a1a4a" stroke-width="4" {LINE}'))):
        p(name, "".join(path("M14 -32L36 -42L34 -16Z", "#ff9ac4", f'stroke="#7a1a4a" stroke-width="4.5" {LINE} transform="scale({k} 1)"') for k in (-1, 1)) + circle(0, 2, 41, "#7a1a4a") + circle(0, 2, 37, "url(#pig)") + path("M-12 -27H12", "none", f'stroke="#7a1a4a" stroke-width="6" {LINE}')
          + ellipse(0, 14, 16, 12, "#ffb4d4", 'stroke="#7a1a4a" stroke-width="4"') + "".join(ellipse(x, 14, 3, 4.5, "#7a1a4a") for x in (-6, 6)) + look + path("M-28 -10Q-24 -22 -15 -26", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="5" {LINE}'))

    # in matches the chain is a dragon: its scales from above, the front below; they wriggle through eight frames
    scale = "M-15 -10Q-15 13 0 15Q15 13 15 -10Z"
    for name, c in balls.COLOURS.items():
        plates = ""
        for y, row in ((30, (-24, 0, 24)), (14, (-36, -12, 12, 36)), (-2, (-24, 0, 24)), (-18, (-36, -12, 12, 36)), (-34, (-24, 0, 24))):
            plates += "".join(path(scale, f"url(#c{name})", f'stroke="{c[3]}" stroke-width="3" {LINE} transform="translate({x} {y})"') for x in row)
        spine = "".join(path(f"M-9 {y}L0 {y + 19}L9 {y}Q0 {y - 5} -9 {y}Z", c[0], f'stroke="{c[3]}" stroke-width="3.5" {LINE}') for y in (18, 0, -18, -36))
        front = mark_of(name, 0, 0, 20)
        for i in range(8):
            swing = math.sin(i * math.pi / 4)
            p(f"Scale_{name}_{i}", circle(0, 0, 45, c[3]) + f'<g clip-path="url(#disc)">{circle(0, 0, 43, c[2])}<g transform="translate({swing * 4:.1f} 0) rotate({180 + swing * 7:.1f})">{plates}{spine}</g><g transform="translate({swing * 4:.1f} 0) rotate({swing * 7:.1f})">{front}</g></g>' + circle(0, 0, 45, "url(#rim)") + circle(0, 0, 44.5, "none", f'stroke="{c[3]}" stroke-width="3"'))

    # what flies out of them
    for i, lift in enumerate((0, 1)):
        wing = "M0 -10C-6 -34 10 -44 18 -34C22 -24 10 -12 0 -10Z" if lift == 0 else "M0 -10C8 -24 28 -26 30 -14C28 -6 10 -6 0 -10Z"
        p(f"Bee_{i}", path(wing, "#e4f6ff", f'fill-opacity=".9" stroke="#5a7ab0" stroke-width="3.5" {LINE}') + path(wing, "#e4f6ff", f'fill-opacity=".9" stroke="#5a7ab0" stroke-width="3.5" {LINE} transform="translate(-10 1) rotate(-22)"')
          + path("M-42 6L-28 0V12Z", "#4a2410") + ellipse(-2, 6, 30, 20, "#4a2410") + ellipse(-2, 6, 26, 16.5, "url(#honey)") + path("M-14 -8Q-8 6 -14 20M0 -10Q6 6 0 22", "none", 'stroke="#4a2410" stroke-width="7"') + circle(20, 3, 13, "#4a2410") + circle(20, 3, 10, "#ffd35a")
          + circle(24, 2, 4, "#2a1238") + circle(23, 1, 1.5, "#fff") + path("M14 -4L24 -7", "none", f'stroke="#2a1238" stroke-width="3.5" {LINE}') + path("M22 -8Q26 -20 34 -20", "none", f'stroke="#4a2410" stroke-width="3.5" {LINE}'))
    by = random.Random(4)
    blot = [(by.uniform(.62, 1) * (88 if i % 2 else 62), math.radians(i * 20)) for i in range(18)]
    points = [(r * math.cos(a), r * math.sin(a)) for r, a in blot]
    spots = "".join(circle(math.cos(a) * r, math.sin(a) * r, s, "#2c1450") for r, a, s in ((92, .4, 9), (98, 1.9, 6), (90, 3.3, 10), (96, 4.5, 7), (84, 5.5, 8)))
    p("Ink", path("M" + "".join(f"{(a[0] + b[0]) / 2:.1f} {(a[1] + b[1]) / 2:.1f}Q{b[0]:.1f} {b[1]:.1f} " for a, b in zip(points, points[1:] + points[:1])) + f"{(points[0][0] + points[1][0]) / 2:.1f} {(points[0][1] + points[1][1]) / 2:.1f}Z", "#2c1450", f'stroke="#2c1450" stroke-width="10" {LINE}')
      + spots + path("M-38 -20Q-28 -42 -4 -44", "none", f'stroke="#a87ae8" stroke-opacity=".8" stroke-width="9" {LINE}') + circle(24, -34, 6, "#a87ae8", 'fill-opacity=".8"'), 224)
    p("Snowball", circle(0, 0, 20, "#7a9cc8") + circle(0, 0, 16.5, "url(#snow)") + circle(-6, -6, 4, "#fff"), 48)

    # the snowman grows with the snow that flies to it
    def body(x, y, r):
        return circle(x, y, r + 4, "#7a9cc8") + circle(x, y, r, "url(#heap)") + path(f"M{x - r * .62:.0f} {y - r * .3:.0f}Q{x - r * .45:.0f} {y - r * .72:.0f} {x:.0f} {y - r * .74:.0f}", "none", f'stroke="#fff" stroke-width="7" {LINE}')
    sheet.defs["heap"] = box_lin(.2, 0, .6, 1, "0 #ffffff, .55 #eaf4ff, 1 #aec8ea")
    hat = path("M-26 0H26L22 -30Q0 -36 -22 -30Z", "#5a3a9a", f'stroke="#2a1650" stroke-width="5" {LINE}') + path("M-24 -4H24", "none", 'stroke="#ffcb2e" stroke-width="9"') + path("M-38 2H38", "none", f'stroke="#2a1650" stroke-width="13" {LINE}') + path("M-38 2H38", "none", f'stroke="#6a4ab0" stroke-width="6" {LINE}')
    face = "".join(circle(x, -66, 6, "#2a1238") + circle(x - 2, -68, 2, "#fff") for x in (-13, 13)) + path("M0 -60L26 -52L2 -50Z", "#ff9a2a", f'stroke="#a8500a" stroke-width="3.5" {LINE}') + path("M-14 -46Q0 -36 13 -45", "none", f'stroke="#2a1238" stroke-width="4" {LINE}')
    arms = "".join(path(f"M{30 * k} -14L{66 * k} -38M{54 * k} -30L{60 * k} -48M{56 * k} -31L{72 * k} -26", "none", f'stroke="#4a2410" stroke-width="{w}" {LINE}') for k in (-1, 1) for w in (7,))
    scarf = path("M-28 -38Q0 -26 28 -38L26 -28Q0 -16 -26 -28Z", "#ec2338", f'stroke="#66041c" stroke-width="4" {LINE}') + path("M14 -26L24 2L10 4L4 -24Z", "#ec2338", f'stroke="#66041c" stroke-width="4" {LINE}')
    mound = path("M-62 70Q-50 50 -24 52Q0 40 26 52Q52 50 62 70Z", "url(#heap)", f'stroke="#7a9cc8" stroke-width="5" {LINE}')
    lying = f'<g transform="translate(38 56) rotate(14) scale(.8)">{hat}</g>'
    buttons = circle(0, 0, 5, "#2a1238") + circle(0, 18, 5, "#2a1238")
    shade = ellipse(0, 72, 60, 9, "#1c0a28", 'fill-opacity=".3"')
    stages = (mound + lying, body(0, 34, 36) + lying, body(0, 34, 40) + body(0, -10, 26) + lying, body(0, 34, 40) + arms + body(0, -10, 28) + buttons + body(0, -56, 20) + lying,
              body(0, 34, 40) + arms + body(0, -8, 30) + buttons + body(0, -58, 26) + scarf + face + f'<g transform="translate(0 -78) rotate(-6)">{hat}</g>')
    for i, stage in enumerate(stages):
        sheet.part(f"Snowman_{i + 1}", -80, -124, 160, 210, shade + stage, at=(0, 70))

    # Covers lie around the ball's rim, a little wider than the ball: its mark has to stay in sight. The second layer has the first one's
    # ring, too: the level editor shows it alone.
    rim_links = ""
    for i in range(16):
        link = (f'<ellipse rx="10.5" ry="6.5" fill="none" stroke="#2c3358" stroke-width="8.5"/><ellipse rx="10.5" ry="6.5" fill="none" stroke="url(#iron)" stroke-width="4.5"/>' if i % 2 == 0 else
                path("M-7 0H7", "none", f'stroke="#2c3358" stroke-width="9.5" {LINE}') + path("M-7 0H7", "none", f'stroke="#dce2f4" stroke-width="4.5" {LINE}'))
        rim_links += f'<g transform="rotate({i * 22.5}) translate(0 -43.5)">{link}</g>'
    p("Chain_1", rim_links, 112)
    shackle = "M-9 -9V-15A9 9 0 0 1 9 -15V-9"
    padlock = path(shackle, "none", 'stroke="#5a3008" stroke-width="9"') + path(shackle, "none", 'stroke="#e8ecfa" stroke-width="4.5"') \
        + '<rect x="-16" y="-11" width="32" height="24" rx="6" fill="url(#gold)" stroke="#5a3008" stroke-width="4"/>' + circle(0, -1, 4, "#5a3008") + path("M0 -1V6", "none", f'stroke="#5a3008" stroke-width="4.5" {LINE}')
    p("Chain_2", rim_links + f'<g transform="translate(0 42)">{padlock}</g>', 112)

    def vine(start, leaf):
        """A vine that winds around the rim, with a leaf at each of its bends."""
        bends = 8
        at = lambda i, r: (math.sin(math.pi * (start / 180 + i / bends)) * r, -math.cos(math.pi * (start / 180 + i / bends)) * r)
        d = "M%.1f %.1f" % at(0, 43) + "".join("Q%.1f %.1f %.1f %.1f" % (at(i + .5, 51 if i % 2 else 38) + at(i + 1, 43)) for i in range(2 * bends))
        leaves = "".join(path("M0 0C-12 -8 -12 -22 0 -30C12 -22 12 -8 0 0Z", "url(#leaf)", f'stroke="#1d5a2a" stroke-width="4" {LINE} transform="translate({x:.1f} {y:.1f}) rotate({start + i * 180 / bends + 64:.0f}) scale({leaf})"')
                         for i in range(0, 2 * bends, 2) for x, y in [at(i, 43)])
        return path(d, "none", f'stroke="#1d5a2a" stroke-width="10" {LINE}') + path(d, "none", f'stroke="#62b83c" stroke-width="5" {LINE}') + leaves
    p("Vine_1", vine(0, .62), 124)
    petals = "".join(ellipse(0, -9, 6.5, 8, "#ff7fb0", f'stroke="#7a1a4a" stroke-width="3.5" transform="rotate({a})"') for a in range(0, 360, 72))
    blossom = petals + "".join(ellipse(0, -9, 5, 6.5, "#ff9cc4", f'transform="rotate({a})"') for a in range(0, 360, 72)) + circle(0, 0, 5.5, "#ffe27a", 'stroke="#a8560a" stroke-width="2.5"')
    p("Vine_2", vine(0, .62) + f'<g transform="translate(0 41) scale(1.15)">{blossom}</g>', 124)
    cube = "M-36 -46H36Q46 -46 46 -36V36Q46 46 36 46H-36Q-46 46 -46 36V-36Q-46 -46 -36 -46Z"
    p("Ice", path(cube, "url(#ice)", f'stroke="#e8fcff" stroke-width="4" {LINE}') + path("M-34 -20V-32Q-34 -36 -30 -36H-6M6 -36H14M36 18V30Q36 36 30 36H16", "none", f'stroke="#fff" stroke-width="6" {LINE}') + path("M-20 46L-10 24L-26 10M46 -18L26 -10L20 -28", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="3" {LINE}'), 112)
    # It lies on top and leaves the mark in sight.
    cap = "M-48 -12C-42 -37 -23 -51 0 -51C23 -51 42 -37 48 -12C49 -1 38 1 36 -8C34 -17 27 -19 24 -13C21 -8 12 -12 11 -21C9 -29 0 -30 -4 -24C-8 -17 -16 -17 -18 -24C-21 -25 -28 -22 -30 -13C-32 -2 -47 0 -48 -12Z"
    p("Snow", path(cap, "url(#snow)", f'stroke="#5f86ba" stroke-width="4.5" {LINE}') + path("M-32 -30Q-22 -42 -4 -43", "none", f'stroke="#fff" stroke-width="6" {LINE}') + circle(20, -32, 3.5, "#b8d4f0") + circle(34, -22, 2.5, "#b8d4f0"), 112)

    # Tokens that ride on a ball, in its corner: its mark stays in sight. They are dark, so that its own colour is the only one.
    white = f'stroke="#fff" stroke-width="6" {LINE}'
    for name, sign in (
            ("Slow", path("M20 13Q16 19 4 19H-7C-15 19 -19 14 -19 7V-3A6 6 0 0 1 -7 -3C-7 5 -4 11 4 11Z", "#fff", f'stroke="#fff" stroke-width="2" {LINE}') + path("M-16 -6L-18 -12M-10 -6L-8 -12", "none", f'stroke="#fff" stroke-width="4" {LINE}')
             + circle(-14.5, -2, 2.2, "#3a3050") + circle(7, -1, 13.5, "#ffb03a", 'stroke="#3a3050" stroke-width="2.5"') + circle(8, 1, 8, "#ff7a2a") + circle(9, 3, 3.6, "#ffe08a")),
            ("Stop", path("M-7 -13V13M7 -13V13", "none", white.replace('"6"', '"8"'))),
            ("Back", path("M-1 -13L-14 0L-1 13M13 -13L0 0L13 13", "none", white)),
            ("Bomb", circle(-2, 4, 13, "#fff") + path("M6 -7L12 -14", "none", white) + path(star(7, 3, 6), "#ffd23a", 'transform="translate(15 -16)"')),
            ("Strike", path("M0 18V-14M-11 -5L0 -17L11 -5", "none", white)),
            ("Color", "".join(circle(math.sin(a) * 11, -math.cos(a) * 11, 7, c, 'stroke="#fff" stroke-width="2.5"') for a, c in ((0, "#ff4a3a"), (2.1, "#3ad04a"), (4.2, "#3a8aff")))),
            ("Thunder", f'<g transform="scale(.55)">{path(BOLT, "#ffe25a", f"""stroke="#fff" stroke-width="5" {LINE}""")}</g>')):
        token = circle(0, 2, 30, "#1c0a28", 'fill-opacity=".45"') + circle(0, 0, 30, "#fff") + circle(0, 0, 26.5, "#3a3050") + circle(0, 0, 26.5, "url(#t)") + sign
        p("Token_" + name, f'<g transform="translate(26 -26) scale(.85)">{token}</g>', 112)

    # rolling balls without a colour
    marks = {
        "Stone": (("#e4dcd0", "#a89c92", "#6a5c5e", "#3a2e38"), [(balls.polygon([(1, .35), (.35, 1), (-.35, 1), (-1, .35), (-1, -.35), (-.35, -1), (.35, -1), (1, -.35)], .2), "#7a6c6c", "#4a3c44", 3), (balls.circle(.55), "#c8bcb0", "#4a3c44", 3), (balls.circle(.2), "#5a4a52", "none", 0)]),
        "Sand": (("#fff0c0", "#ecc878", "#b88a42", "#7a5220"), [([(-1, -.3), (-.5, -.7), (.5, .1), (1, -.3), (.6, .3), (-.4, -.2), (-1, -.3)], "#c8984a", "none", 0), ([(-1, .5), (-.4, .1), (.4, .9), (1, .5), (.6, 1.0), (-.4, .6), (-1, .5)], "#c8984a", "none", 0)]),
        "Barrel": (("#f8c07a", "#c87a38", "#8a4620", "#4c220e"), [([(-.08, -2.2), (-.08, -1), (-.08, 1), (-.08, 2.2), (0, 2.2), (.08, 2.2), (.08, 2.2), (.08, 1), (.08, -1), (.08, -2.2), (0, -2.2), (-.08, -2.2), (-.08, -2.2)], "#5c2c12", "none", 0), (balls.circle(.36, 1.4), "#e8ecf8", "#4a3a4a", 4)]),
        "Lava": (("#8a5a5a", "#56343c", "#34202c", "#1c0e18"), [(balls.star(5, .95, .3, .1), "#ff6a1a", "#8a1c0a", 5), (balls.star(5, .6, .2, .1), "#ffe25a", "none", 0)]),
    }
    marks["Barrel2"] = (marks["Barrel"][0], marks["Barrel"][1] + [(balls.polygon([(.66, .66), (-.66, .66), (-.66, -.66), (.66, -.66)], .2), "#aab4d0", "#3a3a5a", 5), (balls.circle(.24), "#f4f6ff", "#3a3a5a", 3)])
    marks["Lava2"] = (("#b8a8a0", "#7a6a6a", "#4a3c44", "#281c28"), marks["Lava"][1][:1] + [(balls.circle(.42), "#8a7a78", "#3a2a34", 4)])
    for name, ((light, body, deep, edge), layers) in marks.items():
        for number in range(12):
            turns = [math.radians((number - 8) * 7.5) + k * math.pi / 2 for k in range(-2, 3)]
            s = circle(48, 48, 45, "url(#b)") + '<g clip-path="url(#c)" stroke-linejoin="round">'
            for shape, fill, line, width in layers:
                q = "".join(balls.on_ball(shape, math.radians(32), t) for t in turns)
                s += path(q, fill, f'stroke="{line}" stroke-width="{width}" paint-order="stroke"' if width else "")
            if name.startswith("Barrel"):
                s += "".join(f'<rect x="0" y="{y}" width="96" height="9" fill="#9aa4c4" stroke="#3a3a5a" stroke-width="3"/>' for y in (16, 71))
            sheet.defs |= {"b": rad(48, 48, 45, f"0 {light}, .55 {body}, .9 {deep}, 1 {edge}"), "c": clip('<circle cx="48" cy="48" r="45"/>'), "r": rad(48, 48, 45, f"0 {edge} 0, .66 {edge} 0, .93 {edge} .42, 1 {edge}")}
            sheet.part(f"{name}_{number:02}", 0, 0, 96, 96, s + "</g>" + circle(48, 48, 45, "url(#r)"))


if __name__ == "__main__":
    main()
