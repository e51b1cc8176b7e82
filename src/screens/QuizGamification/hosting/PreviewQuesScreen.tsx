import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import {
  changeLiveQuizQuestion,
  createLiveQuiz,
  type PendingQuestion,
  selectPendingQuiz,
} from '@kovani/app/store/slices/liveQuiz';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { readRecord, readText, readTexts } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { FlatList } from 'react-native';
import { GROWS } from '../BluePage';

const readParams = paramsReader('PreviewQuesScreen', {
  quizData(value) {
    const { concept_uids, title } = readRecord(value);
    return { conceptUids: readTexts(concept_uids), title: readText(title) };
  },
  quizQuestions: required((value) => ({ quizUid: readText(readRecord(value).quiz_uid) })),
});

const actions = {
  changeLiveQuizQuestion,
  /** Setting the title again returns the questions as they are. */
  rereadQuiz: (quiz_uid: string, title: string) => quietly(createLiveQuiz({ quiz_uid, title })),
};

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  questions: selectPendingQuiz(state, readParams(navigation).quizQuestions.quizUid)?.questions,
});

interface State extends BaseScreenState {
  /** The uids of the questions being replaced. */
  readonly replacing: readonly string[];
}

class PreviewQuesScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { replacing: [] };

  #replace(question: PendingQuestion) {
    const { quizData, quizQuestions } = readParams(this.props.navigation);
    this.setState(({ replacing }) => ({ replacing: [...replacing, question.uid] }));
    const change = this.props.changeLiveQuizQuestion({ ...quizData, ...quizQuestions, question });
    this.whenResolved(change, (response) => {
      this.setState(({ replacing }) => ({ replacing: replacing.filter((uid) => uid !== question.uid) }));
      // It may have been replaced although the response got lost; the server then no longer knows it.
      if (!response) this.props.rereadQuiz(quizQuestions.quizUid, quizData.title);
    });
  }

  readonly #renderQuestion = ({
    item,
    index,
  }: {
    readonly item: PendingQuestion;
    readonly index: number;
  }) => {
    const { theme } = this.props;
    const styles = sheets(theme);
    const isReplacing = this.state.replacing.includes(item.uid);
    return (
      <KvView style={styles.row}>
        <KvView style={styles.card}>
          <H3 text={`${index + 1}.`} />
          <HtmlContent
            html={item.content}
            customFontColor={theme.colors.black}
            imagesMaxWidth={deviceUtils.getScreenWidth() - scaledSize(128)}
            style={GROWS}
          />
        </KvView>
        <KvTouchable
          role="button"
          aria-label={`Replace question ${index + 1}`}
          disabled={isReplacing}
          style={styles.replace}
          onPress={() => this.#replace(item)}
        >
          {isReplacing ? <Spinner size="small" /> : <Icon name="refresh" color="verified" />}
        </KvTouchable>
      </KvView>
    );
  };

  protected override renderScreen() {
    const styles = sheets(this.props.theme);
    return (
      <ScreenWrapper style={styles.page}>
        <FlatList
          data={this.props.questions}
          extraData={this.state.replacing}
          keyExtractor={({ uid }) => uid}
          renderItem={this.#renderQuestion}
          contentContainerStyle={styles.list}
        />
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  page: { backgroundColor: colors.bgV2 },
  list: { gap: T.SPACING_XSMALL, paddingVertical: T.SPACING_SMALL, paddingLeft: T.SPACING_SMALL },
  row: { flexDirection: 'row', alignItems: 'center' },
  card: {
    flex: 1,
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    padding: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  replace: {
    width: T.SPACING_XXLARGE,
    height: T.SPACING_XXLARGE,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));

export default connectScreen('PreviewQuesScreen', mapState, actions, PreviewQuesScreen);
