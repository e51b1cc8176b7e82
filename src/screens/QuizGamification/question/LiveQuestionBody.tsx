import { QuizButton } from '@kovani/app/components/liveQuiz/QuizButton';
import { contentIn, type LiveQuestion, type QuizLanguage } from '@kovani/app/models/liveQuiz';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Spoken } from '@kovani/platform/ui/Spoken';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import { Footer, GROWS } from '../BluePage';
import { ChoiceOptions, NumericAnswerInput } from './answerOptions';

interface Props {
  readonly question: LiveQuestion;
  readonly selectedLanguage?: QuizLanguage;
  /** Such as "Q3 of 10". */
  readonly position: string;
  readonly exitLabel: string;
  readonly isHost: boolean;
  readonly isSending?: boolean;
  /** The answer that the server has. */
  readonly submittedAnswer?: readonly string[];
  readonly onSubmitPressed: (answer: readonly string[]) => void;
  /** Absent when the question has only one language. */
  readonly onChangeLanguageClick?: () => void;
  readonly onImageClick: (url: string) => void;
  readonly onExitQuizPressed: () => void;
}

function ExitQuizButton(props: Pick<Props, 'exitLabel' | 'onExitQuizPressed'>) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable role="button" style={styles.exit} onPress={props.onExitQuizPressed}>
      <Icon name="close" size="mid" color="secondary" />
      <H4 text={props.exitLabel} style={styles.muted} />
    </KvTouchable>
  );
}

interface FooterProps {
  readonly submitted: boolean;
  readonly canSubmit: boolean;
  readonly isSending: boolean;
  readonly onSubmit: () => void;
}

const SubmitAnswerFooter = ({ submitted, canSubmit, isSending, onSubmit }: FooterProps) => (
  <Footer>
    <Spoken text={submitted ? 'Answer submitted' : ''} />
    <QuizButton
      label={submitted ? 'Submitted' : 'Submit'}
      disabled={submitted || !canSubmit}
      busy={isSending && !submitted}
      style={GROWS}
      onPress={onSubmit}
    />
  </Footer>
);

export const LiveQuestionBody = memo(function LiveQuestionBody(props: Props) {
  const {
    question,
    selectedLanguage,
    isHost,
    isSending = false,
    submittedAnswer,
    onChangeLanguageClick,
  } = props;
  const [dataToSubmit, setDataToSubmit] = useState<readonly string[]>([]);
  const theme = useKvTheme();
  const styles = sheets(theme);
  const isSubmitted = submittedAnswer !== undefined;
  const Options = question.type === 'NUMERIC' ? NumericAnswerInput : ChoiceOptions;
  return (
    <KvKeyboardAvoidingView>
      <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <KvView style={styles.card}>
          <KvView style={styles.head}>
            <Beginning label={props.position.replace(/^Q/, 'Question ')} of={question.uid}>
              <H4 text={props.position} style={styles.muted} />
            </Beginning>
            {selectedLanguage && onChangeLanguageClick && (
              <KvTouchable
                role="button"
                aria-label="Change language"
                hitSlop={T.SPACING_XSMALL}
                style={styles.chip}
                onPress={onChangeLanguageClick}
              >
                <Icon kvIcon name="language-filled" size="mid" color="heading" />
                <H4 text={selectedLanguage.display_name} />
                <Icon kvIcon name="arrow-drop-down" size="mid" color="heading" />
              </KvTouchable>
            )}
          </KvView>
          <HtmlContent
            html={contentIn(question.content, selectedLanguage?.code)}
            customFontColor={theme.colors.black}
            imagesMaxWidth={deviceUtils.getScreenWidth() - 64}
            onImageClicked={props.onImageClick}
          />
        </KvView>
        <Options
          question={question}
          language={selectedLanguage?.code}
          answer={submittedAnswer?.length ? submittedAnswer : dataToSubmit}
          isLocked={isSending || isSubmitted}
          isHost={isHost}
          onChange={setDataToSubmit}
        />
        <ExitQuizButton {...props} />
      </KvScrollView>
      {!isHost && (
        <SubmitAnswerFooter
          submitted={isSubmitted}
          canSubmit={dataToSubmit.length > 0}
          isSending={isSending}
          onSubmit={() => props.onSubmitPressed(dataToSubmit)}
        />
      )}
    </KvKeyboardAvoidingView>
  );
});

export function LiveQuestionShimmer({ isHost }: { readonly isHost: boolean }) {
  const position = useShimmerPosition();
  const styles = sheets(useKvTheme());
  return (
    <KvView role="progressbar" aria-label="Loading" style={styles.content}>
      <Shimmer shimmerPosition={position} style={styles.questionBlock} />
      {['A', 'B', 'C', 'D'].map((letter) => (
        <KvView key={letter} style={styles.blockRow}>
          {!isHost && <KvView style={styles.ring} />}
          <Shimmer shimmerPosition={position} style={styles.optionBlock} />
        </KvView>
      ))}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  content: { gap: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL },
  card: {
    gap: T.SPACING_TINY,
    marginBottom: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    backgroundColor: colors.cardBgV2,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  chip: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  muted: { color: colors.textSecondary },
  exit: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_MINIMUM,
    minHeight: T.SPACING_XLARGE,
    marginVertical: T.SPACING_MEDIUM,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.cardBgV2,
  },
  questionBlock: { height: scaledSize(136), marginBottom: T.SPACING_TINY, borderRadius: T.BORDER_RADIUS_BIG },
  blockRow: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  ring: {
    width: scaledSize(20),
    height: scaledSize(20),
    borderRadius: scaledSize(10),
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  optionBlock: { flex: 1, height: T.SPACING_XXLARGE, borderRadius: T.BORDER_RADIUS_BIG },
}));
