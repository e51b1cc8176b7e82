import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { ServerPicture } from './ServerPicture';

interface Props {
  /** The number of courses in the plan; 0 means unknown. */
  readonly courseCount: number;
  readonly before?: string;
  readonly after: readonly string[];
  readonly style?: StyleProp<ViewStyle>;
  /** The button that opens the plans. */
  readonly children: ReactNode;
}

/** An upsell for learners without a plan, showing how many courses it includes. */
export function SubscriptionTouchPoint({ courseCount, before, after, style, children }: Props) {
  const styles = sheets(useKvTheme());
  const count = `${formatUtils.commas(courseCount)}+ course${formatUtils.getPluralSuffix(courseCount)}`;
  return (
    <KvView style={[styles.block, style]}>
      <KvView style={styles.row}>
        <KvView style={styles.texts}>
          {before && courseCount > 0 ? <P text={before} /> : null}
          <H1 text={courseCount > 0 ? count : 'More courses'} style={styles.count} />
          {after.map((line) => (
            <P key={line} color="primary" text={line} />
          ))}
        </KvView>
        <ServerPicture name="courses_illustration" style={styles.picture} />
      </KvView>
      <KvView style={styles.button}>{children}</KvView>
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  block: { padding: T.SPACING_SMALL, paddingTop: T.SPACING_LARGE },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY },
  texts: { flex: 1 },
  count: { color: colors.orangeVariant },
  picture: { width: scaledSize(136), height: scaledSize(120) },
  button: { height: T.BUTTON_HEIGHT_DEFAULT, marginTop: T.SPACING_SMALL },
}));
