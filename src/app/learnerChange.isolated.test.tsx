import { navigate, SET_BUSY } from '@kovani/app/router/actions';
import { getCompleteAppData, getFullEventResponse } from '@kovani/app/services/appContext';
import { loadDraft } from '@kovani/app/services/drafts';
import { profilePath } from '@kovani/app/services/endpoints/user';
import { EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, eventBus } from '@kovani/app/services/eventBus';
import { eventServerClient } from '@kovani/app/services/eventServerClient';
import { signInToSite } from '@kovani/app/services/siteSession';
import { storage } from '@kovani/app/services/storage';
import { talkBottomSheetTimer } from '@kovani/app/store/salesSheets/talkBottomSheetTimer';
import { selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import { raiseSuccess } from '@kovani/app/store/slices/error';
import { AnswerQueue } from '@kovani/app/store/slices/quiz/AnswerQueue';
import { creditLogs, me, selectUser, watchHistory } from '@kovani/app/store/slices/user';
import { saveReferralData } from '@kovani/app/store/slices/zelra';
import { activity, auth, sendHostEvent } from '@kovani/platform/host';
import { webViewCookies } from '@kovani/platform/network/cookies';
import { resetSampleHost, startSampleHost } from '@kovani/sample/host';
import { createService, fixtures } from '@kovani/sample/service';
import { accessToken } from '@kovani/sample/service/world/learners';
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { AppRoot } from './AppRoot';
import { store } from './appStore';

const { subscribed: first, expired: second, guest, new: withoutEmail } = fixtures.learners;
const { dispatch, getState } = store;
const SLOW = { timeout: 30_000 };

type Launch = ReturnType<typeof startSampleHost>;

afterEach(() => {
  cleanup();
  resetSampleHost();
  vi.unstubAllGlobals();
});

async function launchAs(uid: string, home: string, prepareLaunch?: () => Launch) {
  const service = createService();
  vi.stubGlobal('fetch', (url: string, options: RequestInit) => service.handle(new Request(url, options)));
  const launch = startSampleHost({ uid });
  render(<AppRoot {...launch} {...prepareLaunch?.()} />);
  await reach(home);
  return { service, launch };
}

const reach = (route: string) => expect.poll(() => getState().nav.currentRoute, SLOW).toBe(route);

const signIn = ({ user_me }: Launch) =>
  act(() => sendHostEvent('onPrivateUserUpdated', { user_me: String(user_me) }));

function launchAgain(launch: Launch) {
  cleanup();
  render(<AppRoot {...launch} />);
}

it.each([
  ['signs in', signIn],
  ['launches the app', launchAgain],
])('drops all state of the first learner when a second one %s', { timeout: 90_000 }, async (_, switchTo) => {
  const setCookie = vi.spyOn(webViewCookies, 'set');
  const latestToken = () => setCookie.mock.calls.findLast(([, line]) => line.startsWith('accessToken'))?.[1];
  const openSite = async (learnerUid: string) => {
    await signInToSite({ learnerUid });
    expect(latestToken()).toMatch(/^accessToken=\w/);
  };
  startSampleHost({ uid: second.uid });
  await openSite(second.uid);
  const { service } = await launchAs(first.uid, 'Schedule');
  expect(latestToken()).toMatch(/^accessToken=;/);
  await openSite(first.uid);
  await act(async () => {
    await Promise.all([dispatch(me()), dispatch(watchHistory.load(first.username))]);
    dispatch(navigate({ routeName: 'Profile', params: { username: first.username } }));
    dispatch({ type: SET_BUSY, visit: getState().nav.routes.at(-1)?.visit ?? 0, isBusy: true });
    dispatch(saveReferralData({ referral: first.username }));
    dispatch(raiseSuccess(`Well done, ${first.name}`));
  });

  // Work that is under way: a request, an unsent answer, and the timer of a sales sheet.
  service.faults.add({ path: 'credit_logs', delay: 50 });
  const lateRequest = dispatch(creditLogs.load(first.username));
  const send = vi.fn(async () => ({ data: undefined }));
  const attempt = { sessionUid: 'session', quizId: 'quiz' };
  const readSaved = async () => ({ data: new Map() });
  const queue = new AnswerQueue(attempt, { sendOne: send, sendMany: send, readSaved });
  const answer = { question_uid: 'question', section_uid: null, attempt_list: ['2'], answer_rank: 2 };
  queue.put(answer);
  const onSheetDue = vi.fn();
  const sheet = eventBus.subscribe(EVENT_BUS_TALK_TO_KOVANI_BS_TIMEOUT, onSheetDue);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  talkBottomSheetTimer.setTalkBsTimeoutDuration(5);
  talkBottomSheetTimer.setBsTypeAndParams('TTK');
  talkBottomSheetTimer.start();

  switchTo(startSampleHost({ uid: second.uid, user_default_goal_id: fixtures.goal.uid }));
  await queue.send();
  queue.dispose();
  expect(send).not.toHaveBeenCalled();
  expect(await lateRequest).toBeUndefined();
  await reach('ZelraUnsubscribedHome');
  act(() => void vi.advanceTimersByTime(10_000));
  sheet.remove();
  expect(onSheetDue).not.toHaveBeenCalled();

  expect(latestToken()).toMatch(/^accessToken=;/);

  const everything = JSON.stringify([getState(), getCompleteAppData(), getFullEventResponse()]);
  expect(everything).toContain(second.uid);
  expect([first.uid, first.username, first.name].filter((trace) => everything.includes(trace))).toEqual([]);
  expect(await storage.get('unsent_test_answers')).toBeNull();

  switchTo(startSampleHost({ uid: first.uid }));
  await expect
    .poll(() => service.requests.some(({ url }) => url.includes('/v1/quizzes/session/session/')))
    .toBe(true);
  const reopened = new AnswerQueue(attempt, { sendOne: send, sendMany: send, readSaved });
  reopened.dispose();
  expect(await reopened.restore()).toEqual([answer]);
});

it.each([
  ['after the host’s event', 500],
  ['before it', 0],
])(
  'sends nothing of the second learner with the first one’s token, if theirs comes %s',
  SLOW,
  async (_, late) => {
    const { service } = await launchAs(first.uid, 'Schedule');
    const launch = startSampleHost({ uid: second.uid, user_default_goal_id: fixtures.goal.uid });
    const tokens = { [first.uid]: accessToken(first.uid), [second.uid]: accessToken(second.uid) };
    let holder: string = late > 0 ? first.uid : second.uid;
    vi.spyOn(auth, 'getAccessTokenV2').mockImplementation(() => tokens[holder] ?? '');
    setTimeout(() => {
      holder = second.uid;
    }, late);
    const callers: (string | undefined)[] = [];
    const { handle } = service;
    vi.spyOn(service, 'handle').mockImplementation((request) => {
      const token = request.headers.get('Authorization')?.replace('Bearer ', '');
      const isCheck = token === tokens[first.uid] && request.url.endsWith(profilePath());
      if (token && Object.values(tokens).includes(token) && !isCheck) callers.push(token);
      return handle(request);
    });
    signIn(launch);
    await reach('ZelraUnsubscribedHome');
    await expect.poll(() => callers.length).toBeGreaterThan(0);
    expect(callers).not.toContain(tokens[first.uid]);
    expect(selectUser(getState())?.uid).toBe(second.uid);
  },
);

it('ignores the first learner’s late prefetched home, and disposes their metrics client', SLOW, async () => {
  let respond = () => {};
  await launchAs(first.uid, 'Schedule', () => {
    vi.spyOn(activity, 'checkZelraHomeApiUpdate').mockReturnValue(
      new Promise((resolve) => {
        respond = () =>
          resolve({ goalId: fixtures.goal.uid, response: '{"results":[{"name":"Prefetched"}]}' });
      }),
    );
    return { zelra_home_optimization_enabled: true };
  });
  const dispose = vi.spyOn(eventServerClient, 'dispose');
  signIn(startSampleHost({ uid: second.uid }));
  await act(async () => respond());
  expect(JSON.stringify(getState())).not.toContain('Prefetched');
  expect(dispose).toHaveBeenCalledOnce();
});

it(
  'opens the subscriber’s home for a guest who logs in with a plan, and keeps their draft',
  SLOW,
  async () => {
    await launchAs(guest.uid, 'ZelraUnsubscribedHome');
    dispatch(writeDraft('question to support', { text: 'Which plan has tests?' }));
    expect(await loadDraft('question to support')).toBeUndefined();
    signIn(startSampleHost({ uid: first.uid }));
    await reach('Schedule');
    expect(selectDraft(getState(), 'question to support').text).toBe('Which plan has tests?');
  },
);

it('asks for verification until the host sends a verified profile', SLOW, async () => {
  const { launch } = await launchAs(withoutEmail.uid, 'ZelraUnsubscribedHome');
  await screen.findByText('Verify your email address', {}, SLOW);
  signIn({
    user_me: JSON.stringify({
      ...JSON.parse(String(launch.user_me)),
      current_epoch: Date.now(),
      is_email_verified: true,
    }),
  });
  expect(screen.queryByText('Verify your email address')).toBeNull();
});
