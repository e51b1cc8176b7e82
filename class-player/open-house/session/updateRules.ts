import { RoomState } from '@kovani/class-player/store/models/openHouse';
import type { OpenHouseRoot } from '@kovani/class-player/store/openHouseState';
import { isLearnerOnStage, isRemoteMuted, shouldShowHorizontalLoader } from '../selectors';

type Fact = (root: OpenHouseRoot) => boolean;
type Rule = (before: OpenHouseRoot, now: OpenHouseRoot) => boolean;

const begins =
  (fact: Fact): Rule =>
  (before, now) =>
    !fact(before) && fact(now);
const ends =
  (fact: Fact): Rule =>
  (before, now) =>
    fact(before) && !fact(now);

const isApproved: Fact = ({ raiseHand }) => raiseHand.isHandApproved;
const hasAccepted: Fact = ({ raiseHand }) => raiseHand.hasAcceptedCall;

/** What the session reacts to, in the order in which it does. */
const RULES = [
  ['tokenStored', begins(({ openHouse }) => openHouse.isTokenApiFetched)],
  ['socketLost', ends(({ openHouse }) => openHouse.isSocketSubscribed)],
  ['invited', (before, now) => begins(isApproved)(before, now) && now.raiseHand.raiseHandObject !== null],
  ['invitationWithdrawn', ends(isApproved)],
  ['callAccepted', begins(hasAccepted)],
  ['muteChanged', (before, now) => before.openHouse.isMuted !== now.openHouse.isMuted],
  ['mutedByEducator', (before, now) => begins(isRemoteMuted)(before, now) && !now.openHouse.isMuted],
  ['reachedStage', begins(isLearnerOnStage)],
  ['leftStage', ends(isLearnerOnStage)],
  // A call can end before the learner has reached the stage, with the microphone already open.
  ['callEnded', ends(hasAccepted)],
  ['loading', (_, now) => shouldShowHorizontalLoader(now)],
  ['running', (_, now) => !shouldShowHorizontalLoader(now)],
  ['over', begins(({ openHouse }) => openHouse.state >= RoomState.ENDED)],
  [
    'wentLive',
    (before, now) => before.openHouse.state < RoomState.LIVE && now.openHouse.state === RoomState.LIVE,
  ],
  ['full', begins(({ openHouse }) => openHouse.isSessionFull && !openHouse.isEducator)],
  ['notAccessible', begins(({ openHouse }) => openHouse.isSessionNotAccessible && !openHouse.isEducator)],
  ['startFailed', begins(({ openHouse }) => openHouse.showRetryBottomSheet)],
] as const satisfies readonly (readonly [string, Rule])[];

export type SessionChange = (typeof RULES)[number][0];

export const changesBetween = (before: OpenHouseRoot, now: OpenHouseRoot): readonly SessionChange[] =>
  RULES.filter(([, applies]) => applies(before, now)).map(([change]) => change);
