import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import {
  setEditNoteItem,
  setIsDraftNoteFocused,
  setIsLearnerNotesVisible,
  updateDraftNote,
} from '@kovani/class-player/store/slices/learnerNotes';
import { Covered } from '@kovani/platform/ui/Covered';
import { useEffect } from 'react';
import { View } from 'react-native';
import { LearnerNotesPanel } from './LearnerNotesPanel';
import { LearnerNotesWalkthrough } from './LearnerNotesWalkthrough';
import { NoteEditor } from './NoteEditor';
import { endEdit, saveDraft, typeDraft } from './noteEditing';
import { TEST_IDS } from './notesTexts';

/** The sidebar's notes tab. */
export function LearnerNotesView() {
  const session = useClass();
  const isWriting = useClassSelector(({ learnerNotes }) => learnerNotes.isDraftNoteFocused);
  const isEditing = useClassSelector(({ learnerNotes }) => learnerNotes.inFocusNoteUid !== '');
  const isIntroduced = useClassSelector(({ screen }) => screen.isIntroductionOpen);

  useEffect(() => {
    const { dispatch } = session.store;
    dispatch(setIsLearnerNotesVisible(true));
    return () => {
      dispatch(setIsLearnerNotesVisible(false));
      // Leaving the tab counts as leaving its editor.
      dispatch(setIsDraftNoteFocused(false));
      endEdit(session, false);
    };
  }, [session]);

  return (
    <View style={FILL}>
      <Covered isCovered={isWriting || isEditing || isIntroduced} style={FILL}>
        <LearnerNotesPanel />
      </Covered>
      {isWriting ? <DraftNoteEditor /> : isEditing && <FocusedNoteEditor />}
      <LearnerNotesWalkthrough />
    </View>
  );
}

function DraftNoteEditor() {
  const session = useClass();
  const { dispatch } = session.store;
  const draft = useClassSelector(({ learnerNotes }) => learnerNotes.draftNote);
  return (
    <NoteEditor
      text={draft.title}
      category={draft.category}
      testIds={TEST_IDS.DRAFT_EDITOR}
      onChangeText={(title) => typeDraft(session, title)}
      onChangeCategory={(category) => dispatch(updateDraftNote({ ...draft, category }))}
      onSave={() => saveDraft(session)}
      onLeave={() => dispatch(setIsDraftNoteFocused(false))}
    />
  );
}

function FocusedNoteEditor() {
  const session = useClass();
  const { dispatch } = session.store;
  const edit = useClassSelector(({ learnerNotes }) => learnerNotes.editNoteItem);
  return (
    <NoteEditor
      text={edit.content}
      category={edit.category}
      testIds={TEST_IDS.NOTE_EDITOR}
      onChangeText={(content) => dispatch(setEditNoteItem({ ...edit, content }))}
      onChangeCategory={(category) => dispatch(setEditNoteItem({ ...edit, category }))}
      onSave={() => endEdit(session, true)}
      onLeave={() => endEdit(session, false)}
    />
  );
}

const FILL = { flex: 1 } as const;
