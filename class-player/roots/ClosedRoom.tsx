import { EducatorAvatarView } from '@kovani/class-player/kit/EducatorAvatarView';
import { KvText } from '@kovani/class-player/kit/KvText';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { pushBackHandler } from '@kovani/platform/device/backKey';
import type { UnknownRecord } from '@kovani/platform/read';
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

interface Props {
  readonly title: string;
  /** The title and educator of the lesson being opened. */
  readonly lessonTitle?: string;
  readonly educator?: UnknownRecord;
  readonly onLeave: () => void;
}

/** Placeholder for session types that the player doesn't support yet. */
export function ClosedRoom({ title, lessonTitle, educator, onLeave }: Props) {
  const { BODY_BG, TEXT_PRIMARY, TEXT_SECONDARY } = usePlayerTheme();
  useEffect(() => {
    const handler = pushBackHandler(() => {
      onLeave();
      return true;
    });
    return () => handler.remove();
  }, [onLeave]);

  return (
    <ScrollView style={{ backgroundColor: BODY_BG }} contentContainerStyle={STYLES.room}>
      {educator && (
        <EducatorAvatarView author={educator} avatarSize={72} showConnectingText={false} noMargin />
      )}
      {lessonTitle ? (
        <KvText numberOfLines={2} style={[STYLES.text, { color: TEXT_SECONDARY }]}>
          {lessonTitle}
        </KvText>
      ) : null}
      <KvText accessibilityRole="header" weight="semibold" style={[STYLES.title, { color: TEXT_PRIMARY }]}>
        {title}
      </KvText>
      <KvText style={[STYLES.text, { color: TEXT_SECONDARY }]}>
        Everything else in the app works as usual.
      </KvText>
      <View style={STYLES.button}>
        <PlayerButton text="Go back" onPress={onLeave} />
      </View>
    </ScrollView>
  );
}

const STYLES = StyleSheet.create({
  room: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: moderateScale(12),
    padding: moderateScale(24),
  },
  title: { fontSize: moderateScale(18), lineHeight: moderateScale(26), textAlign: 'center' },
  text: { fontSize: moderateScale(14), lineHeight: moderateScale(20), textAlign: 'center' },
  button: { marginTop: moderateScale(12) },
});
