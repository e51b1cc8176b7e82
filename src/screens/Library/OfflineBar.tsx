import { goOnline } from '@kovani/app/screen-frame/NoInternetCard';
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';

/** Explains why only downloads are shown, and links back to the full library. */
export function OfflineBar() {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.bar}>
      <P color="primary" text="You’re offline" style={styles.text} />
      <Button type="hollow" size="small" label="Go online" onPress={goOnline} />
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    minHeight: 48,
    paddingHorizontal: T.SPACING_SMALL,
    backgroundColor: colors.cardBgV1,
  },
  text: { flex: 1 },
}));
