/*
 * Tells the learner that a topic has no courses yet.
 */
import { EmptyStateCard } from '@kovani/app/ui-components/status/EmptyStateCard';

export const NoTopicCourses = () => (
  <EmptyStateCard
    iconName="courses"
    title="No courses yet"
    subTitle="Courses on this topic will show up here"
  />
);
