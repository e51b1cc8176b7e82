/*
 * Takes a finished response and builds a copy with Hindi and Urdu texts, leaving the original
 * untouched. `inOtherScripts` walks arrays and records and gives each field to `rewriteField`,
 * which substitutes it, keeps it or sends nested values back to `inOtherScripts`. Which text is
 * chosen depends on the key, the value and the neighbouring fields, with no state between calls.
 */
import { isRecord, parseJson, type UnknownRecord } from '@kovani/platform/read';
import { inLanguages } from './records/questions';
import { type Wording, wordingWithFormula } from './world/questionBank';

/**
 * What the service sends to a learner in whose world everybody writes Hindi and Urdu, with formulas, numbers and emoji:
 * the same records under the same ids, with other names, titles, messages and questions.
 */

const NAMES = [
  ['فاطمہ', 'انصاری 🌙'],
  ['क्षितिज', 'श्रीवास्तव'],
  ['محمد', 'زبیر خان'],
  ['श्रद्धा', 'त्रिपाठी 👩🏽‍🔬'],
  ['ڈاکٹر رضیہ', 'بیگم'],
  ['🇮🇳 अर्जुन', 'सिंह'],
];

const TITLES = [
  'گیارہویں جماعت: حیاتیات کے 25 اہم سوال 🧬',
  'तरंग और प्रकाशिकी: भाग 3 (कक्षा 12) 🌊',
  'کیمیا: H₂SO₄ اور pH 7 تک',
  'क्षेत्रमिति के सूत्र 📐 πr² से 4/3 πr³ तक',
];

const MESSAGES = [
  'کیا جواب 11 ہے؟ میں نے Newton کا دوسرا قانون لگایا 😊',
  'सर, यह सूत्र F = ma से कैसे आया? नोट्स: https://kovani.example/notes।',
  'شکریہ! اب سمجھ آیا 👍🏽 (سوال نمبر 3)',
  'बहुत अच्छा समझाया 🙏 5 में से 5 सही!',
];

const QUESTIONS: readonly Wording[] = [
  wordingWithFormula(
    (formula) =>
      `ایک عدسے کا فوکس فاصلہ 20 cm ہے۔ اگر ${formula} ہو تو image distance کتنا ہوگا؟ جواب (cm) میں دیں۔`,
    (formula) => `किसी लेंस की फ़ोकस दूरी 20 cm है। यदि ${formula} हो, तो प्रतिबिंब की दूरी (cm में) कितनी होगी?`,
  ),
  [
    'مینڈل کے تجربے میں 1,064 پودوں میں سے 787 لمبے تھے۔ کون سا تناسب درست ہے؟ 🌱',
    'मेंडल के प्रयोग में 1,064 में से 787 पौधे लंबे थे। कौन-सा अनुपात सही है? 🌱',
  ],
  [
    'مساوات (x + 2)(x − 3) = 0 کے حل، نقطہ (5, −3) اور وقفہ [−1, 1) میں سے x<sup>2</sup> ≤ 9.8 m/s کے لیے کیا درست ہے؟',
    'समीकरण (x + 2)(x − 3) = 0 के हल और बिंदु (5, −3) के लिए क्या सही है?',
  ],
];

/**
 * The codes are the keys under which a question's wordings are stored: 1 for Urdu, 2 for Hindi.
 */
const LANGUAGES = [
  { code: 1, display_name: 'اردو' },
  { code: 2, display_name: 'हिन्दी' },
];

const QUESTION_TEXTS = /^(content|comprehension|solution_explanation|hint)$/;
const NAMED = /^(name|title|topic_name|lesson_name)$/;
const WRITTEN = /^(message|text|comment|bio)$/;

/** The same original always gets the same substitute. */
function pick<Item>(items: readonly [Item, ...Item[]] | readonly Item[], original: unknown): Item {
  // Adds up the character codes of the JSON text. For the string ab, quotes included, that is 34 +
  // 97 + 98 + 34 = 263, and 263 % 4 = 3 picks the last of four titles. Undefined has no JSON text,
  // so it counts as 0 and gets the first item.
  const sum = [...(JSON.stringify(original) ?? '')].reduce((total, sign) => total + sign.charCodeAt(0), 0);
  return items[sum % items.length] as Item;
}

function rewriteField(key: string, value: unknown, record: UnknownRecord): unknown {
  // Any one of these fields marks the record as a person, whose `name` must not turn into a title.
  const isPerson = ['first_name', 'persona', 'avatar', 'image', 'joined_at'].some((field) => field in record);
  if (key === 'available_language' || key === 'available_languages') return LANGUAGES;
  if (QUESTION_TEXTS.test(key) && isRecord(value) && value[1]) {
    // Options stay different from each other.
    const isOption = 'rank' in record && !('type' in record);
    // Only the first closing angle bracket is replaced, so the added word lands just inside the
    // first tag, and an option without tags keeps its text.
    return isOption
      ? { 1: String(value[1]).replace('>', '>(جواب) '), 2: value[2] ?? value[1] }
      : inLanguages(pick(QUESTIONS, value));
  }
  // In the chat, only the name tells.
  if (key === 'sender' && isRecord(value) && value.name)
    return { ...value, name: pick(NAMES, value.uid).join(' ') };
  // Has to follow the question and sender cases, whose values are records and would otherwise be
  // walked field by field.
  if (typeof value !== 'string' || value === '') return inOtherScripts(value);
  // The chat sends records as texts.
  if (value.startsWith('{')) return JSON.stringify(inOtherScripts(parseJson(value)));
  // Both halves are picked by the same key, so first and last name come from one pair. With a uid
  // it is also the pair that `name` and `sender` get.
  if (key === 'first_name' || key === 'last_name')
    return pick(NAMES, record.uid ?? record.username)[key === 'first_name' ? 0 : 1];
  // Texts in a record with none of these fields stay as they are.
  if (!('uid' in record || 'sender' in record || 'type' in record)) return value;
  if (key === 'name' && isPerson) return pick(NAMES, record.uid).join(' ');
  if (NAMED.test(key) && 'uid' in record) return pick(TITLES, value);
  if (WRITTEN.test(key)) return pick(MESSAGES, value);
  return value;
}

export function inOtherScripts(response: unknown): unknown {
  if (Array.isArray(response)) return response.map(inOtherScripts);
  if (!isRecord(response)) return response;
  return Object.fromEntries(
    Object.entries(response).map(([key, value]) => [key, rewriteField(key, value, response)]),
  );
}
