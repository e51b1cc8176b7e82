import type { Moment } from './clock';
import { type Course, courses } from './courses';
import { type Goal, goals } from './goals';
import { choices } from './random';

/** Several courses that one group of learners takes together. */
export interface Batch {
  readonly uid: string;
  readonly name: string;
  readonly goal: Goal;
  readonly courses: readonly Course[];
  readonly begins: Moment;
  readonly ends: Moment;
}

const NAMES = ['Evergreen Batch for %', 'Target Batch for %', 'Weekend Batch for %', 'Late Starters: %'];

export const batches: readonly Batch[] = goals
  .filter((goal) => courses.filter((course) => course.goal === goal).length > 2)
  .flatMap((goal) =>
    NAMES.slice(0, goal === goals[0] ? 4 : 1).map((name, index) => {
      const uid = `BAT${goal.uid}${index + 1}`;
      const chosen = choices(uid);
      const firstDay = [-40, 6, -300, -90][index] ?? 0;
      return {
        uid,
        name: name.replace('%', goal.short_name || goal.name),
        goal,
        courses: chosen.some(
          courses.filter((course) => course.goal === goal && course.first_day + 7 * course.weeks > firstDay),
          4,
        ),
        begins: { day: firstDay, hour: 9 },
        ends: { day: firstDay + 200, hour: 21 },
      };
    }),
  );

export const findBatch = (uid: string) => batches.find((batch) => batch.uid === uid);
