import {
  type ContestEntry,
  gotoContestSimplified,
  readContestLanguages,
} from '@kovani/app/navigation/contestEntry';
import { paramsReader } from '@kovani/app/navigation/paramsReader';
import { type ConnectedProps, connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { fetchContestInfo } from '@kovani/app/store/slices/contest';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readNumber, readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const readParams = paramsReader({
  contestUid: readText,
  goalUid: readText,
  languageCode: (value) => readNumber(value, T.DEFAULT_LANGUAGE_ID),
});

const actions = { fetchContestInfo, gotoContestSimplified };

type Props = ConnectedProps<null, typeof actions>;

/** Joins a contest. */
class VantorRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    if (!this.checkCanOpen('ContestWaitingScreen')) return false;
    const { navigation } = this.props;
    const contestUid = readParams(navigation).contestUid;
    const goalUid = readParams(navigation).goalUid;
    const info = await this.awaited(this.props.fetchContestInfo(goalUid, contestUid));
    const language = await this.awaited(this.findLanguage(contestUid));
    if (!info?.result || !language) return this.giveUp();

    const { name, contest_details } = readRecord(info.result);
    const { uid, code, start_time, duration } = readRecord(contest_details);
    const contest: ContestEntry = {
      uid: readText(uid),
      name: readText(name),
      code: readText(code),
      startTime: start_time,
      duration,
      ...language,
    };
    return (await this.awaited(this.props.gotoContestSimplified(navigation, contest))) ?? this.giveUp();
  }

  /** The link's language or the one chosen earlier; null if it can't be loaded. */
  private async findLanguage(
    contestUid: string,
  ): Promise<Pick<ContestEntry, 'language' | 'isResumed'> | null> {
    const language = readParams(this.props.navigation).languageCode;
    if (language !== T.DEFAULT_LANGUAGE_ID) return { language };
    const languages = await readContestLanguages();
    return (
      languages && {
        language: readOptionalNumber(languages[contestUid]),
        isResumed: Object.hasOwn(languages, contestUid),
      }
    );
  }
}

export default connectScreen('VantorRedirectionScreen', null, actions, VantorRedirectionScreen);
