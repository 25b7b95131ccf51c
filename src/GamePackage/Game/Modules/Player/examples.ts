/**
 * Sets up two screens: `SexEditView` after one sex change, `AttsCompareView` with fixed
 * attributes.
 */
export default {
  "SexEditView:paid": {
    async before(client) {
      await client.ask("Player_ModifySex", { sex: 2 });
      await client.comeBack();
    },
  },
  AttsCompareView: { args: { attrs: { 1: 92_000, 2: 310_000, 4: 120, 5: 18_000, 8: 10_400 } } },
} satisfies Examples;
