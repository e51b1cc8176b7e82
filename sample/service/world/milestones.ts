import type { Moment } from './clock';

/** What a learner reaches by watching, each with a hat to dedicate to an educator. */
export interface Milestone {
  readonly id: number;
  readonly name: string;
  readonly hat_name: string;
  readonly description: string;
  /** Minutes to watch for it. */
  readonly minutes: number;
  readonly reached: Moment | null;
}

/** The latest first; the first entry is still to come, the last is there from the start. */
export const milestones: readonly Milestone[] = [
  {
    id: 50,
    name: '10,000 minutes',
    hat_name: 'Graduate Cap',
    description: 'Ten thousand minutes of learning.',
    minutes: 10_000,
    reached: null,
  },
  {
    id: 40,
    name: '5,000 minutes',
    hat_name: 'Explorer Hat',
    description: 'You watched for five thousand minutes. Few come this far.',
    minutes: 5000,
    reached: { day: -12, hour: 19 },
  },
  {
    id: 30,
    name: '1,000 minutes',
    hat_name: 'Thinking Cap',
    description: 'A thousand minutes, and every one of them counts.',
    minutes: 1000,
    reached: { day: -140, hour: 21 },
  },
  {
    id: 10,
    name: 'Welcome',
    hat_name: 'Beginner Cap',
    description: 'You joined Kovani.',
    minutes: 0,
    reached: { day: -400, hour: 9 },
  },
];
