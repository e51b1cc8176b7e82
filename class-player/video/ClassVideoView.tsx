/*
 * Places the educator's video over the class and keeps the player mounted when the layout changes.
 * The selector gathers the store facts; the shown mode and the chat give the parent area, and
 * frameLayout turns that area and the facts into a size, a starting place and whether the learner
 * may drag. Draggable then moves the frame inside the parent, with the player and the learner's ID
 * as its children.
 */
import { VideoModes } from '@kovani/class-player/constants/videoModes';
import type { ClassState } from '@kovani/class-player/store/classState';
import { useClassSelector } from '@kovani/class-player/store/hooks';
import { usePlayerTheme } from '@kovani/class-player/theme/ThemeContext';
import { readFlag } from '@kovani/platform/read';
import { type ComponentProps, memo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { Draggable } from './Draggable';
import { EducatorVideoPlayer } from './EducatorVideoPlayer';
import { frameLayout, frameParent } from './frameLayout';
import { LearnerUID } from './learnerDetailsOverlay';
import type { VideoBinding } from './videoBinding';
import { isEducatorBoxHidden, selectShownVideoMode } from './videoModes';

interface Props {
  readonly binding: VideoBinding;
  /** The size of the class with its sidebar. */
  readonly width: number;
  readonly height: number;
  /** Keeps a video that lies over the board in step with it while the sidebar opens or closes. */
  readonly glide?: ComponentProps<typeof Animated.View>['style'];
}

/**
 * Builds a new object on each run, so its reader needs shallowEqual, or each store change would
 * render the view again.
 */
function select(state: ClassState) {
  const { video, screen, classData } = state;
  return {
    videoMode: selectShownVideoMode(state),
    cameraRatio: video.cameraRatio,
    hideVideo: !video.isVideoEnabled || video.isVideoHidden || video.isVideoViewHidden,
    hasSource: screen.videoSource !== null,
    makesWay: isEducatorBoxHidden(state),
    isPromotionalClass: screen.isPromotionalClass,
    isChatVisible: screen.isChatVisible,
    chromaVideoAlignment: screen.educatorBoxAlign,
    sessionType: classData.sessionType,
    isVideoOnly:
      screen.isCanvasModeDisabled ||
      classData.sessionType === 'REPLAY_RECORDED_CONTENT' ||
      readFlag(classData.lessonData.isLlHLSEnabled),
    learnerUid: classData.isDoubtMode ? undefined : classData.userId,
  };
}

/** The educator's video in its frame, over the class. Only a frame that can be dragged takes touches. */
export const ClassVideoView = memo(function ClassVideoView({ binding, width, height, glide }: Props) {
  const { BORDER } = usePlayerTheme();
  // What stays in facts is passed to frameLayout, so a new field in the selector lands there
  // unless it is taken out here.
  const { hideVideo, hasSource, makesWay, isVideoOnly, learnerUid, ...facts } = useClassSelector(
    select,
    shallowEqual,
  );
  const { videoMode, isChatVisible } = facts;
  const isOverBoard = videoMode !== VideoModes.RECTANGLE;
  const isBesideChat = isChatVisible && isOverBoard;
  // The 0.7 must match the 70% in besideChat. For a class of 1000 by 500 with the chat open, a
  // green-screen frame gets a parent of 700 by 393.75.
  const parent = frameParent({ width: isBesideChat ? 0.7 * width : width, height }, videoMode);
  // The rest is spread into the style, so the two fields that are not styles are taken out first.
  const { initialPos, canDrag, ...shape } = frameLayout(parent, facts);
  // An empty floating frame would only cover the waiting room or a status message.
  const isEmpty = canDrag && !hasSource;
  // Transparent instead of `display: none`, which would remove the native player and stop the sound.
  const isHidden = hideVideo || makesWay || isEmpty || width === 0;
  // The tree around the player is the same in each mode, so a change of mode restyles the frame
  // without remounting the player.
  return (
    <Animated.View
      style={[
        STYLES.area,
        isOverBoard && glide,
        isBesideChat && STYLES.besideChat,
        isVideoOnly && videoMode === VideoModes.FULLSCREEN && !hideVideo && STYLES.black,
      ]}
    >
      <View style={[STYLES.parent, parent]}>
        <Draggable
          range={{ x: parent.width - shape.width, y: parent.height - shape.height }}
          initialPos={initialPos}
          disabled={!canDrag || isHidden}
          style={[STYLES.frame, shape, { borderColor: BORDER, opacity: isHidden ? 0 : 1 }]}
        >
          <EducatorVideoPlayer binding={binding} />
          {learnerUid && !hideVideo && videoMode !== VideoModes.FULLSCREEN ? (
            <LearnerUID
              userId={learnerUid}
              isChatVisible={isChatVisible}
              isCentred={videoMode !== VideoModes.RECTANGLE}
            />
          ) : null}
        </Draggable>
      </View>
    </Animated.View>
  );
});

/**
 * The box-none setting lets touches beside the frame through to the class below. The frame starts
 * at the top left because Draggable shifts it from there.
 */
const STYLES = StyleSheet.create({
  area: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: '100%',
    height: '100%',
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'box-none',
  },
  besideChat: { width: '70%' },
  black: { backgroundColor: '#000' },
  parent: { pointerEvents: 'box-none' },
  frame: { position: 'absolute', left: 0, top: 0, overflow: 'hidden' },
});
