/*
 * Shows one recommended course as a card with at most one button under it. The learner's access
 * picks the button: none for light access, enrolment for a full plan, and otherwise a way to the
 * plans. Card and button share the same event data, and presses are passed on to callbacks from
 * the parent.
 */
import { ANALYTICS_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import type { GoalAccess } from '@kovani/app/models/goalAccess';
import type { PurchaseState } from '@kovani/app/models/learnerGoals';
import { useMarked } from '@kovani/app/store/hooks';
import type { SyllabusCourseItem } from '@kovani/app/store/slices/syllabus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { CourseProgressCard } from './CourseProgressCard';
import { EnrolButton } from './EnrolButton';

interface Props {
  readonly item: SyllabusCourseItem;
  readonly access: GoalAccess;
  /**
   * Sent as extra event data with the plans button; it has no part in choosing which button is
   * shown.
   */
  readonly purchaseType: PurchaseState;
  readonly onPress: (uid: string) => void;
  readonly onEnrol: (uid: string) => void;
  readonly onPlansPress: () => void;
  readonly eventRedirection: EventRedirection;
}

/** A recommended course with its call to action. */
export function CourseForYou(props: Props) {
  const { access, onPress, onEnrol, onPlansPress, eventRedirection } = props;
  // From here on the hook's item is used and not props.item, so that the card, the enrolled state
  // and the uid sent to onEnrol agree.
  const item = useMarked(props.item);
  const events = { eventData: item.dataKey, eventRedirection };
  return (
    <>
      <CourseProgressCard
        isCourseForYou
        isSubscribed={access.hasFullPlan}
        data={item.programme}
        onPress={onPress}
        uiKey="syllabus_for_you_course_card"
        {...events}
      />
      {!access.isLight && (
        <KvView style={BUTTON}>
          {access.hasFullPlan ? (
            <EnrolButton {...events} isEnrolled={item.isEnrolled} onPress={() => onEnrol(item.uid)} />
          ) : (
            <Button
              {...events}
              size="fullWidth"
              label={access.plansLabel}
              onPress={onPlansPress}
              uiKey="courses_for_you_get_subscription"
              eventExtraData={{ [KEYS.PURCHASE_TYPE]: props.purchaseType }}
            />
          )}
        </KvView>
      )}
    </>
  );
}

const BUTTON = { height: T.BUTTON_HEIGHT_DEFAULT, marginTop: T.SPACING_XSMALL };
