type Size = { width: number; height: number };

/** A picture as its rows of pixels, each with so many bytes of which red, green and blue are the first. */
export type Pixels = Size & { data: ArrayLike<number>; channels: number };

/** The colour at a point of the preview, as "#RRGGBB". */
export type ColourAt = (x: number, y: number) => string;

/** A preview shows the middle of the picture, enlarged until it fills the preview. */
export function coloursOf(picture: Pixels, preview: Size): ColourAt {
  const scale = Math.max(preview.width / picture.width, preview.height / picture.height);
  const pixel = (point: number, shown: number, size: number) =>
    Math.min(size - 1, Math.max(0, Math.floor((point - shown / 2) / scale + size / 2)));

  return (x, y) => {
    const column = pixel(x, preview.width, picture.width);
    const row = pixel(y, preview.height, picture.height);
    const start = (row * picture.width + column) * picture.channels;
    const bytes = [0, 1, 2].map(offset => picture.data[start + offset]);
    return `#${bytes.map(byte => byte.toString(16).padStart(2, '0')).join('')}`.toUpperCase();
  };
}
