#!/usr/bin/env python3
"""Writes the levels that the server gives out: the summer pack, which takes the place of the beach, and the daily challenges.
Run it after changing one: server/make_levels.py. How levels are written stands in assets/Levels/make_levels.py."""
import pathlib
import sys

HERE = pathlib.Path(__file__).parent
sys.path.insert(0, str(HERE.parent / 'assets' / 'Levels'))

from levels_001_060 import *  # noqa: E402
from make_levels import PATTERNS  # noqa: E402

# The same numbers as the beach's first levels.
SUMMER = {
    # Waves, seen from the other side.
    11: level(path(flip(rows([3.0, 1.95, .9, -.15, -1.2], ripple=.2)), mixed('RBGY', 76, 2, 5), start=20), speed=47, score=990),
    # An eight, and only the colours of the sea.
    12: level(path(flip(EIGHT), mixed('BGWP', 92, 1.8, 5), start=32), gun=(.2, -1.7), speed=46, score=1180),
    # Gather shells: the white ones.
    13: level(path(rows([2.7, 1.75, .8, -.15, -1.1], tilt=-.45), mixed('RBGW', 62, 2, 5)), target=collect(W=20), speed=44, score=560),
    # Two currents run for one hole.
    14: level(path(TO_ONE, mixed('RBGW', 25, 2, 6), start=7), path(flip(TO_ONE), mixed('RBGW', 25, 2, 7), start=7), speed=43,
              score=1300),
    # Around the island before the tide comes.
    15: level(path(flip(ALL_AROUND), mixed('RBGYP', 74, 1.9, 5), start=16), gun=(-.1, -.35), speed=45, score=1050),
}

# Three sets of five, from easy to hard, and one for Sundays, with coins in the chain.
EASY, MIDDLE, HARD = (
    lambda seed: level(path(flip(BIG_S), mixed('RBY', 48, 2.4, seed)), speed=38, score=720),
    lambda seed: level(path(flip(LOOP), mixed('RBGY', 64, 2, seed)), speed=42, score=950),
    lambda seed: level(path(flip(SNAKE), mixed('RBGYP', 70, 1.7, seed)), speed=54, score=920),
)
CHALLENGE = {
    1: EASY(11),
    2: level(path(flip(HORSESHOE), mixed('RBGY', 54, 2.3, 11)), speed=38, score=750),
    3: level(path(flip(BROOK), mixed('RBGY', 50, 2.2, 11)), shots=48, speed=40, score=750),
    4: MIDDLE(11),
    5: level(path(flip(HUTS), mixed('RBGYP', 72, 1.8, 11), start=35), tunnels=(.12, .42, .72), speed=48, score=900),
    6: level(path(spiral((0, -.25), (2.25, 3.6), (1.1, 1.8), 1.55, way=1), mixed('RBGY', 64, 2.2, 12)), gun=(0, -.25), speed=39, score=900),
    7: EASY(12),
    8: level(path(flip(HEART), mixed('RBGP', 80, 2, 12)), gun=(0, -.35), speed=42, score=1100),
    9: MIDDLE(12),
    10: HARD(12),
    11: level(path(rows([2.8, 1.7, .6, -.5], bend=.3), mixed('RBGY', 54, 2, 13)), target=collect(B=22), speed=40, score=550),
    12: MIDDLE(13),
    13: level(path(CURL, mixed('RBGY', 22, 2.2, 13), start=7), path(flip(CURL), mixed('RBGY', 22, 2.2, 14), start=7), speed=30, score=1300),
    14: HARD(13),
    15: level(path(flip(rows(STEPS, side=[.4, .95, 1.3, 1.6, 1.9, 2.2, 1.7])), mixed('RBGYP', 84, 1.5, 13), start=38), speed=62, score=1100),
}


def rich(colors, count, run, seed):
    """A chain with coins between its parts."""
    return ' coin2 '.join(mixed(colors, count // 4, run, seed + part) for part in range(4))


COINS = {
    101: level(path(flip(BIG_S), rich('RBY', 44, 2.4, 21)), speed=38, score=700),
    102: level(path(flip(HORSESHOE), rich('RBGY', 52, 2.4, 31)), speed=38, score=720),
    103: level(path(flip(LOOP), rich('RBGY', 56, 2.1, 41)), speed=41, score=850),
    104: level(path(flip(ALL_AROUND), rich('RBGY', 64, 2.2, 51)), gun=(-.1, -.35), speed=40, score=920),
    105: level(path(flip(SNAKE), rich('RBGYP', 60, 2, 61)), speed=46, score=850),
}

if __name__ == '__main__':
    files = HERE / 'content' / 'files'
    for folder, form, levels in (('config_data/GameData/Levels/Summer', '{}.txt', SUMMER), ('challenge', 'Level {}.json', CHALLENGE),
                                 ('challenge-coin', 'Level {}.json', COINS)):
        (files / folder).mkdir(parents=True, exist_ok=True)
        for number, record in levels.items():
            # Each set of five challenges passes through the three worlds.
            record = finish(number if folder.endswith('Summer') else 1 + (number - 1) % 5 * 10, record, PATTERNS)
            (files / folder / form.format(number)).write_text(write(record) + '\n')
            for fault in faults(record):
                print(f'{folder} {number} {fault}')
