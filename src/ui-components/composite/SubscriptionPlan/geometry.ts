/*
 * Sizes slider items from the window width at load: 360 gives 136 by 219.
 */
import { Dimensions } from 'react-native';

export const SLIDER_WIDTH = Dimensions.get('window').width || 360;
export const SLIDER_ITEM_WIDTH = Math.max(Math.round(0.378 * SLIDER_WIDTH), 124);
export const ACTIVE_SLIDE_OFFSET = 10;
export const SLIDER_ITEM_HEIGHT = Math.round(1.537 * SLIDER_ITEM_WIDTH) + ACTIVE_SLIDE_OFFSET;
