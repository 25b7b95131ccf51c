import { DAY } from "../core/calendar";
import { hasRoom, ROOM } from "../Devices";
import type { Sent, WorldState } from "../Store";
import { refuseWeb, type WebCall, WebCode } from "./web";

/** Milliseconds for which it lies there. None goes sooner, whatever else comes. */
const KEPT = 90 * DAY;

type Kind = "feedback" | "orders";

const sizes = new WeakMap<Sent, number>();

/** Keeps what anybody can send under any name, while there is room for it. */
export function post<Of extends Kind>(
  kind: Of,
  content: Omit<WorldState[Of][number], keyof Sent>,
  { store, world, sender }: WebCall,
) {
  const now = world.now();
  const sent: Sent = { ...content, createdAt: now, from: sender.address };
  const lasts = ({ createdAt = now }: Sent) => now - createdAt < KEPT;
  const { state } = store;
  const all = [...state.feedback, ...state.orders, sent].filter(lasts);
  const own = all.filter(({ from }) => from === sender.address);
  if (!hasRoom(ROOM.post, sender, sizeOf(own), sizeOf(all)))
    refuseWeb(WebCode.BadParameter, "收到的太多，已经放不下了，请改日再来");
  Object.assign(state, { [kind]: [...state[kind].filter(lasts), sent] });
  store.changed();
}

function sizeOf(all: Sent[]) {
  let sum = 0;
  for (const one of all) {
    if (!sizes.has(one)) sizes.set(one, JSON.stringify(one).length);
    sum += sizes.get(one)!;
  }
  return sum;
}
