import { gotoContest } from '@kovani/app/components/contest/contestEntry';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchContestInfo } from '@kovani/app/store/slices/contest';
import { DEFAULT_LANGUAGE_ID } from '@kovani/app/utils/pickLanguage';
import { readNumber, readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader('VantorRedirectionScreen', {
  contestUid: readText,
  goalUid: readText,
  languageCode: (value) => readNumber(value, DEFAULT_LANGUAGE_ID),
});

const actions = { fetchContestInfo, gotoContest };

type Props = ConnectedProps<null, typeof actions>;

/** Joins a contest. */
class VantorRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    if (!this.checkCanOpen('ContestWaitingScreen')) return false;
    const { navigation } = this.props;
    const { contestUid, goalUid, languageCode } = readParams(navigation);
    const info = await this.whileMounted(() => this.props.fetchContestInfo({ goalUid, contestUid }));
    if (!info) return this.giveUpRequest();

    const language = languageCode === DEFAULT_LANGUAGE_ID ? undefined : languageCode;
    const outcome = await this.whileMounted(() =>
      this.props.gotoContest(navigation, { ...info.data, goalUid, language, replace: true }),
    );
    return outcome.type === 'refused' ? this.giveUpRequest(outcome.message) : outcome.type !== 'abandoned';
  }

  /** A contest mustn't begin unnoticed, so the learner tries again. */
  protected override readonly retryLoad = () => {};
}

export default connectScreen('VantorRedirectionScreen', null, actions, VantorRedirectionScreen);
