/*
 * Shows one set of topic cards in two carousels, centred and aligned to the start. The centred one
 * reports the card it snaps to, and its title names that topic.
 */
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';
import { Example } from '../../Example';

const TOPICS = ['Polity', 'Economy', 'Medieval history', 'Environment'];

export function Examples() {
  const { colors } = useKvTheme();
  const [inFront, setInFront] = useState(0);
  const renderItem = (topic: string) => (
    <KvView style={{ margin: 4, padding: 16, borderRadius: 8, backgroundColor: colors.cardBgV1 }}>
      <H3 text={topic} />
      <P text="12 questions" />
    </KvView>
  );
  // Topics serve as keys, so they must be unique. On a screen 360 wide the centred cards are 296,
  // leaving 32 on either side.
  const shared = { data: TOPICS, renderItem, keyOf: (topic: string) => topic };
  return (
    <>
      <Example wide title={`Centred, ${TOPICS[inFront]} in front`}>
        <CardCarousel {...shared} itemWidth={T.SCREEN_WIDTH - 64} onSnapToItem={setInFront} />
      </Example>
      <Example wide title="From the start">
        <CardCarousel {...shared} itemWidth={T.SCREEN_WIDTH - 36} activeSlideAlignment="flex-start" />
      </Example>
    </>
  );
}
