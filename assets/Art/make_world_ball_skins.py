#!/usr/bin/env python3
"""Draws other looks of the colour balls: python3 assets/Art/make_world_ball_skins.py

Each colour keeps its colour and has a mark of its own, so that every look can be played without colours. The rules of a frame are
those of make_world_balls.py. Only the look "Elements" is part of the game; the others are downloaded from the home server, see server/art/make_art.py.
"""
import os

import make_world_balls as balls
from make_world_balls import circle, math, polygon, star, upright

HERE = os.path.dirname(os.path.abspath(__file__))


def ring(n, r, far, turn=0.0):
    return [circle(r, math.cos(turn + 2 * math.pi * i / n) * far, math.sin(turn + 2 * math.pi * i / n) * far) for i in range(n)]


def bars(*heights):
    return [upright(polygon([(-w, y - .17), (w, y - .17), (w, y + .17), (-w, y + .17)], .3)) for y, w in heights]


def wave(y):
    top = [(-1.1, .1), (-.55, -.28), (0, .1), (.55, -.28), (1.1, .1)]
    return upright(polygon([(x, y + h) for x, h in top] + [(x, y + h + .42) for x, h in reversed(top)], .2))


FLAME = upright([(.1, -1.2), (.15, -.6), (.9, -.3), (.85, .35), (.8, .9), (.35, 1.05), (0, 1.05), (-.4, 1.05), (-.9, .8), (-.85, .2), (-.82, -.1), (-.6, -.25), (-.5, -.55),
                 (-.34, -.28), (-.22, -.2), (-.15, -.3), (-.02, -.6), (-.15, -.9), (.1, -1.2)])
LEAF = [upright([(0, -1.2), (.85, -.7), (.9, .35), (0, 1.0), (-.9, .35), (-.85, -.7), (0, -1.2)]), upright(polygon([(-.08, -.6), (.08, -.6), (.08, 1.2), (-.08, 1.2)], .1)),
        upright(polygon([(.08, .3), (.5, -.05), (.5, .13), (.08, .48)])), upright(polygon([(-.08, .05), (-.5, -.3), (-.5, -.12), (-.08, .23)]))]
CLOUD = upright([(-.65, .6), (-1.2, .6), (-1.25, -.05), (-.72, -.1), (-.72, -.8), (.1, -.95), (.3, -.35), (.78, -.6), (1.08, -.2), (.92, .02), (1.3, .15), (1.18, .6), (.75, .6), (.3, .6), (-.2, .6), (-.65, .6)])

SKINS = {
    "Elements": {
        "Orange": [star(8, 1.2, .72, .08), circle(.42, back=True), circle(.24)], "Yellow": [upright(polygon([(.3, -1.2), (-.7, .2), (-.08, .2), (-.3, 1.2), (.75, -.25), (.12, -.25)], .05))],
        "Blue": [wave(-.75), wave(-.1), wave(.55)], "Red": [FLAME], "Green": LEAF, "Purple": [star(4, 1.3, .42, .04)], "White": [CLOUD],
    },
    "Sweets": {
        "Orange": [circle(1.08)] + [polygon([(math.cos(a + t) * r, math.sin(a + t) * r) for t, r in ((.52, .22), (.16, .86), (.88, .86))], .12) for a in (i * math.pi / 3 for i in range(6))],
        "Yellow": [circle(.6), polygon([(.0, .66), (.5, 1.25), (-.5, 1.25)], .14), polygon([(0, -.66), (.5, -1.25), (-.5, -1.25)], .14)],
        "Blue": [circle(1.08), circle(.44, back=True)], "Red": [balls.HEART],
        "Green": [circle(.62, .52), upright(polygon([(-.62, .14), (.62, .14), (0, 1.3)], .12))], "Purple": ring(3, .5, .62, math.pi), "White": bars((-.72, .7), (0, 1.05), (.72, .7)),
    },
    "Sea": {
        "Orange": [star(5, 1.25, .45, .25)],
        "Yellow": [upright(polygon([(-1.15, 0), (-.4, -.62), (.35, -.45), (.62, -.1), (1.2, -.6), (1.2, .6), (.62, .1), (.35, .45), (-.4, .62)], .12)), circle(.14, .14, -.55, back=True)],
        "Blue": [circle(.64, -.3, -.25), circle(.38, .55, .5), circle(.26, .8, -.4)],
        "Red": [upright(polygon([(-.7, -.2), (.7, -.2), (.8, .2), (.4, .7), (-.4, .7), (-.8, .2)], .2))] + [circle(r, up, side * s) for s in (-1, 1) for r, up, side in ((.34, .7, .88), (.17, .5, .28), (.14, -.75, .85))],
        "Green": [circle(.68), circle(.3, 1.02)] + ring(4, .26, .98, math.pi / 4),
        "Purple": [circle(.74, .3)] + [circle(.25, -.7, side) for side in (-.78, -.26, .26, .78)],
        "White": [upright(polygon([(0, 1.0), (-1.1, -.1), (-.8, -.75), (0, -1.05), (.8, -.75), (1.1, -.1)], .15)), circle(.3, .1, back=True)],
    },
    "Dice": {
        "Orange": [circle(.56)], "Yellow": [circle(.42, .55, .55), circle(.42, -.55, -.55)], "Blue": [circle(.36, .78, .78), circle(.36), circle(.36, -.78, -.78)], "Red": ring(4, .38, .88, math.pi / 4),
        "Green": ring(4, .34, 1.02, math.pi / 4) + [circle(.34)], "Purple": [circle(.3, up, side) for up in (-.78, 0, .78) for side in (-.48, .48)], "White": ring(6, .28, .86) + [circle(.28)],
    },
}
CLASSIC = balls.COLOURS
# light, body, deep, edge, mark, mark edge, raised middle
PASTEL = {name: (c[0], c[1], c[2], c[3], "#ffffff", c[3], "#ffffff") for name, c in balls.COLOURS.items()} | {"White": ("#fff6fa", "#ffe4ee", "#f0a8c4", "#a04a74", "#e8407c", "#ffffff", "#e8407c")}


def wear(skin):
    """From now on balls.ball draws this look."""
    balls.MARKS, balls.GEMS = SKINS[skin], {name: [] for name in balls.COLOURS}
    balls.COLOURS = PASTEL if skin == "Sweets" else CLASSIC


def icons(skin):
    balls.OUT = os.path.join(HERE, "Icons", "Ball")
    os.makedirs(balls.OUT, exist_ok=True)
    for name in balls.COLOURS:
        defs, shapes = balls.ball(name, balls.FRONT)
        balls.save(f"{skin}_{name}", balls.picture(defs + balls.GLOSS[0], f'<g transform="rotate(-90 48 48)">{shapes}</g>\n{balls.GLOSS[1]}', more='data-pages="Icons" '))


def frames(folder, ppu=200):
    """A ball is 0.48 wide, however many pixels the game shows as one unit."""
    os.makedirs(folder, exist_ok=True)
    for name in balls.COLOURS:
        for number in range(balls.FRAMES):
            with open(os.path.join(folder, f"{name}_{number:02}.svg"), "w") as f:
                f.write(balls.picture(*balls.ball(name, number), ppu=ppu))


def main():
    wear("Elements")
    icons("Elements")
    frames(os.path.join(HERE, "Elements"))
    for skin in ("Sweets", "Sea", "Dice"):
        wear(skin)
        icons(skin)


if __name__ == "__main__":
    main()
