/*
 * Builds the navigation headers of the topic screens and the enrolled list from route parameters.
 * One shared reader turns the title and type into text, and the functions then add their own
 * fallback titles, section labels and search buttons.
 */
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { searchIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';
import { readSection, TOPIC_SECTIONS } from './topic/topicSections';

/**
 * The match is exact: 'test_series' is in the set and gets a search button, while 'saved' is not
 * and gets none.
 */
const SEARCHABLE_LISTS = new Set(['crash_courses', 'upcoming', 'continue_watching', 'test_series']);

const readParams = paramsReader(
  ['ZelraTopicTopology', 'ZelraTopicCourses', 'ZelraTopicCourseList', 'EnrolledZelraList'],
  { title: readText, type: readText },
);

export function topicHeader({ navigation }: OptionsContext): NavigationOptions {
  // `||` rather than `??`, so an empty title falls back as well.
  return {
    title: readParams(navigation).title || 'Courses',
    headerType: 'light',
    headerRight: searchIcon(navigation, 'Zelra Topic Topology', 'topic'),
  };
}

export function topicCoursesHeader({ navigation }: OptionsContext): NavigationOptions {
  return {
    title: readParams(navigation).title || 'Topic',
    headerType: 'light',
    headerRight: searchIcon(navigation, 'Zelra Topic', 'topic'),
  };
}

export function topicSectionHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, type } = readParams(navigation);
  // Joins the title and the section's label with a dash. An empty title is filtered out first,
  // which leaves the label alone without a stray ' - ' before it.
  return {
    title: [title, TOPIC_SECTIONS[readSection(type)]].filter(Boolean).join(' - '),
    headerType: 'light',
  };
}

/** A goal's course list by type. */
export function enrolledListHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, type } = readParams(navigation);
  // Kept in a variable because the search icon receives it too, so both use the fallback when the
  // title is empty.
  const shownTitle = title || 'Zelra Enrolled';
  return {
    title: shownTitle,
    headerType: 'light',
    headerRight: SEARCHABLE_LISTS.has(type) && searchIcon(navigation, shownTitle, type),
  };
}
