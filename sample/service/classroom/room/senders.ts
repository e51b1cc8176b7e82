import { audience } from '../../world/people';
import type { Classroom } from '../Classroom';
import type { Sender } from './ChatRoom';

const pictureOf = (uid: string) => `avatars/${uid}.svg`;

/** Every third classmate has no picture, and some are guests, who have neither a first nor a last name. */
export function classmateSender(index: number): Sender {
  const { uid = '', first_name = '', last_name = '' } = audience[index % audience.length] ?? {};
  return {
    uid,
    name: index % 17 === 11 ? ' ' : `${first_name} ${last_name}`,
    ...(index % 3 !== 2 && { image: pictureOf(uid) }),
  };
}

export function educatorSender({ item }: Classroom): Sender {
  const { uid = '', first_name = '', last_name = '' } = item?.course.authors[0] ?? {};
  return {
    uid,
    name: `${first_name} ${last_name}`,
    image: pictureOf(uid),
    persona: 'educator',
    persona_type: 'PRIMARY_EDUCATOR',
  };
}
