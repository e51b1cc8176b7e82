import { isRecord } from '@kovani/platform/read';
import { type ReactElement, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { Image, type StyleProp, type ViewStyle } from 'react-native';
import { hasPicture } from '../primitives/KvImage';
import { type ImageSource, KvStyleSheet, KvView } from '../primitives/KvPrimitives';

export type ResizeMode = 'cover' | 'contain' | 'stretch' | 'center';

export interface LoadableImageProps {
  /** A packaged picture, or an address and the milliseconds in which its picture fades in. */
  readonly source?: ImageSource | { readonly uri?: string; readonly fade?: number };
  /** Fills the box until the picture has come, and stays if none comes. */
  readonly defaultSource?: ReactElement;
  /** The box that the picture fills. */
  readonly style?: StyleProp<ViewStyle>;
  readonly resizeMode?: ResizeMode;
  readonly greyscale?: boolean;
  /** What a screen reader says; it passes over a picture without one. */
  readonly accessibilityLabel?: string;
  readonly onLoadStart?: () => void;
  readonly onLoad?: (size: { readonly width: number; readonly height: number }) => void;
  readonly onError?: () => void;
  /** Lies over the picture. */
  readonly children?: ReactNode;
}

/** A picture that takes time to come, and may never come. */
export function LoadableImage(props: LoadableImageProps) {
  const { source, defaultSource, style, resizeMode, greyscale, accessibilityLabel } = props;
  const { uri = source, fade = SYSTEM_FADE } = isRecord(source) ? source : {};
  const corners = cornersOf(style);
  const [isLate, setLate] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const setLateAfter = useCallback((delay: number, value: boolean) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setLate(value), delay);
  }, []);
  useEffect(() => {
    if (uri) setLateAfter(PATIENCE, true);
    return () => clearTimeout(timer.current);
  }, [uri, setLateAfter]);
  return (
    <KvView style={[style, greyscale && GREY]}>
      {defaultSource && (isLate || !hasPicture(source)) && (
        <KvView style={[KvStyleSheet.absoluteFill, corners, CLIPPED]}>{defaultSource}</KvView>
      )}
      {hasPicture(source) && (
        <Image
          accessible={accessibilityLabel !== undefined}
          accessibilityLabel={accessibilityLabel}
          source={source}
          resizeMode={resizeMode}
          fadeDuration={fade}
          onLoadStart={props.onLoadStart}
          onLoad={({ nativeEvent }) => {
            setLateAfter(fade, false);
            props.onLoad?.(nativeEvent.source);
          }}
          onError={props.onError}
          style={[KvStyleSheet.absoluteFill, corners]}
        />
      )}
      {props.children}
    </KvView>
  );
}

/** Fetches pictures that will be drawn soon. One that doesn't come now is asked for again when drawn. */
export function preloadImages(addresses: readonly string[]): void {
  for (const address of addresses) Image.prefetch(address).catch(() => undefined);
}

/** Most pictures come from the phone's store within this time: rows that scroll by need no drawing for them. */
const PATIENCE = 150;

/** What the phone takes by itself. */
const SYSTEM_FADE = 300;

const GREY = { filter: 'grayscale(1)' };
const CLIPPED = { overflow: 'hidden' } as const;

/** Older phones cut a view's rounded corners without smoothing, but not a picture's own. */
function cornersOf(style: StyleProp<ViewStyle>) {
  const box = KvStyleSheet.flatten(style) ?? {};
  const { borderRadius, borderTopLeftRadius, borderTopRightRadius } = box;
  const { borderBottomLeftRadius, borderBottomRightRadius } = box;
  return {
    borderRadius,
    borderTopLeftRadius,
    borderTopRightRadius,
    borderBottomLeftRadius,
    borderBottomRightRadius,
  };
}
