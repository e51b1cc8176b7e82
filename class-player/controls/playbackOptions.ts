import { MIXPANEL_VALUES } from '@kovani/class-player/analytics/names/controlNames';
import { MIXPANEL_PROPERTIES } from '@kovani/class-player/analytics/names/trackerNames';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { getState, resetState, saveState } from '@kovani/class-player/storage/persistentState';
import type { ClassState } from '@kovani/class-player/store/classState';
import type { VideoStream } from '@kovani/class-player/video/videoStreams';

const RESTRICTED_MAX = 1.5;
const ALL: readonly number[] = [0.75, 1, 1.25, 1.5, 1.75, 2];

export const PLAYBACK_SPEED = { ALL, RESTRICTED: ALL.filter((speed) => speed <= RESTRICTED_MAX) } as const;

export const selectSpeeds = ({ screen }: ClassState) =>
  screen.isPlaybackRestricted ? PLAYBACK_SPEED.RESTRICTED : PLAYBACK_SPEED.ALL;

export const speedLabel = (speed: number) => `${speed}x`;

export const qualityLabel = ({ displayName, quality }: VideoStream) => displayName || quality;

const heightOf = ({ quality }: VideoStream) => Number.parseInt(quality, 10) || Number.MAX_SAFE_INTEGER;

/** "Auto", then from high to low, in whatever order the class names them. */
export const selectableQualities = ({ streams }: ClassSession): readonly VideoStream[] =>
  [...streams.getAvailableStreams()].sort((one, other) => heightOf(other) - heightOf(one));

/** Only recordings report the use of their controls. */
export function sendMixpanelPlayerControlEvent(
  { props, tracker }: ClassSession,
  type: keyof typeof MIXPANEL_VALUES,
  value?: string | number,
): void {
  if (!props.replay) return;
  tracker.sendPlayerControlEvent({
    [MIXPANEL_PROPERTIES.TYPE]: MIXPANEL_VALUES[type],
    ...(value !== undefined && { [MIXPANEL_PROPERTIES.VALUE]: value }),
  });
}

export function onChangeCurrentSpeed(session: ClassSession, speed: number): void {
  saveState('REPLAY_PLAYBACK_SPEED', { speed });
  session.update({ playbackSpeed: speed });
}

/** A recording starts at the speed of the last one. A live class forgets that speed; a mentoring session doesn't. */
export function restorePlaybackSpeed(session: ClassSession): void {
  const { replay, isLiveMentoring } = session.props;
  if (!replay) {
    if (!isLiveMentoring) resetState('REPLAY_PLAYBACK_SPEED');
    return;
  }
  session.update({ playbackSpeed: getState('REPLAY_PLAYBACK_SPEED')?.speed ?? 1 });
  session.when(
    ({ screen }) => screen.isPlaybackRestricted,
    () => session.update({ playbackSpeed: Math.min(session.state.screen.playbackSpeed, RESTRICTED_MAX) }),
  );
}
