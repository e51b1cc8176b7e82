/*
 * Covers the player with a notice when a replay's video is denied, and lets the learner ask to be
 * told when the class returns. The session's store decides whether the notice shows, while a local
 * flag switches it from the request to the thanks. Pressing the button sets that flag and sends an
 * analytics event; the back arrow closes the class without asking for feedback.
 */
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { statusEvents } from '@kovani/class-player/analytics/names/statusNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { BackArrow } from '@kovani/class-player/status/BackArrow';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { PlayerThemeProvider } from '@kovani/class-player/theme/ThemeContext';
import { DarkMode } from '@kovani/class-player/theme/themes';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

const REQUEST = {
  title: 'Archived class',
  text: 'This class has been archived due to limited engagement.\nShould there be renewed interest from learners, we will\nconsider unarchiving the class.',
};

const THANKS = {
  title: 'Class Reactivation Notice',
  text: 'Thank you for your response. You will be notified once the\nclass is unarchived.',
};

/** Replaces a replay whose video can no longer be accessed. It is dark in both themes. */
export function ArchivedClassNotice() {
  const { close } = useClass();
  // Both conditions are needed: denied access outside a replay shows nothing here.
  const isArchived = useClassSelector(
    ({ classData, screen }) => classData.isReplay && screen.videoAccessDenied,
  );
  // Stays above the early return because React needs the same hooks in the same order on each
  // render.
  const [notified, setNotified] = useState(false);
  if (!isArchived) return null;

  const { title, text } = notified ? THANKS : REQUEST;
  // Setting the flag also removes the button, so the learner has nothing left to press after the
  // first request.
  const notify = () => {
    setNotified(true);
    SegmentEventManager.sendEvent(statusEvents.ZRN_UNARCHIVAL_REQUESTED, {}, [
      sourceTypes.REPLAY,
      sourceTypes.RECORDED_CONTENT,
    ]);
  };
  // The provider gives ThemedText its dark colours. The icon and STYLES take theirs from DarkMode
  // directly, since they are set outside the provider's reach.
  return (
    <PlayerThemeProvider value={DarkMode}>
      <View style={[StyleSheet.absoluteFill, STYLES.cover]}>
        <Beginning label={`${title}. ${text}`} of={title} style={STYLES.texts}>
          <ThemedText size={18} weight="semibold">
            {title}
          </ThemedText>
          <ThemedText size={14} weight="semibold" color="TEXT_SECONDARY" centered>
            {text}
          </ThemedText>
        </Beginning>
        {!notified && (
          <Pressable role="button" onPress={notify} style={STYLES.button}>
            <KvIcon name="notifications" size={18} color={DarkMode.TEXT_PRIMARY} />
            <ThemedText size={14} weight="semibold">
              Notify me
            </ThemedText>
          </Pressable>
        )}
        <View style={STYLES.back}>
          <BackArrow onPress={() => close({ skipFeedback: true })} />
        </View>
      </View>
    </PlayerThemeProvider>
  );
}

/**
 * The back arrow is positioned absolutely, so it takes no part in centring the texts and the
 * button.
 */
const STYLES = StyleSheet.create({
  cover: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 16,
    backgroundColor: DarkMode.BODY_BG,
  },
  texts: { alignItems: 'center', gap: 12 },
  button: {
    minHeight: 40,
    marginTop: 8,
    paddingHorizontal: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: DarkMode.TEXT_SECONDARY,
  },
  back: { position: 'absolute', top: 12, left: 12 },
});
