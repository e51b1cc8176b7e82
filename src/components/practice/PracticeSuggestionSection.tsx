import type { PracticeSuggestion } from '@kovani/app/models/practice/suggestions';
import { SectionHeading } from '@kovani/app/ui-components/composite/SectionHeading';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { CardCarousel } from '@kovani/app/ui-components/lists/CardCarousel';
import { Picture } from '@kovani/app/ui-components/pictures/Picture';
import {
  KvImage,
  KvStyleSheet,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3Bold, Span } from '@kovani/app/ui-components/primitives/texts';
import { Spinner } from '@kovani/app/ui-components/status/Spinner';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import { memo, useState } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { namesText } from './practiceTexts';

interface CardProps {
  readonly data: PracticeSuggestion;
  /** The button waits for a promise. */
  readonly onPress: (suggestion: PracticeSuggestion) => unknown;
  readonly label?: string;
}

export const StartPracticeCard = memo(function StartPracticeCard({
  data,
  onPress,
  label = 'Start',
}: CardProps) {
  const theme = useKvTheme();
  const styles = sheets(theme);
  const [isOpening, setOpening] = useState(false);

  async function open() {
    if (!data.uid || isOpening) return;
    setOpening(true);
    await onPress(data);
    setOpening(false);
  }

  return (
    <KvView style={[styles.card, { backgroundColor: data.color }]}>
      <KvImage source={{ uri: data.iconUrl }} resizeMode="contain" style={styles.watermark} />
      <KvView style={styles.texts}>
        <H3Bold text={namesText(data.concepts) || data.name} numberOfLines={3} style={styles.white} />
        {data.questionsCount !== undefined && (
          <Span
            text={formatUtils.pluralize(data.questionsCount, 'question')}
            style={[styles.white, styles.faint]}
          />
        )}
      </KvView>
      <KvTouchable style={styles.start} onPress={open}>
        <H3Bold text={label} style={[styles.startLabel, isOpening && styles.hidden]} />
        {isOpening && (
          <KvView style={styles.spinner}>
            <Spinner size="small" color={theme.colors.blackPure} />
          </KvView>
        )}
      </KvTouchable>
    </KvView>
  );
});

function ExplorePracticeBanner({ onPress }: { readonly onPress?: () => void }) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={[styles.card, styles.banner]}>
      <KvView style={styles.texts}>
        <H3Bold text="Looking for other topics to practice?" />
        <KvTouchable style={styles.link} onPress={onPress}>
          <H3Bold text="Explore more" style={styles.linkLabel} />
          <Icon kvIcon name="arrow-forward" size="mid" color="success" />
        </KvTouchable>
      </KvView>
      <Picture name="practice" size={scaledSize(104)} />
    </KvView>
  );
}

interface Props {
  readonly data: readonly PracticeSuggestion[];
  readonly sectionTitle?: string;
  readonly hideExplore?: boolean;
  readonly hideSeeAll?: boolean;
  readonly onSeeAllPress?: () => void;
  readonly onExplorePress?: () => void;
  readonly onStartPress: (suggestion: PracticeSuggestion) => void;
  /** Without it, a begun suggestion is offered as new. */
  readonly onResumePress?: CardProps['onPress'];
  readonly style?: StyleProp<ViewStyle>;
}

export const PracticeSuggestionSection = memo(function PracticeSuggestionSection(props: Props) {
  const { data, sectionTitle = 'Practice', hideExplore, hideSeeAll = true, onStartPress } = props;
  const items = data.filter(({ isBanner }) => !(isBanner && hideExplore));
  return (
    <KvView style={props.style}>
      <SectionHeading text={sectionTitle} onSeeAll={hideSeeAll ? undefined : props.onSeeAllPress} />
      <CardCarousel
        data={items}
        keyOf={(item) => item.uid || `place ${items.indexOf(item)}`}
        itemWidth={T.SCREEN_WIDTH - 2 * T.SPACING_MID}
        activeSlideAlignment="flex-start"
        renderItem={(item) =>
          item.isBanner ? (
            <ExplorePracticeBanner onPress={props.onExplorePress} />
          ) : item.latest_session_uid && props.onResumePress ? (
            <StartPracticeCard data={item} label="Resume" onPress={props.onResumePress} />
          ) : (
            <StartPracticeCard data={item} onPress={onStartPress} />
          )
        }
      />
    </KvView>
  );
});

const HEIGHT = scaledSize(120);

const sheets = themedSheets((colors) => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_XSMALL,
    height: HEIGHT,
    marginLeft: T.SPACING_SMALL,
    paddingHorizontal: T.SPACING_SMALL,
    borderRadius: 2 * T.BORDER_RADIUS,
    overflow: 'hidden',
  },
  banner: { backgroundColor: colors.cardBgV1 },
  watermark: { position: 'absolute', right: -24, width: 0.4 * T.SCREEN_WIDTH, height: HEIGHT, opacity: 0.2 },
  texts: { flex: 1, gap: T.SPACING_TINY },
  white: { color: colors.whitePure },
  faint: { opacity: 0.8 },
  start: {
    paddingHorizontal: T.SPACING_XMID,
    paddingVertical: T.SPACING_XSMALL,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.whitePure,
  },
  startLabel: { color: colors.blackPure },
  hidden: { opacity: 0 },
  spinner: { ...KvStyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  link: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_MINIMUM },
  linkLabel: { color: colors.success },
}));
