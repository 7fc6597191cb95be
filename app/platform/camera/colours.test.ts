import { coloursOf } from './colours';

// Red, green, blue and white from left to right, in two rows; the lower one is half as bright.
const bright = [255, 0, 0, 0, 255, 0, 0, 0, 255, 255, 255, 255];
const picture = { width: 4, height: 2, channels: 3, data: [...bright, ...bright.map(byte => byte >> 1)] };

test('a point of the preview shows the pixel that lies under it, also where the picture overhangs', () => {
  const whole = coloursOf(picture, { width: 400, height: 200 });
  expect([whole(50, 50), whole(350, 150)]).toEqual(['#FF0000', '#7F7F7F']);

  // A square preview shows only the two columns in the middle.
  const middle = coloursOf(picture, { width: 200, height: 200 });
  expect([middle(0, 0), middle(199, 199)]).toEqual(['#00FF00', '#00007F']);
});
