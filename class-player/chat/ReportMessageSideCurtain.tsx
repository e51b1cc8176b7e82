import { chatEvents, chatProperties } from '@kovani/class-player/analytics/names/chatNames';
import { sourceTypes } from '@kovani/class-player/analytics/names/segmentNames';
import { SegmentEventManager } from '@kovani/class-player/analytics/SegmentEventManager';
import { NAV_BAR_WIDTH } from '@kovani/class-player/constants/limits';
import { useInputFocus } from '@kovani/class-player/kit/hooks/useInputFocus';
import { useKeyboard } from '@kovani/class-player/kit/hooks/useKeyboard';
import { useScrollEdges } from '@kovani/class-player/kit/hooks/useScrollEdges';
import { useSlide } from '@kovani/class-player/kit/hooks/useSlide';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { PlayerAvatar } from '@kovani/class-player/kit/PlayerAvatar';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { closeSheet, isSheetOpen } from '@kovani/class-player/session/sheets';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { capitalize } from '@kovani/class-player/utils/texts';
import { dismissKeyboard } from '@kovani/platform/device/keyboard';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { useState } from 'react';
import { Animated, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { CHAT_STRINGS } from './strings';

/** Reports another learner's chat message. The report is an analytics event; no server is asked. */
export function ReportMessageSideCurtain() {
  const dispatch = useClassDispatch();
  const { BLACK, BASE_1 } = usePlayerTheme();
  const isOpen = useClassSelector((state) => isSheetOpen(state, 'REPORT_MESSAGE'));
  const width = useWindowDimensions().width * 0.3 + 0.7 * NAV_BAR_WIDTH;
  const { progress, isMounted } = useSlide(isOpen, 250);
  const closeCurtain = () => dispatch(closeSheet('REPORT_MESSAGE', 'CLOSE'));
  if (!isMounted) return null;
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [width, 0] });
  return (
    <Animated.View
      style={[
        STYLES.backdrop,
        { backgroundColor: `${BLACK}80`, opacity: progress, pointerEvents: isOpen ? 'auto' : 'none' },
      ]}
    >
      <Pressable accessible={false} tabIndex={-1} style={STYLES.fill} onPress={dismissKeyboard} />
      <Animated.View style={{ width, backgroundColor: BASE_1, transform: [{ translateX }] }}>
        <ReportForm onClose={closeCurtain} />
      </Animated.View>
      {isOpen && <TapGuard />}
    </Animated.View>
  );
}

function ReportForm({ onClose }: { readonly onClose: () => void }) {
  const theme = usePlayerTheme();
  const { focusProps } = useInputFocus();
  const learner = useClassSelector(({ chat }) => chat.messageBeingReported?.sender);
  const title = CHAT_STRINGS.REPORT_LEARNER(capitalize(learner?.name ?? '') || 'learner');
  const keyboardHeight = useKeyboard().height;
  const { hasMoreAbove, hasMoreBelow, scrollProps } = useScrollEdges();
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const [comment, setComment] = useState('');
  const [wasTried, setTried] = useState(false);
  const isEmpty = ticked.length === 0 && comment.trim() === '';
  // Above the keyboard there is room for the reason box only.
  const whileNotTyping = keyboardHeight > 0 && STYLES.hidden;
  const divider = (isShown: boolean) => ({ borderColor: isShown ? theme.NEW_DIVIDER : theme.TRANSPARENT });

  function report() {
    setTried(true);
    if (isEmpty) return;
    if (learner) {
      const properties = {
        [chatProperties.REPORTED_LEARNER_UID]: learner.uid,
        [chatProperties.REPORT_REASON]: CHAT_STRINGS.REPORT_ACTIVITIES_LIST.filter((one) =>
          ticked.includes(one),
        ).join(', '),
        [chatProperties.REPORT_COMMENT]: comment,
      };
      SegmentEventManager.sendEvent(chatEvents.CHAT_LEARNER_REPORTED, properties, [sourceTypes.LIVE]);
    }
    onClose();
  }

  return (
    <View style={[STYLES.fill, { marginBottom: keyboardHeight }]}>
      <View style={[STYLES.header, divider(hasMoreAbove), whileNotTyping]}>
        <PlayerAvatar size={32} name={learner?.name} avatar={learner?.image} />
        <Beginning
          slidesIn
          label={`${title}. ${CHAT_STRINGS.REPORT_ACTIVITIES}`}
          of="report"
          style={STYLES.fill}
        >
          <ThemedText size={14} weight="bold" numberOfLines={2}>
            {title}
          </ThemedText>
          <ThemedText color="TEXT_SECONDARY">{CHAT_STRINGS.REPORT_ACTIVITIES}</ThemedText>
        </Beginning>
        <Pressable accessibilityRole="button" accessibilityLabel="Close" hitSlop={12} onPress={onClose}>
          <KvIcon name="close" size={22} color={theme.TEXT_SECONDARY} />
        </Pressable>
      </View>
      <ScrollView {...scrollProps} contentContainerStyle={STYLES.content}>
        {CHAT_STRINGS.REPORT_ACTIVITIES_LIST.map((activity) => {
          const isTicked = ticked.includes(activity);
          return (
            <Pressable
              key={activity}
              accessibilityRole="checkbox"
              aria-checked={isTicked}
              onPress={() =>
                setTicked(isTicked ? ticked.filter((other) => other !== activity) : [...ticked, activity])
              }
              style={[STYLES.activity, whileNotTyping]}
            >
              <View
                style={[
                  STYLES.tick,
                  { borderColor: theme.TEXT_SECONDARY },
                  isTicked && { backgroundColor: theme.TEXT_PRIMARY },
                ]}
              >
                {isTicked && <KvIcon name="check" size={12} color={theme.BASE_1} />}
              </View>
              <ThemedText weight="bold" style={STYLES.fill}>
                {activity}
              </ThemedText>
            </Pressable>
          );
        })}
        <KvInput
          multiline
          autoCorrect={false}
          autoComplete="off"
          allowFontScaling={false}
          disableFullscreenUI
          placeholder={CHAT_STRINGS.REASON}
          value={comment}
          onChangeText={setComment}
          {...focusProps}
          style={[STYLES.reason, { borderColor: theme.NEW_DIVIDER }]}
        />
        {keyboardHeight > 0 && (
          <Pressable
            role="button"
            aria-label="Done"
            hitSlop={8}
            style={STYLES.done}
            onPress={dismissKeyboard}
          >
            <CheckCircleIcon iconColor={theme.BASE_1} backgroundColor={theme.TEXT_PRIMARY} />
          </Pressable>
        )}
      </ScrollView>
      <View style={[STYLES.footer, divider(hasMoreBelow)]}>
        {wasTried && isEmpty && (
          <ThemedText centered color="RED_TEXT">
            {CHAT_STRINGS.SELECT_A_REASON}
          </ThemedText>
        )}
        <PlayerButton
          type="CUSTOM"
          size="PILL"
          bgColor={theme.RED}
          textColor={theme.WHITE}
          text={CHAT_STRINGS.REPORT}
          onPress={report}
        />
      </View>
    </View>
  );
}

interface CheckCircleProps {
  readonly size?: number;
  readonly iconColor: string;
  readonly backgroundColor: string;
}

function CheckCircleIcon({ size = 24, iconColor, backgroundColor }: CheckCircleProps) {
  return (
    <View style={[STYLES.disc, { width: size, height: size, borderRadius: size / 2, backgroundColor }]}>
      <KvIcon name="check" size={size * 0.6} color={iconColor} />
    </View>
  );
}

const STYLES = StyleSheet.create({
  backdrop: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, flexDirection: 'row' },
  fill: { flex: 1 },
  hidden: { display: 'none' },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12, borderBottomWidth: 1 },
  content: { flexGrow: 1, paddingHorizontal: 12 },
  activity: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 34 },
  tick: {
    width: 18,
    height: 18,
    borderWidth: 1,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  reason: {
    flexGrow: 1,
    minHeight: 56,
    marginTop: 8,
    padding: 8,
    fontSize: 12,
    borderWidth: 1,
    borderRadius: 8,
    textAlignVertical: 'top',
  },
  done: { position: 'absolute', right: 18, bottom: 6 },
  disc: { alignItems: 'center', justifyContent: 'center' },
  footer: { gap: 4, padding: 12, borderTopWidth: 1 },
});
