"""The work in a hangar: areas, upgrades, research, missions, resources and incidents.

Icons of a family are named by the id under which the game asks for them.
"""
from .shapes import block, corners, disc, drawing, icon, line, moved, oval, over, ring, shape, star


def with_badge(picture, badge):
    """A picture with a small sign at its lower right corner."""
    return moved(28, 28, .92, picture) + over(moved(49, 49, .5, badge))


MORE = disc(32, 32, 30, 'green') + line('M32 50V17M17 30l15-15 15 15', 'white', 10)
CHEAPER = disc(32, 32, 30, 'yellow') + line('M32 14v33M17 34l15 15 15-15', 'orange-dark', 10)
SOONER = disc(32, 32, 30, 'sky') + line('M32 14v19l12 9', 'white', 9)

# ---------------------------------------------------------------- work areas

icon('engineer', moved(
     32, 32, 1,
     shape('M25 26h14v30a7 7 0 0 1-14 0z', 'orange'), shape('M33 26h6v30a7 7 0 0 1-6 7z', 'orange-dark'),
     shape('M22 4v12l6 4h8l6-4V4c8 3 11 11 8 18-2 5-6 7-11 8v3H25v-3c-5-1-9-3-11-8-3-7 0-15 8-18z', 'shade'),
     disc(32, 55, 3, 'hull'), turn=38))
icon('deliverer',
     line('M5 8h8l6 38h36', 'steel', 6),
     block(22, 14, 32, 27, 4, 'orange-dark'), block(22, 14, 32, 23, 4, 'orange'), block(22, 20, 32, 6, 0, 'yellow'),
     block(34, 17, 9, 12, 2, 'hull'),
     disc(25, 54, 7, 'hull'), disc(48, 54, 7, 'hull'), disc(25, 54, 2.5, 'violet'), disc(48, 54, 2.5, 'violet'))
icon('load',
     moved(32, 42, .72, drawing('crate')), over(line('M32 4v18M22 14l10 10 10-10', 'green', 8)))
icon('unload',
     moved(32, 42, .72, drawing('crate')), over(line('M32 26V8M22 16L32 6l10 10', 'sky', 8)))
icon('income',
     moved(27, 34, .94, drawing('coin')), over(line('M50 52V20M38 30l12-13 12 13', 'green', 8)))
icon('hire',
     drawing('face'), over(moved(51, 51, .42, disc(32, 32, 30, 'green'), line('M32 16v32M16 32h32', 'white', 11))))
icon('goal',
     disc(32, 32, 28, 'hull'), ring(32, 32, 22, 'red', 9), disc(32, 32, 9, 'red'),
     over(line('M34 30L54 10', 'yellow', 6), shape('M48 4v10h11l-7 7h-9v-10z', 'yellow', 2)))

# ---------------------------------------------------------------- research

for name, area, gain in (('teamwork', 'engineer', CHEAPER), ('logistics', 'deliverer', CHEAPER),
                         ('work_sync', 'lift', CHEAPER), ('better_tools', 'engineer', MORE),
                         ('sprint_sessions', 'deliverer', MORE), ('weight_capacity', 'lift', MORE),
                         ('project_optimization', 'missions', CHEAPER), ('crunch_hours', 'gear', MORE),
                         ('cheaper_materials', 'station', CHEAPER), ('sponsoring', 'rocket', CHEAPER),
                         ('dog_tricks', 'dog', SOONER), ('dog_treats', 'bone', MORE),
                         ('offline_efficiency', 'moon', MORE), ('high_torque', 'wheel', MORE)):
    icon('research/' + name, with_badge(drawing(area), gain))

# ---------------------------------------------------------------- resources found on worlds

icon('resources/water', drawing('water'))
icon('resources/rocks',
     shape('M4 46l8-22 16-8 14 10 4 22-8 10H12z', 'steel', 3),
     shape('M12 26l16-9 13 9-10 8-14 1z', 'shade', 3),
     over(shape('M34 56l-2-13 11-11 14 6 4 13-5 7H38z', 'edge', 3), shape('M34 43l10-10 12 5-7 8z', 'edge-light', 3)))
icon('resources/metal',
     shape('M18 12h28l6 18H12z', 'sky-pale', 3), shape('M12 30h40v4H12z', 'steel', 3),
     over(shape('M7 36h22l5 16H2z', 'hull', 3), shape('M2 52h32v5H2z', 'steel', 3)),
     over(shape('M37 36h20l6 16H31z', 'hull', 3), shape('M31 52h32v5H31z', 'steel', 3)))
icon('resources/tools',
     moved(24, 32, .92, drawing('engineer'), turn=-76),
     over(moved(36, 32, .95, shape('M28 24h8v32a4 4 0 0 1-8 0z', 'yellow-dark', 2), block(12, 6, 40, 19, 5, 'steel'),
                block(12, 6, 12, 19, 5, 'shade'), turn=38)))
icon('resources/stardust',
     shape('M16 18h32c10 10 10 42-4 42H20C6 60 6 28 16 18z', 'purple-dark'),
     shape('M15 34c8-5 24 5 34 0 4 14 2 26-5 26H20c-7 0-9-12-5-26z', 'purple-light'),
     block(16, 8, 32, 12, 5, 'yellow'), star(32, 44, 9, 'white'), disc(20, 42, 2.4, 'white'), disc(44, 52, 2.4, 'white'),
     disc(45, 38, 2, 'white'))
icon('resources/alien_part',
     shape(corners(32, 32, 28, 8, 22, 11), 'teal-dark', 6), shape(corners(32, 30, 28, 8, 22, 11), 'green', 6),
     disc(32, 30, 17, 'teal-dark'), oval(32, 30, 13, 13, 'yellow-pale'), oval(32, 30, 5, 11, 'indigo'),
     disc(36, 24, 2.5, 'white'))

icon('resources/under_construction',
     line('M14 46v14M50 46v14', 'steel', 7),
     block(4, 16, 56, 28, 5, 'yellow'),
     shape('M10 44l14-28h12L22 44zM34 44l14-28h12v2L47 44z', 'dark'),
     disc(14, 11, 6, 'red'), disc(50, 11, 6, 'red'))

# ---------------------------------------------------------------- effects of leaders and boosts

icon('effects/trip_time', drawing('speed'))
icon('effects/work_speed', moved(36, 32, .9, drawing('engineer')), line('M3 22h14M2 34h10M5 46h12', 'hull', 6))
icon('effects/upgrade_cost', drawing('tag'), line('M30 27v19M23 38l7 8 7-8', 'white', 6))
icon('effects/load_speed', drawing('load'))
icon('effects/unload_speed', drawing('unload'))
icon('effects/soft_currency_generation',
     moved(32, 36, .86, drawing('coin')), star(10, 12, 7, 'yellow-light'), star(53, 9, 6, 'yellow-light'),
     star(57, 52, 5, 'yellow-light'))
icon('effects/multiply_output', with_badge(drawing('crate'), MORE))
icon('effects/mixed_speeds',
     block(27, 2, 10, 10, 3, 'shade'), line('M50 14l5 5', 'shade', 6),
     disc(32, 36, 25, 'orange-dark'), disc(32, 35, 25, 'orange'), disc(32, 35, 18, 'hull'),
     shape('M32 35V17a18 18 0 0 1 18 18z', 'green'), line('M32 35l9-9', 'indigo', 5), disc(32, 35, 4, 'indigo'))
icon('effects/super_drops',
     shape('M4 26C4 10 16 3 32 3s28 7 28 23c-6-4-12-4-18 0-6-4-14-4-20 0-6-4-12-4-18 0z', 'red'),
     shape('M22 26C22 12 26 3 32 3s10 9 10 23c-6-4-14-4-20 0z', 'hull'),
     line('M7 27l20 20M57 27L37 47M22 27l7 20M42 27l-7 20', 'shade', 2.5),
     over(moved(32, 50, .38, drawing('gift'))))
for name in ('trip_time', 'work_speed', 'upgrade_cost', 'load_speed', 'unload_speed', 'soft_currency_generation',
             'multiply_output', 'mixed_speeds', 'super_drops'):
    icon(f'effects/{name}_boosted',
         shape(corners(32, 32, 37, 14, 32), 'yellow', 4),
         over(moved(32, 32, .78, drawing('effects/' + name))))

# ---------------------------------------------------------------- daily missions

icon('missions/mission_00', moved(24, 26, .8, drawing('gear')), over(moved(44, 44, .58, drawing('gear'), turn=22)))
icon('missions/mission_09', with_badge(drawing('engineer'), MORE))
icon('missions/mission_10', with_badge(drawing('lift'), MORE))
icon('missions/mission_11', with_badge(drawing('deliverer'), MORE))
icon('missions/mission_13', drawing('goal'))
icon('missions/mission_14', drawing('chest'))
icon('missions/mission_15', drawing('rocket'))
icon('missions/mission_20', drawing('battery'))
icon('missions/mission_22',
     shape('M32 4l24 26H42v28H22V30H8z', 'green-dark', 4), shape('M32 4l24 23H42v24H22V27H8z', 'green', 4))
icon('missions/mission_23', with_badge(drawing('leader'), disc(32, 32, 30, 'purple') + moved(32, 32, .8, drawing('bolt'))))
icon('missions/mission_24', drawing('flask'))

# ---------------------------------------------------------------- incidents

icon('party',
     shape('M6 58l14-38 24 24z', 'purple', 4), shape('M13 40l12 12-10 4zM19 24l-3 8 18 18 8-4z', 'yellow', 1),
     line('M36 20c-2-8 4-8 3-15M46 30c6-4 7 2 13-2M43 22l9-9', 'teal', 5),
     disc(56, 8, 4, 'red'), disc(27, 8, 4, 'sky'), disc(56, 45, 4, 'orange'))
icon('surge',
     block(8, 6, 48, 54, 8, 'steel'), block(13, 11, 38, 40, 5, 'indigo'),
     shape('M36 12L20 34h10l-5 16 20-23H34z', 'yellow', 3))
icon('broken_elevator',
     moved(30, 32, .95, drawing('lift'), turn=-13), over(moved(46, 46, .58, drawing('warn'))))
icon('gravity',
     line('M12 56V30M52 56V30M32 58V48', 'purple', 6), line('M4 37l8-8 8 8M44 37l8-8 8 8', 'purple', 6),
     over(moved(32, 22, .62, drawing('crate'), turn=18)))
