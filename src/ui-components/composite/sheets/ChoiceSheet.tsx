import { deviceUtils } from '@kovani/platform/device/deviceUtils';
import { FlatList } from 'react-native';
import { Icon } from '../../icons/Icon';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '../../primitives/KvPrimitives';
import { P, Span } from '../../primitives/texts';

interface Choice {
  readonly title: string;
  readonly detail?: string;
  readonly isChosen: boolean;
  readonly testId?: string;
}

interface Props<Item> {
  readonly title: string;
  readonly choices: readonly Item[];
  readonly onChoose: (choice: Item) => void;
  /** Also called before `onChoose`. */
  readonly onClose: () => void;
}

/** A sheet for picking one thing, with a tick on the current one. */
export function ChoiceSheet<Item extends Choice>({ title, choices, onChoose, onClose }: Props<Item>) {
  const styles = sheets(useKvTheme());
  const renderChoice = ({ item: choice }: { readonly item: Item }) => (
    <KvTouchable
      role="radio"
      aria-checked={choice.isChosen}
      testId={choice.testId}
      style={styles.row}
      onPress={() => {
        onClose();
        onChoose(choice);
      }}
    >
      <KvView style={styles.texts}>
        <P
          color="primary"
          bold={choice.isChosen || Boolean(choice.detail)}
          text={choice.title}
          numberOfLines={2}
          style={choice.isChosen && styles.chosen}
        />
        {choice.detail ? <Span text={choice.detail} /> : null}
      </KvView>
      {choice.isChosen && <Icon kvIcon name="check" size="mid" color="success" />}
    </KvTouchable>
  );
  // Above the sheet's own scroll view, in which the list would draw all of its rows.
  const list = (
    <FlatList
      data={choices}
      // Titles can repeat, and the rows hold no state.
      keyExtractor={(_, index) => String(index)}
      renderItem={renderChoice}
      initialNumToRender={30}
      showsVerticalScrollIndicator={false}
      style={{ flexGrow: 0, maxHeight: MAX_HEIGHT_FRACTION * deviceUtils.getScreenHeight() }}
    />
  );
  return <CustomBottomSheet showBottomSheet title={title} handleBSClose={onClose} header={list} />;
}

/** Leaves room for the title in a sheet of the usual height. */
const MAX_HEIGHT_FRACTION = 0.62;

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_XSMALL,
    minHeight: T.ICON_SIZE_LARGE,
    borderTopWidth: T.BORDER_WIDTH,
    borderColor: colors.dividerLight,
  },
  texts: { flex: 1 },
  chosen: { color: colors.success },
}));
