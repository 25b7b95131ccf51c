/*
 * Plays one clip through `webSpeaker` on a fake audio device, whose state the tests set by hand.
 * Sources enter `playing` when started and leave it when stopped, so it shows what would be heard.
 * Clip and device are shared by the tests, which therefore run in order.
 */
import { beforeAll, expect, test, vi } from "vitest";
import type { Clip } from "./Speaker";
import { webSpeaker } from "./webSpeaker";

const playing: TestNode[] = [];
let device: Device;

class TestNode {
  gain = {
    value: 1,
    // Returns the parameter itself, because fades chain these calls.
    cancelScheduledValues: () => this.gain,
    setValueAtTime: () => this.gain,
    linearRampToValueAtTime: () => {},
  };
  constructor(
    _context: Device,
    readonly options: { loop?: boolean } = {},
  ) {}
  connect = (next: TestNode) => next;
  disconnect() {}
  start = () => void playing.push(this);
  stop = () => void playing.splice(playing.indexOf(this), 1);
}

/** A fake `AudioContext`. */
class Device {
  state = "running";
  currentTime = 0;
  sampleRate = 48_000;
  isBusy = false;
  constructor() {
    device = this;
  }
  async decodeAudioData() {
    // Samples 2 and 3 of five are loud, at 100 per second, so the loop runs from 0.02 to 0.04
    // seconds.
    return { duration: 0.05, sampleRate: 100, getChannelData: () => new Float32Array([0, 0, 0.5, 0.5, 0]) };
  }
  async resume() {
    if (this.isBusy) throw new Error("interrupted");
    this.state = "running";
  }
  async suspend() {
    this.state = "suspended";
  }
}

let clip: Clip;
beforeAll(async () => {
  // Must come before `open`, which creates the audio context and adds listeners to the document.
  vi.stubGlobal("document", Object.assign(new EventTarget(), { hidden: false }));
  vi.stubGlobal("AudioContext", Device);
  for (const node of ["AudioBufferSourceNode", "BiquadFilterNode", "DynamicsCompressorNode", "GainNode"])
    vi.stubGlobal(node, TestNode);
  clip = await webSpeaker.open(new Uint8Array(), "blow.wav");
  return () => vi.unstubAllGlobals();
});

test("after a phone call the music continues, and none of the short sounds of that time is played", async () => {
  clip.play({ volume: 1, loop: true });
  [device.state, device.isBusy] = ["interrupted", true];
  const onEnd = vi.fn();
  for (let blow = 0; blow < 30; blow++) clip.play({ volume: 1, onEnd });
  // Resuming fails while the device is busy, so each sound ends without having started.
  await vi.waitFor(() => expect(onEnd).toHaveBeenCalledTimes(30));
  device.isBusy = false;
  document.dispatchEvent(new Event("pointerdown"));
  await vi.waitFor(() => expect(device.state).toBe("running"));
  expect(playing.map(({ options }) => options)).toMatchObject([
    { loop: true, loopStart: 0.02, loopEnd: 0.04 },
  ]);
});

test("the first sound after a pause waits until the audio device has resumed, unless it was stopped", async () => {
  // The music of the test before is still listed.
  playing.length = 0;
  device.state = "suspended";
  clip.play({ volume: 1 }).stop();
  clip.play({ volume: 1 });
  await vi.waitFor(() => expect(playing).toHaveLength(1));
});
