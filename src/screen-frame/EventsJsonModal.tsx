import { EVENT_BUS_SHOW_JSON_MODAL, eventBus } from '@kovani/app/services/eventBus';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { KvScrollView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { P } from '@kovani/app/ui-components/primitives/texts';
import { useEffect, useState } from 'react';
import { JsonTree } from './JsonTree';

/** Shows testers the server record behind a long-pressed element. */
export function EventsJsonModal() {
  const [shown, setShown] = useState<{ readonly title: string; readonly json: unknown }>();
  useEffect(() => {
    const subscription = eventBus.subscribe(EVENT_BUS_SHOW_JSON_MODAL, setShown);
    return () => subscription.remove();
  }, []);
  if (!shown) return null;
  return (
    <CustomModal
      showModal
      animationType="none"
      handleModalClose={() => setShown(undefined)}
      innerWrapperStyle={STYLES.panel}
    >
      <KvScrollView style={STYLES.content}>
        <P bold color="primary" text={shown.title} style={STYLES.title} />
        <JsonTree key={shown.title} value={shown.json} />
      </KvScrollView>
    </CustomModal>
  );
}

const STYLES = {
  panel: { width: '95%', maxHeight: '85%' },
  content: { padding: T.SPACING_MINIMUM, borderRadius: T.BORDER_RADIUS_BIG },
  title: { margin: T.SPACING_TINY, marginBottom: T.SPACING_MINIMUM },
} as const;
