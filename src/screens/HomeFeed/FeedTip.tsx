import { useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';
import { ToolTip } from './ToolTip';

type Props = Omit<ComponentProps<typeof ToolTip>, 'type' | 'buttonText'>;

/** A tooltip in colours that contrast with the feed. */
export function FeedTip(props: Props) {
  return <ToolTip {...props} type={useKvTheme().dark ? 'light' : 'neutral'} buttonText="GOT IT" />;
}
