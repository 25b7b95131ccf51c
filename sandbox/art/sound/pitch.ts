/** Pentatonic, in semitones above the keynote. */
const SCALE = [0, 2, 4, 7, 9];
export const pitch = (step: number, keynote = 196) => {
  const octave = Math.floor(step / SCALE.length);
  return keynote * 2 ** (octave + SCALE[step - octave * SCALE.length] / 12);
};
