/** Video files in any folder of the class server, and the playlists of a recording under `vod-<seconds>/`. */
export const isMediaPath = (path: string) => /\.(mp4|m4s|webm)$|(^|\/)vod-\d{1,5}\/\w+\.m3u8$/.test(path);
