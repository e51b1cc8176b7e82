import { expect, it } from 'vitest';
import { EVENT_BUS_COURSE_ENROLL, eventBus } from './eventBus';

it('tells the present subscribers in their order, with every value', () => {
  const told: string[] = [];
  const subscribe = (name: string) =>
    eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, (...values) => told.push([name, ...values].join(' ')));
  const tell = () => eventBus.publish(EVENT_BUS_COURSE_ENROLL, 'COURSE', true, 5);
  tell();
  subscribe('A');
  const b = subscribe('B');
  eventBus.subscribe(EVENT_BUS_COURSE_ENROLL, () => {
    b.remove();
    if (told.length < 3) subscribe('C');
  });
  tell();
  expect(told).toEqual(['A COURSE true 5', 'B COURSE true 5']);
  tell();
  expect(told.slice(2)).toEqual(['A COURSE true 5', 'C COURSE true 5']);
});
