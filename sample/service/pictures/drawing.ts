/** An SVG file whose size in pixels is `scale` times that of its view box. */
export const drawing = (width: number, height: number, content: string, scale = 3) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * scale}" height="${height * scale}">${content}</svg>`;
