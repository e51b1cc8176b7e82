/** The states by which a topic's courses are listed, and their headings. */
export const TOPIC_SECTIONS = {
  ongoing: 'Ongoing Courses',
  upcoming: 'Upcoming Courses',
  completed: 'Completed Courses',
} as const;

export type TopicSection = keyof typeof TOPIC_SECTIONS;

export const readSection = (type: unknown): TopicSection =>
  type === 'upcoming' || type === 'completed' ? type : 'ongoing';

export const NO_TOPIC_COURSES = 'No courses on this topic yet';
