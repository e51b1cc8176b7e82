/*
 * Lists the syllabus groups an educator covers, each with its topics. A press on a topic leads
 * either to the plans or to the educator's courses on that topic. The decision is made in `open`,
 * which is passed down through the group to each row, together with the plan flag that chooses the
 * row's icon.
 */
import { EDUCATOR_SCREEN } from '@kovani/app/analytics/catalogues/educatorProfileAnalytics';
import { goalAccess } from '@kovani/app/models/goalAccess';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { openPlans } from '@kovani/app/screen-frame/openPlans';
import { useRootSelector } from '@kovani/app/store/hooks';
import { type SyllabusTopic, selectSyllabus } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { EmptyMessage } from '@kovani/app/ui-components/lists/ListEnds';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import { KvTouchable, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P } from '@kovani/app/ui-components/primitives/texts';
import { HostView } from '@kovani/platform/host/HostView';
import { Fragment, memo } from 'react';
import type { ProfilePage } from '../profilePage';
import { seeAllCourses } from './courseActions';

export const TopicsTab = memo(function TopicsTab({ page }: { readonly page: ProfilePage }) {
  const user = useRootSelector(selectUser);
  const goal = usePageGoal();
  const groups = useRootSelector((state) => selectSyllabus(state, page.username));
  // Decides both the icon in the rows and where a press leads, so the two must keep using this one
  // value.
  const { hasPlan } = goalAccess(user, goal?.uid ?? '');

  // The plans open only for a covered topic, with a known goal and no plan for it. An uncovered
  // topic goes to the course list even without a plan, and so does each topic while the page has
  // no goal.
  function open({ uid, title, isCovered }: SyllabusTopic) {
    if (goal && isCovered && !hasPlan) openPlans(page.navigation, user, { goal, source: EDUCATOR_SCREEN });
    else seeAllCourses(page, { topic: { id: uid, name: title } });
  }
  // Filters whole groups, not their topics. A covered group with 2 of 3 topics covered shows all
  // three, the third greyed, while an uncovered group is left out entirely.
  const covered = groups.filter(({ isCovered }) => isCovered);
  if (covered.length === 0) return <EmptyMessage text={`No topics in ${goal?.name ?? 'this goal'} yet`} />;
  // Group names serve as React keys, so they must differ from one another. The index counts the
  // covered groups, so the first one shown has no divider above it.
  return covered.map(({ name, topics }, index) => (
    <Fragment key={name}>
      {index > 0 && <Divider />}
      <EducatorSyllabusTopicGroup
        topicGroupName={name}
        topics={topics}
        isSubscribed={hasPlan}
        onPress={open}
      />
    </Fragment>
  ));
});

interface RowProps {
  readonly isSubscribed: boolean;
  readonly onPress: (topic: SyllabusTopic) => void;
}

interface GroupProps extends RowProps {
  readonly topicGroupName: string;
  readonly topics: readonly SyllabusTopic[];
}

/**
 * `row` gathers whatever belongs to RowProps, so a property added there reaches the rows without a
 * change here. Topics lacking a uid are keyed by title, which must then be unique within the
 * group.
 */
const EducatorSyllabusTopicGroup = ({ topicGroupName, topics, ...row }: GroupProps) => (
  <KvView style={STYLES.group}>
    <KvView style={STYLES.row}>
      <TopicImage topicName={topicGroupName} />
      <H3 isTitle text={topicGroupName} style={STYLES.text} />
    </KvView>
    {topics.map((topic) => (
      <EducatorSyllabusTopicRow key={topic.uid || topic.title} topic={topic} {...row} />
    ))}
  </KvView>
);

/**
 * Only covered topics get an icon: a chevron with a plan, a lock without one. This mirrors the two
 * destinations in `open`. Uncovered topics are greyed but still react to presses.
 */
const EducatorSyllabusTopicRow = ({
  topic,
  isSubscribed,
  onPress,
}: RowProps & { readonly topic: SyllabusTopic }) => (
  <KvTouchable onPress={() => onPress(topic)} style={STYLES.row}>
    <P
      color={topic.isCovered ? 'primary' : undefined}
      text={topic.title}
      style={[STYLES.text, !topic.isCovered && STYLES.greyed]}
    />
    {topic.isCovered && (
      <Icon kvIcon name={isSubscribed ? 'chevron-right' : 'lock'} size="mid_save" color="secondary" />
    )}
  </KvTouchable>
);

/**
 * Passes the group's name to the host view and supplies the syllabus picture as the fallback.
 */
const TopicImage = ({ topicName }: { readonly topicName: string }) => (
  <HostView
    name="KvTopicImage"
    properties={{ topicName }}
    style={STYLES.image}
    fallback={<Picture name="syllabus" size={T.ICON_SIZE_MEDIUM} />}
  />
);

/**
 * `as const` keeps values such as 'row' and 'center' as literals; widened to plain strings, they
 * would not fit the style types. The text's `flex: 1` takes the free width, which pushes the icon
 * to the row's far edge.
 */
const STYLES = {
  group: { paddingVertical: T.SPACING_TINY },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    minHeight: T.ICON_SIZE_LARGE,
    paddingHorizontal: T.SPACING_SMALL,
  },
  text: { flex: 1 },
  greyed: { opacity: 0.6 },
  image: { width: T.ICON_SIZE_MID_MEDIUM, height: T.ICON_SIZE_MID_MEDIUM },
} as const;
