/*
 * Builds the horizontal rows of topics, educators and programmes that go with the search results.
 * Each exported section renders nothing without items; otherwise it maps them to cards and hands
 * these to the private `Section`, which adds the heading, the scroller and an optional "See all"
 * button. Presses are forwarded to the shared `actions` object, so the sections keep no state.
 */
import type Programme from '@kovani/app/models/course/Programme';
import type TopologyNodeDetails from '@kovani/app/models/topology/TopologyNodeDetails';
import type User from '@kovani/app/models/User';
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
import type { ReactNode } from 'react';
import { EducatorResult } from './EducatorResult';
import { ListCard } from './ListCard';
import type { ResultActions } from './resultActions';

interface Props<Item> {
  /**
   * Null and an empty list are treated alike: the heading is left out too.
   */
  readonly items: readonly Item[] | null;
  readonly actions: ResultActions;
}

/**
 * The subtitle is the name of the parent topic or, for a topic without one, the course text. The
 * press handler ignores the id that the card reports and passes the topic with its position in the
 * row.
 */
export function TopicsSection({ items: topics, actions }: Props<TopologyNodeDetails>) {
  if (!topics?.length) return null;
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

/**
 * The count only decides the plural ending and is not part of the text. A missing count is treated
 * as 0.
 */
const courseCountText = ({ name, courseCount }: TopologyNodeDetails) =>
  `${name} Course${formatUtils.getPluralSuffix(courseCount ?? 0)}`;

/**
 * "See all" appears from two educators on. Pressing the course count opens the profile, just like
 * pressing the name, but does nothing for an educator without a username.
 */
export function EducatorsSection({ items: educators, actions }: Props<User>) {
  // The theme hook has to run before the early return, because React needs the same hooks on every
  // render.
  const styles = sheets(useKvTheme());
  if (!educators?.length) return null;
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

/**
 * "See all" is offered even for a single programme, unlike for educators. The programme is opened
 * without an index here, whereas the result list passes one.
 */
export function ZelraCoursesSection({ items: programmes, actions }: Props<Programme>) {
  if (!programmes?.length) return null;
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
  /**
   * Without it the heading has no button.
   */
  readonly onSeeAll?: () => void;
  /**
   * The cards, placed side by side. A tap on one works while the keyboard is open, without a first
   * tap to close it.
   */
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

/**
 * Three quarters of the screen, so part of the next card stays visible: 300 on a screen of 400.
 */
const PROGRAMME = { width: 0.75 * T.SCREEN_WIDTH };

/**
 * The heading is at least as high as a button, so its height does not shrink when "See all" is
 * absent. An educator card is slightly narrower than the screen: a width of 360 with spacings of 4
 * and 32 would give 360 - 2 * 4 - 32 = 320.
 */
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
