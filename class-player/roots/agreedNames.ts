/** As `src/app/agreedNames.ts`: names of the player's agreed interface that the player itself doesn't use. */
export { CHROMA_VIDEO_ALIGNMENT, VideoSourceTypes } from '@kovani/class-player/constants/videoModes';
export { performHandoutAction } from '@kovani/class-player/handouts/handoutActions';
export { ViewSettingsMenu } from '@kovani/class-player/sidebar/ViewSettingsMenu';
export { socketAddOpenListener } from '@kovani/class-player/socket/socketActions';
export { rotateImage, setHasNudity } from '@kovani/class-player/store/models/doubt';
export { setIsOverallReactionVisible } from '@kovani/class-player/store/slices/openHouse';
export { resetRAHStates } from '@kovani/class-player/store/slices/raiseHand';
