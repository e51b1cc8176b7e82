import { EventSender } from '@kovani/class-player/analytics/EventSender';
import { handoutMetrics } from '@kovani/class-player/analytics/names/handoutNames';
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import { EVENTS } from '@kovani/class-player/constants/wire';
import { afterTyping } from '@kovani/class-player/session/afterTyping';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { isRewound } from '@kovani/class-player/session/classKind';
import { closeSheet, isLearnerBusy, openSheet } from '@kovani/class-player/session/sheets';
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

/** Loads the class's handouts, and presents them as the class does, wherever in it the learner is. */
export function startHandouts(session: ClassSession): void {
  session.when(
    ({ handouts, screen }) => handouts.isHandoutsEnabled && screen.hasClassLoaded,
    () => loadHandouts(session),
  );
  followSlides(session);
  followBanner(session);
}

/** After a failure it tries again when the network returns, the tab opens or a handout's slide comes up. */
function loadHandouts(session: ClassSession): void {
  const { dispatch } = session.store;
  session.when(
    ({ handouts }) => handouts.areHandoutsFetched,
    () => {
      const { handoutsList } = session.state.handouts;
      listPassed(session);
      if (!handoutsList.some(({ presentedAt }) => presentedAt !== undefined)) return;
      afterTyping(session, () => {
        dispatch(setSidebarActiveView(ViewOptions.HANDOUTS));
        const { splashScreenCloseTime } = session;
        const timeTakenAfterSplashScreen =
          splashScreenCloseTime === undefined ? null : Date.now() - splashScreenCloseTime;
        EventSender.sendData(handoutMetrics.SWITCHED_TO_HANDOUT_TAB, { timeTakenAfterSplashScreen });
      });
    },
  );
  const load = (isWanted: boolean) => isWanted && dispatch(fetchAllHandouts());
  session.watch(({ screen }) => screen.hasInternet, load);
  session.watch(({ sidebar }) => sidebar.sidebarActiveView === ViewOptions.HANDOUTS, load);
  session.watch(
    ({ screen }) => screen.activeSlide,
    (slide) => load(Boolean(session.timeline.getHidIfHandoutSlide(slide))),
  );
  load(true);
}

/** Lists the handouts whose slides came while the list was loading or the learner cut off, or which a jump passed over. */
function listPassed({ player, store, timeline }: ClassSession): void {
  for (const { hId, addedAt } of timeline.slidesList)
    if (hId && addedAt <= player.newsTime) store.dispatch(addPresentedAtToHandout(hId));
}

/**
 * A handout's slide lists it in the tab. If the sidebar is open, its sheet opens a second later, or as soon as
 * the learner has finished something else.
 */
function followSlides(session: ClassSession): void {
  const { scope, player } = session;
  const { dispatch } = session.store;
  let stopTimer: Stop | undefined;
  let dueUid = '';
  let shownUid = '';
  const openIfDue = () => {
    if (!dueUid || isLearnerBusy(session.state)) return;
    dispatch(setHandoutBottomSheet(dueUid));
    dueUid = '';
    dispatch(openSheet('HANDOUT'));
  };
  const review = () => {
    stopTimer?.();
    dueUid = '';
    dispatch(closeSheet('HANDOUT'));
    const { screen, handouts } = session.state;
    const uid = shownUid;
    if (!handouts.handoutsList.some((handout) => handout.uid === uid)) return;
    dispatch(addPresentedAtToHandout(uid));
    if (!screen.isChatVisible) return;
    stopTimer = scope.after(SHEET_DELAY, () => {
      dueUid = uid;
      openIfDue();
    });
  };
  const follow = () => {
    const { timeline } = session;
    const uid = timeline.getHidIfHandoutSlide(timeline.getSeekedActiveSlide(player.newsTime));
    if (uid === shownUid) return;
    shownUid = uid;
    review();
  };
  session.watch(isLearnerBusy, openIfDue);
  session.watch(({ screen }) => screen.activeSlide, follow);
  scope.add(
    player.onSeek(() => {
      listPassed(session);
      follow();
    }),
  );
  session.watch(({ screen }) => screen.isChatVisible, review);
  session.watch(({ handouts }) => handouts.areHandoutsFetched, review);
  scope.add(
    player.onNews((event) => {
      const uid = handoutOfAddedSlide(event);
      if (uid) dispatch(addPresentedAtToHandout(uid));
      follow();
    }),
  );
}

function followBanner(session: ClassSession): void {
  const { scope, player } = session;
  const { dispatch } = session.store;
  const isOver = ({ startTime, duration }: HandoutBanner) => player.newsTime >= startTime + duration * 1000;
  /** The class's break isn't that of a learner who has gone back, and it would hide their video. */
  const isElsewhere = ({ bannerState }: HandoutBanner) =>
    bannerState === POST_HANDOUT_BANNER && player.kind === 'live' && isRewound(session.state);
  let stopChecks: Stop | undefined;

  const hide = () => {
    stopChecks?.();
    if (session.state.handouts.hdAnnouncement.bannerState === NO_HANDOUT_BANNER) return;
    dispatch(setHandoutAnnouncementVisbile(NO_HANDOUT_BANNER));
  };
  const show = (banner: HandoutBanner) => {
    if (banner.bannerState === NO_HANDOUT_BANNER || isElsewhere(banner)) return hide();
    stopChecks?.();
    // In a live class the educator ends a banner, because the announcement may begin or end late.
    if (player.kind !== 'live')
      stopChecks = scope.every(BANNER_CHECK_INTERVAL, () => isOver(banner) && hide());
    dispatch(setHandoutAnnouncementVisbile(banner.bannerState, banner.duration, banner.startTime));
  };
  scope.add(
    player.onNews((event) => {
      if (event.data.e === EVENTS.HANDOUT_ANNOUNCEMENT) show(readHandoutBanner(event));
    }),
  );
  scope.add(
    player.onSeek(({ hdAnnouncementBanner }) => {
      const shown = session.state.handouts.hdAnnouncement;
      const isUnended = player.kind === 'live' && shown.startTime === session.timeline.lastAnnouncedAt;
      show(isUnended ? shown : hdAnnouncementBanner);
    }),
  );

  // A floating video would cover the handout's slide. One that was hidden already, as audio only, stays so.
  let hasHiddenVideo = false;
  session.watch(
    ({ handouts }) => handouts.hdAnnouncement.bannerState === POST_HANDOUT_BANNER,
    (isPresenting) => {
      const { videoMode, isVideoViewHidden } = session.state.video;
      const shouldHide = isPresenting && videoMode !== VideoModes.RECTANGLE && !isVideoViewHidden;
      if (shouldHide !== hasHiddenVideo) dispatch(setIsVideoViewHidden(shouldHide));
      hasHiddenVideo = shouldHide;
    },
  );
}
