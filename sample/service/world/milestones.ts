/** What a learner reaches by watching, each with a hat to dedicate to an educator. */
export interface Milestone {
  readonly id: number;
  readonly name: string;
  readonly hat_name: string;
  readonly description: string;
  /** Minutes to watch for it. */
  readonly minutes: number;
}

/** The hardest first; the last is there from the start. */
export const milestones: readonly Milestone[] = [
  {
    id: 50,
    name: '10,000 minutes',
    hat_name: 'Graduate Cap',
    description: 'Ten thousand minutes of learning.',
    minutes: 10_000,
  },
  {
    id: 40,
    name: '5,000 minutes',
    hat_name: 'Explorer Hat',
    description: 'You watched for five thousand minutes. Few come this far.',
    minutes: 5000,
  },
  {
    id: 30,
    name: '1,000 minutes',
    hat_name: 'Thinking Cap',
    description: 'A thousand minutes, and every one of them counts.',
    minutes: 1000,
  },
  {
    id: 10,
    name: 'Welcome',
    hat_name: 'Beginner Cap',
    description: 'You joined Kovani.',
    minutes: 0,
  },
];
