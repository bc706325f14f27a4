"""Takes the pictures of models and leaves them in the folder it is told; some are twice as large as they are kept (see make).

Run by art/icons/make: blender -b --python shoot.py -- FOLDER [NAME ...].
"""
import math
import os
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path += [str(HERE), str(HERE.parent / 'models')]

import bpy              # noqa: E402
import numpy as np      # noqa: E402

import badges           # noqa: E402
import boxes            # noqa: E402
import dog              # noqa: E402
import gltf             # noqa: E402
import goods            # noqa: E402
import items            # noqa: E402
import leaders          # noqa: E402
import looks            # noqa: E402
import noses            # noqa: E402
import orrin            # noqa: E402
import packs            # noqa: E402
import people           # noqa: E402
import planets          # noqa: E402
import rocket           # noqa: E402
import seasons          # noqa: E402
import souvenirs        # noqa: E402
import sponsors         # noqa: E402
import studio           # noqa: E402
import viewer           # noqa: E402
from curves import rope                 # noqa: E402
from gltf import Node                   # noqa: E402
from mesh import Model, rotation        # noqa: E402
from palette import srgb, write_png     # noqa: E402
from places import PLACES               # noqa: E402

DOWN = math.radians(14)         # the camera looks down on things a little
HEAD = 0, .74, 1.7             # one frame for all leaders: their eyes are at one height, whatever their hats


class Rounder(Model):
    """Pictures come closer than the game does: round things get twice the corners."""

    def lathe(self, profile, x=0, y=0, z=0, seg=16, *rest, **options):
        return super().lathe(profile, x, y, z, seg * 2 if seg > 6 else seg, *rest, **options)

    def ball(self, hue, x, y, z, r, size=1, seg=12, rings=7, *rest, **options):
        return super().ball(hue, x, y, z, r, size, seg, rings * 2, *rest, **options)


for source in (goods, people, leaders, orrin, dog, planets, seasons):
    source.Model = Rounder


def finer(m, hue, spots, thick, seg=8, steps=3, *rest):
    return rope(m, hue, spots, thick, 2 * seg, 2 * steps, *rest)


def rounder_globe(name, *bands, seg=28, n=14, globe=planets.globe):
    return globe(name, *bands, seg=seg, n=2 * n)


leaders.rope = finer
planets.globe = seasons.globe = rounder_globe


def still(model, turn, size, file, foot=None, view=None, samples=None, fill=1.0):
    """One model on nothing, just filling the picture; with a foot it is cut off there, like a bust.

    The size is one side or two. A view fixes the frame: its middle, lower edge and height. To fill is to reach the edges.
    """
    width, height = size if isinstance(size, tuple) else (size, size)
    spun = Model(model.name, model.smooth).join(model, (0, 0, 0), turn)
    used = np.array(spun.verts)[sorted({v for face in spun.faces for v in face})]
    seen = np.stack([used[:, 0], used[:, 1] * math.cos(DOWN) + used[:, 2] * math.sin(DOWN)], 1)
    if foot is not None:
        seen = seen[seen[:, 1] > foot]
    low, peak = seen.min(0), seen.max(0)
    high = max((peak[0] - low[0]) * height / width, peak[1] - low[1]) * (1.04 if foot is not None else 1.12) / fill
    x, y = (low + peak) / 2
    if view:
        x, foot, high = view
    if foot is not None:
        y = foot + high / 2
    stage([spun], (width, height), x, y, high, samples)
    studio.shoot(file)


def stage(models, size, x, y, high, samples=None):
    """Puts models before the camera, which sees so much of them around a point, and returns them as they stand there."""
    studio.new_scene(*size, samples or (24 if size[0] > 500 else 32))
    bpy.context.scene.render.film_transparent = True
    scale = 2.2 / high
    placed = [studio.place(Model(m.name, m.smooth).join(m, (-x * scale, -y * scale / math.cos(DOWN), 0), (0, 0, 0), scale)) for m in models]
    studio.sky(((0, 'panel'), (1, 'panel')), 'dim/dim/sky', .6)
    bpy.context.scene.world.cycles.sampling_method = 'NONE'      # it is even: nothing to look for, twice as fast
    studio.sunlight()
    studio.camera(0, 20 * math.sin(DOWN), -20 * math.cos(DOWN), 6.3, (0, -math.sin(DOWN), math.cos(DOWN)))
    return placed


def growing(parts, turn, size, file, view, joints=()):
    """A figure of parts that move by themselves, part after part: PART.grown is the figure up to this one, PART.alone what is
    seen of it. layers.py takes them apart; it needs to know where the joints of the arm are.
    """
    x, foot, high = view
    placed = stage([Model(name).join(part, (0, 0, 0), turn) for name, part in parts.items()], size, x, foot + high / 2, high)
    cycles = bpy.context.scene.cycles
    for k, name in enumerate(parts):
        for other in placed:
            other.hide_render = other not in placed[:k + 1]
        studio.shoot(f'{file}.{k}.{name}.grown.png')
        if k:
            for other in placed[:k]:
                other.is_holdout = True
            cycles.max_bounces, bounces = 0, cycles.max_bounces
            studio.shoot(f'{file}.{k}.{name}.alone.png')
            cycles.max_bounces = bounces
            for other in placed[:k]:
                other.is_holdout = False
    spots = np.array(joints).reshape(-1, 3) @ rotation(turn).T
    seen = spots[:, 0] - x, foot + high - spots[:, 1] * math.cos(DOWN) - spots[:, 2] * math.sin(DOWN)
    np.save(f'{file}.joints.npy', np.stack(seen, 1) * size[1] / high + (size[0] / 2, 0))


def posed(tree, **turns):
    """A figure with some of its joints turned, as one model."""
    for node, _ in tree.walk():
        if node.name in turns:
            node.turn = tuple(np.add(node.turn, turns[node.name]))
    return tree.joined()


def painted(tree, **look):
    """A figure in the colours of a look, as one model."""
    model = tree.joined()
    model.hues = [look.get(hue, hue) for hue in model.hues]
    return model


def crew_member(name):
    """In his team's colours; the suit is the badge's, since his work area may change."""
    row = looks.ROWS[f'{name}_engineer']
    suit = row['badge'] if row['badge'] != row['helmet'] else 'sky'
    return painted(people.worker(people.HULK if name.endswith('_3') else people.COMMON),
                   **row | dict(suit=suit, suit2=suit, badge='hull'))


def world(key, file, kind='planet_{}'):
    """A planet as the map shows it, in the light baked into its model, which is made anew with more corners."""
    model = Path(file).with_suffix('')
    root, options = (planets.MODELS | seasons.MODELS)[kind.format(key)](model.name)
    gltf.save(model.with_suffix('.glb'), root, **options)
    studio.new_scene(1280, 1280, 32)
    bpy.context.scene.render.film_transparent = True
    studio.sky(((0, 'panel'), (1, 'panel')), 'dim', 0)
    viewer.show(str(model), hide=('Halo',))
    studio.camera(0, 0, -12, 22)
    studio.shoot(file)


MAP = {name: lambda file, make=make, turn=turn: still(make(), turn, 512, file, samples=96) for name, (make, turn) in badges.ITEMS.items()}
MAP |= {f'planets/{season}': lambda file, season=season: world(season, file, '{}_station_planet') for season in ('frost', 'grove')}


THINGS = items.ITEMS | {f'3d/{name}': pack for name, pack in packs.PACKS.items()}
PICTURES = {f'boxes/{name}': lambda file, name=name, make=make: still(
    make().joined(), (0, 26, 0), 256, file, fill=dict(launch_small=.74, launch=.88).get(name, 1)) for name, make in boxes.BOXES.items()}
PICTURES |= {name: lambda file, name=name, make=make, turn=turn: still(
    make(), turn, 512 if name == '3d/pig' else 256, file) for name, (make, turn) in THINGS.items()}
PICTURES |= {f'3d/{name}': lambda file, make=make: still(make(), (-10, 0, 0), (512, 384), file) for name, make in packs.OFFERS.items()}
PICTURES |= {name: lambda file, make=make: still(make(), (0, 16, 0), 512, file) for name, make in souvenirs.SOUVENIRS.items()}
PICTURES |= {f'sponsors/{name}': lambda file, make=make, turn=turn: still(make(), turn, 512, file) for name, (make, turn) in sponsors.SPONSORS.items()}
PICTURES |= {f'planets/{key}': lambda file, key=key: world(key, file) for key in (*PLACES, 'soon')}
for key in leaders.LEADERS:
    PICTURES[f'portraits/super_worker_{key}'] = lambda file, key=key: still(
        posed(leaders.leader(key), Head=(0, 0, 4)), (0, -14, 0), 256, file, view=HEAD)
    PICTURES[f'portraits/super_worker_{key}_big'] = lambda file, key=key: still(
        posed(leaders.leader(key), ArmR=(0, 0, -112), Head=(0, 0, 5)), (0, -14, 0), 768, file)
for mood in ('happy', 'pointing'):
    PICTURES[f'portraits/orrin_{mood}'] = lambda file, mood=mood: growing(
        orrin.orrin(mood), (0, -8 if mood == 'pointing' else 12, 0), (768, 900), file[:-4], (.42, -1.75, 4.75), orrin.POSES[mood][0][:3])
for mood in ('calm', 'happy', 'worried'):
    PICTURES[f'portraits/orrin_small_{mood}'] = lambda file, mood=mood: growing(
        orrin.orrin(mood, False), (0, 14, 0), (384, 384), file[:-4], (-.04, -.62, 3.45))
for crew in range(13):
    for member in range(4):
        name = f'crew_{crew:02}_{member}'
        PICTURES['portraits/' + name] = lambda file, name=name: still(crew_member(name), (0, -16, 0), 128, file, .66)



def stranger():
    """A leader nobody knows yet."""
    tree = people.worker()
    model = painted(tree, **dict.fromkeys(('suit', 'suit2', 'badge', 'white'), 'edge'), helmet='edge/violet', glass='night', dark='violet')
    model.text('yellow*', '?', 0, 1.43, -.6, .66, .03)
    return model


PICTURES |= {
    'portraits/mystery_leader': lambda file: still(stranger(), (0, -10, 0), 256, file, view=HEAD),
    'portraits/profile_icon_00': lambda file: still(
        painted(people.worker(), suit='hull', suit2='hull', helmet='orange', badge='sky'), (0, -16, 0), 256, file, .66),
    'portraits/profile_icon_01': lambda file: still(items.made(items.dog, 'happy'), (0, 14, 0), 256, file),
    'portraits/profile_icon_02': lambda file: still(items.made(items.toy_rocket), (0, 12, -24), 256, file),
    'portraits/profile_icon_03': lambda file: still(
        painted(people.worker(), suit='purple', suit2='purple', helmet='yellow', badge='yellow'), (0, -16, 0), 256, file, .66),
    '3d/dog': lambda file: still(dog.dog().joined(), (0, 34, 0), 256, file),
}


def storey(draw, low, high, look=None, turn=0):
    """A piece of the rocket, seen from its own height, so that the pieces fit on each other: 6 wide, 40 pixels a metre."""
    def take(file):
        global DOWN
        before, DOWN = DOWN, 0
        still(painted(Node('storey', draw()), **look or {}), (0, turn, 0), (480, round(80 * high)), file, view=(0, low, high))
        DOWN = before
    return take


def drawn(draw, high, look=None):
    """The same piece before it is built: the hangar's drawing in light, on nothing."""
    def take(file):
        m, scale = draw(), 80
        glow = np.zeros((round(scale * high), 6 * scale, 4))
        spots = np.array(m.verts)[:, :2] * (scale, -scale) + (3 * scale, scale * high)
        for face, hue in zip(m.faces, m.hues):
            colour = (*srgb((look or {}).get(hue.rstrip('+'), hue.rstrip('+'))), 1)
            for b, c in zip(face[1:], face[2:]):
                shine(glow, spots[[face[0], b, c]], [m.tones[v] for v in (face[0], b, c)], colour)
        power = glow[..., 3:]
        colour = glow[..., :3] / np.maximum(power, 1e-6)
        pixels = np.concatenate([colour + (1 - colour) * .35, np.clip(power * 1.8, 0, 1)], 2)
        write_png(Path(file), np.round(pixels * 255).astype(int).tolist())
    return take


def shine(glow, spots, tones, colour):
    """Adds a triangle whose corners are differently bright."""
    (left, top), (right, bottom) = np.floor(spots.min(0)).astype(int), np.ceil(spots.max(0)).astype(int)
    left, top = max(left, 0), max(top, 0)
    part = glow[top:bottom, left:right]
    y, x = np.mgrid[top:top + part.shape[0], left:left + part.shape[1]] + .5
    (ax, ay), (bx, by), (cx, cy) = spots
    whole = (by - cy) * (ax - cx) + (cx - bx) * (ay - cy)
    if abs(whole) > 1e-9:
        a = ((by - cy) * (x - cx) + (cx - bx) * (y - cy)) / whole
        b = ((cy - ay) * (x - cx) + (ax - cx) * (y - cy)) / whole
        c = 1 - a - b
        power = np.where((a >= 0) & (b >= 0) & (c >= 0), a * tones[0] + b * tones[1] + c * tones[2], 0)
        part += power[..., None] * colour


PICTURES['seasons/rocket_plan'] = drawn(rocket.plan, 4)
for season, look, tip in (('frost', seasons.FROST, noses.bobble), ('grove', seasons.GROVE, noses.mushroom)):
    PICTURES |= {
        f'seasons/{season}_rocket_foot': storey(rocket.foot, 0, 5.2, look),
        f'seasons/{season}_rocket_section': storey(lambda: rocket.section(0), 0, 4, look),
        f'seasons/{season}_rocket_frame': storey(rocket.frame, 0, 4, look),
        f'seasons/{season}_rocket_tip': storey(lambda tip=tip: noses.nose('tip', tip)[0].joined(), 0, 4.8, look, 20),
        f'seasons/{season}_rocket_foot_plan': drawn(rocket.foot_plan, 5.2, look),
        f'seasons/{season}_rocket_tip_plan': drawn(lambda tip=tip: noses.plan('tip', tip)[0].model, 4.8, look),
    }


def main(folder, *names):
    for name, take in (MAP | PICTURES).items():
        if not names or any(name.startswith(start) for start in names):
            take(os.path.join(folder, name + '.png'))


if __name__ == '__main__':
    main(*sys.argv[sys.argv.index('--') + 1:])
