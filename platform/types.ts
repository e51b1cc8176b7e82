/** Shapes that the phone's and the browser's side of a module share. */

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
  /** The edge it stands at; without one, where the phone puts its toasts. */
  readonly gravity?: 'top' | 'center' | 'bottom';
  /** The distance from that edge in layout units, or the shift across and the distance. */
  readonly offset?: number | { readonly x: number; readonly y: number };
}

export interface DeviceStatusBarProps {
  readonly color?: string;
  /** Whether its text and symbols are light or dark. */
  readonly content?: 'light' | 'dark';
  readonly hidden?: boolean;
}

/** A denied permission may be asked for again, a blocked one is changed in the phone's settings alone. */
export type PermissionState = 'GRANTED' | 'DENIED' | 'BLOCKED';

export interface ShareContent {
  readonly title?: string;
  readonly message?: string;
  readonly url?: string;
  /** The subject when the learner shares by mail. */
  readonly subject?: string;
}

/** A file on the device, by its local address. */
export interface FileHandle {
  readonly uri: string;
  readonly name: string;
  /** Its media type, such as "image/jpeg". */
  readonly type: string;
  /** In bytes, when known. */
  readonly size?: number;
}

export interface PutAnswer {
  readonly status: number;
  readonly text: string;
}
