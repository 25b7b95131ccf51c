/**
 * Lists window states to show as examples, with the tap, wait or request that leads to each.
 */
export default {
  ContractView: {
    async after(client) {
      await client.tap("ContractView", "list.0");
      await client.wait(4);
    },
  },
  "ContractView:all": {
    player: "everything",
    before: (client) =>
      client.request("Contract_LockAttr", { id: 1, pos: 2, isLock: true }).then(() => client.comeBack()),
  },
  ContractNameEditView: { args: { id: 1 } },
} satisfies Examples;
