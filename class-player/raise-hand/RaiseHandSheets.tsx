/*
 * Holds bottom sheets around raising a hand: one suggests it, one asks for the reason, and one
 * informs and is confirmed. Each reads from the store whether it is open and closes by dispatching
 * `closeSheet`, with 'PRIMARY' for the main action and 'CLOSE' for a dismissal. The raising itself
 * is left to `RaiseHandButton`, and the sheets that pass it `onActionComplete` close in that
 * callback, not on the press.
 */
import { BottomSheetContainer } from '@kovani/class-player/kit/BottomSheetContainer';
import { RaiseHandEnabledIcon } from '@kovani/class-player/kit/callIcons';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { closeSheet, isSheetOpen } from '@kovani/class-player/session/sheets';
import { useClass } from '@kovani/class-player/session/useClass';
import { saveState } from '@kovani/class-player/storage/persistentState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { setSidebarActiveView } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { RaiseHandButton } from './RaiseHandButton';
import { reportNudge } from './raiseHandAnalytics';
import { RAISE_HAND_STRINGS } from './strings';

const { RAH_CONFIRM_BS, REASON_BS, RAH_AWARENESS_BS, RAH_EXCUSIVE_BS } = RAISE_HAND_STRINGS;

/** The foot of the sheet that opens when the learner raises a hand that is already up. */
export function RaiseHandReasonOptions() {
  // Only the secondary button closes `RAH_CONFIRM` from here. The other one gets `reRaise` but no
  // `onActionComplete`, so this footer doesn't close the sheet after raising again.
  const dispatch = useClassDispatch();
  return (
    <View style={STYLES.footer}>
      <PlayerButton
        type="SECONDARY"
        text={RAH_CONFIRM_BS.SECONDARY_BTN_TEXT}
        onPress={() => dispatch(closeSheet('RAH_CONFIRM', 'CLOSE'))}
      />
      <RaiseHandButton reRaise buttonText={RAH_CONFIRM_BS.PRIMARY_BTN_TEXT} />
    </View>
  );
}

function RaiseHandReasonBottomSheet() {
  const dispatch = useClassDispatch();
  const isOpen = useClassSelector((state) => isSheetOpen(state, 'RAH_REASON'));
  // The list may be absent, hence the `?.` below: the sheet then shows its heading without
  // buttons. `type` has to be unique among the selectable reasons, as it is the React key.
  const reasons = useClassSelector((state) => state.raiseHand.rahReasonList);
  return (
    <BottomSheetContainer
      isClosable
      isOpen={isOpen}
      onClosePress={() => dispatch(closeSheet('RAH_REASON', 'CLOSE'))}
      renderContent={() => (
        <View style={STYLES.content}>
          <Beginning slidesIn label={`${REASON_BS.LABEL}. ${REASON_BS.TITLE}`} of="sheet">
            <ThemedText size={10} weight="bold" color="TEXT_TERTIARY">
              {REASON_BS.LABEL}
            </ThemedText>
            <ThemedText size={16} weight="semibold">
              {REASON_BS.TITLE}
            </ThemedText>
          </Beginning>
          {reasons
            ?.filter((reason) => reason.isSelectable)
            .map((reason) => (
              <RaiseHandButton
                key={reason.type}
                buttonType="SECONDARY"
                buttonText={reason.description}
                rahReason={reason}
                onActionComplete={() => dispatch(closeSheet('RAH_REASON', 'PRIMARY'))}
              />
            ))}
        </View>
      )}
    />
  );
}

/**
 * The props are in capitals so that a group of strings can be spread into them as it stands.
 */
function Pitch({ TITLE, DESCRIPTION }: { readonly TITLE: string; readonly DESCRIPTION: string }) {
  const { BLUE, BOOKMARK_FADED } = usePlayerTheme();
  return (
    <View style={STYLES.content}>
      <View style={[STYLES.icon, { backgroundColor: BOOKMARK_FADED }]}>
        <RaiseHandEnabledIcon size={32} color={BLUE} />
      </View>
      <Beginning slidesIn label={`${TITLE}. ${DESCRIPTION}`} of="sheet" style={STYLES.texts}>
        <ThemedText size={16} weight="semibold">
          {TITLE}
        </ThemedText>
        <ThemedText color="TEXT_SECONDARY">{DESCRIPTION}</ThemedText>
      </Beginning>
    </View>
  );
}

function RaiseHandAwarenessBottomSheet() {
  const session = useClass();
  const { dispatch } = session.store;
  const isOpen = useClassSelector((state) => isSheetOpen(state, 'RAH_AWARENESS'));
  // A ref, as the value is needed only in the callback after the closing animation and no
  // rendering depends on it.
  const isConverted = useRef(false);
  function convert() {
    // Set before the sheet is closed, because the callback at the end of the closing animation
    // reads it. The raise-hand view is also opened before that, so the tab is there once the sheet
    // has gone.
    isConverted.current = true;
    saveState('IS_RAH_AWARENESS_FLOW', true);
    session.update({ isChatVisible: true });
    dispatch(setSidebarActiveView('RAISE_HAND'));
    dispatch(closeSheet('RAH_AWARENESS', 'PRIMARY'));
  }
  return (
    <BottomSheetContainer
      isClosable
      isOpen={isOpen}
      onClosePress={() => dispatch(closeSheet('RAH_AWARENESS', 'CLOSE'))}
      onOpenAnimationComplete={() => reportNudge(session.state)}
      onCloseAnimationComplete={(isAutoDismissed) => {
        // A sheet that closes because the learner raised a hand doesn't count as dismissed: with
        // `isAutoDismissed` and `isConverted` both true, false is reported. The ref is then reset
        // for the next time the sheet opens.
        reportNudge(session.state, { isAutoDismissed: isAutoDismissed && !isConverted.current });
        isConverted.current = false;
      }}
      renderContent={() => <Pitch {...RAH_AWARENESS_BS} />}
      renderFooter={() => (
        <View style={STYLES.footer}>
          <RaiseHandButton buttonText={RAH_AWARENESS_BS.BUTTON_TEXT} onActionComplete={convert} />
        </View>
      )}
    />
  );
}

/**
 * Gets neither `isClosable` nor `onClosePress`, so the button is the only way to close it that is
 * set up here.
 */
function ExclusiveLearnerBottomSheet() {
  const dispatch = useClassDispatch();
  const isOpen = useClassSelector((state) => isSheetOpen(state, 'EXCLUSIVE_LEARNER'));
  return (
    <BottomSheetContainer
      isOpen={isOpen}
      renderContent={() => <Pitch {...RAH_EXCUSIVE_BS} />}
      renderFooter={() => (
        <View style={STYLES.footer}>
          <PlayerButton
            text={RAH_EXCUSIVE_BS.BUTTON_TEXT}
            onPress={() => dispatch(closeSheet('EXCLUSIVE_LEARNER', 'PRIMARY'))}
          />
        </View>
      )}
    />
  );
}

/**
 * The sheets are rendered even while closed and get `isOpen` instead, so that a closing one can
 * still play its animation and run its callback.
 */
export function RaiseHandSheets() {
  return (
    <>
      <RaiseHandAwarenessBottomSheet />
      <ExclusiveLearnerBottomSheet />
      <RaiseHandReasonBottomSheet />
    </>
  );
}

const STYLES = StyleSheet.create({
  content: { gap: 8, paddingHorizontal: 12, paddingBottom: 12 },
  texts: { gap: 8 },
  footer: { gap: 8, padding: 12 },
  icon: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
});
