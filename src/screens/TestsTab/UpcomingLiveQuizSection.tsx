import { JOIN_QUIZ_REQUEST_TEST_SCREEN } from '@kovani/app/analytics/catalogues/quizAnalytics';
import { NextQuizCard, NextQuizCardShimmer } from '@kovani/app/components/liveQuiz/NextQuizCard';
import { QuizJoinFlow } from '@kovani/app/components/liveQuiz/QuizJoinFlow';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  fetchNextQuizDetails,
  getCurrentEpoch,
  selectNextQuiz,
  selectTimeDiffServer,
} from '@kovani/app/store/slices/liveQuiz';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { useSelector } from 'react-redux';

/** The current goal's next scheduled quiz, and the way into it; a placeholder until it has loaded. */
export function UpcomingLiveQuizSection({ navigation }: ScreenProps) {
  const dispatch = useRootDispatch();
  const goal = useSelector(selectCurrentGoal);
  const goalUid = goal?.uid ?? '';
  const quiz = useSelector((state: RootState) => selectNextQuiz(state, goalUid));
  const timeDiffServer = useSelector(selectTimeDiffServer);
  const [joiningCode, setJoiningCode] = useState<string>();
  if (!quiz) {
    return (
      <KvView>
        <SectionHeading text="Upcoming Live Quiz" />
        <NextQuizCardShimmer style={CARD} />
      </KvView>
    );
  }

  const stopJoining = () => setJoiningCode(undefined);
  return (
    <KvView>
      <SectionHeading
        text="Upcoming Live Quiz"
        onSeeAll={() => navigationHelper.gotoLiveQuiz(navigation, goalUid)}
      />
      <NextQuizCard
        nextQuizDetails={quiz}
        timeDiffServer={timeDiffServer}
        isJoining={joiningCode !== undefined}
        joinScheduledQuiz={setJoiningCode}
        refreshScheduledQuizData={() => {
          dispatch(getCurrentEpoch());
          dispatch(fetchNextQuizDetails(goalUid));
        }}
        style={CARD}
      />
      {joiningCode !== undefined && (
        <Portal>
          <QuizJoinFlow
            navigation={navigation}
            code={joiningCode}
            goal={goal}
            source={JOIN_QUIZ_REQUEST_TEST_SCREEN}
            onEntered={stopJoining}
            onCancelled={stopJoining}
            onFailed={(message) => {
              stopJoining();
              dispatch(raiseError(message));
            }}
          />
        </Portal>
      )}
    </KvView>
  );
}

const CARD = { marginHorizontal: T.SPACING_SMALL, marginBottom: T.SPACING_SMALL };
