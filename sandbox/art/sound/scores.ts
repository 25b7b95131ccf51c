import { flute, type Instrument, pluck, Tape } from "./synth";

/** Steps of the scale: five to an octave, 0 is the keynote. */
const SCALE = [0, 2, 4, 7, 9];
export const pitch = (step: number, keynote = 196) => {
  const octave = Math.floor(step / SCALE.length);
  return keynote * 2 ** (octave + SCALE[step - octave * SCALE.length] / 12);
};

interface Voice {
  instrument: Instrument;
  /** A step of the scale for each beat; "-" holds the tone before it, "." is silence. Bars are for the eye. */
  notes: string;
  volume: number;
  /** Seconds that a tone rings on beyond its beats. */
  ring?: number;
}

interface Score {
  /** Seconds. */
  beat: number;
  voices: Voice[];
}

/** Decibels. */
const LOUDNESS = -18;

/**
 * All are written in the same five tones, so that one can follow another at any time. Each comes to rest before it begins
 * again: players of MP3 files add a moment of silence there, over which a beat that went on would stumble.
 */
const SCORES = {
  login: {
    beat: 0.46,
    voices: [
      {
        instrument: flute,
        volume: 0.25,
        notes: "7 - - 6 5 - 6 - | 8 - - 7 5 - - - | 6 - - 5 3 - 5 - | 4 - - 3 5 - - - | . . . . . . . .",
      },
      {
        instrument: pluck,
        volume: 0.5,
        ring: 1.2,
        notes: "0 2 5 7 5 2 5 2 | 1 3 6 8 6 3 6 3 | -2 1 3 6 3 1 3 1 | 0 2 4 7 5 4 2 . | 0 3 5 7 - - - .",
      },
    ],
  },
  // Heard for hours: slow, with a song in the middle that only the flute knows.
  home: {
    beat: 0.32,
    voices: [
      {
        instrument: pluck,
        volume: 0.7,
        ring: 0.9,
        notes: `5 - 7 8 10 - 8 7 | 8 - 7 5 7 - - - | 5 - 7 8 10 - 12 10 | 8 7 8 10 8 - - -
          10 - 8 7 5 - 7 8 | 7 - 5 3 5 - - - | 3 - 5 7 8 - 7 5 | 6 5 3 2 5 - - -
          . . . . . . . . | . . . . 12 10 8 10 | . . . . . . . . | . . . . 10 9 7 8
          . . . . . . . . | . . . . . . . . | . . . . 5 - 7 8
          10 - - 8 7 - 8 - | 7 - 6 - 5 - 3 - | 5 - - - - - - - | . . . . . . . .`,
      },
      {
        instrument: flute,
        volume: 0.2,
        notes: `${". . . . . . . . | ".repeat(8)}
          10 - - - 9 - 8 - | 7 - - - - - . . | 8 - - - 9 - 10 - | 8 - - - - - . .
          7 - 8 - 10 - - - | 9 - 8 - 7 - 5 - | 6 - - - - - . .`,
      },
      {
        instrument: pluck,
        volume: 0.45,
        ring: 0.8,
        notes: `0 . 3 . 5 . 3 . | -1 . 2 . 4 . 2 . | 0 . 3 . 5 . 3 . | -2 . 1 . 3 . 1 .
          0 . 3 . 5 . 3 . | -1 . 2 . 4 . 2 . | -2 . 1 . 3 . 1 . | 0 . 3 . 5 . . .
          -1 . . . 4 . . . | 0 . . . 5 . . . | 1 . . . 4 . . . | -2 . . . 3 . . .
          0 . . . 5 . . . | -1 . . . 4 . . . | -2 . 1 . 3 . 1 .
          0 . 3 . 5 . 3 . | -2 . 1 . 3 . . . | 0 . 3 . 5 - - - | . . . . . . . .`,
      },
    ],
  },
} satisfies Record<string, Score>;

export function playScore(name: keyof typeof SCORES) {
  const { beat, voices }: Score = SCORES[name];
  const lines = voices.map(({ notes }) => notes.match(/-?\d+|[-.]/g)!);
  const tape = new Tape(Math.max(...lines.map(({ length }) => length)) * beat);
  voices.forEach(({ instrument, volume, ring = 0 }, voice) => {
    const line = lines[voice];
    line.forEach((note, i) => {
      if (note === "-" || note === ".") return;
      let beats = 1;
      while (line[i + beats] === "-") beats++;
      tape.play(instrument(pitch(Number(note)), beats * beat + ring), i * beat, volume);
    });
  });
  return tape.echo(beat * 1.5, 0.22).mp3(LOUDNESS);
}
