/** The game's music. All of it uses the same pentatonic scale, so any piece can follow another at any time. */
import type { InstrumentName } from "./orchestra";

/**
 * A section of a piece of music: the notes of each instrument, bar by bar. A number is a step of the scale, "-"
 * continues the last note, "." is a rest.
 */
export type Section = Partial<Record<InstrumentName, string>>;

export interface Score {
  /** Duration of each symbol in the instruments' notes, in seconds. */
  pace: number;
  /**
   * Positions of the beats in a bar, as indexes of the notes' symbols from 0; by default every second symbol. Notes on
   * a beat are louder.
   */
  beats?: readonly number[];
  /** The sections of which the piece of music consists. After the last it begins again with the first. */
  sections: Section[];
}

/** Music for the login screen: calm, like a morning in the mountains. */
const login: Score = {
  pace: 0.46,
  sections: [
    {
      flute: "7 - - 6 5 - 6 - | 8 - - 7 5 - - - | 6 - - 5 3 - 5 - | 4 - - 3 5 - - .",
      harp: "0 2 5 7 5 2 5 2 | 1 3 6 8 6 3 6 3 | -2 1 3 6 3 1 3 1 | 0 2 4 7 5 4 2 0",
    },
    {
      zither: "10 - 9 8 9 - 7 - | 8 - 7 6 7 - - - | 10 - 9 8 9 - 11 - | 12 - 11 9 10 - - -",
      flute: ". . . . . . . . | . . . . 5 - 7 - | 8 - - - 7 - 6 - | 7 - - - 5 - - .",
      harp: "0 3 5 3 -1 2 4 2 | -2 1 3 1 0 2 3 2 | 0 3 5 3 -1 2 4 2 | -3 0 2 4 5 3 2 0",
    },
    {
      harp: "-2 1 3 6 8 - - - | -2 1 3 4 6 - . .",
      bells: ". . . . . . 11 - | 13 - - - - - . .",
    },
  ],
};

/**
 * Music for the home screen, where it plays for hours. The instruments take turns with one melody. In between there are
 * solos of the fiddle, and the zither alternates with the bells.
 */
const home: Score = {
  pace: 0.3,
  sections: [
    {
      harp: "0 2 3 5 7 - 5 3 | -1 2 4 5 8 - 7 -",
      bass: "-5 - - - - - - - | -1 - - - -2 - - -",
    },
    {
      zither: `8 - - 9 8 - 7 - | 6 - 7 - 5 - - - | 6 - - 7 8 - 9 - | 8 - - - - - . .
        10 - - 9 8 - 9 - | 7 - 8 - 6 - - - | 5 - 6 7 6 - 4 - | 5 - - - - - . .`,
      harp: `. . 3 . . . 2 . | . . 4 . . . 2 . | . . 4 . . . 3 . | . . 3 . 4 3 1 .
        . . 4 . . . 5 . | . . 3 . . . 3 . | . . 2 . . . 1 . | . . 3 . 5 3 2 .`,
      bass: `-5 - -3 - -2 - -3 - | -1 - -2 - -3 - -5 - | -4 - -2 - -1 - -4 - | -2 - -1 - -2 - -4 -
        -1 - 0 - -1 - -2 - | -3 - -5 - -4 - -2 - | -1 - -3 - -4 - -2 - | -5 - -2 - 0 - -2 -`,
    },
    {
      flute: `8 - - 9 8 - 7 - | 6 - 7 8 5 - - . | 6 - - 7 8 - 9 10 | 8 - - - - - . .
        10 - - 11 10 - 9 - | 8 - 9 - 6 - - . | 7 - 8 7 6 - 4 - | 5 - - - - - . .`,
      zither: `. . . . . . . . | . . . . . . 10 8 | . . . . . . . . | . . . . 10 9 8 6
        . . . . . . . . | . . . . . . 9 8 | . . . . . . . . | . . . . 7 8 10 -`,
      harp: `0 2 3 5 3 2 3 2 | -1 2 4 5 4 2 4 2 | 1 3 4 6 4 3 4 3 | -2 1 3 4 3 1 3 1
        -1 2 4 5 4 2 4 2 | -2 1 3 4 3 1 3 1 | 0 2 3 5 1 3 4 3 | 0 2 3 5 3 2 3 -`,
      bass: `-5 - - - -3 - -2 - | -1 - - - -3 - -5 - | -4 - - - -2 - -1 - | -2 - - - -1 - -2 -
        -1 - - - -3 - -1 - | -2 - - - -4 - -3 - | -5 - - - -4 - -2 - | -5 - - - -2 - -5 -`,
    },
    {
      harp: "0 2 3 5 7 - - - | -1 2 4 5 7 - - -",
      bells: ". . . . . . 12 - | . . . . 14 - 12 -",
      bass: "-5 - - - - - - - | -1 - - - - - - -",
    },
    {
      fiddle: `9 - - - 7 - 8 - | 9 - - - - - 10 9 | 8 - - 7 6 - 7 - | 7 - - - - - . .
        9 - - - 10 - 11 - | 12 - - - 11 - 10 - | 9 - 8 7 6 - 8 - | 9 - - - - - . .`,
      harp: `-1 2 4 5 7 5 4 2 | -1 2 4 5 7 5 4 2 | -2 1 3 4 6 4 3 1 | -3 0 2 3 5 3 2 0
        1 3 4 6 8 6 4 3 | 0 2 3 5 7 5 3 2 | 1 3 4 6 3 1 3 4 | -1 2 4 5 7 5 4 2`,
      bass: `-1 - - - -3 - - - | -1 - - - -2 - - - | -2 - - - -4 - - - | -3 - - - -5 - -3 -
        -4 - - - -1 - - - | -5 - - - -3 - - - | -4 - - - -2 - - - | -1 - - - -3 - -2 -`,
    },
    {
      zither: `8 . 8 9 10 . 8 . | . . . . . . . . | 7 . 7 8 9 . 7 . | . . . . . . . .
        6 . 8 . 7 . 9 . | 8 . 10 . 9 . 11 . | 12 - 11 10 9 - 8 7 | 8 - - - - - . .`,
      bells: `. . . . . . . . | 13 . 13 14 15 . 13 . | . . . . . . . . | 12 . 12 13 14 . 12 .
        . . . . . . . . | . . . . . . 14 . | 15 - - - . . . . | . . 13 . 11 - . .`,
      bass: `-5 . -2 . -5 . -2 . | -3 . -2 . 0 . -2 . | -1 . -3 . -1 . -3 . | -2 . -3 . -5 . -3 .
        -4 . -2 . -3 . -1 . | -2 . 0 . -1 . 1 . | 0 . -1 . -2 . -3 . | -2 - - - -4 - -2 -`,
      blocks: `. . 11 . . . 11 . | . . 11 . . . 11 13 | . . 11 . . . 11 . | . . 11 . . . 11 13
        . . 11 . . . 11 . | . . 11 . . . 11 . | . . 11 . . . 11 . | 13 . 11 . . . . .`,
    },
    {
      flute: `5 - 7 8 10 - - 8 | 9 - - 7 5 - - . | 6 - 8 9 11 - - 9 | 8 - - - - - . .
        10 - - 9 8 - 9 - | 11 - 10 - 9 - - . | 7 - 8 7 6 - 4 - | 5 - - - - - - .`,
      zither: `0 - 2 3 5 - - 3 | 4 - - 2 0 - - - | 1 - 3 4 6 - - 4 | 3 - - - 8 9 10 -
        5 - - 4 3 - 4 - | 6 - 5 - 4 - - - | 2 - 3 2 1 - -1 - | 0 - 3 - 5 - - -`,
      bass: `-5 - -3 - -2 - -3 - | -1 - -2 - -3 - -5 - | -4 - -2 - -1 - -4 - | -2 - -1 - -2 - -4 -
        -1 - 0 - -1 - -2 - | -4 - -3 - -1 - -3 - | -5 - -3 - -4 - -2 - | -5 - - - - - - -`,
      blocks: `. . . . 11 . . . | . . . . 11 . . . | . . . . 11 . . . | . . . . 11 . 13 .
        . . . . 11 . . . | . . . . 11 . . . | . . . . 11 . . . | . . . . . . . .`,
    },
  ],
};

const MARCH = "-1 . -1 -1 -3 . -2 . | ";
const BEATS = "-5 . . 0 -5 . 0 . | ";
/** Notes of a drum roll that ends a musical phrase. The drum is high enough for phone speakers. */
const ROLL = "-5 . 5 5 -5 5 5 5 | ";
/** Notes for eight bars of drums. Each half has its own ending. */
const ROUNDS = `${BEATS.repeat(3)}-5 . . 0 -5 . 5 5 | ${BEATS.repeat(3)}${ROLL}`;

// Patterns of one bar, whose eight steps are grouped in three, three and two: for the bass on four root
// notes (`ON_…`), and for the drums (`STEPS` and `TURN`).
const ON_G = "-5 . . -5 . . -2 . | ";
const ON_A = "-4 . . -4 . . -2 . | ";
const ON_D = "-2 . . -2 . . -4 . | ";
const ON_E = "-1 . . -1 . . -3 . | ";
const STEPS = "-5 . . -5 . . 0 . | ";
const TURN = "-5 . . -5 . . 5 5 | ";

/** Music for fights against monsters: tense. On the home screen, only boss fights have it. */
const fight: Score = {
  pace: 0.19,
  sections: [
    {
      drums: BEATS + ROLL,
      bass: MARCH + MARCH,
    },
    {
      zither: `9 - 9 10 9 - 7 - | 8 - 9 - 7 - - - | 6 - 6 7 8 - 6 - | 7 - - - . . . .
        9 - 9 10 11 - 10 - | 12 - 11 10 11 - 9 - | 10 - 9 8 7 - 8 - | 9 - - - . . . .`,
      flute: `. . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . 12 11 9 10
        . . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . 14 12 11 12`,
      bass: `${MARCH.repeat(2)} -4 . -4 -4 -2 . -4 . | -3 . -3 -3 -5 . -3 .
        ${MARCH} -4 . -4 -4 -2 . -1 . | -5 . -5 -5 -3 . -2 . | -1 . -1 -1 -3 . -2 .`,
      drums: ROUNDS,
    },
    {
      zither: `4 . 4 5 4 . 2 . | 4 - - - . . . . | 3 . 3 4 3 . 1 . | 3 - - - . . . .
        4 . 5 . 6 . 7 . | 9 - - - 7 - 6 - | 5 - 6 - 4 - 3 - | 2 - - - 2 3 4 5`,
      flute: `. . . . . . . . | 12 - - 11 12 - - . | . . . . . . . . | 11 - - 10 11 - - .
        9 - 10 - 11 - 12 - | 14 - - - 12 - 11 - | 10 - 11 - 9 - 8 - | 7 - - - - - . .`,
      bass: `-1 . . . -1 . . . | -1 . -1 -1 -3 . -1 . | -2 . . . -2 . . . | -2 . -2 -2 -4 . -2 .
        -1 . 0 . 1 . 2 . | -1 . -1 -1 -3 . -1 . | -5 . -5 -5 -4 . -4 . | -3 . -3 -3 -3 . -2 .`,
      drums: `-5 . . . -5 . . . | ${BEATS} -5 . . . -5 . . . | ${BEATS}
        -5 . -5 . -5 . -5 . | ${BEATS.repeat(2)} ${ROLL}`,
    },
    {
      fiddle: `4 - - 7 9 - - - | 10 - 9 - 7 - - - | 8 - - 9 11 - 10 9 | 7 - - - - - 7 8
        9 - - 10 12 - - - | 11 - 12 - 13 - 11 - | 12 - 10 - 8 - 7 8 | 9 - - - - - . .`,
      harp: `4 5 7 5 4 5 7 5 | 4 5 7 5 4 5 7 5 | 3 4 6 4 3 4 6 4 | 2 3 5 3 2 3 5 3
        4 5 7 5 4 5 7 5 | 4 6 8 6 3 6 8 6 | 3 5 7 5 3 5 7 5 | 4 5 7 5 4 5 7 5`,
      bass: `${MARCH.repeat(2)} -4 . -4 -4 -2 . -4 . | -3 . -3 -3 -5 . -3 .
        ${MARCH} -4 . -4 -4 -2 . -1 . | -5 . -5 -5 -3 . -2 . | -1 . -1 -1 -3 . -2 .`,
      drums: ROUNDS,
    },
    {
      // A quiet section of the music for fights, as if the opponents were circling each other.
      bass: "-1 - - - . . . . | -1 - - - . . -3 - | -2 - - - . . . . | -2 - - - . . -4 -",
      blocks: ". . 9 . 9 . . . | . . 9 . 9 . 11 . | . . 9 . 9 . . . | . . 9 . 9 11 9 11",
      flute: ". . . . 9 - - - | - - 10 9 7 - - . | . . . . 8 - - - | - - 9 8 6 - - .",
      drums: "-5 . . . . . . . | -5 . . . . . . . | -5 . . . . . . . | -5 . . . -5 . 5 5",
    },
  ],
};

/**
 * Music for duels between players: energetic, in groups of three, three and two, with instruments that answer each
 * other.
 */
const duel: Score = {
  pace: 0.2,
  beats: [0, 3, 6],
  sections: [
    {
      zither: "8 - - 3 - - . . | . . . . . . . .",
      bass: `${ON_D} ${ON_D}`,
      blocks: "11 . . 11 . . 13 . | 11 . . 11 . . 13 11",
      drums: `${STEPS} ${TURN}`,
    },
    {
      zither: `8 - - 11 - - 9 8 | 9 - - 7 - - . . | 8 - - 11 - - 13 12 | 11 - - - - - . .
        . . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . . . 6 7`,
      fiddle: `. . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . . . 8 9
        10 - - 12 - - 10 9 | 8 - - 6 - - . . | 9 - - 7 - - 8 9 | 8 - - - - - . .`,
      harp: `-2 1 3 -2 1 3 1 3 | -1 2 4 -1 2 4 2 4 | -2 1 3 -2 1 3 1 3 | 1 3 6 1 3 6 3 6
        0 3 5 0 3 5 3 5 | -2 1 3 -2 1 3 1 3 | -1 2 4 -1 2 4 2 4 | -2 1 3 -2 1 3 1 3`,
      bass: `${ON_D} ${ON_E} ${ON_D} ${ON_A} ${ON_G} ${ON_D} ${ON_E} ${ON_D}`,
      drums: `${STEPS.repeat(3)} ${TURN} ${STEPS.repeat(3)} ${TURN}`,
    },
    {
      // A calm section of the music for duels.
      flute: `12 - - - 10 - 12 - | 9 - - - - - . . | 11 - - - 9 - 11 - | 8 - - - - - . .
        12 - - - 13 - 15 - | 14 - - - 12 - - - | 11 - 13 - 11 - 9 - | 8 - - - - - . .`,
      bells: `. . . . . . . . | . . . . 12 - 14 - | . . . . . . . . | . . . . 11 - 13 -
        . . . . . . . . | . . . . . . . . | . . . . . . . . | . . . . 11 - 13 -`,
      harp: `0 3 5 7 5 3 5 3 | -1 2 4 7 4 2 4 2 | 1 3 4 6 4 3 4 3 | -2 1 3 6 3 1 3 1
        0 3 5 7 5 3 5 3 | -1 2 4 7 4 2 4 2 | 1 3 4 6 4 3 4 3 | -2 1 3 6 3 1 3 1`,
      bass: `-5 - - - -2 - - - | -1 - - - -3 - - - | -4 - - - -1 - - - | -2 - - - -4 - - -
        -5 - - - -2 - - - | -1 - - - -3 - - - | -4 - - - -4 - - - | -2 - - - -4 - - -`,
      blocks: "11 . . 11 . . 11 . | ".repeat(8),
    },
    {
      zither: `8 - - 11 - - 9 8 | 9 - - - . . . . | 8 - - 11 - - 13 12 | 11 - - - . . . .
        10 - - 8 - - 10 11 | 11 - - 8 - - 6 - | 7 - - 9 - - 7 - | 3 - 6 - 8 - . .`,
      fiddle: `. . . . . . . . | 9 - - 12 - - 10 9 | 8 - - - . . . . | 11 - - 13 - - 11 9
        12 - - 10 - - 12 13 | 13 - - 11 - - 9 8 | 9 - - 12 - - 10 9 | 8 - - - - - . .`,
      harp: `-2 1 3 -2 1 3 1 3 | -1 2 4 -1 2 4 2 4 | -2 1 3 -2 1 3 1 3 | 1 3 6 1 3 6 3 6
        0 3 5 0 3 5 3 5 | -2 1 3 -2 1 3 1 3 | -1 2 4 -1 2 4 2 4 | -2 1 3 -2 1 3 1 3`,
      bass: `${ON_D} ${ON_E} ${ON_D} ${ON_A} ${ON_G} ${ON_D} ${ON_E} ${ON_D}`,
      drums: `${STEPS.repeat(3)} ${TURN} ${STEPS.repeat(3)} ${TURN}`,
    },
    {
      // A rising section of the music that leads back to its beginning.
      fiddle: "6 - - 8 - - 9 - | 8 - - 9 - - 11 - | 9 - - 11 - - 13 - | 11 - - 9 - 11 9 -",
      bass: "-4 . . -4 . . -4 . | ".repeat(4),
      blocks: "11 . . . . . . . | 11 . . 11 . . . . | 11 . . 11 . . 13 . | 11 . 11 . 13 . 13 13",
      drums: `-5 . . . . . . . | -5 . . . . . . . | ${STEPS} ${ROLL}`,
    },
  ],
};

/** Music for calm screens such as garden and fishing: three beats per bar, with many rests. */
const quiet: Score = {
  pace: 0.37,
  sections: [
    {
      harp: "-2 1 3 4 6 - | -2 1 3 4 8 -",
    },
    {
      flute: `8 - - - 9 - | 10 - - - 9 - | 8 - - 7 6 - | 8 - - - - .
        8 - - - 9 - | 11 - - - 10 - | 9 - 8 - 6 - | 8 - - - - .`,
      bells: `. . . . . . | . . . . . . | . . . . . . | . . 13 - 11 -
        . . . . . . | . . . . . . | . . . . . . | . . 11 - 13 -`,
      harp: `-2 1 3 4 3 1 | 0 2 3 5 3 2 | 1 3 4 3 1 - | -2 1 3 4 3 1
        -2 1 3 4 3 1 | 1 3 4 6 4 3 | -1 2 4 1 3 - | -2 1 3 4 3 1`,
    },
    {
      zither: `5 - 7 - 8 - | 7 - - - - - | 4 - 5 - 7 - | 6 - - - - -
        5 - 7 - 8 - | 10 - - - 9 - | 7 - 6 - 5 - | 5 - - - - -`,
      bells: `. . . . . . | . . 12 - 15 - | . . . . . . | . . 11 - 14 -
        . . . . . . | . . . . . . | . . . . . . | . . 10 - 12 -`,
      bass: `-5 - - - - - | -3 - - - - - | -1 - - - - - | -4 - - - - -
        -5 - - - - - | -1 - - - - - | -2 - - - - - | -5 - - - - -`,
    },
    {
      fiddle: `9 - - - 7 - | 9 - - - 10 - | 11 - - 10 9 - | 7 - - - - .
        8 - - - 6 - | 8 - - - 9 - | 7 - 6 - 4 - | 6 - - - - .`,
      harp: `-1 2 4 5 4 2 | -1 2 4 5 4 2 | 1 3 4 6 4 3 | 0 2 3 5 3 2
        -2 1 3 4 3 1 | -2 1 3 4 3 1 | -1 2 4 5 4 2 | 1 3 4 3 1 -`,
    },
    {
      flute: `6 - 8 - 11 - | 10 - - - 8 - | 9 - - 8 6 - | 8 - - - - .
        10 - - - 11 - | 9 - - - 8 - | 7 - 6 - 4 - | 3 - - - - .`,
      bells: `13 - - - . . | 12 - - - . . | . . . . . . | . . 13 - 16 -
        . . . . . . | . . . . . . | . . . . . . | . . . . 13 -`,
      bass: `-2 - - - - - | -5 - - - - - | -4 - - - - - | -2 - - - - -
        -5 - - - - - | -1 - - - - - | -4 - - - - - | -2 - - - - -`,
    },
  ],
};

export const SCORES = { login, home, fight, duel, quiet };
