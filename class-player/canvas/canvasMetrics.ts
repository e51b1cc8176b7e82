/*
 * Turns timing profiles and canvas counts into analytics events. Profiles are looked up by name in
 * EventSender; the code here checks, ends and reports them but starts none. The main path is
 * sendStartUpMetrics, which closes the class-start profile, then click-to-view, then the slide's
 * render profile. The redraw functions keep no state and send what they are given.
 */
import { EventSender, MeasureFields } from '@kovani/class-player/analytics/EventSender';
import type { TimingProfile } from '@kovani/class-player/analytics/TimingProfile';
import { getBaseUrlsToSendOnES } from '@kovani/class-player/requests/serverUrls';
import { onHostEvent } from '@kovani/platform/host';

export const CANVAS_CONSTANTS = { enableDebug: false };

/** The longest start, in milliseconds, that still earns each score above 0. */
const SCORE_LIMITS = { live: [4000, 6000, 10_000, 15_000], replay: [3000, 5000, 8000, 12_000] } as const;

/**
 * A function and not a constant, so the profile is looked up at each use and not when the module
 * loads.
 */
export const slideRenderProfile = (): TimingProfile => EventSender.getOrCreateProfile('SLIDE_RENDER_PROFILE');

/** Whether the history of a running class, or the timeline of a recording, is complete. */
export const isDataProcessed = (isReplay: boolean): boolean =>
  EventSender.getOrCreateProfile(isReplay ? 'EVENT_TIMELINE_PROFILE' : 'HISTORY_COMMIT').isProfileComplete;

/** From 1 for a quick start down to 0. */
function getStartupTimeScore(duration: number, isReplay: boolean): number {
  const limits = SCORE_LIMITS[isReplay ? 'replay' : 'live'];
  // The score is the share of limits that the duration keeps, a tie included. A start of 9000 ms
  // keeps two of the four live limits and scores 0.5, but only one of the replay limits, which
  // gives 0.25.
  return limits.filter((limit) => duration <= limit).length / limits.length;
}

function finishProfile(
  name: string,
  fqsource: string,
  send: (profile: TimingProfile, duration: number) => void,
) {
  const profile = EventSender.getOrCreateProfile(name);
  // A profile that isn't running has no duration to report, so the event names the profile instead
  // and send isn't called.
  if (!profile.isProfileRunning) {
    const reason = 'could not finish profile because profile is not running';
    EventSender.sendData('UNKNOWN_STATE', '', { fqsource, reason });
    return;
  }
  // The profile is ended before send runs, so the callback gets the final duration. The reset
  // comes last because callbacks still read from the profile.
  send(profile, profile.end().dts);
  profile.reset();
}

interface FirstSlide {
  readonly isReplay: boolean;
  readonly clickSource: unknown;
  readonly imageUrl: string | null;
  readonly activeSlide: number | null;
}

/** Reports how long the learner waited for the first slide. */
export function sendStartUpMetrics({ isReplay, clickSource, imageUrl, activeSlide }: FirstSlide): void {
  // Each profile is finished on its own, so one that isn't running doesn't stop the reports after
  // it.
  finishProfile(
    'START_CLASS_SUCCESS_PROFILE',
    'startClassSuccessProfile',
    ({ classHasFailure }, duration) => {
      const text = `IsReplay=${isReplay};TimeTaken=${duration}`;
      const name = classHasFailure === 0 ? 'CLASS_START_SUCCESS_WITH_FAILURES' : 'CLASS_START_SUCCESS';
      EventSender.sendData(name, text, { [MeasureFields.Measure1]: duration });
      EventSender.sendData('Q_CLASS_START_EXPERIENCE', text, {
        [MeasureFields.Measure1]: getStartupTimeScore(duration, isReplay),
      });
    },
  );
  finishProfile('CLICK_TO_VIEW_PROFILE', 'clickToViewProfile', (profile, timeTaken) => {
    // Later entries win, so clickSource replaces one of the same name from the profile or the base
    // URLs.
    const measures = { ...profile.getRawDataFromContext(), ...getBaseUrlsToSendOnES(), clickSource };
    EventSender.sendData(
      'CLICK_TO_VIEW_TIME',
      { timeTaken },
      { [MeasureFields.Measure1]: timeTaken, ...measures },
    );
  });

  const render = slideRenderProfile();
  // Unlike the two profiles above, this one is skipped silently when it isn't running.
  if (!render.isProfileRunning) return;
  // The context has to be filled before it's read back as text for the event.
  render.setDataInContext('ImageUrl', imageUrl);
  render.setDataInContext('activeSlide', activeSlide);
  const { dts } = render.end();
  EventSender.sendData('SLIDE_RENDERING_TIME', render.getStrDataFromContext(), {
    [MeasureFields.Measure1]: dts,
  });
}

/**
 * The total goes out as the measure and the number of calls as plain data, so an average can be
 * worked out from the two.
 */
export function sendRedrawTime(
  activeSlide: number,
  { count, total }: { count: number; total: number },
): void {
  EventSender.sendData(
    'REDRAW_TIME_PER_SLIDE',
    { NoOfCalls: count, activeSlide },
    { [MeasureFields.Measure1]: total },
  );
}

/** While debugging, sends what the host reports about the canvas as metrics. */
export const forwardCanvasEvents = () =>
  onHostEvent('CanvasEvent', ({ eventName, ...data }) => eventName && EventSender.sendData(eventName, data));

export function sendRedrawProgress(events: readonly { readonly index: number }[], playIndex: number): void {
  // Goes by each event's own index, not its place in the list: indexes 3, 4 and 5 with a playIndex
  // of 5 count as 2 processed out of 3.
  const processed = events.filter(({ index }) => index < playIndex).length;
  EventSender.sendData('JS_CANVAS_EVENTS_PROCESS', { processed, total: events.length });
}
