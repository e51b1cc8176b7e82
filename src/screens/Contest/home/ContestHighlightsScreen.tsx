/*
 * Shows the contest texts of one goal: the landing badge as a heading, then a card for each
 * highlight, with a close icon over the page. The goal comes from the navigation params, and the
 * texts are read from the store, where the request made on mounting is expected to put them.
 * Whether texts are there is tested before the load status, so the loader and the failure view
 * appear only while there is nothing to show.
 */
import { CARD_WIDTH, cardFrame, SquareImage } from '@kovani/app/components/contest/contestParts';
import type { ContestTexts } from '@kovani/app/models/contest/contest';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import { fetchCmsContestDetails, selectContestTexts } from '@kovani/app/store/slices/contest';
import type { RootState } from '@kovani/app/store/store';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import {
  KvImage,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { PICTURE_SIZE } from './ContestPageHeader';

/**
 * The params are read in two places: mapState takes the goal from them, and the request receives
 * the whole object as its argument.
 */
const readParams = paramsReader('ContestHighlightsScreen', { goalUid: required(readText) });
const actions = { fetchCmsContestDetails };
const mapState = (state: RootState, { navigation }: ScreenProps) => ({
  texts: selectContestTexts(state, readParams(navigation).goalUid),
});

/**
 * Takes the same shape as the landing badge, so an entry of the highlights can be spread straight
 * into its props.
 */
function ContestHighlightCard({ image, title, subtitle }: ContestTexts['landingBadge']) {
  const styles = sheets(useKvTheme());
  return (
    <KvView style={styles.card}>
      <KvImage source={{ uri: image }} style={styles.picture} />
      <KvView style={styles.heading}>
        <H2 text={title} style={styles.centred} />
        <P text={subtitle} style={styles.centred} />
      </KvView>
    </KvView>
  );
}

/** Explains contests and why to take part. */
class ContestHighlightsScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>> {
  protected override onScreenMount() {
    this.#load();
  }

  /**
   * An arrow field keeps its `this` when it is handed to the failure view, so a retry runs the
   * same request as the first load.
   */
  readonly #load = () =>
    this.load(() => this.props.fetchCmsContestDetails(readParams(this.props.navigation)));

  #renderContent() {
    const { texts, theme } = this.props;
    // Stored texts stay on screen while a request runs, and even if it fails. Without texts, the
    // status 'failed' gives the view with a retry, and every other status gives the loader.
    if (!texts) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader(true);
    const styles = sheets(theme);
    const { landingBadge, highlights } = texts;
    return (
      <KvScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.page}>
        <KvView style={styles.heading}>
          <SquareImage uri={landingBadge.image} size={PICTURE_SIZE} />
          <H2 text={landingBadge.title} style={styles.product} />
          <H1 text={landingBadge.subtitle} style={styles.centred} />
        </KvView>
        {highlights.map((item, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: titles can repeat, and the cards hold no state.
          <ContestHighlightCard key={index} {...item} />
        ))}
      </KvScrollView>
    );
  }

  /**
   * The close icon stands outside the content, so the screen can be left during loading and after
   * a failure too. It follows the content because a later sibling is drawn on top.
   */
  protected override renderScreen() {
    return (
      <ScreenWrapper>
        {this.#renderContent()}
        <HeaderIcon iconName="close" style={sheets(this.props.theme).close} onPress={this._goBack} />
      </ScreenWrapper>
    );
  }
}

/**
 * The picture's height follows from the card's width: a card 300 wide would get a picture 186
 * high.
 */
const sheets = themedSheets((colors) => ({
  page: { paddingVertical: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  heading: { alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_SMALL },
  product: { color: colors.contestBlueV1 },
  centred: { textAlign: 'center' },
  card: cardFrame(colors),
  picture: { width: CARD_WIDTH, height: 0.62 * CARD_WIDTH },
  close: { position: 'absolute', top: 0, left: 0 },
}));

export default connectScreen('ContestHighlightsScreen', mapState, actions, ContestHighlightsScreen);
