/*
 * Checks the sample host from the app's side, through the platform's modules, and from the
 * tester's side, through window.sampleHost. The first test covers launch properties, answers,
 * recorded calls and events; the second renders the phone frame and follows pages and the app as
 * they open and close.
 */
import { leaveApp } from '@kovani/platform/device/backKey';
import { activity, auth, onHostEvent } from '@kovani/platform/host';
import { act, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, it, vi } from 'vitest';
import { startSampleHost } from '.';
import { withPhoneFrame } from './PhoneFrame';

// The phone's state lives in a module and outlasts a test, so the app is closed before the next
// one starts.
afterEach(() => act(() => window.sampleHost.closeLayer()));

it('responds like a host and records the calls', async () => {
  // A silent method exists but doesn't answer, while a missing one is undefined on the module.
  const launch = startSampleHost({
    url: '/goal/x',
    silent: 'Activity.setupExperiment',
    missing: 'Activity.share',
  });
  expect(launch).toMatchObject({ url: 'https://kovani.example/goal/x', is_anonymous: false });
  expect(auth.getAccessTokenV2?.()).toContain(launch.uid);
  expect(activity.share).toBeUndefined();

  const answered = vi.fn();
  activity.setupExperiment?.('new_home').then(answered);
  activity.getSharedPreferenceInt?.('visits', answered);
  await Promise.resolve();
  // The single call with 0 is the default of the unset preference; the silent method's promise has
  // added none.
  expect(answered.mock.calls).toEqual([[0]]);
  // The callback passed to getSharedPreferenceInt is left out of the recorded arguments.
  expect(window.sampleHost.calls.slice(-2)).toEqual([
    { name: 'Activity.setupExperiment', args: ['new_home'] },
    { name: 'Activity.getSharedPreferenceInt', args: ['visits'] },
  ]);

  const heard = vi.fn();
  onHostEvent('onUrlChange', heard);
  window.sampleHost.send('onUrlChange', { url: 'https://kovani.example/goal/y' });
  expect(heard).toHaveBeenCalledWith({ url: 'https://kovani.example/goal/y' });
});

it('opens its screens over the app, and closes and opens the app', async () => {
  startSampleHost();
  const Phone = withPhoneFrame(() => ({ username, url }) => <Text>{`${username} at ${url}`}</Text>);
  render(<Phone />);
  const confirmed = vi.fn();
  act(() => activity.showUnFollowEducatorConfirmation?.(confirmed));
  screen.getByText('Unfollow this educator?');
  act(() => window.sampleHost.leavePage('yes'));
  expect(screen.queryByText('Unfollow this educator?')).toBeNull();
  expect(confirmed).toHaveBeenCalledWith('yes');

  // A host page opened just before the app closes itself has to stay in front; "The app is
  // closed." shows only after that page is left.
  act(() => activity.gotoScreen?.('https://kovani.example/pay'));
  act(leaveApp);
  act(() => activity.goBack?.());
  screen.getByText('https://kovani.example/pay');
  act(() => window.sampleHost.leavePage());
  screen.getByText('The app is closed.');
  act(() => window.sampleHost.openLayer({ guest: true, url: '/goal/x' }));
  screen.getByText(/^guest\d at .*\/goal\/x$/);
  act(() => window.sampleHost.openLayer({ url: '/goal/y' }));
  // Opening an app that is already open closes it first and reopens it in a timeout, so the new
  // screen has to be awaited.
  await screen.findByText(/\/goal\/y$/);
});
