export default {
  SpeedPrivilegeView: {},
  "SpeedPrivilegeView:early": { player: "tenMinutes" },
  "SpeedPrivilegeView:video": {
    before: (client) => client.ask("Activity_SpeedPrivilege_GetSpeedUp", {}),
  },
} satisfies Examples;
