import { useClassSelector } from '@kovani/class-player/store/hooks';
import { Beginning } from '@kovani/platform/ui/Beginning';
import type { ComponentProps } from 'react';

/** For what can be answered for seconds only. Screen readers are led to it, unless the learner is typing. */
export function BriefBeginning({ of: subject, ...title }: ComponentProps<typeof Beginning>) {
  const isTyping = useClassSelector(({ app }) => app.isAnyInputFocused);
  return <Beginning {...title} of={isTyping ? undefined : subject} />;
}
