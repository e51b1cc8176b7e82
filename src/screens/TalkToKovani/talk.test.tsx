/*
 * Runs the feature in a test app against a sample service, from the phone rules up to whole
 * visits. Faults added to the service make chosen requests fail or lag, and the recorded requests
 * show what was really sent. Time is faked, so pauses and countdowns are stepped through with
 * `wait`. The waits match the durations in `pauseAfter`, and must follow if those change.
 */
import {
  fetchTalkQuestions,
  fetchTalkStatus,
  saveTtkTalkData,
  selectUser,
} from '@kovani/app/store/slices/user';
import { fixtures } from '@kovani/sample/service';
import { tap, tapButton, tapText } from '@kovani/sample/tap';
import { openTestApp } from '@kovani/sample/testApp';
import { createTestStore } from '@kovani/sample/testStore';
import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { isNameText, phoneProblem, splitName } from './phoneRules';
import { talkRoutes } from './routes';
import { pageAfter } from './talkFlow';

beforeEach(() => {
  // The fake clock also runs on with real time. Otherwise the polling `findBy` queries would stand
  // still until a test moved the clock.
  vi.useFakeTimers({ shouldAdvanceTime: true });
});

async function openTalk(learner: keyof typeof fixtures.learners = 'expired') {
  const app = await openTestApp(talkRoutes, createTestStore({ learner }));
  const sent = (path: string) => app.service.requests.filter(({ url }) => url.includes(path));
  // Functions rather than lists, so each call sees the requests made up to that moment.
  return { ...app, sent, answers: () => sent('talk_to_us/answers') };
}

/**
 * Wrapped in `act`, so the updates caused by the timers are rendered before the test goes on.
 */
const wait = (milliseconds: number) => act(() => vi.advanceTimersByTimeAsync(milliseconds));
const type = async (label: string, value: string) =>
  fireEvent.change(await screen.findByLabelText(label), { target: { value } });

async function bookCall() {
  await tapButton('Confirm');
  await screen.findByText('We will contact you soon!');
  // The pause after an accepted details page. Once it is over, the next page is in view.
  await wait(1250);
}

// One row for each outcome of `phoneProblem`. The last shows that a leading space is forgiven.
it.each([
  ['  ', 'Number should not be empty'],
  ['98765 4321', 'Number should only contain digits'],
  ['98765', 'Number should contain 10 digits'],
  [' 9876543210', undefined],
])('validates the phone number "%s"', (phone, problem) => {
  expect(phoneProblem(phone, 'Number')).toBe(problem);
});

it('accepts names with apostrophes, hyphens and full stops, in English letters', () => {
  // Covers the curly and the straight apostrophe. An accented letter, another script and a digit
  // are each refused.
  expect(['Dr. D’Souza', "O'Neil", 'Anne-Marie', 'मीना', 'Zoë', 'R2'].map(isNameText)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
});

it('uses the first word as the first name', () => {
  // The double space after "P" is kept, and only the outer spaces are trimmed.
  expect(splitName(' A. P  J. Kalam ')).toEqual({ first_name: 'A.', last_name: 'P  J. Kalam' });
});

it('never returns to an earlier step for a late response', () => {
  // Page 1 is answered while page 1, 2 or 3 is shown: the form moves on in the first case only.
  expect([pageAfter(1, 1), pageAfter(1, 2), pageAfter(1, 3)]).toEqual([2, 2, 3]);
});

it('books one call for ten taps, after a failure that it reports', async () => {
  const { open, service, store, answers } = await openTalk();
  const credits = selectUser(store.getState())?.credits ?? 0;
  await open('TalkToKovani');
  // Fails just the first request, so the taps that follow test both the retry and the protection
  // against repeated ones.
  service.faults.add({ path: 'talk_to_us/answers', response: 400, times: 1 });
  await tapButton('Confirm');
  const confirm = await screen.findByText('Confirm');
  expect(store.getState().error.api_error?.message).toBe('This failure was asked for');
  // Ten taps 100 ms apart take about a second, so they fall both while the answer is on its way
  // and during the pause after it.
  for (let count = 0; count < 10; count++) {
    tap(confirm);
    await wait(100);
  }
  // Either text will do, since the pause may or may not have ended by now.
  await screen.findByText(/We will contact you soon!|When do you want to take the exam/);
  // One failure and one success: the other nine taps sent nothing.
  expect(answers().map(({ status }) => status)).toEqual([400, 200]);
  expect(selectUser(store.getState())?.credits).toBe(credits + 20);
});

it("verifies a guest's phone number, and offers to resend the code after 58 seconds", async () => {
  const { open, sent, answers } = await openTalk('guest');
  await open('TalkToKovani');
  await type('Your name', 'Meena Kumari');
  // This text is refused with a hint and the earlier name stays, as the request checked at the end
  // shows.
  await type('Your name', 'मीना');
  await screen.findByText(/^Please use English letters/);
  // Mixes Devanagari and Latin digits. The message with the number shows that they were converted.
  await type('Your mobile number', '९०००००००01');
  await tapButton('Verify mobile number');
  await screen.findByText('Verification OTP sent to +91-9000000001');
  // The call is not on offer yet. It appears after the countdown, which 59 seconds are enough to
  // finish.
  expect(screen.queryByText('Call')).toBeNull();
  await wait(59_000);
  await tapText('Call');
  // Asking for a call starts the countdown anew.
  await screen.findByText(/^Resend in 0:5/);
  await type('One-time code', '000000');
  // The button must be enabled before the tap, or the tap would have no effect.
  await vi.waitFor(() => expect(screen.getByLabelText('Confirm').ariaDisabled).not.toBe('true'));
  await tapButton('Confirm');
  await screen.findByText('This code is wrong. Please try again.');
  // A wrong code must not book anything.
  expect(answers()).toEqual([]);

  await type('One-time code', '१२३४५६');
  await bookCall();
  // Checks that these bodies are among the requests, whatever else was sent and in whatever order.
  // An `otp_type` of 2 is `OtpChannel.CALL`.
  expect(sent('').map(({ body }) => body)).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ phone: '9000000001', country_code: 'IN', otp_type: 2 }),
      { first_name: 'Meena', last_name: 'Kumari' },
    ]),
  );
  expect(answers()).toHaveLength(1);
});

it('accepts a phone number of another country, and warns before the learner gives up credits', async () => {
  const { open, openRoutes, answers } = await openTalk();
  await open('TalkToKovani');
  await bookCall();
  // Skips the exam question, which leads to the page for the parent's number.
  await tapText('Skip');
  await tapButton('Country');
  fireEvent.change(await screen.findByPlaceholderText('Search by name or code'), {
    target: { value: '+977' },
  });
  await tapText('Nepal');
  await type('Parent’s mobile number', '9800000002');
  await tapButton('Submit');
  await screen.findByText('Where do you need help?');
  // The dialling code and the number are joined into one answer without a space.
  expect(answers().at(-1)?.body).toMatchObject({ answer: '+9779800000002' });

  await tapButton('Close');
  // Only the page in view is left, and it is worth 5 credits.
  await screen.findByText('Earn 5 credits more!');
  await tapText('Exit');
  // The form is off the stack, so opening it again below starts a new visit with fresh state.
  expect(openRoutes()).toEqual(['Main']);

  // The learner is now a repeat user.
  await open('TalkToKovani');
  await screen.findByText('Hey Rohan,');
  await tapButton('Confirm');
  // For this learner the form ends with the booking, without questions or credits.
  await screen.findByText('Your call is confirmed');
});

it('shows the form from the store, even if reloading it fails', async () => {
  const { open, service, store } = await openTalk();
  const { goal } = fixtures;
  // Fills the store beforehand, so the form can be drawn before the reloads have an outcome.
  await store.dispatch(fetchTalkStatus(goal.uid));
  await store.dispatch(fetchTalkQuestions(goal.uid));
  service.faults.add({ path: 'talk_to_us/status', response: 400 });
  service.faults.add({ path: 'talk_to_us/questions', response: 'silent' });
  await open('TalkToKovani');
  await screen.findByText('Confirm');
  // With a form on screen, the failed reload is not reported to the learner.
  expect(store.getState().error.api_error).toBeNull();
});

it('merges the server’s data into the host’s', async () => {
  const { open, service, store } = await openTalk();
  const { uid } = fixtures.goal;
  // The host's data holds only a state here, so the rest has to come from the server.
  store.dispatch(saveTtkTalkData({ state: 0 }, uid));
  await store.dispatch(fetchTalkQuestions(uid));
  // Delays the status by two seconds: the page is first drawn from what the host gave, and merged
  // data arrives later.
  service.faults.add({ path: 'talk_to_us/status', delay: 2000, times: 1 });
  await open('TalkToKovani');
  await screen.findByText('Confirm');
  await wait(2000);
  await bookCall();
  await tapText('Next year');
  // The pause after an accepted choice.
  await wait(750);
  await screen.findByText('Parent’s mobile number');
});

it('leaves the focus on an answer that could not be sent', async () => {
  const { open, service, answers } = await openTalk();
  await open('TalkToKovani');
  await bookCall();
  const option = await screen.findByRole('radio', { name: 'Next year' });
  service.faults.add({ path: 'talk_to_us/answers', response: 400, times: 1 });
  // Focus is set by hand, since the simulated tap need not move it.
  option.focus();
  tap(option);
  await vi.waitFor(() => expect(answers().at(-1)?.status).toBe(400));
  // Leaves time for the failure to be rendered, which is when the focus could be lost.
  await wait(100);
  expect(document.activeElement).toBe(option);
});

it('doesn’t repeat questions to a learner who has just booked a call', async () => {
  const { open, service } = await openTalk();
  await open('TalkToKovani');
  await bookCall();
  // The server can't confirm the booking, so the second visit has to know of it from what the
  // first one noted in the store.
  service.faults.add({ path: 'talk_to_us/status', response: 'silent' });
  await tapButton('Close');
  await tapButton('Exit');
  await open('TalkToKovani');
  // This title is shown to repeat users only.
  await screen.findByText('Contact details');
});

it('retries a failed load, and shows no credits if they are unknown', async () => {
  const { open, service, sent } = await openTalk();
  service.faults.add({ path: 'talk_to_us/questions', response: 400, times: 1 });
  // Unknown credits must count as disabled, not as an error that blocks the form.
  service.faults.add({ path: 'credits_control', response: 404 });
  await open('TalkToKovani', { goalId: fixtures.goalWithoutPlan.uid });
  await screen.findByText('This failure was asked for');
  await tapButton('Try Again');
  await bookCall();
  expect(screen.queryByText('Credits earned')).toBeNull();
  // Skipping each of the three questions reaches the end without a further answer.
  for (let page = 0; page < 3; page++) await tapText('Skip');
  await screen.findByText('You’re all set');
  // The goal named in the link is the one booked, not the learner's current goal.
  expect(sent('talk_to_us/answers')[0]?.body).toMatchObject({ goal_uid: fixtures.goalWithoutPlan.uid });
});
