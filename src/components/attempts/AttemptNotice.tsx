import { answersText } from '@kovani/app/store/slices/quiz/AnswerQueue';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import { THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';
import { steadyNow } from '@kovani/platform/device/steadyNow';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { type AttemptState, mayBeOver } from './attemptState';

/** What only the server can settle: answers that it doesn't have yet, and whether the time is up after a sleep. */
export function AttemptNotice({ state }: { readonly state: AttemptState }) {
  const { colors } = useKvTheme();
  const isOver = useTimed(() => mayBeOver(state, steadyNow()));
  const { unsentCount: count, areAnswersStored } = state;
  const unsentText = areAnswersStored
    ? `${answersText(count)} saved on this phone, not sent yet. We keep trying.`
    : "Your phone's storage is full. Keep the app open until your answers are sent.";
  const texts = [
    ...(isOver ? ["Your time may be up. We'll check as soon as you're online."] : []),
    ...(count > 0 ? [unsentText] : []),
  ];
  if (texts.length === 0) return null;
  return (
    <LiveRegion style={{ padding: T.SPACING_TINY, backgroundColor: colors.cardBgV5 }}>
      <Span text={texts.join('\n')} style={{ textAlign: 'center', color: colors.heading }} />
    </LiveRegion>
  );
}
