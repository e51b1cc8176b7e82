import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ActionDialog } from '@kovani/class-player/open-house/dialogs/ActionDialog';
import type { RouteProps } from '@kovani/class-player/open-house/navigation';
import { OpenHouseNavigator } from '@kovani/class-player/open-house/OpenHouseNavigator';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { View } from 'react-native';
import { InPlayer } from '../../InPlayer';

/**
 * A component of its own because it calls a hook: the colour is read from the theme when the
 * dialog renders it.
 */
function Drawing() {
  return <KvIcon name="people" size={72} color={usePlayerTheme().BLUE} />;
}

/**
 * The const assertion keeps type as the literal 'DANGER'; without it the property would widen to
 * string.
 */
const leaveRoom = {
  type: 'DANGER',
  title: 'Leave the room?',
  description: 'You will lose your place on the stage. You can come back for as long as the room is open.',
  primaryAction: 'Leave',
  secondaryAction: 'Stay',
} as const;

/**
 * Both buttons spread the same texts. The first adds a drawing; the second has none and sets
 * dismissable to false and isPrimaryDisabled to true.
 */
function Room({ navigation }: RouteProps) {
  return (
    <View style={{ padding: 16, gap: 12 }}>
      <PlayerButton
        text="Leave"
        onPress={() => navigation.navigate('ActionDialog', { ...leaveRoom, IllustrationComponent: Drawing })}
      />
      <PlayerButton
        text="Without an answer"
        type="SECONDARY"
        onPress={() =>
          navigation.navigate('ActionDialog', { ...leaveRoom, dismissable: false, isPrimaryDisabled: true })
        }
      />
    </View>
  );
}

/**
 * Room fills three routes, so going to any of them shows the same two buttons. Only ActionDialog
 * is the real screen.
 */
const SCREENS = { Home: Room, Feedback: Room, FeedbackSubmission: Room, ActionDialog };
const screenProps = { onRetry() {}, goBack() {} };

export function Examples() {
  return (
    <InPlayer>
      <View style={{ height: 780 }}>
        <OpenHouseNavigator screens={SCREENS} screenProps={screenProps} />
      </View>
    </InPlayer>
  );
}
