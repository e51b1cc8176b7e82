export { Lesson as default, VIDEO_TYPE_PLAYER, VIDEO_TYPE_YOUTUBE } from './Course';
