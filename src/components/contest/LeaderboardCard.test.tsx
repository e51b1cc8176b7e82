/*
 * Checks that tied leaders keep the ranks they were given, and that a learner missing from the
 * list gets a row of their own.
 */
import { WatchTimeLeaderboardUser } from '@kovani/app/models/leaderboardUsers';
import { render, screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { LeaderboardCard } from './LeaderboardCard';

/**
 * The name doubles as the username, by which the card recognises the learner.
 */
const leader = (first_name: string, rank: number) =>
  new WatchTimeLeaderboardUser({ rank, total_watch_time: 600, user: { first_name, username: first_name } });

it('shows the server’s ranks, and the learner even if they share the last place', () => {
  const leaders = [leader('Aarav', 1), leader('Kavya', 1), leader('Sai', 3)];
  render(<LeaderboardCard leaderboardList={leaders} currentUser={leader('Asha', 3)} />);
  // Only medals carry this label, so ranks beyond 3 wouldn't be found.
  const medals = screen.getAllByLabelText(/^Rank/).map((medal) => medal.getAttribute('aria-label'));
  expect(medals).toEqual(['Rank 1', 'Rank 1', 'Rank 3', 'Rank 3']);
  screen.getByText('Asha');
});
