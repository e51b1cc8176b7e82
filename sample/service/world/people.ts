import { choices } from './random';

/** Anybody with a profile: the learner, an educator, another learner. */
export interface Person {
  readonly uid: string;
  readonly username: string;
  readonly first_name: string;
  readonly last_name: string;
  readonly bio: string;
  readonly is_educator: boolean;
}

export interface Educator extends Person {
  readonly subjects: readonly string[];
  readonly followers_count: number;
  readonly live_minutes: number;
  readonly avg_rating: number;
}

const EDUCATORS: readonly (readonly [name: string, subjects: string, bio: string])[] = [
  ['Meera Raghavan', 'Physics', 'Twelve years of making waves feel simple. Loves problems with a picture.'],
  ['Arjun Bhattacharya', 'Physics, Mathematics', 'Teaches with experiments from the kitchen.'],
  ['डॉ. अनुराधा मिश्रा', 'Biology', 'जीव विज्ञान को कहानी की तरह पढ़ाती हैं। 15 वर्षों का अनुभव।'],
  ['Farhan Qureshi', 'Chemistry', 'Organic mechanisms, one arrow at a time.'],
  [
    'Venkatasubramanian Krishnamoorthy',
    'Mathematics',
    'Author of three problem books. Has solved every one of them on a blackboard, twice, and explains why ' +
      'the second way was better.',
  ],
  ['Sneha Kulkarni', 'Chemistry, Biology', 'Memory tricks for the whole periodic table.'],
  ['सुरेश यादव', 'History, Polity', 'इतिहास और राजव्यवस्था के शिक्षक।'],
  ['Ananya Iyer', 'Polity, Economy, Current Affairs', 'Reads the budget so that you need not.'],
  ['Harpreet Kaur Dhillon', 'Geography', 'Maps, monsoon and a lot of tea.'],
  ['Imran Shaikh', 'Quantitative Aptitude, Reasoning', 'Short ways through long sums.'],
  ['Lakshmi Narayanan', 'English', 'Grammar without fear.'],
  ['Dr. Rohit Deshpande', 'Medicine', 'Consultant physician. Teaches at the bedside and online.'],
  ['Dr. Nandini Chatterjee', 'Surgery', ''],
  ['Joseph Kurien', 'Programming', 'Builds small things that work.'],
  ['Vikram Rathore', 'Mathematics, Physics', 'Believes that every mistake is worth a second look.'],
  ['Priyanka Das', 'Economy, Geography, History', 'Charts first, theory afterwards.'],
];

/** The educator whose courses the cards show without language and topic. */
export const STAR_EDUCATOR_UID = 'WO7LDJ3Y2Z';

function splitName(name: string) {
  const words = name.split(' ');
  const first = /^(Dr\.|डॉ\.)$/.test(words[0] ?? '') ? words.splice(0, 2) : words.splice(0, 1);
  return { first_name: first.join(' '), last_name: words.join(' ') };
}

export const educators: readonly Educator[] = EDUCATORS.map(([name, subjects, bio], index) => {
  const chosen = choices(`educator ${index}`);
  const names = splitName(name);
  const latin = name
    .normalize('NFKD')
    .replace(/[^a-z]/gi, '')
    .toLowerCase()
    .slice(0, 24);
  return {
    uid: index === 1 ? STAR_EDUCATOR_UID : `EDU${String(index + 1).padStart(7, '0')}`,
    username: latin || `educator${index + 1}`,
    ...names,
    bio,
    is_educator: true,
    subjects: subjects.split(', '),
    followers_count: chosen.integer(400, 480_000),
    live_minutes: chosen.integer(20_000, 9_000_000),
    avg_rating: chosen.integer(38, 50) / 10,
  };
});

function findEducator(username: string): Educator {
  const educator = educators.find((one) => one.username === username);
  if (!educator) throw new Error(`There is no educator "${username}"`);
  return educator;
}

/** The one in the videos of the classes. */
export const lessonEducator = findEducator('educator3');

const FIRST_NAMES =
  'Aarav, Aditi, Ishaan, Kavya, Rahul, Divya, Sai, Nisha, Manoj, Pooja, Yash, Tanvi, Deepak, Ritu, Kabir, Sana';
const LAST_NAMES =
  'Sharma, Patel, Reddy, Nair, Singh, Gupta, Joshi, Khan, Bose, Pillai, Verma, Naidu, Mehta, Thomas, Rao, Jha';

const nameAt = (names: string, index: number) => names.split(', ')[index % 16] ?? '';

/** Other learners, who fill classes and quizzes and write comments. No two have the same name. */
export const audience: readonly Person[] = Array.from({ length: 240 }, (_, index) => {
  const first_name = nameAt(FIRST_NAMES, 5 * index);
  const last_name = nameAt(LAST_NAMES, 7 * index + 3 * Math.floor(index / 16));
  return {
    uid: `MAT${String(index + 1).padStart(7, '0')}`,
    username: `${first_name.toLowerCase()}${last_name.toLowerCase()}${index + 1}`,
    first_name,
    last_name,
    bio: '',
    is_educator: false,
  };
});

/** Those whom the learner meets on leaderboards. */
export const classmates: readonly Person[] = audience.slice(0, 48);

export const educatorsOf = (subject: string) =>
  educators.filter(({ subjects }) => subjects.includes(subject));
