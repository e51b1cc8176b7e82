/*
 * Runs the credits screens in a test app against a sample service, checking the visible text, the
 * requests sent and the calls made to the host. Faults added before opening make chosen requests
 * fail.
 */
import { addCreditsInLocal, sendTalkQuestionAnswer } from '@kovani/app/store/slices/user';
import { hostCalls } from '@kovani/sample/host/hostCalls';
import { fixtures } from '@kovani/sample/service';
import { tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { act, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { creditRoutes } from './routes';

it('shows a failed history as a failure, and loads it on retry', async () => {
  const { open, service } = await openTestApp(creditRoutes);
  // Fails one request only, so the one sent by Try Again succeeds.
  service.faults.add({ path: 'credit_logs', response: 400, times: 1 });
  await open('CreditsHistory');
  await tapText('HISTORY');
  await tapButton('Try Again');
  await screen.findByText('#TRN0000037');
  await tapText('REDEEM');
  await screen.findByText(/^Get up to 10%/);
});

it('reloads the history when the balance changes', async () => {
  const { open, store, service } = await openTestApp(creditRoutes);
  await open('CreditsHistory');
  await screen.findByText(/^Get up to 10%/);
  // The void keeps act from receiving the dispatch result, so the update is treated as
  // synchronous.
  act(() => void store.dispatch(addCreditsInLocal(-300)));
  await screen.findByText(/^Get up to 10%/);
  // One request comes from opening the screen and the second from the changed balance.
  expect(service.requests.filter(({ url }) => url.includes('credit_logs'))).toHaveLength(2);
});

it('shows the latest transactions and the balance whenever it is opened', async () => {
  const { open, store } = await openTestApp(creditRoutes);
  await open('CreditsHistory');
  await screen.findByText('340');
  // Earned on another device.
  await store.dispatch(sendTalkQuestionAnswer('TLK1', 'TLK1O1', fixtures.goal.uid));
  await tapButton('Back');
  await open('CreditsHistory');
  // Reopening fetches the profile, whose balance has grown by 20 from 340.
  await screen.findByText('360');
  await tapText('HISTORY');
  await screen.findByText('#TRN0000038');
});

it('shows only the transactions while credits are off', async () => {
  const { open, service } = await openTestApp(creditRoutes);
  service.faults.add({ path: 'credits_control', response: 400 });
  await open('CreditsHistory');
  // The row appears without a tap on HISTORY, since no tabs are drawn while the flag is off.
  await screen.findByText('#TRN0000037');
  expect(screen.queryByText('Available Credits')).toBeNull();
});

it('shares the referral link', async () => {
  const { open } = await openTestApp(creditRoutes);
  await open('CreditsHistory');
  await tapButton('Get Credits');
  await tapButton('Invite via Messenger');
  // The host gets one string, the message and the link joined by a space.
  expect(hostCalls.find(({ name }) => name === 'Activity.shareOnMessenger')?.args).toEqual([
    expect.stringMatching(/^Asha Menon has invited you .* educators\. https:\S+asha1$/),
  ]);
});
