/*
 * Times picking five fields out of each of 500 course records, against parsing the response they
 * come from. The records are parsed once beforehand, so that the run covers only the reading.
 */
import { readFlag, readNumber, readPath, readRecords, readText } from '@kovani/platform/read';
import { compare } from '../compare';

/**
 * The rating is text, so readNumber is given a string to convert.
 */
const response = JSON.stringify({
  results: Array.from({ length: 500 }, (_, index) => ({
    uid: `COURSE${index}`,
    name: `Course ${index} on motion, forces and energy`,
    rating: '4.5',
    is_saved: index % 3 === 0,
    author: { uid: `EDUCATOR${index % 20}`, first_name: 'Asha' },
  })),
});
const parsed = JSON.parse(response);

compare('reading 500 course records, against parsing their text', {
  run: () =>
    readRecords(parsed.results).map((course) => ({
      uid: readText(course.uid),
      name: readText(course.name),
      rating: readNumber(course.rating),
      isSaved: readFlag(course.is_saved),
      educator: readText(readPath(course, 'author.first_name')),
    })),
  baseline: () => JSON.parse(response),
});
