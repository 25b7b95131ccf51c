/** Audio output of the device. */
export interface Speaker {
  /** Decodes a sound file. The extension of `name` tells its format. Rejected if the file can't be decoded. */
  open(bytes: Uint8Array, name: string): Promise<Clip>;
}

/** A decoded sound, which can be played many times, also overlapping. */
export interface Clip {
  /** Duration of the sound in seconds. */
  readonly duration: number;
  play(playing: PlayOptions): Voice;
  free(): void;
}

export interface PlayOptions {
  /** Volume of the played clip, from 0 to 1. */
  volume: number;
  loop?: boolean;
  /** Position in the clip, in seconds, at which playing starts. */
  from?: number;
  /** Strength of the hit that the sound belongs to, from 0 to 1. Weaker hits sound softer and duller. */
  force?: number;
  /** Called when a clip that doesn't loop has ended, but not when it was stopped. */
  onEnd?(): void;
}

/** A sound clip that is being played. */
export interface Voice {
  /** Current position in the clip, in seconds. */
  readonly position: number;
  setVolume(volume: number): void;
  stop(): void;
}
