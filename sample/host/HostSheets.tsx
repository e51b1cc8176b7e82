/*
 * Stands in for the host's bottom sheets: a list of questions and a form for negative feedback.
 * `SampleHostSheet` draws the backdrop and the frame and picks the content by the sheet's name.
 * Properties arrive untyped, so most pass through the `read` helpers before they are shown.
 * Presses go back through `onChange` as an object with an `action`; the sheet doesn't hide itself
 * but leaves that to whoever renders it.
 */
import { CLOSE_BOTTOMSHEET, type HostSheetProps } from '@kovani/platform/host/hostSheetProps';
import { readFlag, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { phone } from './phoneState';

const ACCENT = '#08875D';

/**
 * Read anew by each component that renders. Nothing here subscribes to `phone`, so a change of the
 * dark flag shows with the next render.
 */
const colors = () =>
  readFlag(phone.current().launch.is_dark_mode_on)
    ? { sheet: '#202022', text: '#F4F4F3', faint: '#9AA5AC' }
    : { sheet: '#FFFFFF', text: '#27323A', faint: '#627984' };

interface RowProps {
  readonly title: string;
  readonly note?: string;
  readonly isMarked?: boolean;
  readonly onPress: () => void;
}

function Row({ title, note, isMarked, onPress }: RowProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      aria-pressed={isMarked}
      onPress={onPress}
    >
      <Text style={[styles.text, { color: isMarked ? ACCENT : colors().text }]}>{title}</Text>
      {note ? <Text style={[styles.note, { color: colors().faint }]}>{note}</Text> : null}
    </Pressable>
  );
}

/**
 * Marks the question whose `lessonUid` is the current `lessonId`. The answer carries the position
 * in the list, from 0, not the lesson's id.
 */
function Questions({ properties: { questions, lessonId }, onChange }: HostSheetProps) {
  return readRecords(questions).map(({ title, duration, isWatched, lessonUid }, index) => (
    <Row
      key={readText(lessonUid)}
      title={readText(title)}
      note={readText(duration) + (isWatched ? ' · Watched' : '')}
      isMarked={lessonUid === lessonId}
      onPress={() => onChange({ action: 'CHANGE_SOLUTION', index })}
    />
  ));
}

/**
 * `uid` counts only if `id` is null or undefined. Keys, marks and the answer all use this, so they
 * agree on what an option is called.
 */
const idOf = ({ id, uid }: UnknownRecord) => readText(id ?? uid);

function NegativeFeedback({ properties, onChange }: HostSheetProps) {
  const options = readRecords(properties.feedbackOptions);
  // The properties only set the starting choice and text. If they change while the form is
  // mounted, what the user has entered stays.
  const [chosen, setChosen] = useState(options.filter(({ isSelected }) => isSelected).map(idOf));
  const [extraText, setExtraText] = useState(readText(properties.extraText));
  // A newly chosen id goes to the end: with a and b chosen, pressing a twice leaves b, a.
  const toggle = (id: string) =>
    setChosen(chosen.includes(id) ? chosen.filter((other) => other !== id) : [...chosen, id]);
  // Returns the press handler for a row. Despite its name, `indices` holds ids, in the order they
  // were chosen, such as 'b,a', or an empty text if none is. Both submit rows send the same data
  // and differ only in the action, so that the app's handling of a failure can be tried, too.
  const finish = (action: string) => () => onChange({ action, extraText, indices: chosen.join(',') });
  return (
    <>
      {options.map((option) => (
        <Row
          key={idOf(option)}
          title={readText(option.name)}
          isMarked={chosen.includes(idOf(option))}
          onPress={() => toggle(idOf(option))}
        />
      ))}
      <TextInput
        placeholder="Tell us more"
        placeholderTextColor={colors().faint}
        value={extraText}
        style={[styles.text, styles.field, { color: colors().text, borderColor: colors().faint }]}
        onChangeText={setExtraText}
      />
      <Row title="Submit" isMarked onPress={finish('FEEDBACK_SUBMITTED')} />
      <Row title="Submit, and fail" onPress={finish('FEEDBACK_SUBMIT_FAILED')} />
    </>
  );
}

/** The two sheets that the host shows over a doubt's solution. */
export function SampleHostSheet(props: HostSheetProps) {
  const { name, properties, onChange } = props;
  // Any other name gets the feedback form.
  const isList = name === 'QuestionsListBSManager';
  const close = () => onChange({ action: CLOSE_BOTTOMSHEET });
  return (
    <View style={styles.cover}>
      <Pressable accessibilityLabel="Close the sheet" style={styles.backdrop} onPress={close} />
      <View style={[styles.sheet, { backgroundColor: colors().sheet }]}>
        <Text style={[styles.note, { color: colors().faint }]}>Host app</Text>
        <Text accessibilityRole="header" style={[styles.text, styles.title, { color: colors().text }]}>
          {isList ? readText(properties.exerciseTitle) : 'What went wrong?'}
        </Text>
        {isList ? <Questions {...props} /> : <NegativeFeedback {...props} />}
      </View>
    </View>
  );
}

/**
 * The backdrop reaches 16 below its end, behind the sheet's rounded corners of 16, which would
 * otherwise show the bare page. The title's margin of -12 takes the gap of 16 down to 4 under the
 * note.
 */
const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill },
  backdrop: { flex: 1, marginBottom: -16, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  sheet: { padding: 20, gap: 16, borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  title: { marginTop: -12, fontSize: 18, fontWeight: '600' },
  text: { fontSize: 15 },
  note: { fontSize: 12 },
  field: { padding: 10, borderWidth: 1, borderRadius: 8 },
});
