/*
 * Draws a modal alert box that asks one of two things: to open the settings for microphone access,
 * or to confirm leaving during a call. The dialog type in the store's screen slice decides whether
 * the box shows at all, and which texts, button style and button action it gets. The close button
 * and the back key both hide the dialog without acting on it. For the exit question the
 * description also depends on what leaving would cost the learner.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ModalBackdrop } from '@kovani/class-player/kit/ModalBackdrop';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { selectLossOnLeaving } from '@kovani/class-player/store/slices/raiseHand';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';
import { RAISE_HAND_STRINGS } from './strings';

const { MICROPHONE_ACCESS, CLASS_EXIT_DURING_CALL } = RAISE_HAND_STRINGS;

/** Asks for the microphone, or whether to leave during a call. */
export function ClassAlertDialog() {
  const { BG_MAIN, BORDER, TEXT_PRIMARY, ORANGE } = usePlayerTheme();
  const { hideDialog, goToSettings, confirmClose } = useClass();
  const type = useClassSelector((state) => state.screen.dialog);
  // The selector may have no loss to report, for instance in the microphone dialog, so the
  // fallback keeps the description key below complete.
  const loss = useClassSelector(selectLossOnLeaving) ?? 'CALL_ACTIVE';
  // Hooks have to run on each render, so this stands before the early return, and the flag tells
  // it whether a dialog is up.
  useBackKey(hideDialog, type !== null);
  if (!type) return null;
  const isExit = type === 'CLASS_EXIT_DURING_CALL';
  const { TITLE, BUTTON_TEXT } = RAISE_HAND_STRINGS[type];
  // The exit texts are stored per kind of loss: with the fallback loss the key is
  // CALL_ACTIVE_DESCRIPTION. A new kind of loss therefore needs a matching text in the strings.
  const description = isExit ? CLASS_EXIT_DURING_CALL[`${loss}_DESCRIPTION`] : MICROPHONE_ACCESS.DESCRIPTION;
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.overlay]}>
      <ModalBackdrop />
      <View role="alertdialog" style={[STYLES.box, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
        <View style={STYLES.header}>
          <KvIcon name="report-triangle" size={24} color={ORANGE} />
          <Beginning label={`${TITLE}. ${description}`} of={type} style={STYLES.title}>
            <ThemedText size={16} weight="semibold">
              {TITLE}
            </ThemedText>
          </Beginning>
          <Pressable role="button" aria-label="Close" hitSlop={12} onPress={hideDialog}>
            <KvIcon name="close" size={20} color={TEXT_PRIMARY} />
          </Pressable>
        </View>
        <ThemedText aria-hidden color="TEXT_SECONDARY">
          {description}
        </ThemedText>
        <View style={STYLES.action}>
          <PlayerButton
            size="PILL"
            type={isExit ? 'DANGER' : 'PRE_SUB'}
            text={BUTTON_TEXT}
            onPress={isExit ? confirmClose : goToSettings}
          />
        </View>
      </View>
      <TapGuard />
    </View>
  );
}

const STYLES = StyleSheet.create({
  overlay: { alignItems: 'center', justifyContent: 'center' },
  box: { width: 300, maxWidth: '90%', gap: 12, padding: 16, borderWidth: 1, borderRadius: 8 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { flex: 1 },
  action: { alignSelf: 'flex-end' },
});
