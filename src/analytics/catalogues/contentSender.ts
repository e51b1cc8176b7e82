import { readRecord } from '@kovani/platform/read';
import { eventProperties } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';

/** The fields that events read from a course, batch or test series model. */
export interface Content {
  readonly uid?: unknown;
  readonly title?: unknown;
  readonly languageDisplay?: unknown;
  readonly isEnrolled?: unknown;
  readonly author?: unknown;
  readonly startsAt?: unknown;
  readonly endsAt?: unknown;
  readonly testEligibilityType?: unknown;
}

type Text = string | null;

const common = {
  goalUid: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  languageDisplay: KEYS.LANGUAGE_SEG,
  isEnrolled: KEYS.IS_ENROLLED_SG,
  educatorUid: KEYS.EDUCATOR_UID_SEG,
  educatorUsername: KEYS.EDUCATOR_USERNAME_SEG,
  startsAt: KEYS.START_DATE,
  endsAt: KEYS.END_DATE,
  source: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
};

/**
 * Creates the event senders for one content type. `ownKeys` are the property keys specific to it; `read`
 * supplies values that are not fields of the item. Missing values are sent as "".
 */
export const contentSender =
  <Item extends Content>(
    ownKeys: Readonly<Record<string, string>>,
    read: (item?: Item | null) => Content | null | undefined = (item) => item,
  ) =>
  (name: string) =>
  (goalUid?: Text, goalName?: Text, item?: Item | null, source?: Text): void => {
    const content = read(item);
    const { uid, username } = readRecord(content?.author);
    const eventFields = {
      ...content,
      goalUid,
      goalName,
      educatorUid: uid || null,
      educatorUsername: username,
      source,
    };
    sendSegmentEvent(name, eventProperties(eventFields, { ...common, ...ownKeys }, ''));
  };
