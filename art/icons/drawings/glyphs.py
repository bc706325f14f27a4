"""White signs for buttons and badges."""
from .shapes import disc, icon, line, ring, shape

icon('check',
     line('M12 34l14 14 26-30', 'white', 11))
icon('cross',
     line('M17 17l30 30M47 17L17 47', 'white', 11))
icon('left',
     line('M40 13L20 32l20 19', 'white', 11))
icon('right',
     line('M24 13l20 19-20 19', 'white', 11))
icon('back',
     line('M24 12L9 26l15 14', 'white', 9),
     line('M12 26h26a13 13 0 0 1 0 26H24', 'white', 9))
icon('plus',
     line('M32 14v36M14 32h36', 'white', 12))
icon('up1',
     line('M14 42l18-18 18 18', 'white', 11))
icon('up2',
     line('M14 34l18-17 18 17M14 52l18-17 18 17', 'white', 9.5))
icon('up3',
     line('M15 25l17-14 17 14M15 41l17-14 17 14M15 57l17-14 17 14', 'white', 8))
icon('bang',
     line('M32 13v21', 'white', 12),
     disc(32, 50, 6.5, 'white'))
icon('down',
     line('M14 24l18 18 18-18', 'white', 11))
icon('minus',
     line('M14 32h36', 'white', 12))
icon('info',
     disc(32, 14, 6.5, 'white'),
     line('M32 30v21', 'white', 12))
icon('question',
     line('M20 21c0-8 6-11 12-11s12 4 12 11c0 9-12 9-12 18', 'white', 10),
     disc(32, 54, 6, 'white'))
icon('refresh',
     line('M50 24A20 20 0 1 0 52 37', 'white', 9),
     shape('M55 10v18H37z', 'white', 4))
icon('skip',
     shape('M10 15l19 17-19 17zM32 15l19 17-19 17z', 'white', 5),
     line('M56 14v36', 'white', 8))
icon('open',
     line('M30 14H14v36h36V34', 'white', 8),
     line('M30 34L51 13M37 11h16v16', 'white', 8))
icon('share',
     line('M47 14L17 32l30 18', 'white', 7),
     disc(47, 14, 9, 'white'), disc(17, 32, 9, 'white'), disc(47, 50, 9, 'white'))
icon('pencil',
     shape('M12 52l4-15 11 11zM19 34L41 12l11 11-22 22z', 'white', 4))
icon('more',
     disc(13, 32, 7, 'white'), disc(32, 32, 7, 'white'), disc(51, 32, 7, 'white'))
icon('spinner',
     ring(32, 32, 22, 'edge', 9),
     line('M32 10a22 22 0 0 1 22 22', 'white', 9))
