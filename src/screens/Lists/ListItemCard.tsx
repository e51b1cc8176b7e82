/*
 * Draws one course list as a pressable card: a breadcrumb, the name and save count beside the
 * picture, and a footer for the educator and the save button. Parts without content are left out,
 * and the footer goes when both of its parts do. The view gets its theme from withKvTheme, and
 * withItemActions wraps the result for items of kind 'list'. Presses hand the whole list back to
 * the caller.
 */
import type CourseList from '@kovani/app/models/course/CourseList';
import { Breadcrumb } from '@kovani/app/ui-components/composite/cardParts/Breadcrumb';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { SaveButton } from '@kovani/app/ui-components/composite/cardParts/CourseButtons';
import { IconText } from '@kovani/app/ui-components/composite/cardParts/IconText';
import { ContentCard } from '@kovani/app/ui-components/composite/cards/ContentCard';
import { withItemActions } from '@kovani/app/ui-components/composite/cards/withItemActions';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { ListPicture } from '@kovani/app/ui-components/composite/ListPicture';
import {
  KvView,
  THEME_CONSTANTS as T,
  type ThemedProps,
  themedSheets,
  withKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3 } from '@kovani/app/ui-components/primitives/texts';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import type { StyleProp, ViewStyle } from 'react-native';

interface Props extends ThemedProps {
  readonly list: CourseList;
  readonly onPress?: (list: CourseList) => void;
  /**
   * The story type is handed over with the list, so that a handler can tell lists from other kinds
   * of item.
   */
  readonly onBookmarkPress?: (list: CourseList, storyType: typeof T.STORY_TYPE_LIST) => void;
  /**
   * Has an effect only together with onBookmarkPress.
   */
  readonly showBookmarkIcon?: boolean;
  readonly hideEducator?: boolean;
  readonly style?: StyleProp<ViewStyle>;
}

class ListItemCardView extends ContentCard<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'list_item_card', 'Component Name': 'ListItemCard' };
  }

  /**
   * Reads the props at the time of the press. The function therefore stays the same between
   * renders and still passes the current list.
   */
  private readonly open = () => this.props.onPress?.(this.props.list);
  private readonly bookmark = () => this.props.onBookmarkPress?.(this.props.list, T.STORY_TYPE_LIST);

  override render() {
    const { theme, list, hideEducator, onBookmarkPress, style } = this.props;
    // The flag alone isn't enough: without a handler the button would do nothing when pressed, so
    // it isn't drawn.
    const showBookmarkIcon = this.props.showBookmarkIcon && onBookmarkPress !== undefined;
    const styles = sheets(theme);
    // An author with an empty name counts as none. Otherwise the footer would be drawn around a
    // blank name.
    const hasAuthor = !hideEducator && list.author.name !== '';
    // The save count is compared with 0 instead of being used as the condition itself, because
    // React would draw a bare 0, while it draws nothing for false.
    return (
      <CardLink onPress={this.open} style={[styles.card, style]}>
        <Breadcrumb language={list.language} place={list.listGoalName ?? ''} />
        <KvView style={styles.columns}>
          <KvView style={styles.texts}>
            <H3 text={list.name} numberOfLines={3} ellipsizeMode="tail" style={NAME} />
            {list.saveCount !== undefined && list.saveCount > 0 && (
              <IconText glyph="profile-filled" text={formatUtils.pluralize(list.saveCount, 'save')} />
            )}
          </KvView>
          <ListPicture list={list} />
        </KvView>
        {(hasAuthor || showBookmarkIcon) && (
          <KvView style={styles.footer}>
            <KvView style={FILLING}>
              {hasAuthor && <EducatorName educator={list.author} bold={false} />}
            </KvView>
            {showBookmarkIcon && <SaveButton isSaved={list.isSaved} onPress={this.bookmark} />}
          </KvView>
        )}
      </CardLink>
    );
  }
}

/**
 * The footer's first view has this style even when it holds no educator, which keeps the save
 * button at the far end of the row.
 */
const FILLING = { flex: 1 };
/** Hindi needs a larger line height than the heading style has. */
const NAME = { lineHeight: T.TITLE_LINE_HEIGHT };

/**
 * The footer's least height is that of a small profile photo, so it is no lower on cards that show
 * only the save button.
 */
const sheets = themedSheets((colors) => ({
  card: { gap: T.SPACING_TINY, padding: T.SPACING_SMALL, backgroundColor: colors.bg },
  columns: { flexDirection: 'row', gap: T.SPACING_SMALL },
  texts: { flex: 1, gap: T.SPACING_MINIMUM },
  footer: { flexDirection: 'row', alignItems: 'center', minHeight: T.PROFILE_PHOTO_SIZE_SMALL },
}));

/** A row for one course list. */
export const ListItemCard = withItemActions('list', withKvTheme(ListItemCardView));
