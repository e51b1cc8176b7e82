/*
 * Renders the bar for writing a comment and reports whether sending it worked. The text and the
 * sending state live in the store under `draftId`, where `DraftInput` edits them, while the
 * outcome of the last attempt is local to this component. Pressing Send checks the sign-in, passes
 * the trimmed text to `onSend` and turns its answer into a failure line or a spoken 'Sent'. The
 * draft isn't cleared here.
 */
import type { Navigation } from '@kovani/app/navigation/types';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectDraft } from '@kovani/app/store/slices/drafts';
import { withReason } from '@kovani/app/store/storeHelpers';
import { DraftInput } from '@kovani/app/ui-components/controls/DraftInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureLine } from '@kovani/app/ui-components/status/FailureLine';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { useState } from 'react';
import { ActivityIndicator } from 'react-native';

const MAX_COMMENT_LENGTH = 1000;

interface Props {
  /**
   * Used both to read the draft and by the input that edits it, so the two must refer to the same
   * entry.
   */
  readonly draftId: string;
  readonly navigation: Navigation;
  readonly label: string;
  readonly isFocusedAtFirst: boolean;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** Sends the draft, and resolves to whether the comment was posted. */
  readonly onSend: (text: string) => Promise<boolean>;
}

export function CommentInput({ draftId, navigation, label, isFocusedAtFirst, checkSignedIn, onSend }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { text, isSending } = useRootSelector((state) => selectDraft(state, draftId));
  // Undefined before the first attempt and during one. A failure is an object even if its reason
  // is unknown, so the failure line still appears with an undefined reason.
  const [outcome, setOutcome] = useState<'sent' | { readonly failure: string | undefined }>();
  // Text of spaces or line breaks alone counts as empty, which disables the Send button.
  const comment = text.trim();

  async function send() {
    // A press during sending is ignored, so a comment isn't posted twice. That is tested first, so
    // the sign-in check and its modal don't run for such a press.
    if (isSending || !checkSignedIn()) return;
    // Removes an earlier failure during the new attempt, and empties the spoken text so that a
    // second 'Sent' is a change again.
    setOutcome(undefined);
    // `comment` is the text from the render in which Send was pressed, so edits made later don't
    // alter what is sent.
    const [sent, getReason] = withReason(() => onSend(comment));
    // The reason is asked for after the answer has arrived, since it isn't known before. 'Sent' is
    // then spoken only while the field is empty, so text still there or newly typed keeps it
    // silent.
    setOutcome((await sent) ? 'sent' : { failure: getReason() });
  }

  return (
    <KvView style={styles.bar}>
      {typeof outcome === 'object' && <FailureLine reason={outcome.failure} style={styles.problem} />}
      <Spoken text={outcome === 'sent' && comment === '' ? 'Sent' : ''} />
      <KvView style={styles.row}>
        <DraftInput
          multiline
          draftId={draftId}
          navigation={navigation}
          focusable={isFocusedAtFirst}
          accessibilityLabel={label}
          placeholder={label}
          maxLength={MAX_COMMENT_LENGTH}
          style={styles.field}
        />
        <KvTouchable
          keepsFocus
          accessibilityLabel="Send"
          disabled={!comment}
          onPress={send}
          style={styles.send}
        >
          {isSending ? (
            <ActivityIndicator color={theme.colors.success} />
          ) : (
            <Icon kvIcon name="send" color={comment ? 'success' : 'inactive'} />
          )}
        </KvTouchable>
      </KvView>
    </KvView>
  );
}

/**
 * The field takes the width that the fixed Send button leaves, and grows with its text up to six
 * line heights.
 */
const sheets = themedSheets((colors) => ({
  bar: {
    paddingVertical: T.SPACING_TINY,
    paddingLeft: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.divider,
    backgroundColor: colors.bg,
  },
  problem: { marginBottom: T.SPACING_MINIMUM },
  row: { flexDirection: 'row', alignItems: 'center' },
  field: {
    flex: 1,
    maxHeight: 6 * T.P_LINE_HEIGHT,
    paddingVertical: T.SPACING_TINY,
    backgroundColor: colors.bgV3,
  },
  send: { width: T.SPACING_XXLARGE, height: 48, alignItems: 'center', justifyContent: 'center' },
}));
