import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { FailureLine } from '@kovani/app/ui-components/status/FailureLine';
import { useRef, useState } from 'react';
import { ActivityIndicator } from 'react-native';

const MAX_COMMENT_LENGTH = 1000;

interface Props {
  readonly label: string;
  readonly isFocusedAtFirst: boolean;
  /** Shows the login modal to a guest. */
  readonly checkSignedIn: () => boolean;
  /** Resolves to whether the comment was posted. */
  readonly onSend: (text: string) => Promise<boolean>;
}

/** Keeps its text until the server has accepted it. */
export function CommentInput({ label, isFocusedAtFirst, checkSignedIn, onSend }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [text, setText] = useState('');
  const [phase, setPhase] = useState<'writing' | 'sending' | 'failed'>('writing');
  const isSending = useRef(false);
  const comment = text.trim();

  async function send() {
    if (isSending.current || !checkSignedIn()) return;
    isSending.current = true;
    setPhase('sending');
    const isPosted = await onSend(comment);
    isSending.current = false;
    setPhase(isPosted ? 'writing' : 'failed');
    // The learner may have begun the next comment meanwhile.
    if (isPosted) setText((now) => (now.startsWith(text) ? now.slice(text.length) : now));
  }

  return (
    <KvView style={styles.bar}>
      {phase === 'failed' && <FailureLine style={styles.problem} />}
      <KvView style={styles.row}>
        <ThemedTextInput
          multiline
          focusable={isFocusedAtFirst}
          accessibilityLabel={label}
          placeholder={label}
          maxLength={MAX_COMMENT_LENGTH}
          value={text}
          onChangeText={setText}
          style={styles.field}
        />
        <KvTouchable
          keepsFocus
          accessibilityLabel="Send"
          disabled={!comment}
          onPress={send}
          style={styles.send}
        >
          {phase === 'sending' ? (
            <ActivityIndicator color={theme.colors.success} />
          ) : (
            <Icon kvIcon name="send" color={comment ? 'success' : 'inactive'} />
          )}
        </KvTouchable>
      </KvView>
    </KvView>
  );
}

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
