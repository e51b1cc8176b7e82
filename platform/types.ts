/** Types shared by the native and web implementations. */

export interface Subscription {
  remove(): void;
}

export interface Network {
  /** Such as "wifi" or "cellular"; "none" without a connection. */
  readonly type: string;
  /** The mobile provider; empty on other networks. */
  readonly carrier: string;
}

export type AppStateName = 'active' | 'background' | 'inactive';

export interface WindowSize {
  readonly width: number;
  readonly height: number;
}

/** The whole display, bars included, in layout units. */
export interface DisplayMetrics {
  readonly realHeight: number;
  readonly softMenuBarHeight: number;
  readonly statusBarHeight: number;
}

export interface KeyboardState {
  readonly visible: boolean;
  /** In layout units; 0 while hidden. */
  readonly height: number;
}

export interface AlertButton {
  readonly text: string;
  readonly onPress?: () => void;
  readonly style?: 'default' | 'cancel' | 'destructive';
}

export interface ToastOptions {
  readonly duration?: 'short' | 'long';
  /** Defaults to the system's toast position. */
  readonly gravity?: 'top' | 'center' | 'bottom';
  /** The distance from that edge in layout units, or an x and y offset. */
  readonly offset?: number | { readonly x: number; readonly y: number };
}

export interface DeviceStatusBarProps {
  readonly color?: string;
  /** The colour of the status bar's text and icons. */
  readonly content?: 'light' | 'dark';
  readonly hidden?: boolean;
}

/** A denied permission can be requested again; a blocked one can only be changed in system settings. */
export type PermissionState = 'GRANTED' | 'DENIED' | 'BLOCKED';

export interface ShareContent {
  readonly title?: string;
  readonly message?: string;
  readonly url?: string;
  /** The subject when the learner shares by mail. */
  readonly subject?: string;
}
