import { expectCardUpdates, expectThemeSwitch } from '@kovani/sample/expectCardUpdates';
import { sample } from '@kovani/sample/kit/sampleModels';
import type { ReactElement } from 'react';
import { it } from 'vitest';
import { SterlasBanner } from './educator/SterlasBanner';
import { ZelraCondensedCourseCard } from './ZelraCondensedCourseCard';

const programme = (changes: object) =>
  sample.programme('CRS0000001', { is_enrolled: false, previous_session: null, ...changes });

const ofBoth = [{ name: 'Algebra' }, { cover_photo_v1: 'https://kovani.example/new.png' }];

const CARDS: readonly (readonly [string, (changes: object) => ReactElement, readonly object[]])[] = [
  [
    'ZelraCondensedCourseCard',
    (changes) => <ZelraCondensedCourseCard renderBreadcrumbs course={programme(changes)} />,
    [
      ...ofBoth,
      { authors: [{ uid: 'A', first_name: 'Asha' }], author: { uid: 'A', first_name: 'Asha' } },
      { starts_at: '2020-01-01', ends_at: '2020-02-01', is_live_now: false },
      { language_display: 'Tamil' },
      { topic_groups: [] },
    ],
  ],
  [
    'SterlasBanner',
    (changes) => <SterlasBanner isSubscribed course={programme({ next_session: null, ...changes })} />,
    [...ofBoth, { is_live_now: false }, { is_enrolled: true }],
  ],
];

it.each(CARDS)('%s looks after every change as if it had just been opened', (_name, draw, changes) => {
  expectCardUpdates(draw, changes);
});

it.each(CARDS)('%s follows the theme', (_name, draw) => {
  expectThemeSwitch(draw);
});
