/** Pentatonic: five steps per octave, and 0 is the keynote. */
const SCALE = [0, 2, 4, 7, 9];
export const pitch = (step: number, keynote = 196) => {
  const octave = Math.floor(step / SCALE.length);
  return keynote * 2 ** (octave + SCALE[step - octave * SCALE.length] / 12);
};
