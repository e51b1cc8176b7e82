import Programme from '@kovani/app/models/course/Programme';
import TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import User from '@kovani/app/models/User';
import { ZelraProgrammeCardV2 } from '@kovani/app/ui-components/composite/ZelraProgrammeCardV2/ZelraProgrammeCardV2';
import { Button } from '@kovani/app/ui-components/controls/Button';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2 } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { isRecord, readRecord, type UnknownRecord } from '@kovani/platform/read';
import { type ReactNode, useMemo } from 'react';
import { EducatorResult } from './EducatorResult';
import { ListCard } from './ListCard';
import type { ResultActions } from './resultActions';

interface Props {
  /** Raw server records, each with its data in `value`. */
  readonly items: readonly UnknownRecord[] | null;
  readonly actions: ResultActions;
}

const valuesOf = (items: Props['items']) => (items ?? []).map(({ value }) => value);

export function TopicsSection({ items, actions }: Props) {
  const topics = useMemo(() => TopologyNodeDetails.listFrom(valuesOf(items)), [items]);
  if (topics.length === 0) return null;
  return (
    <Section heading="Topics">
      {topics.map((topic, index) => (
        <ListCard
          key={topic.uid}
          isNewListCard
          id={topic.uid}
          icon={topic.icon}
          title={topic.name}
          subTitle={topic.parent?.name ?? courseCountText(topic)}
          onPress={() => actions.handleTopicPress(topic, index)}
        />
      ))}
    </Section>
  );
}

const courseCountText = ({ name, courseCount }: TopologyNodeDetails) =>
  `${name} Course${formatUtils.getPluralSuffix(courseCount)}`;

export function EducatorsSection({ items, actions }: Props) {
  const styles = sheets(useKvTheme());
  const educators = useMemo(() => User.listFrom(valuesOf(items)), [items]);
  if (educators.length === 0) return null;
  return (
    <Section
      heading="Educators"
      onSeeAll={educators.length > 1 ? () => actions.seeAll('educators') : undefined}
    >
      {educators.map((educator) => (
        <EducatorResult
          key={educator.username}
          educator={educator}
          onProfilePress={actions.openProfile}
          onFollow={actions.handleEducatorFollowPress}
          onCoursesPress={({ username }) => username && actions.openProfile(username)}
          style={styles.educator}
        />
      ))}
    </Section>
  );
}

export function ZelraCoursesSection({ items, actions }: Props) {
  const programmes = useMemo(
    () =>
      valuesOf(items)
        .map((value) => readRecord(value).programme)
        .filter(isRecord)
        .map((programme) => new Programme(programme)),
    [items],
  );
  if (programmes.length === 0) return null;
  return (
    <Section heading="Kovani Zelra" onSeeAll={() => actions.seeAll('zelra')}>
      {programmes.map((programme) => (
        <ZelraProgrammeCardV2
          hideLockButton
          key={programme.uid}
          course={programme}
          onPress={() => actions.gotoZelraCoursePage(programme)}
          onPressEducatorName={actions.onPressZelraEducator}
          style={PROGRAMME}
        />
      ))}
    </Section>
  );
}

interface SectionProps {
  readonly heading: string;
  readonly onSeeAll?: () => void;
  readonly children: ReactNode;
}

/** A horizontal row of results of one type. */
function Section({ heading, onSeeAll, children }: SectionProps) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.section}>
      <KvView style={styles.heading}>
        <H2 text={heading} />
        {onSeeAll && <Button noBorder type="hollow" size="wrapText" label="See all" onPress={onSeeAll} />}
      </KvView>
      <KvScrollView
        horizontal
        keyboardShouldPersistTaps="handled"
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.row}
      >
        {children}
      </KvScrollView>
    </KvView>
  );
}

const PROGRAMME = { width: 0.75 * T.SCREEN_WIDTH };

const sheets = themedSheets((colors) => ({
  section: { paddingBottom: T.SPACING_SMALL },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: T.BUTTON_HEIGHT_DEFAULT,
    paddingHorizontal: T.SPACING_SMALL,
  },
  row: { gap: T.SPACING_XSMALL, paddingHorizontal: T.SPACING_SMALL },
  educator: {
    flexGrow: 1,
    width: T.SCREEN_WIDTH - 2 * T.SPACING_TINY - T.SPACING_LARGE,
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS_BIG,
    borderColor: colors.divider,
  },
}));
