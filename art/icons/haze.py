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
    """A bank of soft puffs, lit from the upper left, the small ones in front: round, long or in two parts."""
    chance = np.random.default_rng(90 + number)
    y, x = np.mgrid[-1:1:size * 1j, -1:1:size * 1j]
    x, y = (.84 * side + .05 * noise(size, seed + number, 1.9, 3) for side, seed in ((x, 40), (y, 50)))
    lobes = (((0, 0, .5, .36),), ((-.27, .12, .36, .2), (.29, -.1, .36, .2)), ((-.34, .16, .3, .3), (.36, -.16, .3, .3)))[number - 1]
    tone, alpha = np.full((size, size), .6), np.zeros((size, size))
    for k in range(64):
        a, b, w, h = lobes[k % len(lobes)]
        angle, far = chance.uniform(0, 2 * np.pi), np.sqrt(chance.uniform(0, 1))
        a, b = a + w * far * np.cos(angle), b + h * far * np.sin(angle)
        r = (.36 - .22 * k / 64) * chance.uniform(.8, 1.15) * (1 - .3 * far)
        away = np.hypot(x - a, y - b) / r
        cover = soft(1 - away, 0, .8) * (.5 if k < 24 else .34)
        shine = np.clip(.76 - .42 * ((x - a) + 1.3 * (y - b)) / r, .4, 1)
        tone, alpha = tone + (shine - tone) * cover, alpha + (1 - alpha) * cover
    frame = soft(1 - np.abs(np.mgrid[-1:1:size * 1j]), 0, .22)
    return white(alpha * .94 * np.outer(frame, frame), tone)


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
