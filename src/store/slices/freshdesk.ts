import {
  type FaqArticle,
  type FaqCategory,
  readArticle,
  readCategory,
  readTicket,
} from '@kovani/app/models/support';
import * as api from '@kovani/app/services/endpoints/support';
import { API_SUPPORT_CDN_SERVER, API_SUPPORT_SERVER } from '@kovani/app/services/servers';
import { readNumber, readPath, readText } from '@kovani/platform/read';
import { defineRequest } from '../defineRequest';
import { pagedList } from '../lists/pagedList';
import { type ByKey, entryOf, reducerOf, requireRows, withEntry } from '../sliceTools';

interface InGoal {
  readonly goalUid: string;
  readonly portal?: string;
}

// An entry without its text would be a blank button.
const readCategories = (response: unknown) =>
  requireRows(response)
    .map(readCategory)
    .filter(({ name }) => name);
const readArticles = (response: unknown) =>
  requireRows(response)
    .map(readArticle)
    .filter(({ title }) => title);

export const fetchAllSolutionCategories = defineRequest('freshdesk/CATEGORY_LIST_FETCH', {
  server: API_SUPPORT_CDN_SERVER,
  url: ({ goalUid, portal }: InGoal) => api.categoriesPath(goalUid, portal),
  read: readCategories,
});
export const fetchAllSolutionFolderInCategory = defineRequest('freshdesk/FOLDERS_IN_CATEGORY_FETCH', {
  server: API_SUPPORT_CDN_SERVER,
  url: ({ categoryId, goalUid, portal }: InGoal & { categoryId: string }) =>
    api.foldersPath(categoryId, goalUid, portal),
  read: readCategories,
});
export const fetchAllSolutionArticlesInFolder = defineRequest('freshdesk/ARTICLES_IN_FOLDER_FETCH', {
  server: API_SUPPORT_CDN_SERVER,
  url: ({ folderId, goalUid, portal }: InGoal & { folderId: string }) =>
    api.folderArticlesPath(folderId, goalUid, portal),
  read: readArticles,
});
export const fetchArticle = defineRequest('freshdesk/ARTICLE_FETCH', {
  server: API_SUPPORT_CDN_SERVER,
  url: ({ articleId, goalUid, portal }: InGoal & { articleId: string }) =>
    api.articlePath(articleId, goalUid, portal),
  read: readArticle,
});
export const getFeaturedQuestions = defineRequest('freshdesk/FEATURED_QUESTIONS_FETCH', {
  server: API_SUPPORT_CDN_SERVER,
  url: ({ goalUid, portal }: InGoal) => api.featuredQuestionsPath(goalUid, portal),
  read: readArticles,
  quiet: true,
});

export const postArticleFeedback = defineRequest('freshdesk/POST_ARTICLE_FEEDBACK', {
  server: API_SUPPORT_SERVER,
  url: ({ articleId }: { articleId: string; positive: boolean }) => api.articleFeedbackPath(articleId),
  body: ({ positive }) => ({ positive_feedback: positive }),
  confirm: 'unnecessary',
  quiet: true,
});
export const supportChatInfo = defineRequest('freshdesk/SUPPORT_CHAT_INFO', {
  server: API_SUPPORT_SERVER,
  url: api.supportChatInfoPath,
  read: (response) => ({ unreadCount: readNumber(readPath(response, 'unread_count')) }),
  quiet: true,
});

export const submitQuestion = defineRequest('freshdesk/SUBMIT_QUESTION', {
  url: (_text: string) => api.trialSupportPath(),
  body: (feedback) => ({ feedback }),
  // Support gets the question twice. No read lists what was asked.
  confirm: 'impossible',
  failureText: 'Something went wrong. Please try again',
});
export const fetchCenterLocation = defineRequest('freshdesk/CENTER_LOCATION', {
  url: api.centreDetailsPath,
  read: (response) =>
    ['centre_details.name', 'centre_details.city.name']
      .map((field) => readText(readPath(response, field)))
      .filter(Boolean)
      .join(', '),
  quiet: true,
});

export const ticketList = pagedList({
  name: 'getTickets',
  request: 'freshdesk/FETCH_TICKETS',
  resetType: 'freshdesk/RESET_TICKETS',
  key: () => 'get_tickets',
  server: API_SUPPORT_SERVER,
  url: api.ticketsPath,
  readRow: readTicket,
});
export const categoryArticles = pagedList({
  name: 'allArticlesInCategory',
  request: 'freshdesk/ARTICLES_IN_CATEGORY_FETCH',
  server: API_SUPPORT_CDN_SERVER,
  key: (categoryId) => categoryId,
  url: api.categoryArticlesPath,
  readRow: readArticle,
});

/** Reloads the first page; `ticketList.loadMore` continues. */
export const fetchTickets = ticketList.refresh;
export const resetTickets = ticketList.reset;
export const fetchAllArticlesInCategory = categoryArticles.refresh;
/** Turns the URL of a page into its request. The URL names the goal. */
export const getAllArticlesInCategory =
  (categoryId: string, reset = false) =>
  (url: string) =>
    categoryArticles.pageAt(url, reset, categoryId, '');

interface FreshdeskState {
  /** These three are keyed by goal. */
  readonly categoryList: ByKey<readonly FaqCategory[]>;
  readonly featuredQuestions: ByKey<readonly FaqArticle[]>;
  /** The centre's name and city. */
  readonly centerLocation: ByKey<string>;
  readonly foldersInCategory: ByKey<readonly FaqCategory[]>;
  readonly articlesInFolder: ByKey<readonly FaqArticle[]>;
  readonly article: ByKey<FaqArticle>;
  readonly supportChatInfo: { readonly unreadCount: number };
}

const put = <Field extends Exclude<keyof FreshdeskState, 'supportChatInfo'>>(
  state: FreshdeskState,
  field: Field,
  key: string,
  value: FreshdeskState[Field][string],
): FreshdeskState => ({ ...state, [field]: withEntry<unknown>(state[field], key, value) });

export const freshdeskReducer = reducerOf<FreshdeskState>(
  {
    categoryList: {},
    featuredQuestions: {},
    centerLocation: {},
    foldersInCategory: {},
    articlesInFolder: {},
    article: {},
    supportChatInfo: { unreadCount: 0 },
  },
  {
    ...fetchAllSolutionCategories.on({
      success: (state, { goalUid }, list) => put(state, 'categoryList', goalUid, list),
    }),
    ...getFeaturedQuestions.on({
      success: (state, { goalUid }, list) => put(state, 'featuredQuestions', goalUid, list),
    }),
    ...fetchCenterLocation.on({
      success: (state, goalUid, place) => put(state, 'centerLocation', goalUid, place),
    }),
    ...fetchAllSolutionFolderInCategory.on({
      success: (state, { categoryId }, list) => put(state, 'foldersInCategory', categoryId, list),
    }),
    ...fetchAllSolutionArticlesInFolder.on({
      success: (state, { folderId }, list) => put(state, 'articlesInFolder', folderId, list),
    }),
    ...fetchArticle.on({
      success: (state, { articleId }, article) => put(state, 'article', articleId, article),
    }),
    ...supportChatInfo.on({ success: (state, _params, info) => ({ ...state, supportChatInfo: info }) }),
  },
);

interface Root {
  readonly freshdesk: FreshdeskState;
}

export const selectHelpHome = ({ freshdesk }: Root, goalUid: string) => ({
  categories: entryOf(freshdesk.categoryList, goalUid),
  featuredQuestions: entryOf(freshdesk.featuredQuestions, goalUid),
  centreLocation: entryOf(freshdesk.centerLocation, goalUid),
  unreadCount: freshdesk.supportChatInfo.unreadCount,
});
export const selectArticle = ({ freshdesk }: Root, articleId: string) =>
  entryOf(freshdesk.article, articleId);
