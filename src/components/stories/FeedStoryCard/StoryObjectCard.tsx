/*
 * Frames an attachment as a bordered card: picture on top, then breadcrumb, title, a facts line
 * with an optional save button, and any children. The caller supplies the content, while the card
 * looks up the object's saved state itself. The same looked-up object feeds the button's state and
 * goes back through `onSavePress`.
 */
import { useMarked } from '@kovani/app/store/hooks';
import { Breadcrumb } from '@kovani/app/ui-components/composite/cardParts/Breadcrumb';
import { CardLink } from '@kovani/app/ui-components/composite/cardParts/CardLink';
import { CardTitle } from '@kovani/app/ui-components/composite/cardParts/CardTitle';
import { SaveButton } from '@kovani/app/ui-components/composite/cardParts/CourseButtons';
import {
  type EventProps,
  KvView,
  THEME_CONSTANTS as T,
  themedSheets,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import type { ReactNode } from 'react';
import type { SavedObject } from './storyActionTypes';

interface Props {
  readonly events: EventProps;
  readonly onPress: () => void;
  /**
   * Rendered in a box of fixed height, so the picture has to fill or centre itself.
   */
  readonly picture: ReactNode;
  readonly language?: string;
  /** Shown in the breadcrumb. */
  readonly place: string;
  readonly title: string;
  /** One line of metadata. */
  readonly facts: ReactNode;
  readonly object: SavedObject;
  /** Omit if the object can't be saved. */
  readonly onSavePress?: (object: SavedObject) => void;
  /** Rendered below `facts`. */
  readonly children?: ReactNode;
}

/** Card for a story's attachment, framed like the course and list cards of other stories. */
export function StoryObjectCard(props: Props) {
  const { picture, language = '', place, title, facts, onSavePress } = props;
  // A hook, so it runs even when there is no save button. Use this result rather than
  // `props.object` below, or the button and the save action could work from different saved
  // states.
  const object = useMarked(props.object);
  const styles = sheets(useKvTheme());
  return (
    <CardLink card={props.events} onPress={props.onPress} style={styles.card}>
      <KvView style={styles.picture}>{picture}</KvView>
      <KvView style={styles.texts}>
        <Breadcrumb language={language} place={place} />
        <CardTitle text={title} style={styles.title} />
        <KvView style={styles.row}>
          <KvView style={styles.facts}>{facts}</KvView>
          {onSavePress && <SaveButton isSaved={object.isSaved} onPress={() => onSavePress(object)} />}
        </KvView>
        {props.children}
      </KvView>
    </CardLink>
  );
}

/**
 * The picture's height follows the item width: a width of 300 gives 168. `overflow: 'hidden'`
 * clips the square-cornered picture to the card's rounded border, and the row's minimum height
 * applies with or without a save button.
 */
const sheets = themedSheets((colors) => ({
  card: {
    borderWidth: T.BORDER_WIDTH,
    borderRadius: T.BORDER_RADIUS,
    borderColor: colors.halfGrey,
    overflow: 'hidden',
  },
  picture: { height: 0.56 * T.FEED_ITEM_WIDTH },
  texts: {
    gap: T.SPACING_TINY,
    paddingHorizontal: T.SPACING_MID,
    paddingVertical: T.SPACING_XSMALL,
  },
  title: { fontFamily: T.AVERTA_FONT_SEMI_BOLD },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: T.SPACING_TINY,
    minHeight: T.PROFILE_PHOTO_SIZE_SMALL,
  },
  facts: { flex: 1 },
}));
