/*
 * Turns the store's errorStatus into the view that explains it. ClassStatusOverlay decides whether
 * there is anything to show and whether it lies above the video, and StatusView picks the card,
 * pill or loader for the status. A tap on the covered area goes to the session's onScreenTap, so
 * the overlay doesn't swallow it. Refresh buttons call the onRetry prop, whereas failed data and
 * the reconnecting pill go through showRetry, which opens the retry dialog.
 */
import { ERROR_STATUS, RETRY_MODAL_REASONS, STATE } from '@kovani/class-player/constants/codes';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { selectShownVideoMode } from '@kovani/class-player/video/videoModes';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ContentOverlayTouchable } from './ContentOverlay';
import { StatusTitle } from './StatusCard';
import { StatusFrame } from './StatusFrame';
import { STATUS_TEXTS } from './statusMessages';
import {
  ConnectingStatusCard,
  EducatorDisconnectedCard,
  FramedCard,
  LoadingSlidesCard,
  NoInternetStatusCard,
  ReconnectingPill,
} from './timedCards';
import { ClassWaitingRoom } from './waiting-room/ClassWaitingRoom';

/** Covers the class area while the screen has something to report instead of the class. */
export function ClassStatusOverlay({ isChatVisible }: { readonly isChatVisible: boolean }) {
  const { onScreenTap } = useClass();
  const status = useClassSelector(({ screen }) => screen.errorStatus);
  const videoMode = useClassSelector(selectShownVideoMode);
  // While the slides of a running class load, the educator can be watched already. A recording waits for them.
  const isWatchable =
    useClassSelector(({ classData }) => classData.isLive) && status === ERROR_STATUS.LOADING_SLIDES;
  // In these two modes the video could hide the status, so the overlay is raised. A live class
  // that is loading slides is the exception and leaves the educator in view.
  const isAboveVideo =
    !isWatchable && (videoMode === VideoModes.CHROMA || videoMode === VideoModes.FULLSCREEN);
  // Null means there is nothing to report. Returning here also unmounts StatusView, so the timers
  // and effects below it end with the status.
  if (status === null) return null;
  return (
    <ContentOverlayTouchable isChatVisible={isChatVisible} isRaised={isAboveVideo} onPress={onScreenTap}>
      <StatusView status={status} />
    </ContentOverlayTouchable>
  );
}

/**
 * Takes a plain string because some statuses, such as 'restore' and 'noClass', are not read from
 * ERROR_STATUS. A misspelt case is therefore not caught by the types and ends in the default
 * branch.
 */
function StatusView({ status }: { readonly status: string }) {
  const { props, showRetry, pauseVideo } = useClass();
  const isEducatorAway = useClassSelector(
    ({ screen }) => screen.connectionState === STATE.WAITING_FOR_EDUCATOR,
  );
  // False for a recording even when it has loaded, as there is no live video that could go on
  // during the reconnect.
  const isLiveVideoAvailable = useClassSelector(
    ({ classData, screen }) => classData.isLive && screen.hasClassLoaded,
  );
  const onRefresh = props.onRetry;

  // Runs as an effect because showRetry changes the store, which must not happen during rendering.
  // It also clears the status, so this view unmounts soon after.
  useEffect(() => {
    if (status === ERROR_STATUS.DATA_FAIL) showRetry(RETRY_MODAL_REASONS.DATA_FAIL);
  }, [status, showRetry]);

  switch (status) {
    case ERROR_STATUS.NOT_STARTED:
      return (
        <StatusFrame>
          <ClassWaitingRoom />
        </StatusFrame>
      );
    case 'restore':
      // The loader has no StatusFrame around it, so the board behind it is not hidden.
      return (
        <View style={STYLES.loader}>
          <PlayerLoader size={30} />
        </View>
      );
    case 'noClass':
      return (
        <StatusFrame>
          <StatusTitle title={STATUS_TEXTS.NO_CLASS} />
        </StatusFrame>
      );
    // One status covers two causes: the educator being away, where the learner can just wait, and
    // the learner's own connection.
    case ERROR_STATUS.CONNECTION_STATE:
      return isEducatorAway ? (
        <EducatorDisconnectedCard onRefresh={onRefresh} />
      ) : (
        <ConnectingStatusCard onRefresh={onRefresh} isLiveVideoAvailable={isLiveVideoAvailable} />
      );
    // Draws nothing for the short time until the effect above has opened the retry dialog.
    case ERROR_STATUS.DATA_FAIL:
      return null;
    case 'connectedInDifferentTab':
      return <FramedCard card="MULTIPLE_TABS" onRefresh={onRefresh} />;
    case ERROR_STATUS.MULTIPLE_DEVICES:
      return <FramedCard card="MULTIPLE_DEVICES" onRefresh={onRefresh} />;
    case ERROR_STATUS.COMPLETED:
      return <FramedCard card="CLASS_ENDED" />;
    case ERROR_STATUS.CANCELLED:
      return <FramedCard card="CLASS_CANCELLED" />;
    case ERROR_STATUS.LOADING_SLIDES:
      return <LoadingSlidesCard onRefresh={onRefresh} />;
    // The card gets pauseVideo instead of the video being paused here, so a short dropout doesn't
    // stop a replay.
    case ERROR_STATUS.NO_INTERNET:
      return <NoInternetStatusCard pauseVideo={pauseVideo} />;
    // Catches any status without a case of its own, so a newly added code shows up as reconnecting
    // until it gets one.
    default:
      return (
        <ReconnectingPill
          isLiveVideoAvailable={isLiveVideoAvailable}
          onRetry={() => showRetry(RETRY_MODAL_REASONS.RECONNECTION_TIMEOUT)}
        />
      );
  }
}

const STYLES = StyleSheet.create({ loader: { alignSelf: 'center' } });
