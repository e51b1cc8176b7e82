import { readText } from '@kovani/platform/read';
import { type Ask, type Endpoint, found, get, post, put, Refusal, remove } from '../endpoints/endpoint';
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
  made: number;
}

type Caller = Pick<Ask, 'state' | 'header' | 'value'>;

const notebooks = new WeakMap<Ask['state'], Notebook[]>();

export const notesToken = (learnerUid: string) => `notes-${learnerUid}`;

function notebooksOf({ state, header }: Caller): Notebook[] {
  if (header('Authorization') !== `Bearer ${notesToken(state.learner.uid)}`)
    throw new Refusal(401, 'Invalid notes token');
  const own = notebooks.get(state) ?? [];
  notebooks.set(state, own);
  return own;
}

const notebookIn = (ask: Caller) =>
  found(
    notebooksOf(ask).find(({ uid }) => uid === ask.value('notebook')),
    ask.value('notebook'),
  );

function itemOf({ items }: Notebook, uid: string): NoteItem {
  const item = items.find((other) => other.uid === uid);
  if (!item) throw new Refusal(404, 'NoteItem matching query does not exist.');
  return item;
}

const NOTEBOOKS = 'notebooks/notes/note';
const ITEMS = `${NOTEBOOKS}/:notebook/note_item`;

export const notesEndpoints: readonly Endpoint[] = [
  get(`${NOTEBOOKS}?parent_uid=:parent`, (ask) => {
    const own = notebooksOf(ask).filter(({ parent }) => parent === ask.value('parent'));
    return { total: own.length, notes: own.map(({ uid, items }) => ({ uid, item_count: items.length })) };
  }),
  // Every request makes a notebook, so that a client which asks twice loses notes visibly.
  post(NOTEBOOKS, { parent_uid: 'text', is_unique_parent: 'flag' }, (ask) => {
    const own = notebooksOf(ask);
    const uid = `NBK${own.length + 1}`;
    own.push({ uid, parent: ask.body.parent_uid, items: [], made: 0 });
    return { uid };
  }),
  get(`${ITEMS}/fetch?page=:page&page_size=:size&category=:categories`, (ask) => {
    const [page, size] = [Number(ask.value('page')), Number(ask.value('size'))];
    return { page, note_items: notebookIn(ask).items.slice((page - 1) * size, page * size) };
  }),
  post(`${ITEMS}/create`, { category: 'number', ordering_id: 'number', description: 'text' }, (ask) => {
    const notebook = notebookIn(ask);
    const uid = `${notebook.uid}-${++notebook.made}`;
    const item: NoteItem = { ...ask.body, uid, status: 10, created_at: iso(ask.world.clock.now()) };
    notebook.items.unshift(item);
    return item;
  }),
  put(`${ITEMS}/update`, { uid: 'text', category: 'number', description: 'text' }, (ask) =>
    Object.assign(itemOf(notebookIn(ask), ask.body.uid), ask.body),
  ),
  remove(`${ITEMS}/delete`, (ask) => {
    const notebook = notebookIn(ask);
    const item = itemOf(notebook, readText(ask.body.uid));
    notebook.items.splice(notebook.items.indexOf(item), 1);
    return { ...item, status: 20 };
  }),
];
