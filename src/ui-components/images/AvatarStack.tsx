/*
 * Lays out round photos in a row, each overlapping the one before, or plain circles while the list
 * is loading. Both kinds share the same size, edge and overlap, so the row keeps its shape when
 * equally many photos replace the circles.
 */
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { circle } from '../primitives/circle';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../primitives/KvPrimitives';
import { Avatar } from './Avatar';

interface Props {
  readonly images?: readonly string[];
  readonly avatarSize?: number;
  /** Renders plain circles as loading placeholders. */
  readonly dummy?: boolean;
  /**
   * Ignored unless dummy is set; dummy in turn ignores the images.
   */
  readonly dummyImagesCount?: number;
  readonly containerStyle?: StyleProp<ViewStyle>;
  readonly imageStyle?: StyleProp<ViewStyle>;
}

/** A row of overlapping avatars. */
export const AvatarStack = memo(function AvatarStack(props: Props) {
  const { avatarSize = scaledSize(20), dummy, dummyImagesCount = 3, containerStyle, imageStyle } = props;
  const { colors } = useKvTheme();
  const { images = [] } = props;
  // An empty list takes up no space at all, not even that of containerStyle.
  if (!dummy && images.length === 0) return null;
  const edge = { boxShadow: `0 0 0 ${T.BORDER_WIDTH_COMPENSATION}px ${colors.bg}` };
  const places = Array.from({ length: dummy ? dummyImagesCount : images.length }, (_, place) => place);
  return (
    <KvView style={[{ flexDirection: 'row' }, containerStyle]}>
      {places.map((place) => {
        // Each avatar after the first moves back by 40% of the diameter. At a size of 20 the
        // margin is -8, so three avatars span 20 + 12 + 12 = 44.
        const style = [circle(avatarSize), edge, place > 0 && { marginLeft: -0.4 * avatarSize }];
        return dummy ? (
          <KvView key={place} style={[style, { backgroundColor: colors.divider }, imageStyle]} />
        ) : (
          <Avatar key={place} uri={images[place]} style={[style, imageStyle]} />
        );
      })}
    </KvView>
  );
});
