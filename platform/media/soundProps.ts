/** A bundled sound: an asset id on phones, a URL in browsers. */
type SoundAsset = number | string;

export interface SoundProps {
  readonly source: SoundAsset;
  readonly repeat?: boolean;
  readonly paused?: boolean;
  readonly playInBackground?: boolean;
  readonly onEnd?: () => void;
}
