import type { Phone } from './Phone';

/** A native view on the screen. */
export interface NativeView {
  readonly tag: number;
  props(): Readonly<Record<string, unknown>>;
  /** Sends an event such as "topChange" to its component. */
  fire(event: string, payload?: object): void;
}

/** What a native view does by itself, from when it is mounted. Returns what ends it. */
export type Behaviour = (view: NativeView, phone: Phone) => (() => void) | undefined;
