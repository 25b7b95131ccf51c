import { refuse, rules, storedState } from "#rules";

/** More than clients need. */
const MAX_STATE_LENGTH = 1000;
const [NEW, SEEN] = [0, 1];

const guide = storedState("Guide", () => ({
  saved: { id: 0, value: 0, strValue: "" },
  seen: [] as string[],
  /** For test players who start with progress. */
  knowsAll: false,
}));

export default rules({
  Login_PlayerData: (player) => ({ attr: { guide: guide(player).saved } }),

  Attr_UpdateGuide(player, { id = 0, value = 0, strValue = "" }) {
    if (strValue.length > MAX_STATE_LENGTH) refuse("ParamError");
    guide(player).saved = { id, value, strValue };
    return {};
  },

  Attr_UpdateGuideMap(player, { id }) {
    const { seen, knowsAll } = guide(player);
    // Ignore unknown names, so that a client can't fill the store with them.
    if (knowsAll || seen.includes(id) || !Object.hasOwn(player.tables.GuideConfig_module, id))
      return { state: SEEN };
    seen.push(id);
    return { state: NEW };
  },

  fastForward(player) {
    const state = guide(player);
    state.knowsAll = true;
    state.saved.strValue = JSON.stringify({
      n: "firstGuide",
      m: 1,
      s: player.rows("GuideConfig").length + 1,
      i: -1,
      g: {},
    });
  },
});
