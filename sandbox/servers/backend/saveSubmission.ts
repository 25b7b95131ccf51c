/*
 * Stores a submission if the sender's share and the total still fit the limit. Feedback and orders
 * count together, whichever kind is added. The record joins the state first and is then written,
 * so the promise settles after the write.
 */
import { DAY_MS } from "../core/time";
import type { Submission, WorldState } from "../stateFormat";
import { fitsStorageLimit, STORAGE_LIMITS } from "../storageLimits";
import { refuseWeb, WebCode, type WebContext } from "./webAction";

/** None is deleted earlier to make room. */
const KEPT_MS = 90 * DAY_MS;

type Kind = "feedback" | "orders";

/**
 * Length of each record's JSON text, computed once; entries vanish with their records.
 */
const sizes = new WeakMap<Submission, number>();

/** Resolves once it is on the disk. */
export async function saveSubmission<Of extends Kind>(
  kind: Of,
  content: Omit<WorldState[Of][number], keyof Submission>,
  { store, world, sender }: WebContext,
) {
  const now = world.now();
  const sent: Submission = { ...content, createdAt: now, from: sender.address };
  const isKept = ({ createdAt = now }: Submission) => now - createdAt < KEPT_MS;
  const { state } = store;
  // The new record counts as well, expired ones don't.
  const all = [...state.feedback, ...state.orders, sent].filter(isKept);
  const own = all.filter(({ from }) => from === sender.address);
  if (!fitsStorageLimit(STORAGE_LIMITS.post, sender, sizeOf(own), sizeOf(all)))
    refuseWeb(WebCode.BadParameter, "收到的太多，已经放不下了，请改日再来");
  // Nothing may be awaited before this, because `feedBack` derives the next id from the list.
  Object.assign(state, { [kind]: [...state[kind].filter(isKept), sent] });
  store.scheduleSave();
  await store.saveNow().catch(() => refuseWeb(WebCode.ServerError, "暂时无法保存，请稍后再试"));
}

function sizeOf(all: Submission[]) {
  let sum = 0;
  for (const one of all) {
    if (!sizes.has(one)) sizes.set(one, JSON.stringify(one).length);
    sum += sizes.get(one)!;
  }
  return sum;
}
