/*
 * Answers help requests with articles and categories from the world data, and with support tickets
 * worked out from the learner's state. Ids in URLs are resolved by `byId`, and article lists are
 * cut down to a few fields by `listed`. The ticket list and the unread count both start from
 * `ticketCount`, so they agree on how much history a learner has. Feedback on an article is stored
 * in the state; the other posts just report success.
 */
import * as api from '@kovani/app/services/endpoints/support';
import { iso } from '../world/clock';
import { HELP_CATEGORIES, helpArticles, TICKET_SUBJECTS, worldsWithChatRead } from '../world/helpDesk';
import { PLAN_TYPES } from '../world/learners';
import { type ApiRequest, type Endpoint, found, get, page, post, Refusal } from './endpoint';
import { goalIn } from './goals';

/**
 * Compares ids as text, because the URL gives text: "7" finds id 7, but "07" doesn't.
 */
function byId<Thing extends { readonly id: number }>(things: readonly Thing[], id: string): Thing {
  return found(
    things.find((thing) => String(thing.id) === id),
    id,
  );
}

const listed = ({ id, title, category }: (typeof helpArticles)[number]) => ({
  id,
  title,
  category_name: category.name,
});

/** Each category has one folder, which has its id. */
function articlesIn(request: ApiRequest) {
  // The filter below compares category objects, not ids, so articles must refer to the very
  // objects in `HELP_CATEGORIES`; with copies the list would be empty.
  const wanted = byId(HELP_CATEGORIES, request.value('category'));
  return page(
    request,
    helpArticles.filter(({ category }) => category === wanted),
    listed,
  );
}

export const supportContentEndpoints: readonly Endpoint[] = [
  get(api.categoriesPath(':goal'), (request) => goalIn(request) && { results: HELP_CATEGORIES }),
  get(api.foldersPath(':category', ':goal'), (request) => ({
    results: [byId(HELP_CATEGORIES, request.value('category'))],
  })),
  get(api.folderArticlesPath(':category', ':goal'), articlesIn),
  get(api.categoryArticlesPath(':category', ':goal'), articlesIn),
  get(api.featuredQuestionsPath(':goal'), () => ({
    results: helpArticles.filter(({ isFeatured }) => isFeatured).map(listed),
  })),
  get(api.articlePath(':article', ':goal'), (request) => {
    const { id, title, description } = byId(helpArticles, request.value('article'));
    return { id, title, description };
  }),
];

/** The learner with two plans in a row has a long history; the others have two tickets, or none. */
const ticketCount = ({ state }: ApiRequest) =>
  state.hasHistory ? ([0, 2][state.learner.subscriptions.length] ?? TICKET_SUBJECTS.length) : 0;

/**
 * Ticket ids and dates are derived from the index: the second ticket has id 5208841 - 7919 =
 * 5200922 and dates from day -6 at hour 12.5. From the third on, the status falls back to
 * "Closed".
 */
export const supportEndpoints: readonly Endpoint[] = [
  get(api.supportChatInfoPath(), (request) => ({
    unread_count: ticketCount(request) > 2 && !worldsWithChatRead.has(request.world) ? 2 : 0,
  })),
  get(api.ticketsPath(), (request) =>
    page(request, [...Array(ticketCount(request)).keys()], (index) => ({
      id: 5208841 - index * 7919,
      subject: TICKET_SUBJECTS[index],
      updated_at: iso(request.world.clock.at({ day: -1 - 5 * index, hour: 11.5 + (index % 7) })),
      status: ['In Progress', 'Resolved'][index] ?? 'Closed',
    })),
  ),
  post(api.articleFeedbackPath(':article'), { positive_feedback: 'flag' }, ({ state, value, body }) => {
    // The article is looked up before anything is set, so a failed lookup stores no answer.
    state.answers.set(`article ${byId(helpArticles, value('article')).id}`, body.positive_feedback);
    return { success: true };
  }),
];

export const helpEndpoints: readonly Endpoint[] = [
  post(api.trialSupportPath(), { feedback: 'text' }, () => ({ success: true })),
  post(api.supportTicketPath(), null, () => ({ success: true })),
  get(api.centreDetailsPath(':goal'), ({ state }) => {
    // A learner without subscriptions is refused too, since `some` is false for an empty list.
    if (!state.learner.subscriptions.some(({ type }) => type === PLAN_TYPES.centre)) {
      throw new Refusal(404, 'You learn at no centre');
    }
    return { centre_details: { name: 'Kovani Centre Talwandi', city: { name: 'Kota' } } };
  }),
];
