import { KvTheme } from '@kovani/app/theme/KvTheme';
import { ThemeProvider } from '@kovani/app/theme/ThemeContext';
import { ItemActionsContext } from '@kovani/app/ui-components/composite/cards/withItemActions';
import type { ComponentType } from 'react';
import { SideBySide } from './SideBySide';

/** One family of components in its states. The file's name is the section's title. */
interface Section {
  readonly Examples: ComponentType;
}

const sections = new Map(
  Object.entries(import.meta.glob<Section>('./sections/*/*.tsx')).map(([file, load]) => [
    file.slice(file.lastIndexOf('/') + 1, -'.tsx'.length),
    load,
  ]),
);

/** Cards only have buttons that do something. */
const ITEM_ACTIONS = { onBookmarkPress() {}, onDownloadPress() {} };

/** `?section=Tabs` shows a section in both themes; `&theme=dark` shows it in that one only. */
export async function drawKit(search: URLSearchParams) {
  const titles = [...sections.keys()].sort();
  const title = search.get('section') ?? titles[0] ?? '';
  const side = search.get('theme');
  if (!side) return <SideBySide titles={titles} title={title} width={Number(search.get('width')) || 360} />;

  const load = sections.get(title);
  if (!load) throw new Error(`The kit has no section ${title}. It has ${titles.join(', ')}.`);
  const { Examples } = await load();
  const theme = side === 'dark' ? KvTheme.darkTheme : KvTheme.lightTheme;
  document.body.style.backgroundColor = theme.colors.bgV1;
  return (
    <ThemeProvider value={theme}>
      <ItemActionsContext value={ITEM_ACTIONS}>
        <Examples />
      </ItemActionsContext>
    </ThemeProvider>
  );
}
