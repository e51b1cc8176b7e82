/*
 * Shows the switch fixed in each position and once live, and the two-way SorvexIntro toggle.
 */
import { SorvexIntro } from '@kovani/app/ui-components/controls/SorvexIntro';
import { Switch } from '@kovani/app/ui-components/controls/Switch';
import { useState } from 'react';
import { Example } from '../../Example';

export function Examples() {
  // Drives the third switch; the first two ignore presses, so they keep showing off and on.
  const [isOn, setOn] = useState(false);
  // Narrowed to 0 or 1, so the setter can be passed straight to `onToggleSwitch` without accepting
  // other numbers.
  const [edition, setEdition] = useState<0 | 1>(0);
  return (
    <>
      <Example row title="Switch: off and on, and one to press">
        <Switch accessibilityLabel="Off" value={false} onValueChange={() => undefined} />
        <Switch accessibilityLabel="On" value onValueChange={() => undefined} />
        <Switch accessibilityLabel="Reminders" value={isOn} onValueChange={setOn} />
      </Example>
      <Example row title="SorvexIntro">
        <SorvexIntro default={edition} onToggleSwitch={setEdition} />
      </Example>
    </>
  );
}
