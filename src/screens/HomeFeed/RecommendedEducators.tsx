/*
 * Draws educator cards in a horizontal row under a heading that names the current goal. The
 * educators and the callbacks come from the parent, while the goal and the record of the dismissed
 * tooltip come from the store. When the tooltip is wanted, the row leaves a margin below itself
 * and the tooltip is laid over that margin.
 */
import type User from '@kovani/app/models/User';
import { selectCurrentGoal, selectLaunchProperties, type UserRootState } from '@kovani/app/store/slices/user';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H2, Span } from '@kovani/app/ui-components/primitives/texts';
import { LinearGradientView } from '@kovani/platform/ui/linearGradient';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useSelector } from 'react-redux';
import { FeedEducatorCard } from './FeedEducatorCard';
import { FeedTip } from './FeedTip';

interface Props {
  readonly educators: readonly User[];
  readonly onProfilePress: (username: string) => void;
  readonly onFollowPress: (educator: User) => void;
  /** The tooltip may be shown, unless it was dismissed before. */
  readonly isTipDue: boolean;
  /**
   * Nothing is hidden locally on this press: the tooltip goes once the launch property is set in
   * the store or `isTipDue` turns false, so the handler has to bring about one of these.
   */
  readonly onTipPress: () => void;
  /**
   * Adds a spacer inside the block, on top of its padding. The home feed asks for it where there
   * is no library row.
   */
  readonly hasSpaceBelow?: boolean;
}

/** A row of recommended educators, with a one-time tooltip on the follow button. */
export function RecommendedEducators(props: Props) {
  const { educators, onProfilePress, onFollowPress, onTipPress } = props;
  const { green, blue } = useKvTheme().colors;
  const goal = useSelector(selectCurrentGoal);
  const isUnderstood = useSelector(
    (state: UserRootState) => selectLaunchProperties(state).initial_follow_tip_shown,
  );
  // Decides both the tooltip and the room for it: the row's bottom margin is 72 with the tooltip
  // and 0 without. Using one value for both keeps the tooltip off the cards and leaves no gap once
  // it has gone.
  const isTipWanted = props.isTipDue && !isUnderstood;
  return (
    <KvView style={STYLES.block}>
      <KvView style={STYLES.heading}>
        <LinearGradientView colors={[green, blue]} start={TOP_LEFT} end={BOTTOM_RIGHT} style={STYLES.badge}>
          <Icon kvIcon name="dedications" size="small" color="white_pure" />
        </LinearGradientView>
        <KvView style={STYLES.titles}>
          <H2 text="Recommended Educators" />
          <Span text={`Most followed in ${goal?.name}`} />
        </KvView>
      </KvView>
      <KvScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={STYLES.cards}
        style={{ marginBottom: isTipWanted ? TIP_ROOM : 0 }}
      >
        {educators.map((educator) => (
          <FeedEducatorCard
            hideCoursesCount
            key={educator.username}
            user={educator}
            onProfilePress={onProfilePress}
            onFollowButtonPress={onFollowPress}
            style={CARD}
          />
        ))}
      </KvScrollView>
      {isTipWanted && (
        <FeedTip
          message="Follow Educators to receive notifications of their courses"
          triangleDirection="down"
          tipOffset={CARD.width / 2 - T.SPACING_XMID}
          onPress={onTipPress}
          style={STYLES.tip}
        />
      )}
      {props.hasSpaceBelow && <KvView style={STYLES.space} />}
    </KvView>
  );
}

/**
 * Shared by the cards and the tooltip's offset, which is half this width less a spacing. At a
 * width of 120 that is 60 less the spacing, so the arrow keeps to the first card when the size
 * changes.
 */
const CARD = { width: scaledSize(120) };

/** Space for the tooltip below the cards. */
const TIP_ROOM = 72;

/**
 * Gradient points are fractions of the view's size, so the colours run diagonally from green at
 * one corner to blue at the other, whatever the badge measures.
 */
const TOP_LEFT = { x: 0, y: 0 };
const BOTTOM_RIGHT = { x: 1, y: 1 };

/**
 * `tip` is positioned absolutely from the block's bottom edge, so it adds no height itself;
 * `TIP_ROOM` has to be large enough for its text. In `cards`, the zero `paddingBottom` overrides
 * the general padding, which leaves the space below the row to that margin.
 */
const STYLES = {
  block: { paddingVertical: T.SPACING_SMALL },
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    paddingHorizontal: T.SPACING_SMALL,
  },
  badge: { ...circle(T.PROFILE_PHOTO_SIZE_MEDIUM), alignItems: 'center', justifyContent: 'center' },
  titles: { flex: 1 },
  cards: { gap: T.SPACING_XSMALL, padding: T.SPACING_SMALL, paddingBottom: 0 },
  tip: { position: 'absolute', bottom: T.SPACING_SMALL, left: T.SPACING_SMALL, right: T.SPACING_SMALL },
  space: { height: T.SPACING_SMALL },
} as const;
