import { settings } from '@kovani/platform/settings';
import { path } from './path';

const knowledgeBase = (goalUid: string, portal: string) => path`?goal_uid=${goalUid}&portal=${portal}`;

// On the support content server

export const categoriesPath = (goalUid: string, portal = 'zelra') =>
  `freshdesk/v1/categories${knowledgeBase(goalUid, portal)}`;
export const foldersPath = (categoryId: string, goalUid: string, portal = 'zelra') =>
  path`freshdesk/v1/categories/${categoryId}/folders` + knowledgeBase(goalUid, portal);
export const folderArticlesPath = (folderId: string, goalUid: string, portal = 'zelra') =>
  path`freshdesk/v1/folders/${folderId}/articles` + knowledgeBase(goalUid, portal);
/** Unlike the others, it names the goal `goal`. */
export const categoryArticlesPath = (categoryId: string, goalUid: string, portal = 'zelra') =>
  path`freshdesk/v1/categories/${categoryId}/articles?goal=${goalUid}&portal=${portal}`;
export const articlePath = (articleId: string, goalUid: string, portal = 'zelra') =>
  path`freshdesk/v1/articles/${articleId}` + knowledgeBase(goalUid, portal);
export const featuredQuestionsPath = (goalUid: string, portal = 'zelra') =>
  `freshdesk/v1/featured_questions${knowledgeBase(goalUid, portal)}`;

// On the support server

/** POST `positive_feedback`. */
export const articleFeedbackPath = (articleId: string) => path`freshdesk/v1/articles/${articleId}/feedback`;
export const supportChatInfoPath = () => 'me?role=learner';
export const ticketsPath = () => 'history/tickets?role=learner';
/** The page signs the learner in with the token, so this URL must never be logged. */
export const ticketPageUrl = (ticketId: string, token: string) =>
  settings.supportServer + path`/history/ticket?ticket_id=${ticketId}&role=learner&token=${token}`;

// On the main server

/** POST `feedback`. */
export const trialSupportPath = () => 'v1/feedback/learner/trial_support/';
export const supportTicketPath = () => 'v1/feedback/proxy/learner/support/';
export const centreDetailsPath = (goalUid: string) => path`v1/orvane/centre/user/details?goal_uid=${goalUid}`;
