import { useClassSelector } from '@kovani/class-player/store/hooks';
import { getColorFromType, LearnerNotesUtil } from '@kovani/class-player/store/models/learnerNote';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { PlayerEventBus } from '@kovani/class-player/utils/PlayerEventBus';
import { getFormattedTime } from '@kovani/class-player/utils/texts';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { notesToMark, THUMB_SIZE } from './seekRules';

/** One marker per note, while the sidebar is on the notes. */
export const SeekBarNoteMarkers = memo(function SeekBarNoteMarkers({
  duration,
}: {
  readonly duration: number;
}) {
  const theme = usePlayerTheme();
  const notes = useClassSelector(({ sidebar, learnerNotes }) =>
    sidebar.sidebarActiveView === 'LEARNER_NOTES' ? learnerNotes.learnerNotes : undefined,
  );
  const range = useClassSelector(({ learnerNotes }) => learnerNotes.seekBarWidth) - THUMB_SIZE;
  if (!notes || duration <= 0 || range <= 0) return null;
  return notesToMark(notes).map((note) => (
    <Pressable
      key={note.uid}
      role="button"
      aria-label={`${LearnerNotesUtil.getNoteNameFromType(note.category)} note at ${getFormattedTime(note.timestamp / 1000)}`}
      onPress={() => PlayerEventBus.send({ type: 'SeekBarNoteClicked', data: note })}
      style={[STYLES.marker, { left: range * Math.min(1, note.timestamp / 1000 / duration) }]}
    >
      <View
        style={[
          STYLES.circle,
          { backgroundColor: theme[getColorFromType(note.category)], borderColor: theme.BG_MAIN },
        ]}
      />
      <View style={STYLES.dot} />
    </Pressable>
  ));
});

const SIZE = 24;

const STYLES = StyleSheet.create({
  marker: { position: 'absolute', bottom: 0, marginLeft: -SIZE / 2, alignItems: 'center', gap: 6 },
  circle: { width: SIZE, height: SIZE, borderRadius: SIZE / 2, borderWidth: 1 },
  dot: { width: 2, height: 2, borderRadius: 1, backgroundColor: '#3c4852' },
});
