/*
 * Builds the icons of the controls from SVG path outlines. An outline needed in two looks is
 * written once and drawn twice, thin and either bold or filled, so that switching between them
 * changes the weight but not the shape.
 */
import { lineIcon } from '@kovani/class-player/kit/callIcons';

/**
 * Ends with a closed path, so the sound waves or the cross can simply be appended, each starting
 * with its own `M`.
 */
const SPEAKER = 'M4 9.5h3.5L12 5.5v13l-4.5-4H4z';
const BUBBLE =
  'M6.5 5h11A2.5 2.5 0 0 1 20 7.5v7a2.5 2.5 0 0 1-2.5 2.5H11l-4 3.5V17h-.5A2.5 2.5 0 0 1 4 14.5v-7A2.5 2.5 0 0 1 6.5 5z';
const QUESTION =
  'M12 3.5a8.5 8.5 0 1 0 0 17 8.5 8.5 0 0 0 0-17zM9.6 9.8a2.4 2.4 0 1 1 3.6 2.1c-.8.5-1.2 1-1.2 1.7M12 16.4v.01';
const NOTE =
  'M19 13.5V18a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2h4.5M10 15l.7-3.2 7-7a1.7 1.7 0 0 1 2.5 2.5l-7 7z';
/**
 * After the first `z` the pen is back at 13.5 3.5, and `v5h5` draws the folded corner from there
 * to 18.5 8.5, where the sheet's right edge ends.
 */
const SHEET = 'M13.5 3.5H7.5a2 2 0 0 0-2 2v13a2 2 0 0 0 2 2h9a2 2 0 0 0 2-2v-10zv5h5M9 13h6M9 16.5h4';

/**
 * These two differ only in stroke width, 1.5 against 2.1.
 */
const thinIcon = (outline: string) => lineIcon(outline, { strokeWidth: 1.5 });
const bold = (outline: string) => lineIcon(outline, { strokeWidth: 2.1 });

export const CloseIcon = lineIcon('M7 17 17 7M7 7l10 10', { strokeWidth: 1.7 });
export const SlideViewIcon = lineIcon('M4 5h16v10H4zM4 19h3.5M10.25 19h3.5M16.5 19H20');
export const SoundOnIcon = lineIcon(`${SPEAKER}M15.5 9a4 4 0 0 1 0 6M18 6.5a7.5 7.5 0 0 1 0 11`);
export const SoundOffIcon = lineIcon(`${SPEAKER}M16 9.5l5 5m0-5-5 5`);
export const PlayIcon = lineIcon('M6 3.5v17L20.5 12z', { isFilled: true });
export const BulbIcon = lineIcon(
  'M9 16c0-3-3.5-3.5-3.5-7.5a6.5 6.5 0 0 1 13 0C18.5 12.5 15 13 15 16zM9.5 20h5v1h-5z',
  { isFilled: true },
);

export const ChatHollowIcon = thinIcon(BUBBLE);
export const ChatFilledIcon = lineIcon(BUBBLE, { isFilled: true });
export const DoubtsIcon = thinIcon(QUESTION);
export const DoubtsActiveIcon = bold(QUESTION);
export const NotesIcon = thinIcon(NOTE);
export const NotesActiveIcon = bold(NOTE);
export const HandoutsTabIcon = thinIcon(SHEET);
export const HandoutsActiveIcon = bold(SHEET);
export const SettingsIcon = thinIcon(
  'M4 8h8m4 0h4M4 16h4m4 0h8M14 6a2 2 0 1 0 0 4 2 2 0 0 0 0-4zM10 14a2 2 0 1 0 0 4 2 2 0 0 0 0-4z',
);
export const ExitIcon = thinIcon('M4 12h11m-4-4 4 4-4 4M19.5 5v14');
