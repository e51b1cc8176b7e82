import { NAV_BAR_WIDTH, SIDEBAR_SLIDE_MS } from '@kovani/class-player/constants/limits';
import { useSettling } from '@kovani/class-player/kit/hooks/useSettling';

interface Size {
  readonly width: number;
  readonly height: number;
}

/**
 * How wide the class and its area beside the sidebar are, and a transform with which the board glides when the
 * sidebar opens or closes. It isn't laid out again on the way, because a full board is slow to draw.
 */
export function useAreaGlide({ width, height }: Size, isSidebarOpen: boolean, hasNavBar: boolean) {
  const rest = useSettling(isSidebarOpen, SIDEBAR_SLIDE_MS);
  const rowWidth = (isOpen: boolean) => width - (isOpen && hasNavBar ? NAV_BAR_WIDTH : 0);
  const areaWidth = (isOpen: boolean) => rowWidth(isOpen) * (isOpen ? 0.7 : 1);
  const boardWidth = (isOpen: boolean) => Math.min(areaWidth(isOpen), (height * 16) / 9);
  const along = (atRest: number, before: number) =>
    rest.interpolate({ inputRange: [0, 1], outputRange: [atRest, before] });

  const sizes = { width: rowWidth(isSidebarOpen), areaWidth: areaWidth(isSidebarOpen), height };
  if (width === 0 || height === 0) return { ...sizes, glide: undefined };
  const translateX = along(0, (areaWidth(!isSidebarOpen) - sizes.areaWidth) / 2);
  const scale = along(1, boardWidth(!isSidebarOpen) / boardWidth(isSidebarOpen));
  return { ...sizes, glide: { transform: [{ translateX }, { scale }] } };
}
