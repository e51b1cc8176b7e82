/*
 * Shows one icon in its sizes and colours, then the whole glyph map of the app's font, with names
 * below. The last part is built from the map's keys, so a glyph added to the font appears here
 * without a change.
 */
import { Icon, isGlyph } from '@kovani/app/ui-components/icons/Icon';
import { StatSubText } from '@kovani/app/ui-components/labels/StatSubText';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { kvGlyphs } from '@kovani/platform/ui/iconFont';
import { Example } from '../../Example';

/**
 * Keys are plain strings, so each entry has to pass `isGlyph` before it is spread into `Icon`; one
 * that fails still shows its name.
 */
const ICONS = Object.keys(kvGlyphs)
  .toSorted()
  .map((name) => ({ kvIcon: true, name }));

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
        {ICONS.map((icon) => (
          <KvView key={icon.name} style={{ width: 72, alignItems: 'center', gap: 4 }}>
            {isGlyph(icon) && <Icon {...icon} color="heading" />}
            <StatSubText text={icon.name} style={{ maxWidth: 72 }} />
          </KvView>
        ))}
      </Example>
    </>
  );
}
