/*
 * Draws the top of a list's page: its name, an optional description, the course and educator
 * figures, and a button to save the list. It holds no state of its own, so the figures, the
 * button's look and the labels follow from the props at each render, and presses go straight to
 * the handlers passed in. The save button is worked out separately because it depends on who is
 * looking.
 */
import type CourseList from '@kovani/app/models/course/CourseList';
import type User from '@kovani/app/models/User';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Stats } from '@kovani/app/ui-components/labels/Stats';
import {
  AnalyticsComponent,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HeadingAppbar, P } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly list: CourseList;
  /** The signed-in learner; guests have no button to save the list. */
  readonly user?: User | null;
  /**
   * Counts as 1 when left out, while 0 hides the educator figure altogether.
   */
  readonly educatorCount?: number;
  readonly saveButtonLabel: string;
  /**
   * Replaces the word that is otherwise chosen by the count, as does educatorsStatText for
   * educators.
   */
  readonly coursesStatText?: string;
  readonly educatorsStatText?: string;
  readonly onSaveButtonPress: () => void;
  readonly onCoursesPress?: () => void;
  readonly onEducatorsPress?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

class ListHeaderView extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'list_header', 'Component Name': 'ListHeader' };
  }

  override render() {
    const { theme, list, educatorCount = 1, style } = this.props;
    // A count of 1 gives 'Course', while 0 and 12 give 'Courses'. A missing count gives the plural
    // as well, but then the figure isn't drawn. A course count of 0 is drawn, unlike an educator
    // count of 0.
    const { coursesStatText = list.courseCount === 1 ? 'Course' : 'Courses' } = this.props;
    const { educatorsStatText = educatorCount === 1 ? 'Educator' : 'Educators' } = this.props;
    const styles = sheets(theme);
    return (
      <KvView style={[styles.header, style]}>
        <HeadingAppbar isPageTitle text={list.name} />
        {list.description ? <P text={list.description} /> : null}
        <KvView style={styles.row}>
          {list.courseCount !== undefined && (
            <Stats
              stats={formatUtils.nFormatter(list.courseCount, 1)}
              statsLabel={coursesStatText}
              onStatPress={this.props.onCoursesPress}
            />
          )}
          {educatorCount > 0 && (
            <Stats
              stats={formatUtils.nFormatter(educatorCount, 1)}
              statsLabel={educatorsStatText}
              onStatPress={this.props.onEducatorsPress}
            />
          )}
          <KvView style={FILLING} />
          {this.renderSaveButton()}
        </KvView>
      </KvView>
    );
  }

  /**
   * Only a signed-in learner who isn't the list's author gets the button. The author is recognised
   * by username.
   */
  private renderSaveButton() {
    // An unsaved list has a filled button with the number of saves below the label. Once saved,
    // the button turns hollow and inactive in look and drops the number, but it keeps its press
    // handler.
    const { list, user, saveButtonLabel, onSaveButtonPress } = this.props;
    if (!user || user.isAnonymous || user.username === list.author.username) return null;
    return (
      <Button
        size="wrapText"
        type={list.isSaved ? 'hollow' : 'fill'}
        active={!list.isSaved}
        label={saveButtonLabel}
        subLabel={list.isSaved ? undefined : formatUtils.nFormatter(list.saveCount, 1)}
        onPress={onSaveButtonPress}
      />
    );
  }
}

/**
 * An empty view with this style takes up the free width and so pushes the save button to the end
 * of the row.
 */
const FILLING = { flex: 1 };

/**
 * Depends on the theme's colors, so render asks for the styles with the current theme.
 */
const sheets = themedSheets((colors) => ({
  header: {
    padding: T.SPACING_SMALL,
    gap: T.SPACING_TINY,
    backgroundColor: colors.bg,
    borderBottomWidth: 1,
    borderBottomColor: colors.divider,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MEDIUM, paddingTop: T.SPACING_TINY },
}));

/** A list's details, shown above its courses. */
export const ListHeader = withKvTheme(ListHeaderView);
