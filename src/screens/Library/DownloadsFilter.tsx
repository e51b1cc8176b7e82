import type { LibraryType } from '@kovani/app/store/slices/profile';
import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { Portal } from '@kovani/app/ui-components/layout/Portal';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import {
  KvTouchable,
  KvView,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H3, P, Title } from '@kovani/app/ui-components/primitives/texts';
import { useState } from 'react';

const CHOICES: readonly { readonly type: LibraryType; readonly label: string }[] = [
  { type: T.STORY_TYPE_COURSE, label: T.COURSES },
  { type: T.STORY_TYPE_LESSON, label: T.LESSONS },
  { type: 'all', label: 'All downloads' },
];

interface Props {
  readonly activeFilter: LibraryType;
  readonly onChoose: (type: LibraryType) => void;
}

/** Shows and changes the downloads filter. */
export function DownloadsFilter({ activeFilter, onChoose }: Props) {
  const { success } = useKvTheme().colors;
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const label = CHOICES.find(({ type }) => type === activeFilter)?.label;
  return (
    <KvView style={STYLES.row}>
      <H3 text={T.DOWNLOADS} style={STYLES.label} />
      <KvTouchable
        accessibilityLabel={`Shown: ${label}`}
        onPress={() => setOpen(true)}
        style={STYLES.control}
      >
        <Icon kvIcon name="courses" size="mid_save" color="heading" />
        <Title text={label} style={STYLES.strong} />
        <Icon kvIcon name="arrow-drop-down" color="heading" />
      </KvTouchable>
      {isOpen && (
        <Portal>
          <CustomModal showModal handleModalClose={close} innerWrapperStyle={STYLES.dialog}>
            {CHOICES.map(({ type, label: name }) => {
              const isActive = type === activeFilter;
              return (
                <KvTouchable
                  key={type}
                  accessibilityRole="radio"
                  accessibilityState={{ checked: isActive }}
                  onPress={() => {
                    close();
                    onChoose(type);
                  }}
                  style={STYLES.choice}
                >
                  <P
                    color="primary"
                    text={name}
                    numberOfLines={1}
                    ellipsizeMode="tail"
                    style={[STYLES.label, isActive && [STYLES.strong, { color: success }]]}
                  />
                  {isActive && <Icon kvIcon name="check" size="mid" color="success" />}
                </KvTouchable>
              );
            })}
          </CustomModal>
        </Portal>
      )}
    </KvView>
  );
}

const STYLES = {
  row: { flexDirection: 'row', alignItems: 'center', paddingLeft: T.SPACING_SMALL },
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: 48,
    paddingHorizontal: T.SPACING_SMALL,
  },
  strong: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  dialog: { paddingVertical: T.SPACING_TINY },
  choice: { flexDirection: 'row', alignItems: 'center', minHeight: 48, paddingHorizontal: T.SPACING_MEDIUM },
  label: { flex: 1 },
} as const;
