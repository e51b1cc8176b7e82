/*
 * Serves a class's handouts, their activity counts and the recording of a positive action on them.
 * Every endpoint builds the full list afresh through itemsOf(), which reads the class from the
 * bearer token and the caller's past actions from a set tied to the request's state. Recording an
 * action only adds a uid to that set; flags and counts follow from it the next time the list is
 * built.
 */
import { readTexts } from '@kovani/platform/read';
import { type ApiRequest, type Endpoint, found, get, post, Refusal } from '../endpoints/endpoint';
import { LOW_LATENCY_RECORDING } from '../records/schedule';
import { DAY, iso } from '../world/clock';
import { educatorsOf } from '../world/people';
import { HANDOUT } from './lesson/outline';

/** One handout of each kind. The lesson presents the first; the low-latency recording has presented them all. */

type Caller = Pick<ApiRequest, 'state' | 'header' | 'world' | 'urls'>;

/**
 * classOf() parses this form back, so the uid may hold only word characters; a hyphen in it would
 * end in a 401.
 */
export const handoutsToken = (classUid: string) => `handouts-${classUid}`;

function classOf({ header }: Caller): string {
  // Without a match exec returns null, and the empty array then leaves classUid undefined.
  const [, classUid] = /^Bearer handouts-(\w+)$/.exec(header('Authorization')) ?? [];
  if (!classUid) throw new Refusal(401, 'Invalid handouts token');
  return classUid;
}

/**
 * Weak keys let the recorded actions go together with the state they belong to.
 */
const actions = new WeakMap<ApiRequest['state'], Set<string>>();

function actionsOf({ state }: Caller): Set<string> {
  const own = actions.get(state) ?? new Set();
  actions.set(state, own);
  return own;
}

function itemsOf(request: Caller) {
  const now = request.world.clock.now();
  const presented_at = classOf(request) === LOW_LATENCY_RECORDING ? iso(now - DAY) : null;
  // The details callback receives the flag as an argument, so each kind can publish it under its
  // own name, is_enrolled or is_interested, or leave it out.
  const item = (uid: string, object_type: number, others: number, details: (hasActed: boolean) => object) => {
    const hasActed = actionsOf(request).has(uid);
    const own = Number(hasActed);
    // With 12 others the counts are 12 and 36, and they become 13 and 37 once the caller has
    // acted.
    const user_activity_count = { enroll_count: others + own, interested_count: 3 * others + own };
    return { uid, object_type, presented_at, user_activity_count, object_details: details(hasActed) };
  };
  return [
    item(HANDOUT.uid, 2, 71, (is_enrolled) => ({
      uid: 'BATREVISE1',
      name: 'Revise with me: Biology in 30 days',
      state: 7,
      starts_at: iso(now + 3 * DAY),
      completed_at: iso(now + 33 * DAY),
      languages: [{ label: 'Hindi' }, { label: 'English' }],
      lessons_count: 40,
      quizzes_count: 8,
      authors: educatorsOf('Biology').map(({ uid, first_name, last_name }) => ({
        uid,
        first_name,
        last_name,
      })),
      has_subscription_for_batch: true,
      is_enrolled,
    })),
    item('HDT0000002', 1, 1284, (is_enrolled) => ({
      uid: 'VANCELLS01',
      name: 'Vantor: The Cell',
      starts_at: iso(now + DAY),
      ttl: DAY / 1000,
      quiz_details: { duration: 45, section: 3, questions: 45 },
      topic_groups: [{ title: 'Cell Cycle' }, { title: 'Biomolecules' }, { title: 'Genetics' }],
      is_enrolled,
    })),
    item('HDT0000003', 4, 12, (is_interested) => ({
      handout_item_subtype: 'SCHOLARSHIP',
      bottom_sheet_details: {
        heading: 'Win up to 90% off your plan',
        sub_heading: 'All-India scholarship test',
        body: ['60 questions in 60 minutes', 'Results the same evening'],
        label_name: 'SCHOLARSHIP',
        label_color: '#0A8754',
      },
      cta_info: {
        primary: {
          active_text: 'Call me back',
          inactive_text: 'We will call you',
          type: 2,
          is_visible: true,
          is_activity_recorded: is_interested,
          stats_text: ['{count} learner asked', '{count} learners asked'],
        },
        secondary: { active_text: 'Know more', type: 3, link: 'https://kovani.example/scholarship/' },
      },
      is_interested,
    })),
    item('HDT0000004', 3, 0, () => ({
      bottom_sheet_details: {
        heading: 'Challenge a classmate',
        sub_heading: 'This round has ended',
        body: [],
      },
      is_expired: true,
    })),
  ];
}

const HANDOUTS = 'handouts/api/v1/handouts';

export const handoutEndpoints: readonly Endpoint[] = [
  get(`${HANDOUTS}/`, (request) => ({ items: itemsOf(request), stats_poll_interval_in_sec: 30 })),
  post(`${HANDOUTS}/items/bulk_stats/`, { handout_item_uids: 'list' }, (request) => {
    // Uids that match no handout are left out of the answer rather than refused.
    const wanted = itemsOf(request).filter(({ uid }) =>
      readTexts(request.body.handout_item_uids).includes(uid),
    );
    return Object.fromEntries(wanted.map(({ uid, user_activity_count }) => [uid, user_activity_count]));
  }),
  ...['primary', 'secondary'].map((rank) =>
    post(`${HANDOUTS}/items/:handout/record-${rank}-positive-action`, {}, (request) => {
      const uid = request.value('handout');
      // A function, because the item has to be built twice: once to look the uid up before it is
      // recorded, and again afterwards so that the returned counts include the action. Repeating
      // the action changes nothing, as a set holds a uid once.
      const current = () =>
        found(
          itemsOf(request).find((item) => item.uid === uid),
          uid,
        );
      actionsOf(request).add(current().uid);
      return { user_activity_count: current().user_activity_count };
    }),
  ),
];
