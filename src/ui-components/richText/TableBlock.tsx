import { type ComponentRef, useMemo, useRef, useState } from 'react';
import { KvScrollView, KvTouchable, KvView, THEME_CONSTANTS as T } from '../primitives/KvPrimitives';
import type { Table } from './blockTypes';
import type { Look } from './look';
import { openLink } from './openLink';
import { RecentMap } from './RecentMap';
import { TablePage } from './TablePage';
import { useNearScreen } from './useNearScreen';
import { type Spot, type TableMeasures, writeTablePage } from './writeTablePage';

interface Props {
  readonly table: Table;
  readonly look: Look;
}

/** Measurements cached by width and HTML, so that a remounted table has its size immediately. */
const measured = new RecentMap<TableMeasures>(100);

/** A table, rendered in a web view that is mounted only while near the screen. */
export function TableBlock({ table, look }: Props) {
  const view = useRef<ComponentRef<typeof KvView>>(null);
  const isNear = useNearScreen(view);
  const html = useMemo(() => writeTablePage(table.html, look), [table, look]);
  const [room, setRoom] = useState(0);
  const [, redraw] = useState<TableMeasures>();
  const name = `${room} ${html}`;
  const { width = room, height = guessHeight(table, look), spots = [] } = measured.get(name) ?? {};
  return (
    <KvView ref={view} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)} style={STYLES.block}>
      <KvScrollView horizontal>
        <KvView style={{ width: Math.max(width, room), height }}>
          {/* Presses pass through the web view, to the parent or to the press targets. */}
          <KvView accessibilityRole="image" accessibilityLabel={`Table: ${table.spoken}`} style={STYLES.page}>
            {isNear && room > 0 && (
              <TablePage
                html={html}
                onMeasure={(measures) => {
                  measured.set(name, measures);
                  redraw(measures);
                }}
              />
            )}
          </KvView>
          {spots.map((spot) => (
            <PressSpot key={`${spot.left} ${spot.top}`} spot={spot} look={look} />
          ))}
        </KvView>
      </KvScrollView>
    </KvView>
  );
}

function PressSpot({ spot, look }: { readonly spot: Spot; readonly look: Look }) {
  const { picture, link, ...place } = spot;
  const open = link
    ? () => openLink(link)
    : picture && look.openPicture && (() => look.openPicture?.(picture));
  if (!open) return null;
  return (
    <KvTouchable
      accessibilityRole={link ? 'link' : 'imagebutton'}
      accessibilityLabel={link ? 'Link' : 'Picture'}
      onPress={open}
      style={[STYLES.spot, place]}
    />
  );
}

/** Assumes single-line rows until the table is measured. */
const guessHeight = ({ html }: Table, { text }: Look) => (html.split('<tr').length - 1) * text.fontSize * 2.6;

const STYLES = {
  block: { marginVertical: T.SPACING_MINIMUM },
  page: { flex: 1, pointerEvents: 'none' },
  spot: { position: 'absolute' },
} as const;
