/*
 * Turns a picture path into SVG text, or undefined when nothing matches. drawPicture splits the
 * path into a kind and a uid: avatars, goals, covers, banners and flags are made on request, and
 * other paths are looked up whole in the tables of ready pictures. For covers and banners,
 * posterOf first reduces a course, batch, free lesson, free course, collection or goal to one
 * Poster, so drawPoster needs to know only a place, a title and people.
 */
import { findBatch } from '../world/batches';
import { findCourse } from '../world/courses';
import { findCollection, findFreeCourse, findFreeLesson } from '../world/freeContent';
import { findGoal, findNode, type SyllabusNode } from '../world/goals';
import { learners } from '../world/learners';
import { audience, educators, educatorsOf, type Person } from '../world/people';
import { checkoutPictures } from './checkout';
import { contestPictures } from './contests';
import { drawEmblem } from './emblems';
import { drawCountryPlate, helpPictures } from './help';
import { illustrations } from './illustrations';
import { languagePictures } from './languages';
import { notificationSigns } from './notificationSigns';
import { drawAvatar, drawPerson } from './portraits';
import { rewardPictures } from './rewards';

/** What a cover shows: the place in the syllabus gives it its colour and emblem. */
interface Poster {
  readonly place: SyllabusNode;
  readonly title: string;
  readonly people: readonly Person[];
}

/**
 * If two lists share a uid, the later list wins, since a Map keeps the last value set for a key.
 */
const people = new Map<string, Person>([...educators, ...audience, ...learners].map((one) => [one.uid, one]));

function posterOf(uid: string): Poster | undefined {
  const course = findCourse(uid);
  if (course) return { place: course.topic, title: course.topic.name, people: course.authors };
  const batch = findBatch(uid);
  if (batch) {
    const authors = new Set(batch.courses.flatMap((inside) => inside.authors));
    return { place: batch.goal, title: batch.name, people: [...authors] };
  }
  const lesson = findFreeLesson(uid);
  // A lesson's uid leads to its course, and any other uid is tried as a course itself. A lesson
  // keeps its own title but takes topic and author from the course.
  const free = findFreeCourse(lesson?.course_uid ?? uid);
  if (free) return { place: free.topic, title: lesson?.title ?? free.topic.name, people: [free.author] };
  const list = findCollection(uid);
  if (list) return { place: list.goal, title: list.name, people: [list.author] };
  const goal = findGoal(uid);
  return (
    goal && {
      place: goal,
      title: goal.short_name || goal.name,
      people: goal.subjects.flatMap(educatorsOf),
    }
  );
}

/**
 * The ampersand has to be replaced first, otherwise the one written for a less-than sign would be
 * escaped a second time. Quotes stay as they are, so the result suits element text, not
 * attributes.
 */
const encode = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** The first three lines of a text that is broken after at most 15 letters, where words allow it. */
const linesOf = (text: string) => (text.match(/\S.{0,14}(?=\s|$)|\S+/g) ?? []).slice(0, 3);

/**
 * A place's colour and emblem, and as many of its teachers as fit beside it. Only banners have a title: the app lays
 * buttons over covers.
 */
function drawPoster({ place, title, people }: Poster, kind: 'covers' | 'banners'): string {
  const isBanner = kind === 'banners';
  const width = isBanner ? 480 : 320;
  const lines = isBanner ? linesOf(title) : [];
  // Keeps the block of lines centred: three lines have their baselines at 64, 88 and 112, a single
  // one at 88.
  const top = 100 - lines.length * 12;
  // slice drops the fraction, so a banner shows up to 4 people (280 / 60 is 4.67) and a cover up
  // to 2.
  const figures = people.slice(0, (width - 200) / 60).map((person, index) => {
    const size = 1.32 - index * 0.16;
    // Subtracting the scaled height of 112 rests each figure on the bottom edge: size 1.32 starts
    // at y 32.16 and ends at 180.
    return `<g transform="translate(${width - 132 - index * 48} ${180 - size * 112}) scale(${size})">${drawPerson(person)}</g>`;
  });
  // Array order is paint order. The figures are reversed so that the first and largest person is
  // painted last, in front of the others.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} 180" width="${width * 2}" height="360">`,
    '<linearGradient id="light" x2="1" y2="1"><stop stop-color="#fff" stop-opacity=".2"/>',
    '<stop offset="1" stop-opacity=".42"/></linearGradient>',
    `<rect width="${width}" height="180" fill="${place.color}"/><rect width="${width}" height="180" fill="url(#light)"/>`,
    drawEmblem(place.emblem, { x: -26, y: 44, size: 170, opacity: 0.13 }),
    `<circle cx="${width - 66}" cy="104" r="84" fill="#fff" opacity=".14"/>`,
    ...figures.reverse(),
    drawEmblem(place.emblem, isBanner ? { x: 16, y: 16, size: 24 } : { x: 30, y: 54, size: 72 }),
    '<g fill="#fff" font-family="Figtree, Open Sans, Arial, sans-serif" font-size="20" font-weight="700">',
    ...lines.map((line, index) => `<text x="16" y="${top + index * 24}">${encode(line)}</text>`),
    '</g></svg>',
  ].join('');
}

function drawIcon({ color, emblem }: SyllabusNode): string {
  return (
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200">' +
    `<rect width="100" height="100" rx="24" fill="${color}"/>` +
    `${drawEmblem(emblem, { x: 20, y: 20, size: 60 })}</svg>`
  );
}

const FLAG =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20" width="60" height="40">' +
  '<rect width="30" height="20" fill="#fff"/><rect width="30" height="7" fill="#f58a3c"/>' +
  '<rect y="13" width="30" height="7" fill="#2f8a46"/><circle cx="15" cy="10" r="2.5" fill="none" stroke="#2b3f8c"/></svg>';

/** The picture at a path such as "covers/CRS0000001.svg"; nothing if there is none. */
export function drawPicture(path: string): string | undefined {
  // A path that doesn't fit, for instance one with a hyphen, yields an empty array and an
  // undefined kind, and so reaches the default case.
  const [, kind, uid = ''] = /^(\w+)\/(\w+)\.(?:svg|png)$/.exec(path) ?? [];
  switch (kind) {
    case 'avatars': {
      const person = people.get(uid);
      return person && drawAvatar(person);
    }
    case 'goals': {
      const place = findNode(uid);
      return place && drawIcon(place);
    }
    case 'covers':
    case 'banners': {
      const poster = posterOf(uid);
      return poster && drawPoster(poster, kind);
    }
    case 'flags':
      return uid === 'in' ? FLAG : drawCountryPlate(uid);
    default:
      // The first table that has the path wins, so a key present in two tables is served from the
      // earlier one.
      return (
        notificationSigns[path] ??
        contestPictures[path] ??
        helpPictures[path] ??
        languagePictures[path] ??
        checkoutPictures[path] ??
        illustrations[path] ??
        rewardPictures[path]
      );
  }
}
