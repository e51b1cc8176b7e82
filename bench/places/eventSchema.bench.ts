/*
 * Times the analytics events of one tap, with 200 screens in the schema and 200 stored responses
 * of 500 records each. Schema, responses and app context are filled in first, and the host's two
 * senders are replaced by one that only keeps the last event, so that sending adds next to
 * nothing.
 */
import { eventSchemaDispatcher, updateSchema } from '@kovani/app/analytics/eventSchema';
import { storeAppContextData, storeEventResponse } from '@kovani/app/services/appContext';
import { installHost } from '@kovani/platform/host';
import { compare } from '../compare';

const contexts = ['list_item', 'app', 'screen_state', 'central_state'];
/**
 * The 24 properties take the four contexts in turn, six each, and share one path.
 */
const data = Object.fromEntries(
  Array.from({ length: 24 }, (_, index) => [
    `Property ${index}`,
    { context: contexts[index % contexts.length], path: 'goal.uid', default: 'NA' },
  ]),
);
const keys = Object.keys(data);
const screens = Array.from({ length: 200 }, (_, index) => [
  `Screen${index}`,
  {
    course_card: {
      onclick: [
        { name: `Course \${Property 1}`, data },
        { name: 'Card', sdk: 'segment', data },
      ],
    },
  },
]);

const goal = { uid: 'KSCGY', name: 'Physics' };
for (let answer = 0; answer < 200; answer++) {
  storeEventResponse(
    `v1/courses/__${answer}__`,
    Array.from({ length: 500 }, (_, uid) => ({ uid, goal })),
  );
}
storeAppContextData({ goal });
updateSchema(Object.fromEntries(screens));

const sent: unknown[] = [];
/**
 * Overwrites a single slot, so memory doesn't grow however many rounds are run.
 */
const keep = (...event: readonly unknown[]) => {
  sent[0] = event;
};
installHost({ Activity: { sendEsAnalytics: keep, sendSegmentAnalytics: keep } });

compare('the events of one tap, against putting known values into records', {
  run: () =>
    eventSchemaDispatcher({
      UIKey: 'course_card',
      dataKey: 'v1/courses/__7__300',
      actionType: 'onclick',
      screenName: 'Screen150',
      screenState: { goal },
      centralState: { goal },
      eventExtraData: null,
    }),
  baseline: () => {
    // Two records of 24 keys, one for each onclick entry of the card.
    for (const _event of [1, 2]) keep(Object.fromEntries(keys.map((key) => [key, goal.uid])));
  },
});
