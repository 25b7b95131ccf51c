import type { Node, Touches } from "#engine";

/** Set by `UIRoot`. */
export const uiContext: { top: Node | null; touches: Touches | null } = { top: null, touches: null };
