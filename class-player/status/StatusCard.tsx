/*
 * Draws a StatusMessage as a picture, a title, a line of explanation and, if possible, a button.
 * StatusCard does the whole card, and StatusTitle can also stand alone where a status has nothing
 * but a title. The texts come from the message, and the caller adds just the handler for the
 * button.
 */
import { Illustration } from '@kovani/class-player/kit/Illustration';
import { KvText } from '@kovani/class-player/kit/KvText';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Motion, type Movement } from '@kovani/platform/ui/Motion';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { StyleSheet } from 'react-native';
import type { StatusMessage } from './statusMessages';

/**
 * The handler is separate from the message, as messages are constants and can't know what a press
 * should do.
 */
interface Props extends StatusMessage {
  readonly onActionButtonPress?: () => void;
}

const FADE_IN: Movement = { milliseconds: 100, opacity: [0, 1] };

/**
 * The title is the key of the Motion, so a new title mounts a new card and fades it in again,
 * while other changes update the card in place. The button needs both a label and a handler: a
 * message with a label but no handler shows none, rather than one that does nothing.
 */
export function StatusCard(props: Props) {
  const { picture, pictureHeight, title, redText, secondaryText, actionButtonText, onActionButtonPress } =
    props;
  const { TEXT_TERTIARY, GREEN, BG_MAIN } = usePlayerTheme();
  return (
    <Motion key={title} movement={FADE_IN} style={STYLES.card}>
      <Illustration drawing={picture} height={pictureHeight} />
      <StatusTitle title={title} redText={redText} />
      <KvText style={[STYLES.secondary, { color: TEXT_TERTIARY }]}>{secondaryText}</KvText>
      {actionButtonText && onActionButtonPress ? (
        <Pressable
          role="button"
          onPress={onActionButtonPress}
          style={({ pressed }) => [STYLES.button, { backgroundColor: GREEN, opacity: pressed ? 0.8 : 1 }]}
        >
          <KvText weight="bold" style={[STYLES.label, { color: BG_MAIN }]}>
            {actionButtonText}
          </KvText>
        </Pressable>
      ) : null}
    </Motion>
  );
}

/**
 * The red part is nested in the title's text, so both wrap as one line of text and are announced
 * together. No space is added between them, so a title followed by red text has to end with one,
 * as in 'This class has ' and 'ended'.
 */
export function StatusTitle({ title, redText }: Pick<StatusMessage, 'title' | 'redText'>) {
  const { TEXT_PRIMARY, RED_TEXT } = usePlayerTheme();
  return (
    <LiveRegion>
      <KvText weight="semibold" style={[STYLES.title, { color: TEXT_PRIMARY }]}>
        {title}
        {redText ? (
          <KvText weight="semibold" style={{ color: RED_TEXT }}>
            {redText}
          </KvText>
        ) : null}
      </KvText>
    </LiveRegion>
  );
}

const STYLES = StyleSheet.create({
  card: { alignSelf: 'stretch', alignItems: 'center' },
  title: {
    marginTop: moderateScale(12),
    fontSize: moderateScale(16),
    lineHeight: moderateScale(24),
    textAlign: 'center',
  },
  secondary: {
    maxWidth: '75%',
    fontSize: moderateScale(12),
    lineHeight: moderateScale(18),
    textAlign: 'center',
  },
  button: {
    minWidth: moderateScale(76),
    minHeight: moderateScale(36),
    marginTop: moderateScale(16),
    paddingHorizontal: moderateScale(12),
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontSize: moderateScale(12) },
});
