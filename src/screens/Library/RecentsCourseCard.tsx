/*
 * Draws a small card for one course, with a picture, a title of at most two lines and, when the
 * parent sets their flags, a progress bar and the educator's name. The card keeps no state of its
 * own: what it shows comes from the props, and a press hands the course back to the parent, which
 * decides where it leads.
 */
import type Course from '@kovani/app/models/course/Course';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CoursePicture } from '@kovani/app/ui-components/composite/cardParts/CoursePicture';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { Title } from '@kovani/app/ui-components/primitives/texts';
import { ProgressBar } from '@kovani/app/ui-components/status/ProgressBar';
import { SMALL_CARD, SMALL_CARD_TITLE } from './smallCard';

interface Props {
  readonly course: Course;
  readonly onPress?: (course: Course) => void;
  readonly showProgressBar?: boolean;
  readonly showEducatorName?: boolean;
}

/** A card for a course in progress. */
export class RecentsCourseCard extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'new_course_card', 'Component Name': 'RecentsCourseCard' };
  }

  /**
   * An arrow field keeps `this` bound when CardLink calls it and stays the same function across
   * renders. Without an onPress from the parent, a press does nothing.
   */
  private readonly open = () => this.props.onPress?.(this.props.course);

  override render() {
    const { course, showProgressBar, showEducatorName } = this.props;
    return (
      <CardLink onPress={this.open} style={SMALL_CARD}>
        <CoursePicture uri={course.thumbnail} sizeType="fixedBig" />
        {showProgressBar && <ProgressBar strokeWidth={4} fillPercentage={course.progress.percentage} />}
        <Title text={course.name} numberOfLines={2} style={SMALL_CARD_TITLE} />
        {showEducatorName && <EducatorName educator={course.user} size="mini" bold={false} />}
      </CardLink>
    );
  }
}
