/*
 * Changes the player's sex before `SexEditView` is shown: Female becomes Male, any other value
 * Female.
 */
import { ModelManager, SexType } from "#game";

export default {
  "SexEditView:paid": {
    async before(client) {
      const { Female, Male } = SexType;
      await client.request("Player_ModifySex", {
        sex: ModelManager.PlayerModel.sex === Female ? Male : Female,
      });
      await client.comeBack();
    },
  },
} satisfies Examples;
