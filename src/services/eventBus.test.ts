import { expect, expectTypeOf, it } from 'vitest';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from './eventBus';

it('calls the current subscribers in order, with every argument', () => {
  const calls: string[] = [];
  const subscribe = (name: string) =>
    eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, (...values) => calls.push([name, ...values].join(' ')));
  const publish = () => eventBus.publish(EVENT_BUS_COURSE_ENROLL, 'COURSE', true, 5);
  publish();
  subscribe('A');
  const b = subscribe('B');
  eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, () => {
    b.remove();
    if (calls.length < 3) subscribe('C');
  });
  publish();
  expect(calls).toEqual(['A COURSE true 5', 'B COURSE true 5']);
  publish();
  expect(calls.slice(2)).toEqual(['A COURSE true 5', 'C COURSE true 5']);
});

it('accepts only declared events with their own arguments', () => {
  // @ts-expect-error Not an event.
  expectTypeOf(() => eventBus.publish('event/NO_SUCH_EVENT'));
  // @ts-expect-error Not an event.
  expectTypeOf(() => eventBus.subscribe('event/NO_SUCH_EVENT', () => {}));
  // @ts-expect-error Two arguments are missing.
  expectTypeOf(() => eventBus.publish(EVENT_BUS_COURSE_ENROLL, 'COURSE'));
});
