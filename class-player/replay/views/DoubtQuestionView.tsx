/*
 * Shows the doubt's image on a black cover for as long as showDoubtQuestion is set in the session.
 * The back arrow and the back key both clear that flag, which unmounts the cover.
 */
import { SlideImage } from '@kovani/class-player/canvas/SlideImage';
import { KvIcon } from '@kovani/class-player/kit/KvIcon';
import { PlayerLoader } from '@kovani/class-player/kit/PlayerLoader';
import { useClass } from '@kovani/class-player/session/useClass';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { useBackKey } from '@kovani/platform/device/useBackKey';
import { readText } from '@kovani/platform/read';
import { Beginning } from '@kovani/platform/ui/Beginning';
import { Pressable } from '@kovani/platform/ui/Pressable';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** The image that the doubt was asked with, over the whole screen. */
export function DoubtQuestionView() {
  // Question is a component of its own so that its back key handler and its loading state exist
  // only while the image is shown. Opening it again starts with the loader.
  const isShown = useClassSelector(({ screen }) => screen.showDoubtQuestion);
  return isShown ? <Question /> : null;
}

function Question() {
  const { update } = useClass();
  // An exercise's list can bring the image after the clip has started.
  const url = useClassSelector(({ doubtsPlayer }) => readText(doubtsPlayer.lessonData.doubtImage));
  // The loader is centred in the box and the image is laid over it, so the image can load
  // underneath no other view and the loader goes once onLoad is called.
  const [isLoaded, setLoaded] = useState(false);
  const onHideDoubtQuestion = () => update({ showDoubtQuestion: false });
  useBackKey(onHideDoubtQuestion);
  return (
    <View style={[StyleSheet.absoluteFill, STYLES.cover]}>
      <Pressable
        role="button"
        aria-label="Back to the solution"
        hitSlop={8}
        onPress={onHideDoubtQuestion}
        style={STYLES.back}
      >
        <KvIcon name="arrow-back" size={24} color="#fff" />
      </Pressable>
      <Beginning label="The doubt" of="doubt" style={STYLES.image}>
        {!isLoaded && <PlayerLoader size={30} />}
        <View style={StyleSheet.absoluteFill}>
          <SlideImage url={url} onLoad={() => setLoaded(true)} />
        </View>
      </Beginning>
    </View>
  );
}

const STYLES = StyleSheet.create({
  cover: { padding: 16, gap: 16, backgroundColor: '#000' },
  back: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
  image: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
