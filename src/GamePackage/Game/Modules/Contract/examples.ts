/**
 * Describes example states of the windows: one after a tap on the first row, one with a locked
 * bonus.
 */
export default {
  ContractView: {
    async after(client) {
      await client.tap("ContractView", "list.0");
      await client.pass(4);
    },
  },
  "ContractView:all": {
    player: "everything",
    before: (client) =>
      client.ask("Contract_LockAttr", { id: 1, pos: 2, isLock: true }).then(() => client.comeBack()),
  },
  ContractNameEditView: { args: { id: 1 } },
} satisfies Examples;
