/*
 * Turns a batch into the record sent for a viewer: the courses supply authors, topic groups,
 * languages and the item count, and the viewer supplies the clock, the enrolment and the links.
 */
import type { Batch } from '../world/batches';
import { iso } from '../world/clock';
import { languageRecord } from './courses';
import { personRecord } from './people';
import { links, picture, type Viewer } from './viewer';

export function batchRecord(viewer: Viewer, batch: Batch) {
  const { clock } = viewer.world;
  // A Set keeps the first of equal entries and their order. Authors and topic groups are compared
  // as objects, so courses must share the same instances for duplicates to disappear.
  const authors = [...new Set(batch.courses.flatMap((course) => course.authors))];
  const groups = [...new Set(batch.courses.map((course) => course.topic_group))];
  return {
    uid: batch.uid,
    name: batch.name,
    description: `${batch.courses.length} courses of ${batch.goal.name}, taught together from start to finish.`,
    authors: authors.map((author) => personRecord(viewer, author)),
    goal: { uid: batch.goal.uid, name: batch.goal.name },
    topic_groups: groups.map(({ uid, name }) => ({ uid, name, title: name })),
    languages: [...new Set(batch.courses.map(({ language }) => language))].map(languageRecord),
    cover_photo: picture(viewer, 'covers', batch.uid),
    starts_at: iso(clock.at(batch.begins)),
    ends_at: iso(clock.at(batch.ends)),
    is_enrolled: viewer.state.enrolled.has(batch.uid),
    through_subscription: true,
    item_count: batch.courses.length,
    ...links(viewer, 'batch', batch.goal.slug, batch.uid),
  };
}
