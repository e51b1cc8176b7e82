import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  type EventProps,
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';

interface Props extends EventProps {
  readonly isFirst: boolean;
  readonly isLast: boolean;
  readonly onPress: () => void;
  readonly children: ReactNode;
}

/** A navigation row; a section's rows join into one card. */
export function LinkRow({ isFirst, isLast, children, ...touchable }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable {...touchable} style={[styles.row, isFirst && styles.first, isLast && styles.last]}>
      {children}
      <Icon kvIcon name="chevron2_right" color="inactive" />
      {!isLast && <KvView style={styles.divider} />}
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    minHeight: scaledSize(82),
    marginHorizontal: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    borderColor: colors.border,
    borderLeftWidth: T.BORDER_WIDTH,
    borderRightWidth: T.BORDER_WIDTH,
    backgroundColor: colors.cardBg,
  },
  first: {
    borderTopWidth: T.BORDER_WIDTH,
    borderTopLeftRadius: T.BORDER_RADIUS_BIG,
    borderTopRightRadius: T.BORDER_RADIUS_BIG,
  },
  last: {
    borderBottomWidth: T.BORDER_WIDTH,
    borderBottomLeftRadius: T.BORDER_RADIUS_BIG,
    borderBottomRightRadius: T.BORDER_RADIUS_BIG,
  },
  divider: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: T.SPACING_SMALL,
    height: KvStyleSheet.hairlineWidth,
    backgroundColor: colors.divider,
  },
}));
