import { interactionTimer } from '@kovani/app/analytics/interactionTimer';
import { SCREEN_LOAD_NAMES } from '@kovani/app/analytics/loadNames';
import { paramsReader, required, screenParamsReader } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { HeaderIcon } from '@kovani/app/screen-frame/headers/HeaderIcon';
import {
  educatorTestimonials,
  getLearnerMilestoneStatistics,
  loadUserDedications,
  loadUserInfo,
  selectLearnerMilestones,
  selectOverview,
} from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { DedicationText, startDedication } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { PaginatedList } from '@kovani/app/ui-components/lists/PaginatedList';
import { circle } from '@kovani/app/ui-components/primitives/circle';
import {
  KvImage,
  KvScrollView,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, HeadingAppbar, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { FailureView } from '@kovani/app/ui-components/status/FailureView';
import { ScreenLoader } from '@kovani/app/ui-components/status/ScreenLoader';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { formatUtils } from '@kovani/app/utils/formatUtils';
import { readNumber, readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';

const readParams = paramsReader('LearnerMilestoneScreen', { username: required(readText) });
const readSelection = screenParamsReader({ selectedMilestoneIndex: (index: unknown) => readNumber(index) });

const actions = {
  loadUserInfo,
  loadUserDedications,
  getLearnerMilestoneStatistics,
  getEducatorTestimonials: educatorTestimonials.refresh,
  loadMore: educatorTestimonials.loadMore,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { username } = readParams(navigation);
  const { selectedMilestoneIndex } = readSelection(navigation);
  const profile = selectOverview(state, username);
  const isEducator = profile !== undefined && profile.kind !== 'learner';
  const hat = isEducator ? profile.dedications[selectedMilestoneIndex] : undefined;
  return {
    ...{ username, selectedMilestoneIndex, profile, isEducator, hat },
    isMySelf: selectUser(state)?.username === username,
    learnerMilestones: selectLearnerMilestones(state, username),
    testimonials: educatorTestimonials.select(state, username, hat?.id ?? ''),
  };
}

type Props = ConnectedProps<typeof mapState, typeof actions>;

/** A learner's knowledge hats, or the hats that were dedicated to an educator. */
class MilestoneDedicationScreen extends BaseScreen<Props> {
  protected override onScreenMount() {
    this.#load();
    this.#loadTestimonials();
  }

  override componentDidUpdate(previous: Props) {
    if (previous.hat?.id !== this.props.hat?.id) this.#loadTestimonials();
  }

  readonly #load = () =>
    this.load(
      () => this.#requestHats(),
      () => interactionTimer.trackReactionEvent(SCREEN_LOAD_NAMES.MILESTONE_DEDICATION_MODEL_SCREEN_LOAD),
    );

  async #requestHats() {
    const { username, isEducator, loadUserInfo, loadUserDedications, getLearnerMilestoneStatistics } =
      this.props;
    if (isEducator) return true;
    if (!this.props.profile) {
      const response = await loadUserInfo(username);
      if (!response) return undefined;
      const { kind, uid } = response.data;
      if (kind !== 'learner') return this.loadPart(() => loadUserDedications(uid, username));
    }
    return this.loadPart(() => getLearnerMilestoneStatistics(username));
  }

  #loadTestimonials() {
    const { username, hat, getEducatorTestimonials } = this.props;
    if (hat) getEducatorTestimonials(username, hat.id);
  }

  #renderHats() {
    const { navigation, profile, isEducator, learnerMilestones, selectedMilestoneIndex, theme } = this.props;
    const styles = sheets(theme);
    const hats = isEducator
      ? (profile?.dedications ?? [])
      : learnerMilestones.map(({ id, shownName, shownPicture }) => ({
          id,
          hatName: shownName,
          picture: shownPicture,
          count: undefined,
        }));
    return (
      <KvView>
        <KvScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.hats}>
          <KvImage source={{ uri: profile?.avatar }} style={styles.hat} />
          {hats.map(({ id, hatName, picture, count }, index) => (
            <KvTouchable
              key={id}
              accessibilityLabel={hatName}
              accessibilityState={{ selected: index === selectedMilestoneIndex }}
              onPress={() => navigation.setParams({ selectedMilestoneIndex: index })}
            >
              <KvImage source={{ uri: picture }} style={styles.hat} />
              {count !== undefined && (
                <Span bold color="white_pure" text={formatUtils.nFormatter(count, 1)} style={styles.count} />
              )}
              <KvView style={[styles.mark, index !== selectedMilestoneIndex && styles.hidden]} />
            </KvTouchable>
          ))}
        </KvScrollView>
      </KvView>
    );
  }

  #renderEducator() {
    const { username, hat, testimonials, loadMore, theme } = this.props;
    const styles = sheets(theme);
    const empty = <P color="white_pure" text="No testimonials" style={styles.empty} />;
    if (!hat) return empty;
    const hasFailed = testimonials.loaded && testimonials.pageCount === 0;
    return (
      <>
        <KvView style={styles.card}>
          <H3 text={hat.hatName} />
          <P text={`Dedicated at ${hat.name}`} />
        </KvView>
        <PaginatedList
          id={`testimonials_${username}_${hat.id}`}
          style={hasFailed && styles.plain}
          paginate={testimonials}
          renderItem={this.#renderTestimonial}
          loadMore={() => loadMore(username, hat.id)}
          renderEmpty={testimonials.loaded}
          renderCustomEmptyView={() => empty}
        />
      </>
    );
  }

  readonly #renderTestimonial = ({
    commenter,
    createdAt,
    text,
  }: Props['testimonials']['results'][number]) => {
    const styles = sheets(this.props.theme);
    return (
      <KvView style={styles.card}>
        <KvView style={styles.row}>
          <Avatar uri={commenter.avatar} size="medium" />
          <KvView style={styles.fill}>
            <P bold color="primary" text={commenter.name} numberOfLines={1} />
            <Span text={`Dedicated on ${DateTimeUtils.formatDate(createdAt)}`} />
          </KvView>
        </KvView>
        <DedicationText text={text} />
      </KvView>
    );
  };

  #renderLearner() {
    const { navigation, learnerMilestones, selectedMilestoneIndex, isMySelf, theme } = this.props;
    const styles = sheets(theme);
    const milestone = learnerMilestones[selectedMilestoneIndex];
    if (!milestone) return null;
    const { name, shownName, isWelcome, dedication } = milestone;
    return (
      <KvScrollView>
        <KvView style={[styles.card, styles.row]}>
          <KvView style={styles.fill}>
            <H3 text={isWelcome ? name : shownName} />
            {!isWelcome && <P text={`Completed ${name}`} />}
          </KvView>
          <Span text={DateTimeUtils.formatDate(milestone.createdAt)} />
        </KvView>
        {dedication && (
          <KvView style={styles.card}>
            <H3 text={`Dedicated to ${inserted(dedication.educator.fullName)}`} />
            <EducatorName educator={dedication.educator} bold={false} />
            <DedicationText text={dedication.text} />
          </KvView>
        )}
        {isMySelf && milestone.canBeDedicated && (
          <KvView style={styles.card}>
            <H3 text="Dedicate this to an Educator" />
            <P text="Say thanks to your favourite educator to show your appreciation. This will be visible on their profile." />
            <KvView style={styles.row}>
              <Button type="fill" label="Dedicate" onPress={() => startDedication(navigation, milestone)} />
            </KvView>
          </KvView>
        )}
      </KvScrollView>
    );
  }

  protected override renderScreen() {
    const { profile, isEducator, theme } = this.props;
    const styles = sheets(theme);
    return (
      <ScreenWrapper hideToolbar style={{ backgroundColor: theme.dark ? theme.colors.bg : '#404040' }}>
        <KvView style={styles.titleRow}>
          <HeadingAppbar
            isPageTitle
            text={profile && (isEducator ? 'Dedications' : 'Knowledge Hats')}
            style={styles.title}
          />
          <HeaderIcon iconName="close" theme="dark" onPress={this._goBack} />
        </KvView>
        {this.status === 'loaded' ? (
          <>
            {this.#renderHats()}
            {isEducator ? this.#renderEducator() : this.#renderLearner()}
          </>
        ) : (
          <KvView style={[styles.fill, styles.plain]}>
            {this.status === 'failed' ? <FailureView onRetry={this.#load} /> : <ScreenLoader />}
          </KvView>
        )}
      </ScreenWrapper>
    );
  }
}

const sheets = themedSheets((colors) => ({
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: T.SPACING_SMALL,
  },
  title: { color: colors.whitePure },
  plain: { backgroundColor: colors.bg },
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  hats: { gap: T.SPACING_SMALL, padding: T.SPACING_SMALL, paddingTop: T.SPACING_TINY },
  hat: circle(T.SPACING_XXXLARGE),
  count: {
    position: 'absolute',
    right: -T.SPACING_MINIMUM,
    bottom: T.SPACING_XSMALL,
    minWidth: T.SPACING_MEDIUM,
    padding: T.SPACING_MINIMUM,
    borderRadius: T.BORDER_RADIUS_MAX,
    backgroundColor: colors.blackPure,
    textAlign: 'center',
  },
  mark: {
    alignSelf: 'center',
    width: T.SPACING_MEDIUM,
    height: T.SPACING_MINIMUM,
    marginTop: T.SPACING_TINY,
    borderRadius: T.BORDER_RADIUS,
    backgroundColor: colors.whitePure,
  },
  hidden: { opacity: 0 },
  card: {
    gap: T.SPACING_TINY,
    marginHorizontal: T.SPACING_SMALL,
    marginBottom: T.SPACING_XSMALL,
    padding: T.SPACING_SMALL,
    borderRadius: T.BORDER_RADIUS_BIG,
    backgroundColor: colors.cardBg,
  },
  empty: { padding: T.SPACING_LARGE, textAlign: 'center' },
}));

export default connectScreen('LearnerMilestoneScreen', mapState, actions, MilestoneDedicationScreen);
