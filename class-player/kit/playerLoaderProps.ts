export interface PlayerLoaderProps {
  readonly size?: number;
  /** Defaults to the theme's green. */
  readonly color?: string;
}
