import { answersText } from '@kovani/app/store/slices/quiz/AnswerQueue';
import { THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';

/** Says how many answers the server doesn't have yet, if any. */
export function UnsentNotice({ count }: { readonly count: number }) {
  const { colors } = useKvTheme();
  if (count === 0) return null;
  return (
    <Span
      text={`${answersText(count)} saved on this phone, not sent yet. We keep trying.`}
      style={{
        padding: T.SPACING_TINY,
        textAlign: 'center',
        color: colors.heading,
        backgroundColor: colors.cardBgV5,
      }}
    />
  );
}
