/*
 * Defines the status pictures as constant lists of SVG path layers, with names of theme colours in
 * place of colour values. Two shared bases, a board on a stand and a phone, are spread in first by
 * the pictures that use them, which then add their own marks. Layers are listed back to front, so
 * a filled disc has to precede the tick or cross drawn on it.
 */
import { box, circle, type Drawing } from '@kovani/class-player/kit/Illustration';

const outline = (d: string) => ({ d, fill: 'BG_LIGHT', stroke: 'BORDER_SECONDARY' }) as const;

const BOARD: Drawing = [outline(box(10, 3, 52, 34)), { d: 'M36 37v8M26 45h20', stroke: 'BORDER_SECONDARY' }];

const PHONE: Drawing = [outline(box(23, 2, 26, 44, 4)), { d: 'M33 41h6', stroke: 'BORDER_SECONDARY' }];

/**
 * Both this string and the weak-signal arc start with an absolute move, so they can be joined into
 * one path, or kept apart to give the small arc another colour.
 */
const SIGNAL = 'M12 17a34 34 0 0 1 48 0M20 25a23 23 0 0 1 32 0';
const WEAK_SIGNAL = 'M28 33a11 11 0 0 1 16 0';

export const ConnectingToClassIcon: Drawing = [
  ...BOARD,
  { d: 'M32 13l12 7-12 7z', fill: 'GREEN', stroke: 'GREEN' },
];

/**
 * The red disc is centred on (60, 35) and its cross runs from 57 to 63 and from 32 to 38, so the
 * two must be moved together.
 */
export const ClassDisconnectedIcon: Drawing = [
  ...BOARD,
  { d: `${circle(36, 15, 5)}M26 31a10 8 0 0 1 20 0`, stroke: 'TEXT_TERTIARY' },
  { d: circle(60, 35, 9), fill: 'RED' },
  { d: 'M57 32l6 6M63 32l-6 6', stroke: 'WHITE' },
];

export const ClassHasEndedIcon: Drawing = [
  ...BOARD,
  { d: circle(36, 20, 10), fill: 'GREEN' },
  { d: 'M31 20l4 4 6-7', stroke: 'WHITE' },
];

export const MultipleTabsIcon: Drawing = [
  ...BOARD,
  { d: box(50, 16, 18, 30), fill: 'BG_MAIN', stroke: 'TEXT_TERTIARY' },
  { d: 'M28 14l10 6-10 6zM56 27l7 4-7 4z', fill: 'ORANGE' },
];

export const LoadingSlidesIcon: Drawing = [
  outline(box(18, 4, 46, 30)),
  { d: box(8, 13, 46, 30), fill: 'BG_MAIN', stroke: 'BORDER_SECONDARY' },
  { d: 'M15 22h16M15 28h12M15 34h14', stroke: 'TEXT_TERTIARY' },
  { d: 'M36 35l4-8 3 4 5-10', stroke: 'GREEN' },
];

export const SlowInternetIcon: Drawing = [
  { d: SIGNAL, stroke: 'BORDER_SECONDARY' },
  { d: WEAK_SIGNAL, stroke: 'ORANGE' },
  { d: circle(36, 41, 3), fill: 'ORANGE' },
];

export const NoInternetIcon: Drawing = [
  { d: SIGNAL + WEAK_SIGNAL, stroke: 'BORDER_SECONDARY' },
  { d: circle(36, 41, 3), fill: 'BORDER_SECONDARY' },
  { d: 'M19 5l35 37', stroke: 'RED' },
];

export const EducatorLateIcon: Drawing = [
  outline(circle(36, 26, 18)),
  { d: 'M16 12l8-7M56 12l-8-7', stroke: 'RED' },
  { d: 'M36 15v11l7 5', stroke: 'TEXT_PRIMARY' },
];

export const UpdateAvailableIcon: Drawing = [...PHONE, { d: 'M36 30V13M30 19l6-6 6 6', stroke: 'GREEN' }];

export const MandatoryUpdateIcon: Drawing = [...PHONE, { d: 'M36 12v13M36 31v.5', stroke: 'RED' }];
