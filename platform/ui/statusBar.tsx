import { StatusBar } from 'react-native';
import type { DeviceStatusBarProps } from '../types';

export type { DeviceStatusBarProps } from '../types';

/** Sets the phone's status bar for as long as it is drawn. */
export function DeviceStatusBar({ color, content = 'light', hidden }: DeviceStatusBarProps) {
  return <StatusBar backgroundColor={color} barStyle={`${content}-content`} hidden={hidden} />;
}
