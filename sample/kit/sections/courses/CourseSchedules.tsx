/*
 * Shows the course schedule with a long list and in its edge states: a single item, none, loading
 * and failed. The state is not named by a prop but follows from which of `lessons` and `onRetry`
 * are given.
 */
import { CourseSchedule } from '@kovani/app/screens/Courses/CourseSchedule';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import type { ReactNode } from 'react';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';

const enrolled = { isEnrolled: true, isSubscribed: true, zelraUser: true } as const;

/** These lists are a page's scroll view. */
const Page = ({ height, children }: { readonly height: number; readonly children: ReactNode }) => (
  <KvView style={{ height }}>{children}</KvView>
);

/**
 * The fixed heights matter because a scroll view without a bounded parent grows to the size of its
 * content and has nothing to scroll. An empty `all` list means that there are no items, whereas
 * leaving `lessons` out means that they have not arrived; adding `onRetry` to the latter turns
 * loading into failed.
 */
export function Examples() {
  return (
    <>
      <Example wide title="CourseSchedule of 300 items">
        <Page height={640}>
          <CourseSchedule
            {...enrolled}
            header={<H2 text="What stands above the schedule" style={{ padding: 16 }} />}
            lessons={sample.schedule('CRS0000018')}
          />
        </Page>
      </Example>
      <Example wide title="CourseSchedule: one item, none, loading, failed">
        <Page height={100}>
          <CourseSchedule {...enrolled} lessons={sample.schedule('CRS0000016')} />
        </Page>
        <Page height={240}>
          <CourseSchedule {...enrolled} lessons={{ all: [] }} />
        </Page>
        <Page height={320}>
          <CourseSchedule {...enrolled} />
        </Page>
        <Page height={240}>
          <CourseSchedule {...enrolled} onRetry={() => {}} />
        </Page>
      </Example>
    </>
  );
}
