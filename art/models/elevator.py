"""The elevator: a shaft of storeys, the cage, the winch on top."""
from gltf import Node
from goods import canister, crate
from mesh import Model


def shaft():
    """One storey of the elevator shaft, two wide, open to the viewer."""
    m = Model('shaft')
    m.box('wallb', 0, 0, 1.1, 1.9, 4, .12, 0)
    for side in (-1, 1):
        m.box('lift', side * .95, 0, -.85, .2, 4, .2, .05)
        m.box('deck', side * .93, 0, 1, .16, 4, .16, 0)
        m.box('deck', side * .5, 0, 1, .1, 4, .08, 0)
        m.box('hull', side * .95, 3.62, -.85, .28, .3, .28, .05)
        m.tube('deck', (side * .93, .2, -.8), (side * .93, 3.6, 1), .05, seg=5, round=False)
    for y in (.9, 1.9, 2.9, 3.8):
        m.box('deck', 0, y, 1, 1.8, .12, .1, 0)
    m.box('teal*', 0, 3.55, 1, .7, .14, .12, 0)
    return m


def shaft_frame():
    """The same storey before anybody works there."""
    m = Model('shaft_frame')
    for side in (-1, 1):
        m.box('frame', side * .9, 0, -.1, .2, 4, .2, 0)
        m.box('beam', side * .9, 0, 1, .16, 4, .16, 0)
    for y in (.1, 2.1):
        m.box('frame', 0, y, -.1, 1.8, .16, .16, 0)
        m.tube('beam', (-.9, y + .1, .9), (.9, y + 1.9, .9), .06, seg=5, round=False)
    return m


def cage():
    """The elevator's cage; its operator and cargo are placed into it."""
    m = Model('cage')
    m.box('lift', 0, -.16, 0, 1.64, .28, 1.7, .07)
    m.box('lift', 0, 2.6, 0, 1.64, .34, 1.7, .1)
    m.box('dark', 0, 2.68, -.84, 1.36, .38, .1, .06)     # behind the load's number
    m.box('dim/edge', 0, .1, .74, 1.5, 2.5, .08, 0)
    for side in (-1, 1):
        m.box('hull', side * .74, .1, -.74, .12, 2.52, .12, .03)
        m.box('hull', side * .74, .1, .7, .1, 2.52, .1, 0)
        m.box('lift', side * .73, .75, 0, .06, .1, 1.4, 0)
    m.box('yellow/white*', 0, 2.54, -.1, .9, .07, .5, 0)
    m.tube('dark', (0, 2.9, 0), (0, 3.2, 0), .12, seg=8, round=False)
    return m


def rope(length):
    m = Model('rope')
    for x in (-.1, .1):
        m.tube('dark', (x, 0, 0), (x, length, 0), .035, seg=5, round=False)
    return m


def machine():
    """Winch on top of the shaft: a large wheel, its motor and a warning lamp."""
    m = Model('machine')
    m.box('dark', 0, -.05, .1, 2.2, .3, 2.2, .06)
    m.box('lift', 0, .25, .5, 1.9, 1.5, 1.1, .12)
    m.box('hull', 0, 1.72, .5, 2.05, .2, 1.3, .07)
    m.disc('orange', 0, .98, -.06, .68, .34, 20, (90, 0, 0), .07)
    m.disc('dark', 0, .98, -.4, .5, .06, 18, (90, 0, 0), .02)
    for k in range(3):
        m.box('hull', 0, .98 - .06, -.44 - .01 * k, .94, .12, .08, .03, (0, 0, 60 * k))
    m.disc('yellow', 0, .98, -.6, .17, .2, 12, (90, 0, 0), .03)
    m.disc('dark', .6, 1.92, .5, .2, .1, 12)
    m.ball('orange*', .6, 2.06, .5, .17, 1, 10, 6)
    m.tube('steel', (-.6, 1.9, .6), (-.6, 2.8, .6), .04, seg=5)
    m.ball('red*', -.6, 2.85, .6, .08, 1, 6, 4)
    return m


def cage_with_goods():
    """The cage, its cargo piece by piece, and where its operator stands."""
    spots = ((.36, 0, .25, 8), (.32, .5, .25, -6), (-.3, 0, .45, -4), (-.28, .5, .42, 10))
    boxes = [Node(f'Box{k + 1}', crate(), (x, .12 + y, z), (0, turn, 0), .58) for k, (x, y, z, turn) in enumerate(spots)]
    barrels = [Node(f'Barrel{k + 1}', canister(), (x, .12 + y * 1.16, z), (0, turn, 0), .58)
               for k, (x, y, z, turn) in enumerate(spots)]
    return Node('cage', None, parts=[Node('Cage', cage()), *boxes, *barrels, Node('Operator', None, (-.2, .12, -.25))])


MODELS = {
    'shaft': lambda name: (Node(name, shaft()), dict(reach=1.2, front=.3, dim={'wallb': .6, 'deck': .5})),
    'shaft_frame': lambda name: (Node(name, shaft_frame()), dict(reach=2, front=.3)),
    'cage': lambda name: (cage_with_goods(), dict(reach=1.2, front=.3)),
    'rope': lambda name: (Node(name, rope(1)), dict(front=.3)),
    'machine': lambda name: (Node(name, machine()), dict(reach=1, front=.3)),
}
