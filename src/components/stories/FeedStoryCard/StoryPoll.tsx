/*
 * Shows one poll question with its answers as a group of radio buttons. The chosen answer comes
 * from the store and isn't kept here, so a tap only reports the question's uid and the answer's
 * rank through `onAnswer`. The tick and highlight appear once the store holds that choice.
 */
import type { PollQuestion } from '@kovani/app/models/feed/FeedStory';
import { selectPollAnswer } from '@kovani/app/store/slices/userFeed';
import type { RootState } from '@kovani/app/store/store';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { useSelector } from 'react-redux';
import type { StoryActions } from './storyActionTypes';

interface Props {
  readonly question: PollQuestion;
  /** Omitted before the poll is out. */
  readonly onAnswer?: StoryActions['onPollAnswer'];
}

export function StoryPoll({ question: { uid, question, answers }, onAnswer }: Props) {
  const styles = sheets(useKvTheme());
  // The rank of the learner's answer, or undefined while there is none. It is compared with
  // undefined rather than tested for truth, so that a rank of 0 would count as an answer. Any
  // stored choice disables all answers, which means it can't be changed here.
  const chosen = useSelector((state: RootState) => selectPollAnswer(state, uid));
  return (
    <KvView accessibilityRole="radiogroup" aria-label={question} style={styles.card}>
      <H3 text={question} style={styles.question} />
      {answers.map(({ rank, answer }) => (
        <KvTouchable
          key={rank}
          accessibilityRole="radio"
          aria-checked={rank === chosen}
          disabled={!onAnswer || chosen !== undefined}
          onPress={() => onAnswer?.(uid, rank)}
          style={[styles.answer, rank === chosen && styles.chosen]}
        >
          <P bold={rank === chosen} color="primary" text={answer} style={FILLING} />
          {rank === chosen && <Icon kvIcon name="check-circle" size="mid_save" color="success" />}
        </KvTouchable>
      ))}
    </KvView>
  );
}

/**
 * Lets the answer text take the free width, so the tick sits at the far edge.
 */
const FILLING = { flex: 1 };

/**
 * `chosen` comes after `answer` in the style array, so its border colour replaces the divider
 * colour.
 */
const sheets = themedSheets((colors) => ({
  card: {
    padding: T.SPACING_SMALL,
    gap: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
  },
  question: { marginBottom: T.SPACING_MINIMUM, lineHeight: T.P_LINE_HEIGHT },
  answer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_XSMALL,
    paddingVertical: T.SPACING_TINY,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.divider,
  },
  chosen: { borderColor: colors.success, backgroundColor: colors.lightGreen },
}));
