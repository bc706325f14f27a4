"""How loud a sound seems (ITU-R BS.1770), and bringing all to one level."""
import numpy as np
from scipy.signal import lfilter

from synth import RATE

EFFECT_LEVEL, MUSIC_LEVEL = -18, -20        # LUFS: an effect's loudest moment, a piece as a whole
HIGHEST_PEAK = 10 ** (-1.5 / 20)


def ear(sound):
    """What the ear makes of it: more of the bright, less of the deep."""
    for gain, q, centre in ((4, .7071, 1500), (None, .5, 38)):
        w = 2 * np.pi * centre / RATE
        alpha, cos = np.sin(w) / (2 * q), np.cos(w)
        if gain:
            a = 10 ** (gain / 40)
            root = 2 * np.sqrt(a) * alpha
            top = a * np.array([a + 1 + (a - 1) * cos + root, -2 * (a - 1 + (a + 1) * cos), a + 1 + (a - 1) * cos - root])
            bottom = np.array([a + 1 - (a - 1) * cos + root, 2 * (a - 1 - (a + 1) * cos), a + 1 - (a - 1) * cos - root])
        else:
            top = np.array([1 + cos, -2 * (1 + cos), 1 + cos]) / 2
            bottom = np.array([1 + alpha, -2 * cos, 1 - alpha])
        sound = lfilter(top / bottom[0], bottom / bottom[0], sound, axis=0)
    return sound


def moments(sound, seconds):
    """Loudness of every stretch of that length."""
    power = ear(sound) ** 2
    power = power if power.ndim == 1 else power.sum(1)
    width = int(seconds * RATE)
    power = np.concatenate([power, np.zeros(max(width - len(power), 0))])
    sums = np.concatenate([[0], np.cumsum(power)])
    means = (sums[width:] - sums[:-width])[::width // 4] / width
    return -.691 + 10 * np.log10(np.maximum(means, 1e-12))


def loudest(sound):
    """An effect's: the same from one channel as from two equal ones."""
    return moments(sound, .15).max() - (3 if sound.ndim == 2 else 0)


def overall(sound):
    loud = moments(sound, .4)
    loud = loud[loud > -70]
    gate = 10 * np.log10(np.mean(10 ** (loud / 10))) - 10
    return 10 * np.log10(np.mean(10 ** (loud[loud > gate] / 10)))


def levelled(sound, is_music=False):
    """The sound at its level, with rare peaks rounded off."""
    gain = 10 ** (((MUSIC_LEVEL - overall(sound)) if is_music else (EFFECT_LEVEL - loudest(sound))) / 20)
    sound = sound * gain
    over = np.abs(sound) > HIGHEST_PEAK * .7
    bent = HIGHEST_PEAK * (.7 + .3 * np.tanh((np.abs(sound) / HIGHEST_PEAK - .7) / .3))
    return np.where(over, np.sign(sound) * bent, sound)
