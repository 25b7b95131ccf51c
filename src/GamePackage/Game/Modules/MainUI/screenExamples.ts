/*
 * Examples of the home screen, varied by player, by a tap or by an event.
 */
import { Dispatcher } from "#core";

export default {
  "MainUIView:fresh": { player: "fresh" },
  MainUIView: { player: "everything" },
  "MainUIView:magicEquip": {
    player: "everything",
    after: (client) => client.tap("MainUIView", "btn_equipState"),
  },
  "MainUIView:training": { after: (client) => client.tap("MainUIView", "btn_train") },
  "MainUIView:gains": {
    async after(client) {
      await client.command("RoleLevel", 57);
      // No sale takes place. The event alone brings the amounts, after the command has set the
      // level.
      Dispatcher.dispatchEvent("MainUIView_getMoney", { addExp: 48, addGold: 2100 });
    },
    strip: { frames: 4, every: 0.2 },
  },
} satisfies Examples;
