import { CLICK_EVENT_NAMES } from '@kovani/app/analytics/clickNames';
import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { type LoadName, SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import type { EventProperties } from '@kovani/app/analytics/transports';
import type { UserProfile } from '@kovani/app/models/UserProfile';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Tabs } from '@kovani/app/ui-components/controls/Tabs';
import {
  type EventRedirection,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P, Span } from '@kovani/app/ui-components/primitives/texts';
import { useFailureReason } from '@kovani/app/ui-components/status/useFailureReason';
import { useLateAnswers } from '@kovani/app/ui-components/status/useLateAnswers';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { RefreshControl } from '@kovani/platform/ui/refreshControl';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { type ComponentProps, type ReactNode, useEffect, useRef } from 'react';
import { type ProfilePage, timePress } from './profilePage';

export interface ProfileProps {
  readonly page: ProfilePage;
  readonly data: UserProfile;
  readonly isMySelf: boolean;
  /** A request for some block has failed. */
  readonly hasFailed: boolean;
  readonly refreshing: boolean;
  readonly onRefresh: () => void;
}

interface Props extends ProfileProps {
  readonly header: ReactNode;
  readonly heads: readonly string[];
  readonly activeTab: number;
  readonly onTabPress: (index: number) => void;
  readonly children: ReactNode;
}

export function ProfileLayout(props: Props) {
  const { page, data, header, heads, activeTab, onTabPress, hasFailed, refreshing, onRefresh, children } =
    props;
  const theme = useKvTheme();
  const styles = sheets(theme);
  const hasTabBar = heads.length > 1;
  return (
    <KvScrollView
      showsVerticalScrollIndicator={false}
      // Also before the tabs are known: the change would mount the header anew.
      stickyHeaderIndices={data.kind === 'learner' ? undefined : [1]}
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
    >
      {header}
      <KvView style={styles.tabBar}>
        {hasTabBar && (
          <Tabs
            tabs={heads}
            active={activeTab}
            showTabsContent={false}
            inactiveTabTextColor={theme.colors.textSecondaryV9}
            onPress={(index) => {
              timePress(CLICK_EVENT_NAMES.ON_TAB_INDEX_CHANGE, SCREEN_LOAD_NAMES.TAB_INDEX_CHANGE_RESOLVED);
              onTabPress(index);
            }}
          />
        )}
      </KvView>
      {hasFailed && <RetryNotice onRetry={page.reload} />}
      <KvView style={styles.content}>{children}</KvView>
    </KvScrollView>
  );
}

export function RetryNotice({ onRetry }: { readonly onRetry: () => void }) {
  const styles = sheets(useKvTheme());
  const reason = useFailureReason();
  useLateAnswers(onRetry);
  return (
    <KvView style={styles.notice}>
      <LiveRegion style={styles.noticeText}>
        <P text="Some of this profile couldn’t be loaded" />
        {reason && <Span text={reason} />}
      </LiveRegion>
      <Button type="hollow" size="small" label="Try Again" onPress={onRetry} />
    </KvView>
  );
}

/** Ends the timing of an interaction when `value` changes. */
export function useReactionMark(loadName: LoadName, value: unknown, meta: EventProperties) {
  const shown = useRef(value);
  const mark = useEffectEvent(() => interactionTimer.trackReactionEvent(loadName, { meta }));
  useEffect(() => {
    if (shown.current !== value) mark();
    shown.current = value;
  }, [value]);
}

/** A block shows this many entries, and "See all" from this many on. */
export const BLOCK_SIZE = 4;

interface HeadingProps {
  readonly name: string;
  readonly count: number;
  readonly showCount?: boolean;
  readonly showStars?: boolean;
  readonly onSeeAll: () => void;
  readonly handleEvent: EventRedirection;
}

export function BlockHeading({ name, count, showCount, showStars, onSeeAll, handleEvent }: HeadingProps) {
  function seeAll() {
    onSeeAll();
    handleEvent(`${name.toLowerCase().replace(' ', '_')}_see_all`, '-', 'onclick');
  }
  return (
    <SectionHeading
      text={showCount ? `${name} (${count})` : name}
      icon={showStars ? 'stars' : undefined}
      onSeeAll={count >= BLOCK_SIZE ? seeAll : undefined}
    />
  );
}

export const CardRow = ({ children }: { readonly children: ReactNode }) => (
  <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={CARD_ROW}>
    {children}
  </KvScrollView>
);

export const WideButton = (props: ComponentProps<typeof Button>) => (
  <ButtonRow style={WIDE_BUTTON}>
    <Button type="hollow" size="fullWidth" {...props} />
  </ButtonRow>
);

const WIDE_BUTTON = { margin: T.SPACING_SMALL } as const;
const CARD_ROW = { gap: T.SPACING_SMALL, paddingHorizontal: T.SPACING_SMALL, paddingBottom: T.SPACING_SMALL };

const sheets = themedSheets((colors) => ({
  tabBar: { backgroundColor: colors.bg, zIndex: 1 },
  content: { paddingBottom: T.SPACING_MEDIUM },
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    margin: T.SPACING_SMALL,
    padding: T.SPACING_XSMALL,
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  noticeText: { flex: 1 },
}));
