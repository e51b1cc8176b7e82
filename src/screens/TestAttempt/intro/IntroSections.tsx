import { openQuestionPaper } from '@kovani/app/components/questions/InstructionsSheet';
import { NO_CALC, type Quiz } from '@kovani/app/models/quiz/Quiz';
import { marksOrDash, marksText } from '@kovani/app/models/quiz/testReport';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, P } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { type ReactNode, useState } from 'react';
import { calculatorName } from '../tools/CalculatorBottomSheet';
import { attemptDate, calculatorOf } from './introRows';

interface SectionProps {
  readonly icon: KvGlyph | 'calculate';
  readonly title: string;
  readonly onPress?: () => void;
  readonly children: ReactNode;
}

function Section({ icon, title, onPress, children }: SectionProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.section}>
      <KvTouchable
        disabled={!onPress}
        testId="test_intro_attempts_button"
        style={styles.row}
        onPress={onPress}
      >
        {icon === 'calculate' ? (
          <Icon name={icon} size="mid_save" color="heading" />
        ) : (
          <Icon kvIcon name={icon} size="mid_save" color="heading" />
        )}
        <H2 text={title} style={styles.fill} />
        {onPress && <Icon kvIcon name="chevron-right" color="heading" />}
      </KvTouchable>
      {children}
    </KvView>
  );
}

function SyllabusEntry({
  name,
  concepts,
  canFold,
}: Quiz['syllabus'][number] & { readonly canFold: boolean }) {
  const styles = sheets(useKvTheme());
  const [isOpen, setOpen] = useState(!canFold);
  return (
    <KvView>
      <KvTouchable
        disabled={!canFold}
        aria-expanded={isOpen}
        style={styles.row}
        onPress={canFold ? () => setOpen(!isOpen) : undefined}
      >
        <H3 text={name} style={styles.fill} />
        {canFold && <Icon kvIcon name={isOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'} />}
      </KvTouchable>
      {isOpen && concepts.map((concept) => <P key={concept} text={`•  ${concept}`} />)}
    </KvView>
  );
}

interface Props {
  readonly quiz: Quiz;
  readonly isGtpGoal: boolean;
  readonly onResultsPress: () => void;
}

export function IntroSections({ quiz, isGtpGoal, onResultsPress }: Props) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const { educators, previousSessions, questionPaper, instructions } = quiz;
  const hasResults = quiz.quizOverIn <= 0;
  const calculator = calculatorOf(quiz);
  const syllabus = isGtpGoal ? [{ name: quiz.goalName, concepts: ['Complete syllabus'] }] : quiz.syllabus;
  const sections = [
    educators.length > 1 && (
      <Section key="educators" icon="user" title="Educators">
        {educators.map(({ name, avatar, isVerified }) => (
          <KvView key={name} style={styles.row}>
            <Avatar uri={avatar} size="small" />
            <P color="primary" text={name} />
            {isVerified && <Icon kvIcon name="verified" size="mid" color="verified" />}
          </KvView>
        ))}
      </Section>
    ),
    previousSessions[0]?.score !== undefined && (
      <Section
        key="attempts"
        icon="user"
        title="Your attempts"
        onPress={hasResults ? onResultsPress : undefined}
      >
        {previousSessions.map(({ uid, start_time, score, total_marks }, index) => (
          <KvView key={uid} accessible style={styles.row}>
            <P
              text={attemptDate(start_time)}
              testId={`test_intro_attempt_date_${index}`}
              style={styles.fill}
            />
            <H3
              text={
                hasResults
                  ? [marksOrDash(score), total_marks > 0 && marksText(total_marks)]
                      .filter(Boolean)
                      .join(' / ')
                  : 'Awaiting results'
              }
              testId={`test_intro_attempt_marks_${index}`}
            />
          </KvView>
        ))}
      </Section>
    ),
    quiz.syllabus.length > 0 && (
      <Section key="syllabus" icon="book" title="Syllabus">
        {syllabus.map((entry) => (
          <SyllabusEntry
            key={entry.name}
            {...entry}
            canFold={syllabus.length > 1 && entry.concepts.length > 0}
          />
        ))}
      </Section>
    ),
    questionPaper && (
      <Section key="attachments" icon="attachment" title="Attachments">
        <KvTouchable style={styles.row} onPress={() => openQuestionPaper(questionPaper)}>
          <Icon kvIcon name="pdf" />
          <P color="primary" text="Question paper" style={styles.fill} />
          <Icon kvIcon name="download" color="success" />
        </KvTouchable>
      </Section>
    ),
    instructions && (
      <Section key="instructions" icon="file-text" title="Instructions">
        <HtmlContent html={instructions} customFontColor={theme.colors.heading} />
      </Section>
    ),
    calculator !== NO_CALC && (
      <Section key="calculator" icon="calculate" title={calculatorName(calculator)}>
        <P text="Available below the questions that allow it." />
      </Section>
    ),
  ].filter(Boolean);
  if (sections.length > 0) return <KvView style={styles.sections}>{sections}</KvView>;
  return (
    <KvView style={styles.empty}>
      <Picture name="emptyList" />
      <H2 text="No Details yet" />
      <P text="Test details will be added soon, please check back later." style={styles.centred} />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  /** The gaps between the sections show as dividers. */
  sections: { gap: T.BORDER_WIDTH, backgroundColor: colors.divider },
  section: { padding: T.SPACING_SMALL, gap: T.SPACING_MINIMUM, backgroundColor: colors.bg },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, minHeight: T.SPACING_XLARGE },
  fill: { flex: 1 },
  empty: { alignItems: 'center', padding: T.SPACING_LARGE, gap: T.SPACING_TINY },
  centred: { textAlign: 'center' },
}));
