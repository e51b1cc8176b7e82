import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { stepsFrom } from './practiceChoice';

interface Props {
  readonly count: number;
  readonly available: number;
  readonly onChange: (count: number) => void;
  readonly eventRedirection: EventRedirection;
}

/** The question count with minus and plus buttons. */
export function QuestionStepper({ count, available, onChange, eventRedirection }: Props) {
  const styles = sheets(useKvTheme());
  const { more, fewer } = stepsFrom(count, available);

  const renderButton = (name: 'add' | 'remove', label: string, next: number, testId: string) => (
    <KvTouchable
      accessibilityLabel={label}
      accessibilityState={{ disabled: next === count }}
      disabled={next === count}
      hitSlop={T.SPACING_TINY}
      onPress={() => onChange(next)}
      uiKey="change_questions_count_button"
      eventData="-"
      eventRedirection={eventRedirection}
      testId={testId}
      style={[styles.button, next === count && styles.disabled]}
    >
      <Icon name={name} size="mid_save" color={next === count ? 'disabled' : 'heading'} />
    </KvTouchable>
  );

  return (
    <KvView style={styles.row}>
      {renderButton('remove', 'Fewer questions', fewer, 'practice_topic_bs_question_decrement_button')}
      <KvView aria-live="polite" collapsable={false}>
        <Span
          bold
          color="primary"
          text={`${count} questions`}
          style={styles.count}
          testId="practice_topic_bs_question_count"
        />
      </KvView>
      {renderButton('add', 'More questions', more, 'practice_topic_bs_question_increment_button')}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: T.ICON_SIZE_MEDIUM,
    height: T.ICON_SIZE_MEDIUM,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.heading,
  },
  disabled: { borderColor: colors.dividerLight },
  /** Same width for one or two digits. */
  count: { minWidth: 6 * T.SPAN_SIZE, textAlign: 'center' },
}));
