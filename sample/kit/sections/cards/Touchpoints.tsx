/*
 * Shows the touchpoint cards and lets two of them open an overlay. Tapping an image card stores
 * which overlay is wanted, and both overlays report back through the same `close`. The other cards
 * take fixed props and open nothing.
 */
import { GradientTouchpointCard } from '@kovani/app/screens/TestsTab/GradientTouchpointCard';
import { TouchpointCard, TouchpointImageCard } from '@kovani/app/screens/TestsTab/TouchpointCard';
import { OptionsBottomSheet } from '@kovani/app/ui-components/composite/sheets/OptionsBottomSheet';
import { TouchpointTooltipModalCard } from '@kovani/app/ui-components/composite/sheets/TouchpointTooltipModalCard';
import { useState } from 'react';
import { Example } from '../../Example';
import { levelBadge } from '../../samplePictures';

/**
 * Spread into the touchpoint cards, the gradient card and the tooltip, so a change to its text or
 * keys reaches all of them.
 */
const contest = {
  title: 'Weekly contest',
  subTitle: 'Compete with learners across the country every Sunday',
};
const classes = {
  description: 'Which class are you in?',
  options: [{ description: 'Class 11' }, { description: 'Class 12' }],
};

export function Examples() {
  // One value instead of two flags, so the tooltip and the sheet can't be open together;
  // `undefined` means neither.
  const [shown, setShown] = useState<'tooltip' | 'options'>();
  // Also serves as `onOptionSelect`, so choosing a class just closes the sheet. The sheet is
  // mounted only while shown and starts afresh each time, whereas the tooltip stays mounted and is
  // switched by `showModal`.
  const close = () => setShown(undefined);
  return (
    <>
      <Example title="TouchpointCard">
        <TouchpointCard {...contest} iconUrl={levelBadge} />
        <TouchpointCard {...contest} iconUrl={levelBadge} isExpEnabled showFeatureUpdateDot />
        <TouchpointCard dummy />
      </Example>
      <Example row title="TouchpointImageCard: tap for the tooltip card and the options sheet">
        <TouchpointImageCard title="Practice" iconUrl={levelBadge} onPress={() => setShown('tooltip')} />
        <TouchpointImageCard title="My class" iconUrl={levelBadge} onPress={() => setShown('options')} />
      </Example>
      <Example title="GradientTouchpointCard">
        <GradientTouchpointCard
          {...contest}
          actionText="Explore"
          image={levelBadge}
          badgeImage={levelBadge}
        />
      </Example>
      <TouchpointTooltipModalCard
        {...contest}
        showModal={shown === 'tooltip'}
        handleModalClose={close}
        imageUrl={levelBadge}
        tabsCount={5}
        trianglePosition={2}
      />
      {shown === 'options' && <OptionsBottomSheet data={classes} onOptionSelect={close} onClose={close} />}
    </>
  );
}
