import { LAST_TALK_BS_SHOWN_TIME, QMV_BS_SHOWN_TIME, storage } from '@kovani/app/services/storage';
import type { TalkQuestion } from '../slices/user';
import { TALK_TO_KOVANI_CONSTANTS } from './talkConstants';

const DAY_MS = 24 * 60 * 60 * 1000;

async function wasShownInLast24Hours(key: string): Promise<boolean> {
  const shownAt = Number.parseInt((await storage.get(key)) ?? '', 10);
  return Date.now() - shownAt < DAY_MS;
}

export const talkBsShownStore = {
  isBsShownInLast24Hours: () => wasShownInLast24Hours(LAST_TALK_BS_SHOWN_TIME),
  updateBsShownTimeAsNow: () => storage.set(LAST_TALK_BS_SHOWN_TIME, Date.now()),
  /** A learner who has requested a call before is asked only for personal details. */
  filterQuestionsByUserType(questions: readonly TalkQuestion[], isRepeatUser: boolean) {
    const { PRIMARY_DETAILS } = TALK_TO_KOVANI_CONSTANTS.QuestionCategory;
    if (!isRepeatUser) return questions;
    return questions.filter(({ question_category }) => question_category === PRIMARY_DETAILS);
  },
} as const;

export const qmvBsShownStore = {
  isQmvBsShownInLast24Hours: () => wasShownInLast24Hours(QMV_BS_SHOWN_TIME),
  updateQmvBsShownTimeAsNow: () => storage.set(QMV_BS_SHOWN_TIME, Date.now()),
} as const;
