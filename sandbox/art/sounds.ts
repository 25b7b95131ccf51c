/*
 * Builds a table from file paths to functions that each return the bytes of one sound. Most
 * entries are short recipes: instruments produce tones, mixTones lays them over each other at
 * their start times, and the sum is scaled to one of three loudness levels. Groups of recipes
 * become paths through inFolder, next to the battle sounds and the music, which other modules
 * make. Hardly anything is computed on import, because a recipe runs only when its function is
 * called.
 */
import { BATTLE_SOUNDS } from "./effects/battle";
import { popAt, rattleTimes } from "./forgingTiming";
import { playScore } from "./sound/orchestra";
import { pitch } from "./sound/pitch";
import { bell, drum, flute, type Instrument, pluck, RATE, Recording, swish, wood } from "./sound/synth";

/** In decibels. */
const LOUDNESS = { great: -19, usual: -20, frequent: -24 };
/**
 * `frequent` is 4 decibels below `usual`, which is about 63% of its amplitude.
 */
type Loudness = keyof typeof LOUDNESS;

type Tone = [tone: Float32Array, at?: number, volume?: number];

/**
 * Needs at least one tone, because the length comes from the one that ends last. The level applies
 * to the finished mix, so making one tone louder makes the others quieter.
 */
function mixTones(loudness: Loudness, ...tones: Tone[]) {
  // For `collect`, the third note starts at 0.09 and rings for 0.3, so the file lasts 0.39
  // seconds.
  const recording = new Recording(Math.max(...tones.map(([tone, at = 0]) => at + tone.length / RATE)));
  for (const [tone, at = 0, volume = 1] of tones) recording.play(tone, at, volume);
  return recording.wav(LOUDNESS[loudness]);
}

/** `gap`: seconds from one note to the next. */
const melody = (instrument: Instrument, steps: number[], gap: number, ring: number, at = 0) =>
  steps.map((step, i): Tone => [instrument(pitch(step), ring), at + i * gap]);

/** Makes a drum audible on phones, which can't play its low part. */
const rim = (at = 0, volume = 0.7): Tone => [wood(pitch(12), 0.08), at, volume];

const ui = {
  tap: () => mixTones("frequent", [wood(pitch(14), 0.09)]),
  /** A small step, such as that of a prize draw's light to the next prize. */
  tick: () => mixTones("frequent", [wood(pitch(17), 0.05)]),
  // The second note starts at 0.09 while the first rings until 0.14, so they blend briefly.
  fail: () => mixTones("usual", ...melody(wood, [8, 6], 0.09, 0.14)),
  open: () => mixTones("frequent", [swish(1800, 0.22), 0, 0.5], [pluck(pitch(10), 0.36), 0.04, 0.8]),
  close: () => mixTones("frequent", [swish(1300, 0.18), 0, 0.6], [pluck(pitch(7), 0.2), 0.02, 0.5]),
  success: () => mixTones("frequent", ...melody(pluck, [10, 12], 0.06, 0.4)),
  power: () => mixTones("frequent", [swish(1400, 0.3), 0, 0.5], ...melody(bell, [5, 10], 0.07, 0.6)),
  collect: () => mixTones("usual", ...melody(bell, [14, 15, 17], 0.045, 0.3)),
  task: () => mixTones("usual", ...melody(bell, [10, 12, 15], 0.09, 0.7)),
  reward: () => mixTones("usual", ...melody(pluck, [5, 7, 8, 10, 12], 0.07, 0.9)),
  rare: () => mixTones("usual", ...melody(bell, [12, 13, 15, 17], 0.05, 0.6)),
  // Two quick runs, at 0 and 0.2. The second has its last note at 0.29, and the bell follows at
  // 0.3 like one more note of it.
  levelUp: () =>
    mixTones(
      "usual",
      ...melody(pluck, [3, 5, 7], 0.03, 0.6),
      ...melody(pluck, [5, 8, 10, 12], 0.03, 1, 0.2),
      [bell(pitch(15), 1), 0.3, 0.6],
    ),
  // The second drum beat and the second run share the start 0.34 and must move together. The run's
  // fifth note falls on 0.34 + 4 * 0.03 = 0.46, exactly with the bell, which has the same step.
  triumph: () =>
    mixTones(
      "great",
      [drum(150, 0.4), 0, 0.7],
      ...melody(pluck, [5, 7, 8], 0.1, 0.9),
      [drum(150, 0.5), 0.34, 0.7],
      ...melody(pluck, [8, 10, 12, 13, 15], 0.03, 1.2, 0.34),
      [flute(pitch(10), 0.9), 0.36, 0.2],
      [bell(pitch(15), 1.2), 0.46, 0.5],
    ),
  /** A golden egg breaks. */
  smash: () =>
    mixTones("usual", [wood(620, 0.1)], [wood(430, 0.12), 0.03], [bell(pitch(14), 0.5), 0.08, 0.6]),
  lid: () => mixTones("usual", [wood(300, 0.14)], [bell(pitch(12), 0.4), 0.08, 0.5]),
  // The flute enters at 0.48, where a fourth note would follow after gaps of 0.16.
  lost: () =>
    mixTones("frequent", ...melody(pluck, [8, 6, 5], 0.16, 0.7), [flute(pitch(3), 0.8), 0.48, 0.25]),
  // The rims repeat the start times of the three drum beats, so change both together.
  boss: () =>
    mixTones(
      "great",
      ...[0, 0.28, 0.56].map((at) => rim(at)),
      [drum(170, 0.3)],
      [drum(170, 0.3), 0.28],
      [drum(130, 0.6), 0.56],
      [flute(pitch(7), 0.8), 0.56, 0.5],
      [flute(pitch(9), 0.8), 0.56, 0.5],
    ),
};

/**
 * Returns a function, so that nothing is rendered while the table is built. The notes start at
 * 0.25, when the swish is already fading.
 */
const summon = (instrument: Instrument, steps: number[]) => () =>
  mixTones("great", [swish(900, 0.5), 0, 0.7], ...melody(instrument, steps, 0.08, 0.8, 0.25));

const mine = {
  dig: () => mixTones("frequent", [wood(520, 0.12)], [drum(140, 0.15), 0.01, 0.6]),
  crack: () => mixTones("usual", [wood(380, 0.12)], [wood(300, 0.12), 0.06], [swish(900, 0.2), 0.03, 0.6]),
  broke: () => mixTones("usual", [drum(90, 0.4)], rim(), [swish(1400, 0.4), 0, 0.9], [wood(260, 0.1), 0.08]),
  rocket: () => mixTones("usual", [swish(1900, 0.7)]),
  bomb: () =>
    mixTones("great", [drum(48, 0.8)], rim(), [swish(700, 0.8), 0, 1.2], [swish(2200, 0.5), 0, 1.2]),
};

const valley = {
  // These are plain frequencies, not steps: 220, 330 and 660 are in the ratio 2 : 3 : 6, a fifth
  // with its octave.
  shieldCloses: () =>
    mixTones(
      "great",
      [bell(220, 0.9)],
      [bell(330, 0.7), 0.06, 0.6],
      [bell(660, 0.7), 0.06, 0.6],
      [drum(70, 0.5), 0, 0.8],
    ),
  // The key `drum` hides nothing: inside the function, `drum` is still the imported instrument.
  drum: () => mixTones("usual", [drum(96, 0.5)], rim(), [drum(96, 0.4), 0.16, 0.7], rim(0.16, 0.5)),
  // All three notes sound together from 0.56, when the last starts, to 0.9, when the first ends.
  horn: () => mixTones("usual", ...melody(flute, [2, 5, 7], 0.28, 0.9, 0)),
};

const gate = {
  /** A player in the team dungeon is ready: one of the three seals lights up. */
  seal: () => mixTones("usual", [drum(120, 0.2), 0, 0.5], ...melody(bell, [8, 12], 0.06, 0.7, 0.02)),
  struck: () =>
    mixTones(
      "usual",
      [drum(58, 0.6)],
      rim(),
      [wood(190, 0.2), 0, 0.8],
      [swish(500, 0.4), 0.03, 0.7],
      [wood(240, 0.14), 0.1, 0.5],
    ),
};

/** Of prize draws. Don't change the names with digits: the client's code uses them. */
const draws = {
  huntStep: () => mixTones("frequent", [wood(pitch(15), 0.06)], [swish(2400, 0.06), 0, 0.3]),
  /** The lamp pond: a lamp lights up, a line of lamps is complete, all lamps are lit. */
  "1077jinlidianliang": () => mixTones("frequent", [bell(pitch(14), 0.4)], [drum(pitch(5), 0.12), 0, 0.3]),
  "1078jinlilianxian": () =>
    mixTones("usual", [swish(1100, 0.4), 0, 0.4], ...melody(bell, [10, 12, 13, 15], 0.06, 0.7)),
  "1079jinliwancheng": () =>
    mixTones(
      "great",
      [swish(600, 0.9), 0, 0.8],
      ...melody(pluck, [5, 7, 8, 10, 12, 13, 15], 0.07, 1),
      ...melody(bell, [15, 17, 20], 0.09, 0.9, 0.5),
    ),
};

/** Clicks that follow each other faster and faster. */
const reeling = Array.from(
  { length: 12 },
  (_, i): Tone => [wood(900 + 30 * i, 0.03), 0.9 * (1 - (1 - i / 12) ** 1.4), 0.5],
);

const manor = {
  sow: () =>
    mixTones(
      "frequent",
      [swish(700, 0.2), 0, 0.7],
      [drum(120, 0.14), 0.06, 0.6],
      [wood(pitch(9), 0.08), 0.14],
    ),
  water: () => mixTones("frequent", [swish(1100, 0.5)], ...melody(bell, [14, 12, 15], 0.12, 0.3, 0.08)),
  pluck: () => mixTones("frequent", [swish(1700, 0.16), 0, 0.6], ...melody(pluck, [12, 15], 0.07, 0.3, 0.05)),
  thief: () =>
    mixTones("usual", ...melody(wood, [12, 12, 12], 0.08, 0.09), ...melody(flute, [10, 15], 0.14, 0.3, 0.26)),
  /** Quick steps. */
  flee: () =>
    mixTones(
      "usual",
      [swish(900, 0.5), 0, 0.6],
      ...Array.from({ length: 7 }, (_, i): Tone => [wood(420 - 16 * i, 0.05), 0.09 * i, 0.9 - 0.1 * i]),
    ),
};

const yard = {
  /** Hooves on rock. */
  arrive: () =>
    mixTones(
      "usual",
      [drum(150, 0.14)],
      [drum(128, 0.16), 0.07, 0.8],
      ...melody(bell, [12, 15], 0.08, 0.6, 0.12),
    ),
};

const fishing = {
  cast: () => mixTones("frequent", [swish(1500, 0.4)], [swish(2600, 0.5), 0.12, 0.5]),
  splash: () =>
    mixTones("frequent", [swish(500, 0.35)], [drum(120, 0.18), 0, 0.6], [swish(1700, 0.4), 0.06, 1.4]),
  bite: () => mixTones("usual", [swish(420, 0.3), 0, 0.8], ...melody(bell, [12, 12, 15], 0.09, 0.3, 0.05)),
  // The clicks are computed once on import; mixing only reads them. Their distance shrinks from
  // about 0.1 to 0.045 seconds.
  reel: () => mixTones("frequent", ...reeling),
  leap: () =>
    mixTones(
      "usual",
      [swish(420, 0.6)],
      [swish(1100, 0.7), 0.1, 0.7],
      ...melody(pluck, [5, 8, 10, 12], 0.06, 0.5, 0.2),
    ),
};

/** The furnace's fire and shaking, then a melody when the piece flies out. */
const forge = (rattle: Instrument, chime: Instrument) => (force: number) => {
  // The moment when the fire ends and the drum, rim and melody start. The swish lasts exactly this
  // long.
  const pop = popAt(force);
  // One list for each force from 1 to 4. With another force there are no steps, and melody()
  // throws.
  const steps = [[10], [10, 13], [8, 10, 12, 15], [5, 8, 10, 12, 15, 17, 20]][force - 1];
  // The pitch rises by one step after every second rattle: 4, 4, 5, 5, 6 and so on.
  const rattling = rattleTimes(force).map(
    (at, i): Tone => [rattle(pitch(4 + Math.floor(i / 2)), 0.09), at, 0.2],
  );
  // melody() sets no volume, so the chimes get theirs when they are mixed below. They ring from
  // 0.55 seconds at force 1 to 1 second at force 4.
  const chimes = melody(chime, steps, 0.06, 0.4 + 0.15 * force, pop);
  return mixTones(
    force === 1 ? "frequent" : force === 4 ? "great" : "usual",
    [swish(500 + force * 150, pop), 0, 0.5],
    ...rattling,
    [drum(125 - force * 12, 0.2 + 0.1 * force), pop, 0.5],
    rim(pop, 0.4),
    ...chimes.map(([tone, at]): Tone => [tone, at, 0.55]),
  );
};

/**
 * `ending` only becomes part of the path and converts nothing: `dig` in "mine" becomes
 * "Sound/mine/dig.wav".
 */
const inFolder = (folder: string, ending: string, files: Record<string, () => Uint8Array>) =>
  Object.fromEntries(
    Object.entries(files).map(([name, make]) => [`Sound/${folder}/${name}.${ending}`, make]),
  );

/**
 * Makes `forge1` to `forge4` from "forge". The numbers are the forces, so they must match the
 * lists of steps in `forge`.
 */
const numbered = (name: string, make: (number: number) => Uint8Array) =>
  Object.fromEntries([1, 2, 3, 4].map((number) => [`${name}${number}`, () => make(number)]));

/** By the path under which the client plays them. */
export const sounds: Record<string, () => Uint8Array> = {
  ...inFolder("ui", "wav", {
    ...ui,
    drawEquip: summon(bell, [5, 7, 10]),
    drawPet: summon(flute, [12, 10, 13]),
    drawSkill: summon(pluck, [8, 10, 13, 15]),
    ...numbered("forge", forge(drum, bell)),
    ...numbered("woodfish", forge(wood, pluck)),
  }),
  ...inFolder("mine", "wav", mine),
  ...inFolder("manor", "wav", manor),
  ...inFolder("yard", "wav", yard),
  ...inFolder("valley", "wav", valley),
  ...inFolder("gate", "wav", gate),
  ...inFolder("fishing", "wav", fishing),
  // The client loads the sounds of skills as .mp3, but these files contain WAV data. That works, because audio
  // players detect the format by the content.
  ...inFolder("skill", "mp3", { ...BATTLE_SOUNDS, ...draws }),
  ...inFolder("bgm", "mp3", {
    // Wrapped in a function, so that a score is played only when its file is requested.
    login: () => playScore("login"),
    home: () => playScore("home"),
    fight: () => playScore("fight"),
    duel: () => playScore("duel"),
    quiet: () => playScore("quiet"),
  }),
};
