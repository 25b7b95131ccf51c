import { seededRandom } from "../seededRandom";
import { pitch } from "./scale";
import { SCORES, type Score, type Strain } from "./scores";
import { bell, bow, drum, flute, type Instrument, pluck, Recording, wood } from "./synth";

interface Seat {
  instrument: Instrument;
  volume: number;
  /** Seconds for which a note of the instrument continues to sound after its written length. */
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
} satisfies Record<string, Seat>;

export type InstrumentName = keyof typeof ORCHESTRA;

/** Loudness of the music in decibels. */
const LOUDNESS = -23.3;
/**
 * Relative volume of a note by its place in the bar: the first is the loudest, notes between the beats are the
 * quietest.
 */
const accent = (place: number, isBeat: boolean) => (place === 0 ? 1 : isBeat ? 0.88 : 0.76);
/** Maximum number of seconds by which a note is shifted at random, so that the music sounds as if people played it. */
const LOOSENESS = 0.012;

const barsOf = (line: string) =>
  line
    .split(/[|\n]/)
    .map((bar) => bar.match(/-?\d+|[-.]/g) ?? [])
    .filter((bar) => bar.length > 0);

const lengthOf = (strain: Strain) =>
  Math.max(...Object.values(strain).map((line) => barsOf(line).flat().length));

export function playScore(name: keyof typeof SCORES) {
  const { pace, beats, strains }: Score = SCORES[name];
  const isBeat = (place: number) => (beats ? beats.includes(place) : place % 2 === 0);
  const tape = new Recording(strains.reduce((sum, strain) => sum + lengthOf(strain), 0) * pace, true);
  const chance = seededRandom(5);
  const tones = new Map<string, Float32Array>();
  let start = 0;
  for (const strain of strains) {
    for (const [player, line] of Object.entries(strain)) {
      const { instrument, volume, ring }: Seat = ORCHESTRA[player as InstrumentName];
      const bars = barsOf(line);
      const signs = bars.flat();
      if (signs.length !== lengthOf(strain))
        throw new Error(`${name}: the part "${player}" isn't as long as the others`);
      const places = bars.flatMap((bar) => [...bar.keys()]);
      signs.forEach((sign, i) => {
        if (sign === "-" || sign === ".") return;
        let held = 1;
        while (signs[i + held] === "-") held++;
        const known = `${player} ${sign} ${held}`;
        const tone = tones.get(known) ?? instrument(pitch(Number(sign)), held * pace + ring);
        tones.set(known, tone);
        tape.play(
          tone,
          (start + i) * pace + chance() * LOOSENESS,
          volume * accent(places[i], isBeat(places[i])),
        );
      });
    }
    start += lengthOf(strain);
  }
  return tape.echo(pace * 1.5, 0.22).mp3(LOUDNESS);
}
