/*
 * Turns what happens to the learner's hand into analytics events, all sent with the live source
 * type. A transition is mapped to an event by its name and, for some, by the phase it started in;
 * a started raise, the awareness sheet and a lowered hand have their own reporters. Properties
 * come from the class state passed in and from persistent state at the time of the call. Durations
 * come from named profiles that one transition starts and a later one reads and resets, so
 * transitions have to be reported in the order in which they happen.
 */
import { EventSender } from '@kovani/class-player/analytics/EventSender';
import {
  raiseHandEvents as EVENTS,
  raiseHandProperties as KEYS,
} from '@kovani/class-player/analytics/names/raiseHandNames';
import { segmentEventDefaults, sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { getLessonWatchDataForSegment } from '@kovani/class-player/analytics/watchData';
import { getState } from '@kovani/class-player/storage/persistentState';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { UnknownRecord } from '@kovani/platform/read';
import type { HandEvent, HandPhase } from './handMachine';
import {
  BOTTOM_SHEET_BANNER_TITLE,
  BOTTOM_SHEET_BANNER_TYPE,
  CALL_END_SOURCE,
  LAH_SOURCE,
} from './raiseHandConstants';

/**
 * Sent where a value is unknown or doesn't apply, so that the property is still present in the
 * event.
 */
const { NA } = segmentEventDefaults;

type Profile = 'RAH_REQUEST' | 'RAH_CONNECT_DELAY' | 'RAH_CALL_DURATION';

const startProfile = (name: Profile) => EventSender.getOrCreateProfile(name).start();

/** The seconds that the profile has run; reading resets it. */
function readProfile(name: Profile): number | typeof NA {
  const profile = EventSender.getOrCreateProfile(name);
  // Has to be worked out before the reset below. An elapsed value of 4500 gives 4.5, and a profile
  // that isn't running gives NA rather than 0, which lets a caller tell "not measured" from "very
  // short".
  const seconds = profile.isProfileRunning ? profile.elapsed / 1000 : NA;
  profile.reset();
  return seconds;
}

/**
 * The awareness flag is NA while the RAH context is off, so a false there means that the context
 * is on and the flow isn't.
 */
function contextOf({ raiseHand, classData }: ClassState) {
  return {
    [KEYS.IS_AWARENESS_FLOW]: raiseHand.isRAHContextEnabled
      ? (getState('IS_RAH_AWARENESS_FLOW') ?? false)
      : NA,
    [KEYS.IS_EXCLUSIVE_LEARNER]: classData.isExclusiveLearner ?? false,
    [KEYS.RAH_REASON]: getState('RAH_REASON')?.description ?? NA,
    [KEYS.IS_DOUBT_RAH]: Boolean(getState('RAH_CONTEXT_ID')),
    [KEYS.IS_RAH_ALREADY_ACTIVE]: getState('RAH_RERAISE') ?? false,
  };
}

const send = (name: string, properties: UnknownRecord) =>
  SegmentEventManager.sendEvent(name, properties, [sourceTypes.LIVE]);

function shortContextOf(state: ClassState) {
  // Takes the key out altogether, so the event doesn't carry it with an undefined value.
  const { [KEYS.IS_EXCLUSIVE_LEARNER]: _, ...context } = contextOf(state);
  return context;
}

export function reportRaiseStarted(state: ClassState): void {
  const { [KEYS.RAH_REASON]: _, ...context } = contextOf(state);
  // The awareness flag comes after the spread to override the NA that the context may hold: here
  // it is a boolean even with the RAH context off.
  send(EVENTS.LEARNER_RAH_STARTED, {
    ...context,
    [KEYS.IS_AWARENESS_FLOW]: getState('IS_RAH_AWARENESS_FLOW') ?? false,
  });
}

/** Reports that the awareness sheet has opened or, with `dismissal`, closed. */
export function reportNudge(
  { classData }: ClassState,
  dismissal?: { readonly isAutoDismissed: boolean },
): void {
  send(dismissal ? EVENTS.BOTTOMSHEET_DISMISSED : EVENTS.BOTTOMSHEET_VIEWED, {
    [KEYS.BANNER_TITLE]: BOTTOM_SHEET_BANNER_TITLE.RAH_NUDGE,
    [KEYS.BANNER_TYPE]: BOTTOM_SHEET_BANNER_TYPE.RAH_NUDGE,
    [KEYS.IS_CONVERTED]: NA,
    [KEYS.HANDOUT_TYPE]: NA,
    ...(dismissal && { [KEYS.IS_AUTO_DISMISSED]: dismissal.isAutoDismissed }),
    ...getLessonWatchDataForSegment(classData.lessonData, classData.isDownloaded, classData.isLive),
  });
}

const END_SOURCES = {
  hangUp: CALL_END_SOURCE.LEARNER,
  dropped: CALL_END_SOURCE.EDUCATOR_DISCONNECTED,
  leave: CALL_END_SOURCE.LEARNER_LEFT,
} as const;

/** Also for a hand that stays up because its call goes on. */
export function reportLowered(state: ClassState, source: (typeof LAH_SOURCE)[keyof typeof LAH_SOURCE]): void {
  // Read before the return, so that a re-raise resets the profile too although it sends nothing.
  const delay = readProfile('RAH_REQUEST');
  if (state.raiseHand.activeRaiseHandControllerAction === 'RE_RAISE') return;
  send(EVENTS.LEARNER_LOWER_HAND, {
    ...shortContextOf(state),
    [KEYS.JOIN_DELAY_RAH]: delay,
    [KEYS.LOWER_HAND_SOURCE]: source,
  });
}

/** Reports a transition of the own hand. `source` says where an invitation was accepted. */
export function reportTransition(
  state: ClassState,
  from: HandPhase,
  event: HandEvent,
  source?: string,
): void {
  const context = contextOf(state);
  // An event without a case sends nothing. 'released' is one of them, so a call that ends that way
  // keeps its duration until the next 'accept' clears it.
  switch (event) {
    case 'raise':
      send(EVENTS.LEARNER_RAISE_HAND, context);
      startProfile('RAH_REQUEST');
      break;
    case 'lower':
      reportLowered(state, LAH_SOURCE.LEARNER);
      break;
    case 'approved':
      // Reading the delay here also resets it, so the wait for the invitation isn't counted again
      // if the hand is lowered later.
      send(EVENTS.LEARNER_RAH_INVITE_SHOWN, {
        ...context,
        [KEYS.JOIN_DELAY_RAH]: readProfile('RAH_REQUEST'),
      });
      break;
    case 'timeout':
      // A timeout in another phase isn't a missed invitation and goes unreported.
      if (from === 'invited') send(EVENTS.LEARNER_RAH_INVITE_MISSED, context);
      break;
    case 'decline':
      send(EVENTS.LEARNER_RAH_INVITE_DECLINED, context);
      break;
    case 'accept':
      send(EVENTS.LEARNER_RAH_INVITE_ACCEPTED, { ...context, [KEYS.RAH_SOURCE]: source });
      startProfile('RAH_CONNECT_DELAY');
      // A call that the educator ended leaves its duration unread.
      readProfile('RAH_CALL_DURATION');
      break;
    case 'connected':
      startProfile('RAH_CALL_DURATION');
      send(EVENTS.LEARNER_RAH_CALL_CONNECTED, {
        ...context,
        [KEYS.JOIN_DELAY_RAH_LEARNER_CONNECTION]: readProfile('RAH_CONNECT_DELAY'),
      });
      break;
    case 'mute':
      if (state.screen.appState === 'ACTIVE') send(EVENTS.LEARNER_RAH_CALL_MUTED, shortContextOf(state));
      break;
    case 'hangUp':
    case 'dropped':
    case 'leave': {
      // Read before the check, so that the profile is reset even if no event follows. Leaving from
      // 'invited' ends no call, and a drop without a measured duration isn't reported either.
      // Hanging up while still connecting is reported, with NA as its duration.
      const duration = readProfile('RAH_CALL_DURATION');
      if (from === 'invited' || (event === 'dropped' && duration === NA)) break;
      send(EVENTS.LEARNER_RAH_CALL_ENDED, {
        ...context,
        [KEYS.RAH_CALL_END_TYPE]: END_SOURCES[event],
        [KEYS.RAH_CALL_DURATION]: duration,
      });
    }
  }
}
