/*
 * Draws one image to fit its parent, turned and scaled as asked, and tries again when it fails.
 * The URL is the key of the inner component, so another image starts with no retries and no known
 * ratio. Each failure schedules a higher retry count, which chooses the form of the URL and, as
 * the image's key, mounts it afresh. A downloaded image goes to LocalImageView instead, without
 * retries or a size lookup.
 */
import { getImgixUrl } from '@kovani/class-player/timeline/slideUrls';
import { LocalImageView } from '@kovani/platform/media/LocalImageView';
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet } from 'react-native';

interface SlideImageProps {
  readonly url: string;
  /** Asks the image service for a smaller form of the image. */
  readonly useImgixUrl?: boolean;
  readonly imageQuality?: number;
  readonly isDownloaded?: boolean;
  /** In degrees. */
  readonly rotation?: number;
  /** The canvas's width over its height; a rotated image needs it. */
  readonly canvasRatio?: number;
  readonly onLoad?: () => void;
  readonly onError?: () => void;
}

const RETRY_STEP = 1000;
const MAX_RETRY_STEPS = 4;

/**
 * True for 90, 270 and -90, false for 0 and 180.
 */
const isSideways = (rotation: number) => Math.abs(rotation) % 180 === 90;

export function getRotatedScale(rotation: number, imageRatio: number, canvasRatio: number): number {
  if (!isSideways(rotation) || !Number.isFinite(imageRatio) || imageRatio <= 0) return 1;
  // A clearly narrower image fills the canvas's height, and once turned its width stands in for
  // that height: a ratio of 0.75 needs 1 / 0.75 to fill it again. Otherwise the image fills the
  // width, or nearly so, and the ratio itself restores that.
  return canvasRatio - imageRatio >= 0.1 ? 1 / imageRatio : imageRatio;
}

/** An image that fits its parent and retries until it loads. */
export function SlideImage(props: SlideImageProps) {
  return <RetryingImage key={props.url} {...props} />;
}

function RetryingImage(props: SlideImageProps) {
  const {
    url,
    useImgixUrl,
    imageQuality,
    isDownloaded,
    rotation = 0,
    canvasRatio = 1,
    onLoad,
    onError,
  } = props;
  const [retries, setRetries] = useState(0);
  const [imageRatio, setImageRatio] = useState(Number.NaN);
  const retryTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const uri = useImgixUrl && !isDownloaded ? getImgixUrl(url, retries, imageQuality) : url;
  const needsRatio = isSideways(rotation) && !isDownloaded;

  // Without this, a retry still waiting would fire after the image is gone.
  useEffect(() => () => clearTimeout(retryTimer.current), []);
  useEffect(() => {
    if (!needsRatio) return;
    // A failure also fails the image itself, which then retries.
    Image.getSize(
      uri,
      (width, height) => setImageRatio(width / height),
      () => {},
    );
  }, [uri, needsRatio]);

  function retry() {
    // A further error before the retry replaces the waiting timer, so two never run side by side.
    clearTimeout(retryTimer.current);
    // Gives 1000, 2000 and 3000 ms, then 4000 for each later failure.
    const delay = RETRY_STEP * Math.min(retries + 1, MAX_RETRY_STEPS);
    retryTimer.current = setTimeout(() => setRetries(retries + 1), delay);
    onError?.();
  }

  const scale = getRotatedScale(rotation, imageRatio, canvasRatio);
  const style = [StyleSheet.absoluteFill, { transform: [{ rotate: `${rotation}deg` }, { scale }] }];
  if (isDownloaded) return <LocalImageView url={url} style={style} />;

  return (
    <Image
      key={retries}
      source={{ uri }}
      resizeMode="contain"
      fadeDuration={0}
      style={style}
      onLoad={onLoad}
      onError={retry}
    />
  );
}
