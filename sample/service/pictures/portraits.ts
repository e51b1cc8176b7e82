/*
 * Draws people as SVG fragments and avatars as whole images. drawPerson returns a silhouette for a
 * person without a first name, a fixed portrait for the lesson educator, and otherwise a face put
 * together from choices keyed by the uid, so nothing has to be stored. drawAvatar sets that
 * fragment on a coloured square; other callers place it in their own drawings with a transform.
 */
import { lessonEducator, type Person } from '../world/people';
import { choices } from '../world/random';

const SKIN = ['#f0c8a4', '#dfab80', '#c98f62', '#ab744b', '#8b5c3b'];
const HAIR = ['#241f20', '#33251f', '#1b1a20', '#4a3428'];
const GREY_HAIR = '#7d7672';
const CLOTHES = ['#2f6f8f', '#c8553d', '#588157', '#7b5ea7', '#d99a2b', '#37507a', '#a63d63', '#4f5d66'];
const BACKGROUNDS = ['#dcebf7', '#fbe3d6', '#e2f0df', '#ece4f6', '#fdf0cf', '#dff1ee', '#f8dfe6'];

/**
 * Split at a comma followed by a space, so new names need exactly that separator. Names are
 * compared with the end of first_name: a title in front still matches, and upper and lower case
 * count.
 */
const LONG_HAIR =
  'Meera, अनुराधा, Sneha, Ananya, Harpreet, Nandini, Priyanka, Asha, Priya, Zoya, Aditi, Kavya, Divya, Nisha, Pooja, Tanvi, Ritu, Sana';

const path = (color: string, d: string) => `<path fill="${color}" d="${d}"/>`;
const pen = (color: string, width: number, d: string) =>
  `<path fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" d="${d}"/>`;

const SILHOUETTE =
  path('#9aa7b2', 'M8 112c0-26 18-36 42-36s42 10 42 36z') +
  '<ellipse cx="50" cy="46" rx="21" ry="24" fill="#9aa7b2"/>';

/** The educator in the videos, as they show her. */
const LESSON_EDUCATOR = [
  '<ellipse cx="50" cy="13" rx="10.5" ry="9" fill="#2a2024"/><ellipse cx="50" cy="40" rx="24" ry="25" fill="#2a2024"/>',
  path('#1f7a8c', 'M8 112c0-26 18-34 42-34s42 8 42 34z'),
  path('#f2b134', 'M60 79c7 1 13 3 17 7v26H64c1-14 0-24-4-33z'),
  path('#c0855a', 'M42 62h16v15c0 6-4 9-8 9s-8-3-8-9z'),
  '<circle cx="29" cy="47" r="3.5" fill="#c0855a"/><circle cx="71" cy="47" r="3.5" fill="#c0855a"/>',
  '<circle cx="28.5" cy="54" r="2" fill="#f2b134"/><circle cx="71.5" cy="54" r="2" fill="#f2b134"/>',
  '<ellipse cx="50" cy="46" rx="20" ry="23" fill="#d9a074"/>',
  path('#2a2024', 'M28 45c-1-18 10-25 22-25s23 7 22 25c-3-8-11-12-16-18-5 8-21 9-28 18z'),
  '<circle cx="42" cy="47" r="2" fill="#231d1b"/><circle cx="58" cy="47" r="2" fill="#231d1b"/>',
  pen('#2a2024', 1.6, 'M37 39q5-3 8-1M55 38q4-2 8 1'),
  pen(
    '#6b3a4a',
    1.3,
    'M36 47a6 5.5 0 1 0 12 0 6 5.5 0 1 0-12 0M52 47a6 5.5 0 1 0 12 0 6 5.5 0 1 0-12 0M48 46h4',
  ),
  path('#8a3538', 'M43 58q7 2 14 0q-7 8-14 0z'),
].join('');

/** Head and shoulders on a field 100 wide and 112 high; always the same for the same person. */
export function drawPerson({ uid, first_name, is_educator }: Person): string {
  // Tested before anything is chosen, so an empty first name gives the silhouette even to the
  // lesson educator.
  if (!first_name) return SILHOUETTE;
  if (uid === lessonEducator.uid) return LESSON_EDUCATOR;
  const chosen = choices(`portrait of ${uid}`);
  // Most learners are too young for grey hair.
  const hairs = is_educator ? [...HAIR, GREY_HAIR] : HAIR;
  const [skin, hair, clothes] = [chosen.one(SKIN), chosen.one(hairs), chosen.one(CLOTHES)];
  const isLong = LONG_HAIR.split(', ').some((name) => first_name.endsWith(name));
  // Long hair rules out a beard, and the short circuit then skips that pick altogether.
  const isBearded = !isLong && chosen.likely(0.45);
  const hasGlasses = chosen.likely(0.35);
  // Array order is paint order: long hair starts behind the shoulders, and a second piece of it is
  // laid over the face as a fringe. The beard goes under the mouth, which gets a lighter colour to
  // stand out against it. Parts that don't apply are false and must be filtered out, or join would
  // write the word false into the SVG.
  return [
    isLong && path(hair, 'M22 92C16 60 18 14 50 14s34 46 28 78c-10 8-46 8-56 0z'),
    path(clothes, 'M8 112c0-26 18-34 42-34s42 8 42 34z'),
    path(skin, 'M41 62h18v16c0 6-4 9-9 9s-9-3-9-9z'),
    path('#00000022', 'M41 68c6 5 12 5 18 0v5c-6 4-12 4-18 0z'),
    `<circle cx="30" cy="48" r="4" fill="${skin}"/><circle cx="70" cy="48" r="4" fill="${skin}"/>`,
    `<ellipse cx="50" cy="46" rx="20" ry="24" fill="${skin}"/>`,
    isBearded && path(hair, 'M30 48c0 18 9 25 20 25s20-7 20-25c-2 7-6 9-11 8-6-1-12-1-18 0-5 1-9-1-11-8z'),
    isLong
      ? path(hair, 'M29 48c0-20 8-28 21-28s21 8 21 28c-4-10-12-13-17-21-5 9-20 11-25 21z')
      : path(hair, 'M28 46c-4-24 9-32 23-32 15 0 25 9 21 32-2-8-4-12-7-15-8 3-20 3-28-1-4 3-7 8-9 16z'),
    '<circle cx="42" cy="47" r="2.2" fill="#231d1b"/><circle cx="58" cy="47" r="2.2" fill="#231d1b"/>',
    pen(hair, 1.8, 'M38 41c2-2 5-2 7-1M55 40c2-1 5-1 7 1'),
    pen(isBearded ? '#e9b9a6' : '#7a3f35', 2, 'M44 60c4 3 8 3 12 0'),
    hasGlasses &&
      pen('#2d2a2a', 1.5, 'M35 47a7 7 0 1 0 14 0 7 7 0 1 0-14 0M51 47a7 7 0 1 0 14 0 7 7 0 1 0-14 0M49 46h2'),
  ]
    .filter(Boolean)
    .join('');
}

/**
 * The background has its own key, apart from that of the portrait. The person is 112 units high
 * and the field only 100, so the lowest 12 units are cut off.
 */
export function drawAvatar(person: Person): string {
  const background = choices(`background of ${person.uid}`).one(BACKGROUNDS);
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200">' +
    `<rect width="100" height="100" fill="${background}"/>${drawPerson(person)}</svg>`
  );
}
