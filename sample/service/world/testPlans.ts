/*
 * Describes the tests that differ from the default, keyed by uid, and derives from a plan the
 * fields that replace those of the test's schedule entry. The uids are named once in TEST_UIDS, so
 * that a plan and the code that looks for its test share one spelling.
 */
import type { Subject } from './questionBank';

export interface SectionPlan {
  readonly subject: Subject;
  /**
   * Counts the questions shown, which can exceed those that may be answered.
   */
  readonly questions: number;
  /** How many of the questions may be answered. */
  readonly limit?: number;
  /** Set for every section of a timed test. */
  readonly minutes?: number;
  readonly calculator?: 1 | 2;
}

interface TestPlan {
  readonly title: string;
  /**
   * Length of the whole test. In the timed plan it equals the sum of the sections: 20 + 15 + 10
   * minutes are 2700 seconds.
   */
  readonly seconds: number;
  readonly sections: readonly SectionPlan[];
  readonly isInviteOnly?: boolean;
  /** Its attempts have the older form of report. */
  readonly hasOlderReports?: boolean;
}

export const TEST_UIDS = {
  short: 'QUZ0101001',
  timed: 'QUZ0101002',
  long: 'QUZ0101003',
  scholarship: 'QUZ0101004',
  olderReports: 'QUZ0103001',
  inviteOnly: 'QUZ0103002',
} as const;

/** Tests that show one thing on purpose. All others have a single default section. */
export const testPlans: Readonly<Record<string, TestPlan | undefined>> = {
  [TEST_UIDS.short]: {
    title: 'Warm-up: Physics and Chemistry',
    seconds: 1800,
    sections: [
      { subject: 'Physics', questions: 3, calculator: 1 },
      { subject: 'Chemistry', questions: 2 },
    ],
  },
  [TEST_UIDS.timed]: {
    title: 'Sectional Mock in the New Exam Pattern',
    seconds: 2700,
    sections: [
      { subject: 'Physics', questions: 6, limit: 4, minutes: 20, calculator: 2 },
      { subject: 'Chemistry', questions: 6, limit: 5, minutes: 15, calculator: 1 },
      { subject: 'Biology', questions: 6, minutes: 10 },
    ],
  },
  [TEST_UIDS.long]: {
    title: 'All India Full Syllabus Mock (अखिल भारतीय सम्पूर्ण पाठ्यक्रम परीक्षा)',
    seconds: 12_000,
    sections: [
      { subject: 'Physics', questions: 50 },
      { subject: 'Chemistry', questions: 50 },
      { subject: 'Biology', questions: 100 },
    ],
  },
  [TEST_UIDS.scholarship]: {
    title: 'Kovani Scholarship Test',
    seconds: 1200,
    sections: [
      { subject: 'Aptitude', questions: 4 },
      { subject: 'Biology', questions: 6 },
    ],
  },
  [TEST_UIDS.olderReports]: {
    title: 'Revision Test: Chemistry and Biology',
    seconds: 1800,
    hasOlderReports: true,
    sections: [
      { subject: 'Chemistry', questions: 6 },
      { subject: 'Biology', questions: 8 },
    ],
  },
  [TEST_UIDS.inviteOnly]: {
    title: 'Toppers’ Invitational',
    seconds: 5400,
    isInviteOnly: true,
    sections: [
      { subject: 'Physics', questions: 50 },
      { subject: 'Biology', questions: 50 },
    ],
  },
};

/** What a plan changes in the test's schedule entry. */
export function plannedFields(uid: string) {
  const plan = testPlans[uid];
  // Adds up the questions shown, not the limits: the timed test has 6 + 6 + 6 = 18, although 4 + 5
  // + 6 = 15 may be answered.
  const num_questions = plan?.sections.reduce((sum, { questions }) => sum + questions, 0) ?? 0;
  // Without a plan the result is undefined, and spreading that into an object changes nothing.
  return plan && { title: plan.title, seconds: plan.seconds, num_questions };
}
