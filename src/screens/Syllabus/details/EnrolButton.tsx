/*
 * Draws the enrol button from isEnrolled alone: filled and pressable before enrolment, hollow,
 * disabled and ticked in the success colour after it.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  type EventRedirection,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';

interface Props {
  readonly isEnrolled: boolean;
  readonly onPress: () => void;
  readonly eventData: string;
  readonly eventRedirection: EventRedirection;
}

/**
 * The rest object carries the press handler and the event data to Button. It is spread before the
 * look and the fixed props, so those win if a name is ever shared.
 */
export function EnrolButton({ isEnrolled, ...events }: Props) {
  const { success, onAccent } = useKvTheme().colors;
  const look = isEnrolled
    ? ({ label: 'Enrolled', leftIcon: 'check', type: 'hollow', active: false } as const)
    : ({ label: 'Enroll now', leftIcon: 'add', type: 'fill' } as const);
  return (
    <Button
      {...events}
      {...look}
      kvIcon
      size="fullWidth"
      disabled={isEnrolled}
      textStyle={[LABEL, isEnrolled && { color: success }]}
      iconColor={isEnrolled ? success : onAccent}
      iconSize="mid_save"
      uiKey="syllabus_enroll_btn"
    />
  );
}

const LABEL = { marginLeft: T.SPACING_MINIMUM };
