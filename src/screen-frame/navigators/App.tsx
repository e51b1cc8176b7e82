/*
 * Feeds the store's navigation state to the view that draws it, and turns a message on the event
 * bus into an action that opens the drawer.
 */
import type { Navigator } from '@kovani/app/navigation/types';
import { OPEN_DRAWER } from '@kovani/app/router/actions';
import { EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, eventBus } from '@kovani/app/services/eventBus';
import { selectNav } from '@kovani/app/store/slices/nav';
import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { NavigatorView } from './NavigatorView';

/** Renders the root navigator from the store's navigation state. */
export function App({ navigator }: { readonly navigator: Navigator }) {
  const nav = useSelector(selectNav);
  const dispatch = useDispatch();
  useEffect(() => {
    const subscription = eventBus.subscribe(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, () => {
      dispatch({ type: OPEN_DRAWER });
    });
    // Without this, a remount would leave the old listener behind, dispatching a second time.
    return () => subscription.remove();
  }, [dispatch]);
  return <NavigatorView navigator={navigator} level={nav} />;
}
