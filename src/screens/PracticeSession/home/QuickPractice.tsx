import { NA_VALUE } from '@kovani/app/analytics/catalogues/practiceAnalytics';
import { StartPracticeCard } from '@kovani/app/components/practice/PracticeSuggestionSection';
import { PRACTICE_D7_QUESTION_COUNT } from '@kovani/app/models/practice/practiceLaunch';
import { readPracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useTimeout } from '@kovani/platform/useTimeout';
import { memo, useState } from 'react';

interface Props {
  readonly goalName: string;
  readonly onPress: () => void;
}

/** A short practice for a learner's first week, with a hint that hides automatically. */
export const QuickPractice = memo(function QuickPractice({ goalName, onPress }: Props) {
  const [showsIntro, setShowsIntro] = useState(true);
  useTimeout(() => setShowsIntro(false), 1000 * T.FEATURE_D7_TOOLTIP_TIMER_IN_SEC);
  const item = readPracticeSuggestion({
    uid: NA_VALUE,
    name: `Practice for ${goalName}`,
    questions_count: PRACTICE_D7_QUESTION_COUNT,
    practice_session_color: '#18BFC9',
  });
  return (
    <KvView style={styles.block}>
      <SectionHeading text="Quick Practice" />
      <StartPracticeCard data={item} onPress={onPress} />
      {showsIntro && (
        <TooltipBubble
          isPointingUpwards
          title="Start with three quick questions"
          tabsCount={5}
          trianglePosition={4}
          containerStyle={styles.intro}
        />
      )}
    </KvView>
  );
});

const styles = {
  block: { marginRight: T.SPACING_SMALL },
  intro: { position: 'relative', top: 0, bottom: 0, marginTop: T.SPACING_MINIMUM },
} as const;
