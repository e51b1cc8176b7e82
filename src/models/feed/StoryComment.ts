import { readNumber, readRecord, readText } from '@kovani/platform/read';
import { requiredField } from '@kovani/platform/requiredField';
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
    this.uid = readText(requiredField(json, 'uid'));
    this.author = new User(requiredField(json, 'author'));
    this.text = readText(requiredField(json, 'text'));
    this.createdAt = readText(requiredField(json, 'created_at'));
    this.repliesCount = readNumber(json.replies_count);
  }
}
