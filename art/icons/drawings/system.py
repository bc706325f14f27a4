"""Settings, account and friends."""
from .shapes import block, disc, icon, line, oval, ring, shape, star

icon('sound',
     shape('M6 23h11L33 9v46L17 41H6z', 'hull', 4),
     line('M43 23c5 5 5 13 0 18M51 14c9 10 9 26 0 36', 'sky', 6))
icon('music',
     line('M23 47V13l31-6v34', 'purple', 7),
     shape('M23 12l31-6v11l-31 6z', 'purple', 3), oval(15, 49, 11, 9, 'purple'), oval(46, 43, 11, 9, 'purple'))
icon('bell',
     disc(32, 53, 7, 'yellow-dark'), shape('M32 5c14 0 18 10 18 22 0 10 3 13 7 20H7c4-7 7-10 7-20C14 15 18 5 32 5z', 'yellow', 3),
     line('M24 18c-2 4-2 8-2 12', 'yellow-pale', 5))
icon('leaf',
     shape('M57 6C30 5 7 14 9 36c1 13 12 19 23 17C51 49 58 30 57 6z', 'green'),
     line('M6 58C16 40 28 28 43 20M24 37V24M30 32l14 2', 'green-dark', 4.5))
icon('globe',
     disc(32, 32, 27, 'sky'),
     shape('M20 9c8 1 12 5 8 10s-8 3-8 10 8 4 9 11-4 8-8 12C11 49 6 42 5 33c0-11 6-20 15-24z'
           'M42 12c8 4 14 10 16 18-4 1-8 0-9 5s-5 10-9 8-1-9-4-12 0-10 4-11-1-5 2-8z', 'green'))
icon('podium',
     block(23, 20, 18, 40, 3, 'yellow'), block(5, 32, 18, 28, 3, 'shade'), block(41, 38, 18, 22, 3, 'orange'),
     star(32, 9, 8, 'yellow-light'), line('M32 30v12', 'yellow-dark', 5))
icon('heart',
     shape('M32 57C10 42 5 32 6 22 8 9 24 6 32 18 40 6 56 9 58 22c1 10-4 20-26 35z', 'red'),
     line('M15 24c0-5 3-8 7-8', 'red-light', 5))
icon('notes',
     block(10, 4, 44, 56, 7, 'shade'), block(10, 4, 44, 52, 7, 'hull'), block(18, 12, 28, 10, 3, 'sky'),
     line('M20 31h24M20 40h24M20 49h14', 'steel', 4.5))
icon('shield',
     shape('M32 4l24 8c1 24-6 38-24 48C14 50 7 36 8 12z', 'sky-dark'), shape('M32 9l19 6.500c1 19-5 31-19 39z', 'sky-light'),
     shape('M32 9L13 15.500c-1 19 5 31 19 39z', 'sky'), line('M22 31l7 8 13-16', 'white', 6))
icon('scroll',
     shape('M14 6h40v44H14z', 'yellow-pale'), block(6, 46, 42, 13, 6, 'yellow'), block(10, 3, 48, 9, 4.5, 'yellow'),
     line('M22 21h24M22 30h24M22 39h14', 'yellow-dark', 4))
icon('mail',
     block(4, 12, 56, 42, 7, 'shade'), block(4, 12, 56, 38, 7, 'hull'), line('M9 18l23 18 23-18', 'sky', 6))
icon('cloud',
     shape('M18 52a14 14 0 0 1-2-27 18 18 0 0 1 34-2 15 15 0 0 1-2 29z', 'sky-light', 4),
     line('M32 46V30M24 36l8-8 8 8', 'white', 6))
icon('phone',
     block(15, 3, 34, 58, 8, 'dark'), block(19, 9, 26, 42, 3, 'sky'), shape('M19 34l9-9 17 18v5a3 3 0 0 1-3 3H22a3 3 0 0 1-3-3z', 'teal'),
     disc(32, 56, 2.5, 'shade'))
icon('gamepad',
     shape('M18 18h28c10 0 14 12 14 24 0 10-9 11-14 2H18C13 53 4 52 4 42c0-12 4-24 14-24z', 'hull'),
     line('M20 26v12M14 32h12', 'violet', 5), disc(42, 36, 3.5, 'red'), disc(49, 29, 3.5, 'green'))
icon('bug',
     line('M8 22l10 6M56 22l-10 6M4 39h12M60 39H48M9 56l10-7M55 56l-10-7M24 12l-5-7M40 12l5-7', 'steel', 4.5),
     oval(32, 20, 12, 10, 'dark'), oval(32, 39, 17, 20, 'red'), line('M32 22v36', 'red-dark', 4),
     disc(24, 35, 3.5, 'red-dark'), disc(40, 35, 3.5, 'red-dark'), disc(25, 47, 3, 'red-dark'), disc(39, 47, 3, 'red-dark'))
icon('hand',
     shape('M21 34V12a5 5 0 0 1 10 0v14l17 4c6 1 8 4 7 10l-3 20H28L12 41c-4-6 3-11 9-7z', 'hull', 3),
     line('M28 60h24', 'sky', 8))
icon('id',
     block(3, 11, 58, 42, 7, 'hull'), disc(20, 28, 8, 'sky'), shape('M8 46c1-7 5-10 12-10s11 3 12 10z', 'sky'),
     line('M39 24h14M39 33h14M39 42h8', 'steel', 4.5))
icon('online',
     ring(32, 32, 25, 'green-dark', 4), disc(32, 32, 22, 'green'))
