/*
 * Turns a quiz into the texts that describe it before an attempt: when it runs, how large it is,
 * and which languages and calculator it offers. The row builders return undefined when they have
 * nothing to show, so a caller must drop those results. scheduleRow and startsInText get their
 * seconds from the caller, and both read zero or less as a moment that has already come.
 */
import {
  NO_CALC,
  NORMAL_CALC,
  type Quiz,
  type QuizSection,
  SCIENTIFIC_CALC,
} from '@kovani/app/models/quiz/Quiz';
import { marksWithUnit } from '@kovani/app/models/quiz/testReport';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import {
  getHoursFromSeconds,
  getHoursFromSecondsFullSuffix,
  getTimeFormat,
} from '@kovani/app/utils/durations';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { DEFAULT_LANGUAGE_ID } from '@kovani/app/utils/pickLanguage';
import { inserted } from '@kovani/platform/text/direction';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import type { Times } from './startStatus';

export interface InfoRow {
  readonly icon: KvGlyph;
  readonly title: string;
  readonly subtitle?: string;
  readonly isLive?: boolean;
}

const { formatDate, formatTime, checkIfToday } = DateTimeUtils;

/**
 * An empty result of formatDate is returned as it is, so that no lone " at " appears without a
 * date.
 */
export const attemptDate = (date: string) =>
  checkIfToday(date) ? 'Today' : formatDate(date) && `${formatDate(date)} at ${formatTime(date)}`;

export function scheduleRow(quiz: Quiz, { remainingTime, quizOverIn }: Times): InfoRow | undefined {
  const date = formatDate(quiz.startTime);
  // Zero seconds left already counts as open.
  const isOpen = remainingTime <= 0;
  // Must come before the live check: an open test that has no questions yet would otherwise be
  // shown as live.
  if (isOpen && quiz.numberOfQuestions === 0) {
    return date ? { icon: 'schedule', title: `Scheduled on ${date}` } : undefined;
  }
  if (isOpen && quizOverIn > 0) {
    return {
      icon: 'thunder',
      title: 'Live now ',
      subtitle: `${getHoursFromSeconds(quizOverIn)} remaining`,
      isLive: true,
    };
  }
  // A live row needs no date, so a missing date ends the method only here, after the live case.
  if (!date) return undefined;
  // The latest session wins over the first of the previous ones. Without a date from either, the
  // subtitle falls back to the start time.
  const lastAttempt = formatDate((quiz.latestSession ?? quiz.previousSessions[0])?.start_time ?? '');
  return {
    icon: 'schedule',
    title: `${isOpen ? 'Held' : 'Live'} on ${date}`,
    subtitle: lastAttempt ? `Last attempted on ${lastAttempt}` : formatTime(quiz.startTime),
  };
}

/** 0 if a section's count didn't come. */
function questionCount({ defaultSection, sections }: Quiz): number {
  if (defaultSection) {
    const { maxAnswerable, maxQuestionCount, questionsCount = 0 } = defaultSection;
    // Uses || so that a limit of 0 is passed over like a missing one: 0, 0 and 30 give 30.
    return maxAnswerable || maxQuestionCount || questionsCount;
  }
  const sum = (countIn: (section: QuizSection) => number) => {
    // A section without its own limit counts with all its questions: a limit of 5 in one section
    // and 20 questions without a limit in another give 25. One unknown count makes the whole sum
    // 0, because a partial sum would understate the test.
    const counts = sections.map((section) => countIn(section) || section.questionsCount);
    return counts.includes(undefined) ? 0 : counts.reduce<number>((total, count = 0) => total + count, 0);
  };
  // The second sum is used only if the first is 0, for example because a section has neither
  // maxAnswerable nor questionsCount.
  return sum(({ maxAnswerable }) => maxAnswerable) || sum(({ maxQuestionCount }) => maxQuestionCount);
}

export function sizeRow(quiz: Quiz): InfoRow | undefined {
  const count = questionCount(quiz);
  const title = [
    count > 0 && formatUtils.pluralize(count, 'question'),
    quiz.totalScore > 0 && marksWithUnit(quiz.totalScore),
  ]
    .filter(Boolean)
    .join(' • ');
  // The duration is the subtitle beside a count or score, and moves up to the title when both are
  // unknown.
  const duration = quiz.durationSeconds > 0 ? getHoursFromSecondsFullSuffix(quiz.durationSeconds) : undefined;
  if (title) return { icon: count > 0 ? 'notes1' : 'clock', title, subtitle: duration };
  return duration ? { icon: 'clock', title: duration } : undefined;
}

export const offeredLanguages = (quiz: Quiz) =>
  quiz.available_language.filter(({ code }) => code !== DEFAULT_LANGUAGE_ID);

const NAMED_LANGUAGES = 3;

export function languageRow(quiz: Quiz): InfoRow | undefined {
  // Returning an empty array from flatMap drops a language that has no display name.
  const names = offeredLanguages(quiz).flatMap(({ display_name }) => display_name || []);
  // With five names, three are listed and " and 2 more" follows; with three or fewer, rest is not
  // positive and nothing is added.
  const rest = names.length - NAMED_LANGUAGES;
  if (names.length === 0) return undefined;
  return {
    icon: 'languages',
    title: `Language${formatUtils.getPluralSuffix(names.length)}`,
    subtitle:
      names.slice(0, NAMED_LANGUAGES).map(inserted).join(', ') + (rest > 0 ? ` and ${rest} more` : ''),
  };
}

/** The most capable calculator that any section allows. */
export function calculatorOf({ sections, calculatorType = NO_CALC }: Quiz): number {
  const types = [calculatorType, ...sections.map((section) => section.calculatorType)];
  // The order of this list decides which type wins, not the numeric values. A type that is not in
  // the list counts as no calculator.
  return [SCIENTIFIC_CALC, NORMAL_CALC].find((type) => types.includes(type)) ?? NO_CALC;
}

const TWO_DAYS = 172_800;

export function startsInText(quiz: Quiz, { remainingTime, quizOverIn }: Times): string {
  // The schedule row has the date of a test that is further away.
  if (remainingTime > TWO_DAYS && formatDate(quiz.startTime)) return '';
  // Also reached for a test more than two days away whose start date can't be formatted, since no
  // row shows a date for it then.
  if (remainingTime > 0) return `Scheduled to start in ${getTimeFormat(remainingTime)}`;
  if (quizOverIn <= 0) return '';
  return quiz.numberOfQuestions === 0
    ? 'Questions will be added soon'
    : `Live quiz ends in ${getTimeFormat(quizOverIn)}`;
}
