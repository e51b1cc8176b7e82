import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { selectQuiz } from '@kovani/app/store/slices/quiz';
import { quizLeaderboard } from '@kovani/app/store/slices/quiz/lists';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { readText } from '@kovani/platform/read';
import { LeaderboardHeading, LeaderRow } from './quizParts';

const readParams = paramsReader('QuizLeaderboard', { quizId: required(readText) });
const actions = { getQuizLeaderboard: quizLeaderboard.refresh, loadMore: quizLeaderboard.loadMore };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { quizId } = readParams(navigation);
  return {
    quizId,
    quiz: selectQuiz(state, quizId),
    list: quizLeaderboard.select(state, quizId),
    user: selectUser(state),
  };
}

class QuizLeaderboardScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.props.navigation.setParams({ title: this.props.quiz?.title });
    this.props.getQuizLeaderboard(this.props.quizId);
  }

  protected override renderScreen() {
    const { quizId, quiz, list, user } = this.props;
    return (
      <ScreenWrapper>
        <PaginatedList
          header
          id="quiz_leaderboard"
          paginate={list}
          renderHeader={() => <LeaderboardHeading />}
          renderItem={(leader, index) => (
            <LeaderRow
              leader={leader}
              position={index + 1}
              isOwn={leader.uid === user?.uid}
              questionCount={quiz?.numberOfQuestions}
              word="correct"
            />
          )}
          loadMore={() => this.props.loadMore(quizId)}
          renderEmpty={list.loaded}
          emptyMsg="No results found"
        />
      </ScreenWrapper>
    );
  }
}

export default connectScreen('QuizLeaderboard', mapState, actions, QuizLeaderboardScreen);
