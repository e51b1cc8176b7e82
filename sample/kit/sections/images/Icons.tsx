import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { StatSubText } from '@kovani/app/ui-components/labels/StatSubText';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { glyphConfig } from '@kovani/platform/ui/iconFont';
import { Example } from '../../Example';

const NAMES = glyphConfig.icons.map(({ properties }) => properties.name).toSorted();

export function Examples() {
  return (
    <>
      <Example row title="Sizes">
        {(['tiny', 'mid', 'mid_save', 'small', 'medium', 'large'] as const).map((size) => (
          <Icon key={size} kvIcon name="book" size={size} color="heading" />
        ))}
      </Example>
      <Example row title="Colours">
        {['default', 'heading', 'success', 'error', 'highlight', 'verified', 'inactive', 'disabled'].map(
          (color) => (
            <Icon key={color} kvIcon name="book" color={color} />
          ),
        )}
      </Example>
      <Example row title="The app's own font">
        {NAMES.map((name) => (
          <KvView key={name} style={{ width: 72, alignItems: 'center', gap: 4 }}>
            <Icon kvIcon name={name} color="heading" />
            <StatSubText text={name} style={{ maxWidth: 72 }} />
          </KvView>
        ))}
      </Example>
    </>
  );
}
