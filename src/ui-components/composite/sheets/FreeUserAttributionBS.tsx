import { SEGMENT_PROPERTY_KEYS as KEYS } from '@kovani/app/analytics/propertyKeys';
import { sendSegmentEvent } from '@kovani/app/analytics/transports';
import { usePageGoal } from '@kovani/app/navigation/pageGoal';
import { useRootDispatch } from '@kovani/app/store/hooks';
import { shareAccessControl, unlockFreePlan } from '@kovani/app/store/slices/user';
import { withOutcome } from '@kovani/app/store/withOutcome';
import { withPlainDigits } from '@kovani/platform/text/digits';
import { LiveRegion } from '@kovani/platform/ui/LiveRegion';
import { useEffect, useState } from 'react';
import { Button } from '../../controls/Button';
import { ThemedTextInput } from '../../controls/ThemedTextInput';
import { CustomBottomSheet } from '../../overlays/CustomBottomSheet';
import { Picture } from '../../pictures/Picture';
import { KvView, THEME_CONSTANTS as T, useKvTheme } from '../../primitives/KvPrimitives';
import { H2, P, Span } from '../../primitives/texts';

interface Props {
  /** What the learner wants to open: 1 a course or class, 2 a live quiz, 3 a test series. */
  readonly type: number;
  readonly uid: string;
  /** The goal to unlock; defaults to the current goal. */
  readonly goalId?: string;
  /** Also unlocks the booking of the class. */
  readonly isBookableItem?: boolean;
  /** There is no object to open yet, so `uid` is empty. */
  readonly sendDummyUidFlag?: boolean;
  /** The learner came from a live quiz; for the analytics. */
  readonly isQuizUnlock?: boolean;
  /** Gets true when `callback` is about to follow. */
  readonly onClose: (isUnlocked?: boolean) => void;
  /** The interrupted action; called with the code after unlocking. */
  readonly callback: (code: string) => void;
}

const PLATFORM_UNLOCKED = 'Free Plan - Platform Unlocked';

const INVALID_CODE = 'Please enter a valid invite code';
const NOT_UNLOCKED = 'Something went wrong. Please try again.';

const unlockPlan = withOutcome(unlockFreePlan);

/** How long the success message shows before the sheet closes. */
const SUCCESS_TIME = 3000;

/** Asks a learner who came without an invitation for an invite code, which unlocks the platform. */
export function FreeUserAttributionBS(props: Props) {
  const {
    type,
    uid,
    goalId,
    isBookableItem,
    sendDummyUidFlag,
    isQuizUnlock = false,
    onClose,
    callback,
  } = props;
  const dispatch = useRootDispatch();
  const pageGoalUid = usePageGoal()?.uid ?? '';
  const { colors } = useKvTheme();
  const [code, setCode] = useState('');
  const [phase, setPhase] = useState<'asking' | 'checking' | 'unlocked'>('asking');
  const [problem, setProblem] = useState('');

  function proceed() {
    onClose(true);
    callback(code);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: uses the props from when the code was accepted.
  useEffect(() => {
    if (phase !== 'unlocked') return;
    const timer = setTimeout(proceed, SUCCESS_TIME);
    return () => clearTimeout(timer);
  }, [phase]);

  async function unlock() {
    setPhase('checking');
    setProblem('');
    const { failure } = await dispatch(unlockPlan(code, type, uid, sendDummyUidFlag, isBookableItem));
    if (!failure) {
      sendSegmentEvent(PLATFORM_UNLOCKED, {
        [KEYS.GOAL_ID_SEG]: goalId || pageGoalUid,
        [KEYS.FPU_INVITE_CODE_SEG]: code,
        is_quiz_unlock_seg: isQuizUnlock,
      });
      dispatch(shareAccessControl(goalId || pageGoalUid));
      setPhase('unlocked');
    } else {
      const { status = 0 } = failure;
      setProblem(status >= 400 && status < 500 ? INVALID_CODE : NOT_UNLOCKED);
      setPhase('asking');
    }
  }

  return (
    <CustomBottomSheet
      showBottomSheet
      title={phase === 'unlocked' ? '' : 'Enter an invite code'}
      handleBSClose={phase === 'unlocked' ? proceed : () => onClose()}
      innerWrapperStyle={STYLES.sheet}
    >
      {phase === 'unlocked' ? (
        <LiveRegion style={STYLES.success}>
          <Picture name="celebration" />
          <H2 text="Unlocked" />
          <P text="One moment, here it comes." />
        </LiveRegion>
      ) : (
        <KvView style={STYLES.form}>
          <P text="Ask an educator or a friend on Kovani for theirs. You need it only once." />
          <ThemedTextInput
            focusable
            autoCapitalize="characters"
            autoCorrect={false}
            accessibilityLabel="Invite code"
            placeholder="Invite code"
            value={code}
            onChangeText={(text) => setCode(withPlainDigits(text.trim()))}
            style={{ borderWidth: T.BORDER_WIDTH }}
          />
          {problem ? (
            <LiveRegion>
              <Span text={problem} style={{ color: colors.error }} />
            </LiveRegion>
          ) : null}
          <Button
            size="wrapText"
            type={code ? 'fill' : 'disabled'}
            disabled={!code || phase === 'checking'}
            showLoader={phase === 'checking'}
            label="Unlock"
            onPress={unlock}
          />
        </KvView>
      )}
    </CustomBottomSheet>
  );
}

const STYLES = {
  sheet: { minHeight: 0 },
  form: { padding: T.SPACING_SMALL, paddingTop: 0, gap: T.SPACING_SMALL },
  success: { alignItems: 'center', gap: T.SPACING_TINY, padding: T.SPACING_MEDIUM },
} as const;
