#!/usr/bin/python3
"""Makes the sounds of the game.

    make_sounds.py [NAME...]            makes the sounds with these names, or all of them
    make_sounds.py --check [NAME...]    measures how loud they are

effects.py describes the short sounds, music.py the music, and tones.py the instruments of both.

Needs python3-numpy, python3-scipy and vorbis-tools. The same script gives the same sounds.
"""
import difflib
import sys
import subprocess
import wave
import zlib
from multiprocessing import Pool
from pathlib import Path

from tones import *
from effects import EFFECTS
from music import MUSIC

HERE = Path(__file__).parent
EFFECT_LUFS = -16  # the loudest moment of an effect
MUSIC_LUFS = -15   # the game plays music at half its volume, 6 dB lower
PEAK = 0.8
EFFECT_QUALITY, MUSIC_QUALITY = "4", "2"  # of the codec; its noise stays under the music, which is most of the sounds' size


INDEX = """
ARROW_01 Level/Arrow01
BOOM_01 explosion_grenade
BOOSTER_ELECTRIC_01 Level/ThunderActive
BOOSTER_ELECTRIC_02 Level/ThunderActive
BOOSTER_FIRE_01 Level/StreakRocket
BOOSTER_FIRE_02 Level/PowerBlowup
BULLET_WHIZZ_01 Level/shootMiss
BULLET_WHIZZ_02 Level/StreakPowerFly
CLOCK_01 CLOCK_01
CLOCK_02 CLOCK_01
HIT_BALL_01 Level/hit1
HIT_BALL_02 Level/hit2
HIT_BALL_03 Level/hit3
ITEM_IMPORT_01 common_getitem
LASER_01 Level/shootHit1
MAGIC_SPELL_01 Level/proAppear
PROCESS_BAR_01 common_fill
RELOAD_01 Level/SwitchBall
SCORE_01 Level/match1
SCORE_02 Level/match2
SCORE_03 Level/match3
SCORE_04 Level/match4
SCORE_05 Level/match5
SLOW_01 Level/propSlow
SOUND_LINE_01 Level/SoundLine01
SOUND_LINE_02 Level/SoundLine01
WARNING_01 Level/Warning
STAR_FLY_01 STAR_FLY_01
BALL_START_01 Level/ballStart
BOMB_BALL_01 Level/StreakBoom
RAINBOW_BALL_01 Level/StreakColorBallStart
RAINBOW_BALL_02 Level/StreakColorBallExplosion
COLLECT_BOOSTER_BOMB_01 COLLECT_BOOSTER_BOMB_01
COLLECT_BOOSTER_BOMB_02 COLLECT_BOOSTER_BOMB_02
FIREWORK_01 item_firecracker
FIREWORK_02 Level/endGameConvert_explosion
CHANGE_BALL_01 Level/swap
OPEN_GIFTBOX_01 open_chest
HOLE_OPEN Level/OpenHole
CLICK_01 CLICK_01
HOPE_01 HOPE_01
LOSE_01 play_fail
STAR_01 clear_star1
STAR_02 clear_star2
STAR_03 clear_star3
WIN_01 play_clear
COLLECT_SCORE_01 common_getcoin
MAIN_1 menu
MAIN_2 menu2
"""


def limited(sound, top=PEAK):
    """Rounds high peaks off; never passes the top."""
    size = np.abs(sound)
    knee = top * 11 / 16
    room_left = top - knee
    bent = knee + room_left * np.tanh((size - knee) / room_left)
    return np.sign(sound) * np.where(size > knee, bent, size)


def trimmed(sound):
    """Ends when nothing can be heard any more."""
    loud = np.nonzero(np.abs(sound) > np.abs(sound).max() * 0.0015)[0]
    sound = soften(sound[:loud[-1] + samples(0.01)], 0.0006, 0.02)
    return np.concatenate([np.zeros(samples(0.002)), sound])  # the codec smears the first blow a little


def make_effect(name):
    e = EFFECTS[name]
    rng = np.random.default_rng(zlib.crc32(name.encode()))
    sound = low(high(e.make(rng), 45), 9500, 1)
    if e.space:
        sound = in_room(sound, e.space)
    sound = endless(sound, e.loop, e.continuous) if e.loop else trimmed(sound)
    top = PEAK * 10 ** (min(e.level, 0) / 30)  # soft clicks have high peaks, too, and often sound together
    for _ in range(3):  # rounding peaks off costs a little loudness
        sound = limited(sound * 10 ** ((EFFECT_LUFS + e.level - loudness(sound)) / 20), top)
    return sound


def evened(sound):
    """Makes long parts that are softer or louder than the rest more alike, by half the difference. A level may begin at any minute of its
    music, and should sound equally loud at each. This also works across the point at which the loop begins again."""
    step, span = samples(0.1), 120  # 12 s
    power = np.sum(heard(sound) ** 2, axis=0)
    power = np.add.reduceat(power, np.arange(0, len(power), step))
    window = np.zeros(len(power))
    window[:span] = np.hanning(span)
    window = np.roll(window / window.sum(), -span // 2)
    slow = np.fft.irfft(np.fft.rfft(power) * np.fft.rfft(window), len(power))
    at = (np.arange(len(power)) + 0.5) * step
    return sound * np.interp(np.arange(sound.shape[1]), at, (slow / slow.mean()) ** -0.25, period=sound.shape[1])


def make_music(name):
    sound = evened(MUSIC[name].make())
    for _ in range(2):
        sound = limited(sound * 10 ** ((MUSIC_LUFS - whole_loudness(sound)) / 20))
    return sound


def write(name, sound):
    channels = np.atleast_2d(sound)
    target = HERE / f"{name}.ogg"
    target.parent.mkdir(exist_ok=True)
    raw = np.round(np.clip(channels.T, -1, 1) * 32767).astype("<i2").tobytes()
    quality = MUSIC_QUALITY if name in MUSIC else EFFECT_QUALITY
    subprocess.run(["oggenc", "-Q", "--serial", "1", "-q", quality, "-r", "-B", "16", "-C", str(len(channels)), "-R", str(RATE),
                    "-o", str(target), "-"], input=raw, check=True)


def make(name):
    write(name, make_music(name) if name in MUSIC else make_effect(name))
    return name


def read(name):
    data = subprocess.run(["oggdec", "-Q", "-R", "-o", "-", str(HERE / f"{name}.ogg")], capture_output=True, check=True).stdout
    sound = np.frombuffer(data, "<i2") / 32768
    return sound.reshape(-1, 2).T if name in MUSIC else sound[None]


def check(name):
    """Measures a sound, and returns a line with the results. Faults are marked with !"""
    x = read(name)
    loop = name in MUSIC or EFFECTS[name].loop
    level = whole_loudness(x) if name in MUSIC else loudness(x)
    aim = MUSIC_LUFS if name in MUSIC else EFFECT_LUFS + EFFECTS[name].level
    spectrum = np.abs(np.fft.rfft(x.mean(0))) ** 2
    f = np.fft.rfftfreq(x.shape[1], 1 / RATE)
    harsh = 10 * np.log10(spectrum[f > 8000].sum() / spectrum.sum() + 1e-12)
    centre = (spectrum * f).sum() / spectrum.sum()
    steps = np.abs(np.diff(x, axis=1))
    ends = np.abs(x[:, 0] - x[:, -1]).max() if loop else max(np.abs(x[:, 0]).max(), np.abs(x[:, -1]).max())
    phone = loudness(x) - loudness(high(x, 400, 4))  # how much quieter the small speaker of a phone makes the sound
    faults = [text for text, bad in (
        ("loudness", abs(level - aim) > 1.5), ("clipped", np.abs(x).max() > 0.97), ("offset", abs(x.mean()) > 0.003),
        ("harsh", harsh > -22), ("deep", name not in MUSIC and phone > 4),
        ("seam" if loop else "edge", ends > max(0.006, loop and np.quantile(steps, 0.999)))) if bad]
    return (f"{name:34}{x.shape[1] / RATE:7.2f} s  {level:6.1f} LUFS  peak {np.abs(x).max():.2f}  centre {centre:5.0f} Hz  "
            f"above 8 kHz {harsh:4.0f} dB  on a phone -{phone:.1f} dB  {'seam' if loop else 'edge'} {ends:.4f}  " + " ".join("!" + t for t in faults))


def write_readme():
    lines = ["# Sounds", "",
             "Made by `./make_sounds.py` (Debian's python3-numpy, python3-scipy and vorbis-tools); `./make_sounds.py popup_in Level/hit1`",
             "makes only those, `--check` measures all. `tones.py` holds the instruments, `effects.py` and `music.py` the sounds.", "",
             "Which notes fit: only D, E and A never lie a half tone above a note of any piece's chords. Sounds that ring while a level is played",
             "use these. C and G may pass in short sounds, at home, which is in C, and after a level, when the music is silent. Sounds that",
             "`PlayRising` and `PlayFalling` move up and down use E and A alone: on all steps these stay within C D E G A.", "",
             "Matches sing A, D, E and A while hits follow each other, and what they set off goes on above them. In the worlds whose music has",
             "F and B flat (volcano, Christmas town, sea) all match sounds play two half tones lower, as `matchPitch` in `ThemeConfigList.json`",
             "says.", "",
             f"How loud: the loudest moment of an effect has {EFFECT_LUFS} LUFS, plus the step given in `effects.py`: sounds that players hear all the time",
             "lie 4 or 5 dB lower, and matches grow from -3 dB to the common loudness as a combo does. Music has",
             f"{MUSIC_LUFS} LUFS, and the game halves its volume. A minute of play has between -17 and -20 LUFS and true peaks below -1 dB;",
             "`record` in a script of `drive` writes one down.", "",
             "`menu2`, `song1` and `song2` are never played.", "",
             "| File | What one hears |", "|---|---|"]
    lines += [f"| `{name}` | {MUSIC[name].hears if name in MUSIC else EFFECTS[name].hears} |" for name in [*MUSIC, *EFFECTS]]
    lines += ["", "The index names of `AudioManager` stand for these files:", "", "| Index | File |", "|---|---|"]
    lines += [f"| `{index}` | `{name}` |" for index, name in (pair.split() for pair in INDEX.strip().splitlines())]
    (HERE / "README.md").write_text("\n".join(lines) + "\n")


def name_of(word):
    """The full name of the sound that the user has typed: "hit1" also stands for Level/hit1. Stops if there is no such sound."""
    names = [*MUSIC, *EFFECTS]
    short = {name.removeprefix("Level/"): name for name in names}
    if word in names or word in short:
        return word if word in names else short[word]
    word = word.removeprefix("Level/").removesuffix(".ogg")
    alike = [short[each] for each in difflib.get_close_matches(word, short)] or [name for name in names if word.lower() in name.lower()]
    sys.exit(f'There is no sound "{word}"' + (f': do you mean {" or ".join(alike)}?' if alike else "; README.md lists all."))


def main(usual):
    """Makes or measures the sounds that the command line names, or the usual ones."""
    words = sys.argv[1:]
    checks = "--check" in words
    if any(word.startswith("-") and word != "--check" for word in words):
        sys.exit(__doc__.strip())
    names = [name_of(word) for word in words if word != "--check"] or list(usual)
    with Pool() as pool:
        for done in pool.imap(check, names) if checks else pool.imap_unordered(make, names):
            print(done, flush=True)
    if not checks:
        write_readme()


if __name__ == "__main__":
    main(MUSIC | EFFECTS)
