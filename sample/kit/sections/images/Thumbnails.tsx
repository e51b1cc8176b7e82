/*
 * Shows the thumbnail at its fixed sizes, stretched to its parent, as a list card, and with no
 * picture to show. The last group covers a missing address, a placeholder, and a placeholder
 * behind an address that is lost. The `fill` samples get their measure from outside: a row 120
 * high, or the `CARD` style.
 */
import { Thumbnail } from '@kovani/app/ui-components/images/Thumbnail';
import { CoursePlaceholder } from '@kovani/app/ui-components/pictures/placeholders';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { covers, lostPicture } from '../../samplePictures';

/**
 * Names just the bottom corners; the card that gets it otherwise has the same style and radius as
 * its neighbour.
 */
const TOP = { bottomLeft: false, bottomRight: false };
/**
 * Close to 16:9, as 156 * 9 / 16 is 87.75.
 */
const CARD = { width: 156, height: 88 };

export function Examples() {
  return (
    <>
      <Example row title="Sizes">
        <Thumbnail uri={covers[0]} />
        <Thumbnail uri={covers[1]} sizeType="fixedBig" />
        <Thumbnail uri={covers[2]} sizeType="fixedSizeGoal" />
        <Thumbnail uri={covers[3]} sizeType="fixedFeedCardSizeHalf" />
      </Example>
      <Example title="Fills the space that it gets">
        <KvView style={{ flexDirection: 'row', height: 120 }}>
          <Thumbnail uri={covers[4]} sizeType="fill" />
        </KvView>
      </Example>
      <Example row title="In list cards">
        <Thumbnail listExp uri={covers[5]} sizeType="fill" style={CARD} borderRadius={12} />
        <Thumbnail
          listExp
          uri={covers[6]}
          sizeType="fill"
          style={CARD}
          borderRadius={12}
          cornerRadius={TOP}
        />
      </Example>
      <Example row title="Without a picture">
        <Thumbnail sizeType="fixedBig" />
        <Thumbnail sizeType="fixedBig" placeholder={<CoursePlaceholder />} />
        <Thumbnail sizeType="fixedBig" placeholder={<CoursePlaceholder />} uri={lostPicture} />
        <Thumbnail listExp sizeType="fixedBig" placeholder={<CoursePlaceholder />} borderRadius={8} />
      </Example>
    </>
  );
}
