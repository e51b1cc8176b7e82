import { contentIn } from '@kovani/app/models/liveQuiz';
import { ROW } from '@kovani/app/ui-components/composite/contest/contestParts';
import { AnswerTags } from '@kovani/app/ui-components/composite/question/AnswerTags';
import { SaveIcon } from '@kovani/app/ui-components/composite/question/saving';
import { OverflowMenu } from '@kovani/app/ui-components/controls/OverflowMenu';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H4 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import { type ContestSolution, linkIn, resultBanner } from './solutionRecords';

const REPORT_ISSUE_LABEL = 'Report an issue';
const CHANGE_LANGUAGE_LABEL = 'Change language';

type Handler = (question: ContestSolution) => void;

interface Props {
  readonly question: ContestSolution;
  readonly selectedLanguage: number;
  readonly onPlayVideo: Handler;
  readonly onReport: Handler;
  /** These two controls show only if they have a handler. */
  readonly onChangeLanguage?: Handler;
  readonly onToggleSaved?: Handler;
}

function Answers({ question: { type, choices, correctAnswer, answer }, selectedLanguage }: Props) {
  if (type === 'NUMERIC') {
    return (
      <>
        {answer?.answer[0] && <AnswerTags userAnswer text={answer.answer[0]} correct={answer.isCorrect} />}
        {correctAnswer[0] && <AnswerTags correct text={correctAnswer[0]} />}
      </>
    );
  }
  return choices.map(({ uid, content }) => (
    <AnswerTags
      key={uid}
      htmlContent={contentIn(content, selectedLanguage)}
      correct={correctAnswer.includes(uid)}
      marked={answer?.answer.includes(uid)}
    />
  ));
}

export const ContestSolutionCard = memo(function ContestSolutionCard(props: Props) {
  const { question, selectedLanguage, onPlayVideo, onReport, onChangeLanguage, onToggleSaved } = props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const thumbnail = linkIn(question.thumbnail, selectedLanguage);
  return (
    <KvView style={styles.card}>
      {question.video.plain !== '' && (
        <KvTouchable
          role="button"
          aria-label="Play video solution"
          style={styles.video}
          onPress={() => onPlayVideo(question)}
        >
          <KvImage
            source={{ uri: !thumbnail || thumbnail.startsWith('http') ? thumbnail : `https://${thumbnail}` }}
            style={styles.thumbnail}
          />
          <KvView style={styles.disc}>
            <Icon kvIcon name="play-circle-big" size="xlarge" color="success" />
          </KvView>
        </KvTouchable>
      )}
      <KvView style={styles.body}>
        <KvView style={styles.header}>
          <H2 text="Question" />
          <OverflowMenu
            labels={onChangeLanguage ? [CHANGE_LANGUAGE_LABEL, REPORT_ISSUE_LABEL] : [REPORT_ISSUE_LABEL]}
            onPress={({ name }) => (name === REPORT_ISSUE_LABEL ? onReport : onChangeLanguage)?.(question)}
          />
        </KvView>
        <H4
          text={resultBanner(question.answer)}
          style={question.answer?.isCorrect ? styles.right : styles.wrong}
        />
        <HtmlContent
          html={contentIn(question.content, selectedLanguage)}
          customFontColor={theme.colors.heading}
          imagesMaxWidth={T.SCREEN_WIDTH - T.SPACING_LARGE}
        />
        <Answers {...props} />
        {onToggleSaved && (
          <KvTouchable role="button" style={styles.save} onPress={() => onToggleSaved(question)}>
            <SaveIcon isSaved={question.isSaved} />
            <H3 text={question.isSaved ? 'Saved' : 'Save'} />
          </KvTouchable>
        )}
      </KvView>
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  card: { borderBottomWidth: T.SPACING_TINY, borderColor: colors.bgV3 },
  video: {
    height: scaledSize(200),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.solutionVideoBg,
  },
  thumbnail: { position: 'absolute', width: '100%', height: '100%' },
  disc: { ...circle(T.PROFILE_PHOTO_SIZE_LARGE), backgroundColor: colors.whitePure },
  body: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_TINY, gap: T.SPACING_XSMALL },
  header: { ...ROW, justifyContent: 'space-between' },
  right: { color: colors.success },
  wrong: { color: colors.red },
  save: { ...ROW, alignSelf: 'flex-start', paddingVertical: T.SPACING_TINY },
}));
