/*
 * Lets the learner pick an option of a goal's class question and hands that option's uid to the
 * parent. The question comes from the store, and nothing is fetched or saved here.
 */
import { selectClassQuestion } from '@kovani/app/store/slices/contestLearner';
import type { UserRootState } from '@kovani/app/store/slices/user';
import { OptionsBottomSheet } from '@kovani/app/ui-components/composite/sheets/OptionsBottomSheet';
import { useSelector } from 'react-redux';

interface Props {
  readonly goalUid: string;
  readonly onSelect: (optionUid: string) => void;
  readonly onClose: () => void;
}

/** Asks which class's contests to show. Renders nothing until the goal's questions have loaded. */
export function ClassPreferenceSheet({ goalUid, onSelect, onClose }: Props) {
  const question = useSelector((state: UserRootState) => selectClassQuestion(state, goalUid));
  // The sheet reports an index, which is looked up in the data it hands back.
  return (
    <OptionsBottomSheet
      data={question}
      onOptionSelect={({ data, optionIndex }) => onSelect(data.options[optionIndex]?.uid ?? '')}
      onClose={onClose}
    />
  );
}
