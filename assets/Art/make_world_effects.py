#!/usr/bin/env python3
"""Draws the effects: python3 assets/Art/make_world_effects.py

White pictures are tinted by the particle that shows them.
"""
from make_world_kit import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'


def star(r, inner, n=5):
    return "M" + "L".join(f"{math.sin(math.pi * i / n) * (r if i % 2 == 0 else inner):.1f} {-math.cos(math.pi * i / n) * (r if i % 2 == 0 else inner):.1f}" for i in range(2 * n)) + "Z"


def main():
    fade = "0 #84001a .95, .2 #84001a .9, .36 #a00420 .5, .62 #c41428 .14, 1 #d01830 0"
    sheet = Sheet("Effects", {
        "side0": lin(0, 0, 150, 0, fade), "side1": lin(400, 0, 250, 0, fade), "side2": lin(0, 0, 0, 150, fade), "side3": lin(0, 400, 0, 250, fade),
       
        "glow": rad(0, 0, 64, "0 #fff, .18 #fff .75, .45 #fff .3, .75 #fff .07, 1 #fff 0"), "soft": blur(5), "soft2": blur(2.5),
        "ring": rad(0, 0, 120, "0 #fff 0, .7 #fff 0, .82 #fff .35, .9 #fff 1, .94 #fff .8, 1 #fff 0"), "shock": rad(0, 0, 120, "0 #fff 0, .35 #fff 0, .9 #fff .75, .95 #fff .2, 1 #fff 0"),
        "bit": lin(-16, -20, 16, 20, "0 #fff, .5 #e6e6ee, 1 #b4b4c4"), "smoke": rad(-14, -18, 66, "0 #fff, .6 #f0f0f6, 1 #c0c0d2"),
        "streak": lin(-128, 0, 128, 0, "0 #fff 0, .55 #fff .45, .92 #fff 1, 1 #fff 0"), "trail": lin(0, 0, 256, 0, "0 #fff 0, 1 #fff 1"), "across": lin(0, 0, 0, 64, "0 #fff 0, .5 #fff 1, 1 #fff 0"),
        "m": '<mask id="ID"><rect width="256" height="64" fill="url(#across)"/></mask>', "long": lin(0, -256, 0, 256, "0 #fff 0, .3 #fff .3, 1 #fff .85"), "ray": lin(0, -240, 0, 0, "0 #fff 0, .5 #fff .28, 1 #fff .8"), "gold": lin(-20, -24, 20, 24, "0 #fff8c0, .45 #ffd23a, 1 #ee8a12"),
        "aim": lin(0, -104, 0, 0, "0 #fff .95, .6 #fff .5, 1 #fff 0")})
    p = lambda name, w, h, shapes, more="": sheet.part(name, -w / 2, -h / 2, w, h, shapes, more)

    # what flies when a ball bursts: shards with a light and a dark facet
    for i, d in enumerate(("M-14 -10L4 -18L16 -2L6 16L-12 12Z", "M-16 4L-4 -16L14 -10L12 10Z", "M0 -18L14 6L-12 14Z", "M-10 -12L12 -8L8 14L-14 8Z")):
        p(f"Bit_{i}", 44, 44, path(d, "url(#bit)", f'stroke="#fff" stroke-width="3" {LINE}') + path(d, "#50506a", 'fill-opacity=".28" transform="translate(3 4) scale(.6)"'))
    p("Drop", 32, 32, circle(0, 0, 13, "#fff") + circle(3, 4, 8, "#9a9ab0", 'fill-opacity=".35"') + circle(-4, -5, 3.5, "#fff"))
    p("Glow", 128, 128, circle(0, 0, 64, "url(#glow)"))
    p("Ring", 240, 240, circle(0, 0, 120, "url(#ring)"))
    p("Shock", 240, 240, circle(0, 0, 120, "url(#shock)"))
    p("Spark", 96, 96, path("M0 -46Q3 -4 46 0Q3 4 0 46Q-3 4 -46 0Q-3 -4 0 -46Z", "#fff") + f'<g transform="scale(.34)">{circle(0, 0, 64, "url(#glow)")}</g>')
    p("Star", 72, 72, path(star(26, 13), "url(#gold)", f'stroke="#fff" stroke-width="12" {LINE}') + path(star(26, 13), "url(#gold)", f'stroke="#b85a0a" stroke-width="4.5" {LINE}') + path("M-14 -6L-5 -8L-1 -18", "none", f'stroke="#fff" stroke-width="4" {LINE}'))
    p("Star_White", 64, 64, path(star(24, 12), "#fff", f'stroke="#fff" stroke-width="9" {LINE}'))
    puffs = ((0, 4, 40), (-28, 12, 24), (28, 10, 26), (-16, -22, 26), (18, -24, 24), (4, 28, 24))
    p("Smoke_0", 128, 128, "".join(circle(x, y, r, "url(#smoke)") for x, y, r in puffs))
    p("Smoke_1", 128, 128, f'<g filter="url(#soft)">' + "".join(circle(x * .9, y * .9, r * .92, "#fff", 'fill-opacity=".7"') for x, y, r in puffs) + "</g>")
    for i, d in enumerate(("M-14 -8H14V8H-14Z", "M0 -14L14 10H-14Z", "M-18 4Q-9 -14 0 0T18 -4L16 6Q8 16 0 8T-16 12Z")):
        p(f"Confetti_{i}", 44, 36, path(d, "#fff", f'stroke="#fff" stroke-width="3" {LINE}') + path(d, "#40405a", 'fill-opacity=".18" transform="translate(0 4) scale(1 .5)"'))
    p("Ray", 128, 512, path("M-10 256L-60 -256H60L10 256Z", "url(#long)"))
    burst = "".join(path("M0 0L-22 -250H22Z", "url(#ray)", f'transform="rotate({a})"') for a in range(0, 360, 30))
    p("Rays", 512, 512, burst)
    p("Streak", 256, 32, path("M-128 0Q60 -13 118 -11Q128 0 118 11Q60 13 -128 0Z", "url(#streak)"))
    p("Heart", 56, 56, path("M0 20C-22 4 -22 -14 -11 -16C-4 -17 0 -11 0 -8C0 -11 4 -17 11 -16C22 -14 22 4 0 20Z", "#fff", f'stroke="#fff" stroke-width="5" {LINE}'))

    # strips that repeat along x
    rng, pts = random.Random(8), [(0, 64)]
    for i in range(1, 11):
        pts.append((i * 25.6, 64 + (rng.uniform(14, 34) * (1 if i % 2 else -1) if i < 10 else 0)))
    zig = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in [(-25.6, pts[-2][1])] + pts + [(281.6, pts[1][1])])
    bolt = path(zig, "none", f'stroke="#fff" stroke-opacity=".28" stroke-width="34" {LINE} filter="url(#soft)"') + path(zig, "none", f'stroke="#fff" stroke-opacity=".6" stroke-width="15" {LINE}') + path(zig, "none", f'stroke="#fff" stroke-width="7" {LINE}')
    bolt += path(f"M{pts[3][0]:.0f} {pts[3][1]:.0f}l18 26l14 -4M{pts[6][0]:.0f} {pts[6][1]:.0f}l16 -24l16 6", "none", f'stroke="#fff" stroke-opacity=".8" stroke-width="4" {LINE}')
    sheet.part("Lightning", 0, 0, 256, 128, bolt, 'data-own="1"')
    sheet.part("Beam", 0, 0, 64, 64, '<rect width="64" height="64" fill="url(#across)"/>', 'data-own="1"')
    sheet.part("Fade", 0, 0, 256, 64, '<rect width="256" height="64" fill="url(#trail)" mask="url(#m)"/>')
    # Grows to any screen: its border is one soft red frame. Who can't tell red from green sees its light line beside the dark edge.
    sides = ("0 0 150 400", "250 0 150 400", "0 0 400 150", "0 250 400 150")
    frame = "".join('<rect x="{}" y="{}" width="{}" height="{}" fill="url(#side{})"/>'.format(*side.split(), i) for i, side in enumerate(sides))
    line = '<rect x="21" y="21" width="358" height="358" rx="44" fill="none" stroke="#fff0d2" stroke-width="8"/>'
    sheet.part("Danger", 0, 0, 400, 400, frame + line, 'data-own="1" data-scale="0.5" data-border="190,190,190,190"')

    # aiming: both are white, the gun tints them with its ball's colour
    sheet.part("Aim_Dot", 0, 0, 32, 44, circle(16, 22, 15.5, "#33203c") + circle(16, 22, 10.5, "#fff"), 'data-own="1"')
    sheet.part("Aim_Arrow", -30, -150, 60, 150, path("M-7 0L-10 -104H10L7 0Z", "url(#aim)") + path("M0 -144L25 -102Q0 -114 -25 -102Z", "#fff", f'stroke="#fff" stroke-width="5" {LINE}'), at=(0, 0))
    p("Aim_Target", 112, 112, circle(0, 0, 46, "none", f'stroke="#fff" stroke-width="7" stroke-dasharray="44 28.26" {LINE} transform="rotate(-28)"') + circle(0, 0, 5, "#fff"))


if __name__ == "__main__":
    main()
