/*
 * Lists the options of one filter as check boxes, marks the chosen one and passes a pressed option
 * to onChoose without keeping the choice itself.
 */
import type { FilterOption } from '../../../store/slices/syllabus';
import { CheckBox } from '../../../ui-components/CheckBox';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../../ui-components/KvPrimitives';

interface Props {
  readonly options: readonly FilterOption[];
  readonly chosen: FilterOption | null;
  readonly onChoose: (option: FilterOption) => void;
}

/** The choices of one filter; without a choice the one for everything counts as chosen. */
export function FilterOptionList({ options, chosen, onChoose }: Props) {
  const { success } = useKvTheme().colors;
  return (
    <KvView style={LIST}>
      {options.map((option) => {
        // Without a choice the value compared is 0, so the option with value 0 is marked. With a
        // chosen value of 2 that option is marked and the one with 0 is not.
        const selected = option.value === (chosen?.value ?? 0);
        return (
          <CheckBox
            key={option.value}
            kvIcon
            icon={selected ? 'check-circle' : 'check-circle-outline'}
            label={option.label}
            option={option}
            selected={selected}
            onPress={onChoose}
            textStyle={selected && { color: success, fontFamily: T.AVERTA_FONT_SEMI_BOLD }}
          />
        );
      })}
    </KvView>
  );
}

const LIST = { paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL };
