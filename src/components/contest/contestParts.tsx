/*
 * Holds the pieces that the contest views share: the text separator, card measures, skeleton bars,
 * images and the row of educators. Sizes and styles live here so that a card, its cover and its
 * skeleton agree.
 */
import { AvatarStack } from '@kovani/app/ui-components/images/AvatarStack';
import {
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
  type ThemeColors,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

export const SEPARATOR = '  ·  ';

/** Such as "2 Rounds  ·  7 Questions", without counts that the server didn't send. */
export const countsText = (counts: Readonly<Record<string, number | undefined>>) =>
  Object.entries(counts)
    .flatMap(([word, count]) => (count === undefined ? [] : formatUtils.pluralize(count, word)))
    .join(SEPARATOR);
/**
 * Subtracts the same margins that `cardFrame` sets on both sides. The two must change together, or
 * covers sized by this width no longer fit their card.
 */
export const CARD_WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;

export const cardFrame = (colors: ThemeColors) =>
  ({
    marginHorizontal: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
    backgroundColor: colors.cardBg,
    overflow: 'hidden',
  }) as const;

/** The shape of one bar of a skeleton, in design units. */
export const bar = (width: number, height: number) => ({
  width: scaledSize(width),
  height: scaledSize(height),
  borderRadius: T.BORDER_RADIUS,
});

export const contestImage = (name: string) => getImageUrl(`contest/${name}.png`);

export const SquareImage = ({ uri, size }: { readonly uri: string; readonly size: number }) => (
  <KvImage source={{ uri }} resizeMode="contain" style={{ width: size, height: size }} />
);

const EDUCATORS_SHOWN = 3;

/**
 * Five avatars give three images and "+2 Educators"; with three or fewer the text is left out.
 */
export function ContestEducators({ avatars }: { readonly avatars: readonly string[] }) {
  const more = avatars.length - EDUCATORS_SHOWN;
  return (
    <KvView style={ROW}>
      <AvatarStack images={avatars.slice(0, EDUCATORS_SHOWN)} avatarSize={T.SPACING_MEDIUM} />
      {more > 0 && <Span text={`+${formatUtils.pluralize(more, 'Educator')}`} />}
    </KvView>
  );
}

/**
 * Declared below `ContestEducators`, which works because the component reads it when it renders,
 * after the module has loaded.
 */
export const ROW = { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_TINY } as const;
