#!/usr/bin/env python3
"""Writes the levels that the server gives out: the summer pack, which takes the place of the beach, and the daily challenges.
Run it after changing one: server/make_levels.py. How levels are written stands in assets/Levels/make_levels.py."""
import pathlib
import sys

HERE = pathlib.Path(__file__).parent
sys.path.insert(0, str(HERE.parent / 'assets' / 'Levels'))

import level_tools  # noqa: E402
from level_tools import *  # noqa: E402
from make_levels import PATTERNS  # noqa: E402
from ways import *  # noqa: E402


def level(*paths, score, **more):
    """With the `score` that earns three stars. In the last fifth of their way chains keep three quarters of their speed here."""
    record = level_tools.level(*paths, creeps=.75, **more)
    for info in paths:
        info['dangerLength'] = round(.8 * way_of(info), 1)
    return record | {'starScore': [round(part * score) for part in (.35, .7, 1)]}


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

# Sets of five, from easy to hard, and some for Sundays, with coins in the chain. Which belong together stands in
# content/tables/challenge_sets.csv and challenge_coins.csv.
EASY, MIDDLE, HARD = (
    lambda seed: level(path(flip(BIG_S), mixed('RBY', 48, 2.4, seed)), speed=38, score=720),
    lambda seed: level(path(flip(LOOP), mixed('RBGY', 64, 2, seed)), speed=42, score=950),
    lambda seed: level(path(flip(SNAKE), mixed('RBGYP', 70, 1.7, seed)), speed=54, score=920),
)


def between(what, colors, count, seed):
    """Five parts of a chain, with something between them."""
    return what.join(mixed(colors, count, 2.1, seed + part / 10) for part in range(5))


CHALLENGE = {
    1: EASY(11),
    2: level(path(flip(HORSESHOE), mixed('RBGY', 54, 2.3, 11)), speed=38, score=750),
    3: level(path(flip(BROOK), mixed('RBGY', 50, 2.2, 11)), shots=48, speed=40, score=750),
    4: MIDDLE(11),
    5: level(path(flip(HUTS), mixed('RBGYP', 72, 1.8, 11), start=26), tunnels=(.12, .42, .72), speed=48, score=900),
    6: level(path(spiral((0, -.25), (2.25, 3.6), (1.1, 1.8), 1.55, way=1), mixed('RBGY', 64, 2.2, 12)), gun=(0, -.25), speed=39, score=900),
    7: EASY(12),
    8: level(path(flip(HEART), mixed('RBGP', 80, 2, 12)), gun=(0, -.35), speed=42, score=1100),
    9: MIDDLE(12),
    10: HARD(12),
    11: level(path(rows([2.8, 1.7, .6, -.5], bend=.3), mixed('RBGY', 54, 2, 13)), target=collect(B=22), speed=40, score=550),
    # Some are chained twice.
    12: level(path(flip(LOOP), ' '.join(f'{color}2+chains {mixed("RBGY", 11, 2.1, i)}' for i, color in enumerate('RBGYR'))), speed=36, score=1400),
    13: level(path(CURL, mixed('RBGY', 22, 2.2, 13), start=7), path(flip(CURL), mixed('RBGY', 22, 2.2, 14), start=7), speed=30, score=1300),
    14: HARD(13),
    15: level(path(flip(rows(STEPS, side=[.4, .95, 1.3, 1.6, 1.9, 2.2, 1.7])), mixed('RBGYP', 84, 1.5, 13), start=35), speed=62, score=1100),

    16: level(path(flip(LEAF), mixed('RBY', 48, 2.4, 16)), speed=37, score=860),
    17: level(path(flip(LETTER_S), between(' cloud2 ', 'RBGY', 12, 17)), gun=(.2, -1.9), speed=36, score=1210),
    18: level(path(flip(BREAKER), mixed('RBGY', 54, 2.2, 18)), target=collect(Y=14), speed=38, score=680),
    19: level(path(flip(NECKLACE), mixed('RBGP', 60, 2, 19), start=16), speed=40, score=1200),
    20: level(path(flip(CAMEL), mixed('RBGYP', 76, 1.8, 20), start=24), speed=48, score=1060),

    21: level(path(flip(SLEDGE_RUN), mixed('RBGY', 50, 2.4, 21)), speed=37, score=860),
    22: level(path(flip(STAR), between(' grass2 ', 'RBGY', 9, 22)), gun=(0, -.2), target=collect(grass=8), speed=29, score=750),
    23: level(path(flip(GEM), between(' fairy ', 'RBGY', 13, 23), start=16), speed=38, score=1500),
    24: level(path(flip(FISH_HOOK), mixed('RBGP', 60, 2, 24), start=18), gun=(0, -1.2), speed=40, score=850),
    25: level(path(flip(KNOT), mixed('RBGYP', 82, 1.8, 25), start=28), speed=50, score=1700),

    26: level(path(flip(BUTTERFLY), mixed('RBY', 54, 2.4, 26), start=14), speed=38, score=1020),
    27: level(path(flip(ANCHOR), between(' bomb ', 'RBGY', 12, 27), start=18), speed=37, score=1300),
    28: level(path(flip(HORNS), mixed('RBY', 24, 2.2, 28), start=7), path(HORNS, mixed('RBY', 24, 2.2, 29), start=7), speed=20, score=1340),
    29: level(path(flip(HOURGLASS), mixed('RBGY', 64, 2, 29), start=18), extraPropInfos=tokens('slow', 'back'), speed=44, score=1170),
    30: level(path(flip(RAINBOW), mixed('RBGYP', 86, 1.8, 30), start=30), speed=50, score=1500),

    31: level(path(flip(ROLLERS), mixed('RBY', 52, 2.4, 31), start=14), speed=38, score=900),
    32: level(path(flip(PALM), mixed('RBGY', 58, 2.2, 32)), target=collect(G=16), speed=38, score=760),
    33: level(path(flip(DUNES), between(' thunder ', 'RBGY', 12, 33), start=16), speed=36, score=1190),
    34: level(path(flip(SNOWMAN_AHEAD), mixed('RBGY', 60, 2, 34), start=16), gun=(0, -1.8), speed=40, score=980),
    35: level(path(flip(HORNED_MASK), mixed('RBGYP', 86, 1.8, 35), start=30), speed=50, score=1130),

    36: level(path(flip(RHOMBS), mixed('RBY', 52, 2.4, 36)), speed=38, score=900),
    37: level(path(flip(CLIMBER), mixed('RBGY', 24, 2.2, 37), start=7), path(CLIMBER, mixed('RBGY', 24, 2.2, 38), start=7), gun=(0, -3.3), speed=22, score=1120),
    38: level(path(flip(SHELL), between(' cloud2 ', 'RBGY', 13, 38), start=18), target=collect(cloud=6), speed=40, score=920),
    39: level(path(flip(FIR), mixed('RBGY', 58, 2, 39), start=16), gun=(0, -.6), speed=38, score=800),
    40: level(path(flip(CROWN), mixed('RBGYP', 88, 1.8, 40), start=32), speed=50, score=1260),

    41: level(path(flip(DRAGON), mixed('RBGY', 50, 2.4, 41)), speed=37, score=810),
    42: level(path(flip(YARD), mixed('RBGY', 54, 2.2, 42)), gun=(0, 0), speed=36, score=970),
    43: level(path(flip(JELLYFISH), between(' fairy ', 'RBGY', 13, 43), start=16), gun=(0, 1.3), speed=38, score=1220),
    44: level(path(flip(CRESTS), mixed('RBGY', 66, 2.1, 44), start=16), gun=[(-1.6, -2.9), (1.6, -2.9)], slides=True, speed=44, score=1250),
    45: level(path(flip(OYSTER), mixed('RBGYP', 84, 1.8, 45), start=30), speed=50, score=2000),
}


def rich(colors, count, run, seed, parts=4):
    """A chain with coins between its parts."""
    return ' coin2 '.join(mixed(colors, count // parts, run, seed + part) for part in range(parts))


COINS = {
    101: level(path(flip(BIG_S), rich('RBY', 44, 2.4, 21)), speed=38, score=700),
    102: level(path(flip(HORSESHOE), rich('RBGY', 52, 2.4, 31)), speed=38, score=720),
    # Nothing but the coins counts.
    103: level(path(flip(LOOP), rich('RBGY', 60, 2.1, 41, parts=6), start=24), target=collect(coin=10), speed=41, score=920),
    104: level(path(flip(ALL_AROUND), rich('RBGY', 64, 2.2, 51)), gun=(-.1, -.35), speed=40, score=920),
    105: level(path(flip(SNAKE), rich('RBGYP', 60, 2, 61)), speed=46, score=850),

    106: level(path(flip(BROOK), rich('RBY', 44, 2.4, 71)), speed=37, score=660),
    107: level(path(flip(LEAF), rich('RBGY', 48, 2.3, 81)), speed=37, score=850),
    108: level(path(flip(SHELL), rich('RBGY', 56, 2.2, 91)), speed=41, score=940),
    109: level(path(flip(MITTEN), rich('RBGY', 60, 2.1, 101), start=16), gun=(.65, .1), speed=41, score=1110),
    110: level(path(flip(PISTE), rich('RBGYP', 64, 2, 111), start=18), speed=45, score=990),

    111: level(path(flip(SLEDGE_RUN), rich('RBY', 44, 2.4, 121)), speed=37, score=900),
    112: level(path(flip(BREAKER), rich('RBGY', 48, 2.3, 131)), speed=37, score=960),
    113: level(path(flip(GEM), rich('RBGY', 52, 2.2, 141)), speed=39, score=1050),
    114: level(path(flip(BUTTERFLY), rich('RBGY', 60, 2.1, 151), start=16), speed=41, score=1250),
    115: level(path(flip(ROLLERS), rich('RBGYP', 60, 2, 161), start=18), speed=44, score=870),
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
