/*
 * Draws the class feedback form with sample answers inside InPlayer. The form data is built once
 * at module level, and both navigation callbacks do nothing, so the form stays in view.
 */
import { ClassFeedbackForm } from '@kovani/class-player/feedback/ClassFeedbackSheet';
import { ScrollView, View } from 'react-native';
import { InPlayer } from '../../InPlayer';

/**
 * Numbers the options upwards from the group's own id: choice(20, …) with three names yields
 * options 20, 21 and 22. Groups spaced ten apart keep distinct option ids up to ten names each.
 */
const choice = (id: number, ...names: string[]) => ({
  id,
  options: names.map((name, index) => ({ id: id + index, name })),
});

const form = {
  uid: 'CLASSLONG',
  isAnswered: false,
  choices: [
    choice(10, 'Clear explanations', 'Good examples', 'Doubts were solved', 'Useful polls'),
    choice(20, 'Audio or video problems', 'The pace was too fast', 'My doubts weren’t answered'),
  ],
};

const stay = () => {};

/** The sheet covers a class in landscape, so the example scrolls sideways. */
export function Examples() {
  return (
    <InPlayer>
      <ScrollView horizontal>
        <View style={{ width: 780, height: 360 }}>
          <ClassFeedbackForm
            form={form}
            classId="CLS0001001"
            isSuccessfulWatch
            hasClassEnded
            learnerNotesCount={3}
            goBack={stay}
            goToSubscriptionScreen={stay}
          />
        </View>
      </ScrollView>
    </InPlayer>
  );
}
