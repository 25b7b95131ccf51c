/**
 * Taps the guide editor into two example states: a tree entry tapped, then also the next one's
 * edit button.
 */
export default {
  GuideEditView: { after: (client) => client.tap("GuideEditView", "$listContent.$treeList.0.title") },
  "GuideEditView:record": {
    async after(client) {
      await client.tap("GuideEditView", "$listContent.$treeList.0.title");
      await client.tap("GuideEditView", "$listContent.$treeList.1.edit");
    },
  },
} satisfies Examples;
