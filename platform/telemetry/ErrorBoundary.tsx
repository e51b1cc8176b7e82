/*
 * Replaces its children with a failure page once one of them throws while rendering. React first
 * calls `getDerivedStateFromError`, whose flag switches `render` to the page, and then
 * `componentDidCatch`, which reports the error. The button clears the flag, so the children are
 * mounted again with fresh state. Errors in event handlers or asynchronous code don't come through
 * here.
 */
import { Component, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { LiveRegion } from '../ui/LiveRegion';
import { Pressable } from '../ui/Pressable';
import { reportProblem } from './crashReports';

interface Props {
  readonly isDark?: boolean;
  readonly children?: ReactNode;
}

/** Shows an error page with a retry button when a screen throws during render. */
export class ErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  /**
   * Runs during rendering, so it must have no side effects; the report waits for
   * `componentDidCatch`.
   */
  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override state = { hasFailed: false };

  override componentDidCatch(error: unknown, { componentStack }: { componentStack?: string | null }) {
    reportProblem(error, { severity: 'fatal', componentStack });
  }

  /**
   * An arrow function, so that `this` still holds when the button calls it. If the children throw
   * again, the page comes back and the error is reported again.
   */
  retry = () => this.setState({ hasFailed: false });

  override render() {
    const { isDark = false, children } = this.props;
    return this.state.hasFailed ? <FailurePage isDark={isDark} onRetry={this.retry} /> : children;
  }
}

/**
 * Rendered outside the failed children, so it can't rely on any context that they provide; the
 * colours follow from `isDark` alone.
 */
function FailurePage({ isDark, onRetry }: { readonly isDark: boolean; readonly onRetry: () => void }) {
  const colors = isDark ? DARK : LIGHT;
  return (
    <LiveRegion style={[styles.page, { backgroundColor: colors.ground }]}>
      <Text style={[styles.title, { color: colors.title }]}>Something went wrong</Text>
      <Text style={[styles.text, { color: colors.text }]}>This page could not be shown.</Text>
      <Pressable style={styles.button} accessibilityRole="button" onPress={onRetry}>
        <Text style={styles.buttonText}>Try again</Text>
      </Pressable>
    </LiveRegion>
  );
}

const LIGHT = { ground: '#ffffff', title: '#1f2937', text: '#5b6472' };
const DARK = { ground: '#15191d', title: '#f3f4f6', text: '#a7b0bd' };

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  title: { fontSize: 20, lineHeight: 28, fontWeight: '600', textAlign: 'center' },
  text: { marginTop: 8, fontSize: 15, lineHeight: 22, textAlign: 'center' },
  button: {
    marginTop: 24,
    minWidth: 160,
    minHeight: 48,
    paddingHorizontal: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: '#1d4ed8',
  },
  buttonText: { color: '#ffffff', fontSize: 16, fontWeight: '600' },
});
