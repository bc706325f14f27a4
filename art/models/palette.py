"""The palette strip: one column per colour, one row per look.

Models name colours: those of the palette, roles, and mixes of two. Roles are columns that the rows
repaint: a crew's suit, a place's soil. Row 0 is every model's own look.
"""
import json
import struct
import zlib

PALETTE = dict(
    night='120C2E', indigo='1E1650', violet='3B2C8C', panel='26215A', edge='5A50B8',
    hull='F4EEE4', shade='C9C3D6', steel='5C6FA8', dark='2C3560', orange='FF8A3D',
    yellow='FFC93C', red='FF4D5E', green='4CD787', teal='2ED3C6', sky='4DB6FF',
    purple='B06CFF', white='FFFFFF', dim='BDB6E8', glass='181140')

ROLES = dict(
    suit='sky', suit2='sky/dark', helmet='hull', badge='hull',              # crews
    wall='purple/violet', wallb='edge/violet', wallc='steel/edge', sill='dim/edge', frame='hull', beam='shade',  # tower
    deck='steel', under='dark', trim='sky', pipe='orange',
    body='hull', rib='steel', fin='red', nose='red', band='orange',         # the rocket
    band1='teal', band2='yellow', band3='sky', band4='orange',
    soil='edge/violet', soil2='violet', rim='edge', apron='edge',           # the landscape
    house='hull', house2='orange', leaf='green', leaf2='green/teal',
    near='edge/violet', near2='violet', mid='edge', mid2='edge/violet', far='purple/edge', far2='edge',
    lift='teal', charge='green',
    view='indigo/violet', cloth='orange', cloth2='hull', bulb='yellow')                # what people have made of it

# In the order of the columns. Files that were made keep pointing at theirs: add at the end, never between.
COLUMNS = '''night indigo violet panel edge hull shade steel dark orange yellow red green teal sky purple white dim glass
    suit suit2 helmet badge wall wallb wallc sill frame beam deck under trim pipe body rib fin nose band band1
    band2 band3 band4 soil soil2 rim apron house house2 leaf leaf2 near near2 mid mid2 far far2 lift charge
    yellow/white yellow/orange orange/yellow orange/red red/orange orange/hull purple/violet violet/purple
    edge/violet steel/edge dim/edge edge/dim panel/violet indigo/violet purple/orange dim/purple teal/white
    sky/white green/teal teal/dark yellow/dim purple/white night/indigo violet/sky sky/sky/white red/dark
    orange/dark yellow/dark green/dark sky/dark purple/dark steel/dark hull/orange hull/yellow dim/white
    steel/white green/white red/white green/yellow dim/purple/violet red/violet yellow/dim/violet
    view cloth cloth2 bulb'''.split()
GLOSS = dict(glass=.9, helmet=.2, hull=.12, white=.12, suit=.08, nose=.2, fin=.2, body=.12)   # all others are matt
DARKER = .4
WIDTH, HEIGHT = 128, 256


def srgb(hue):
    """The colour of a name as 0..1; 'violet/night' is the middle of two, 'orange-' half as bright, '#8040ff' is itself."""
    parts = []
    for name in hue.rstrip('*+-').split('/'):
        if name in ROLES:
            parts.append(srgb(ROLES[name]))
        else:
            code = name[1:] if name[0] == '#' else PALETTE[name]
            parts.append([int(code[i:i + 2], 16) / 255 for i in (0, 2, 4)])
    light = [sum(to_linear(p[k]) for p in parts) / len(parts) * brightness(hue) for k in range(3)]
    return [to_srgb(c) for c in light]


def brightness(hue):
    return DARKER if hue.endswith('-') else 1


def to_linear(c):
    return c / 12.92 if c < .04045 else ((c + .055) / 1.055) ** 2.4


def to_srgb(c):
    return c * 12.92 if c < .0031308 else 1.055 * c ** (1 / 2.4) - .055


def linear(hue):
    return [to_linear(c) for c in srgb(hue)]


def column(hue):
    """u of a colour's column."""
    return (COLUMNS.index(hue.rstrip('*+-')) + .5) / WIDTH


def write_png(path, rows):
    """Rows of (r, g, b) or (r, g, b, a) bytes, top first."""
    def chunk(kind, data):
        return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))
    raw = b''.join(b'\0' + bytes(c for pixel in row for c in pixel) for row in rows)
    kind = {3: 2, 4: 6}[len(rows[0][0])]
    data = (b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', len(rows[0]), len(rows), 8, kind, 0, 0, 0))
            + chunk(b'IDAT', zlib.compress(raw, 9)) + chunk(b'IEND', b''))
    write(path, data)


def write(path, data):
    """Leaves a file that would not change untouched."""
    data = data.encode() if isinstance(data, str) else data
    if not path.exists() or path.read_bytes() != data:
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_bytes(data)
        print('made', path.name)


def strip(looks):
    """The pixels of the strip: row 0, then one row per look, the rest as row 0. Alpha tells how matt they are."""
    matt = [1 - GLOSS.get(name, 0) for name in COLUMNS] + [1] * (WIDTH - len(COLUMNS))
    rows = []
    for look in [{}] + list(looks.values()):
        row = [srgb(look.get(name, name)) for name in COLUMNS] + [(1, 0, 1)] * (WIDTH - len(COLUMNS))
        rows.append([tuple(round(255 * c) for c in (*pixel, alpha)) for pixel, alpha in zip(row, matt)])
    return rows + [rows[0]] * (HEIGHT - len(rows))


def save(folder, looks):
    """looks: name -> {column: colour}."""
    assert len(COLUMNS) <= WIDTH and len(looks) < HEIGHT
    assert len(set(COLUMNS)) == len(COLUMNS) and set(ROLES) <= set(COLUMNS)
    write_png(folder / 'palette.png', strip(looks))
    names = {'default': 0, **{name: k + 1 for k, name in enumerate(looks)}}
    write(folder / 'palette.json', json.dumps({'rows': names, 'rowCount': HEIGHT, 'columnCount': WIDTH}, indent=1) + '\n')
