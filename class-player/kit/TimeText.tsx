/*
 * Shows a number of seconds as formatted time in the theme's white.
 */
import { moderateScale } from '@kovani/class-player/theme/scale';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { getTestAutomationProps } from '@kovani/class-player/theme/testIds';
import { getFormattedTime } from '@kovani/class-player/utils/texts';
import { KvText } from './KvText';

interface Props {
  readonly numSeconds?: number;
  /**
   * Puts a minus sign in front, even of zero. `numSeconds` is formatted as it is, so pass it
   * without a sign of its own.
   */
  readonly showNegative?: boolean;
  readonly automationId?: string;
}

export function TimeText({ numSeconds = 0, showNegative = false, automationId }: Props) {
  const { WHITE } = usePlayerTheme();
  return (
    <KvText weight="semibold" style={[SIZE, { color: WHITE }]} {...getTestAutomationProps(automationId)}>
      {`${showNegative ? '-' : ''}${getFormattedTime(numSeconds)}`}
    </KvText>
  );
}

/**
 * Scaled once, when the module loads, and shared by all instances.
 */
const SIZE = { fontSize: moderateScale(12), lineHeight: moderateScale(15) } as const;
