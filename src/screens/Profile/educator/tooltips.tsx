import {
  EDUCATOR_FOLLOW_TOOLTIP_SHOWN_TS,
  EDUCATOR_SYLLABUS_TOOLTIP_COUNT,
  storage,
} from '@kovani/app/services/storage';
import type { Thunk } from '@kovani/app/store/requestAction';
import { loadUserStatsInfo } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import { KvAnimated, KvTouchable } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';
import { useTween } from '@kovani/platform/ui/useTween';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useLayoutEffect, useState } from 'react';
import { EducatorProfileTabs } from '../constants';

/** The most important first. */
const TOOLTIPS = ['follow', 'topics', 'practice'] as const;
type Tooltip = (typeof TOOLTIPS)[number];

const FOLLOW_PAUSE_MS = 259_200_000;
const TOPICS_SHOWINGS = 3;

/** Resolves to the function that records a showing, or to nothing when the tooltip isn't due. */
type Check = Thunk<Promise<(() => void) | undefined>, RootState>;

const CHECKS: Readonly<Record<Tooltip, Check>> = {
  async follow(dispatch, getState) {
    const shownAt = readNumber(await storage.get(EDUCATOR_FOLLOW_TOOLTIP_SHOWN_TS));
    const username = selectUser(getState())?.username;
    if (!username || Date.now() - shownAt < FOLLOW_PAUSE_MS) return undefined;
    const follows = (await dispatch(loadUserStatsInfo(username)))?.data.followsCount ?? 0;
    return follows >= 1 && follows <= 3
      ? () => storage.set(EDUCATOR_FOLLOW_TOOLTIP_SHOWN_TS, Date.now())
      : undefined;
  },
  async topics() {
    const count = readNumber(await storage.get(EDUCATOR_SYLLABUS_TOOLTIP_COUNT));
    return count < TOPICS_SHOWINGS
      ? () => storage.set(EDUCATOR_SYLLABUS_TOOLTIP_COUNT, count + 1)
      : undefined;
  },
  async practice(_dispatch, getState) {
    const key = `${selectUser(getState())?.name ?? ''}_${EducatorProfileTabs.PRACTICE}`;
    const stored = await new Promise((resolve) => activity.getSharedPreferenceInt?.(key, resolve));
    return stored === 1 ? undefined : () => activity.setSharedPreferenceInt?.(key, 1);
  },
};

/** The tooltips that are due, with the functions that record a showing. */
export type DueTooltips = ReadonlyMap<Tooltip, () => void>;

/** Starts while the profile loads, because a result that comes after the tabs is too late. */
export const findDueTooltips =
  (isMySelf: boolean): Thunk<DueTooltips, RootState> =>
  (dispatch) => {
    const due = new Map<Tooltip, () => void>();
    for (const name of TOOLTIPS) {
      if (name === 'follow' && isMySelf) continue;
      dispatch(CHECKS[name]).then((recordShowing) => recordShowing && due.set(name, recordShowing));
    }
    return due;
  };

/**
 * The first tooltip that is due, and the function that closes it. A visit has one at most. It shows together with the
 * tabs or not at all, because it would move them.
 */
export function useTooltip(
  due: DueTooltips,
  areTabsShown: boolean,
  targets: Readonly<Record<Tooltip, boolean>>,
) {
  const [tooltip, setTooltip] = useState<Tooltip>();
  const show = useEffectEvent(() => {
    const name = TOOLTIPS.find((each) => targets[each] && due.has(each));
    if (!name) return;
    due.get(name)?.();
    setTooltip(name);
  });
  useLayoutEffect(() => {
    if (areTabsShown) show();
  }, [areTabsShown]);
  return [tooltip, () => setTooltip(undefined)] as const;
}

interface Props {
  readonly title: string;
  /** The pointer stands on the bubble's upper side instead of its lower one. */
  readonly isPointingUpwards?: boolean;
  /** Where the pointer stands, as a share of the page's width. */
  readonly pointsAt: number;
  readonly onPress: () => void;
}

const SLOTS = 40;

/** A bubble that fades in, between what it points at and the rest of the page. */
export function ProfileTooltip({ title, isPointingUpwards, pointsAt, onPress }: Props) {
  const opacity = useTween(1, 250, { from: 0 });
  const alignItems = pointsAt < 0.35 ? 'flex-start' : pointsAt > 0.65 ? 'flex-end' : 'center';
  return (
    <KvAnimated.View style={{ opacity }}>
      <KvTouchable onPress={onPress}>
        <TooltipBubble
          title={title}
          isPointingUpwards={isPointingUpwards}
          tabsCount={SLOTS}
          trianglePosition={Math.min(SLOTS - 3, Math.max(2, Math.floor(pointsAt * SLOTS)))}
          containerStyle={{ width: '100%', alignItems }}
        />
      </KvTouchable>
    </KvAnimated.View>
  );
}
