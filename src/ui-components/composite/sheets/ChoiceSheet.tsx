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

/** A sheet for picking one of a few things, with a tick on the current one. */
export function ChoiceSheet<Item extends Choice>({ title, choices, onChoose, onClose }: Props<Item>) {
  const styles = sheets(useKvTheme());
  return (
    <CustomBottomSheet showBottomSheet title={title} handleBSClose={onClose}>
      {choices.map((choice, index) => (
        <KvTouchable
          // biome-ignore lint/suspicious/noArrayIndexKey: titles can repeat, and the rows hold no state.
          key={index}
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
      ))}
    </CustomBottomSheet>
  );
}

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
