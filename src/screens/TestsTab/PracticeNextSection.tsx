/*
 * Shows suggested topics and starts or resumes practice on them. A new start is first turned into
 * a launch, whose kind decides between the host's practice and a screen of this app; a resume goes
 * through a store action instead. Both need the current goal, so without one the section isn't
 * drawn.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { openHostPractice, resumePractice } from '@kovani/app/components/practice/launchPractice';
import { PracticeSuggestionSection } from '@kovani/app/components/practice/PracticeSuggestionSection';
import { isHostLaunch, practiceLaunch } from '@kovani/app/models/practice/practiceLaunch';
import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { useActions, useRootSelector } from '@kovani/app/store/hooks';
import { selectCurrentGoal } from '@kovani/app/store/slices/user';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

const SCREEN = 'TestsTabScreen';
const actions = { resumePractice };

interface Props extends ScreenProps {
  readonly suggestions: readonly PracticeSuggestion[];
  readonly hasPlan: boolean;
  readonly onSeeAll: () => void;
}

/** Topics to practise next. */
export function PracticeNextSection({ navigation, suggestions, hasPlan, onSeeAll }: Props) {
  const bound = useActions(actions, SCREEN);
  const goal = useRootSelector(selectCurrentGoal);
  // Has to come after the hooks, so that their order is the same whether or not there is a goal.
  if (!goal) return null;

  function start({ uid, name, topologyUids, questionsCount }: PracticeSuggestion) {
    // Repeats the check above because TypeScript doesn't carry its narrowing into a hoisted
    // function declaration.
    if (!goal) return;
    // Several topics are joined with commas: "a" and "b" give "a,b". An empty list joins to an
    // empty string, and the suggestion's own uid is used.
    const attempt = {
      topologyUid: uid,
      topologyName: name,
      UIDs: topologyUids.join() || uid,
      noOfQuestions: questionsCount,
    };
    const launch = practiceLaunch(goal, hasPlan, { kind: 'topics', attempt });
    // Carries the same uids and count as the attempt, under the names that the in-app route takes.
    const session = { topology_id: attempt.UIDs, question_count: questionsCount };
    if (isHostLaunch(launch)) openHostPractice(launch);
    else navigationHelper.goToPracticeDeeplinkRedirectionScreen(navigation, session, hasPlan);
  }

  function resume(suggestion: PracticeSuggestion) {
    // Tracking starts before the request, so that the waiting time for the network is part of what
    // is measured.
    interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_PRACTICE_RESUME_CLICK, {
      screenName: SCREEN,
      interactionType: SCREEN_LOAD_NAMES.PRACTICE_QUESTION_ATTEMPT_SCREEN_LOAD,
      waitingForNetworkResponse: true,
    });
    return goal && bound.resumePractice(navigation, goal.uid, suggestion);
  }

  return (
    <PracticeSuggestionSection
      hideExplore
      hideSeeAll={false}
      sectionTitle="Practice next"
      data={suggestions}
      style={STYLE}
      onSeeAllPress={onSeeAll}
      onStartPress={start}
      onResumePress={resume}
    />
  );
}

const STYLE = { marginVertical: T.SPACING_SMALL };
