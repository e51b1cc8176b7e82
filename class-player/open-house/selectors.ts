import { RoomState } from '@kovani/class-player/store/models/openHouse';
import type { RaiseHandState } from '@kovani/class-player/store/models/raiseHand';
import type { OpenHouseRoot } from '@kovani/class-player/store/openHouseState';

/** The learner's own hand, once an educator has approved it. */
export const isRaiseHandApproved = ({ raiseHand }: OpenHouseRoot) =>
  raiseHand.isHandRaised && raiseHand.isHandApproved ? raiseHand.raiseHandObject : null;

export const hasLearnerAcceptedCall = (root: OpenHouseRoot): boolean =>
  isRaiseHandApproved(root) !== null && root.raiseHand.hasAcceptedCall;

/** Read from the flags, since the list keeps a hand until the server has confirmed its end. */
export function getOwnHandState({ raiseHand }: OpenHouseRoot): RaiseHandState | undefined {
  if (raiseHand.isInCall) return 'IN_CALL';
  if (raiseHand.hasAcceptedCall) return 'ACCEPTED_CALL';
  if (raiseHand.isHandApproved) return 'APPROVED';
  return raiseHand.isHandRaised ? 'PENDING' : undefined;
}

export const isOnStage = ({ openHouse }: OpenHouseRoot, feed = openHouse.feed): boolean =>
  openHouse.stageParticipants.has(feed);

/** A feed that isn't on the stage counts as muted. */
export const isOnMute = ({ openHouse }: OpenHouseRoot, feed = openHouse.feed): boolean =>
  openHouse.stageParticipants.get(feed)?.muted ?? true;

export const getEducatorsOnStage = (root: OpenHouseRoot) =>
  root.openHouse.educators.filter(({ feed }) => isOnStage(root, feed));

/** Also while the room's sound reconnects. */
export const hasPlaceOnStage = (root: OpenHouseRoot): boolean =>
  !root.openHouse.isEducator && hasLearnerAcceptedCall(root) && isOnStage(root);

export const isLearnerOnStage = (root: OpenHouseRoot): boolean =>
  hasPlaceOnStage(root) && root.openHouse.sessionState === 'CONNECTED';

export const isRemoteMuted = (root: OpenHouseRoot): boolean =>
  (root.openHouse.isEducator || hasLearnerAcceptedCall(root)) && isOnStage(root) && isOnMute(root);

/** The room isn't heard yet, or no longer, and may begin or come back at any moment. */
export function isRoomExpected({ openHouse }: OpenHouseRoot): boolean {
  const { state, sessionState, isSocketSubscribed, isSessionFull, isSessionNotAccessible } = openHouse;
  const isOver = state >= RoomState.ENDED || sessionState === 'COMPLETED';
  const isHeard = isSocketSubscribed && sessionState === 'CONNECTED';
  return !isOver && !isHeard && !isSessionFull && !isSessionNotAccessible;
}

/** The sound works, or waits only for the educator. */
export const isMediaReady = ({ openHouse: { sessionState } }: OpenHouseRoot): boolean =>
  sessionState === 'CONNECTED' || sessionState === 'WAITING_FOR_EDUCATOR';

/** A room that can be heard isn't loading, even without its socket. */
export function shouldShowHorizontalLoader(root: OpenHouseRoot): boolean {
  const { state, sessionState, showRetryBottomSheet, isTokenApiFetched, isSocketSubscribed } = root.openHouse;
  if (state >= RoomState.ENDED || sessionState === 'COMPLETED' || showRetryBottomSheet) return false;
  return !isTokenApiFetched || !(isSocketSubscribed || isMediaReady(root)) || sessionState === 'CONNECTING';
}
