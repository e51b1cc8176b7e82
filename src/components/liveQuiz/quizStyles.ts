import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

/** Text and panels on the blue background of the live screens, in both themes. */
export const ON_BLUE = { color: T.COLOR_WHITE } as const;
export const PANEL_ON_BLUE = 'rgba(6, 32, 78, 0.24)';

export const FILL_PARENT = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
export const TABULAR = { fontVariant: ['tabular-nums' as const] };

/** A font size with a line height that fits it. */
export const textSize = (fontSize: number) => ({ fontSize, lineHeight: Math.round(fontSize * 1.35) });
