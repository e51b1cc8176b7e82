import { readText } from '@kovani/platform/read';
import type { HeaderType } from './headerStyles';
import type { NavigationOptions, OptionsContext } from './types';

/** The standard header: a title and the back arrow. */
export const showTitle = (title: string, headerType: HeaderType = 'light'): NavigationOptions => ({
  title,
  headerType,
  isHeaderElevated: true,
});

/** Shows the `title` parameter that a quiz's screen sets once the quiz is loaded. */
export const quizTitleHeader = ({ navigation }: OptionsContext) =>
  showTitle(readText(navigation.state.params.title) || 'Quiz');
