/*
 * Mounts a native view and then tells it, through a `create` command, to build the sheet. Native
 * events come back through `onChange` as records. Where the native view is missing, nothing is
 * rendered and the sheet reports itself closed at once.
 */
import { type ComponentRef, useEffect, useRef } from 'react';
import { findNodeHandle, requireNativeComponent, UIManager, type View } from 'react-native';
import { readRecord } from '../read';
import { useEffectEvent } from '../useEffectEvent';
import { CLOSE_BOTTOMSHEET, type HostSheetName, type HostSheetProps } from './hostSheetProps';
import { sendViewCommand } from './viewCommands';

interface NativeProps {
  readonly onChange: (event: { readonly nativeEvent: unknown }) => void;
}

/**
 * Checks the name first, so that a host without the view yields undefined here instead of a
 * component that can't be drawn.
 */
const find = (name: HostSheetName) =>
  UIManager.hasViewManagerConfig(name) ? requireNativeComponent<NativeProps>(name) : undefined;

/**
 * Looked up once, at module load: React Native refuses to register the same native view name
 * twice.
 */
const SHEETS = {
  NegativeFeedbackBSManager: find('NegativeFeedbackBSManager'),
  QuestionsListBSManager: find('QuestionsListBSManager'),
};

/** A bottom sheet that the host app draws. */
export function HostSheet({ name, properties, onChange }: HostSheetProps) {
  const Sheet = SHEETS[name];
  const view = useRef<ComponentRef<typeof View>>(null);
  const create = useEffectEvent(() => {
    if (Sheet) sendViewCommand(view.current, 'create', [findNodeHandle(view.current), properties]);
    else onChange({ action: CLOSE_BOTTOMSHEET });
  });
  // Runs after the first mount only, when the ref is already set; a second `create` would be sent
  // if this depended on the props.
  useEffect(() => create(), []);
  return Sheet ? (
    <Sheet ref={view} onChange={({ nativeEvent }) => onChange(readRecord(nativeEvent))} />
  ) : null;
}
