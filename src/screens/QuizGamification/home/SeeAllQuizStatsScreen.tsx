import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { attemptedQuizzes, hostedQuizzes, type PastQuiz } from '@kovani/app/store/slices/liveQuiz/lists';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, Span } from '@kovani/app/ui-components/primitives/texts';
import { EmptyNote } from '@kovani/app/ui-components/status/EmptyNote';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { memo } from 'react';
import { GROWS } from '../BluePage';

const getDateString = (time: PastQuiz['startTime']) =>
  `${DateTimeUtils.formatDDMMYY(time)} - ${DateTimeUtils.formatTime(time)}`;

interface ItemProps {
  readonly quiz: PastQuiz;
  readonly isHosted: boolean;
  readonly onPress: (quiz: PastQuiz) => void;
}

const QuizStatsListItem = memo(function QuizStatsListItem({ quiz, isHosted, onPress }: ItemProps) {
  const { topic, topicColor = T.COLOR_BLUE_BTN, title, startTime, attemptedUsers, credits } = quiz;
  const outcome = isHosted ? `${attemptedUsers} joined` : `${credits} credits earned`;
  return (
    <KvTouchable role="button" style={STYLES.row} onPress={() => onPress(quiz)}>
      <KvView style={[GROWS, STYLES.texts]}>
        {topic ? (
          <Span bold text={topic} numberOfLines={1} style={[STYLES.topic, { backgroundColor: topicColor }]} />
        ) : null}
        <H3 text={title} numberOfLines={2} />
        <Span text={`${getDateString(startTime)} • ${outcome}`} color="secondary" />
      </KvView>
      <Icon name="chevron-right" color="heading" />
    </KvTouchable>
  );
});

const actions = {
  fetchAllHostedQuizzes: hostedQuizzes.refresh,
  fetchAllAttemptedQuizzes: attemptedQuizzes.refresh,
  moreHosted: hostedQuizzes.loadMore,
  moreJoined: attemptedQuizzes.loadMore,
};

function mapState(state: RootState) {
  const username = selectUser(state)?.username ?? '';
  return {
    username,
    hosted: hostedQuizzes.select(state, username),
    joined: attemptedQuizzes.select(state, username),
  };
}

interface State extends BaseScreenState {
  readonly isHosted: boolean;
}

class SeeAllQuizStatsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { isHosted: true };

  protected override onScreenMount() {
    this.props.fetchAllHostedQuizzes(this.props.username);
    this.props.fetchAllAttemptedQuizzes(this.props.username);
  }

  readonly #open = ({ uid, title }: PastQuiz) => {
    const userType = this.state.isHosted
      ? T.QUIZ_GAMIFICATION_USER_TYPE_HOST
      : T.QUIZ_GAMIFICATION_USER_TYPE_LEARNER;
    navigationHelper.gotoQuizGamificationSummaryScreen(this.props.navigation, userType, uid, {
      replace: false,
      quizTitle: title,
      fromSeeAll: true,
    });
  };

  protected override renderScreen() {
    const { hosted, joined, username, moreHosted, moreJoined } = this.props;
    const { isHosted } = this.state;
    const list = isHosted ? hosted : joined;
    return (
      <ScreenWrapper>
        <Tabs
          tabs={TABS}
          subtexts={[String(hosted.total ?? 0), String(joined.total ?? 0)]}
          active={isHosted ? 0 : 1}
          showTabsContent={false}
          onPress={(index) => this.setState({ isHosted: index === 0 })}
        />
        {list.pageCount > 0 && !list.total ? (
          <EmptyNote
            fills
            picture="emptyList"
            title="No quizzes found"
            text={'Join a quiz and compete with learners.\nEarn credits by choosing the right option faster.'}
          />
        ) : (
          <PaginatedList
            seperator
            id={String(isHosted)}
            paginate={list}
            renderItem={(quiz) => <QuizStatsListItem quiz={quiz} isHosted={isHosted} onPress={this.#open} />}
            loadMore={() => (isHosted ? moreHosted : moreJoined)(username)}
            renderEmpty={list.loaded}
            emptyMsg={`You’ve not ${isHosted ? 'hosted' : 'joined'} any quiz.`}
          />
        )}
      </ScreenWrapper>
    );
  }
}

const TABS = ['Hosted', 'Joined'];

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  texts: { gap: T.SPACING_MINIMUM },
  topic: {
    alignSelf: 'flex-start',
    paddingHorizontal: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS,
    color: T.COLOR_WHITE,
  },
} as const;

export default connectScreen('SeeAllQuizStatsScreen', mapState, actions, SeeAllQuizStatsScreen);
