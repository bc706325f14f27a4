"""Loot boxes: one chest in eight dresses. It trembles while it waits, then bursts open."""
from math import sin

from gltf import Node
from mesh import Model, star
from moves import TAU, ease

# box, bands, clasp, emblem and how rich it is: 0 a crate, 1 a chest, 2 a treasure with a crown
LOOKS = {
    'wood': ('orange', 'hull', 'dark', 'hull', 0),
    'steel': ('steel', 'shade', 'orange', 'yellow', 0),
    'blue': ('sky', 'hull', 'yellow', 'white', 1),
    'green': ('green', 'hull', 'orange', 'white', 1),
    'purple': ('purple', 'yellow', 'hull', 'orange', 1),
    'red': ('red', 'yellow', 'hull', 'yellow', 1),
    'teal': ('teal', 'violet', 'yellow', 'white', 2),
    'gold': ('yellow', 'purple', 'hull', 'red', 2),
}


def box(key):
    hue, band, clasp, emblem, rich = LOOKS[key]
    base, lid, shine = Model('Base'), Model('Lid'), Model('Shine')
    base.box(hue, 0, 0, 0, 1.9, .95, 1.3, .1)
    base.box('indigo', 0, .5, 0, 1.66, .47, 1.06, 0)
    lid.box(hue, 0, 0, -.65, 1.96, .5 + .12 * (rich > 0), 1.36, .2 if rich else .08)
    for x in (-.66, .66):
        base.box(band, x, -.03, 0, .26, 1.0, 1.4, .06)
        lid.box(band, x, -.01, -.65, .26, .58 + .12 * (rich > 0), 1.46, .2 if rich else .08)
    if not rich:
        for x in (-.9, .9):
            for z in (-.6, .6):
                base.box('dark', x, -.02, z, .2, .3, .2, .04)
    lid.box(clasp, 0, -.3, -1.36, .46, .56, .16, .07)
    lid.plate(emblem, star(.17), 0, -.02, -1.46, .06, .02)
    if rich == 2:
        for k in range(5):
            x = -.5 + .25 * k
            lid.lathe([band, (.1, 0), (.1, .12), (0, .3 + .1 * (k == 2))], x, .58, -.65, 8)
            lid.ball(emblem, x, .92 + .1 * (k == 2), -.65, .06, 1, 7, 4)
        for side in (-1, 1):
            base.ball(emblem, side * .98, .5, 0, .14, (.6, 1, 1), 8, 5)
    shine.lathe(['yellow*', (.98, 0), (.8, .12), 'yellow/white*', (.5, .2), (0, .24)], seg=14, size=(.84, 1, .54))
    for x, y, r in ((-.5, .42, .16), (0, .62, .24), (.48, .4, .18)):
        shine.plate('yellow*', star(r), x, y, 0, .05, .01)
    return Node(f'box_{key}', None, parts=[Node('Box', None, parts=[
        Node('Base', base), Node('Lid', lid, (0, .96, .65)), Node('Shine', shine, (0, .84, 0), size=.01), Node('Cards', None, (0, 1.3, 0))])])


def tremble(t):
    """Still, then two impatient jumps."""
    jump = max(0, sin(TAU * 4 * (t - .5))) if .5 < t < .9 else 0
    return {'Box': dict(move=(0, .14 * jump, 0), turn=(0, 0, 7 * jump * (1 if t < .7 else -1)))}


def burst(t):
    squash = ease(t, (0, 0), (.25, 1), (.38, -.7), (.55, .2), (.75, 0), (1, 0))
    lid = ease(t, (0, 0), (.25, -3), (.42, 122), (.58, 100), (.75, 110), (1, 108))
    return {'Box': dict(size=(1 + .1 * squash, 1 - .2 * squash, 1 + .1 * squash), move=(0, max(0, -.4 * squash), 0)),
            'Lid': dict(turn=(lid, 0, 0)), 'Shine': dict(size=100 * ease(t, (0, .01), (.3, .01), (.45, 1.2), (.6, 1), (1, 1)))}


def again(t):
    """A card more: the open box hops."""
    squash = ease(t, (0, 0), (.3, 1), (.6, -.5), (1, 0))
    return {'Box': dict(size=(1 + .08 * squash, 1 - .14 * squash, 1 + .08 * squash)), 'Lid': dict(turn=(108 - 14 * squash, 0, 0)),
            'Shine': dict(size=100 + 24 * squash)}


CLIPS = {'Wait': (2.0, 40, tremble), 'Open': (.9, 27, burst), 'Reopen': (.35, 12, again)}
MODELS = {f'box_{key}': lambda name, key=key: (box(key), dict(clips=CLIPS, reach=.7)) for key in LOOKS}
