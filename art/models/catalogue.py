"""Every model that ships, by file name. Run by art/models/make."""
import os
import sys
from pathlib import Path

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import actors        # noqa: E402
import boxes         # noqa: E402
import cranes        # noqa: E402
import eaves         # noqa: E402
import elevator      # noqa: E402
import galaxy        # noqa: E402
import goods         # noqa: E402
import gltf          # noqa: E402
import incidents     # noqa: E402
import leaders       # noqa: E402
import looks         # noqa: E402
import moves         # noqa: E402
import noses         # noqa: E402
import palette       # noqa: E402
import payloads      # noqa: E402
import people        # noqa: E402
import places        # noqa: E402
import planets       # noqa: E402
import rocket        # noqa: E402
import rooms         # noqa: E402
import scenery       # noqa: E402
import seasons       # noqa: E402
import tower         # noqa: E402
from gltf import Node  # noqa: E402

OUT = Path(__file__).resolve().parents[2] / 'assets' / 'models'


def single(model, *parts, **options):
    """One mesh and what hangs on it."""
    return lambda name: (Node(name, model(), parts=parts), options)


def whole(draw, **options):
    return lambda name: (draw(), options)


MODELS = {
    'worker': whole(people.worker, clips=moves.CREW, reach=.6, strength=.8),
    'worker_hulk': whole(lambda: people.worker(people.HULK), clips=moves.CREW, reach=.6, strength=.8),
    'crate': single(goods.crate, reach=.5),
    'canister': single(goods.canister, reach=.5),
    'battery': single(goods.battery, reach=.5),
    'coin_drop': single(goods.coin_drop, reach=.5),
    **{f'leader_{key}': whole(lambda key=key: leaders.leader(key), clips=leaders.CLIPS, reach=.6, strength=.8, corners=3)
       for key in leaders.LEADERS},
    'leader_stand': single(leaders.stand, reach=.6),
    **tower.MODELS, **cranes.MODELS, **eaves.MODELS, **rooms.MODELS, **elevator.MODELS, **rocket.MODELS, **noses.MODELS, **scenery.MODELS, **places.MODELS, **planets.MODELS, **galaxy.MODELS,
    **seasons.MODELS,
    **actors.MODELS, **boxes.MODELS, **incidents.MODELS,
}


def main(names):
    palette.save(OUT, looks.ROWS)
    palette.write(OUT / 'places.json', places.table(looks.PLACES))
    payloads.save(OUT.parent / 'pictures')
    for name in names or MODELS:
        root, options = MODELS[name](name)
        gltf.save(OUT / f'{name}.glb', root, **options)


if __name__ == '__main__':
    main(sys.argv[sys.argv.index('--') + 1:])
