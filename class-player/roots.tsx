import { pushBackHandler } from '@kovani/platform/backKey';
import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

export interface ClassPlayerProps {
  /** The app's theme name. */
  readonly theme?: string;
  /** Called once when the learner leaves the class. */
  readonly goBack?: (result: object) => void;
}

/** Plays live classes, replays, doubt solutions and mentoring sessions. */
export function Main({ theme, goBack }: ClassPlayerProps) {
  return <ClosedRoom title="This class can't be opened here yet" isDark={theme === 'dark'} goBack={goBack} />;
}

export interface OpenHouseProps {
  readonly is_dark_mode_on?: boolean;
  readonly goBack?: (result: object) => void;
}

/** The audio rooms; the host app can start them without the rest of the app. */
export function MainOpenHouse({ is_dark_mode_on, goBack }: OpenHouseProps) {
  return (
    <ClosedRoom
      title="This open house can't be opened here yet"
      isDark={is_dark_mode_on === true}
      goBack={goBack}
    />
  );
}

interface ClosedRoomProps {
  readonly title: string;
  readonly isDark: boolean;
  readonly goBack?: ((result: object) => void) | undefined;
}

function ClosedRoom({ title, isDark, goBack }: ClosedRoomProps) {
  const colors = isDark ? darkColors : lightColors;
  useEffect(() => {
    if (!goBack) return;
    const handler = pushBackHandler(() => {
      goBack({});
      return true;
    });
    return () => handler.remove();
  }, [goBack]);

  return (
    <View style={[styles.room, { backgroundColor: colors.background }]}>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.title }]}>
        {title}
      </Text>
      <Text style={[styles.text, { color: colors.text }]}>Everything else in the app works as usual.</Text>
      {goBack && (
        <Pressable
          accessibilityRole="button"
          onPress={() => goBack({})}
          style={[styles.button, { borderColor: colors.border }]}
        >
          <Text style={[styles.buttonText, { color: colors.title }]}>Go back</Text>
        </Pressable>
      )}
    </View>
  );
}

const lightColors = { background: '#FFFFFF', title: '#17212A', text: '#5A6875', border: '#CBD5DD' };
const darkColors = { background: '#121415', title: '#F1F4F6', text: '#B3BDC6', border: '#484D52' };

const styles = StyleSheet.create({
  room: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32, gap: 8 },
  title: { fontSize: 18, fontWeight: '600', lineHeight: 26, textAlign: 'center' },
  text: { fontSize: 14, lineHeight: 20, textAlign: 'center' },
  button: { marginTop: 16, paddingHorizontal: 24, paddingVertical: 12, borderWidth: 1, borderRadius: 8 },
  buttonText: { fontSize: 14, fontWeight: '600' },
});
