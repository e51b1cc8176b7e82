import { readNumber, readRecord, readRecords, readText } from '@kovani/platform/read';

/** The code of content that has no language. */
export const DEFAULT_LANGUAGE_ID = -1;
const ENGLISH = 1;

/** Text, usually HTML, by language code. */
export type LocalText = Readonly<Record<number, string | undefined>>;

export interface TestLanguage {
  readonly code: number;
  readonly display_name: string;
}

/** Drops empty entries. A plain string counts as content without a language. */
export function readLocalText(value: unknown): LocalText {
  const entries = typeof value === 'string' ? { [DEFAULT_LANGUAGE_ID]: value } : readRecord(value);
  const texts: Record<number, string> = {};
  for (const [code, text] of Object.entries(entries)) {
    if (Number.isInteger(Number(code)) && readText(text)) texts[Number(code)] = readText(text);
  }
  return texts;
}

export const readLanguages = (value: unknown): readonly TestLanguage[] =>
  readRecords(value).map(({ code, display_name }) => ({
    code: readNumber(code, DEFAULT_LANGUAGE_ID),
    display_name: readText(display_name),
  }));

/** The first of the wanted codes that the text has, else its lowest code. */
export function pickLanguage(text: LocalText, ...wanted: readonly (number | undefined)[]): number {
  const codes = Object.keys(text).map(Number);
  if (codes.length === 0) return wanted.find((code) => code !== undefined) ?? DEFAULT_LANGUAGE_ID;
  return wanted.find((code) => code !== undefined && codes.includes(code)) ?? Math.min(...codes);
}

/** The text in the first of these languages that it has, else in English, else in any. */
export function textIn(text: LocalText, ...wanted: readonly (number | undefined)[]): string {
  const code = [...wanted, ENGLISH].find((each) => each !== undefined && text[each]);
  return text[code ?? pickLanguage(text)] ?? '';
}

/** Those of the offered languages in which the text exists. */
export const languagesOf = (text: LocalText, offered: readonly TestLanguage[]) =>
  offered.filter(({ code }) => text[code]);
