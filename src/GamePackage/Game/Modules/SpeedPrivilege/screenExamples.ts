/*
 * Describes example screens of the speed-up, using server requests beforehand to bring the player
 * into the wanted state.
 */
import { MINUTE } from "#game";

export default {
  "MainUIView:speed": {
    area: [0, 60, 720, 560],
    before: (client) => client.request("Activity_SpeedPrivilege_GetSpeedUp", {}),
    open: (client) => client.wait(1.5),
  },
  SpeedPrivilegeView: {},
  "SpeedPrivilegeView:early": { player: "tenMinutes" },
  "SpeedPrivilegeView:usedUp": {
    async before(client) {
      // One free speed-up and three for videos use up the day. Each ends within the skipped 20
      // minutes.
      for (let times = 0; times < 4; times++) {
        await client.request("Activity_SpeedPrivilege_GetSpeedUp", {});
        await client.skip(20 * MINUTE);
      }
    },
  },
  "SpeedPrivilegeView:video": {
    before: (client) => client.request("Activity_SpeedPrivilege_GetSpeedUp", {}),
  },
} satisfies Examples;
