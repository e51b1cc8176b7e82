/*
 * Lays out a page of course cards under a title and a line of text, with a message for an empty
 * list. It loads nothing itself: the onboarding screens pass in courses that they have already
 * fetched, and choose whether the cards have enrol buttons.
 */
import type Programme from '@kovani/app/models/course/Programme';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { CourseChoiceCard } from '../CourseChoiceCard';

interface Props extends ScreenProps {
  readonly title: string;
  readonly text: string;
  /**
   * The complete list to show; nothing here asks for further pages.
   */
  readonly courses: readonly Programme[];
  /**
   * Meant for a finished load that found nothing. A caller has to hold back this component until
   * its courses have arrived, or the message would appear too early.
   */
  readonly emptyMsg: string;
  /** Gives each course a button to enrol. */
  readonly hasButtons?: boolean;
}

/** The courses that a new subscriber starts with. */
export const CourseChoices = ({ navigation, title, text, courses, emptyMsg, hasButtons }: Props) => (
  <ScreenWrapper>
    <PaginatedList
      rows={courses}
      header
      renderHeader={() => (
        <KvView style={HEADER}>
          <H2 isPageTitle text={title} />
          <P text={text} />
        </KvView>
      )}
      renderItem={(course) => (
        <CourseChoiceCard hasButton={hasButtons} navigation={navigation} course={course} />
      )}
      renderEmpty
      emptyMsg={emptyMsg}
    />
  </ScreenWrapper>
);

const HEADER = { gap: T.SPACING_MINIMUM, padding: T.SPACING_SMALL };
