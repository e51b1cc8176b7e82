import { Icon } from '@kovani/app/ui-components/icons/Icon';
import {
  KvText,
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';

/** The base16 Monokai colours for dark mode, and darker variants for light mode. */
const MONOKAI = {
  dark: { name: '#66D9EF', text: '#A6E22E', value: '#FD971F', nothing: '#F92672', size: '#A59F85' },
  light: { name: '#0B6B80', text: '#4D7000', value: '#A35200', nothing: '#C4074D', size: '#6B6750' },
} as const;

const useColors = () => MONOKAI[useKvTheme().dark ? 'dark' : 'light'];

const isBranch = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Renders JSON as a collapsible tree. */
export function JsonTree({ value }: { readonly value: unknown }) {
  if (!isBranch(value)) return <Leaf value={value} />;
  return Object.entries(value).map(([name, entry]) =>
    isBranch(entry) ? (
      <Branch key={name} name={name} value={entry} />
    ) : (
      <KvView key={name} style={STYLES.leaf}>
        <Name name={name} />
        <Leaf value={entry} />
      </KvView>
    ),
  );
}

function Branch({ name, value }: { readonly name: string; readonly value: object }) {
  const colors = useColors();
  const [isOpen, setOpen] = useState(false);
  const size = Object.keys(value).length;
  return (
    <KvView>
      <KvTouchable
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={STYLES.branch}
      >
        <Icon name={isOpen ? 'arrow-drop-down' : 'arrow-right'} size="mid_save" color={colors.name} />
        <Name name={name} />
        <KvText style={[STYLES.text, { color: colors.size }]}>
          {Array.isArray(value) ? `[${size}]` : `{${size}}`}
        </KvText>
      </KvTouchable>
      {isOpen && (
        <KvView style={STYLES.inner}>
          <JsonTree value={value} />
        </KvView>
      )}
    </KvView>
  );
}

function Name({ name }: { readonly name: string }) {
  return <KvText style={[STYLES.text, { color: useColors().name }]}>{name}: </KvText>;
}

function Leaf({ value }: { readonly value: unknown }) {
  const colors = useColors();
  const color = typeof value === 'string' ? colors.text : value === null ? colors.nothing : colors.value;
  return <KvText style={[STYLES.text, STYLES.value, { color }]}>{JSON.stringify(value)}</KvText>;
}

const STYLES = {
  branch: { flexDirection: 'row', alignItems: 'center', minHeight: T.SPACING_LARGE },
  leaf: { flexDirection: 'row', paddingLeft: T.SPACING_XMID, paddingVertical: T.SPACING_MINIMUM },
  inner: { paddingLeft: T.SPACING_XSMALL },
  text: { fontFamily: T.AVERTA_FONT_NORMAL, fontSize: T.SPAN_SIZE, lineHeight: T.P_LINE_HEIGHT },
  value: { flexShrink: 1 },
} as const;
