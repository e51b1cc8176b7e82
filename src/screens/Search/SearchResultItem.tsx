/*
 * Draws one row of the search suggestions: a tappable line that hands its item back to the parent.
 * Rendering takes one of two paths. An openable `SearchResult` gets a picture, title and subtitle
 * if the parent asked for the elaborated layout; other items get a glyph badge and a label with
 * the typed text toned down. Both paths take their styles from the themed sheet at the bottom,
 * where one badge size keeps the leading pictures and glyphs aligned from row to row.
 */
import type PopularSearch from '@kovani/app/models/search/PopularSearch';
import SearchResult from '@kovani/app/models/search/SearchResult';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Span, Title } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { scaledSize } from '@kovani/platform/ui/scaledSize';
import type { StyleProp, ViewStyle } from 'react-native';
import { isOpenable, subTextOf } from './suggestionTexts';

type SearchItem = SearchResult | PopularSearch;

interface Props extends ThemedProps {
  readonly searchItem: SearchItem;
  /**
   * Picks the glyph and badge colour of the generic layout. The elaborated layout ignores it and
   * goes by the type of the result itself.
   */
  readonly type: 'trending' | 'suggestion' | 'recent';
  /** What the learner has typed so far. */
  readonly query?: string;
  /** Renders people and syllabus nodes with an image and a subtitle. */
  readonly showElaboratedAutoSuggestionResult?: boolean;
  readonly onPress: (item: SearchItem) => void;
  readonly style?: StyleProp<ViewStyle>;
}

/**
 * Has a key for each value of the `type` prop, so the lookup in `renderGeneric` needs no fallback.
 * A new row type needs an entry here.
 */
const GLYPHS = { trending: 'trending-up', recent: 'history', suggestion: 'search' } as const;

class SearchResultItemView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = {
      key: 'search_result_item',
      'Component Name': 'SearchResultItem',
      'Action Name': this.props.searchItem.label,
    };
  }

  /**
   * Reads the props at the time of the press, so one handler serves for the life of the row even
   * if its item changes.
   */
  private readonly press = () => this.props.onPress(this.props.searchItem);

  override render() {
    const { theme, searchItem, showElaboratedAutoSuggestionResult, style } = this.props;
    // The `instanceof` test comes before `isOpenable` because a `PopularSearch` may arrive here
    // too, and it narrows the type for `renderElaborated`.
    const isElaborated =
      showElaboratedAutoSuggestionResult && searchItem instanceof SearchResult && isOpenable(searchItem);
    return (
      <KvTouchable onPress={this.press} style={[sheets(theme).row, style]}>
        {isElaborated ? this.renderElaborated(searchItem) : this.renderGeneric()}
      </KvTouchable>
    );
  }

  private renderGeneric() {
    const { theme, type } = this.props;
    const styles = sheets(theme);
    const isTrending = type === 'trending';
    return (
      <>
        <KvView style={[styles.badge, isTrending && styles.trending]}>
          <Icon kvIcon name={GLYPHS[type]} size="mid" color={isTrending ? 'white_pure' : 'primary'} />
        </KvView>
        {this.renderLabel()}
      </>
    );
  }

  /** De-emphasises the typed text so that the completion stands out. */
  private renderLabel() {
    const { theme, searchItem, query = '' } = this.props;
    const { label } = searchItem;
    const styles = sheets(theme);
    // Case is ignored and the first match counts. For the label "Linear Algebra" and the query
    // "alg", start is 7 and end is 10, giving "Linear ", a muted "Alg" and "ebra". An empty query
    // is set to -1 by hand, since `indexOf('')` would return 0 and count as a match.
    const start = query ? label.toLowerCase().indexOf(query.toLowerCase()) : -1;
    const end = start + query.length;
    return (
      <KvText numberOfLines={2} style={styles.label}>
        {start < 0 ? (
          label
        ) : (
          <>
            {label.slice(0, start)}
            <KvText style={styles.typed}>{label.slice(start, end)}</KvText>
            {label.slice(end)}
          </>
        )}
      </KvText>
    );
  }

  private renderElaborated(result: SearchResult) {
    const { theme } = this.props;
    const styles = sheets(theme);
    const { type, details, label } = result;
    // People carry their picture in `avatar`, other results in `icon`. If the text read is empty,
    // the row shows a square search badge in its place.
    const picture = readText(type === 'user' ? details.avatar : details.icon);
    const subText = subTextOf(result);
    return (
      <>
        {picture ? (
          <KvImage source={{ uri: picture }} style={type === 'user' ? styles.photo : styles.emblem} />
        ) : (
          <KvView style={[styles.badge, styles.square]}>
            <Icon kvIcon name="search" size="mid" color="primary" />
          </KvView>
        )}
        <KvView style={styles.texts}>
          <Title text={label} numberOfLines={1} ellipsizeMode="tail" />
          {subText ? <Span text={subText} numberOfLines={1} ellipsizeMode="tail" /> : null}
        </KvView>
      </>
    );
  }
}

/**
 * Shared by the badge, the photo and the emblem. The emblem takes just the width and height, so it
 * fills the same space without the other circle styles.
 */
const BADGE = circle(scaledSize(32));

const sheets = themedSheets((colors) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_SMALL,
    minHeight: T.SPACING_XXLARGE,
    paddingHorizontal: T.SPACING_SMALL,
    paddingVertical: T.SPACING_TINY,
  },
  badge: { ...BADGE, alignItems: 'center', justifyContent: 'center', backgroundColor: colors.divider },
  trending: { backgroundColor: T.COLOR_SEARCH_TYPE_TRENDING },
  square: { borderRadius: T.BORDER_RADIUS },
  photo: { ...BADGE, backgroundColor: colors.divider },
  emblem: { width: BADGE.width, height: BADGE.height },
  label: {
    flex: 1,
    color: colors.black,
    fontFamily: T.AVERTA_FONT_NORMAL,
    fontSize: T.P_SIZE,
    lineHeight: T.P_LINE_HEIGHT,
  },
  typed: { color: colors.textSecondary },
  texts: { flex: 1 },
}));

/** An autocomplete suggestion, or a recent or popular search. */
export const SearchResultItem = withKvTheme(SearchResultItemView);
