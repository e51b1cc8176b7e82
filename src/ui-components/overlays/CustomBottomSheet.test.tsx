import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { pressBack, tap } from '@kovani/sample/tap';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { expect, it, vi } from 'vitest';
import { ScreenVisible } from '../layout/ScreenVisible';
import { KvTouchable } from '../primitives/KvPrimitives';
import { SheetMotion } from './bottomSheet/SheetMotion';
import { CustomBottomSheet, type SheetContentProps } from './CustomBottomSheet';

const Done = ({ onBottomSheetClose }: SheetContentProps) => (
  <KvTouchable accessibilityLabel="Done" onPress={onBottomSheetClose} />
);

function open(props: Partial<ComponentProps<typeof CustomBottomSheet>> = {}) {
  const handleClose = vi.fn();
  render(
    <CustomBottomSheet showBottomSheet title="Language" handleBSClose={handleClose} {...props}>
      <Done />
    </CustomBottomSheet>,
  );
  return handleClose;
}

const tapBeside = () => tap(screen.getByTestId('backdrop'));

it.each([
  ['the back key', pressBack],
  ['a tap beside it', tapBeside],
  ['its close button', () => fireEvent.click(screen.getByLabelText('Close'))],
  ['its content', () => fireEvent.click(screen.getByLabelText('Done'))],
])('closes by %s', (_, close) => {
  const handleClose = open();
  close();
  expect(handleClose).toHaveBeenCalledOnce();
});

it('ignores backdrop taps when they are disabled, and never closes without a handler', () => {
  const handleClose = open({ hideCloseButton: true });
  tapBeside();
  expect(handleClose).not.toHaveBeenCalled();
  pressBack();
  expect(handleClose).toHaveBeenCalledOnce();

  cleanup();
  open({ handleBSClose: undefined });
  expect(screen.queryByLabelText('Close')).toBeNull();
  pressBack();
  expect(screen.getByText('Language')).toBeTruthy();
});

it('slides in again when its screen is visible again, since being covered stops the animation', () => {
  vi.useFakeTimers();
  const sheet = (isVisible: boolean) => (
    <ScreenVisible value={isVisible}>
      <CustomBottomSheet showBottomSheet />
    </ScreenVisible>
  );
  const { rerender } = render(sheet(true));
  vi.advanceTimersByTime(100);
  rerender(sheet(false));
  const slideIn = vi.spyOn(SheetMotion.prototype, 'slideIn');
  rerender(sheet(true));
  vi.advanceTimersByTime(100);
  expect(slideIn).toHaveBeenCalledOnce();
});

it('takes its height from the phone as it is held when the sheet opens', () => {
  const height = vi.spyOn(deviceUtils, 'getScreenHeight').mockReturnValue(360);
  const sheet = (isOpen: boolean) => <CustomBottomSheet showBottomSheet={isOpen} title="Language" />;
  const { rerender } = render(sheet(false));
  height.mockReturnValue(800);
  rerender(sheet(true));
  const heights = [...document.querySelectorAll<HTMLElement>('[style]')].map(({ style }) => style.maxHeight);
  expect(heights).toContain('600px');
});
