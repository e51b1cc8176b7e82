import { readRecord, readText } from '@kovani/platform/read';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useRef } from 'react';
import type { WebPageProps } from './webPageProps';

/**
 * Clicks in a document of our own are caught here. Another site's frame is out of reach, so it has to report
 * its links with `postMessage({ link })`.
 */
export function WebPage({ title, source, onLink, onLoadEnd }: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const openLink = useEffectEvent(onLink);
  useEffect(() => {
    const listen = ({ source: sender, data }: MessageEvent) => {
      const link = readText(readRecord(data).link);
      if (link && sender === frame.current?.contentWindow) openLink(link);
    };
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, []);

  function catchLinks() {
    frame.current?.contentDocument?.addEventListener('click', (event) => {
      const link = (event.target as Element).closest<HTMLAnchorElement>('a[href]');
      if (link && !onLink(link.href)) event.preventDefault();
    });
    onLoadEnd?.();
  }

  return (
    <iframe
      ref={frame}
      title={title}
      {...('uri' in source ? { src: source.uri } : { srcDoc: source.html })}
      sandbox="allow-scripts allow-same-origin allow-presentation"
      allow="fullscreen"
      onLoad={catchLinks}
      style={{ flex: 1, width: '100%', minHeight: 0, border: 0, colorScheme: 'light' }}
    />
  );
}
