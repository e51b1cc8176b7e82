/*
 * Loads feedback forms, submits answers to them and keeps the forms for the screens that show
 * them. Each load passes its response through readFeedbackForm before the reducer stores it. Forms
 * for tests, courses and test series are kept under the requested uid, while the solution and
 * question forms have one slot apiece. A submitted answer comes back to the same reducer, where it
 * changes only the submission time of a stored test form.
 */
import * as api from '@kovani/app/services/endpoints/zelra';
import { readFlag, readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import { defineRequest } from '../../defineRequest';
import { type ByKey, entryOf, reducerOf, withEntry } from '../../sliceTools';

export interface FeedbackForm {
  readonly uid: string;
  /** Empty if the learner has never submitted the form. */
  readonly last_submitted_at: string;
  readonly choices: readonly FeedbackChoice[];
}

interface FeedbackChoice {
  readonly id: number;
  /** The number of stars as text where the form asks for a rating. */
  readonly description: string;
  /**
   * The value stays unknown and is passed on as received, so code that uses it must check its type
   * first.
   */
  readonly options: readonly { readonly id: number; readonly name: string; readonly value: unknown }[];
  readonly latest_feedback: { readonly is_selected: boolean; readonly review_text: string };
}

/**
 * Builds the form field by field, so a response property that isn't named here is dropped. A new
 * field must be added both to the interface and to this function.
 */
export function readFeedbackForm(value: unknown): FeedbackForm {
  const form = readRecord(value);
  return {
    uid: readText(form.uid),
    last_submitted_at: readText(form.last_submitted_at),
    choices: readRecords(form.choices).map((choice) => {
      const latest = readRecord(choice.latest_feedback);
      return {
        id: readNumber(choice.id),
        description: readText(choice.description),
        options: readRecords(choice.options).map(({ id, name, value: worth }) => ({
          id: readNumber(id),
          name: readText(name),
          value: worth,
        })),
        latest_feedback: {
          is_selected: readFlag(latest.is_selected),
          review_text: readText(latest.review_text),
        },
      };
    }),
  };
}

// Course and result pages load their form in the background; the feedback screens show a failure themselves.

export const getZelraTestFeedbackOptions = defineRequest('zelra/LOAD_TEST_FEEDBACK', {
  url: (testUid: string) => api.testFeedbackPath(testUid),
  read: readFeedbackForm,
  quiet: true,
});
export const getZelraCourseFeedbackOptions = defineRequest('zelra/LOAD_COURSE_FEEDBACK', {
  url: (courseUid: string) => api.courseFeedbackPath(courseUid),
  read: readFeedbackForm,
  quiet: true,
});
export const getZelraTestSeriesFeedbackOptions = defineRequest('zelra/LOAD_TEST_SERIES_FEEDBACK', {
  url: (courseUid: string) => api.testSeriesFeedbackPath(courseUid),
  read: readFeedbackForm,
  quiet: true,
});
/**
 * The path takes no test uid, so there is nothing to key the form by and the reducer keeps a
 * single copy.
 */
export const getZelraTestSolutionFeedbackOptions = defineRequest('zelra/LOAD_TEST_SOLUTION_FEEDBACK', {
  url: () => api.testSolutionFeedbackPath(),
  read: readFeedbackForm,
});
export const getZelraTestQuestionFeedbackOptions = defineRequest('zelra/LOAD_TEST_QUESTION_FEEDBACK', {
  url: () => api.testQuestionFeedbackPath(),
  read: readFeedbackForm,
});

export interface FeedbackAnswer {
  /** Free-text feedback. */
  readonly others?: string;
  readonly options?: readonly unknown[];
  readonly choice_id: number;
  /** The test, course, question or session that the answer is about. */
  readonly object_id: string;
}

const submit = defineRequest('zelra/SUBMIT_FEEDBACK', {
  // Only formUid goes into the path, and the body is the answer alone. sentAt is used in neither;
  // it is a parameter so that the success handler can record it.
  url: ({ formUid }: { answer: FeedbackAnswer; formUid: string; sentAt: string }) =>
    api.feedbackAnswerPath(formUid),
  body: ({ answer }) => answer,
  // The form keeps the latest answer.
  confirm: 'unnecessary',
});
/**
 * The time is read from the device's clock before the request goes out, so a slow response doesn't
 * shift the recorded submission time.
 */
export const submitSubscriptionFeedback = (answer: FeedbackAnswer, formUid: string) =>
  submit({ answer, formUid, sentAt: new Date().toISOString() });

interface FeedbackState {
  readonly zelraCourseFeedbackData: ByKey<FeedbackForm>;
  /**
   * Kept apart from the course forms, but selectCourseFeedback falls back to this map if the
   * course map has no entry. Its callers therefore needn't know which kind of uid they hold.
   */
  readonly zelraTestSeriesFeedbackData: ByKey<FeedbackForm>;
  readonly zelraTestFeedbackData: ByKey<FeedbackForm>;
  /**
   * Undefined until the first load succeeds; a later load replaces the whole form.
   */
  readonly zelraTestSolutionFeedbackData?: FeedbackForm;
  readonly zelraTestQuestionFeedbackData?: FeedbackForm;
}

/**
 * The spreads merge the handlers into one object, so their keys must differ: a later handler with
 * the same key would silently replace an earlier one.
 */
export const feedbackReducer = reducerOf<FeedbackState>(
  { zelraCourseFeedbackData: {}, zelraTestSeriesFeedbackData: {}, zelraTestFeedbackData: {} },
  {
    ...getZelraTestFeedbackOptions.on({
      // The key is the uid given to the request, not form.uid, because selectTestFeedback looks
      // the form up by test.
      success: (state, testUid, form) => ({
        ...state,
        zelraTestFeedbackData: withEntry(state.zelraTestFeedbackData, testUid, form),
      }),
    }),
    ...getZelraCourseFeedbackOptions.on({
      success: (state, courseUid, form) => ({
        ...state,
        zelraCourseFeedbackData: withEntry(state.zelraCourseFeedbackData, courseUid, form),
      }),
    }),
    ...getZelraTestSeriesFeedbackOptions.on({
      success: (state, courseUid, form) => ({
        ...state,
        zelraTestSeriesFeedbackData: withEntry(state.zelraTestSeriesFeedbackData, courseUid, form),
      }),
    }),
    ...getZelraTestSolutionFeedbackOptions.on({
      success: (state, _params, form) => ({ ...state, zelraTestSolutionFeedbackData: form }),
    }),
    ...getZelraTestQuestionFeedbackOptions.on({
      success: (state, _params, form) => ({ ...state, zelraTestQuestionFeedbackData: form }),
    }),
    // The results of a test ask for feedback until there is some.
    ...submit.on({
      // The answer may be about a course, question or session, so object_id is only tried as a
      // test uid. If test "t1" has a loaded form, that form gets sentAt as its last submission
      // time. An answer about course "c1" finds no test form, and the same state object is
      // returned.
      success(state, { answer: { object_id: testUid }, sentAt }) {
        const { zelraTestFeedbackData: forms } = state;
        const form = entryOf(forms, testUid);
        if (!form) return state;
        // Copies the form instead of changing it in place. The choices keep the latest_feedback
        // they were loaded with, so the new answer itself doesn't appear in the stored form until
        // it is loaded again.
        const submitted = { ...form, last_submitted_at: sentAt };
        return { ...state, zelraTestFeedbackData: withEntry(forms, testUid, submitted) };
      },
    }),
  },
);

/**
 * Names just the part of the store that the selectors read, so they accept any root state whose
 * zelra slice has these fields.
 */
interface Root {
  readonly zelra: FeedbackState;
}

/** The rating form of a course or test series, with the learner's earlier feedback. */
export const selectCourseFeedback = ({ zelra }: Root, courseUid: string) =>
  entryOf(zelra.zelraCourseFeedbackData, courseUid) ?? entryOf(zelra.zelraTestSeriesFeedbackData, courseUid);
export const selectTestFeedback = ({ zelra }: Root, testUid: string) =>
  entryOf(zelra.zelraTestFeedbackData, testUid);
export const selectSolutionFeedback = ({ zelra }: Root) => zelra.zelraTestSolutionFeedbackData;
