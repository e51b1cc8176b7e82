import { KvView, THEME_CONSTANTS as T, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span } from '@kovani/app/ui-components/primitives/texts';

interface Props {
  readonly enrolled: number;
  readonly upcoming: number;
  /** Shown instead of the enrolment count if there are none. */
  readonly otherwise?: string;
}

/** A subscriber's enrolled and upcoming course counts. */
export function CourseCounts({ enrolled, upcoming, otherwise }: Props) {
  const { colors } = useKvTheme();
  const hasFirst = enrolled > 0 || otherwise !== undefined;
  return (
    <KvView style={FACTS}>
      {enrolled > 0 ? (
        <Span bold text={`${enrolled} enrolled`} style={{ color: colors.success }} />
      ) : (
        otherwise !== undefined && <Span text={otherwise} />
      )}
      {hasFirst && upcoming > 0 && <Span text="•" style={DOT} />}
      {upcoming > 0 && <Span text={`${upcoming} upcoming`} />}
    </KvView>
  );
}

export const FACTS = { flexDirection: 'row', alignItems: 'center', marginTop: T.SPACING_MINIMUM } as const;

const DOT = { marginHorizontal: T.SPACING_TINY };
