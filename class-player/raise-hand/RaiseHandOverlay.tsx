/*
 * Draws the learner's invitation, or the controls of their own call, in a floating layer while the
 * raise-hand tab can't show them. `pickContent` decides from the store alone what is due, and the
 * component renders that answer or nothing.
 */
import { areControlsVisible } from '@kovani/class-player/controls/controlRules';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { selectIsOwnCallActive } from '@kovani/class-player/store/slices/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Interruption } from '@kovani/platform/ui/Interruption';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';
import { EducatorInvitePopup } from './EducatorInvite';
import { isRaiseHandTabVisible } from './isRaiseHandTabVisible';
import { RaiseHandCallControls } from './RaiseHandFooter';

/**
 * The tab is checked first, so that the overlay doesn't repeat what an uncovered tab already
 * shows. The call is checked before the dialog, so an open dialog hides an invitation but leaves
 * the microphone controls up.
 */
function pickContent(state: ClassState) {
  if (isRaiseHandTabVisible(state)) return undefined;
  if (selectIsOwnCallActive(state)) return 'call';
  // The dialog that asks whether to leave the class already mentions the invitation.
  return state.raiseHand.isRaiseHandEducatorInviteActive && state.screen.dialog === null
    ? 'invitation'
    : undefined;
}

/** Keeps the invitation, and then the microphone, in reach above whatever covers their tab. */
export function RaiseHandOverlay() {
  const { BG_MAIN, BORDER } = usePlayerTheme();
  const content = useClassSelector(pickContent);
  // `belowTitle` stands later in the style array and so replaces the `top` of `place`: 56 instead
  // of 8 while the player's controls show.
  const isBelowTitle = useClassSelector(areControlsVisible);
  if (!content) return null;
  return (
    <View style={[STYLES.place, isBelowTitle && STYLES.belowTitle]}>
      {content === 'invitation' ? (
        <Interruption>
          <EducatorInvitePopup />
        </Interruption>
      ) : (
        <View style={[STYLES.call, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
          <RaiseHandCallControls />
          <TapGuard />
        </View>
      )}
    </View>
  );
}

const STYLES = StyleSheet.create({
  place: { position: 'absolute', top: 8 },
  belowTitle: { top: 56 },
  call: { width: 200, padding: 4, borderWidth: 1, borderRadius: 8, boxShadow: '0 2px 12px #00000033' },
});
