/*
 * Shows tables of laboratory values in a modal, with one tab for each table. The data flows from
 * LAB_VALUES_TABLES through PAGES into LabValuesTable, which draws a heading and a body for each
 * section and hands the heading's titles to Row as columns. Closing is left to the parent, which
 * has to stop rendering the screen.
 */
import type { Navigation } from '@kovani/app/navigation/types';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { TopTabs } from '@kovani/app/ui-components/controls/TopTabs';
import {
  KvModal,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H4, Span } from '@kovani/app/ui-components/primitives/texts';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { ClearOfBars } from '@kovani/platform/ui/SafeArea';
import { LAB_VALUES_TABLES, type LabRow, type LabSection } from './labValues';

function Row({ row, columns }: { readonly row: LabRow; readonly columns: readonly string[] }) {
  const styles = sheets(useKvTheme());
  // Level 2 rows are set in semi-bold, and level 1 rows get a dividing line below.
  const font = [styles.text, row.level === 2 && styles.subHeading];
  return (
    <KvView style={[styles.row, row.level === 1 && styles.divided]}>
      {columns.map((column, index) => {
        // Goes by the columns, not the cells, so a short row is filled up with blanks and stays
        // aligned with its heading. Cells beyond the last column aren't shown.
        const cell = row.cells[index] ?? '';
        // A "<" anywhere in a cell marks it as HTML; other cells take the simpler text component.
        return cell.includes('<') ? (
          <HtmlContent key={column} html={`<p>${cell}</p>`} baseFontStyle={font} style={styles.cell} />
        ) : (
          <Span key={column} text={cell} style={[styles.cell, font]} />
        );
      })}
    </KvView>
  );
}

/**
 * Titles must be unique within a heading, as must first cells within a section and first titles
 * within a table, because they serve as React keys.
 */
function LabValuesTable({ sections }: { readonly sections: readonly LabSection[] }) {
  const styles = sheets(useKvTheme());
  // Each section adds two children, heading and body, so the sticky headings of three sections are
  // at 0, 2 and 4. Another child per section would need a new factor here.
  return (
    <KvScrollView
      showsVerticalScrollIndicator={false}
      stickyHeaderIndices={sections.map((_, index) => 2 * index)}
      contentContainerStyle={styles.table}
    >
      {sections.flatMap(({ heading, data }) => [
        <KvView key={`${heading[0]} heading`}>
          <KvView style={[styles.row, styles.heading]}>
            {heading.map((title) => (
              <H4 key={title} text={title.toUpperCase()} style={[styles.cell, styles.title]} />
            ))}
          </KvView>
        </KvView>,
        <KvView key={heading[0]}>
          {data.map((row) => (
            <Row key={row.cells[0]} row={row} columns={heading} />
          ))}
        </KvView>,
      ])}
    </KvScrollView>
  );
}

/**
 * Built once when the module loads, since the tables don't depend on props; the tabs thus get the
 * same array on every render.
 */
const PAGES = Object.entries(LAB_VALUES_TABLES).map(([name, sections]) => ({
  routeName: name,
  params: { title: formatUtils.toTitleCase(name) },
  render: () => <LabValuesTable sections={sections} />,
}));

interface Props {
  readonly navigation: Navigation;
  readonly onLabValuesClose: () => void;
}

/** Laboratory reference values, laid over a running test. */
export function LabValuesScreen({ navigation, onLabValuesClose }: Props) {
  const styles = sheets(useKvTheme());
  // Always visible while mounted. The system's close request and the close icon both call
  // onLabValuesClose, so the parent has one way to learn of either.
  return (
    <KvModal visible transparent animationType="fade" onRequestClose={onLabValuesClose}>
      <ClearOfBars style={styles.panel}>
        <KvView style={styles.header}>
          <HeaderIcon
            iconName="close"
            iconSize="document_save"
            testId="test_lab_values_screen_back_button"
            onPress={onLabValuesClose}
          />
          <H2 text="Lab Values" />
        </KvView>
        <TopTabs navigation={navigation} pages={PAGES} />
      </ClearOfBars>
    </KvModal>
  );
}

/**
 * Heading and body cells share the same flex and row padding, which keeps the columns in line
 * although each row is laid out by itself. The top margin of the panel, with the transparent
 * modal, leaves a strip of the test in view.
 */
const sheets = themedSheets((colors) => ({
  panel: { marginTop: T.SPACING_LARGE, backgroundColor: colors.bg },
  header: { flexDirection: 'row', alignItems: 'center' },
  table: { paddingBottom: T.SPACING_MEDIUM },
  row: {
    flexDirection: 'row',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
  },
  heading: { backgroundColor: colors.colorBase0 },
  divided: { borderBottomWidth: T.BORDER_WIDTH, borderColor: colors.dividerV1 },
  cell: { flex: 1 },
  title: { fontSize: T.STAT_SUB_TEXT_SIZE, color: colors.textSecondaryV10 },
  text: { fontSize: T.SPAN_SIZE, lineHeight: T.SPAN_SIZE + 6, color: colors.heading },
  subHeading: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
}));
