/** Each skill has the sound of a material, and usually a few notes of its own. */
import { pitch } from "./pitch";
import { bell, drum, flute, type Instrument, pluck, RATE, Recording, swish, wood } from "./synth";

/**
 * `at` is the start in seconds and `volume` a factor; mixTones fills in 0 and 1 where they are
 * left out.
 */
type Tone = [tone: Float32Array, at?: number, volume?: number];

/**
 * `background` and `hit` are functions, so that a material's own samples are computed only when
 * one of its sounds is made.
 */
interface Material {
  instrument: Instrument;
  /** Seconds from one note to the next. */
  gap: number;
  /** Sounds with the notes. */
  background(): Tone[];
  hit(): Tone[];
}

/** Makes dull hits audible above the music, also on phones. */
const CLICK: Tone = [wood(pitch(17), 0.05), 0, 1.2];

const MATERIALS = {
  fist: {
    instrument: wood,
    gap: 0.06,
    background: () => [[swish(1500, 0.2), 0, 0.65]],
    // CLICK is one array shared by several materials. That works because mixing reads a resampled
    // copy and never writes to it.
    hit: () => [[drum(150, 0.22)], [wood(750, 0.1), 0, 0.4], [swish(2400, 0.1), 0, 0.5], CLICK],
  },
  steel: {
    instrument: bell,
    gap: 0.05,
    background: () => [[swish(3600, 0.28), 0, 0.45]],
    hit: () => [
      [swish(2600, 0.12), 0, 0.6],
      [bell(pitch(15), 0.2), 0.01, 0.4],
      [wood(620, 0.1), 0.01, 0.7],
    ],
  },
  coin: {
    instrument: bell,
    gap: 0.16,
    // With no background, a cast needs at least one step. Otherwise mixTones gets no tones,
    // Math.max() returns -Infinity, and creating the recording throws.
    background: () => [],
    hit: () => [[bell(pitch(14), 0.2)], [bell(pitch(16), 0.2), 0.05, 0.7]],
  },
  arrow: {
    instrument: pluck,
    gap: 0.07,
    background: () => [[swish(3600, 0.35), 0.03, 0.2]],
    hit: () => [[wood(420, 0.1)], [swish(3000, 0.07), 0, 0.6]],
  },
  fire: {
    instrument: drum,
    gap: 0.11,
    background: () => [
      [swish(900, 0.7), 0, 1.4],
      [swish(2600, 0.4), 0.1, 0.35],
    ],
    // Volumes above 1 are fine: it is mainly the proportions within a mix that count, because
    // wav() scales the sum to the wanted loudness.
    hit: () => [[drum(75, 0.35)], [swish(1100, 0.4), 0, 2]],
  },
  ice: {
    instrument: bell,
    gap: 0.06,
    background: () => [[swish(4800, 0.4), 0, 0.2]],
    hit: () => [[bell(pitch(17), 0.25)], [bell(pitch(13), 0.25), 0.03], [swish(4200, 0.12), 0, 0.5]],
  },
  wind: {
    instrument: flute,
    gap: 0.1,
    background: () => [[swish(1900, 0.8), 0, 1]],
    hit: () => [[swish(1900, 0.2)], [swish(4200, 0.06), 0, 0.8]],
  },
  water: {
    instrument: pluck,
    gap: 0.08,
    background: () => [
      [swish(650, 1), 0, 0.75],
      [swish(3000, 0.7), 0.25, 0.15],
    ],
    hit: () => [
      [swish(1500, 0.35), 0, 2],
      [drum(230, 0.12), 0, 0.5],
    ],
  },
  thunder: {
    instrument: pluck,
    gap: 0.04,
    background: () => [[swish(380, 0.7), 0, 1]],
    hit: () => [
      [swish(3600, 0.14), 0, 1.2],
      [drum(50, 0.6), 0.04],
      [swish(500, 0.6), 0.06, 1.6],
    ],
  },
  stone: {
    instrument: wood,
    gap: 0.09,
    background: () => [[swish(520, 0.5), 0, 1.1]],
    hit: () => [[drum(58, 0.45)], [wood(340, 0.12), 0.04, 0.7], [swish(1000, 0.35), 0.02, 2], CLICK],
  },
  poison: {
    instrument: drum,
    gap: 0.07,
    background: () => [[swish(2800, 0.5), 0, 0.6]],
    hit: () => [[drum(330, 0.1)], [drum(420, 0.1), 0.07, 0.7], [swish(2400, 0.3), 0.03, 0.6], CLICK],
  },
  wood: {
    instrument: wood,
    gap: 0.07,
    background: () => [[swish(2400, 0.4), 0, 0.4]],
    hit: () => [[wood(330, 0.12)], [wood(500, 0.1), 0.04, 0.6], [drum(120, 0.15), 0, 0.6], CLICK],
  },
  drum: {
    instrument: drum,
    gap: 0.22,
    background: () => [[swish(400, 0.3), 0, 0.6]],
    hit: () => [[drum(90, 0.3)], [wood(480, 0.12), 0, 1.2], CLICK],
  },
  roar: {
    instrument: flute,
    gap: 0.12,
    background: () => [
      [swish(420, 0.9), 0, 3],
      [drum(110, 0.5), 0, 0.4],
    ],
    hit: () => [
      [swish(2200, 0.18), 0, 1.5],
      [drum(100, 0.25), 0.02],
    ],
  },
  spirit: {
    instrument: bell,
    gap: 0.11,
    background: () => [[flute(pitch(5), 0.7), 0, 0.3]],
    hit: () => [
      [bell(pitch(11), 0.3), 0, 0.6],
      [swish(1600, 0.15), 0, 0.7],
    ],
  },
} satisfies Record<string, Material>;

export type MaterialName = keyof typeof MATERIALS;

/** The notes are played when the skill is cast. Without notes only its hits have a sound. */
export type SkillSound = [material: MaterialName, ...steps: number[]];

/** In decibels relative to the maximum of a sound file. */
export const LOUDNESS = { usual: -17, faint: -23 };

/**
 * Shifts the pitch like a tape that runs faster: 12 semitones give speed 2, so everything is an
 * octave higher and takes half the time.
 */
function mixTones(tones: Tone[], loudness: number, semitones = 0) {
  const speed = 2 ** (semitones / 12);
  const recording = new Recording(
    Math.max(...tones.map(([tone, at = 0]) => at + tone.length / RATE)) / speed,
  );
  // Start times shrink by the same factor as the tones, so the rhythm keeps its proportions.
  for (const [tone, at = 0, volume = 1] of tones) recording.play(spedUp(tone, speed), at / speed, volume);
  return recording.wav(loudness);
}

/**
 * Reads between two samples by linear interpolation. The length stops short of the end so that
 * `whole + 1` stays inside: 10 samples at speed 1.5 give 6, and the last of these reads samples 7
 * and 8.
 */
const spedUp = (tone: Float32Array, speed: number) =>
  Float32Array.from({ length: Math.floor((tone.length - 1) / speed) }, (_, i) => {
    // At speed 1.5, i = 3 falls on 4.5: half of sample 4 plus half of sample 5.
    const [whole, part] = [Math.floor(i * speed), (i * speed) % 1];
    return tone[whole] * (1 - part) + tone[whole + 1] * part;
  });

/** Phones can't play very low notes, and very high ones are unpleasant. */
const nearTheMiddle = (step: number) => 5 + Math.round(step * 0.6);

/**
 * Each step is first pulled toward the middle: step 10 becomes 5 + 6 = 11, and step 0 becomes 5.
 */
export function castSound([name, ...steps]: SkillSound) {
  const { instrument, gap, background }: Material = MATERIALS[name];
  // Notes ring for four gaps but at least 0.2 seconds, so neighbours overlap: 0.64 for coin, and
  // 0.2 instead of 0.16 for thunder.
  const notes = steps.map(
    (step, i): Tone => [instrument(pitch(nearTheMiddle(step)), Math.max(0.2, gap * 4)), i * gap, 0.7],
  );
  return mixTones([...background(), ...notes], LOUDNESS.usual);
}

/**
 * A shift also changes the length: three semitones up make a hit about 16% shorter.
 */
export const hitSound = (name: MaterialName, semitones = 0, isFaint = false) =>
  mixTones((MATERIALS[name] as Material).hit(), isFaint ? LOUDNESS.faint : LOUDNESS.usual, semitones);

/** Of a projectile. */
export const flightSound = () => mixTones([[swish(2400, 0.12)]], LOUDNESS.faint);
