import { eventReporter, handleEvent } from '@kovani/app/analytics/handleEvent';
import { educatorProperties, goalProperties } from '@kovani/app/analytics/profileEvents';
import { PROFILE_UI_KEYS } from '@kovani/app/analytics/profileUiKeys';
import { SEGMENT_PROPERTY_KEYS } from '@kovani/app/analytics/propertyKeys';
import type User from '@kovani/app/models/User';
import { followersText } from '@kovani/app/models/UserProfile';
import { selectPageGoal } from '@kovani/app/navigation/pageGoal';
import { paramsReader, required } from '@kovani/app/navigation/paramsReader';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { BaseScreen, type BaseScreenState } from '@kovani/app/screen-frame/BaseScreen';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { leaveFlow } from '@kovani/app/screen-frame/leaveFlow';
import type { Thunk } from '@kovani/app/store/requestAction';
import { selectDraft, sendDraft } from '@kovani/app/store/slices/drafts';
import { raiseError } from '@kovani/app/store/slices/error';
import {
  fetchLearnerAchievements,
  getLearnerMilestoneStatistics,
  getMilestonesUnlocked,
  getProfileData,
  selectProfileUser,
  writeDedication,
} from '@kovani/app/store/slices/profile';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { quietly } from '@kovani/app/store/storeHelpers';
import { shareAchievement } from '@kovani/app/ui-components/composite/sheets/milestoneParts';
import { DraftInput } from '@kovani/app/ui-components/controls/DraftInput';
import { Avatar } from '@kovani/app/ui-components/images/Avatar';
import { Poster } from '@kovani/app/ui-components/images/Poster';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { DialogModal } from '@kovani/app/ui-components/overlays/DialogModal';
import {
  KvKeyboardAvoidingView,
  KvScrollView,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Span } from '@kovani/app/ui-components/primitives/texts';
import { readText } from '@kovani/platform/read';
import { inserted } from '@kovani/platform/text/direction';
import { Keyboard } from 'react-native';

const MIN_LENGTH = 10;
const MAX_LENGTH = 200;

const readParams = paramsReader('WriteDedication', {
  uid: readText,
  username: required(readText),
  id: required(readText),
  image: readText,
  hatName: readText,
});

/** Shows the dedication wherever the learner's milestones are listed. */
const reloadMilestones =
  (username: string): Thunk<void> =>
  (dispatch) => {
    dispatch(quietly(getMilestonesUnlocked()));
    dispatch(quietly(getLearnerMilestoneStatistics(username)));
    dispatch(quietly(fetchLearnerAchievements(username)));
  };

const actions = {
  getProfileData,
  sendDraft,
  reloadMilestones,
  raiseError,
  handleEvent,
  leaveFlow,
};

function mapState(state: RootState, { navigation }: ScreenProps) {
  const { username, id } = readParams(navigation);
  const draftId = `dedication of ${id} to ${username}`;
  return {
    user: selectUser(state),
    currentGoal: selectPageGoal(state, navigation),
    profile: selectProfileUser(state, username),
    draftId,
    dedicationText: selectDraft(state, draftId).text,
  };
}

interface State extends BaseScreenState {
  readonly step: 'writing' | 'submitting' | 'confirming' | 'done';
  /** What the server has accepted. */
  readonly sentText: string;
}

/** The second step of a dedication: the message, and the confirmation once it is sent. */
class WriteDedicationScreen extends BaseScreen<ConnectedProps<typeof mapState, typeof actions>, State> {
  override state: State = { step: 'writing', sentText: '' };

  readonly #params = readParams(this.props.navigation);
  readonly #handleEvent = eventReporter(this, 'WriteDedicationScreen');

  protected override onScreenMount() {
    this.props.navigation.setParams({ submitDisabled: false, onSendHandler: this.#send });
    this.#load();
  }

  readonly #load = () => this.load(() => this.props.getProfileData(this.#params.username));

  #setStep(step: State['step']) {
    this.setState({ step });
    this.props.navigation.setParams({ submitDisabled: step !== 'writing' });
  }

  readonly #send = () => {
    const { user, currentGoal, draftId, dedicationText } = this.props;
    const { username, id, hatName } = this.#params;
    if (this.state.step !== 'writing') return;
    if (dedicationText.trim().length < MIN_LENGTH) {
      this.props.raiseError('Please provide a message with at least 10 characters');
      return;
    }
    this.#setStep('submitting');
    Keyboard.dismiss();
    const request = writeDedication(dedicationText, username, id);
    this.whenResolved(this.props.sendDraft(draftId, request), (response) => {
      this.#setStep(response ? 'confirming' : 'writing');
      if (!response) return;
      this.setState({ sentText: dedicationText });
      this.#handleEvent(PROFILE_UI_KEYS.LEARNER_HAT_DEDICATED, '-', 'onclick', {
        ...educatorProperties(this.#params),
        ...goalProperties(currentGoal),
        [SEGMENT_PROPERTY_KEYS.HAT_TYPE]: hatName,
      });
      if (user?.username) this.props.reloadMilestones(user.username);
    });
  };

  readonly #finish = () => {
    this.#setStep('done');
    this.props.leaveFlow(this.props.navigation, ['PickEducator', 'WriteDedication']);
  };

  protected override renderScreen() {
    const { navigation, profile, theme, draftId, dedicationText } = this.props;
    if (!profile) return this.status === 'failed' ? this.getFailureView(this.#load) : this.getLoader();
    const { step, sentText } = this.state;
    const styles = sheets(theme);
    return (
      <ScreenWrapper>
        <KvKeyboardAvoidingView>
          <KvScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
            <KvView style={styles.educator}>
              <Avatar uri={profile.avatar} size="medium" />
              <KvView style={styles.names}>
                <H3 text={profile.name} numberOfLines={2} />
                <Span text={followersText(profile.followerCount)} numberOfLines={1} />
              </KvView>
            </KvView>
            <DraftInput
              multiline
              draftId={draftId}
              navigation={navigation}
              numberOfLines={4}
              maxLength={MAX_LENGTH}
              placeholder="Write a dedication"
              accessibilityLabel="Write a dedication"
              style={styles.field}
            />
            <Span text={`${dedicationText.length}/${MAX_LENGTH}`} style={styles.counter} />
            <P text="Write a thank you message to the educator to show your appreciation. This will be visible on the educator’s profile." />
          </KvScrollView>
        </KvKeyboardAvoidingView>
        {step === 'submitting' && <DialogModal headerMessage="Submitting" />}
        {step === 'confirming' && (
          <DedicateMileStone
            educator={profile}
            dedicationText={sentText}
            milestoneImage={this.#params.image}
            hatName={this.#params.hatName}
            handleModalClose={this.#finish}
          />
        )}
      </ScreenWrapper>
    );
  }
}

interface ConfirmationProps {
  readonly educator: User;
  readonly dedicationText: string;
  readonly milestoneImage: string;
  readonly hatName: string;
  readonly handleModalClose: () => void;
}

function DedicateMileStone({
  educator,
  dedicationText,
  milestoneImage: picture,
  hatName,
  handleModalClose,
}: ConfirmationProps) {
  const message = `I dedicate my ${hatName} to ${inserted(educator.fullName)}: "${inserted(dedicationText)}"`;
  return (
    <CustomModal showModal handleModalClose={handleModalClose}>
      <Poster
        dedicate
        disableButton
        socialShare
        image={picture}
        title={`Dedicated to ${inserted(educator.fullName)}`}
        description={dedicationText}
        shareFunc={(target) =>
          shareAchievement({ target, label: 'Milestone dedicated', message, picture }, handleModalClose)
        }
        style={{ paddingTop: T.SPACING_MEDIUM }}
      />
    </CustomModal>
  );
}

const sheets = themedSheets((colors) => ({
  page: { padding: T.SPACING_SMALL, gap: T.SPACING_SMALL },
  educator: { flexDirection: 'row', alignItems: 'center', gap: T.SPACING_XSMALL },
  names: { flex: 1 },
  field: {
    minHeight: 2 * T.SPACING_XXLARGE,
    padding: T.SPACING_XSMALL,
    textAlignVertical: 'top',
    borderWidth: T.BORDER_WIDTH,
    borderColor: colors.divider,
    borderRadius: T.BORDER_RADIUS_BIG,
  },
  counter: { marginTop: -T.SPACING_TINY, textAlign: 'right' },
}));

export default connectScreen('WriteDedication', mapState, actions, WriteDedicationScreen);
