/*
 * Lists languages as radio rows in a bottom sheet, optionally with a confirm button. It works in
 * two ways: with `onDoneClick` the button reports the selection and closes the sheet, and without
 * it a tap on the row already selected closes it. The selection lives here, and the parent can
 * follow changes as they happen.
 */
import type { TestLanguage } from '@kovani/app/utils/pickLanguage';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import { Button } from '../../controls/Button';
import { ButtonRow } from '../../controls/ButtonRow';
import { Icon } from '../../icons/Icon';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import { KvTouchable, THEME_CONSTANTS as T, themedSheets, useKvTheme } from '../../primitives/KvPrimitives';
import { Title } from '../../primitives/texts';

interface Props {
  /**
   * Shown in this order. The codes identify the rows and serve as keys, so they must differ.
   */
  readonly data: readonly TestLanguage[];
  /** Defaults to the first language. */
  readonly initialLanguage?: number;
  readonly title?: string;
  /** Called when another language is selected. */
  readonly onLanguageClick?: (language: TestLanguage) => void;
  /** Called by the confirm button. Without it, a tap on the selected language closes the sheet. */
  readonly onDoneClick?: (code: number) => void;
  readonly onClose?: () => void;
  /**
   * The button has an effect only together with `onDoneClick`, because `confirm` returns early
   * without it.
   */
  readonly showStartBtn?: boolean;
  readonly buttonLabel?: string;
}

export function LanguageChooserBottomSheet(props: Props) {
  const {
    data,
    title = 'Choose a language',
    onDoneClick,
    onClose,
    showStartBtn,
    buttonLabel = 'Start',
  } = props;
  // An initial code of 0 counts as absent, like undefined. With the codes 2 and 1 and no initial
  // language, 2 is selected. An empty list leaves the selection undefined.
  const [selected, setSelected] = useState(props.initialLanguage || data[0]?.code);
  const styles = sheets(useKvTheme());

  // With 1 selected, a tap on 2 selects and reports it and leaves the sheet open. A second tap on
  // 2 isn't reported again; it closes the sheet if there is no `onDoneClick`.
  function select(language: TestLanguage) {
    if (language.code !== selected) {
      setSelected(language.code);
      props.onLanguageClick?.(language);
    } else if (!onDoneClick) onClose?.();
  }

  function confirm() {
    // Compares with undefined instead of testing for a falsy value, so a selected code of 0 would
    // still be passed on.
    if (!onDoneClick || selected === undefined) return;
    // The choice is reported before the sheet closes, so the parent gets the code while the sheet
    // is still up.
    onDoneClick(selected);
    onClose?.();
  }

  return (
    <CustomBottomSheet showBottomSheet title={title} handleBSClose={onClose} sheetStyle={styles.sheet}>
      {data.map((language, index) => (
        <KvTouchable
          key={language.code}
          role="radio"
          aria-checked={language.code === selected}
          testId="language_bottomsheet_item"
          style={[styles.row, index > 0 && styles.divided]}
          onPress={() => select(language)}
        >
          <Title text={language.display_name} style={language.code === selected && styles.selected} />
          {language.code === selected && <Icon name="check" size="mid" color="success" />}
        </KvTouchable>
      ))}
      {showStartBtn && (
        <ButtonRow style={styles.button}>
          <Button size="fullWidth" label={buttonLabel} testId="language_done_button" onPress={confirm} />
        </ButtonRow>
      )}
    </CustomBottomSheet>
  );
}

const sheets = themedSheets((colors) => ({
  sheet: { minHeight: scaledSize(40) },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_SMALL,
  },
  divided: { borderTopWidth: T.BORDER_WIDTH, borderColor: colors.divider },
  selected: { fontFamily: T.H3_FONT, color: colors.success },
  button: { margin: T.SPACING_SMALL },
}));
