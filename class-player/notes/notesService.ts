import { PlayerFetchClient } from '@kovani/class-player/requests/PlayerFetchClient';
import type { LearnerNoteRecord } from '@kovani/class-player/store/models/learnerNote';
import { NOTES_PAGE_SIZE, type NotesAccess } from '@kovani/class-player/store/slices/learnerNotes';
import { encodePathSegment, encodeUrlPart } from '@kovani/platform/network/encodeUrl';
import { readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';

/** The requests of the notes service. Each rejects on an error status. */
export function notesService({ endpoint, notesToken, parentUid }: NotesAccess) {
  async function request(label: string, method: string, path: string, body?: object) {
    const response = await PlayerFetchClient.fetch(`${endpoint}/notes/note${path}`, {
      method,
      headers: { Authorization: `Bearer ${notesToken}`, ...(body && { 'Content-type': 'application/json' }) },
      body: body && JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${label}: ${response.status}\n${await response.text()}`);
    return readRecord(await response.json());
  }

  async function save(...args: Parameters<typeof request>) {
    const saved = await request(...args);
    if (!readText(saved.uid)) throw new Error(`${args[0]}: the response has no uid`);
    return saved;
  }

  const items = (noteUid: string, operation: string) =>
    `/${encodePathSegment(noteUid)}/note_item/${operation}`;

  return {
    async findNotebook() {
      const { notes } = await request(
        'isLearnerNotesCreated',
        'GET',
        `?parent_uid=${encodeUrlPart(parentUid)}`,
      );
      const [notebook] = readRecords(notes);
      return notebook && { uid: readText(notebook.uid), itemCount: readNumber(notebook.item_count) };
    },

    async createNotebook() {
      const { uid } = await save('initLearnerNote', 'POST', '', {
        parent_uid: parentUid,
        is_unique_parent: true,
      });
      return readText(uid);
    },

    async fetchPage(noteUid: string, page: number) {
      const query = `page=${page}&page_size=${NOTES_PAGE_SIZE}&category=0,10,20,30`;
      const { note_items } = await request('fetchLearnerNotes', 'GET', items(noteUid, `fetch?${query}`));
      return readRecords(note_items).filter(({ uid }) => readText(uid));
    },

    create: (noteUid: string, { category, ordering_id, description }: LearnerNoteRecord) =>
      save('createLearnerNote', 'POST', items(noteUid, 'create'), {
        category,
        ordering_id,
        description: JSON.stringify(description),
      }),

    update: (noteUid: string, { uid, category, description }: LearnerNoteRecord) =>
      save('updateLearnerNote', 'PUT', items(noteUid, 'update'), {
        uid,
        category,
        description: JSON.stringify(description),
      }),

    /** A note that the service no longer has counts as deleted. */
    async delete(noteUid: string, uid: string) {
      try {
        await request('deleteLearnerNote', 'DELETE', items(noteUid, 'delete'), { uid });
      } catch (error) {
        if (!String(error).includes('NoteItem matching query does not exist')) throw error;
      }
    },
  };
}
