import { useEffect, useState } from 'react';
import { EVENT_BUS_SHOW_JSON_MODAL, eventBus } from '../services/eventBus';
import { CustomModal } from '../ui-components/CustomModal';
import { KvScrollView, THEME_CONSTANTS as T } from '../ui-components/KvPrimitives';
import { P } from '../ui-components/texts';
import { JsonTree } from './JsonTree';

/** Shows testers which server record stands behind an element that they pressed for long. */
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
