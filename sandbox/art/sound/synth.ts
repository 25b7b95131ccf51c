/** Synthesized instruments, and a recorder that mixes them into sound files. */
import { Mp3Encoder } from "@breezystack/lamejs";
import { seededRandom } from "../seededRandom";

/** Samples per second. */
export const RATE = 22050;
/** Its lower `rate` is enough, because strings and flutes have few frequencies above half of it. */
const MUSIC = { rate: 16000, kilobitsASecond: 40 };
const FULL_TURN = 2 * Math.PI;

/** Nearly all samples are between -1 and 1. */
export type Instrument = (frequency: number, seconds: number) => Float32Array;

const sampled = (seconds: number, at: (time: number, i: number) => number) =>
  new Float32Array(Math.round(seconds * RATE)).map((_, i) => at(i / RATE, i));

/** Fades in and out, to avoid clicks. */
const envelope = (time: number, seconds: number, attack: number, release: number) =>
  Math.min(1, time / attack, Math.max(0, (seconds - time) / release));

/**
 * A plucked string: a loop of noise that gets softer with each round (Karplus-Strong). The loop's length needn't be a
 * whole number of samples, so that the pitch is exact.
 */
export const pluck: Instrument = (frequency, seconds) => {
  const random = seededRandom(Math.round(frequency));
  const length = RATE / frequency - 0.5;
  const [whole, part] = [Math.floor(length), length % 1];
  const string = new Float32Array(Math.round(seconds * RATE));
  let noise = 0;
  const noiseBurst = Float32Array.from({ length: whole + 2 }, () => (noise = (noise + random() * 2 - 1) / 2));
  // The noise's average is inaudible, but would fade more slowly than the tone and use up volume.
  const dcOffset = noiseBurst.reduce((sum, value) => sum + value) / noiseBurst.length;
  for (let i = 0; i < string.length; i++) {
    const past = i - whole - 2;
    if (past < 0) string[i] = noiseBurst[i] - dcOffset;
    else string[i] = 0.4985 * (string[past + 2] * (1 - part) + string[past + 1] + string[past] * part);
  }
  return string.map((value, i) => value * envelope(i / RATE, seconds, 0.002, 0.08));
};

/** The inharmonic overtones make it sound like metal. */
export const bell: Instrument = (frequency, seconds) =>
  sampled(seconds, (time) => {
    const partial = (ratio: number, strength: number, decay: number) =>
      frequency * ratio < RATE * 0.45
        ? strength * Math.sin(FULL_TURN * frequency * ratio * time) * Math.exp(-time * decay)
        : 0;
    const sum = partial(1, 0.6, 4) + partial(2.76, 0.25, 7) + partial(5.4, 0.12, 12);
    return sum * envelope(time, seconds, 0.003, 0.05);
  });

export const flute: Instrument = (frequency, seconds) => {
  const random = seededRandom(7);
  let [air, rumble] = [0, 0];
  let phase = 0;
  return sampled(seconds, (time) => {
    const vibrato = 1 + 0.006 * Math.sin(FULL_TURN * 5 * time) * Math.min(1, time * 2);
    phase += (FULL_TURN * frequency * vibrato) / RATE;
    air = air * 0.7 + (random() - 0.5) * 0.3;
    rumble = rumble * 0.85 + air * 0.15;
    const tone = Math.sin(phase) + 0.22 * Math.sin(2 * phase) + 0.08 * Math.sin(3 * phase);
    return (tone * 0.6 + (air - rumble) * 0.15) * envelope(time, seconds, 0.07, 0.12);
  });
};

export const bow: Instrument = (frequency, seconds) => {
  const PARTIALS = [1, 0.6, 0.36, 0.18, 0.1, 0.05];
  let phase = 0;
  return sampled(seconds, (time) => {
    const vibrato = 1 + 0.007 * Math.sin(FULL_TURN * 5.6 * time) * Math.min(1, time * 3);
    phase += (FULL_TURN * frequency * vibrato) / RATE;
    let sum = 0;
    for (let i = 0; i < PARTIALS.length; i++) sum += PARTIALS[i] * Math.sin((i + 1) * phase);
    return 0.45 * sum * envelope(time, seconds, 0.09, 0.1);
  });
};

export const drum: Instrument = (frequency, seconds) => {
  const random = seededRandom(3);
  let phase = 0;
  return sampled(seconds, (time) => {
    phase += (FULL_TURN * frequency * (1 + 1.6 * Math.exp(-time * 30))) / RATE;
    const slap = (random() * 2 - 1) * Math.exp(-time * 90) * 0.5;
    return (Math.sin(phase) * Math.exp(-time * 9) + slap) * envelope(time, seconds, 0.001, 0.03);
  });
};

/** A hollow wooden block. */
export const wood: Instrument = (frequency, seconds) =>
  sampled(
    seconds,
    (time) =>
      (Math.sin(FULL_TURN * frequency * time) + 0.4 * Math.sin(FULL_TURN * frequency * 2.4 * time)) *
      0.7 *
      Math.exp(-time * 28) *
      envelope(time, seconds, 0.001, 0.02),
  );

/** Noise around a pitch that falls to a third. */
export const swish: Instrument = (frequency, seconds) => {
  const random = seededRandom(11);
  let [low, band] = [0, 0];
  return sampled(seconds, (time) => {
    const share = time / seconds;
    const cut = 2 * Math.sin((Math.PI * frequency * (1 - 0.66 * share)) / RATE);
    const high = (random() * 2 - 1) * 0.5 - low - 0.5 * band;
    band += cut * high;
    low += cut * band;
    return band * Math.sin(Math.PI * Math.sqrt(share));
  });
};

/**
 * In decibels: how much louder a sound may be with its low frequencies than without them. Phones don't play them, but
 * headphones do.
 */
const MAX_BASS_EXCESS = 5;

type Measure = (samples: Float32Array) => number;

const perceivedLoudness =
  (measure: Measure): Measure =>
  (samples) =>
    Math.max(measure(withoutBass(samples)), measure(samples) - MAX_BASS_EXCESS);

function withoutBass(samples: Float32Array) {
  const CUT_OFF = 300;
  const share = 1 / (1 + (FULL_TURN * CUT_OFF) / RATE);
  const filtered = new Float32Array(samples.length);
  let [once, twice, before] = [0, 0, 0];
  for (let i = 0; i < samples.length; i++) {
    const risen = (once + samples[i] - before) * share;
    twice = (twice + risen - once) * share;
    [once, before] = [risen, samples[i]];
    filtered[i] = twice;
  }
  return filtered;
}

const average: Measure = (samples) =>
  10 * Math.log10(samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length);

/** Of the loudest tenth of a second, in decibels. */
function loudest(samples: Float32Array) {
  const windowSize = RATE / 10;
  let [energy, maxEnergy] = [0, 0];
  for (let i = 0; i < samples.length; i++) {
    energy += samples[i] ** 2 - (samples[i - windowSize] ?? 0) ** 2;
    maxEnergy = Math.max(maxEnergy, energy);
  }
  return 10 * Math.log10(maxEnergy / windowSize);
}

/** For short sounds. */
export const loudnessOf = perceivedLoudness(loudest);
/** For music, so that all pieces sound equally loud. */
const steadyLoudnessOf = perceivedLoudness(average);

/** Each new sample is a weighted sum of nearby old ones. */
function sampledAt(rate: number, samples: Float32Array) {
  const [step, reach] = [RATE / rate, 24];
  const shareAt = (distance: number) => {
    const angle = (Math.PI * distance) / step;
    return (
      ((angle ? Math.sin(angle) / angle : 1) * (1 + Math.cos((Math.PI * distance) / reach))) / (2 * step)
    );
  };
  // The weights repeat after `cycle` new samples, so they are computed only once.
  const cycle = rate / greatestCommonDivisor(RATE, rate);
  const shares = Array.from({ length: cycle }, (_, i) => {
    const first = Math.ceil(i * step - reach);
    return Float64Array.from({ length: 2 * reach }, (_, k) => shareAt(first + k - i * step));
  });
  return new Float32Array(samples.length / step).map((_, i) => {
    const first = Math.ceil(i * step - reach);
    const share = shares[i % cycle];
    let sum = 0;
    for (let k = 0; k < share.length; k++) sum += (samples[first + k] ?? 0) * share[k];
    return sum;
  });
}

const greatestCommonDivisor = (a: number, b: number): number => (b ? greatestCommonDivisor(b, a % b) : a);

const wholeNumbers = (samples: Float32Array) =>
  new Int16Array(samples.length).map((_, i) => samples[i] * 32767);

/** Gets the requested loudness when it is written to a file. */
export class Recording {
  private readonly samples: Float32Array;

  /** `isLooping`: notes at the end continue to sound at the beginning. */
  constructor(
    seconds: number,
    private readonly isLooping = false,
  ) {
    this.samples = new Float32Array(Math.round(seconds * RATE));
  }

  play(tone: Float32Array, at: number, volume = 1) {
    const { length } = this.samples;
    const start = Math.round(at * RATE);
    const end = this.isLooping ? tone.length : Math.min(tone.length, length - start);
    for (let i = 0; i < end; i++) this.samples[(start + i) % length] += tone[i] * volume;
    return this;
  }

  echo(seconds: number, volume: number) {
    const dry = this.samples.slice();
    return this.play(dry, seconds, volume).play(dry, seconds * 2, volume ** 2);
  }

  /** High peaks are compressed, so that everything else can be loud enough. */
  private normalized(decibels: number, measure = loudnessOf) {
    const [MAX_PEAK, TOLERANCE] = [0.8, 0.1];
    const dry = this.samples;
    let [normalized, gain, missing] = [dry, 1, decibels - measure(dry)];
    for (let round = 0; round < 6 && Math.abs(missing) > TOLERANCE; round++) {
      gain *= 10 ** (missing / 20);
      normalized = dry.map((sample) => MAX_PEAK * Math.tanh(gain * sample));
      missing = decibels - measure(normalized);
    }
    return normalized;
  }

  /** For long sounds such as music. */
  mp3(decibels: number) {
    const { rate, kilobitsASecond } = MUSIC;
    const encoder = new Mp3Encoder(1, rate, kilobitsASecond);
    const samples = wholeNumbers(sampledAt(rate, this.normalized(decibels, steadyLoudnessOf)));
    return Uint8Array.from([...encoder.encodeBuffer(samples), ...encoder.flush()]);
  }

  wav(decibels: number) {
    const samples = wholeNumbers(this.normalized(decibels));
    const file = new DataView(new ArrayBuffer(44 + samples.length * 2));
    const text = (at: number, characters: string) =>
      [...characters].forEach((letter, i) => void file.setUint8(at + i, letter.charCodeAt(0)));
    text(0, "RIFF");
    file.setUint32(4, 36 + samples.length * 2, true);
    text(8, "WAVEfmt ");
    file.setUint32(16, 16, true);
    file.setUint16(20, 1, true); // uncompressed samples (PCM)
    file.setUint16(22, 1, true); // mono
    file.setUint32(24, RATE, true);
    file.setUint32(28, RATE * 2, true);
    file.setUint16(32, 2, true);
    file.setUint16(34, 16, true);
    text(36, "data");
    file.setUint32(40, samples.length * 2, true);
    samples.forEach((sample, i) => void file.setInt16(44 + i * 2, sample, true));
    return new Uint8Array(file.buffer);
  }
}
