/*
 * Each icon is made once, when the module loads, by handing path data to lineIcon; UpvoteIcon asks
 * for a filled shape and DoubtIcon sets its own stroke width.
 */
import { lineIcon } from '@kovani/class-player/kit/callIcons';

export const UpvoteIcon = lineIcon('M12 5l7 8h-4v6H9v-6H5z', { isFilled: true });
export const ImageIcon = lineIcon(
  'M6 4h12a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2zM4 17l5-5 4 4 2.5-2.5L20 18M15.5 8.5h.01',
);
export const CameraIcon = lineIcon(
  'M5 7h3l1.5-2.5h5L16 7h3a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2zM8.5 13a3.5 3.5 0 1 0 7 0 3.5 3.5 0 0 0-7 0',
);
export const DoubtIcon = lineIcon(
  'M6 3.5h12a3 3 0 0 1 3 3V15a3 3 0 0 1-3 3h-6l-4.5 3.5V18H6a3 3 0 0 1-3-3V6.5a3 3 0 0 1 3-3zM9.7 8.8a2.3 2.3 0 1 1 3.4 2c-.7.4-1.1.9-1.1 1.6M12 14.8h.01',
  { strokeWidth: 1.2 },
);
