import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';

/** Covers the photos while they are handed in. `onRestart` is given once that takes long. */
export function UploadProgress({ onRestart }: { readonly onRestart?: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.cover}>
      <KvView style={styles.card}>
        <Spinner />
        {onRestart && (
          <>
            <P text="This upload is taking long." />
            <Button type="hollow" size="wrapText" label="Try Again" onPress={onRestart} />
          </>
        )}
      </KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  cover: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
  card: {
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    padding: T.SPACING_MEDIUM,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
}));
