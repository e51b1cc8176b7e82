import type { PracticeTopic } from '@kovani/app/models/practice/topics';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Backdrop } from '@kovani/app/ui-components/overlays/Backdrop';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  type EventRedirection,
  KvImage,
  KvModal,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, H3, H3Bold, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { ClearOfBars } from '@kovani/platform/ui/SafeArea';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo } from 'react';

interface ReminderProps {
  readonly onSetReminderPress: () => void;
  /** Without it the card can't be closed. */
  readonly dismissPress?: () => void;
}

export const PracticeReminderCard = memo(function PracticeReminderCard({
  onSetReminderPress,
  dismissPress,
}: ReminderProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.reminder}>
      <KvView style={styles.reminderTexts}>
        <H3Bold text="Practice every day" />
        <Span color="v2" text="Add a reminder to complete your question goal every day" />
        <Button label="Set reminder" style={styles.reminderButton} onPress={onSetReminderPress} />
      </KvView>
      <Picture name="practice" size={scaledSize(96)} />
      {dismissPress && (
        <KvTouchable
          aria-label="Close the reminder card"
          hitSlop={T.SPACING_XSMALL}
          style={styles.close}
          onPress={dismissPress}
        >
          <Icon name="close" size="mid" color="secondary" />
        </KvTouchable>
      )}
    </KvView>
  );
});

interface GridProps {
  readonly groups: readonly PracticeTopic[];
  readonly onPress: (uid: string, name: string) => void;
  readonly eventRedirection: EventRedirection;
}

function PracticeTopicGroupItem({
  topicGroup,
  onPress,
  eventRedirection,
}: Omit<GridProps, 'groups'> & { readonly topicGroup: PracticeTopic }) {
  const styles = sheets(useKvTheme());
  const { uid, name, practice_session_color, practice_session_icon_url: uri, dataKey } = topicGroup;
  return (
    <KvTouchable
      style={styles.tile}
      onPress={() => onPress(uid, name)}
      uiKey="topic_group_item"
      eventData={dataKey}
      eventRedirection={eventRedirection}
      testId="practice_topic_group_item"
    >
      <KvView style={[styles.block, { backgroundColor: practice_session_color }]}>
        <KvView style={[styles.vector, styles.topLeft]} />
        <KvView style={[styles.vector, styles.bottomRight]} />
        {uri ? (
          <KvImage source={{ uri }} resizeMode="contain" style={styles.emblem} />
        ) : (
          <Icon kvIcon name="book" size="xlarge" color="white_pure" />
        )}
      </KvView>
      <H3 text={name} testId="practice_topic_group_title" />
    </KvTouchable>
  );
}

export const TopicGroupGrid = memo(function TopicGroupGrid({ groups, ...item }: GridProps) {
  const styles = sheets(useKvTheme());
  if (groups.length === 0) return null;
  return (
    <KvView>
      <SectionHeading text="Topics" />
      <KvView style={styles.grid}>
        {groups.map((group) => (
          <PracticeTopicGroupItem key={group.uid} topicGroup={group} {...item} />
        ))}
      </KvView>
    </KvView>
  );
});

/** Points at the header's language icon; any tap closes it. */
export function PracticeLanguageTooltip({ onClose }: { readonly onClose: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvModal transparent visible animationType="fade" onRequestClose={onClose}>
      <Backdrop onPress={onClose} style={styles.backdrop} />
      <ClearOfBars pointerEvents="none">
        <KvView style={styles.pointer}>
          <KvView style={styles.arrow} />
          <KvView style={styles.tooltip}>
            <Icon kvIcon name="languages" size="medium" color="black_pure" />
            <P text="Change the language of your practice questions" style={styles.tooltipText} />
          </KvView>
        </KvView>
      </ClearOfBars>
    </KvModal>
  );
}

export function PracticeUnavailable({ goalName }: { readonly goalName: string }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.empty}>
      <Picture name="practice" />
      <H2 text={`Practice is not available in ${goalName} yet`} style={styles.centred} />
      <P text="We’ll notify you when it is available." style={styles.centred} />
    </KvView>
  );
}

const TILE = Math.floor((T.SCREEN_WIDTH - 3 * T.SPACING_SMALL) / 2);

const sheets = themedSheets((colors) => ({
  reminder: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_SMALL,
    backgroundColor: colors.cardBgV4,
  },
  reminderTexts: { flex: 1, gap: T.SPACING_TINY, alignItems: 'flex-start' },
  reminderButton: { marginTop: T.SPACING_MINIMUM, width: scaledSize(132) },
  close: { position: 'absolute', top: T.SPACING_TINY, right: T.SPACING_TINY },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: T.SPACING_SMALL, paddingHorizontal: T.SPACING_SMALL },
  tile: { width: TILE, gap: T.SPACING_TINY },
  block: {
    height: TILE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: T.BORDER_RADIUS_BIG,
    overflow: 'hidden',
  },
  vector: {
    position: 'absolute',
    width: TILE / 2,
    height: TILE / 2,
    borderRadius: TILE / 4,
    backgroundColor: colors.whitePure,
    opacity: 0.12,
  },
  topLeft: { top: -TILE / 4, left: -TILE / 4 },
  bottomRight: { bottom: -TILE / 4, right: -TILE / 4 },
  emblem: { width: 0.7 * TILE, height: 0.7 * TILE },
  backdrop: { backgroundColor: colors.blackAlphaHalf },
  pointer: { alignItems: 'flex-end', paddingTop: 52, paddingRight: T.SPACING_MINIMUM },
  arrow: {
    width: 14,
    height: 14,
    marginRight: T.SPACING_XSMALL,
    marginBottom: -8,
    backgroundColor: colors.whitePure,
    transform: [{ rotate: '45deg' }],
  },
  tooltip: {
    width: scaledSize(240),
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.whitePure,
  },
  tooltipText: { flex: 1, color: colors.blackPure },
  empty: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: T.SPACING_TINY,
    padding: T.SPACING_LARGE,
  },
  centred: { textAlign: 'center' },
}));
