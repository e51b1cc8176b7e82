import { useEffect } from 'react';
import type { DeviceStatusBarProps } from '../types';

/** Sets the browser's theme colour, which some phones use for their bars. */
export function DeviceStatusBar({ color }: DeviceStatusBarProps) {
  useEffect(() => {
    if (!color) return;
    let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
    if (!meta) {
      meta = document.createElement('meta');
      meta.name = 'theme-color';
      document.head.append(meta);
    }
    meta.content = color;
  }, [color]);
  return null;
}

/** Browsers have no status bar. */
export function showStatusBar(): void {}
