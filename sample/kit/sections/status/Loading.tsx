/*
 * Shows the loading placeholders: shimmer blocks that move, shimmer blocks held at fixed
 * positions, and the skeletons of the home screen. Row owns the moving position and hands it to
 * its blocks, while the still examples pass plain numbers to the same prop. The skeletons are
 * stacked in a box of fixed height.
 */
import {
  HomeBodySkeleton,
  HomeHeaderSkeleton,
  TabBarSkeleton,
} from '@kovani/app/screen-frame/startUpSkeletons';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Shimmer, useShimmerPosition } from '@kovani/app/ui-components/status/Shimmer';
import { Example } from '../../Example';

/**
 * Only the width varies, so the placeholder lines share one height and corner radius.
 */
const line = (width: number) => ({ width, height: 14, borderRadius: 4 });
/**
 * A radius of half the side turns the square into a circle.
 */
const CIRCLE = { width: 48, height: 48, borderRadius: 24 };

function Row() {
  // Called once for the row and shared by the three blocks, which keeps them in step. One call per
  // block would give each its own position.
  const position = useShimmerPosition();
  return (
    <KvView style={{ flexDirection: 'row', gap: 12, alignItems: 'center' }}>
      <Shimmer shimmerPosition={position} style={CIRCLE} />
      <KvView style={{ gap: 8 }}>
        <Shimmer shimmerPosition={position} style={line(200)} />
        <Shimmer shimmerPosition={position} style={line(120)} />
      </KvView>
    </KvView>
  );
}

export function Examples() {
  return (
    <>
      <Example title="Shimmer, blocks that shine in step">
        <Row />
      </Example>
      <Example title="Shimmer, still">
        {[0, 0.5, 1].map((position) => (
          <Shimmer key={position} shimmerPosition={position} style={line(240)} />
        ))}
        <Shimmer
          colorShimmer={[T.COLOR_BLUE, T.COLOR_BLUE_LIGHT, T.COLOR_SUCCESS]}
          shimmerPosition={0.4}
          style={line(240)}
        />
      </Example>
      <Example wide title="The home until the learner is known">
        <KvView style={{ height: 660 }}>
          <HomeHeaderSkeleton />
          <HomeBodySkeleton />
          <TabBarSkeleton />
        </KvView>
      </Example>
    </>
  );
}
