/*
 * Turns the untyped responses of the doubt services into the entries and form data that the doubt
 * player's store uses. Each response reader first passes the response and its own parsing function
 * to checkFields, then reads the fields it needs. Exercises and curated books share readQuestion,
 * while an asked doubt builds its entries itself, because its video and image sit in attachments.
 */
import {
  type DoubtBrowseFeedbackData,
  type DoubtSolutionEntry,
  DoubtType,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readPath,
  readRecord,
  readRecords,
  readText,
  type UnknownRecord,
} from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';
import { DOUBT_PLAYER_STRINGS } from './texts';

/** Parsers for the responses of the doubt services. */

interface Exercise {
  readonly title: string;
  readonly solutions: readonly DoubtSolutionEntry[];
}

/** Where a doubt's image URL has the uid of the learner who asked, between its slashes. */
const LEARNER_UID_INDEX = 5;

/**
 * Strict equality lets callers pass any raw value, so a missing type counts as not curated.
 */
export const isCuratedDoubtFlow = (doubtType: unknown): boolean => doubtType === DoubtType.CURATED_DOUBT;

/**
 * Takes the uid parameter out of a video address: 'play?a=1&uid=ab12&t=3' gives 'ab12', and no
 * match gives ''. The leading [?&] keeps a parameter such as luid from matching, and percent
 * escapes stay undecoded.
 */
const lessonUidOf = (videoUrl: unknown): string => /[?&]uid=([^&#]*)/.exec(readText(videoUrl))?.[1] ?? '';

/**
 * The keys of `more` are spread last, so they win over the ones read here.
 */
function readQuestion(question: UnknownRecord, more: UnknownRecord = {}): DoubtSolutionEntry {
  const extras = optional(question);
  return {
    lessonUid: lessonUidOf(question.solution_video_url),
    lessonData: {
      uid: readText(question.uid),
      title: readText(question.title),
      solutionDuration: readText(question.solution_duration),
      solutionId: readText(question.solution_uid),
      doubtId: readText(question.doubt_uid),
      feedback: readText(extras.learner_feedback),
      isWatched: readFlag(extras.is_watched),
      doubtImage: readText(question.doubt_image_url),
      language: readNumber(readPath(extras, 'languages.0.id'), 1),
      ...more,
    },
  };
}

/**
 * Only the first result is read. The arrow around readQuestion matters, because map would
 * otherwise pass the index as `more`.
 */
export function readExercise(response: unknown): Exercise {
  checkFields('exercise', response, readExercise);
  const { title, questions } = readRecord(readPath(response, 'results.0'));
  return {
    title: readText(title),
    solutions: readRecords(questions).map((question) => readQuestion(question)),
  };
}

/**
 * Here each result is itself a question, not a holder of questions. The closure given to
 * checkFields carries educatorName along, and topic names 'Optics' and 'Waves' become 'Optics,
 * Waves'.
 */
export function readCuratedBook(response: unknown, educatorName: string): Exercise {
  checkFields('curated book', response, (book) => readCuratedBook(book, educatorName));
  const solutions = readRecords(readRecord(response).results).map((question) =>
    readQuestion(question, {
      difficulty: readText(readPath(question, 'difficulty.text')),
      topic: readRecords(question.topologies)
        .map(({ name }) => readText(name))
        .join(', '),
      questionNo: readNumber(question.rank),
      educatorName,
    }),
  );
  return { title: DOUBT_PLAYER_STRINGS.SOLUTIONS_BY_EDUCATOR + educatorName, solutions };
}

export function readAskedDoubt(response: unknown): DoubtSolutionEntry[] {
  checkFields('asked doubt', response, readAskedDoubt);
  const doubt = readRecord(response);
  // The learner's uid is cut from this path: 'a/b/c/d/e/U1/p.png' splits so that index 5 is 'U1',
  // and a path with fewer parts gives ''.
  const doubtImage = readText(readPath(doubt, 'attachments.0.content'));
  return readRecords(doubt.solutions).map((solution) => {
    const clip = readRecord(readPath(solution, 'attachments.0.content'));
    const [title, url] = [readText(solution.title), readText(clip.url)];
    // `?? true` asks for feedback when the flag is null or missing, while an explicit false is
    // kept.
    return {
      lessonUid: lessonUidOf(url),
      replay: true,
      userId: doubtImage.split('/')[LEARNER_UID_INDEX] ?? '',
      lessonData: {
        uid: readText(solution.uid),
        title,
        name: title,
        solutionVideoUrl: url,
        video_url: url,
        solutionDuration: readText(readPath(clip, 'duration.string')),
        feedback: readText(readPath(optional(solution), 'user_feedback.intent')),
        doubtId: readText(doubt.uid),
        shouldAskForFeedback: readFlag(optional(solution).should_ask_for_feedback ?? true),
        doubtImage,
        doubtImageUrl: doubtImage,
        question_image_url: doubtImage,
      },
    };
  });
}

/** The form's first choice is the positive answer, its second the negative one. */
export function readFeedbackForm(response: unknown): DoubtBrowseFeedbackData {
  checkFields('doubt feedback form', response, readFeedbackForm);
  const { uid, choices } = readRecord(response);
  // With fewer than two choices the missing ones are undefined, which the `?.` below tolerates.
  // The options come from the negative choice alone.
  const [positive, negative] = readRecords(choices);
  return {
    uid: readText(uid),
    positiveChoiceId: readOptionalNumber(positive?.id),
    negativeChoiceId: readNumber(negative?.id),
    options: readRecords(negative?.options),
  };
}
