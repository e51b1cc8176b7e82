import {
  type IconProps,
  MicrophoneIcon,
  MutedMicrophoneIcon,
  RaiseHandEnabledIcon,
  RaiseHandFilledIcon,
} from '@kovani/class-player/kit/callIcons';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useRoomField, useRoomSelector } from '@kovani/class-player/store/openHouseState';
import { longScale, moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useTween } from '@kovani/platform/ui/useTween';
import type { ComponentType, ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { Disc, LeaveRoomIcon, LeaveStageIcon, ReactionIcon } from '../kit/icons';
import { OPEN_HOUSE } from '../texts';
import { ReactionsAnimation } from './ReactionsAnimation';
import { useControls } from './useControls';

const FADE_MS = 250;

/** The colours of the icon and of its circle. */
const TONES = {
  plain: ['NEW_TEXT_PRIMARY', 'BG_LIGHT'],
  active: ['BG_MAIN', 'BLUE'],
  danger: ['RED', 'DOUBT_FADED'],
} as const;

interface Look {
  readonly Icon: ComponentType<IconProps>;
  readonly label: string;
  readonly testID: string;
  readonly tone?: keyof typeof TONES;
}

const BUTTONS = {
  raiseHand: {
    Icon: RaiseHandEnabledIcon,
    label: OPEN_HOUSE.RAISE_HAND,
    testID: 'open_house_raise_hand_btn',
  },
  lowerHand: {
    Icon: RaiseHandFilledIcon,
    label: OPEN_HOUSE.LOWER_HAND,
    testID: 'open_house_lower_hand_btn',
    tone: 'active',
  },
  muted: { Icon: MutedMicrophoneIcon, label: OPEN_HOUSE.MIC_OFF, testID: 'open_house_mute_btn' },
  unmuted: {
    Icon: MicrophoneIcon,
    label: OPEN_HOUSE.MIC_ON,
    testID: 'open_house_unmute_btn',
    tone: 'active',
  },
  react: { Icon: ReactionIcon, label: OPEN_HOUSE.REACT, testID: 'open_house_react_btn' },
  leaveStage: {
    Icon: LeaveStageIcon,
    label: OPEN_HOUSE.LEAVE_STAGE_BUTTON,
    testID: 'open_house_leave_stage_btn',
  },
  leaveRoom: {
    Icon: LeaveRoomIcon,
    label: OPEN_HOUSE.LEAVE_ROOM,
    testID: 'open_house_leave_room_btn',
    tone: 'danger',
  },
} as const satisfies Readonly<Record<string, Look>>;

interface Props extends Look {
  readonly isHidden?: boolean;
  readonly onPress: () => void;
  readonly children?: ReactNode;
}

function ActionButton({ Icon, label, testID, tone = 'plain', isHidden = false, onPress, children }: Props) {
  const theme = usePlayerTheme();
  const opacity = useTween(isHidden ? 0 : 1, FADE_MS);
  const [line, ground] = TONES[tone];
  return (
    <Animated.View aria-hidden={isHidden} style={{ opacity }}>
      <Pressable role="button" testID={testID} disabled={isHidden} style={STYLES.button} onPress={onPress}>
        <Disc size={48} color={theme[ground]}>
          <Icon color={theme[line]} />
        </Disc>
        <ThemedText weight="semibold" size={10} color="NEW_TEXT_SECONDARY" centered>
          {label}
        </ThemedText>
        {children}
      </Pressable>
    </Animated.View>
  );
}

export function OpenHouseControlBar() {
  const controls = useControls();
  const { NEW_DIVIDER } = usePlayerTheme();
  const uid = useRoomField('uid');
  const isEducator = useRoomField('isEducator');
  const isMuted = useRoomField('isMuted');
  const isOffline = !useRoomField('isSocketSubscribed');
  const hasConnected = useRoomField('isConnectedAtleastOnce');
  const isHandRaised = useRoomSelector(({ raiseHand }) => raiseHand.isHandRaised);
  const hasAcceptedCall = useRoomSelector(({ raiseHand }) => raiseHand.hasAcceptedCall);
  const isSpeaker = isEducator || hasAcceptedCall;
  return (
    <View style={[STYLES.bar, { borderColor: NEW_DIVIDER }]}>
      <View style={STYLES.left}>
        <ActionButton
          {...BUTTONS.leaveRoom}
          {...(isEducator && { label: OPEN_HOUSE.END_ROOM })}
          onPress={controls.confirmLeavingRoom}
        />
      </View>
      <View style={STYLES.middle}>
        {isSpeaker ? (
          <ActionButton
            {...BUTTONS[isMuted ? 'muted' : 'unmuted']}
            isHidden={isMuted && !hasConnected}
            onPress={controls.toggleMute}
          />
        ) : (
          <ActionButton
            {...BUTTONS[isHandRaised ? 'lowerHand' : 'raiseHand']}
            isHidden={isOffline}
            onPress={controls.toggleHand}
          />
        )}
        {/* A double tap would lower the hand again. */}
        <TapGuard key={`${isSpeaker} ${isHandRaised}`} />
      </View>
      <View style={STYLES.right}>
        {hasAcceptedCall && <ActionButton {...BUTTONS.leaveStage} onPress={controls.confirmLeavingStage} />}
        {!isSpeaker && (
          <ActionButton {...BUTTONS.react} isHidden={isOffline} onPress={controls.react}>
            <ReactionsAnimation uid={uid} reactionType="BUTTON" isSelf />
          </ActionButton>
        )}
      </View>
    </View>
  );
}

const STYLES = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    paddingVertical: longScale(8),
    paddingHorizontal: moderateScale(12),
    borderTopWidth: 1,
  },
  left: { flex: 2, alignItems: 'flex-start' },
  middle: { flex: 3, alignItems: 'center' },
  right: { flex: 2, alignItems: 'flex-end' },
  button: { alignItems: 'center', gap: moderateScale(4), minWidth: moderateScale(68) },
});
