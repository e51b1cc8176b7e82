/*
 * Renders the story card and checks the keys it reports for taps and the menu entries it offers
 * under different props.
 */
import FeedStory from '@kovani/app/models/feed/FeedStory';
import { STORY_TYPES } from '@kovani/app/theme/tokens/codes';
import { idleStoryActions } from '@kovani/sample/kit/sampleModels';
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { FeedStoryCard } from './FeedStoryCard';

it('reports taps on each part of a story with its own key', () => {
  const report = vi.fn();
  const story = new FeedStory({
    uid: 'STORY1',
    author: { uid: 'A', first_name: 'Asha' },
    object_type: STORY_TYPES.STORY_TYPE_DOCUMENT,
    object: { name: 'Formula sheet', url: 'https://kovani.example/sheet.pdf' },
  });
  render(
    <FeedStoryCard story={story} actions={idleStoryActions} uiKey="feed_card" eventRedirection={report} />,
  );
  // The order of these clicks fixes the order of the expected keys. The two buttons are found by
  // their accessible labels, which include the count of 0.
  for (const text of ['Asha', 'Formula sheet']) fireEvent.click(screen.getByText(text));
  for (const name of ['Like, 0', 'Comments, 0']) fireEvent.click(screen.getByLabelText(name));
  // Compares only the first argument of each call: the card's `uiKey` with a suffix for the tapped
  // part.
  expect(report.mock.calls.map(([uiKey]) => uiKey)).toEqual([
    'feed_card_profile',
    'feed_card_document_container',
    'feed_card_thumbup',
    'feed_card_write_comment',
  ]);
});

// `object_type` goes into the story and the other fields into the card's props. The poll row shows
// that a poll can be deleted but not edited.
it.each([
  ['Report', {}],
  ['Edit, Delete', { enableDelete: true }],
  ['Delete', { enableDelete: true, object_type: STORY_TYPES.STORY_TYPE_POLL }],
  ['nothing', { enableDelete: true, hideEditOptions: true }],
])('offers %s for %o', async (choices, { object_type, ...props }: Record<string, unknown>) => {
  render(<FeedStoryCard story={new FeedStory({ object_type })} actions={idleStoryActions} {...props} />);
  // The query returns an empty list instead of throwing, which the row without a menu relies on.
  const [menu] = screen.queryAllByLabelText('More options');
  if (menu) fireEvent.click(menu);
  const offered = menu ? await screen.findAllByRole('menuitem') : [];
  // Joining the entries checks their order too, and an empty result becomes "nothing".
  expect(offered.map(({ textContent }) => textContent).join(', ') || 'nothing').toBe(choices);
});
