import type { Navigation } from '@kovani/app/navigation/types';
import { useRootDispatch, useRootSelector } from '@kovani/app/store/hooks';
import { openDraft, selectDraft, writeDraft } from '@kovani/app/store/slices/drafts';
import { type ComponentProps, useEffect } from 'react';
import { ThemedTextInput } from './ThemedTextInput';

interface Props extends Omit<ComponentProps<typeof ThemedTextInput>, 'value' | 'onChangeText'> {
  /** Names what the text is for. Send it with `sendDraft`. */
  readonly draftId: string;
  readonly navigation: Navigation;
}

/** A field whose text isn't lost before it is sent, whatever happens to the screen or the app. */
export function DraftInput({ draftId, navigation, ...field }: Props) {
  const dispatch = useRootDispatch();
  const { text } = useRootSelector((state) => selectDraft(state, draftId));
  const isBusy = text.trim() !== '';

  useEffect(() => void dispatch(openDraft(draftId)), [dispatch, draftId]);

  useEffect(() => {
    navigation.setBusy(isBusy);
    return () => navigation.setBusy(false);
  }, [navigation, isBusy]);

  return (
    <ThemedTextInput
      {...field}
      value={text}
      onChangeText={(written) => dispatch(writeDraft(draftId, { text: written }))}
    />
  );
}
