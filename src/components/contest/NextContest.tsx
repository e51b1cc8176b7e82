/*
 * Shows the card of one upcoming contest and drives all that follows from a press on it. A single
 * `step` value decides which sheet is open, so handlers move the learner on by setting the next
 * step. The action button leads through a plan check to enrolment or login, or for an enrolled
 * learner straight to `join`. Joining calls `gotoContest` and turns its outcome into an error
 * message or a language sheet, whose choice calls `join` again. After each awaited request the
 * screen may have lost focus, so focus is tested before the learner is taken anywhere.
 */
import {
  EVENT_VANTOR_DETAILS_VIEW,
  LAST_PRIMARY_SOURCE_ENROLLED,
  vantorAnalytics,
} from '@kovani/app/analytics/catalogues/vantorAnalytics';
import {
  MULTILANGUAGE_BS_SUBTITLE,
  MULTILANGUAGE_BS_TITLE,
  PreferredLanguageBottomSheet,
} from '@kovani/app/components/liveQuiz/PreferredLanguageBottomSheet';
import type { UpcomingContest } from '@kovani/app/models/contest/contest';
import { isContestStartedOrAboutToStart } from '@kovani/app/models/contest/contestTiming';
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { QuizLanguage } from '@kovani/app/models/liveQuiz';
import { navigationHelper } from '@kovani/app/navigation/navigationHelper';
import type { Navigation } from '@kovani/app/navigation/types';
import { useActions, useRootSelector } from '@kovani/app/store/hooks';
import { isAllowed } from '@kovani/app/store/isAllowed';
import { enrolInContest, getContestEventProps } from '@kovani/app/store/slices/contestLearner';
import { raiseError } from '@kovani/app/store/slices/error';
import { selectTimeDiffServer } from '@kovani/app/store/slices/liveQuiz';
import { selectQuestionLanguage } from '@kovani/app/store/slices/questionLanguages';
import { selectUser, type UserRootState } from '@kovani/app/store/slices/user';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { DateTimeUtils } from '@kovani/app/utils/DateTimeUtils';
import { useEffectEvent } from '@kovani/platform/useEffectEvent';
import { useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { ContestDetailsBottomSheet } from './ContestDetailsBottomSheet';
import { ContestEnrollBottomSheet } from './ContestEnrollBottomSheet';
import { gotoContest } from './contestEntry';
import { SEPARATOR } from './contestParts';
import { UpcomingContestCard } from './UpcomingContestCard';

const { contestScreen, contestResults } = LAST_PRIMARY_SOURCE_ENROLLED;

/** The names by which analytics know the pages that show the card. */
const PAGES = {
  home: { screenName: 'Contest Page', sheet: 'Contest page', login: 'Contest', section: contestScreen },
  testsTab: { screenName: 'Goal Page', sheet: 'Goal page', login: 'Tests tab', section: contestScreen },
  results: {
    screenName: 'ContestSummaryScreen',
    sheet: 'Results Page',
    login: 'Tests tab',
    section: contestResults,
  },
} as const;

interface Props {
  readonly contest: UpcomingContest;
  readonly navigation: Navigation;
  readonly page: keyof typeof PAGES;
  /** Requests what is offered now. Give another contest another `key`, which closes the sheets of the old one. */
  readonly onOutdated: () => void;
}

/**
 * As one value holds the step, two sheets can't be open together. 'checkingPlan' and
 * 'closingEnrolment' show no sheet: the first makes the card look busy, the second waits out the
 * pause before joining. The languages travel with their own step, so the language sheet can't open
 * without them.
 */
type Step =
  | { readonly name: 'card' | 'details' | 'checkingPlan' | 'enrolment' | 'closingEnrolment' }
  | { readonly name: 'language'; readonly languages: readonly QuizLanguage[] };

/** Milliseconds for the enrolment sheet to close before the contest opens. */
const JOIN_PAUSE = 500;

/**
 * Kept outside the component so that the same object is passed on every render.
 */
const actions = { enrolInContest, getContestEventProps, gotoContest, isAllowed, raiseError };

/** A goal's next contest with all that its card leads to: details, enrolment, language choice and joining. */
export function NextContest({ contest, navigation, page, onOutdated }: Props) {
  const bound = useActions(actions, 'NextContest');
  const timeDiffServer = useSelector(selectTimeDiffServer);
  // A missing user and a missing flag both count as anonymous; just an explicit false means a
  // signed-in learner.
  const isAnonymous = useSelector((state: UserRootState) => selectUser(state)?.isAnonymous !== false);
  const latestLanguage = useRootSelector((state) => selectQuestionLanguage(state, 'contest'));
  const [step, setStep] = useState<Step>({ name: 'card' });
  // A ref changes at once, without a render, so a second tap in the same moment already sees that
  // a join is running.
  const isJoining = useRef(false);
  const names = PAGES[page];
  const close = () => setStep({ name: 'card' });
  // A function rather than a value, because the contest can come near its start while a request
  // runs or a sheet is open. Each caller gets the answer for the moment of its call.
  const isJoinable = () => isContestStartedOrAboutToStart(contest, timeDiffServer);

  // Closes the open sheet first, even if the join is then dropped because another one runs or the
  // screen has lost focus. Without `language`, `gotoContest` falls back to the language stored for
  // this contest. The outcomes 'lobby', 'running' and 'abandoned' need nothing more here.
  async function join(language?: number) {
    close();
    if (isJoining.current || !navigation.isFocused()) return;
    isJoining.current = true;
    const { uid, name, code, starts_at, quiz_details } = contest;
    const outcome = await bound.gotoContest(navigation, {
      uid,
      code,
      language,
      goalUid: contest.goal.uid,
      name: name + SEPARATOR + DateTimeUtils.formatDateMonth(starts_at),
      startTime: starts_at,
      duration: quiz_details.duration,
      // A join replaces the results, unless the learner chose a language over them.
      replace: page === 'results' && language === undefined,
      canAskLanguage: true,
      eventData: {
        ...bound.getContestEventProps(contest).segment,
        joinDelay: vantorAnalytics.getContestJoinDelay(timeDiffServer, starts_at),
      },
    });
    // Released before the outcome is handled, since a choice in the language sheet has to get past
    // the check above.
    isJoining.current = false;
    // A refusal suggests that the card shows an old state, so the owner is asked for fresh data as
    // well as the learner being told.
    if (outcome.type === 'refused') {
      bound.raiseError(outcome.message);
      onOutdated();
    }
    if (outcome.type === 'needsLanguage') setStep({ name: 'language', languages: outcome.languages });
  }

  const joinAfterPause = useEffectEvent(() => join());
  // Depends on `step` alone, so a new render during the pause doesn't restart the timer. Any
  // change of step cancels it: a learner who presses the card within the 500 ms gets the details
  // and is not pulled into the contest.
  useEffect(() => {
    if (step.name !== 'closingEnrolment') return undefined;
    const timer = setTimeout(() => joinAfterPause(), JOIN_PAUSE);
    return () => clearTimeout(timer);
  }, [step]);

  // Enrols without a sheet, for learners whose plan covers the goal. A refusal refreshes the offer
  // even if the screen has lost focus, but the steps after it need both an enrolment and focus.
  async function enrolByPlan() {
    const { screenName, section } = names;
    const { isEnrolled, isRefused } = await bound.enrolInContest(contest, {
      type: 'SUBSCRIPTION',
      screenName,
      lastPrimarySourceSection: section,
    });
    if (isRefused) onOutdated();
    if (!isEnrolled || !navigation.isFocused()) return;
    // Straight into the contest if it has started or is about to; otherwise the enrolment sheet
    // opens.
    if (isJoinable()) join();
    else setStep({ name: 'enrolment' });
  }

  /** Credits and codes are for learners without a plan. */
  async function enrol() {
    // This step both shows the card as enrolling and makes `onContestCardActionPress` ignore
    // further presses until the check is done.
    setStep({ name: 'checkingPlan' });
    const hasPlan = await bound.isAllowed((user) => goalAccess(user, contest.goal.uid).hasPlan);
    // Comes before the focus check, or a learner who left meanwhile would return to a card that
    // still looks busy.
    close();
    if (!navigation.isFocused()) return;
    // The plan is tested before the anonymity, so login is asked just of anonymous learners
    // without a plan.
    if (hasPlan) enrolByPlan();
    else if (isAnonymous) navigationHelper.gotoLogin(navigation, names.login, false);
    else setStep({ name: 'enrolment' });
  }

  // An enrolled learner whose contest is not yet joinable gets no reaction, since neither branch
  // applies.
  function onContestCardActionPress() {
    if (contest.is_enrolling || step.name === 'checkingPlan') return;
    if (!contest.is_enrolled) enrol();
    else if (isJoinable()) join();
  }

  // The details open from every page, but the analytics event is left out on the results page.
  function onContestCardPress() {
    if (page !== 'results') {
      vantorAnalytics.sendSegmentEvent(
        bound.getContestEventProps(contest).segment,
        EVENT_VANTOR_DETAILS_VIEW,
      );
    }
    setStep({ name: 'details' });
  }

  // During the plan check the card gets a copy of the contest marked as enrolling; the contest
  // itself stays unchanged.
  return (
    <>
      <UpcomingContestCard
        data={step.name === 'checkingPlan' ? { ...contest, is_enrolling: true } : contest}
        timeDiffServer={timeDiffServer}
        onPress={onContestCardPress}
        onActionPress={onContestCardActionPress}
      />
      <Portal>
        {step.name === 'details' && <ContestDetailsBottomSheet uid={contest.uid} onClose={close} />}
        {step.name === 'enrolment' && (
          <ContestEnrollBottomSheet
            data={contest}
            navigation={navigation}
            sourceScreen={names.sheet}
            onEnrollSuccess={() => {
              // If the contest isn't joinable yet, the step stays as it is and the sheet remains
              // until it calls `onClose`.
              if (isJoinable()) setStep({ name: 'closingEnrolment' });
            }}
            onRefused={onOutdated}
            onClose={close}
          />
        )}
        {step.name === 'language' && (
          <PreferredLanguageBottomSheet
            title={MULTILANGUAGE_BS_TITLE}
            subtitle={MULTILANGUAGE_BS_SUBTITLE}
            languages={step.languages}
            selectedLanguage={step.languages.find(({ code }) => code === latestLanguage)}
            onLanguageSelect={({ code }) => join(code)}
            closeLanguageSelectionBS={close}
          />
        )}
      </Portal>
    </>
  );
}
