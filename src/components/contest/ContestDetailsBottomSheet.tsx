/*
 * Shows a contest's details in a bottom sheet, one block per heading, and loads them if the store
 * has none. The store holds the blocks and the loading flag, while the sheet itself keeps just the
 * reason of the last attempt. A missing entry makes the effect start a load; until blocks arrive,
 * the loading flag decides between grey placeholder bars and a failure with a retry, which runs
 * the same load again.
 */
import type { ContestDetailBlock } from '@kovani/app/models/contest/contest';
import { useActions } from '@kovani/app/store/hooks';
import {
  type ContestRootState,
  fetchContestDetails,
  selectAreDetailsLoading,
  selectContestDetails,
} from '@kovani/app/store/slices/contest';
import { withReason } from '@kovani/app/store/storeHelpers';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import { KvImage, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, P } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { bar, contestImage, ROW, SquareImage } from './contestParts';

/**
 * The block's type picks both the icon and the item layout. Educators get a row with avatar and
 * name, and their content is not shown; other types show a title above its content and ignore the
 * avatar.
 */
const Block = ({ block: { type, heading, items } }: { readonly block: ContestDetailBlock }) => (
  <KvView style={styles.block}>
    <KvView style={styles.header}>
      <SquareImage uri={contestImage(`contest-det-${type}`)} size={T.SPACING_LARGE} />
      <H2 text={heading} style={styles.fill} />
    </KvView>
    <KvView style={styles.items}>
      {items.map(({ header, content, avatar }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the server's texts can repeat, and the items hold no state.
        <KvView key={index} style={type === 'educators' && ROW}>
          {type === 'educators' ? (
            <>
              <KvImage source={{ uri: avatar }} style={styles.avatar} />
              <P color="primary" text={header} style={styles.fill} />
            </>
          ) : (
            <>
              <P color="primary" text={header} style={styles.itemTitle} />
              <P text={content} />
            </>
          )}
        </KvView>
      ))}
    </KvView>
  </KvView>
);

/**
 * Each inner list is one placeholder block and each letter one item. The letters are the items'
 * React keys, and a list's length is its block's key, so the lists must differ in length (here 3
 * and 5).
 */
const SKELETON = [
  ['a', 'b', 'c'],
  ['a', 'b', 'c', 'd', 'e'],
];

function Skeleton() {
  // One position drives the bars of both blocks, so they shimmer in step.
  const position = useShimmerPosition();
  // Text bars alternate in width by index: 220, 120, 220 in the first block.
  return SKELETON.map((items) => (
    <KvView key={items.length} style={styles.block}>
      <KvView style={styles.header}>
        <Shimmer shimmerPosition={position} style={bar(32, 32)} />
        <Shimmer shimmerPosition={position} style={bar(110, 20)} />
      </KvView>
      <KvView style={styles.items}>
        {items.map((item, index) => (
          <KvView key={item} style={styles.bars}>
            <Shimmer shimmerPosition={position} style={bar(90, 16)} />
            <Shimmer shimmerPosition={position} style={bar(index % 2 ? 120 : 220, 48)} />
          </KvView>
        ))}
      </KvView>
    </KvView>
  ));
}

interface Props {
  readonly uid: string;
  readonly title?: string;
  readonly onClose: () => void;
}

const actions = { fetchContestDetails };

/** A contest's rewards, format, syllabus and educators. */
export function ContestDetailsBottomSheet({ uid, title = 'Vantor Details', onClose }: Props) {
  const bound = useActions(actions, 'ContestDetailsBottomSheet');
  const blocks = useSelector((state: ContestRootState) => selectContestDetails(state, uid));
  // Compared with exactly false below: while the flag is undefined, before a load has been
  // recorded, the skeleton shows instead of a failure.
  const isLoading = useSelector((state: ContestRootState) => selectAreDetailsLoading(state, uid));
  const [reason, setReason] = useState<string>();
  // An empty list counts as loaded: it starts no request and leaves the sheet's content empty.
  const isMissing = !blocks;
  // As an effect event it reads the current uid when called, so the effect and the retry button
  // can share it without it being a dependency.
  const load = useEffectEvent(async () => {
    const [details, getReason] = withReason(() => bound.fetchContestDetails(uid));
    await details;
    // Read after the await, because the outcome isn't known earlier. Each attempt replaces the
    // reason of the one before.
    setReason(getReason());
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another contest has other details.
  useEffect(() => {
    if (isMissing) load();
  }, [isMissing, uid]);
  return (
    <CustomBottomSheet showBottomSheet title={title} bsOffSet={0.92} handleBSClose={onClose}>
      <KvView style={styles.content}>
        {blocks?.map((block, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the server's headings can repeat, and the blocks hold no state.
          <Block key={index} block={block} />
        )) ?? (isLoading === false ? <FailureView text={reason} onRetry={load} /> : <Skeleton />)}
      </KvView>
    </CustomBottomSheet>
  );
}

/**
 * The items' left margin is the heading icon's size plus the gap beside it, so that the texts line
 * up under the heading. Change the three together.
 */
const styles = {
  content: { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_XLARGE, gap: T.SPACING_XLARGE },
  block: { gap: T.SPACING_SMALL },
  header: { ...ROW, gap: T.SPACING_SMALL },
  items: { marginLeft: T.SPACING_LARGE + T.SPACING_SMALL, gap: T.SPACING_MEDIUM },
  itemTitle: { fontSize: T.H2_SIZE, lineHeight: 1.5 * T.H2_SIZE },
  bars: { gap: T.SPACING_TINY },
  avatar: circle(T.SPACING_MEDIUM),
  fill: { flex: 1 },
} as const;
