import { Button } from '../controls/Button';
import { Picture } from '../pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H4, Title } from '../primitives/texts';
import { Spinner } from '../status/Spinner';

interface NoteProps {
  readonly isFetching?: boolean;
  /** The page did not come; this asks for it again. */
  readonly onRetry?: () => void;
}

/** What stands below the last row while there is more to come. */
export function NextPageNote({ isFetching, onRetry }: NoteProps) {
  return (
    <KvView style={STYLES.note}>
      {isFetching ? <Spinner /> : <H4 text={onRetry ? "Couldn't load more" : 'Loading...'} />}
      {onRetry && <Button type="hollow" size="wrapText" label="Try Again" onPress={onRetry} />}
    </KvView>
  );
}

export function EmptyMessage({ text }: { readonly text: string }) {
  return (
    <KvView style={STYLES.empty}>
      <Picture name="emptyList" size={128} />
      <Title text={text} style={STYLES.text} />
    </KvView>
  );
}

const STYLES = {
  /** Equally high in all states, so that a change of state is no new end of the list. */
  note: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
  },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_SMALL },
  text: { textAlign: 'center' },
} as const;
