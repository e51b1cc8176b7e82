/*
 * Shows the programme card for courses, special classes and batches, in its older and newer looks
 * and while loading. Most of the variety comes from the chosen sample programme; props and
 * replaced fields add the rest. The learner's plan is a prop of the card, whereas enrolment is a
 * field of the course, so the two can be combined freely.
 */
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { KvScrollView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { LONG_NAME } from '../../sampleTexts';

const nothing = () => {};
/**
 * Joins the flag for a plan with an enrol handler that does nothing, so pressing enrol in these
 * examples has no effect.
 */
const subscriber = { isSubscribed: true, onPressEnroll: nothing };

/**
 * The first three cards use the same programme: the first two set `is_enrolled` to false and
 * differ in the plan, and the third keeps the sample's own value. For the star educator, `author`
 * and `authors` are replaced together so that they name the same person. Batch cards get a width
 * of 270 because a horizontal scroll view does not limit its children's width. Their indices can
 * serve as keys, since the list is fixed.
 */
export function Examples() {
  return (
    <>
      <Example title="Live: without a plan, with one, enrolled">
        <ZelraProgrammeCardV2 course={sample.programme('CRS0000001', { is_enrolled: false })} />
        <ZelraProgrammeCardV2
          {...subscriber}
          course={sample.programme('CRS0000001', { is_enrolled: false, name: LONG_NAME })}
        />
        <ZelraProgrammeCardV2 {...subscriber} course={sample.programme('CRS0000001')} />
      </Example>
      <Example title="A class later today, without a picture, over">
        <ZelraProgrammeCardV2 {...subscriber} course={sample.programme('CRS0000002')} />
        <ZelraProgrammeCardV2 {...subscriber} showPlayIcon course={sample.programme('CRS0000008')} />
        <ZelraProgrammeCardV2 {...subscriber} course={sample.programme('CRS0000004')} />
      </Example>
      <Example title="The newer look">
        <ZelraProgrammeCardV2 isNewCourseCardDesign course={sample.programme('CRS0000003')} />
        <ZelraProgrammeCardV2 isNewCourseCardDesign course={sample.programme('CRS0000001')} />
      </Example>
      <Example title="Taught now, special class, star educator">
        <ZelraProgrammeCardV2 isEducatorLiveClass hideLockButton course={sample.programme('SPL0000001')} />
        <ZelraProgrammeCardV2
          course={sample.programme('CRS0000010', { author: sample.star, authors: [sample.star] })}
        />
      </Example>
      <Example wide title="Batches">
        <KvScrollView horizontal contentContainerStyle={{ paddingHorizontal: 16, gap: 12 }}>
          {[0, 1, 2].map((index) => (
            <ZelraProgrammeCardV2
              key={index}
              {...subscriber}
              hideLockButton
              course={sample.batch(index)}
              style={{ width: 270 }}
            />
          ))}
        </KvScrollView>
      </Example>
      <Example title="In a feed, loading">
        <ZelraProgrammeCardV2 isFeedCard course={sample.programme('CRS0000005')} />
        <ZelraProgrammeCardV2 dummy />
      </Example>
    </>
  );
}
