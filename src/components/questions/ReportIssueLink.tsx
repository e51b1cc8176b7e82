import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H4 } from '@kovani/app/ui-components/primitives/texts';

/** Ends an open solution. */
export function ReportIssueLink({ onPress }: { readonly onPress: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvTouchable style={styles.row} hitSlop={T.SPACING_TINY} onPress={onPress}>
      <Icon kvIcon name="flag-outline" size="mid" color="error" />
      <H4 text="REPORT AN ISSUE" style={styles.label} />
    </KvTouchable>
  );
}

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: T.SPACING_XSMALL,
    gap: T.SPACING_TINY,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
  label: { color: colors.error },
}));
