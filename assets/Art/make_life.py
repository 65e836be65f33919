#!/usr/bin/env python3
"""Draws what lives beside the way through the levels: python3 assets/Art/make_life.py

assets/UI/MainMenu/Life has a layout for each world, for the cells whose way bends to the right (0) and to the left (1). Some
also cross the levels: assets/Prefabs/Scenery.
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
    life("Glint", 56, 56, sparkle(0, 0, 26))


if __name__ == "__main__":
    main()
