/*
 * Derives the carousel's card sizes from the screen width, with minimum widths for narrow screens.
 */
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

export const SLIDER_WIDTH = T.SCREEN_WIDTH;
export const SLIDER_ITEM_WIDTH = Math.max(Math.round(0.378 * SLIDER_WIDTH), 124);
export const ACTIVE_SLIDE_OFFSET = 10;
/**
 * A screen 400 wide gives a width of 151 and a height of 232 + 10 = 242, the 10 being room for the
 * shift.
 */
export const SLIDER_ITEM_HEIGHT = Math.round(1.537 * SLIDER_ITEM_WIDTH) + ACTIVE_SLIDE_OFFSET;
export const SHADOW_WIDTH = SLIDER_ITEM_WIDTH + 48;
export const SHADOW_HEIGHT = Math.round(1.537 * SHADOW_WIDTH);

/** The sizes of a squarer card, plain and with the "Most Popular" band. */
export const newWidth = Math.max(Math.round(0.4 * SLIDER_WIDTH), 144);
export const newHeight = Math.round(1.11 * newWidth);
export const popularHeight = Math.round(1.28 * newWidth);
