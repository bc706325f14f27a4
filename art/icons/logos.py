"""The game's and the company's names, and the application's icon. Set in M PLUS 2 Black."""
import drawings
from drawings.shapes import PALETTE

NIGHT = '#' + PALETTE['night']


def fade(name, *stops):
    """A gradient from the top down."""
    inner = ''.join(f'<stop offset="{at}" stop-color="#{PALETTE[colour]}"/>' for at, colour in stops)
    return f'<linearGradient id="{name}" x1="0" y1="0" x2="0" y2="1">{inner}</linearGradient>'


def word(text, x, y, size, fill, edge, thick=1.0, anchor='middle'):
    """Letters in a coloured rim in a dark one, standing on their own shadow."""
    style = f'x="{x}" font-family="\'M PLUS 2\'" font-weight="900" font-size="{size}" text-anchor="{anchor}" stroke-linejoin="round"'
    wide, rim = size * .17 * thick, size * .07 * thick
    return ''.join((
        f'<text {style} y="{y + size * .055}" fill="{NIGHT}" stroke="{NIGHT}" stroke-width="{wide}">{text}</text>',
        f'<text {style} y="{y}" fill="{NIGHT}" stroke="{NIGHT}" stroke-width="{wide}">{text}</text>',
        f'<text {style} y="{y}" fill="#{PALETTE[edge]}" stroke="#{PALETTE[edge]}" stroke-width="{rim}">{text}</text>',
        f'<text {style} y="{y}" fill="url(#{fill})">{text}</text>'))


def flown(path, colour, light, width):
    """The line a rocket leaves behind."""
    return ''.join(f'<path d="{path}" fill="none" stroke="{hue}" stroke-width="{thick}" stroke-linecap="round"/>'
                   for hue, thick in ((NIGHT, width * 1.9), ('#' + PALETTE[colour], width), ('#' + PALETTE[light], width * .3)))


def rocket(x, y, size, turn):
    picture = drawings.ICONS['rocket']
    dark = picture
    for code in PALETTE.values():
        dark = dark.replace(f'#{code}', NIGHT)
    place = f'translate({x} {y}) rotate({turn}) scale({size / 64}) translate(-32 -32)'
    return f'<g transform="{place}"><g stroke="{NIGHT}" stroke-width="8" stroke-linejoin="round">{dark}</g>{picture}</g>'


def game(width=960, height=560):
    return width, height, (
        f'<defs>{fade("ice", (.2, "white"), (.75, "sky-light"))}{fade("gold", (.25, "yellow-pale"), (.8, "yellow"))}</defs>'
        + flown('M64 452C300 560 760 520 862 240', 'sky-dark', 'sky-light', 32)
        + word('Cobalt', 400, 240, 222, 'ice', 'sky-deep') + word('line', 420, 432, 236, 'gold', 'yellow-dark')
        + rocket(868, 150, 200, 20))


def company(width=960, height=360):
    """A Q whose tail is the arrow of a weather vane."""
    arrow, tail = '#' + PALETTE['orange'], '#' + PALETTE['orange-light']
    return width, height, (
        f'<defs>{fade("calm", (.2, "white"), (.9, "shade"))}</defs>'
        f'<g transform="translate(160 176)"><circle r="94" fill="none" stroke="#{PALETTE["teal"]}" stroke-width="34"/>'
        f'<g transform="rotate(45)" stroke-linejoin="round"><path d="M-10 0H128" stroke="{arrow}" stroke-width="22"/>'
        f'<path d="M-46 0L0 -30V30z" fill="{arrow}" stroke="{arrow}" stroke-width="12"/>'
        f'<path d="M100 0l18 -28h36L138 0l16 28h-36z" fill="{tail}" stroke="{tail}" stroke-width="8"/></g></g>'
        f'<text x="310" y="226" font-family="\'M PLUS 2\'" font-weight="900" font-size="150" fill="url(#calm)" '
        f'textLength="620" lengthAdjust="spacingAndGlyphs">uorvane</text>')


def application(side=512):
    """Filled to its corners: the phone cuts them as it likes."""
    stars = ((70, 90, 5), (150, 50, 3.5), (430, 150, 4.5), (60, 250, 3.5), (460, 300, 3), (250, 70, 3), (390, 60, 5))
    return side, side, (
        f'<defs>{fade("space", (0, "violet"), (.6, "purple-dark"), (1, "purple"))}</defs>'
        f'<rect width="{side}" height="{side}" fill="url(#space)"/>'
        + ''.join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#{PALETTE["white"]}"/>' for x, y, r in stars)
        + f'<circle cx="256" cy="690" r="330" fill="#{PALETTE["sky-deep"]}"/><circle cx="256" cy="706" r="330" fill="#{PALETTE["sky"]}"/>'
        + flown('M176 560Q236 440 268 330', 'yellow', 'yellow-pale', 46)
        + rocket(306, 208, 350, 18))


def masked(side=512):
    """The same for phones that cut it to a circle, with the rocket whole in it."""
    shapes = application(side)[2]
    sky = f'<rect width="{side}" height="{side}" fill="url(#space)"/>'
    return side, side, f'{sky}<g transform="translate({side / 10} {side / 5}) scale(.8)">{shapes.replace(sky, "")}</g>'


LOGOS = dict(logo_game=game, logo_company=company, application=application, application_masked=masked)
