/*
 * Shows an educator's invitation to a call in two layouts: a dark card that fills its parent, and
 * a small themed popup. Both take the author, the text and the two answers from one hook, so an
 * answer has the same effect in either; only the source given with an accept differs. The answers
 * go as events to the session's single hand object, which decides whether they still apply.
 * Neither layout checks that an invitation is open, so whoever renders them has to.
 */
import { BriefBeginning } from '@kovani/class-player/kit/BriefBeginning';
import { EducatorAvatarView } from '@kovani/class-player/kit/EducatorAvatarView';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { useClass } from '@kovani/class-player/session/useClass';
import { setSidebarActiveView } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { LightMode } from '@kovani/class-player/theme/themes';
import { readRecord } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { StyleSheet, View } from 'react-native';
import { getOrCreateHand } from './OwnHand';
import { RAH_SOURCE } from './raiseHandConstants';
import { invitationText, RAISE_HAND_STRINGS as TEXTS } from './strings';

/**
 * The source goes along with an accept only, where the hand passes it on to the analytics report.
 * A decline carries no details.
 */
function useInvite(source: string) {
  const session = useClass();
  const { lessonData } = session.props;
  return {
    author: readRecord(lessonData.author),
    text: invitationText(lessonData),
    // The chat area and the raise-hand tab are brought up before the hand judges the accept. If
    // the hand refuses because no call is possible, the learner still ends up on that tab and sees
    // a toast.
    onAccept() {
      session.update({ isChatVisible: true });
      session.store.dispatch(setSidebarActiveView('RAISE_HAND'));
      getOrCreateHand(session).send('accept', { source });
    },
    // A decline that has no transition in the hand's current phase is dropped by send, so a late
    // tap changes nothing.
    onReject: () => getOrCreateHand(session).send('decline'),
  };
}

/** Covers the raise-hand tab. It is dark in both themes. */
export function EducatorInviteCard() {
  // The colours come straight from the light palette and not from the active theme, which keeps
  // the card the same in both.
  const { BLACK, BLUE, WHITE, RED_TEXT } = LightMode;
  const { author, text, onAccept, onReject } = useInvite(RAH_SOURCE.INVITE);
  // The const assertion keeps the literal types. Without it both values would widen to string and
  // no longer fit the button's props when spread.
  const pill = { type: 'CUSTOM', size: 'PILL' } as const;
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.card, { backgroundColor: BLACK }]}>
      <EducatorAvatarView author={author} avatarSize={40} showConnectingText={false} darkBg noMargin />
      <BriefBeginning label={text} of="invitation">
        <ThemedText size={14} weight="semibold" color="WHITE" centered>
          {text}
        </ThemedText>
      </BriefBeginning>
      <View style={STYLES.pills}>
        <View style={STYLES.pill}>
          <PlayerButton
            {...pill}
            text={TEXTS.EDUCATOR_INVITE_ACCEPT}
            bgColor={BLUE}
            textColor={WHITE}
            onPress={onAccept}
          />
        </View>
        <View style={STYLES.pill}>
          <PlayerButton
            {...pill}
            text={TEXTS.EDUCATOR_INVITE_REJECT}
            bgColor={WHITE}
            textColor={RED_TEXT}
            onPress={onReject}
          />
        </View>
      </View>
      <TapGuard outlastsSeries />
    </View>
  );
}

/**
 * Unlike the card, this follows the active theme.
 */
export function EducatorInvitePopup() {
  const { BG_MAIN, BORDER } = usePlayerTheme();
  const { author, text, onAccept, onReject } = useInvite(RAH_SOURCE.INVITE_CARD);
  // This is a plain function called during render, not a component. A component defined here would
  // be a new type on each render, and React would remount its buttons. The label is upper-cased
  // for display only, so screen readers get the original: "Yes" is drawn as "YES" but announced as
  // "Yes".
  const button = (label: string, color: 'BLUE' | 'RED_TEXT', onPress: () => void) => (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={{ top: 8, bottom: 8 }}
      style={STYLES.choice}
      onPress={onPress}
    >
      <ThemedText weight="bold" color={color} centered>
        {label.toUpperCase()}
      </ThemedText>
    </Pressable>
  );
  return (
    <View style={[STYLES.popup, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>
      <View style={STYLES.message}>
        <EducatorAvatarView author={author} avatarSize={40} showConnectingText={false} darkBg noMargin />
        <BriefBeginning label={text} of="invitation" style={STYLES.grow}>
          <ThemedText weight="semibold">{text}</ThemedText>
        </BriefBeginning>
      </View>
      <View style={[STYLES.choices, { borderColor: BORDER }]}>
        {button(TEXTS.EDUCATOR_INVITE_ACCEPT, 'BLUE', onAccept)}
        <View style={{ width: 1, backgroundColor: BORDER }} />
        {button(TEXTS.EDUCATOR_INVITE_REJECT, 'RED_TEXT', onReject)}
      </View>
      <TapGuard outlastsSeries />
    </View>
  );
}

/**
 * The pills grow to share a row and wrap onto the next one if their texts don't fit. The popup's
 * two choices split its width evenly instead: 200 less two borders and the divider leaves 197, so
 * 98.5 each.
 */
const STYLES = StyleSheet.create({
  card: { alignItems: 'center', justifyContent: 'center', gap: 8, padding: 8 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', alignSelf: 'stretch', gap: 8 },
  pill: { flexGrow: 1 },
  grow: { flex: 1 },
  popup: { width: 200, borderWidth: 1, borderRadius: 8, boxShadow: '0 2px 12px #00000033' },
  message: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 8 },
  choices: { flexDirection: 'row', borderTopWidth: 1 },
  choice: { flex: 1, minHeight: 32, justifyContent: 'center' },
});
