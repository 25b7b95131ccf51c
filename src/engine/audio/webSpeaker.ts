import type { Clip, PlayOptions, Speaker, Voice } from "./Speaker";

/** Seconds in which music comes and goes, and in which a short sound ends: cut off within a wave, it would click. */
const FADING = { music: 0.4, sound: 0.02 };
/** Milliseconds after which a short sound no longer belongs to what is seen. */
const TOO_LATE = 300;
/** Milliseconds without a sound after which the device may sleep, which saves power. */
const REST = 30_000;
/** Decoders put up to so many seconds of silence around what some files hold, and into it a breath of the first tone. */
const PADDING = { seconds: 0.1, loudness: 0.02 };
/** Hertz above which a blow without any force would be dull. Its pace stays: slower it would be out of tune. */
const DULL = 700;

/** Browsers raise all that goes through a limiter like ours by 2.3 decibels, which is taken back. */
const AFTER_LIMITER = 0.77;

let output: Output | undefined;

/** Plays through the browser. */
export const webSpeaker: Speaker = {
  async open(bytes) {
    output ??= new Output();
    // The decoder takes away what it is given.
    const buffer = await output.context.decodeAudioData(bytes.slice().buffer).catch((error) => {
      throw new Error(`the sound can't be read: ${error}`);
    });
    return clipOf(buffer, output);
  },
};

/**
 * The device's sound. It sleeps until the player's first tap, during a call, while the page is hidden, and when nothing has
 * been heard for long. When it wakes, music goes on; the short sounds of that time are never heard.
 */
class Output {
  readonly context = new AudioContext();
  /** Many sounds at once add up to more than a device can play, which would crackle: their peaks are held down. */
  readonly limiter = new DynamicsCompressorNode(this.context, {
    threshold: -4,
    knee: 0,
    ratio: 20,
    attack: 0.001,
    release: 0.12,
  });
  private playing = 0;
  private rest?: ReturnType<typeof setTimeout>;

  constructor() {
    this.limiter
      .connect(new GainNode(this.context, { gain: AFTER_LIMITER }))
      .connect(this.context.destination);
    const wake = () => void this.wake();
    // Some devices only wake for a finger.
    for (const touch of ["pointerdown", "pointerup", "touchend", "keydown"])
      document.addEventListener(touch, wake, { capture: true, passive: true });
    document.addEventListener("visibilitychange", () => (document.hidden ? this.sleep() : wake()));
  }

  get isAwake() {
    return this.context.state === "running";
  }

  /** The answer may take minutes. */
  async wake() {
    this.count(0);
    if (!this.isAwake && !document.hidden) await this.context.resume().catch(() => {});
  }

  /** So many sounds more are playing. */
  count(more: number) {
    this.playing += more;
    clearTimeout(this.rest);
    if (this.playing === 0) this.rest = setTimeout(() => this.sleep(), REST);
  }

  private sleep() {
    this.context.suspend().catch(() => {});
  }
}

/** The seconds between which music goes round. */
interface Round {
  start: number;
  end: number;
}

function clipOf(buffer: AudioBuffer, output: Output): Clip {
  let round: Round | undefined;
  return {
    duration: buffer.duration,
    play(playing) {
      if (playing.loop) round ??= roundOf(buffer);
      const voice = new WebVoice(buffer, playing, output, playing.loop ? round : undefined);
      const askedAt = performance.now();
      const woken = output.isAwake ? undefined : output.wake();
      if (!woken || playing.loop) voice.begin();
      else
        void woken.then(() => {
          if (output.isAwake && performance.now() - askedAt < TOO_LATE) voice.begin();
          else voice.miss();
        });
      return voice;
    },
    free() {},
  };
}

function roundOf(buffer: AudioBuffer): Round {
  const { duration, sampleRate } = buffer;
  const samples = buffer.getChannelData(0);
  const isHeard = (sample: number) => Math.abs(sample) > PADDING.loudness;
  const [first, last] = [samples.findIndex(isHeard), samples.findLastIndex(isHeard)];
  return {
    start: Math.min(Math.max(first, 0) / sampleRate, PADDING.seconds),
    end: Math.max((last + 1) / sampleRate, duration - PADDING.seconds),
  };
}

class WebVoice implements Voice {
  private volume: number;
  private source?: AudioBufferSourceNode;
  private gain?: GainNode;
  /** The moment at which the clip's first sample would have been heard. */
  private origin = 0;
  private isOver = false;

  constructor(
    private readonly buffer: AudioBuffer,
    private readonly playing: PlayOptions,
    private readonly output: Output,
    private readonly round?: Round,
  ) {
    this.volume = playing.volume * this.force;
  }

  private get force() {
    return this.playing.force ?? 1;
  }

  get position() {
    if (!this.source) return 0;
    const { round } = this;
    const position = this.output.context.currentTime - this.origin;
    if (!round || position < round.end) return position;
    return round.start + ((position - round.start) % (round.end - round.start));
  }

  begin() {
    if (this.source || this.isOver) return;
    const { buffer, playing, output, round, force } = this;
    const { context } = output;
    const from = playing.from ?? round?.start ?? 0;
    const source = new AudioBufferSourceNode(context, {
      buffer,
      loop: !!round,
      loopStart: round?.start,
      loopEnd: round?.end,
    });
    const gain = new GainNode(context, { gain: this.volume });
    (force < 1 ? source.connect(muffler(context, force)) : source).connect(gain).connect(output.limiter);
    source.onended = () => {
      output.count(-1);
      gain.disconnect();
      this.miss();
    };
    source.start(0, from);
    output.count(1);
    this.source = source;
    this.gain = gain;
    this.origin = context.currentTime - from;
    if (round && playing.from) this.fade(0, this.volume, FADING.music);
  }

  /** The rest of it won't be heard. */
  miss() {
    if (this.isOver) return;
    this.isOver = true;
    this.playing.onEnd?.();
  }

  setVolume(volume: number) {
    this.volume = volume * this.force;
    this.gain?.gain.cancelScheduledValues(0);
    if (this.gain) this.gain.gain.value = this.volume;
  }

  stop() {
    if (this.isOver) return;
    this.isOver = true;
    const { source, output } = this;
    const seconds = !output.isAwake ? 0 : this.round ? FADING.music : FADING.sound;
    if (seconds) this.fade(this.volume, 0, seconds);
    source?.stop(output.context.currentTime + seconds);
  }

  private fade(from: number, to: number, seconds: number) {
    const { currentTime } = this.output.context;
    this.gain?.gain
      .cancelScheduledValues(0)
      .setValueAtTime(from, currentTime)
      .linearRampToValueAtTime(to, currentTime + seconds);
  }
}

const muffler = (context: AudioContext, force: number) =>
  new BiquadFilterNode(context, {
    type: "lowpass",
    frequency: DULL * (context.sampleRate / 2 / DULL) ** force,
  });
