import { isScreenReaderOn } from '../device/screenReader';

/**
 * Props that let a hardware keyboard move a slider. On Android, scripts don't get arrow keys, but Enter arrives as a click.
 * It steps back: forwards is where a class goes by itself. Screen readers have their own gestures.
 */
export const keySteps = (onStep: (direction: 1 | -1) => void) => ({
  focusable: true,
  onClick: () => {
    if (!isScreenReaderOn()) onStep(-1);
  },
});
