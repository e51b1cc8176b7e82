/*
 * Renders two empty states: a picture with texts, and a variant with a button that resets the
 * filters. Both hand their texts to the same `Message`, so a change there affects both.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventRedirection,
  KvImage,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { scaledSize } from '@kovani/platform/ui/scaledSize';

interface Texts {
  readonly mainText: string;
  readonly secondaryText: string;
}

/**
 * The heading is cut after one line and the text after two, so longer texts lose their end.
 */
const Message = ({ mainText, secondaryText }: Texts) => (
  <>
    <H2 text={mainText} numberOfLines={1} />
    <P text={secondaryText} numberOfLines={2} style={STYLES.text} />
  </>
);

export const NoResultView = (texts: Texts) => (
  <KvView style={STYLES.block}>
    <KvImage source={{ uri: getImageUrl('no_result.png') }} style={STYLES.picture} />
    <Message {...texts} />
  </KvView>
);

interface NoClassesProps extends Texts {
  readonly resetFilters: () => void;
  readonly handleEvent: EventRedirection;
  readonly isBig?: boolean;
}

/**
 * The rest pattern leaves just the two texts for `Message`. `isBig` replaces the vertical part of
 * the block's padding and keeps the horizontal part.
 */
export const NoClassesComponent = ({ resetFilters, handleEvent, isBig, ...texts }: NoClassesProps) => (
  <KvView style={[STYLES.block, isBig && STYLES.big]}>
    <Picture name="noClasses" size={scaledSize(80)} />
    <Message {...texts} />
    <KvView style={STYLES.button}>
      <Button
        type="fill"
        label="Reset filters"
        uiKey="reset_filter"
        eventRedirection={handleEvent}
        onPress={resetFilters}
      />
    </KvView>
  </KvView>
);

/**
 * Initialised after the components above, which is fine because they read it only while rendering.
 * `as const` keeps values such as 'center' from widening to `string`.
 */
const STYLES = {
  block: { alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_LARGE },
  big: { paddingVertical: 3 * T.SPACING_LARGE },
  picture: { width: scaledSize(100), height: scaledSize(100) },
  text: { textAlign: 'center' },
  button: { marginTop: T.SPACING_TINY },
} as const;
