#!/usr/bin/python3
"""All short sounds. The README says which notes fit the music, and how loud each sound should be."""
from tones import *

EFFECTS = {}


class Effect:
    def __init__(self, make, hears, level, space, loop, continuous):
        self.make, self.hears, self.level = make, hears, level
        self.space, self.loop, self.continuous = space, loop, continuous


def effect(name, hears, level=0, space=0.16, loop=0, continuous=False):
    """level: dB beside the common loudness. space: share of the room's echo. loop: its length in seconds."""
    def keep(make):
        EFFECTS[name] = Effect(make, hears, level, space, loop, continuous)
        return make
    return keep


SCALE = "D5 E5 A5 D6 E6 A6 D7 E7 A7".split()  # D, E and A lie a half tone above no note of any chord
LADDER = (0, 1, 2, 3, 4, 5, 5, 5, 5)  # a phone's speaker grows shrill above A6


# --- Shared recipes ---

def ball_click(r, f, hardness=1.0):
    """Two glazed wooden balls touch."""
    shell = modes(f, [(1, 1, 0.06), (1.62, 0.5, 0.045), (2.55, 0.3, 0.03), (3.6, 0.12 * hardness, 0.02)], 0.09, 0.0008)
    return mix(shell, (0, 0.5, modes(f * 0.36, [(1, 1, 0.05)], 0.07)))


def pop(r, f=420, length=0.07):
    """A cork."""
    t = seconds(length * 1.6)
    body = glide(f * (0.75 + 0.9 * np.exp(-t / 0.008))) * np.exp(-t / (length * 0.3))
    air = band(r.standard_normal(len(t)), 500, 3500) * np.exp(-t / 0.008)
    return mix(soften(body, 0.001), (0, 0.35, soften(air, 0.001)))


def coin(r, first="E6", second="A6", strength=1.0):
    return mix((0, 0.6, glass(hz(first), r, strength, 0.25)), (0.06, 1, glass(hz(second), r, strength, 0.5)),
               (0.06, 0.2, celesta(hz(second) / 2, r, 1, 0.4)))


def sparkle(r, duration=0.5, rate=28, notes="C6 D6 E6 G6 A6 C7 D7 E7", fade=2.0, upward=False):
    """Glass dust. It may rise."""
    names = notes.split()
    parts, t = [], 0.0
    while t < duration:
        place = t / duration * len(names) * 0.8 + r.uniform(0, len(names) * 0.25) if upward else r.uniform(0, len(names))
        parts.append((t, r.uniform(0.6, 1.3) * np.exp(-fade * t / duration),
                      glass(hz(names[min(int(place), len(names) - 1)]), r, 0.5, 0.22)))
        t += r.exponential(1 / rate) + 0.008
    dust = mix(*parts)
    return dust / np.abs(dust).max()


def shards(r, f=1900, count=9, spread=0.16, ring=0.12):
    """Something thin breaks."""
    parts = [(spread * r.random() ** 1.6, r.uniform(0.3, 1),
              modes(f * r.uniform(0.7, 2.1), [(1, 1, ring), (1.47, 0.5, ring * 0.7), (2.3, 0.25, ring * 0.5)], ring, 0.0008))
             for _ in range(count)]
    crack = band(r.standard_normal(samples(0.05)), 1200, 6000) * decay(0.05, 0.05)
    return mix((0, 0.9, soften(crack, 0.0006)), *parts)


def thud(r, f=110, length=0.16):
    t = seconds(length * 1.5)
    body = glide(f * (1 + 0.6 * np.exp(-t / 0.012))) * 10 ** (-3 * t / (length * 1.6))
    return mix((0, 0.8, soften(warm(body, 2.5), 0.001)),
               (0, 0.6, soften(band(r.standard_normal(len(t)), 250, 1100) * np.exp(-t / 0.02), 0.001)),
               (0, 0.45, modes(f * 3.1, [(1, 1, 0.1), (1.6, 0.5, 0.07), (2.4, 0.2, 0.04)], 0.12)))


def swish(r, duration=0.25, start=500, end=1800, width=0.6):
    return wind(r, duration, ((0, start), (1, end)), width, ((0, 0), (0.45, 1), (1, 0)))


def spring(f=180, duration=0.4, up=2.2):
    """Boing."""
    t = seconds(duration)
    tone = f * curve(duration, (0, 1), (0.25, up), (1, up * 0.92)) * (1 + 0.09 * np.sin(2 * np.pi * 15 * t) * np.exp(-t / 0.15))
    phase = 2 * np.pi * np.cumsum(tone) / RATE
    return soften((np.sin(phase) + 0.35 * np.sin(2 * phase) + 0.12 * np.sin(3 * phase)) * np.exp(-t / (duration * 0.35)),
                  0.004, 0.03)


def zap(r, duration=0.3, start=1500, end=250):
    """A soft spark: a falling tone, roughened by noise."""
    t = seconds(duration)
    f = start * (end / start) ** (t / duration)
    rough = 1 + 0.5 * low(r.standard_normal(len(t)), 60) * 12
    tone = np.sin(2 * np.pi * np.cumsum(f) / RATE + 1.8 * np.sin(2 * np.pi * np.cumsum(f * 1.5) / RATE))
    return soften(low(tone * np.clip(rough, 0, 2), 5000) * np.exp(-t / (duration * 0.35)), 0.002, 0.03)


def horn(r, note, length=0.6):
    """The reed as a soft brass: it swells and fades."""
    tone = reed(hz(note), r, length)
    return tone * curve(len(tone) / RATE, (0, 0.5), (0.12, 1), (0.5, 0.6), (1, 0.1))


def fanfare(r, steps, chord, step=0.11, last=1.1):
    """Marimba and glass run up to a chord that a soft horn holds."""
    names = steps.split()
    end = len(names) * step
    parts = [(i * step, 0.9, marimba(hz(n), r, 0.9)) for i, n in enumerate(names) if n != "-"]
    parts += [(i * step, 0.35, glass(hz(n) * 2, r, 0.6, 0.4)) for i, n in enumerate(names) if n != "-"]
    for n in chord.split():
        parts += [(end, 0.6, marimba(hz(n), r, 1)), (end, 0.28, glass(hz(n) * 2, r, 0.7, 0.8)),
                  (end, 0.28, horn(r, n, last)), (end, 0.35, pluck(hz(n), r, 1))]
    parts += [(end, 0.8, kick(r)), (end, 0.25, jingle(r))]
    return mix(*parts)


def rolling(r, duration, f=160, speed=11, grit=0.5):
    """A heavy round thing on a track; loops after whole turns."""
    t = seconds(duration)
    turn = 0.65 + 0.35 * np.sin(2 * np.pi * speed * t)
    body = band(r.standard_normal(len(t)), f * 0.6, f * 2.4) * 3
    dust = band(r.standard_normal(len(t)), f * 5, f * 14) * grit
    return (body + dust) * turn


# --- Levels: chain, gun and matches ---

def match(index):
    def make(r):
        f = hz(SCALE[LADDER[index]])
        ring = 0.55 + 0.03 * index
        parts = [(0, 0.55, pop(r, 330 * 2 ** (index / 12), 0.06)), (0.012, 1, marimba(f, r, 0.95, 0.8)),
                 (0.012, 0.22 + 0.02 * index, glass(f * (2 if index < 6 else 1), r, 0.7, ring * 0.6))]
        if index >= 1:  # from the second combo on, the burst is answered by a fourth or a fifth above
            above = LADDER[index] + (1 if SCALE[LADDER[index]][0] == "E" else 2)
            parts.append((0.06, 0.35, kalimba(hz(SCALE[above]), r, 0.7, 0.35)))
        if index >= 2:
            parts.append((0.09, 0.2 + 0.01 * index, sparkle(r, 0.3, 18 + 2 * index)))
        return mix(*parts)
    return make


for i in range(9):
    effect(f"Level/match{i + 1}", f"burst with a marimba note, {SCALE[LADDER[i]]}" + (", an answer" if i >= 1 else "") +
           (" and glass dust" if i >= 2 else ""), min(-3 + 0.5 * i, 0))(match(i))
for i, pitch in enumerate((1180, 1320, 1060, 1480)):
    effect(f"Level/hit{i + 1}", "two balls click", -4, 0.08)(lambda r, f=pitch: ball_click(r, f))


@effect("Level/Shoot", "the gun's cork pops and the gun says a tiny \"pyu\"", -4, 0.08)
def _(r):
    return mix(pop(r, 400, 0.09), (0.015, 0.3, voice(0.13, ((0, 880), (0.3, 1040), (1, 620)), ((0, "i"), (1, "u")), 1.5)),
               (0, 0.25, swish(r, 0.16, 900, 2400)))


@effect("Level/swap", "two balls change places: two quick plucks", -5, 0.1)
def _(r):
    return mix((0, 0.8, pluck(hz("E5"), r, 0.8, 0.25)), (0.06, 1, pluck(hz("A5"), r, 0.9, 0.3)),
               (0, 0.3, swish(r, 0.14, 700, 1900)))


@effect("Level/SwitchBall", "the next ball drops into the gun: pluck and click", -5, 0.1)
def _(r):
    return mix((0, 0.7, pluck(hz("G5"), r, 0.8, 0.25)), (0.055, 0.8, ball_click(r, 900)))


@effect("Level/SwitchMask", "the gun hops to another stand: a knock, air settles", -4)
def _(r):
    return mix(block(520, r), (0, 0.5, marimba(hz("G4"), r, 0.8, 0.4)), (0, 0.4, swish(r, 0.2, 1800, 500)))


@effect("Level/ShootInWall", "a ball bumps into a wall", -4, 0.1)
def _(r):
    return mix((0, 0.6, thud(r, 420, 0.08)), ball_click(r, 1050), (0, 0.4, block(700, r)),
               (0.03, 0.2, crumbs(r, 0.12, lambda q: block(q.uniform(900, 1600), q, 0.3))))


@effect("Level/HeadKnock", "a ball knocks on a creature's head: two hollow knocks, and it sees stars", -2, 0.25)
def _(r):
    return mix(ball_click(r, 900), (0, 1, block(520, r)), (0.09, 0.7, block(390, r)), (0, 0.5, thud(r, 260, 0.1)),
               (0.12, 0.3, run(kalimba, r, "A5 E5 A5 E5 A5 E5", 0.07, 0.5, ring=0.3)))


def shot(high, voices, air):
    """Four takes, since a level hears some fifty shots."""
    return lambda r: mix(pop(r, 440 * high, 0.09),
                         (0.015, 0.22, voice(0.12, ((0, 900 * high), (0.3, 1080 * high), (1, 640 * high)), voices, 1.5)),
                         (0, 0.25, swish(r, 0.16, 900 * air, 2600 * air)))


for i, take in enumerate(((1, ((0, "i"), (1, "u")), 1), (1.07, ((0, "e"), (1, "u")), 1.15), (0.93, ((0, "i"), (1, "o")), 0.9),
                          (1.13, ((0, "i"), (0.5, "e"), (1, "u")), 0.8))):
    effect(f"Level/shootHit{i + 1}", "a shot that will meet the chain: the gun's cork pops, and it says a tiny \"pyu\"", -5,
           0.08)(shot(*take))


@effect("Level/shootMiss", "a shot past the chain: the cork pops lower, and the ball whispers off", -7, 0.08)
def _(r):
    return mix(pop(r, 320, 0.1), (0.02, 0.4, swish(r, 0.32, 2000, 500)))


@effect("Level/SoundLine01", "a streak of light runs along the track (loop)", -7, 0, loop=2.4)
def _(r):
    notes = "D6 E6 A6 D7 A6 E6 D6 A6 E7 D7 A6 E6 D6 A6 D6 E6".split()
    parts = [(i * 0.15, 0.5, glass(hz(n), r, 0.45, 0.25)) for i, n in enumerate(notes)]
    air = endless(wind(r, 2.8, ((0, 2200), (0.25, 2800), (0.5, 2200), (0.75, 2800), (1, 2200)), 0.5, ((0, 1), (1, 1))), 2.4,
                  True)
    return mix(*parts, (0, 0.22, air))


@effect("Level/ballStart", "the chain rolls in", -3)
def _(r):
    roll = soften(rolling(r, 0.9, 220, 14), 0.15, 0.5)
    clicks = [(0.05 + i * 0.07, 0.5 + 0.05 * i, ball_click(r, 900 + 60 * (i % 3))) for i in range(8)]
    return mix((0, 0.5, roll), *clicks)


@effect("Level/Ball_in", "the first balls of a chain roll out of their gate, click after click", -5)
def _(r):
    roll = soften(rolling(r, 0.7, 480, 16, 0.3), 0.05, 0.45)
    clicks = [(0.8 * (i / 9) ** 0.85, 0.8 - 0.06 * i, ball_click(r, r.uniform(950, 1350))) for i in range(9)]
    return mix((0, 0.3, roll), (0, 0.5, pop(r, 520, 0.07)), *clicks)


@effect("Level/GateRattle", "balls press against their gate: wood rattles, faster and faster", -3)
def _(r):
    parts, time = [], 0
    for i in range(9):
        parts.append((time, 0.45 + 0.05 * i, block((430, 520)[i % 2], r, 0.3)))
        parts.append((time, 0.3, ball_click(r, 800 + 50 * i)))
        time += 0.058 - 0.004 * i
    return mix(*parts, (0, 0.35, soften(rolling(r, 0.42, 260, 18), 0.05, 0.1)))


@effect("Level/Ball_out", "an ace: when the burst has faded, three notes leap up", -1)
def _(r):
    air = 0.15
    return mix((air, 0.5, pop(r, 360, 0.08)), (air, 0.9, run(kalimba, r, "D5 A5 D6", 0.07, 0.9, ring=0.7)),
               (air + 0.14, 0.35, glass(hz("D7"), r, 0.7, 0.4)))


@effect("Level/OpenHole", "the hole opens: stone turns, then a gong of wood", -4, 0.25)
def _(r):
    grind = soften(rolling(r, 0.34, 420, 16, 0.8), 0.03, 0.1)
    return mix((0, 0.5, grind), (0.28, 0.6, thud(r, 290, 0.2)), (0.28, 0.8, marimba(hz("D5"), r, 1)),
               (0.28, 0.6, block(430, r)), (0.3, 0.5, marimba(hz("A5"), r, 1)))


@effect("Level/CardTremble", "a rare card trembles before it turns: it rattles faster and higher", -4)
def _(r):
    climb = 0.35  # then it turns
    parts, time = [], 0
    for i in range(11):
        parts.append((time, 0.25 + 0.075 * i, ball_click(r, 900 + 90 * i)))
        parts.append((time, 0.25 + 0.05 * i, wind(r, 0.04, ((0, 1500 + 150 * i), (1, 2600 + 150 * i)), 0.8)))
        time += 0.043 - 0.002 * i
    t = seconds(climb)
    hum = glide(hz("D5") * 2 ** (t / climb)) * (t / climb) ** 2
    return mix(*parts, (0, 0.45, soften(hum, 0.03, 0.02)))


@effect("Level/flagAppear", "a flag unfolds, two notes greet it", -4)
def _(r):
    flaps = [(0.05 + i * 0.075, 0.5 - 0.06 * i, wind(r, 0.08, ((0, 700), (1, 1200)), 0.8)) for i in range(5)]
    return mix(*flaps, (0.16, 0.7, marimba(hz("G4"), r)), (0.29, 0.9, marimba(hz("C5"), r)),
               (0.29, 0.3, glass(hz("C6"), r, 0.6, 0.4)))


@effect("Level/Warning", "the chain is near the hole: a heart beats once, and again and again while it stays there", 0)
def _(r):
    t = seconds(0.25)
    f = 220 + 180 * np.exp(-t / 0.012)
    chest = glide(f) + 0.9 * glide(2 * f) + 0.7 * glide(3 * f) + 0.35 * glide(4 * f)
    beat = 0.5 * soften(chest * np.exp(-t / 0.045), 0.003)
    return mix((0, 1, beat), (0.15, 0.7, beat), (0, 0.25, marimba(hz("A4"), r, 0.4, 0.5)))


@effect("Level/RemindMoves", "five shots left: a friendly tick-tock and a question", -2)
def _(r):
    return mix((0, 0.8, block(900, r)), (0.16, 0.8, block(700, r)), (0.32, 0.9, kalimba(hz("E5"), r)),
               (0.46, 1, kalimba(hz("A5"), r)))


@effect("Level/Error", "no: two wooden notes down", -3)
def _(r):
    return mix((0, 1, marimba(hz("E5"), r, 0.9, 0.35)), (0.12, 1, marimba(hz("C5"), r, 1, 0.45)),
               (0.12, 0.5, block(390, r)))


@effect("Level/Btn", "a soft wooden button", -5, 0.06)
def _(r):
    return mix(block(620, r, 0.9), (0, 0.45, marimba(hz("G5"), r, 0.7, 0.2)))


# --- Levels: covers and special balls ---

@effect("Level/CrystalBreak", "a crystal side breaks", -3)
def _(r):
    return mix(shards(r, 1600, 11), (0.01, 0.6, glass(hz("A6"), r, 0.8, 0.4)), (0.07, 0.4, glass(hz("D6"), r, 0.8, 0.4)))


@effect("Level/Match_diamond", "a diamond bursts: three clear tones", -1)
def _(r):
    return mix((0, 0.5, shards(r, 2600, 8)), (0, 0.7, run(glass, r, "E6 A6 D7", 0.05, 0.8, ring=0.5)))


@effect("Level/Match_iceball", "ice cracks and melts into a drop", -3)
def _(r):
    return mix(shards(r, 1350, 13, 0.2, 0.09), (0, 0.5, thud(r, 190, 0.08)), (0.17, 0.35, bubble(900, length=0.08)),
               (0.02, 0.35, glass(hz("A6"), r, 0.6, 0.3)))


@effect("Level/Match_honeycomb", "wax cracks, a bee is off", -2)
def _(r):
    t = seconds(0.4)
    buzz = low(np.sign(glide(420 + 120 * t / 0.4 + 16 * np.sin(2 * np.pi * 9 * t))), 2600) * curve(0.4, (0, 0), (0.2, 1), (1, 0))
    wax = crumbs(r, 0.14, lambda q: block(q.uniform(600, 1300), q, 0.8), 90)
    return mix((0, 0.9, wax), (0.05, 0.3, soften(buzz)), (0.0, 0.4, thud(r, 330, 0.08)))


@effect("Level/HoneycombHit", "a knock on wax and an angry bee", -2)
def _(r):
    t = seconds(0.45)
    buzz = low(np.sign(glide(500 + 140 * np.sin(2 * np.pi * 3 * t) + 20 * np.sin(2 * np.pi * 21 * t))), 2800)
    buzz *= curve(0.45, (0, 0), (0.15, 1), (0.7, 0.7), (1, 0))
    return mix((0, 0.6, thud(r, 350, 0.09)), (0, 0.8, block(640, r)), (0.06, 0.3, soften(buzz)))


@effect("Level/Match_vineball", "a vine snaps and rustles", -2)
def _(r):
    return mix((0, 0.9, pluck(hz("D4"), r, 1, 0.15)), (0.05, 0.7, pluck(hz("A4"), r, 1, 0.12)),
               (0, 0.6, crumbs(r, 0.28, lambda q: wind(q, 0.05, ((0, q.uniform(1500, 3500)), (1, 2000)), 0.5), 45)))


@effect("Level/Match_Grass", "grass is mown: a light rustle", -4)
def _(r):
    return mix(crumbs(r, 0.3, lambda q: wind(q, 0.06, ((0, q.uniform(1500, 3200)), (1, 2000)), 0.5), 55),
               (0, 0.3, marimba(hz("A4"), r, 0.7, 0.2)))


@effect("Level/Match_Wooden", "a wooden crate splits", -2)
def _(r):
    planks = [(0.0, 1, block(620, r)), (0.018, 0.8, block(850, r)), (0.05, 0.6, block(540, r)), (0.09, 0.4, block(1150, r)),
              (0.14, 0.25, block(780, r))]
    return mix(*planks, (0, 0.45, thud(r, 300, 0.1)),
               (0, 0.5, soften(band(r.standard_normal(samples(0.09)), 800, 3500) * decay(0.09, 0.09), 0.001)))


@effect("Level/Match_chains", "an iron chain drops", -3)
def _(r):
    links = [(0.0 + i * 0.042 + r.uniform(0, 0.012), 0.9 - 0.11 * i,
              modes(r.uniform(1250, 1900), [(1, 1, 0.1), (1.83, 0.6, 0.08), (2.91, 0.35, 0.05), (4.1, 0.15, 0.03)], 0.13,
                    0.0008)) for i in range(7)]
    return mix(*links, (0, 0.5, thud(r, 160, 0.08)))


def pot(r, f):
    return mix(crumbs(r, 0.2,
                      lambda q: modes(q.uniform(f, f * 2.4), [(1, 1, 0.07), (1.7, 0.5, 0.04), (2.6, 0.2, 0.03)], 0.09,
                                      0.0008), 60),
               (0, 0.9, modes(f * 0.62, [(1, 1, 0.14), (2.2, 0.3, 0.06)], 0.16)), (0, 0.4, thud(r, 150, 0.08)))


effect("Level/Match_ClayPot01", "a clay pot cracks", -2)(lambda r: pot(r, 760))
effect("Level/Match_ClayPot02", "a clay pot bursts into sherds", -2)(lambda r: mix(pot(r, 620), (0.05, 0.7, pot(r, 900))))


@effect("Level/Match_cloud", "a cloud puffs away", -4)
def _(r):
    return mix(wind(r, 0.35, ((0, 900), (1, 350)), 0.9, ((0, 0), (0.08, 1), (1, 0))), (0, 0.35, pop(r, 260, 0.1)),
               (0.05, 0.2, celesta(hz("G5"), r, 0.6, 0.3)))


@effect("Level/Match_elves", "a fairy giggles and flies up", -2)
def _(r):
    laugh = [(i * 0.1, 0.8 - 0.08 * i,
              voice(0.085, ((0, 780 + 70 * i), (1, 700 + 70 * i)), ((0, "i"), (1, "e")), 1.6)) for i in range(4)]
    return mix(*laugh, (0.1, 0.6, run(celesta, r, "E5 A5 D6 E6 A6 D7", 0.06, 0.7, ring=0.5)))


@effect("Level/Match_bubble", "a soap bubble bursts", -4)
def _(r):
    return mix(bubble(520, length=0.07, rise=2.4), (0.05, 0.5, bubble(900, length=0.05)), (0, 0.3, pop(r, 700, 0.04)))


@effect("Level/Match_sandball", "sand crumbles", -3)
def _(r):
    return mix(wind(r, 0.4, ((0, 2000), (1, 1000)), 0.7, ((0, 0), (0.05, 1), (0.3, 0.5), (1, 0))), (0, 0.7, thud(r, 130, 0.1)))


@effect("Level/GhostHit", "a ghost says \"oo\" in surprise", -2, 0.25)
def _(r):
    return mix(voice(0.32, ((0, 420), (0.3, 640), (1, 480)), ((0, "u"), (0.5, "o"), (1, "u")), 1.3),
               (0, 0.25, wind(r, 0.3, ((0, 700), (1, 1300)), 0.5)))


@effect("Level/GhostKill", "a ghost sighs and dissolves", -1, 0.3)
def _(r):
    return mix(voice(0.65, ((0, 700), (0.2, 760), (1, 260)), ((0, "a"), (0.4, "o"), (1, "u")), 1.3),
               (0.25, 0.5, wind(r, 0.55, ((0, 1600), (1, 400)), 0.7)),
               (0.4, 0.35, sparkle(r, 0.4, 22)))


@effect("Level/GetSpecialBall", "a ball with a power is struck: magic answers", -3)
def _(r):
    return mix((0, 0.7, run(kalimba, r, "A5 D6 E6 A6", 0.05, 0.8, ring=0.6)), (0, 0.5, pop(r)), (0.12, 0.35, sparkle(r, 0.35)))


@effect("Level/SpecialBall", "a power appears on a ball", -3)
def _(r):
    return mix((0, 0.8, run(celesta, r, "E5 A5 D6", 0.06, 0.8, ring=0.6)), (0.03, 0.35, sparkle(r, 0.3, upward=True)))


@effect("Level/proAppear", "a power unfolds: rising glass dust", -3)
def _(r):
    return mix(sparkle(r, 0.45, 30, upward=True, fade=0.3), (0.4, 0.9, celesta(hz("A6"), r, 0.8, 0.4)),
               (0, 0.35, swish(r, 0.45, 500, 2600)))


@effect("Level/PickCoin", "a coin is picked up", -4, 0.1)
def _(r):
    return coin(r, "D6", "G6")


@effect("Level/CommonGetCoin", "a coin lands in the purse", -5, 0.1)
def _(r):
    return coin(r, "E6", "A6", 0.9)


# --- Levels: powers and boosters ---

@effect("Level/propPushBack", "the chain is wound back", -2)
def _(r):
    ticks = [(i * 0.055, 0.6, block(780 - 32 * i, r, 0.8)) for i in range(12)]
    t = seconds(0.7)
    return mix(*ticks, (0, 0.35, soften(glide(620 * 0.42 ** (t / 0.7)) * curve(0.7, (0, 0), (0.15, 1), (1, 0.2)), 0.01, 0.05)),
               (0, 0.5, swish(r, 0.7, 1800, 400)))


@effect("Level/propSlow", "time stretches: a tone sinks and sways", -4, 0.3)
def _(r):
    t = seconds(0.95)
    tone = 520 * 0.45 ** (t / 0.95) * (1 + 0.025 * np.sin(2 * np.pi * np.cumsum(9 - 6 * t) / RATE))
    phase = 2 * np.pi * np.cumsum(tone) / RATE
    return mix(soften((np.sin(phase) + 0.3 * np.sin(2 * phase)) * np.exp(-t / 0.45), 0.01, 0.1),
               (0, 0.4, run(marimba, r, "A5 E5 D5 A4", 0.19, 0.8)))


@effect("Level/PropFrozen", "frost creeps over the chain", -1, 0.25)
def _(r):
    frost = crumbs(r, 0.6, lambda q: modes(q.uniform(2300, 5200), [(1, 1, 0.05), (1.5, 0.4, 0.03)], 0.07, 0.0008), 80, 1.2)
    return mix((0, 0.6, frost), (0, 0.45, wind(r, 0.8, ((0, 1200), (1, 3800)), 0.6)),
               (0.1, 0.7, run(glass, r, "A6 E6 D6 A5+E6", 0.11, 0.7, ring=0.8)))


@effect("Level/PropHammer", "a wooden hammer swings and strikes", -1)
def _(r):
    return mix((0, 0.7, swish(r, 0.24, 500, 1800)), (0.2, 0.7, thud(r, 270, 0.16)), (0.2, 1, block(560, r)),
               (0.2, 0.3, block(1250, r)), (0.22, 0.35, marimba(hz("D5"), r, 1, 0.5)))


@effect("Level/PowerFull", "the bomb is charged: an arpeggio and a ready chord", -2)
def _(r):
    return mix(run(marimba, r, "D5 A5 D6 E6", 0.065, 0.8), (0.26, 0.5, run(glass, r, "E6+A6", 0.1, 0.7, ring=0.7)),
               (0, 0.3, swish(r, 0.3, 500, 2500)))


@effect("Level/PowerChimes", "a charged power shimmers in the gun (loop)", -7, 0, loop=3.2)
def _(r):
    notes = "A5 D6 E6 D6 A5 E6 A6 E6 E5 A5 D6 A6 E6 D6 E6 A5".split()
    return mix(*[(i * 0.2, 0.55, celesta(hz(n), r, 0.55, 0.6)) for i, n in enumerate(notes)],
               *[(i * 0.8 + 0.1, 0.15, glass(hz(n), r, 0.5, 0.5)) for i, n in enumerate("A6 D7 E7 D7".split())])


@effect("Level/PowerBlowup", "a bomb bursts: round boom, wood and glass", 1, 0.25)
def _(r):
    return mix(blast(r, 0.9), (0.02, 0.35, run(marimba, r, "D4+A4+D5", 0.1, 1)), (0.08, 0.25, sparkle(r, 0.4)))


@effect("Level/StreakBoom", "a rocket or a charge of dynamite explodes", -1, 0.25)
def _(r):
    return mix(blast(r, 1.1), (0.05, 0.3, crumbs(r, 0.4, lambda q: block(q.uniform(300, 900), q, 0.7), 40)))


@effect("Level/StreakBoomerang", "a boomerang whirls by", -1)
def _(r):
    whirls = [(i * 0.115, 0.5 + 0.5 * np.sin(np.pi * (i + 1) / 7),
               wind(r, 0.13, ((0, 600 + 60 * i), (0.5, 1500 + 60 * i), (1, 700)), 0.5)) for i in range(6)]
    return mix(*whirls, (0, 0.35, run(kalimba, r, "A4 D5 E5 A5", 0.115, 0.7, ring=0.4)))


@effect("Level/StreakRocket", "a rocket hisses off", -2)
def _(r):
    t = seconds(0.8)
    whistle = glide(420 + 900 * (t / 0.8) ** 0.7) * curve(0.8, (0, 0), (0.2, 0.5), (0.8, 0.4), (1, 0))
    return mix((0, 1, wind(r, 0.85, ((0, 500), (0.3, 1200), (1, 2000)), 0.9, ((0, 0), (0.06, 1), (0.5, 0.7), (1, 0)))),
               (0, 0.25, soften(whistle)), (0, 0.7, pop(r, 240, 0.12)))


@effect("Level/StreakColorBallStart", "an orb gathers all colours: a rising swarm", -3)
def _(r):
    return mix(run(kalimba, r, "D5 G5 D5 A5 D5 D6 A5 D6 A6", 0.07, 0.5, 0.05, ring=0.5),
               (0, 0.5, wind(r, 0.8, ((0, 350), (1, 2600)), 0.5, ((0, 0), (0.85, 1), (1, 0)))))


@effect("Level/StreakColorBallExplosion", "the orb bursts into colours", -2, 0.25)
def _(r):
    return mix((0, 0.8, blast(r, 0.7)), (0.02, 0.55, run(marimba, r, "D5+A5+D6+E6", 0.1, 1)), (0.04, 0.5, sparkle(r, 0.7, 34)))


@effect("Level/ThunderActive", "lightning cracks, a small thunder follows", -3, 0.25)
def _(r):
    forks = [(t, g, low(zap(r, 0.16, 1500, 400), 2200, 4)) for t, g in ((0, 1), (0.07, 0.7), (0.13, 0.8), (0.22, 0.45))]
    t = seconds(0.7)
    rumble = low(r.standard_normal(len(t)), 220) * np.exp(-t / 0.22) * (1 + 0.5 * np.sin(2 * np.pi * 9 * t)) * 4
    return mix(*[(a, 0.6 * b, c) for a, b, c in forks], (0.04, 0.45, soften(rumble, 0.01, 0.1)), (0, 0.4, pop(r, 600)))


@effect("Level/Arrow01", "an arrow flies and sticks", -1)
def _(r):
    t = seconds(0.25)
    quiver = modes(210, [(1, 1, 0.25), (2.4, 0.4, 0.12)], 0.25) * (1 + 0.5 * np.sin(2 * np.pi * 32 * t))
    return mix((0, 0.7, wind(r, 0.16, ((0, 1200), (1, 2800)), 0.4)), (0.12, 1, block(430, r)), (0.12, 0.5, quiver))


@effect("Level/EnergyBoosterCreated", "a power ball is made: pop and shimmer, when the burst that made it has sounded", -7)
def _(r):
    air = 0.15
    return mix((air, 1, pop(r, 450, 0.09)), (air + 0.03, 0.7, run(kalimba, r, "A5 D6", 0.055, 0.8, ring=0.4)),
               (air + 0.1, 0.35, sparkle(r, 0.35, upward=True)))


@effect("Level/GetEnergy", "energy flows in and lights up", -1)
def _(r):
    return mix((0, 0.5, swish(r, 0.5, 400, 2400)), (0, 0.6, run(celesta, r, "C5 E5 G5 A5 C6 E6", 0.07, 0.6, 0.05)),
               (0.44, 0.5, glass(hz("G6"), r, 0.8, 0.5)))


@effect("Level/RockBallRolling", "a stone rolls down the track (loop)", -3, 0, loop=2.0, continuous=True)
def _(r):
    return rolling(r, 2.5, 330, 4, 0.7)


# --- Levels: bosses ---

@effect("Level/BossIn", "drums, and something big growls", 1, 0.3)
def _(r):
    drums = [(t, g, drum(f, r, 1, 0.4, 0.6)) for t, g, f in ((0, 0.8, 230), (0.18, 0.6, 275), (0.36, 1, 205))]
    growl = voice(0.7, ((0, 150), (0.4, 190), (1, 120)), ((0, "o"), (0.4, "a"), (1, "e")), 1.0)
    return mix(*drums, (0.4, 1, high(growl, 250)), (0.36, 0.5, run(marimba, r, "A3+E4+A4", 0.1, 1)))


@effect("Level/BossDeath", "the monster moans, tumbles and bursts into glitter", -1, 0.3)
def _(r):
    moan = voice(0.8, ((0, 240), (0.2, 280), (1, 85)), ((0, "a"), (0.5, "o"), (1, "u")), 0.95)
    return mix(moan, (0.65, 0.9, blast(r, 1.1)), (0.75, 0.5, sparkle(r, 0.8, 30)),
               (0.75, 0.5, run(marimba, r, "D4 A4 D5 E5+A5", 0.08, 0.9)))


@effect("Level/Boss1Attack", "a thorn is spat", 0)
def _(r):
    return mix(voice(0.16, ((0, 260), (1, 170)), ((0, "o"), (1, "u")), 0.95), (0.1, 0.9, pop(r, 240, 0.12)),
               (0.12, 0.6, swish(r, 0.3, 1500, 500)))


@effect("Level/Boss2Attack", "a whirl of sand", 0)
def _(r):
    return mix(wind(r, 1.1, ((0, 500), (0.3, 1700), (0.55, 800), (0.8, 2000), (1, 700)), 0.7,
                    ((0, 0), (0.25, 1), (0.7, 0.8), (1, 0))),
               (0, 0.7, voice(0.4, ((0, 150), (1, 110)), ((0, "u"), (1, "a")), 0.9)))


@effect("Level/Boss3Attack", "an icy breath", 0, 0.25)
def _(r):
    return mix(wind(r, 1.1, ((0, 600), (0.4, 1600), (1, 2300)), 0.6, ((0, 0), (0.2, 1), (0.6, 0.7), (1, 0))),
               (0, 0.6, voice(0.5, ((0, 170), (1, 230)), ((0, "o"), (1, "a")), 0.95)),
               (0.35, 0.3, run(glass, r, "A6 E6 D6 A5", 0.1, 0.6, ring=0.5)))


@effect("Level/Boss4Breath", "the volcano boils: it rumbles higher and higher", -1)
def _(r):
    boil = [(0.06 + i * 0.085, 0.35 + i * 0.05, block(300 + 38 * i + r.uniform(-20, 20), r)) for i in range(11)]
    return mix((0, 0.9, voice(1.0, ((0, 170), (0.7, 260), (1, 380)), ((0, "u"), (0.7, "o"), (1, "a")), 0.95)), *boil,
               (0.1, 0.5, wind(r, 0.95, ((0, 350), (1, 1500)), 0.6, ((0, 0), (0.9, 1), (1, 0)))))


@effect("Level/Boss4Attack", "a ball of fire is thrown", 0)
def _(r):
    return mix((0, 0.9, pop(r, 300, 0.12)), (0, 1, wind(r, 0.7, ((0, 1700), (0.3, 1100), (1, 600)), 0.8, ((0, 0.4), (0.12, 1), (1, 0)))),
               (0.02, 0.5, thud(r, 240, 0.2)))


@effect("Level/Boss5Attack", "a mouthful of ink: slurp and splat", 0)
def _(r):
    slurp = voice(0.55, ((0, 220), (0.8, 420), (1, 300)), ((0, "u"), (0.8, "o"), (1, "u")), 1.0)
    drops = [(0.72 + r.uniform(0, 0.3), r.uniform(0.2, 0.5), pop(r, r.uniform(500, 1100), 0.05)) for _ in range(7)]
    return mix((0, 0.7, slurp), (0.64, 1, pop(r, 260, 0.14)), (0.66, 0.7, swish(r, 0.25, 1800, 600)), *drops)


@effect("Level/HitBoss1", "a blow on the forest monster: hollow wood, \"oof\"", -1)
def _(r):
    return mix(block(480, r), (0, 0.5, thud(r, 260, 0.14)),
               (0.03, 0.8, voice(0.2, ((0, 340), (1, 210)), ((0, "o"), (1, "a")), 1.05)))


@effect("Level/HitBoss2", "a blow on the desert monster: stone and sand, \"agh\"", -1)
def _(r):
    return mix(thud(r, 135, 0.12), (0, 0.6, pot(r, 520)),
               (0.03, 0.7, voice(0.22, ((0, 210), (0.3, 250), (1, 140)), ((0, "a"), (1, "a")), 0.95)))


@effect("Level/HitBoss3", "a blow on the snow monster: ice, \"ooh\"", -1)
def _(r):
    return mix(thud(r, 125, 0.12), (0, 0.4, shards(r, 1600, 8)),
               (0.03, 0.7, voice(0.26, ((0, 190), (0.4, 270), (1, 170)), ((0, "o"), (1, "u")), 1.0)))


@effect("Level/HitBoss4", "a blow on the volcano: rock cracks, it hisses", -1)
def _(r):
    return mix(thud(r, 190, 0.14), (0, 0.6, block(620, r)), (0.02, 0.5, shards(r, 900, 7, 0.1, 0.06)),
               (0.05, 0.45, wind(r, 0.4, ((0, 3000), (1, 1600)), 0.7, ((0, 0), (0.1, 1), (1, 0)))),
               (0.03, 0.7, voice(0.22, ((0, 230), (0.3, 280), (1, 170)), ((0, "a"), (1, "o")), 0.95)))


@effect("Level/HitBoss5", "a blow on the captain: a wet squeak", -1)
def _(r):
    return mix((0, 0.9, pop(r, 420, 0.1)), (0, 0.4, thud(r, 230, 0.12)), (0.01, 0.5, spring(300, 0.3, 1.7)),
               (0.04, 0.8, voice(0.24, ((0, 380), (0.3, 520), (1, 300)), ((0, "u"), (1, "o")), 1.1)))


@effect("Level/Boss6Attack", "two shovelfuls of sand, and two castles land", 0)
def _(r):
    scoops = [(at, 0.7, band(r.standard_normal(samples(0.16)), 700, 4200) * decay(0.16, 0.09)) for at in (0.06, 0.46)]
    return mix(*scoops, (0.16, 0.6, swish(r, 0.32, 700, 1700)), (0.56, 0.5, swish(r, 0.32, 700, 1700)), (0, 0.6, voice(0.16, ((0, 210), (1, 260)), ((0, "o"), (1, "a")), 1.0)),
               (0.56, 0.7, thud(r, 240, 0.14)), (0.64, 0.6, thud(r, 290, 0.12)), (0.56, 0.4, block(520, r)))


@effect("Level/HitBoss6", "a blow on the mole: his bucket booms, \"ugh\"", -1)
def _(r):
    return mix((0, 0.5, drum(330, r, 1, 0.2, 0.4)), (0, 0.8, pot(r, 620)), (0.04, 0.9, voice(0.22, ((0, 360), (0.3, 300), (1, 220)), ((0, "a"), (1, "o")), 1.0)))


@effect("Level/Boss7Attack", "the sleeper's yawn ends, and a bubble leaves his mouth", 0, 0.25)
def _(r):
    drops = [(0.3 + 0.09 * i, 0.35 - 0.05 * i, pop(r, 620 + 130 * i, 0.05)) for i in range(5)]
    return mix((0, 0.9, voice(0.55, ((0, 330), (0.2, 370), (1, 150)), ((0, "a"), (0.5, "o"), (1, "u")), 0.9)), (0.06, 1, pop(r, 190, 0.16)), (0.1, 0.4, spring(260, 0.4, 1.5)), *drops)


@effect("Level/HitBoss7", "a blow on the sleeper: his pillow puffs, \"hm?\"", -1)
def _(r):
    return mix((0, 0.9, thud(r, 150, 0.16)), (0, 0.6, swish(r, 0.28, 1500, 500)), (0.08, 0.9, voice(0.3, ((0, 170), (0.4, 200), (1, 390)), ((0, "u"), (0.5, "o"), (1, "e")), 0.9)))


@effect("Level/Boss8Attack", "the thunder bird draws a long breath, and blows", 0, 0.25)
def _(r):
    gulps = [(at, 0.6, wind(r, 0.3, ((0, 500 + 500 * at), (1, 1300 + 700 * at)), 0.5, ((0, 0), (0.7, 1), (1, 0)))) for at in (0, 0.33, 0.66)]
    return mix(*gulps, (1.0, 1, wind(r, 1.3, ((0, 1900), (0.3, 1000), (0.55, 1700), (1, 500)), 0.7, ((0, 0.3), (0.08, 1), (0.6, 0.8), (1, 0)))),
               (1.0, 0.7, voice(0.7, ((0, 420), (0.2, 520), (1, 330)), ((0, "u"), (1, "u")), 1.2)), (1.02, 0.5, thud(r, 95, 0.5)))


@effect("Level/HitBoss8", "a blow on the thunder bird: a pillow, and \"squawk\"", -1)
def _(r):
    return mix((0, 0.8, thud(r, 170, 0.14)), (0, 0.4, swish(r, 0.2, 1800, 600)),
               (0.03, 0.9, voice(0.24, ((0, 520), (0.25, 760), (1, 430)), ((0, "e"), (0.4, "a"), (1, "a")), 1.3)))


@effect("Level/Boss9Attack", "the boiler trembles, its lid flies off and it whistles", 0)
def _(r):
    lid = [(0.04 + i * 0.075, 0.25 + i * 0.05, anvil(1150 + 40 * i, r)) for i in range(8)]
    whistle = sum(glide(curve(0.6, (0, f * 0.8), (0.12, f), (0.7, f), (1, f * 0.7))) for f in (880, 1174.7)) * curve(0.6, (0, 0), (0.08, 1), (0.7, 0.8), (1, 0))
    return mix(*lid, (0, 0.4, rolling(r, 0.66, 260, 16)), (0.64, 0.9, pop(r, 300, 0.12)), (0.65, 0.3, whistle),
               (0.64, 0.8, wind(r, 0.8, ((0, 2600), (0.3, 3400), (1, 1500)), 0.8, ((0, 0), (0.06, 1), (0.5, 0.7), (1, 0)))), (1.1, 0.5, anvil(980, r)))


@effect("Level/HitBoss9", "a blow on the boiler: it rings like a bell, \"bong\"", -1)
def _(r):
    return mix((0, 0.7, anvil(587.3, r)), (0, 0.6, pot(r, 440)), (0, 0.5, thud(r, 200, 0.14)), (0.02, 0.3, spring(500, 0.3, 1.3)),
               (0.04, 0.7, voice(0.3, ((0, 240), (0.3, 280), (1, 180)), ((0, "o"), (1, "o")), 0.85)))


@effect("Level/Boss10Breath", "the cowboy whirls his lasso, faster and faster: \"yee …\"", -1)
def _(r):
    turns = [(0.04 + at, 0.45 + 0.5 * at, swish(r, 0.2 - 0.06 * at, 500 + 500 * at, 1300 + 700 * at)) for at in (0, 0.24, 0.45, 0.62, 0.77, 0.9, 1.01)]
    return mix(*turns, (0.35, 0.7, high(voice(0.75, ((0, 300), (0.6, 380), (1, 520)), ((0, "i"), (1, "e")), 1.05), 500)))


@effect("Level/Boss10Attack", "\"… haw!\": the lasso flies", 0)
def _(r):
    return mix((0, 0.9, voice(0.4, ((0, 560), (0.25, 620), (1, 300)), ((0, "a"), (1, "o")), 1.05)), (0, 0.8, snap(r)), (0, 0.8, swish(r, 0.5, 1900, 600)))


@effect("Level/HitBoss10", "a blow on the cactus: it is hollow, its spines hum, \"ow\"", -1)
def _(r):
    return mix((0, 0.9, block(360, r)), (0, 0.5, thud(r, 210, 0.14)), (0.01, 0.5, spring(420, 0.25, 1.4)),
               (0.03, 0.8, voice(0.26, ((0, 300), (0.3, 400), (1, 210)), ((0, "a"), (1, "u")), 1.0)))


@effect("Level/Boss11Attack", "the cook whips faster and faster, \"voilà\", and it splashes", 0)
def _(r):
    wires, t = [], 0.05
    while t < 0.92:  # of the whisk on the bowl
        wires.append((t, 0.3 + 0.4 * t, jingle(r, 0.7)))
        wires.append((t, 0.35, ball_click(r, 1500 + 500 * t)))
        t += 0.13 - 0.07 * t
    return mix(*wires, (0.86, 0.8, voice(0.4, ((0, 200), (0.5, 240), (1, 330)), ((0, "o"), (0.5, "a"), (1, "a")), 0.9)), (1.0, 1, pop(r, 300, 0.14)),
               (1.05, 0.7, swish(r, 0.3, 1800, 600)), (1.4, 0.35, run(glass, r, "E6 A6 D6 E6 A5", 0.08, 0.5, ring=0.4)))


@effect("Level/HitBoss11", "a blow on the walrus: a pan rings, \"orf\"", -1)
def _(r):
    return mix(thud(r, 150, 0.14), (0, 0.45, anvil(620, r)), (0.03, 0.9, voice(0.26, ((0, 190), (0.3, 230), (1, 120)), ((0, "o"), (1, "o")), 0.85)))


@effect("Level/Boss12Attack", "the jester jumps out of his box: bells, a spring, and two pies fly", 0, 0.2)
def _(r):
    bells = [(0.02 + i * 0.09, 0.3, jingle(r, 0.8)) for i in range(4)]
    laugh = [(0.46 + i * 0.13, 0.6 - 0.06 * i, voice(0.11, ((0, 520 - 30 * i), (1, 400 - 30 * i)), ((0, "a"), (1, "e")), 1.25)) for i in range(4)]
    return mix(*bells, (0, 0.5, block(500, r)), (0.4, 0.8, spring(240, 0.5, 2.2)), *laugh, (0.66, 0.6, swish(r, 0.3, 900, 2200)), (1.0, 0.9, pop(r, 280, 0.12)),
               (1.08, 0.8, pop(r, 330, 0.12)))


@effect("Level/HitBoss12", "a blow on the jester: a spring wobbles, bells shake, \"oof\"", -1)
def _(r):
    bells = [(0.03 + i * 0.11, 0.4 - 0.08 * i, jingle(r, 0.8)) for i in range(4)]
    return mix((0, 0.7, block(560, r)), (0, 0.4, thud(r, 240, 0.12)), (0.01, 0.7, spring(220, 0.45, 1.9)), *bells,
               (0.04, 0.7, voice(0.2, ((0, 470), (0.3, 560), (1, 320)), ((0, "a"), (1, "u")), 1.2)))


@effect("Level/Boss13Attack", "the crab snaps in the air, then twice at the balls; his lid clinks, \"hm-hm\"", 0, 0.1)
def _(r):
    snaps = [(t, loud, mix((0, 0.8, block(tone, r)), (0.012, 0.7, ball_click(r, tone * 2.4)))) for t, loud, tone in ((0.66, 0.55, 760), (0.9, 0.35, 860), (1.21, 1, 620), (1.24, 0.8, 700))]
    return mix(*snaps, (0.1, 0.3, swish(r, 0.4, 700, 1900)), (0.96, 0.3, glass(1760, r, 0.5)), (1.21, 0.6, thud(r, 200, 0.12)),
               (1.5, 0.7, voice(0.12, ((0, 250), (1, 290)), ((0, "u"), (1, "u")), 1.05)), (1.66, 0.7, voice(0.2, ((0, 320), (1, 240)), ((0, "u"), (1, "o")), 1.05)))


@effect("Level/HitBoss13", "a blow on the teapot: porcelain rings, its lid clatters, \"ooh\"", -1)
def _(r):
    lid = [(0.36 + t, 0.5 - t, glass(1320 + 400 * t, r, 0.25)) for t in (0, 0.1, 0.17, 0.22)]
    return mix(thud(r, 190, 0.12), (0, 0.8, glass(880, r, 0.7)), (0, 0.5, block(700, r)), *lid, (0.04, 0.7, voice(0.24, ((0, 300), (0.3, 420), (1, 220)), ((0, "u"), (1, "o")), 1.1)))


@effect("Level/Boss14Attack", "the moose scrapes twice and butts: his baubles jingle, two fly up, and they come down", 0, 0.2)
def _(r):
    scrapes = [(at, 0.6, swish(r, 0.16, 500, 1500)) for at in (0.06, 0.32)]
    glass_shakes = [(0.7 + i * 0.09, 0.5 - 0.05 * i, jingle(r, 0.9)) for i in range(5)]
    return mix(*scrapes, (0.6, 1, voice(0.6, ((0, 150), (0.25, 210), (1, 110)), ((0, "u"), (0.3, "a"), (1, "o")), 0.75)), (0.7, 0.9, thud(r, 110, 0.25)), *glass_shakes,
               (1.2, 0.8, pop(r, 420, 0.1)), (1.2, 0.4, run(glass, r, "E6 A6", 0.07, 0.6, ring=0.4)))


@effect("Level/HitBoss14", "a blow on the moose: his antlers knock, his baubles ring, \"mooh\"", -1)
def _(r):
    return mix(block(420, r), (0, 0.6, thud(r, 170, 0.14)), (0.03, 0.5, jingle(r, 0.9)), (0.16, 0.35, jingle(r, 0.8)),
               (0.04, 0.9, voice(0.32, ((0, 170), (0.3, 230), (1, 130)), ((0, "u"), (0.5, "o"), (1, "u")), 0.75)))


# --- Levels: end of a level. The music is silent, and the show moves from G and A minor over F home to C. ---

@effect("Level/WinJingle", "the level is won: a fanfare of marimba, glass and horn", 1, 0.25)
def _(r):
    return mix(fanfare(r, "G4 C5 E5 G5 - E5", "C4 G4 C5 E5 C6", 0.12, 1.3),
               (0.75, 0.25, sparkle(r, 1.0, 24)))


@effect("Level/YouWin", "the duel is won: a shorter, brighter fanfare and a cheer", 1, 0.25)
def _(r):
    cheer = [(0.38 + d, 0.22,
              voice(0.5, ((0, p), (0.3, p * 1.35), (1, p * 1.15)), ((0, "i"), (0.3, "e"), (1, "e")),
                    1.4)) for d, p in ((0, 420), (0.03, 530), (0.05, 640))]
    return mix(fanfare(r, "C5 C5 E5", "G4 C5 E5 G5", 0.12, 1.0), *cheer, (0.4, 0.25, sparkle(r, 0.7, 24)))


@effect("Level/Lose", "the chain fell into the hole: a marimba sinks, warmly", 0, 0.25)
def _(r):
    return mix(run(marimba, r, "G5 E5 D5 C5", 0.2, 0.9), (0.8, 0.7, run(marimba, r, "A4+E4", 0.1, 0.9)),
               (0.8, 0.3, horn(r, "A4", 0.6)), (0, 0.25, horn(r, "G4", 0.5)))


@effect("Level/Lose2", "the duel is lost: two notes shrug", 0, 0.2)
def _(r):
    return mix((0, 0.6, reed(hz("E5"), r, 0.22)), (0.27, 0.6, reed(hz("D5"), r, 0.22)), (0.54, 0.7, horn(r, "C5", 0.5)),
               (0, 0.5, run(marimba, r, "E5 D5 C5+G4", 0.27, 0.8)))


@effect("Level/OthersWin", "somebody has won: three notes leap up, the fanfare follows", -1, 0.2)
def _(r):
    air = 0.25  # after the last burst
    return mix((air, 0.8, run(marimba, r, "A4 E5 A5", 0.085, 0.8)), (air + 0.17, 0.5, glass(hz("E6"), r, 0.8, 0.3)),
               (air + 0.1, 0.25, sparkle(r, 0.6, upward=True)))


@effect("Level/endGameConvert", "what is left turns into treasure: a run of kalimbas", -3, 0.2)
def _(r):
    return mix(run(kalimba, r, "E5 A5 C6 A5 E5 A5 C6 E6 A5 C6 E6 A6", 0.155, 0.6, 0.03, ring=0.6),
               (0, 0.3, swish(r, 1.9, 500, 2800)), (1.1, 0.25, sparkle(r, 0.7, upward=True)))


@effect("Level/endGameConvert_explosion", "the treasure pops open", -2, 0.2)
def _(r):
    return mix((0, 0.7, blast(r, 0.55)), (0.01, 0.7, run(marimba, r, "C5+F5+A5", 0.1, 1)), (0.03, 0.4, sparkle(r, 0.5)))


@effect("Level/endGameConvert_end", "the last ball bursts, a closing chord", -3, 0.25)
def _(r):
    return mix((0, 0.8, pop(r, 300, 0.1)), (0.01, 0.7, run(marimba, r, "C4+G4+C5+E5", 0.1, 1)),
               (0.01, 0.45, run(glass, r, "G6+C7", 0.1, 0.7)))


@effect("Level/winBallExplosive", "a beetle runs along the chain, ball after ball pops (loop)", -3, 0, loop=1.92)
def _(r):
    steps = "C5 E5 G5 E5 A5 G5 E5 D5 C5 E5 G5 A5 C6 A5 G5 D5".split()
    pops = [(i * 0.12, 0.7, pop(r, 330 + 25 * (i % 4), 0.06)) for i in range(16)]
    return mix(*pops, *[(i * 0.12 + 0.01, 0.5, marimba(hz(n), r, 0.7, 0.3)) for i, n in enumerate(steps)],
               *[(i * 0.06, 0.12, block(1300 + 200 * (i % 2), r, 0.5)) for i in range(32)])


@effect("Level/OverTake2", "something is swallowed by the hole: a gulp; the next ones sound lower", -5, 0.25)
def _(r):
    return mix((0, 0.8, bubble(820, length=0.13, rise=0.45)), (0.0, 0.5, thud(r, 290, 0.14)),
               (0.02, 0.5, run(marimba, r, "E5+A4", 0.1, 1, ring=0.3)), (0.03, 0.4, wind(r, 0.16, ((0, 1800), (1, 600)), 0.6)))


@effect("Level/LevelClearReward", "the reward appears: a broken chord that rings", 0, 0.25)
def _(r):
    return mix(run(kalimba, r, "C5 G5 E6 G6", 0.07, 0.9), (0.28, 0.5, run(glass, r, "C6+E6+G6+C7", 0.1, 0.7)),
               (0.2, 0.3, sparkle(r, 0.7)))


# --- Duels, rankings, rewards ---

@effect("Level/ISFindingOpponent", "looking for a rival: a soft radar (loop)", -5, 0, loop=2.4)
def _(r):
    pips = [(i * 0.3, 0.7 if i % 4 == 0 else 0.4, kalimba(hz(n), r, 0.7, 0.4)) for i,
            n in enumerate("A5 E5 G5 E5 A5 E5 D5 E5".split())]
    return mix(*pips, *[(i * 0.6, 0.35, block(800 if i % 2 else 620, r, 0.7)) for i in range(4)], (0, 0.3, bass(hz("A2"), r)),
               (1.2, 0.3, bass(hz("G2"), r)))


@effect("Level/ISFoundOpponent", "a rival is found: drum and bold chord", 0, 0.2)
def _(r):
    return mix(drum(92, r, 1, 0.4), (0, 0.6, run(marimba, r, "A3+E4+A4+C5", 0.1, 1)), (0.13, 0.9, drum(92, r, 0.8, 0.3)),
               (0.13, 0.7, run(marimba, r, "C4+G4+C5+E5", 0.1, 1)), (0.13, 0.2, jingle(r)))


@effect("Level/ISRankingScroll", "names fly by: a wooden ratchet (loop)", -6, 0, loop=0.96)
def _(r):
    return mix(*[(i * 0.06, 0.9 if i % 4 == 0 else 0.6, block((760, 680, 720, 680)[i % 4], r, 0.8)) for i in range(16)])


@effect("Level/ISRankingScrollEnd", "the list stops, or a match's time is up: knock and bell", -1)
def _(r):
    return mix(block(520, r), (0, 0.7, thud(r, 140, 0.12)), (0.03, 0.8, run(kalimba, r, "G5 C6", 0.09, 0.9)),
               (0.12, 0.3, glass(hz("C7"), r, 0.7, 0.5)))


@effect("Level/StarIn", "a star lands; the next ones sound higher", -4)
def _(r):
    return mix((0, 0.9, kalimba(hz("E6"), r)), (0, 0.6, thud(r, 170, 0.08)), (0.02, 0.35, sparkle(r, 0.35, notes="E6 A6 E7")))


@effect("Level/CountUp", "one more star or card; the next ones sound higher", -4, 0.1)
def _(r):
    return mix((0, 0.8, celesta(hz("A6"), r, 0.9, 0.6)), (0, 0.5, kalimba(hz("E6"), r, 0.8, 0.5)), (0.02, 0.25, sparkle(r, 0.25, notes="E6 A6 E7")))


@effect("Level/Claim", "a reward is taken: three notes up and a coin", -3)
def _(r):
    return mix(run(marimba, r, "E5 G5 C6", 0.07, 0.9), (0.16, 0.5, coin(r)))


@effect("Level/ClaimCash", "a handful of coins", -3)
def _(r):
    air = 0.06  # the button that brought them
    return mix(*[(air + i * 0.055 + r.uniform(0, 0.015), 0.7, coin(r, *pair)) for i,
                 pair in enumerate((("E6", "A6"), ("D6", "G6"), ("G6", "C7"), ("E6", "A6"), ("A6", "D7")))],
               (air, 0.5, run(marimba, r, "C5+G5", 0.1)))


@effect("Level/CollectDaily", "something has grown by what flew into it: two bells; the next ones sound higher", -5)
def _(r):
    return run(celesta, r, "A5 E6", 0.07, 0.9, ring=0.35)


@effect("Level/CompleteDecor", "a place is finished: fanfare and fireworks of glass", 1, 0.25)
def _(r):
    return mix(fanfare(r, "C5 D5 E5 G5 A5", "C4 E4 G4 C5 E5 G5", 0.1, 1.3), (0.55, 0.35, sparkle(r, 1.2, 28)))


@effect("Level/UpgradeDecor", "hammering, and something new stands there", -2)
def _(r):
    return mix((0, 0.8, block(460, r)), (0, 0.4, thud(r, 150, 0.08)), (0.09, 0.9, block(520, r)),
               (0.09, 0.4, thud(r, 160, 0.08)), (0.15, 0.8, run(marimba, r, "C5 E5 G5+C6", 0.05, 0.9)), (0.25, 0.35, sparkle(r, 0.5)))


@effect("Level/Target_woosh", "the level's goals sweep in", -4)
def _(r):
    return mix(wind(r, 0.45, ((0, 350), (0.5, 1400), (1, 600)), 0.7), (0.22, 0.4, run(marimba, r, "G4+C5", 0.1, 0.8)))


# --- Levels: chests and streak gifts ---

@effect("Level/ChestJump", "a chest hops", -2)
def _(r):
    return mix((0, 0.6, spring(330, 0.35)), (0, 0.4, block(640, r)), (0.33, 0.6, thud(r, 290, 0.12)),
               (0.33, 0.8, block(560, r)))


@effect("Level/ChestJump_Begin", "a chest leaps up: wood creaks, a spring", -6)
def _(r):
    return mix((0, 0.7, spring(200, 0.35, 2.4)), (0, 0.6, block(430, r)), (0, 0.25, swish(r, 0.3, 500, 1500)))


@effect("Level/ChestJump_End", "a chest lands, its coins jump", -1)
def _(r):
    return mix((0, 0.6, thud(r, 270, 0.16)), (0, 1, block(540, r)),
               *[(0.03 + 0.045 * i, 0.28, glass(hz(n), r, 0.6, 0.15)) for i, n in enumerate("G6 D7 A6 E6".split())])


def chest(r, notes="C5 E5 G5 C6"):
    return mix((0, 0.8, block(700, r)), (0, 0.7, thud(r, 140, 0.1)), (0.02, 0.8, run(kalimba, r, notes, 0.065, 0.9)),
               (0.08, 0.45, sparkle(r, 0.8, 30, upward=True)))


effect("Level/ChestOpen", "a chest's lid flies open, and light comes out", 0, 0.25)(lambda r: chest(r))
effect("Level/StreakOpen", "the streak's chest opens", 0, 0.25)(lambda r: chest(r, "A5 D6 E6 A6"))


@effect("Level/StreakFlyIn", "the streak's chest flies in", -3)
def _(r):
    return mix(wind(r, 0.45, ((0, 450), (0.7, 1700), (1, 1100)), 0.6, ((0, 0), (0.7, 1), (1, 0))),
               (0.31, 0.7, thud(r, 140, 0.12)), (0.05, 0.35, run(kalimba, r, "D5 E5 A5", 0.1, 0.7)))


@effect("Level/StreakFlyOut", "the streak's chest flies off", -3)
def _(r):
    return mix(wind(r, 0.45, ((0, 900), (0.4, 1600), (1, 400)), 0.6, ((0, 0), (0.25, 1), (1, 0))),
               (0.02, 0.35, run(kalimba, r, "A5 E5 D5", 0.1, 0.7)))


@effect("Level/StreakPowerFly", "a power flies to the chain", -3)
def _(r):
    return mix((0, 0.6, swish(r, 0.4, 600, 2400)), (0.05, 0.5, sparkle(r, 0.35, upward=True)))


@effect("Level/StreakPowerHit", "the power drops into the chain", -2)
def _(r):
    return mix(ball_click(r, 950), (0, 0.7, pop(r, 420)), (0.02, 0.6, run(kalimba, r, "A5+D6", 0.1, 0.8, ring=0.6)))


# --- Events and offers ---

@effect("Level/DuckRun", "ducks paddle off, and two of them quack", -3)
def _(r):
    feet = [(0.09 * i + r.uniform(0, 0.03), 0.5 - 0.025 * i, bubble(r.uniform(380, 640), length=0.08, rise=1.5)) for i in range(11)]
    quack = [voice(0.13, ((0, f), (0.3, f * 1.12), (1, f * 0.8)), ((0, "a"), (1, "e")), 1.5) for f in (440, 523)]
    return mix(*feet, (0, 0.35, wind(r, 1.0, ((0, 1300), (0.5, 2000), (1, 900)), 0.7, ((0, 0), (0.2, 1), (1, 0)))),
               (0.1, 0.9, quack[0]), (0.27, 0.7, quack[0]), (0.62, 0.8, quack[1]))


@effect("Level/PinataBurst", "a stick strikes, the paper donkey bursts, and sweets patter down", 0, 0.2)
def _(r):
    tear = crumbs(r, 0.2, lambda q: wind(q, 0.03, ((0, q.uniform(1500, 4000)), (1, 2500)), 0.5), 110, 0.5)
    sweets = [(0.3 + 0.6 * i / 13 + r.uniform(0, 0.03), r.uniform(0.3, 0.6), ball_click(r, r.uniform(900, 1700))) for i in range(13)]
    return mix((0, 0.7, thud(r, 270, 0.16)), (0, 0.9, block(500, r)), (0.02, 0.8, tear), *sweets,
               (0.14, 0.8, run(marimba, r, "D5 G5 A5 D6", 0.07, 0.9)), (0.36, 0.4, sparkle(r, 0.5)))


@effect("Level/TicketPunch", "a ticket is punched: a step of a pass is reached", -2)
def _(r):
    punch = mix((0, 1, block(760, r)), (0, 0.6, thud(r, 300, 0.08)), (0.07, 0.6, block(1150, r)))
    return mix(punch, (0.12, 0.8, run(kalimba, r, "A5 E6", 0.08, 0.9)), (0.2, 0.3, glass(hz("A6"), r, 0.7, 0.5)))


@effect("Level/TorchLit", "a lamp catches fire; the next ones sound higher", -3, 0.2)
def _(r):
    return mix((0, 0.9, wind(r, 0.45, ((0, 500), (0.25, 1500), (1, 600)), 0.9, ((0, 0), (0.15, 1), (0.4, 0.4), (1, 0)))),
               (0.03, 0.5, pop(r, 260, 0.1)), (0.05, 0.9, marimba(hz("A4"), r, 0.9)), (0.05, 0.4, celesta(hz("E6"), r, 0.7, 0.5)))


@effect("Level/PigCoin", "a coin drops into the glass pig, and it giggles; the next ones sound higher", -3)
def _(r):
    giggle = [(0.12 + i * 0.075, 0.5 - 0.08 * i, voice(0.065, ((0, 620 + 60 * i), (1, 540 + 60 * i)), ((0, "i"), (1, "e")), 1.7)) for i in range(3)]
    return mix((0, 0.9, glass(hz("E6"), r, 0.9, 0.4)), (0.05, 0.8, glass(hz("A5"), r, 0.9, 0.5)), *giggle)


@effect("Level/Dial", "a clockwork's hand swings over, and rings where it stops", -3)
def _(r):
    turn = 0.55  # seconds
    ticks = [(turn * (i / 12) ** 1.5, 0.45 + 0.03 * i, block(880 if i % 2 else 800, r, 0.8)) for i in range(12)]
    return mix(*ticks, (turn, 0.9, run(kalimba, r, "E5 A5", 0.08, 0.9)), (turn + 0.08, 0.3, glass(hz("A6"), r, 0.7, 0.4)))


@effect("Level/ExtraShots", "more balls roll into the gun", -2)
def _(r):
    balls = [(0.065 * i, 0.6 + 0.07 * i, ball_click(r, 880 + 70 * i)) for i in range(5)]
    return mix(*balls, (0.0, 0.3, soften(rolling(r, 0.4, 480, 16, 0.3), 0.05, 0.2)), (0.3, 0.9, run(kalimba, r, "D5 A5 D6", 0.07, 0.9, ring=0.7)))


@effect("Level/LavaSplash", "somebody falls into the lava: a thick plop, and it hisses", -2)
def _(r):
    return mix((0, 1, bubble(330, length=0.16, rise=0.6)), (0, 0.5, thud(r, 280, 0.12)), (0.12, 0.5, bubble(520, length=0.08)),
               (0.05, 0.6, wind(r, 0.55, ((0, 2600), (1, 1500)), 0.8, ((0, 0), (0.08, 1), (0.4, 0.4), (1, 0)))))


@effect("Level/CardTurn", "a card is turned over", -5, 0.08)
def _(r):
    return mix((0, 0.8, wind(r, 0.11, ((0, 1400), (1, 3000)), 0.7)), (0.09, 0.7, block(980, r, 0.7)), (0.09, 0.5, marimba(hz("A5"), r, 0.6, 0.2)))


@effect("Level/ChatMessage", "somebody in the team says something: two small drops of wood", -6, 0.1)
def _(r):
    return mix((0, 0.6, bubble(620, length=0.06, rise=1.5)), (0, 0.8, marimba(hz("A5"), r, 0.8, 0.35)), (0.08, 0.9, marimba(hz("E6"), r, 0.8, 0.35)))


for i, notes in enumerate(("A4 D5", "D5 A5", "A5 D6")):
    effect(f"Level/Crown{i + 1}", f"a crown is set on, the {('first', 'second', 'third')[i]} in a row: a tiny horn call", -3, 0.2)(
        lambda r, notes=notes: mix((0, 0.6, thud(r, 290, 0.08)), (0, 0.5, horn(r, notes.split()[0], 0.12)), (0.13, 0.6, horn(r, notes.split()[1], 0.4)),
                                   (0.13, 0.5, celesta(hz(notes.split()[1]) * 2, r, 0.8, 0.6)), (0.15, 0.25, sparkle(r, 0.25))))


# --- Menus ---

effect("CLICK_01", "a soft wooden click", -5,
       0.06)(lambda r: mix(block(700, r, 0.9), (0, 0.4, marimba(hz("A5"), r, 0.6, 0.18))))
effect("common_button", "a button: a short warm pop", -5,
       0.06)(lambda r: mix((0, 0.7, pop(r, 480, 0.05)), (0, 0.7, marimba(hz("E5"), r, 0.7, 0.22)), (0, 0.3, block(620, r))))


@effect("popup_in", "a popup opens: two notes up, at once", -5, 0.12)
def _(r):
    return mix((0, 0.7, marimba(hz("G4"), r, 0.7, 0.35)), (0.06, 0.8, marimba(hz("C5"), r, 0.8, 0.4)),
               (0, 0.5, swish(r, 0.2, 600, 1700)))


@effect("popup_out", "a popup closes: the same, downwards", -6, 0.12)
def _(r):
    return mix((0, 0.6, swish(r, 0.2, 1400, 450)), (0.02, 0.7, marimba(hz("C5"), r, 0.7, 0.3)),
               (0.08, 0.8, marimba(hz("G4"), r, 0.7, 0.35)))


@effect("popup_outofmoves", "no shots left: a worried question", -1, 0.2)
def _(r):
    return mix(run(marimba, r, "A4 G4 E4", 0.16, 0.9), (0.48, 0.8, marimba(hz("G4"), r, 0.8)),
               (0.48, 0.3, horn(r, "D4", 0.35)), (0, 0.5, block(640, r)), (0.16, 0.5, block(560, r)))


@effect("bubble_fall", "a ball drops into place, a drop of water", -3)
def _(r):
    return mix(bubble(760, length=0.13, rise=0.5), (0.1, 0.7, bubble(420, length=0.08)),
               (0.1, 0.5, marimba(hz("C5"), r, 0.8, 0.4)))


@effect("COLLECT_BOOSTER_BOMB_01", "bomb charge is gathered", -4)
def _(r):
    return mix((0, 0.6, kalimba(hz("E5"), r, 0.8, 0.4)), (0.05, 0.8, kalimba(hz("A5"), r, 0.8, 0.4)),
               (0, 0.3, pop(r, 600, 0.04)))


@effect("COLLECT_BOOSTER_BOMB_02", "more bomb charge, a step higher", -4)
def _(r):
    return mix((0, 0.6, kalimba(hz("A5"), r, 0.8, 0.4)), (0.05, 0.8, kalimba(hz("D6"), r, 0.8, 0.4)),
               (0, 0.3, pop(r, 660, 0.04)))


@effect("STAR_FLY_01", "a star flies", -4)
def _(r):
    return mix((0, 0.6, swish(r, 0.45, 700, 2800)), (0.03, 0.6, sparkle(r, 0.4, upward=True)))


@effect("HOPE_01", "there is still a chance: a hopeful phrase", -1, 0.25)
def _(r):
    return mix(run(kalimba, r, "A4 E5 D5 A5", 0.17, 0.85), (0.51, 0.25, run(glass, r, "A6", 0.1, 0.7)),
               (0, 0.3, run(pluck, r, "D4 - A3+E4", 0.25, 0.8)))


effect("CLOCK_01", "a clock: tick, tock", -4, 0.1)(lambda r: mix(block(1050, r, 0.9), (0.25, 0.9, block(820, r, 0.9))))


def star(number):
    low_note, high_note = (("G5", "C6"), ("A5", "D6"), ("C6", "E6"))[number - 1]
    return lambda r: mix((0, 0.6, thud(r, 150 + 15 * number, 0.1)), (0, 0.6, marimba(hz(low_note), r)),
                         (0.06, 0.9, kalimba(hz(high_note), r)),
                         (0.06, 0.3, glass(hz(high_note) * 2, r, 0.8, 0.6)), (0.07, 0.2 + 0.1 * number,
                                                                              sparkle(r, 0.2 + 0.2 * number, 22 + 4 * number)))


for i in (1, 2, 3):
    effect(f"clear_star{i}", f"star {i} of a won level lands" + ("", ", higher", ", highest, with glitter")[i - 1], i - 2,
           0.2)(star(i))
    effect(f"play_star{i}", f"star {i} is reached during play", (i - 9) / 2, 0.2)(lambda r, i=i: mix(
        (0, 0.8, run(celesta, r, ("A5 D6", "A5 E6", "D6 E6 A6")[i - 1], 0.07, 0.8, ring=0.6)), (0.08, 0.25, sparkle(r, 0.3))))


@effect("common_fill", "a bar fills: rising wooden steps", -4)
def _(r):
    return mix(run(marimba, r, "C5 D5 E5 G5 A5 C6 D6", 0.06, 0.5, 0.05, ring=0.4), (0, 0.3, swish(r, 0.45, 500, 2200)))


effect("common_getcoin", "a coin", -5, 0.1)(lambda r: coin(r, "E6", "A6"))


@effect("common_getitem", "something new in the bag: pop and two notes", -3)
def _(r):
    return mix((0, 0.7, pop(r, 430)), (0.02, 0.9, run(kalimba, r, "G5 D6", 0.08, 0.9, ring=0.6)), (0.1, 0.25, sparkle(r, 0.25)))


@effect("item_firecracker", "a string of little firecrackers", -1, 0.2)
def _(r):
    return mix(*[(i * 0.075 + r.uniform(0, 0.025), r.uniform(0.6, 1),
                  mix(pop(r, r.uniform(300, 620), 0.06), (0, 0.3, blast(r, 0.2)))) for i in range(8)], (0.55, 0.35,
                                                                                                        sparkle(r, 0.4)))


@effect("play_clear", "the level is won at the first try: short fanfare", -2, 0.25)
def _(r):
    return mix(fanfare(r, "E5 G5", "C5 E5 G5 C6", 0.1, 0.8), (0.25, 0.25, sparkle(r, 0.6)))


@effect("play_fail", "the level is lost: an ocarina sighs, two soft notes say \"try again\"", -1, 0.25)
def _(r):
    return mix((0, 0.6, ocarina(hz("A5"), r, 0.2)), (0.24, 0.6, ocarina(hz("E5"), r, 0.4)), (0.1, 0.35, run(pluck, r, "A4 D5 E5", 0.12)),
               (0.74, 0.7, kalimba(hz("E5"), r, 0.8)), (0.9, 0.8, kalimba(hz("A5"), r, 0.8)))


@effect("play_progress", "the level's bar grows: a run that arrives", -3)
def _(r):
    return mix(run(marimba, r, "G4 D5 G5 D5 A4 E5 A5 G5 C5+C6", 0.11, 0.55, 0.04, ring=0.5),
               (0.88, 0.5, run(glass, r, "E6+G6", 0.1, 0.7, ring=0.6)), (0, 0.3, swish(r, 0.95, 400, 2200)))


@effect("play_ready", "ready, go: two knocks and a chord", -1)
def _(r):
    return mix((0, 0.8, marimba(hz("G4"), r, 0.9, 0.5)), (0.22, 0.8, marimba(hz("G4"), r, 0.9, 0.5)),
               (0.44, 0.8, run(marimba, r, "C5+E5+G5", 0.1, 0.9)),
               (0, 0.4, drum(150, r, 0.8)), (0.22, 0.4, drum(150, r, 0.8)), (0.44, 0.6, drum(110, r)))


@effect("reward_get", "a reward: bright broken chord", 0, 0.25)
def _(r):
    return mix(run(marimba, r, "C5 E5 G5 C6", 0.08, 0.9), (0.24, 0.5, run(glass, r, "E6+G6+C7", 0.1, 0.7)),
               (0.24, 0.3, sparkle(r, 0.6)), (0.24, 0.5, kick(r)))


def wheel(r, gaps, f=820):
    """The tongue of a wheel of fortune, peg after peg."""
    return mix(*[(t, 0.9, block(f * (1 if i % 2 else 0.93), r, 0.8)) for i, t in enumerate(np.cumsum(gaps) - gaps[0])])


@effect("reward_spin", "faces fly by while somebody is looked for: a wheel turns, notes circle (loop)", -5, 0, loop=3.6)
def _(r):
    notes = "A5 D6 E6 D6 A5 E6 D6 A5 E5 A5 D6 A5 E6 D6 A5 E5".split()
    return mix(wheel(r, np.full(60, 0.06)), *[(i * 0.225, 0.4, kalimba(hz(n), r, 0.6, 0.3)) for i, n in enumerate(notes)])


@effect("reward_spin2", "the wheel of fortune turns, slower and slower, and stops on a bell", -3)
def _(r):
    turning = 5  # seconds
    pegs = 64
    when = turning * (1 - (1 - np.arange(pegs + 1) / pegs) ** 0.45)  # the wheel brakes all the way
    ticks = [(t, 0.8 + 1.8 * (t / turning) ** 1.5, block(820 if i % 2 else 760, r, 0.8)) for i, t in enumerate(when[:-1])]
    return mix(*ticks, (turning, 0.9, run(kalimba, r, "A5 D6", 0.09, 0.9)), (turning + 0.09, 0.35, glass(hz("D7"), r, 0.7, 0.5)))


@effect("bubble_bounce", "something round hops on: a springy drop", -4)
def _(r):
    return mix((0, 0.9, bubble(480, length=0.14, rise=1.7)), (0, 0.4, spring(300, 0.25, 1.7)),
               (0, 0.5, marimba(hz("A4"), r, 0.7, 0.3)))


@effect("clear_gift", "a prize chest bursts open: the lid knocks, light climbs out", 0, 0.25)
def _(r):
    return chest(r, "D5 A5 D6 E6 A6")


@effect("open_pack", "paper tears, the pack's cards gleam", -2, 0.2)
def _(r):
    tear = crumbs(r, 0.25, lambda q: wind(q, 0.03, ((0, q.uniform(1800, 4500)), (1, 3000)), 0.5), 110, 0.5)
    return mix((0, 0.7, tear), (0.24, 0.6, pop(r, 380, 0.09)), (0.26, 0.8, run(celesta, r, "G5 C6 E6 G6", 0.06, 0.9)),
               (0.3, 0.4, sparkle(r, 0.6)))


effect("open_chest", "a chest opens and glitters", 0, 0.25)(lambda r: chest(r, "C5 G5 C6 E6"))
effect("explosion_grenade", "a round explosion", 1,
       0.25)(lambda r: mix(blast(r, 1.0), (0.03, 0.3, crumbs(r, 0.35, lambda q: block(q.uniform(300, 800), q, 0.6), 35))))

if __name__ == "__main__":
    import make_sounds
    make_sounds.main(EFFECTS)
