#!/usr/bin/python3
"""The music: scores as text, played by the instruments of tones.py. Every piece is an endless loop.

A melody is written bar by bar: "E5:1.5 G5:.5 r A5" are notes and rests with their beats (1 if not said).
A bar has one chord, or two with a comma between them. The script stops if the notes of a bar don't fill it, or if a long note doesn't fit its
chord.
"""
import functools
import re
import zlib

from tones import *

SHAPES = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus4": (0, 5, 7), "6": (0, 4, 7, 9), "9": (0, 4, 10, 14), "add9": (0, 4, 7, 14)}


class Chord:
    def __init__(self, name):
        root, shape, under = re.fullmatch(r"([A-G][#b]?)([^/]*)(?:/([A-G][#b]?))?", name).groups()
        self.name = name
        self.root = midi(root + "0") % 12
        self.low = midi((under or root) + "0") % 12
        self.tones = [(self.root + s) % 12 for s in SHAPES[shape]]
        self.minor = "m" in shape and "maj" not in shape

    def fits(self, note):
        """Chord tones, and the soft colours beside them: ninth and sixth, in minor the fourth and seventh."""
        colours = (2, 5, 10) if self.minor else (2, 9)
        return note % 12 in self.tones or (note - self.root) % 12 in colours

    def near(self, note, count=4):
        """The chord's tones from a note upwards."""
        return [n for n in range(note, note + 30) if n % 12 in self.tones][:count]

    def bass(self, lowest=40):
        return lowest + (self.low - lowest) % 12


class Song:
    def __init__(self, name, bpm, chords, beats=4, swing=0.0, echo=0.9, scale="C D E F G A B", long=1):
        """long: notes that last so many beats must fit their chord."""
        self.rng = np.random.default_rng(zlib.crc32(name.encode()))
        self.name, self.beats, self.swing, self.echo = name, beats, swing, echo
        self.scale, self.long = {midi(n + "0") % 12 for n in scale.split()}, long
        self.beat = 60 / bpm
        self.bars = [[Chord(c) for c in bar.split(",")] for bar in chords.split()]
        self.length = len(self.bars) * beats * self.beat
        self.dry = np.zeros((2, samples(self.length + 8)))
        self.wet = np.zeros_like(self.dry)
        self.notes = {}
        self.low_notes = {}  # of the bass, by beat
        self.faders = np.ones(len(self.bars))  # how loud each bar is

    def chord(self, beat):
        bar = self.bars[int(beat // self.beats) % len(self.bars)]
        return bar[int(beat % self.beats / self.beats * len(bar))]

    def stroll(self, bar, gain, **more):
        """The bass on the first and third beat: the root, then the fifth if the chord stays."""
        for beat in (0, 2):
            chord = self.chord(bar * 4 + beat)
            root = chord.bass(40)
            fifth = beat and len(self.bars[bar]) == 1 and chord.low == chord.root
            self.play(bar * 4 + beat, bass, root + 7 * fifth if root < 45 else root - 5 * fifth, 0.8, gain, 0, 0.05, **more)

    def strum(self, beat, lowest, count, instrument, strength, gain, side=0.0, apart=0.015, **more):
        """The chord's tones from a note upwards, one right after the other."""
        for i, note in enumerate(self.chord(beat).near(lowest, count)):
            self.play(beat + i * apart, instrument, note, strength, gain, side, 0.25, **more)

    def lead(self, bar, strength=0.5, gain=0.45, lowest=40):
        """On the bar's last half beat the bass steps up to the next chord."""
        goal = self.chord((bar + 1) * self.beats).bass(lowest)
        step = 1 if (goal - 1) % 12 in self.scale else 2
        self.play((bar + 1) * self.beats - 0.5, bass, goal - step, strength, gain, 0, 0.05, ring=0.5)

    def time(self, beat):
        """Swing moves the second half of each beat back."""
        whole, part = divmod(beat, 1)
        part = part * (1 + self.swing) if part <= 0.5 else 1 - (1 - part) * (1 - self.swing)
        return (whole + part) * self.beat

    def put(self, beat, sound, gain=1.0, side=0.0, echo=0.2):
        """side: -1 left to 1 right."""
        beat %= len(self.bars) * self.beats
        start = round((self.time(beat) + abs(self.rng.normal(0, 0.003))) * RATE)
        gain *= self.rng.uniform(0.9, 1.05) * self.faders[int(beat // self.beats)]
        for channel, share in enumerate((np.cos((side + 1) * np.pi / 4), np.sin((side + 1) * np.pi / 4))):
            self.dry[channel, start:start + len(sound)] += gain * share * sound
            self.wet[channel, start:start + len(sound)] += gain * share * echo * sound

    def play(self, beat, instrument, note, strength=0.8, gain=1.0, side=0.0, echo=0.2, **more):
        key = (instrument, note, round(strength, 1), *sorted(more.items()), int(self.rng.integers(2)))
        if key not in self.notes:  # two of each, a hair apart in pitch, as from a hand-made instrument
            self.notes[key] = instrument(hz(note + self.rng.normal(0, 0.02)), self.rng, strength=round(strength, 1), **more)
        if instrument is bass:
            self.low_notes[beat % (len(self.bars) * self.beats)] = (self.notes[key], gain, side, echo)
        else:
            self.put(beat, self.notes[key], gain, side, echo)

    def play_bass(self):
        """One string: each note ends where the next begins."""
        beats = sorted(self.low_notes)
        for beat, following in zip(beats, beats[1:] + [len(self.bars) * self.beats + beats[0]]):
            sound, gain, side, echo = self.low_notes[beat]
            sound = sound[:samples(self.time(following) - self.time(beat))]
            self.put(beat, soften(sound, 0, 0.03), gain, side, echo)

    def hit(self, beat, make, *args, gain=1.0, side=0.0, echo=0.1):
        key = (make, *args, int(self.rng.integers(3)))  # three of each, so that no two in a row are the same
        if key not in self.notes:
            self.notes[key] = make(*args[:-1], self.rng, strength=args[-1])
        self.put(beat, self.notes[key], gain, side, echo)

    def melody(self, first_bar, text, instrument, strength=0.8, gain=1.0, side=0.0, echo=0.3, held=False, shift=0, second=0.0,
               ring=0.0):
        """second: how loud another player adds the next chord tone below, on the notes that last. ring: how long struck notes
        sound; steps of a half tone need short ones."""
        for number, bar in enumerate(text.strip().strip("|").split("|")):
            beat = (first_bar + number) * self.beats
            end = beat + self.beats
            for token in bar.split():
                name, _, length = token.partition(":")
                length = float(length or 1)
                if name != "r":
                    note = midi(name) + shift
                    long = length >= self.long and (beat % 1 == 0)
                    if long and not self.chord(beat).fits(note):
                        raise ValueError(f"{self.name}, bar {first_bar + number + 1}: {name} over {self.chord(beat).name}")
                    more = {"duration": round(length * self.beat * 0.92, 2)} if held else {"ring": ring} if ring else {}
                    loud = gain * (0.85 + 0.012 * (note - shift - 74))  # a phrase grows as it climbs
                    self.play(beat, instrument, note, strength + 0.1 * (beat % 2 == 0), loud, side, echo, **more)
                    if second and long:
                        below = [n for n in range(note - 9, note - 2) if n % 12 in self.chord(beat).tones]
                        self.play(beat, instrument, below[-1], strength - 0.2, loud * second, -side - 0.3, echo, **more)
                beat += length
            if abs(beat - end) > 1e-6:
                raise ValueError(f"{self.name}, bar {first_bar + number + 1} lasts {beat - end + self.beats} beats")

    def finish(self):
        """Adds the room, then folds what rings on past the end back to the start."""
        self.play_bass()
        out = []
        for channel in (0, 1):
            echo = signal.fftconvolve(self.wet[channel], room(np.random.default_rng(11 + channel), 1.3, 4200, 0.018))
            whole = mix(self.dry[channel], (0, self.echo, echo))
            whole = high(whole, 38)
            whole = low(whole + 0.7 * high(whole, 2200, 1), 9500, 1)  # a little air
            out.append(endless(whole, self.length))
        return np.array(out)


def bars(melody, first, end=None):
    """Some of its bars."""
    return "|".join(melody.split("|")[first:end])


class Piece:
    def __init__(self, make, hears):
        self.make, self.hears = make, hears


MUSIC = {}


def piece(name, hears):
    def keep(make):
        MUSIC[name] = Piece(functools.partial(make, name), hears)
        return make
    return keep


# --- Home: sunny and relaxed ---

HOME_A = """E5:1.5 G5:.5 G5 E5 | D5:1.5 E5:.5 D5 B4 | C5:1.5 D5:.5 E5 A5 | G5:1.5 E5:.5 G5 B5 |
            A5:1.5 G5:.5 F5 A5 | G5:1.5 E5:.5 C5:2 | D5 E5:.5 F5:.5 A5 F5 | D5:2 G4 r"""
HOME_A2 = """E5 G5:.5 C6:.5 G5 E5 | D5:.5 E5:.5 D5:.5 B4:.5 G4 B4 | C5:1.5 D5:.5 E5:.5 G5:.5 A5 | B5 G5:2 r |
             A5 C6:.5 A5:.5 F5 A5 | G5 E5:.5 G5:.5 C5:2 | F5 E5:.5 D5:.5 B4 D5 | C5:1.5 G4:.5 C5 r"""
HOME_B = """A5:2 C6 A5 | G5:3 E5 | F5:2 A5 F5 | E5:2 E5:.5 F5:.5 G5 | A5 A5:.5 G5:.5 A5 C6 | B5:1.5 G5:.5 E5:2 | F5 D5 F5 A5 | G5:2 D5 r"""
HOME_REST = """r:2 C6 A5 | G5:2 r:2 | r:2 A5 F5 | E5:2 r:2 | r:2 A5 C6 | E6:2 r:2 | r:2 D6 A5 | B5:2 r:2"""
HOME_A3 = """E5:1.5 G5:.5 C6 G5 | B5:1.5 A5:.5 G5 D5 | C5:.5 D5:.5 E5:.5 G5:.5 A5 G5 | E5:1.5 D5:.5 E5:2 |
             F5:1.5 G5:.5 A5 C6 | C6:1.5 G5:.5 E5:2 | D5:.5 F5:.5 A5 G5 F5 | D5 E5:.5 D5:.5 B4 r"""
HOME_SIESTA = """D5:1.5 F5:.5 A5:2 | G5:3 r | C5:1.5 E5:.5 G5:2 | A5:3 r |
                 Bb5:1.5 A5:.5 F5 D5 | G5:3 r | F5:1.5 G5:.5 D5:2 | E5:3 r"""
HOME_STREET = """A5:.5 A5 C6:.5 A5 F5 | B5:1.5 A5:.5 G5:2 | G5:.5 G5 B5:.5 G5 E5 | A5:1.5 G5:.5 E5:2 |
                 A5:.5 A5 C6:.5 D6 C6 | B5:1.5 A5:.5 D6:2 | E6 D6:.5 E6:.5 C6 A5 | F5:.5 A5:.5 D6 B5 G5"""
HOME_PORCH = """G4 C5:.5 D5:.5 E5:2 | F5:1.5 D5:.5 Bb4:2 | C5:.5 D5:.5 F5 A5 F5 | G5:3 r |
                A5:1.5 G5:.5 E5 C5 | F5:1.5 D5:.5 C5 A4 | A4:.5 C5:.5 F5 A5 C6 | B5 G5 D5 r"""
HOME_CHORDS = """C G/B Am7 Em7 F C/E Dm7 G  C G/B Am7 Em7 F C/E Dm7,G C
                 Bbmaj7 Bb6 Fmaj7 F6 Gm7 Bb6 Csus4 C7  F G Em7 Am7 F G Em7,Am7 Dm7,G  C G/B Am7 Em7 F C/E Dm7 G
                 F Em7 Dm7 C F Em7 Dm7 G  C Bb F C Am7 Dm7 F G  F C/E Dm7 C F C/E Dm7 G"""


@piece("menu", "home: sunny and relaxed; kalimba and ocarina over a small guitar; a siesta, a steel drum in the street, two on a porch")
def _(name):
    s = Song(name, 98, HOME_CHORDS, swing=0.12)
    s.melody(0, HOME_A, kalimba, 0.8, 0.8, 0.1)
    s.melody(8, HOME_A2, kalimba, 0.8, 0.8, 0.1, second=0.5)
    s.melody(8, HOME_A2, celesta, 0.4, 0.25, -0.3, shift=12)
    s.faders[16:23] = 0.75
    s.melody(16, HOME_SIESTA, vibes, 0.8, 0.85, 0.1, 0.45, ring=0.7)
    s.melody(17, "r:3 D6:.5 F6:.5 | r:4 | r:3 C6:.5 F6:.5 | r:4 | r:3 F6:.5 D6:.5 | r:4 | r:3 G5:.5 Bb5:.5", glass, 0.6, 0.3, -0.4, 0.7)
    s.melody(24, HOME_STREET, steel, 0.8, 0.7, 0.1, 0.25, second=0.5)
    s.melody(28, bars(HOME_STREET, 4), marimba, 0.7, 0.5, -0.25, 0.25, shift=-12)
    s.melody(32, HOME_A3, kalimba, 0.8, 0.8, 0.1, second=0.5)
    s.melody(32, HOME_A3, ocarina, 0.4, 0.3, -0.25, 0.5, held=True)
    s.melody(40, HOME_B, ocarina, 0.7, 0.41, -0.1, 0.4, held=True)
    s.melody(48, HOME_PORCH, pluck, 0.9, 0.95, 0.15, 0.25, second=0.5, ring=0.9)
    s.melody(52, bars(HOME_PORCH, 4), whistle, 0.6, 0.2, -0.25, 0.45, held=True, shift=12)
    s.melody(56, HOME_REST, celesta, 0.6, 0.7, 0.2, 0.6)
    for bar in range(64):
        beat, part = bar * 4, bar // 8
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.5, 0.3, 0.8, 0.35)[i % 4], gain=0.6 if part == 2 else 0.92, side=0.3)
        if bar % 8 == 7:
            for at, f in ((2.5, 760), (3, 640), (3.5, 760)):
                s.hit(beat + at, block, f, 0.5, gain=0.4, side=0.5)
        if part == 2:  # all lie in the shade; the small guitar dreams in wide chords
            chord = s.chord(beat)
            third, fifth, last = ((tone - chord.root) % 12 for tone in (*chord.tones[1:3], chord.tones[-1]))
            s.play(beat, bass, chord.bass(40), 0.7, 0.6, 0, 0.08)
            for i, up in enumerate((0, fifth, third + 12, last + 12, fifth + 12, last + 12, third + 12, fifth)):
                s.play(beat + i / 2, pluck, chord.bass(46) + up, 0.5, 0.46, -0.35, 0.3, ring=0.8)
            for tone in {third, fifth, last}:
                s.play(beat, pad, chord.bass(46) + tone, 0.6, 0.2, 0, 0.3, duration=round(s.beat * 3.9, 2))
            continue
        for note in s.chord(beat).near(55, 3) if part > 2 else ():
            s.play(beat, pad, note, 0.6, 0.2, 0, 0.3, duration=round(s.beat * 3.9, 2))
        s.stroll(bar, 0.62)
        if bar % 2 or bar % 8 == 6:
            s.lead(bar)
        # The small guitar: short strums beside the beat, as on a beach.
        strum = ((1, 0.6), (1.5, 0.35), (2.5, 0.5), (3, 0.6), (3.5, 0.3)) if bar % 4 != 3 else ((1, 0.6), (2, 0.5), (3, 0.4))
        for at, strong in strum:
            tones = s.chord(beat + at).near(60, 4)
            for i, note in enumerate(tones if at % 1 == 0 else tones[::-1][:3]):
                s.play(beat + at + i * 0.022, pluck, note, strong, 0.36 if part == 6 else 0.5, -0.35, 0.15, ring=0.45)
        if part:
            for i in range(8):
                tones = s.chord(beat + i / 2).near(67, 4)
                s.play(beat + i / 2, marimba, tones[(0, 2, 1, 3, 2, 1, 3, 1)[i]], 0.4, (0.36, 0, 0.4, 0.4, 0.44, 0.36, 0.62)[part - 1], 0.45,
                       0.25)
        if 56 <= bar < 60:
            continue  # the drums rest
        s.hit(beat, kick, 0.8, gain=0.7)
        s.hit(beat + 2.5, kick, 0.5, gain=0.6)
        if part:
            s.hit(beat + 1, snap, 0.7, gain=1.4, side=-0.15)
            s.hit(beat + 3, snap, 0.8, gain=1.4, side=-0.15)
    return s.finish()


# --- Beach: somebody whistles his way along the surf ---

BEACH_A = """D5:.5 G5:.5 r:.5 B5:.5 A5 G5 | E5:.5 G5 E5:.5 B4:2 | C5:.5 E5:.5 r:.5 A5:.5 G5 E5 | F#5:1.5 E5:.5 D5:2 |
             D5:.5 G5:.5 r:.5 B5:.5 A5 B5 | D6:.5 B5 G5:.5 E5:2 | E5:.5 G5 C6:.5 B5:.5 A5 F#5:.5 | G5:.5 D5:.5 r:.5 B4:.5 G4:2"""
BEACH_A2 = """B5:.5 B5 A5:.5 G5 D5 | G5:.5 E5:.5 r:.5 G5:.5 B5:2 | C6:.5 B5:.5 r:.5 A5:.5 G5 E5 | F#5:.5 A5 F#5:.5 D5:2 |
              D5:.5 G5:.5 r:.5 B5:.5 D6 B5 | E6:.5 D6 B5:.5 G5:2 | C6:.5 A5 G5:.5 F#5:.5 A5 D5:.5 | G5 D5:.5 G5:1.5 r"""
BEACH_B = """r:.5 G5:.5 G5 B5:.5 G5 E5:.5 | F#5:1.5 E5:.5 D5:2 | r:.5 E5:.5 E5 G5:.5 E5 C5:.5 | D5:1.5 E5:.5 B4:2 |
             r:.5 G5:.5 G5 B5:.5 D6 B5:.5 | A5:1.5 B5:.5 F#5:2 | E5:.5 G5:.5 A5 C6:.5 B5:.5 A5 | F#5:.5 A5:.5 D6:2 r"""
BEACH_SHADE = "Em7 Bm7 C G Em7 Bm7 Am7 D7"
BEACH_CHORDS = (f"G Em7 Am7 D7 G Em7 C,D G  G Em7 Am7 D7 G Em7 C,D G  {BEACH_SHADE}  G C G D7  "
                "G Em7 Am7 D7 G Em7 C,D G  C G C D7")


def surf(rng, strength=1):
    """A wave comes up the sand and runs back."""
    return strength * wind(rng, 4.5, ((0, 500), (0.35, 1500), (1, 380)), 1.1, ((0, 0), (0.35, 1), (0.5, 0.6), (1, 0)))


@piece("ingameBgBeach", "levels on the beach: a whistler strolls along the surf; small guitar, steel drum, soft hand drums")
def _(name):
    s = Song(name, 106, BEACH_CHORDS, swing=0.1, echo=0.85, scale="G A B C D E F#")
    s.melody(0, BEACH_A, whistle, 0.7, 0.32, 0.05, 0.35, held=True, shift=12)
    s.melody(0, BEACH_A, pluck, 0.6, 0.34, -0.25, 0.2, shift=-12)
    s.melody(8, BEACH_A2, steel, 0.8, 0.85, 0.1, 0.25, second=0.5)
    s.melody(16, BEACH_B, vibes, 0.8, 0.95, 0.1, 0.4, ring=0.5)
    s.melody(16, BEACH_B, whistle, 0.5, 0.18, -0.2, 0.5, held=True, shift=12)
    s.melody(28, BEACH_A2, whistle, 0.7, 0.29, 0.05, 0.35, held=True, shift=12)
    s.melody(28, BEACH_A2, steel, 0.7, 0.42, 0.2, 0.25, second=0.6)
    s.melody(36, "r:2 E5:.5 G5:1.5 | r:2 D5:.5 G5:1.5 | r:2 E5:.5 C6:1.5 | r:2 A5:2", steel, 0.7, 0.45, 0.2, 0.5)
    for bar in range(40):
        beat, break_ = bar * 4, 24 <= bar < 28
        for at, up, strong in ((0, 0, 0.8), (1.5, 7, 0.6), (2, 0, 0.7), (3.5, 7, 0.5)):
            root = s.chord(beat + at).bass(40)
            s.play(beat + at, bass, root + up if root < 45 or not up else root - 5, strong, 0.58, 0, 0.05, ring=0.7)
        for at, strong in ((0.5, 0.5), (1, 0.35), (1.5, 0.55), (2.5, 0.5), (3, 0.6), (3.5, 0.35)):
            tones = s.chord(beat + at).near(62, 4)
            for i, note in enumerate(tones if at % 1 == 0 else tones[::-1][:3]):
                s.play(beat + at + i * 0.018, pluck, note, strong, 0.44, -0.4, 0.15, ring=0.3)
        if 8 <= bar < 24 or bar >= 28:
            for i in range(8):
                s.play(beat + i / 2, kalimba, s.chord(beat + i / 2).near(67, 4)[(0, 2, 1, 3, 0, 2, 3, 1)[i]], 0.3, 0.3, 0.5, 0.3, ring=0.4)
        if 16 <= bar < 24:
            for note in s.chord(beat).near(55, 3):
                s.play(beat, pad, note, 0.6, 0.2, 0, 0.3, duration=round(s.beat * 3.9, 2))
        pattern = ((0, 98, 0.8), (0.75, 245, 0.35), (1.5, 245, 0.6), (2, 98, 0.7), (2.5, 196, 0.4), (3, 245, 0.6), (3.5, 196, 0.5))
        if bar % 4 == 3 or break_:
            pattern += ((1, 196, 0.4), (2.75, 245, 0.5), (3.25, 245, 0.5), (3.75, 196, 0.5))
        for at, f, strong in pattern:
            s.hit(beat + at, drum, f, strong, gain=0.55, side=0.25 if f > 150 else 0, echo=0.15)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.5, 0.3, 0.7, 0.35)[i % 4], gain=0.9, side=0.35)
        for at in (1, 3) if bar >= 8 else ():
            s.hit(beat + at, snap, 0.7, gain=1.2, side=-0.15)
        if bar % 4 == 2:
            s.hit(beat, surf, 0.7, gain=0.3, side=-0.4 if bar % 8 == 2 else 0.4, echo=0.2)
    for bar, notes in ((24, "B4 D5 G5 B5"), (25, "C5 E5 G5 C6"), (26, "B4 D5 G5 D6"), (27, "C6 A5 F#5 D5")):
        for i, note in enumerate(notes.split()):  # the break: the steel drum asks, the whistler answers
            s.play(bar * 4 + (0, 0.5, 1, 1.5)[i], steel, midi(note), 0.8, 0.55, 0.2, 0.3)
            s.play(bar * 4 + 2 + (0, 0.5, 1, 1.5)[i], whistle, midi(note) + 12, 0.6, 0.25, -0.3, 0.45, duration=round(s.beat * 0.4, 2))
    return s.finish()


# --- Jungle: marimba and hand drums ---

JUNGLE_A = """A4:.5 C5:.5 D5:.5 E5 D5:.5 C5 | D5:1.5 A4:.5 D5:2 | A4:.5 C5:.5 D5:.5 E5 G5:.5 E5 | F#5:1.5 E5:.5 D5:2 |
              E5:.5 G5 E5:.5 C5 D5:.5 E5:.5 | D5:1.5 B4:.5 G4 B4 | C5:.5 B4:.5 A4:3 | r:2 E5:.5 G5:.5 A5"""
JUNGLE_A2 = """A5 G5:.5 E5 D5:.5 E5 | F#5:1.5 E5:.5 D5 A4 | C5:.5 D5:.5 E5:.5 G5 A5:.5 G5 | F#5 A5:.5 F#5:.5 D5:2 |
               G5:.5 C6 G5:.5 E5 G5 | D5:.5 G5 B5:.5 A5 G5 | A5:1.5 G5:.5 E5:2 | E5:.5 D5:.5 C5:.5 B4:.5 A4 r"""
JUNGLE_B = """A5 G5:.5 A5 C6:.5 A5 | B5 A5:.5 G5:2.5 | E5 G5:.5 A5 G5:.5 E5 | G5:1.5 E5:.5 C5:2 |
              A5 G5:.5 A5 C6:.5 A5 | B5 D6:.5 B5 G5:.5 A5 | G5:1.5 E5:.5 B4 D5 | E5 r:.5 G5:.5 E5:.5 D5:.5 B4"""
JUNGLE_CHORDS = "Am7 D Am7 D C G Am7 Am7  Am7 D Am7 D C G Am7 Am7  F G Am7 C F G Em7 Em7  Am7 Am7 Am7 Am7  Am7 D Am7 D C G Am7 Am7  Am7 D Am7 D"


@piece("ingameBgJungle", "levels: marimbas that interlock, hand drums, a clay flute")
def _(name):
    s = Song(name, 112, JUNGLE_CHORDS, echo=0.8)
    s.melody(0, JUNGLE_A, marimba, 0.8, 1.0, 0.05)
    s.melody(8, JUNGLE_A2, ocarina, 0.7, 0.45, -0.1, 0.45, held=True)
    s.melody(16, JUNGLE_B, kalimba, 0.9, 0.7, 0.1, second=0.5)
    s.melody(16, JUNGLE_B, vibes, 0.5, 0.4, -0.2, 0.4, shift=-12, ring=0.5)
    s.melody(28, JUNGLE_A, marimba, 0.8, 0.75, 0.05, second=0.6)
    s.melody(28, JUNGLE_A, steel, 0.6, 0.36, -0.2, 0.3)
    s.melody(36, "r:2 E5:.5 G5:1.5 | r:2 D5:.5 F#5:1.5 | r:2 E5:.5 A5:1.5 | r:4", kalimba, 0.7, 0.5, 0.2, 0.5)
    for bar in range(40):
        beat, chord, break_ = bar * 4, s.chord(bar * 4), 24 <= bar < 28
        root = chord.bass(40)
        for at, up, strong in ((0, 0, 0.9), (1.5, 0, 0.6), (2.5, 7, 0.6), (3, 12, 0.6)):
            if not break_ or at == 0:
                s.play(beat + at, bass, root + up if root + up < 60 else root, strong, 0.55, 0, 0.05)
        if bar % 4 == 3:
            s.lead(bar)
        # Two players, one note each in turn.
        tones = chord.near(57, 5)
        for i in range(8):
            s.play(beat + i / 2, marimba, tones[((0, 2, 1, 3, 0, 2, 4, 2), (0, 2, 1, 4, 1, 3, 2, 1))[bar % 2][i]],
                   0.6 if i in (0, 3, 6) else 0.4, 0.34, -0.5, 0.15)
            if bar >= 8:
                s.play(beat + i / 2 + 0.25, marimba, tones[(2, 1, 3, 2, 2, 4, 3, 1)[i]] + 12, 0.3, 0.3, 0.5, 0.2)
        pattern = ((0, 98, 0.9), (0.75, 196, 0.4), (1, 230, 0.7), (1.5, 98, 0.6), (2, 196, 0.4), (2.5, 230, 0.8), (3, 98, 0.6),
                   (3.5, 196, 0.6), (3.75, 230, 0.4))
        if bar % 4 == 3 or break_:
            pattern += ((1.75, 262, 0.5), (2.25, 196, 0.5), (2.75, 262, 0.6), (3.25, 230, 0.6))
        for at, f, strong in pattern:
            s.hit(beat + at, drum, f, strong, gain=0.72, side=0.25 if f > 200 else -0.2 if f > 100 else 0, echo=0.15)
        for i in range(16 if break_ else 8):
            s.hit(beat + (i / 4 if break_ else i / 2), shaker, (0.6, 0.3, 0.5, 0.3)[i % 4], gain=0.9, side=0.4)
        if bar % 2:
            for at in (1, 1.5, 2.5):
                s.hit(beat + at, block, 880 if at != 1.5 else 740, 0.5, gain=0.42, side=-0.6, echo=0.3)
        if 16 <= bar < 24:
            for note in chord.near(53, 3):
                s.play(beat, pad, note, 0.6, 0.2, 0, 0.3, duration=round(s.beat * 3.9, 2))
    for bar, notes in ((24, "A4 C5 D5 E5"), (25, "G5 E5 D5 C5"), (26, "A4 C5 D5 E5"), (27, "E5 G5 A5 C6")):
        for i, note in enumerate(notes.split()):  # the break: a call, and its answer in glass
            s.play(bar * 4 + (0, 0.5, 1, 1.5)[i], kalimba, midi(note), 0.8, 0.6, 0.2, 0.4)
            s.play(bar * 4 + 2 + (0, 0.5, 1, 1.5)[i], celesta, midi(note) + 12, 0.5, 0.28, -0.4, 0.6)
    return s.finish()


# --- Desert mine: playful and mysterious ---

MINER_A = """E5:.5 r:.5 E5:.5 F5:.5 E5:.5 D5:.5 B4 | C5:.5 r:.5 C5:.5 D5:.5 C5 A4 | B4:.5 r:.5 B4:.5 D5:.5 E5:.5 F5:.5 G5 | A5 G5:.5 F5:.5 C5 r |
             G5:.5 r:.5 G5:.5 A5:.5 B5:.5 A5:.5 G5 | F5:.5 r:.5 F5:.5 G5:.5 A5:.5 G5:.5 F5 | E5:.5 F5:.5 E5:.5 D5:.5 B4 D5 | E5 r B4:.5 E5:.5 r"""
MINER_B = """r:.5 E5:.5 A5:1.5 B5:.5 C6:.5 A5:.5 | r:.5 D5:.5 G5:1.5 A5:.5 B5:.5 G5:.5 | r:.5 C5:.5 F5:1.5 G5:.5 A5:.5 F5:.5 | r:.5 B4:.5 E5:2 r |
             r:.5 A5:.5 E6:1.5 D6:.5 C6:.5 A5:.5 | r:.5 G5:.5 D6:1.5 C6:.5 B5:.5 G5:.5 | r:.5 F5:.5 C6:1.5 B5:.5 A5:.5 F5:.5 | B5:2 G5 r"""
MINER_A2 = """B5:.5 r:.5 B5:.5 C6:.5 B5:.5 G5:.5 E5 | A5:.5 r:.5 A5:.5 C6:.5 A5 F5 | G5:.5 E5:.5 D5:.5 B4:.5 E5:.5 G5:.5 B5 | C6 A5:.5 F5:.5 A5 r |
              D5:.5 r:.5 D5:.5 G5:.5 B5:.5 A5:.5 G5 | C5:.5 r:.5 C5:.5 F5:.5 A5:.5 G5:.5 F5 | E5:.5 F5:.5 E5:.5 D5:.5 B4 G4 | E4:2 r:2"""
MINER_CHORDS = "Em F Em F G F Em Em  Am G F Em Am G F Em  Em F Em F G F Em Em  Am G F Em Am G F Em  Em F Em F"


@piece("ingameBgMiner", "levels of the gold miner: a sneaking reed, plucked bass, glass, desert drum; a fiddle sings of home")
def _(name):
    s = Song(name, 104, MINER_CHORDS, swing=0.16, echo=1.0)
    s.melody(0, MINER_A, reed, 0.8, 0.48, 0.05, 0.25, held=True)
    s.melody(8, MINER_B, celesta, 0.8, 0.6, -0.1, 0.5, second=0.6)
    s.melody(16, MINER_A2, reed, 0.8, 0.42, 0.05, 0.25, held=True)
    s.melody(16, MINER_A2, pluck, 0.7, 0.4, -0.3, 0.25)
    s.melody(24, MINER_B, fiddle, 0.8, 0.44, -0.1, 0.4, held=True, shift=-12)
    s.melody(24, MINER_B, celesta, 0.5, 0.3, 0.3, 0.6)
    s.melody(32, "r:2 B5:.5 E6:1.5 | r:2 A5:.5 C6:1.5 | r:2 G5:.5 B5:1.5 | r:2 F5:.5 A5:1.5", celesta, 0.7, 0.5, 0.2, 0.7)
    for bar in range(36):
        beat, chord, part = bar * 4, s.chord(bar * 4), bar // 8
        root = chord.bass(40)
        fifth = root + 7 if root + 7 <= 52 else root - 5
        for at, note in ((0, root), (1, fifth), (2, root), (3, fifth)) if part % 2 == 0 else ((0, root), (1.5, root),
                                                                                              (2, fifth), (3.5, root)):
            s.play(beat + at, bass, note, 0.8 if at == 0 else 0.6, 0.58, 0, 0.08, ring=0.55)
        if bar % 2:
            s.lead(bar)
        tones = chord.near(59, 4)
        for at in (0.5, 1.5, 2.5, 3.5) if part % 2 == 0 else ():
            for note in tones[:3]:
                s.play(beat + at, pluck, note, 0.5, 0.46, -0.4, 0.2, ring=0.2)
        if part % 2:
            for i in range(8):
                s.play(beat + i / 2, pluck, tones[(0, 1, 2, 3, 2, 1, 2, 1)[i]], 0.5, 0.46, -0.4, 0.3, ring=0.6)
            for note in chord.near(52, 3):
                s.play(beat, pad, note, 0.6, 0.22, 0, 0.4, duration=round(s.beat * 3.9, 2))
        for at, f, strong in ((0, 92, 0.9), (0.5, 330, 0.5), (1.5, 330, 0.6), (2, 92, 0.8),
                              (3, 330, 0.6)) + (((3.5, 330, 0.4), (3.75, 330, 0.3)) if bar % 2 else ()):
            s.hit(beat + at, drum, f, strong, gain=0.62, side=0.2 if f > 200 else 0, echo=0.2)
        for i in range(4):
            s.hit(beat + i + 0.5, jingle, 0.4, gain=2.1, side=0.5, echo=0.2)
        # Picks on rock, far away.
        if bar % 4 == 3 or part == 4:
            for at, f in ((2, 1320), (2.5, 1180), (3, 1320)):
                s.hit(beat + at, block, f, 0.5, gain=0.24, side=-0.7, echo=0.9)
    return s.finish()


# --- Home in the evening: a waltz of music boxes ---

EVENING_A = """E5:2 G5 | B5:2 G5 | A5:2 F5 | E5:3 | F5 A5 F5 | D5 G5 B5 | E5 D5 C5 | D5:2 r"""
EVENING_A2 = """E5:2 G5 | B5:2 D6 | C6:2 A5 | G5:3 | F5 A5 C6 | B5 A5 G5 | E5:1.5 D5:.5 C5 | C5:3"""
EVENING_B = """A5:2 C6 | B5:2 G5 | A5 G5 F5 | G5:2 E5 | A5:2 E6 | D6:2 B5 | A5 F5 D5 | G5:2 r"""
EVENING_CHORDS = "C Em7 F C/E Dm7 G C G  C Em7 F C/E Dm7 G C C  Am7 Em7 F C Am7 Em7 Dm7 G  C Em7 F C/E Dm7 G C C"


@piece("menu2", "home in the evening: a waltz of music box and soft strings")
def _(name):
    s = Song(name, 92, EVENING_CHORDS, beats=3, echo=1.1)
    s.melody(0, EVENING_A, celesta, 0.8, 0.7, 0.1, 0.4)
    s.melody(8, EVENING_A2, kalimba, 0.8, 0.7, 0.1, 0.3, second=0.5)
    s.melody(8, EVENING_A2, celesta, 0.4, 0.3, -0.3, 0.5, shift=12)
    s.melody(16, EVENING_B, ocarina, 0.6, 0.45, -0.1, 0.5, held=True)
    s.melody(24, EVENING_A2, celesta, 0.8, 0.65, 0.1, 0.4, second=0.5)
    s.melody(24, EVENING_A2, ocarina, 0.4, 0.28, -0.2, 0.5, held=True, shift=-12)
    for bar in range(32):
        beat, chord = bar * 3, s.chord(bar * 3)
        s.play(beat, bass, chord.bass(40), 0.7, 0.6, 0, 0.08)
        tones = chord.near(59, 4)
        for at in (1, 2):
            for i, note in enumerate(tones[:3]):
                s.play(beat + at + i * 0.03, pluck, note, 0.5, 0.46, -0.35, 0.25, ring=0.6)
        if bar >= 8:
            for i in range(6):
                s.play(beat + i / 2, kalimba, tones[(0, 2, 1, 3, 1, 2)[i]] + 12, 0.3, 0.36, 0.5, 0.4, ring=0.5)
        for note in chord.near(52, 3):
            s.play(beat, pad, note, 0.6, 0.2, 0, 0.4, duration=round(s.beat * 2.9, 2))
        for at, strong in ((0, 0.3), (1, 0.6), (2, 0.5)):
            s.hit(beat + at, shaker, strong, gain=0.64, side=0.3)
    return s.finish()


# --- Festival: quick and bright ---

FESTIVAL_A = """G5:.5 G5 E5:.5 G5 A5 | G5 E5:.5 C5:.5 E5:2 | F5:.5 F5 A5:.5 C6 A5 | B5 A5:.5 G5:.5 D5:2 |
                G5:.5 G5 E5:.5 G5 C6 | E6 D6:.5 C6:.5 A5:2 | F5:.5 A5 F5:.5 G5 B5 | C6:3 r"""
FESTIVAL_B = """C6:1.5 A5:.5 C6 A5 | B5:1.5 G5:.5 B5 D6 | C6:.5 B5:.5 G5 E5:2 | A5 C6:.5 A5:.5 E5:2 |
                F5:.5 A5 C6:.5 A5 F5 | G5:.5 B5 D6:.5 B5 G5 | G5 E5 B5 G5 | D5:.5 E5:.5 G5:.5 A5:.5 B5 r"""
FESTIVAL_CHORDS = "C C F G C Am7 F,G C  C C F G C Am7 F,G C  F G C Am7 F G Em7 G  C C F G C Am7 F,G C"


@piece("song1", "a festival: steel drums over a quick island beat")
def _(name):
    s = Song(name, 116, FESTIVAL_CHORDS, swing=0.08, echo=0.8)
    s.melody(0, FESTIVAL_A, steel, 0.8, 0.6, 0.1, 0.25)
    s.melody(8, FESTIVAL_A, steel, 0.8, 0.55, 0.1, 0.25, second=0.6)
    s.melody(8, FESTIVAL_A, marimba, 0.7, 0.45, -0.3, 0.2, shift=-12)
    s.melody(16, FESTIVAL_B, ocarina, 0.7, 0.42, -0.1, 0.4, held=True)
    s.melody(24, FESTIVAL_A, steel, 0.8, 0.55, 0.1, 0.25, second=0.6)
    s.melody(24, FESTIVAL_A, ocarina, 0.5, 0.25, -0.2, 0.4, held=True)
    for bar in range(32):
        beat = bar * 4
        for at, up in ((0, 0), (1.5, 7), (2, 0), (3, 7)):
            root = s.chord(beat + at).bass(40)
            s.play(beat + at, bass, root + up if root < 45 or not up else root - 5, 0.8 if at == 0 else 0.6, 0.58, 0, 0.05,
                   ring=0.7)
        if bar % 4 == 3:
            s.lead(bar)
        for at in (0.5, 1, 2.5, 3, 3.5):
            for i, note in enumerate(s.chord(beat + at).near(60, 3)):
                s.play(beat + at + i * 0.015, pluck, note, 0.5, 0.48, -0.4, 0.15, ring=0.3)
        if bar >= 8:
            for i in range(8):
                s.play(beat + i / 2, marimba, s.chord(beat + i / 2).near(64, 4)[(0, 2, 1, 3, 1, 2, 3, 2)[i]], 0.4, 0.36, 0.5,
                       0.2)
        for at, f, strong in ((0, 110, 0.8), (0.75, 260, 0.4), (1.5, 260, 0.6), (2, 110, 0.7), (2.5, 200, 0.5), (3, 260, 0.6),
                              (3.5, 200, 0.5)):
            s.hit(beat + at, drum, f, strong, gain=0.5, side=0.25 if f > 150 else 0)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.5, 0.3, 0.8, 0.3)[i % 4], gain=0.92, side=0.35)
        s.hit(beat + 1, snap, 0.7, gain=1.4, side=-0.15)
        s.hit(beat + 3, snap, 0.8, gain=1.4, side=-0.15)
    return s.finish()


# --- Night: slow, under stars ---

NIGHT_A = """A5:2 E5:2 | G5:3 E5 | F5:2 A5 C6 | E5:4 | A5:2 C6 A5 | B5:2 D5:2 | E5:1.5 D5:.5 C5:2 | C5:2 r:2"""
NIGHT_B = """C6:2 B5 A5 | G5:3 r | A5:1.5 G5:.5 F5 C5 | E5:3 r | C6:2 E6 C6 | B5:2 G5:2 | F5 A5 D6 A5 | G5:2 D5 r"""
NIGHT_CHORDS = "Fmaj7 C/E Dm7 Am7 Fmaj7 G C C  Am7 Em7 F C Am7 Em7 Dm7 G  Fmaj7 C/E Dm7 Am7 Fmaj7 G C C"


@piece("song2", "a quiet night: glass and harp, no drums")
def _(name):
    s = Song(name, 76, NIGHT_CHORDS, echo=1.3)
    s.melody(0, NIGHT_A, celesta, 0.8, 0.65, 0.1, 0.5)
    s.melody(8, NIGHT_B, ocarina, 0.6, 0.33, -0.1, 0.6, held=True)
    s.melody(16, NIGHT_A, kalimba, 0.8, 0.6, 0.1, 0.4, second=0.5)
    s.melody(16, NIGHT_A, glass, 0.4, 0.2, -0.3, 0.6, shift=12)
    for bar in range(24):
        beat, chord = bar * 4, s.chord(bar * 4)
        s.play(beat, bass, chord.bass(40), 0.7, 0.55, 0, 0.1)
        s.play(beat + 2.5, bass, chord.bass(40), 0.5, 0.4, 0, 0.1)
        tones = chord.near(55, 6)
        for i in range(8):
            s.play(beat + i / 2, pluck, tones[(0, 1, 2, 3, 4, 3, 2, 1)[i]], 0.5, 0.42, -0.3 + 0.08 * i, 0.35)
        for note in chord.near(53, 3):
            s.play(beat, pad, note, 0.6, 0.26, 0, 0.5, duration=round(s.beat * 3.9, 2))
        s.hit(beat + 1, shaker, 0.4, gain=0.6, side=0.3, echo=0.3)
        s.hit(beat + 3, shaker, 0.4, gain=0.6, side=-0.3, echo=0.3)
    return s.finish()


# --- Snow: a sleigh trots over the hills ---

SNOW_A = """G5 G5:.75 A5:.25 B5 D5 | A5 A5:.75 G5:.25 F#5 D5 | E5 E5:.75 F#5:.25 G5 B5 | G5:3 r |
            C6 C6:.75 B5:.25 A5 E5 | B5 B5:.75 A5:.25 G5 D5 | E5 G5 F#5 A5 | A5:2 D5 r"""
SNOW_A2 = """G5 G5:.75 A5:.25 B5 D5 | A5 A5:.75 G5:.25 F#5 D5 | E5 E5:.75 F#5:.25 G5 B5 | C6:2 G5 r |
             C6 C6:.75 B5:.25 A5 C6 | B5 B5:.75 D6:.25 B5 G5 | A5 E5 F#5 A5 | G5:3 r"""
SNOW_B = """E5:1.5 G5:.5 C6:2 | A5:1.5 F#5:.5 D5:2 | D5:1.5 F#5:.5 B5:2 | G5:3 r |
            E5:1.5 G5:.5 C6 D6 | E6:1.5 C6:.5 A5:2 | F#5 G5:.5 A5:.5 B5 C6 | A5:2 D5 r"""
SNOW_FLAKES = """E6 B5 G5:2 | D6 A5 F#5:2 | E6 C6 G5:2 | D6 B5 G5:2 | C6 A5 E5:2 | B5 G5 E5:2 | E6:.5 D6:.5 C6 G5 E5 | D5:.5 F#5:.5 A5:.5 D6:.5 C6 r"""
SNOW_A3 = """G5:.5 G5:.5 A5 B5:.75 A5:.25 D5 | A5:.5 A5:.5 F#5 A5:.75 G5:.25 D5 | E5:.5 E5:.5 G5 F#5:.75 G5:.25 B5 | C6:2 G5 r |
             C6:.5 C6:.5 A5 B5:.75 A5:.25 C6 | B5:.5 D6:.5 B5 G5:.75 A5:.25 B5 | A5 C6 F#5 A5 | G5:3 r"""
SNOW_CHORDS = ("G D/F# Em7 C Am7 G/B Am7,D D7  G D/F# Em7 C Am7 G/B Am7,D G  C D Bm7 Em7 C Am7 D7 D7  "
               "Em7 Bm7 C G/B Am7 Em7 C D7  G D/F# Em7 C Am7 G/B Am7,D G")


@piece("ingameBgSnow", "levels in the snow: a sleigh trots by; celesta, plucked strings, bells on the harness")
def _(name):
    s = Song(name, 120, SNOW_CHORDS, swing=0.2, scale="G A B C D E F#")
    s.melody(0, SNOW_A, celesta, 0.9, 0.7, 0.1, 0.35, ring=0.45)
    s.melody(8, SNOW_A2, celesta, 0.9, 0.64, 0.1, 0.35, second=0.5, ring=0.45)
    s.melody(8, SNOW_A2, reed, 0.5, 0.22, -0.25, 0.35, held=True, shift=-12)
    s.melody(16, SNOW_B, ocarina, 0.7, 0.4, -0.1, 0.45, held=True)
    s.melody(24, SNOW_FLAKES, glass, 0.6, 0.4, 0.25, 0.7, ring=0.5)
    s.melody(24, SNOW_FLAKES, kalimba, 0.7, 0.52, -0.1, 0.4, shift=-12, ring=0.5)
    s.melody(32, SNOW_A3, celesta, 0.9, 0.58, 0.1, 0.35, second=0.5, ring=0.45)
    s.melody(32, SNOW_A3, ocarina, 0.5, 0.25, -0.25, 0.5, held=True)
    for bar in range(40):
        beat, part = bar * 4, bar // 8
        s.stroll(bar, 0.6, ring=0.7)
        if bar % 2 and part != 3:
            s.lead(bar)
        # Plucked strings answer the bass; between the flakes they run.
        for at in (1, 3) if part != 3 else (0, 0.5, 1, 1.5, 2, 2.5, 3, 3.5):
            tones = s.chord(beat + at).near(59, 4)
            for note in tones[:3] if part != 3 else [tones[(0, 2, 1, 3, 2, 3, 1, 2)[int(at * 2)]]]:
                s.play(beat + at, pluck, note, 0.5, 0.5 if part != 3 else 0.55, -0.4, 0.25, ring=0.3)
        if part in (1, 4):
            for at in (0.5, 1.5, 2.5, 3.5):
                s.play(beat + at, pluck, s.chord(beat + at).near(71, 3)[int(at) % 3], 0.4, 0.4, 0.5, 0.3, ring=0.3)
        if part >= 2:
            for note in s.chord(beat).near(55, 3):
                s.play(beat, pad, note, 0.6, 0.2, 0, 0.4, duration=round(s.beat * 3.9, 2))
        for i in range(8):  # the harness
            s.hit(beat + i / 2, jingle, (0.7, 0.25, 0.5, 0.3)[i % 4], gain=1.75 if part != 3 else 1.05, side=0.35, echo=0.2)
        if part == 3:
            continue  # the sleigh stands still
        for at, f, strong in ((0, 620, 0.7), (1, 520, 0.5), (1.5, 560, 0.35), (2, 620, 0.6), (3, 520, 0.5), (3.5, 560, 0.35)):
            s.hit(beat + at, block, f, strong, gain=0.3, side=-0.45, echo=0.3)  # hooves
        s.hit(beat, kick, 0.7, gain=0.6)
        s.hit(beat + 2, kick, 0.5, gain=0.55)
        if part:
            for at in (1, 3):
                s.hit(beat + at, snap, 0.6, gain=1, side=0.15)
    return s.finish()


def drop(f, rng, strength=1):
    return bubble(f, rng, strength, 0.11)


# --- Under the sea: the water rocks, six eighths to a bar ---

SEABED_A = """A5:3 G5 A5 C6 | G5:4 E5:2 | F5:3 E5 F5 A5 | E5:5 r | Bb5:3 A5 Bb5 D6 | C6:4 A5:2 | Bb5:2 A5 G5:2 D5 | G5:3 E5:2 r"""
SEABED_A2 = """A5:3 G5 A5 C6 | G5:4 C6:2 | A5:3 G5 A5 D6 | C6:5 r | Bb5:3 A5 Bb5 D6 | C6:3 A5:3 | Bb5:2 G5 E5:2 G5 | F5:5 r"""
SEABED_B = """D6:3 C6 A5:2 | Bb5:3 A5 G5:2 | G5:2 A5 Bb5:2 G5 | A5:5 r | D6:3 E6 F6:2 | D6:3 Bb5 G5:2 | D6:2 C6 Bb5:2 D6 | E6:3 C6 G5:2"""
SEABED_DEEP = """D4:5 r | C4:5 r | Bb3:5 r | C4:5 r | F4:5 r | E4:5 r | D4:5 r | E4:5 r"""
SEABED_PEARLS = """r:3 D6 F6 A6 | r:3 C6 E6 G6 | r:3 Bb5 D6 F6 | r:3 A5 C6 F6 | r:3 D6 F6 A6 | r:3 C6 E6 G6 | r:3 Bb5 D6 F6 | r:2 G5 C6 E6:2"""
SEABED_CHORDS = ("Fadd9 C/E Dm7 Am7 Bbadd9 F/A Gm7 C  Fadd9 C/E Dm7 Am7 Bbadd9 F/A Gm7,C F  Dm7 Gm7 C7 Fadd9 Dm7 Gm7 Bb C  "
                 "Bbadd9 Am7 Gm7 F Bbadd9 Am7 Gm7 C  Fadd9 C/E Dm7 Am7 Bbadd9 F/A Gm7,C F")


@piece("ingameBgSeabed", "levels under the sea: a rocking song of metal bars and harp; bubbles rise, a whale answers")
def _(name):
    s = Song(name, 174, SEABED_CHORDS, beats=6, echo=1.2, scale="F G A Bb C D E", long=2)
    s.melody(0, SEABED_A, vibes, 0.9, 0.85, 0.1, 0.4, ring=0.4)
    s.melody(8, SEABED_A2, vibes, 0.9, 0.78, 0.1, 0.4, second=0.5, ring=0.4)
    s.melody(8, SEABED_A2, ocarina, 0.5, 0.24, -0.25, 0.6, held=True, shift=-12)
    s.melody(16, SEABED_B, ocarina, 0.6, 0.36, -0.1, 0.6, held=True)
    s.melody(16, SEABED_B, glass, 0.4, 0.2, 0.3, 0.6, ring=0.4)
    s.melody(24, SEABED_DEEP, whale, 0.7, 0.5, -0.3, 0.8, held=True)
    s.melody(24, SEABED_PEARLS, glass, 0.5, 0.36, 0.3, 0.7)
    s.melody(32, SEABED_A2, vibes, 0.9, 0.78, 0.1, 0.4, second=0.5, ring=0.4)
    s.melody(32, SEABED_A2, ocarina, 0.5, 0.3, -0.2, 0.6, held=True)
    for bar in range(40):
        beat, part = bar * 6, bar // 8
        for at, strong in ((0, 0.8), (3, 0.5), (5, 0.4)):
            root = s.chord(beat + at).bass(40)
            up = 7 if at == 3 and len(s.bars[bar]) == 1 and s.chord(beat).low == s.chord(beat).root and root < 46 else 0
            s.play(beat + at, bass, root + up, strong, 0.58, 0, 0.08)
        # The harp rolls like the water: up and back.
        for i in range(6):
            tones = s.chord(beat + i).near(55, 5)
            s.play(beat + i, pluck, tones[(0, 2, 3, 4, 3, 2)[i] if bar % 2 == 0 else (0, 1, 3, 4, 3, 1)[i]],
                   0.6 if i % 3 == 0 else 0.45, 0.5, -0.35 + 0.1 * i, 0.35, ring=0.7)
            if part in (1, 2, 4):
                s.play(beat + i + 0.5, kalimba, s.chord(beat + i).near(67, 4)[(1, 3, 2, 3, 1, 2)[i]], 0.3, 0.26, 0.5, 0.4, ring=0.4)
        for note in s.chord(beat).near(53, 3):
            s.play(beat, pad, note, 0.6, 0.24 if part != 3 else 0.3, 0, 0.4, duration=round(s.beat * 5.9, 2))
        for i in range(6):  # the surf, far above
            s.hit(beat + i, shaker, (0.6, 0.25, 0.35, 0.5, 0.25, 0.35)[i], gain=0.72, side=0.3, echo=0.3)
        if bar % 2:
            for i, f in enumerate((hz("C5"), hz("E5"), hz("G5")) if bar % 4 == 1 else (hz("D5"), hz("A5"))):
                s.hit(beat + 4 + i / 2, drop, f, 0.6, gain=0.3, side=-0.5 + 0.4 * i, echo=0.5)
        if part != 3:
            s.hit(beat, drum, 92, 0.7, gain=0.55, echo=0.15)
            s.hit(beat + 3, drum, 165, 0.5, gain=0.42, side=0.2, echo=0.2)
            s.hit(beat + 5, drum, 165, 0.35, gain=0.4, side=0.2, echo=0.2)
    return s.finish()


# --- Lava: drums in the mountain, three and three and two ---

LAVA_A = """D5:.5 F5:.5 A5:1.5 G5:.5 F5:.5 E5:.5 | F5:1.5 E5:.5 D5:2 | D5:.5 F5:.5 Bb5:1.5 A5:.5 G5:.5 F5:.5 | G5:1.5 F5:.5 E5:2 |
            F5:.5 A5:.5 D6:1.5 C6:.5 A5:.5 G5:.5 | A5:1.5 G5:.5 F5:2 | Bb5 A5:.5 G5:.5 F5 D5 | E5:3 r"""
LAVA_A2 = """D5:.5 F5:.5 A5:1.5 G5:.5 F5:.5 E5:.5 | F5:1.5 E5:.5 D5:2 | D5:.5 F5:.5 Bb5:1.5 A5:.5 G5:.5 F5:.5 | G5:1.5 A5:.5 C6:2 |
             F5:.5 A5:.5 D6:1.5 C6:.5 A5:.5 G5:.5 | A5:1.5 G5:.5 F5:2 | Bb5 G5 E5 G5 | D5:3 r"""
LAVA_B = """D6:2 C6:.5 Bb5:.5 F5 | C6:2 Bb5:.5 G5:.5 E5 | F5:2 G5:.5 A5:.5 D5 | A5:3 r |
            D6:2 C6:.5 Bb5:.5 D6 | E6:2 D6:.5 C6:.5 G5 | A5 C6 A5 F5 | E5:.5 G5:.5 A5:2 r"""
LAVA_CHORDS = ("Dm Dm Bb C Dm F Gm Am7  Dm Dm Bb C Dm F Gm7,C Dm  Bb C Dm Dm Bb C F Am7  Dm Dm Dm Dm  "
               "Dm Dm Bb C Dm F Gm7,C Dm  Dm Bb C Am7")


@piece("ingameBgLava", "levels at the volcano: drums in the mountain, a low reed, iron and marimba")
def _(name):
    s = Song(name, 122, LAVA_CHORDS, echo=0.9, scale="D E F G A Bb C")
    s.melody(0, LAVA_A, reed, 0.8, 0.44, 0.05, 0.25, held=True, shift=-12)
    s.melody(0, LAVA_A, marimba, 0.9, 0.62, 0.15, 0.2)
    s.melody(8, LAVA_A2, kalimba, 0.9, 0.62, 0.1, 0.25, second=0.5)
    s.melody(8, LAVA_A2, reed, 0.7, 0.36, -0.1, 0.25, held=True, shift=-12)
    s.melody(16, LAVA_B, ocarina, 0.8, 0.46, -0.1, 0.45, held=True)
    s.melody(16, LAVA_B, pluck, 0.6, 0.36, 0.25, 0.3, shift=-12)
    s.melody(28, LAVA_A2, marimba, 0.9, 0.82, 0.05, 0.2, second=0.6)
    s.melody(28, LAVA_A2, ocarina, 0.6, 0.3, -0.2, 0.45, held=True)
    s.melody(36, "r:2 A5:.5 F5:1.5 | r:2 F5:.5 D5:1.5 | r:2 G5:.5 E5:1.5 | r:4", kalimba, 0.7, 0.5, 0.2, 0.5)
    for bar in range(40):
        beat, chord, break_ = bar * 4, s.chord(bar * 4), 24 <= bar < 28
        for at, up, strong in ((0, 0, 0.9), (1.5, 0, 0.7), (3, 7, 0.6)):
            root = s.chord(beat + at).bass(38)
            if not break_ or at == 0:
                s.play(beat + at, bass, root + up if root < 44 else root, strong, 0.6, 0, 0.05, ring=0.6)
        if bar % 4 == 3:
            s.lead(bar, lowest=38)
        # The mountain's pulse: a low marimba that stresses three, three and two.
        for i in range(8):
            tones = s.chord(beat + i / 2).near(53, 4)
            s.play(beat + i / 2, marimba, tones[(0, 1, 2, 0, 1, 2, 0, 2)[i]], 0.7 if i in (0, 3, 6) else 0.4, 0.5, -0.4, 0.15)
            if 8 <= bar < 24 or bar >= 28:
                s.play(beat + i / 2 + 0.25, pluck, tones[(2, 3, 1, 2, 3, 1, 2, 3)[i]] + 12, 0.35, 0.3, 0.5, 0.2, ring=0.25)
        if 16 <= bar < 24:
            for note in chord.near(53, 3):
                s.play(beat, pad, note, 0.6, 0.24, 0, 0.3, duration=round(s.beat * 3.9, 2))
        pattern = ((0, 78, 1.0), (0.75, 150, 0.4), (1.5, 78, 0.8), (2, 190, 0.5), (2.5, 150, 0.4), (3, 110, 0.8), (3.5, 190, 0.5))
        if bar % 4 == 3 or break_:
            pattern += ((1, 190, 0.5), (2.25, 190, 0.5), (2.75, 150, 0.5), (3.25, 150, 0.6), (3.75, 190, 0.6))
        for at, f, strong in pattern:
            s.hit(beat + at, drum, f, strong, gain=0.72, side=0.25 if f > 180 else -0.2 if f > 140 else 0, echo=0.2)
        for at in (1, 3):
            s.hit(beat + at, snap, 0.6, gain=1, side=0.1)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.6, 0.3, 0.4, 0.6)[i % 4], gain=0.8, side=0.4)
        if bar % 2 or break_:
            for at, f in ((1, hz("A5")), (2.5, hz("D6"))) if bar % 4 == 1 or break_ else ((3, hz("D6")),):
                s.hit(beat + at, anvil, f, 0.6, gain=0.2, side=-0.6, echo=0.7)
    for bar, notes in ((24, "D4 F4 G4 A4"), (25, "C5 A4 G4 F4"), (26, "D4 F4 G4 A4"), (27, "A4 C5 D5 F5")):
        for i, note in enumerate(notes.split()):  # the break: the mountain asks, little stones answer
            s.play(bar * 4 + (0, 0.5, 1, 1.5)[i], reed, midi(note), 0.8, 0.5, 0.1, 0.35, duration=round(s.beat * 0.42, 2))
            s.play(bar * 4 + 2 + (0, 0.5, 1, 1.5)[i], kalimba, midi(note) + 12, 0.7, 0.5, -0.35, 0.4)
    return s.finish()


# --- A fair by night: the barrel organ turns, and the lights turn with it ---

FAIR_A = """D5 G5 Bb5 | D6:2 Bb5 | A5:2 F#5 | C6:3 | D6 C#6 C6 | B5 Bb5 A5 | G5:2 Bb5 | D5:2 r |
            D5 G5 B5 | D6:2 B5 | E6:2 G5 | C6:3 | D6 Bb5 G5 | A5 C6 F#5 | G5:3 | r:3"""
FAIR_B = """F5:.5 F5:.5 Bb5 D6 | F6:2 D6 | C6:.5 C6:.5 A5 C6 | F5:3 | A5:.5 A5:.5 C6 F6 | F6 E6 C6 | D6:2 Bb5 | A5 F#5 D5 |
            G5:.5 G5:.5 Bb5 D6 | D6:2 Bb5 | G5:.5 G5:.5 C6 E6 | E6:2 C6 | A5 C6 F6 | F6 E6 C6 | D6:3 | C6 A5 F#5"""
FAIR_LIGHTS = """B5:3 | B5 A#5 B5 | E6:3 | D6:3 | A5:3 | A5 G#5 A5 | D6:3 | B5:2 r |
                 B5:3 | B5 A#5 B5 | E6:3 | C6 D6 E6 | D6:2 B5 | A5:2 F#5 | G5:3 | r:3"""
FAIR_CHORDS = "Gm Gm D7 D7 D7 D7 Gm Gm G7 G7 C C Gm D7 Gm D7"
FAIR_CHORDS = (f"{FAIR_CHORDS} {FAIR_CHORDS} Bb Bb F F F F Bb D7 Gm Gm C C F F D7 D7 "
               f"G G C G D7 D7 G G G G C C G D7 G D7 {FAIR_CHORDS}")


@piece("ingameBgJoker", "levels at the fair: a barrel organ waltzes in the night, small bells twinkle above it")
def _(name):
    s = Song(name, 172, FAIR_CHORDS, beats=3, echo=0.9, scale="G A Bb C D E F#", long=2)
    s.melody(0, FAIR_A, organ, 0.8, 0.52, 0.05, 0.3, held=True)
    s.melody(0, FAIR_A, organ, 0.6, 0.3, -0.2, 0.3, held=True, shift=-12)
    s.melody(16, FAIR_A, organ, 0.8, 0.56, 0.05, 0.3, held=True)
    s.melody(16, FAIR_A, celesta, 0.7, 0.3, 0.35, 0.4, shift=12, ring=0.5)
    s.melody(32, FAIR_B, reed, 0.8, 0.42, -0.1, 0.3, held=True)
    s.melody(32, FAIR_B, kalimba, 0.7, 0.5, 0.2, 0.3, ring=0.5)
    s.melody(48, FAIR_LIGHTS, celesta, 0.9, 0.52, 0.1, 0.5, second=0.6)
    s.melody(48, FAIR_LIGHTS, ocarina, 0.5, 0.26, -0.25, 0.5, held=True, shift=-12)
    s.melody(64, FAIR_A, organ, 0.8, 0.56, 0.05, 0.3, held=True, second=0.5)
    s.melody(64, FAIR_A, reed, 0.6, 0.28, -0.25, 0.3, held=True, shift=-12)
    for bar in range(80):
        beat, part, chord = bar * 3, bar // 16, s.chord(bar * 3)
        fifth = bar % 2 and s.chord(beat - 3).name == chord.name
        root = chord.bass(40)
        s.play(beat, bass, root if not fifth else root + 7 if root < 45 else root - 5, 0.8, 0.6, 0, 0.05, ring=0.7)
        for at in (1, 2):  # the organ's small pipes
            for note in chord.near(54, 3):
                s.play(beat + at, organ if part != 3 else pluck, note, 0.5, 0.15 if part != 3 else 0.4, -0.35, 0.2,
                       **({"duration": 0.1} if part != 3 else {"ring": 0.4}))
        if part in (1, 3, 4):  # lamps, one after the other
            for i in range(6):
                s.play(beat + i / 2, glass, chord.near(74, 4)[(0, 2, 1, 3, 2, 1)[i]], 0.4, 0.11, 0.5 - i * 0.2, 0.5, ring=0.3)
        if part == 2:
            for note in chord.near(53, 3):
                s.play(beat, pad, note, 0.6, 0.2, 0, 0.35, duration=round(s.beat * 2.9, 2))
        s.hit(beat, drum, 92, 0.8, gain=0.6, echo=0.15)
        if part != 3:
            for at in (1, 2):
                s.hit(beat + at, snap, 0.5 if at == 1 else 0.4, gain=0.9, side=0.15)
            s.hit(beat, jingle, 0.6, gain=1.6, side=0.4, echo=0.2)
        if bar % 8 == 7:
            for i in range(4):
                s.hit(beat + 1 + i / 2, block, (880, 740, 880, 990)[i], 0.5, gain=0.26, side=-0.5, echo=0.3)
        for i in range(3):
            s.hit(beat + i, shaker, (0.3, 0.6, 0.45)[i], gain=0.72, side=0.3)
    return s.finish()


# --- The sky: a kite climbs ---

SKY_A = """E5:.5 G5:.5 C6:2 G5 | F#5:.5 A5:.5 D6:2 A5 | G5:.5 B5:.5 E6:2 D6 | B5:3 r |
           E5:.5 G5:.5 C6:1.5 D6:.5 E6 | F#6:1.5 E6:.5 D6 A5 | C6:1.5 B5:.5 A5 E5 | D5:.5 F#5:.5 A5:2 r"""
SKY_A2 = """G5:.5 C6:.5 E6 D6 C6 | A5:.5 D6:.5 F#6 E6 D6 | B5 G5 E5:.5 F#5:.5 G5 | D5:.5 G5:.5 B5:2 r |
            C6:.5 D6:.5 E6 D6:.5 C6:.5 G5 | A5:.5 D6:.5 F#6:1.5 E6:.5 D6 | E6:1.5 D6:.5 C6 A5 | A5 F#5 D5 r"""
SKY_B = """G5:3 C6 | A5:3 D6 | B5:3 D6 | E6:3 r | E6:1.5 D6:.5 C6 G5 | F#6:1.5 E6:.5 D6 A5 | B5:2 D6 G5 | A5:3 r"""
SKY_CHORDS = "Cadd9 D/C Em7 G/B Cadd9 D/C Am7 D"
SKY_HIGH = "Cadd9 D/C Bm7 Em7 Cadd9 D/C G D7"


@piece("ingameBgSky", "levels above the clouds: a kite climbs; a clay flute over a running harp, and the wind breathes")
def _(name):
    s = Song(name, 98, f"{SKY_CHORDS} {SKY_CHORDS} {SKY_HIGH} {SKY_CHORDS}", echo=1.1, scale="G A B C D E F#")
    s.melody(0, SKY_A, ocarina, 0.8, 0.46, 0.08, 0.45, held=True)
    s.melody(0, SKY_A, kalimba, 0.6, 0.42, -0.2, 0.3, ring=0.6)
    s.melody(8, SKY_A2, kalimba, 0.9, 0.72, 0.1, 0.35, second=0.5, ring=0.7)
    s.melody(8, SKY_A2, vibes, 0.5, 0.34, -0.3, 0.4, ring=0.5)
    s.melody(16, SKY_B, ocarina, 0.8, 0.35, 0.05, 0.55, held=True)
    s.melody(16, SKY_B, glass, 0.7, 0.26, 0.3, 0.6, ring=0.6)
    s.melody(24, SKY_A, vibes, 0.9, 0.84, 0.1, 0.35, second=0.5, ring=0.6)
    s.melody(24, SKY_A, ocarina, 0.6, 0.42, -0.25, 0.45, held=True)
    for bar in range(32):
        beat, part = bar * 4, bar // 8
        for i in range(16 if part % 2 else 8):  # the harp runs up and comes back, twice as fast when the kite flies
            at = beat + i / (4 if part % 2 else 2)
            s.play(at, pluck, s.chord(at).near(55, 7)[(0, 2, 3, 5, 6, 4, 3, 1)[i % 8]], 0.45, 0.52 if part % 2 else 0.66, -0.45 + 0.11 * (i % 8), 0.3, ring=0.5)
        for note in s.chord(beat).near(54, 3):
            s.play(beat, pad, note, 0.6, 0.3 if part == 2 else 0.22, 0, 0.4, duration=round(s.beat * 3.9, 2))
        s.stroll(bar, 0.55, ring=0.9)
        if bar % 2:
            s.lead(bar)
        if bar % 4 == 0:
            s.put(beat, wind(s.rng, 5, ((0, 500), (0.5, 1300), (1, 600)), 0.8), 0.16, (-0.6, 0.6)[bar // 4 % 2], 0.3)
        if part == 2 and bar < 20:
            continue
        for at, f, strong in ((0, 88, 0.8), (1.5, 165, 0.35), (2, 98, 0.6), (3.5, 165, 0.4)):
            s.hit(beat + at, drum, f, strong, gain=0.6, side=0.1, echo=0.2)
        for at in (1, 3):
            s.hit(beat + at, snap, 0.5, gain=1, side=-0.15, echo=0.2)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.3, 0.55)[i % 2], gain=0.68, side=0.35)
        if bar % 8 == 7:
            for i in range(4):
                s.play(beat + 2 + i / 2, glass, s.chord(beat + 2).near(79, 5)[i], 0.5, 0.2, 0.4 - 0.2 * i, 0.6, ring=0.5)
    return s.finish()


# --- The Christmas town: choir boys, a music box and all the bells ---

XMAS_A = """F5:.5 G5:.5 A5 C6 A5 | Bb5:1.5 A5:.5 G5:2 | A5:.5 G5:.5 F5 A5 D5 | C5:3 r |
            D5:.5 E5:.5 F5 Bb5 D6 | C6:1.5 Bb5:.5 A5 F5 | G5 A5:.5 Bb5:.5 G5 D5 | E5 G5:.5 Bb5:.5 C6:2"""
XMAS_A2 = """F5:.5 G5:.5 A5 C6 A5 | Bb5:1.5 A5:.5 G5:2 | A5:.5 G5:.5 F5 A5 D5 | C6:3 r |
             D6:1.5 C6:.5 Bb5 F5 | C6:1.5 Bb5:.5 A5 F5 | G5 Bb5:.5 A5:.5 G5 E5 | F5:3 r"""
XMAS_B = """F6:2 D6 A5 | C6:2 A5 E5 | D6:2 Bb5 F5 | A5:3 r | D6:1.5 C6:.5 Bb5 G5 | C6:1.5 Bb5:.5 A5 F5 | D5 G5 B5 D6 | C6:2 G5 r"""
XMAS_CHORDS = "F Gm7 Dm7 F Bb F/A Gm7 C7"
XMAS_END = "F Gm7 Dm7 F Bb F/A Gm7,C7 F"
XMAS_HIGH = "Dm7 Am7 Bb F Gm7 F/A G7 C"


@piece("ingameBgChristmas", "levels in the Christmas town: a music box in a lit window, bells answer from two towers, a brass band far off")
def _(name):
    s = Song(name, 104, f"{XMAS_CHORDS} {XMAS_END} {XMAS_HIGH} {XMAS_END}", swing=0.12, echo=1.1, scale="F G A Bb C D E")
    s.melody(0, XMAS_A, celesta, 0.9, 0.7, 0.1, 0.4, ring=0.5)
    s.melody(8, XMAS_A2, vibes, 0.8, 0.55, 0.1, 0.35, second=0.5, ring=0.5)
    s.melody(8, XMAS_A2, reed, 0.6, 0.28, -0.25, 0.35, held=True, shift=-12)
    s.melody(16, XMAS_B, ocarina, 0.7, 0.4, -0.05, 0.55, held=True)
    s.melody(16, XMAS_B, glass, 0.6, 0.28, 0.3, 0.6, ring=0.6)
    s.melody(24, XMAS_A2, celesta, 0.9, 0.62, 0.1, 0.4, second=0.5, ring=0.5)
    s.melody(24, XMAS_A2, ocarina, 0.6, 0.3, -0.2, 0.5, held=True)
    for bar in range(32):
        beat, part = bar * 4, bar // 8
        s.stroll(bar, 0.58, ring=0.8)
        if bar % 2:
            s.lead(bar)
        for at in (1, 3):  # oom-pah, as softly as snow lets it through
            for note in s.chord(beat + at).near(58, 3):
                s.play(beat + at, pluck, note, 0.45, 0.42, -0.4, 0.25, ring=0.35)
        if part:
            for note in s.chord(beat).near(53, 3):
                s.play(beat, pad, note, 0.6, 0.26 if part == 2 else 0.18, 0, 0.45, duration=round(s.beat * 3.9, 2))
        for tower, at in ((-0.75, 0), (0.75, 2)):  # ding, dong
            tones = s.chord(beat + at).near(72, 4)
            s.play(beat + at, glass, tones[(0, 2)[at // 2]], 0.6, 0.26, tower, 0.8, ring=1.2)
            if part % 2:
                s.play(beat + at + 1, celesta, tones[(3, 1)[at // 2]] + 12, 0.4, 0.2, tower, 0.6, ring=0.5)
        for i in range(8):
            s.hit(beat + i / 2, jingle, (0.6, 0.2, 0.45, 0.25)[i % 4], gain=1.5, side=0.35, echo=0.25)
        s.hit(beat, kick, 0.6, gain=0.5)
        s.hit(beat + 2, kick, 0.45, gain=0.45)
        if part and part != 2:
            for at in (1, 3):
                s.hit(beat + at, snap, 0.5, gain=0.8, side=0.15, echo=0.2)
    return s.finish()


# --- Clank's works: everything ticks, stamps and hisses in time ---

WORKS_A = """D5:.5 D5:.5 F#5 D5:.5 D5:.5 A5 | G5:.5 F#5:.5 E5 C5:.5 D5:1.5 | C5:.5 C5:.5 E5 C5:.5 C5:.5 G5 | F#5:.5 E5:.5 D5 B4:.5 D5:1.5 |
             D5:.5 D5:.5 F#5 D5:.5 D5:.5 A5 | B5:.5 A5:.5 F#5 E5:.5 F#5:1.5 | E5 C5:.5 E5:.5 D5:.5 B4:.5 D5 | D5:3 r"""
WORKS_A2 = """A5:.5 A5:.5 D6 A5:.5 A5:.5 E6 | D6:.5 C6:.5 A5 G5:.5 F#5:1.5 | G5:.5 G5:.5 C6 G5:.5 G5:.5 E6 | D6:.5 B5:.5 G5 A5:.5 B5:1.5 |
              A5:.5 A5:.5 D6 A5:.5 A5:.5 E6 | D6:.5 B5:.5 F#5 A5:.5 B5:1.5 | G5 E5:.5 G5:.5 B5:.5 A5:.5 G5 | D5:3 r"""
WORKS_B = """G5:1.5 E5:.5 B5 G5 | F#5:1.5 D5:.5 A5:2 | E5:1.5 C5:.5 G5 E5 | B4 D5:.5 G5:.5 B5:2 |
             E6:1.5 D6:.5 B5 G5 | C6:1.5 D6:.5 E6:2 | G5 A5 C6 E6 | E6:.5 D6:.5 C6:.5 A5:.5 E5:2"""
WORKS_CHORDS = "D D C G D Bm7 C,G D"
WORKS_CHORDS = f"{WORKS_CHORDS} {WORKS_CHORDS} Em7 D C G Em7 Am7 C Am7  D D C G  {WORKS_CHORDS}  D C G Am7"


def steam(rng, strength=1):
    """A valve opens for a moment."""
    return strength * wind(rng, 0.7, ((0, 5200), (1, 3000)), 0.9, ((0, 0), (0.06, 1), (0.35, 0.5), (1, 0)))


@piece("ingameBgMachine", "levels in the works: a clockwork of marimbas, stamps and small hammers; steam hisses in time")
def _(name):
    s = Song(name, 118, WORKS_CHORDS, echo=0.7, scale="D E F# G A B C")
    s.melody(0, WORKS_A, pluck, 0.9, 0.9, 0.08, 0.2, ring=0.4)
    s.melody(0, WORKS_A, reed, 0.6, 0.44, -0.2, 0.2, held=True, shift=-12)
    s.melody(8, WORKS_A2, marimba, 0.9, 0.85, 0.08, 0.2, second=0.5)
    s.melody(8, WORKS_A, reed, 0.6, 0.28, -0.25, 0.2, held=True, shift=-12)
    s.melody(16, WORKS_B, ocarina, 0.7, 0.42, -0.05, 0.4, held=True)
    s.melody(16, WORKS_B, vibes, 0.6, 0.4, 0.25, 0.4, ring=0.4)
    s.melody(28, WORKS_A2, reed, 0.8, 0.38, 0.05, 0.25, held=True)
    s.melody(28, WORKS_A2, pluck, 0.8, 0.5, 0.2, 0.2, second=0.5, ring=0.4)
    s.melody(36, "r:2 A5:.5 F#5:1.5 | r:2 G5:.5 E5:1.5 | r:2 B5:.5 G5:1.5 | r:4", celesta, 0.7, 0.45, 0.2, 0.5)
    for bar in range(40):
        beat, break_ = bar * 4, 24 <= bar < 28
        for at, up, strong in ((0, 0, 0.9), (0.75, 12, 0.5), (1.5, 0, 0.6), (2, 0, 0.8), (3, 7, 0.6), (3.5, 12, 0.5)):
            root = s.chord(beat + at).bass(38)
            if not break_ or at == 0:
                s.play(beat + at, bass, root + up if root + up < 55 else root, strong, 0.56, 0, 0.05, ring=0.5)
        # Small wheels turn fast, large ones slowly, and their teeth meet.
        for i in range(16):
            tones = s.chord(beat + i / 4).near(62, 5)
            if i % 2 == 0:
                s.play(beat + i / 4, marimba, tones[(0, 2, 1, 2, 0, 3, 1, 2)[i // 2]], 0.6 if i % 6 == 0 else 0.4, 0.4, -0.45, 0.12)
            elif bar >= 8:
                s.play(beat + i / 4, kalimba, tones[(1, 3, 2, 4, 1, 3, 4, 2)[i // 2]] + 12, 0.3, 0.22, 0.5, 0.2, ring=0.25)
        if 16 <= bar < 24:
            for note in s.chord(beat).near(53, 3):
                s.play(beat, pad, note, 0.6, 0.22, 0, 0.3, duration=round(s.beat * 3.9, 2))
        for i in range(8):  # tick, tock
            s.hit(beat + i / 2, block, 990 if i % 2 else 740, 0.45 if i % 4 == 0 else 0.3, gain=0.34, side=0.5 if i % 2 else -0.5, echo=0.15)
        for at, f, strong in ((0, 82, 1.0), (1.5, 82, 0.5), (2, 82, 0.8), (2.75, 165, 0.4), (3.5, 165, 0.5)):
            s.hit(beat + at, drum, f, strong, gain=0.68, echo=0.15)
        if not break_:
            for at in (1, 3):
                s.hit(beat + at, snap, 0.7, gain=1, side=0.1)
                s.hit(beat + at, anvil, hz("A5") if at == 1 else hz("D6"), 0.5, gain=0.13, side=-0.4, echo=0.4)
        if bar % 2 or break_:
            s.hit(beat + 3.5, steam, 0.8, gain=0.2, side=-0.5 if bar % 4 == 1 else 0.5, echo=0.25)
    for bar, notes in ((24, "D4 F#4 A4 B4"), (25, "C5 A4 F#4 D4"), (26, "C4 E4 G4 A4"), (27, "B4 D5 G5 B5")):
        for i, note in enumerate(notes.split()):  # the break: a large wheel asks, a small one answers
            s.play(bar * 4 + (0, 0.5, 1, 1.5)[i], reed, midi(note), 0.8, 0.46, 0.1, 0.3, duration=round(s.beat * 0.4, 2))
            s.play(bar * 4 + 2 + (0, 0.5, 1, 1.5)[i], celesta, midi(note) + 12, 0.8, 0.42, -0.35, 0.4)
    return s.finish()


# --- Bosses: a monster marches ---

BOSS_A = """E5 E5 G5:.5 F#5:.5 E5 | B5 A5:.5 G5:.5 F#5:2 | E5 E5 G5:.5 A5:.5 C6 | A5 F#5:.5 E5:.5 D5:2 |
            E5 E5 G5:.5 A5:.5 B5 | D6 B5:.5 A5:.5 G5:2 | C6 A5 B5 F#5 | E5:3 r"""
BOSS_B = """E5:3 C5:.5 E5:.5 | F#5:3 D5:.5 F#5:.5 | G5:.5 G5:.5 r B5:.5 A5:.5 G5 | B5:2 r:2 |
            E6:3 C6:.5 E6:.5 | F#6:3 D6:.5 F#6:.5 | D6:.5 D6:.5 r F#6:.5 E6:.5 D6 | B5:2 r:2"""
BOSS_C = """E5:3 F#5:.5 G5:.5 | F#5:3 r | G5:3 A5:.5 B5:.5 | A5:3 r |
            B4 E5 G5:.5 F#5:.5 E5 | A4 D5 F#5:.5 E5:.5 D5 | C5 E5 G5:.5 A5:.5 C6 | A5 D6:2 r"""
BOSS_CHORDS = ("Em Em C D Em G Am7,Bm7 Em  Em Em C D Em G Am7,Bm7 Em  C D Em Em C D Bm7 Bm7  Em D/E C/E D/E Em D/E C D  "
               "Em Em C D Em G Am7,Bm7 Em")


@piece("ingameBgBoss", "levels of the bosses: a monster marches; low reeds, plucked bass, big drums")
def _(name):
    s = Song(name, 136, BOSS_CHORDS, echo=0.8, scale="E F# G A B C D")
    s.melody(0, BOSS_A, reed, 0.9, 0.46, 0.05, 0.25, held=True, shift=-12)
    s.melody(8, BOSS_A, reed, 0.8, 0.38, 0.05, 0.25, held=True)
    s.melody(8, BOSS_A, marimba, 0.8, 0.6, -0.2, 0.2, second=0.6)
    s.melody(16, BOSS_B, reed, 0.9, 0.44, -0.1, 0.25, held=True)
    s.melody(16, BOSS_B, steel, 0.9, 0.6, 0.2, 0.25, second=0.5)
    s.faders[24:28] = 0.6
    s.melody(24, bars(BOSS_C, 0, 4), reed, 0.9, 0.62, 0.0, 0.5, held=True, shift=-12)
    s.melody(28, bars(BOSS_C, 4), reed, 0.9, 0.44, -0.1, 0.25, held=True)
    s.melody(28, bars(BOSS_C, 4), marimba, 0.9, 0.7, 0.2, 0.2, second=0.6)
    s.melody(32, BOSS_A, steel, 0.9, 0.55, 0.1, 0.25, second=0.6)
    s.melody(32, BOSS_A, reed, 0.8, 0.4, -0.15, 0.25, held=True, shift=-12)
    for bar in range(40):
        beat, part = bar * 4, bar // 8
        if 24 <= bar < 28:  # it stands still and listens
            s.play(beat, bass, midi("E2"), 1.0, 0.8, 0, 0.15, ring=1.6)
            s.hit(beat, drum, 76, 1.0, gain=0.9, echo=0.5)
            continue
        for i in range(8):
            root = s.chord(beat + i / 2).bass(40)
            s.play(beat + i / 2, bass, root + (12 if i % 2 and root < 47 else 0), 0.9 if i % 4 == 0 else 0.6, 0.55, 0, 0.04, ring=0.4)
        # Short chords of plucked strings push from behind.
        for at in (0.5, 1.5, 2.5, 3, 3.5) if part != 2 else (0, 1.5, 3):
            for i, note in enumerate(s.chord(beat + at).near(59, 3)):
                s.play(beat + at + i * 0.01, pluck, note, 0.6, 0.44, -0.4, 0.15, ring=0.25)
        if part in (1, 4):
            for i in range(8):
                s.play(beat + i / 2 + 0.25, marimba, s.chord(beat + i / 2).near(64, 4)[(2, 3, 1, 2, 3, 2, 1, 3)[i]], 0.35, 0.34, 0.5, 0.2)
        if part == 2:
            for note in s.chord(beat).near(53, 3):
                s.play(beat, pad, note, 0.6, 0.26, 0, 0.3, duration=round(s.beat * 3.9, 2))
        pattern = ((0, 76, 1.0), (1, 165, 0.8), (2, 76, 0.9), (2.5, 76, 0.6), (3, 165, 0.9))
        if bar % 4 == 3:
            pattern += ((2.25, 200, 0.5), (2.75, 200, 0.5), (3.25, 165, 0.6), (3.5, 130, 0.7), (3.75, 110, 0.8))
        for at, f, strong in pattern:
            s.hit(beat + at, drum, f, strong, gain=0.78, side=0.15 if f > 120 else 0, echo=0.2)
        for at in (1, 3):
            s.hit(beat + at, snap, 0.8, gain=1.2, side=-0.1)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.4, 0.7)[i % 2], gain=0.84, side=0.4)
        if bar % 8 == 7:
            for at, f in ((3, 740), (3.5, 620)):
                s.hit(beat + at, block, f, 0.6, gain=0.4, side=-0.5, echo=0.3)
    return s.finish()


# --- The great fights: something larger comes, and it is quick ---

GIANT_A = """B4:1.5 D5:1.5 F#5 | E5:.5 D5:.5 F#5:2 r | C5:1.5 E5:1.5 G5 | F#5:.5 E5:.5 D5:2 r |
             G5:1.5 F#5:.5 G5 B5 | F#5:1.5 A5:.5 D6:2 | E5:1.5 G5:.5 C6 G5 | D5:.5 F#5:.5 B5 F#5 r"""
GIANT_A2 = """B5:.5 B5:.5 A5:.5 F#5 D5:.5 F#5 | E5:.5 F#5:.5 D5 B4:2 | C6:.5 C6:.5 B5:.5 G5 E5:.5 G5 | F#5:1.5 E5:.5 D5:2 |
              E5:.5 G5:.5 B5:1.5 A5:.5 G5 | D5:.5 F#5:.5 A5:1.5 G5:.5 F#5 | C5:.5 E5:.5 G5:1.5 F#5:.5 E5 | D5 F#5 B5 r"""
GIANT_B = """B5:3 G5:.5 B5:.5 | C6:2 G5 E5 | D6:3 B5:.5 D6:.5 | A5:3 r | E6:3 D6:.5 B5:.5 | C6:1.5 D6:.5 E6:2 |
             C6 B5:.5 A5:.5 E5 A5 | B5:2 F#5 r"""
GIANT_STEPS = """B4 r C5:.5 B4:.5 r | r:4 | D5 r E5:.5 D5:.5 r | r:4 | F#5 r G5:.5 F#5:.5 r | G5 r A5:.5 G5:.5 r |
                 A5 B5:.5 A5:.5 C6 A5 | B5:3 r"""
GIANT_CHORDS = "Bm Bm C Bm Em D C Bm"
GIANT_HIGH = "Em C G D Em C Am Bm"


@piece("ingameBgBoss2", "the fights from level 101 on: a giant comes running; reeds and strings gallop over big drums, then it stops and listens")
def _(name):
    s = Song(name, 148, f"{GIANT_CHORDS} {GIANT_CHORDS} {GIANT_HIGH} Bm C Bm C Bm C Am Bm {GIANT_CHORDS} {GIANT_HIGH}", echo=0.85,
             scale="B C D E F# G A")
    s.melody(0, GIANT_A, reed, 0.9, 0.74, 0.05, 0.25, held=True, shift=-12)
    s.melody(0, GIANT_A, pluck, 0.9, 0.68, -0.25, 0.2, ring=0.4)
    s.melody(8, GIANT_A2, marimba, 0.9, 0.82, 0.1, 0.2, second=0.6)
    s.melody(8, GIANT_A2, reed, 0.8, 0.36, -0.15, 0.25, held=True, shift=-12)
    s.melody(16, GIANT_B, ocarina, 0.9, 0.44, 0.05, 0.45, held=True)
    s.melody(16, GIANT_B, steel, 0.8, 0.5, -0.2, 0.3, second=0.6, ring=0.7)
    s.melody(24, GIANT_STEPS, reed, 0.9, 0.6, 0.0, 0.5, held=True, shift=-12)
    s.melody(32, GIANT_A, steel, 0.9, 0.66, 0.1, 0.25, second=0.6)
    s.melody(32, GIANT_A, reed, 0.9, 0.44, -0.15, 0.25, held=True)
    s.melody(40, GIANT_B, organ, 0.9, 0.46, 0.0, 0.35, held=True, shift=-12)
    s.melody(40, GIANT_B, marimba, 0.9, 0.7, 0.2, 0.25, second=0.6)
    s.melody(40, GIANT_B, ocarina, 0.7, 0.26, -0.25, 0.5, held=True)
    for bar in range(48):
        beat, part, chord = bar * 4, bar // 8, s.chord(bar * 4)
        root = chord.bass(40)
        if part == 3 and bar < 30:  # its steps, and what they shake; each pair of bars there are more
            for at in (0, 2)[:1 + (bar >= 28)]:
                s.play(beat + at, bass, root, 1.0, 0.74, 0, 0.15, ring=1.3)
                s.hit(beat + at, drum, 70, 1.0, gain=0.95, echo=0.45)
            for i in range(4 * (bar - 24) // 2):
                s.hit(beat + 4 - (i + 1) / 4, drum, 196, 0.6 - 0.04 * i, gain=0.4, side=0.3, echo=0.3)
            for i, note in enumerate(chord.near(74, 3)) if bar % 2 else ():
                s.play(beat + 1 + i / 2, glass, note, 0.5, 0.24, 0.4 - 0.4 * i, 0.7, ring=0.6)
            continue
        for i in range(4):  # the gallop
            for at, strong in ((0, 0.9 if i % 2 == 0 else 0.7), (0.5, 0.5), (0.75, 0.6)):
                s.play(beat + i + at, bass, root, strong, 0.56, 0, 0.04, ring=0.4)
        for i in range(8):  # three, three and two against it
            s.play(beat + i / 2, marimba, chord.near(59, 4)[(0, 1, 2, 0, 1, 2, 0, 2)[i]], 0.7 if i in (0, 3, 6) else 0.4, 0.44, -0.45, 0.15)
        for at in (0, 1.5, 3) if part % 2 == 0 else (0.5, 1.5, 2.5, 3.5):
            for i, note in enumerate(chord.near(66, 3)):
                s.play(beat + at + i * 0.01, pluck, note, 0.6, 0.4, 0.45, 0.15, ring=0.25)
        if part in (2, 5):
            for note in chord.near(52, 3):
                s.play(beat, pad, note, 0.6, 0.24, 0, 0.3, duration=round(s.beat * 3.9, 2))
        pattern = ((0, 72, 1.0), (0.75, 130, 0.5), (1, 165, 0.8), (1.5, 72, 0.8), (2.5, 72, 0.7), (3, 165, 0.9), (3.5, 130, 0.5))
        if bar % 4 == 3:
            pattern += ((2, 200, 0.6), (2.25, 200, 0.5), (2.75, 165, 0.6), (3.25, 130, 0.7), (3.75, 110, 0.8))
        for at, f, strong in pattern:
            s.hit(beat + at, drum, f, strong, gain=0.78, side=0.15 if f > 120 else 0, echo=0.2)
        for at in (1, 3):
            s.hit(beat + at, snap, 0.8, gain=1.2, side=-0.1)
            if part in (1, 4, 5):
                s.hit(beat + at, anvil, hz("B5") if at == 1 else hz("F#5"), 0.5, gain=0.12, side=-0.5, echo=0.5)
        for i in range(8):
            s.hit(beat + i / 2, shaker, (0.4, 0.7)[i % 2], gain=0.8, side=0.4)
    return s.finish()


# --- The same worlds, five levels later: other hands play the tune, the groove stays. Only the third part is each one's own ---

LOUD = {ocarina: 0.44, whistle: 0.31, fiddle: 0.46, reed: 0.44, organ: 0.5, celesta: 0.64, kalimba: 0.74, marimba: 0.76, vibes: 0.74,
        steel: 0.66, pluck: 0.78, glass: 0.36}
TUNE = LOUD | {pluck: 0.98, steel: 0.82}  # short notes carry a tune less well
HELD = (ocarina, whistle, fiddle, reed, organ)


def again(song, own, tunes, runs, walk, drums, off=pluck, wood=(), bells=None, low=40):
    """tunes: (first bar, melody, who plays it, who joins in, how many half tones away). runs: the instrument of the broken chords.
    walk: (beat, which tone of the chord, strength) of the bass. drums: (beat, Hz, strength) of each bar; every fourth bar adds a
    fill. off: it strikes beside the beat. wood: blocks. own(beat, number): what else sounds in the bars of the third part."""
    s, beats = song, song.beats
    for first, text, lead, friend, shift in tunes:
        s.melody(first, text, lead, 0.8, TUNE[lead], 0.08, 0.3, held=lead in HELD, second=0 if lead in HELD else 0.5,
                 ring=0 if lead in HELD else 0.6)
        s.melody(first, text, friend, 0.5, 0.55 * LOUD[friend], -0.28, 0.4, held=friend in HELD, shift=shift,
                 ring=0 if friend in HELD else 0.6)
    steps = [i / 2 for i in range(8)] if beats == 4 else range(6)
    for bar in range(len(s.bars)):
        beat, part = bar * beats, bar // 8
        if part == 2:
            own(beat, bar % 8)
            continue
        for at, tone, strong in walk:
            chord = s.chord(beat + at)
            note = chord.near(chord.bass(low))[tone if len(s.bars[bar]) == 1 else 0]
            s.play(beat + at, bass, note - 12 if note > low + 12 else note, strong, 0.58, 0, 0.05, ring=0.7)
        for i, at in enumerate(steps):
            tones = s.chord(beat + at).near(57, 5)
            s.play(beat + at, runs, tones[((0, 2, 1, 3, 2, 4, 3, 1), (0, 1, 2, 4, 3, 2, 1, 2))[bar % 2][i]], 0.5 if i % 3 == 0 else 0.35,
                   0.6 * LOUD[runs], -0.45, 0.2, ring=0.5)
        fill = ((beats - 1.25, 230, 0.45), (beats - 0.75, 230, 0.5), (beats - 0.25, 196, 0.55)) if bar % 4 == 3 else ()
        for at, f, strong in (*drums, *fill):
            s.hit(beat + at, drum, f, strong, gain=0.62, side=0.25 if f > 150 else 0, echo=0.18)
        for at in ((0.5, 1.5, 2.5, 3.5) if part % 2 else (1, 2.5, 3)) if beats == 4 else (2, 5):
            for note in s.chord(beat + at).near(64, 3):
                s.play(beat + at, off, note, 0.4, 0.42 * LOUD[off], 0.45, 0.2, ring=0.25)
        if part % 2:
            for note in s.chord(beat).near(53, 3):
                s.play(beat, pad, note, 0.6, 0.2, 0, 0.35, duration=round(s.beat * (beats - 0.1), 2))
        for i, at in enumerate(steps):
            s.hit(beat + at, shaker, (0.55, 0.3, 0.7, 0.3)[i % 4], gain=0.84, side=0.35)
            if bells and i % 2 == 0:
                s.hit(beat + at, bells, 0.5, gain=1.4, side=-0.35, echo=0.2)
        for at, f, strong in wood:
            s.hit(beat + at, block, f, strong, gain=0.32, side=-0.5, echo=0.3)
        if beats == 4 and part:
            for at in (1, 3):
                s.hit(beat + at, snap, 0.6, gain=1, side=-0.1)
    return s.finish()


BEACH_GUITARS = """B5:.5 A5:.5 G5 E5:.5 G5:1.5 | E5:2 r G5 | D6:.5 C6:.5 B5 G5:.5 B5:1.5 | A5:2 r F#5 |
                   G5:.5 A5:.5 B5 E6:.5 D6:1.5 | C6 B5:.5 A5:.5 G5 E5 | C6:.5 A5:.5 E5 G5 A5 | F#5:.5 A5:.5 D6:2 r"""


@piece("ingameBgBeach2", "the beach again: the small guitar has the tune, the steel drum dances around it; at low tide two guitars talk")
def _(name):
    s = Song(name, 110, f"G Em7 Am7 D7 G Em7 C,D G  {BEACH_SHADE}  Em7 C G D Em7 C Am7 D7  {BEACH_SHADE}", swing=0.1, echo=0.85,
             scale="G A B C D E F#")
    s.faders[16:24] = 0.8
    s.melody(16, BEACH_GUITARS, pluck, 0.9, 0.95, 0.3, 0.3, second=0.55, ring=0.9)

    def low_tide(beat, number):
        s.play(beat, bass, s.chord(beat).bass(40), 0.8, 0.6, 0, 0.05)
        s.play(beat + 2.5, bass, s.chord(beat).bass(40), 0.6, 0.5, 0, 0.05)
        for at in (1, 2, 3) if number % 2 else (1, 3):  # the other one
            s.strum(beat + at, 55, 4, pluck, 0.5, 0.5, -0.45, 0.03, ring=0.6)
        for at in (1, 3):
            s.hit(beat + at, snap, 0.6, gain=1, side=0.1, echo=0.2)
        if number % 2 == 0:
            s.hit(beat, surf, 0.8, gain=0.34, side=0.4 if number % 4 else -0.4, echo=0.2)
        if number > 3:
            for i in range(8):
                s.hit(beat + i / 2, shaker, (0.5, 0.3)[i % 2], gain=0.8, side=0.35)

    return again(s, low_tide, [(0, BEACH_A2, pluck, steel, 0), (8, BEACH_B, steel, whistle, 12), (24, BEACH_B, vibes, whistle, 12)],
                 kalimba, ((0, 0, 0.9), (1.5, 2, 0.6), (2.5, 0, 0.5), (3, 1, 0.6)),
                 ((0, 98, 0.9), (0.75, 245, 0.4), (1.5, 245, 0.6), (2.5, 98, 0.7), (3, 245, 0.6), (3.5, 196, 0.4)))


MIRAGE = """E5:1.5 F5:.25 E5:.25 D5:.5 E5:1.5 | G5:.5 F5:.25 E5:.25 D5:.5 B4:2 r:.5 | A5:1.5 G5:.25 F5:.25 G5:.5 A5:1.5 | G5:.5 F5:.5 E5:2.5 r:.5 |
            D5:.5 E5:.5 F5 A5 G5:.5 F5:.5 | C6:1.5 B5:.25 A5:.25 C6 A5 | B5:1.5 A5:.25 G5:.25 F5:.5 G5:.5 A5 | E5:.5 F5:.25 E5:.25 D5 B4:1.5 r:.5"""


@piece("ingameBgDesert2", "the desert again: a caravan of plucked strings, a fiddle from the dunes, hand drums; at noon the air trembles")
def _(name):
    s = Song(name, 108, "Am G F Em Am G F Em  Em F Em F G F Em Em  Em Em F Em Dm F Em Em  Em F Em F G F Em Em", swing=0.14, echo=1.0)
    s.faders[16:24] = 0.66
    s.melody(16, MIRAGE, fiddle, 0.8, 0.44, 0.1, 0.5, held=True)
    s.melody(20, bars(MIRAGE, 4), reed, 0.6, 0.2, -0.3, 0.4, held=True, shift=-12)

    def noon(beat, number):
        root = s.chord(beat).bass(40)
        for at, strong in ((0, 0.9), (1.5, 0.6), (3, 0.7)):
            s.play(beat + at, bass, root, strong, 0.58, 0, 0.08)
            s.hit(beat + at, drum, 92, strong, gain=0.6, echo=0.25)
        for i in range(8):  # two strings of a lute, always the same two
            s.play(beat + i / 2, pluck, root + (12, 19)[i % 2], 0.7 if i in (0, 3, 6) else 0.4, 0.5, -0.35, 0.3, ring=0.6)
        for at in (0.5, 1, 2, 2.5, 3.5)[:2 + number // 2]:
            s.hit(beat + at, drum, 330, 0.45, gain=0.5, side=0.25, echo=0.25)
        for at in (1.5, 3):
            s.hit(beat + at, jingle, 0.5, gain=1.75, side=0.5, echo=0.3)
        if number in (1, 3, 7):  # the echo of the last notes, from a well
            for i, note in enumerate(s.chord(beat).near(76, 3)[::-1]):
                s.play(beat + 2.5 + i / 2, celesta, note, 0.6, 0.36, 0.4, 0.8, ring=0.6)

    return again(s, noon, [(0, MINER_B, pluck, fiddle, -12), (8, MINER_A, fiddle, pluck, -12), (24, MINER_A2, kalimba, reed, -12)], pluck,
                 ((0, 0, 0.9), (0.5, 2, 0.5), (2, 0, 0.7), (2.5, 2, 0.5)),
                 ((0, 92, 0.9), (0.5, 330, 0.4), (1, 330, 0.6), (1.75, 330, 0.35), (2, 92, 0.8), (3, 330, 0.6), (3.5, 262, 0.4)),
                 off=marimba, bells=jingle)


JUNGLE_RAIN = """E5:3 G5 | D5:2 r:.5 B4:.5 D5 | F#5:2 A5 D6 | C6 A5:.5 C6:.5 E5:2 | E6:2 D6 C6 | B5:2 G5 D5 | E5 G5 B5 D6 | B5:1.5 G5:.5 E5 r"""


@piece("ingameBgJungle2", "the jungle again: a clay flute calls through the leaves, wood answers; then rain, drop by drop")
def _(name):
    s = Song(name, 114, "F G Am7 C F G Em7 Em7  Am7 D Am7 D C G Am7 Am7  C G D Am7 C G Em7 Em7  Am7 D Am7 D C G Am7 Am7", echo=0.85)
    s.faders[16:24] = 0.9
    s.melody(16, JUNGLE_RAIN, ocarina, 0.8, 0.32, 0.05, 0.6, held=True)
    s.melody(20, bars(JUNGLE_RAIN, 4), kalimba, 0.8, 0.36, -0.25, 0.4, second=0.5)

    def rain(beat, number):
        s.play(beat, bass, s.chord(beat).bass(40), 0.8, 0.6, 0, 0.08)
        s.play(beat + 2.5, bass, s.chord(beat).bass(40), 0.5, 0.5, 0, 0.08)
        drops = [i for i in range(16) if (i * 7 + number * 3) % 16 < 4 + number]
        for i in drops:  # more with each bar, on leaves large and small
            tones = s.chord(beat).near(64, 6)
            s.play(beat + i / 4, marimba, tones[(i * 5 + number) % 6], 0.4 + 0.2 * (i % 4 == 0), 0.5, -0.6 + 0.08 * i, 0.35)
        s.hit(beat, drum, 98, 0.8, gain=0.65, echo=0.25)
        for at in (1.5, 2) if number % 2 else ():  # a frog
            s.hit(beat + at, block, 410, 0.6, gain=0.45, side=0.5, echo=0.4)
        if number > 3:
            s.hit(beat + 2.5, drum, 98, 0.6, gain=0.6, echo=0.2)
            for i in range(8):
                s.hit(beat + i / 2, shaker, (0.5, 0.3, 0.6, 0.3)[i % 4], gain=0.84, side=0.4)

    return again(s, rain, [(0, JUNGLE_B, ocarina, marimba, 0), (8, JUNGLE_A2, kalimba, vibes, -12), (24, JUNGLE_A, reed, kalimba, 0)],
                 marimba, ((0, 0, 0.9), (0.75, 0, 0.5), (2.5, 2, 0.7), (3.5, 0, 0.6)),
                 ((0, 98, 0.9), (0.75, 196, 0.4), (1.5, 98, 0.6), (2, 230, 0.7), (2.5, 196, 0.4), (3, 98, 0.7), (3.5, 230, 0.6)),
                 off=kalimba, wood=((1, 880, 0.5), (1.5, 740, 0.4), (3, 880, 0.5)))


SNOW_PIROUETTE = """E6:1.5 C6:1.5 A5 | D6:1.5 B5:1.5 F#5 | C6:1.5 G5:1.5 E5 | F#5:.5 A5:.5 D6:2 r |
                    G5:1.5 B5:1.5 E6 | F#6:1.5 D6:1.5 A5 | E6 D6:.5 C6:.5 G5 E5 | A5:3 r"""


@piece("ingameBgSnow2", "the snow again: skaters turn on the lake; a music box leads, strings skip behind, and one dances alone")
def _(name):
    s = Song(name, 116, "C D Bm7 Em7 C Am7 D7 D7  G D/F# Em7 C Am7 G/B Am7,D G  Am7 Bm7 C D Em7 D C D7  G D/F# Em7 C Am7 G/B Am7,D G",
             swing=0.2, scale="G A B C D E F#")
    s.faders[16:24] = 0.92
    s.melody(16, SNOW_PIROUETTE, celesta, 0.9, 0.56, 0.1, 0.45, second=0.5, ring=0.7)
    s.melody(20, bars(SNOW_PIROUETTE, 4), ocarina, 0.6, 0.22, -0.25, 0.5, held=True, shift=-12)

    def pirouette(beat, number):
        s.play(beat, bass, s.chord(beat).bass(40), 0.8, 0.62, 0, 0.08)
        for at in (0, 1.5, 3):  # she turns in threes
            s.strum(beat + at, 55, 3, pluck, 0.5, 0.46, -0.4, 0.025, ring=0.5)
            s.hit(beat + at, jingle, 0.4, gain=1.4, side=0.35, echo=0.3)
        for i in range(8 if number > 3 else 0):
            s.play(beat + i / 2, kalimba, s.chord(beat).near(67, 4)[(0, 1, 3, 0, 1, 3, 2, 1)[i]], 0.4, 0.32, 0.5, 0.3, ring=0.4)
        s.strum(beat, 53, 3, pad, 0.6, 0.2, 0, 0, duration=round(s.beat * 3.9, 2))
        if number == 7:
            for i in range(4):
                s.hit(beat + 2 + i / 2, block, (520, 560, 620, 620)[i], 0.5, gain=0.3, side=-0.5, echo=0.3)

    return again(s, pirouette, [(0, SNOW_B, kalimba, celesta, 0), (8, SNOW_A3, ocarina, celesta, 0), (24, SNOW_A2, vibes, reed, -12)], pluck,
                 ((0, 0, 0.8), (1, 1, 0.5), (2, 2, 0.6), (3, 1, 0.5)), ((0, 98, 0.7), (1.5, 165, 0.35), (2, 98, 0.6), (3, 165, 0.45)),
                 off=celesta, wood=((0, 620, 0.6), (1, 520, 0.5), (2, 620, 0.6), (3, 520, 0.5), (3.5, 560, 0.35)), bells=jingle)


SEABED_TRENCH = """r:2 A5:2 D6:2 | C6:3 A5:3 | r:2 F5:2 Bb5:2 | G5:3 F5:2 r | r:2 G5:2 Bb5:2 | C6:3 E6:3 | D6:3 C6 Bb5 D6 | E6:3 C6:2 r"""


@piece("ingameBgSeabed2", "under the sea again: a harp among the corals, glass pearls, the water rocks on; in the trench a lamp goes by")
def _(name):
    s = Song(name, 178, "Dm7 Gm7 C7 Fadd9 Dm7 Gm7 Bb C  Fadd9 C/E Dm7 Am7 Bbadd9 F/A Gm7,C F  Dm7 Dm7 Bb Bb Gm7 Am7 Bb C  "
             "Fadd9 C/E Dm7 Am7 Bbadd9 F/A Gm7 C", beats=6, echo=1.1, scale="F G A Bb C D E", long=2)
    s.faders[16:24] = 0.66
    s.melody(16, SEABED_TRENCH, vibes, 0.9, 0.75, 0.15, 0.6, ring=0.7)
    s.melody(16, SEABED_TRENCH, glass, 0.5, 0.2, -0.3, 0.7, shift=12, ring=0.5)
    s.melody(16, "D4:5 r | r:6 | Bb3:5 r | r:6", whale, 0.7, 0.38, -0.4, 0.9, held=True)
    s.melody(20, bars(SEABED_TRENCH, 4), ocarina, 0.6, 0.26, -0.2, 0.6, held=True)

    def trench(beat, number):
        s.play(beat, bass, s.chord(beat).bass(40), 0.9, 0.66, 0, 0.12)
        for i, at in enumerate((0, 2, 4) if number < 4 else range(6)):  # the swell is three slow strokes, and quickens
            s.play(beat + at, pluck, s.chord(beat + at).near(53, 5)[(0, 2, 4, 3, 2, 1)[i]], 0.6, 0.6, -0.4 + 0.15 * i, 0.45, ring=0.9)
        s.strum(beat, 50, 4, pad, 0.6, 0.26, 0, 0, duration=round(s.beat * 5.9, 2))
        if number % 2:
            for i, note in enumerate(("D5", "F5", "A5") if number % 4 == 1 else ("C5", "G5")):
                s.hit(beat + 4 + i / 2, drop, hz(note), 0.6, gain=0.34, side=-0.5 + 0.5 * i, echo=0.6)
        if number > 3:
            s.hit(beat, drum, 92, 0.7, gain=0.55, echo=0.2)
            s.hit(beat + 3, drum, 165, 0.4, gain=0.4, side=0.2, echo=0.25)
        for at in (3, 3.5, 4, 4.5, 5, 5.5) if number == 7 else ():
            s.hit(beat + at, drum, 165, 0.3 + 0.06 * at, gain=0.4, side=0.2, echo=0.2)

    return again(s, trench, [(0, SEABED_B, pluck, vibes, 0), (8, SEABED_A2, kalimba, ocarina, 0), (24, SEABED_A, ocarina, pluck, 0)], pluck,
                 ((0, 0, 0.9), (2, 2, 0.4), (3, 1, 0.6), (5, 2, 0.4)), ((0, 92, 0.7), (3, 165, 0.5), (5, 165, 0.35)), off=marimba)


LAVA_RIFF = """D5 F5:.5 D5:.5 G5:.5 F5:.5 D5 | r:4 | C5 E5:.5 C5:.5 G5:.5 E5:.5 C5 | r:4 |
               D5 F5:.5 A5:.5 C6:.5 A5:.5 F5 | A5 C6:.5 A5:.5 F5:2 | Bb5 A5:.5 G5:.5 D5 G5 | A5:3 r"""


@piece("ingameBgLava2", "the volcano again: plucked strings race over the drums, iron rings behind them; in the crater the drums answer")
def _(name):
    s = Song(name, 126, "Bb C Dm Dm Bb C F Am7  Dm Dm Bb C Dm F Gm7,C Dm  Dm Dm C C Dm F Gm Am7  Dm Dm Bb C Dm F Gm Am7", echo=0.9,
             scale="D E F G A Bb C")
    s.faders[16:24] = 0.68
    for who, gain, side, shift in ((reed, 0.5, 0.1, -12), (marimba, 0.9, -0.15, 0), (pluck, 0.6, 0.25, -12)):  # as one
        s.melody(16, LAVA_RIFF, who, 0.9, gain, side, 0.3, held=who in HELD, shift=shift)
    s.melody(16, LAVA_RIFF, bass, 0.9, 0.75, 0, 0.05, shift=-24)

    def crater(beat, number):
        s.hit(beat, drum, 78, 1.0, gain=0.8, echo=0.3)
        if number in (1, 3):  # each answer is longer and lower
            answer = ((0.5, 190), (1, 190), (1.5, 150), (2, 190), (2.5, 150), (2.75, 150), (3, 110), (3.5, 78))
            for at, f in answer if number == 1 else (*answer, (0.25, 190), (1.25, 190), (1.75, 150), (3.25, 110), (3.75, 78)):
                s.hit(beat + at, drum, f, 0.8, gain=0.8, side=0.3 if f > 180 else -0.25 if f > 140 else 0, echo=0.35)
            s.hit(beat + 3.5, anvil, hz("D6"), 0.6, gain=0.2, side=-0.6, echo=0.7)
        else:
            for at in (1, 3):
                s.hit(beat + at, snap, 0.7, gain=1.1, side=0.1)
        for i in range(8 if number > 3 else 0):
            s.play(beat + i / 2, marimba, s.chord(beat).near(53, 4)[(0, 1, 2, 0, 1, 2, 0, 2)[i]], 0.6 if i in (0, 3, 6) else 0.4, 0.5, -0.4, 0.15)
            s.hit(beat + i / 2, drum, 150 if i % 3 else 78, 0.5 + 0.05 * number, gain=0.5, side=-0.2, echo=0.2)

    return again(s, crater, [(0, LAVA_B, kalimba, reed, -12), (8, LAVA_A2, pluck, marimba, 0), (24, LAVA_A, reed, kalimba, 0)], marimba,
                 ((0, 0, 0.9), (0.75, 0, 0.5), (1, 0, 0.6), (2, 2, 0.8), (2.75, 0, 0.5), (3, 0, 0.6)),
                 ((0, 78, 1.0), (0.75, 150, 0.4), (1.5, 78, 0.8), (2, 190, 0.5), (2.5, 150, 0.4), (3, 110, 0.8), (3.5, 190, 0.5)),
                 wood=((1, 480, 0.5), (2.5, 640, 0.5)), low=38)


XMAS_CALL = """F5:.5 F5:.5 A5 C6:2 | A5:.5 C6:.5 F6:2 r | E5:.5 E5:.5 G5 C6:2 | G5:.5 C6:.5 E6:2 r |
               F6:1.5 E6:.5 D6 A5 | D6:1.5 C6:.5 Bb5 F5 | G5 Bb5 D6 Bb5 | C6:2 G5 r"""


@piece("ingameBgChristmas2", "the Christmas town again: toys march once nobody looks; a small band, wooden soldiers, bells, a trumpeter on the square")
def _(name):
    s = Song(name, 126, f"{XMAS_HIGH} {XMAS_END} F F C C Dm Bb Gm7 C7 {XMAS_CHORDS} {XMAS_END}", echo=0.95, scale="F G A Bb C D E")
    s.faders[16:24] = 0.98
    s.melody(16, XMAS_CALL, reed, 0.9, 0.32, 0.1, 0.5, held=True)
    s.melody(20, bars(XMAS_CALL, 4), organ, 0.6, 0.2, -0.25, 0.4, held=True, shift=-12)
    s.melody(17, "r:2 C6:.5 F6:1.5 | r:4 | r:2 C6:.5 E6:1.5", glass, 0.7, 0.22, -0.7, 0.9)  # from the far tower

    def square(beat, number):
        root = s.chord(beat).bass(40)
        for at, note in ((0, root), (2, root + 7 if root < 45 else root - 5)):
            s.play(beat + at, bass, note, 0.8, 0.6, 0, 0.05, ring=0.7)
            s.hit(beat + at, drum, 88, 0.8, gain=0.65, echo=0.2)
        for i in range(8):  # the drummer: short strokes, and a roll that swells into the next bar
            s.hit(beat + i / 2, snap, (0.7, 0.3, 0.5, 0.3)[i % 4], gain=0.9, side=-0.2, echo=0.25)
        for i in range(8 if number % 2 else 0):
            s.hit(beat + 2 + i / 4, drum, 262, 0.2 + 0.05 * i, gain=0.45, side=-0.2, echo=0.25)
        for at in (1, 3) if number > 3 else ():
            s.strum(beat + at, 60, 3, kalimba, 0.5, 0.4, 0.45, 0.01, ring=0.3)
        if number > 3:
            s.strum(beat, 53, 3, pad, 0.6, 0.2, 0, 0, duration=round(s.beat * 3.9, 2))

    return again(s, square, [(0, XMAS_B, reed, celesta, 0), (8, XMAS_A2, marimba, vibes, 0), (24, XMAS_A, pluck, reed, -12),
                             (32, XMAS_A2, ocarina, celesta, 0)], pluck, ((0, 0, 0.9), (1, 2, 0.6), (2, 0, 0.8), (3, 2, 0.6)),
                 ((0, 88, 0.9), (1, 196, 0.45), (1.5, 196, 0.35), (2, 88, 0.8), (3, 196, 0.5), (3.5, 196, 0.4)), off=kalimba,
                 wood=((0, 620, 0.5), (1, 740, 0.4), (2, 620, 0.5), (3, 740, 0.4)), bells=jingle)


SKY_GLIDE = """B5:4 | G5:2 D6:2 | C6:4 | G5:2 E6:2 | C6:3 E6 | D6:3 F#6 | E6:2 D6:2 | A5:3 r"""


@piece("ingameBgSky2", "above the clouds again: swallows race; plucked strings lead, small bells and the flute after them; then they glide")
def _(name):
    s = Song(name, 134, f"{SKY_HIGH} {SKY_CHORDS} Em7 Em7 Cadd9 Cadd9 Am7 Bm7 Cadd9 D {SKY_CHORDS}", echo=1.0, scale="G A B C D E F#")
    s.faders[16:24] = 0.72
    s.melody(16, SKY_GLIDE, ocarina, 0.8, 0.3, 0.05, 0.6, held=True)
    s.melody(16, SKY_GLIDE, vibes, 0.7, 0.36, -0.25, 0.5, second=0.6, ring=0.5)

    def glide_down(beat, number):
        s.play(beat, bass, s.chord(beat).bass(40), 0.8, 0.6, 0, 0.08)
        for i in range(8):  # wide wings
            s.play(beat + i / 2, pluck, s.chord(beat).near(52, 8)[(0, 2, 4, 6, 7, 5, 3, 1)[i]], 0.5, 0.5, -0.5 + 0.14 * i, 0.35, ring=0.8)
        s.strum(beat, 54, 4, pad, 0.6, 0.26, 0, 0, duration=round(s.beat * 3.9, 2))
        if number % 4 == 0:
            s.put(beat, wind(s.rng, 6, ((0, 500), (0.5, 1500), (1, 600)), 0.8), 0.2, 0.6 if number else -0.6, 0.3)
        s.hit(beat, drum, 88, 0.7, gain=0.55, echo=0.25)
        if number > 3:
            s.hit(beat + 2, drum, 165, 0.5, gain=0.45, side=0.1, echo=0.25)
            for i in range(8):
                s.hit(beat + i / 2, shaker, (0.3, 0.5)[i % 2], gain=0.72, side=0.35)

    return again(s, glide_down, [(0, SKY_B, pluck, celesta, 0), (8, SKY_A2, marimba, ocarina, 0), (24, SKY_A, ocarina, pluck, 0)],
                 kalimba, ((0, 0, 0.9), (1.5, 0, 0.5), (2, 2, 0.7), (3, 1, 0.5)),
                 ((0, 88, 0.9), (1, 196, 0.45), (1.5, 98, 0.5), (2.5, 98, 0.7), (3, 196, 0.5)), off=pluck, wood=((0.5, 880, 0.35), (2.5, 740, 0.35)), bells=jingle)


PARADE_A = """D6:.5 C#6:.5 D6 Bb5 G5 | D6:.5 C#6:.5 D6 Bb5:2 | C6:.5 B5:.5 C6 A5 F#5 | Bb5:.5 A5:.5 G5 D5:2 |
              D6:.5 C#6:.5 D6 Bb5 G5 | E6:.5 D#6:.5 E6 C6 G5 | F#5:.5 G5:.5 A5:.5 Bb5:.5 C6 A5 | G5:3 r"""
PARADE_B = """D6:1.5 C6:.5 Bb5 F5 | A5:1.5 Bb5:.5 C6:2 | Bb5:1.5 A5:.5 G5 D5 | F#5:1.5 G5:.5 A5:2 |
              D6:1.5 E6:.5 F6 D6 | E6:1.5 D6:.5 C6 G5 | Bb5 G5 A5 F#5 | G5:3 r"""
PARADE_ELEPHANTS = """G5 Bb5 A5 G5 | D5:2 G5:2 | F#5 A5 C6 A5 | D5:3 r | D6:.5 D6:.5 Bb5 F5 D6 | E6:.5 E6:.5 C6 G5 E6 |
                      D6 C6:.5 A5:.5 F#5 A5 | G5:3 r"""


@piece("ingameBgJoker2", "the fair again: the parade gallops round the ring, the barrel organ runs after it, and the elephants take their time")
def _(name):
    a, b = "Gm Gm D7 Gm Gm C D7 Gm", "Bb F Gm D7 Bb C Gm,D7 Gm"
    s = Song(name, 140, f"{a} {b} Gm Gm D7 D7 Bb C D7 Gm {a} {b}", echo=0.85, scale="G A Bb C D E F#")
    s.faders[16:24] = 0.74
    s.melody(16, PARADE_ELEPHANTS, reed, 1.0, 0.6, 0.05, 0.3, held=True, shift=-12)
    s.melody(16, PARADE_ELEPHANTS, pluck, 0.9, 0.6, -0.2, 0.2, shift=-12, ring=0.5)
    s.melody(20, bars(PARADE_ELEPHANTS, 4), organ, 0.7, 0.36, 0.25, 0.3, held=True)

    def elephants(beat, number):
        root = s.chord(beat).bass(40)
        for at, note in ((0, root), (2, root + 7 if root < 45 else root - 5)):
            s.play(beat + at, bass, note, 1.0, 0.7, 0, 0.08, ring=0.8)
            s.hit(beat + at, drum, 76, 1.0, gain=0.8, echo=0.25)
        for at in (1, 3):
            s.strum(beat + at, 58, 3, organ, 0.5, 0.2, -0.35, 0, duration=0.12)
            s.hit(beat + at, jingle, 0.6, gain=1.6, side=0.4, echo=0.2)
        if number in (1, 3, 7):  # the monkeys on their backs
            for i in range(4):
                s.play(beat + 2 + i / 2, celesta, s.chord(beat).near(79, 4)[(0, 2, 1, 3)[i]], 0.7, 0.34, 0.5, 0.4, ring=0.3)
                s.hit(beat + 2 + i / 2, block, (880, 990, 880, 1180)[i], 0.5, gain=0.28, side=0.5, echo=0.3)

    return again(s, elephants, [(0, PARADE_A, organ, kalimba, 0), (8, PARADE_B, reed, organ, 0), (24, PARADE_A, marimba, organ, 0),
                                (32, PARADE_B, organ, celesta, 12)], kalimba, ((0, 0, 0.9), (1, 2, 0.6), (2, 0, 0.8), (3, 2, 0.6)),
                 ((0, 92, 0.9), (1, 196, 0.5), (2, 92, 0.8), (3, 196, 0.5), (3.5, 230, 0.4)),
                 wood=((0.5, 740, 0.4), (1.5, 880, 0.5), (2.5, 740, 0.4), (3.5, 880, 0.5)), bells=jingle)


WORKS_BELT = """A5:.5 A5:.5 r A5:.5 A5:.5 r | C6:.5 B5:.5 A5 E5 r | G5:.5 G5:.5 r G5:.5 G5:.5 r | E6:.5 D6:.5 C6 G5 r |
                B5:.5 B5:.5 r D6:.5 B5:.5 r | G5 A5:.5 B5:.5 D6 B5 | C6 E6 D6:.5 C6:.5 A5 | E6:2 G5 r"""


@piece("ingameBgMachine2", "the works again: the late shift; hammers run, strings skip over the belts, a reed sings along, until a belt slips")
def _(name):
    a, b = "D D C G D Bm7 C,G D", "Em7 D C G Em7 Am7 C Am7"
    s = Song(name, 132, f"{a} {b} Am7 Am7 C C G G Am7 C {a} {b}", echo=0.75, scale="D E F# G A B C")
    s.faders[16:24] = 0.7
    s.melody(16, WORKS_BELT, marimba, 0.9, 1.0, 0.1, 0.25, second=0.5)
    s.melody(16, WORKS_BELT, reed, 0.7, 0.4, -0.2, 0.3, held=True, shift=-12)

    def belt(beat, number):
        root = s.chord(beat).bass(38)
        for at in (0, 2) if number < 5 else (0, 0.75, 1.5, 2, 3, 3.5):
            s.play(beat + at, bass, root, 0.9, 0.62, 0, 0.05, ring=0.7)
            s.hit(beat + at, drum, 82, 0.9, gain=0.65, echo=0.2)
        if number % 2 == 0 and number < 5:  # it sticks, and lets off steam
            for at in (1, 3):
                s.hit(beat + at, steam, 0.8, gain=0.3, side=-0.5 if at == 1 else 0.5, echo=0.3)
                s.hit(beat + at + 0.5, anvil, hz("A5"), 0.5, gain=0.14, side=0.4, echo=0.4)
        for i in range((4, 4, 4, 8, 8, 8, 16, 16)[number]):  # the wheels gather speed
            at = i * 4 / (4, 4, 4, 8, 8, 8, 16, 16)[number]
            s.hit(beat + at, block, 990 if i % 2 else 740, 0.5, gain=0.34, side=0.5 if i % 2 else -0.5, echo=0.15)
            if number > 2:
                s.play(beat + at, kalimba, s.chord(beat).near(62, 5)[(0, 2, 1, 3)[i % 4]], 0.4, 0.36, -0.45, 0.15, ring=0.3)

    return again(s, belt, [(0, WORKS_A2, kalimba, reed, -12), (8, WORKS_B, reed, pluck, 0), (24, WORKS_A, marimba, celesta, 12),
                           (32, WORKS_B, pluck, reed, 0)], marimba,
                 ((0, 0, 0.9), (0.75, 0, 0.5), (1.5, 2, 0.7), (2, 0, 0.8), (3, 2, 0.6), (3.5, 1, 0.5)),
                 ((0, 82, 1.0), (0.75, 165, 0.4), (1.5, 82, 0.7), (2, 82, 0.8), (3, 196, 0.5), (3.5, 165, 0.5)),
                 wood=((0, 740, 0.4), (0.5, 990, 0.4), (1, 740, 0.4), (1.5, 990, 0.5), (2, 740, 0.4), (2.5, 990, 0.4), (3, 740, 0.4), (3.5, 990, 0.5)), low=38)


if __name__ == "__main__":
    import make_sounds
    make_sounds.main(MUSIC)
