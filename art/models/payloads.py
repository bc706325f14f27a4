"""What the rocket's payload shows on its drum: a resource's picture on a painted panel."""
import bpy
import numpy as np

from palette import srgb, write_png

PANELS = dict(water='sky/dark', rocks='orange/dark', metal='steel', tools='teal/dark', stardust='purple/dark', alien_part='green/dark',
              under_construction='yellow/dark')
SEASONS = dict(frost_ice_fish='sky/dark', frost_cocoa='teal/dark', frost_beacon='purple/dark', frost_aurora_jar='steel', frost_snow_globe='sky/dark',
               frost_sled='green/teal', grove_glowcap='teal/dark', grove_seed='sky/dark', grove_nectar='green/dark', grove_lantern='purple/dark',
               grove_sapling='orange/dark', grove_amber='teal/dark')
WIDE, HIGH, EDGE = 256, 200, 8


def panel(name, picture):
    """Rows of pixels, top first; the picture keeps its size in the middle."""
    page = np.empty((HIGH, WIDE, 3))
    page[:] = srgb((PANELS | SEASONS)[name])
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
    for name in SEASONS:
        write_png(pictures / 'payload' / f'{name}.png', panel(name, pictures / 'seasons' / f'{name}.png'))
