import { readRecord } from '@kovani/platform/read';
import { fixtures } from '@kovani/sample/service/fixtures';
import { GOAL_UIDS } from '@kovani/sample/service/world/goals';
import { createTestStore } from '@kovani/sample/testStore';
import { expect, it } from 'vitest';
import { selectMarked } from '../../marks';
import type { RequestAction } from '../../requestAction';
import { updateUserMeFromAndroid } from '../user';
import * as zelra from '.';
import { readLessons } from './lessons';

const { goal, goalWithoutPlan, otherRunningCourse: course, inviteCode, learners } = fixtures;
const planUid = `PLN${goal.uid}1365`;

function open(...preset: Parameters<typeof createTestStore>) {
  const { store, service } = createTestStore(...preset);
  return { ...store, service, state: () => store.getState().zelra };
}

it('shows an enrolment at once on every card, and undoes it when it is refused', async () => {
  const { dispatch, getState, service, state } = open();
  await dispatch(zelra.fetchProgrammeDetails(course.uid, goal.uid));
  await dispatch(zelra.getZelraGoalHomeFeed(goal.uid));
  const inFeed = zelra.zelraGoalHomeFeed
    .select(getState(), goal.uid)
    .results.flatMap(({ cards }) => cards)
    .filter(({ uid }) => uid === course.uid);
  expect(inFeed.length).toBeGreaterThan(1);
  const enrolments = () => {
    const shown = [
      ...inFeed.map((card) => selectMarked(getState(), card)),
      zelra.selectCourse(getState(), course.uid),
    ];
    return [...new Set(shown.map((each) => each?.isEnrolled))];
  };
  expect(enrolments()).toEqual([false]);

  service.faults.add({ path: '/save/', times: 1, response: 400 });
  const refused = dispatch(zelra.enrollZelraCourseInSubscription(course.uid, true));
  expect(enrolments()).toEqual([true]);
  expect(state().updatingEnrollStatus).toBe(true);
  expect(await refused).toBeUndefined();
  expect(enrolments()).toEqual([false]);
  expect(state()).toMatchObject({ updatingEnrollStatus: false, error: 'This failure was asked for' });

  await dispatch(zelra.enrollZelraCourseInSubscription(course.uid, true));
  expect(enrolments()).toEqual([true]);
  await dispatch(zelra.enrollZelraCourseInSubscription(course.uid, false));
  expect(enrolments()).toEqual([false]);
});

it.each<[string, Parameters<typeof zelra.getEnrolledUnenrolledMessage>]>([
  ['Enrolled successfully. The change will reflect on planner in a few minutes.', [10]],
  ['Unenrolled successfully. The change will reflect on planner in a few minutes.', [10, false]],
  ['Enrolled successfully.', [null]],
  ['Enrolled successfully.', [20]],
  ['Enrolled successfully.', [10, true, true]],
  ['Enrolled successfully.', [10, true, false, true, false, '', true]],
  ['Enrolled successfully.', [10, true, false, true, false, '', false, true]],
  [
    'Scheduled live classes will get added to the planner soon.',
    [10, true, false, true, false, '', false, true, true],
  ],
  ['Unenrolled successfully.', [10, false, false, true, false, '', false, true, true]],
  ['Test-series will be added to Banking goal planner shortly', [10, true, false, false, true, 'Banking']],
  ['Course will be added to Banking goal planner shortly', [10, true, false, false, false, 'Banking']],
  ['Course enrolled successfully', [10, true, false, false, false, 'Banking', true]],
  ['Unenrolled successfully.', [10, false, false, false, true, 'Banking']],
])('says "%s" after %j', (text, facts) => {
  expect(zelra.getEnrolledUnenrolledMessage(...facts)).toBe(text);
});

it.each([
  [10, 1, null],
  [11, 5, 5],
  [12, 6, null],
  [12, undefined, null],
])('groups %i lessons, the last of them in week %s', (count, lastWeek, weekCount) => {
  const items = Array.from({ length: count }, (_, index) => ({
    week: lastWeek && Math.ceil(((index + 1) * lastWeek) / count),
    value: { uid: `L${index}`, live_class: { state: 10 } },
  }));
  const { all, weekWise = null } = readLessons(items);
  expect(all?.[0]?.properties).toMatchObject({ uid: 'L0', state: 10 });
  expect(weekWise?.length ?? null).toBe(weekCount);
  expect(weekWise?.flatMap(({ lessons }) => lessons) ?? all).toEqual(all);
});

it('stores plans and the selected one by goal, in the same order with and without a code', async () => {
  const { dispatch, getState, state } = open();
  const pricing = (uid = goal.uid) => zelra.selectGoalPricing(getState(), uid);
  const uids = () => pricing()?.result?.subscriptions.map(({ uid }) => uid) ?? [];
  await dispatch(zelra.fetchGoalPricings(goalWithoutPlan.uid));
  await dispatch(zelra.fetchGoalPricings(goal.uid));
  const inOrder = uids();
  const plan = pricing()?.result?.subscriptions.find(({ uid }) => uid === planUid);
  if (plan) dispatch(zelra.setSubscriptionSelectedForGoal(goal.uid, plan));

  const loading = dispatch(zelra.fetchGoalPricings(goal.uid, { reversePlans: true }));
  expect(state().isLoadingGoalPricing).toBe(true);
  await loading;
  expect(uids()).toEqual(inOrder.toReversed());
  expect(pricing()?.selectedPricing?.uid).toBe(planUid);
  expect(pricing(goalWithoutPlan.uid)?.selectedPricing).toBeUndefined();
  expect(state().zelraGoalPricingDataMapping[goal.uid]?.[planUid]).toEqual(plan);

  const response = await dispatch(zelra.validateReferralAll(inviteCode, goal.uid, { reversePlans: true }));
  const priced = response?.data.plans?.map(({ subscription }) => subscription.uid) ?? [];
  expect(priced).toEqual(uids().filter((uid) => priced.includes(uid)));
  expect(priced.length).toBeGreaterThan(1);
});

it('finds the pending payment that blocks a goal’s purchase', async () => {
  const { dispatch, getState } = open({ learner: 'expired' });
  const parts = () => zelra.selectPartPaymentStatus(getState(), GOAL_UIDS.coding)?.part_payments?.length;
  const own = await dispatch(zelra.fetchPartPaymentsStatus(GOAL_UIDS.coding));
  expect(parts()).toBeUndefined();
  const clashUid = own?.data.clash_details?.uid ?? expect.unreachable();
  await dispatch(zelra.fetchPartPaymentsStatus(clashUid));
  dispatch(zelra.setMapPrimaryToClashUidParts(GOAL_UIDS.coding, clashUid));
  expect(parts()).toBe(3);
  dispatch(zelra.setMapPrimaryToClashUidParts(GOAL_UIDS.coding));
  expect(parts()).toBeUndefined();
});

it.each<[string, RequestAction, object, object, RequestAction | { type: string }]>([
  [
    'a code for all plans',
    zelra.validateReferralAll('NONE', goal.uid),
    { validateReferralAllError: { status: 400, message: 'This failure was asked for' } },
    { validateReferralAllError: null },
    zelra.clearValidateReferralAllFail(),
  ],
  [
    'a code for a bundle',
    zelra.fetchBundleSubscriptionsForReferral(planUid, 'NONE'),
    { validateReferralError: 'This failure was asked for' },
    { validateReferralError: '' },
    zelra.clearBundleAddOnReferralFail(),
  ],
  [
    'instalments',
    zelra.getDcEmiEligibility('9876543210', 1, 5000),
    { emiEligibility: { errorMessage: 'This failure was asked for' } },
    { emiEligibility: { errorMessage: null } },
    zelra.clearDcEmiEligibilityError(),
  ],
])('stores why %s failed until it is cleared', async (_, request, failed, cleared, clear) => {
  const { dispatch, service, state } = open();
  service.faults.add({ response: 400 });
  await dispatch(request);
  expect(state()).toMatchObject(failed);
  dispatch(clear);
  expect(state()).toMatchObject(cleared);
});

it('waits for the home feed that the host app fetches, and requests it if the host has none', async () => {
  const { dispatch, getState, service } = open();
  const home = (uid = goal.uid) => zelra.zelraGoalHomeFeed.select(getState(), uid);
  const prefetched = { results: [{ type: 'upcoming', title: 'Soon', data: [{ uid: 'COURSE' }] }] };
  dispatch(zelra.setIsBaseOpen(goal.uid));
  expect(dispatch(zelra.getZelraGoalHomeFeed(goal.uid))).toBeNull();
  expect(home().isFetching).toBe(true);
  expect(service.requests).toEqual([]);

  // The host has fetched the home of another goal.
  await dispatch(zelra.updateZelraHomeResponseFromNative(goalWithoutPlan.uid, prefetched));
  expect(home(goalWithoutPlan.uid).results).toMatchObject([{ title: 'Soon' }]);
  expect(home()).toMatchObject({ isFetching: false, pageCount: 1 });
  expect(service.requests).toHaveLength(1);

  dispatch(zelra.updateZelraHomeResponseFromNative(goal.uid, prefetched));
  expect(home().results).toMatchObject([{ title: 'Soon' }]);
  dispatch(zelra.sendGoalHomeFeedLoadAction(goal.uid));
  expect(service.requests).toHaveLength(1);
});

it('keeps only the chosen plan across login', () => {
  const { dispatch, state } = open({ learner: 'guest' });
  dispatch(zelra.saveReferralData({ referral: inviteCode }));
  dispatch(zelra.updateSelectedZelraGoalUid(goal.uid));
  dispatch(updateUserMeFromAndroid({ uid: learners.new.uid }));
  expect(state().referralData.referral).toBe(inviteCode);
  expect(state().selectedZelraGoalUid).toBeUndefined();
});

it.each<[string, Parameters<ReturnType<typeof open>['dispatch']>[0]]>([
  [`upcoming_v2/?goal=&limit=8&strict_sc=0`, zelra.fetchLiveProgrammes()],
  [
    `home/?goal_uid=${goal.uid}&v=8&send_fixed_blocks=true&exp=educator_card_reorder_new&variation=Test2`,
    zelra.getZelraGoalHomeFeed(goal.uid, false, false, false, false, false, 'Test2'),
  ],
  [
    `&v=2&filters=${encodeURIComponent('{"state":2,"subject":[7],"language":[],"educator":[]}')}`,
    zelra.getEnrolledCoursesV2(goal.uid, {
      state: { id: 2 },
      subject: { id: 7 },
      language: { id: 'all' },
      educator: null,
    }),
  ],
  [
    `?subscription_uid=${planUid}&user_subscription_status=New%20Purchase`,
    zelra.fetchPaymentMethodsV3(planUid, '', 'New Purchase'),
  ],
])('sends the request to …%s', async (url, action) => {
  const { dispatch, service } = open();
  expect(await dispatch(action)).toBeDefined();
  expect(service.requests[0]?.url).toContain(url);
});

it('orders a plan with only the fields of its payment method', async () => {
  const { dispatch, service } = open();
  const order = {
    renew: false,
    referral: inviteCode,
    useCredits: true,
    phone: '9876543210',
    paymentMethodType: 1,
    paymentMethod: 'UPI',
    instalments: {},
  };
  await dispatch(zelra.enrollOrderJuspay(planUid, order));
  await dispatch(zelra.enrollOrderJuspay(planUid, { ...order, partCount: 3, isIciciBank: true }));
  const [whole, inParts] = service.requests.map(({ body }) => readRecord(body));
  expect(Object.keys(whole ?? {})).toHaveLength(10);
  expect(inParts).toEqual({ ...whole, is_partial: true, no_of_installments: 3, bank_name: 'ICICI' });
});

it('puts an item without a week into the previous item’s week', () => {
  const weeks = [undefined, 1, 1, 1, 1, 1, 2, null, 2, 2, 2, 2];
  const { weekWise } = readLessons(weeks.map((week, uid) => ({ week, value: { uid } })));
  expect(weekWise?.map(({ week, lessons }) => [week, lessons.length])).toEqual([
    [1, 6],
    [2, 6],
  ]);
});

it('shows no global error when the home feed prefetched at launch fails', async () => {
  const { dispatch, getState, service } = open();
  service.faults.add({ response: 404 });
  await dispatch(zelra.sendGoalHomeFeedLoadAction(goal.uid));
  dispatch(zelra.setIsBaseOpen(goal.uid));
  await dispatch(zelra.updateZelraHomeResponseAsError());
  expect(getState().error.api_error).toBeNull();

  await dispatch(zelra.getZelraGoalHomeFeed(goal.uid));
  expect(getState().error.api_error).not.toBeNull();
  expect(service.requests).toHaveLength(3);
  expect(new Set(service.requests.map(({ url }) => url)).size).toBe(1);
});

it('remembers submitted test feedback before the form is reloaded', async () => {
  const { dispatch, getState } = open();
  const testUid = fixtures.tests.short;
  const form = () => zelra.selectTestFeedback(getState(), testUid);
  await dispatch(zelra.getZelraTestFeedbackOptions(testUid));
  expect(form()?.last_submitted_at).toBe('');
  await dispatch(zelra.submitSubscriptionFeedback({ choice_id: 4, object_id: testUid }, form()?.uid ?? ''));
  expect(form()?.last_submitted_at).not.toBe('');
});
