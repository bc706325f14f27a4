"""The rows of the palette strip: what a crew or a place repaints."""

CREWS = dict(engineer='sky', deliverer='orange', elevator='teal')

ROWS = {name: dict(suit=hue, suit2=hue + '/dark') for name, hue in CREWS.items()}
