import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Programme from '@kovani/app/models/course/Programme';
import { isOfflineCentreLearnerAndPrimaryCourse } from '@kovani/app/models/learnerGoals';
import type User from '@kovani/app/models/User';
import { SheetHandle } from '@kovani/app/ui-components/overlays/bottomSheet/SheetHandle';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { SheetAction } from './SheetAction';

interface Props {
  readonly showModal: boolean;
  readonly toggleActionMenuModal: () => void;
  readonly unenrollFromCourse?: () => void;
  readonly showDetails?: () => void;
  /** True on a course page, where the time to unenrol is measured. */
  readonly isCourse?: boolean;
  readonly screenName?: string;
  readonly dataKey?: string;
  readonly eventRedirection?: EventRedirection;
  readonly user?: User | null;
  readonly goalUid: string;
  readonly data?: Programme | null;
}

export function CourseActionsSheet(props: Props) {
  const { showModal, toggleActionMenuModal, unenrollFromCourse, showDetails, goalUid } = props;
  const events = { eventData: props.dataKey, eventRedirection: props.eventRedirection };

  function unenroll() {
    if (!unenrollFromCourse) return;
    if (props.isCourse) {
      interactionTimer.trackActionEvent(CLICK_EVENT_NAMES.ON_UNENROLL_CLICK, {
        screenName: props.screenName ?? '',
        interactionType: SCREEN_LOAD_NAMES.UNENROLL_RESOLVED,
        waitingForNetworkResponse: true,
      });
    }
    unenrollFromCourse();
  }

  return (
    <CustomBottomSheet
      hideBSHeader
      showBottomSheet={showModal}
      handleBSClose={toggleActionMenuModal}
      innerWrapperStyle={SHEET}
    >
      <KvView style={ROWS}>
        <SheetHandle style={HANDLE} />
        {!isOfflineCentreLearnerAndPrimaryCourse(props, goalUid) && (
          <SheetAction {...events} uiKey="unenroll" icon="remove-circle" text="Unenroll" onPress={unenroll} />
        )}
        <SheetAction {...events} uiKey="details" icon="info" text="Details" onPress={() => showDetails?.()} />
      </KvView>
    </CustomBottomSheet>
  );
}

const SHEET = { minHeight: 0 };
const ROWS = { paddingTop: T.SPACING_TINY, paddingBottom: T.SPACING_SMALL };
const HANDLE = { marginBottom: T.SPACING_TINY };
