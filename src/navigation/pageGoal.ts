import { selectCurrentGoal, selectGoal, type UserRootState } from '@kovani/app/store/slices/user';
import { createContext, useContext } from 'react';
import { useSelector } from 'react-redux';
import type { Navigation } from './types';

type Page = Pick<Navigation, 'goalUid'>;

/**
 * The goal that a page belongs to, whichever has become current while other pages covered it. Only homes, and what
 * follows them on purpose, read `selectCurrentGoal`.
 */
export const selectPageGoal = (state: UserRootState, { goalUid }: Page) =>
  selectGoal(state, goalUid) ?? selectCurrentGoal(state);

/** The page that a component is shown on. */
export const PageContext = createContext<Page>({});

/** `selectPageGoal` for components. */
export function usePageGoal() {
  const page = useContext(PageContext);
  return useSelector((state: UserRootState) => selectPageGoal(state, page));
}
