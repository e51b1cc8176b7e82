/*
 * Shows the player's buttons by type, size and state, then grouped, then the separate open house
 * buttons. The first two rows and the open house rows are built from the values of the imported
 * type objects, so a type added there shows up here too. The states and groups are written out by
 * hand. The two ButtonTypes imports are different objects, which is why one is renamed.
 */
import { ButtonGroup } from '@kovani/class-player/kit/ButtonGroup';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ButtonTypes, PlayerButton } from '@kovani/class-player/kit/PlayerButton';
import { Button, ButtonTypes as OpenHouseButtonTypes } from '@kovani/class-player/open-house/Button';
import { View } from 'react-native';
import { Example } from '../../Example';
import { InPlayer } from '../../InPlayer';

/**
 * CUSTOM is left out because its example passes its own colours and radius. It is drawn by hand
 * after the mapped types, and the row of pills has no CUSTOM button.
 */
const types = Object.values(ButtonTypes).filter((type) => type !== 'CUSTOM');

/**
 * Passed as a component, not as an element, so the button that renders it supplies the size and
 * colour. Defined at module level, it keeps one identity across renders and React doesn't remount
 * the icon.
 */
const Attachment = (look: { readonly size: number; readonly color: string }) => (
  <KvIcon name="attachment" {...look} />
);

export function Examples() {
  return (
    <InPlayer>
      <Example row title="Types">
        {types.map((type) => (
          <PlayerButton key={type} type={type} text={type} />
        ))}
        <PlayerButton type="CUSTOM" text="CUSTOM" bgColor="#5B3CC4" textColor="#FFFFFF" borderRadius={24} />
      </Example>
      <Example row title="Pills">
        {types.map((type) => (
          <PlayerButton key={type} type={type} size="PILL" text={type} />
        ))}
      </Example>
      <Example row title="States">
        <PlayerButton text="Submit" loading />
        <PlayerButton type="SECONDARY" text="Submit" loading />
        <PlayerButton text="Submit" clickable={false} />
        <PlayerButton type="SECONDARY" text="Attach an image" LeadingIcon={Attachment} />
        <PlayerButton type="SECONDARY" size="PILL" text="Attach" LeadingIcon={Attachment} />
      </Example>
      <Example title="Groups">
        <ButtonGroup
          buttonConfigs={[
            { key: 'later', text: 'Not now', type: 'SECONDARY' },
            { key: 'raise', text: 'Raise hand' },
          ]}
        />
        <ButtonGroup
          direction="vertical"
          buttonConfigs={[
            { key: 'keep', text: 'Keep my raised hand and close this', type: 'SECONDARY' },
            { key: 'again', text: 'Lower it and raise it again for this doubt, which is far too long' },
          ]}
        />
      </Example>
      <Example title="Open house">
        {Object.values(OpenHouseButtonTypes).map((type) => (
          <View key={type} style={{ flexDirection: 'row' }}>
            <Button type={type} label={type} />
            <Button type={type} label="Disabled" disabled />
          </View>
        ))}
      </Example>
    </InPlayer>
  );
}
