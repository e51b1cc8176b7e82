import type { FaqCategory } from '@kovani/app/models/support';
import { ShadowImageView } from '@kovani/app/ui-components/images/ShadowImageView';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventProps,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { ReactNode } from 'react';
import { SupportImage } from './helpRows';

const CATEGORY_IMAGES = new Map([
  ['81000187577', 'payments'],
  ['81000187579', 'my_courses'],
  ['81000187743', 'test_series'],
  ['81000193354', 'technical_issues'],
  ['81000193487', 'guide_to_kovn'],
]);

interface CategoryProps extends EventProps {
  readonly category: FaqCategory;
  readonly onPress: (categoryId: string) => void;
}

/** A third of the grid's width. */
export function FaqCategoryCard({ category: { id, name, dataKey }, onPress, ...events }: CategoryProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.cell}>
      <ShadowImageView>
        <KvTouchable {...events} eventData={dataKey} onPress={() => onPress(id)} style={styles.category}>
          <SupportImage name={CATEGORY_IMAGES.get(id) ?? 'others'} size={32} />
          <Span bold color="primary" text={name} numberOfLines={3} style={styles.centred} />
        </KvTouchable>
      </ShadowImageView>
    </KvView>
  );
}

function WideCard({ onPress, children }: { readonly onPress: () => void; readonly children: ReactNode }) {
  const styles = sheets(useKvTheme());
  return (
    <ShadowImageView style={styles.wide}>
      <KvTouchable onPress={onPress} style={styles.row}>
        {children}
      </KvTouchable>
    </ShadowImageView>
  );
}

export function ReportIssueCard({ onPress }: { readonly onPress: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <WideCard onPress={onPress}>
      <Picture name="liveClass" size={scaledSize(56)} />
      <KvView style={styles.fill}>
        <P bold color="primary" text="Report an issue" />
        <Span text="Help us improve your learning experience at centre" />
      </KvView>
    </WideCard>
  );
}

interface AssistanceProps {
  readonly label: string;
  readonly unreadCount: number;
  readonly onPress: () => void;
}

export function AssistanceCard({ label, unreadCount, onPress }: AssistanceProps) {
  const styles = sheets(useKvTheme());
  return (
    <WideCard onPress={onPress}>
      <SupportImage name="chat" size={40} />
      <KvView style={styles.fill}>
        <P color="primary" text="Need more assistance?" />
        <P bold text={label} style={styles.link} />
      </KvView>
      {unreadCount !== 0 && <Span bold color="white_pure" text={`${unreadCount} NEW`} style={styles.badge} />}
    </WideCard>
  );
}

const sheets = themedSheets((colors) => ({
  fill: { flex: 1 },
  centred: { textAlign: 'center' },
  cell: { width: '33.33%', padding: scaledSize(6) },
  category: {
    aspectRatio: 0.92,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_MINIMUM,
    borderRadius: scaledSize(6),
    backgroundColor: colors.cardBg,
  },
  wide: { marginHorizontal: T.SPACING_SMALL, marginVertical: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderRadius: scaledSize(6),
    backgroundColor: colors.cardBg,
  },
  link: { color: colors.success },
  badge: {
    paddingHorizontal: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_ROUND,
    backgroundColor: colors.error,
  },
}));
