import { readRecord, readText } from '@kovani/platform/read';
import User from '../User';

export interface StoryComment {
  readonly uid: string;
  readonly author: User;
  readonly text: string;
  readonly createdAt: string;
}

export function readComment(value: unknown): StoryComment {
  const { uid, author, text, created_at } = readRecord(value);
  return {
    uid: readText(uid),
    author: new User(author),
    text: readText(text),
    createdAt: readText(created_at),
  };
}
