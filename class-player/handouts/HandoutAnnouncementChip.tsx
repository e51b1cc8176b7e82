/*
 * Shows a chip with a countdown while the store holds a handout banner, and nothing otherwise. The
 * banner's state picks the wording and colours, and its duration and start time set the countdown.
 * The ticking number is a component of its own, so the state change at each tick re-renders the
 * number and not the whole chip.
 */
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { type HandoutBanner, HandoutBannerTypes } from '@kovani/class-player/store/slices/handouts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/**
 * Each banner state needs an entry here. An undefined entry means that the state has no chip.
 */
const LOOKS = {
  [HandoutBannerTypes.NO_HANDOUT_BANNER]: undefined,
  [HandoutBannerTypes.PRE_HANDOUT_BANNER]: {
    text: 'Announcement in',
    color: 'ORANGE_1',
    background: 'ORANGE',
  },
  [HandoutBannerTypes.POST_HANDOUT_BANNER]: {
    text: 'Class resumes in',
    color: 'WHITE',
    background: 'BASE_2',
  },
} as const;

/** Counts down to a handout's announcement, and afterwards until the class resumes. */
export function HandoutAnnouncementChip() {
  const theme = usePlayerTheme();
  const banner = useClassSelector(({ handouts }) => handouts.hdAnnouncement);
  const look = LOOKS[banner.bannerState];
  if (!look) return null;
  return (
    <View style={[STYLES.chip, { backgroundColor: theme[look.background] }]}>
      <ThemedText role="timer" weight="semibold" color={look.color}>
        {look.text} <SecondsLeft banner={banner} />s
      </ThemedText>
    </View>
  );
}

/** Once started, it runs on the device's clock, also through a pause. */
function SecondsLeft({ banner }: { readonly banner: HandoutBanner }) {
  const { player } = useClass();
  const [seconds, setSeconds] = useState(banner.duration);
  // A new banner object restarts the countdown, and the cleanup stops the old timer first, so two
  // timers never set the number in turn.
  useEffect(() => {
    // The deadline is fixed once and each tick measures against it, so late ticks don't add up.
    // With a duration of 30 and a player 12000 ms past the start, 30000 - 12000 leaves 18 seconds.
    // A player still before the start gets the full duration.
    const deadline = Date.now() + banner.duration * 1000 - Math.max(0, player.newsTime - banner.startTime);
    // Rounding up shows 1 until the deadline has passed, and the lower bound keeps a late tick
    // from showing a negative number.
    const count = () => setSeconds(Math.max(0, Math.ceil((deadline - Date.now()) / 1000)));
    count();
    const timer = setInterval(count, 1000);
    return () => clearInterval(timer);
  }, [banner, player]);
  return seconds;
}

const STYLES = StyleSheet.create({
  chip: {
    position: 'absolute',
    bottom: 12,
    alignSelf: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 16,
    pointerEvents: 'none',
  },
});
