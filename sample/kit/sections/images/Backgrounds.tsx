/*
 * Shows gradients and shadows behind ordinary content. The gradients come once with defaults and
 * once with their own colours and bottom gap; the shadows come plain, left, right and round. Cards
 * take their colours from the current theme, so the samples follow a theme change.
 */
import { ShadowImageView } from '@kovani/app/ui-components/images/ShadowImageView';
import { GradientLayer } from '@kovani/app/ui-components/layout/GradientLayer';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { Example } from '../../Example';

/**
 * Holds just the part of the card style that doesn't depend on the theme, as the colours come from
 * a hook.
 */
const CARD = { padding: 16, borderRadius: 8 };

export function Examples() {
  const { colors } = useKvTheme();
  // The round sample doesn't use this style: its radius of 28 is half its side of 56, which makes
  // a circle.
  const card = [CARD, { backgroundColor: colors.cardBg }];
  return (
    <>
      <Example wide title="GradientLayer">
        <KvView style={{ height: 320, padding: 16 }}>
          <GradientLayer />
          <H2 text="Choose a plan" />
        </KvView>
        <KvView style={{ height: 160, padding: 16 }}>
          <GradientLayer colors={[T.COLOR_BLUE_LIGHT, T.COLOR_WHITE]} bottomGapLines="-15%" />
        </KvView>
      </Example>
      <Example title="ShadowImageView">
        <ShadowImageView>
          <KvView style={card}>
            <P text="Which of these is a noble gas?" />
          </KvView>
        </ShadowImageView>
        <KvView style={{ flexDirection: 'row', gap: 24, alignItems: 'center' }}>
          <ShadowImageView left>
            <KvView style={card}>
              <P text="Left" />
            </KvView>
          </ShadowImageView>
          <ShadowImageView right>
            <KvView style={card}>
              <P text="Right" />
            </KvView>
          </ShadowImageView>
          <ShadowImageView round>
            <KvView style={{ width: 56, height: 56, borderRadius: 28, backgroundColor: colors.success }} />
          </ShadowImageView>
        </KvView>
      </Example>
    </>
  );
}
