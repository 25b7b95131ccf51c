/**
 * Three examples of the home screen, told apart by player or by a tap.
 */
export default {
  "MainUIView:fresh": { player: "fresh" },
  MainUIView: { player: "everything" },
  "MainUIView:training": { after: (client) => client.tap("MainUIView", "btn_train") },
} satisfies Examples;
