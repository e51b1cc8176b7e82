import { PlayerButton, type PlayerButtonProps } from '@kovani/class-player/kit/PlayerButton';
import { getState, resetState, saveState } from '@kovani/class-player/storage/persistentState';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import type { RaiseHandReason } from '@kovani/class-player/store/models/raiseHand';
import { setActiveRaiseHandControllerAction } from '@kovani/class-player/store/slices/raiseHand';
import { RAISE_HAND_STRINGS } from './strings';

interface Props {
  readonly isHandRaised?: boolean;
  /** Lowers the hand that is up, then raises it with the context of the press that asked for this. */
  readonly reRaise?: boolean;
  /** The `intId` of the doubt that the raise is about. */
  readonly contextId?: number;
  readonly rahReason?: RaiseHandReason;
  readonly buttonText?: string;
  readonly buttonSize?: PlayerButtonProps['size'];
  readonly buttonType?: PlayerButtonProps['type'];
  /** Runs before the controller acts. */
  readonly onActionComplete?: () => void;
}

/** Records why the hand goes up, and asks the controller to act. */
export function RaiseHandButton(props: Props) {
  const { isHandRaised = false, reRaise = false, contextId, rahReason } = props;
  const dispatch = useClassDispatch();
  const action = useClassSelector((state) => state.raiseHand.activeRaiseHandControllerAction);
  const isConnected = useClassSelector((state) => state.sidebar.isSocketSubscribed);
  const { LOWER_HAND_BUTTON_TEXT, RAISE_HAND_BUTTON_TEXT } = RAISE_HAND_STRINGS;

  function press() {
    if (action) return;
    if (reRaise) {
      saveState('RAH_RERAISE', true);
    } else if (!isHandRaised) {
      // A doubt's reason doesn't apply to a raise without that doubt.
      if (getState('RAH_CONTEXT_ID')) resetState('RAH_REASON');
      saveState('RAH_CONTEXT_ID', contextId ?? null);
      if (rahReason) saveState('RAH_REASON', rahReason);
    }
    props.onActionComplete?.();
    const plainAction = isHandRaised ? 'LOWER_HAND' : 'RAISE_HAND';
    dispatch(setActiveRaiseHandControllerAction(reRaise ? 'RE_RAISE' : plainAction));
  }

  return (
    <PlayerButton
      text={props.buttonText ?? (isHandRaised ? LOWER_HAND_BUTTON_TEXT : RAISE_HAND_BUTTON_TEXT)}
      type={props.buttonType ?? (isHandRaised ? 'SECONDARY' : 'PRIMARY')}
      size={props.buttonSize}
      wraps
      loading={action === 'RE_RAISE'}
      clickable={isConnected || isHandRaised}
      onPress={press}
    />
  );
}
