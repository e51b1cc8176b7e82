import { type Learner, learners } from '../../world/learners';
import { educators, type Person } from '../../world/people';
import { type Classroom, perClass } from '../Classroom';

export const OPEN_HOUSES = {
  /** Live, with an educator who talks and invites every raised hand. */
  scripted: 'OPENHOUSE1',
  /** Waits for `OPEN_HOUSE_HOST` to start it. */
  hosted: 'OPENHOUSE2',
  crowded: 'OPENHOUSE5000',
  full: 'OPENHOUSEFULL',
  byInvitation: 'OPENHOUSECLOSED',
} as const;

/** The account that is the educator of the hosted room. */
export const OPEN_HOUSE_HOST = 'LRN0000004';

export const isOpenHouse = (uid: string): boolean => Object.values<string>(OPEN_HOUSES).includes(uid);

export const isHosted = (uid: string): boolean => uid === OPEN_HOUSES.hosted;

export const isHost = (roomUid: string, { uid }: Pick<Learner, 'uid'>): boolean =>
  isHosted(roomUid) && uid === OPEN_HOUSE_HOST;

export const nameOf = ({ first_name, last_name }: Person) => `${first_name} ${last_name}`.trim();

/** In the order of their feeds. */
export const educatorsOf = (roomUid: string): readonly Person[] =>
  isHosted(roomUid)
    ? learners.filter(({ uid }) => uid === OPEN_HOUSE_HOST)
    : educators.filter((_, index) => index === 2 || index === 4);

export const titleOf = (roomUid: string) =>
  isHosted(roomUid)
    ? 'How I revised Physics in 30 days'
    : 'Last 90 days before NEET: what to revise, what to skip and how to stay calm';

export const recordingOf = perClass(
  (classroom: Classroom): { startedAt?: number; isStopped?: boolean; isSubmitted?: boolean } =>
    isHosted(classroom.uid) ? {} : { startedAt: classroom.now() - 754_000 },
);
