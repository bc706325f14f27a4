"""What goes wrong, or too well: scenes that the game puts into a storey until the player has seen to it."""
import math
import random
from math import sin

from gltf import Node
from goods import canister, crate
from mesh import Model, gear
from moves import TAU


def flame(name, x, z, size):
    m = Model(name)
    m.lathe(['red*', (0, 0), (.34, .1), (.42, .4), (.26, .9), (0, 1.5)], seg=8)
    m.lathe(['orange*', (0, 0), (.26, .06), (.32, .32), (.18, .7), (0, 1.1)], 0, 0, -.24, 8)
    m.lathe(['yellow*', (0, 0), (.16, .04), (.2, .2), (.1, .44), (0, .7)], 0, 0, -.42, 7)
    return Node(name, m, (x, 0, z), size=size)


def fire():
    """Flames at the benches and along the wall."""
    spots = ((-3.3, -.9, 1.1), (-1.9, 1.2, 1.3), (-.3, 1.4, .9), (1.1, 1.2, 1.25), (2.2, -.8, 1))
    return Node('incident_fire', None, parts=[flame(f'Flame{k + 1}', *spot) for k, spot in enumerate(spots)])


def flicker(t):
    return {f'Flame{k + 1}': dict(size=(1 + .1 * sin(TAU * (2 * t + .3 * k)), 1 + .24 * sin(TAU * (3 * t + .37 * k)), 1),
                                  turn=(0, 0, 8 * sin(TAU * (t + .21 * k)))) for k in range(5)}


def surge():
    """A burst fuse box and arcs across the floor."""
    m = Model('FuseBox')
    m.box('steel', -.4, 1.2, 1.5, 1.3, 1.5, .4, .06)
    m.box('dark', -.4, 1.3, 1.3, 1.1, 1.3, .1, 0)
    m.box('yellow', -1.3, 1.1, 1.2, .1, 1.5, .9, .02, (0, 30, 0))
    for k, hue in enumerate(('red', 'sky', 'green')):
        m.tube(hue, (-.7 + .3 * k, 1.9, 1.2), (-.9 + .5 * k, .9, .8), .05, seg=5)
    parts, rng = [Node('FuseBox', m)], random.Random(2)
    for k, (x, y, wide) in enumerate(((-2.6, 1.6, 1.8), (.8, 2.1, 1.7), (-.8, .7, 2.4))):
        arc, points = Model(f'Arc{k + 1}'), [(wide * (j / 6 - .5), rng.uniform(-.3, .3), 0) for j in range(7)]
        for a, b in zip(points, points[1:]):
            arc.tube('teal/white*', a, b, .05, seg=4, round=False)
        parts.append(Node(arc.name, arc, (x, y, .3)))
    return Node('incident_surge', None, parts=parts)


def crackle(t):
    return {f'Arc{k + 1}': dict(size=(1, (1, .5, 1.4)[int(t * 12 + k) % 3], 1),
                                turn=(180 * (int(t * 8 + k) % 2), 0, 24 * sin(TAU * (5 * t + .4 * k))))
            for k in range(3)}


def gravity():
    """Things that ought to lie on the floor."""
    things = (crate(), canister(), Model('Cog').plate('yellow', gear(.4), d=.16, r=.04), crate(),
              Model('Mug').lathe(['red', (0, 0), (.18, 0), (.2, .36), 'dark', (.15, .36), (.14, .1), (0, .1)], seg=10))
    spots = ((-2.9, 2.3, .7, .6), (-1.5, 1.2, 1.0, .7), (-.1, 2.6, .9, 1), (1.2, 1.0, 1.1, .5), (2.0, 2.5, .2, 1))
    return Node('incident_gravity', None, parts=[Node(f'Thing{k + 1}', m, (x, y, z), (20 * k, 30 * k, 25 - 20 * k), size)
                                                 for k, (m, (x, y, z, size)) in enumerate(zip(things, spots))])


def drift(t):
    return {f'Thing{k + 1}': dict(move=(.15 * sin(TAU * (t + .2 * k)), .2 * sin(TAU * (t + .31 * k)), 0),
                                  turn=(0, 0, 25 * sin(TAU * (t + .13 * k)))) for k in range(5)}


def party():
    """A mirror ball, garlands and balloons."""
    ball, rest, balloons = Model('MirrorBall'), Model('Garlands'), Model('Balloons')
    for j in range(1, 7):
        for k in range(12):
            a, b = math.pi * (j / 7 - .5), 2 * math.pi * (k + .5 * (j % 2)) / 12
            hue, wide = ('dim', 'white', 'sky/white', 'purple/white')[(j * 5 + k * 3) % 4], .44 * math.cos(a)
            ball.box(hue, wide * math.cos(b), .44 * math.sin(a) - .07, wide * math.sin(b), .19, .15, .03, 0, (0, 90 + math.degrees(b), 0))
    ball.ball('steel', 0, 0, 0, .43, 1, 12, 8)
    ball.tube('dark', (0, .4, 0), (0, 1, 0), .03, seg=4, round=False)
    hues = ('yellow', 'red', 'teal', 'purple', 'orange', 'green')
    for k in range(17):
        x = -3.7 + .4 * k
        y = 3.1 - .5 * sin(math.pi * ((k % 8) / 8 + .06))
        rest.plate(hues[k % 6], [(-.15, 0), (0, -.34), (.15, 0)], x, y, -1.5, .04, .01)
    for x, z in ((-3.6, 1), (2.4, 1)):
        rest.box('dark', x, 0, z, .8, 1.7, .6, .08)
        for y, r in ((.5, .26), (1.2, .18)):
            rest.disc('purple', x, y, z - .3, r, .06, 12, (-90, 0, 0))
            rest.disc('yellow', x, y, z - .35, r * .4, .06, 8, (-90, 0, 0))
    for k, (x, y) in enumerate(((-2.7, 1.9), (-2.3, 2.3), (1.5, 2.0), (1.9, 2.4), (1.2, 2.6))):
        balloons.ball(hues[k], x, y, .9, .27, (1, 1.2, 1), 10, 7)
        balloons.tube('hull', (x, y - .3, .9), (x, y - 1, .9), .012, seg=3, round=False)
    return Node('incident_party', None, parts=[Node('MirrorBall', ball, (-.6, 2.5, -.2)), Node('Garlands', rest),
                                               Node('Balloons', balloons)])


def celebrate(t):
    return {'MirrorBall': dict(turn=(0, 360 * t, 0)), 'Balloons': dict(move=(0, .1 * sin(TAU * 2 * t), 0))}


def breakdown():
    """The elevator's winch in pieces: a loose plate, a cone, springs."""
    m = Model('Wreck')
    m.box('lift', -.5, .9, -.6, .9, .7, .1, .03, (0, 0, 24))
    m.plate('orange', gear(.36), .5, .5, -.9, .14, .03, (0, 0, 10))
    for k in range(4):
        m.torus('shade', -.2 + .05 * k, 1.1 + .16 * k, -1.0, .14, .03, 10, 4, (0, 0, 12 * k))
    m.lathe(['orange', (.3, 0), (.3, .05), (.18, .08), 'hull', (.14, .26), (.1, .42), 'orange', (.04, .66), (0, .68)], .7, 0, -1.4, 12)
    return Node('incident_elevator', None, parts=[Node('Wreck', m)])


def scene(draw, clip, seconds, count, **options):
    return lambda name: (draw(), dict(clips={'Run': (seconds, count, clip)} if clip else {}, reach=.7, strength=.8) | options)


MODELS = {
    'incident_fire': scene(fire, flicker, 1.2, 24),
    'incident_surge': scene(surge, crackle, 1.0, 24),
    'incident_gravity': scene(gravity, drift, 6.0, 24),
    'incident_party': scene(party, celebrate, 6.0, 24),
    'incident_elevator': scene(breakdown, None, 0, 0),
}
