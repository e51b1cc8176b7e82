/*
 * Lets the educator choose between publishing now and at a later day and time. The only stored
 * value is the draft's scheduleTime, where undefined means now. The selected day is derived from
 * it, and both pickers write back to it, so they cannot disagree. The time picker exists only
 * while a day is chosen.
 */
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import { isPublishTimeOver } from '@kovani/app/store/slices/educatorFeed';
import { KvPicker } from '@kovani/app/ui-components/controls/KvPicker';
import { useTimed } from '@kovani/app/ui-components/layout/useTimed';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { serverNow } from '@kovani/app/utils/serverTime';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { memo } from 'react';
import { dayChoices, midnightOf, moveToDay, timeChoices } from './publishTimes';

/**
 * While the educator types a post, none of these props change, as the editor passes a callback
 * that stays the same. memo can therefore skip the render.
 */
interface Props {
  readonly draftId: string;
  readonly enabled: boolean;
  readonly onScheduledPostsPress: () => void;
}

/** When the draft goes out. */
export const PublishTime = memo(function PublishTime({ draftId, enabled, onScheduledPostsPress }: Props) {
  const styles = sheets(useKvTheme());
  const dispatch = useRootDispatch();
  const time = useRootSelector((state) => selectDraft(state, draftId).scheduleTime);
  // A chosen time can pass while nothing in the store changes, so the check goes through useTimed
  // and not just through the render.
  const isOver = useTimed(() => isPublishTimeOver({ scheduleTime: time }));
  // The choices follow the server's clock, as the one on the device may be wrong.
  const now = serverNow();
  const day = time === undefined ? undefined : midnightOf(time);

  // Passing undefined removes the schedule and so means publishing now.
  const schedule = (scheduleTime: number | undefined) => dispatch(writeDraft(draftId, { scheduleTime }));

  // Choosing 'Now' stores undefined, which also takes the time picker away. Choosing a day hands
  // moveToDay the previous time, undefined if it was 'Now', and asks for the current time again,
  // because the one from the render may be old by the time the educator picks.
  return (
    <KvView style={styles.bar}>
      <KvView style={styles.row}>
        <P bold color="primary" text="Publish" style={styles.filling} />
        <KvTouchable disabled={!enabled} onPress={onScheduledPostsPress} style={styles.link}>
          <P bold text="Scheduled posts" style={styles.linkText} />
        </KvTouchable>
      </KvView>
      <KvView style={styles.row}>
        <KvView style={styles.filling}>
          <KvPicker<number | undefined>
            enabled={enabled}
            items={[{ label: 'Now', value: undefined }, ...dayChoices(now)]}
            selectedValue={day}
            onValueChange={(chosen) =>
              schedule(chosen === undefined ? undefined : moveToDay(time, chosen, serverNow()))
            }
          />
        </KvView>
        {day !== undefined && (
          <KvView style={styles.filling}>
            <KvPicker
              enabled={enabled}
              items={timeChoices(day, now)}
              selectedValue={time}
              onValueChange={schedule}
            />
          </KvView>
        )}
      </KvView>
      {isOver && (
        <LiveRegion>
          <P text="This time has passed. Choose another one." style={styles.problem} />
        </LiveRegion>
      )}
    </KvView>
  );
});

const sheets = themedSheets((colors) => ({
  bar: {
    paddingHorizontal: T.SPACING_SMALL,
    paddingBottom: T.SPACING_SMALL,
    borderTopWidth: T.BORDER_WIDTH,
    borderTopColor: colors.divider,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  filling: { flex: 1 },
  link: { justifyContent: 'center', minHeight: T.BUTTON_HEIGHT_DEFAULT },
  linkText: { color: colors.success },
  problem: { marginTop: T.SPACING_TINY, color: colors.error },
}));
