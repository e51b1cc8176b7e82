import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Navigator } from '../../navigation/types';
import { OPEN_DRAWER } from '../../router/actions';
import { EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, eventBus } from '../../services/eventBus';
import { selectNav } from '../../store/slices/nav';
import { NavigatorView } from './NavigatorView';

/** Draws the app's outermost navigator as the store has it. */
export function App({ navigator }: { readonly navigator: Navigator }) {
  const nav = useSelector(selectNav);
  const dispatch = useDispatch();
  useEffect(() => {
    const subscription = eventBus.subscribe(EVENT_BUS_OPEN_DRAWER_FOR_GOAL_CHANGE, () => {
      dispatch({ type: OPEN_DRAWER });
    });
    return () => subscription.remove();
  }, [dispatch]);
  return <NavigatorView navigator={navigator} level={nav} />;
}
