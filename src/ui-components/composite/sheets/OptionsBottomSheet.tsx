/*
 * Asks a question in a bottom sheet without a header and lists its options as buttons. A press
 * reports the option to the host but leaves the sheet open, so the host decides what follows.
 */
import { leaveApp } from '@kovani/platform/device/backKey';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { H2, H3 } from '../../primitives/texts';

interface Question {
  /**
   * On an option, this text is also the row's key, so the options of one question must differ in
   * it.
   */
  readonly description: string;
  readonly options: readonly { readonly description: string }[];
}

interface Props<Data extends Question> {
  /**
   * Undefined draws nothing, so a host can render the sheet before it has a question.
   */
  readonly data: Data | undefined;
  /**
   * Gets the same `data` object back, with the option's position in `data.options` counted from 0.
   */
  readonly onOptionSelect: (choice: { readonly data: Data; readonly optionIndex: number }) => void;
  /**
   * Called on dismissal, except when `nav.index` is 0: `leaveApp` then takes its place.
   */
  readonly onClose: () => void;
  /** The host's stack. If the host is its first screen, dismissing the sheet leaves the app. */
  readonly nav?: { readonly index: number };
}

/** Asks the learner to pick one option of a question. */
export function OptionsBottomSheet<Data extends Question>({
  data,
  onOptionSelect,
  onClose,
  nav,
}: Props<Data>) {
  const styles = sheets(useKvTheme());
  // Has to stay below the theme hook. Returning earlier would change the number of hooks between
  // renders once the data arrives.
  if (!data) return null;
  return (
    <CustomBottomSheet
      showBottomSheet
      hideBSHeader
      handleBSClose={nav?.index === 0 ? leaveApp : onClose}
      sheetStyle={styles.sheet}
    >
      <KvView style={styles.content}>
        <H2 text={data.description} style={styles.title} />
        {data.options.map(({ description }, optionIndex) => (
          <KvTouchable
            key={description}
            style={styles.option}
            onPress={() => onOptionSelect({ data, optionIndex })}
          >
            <H3 text={description} />
          </KvTouchable>
        ))}
      </KvView>
    </CustomBottomSheet>
  );
}

const sheets = themedSheets((colors) => ({
  sheet: { minHeight: 0, borderTopLeftRadius: T.BORDER_RADIUS_BS, borderTopRightRadius: T.BORDER_RADIUS_BS },
  content: { padding: T.SPACING_MEDIUM, gap: T.SPACING_XSMALL },
  title: { marginBottom: T.SPACING_TINY, textAlign: 'center', fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  option: {
    alignItems: 'center',
    padding: T.SPACING_SMALL,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
  },
}));
