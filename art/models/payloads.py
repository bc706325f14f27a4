"""What the rocket's payload shows on its drum: a resource's picture on a painted panel."""
import bpy
import numpy as np

from palette import srgb, write_png

PANELS = dict(water='sky/dark', rocks='orange/dark', metal='steel', tools='teal/dark', stardust='purple/dark', alien_part='green/dark',
              under_construction='yellow/dark')
WIDE, HIGH, EDGE = 256, 200, 8


def panel(name, picture):
    """Rows of pixels, top first; the picture keeps its size in the middle."""
    page = np.empty((HIGH, WIDE, 3))
    page[:] = srgb(PANELS[name])
    page *= np.linspace(1.15, .85, HIGH)[:, None, None]
    frame = np.ones((HIGH, WIDE), bool)
    frame[EDGE:-EDGE, EDGE:-EDGE] = False
    page[frame] = srgb('hull')
    image = bpy.data.images.load(str(picture))
    wide, high = image.size
    pixels = np.array(image.pixels[:]).reshape(high, wide, 4)[::-1]
    x, y = (WIDE - wide) // 2, (HIGH - high) // 2
    spot = page[y:y + high, x:x + wide]
    spot += (pixels[..., :3] - spot) * pixels[..., 3:]
    return [[tuple(pixel) for pixel in row] for row in np.clip(np.round(page * 255), 0, 255).astype(int).tolist()]


def save(pictures):
    for name in PANELS:
        write_png(pictures / 'payload' / f'{name}.png', panel(name, pictures / 'resources' / f'{name}.png'))
