/*
 * Draws a video's frames through a WebGL shader that makes green transparent, on a canvas placed
 * right after the video. `GreenScreen` looks for the video when it mounts and when `isOn` changes,
 * so the video must be among the children by then. `startChromaKey` hides the video and redraws as
 * new frames are presented; the function it returns undoes this when the effect ends.
 */
import { useEffect, useRef } from 'react';
import type { GreenScreenProps } from './videoProps';

/**
 * Maps the corner (-1, 1), the top left, to (0, 0) in the picture, whose first row is the top one.
 */
const VERTEX_SHADER = `attribute vec2 corner; varying vec2 place;
void main() { place = vec2(corner.x + 1., 1. - corner.y) / 2.; gl_Position = vec4(corner, 0., 1.); }`;

/** The more green outweighs red and blue, the more transparent; what remains loses its green cast. */
const FRAGMENT_SHADER = `precision mediump float; uniform sampler2D picture; varying vec2 place;
void main() {
  vec3 color = texture2D(picture, place).rgb;
  float other = max(color.r, color.b);
  float alpha = 1. - smoothstep(.08, .25, color.g - other);
  gl_FragColor = vec4(color.r, min(color.g, other), color.b, 1.) * alpha;
}`;

const FILL = { position: 'absolute', width: '100%', height: '100%', objectFit: 'contain' } as const;

/** Removes the green background of the video inside. Without WebGL the video shows as it is. */
export function GreenScreen({ isOn, children }: GreenScreenProps) {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const video = box.current?.querySelector('video');
    return isOn && video ? startChromaKey(video) : undefined;
  }, [isOn]);
  return (
    <div ref={box} style={FILL}>
      {children}
    </div>
  );
}

function startChromaKey(video: HTMLVideoElement): (() => void) | undefined {
  const canvas = document.createElement('canvas');
  // Keeps the picture readable after it is shown; otherwise the browser may clear the buffer.
  const gl = canvas.getContext('webgl', { preserveDrawingBuffer: true });
  if (!gl || !video.requestVideoFrameCallback) return undefined;
  prepare(gl);
  let request = 0;
  const draw = () => {
    // A request serves one frame only, so the next is made before the early return, which would
    // otherwise end the loop.
    request = video.requestVideoFrameCallback(draw);
    const { videoWidth: width, videoHeight: height } = video;
    if (video.readyState < video.HAVE_CURRENT_DATA || width === 0) return;
    // Setting a canvas's size clears it, even to the same size.
    if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
    gl.viewport(0, 0, width, height);
    gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGB, gl.RGB, gl.UNSIGNED_BYTE, video);
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
  };
  Object.assign(canvas.style, FILL);
  video.after(canvas);
  video.style.opacity = '0';
  draw();
  return () => {
    video.cancelVideoFrameCallback(request);
    video.style.opacity = '';
    canvas.remove();
    // Frees the GPU context at once, as browsers allow only a limited number.
    gl.getExtension('WEBGL_lose_context')?.loseContext();
  };
}

function prepare(gl: WebGLRenderingContext): void {
  const program = gl.createProgram();
  for (const [type, source] of [
    [gl.VERTEX_SHADER, VERTEX_SHADER],
    [gl.FRAGMENT_SHADER, FRAGMENT_SHADER],
  ] as const) {
    const shader = gl.createShader(type);
    if (!shader) return;
    gl.shaderSource(shader, source);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  // biome-ignore lint/correctness/useHookAtTopLevel: a WebGL call, not a hook.
  gl.useProgram(program);
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ARRAY_BUFFER, new Float32Array([-1, -1, 1, -1, -1, 1, 1, 1]), gl.STATIC_DRAW);
  // Relies on `corner`, the only attribute, having location 0.
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  // WebGL 1 samples sizes that aren't powers of two, such as 1280 by 720, only with clamped edges
  // and no mipmaps.
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
}
