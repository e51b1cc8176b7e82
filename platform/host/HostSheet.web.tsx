/*
 * Renders whichever sheet component is currently installed, by default one that draws nothing and
 * reports itself closed after mounting.
 */
import { type ComponentType, useEffect } from 'react';
import { CLOSE_BOTTOMSHEET, type HostSheetProps } from './hostSheetProps';

function MissingSheet({ onChange }: HostSheetProps) {
  useEffect(() => onChange({ action: CLOSE_BOTTOMSHEET }), [onChange]);
  return null;
}

/**
 * Read at each render, so installing another component affects a mounted sheet only when it next
 * renders.
 */
let Sheet: ComponentType<HostSheetProps> = MissingSheet;

/** Installs a fake host's sheets; without an argument, removes them. */
export function installHostSheets(standIn: ComponentType<HostSheetProps> = MissingSheet): void {
  Sheet = standIn;
}

export function HostSheet(props: HostSheetProps) {
  return <Sheet {...props} />;
}
