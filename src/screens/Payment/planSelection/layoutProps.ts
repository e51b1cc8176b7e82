import type { EventRedirection } from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { CodeEntry } from '../common/CodeBlock';
import type { CheckoutEvents } from './checkoutEvents';
import type { Offer } from './codePrices';
import type { PlanSelectionProps } from './planSelectionProps';
import type { Tab } from './plans';

/** What both layouts draw. */
export interface LayoutProps {
  readonly screen: PlanSelectionProps;
  readonly tab: Tab;
  readonly offers: readonly Offer[];
  readonly isTeskAvailable: boolean;
  readonly code: CodeEntry;
  readonly events: CheckoutEvents;
  readonly eventRedirection: EventRedirection;
  readonly onToggleSwitch: (tab: Tab) => void;
  readonly onProceed: (offer: Offer) => void;
  readonly onClose: () => void;
}
