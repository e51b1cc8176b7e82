/**
 * Describes the content languages by number, each named in English and in the language itself.
 */
export interface Language {
  readonly code: number;
  readonly name: string;
  readonly own_name: string;
}

export const ENGLISH: Language = { code: 1, name: 'English', own_name: 'English' };
export const HINDI: Language = { code: 2, name: 'Hindi', own_name: 'हिन्दी' };
export const HINGLISH: Language = { code: 3, name: 'Hinglish', own_name: 'Hinglish' };

/**
 * Starts with the same objects as the constants above, so entries can be compared with them by
 * identity.
 */
export const languages: readonly Language[] = [
  ENGLISH,
  HINDI,
  HINGLISH,
  { code: 4, name: 'Tamil', own_name: 'தமிழ்' },
  { code: 5, name: 'Telugu', own_name: 'తెలుగు' },
  { code: 6, name: 'Bengali', own_name: 'বাংলা' },
  { code: 7, name: 'Marathi', own_name: 'मराठी' },
];
