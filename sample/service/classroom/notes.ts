/*
 * Keeps learners' notebooks in memory and serves the requests to list, fill, change and empty
 * them. Each request passes through `notebooksOf`, which checks the token and finds the caller's
 * own list, so one learner's uids lead nowhere for another. `notebookIn` and `itemOf` then narrow
 * this down to a notebook and a note. They return the stored objects themselves, and the endpoints
 * change those in place.
 */
import { readText } from '@kovani/platform/read';
import {
  type ApiRequest,
  type Endpoint,
  found,
  get,
  post,
  put,
  Refusal,
  remove,
} from '../endpoints/endpoint';
import { iso } from '../world/clock';

interface NoteItem {
  readonly uid: string;
  readonly status: 10;
  readonly ordering_id: number;
  readonly created_at: string;
  category: number;
  description: string;
}

interface Notebook {
  readonly uid: string;
  readonly parent: string;
  readonly items: NoteItem[];
  /**
   * Counts the notes ever made, not those left. After two notes and one deletion the next uid
   * still ends in 3, so none is used twice.
   */
  made: number;
}

type Caller = Pick<ApiRequest, 'state' | 'header' | 'value'>;

/**
 * Keyed by the state object, so a new state starts without notebooks and the old ones can be
 * collected along with theirs.
 */
const notebooks = new WeakMap<ApiRequest['state'], Notebook[]>();

export const notesToken = (learnerUid: string) => `notes-${learnerUid}`;

function notebooksOf({ state, header }: Caller): Notebook[] {
  if (header('Authorization') !== `Bearer ${notesToken(state.learner.uid)}`)
    throw new Refusal(401, 'Invalid notes token');
  const own = notebooks.get(state) ?? [];
  // Saves the list even when it is new and empty, because callers push into the array they get
  // back.
  notebooks.set(state, own);
  return own;
}

const notebookIn = (request: Caller) =>
  found(
    notebooksOf(request).find(({ uid }) => uid === request.value('notebook')),
    request.value('notebook'),
  );

function itemOf({ items }: Notebook, uid: string): NoteItem {
  const item = items.find((other) => other.uid === uid);
  if (!item) throw new Refusal(404, 'NoteItem matching query does not exist.');
  return item;
}

const NOTEBOOKS = 'notebooks/notes/note';
const ITEMS = `${NOTEBOOKS}/:notebook/note_item`;

export const notesEndpoints: readonly Endpoint[] = [
  get(`${NOTEBOOKS}?parent_uid=:parent`, (request) => {
    const own = notebooksOf(request).filter(({ parent }) => parent === request.value('parent'));
    return { total: own.length, notes: own.map(({ uid, items }) => ({ uid, item_count: items.length })) };
  }),
  // Every request makes a notebook, so that a client which asks twice loses notes visibly.
  post(NOTEBOOKS, { parent_uid: 'text', is_unique_parent: 'flag' }, (request) => {
    const own = notebooksOf(request);
    // The length is enough for a unique number because no endpoint removes a notebook.
    const uid = `NBK${own.length + 1}`;
    own.push({ uid, parent: request.body.parent_uid, items: [], made: 0 });
    return { uid };
  }),
  get(`${ITEMS}/fetch?page=:page&page_size=:size&category=:categories`, (request) => {
    const [page, size] = [Number(request.value('page')), Number(request.value('size'))];
    // Pages count from 1: page 2 of size 10 takes items 10 to 19. A page past the end is empty.
    return { page, note_items: notebookIn(request).items.slice((page - 1) * size, page * size) };
  }),
  post(`${ITEMS}/create`, { category: 'number', ordering_id: 'number', description: 'text' }, (request) => {
    const notebook = notebookIn(request);
    const uid = `${notebook.uid}-${++notebook.made}`;
    // The fields set here come after the body's, so they win if both hold the same name.
    const item: NoteItem = { ...request.body, uid, status: 10, created_at: iso(request.world.clock.now()) };
    // Newest first, so the first page shows the latest notes.
    notebook.items.unshift(item);
    return item;
  }),
  put(`${ITEMS}/update`, { uid: 'text', category: 'number', description: 'text' }, (request) =>
    Object.assign(itemOf(notebookIn(request), request.body.uid), request.body),
  ),
  remove(`${ITEMS}/delete`, (request) => {
    const notebook = notebookIn(request);
    const item = itemOf(notebook, readText(request.body.uid));
    notebook.items.splice(notebook.items.indexOf(item), 1);
    // Answers with a copy marked 20, while the notes still stored keep 10.
    return { ...item, status: 20 };
  }),
];
