/*
 * Draws one row of the learner's notes: a chip with the time, a hint if the note is unsaved, and
 * the note's text or captured slide. A tap on the row only passes its uid to the parent. Whether
 * the edit and delete buttons show depends on the active overlay uid in the store, which is a
 * single value, so opening one row closes another. Jumping, editing and deleting clear that uid
 * first and then go on to the session, the editor or the delete action. A captured slide can also
 * be handed to the doubts view in the sidebar.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import type { ClassSession } from '@kovani/class-player/session/ClassSession';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  getColorFromType,
  type LearnerNoteRecord,
  NOTE_UI_STATES,
  NotesCategory,
} from '@kovani/class-player/store/models/learnerNote';
import {
  setCaptureDoubtNoteUid,
  setDoubtSource,
  setImageUrl,
  setLocalImageUrl,
} from '@kovani/class-player/store/slices/doubts';
import { setActiveOverlayUid } from '@kovani/class-player/store/slices/learnerNotes';
import { setSidebarActiveView, ViewOptions } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { formatAMPM, toHHMMSS } from '@kovani/class-player/utils/clockTexts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { hasNativeDriver } from '@kovani/platform/ui/nativeDriver';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { TapGuard } from '@kovani/platform/ui/TapGuard';
import { memo, useEffect, useState } from 'react';
import { type AccessibilityActionEvent, Animated, Image, StyleSheet, View } from 'react-native';
import { deleteLearnerNote } from './learnerNotesActions';
import { beginEdit } from './noteEditing';
import { sendAskedAsDoubt, sendNoteClicked, sendNoteDeleted } from './notesAnalytics';
import { TEST_IDS, UNSAVED } from './notesTexts';

/** The categories' own colours are too bright for small text. */
const TEXT_COLORS = { BOOKMARK: 'BLUE', IMPORTANT: 'ORANGE', DOUBT: 'DOUBT', SCREENSHOT: 'BLUE' } as const;

/** What the colour says. */
const CATEGORY_NAMES = {
  BOOKMARK: 'Bookmark',
  IMPORTANT: 'Important',
  DOUBT: 'Doubt',
  SCREENSHOT: 'Screenshot',
} as const;

/**
 * The name links the screen reader's action to its handler in the row, and the label is shared
 * with the visible button, so both ways to edit are announced alike.
 */
const EDIT = { name: 'edit', label: 'Edit note' };
const DELETE = { name: 'delete', label: 'Delete note' };

interface Props {
  readonly item: LearnerNoteRecord;
  /** The class has just reached this note's time. */
  readonly isReached: boolean;
  /**
   * Takes the uid so that a parent can give all rows the same function. A new function on each
   * render would defeat the `memo` below.
   */
  readonly onPress: (uid: string) => void;
}

/**
 * `memo` compares the props by identity, so a changed note has to arrive as a new object to be
 * drawn again. Changes in the store or the theme reach the row through its hooks instead.
 */
export const LearnerNoteItem = memo(function LearnerNoteItem({ item, isReached, onPress }: Props) {
  const session = useClass();
  const theme = usePlayerTheme();
  const { uid, category, timestamp, description, status, unsaved } = item;
  // Until then, the service knows no note that could change.
  const isChangeable = status !== NOTE_UI_STATES.INIT || unsaved !== 'SAVING';
  const isLive = useClassSelector(({ classData }) => classData.isLive);
  // Comparing inside the selector gives each row a boolean. When the overlay moves from one note
  // to another, the result changes only for the rows of those two notes.
  const isActiveOverlay = useClassSelector(({ learnerNotes }) => learnerNotes.activeOverlayUid === uid);
  // Asking needs a live class as well as doubts being enabled, so a recorded class doesn't offer
  // it.
  const canAsk = useClassSelector(({ doubts }) => isLive && doubts.isDoubtsEnabled);
  const isCapture = category === NotesCategory.SCREENSHOT;
  // This is a key, not a colour value: it picks the faded background from the theme, the text
  // colour and the spoken name. A new category needs an entry in each of them.
  const color = getColorFromType(category);
  const faded = theme[`${color}_FADED`];
  // In a live class the timestamp is a moment in milliseconds and is shown as a time of day.
  // Otherwise it is the position in the class, also in milliseconds.
  const time = isLive ? formatAMPM(new Date(timestamp)) : toHHMMSS(timestamp);

  // Wraps an action in a handler that first hides the row's buttons, so they don't stay open while
  // the class jumps or the editor appears.
  const closingButtons = (run: () => void) => () => {
    session.store.dispatch(setActiveOverlayUid(''));
    run();
  };
  const jump = closingButtons(() => {
    sendNoteClicked(session.state, item);
    // `seek` gets seconds, so a note at 90000 ms jumps to 90.
    session.seek(timestamp / 1000);
  });
  const edit = closingButtons(() => beginEdit(session, item));
  const remove = closingButtons(() => {
    // Sent before the deletion, so the event is given the state from before the note is removed.
    sendNoteDeleted(session.state, item);
    deleteLearnerNote(session, item);
  });

  // The row's buttons go after three seconds, which is too soon for a screen reader.
  const actions = isCapture ? [DELETE] : [EDIT, DELETE];
  // Spread onto the image or the text, whichever the row shows. The row itself is not accessible,
  // because as one element it would hide the chip and the buttons inside it from a screen reader.
  // A note that can't change yet offers no actions.
  const readerActions = {
    accessible: true,
    accessibilityActions: isChangeable ? actions : [],
    // A capture lists only the delete action, since it has no text to edit.
    onAccessibilityAction({ nativeEvent: { actionName } }: AccessibilityActionEvent) {
      if (actionName === EDIT.name) edit();
      if (actionName === DELETE.name) remove();
    },
  };

  // A live class has nothing to jump to, so the chip is a plain view without role or handler
  // there, and a tap on it counts as a tap on the row.
  const Chip = isLive ? View : Pressable;
  return (
    <Pressable accessible={false} onPress={() => onPress(uid)} style={STYLES.row}>
      {isReached && <Flash color={faded} />}
      <View style={STYLES.header}>
        <Chip
          accessible
          {...(!isLive && { role: 'button', onPress: jump })}
          testID={TEST_IDS.NOTE_ITEM_JUMP_BTN}
          hitSlop={8}
          aria-label={`${CATEGORY_NAMES[color]}, ${isLive ? '' : 'jump to '}${time}${unsaved ? `, ${UNSAVED[unsaved]}` : ''}`}
          style={[STYLES.chip, { backgroundColor: faded }]}
        >
          <ThemedText size={9} weight="bold" color={TEXT_COLORS[color]}>
            {isActiveOverlay && !isLive ? `JUMP TO ${time}` : time}
          </ThemedText>
        </Chip>
        {unsaved && (
          <ThemedText aria-hidden size={9} color="TEXT_SECONDARY">
            {UNSAVED[unsaved]}
          </ThemedText>
        )}
        {isActiveOverlay && isChangeable && (
          <View style={STYLES.buttons}>
            {!isCapture && (
              <RowButton icon="edit" label={EDIT.label} testID={TEST_IDS.NOTE_ITEM_EDIT_BTN} onPress={edit} />
            )}
            <RowButton
              icon="delete"
              label={DELETE.label}
              testID={TEST_IDS.NOTE_ITEM_DELETE_BTN}
              onPress={remove}
            />
            <TapGuard />
          </View>
        )}
      </View>
      {isCapture ? (
        <View style={[STYLES.capture, { borderColor: theme.BORDER, backgroundColor: theme.BG_LIGHT }]}>
          <Image
            {...readerActions}
            accessibilityLabel="Captured slide"
            source={{ uri: description?.imageUrl }}
            style={StyleSheet.absoluteFill}
          />
          {canAsk && (
            <PlayerButton
              type="CUSTOM"
              border={theme.BG_MAIN}
              size="PILL"
              text="Ask as doubt"
              onPress={() => askAsDoubt(session, item)}
            />
          )}
        </View>
      ) : (
        <ThemedText {...readerActions} testID={TEST_IDS.NOTE_ITEM_TEXT} weight="semibold">
          {description?.title.trim()}
        </ThemedText>
      )}
    </Pressable>
  );
});

/**
 * Hands a captured slide over to the doubts view: the image, the source and the note's uid go into
 * the store, and the sidebar switches to doubts. The note itself stays as it is.
 */
function askAsDoubt(session: ClassSession, note: LearnerNoteRecord): void {
  const { dispatch } = session.store;
  const imageUrl = note.description?.imageUrl ?? '';
  // The local and the final image get the same address, since the capture already has one. A note
  // without an image sets both to an empty string.
  dispatch(setLocalImageUrl(imageUrl));
  dispatch(setImageUrl(imageUrl));
  dispatch(setSidebarActiveView(ViewOptions.DOUBTS));
  dispatch(setDoubtSource('SCREENSHOT'));
  dispatch(setCaptureDoubtNoteUid(note.uid));
  // Comes after the dispatches, so the event is given the session's state once the switch to
  // doubts has been made.
  sendAskedAsDoubt(session.state, note);
}

interface ButtonProps {
  readonly icon: KvGlyph;
  /**
   * The button shows only an icon, so this is the only name that a screen reader has for it.
   */
  readonly label: string;
  readonly testID: string;
  readonly onPress: () => void;
}

/**
 * The box is 26 wide and the hit slop adds 6 on each side, which makes 38 to tap. With a gap of 8
 * between the buttons, their areas overlap by 4.
 */
function RowButton({ icon, label, testID, onPress }: ButtonProps) {
  const { TEXT_SECONDARY } = usePlayerTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      testID={testID}
      hitSlop={6}
      onPress={onPress}
      style={STYLES.button}
    >
      <KvIcon name={icon} size={16} color={TEXT_SECONDARY} />
    </Pressable>
  );
}

/** Lights the row up once. */
function Flash({ color }: { readonly color: string }) {
  // Created once through the initializer, so that renders during the flash keep animating the same
  // value.
  const [opacity] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const fade = (toValue: number) =>
      Animated.timing(opacity, { toValue, duration: 400, useNativeDriver: hasNativeDriver });
    // Each fade takes 400 ms, so the whole flash lasts 800 ms. It plays once per mount: the row
    // has to stop being reached and be reached again for another one.
    const flash = Animated.sequence([fade(1), fade(0)]);
    flash.start();
    // Stops the animation if the row goes away, or is no longer the reached one, before the flash
    // is over.
    return () => flash.stop();
  }, [opacity]);
  // Fills the row as its first child, so the chip and the text are drawn over the colour.
  return <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color, opacity }]} />;
}

/**
 * The header's minimum height equals that of a button, 26, so the row doesn't grow when the
 * buttons appear. The chip's automatic right margin pushes the hint and the buttons to the far
 * end.
 */
const STYLES = StyleSheet.create({
  row: { paddingHorizontal: 10, paddingTop: 6, paddingBottom: 8, gap: 2 },
  header: { minHeight: 26, flexDirection: 'row', alignItems: 'center', gap: 8 },
  chip: { flexShrink: 1, marginRight: 'auto', paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4 },
  buttons: { flexDirection: 'row', gap: 8 },
  button: { width: 26, height: 26, alignItems: 'center', justifyContent: 'center' },
  capture: {
    aspectRatio: 16 / 9,
    padding: 6,
    alignItems: 'flex-end',
    justifyContent: 'flex-end',
    borderWidth: 1,
    borderRadius: 6,
    overflow: 'hidden',
  },
});
