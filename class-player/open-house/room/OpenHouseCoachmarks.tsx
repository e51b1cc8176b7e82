import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useRoomField, useRoomSelector } from '@kovani/class-player/store/openHouseState';
import type { CoachmarkType } from '@kovani/class-player/store/slices/openHouse';
import { longScale, moderateScale, shortScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Interruption } from '@kovani/platform/ui/Interruption';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isOnStage } from '../selectors';
import { OPEN_HOUSE } from '../texts';
import { useControls } from './useControls';

const DELAY_MS = { raiseHand: 5000, reactions: 60_000, leaveStage: 120_000 } as const;

const BUBBLES: Readonly<
  Record<CoachmarkType, { readonly id: string; readonly isCentred: boolean; readonly isForStage: boolean }>
> = {
  RAISE_YOUR_HAND: { id: 'rah', isCentred: true, isForStage: false },
  UNMUTE_TO_TALK: { id: 'unmute', isCentred: true, isForStage: true },
  LEAVE_STAGE: { id: 'leave_stage', isCentred: false, isForStage: true },
  SEND_REACTIONS: { id: 'reactions', isCentred: false, isForStage: false },
};

/** Asks for the hint once `isDue` has held for the delay. */
function useHint(type: CoachmarkType, isDue: boolean, delay = 0): void {
  const controls = useControls();
  useEffect(
    () => (isDue ? controls.session.scope.after(delay, () => controls.showCoachmark(type)) : undefined),
    [controls, type, isDue, delay],
  );
}

function OpenHouseCoachmark({ type }: { readonly type: CoachmarkType }) {
  const controls = useControls();
  const { INVERSE_BASE_FILL, BASE_1, BG_LIGHT } = usePlayerTheme();
  const { TITLE, DESCRIPTION, BUTTON_TEXT } = OPEN_HOUSE.COACHMARKS[type];
  const { id, isCentred } = BUBBLES[type];
  const ground = { backgroundColor: INVERSE_BASE_FILL };
  return (
    <LiveRegion style={[STYLES.bubble, isCentred ? STYLES.centred : STYLES.atSide, ground]}>
      <View style={[STYLES.arrow, isCentred ? STYLES.centred : STYLES.arrowAtSide, ground]} />
      <ThemedText testID={`open_house_${id}_coachmark_title`} weight="bold" size={16} color="BASE_1">
        {TITLE}
      </ThemedText>
      <ThemedText testID={`open_house_${id}_coachmark_description`} color="BASE_1" style={STYLES.description}>
        {DESCRIPTION}
      </ThemedText>
      <Pressable
        role="button"
        testID={`open_house_${id}_coachmark_btn`}
        style={({ pressed }) => [STYLES.button, { backgroundColor: pressed ? BG_LIGHT : BASE_1 }]}
        onPress={() => controls.dismissCoachmark(type)}
      >
        <ThemedText weight="bold" color="NEW_TEXT_PRIMARY">
          {BUTTON_TEXT}
        </ThemedText>
      </Pressable>
    </LiveRegion>
  );
}

export function OpenHouseCoachmarks() {
  const { scope } = useControls().session;
  const isLearner = !useRoomField('isEducator');
  const isSubscribed = useRoomField('isSocketSubscribed');
  const hasConnected = useRoomField('isConnectedAtleastOnce');
  const visible = useRoomField('visibleCoachmark');
  const isHandRaised = useRoomSelector(({ raiseHand }) => raiseHand.isHandRaised);
  const isSpeaking = useRoomSelector((root) => isOnStage(root));
  const [hasListened, setHasListened] = useState(false);
  useEffect(() => scope.after(DELAY_MS.reactions, () => setHasListened(true)), [scope]);

  useHint('RAISE_YOUR_HAND', isLearner && isSubscribed && !isHandRaised, DELAY_MS.raiseHand);
  useHint('UNMUTE_TO_TALK', isSpeaking && hasConnected);
  useHint('LEAVE_STAGE', isLearner && isSpeaking, DELAY_MS.leaveStage);
  useHint('SEND_REACTIONS', isLearner && hasListened && !isSpeaking && isSubscribed);

  // A hint never points at a control that has gone.
  if (!visible || BUBBLES[visible].isForStage !== isSpeaking) return null;
  return (
    <Interruption key={visible}>
      <OpenHouseCoachmark type={visible} />
    </Interruption>
  );
}

const STYLES = StyleSheet.create({
  bubble: {
    position: 'absolute',
    bottom: longScale(93),
    width: shortScale(240),
    padding: moderateScale(16),
    borderRadius: 8,
  },
  centred: { alignSelf: 'center' },
  atSide: { right: moderateScale(16) },
  arrow: { position: 'absolute', bottom: -8, width: 20, height: 20, transform: [{ rotate: '45deg' }] },
  arrowAtSide: { right: moderateScale(20) },
  description: { marginTop: moderateScale(4), marginBottom: moderateScale(16) },
  button: { minHeight: moderateScale(32), alignItems: 'center', justifyContent: 'center', borderRadius: 4 },
});
