import { getRandomValue } from '@kovani/app/utils/generalUtils';

/** 0 to 4 whole seconds. A contest ends for everybody at once, so their requests are spread out. */
export const randomWait = () => 1000 * getRandomValue(5);
