"""The rows of the palette strip: what a crew or a place repaints."""
import places
import seasons

AREAS = dict(engineer='sky', deliverer='orange', elevator='teal')
LIGHTER = dict(engineer='sky/sky/white', deliverer='orange/yellow', elevator='teal/teal/white')  # orange with white is skin

# A leader's team wears his colours: helmet, badge. Its four members differ in their visors. Of the helmet's colour only a
# breath is left: the people are what one sees first.
TEAMS = (('hull', 'hull'), ('hull', 'violet'), ('red/white', 'yellow'), ('dim', 'purple'), ('orange/hull', 'steel'),
         ('hull/yellow', 'red'), ('shade', 'green'), ('white', 'teal'), ('sky/white', 'yellow'), ('orange/yellow', 'dark'),
         ('white', 'red'), ('dim', 'indigo'), ('green/white', 'purple'))
VISORS = ('glass', '#3A1446', '#10324A', '#4A2A10')


def worn(area, member, helmet, badge):
    """Every second suit is a third lighter, under a helmet with a breath of it: two who pass each other stay two."""
    hue, lighter = AREAS[area], LIGHTER[area]
    colours = dict(suit=lighter, suit2=hue, helmet=f'{helmet}/{lighter}') if member % 2 else dict(
        suit=hue, suit2=f'{hue}/dark', helmet=helmet)
    return colours | dict(badge=badge)


def members(area, count):
    """Only two ride in the elevator, one after the other."""
    return range(min(count, 2) if area == 'elevator' else count)


def crews():
    """'engineer' for anybody, 'crew_05_2_engineer' for a member of a leader's team."""
    rows = {area: dict(suit=hue, suit2=hue + '/dark') for area, hue in AREAS.items()}
    for team, (helmet, badge) in enumerate(TEAMS):
        for area in AREAS:
            for member in members(area, len(VISORS)):
                rows[f'crew_{team:02}_{member}_{area}'] = worn(area, member, helmet + '/white/white', badge) | dict(
                    glass=VISORS[member])
    return rows


def residents(places):
    """'P1H0_0_engineer': crews without a leader wear their place's colour on badge and gloves. Helmets are white
    everywhere, so that the people are what one sees first."""
    return {f'{key}_{member}_{area}': worn(area, member, 'white/white/white', place['badge'])
            for key, place in places.items() if 'badge' in place for area in AREAS for member in range(2)}


BATTERIES = dict(white='dim', blue='sky', green='green', red='red', yellow='yellow', purple='purple', orange='orange',
                 pink='#FF6FB8', golden='#FFB000', spacedog='teal', gear='#8FA6C8', mystery='violet/purple')

PLACES = places.PLACES | seasons.PLACES
ROWS = crews() | places.rows(PLACES) | {f'battery_{name}': dict(charge=hue) for name, hue in BATTERIES.items()} | residents(PLACES)
