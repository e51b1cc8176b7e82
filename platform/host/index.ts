import { DeviceEventEmitter, NativeModules } from 'react-native';
import type { Subscription } from '../types';
import type { HostConstants } from './constants';
import type { HostEventName, HostEvents } from './events';
import type { HostModules } from './modules';

export type * from './activity';
export type * from './constants';
export type * from './events';
export type * from './hostTypes';
export type * from './modules';
export type * from './screens';
export { promisifyHostCall, withTimeLimit } from './withTimeLimit';

/** The host app's native modules. A host may lack any method: `activity.goBack?.()`. */
export const activity = nativeModule('Activity');
export const auth = nativeModule('Auth');
export const eventSchema = nativeModule('EventSchema');
export const downloadHelper = nativeModule('DownloadHelper');
export const liveClass = nativeModule('LiveClass');
export const liveQuiz = nativeModule('LiveQuiz');
export const openHouse = nativeModule('OpenHouseModule');
export const imageUpload = nativeModule('ImageUpload');
export const screenshotCapture = nativeModule('ScreenshotCapture');
export const orientationLocker = nativeModule('OrientationLocker');
export const splashScreen = nativeModule('SplashScreen');

function nativeModule<Name extends keyof HostModules>(name: Name): HostModules[Name] {
  return NativeModules[name] ?? {};
}

export function hostConstants(): HostConstants {
  return activity.getConstants?.() ?? {};
}

export function onHostEvent<Name extends HostEventName>(
  name: Name,
  listener: (payload: HostEvents[Name]) => void,
): Subscription {
  return DeviceEventEmitter.addListener(name, (payload) => listener(payload ?? {}));
}
