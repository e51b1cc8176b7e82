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

/** A browser has no host app: the modules are empty until a fake host is installed. */
const modules: HostModules = {
  Activity: {},
  Auth: {},
  EventSchema: {},
  DownloadHelper: {},
  LiveClass: {},
  LiveQuiz: {},
  OpenHouseModule: {},
  ImageUpload: {},
  ScreenshotCapture: {},
  OrientationLocker: {},
  SplashScreen: {},
};

export const activity = modules.Activity;
export const auth = modules.Auth;
export const eventSchema = modules.EventSchema;
export const downloadHelper = modules.DownloadHelper;
export const liveClass = modules.LiveClass;
export const liveQuiz = modules.LiveQuiz;
export const openHouse = modules.OpenHouseModule;
export const imageUpload = modules.ImageUpload;
export const screenshotCapture = modules.ScreenshotCapture;
export const orientationLocker = modules.OrientationLocker;
export const splashScreen = modules.SplashScreen;

/** Installs a fake host. Modules and methods that it omits are undefined afterwards. */
export function installHost(standIn: Partial<HostModules>): void {
  for (const [name, module] of Object.entries(modules)) {
    for (const method of Object.keys(module)) Reflect.deleteProperty(module, method);
    Object.assign(module, Reflect.get(standIn, name));
  }
}

export function hostConstants(): HostConstants {
  return activity.getConstants?.() ?? {};
}

const events = new EventTarget();

export function onHostEvent<Name extends HostEventName>(
  name: Name,
  listener: (payload: HostEvents[Name]) => void,
): Subscription {
  const onEvent = (event: Event) => {
    if (event instanceof CustomEvent) listener(event.detail);
  };
  events.addEventListener(name, onEvent);
  return { remove: () => events.removeEventListener(name, onEvent) };
}

export function sendHostEvent<Name extends HostEventName>(name: Name, payload?: HostEvents[Name]): void {
  events.dispatchEvent(new CustomEvent(name, { detail: payload ?? {} }));
}
