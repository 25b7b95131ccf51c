/** What makes sounds on this device. */
export interface Speaker {
  /** Rejected when the bytes are no sound. The name's ending tells their format. */
  open(bytes: Uint8Array, name: string): Promise<Clip>;
}

/** A sound that can be played any number of times, also several times at once. */
export interface Clip {
  /** Volumes go from 0 to 1. The callback hears the end of a clip that doesn't loop, unless it was stopped. */
  play(volume: number, loop: boolean, onEnd?: () => void): Voice;
  free(): void;
}

/** One playing of a clip. */
export interface Voice {
  setVolume(volume: number): void;
  stop(): void;
}
