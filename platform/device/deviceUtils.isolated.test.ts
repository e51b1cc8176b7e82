import { afterEach, expect, it, vi } from 'vitest';
import { installHost } from '../host';
import { deviceUtils } from './deviceUtils';

const phone = vi.hoisted(() => ({ width: 360, height: 800, realHeight: 800, softMenuBarHeight: 0 }));

vi.mock('./device', async (original) => ({
  ...(await original<typeof import('./device')>()),
  windowSize: () => phone,
  displayMetrics: () => ({ ...phone, statusBarHeight: 24 }),
}));

const PLAIN_PHONE = { ...phone };

afterEach(() => {
  Object.assign(phone, PLAIN_PHONE);
  installHost({});
});

it.each([
  ['without a bar', {}, {}, 776],
  ['with the bar that the host reports', {}, { softMenuHeightInPixels: 96, density: 2 }, 728],
  ['with the bar that the display reports', { softMenuBarHeight: 40 }, {}, 736],
  ['with a bar half as high as the window', { softMenuBarHeight: 400 }, {}, 776],
  ['with such a bar reported by the host', {}, { softMenuHeightInPixels: 800, density: 2 }, 776],
  ['with half the display', { realHeight: 400 }, {}, 776],
])('measures the usable height of a phone %s', (_phone, metrics, constants, expected) => {
  Object.assign(phone, metrics);
  installHost({ Activity: { getConstants: () => ({ hasNavBar: true, ...constants }) } });
  expect(deviceUtils.getScreenHeight()).toBe(expected);
  expect(deviceUtils.getScreenHeight(true)).toBe(expected + 24);
});

it('fits texts to the screen', () => {
  expect(deviceUtils.getFontSize(5, 36, 12)).toBe(36);
  const limits = [319, 359, 360, 401].map((width) => {
    phone.width = width;
    return deviceUtils.getGoalLengthLimit();
  });
  expect(limits).toEqual([30, 35, 40, 45]);
});
