#!/usr/bin/python3
"""Instruments and building blocks of all sounds. Everything is a mono numpy array at 44.1 kHz, with values between about -1 and 1."""
import re
import numpy as np
from scipy import signal

RATE = 44100
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def midi(note):
    """60 for "C4"; "F#5" and "Bb3" work too."""
    letter, sign, octave = re.fullmatch(r"([A-G])([#b]?)(-?\d)", note).groups()
    return STEPS[letter] + {"#": 1, "b": -1, "": 0}[sign] + 12 * (int(octave) + 1)


def hz(note):
    if isinstance(note, str):
        note = midi(note)
    return 440 * 2 ** ((note - 69) / 12)


def samples(duration):
    return max(1, round(duration * RATE))


def seconds(duration):
    return np.arange(samples(duration)) / RATE


def curve(duration, *points):
    """A line through (time from 0 to 1, value) points."""
    return np.interp(np.linspace(0, 1, samples(duration)), *zip(*points))


def mix(*parts, length=0):
    """Adds sounds, each one plain or as (start in seconds, gain, sound)."""
    placed = [p if isinstance(p, tuple) else (0, 1, p) for p in parts]
    total = max([round(length * RATE)] + [round(t * RATE) + len(s) for t, _, s in placed])
    out = np.zeros(total)
    for t, gain, sound in placed:
        start = round(t * RATE)
        out[start:start + len(sound)] += gain * sound
    return out


def soften(sound, attack=0.002, release=0.01):
    """No click at either end."""
    out = sound.copy()
    a, r = min(len(out), samples(attack)), min(len(out), samples(release))
    if a:
        out[:a] *= np.sin(np.linspace(0, np.pi / 2, a)) ** 2
    if r:
        out[-r:] *= np.cos(np.linspace(0, np.pi / 2, r)) ** 2
    return out


def filtered(sound, kind, frequency, order=2):
    sos = signal.butter(order, frequency, kind, fs=RATE, output="sos")
    return signal.sosfilt(sos, sound)


def low(sound, frequency, order=2):
    return filtered(sound, "lowpass", frequency, order)


def high(sound, frequency, order=2):
    return filtered(sound, "highpass", frequency, order)


def band(sound, bottom, top, order=2):
    return filtered(sound, "bandpass", (bottom, top), order)


def decay(duration, t60):
    return 10 ** (-3 * seconds(duration) / t60)


def modes(f, parts, duration, attack=0.0015):
    """Struck things: parts are (ratio, strength, seconds until it is 60 dB down)."""
    t = seconds(duration)
    out = np.zeros(len(t))
    for ratio, strength, t60 in parts:
        if f * ratio < 10000:
            out += strength / (1 + (f * ratio / 6000) ** 4) * np.sin(2 * np.pi * f * ratio * t) * 10 ** (-3 * t / t60)
    return soften(out, attack, min(0.03, duration / 4))


def glide(frequency, duration=None):
    """A sine whose frequency is a curve."""
    return np.sin(2 * np.pi * np.cumsum(frequency) / RATE)


def warm(sound, drive=2.0):
    """Bends the wave a little, so that low sounds gain overtones that a phone can play."""
    return (np.tanh(drive * (sound + 0.25)) - np.tanh(drive * 0.25)) / np.tanh(drive)


# --- Struck and plucked instruments ---

def marimba(f, rng, strength=1, ring=1.0):
    t60 = np.clip(1.5 * (262 / f) ** 0.6, 0.3, 2.6) * ring
    bright = 0.12 + 0.16 * strength
    bar = modes(f, [(1, 1, t60), (2, 0.06, t60 * 0.5), (3.98, bright * 1.5, t60 * 0.35), (9.7, bright * 0.5, t60 * 0.12)],
                t60 * 0.8)
    mallet = low(rng.standard_normal(samples(0.02)), 1800) * decay(0.02, 0.016)
    return strength * mix(bar, (0, 0.35, soften(mallet, 0.001, 0.004)))


def kalimba(f, rng, strength=1, ring=1.0):
    t60 = np.clip(2.2 * (330 / f) ** 0.5, 0.5, 3) * ring
    tine = modes(f, [(1, 1, t60), (2, 0.28, t60 * 0.6), (3, 0.13, t60 * 0.45), (5.45, 0.26 * strength, t60 * 0.14)],
                 t60 * 0.75)
    box = modes(170, [(1, 0.22, 0.09), (2.3, 0.12, 0.06)], 0.1)
    return strength * mix(tine, box)


def glass(f, rng, strength=1, ring=1.0):
    """A soft glockenspiel: the second voice beats slowly against the first."""
    t60 = np.clip(2.4 * (1000 / f) ** 0.5, 0.6, 3) * ring
    beat = 1 + 0.9 / f
    return strength * modes(f, [(1, 0.7, t60), (beat, 0.35, t60 * 0.9), (2.76, 0.2 * strength, t60 * 0.3),
                                (5.4, 0.07 * strength, t60 * 0.12)], t60 * 0.8, 0.002)


def celesta(f, rng, strength=1, ring=1.0):
    t60 = np.clip(2.2 * (520 / f) ** 0.5, 0.5, 3) * ring
    return strength * modes(f, [(1, 1, t60), (2, 0.2, t60 * 0.6), (3, 0.07, t60 * 0.4), (4, 0.2 * strength, t60 * 0.3),
                                (6.7, 0.04, t60 * 0.08)], t60 * 0.75, 0.003)


def vibes(f, rng, strength=1, ring=1.0):
    """Metal bars over pipes whose lids turn: the tone breathes."""
    t60 = np.clip(3.2 * (440 / f) ** 0.5, 0.8, 4.5) * ring
    bar = modes(f, [(1, 1, t60), (2, 0.04, t60 * 0.6), (4, 0.2 * strength, t60 * 0.3), (10, 0.04 * strength, t60 * 0.08)],
                t60 * 0.7, 0.004)
    return strength * bar * (0.8 + 0.2 * np.cos(2 * np.pi * 4.6 * np.arange(len(bar)) / RATE))


def steel(f, rng, strength=1, ring=1.0):
    """A steel drum: the octave swells a moment after the blow."""
    t60 = np.clip(1.3 * (520 / f) ** 0.4, 0.4, 1.6) * ring
    body = modes(f, [(1, 1, t60)], t60 * 0.8)
    above = modes(f, [(2.003, 0.5, t60 * 0.7), (3.01, 0.16 * strength, t60 * 0.4), (4.05, 0.08 * strength, t60 * 0.25)],
                  t60 * 0.8, 0.012)
    return strength * 0.8 * mix(body, above)


def pluck(f, rng, strength=1, ring=1.0, where=0.27, count=18):
    """A nylon string, plucked at a part of its length."""
    t60 = np.clip(2.2 * (220 / f) ** 0.5, 0.4, 3.5) * ring
    parts = []
    for n in range(1, count + 1):
        shape = abs(np.sin(np.pi * n * where)) / n ** (1.45 - 0.4 * strength)
        parts.append((n * np.sqrt(1 + 0.00012 * n * n), shape, t60 / (1 + 0.35 * (n - 1))))
    finger = low(rng.standard_normal(samples(0.012)), 2500) * decay(0.012, 0.012)
    return strength * 0.8 * mix(modes(f, parts, t60 * 0.7, 0.0015), (0, 0.12, soften(finger, 0.001, 0.003)))


def bass(f, rng, strength=1, ring=1.0):
    """Round, with enough overtones for the small speakers of a phone."""
    t60 = 1.9 * ring
    parts = [(1, 1, t60), (2, 0.55, t60 * 0.7), (3, 0.28, t60 * 0.5), (4, 0.13, t60 * 0.35), (5, 0.06, t60 * 0.25)]
    return strength * 0.8 * modes(f, parts, t60 * 0.6, 0.006)


# --- Sustained instruments: they last as long as told ---

def held(duration, attack, release):
    n = samples(duration)
    shape = np.ones(n + samples(release))
    shape[:samples(attack)] = np.sin(np.linspace(0, np.pi / 2, samples(attack)))[:len(shape)] ** 2
    shape[n:] *= np.cos(np.linspace(0, np.pi / 2, len(shape) - n)) ** 2
    return shape


def ocarina(f, rng, duration=0.5, strength=1):
    shape = held(max(duration, 0.08), 0.045, 0.09)
    t = np.arange(len(shape)) / RATE
    vibrato = 0.006 * np.clip((t - 0.2) / 0.3, 0, 1) * np.sin(2 * np.pi * 5.1 * t)
    scoop = -0.012 * np.exp(-t / 0.03)
    phase = 2 * np.pi * np.cumsum(f * (1 + vibrato + scoop)) / RATE
    tone = np.sin(phase) + 0.2 * np.sin(2 * phase) + 0.13 * np.sin(3 * phase) + 0.04 * np.sin(4 * phase)
    breath = band(rng.standard_normal(len(t)), f * 0.9, min(f * 2.4, 9000)) * (0.05 + 0.25 * np.exp(-t / 0.025))
    return strength * 0.8 * shape * (tone * (1 + 6 * vibrato) + 0.5 * breath)


def reed(f, rng, duration=0.3, strength=1):
    """Something between a clarinet and a cartoon bassoon."""
    shape = held(max(duration, 0.07), 0.018, 0.05)
    t = np.arange(len(shape)) / RATE
    wobble = 0.005 * np.clip((t - 0.15) / 0.2, 0, 1) * np.sin(2 * np.pi * 5.6 * t) - 0.02 * np.exp(-t / 0.018)
    phase = 2 * np.pi * np.cumsum(f * (1 + wobble)) / RATE
    tone = np.zeros(len(t))
    for n, strong in ((1, 1), (2, 0.1), (3, 0.42), (4, 0.07), (5, 0.2), (7, 0.08), (9, 0.03)):
        if n * f < 8000:
            tone += strong * np.sin(n * phase) * (1 if n == 1 else 0.6 + 0.4 * np.exp(-t / 0.1))
    return strength * 0.6 * shape * tone


def whistle(f, rng, duration=0.5, strength=1):
    """Lips: hardly more than one tone, which slides to its place, and air around it."""
    shape = held(max(duration, 0.08), 0.035, 0.07)
    t = np.arange(len(shape)) / RATE
    vibrato = 0.009 * np.clip((t - 0.18) / 0.25, 0, 1) * np.sin(2 * np.pi * 5.5 * t)
    slide = -0.05 * np.exp(-t / 0.022)
    phase = 2 * np.pi * np.cumsum(f * (1 + vibrato + slide)) / RATE
    tone = np.sin(phase) + 0.05 * np.sin(2 * phase) + 0.012 * np.sin(3 * phase)
    air = band(rng.standard_normal(len(t)), f * 0.8, min(f * 1.6, 9000)) * (0.06 + 0.3 * np.exp(-t / 0.02))
    return strength * 0.8 * shape * (tone * (1 + 5 * vibrato) + 0.5 * air)


def fiddle(f, rng, duration=0.5, strength=1):
    """A bow on a single string, over a skin that is stretched on half a coconut."""
    shape = held(max(duration, 0.09), 0.055, 0.08)
    t = np.arange(len(shape)) / RATE
    vibrato = 0.006 * np.clip((t - 0.16) / 0.25, 0, 1) * np.sin(2 * np.pi * 5.8 * t) - 0.012 * np.exp(-t / 0.025)
    phase = 2 * np.pi * np.cumsum(f * (1 + vibrato)) / RATE
    tone = np.zeros(len(t))
    for n in range(1, 15):
        if n * f < 7000:
            body = 0.45 + sum(g / (1 + (np.log2(n * f / centre) / 0.3) ** 2) for centre, g in ((420, 0.7), (1150, 0.8), (2700, 0.5)))
            tone += body / n ** 1.15 * np.sin(n * phase + 0.4 * n)
    bow = band(rng.standard_normal(len(t)), 1200, 5000) * (0.02 + 0.12 * np.exp(-t / 0.03))
    return strength * 0.62 * shape * (tone * (1 + 4 * vibrato) + bow)


def organ(f, rng, duration=0.3, strength=1):
    """The pipes of a barrel organ: each note has three, none quite in tune with the others, and the bellows tremble."""
    shape = held(max(duration, 0.07), 0.012, 0.045)
    t = np.arange(len(shape)) / RATE
    tremble = np.sin(2 * np.pi * 6.3 * t + rng.uniform(0, 6.28))
    tone = np.zeros(len(t))
    for pipe, strong, off in ((1, 1, 0), (2, 0.36, 0.0016), (4, 0.08, -0.0021)):
        phase = 2 * np.pi * np.cumsum(f * pipe * (1 + off + 0.002 * tremble - 0.015 * np.exp(-t / 0.012))) / RATE
        for n, part in ((1, 1), (2, 0.18), (3, 0.2), (5, 0.05)):
            if n * pipe * f < 8000:
                tone += strong * part * np.sin(n * phase)
    chiff = band(rng.standard_normal(len(t)), f * 1.8, min(f * 4, 9000)) * np.exp(-t / 0.02)
    return strength * 0.5 * shape * (tone * (1 + 0.07 * tremble) + 0.25 * chiff)


def whale(f, rng, duration=2, strength=1):
    """Something large and friendly sings far away: it slides up to its note and sinks a little at the end."""
    shape = held(duration, duration * 0.35, 0.7)
    t = np.arange(len(shape)) / RATE
    slide = -0.11 * np.exp(-t / (duration * 0.16)) - 0.05 * np.clip((t - duration * 0.75) / (duration * 0.5), 0, 1) ** 2
    phase = 2 * np.pi * np.cumsum(f * (1 + slide + 0.006 * np.sin(2 * np.pi * 4.2 * t))) / RATE
    return strength * 0.7 * shape * (np.sin(phase) + 0.3 * np.sin(2 * phase) + 0.12 * np.sin(3 * phase))


def pad(f, rng, duration=2, strength=1):
    """Warm air under the chords."""
    shape = held(duration, min(0.5, duration * 0.4), 0.6)
    t = np.arange(len(shape)) / RATE
    out = np.zeros(len(t))
    for detune in (-0.0022, 0.0004, 0.0025):
        for n, strong in ((1, 1), (2, 0.35), (3, 0.16), (4, 0.06)):
            out += strong * np.sin(2 * np.pi * f * n * (1 + detune) * t + rng.uniform(0, 6.28))
    return strength * 0.2 * shape * out


# --- Percussion ---

def shaker(rng, strength=1, length=0.07):
    t = seconds(length * 1.6)
    shape = np.minimum(t / (length * 0.35), 1) * np.exp(-np.maximum(t - length * 0.35, 0) / (length * 0.22))
    return strength * 0.5 * soften(band(rng.standard_normal(len(t)), 3200, 7500) * shape)


def drum(f, rng, strength=1, ring=0.35, slap=0.3, bend=0.25):
    """A skin under a hand; bend is how much higher it starts."""
    t = seconds(ring)
    body = glide(f * (1 + bend * np.exp(-t / 0.025))) * 10 ** (-3 * t / ring)
    skin = modes(f, [(1.59, 0.3, ring * 0.5), (2.14, 0.18, ring * 0.35), (2.9, 0.1, ring * 0.25)], ring)
    hand = band(rng.standard_normal(samples(0.04)), 700, 4500) * decay(0.04, 0.035)
    return strength * mix(soften(body, 0.001), skin, (0, slap, soften(hand, 0.0007)))


def kick(rng, strength=1):
    t = seconds(0.28)
    body = glide(52 + 90 * np.exp(-t / 0.022)) * 10 ** (-3 * t / 0.32)
    return strength * mix(soften(body, 0.001), (0, 0.12, modes(190, [(1, 1, 0.05)], 0.06)))


def snap(rng, strength=1):
    """Fingers, or a very soft brush."""
    parts = [(t, g, soften(band(rng.standard_normal(samples(0.06)), 1300, 4200) * decay(0.06, 0.07), 0.001))
             for t, g in ((0, 0.5), (0.009, 0.8), (0.019, 1))]
    return strength * 0.6 * mix(*parts)


def block(f, rng, strength=1):
    """A hollow piece of wood."""
    wood = modes(f, [(1, 1, 0.11), (1.51, 0.45, 0.07), (2.7, 0.2, 0.04)], 0.13, 0.0008)
    tick = band(rng.standard_normal(samples(0.006)), 1500, 5000) * decay(0.006, 0.008)
    return strength * mix(wood, (0, 0.25, soften(tick, 0.0005, 0.002)))


def anvil(f, rng, strength=1):
    """A small hammer on iron, far down in the mountain."""
    iron = modes(f, [(1, 1, 0.35), (1.48, 0.55, 0.25), (2.76, 0.35, 0.14), (4.1, 0.15, 0.07)], 0.4, 0.001)
    return strength * 0.7 * mix(iron, (0, 0.4, block(f * 0.45, rng)))


def jingle(rng, strength=1):
    """The small discs of a tambourine."""
    parts = [(f / 3600 * r, 0.25, 0.14 + 0.1 * rng.random()) for f, r in
             ((3600, 1), (4300, 1.02), (5200, 0.99), (6100, 1.01), (7000, 1))]
    return strength * 0.5 * mix(modes(3600, parts, 0.2), (0, 0.35, shaker(rng, 1, 0.05)))


# --- Noise, voices, blasts ---

def wind(rng, duration, centre, width=0.6, shape=((0, 0), (0.4, 1), (1, 0))):
    """Noise around a moving frequency (points in Hz, width in octaves)."""
    noise = rng.standard_normal(samples(duration) + 2048)
    f, t, spectrum = signal.stft(noise, RATE, nperseg=1024)
    middle = np.interp(t / duration, *zip(*[(x, np.log2(y)) for x, y in centre]))
    distance = (np.log2(np.maximum(f, 20))[:, None] - middle[None, :]) / width
    _, out = signal.istft(spectrum * np.exp(-0.5 * distance ** 2), RATE, nperseg=1024)
    out = out[:samples(duration)]
    out /= np.sqrt(np.mean(out ** 2)) * 3 + 1e-9
    return soften(out * curve(len(out) / RATE, *shape)[:len(out)], 0.003)


VOWELS = {"a": (800, 1250, 2600), "e": (480, 2000, 2700), "i": (300, 2300, 3000), "o": (480, 850, 2500),
          "u": (330, 750, 2400)}


def voice(duration, pitch, vowels, size=1.35, shape=((0, 0), (0.08, 1), (0.7, 0.8), (1, 0)), rng=None):
    """A small creature: pitch in (time, Hz) points, vowels such as ((0, "u"), (1, "a")); size lifts its formants."""
    f0 = curve(duration, *pitch)
    f0 = f0 * (1 + 0.008 * np.sin(2 * np.pi * 6 * np.arange(len(f0)) / RATE))
    phase = 2 * np.pi * np.cumsum(f0) / RATE
    formants = [curve(duration, *[(t, VOWELS[v][k] * size) for t, v in vowels]) for k in range(3)]
    out = np.zeros(len(f0))
    for n in range(1, 40):
        f = n * f0
        if f.min() > 7500:
            break
        gain = sum(g / (1 + ((f - centre) / (w * size)) ** 2)
                   for centre, w, g in zip(formants, (90, 130, 200), (1, 0.5, 0.22)))
        out += np.sin(n * phase) * (gain + 0.02) / n ** 0.6 * (f < 7500)
    out *= curve(duration, *shape)
    return soften(out / (np.abs(out).max() + 1e-9), 0.004, 0.02)


def blast(rng, size=1.0):
    """A round, friendly explosion: a falling boom under a dark cloud of noise."""
    length = 0.9 * size
    t = seconds(length)
    boom = glide(70 / size ** 0.3 + 210 * np.exp(-t / 0.06)) * np.exp(-t / (0.12 * size))
    cloud = band(rng.standard_normal(len(t)), 180, 1300, 1) * np.exp(-t / (0.15 * size)) * 1.7
    crack = band(rng.standard_normal(len(t)), 900, 4000) * np.exp(-t / 0.025) * 0.6
    return soften(high(warm(boom + cloud + crack, 1.6), 60), 0.001, 0.1)


def bubble(f, rng=None, strength=1, length=0.09, rise=1.8):
    """A drop: a short sine that rises."""
    return strength * soften(glide(f * curve(length, (0, 1), (1, rise))) * decay(length, length * 1.4), 0.002)


def crumbs(rng, duration, make, rate=60, fade=3.0):
    """Many small copies of a sound, thinning out: make(rng) gives one."""
    parts, t = [], 0.0
    while t < duration:
        parts.append((t, rng.uniform(0.3, 1) * np.exp(-fade * t / duration), make(rng)))
        t += rng.exponential(1 / rate) * (1 + 2 * t / duration)
    return mix(*parts)


def run(instrument, rng, notes, step=0.07, strength=0.8, grow=0.0, **more):
    """Notes one after the other; "C5+E5" sounds together."""
    parts = []
    for i, names in enumerate(notes.split()):
        for name in names.split("+"):
            if name != "-":
                parts.append((i * step, 1, instrument(hz(name), rng, strength + grow * i, **more)))
    return mix(*parts)


# --- Space ---

def room(rng, t60, top=5000, predelay=0.006):
    """The echo of a wooden room."""
    t = seconds(t60 * 0.9)
    tail = low(rng.standard_normal(len(t)), top, 1) * 10 ** (-3 * t / t60)
    tail *= np.minimum(t / 0.012, 1)
    for _ in range(7):
        tail[samples(rng.uniform(0.002, 0.03))] += rng.choice((-1, 1)) * rng.uniform(2, 4)
    tail = high(np.concatenate([np.zeros(samples(predelay)), tail]), 180)
    return tail / np.sqrt(np.sum(tail ** 2))


def in_room(sound, amount=0.16, t60=0.35, seed=5):
    echo = signal.fftconvolve(sound, room(np.random.default_rng(seed), t60))
    return mix(sound, (0, amount, echo))


def endless(sound, duration, continuous=False):
    """Turns a sound into a loop: what rings on past the end comes back at the start.

    A continuous sound (noise) is cross-faded instead, and must last a little longer than the loop.
    """
    n = samples(duration)
    out, tail = sound[:n].copy(), sound[n:]
    if continuous:
        fade = np.linspace(0, np.pi / 2, len(tail))
        out[:len(tail)] = out[:len(tail)] * np.sin(fade) + tail * np.cos(fade)
        return out
    while len(tail):
        part = tail[:n]
        out[:len(part)] += part
        tail = tail[n:]
    return out


# --- Measuring ---

def heard(sound):
    """Weighs frequencies as the ear does (ITU-R BS.1770; one row a channel)."""
    shelf = [1.53512485958697, -2.69169618940638, 1.19839281085285, 1, -1.69065929318241, 0.73248077421585]
    cut = [1, -2, 1, 1, -1.99004745483398, 0.99007225036621]
    return signal.sosfilt([shelf, cut], np.atleast_2d(sound), axis=1)


def moments(sound, window):
    """The loudness in LUFS of every moment."""
    n = samples(window)
    power = np.cumsum(np.sum(np.pad(heard(sound), ((0, 0), (1, n))) ** 2, axis=0))
    return -0.691 + 10 * np.log10((power[n:] - power[:-n]) / n + 1e-12)


def loudness(sound):
    """Of an effect: its loudest moment, short enough for a click."""
    return np.max(moments(sound, 0.2))


def whole_loudness(sound):
    """Of music: its average; quiet moments don't count."""
    power = 10 ** (moments(sound, 0.4)[::samples(0.1)] / 10)
    return 10 * np.log10(np.mean(power[power > np.mean(power) / 10]))


if __name__ == "__main__":
    import make_sounds
    make_sounds.main(make_sounds.MUSIC | make_sounds.EFFECTS)
