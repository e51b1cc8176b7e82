/*
 * Draws one topic as a linked row with its name and, once a lesson is completed, the learner's
 * progress. Position flags go to LinkRow, and a press hands the topic's name and batch uid to the
 * parent.
 */
import type { RecordedSection } from '@kovani/app/store/slices/syllabus';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { LinkRow } from '../LinkRow';

interface Props {
  readonly topic: RecordedSection['children'][number];
  readonly isFirst: boolean;
  readonly isLast: boolean;
  readonly onPress: (name: string, batchUid: string) => void;
}

export function RecordedTopicRow({ topic, isFirst, isLast, onPress }: Props) {
  // With 3 lessons completed out of 12 the row reads "3/12 completed". With none completed, or
  // with no item_count, the progress text is left out.
  const { name, lessons_completed, item_count, batch_uid } = topic;
  return (
    <LinkRow isFirst={isFirst} isLast={isLast} onPress={() => onPress(name, batch_uid)}>
      <KvView style={STYLES.texts}>
        <P bold color="primary" text={name} />
        {lessons_completed > 0 && item_count !== undefined && (
          <Span text={`${lessons_completed}/${item_count} completed`} />
        )}
      </KvView>
    </LinkRow>
  );
}

const STYLES = { texts: { flex: 1, gap: T.SPACING_MINIMUM } };
