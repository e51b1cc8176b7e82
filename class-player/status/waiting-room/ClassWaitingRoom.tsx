/*
 * Shows the wait before a class starts. Each second the time left is worked out from the class
 * clock and the scheduled start; when it reaches zero, the counting stops and the content slides
 * up from the countdown page to the late page. Both pages are stacked in a window as high as one
 * of them, and the strip of learners stays below throughout.
 */
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { onAppStateChange } from '@kovani/platform/device/appState';
import { readText } from '@kovani/platform/read';
import { useTween } from '@kovani/platform/ui/useTween';
import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { StatusTitle } from '../StatusCard';
import { PRE_CLASS } from '../statusMessages';
import { EducatorLateIcon } from '../statusPictures';
import { ClassStartCountdown } from './ClassStartCountdown';
import { JoinedLearnersStrip } from './JoinedLearnersStrip';

/**
 * Serves as the height of the window, the height of each page and the distance of the slide. If
 * these differed, parts of both pages would show at once.
 */
const BOX_HEIGHT = moderateScale(120);

/**
 * Numbers are taken as milliseconds. Text that isn't a date gives NaN, which the function below
 * turns into 0, so the late page shows.
 */
const readTime = (time: unknown) => (typeof time === 'number' ? time : Date.parse(readText(time)));

/** 0 once the start has passed, or if it is unknown. */
const secondsUntil = (start: number, now: number) => Math.max(0, Math.floor((start - now) / 1000)) || 0;

/** Counts down to the scheduled start, then says that the educator is late. */
export function ClassWaitingRoom() {
  const { classClock } = useClass();
  const startsAt = readTime(useClassSelector(({ classData }) => classData.lessonData.live_at));
  const [seconds, setSeconds] = useState(() => secondsUntil(startsAt, classClock.now()));
  const isLate = seconds === 0;
  const translateY = useTween(isLate ? -BOX_HEIGHT : 0, 500, { from: 0 });

  useEffect(() => {
    if (isLate) return undefined;
    // Taking the difference anew, instead of subtracting one, makes up for ticks that were skipped
    // while the app was in the background.
    const count = () => setSeconds(secondsUntil(startsAt, classClock.now()));
    const timer = setInterval(count, 1000);
    const appState = onAppStateChange(count);
    return () => {
      clearInterval(timer);
      appState.remove();
    };
  }, [isLate, startsAt, classClock]);

  return (
    <>
      <View style={STYLES.window}>
        <Animated.View style={{ transform: [{ translateY }] }}>
          <View aria-hidden={isLate} style={STYLES.page}>
            <ClassStartCountdown timeRemaining={seconds} startsAt={startsAt} />
          </View>
          {isLate && (
            <View style={STYLES.page}>
              <Illustration drawing={EducatorLateIcon} height={52} />
              <StatusTitle title={PRE_CLASS.EDUCATOR_LATE.TEXT} redText={PRE_CLASS.EDUCATOR_LATE.RED_TEXT} />
            </View>
          )}
        </Animated.View>
      </View>
      <JoinedLearnersStrip />
    </>
  );
}

const STYLES = StyleSheet.create({
  window: { alignSelf: 'stretch', height: BOX_HEIGHT, overflow: 'hidden' },
  page: { height: BOX_HEIGHT, alignItems: 'center', justifyContent: 'center' },
});
