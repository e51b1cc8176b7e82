/*
 * Draws a menu with a row for the video settings and one row for each view on offer. The parent
 * owns the active view and the settings flag: the menu derives its rows and marks from the props
 * and reports taps through the two setters. It keeps no state of its own.
 */
import {
  ChatHollowIcon,
  NotesIcon,
  SettingsIcon,
  SlideViewIcon,
} from '@kovani/class-player/controls/controlIcons';
import { type IconProps, RaiseHandEnabledIcon } from '@kovani/class-player/kit/callIcons';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { ThemedText } from '@kovani/class-player/kit/ThemedText';
import { type ViewOption, ViewOptions } from '@kovani/class-player/store/slices/sidebar';
import { DarkMode } from '@kovani/class-player/theme/themes';
import type { KvGlyph } from '@kovani/platform/ui/iconFont';
import { Pressable } from '@kovani/platform/ui/Pressable';
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';

/**
 * Each key is passed to setActiveView as the chosen view, and each value is spread into a Row, so
 * its fields must match the row's props.
 */
const VIEWS = {
  CHAT: { label: 'Chat', Icon: ChatHollowIcon },
  RAISE_HAND: { label: 'Raise hand', Icon: RaiseHandEnabledIcon },
  SLIDES: { label: 'Slides', Icon: SlideViewIcon },
  LEARNER_NOTES: { label: 'Notes', Icon: NotesIcon },
} as const;

/** The menu is dark in both themes. */
const { BLACK, WHITE, TEXT_SECONDARY, NEW_DIVIDER } = DarkMode;

interface Props {
  /**
   * May be a view the menu doesn't list, in which case no row is marked.
   */
  readonly activeView: ViewOption;
  readonly isReplay?: boolean;
  /**
   * Has no effect while the raise-hand row is offered.
   */
  readonly showSlideViewOption?: boolean;
  readonly learnerNotesEnabled?: boolean;
  readonly rahFeatureEnabled?: boolean;
  readonly setActiveView: (view: ViewOption) => void;
  readonly setVideoSettingsOpen: (isOpen: boolean) => void;
}

/**
 * Builds the rows in display order, with chat always first.
 */
function offeredViews({ isReplay, rahFeatureEnabled, showSlideViewOption, learnerNotesEnabled }: Props) {
  const views: (keyof typeof VIEWS)[] = ['CHAT'];
  // Raise hand and slides share one place. With both flags set, a live class gets chat and raise
  // hand, while a replay gets chat and slides.
  if (!isReplay && rahFeatureEnabled) views.push('RAISE_HAND');
  else if (showSlideViewOption) views.push('SLIDES');
  if (learnerNotesEnabled) views.push('LEARNER_NOTES');
  return views;
}

/** Covers its parent with a choice of the sidebar's views. Tapping the active view turns it off. */
export function ViewSettingsMenu(props: Props) {
  const { activeView, setActiveView, setVideoSettingsOpen } = props;
  return (
    <View style={STYLES.menu}>
      <Row
        label="Video settings"
        Icon={SettingsIcon}
        mark="chevron-right"
        onPress={() => setVideoSettingsOpen(true)}
      />
      <View style={STYLES.divider} />
      <ThemedText size={10} weight="bold" style={STYLES.title}>
        VIEW
      </ThemedText>
      {offeredViews(props).map((view, at) => {
        // Decides the check mark as well as what a tap does: the active row sends NONE, another
        // row sends its own view.
        const isActive = view === activeView;
        return (
          <View key={view}>
            {at > 0 && <View style={[STYLES.divider, STYLES.indented]} />}
            <Row
              {...VIEWS[view]}
              isActive={isActive}
              mark={isActive ? 'check' : undefined}
              onPress={() => setActiveView(isActive ? ViewOptions.NONE : view)}
            />
          </View>
        );
      })}
    </View>
  );
}

interface RowProps {
  readonly label: string;
  readonly Icon: ComponentType<IconProps>;
  readonly isActive?: boolean;
  readonly mark?: KvGlyph;
  readonly onPress: () => void;
}

/**
 * Serves both the settings row and the view rows. Without isActive it is drawn as unselected, and
 * without a mark the right end stays empty.
 */
function Row({ label, Icon, isActive = false, mark, onPress }: RowProps) {
  return (
    <Pressable accessibilityRole="button" aria-selected={isActive} onPress={onPress} style={STYLES.row}>
      <View style={[STYLES.frame, isActive && { backgroundColor: WHITE }]}>
        <Icon size={20} color={isActive ? BLACK : TEXT_SECONDARY} />
      </View>
      <ThemedText size={14} color="WHITE" weight={isActive ? 'semibold' : 'normal'} style={STYLES.label}>
        {label}
      </ThemedText>
      {mark && <KvIcon name={mark} size={18} color={WHITE} />}
    </Pressable>
  );
}

/**
 * The indent of 60 lines the dividers up with the labels: 16 of row padding, 32 of icon frame and
 * 12 of gap. Change one of these and the indent must follow. The frame's radius of 16 is half its
 * width, which makes it a circle.
 */
const STYLES = StyleSheet.create({
  menu: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, backgroundColor: BLACK },
  title: { margin: 16, marginBottom: 4, color: TEXT_SECONDARY },
  divider: { height: StyleSheet.hairlineWidth, backgroundColor: NEW_DIVIDER },
  indented: { marginLeft: 60 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16 },
  frame: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  label: { flex: 1 },
});
