import { KvView, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ComponentProps } from 'react';
import { ToolTip } from './ToolTip';

type Props = Omit<ComponentProps<typeof ToolTip>, 'type' | 'buttonText'>;

/** A tooltip in colours that contrast with the feed. */
export function FeedTip({ style, ...tip }: Props) {
  const { dark } = useKvTheme();
  return (
    <KvView style={[OVER, style]}>
      <ToolTip {...tip} type={dark ? 'light' : 'neutral'} buttonText="GOT IT" />
    </KvView>
  );
}

const OVER = { position: 'absolute', zIndex: 1 } as const;
