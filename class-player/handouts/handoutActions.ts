/*
 * Talks to the handouts service and turns its replies into store updates, analytics events and,
 * for a failed action, a toast. Fetching the list fills the store once, and fetching the stats
 * refreshes the counts. Enrolling, showing interest and performing an action share one recorder,
 * which guards against double presses and calls the success or failure handler it was given. The
 * thunks catch request errors themselves, so callers can dispatch them without waiting or
 * catching.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  handoutEvents as EVENTS,
  handoutProperties as KEYS,
  handoutMetrics as METRICS,
} from '@kovani/class-player/analytics/names/handoutNames';
import { segmentEventProperties } from '@kovani/class-player/analytics/names/segmentNames';
import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import { getSessionIdHeader, makePOSTCall } from '@kovani/class-player/requests/requests';
import { BaseUrlUtil } from '@kovani/class-player/requests/serverUrls';
import { sendLessonEvent } from '@kovani/class-player/session/sendLessonEvent';
import type { ClassState, ClassThunk } from '@kovani/class-player/store/classState';
import {
  getHandouts,
  getVisibleCta,
  type HandoutRecord,
  HandoutTypes,
  isBatchHandoutModel,
  isCompeteHandoutModel,
  isStaticHandoutModel,
  readActivityCounts,
  UserActivity,
} from '@kovani/class-player/store/models/handout';
import {
  setAreHandoutsFetched,
  setHandoutsData,
  setHandoutsEngagement,
  setHandoutsRequest,
  setIsActionPerformed,
  setIsEnrolled,
  setIsHandoutLoading,
  setIsInterested,
  setStatsPollInterval,
} from '@kovani/class-player/store/slices/handouts';
import { encodePathSegment } from '@kovani/platform/network/encodeUrl';
import { isRecord, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { cleanText } from '@kovani/platform/telemetry/withoutSecrets';
import { showToast } from '@kovani/platform/ui/toast';
import { Linking } from 'react-native';
import {
  getBatchEventProperties,
  getCommonEventProperties,
  getShownProperties,
  getStaticBatchProperties,
  getVantorEventProperties,
} from './handoutAnalytics';
import { HandoutVariant } from './handoutButtons';
import { HANDOUTS } from './handoutTexts';

const SOURCE = segmentEventProperties.LAST_PRIMARY_SOURCE_SECTION;
const FROM_HANDOUTS = { [SOURCE]: 'ZRN Handouts' };

const urlOf = (path: string) => `${BaseUrlUtil.getURLs().HANDOUTS_URL}/api/v1/handouts/${path}`;

/**
 * Turns whatever was thrown into a JSON string for the metrics. Converting it with String keeps an
 * error's name and message and drops its stack, and cleanText runs before the result is quoted.
 */
const describe = (error: unknown) => JSON.stringify(cleanText(String(error)));

/**
 * The path is appended as it stands, so callers must encode a uid before they put it in. The
 * access token is read from the state passed in, at each request.
 */
async function request({ handouts }: ClassState, method: string, path: string): Promise<Response> {
  const headers = { Authorization: `Bearer ${handouts.accessToken}`, ...getSessionIdHeader() };
  const response = await PlayerFetchClient.fetch(urlOf(path), { method, headers });
  // Without this, a reply with an error status would go on to be parsed as a result. A 404 becomes
  // the error "Status 404" and ends in the caller's catch.
  if (!response.ok) throw new Error(`Status ${response.status}`);
  return response;
}

/** Takes the service's counts, keyed by handout uid. */
function setCounts(counts: UnknownRecord) {
  // An entry whose value isn't a record is dropped, and the rest go through. From { a: {...}, b: 3
  // } only a reaches the store, so one malformed entry doesn't cost the others their update.
  const entries = Object.entries(counts).flatMap(([uid, own]) =>
    isRecord(own) ? [[uid, readActivityCounts(own)]] : [],
  );
  return setHandoutsEngagement(Object.fromEntries(entries));
}

export const fetchAllHandouts = (): ClassThunk<Promise<void>> => async (dispatch, getState) => {
  const { areHandoutsFetched, listRequest } = getState().handouts;
  // The status is set to running before the first await, so a second dispatch in the meantime
  // stops here. A failure leaves areHandoutsFetched false, which keeps a later retry possible.
  if (areHandoutsFetched || listRequest === 'running') return;
  dispatch(setHandoutsRequest('running'));
  try {
    const { items, stats_poll_interval_in_sec } = readRecord(
      await (await request(getState(), 'GET', '')).json(),
    );
    // Items that can't be read are reported, but they don't fail the request: the readable ones
    // are still stored. The metric is therefore also sent for a fetch that otherwise succeeds.
    const { handouts, unreadable } = getHandouts(items, Date.now());
    if (unreadable.length > 0)
      EventSender.sendData(METRICS.FETCH_HANDOUTS_FAILED, JSON.stringify({ unreadable }));
    // The data goes in before the status returns to idle, because the tab shows the list as soon
    // as it is idle and would otherwise find it without the new handouts.
    dispatch(setHandoutsData(handouts));
    dispatch(setAreHandoutsFetched(true));
    dispatch(setHandoutsRequest('idle'));
    const interval = readNumber(stats_poll_interval_in_sec);
    // A missing or zero interval leaves the store's value as it was.
    if (interval) dispatch(setStatsPollInterval(interval));
  } catch (error) {
    EventSender.sendData(METRICS.FETCH_HANDOUTS_FAILED, describe(error));
    dispatch(setHandoutsRequest('failed'));
  }
};

/**
 * A failure is reported to the metrics and goes no further, so the counts on screen stay and a
 * poll can try again at its next turn.
 */
export const fetchHandoutStats =
  (uids: readonly string[]): ClassThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      const counts = await makePOSTCall({
        requestUrl: urlOf('items/bulk_stats/'),
        reqHeaders: { authorization: `Bearer ${getState().handouts.accessToken}`, ...getSessionIdHeader() },
        reqBody: { handout_item_uids: uids },
      });
      dispatch(setCounts(readRecord(counts)));
    } catch (error) {
      EventSender.sendData(METRICS.HANDOUTS_BULK_STATS_FAILED, describe(error));
    }
  };

/**
 * The success handler is a thunk, so it can dispatch and read the state after its own updates. The
 * failure handler gets the state and the described error, and can only report.
 */
interface Outcomes {
  readonly onSuccess: ClassThunk;
  readonly onFailure: (state: ClassState, failure: string) => void;
}

/** Records the learner's action, unless one is already on its way for this handout. */
const record =
  (
    uid: string,
    rank: 'primary' | 'secondary',
    { onSuccess, onFailure }: Outcomes,
  ): ClassThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // The flag is read from the store and not from the caller's handout, which may date from an
    // earlier render. It belongs to the handout, so a running primary action also blocks the
    // secondary one.
    if (getState().handouts.handoutsList.some((handout) => handout.uid === uid && handout.isLoading)) return;
    dispatch(setIsHandoutLoading(uid, true));
    try {
      const response = await request(
        getState(),
        'POST',
        `items/${encodePathSegment(uid)}/record-${rank}-positive-action`,
      );
      // It rejects a page or a notice of something that responds in place of the service.
      const body = readRecord(await response.json());
      // The handler runs inside the try, so an exception thrown there is treated like a failed
      // request, toast included. The count that came with the reply is stored next, which updates
      // the number without waiting for a poll.
      dispatch(onSuccess);
      dispatch(setCounts({ [uid]: body.user_activity_count }));
    } catch (error) {
      showToast(HANDOUTS.FAILED, { duration: 'long', gravity: 'bottom' });
      onFailure(getState(), describe(error));
    }
    // This runs after success and failure alike. The failure handler must not throw, because the
    // flag would then stay set and later presses on this handout would be ignored.
    dispatch(setIsHandoutLoading(uid, false));
  };

/**
 * Binds the handout, the metric and the act's name now, and returns the handler that the recorder
 * calls later with the state and the error. One failure is reported twice: as a metric with the
 * error text, and as a lesson event with the act's name.
 */
const reportFailure =
  ({ uid, details }: HandoutRecord, metric: string, act: string): Outcomes['onFailure'] =>
  (state, e) => {
    const kind = HandoutTypes[details.type];
    EventSender.sendData(metric, { handoutUid: uid, handoutType: kind, e });
    sendLessonEvent(state, EVENTS.HANDOUT_ERROR, {
      [KEYS.HANDOUT_TYPE]: kind,
      [KEYS.ERROR_TYPE]: `API Failure - ${kind} ${act}`,
    });
  };

export const enrollInHandout = (handout: HandoutRecord, section: HandoutVariant) =>
  record(handout.uid, 'primary', {
    onSuccess(dispatch, getState) {
      dispatch(setIsEnrolled(handout.uid, true));
      // Whatever isn't a batch gets the Vantor event. The two property getters below can be spread
      // together because each returns an empty object for the other's kind.
      const name = isBatchHandoutModel(handout.details)
        ? EVENTS.HANDOUT_BATCH_ENROLLED
        : EVENTS.VANTOR_ENROLLED;
      sendLessonEvent(getState(), name, {
        ...FROM_HANDOUTS,
        ...getBatchEventProperties(handout, section),
        ...getVantorEventProperties(handout, section),
      });
    },
    onFailure: reportFailure(handout, METRICS.HANDOUT_ENROLMENT_FAILED, 'Enrolment'),
  });

export function showInterestInHandout(handout: HandoutRecord, section: HandoutVariant) {
  const { uid, details } = handout;
  // A batch handout's primary action is enrolment, so its interest is recorded as secondary. The
  // other kinds record interest as primary.
  return record(uid, isBatchHandoutModel(details) ? 'secondary' : 'primary', {
    onSuccess(dispatch, getState) {
      // The call to action comes from the handout as it was when the button was pressed, so
      // marking the interest in the store doesn't change which one gets marked as performed.
      const cta = getVisibleCta(details);
      dispatch(setIsInterested(uid, true));
      if (cta) dispatch(setIsActionPerformed(uid, cta.key, true));
      // Only a static handout in an automated class gets the ad source; the rest keep the usual
      // one.
      const isAd = isStaticHandoutModel(details) && getState().handouts.isAutomated;
      sendLessonEvent(getState(), EVENTS.HANDOUT_INTERESTED, {
        ...(isAd ? { [SOURCE]: 'Automated Ads' } : FROM_HANDOUTS),
        ...getBatchEventProperties(handout, section),
        ...getStaticBatchProperties(handout, HandoutVariant.BOTTOMSHEET),
        ...(isCompeteHandoutModel(details) && { [KEYS.HANDOUT_SECTION]: section }),
        [KEYS.HANDOUT_TYPE]: HandoutTypes[details.type],
      });
    },
    onFailure: reportFailure(handout, METRICS.HANDOUT_SHOW_INTEREST_FAILED, 'Show Interest'),
  });
}

/** Records a static handout's visible call to action, under that action's own analytics name. */
export function performHandoutAction(
  handout: HandoutRecord,
  section: HandoutVariant,
): ClassThunk<Promise<void>> {
  const { uid, details } = handout;
  const cta = getVisibleCta(details);
  // Returns a thunk that does nothing for other kinds of handout and for a call to action without
  // a primary or secondary rank. The check also narrows the key, which serves below both as the
  // rank in the request and as the key marked as performed.
  if (!isStaticHandoutModel(details) || (cta?.key !== 'primary' && cta?.key !== 'secondary'))
    return async () => {};
  const common = getCommonEventProperties(handout);
  return record(uid, cta.key, {
    onSuccess(dispatch, getState) {
      dispatch(setIsActionPerformed(uid, cta.key, true));
      // The action is marked as performed before this check, so a call to action without an event
      // name still changes the button and merely sends no event.
      if (!cta.segmentEventName) return;
      sendLessonEvent(getState(), cta.segmentEventName, {
        ...FROM_HANDOUTS,
        [KEYS.HANDOUT_SECTION]: section,
        ...common,
      });
    },
    onFailure(state, e) {
      const failure = {
        handoutUid: uid,
        handoutType: details.handoutItemSubtype,
        handoutSubtype: 'STATIC_HANDOUT',
        e,
      };
      EventSender.sendData(METRICS.HANDOUTS_PERFORM_ACTION_FAILED, failure);
      // The metric above goes out for each failure, but the lesson event only where the action was
      // one of interest.
      if (cta.type !== UserActivity.INTEREST) return;
      const errorType = `API Failure - ${readText(details.eventProperties.handout_type)} Show Interest`;
      sendLessonEvent(state, EVENTS.HANDOUT_ERROR, { ...common, [KEYS.ERROR_TYPE]: errorType });
    },
  });
}

/** Opens the link of a static handout's second button outside the app. */
export const openHandoutLink =
  (handout: HandoutRecord, section: HandoutVariant): ClassThunk<Promise<void>> =>
  async (_, getState) => {
    // Handouts without call-to-action details, or without a second button, end here with neither
    // an event nor a link. The event below precedes the opening, so it counts the press even when
    // no app takes the link.
    const cta = 'ctaInfo' in handout.details ? handout.details.ctaInfo.secondary : undefined;
    if (!cta) return;
    sendLessonEvent(getState(), EVENTS.BOTTOM_SHEET_OPTION_CLICKED, {
      [KEYS.CTA_TYPE]: cta.activeText,
      [KEYS.HANDOUT_SECTION]: section === HandoutVariant.BOTTOMSHEET ? 'Handout bottomsheet' : 'Handouts tab',
      ...getShownProperties(handout, section, getState().handouts.isAutomated),
    });
    // Removes one trailing slash: "a/b/" becomes "a/b", and a lone "/" becomes empty, which the
    // check below then skips.
    const link = cta.link.replace(/\/$/, '');
    try {
      // Since Android 11, `canOpenURL` denies every link that the host's manifest doesn't list.
      if (link) await Linking.openURL(link);
    } catch {
      // No app on the phone opens this link.
    }
  };
