/*
 * Shows one question of the summary as a row that opens on a tap to show its solution and closes
 * on the next. Whether it is open is the row's own state, while the texts and the result come in
 * as props. The result line does not depend on that state, so it can be read without opening the
 * row.
 */
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { memo, useState } from 'react';
import { GROWS } from '../BluePage';
import type { ResultType } from '../reveal/revealRules';

interface Props {
  /**
   * The number printed before the question. `SummaryList` counts it from 1.
   */
  readonly id: number;
  /** Both are HTML. */
  readonly question: string;
  readonly solution: string;
  /** Absent for a host, and until the learner's answers have arrived. */
  readonly answerType?: ResultType;
}

/**
 * Each pair is a text and the name of a theme colour. `as const` keeps the names literal, which
 * lets them index `theme.colors`.
 */
const RESULT_LINES = {
  correct: ['You got it right 🎉', 'success'],
  wrong: ['You got it wrong 😔', 'error'],
  missing: ['You missed this one! 😐', 'blue'],
} as const;

/**
 * The props are numbers and strings, so the shallow comparison of `memo` is enough to skip a row
 * when the list renders again with equal values.
 */
export const ExpandableQuestionItem = memo(function ExpandableQuestionItem({
  id,
  question,
  solution,
  answerType,
}: Props) {
  // Lives as long as the row is mounted: one that the virtualised list drops while scrolling comes
  // back closed.
  const [isExpanded, setExpanded] = useState(false);
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Shared by the question and the solution, so both have the same text colour and the same limit
  // on the width of images.
  const look = {
    customFontColor: theme.colors.black,
    imagesMaxWidth: deviceUtils.getScreenWidth() - 2 * T.SPACING_XXXLARGE,
  };
  // Stays undefined without an answer type, and the line is then left out.
  const result = answerType && RESULT_LINES[answerType];
  return (
    <KvTouchable
      role="button"
      aria-expanded={isExpanded}
      style={styles.row}
      onPress={() => setExpanded(!isExpanded)}
    >
      <H3 text={`${id}.`} />
      <KvView style={[GROWS, styles.texts]}>
        <HtmlContent html={question} {...look} />
        {result && <H4 text={result[0]} style={{ color: theme.colors[result[1]] }} />}
        {isExpanded && <HtmlContent html={solution} style={styles.solution} {...look} />}
      </KvView>
      <Icon name={isExpanded ? 'keyboard-arrow-up' : 'keyboard-arrow-down'} />
    </KvTouchable>
  );
});

/**
 * Declared below the component that uses it, which works because `sheets` is read only when the
 * component renders.
 */
const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  texts: { gap: T.SPACING_TINY },
  solution: {
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
}));
