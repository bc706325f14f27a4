"""Small instruments that share one voice: glass, rounded noise, a little room.

A sound is an array of samples. Pitches are names such as 'C5'; everything the game plays is
in C major without F and B, so that any two sounds may meet, and meet the music.
"""
import numpy as np
from scipy.signal import butter, fftconvolve, sosfilt

RATE = 44100
STEPS = dict(zip(('C', 'C#', 'D', 'D#', 'E', 'F', 'F#', 'G', 'G#', 'A', 'A#', 'B'), range(12)))


def pitch(name):
    return 440 * 2 ** ((STEPS[name[:-1]] - 9) / 12 + int(name[-1]) - 4)


def times(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def noise(seconds, seed=0):
    return np.random.default_rng(seed).standard_normal(int(seconds * RATE))


def mix(*parts):
    """Sounds that start at their times: mix((0, one), (.1, other))."""
    length, wide = max(int(start * RATE) + len(sound) for start, sound in parts), any(s.ndim == 2 for _, s in parts)
    whole = np.zeros((length, 2) if wide else length)
    for start, sound in parts:
        sound = sound[:, None] if wide and sound.ndim == 1 else sound
        at = int(start * RATE)
        whole[at:at + len(sound)] += sound
    return whole


def fades(sound, rise=.003, fall=.01):
    sound = np.array(sound)
    up, down = max(int(rise * RATE), 1), max(int(fall * RATE), 1)
    sound[:up] *= np.sin(np.linspace(0, np.pi / 2, up)) ** 2
    sound[-down:] *= np.cos(np.linspace(0, np.pi / 2, down)) ** 2
    return sound


def band(sound, low=None, high=None, order=2):
    if low:
        sound = sosfilt(butter(order, low, 'high', fs=RATE, output='sos'), sound)
    if high:
        sound = sosfilt(butter(order, high, 'low', fs=RATE, output='sos'), sound)
    return sound


def room(sound, wet=.16, seconds=.5, seed=5):
    """A small bright room. What is stereo gets other walls at the left than at the right."""
    if sound.ndim == 2:
        return np.stack([room(sound[:, side], wet, seconds, seed + side) for side in (0, 1)], 1)
    t = times(seconds)
    echo = band(noise(seconds, seed) * np.exp(-t * 7 / seconds), 300, 5200)
    echo[:int(.012 * RATE)] = 0
    tail = fftconvolve(sound, echo / np.sqrt((echo ** 2).sum()))
    dry = np.concatenate([sound, np.zeros(len(tail) - len(sound))])
    return fades(dry + wet * tail, .0005, .1)


def aside(sound, place):
    """Puts a sound between the left (-1) and the right (1)."""
    angle = np.pi / 4 * (1 + place)
    return np.sqrt(2) * np.outer(sound, (np.cos(angle), np.sin(angle)))


def glide(start, end, seconds, bend=1):
    """Phase of a tone that moves from one frequency to another."""
    way = (times(seconds) / seconds) ** bend
    return 2 * np.pi * np.cumsum(start * (end / start) ** way) / RATE


def bell(name, seconds=1.2, shine=1.6):
    """Glass struck softly."""
    f = pitch(name) if isinstance(name, str) else name
    t = times(seconds)
    ring = shine * np.exp(-t * 7 / seconds) * np.sin(2 * np.pi * f * 3.01 * t)
    return fades(np.sin(2 * np.pi * f * t + ring) * np.exp(-t * 4.5 / seconds), .004, .05)


def pop(low=420, high=900, seconds=.09):
    """A bubble."""
    t = times(seconds)
    return fades(np.sin(glide(low, high, seconds, .6)) * np.exp(-t * 4 / seconds), .003, .02)


def thud(start=150, end=55, seconds=.3):
    t = times(seconds)
    return fades(np.sin(glide(start, end, seconds, .4)) * np.exp(-t * 5 / seconds), .002, .04)


def tap(colour=2400, seconds=.03, seed=1):
    """The touch at the front of a click."""
    t = times(seconds)
    return fades(band(noise(seconds, seed), colour * .6, colour * 1.5) * np.exp(-t * 7 / seconds), .001, .005)


def sweep(low, high, seconds, peak=.5, width=.7, seed=2):
    """Air rushing by: noise whose band moves from one frequency to another, loudest at its peak."""
    hiss, t = noise(seconds, seed), times(seconds)
    whole, pieces = np.zeros(len(t)), 24
    for k in range(pieces):
        centre = low * (high / low) ** (k / (pieces - 1))
        place = (k + .5) / pieces * seconds
        window = np.clip(1 - np.abs(t - place) * pieces / seconds, 0, 1)
        whole += band(hiss, centre * (1 - width / 2), centre * (1 + width)) * window
    swell = np.where(t < peak * seconds, t / (peak * seconds), (seconds - t) / (seconds * (1 - peak)))
    return fades(whole * np.clip(swell, 0, 1) ** 1.5, .005, .02)


def talk(syllables, seed, base=150, speed=.105):
    """A voice on a bad line: no words, only their tune. Each syllable is a pitch step and a vowel."""
    vowels = dict(a=(720, 1240), e=(480, 1900), i=(300, 2250), o=(470, 860), u=(340, 760))
    rng, parts, at = np.random.default_rng(seed), [], .1
    for step, vowel in syllables:
        length = speed * rng.uniform(.85, 1.25)
        f = base * 2 ** (step / 12)
        t = times(length)
        saw = sum(np.sin(glide(f, f * .96, length) * n) / n for n in range(1, 19))
        voice = sum(band(saw, formant * .85, formant * 1.15) for formant in vowels[vowel])
        parts.append((at, fades(voice * np.sin(np.pi * t / length) ** .5, .012, .02)))
        at += length * 1.04
    squelch = fades(band(noise(at + .12, seed), 700, 2600), .004, .01)
    beep = .35 * fades(np.sin(2 * np.pi * 1318.5 * times(.07)), .006, .01)
    line = np.tanh(2.2 * band(mix(*parts, (at + .1, np.zeros(1))), 420, 2700) / .6)
    return band(mix((0, .055 * squelch), (0, line), (at + .02, beep)), 420, 2800, 3)


def seamless(sound, overlap):
    """A loop: the end is blended into the start."""
    n = int(overlap * RATE)
    t = np.linspace(0, np.pi / 2, n)
    loop = sound[:-n].copy()
    loop[:n] = loop[:n] * np.sin(t) + sound[-n:] * np.cos(t)
    return loop
