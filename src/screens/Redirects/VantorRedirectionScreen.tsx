import {
  type ContestEntry,
  gotoContestSimplified,
  readContestLanguages,
} from '@kovani/app/navigation/contestEntry';
import type { BaseScreenProps } from '@kovani/app/screen-frame/BaseScreen';
import { fetchContestInfo } from '@kovani/app/store/slices/contest';
import {
  type BoundActionCreators,
  custombindActionCreators,
  customConnect,
} from '@kovani/app/store/storeHelpers';
import { THEME_CONSTANTS as T, withKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { readNumber, readOptionalNumber, readRecord, readText } from '@kovani/platform/read';
import { RedirectScreen } from './RedirectScreen';

const actions = { fetchContestInfo, gotoContestSimplified };

type Props = BaseScreenProps & BoundActionCreators<typeof actions>;

/** Joins a contest. */
class VantorRedirectionScreen extends RedirectScreen<Props> {
  protected override async redirect() {
    if (!this.checkCanOpen('ContestWaitingScreen')) return false;
    const { navigation } = this.props;
    const contestUid = readText(navigation.getParam('contestUid'));
    const goalUid = readText(navigation.getParam('goalUid'));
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

  /** The link's language, or the one of an earlier visit; null when that can't be read. */
  private async findLanguage(
    contestUid: string,
  ): Promise<Pick<ContestEntry, 'language' | 'isResumed'> | null> {
    const language = readNumber(this.props.navigation.getParam('languageCode'), T.DEFAULT_LANGUAGE_ID);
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

export default customConnect(
  null,
  (dispatch) => custombindActionCreators(actions, dispatch, 'VantorRedirectionScreen'),
  'VantorRedirectionScreen',
)(withKvTheme(VantorRedirectionScreen));
