/*
 * Shows the small parts that the class player is built from: the view menu, texts, glyphs, loader,
 * avatars and aspect ratio boxes. Examples only supplies the InPlayer wrapper, and Pieces draws
 * the content beneath it with colours from the player theme. The single piece of state is the
 * chosen view, which goes to the menu and comes back through its setter. The avatars are made by
 * wrapping LetterAvatar at module level.
 */
import { AspectRatioBox } from '@kovani/class-player/kit/AspectRatioBox';
import { EducatorAvatarView } from '@kovani/class-player/kit/EducatorAvatarView';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { KvInput } from '@kovani/class-player/kit/KvInput';
import { KvText } from '@kovani/class-player/kit/KvText';
import { LetterAvatar } from '@kovani/class-player/kit/LetterAvatar';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { withBadge } from '@kovani/class-player/kit/withBadge';
import { withSpacedBorder } from '@kovani/class-player/kit/withSpacedBorder';
import { ViewSettingsMenu } from '@kovani/class-player/sidebar/ViewSettingsMenu';
import type { ViewOption } from '@kovani/class-player/store/slices/sidebar';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { useState } from 'react';
import { View } from 'react-native';
import { Example } from '../../Example';
import { InPlayer } from '../../InPlayer';
import { photos } from '../../samplePictures';

/**
 * The const assertion keeps the names as literals, so KvIcon's name prop is checked against each
 * of them. The names are also the React keys and must not repeat.
 */
const GLYPHS = [
  'close',
  'check',
  'check-circle',
  'chevron-left',
  'chevron-right',
  'arrow-back',
  'arrow-down',
  'people',
  'info',
  'attachment',
  'like',
  'dislike',
  'camera-on',
  'camera-off',
  'my-goals',
] as const;

/**
 * The wrappers are applied once, at module level. Applied inside Pieces they would give a new
 * component type on each render, and React would remount the avatars.
 */
const RingedAvatar = withSpacedBorder(LetterAvatar);
/**
 * Wraps the ringed avatar, not the plain one, so BadgedAvatar takes borderConfig as well as
 * renderBadge.
 */
const BadgedAvatar = withBadge(RingedAvatar);

/**
 * The radius is half of the avatars' size of 48. No colour is set here: the first avatar adds BLUE
 * and the badged one passes the ring as it is.
 */
const ring = { thickness: 2, gap: 4, radius: 24 };

/**
 * Has a name and a picture, unlike the last educator example, which passes only a username.
 */
const educator = { first_name: 'Meera', last_name: 'Krishnamurthy', avatar: photos[0] };

/**
 * Pieces is a separate component so that its usePlayerTheme call runs below InPlayer. Called here,
 * the hook would run outside that wrapper.
 */
export function Examples() {
  return (
    <InPlayer>
      <Pieces />
    </InPlayer>
  );
}

function Pieces() {
  const { BLUE, BORDER, BLACK, DIVIDER, RED, TEXT_PRIMARY } = usePlayerTheme();
  // Controls the menu: setView is handed over as setActiveView, so a choice there renders Pieces
  // again with the new activeView.
  const [view, setView] = useState<ViewOption>('CHAT');
  // Built during render because the text colour comes from the theme. The nested KvText sets only
  // its colour, since React Native text inherits size and line height from the text around it.
  const text = { fontSize: 16, lineHeight: 24, color: TEXT_PRIMARY };
  return (
    <>
      <Example title="The sidebar's view menu">
        <View style={{ height: 260 }}>
          <ViewSettingsMenu
            activeView={view}
            rahFeatureEnabled
            learnerNotesEnabled
            setActiveView={setView}
            setVideoSettingsOpen={() => {}}
          />
        </View>
      </Example>
      <Example title="Texts">
        <KvText style={text}>The class begins in a moment</KvText>
        <KvText weight="semibold" style={text}>
          The class begins in a moment
        </KvText>
        <KvText weight="bold" style={text}>
          Want to study{' '}
          <KvText weight="bold" style={{ color: RED }}>
            without limits
          </KvText>
          ?
        </KvText>
        <KvInput
          placeholder="Ask your doubt"
          style={{ padding: 12, borderWidth: 1, borderColor: BORDER, borderRadius: 8 }}
        />
      </Example>
      <Example row title="Glyphs">
        {GLYPHS.map((name) => (
          <KvIcon key={name} name={name} size={24} color={TEXT_PRIMARY} />
        ))}
      </Example>
      <Example row title="Loader">
        <PlayerLoader size={20} />
        <PlayerLoader />
        <PlayerLoader size={56} color={BLUE} />
      </Example>
      <Example row title="People">
        <LetterAvatar size={48} circle name="Aarav" />
        <LetterAvatar size={48} name="इशा" />
        <LetterAvatar size={48} circle name="Diya" avatar={photos[1]} />
        <LetterAvatar size={48} circle name="Diya" avatar={photos[1]} greyscale opacity={0.6} />
        <RingedAvatar size={48} circle name="Kabir" borderConfig={{ ...ring, color: BLUE }} />
        <BadgedAvatar
          size={48}
          circle
          name="Kabir"
          borderConfig={ring}
          renderBadge={() => <KvIcon name="check-circle" size={18} color={BLUE} />}
        />
      </Example>
      <Example row title="The educator">
        <EducatorAvatarView author={educator} />
        <EducatorAvatarView author={educator} isInactive avatarSize={120} showConnectingText={false} />
        <View style={{ backgroundColor: BLACK }}>
          <EducatorAvatarView author={{ username: 'arjunteaches' }} darkBg avatarSize={56} />
        </View>
      </Example>
      <Example row title="Boxes of a shape: wide, high, and a high one in a wide area">
        {BOXES.map(({ area, shape }) => (
          <View
            key={`${area} ${shape}`}
            style={{ height: 90, width: 90 * area, backgroundColor: DIVIDER, justifyContent: 'center' }}
          >
            <AspectRatioBox currentAspectRatio={area} requiredAspectRatio={shape} backgroundColor={BLUE} />
          </View>
        ))}
      </Example>
    </>
  );
}

/**
 * Both numbers are width divided by height. The area sets the grey box at 90 high and 90 * area
 * wide, so 1, 0.5 and 1.2 give widths of 90, 45 and 108. A 16 / 9 shape as wide as the first box
 * is about 51 high. Pieces may use the constant above its declaration because it reads it only on
 * rendering, after the module has run.
 */
const BOXES = [
  { area: 1, shape: 16 / 9 },
  { area: 0.5, shape: 16 / 9 },
  { area: 1.2, shape: 9 / 16 },
] as const;
