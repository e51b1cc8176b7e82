/*
 * Loads a doubt's solutions and feedback options, and posts likes and watched marks. The thunks
 * read the state before a request and check it again afterwards where the learner may have moved
 * on, so a late answer doesn't overwrite newer data. Browsing and asked doubts use different
 * endpoints and response shapes, and `isDoubtBrowse` chooses between them. Failures are caught and
 * reported rather than thrown, so a caller that needs a result has to look in the store.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { makePOSTCall, withRetry } from '@kovani/class-player/requests/requests';
import { getUrl } from '@kovani/class-player/requests/serverUrls';
import type { ClassState, ClassThunk } from '@kovani/class-player/store/classState';
import { ReplaySessionTypes } from '@kovani/class-player/store/slices/classData';
import {
  changeDoubtPlayerSolution,
  changeDoubtPlayerSolutionIndex,
  setAadFeedbackData,
  setDoubtBrowseFeedbackData,
  setDoubtSolutions,
  setIsRating,
  setSolutionFeedback,
  setSolutionWatched,
} from '@kovani/class-player/store/slices/doubtsPlayer';
import { readFlag, readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';
import {
  isCuratedDoubtFlow,
  readAskedDoubt,
  readCuratedBook,
  readExercise,
  readFeedbackForm,
} from './solutions';

type Request = ClassThunk<Promise<void>>;

const ATTEMPTS = 3;
/**
 * The book is requested as a single page from offset 0, so this also caps how many questions are
 * asked for.
 */
const CURATED_PAGE_SIZE = 100;

export const isDoubtBrowse = ({ classData }: ClassState): boolean =>
  classData.sessionType === ReplaySessionTypes.REPLAY_DOUBTS_BROWSE;

/**
 * `withRetry` returns a function, hence the second call. The JSON is left as unknown, so callers
 * pass it through a reader that checks its shape.
 */
async function get(key: Parameters<typeof getUrl>[0], query: Parameters<typeof addMultipleParameter>[1]) {
  const url = addMultipleParameter(getUrl(key), query);
  const response = await withRetry(() => PlayerFetchClient.fetch(url), ATTEMPTS)();
  return (await response.json()) as unknown;
}

/** Reports the message and status only: a response's URL can hold the learner's token. */
export function reportFailure(name: string, failure: unknown): void {
  // Takes both a bare error and a wrapper such as `{ err, retryFailed: true }`: without `err` the
  // failure stands for itself. `JSON.stringify` leaves out the fields that are undefined.
  const { err = failure, retryFailed } = readRecord(failure);
  const { message, status } = readRecord(err);
  EventSender.sendData(name, { error: JSON.stringify({ message, status, retryFailed }) });
}

export const fetchOtherDoubtSolutions = (): Request => async (dispatch, getState) => {
  const { doubtSolutions, lessonData, lessonId } = getState().doubtsPlayer;
  // Does nothing when a list is already there or the learner is browsing, so it can be dispatched
  // together with `fetchDoubtBrowseExerciseData`, which takes the opposite case.
  if (doubtSolutions || isDoubtBrowse(getState())) return;
  try {
    const response = await PlayerFetchClient.fetch(
      addMultipleParameter(getUrl('DOUBT_DETAILS'), {
        add_title_and_tag: true,
        goal_uid: readText(lessonData.goalUid),
        doubt_uid: readText(lessonData.doubtId),
      }),
    );
    if (!response.ok) throw new Error(`Response not OK: ${response.status}`);
    const solutions = readAskedDoubt(await response.json());
    // Another run may have stored a list while this one waited, and the first to arrive is kept.
    if (getState().doubtsPlayer.doubtSolutions) return;
    dispatch(
      changeDoubtPlayerSolutionIndex(solutions.findIndex(({ lessonUid }) => lessonUid === lessonId) + 1),
    );
    dispatch(setDoubtSolutions(solutions));
  } catch (failure) {
    reportFailure('DOMAIN_CONFIG_FETCH_FAILURE', failure);
  }
};

export const fetchDoubtBrowseExerciseData = (): Request => async (dispatch, getState) => {
  const { doubtSolutions, lessonData, lessonId } = getState().doubtsPlayer;
  if (doubtSolutions || !isDoubtBrowse(getState())) return;
  const entity = readText(lessonData.entityId);
  try {
    // A curated book and an exercise come from different endpoints, but both readers return
    // solutions and a title. An exercise is fetched as a page of one, at the offset the lesson
    // names.
    const { solutions, title } = isCuratedDoubtFlow(lessonData.doubtType)
      ? readCuratedBook(
          await get('CURATED_DOUBT_DETAILS', {
            goal_uid: readText(lessonData.goalUid),
            book_uid: entity,
            limit: CURATED_PAGE_SIZE,
            offset: 0,
          }),
          readText(lessonData.educatorName),
        )
      : readExercise(
          await get('DOUBT_BROWSE_DETAILS', {
            entity_uid: entity,
            limit: 1,
            offset: readNumber(lessonData.exerciseOffset),
          }),
        );
    if (getState().doubtsPlayer.doubtSolutions) return;
    // The list goes in before the index that points into it.
    dispatch(setDoubtSolutions(solutions, title));
    dispatch(changeDoubtPlayerSolution(solutions.findIndex(({ lessonUid }) => lessonUid === lessonId)));
  } catch (failure) {
    reportFailure('DOUBT_BROWSE_DETAILS_FAILURE', failure);
  }
};

export const fetchFeedbackOptions = (): Request => async (dispatch, getState) => {
  const { lessonData, lessonId } = getState().doubtsPlayer;
  const isBrowsing = isDoubtBrowse(getState());
  try {
    const response = isBrowsing
      ? await get('DOUBT_BROWSE_FEEDBACK_OPTIONS_URL', { object_uid: readText(lessonData.solutionId) })
      : await get('AAD_FEEDBACK_OPTIONS_URL', { goal_uid: readText(lessonData.goalUid) });
    // The learner may have switched clips during the request, and these options would then appear
    // under the wrong clip.
    if (getState().doubtsPlayer.lessonId !== lessonId) return;
    // Browsing gives one form with its own id and choice ids. An asked doubt gives a plain list of
    // choices, each flagged as positive or not.
    if (isBrowsing) dispatch(setDoubtBrowseFeedbackData(readFeedbackForm(response)));
    else dispatch(setAadFeedbackData(readRecords(readRecord(response).choices)));
  } catch (failure) {
    reportFailure(
      isBrowsing ? 'DOUBT_BROWSE_FEEDBACK_OPTIONS_FETCH_FAILURE' : 'AAD_FEEDBACK_OPTIONS_FETCH_FAILURE',
      failure,
    );
  }
};

/** Undefined while the options that the vote must name are missing. */
function positiveVote(state: ClassState): Parameters<typeof makePOSTCall>[0] | undefined {
  const { lessonData, doubtBrowseFeedbackData: form, aadFeedbackData: choices } = state.doubtsPlayer;
  // Compared with undefined because a choice id of 0 is valid and a plain truth test would reject
  // it.
  if (form?.uid && form.positiveChoiceId !== undefined) {
    const object_id = readText(lessonData.solutionId);
    return {
      requestUrl: getUrl('FEEDBACK_RESPONSE_URL', form.uid),
      reqBody: { choice_id: form.positiveChoiceId, object_id, others: '', options: [] },
    };
  }
  // Without a usable form the vote falls back to the asked doubt's choices, naming each positive
  // one: from "a" flagged positive and "b" not, it sends only "a".
  if (!choices) return undefined;
  return {
    requestUrl: getUrl('AAD_FEEDBACK_RESPONSE_URL'),
    reqBody: {
      doubt_uid: readText(lessonData.doubtId),
      solution_uid: readText(lessonData.uid),
      goal_uid: readText(lessonData.goalUid),
      others: '',
      choice_uids: choices.filter(({ is_positive }) => readFlag(is_positive)).map(({ uid }) => readText(uid)),
    },
  };
}

export const postPositiveFeedback = (): Request => async (dispatch, getState) => {
  const { lessonId } = getState().doubtsPlayer;
  // Reads the state on every call, so it gives the current answer after each await.
  const isStillPlaying = () => getState().doubtsPlayer.lessonId === lessonId;
  // Set before the first await, so a second tap can already see that a like is on its way.
  dispatch(setIsRating(true));
  try {
    // Opening may not have brought the options, or may have failed to, so they get another chance
    // here. That thunk swallows its own failure, which is why the vote is built again below and
    // checked.
    if (!positiveVote(getState())) await dispatch(fetchFeedbackOptions());
    if (!isStillPlaying()) return;
    const vote = positiveVote(getState());
    if (!vote) throw new Error('The feedback options are missing');
    await makePOSTCall(vote);
    // Names the clip that was rated, so the like is recorded on it even if another clip is playing
    // by now.
    dispatch(setSolutionFeedback(true, lessonId));
  } catch (failure) {
    reportFailure(
      isDoubtBrowse(getState()) ? 'DOUBT_BROWSE_SUBMIT_FEEDBACK_FAILURE' : 'AAD_SUBMIT_FEEDBACK_FAILURE',
      failure,
    );
  }
  // Reached after success and failure alike, so a failed like can be tapped again. After a switch
  // the flag concerns the new clip and is left alone.
  if (isStillPlaying()) dispatch(setIsRating(false));
};

export const markSolutionAsWatched =
  (index: number): Request =>
  async (dispatch, getState) => {
    // An index outside the list gives undefined and ends the thunk, as does a clip already
    // watched.
    const lesson = getState().doubtsPlayer.doubtSolutions?.[index]?.lessonData;
    if (!lesson || lesson.isWatched || !isDoubtBrowse(getState())) return;
    try {
      await makePOSTCall({
        requestUrl: getUrl('DOUBT_BROWSE_WATCHED'),
        reqBody: { catalogue_uid: lesson.uid },
      });
      // Marked only after the server has accepted it, so after a failure the clip still counts as
      // unwatched and is sent again the next time it is chosen.
      dispatch(setSolutionWatched(index));
    } catch (failure) {
      reportFailure('DOUBT_BROWSE_MARK_AS_WATCHED_FAILED', failure);
    }
  };
