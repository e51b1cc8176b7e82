import { Image } from 'react-native';
import type { PreProcessor } from './PreProcessor';
import type { Slide } from './slides';
import { getImgixUrl, isGif } from './slideUrls';

/** Warms the image cache with the very URLs that the canvas will ask for. */
export function preloadSlides(slides: readonly Slide[], imageQuality: number): void {
  for (const url of slides.flatMap(({ image, bgImage }) => [image, bgImage])) {
    if (!url?.startsWith('http') || isGif(url)) continue;
    // The canvas retries and reports a failed image when it shows the slide.
    Image.prefetch(getImgixUrl(url, 0, imageQuality)).catch(() => {});
  }
}

export function preloadSlideToBeDisplayed(timeline: PreProcessor, time: number, imageQuality: number): void {
  const index = timeline.getSeekedActiveSlide(time);
  preloadSlides(timeline.slidesList.slice(index, index + 1), imageQuality);
}
