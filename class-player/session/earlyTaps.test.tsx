import { pressBack } from '@kovani/platform/device/backHandlers';
import { tapButton, touch } from '@kovani/sample/tap';
import { advanceTime, enterRoom } from '@kovani/sample/testRoom';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { setItem } from '../storage/playerStorage';
import { BottomSheetTypes, type SheetType } from '../store/slices/app';
import { setIsImageUploadDialogOpen } from '../store/slices/doubts';
import { setIsRetryVisible } from '../store/slices/doubtsPlayer';
import { closeSheet, openSheet } from './sheets';

const buttons = () => screen.queryAllByRole('button', { hidden: true });
const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent;

/** Checks that a finger can't reach what opens until it has been in sight for a moment. */
async function expectGuarded(name: string, open: () => unknown) {
  const before = new Map(buttons().map((button) => [button, nameOf(button)]));
  await act(async () => void (await open()));
  const opened = buttons().filter((button) => before.get(button) !== nameOf(button));
  expect(opened, name).not.toEqual([]);
  expect(opened.filter(touch), name).toEqual([]);
}

/** Slides in over the video, and none of its buttons ends or sends anything. */
const PANELS: readonly SheetType[] = ['VIDEO_SETTINGS'];

it('takes no tap on a sheet, form or dialog that has just opened over the class', async () => {
  const { getStore } = await enterRoom({ tab: 'DOUBTS' });
  const { dispatch } = getStore();
  for (const type of Object.values(BottomSheetTypes).filter((type) => !PANELS.includes(type))) {
    await expectGuarded(type, () => dispatch(openSheet(type)));
    act(() => void dispatch(closeSheet(type)));
    await advanceTime(1000);
  }
  await expectGuarded('the picture’s source', () => dispatch(setIsImageUploadDialogOpen(true)));
  await expectGuarded('the retry', () => dispatch(setIsRetryVisible(true)));
});

it('asks before a raised hand goes down with the class, and takes no early tap on an invitation', async () => {
  await setItem('RH_GUIDELINES', null, 7);
  const room = await enterRoom({ tab: 'RAISE_HAND', fields: { is_rah_context_enabled: false } });
  await expectGuarded('the button that lowers the hand', () => tapButton('Raise hand'));
  await advanceTime(500);
  await expectGuarded('the question about leaving', pressBack);
  screen.getByText(/^Your hand is raised/);
  expect(room.goBack).not.toHaveBeenCalled();
  act(() => void pressBack());

  await expectGuarded('the invitation', () => room.room.controls.approveHand?.({}));
  await advanceTime(500);
  expect(room.sent('COMPLETE_RAISED_HAND')).toEqual([]);
  act(() => void pressBack());
  await tapButton('Leave class');
  expect(room.sent('COMPLETE_RAISED_HAND')).toHaveLength(1);
});
