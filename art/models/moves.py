"""The figures' clips: poses as functions of the time in the clip, 0 to 1.

Turns are degrees about x, y, z on top of the rest pose: +x lifts the front (an arm or leg swings
forward), +y turns to the viewer's right, +z tips to the left.
"""
from math import cos, pi, sin

TAU = 2 * pi


def wave(t, low, high, beats=1, lag=0.0):
    """Swings softly between two values, starting low."""
    return low + (high - low) * (.5 - .5 * cos(TAU * (t * beats - lag)))


def ease(t, *keys):
    """A value through (time, value) keys, soft at each."""
    for (a, p), (b, q) in zip(keys, keys[1:]):
        if t <= b:
            s = max(0, (t - a) / (b - a))
            return p + (q - p) * s * s * (3 - 2 * s)
    return keys[-1][1]


def stride(t, swing=38, lift=.09, bob=.05, lean=-5):
    s, c = sin(TAU * t), cos(TAU * t)
    return {'Body': dict(turn=(lean, 5 * s, 0), move=(0, bob * abs(c) - bob / 2, 0)),
            'Head': dict(turn=(-lean * .6, -4 * s, 3 * s)),
            'LegL': dict(turn=(swing * s, 0, 0), move=(0, lift * max(0, c), 0)),
            'LegR': dict(turn=(-swing * s, 0, 0), move=(0, lift * max(0, -c), 0))}


def walk(t):
    s = sin(TAU * t)
    return stride(t) | {'ArmL': dict(turn=(-34 * s, 0, -6)), 'ArmR': dict(turn=(34 * s, 0, 6))}


def hold(sway=0.0, lift=0.0):
    """Both hands around a crate."""
    return {'ArmL': dict(turn=(58 + lift, 4, -22)), 'ArmR': dict(turn=(58 + lift, -4, 22)),
            'Cargo': dict(move=(0, sway, 0))}


def walk_loaded(t):
    return stride(t, 30, .07, .06, 5) | hold(.025 * cos(2 * TAU * t), 2 * cos(2 * TAU * t))


def load(t):
    """Bends down to the pile, takes hold, lifts."""
    down = ease(t, (0, 0), (.35, 1), (.5, 1), (.8, 0), (1, 0))
    return {'Body': dict(turn=(-26 * down + 3, 0, 0), move=(0, -.08 * down, .04 * down)),
            'Head': dict(turn=(-8 * down, 0, 0)),
            'ArmL': dict(turn=(40 + 30 * down, 0, -22)), 'ArmR': dict(turn=(40 + 30 * down, 0, 22)),
            'LegL': dict(turn=(6 * down, 0, 0)), 'LegR': dict(turn=(-6 * down, 0, 0))}


def work(t):
    """Both hands at the bench, one hammering in twos."""
    hit = ease(t, (0, 0), (.16, 1), (.26, 0), (.42, 1), (.52, 0), (.75, .25), (1, 0))
    return {'Body': dict(turn=(-7 - 3 * (1 - hit), 4 * hit, 0)), 'Head': dict(turn=(-6, -6 * hit, wave(t, -3, 3))),
            'ArmL': dict(turn=(48, 0, -30)), 'ArmR': dict(turn=(48 + 62 * hit, 0, 24)),
            'LegL': dict(turn=(9, 0, 0)), 'LegR': dict(turn=(-9, 0, 0))}


def idle(t):
    breath = wave(t, 0, 1, 2)
    look = ease(t, (0, 0), (.15, 0), (.25, 28), (.45, 28), (.6, -24), (.8, -24), (.92, 0), (1, 0))
    return {'Body': dict(turn=(0, look * .15, 0), move=(0, -.012 * breath, 0)), 'Head': dict(turn=(0, look, 0)),
            'ArmL': dict(turn=(3 * breath, 0, 4 * breath)), 'ArmR': dict(turn=(3 * breath, 0, -4 * breath))}


def idle_wait(t):
    """Taps a foot, hands on the hips."""
    tap = max(0, sin(TAU * 4 * t)) * (1 if t < .75 else 0)
    return {'Body': dict(turn=(2, 0, 3), move=(0, 0, 0)), 'Head': dict(turn=(-2, wave(t, -14, 14), wave(t, -4, 6, 2))),
            'ArmL': dict(turn=(14, 0, 16 + 3 * tap)), 'ArmR': dict(turn=(14, 0, -16 - 3 * tap)),
            'LegR': dict(turn=(15 * tap, 0, 0))}


def greet(t):
    """Waves at the player."""
    return {'Body': dict(turn=(0, 0, wave(t, -2, 3, 2)), move=(0, .012 * sin(2 * TAU * t), 0)),
            'Head': dict(turn=(4, 0, wave(t, -5, 7, 2))),
            'ArmL': dict(turn=(0, 0, 108 + wave(t, -20, 20, 4))), 'ArmR': dict(turn=(4, 0, wave(t, -3, 3)))}


def dance(t):
    """Hops from side to side, arms up and down in turn."""
    side, hop = sin(TAU * t), abs(sin(TAU * 2 * t))
    return {'Root': dict(move=(.1 * side, .1 * hop, 0), turn=(0, 18 * side, 0)),
            'Body': dict(turn=(0, 0, -9 * side)), 'Head': dict(turn=(0, 0, 12 * side)),
            'ArmL': dict(turn=(20, 0, 70 + 55 * side)), 'ArmR': dict(turn=(20, 0, -70 + 55 * side)),
            'LegL': dict(turn=(0, 0, 14 * max(0, -side))), 'LegR': dict(turn=(0, 0, -14 * max(0, side)))}


def dance_spin(t):
    """Two steps, then once around with the arms out."""
    turn = ease(t, (0, 0), (.5, 0), (.95, 360), (1, 360))
    pump = wave(t, 0, 1, 4)
    return {'Root': dict(turn=(0, turn, 0), move=(0, .12 * abs(sin(TAU * 2 * t)), 0)),
            'Body': dict(turn=(-4 * pump, 0, 0)), 'Head': dict(turn=(8 * pump, 0, 0)),
            'ArmL': dict(turn=(50 * pump, 0, 50)), 'ArmR': dict(turn=(50 * pump, 0, -50)),
            'LegL': dict(turn=(16 * sin(TAU * 2 * t), 0, 0)), 'LegR': dict(turn=(-16 * sin(TAU * 2 * t), 0, 0))}


def commemoration(t):
    """Jumps for joy, both arms in the air."""
    hop = max(0, sin(TAU * 2 * t)) ** .8
    return {'Root': dict(move=(0, .3 * hop, 0)), 'Body': dict(turn=(5 * hop, 0, 0)),
            'Head': dict(turn=(10 * hop, 0, 6 * sin(TAU * t))),
            'ArmL': dict(turn=(0, 0, 108 + 26 * hop)), 'ArmR': dict(turn=(0, 0, -108 - 26 * hop)),
            'LegL': dict(turn=(-14 * hop, 0, 14 * hop)), 'LegR': dict(turn=(-14 * hop, 0, -14 * hop))}


def floating(t):
    """Without weight: rises, drifts and rolls, limbs loose."""
    s, c = sin(TAU * t), cos(TAU * t)
    return {'Root': dict(move=(.12 * s, .55 + .14 * c, 0), turn=(14 * s, 20 * c, 16 * s)),
            'Body': dict(turn=(6 * c, 0, 0)), 'Head': dict(turn=(8 * s, 12 * c, 0)),
            'ArmL': dict(turn=(24 + 16 * c, 0, 52 + 14 * s)), 'ArmR': dict(turn=(18 - 16 * s, 0, -56 + 14 * c)),
            'LegL': dict(turn=(20 + 16 * s, 0, 8)), 'LegR': dict(turn=(-12 + 16 * c, 0, -8))}


def panic(t):
    """Runs with waving arms."""
    s = sin(TAU * t)
    return stride(t, 55, .14, .09, -9) | {
        'Head': dict(turn=(12, 16 * s, 8 * s)),
        'ArmL': dict(turn=(12 * s, 0, 118 + 20 * sin(TAU * 2 * t))),
        'ArmR': dict(turn=(-12 * s, 0, -118 + 20 * sin(TAU * 2 * t)))}


def talk(t):
    """Explains something with both hands."""
    return {'Body': dict(turn=(-2, wave(t, -4, 4), 0)), 'Head': dict(turn=(wave(t, -6, 6, 3), wave(t, -8, 8), wave(t, -4, 4, 2))),
            'ArmL': dict(turn=(44 + wave(t, -16, 16, 2), 0, 8)), 'ArmR': dict(turn=(34 + wave(t, -16, 16, 2, .4), 0, -8))}


def command(t):
    """Drives the crew on: points ahead, fist in the air."""
    push = ease(t, (0, 0), (.2, 1), (.45, .6), (.6, 1), (.85, .6), (1, 0))
    return {'Root': dict(move=(0, .06 * abs(sin(TAU * 2 * t)), 0)), 'Body': dict(turn=(4 * push, 8 * push, -4 * push)),
            'Head': dict(turn=(8 * push, 0, 0)), 'ArmL': dict(turn=(0, 0, 30 + 110 * push)),
            'ArmR': dict(turn=(10, 0, -18 - 8 * push))}


# name -> (seconds, keys, pose)
CREW = {'Walk': (.8, 16, walk), 'WalkLoaded': (.9, 16, walk_loaded), 'Load': (1.2, 16, load), 'Work': (1.0, 20, work),
        'Idle': (5.0, 30, idle), 'Idle2': (4.0, 32, idle_wait), 'Idle3': (2.4, 24, greet), 'Dance': (1.2, 16, dance),
        'Dance2': (2.4, 32, dance_spin), 'Commemoration': (1.2, 24, commemoration), 'Floating': (6.0, 24, floating),
        'Panic': (.5, 12, panic)}
