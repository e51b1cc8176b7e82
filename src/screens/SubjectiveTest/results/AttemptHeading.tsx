import type { Quiz } from '@kovani/app/models/quiz/Quiz';
import { ChoiceSheet } from '@kovani/app/ui-components/composite/sheets/ChoiceSheet';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, P } from '@kovani/app/ui-components/primitives/texts';
import { readDate, shortMonth } from '@kovani/app/utils/calendar';
import { useState } from 'react';

function dateText(time: string): string {
  const date = readDate(time);
  return date ? `${shortMonth(date)} ${date.getDate()}, ${date.getFullYear()}` : '';
}

interface HeadingProps {
  readonly quiz: Quiz;
  readonly sessionUid: string | undefined;
  readonly onChoose: (sessionUid: string) => void;
  readonly testIds: { readonly control: string; readonly item: string };
}

/** The test's title, and the shown attempt as a control that lists the others. */
export function AttemptHeading({ quiz, sessionUid, onChoose, testIds }: HeadingProps) {
  const [attemptBsShown, setAttemptBsShown] = useState(false);
  const attempts = quiz.previousSessions.map(({ uid, start_time }, index, all) => ({
    uid,
    title: `Attempt ${all.length - index}`,
    detail: dateText(start_time),
    isChosen: uid === sessionUid,
    testId: `${testIds.item}${index}`,
  }));
  const shown = attempts.find(({ isChosen }) => isChosen);
  return (
    <KvView style={styles.heading}>
      <H1 isPageTitle text={quiz.title} numberOfLines={1} />
      {shown && (
        <KvTouchable style={styles.control} testId={testIds.control} onPress={() => setAttemptBsShown(true)}>
          <P color="primary" text={[shown.title, shown.detail].filter(Boolean).join(' • ')} />
          <Icon kvIcon name="keyboard-arrow-down" size="mid_save" color="heading" />
        </KvTouchable>
      )}
      {attemptBsShown && (
        <ChoiceSheet
          title="Choose attempt"
          choices={attempts}
          onChoose={({ uid, isChosen }) => isChosen || onChoose(uid)}
          onClose={() => setAttemptBsShown(false)}
        />
      )}
    </KvView>
  );
}

const styles = {
  heading: { paddingHorizontal: T.SPACING_SMALL },
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: T.SPACING_MINIMUM,
    paddingVertical: T.SPACING_TINY,
  },
} as const;
