import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Picture, type PictureName } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventRedirection,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';

interface Props {
  readonly picture: PictureName;
  readonly title: string;
  readonly subtitle?: string;
  readonly isLocked: boolean;
  readonly onPress?: () => void;
  readonly uiKey: string;
  readonly eventRedirection: EventRedirection;
  /** Replaces the arrow at the end of the row. */
  readonly children?: ReactNode;
}

/** A row for practice or notes. */
export function TopicMaterial({ picture, title, subtitle, isLocked, children, ...touchable }: Props) {
  return (
    <KvTouchable
      {...touchable}
      // A link rather than a button, because it can contain a button.
      accessibilityRole={touchable.onPress && 'link'}
      eventData="-"
      style={sheets(useKvTheme()).row}
    >
      <Picture name={picture} size={T.ICON_SIZE_LARGE} />
      <KvView style={TEXTS}>
        <P bold color="primary" text={title} numberOfLines={2} ellipsizeMode="tail" />
        {subtitle && <Span text={subtitle} />}
      </KvView>
      {children || <Icon kvIcon name={isLocked ? 'lock' : 'chevron2_right'} size="mid" color="inactive" />}
    </KvTouchable>
  );
}

/** Groups the rows into one card. */
export const TopicMaterials = ({ children }: { readonly children: ReactNode }) => (
  <KvView style={sheets(useKvTheme()).card}>{children}</KvView>
);

const TEXTS = { flex: 1 };

const sheets = themedSheets((colors) => ({
  /** The background shows through as a divider between rows. */
  card: {
    gap: T.BORDER_WIDTH,
    margin: T.SPACING_SMALL,
    marginBottom: 0,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.border,
    backgroundColor: colors.border,
    overflow: 'hidden',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_XSMALL,
    backgroundColor: colors.cardBg,
  },
}));
