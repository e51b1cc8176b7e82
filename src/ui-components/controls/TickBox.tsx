import { Icon } from '../icons/Icon';
import { KvTouchable, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';

interface Props {
  readonly checked: boolean;
  /** Accessibility label. */
  readonly label?: string;
  /** Colour when checked. */
  readonly color?: string;
  /** Omit when the surrounding row handles presses. */
  readonly onPress?: () => void;
  readonly testId?: string;
}

export function TickBox({ checked, label, color = 'success', onPress, testId }: Props) {
  const box = (
    <Icon name={checked ? 'check-box' : 'check-box-outline-blank'} color={checked ? color : 'default'} />
  );
  if (!onPress) return box;
  return (
    <KvTouchable
      accessibilityRole="checkbox"
      accessibilityState={{ checked }}
      accessibilityLabel={label}
      onPress={onPress}
      style={TOUCH_AREA}
      testId={testId}
    >
      {box}
    </KvTouchable>
  );
}

const TOUCH_AREA = {
  width: T.BUTTON_HEIGHT_DEFAULT,
  height: T.BUTTON_HEIGHT_DEFAULT,
  alignItems: 'center',
  justifyContent: 'center',
} as const;
