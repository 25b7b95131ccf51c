/*
 * Sound goes through Web Audio where it exists, until `setSpeaker` puts another in place.
 */
import type { Speaker } from "./Speaker";
import { silentSpeaker } from "./silentSpeaker";
import { webSpeaker } from "./webSpeaker";

export let speaker: Speaker = "AudioContext" in globalThis ? webSpeaker : silentSpeaker;

export function setSpeaker(next: Speaker) {
  speaker = next;
}
