/*
 * Reads a feed record into a read-only post whose attachment is a union tagged by kind. The
 * constructor reads the type code before the content, because readContent needs the code to choose
 * the model for the attached object. Code that shows a story branches on content.kind and gets the
 * matching object or fields. An unknown code or an attachment without its uid or url ends as plain
 * text and doesn't throw.
 */
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { serverNow } from '@kovani/app/utils/serverTime';
import {
  readFlag,
  readNumber,
  readOptionalNumber,
  readOptionalText,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import Course, { Lesson } from '../course/Course';
import CourseList from '../course/CourseList';
import Programme from '../course/Programme';
import ProgrammeItem from '../course/ProgrammeItem';
import User from '../User';

export interface PollQuestion {
  readonly uid: string;
  readonly question: string;
  readonly answers: readonly { readonly rank: number; readonly answer: string }[];
}

/** A story's attachment; text stories have none. */
type StoryContent =
  | { readonly kind: 'Text' }
  | { readonly kind: 'Course'; readonly object: Course }
  | { readonly kind: 'Programme'; readonly object: Programme }
  | { readonly kind: 'Lesson'; readonly object: Lesson }
  | { readonly kind: 'List'; readonly object: CourseList }
  | { readonly kind: 'Live' | 'Quiz'; readonly object: ProgrammeItem }
  | { readonly kind: 'Document'; readonly name: string; readonly url: string }
  | { readonly kind: 'Poll'; readonly questions: readonly PollQuestion[] };

/** An educator's post in a feed. */
export default class FeedStory {
  readonly uid: string;
  readonly author: User;
  readonly message: string;
  readonly createdAt: string;
  /** Publish time in milliseconds; undefined if it was published at once. */
  readonly scheduledAt: number | undefined;
  /** A story type code. */
  readonly objectType: number;
  readonly content: StoryContent;

  readonly isLiked: boolean;
  readonly reactionsCount: number;
  readonly commentsCount: number;
  readonly shareCount: number;

  /** Identifies the lesson to play inline, if any. */
  readonly distKey: string | undefined;
  readonly distUid: string | undefined;
  readonly play: boolean;
  readonly dataKey: string;

  constructor(value?: unknown) {
    const json = readRecord(value);
    const extras = optional(json);
    this.uid = readText(json.uid);
    this.author = new User(json.author);
    // A message of nothing but white space becomes empty.
    this.message = readText(json.message).trim();
    this.createdAt = readText(json.created_at);
    this.scheduledAt = readOptionalNumber(extras.scheduled_at);
    this.objectType = readNumber(json.object_type);
    this.content = readContent(this.objectType, json.object);

    this.isLiked = readFlag(json.is_liked);
    this.reactionsCount = readNumber(json.reactions_count);
    this.commentsCount = readNumber(json.comments_count);
    this.shareCount = readNumber(json.share_count);

    this.distKey = readOptionalText(extras.distKey);
    this.distUid = readOptionalText(extras.distUid);
    this.play = readFlag(extras.play);
    this.dataKey = readText(json.dataKey);
  }

  /** Only its author can see it yet. */
  get isScheduled(): boolean {
    // Compared with the server's clock at each read, so the same story stops being scheduled once
    // its time comes, without being read again.
    return this.scheduledAt !== undefined && this.scheduledAt > serverNow();
  }
}

/** Falls back to a text story if the attached object is missing. */
function readContent(type: number, object: unknown): StoryContent {
  const record = readRecord(object);
  // Polls and documents are handled before the uid check because they don't need a uid. A poll
  // stays a poll even with no questions.
  if (type === STORY_TYPES.STORY_TYPE_POLL) {
    return { kind: 'Poll', questions: readRecords(record.questions).map(readQuestion) };
  }
  // Without a url a document becomes text, with or without a uid, as the switch below has no case
  // for its code.
  if (type === STORY_TYPES.STORY_TYPE_DOCUMENT && record.url) {
    return { kind: 'Document', name: readText(record.name) || 'Document', url: readText(record.url) };
  }
  if (!record.uid) return { kind: 'Text' };
  switch (type) {
    case STORY_TYPES.STORY_TYPE_COURSE:
      // One type code covers two models, and this flag on the attached record decides between
      // them.
      return readFlag(record.for_zelra)
        ? { kind: 'Programme', object: new Programme(record) }
        : { kind: 'Course', object: new Course(record) };
    case STORY_TYPES.STORY_TYPE_LESSON:
      return { kind: 'Lesson', object: new Lesson(record) };
    case STORY_TYPES.STORY_TYPE_LIST:
      return { kind: 'List', object: new CourseList(record) };
    case STORY_TYPES.STORY_TYPE_LIVE:
      // Passed bare, so ProgrammeItem works out the kind from the record's own type fields and
      // takes it for a lesson if they name no quiz or test.
      return { kind: 'Live', object: new ProgrammeItem(record) };
    case STORY_TYPES.STORY_TYPE_QUIZ:
      // The wrapper supplies the type, since ProgrammeItem looks for it on the outer record and
      // reads the other fields from value. The item is thus a quiz whatever the record says of
      // itself.
      return { kind: 'Quiz', object: new ProgrammeItem({ type: 'Quiz', value: record }) };
    default:
      return { kind: 'Text' };
  }
}

/**
 * Answers keep the order in which they arrived; the rank is carried along but not sorted by.
 */
const readQuestion = ({ uid, question, answers }: ReturnType<typeof readRecord>): PollQuestion => ({
  uid: readText(uid),
  question: readText(question),
  answers: readRecords(answers).map(({ rank, answer }) => ({
    rank: readNumber(rank),
    answer: readText(answer),
  })),
});
