/*
 * Shows a PDF with the native library, which loads on first use; until then nothing is drawn.
 */
import { lazy, Suspense } from 'react';
import type { PdfViewProps } from './fileTypes';

const Pdf = lazy(() => import('react-native-pdf'));

export const PdfView = ({ url, onLoad, onError }: PdfViewProps) => (
  <Suspense>
    <Pdf source={{ uri: url }} trustAllCerts={false} style={FILL} onLoadComplete={onLoad} onError={onError} />
  </Suspense>
);

const FILL = { flex: 1 };
