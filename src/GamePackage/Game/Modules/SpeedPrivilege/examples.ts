/**
 * Describes example screens of the speed-up, two of which first ask the server to start one.
 */
export default {
  "MainUIView:speed": {
    area: [0, 60, 720, 560],
    before: (client) => client.ask("Activity_SpeedPrivilege_GetSpeedUp", {}),
    open: (client) => client.pass(1.5),
  },
  SpeedPrivilegeView: {},
  "SpeedPrivilegeView:early": { player: "tenMinutes" },
  "SpeedPrivilegeView:video": {
    before: (client) => client.ask("Activity_SpeedPrivilege_GetSpeedUp", {}),
  },
} satisfies Examples;
