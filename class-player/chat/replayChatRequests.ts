/*
 * Requests past chat messages, either around a time or page by page. Both functions go through one
 * helper that adds the ids of the learner, goal and class and sends the token as a header. An
 * error status, a failed request or an unreadable body all come back from it as undefined.
 */
import { addMultipleParameter } from '@kovani/class-player/requests/addMultipleParameter';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import type { ClassData } from '@kovani/class-player/store/slices/classData';
import { fetchInTime } from '@kovani/platform/network/fetchInTime';
import { parseJson, readFlag, readRecord, type UnknownRecord } from '@kovani/platform/read';

const TIME_LIMIT = 30_000;

/** Resolves with undefined after any failure. */
async function fetchHistory(
  baseUrl: string,
  classData: ClassData,
  query: Readonly<Record<string, string | number>>,
): Promise<UnknownRecord | undefined> {
  const { userId = '', goalId = '', classId = '', jwt = '' } = classData;
  const url = addMultipleParameter(baseUrl, { user: userId, goal_uid: goalId, room_uid: classId, ...query });
  try {
    const response = await fetchInTime(url, { headers: { 'X-API-TOKEN': jwt } }, TIME_LIMIT);
    return response.ok ? readRecord(await response.json()) : undefined;
  } catch {
    return undefined;
  }
}

/** Resolves with the history entries. Time 0 means now. */
export async function getChatHistory(classData: ClassData, time = 0, previous = true): Promise<unknown> {
  const body = await fetchHistory(`${BaseUrlUtil.getURLs().HTTP_CHAT_URL}/replay/query-history`, classData, {
    time: time || Date.now(),
    time_direction: previous ? 'Before' : 'After',
    direction: previous ? 'DESC' : 'ASC',
  });
  // The entries are wrapped in JSON twice: the body's text parses to a record, whose own text
  // parses to the entries.
  return parseJson(readRecord(parseJson(body?.text)).text);
}

/**
 * Resolves with undefined after a failure, so that a caller can tell it from a page without
 * entries, which still gives an object.
 */
export async function getPaginatedChatHistory(classData: ClassData, page = 0) {
  const body = await fetchHistory(
    `${BaseUrlUtil.getURLs().PAGINATED_HTTP_CHAT_URL}/replay/chats`,
    classData,
    {
      offset: page,
    },
  );
  return body && { entries: body.data, hasNextPage: readFlag(body.has_next_page) };
}
