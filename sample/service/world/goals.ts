import { SUBJECT_COLORS, SUBJECTS } from './subjects';

/** Levels of the syllabus tree as the server numbers them. */
export const CATEGORY = 5;
export const GOAL = 10;
export const TOPIC = 15;
export const CONCEPT = 20;
export const TOPIC_GROUP = 30;

/** A place in the syllabus tree: a category of goals, a goal, a subject of it, a topic or a concept. */
export interface SyllabusNode {
  readonly uid: string;
  readonly name: string;
  readonly short_name: string;
  readonly slug: string;
  readonly level: number;
  readonly rank: number;
  readonly color: string;
  readonly parent: SyllabusNode | null;
  readonly children: SyllabusNode[];
}

/** What a goal offers. */
export interface GoalOffer {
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
  is_test_v2_enabled: true,
  is_recorded_goal: false,
  is_gtp_goal: false,
  is_k12_goal: false,
  is_non_test_prep: false,
};

interface GoalPlan {
  readonly uid: string;
  readonly name: string;
  readonly short?: string;
  readonly category: string;
  readonly subjects: readonly string[];
  readonly price: number;
  readonly offer?: Partial<GoalOffer>;
}

const GOALS: readonly GoalPlan[] = [
  {
    uid: 'MEDUG',
    name: 'Medical Entrance',
    category: 'Medical',
    subjects: ['Physics', 'Chemistry', 'Biology'],
    price: 2499,
    offer: {
      is_sorvex_available: true,
      tesk_sub_exists: true,
      is_centre_available: true,
      is_contest_feature_enabled: true,
    },
  },
  {
    uid: 'ENGUG',
    name: 'Engineering Entrance',
    category: 'Engineering',
    subjects: ['Physics', 'Chemistry', 'Mathematics'],
    price: 2699,
    offer: { is_sorvex_available: true, is_contest_feature_enabled: true },
  },
  {
    uid: 'CIVIL',
    name: 'Civil Services',
    category: 'Government Exams',
    subjects: ['History', 'Polity', 'Geography', 'Economy'],
    price: 3199,
    offer: { is_sorvex_available: true },
  },
  {
    uid: 'BANKS',
    name: 'Bank Exams',
    category: 'Government Exams',
    subjects: ['Reasoning', 'Quantitative Aptitude', 'English'],
    price: 699,
    offer: { tesk_sub_exists: true, is_book_class_feature_available: true },
  },
  {
    uid: 'BOARD',
    name: 'Class 10',
    category: 'School',
    subjects: ['Mathematics', 'Physics', 'Chemistry', 'Biology', 'English'],
    price: 1299,
    offer: { is_k12_goal: true, is_free_unavailable: true },
  },
  {
    uid: 'MEDPG',
    name: 'Medical Residency',
    category: 'Medical',
    subjects: ['Medicine', 'Surgery'],
    price: 2999,
    offer: { is_gtp_goal: true, is_host_quiz_available: false },
  },
  {
    uid: 'SPEAK',
    name: 'Spoken English',
    category: 'Skills',
    subjects: ['English'],
    price: 399,
    offer: { is_non_test_prep: true, is_practice_session: false, is_test_v2_enabled: false },
  },
  {
    uid: 'CODER',
    name: 'Learn to Code',
    category: 'Skills',
    subjects: ['Programming'],
    price: 899,
    offer: { is_recorded_goal: true, is_practice_session: false },
  },
  {
    uid: 'DEFNC',
    name: 'National Defence Academy, Naval Academy and Combined Defence Services Examinations',
    short: 'Defence Exams',
    category: 'Government Exams',
    subjects: ['Mathematics', 'English', 'Geography'],
    price: 999,
  },
  {
    uid: 'OLYMP',
    name: 'School Olympiads',
    category: 'School',
    subjects: ['Mathematics', 'Physics'],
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
  short = '',
  color = parent?.color ?? '#4b64a8',
): SyllabusNode {
  const siblings = parent?.children ?? categories;
  const rank = siblings.length + 1;
  const node = { uid, name, short_name: short, slug: slugOf(name), level, rank, color, parent, children: [] };
  siblings.push(node);
  nodesByUid.set(uid, node);
  return node;
}

export const goals: readonly Goal[] = GOALS.map((plan) => {
  const category =
    categories.find(({ name }) => name === plan.category) ??
    addNode(null, CATEGORY, plan.category, `CAT${String(categories.length + 1).padStart(2, '0')}`);
  const color = SUBJECT_COLORS[plan.subjects[0] ?? ''];
  const node = addNode(category, GOAL, plan.name, plan.uid, plan.short, color);
  const goal = Object.assign(node, {
    subjects: plan.subjects,
    monthly_price: plan.price,
    offer: { ...USUAL_OFFER, ...plan.offer },
  });
  for (const subject of plan.subjects) addSubject(goal, subject);
  return goal;
});

function addSubject(goal: SyllabusNode, subject: string) {
  const uid = `${goal.uid}${goal.children.length + 1}`;
  const group = addNode(goal, TOPIC_GROUP, subject, uid, '', SUBJECT_COLORS[subject]);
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

export const allNodes = () => [...nodesByUid.values()];
