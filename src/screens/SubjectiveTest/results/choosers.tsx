/*
 * Draws a test's title with a control for the shown attempt, and a radio-style bottom sheet for
 * switching to another. The heading turns the quiz's sessions into choices, keeps only the open
 * state itself and leaves the selection to its parent, which receives the new session uid. The
 * sheet knows nothing of attempts and works with any list of choices.
 */
import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readDate, shortMonth } from '@kovani/app/utils/calendar';
import { useState } from 'react';

export interface Choice {
  readonly uid: string;
  readonly title: string;
  readonly subtitle?: string;
}

interface SheetProps {
  readonly title: string;
  readonly choices: readonly Choice[];
  /**
   * When undefined, no row is marked and a tap on any row counts as a new choice.
   */
  readonly selected: string | undefined;
  readonly onChoose: (uid: string) => void;
  readonly onClose: () => void;
  /**
   * Combined with the row's position, not its uid: the second row gets the prefix followed by 1.
   * Without a prefix the rows have no test id.
   */
  readonly testIdPrefix?: string;
}

export function ChoiceSheet({ title, choices, selected, onChoose, onClose, testIdPrefix }: SheetProps) {
  const { colors } = useKvTheme();
  return (
    <CustomBottomSheet showBottomSheet title={title} handleBSClose={onClose}>
      {choices.map(({ uid, title: label, subtitle }, index) => (
        <KvTouchable
          key={uid}
          role="radio"
          aria-checked={uid === selected}
          style={styles.choice}
          testId={testIdPrefix && `${testIdPrefix}${index}`}
          onPress={() => {
            // Closes first, so the sheet is already dismissed when the parent acts on the choice,
            // for instance by navigating away.
            onClose();
            // A tap on the row that is already selected only closes the sheet, which spares the
            // parent a needless reload or navigation.
            if (uid !== selected) onChoose(uid);
          }}
        >
          <KvView style={styles.texts}>
            <H3 text={label} style={uid === selected && { color: colors.success }} />
            {subtitle ? <Span text={subtitle} /> : null}
          </KvView>
          {uid === selected && <Icon kvIcon name="check" size="mid_save" color="success" />}
        </KvTouchable>
      ))}
    </CustomBottomSheet>
  );
}

function dateText(time: string): string {
  // A time that yields no date gives an empty text, and the sheet then leaves out the subtitle
  // line.
  const date = readDate(time);
  return date ? `${shortMonth(date)} ${date.getDate()}, ${date.getFullYear()}` : '';
}

interface HeadingProps {
  readonly quiz: Quiz;
  readonly sessionUid: string | undefined;
  readonly onChoose: (sessionUid: string) => void;
  readonly testIds: { readonly control: string; readonly item: string };
}

/** The test's title, and the shown attempt as a control that lists the others. */
export function AttemptHeading({ quiz, sessionUid, onChoose, testIds }: HeadingProps) {
  const [isOpen, setOpen] = useState(false);
  // Numbers count down along the list, which presumes the newest session comes first: of three
  // sessions, index 0 becomes Attempt 3 and index 2 becomes Attempt 1.
  const attempts = quiz.previousSessions.map(({ uid, start_time }, index, all) => ({
    uid,
    title: `Attempt ${all.length - index}`,
    subtitle: dateText(start_time),
  }));
  // Without a match, as when no session is known yet, only the title is drawn; the control is
  // absent, so the sheet cannot be opened.
  const shown = attempts.find(({ uid }) => uid === sessionUid);
  return (
    <KvView style={styles.heading}>
      <H1 text={quiz.title} numberOfLines={1} />
      {shown && (
        <KvTouchable style={styles.control} testId={testIds.control} onPress={() => setOpen(true)}>
          <P color="primary" text={`${shown.title} • ${shown.subtitle}`} />
          <Icon kvIcon name="keyboard-arrow-down" size="mid_save" color="heading" />
        </KvTouchable>
      )}
      {isOpen && (
        <ChoiceSheet
          title="Choose attempt"
          choices={attempts}
          selected={sessionUid}
          onChoose={onChoose}
          onClose={() => setOpen(false)}
          testIdPrefix={testIds.item}
        />
      )}
    </KvView>
  );
}

/**
 * The const assertion keeps values such as 'row' as literal types, which the style props require
 * instead of a plain string.
 */
const styles = {
  choice: { flexDirection: 'row', alignItems: 'center', padding: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  heading: { paddingHorizontal: T.SPACING_SMALL },
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_TINY,
  },
} as const;

export const EVALUATING = {
  picture: 'notes',
  title: 'Evaluation in progress',
  subTitle: 'Stay relaxed! We’ll notify you when result is available',
} as const;
