/**
 * Lays out two iframes of the same section, one light and one dark, below links to the other
 * sections and widths. The links carry both section and width, so changing one keeps the other.
 * The frames' addresses carry a theme instead of a width, and the chosen width is applied to the
 * iframe elements themselves.
 */
interface Props {
  readonly titles: readonly string[];
  readonly title: string;
  readonly width: number;
}

/** One phone frame per theme, so that overlays and measurements work as on a phone. */
export function SideBySide({ titles, title, width }: Props) {
  // Marks the current choice for screen readers as well as by weight. The text doubles as the key,
  // so it has to be unique within its list.
  const link = (text: string, isHere: boolean, target: string) => (
    <a
      key={text}
      href={target}
      aria-current={isHere ? 'page' : undefined}
      style={{ color: 'inherit', padding: '4px 0', fontWeight: isHere ? 700 : 400 }}
    >
      {text}
    </a>
  );
  return (
    <div style={PAGE}>
      <nav style={NAVIGATION}>
        {titles.map((other) => link(other, other === title, `?section=${other}&width=${width}`))}
      </nav>
      <nav style={NAVIGATION}>
        {[360, 412].map((other) =>
          link(`${other} wide`, other === width, `?section=${title}&width=${other}`),
        )}
      </nav>
      <main style={PHONES}>
        {['light', 'dark'].map((theme) => (
          <iframe
            key={theme}
            title={`${title}, ${theme}`}
            src={`?section=${title}&theme=${theme}`}
            style={{ width, minHeight: 640, border: 0, borderRadius: 12 }}
          />
        ))}
      </main>
    </div>
  );
}

const PAGE = {
  boxSizing: 'border-box',
  minHeight: '100dvh',
  display: 'flex',
  flexDirection: 'column',
  gap: 8,
  padding: 16,
  background: 'light-dark(#e9edf1, #15191d)',
  font: '14px/20px sans-serif',
} as const;

const NAVIGATION = { display: 'flex', flexWrap: 'wrap', gap: '0 16px' } as const;
/**
 * Wrapping puts the dark frame below the light one when the window is too narrow for both.
 */
const PHONES = { flex: 1, display: 'flex', flexWrap: 'wrap', gap: 16 } as const;
