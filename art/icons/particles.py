"""Soft white pictures for particles, glows and shadows; the game gives them their colour.

Each is a function of places on the square from -1 to 1 (y up) that returns how opaque it is,
or opacity and brightness where the shape has a shaded side.
"""
import numpy as np


def smooth(low, high, value):
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def inside(distance, softness=.02):
    """Opacity of a shape from the signed distance to its border."""
    return smooth(softness, -softness, distance)


def box(x, y, width, height, radius):
    dx, dy = np.abs(x) - width + radius, np.abs(y) - height + radius
    return np.hypot(np.maximum(dx, 0), np.maximum(dy, 0)) + np.minimum(np.maximum(dx, dy), 0) - radius


def five_points(x, y, radius):
    """Signed distance to a star with rounded tips."""
    angle = np.abs((np.arctan2(x, y) + np.pi / 5) % (2 * np.pi / 5) - np.pi / 5)
    r = np.hypot(x, y)
    px, py = r * np.sin(angle), r * np.cos(angle)
    tip, notch = np.array([0, radius]), radius * .52 * np.array([np.sin(np.pi / 5), np.cos(np.pi / 5)])
    edge = notch - tip
    along = np.clip(((px - tip[0]) * edge[0] + (py - tip[1]) * edge[1]) / (edge @ edge), 0, 1)
    away = np.hypot(px - tip[0] - along * edge[0], py - tip[1] - along * edge[1])
    side = (px - tip[0]) * edge[1] - (py - tip[1]) * edge[0]
    return np.where(side < 0, away, -away) - .07


def glow(x, y):
    return smooth(1, 0, np.hypot(x, y)) ** 2


def shadow(x, y):
    return smooth(1, .25, np.hypot(x, y))


def spark(x, y):
    r = np.hypot(x, y)
    arms = np.exp(-np.abs(x) * 26 * (.35 + np.abs(y))) + np.exp(-np.abs(y) * 26 * (.35 + np.abs(x)))
    return np.clip((arms * 1.1 + 1.4 * np.exp(-(r / .16) ** 2)) * smooth(1, .1, r), 0, 1)


def ring(x, y):
    r = np.hypot(x, y)
    return smooth(.45, .86, r) * inside(r - .93, .05)


def streak(x, y):
    return smooth(1, .0, np.abs(x) / .3) * smooth(1, .55, np.abs(y)) * smooth(-1, .9, y)


def trail(x, y):
    """What flies past so fast that only a line is seen, its head below."""
    return smooth(1, .1, np.abs(x) / .08) * smooth(-1, -.86, y) * smooth(1, -.8, y)


def star(x, y):
    return inside(five_points(x, y + .06, .86))


def confetti(x, y):
    return inside(box(x, y, .52, .9, .16))


def smoke(x, y):
    """A heap of round puffs in the light from above."""
    puffs = ((0, -.08, .62), (-.47, -.2, .42), (.47, -.22, .42), (-.25, .33, .45), (.28, .28, .47))
    distance = np.min([np.hypot(x - px, y - py) - r for px, py, r in puffs], 0)
    weights = np.exp([12 * np.sqrt(np.maximum(r * r - (x - px) ** 2 - (y - py) ** 2, 0)) for px, py, r in puffs])
    lit = np.sum([w * (y - py) / r for w, (px, py, r) in zip(weights, puffs)], 0) / np.sum(weights, 0)
    return inside(distance, .08), .72 + .28 * smooth(-.9, .35, lit)


def coin(x, y):
    r = np.hypot(x, y)
    face = np.where(r > .68, 1, .8)
    return inside(r - .94), np.where(five_points(x, y + .03, .42) < 0, 1, face)


def rays(x, y):
    """Twelve beams that widen and fade towards the rim; turn them slowly behind a prize."""
    r, angle = np.hypot(x, y), np.arctan2(y, x)
    across = np.abs((angle * 12 / (2 * np.pi)) % 1 - .5) * 2
    beam = smooth(.42 + .02 / np.maximum(r, .05), .42 - .02 / np.maximum(r, .05), across)
    return (.25 + .75 * beam) * smooth(1, .12, r) * .9


SIZES = {glow: 128, shadow: 128, spark: 128, ring: 256, streak: 128, trail: 128, star: 96, confetti: 64, smoke: 160, coin: 96,
         rays: 640}


def draw(shape, size):
    fine = size * 4
    steps = (np.arange(fine) + .5) / fine * 2 - 1
    x, y = np.meshgrid(steps, -steps)
    drawn = shape(x, y)
    alpha, bright = drawn if isinstance(drawn, tuple) else (drawn, np.ones_like(drawn))

    def shrink(field):
        return field.reshape(size, 4, size, 4).mean((1, 3))
    opacity = shrink(alpha)
    white = np.where(opacity > 0, shrink(alpha * bright) / np.maximum(opacity, 1e-6), 1)
    return np.round(np.dstack([white, white, white, opacity]) * 255).astype(np.uint8)
