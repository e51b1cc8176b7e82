/*
 * Renders the report form and keeps its text and picture, while the parent validates, sends and
 * closes through callbacks. Every accepted change goes to persistent storage under `stateName`,
 * from which the parent can pass it back as `initialData` for a later form. A picture is uploaded
 * as soon as it is set, and the report carries the resulting address rather than the local one.
 * The layout shrinks and shifts when the keyboard would cover the card.
 */
import { useSize } from '@kovani/class-player/kit/hooks/useSize';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ModalBackdrop } from '@kovani/class-player/kit/ModalBackdrop';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { processLocalImage } from '@kovani/class-player/requests/doubtImageUpload';
import { modifyState, type PersistentStateNames } from '@kovani/class-player/storage/persistentState';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { failureText } from '@kovani/platform/files/fileTypes';
import { readText, type UnknownRecord } from '@kovani/platform/read';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { FeedbackSuggestionInput } from '../FeedbackSuggestionInput';
import { ReportImageAttachment } from './ReportImageAttachment';

const IMAGE_FAILED = 'Something went wrong, please try again.';

interface Props {
  readonly title?: string;
  readonly placeholder?: string;
  readonly buttonText?: string;
  /** Returns an error text, or an empty one if the report may go on. */
  readonly validate?: (text: string, imageUrl: string, isChange: boolean) => string;
  /** `imageUrl` is empty without a picture. */
  readonly onSend?: (text: string, imageUrl: string) => void;
  readonly onClose?: () => void;
  readonly inputBoxMaxLength?: number;
  readonly isKeyboardVisible?: boolean;
  readonly keyboardHeight?: number;
  /** The size of the screen that the form covers. */
  readonly dimensions: { readonly width: number; readonly height: number };
  /** The storage name of the unsent report, and its stored content. */
  readonly stateName: typeof PersistentStateNames.REPORT_MODAL_OPEN;
  readonly initialData?: UnknownRecord;
  /** A report is on its way. */
  readonly disableSend?: boolean;
  readonly textFieldAutomationId?: string;
  readonly uploadImageButtonAutomationId?: string;
}

/** A report form: a text and, if the learner likes, one picture. */
export function ReportIssueModal(props: Props) {
  const { title = '', isKeyboardVisible = false, keyboardHeight = 0, dimensions, onClose = () => {} } = props;
  const { BG_MAIN, TEXT_SECONDARY, RED } = usePlayerTheme();
  const report = useReport(props);
  // Measured only while the keyboard is hidden. The card is lower with the keyboard, and measuring
  // it then could flip `isCovered` and move the form back and forth.
  const [card, onLayout] = useSize();
  // The back key gets the same handler as the close button.
  useBackKey(onClose);
  // The card is centred, so half of the remaining height lies below it. On a screen 400 high, a
  // card of 260 leaves 70, which a keyboard of 200 covers, so the form gets padding. On a screen
  // 800 high, 270 are left and it stays in place.
  const isCovered = isKeyboardVisible && (dimensions.height - card.height) / 2 < keyboardHeight;
  return (
    <View style={[StyleSheet.absoluteFill, isCovered && { paddingBottom: keyboardHeight }]}>
      <ModalBackdrop />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={STYLES.area}>
        <View
          role="dialog"
          aria-label={title}
          style={[STYLES.card, { backgroundColor: BG_MAIN }]}
          onLayout={(event) => isKeyboardVisible || onLayout(event)}
        >
          {/* A landscape keyboard leaves room for two lines and the buttons only. */}
          <View style={[STYLES.spread, isKeyboardVisible && STYLES.hidden]}>
            <Beginning label={title} of="report">
              <ThemedText weight="semibold" size={16}>
                {title}
              </ThemedText>
            </Beginning>
            <Pressable role="button" aria-label="Close report" hitSlop={12} onPress={onClose}>
              <KvIcon name="close" size={20} color={TEXT_SECONDARY} />
            </Pressable>
          </View>
          <FeedbackSuggestionInput
            testID={props.textFieldAutomationId}
            placeholder={props.placeholder ?? ''}
            maxLength={props.inputBoxMaxLength ?? 180}
            value={report.text}
            onChangeText={report.changeText}
            style={[STYLES.field, { height: isKeyboardVisible ? 64 : 144 }]}
          />
          <View style={STYLES.spread}>
            <ReportImageAttachment
              testID={props.uploadImageButtonAutomationId}
              uri={report.imageUri}
              isUploading={report.isUploading}
              onChange={report.changeImage}
              onError={report.showImageFailure}
            />
            <View style={STYLES.send}>
              <PlayerButton
                type="PRE_SUB"
                size="PILL"
                text={props.buttonText ?? ''}
                loading={props.disableSend}
                clickable={!report.isUploading}
                onPress={report.send}
              />
            </View>
          </View>
          {report.error ? (
            <LiveRegion style={STYLES.error}>
              <KvIcon name="info" size={16} color={RED} />
              <ThemedText weight="semibold" color="RED_TEXT" style={STYLES.errorText}>
                {report.error}
              </ThemedText>
            </LiveRegion>
          ) : null}
        </View>
      </ScrollView>
      <TapGuard />
    </View>
  );
}

/** What the learner has entered, which `stateName` remembers. */
function useReport({ initialData = {}, stateName, validate = () => '', onSend }: Props) {
  // Read on the first render only, so a later change of `initialData` doesn't overwrite what the
  // learner types.
  const [text, setText] = useState(() => readText(initialData.text));
  // Only the local address is stored, so a restored picture is uploaded again when the form
  // mounts.
  const [imageUri, setImageUri] = useState(() => readText(initialData.imageLocalUri));
  // Empty until the upload finishes. Together with a local address, that means an upload is under
  // way.
  const [imageUrl, setImageUrl] = useState('');
  const [error, setError] = useState('');

  useEffect(() => {
    // Runs on mounting as well as on each change, and stores null when there is no picture.
    modifyState(stateName, { imageLocalUri: imageUri || null });
    if (!imageUri) return undefined;
    // Belongs to this one upload. The cleanup clears it when the picture is replaced or removed or
    // the form unmounts, so a late result can't attach to another picture.
    let isCurrent = true;
    processLocalImage(imageUri).then(
      (image) => isCurrent && setImageUrl(image.imageUrl),
      (failure) => {
        if (!isCurrent) return;
        // Dropping the failed picture ends the uploading state and runs the effect again, which
        // removes it from storage. The text stays.
        setImageUri('');
        setError(failureText(failure, IMAGE_FAILED));
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [imageUri, stateName]);

  // `isUploading` is derived from the two addresses, so it can't disagree with them: a local one
  // without an uploaded one gives true, both or neither give false.
  return {
    text,
    imageUri,
    error,
    isUploading: imageUri !== '' && imageUrl === '',
    // The text box shows whatever was typed, even with a problem, but only a text without one is
    // stored. The earlier stored text then remains.
    changeText(typed: string) {
      const problem = validate(typed, imageUrl, true);
      setText(typed);
      setError(problem);
      if (!problem) modifyState(stateName, { text: typed });
    },
    showImageFailure: (failure: unknown) => setError(failureText(failure, IMAGE_FAILED)),
    // The old upload address must go along with the old picture. Otherwise the new one would count
    // as uploaded and the report would carry the wrong address. A removal passes an empty `uri`
    // and so empties both.
    changeImage(uri: string) {
      setImageUri(uri);
      setImageUrl('');
      setError('');
    },
    // Validates again with `isChange` false, which lets the parent be stricter than during typing.
    // The text goes out untrimmed. An upload isn't checked here; the button's `clickable` covers
    // that.
    send() {
      const problem = validate(text, imageUrl, false);
      setError(problem);
      if (!problem) onSend?.(text, imageUrl);
    },
  };
}

/**
 * `flexGrow` makes the content at least as high as the scroll view, which centres a small card and
 * still lets a tall one scroll.
 */
const STYLES = StyleSheet.create({
  area: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 8 },
  card: { width: 392, maxWidth: '100%', gap: 8, paddingHorizontal: 16, paddingVertical: 12, borderRadius: 4 },
  spread: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  hidden: { display: 'none' },
  field: { padding: 10, borderWidth: 1, borderRadius: 4 },
  errorText: { flex: 1 },
  send: { minWidth: 80 },
  error: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
