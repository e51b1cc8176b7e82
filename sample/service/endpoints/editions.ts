import type { Viewer } from '../records/viewer';
import { DAY, iso } from '../world/clock';
import { findGoal, GOAL_UIDS } from '../world/goals';
import { type ApiRequest, type Endpoint, get, Refusal } from './endpoint';

const { medical, engineering, civilServices } = GOAL_UIDS;

const image = ({ urls }: Viewer, name: string) => `${urls.imageServer}/editions/${name}.png`;

/** The goal that has no texts of its own and falls back to the general ones. */
function checkKind(request: ApiRequest) {
  if (request.value('kind') === `sorvex-${civilServices}`)
    throw new Refusal(404, 'This goal has no page of its own');
}

const LIGHT = { isTesk: true, isZelra: true, isSorvex: true };
const MAIN = { isZelra: true, isSorvex: true };
const PREMIUM = { isSorvex: true };

const CITIES = [
  ['Kota', true],
  ['New Delhi', true],
  ['Pune', true],
  ['Thiruvananthapuram', false],
] as const;

/** The content server's texts about editions, prices and centres. */
export const editionEndpoints: readonly Endpoint[] = [
  get('subscription-info/:kind', () => ({ name: 'Sorvex' })),
  get('subscription-features/:kind', (request) => {
    checkKind(request);
    const heading = (icon: string) => ({ isHeader: true, image: image(request, icon), bgColor: '#F1F7FF' });
    const goal = findGoal(request.value('kind').replace(/^.*-/, ''));
    const hasPremium = goal?.offer.is_sorvex_available ?? true;
    return {
      features: [
        { name: 'Full test series', ...LIGHT, ...heading('tests') },
        { name: 'Daily practice with solutions', ...LIGHT },
        { name: 'Live classes', ...MAIN, ...heading('classes') },
        { name: 'Structured courses, with notes in English and हिंदी', ...MAIN },
        { name: 'Weekly doubt sessions', ...MAIN },
        { name: 'Personal mentor', ...PREMIUM, ...heading('mentor') },
        { name: 'Printed books at your door', ...PREMIUM },
        { name: 'A study plan for each week', ...PREMIUM },
      ].filter((feature) => hasPremium || 'isZelra' in feature),
    };
  }),
  get('subscription-highlights/:kind', (request) => {
    checkKind(request);
    const row = (icon: string, highlight: string) => ({ logo: image(request, icon), highlight });
    const extras = [
      row('mentor', 'A mentor who calls you every week'),
      row('tests', 'Your mock tests reviewed question by question'),
    ];
    return {
      logo: { url: image(request, 'sorvex') },
      header: request.value('kind') === 'stepvale' ? 'Stepvale subscription' : undefined,
      desc: 'Everything in Zelra, and a mentor who keeps you on track.',
      upgradeDesc: 'Keep your classes and add a mentor who keeps you on track.',
      highlights: [row('classes', 'All live classes and their recordings'), ...extras],
      upgradeHighlights: extras,
    };
  }),
  get('active-price-hikes/', (request) => {
    const hike = (active_goals: string, days: number, text: string) => ({
      active_goals,
      expiry_date: iso(request.world.clock.began + days * DAY),
      icon: image(request, 'price_hike'),
      text,
    });
    return [
      hike(medical, -2, 'Prices rose last week'),
      hike(
        `${civilServices} , ${engineering}`,
        6,
        'Prices rise by up to 10% next week. Lock in today’s price.',
      ),
    ];
  }),
  get('policies/CentrePrePurchaseAndroid', (request) => ({
    description: JSON.stringify({
      centre_tab_pre_select_goal_uids: [GOAL_UIDS.nursing],
      banner_image: image(request, 'centre'),
      checklist_items: [
        'Classes in person, six days a week',
        'A library and doubt desk',
        'Includes all online classes',
      ],
      centres_list: CITIES.map(([name, is_enabled]) => ({
        name,
        is_enabled,
        deep_link: `${request.urls.webSite}/centres/${encodeURIComponent(name.toLowerCase())}`,
      })),
      goal_centres_mapping: {
        [medical]: ['Thiruvananthapuram', 'Kota', 'New Delhi', 'Patna'],
        [GOAL_UIDS.nursing]: ['Pune', 'Kota'],
      },
    }),
  })),
  get('card-brands-to-banks', () => ({ RUPAY: ['SBI', 'PNB'], VISA: ['HDFC', 'SBI'] })),
  get('general-experiments/credits_control', () => ({
    experimentValue: { is_credits_enabled_on_platform: true },
  })),
];
