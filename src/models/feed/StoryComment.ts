/*
 * Reads a comment record into read-only fields and wraps its author in a User. Only the number of
 * replies is kept; the replies themselves aren't part of the comment.
 */
import { readNumber, readRecord, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import User from '../User';

/** A comment below a story, or a reply to one. */
export default class StoryComment {
  readonly uid: string;
  readonly author: User;
  readonly text: string;
  readonly createdAt: string;
  readonly repliesCount: number;

  constructor(value: unknown) {
    const json = readRecord(value);
    this.uid = readText(json.uid);
    this.author = new User(json.author);
    this.text = readText(json.text);
    this.createdAt = readText(json.created_at);
    this.repliesCount = readNumber(optional(json).replies_count);
  }
}
