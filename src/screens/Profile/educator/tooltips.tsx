import {
  EDUCATOR_FOLLOW_TOOLTIP_SHOWN_TS,
  EDUCATOR_SYLLABUS_TOOLTIP_COUNT,
  storage,
} from '@kovani/app/services/storage';
import { useRootDispatch } from '@kovani/app/store/hooks';
import type { Thunk } from '@kovani/app/store/requestAction';
import { loadUserStatsInfo } from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { TooltipBubble } from '@kovani/app/ui-components/overlays/TooltipBubble';
import { KvAnimated, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { activity } from '@kovani/platform/host';
import { readNumber } from '@kovani/platform/read';
import { useEffect, useState } from 'react';
import { EducatorProfileTabs } from '../constants';

type Tooltip = 'follow' | 'topics' | 'practice';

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

/** Shows the due tooltips one after the other, since together they would cover each other. */
export function useTooltips(isReady: boolean, targets: Readonly<Record<Tooltip, boolean>>) {
  const dispatch = useRootDispatch();
  const [done, setDone] = useState<readonly Tooltip[]>([]);
  const [shown, setShown] = useState<Tooltip>();
  const next = isReady
    ? (['follow', 'topics', 'practice'] as const).find((name) => targets[name] && !done.includes(name))
    : undefined;

  useEffect(() => {
    if (!next) return;
    let isActive = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const finish = () => setDone((names) => [...names, next]);
    dispatch(CHECKS[next]).then((recordShowing) => {
      if (!isActive) return;
      if (!recordShowing) return finish();
      recordShowing();
      setShown(next);
      timer = setTimeout(finish, 1000 * T.FEATURE_D7_TOOLTIP_TIMER_IN_SEC);
    });
    return () => {
      isActive = false;
      clearTimeout(timer);
    };
  }, [dispatch, next]);

  const close = () => setDone(['follow', 'topics', 'practice']);
  return { tooltip: shown === next ? shown : undefined, close };
}

interface Props {
  readonly title: string;
  /** Where the pointer stands, as a share of the page's width. */
  readonly pointsAt: number;
}

const SLOTS = 40;

/** A bubble that fades in under its parent. */
export function ProfileTooltip({ title, pointsAt }: Props) {
  const [opacity] = useState(() => new KvAnimated.Value(0));
  useEffect(() => {
    const fade = KvAnimated.timing(opacity, { toValue: 1, duration: 250, useNativeDriver: false });
    fade.start();
    return () => fade.stop();
  }, [opacity]);
  const alignItems = pointsAt < 0.35 ? 'flex-start' : pointsAt > 0.65 ? 'flex-end' : 'center';
  return (
    <KvAnimated.View style={[BELOW, { opacity }]}>
      <TooltipBubble
        isPointingUpwards
        title={title}
        tabsCount={SLOTS}
        trianglePosition={Math.min(SLOTS - 3, Math.max(2, Math.floor(pointsAt * SLOTS)))}
        containerStyle={{ width: '100%', alignItems }}
      />
    </KvAnimated.View>
  );
}

const BELOW = { position: 'absolute', top: '100%', left: 0, right: 0, pointerEvents: 'none' } as const;
