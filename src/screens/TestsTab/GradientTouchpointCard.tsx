/*
 * Draws a promotional card that is one touch target: a blue gradient with a picture at the right
 * and texts at the left, and a badge over the top left corner. Its measures derive from the
 * screen's width, so the proportions hold on phones of different sizes.
 */
import {
  KvImage,
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props {
  readonly title: string;
  readonly subTitle: string;
  readonly actionText: string;
  /** URLs. */
  readonly image: string;
  readonly badgeImage: string;
  readonly onPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * The first shade is also the colour of the action's label, which ties the white pill to the
 * gradient.
 */
const BLUES = ['#2975E0', '#2E85FF'];

export const GradientTouchpointCard = ({
  title,
  subTitle,
  actionText,
  image,
  badgeImage,
  onPress,
  style,
}: Props) => (
  <KvTouchable style={[STYLES.card, style]} onPress={onPress}>
    <LinearGradientView colors={BLUES} style={STYLES.ground}>
      <KvImage source={{ uri: image }} resizeMode="contain" style={STYLES.image} />
      <KvView style={STYLES.texts}>
        <H2 text={title} numberOfLines={1} style={STYLES.white} />
        <Span text={subTitle} numberOfLines={3} style={STYLES.white} />
        <H4 text={actionText} style={STYLES.action} />
      </KvView>
    </LinearGradientView>
    <KvImage source={{ uri: badgeImage }} style={STYLES.badge} />
  </KvTouchable>
);

/**
 * Worked out once, when the module loads, so it doesn't follow a later change of the window. It
 * must stand above the styles, which read it at once. At a width of 300 the card is 147 high.
 */
const WIDTH = T.SCREEN_WIDTH - 2 * T.SPACING_SMALL;

/**
 * Texts and picture take 0.6 and 0.48 of the width, so they overlap by 0.08; the texts are drawn
 * later and lie on top. The gradient clips its content to the rounded corners, which is why the
 * badge, set 10 outside, is its sibling and not its child.
 */
const STYLES = KvStyleSheet.create({
  card: { width: WIDTH, height: 0.49 * WIDTH, alignSelf: 'center' },
  ground: { flex: 1, borderRadius: T.BORDER_RADIUS_BIG, overflow: 'hidden' },
  image: { position: 'absolute', right: 0, width: 0.48 * WIDTH, height: '100%' },
  texts: {
    flex: 1,
    width: 0.6 * WIDTH,
    justifyContent: 'center',
    alignItems: 'flex-start',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
  },
  white: { color: T.COLOR_WHITE },
  action: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS_MAX,
    color: BLUES[0],
    backgroundColor: T.COLOR_WHITE,
  },
  badge: { position: 'absolute', top: -10, left: -10, width: T.SPACING_LARGE, height: T.SPACING_LARGE },
});
