/*
 * Builds a single list item from a course's resume data and shows it as a class card under a
 * heading. The item is rebuilt only when the course object changes, so a course mutated in place
 * would keep showing the old item.
 */
import type Programme from '@kovani/app/models/course/Programme';
import ProgrammeItem from '@kovani/app/models/course/ProgrammeItem';
import { LiveClassCard } from '@kovani/app/ui-components/composite/LiveClassCard/LiveClassCard';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { memo, useMemo } from 'react';

interface Props {
  readonly course: Programme;
  readonly onPress: () => void;
}

/** Resumes the item last started; renders nothing if there is none. */
export const ResumeCard = memo(function ResumeCard({ course, onPress }: Props) {
  const item = useMemo(() => itemToResume(course), [course]);
  if (!item) return null;
  return (
    <KvView>
      <H2 text="Resume" style={HEADING} />
      <LiveClassCard hideEducator showClassScheduleTime={false} liveClass={item} onPress={onPress} />
    </KvView>
  );
});

/**
 * A quiz wins over a class if the course has both. It is typed 'Test' in a test series and 'Quiz'
 * elsewhere, and dated by start_at, whereas a class is dated by live_at.
 */
function itemToResume({ resumeQuiz, resumeClass, thumbnail, isTestSeries }: Programme) {
  // Spread in last below, so the course's thumbnail replaces any cover_photo that the quiz or
  // class carries.
  const cover_photo = thumbnail;
  if (resumeQuiz) {
    const type = isTestSeries ? 'Test' : 'Quiz';
    return new ProgrammeItem({ type, date: resumeQuiz.start_at, data: { ...resumeQuiz, cover_photo } });
  }
  if (!resumeClass) return null;
  return new ProgrammeItem({
    type: 'LiveClass',
    date: resumeClass.live_at,
    data: { ...resumeClass, cover_photo },
  });
}

const HEADING = { paddingHorizontal: T.SPACING_SMALL, paddingTop: T.SPACING_TINY };
