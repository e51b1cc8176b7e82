import { getOngoingWeek } from '@kovani/app/models/course/courseSchedule';
import { CourseItemList } from '@kovani/app/screens/Courses/schedule/CourseItemList';
import { WeekwiseSchedule } from '@kovani/app/screens/Courses/schedule/WeekwiseSchedule';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';

const enrolled = { isEnrolled: true, isSubscribed: true, zelraUser: true } as const;
const { all = [], weekWise } = sample.schedule('CRS0000018');

/** These lists are a page's scroll view. */
const Page = ({ height, children }: { readonly height: number; readonly children: ReactNode }) => (
  <KvView style={{ height }}>{children}</KvView>
);

export function Examples() {
  return (
    <>
      <Example wide title="WeekwiseSchedule of 300 items">
        <Page height={640}>
          <WeekwiseSchedule
            {...enrolled}
            header={<H2 text="What stands above the schedule" style={{ padding: 16 }} />}
            weekwiseData={weekWise ?? []}
            ongoingWeek={getOngoingWeek(all)}
          />
        </Page>
      </Example>
      <Example wide title="CourseItemList: one item, none, loading, failed">
        <Page height={100}>
          <CourseItemList {...enrolled} lessons={sample.schedule('CRS0000016').all} />
        </Page>
        <Page height={240}>
          <CourseItemList {...enrolled} lessons={[]} />
        </Page>
        <Page height={320}>
          <CourseItemList {...enrolled} />
        </Page>
        <Page height={240}>
          <CourseItemList {...enrolled} onRetry={() => {}} />
        </Page>
      </Example>
    </>
  );
}
