import { pressBack, touch } from '@kovani/sample/tap';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { expect, it, vi } from 'vitest';
import { ActionDialog } from './dialogs/ActionDialog';
import { type DialogParams, withPrimaryExit } from './dialogs/dialogTypes';
import type { OpenHouseNavigation, RouteProps } from './navigation';
import { OpenHouseNavigator } from './OpenHouseNavigator';

/** The navigation object of each opened route, by route name. */
const holds: Record<string, OpenHouseNavigation> = {};

const page = (name: string) =>
  function Page({ navigation }: RouteProps) {
    holds[name] = navigation;
    return <Text>{name}</Text>;
  };

const SCREENS = {
  Home: page('Home'),
  Feedback: page('Feedback'),
  FeedbackSubmission: page('FeedbackSubmission'),
  ActionDialog,
};

function openRoom(): OpenHouseNavigation {
  render(<OpenHouseNavigator screens={SCREENS} screenProps={{ onRetry() {}, goBack() {} }} />);
  return hold('Home');
}

function hold(name: string): OpenHouseNavigation {
  const navigation = holds[name];
  if (!navigation) throw new Error(`${name} was never opened`);
  return navigation;
}

const dialogParams = (title: string, params: Partial<DialogParams> = {}): DialogParams => ({
  type: 'DANGER',
  title,
  primaryAction: `Yes, ${title}`,
  secondaryAction: 'No',
  ...params,
});

const see = (...texts: readonly string[]) => {
  const shown = ['Home', 'Feedback', 'FeedbackSubmission', 'leave', 'mute'];
  expect(shown.filter((text) => screen.queryByText(text))).toEqual(texts);
};

it('closes only the calling route, once, and lets a closed route open others', () => {
  const room = openRoom();
  const feedback = { feedbackType: 'POSITIVE' } as const;
  act(() => room.navigate('Feedback', feedback));
  act(() => hold('Feedback').navigate('FeedbackSubmission', feedback));
  act(() => hold('Feedback').goBack());
  see('Home', 'FeedbackSubmission');
  act(() => hold('Feedback').goBack());
  see('Home', 'FeedbackSubmission');

  act(() => room.replaceAll('ActionDialog', dialogParams('leave')));
  see('leave');
  act(() => room.navigate('Feedback', feedback));
  see('Feedback', 'leave');
});

it('runs a dialog’s action once and closes it, not the dialog that the action opened', async () => {
  const room = openRoom();
  const exits: string[] = [];
  const mute = dialogParams('mute', { onPrimary: () => exits.push('muted') });
  const leave = dialogParams('leave', {
    onPrimary() {
      exits.push('left');
      room.navigate('ActionDialog', mute);
    },
    postExit: withPrimaryExit(() => exits.push('gone')),
  });
  act(() => room.navigate('ActionDialog', leave));
  const button = screen.getByText('Yes, leave');
  // A finger's tap was meant for what the dialog covers.
  expect(touch(button)).toBe(false);
  fireEvent.click(button);
  fireEvent.click(button);
  await waitFor(() => see('Home', 'mute'));
  expect(exits).toEqual(['left', 'gone']);
});

it('closes only dismissable dialogs with the back key, which reaches nothing below them', async () => {
  vi.useFakeTimers({ toFake: ['performance'] });
  const room = openRoom();
  const onDismiss = vi.fn();
  const postExit = vi.fn();
  act(() => room.navigate('ActionDialog', dialogParams('leave', { onDismiss, postExit })));
  act(() => room.navigate('ActionDialog', dialogParams('mute', { dismissable: false })));
  pressBack();
  expect(onDismiss).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Yes, mute'));
  await waitFor(() => see('Home', 'leave'));
  // Pressed while the dialog opened.
  pressBack();
  expect(onDismiss).not.toHaveBeenCalled();
  vi.advanceTimersByTime(400);
  pressBack();
  pressBack();
  await waitFor(() => see('Home'));
  expect(onDismiss).toHaveBeenCalledOnce();
  expect(postExit).toHaveBeenCalledExactlyOnceWith('DISMISS');
});
