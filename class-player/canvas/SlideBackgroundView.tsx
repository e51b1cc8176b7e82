import { KvTextUnscaled } from '@kovani/class-player/kit/KvText';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import type { Slide } from '@kovani/class-player/timeline/slides';
import { isGif } from '@kovani/class-player/timeline/slideUrls';
import type { TimelinePlayer } from '@kovani/class-player/timeline/TimelinePlayer';
import { useTimeout } from '@kovani/platform/useTimeout';
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { BoardView } from './Board';
import { SlideGifView } from './SlideGifView';
import { SlideImage } from './SlideImage';

/** A cached image appears sooner than this, so the loader doesn't flash at every slide change. */
const LOADER_DELAY = 150;
const LOADING_TEXT = 'Loading slide';

/** Whether the slide's topmost image is still on its way, and the handler for its arrival. */
export function useSlideLoading(slide: Slide | undefined) {
  const isDownloaded = useClassSelector(({ classData }) => classData.isDownloaded);
  const [loadedUrl, setLoadedUrl] = useState<string | null>(null);
  const url = slide?.image ?? slide?.bgImage ?? null;
  const onLoad = useCallback(() => setLoadedUrl(url), [url]);
  return { isLoadingSlide: !isDownloaded && url !== null && url !== loadedUrl, onLoad };
}

function SlideLoader() {
  const { GREEN } = usePlayerTheme();
  const [isDue, setIsDue] = useState(false);
  useTimeout(() => setIsDue(true), LOADER_DELAY);
  if (!isDue) return null;
  return (
    <View style={styles.loader}>
      <PlayerLoader size={30} color={GREEN} />
      <KvTextUnscaled style={styles.loaderText}>{LOADING_TEXT}</KvTextUnscaled>
    </View>
  );
}

interface Props {
  readonly slide: Slide;
  readonly view: BoardView;
  readonly canvasRatio: number;
  readonly isLoadingSlide: boolean;
  readonly player?: TimelinePlayer;
  readonly onLoad: () => void;
  readonly onError?: () => void;
}

/** The layers under the drawing: the slide's colour, its background image and its image. */
export function SlideBackgroundView({
  slide,
  view,
  canvasRatio,
  isLoadingSlide,
  player,
  onLoad,
  onError,
}: Props) {
  const { image, bgImage, bgColor } = slide;
  const imageQuality = useClassSelector(({ screen }) => screen.imageQuality);
  const isDownloaded = useClassSelector(({ classData }) => classData.isDownloaded);
  const shared = { useImgixUrl: true, imageQuality, isDownloaded, onError };
  return (
    <View style={StyleSheet.absoluteFill}>
      <View
        style={[
          StyleSheet.absoluteFill,
          Boolean(image ?? bgImage) && styles.underImage,
          { backgroundColor: view.backgroundColor ?? bgColor },
        ]}
      />
      {bgImage && <SlideImage {...shared} url={bgImage} onLoad={image ? undefined : onLoad} />}
      {image && isGif(image) && (
        <SlideGifView
          key={image}
          url={image}
          player={player}
          playTime={view.lastGifPlayTime}
          onLoad={onLoad}
        />
      )}
      {image && !isGif(image) && (
        <SlideImage
          {...shared}
          url={image}
          rotation={view.slideRotation}
          canvasRatio={canvasRatio}
          onLoad={onLoad}
        />
      )}
      {isLoadingSlide && <SlideLoader />}
    </View>
  );
}

const styles = StyleSheet.create({
  // An image rarely ends on a whole pixel, and the colour would show as a line round it.
  underImage: { margin: 1 },
  loader: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  // The slide's colour doesn't follow the theme, so this grey reads on both light and dark slides.
  loaderText: { marginTop: 8, fontSize: 12, color: '#7A8B94' },
});
