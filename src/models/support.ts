import { readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';

/** The support desk's ids are numbers; routes and state keys hold them as texts. */
export const readSupportId = (id: unknown): string =>
  typeof id === 'string' ? id : String(readOptionalNumber(id) ?? '');

/** A category of help articles, or a folder inside one. */
export function readCategory(value: unknown) {
  const { id, name, dataKey } = readRecord(value);
  return { id: readSupportId(id), name: readText(name), dataKey: readText(dataKey) };
}

export function readArticle(value: unknown) {
  const article = readRecord(value);
  const { id, title, dataKey } = article;
  const { category_name, description } = optional(article);
  return {
    id: readSupportId(id),
    title: readText(title),
    /** Only in lists. */
    categoryName: readText(category_name),
    /** HTML; only in a single article. */
    description: readText(description),
    dataKey: readText(dataKey),
  };
}

export function readTicket(value: unknown) {
  const { id, subject, updated_at, status } = readRecord(value);
  return {
    id: readSupportId(id),
    subject: readText(subject),
    updatedAt: readText(updated_at),
    status: readText(status),
  };
}

export type FaqCategory = Readonly<ReturnType<typeof readCategory>>;
export type FaqArticle = Readonly<ReturnType<typeof readArticle>>;
export type SupportTicket = Readonly<ReturnType<typeof readTicket>>;
