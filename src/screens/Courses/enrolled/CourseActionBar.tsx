import {
  type EventRedirection,
  KvView,
  THEME_CONSTANTS as T,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { GridMenuItem, GridMenuItemWithText } from '../GridMenuItem';

interface Props {
  readonly isTestSeries: boolean;
  /** Whether the learner may see the course's updates. While undefined, the button's space is reserved. */
  readonly hasUpdates?: boolean;
  readonly showRedDot: boolean;
  /** The learner's rating; 0 if unrated. */
  readonly rating: number;
  readonly onPressStats: () => void;
  readonly onPressUpdates: () => void;
  readonly onPressReview: () => void;
  readonly onPressShare: () => void;
  readonly onPressMore: () => void;
  readonly dataKey: string;
  readonly eventRedirection: EventRedirection;
}

export function CourseActionBar(props: Props) {
  const { isTestSeries, hasUpdates, showRedDot, rating, dataKey, eventRedirection } = props;
  const events = { eventData: dataKey || '-', eventRedirection };
  const stats = { name: 'Stats', icon: 'insights', onPress: props.onPressStats } as const;
  const updates = {
    name: 'Updates',
    icon: 'notifications',
    onPress: props.onPressUpdates,
    showRedDot,
  } as const;
  const review = {
    name: 'Write a Review',
    icon: 'star-circle-outline',
    onPress: props.onPressReview,
  } as const;
  const ownReview = {
    name: 'Edit review',
    icon: 'star-filled',
    onPress: props.onPressReview,
    text: rating,
  } as const;
  const share = { name: 'Share', icon: 'share', onPress: props.onPressShare } as const;
  const more = { name: 'More', icon: 'more-horiz', onPress: props.onPressMore } as const;
  return (
    <KvView style={BAR}>
      {isTestSeries && <GridMenuItem {...events} uiKey="stats" item={stats} />}
      {!isTestSeries && hasUpdates === undefined && <KvView style={FREE_PLACE} />}
      {!isTestSeries && hasUpdates && <GridMenuItem {...events} uiKey="updates" item={updates} />}
      {rating === 0 ? (
        <GridMenuItem {...events} uiKey="write a review" item={review} />
      ) : (
        <GridMenuItemWithText {...events} uiKey="edit review" item={ownReview} />
      )}
      <GridMenuItem {...events} uiKey="share" item={share} />
      <GridMenuItem {...events} uiKey="more" item={more} />
    </KvView>
  );
}

const FREE_PLACE = { flex: 1 };
const BAR = { flexDirection: 'row', padding: T.SPACING_SMALL, gap: T.SPACING_TINY } as const;
