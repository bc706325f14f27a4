"""Wood and metal under a mallet, and coins: the voice of most signals."""
from functools import lru_cache

import numpy as np

from score import Part, key, play
from synth import RATE, aside, band, bell, fades, mix, noise, pitch, sweep, thud, times

MARIMBA, GLOCKENSPIEL = 12, 9
LOWEST, HIGHEST, ROOM_FOR_EACH = 45, 108, 2


@lru_cache(None)
def bars(instrument):
    """Every bar of the instrument, struck once, two seconds apart."""
    part = Part(instrument, 110, echo=0)
    part.sway = 0
    for note in range(LOWEST, HIGHEST + 1):
        part.note((note - LOWEST) * 2 * ROOM_FOR_EACH, 2 * ROOM_FOR_EACH - .1, note, 104)
    return band(play([part], 120, echo=False).mean(1), 120)


def bar(instrument, note, seconds):
    start = (note - LOWEST) * ROOM_FOR_EACH * RATE
    sound = bars(instrument)[start:start + ROOM_FOR_EACH * RATE]
    start = np.argmax(np.abs(sound) > .1 * np.abs(sound).max())
    sound = sound[max(start - 40, 0):][:int(seconds * RATE)]
    return fades(sound / np.abs(sound).max(), .0005, seconds * .6)


def struck(notes, gap=.05, seconds=.5, metal=.8, glass=0, spread=0):
    """Notes such as 'C5 E5 G5', one after another: marimba, a glockenspiel above it, the mallet's thud and a breath of air.

    Glass lets them ring on; spread lays them out to both sides.
    """
    parts = []
    for k, name in enumerate(notes.split()):
        hit = .9 * bar(MARIMBA, key(name), seconds)
        hit = mix((0, hit), (0, metal * bar(GLOCKENSPIEL, key(name) + 12, seconds)))
        if glass:
            hit = mix((0, hit), (0, glass * bell(name, seconds)))
        parts.append((gap * k, aside(hit, spread * (2 * (k % 2) - 1) * (1 - k / 12)) if spread else hit))
    breath = band(noise(min(seconds, .2), 3), 2000, 8000)
    parts += [(0, .03 * fades(breath * np.exp(-times(min(seconds, .2)) * 25), .001, .02)), (0, .12 * thud(190, 90, min(seconds, .12)))]
    if seconds >= .3:
        parts.append((.13, .05 * sweep(3000, 9000, .3, .3)))
    return mix(*parts)


def coin(name, twice=True):
    """Metal on metal: high partials that fit no scale, over at once."""
    f, t = pitch(name), times(.22)
    hit = sum(share * np.sin(2 * np.pi * f * ratio * t) * np.exp(-t / fade)
              for ratio, share, fade in ((1, 1, .06), (2.76, .8, .045), (5.4, .45, .03), (8.9, .25, .02)) if f * ratio < 16000)
    hit = fades(hit, .0005, .05)
    return mix((0, .7 * hit), (.04, hit)) if twice else hit
