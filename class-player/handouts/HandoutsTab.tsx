/*
 * Lists the presented handouts with their cards and buttons, or shows a spinner, a failure with a
 * retry button or an empty state in their place. The request's status is checked before the list,
 * so the list appears only when no request is running or failed. Records come straight from the
 * store, and the actions behind the buttons update them there, which brings the new look back to
 * the item.
 */
import { EmptyStateView } from '@kovani/class-player/kit/EmptyStateView';
import { box, type Drawing, Illustration } from '@kovani/class-player/kit/Illustration';
import { LoadFailure } from '@kovani/class-player/kit/LoadFailure';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useClassDispatch, useClassSelector } from '@kovani/class-player/store/hooks';
import type { HandoutRecord } from '@kovani/class-player/store/models/handout';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { memo } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { HandoutCtaButton } from './HandoutCtaButton';
import { HandoutsCard } from './HandoutsCard';
import { fetchAllHandouts } from './handoutActions';
import { getHandoutButtons, HandoutVariant } from './handoutButtons';
import { HANDOUTS } from './handoutTexts';

const variant = HandoutVariant.HANDOUTS_TAB;

const HandoutsTabEmptyIcon: Drawing = [
  { d: box(27, 2, 28, 37), fill: 'BG_LIGHT', stroke: 'BORDER_SECONDARY' },
  { d: box(18, 9, 28, 37), fill: 'BG_MAIN', stroke: 'BORDER_SECONDARY' },
  { d: 'M24 19h16M24 26h10', stroke: 'TEXT_TERTIARY' },
  { d: box(23, 34, 18, 6), fill: 'GREEN' },
];

/** The handouts that the class has presented so far. */
export function HandoutsTab() {
  const handouts = useClassSelector(({ handouts }) => handouts.handoutsList);
  const listRequest = useClassSelector(({ handouts }) => handouts.listRequest);
  const dispatch = useClassDispatch();
  // Retrying works after a failure because the fetch returns early only when the handouts are
  // already fetched or a request is running. The loading action then sets the status to running,
  // which swaps the failure for the spinner.
  if (listRequest !== 'idle') {
    return (
      <View style={STYLES.centre}>
        {listRequest === 'running' ? (
          <PlayerLoader size={30} />
        ) : (
          <LoadFailure message={HANDOUTS.LOAD_FAILED} onRetry={() => dispatch(fetchAllHandouts())} />
        )}
      </View>
    );
  }
  // The comparison is with undefined, so a time of 0 still counts as presented. The filter keeps
  // the store's order and passes on the same record objects, on which the item's memo relies. A
  // list with records of which none was presented ends in the empty state, like an empty list.
  const presented = handouts.filter(({ presentedAt }) => presentedAt !== undefined);
  if (presented.length === 0) {
    const { TITLE, DESCRIPTION } = HANDOUTS.EMPTY_STATE;
    return (
      <EmptyStateView
        icon={<Illustration drawing={HandoutsTabEmptyIcon} />}
        title={TITLE}
        description={DESCRIPTION}
      />
    );
  }
  return (
    <ScrollView showsVerticalScrollIndicator={false}>
      {presented.map((handout) => (
        <HandoutsTabItem key={handout.uid} handout={handout} />
      ))}
    </ScrollView>
  );
}

/**
 * The memo compares the handout by reference, so a change to one record re-renders that item and
 * leaves the others alone, provided the store replaces just the changed record. Theme changes
 * still get through, since the hook reads them from inside.
 */
const HandoutsTabItem = memo(function HandoutsTabItem({ handout }: { readonly handout: HandoutRecord }) {
  const { BORDER } = usePlayerTheme();
  const { primary, secondary } = getHandoutButtons(handout, variant);
  return (
    <View style={[STYLES.item, { borderColor: BORDER }]}>
      <HandoutsCard handout={handout} variant={variant} />
      {primary && <HandoutCtaButton handout={handout} button={primary} variant={variant} />}
      {secondary && <HandoutCtaButton handout={handout} button={secondary} variant={variant} />}
    </View>
  );
});

const STYLES = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  item: { padding: 12, gap: 8, borderBottomWidth: 1 },
});
