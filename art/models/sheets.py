"""Pictures of the models under build/pictures, to judge them by eye. Run by art/models/make --sheets [PICTURE ...]."""
import math
import os
import sys
from pathlib import Path

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import studio        # noqa: E402
from viewer import show  # noqa: E402

OUT = Path(__file__).resolve().parents[2] / 'build' / 'pictures'


def hangar():
    """The hangar as the game shows it, to hold beside the concept."""
    floors, unlocked = 4, 3
    show('skyline', y=-4)
    show('houses', y=-4)
    show('ground', y=-4)
    for k in range(-1, unlocked):
        show('shaft', -5.2, 4 * k)
    show('cage', -5.2, 4.2, hide=('Barrel1', 'Barrel2', 'Barrel3', 'Barrel4', 'Box3', 'Box4'))
    show('worker', -5.4, 4.32, -.25, 28, row=3, clip='Idle')
    show('machine', -5.2, 4 * unlocked)
    show('base', y=-4)
    show('deliverer_bench', y=-4)
    show('goods_store', 1.6, -4, 1.55)
    for k in range(unlocked):
        show(f'section_{k % 3 + 1}', y=4 * k)
        show('floor_goods', y=4 * k, hide=('Barrels', 'EmptySign') if k else ('Boxes', 'EmptySign'))
        show('bridge', y=4 * k)
    show('top', y=4 * unlocked)
    show('wall', y=4 * unlocked)
    show('payload_floor', y=4 * floors)
    show('transport', 4.75, -4, 1)
    show('rocket_foot', 4.75, -3.4, 1, -8)
    for k in range(floors):
        show(f'rocket_section_{k + 1}', 4.75, 4 * k, 1, -8)
    show('rocket_tip', 4.75, 4 * floors, 1, -8)
    crew = (('WalkLoaded', -.15, 0, 0, 52, .1), ('Walk', -1.65, 0, .4, -50, .2), ('Work', 1.4, 0, -.6, 62, .1),
            ('WalkLoaded', .7, 4, -.5, 52, .3), ('Idle', -1.35, 4, 0, -45, 1.5), ('WalkLoaded', -1.2, 8, 0, 52, .6),
            ('Work', 1.4, 8, -.4, 62, .2), ('Idle3', .1, 16, -.4, 10, .3))
    for k, (clip, x, y, z, turn, time) in enumerate(crew):
        show('worker_hulk' if k % 4 == 3 else 'worker', x, y, z, turn, row=1, clip=clip, time=time,
             hold='crate' if clip == 'WalkLoaded' else None)
    for clip, x, z, turn, time in (('WalkLoaded', -2.3, -.4, -52, .1), ('Walk', -.5, -.6, 52, .5),
                                   ('WalkLoaded', 1.2, 0, -52, .4)):
        show('worker', x, -4, z, turn, row=2, clip=clip, time=time, hold='crate' if clip == 'WalkLoaded' else None)
    studio.camera(0, 7.6, -34.5)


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


PICTURES = dict(leaders=(leaders, 1080, 1440), hangar=(hangar, 1080, 1920))


def main(names):
    OUT.mkdir(parents=True, exist_ok=True)
    for name in names or PICTURES:
        draw, width, height = PICTURES[name]
        studio.new_scene(width, height, 8)
        studio.sky(((0, 'purple'), (.4, 'purple/edge'), (.52, 'edge/violet'), (.72, 'violet/indigo'), (1, 'night')), 'dim', 0)
        draw()
        studio.shoot(OUT / f'{name}.png')
        print('drew', OUT / f'{name}.png')


if __name__ == '__main__':
    main(sys.argv[sys.argv.index('--') + 1:])
