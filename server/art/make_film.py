#!/usr/bin/python3
"""Makes the film that advertises Pip's Garden: python3 server/art/make_film.py [SECOND …]

Pip shoots seeds into four pots, it rains from the can, and all dance. With seconds behind it only those pictures are drawn, into
the folder where one stands. Needs python3-numpy, python3-scipy, librsvg2-bin, fonts-comfortaa and ffmpeg.
"""
import os
import subprocess
import sys
import tempfile
import wave
from multiprocessing import Pool

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.join(HERE, "..", "..", "assets", "Art"), os.path.join(HERE, "..", "..", "assets", "Sounds")]

import tones  # noqa: E402
from make_art import *  # noqa: E402
from make_card_kit import at, figure, shade, sparkles  # noqa: E402
from make_world_kit import used  # noqa: E402

FILM = os.path.join(HERE, "..", "content", "files", "config_data", "GameData", "CrossPromotion", "PipsGarden.mp4")
WIDTH, HEIGHT, RATE, LENGTH = 712, 400, 25, 8
MOUTH = (480, 350)                       # Pip's, where the seeds come from
SHOTS, FLIGHT = (.8, 1.4, 2.0, 2.6), .4  # one for each pot
RAIN, TITLE = 3.3, 5.0


def part(t, start, length):
    """From 0 to 1 in that time."""
    return min(1, max(0, (t - start) / length))


def ease(x):
    return x * x * (3 - 2 * x)


def spring(x):
    """From 0 to 1, a little beyond, and back."""
    return 0 if x <= 0 else 1 if x >= 1 else 1 - math.exp(-6 * x) * math.cos(11 * x)


def squash(t, start, much=.2):
    """How much flatter somebody is so long after a knock."""
    return much * math.exp(-7 * (t - start)) * math.cos(22 * (t - start)) if t > start else 0


def stretched(shapes, x, y, k, flat):
    """Stands at x, y; what he loses in height goes into the width."""
    return group(shapes, f"translate({x:g} {y:g}) scale({k * (1 + flat):g} {k * (1 - flat):g})")


def garden(t):
    s = meadow(960, 540)
    beat = math.sin(2 * math.pi * (t - TITLE) / .6) * ease(part(t, TITLE, .4))
    for i, (x, y, k, c, petals) in enumerate(POTS):
        lands = SHOTS[i] + FLIGHT
        grown = spring(part(t, lands, .7)) * (.8 + .2 * spring(part(t, RAIN + .5 + i * .25, .6)))
        flower = group(bloom(petals), f"rotate({(7 if i % 2 else -7) * beat:g}) scale({grown:g})") if grown > .02 else ""
        s += shade(x, y + 62 * k, 50 * k, 9) + stretched(pot(0, -62, 1, c, flower), x, y + 62 * k, k, squash(t, lands))
        if part(t, lands, .5) not in (0, 1):
            s += group(sparkles(i, 9, "#fff", (x - 80, y - 190, 160, 170), 8, 20), more=f'opacity="{1 - part(t, lands, .5):.2f}"')
    return s


def pip(t):
    jump = ease(part(t, 0, .35)) * 60 - 60 + abs(beat_of(t)) * 26
    flat = squash(t, .35, .14) + sum(squash(t, shot, .17) for shot in SHOTS)
    aims = [i for i, shot in enumerate(SHOTS) if t > shot - .3 and t < shot + .25]
    turn = (-22, -12, 12, 22)[aims[-1]] * ease(part(t, SHOTS[aims[-1]] - .3, .2)) * (1 - ease(part(t, SHOTS[aims[-1]] + .05, .2))) if aims else 0
    return shade(480, 512, 84, 12) + stretched(figure("Icons/Gun/Pip", 0, -92, 208, turn), 480, 512 - jump, 1, flat)


def beat_of(t):
    return math.sin(math.pi * (t - TITLE) / .6) * ease(part(t, TITLE, .3))


def seeds(t):
    s = ""
    for i, (x, y, k, c, petals) in enumerate(POTS):
        way = part(t, SHOTS[i], FLIGHT)
        if way in (0, 1):
            continue
        for back in (.16, .08, 0):  # its trail
            u = max(0, way - back)
            sx, sy = MOUTH[0] + (x - MOUTH[0]) * u, MOUTH[1] + (y - 20 - MOUTH[1]) * u - 4 * 210 * u * (1 - u)
            s += group(ball(sx, sy, 17 - 50 * back, petals, 4), more=f'opacity="{1 - 4.5 * back:g}"')
    return s


def rain(t):
    way = part(t, RAIN, 1.7)
    if way in (0, 1):
        return ""
    x, y = -140 + 1200 * way, 130 - 40 * math.sin(math.pi * way)
    falling = []
    for i in range(26):
        began = RAIN + .15 + i * .055
        age = t - began
        if 0 < age < .45:
            from_x = -140 + 1200 * part(began, RAIN, 1.7) + 150
            falling.append((from_x + 40 * age + i % 3 * 14 - 14, 130 + 760 * age * age + 60 * age))
    return drops(*falling) + at(watering_can(), x, y, 1.3, 24)


def title(t):
    s = ""
    for i, letter in enumerate("Pip’s Garden"):
        come = spring(part(t, TITLE + i * .045, .6))
        if not come or letter == " ":
            continue
        x = (168, 230, 264, 326, 352, 0, 450, 522, 578, 626, 684, 742)[i]
        y = -70 + 190 * come + 5 * math.sin(2 * math.pi * t / 1.2 + i * .6)
        word = lambda more: f'<text x="{x}" y="{y:.1f}" font-family="Comfortaa" font-weight="700" font-size="92" {more}>{letter}</text>'
        s += word('fill="#7a1246" stroke="#7a1246" stroke-width="22" stroke-linejoin="round"') + word('fill="#fff" stroke="#fff" stroke-width="4"')
    return s + (group(sparkles(40 + int(t * 5), 6, "#fff6b0", (150, 30, 660, 130), 8, 20), more='opacity=".9"') if t > TITLE + .5 else "")


def draw(frame, file):
    t = frame / RATE
    shapes = garden(t) + pip(t) + seeds(t) + rain(t) + title(t)
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 540"><defs>{used(shapes, DEFS)}</defs>{shapes}</svg>'
    subprocess.run(["rsvg-convert", "-w", str(WIDTH), "-h", str(HEIGHT), "-o", file], input=svg.encode(), check=True)


def music():
    import numpy as np
    rng = np.random.default_rng(5)
    tune = []
    for i, shot in enumerate(SHOTS):
        tune += [(shot, .5, tones.drum(150, rng)), (shot + .02, .3, tones.bubble(420 + 60 * i)), (shot + FLIGHT, .8, tones.marimba(tones.hz(("C5", "E5", "G5", "C6")[i]), rng))]
        tune += [(shot + FLIGHT + .08, .35, tones.glass(tones.hz(("G5", "C6", "E6", "G6")[i]), rng))]
    tune += [(RAIN + .2 + i * .055, .22, tones.bubble(rng.uniform(700, 1500))) for i in range(26)]
    for i in range(4):
        tune += [(RAIN + .5 + i * .25, .5, tones.kalimba(tones.hz(("A4", "C5", "D5", "F5")[i]), rng))]
    dance = (("C5", "E5"), ("G5", "E5"), ("A5", "F5"), ("G5", "E5"), ("C6", "G5"))  # two notes a step
    for i, pair in enumerate(dance):
        start = TITLE + i * .6 - .1
        last = i == len(dance) - 1
        tune += [(start, .6, tones.bass(tones.hz(("C3", "G2", "F2", "G2", "C3")[i]), rng)), (start, .25, tones.shaker(rng)), (start + .3, .3, tones.snap(rng))]
        tune += [(start, .7, tones.steel(tones.hz(pair[0]), rng)), (start + (0 if last else .3), .5, tones.steel(tones.hz(pair[1]), rng))]
    sound = tones.mix(*tune)[:int(LENGTH * tones.RATE)]
    sound = sound / abs(sound).max() * .6
    fade = int(.25 * tones.RATE)
    sound[-fade:] *= np.linspace(1, 0, fade)
    return (sound * 32767).astype("<i2").tobytes()


def main():
    if len(sys.argv) > 1:
        return [draw(round(float(second) * RATE), f"film-{second}.png") for second in sys.argv[1:]]
    with tempfile.TemporaryDirectory() as folder, Pool() as pool:
        pool.starmap(draw, [(i, f"{folder}/{i:03}.png") for i in range(RATE * LENGTH)])
        with wave.open(f"{folder}/sound.wav", "wb") as sound:
            sound.setparams((1, 2, tones.RATE, 0, "NONE", ""))
            sound.writeframes(music())
        os.makedirs(os.path.dirname(FILM), exist_ok=True)
        subprocess.run(["ffmpeg", "-v", "error", "-y", "-framerate", str(RATE), "-i", f"{folder}/%03d.png", "-i", f"{folder}/sound.wav",
                        "-c:v", "libx264", "-preset", "veryslow", "-crf", "25", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "96k",
                        "-movflags", "+faststart", "-bitexact", FILM], check=True)


if __name__ == "__main__":
    main()
