/**
 * Paints a view onto a canvas, element by element, and returns a JPEG data URL 960 pixels wide.
 * captureView first collects the places, colours and pictures, then waits for the pictures, and
 * then paints in document order, so that children cover their parents. pictureOf turns an element
 * into something a canvas can draw, and loadImage waits until an image is decoded.
 */
const WIDTH = 960;

async function loadImage(url: string): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { crossOrigin: 'anonymous', src: url });
  await image.decode();
  return image;
}

function pictureOf(
  element: Element,
  { width, height }: DOMRect,
): CanvasImageSource | Promise<CanvasImageSource> {
  if (element instanceof HTMLVideoElement) return element;
  if (element instanceof HTMLImageElement) return loadImage(element.src);
  // The size is set on a copy, so the drawing on the page keeps its own attributes.
  const drawing = new DOMParser().parseFromString(
    new XMLSerializer().serializeToString(element),
    'image/svg+xml',
  );
  drawing.documentElement.setAttribute('width', String(width));
  drawing.documentElement.setAttribute('height', String(height));
  return loadImage(
    `data:image/svg+xml,${encodeURIComponent(new XMLSerializer().serializeToString(drawing))}`,
  );
}

/** Takes a screenshot, as the host's module does: draws a view's colours, images, drawings and video. */
export async function captureView(view: HTMLElement): Promise<string> {
  const frame = view.getBoundingClientRect();
  const scale = WIDTH / frame.width;
  const canvas = Object.assign(document.createElement('canvas'), {
    width: WIDTH,
    height: frame.height * scale,
  });
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser has no canvas');
  context.scale(scale, scale);
  // Places are measured from the window, so this moves the view's corner to the canvas's. For a
  // view 384 wide at x 100 the scale is 2.5, and an element at x 140 lands on pixel 100.
  context.translate(-frame.x, -frame.y);

  const layers = [view, ...view.querySelectorAll('div, img, video, svg')].map((element) => {
    const place = element.getBoundingClientRect();
    const color = getComputedStyle(element).backgroundColor;
    return {
      place,
      color,
      picture: element instanceof HTMLDivElement ? undefined : pictureOf(element, place),
    };
  });
  const pictures = await Promise.all(layers.map(({ picture }) => picture));
  layers.forEach(({ place: { x, y, width, height }, color }, at) => {
    const picture = pictures[at];
    context.fillStyle = color;
    context.fillRect(x, y, width, height);
    if (picture) context.drawImage(picture, x, y, width, height);
  });
  return canvas.toDataURL('image/jpeg', 0.8);
}
