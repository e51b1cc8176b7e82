/*
 * Shows the header of a course page for learners who have joined and for those who have not, using
 * sample programmes whose fields are replaced where an example needs a certain value.
 */
import { CourseDescHeader } from '@kovani/app/ui-components/composite/CourseDescHeader/CourseDescHeader';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';

/**
 * The first group leaves `forEnrolled` out and so relies on the component's default; the second
 * turns it off explicitly.
 */
export function Examples() {
  return (
    <>
      <Example wide title="Enrolled">
        <CourseDescHeader isTestExperienceOptimisationExpEnabled data={sample.programme('CRS0000001')} />
        <CourseDescHeader data={sample.programme('CRS0000008', { description: 'One line only.' })} />
        <CourseDescHeader isTestSeries data={sample.programme('TSR0000001')} />
      </Example>
      <Example wide title="Before joining">
        <CourseDescHeader forEnrolled={false} weeks={8} data={sample.programme('CRS0000003')} />
        <CourseDescHeader
          forEnrolled={false}
          showFullDescription
          data={sample.programme('CRS0000004', {
            programme_type: 11,
            class_count: [{ class_type: 2, total: 24 }],
          })}
        />
      </Example>
    </>
  );
}
