/*
 * Builds the property objects that the handout events carry. Most getters serve one kind of
 * handout and return an empty object for the rest, so an event can spread several of them without
 * checking the kind first. Where two set the same key, the later spread wins, which makes their
 * order matter. Missing times and empty batch fields become NA, so the key is still present in the
 * event.
 */
import { handoutProperties as KEYS } from '@kovani/class-player/analytics/names/handoutNames';
import { segmentEventDefaults } from '@kovani/class-player/analytics/names/segmentNames';
import {
  BATCH_STATE,
  type BatchFacts,
  getVisibleCta,
  type HandoutRecord,
  HandoutTypes,
  isBatchHandoutModel,
  isStaticHandoutModel,
  isVantorHandoutModel,
} from '@kovani/class-player/store/models/handout';
import { getHandoutButtons, HandoutVariant } from './handoutButtons';
import { getDifferenceInDays, HANDOUTS } from './handoutTexts';

const { NA } = segmentEventDefaults;

const DISPLAY_NAMES = {
  [HandoutTypes.VANTOR]: 'Vantor',
  [HandoutTypes.BATCH]: 'Batch',
  [HandoutTypes.COMPETE]: 'Compete',
  [HandoutTypes.STATIC_HANDOUTS]: 'Static Handout',
} as const;

const getHandoutType = ({ details }: HandoutRecord) => DISPLAY_NAMES[details.type];

/**
 * Only undefined becomes NA; a time of 0 is formatted like any other. The time must be valid,
 * because toISOString throws on an invalid date.
 */
const timeOf = (time: number | undefined) => (time === undefined ? NA : new Date(time).toISOString());

/**
 * Serves batch handouts and the batch behind a static handout alike. The facts come from the
 * batch, while the type comes from the handout, so a static handout stays labelled as static. The
 * duration needs both times, and one missing time makes it NA.
 */
function batchProperties(
  { uid, name, state, startsAt, completedAt }: BatchFacts,
  handout: HandoutRecord,
  section: HandoutVariant,
) {
  return {
    [KEYS.BATCH_STATE]: BATCH_STATE[state] ?? NA,
    [KEYS.BATCH_TITLE]: name || NA,
    [KEYS.BATCH_UID]: uid || NA,
    [KEYS.START_DATE]: timeOf(startsAt),
    [KEYS.END_DATE]: timeOf(completedAt),
    [KEYS.BATCH_DURATION]:
      startsAt === undefined || completedAt === undefined ? NA : getDifferenceInDays(startsAt, completedAt),
    [KEYS.HANDOUT_SECTION]: section,
    [KEYS.HANDOUT_TYPE]: getHandoutType(handout),
  };
}

/** Each of these is empty for a handout of another kind. */

export const getBatchEventProperties = (handout: HandoutRecord, section: HandoutVariant) =>
  isBatchHandoutModel(handout.details) ? batchProperties(handout.details, handout, section) : {};

/**
 * A static handout has batch facts only if its content details are present; without them it adds
 * nothing.
 */
export const getStaticBatchProperties = (handout: HandoutRecord, section: HandoutVariant) =>
  isStaticHandoutModel(handout.details) && handout.contentDetails
    ? batchProperties(handout.contentDetails, handout, section)
    : {};

export function getVantorEventProperties(handout: HandoutRecord, section: HandoutVariant) {
  const { details } = handout;
  if (!isVantorHandoutModel(details)) return {};
  return {
    [KEYS.VANTOR_UID]: details.uid,
    [KEYS.VANTOR_TITLE]: details.name,
    [KEYS.VANTOR_START_DATE]: timeOf(details.startsAt),
    [KEYS.VANTOR_DURATION]: details.duration,
    [KEYS.HANDOUT_TYPE]: getHandoutType(handout),
    [KEYS.HANDOUT_SECTION]: section,
  };
}

/**
 * A static handout with no visible call to action reports the lead flag as false. Callers that
 * don't pass isAutomated get the plain static subtype.
 */
export function getCommonEventProperties(handout: HandoutRecord, isAutomated = false) {
  if (!isStaticHandoutModel(handout.details)) return {};
  return {
    [KEYS.HANDOUT_TYPE]: getHandoutType(handout),
    [KEYS.HANDOUT_SUBTYPE]: isAutomated ? 'Automated Ads' : 'STATIC_HANDOUT',
    [KEYS.IS_CRM_LEAD_ENABLED]: getVisibleCta(handout.details)?.isCrmLeadEnabled ?? false,
  };
}

/**
 * Converted means that the primary button no longer offers its action, and it is also true when
 * there is no primary button. The sheet's buttons decide this even for an event from the tab.
 */
export const getBannerProperties = (handout: HandoutRecord) => ({
  [KEYS.BANNER_TYPE]: HANDOUTS.HANDOUTS,
  [KEYS.BANNER_TITLE]: HANDOUTS.HANDOUTS,
  [KEYS.HANDOUT_TYPE]: getHandoutType(handout),
  [KEYS.IS_CONVERTED]: !getHandoutButtons(handout, HandoutVariant.BOTTOMSHEET).primary
    ?.shouldShowPositiveAction,
});

/** A handout's properties in the view and link events. */
export function getShownProperties(handout: HandoutRecord, section: HandoutVariant, isAutomated: boolean) {
  const { details } = handout;
  // Both details without a uid field and an empty uid end up as NA.
  const detailsUid = ('uid' in details && details.uid) || NA;
  // The order matters for the batch uid. A static handout h1 whose content is batch b7 first gets
  // h1 in the tab, and the static batch properties then replace it with b7. Without content
  // details, h1 stays.
  return {
    ...getBannerProperties(handout),
    [KEYS.BATCH_UID]: section === HandoutVariant.HANDOUTS_TAB ? handout.uid : detailsUid,
    ...getStaticBatchProperties(handout, section),
    ...getCommonEventProperties(handout, isAutomated),
  };
}
