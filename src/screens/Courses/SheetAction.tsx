import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';

interface Props extends EventProps {
  /** A name from the app's icon font. */
  readonly icon: KvGlyph;
  readonly text: string;
  /** Without it, the row is only a heading. */
  readonly onPress?: () => void;
  /** Marks a destructive action. */
  readonly isWarning?: boolean;
  readonly testId?: string;
}

export function SheetAction({ icon, text, onPress, isWarning, ...touchable }: Props) {
  const { colors } = useKvTheme();
  const color = isWarning ? colors.error : colors.heading;
  const content = (
    <>
      <Icon kvIcon name={icon} size="small" color={color} />
      <Title text={text} style={{ flexShrink: 1, color }} />
    </>
  );
  if (!onPress) return <KvView style={ROW}>{content}</KvView>;
  return (
    <KvTouchable {...touchable} onPress={onPress} style={ROW}>
      {content}
    </KvTouchable>
  );
}

const ROW = {
  minHeight: T.BUTTON_HEIGHT_DEFAULT,
  flexDirection: 'row',
  alignItems: 'center',
  gap: T.SPACING_SMALL,
  paddingHorizontal: T.SPACING_SMALL,
} as const;
