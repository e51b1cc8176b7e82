/*
 * Reports what learners do with test series, and with the tests inside them, as product events.
 * Views, enrolments, shares and the like go through a content sender that adds an eligibility type
 * to the series. Taps first look up their event name in a table keyed by the tapped button, then
 * go through a click sender that replaces absent values with a default. The tables are partial, so
 * a tap can end without an event.
 */
import { DEFAULT_EVENT_VALUE } from '@kovani/app/utils/constants';
import { readRecord, type UnknownRecord } from '@kovani/platform/read';
import { eventSender } from '../eventProperties';
import { SEGMENT_PROPERTY_KEYS as KEYS } from '../propertyKeys';
import { sendSegmentEvent } from '../transports';
import { type Content, contentSender } from './contentSender';
import { eligibilityType } from './testAnalytics';

export const TEST_SERIES_VIEWED = 'Test Series Viewed';
export const TEST_SERIES_ENROLLED = 'Test Series Enrolled';
export const TEST_SERIES_UNENROLLED = 'Test Series Unenrolled';
export const TEST_SERIES_SHARED = 'Test Series Shared';
export const TEST_SERIES_ABOUT = 'Test Series About';
export const TEST_SERIES_UPDATES = 'Test Series Updates';
export const TEST_SERIES_UPDATES_FILE_DOWNLOAD = 'Test Series Updates File Download';
export const TEST_SERIES_VIDEO_PREVIEW = 'Test Series Video Preview';
export const TEST_SERIES_TEST_CLICKED = 'Test Series - Test Clicked';
export const TEST_SERIES_TEST_ATTEMPT_CLICKED = 'Test Series - Test Attempt Clicked';
export const TEST_SERIES_TEST_RESULTS_CLICKED = 'Test Series - Test Results Clicked';
export const TEST_SERIES_COMPLETED_TEST_NAME_CLICKED = 'Test Series - Completed Test Name Clicked';
export const TEST_SERIES_CARD_CLICKED = 'Test Series - Card Clicked';
export const TEST_SERIES_ATTEMPT_TEST_CLICKED = 'Test Series - Attempt Test Clicked';
export const TEST_SERIES_VIEW_TESTS_CLICKED = 'Test Series - View Tests Clicked';

/** The part of a test's or a test series' card that the learner tapped. */
export const TestCardButtonTypes = {
  ATTEMPT_BUTTON: 'attempt button',
  VIEW_TEST_BUTTON: 'view tests button',
  CARD_CLICK: 'card',
  RESULT_BUTTON: 'result button',
  /** The card of a test that has results. */
  RESULT_CARD_CLICK: 'result card',
} as const;

/**
 * A union of the values, not of the property names, so the literal 'card' is accepted as well as
 * the constant.
 */
export type TestCardButtonType = (typeof TestCardButtonTypes)[keyof typeof TestCardButtonTypes];

/**
 * Partial makes a lookup possibly undefined, which forces the senders to test the name before they
 * use it.
 */
type EventOfButton = Readonly<Partial<Record<TestCardButtonType, string>>>;

/**
 * The two result kinds have no entry, so passing one of them for a series sends nothing.
 */
const SERIES_CLICKS: EventOfButton = {
  [TestCardButtonTypes.ATTEMPT_BUTTON]: TEST_SERIES_ATTEMPT_TEST_CLICKED,
  [TestCardButtonTypes.VIEW_TEST_BUTTON]: TEST_SERIES_VIEW_TESTS_CLICKED,
  [TestCardButtonTypes.CARD_CLICK]: TEST_SERIES_CARD_CLICKED,
};

/**
 * Both card kinds share one event name, and sendTestClickedEvent relies on this when it compares
 * names. The view tests button has no entry here.
 */
const TEST_CLICKS: EventOfButton = {
  [TestCardButtonTypes.ATTEMPT_BUTTON]: TEST_SERIES_TEST_ATTEMPT_CLICKED,
  [TestCardButtonTypes.CARD_CLICK]: TEST_SERIES_TEST_CLICKED,
  [TestCardButtonTypes.RESULT_CARD_CLICK]: TEST_SERIES_TEST_CLICKED,
  [TestCardButtonTypes.RESULT_BUTTON]: TEST_SERIES_TEST_RESULTS_CLICKED,
};

interface SeriesContent extends Content {
  readonly forSorvex?: boolean;
  readonly isSpecialCourse?: boolean;
}

/**
 * Without a series there is nothing to classify, so the default value is returned. With one, a
 * missing flag counts as false: { forSorvex: true } leads to eligibilityType(true, false).
 */
const getTestEligibilityType = (series?: SeriesContent | null) =>
  series ? eligibilityType(Boolean(series.forSorvex), Boolean(series.isSpecialCourse)) : DEFAULT_EVENT_VALUE;

/**
 * Shared by the content events and the tap events. In both, uid and title mean the series, which
 * is why a test's own values travel as testUid and testTitle.
 */
const keys = { uid: KEYS.TEST_SERIES_UID, title: KEYS.TEST_SERIES_TITLE };

/**
 * The eligibility type is computed, not a field of the series, so it is added to a copy before the
 * mapping. It comes after the spread and therefore wins over a field of the same name.
 */
const sender = contentSender<SeriesContent>(
  { ...keys, testEligibilityType: KEYS.TEST_ELIGIBILITY_TYPE_SG },
  (series) => ({ ...series, testEligibilityType: getTestEligibilityType(series) }),
);

const click = {
  goalUid: KEYS.GOAL_ID_SEG,
  goalName: KEYS.GOAL_NAME_SEG,
  source: KEYS.LAST_PRIMARY_SOURCE_SECTION_SEG,
  ...keys,
  position: KEYS.LIST_ITEM_NUMBER,
};

/**
 * The default replaces only null and undefined. An omitted position is sent as the default, while
 * position 0 and an inactive subscription (false) go out unchanged.
 */
const sendSeriesClick = eventSender(
  { ...click, isSubscriptionActive: KEYS.IS_SUBSCRIPTION_ACTIVE_SG },
  DEFAULT_EVENT_VALUE,
);

const testClick = {
  ...click,
  testUid: KEYS.TEST_ID_SG,
  testTitle: KEYS.TEST_TITLE,
  weekPosition: KEYS.WEEK_LIST_ITEM_NUMBER,
};

const sendTestClick = eventSender(testClick, DEFAULT_EVENT_VALUE);
/**
 * Differs from sendTestClick only in listing status. A field that the key map doesn't list is
 * never read, so the same record can be given to either sender.
 */
const sendTestCardClick = eventSender({ ...testClick, status: KEYS.TEST_STATUS }, DEFAULT_EVENT_VALUE);

/** Taps that have no matching event are not reported. */
export const testSeriesAnalytics = {
  sendEvent: sendSegmentEvent,
  sendTestSeriesViewed: sender(TEST_SERIES_VIEWED),
  sendTestSeriesEnrolled: sender(TEST_SERIES_ENROLLED),
  sendTestSeriesUnenrolled: sender(TEST_SERIES_UNENROLLED),
  sendTestSeriesShared: sender(TEST_SERIES_SHARED),
  sendTestSeriesAbout: sender(TEST_SERIES_ABOUT),
  sendTestSeriesVideoPreview: sender(TEST_SERIES_VIDEO_PREVIEW),

  sendTestSeriesClickedEvent(
    goalUid: string | undefined,
    goalName: string | undefined,
    series: SeriesContent | null | undefined,
    isSubscriptionActive: boolean,
    button: TestCardButtonType,
    position?: number,
    source?: string,
  ): void {
    const name = SERIES_CLICKS[button];
    if (!name) return;
    // The empty object lets a null series through: the tap is still sent, with defaults for uid
    // and title.
    const { uid, title } = series ?? {};
    sendSeriesClick(name, { goalUid, goalName, uid, title, isSubscriptionActive, position, source });
  },

  /** A tap on a test in the list of a series. */
  sendTestClickedEvent(
    test: { readonly properties: UnknownRecord },
    _isSubscriptionActive: boolean,
    button: TestCardButtonType,
    isAttempted: boolean,
    position?: number,
    weekPosition?: number,
    source?: string,
  ): void {
    const name = TEST_CLICKS[button];
    if (!name) return;
    // Here uid and title belong to the test; those of the series are read from the nested
    // collection.
    const { goal_uid, goal_name, uid, title, collection } = test.properties;
    const series = readRecord(collection);
    // Choosing by event name covers both card kinds at once. A tap on 'card' or 'result card'
    // carries the attempt status, while the status in the record is dropped for the attempt and
    // result buttons.
    const send = name === TEST_SERIES_TEST_CLICKED ? sendTestCardClick : sendTestClick;
    send(name, {
      goalUid: goal_uid,
      goalName: goal_name,
      uid: series.uid,
      title: series.name,
      testUid: uid,
      testTitle: title,
      status: isAttempted ? 'Attempted' : 'Yet to Attempt',
      position,
      weekPosition,
      source,
    });
  },

  getTestEligibilityType,
} as const;
