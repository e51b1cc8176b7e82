/*
 * Lets a learner write a doubt, attach an image to it and send it. The draft and its upload and
 * sending flags live in the store's doubts slice, while the error text is local to Composer.
 * composerState first decides whether the field, a notice or nothing is drawn. A press on send
 * validates the draft, closes the keyboard and then dispatches sendDraft, whose result becomes the
 * error text. Until the guidelines have been shown, a transparent button covers the whole composer
 * and opens their sheet instead.
 */
import { ChatSendIcon } from '@kovani/class-player/kit/ChatSendIcon';
import { useInputFocus } from '@kovani/class-player/kit/hooks/useInputFocus';
import { useIntroducedRef } from '@kovani/class-player/kit/hooks/useIntroduction';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassOver } from '@kovani/class-player/session/classKind';
import { openSheet } from '@kovani/class-player/session/sheets';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { QUESTION_MODAL } from '@kovani/class-player/store/models/doubt';
import { setDraftText, setIsImageUploadDialogOpen } from '@kovani/class-player/store/slices/doubts';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { isFocusFree, leadFocus } from '@kovani/platform/ui/leadFocus';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';
import { removeDraftImage, sendDraft, validateDraft } from './draft';
import { ImageIcon } from './icons';
import { DOUBTS, TEST_IDS } from './strings';

/**
 * The hiding conditions come first, so a banned learner or an ended class never gets the disabled
 * notice. With doubts switched off the notice needs at least one question; when there are none,
 * the empty list already shows the same message.
 */
function composerState(state: ClassState): 'hidden' | 'disabled' | 'shown' {
  const { doubts } = state;
  const { isLive, canUserInteract, canUserInteractState } = state.classData;
  const isBanned = canUserInteractState === 'BANNED' || canUserInteractState === 'BANNED_BY_MODERATOR';
  if (!isLive || isClassOver(state) || !canUserInteract || isBanned) return 'hidden';
  if (doubts.isDoubtsEnabled) return 'shown';
  return doubts.questions.length > 0 ? 'disabled' : 'hidden';
}

/**
 * The selector returns a plain string, so typing in the draft doesn't render this component again.
 * Leaving the 'shown' state unmounts Composer and drops its error, but the draft stays in the
 * store.
 */
export function DoubtComposer() {
  const { BG_MAIN, BORDER } = usePlayerTheme();
  const state = useClassSelector(composerState);
  if (state !== 'disabled') return state === 'shown' && <Composer />;
  return (
    <View style={[STYLES.strip, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
      <ThemedText color="TEXT_SECONDARY" centered>
        {DOUBTS.DISABLED_MESSAGE}
      </ThemedText>
    </View>
  );
}

function Composer() {
  const { BG_MAIN, BODY_BG, BORDER, RED } = usePlayerTheme();
  const dispatch = useClassDispatch();
  const doubts = useClassSelector((state) => state.doubts);
  const keyboard = useKeyboard();
  // Used only to shrink the placeholder on narrow windows.
  const isNarrow = useWindowDimensions().width < 700;
  const { isFocused, focusProps } = useInputFocus();
  const entry = useIntroducedRef();
  const [error, setError] = useState('');
  const { draftText, imageUrl, isUploadingImage, isSendingDoubt, isDoubtsGuidelinesShown } = doubts;
  // While the learner types, the composer fills its parent and pads its bottom by the keyboard's
  // height plus 4, so a keyboard of 300 gives 304. The image slot and the send button are hidden
  // then, and the Done button leads back to the compact form.
  const isElevated = isFocused && keyboard.visible;
  // Text made only of spaces counts as a draft here, so the send button appears; judging the
  // content is left to validateDraft.
  const hasDraft = draftText !== '' || imageUrl !== null;
  const field = useFieldAfter(isDoubtsGuidelinesShown, hasDraft);
  // While elevated, the back key closes the keyboard.
  useBackKey(dismissKeyboard, isElevated);

  // Validates during typing only once an error is showing, so a half-written doubt isn't faulted
  // early but a corrected one clears its error. The new text is passed directly because `doubts`
  // still holds the draft of the last render.
  function change(text: string) {
    dispatch(setDraftText(text));
    if (error) setError(validateDraft({ draftText: text, imageUrl }));
  }

  /** Returns whether the draft may be sent. */
  function finishTyping(): boolean {
    // An empty string means no problem and also clears an earlier error. If there is a problem the
    // keyboard stays up, so the text can be corrected at once.
    const problem = validateDraft(doubts);
    setError(problem);
    if (!problem) dismissKeyboard();
    return !problem;
  }

  // A draft that fails validation never reaches sendDraft. An empty result leaves no error, and
  // any other is shown below the field.
  async function send() {
    if (finishTyping()) setError(await dispatch(sendDraft()));
  }

  // Estimates from the length whether the compact field needs more room: 20 characters keep it at
  // 32, while 21 characters or a line break make it 64.
  const isLong = draftText.length > 20 || draftText.includes('\n');
  // The row is hidden from screen readers until the guidelines have been shown, leaving the
  // covering button as the one to reach. While elevated, the live region stays mounted even with
  // an empty error, so a new error is a text change inside an existing region, which screen
  // readers announce more reliably.
  return (
    <View
      style={[
        STYLES.composer,
        { backgroundColor: BG_MAIN, borderColor: BORDER },
        isElevated && [StyleSheet.absoluteFill, { paddingBottom: keyboard.height + 4 }],
      ]}
    >
      <View style={[STYLES.row, isElevated && STYLES.stretched]} aria-hidden={!isDoubtsGuidelinesShown}>
        {!isElevated && <ImageSlot onChange={() => setError('')} />}
        <KvInput
          ref={field}
          multiline
          autoCorrect={false}
          disableFullscreenUI
          allowFontScaling={false}
          readOnly={!isDoubtsGuidelinesShown || isSendingDoubt}
          maxLength={QUESTION_MODAL.TEXT_LENGTH.MAX}
          placeholder={DOUBTS.PLACEHOLDER}
          testID={TEST_IDS.DOUBTS_TEXT_INPUT}
          value={draftText}
          onChangeText={change}
          {...focusProps}
          style={[
            STYLES.input,
            { backgroundColor: BODY_BG, borderColor: error ? RED : BORDER },
            !isElevated && { height: isLong ? 64 : 32 },
            !isElevated && draftText === '' && [STYLES.oneLine, isNarrow && STYLES.small],
          ]}
        />
        {!isElevated && hasDraft && (
          <SendButton isBusy={isSendingDoubt} isBlocked={isUploadingImage} onPress={send} />
        )}
      </View>
      {(isElevated || error !== '') && (
        <View style={STYLES.row}>
          <LiveRegion style={STYLES.error}>
            <ThemedText size={10} color="RED_TEXT">
              {error}
            </ThemedText>
          </LiveRegion>
          {isElevated && draftText !== '' && (
            <View testID={TEST_IDS.DOUBTS_DONE_BUTTON}>
              <PlayerButton size="PILL" text={DOUBTS.DONE_BUTTON} onPress={finishTyping} />
            </View>
          )}
        </View>
      )}
      {!isDoubtsGuidelinesShown && (
        <Pressable
          ref={entry}
          role="button"
          aria-label="Ask a doubt"
          style={StyleSheet.absoluteFill}
          onPress={() => dispatch(openSheet('DOUBTS_GUIDELINES'))}
        />
      )}
    </View>
  );
}

/** The field takes the focus over from the buttons that go: the one before the guidelines, and the one that sends. */
function useFieldAfter(isOpen: boolean, hasDraft: boolean) {
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  // The cleanup serves as the signal: it is set up only while isOpen is false and runs when that
  // turns true. If the guidelines were shown before mounting, no focus is moved. Unmounting runs
  // it too, and the check on the ref covers that case.
  useEffect(() => {
    if (isOpen) return undefined;
    return () => {
      if (field.current) leadFocus(field.current, false);
    };
  }, [isOpen]);
  // The same pattern for the draft: the cleanup runs when the draft becomes empty, which also
  // removes the send button. The focus moves only if it is free, so it isn't pulled away from
  // something else the learner has reached.
  useEffect(() => {
    if (!hasDraft) return undefined;
    return () => {
      if (field.current && isFocusFree()) leadFocus(field.current, true);
    };
  }, [hasDraft]);
  return field;
}

function ImageSlot({ onChange }: { readonly onChange: () => void }) {
  const { TEXT_SECONDARY, BLACK, WHITE } = usePlayerTheme();
  const dispatch = useClassDispatch();
  const isUploading = useClassSelector((state) => state.doubts.isUploadingImage);
  // The local copy is preferred for display, but only once imageUrl is set. With imageUrl null and
  // a localImageUrl present the result is null, so the slot still offers to add an image.
  const uri = useClassSelector(({ doubts }) => doubts.imageUrl && (doubts.localImageUrl ?? doubts.imageUrl));
  // Clears the error first, since it may concern the draft as it was before this change. One
  // button both removes and adds, depending on whether an image is attached.
  function press() {
    onChange();
    if (uri) dispatch(removeDraftImage());
    else dispatch(setIsImageUploadDialogOpen(true));
  }
  // The loader, the icon and the thumbnail exclude each other, and the button is disabled during
  // an upload, so neither adding nor removing can interfere with it.
  return (
    <Pressable
      role="button"
      aria-label={uri ? 'Remove image' : DOUBTS.ADD_IMAGE}
      testID={uri ? TEST_IDS.CLOSE_ICON_ON_DOUBTS_IMAGE : TEST_IDS.DOUBTS_IMAGE_UPLOAD_BUTTON}
      disabled={isUploading}
      hitSlop={6}
      style={STYLES.square}
      onPress={press}
    >
      {isUploading && <PlayerLoader size={12} />}
      {!isUploading && !uri && <ImageIcon size={22} color={TEXT_SECONDARY} />}
      {!isUploading && uri && (
        <>
          <Image source={{ uri }} style={STYLES.thumbnail} />
          <View style={[STYLES.mark, { backgroundColor: BLACK }]}>
            <KvIcon name="close" size={10} color={WHITE} />
          </View>
        </>
      )}
    </Pressable>
  );
}

interface SendProps {
  /**
   * The draft is being sent: the loader replaces the icon, and the disabled button keeps a second
   * press from sending it again.
   */
  readonly isBusy: boolean;
  /** An image is still uploading, and the doubt must not be sent without it. */
  readonly isBlocked: boolean;
  readonly onPress: () => void;
}

function SendButton({ isBusy, isBlocked, onPress }: SendProps) {
  return (
    <Pressable
      role="button"
      aria-label="Send doubt"
      testID={TEST_IDS.DOUBTS_SEND_BUTTON}
      disabled={isBusy || isBlocked}
      hitSlop={6}
      style={[STYLES.square, isBlocked && STYLES.blocked]}
      onPress={onPress}
    >
      {isBusy ? <PlayerLoader size={14} /> : <ChatSendIcon size={28} />}
    </Pressable>
  );
}

const CENTERED = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * An empty compact field is 32 high, and its two borders leave 30, which is why oneLine uses a
 * line height of 30 without vertical padding: it centres the placeholder. At 64, borders and
 * padding leave 50, room for two full lines of 17 and most of a third. `minWidth: 0` lets the
 * field shrink beside the buttons.
 */
const STYLES = StyleSheet.create({
  strip: { ...CENTERED, minHeight: 48, paddingHorizontal: 8, borderTopWidth: 1 },
  composer: { gap: 4, padding: 7, borderTopWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 4 },
  stretched: { flex: 1, alignItems: 'stretch' },
  input: {
    flex: 1,
    minWidth: 0,
    padding: 6,
    borderWidth: 1,
    borderRadius: 8,
    fontSize: 12,
    lineHeight: 17,
    textAlignVertical: 'top',
    outlineWidth: 0,
  },
  oneLine: { paddingVertical: 0, lineHeight: 30 },
  /** The placeholder would wrap. */
  small: { fontSize: 10 },
  error: { flex: 1, alignSelf: 'center' },
  square: { ...CENTERED, width: 32, height: 32 },
  blocked: { opacity: 0.4 },
  thumbnail: { width: 32, height: 32, borderRadius: 4 },
  mark: { ...CENTERED, position: 'absolute', top: -4, right: -4, width: 14, height: 14, borderRadius: 7 },
});
