import { SquareImage } from '@kovani/app/components/contest/contestParts';
import type { ContestBadge } from '@kovani/app/models/contest/contest';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Props {
  readonly badgeData: ContestBadge;
  /** Large white texts with the description, for the story's purple page. */
  readonly isInStory?: boolean;
}

export function ContestBadgeView({ badgeData: { icon, count, name, description }, isInStory }: Props) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.badge, !isInStory && styles.small]}>
      <KvView style={styles.box}>
        <SquareImage uri={icon} size={scaledSize(120)} />
        {count > 1 && (
          <KvView style={styles.count}>
            <Span bold color="white" text={count} />
          </KvView>
        )}
      </KvView>
      <H3 text={name} numberOfLines={2} style={[styles.text, isInStory && styles.storyName]} />
      {isInStory && <P color="white_pure" text={description} numberOfLines={2} style={styles.text} />}
    </KvView>
  );
}

const sheets = themedSheets((colors) => ({
  badge: { alignItems: 'center', gap: T.SPACING_MINIMUM },
  small: { width: scaledSize(140) },
  box: { height: scaledSize(140), alignItems: 'center' },
  count: {
    ...circle(T.SPACING_MEDIUM),
    position: 'absolute',
    bottom: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.heading,
  },
  text: { maxWidth: scaledSize(280), textAlign: 'center' },
  storyName: { fontSize: T.fontSize20, lineHeight: 1.5 * T.fontSize20, color: colors.whitePure },
}));
