import { Button } from '../../../ui-components/Button';
import type { EventRedirection } from '../../../ui-components/KvPrimitives';
import { useKvTheme } from '../../../ui-components/KvPrimitives';

interface Props {
  readonly isEnrolled: boolean;
  /** The server was asked and hasn't answered yet. */
  readonly isEnrolling: boolean;
  readonly onPress: () => void;
  readonly eventData: string;
  readonly eventRedirection: EventRedirection;
}

/** Takes a course, and then says that the learner has it. */
export function EnrolButton({ isEnrolled, isEnrolling, ...events }: Props) {
  const { success } = useKvTheme().colors;
  const look = isEnrolled
    ? ({ label: 'Enrolled', leftIcon: 'check', type: 'hollow', active: false } as const)
    : ({ label: 'Enroll now', leftIcon: 'add', type: 'fill', iconColor: 'white_pure' } as const);
  return (
    <Button
      {...events}
      {...look}
      kvIcon
      size="fullWidth"
      disabled={isEnrolled || isEnrolling}
      showLoader={isEnrolling}
      textStyle={isEnrolled && { color: success }}
      iconColor={isEnrolled ? 'success' : 'white_pure'}
      uiKey="syllabus_enroll_btn"
    />
  );
}
