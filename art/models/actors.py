"""Those who drop in: the prize crane, the flying saucer, the dog; and the savings pig."""
import math
from math import cos, sin

import dog
import pig
from gltf import Node
from goods import bone, crate
from mesh import Model
from moves import TAU, ease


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


def appear(t):
    """Falls out of the sky, spinning, and springs into its place."""
    fall, grown = ease(t, (0, 1), (.5, 0), (1, 0)), ease(t, (0, .02), (.4, 1.15), (.6, .94), (.8, 1.03), (1, 1))
    dip = ease(t, (0, 0), (.4, 0), (.58, -.3), (.82, .2), (1, .12))
    return {'Saucer': dict(move=(0, 3.2 * fall + dip, 0), turn=(4 * t, 540 * fall, 0), size=grown),
            'Lights': dict(turn=(0, 36 * 4 * t, 0))}


def vanish(t):
    """Crouches, then is gone upwards."""
    up, crouch = ease(t, (0, 0), (.35, 0), (1, 1)) ** 2, ease(t, (0, 0), (.3, 1), (.5, -.6), (1, -1))
    thin = ease(t, (0, 1), (.55, 1), (1, .01))
    return {'Saucer': dict(move=(0, .12 - .3 * max(0, crouch) + 6 * up, 0), turn=(4, 360 * up, 0),
                           size=((1 + .12 * crouch) * thin, (1 - .25 * crouch) * thin, (1 + .12 * crouch) * thin))}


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
    rope = Model('Rope').tube('dark', (0, 0, 0), (0, -1, 0), .04, seg=5, round=False)
    load.box('yellow', 0, -.2, 0, .3, .26, .24, .06)
    for side in (-1, 1):
        load.tube('dark', (0, -.2, 0), (side * .6, -.7, 0), .03, seg=4, round=False)
    load.join(crate(), (0, -2, 0), size=1.5)
    load.box('purple', 0, -2.02, 0, .3, 1.34, 1.44, .03)
    load.box('purple', 0, -2.02, 0, 1.44, 1.34, .3, .03)
    sign = Model('DogSign').disc('teal', 0, 0, 0, .34, .07, 18, (90, 0, 0), .02).join(bone(), (0, 0, -.1), (0, 0, 32), .85)
    return Node('prize_crane', None, parts=[Node('Crane', m, parts=[
        *blades, Node('Load', None, (0, -.4, 0), parts=[Node('Rope', rope, size=1.2), Node('Crate', load, (0, -1.2, 0))]),
        Node('DogSign', sign, (.95, 0, -.66)), Node('Top', None, (0, 1.4, 0))])])


def blades(t, rounds):
    return {'BladesL': dict(turn=(0, 90 * rounds * t, 0)), 'BladesR': dict(turn=(0, -90 * rounds * t, 0))}


def fly(t):
    return blades(t, 12) | {'Crane': dict(move=(0, .1 * sin(TAU * t), 0), turn=(0, 0, 2 * cos(TAU * t))),
                            'Load': dict(turn=(0, 0, 7 * sin(TAU * t)))}


def arrive(t):
    """Brakes: leans back while its load swings on and comes to rest."""
    calm = (1 - t) ** 1.5
    return blades(t, 8) | {'Crane': dict(move=(0, .16 * sin(TAU * 1.5 * t) * calm, 0), turn=(0, 0, 2 * t + 12 * cos(TAU * t) * calm)),
                           'Load': dict(turn=(0, 0, 30 * sin(TAU * 2 * t) * calm))}


def lower(t):
    """Lets its crate down, which swings the wider the longer its rope gets."""
    down, swing = ease(t, (0, 0), (.1, 0), (.7, 1.06), (.84, .98), (1, 1)), sin(TAU * 1.5 * t) * ease(t, (0, 0), (.4, 1), (1, 0))
    return blades(t, 12) | {'Crane': dict(move=(0, .12 * ease(t, (0, 0), (.7, 0), (.8, 1), (1, 0)), 0), turn=(0, 0, 2 * (1 - t))),
                            'Load': dict(turn=(0, 0, 11 * swing)), 'Rope': dict(size=(1, 1 + 1.5 * down, 1)),
                            'Crate': dict(move=(0, -1.8 * down, 0), turn=(0, 0, 6 * swing))}


def figure(draw, clips, **options):
    return lambda name: (draw(), dict(clips=clips, reach=.6, strength=.8) | options)


MODELS = {
    'ufo': figure(ufo, {'Hover': (3.0, 24, hover), 'Appear': (.9, 24, appear), 'Vanish': (.7, 20, vanish)}),
    'prize_crane': figure(crane, {'Fly': (3.0, 36, fly), 'Arrive': (1.6, 32, arrive), 'Lower': (2.0, 36, lower)}),
    'dog': figure(dog.dog, dog.CLIPS),
    'pig': figure(pig.pig, pig.CLIPS, opens=True),
}
