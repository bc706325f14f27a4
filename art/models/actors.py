"""Those who drop in: the space dog, the prize crane, the flying saucer; and the savings pig."""
import math
from math import cos, sin

from gltf import Node
from goods import crate
from mesh import Model
from moves import TAU, ease, wave


def dog():
    """A dog in a space suit, on all fours, looking at the viewer; turned by the game to walk."""
    body, head, tail = Model('Body'), Model('Head'), Model('Tail')
    body.lathe(['hull', (0, -.62), (.3, -.56), (.37, -.3), 'sky', (.38, -.28), (.38, -.12), 'hull', (.37, -.1), (.4, .3), (.32, .52),
                (0, .6)], 0, .72, 0, 12, (-90, 0, 0))
    body.box('sky', 0, .98, .14, .44, .26, .5, .08)
    body.tube('steel', (.14, 1.2, .2), (.2, 1.46, .24), .03, seg=5)
    body.ball('red', .2, 1.5, .24, .06, 1, 6, 4)
    head.ball('hull', 0, .2, -.1, .5, (1.05, 1, .95), 14, 9)
    head.torus('sky', 0, .18, -.38, .37, .07, 16, 6, (90, 0, 0))
    head.ball('orange/hull', 0, .18, -.34, .34, (1, .96, .7), 12, 8)
    head.ball('hull', 0, .08, -.58, .17, (1.15, .82, .8), 10, 6)
    head.ball('glass', 0, .16, -.7, .07, (1.3, .85, .8), 8, 5)
    head.ball('red', 0, -.04, -.62, .07, (1, 1.2, .5), 7, 4)
    for side in (-1, 1):
        head.ball('glass', side * .15, .26, -.56, .055, (.9, 1.3, .6), 7, 5)
        head.ball('orange/red', side * .34, .34, -.42, .12, (.75, 1.8, .5), 8, 6, (0, 0, side * 24))
        head.disc('sky', side * .5, .18, -.06, .16, .1, 10, (0, 0, -90 * side))
    tail.tube('hull', (0, 0, 0), (0, .34, .16), .08, .06, 7)
    legs = []
    for side, x in (('L', .2), ('R', -.2)):
        for end, z in (('Front', -.32), ('Back', .36)):
            m = Model('Leg')
            m.tube('hull', (0, 0, 0), (0, -.34, 0), .11, .1, 7, False)
            m.box('sky', 0, -.5, -.03, .26, .2, .32, .07)
            legs.append(Node(f'{end}{side}', m, (x, .5, z)))
    return Node('dog', None, parts=[Node('Root', None, parts=[
        Node('Body', body, parts=[Node('Head', head, (0, 1.0, -.5)), Node('Tail', tail, (0, .9, .5)), Node('Top', None, (0, 1.8, -.4))]),
        *legs])])


def trot(t):
    s, c = sin(TAU * t), cos(TAU * t)
    return {'Body': dict(move=(0, .04 * abs(c), 0), turn=(2 * s, 0, 0)), 'Head': dict(turn=(4 * c, 0, 4 * s)),
            'Tail': dict(turn=(0, 0, 30 * s)), 'FrontL': dict(turn=(34 * s, 0, 0)), 'BackR': dict(turn=(34 * s, 0, 0)),
            'FrontR': dict(turn=(-34 * s, 0, 0)), 'BackL': dict(turn=(-34 * s, 0, 0))}


def pant(t):
    """Waits for a tap: wags, tilts his head."""
    tilt = ease(t, (0, 0), (.2, 0), (.3, 16), (.5, 16), (.6, -12), (.8, -12), (.9, 0), (1, 0))
    return {'Body': dict(turn=(0, wave(t, -3, 3, 4), 0)), 'Head': dict(turn=(wave(t, -2, 4, 6), 0, tilt)),
            'Tail': dict(turn=(0, 0, 42 * sin(TAU * 6 * t)))}


def leap(t):
    hop = abs(sin(TAU * t))
    return {'Root': dict(move=(0, .5 * hop, 0), turn=(10 * cos(TAU * t) * hop, 0, 0)), 'Tail': dict(turn=(0, 0, 50 * sin(TAU * 4 * t))),
            'FrontL': dict(turn=(40 * hop, 0, 0)), 'FrontR': dict(turn=(40 * hop, 0, 0)), 'BackL': dict(turn=(-40 * hop, 0, 0)),
            'BackR': dict(turn=(-40 * hop, 0, 0))}


def ufo():
    """A saucer with its pilot under glass."""
    m, lights = Model('Saucer'), Model('Lights')
    m.lathe(['dark', (0, -.3), (.5, -.28), 'steel', (.6, -.22), (1.35, .1), 'purple', (1.45, .2), (1.4, .32),
             'hull', (1.3, .38), (.72, .6), (.66, .6)], seg=22)
    m.lathe(['teal/white', (.68, .56), (.66, .85), (.5, 1.15), (.25, 1.3), (0, 1.34)], 0, 0, .1, 14)
    m.ball('green', 0, .88, -.46, .34, (1, 1.1, .8), 12, 8)
    for side in (-1, 1):
        m.ball('glass', side * .13, .93, -.71, .1, (.8, 1.3, .5), 8, 5)
        m.tube('green', (side * .1, 1.2, -.46), (side * .2, 1.42, -.5), .025, seg=4)
        m.ball('yellow', side * .2, 1.45, -.5, .05, 1, 6, 4)
    for k in range(10):
        t = 2 * math.pi * (k + .5) / 10
        lights.ball('yellow*', 1.36 * cos(t), .26, 1.36 * sin(t), .11, 1, 7, 4)
    lights.lathe(['teal*', (0, -.42), (.3, -.4), (.36, -.28), (0, -.28)], seg=12)
    return Node('ufo', None, parts=[Node('Saucer', m, parts=[Node('Lights', lights), Node('Top', None, (0, 1.7, 0))])])


def hover(t):
    return {'Saucer': dict(move=(.08 * sin(TAU * t), .12 * cos(TAU * t), 0), turn=(4 * cos(TAU * t), 0, 7 * sin(TAU * t))),
            'Lights': dict(turn=(0, 36 * 4 * t, 0))}


def crane():
    """A flying crane: two propellers, a hook, a wrapped crate on it; its middle is the origin."""
    m, load = Model('Crane'), Model('Load')
    m.box('orange', 0, -.4, 0, 2.6, .8, 1.2, .2)
    m.box('hull', 0, -.2, -.56, 1.7, .44, .14, .06)
    for k in range(6):
        m.box(('yellow', 'dark')[k % 2], -1.05 + .42 * k, -.46, -.6, .42, .16, .06, 0)
    m.ball('glass', -.9, .18, -.36, .34, (1, .8, 1), 10, 6)
    blades = []
    for side, name in ((-1, 'BladesR'), (1, 'BladesL')):
        m.tube('steel', (side * 1.1, .2, 0), (side * 1.7, .5, 0), .1, seg=6, round=False)
        m.disc('dark', side * 1.7, .4, 0, .24, .3, 10)
        fan = Model(name).ball('yellow', 0, .06, 0, .12, 1, 8, 5)
        for turn in (0, 90):
            fan.box('hull', 0, 0, 0, 1.9, .05, .2, .02, (0, turn, 0))
        blades.append(Node(name, fan, (side * 1.7, .74, 0)))
    load.tube('dark', (0, 0, 0), (0, -1.2, 0), .04, seg=5, round=False)
    load.box('yellow', 0, -1.4, 0, .3, .26, .24, .06)
    for side in (-1, 1):
        load.tube('dark', (0, -1.4, 0), (side * .6, -1.9, 0), .03, seg=4, round=False)
    load.join(crate(), (0, -3.2, 0), size=1.5)
    load.box('purple', 0, -3.22, 0, .3, 1.34, 1.44, .03)
    load.box('purple', 0, -3.22, 0, 1.44, 1.34, .3, .03)
    return Node('prize_crane', None, parts=[Node('Crane', m, parts=[*blades, Node('Load', load, (0, -.4, 0)),
                                                                    Node('Top', None, (0, 1.4, 0))])])


def fly(t):
    return {'Crane': dict(move=(0, .1 * sin(TAU * t), 0), turn=(0, 0, 2 * cos(TAU * t))), 'Load': dict(turn=(0, 0, 7 * sin(TAU * t))),
            'BladesL': dict(turn=(0, 90 * 12 * t, 0)), 'BladesR': dict(turn=(0, -90 * 12 * t, 0))}


def pig():
    """The savings pig in its bubble helmet."""
    m = Model('Pig')
    m.ball('red/white', 0, .95, .1, .95, (1, .92, 1.1), 18, 12)
    m.ball('red/white', 0, 1.12, -.84, .3, (1.2, .9, .7), 12, 7)
    for side in (-1, 1):
        m.ball('red/dark', side * .12, 1.12, -1.04, .055, (.8, 1.4, .6), 6, 4)
        m.ball('glass', side * .34, 1.42, -.78, .09, (.9, 1.3, .7), 8, 5)
        m.ball('white', side * .34 - .03, 1.47, -.85, .03, 1, 5, 3)
        m.plate('red/white', [(-.2, 0), (.2, 0), (.05, .42)], side * .46, 1.62, -.34, .14, .05, (0, side * 20, side * -24))
        for z in (-.36, .54):
            m.tube('red/white', (side * .46, .5, z), (side * .5, .12, z), .2, .18, 8)
    m.torus('yellow', 0, .95, .16, .93, .1, 20, 6, (90, 0, 0))
    m.box('dark', 0, 1.8, .1, .5, .06, .12, .02)
    m.torus('red/white', 0, 1.1, 1.16, .14, .05, 10, 5, (0, 90, 0))
    return Node('pig', None, parts=[Node('Pig', m)])


def squash(t):
    """Takes a blow and springs back."""
    s = ease(t, (0, 0), (.14, 1), (.34, -.5), (.56, .25), (.8, -.08), (1, 0))
    return {'Pig': dict(size=(1 + .12 * s, 1 - .2 * s, 1 + .12 * s), turn=(0, 0, -7 * s))}


def breathe(t):
    s = sin(TAU * t)
    return {'Pig': dict(size=(1 + .015 * s, 1 - .02 * s, 1 + .015 * s))}


def figure(draw, clips, **options):
    return lambda name: (draw(), dict(clips=clips, reach=.6, strength=.8) | options)


MODELS = {
    'dog': figure(dog, {'Walk': (.6, 16, trot), 'Idle': (3.0, 36, pant), 'Happy': (.9, 18, leap)}),
    'ufo': figure(ufo, {'Hover': (3.0, 24, hover)}),
    'prize_crane': figure(crane, {'Fly': (3.0, 36, fly)}),
    'pig': figure(pig, {'Idle': (2.0, 12, breathe), 'Hit': (.5, 20, squash)}),
}
