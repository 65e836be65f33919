#!/usr/bin/env python3
"""Draws the pyramid of the daily challenge, and the lamps on it: python3 assets/Art/make_challenge.py"""
from make_event_scenes import *

STONE = ("#f8d8b0", "#d8a07c", "#9c6478", "#4c2858")
W, H = 1440, 2400  # the menu shows 1080 x 1920 of it, or a little more

s = rect(0, 0, W, H, 0, paint(lin(0, 0, 0, H, "0 #0e0a38, .32 #3c2a80, .62 #a05aa0, .8 #ff9a8a, 1 #ffc89a")))
s += dots(5, 150, "#fff", (0, 0, W, 1100), 2, 6) + glow(1070, 620, 250, "#e8e0ff", .5) + circle(1070, 620, 84, "#f4f8ff") + circle(1038, 598, 15, "#d8dcf4") + circle(1094, 646, 20, "#d8dcf4")
s += glow(720, 700, 640, "#c86cff", .55)
for x, y, k in ((170, 1700, .5), (1290, 1660, .62)):  # smaller ones, far away
    s += path(f"M{x} {y - 620 * k}L{x + 620 * k} {y + 220}H{x - 620 * k}Z", "#7c4c8c", 'fill-opacity=".55"')
s += path("M0 1880Q320 1780 720 1850T1440 1820V2400H0Z", paint(lin(0, 1800, 0, 2400, "0 #f0c08c, 1 #c8845c")))
s += solid(poly([(720, 760), (1260, 2100), (180, 2100)], 26), STONE, 14)
for y in (960, 1160, 1380, 1600, 1820):
    half = (y - 760) * 540 / 1340
    s += line(f"M{720 - half + 16:.0f} {y}H{720 + half - 16:.0f}", STONE[3], 9, 'stroke-opacity=".5"')
for i, (x, y) in enumerate(((690, 1060), (640, 1270), (850, 1490), (470, 1710), (950, 1710), (700, 1490), (690, 1920), (380, 1920), (1040, 1920))):
    s += line(f"M{x} {y - 70}V{y + 50}", STONE[3], 7, 'stroke-opacity=".32"')
s += path("M0 2010Q380 1930 760 2000T1440 1970V2400H0Z", paint(lin(0, 1950, 0, 2400, "0 #ffd8a4, 1 #d8945c")))
for x, y, k in ((150, 2080, 1.0), (1300, 2060, 1.2), (1180, 2160, .8)):  # cactuses
    s += at(solid("M-14 0V-120Q0 -140 14 -120V0Z", GREEN, 5) + line("M-14 -50H-44V-84M14 -34H46V-72", GREEN[3], 22) + line("M-14 -50H-44V-84M14 -34H46V-72", GREEN[1], 12), x, y, k)
SCENES.part("ChallengeMap", 0, 0, W, H, s, 'data-own="1" data-scale="0.75"')

LAMPS = sheet("Emblems")
bowl = solid("M20 96Q110 160 200 96L172 158H160L168 190H52L60 158H48Z", GOLD, 8) + line("M34 104Q110 150 186 104", "#fffbe0", 5, 'stroke-opacity=".7"')
LAMPS.part("Lamp", 0, 60, 220, 140, bowl, 'data-own="1"')
LAMPS.part("LampFire", -20, 20, 260, 262, at(flame(0, 0, 1.7), 110, 216), 'data-own="1"')
