/*
 * Renders a full-width button that opens the plans of a goal, or nothing if the learner already
 * has a plan for it.
 */
import { goalAccess } from '@kovani/app/models/goalAccess';
import type { ScreenProps } from '@kovani/app/navigation/types';
import { openPlans, purchaseDetails } from '@kovani/app/screen-frame/openPlans';
import { useRootSelector } from '@kovani/app/store/hooks';
import { selectUser } from '@kovani/app/store/slices/user';
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

interface Props extends ScreenProps {
  readonly goal: { readonly uid: string; readonly name: string };
  /** Where a purchase began, for analytics. */
  readonly source: string;
  /**
   * Hollow unless the caller asks for 'fill', as the page after a free class does.
   */
  readonly type?: 'fill' | 'hollow';
}

/** Leads a learner without a plan from the free classes to the goal's plans. */
export function PlansButton({ navigation, goal, source, type = 'hollow' }: Props) {
  const user = useRootSelector(selectUser);
  const { hasPlan, plansLabel } = goalAccess(user, goal.uid);
  // This return has to stay below the selector hook, because React needs the same hooks to run on
  // every render.
  if (hasPlan) return null;
  // The purchase details are worked out on the press, not on each render.
  const open = () => openPlans(navigation, user, { goal, source, details: purchaseDetails(user, goal.uid) });
  return (
    <ButtonRow style={ROW}>
      <Button size="fullWidth" type={type} label={plansLabel} onPress={open} />
    </ButtonRow>
  );
}

const ROW = { margin: T.SPACING_SMALL };
