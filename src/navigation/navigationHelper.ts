import { getHeaderStyles } from './headerStyles';
import { classOperations } from './operations/classes';
import { courseOperations } from './operations/courses';
import { feedOperations } from './operations/feeds';
import { helpOperations } from './operations/help';
import { learningOperations } from './operations/learning';
import { lessonOperations } from './operations/lessons';
import { linkOperations } from './operations/links';
import { practiceOperations } from './operations/practice';
import { profileOperations } from './operations/profiles';
import { quizOperations } from './operations/quizzes';
import { specialClassOperations } from './operations/specialClasses';
import { subscriptionOperations } from './operations/subscriptions';
import { testOperations } from './operations/tests';

export { BASE_URL, REDIRECTION_BASE_URL } from './operations/urls';

/** Screens navigate through this object, which has one operation per destination. */
export const navigationHelper = {
  getHeaderStyles,
  ...linkOperations,
  ...courseOperations,
  ...lessonOperations,
  ...learningOperations,
  ...classOperations,
  ...specialClassOperations,
  ...testOperations,
  ...practiceOperations,
  ...quizOperations,
  ...feedOperations,
  ...profileOperations,
  ...subscriptionOperations,
  ...helpOperations,
};
