import { drum, flute, type Instrument, pluck, Tape, wood } from "./synth";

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
  /** Of the loudest moment; flutes carry further than strings. */
  level: number;
  voices: Voice[];
}

/** All are written in the same five tones, so that one can follow another at any time. */
const SCORES = {
  login: {
    beat: 0.5,
    level: 0.35,
    voices: [
      {
        instrument: flute,
        volume: 0.5,
        notes: "7 - - 6 5 - 6 - | 8 - - 7 5 - - - | 6 - - 5 3 - 5 - | 4 - - 3 5 - - -",
      },
      {
        instrument: pluck,
        volume: 0.5,
        ring: 1.2,
        notes: "0 2 5 7 5 2 5 2 | 1 3 6 8 6 3 6 3 | -2 1 3 6 3 1 3 1 | 0 2 4 7 5 4 2 .",
      },
    ],
  },
  home: {
    beat: 0.27,
    level: 0.6,
    voices: [
      {
        instrument: pluck,
        volume: 0.7,
        ring: 0.8,
        notes: `5 - 7 8 10 - 8 7 | 8 - 7 5 7 - - - | 5 - 7 8 10 - 12 10 | 8 7 8 10 8 - - -
          10 - 8 7 5 - 7 8 | 7 - 5 3 5 - - - | 3 - 5 7 8 - 7 5 | 6 5 3 2 5 - - -`,
      },
      {
        instrument: pluck,
        volume: 0.4,
        ring: 0.6,
        notes: `0 . 2 . 0 . 2 . | 1 . 3 . 0 . 2 . | 0 . 2 . 0 . 2 . | 1 . 3 . 1 . 3 .
          0 . 2 . 0 . 2 . | -2 . 1 . 0 . 2 . | -2 . 1 . -2 . 1 . | -1 . 1 . 0 . 2 .`,
      },
      { instrument: wood, volume: 0.12, notes: "20 . . . 20 . 20 . | 20 . . . 20 . . . |".repeat(4) },
    ],
  },
  battle: {
    beat: 0.19,
    level: 0.6,
    voices: [
      {
        instrument: pluck,
        volume: 0.7,
        ring: 0.4,
        notes: `5 5 . 5 7 . 8 . | 7 7 . 5 3 . 5 . | 5 5 . 5 7 . 8 . | 10 . 8 7 8 - - .
          10 10 . 8 10 . 12 . | 10 8 7 8 5 . 7 . | 8 . 7 5 3 . 5 7 | 5 - - . 5 . 5 .`,
      },
      {
        instrument: pluck,
        volume: 0.5,
        ring: 0.2,
        notes: `${"-5 . -5 0 -5 . -5 0 | ".repeat(2)}${"-7 . -7 -2 -7 . -7 -2 | ".repeat(2)}`.repeat(2),
      },
      {
        instrument: drum,
        volume: 0.9,
        ring: 0.2,
        notes: "-7 . . -7 . . -7 . | -7 . -7 . -7 . -7 -7 |".repeat(4),
      },
      { instrument: wood, volume: 0.15, notes: ". . 18 . . . 18 . | . . 18 . . 18 18 . |".repeat(4) },
    ],
  },
} satisfies Record<string, Score>;

export type ScoreName = keyof typeof SCORES;

/** Plays a score as a loop without a seam. */
export function playScore(name: ScoreName) {
  const { beat, level, voices }: Score = SCORES[name];
  const lines = voices.map(({ notes }) => notes.match(/-?\d+|[-.]/g)!);
  const tape = new Tape(Math.max(...lines.map(({ length }) => length)) * beat, true);
  voices.forEach(({ instrument, volume, ring = 0 }, voice) => {
    const line = lines[voice];
    line.forEach((note, i) => {
      if (note === "-" || note === ".") return;
      let beats = 1;
      while (line[i + beats] === "-") beats++;
      tape.play(instrument(pitch(Number(note)), beats * beat + ring), i * beat, volume);
    });
  });
  return tape.echo(beat * 1.5, 0.22).mp3(level);
}
