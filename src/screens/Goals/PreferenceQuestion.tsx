/*
 * Draws one question with its options as check boxes that behave like a single choice. It keeps no
 * state: a tap is reported with the question's uid, and the new selection returns through
 * chosenUid.
 */
import { CheckBox } from '@kovani/app/ui-components/controls/CheckBox';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import type { GoalPreference } from './goalPreference';

interface Props {
  readonly question: GoalPreference;
  /** Overrides the answer that came with the question. */
  readonly chosenUid?: string;
  readonly onChoose: (questionUid: string, optionUid: string) => void;
}

export const PreferenceQuestion = ({ question, chosenUid, onChoose }: Props) => (
  <KvView>
    <H2 text={question.description} />
    {question.options.map(({ uid, description, is_selected }) => {
      // A choice replaces the stored flags for the whole question. If 'a' came selected and
      // chosenUid is 'b', only 'b' is checked; while it is undefined, is_selected decides.
      const selected = chosenUid === undefined ? is_selected : chosenUid === uid;
      return (
        <CheckBox
          key={uid}
          kvIcon
          icon={selected ? 'check-circle' : 'check-circle-outline'}
          label={description}
          option={uid}
          selected={selected}
          onPress={(optionUid) => onChoose(question.uid, optionUid)}
        />
      );
    })}
  </KvView>
);
