"""The savings pig. Under its shell wait the shards into which it bursts, and what it has saved."""
from math import cos, sin

import numpy as np

from gltf import Node
from goods import cash
from mesh import Model, star
from moves import TAU, ease

SKIN, MIDDLE, BURST = 'red/white', np.array([0, 1.0, 0]), .42
CUTS = 11


def coin(m, x, y, z, turn, size=1.0):
    m.lathe(['orange/yellow', (0, 0), (.42, 0), (.47, .03), 'yellow', (.47, .11), (.42, .14), (.36, .14), 'orange/yellow', (.34, .12),
             (0, .12)], x, y, z, 18, turn, size)


def shell():
    m = Model('Pig')
    m.ball(SKIN, 0, 1, 0, .95, (1.1, .95, 1), 24, 16)
    m.lathe([SKIN, (.3, 0), (.36, .04), (.4, .1), (.38, .24), (.34, .27), (0, .27)], 0, .92, -.84, 16, (-90, 0, 0))
    for side in (-1, 1):
        m.ball('red', side * .13, .92, -1.12, .07, (.7, 1.2, .5), 8, 5)
        m.ball('glass', side * .42, 1.28, -.78, .1, (.9, 1.25, .6), 9, 6)
        m.ball('white', side * .42 - .03, 1.33, -.85, .032, 1, 5, 3)
        m.plate(SKIN, [(-.22, 0), (.22, 0), (.1, .34), (.02, .42), (-.08, .32)], side * .56, 1.62, -.42, .15, .05,
                (-20, side * 20, -side * 24))
        for z in (-.42, .42):
            m.tube(SKIN, (side * .46, .5, z), (side * .5, .04, z), .21, .22, 10, False, SKIN)
    m.box('dark', 0, 1.87, 0, .62, .06, .14, .02)
    m.torus(SKIN, 0, 1.1, 1.0, .13, .045, 10, 5, (0, 90, 0))
    return m


def shards(whole):
    """The shell in pieces: the faces nearest to each of some points around it, with an inner side."""
    spots = []
    for k in range(CUTS):       # evenly on a ball
        y, a = 1 - 2 * (k + .5) / CUTS, 2.4 * k
        spots.append((np.sqrt(1 - y * y) * cos(a), y, np.sqrt(1 - y * y) * sin(a)))
    verts = np.array(whole.verts)
    piece_of = [int(np.argmax(np.array(spots) @ (verts[face].mean(0) - MIDDLE))) for face in whole.faces]
    for k in range(CUTS):
        faces = [(face, hue) for face, hue, piece in zip(whole.faces, whole.hues, piece_of) if piece == k]
        used = sorted({v for face, _ in faces for v in face})
        at = {v: i for i, v in enumerate(used)}
        outer = verts[used]
        centre = outer.mean(0)
        m = Model(f'Shard{k + 1}').add(outer - centre, [[at[v] for v in face] for face, _ in faces], [hue for _, hue in faces])
        inner = [[at[v] for v in reversed(face)] for face, hue in faces if hue == SKIN and abs(np.linalg.norm(
            (verts[face].mean(0) - MIDDLE) / (1.045, .9, .95)) - 1) < .05]
        m.add(MIDDLE + (outer - MIDDLE) * .92 - centre, inner, 'red')
        yield Node(m.name, m, (6 + 4 * k, 0, 0), home=(tuple(MIDDLE + (centre - MIDDLE) * .8), .01))


def savings():
    m = Model('Savings')
    bundle = cash()
    for x, y, z, turn in ((-.75, 0, .3, 8), (.7, 0, .35, -10), (-.02, 0, -.3, 4), (-.4, .42, .1, 24), (.45, .42, .05, -16), (.02, .84, .1, 6)):
        m.join(bundle, (x, y, z), (0, turn, 0), 1.15)
    for x, y, z, turn in ((-1.0, .06, -.45, (-8, 0, 0)), (1.0, .06, -.5, (10, 0, 6)), (.62, .1, -.82, (-62, 20, 0)), (-.55, .1, -.86, (-60, -24, 0))):
        coin(m, x, y, z, turn, .8)
    return Node('Savings', m, (0, 0, 8), home=(tuple(MIDDLE), .01))


def pig():
    whole, slot = shell(), Model('Coin')
    coin(slot, 0, 0, .07, (-90, 0, 0))
    slot.plate('yellow', star(.2), 0, 0, -.08, .05, .01)
    return Node('pig', None, parts=[Node('Pig', whole, parts=[Node('Coin', slot, (0, 2.14, 0)), Node('Top', None, (0, 2.8, 0))]),
                                    savings(), *shards(whole)])


def squash(s, **more):
    return {'Pig': dict(size=(1 + .12 * s, 1 - .2 * s, 1 + .12 * s), **more)}


def breathe(t):
    s = sin(TAU * t)
    return squash(.1 * s) | {'Coin': dict(move=(0, .03 * sin(TAU * t - 1), 0))}


def hit(t):
    """Takes a blow and springs back; the coin jumps."""
    s = ease(t, (0, 0), (.14, 1), (.34, -.5), (.56, .25), (.8, -.08), (1, 0))
    return squash(s, turn=(0, 0, -7 * s)) | {'Coin': dict(move=(0, .5 * ease(t, (0, 0), (.14, 0), (.4, 1), (.7, 0), (1, 0)), 0))}


def spin(t):
    """A jump and once around."""
    up, s = ease(t, (0, 0), (.2, 0), (.45, 1), (.7, 0), (1, 0)), ease(t, (0, 0), (.16, .9), (.3, -.4), (.68, -.2), (.8, .8), (.92, -.15), (1, 0))
    return squash(s, move=(0, .7 * up, 0), turn=(0, ease(t, (0, 0), (.2, 0), (.7, 360), (1, 360)), 0)) | {
        'Coin': dict(move=(0, .25 * up, 0))}


def rock(t):
    """From leg to leg, so that it rattles."""
    s = sin(TAU * 2.5 * t) * (1 - t)
    return {'Pig': dict(turn=(0, 0, 20 * s), move=(-.16 * s, .12 * abs(s), 0)),
            'Coin': dict(move=(0, .1 * abs(sin(TAU * 5 * t)) * (1 - t), 0), turn=(0, 0, -24 * s))}


def swell(t):
    """Holds its breath, trembles, lets go."""
    full = ease(t, (0, 0), (.3, 1), (.62, 1.1), (.74, -.35), (.88, .1), (1, 0))
    return {'Pig': dict(size=1 + .16 * full, turn=(0, 0, 3 * sin(t * 110) * max(0, full)), move=(0, 0, -.1 * full)),
            'Coin': dict(move=(0, .6 * ease(t, (0, 0), (.62, 0), (.76, 1), (.92, 0), (1, 0)), 0))}


def burst(t):
    """Swells until it breaks; its shards fly, and there lies what it has saved."""
    full, after = ease(t, (0, 0), (.14, .5), (.2, .2), (.34, 1), (1, 1)), max(0, (t - BURST) / (1 - BURST))
    whole = t < BURST
    pose = {'Pig': dict(size=1 + .24 * full if whole else .01, turn=(0, 0, (2 + 4 * full) * sin(t * 150) * whole)),
            'Savings': dict(move=tuple(-MIDDLE * (not whole)), size=1 if whole else 100 * ease(
                after, (0, .2), (.25, 1.2), (.42, .93), (.6, 1.03), (.75, 1), (1, 1)))}
    for k in range(CUTS):
        y, a = 1 - 2 * (k + .5) / CUTS, 2.4 * k
        out = np.array([np.sqrt(1 - y * y) * cos(a), y * .6 + .5, np.sqrt(1 - y * y) * sin(a) * .7])
        place = out * 3.4 * after ** .8 + (0, 1.6 * after - 5.4 * after * after, 0)
        shown = 1 if whole else 100 * ease(after, (0, 1.15), (.55, .9), (1, .01))
        pose[f'Shard{k + 1}'] = dict(size=shown, move=tuple(place),
                                     turn=(200 * after * (k % 3 - 1), 160 * after, 240 * after * (k % 2 - .5)))
    return pose


CLIPS = {'Idle': (2.0, 12, breathe), 'Hit': (.5, 20, hit), 'Interact1': (.5, 20, hit), 'Interact2': (.8, 28, spin),
         'Interact3': (.9, 32, rock), 'Interact4': (.9, 40, swell), 'Open': (1.9, 76, burst)}
