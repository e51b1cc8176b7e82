import { isRecord } from '@kovani/platform/read';
import { type ReactElement, type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { Image, type StyleProp, type ViewStyle } from 'react-native';
import { hasPicture } from '../primitives/KvImage';
import { type ImageSource, KvStyleSheet, KvView } from '../primitives/KvPrimitives';
import { onPictureRetry } from './onPictureRetry';

export type ResizeMode = 'cover' | 'contain' | 'stretch' | 'center';

interface LoadableImageProps {
  /** A bundled image, or a URL with a fade-in duration in milliseconds. */
  readonly source?: ImageSource | { readonly uri?: string; readonly fade?: number };
  /** Placeholder shown until the image loads; it stays if loading fails. */
  readonly defaultSource?: ReactElement;
  /** Applied to the container that the image fills. */
  readonly style?: StyleProp<ViewStyle>;
  readonly resizeMode?: ResizeMode;
  readonly greyscale?: boolean;
  /** Screen readers skip an image without a label. */
  readonly accessibilityLabel?: string;
  readonly onLoadStart?: () => void;
  readonly onLoad?: (size: { readonly width: number; readonly height: number }) => void;
  readonly onError?: () => void;
  /** Rendered over the image. */
  readonly children?: ReactNode;
}

/** Counts the attempts to load the picture. */
function useAttempts(uri: unknown) {
  const [{ failed, attempt }, setState] = useState<{ failed?: unknown; attempt: number }>({ attempt: 0 });
  const hasFailed = Boolean(uri) && failed === uri;
  useEffect(() => {
    if (!hasFailed) return;
    const subscription = onPictureRetry(() => setState((state) => ({ attempt: state.attempt + 1 })));
    return () => subscription.remove();
  }, [hasFailed]);
  return { attempt, fail: () => setState({ failed: uri, attempt }) };
}

/** An image with a placeholder for while it loads or when it fails. */
export function LoadableImage(props: LoadableImageProps) {
  const { source, defaultSource, style, resizeMode, greyscale, accessibilityLabel } = props;
  const { uri = source, fade = SYSTEM_FADE } = isRecord(source) ? source : {};
  const corners = cornersOf(style);
  const { attempt, fail } = useAttempts(uri);
  const [isLate, setLate] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const setLateAfter = useCallback((delay: number, value: boolean) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setLate(value), delay);
  }, []);
  useEffect(() => {
    if (uri) setLateAfter(PLACEHOLDER_DELAY, true);
    return () => clearTimeout(timer.current);
  }, [uri, setLateAfter]);
  return (
    <KvView style={[style, greyscale && GREY]}>
      {defaultSource && (isLate || !hasPicture(source)) && (
        <KvView style={[KvStyleSheet.absoluteFill, corners, CLIPPED]}>{defaultSource}</KvView>
      )}
      {hasPicture(source) && (
        <Image
          key={attempt}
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
          onError={() => {
            fail();
            setLateAfter(0, true);
            props.onError?.();
          }}
          style={[KvStyleSheet.absoluteFill, corners]}
        />
      )}
      {props.children}
    </KvView>
  );
}

/** Most images load within this time, so the placeholders don't slow down a screen that opens or scrolls. */
const PLACEHOLDER_DELAY = 500;

/** Android's default fade duration. */
const SYSTEM_FADE = 300;

const GREY = { filter: 'grayscale(1)' };
const CLIPPED = { overflow: 'hidden' } as const;

/** Older phones clip a view's rounded corners without anti-aliasing, so round the image itself. */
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
