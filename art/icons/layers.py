"""Takes a figure apart that was photographed part after part, so that its parts can move: laid on each other they are the whole."""
import numpy as np
from scipy.ndimage import distance_transform_edt, gaussian_filter

GRAIN = .06     # a smaller difference between two photographs is none
# Where each layer lies in the whole picture, whatever the mood: left, lower edge, width and height in pixels. The widgets Orrin
# and OrrinSmall put them back there.
LARGE = dict(body=(0, 0, 640, 464), head=(0, 288, 592, 544), left_ear=(16, 528, 256, 288), right_ear=(304, 464, 336, 352),
             eyes=(176, 480, 336, 160))
ARMS = dict(happy=(512, 160, 208, 336), pointing=(496, 112, 256, 208))
SMALL = dict(body=(0, 0, 384, 384), head=(0, 0, 384, 384), eyes=(144, 120, 192, 144))


def layer(below, whole, alone):
    """What lies on `below` to make `whole` of it: the part itself and, thinner, the shadow that it throws there."""
    darker, lighter = (below - whole) / np.maximum(below, .3), (whole - below) / np.maximum(1 - below, .3)
    shade = gaussian_filter(np.maximum(darker, lighter)[..., :3].max(2), 1.5)
    shade *= np.clip(shade / GRAIN - 1, 0, 1) * (below[..., 3] > .99)
    thick = np.maximum(alone, np.clip(shade, 0, 1))[..., None]
    colour = np.clip(whole - below * (1 - thick), 0, thick)
    colour[..., 3:] = thick
    return colour


def resting_shadows(below, alone):
    """The share of the shadows on `below` that doesn't move with the part: far from it, and where they would slip off the edge."""
    away, inside = distance_transform_edt(alone < .02), distance_transform_edt(below[..., 3] > .99)
    return np.clip(np.maximum(away / 24 - .5, 2 - inside / 6), 0, 1) * np.clip((away - 1) / 3, 0, 1)


def bend(shoulder, elbow, wrist, shape, thick=50):
    """The shares of an arm that rest and that turn about the elbow. Both hold the round joint: no gap opens there."""
    y, x = np.indices(shape, np.float32)
    ways = [np.subtract(end, elbow) / np.hypot(*np.subtract(end, elbow)) for end in (wrist, shoulder)]
    across = (ways[0] - ways[1]) / np.hypot(*(ways[0] - ways[1]))
    beyond = (x - elbow[0]) * across[0] + (y - elbow[1]) * across[1]
    soft = thick / 4
    rests = np.maximum(np.clip(soft + .5 - beyond, 0, 1), np.clip(thick + .5 - np.hypot(x - elbow[0], y - elbow[1]), 0, 1))
    return rests, np.clip(beyond / soft / 2 + .5, 0, 1)


def take_apart(mood, grown, alone, joints=None):
    """Layers by name. From photographs by the part that came last, as shoot.py takes them."""
    small = len(grown['body']) < 500
    if small:
        alone['head'] = np.maximum(alone['head'], alone.pop('ears'))
        grown['head'] = grown.pop('ears')
    if 'arm' in grown:
        rests, turns = bend(*joints, grown['body'].shape[:2])
        grown['body'] += (grown['arm'] - grown['body']) * rests[..., None]
        alone['arm'] *= turns
    names, parts = list(grown), {}
    for under, name in reversed(list(zip(names, names[1:]))):
        grown[under] += (grown[name] - grown[under]) * resting_shadows(grown[under], alone[name])[..., None]
        parts[name] = layer(grown[under], grown[name], alone[name])
    parts['body'] = grown['body']
    if 'ears' in parts:
        parts['left_ear'] = parts['right_ear'] = parts.pop('ears')
    places = SMALL if small else LARGE | dict(arm=ARMS.get(mood))
    return {name: part[len(part) - low - high:len(part) - low, left:left + wide]
            for name, part in parts.items() for left, low, wide, high in [places[name]]}
