"""The brown dog that walks in with a bone and a boost. Looks at the viewer; the game turns it to walk."""
from math import cos, pi, sin

from curves import rope
from gltf import Node
from goods import bone
from mesh import Model
from moves import TAU, ease, wave

FUR, DARK, LIGHT = 'orange/dark', 'orange/dark-', 'hull/orange'
HIP = (0, .46, .3)


def face():
    head, jaw = Model('Head'), Model('Jaw')
    head.ball(FUR, 0, .17, -.02, .35, (1.1, .96, .95), 16, 10)
    head.ball(LIGHT, 0, .08, -.3, .18, (1.2, .75, 1.05), 12, 7)
    head.ball(LIGHT, 0, .24, -.22, .15, (.55, 1.5, 1), 8, 6)
    head.ball('glass', 0, .16, -.48, .07, (1.35, .85, .8), 8, 5)
    for side in (-1, 1):
        head.ball('glass', side * .17, .25, -.315, .065, (.9, 1.3, .6), 8, 6)
        head.ball('white', side * .17 - .02, .285, -.355, .022, 1, 5, 3)
    jaw.ball(LIGHT, 0, -.02, -.14, .12, (1.15, .55, 1.2), 10, 6)
    jaw.ball('red', 0, .02, -.17, .08, (1, .5, 1.2), 8, 5)
    ears = [Node(f'Ear{name}', rope(Model('Ear'), DARK, [(0, 0, 0), (side * .1, -.05, -.02), (side * .15, -.24, -.05), (side * .12, -.4, -.08)],
                                    (.07, .11, .13, .08), 8, 2, .5, (0, 0, 1)), (side * .3, .36, -.02)) for side, name in ((1, 'L'), (-1, 'R'))]
    return Node('Head', head, (0, .3, -.68), parts=[
        *ears, Node('Jaw', jaw, (0, .02, -.16)), Node('Bone', bone(), (0, -.02, -.42), size=1.1), Node('Top', None, (0, .75, 0))])


def dog():
    body = Model('Body')
    rope(body, FUR, [(0, .02, .02), (0, .03, -.28), (0, .06, -.52)], (.25, .27, .25), 12, 3)
    rope(body, FUR, [(0, .12, -.5), (0, .3, -.64)], (.2, .17), 10, 2)
    body.ball(LIGHT, 0, -.02, -.62, .19, (1, 1.15, .8), 10, 7)
    body.torus('teal', 0, .22, -.58, .185, .05, 14, 6, (52, 0, 0))
    body.disc('yellow', 0, .08, -.78, .07, .03, 10, (70, 0, 0), .01)
    tail = rope(Model('Tail'), FUR, [(0, 0, 0), (0, .14, .1), (0, .3, .12), (0, .42, .04)], (.07, .07, .06, .05), 7, 2)
    tail.ball(LIGHT, 0, .42, .04, .07, 1, 7, 5)
    legs = []
    for name, x in (('L', .16), ('R', -.16)):
        for end, z in (('Front', -.52), ('Back', .02)):
            leg = Model('Leg').tube(FUR, (0, 0, 0), (0, -.26, 0), .1, .08, 8, False)
            leg.ball(FUR, 0, 0, 0, .1, 1, 8, 5)
            leg.tube(LIGHT, (0, -.22, 0), (0, -.36, 0), .085, .085, 8, False)
            leg.ball(LIGHT, 0, -.38, -.04, .1, (1, .8, 1.3), 8, 5)
            legs.append(Node(end + name, leg, (x, 0, z)))
    return Node('dog', None, parts=[Node('Root', None, parts=[
        Node('Body', body, HIP, parts=[face(), Node('Tail', tail, (0, .16, .2)), *legs])])])


def legs(left, right, back_left, back_right):
    return {name: dict(turn=(angle, 0, 0)) for name, angle in
            (('FrontL', left), ('FrontR', right), ('BackL', back_left), ('BackR', back_right))}


def ears(swing):
    return {'EarL': dict(turn=(0, 0, -swing)), 'EarR': dict(turn=(0, 0, swing))}


def walk(t):
    s, c = sin(TAU * t), cos(TAU * t)
    return legs(32 * s, -32 * s, -32 * s, 32 * s) | ears(8 + 8 * cos(2 * TAU * t)) | {
        'Body': dict(move=(0, .03 * abs(c), 0), turn=(2 * s, 0, 2 * s)), 'Head': dict(turn=(4 * cos(2 * TAU * t), 0, 4 * s)),
        'Tail': dict(turn=(0, 0, 26 * s))}


def run(t):
    """A gallop: both fore legs, then both hind legs."""
    s, hop = sin(TAU * t), max(0, sin(TAU * (t - .1)))
    return legs(48 * s, 48 * sin(TAU * (t - .08)), -50 * sin(TAU * (t + .1)), -50 * sin(TAU * (t + .18))) | ears(14 + 46 * hop) | {
        'Root': dict(move=(0, .2 * hop, 0)), 'Body': dict(turn=(11 * s, 0, 0)), 'Head': dict(turn=(-9 * s, 0, 0)),
        'Tail': dict(turn=(34 + 20 * s, 0, 0))}


def circle(t):
    """Cannot resist his tail: once around, then on."""
    return walk(3 * t % 1) | {'Root': dict(turn=(0, ease(t, (0, 0), (.15, 0), (.8, 360), (1, 360)), 0)),
                              'Head': dict(turn=(0, ease(t, (0, 0), (.15, 34), (.65, 34), (.85, 0), (1, 0)), 0)),
                              'Tail': dict(turn=(0, 0, 44 * sin(TAU * 6 * t)))}


def seated(lean=0.0):
    """On his haunches."""
    return {'Body': dict(move=(0, -.21, 0), turn=(27 + lean, 0, 0)), 'Head': dict(turn=(-25 - lean, 0, 0)),
            'Tail': dict(turn=(-50, 0, 0))} | legs(-27 - lean, -27 - lean, 50 - lean, 50 - lean)


def sit(t):
    look, pose = ease(t, (0, 0), (.2, 0), (.3, 18), (.5, 18), (.6, -14), (.8, -14), (.9, 0), (1, 0)), seated(wave(t, -1, 1, 2))
    return pose | {'Head': dict(turn=(-25 + wave(t, -2, 2, 4), look * .6, look)), 'Tail': dict(turn=(-50, 40 * sin(TAU * 5 * t), 0))}


def scoot(t):
    """Sits and walks all the same."""
    s, pull = sin(TAU * t), wave(t, 0, 1, 2)
    return seated(6 * pull) | legs(-27 + 26 * s, -27 - 26 * s, 52 + 10 * s, 52 - 10 * s) | {
        'Root': dict(turn=(0, 0, 5 * s), move=(0, .03 * pull, 0)), 'Tail': dict(turn=(-50, 40 * s, 0))}


def sniff(t):
    """Nose to the ground, from side to side."""
    down, way = ease(t, (0, 0), (.14, 1), (.86, 1), (1, 0)), ease(t, (0, 0), (.14, -20), (.4, 24), (.62, -24), (.86, 8), (1, 0))
    nod = 5 * sin(TAU * 9 * t) * down
    return legs(26 * down, 18 * down, 12 * down, 12 * down) | ears(10 * down) | {
        'Body': dict(move=(0, .02 * down, .04 * down), turn=(-20 * down, way * .3, 0)),
        'Head': dict(move=(0, -.2 * down, -.06 * down), turn=(-16 * down + nod, way, 0)),
        'Tail': dict(turn=(16 * down, 0, 24 * sin(TAU * 4 * t)))}


def wag(t):
    """Glad from nose to tail."""
    s = sin(TAU * 2 * t)
    return legs(0, 0, 0, 0) | ears(8 + 8 * s) | {
        'Body': dict(turn=(0, 9 * s, 0)), 'Head': dict(turn=(6, -14 * s, 8 * sin(TAU * t))), 'Tail': dict(turn=(0, 0, 62 * s))}


def bark(t):
    """Twice; the bone is out of his mouth meanwhile."""
    voice = ease(t, (0, 0), (.2, 0), (.27, 1), (.42, 0), (.5, 0), (.57, 1), (.74, 0), (1, 0))
    return legs(-9 * voice, -9 * voice, 0, 0) | ears(6 + 46 * voice) | {
        'Root': dict(move=(0, .07 * voice, 0)), 'Body': dict(turn=(9 * voice, 0, 0)), 'Head': dict(turn=(14 * voice, 0, 0)),
        'Jaw': dict(turn=(-34 * voice, 0, 0), move=(0, -.05 * voice, 0)), 'Tail': dict(turn=(10, 0, 30 * sin(TAU * 3 * t))),
        'Bone': dict(size=max(.01, ease(t, (0, 1), (.1, 0), (.86, 0), (1, 1))))}


def idle(t):
    """Waits for a tap: breathes, tilts his head."""
    tilt = ease(t, (0, 0), (.2, 0), (.3, 18), (.5, 18), (.6, -14), (.8, -14), (.9, 0), (1, 0))
    return {'Body': dict(turn=(wave(t, -1, 1, 4), 0, 0)), 'Head': dict(turn=(wave(t, -2, 3, 4), 0, tilt)),
            'Tail': dict(turn=(0, 0, 40 * sin(TAU * 5 * t)))} | ears(tilt * .3)


def leap(t):
    hop = abs(sin(TAU * t))
    return legs(40 * hop, 40 * hop, -40 * hop, -40 * hop) | ears(8 + 50 * hop) | {
        'Root': dict(move=(0, .45 * hop, 0)), 'Body': dict(turn=(10 * cos(TAU * t) * hop, 0, 0)),
        'Tail': dict(turn=(0, 0, 50 * sin(2 * pi * 4 * t)))}


CLIPS = {'Walk': (.6, 16, walk), 'Run': (.42, 14, run), 'CircleWalk': (1.8, 54, circle), 'SitWalk': (.8, 16, scoot),
         'Sit': (3.6, 40, sit), 'Idle': (3.0, 36, idle), 'Wag': (.8, 20, wag), 'Sniff': (2.4, 48, sniff), 'Bark': (1.1, 30, bark),
         'Happy': (.9, 18, leap)}
