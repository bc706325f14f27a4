"""The moments with an orchestra: the launch, and a new place on the map. All in stereo."""
import numpy as np

from music import (BRASS, CELESTA, CHOIR_PAD, CRASH, HARP, HORN, KICK, LAUNCH_THEME, PIZZICATO, SLOW_STRINGS, SNARE,
                   STRINGS, TIMPANI, TREMOLO)
from score import Part, play
from struck import struck
from synth import RATE, band, fades, glide, mix, noise, room, sweep, thud, times

IGNITION = 5.0                  # seconds from the start of the launch
BEAT = .5                       # both clips of the launch keep time together


def cut(sound, seconds, fall):
    sound = np.concatenate([sound, np.zeros((max(int(seconds * RATE) - len(sound), 0), 2))])[:int(seconds * RATE)]
    return np.stack([fades(side, .003, fall) for side in sound.T], 1)


def shaped(sound, *points):
    """Follows a line of (second, strength)."""
    return sound * np.interp(np.arange(len(sound)) / RATE, *zip(*points))[:, None]


def wide(make, seed):
    return np.stack([make(seed), make(seed + 50)], 1)


def countdown():
    """Everything climbs and stops short: the hit is the first moment of lift_off()."""
    strings, timpani, drums = Part(TREMOLO, 96, 50, 60, 41), Part(TIMPANI, 100, 70, 50, 42), Part('drums', 90, 64, 40, 43)
    pluck = Part(PIZZICATO, 100, 84, 50, 44)
    for at, length, notes in ((0, 4, 'A3 E4 A4 C5'), (4, 4, 'A3 F4 A4 D5'), (8, 1, 'G4 D5 G5'), (9, 1.2, 'G4 D5 G5 B5')):
        for note in notes.split():
            strings.sing(0, f'-:{at} {note}:{length}' if at else f'{note}:{length}', 62 + 4 * at)
    run = 'A4 C5 D5 E5 A4 C5 D5 E5 A4 D5 E5 G5 A4 D5 E5 G5 G4 D5 G5 B5'.split()
    pluck.sing(0, ' '.join(note + ':.5' for note in run), 72)
    timpani.sing(0, ' '.join(['-:4'] + ['G2:.25'] * 24), 60)
    drums.sing(0, ' '.join(['-:8'] + ['D2:.125'] * 16), 52)
    orchestra = cut(play([strings, timpani, drums, pluck], 60 / BEAT), IGNITION, .02)
    ticks = mix(*((second, (.5 + .1 * second) * struck('C5' if second < 4 else 'G5', seconds=.25)) for second in range(5)),
                (4.5, struck('G5', seconds=.2)), (4.75, struck('G5', seconds=.2)))
    hum = sum(share * np.sin(glide(low, low * 2, 5)) for low, share in ((130.8, .6), (261.6, .5), (392, .35), (784, .12)))
    rush = wide(lambda seed: sweep(300, 6500, 5, .985, seed=seed), 5)
    whole = mix((0, shaped(orchestra, (0, 2.5), (2.5, 4), (5, 7))), (0, .22 * room(ticks, .2)),
                (0, .3 * hum * (times(5) / 5) ** 2), (0, .45 * rush))
    return cut(whole, IGNITION, .012)


def roar(seconds, seed):
    """Deep soft roar with a body that small speakers carry too."""
    t = times(seconds)
    deep, body = band(noise(seconds, seed), 45, 240) * 2.2, band(noise(seconds, seed + 1), 450, 1600) * 1.5
    return np.tanh((deep + body + .5 * band(noise(seconds, seed + 2), 1600, 5000)) * (1 + .15 * np.sin(2 * np.pi * 11 * t)) * .5)


def lift_off():
    """The hit, four seconds of roar, then a quiet engine under the horns, who grow until the rocket is gone."""
    chords = 'Cadd9 G6 Am7 F69 Cadd9 G6 Am7 F69 Cadd9 G6 F69 G6'.split()
    horn, strings, brass = Part(HORN, 100, 56, 70, 51), Part(STRINGS, 84, 72, 70, 52), Part(BRASS, 96, 76, 60, 53)
    push, bells, timpani = Part(PIZZICATO, 84, 36, 50, 54), Part(CELESTA, 100, 92, 70, 55), Part(TIMPANI, 104, 64, 60, 56)
    drums = Part('drums', 100, 64, 50, 57)
    for part, strength in ((brass, 100), (strings, 96), (horn, 90)):
        part.hold(0, ['Cadd9'], 60, strength, 8)
    timpani.sing(0, 'C3:4', 110)
    for drum in (KICK, CRASH, SNARE):
        drums.note(0, 1, drum, 110)
    horn.sing(2, LAUNCH_THEME, 84)
    horn.sing(10, 'G4:1.5 C5:.5 E5:2 | D5:1.5 E5:.5 G5:2 | A5:1 G5:.5 E5:.5 C5:1 D5:1 | D5:3 E5:1 | G5:7', 92)
    bells.sing(6, LAUNCH_THEME.split('|', 4)[4], 56, 12)
    bells.sing(10, 'G4:1.5 C5:.5 E5:2 | D5:1.5 E5:.5 G5:2 | A5:1 G5:.5 E5:.5 C5:1 D5:1 | D5:3 E5:1 | G5:7', 70, 12)
    strings.hold(2, chords, 57, 62)
    push.ripple(2, chords, (0, 2, 1, 2, 3, 2, 1, 2), .5, 57, 58, .3)
    brass.hold(10, chords[8:], 55, 62)
    for part, strength in ((brass, 76), (strings, 80)):
        part.hold(14, ['Cadd9'], 60, strength, 7)
    for bar in (6, 10, 14):
        timpani.sing(bar - 1, '-:2 G2:.5 G2:.5 G2:.5 G2:.5 | C3:2', 70)
    orchestra = cut(play([horn, strings, brass, push, bells, timpani, drums], 60 / BEAT), 32, 1.6)
    engine = wide(lambda seed: roar(32, seed), 8)
    return cut(mix((0, shaped(orchestra, (0, 4.5), (.7, 2.6), (3.5, 2.6), (4.5, 4.5), (18, 5.5), (30, 8))),
                   (0, shaped(engine, (0, .6), (.12, 1.5), (3.6, 1.3), (6.5, .28), (14, .15), (32, .08))),
                   (0, thud(160, 45, .7)), (0, .3 * sweep(1500, 7000, 1.6, .03))), 32, 1.2)


def path_to_a_new_place():
    """Quiet, rising for two seconds, then it waits, ringing, for the place to appear: see new_place()."""
    harp, strings, choir = Part(HARP, 110, 44, 90, 61), Part(SLOW_STRINGS, 84, 74, 90, 62), Part(CHOIR_PAD, 60, 64, 90, 63)
    for k, note in enumerate('G3 C4 D4 G4 A4 C5 D5 E5 G5 A5 C6 D6 E6 G6'.split()):
        harp.sing(0, f'-:{4 * (1 - (1 - k / 14) ** 1.4):.3f} {note}:3', 54 + 3 * k)
    for part in (strings, choir):
        part.hold(0, ['G7sus'], 62, 70, 9)
    orchestra = play([harp, strings, choir], 120)
    shimmer = wide(lambda seed: sweep(2500, 9000, 2.4, .83, seed=seed), 71)
    return cut(mix((0, shaped(orchestra, (0, 1), (1, 2.2), (2, 7), (3.2, 5), (4.8, 3))), (0, .12 * shimmer),
                   (0, room(.13 * struck('G5 D6', .12, 1.3, .5, .5, .5), .35, 1.2))), 4.8, 2.2)


def new_place():
    """The bright hit and its long echo."""
    brass, strings, harp = Part(BRASS, 84, 54, 80, 66), Part(STRINGS, 84, 76, 80, 67), Part(HARP, 110, 40, 90, 68)
    timpani, drums = Part(TIMPANI, 100, 64, 70, 69), Part('drums', 84, 64, 70, 70)
    brass.hold(0, ['Cadd9'], 60, 84, 4)
    strings.hold(0, ['Cadd9'], 67, 88, 8)
    harp.sing(0, 'C4:.125 G4:.125 C5:.125 D5:.125 E5:.125 G5:.125 C6:.25 E6:.25 G6:3', 92)
    timpani.sing(0, 'C3:3', 92)
    drums.note(0, 1, CRASH, 76)
    return cut(mix((0, shaped(play([brass, strings, harp, timpani, drums], 120), (0, 4), (1.5, 3), (4, 4))), (0, .5 * thud(150, 60, .35)),
                   (0, room(.5 * struck('C5 E5 G5 C6 E6 G6', .045, 1.4, .8, .6, .8), .3, 1.3))), 4.2, 1.8)
