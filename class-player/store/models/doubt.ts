import { MAX_MESSAGE_LENGTH } from '@kovani/class-player/constants/limits';
import { byName } from '@kovani/class-player/utils/byName';
import { readName } from '@kovani/class-player/utils/people';
import { parseJson, readFlag, readList, readNumber, readRecord, readText } from '@kovani/platform/read';
import { checkFields, optional } from '@kovani/platform/requiredFields';
import { cutText } from '@kovani/platform/text/characters';

export const QUESTION_MODAL = { DOUBTS_LIST_LIMIT: 20, TEXT_LENGTH: { MIN: 10, MAX: 300 } } as const;

/** The text of a doubt that has only an image. */
export const DEFAULT_DOUBT_TEXT = 'Please explain this';

/** Where a doubt's image came from. */
export const DoubtSource = byName('PHONE_GALLERY', 'SCREENSHOT', 'CAMERA', 'TEXT');

export interface DoubtModel {
  /** The id of the socket message that asked the doubt. */
  readonly id: string;
  readonly questionId: string;
  /** What a raise-hand request names as its context. */
  readonly intId: number;
  readonly description: string;
  readonly image: string;
  /** How far the image is turned, in degrees: 0, 90, 180 or 270. */
  readonly imageAngle: number;
  readonly hasNudity: boolean;
  readonly isNudityChecked: boolean;
  readonly createdAt: string;
  readonly sender: { readonly uid: string; readonly name: string; readonly image: string };
  /** The learner's own vote. */
  readonly isUpVoted: boolean;
  readonly isAnswered: boolean;
  /** The slide on which the doubt was solved. */
  readonly slideUid: string;
  readonly voteCount: number;
  /** The server's ranking, by which pages are requested. */
  readonly score: number;
  /** The raise-hand request made for this doubt. */
  readonly contextId: string | number | null;
}

/** Undefined for a question without an id. */
export function readDoubt(value: unknown): DoubtModel | undefined {
  checkFields('doubt', value, readDoubt);
  const outer = readRecord(value);
  const extras = optional(outer);
  const question = readRecord(parseJson(outer.question));
  const content = readRecord(parseJson(question.text));
  const sender = readRecord(question.sender);
  const id = readText(question.id);
  if (!id) return undefined;
  return {
    id,
    questionId: readText(content.question_id),
    intId: readNumber(outer.id),
    description: cutText(readText(content.description), MAX_MESSAGE_LENGTH) || DEFAULT_DOUBT_TEXT,
    image: readText(readList(content.links)[0]),
    imageAngle: 0,
    hasNudity: false,
    isNudityChecked: false,
    createdAt: readText(extras.created_at),
    sender: {
      uid: readText(sender.uid),
      name: readName(sender.name),
      image: readText(optional(sender).image),
    },
    isUpVoted: readFlag(outer.is_voted),
    isAnswered: readFlag(outer.is_solved),
    slideUid: readText(extras.slide_uid),
    voteCount: readNumber(outer.vote_count),
    score: readNumber(outer.score),
    contextId: readNumber(extras.context_id) || null,
  };
}

export const rotateImage = (doubt: DoubtModel): DoubtModel => ({
  ...doubt,
  imageAngle: (doubt.imageAngle + 90) % 360,
});

export const setHasNudity = (doubt: DoubtModel, hasNudity: boolean): DoubtModel => ({
  ...doubt,
  hasNudity,
  isNudityChecked: true,
});
