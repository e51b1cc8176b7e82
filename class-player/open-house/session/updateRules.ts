import { RoomState } from '@kovani/class-player/store/models/openHouse';
import type { OpenHouseRoot } from '@kovani/class-player/store/openHouseState';
import { hasPlaceOnStage, isLearnerOnStage, isRemoteMuted, shouldShowHorizontalLoader } from '../selectors';

type Condition = (root: OpenHouseRoot) => boolean;
type Rule = (before: OpenHouseRoot, now: OpenHouseRoot) => boolean;

const turnsTrue =
  (condition: Condition): Rule =>
  (before, now) =>
    !condition(before) && condition(now);
const becomesFalse =
  (condition: Condition): Rule =>
  (before, now) =>
    condition(before) && !condition(now);

const isApproved: Condition = ({ raiseHand }) => raiseHand.isHandApproved;
const hasAccepted: Condition = ({ raiseHand }) => raiseHand.hasAcceptedCall;

/** The store changes that the session reacts to, in order. */
const RULES = [
  ['tokenStored', turnsTrue(({ openHouse }) => openHouse.isTokenApiFetched)],
  ['socketLost', becomesFalse(({ openHouse }) => openHouse.isSocketSubscribed)],
  ['invited', (before, now) => turnsTrue(isApproved)(before, now) && now.raiseHand.raiseHandObject !== null],
  ['invitationWithdrawn', becomesFalse(isApproved)],
  ['callAccepted', turnsTrue(hasAccepted)],
  ['muteChanged', (before, now) => before.openHouse.isMuted !== now.openHouse.isMuted],
  ['mutedByEducator', (before, now) => turnsTrue(isRemoteMuted)(before, now) && !now.openHouse.isMuted],
  ['reachedStage', turnsTrue(isLearnerOnStage)],
  ['leftStage', becomesFalse(hasPlaceOnStage)],
  // A call can end before the learner has reached the stage, with the microphone already open.
  ['callEnded', becomesFalse(hasAccepted)],
  ['loading', (_, now) => shouldShowHorizontalLoader(now)],
  ['running', (_, now) => !shouldShowHorizontalLoader(now)],
  ['over', turnsTrue(({ openHouse }) => openHouse.state >= RoomState.ENDED)],
  [
    'wentLive',
    (before, now) => before.openHouse.state < RoomState.LIVE && now.openHouse.state === RoomState.LIVE,
  ],
  ['full', turnsTrue(({ openHouse }) => openHouse.isSessionFull && !openHouse.isEducator)],
  ['notAccessible', turnsTrue(({ openHouse }) => openHouse.isSessionNotAccessible && !openHouse.isEducator)],
  ['startFailed', turnsTrue(({ openHouse }) => openHouse.showRetryBottomSheet)],
] as const satisfies readonly (readonly [string, Rule])[];

export type SessionChange = (typeof RULES)[number][0];

export const changesBetween = (before: OpenHouseRoot, now: OpenHouseRoot): readonly SessionChange[] =>
  RULES.filter(([, applies]) => applies(before, now)).map(([change]) => change);
