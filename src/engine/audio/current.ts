/*
 * Picks the speaker once, on loading; importers see a later replacement through the live binding.
 */
import { howlerSpeaker } from "./howlerSpeaker";
import type { Speaker } from "./Speaker";
import { silentSpeaker } from "./silentSpeaker";

export let speaker: Speaker = "AudioContext" in globalThis ? howlerSpeaker : silentSpeaker;

export function useSpeaker(next: Speaker) {
  speaker = next;
}
