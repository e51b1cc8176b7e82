import { ANALYTICS_EVENT_NAMES as NAMES } from '@kovani/app/analytics/eventNames';
import {
  SWITCH_CENTRE,
  SWITCH_SORVEX,
  SWITCH_TESK,
  SWITCH_ZELRA,
} from '@kovani/app/models/subscription/subscriptionTypes';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { KvAnimatedView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { DarkFrame } from '../../common/DarkFrame';
import { DARK } from '../../common/darkColors';
import { useCrossFade } from '../../common/motion';
import type { LayoutProps } from '../layoutProps';
import { PlanTypeSwitch } from '../PlanTypeSwitch';
import { PriceHikeCard } from '../PriceHikeCard';
import type { Tab } from '../plans';
import { CentrePage } from './CentrePage';
import { CheckRows } from './CheckRows';
import { checkList } from './checkList';
import { EducatorStrips } from './EducatorStrips';
import { PlanList } from './PlanList';

const SELECTED = { ground: DARK.text, text: DARK.ground };
const UNSELECTED = { ground: DARK.ground, text: DARK.text };
const STRIPS = <EducatorStrips />;

export function DarkLayout(props: LayoutProps & { readonly onRetryCentres: (() => void) | undefined }) {
  const { screen, tab, offers, isTeskAvailable, events } = props;
  const { isSorvexAvailable, isCentreAvailable, priceHike } = screen;
  const [opacity, fadeThrough] = useCrossFade();
  const [showAllPlans, setShowAllPlans] = useState(false);
  const isCentreTab = tab === SWITCH_CENTRE;

  function playSorvexAnimation(pressed: Tab) {
    if (pressed === SWITCH_CENTRE) events.centres(NAMES.OFFLINE_CENTRES_TAB_CLICKED);
    if (pressed === tab) return;
    events.switchPressed(pressed);
    fadeThrough(() => props.onToggleSwitch(pressed));
  }

  return (
    <DarkFrame
      title={`${screen.goalName} subscription`}
      closeIcon="close"
      onClose={props.onClose}
      background={STRIPS}
      code={isCentreTab ? undefined : props.code}
    >
      <PlanTypeSwitch
        segments={[
          {
            tab: SWITCH_SORVEX,
            label: 'SORVEX ',
            isOffered: isSorvexAvailable,
            isBold: true,
            hasStars: !isCentreAvailable,
          },
          { tab: SWITCH_ZELRA, label: 'ZELRA', isOffered: true },
          { tab: SWITCH_TESK, label: 'TESK', isOffered: isTeskAvailable },
          {
            tab: SWITCH_CENTRE,
            label: 'CENTRES ',
            isOffered: isCentreAvailable,
            isBold: true,
            hasStars: true,
          },
        ]}
        active={tab}
        selectedLook={SELECTED}
        look={UNSELECTED}
        borderColor={DARK.inactive}
        onPress={playSorvexAnimation}
      />
      <KvAnimatedView style={{ opacity, gap: T.SPACING_SMALL }}>
        {isCentreTab ? (
          <CentrePage screen={screen} events={events} onRetry={props.onRetryCentres} />
        ) : (
          <>
            <CheckRows rows={checkList(screen.sorvexValueProps, tab, isSorvexAvailable, isTeskAvailable)} />
            {priceHike && (
              <Entrance rise={T.SPACING_XLARGE} duration={700}>
                <PriceHikeCard priceHikeIcon={priceHike.icon} priceHikeText={priceHike.text} />
              </Entrance>
            )}
            <PlanList
              screen={screen}
              offers={offers}
              showAllPlans={showAllPlans}
              onProceed={props.onProceed}
              showAllPress={() => {
                events.viewAll();
                setShowAllPlans(true);
              }}
            />
          </>
        )}
      </KvAnimatedView>
    </DarkFrame>
  );
}
