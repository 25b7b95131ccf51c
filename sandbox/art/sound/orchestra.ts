/*
 * Turns a written score into an MP3. `playScore` goes through the sections in order, splits each
 * instrument's line into symbols, has the instrument make a tone for each note and places it in
 * one shared recording. Time is counted in symbols and multiplied by the score's pace.
 */
import { seededRandom } from "../seededRandom";
import { SCORES, type Score, type Section } from "./musicScores";
import { pitch } from "./pitch";
import { bell, bow, drum, flute, type Instrument, pluck, Recording, wood } from "./synth";

interface InstrumentSettings {
  instrument: Instrument;
  volume: number;
  /** Seconds for which a note continues to sound after its written length. */
  ring: number;
}

const ORCHESTRA = {
  zither: { instrument: pluck, volume: 0.75, ring: 0.9 },
  harp: { instrument: pluck, volume: 0.32, ring: 0.7 },
  bass: { instrument: pluck, volume: 0.38, ring: 0.25 },
  flute: { instrument: flute, volume: 0.2, ring: 0.04 },
  fiddle: { instrument: bow, volume: 0.22, ring: 0.06 },
  bells: { instrument: bell, volume: 0.3, ring: 1 },
  blocks: { instrument: wood, volume: 0.35, ring: 0.1 },
  drums: { instrument: drum, volume: 0.26, ring: 0.25 },
} satisfies Record<string, InstrumentSettings>;

export type InstrumentName = keyof typeof ORCHESTRA;

/** In decibels. */
const LOUDNESS = -23.3;
const accent = (place: number, isBeat: boolean) => (place === 0 ? 1 : isBeat ? 0.88 : 0.76);
/** Seconds by which a note is shifted at random, at most, so that the music sounds as if people played it. */
const LOOSENESS = 0.012;

/**
 * Numbers are tried before the lone "-", so "-2" is a note and "- 2" a continuation followed by a
 * note. Line breaks also end a bar, and empty bars, as after a trailing "|", are dropped.
 */
const barsOf = (line: string) =>
  line
    .split(/[|\n]/)
    .map((bar) => bar.match(/-?\d+|[-.]/g) ?? [])
    .filter((bar) => bar.length > 0);

const lengthOf = (section: Section) =>
  Math.max(...Object.values(section).map((line) => barsOf(line).flat().length));

export function playScore(name: keyof typeof SCORES) {
  const { pace, beats, sections }: Score = SCORES[name];
  const isBeat = (place: number) => (beats ? beats.includes(place) : place % 2 === 0);
  const recording = new Recording(sections.reduce((sum, section) => sum + lengthOf(section), 0) * pace, true);
  const random = seededRandom(5);
  const tones = new Map<string, Float32Array>();
  let start = 0;
  for (const section of sections) {
    for (const [instrumentName, line] of Object.entries(section)) {
      const { instrument, volume, ring }: InstrumentSettings = ORCHESTRA[instrumentName as InstrumentName];
      const bars = barsOf(line);
      const symbols = bars.flat();
      if (symbols.length !== lengthOf(section))
        throw new Error(`${name}: the part "${instrumentName}" isn't as long as the others`);
      // Positions restart at 0 in each bar, which `accent` and `isBeat` need.
      const places = bars.flatMap((bar) => [...bar.keys()]);
      symbols.forEach((symbol, i) => {
        if (symbol === "-" || symbol === ".") return;
        let held = 1;
        // Stops at the end of the line, so a note can't be held into the next section. "7 - - 6"
        // holds the 7 for three symbols, 1.38 seconds at a pace of 0.46.
        while (symbols[i + held] === "-") held++;
        // Volume isn't part of the key: it is applied when playing, so loud and soft notes share a
        // tone.
        const key = `${instrumentName} ${symbol} ${held}`;
        const tone = tones.get(key) ?? instrument(pitch(Number(symbol)), held * pace + ring);
        tones.set(key, tone);
        recording.play(
          tone,
          (start + i) * pace + random() * LOOSENESS,
          volume * accent(places[i], isBeat(places[i])),
        );
      });
    }
    start += lengthOf(section);
  }
  return recording.echo(pace * 1.5, 0.22).mp3(LOUDNESS);
}
