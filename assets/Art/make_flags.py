#!/usr/bin/env python3
"""Draws the flags of countries, simplified to what reads at 60 pixels: python3 assets/Art/make_flags.py"""
from make_ui_kit import *

W, H = 120, 84


def rows(*colours):
    return "".join(rect(0, i * H / len(colours), W, H / len(colours) + .5, 0, c) for i, c in enumerate(colours))


def columns(*colours):
    return "".join(rect(i * W / len(colours), 0, W / len(colours) + .5, H, 0, c) for i, c in enumerate(colours))


def cross(field, colour, inner=""):
    """The cross of the north, its upright nearer to the pole."""
    s = rect(0, 0, W, H, 0, field) + line(f"M0 42H{W}M44 0V{H}", colour, 20 if inner else 16)
    return s + (line(f"M0 42H{W}M44 0V{H}", inner, 10) if inner else "")


def spike(x, y, r, colour, turn=0):
    return path(star(x, y, r, .4, 5, .5, turn), colour)


def union(w, h):
    """Crosses over one another, in a box of w by h."""
    inside, slants, upright = paint(clip(rect(0, 0, w, h, 0))), f"M0 0L{w} {h}M{w} 0L0 {h}", f"M{w / 2} 0V{h}M0 {h / 2}H{w}"
    k = h / 84
    return group(rect(0, 0, w, h, 0, "#1c3f94") + line(slants, "#fff", 17 * k) + line(slants, "#d8243c", 6 * k) + line(upright, "#fff", 28 * k) + line(upright, "#d8243c", 16 * k), more=f'clip-path="{inside}"')


def flags():
    red, blue, green, white, yellow = "#dc2a3c", "#2456b4", "#1f9a54", "#ffffff", "#ffd02e"
    yield "AR", rows("#78bcf0", white, "#78bcf0") + circle(60, 42, 9, "#ffb82e")
    yield "AT", rows(red, white, red)
    yield "AU", rect(0, 0, W, H, 0, "#1c3f94") + union(60, 42) + spike(30, 64, 11, white) + "".join(spike(x, y, 7, white) for x, y in ((92, 16), (78, 38), (106, 34), (92, 68)))
    yield "BE", columns("#2a2430", yellow, red)
    yield "BR", rect(0, 0, W, H, 0, green) + path("M60 9L110 42L60 75L10 42Z", yellow) + circle(60, 42, 18, "#1c3f94") + line("M44 38Q62 36 76 48", white, 4)
    yield "CA", rect(0, 0, W, H, 0, white) + rect(0, 0, 30, H, 0, red) + rect(90, 0, 30, H, 0, red) + path("M60 14L66 26L73 23L70 38L80 31L82 37L90 38L84 47L87 50L71 60L62 59V71H58V59L49 60L33 50L36 47L30 38L38 37L40 31L50 38L47 23L54 26Z", red)
    yield "CN", rect(0, 0, W, H, 0, red) + spike(26, 26, 16, yellow) + "".join(spike(x, y, 5.500, yellow, a) for x, y, a in ((50, 10, 20), (60, 22, 40), (60, 38, 0), (50, 50, 20)))
    yield "CZ", rows(white, red) + path("M0 0L58 42L0 84Z", blue)
    yield "DE", rows("#2a2430", red, yellow)
    yield "DK", cross(red, white)
    yield "ES", rect(0, 0, W, H, 0, yellow) + rect(0, 0, W, 21, 0, red) + rect(0, 63, W, 21, 0, red) + rect(28, 32, 16, 20, 6, red, 'stroke="#a85a1c" stroke-width="3"')
    yield "FI", cross(white, blue)
    yield "FR", columns(blue, white, red)
    yield "GB", union(W, H)
    yield "GR", rows(blue, white, blue, white, blue, white, blue) + rect(0, 0, 48, 48, 0, blue) + rect(19, 0, 10, 48, 0, white) + rect(0, 19, 48, 10, 0, white)
    yield "ID", rows(red, white)
    yield "IN", rows("#ff9a34", white, green) + circle(60, 42, 10, "none", f'stroke="{blue}" stroke-width="3.5"') + line("M60 34V50M52 42H68", blue, 2)
    yield "IT", columns(green, white, red)
    yield "JP", rect(0, 0, W, H, 0, white) + circle(60, 42, 24, red)
    bars = lambda x, y, a: group(line("M-9 -7H9M-9 0H9M-9 7H9", "#2a2430", 4.500), f"translate({x} {y}) rotate({a})")
    yield "KR", rect(0, 0, W, H, 0, white) + circle(60, 42, 20, blue) + path("M40 42A20 20 0 0 1 80 42A10 10 0 0 1 60 42A10 10 0 0 0 40 42Z", red, 'transform="rotate(30 60 42)"') + bars(22, 20, -56) + bars(98, 20, 56) + bars(22, 64, 56) + bars(98, 64, -56)
    yield "MX", columns(green, white, red) + circle(60, 42, 10, "#a8703c") + line("M51 52Q60 60 69 52", green, 4)
    yield "NL", rows(red, white, blue)
    yield "NO", cross(red, white, blue)
    yield "PL", rows(white, red)
    yield "PT", rect(0, 0, W, H, 0, red) + rect(0, 0, 48, H, 0, green) + circle(48, 42, 16, yellow) + rect(40, 33, 16, 18, 6, white, f'stroke="{red}" stroke-width="5"')
    yield "SE", cross(blue, yellow)
    yield "TR", rect(0, 0, W, H, 0, red) + circle(46, 42, 22, white) + circle(52, 42, 17.500, red) + spike(78, 42, 11, white, -18)
    yield "UA", rows("#3c8cf0", yellow)
    yield "US", rows(*([red, white] * 4)[:7]) + rect(0, 0, 54, 48, 0, "#1c3f94") + "".join(spike(x, y, 6, white) for x, y in ((13, 12), (41, 12), (27, 24), (13, 37), (41, 37)))
    yield "VN", rect(0, 0, W, H, 0, red) + spike(60, 44, 26, yellow)


def main():
    out, shape = sheet("Icons/Flag"), rect(0, 0, W, H, 16)
    inside, light = paint(clip(shape)), slant("0 #fff .32, .45 #fff 0, .6 #1a0a24 0, 1 #1a0a24 .2")
    for name, shapes in flags():
        s = rect(-5, -5, W + 10, H + 10, 20, "#4a2c3c") + group(shapes + rect(0, 0, W, H, 0, light), more=f'clip-path="{inside}"') + rect(1.5, 1.5, W - 3, H - 3, 14.5, "none", 'stroke="#fff" stroke-width="3" stroke-opacity=".45"')
        out.part(name, -6, -6, W + 12, H + 12, s)


main()
