/*
 * Draws a native view by name and passes its clicks on as plain records. If the host lacks the
 * view, the caller's fallback is drawn instead.
 */
import { requireNativeComponent, UIManager } from 'react-native';
import { readRecord } from '../read';
import type { HostViewProps } from './hostViewProps';

interface NativeProps extends Pick<HostViewProps, 'style'> {
  readonly onClick: (event: { readonly nativeEvent: unknown }) => void;
}

/**
 * Runs at module load for each name below, never during a render, because a native view name can
 * be registered only once.
 */
const find = (name: HostViewProps['name']) =>
  UIManager.hasViewManagerConfig(name) ? requireNativeComponent<NativeProps>(name) : undefined;

const VIEWS = {
  KvBatchGroupCardManager: find('KvBatchGroupCardManager'),
  KvTopicImage: find('KvTopicImage'),
};

/** A view that the host app draws inside a page. */
export function HostView({ name, properties, onClick, style, fallback }: HostViewProps) {
  const View = VIEWS[name];
  if (!View) return fallback;
  // The spread comes first, so `style` and `onClick` win over entries of the same name in
  // `properties`.
  return (
    <View {...properties} style={style} onClick={({ nativeEvent }) => onClick?.(readRecord(nativeEvent))} />
  );
}
