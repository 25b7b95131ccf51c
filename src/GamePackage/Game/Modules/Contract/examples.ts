export default {
  ContractView: { after: (client) => client.tap("ContractView", "list.0") },
  "ContractView:all": { player: "everything", after: (client) => client.tap("ContractView", "list.1.lock") },
  ContractNameEditView: { args: { id: 1 } },
} satisfies Examples;
