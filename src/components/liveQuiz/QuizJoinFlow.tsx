import type { JoinedQuiz } from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import {
  getCurrentEpoch,
  joinQuiz,
  selectLiveQuizError,
  selectLiveQuizErrorMessage,
  startScreenPoll,
} from '@kovani/app/store/slices/liveQuiz';
import { chooseQuestionLanguage, selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import { selectUser } from '@kovani/app/store/slices/user';
import type { RootState } from '@kovani/app/store/store';
import { FreeUserAttributionBS } from '@kovani/app/ui-components/composite/sheets/FreeUserAttributionBS';
import { DEFAULT_FAILURE } from '@kovani/app/utils/failureTexts';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import {
  MULTILANGUAGE_BS_SUBTITLE,
  MULTILANGUAGE_BS_TITLE,
  PreferredLanguageBottomSheet,
} from './PreferredLanguageBottomSheet';
import { enterQuiz, isPlatformLocked, nextJoinStep, type QuizEntry } from './quizEntry';

/** The invite-code sheet's object type for a live quiz. */
export const LIVE_QUIZ_OBJECT = 2;

type Step =
  | { readonly name: 'join'; readonly language?: number }
  | {
      readonly name: 'language' | 'inviteCode' | 'enter';
      readonly joined: JoinedQuiz;
      readonly inviteCode?: string;
    };

interface Props extends QuizEntry {
  /** A sheet is about to ask the learner something. */
  readonly onAsk?: () => void;
  readonly onEntered?: () => void;
  readonly onFailed: (message: string) => void;
  /** The learner closed a sheet. */
  readonly onCancelled: () => void;
  /** The server refused a guest, for whom the login has been opened. Defaults to `onCancelled`. */
  readonly onLoginNeeded?: () => void;
}

/** Statuses of a server that wants to know who is asking. */
const LOGIN_NEEDED = [401, 403];

/** Joins a quiz for as long as it is mounted, asking for a language and an invite code where needed. */
export function QuizJoinFlow(props: Props) {
  const dispatch = useRootDispatch();
  const store = useStore<RootState>();
  const latestLanguage = useRootSelector((state) => selectQuestionLanguage(state, 'liveQuiz'));
  const [step, setStep] = useState<Step>({ name: 'join' });

  function fail() {
    const state = store.getState();
    const isRefused = LOGIN_NEEDED.includes(selectLiveQuizError(state)?.status ?? 0);
    if (!isRefused || !selectUser(state)?.isAnonymous)
      return props.onFailed(selectLiveQuizErrorMessage(state));
    navigationHelper.gotoLogin(props.navigation, 'Join Live Quiz');
    (props.onLoginNeeded ?? props.onCancelled)();
  }

  /** A slow join must not open a sheet or the quiz over a page to which the learner has moved on. */
  function cancelIfLeft() {
    const hasLeft = !props.replace && !props.navigation.isFocused();
    if (hasLeft) props.onCancelled();
    return hasLeft;
  }

  const run = useEffectEvent(async (isCurrent: () => boolean) => {
    if (step.name === 'join') {
      dispatch(getCurrentEpoch());
      const joined = (await dispatch(joinQuiz(props.code, step.language)))?.data;
      if (!isCurrent() || cancelIfLeft()) return;
      if (!joined) return fail();
      setStep({ name: nextJoinStep(joined, isPlatformLocked(selectUser(store.getState()))), joined });
    } else if (step.name === 'enter') {
      const poll = (await dispatch(startScreenPoll(step.joined.uid)))?.data;
      if (!isCurrent() || cancelIfLeft()) return;
      if (!poll) fail();
      else if (dispatch(enterQuiz(props, step.joined, poll, step.inviteCode))) props.onEntered?.();
      else props.onFailed(DEFAULT_FAILURE);
    } else props.onAsk?.();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: each step runs once.
  useEffect(() => {
    let isCurrent = true;
    run(() => isCurrent);
    return () => {
      isCurrent = false;
    };
  }, [step]);

  if (step.name === 'language') {
    return (
      <PreferredLanguageBottomSheet
        title={MULTILANGUAGE_BS_TITLE}
        subtitle={MULTILANGUAGE_BS_SUBTITLE}
        languages={step.joined.availableLanguages}
        selectedLanguage={step.joined.availableLanguages.find(({ code }) => code === latestLanguage)}
        onLanguageSelect={({ code }) => {
          dispatch(chooseQuestionLanguage('liveQuiz', step.joined.uid, code));
          setStep({ name: 'join', language: code });
        }}
        closeLanguageSelectionBS={props.onCancelled}
      />
    );
  }
  if (step.name !== 'inviteCode') return null;
  return (
    <FreeUserAttributionBS
      isQuizUnlock
      type={LIVE_QUIZ_OBJECT}
      uid={step.joined.uid}
      onClose={(isUnlocked) => isUnlocked || props.onCancelled()}
      callback={(inviteCode) => setStep({ ...step, name: 'enter', inviteCode })}
    />
  );
}
