/*
 * Lists a topic's PDF notes in a bottom sheet that is set to open for as long as it is mounted; a
 * pressed note goes to onNotePress, and closing is left to the parent through onClose.
 */
import type { TopicNote } from '@kovani/app/store/slices/syllabus';
import { CustomBottomSheet } from '@kovani/app/ui-components/overlays/CustomBottomSheet';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { TopicNoteCard } from './TopicNoteCard';

interface Props {
  /**
   * While undefined the sheet has no cards. The url serves as the key, so it has to differ between
   * notes.
   */
  readonly notes?: readonly TopicNote[];
  readonly onNotePress: (note: TopicNote) => void;
  readonly onClose: () => void;
}

/** Stays open so that the learner can read several notes in turn. */
export const NotesSheet = ({ notes, onNotePress, onClose }: Props) => (
  <CustomBottomSheet showBottomSheet title="PDF Notes" handleBSClose={onClose}>
    <KvView style={LIST}>
      {notes?.map((note) => (
        <TopicNoteCard key={note.url} note={note} onNotePress={onNotePress} />
      ))}
    </KvView>
  </CustomBottomSheet>
);

const LIST = {
  gap: T.SPACING_XSMALL,
  paddingHorizontal: T.SPACING_SMALL,
  paddingBottom: T.SPACING_MEDIUM,
};
