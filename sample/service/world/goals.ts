import { SUBJECT_COLORS, SUBJECTS } from './subjects';

/** Levels of the syllabus tree as the server numbers them. */
const CATEGORY = 5;
export const GOAL = 10;
const TOPIC = 15;
export const CONCEPT = 20;
const TOPIC_GROUP = 30;

/** A place in the syllabus tree: a category of goals, a goal, a subject of it, a topic or a concept. */
export interface SyllabusNode {
  readonly uid: string;
  readonly name: string;
  readonly short_name: string;
  readonly slug: string;
  readonly level: number;
  readonly rank: number;
  readonly color: string;
  /** Names the drawing on its pictures. */
  readonly emblem: string;
  readonly parent: SyllabusNode | null;
  readonly children: SyllabusNode[];
}

/** What a goal offers. */
interface GoalOffer {
  readonly is_zelra_available: boolean;
  readonly is_sorvex_available: boolean;
  readonly tesk_sub_exists: boolean;
  readonly is_centre_available: boolean;
  readonly is_free_unavailable: boolean;
  readonly is_practice_session: boolean;
  readonly is_host_quiz_available: boolean;
  readonly is_contest_feature_enabled: boolean;
  readonly is_book_class_feature_available: boolean;
  readonly is_test_v2_enabled: boolean;
  readonly is_recorded_goal: boolean;
  readonly is_gtp_goal: boolean;
  readonly is_k12_goal: boolean;
  readonly is_non_test_prep: boolean;
}

export interface Goal extends SyllabusNode {
  readonly subjects: readonly string[];
  /** Rupees for a month of the main edition; plans are priced from it. */
  readonly monthly_price: number;
  readonly amounts: GoalPlan['amounts'];
  readonly offer: GoalOffer;
}

const USUAL_OFFER: GoalOffer = {
  is_zelra_available: true,
  is_sorvex_available: false,
  tesk_sub_exists: false,
  is_centre_available: false,
  is_free_unavailable: false,
  is_practice_session: true,
  is_host_quiz_available: true,
  is_contest_feature_enabled: false,
  is_book_class_feature_available: false,
  is_test_v2_enabled: false,
  is_recorded_goal: false,
  is_gtp_goal: false,
  is_k12_goal: false,
  is_non_test_prep: false,
};

interface GoalPlan {
  readonly uid: string;
  readonly name: string;
  readonly short?: string;
  readonly emblem?: string;
  readonly category: string;
  readonly subjects: readonly string[];
  /** How much there is to learn with. */
  readonly amounts: {
    readonly course?: number;
    readonly testSeries?: number;
    readonly specialClass?: number;
  };
  readonly price: number;
  readonly offer?: Partial<GoalOffer>;
}

/** Some goals are known to the app itself, which offers things to their learners alone. */
export const GOAL_UIDS = {
  medical: 'KSCGY',
  engineering: 'TMUVD',
  civilServices: 'YOTUH',
  banks: 'VLEMN',
  school: 'PESHE',
  residency: 'SDDOC',
  nursing: 'IWFRC',
  english: 'SPEAK',
  coding: 'CODER',
  defence: 'DEFNC',
  olympiads: 'OLYMP',
} as const;

const GOALS: readonly GoalPlan[] = [
  {
    uid: GOAL_UIDS.medical,
    name: 'Medical Entrance',
    emblem: 'Biology',
    category: 'Medical',
    subjects: ['Physics', 'Chemistry', 'Biology'],
    amounts: { course: 22, testSeries: 9, specialClass: 14 },
    price: 2499,
    offer: {
      is_sorvex_available: true,
      tesk_sub_exists: true,
      is_centre_available: true,
      is_contest_feature_enabled: true,
      is_book_class_feature_available: true,
    },
  },
  {
    uid: GOAL_UIDS.engineering,
    name: 'Engineering Entrance',
    emblem: 'gear',
    category: 'Engineering',
    subjects: ['Physics', 'Chemistry', 'Mathematics'],
    amounts: { course: 12, testSeries: 4, specialClass: 6 },
    price: 2699,
    offer: { is_sorvex_available: true, is_contest_feature_enabled: true, is_test_v2_enabled: true },
  },
  {
    uid: GOAL_UIDS.civilServices,
    name: 'Civil Services',
    emblem: 'Polity',
    category: 'Government Exams',
    subjects: ['History', 'Polity', 'Geography', 'Economy', 'Current Affairs'],
    amounts: { course: 8, testSeries: 2, specialClass: 4 },
    price: 3199,
    offer: { is_sorvex_available: true },
  },
  {
    uid: GOAL_UIDS.banks,
    name: 'Bank Exams',
    emblem: 'Economy',
    category: 'Government Exams',
    subjects: ['Reasoning', 'Quantitative Aptitude', 'English'],
    amounts: { course: 6, testSeries: 2, specialClass: 4 },
    price: 699,
    offer: { tesk_sub_exists: true, is_book_class_feature_available: true },
  },
  {
    uid: GOAL_UIDS.school,
    name: 'Class 10',
    emblem: 'book',
    category: 'School',
    subjects: ['Mathematics', 'Physics', 'Chemistry', 'Biology', 'English'],
    amounts: { course: 3 },
    price: 1299,
    offer: { is_k12_goal: true, is_free_unavailable: true },
  },
  {
    uid: GOAL_UIDS.residency,
    name: 'Medical Residency',
    emblem: 'Surgery',
    category: 'Medical',
    subjects: ['Medicine', 'Surgery'],
    amounts: { course: 3, testSeries: 1 },
    price: 2999,
    offer: { is_sorvex_available: true },
  },
  {
    uid: GOAL_UIDS.nursing,
    name: 'Nursing Licence',
    emblem: 'Medicine',
    category: 'Medical',
    subjects: ['Medicine'],
    amounts: { course: 2, testSeries: 1 },
    price: 1999,
    offer: { is_gtp_goal: true, is_host_quiz_available: false, is_centre_available: true },
  },
  {
    uid: GOAL_UIDS.english,
    name: 'Spoken English',
    category: 'Skills',
    subjects: ['English'],
    amounts: { course: 2 },
    price: 399,
    offer: { is_non_test_prep: true, is_practice_session: false },
  },
  {
    uid: GOAL_UIDS.coding,
    name: 'Learn to Code',
    category: 'Skills',
    subjects: ['Programming'],
    amounts: { course: 3 },
    price: 899,
    offer: { is_recorded_goal: true, is_practice_session: false },
  },
  {
    uid: GOAL_UIDS.defence,
    name: 'Entry of Officers to the Army, the Navy and the Air Force after School or University',
    short: 'Defence Exams',
    emblem: 'shield',
    category: 'Government Exams',
    subjects: ['Mathematics', 'English', 'Geography'],
    amounts: { course: 1 },
    price: 999,
  },
  {
    uid: GOAL_UIDS.olympiads,
    name: 'School Olympiads',
    emblem: 'medal',
    category: 'School',
    subjects: ['Mathematics', 'Physics'],
    amounts: {},
    price: 0,
    offer: { is_zelra_available: false, is_practice_session: false },
  },
];

export const slugOf = (name: string) =>
  name
    .toLowerCase()
    .replace(/[^\p{Letter}\p{Mark}\p{Number}]+/gu, '-')
    .replace(/^-|-$/g, '');

export const categories: SyllabusNode[] = [];

const nodesByUid = new Map<string, SyllabusNode>();

function addNode(
  parent: SyllabusNode | null,
  level: number,
  name: string,
  uid: string,
  look: { readonly short?: string; readonly color?: string; readonly emblem?: string } = {},
): SyllabusNode {
  const siblings = parent?.children ?? categories;
  const rank = siblings.length + 1;
  const node = {
    uid,
    name,
    short_name: look.short ?? '',
    slug: slugOf(name),
    level,
    rank,
    color: look.color ?? parent?.color ?? '#4b64a8',
    emblem: look.emblem ?? parent?.emblem ?? 'book',
    parent,
    children: [],
  };
  siblings.push(node);
  nodesByUid.set(uid, node);
  return node;
}

export const goals: readonly Goal[] = GOALS.map((plan) => {
  const category =
    categories.find(({ name }) => name === plan.category) ??
    addNode(null, CATEGORY, plan.category, `CAT${String(categories.length + 1).padStart(2, '0')}`);
  const [subject = ''] = plan.subjects;
  const emblem = plan.emblem ?? subject;
  const color = SUBJECT_COLORS[emblem] ?? SUBJECT_COLORS[subject];
  const node = addNode(category, GOAL, plan.name, plan.uid, { short: plan.short, color, emblem });
  const goal = Object.assign(node, {
    subjects: plan.subjects,
    monthly_price: plan.price,
    amounts: plan.amounts,
    offer: { ...USUAL_OFFER, ...plan.offer },
  });
  for (const subject of plan.subjects) addSubject(goal, subject);
  return goal;
});

function addSubject(goal: SyllabusNode, subject: string) {
  const uid = `${goal.uid}${goal.children.length + 1}`;
  const group = addNode(goal, TOPIC_GROUP, subject, uid, {
    color: SUBJECT_COLORS[subject],
    emblem: subject,
  });
  for (const [topic, concepts] of Object.entries(SUBJECTS[subject] ?? {})) {
    const node = addNode(group, TOPIC, topic, `${uid}T${group.children.length + 1}`);
    for (const concept of concepts.split(', ')) {
      addNode(node, CONCEPT, concept, `${node.uid}C${node.children.length + 1}`);
    }
  }
}

export const findNode = (uid: string) => nodesByUid.get(uid);

export const findGoal = (uid: string) => goals.find((goal) => goal.uid === uid);

export function goalOf(node: SyllabusNode): Goal | undefined {
  return findGoal(node.uid) ?? (node.parent ? goalOf(node.parent) : undefined);
}

const isWithin = (node: SyllabusNode, place: SyllabusNode): boolean =>
  node === place || (node.parent !== null && isWithin(node.parent, place));

/** Whether a topic belongs to a place: it is under that node, or the place is one of its concepts. */
export const belongsTo = (topic: SyllabusNode, place: SyllabusNode) =>
  place.parent === topic || isWithin(topic, place);

export const allNodes = () => [...nodesByUid.values()];
