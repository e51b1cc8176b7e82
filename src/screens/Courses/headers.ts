import { paramsReader } from '@kovani/app/navigation/paramsReader';
import type { NavigationOptions, OptionsContext } from '@kovani/app/navigation/types';
import { searchIcon } from '@kovani/app/screen-frame/headers/headerButtons';
import { readText } from '@kovani/platform/read';
import { readSection, TOPIC_SECTIONS } from './topic/topicSections';

const SEARCHABLE_LISTS = new Set(['crash_courses', 'upcoming', 'continue_watching', 'test_series']);

const readTopicParams = paramsReader({ title: readText, type: readSection });

export function topicHeader({ navigation }: OptionsContext): NavigationOptions {
  return {
    title: readTopicParams(navigation).title || 'Courses',
    headerType: 'light',
    headerRight: searchIcon(navigation, 'Zelra Topic Topology', 'topic'),
  };
}

export function topicCoursesHeader({ navigation }: OptionsContext): NavigationOptions {
  return {
    title: readTopicParams(navigation).title || 'Topic',
    headerType: 'light',
    headerRight: searchIcon(navigation, 'Zelra Topic', 'topic'),
  };
}

export function topicSectionHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, type } = readTopicParams(navigation);
  return { title: [title, TOPIC_SECTIONS[type]].filter(Boolean).join(' - '), headerType: 'light' };
}

const readParams = paramsReader({ title: readText, type: readText });

/** A goal's course list by type. */
export function enrolledListHeader({ navigation }: OptionsContext): NavigationOptions {
  const { title, type } = readParams(navigation);
  return {
    title: title || 'Courses',
    headerType: 'light',
    headerRight: SEARCHABLE_LISTS.has(type) && searchIcon(navigation, title || 'Courses', type),
  };
}
