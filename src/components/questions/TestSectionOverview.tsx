/*
 * Draws one section of a test: a header row, a line of counts and, while the section is open, the
 * grid of its question tiles. The lock on a section outranks what the parent asks for, so a locked
 * one shows its header alone, whatever `isOpen` and `showCounts` say. Nothing is kept in state
 * here: the parent owns `isOpen` and changes it through `toggle`, and the props not used here go
 * on to the grid.
 */
import { isLocked, type SectionOverview } from '@kovani/app/models/quiz/attemptOverview';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { QuestionTileGrid, type TileProps } from './QuestionTileGrid';

/**
 * Each name serves as a field of the section, as a style in the sheet below and as the word on
 * screen, so 3 answered questions read "3 answered". A new kind needs all of these.
 */
export const COUNTS = ['answered', 'marked', 'unanswered'] as const;

export function ColourKey({ kind }: { readonly kind: (typeof COUNTS)[number] }) {
  const styles = sheets(useKvTheme());
  return <KvView style={[styles.key, styles[kind]]} />;
}

interface Props extends TileProps {
  readonly section: SectionOverview;
  readonly isOpen: boolean;
  readonly showCounts: boolean;
  /** Omit for a block that is always open. */
  readonly toggle?: () => void;
}

/**
 * Without `toggle` the row is disabled and has no arrow, but the grid still depends on `isOpen`,
 * so an always open block must pass it as true.
 */
export function TestSectionOverview({ section, isOpen, showCounts, toggle, ...tiles }: Props) {
  const styles = sheets(useKvTheme());
  const canOpen = !isLocked(section);
  return (
    <KvView style={styles.block}>
      <KvTouchable
        disabled={!canOpen || !toggle}
        aria-expanded={canOpen && isOpen}
        style={styles.row}
        onPress={toggle}
      >
        <KvView style={styles.titles}>
          <H2 text={section.title} testId="test_section_overview_title" />
          <Span color="secondary" text={section.subtitle} />
        </KvView>
        {section.status === 'Finished' && (
          <>
            <Icon kvIcon name="check" size="mid" color="success" />
            <Span text="Completed" style={styles.completed} />
          </>
        )}
        {section.status === 'Remaining' && <Icon kvIcon name="lock" size="mid_save" />}
        {canOpen && toggle && <Icon kvIcon name={isOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'} />}
      </KvTouchable>
      {showCounts && canOpen && (
        <KvView style={[styles.row, styles.counts, isOpen && styles.spread]}>
          {COUNTS.map((kind, index) => (
            <KvView key={kind} style={styles.row}>
              {isOpen ? <ColourKey kind={kind} /> : index > 0 && <Span color="secondary" text="•" />}
              <Span
                color={isOpen ? 'primary' : 'secondary'}
                text={`${section[kind]} ${kind}`}
                testId={`test_section_overview_${kind}`}
              />
            </KvView>
          ))}
        </KvView>
      )}
      {canOpen && isOpen && <QuestionTileGrid {...tiles} questions={section.questions} />}
    </KvView>
  );
}

/**
 * An unanswered key has a border and no fill, which makes it hollow beside the two filled ones.
 */
const sheets = themedSheets((colors) => ({
  block: { padding: T.SPACING_SMALL, borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.dividerLight },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  titles: { flex: 1, gap: T.SPACING_DWARF },
  counts: { marginTop: T.SPACING_XSMALL },
  spread: { justifyContent: 'space-between' },
  completed: { color: colors.success },
  key: { width: T.SPACING_XSMALL, height: T.SPACING_XSMALL, borderRadius: T.BORDER_RADIUS_MINIMUM },
  answered: { backgroundColor: colors.colorBaseFill },
  marked: { backgroundColor: colors.orange },
  unanswered: { borderWidth: T.BORDER_WIDTH, borderColor: colors.inactive },
}));
