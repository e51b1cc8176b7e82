/*
 * Shows the video page in a sandboxed iframe; web builds pick this component over the native one.
 */
import type { VideoPageProps } from './videoPageProps';

/** The browser shows load errors itself. */
export function VideoPage({ url }: VideoPageProps) {
  return (
    <iframe
      allow="autoplay; fullscreen"
      sandbox="allow-scripts allow-same-origin allow-presentation"
      src={url}
      style={{ flex: 1, width: '100%', border: 0 }}
      title="Video"
    />
  );
}
