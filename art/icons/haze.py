"""Clouds and dust for the universe map. All tile, all are white: the game tints them by region."""
import numpy as np
from scipy.ndimage import gaussian_filter

import pictures


def noise(size, seed, steep=1.9, coarse=2):
    """Clouds without a seam, about 0 and mostly within -1 and 1; steep ones are soft, coarse is their size."""
    chance = np.random.default_rng(seed)
    x, y = np.meshgrid(np.fft.fftfreq(size) * size, np.fft.fftfreq(size) * size)
    far = np.hypot(x, y)
    waves = np.fft.fft2(chance.normal(size=(size, size))) / np.maximum(far, coarse) ** steep
    waves[far < 1] = 0
    field = np.fft.ifft2(waves).real
    return field / field.std() / 2


def soft(x, low, high):
    x = np.clip((x - low) / (high - low), 0, 1)
    return x * x * (3 - 2 * x)


def white(alpha, tone=1.0):
    return np.round(np.dstack([*[np.ones_like(alpha) * tone] * 3, alpha]) * 255).astype(np.uint8)


def nebula(number, size=512):
    """A bank of round puffs in the light from above, the lower ones in front: round, long or in two parts."""
    chance = np.random.default_rng(90 + number)
    y, x = np.mgrid[1:-1:size * 1j, -1:1:size * 1j]
    lobes = (((0, 0, .52, .3),), ((-.3, -.08, .36, .2), (.32, .08, .34, .2)), ((-.38, -.16, .28, .26), (.36, .14, .3, .26)))[number - 1]
    puffs = []
    for k in range(18):
        a, b, w, h = lobes[k % len(lobes)]
        far = np.sqrt((k + .5) / 18)
        puffs.append((b + h * far * np.sin(2.4 * k), a + w * far * np.cos(2.4 * k), (.32 - .13 * far) * chance.uniform(.75, 1.2)))
    tone, alpha = np.ones((size, size)), np.zeros((size, size))
    for b, a, r in sorted(puffs, reverse=True):
        cover = soft(r - np.hypot(x - a, y - b), 0, .09)
        shine = .5 + .5 * soft((y - b) / r + .25 * (a - x) / r, -.9, .8)
        tone, alpha = tone + (shine - tone) * np.where(alpha > 0, cover, 1), alpha + (1 - alpha) * cover
    return white(alpha * .94, tone)


def band(size):
    """Where the galaxy is densest: a river that winds upwards through the picture."""
    y, x = np.mgrid[0:1:size * 1j, 0:1:size * 1j]
    middle = .5 + .2 * np.sin(2 * np.pi * y) + .05 * np.sin(4 * np.pi * y + 1)
    return np.exp(-((x - middle) / .2) ** 2)


def haze(size=512):
    clouds = .5 + .42 * noise(size, 80, 2.2, 2) - .16 * np.abs(noise(size, 81, 1.9, 3))
    return white(np.clip(soft(clouds, 0, 1.2) * (.26 + .74 * band(size)), 0, .9))


def dust(size=512):
    """Small bright diamonds in loose heaps. None lies on an edge, so that the tile fits however it is turned."""
    chance, alpha = np.random.default_rng(82), np.zeros((size, size))
    thick = soft(.1 + .55 * noise(size, 83, 1.7, 2), 0, 1) + .03
    thick[:5], thick[-5:], thick[:, :5], thick[:, -5:] = 0, 0, 0, 0
    places = chance.choice(size * size, 375, False, (thick / thick.sum()).ravel())
    for place in places:
        r, shine = chance.choice((1.1, 1.5, 2.0, 3.2), p=(.46, .32, .17, .05)), chance.uniform(.3, 1)
        y, x = np.ogrid[:size, :size]
        away = abs(x - place % size) + abs(y - place // size)
        alpha = np.maximum(alpha, np.clip(r + .5 - away, 0, 1) * shine)
    return white(np.round(alpha * 24) / 24)


def save():
    for number in (1, 2, 3):
        pictures.save(f'galaxy/nebula_{number}', nebula(number))
    pictures.save('galaxy/galaxy_haze', haze())
    pictures.save('galaxy/galaxy_dust', dust())
