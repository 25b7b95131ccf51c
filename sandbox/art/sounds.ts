import { BATTLE_SOUNDS } from "./effects/battle";
import { popAt, rattles } from "./forging";
import { pitch, playScore } from "./sound/scores";
import { bell, drum, flute, type Instrument, pluck, swish, Tape, wood } from "./sound/synth";

/** A short sound: tones of one instrument, each so many seconds after the one before. */
function notes(instrument: Instrument, steps: number[], gap: number, ring = 0.5, level = 0.6) {
  const tape = new Tape((steps.length - 1) * gap + ring);
  steps.forEach((step, i) => void tape.play(instrument(pitch(step), ring), i * gap));
  return tape.wav(level);
}

/** Several things at once: [tone, when, how loud]. */
function together(
  seconds: number,
  level: number,
  ...tones: [tone: Float32Array, at?: number, volume?: number][]
) {
  const tape = new Tape(seconds);
  for (const [tone, at = 0, volume = 1] of tones) tape.play(tone, at, volume);
  return tape.wav(level);
}

const ui = {
  tap: () => notes(wood, [17], 0, 0.09, 0.35),
  fail: () => notes(wood, [8, 6], 0.09, 0.14, 0.5),
  error: () => notes(pluck, [4, 1], 0.12, 0.3, 0.5),
  open: () => together(0.4, 0.35, [swish(1800, 0.22), 0, 0.5], [pluck(pitch(10), 0.36), 0.04, 0.8]),
  close: () => together(0.25, 0.3, [swish(1300, 0.18), 0, 0.6], [pluck(pitch(7), 0.2), 0.02, 0.5]),
  success: () => notes(pluck, [10, 12], 0.06, 0.4, 0.5),
  task: () => notes(bell, [10, 12, 15], 0.09, 0.7),
  collect: () => notes(bell, [15, 17, 20], 0.045, 0.3, 0.4),
  reward: () => notes(pluck, [5, 7, 8, 10, 12], 0.07, 0.9),
  power: () => notes(bell, [12, 13, 15, 17], 0.05, 0.5, 0.45),
  levelUp: () =>
    together(
      1.5,
      0.65,
      ...[5, 7, 8, 10, 12, 15].map((step, i): [Float32Array, number] => [pluck(pitch(step), 0.9), i * 0.07]),
      [bell(pitch(15), 1), 0.45, 0.9],
    ),
  boss: () =>
    together(
      1.4,
      0.8,
      [drum(70, 0.5)],
      [drum(70, 0.5), 0.28],
      [drum(55, 0.8), 0.56],
      [flute(pitch(0), 0.8), 0.56, 0.4],
    ),
};

const summon = (steps: number[]) => () =>
  together(
    1.2,
    0.6,
    [swish(900, 0.5), 0, 0.7],
    ...steps.map((step, i): [Float32Array, number] => [bell(pitch(step), 0.8), 0.3 + i * 0.06]),
  );

const mine = {
  dig: () => together(0.2, 0.5, [wood(520, 0.12)], [drum(140, 0.15), 0.01, 0.6]),
  crack: () => together(0.3, 0.6, [wood(380, 0.12)], [wood(300, 0.12), 0.06], [swish(900, 0.2), 0.03, 0.6]),
  broke: () => together(0.5, 0.7, [drum(90, 0.4)], [swish(1400, 0.4), 0, 0.9], [wood(260, 0.1), 0.08]),
  rocket: () => together(0.7, 0.6, [swish(3200, 0.7)]),
  bomb: () => together(0.9, 0.85, [drum(48, 0.8)], [swish(700, 0.8), 0, 1.2]),
};

/** The fire roars and the pot rattles until the piece comes out; the rarer it is, the longer its chime. */
const forge = (rattle: Instrument, chime: Instrument) => (force: number) => {
  const pop = popAt(force);
  const steps = [[10], [10, 13], [8, 10, 12, 15], [5, 8, 10, 12, 15, 17, 20]][force - 1];
  type Tone = [Float32Array, number, number];
  return together(
    pop + 0.5 + 0.25 * force,
    0.4 + force * 0.09,
    [swish(500 + force * 150, pop), 0, 0.5],
    ...rattles(force).map((at, i): Tone => [rattle(pitch(2 + Math.floor(i / 2)), 0.09), at, 0.25]),
    [drum(125 - force * 16, 0.2 + 0.1 * force), pop],
    ...steps.map((step, i): Tone => [chime(pitch(step), 0.4 + 0.15 * force), pop + 0.06 * i, 0.55]),
  );
};

const under = (folder: string, ending: string, files: Record<string, () => Uint8Array>) =>
  Object.fromEntries(
    Object.entries(files).map(([name, make]) => [`Sound/${folder}/${name}.${ending}`, make]),
  );

const numbered = (name: string, make: (number: number) => Uint8Array) =>
  Object.fromEntries([1, 2, 3, 4].map((number) => [`${name}${number}`, () => make(number)]));

/** Files by the path under which the client plays them. */
export const sounds: Record<string, () => Uint8Array> = {
  ...under("ui", "wav", {
    ...ui,
    drawEquip: summon([5, 7, 10]),
    drawPet: summon([10, 12, 13]),
    drawSkill: summon([8, 10, 15]),
    ...numbered("forge", forge(drum, bell)),
    ...numbered("woodfish", forge(wood, pluck)),
  }),
  ...under("mine", "wav", mine),
  // The client asks for skills by this ending; players of sound look at what is inside.
  ...under("skill", "mp3", BATTLE_SOUNDS),
  ...under("bgm", "mp3", {
    login: () => playScore("login"),
    home: () => playScore("home"),
    battle: () => playScore("battle"),
  }),
};
