/*
 * Shows a PDF from the web in a frame, or a link to it where the browser has no viewer. Any other
 * kind of URL draws nothing and counts as an error.
 */
import { useEffect } from 'react';
import { Text } from 'react-native';
import { useEffectEvent } from '../useEffectEvent';
import type { PdfViewProps } from './fileTypes';

/** A browser without a PDF viewer gets a link. */
export function PdfView({ url, onLoad, onError }: PdfViewProps) {
  const isWebUrl = /^https?:/.test(url);
  const settle = useEffectEvent(() => (isWebUrl ? onLoad() : onError()));
  // Reports once, right after mounting, without waiting for the document; a later change of URL
  // isn't reported.
  useEffect(() => settle(), []);
  if (!isWebUrl) return null;
  if (navigator.pdfViewerEnabled) return <iframe title="PDF" src={url} style={{ flex: 1, border: 0 }} />;
  return (
    <a href={url} target="_blank" rel="noreferrer" style={{ margin: 'auto' }}>
      <Text style={LINK}>Open the PDF</Text>
    </a>
  );
}

const LINK = { fontSize: 16, color: '#2d81f7' };
