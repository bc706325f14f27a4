"""The alphabet of the outlined icons: flat shapes on a field of 64 x 64 units, in the game's colours.

A colour with `-dark` is the side in the shade, below; lighter tones are for gloss and print.
The dark outline isn't drawn here: it is put around every layer when the icon becomes a picture.
"""
import math

PALETTE = {
    'white': 'FFFFFF', 'hull': 'F4EEE4', 'shade': 'C9C3D6', 'steel': '5C6FA8', 'dark': '2C3560',
    'night': '120C2E', 'indigo': '1E1650', 'violet': '3B2C8C', 'edge': '5A50B8', 'edge-light': '8E7FE8',
    'orange': 'FF8A3D', 'orange-dark': 'D9641C', 'orange-light': 'FFB98A',
    'yellow': 'FFC93C', 'yellow-dark': 'E08A12', 'yellow-light': 'FFDB70', 'yellow-pale': 'FFF3C9',
    'red': 'FF4D5E', 'red-dark': 'C92F45', 'red-light': 'FF8A94',
    'green': '4CD787', 'green-dark': '2FB869', 'green-pale': 'C6F5D8',
    'teal': '2ED3C6', 'teal-dark': '1C9E92', 'teal-light': '93EEE6',
    'sky': '4DB6FF', 'sky-dark': '2A86CE', 'sky-deep': '1C6FC4', 'sky-light': '93D5FF', 'sky-pale': 'D6F0FF',
    'purple': 'B06CFF', 'purple-dark': '8A46DA', 'purple-light': 'D2A8FF', 'purple-pale': 'DDBEFF',
    'pink': 'FF8AC8', 'pink-dark': 'D9599C', 'pink-light': 'FFC2E2',
    'fur': 'F2C9A0', 'fur-dark': 'C98B5C', 'brown': 'A8683C', 'brown-dark': '6E3D22'}
ICONS = {}
LAYER = '<!-- next layer -->'


def icon(name, *parts):
    ICONS[name] = ''.join(parts)


def drawing(name):
    """An icon that was drawn before, to be used in another one."""
    return ICONS[name]


def over(*parts):
    """A layer on top, with an outline of its own against what lies below."""
    return LAYER + ''.join(parts)


def element(kind, colour=None, edge=0, turn=0, **attributes):
    style = f' fill="#{PALETTE[colour]}"' if colour else ' fill="none"'
    if edge:
        style += f' stroke="#{PALETTE[colour]}" stroke-width="{edge}"'
    if turn:
        style += f' transform="rotate({turn} 32 32)"'
    return f'<{kind} ' + ' '.join(f'{name}="{value}"' for name, value in attributes.items()) + style + '/>'


def disc(x, y, radius, colour):
    return element('circle', colour, cx=x, cy=y, r=radius)


def oval(x, y, across, down, colour, turn=0):
    return element('ellipse', colour, turn=turn, cx=x, cy=y, rx=across, ry=down)


def block(x, y, width, height, radius, colour, turn=0):
    return element('rect', colour, turn=turn, x=x, y=y, width=width, height=height, rx=radius)


def shape(path, colour, edge=0):
    """A filled path; an edge of the same colour makes it fatter and rounds its corners."""
    return element('path', colour, edge, d=path)


def line(path, colour, width):
    return f'<path d="{path}" fill="none" stroke="#{PALETTE[colour]}" stroke-width="{width}"/>'


def ring(x, y, radius, colour, width):
    return (f'<circle cx="{x}" cy="{y}" r="{radius}" fill="none" stroke="#{PALETTE[colour]}" '
            f'stroke-width="{width}"/>')


def frame(x, y, width, height, radius, colour, thickness):
    return (f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="none" '
            f'stroke="#{PALETTE[colour]}" stroke-width="{thickness}"/>')


def corners(x, y, radius, count, inner=None, turn=0):
    """Path of a regular polygon, or of a star when it has an inner radius."""
    points, steps = [], count * (2 if inner else 1)
    for k in range(steps):
        reach = inner if inner and k % 2 else radius
        angle = math.radians(turn) + k / steps * 2 * math.pi
        points.append(f'{x + reach * math.sin(angle):.1f} {y - reach * math.cos(angle):.1f}')
    return 'M' + 'L'.join(points) + 'z'


def star(x, y, radius, colour):
    return shape(corners(x, y, radius, 5, radius * .52), colour, 3)


def wedge(x, y, radius, start, sweep, colour):
    ends = [(x + radius * math.cos(math.radians(a)), y + radius * math.sin(math.radians(a)))
            for a in (start, start + sweep)]
    (x0, y0), (x1, y1) = ends
    return shape(f'M{x} {y}L{x0:.1f} {y0:.1f}A{radius} {radius} 0 0 1 {x1:.1f} {y1:.1f}z', colour)


def moved(x, y, scale, *parts, turn=0, high=None):
    """The parts with the field's middle at x, y; `high` scales the height on its own."""
    inner = ''.join(parts).split(LAYER)
    start = f'<g transform="translate({x} {y}) rotate({turn}) scale({scale} {high or scale}) translate(-32 -32)">'
    return LAYER.join(f'{start}{part}</g>' for part in inner)
