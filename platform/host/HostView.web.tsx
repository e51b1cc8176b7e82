/*
 * In a browser the fallback is drawn whatever the name.
 */
import type { HostViewProps } from './hostViewProps';

export const HostView = ({ fallback }: HostViewProps) => fallback;
