#!/usr/bin/env python3
"""Draws the animals beside the way through the levels: python3 assets/Art/make_life.py

assets/UI/MainMenu/Life has a layout for each world, for the parts of the map in which the way bends to the right (0) and to the left (1). Some
animals also walk through the levels: see assets/Prefabs/Scenery.
"""
import random

from make_card_kit import *

HOME = sheet("Home")


def life(name, w, h, shapes):
    HOME.part("Life_" + name, -w / 2, -h / 2, w, h, shapes, 'data-pages="Life"')


def tumbleweed():
    rng, s = random.Random(3), circle(0, 0, 46, "#6a4a3c", 'fill-opacity=".35"')
    for i in range(20):
        a, k = rng.uniform(0, 360), rng.uniform(.15, 1)
        s += group(ellipse(0, 0, 44, 44 * k, "none", f'stroke="{("#5c3a24", "#a8784c", "#d8ac74")[i % 3]}" stroke-width="5"'), f"rotate({a:.0f}) translate({rng.uniform(-5, 5):.0f} {rng.uniform(-5, 5):.0f}) scale({rng.uniform(.7, 1):.2f})")
    return s


def slider():
    """A penguin on its belly."""
    body = solid("M-56 6C-52 -26 8 -34 42 -18C58 -8 56 16 36 22C4 30 -52 30 -56 6Z", COATS["penguin"], 5) + path("M-44 14C-30 2 20 2 44 10C34 22 -30 26 -44 14Z", "#fff")
    feet = solid("M-52 2L-78 -10L-74 4L-82 12L-54 14Z", ORANGE, 4)
    return feet + body + solid("M-8 -8C-22 -30 -40 -34 -46 -26C-40 -12 -26 -2 -8 -8Z", COATS["penguin"], 4) + at(FACES["penguin"], 14, -60, .58)


def turtle():
    """Seen from above, on its way to the right."""
    skin, shell = ("#e4f7a0", "#a4d860", "#5ca03c", "#1e4a20"), ("#ffd28a", "#d8904c", "#9a5a2c", "#4a2814")
    s = "".join(solid(d, skin, 4) for d in ("M14 -20C30 -44 46 -46 44 -34C42 -24 34 -14 26 -12Z", "M14 20C30 44 46 46 44 34C42 24 34 14 26 12Z", "M-26 -18C-40 -34 -50 -30 -46 -20C-42 -12 -34 -8 -30 -8Z", "M-26 18C-40 34 -50 30 -46 20C-42 12 -34 8 -30 8Z"))
    s += solid("M28 -10C42 -16 58 -10 58 0S42 16 28 10Z", skin, 4) + "".join(circle(48, y, 3.5, INK) + circle(49, y - 1, 1.2, "#fff") for y in (-6, 6))
    s += solid("M-34 0C-34 -24 -14 -32 4 -32S36 -20 36 0S22 32 4 32S-34 24 -34 0Z", shell, 5)
    return s + line("M-10 -12L4 -18L18 -12V12L4 18L-10 12ZM4 -18V-29M18 -12L28 -19M18 12L28 19M4 18V29M-10 12L-23 19M-10 -12L-23 -19", shell[3], 4, 'stroke-opacity=".5"')


def rider():
    """A monkey without hands, since he juggles. His wheel turns by itself."""
    fork = line("M0 -6V38", WOOD[3], 15) + line("M0 -6V38", "#ffcb2e", 7) + solid("M-26 -12Q0 -4 26 -12Q24 6 0 6T-26 -12Z", RED, 4)
    return fork + at(animal("monkey", (-76, -84), (76, -84), vest(RED), sit=True) + animal_hat("party", BLUE), 0, -4, .62)


def wheel():
    spokes = "".join(f"M0 0L{34 * math.cos(a):.0f} {34 * math.sin(a):.0f}" for a in (math.pi * i / 4 for i in range(8)))
    return line(spokes, "#fff0d2", 4) + circle(0, 0, 34, "none", 'stroke="#4c0828" stroke-width="15"') + circle(0, 0, 34, "none", 'stroke="#f04868" stroke-width="7" stroke-dasharray="26.7 26.7"') \
        + circle(0, 0, 34, "none", 'stroke="#fff0d2" stroke-width="7" stroke-dasharray="26.7 26.7" stroke-dashoffset="26.7"') + solid(disc(0, 0, 9), GOLD, 4)


def balloon():
    return line("M0 26Q-10 52 4 78", "#fff0d8", 4) + solid("M-7 34L0 22L7 34Z", RED, 4) + solid("M0 -48C28 -48 36 -26 33 -8C29 14 12 24 0 26C-12 24 -29 14 -33 -8C-36 -26 -28 -48 0 -48Z", RED, 5) + ellipse(-13, -24, 6, 11, "#fff", 'fill-opacity=".8" transform="rotate(20 -13 -24)"')


def corn():
    return solid("M-22 2C-24 -20 -4 -26 0 -14C12 -28 30 -8 20 4C22 22 -4 26 -8 14C-18 20 -26 10 -22 2Z", ("#ffffff", "#fff4c8", "#ffd890", "#8c5420"), 5) + circle(4, 2, 5, "#ffc04a")


def swallow():
    """Seen from above, in a hurry."""
    back = "#8cc0ff", "#3468d0", "#1c3c98", "#0c1c54"
    wings = "".join(solid(f"M20 {-7 * s}C14 {-40 * s} -12 {-58 * s} -56 {-62 * s}C-34 {-46 * s} -24 {-28 * s} -16 {-5 * s}Z", back, 5) for s in (-1, 1))
    tail = solid("M-24 -6L-72 -22L-46 0L-72 22L-24 6Z", back, 5)
    head = solid("M50 -4L66 0L50 4Z", GOLD, 4) + solid(disc(40, 0, 15), back, 5) + "".join(circle(45, y, 4.5, "#fff") + circle(46.5, y, 2.4, INK) for y in (-8, 8))
    return tail + wings + solid("M-32 0C-24 -13 14 -15 36 -10V10C14 15 -24 13 -32 0Z", back, 5) + line("M-12 0H16", "#fff0dc", 7, 'stroke-opacity=".75"') + head


def kite():
    tail = line("M10 44C34 66 -10 80 10 98", "#7c1448", 5) + "".join(at(solid("M0 0L-14 -8V8ZM0 0L14 -8V8Z", c, 4), x, y) for c, x, y in ((BLUE, 18, 64), (GOLD, 2, 86)))
    return tail + solid("M-8 -80L46 -22L10 44L-54 -14Z", RED, 5) + path("M-8 -77L43 -22L-1 -18ZM10 40L-50 -14L-1 -18Z", "#ffe05c") + line("M-8 -80L10 44M-54 -14L46 -22", "#7c1448", 4)


def traveller():
    """A hare has seen enough of the ground."""
    skin = "M0 -112C46 -112 68 -82 66 -48C64 -12 32 8 20 32H-20C-32 8 -64 -12 -66 -48C-68 -82 -46 -112 0 -112Z"
    stripes = "".join(path(f"M{a * .12:.0f} -110C{a * .8:.0f} -108 {a} -82 {a} -50C{a * .98:.0f} -14 {a * .4:.0f} 8 {a * .28:.0f} 30H{b * .28:.0f}C{b * .4:.0f} 8 {b * .98:.0f} -14 {b} -50C{b} -82 {b * .8:.0f} -108 {b * .12:.0f} -110Z", "#fff0d8") for a, b in ((-42, -15), (15, 42)))
    return line("M-16 32L-15 62M16 32L15 62", "#7a4428", 4) + solid(skin, ORANGE, 5) + stripes + path(skin, "none", 'stroke="#8f2e00" stroke-width="5"') + at(FACES["rabbit"], -27, 14, .42) + solid("M-25 62H25L20 96Q0 102 -20 96Z", WOOD, 5) + line("M-20 74H20M-18 85H18", WOOD[3], 3)


STEEL = ("#e8f4fc", "#9cbcd4", "#54789c", "#14263e")


def clockwork_mouse():
    """Its key turns by itself."""
    wheels = "".join(solid(disc(x, 30, 13), GOLD, 5) + circle(x, 30, 4, GOLD[3]) for x in (-30, 32))
    s = line("M-48 16C-70 20 -66 -4 -80 0S-84 22 -96 14", STEEL[3], 9) + line("M-48 16C-70 20 -66 -4 -80 0S-84 22 -96 14", GOLD[1], 4)
    s += solid("M-52 28C-60 -14 -22 -40 14 -34C44 -28 66 0 74 18Q76 28 66 28Z", STEEL, 5) + line("M-18 -30Q-26 0 -20 26M22 -30Q34 0 30 26", STEEL[3], 3, 'stroke-opacity=".5"') + wheels
    return s + solid(disc(16, -32, 17), STEEL, 5) + circle(16, -31, 8, "#ffb0a0") + circle(46, -6, 6, INK) + circle(48, -8, 2.2, "#fff") + solid(disc(74, 18, 7), RED, 4) + "".join(circle(x, 12, 2.6, STEEL[3]) for x in (-36, -8, 8))


def winding_key():
    return line("M0 30V-2", GOLD[3], 13) + line("M0 30V-2", GOLD[1], 5) + "".join(circle(x, -12, 12, "none", f'stroke="{c}" stroke-width="{w}"') for c, w in ((GOLD[3], 14), (GOLD[1], 6)) for x in (-14, 14))


def main():
    life("Butterfly", 84, 70, figure("Town/Butterfly", 0, 0, 84))
    life("Butterfly2", 84, 70, hue(figure("Town/Butterfly", 0, 0, 84), 220))
    life("Parrot", 150, 82, figure("Town/Parrot", 0, 0, 150))
    life("Gull", 150, 68, figure("Town/Gull", 0, 0, 150))
    life("Turtle", 130, 110, shade(2, 34, 44, 10) + turtle())
    life("Tumbleweed", 108, 108, tumbleweed())
    life("Penguin", 190, 124, at(slider(), -6, 16))
    life("Fish", 108, 76, fish(4, 0, .86, ORANGE, flip=True))
    life("Fish2", 108, 76, fish(4, 0, .86, PURPLE, flip=True))
    life("Bubble", 48, 48, circle(0, 0, 20, "#d8fbff", 'fill-opacity=".25" stroke="#fff" stroke-opacity=".85" stroke-width="4"') + ellipse(-8, -9, 6, 4, "#fff", 'transform="rotate(-35 -8 -9)"'))
    life("Ember", 40, 40, circle(0, 0, 18, paint(rad(0, 0, 18, "0 #fff6b0, .3 #ffb43a, .6 #ff6a1c .5, 1 #ff4a10 0"))))
    life("Firefly", 64, 64, circle(0, 0, 30, paint(rad(0, 0, 30, "0 #ffffe0, .18 #fff08a, .4 #ffd85a .45, 1 #ffc83a 0"))))
    life("Rider", 136, 212, at(rider(), 0, 58))
    life("Wheel", 88, 88, wheel())
    life("Balloon", 84, 144, at(balloon(), 0, -16))
    life("Corn", 60, 60, corn())
    life("Swallow", 152, 136, swallow())
    life("Kite", 124, 196, at(kite(), 2, -9))
    life("Traveller", 146, 226, at(traveller(), 0, 6))
    life("Mouse", 196, 116, at(clockwork_mouse(), 8, 4))
    life("Key", 68, 72, winding_key())
    life("Steam", 80, 80, circle(0, 0, 36, paint(rad(-6, -8, 40, "0 #ffffff .95, .5 #eaf4fc .6, 1 #cfe0f0 0"))))
    life("Glint", 56, 56, sparkle(0, 0, 26))


if __name__ == "__main__":
    main()
