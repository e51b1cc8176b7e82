import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { handoutMetrics } from '@kovani/class-player/analytics/names/handoutNames';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { EVENTS } from '@kovani/class-player/constants/wire';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { closeSheet, openSheet } from '@kovani/class-player/session/sheets';
import {
  addPresentedAtToHandout,
  type HandoutBanner,
  HandoutBannerTypes,
  setHandoutAnnouncementVisbile,
  setHandoutBottomSheet,
} from '@kovani/class-player/store/slices/handouts';
import { setSidebarActiveView, ViewOptions } from '@kovani/class-player/store/slices/sidebar';
import { setIsVideoViewHidden } from '@kovani/class-player/store/slices/video';
import { handoutOfAddedSlide } from '@kovani/class-player/timeline/events';
import { readHandoutBanner } from '@kovani/class-player/timeline/seekPosition';
import type { Stop } from '@kovani/class-player/utils/Listeners';
import { fetchAllHandouts } from './handoutActions';

const { NO_HANDOUT_BANNER, POST_HANDOUT_BANNER } = HandoutBannerTypes;

const SHEET_DELAY = 1000;
const BANNER_CHECK_INTERVAL = 250;

/** Loads the class's handouts, and presents them as the timeline reaches them. */
export function startHandouts(session: ClassSession): void {
  session.when(
    ({ handouts, screen }) => handouts.isHandoutsEnabled && screen.hasClassLoaded,
    () => loadHandouts(session),
  );
  followSlides(session);
  followBanner(session);
}

function loadHandouts(session: ClassSession): void {
  const { dispatch } = session.store;
  session.when(
    ({ handouts }) => handouts.areHandoutsFetched,
    () => {
      if (!session.state.handouts.handoutsList.some(({ presentedAt }) => presentedAt !== undefined)) return;
      dispatch(setSidebarActiveView(ViewOptions.HANDOUTS));
      const { splashClosedAt } = session;
      const timeTakenAfterSplashScreen = splashClosedAt === undefined ? null : Date.now() - splashClosedAt;
      EventSender.sendData(handoutMetrics.SWITCHED_TO_HANDOUT_TAB, { timeTakenAfterSplashScreen });
    },
  );
  dispatch(fetchAllHandouts());
  session.watch(
    ({ screen }) => screen.hasInternet,
    (isOnline) => {
      if (isOnline && !session.state.handouts.areHandoutsFetched) dispatch(fetchAllHandouts());
    },
  );
}

/** A handout's slide lists it in the tab; its sheet opens a second later, if the sidebar is open. */
function followSlides(session: ClassSession): void {
  const { scope, player } = session;
  const { dispatch } = session.store;
  let stopTimer: Stop | undefined;
  const review = () => {
    stopTimer?.();
    dispatch(closeSheet('HANDOUT'));
    const { screen, handouts } = session.state;
    const uid = session.timeline.getHidIfHandoutSlide(screen.activeSlide);
    if (!handouts.handoutsList.some((handout) => handout.uid === uid)) return;
    dispatch(addPresentedAtToHandout(uid));
    if (!screen.isChatVisible) return;
    stopTimer = scope.after(SHEET_DELAY, () => {
      dispatch(setHandoutBottomSheet(uid));
      dispatch(openSheet('HANDOUT'));
    });
  };
  session.watch(({ screen }) => screen.activeSlide, review);
  session.watch(({ screen }) => screen.isChatVisible, review);
  session.watch(({ handouts }) => handouts.areHandoutsFetched, review);
  scope.add(
    player.onEvent((event) => {
      const uid = handoutOfAddedSlide(event);
      if (uid) dispatch(addPresentedAtToHandout(uid));
    }),
  );
}

function followBanner(session: ClassSession): void {
  const { scope, player } = session;
  const { dispatch } = session.store;
  const isOver = ({ startTime, duration }: HandoutBanner) => player.time >= startTime + duration * 1000;
  let stopChecks: Stop | undefined;

  const hide = () => {
    stopChecks?.();
    if (session.state.handouts.hdAnnouncement.bannerState === NO_HANDOUT_BANNER) return;
    dispatch(setHandoutAnnouncementVisbile(NO_HANDOUT_BANNER));
  };
  const show = (banner: HandoutBanner) => {
    if (banner.bannerState === NO_HANDOUT_BANNER || isOver(banner)) return hide();
    stopChecks?.();
    stopChecks = scope.every(BANNER_CHECK_INTERVAL, () => isOver(banner) && hide());
    dispatch(setHandoutAnnouncementVisbile(banner.bannerState, banner.duration, banner.startTime));
  };
  scope.add(
    player.onEvent((event) => event.data.e === EVENTS.HANDOUT_ANNOUNCEMENT && show(readHandoutBanner(event))),
  );
  scope.add(player.onSeek(({ hdAnnouncementBanner }) => show(hdAnnouncementBanner)));

  // A floating video would cover the handout's slide.
  session.watch(
    ({ handouts }) => handouts.hdAnnouncement.bannerState === POST_HANDOUT_BANNER,
    (isPresenting) => {
      if (!isPresenting || session.state.video.videoMode !== VideoModes.RECTANGLE)
        dispatch(setIsVideoViewHidden(isPresenting));
    },
  );
}
