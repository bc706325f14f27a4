"""Pictures of the models under build/pictures, to judge them by eye. Run by art/models/make --sheets [PICTURE ...]."""
import math
import os
import sys
from pathlib import Path

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import bpy           # noqa: E402

import studio        # noqa: E402
import looks         # noqa: E402
import moves         # noqa: E402
import planets       # noqa: E402
import seasons       # noqa: E402
from looks import PLACES  # noqa: E402
from viewer import ASSETS, show  # noqa: E402

ROWS = list(looks.ROWS)
OUT = Path(__file__).resolve().parents[2] / 'build' / 'pictures'


def stack(row=0):
    """The tower with three floors at work and the rocket beside it, without people."""
    floors, unlocked = 4, 3
    show('ground', y=-4, row=row)
    for k in range(-1, unlocked):
        show('shaft', -5.2, 4 * k, row=row)
    show('cage', -5.2, 4.2, hide=('Barrel1', 'Barrel2', 'Barrel3', 'Barrel4', 'Box3', 'Box4'))
    show('machine', -5.2, 4 * unlocked)
    show('base', y=-4, row=row)
    show('deliverer_bench', y=-4)
    show('goods_store', 1.6, -4, 1.55)
    for k in range(unlocked):
        show(f'section_{k % 3 + 1}', y=4 * k, row=row)
        show('floor_goods', y=4 * k, hide=('Barrels', 'EmptySign') if k else ('Boxes', 'EmptySign'), row=row)
        show(f'room_{k + 1:02}', y=4 * k, row=row)
    show('top', y=4 * unlocked, row=row)
    show('wall', y=4 * unlocked, row=row)
    show('crane_gantry', y=4 * floors)
    show('transport', 4.75, -4, 1)
    rocket(floors, 9, 4.75, -3.4, 1, row)


def rocket(height, step, x=0.0, y=0.0, z=0.0, row=0, closed=True):
    """A rocket of so many storeys at a construction step, 0 to 9."""
    built = step / 9 * (height + 1) + .001
    show('rocket_foot_frame' if built < 1 / 3 else 'rocket_foot_half' if built < 2 / 3 else 'rocket_foot', x, y, z, -8, row=row)
    for k in range(height):
        done = built - k - 1
        if done > 0:
            show('rocket_frame' if done < 1 / 3 else 'rocket_half' if done < 2 / 3 else f'rocket_section_{k % 4 + 1}',
                 x, y + 3.4 + 4 * k, z, -8, row=row)
        if done < 1:
            show('scaffold', x, y + 3.4 + 4 * k, z)
    show('rocket_tip' if closed else 'rocket_payload', x, y + 3.4 + 4 * height, z, -8, row=row)


def place(key):
    """The hangar at one of the places, as the game shows it."""
    look, row = PLACES[key], ROWS.index(key) + 1
    show(look.get('site', f'site_{key}'), y=-4, row=row)
    if look['stars']:
        show('stars', y=65, z=610, size=2.25)
    stack(row)
    crew = (('WalkLoaded', -.15, 0, 0, 52, .1), ('Walk', -1.65, 0, .4, -50, .2), ('Work', 1.4, 0, -.6, 62, .1),
            ('WalkLoaded', .7, 4, -.5, 52, .3), ('Idle', -1.35, 4, 0, -45, 1.5), ('WalkLoaded', -1.2, 8, 0, 52, .6),
            ('Work', 1.4, 8, -.4, 62, .2), ('Idle3', .1, 16, -.4, 10, .3))
    for k, (clip, x, y, z, turn, time) in enumerate(crew):
        show('worker_hulk' if k % 4 == 3 else 'worker', x, y, z, turn, row=1, clip=clip, time=time,
             hold='crate' if clip == 'WalkLoaded' else None)
    for clip, x, z, turn, time in (('WalkLoaded', -2.3, -.4, -52, .1), ('Walk', -.5, -.6, 52, .5),
                                   ('WalkLoaded', 1.2, 0, -52, .4)):
        show('worker', x, -4, z, turn, row=2, clip=clip, time=time, hold='crate' if clip == 'WalkLoaded' else None)
    show('worker', -5.4, 4.32, -.25, 28, row=3, clip='Idle')
    show('leader_01', 3.2, -4, -2.6, -12, clip='Greet', time=.3)
    studio.camera(0, 7.6, -34.5)


def view(key):
    """A place without its hangar, the landmark in the middle: a backdrop for pages."""
    look, row = PLACES[key], ROWS.index(key) + 1
    bpy.context.scene.render.dither_intensity = 0       # even areas stay even, and the file small
    bpy.context.scene.cycles.samples = 32
    show(look.get('site', f'site_{key}'), y=-4, row=row)
    show('ground', y=-4, row=row)
    if look['stars']:
        show('stars', y=65, z=610, size=2.25)
    studio.camera(-8.6, 5.4, -18.2)


def rooms():
    """The fourteen storeys side by side, each with somebody at work."""
    for k in range(14):
        x, y = (k % 4 - 1.5) * 7.2 + .5, (1.5 - k // 4) * 4.3 - 1.6
        show(f'section_{k % 3 + 1}', x, y)
        show(f'room_{k + 1:02}', x, y)
        show('worker', x - 1.6 + .4 * (k % 3), y, -.4, 52, row=1, clip='WalkLoaded', time=.1 * k, hold='crate')
        show('worker', x + 1.4, y, -.4, 62, row=1, clip='Work', time=.1)
    studio.camera(0, .6, -34, 30)


def lineup(names, across, step=2.0, high=2.9, clips=(), **options):
    """Models in rows, the first at the top left."""
    down = -(-len(names) // across)
    for k, name in enumerate(names):
        clip = clips[k % len(clips)] if clips else None
        show(name, (k % across - (across - 1) / 2) * step, -(k // across) * high, clip=clip, **options)
    height = down * high
    studio.camera(0, high - height / 2 - .3, -height / 2 / math.tan(math.radians(15)) - 2, 30)


def leaders():
    names = [f'leader_{k:02}' for k in range(13)] + ['leader_stand', 'worker', 'worker_hulk']
    lineup(names, 4, turn=-14, clips=('Idle',), time=0)


def clips():
    """Every clip of the crews in eight moments."""
    for row, (clip, (seconds, _, _)) in enumerate(moves.CREW.items()):
        for k in range(8):
            x, y = (k - 3.5) * 1.9, (5.5 - row) * 2.7
            turn = -52 if clip in ('Walk', 'WalkLoaded', 'Load', 'Work', 'Panic') else 0
            show('worker', x, y, 0, turn, row=1, clip=clip, time=seconds * k / 8,
                 hold='crate' if clip == 'WalkLoaded' else None)
    studio.camera(0, 1, -64, 30)


def worlds():
    names = [*planets.MODELS, *(name for name in seasons.MODELS if 'station' in name)]
    for k, name in enumerate(names):
        show(name, (k % 5 - 2) * 3.4, (1.5 - k // 5) * 3.2, clip='Unlocked')
    studio.camera(0, 0, -30, 30)


def galaxy():
    """The universe map, with a new world at the bottom of it and a locked one at the top."""
    spots = (('P0H0', -1.9, -4.9), ('P0H1', 1.9, -2.6), ('P1H0', -1.9, -.4), ('P2H1', 1.9, 2.1), ('P5H0', -1.7, 4.6))
    for k, (key, x, y) in enumerate(spots):
        clip = 'Locked' if k == 4 else 'Unlocked'
        show(f'planet_{key}', x, y, clip=clip, time=.3)
        if clip == 'Unlocked':
            show('flag', x + .3, y + .9, -.16, clip='Unlocked', time=.2 * k)
        if k:
            px, py = spots[k - 1][1:]
            away = math.hypot(x - px, y - py)
            show('star_path', (x + px) / 2, (y + py) / 2, -.4, clip='Locked' if k == 4 else 'Unlocked', time=.4 * k,
                 tip=math.degrees(math.atan2(y - py, x - px)), size=(away - 2.5) / 2.4)
    show('tiny_rocket', .6, -.9, -1, clip='Fly', time=.1, tip=-50, size=.6)
    show('nebula', -1.2, 4.6, -1.6, clip='Locked', time=1)
    studio.camera(0, 0, -21, 34)


def unlocking():
    """The moments of a world, a path and a cloud that open."""
    for k in range(12):
        x = (k - 5.5) * 3.3
        show('planet_P1H0', x, 4.2, clip='Unlock', time=2.59 * k / 11)
        show('star_path', x, 1.6, clip='Unlock', time=2.39 * k / 11)
        show('nebula', x, -1, clip='Unlock', time=2.79 * k / 11, size=.4)
        show('flag', x, -4, clip='Unlock', time=1.39 * k / 11, size=2)
    studio.camera(0, 0, -24, 30)


def visitors():
    """The dog, the saucer, the crane, the pig, boxes closed and open, batteries."""
    for k, (clip, time) in enumerate((('Idle', .8), ('Walk', .1), ('Happy', .2))):
        show('dog', -5 + 2.2 * k, 4, 0, (12, 52, -12)[k], clip=clip, time=time)
    show('ufo', 2.4, 4.8, 0, clip='Hover')
    show('prize_crane', 6, 7.4, 0, clip='Fly', time=.4, size=.8)
    show('pig', -5, 1, 0, -28, clip='Idle')
    show('leader_stand', -2.6, 1, 0)
    for k, name in enumerate(list(looks.BATTERIES)):
        show('battery', -1.2 + .85 * k, 1, 0, row=ROWS.index(f'battery_{name}') + 1, size=.9)
    for k, path in enumerate(sorted(ASSETS.glob('box_*.glb'))):
        show(path.stem, -6.6 + 1.32 * k, -2, 0, 20, size=.55)
        show(path.stem, -6.6 + 1.32 * k, -5, 0, 20, size=.55, clip='Open', time=.15 * (k + .9))
    studio.camera(0, 1.5, -31, 28)


def incidents():
    for k, name in enumerate(('fire', 'surge', 'gravity', 'party', 'elevator')):
        x, y = (k % 2) * 7.4 - 3.2, 4.4 - 4.4 * (k // 2)
        show('base' if name == 'party' else 'section_1', x, y)
        show(f'incident_{name}', x, y, clip='Run', time=.35)
    studio.camera(0, 4, -31, 28)


def steps():
    """A rocket growing."""
    for step in range(10):
        rocket(3, step, (step - 4.5) * 6, closed=step == 9)
    studio.camera(0, 10, -68, 30)


def rockets():
    """Each place's own."""
    for k, (key, look) in enumerate(PLACES.items()):
        x, y, row = (k % 7 - 3) * 7.2, 18 - 17.5 * (k // 7), ROWS.index(key) + 1
        show('_'.join(filter(None, ('rocket_foot', look.get('foot')))), x, y, 0, -8, row=row)
        show('rocket_section_1', x, y + 3.4, 0, -8, row=row)
        show('_'.join(filter(None, ('rocket_tip', look.get('tip')))), x, y + 7.4, 0, -8, row=row)
    studio.camera(0, 7, -96, 32)


def launch():
    show('site_P0H1', y=-4, row=ROWS.index('P0H1') + 1)
    show('stars', y=65, z=610, size=2.25)
    show('ground', y=-4)
    show('pad', 40, -4, 1)
    show('transport', 40, -4, 1)
    rocket(5, 9, 40, -3.4, 1)
    show('spectators', 40, 0, -12)
    studio.camera(40, 14, -34, 60)


SKY = ('purple', 'purple/edge', 'edge/violet', 'violet/indigo', 'night')
PICTURES = {
    'leaders': (leaders, 1080, 1440, SKY),
    'clips': (clips, 1000, 2000, SKY),
    'rooms': (rooms, 1800, 1100, ('indigo', 'indigo', 'indigo', 'indigo', 'night')),
    'galaxy': (galaxy, 540, 960, ('indigo', 'violet', 'indigo', 'indigo', 'night')),
    'unlocking': (unlocking, 2000, 640, ('indigo', 'violet', 'indigo', 'indigo', 'night')),
    'planets': (worlds, 1500, 1200, ('indigo', 'indigo', 'indigo', 'indigo', 'night')),
    'visitors': (visitors, 1500, 1200, ('indigo', 'indigo', 'indigo', 'indigo', 'night')),
    'incidents': (incidents, 1200, 1200, ('indigo', 'indigo', 'indigo', 'indigo', 'night')),
    'steps': (steps, 1800, 1000, SKY),
    'rockets': (rockets, 1800, 1800, SKY),
    'launch': (launch, 1080, 1920, SKY),
    **{key: (lambda key=key: place(key), 540, 960, look['sky']) for key, look in PLACES.items()},
    **{f'view_{key}': (lambda key=key: view(key), 540, 960, look['sky']) for key, look in PLACES.items()},
}


def main(names):
    OUT.mkdir(parents=True, exist_ok=True)
    for name in names or PICTURES:
        draw, width, height, sky = PICTURES[name]
        studio.new_scene(width, height, 8)
        studio.sky([(at, hue) for at, hue in zip((0, .4, .52, .72, 1), sky)], 'dim', 0)
        draw()
        studio.shoot(OUT / f'{name}.png')
        print('drew', OUT / f'{name}.png')


if __name__ == '__main__':
    main(sys.argv[sys.argv.index('--') + 1:])
