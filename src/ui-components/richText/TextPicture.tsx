import { lightTheme } from '@kovani/app/theme/KvTheme';
import { useEffect, useState } from 'react';
import { LoadableImage } from '../images/LoadableImage';
import { onPictureRetry } from '../images/onPictureRetry';
import { KvText, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Picture, Size } from './blockTypes';
import type { Look } from './look';
import { pictureSize } from './pictures';
import { RecentMap } from './RecentMap';

interface Props {
  readonly picture: Picture;
  readonly look: Look;
}

/** Cache of natural image sizes, so that a remounted image has its size immediately. */
const naturalSizes = new RecentMap<Size>(500);

/** An inline image. All but formulas can be opened; what can't is said by the label of its paragraph. */
export function TextPicture({ picture, look }: Props) {
  const { url, alt, latex } = picture;
  const isFormula = latex !== undefined;
  const { openPicture, pictureFilter, pictureLimit, text } = look;
  const [natural, setNatural] = useState(() => naturalSizes.get(url));
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    if (!hasFailed) return;
    const subscription = onPictureRetry(() => setFailed(false));
    return () => subscription.remove();
  }, [hasFailed]);
  if (hasFailed && isFormula) {
    // A press on it goes to the parent, as on any formula.
    return (
      <KvText importantForAccessibility="no" style={text}>
        {alt}
      </KvText>
    );
  }
  if (hasFailed) {
    return (
      <KvTouchable
        accessibilityRole="imagebutton"
        accessibilityHint="Loads the picture again"
        onPress={() => setFailed(false)}
        style={STYLES.press}
      >
        <KvText style={[text, { color: look.linkColor }]}>
          {alt || 'Picture not loaded. Tap to try again.'}
        </KvText>
      </KvTouchable>
    );
  }
  const { width = isFormula ? text.lineHeight : pictureLimit, height = width / 2 } = pictureSize(
    picture,
    pictureLimit,
    natural,
  );
  const open = isFormula ? undefined : openPicture;
  const image = (
    <LoadableImage
      source={{ uri: url }}
      resizeMode="contain"
      defaultSource={isFormula ? undefined : <KvView style={STYLES.empty} />}
      onLoad={(size) => {
        naturalSizes.set(url, size);
        setNatural(size);
      }}
      onError={() => setFailed(true)}
      style={[
        isFormula ? formulaStyle(height, look) : STYLES.picture,
        { width, aspectRatio: width / height, filter: pictureFilter },
      ]}
    />
  );
  if (!open) return image;
  return (
    <KvTouchable
      accessibilityRole="imagebutton"
      accessibilityLabel={alt || 'Picture'}
      accessibilityHint="Opens it"
      onPress={() => open(url)}
      style={STYLES.press}
    >
      {image}
    </KvTouchable>
  );
}

/**
 * Aligns a vertically centred formula with the surrounding text: a fraction moves down until its bar is level
 * with a minus sign, a single-line formula moves up to the baseline.
 */
const formulaStyle = (height: number, { text: { fontSize } }: Look) =>
  ({ maxWidth: '100%', [height > fontSize * 1.2 ? 'marginTop' : 'marginBottom']: fontSize * 0.2 }) as const;

const STYLES = {
  press: { maxWidth: '100%' },
  picture: { maxWidth: '100%', marginBottom: T.SPACING_MINIMUM },
  /** A light background, which the dark theme's filter inverts with the rest. */
  empty: { flex: 1, backgroundColor: lightTheme.colors.bgV3 },
} as const;
