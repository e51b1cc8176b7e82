import { filterValueProps } from '@kovani/app/models/subscription/subscriptionTexts';
import { SWITCH_SORVEX, SWITCH_TESK } from '@kovani/app/models/subscription/subscriptionTypes';
import type { SorvexValueProps } from '@kovani/app/store/slices/sorvex';
import type { Tab } from '../plans';

const MAIN_FEATURES = [
  'India’s best educators',
  'Daily interactive live classes',
  'Structured courses and PDFs',
  'Live Mock Tests & Quizzes',
].map((name) => ({ name }));
const PREMIUM_FEATURES = ['Personal Coach & Mentorship', 'Mains Q&A practice'].map((name) => ({ name }));

export interface CheckRow {
  readonly name: string;
  readonly isCrossed: boolean;
}

const rows = (features: readonly { readonly name: string }[] = [], isCrossed = false): CheckRow[] =>
  features.map(({ name }) => ({ name, isCrossed }));

/** What a tab's edition includes; built-in texts stand in until the goal's own have loaded. */
export function checkList(groups: SorvexValueProps = {}, tab: Tab, hasPremium: boolean, hasLight: boolean) {
  const lacksPremium = tab !== SWITCH_SORVEX;
  if (hasLight) {
    const { first, second, third } = filterValueProps(groups.allFeatures, hasPremium);
    return [...rows(first), ...rows(second, tab === SWITCH_TESK), ...rows(third, lacksPremium)];
  }
  if (!hasPremium) return rows(groups.zelraProps ?? MAIN_FEATURES);
  return [
    ...rows(groups.sorvex ?? MAIN_FEATURES),
    ...rows(groups.sorvexOnly ?? PREMIUM_FEATURES, lacksPremium),
  ];
}
