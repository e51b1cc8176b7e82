/*
 * Describes places in the syllabus tree, from a bare list entry to the full page of a goal. Each
 * step builds on the one before: `nodeRecord` gives the flat fields, `withParents` nests the
 * ancestors, and `nodeDetails` adds children and counts. For a goal, `goalOffer` adds its flags
 * and what the learner has joined.
 */
import { batches } from '../world/batches';
import { courses } from '../world/courses';
import { courseCollections, freeCoursesAbout } from '../world/freeContent';
import { GOAL, GOAL_UIDS, type Goal, goalOf, type SyllabusNode } from '../world/goals';
import { educators } from '../world/people';
import { links, picture, type Viewer } from './viewer';

/** A place in the syllabus tree as it stands in lists. */
export function nodeRecord(viewer: Viewer, node: SyllabusNode) {
  // The goal to which the place belongs. If it is the node itself, the links are those of a goal,
  // otherwise those of a topic.
  const goal = goalOf(node);
  const courseCount = freeCoursesAbout(node).length;
  return {
    uid: node.uid,
    name: node.name,
    title: node.name,
    short_name: node.short_name,
    slug: node.slug,
    level: node.level,
    rank: node.rank,
    color: node.color,
    parent_uid: node.parent?.uid ?? null,
    icon: picture(viewer, 'goals', node.uid),
    zelra_icon_url: picture(viewer, 'goals', node.uid),
    courses_count: courseCount,
    has_course: courseCount > 0,
    is_pinned: viewer.state.followedGoals.has(node.uid),
    ...links(viewer, goal === node ? 'goal' : 'topic', node.slug, node.uid),
  };
}

/**
 * The recursion in `withParents` needs this named type, since TypeScript cannot infer a return
 * type that refers to itself.
 */
interface NodeDetails extends ReturnType<typeof nodeRecord> {
  readonly parent: NodeDetails | null;
}

/** The same with the way up to the root. */
export function withParents(viewer: Viewer, node: SyllabusNode): NodeDetails {
  // Calls itself once per ancestor and stops where `node.parent` is null, which then becomes the
  // root's `parent`. A topic two levels below the root thus holds three nested records.
  return { ...nodeRecord(viewer, node), parent: node.parent && withParents(viewer, node.parent) };
}

/** A place with its way up to the root, what is below it and, for a goal, what the goal offers. */
export function nodeDetails(viewer: Viewer, node: SyllabusNode) {
  const goal = goalOf(node);
  // An educator counts if at least one subject is shared with the goal; without a goal nobody
  // does. The offer is spread last, so its fields win over equal names above,
  // `is_practice_session` among them. Places below a goal get counts but no offer.
  return {
    ...withParents(viewer, node),
    description: `Everything for ${node.name}: ${node.children.map(({ name }) => name).join(', ')}.`,
    children: node.children.map((child) => nodeRecord(viewer, child)),
    educators_count: educators.filter(({ subjects }) =>
      goal?.subjects.some((name) => subjects.includes(name)),
    ).length,
    lists_count: courseCollections.filter((list) => list.goal === goal).length,
    pinned_count: 12_800,
    is_practice_session: goal?.offer.is_practice_session ?? false,
    ...(goal && node.level === GOAL ? goalOffer(viewer, goal) : {}),
  };
}

function goalOffer({ state }: Viewer, goal: Goal) {
  // Takes two entries out of the goal's flags before the rest are copied. `is_non_test_prep` comes
  // back as a tag, and `tesk_sub_exists` stays out of the record.
  const { tesk_sub_exists, is_non_test_prep, ...flags } = goal.offer;
  // Courses and batches share one set of enrolled uids, so each is checked against its own
  // catalogue. The onboarding status follows from the number of stored preferences: 0 gives 1, 1
  // gives 5, and from 2 on the index misses and 10 applies.
  return {
    ...flags,
    tags: is_non_test_prep ? [{ name: 'NON_TEST_PREP' }] : [],
    enrolled_status: {
      courses: courses.some((course) => course.goal === goal && state.enrolled.has(course.uid)),
      batches: batches.some((batch) => batch.goal === goal && state.enrolled.has(batch.uid)),
    },
    is_goal_onboarding_available: true,
    // New, incomplete or complete: there are two questions.
    user_onboarding_status: [1, 5][state.preferences.size] ?? 10,
    is_leaderdboard_meta_info_available: goal.uid === GOAL_UIDS.engineering,
    leaderboard_screen_meta_info: { heading: 'By learners taught this month' },
    leaderboard_filters: {
      EDUCATOR_PROFILE: { topic_groups: goal.children.map(({ uid, name }) => ({ uid, name })) },
    },
    show_qmv_awareness_changes: false,
    external_apps_available: false,
  };
}
