import { readText } from '@kovani/platform/read';
import type { NavigationOptions, OptionsContext } from './types';

/** The standard header: a title and the back arrow. */
export const titled = (title: string): NavigationOptions => ({
  title,
  headerType: 'light',
  isHeaderElevated: true,
});

/** Shows the `title` parameter that a quiz's screen sets once the quiz is loaded. */
export const quizTitleHeader = ({ navigation }: OptionsContext) =>
  titled(readText(navigation.state.params.title) || 'Quiz');
