/*
 * Loads the articles of one help category and shows them as a paged list. The category comes from
 * the navigation parameters and the goal from a selector; together they pick the list out of the
 * store and are sent with each fetch, so what is requested is what is displayed. First load and
 * pull-to-refresh share one fetch, while the screen's title is taken from the first article once
 * there is one.
 */
import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { type FaqArticle, readSupportId } from '@kovani/app/models/support';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { categoryArticles, fetchAllArticlesInCategory } from '@kovani/app/store/slices/freshdesk';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { selectHelpGoalUid } from './helpGoal';
import { ArticleRow, EmptyHelpList, SEPARATOR } from './helpRows';
import { inLightTheme } from './inLightTheme';

const SCREEN = 'FaqArticleListScreen';

const readParams = paramsReader('FaqArticleListScreen', { categoryId: required(readSupportId) });
const actions = { handleEvent, fetchAllArticlesInCategory, loadMore: categoryArticles.loadMore };

function mapState(state: RootState, { navigation }: ScreenProps) {
  const goalUid = selectHelpGoalUid(state, navigation);
  return { goalUid, articles: categoryArticles.select(state, readParams(navigation).categoryId, goalUid) };
}

const renderEmpty = () => (
  <EmptyHelpList image="empty_article_list" text="There are no articles in this category" />
);

/** The help articles of one category. */
class FaqArticleListScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  /**
   * Read once, when the instance is built; props are already set then because the base constructor
   * runs before the fields of a subclass.
   */
  readonly #categoryId = readParams(this.props.navigation).categoryId;
  readonly #reportEvent = eventReporter(this, SCREEN);
  /**
   * A field rather than state, as nothing drawn depends on it. It stops the title being set again
   * on later updates, including one that setParams itself can cause.
   */
  #hasTitle = false;

  protected override onScreenMount() {
    this.load(() => this.#fetch());
  }

  /** Only its articles name the category. */
  override componentDidUpdate() {
    // An empty list gives undefined here and leaves the title alone until a later update brings an
    // article with a category name.
    const title = this.props.articles.results[0]?.categoryName;
    if (this.#hasTitle || !title) return;
    this.#hasTitle = true;
    this.props.navigation.setParams({ title });
  }

  #fetch() {
    return this.props.fetchAllArticlesInCategory(this.#categoryId, this.props.goalUid);
  }

  readonly #renderArticle = (article: FaqArticle) => (
    <ArticleRow
      article={article}
      navigation={this.props.navigation}
      uiKey="faq_article"
      eventRedirection={this.#reportEvent}
    />
  );

  protected override renderScreen() {
    // The loader stands in for the list during 'loading' alone; a refresh keeps the articles in
    // place and shows its progress through the refreshing prop.
    if (this.status === 'loading') return this.getLoader();
    const { theme, articles, goalUid } = this.props;
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        <PaginatedList
          id="article_list"
          paginate={articles}
          keyProperty="id"
          renderItem={this.#renderArticle}
          loadMore={() => this.props.loadMore(this.#categoryId, goalUid)}
          initialNumToRender={12}
          seperator
          seperatorStyle={SEPARATOR}
          addDummyFooter
          dummyFooterHeight={T.SPACING_SMALL}
          refreshing={this.status === 'refreshing'}
          refreshColor={T.COLOR_PULL_REFERSH_TINT_COLOR}
          onRefresh={() => this.refresh(() => this.#fetch())}
          renderEmpty
          renderCustomEmptyView={renderEmpty}
        />
      </ScreenWrapper>
    );
  }
}

export default inLightTheme(connectScreen(SCREEN, mapState, actions, FaqArticleListScreen));
