"""The ground and what stands around the hangar."""
import math
import random

from gltf import Node
from mesh import Model


def ground():
    """Fifty wide: the hangar's apron, rails and the moon around it."""
    m = Model('ground')
    m.join(Model('soil').box('soil', 0, -1, 8, 60, .98, 34, 0).cut(2.5))
    m.join(Model('apron').box('apron', 0, -.3, .4, 52, .32, 7.2, .08).cut(2.5))
    m.join(Model('deck').box('deck', 0, -.2, -.4, 17.5, .24, 5.6, .08).cut(1.5))
    for z in (-.15, 2.15):
        m.box('dark', 0, .02, z, 50, .05, .34, 0)
        m.box('shade', 0, .05, z, 50, .12, .12, 0)
    for k in range(50):
        m.box('indigo', -24.5 + k, .02, 1, .3, .04, 3.1, 0)
    for k in range(14):
        m.box('dark', -19.5 + 3 * k, 0, -2.95, .3, .14, .3, .03)
        m.box('yellow*', -19.5 + 3 * k, .14, -2.95, .18, .08, .18, 0)
    for x, z, r in ((-6.6, -5.0, .5), (-4.4, -6.6, .8), (4.3, -5.4, .95), (7.4, -6.9, .6), (.4, -7.4, .5), (-12, 6, .9),
                    (-8.6, 9, .6), (8.4, 7.5, .7), (11.5, 11, 1.0), (15, 5.5, .8), (-16, 12, 1.1)):
        m.lathe(['rim', (r * 1.35, -.03), (r * 1.05, .14), (r * .95, .14), 'soil2', (r * .7, .02), (0, .0)], x, 0,
                z, 14)
    return m


def dome():
    """A moon-base house for the middle distance."""
    m = Model('dome')
    m.disc('steel', 0, -.2, 0, 1.75, .6, 20)
    m.lathe(['house', (1.6, .4), (1.5, 1.0), (1.15, 1.6), 'house2', (.62, 1.98), 'house', (.4, 2.06), (0, 2.1)], seg=20)
    for a in (-62, -20, 22):
        t = math.radians(a)
        m.box('yellow*', 1.53 * math.sin(t), .72, -1.53 * math.cos(t), .52, .36, .12, .03, (0, a, 0))
    m.tube('steel', (.2, 2.0, 0), (.2, 3.1, 0), .05, seg=5)
    m.ball('red*', .2, 3.15, 0, .1, 1, 6, 4)
    return m


def hills(seed, width, height, steps, light, dark):
    """A faceted ridge in two unlit tones; the farther, the nearer to the sky's colour."""
    rng = random.Random(seed)
    m = Model('hills')
    verts, faces, hues = [], [], []
    for k in range(steps + 1):
        x = width * (k / steps - .5)
        h = height * (.5 + .28 * math.sin(k * .7 + seed) + .22 * rng.random())
        verts += [(x, -height, -height), (x + rng.uniform(-1, 1), h * .5, -height * rng.uniform(.3, .6)), (x, h, 0)]
    for k in range(steps):
        a, b = 3 * k, 3 * k + 3
        rising = verts[b + 2][1] > verts[a + 2][1]
        for j in range(2):
            faces += [[a + j, a + j + 1, b + j], [b + j, a + j + 1, b + j + 1]]
            hues += [(light if rising else dark) + '*'] * 2
    return m.add(verts, faces, hues)


def skyline():
    """Three ridges, one behind the other."""
    m = Model('skyline')
    m.join(hills(11, 240, 11, 44, 'far', 'far2'), (0, -.4, 110))
    m.join(hills(8, 130, 6, 40, 'mid', 'mid2'), (0, -.4, 55))
    return m.join(hills(3, 70, 3.6, 34, 'near', 'near2'), (0, -.1, 25))


def houses():
    m = Model('houses')
    for x, z, turn, size in ((-11, 15, 12, 1), (-12.9, 18.5, 12, .7), (12.3, 19, -10, .9)):
        m.join(dome(), (x, -.1, z), (0, turn, 0), size)
    return m


MODELS = {
    'ground': lambda name: (Node(name, ground()), dict(reach=2, front=.3)),
    'skyline': lambda name: (Node(name, skyline()), dict(front=2)),
    'houses': lambda name: (Node(name, houses()), dict(reach=1.5, front=.3)),
}
