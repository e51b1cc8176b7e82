/*
 * Serves recorded solution clips as doubts with their solutions, and builds the link that opens
 * one of them. The lists, the link and the report of a watched clip refer to a clip by ids derived
 * from its uid. A report is kept per learner state, and lists requested later mark that clip as
 * watched.
 */
import { ENDPOINTS } from '@kovani/class-player/requests/endpoints';
import { type Endpoint, found, get, post } from '../endpoints/endpoint';
import type { Viewer } from '../records/viewer';
import { CLIPS, type Clip } from './lesson/clips';

/**
 * The position gives the id, `REASON1` to `REASON3`, so inserting a reason shifts the ids after
 * it.
 */
const REASONS = ['The answer is wrong', 'I could not follow the steps', 'It solves another question'];

/** The clips that each learner has moved to. */
const watched = new WeakMap<Viewer['state'], ReadonlySet<string>>();

const videoUrl = ({ uid }: Clip) => `https://player.kovani.example/solution?uid=${uid}`;

const questionImage = ({ urls }: Viewer, { uid }: Clip) =>
  `${urls.classServer}/images/slides/${uid}-question.svg`;

/**
 * A clip with the uid `X1` appears as `CAT-X1`, `SOL-X1` and `DBT-X1`; `doubtClipLink` must use
 * the same prefixes. `is_watched` is absent, not false, until the clip has been reported.
 */
const question = (viewer: Viewer, clip: Clip) => ({
  uid: `CAT-${clip.uid}`,
  title: clip.title,
  solution_uid: `SOL-${clip.uid}`,
  doubt_uid: `DBT-${clip.uid}`,
  solution_video_url: videoUrl(clip),
  solution_duration: '1 min',
  doubt_image_url: questionImage(viewer, clip),
  ...(watched.get(viewer.state)?.has(clip.uid) && { is_watched: true }),
});

/** The link with which the host opens the exercise's first solution, or the answer to the learner's own doubt. */
export function doubtClipLink(kind: 'exercise' | 'asked'): string {
  const [clip] = CLIPS;
  const lesson = {
    uId: `CAT-${clip.uid}`,
    title: clip.title,
    solutionVideoUrl: videoUrl(clip),
    solutionId: `SOL-${clip.uid}`,
    doubtId: `DBT-${clip.uid}`,
    goalUid: 'KSCGY',
    ...(kind === 'asked'
      ? { shouldAskForFeedback: true }
      : { entityId: 'EXR0000001', exerciseName: 'Exercise 10.1', subjectName: 'Biology' }),
  };
  const source = { lpss: kind === 'asked' ? 'ask_a_doubt' : 'doubt_browse' };
  // Encoding the whole JSON text keeps an `&` or `=` inside a value from breaking up the link's
  // query.
  const encode = (value: unknown) => encodeURIComponent(JSON.stringify(value));
  return `doubt-solution?lesson=${encode(lesson)}&ds_event_data=${encode(source)}`;
}

/**
 * The lists hold the same clips whichever exercise or book is named, and a doubt's details only
 * echo the uid asked for. In the curated list the first clip has rank 1 and a null difficulty, so
 * both forms of that field occur.
 */
export const doubtClipEndpoints: readonly Endpoint[] = [
  get(`${ENDPOINTS.DOUBT_BROWSE_DETAILS}?entity_uid=:exercise`, (request) => ({
    results: [
      { title: 'Cell Cycle and Cell Division', questions: CLIPS.map((clip) => question(request, clip)) },
    ],
  })),
  get(`${ENDPOINTS.CURATED_DOUBT_DETAILS}?book_uid=:book`, (request) => ({
    results: CLIPS.map((clip, index) => ({
      ...question(request, clip),
      rank: index + 1,
      difficulty: index > 0 ? { text: 'Medium' } : null,
      topologies: [{ name: 'Cell Biology' }, { name: 'Cell Division' }],
    })),
  })),
  get(`${ENDPOINTS.DOUBT_DETAILS}?doubt_uid=:doubt`, (request) => ({
    uid: request.value('doubt'),
    attachments: [{ content: questionImage(request, CLIPS[0]) }],
    solutions: CLIPS.map((clip) => ({
      uid: `SOL-${clip.uid}`,
      title: clip.title,
      attachments: [{ content: { url: videoUrl(clip), duration: { string: '1 min' } } }],
    })),
  })),
  post(ENDPOINTS.DOUBT_BROWSE_WATCHED, { catalogue_uid: 'text' }, ({ state, body }) => {
    // The prefix is added to each clip's uid rather than cut from the given id, so an id without
    // `CAT-` matches no clip.
    const clip = CLIPS.find(({ uid }) => `CAT-${uid}` === body.catalogue_uid);
    // Copies the earlier set and adds to the copy. For a learner's first report there is none yet,
    // and `new Set(undefined)` is empty.
    watched.set(state, new Set(watched.get(state)).add(found(clip, body.catalogue_uid).uid));
    return {};
  }),
  get(ENDPOINTS.AAD_FEEDBACK_OPTIONS_URL, () => ({
    choices: [
      { uid: 'SOLVED', name: 'My doubt is solved', is_positive: true },
      ...REASONS.map((name, index) => ({ uid: `REASON${index + 1}`, name, is_positive: false })),
    ],
  })),
  post(
    ENDPOINTS.AAD_FEEDBACK_RESPONSE_URL,
    { doubt_uid: 'text', solution_uid: 'text', goal_uid: 'text', others: 'text', choice_uids: 'list' },
    () => ({}),
  ),
];
