import { courseAnalytics } from '@kovani/app/analytics/catalogues/courseAnalytics';
import { useEnrolment } from '@kovani/app/components/courses/useEnrolment';
import type Programme from '@kovani/app/models/course/Programme';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import type { ScreenProps } from '@kovani/app/navigation/types';
import type { RouteParams } from '@kovani/app/router/types';
import { announceEnrolment } from '@kovani/app/screen-frame/announceEnrolment';
import { useActions, useMarked, useRootSelector } from '@kovani/app/store/hooks';
import { raiseSuccess } from '@kovani/app/store/slices/error';
import { selectUser } from '@kovani/app/store/slices/user';
import { getEnrolledMessageForGoalMismatch } from '@kovani/app/store/slices/zelra';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { STRIP_CARD } from '@kovani/app/ui-components/lists/CardStrip';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

const actions = { raiseSuccess };

interface Props extends ScreenProps {
  readonly course: Programme;
  /** Where the learner came from, for the analytics of the course's page. */
  readonly extraEventsData?: RouteParams;
  /** Shows enrolment as a button below the card, for pages on which the learner chooses courses. */
  readonly hasButton?: boolean;
  /** Narrower, for a horizontal list. */
  readonly isInRow?: boolean;
}

/** A course that the learner can open, enrol in and leave. */
export function CourseChoiceCard({ navigation, extraEventsData, hasButton, isInRow, ...props }: Props) {
  const screenName = navigation.state.routeName;
  const bound = useActions(actions, screenName);
  const course = useMarked(props.course);
  const user = useRootSelector(selectUser);
  const currentGoal = usePageGoal();
  const { hasPlan, isLight } = goalAccess(user, course.goalUid);

  const { toggle, dialogs } = useEnrolment({
    course,
    goalUid: course.goalUid,
    screenName,
    onChanged(isEnrolled, responseTime) {
      announceEnrolment(course, currentGoal, isEnrolled, responseTime);
      if (!isEnrolled || course.goalUid === currentGoal?.uid) return;
      bound.raiseSuccess(getEnrolledMessageForGoalMismatch(course.isTestSeries, isLight, course.goal.name));
    },
  });

  function open() {
    courseAnalytics.sendCourseViewed(currentGoal?.uid, currentGoal?.name, course);
    navigationHelper.gotoZelraSalesCourseV1(navigation, course, extraEventsData);
  }

  return (
    <KvView style={!isInRow && STYLES.row}>
      <ZelraProgrammeCardV2
        course={course}
        isSubscribed={hasPlan}
        hideLockButton={hasButton && hasPlan}
        onPress={open}
        onPressEnroll={() => toggle()}
        onPressEducatorName={(username) =>
          navigationHelper.gotoZelraEducatorProfileScreen(navigation, username)
        }
        style={isInRow ? STRIP_CARD : undefined}
      />
      {hasButton && hasPlan && (
        <ButtonRow style={STYLES.button}>
          <Button
            size="fullWidth"
            type={course.isEnrolled ? 'hollow' : 'fill'}
            label={course.isEnrolled ? 'Enrolled' : 'Enroll'}
            onPress={() => toggle()}
          />
        </ButtonRow>
      )}
      {dialogs}
    </KvView>
  );
}

const STYLES = {
  row: { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_MEDIUM },
  button: { marginTop: T.SPACING_XSMALL },
} as const;
