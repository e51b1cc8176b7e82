/*
 * Shows up to two cards for a topic, practice questions and notes, or a shimmer where practice is
 * still to come. The two are unlocked by different rights: practice by hasPlan, notes by
 * hasFullPlan. A locked card says so in its subtitle and gets no press handler. Other presses go
 * to the parent, which reports a session being resumed through isResuming.
 */
import type { GoalAccess } from '@kovani/app/models/goalAccess';
import type { PracticeTopicData } from '@kovani/app/store/slices/practiceSet';
import type { TopicNote } from '@kovani/app/store/slices/syllabus';
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  type EventRedirection,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer } from '@kovani/app/ui-components/status/Shimmer';
import { notesCount } from './noteTexts';
import { TopicMaterial, TopicMaterials } from './TopicMaterial';

interface Props {
  readonly access: GoalAccess;
  /** Only set for topics that have practice. */
  readonly practice?: PracticeTopicData;
  /** Practice is still loading; its space is reserved to avoid a layout shift. */
  readonly isPracticeLoading: boolean;
  readonly notes?: readonly TopicNote[];
  /**
   * While true, the practice card takes no press and its button is disabled, so a session is not
   * resumed twice.
   */
  readonly isResuming: boolean;
  readonly onPracticePress: () => void;
  readonly onNotesPress: () => void;
  readonly eventRedirection: EventRedirection;
}

/** A topic's practice questions and notes. */
export function LearningMaterial(props: Props) {
  const { access, practice, notes = [], isResuming, onPracticePress, onNotesPress, eventRedirection } = props;
  // Practice data that is already there wins over the loading flag, so a reload keeps the card on
  // screen instead of the shimmer.
  const isAwaited = props.isPracticeLoading && !practice;
  // For an empty list note is undefined, which hides the notes card. A single note lends the card
  // its name; with 3 notes the title is "Notes".
  const [note, ...otherNotes] = notes;
  if (!practice && !isAwaited && !note) return null;
  const canPractise = access.hasPlan;
  return (
    <TopicMaterials>
      {isAwaited && <Shimmer style={AWAITED} />}
      {practice && (
        <TopicMaterial
          picture="practice"
          title="Practice Questions"
          subtitle={canPractise ? undefined : LOCKED}
          onPress={canPractise && !isResuming ? onPracticePress : undefined}
          uiKey="syllabus_practice_card"
          eventRedirection={eventRedirection}
          isLocked={!canPractise}
        >
          {canPractise && practice.latest_session_uid && (
            <Button
              label={isResuming ? 'Resuming' : 'Resume'}
              type={isResuming ? 'disabled' : 'fill'}
              disabled={isResuming}
              onPress={onPracticePress}
              uiKey="syllabus_practice_resume_btn"
              eventData="-"
              eventRedirection={eventRedirection}
            />
          )}
        </TopicMaterial>
      )}
      {note && (
        <TopicMaterial
          picture="notes"
          title={otherNotes.length > 0 ? 'Notes' : note.name}
          subtitle={access.hasFullPlan ? notesCount([note, ...otherNotes]) : LOCKED}
          onPress={access.hasFullPlan ? onNotesPress : undefined}
          uiKey="syllabus_notes_card"
          eventRedirection={eventRedirection}
          isLocked={!access.hasFullPlan}
        />
      )}
    </TopicMaterials>
  );
}

const LOCKED = 'Subscribe to unlock';

/**
 * An icon plus padding above and below: with an icon of 48 and spacing of 12 the height is 72.
 */
const AWAITED = { height: T.ICON_SIZE_LARGE + 2 * T.SPACING_XSMALL };
