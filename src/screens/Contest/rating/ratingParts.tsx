/*
 * Holds the building blocks of the rating screen: the figures, the period picker and the
 * illustrated explanation. They get their data through props and request nothing. The picker keeps
 * only its open state and reports a choice to its parent, which has to hand it back as the
 * selected period.
 */
import { CARD_WIDTH, contestImage, ROW, SquareImage } from '@kovani/app/components/contest/contestParts';
import type { ContestRating } from '@kovani/app/models/contest/contest';
import {
  getLevelDetails,
  type RatingLevel,
  type RatingLevels,
} from '@kovani/app/models/contest/contestLevels';
import { DEFAULT_TIME_PERIOD_RATING, type RatingPeriod } from '@kovani/app/store/slices/contest';
import { StatTile } from '@kovani/app/ui-components/composite/StatTile';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { useState } from 'react';
import Svg, { Circle, Path, Rect } from 'react-native-svg';

/**
 * Serves both as the screen's starting period and as an entry of the picker's options, so the two
 * can't drift apart.
 */
export const DEFAULT_RATING_PERIOD: RatingPeriod = {
  label: 'Last 30 days',
  value: DEFAULT_TIME_PERIOD_RATING,
};

/**
 * Values are in days. They must differ from one another, because they serve as list keys and
 * decide which option is marked.
 */
const RATING_PERIOD_OPTIONS: readonly RatingPeriod[] = [
  { label: 'Last 7 days', value: 7 },
  DEFAULT_RATING_PERIOD,
  { label: 'Last 6 months', value: 180 },
  { label: 'Last 1 year', value: 365 },
];

function VantorRatingBlock({
  level,
  ratingPoints,
}: {
  readonly level: RatingLevel;
  readonly ratingPoints: number;
}) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.block, { backgroundColor: level.color }]}>
      <SquareImage uri={level.badge_image} size={T.ICON_SIZE_LARGE} />
      <H1 text={ratingPoints} style={styles.points} />
    </KvView>
  );
}

interface StatsProps {
  readonly rating: ContestRating;
  readonly levels: readonly RatingLevel[];
  /**
   * Applies to the two tiles only; the current rating is shown either way.
   */
  readonly isLocked: boolean;
}

export function RatingStats({ rating, levels, isLocked }: StatsProps) {
  const styles = sheets(useKvTheme());
  const { currentRating, last30DaysChange: change, highestRating } = rating;
  const level = getLevelDetails(currentRating, levels)?.current;
  // Without a matching level there is no colour or badge for the block, so the whole section is
  // left out, tiles included.
  if (!level) return null;
  // Gains get an explicit plus while losses bring their own minus: 12 gives "+12", 0 gives "+0"
  // and -8 gives "-8". A missing figure becomes "-", but a highest rating of 0 is kept.
  const tiles = [
    {
      label: 'Last 30 days',
      imageUrl: contestImage('stat-graph'),
      value: change === undefined ? '-' : `${change >= 0 ? '+' : ''}${change}`,
    },
    { label: 'Highest rating', imageUrl: contestImage('stat-coins'), value: highestRating ?? '-' },
  ];
  return (
    <KvView style={styles.section}>
      <VantorRatingBlock level={level} ratingPoints={currentRating} />
      <KvView style={styles.tiles}>
        {tiles.map((data) => (
          <StatTile key={data.label} data={data} isLocked={isLocked} style={styles.tile} />
        ))}
      </KvView>
    </KvView>
  );
}

interface PeriodProps {
  readonly selected: RatingPeriod;
  /**
   * Never called with the selected period, since that option is disabled.
   */
  readonly onSelect: (option: RatingPeriod) => void;
}

export function RatingPeriodPicker({ selected, onSelect }: PeriodProps) {
  const styles = sheets(useKvTheme());
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <KvTouchable role="button" style={styles.picker} onPress={() => setOpen(true)}>
        <H2 text={selected.label} />
        <Icon kvIcon name="keyboard-arrow-down" color="heading" />
      </KvTouchable>
      {isOpen && (
        <CustomBottomSheet
          showBottomSheet
          hideBSHeader
          handleBSClose={() => setOpen(false)}
          sheetStyle={styles.sheet}
        >
          <KvView role="radiogroup">
            {RATING_PERIOD_OPTIONS.map((option) => {
              // Compared by value rather than by object, so an equal period that isn't the same
              // object as the list's entry is still marked.
              const isSelected = option.value === selected.value;
              return (
                <KvTouchable
                  key={option.value}
                  role="radio"
                  aria-checked={isSelected}
                  disabled={isSelected}
                  style={styles.option}
                  onPress={() => {
                    // The picker has to close itself, as the parent knows nothing of the open
                    // sheet.
                    setOpen(false);
                    onSelect(option);
                  }}
                >
                  {isSelected ? (
                    <Icon kvIcon name="radio-on" color="success" />
                  ) : (
                    <Icon kvIcon name="check-circle-outline" color="light_blue" />
                  )}
                  <P bold={isSelected} color="primary" text={option.label} />
                </KvTouchable>
              );
            })}
          </KvView>
        </CustomBottomSheet>
      )}
    </>
  );
}

/**
 * One colour for each step, from lowest to highest. The colours are also the keys, so they must
 * not repeat. Five steps fill the drawing: the last begins at 14 + 4 * 61 = 258 and ends at 314,
 * which leaves the same margin of 14 as on the left. A sixth would run out of the 328 wide view
 * box.
 */
const STEPS = ['#8FA3B5', '#2FB38A', '#3D8BEB', '#8B62D9', '#F0932B'];

export function RatingExplanation({ title, subtitle, description }: RatingLevels['demo_block']) {
  // The theme is needed here as a whole, because the dashed line takes its colour as a prop and
  // not from the sheet. Each step's top and height add up to 140, so all of them stand on the
  // bottom edge: the last has 36 + 104. The line passes above the middle of each step, from x = 42
  // in strides of 61, and ends at 286, 18, the centre of the coin. Changing the steps' spacing
  // means redrawing the path and moving the circle.
  const theme = useKvTheme();
  return (
    <KvView style={sheets(theme).section}>
      <H2 text={title} />
      <P text={subtitle} />
      <Svg width={CARD_WIDTH} height={scaledSize(140)} viewBox="0 0 328 140">
        {STEPS.map((color, step) => (
          <Rect
            key={color}
            x={14 + step * 61}
            y={116 - step * 20}
            width={56}
            height={24 + step * 20}
            rx={6}
            fill={color}
          />
        ))}
        <Path
          d="M42 100L103 80l61-20 61-20 61-22"
          fill="none"
          stroke={theme.colors.heading}
          strokeWidth={2}
          strokeDasharray="4 5"
        />
        <Circle cx={286} cy={18} r={9} fill="#FFD166" stroke="#F0932B" strokeWidth={3} />
      </Svg>
      <P text={description} />
    </KvView>
  );
}

/**
 * The line height follows the font size, so the two have to change together. The points are white
 * in either theme because they stand on the level's own colour.
 */
const sheets = themedSheets((colors) => ({
  section: { padding: T.SPACING_SMALL, gap: T.SPACING_XSMALL },
  block: { ...ROW, justifyContent: 'center', height: 0.24 * CARD_WIDTH, borderRadius: T.BORDER_RADIUS_BIG },
  points: { fontSize: T.fontSize32, lineHeight: 1.5 * T.fontSize32, color: colors.whitePure },
  tiles: { flexDirection: 'row', gap: T.SPACING_XSMALL },
  tile: { flex: 1 },
  picker: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    paddingVertical: T.SPACING_TINY,
  },
  sheet: { minHeight: 0 },
  option: {
    ...ROW,
    gap: T.SPACING_SMALL,
    padding: T.SPACING_SMALL,
    borderBottomWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
  },
}));
