/*
 * Fetches one help article by the id in its navigation parameters and shows it as a web page with
 * a feedback question below. The article is read back from the store by the same id, so the fetch
 * result reaches the screen through props. Links followed in the page go to a filter, answers are
 * posted with the article's id, and the chat button opens the support chat.
 */
import { readSupportId } from '@kovani/app/models/support';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchArticle, postArticleFeedback, selectArticle } from '@kovani/app/store/slices/freshdesk';
import type { RootState } from '@kovani/app/store/store';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { ArticleFeedback } from './ArticleFeedback';
import { selectHelpGoalUid } from './helpGoal';
import { inLightTheme } from './inLightTheme';
import { ARTICLE_BASE_URL, articleDocument } from './web/articleDocument';
import { followLink } from './web/linkFilter';
import { WebPage } from './web/WebPage';

const readParams = paramsReader('FaqArticleScreen', { articleId: required(readSupportId) });
const actions = { fetchArticle, postArticleFeedback };

const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  goalUid: selectHelpGoalUid(state, navigation),
  article: selectArticle(state, readParams(navigation).articleId),
});

/** One help article, and the question whether it helped. */
class FaqArticleScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  readonly #articleId = readParams(this.props.navigation).articleId;

  protected override onScreenMount() {
    this.#load();
  }

  /**
   * A field holding an arrow function, so the failure view can call it for a retry without losing
   * this.
   */
  readonly #load = () =>
    this.load(() => this.props.fetchArticle({ articleId: this.#articleId, goalUid: this.props.goalUid }));

  protected override renderScreen() {
    const { theme, navigation, article } = this.props;
    // The order matters: while loading there may be no article yet, which must not count as a
    // failure. Afterwards only a missing article does, so a failed fetch still shows one already
    // in the store.
    if (this.status === 'loading') return this.getLoader();
    if (!article) return this.getFailureView(this.#load);
    // An article with an empty description leaves the page blank, without the feedback question.
    return (
      <ScreenWrapper style={{ backgroundColor: theme.colors.bg }}>
        {article.description !== '' && (
          <>
            <Divider />
            <WebPage
              title={article.title}
              source={{ html: articleDocument(article), baseUrl: ARTICLE_BASE_URL }}
              onLink={(url) => followLink(navigation, url)}
            />
            <ArticleFeedback
              onAnswer={(positive) =>
                this.props.postArticleFeedback({ articleId: this.#articleId, positive })
              }
              onChatPress={() => navigationHelper.gotoFreshDeskAIChatbot(navigation)}
            />
          </>
        )}
      </ScreenWrapper>
    );
  }
}

export default inLightTheme(connectScreen('FaqArticleScreen', mapState, actions, FaqArticleScreen));
