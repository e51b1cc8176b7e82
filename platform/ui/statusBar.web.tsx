import { useEffect } from 'react';
import type { DeviceStatusBarProps } from '../types';

export type { DeviceStatusBarProps } from '../types';

/** The browser has a colour for its own bars, which some phones show. */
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
