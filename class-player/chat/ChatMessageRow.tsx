import { invertedItemStyle } from '@kovani/class-player/kit/InvertedList';
import { KvText } from '@kovani/class-player/kit/KvText';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { isClassReady } from '@kovani/class-player/session/classKind';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  type ChatMessageRecord,
  ChatMessageTypes,
  type ChatSenderRecord,
  isAssistant,
  isPrimaryEducator,
  shownName,
} from '@kovani/class-player/store/models/chatMessage';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { formatAMPM } from '@kovani/class-player/utils/clockTexts';
import { inserted, isolation, LEFT_TO_RIGHT } from '@kovani/platform/text/direction';
import { useRowStop } from '@kovani/platform/ui/ListStop';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AggregatedMessage } from './aggregateMessages';
import { LinkedText } from './LinkedText';
import { CHAT_STRINGS } from './strings';

/**
 * Leaves room for the avatar in the first line, so that the text has the whole width below it. The line always begins at
 * the left, where the avatar is.
 */
const AVATAR_SPACE = `${LEFT_TO_RIGHT}\u2003\u2003`;
const ASSISTANT_SPACE = `${AVATAR_SPACE}\u2003\u2002`;

/** The times lie beyond the right edge, until the list is swiped by this much. */
export const TIME_WIDTH = 80;

interface Props {
  readonly message: AggregatedMessage;
  readonly isNewest: boolean;
  /** Absent where messages can't be reported. */
  readonly onReport?: (message: ChatMessageRecord) => void;
}

export const ChatMessageRow = memo(function ChatMessageRow(props: Props) {
  const { first } = props.message;
  const isText = first.type === ChatMessageTypes.TEXT;
  const time = isText && first.timetoken > 0 && !first.isUnsent ? formatAMPM(new Date(first.timetoken)) : '';
  return (
    <View style={[STYLES.row, invertedItemStyle]}>
      {isText ? <Bubble {...props} time={time} /> : <Attendance {...props} />}
      {/* Screen readers say the time with the message. */}
      <View aria-hidden style={STYLES.time}>
        {time !== '' && (
          <ThemedText size={10} color="TEXT_TERTIARY">
            {time}
          </ThemedText>
        )}
      </View>
    </View>
  );
});

function Bubble({
  message: { first, messages },
  isNewest,
  onReport,
  time,
}: Props & { readonly time: string }) {
  const rowStop = useRowStop(isNewest);
  const theme = usePlayerTheme();
  const { sender } = first;
  const isStaff = isPrimaryEducator(sender) || isAssistant(sender);
  const name = shownName(sender);
  const isWelcome = first.timetoken === 0;
  const report = onReport && !isStaff && !sender.isSelf && !isWelcome ? () => onReport(first) : undefined;
  // Without the avatar's initial.
  const spoken = (texts: readonly string[]) =>
    [[name, ...texts].filter(Boolean).join(': '), time].filter(Boolean).join(', ');
  const line = ({ id, text, isUnsent }: ChatMessageRecord) => {
    const [before, after] = isolation(text);
    return (
      <ThemedText
        key={id}
        color={isUnsent ? 'TEXT_TERTIARY' : 'TEXT_PRIMARY'}
        aria-label={id === first.id && time ? spoken([text]) : undefined}
      >
        {id === first.id && (
          <KvText maxFontSizeMultiplier={1} style={STYLES.indent}>
            {isAssistant(sender) ? ASSISTANT_SPACE : AVATAR_SPACE}
          </KvText>
        )}
        {id === first.id && name !== '' && (
          <KvText
            weight="semibold"
            style={{ color: sender.isSelf ? theme.GREEN : theme.TEXT_SECONDARY }}
          >{`${inserted(name)}: `}</KvText>
        )}
        {before}
        {isStaff ? <LinkedText text={text} /> : text}
        {after}
        {isUnsent && <KvText style={STYLES.unsent}>{`  ${CHAT_STRINGS.UNSENT}`}</KvText>}
      </ThemedText>
    );
  };
  const Frame = report ? Pressable : View;
  const button = report && {
    ...rowStop,
    role: 'button' as const,
    onPress: report,
    'aria-label': spoken(messages.map(({ text }) => text)),
    accessibilityHint: CHAT_STRINGS.REPORT_LEARNER(name),
  };
  return (
    <Frame {...button} style={[STYLES.bubble, isStaff && { backgroundColor: theme.CHAT_EDUCATOR }]}>
      <View style={STYLES.grow}>{messages.map(line)}</View>
      <View style={STYLES.sender}>
        <SenderAvatar sender={sender} />
      </View>
    </Frame>
  );
}

function Attendance({ message: { first, messages } }: Props) {
  const known = messages.filter(({ sender }) => sender.name);
  const guest = { ...first, sender: { ...first.sender, name: shownName(first.sender) } };
  const named = (known.length > 0 ? known : [guest]).slice(0, 2);
  if (!named[0]?.sender.name) return null;
  const title = isPrimaryEducator(first.sender) ? 'Educator ' : '';
  const others = messages.length - named.length;
  return (
    <View style={STYLES.bubble}>
      <View style={STYLES.avatars}>
        {named.map(({ id, sender }, at) => (
          <View key={id} style={at > 0 && STYLES.overlap}>
            <SenderAvatar sender={sender} />
          </View>
        ))}
      </View>
      <ThemedText size={11} color="TEXT_TERTIARY" style={STYLES.grow}>
        <KvText weight="semibold">{`${named.map(({ sender }) => title + inserted(sender.name)).join(', ')} `}</KvText>
        {others > 0 && `& ${others} ${others === 1 ? 'other' : 'others'} `}
        joined
      </ThemedText>
    </View>
  );
}

function SenderAvatar({ sender }: { readonly sender: ChatSenderRecord }) {
  const { BLUE } = usePlayerTheme();
  // On a slow line, the pictures would hold up the slides.
  const canLoadPicture = useClassSelector(isClassReady);
  return (
    <View style={STYLES.avatars}>
      <PlayerAvatar size={18} name={shownName(sender)} avatar={canLoadPicture ? sender.image : ''} />
      {isAssistant(sender) && (
        <ThemedText size={8} weight="bold" color="BG_MAIN" style={[STYLES.badge, { backgroundColor: BLUE }]}>
          TA
        </ThemedText>
      )}
    </View>
  );
}

const STYLES = StyleSheet.create({
  row: { flexDirection: 'row', paddingLeft: 6, paddingVertical: 1 },
  bubble: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 6,
    marginRight: 6,
    paddingHorizontal: 4,
    paddingVertical: 2,
    borderRadius: 8,
    cursor: 'auto',
  },
  grow: { flex: 1 },
  /** As wide as the avatar, which doesn't grow with the text. */
  indent: { fontSize: 12 },
  sender: { position: 'absolute', top: 2, left: 4 },
  time: { width: TIME_WIDTH, alignItems: 'center', paddingTop: 4 },
  avatars: { flexDirection: 'row', alignItems: 'center' },
  overlap: { marginLeft: -6 },
  badge: { marginLeft: 2, paddingHorizontal: 2, borderRadius: 3 },
  unsent: { fontSize: 10 },
});
