/*
 * Shows a closing page after feedback, with the thumb, colour and texts picked from the route's
 * feedbackType. The button and the device's back key share one handler, which goes through
 * stopOpenHouseSession to the host app, so neither leads back to an earlier screen of the room.
 */
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { ThumbIcon } from '@kovani/class-player/kit/ThumbIcon';
import { useRoomStore } from '@kovani/class-player/store/openHouseState';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { useTween } from '@kovani/platform/ui/useTween';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { Button } from '../Button';
import { ButtonRow } from '../dialogs/ActionDialogBody';
import { stopOpenHouseSession } from '../hostCalls';
import { Disc } from '../kit/icons';
import type { RouteProps } from '../navigation';
import { OPEN_HOUSE } from '../texts';

const TEXTS = OPEN_HOUSE.FEEDBACK;
const BOUNCE = Easing.elastic(3);

export function OpenHouseFeedbackSubmittedScreen({
  navigation,
  screenProps,
}: RouteProps<'FeedbackSubmission'>) {
  const store = useRoomStore();
  const { BORDER, BG_MAIN, GREEN, RED } = usePlayerTheme();
  // Each value other than 'POSITIVE' counts as negative and gives the red thumb down with the
  // negative texts.
  const isLiked = navigation.params.feedbackType === 'POSITIVE';
  const stop = () => stopOpenHouseSession(store, screenProps);
  // A back key press after the button has no second effect, because stopOpenHouseSession acts once
  // per store.
  useBackKey(stop);
  // The offset runs from -60 to 0, so the icon drops in from above its place. The elastic easing
  // carries it past 0 and back a few times before it settles.
  const translateY = useTween(0, 500, { from: -60, easing: BOUNCE });
  return (
    <View style={[STYLES.page, { backgroundColor: BORDER }]}>
      <View style={STYLES.block}>
        <Animated.View style={[STYLES.icon, { transform: [{ translateY }] }]}>
          <Disc size={120} color={BG_MAIN}>
            <ThumbIcon isUp={isLiked} isFilled size={moderateScale(72)} color={isLiked ? GREEN : RED} />
          </Disc>
        </Animated.View>
        <ThemedText role="heading" weight="semibold" size={20} color="NEW_TEXT_PRIMARY" centered>
          {isLiked ? TEXTS.POSITIVE_SUBMISSION_MESSAGE : TEXTS.NEGATIVE_SUBMISSION_MESSAGE}
        </ThemedText>
        <ThemedText size={14} color="TEXT_SECONDARY" centered>
          {isLiked ? TEXTS.POSITIVE_SUBMISSION_DESCRIPTION : TEXTS.NEGATIVE_SUBMISSION_DESCRIPTION}
        </ThemedText>
      </View>
      <ButtonRow>
        <Button
          type="PRIMARY"
          label={TEXTS.POST_SUBMISSION_CTA}
          automationId="open_house_feedback_done"
          onPress={stop}
        />
      </ButtonRow>
    </View>
  );
}

const STYLES = StyleSheet.create({
  page: { flex: 1 },
  block: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(8),
    padding: moderateScale(32),
  },
  icon: { marginBottom: moderateScale(16) },
});
