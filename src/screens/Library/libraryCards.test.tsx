/*
 * Runs expectCardUpdates once for each of two library cards, with a function that draws the card
 * from a sample model and the model changes to try on it.
 */
import { expectCardUpdates } from '@kovani/sample/expectCardUpdates';
import { sample } from '@kovani/sample/kit/sampleModels';
import type { ReactElement } from 'react';
import { it } from 'vitest';
import { MyLibraryListItemCard } from './MyLibraryListItemCard';
import { RecentsCourseCard } from './RecentsCourseCard';

const picture = 'https://kovani.example/new.png';

/**
 * Each row's name fills the %s of the test title. The changes cover text, pictures and nested
 * fields, and a null courses_count stands for a list without a count.
 */
const CARDS: readonly (readonly [string, (changes: object) => ReactElement, readonly object[]])[] = [
  [
    'MyLibraryListItemCard',
    (changes) => <MyLibraryListItemCard list={sample.list(0, changes)} />,
    [{ name: 'Algebra' }, { thumbnail_url: picture }, { courses_count: null }],
  ],
  [
    'RecentsCourseCard',
    (changes) => <RecentsCourseCard showProgressBar showEducatorName course={sample.course(0, changes)} />,
    [
      { name: 'Algebra' },
      { thumbnail: picture },
      { progress: { percentage: 3 } },
      { author: { first_name: 'Asha' } },
    ],
  ],
];

it.each(CARDS)('%s looks after every change as if it had just been opened', (_name, draw, changes) => {
  expectCardUpdates(draw, changes);
});
