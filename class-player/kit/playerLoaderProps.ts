export interface PlayerLoaderProps {
  readonly size?: number;
  /** The theme's green unless given. */
  readonly color?: string;
}
