import { Dispatcher } from "#core";
import { FightAttrType } from "#game";

export default {
  "MainUIView:fresh": { player: "fresh" },
  MainUIView: { player: "everything" },
  "MainUIView:training": {
    async after(client) {
      await client.tap("MainUIView", "btn_train");
      const gain = {
        id: FightAttrType.attack,
        level: 281,
        value: "52400",
        oldValue: "52020",
        pos: { x: 160, y: 700 },
      };
      Dispatcher.dispatchEvent("MainUI_AttrUp", gain);
    },
  },
} satisfies Examples;
