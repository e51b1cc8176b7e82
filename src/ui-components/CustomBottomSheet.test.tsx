/*
 * Drives the sheet through DOM events and checks that each way of closing it calls the handler
 * exactly once, and which ways `hideCloseButton` takes away. `open` renders a sheet and returns
 * the spy for its handler; the helpers then act on whatever sheet is in the document, so they have
 * to run after it.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { CustomBottomSheet, type SheetContentProps } from './CustomBottomSheet';
import { KvTouchable } from './KvPrimitives';

/**
 * `open` renders this without props, so its button works only if the sheet hands
 * `onBottomSheetClose` to its content.
 */
const Done = ({ onBottomSheetClose }: SheetContentProps) => (
  <KvTouchable accessibilityLabel="Done" onPress={onBottomSheetClose} />
);

function open(props: Partial<ComponentProps<typeof CustomBottomSheet>> = {}) {
  const handleClose = vi.fn();
  // `props` are spread last, so a test can replace the handler even with `undefined`.
  render(
    <CustomBottomSheet showBottomSheet title="Language" handleBSClose={handleClose} {...props}>
      <Done />
    </CustomBottomSheet>,
  );
  return handleClose;
}

const pressBack = () => fireEvent.keyDown(document, { key: 'Escape' });

const tapBeside = () => {
  // Counts on the backdrop being the first button in document order.
  const [backdrop] = screen.getAllByRole('button');
  if (backdrop) fireEvent.click(backdrop);
};

const swipeDown = () => {
  const target = screen.getByText('Language');
  const touchAt = (pageY: number) => {
    const touch = { identifier: 0, target, pageX: 50, pageY };
    return { touches: [touch], changedTouches: [touch] };
  };
  fireEvent.touchStart(target, touchAt(500));
  for (const pageY of [530, 600, 700]) fireEvent.touchMove(target, touchAt(pageY));
  // A lifted finger is still listed in `changedTouches` but no longer in `touches`.
  fireEvent.touchEnd(target, { ...touchAt(700), touches: [] });
};

afterEach(cleanup);

it.each([
  ['the back key', pressBack],
  ['a tap beside it', tapBeside],
  ['a swipe', swipeDown],
  ['its close button', () => fireEvent.click(screen.getByLabelText('Close'))],
  ['its content', () => fireEvent.click(screen.getByLabelText('Done'))],
])('closes by %s', (_, close) => {
  const handleClose = open();
  close();
  expect(handleClose).toHaveBeenCalledOnce();
});

it('closes only on purpose without the way beside it, and not at all without a handler', () => {
  const handleClose = open({ hideCloseButton: true });
  tapBeside();
  swipeDown();
  expect(handleClose).not.toHaveBeenCalled();
  pressBack();
  expect(handleClose).toHaveBeenCalledOnce();

  // With two sheets in the document, `getByText` would throw.
  cleanup();
  open({ handleBSClose: undefined });
  expect(screen.queryByLabelText('Close')).toBeNull();
  pressBack();
  expect(screen.getByText('Language')).toBeTruthy();
});
