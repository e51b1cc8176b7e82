/*
 * Draws one of a handout's buttons and dispatches the action that the button names. The button's
 * description decides the text, the tick, the loading state and whether it can be pressed, so this
 * component keeps no state of its own. The same button serves the sheet and the tab, and the
 * variant sets its size and goes along to the action as the section for analytics.
 */
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { useClassDispatch } from '@kovani/class-player/store/hooks';
import { type HandoutRecord, hasHandoutExpired } from '@kovani/class-player/store/models/handout';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { enrollInHandout, openHandoutLink, showInterestInHandout } from './handoutActions';
import { type HandoutButton, HandoutVariant } from './handoutButtons';

/**
 * The keys are the values of a button's action. Every entry takes the handout and the section and
 * returns a thunk, which lets the press handler call them all alike.
 */
const ACTIONS = { enrol: enrollInHandout, showInterest: showInterestInHandout, openLink: openHandoutLink };

interface Props {
  readonly handout: HandoutRecord;
  readonly button: HandoutButton;
  readonly variant: HandoutVariant;
  readonly onPress?: () => void;
}

export function HandoutCtaButton({
  handout,
  button: { action, text, shouldShowPositiveAction, hasTick, isLoading },
  variant,
  onPress,
}: Props) {
  const dispatch = useClassDispatch();
  const { BORDER_SECONDARY, NEW_TEXT_PRIMARY } = usePlayerTheme();
  // The caller's callback runs first, so it hears of the press before the action changes the
  // store, and also when the handout has expired and no action follows.
  const press = () => {
    onPress?.();
    // A contest can expire while its button is on screen.
    if (!hasHandoutExpired(handout)) dispatch(ACTIONS[action](handout, variant));
  };
  // A button that no longer offers its action gets the CUSTOM type and isn't clickable. A link
  // button is PRE_SUB in either case.
  const primaryType = shouldShowPositiveAction ? 'PRIMARY' : 'CUSTOM';
  return (
    <PlayerButton
      type={action === 'openLink' ? 'PRE_SUB' : primaryType}
      size={variant === HandoutVariant.BOTTOMSHEET ? 'NORMAL' : 'PILL'}
      text={text}
      loading={isLoading}
      clickable={shouldShowPositiveAction}
      LeadingIcon={hasTick ? HandoutsTickIcon : undefined}
      isFadedWhenDisabled={false}
      bgColor={BORDER_SECONDARY}
      textColor={NEW_TEXT_PRIMARY}
      onPress={press}
    />
  );
}

const HandoutsTickIcon = (props: { readonly size: number; readonly color: string }) => (
  <KvIcon name="check" {...props} />
);
