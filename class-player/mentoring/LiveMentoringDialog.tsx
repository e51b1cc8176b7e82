/*
 * Shows a full-size dialog with an icon, a title, a description and one button at the bottom.
 * `LiveMentoringDialog` takes its texts from the strings by its type and leaves the button's
 * effect to the caller. The button bar and the plain `BottomBar` are exported too, so that other
 * mentoring views can have the same foot.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LIVE_MENTORING_STRINGS } from './strings';

interface Props {
  readonly type: keyof typeof LIVE_MENTORING_STRINGS.DIALOGS;
  readonly onAction: () => void;
}

/** Covers the class area with the reason why the session can't continue. */
export function LiveMentoringDialog({ type, onAction }: Props) {
  const { BODY_BG, TEXT_TERTIARY } = usePlayerTheme();
  // The type is a key of the strings, so the texts of a new dialog come from its entry there. Its
  // icon will be the triangle, since only the missing connection has another.
  const { TITLE, DESCRIPTION, BUTTON_TEXT } = LIVE_MENTORING_STRINGS.DIALOGS[type];
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.dialog, { backgroundColor: BODY_BG }]}>
      <KvIcon
        name={type === 'NO_INTERNET_DIALOG' ? 'connection-bad' : 'report-triangle'}
        size={64}
        color={TEXT_TERTIARY}
      />
      <MentoringTitleCard titleText={TITLE} subText={DESCRIPTION} />
      <LiveMentoringActionBar title={BUTTON_TEXT} action={onAction} />
      <TapGuard />
    </View>
  );
}

function MentoringTitleCard({
  titleText,
  subText,
}: {
  readonly titleText: string;
  readonly subText: string;
}) {
  // The label joins both texts with a full stop, so that they form one phrase.
  return (
    <Beginning label={`${titleText}. ${subText}`} of={titleText} style={STYLES.texts}>
      <ThemedText size={20} weight="semibold" centered>
        {titleText}
      </ThemedText>
      <ThemedText size={14} color="TEXT_SECONDARY" centered>
        {subText}
      </ThemedText>
    </Beginning>
  );
}

export function LiveMentoringActionBar({
  title,
  action,
}: {
  readonly title: string;
  readonly action: () => void;
}) {
  return (
    <BottomBar>
      <PlayerButton text={title} onPress={action} />
    </BottomBar>
  );
}

/**
 * Lies against the bottom edge of its parent and takes no room in the layout, so it covers what is
 * there. The parent must reach down to where the bar should be.
 */
export function BottomBar({ children }: { readonly children: ReactNode }) {
  const { BG_MAIN, BORDER } = usePlayerTheme();
  return <View style={[STYLES.bar, { backgroundColor: BG_MAIN, borderColor: BORDER }]}>{children}</View>;
}

const STYLES = StyleSheet.create({
  dialog: { alignItems: 'center', justifyContent: 'center', gap: 16, paddingBottom: 48 },
  texts: { gap: 4, paddingHorizontal: 24 },
  bar: { position: 'absolute', left: 0, right: 0, bottom: 0, gap: 4, padding: 16, borderTopWidth: 1 },
});
