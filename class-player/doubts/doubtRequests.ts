/*
 * Makes two HTTP requests: one has a doubt checked, the other loads a replay's doubts into the
 * store. The check leaves status codes and failures to its caller, whereas the loader turns them
 * into false.
 */
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassThunk } from '@kovani/class-player/store/classState';
import { addQuestions, setIsFetchingDoubts } from '@kovani/class-player/store/slices/doubts';
import { fetchInTime } from '@kovani/platform/network/fetchInTime';
import { parseJson, readRecord } from '@kovani/platform/read';

const TIME_LIMIT = 30_000;

export enum ProfanityCheckType {
  IMAGE_ONLY = 10,
  TEXT_ONLY = 15,
  TEXT_AND_IMAGE = 20,
}

/** Resolves with the response, whatever its status. */
export async function checkDoubtProfanity(uid: string, text: string, imageUrl?: string): Promise<Response> {
  // An empty text counts as none, so it needs an image.
  if (!text && !imageUrl) throw new Error('Either text or image is required');
  // With an image, a text gives 20 and no text gives 10; a text alone gives 15.
  const withImage = text ? ProfanityCheckType.TEXT_AND_IMAGE : ProfanityCheckType.IMAGE_ONLY;
  const type = imageUrl ? withImage : ProfanityCheckType.TEXT_ONLY;
  // `JSON.stringify` leaves out `image_url` if it is undefined.
  return PlayerFetchClient.fetch(`${BaseUrlUtil.getURLs().PROFANITY_URL}/profanity/text-image`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ text, type, image_url: imageUrl, uid }),
  });
}

/** Loads the doubts of a replay that has no socket. Resolves with whether that worked. */
export const fetchAllDoubts =
  (isPaginated = false): ClassThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { userId = '', goalId = '', classId = '', jwt = '' } = getState().classData;
    const { PAGINATED_HTTP_CHAT_URL, HTTP_CHAT_URL } = BaseUrlUtil.getURLs();
    const url = addMultipleParameter(`${isPaginated ? PAGINATED_HTTP_CHAT_URL : HTTP_CHAT_URL}/replay/qna`, {
      user: userId,
      goal_uid: goalId,
      room_uid: classId,
    });
    dispatch(setIsFetchingDoubts(true, true));
    try {
      const response = await fetchInTime(url, { headers: { 'X-API-TOKEN': jwt } }, TIME_LIMIT);
      if (!response.ok) return false;
      // JSON is nested in strings here: the `text` of the response holds an object, whose own
      // `text` holds the doubts and is parsed once more.
      const { action, text } = readRecord(parseJson(readRecord(await response.json()).text));
      // Any other action leaves the list as it is.
      if (action === 'GET_QUESTIONS') dispatch(addQuestions(parseJson(text), true));
      return true;
    } catch {
      return false;
    } finally {
      // Runs after the early return and after an error too, so the list can't stay in its loading
      // state.
      dispatch(setIsFetchingDoubts(false));
    }
  };
