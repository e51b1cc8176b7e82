/*
 * Shows pills as labels and as triggers of a dropdown, and a picker beside them. The first
 * dropdown and the first picker are live: a choice goes into local state and comes back as props.
 * The second dropdown passes no `onSelect`, and the last picker is empty and disabled.
 */
import { KvModalDropdown } from '@kovani/app/ui-components/controls/KvModalDropdown';
import { KvPicker } from '@kovani/app/ui-components/controls/KvPicker';
import { Pills } from '@kovani/app/ui-components/controls/Pills';
import { Divider } from '@kovani/app/ui-components/layout/Divider';
import { useKvTheme } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { Example } from '../../Example';

/**
 * Mixes scripts and lengths, so the dropdown is tried with more than Latin text.
 */
const LANGUAGES = ['English', 'हिन्दी', 'Hinglish', 'मराठी', 'Tamil', 'Telugu'];

export function Examples() {
  const { colors } = useKvTheme();
  // Holds an index into LANGUAGES, not a name. Choosing index 1 makes it both the dropdown's
  // `defaultIndex` and, through `LANGUAGES[1]`, the pill's label हिन्दी.
  const [language, setLanguage] = useState(0);
  // Holds an item's `value`, such as `recent`. It starts undefined, so no item matches and the
  // placeholder has its chance to show.
  const [sort, setSort] = useState<string>();
  return (
    <>
      <Example row title="Pills">
        <Pills label="Polity" />
        <Pills label="Attempted" showGreenBackground />
        <Pills label="Polity" showWhiteText />
        <Pills
          label="+2.00"
          pillBackgroundColor={colors.lightGreen}
          pillTextColor={colors.success}
          clickable={false}
        />
        <Pills label="Outlined" showBackground borderWidth={1} pillBackgroundColor={colors.bg} />
        <Pills label="A very long label that does not fit into its chip" style={{ maxWidth: 200 }} />
      </Example>
      <Example row title="KvModalDropdown">
        <KvModalDropdown options={LANGUAGES} defaultIndex={language} onSelect={setLanguage}>
          <Pills type="dropdown" clickable={false} label={LANGUAGES[language]} />
        </KvModalDropdown>
        <KvModalDropdown options={LANGUAGES.slice(0, 2)} renderSeparator={() => <Divider />}>
          <Pills type="dropdown" clickable={false} label="With separators" />
        </KvModalDropdown>
      </Example>
      <Example title="KvPicker">
        <KvPicker
          items={[
            { label: 'Most recent', value: 'recent' },
            { label: 'Most popular', value: 'popular' },
          ]}
          selectedValue={sort}
          onValueChange={setSort}
          placeholder="Sort by"
        />
        <KvPicker items={[]} enabled={false} />
      </Example>
    </>
  );
}
