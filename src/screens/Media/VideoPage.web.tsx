import type { VideoPageProps } from './videoPageProps';

/** A browser shows the page's failures itself. */
export function VideoPage({ address }: VideoPageProps) {
  return (
    <iframe
      allow="autoplay; fullscreen"
      sandbox="allow-scripts allow-same-origin allow-presentation"
      src={address}
      style={{ flex: 1, width: '100%', border: 0 }}
      title="Video"
    />
  );
}
