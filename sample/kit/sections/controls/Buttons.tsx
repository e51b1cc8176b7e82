/*
 * Shows the button in its types, sizes and states. Types are drawn from a list, the rest written
 * out one by one, and icon, loader and theme colours are read from the current theme so they suit
 * light and dark.
 */
import { Button, type ButtonType } from '@kovani/app/ui-components/controls/Button';
import { KvView, useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';

/**
 * The annotation rejects a name that isn't a ButtonType, but doesn't notice a type left out, so a
 * new one has to be added here by hand. Each entry serves as key, type and label, so entries must
 * be unique.
 */
const TYPES: readonly ButtonType[] = [
  'fill',
  'fill_new',
  'hollow',
  'transparent',
  'disabled',
  'disabledVariant',
];

/**
 * The two full-width buttons share a row, which shows how they divide its width.
 */
export function Examples() {
  const { colors } = useKvTheme();
  return (
    <>
      <Example row title="Types">
        {TYPES.map((type) => (
          <Button key={type} type={type} label={type} size="wrapText" />
        ))}
      </Example>
      <Example row title="Sizes">
        <Button size="mini" label="Share" icon="share" kvIcon iconColor={colors.onAccent} />
        <Button size="small" label="Small" />
        <Button label="Default" />
        <Button size="large" label="Large" />
      </Example>
      <Example title="Full width">
        <KvView style={{ flexDirection: 'row', gap: 12 }}>
          <Button size="fullWidth" type="hollow" label="Add to planner" />
          <Button size="fullWidth" label="Join class" />
        </KvView>
      </Example>
      <Example row title="States">
        <Button active={false} label="Following" />
        <Button disabled label="Disabled" />
        <Button showLoader label="Saving" loaderColor={colors.onAccent} />
        <Button type="hollow" themeColor={colors.error} label="Leave" />
        <Button size="wrapText" leftIcon="add" kvIcon iconColor={colors.onAccent} label="With an icon" />
        <Button size="wrapText" label="Two parts" subLabel="now" />
      </Example>
    </>
  );
}
