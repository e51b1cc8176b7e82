/*
 * Plays the phone around the app in the sample. `withPhoneFrame` wraps the app's root in a
 * component that follows the `phone` store: it shows the app with its launch values as props, or a
 * screen to open it again, and on top of either a page of the host. Buttons don't change any state
 * here; they call `leavePage`, `window.sampleHost` or a choice's own handler, and the store's next
 * state brings the new picture.
 */
import { readFlag } from '@kovani/platform/read';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useLayoutEffect, useSyncExternalStore } from 'react';
// biome-ignore lint/style/noRestrictedImports: this one stands for a page of the host app.
import { type ComponentProvider, Modal, ScrollView, StyleSheet, Text, View } from 'react-native';
import { leavePage, type NativePage, phone } from './phoneState';

/** The app as the host shows it: open, closed, or covered by one of the host's screens. */
export function withPhoneFrame(getRoot: ComponentProvider) {
  // Called once, outside `Phone`. A root that returned a new component type at each render would
  // remount the app and lose its state.
  const Layer = getRoot();
  return function Phone() {
    // `phone.current` must return the same object until something changes, or React would render
    // again and again. Both methods are passed on their own, so they can't rely on `this`.
    const { launch, isLayerOpen, page } = useSyncExternalStore(phone.subscribe, phone.current);
    const isDark = readFlag(launch.is_dark_mode_on);
    // Runs before the browser paints, so that colours set with `light-dark()` and the browser's
    // own controls switch together with the app.
    useLayoutEffect(() => {
      document.documentElement.style.colorScheme = isDark ? 'dark' : 'light';
    }, [isDark]);
    // A host page lies over the app, which stays mounted and keeps its state. Closing the layer
    // unmounts it, so it opens afresh.
    return (
      <>
        {isLayerOpen ? <Layer {...launch} /> : <ClosedApp isDark={isDark} />}
        {page && <HostPage page={page} isDark={isDark} />}
      </>
    );
  };
}

function ClosedApp({ isDark }: { readonly isDark: boolean }) {
  const colors = isDark ? DARK : LIGHT;
  return (
    <View style={[styles.closed, { backgroundColor: colors.ground }]}>
      <Text style={[styles.text, { color: colors.text }]}>The app is closed.</Text>
      <HostButton title="Open the app" isDark={isDark} onPress={() => window.sampleHost.openLayer()} />
    </View>
  );
}

/**
 * Shows the arguments of the call that opened the page: objects, and null, as JSON, everything
 * else through `String`. Closing the modal and the back button both leave without a result;
 * Finish, which passes `true`, is there only if the page has a callback.
 */
function HostPage({ page, isDark }: { readonly page: NativePage; readonly isDark: boolean }) {
  const colors = isDark ? DARK : LIGHT;
  const { title, details, callback } = page;
  return (
    <Modal onRequestClose={() => leavePage()}>
      <View style={[styles.page, { backgroundColor: colors.ground }]}>
        <Text style={[styles.note, { color: colors.faint }]}>Host app</Text>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {title}
        </Text>
        <ScrollView style={styles.details}>
          {details.map((detail, index) => (
            <Text
              // biome-ignore lint/suspicious/noArrayIndexKey: the arguments of a call never move.
              key={index}
              style={[styles.detail, { color: colors.text, backgroundColor: colors.card }]}
            >
              {typeof detail === 'object' ? JSON.stringify(detail, null, 2) : String(detail)}
            </Text>
          ))}
          <View style={styles.choices}>
            {page.choices?.map((choice) => (
              <HostButton key={choice.title} {...choice} isDark={isDark} />
            ))}
          </View>
        </ScrollView>
        <View style={styles.buttons}>
          <HostButton title="Back to the app" isDark={isDark} onPress={() => leavePage()} />
          {callback && <HostButton title="Finish" isDark={isDark} onPress={() => leavePage(true)} />}
        </View>
      </View>
    </Modal>
  );
}

/**
 * A page's choices are spread into these props, so a choice has a title, a handler and perhaps a
 * note. `isDark` comes from the page and is set after the spread, so it wins.
 */
interface HostButtonProps {
  readonly title: string;
  readonly note?: string;
  readonly isDark: boolean;
  readonly onPress: () => void;
}

function HostButton({ title, note, isDark, onPress }: HostButtonProps) {
  const colors = isDark ? DARK : LIGHT;
  return (
    <Pressable
      accessibilityRole="button"
      style={[styles.button, { borderColor: colors.faint }]}
      onPress={onPress}
    >
      <Text style={[styles.text, { color: colors.text }]}>{title}</Text>
      {note && <Text style={[styles.note, { color: colors.faint }]}>{note}</Text>}
    </Pressable>
  );
}

/**
 * Both sets need the same keys, as the components pick one by `isDark` and read it blindly.
 */
const LIGHT = { ground: '#f4f1ea', card: '#ffffff', text: '#2b2b2b', faint: '#716c60' };
const DARK = { ground: '#1e1f22', card: '#2b2d31', text: '#ececec', faint: '#a5a29a' };

/**
 * A button with one line would be 21 + 16 + 2 = 39 high, so `minHeight` lifts it to 44. With a
 * one-line note of 18 it grows to 57.
 */
const styles = StyleSheet.create({
  closed: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16 },
  page: { flex: 1, padding: 20 },
  note: { fontSize: 13, lineHeight: 18 },
  title: { fontSize: 22, lineHeight: 30, fontWeight: '600' },
  details: { flex: 1, marginVertical: 16 },
  detail: { marginBottom: 8, padding: 12, borderRadius: 8, fontSize: 13, lineHeight: 19 },
  choices: { gap: 8, marginTop: 8 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 12 },
  button: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  text: { fontSize: 15, lineHeight: 21 },
});
