import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { Button } from '../controls/Button';
import { Picture } from '../pictures/Picture';
import { KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import { H4, Span, Title } from '../primitives/texts';
import { Spinner } from '../status/Spinner';
import { useFailureReason } from '../status/useFailureReason';
import { useLateAnswers } from '../status/useLateAnswers';

interface NoteProps {
  readonly isFetching?: boolean;
  /** Set when the page failed to load; requests it again. */
  readonly onRetry?: () => void;
  /** Why it failed, if not in the screen's own `load`. */
  readonly reason?: string;
}

/** List footer shown while there are more pages. */
export const NextPageFooter = (props: NoteProps) => <LoadingNote {...props} failure="Couldn't load more" />;

/** A placeholder for blocks of a page that are still loading or failed to load. */
export const MissingBlocks = (props: NoteProps) => (
  <LoadingNote {...props} failure="Couldn't load everything" />
);

function LoadingNote({ isFetching, onRetry, failure, ...own }: NoteProps & { readonly failure: string }) {
  const reason = useFailureReason(own.reason, Boolean(onRetry));
  useLateAnswers(onRetry);
  if (!onRetry) {
    return <KvView style={STYLES.note}>{isFetching ? <Spinner /> : <H4 text="Loading..." />}</KvView>;
  }
  return (
    <KvView style={STYLES.note}>
      <KvView style={STYLES.failure}>
        <H4 text={failure} />
        {reason && <Span text={reason} numberOfLines={2} />}
      </KvView>
      <Button type="hollow" size="wrapText" label="Try Again" onPress={onRetry} />
    </KvView>
  );
}

export function EmptyMessage({ text }: { readonly text: string }) {
  return (
    <KvView style={STYLES.empty}>
      <Picture name="emptyList" size={128} />
      <LiveRegion>
        <Title text={text} style={STYLES.text} />
      </LiveRegion>
    </KvView>
  );
}

const STYLES = {
  /** Same height in every state, so that a state change doesn't trigger `onEndReached` again. */
  note: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_MEDIUM,
  },
  failure: { flexShrink: 1 },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: T.SPACING_SMALL },
  text: { textAlign: 'center' },
} as const;
