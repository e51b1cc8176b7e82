/*
 * Renders the learner's milestones from the store as a vertical timeline. `Dedications` owns the
 * state: which row is unfolded and which milestone the modal shows. The cards keep none and report
 * presses through callbacks. Each card draws a row and, below it, its own piece of the line, so
 * the timeline looks continuous only while the pieces touch and share the same left margin.
 */
import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type Milestone from '@kovani/app/models/rewards/Milestone';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { useRootSelector } from '@kovani/app/store/hooks';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { MilestoneModal } from '@kovani/app/ui-components/composite/sheets/MilestoneModal';
import { DedicationText, startDedication } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ProgressRing } from '@kovani/app/ui-components/status/ProgressRing';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { getImageUrl } from '@kovani/platform/network/imageUrl';
import { useState } from 'react';
import { useReactionMark } from '../ProfileLayout';
import { type ProfilePage, timePress } from '../profilePage';

/** The learner's milestones as a timeline, with the next one on top. */
export function Dedications({ page }: { readonly page: ProfilePage }) {
  const milestones = useRootSelector((state) => state.profile.milestones);
  const next = useRootSelector((state) => state.profile.nextMilestone);
  // Holds one id, so at most one dedication is unfolded: opening row 7 while row 4 is open folds
  // row 4.
  const [mileStoneIdOpened, setMileStoneIdOpened] = useState<number>();
  // Doubles as the modal's visibility: setting a milestone opens the modal, and undefined removes
  // it.
  const [mileStoneData, setMileStoneData] = useState<Milestone>();
  const { MILESTONE_MODEL_TOGGLE_RESOLVED } = SCREEN_LOAD_NAMES;
  // Has to stay above the early return, because React needs the same hooks in the same order on
  // every render.
  useReactionMark(MILESTONE_MODEL_TOGGLE_RESOLVED, mileStoneData, { isVisible: mileStoneData !== undefined });
  // A missing list shows nothing, even if there is a next milestone. An empty list still shows the
  // section when there is one.
  if (!milestones || (milestones.length === 0 && !next)) return null;

  function onMileStonePress(milestone: Milestone) {
    // Uses the same load name as `useReactionMark` above, so the two must change together. It runs
    // before the state change that opens the modal.
    timePress(CLICK_EVENT_NAMES.ON_MILESTONE_CLICK, MILESTONE_MODEL_TOGGLE_RESOLVED);
    setMileStoneData(milestone);
  }
  return (
    <>
      <Divider />
      <SectionHeading text="Dedications" />
      {next && <NextMileStoneCard {...next} />}
      {milestones.map((milestone, index) => {
        // Pressing the arrow of the open row sets the id to undefined and so folds it; on another
        // row it moves the id there.
        const isOpen = milestone.id === mileStoneIdOpened;
        return (
          <MileStoneCard
            key={milestone.id}
            {...{ milestone, isOpen }}
            isLast={index === milestones.length - 1}
            onPress={() => onMileStonePress(milestone)}
            onToggle={() => setMileStoneIdOpened(isOpen ? undefined : milestone.id)}
            onDedicatePress={() => startDedication(page.navigation, milestone)}
          />
        );
      })}
      {mileStoneData && (
        <MilestoneModal
          showModal
          milestone={mileStoneData}
          handleModalClose={() => setMileStoneData(undefined)}
        />
      )}
    </>
  );
}

/**
 * Only an undefined note leaves out the second line; an empty string would still render one.
 */
function Texts({ milestone, note }: { readonly milestone: Milestone; readonly note?: string }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.texts}>
      <P bold color="primary" text={milestone.shownName} />
      {note !== undefined && <Span text={note} />}
    </KvView>
  );
}

interface NextProps {
  readonly milestone: Milestone;
  /** From 0 to 1. */
  readonly progress: number;
  /** In minutes. */
  readonly remainingTime?: number;
}

/**
 * Gets its props by spreading the store's `nextMilestone`, so renaming a prop here means renaming
 * the field there. The ring takes a percentage: a progress of 0.25 fills 25.
 */
function NextMileStoneCard({ milestone, progress, remainingTime }: NextProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  // Compared with undefined rather than tested for truth, so that a remaining time of 0 still
  // gives "0 minutes to unlock".
  const note =
    remainingTime === undefined ? undefined : `${remainingTime} minutes to unlock ${milestone.hatName}`;
  return (
    <>
      <KvView style={styles.row}>
        <ProgressRing
          size={HAT}
          strokeWidth={5}
          fillPercentage={100 * progress}
          backgroundColor={theme.colors.halfGreyVariant}
        >
          <KvImage source={{ uri: getImageUrl('milestone-lock.png') }} style={styles.lock} />
        </ProgressRing>
        <Texts milestone={milestone} note={note} />
      </KvView>
      <KvView style={styles.timeline} />
    </>
  );
}

interface CardProps {
  readonly milestone: Milestone;
  /** The last row is the learner's first milestone. */
  readonly isLast: boolean;
  /** Its dedication is unfolded. */
  readonly isOpen: boolean;
  /**
   * Bound to the picture alone; the rest of the row doesn't react to it.
   */
  readonly onPress: () => void;
  /**
   * Reached only through the arrow, which is there only when the milestone has a dedication.
   */
  readonly onToggle: () => void;
  readonly onDedicatePress: () => void;
}

/**
 * The dedication unfolds inside the piece of line under the row. That piece has a minimum height
 * but no fixed one, so the line grows along with the text.
 */
function MileStoneCard({ milestone, isLast, isOpen, onPress, onToggle, onDedicatePress }: CardProps) {
  const styles = sheets(useKvTheme());
  const { dedication } = milestone;
  const date = DateTimeUtils.formatDate(milestone.createdAt);
  // The last row ignores this note and shows the joining date instead. It still gets its
  // "Dedicate" button if the milestone can be dedicated.
  const note = milestone.canBeDedicated ? 'Dedicate it to an educator' : `Unlocked on ${date}`;
  return (
    <>
      <KvView style={styles.row}>
        <KvTouchable accessibilityLabel={`Share ${milestone.shownName}`} onPress={onPress}>
          <KvImage source={{ uri: milestone.shownPicture }} style={circle(HAT)} />
        </KvTouchable>
        <Texts milestone={milestone} note={isLast ? `Joined on ${date}` : note} />
        {milestone.canBeDedicated && (
          <Button active type="hollow" size="small" label="Dedicate" onPress={onDedicatePress} />
        )}
        {dedication && (
          <HeaderIcon
            iconName={isOpen ? 'keyboard-arrow-up' : 'keyboard-arrow-down'}
            iconColor="heading"
            label={isOpen ? 'Hide dedication' : 'Show dedication'}
            onPress={onToggle}
          />
        )}
      </KvView>
      <KvView style={[styles.timeline, isLast && styles.ended]}>
        {isOpen && dedication && (
          <KvView style={styles.dedication}>
            <EducatorName educator={dedication.educator} bold={false} />
            <DedicationText text={dedication.text} />
          </KvView>
        )}
      </KvView>
    </>
  );
}

/**
 * The diameter of both the ring and the pictures. The timeline's margin is calculated from it, so
 * the line stays centred when it changes.
 */
const HAT = T.SPACING_XXLARGE;

/**
 * The line's margin is the row's padding plus half of what the picture leaves beside the line.
 * With a padding of 16, a picture of 48 and a line of 2, that is 16 + 23 = 39, which puts the
 * line's middle at 40, the same as the picture's. `ended` makes the border transparent instead of
 * removing it, so that an unfolded dedication in the last row keeps the same indent.
 */
const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
  texts: { flex: 1 },
  lock: { width: T.ICON_SIZE_SMALL, height: T.ICON_SIZE_SMALL },
  timeline: {
    minHeight: T.SPACING_MEDIUM,
    marginLeft: T.SPACING_SMALL + (HAT - T.SPACING_MINIMUM) / 2,
    borderLeftWidth: T.SPACING_MINIMUM,
    borderLeftColor: colors.halfGreyVariant,
  },
  ended: { borderLeftColor: 'transparent' },
  dedication: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, paddingLeft: T.SPACING_XLARGE },
}));
